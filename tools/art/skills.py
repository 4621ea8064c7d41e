"""What the heroes can do, 64 across: on their buttons, and some of it in flight."""
import re

import heroes  # whose outlines they leave behind
import items  # the moth
from buffs import GOLD, GREEN
from icons import add
from paper import *


def skill(name):
    return Picture(f"icons/skills/{name}", 64)


def shield(p, x, colour):
    add(p, f"M{x - 14}-24Q{x}-18 {x + 14}-24L{x + 14}-2Q{x + 13} 17 {x} 27Q{x - 13} 17 {x - 14}-2z", colour, 3)


# Warrior
p = skill("shield-wall")  # one behind the other
for x, colour in ((15, FIRE), (0, dark(FIRE, .15)), (-14, light(FIRE, .12))):
    shield(p, x, colour)
p.ink("M-14-12V15M-22-2H-6", 5, LAMP)

p = skill("war-cry")  # a speech bubble that is all edge
add(p, star(0, -3, 30, 11, .74, 8), (light(FIRE, .15), FIRE))
add(p, poly((-14, 15), (-3, 19), (-20, 31)), FIRE, 0)
p.flat(poly((-16, 14), (-2, 14), (-4, 21), (-15, 21)), FIRE).ink("M0-19V-3M0 10V11", 8, BONE)

p = skill("anvil")  # with a plume
p.ink("M-2-16Q-6-31 12-28Q24-25 21-15", 11).ink("M-2-16Q-6-31 12-28Q24-25 21-15", 5.5, FIRE)
add(p, poly((-29, -14), (27, -14), (25, -2), (11, 4), (10, 13), (20, 17), (20, 27), (-16, 27), (-16, 17), (-7, 13), (-8, 4), (-21, 0)), (light(FIRE, .4), FIRE, dark(FIRE, .5)))

p = skill("own-drum")
p.ink("M-27-27L-8-14M27-27L8-14", 9).ink("M-27-27L-8-14M27-27L8-14", 3.5, WOOD)
add(p, "M-25-8L-21 18Q0 30 21 18L25-8z", (light(FIRE, .12), FIRE))
p.ink("M-22 0L-12 20L-2 4L9 21L21 0", 4, LAMP)
add(p, oval(0, -8, 25, 10), BONE, 2)

p = skill("grudge")  # eyebrows, mostly
add(p, snip(0, 6, 26, 24, seed=7), SKIN)
p.flat(oval(-10, 8, 4, 5), OUTLINE).flat(oval(10, 8, 4, 5), OUTLINE).ink("M-8 21Q0 17 8 21", 4)
add(p, poly((-31, -21), (-3, -6), (-5, 4), (-29, -8)), FIRE, 2)
add(p, poly((31, -21), (3, -6), (5, 4), (29, -8)), FIRE, 2)

p = skill("puff-up")  # a balloon in armour
p.ink("M-3-16Q0-27 16-24", 11).ink("M-3-16Q0-27 16-24", 5.5, FIRE)
add(p, poly((-7, 30), (7, 30), (2, 22), (-2, 22)), STEEL, 0, 4)
add(p, oval(0, 3, 26, 23), (light(FIRE, .35), dark(FIRE, .15)))
p.flat("M-20-4Q0-12 20-4L18 5Q0-2-18 5z", OUTLINE).flat(oval(-8, -2, 3, 2.5), LAMP).flat(oval(8, -2, 3, 2.5), LAMP)
p.ink("M-19 11Q0 19 19 11M0 15V24", 3.5, dark(FIRE, .45)).ink("M-17-10Q-13-15-7-16", 4, "#ffffff", .8)

p = skill("coin-fever")  # it sees nothing else
add(p, snip(0, 3, 28, 25, seed=5), SKIN)
for x, r in ((-11, 11), (12, 12)):
    add(p, oval(x, -4, r), (light(LAMP, .3), GOLD), 1, 4)
    p.ink(f"M{x + 3}-8Q{x - 5}-10 {x - 4}-5Q{x + 5}-3 {x + 3} 1Q{x - 3} 3 {x - 4}-1M{x}-11V3", 2.5, dark(FIRE, .35))
p.flat("M-12 12Q1 17 14 11Q9 26 0 26Q-9 25-12 12z", OUTLINE).flat("M-4 21Q1 17 7 21Q1 27-4 21z", light(FIRE, .2))

# Rogue
knife = p = Picture("", 64)  # points down
add(p, poly((-8, 4), (-8, -12), (0, -30), (0, -30), (8, -14), (8, 4)), (BONE, STEEL), 2)
p.parts = [f'<g transform="rotate(180)">{"".join(p.parts)}</g>']
p.ink("M0-6V-24", 15).ink("M0-6V-24", 7, VENOM)

p = skill("knife-rain")
for x, y, s in ((-17, -6, .66), (17, -8, .66), (0, 7, .82)):
    p.place(knife, x, y, 0, s)

p = skill("smoke-ball")  # scallops round a fuse
ball = ((-15, 9, 14), (14, 10, 14), (-11, -9, 13), (12, -9, 14), (0, 2, 17))
for x, y, r in ball:
    p.ink(oval(x, y, r), 10)
for x, y, r in ball:
    p.flat(oval(x, y, r), VENOM)
p.ink("M-20 12Q-13 18-7 12M5 13Q12 19 19 12M-14-9Q-8-15-2-9", 3.5, dark(VENOM, .4)).ink("M7-19Q8-28 16-28", 4).flat(star(20, -27, 6), VENOM)

p = skill("side-step")  # the last of three outlines is there
for x, see in ((-16, .35), (-3, .6)):
    p.flat(smooth((x - 9, -22), (x + 5, -24), (x + 14, 0), (x + 7, 24), (x - 7, 24), (x - 12, 0)), light(VENOM, .3), see)
add(p, smooth((6, -23), (20, -25), (28, 0), (22, 25), (8, 25), (2, 0)), (light(VENOM, .2), dark(VENOM, .2)), 3)
p.flat(oval(13, -7, 3, 4), LAMP).flat(oval(21, -7, 3, 4), LAMP).ink("M-30 0H-21M-27 12H-20", 4, BONE)

p = skill("snip")  # scissors that point right
for s in (-1, 1):
    p.ink(oval(-20, s * 13, 7.5), 11).ink(oval(-20, s * 13, 7.5), 4.5, VENOM)
    add(p, poly((-15, s * 9), (-5, s * 1), (29, s * -13), (30, s * -7), (-8, s * 12)), (BONE, STEEL), 1, 4)
p.pin(-3, 0, 4)

p = skill("round-trip")  # the knife has a ticket
p.place(knife, 7, -7, 225, .95)
p.ink("M-12 11Q-17 9-17 14", 3, BONE)
add(p, poly((-29, 11), (-8, 8), (-7, 14), (-4, 17), (-6, 20), (-5, 26), (-26, 29), (-27, 23), (-30, 21), (-28, 17)), light(VENOM, .6), 1, 4)
p.ink("M-22 16L-12 14.6M-21 22L-11 20.6", 3, VENOM)

p = skill("bad-cheese")  # a blade of it
p.ink("M-13-13Q-18-19-13-25M0-17Q-5-23 0-30M-24-4Q-29-9-25-15", 4, light(VENOM, .4))
add(p, poly((-29, 12), (17, -19), (28, -5), (28, 17), (-28, 19)), (light(VENOM, .5), VENOM))
p.ink("M-27 12L28-4", 3, dark(VENOM, .25))
for x, y, r in ((-4, 12, 4.5), (12, 9, 5.5), (20, -7, 3.5), (-15, 15, 2.5)):
    p.flat(oval(x, y, r), dark(VENOM, .4))

p = skill("pickpocket")  # white gloves, and what was in the pocket
tips = ((-15, -8), (-4, -15), (8, -14), (17, -6))
for x, y in tips:
    p.ink(f"M1 12L{x} {y}", 15)
for x, y in tips:
    p.ink(f"M1 12L{x} {y}", 7.5, BONE)
add(p, oval(1, 12, 14, 11), BONE, 0, 0)
p.ink("M-5 9V16M1 8V16M7 9V16", 3, mix(BONE, DUSK, .5))
add(p, box(1, 25, 27, 9, 3), (light(VENOM, .12), VENOM), 1, 5)
add(p, oval(2, -20, 9.5), (light(LAMP, .3), GOLD), 1, 4.5)

# Wizard
p = skill("sparks")  # paper lightning
add(p, poly((9, -30), (-17, 4), (-3, 5), (-11, 30), (18, -5), (4, -6), (20, -30)), (light(ICE, .5), ICE))
p.flat(star(-20, -17, 7, 4, .35), LAMP).flat(star(22, 17, 8, 4, .35), LAMP)

p = skill("frost-ring")  # a doily
for i in range(8):
    a = math.pi * i / 4
    p.ink(oval(22 * math.cos(a), 22 * math.sin(a), 7), 7)
for i in range(8):
    a = math.pi * i / 4
    p.flat(oval(22 * math.cos(a), 22 * math.sin(a), 7), BONE)
add(p, oval(0, 0, 21), (BONE, light(ICE, .65)), 3, 0)
for i in range(6):
    a = math.pi * i / 3
    p.ink(f"M0 0L{n(15 * math.cos(a))} {n(15 * math.sin(a))}", 4, ICE).flat(oval(22 * math.cos(a), 22 * math.sin(a), 2.2), ICE)

p = skill("soap")
for x, y, r in ((-7, 4, 21), (19, -15, 10), (18, 18, 6.5)):
    p.paper(oval(x, y, r), (light(ICE, .75), light(ICE, .35), mix(ICE, BONE, .6)), line=5, depth=2)
p.ink("M-20-1Q-18-9-10-11", 4.5, "#ffffff")

p = skill("two-doors")  # ajar, both of them
for x, y, s in ((-14, 3, 1), (15, -5, -1)):
    add(p, box(x, y, 24, 42), (light(LAMP, .4), LAMP), 2, 4.5)
    add(p, poly((x - 12 * s, y - 21), (x + 4 * s, y - 14), (x + 4 * s, y + 27), (x - 12 * s, y + 21)), (light(ICE, .2), ICE), 2, 4.5)
    p.flat(oval(x, y + 7, 2.6), LAMP)

p = skill("lamp-moths")  # round a hat with stars
add(p, poly((0, -25), (14, 14), (-14, 14)), (light(ICE, .2), dark(ICE, .3)), 3)
add(p, oval(0, 16, 23, 6), dark(ICE, .3), 2)
p.flat(star(-1, 2, 6), LAMP)
for x, y, t in ((-21, -14, -24), (22, -6, 22), (-20, 22, -10)):
    p.place(Picture.all["items/pet-moth"], x, y, t, .21)

p = skill("clothesline")  # live, and pegged out
p.ink("M-29-16Q0-2 29-20", 9).ink("M-29-16Q0-2 29-20", 4, LAMP)
add(p, poly((-22, -10), (-3, -7), (-5, 16), (-13, 11), (-22, 18)), (BONE, light(ICE, .5)), 2, 4)
add(p, poly((6, -9), (20, -13), (20, 4), (28, 8), (25, 18), (7, 12)), (light(ICE, .3), ICE), 2, 4)
p.flat(star(-26, -25, 7, 4, .35), LAMP).flat(star(2, -22, 8, 4, .35), LAMP).flat(star(0, 26, 6, 4, .35), LAMP)

p = skill("miscast")  # a costume with nobody in it
p.place(Picture.all["icons/buffs/turnip"], 2, 3, 14, .86)
p.ink("M-28-14Q-24-8-29-1M-20-25Q-17-20-20-15", 4, LAMP).flat(star(-23, 20, 7), LAMP)

# Dryad
p = skill("briars")
p.ink("M-27 20C-12 24-16-6 0-4S10 20 27-20", 12).ink("M-27 20C-12 24-16-6 0-4S10 20 27-20", 5.5, dark(ROSE, .1))
for x, y, t in ((-17, 8, 200), (-5, -7, -60), (7, 9, 90), (17, 0, -10)):
    a = math.radians(t)
    c, s = math.cos(a), math.sin(a)
    add(p, poly((x + 13 * c, y + 13 * s), (x - 5 * s, y + 5 * c), (x + 5 * s, y - 5 * c)), ROSE, 0, 4)

p = skill("bloom")
p.ink("M0 8V28M0 25Q-12 25-15 16", 9).ink("M0 8V28M0 25Q-12 25-15 16", 4, dark(ROSE, .1))
for i in range(5):
    a = math.radians(72 * i - 90)
    add(p, oval(13 * math.cos(a), -7 + 13 * math.sin(a), 10), (light(ROSE, .45), light(ROSE, .2)), 2, 4.5)
add(p, oval(0, -7, 8), GOLD, 2, 4)

p = skill("root-route")  # in here, out there
p.ink("M-19 4Q-16 25 2 20T22 6", 12).ink("M-19 4Q-16 25 2 20T22 6", 5.5, light(ROSE, .3))
for x, y, s in ((-18, -3, 1), (19, -2, -1)):
    add(p, f"M{x} {y}Q{x - 13} {y - 3} {x - 12} {y - 17}Q{x} {y - 14} {x} {y}z", (light(ROSE, .2), ROSE), 2, 4)
    add(p, f"M{x} {y}Q{x + 12} {y - 3} {x + 11} {y - 15}Q{x} {y - 12} {x} {y}z", (light(ROSE, .2), ROSE), 2, 4)

p = skill("ivy-gossip")  # an ivy leaf with something to say
p.ink("M-3 12Q-2 24-14 29", 10).ink("M-3 12Q-2 24-14 29", 4.5, dark(ROSE, .1))
add(p, "M-3 15L-18 12L-15 1L-29-5L-16-13L-16-25L-4-18L6-28L9-13L22-9L12 2L15 13z", (light(ROSE, .2), ROSE), 4)
p.ink("M-3 12L-3-14M-3 2L-15-4M-3-2L9-8", 3.5, dark(ROSE, .4)).ink("M24 3Q30 9 25 17M19 9Q22 13 19 17", 4, GOLD)

p = skill("all-bees")
for x, y, t, s in ((-13, 10, -14, 1.05), (15, 14, 16, .82), (7, -13, 6, .95), (-17, -15, -24, .62)):
    bee = Picture(f"icons/skills/bee-{x}", 30)
    for wing, turn in ((-3, -30), (4, 24)):
        bee.raw(f'<g transform="translate({wing}-6) rotate({turn})">')
        add(bee, oval(0, -2, 4.5, 7), light(STEEL, .6), 0, 3)
        bee.raw("</g>")
    add(bee, oval(0, 3, 10, 7), ROSE, 1, 3.5).ink("M-3-2V8M3-2V8", 3).flat(oval(7, 1, 1.4), OUTLINE)
    p.place(bee, x, y, t, s)
    del Picture.all[bee.name]

p = skill("sap-spit")
add(p, "M-20 9C-20-8-2-10 1-28C5-10 22-6 22 10A21 19 0 0 1-20 9z", (light(ROSE, .4), ROSE), 4)
p.ink("M-11 9Q-11 0-5-5", 5, BONE).flat(oval(4, 9, 3, 4), OUTLINE).flat(oval(13, 7, 3, 4), OUTLINE).ink("M5 19Q10 16 14 18", 3.5)

p = skill("harvest")  # a sickle
p.ink("M-22 25L-9 9", 13).ink("M-22 25L-9 9", 6, ROSE)
add(p, "M-14 8Q-24-22 4-28Q28-28 29-2Q17-17 4-12Q-6-7-3 6z", (BONE, ROSE), 3)
p.ink("M14 26Q13 15 17 9M14 18Q22 17 24 11M14 22Q6 21 5 14", 8).ink("M14 26Q13 15 17 9M14 18Q22 17 24 11M14 22Q6 21 5 14", 3.5, ROSE)


# --- On the board, 10 to a unit: each skill has a thing of its own that nobody takes for another's


def prop(name, width, height=None):
    return Picture(f"skills/{name}", width, height)


# Under what a skill sticks on a peg: its face in the hero's colour, while its edge still says how the hero will bounce.
skin = prop("skin", 60)
skin.paper(oval(0, 0, 22.5), ("#ffffff", "#d8d4da"), line=0, depth=4)

# How much time is left: lamps around the hero that go out one after the other.
LAMPS = 14
for left in range(LAMPS + 1):
    p = prop(f"time/{left}", 150)
    for i in range(left):
        a = -2 * math.pi * (i + .5) / LAMPS
        p.flat(oval(64 * math.sin(a), -64 * math.cos(a), 10), OUTLINE)
    for i in range(left):
        a = -2 * math.pi * (i + .5) / LAMPS
        p.flat(oval(64 * math.sin(a), -64 * math.cos(a), 6.6), "#ffffff")


def silhouette(hero):
    """A hero cut from one sheet: the scene gives it any colour."""
    p = prop(hero, 360, 400)
    p.place(Picture.all[f"heroes/{hero}/whole"])
    p.parts = [re.sub(r'(fill|stroke)="(?!none)[^"]*"', r'\1="#fff"', part) for part in p.parts]


silhouette("warrior")

# Warrior
p = prop("anvil", 190, 120)
add(p, poly((-90, -34), (74, -38), (88, -30), (84, -12), (40, 0), (32, 14), (36, 26), (60, 32), (62, 50), (-52, 52), (-52, 34), (-26, 26), (-22, 12), (-34, 0), (-66, -8), (-92, -26)),
    (light(FIRE, .45), FIRE, mix(FIRE, NIGHT, .7)), 9, 7)
p.ink("M-78-28L68-31", 6, "#ffffff").flat(star(4, -9, 13), BONE)

p = prop("balloon", 240, 230)  # armour, blown up
p.ink("M-72 12L-100-2M72 12L100-2", 30).ink("M-72 12L-100-2M72 12L100-2", 17, FIRE)
for s in (-1, 1):
    add(p, oval(s * 28, 98, 22, 12), WOOD, 3, 6)
add(p, snip(0, 18, 80, 78, cuts=24, seed=3, wobble=.008), (light(FIRE, .45), FIRE, mix(FIRE, NIGHT, .4)), 12, 7)
p.ink("M-75 36Q0 66 75 36M0 50V92", 5, mix(STEEL, NIGHT, .5)).ink("M-52-14Q-44-36-20-42", 9, "#ffffff", .85)
for x, y in ((-58, 46), (-30, 56), (30, 56), (58, 46)):
    p.pin(x, y, 5, BONE)
p.ink("M0-84Q-4-106 34-104", 20).ink("M0-84Q-4-106 34-104", 10, EMBER)
add(p, "M-32-36Q-36-86 0-88Q36-86 32-36Q0-24-32-36z", (light(STEEL, .4), STEEL), 5, 6)
p.flat("M-26-62Q0-72 26-62L24-48Q0-56-24-48z", OUTLINE).flat(oval(-11, -57, 4, 3.5), LAMP).flat(oval(11, -57, 4, 3.5), LAMP)

p = prop("shield", 90, 116)
add(p, "M-38-46Q0-34 38-46L38-4Q36 32 0 52Q-36 32-38-4z", (BONE, light(FIRE, .6)), 7, 6)
add(p, "M-25-31Q0-22 25-31L25-4Q23 20 0 35Q-23 20-25-4z", (light(FIRE, .15), dark(FIRE, .15)), 4, 4).flat(star(0, 0, 17), "#ffffff")

for name, fill, mark in (("coin", (mix(LAMP, WOOD, .1), mix(LAMP, WOOD, .3)), mix(LAMP, WOOD, .6)), ("coin-lit", (light(LAMP, .6), LAMP, mix(LAMP, EMBER, .4)), EMBER)):
    p = prop(name, 66)  # as large as a peg
    add(p, snip(0, 0, 30, cuts=18, seed=4, wobble=.01), fill, 4, 5)
    p.ink(oval(0, 0, 20), 3, mark).ink("M6-9Q-8-13-8-5Q8-1 8 5Q6 12-8 8M0-14V14", 4.5, mark)

# Rogue
p = prop("knife", 56, 170)  # falls point first
add(p, "M-15-14L-15 44Q-13 68 4 80Q15 60 15-14z", (BONE, light(STEEL, .3)), 5, 6)
p.ink("M-7-6V46", 4, "#ffffff")
add(p, box(0, -18, 42, 12, 4), light(VENOM, .5), 2, 5)
add(p, "M-11-24Q-15-66-8-78Q0-84 8-78Q15-66 11-24z", (VENOM, dark(VENOM, .3)), 5, 6).pin(0, -40, 4).pin(0, -64, 4)

CLOUD = ((-92, 20, 50), (-50, -42, 54), (24, -58, 56), (88, -14, 54), (66, 50, 52), (-18, 62, 56), (0, 0, 70))
p = prop("cloud", 310, 270)
for x, y, r in CLOUD:
    p.ink(oval(x, y, r), 7)
for x, y, r in CLOUD:
    p.flat(oval(x, y, r), dark(VENOM, .4))
for x, y, r in CLOUD:
    p.flat(oval(x - 7, y - 9, r - 12), mix(VENOM, STEEL, .25))
p.ink("M-110 26Q-94 48-68 30M-8-26Q14-2 42-22M48 50Q68 72 92 46", 7, dark(VENOM, .35))

p = prop("glove", 100, 110)  # a right hand, fingers up
fingers = ((-26, -18), (-11, -37), (9, -38), (26, -25))
for x, y in fingers:
    p.ink(f"M{x * .5} 12L{x} {y}", 28)
p.ink("M-16 22L-40 8", 28)
for x, y in fingers:
    p.ink(f"M{x * .5} 12L{x} {y}", 16, BONE)
p.ink("M-16 22L-40 8", 16, BONE)
add(p, oval(2, 16, 25, 22), BONE, 0, 0)
p.ink("M-8 8V20M3 6V20M14 8V20", 4, mix(BONE, DUSK, .5))
add(p, box(3, 42, 50, 15, 5), (light(VENOM, .2), dark(VENOM, .15)), 3, 6)

for name, wide in (("scissors", 26), ("scissors-shut", 4)):  # they point right
    p = prop(name, 190, 150)
    for s in (-1, 1):
        p.raw(f'<g transform="rotate({s * wide})">')
        p.ink(oval(-58, s * -15, 19), 19).ink(oval(-58, s * -15, 19), 9, VENOM)
        add(p, poly((-42, s * -11), (0, s * -7), (84, s * -2), (86, s * 3), (0, s * 9), (-42, s * 2)), (BONE, light(STEEL, .2)), 3, 5)
        p.raw("</g>")
    p.pin(-4, 0, 7)

p = prop("cheese", 150, 110)
add(p, poly((-66, 16), (44, -44), (66, -12), (66, 36), (-64, 42)), (light(VENOM, .5), VENOM), 7, 7)
p.ink("M-62 16L64-12", 5, mix(GOLD, MOSS, .5))
for x, y, r in ((-14, 24, 10), (24, 18, 13), (46, -22, 7), (-40, 30, 6), (50, 24, 5)):
    p.flat(oval(x, y, r), mix(MOSS, WOOD, .4))

p = prop("fly", 34, 30)
p.flat(oval(-7, -7, 7, 4), BONE, .9).flat(oval(7, -7, 7, 4), BONE, .9).flat(oval(0, 2, 8, 6.5), OUTLINE).flat(oval(4, 0, 2), BLOOD)

p = prop("ticket", 76, 46)
add(p, "M-33-17H33V-6A7 7 0 0 0 33 8V17H-33V8A7 7 0 0 0-33-6z", (BONE, light(VENOM, .4)), 3, 4.5)
p.ink("M-18-6H14M-18 5H4", 4, dark(VENOM, .25))

p = prop("drum", 300, 230)  # as large as the orchestra's
p.ink("M-136-34L-108 78Q0 126 108 78L136-34z", 16)
add(p, "M-130-30L-106 74Q0 118 106 74L130-30z", (light(FIRE, .12), FIRE, dark(FIRE, .35)), 8, 9)
p.ink("M-122 0L-74 88L-38 22L0 96L38 22L74 88L122 0", 17).ink("M-122 0L-74 88L-38 22L0 96L38 22L74 88L122 0", 8, LAMP)
add(p, oval(0, -38, 138, 46), (light(WOOD, .3), WOOD), 5, 9)
add(p, oval(0, -44, 116, 34), BONE, 5, 6)

# Wizard
for name, way in (("bolt-1", ((-92, 4), (-50, -26), (-38, 6), (2, -24), (12, 10), (52, -16), (92, 2))), ("bolt-2", ((-92, -4), (-58, 22), (-44, -12), (-8, 22), (6, -14), (44, 20), (92, 2)))):
    p = prop(name, 210, 80)
    d = poly(*way, closed=False)
    p.ink(d, 26).ink(d, 15, ICE).ink(d, 7, "#ffffff")

p = prop("doily", 300)  # lace, cut with great patience
for i in range(16):
    a = math.pi * i / 8
    p.ink(oval(125 * math.cos(a), 125 * math.sin(a), 20), 9, dark(ICE, .3))
for i in range(16):
    a = math.pi * i / 8
    p.flat(oval(125 * math.cos(a), 125 * math.sin(a), 20), BONE)
holes = "".join(oval(104 * math.cos(math.pi * (i + .5) / 8), 104 * math.sin(math.pi * (i + .5) / 8), 10) for i in range(16))
holes += "".join(poly(*((r * math.cos(t), r * math.sin(t)) for r, t in ((38, a), (60, a - .2), (86, a), (60, a + .2)))) for a in (math.pi * i / 4 for i in range(8)))
holes += "".join(oval(70 * math.cos(a), 70 * math.sin(a), 8) for a in (math.pi * (i + .5) / 4 for i in range(8)))
p.raw(f'<path d="{oval(0, 0, 124)}{holes}{oval(0, 0, 24)}" fill="{light(ICE, .6)}" fill-rule="evenodd" stroke="{dark(ICE, .15)}" stroke-width="4"/>')
for i in range(16):
    a = math.pi * i / 8
    p.flat(oval(129 * math.cos(a), 129 * math.sin(a), 7), ICE)

p = prop("door", 116, 124)  # ajar; a whirl turns in its frame
add(p, "M-38 54V-14A38 38 0 0 1 38-14V54z", (ICE, dark(ICE, .35)), 4, 6)
add(p, "M-27 54V-12A27 27 0 0 1 27-12V54z", (light(LAMP, .6), LAMP), 0, 4)
p.ink("M-46 56H46", 9).ink("M-44 56H44", 3.5, BONE)
p = prop("door-leaf", 116, 124)
add(p, "M27 50V-12Q30-28 40-34L52-28V60z", (light(ICE, .3), ICE), 4, 5)
p.pin(34, 16, 4)

p = prop("moth", 96, 84)  # it has eaten from the lamp
for s in (-1, 1):
    add(p, f"M{s * 4} 6Q{s * 22} 4 {s * 30} 22Q{s * 22} 36 {s * 10} 28Q{s * 3} 18 {s * 4} 6z", (ICE, dark(ICE, .25)), 2, 5)
    add(p, f"M{s * 4} 6Q{s * 4}-14 {s * 24}-28Q{s * 46}-32 {s * 42}-8Q{s * 38} 10 {s * 4} 10z", (light(ICE, .5), ICE), 3, 5)
    p.flat(oval(s * 28, -14, 7), dark(ICE, .5)).flat(oval(s * 28, -14, 3), BONE).ink(f"M{s * 2}-12Q{s * 4}-28 {s * 12}-32", 4)
add(p, oval(0, 6, 7, 19), (BONE, light(LAMP, .2)), 2, 5)
p.flat(oval(-3, -6, 1.8), OUTLINE).flat(oval(3, -6, 1.8), OUTLINE)

p = prop("bubble", 150)
p.flat(oval(0, 0, 68), ("round", "#ffffff", ICE, .6), .6)
p.ink(oval(0, 0, 66), 9, ICE).ink("M-62-20A66 66 0 0 1-20-62", 6, light(BLOOD, .55)).ink("M62 20A66 66 0 0 1 20 62", 6, light(LAMP, .3))
p.ink("M-46-12Q-40-36-18-44", 10, "#ffffff").flat(oval(-46, 6, 5), "#ffffff")

# Dryad
p = prop("wreath", 430)  # as far as sprouts hear a call
for i in range(16):
    a = math.pi * (i + .5) / 8
    x, y, c, t = 190 * math.cos(a), 190 * math.sin(a), math.cos(a + .3), math.sin(a + .3)
    add(p, poly((x + 17 * c, y + 17 * t), (x - 6 * t, y + 6 * c), (x + 6 * t, y - 6 * c)), light(ROSE, .5), 0, 4)

p = prop("blossom", 190)  # opens where a sprout is planted
for turn, reach, size, fill in ((0, 52, 34, (light(ROSE, .3), ROSE)), (36, 34, 27, (BONE, light(ROSE, .5)))):
    for i in range(5):
        a = math.radians(72 * i - 90 + turn)
        add(p, oval(reach * math.cos(a), reach * math.sin(a), size), fill, 5, 6)
add(p, snip(0, 0, 20, cuts=12), (light(LAMP, .2), GOLD), 4, 5)

p = prop("sickle", 230, 190)  # its handle is at the lower left
p.ink("M-88 78L-44 34", 30).ink("M-88 78L-44 34", 17, WOOD).ink("M-76 66L-70 72M-64 54L-58 60", 5, LAMP)
add(p, "M-54 30Q-92-66 8-84Q102-88 106 6Q66-46 10-34Q-30-24-26 24z", (light(ROSE, .6), ROSE), 7, 7)
p.ink("M-40 4Q-46-56 20-68Q62-70 84-42", 5, "#ffffff")

p = prop("briar", 130, 620)  # shoots up from the floor, higher than it has to
way = "M0 310Q-58 230-4 150T4-10T-6-160T10-292"
p.ink(way, 34)
for x, y, s in ((-27, 258, 1), (-30, 218, -1), (18, 106, -1), (24, 58, 1), (-14, -50, 1), (-21, -98, -1), (8, -196, -1), (16, -238, 1)):
    add(p, poly((x, y - 16), (x + s * 38, y - 26), (x, y + 16)), (light(ROSE, .4), ROSE), 0, 5)
p.ink(way, 22, dark(ROSE, .25)).ink(way, 7, light(ROSE, .25))

p = prop("root", 100, 56)  # stretched from where it goes down to where it comes up
way = "M-50 0Q-42-12-32-5T-12 3T10-4T30 4T50 0"
twigs = "M-32-5Q-27-17-19-19M-10 4Q-5 17 4 19M12-4Q18-16 27-17M30 4Q34 14 41 16"
p.ink(twigs, 10).ink(way, 21).ink(twigs, 4, ROSE).ink(way, 13, ROSE).ink("M-46-4Q-40-13-32-8T-12 0T10-7T30 1", 3, light(ROSE, .6))

p = prop("ivy", 250)  # bursts out of a pot, every way at once
ways = [(math.radians(45 * i + 10), 96 if i % 2 else 112) for i in range(8)]
for width, colour in ((13, OUTLINE), (6, dark(ROSE, .15))):
    for a, r in ways:
        p.ink(f"M0 0Q{n(r * .5 * math.cos(a + .5))} {n(r * .5 * math.sin(a + .5))} {n(r * math.cos(a))} {n(r * math.sin(a))}", width, colour)
for a, r in ways:
    for reach, turn, size in ((.55, 1, 26), (.75, -1, 26), (1, 0, 34)):
        x, y, t = r * reach * math.cos(a + .25 * (1 - reach)), r * reach * math.sin(a + .25 * (1 - reach)), a + turn * 1.1
        c, s = math.cos(t) * size / 2, math.sin(t) * size / 2
        add(p, poly((x - c, y - s), (x - .3 * c - s, y - .3 * s + c), (x + .2 * c - .5 * s, y + .2 * s + .5 * c), (x + 1.2 * c, y + 1.2 * s), (x + .2 * c + .5 * s, y + .2 * s - .5 * c), (x - .3 * c + s, y - .3 * s - c)),
            (light(ROSE, .45), ROSE), 2, 5)

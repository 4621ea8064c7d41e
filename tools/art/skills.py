"""What the heroes can do, 64 across: on their buttons, and some of it in flight."""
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
for x, colour in ((15, BLOOD), (0, mix(BLOOD, EMBER, .5)), (-14, light(BLOOD, .12))):
    shield(p, x, colour)
p.ink("M-14-12V15M-22-2H-6", 5, LAMP)
p = skill("shield")  # one of those that turn round the hero
shield(p, 0, (BONE, STEEL))
p.ink("M0-13V15M-9-3H9", 5, LAMP)

p = skill("war-cry")  # a speech bubble that is all edge
add(p, star(0, -3, 30, 11, .74, 8), (light(BLOOD, .15), BLOOD))
add(p, poly((-14, 15), (-3, 19), (-20, 31)), BLOOD, 0)
p.flat(poly((-16, 14), (-2, 14), (-4, 21), (-15, 21)), BLOOD).ink("M0-19V-3M0 10V11", 8, BONE)

p = skill("anvil")  # with a plume
p.ink("M-2-16Q-6-31 12-28Q24-25 21-15", 11).ink("M-2-16Q-6-31 12-28Q24-25 21-15", 5.5, EMBER)
add(p, poly((-29, -14), (27, -14), (25, -2), (11, 4), (10, 13), (20, 17), (20, 27), (-16, 27), (-16, 17), (-7, 13), (-8, 4), (-21, 0)), (STEEL, mix(STEEL, NIGHT, .45)))

p = skill("own-drum")
p.ink("M-27-27L-8-14M27-27L8-14", 9).ink("M-27-27L-8-14M27-27L8-14", 3.5, WOOD)
add(p, "M-25-8L-21 18Q0 30 21 18L25-8z", (light(BLOOD, .12), BLOOD))
p.ink("M-22 0L-12 20L-2 4L9 21L21 0", 4, LAMP)
add(p, oval(0, -8, 25, 10), BONE, 2)

p = skill("grudge")  # eyebrows, mostly
add(p, snip(0, 6, 26, 24, seed=7), SKIN)
p.flat(oval(-10, 8, 4, 5), OUTLINE).flat(oval(10, 8, 4, 5), OUTLINE).ink("M-8 21Q0 17 8 21", 4)
add(p, poly((-31, -21), (-3, -6), (-5, 4), (-29, -8)), dark(WOOD, .2), 2)
add(p, poly((31, -21), (3, -6), (5, 4), (29, -8)), dark(WOOD, .2), 2)

p = skill("puff-up")  # a balloon in armour
p.ink("M-3-16Q0-27 16-24", 11).ink("M-3-16Q0-27 16-24", 5.5, EMBER)
add(p, poly((-7, 30), (7, 30), (2, 22), (-2, 22)), STEEL, 0, 4)
add(p, oval(0, 3, 26, 23), (light(STEEL, .35), mix(STEEL, NIGHT, .2)))
p.flat("M-20-4Q0-12 20-4L18 5Q0-2-18 5z", OUTLINE).flat(oval(-8, -2, 3, 2.5), LAMP).flat(oval(8, -2, 3, 2.5), LAMP)
p.ink("M-19 11Q0 19 19 11M0 15V24", 3.5, mix(STEEL, NIGHT, .45)).ink("M-17-10Q-13-15-7-16", 4, "#ffffff", .8)

p = skill("coin-fever")  # it sees nothing else
add(p, snip(0, 3, 28, 25, seed=5), SKIN)
for x, r in ((-11, 11), (12, 12)):
    add(p, oval(x, -4, r), (light(LAMP, .3), GOLD), 1, 4)
    p.ink(f"M{x + 3}-8Q{x - 5}-10 {x - 4}-5Q{x + 5}-3 {x + 3} 1Q{x - 3} 3 {x - 4}-1M{x}-11V3", 2.5, dark(EMBER, .35))
p.flat("M-12 12Q1 17 14 11Q9 26 0 26Q-9 25-12 12z", OUTLINE).flat("M-4 21Q1 17 7 21Q1 27-4 21z", light(BLOOD, .2))

# Rogue
p = skill("knife")  # points down
add(p, poly((-8, 4), (-8, -12), (0, -30), (0, -30), (8, -14), (8, 4)), (BONE, STEEL), 2)
p.parts = [f'<g transform="rotate(180)">{"".join(p.parts)}</g>']
p.ink("M0-6V-24", 15).ink("M0-6V-24", 7, EMBER)

p = skill("knife-rain")
for x, y, s in ((-17, -6, .66), (17, -8, .66), (0, 7, .82)):
    p.place(Picture.all["icons/skills/knife"], x, y, 0, s)

p = skill("smoke-ball")  # scallops round a fuse
ball = ((-15, 9, 14), (14, 10, 14), (-11, -9, 13), (12, -9, 14), (0, 2, 17))
for x, y, r in ball:
    p.ink(oval(x, y, r), 10)
for x, y, r in ball:
    p.flat(oval(x, y, r), mix(STEEL, BONE, .25))
p.ink("M-20 12Q-13 18-7 12M5 13Q12 19 19 12M-14-9Q-8-15-2-9", 3.5, mix(STEEL, NIGHT, .3)).ink("M7-19Q8-28 16-28", 4).flat(star(20, -27, 6), EMBER)

p = skill("side-step")  # the last of three outlines is there
for x, see in ((-16, .35), (-3, .6)):
    p.flat(smooth((x - 9, -22), (x + 5, -24), (x + 14, 0), (x + 7, 24), (x - 7, 24), (x - 12, 0)), light(WATER, .3), see)
add(p, smooth((6, -23), (20, -25), (28, 0), (22, 25), (8, 25), (2, 0)), (light(DUSK, .25), DUSK), 3)
p.flat(oval(13, -7, 3, 4), LAMP).flat(oval(21, -7, 3, 4), LAMP).ink("M-30 0H-21M-27 12H-20", 4, BONE)

p = skill("snip")  # scissors that point right
for s in (-1, 1):
    p.ink(oval(-20, s * 13, 7.5), 11).ink(oval(-20, s * 13, 7.5), 4.5, EMBER)
    add(p, poly((-15, s * 9), (-5, s * 1), (29, s * -13), (30, s * -7), (-8, s * 12)), (BONE, STEEL), 1, 4)
p.pin(-3, 0, 4)

p = skill("round-trip")  # the knife has a ticket
p.place(Picture.all["icons/skills/knife"], 7, -7, 225, .95)
p.ink("M-12 11Q-17 9-17 14", 3, BONE)
add(p, poly((-29, 11), (-8, 8), (-7, 14), (-4, 17), (-6, 20), (-5, 26), (-26, 29), (-27, 23), (-30, 21), (-28, 17)), light(LAMP, .45), 1, 4)
p.ink("M-22 16L-12 14.6M-21 22L-11 20.6", 3, BLOOD)

p = skill("bad-cheese")  # a blade of it
p.ink("M-13-13Q-18-19-13-25M0-17Q-5-23 0-30M-24-4Q-29-9-25-15", 4, GREEN)
add(p, poly((-29, 12), (17, -19), (28, -5), (28, 17), (-28, 19)), (light(LAMP, .35), LAMP))
p.ink("M-27 12L28-4", 3, GOLD)
for x, y, r in ((-4, 12, 4.5), (12, 9, 5.5), (20, -7, 3.5), (-15, 15, 2.5)):
    p.flat(oval(x, y, r), dark(GOLD, .2))

p = skill("pickpocket")  # white gloves, and what was in the pocket
tips = ((-15, -8), (-4, -15), (8, -14), (17, -6))
for x, y in tips:
    p.ink(f"M1 12L{x} {y}", 15)
for x, y in tips:
    p.ink(f"M1 12L{x} {y}", 7.5, BONE)
add(p, oval(1, 12, 14, 11), BONE, 0, 0)
p.ink("M-5 9V16M1 8V16M7 9V16", 3, mix(BONE, DUSK, .5))
add(p, box(1, 25, 27, 9, 3), (light(BLOOD, .12), BLOOD), 1, 5)
add(p, oval(2, -20, 9.5), (light(LAMP, .3), GOLD), 1, 4.5)

# Wizard
p = skill("sparks")  # paper lightning
add(p, poly((9, -30), (-17, 4), (-3, 5), (-11, 30), (18, -5), (4, -6), (20, -30)), (light(LAMP, .4), LAMP))
p.flat(star(-20, -17, 7, 4, .35), LAMP).flat(star(22, 17, 8, 4, .35), LAMP)

p = skill("frost-ring")  # a doily
for i in range(8):
    a = math.pi * i / 4
    p.ink(oval(22 * math.cos(a), 22 * math.sin(a), 7), 7)
for i in range(8):
    a = math.pi * i / 4
    p.flat(oval(22 * math.cos(a), 22 * math.sin(a), 7), BONE)
add(p, oval(0, 0, 21), (BONE, light(WATER, .65)), 3, 0)
for i in range(6):
    a = math.pi * i / 3
    p.ink(f"M0 0L{n(15 * math.cos(a))} {n(15 * math.sin(a))}", 4, WATER).flat(oval(22 * math.cos(a), 22 * math.sin(a), 2.2), WATER)

p = skill("soap")
for x, y, r in ((-7, 4, 21), (19, -15, 10), (18, 18, 6.5)):
    p.paper(oval(x, y, r), (light(WATER, .75), light(WATER, .35), mix(BLOOD, BONE, .6)), line=5, depth=2)
p.ink("M-20-1Q-18-9-10-11", 4.5, "#ffffff")

p = skill("two-doors")  # ajar, both of them
for x, y, s in ((-14, 3, 1), (15, -5, -1)):
    add(p, box(x, y, 24, 42), (light(LAMP, .4), LAMP), 2, 4.5)
    add(p, poly((x - 12 * s, y - 21), (x + 4 * s, y - 14), (x + 4 * s, y + 27), (x - 12 * s, y + 21)), (light(WATER, .2), WATER), 2, 4.5)
    p.flat(oval(x, y + 7, 2.6), LAMP)

p = skill("lamp-moths")  # round a hat with stars
add(p, poly((0, -25), (14, 14), (-14, 14)), (light(DUSK, .25), DUSK), 3)
add(p, oval(0, 16, 23, 6), DUSK, 2)
p.flat(star(-1, 2, 6), LAMP)
for x, y, t in ((-21, -14, -24), (22, -6, 22), (-20, 22, -10)):
    p.place(Picture.all["items/pet-moth"], x, y, t, .21)

p = skill("clothesline")  # live, and pegged out
p.ink("M-29-16Q0-2 29-20", 9).ink("M-29-16Q0-2 29-20", 4, LAMP)
add(p, poly((-22, -10), (-3, -7), (-5, 16), (-13, 11), (-22, 18)), (BONE, light(WATER, .5)), 2, 4)
add(p, poly((6, -9), (20, -13), (20, 4), (28, 8), (25, 18), (7, 12)), (light(BLOOD, .3), BLOOD), 2, 4)
p.flat(star(-26, -25, 7, 4, .35), LAMP).flat(star(2, -22, 8, 4, .35), LAMP).flat(star(0, 26, 6, 4, .35), LAMP)

p = skill("miscast")  # a costume with nobody in it
p.place(Picture.all["icons/buffs/turnip"], 2, 3, 14, .86)
p.ink("M-28-14Q-24-8-29-1M-20-25Q-17-20-20-15", 4, LAMP).flat(star(-23, 20, 7), LAMP)

# Dryad
p = skill("briars")
p.ink("M-27 20C-12 24-16-6 0-4S10 20 27-20", 12).ink("M-27 20C-12 24-16-6 0-4S10 20 27-20", 5.5, MOSS)
for x, y, t in ((-17, 8, 200), (-5, -7, -60), (7, 9, 90), (17, 0, -10)):
    a = math.radians(t)
    c, s = math.cos(a), math.sin(a)
    add(p, poly((x + 13 * c, y + 13 * s), (x - 5 * s, y + 5 * c), (x + 5 * s, y - 5 * c)), GREEN, 0, 4)

p = skill("bloom")
p.ink("M0 8V28M0 25Q-12 25-15 16", 9).ink("M0 8V28M0 25Q-12 25-15 16", 4, MOSS)
for i in range(5):
    a = math.radians(72 * i - 90)
    add(p, oval(13 * math.cos(a), -7 + 13 * math.sin(a), 10), (light(BLOOD, .45), light(BLOOD, .2)), 2, 4.5)
add(p, oval(0, -7, 8), GOLD, 2, 4)

p = skill("root-route")  # in here, out there
p.ink("M-19 4Q-16 25 2 20T22 6", 12).ink("M-19 4Q-16 25 2 20T22 6", 5.5, light(WOOD, .3))
for x, y, s in ((-18, -3, 1), (19, -2, -1)):
    add(p, f"M{x} {y}Q{x - 13} {y - 3} {x - 12} {y - 17}Q{x} {y - 14} {x} {y}z", (light(GREEN, .2), GREEN), 2, 4)
    add(p, f"M{x} {y}Q{x + 12} {y - 3} {x + 11} {y - 15}Q{x} {y - 12} {x} {y}z", (light(GREEN, .2), GREEN), 2, 4)

p = skill("ivy-gossip")  # an ivy leaf with something to say
p.ink("M-3 12Q-2 24-14 29", 10).ink("M-3 12Q-2 24-14 29", 4.5, MOSS)
add(p, "M-3 15L-18 12L-15 1L-29-5L-16-13L-16-25L-4-18L6-28L9-13L22-9L12 2L15 13z", (light(GREEN, .2), GREEN), 4)
p.ink("M-3 12L-3-14M-3 2L-15-4M-3-2L9-8", 3.5, dark(MOSS, .25)).ink("M24 3Q30 9 25 17M19 9Q22 13 19 17", 4, GOLD)

p = skill("all-bees")
for x, y, t, s in ((-13, 10, -14, 1.05), (15, 14, 16, .82), (7, -13, 6, .95), (-17, -15, -24, .62)):
    bee = Picture(f"icons/skills/bee-{x}", 30)
    for wing, turn in ((-3, -30), (4, 24)):
        bee.raw(f'<g transform="translate({wing}-6) rotate({turn})">')
        add(bee, oval(0, -2, 4.5, 7), light(STEEL, .6), 0, 3)
        bee.raw("</g>")
    add(bee, oval(0, 3, 10, 7), GOLD, 1, 3.5).ink("M-3-2V8M3-2V8", 3).flat(oval(7, 1, 1.4), OUTLINE)
    p.place(bee, x, y, t, s)
    del Picture.all[bee.name]

p = skill("sap-spit")
add(p, "M-20 9C-20-8-2-10 1-28C5-10 22-6 22 10A21 19 0 0 1-20 9z", (LAMP, mix(LAMP, EMBER, .75)), 4)
p.ink("M-11 9Q-11 0-5-5", 5, BONE).flat(oval(4, 9, 3, 4), OUTLINE).flat(oval(13, 7, 3, 4), OUTLINE).ink("M5 19Q10 16 14 18", 3.5)

p = skill("harvest")  # a sickle
p.ink("M-22 25L-9 9", 13).ink("M-22 25L-9 9", 6, WOOD)
add(p, "M-14 8Q-24-22 4-28Q28-28 29-2Q17-17 4-12Q-6-7-3 6z", (BONE, STEEL), 3)
p.ink("M14 26Q13 15 17 9M14 18Q22 17 24 11M14 22Q6 21 5 14", 8).ink("M14 26Q13 15 17 9M14 18Q22 17 24 11M14 22Q6 21 5 14", 3.5, GREEN)

"""The relics, 64 across: paper charms on a ring, each told by its outline."""
import re

from icons import LINE, add
from paper import *

GOLD = mix(LAMP, EMBER, .35)
GREEN = mix(MOSS, LAMP, .25)
RED = (light(BLOOD, .15), BLOOD)
BLUE = (light(WATER, .25), WATER)
WHITE = (BONE, STEEL)
BROWN = (light(WOOD, .25), WOOD)
YELLOW = (light(LAMP, .2), GOLD)
PURPLE = (light(DUSK, .3), DUSK)


def relic(name):
    return Picture(f"relics/{name}", 64)


p = relic("padded-floor")  # a patched pillow
add(p, smooth((-28, -18), (0, -13), (28, -18), (24, 2), (28, 20), (0, 15), (-28, 20), (-24, 2)), (light(BLOOD, .35), light(BLOOD, .1)))
p.paper(sheet(6, 3, 18, 16, 3, seed=4, lean=1), LAMP, line=3.5, depth=0).ink("M-17-6L-11 2M-19 4L-12 8", 3.5)

p = relic("loud-hands")  # two big fists
for s in (-1, 1):
    add(p, box(s * 15, 2, 25, 30, 9), (light(SKIN, .2), SKIN), 3)
    p.ink(f"M{s * 15 - 5}-11V-1M{s * 15 + 4}-11V-1", 3.5).ink(f"M{s * 20} 8H{s * 8}", 4)
p.ink("M0-26V-18M-14-27L-11-21M14-27L11-21", 4.5, LAMP)

p = relic("thick-ink")  # a pot that drips
add(p, smooth((-23, -8), (0, -12), (23, -8), (25, 12), (14, 25), (-14, 25), (-25, 12)), PURPLE)
add(p, box(0, -16, 30, 11, 4), (light(DUSK, .45), light(DUSK, .15)), 2)
p.flat("M-19-9H19V2A4 4 0 0 1 11 2V-1A4 4 0 0 0 3-1V12A5 5 0 0 1-7 12V1A4 4 0 0 0-12 1V4A3.5 3.5 0 0 1-19 4z", OUTLINE)
p.flat(oval(-3, 10, 1.8, 4), light(DUSK, .4))

p = relic("auction")  # a gavel
p.ink("M-2 3L22 26", 12).ink("M-2 3L22 26", 5, WOOD)
add(p, poly((-27, -4), (-4, -27), (12, -11), (-11, 12)), BROWN)
p.ink("M-20-11L-4 5M-11-20L5-4", 4, GOLD)
add(p, box(-13, 24, 30, 8, 3), BROWN, 2)

p = relic("bottomless-cup")  # water falls through it
p.ink("M-5 22V28M4 18V27M0 8V16", 5, WATER)
p.ink("M19-9Q31-9 28 2Q25 10 15 8", 10).ink("M19-9Q31-9 28 2Q25 10 15 8", 4, BONE)
add(p, poly((-23, -23), (21, -23), (15, 14), (8, 14), (6, 7), (-8, 7), (-10, 14), (-17, 14)), WHITE)
p.flat(oval(-1, -17, 17, 4), WATER)

p = relic("side-doors")  # three keyholes
for x, fill in ((-19, BLUE), (0, RED), (19, PURPLE)):
    add(p, f"M{x - 9} 26V-14A9 9 0 0 1 {x + 9}-14V26z", fill, 2, 4.5)
    p.flat(oval(x, -2, 3.6), OUTLINE).flat(poly((x - 2, -1), (x + 2, -1), (x + 4, 11), (x - 4, 11)), OUTLINE)

p = relic("impatient-bow")  # a drawn bow, and the clock that it looks at
p.ink("M-7-24L-24 0L-7 24", 6).ink("M-7-24L-24 0L-7 24", 2, BONE)
limb = "M-7-24Q5-24 11-13Q17 0 11 13Q5 24-7 24"
p.ink(limb, 13).ink(limb, 6.5, mix(WOOD, EMBER, .5))
p.ink("M-24 0H22", 9).ink("M-24 0H22", 3.5, GOLD)
add(p, poly((16, -9), (28, 0), (16, 9)), RED, 1, 4)
p.ink("M-2-15V-12", 8)
add(p, oval(-2, 0, 11.5), YELLOW, 2, 4.5)
p.flat(oval(-2, 0, 7.6), BONE).ink("M-2-5V0L2 3", 3)

p = relic("centre-stage")  # the limelight on a cross of tape
add(p, poly((-8, -18), (8, -18), (27, 15), (-27, 15)), (light(LAMP, .1), light(LAMP, .55)), 0, 4.5)
add(p, oval(0, 16, 27, 12), (light(LAMP, .6), LAMP), 2, 4.5)
p.ink("M-10 11L10 21M10 11L-10 21", 5, BLOOD)
add(p, poly((-8, -29), (8, -29), (13, -15), (-13, -15)), PURPLE, 2)

p = relic("teetotal")  # a teapot
p.ink("M17-6Q31-12 28 3Q24 14 14 13", 10).ink("M17-6Q31-12 28 3Q24 14 14 13", 4, WATER)
add(p, poly((-15, 5), (-31, -12), (-25, -15), (-12, -5)), BLUE, 2)
add(p, smooth((-19, 4), (-13, -11), (0, -14), (13, -11), (19, 4), (13, 21), (0, 24), (-13, 21)), BLUE)
p.ink("M-14-9Q0-3 14-9", 4).flat(oval(0, -20, 6), OUTLINE).flat(oval(0, -20, 3), LAMP)

p = relic("full-house")  # five heads in one box
for x, y, fill in ((-12, -18, PURPLE), (12, -18, RED), (-20, -4, BLUE), (20, -4, (GREEN, MOSS)), (0, -7, YELLOW)):
    add(p, oval(x, y, 9), fill, 2, 4.5)
    p.flat(oval(x - 3, y - 1, 1.7), OUTLINE).flat(oval(x + 3, y - 1, 1.7), OUTLINE)
add(p, poly((-30, 5), (30, 5), (25, 26), (-25, 26)), RED, 3)
p.ink("M-20 15H20", 4, GOLD)

p = relic("second-helping")  # two spoons
for s in (-1, 1):
    p.ink(f"M{s * 3} -4L{s * 19} 27", 10).ink(f"M{s * 3} -4L{s * 19} 27", 4, STEEL)
    add(p, smooth((s * -3, -6), (s * -15, -9), (s * -18, -22), (s * -9, -28), (s * 1, -20)), WHITE, 3)

p = relic("bedsprings")  # a coil
d = "M-17-23H17Q24-17 0-13Q-26-9-18-5Q-8 0 18-2Q26 2 0 6Q-26 9-18 14Q-8 18 18 17"
p.ink(d, 11).ink(d, 5, STEEL)
add(p, box(0, -25, 46, 8, 4), RED, 2)
add(p, box(0, 24, 46, 8, 4), RED, 2)

p = relic("loose-corks")  # three bottles, nobody knows
for x, y, fill in ((-18, 3, (GREEN, MOSS)), (18, 3, RED), (0, 0, PURPLE)):
    add(p, f"M{x - 4} {y - 17}H{x + 4}V{y - 6}Q{x + 11} {y} {x + 11} {y + 9}V{y + 25}H{x - 11}V{y + 9}Q{x - 11} {y} {x - 4} {y - 6}z", fill, 3, 4.5)
    add(p, box(x, y - 22 + (4 if x else 0), 10, 8, 2), BROWN, 1, 4)
p.ink("M-4 9Q0 3 4 8Q4 12 0 14", 3.5, BONE).flat(oval(0, 19, 2), BONE)

p = relic("short-fuse")  # a round bomb
p.ink("M9-13Q12-23 20-20", 8).ink("M9-13Q12-23 20-20", 3.5, BONE)
p.flat(star(24, -22, 9, 6, .45), EMBER).flat(star(24, -22, 5, 6, .45), LAMP)
add(p, box(8, -12, 14, 9, 2), PURPLE, 1)
add(p, snip(-3, 7, 22, seed=5), (light(NIGHT, .25), NIGHT)).ink("M-17 3Q-15-5-8-8", 4, light(DUSK, .5))

p = relic("mouse-hole")  # an arch, two eyes
add(p, box(0, 1, 58, 52, 4), BROWN)
p.ink("M-28-9H28M-28 8H28", 3, dark(WOOD, .3))
p.flat("M-17 26V3A17 17 0 0 1 17 3V26z", OUTLINE)
p.flat(oval(-6, 6, 4.5, 5.5), LAMP).flat(oval(7, 6, 4.5, 5.5), LAMP).flat(oval(-5, 7, 1.8, 2.6), OUTLINE).flat(oval(8, 7, 1.8, 2.6), OUTLINE)

p = relic("seeing-double")  # two left shoes
for x, y, fill in ((6, -8, PURPLE), (-5, 9, RED)):
    add(p, smooth((x - 21, y - 15), (x - 10, y - 16), (x - 4, y - 3), (x + 14, y), (x + 21, y + 9), (x + 17, y + 14), (x - 21, y + 14), pull=.13), fill, 3)
    p.ink(f"M{x - 19} {y + 9}H{x + 19}", 3.5)
    p.flat(oval(x + 2, y, 3), GOLD)

p = relic("three-hooks")  # a rack with one thing on it
add(p, box(0, -17, 60, 13, 4), BROWN)
for x in (-20, 0, 20):
    p.ink(f"M{x}-14V-3Q{x} 5 {x + 7} 2", 8).ink(f"M{x}-14V-3Q{x} 5 {x + 7} 2", 3, GOLD)
add(p, poly((-28, 6), (-13, 4), (-9, 27), (-31, 27)), BLUE, 2, 4.5)

p = relic("rag-and-bone")  # a sack, tied
add(p, smooth((-9, -13), (9, -13), (24, 8), (20, 25), (0, 27), (-20, 25), (-24, 8)), (light(WOOD, .45), light(WOOD, .2)))
add(p, poly((-13, -28), (-4, -24), (4, -28), (13, -24), (8, -12), (-8, -12)), (light(WOOD, .45), light(WOOD, .25)), 2)
p.ink("M-9-13H9", 6, BLOOD).paper(sheet(5, 9, 15, 14, 2, seed=2, lean=1), LAMP, line=3.5, depth=0)

p = relic("cheap-seats")  # half a ticket
add(p, poly((-28, -15), (8, -20), (4, -11), (12, -4), (5, 3), (13, 10), (7, 18), (-25, 22)), (light(LAMP, .35), GOLD))
p.ink("M-17-6L-1-8M-16 3L-3 2M-15 12L-5 11", 4, BLOOD)
add(p, poly((20, -14), (28, -17), (29, 4), (22, 6), (26, -3)), (light(LAMP, .35), GOLD), 1, 4)

p = relic("hall-of-mirrors")  # a hand mirror
p.ink("M7 10L20 27", 12).ink("M7 10L20 27", 5, GOLD)
add(p, oval(-3, -7, 22, 21), YELLOW)
p.paper(oval(-3, -7, 14, 13), (light(WATER, .7), light(WATER, .2)), line=4, depth=0).ink("M-10-7L-3-14M-6-1L5-12", 3.5, BONE)

p = relic("glass-slippers")  # a shoe, and a star in it
add(p, smooth((-27, -17), (-18, -18), (-8, -3), (6, 7), (23, 9), (29, 17), (24, 22), (2, 20), (-14, 7), (-19, 6), (-19, 25), (-25, 25), pull=.11), (light(WATER, .75), light(WATER, .35)))
p.ink("M-18-8Q-9 7 6 13", 3, BONE)
p.paper(star(12, -12, 13, 5, .45, 10), LAMP, line=4, depth=0)

p = relic("improvised")  # a torn script
add(p, poly((-22, -28), (20, -28), (20, 3), (12, -2), (6, 6), (-3, 0), (-10, 7), (-22, 1)), (BONE, light(STEEL, .5)), 3)
add(p, poly((-18, 13), (-9, 18), (0, 11), (8, 17), (15, 10), (24, 15), (22, 28), (-20, 28)), (BONE, light(STEEL, .5)), 3)
p.ink("M-13-18H11M-13-9H4M-10 23H12", 3.5).ink("M9-8L13-4", 3.5, BLOOD)

p = relic("evergreen")  # a fir
add(p, box(0, 23, 9, 12), BROWN, 1)
add(p, poly((0, -30), (13, -13), (8, -13), (19, 3), (13, 3), (25, 20), (-25, 20), (-13, 3), (-19, 3), (-8, -13), (-13, -13)), (light(MOSS, .2), MOSS))
p.ink("M-6-7Q1-3 6-8M-10 10Q2 15 13 9", 3.5, dark(MOSS, .25))

p = relic("no-last-curtain")  # a hem that has no end
d = "M0 0C-8-18-29-17-29 0S-8 18 0 0S29-17 29 0S8 18 0 0"
p.ink(d, 18).ink(d, 10, BLOOD).ink(d, 2.5, LAMP)
p.ink("M-4-9L4 9", 5, light(BLOOD, .2))


def fine(small):
    """The same charm for where it is shown large: its lines are as thick there as everyone else's."""
    body = "\n".join(small.parts)
    lines = re.findall(r'<path d="([^"]+)" fill="none" stroke="(#\w+)" stroke-width="([\d.]+)"', body)
    cores = dict(sorted(((d, float(width)) for d, colour, width in lines if colour != OUTLINE), key=lambda core: core[1]))

    def thinner(line):
        d, width = line[1], float(line[3])
        core = cores.get(d, 0)
        return f'{line[0][:line.start(3) - line.start()]}{n(core + (width - core) * .55)}"'

    body = re.sub(rf'<path d="([^"]+)" fill="none" stroke="({OUTLINE})" stroke-width="([\d.]+)"', thinner, body)
    body = re.sub(rf'(<use href="#\w+" fill="none" stroke="{OUTLINE}" stroke-width=")([\d.]+)"', lambda line: f'{line[1]}{n(float(line[2]) * .55)}"', body)
    Picture(small.name.replace("relics/", "relics/fine/"), 192).raw(f'<g transform="scale(3)">{body}</g>')


for small in [p for name, p in Picture.all.items() if name.startswith("relics/")]:
    fine(small)

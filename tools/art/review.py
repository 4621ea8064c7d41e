"""The wheel that turns between two boards, the scale beside it, and what hides under a cloth."""
import math

from paper import *

INNER, OUTER, HALF = 52, 196, math.radians(22.5)


def wedge(r0, r1, half):
    """A field of the wheel, pointing up, about the middle of its picture: that lies 125 from the hub."""
    def at(r, a):
        return n(r * math.sin(a)), n(125 - r * math.cos(a))
    (ax, ay), (bx, by), (cx, cy), (dx, dy) = at(r0, -half), at(r1, -half), at(r1, half), at(r0, half)
    return f"M{ax} {ay}L{bx} {by}A{r1} {r1} 0 0 1 {cx} {cy}L{dx} {dy}A{r0} {r0} 0 0 0 {ax} {ay}z"


def paper_field(name, fill, drawing):
    p = Picture(f"review/{name}", 170, 170)
    p.paper(wedge(INNER, OUTER, HALF * .96), fill, line=5, depth=4)
    drawing(p)
    return p


def moth(p):
    for s in (-1, 1):
        p.paper(smooth((0, -18), (s * 30, -44), (s * 40, -14), (s * 22, 6), (s * 26, 22), (0, 8)), mix(BONE, DUSK, .5), line=4, depth=3)
        p.flat(oval(s * 24, -20, 6), mix(DUSK, OUTLINE, .3))
    p.ink("M0 -20V12", 7, mix(DUSK, OUTLINE, .5)).ink("M-2 -24Q-8 -36 -14 -38M2 -24Q8 -36 14 -38", 3, mix(DUSK, OUTLINE, .5))


def button(p):
    p.paper(oval(0, -10, 28), (light(EMBER, .2), EMBER), line=5, depth=4).ink(oval(0, -10, 19), 3, dark(EMBER))
    for x, y in ((-6, -16), (6, -16), (-6, -4), (6, -4)):
        p.flat(oval(x, y, 3.4), OUTLINE)


def spoon(p):
    p.paper(smooth((-5, -4), (-6, 34), (6, 34), (5, -4), pull=.1), STEEL, line=4, depth=3)
    p.paper(oval(0, -24, 17, 24), (BONE, STEEL), line=4, depth=4)


def crown(p):
    p.paper(poly((-34, 16), (-38, -30), (-18, -10), (0, -42), (18, -10), (38, -30), (34, 16)), (LAMP, mix(LAMP, EMBER, .5)), line=5, depth=4)
    for x, y in ((-38, -32), (0, -44), (38, -32)):
        p.pin(x, y, 5, BLOOD)


paper_field("field-0", (mix(DUSK, BONE, .2), DUSK), moth)
paper_field("field-1", (mix(WATER, BONE, .45), WATER), button)
paper_field("field-2", (mix(MOSS, BONE, .45), MOSS), spoon)
paper_field("field-3", (mix(BLOOD, BONE, .2), BLOOD), crown)

CRACKS = ("", "M-8 -40L6 -18L-6 -2L8 18", "M-8 -40L6 -18L-6 -2L8 18M6 -18L30 -24M-6 -2L-24 12",
          "M-8 -40L6 -18L-6 -2L8 18L0 40M6 -18L30 -24L44 -40M-6 -2L-24 12L-22 30M8 18L26 26")
for i, cracks in enumerate(CRACKS):
    tone = mix(mix(BONE, DUSK, .45), mix(BLOOD, NIGHT, .45), i / 3)
    paper_field(f"woe-{i}", (light(tone, .2), tone), lambda p, c=cracks: p.ink(c, 6, OUTLINE) if c else p.ink("M-14 -14q14 12 28 0", 5, dark(DUSK)))

rim = Picture("review/wheel", 460)
rim.paper(snip(0, 0, 222, cuts=34, seed=6, wobble=.006), (mix(BLOOD, EMBER, .4), dark(BLOOD, .2)), line=8, depth=9)
rim.flat(oval(0, 0, 200), dark(DUSK, .5))
for i in range(16):
    a = math.pi * i / 8
    rim.pin(math.sin(a) * 211, -math.cos(a) * 211, 6, LAMP if i % 2 else BONE)
hub = Picture("review/hub", 130)
hub.paper(snip(0, 0, 56, cuts=18, seed=2), (LAMP, mix(LAMP, EMBER, .6)), line=7, depth=7)
hub.ink("M-20 -8q7 -8 14 0M6 -8q7 -8 14 0", 6).ink("M-20 12q20 20 40 0", 6)
pointer = Picture("review/pointer", 70, 110)  # hangs from its upper end
pointer.paper(smooth((-18, -40), (18, -40), (15, -6), (0, 46), (-15, -6), pull=.12), (BONE, mix(BONE, DUSK, .3)), line=6, depth=5).pin(0, -34, 9, EMBER)

for name, fill in (("lamp-off", (mix(DUSK, BONE, .25), DUSK)), ("lamp-on", (light(LAMP, .5), LAMP))):
    p = Picture(f"review/{name}", 64, 74)
    p.paper(box(0, 26, 26, 14, 3), mix(BLOOD, DUSK, .4), line=5, depth=3).paper(oval(0, -6, 23), fill, line=5, depth=4)
heap = Picture("review/coins", 90, 60)
for x, y in ((-24, 16), (0, 18), (24, 16), (-12, 4), (12, 5), (0, -8)):
    heap.paper(oval(x, y, 16, 9), (light(LAMP, .4), mix(LAMP, EMBER, .4)), line=4, depth=2)

pedestal = Picture("review/pedestal", 240, 130)
pedestal.paper(poly((-80, -50), (80, -50), (96, -26), (70, 46), (-70, 46), (-96, -26)), (mix(BLOOD, DUSK, .2), dark(BLOOD, .3)), line=7, depth=7)
pedestal.paper(box(0, -50, 190, 22, 6), (LAMP, mix(LAMP, EMBER, .4)), line=7, depth=4)
cloth = Picture("review/cloth", 260, 280)
cloth.paper(smooth((0, -126), (60, -96), (92, -10), (110, 112), (74, 100), (42, 122), (6, 104), (-32, 122), (-70, 102), (-110, 114), (-94, -10), (-62, -96), pull=.15),
            (light(DUSK, .25), DUSK), line=7, depth=8,
            inside=lambda p: [p.ink(f"M{n(x * .4)} -80Q{x} 10 {n(x * 1.1)} 110", 6, dark(DUSK, .25)) for x in (-60, -22, 24, 62)])
for name, ghost in (("piece", False), ("piece-ghost", True)):
    p = Picture(f"review/{name}", 130)
    shape = ("M-46 -46H-14a16 16 0 1 1 28 0H46V-14a16 16 0 1 0 0 28V46H14a16 16 0 1 1 -28 0H-46V14a16 16 0 1 0 0 -28z")
    if ghost:
        p.ink(shape, 6, mix(DUSK, BONE, .5), .8)
    else:
        p.paper(shape, (light(WATER, .35), WATER), line=6, depth=6)

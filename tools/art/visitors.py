"""Who comes to a board without a part in the play: they sit on its pegs, cling to the hero and eat the wool."""
import math

from paper import *

LINEN = (BONE, mix(BONE, DUSK, .16))


# --- Applause: a pair of white gloves without anybody in them. The right one is the left one, mirrored.

def glove(name, spread):
    p = Picture(f"visitors/{name}", 112, 116)
    for i, x in enumerate((-15, -5, 6, 16)):
        lean, reach = (i - 1.5) * spread, (-41, -48, -47, -38)[i]
        tip = x + lean
        p.ink(f"M{x} -4L{n(tip)} {reach}", 19).ink(f"M{x} -4L{n(tip)} {reach}", 12, BONE)
    p.ink(f"M16 12L{n(32 + spread)} {n(-2 - spread)}", 19).ink(f"M16 12L{n(32 + spread)} {n(-2 - spread)}", 11, BONE)
    p.paper(smooth((-21, -8), (0, -13), (20, -6), (20, 14), (13, 27), (-13, 27), (-21, 12), pull=.13), LINEN, line=5, depth=5)
    p.flat(box(0, -9, 30, 10), BONE)
    p.ink("M-9-3L-8 10M0-4V11M9-3L8 10", 3, mix(BONE, DUSK, .45))
    p.paper(sheet(0, 36, 38, 17, bite=4, seed=3, lean=1), (LAMP, mix(LAMP, EMBER, .5)), line=5, depth=3)
    return p.pin(0, 36, 4, BLOOD)


hand = glove("glove", 2)
glove("glove-spread", 9)
p = Picture("icons/scarab", 64).place(hand, -13, 1, -14, .47)
p.raw('<g transform="scale(-1 1)">').place(hand, -13, 1, -14, .47).raw("</g>")

# --- The tipsy mouse. Its body grows with every drink; the tail lies behind.

fur = (light(STEEL, .2), mix(STEEL, DUSK, .2))
p = Picture("visitors/mouse", 116, 140)
p.ink("M22 40Q52 46 46 22Q42 8 50 0", 10).ink("M22 40Q52 46 46 22Q42 8 50 0", 4, SKIN)
for side in (-1, 1):
    p.paper(oval(side * 26, -34, 18), fur, line=5, depth=4, inside=lambda p: p.flat(oval(side * 26, -32, 10), SKIN))
    p.paper(oval(side * 15, 49, 12, 7), SKIN, line=5, depth=2)
p.paper(smooth((0, -36), (22, -28), (27, -6), (33, 20), (20, 46), (0, 50), (-20, 46), (-33, 20), (-27, -6), (-22, -28), pull=.14), fur, line=6, depth=6,
        inside=lambda p: p.flat(oval(0, 27, 21, 24), light(STEEL, .7)))
p.flat(oval(-18, -6, 7, 5), EMBER, .8).flat(oval(18, -6, 7, 5), EMBER, .8)
for side in (-1, 1):
    p.ink(f"M{side * 26} -2L{side * 40} -6M{side * 26} 3L{side * 40} 5", 3)
p.paper(oval(0, -4, 6, 5), BLOOD, line=4, depth=0).ink("M-9 6Q0 14 9 6", 4)
p.paper(poly((-14, -40), (-11, -58), (9, -60), (13, -41)), (mix(DUSK, NIGHT, .4), NIGHT), line=5, depth=3).ink("M-21-38L20-41", 8).ink("M-12-45L12-46", 4, BLOOD)

for mood in ("", "-dizzy"):
    p = Picture(f"visitors/mouse-eyes{mood}", 50, 26)
    for x in (-11, 11):
        if mood:
            p.ink(f"M{x - 5}-5L{x + 5} 5M{x + 5}-5L{x - 5} 5", 4.5)
        else:
            p.flat(oval(x, 0, 5, 6.5), OUTLINE).flat(oval(x - 1.5, -2.5, 1.8), BONE).ink(f"M{x - 7}-4L{x + 7}-5", 4)

# --- The Big Fuse: it hangs beside the board, and burns down to somebody who looks forward to it

p = Picture("visitors/bomb", 140, 150)
p.ink("M0-50Q2-62 0-72", 13).ink("M0-50Q2-62 0-72", 5, SKIN)
p.paper(box(0, -44, 32, 16, 3), (STEEL, mix(STEEL, DUSK, .4)), line=6, depth=3)
p.paper(snip(0, 10, 50, cuts=22, seed=7, wobble=.01), (mix(DUSK, NIGHT, .35), NIGHT), line=8, depth=9)
p.ink("M-34-8Q-28-24-12-31", 6, mix(DUSK, BONE, .4)).ink("M-38 4L-38 5", 6, mix(DUSK, BONE, .4))
for x in (-15, 17):
    p.paper(oval(x, 2, 10, 11), BONE, line=5, depth=0).flat(oval(x + 1, 0, 4.5, 5), OUTLINE)
p.ink("M-29-13L-10-8M31-13L13-8", 6)
p.paper("M-22 22Q0 30 24 21Q20 44 0 44Q-18 43-22 22z", BLOOD, line=5, depth=0).flat(poly((-13, 26), (-3, 28), (-8, 36)), BONE).flat(poly((15, 26), (5, 28), (10, 36)), BONE)

Picture("visitors/fuse", 14, 640).ink("M0-314V314", 13).ink("M0-314V314", 5.5, SKIN)

# --- What clings to the hero, and to others

p = Picture("visitors/snowball", 210)
p.paper(snip(0, 0, 97, cuts=17, seed=31, wobble=.05), (BONE, mix(BONE, WATER, .28)), line=9, depth=14,
        inside=lambda p: [p.ink(f"M{x} {y}q{r} {-r * .6:.0f} {2 * r} 0", 6, mix(BONE, WATER, .45)) for x, y, r in ((-62, -28, 12), (30, -52, 14), (44, 24, 12), (-40, 52, 14), (-84, 14, 8), (8, 74, 10))])

p = Picture("visitors/snow-heap", 96, 84)
p.paper(smooth((-38, 20), (-30, -2), (-18, -10), (-10, -28), (6, -33), (20, -20), (24, -6), (35, 4), (40, 22), (24, 33), (0, 36), (-24, 33), pull=.15), (BONE, mix(BONE, WATER, .35)), line=7, depth=8,
        inside=lambda p: p.ink("M-20 8q8-6 16 0M8-10q6-5 13 0M6 20q9-6 18 0", 4, mix(BONE, WATER, .5)))
p.flat(star(-6, -18, 5, 4, .35), "#ffffff").flat(star(22, 8, 5, 4, .35), "#ffffff")

p = Picture("visitors/hat", 130, 96)  # pulled down over somebody's eyes
p.paper("M-32 14L-36-34Q0-46 36-34L32 14Q0 24-32 14z", (mix(DUSK, NIGHT, .25), mix(DUSK, NIGHT, .65)), line=7, depth=6, inside=lambda p: p.ink("M-40 4Q0 14 40 4", 13, EMBER))
p.paper(smooth((-56, 12), (-30, 20), (0, 23), (30, 20), (56, 12), (48, 28), (20, 37), (0, 38), (-20, 37), (-48, 28), pull=.15), mix(DUSK, NIGHT, .45), line=7, depth=4)

for stage in range(4):  # four quarters of somebody's pins, each further out
    p = Picture(f"visitors/pins-{stage + 1}", 176)
    for i in range(5):
        a = math.radians(72 * i + 18 * stage + 9)
        reach = 66 + 5 * (stage % 2)
        x, y = reach * math.cos(a), reach * math.sin(a)
        pin = f"M{n(x * .6)} {n(y * .6)}L{n(x)} {n(y)}"
        p.ink(pin, 9).ink(pin, 3, STEEL).paper(oval(x, y, 8), (LAMP, WATER, EMBER, BONE)[stage], line=5, depth=0)

p = Picture("visitors/moth-holes", 110)
for x, y, r, seed in ((-27, -20, 13, 1), (24, 22, 16, 2), (-14, 30, 8, 3), (30, -22, 7, 4)):
    p.flat(snip(x, y, r + 4, r * .85 + 4, cuts=9, seed=seed, wobble=.25), light(DUSK, .55))
    p.flat(snip(x, y, r, r * .85, cuts=9, seed=seed, wobble=.25), NIGHT)
    p.ink(f"M{x - r - 2} {y}l-6-3M{n(x + r * .5)} {n(y + r * .8)}l3 7M{n(x + r * .3)} {n(y - r * .8)}l5-5", 3, light(DUSK, .55))

p = Picture("visitors/moth", 70, 50)
for s in (-1, 1):
    p.paper(smooth((0, -4), (s * 12, -19), (s * 29, -17), (s * 27, -2), (s * 14, 3), (s * 20, 12), (s * 12, 18), (s * 2, 8), pull=.14), (light(DUSK, .5), mix(DUSK, BONE, .3)), line=5, depth=3)
    p.flat(oval(s * 18, -9, 4), LAMP)
p.ink("M0-8V13", 10).ink("M0-7V12", 4, BONE).ink("M-2-10L-8-19M2-10L8-19", 3)

# --- Pudding: nobody has ever beaten it

p = Picture("visitors/pudding-plate", 150, 44)
p.paper(smooth((-66, -6), (0, -14), (66, -6), (40, 10), (0, 14), (-40, 10), pull=.16), (BONE, mix(BONE, DUSK, .3)), line=7, depth=4)
p = Picture("visitors/pudding", 130, 150)
p.paper("M-34-38Q0-52 34-38Q50-4 54 38Q0 58-54 38Q-50-4-34-38z", (mix(BLOOD, EMBER, .35), mix(BLOOD, DUSK, .15)), depth=10,
        inside=lambda p: [p.ink(f"M{x}-40Q{x * 1.3:.0f} 0 {x * 1.5:.0f} 50", 4, mix(BLOOD, EMBER, .75)) for x in (-22, 0, 22)])
p.flat("M-26-30Q-14-38-4-38L-6-28Q-16-27-24-20z", BONE, .6)
p.paper(smooth((-37, -37), (-18, -48), (0, -50), (18, -48), (37, -37), (32, -24), (22, -30), (12, -17), (0, -27), (-12, -20), (-24, -29), (-34, -25), pull=.15), (light(LAMP, .3), LAMP), line=6, depth=4)
p.paper(oval(0, -56, 9), BLOOD, line=5, depth=2).ink("M2-64Q6-72 14-71", 4)
p.paper(star(0, 12, 25), BONE, line=5, depth=0)  # as on all that throws the hero back

# --- The Costume Trunk, and what comes out of it

for lid in ("", "-open"):
    p = Picture(f"visitors/trunk{lid}", 110, 110)
    if lid:
        p.paper(poly((-42, -4), (-46, -36), (46, -36), (42, -4)), (WOOD, dark(WOOD, .3)), line=6, depth=4)
        for x, c, t in ((-20, WATER, -8), (2, LAMP, -14), (22, MOSS, -6)):
            p.paper(smooth((x - 13, 4), (x - 11, t - 18), (x, t - 25), (x + 12, t - 16), (x + 13, 4), pull=.15), c, line=5, depth=3)
    p.paper(sheet(0, 20, 88, 46, bite=5, seed=4, lean=1), (light(WOOD, .2), WOOD), line=7, depth=7, inside=lambda p: p.ink("M-24-10V50M24-10V50", 8, dark(WOOD, .35)))
    if not lid:
        p.paper("M-44 0V-14Q-40-32 0-32Q40-32 44-14V0z", (light(WOOD, .35), light(WOOD, .1)), line=7, depth=6, inside=lambda p: p.ink("M-24-40V10M24-40V10", 8, dark(WOOD, .35)))
    p.paper(box(0, 4, 18, 20, 4), (LAMP, mix(LAMP, EMBER, .5)), line=5, depth=2).flat(oval(0, 3, 3, 4), OUTLINE)

p = Picture("visitors/duck", 120, 120)
p.paper(smooth((-44, 6), (-30, 0), (-14, 4), (-8, -8), (14, -8), (26, 4), (42, -8), (46, 14), (34, 36), (0, 44), (-34, 34), pull=.15), (light(LAMP, .2), mix(LAMP, EMBER, .35)), line=7, depth=8)
p.paper(smooth((-6, 14), (16, 8), (30, 18), (14, 30), (-4, 26), pull=.15), mix(LAMP, EMBER, .2), line=5, depth=3)
p.paper(oval(-16, -22, 23, 22), (light(LAMP, .2), mix(LAMP, EMBER, .25)), line=7, depth=5)
p.paper(smooth((-34, -18), (-54, -20), (-56, -12), (-36, -8), pull=.15), EMBER, line=5, depth=2)
p.flat(oval(-21, -27, 4.5, 6), OUTLINE).flat(oval(-22.5, -29.5, 1.8), BONE)

p = Picture("visitors/bubble", 106)
p.flat(oval(0, 0, 50), ("round", light(WATER, .8), light(WATER, .5)), .28)
p.ink(oval(0, 0, 49), 4, light(WATER, .75), .9)
p.ink("M-35-18Q-27-35-10-39", 7, "#ffffff", .9).ink("M-39-6V-5", 7, "#ffffff", .9).ink("M20 38Q34 30 39 16", 4, "#ffffff", .6)

Picture("visitors/coin", 36).paper(oval(0, 0, 14), (light(LAMP, .3), mix(LAMP, EMBER, .4)), line=5, depth=2).ink("M0-6V6", 4, dark(EMBER, .1))

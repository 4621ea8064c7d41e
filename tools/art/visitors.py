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


glove("glove", 2)
glove("glove-spread", 9)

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

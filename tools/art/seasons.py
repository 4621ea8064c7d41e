"""What the theatre wears for a few weeks of the year."""
import random

from paper import BONE, DUSK, LAMP, OUTLINE, WATER, Picture, light, mix, n, oval, poly, smooth

# Lantern Week: a face for each lantern, pasted over the flame.
face = Picture("season/lantern-face", 150, 210)
face.flat(smooth((-36, -30), (36, -30), (51, 12), (34, 53), (-34, 53), (-51, 12), pull=.13), (LAMP, mix(LAMP, "#e8743b", .6)))
ink = mix(OUTLINE, "#e8743b", .12)
for side in (-1, 1):
    face.flat(poly((side * 12, -4), (side * 40, -14), (side * 31, 12)), ink)
face.flat(poly((-6, 22), (0, 10), (6, 22)), ink)
face.flat(poly((-38, 24), (-26, 30), (-20, 42), (-10, 32), (0, 46), (10, 32), (20, 42), (26, 30), (38, 24), (24, 50), (0, 56), (-24, 50)), ink)

# Paper Snow: flakes cut from folded paper, and what lies on every ledge.
flake = Picture("season/flake", 40)
for turn in range(0, 180, 60):
    flake.raw(f'<g transform="rotate({turn})"><path d="M0 -17V17M-5 -13L0 -8L5 -13M-5 13L0 8L5 13" fill="none" stroke="{BONE}" '
              f'stroke-width="3.4" stroke-linecap="round" stroke-linejoin="round"/></g>')

ledge = Picture("season/snow", 1304, 110)  # repeats sideways every 1300; the snow lies on y 20
rng = random.Random(4)
tops = [(x, 6 - rng.uniform(0, 26)) for x in range(-650, 650, 65)]
tops.append((650, tops[0][1]))
drift = smooth(*tops, closed=False, pull=.17) + "L650 34" + "".join(
    f"q-16.25 {n(rng.uniform(8, 22))} -32.5 0" for _ in range(40)) + "z"
ledge.paper(drift, (BONE, mix(BONE, WATER, .32)), line=6, depth=5)

# Spring Cleaning: dust sheets over everything that hangs.
sheet = Picture("season/dust-sheet", 170, 230)
cloth = smooth((0, -104), (34, -84), (58, -30), (66, 40), (74, 92), (52, 84), (36, 100), (14, 86), (-8, 101), (-30, 86), (-54, 99), (-74, 88),
               (-64, 30), (-56, -34), (-32, -84), pull=.15)


def folds(p):
    for x, low in ((-38, 86), (-12, 92), (20, 84), (46, 80)):
        p.ink(f"M{n(x * .35)} -60Q{n(x * .9)} 10 {x} {low}", 5, mix(BONE, DUSK, .35))


sheet.paper(cloth, (light(LAMP, .85), mix(BONE, DUSK, .2)), depth=7, inside=folds)
sheet.flat(oval(-16, -6, 7, 9), mix(BONE, DUSK, .55)).flat(oval(18, -8, 7, 9), mix(BONE, DUSK, .55))

# What is left of a sheet that somebody flew into.
heap = Picture("season/dust-sheet-fallen", 170, 230)
heap.paper(smooth((-78, 98), (-70, 66), (-40, 52), (-14, 66), (16, 46), (48, 60), (74, 80), (80, 100), (40, 106), (0, 102), (-44, 107), pull=.17),
           (light(LAMP, .7), mix(BONE, DUSK, .35)), depth=6)
heap.ink("M-44 66Q-30 84-40 98M10 60Q4 80 18 96M48 70Q44 84 54 94", 5, mix(BONE, DUSK, .45))

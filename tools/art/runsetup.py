"""What is pinned up before a run: what has just been unlocked."""
import math

from paper import *

rosette = Picture("ui/rosette", 170, 220)
for side in (-1, 1):
    rosette.paper(poly((side * 6, 10), (side * 44, 4), (side * 62, 96), (side * 40, 84), (side * 24, 104)), (BLOOD, dark(BLOOD, .2)), line=7, depth=5)
rosette.paper(star(0, -26, 76, 18, .88), (mix(BLOOD, EMBER, .45), BLOOD), line=7, depth=7, inside=lambda p: [
    p.ink(f"M0 -26L{n(80 * math.sin(a))} {n(-26 - 80 * math.cos(a))}", 4, dark(BLOOD, .25)) for a in (math.pi * (2 * i + 1) / 18 for i in range(18))])
rosette.paper(snip(0, -26, 46, cuts=18, seed=3, wobble=.012), BONE, line=6, depth=5).paper(star(0, -25, 32, 5, .48), LAMP, line=5, depth=3)

# One piece of a row: its tab covers the left edge of the next one.
JIG = "M-46 -46H46V-15a15 15 0 1 1 0 30V46H-46V15a15 15 0 1 0 0 -30z"
Picture("ui/jigsaw-hole", 140, 110).flat(JIG, OUTLINE, .22).ink(JIG, 4, mix(BONE, EMBER, .45))
piece = Picture("ui/jigsaw", 140, 110)
piece.paper(JIG, (light(WATER, .35), WATER), line=6, depth=6).flat(star(-2, 0, 19, 4, .4), LAMP)

new = Picture("ui/new", 90)
new.paper(star(0, 0, 42, 12, .8), (light(LAMP, .3), mix(LAMP, EMBER, .4)), line=6, depth=4).ink("M0 -20V5", 15).ink("M0 -20V5", 7, BLOOD).ink("M0 21V21", 15).ink("M0 21V21", 7, BLOOD)

"""What is pinned up before a run: what has just been unlocked."""
import math

from paper import *

rosette = Picture("ui/rosette", 170, 220)
for side in (-1, 1):
    rosette.paper(poly((side * 6, 10), (side * 44, 4), (side * 62, 96), (side * 40, 84), (side * 24, 104)), (BLOOD, dark(BLOOD, .2)), line=7, depth=5)
rosette.paper(star(0, -26, 76, 18, .88), (mix(BLOOD, EMBER, .45), BLOOD), line=7, depth=7, inside=lambda p: [
    p.ink(f"M0 -26L{n(80 * math.sin(a))} {n(-26 - 80 * math.cos(a))}", 4, dark(BLOOD, .25)) for a in (math.pi * (2 * i + 1) / 18 for i in range(18))])
rosette.paper(snip(0, -26, 46, cuts=18, seed=3, wobble=.012), BONE, line=6, depth=5).paper(star(0, -25, 32, 5, .48), LAMP, line=5, depth=3)

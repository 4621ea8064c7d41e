"""Scraps in the air: white, without an outline, so that the game can give them any colour."""
from paper import *

WHITE, SHADE = "#ffffff", light(DUSK, .8)

Picture("particles/spark", 64).flat(star(0, 0, 30, 4, .2), WHITE).flat(oval(0, 0, 8), WHITE)
Picture("particles/star", 48).flat(star(0, 1, 23, 5, .5), WHITE).flat(poly((0, 1), (21.900, -6), (6.700, 10.300)), SHADE)
Picture("particles/scrap", 40).flat(poly((-15, -9), (8, -16), (16, 6), (-7, 15)), WHITE).flat(poly((16, 6), (-7, 15), (4, 1)), SHADE)
Picture("particles/scrap-long", 48, 24).flat(poly((-22, -5), (18, -9), (22, 3), (-17, 8)), WHITE).flat(poly((22, 3), (-17, 8), (2, 1)), SHADE)
puff = Picture("particles/smoke", 120)
puff.flat(smooth((-40, 30), (-52, 4), (-34, -20), (-18, -42), (14, -44), (32, -24), (52, -6), (46, 24), (20, 38), (-12, 42), pull=.2), SHADE)
puff.flat(smooth((-40, 20), (-48, 0), (-32, -18), (-16, -38), (12, -40), (26, -22), (42, -6), (34, 14), (10, 24), (-14, 30), pull=.2), WHITE)
Picture("particles/ring", 160).raw('<circle r="70" fill="none" stroke="#fff" stroke-width="14"/>')

"""Scraps in the air: white, without an outline, so that the game can give them any colour."""
from paper import *

WHITE, SHADE = "#ffffff", light(DUSK, .8)

Picture("particles/spark", 64).flat(star(0, 0, 30, 4, .2), WHITE).flat(oval(0, 0, 8), WHITE)
Picture("particles/star", 48).flat(star(0, 1, 23, 5, .5), WHITE).flat(poly((0, 1), (21.900, -6), (6.700, 10.300)), SHADE)
Picture("particles/scrap", 40).flat(poly((-15, -9), (8, -16), (16, 6), (-7, 15)), WHITE).flat(poly((16, 6), (-7, 15), (4, 1)), SHADE)
Picture("particles/scrap-long", 48, 24).flat(poly((-22, -5), (18, -9), (22, 3), (-17, 8)), WHITE).flat(poly((22, 3), (-17, 8), (2, 1)), SHADE)
Picture("particles/crystal", 60, 90).flat(poly((0, -42), (26, -8), (0, 42), (-26, -8)), WHITE).flat(poly((0, 42), (26, -8), (6, -8)), SHADE).flat(poly((0, -42), (-26, -8), (-8, -8)), light(DUSK, .9))
puff = Picture("particles/smoke", 120)
for colour, inset in ((SHADE, 0), (WHITE, 7)):
    for x, y, r in ((-28, 8, 28), (2, -20, 32), (30, 6, 26), (2, 22, 30)):
        puff.flat(oval(x - inset * .6, y - inset * .9, r - inset), colour)
Picture("particles/disc", 160).flat(oval(0, 0, 78), WHITE)
Picture("particles/ring", 160).raw('<circle r="70" fill="none" stroke="#fff" stroke-width="14"/>')

Picture("particles/blow", 380).flat(star(0, 0, 186, 13, .56, 7), OUTLINE).flat(star(0, 0, 170, 13, .56, 7), LAMP).flat(star(0, 0, 118, 13, .6, 20), EMBER)
yarn = "M-56 -20C-30 6 20 -22 56 14M-52 24C-26 -2 12 26 54 -22M-18 -54C10 -28 -22 18 10 54M26 -48C2 -22 26 20 -28 48"
Picture("particles/yarn", 130).ink(yarn, 11).ink(yarn, 5, BONE)
Picture("particles/draft", 260, 12).flat("M-126 0Q40-6 126-1Q40 5-126 0z", WHITE)

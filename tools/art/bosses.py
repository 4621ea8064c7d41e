"""The bosses: the largest things on the stage, and the proudest. Built like the monsters, on a larger sheet."""
from monsters import INK, Figure, mouth
from paper import *

BRASS = mix(LAMP, EMBER, .28)
CRYSTAL = light(WATER, .55)


def crystal(p, x, y, size=10):
    return p.paper(poly((x, y - size), (x + size * .7, y), (x, y + size * 1.5), (x - size * .7, y)), (light(CRYSTAL, .4), CRYSTAL), line=INK, depth=2)


# --- The Chandelier: solid within 80 of its middle. Its arms turn about that middle and carry a lamp each.

p = Figure("bosses/chandelier", 230, 300)
p.ink("M0-74V-140", 20).ink("M0-74V-140", 9, BRASS)
for y in (-92, -112, -132):
    p.paper(oval(0, y, 9, 12), BRASS, line=INK, depth=2).flat(oval(0, y, 3.5, 6), OUTLINE)
for x, y, s in ((-40, 78, 9), (-21, 90, 10), (0, 96, 13), (21, 90, 10), (40, 78, 9)):
    crystal(p, x, y, s)
p.paper(smooth((0, -76), (40, -64), (72, -26), (78, 14), (56, 56), (22, 78), (-22, 78), (-56, 56), (-78, 14), (-72, -26), (-40, -64), pull=.165),
        (light(BRASS, .35), BRASS, mix(BRASS, BLOOD, .3)), line=8, depth=12, inside=lambda p: [
            p.ink("M-84-34Q0-4 84-34", 13, mix(BRASS, BLOOD, .22)), p.ink("M-84 42Q0 74 84 42", 13, mix(BRASS, BLOOD, .4))])
for x, y in ((-62, -25), (62, -25)):
    p.pin(x, y, 5, BONE)
p.paper("M-50-58L-58-94L-32-74L-18-104L0-78L18-104L32-74L58-94L50-58Q0-40-50-58z", (light(LAMP, .3), LAMP), line=7, depth=6)
for x, y, c in ((-58, -94, BLOOD), (-18, -104, WATER), (18, -104, WATER), (58, -94, BLOOD)):
    p.paper(oval(x, y, 7), c, line=INK, depth=0)
p.paper("M-3 20Q-28 4-50 22Q-62 30-58 16Q-60 40-38 38Q-18 40 0 26Q18 40 38 38Q60 40 58 16Q62 30 50 22Q28 4 3 20z", dark(WOOD, .25), line=6, depth=3)  # wax in his moustache
mouth(p, 0, 48, 10, "frown").rim()

arm = Figure("bosses/chandelier-arm", 400, 110)  # to the right; the lamp's middle is 170 from the hub's
d = "M50 8Q90 36 124 12Q150-10 166 12"
arm.ink(d, 21).ink(d, 10, BRASS).ink("M96 22Q104 44 84 42Q74 38 80 30", 14).ink("M96 22Q104 44 84 42Q74 38 80 30", 5, BRASS)
arm.paper(oval(166, 16, 17, 8), BRASS, line=6, depth=3)

# Its lamps: a globe of glass, alight and out
for name, glass, inner in (("lamp-lit", (light(LAMP, .7), LAMP), EMBER), ("lamp-out", (light(DUSK, .15), mix(DUSK, NIGHT, .45)), None)):
    p = Picture(f"monsters/bosses/{name}", 76, 88)
    p.paper(box(0, 25, 30, 12, 4), BRASS, line=INK, depth=2)
    p.paper(oval(0, -2, 26), glass, line=6, depth=5)
    if inner:
        p.flat(smooth((1, -20), (9, -4), (6, 8), (0, 11), (-7, 7), (-9, -5), pull=.17), inner).flat(oval(0, 3, 4, 6), light(LAMP, .8))
    else:
        p.ink("M0 10V-2Q4-6 1-10", 4, OUTLINE)
    p.flat(oval(-10, -12, 5, 7), BONE, .55 if inner else .3)
    p.paper(poly((-9, -28), (9, -28), (5, -37), (-5, -37)), BRASS, line=INK, depth=0)


# --- What stands behind them

p = Picture("sets/dancers", 190, 300)  # a pair that waltzes on a painted wall
INKED = mix(NIGHT, DUSK, .35)
p.paper(poly((-16, -60), (22, -64), (44, 90), (78, 140), (-40, 146), (-14, 60)), (mix(BLOOD, DUSK, .3), mix(BLOOD, NIGHT, .25)), line=0, depth=7)
p.flat(oval(8, -92, 20, 22), mix(SKIN, DUSK, .45)).flat("M-14-96Q0-128 30-110Q34-90 26-84Q24-104-2-102z", mix(WOOD, NIGHT, .2))
p.paper(poly((-62, -70), (-26, -74), (-20, 20), (-28, 144), (-48, 144), (-50, 40), (-62, 144), (-82, 144), (-74, 10)), mix(DUSK, NIGHT, .1), line=0, depth=6)
p.flat(oval(-46, -100, 19, 22), mix(SKIN, DUSK, .5)).flat(box(-46, -126, 34, 26, 3), INKED).flat(box(-46, -114, 54, 7, 3), INKED)
p.ink("M-30-54Q-4-50 12-40M18-50Q52-64 60-88", 12, mix(SKIN, DUSK, .45)).ink("M-60-56Q-84-70-74-92", 12, mix(DUSK, NIGHT, .1))

"""The emblem: a banner at dusk. The name is set on the ribbon by the game."""
import math

from paper import *

emblem = Picture("title/emblem", 420, 460)


def evening(p):
    for i in range(9):
        a, b = math.radians(180 + i * 22.5 - 5), math.radians(180 + i * 22.5 + 5)
        p.flat(poly((0, 62), (320 * math.cos(a), 62 + 320 * math.sin(a)), (320 * math.cos(b), 62 + 320 * math.sin(b))), LAMP, .22)
    p.paper(snip(0, 50, 74, cuts=20, seed=2), (LAMP, mix(LAMP, EMBER, .65)), line=7, depth=8)
    p.ink("M-38 30q12-13 25 0M13 30q12-13 25 0", 6)
    for x, y, r in ((-104, -62, 13), (-60, -104, 9), (4, -84, 11), (72, -106, 13), (112, -50, 9)):
        p.flat(star(x, y, r, 4, .34), light(LAMP, .5))
    p.paper(smooth((-190, 66), (-120, 50), (-40, 78), (40, 60), (110, 82), (190, 58), (190, 260), (-190, 260)), mix(DUSK, BLOOD, .35), line=7, depth=0)
    p.paper(smooth((-190, 112), (-100, 122), (0, 98), (90, 120), (190, 104), (190, 260), (-190, 260)), mix(NIGHT, DUSK, .5), line=7, depth=0)
    p.ink(poly((-146, 300), (-146, 140), (0, 190), (146, 140), (146, 300), closed=False), 8, LAMP)


emblem.ink("M0-224L-120-166M0-224L120-166", 7)
emblem.paper(poly((-160, -156), (160, -156), (164, 156), (0, 212), (-164, 156)), (NIGHT, DUSK, mix(DUSK, BLOOD, .7), EMBER), line=9, depth=10, inside=evening)
emblem.paper(box(0, -160, 376, 28, 13), WOOD, line=8, depth=5).pin(-180, -160, 17).pin(180, -160, 17).pin(0, -218, 9)

ribbon = Picture("title/ribbon", 860, 190)
for s in (-1, 1):
    ribbon.paper(poly((s * 300, -28), (s * 420, -40), (s * 378, 18), (s * 416, 78), (s * 300, 78)), dark(BLOOD, .25), line=8, depth=7)
    ribbon.flat(poly((s * 300, 78), (s * 346, 52), (s * 300, 40)), OUTLINE)
ribbon.paper("M-348-60Q0-104 348-60V56Q0 12-348 56z", (light(BLOOD, .08), BLOOD), line=9, depth=8,
             inside=lambda p: p.ink("M-360-40Q0-84 360-40M-360 36Q0-8 360 36", 4, mix(LAMP, EMBER, .25)))

# A bundle on its stick, packed for the road.
bundle = Picture("title/bundle", 180, 150)
bundle.ink("M-74-40L80-62", 15).ink("M-71-40.400L77-61.500", 6, light(WOOD, .35))
bundle.paper(smooth((-28, -38), (18, -44), (50, -4), (46, 48), (0, 62), (-50, 50), (-56, 0)), (light(WATER, .12), WATER), line=7, depth=7,
             inside=lambda p: [p.flat(oval(x, y, 7), BONE, .85) for x, y in ((-30, 2), (2, -12), (30, 8), (-34, 34), (-2, 22), (26, 40), (0, 54))])
bundle.paper(poly((-6, -46), (-40, -70), (-46, -44)), (light(WATER, .2), WATER), line=6, depth=3).paper(poly((-6, -46), (30, -72), (38, -44)), (light(WATER, .2), WATER), line=6, depth=3)
bundle.paper(oval(-5, -45, 13, 11), light(WATER, .1), line=6, depth=3)

# Where the game is shown before it is finished: half of the sun is painted, the rest is sketched.
easel = Picture("title/easel", 190, 230)
easel.ink("M-44 104L-14-96M44 104L14-96M0 60V106", 15).ink("M-44 102L-14-94M44 102L14-94M0 60V104", 6, light(WOOD, .25))


def half_a_sun(p):
    p.flat(box(-39, -12, 78, 120), light(WATER, .25))
    p.flat(oval(0, -14, 34), LAMP)
    p.flat(box(39, -12, 78, 120), BONE)
    p.raw('<path d="M0-48a34 34 0 0 1 0 68" fill="none" stroke="%s" stroke-width="5" stroke-dasharray="11 9"/>' % DUSK)
    p.ink("M-22-14q8-9 15 0M-14 4Q-6 11 0 11", 5)
    p.ink("M-80 34Q-40 20 0 34", 5)
    p.raw('<path d="M0 34Q40 48 76 32M10-12q7-8 13 0" fill="none" stroke="%s" stroke-width="5" stroke-dasharray="11 9"/>' % DUSK)


easel.paper(box(0, -12, 150, 116, 4), BONE, line=8, depth=6, inside=half_a_sun)
easel.paper(box(0, 56, 130, 15, 5), WOOD, line=6, depth=4).ink("M30 46L74 8", 13).ink("M32 45L72 10", 5, light(WOOD, .3)).paper(oval(29, 46, 9, 8), EMBER, line=5, depth=2)

# Whose it is, nobody has asked: a glove that comes down from above, open and shut. Its fingertips are 300 below the middle.
for state, reach in (("open", 1), ("shut", 0)):
    p = Picture(f"title/hand-{state}", 260, 640)
    p.paper(box(0, -150, 116, 380), (dark(DUSK, .35), DUSK), line=9, depth=10)
    fingers = ((-92, 236, -66), (-38, 286, -30), (26, 290, 22), (86, 244, 60)) if reach else ((-66, 212, -64), (-24, 232, -24), (20, 232, 20), (62, 212, 60))
    p.paper(smooth((-88, 60), (0, 40), (88, 60), (92, 150), (0, 182), (-92, 150), pull=.17), (BONE, mix(BONE, WATER, .3)), line=9, depth=0)
    for tip, low, root in fingers:
        p.ink(f"M{root} 130L{tip} {low - 26}", 56).ink(f"M{root} 130L{tip} {low - 26}", 39, BONE)
    p.flat(box(0, 96, 164, 74, 20), BONE).ink("M-36 84V122M0 80V124M36 84V122", 8, mix(BONE, DUSK, .6))
    p.paper(box(0, 40, 176, 50, 14), (LAMP, mix(LAMP, EMBER, .5)), line=8, depth=7).pin(0, 40, 11, EMBER)

plate = Picture("title/plate", 250, 124)  # on the foot of the left pillar: who plays tonight
plate.paper(box(0, 0, 230, 102, 12), (light(LAMP, .3), LAMP), line=7, depth=6)
for x in (-100, 100):
    plate.flat(oval(x, 0, 5), dark(LAMP, .5))

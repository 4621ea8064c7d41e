"""What the theatre wears for a few weeks of the year."""
import functools
import random

from paper import *
from theatre import houses, pines, ridge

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
heights, hems = [6 - rng.uniform(0, 26) for _ in range(20)], [rng.uniform(8, 22) for _ in range(40)]
drift = smooth(*[(65 * i, heights[i % 20]) for i in range(-11, 12)], closed=False, pull=.17) + "L715 34" + "".join(
    f"q-16.25 {n(hems[i % 40])} -32.5 0" for i in range(44)) + "z"
ledge.paper(drift, (BONE, mix(BONE, WATER, .32)), line=6, depth=5)

bank = Picture("season/snow-bank", 1304, 200)  # the same behind the spikes, down to the floor
crest = smooth(*[(65 * i, heights[i % 20]) for i in range(-11, 12)], closed=False, pull=.17)
bank.flat(crest + "L715 98L-715 98z", (BONE, mix(BONE, WATER, .2))).ink(crest, 6)

# Spring Cleaning: dust sheets over everything that hangs.
sheet = Picture("season/dust-sheet", 170, 230)
cloth = smooth((0, -104), (34, -84), (58, -30), (66, 40), (74, 92), (52, 84), (36, 100), (14, 86), (-8, 101), (-30, 86), (-54, 99), (-74, 88),
               (-64, 30), (-56, -34), (-32, -84), pull=.15)


def folds(p):
    for x, low in ((-38, 86), (-12, 92), (20, 84), (46, 80)):
        p.ink(f"M{n(x * .35)} -60Q{n(x * .9)} 10 {x} {low}", 5, mix(BONE, DUSK, .35))


sheet.paper(cloth, (light(LAMP, .85), mix(BONE, DUSK, .2)), depth=7, inside=folds)
sheet.ink("M-38-64Q0-44 38-64", 13).ink("M-38-64Q0-44 38-64", 6, WATER)  # tied, or the wind would have it
for side in (-1, 1):
    sheet.paper(f"M0-54Q{side * 24}-76 {side * 30}-56Q{side * 24}-38 0-54z", (light(WATER, .25), WATER), line=5, depth=2).ink(f"M0-54L{side * 16}-24", 9).ink(f"M0-54L{side * 16}-24", 4, WATER)

# What is left of a sheet that somebody flew into.
heap = Picture("season/dust-sheet-fallen", 170, 230)
heap.paper(smooth((-78, 98), (-70, 66), (-40, 52), (-14, 66), (16, 46), (48, 60), (74, 80), (80, 100), (40, 106), (0, 102), (-44, 107), pull=.17),
           (light(LAMP, .7), mix(BONE, DUSK, .35)), depth=6)
heap.ink("M-44 66Q-30 84-40 98M10 60Q4 80 18 96M48 70Q44 84 54 94", 5, mix(BONE, DUSK, .45))


# The evening over the stage, for as long as a season lasts.
ICE = "#dfeaf4"


def evening(season, sky, far, near, town, on_near, on_town):
    Picture(f"season/{season}-sky", 260, 200).flat(box(0, 0, 262, 202), sky)
    ridge(f"season/{season}-far", 260, far, ((34, 2, 1), (18, 5, .3)), light(far, .3))
    ridge(f"season/{season}-near", 260, near, ((26, 3, 2.4), (12, 7, 1)), light(near, .25), on_near)
    ridge(f"season/{season}-town", 460, town, ((14, 2, .4), (7, 5, 2)), light(town, .25), on_town)


def pumpkin(p, x, y, r, lit=True):
    p.paper(smooth((x - r, y), (x - r * .72, y - r * .66), (x, y - r * .74), (x + r * .72, y - r * .66), (x + r, y), (x + r * .62, y + r * .72), (x - r * .62, y + r * .72), pull=.17),
            (mix(EMBER, LAMP, .25), EMBER), line=r * .14, depth=r * .12, inside=lambda q: q.ink(f"M{n(x - r * .4)} {n(y - r * .7)}Q{n(x - r * .66)} {n(y)} {n(x - r * .34)} {n(y + r * .74)}M{n(x + r * .4)} {n(y - r * .7)}Q{n(x + r * .66)} {n(y)} {n(x + r * .34)} {n(y + r * .74)}", r * .08, dark(EMBER, .3)))
    p.ink(f"M{n(x)} {n(y - r * .72)}q{n(r * .04)} {n(-r * .26)} {n(r * .26)} {n(-r * .32)}", r * .2, dark(MOSS, .25))
    inside = LAMP if lit else dark(EMBER, .6)
    for side in (-1, 1):
        p.flat(poly((x + side * r * .16, y - r * .04), (x + side * r * .58, y - r * .02), (x + side * r * .38, y - r * .4)), inside)
    p.flat(poly((x - r * .6, y + r * .14), (x - r * .2, y + r * .3), (x, y + r * .18), (x + r * .2, y + r * .3), (x + r * .6, y + r * .14), (x + r * .3, y + r * .54), (x - r * .3, y + r * .54)), inside)


def pumpkins(p, ground):
    for x, r in ((-560, 26), (-500, 36), (128, 30), (306, 24), (530, 40)):
        pumpkin(p, x, ground(x) - r * .3, r)


def orchard(p, ground):
    for x, s in ((-560, .8), (-500, .6), (-240, .7), (-165, .85), (250, .8), (320, .6), (530, .8)):
        y = ground(x) + 14
        p.ink(f"M{x} {n(y)}V{n(y - 44 * s)}", 9 * s, dark(WOOD, .1))
        p.flat(snip(x, y - 74 * s, 44 * s, 38 * s, cuts=11, seed=x, wobble=.12), "#f0b6c2").flat(snip(x - 9 * s, y - 84 * s, 24 * s, 18 * s, cuts=8, seed=x + 1, wobble=.12), "#fbdde0")


evening("winter", ("#0c1538", "#12204c", "#1d3c80", "#4377b8", "#a7c6e2", "#c9dcec", "#c9dcec"), "#6f96c4", "#4a72a8", "#c3d6e8",
        functools.partial(pines, needles="#2a4a78", snow=ICE), functools.partial(houses, wall_colour="#2c4674", roof=ICE))
evening("lanterns", ("#1c0e48", "#1c0e48", "#34146c", "#3c6a80", "#c4f450", "#c4f450", "#c4f450"), "#4a6a78", "#3a2c78", "#1c1248",
        pumpkins, functools.partial(houses, wall_colour="#2e1638", roof="#140a1e", pane=EMBER))
evening("spring", ("#35528e", "#4a6ba6", "#7f9cc6", "#d9b3c6", "#f4cfa6", "#f6dcb0", "#f6dcb0"), "#7fa596", "#5f9470", "#3f7358",
        orchard, functools.partial(houses, wall_colour="#d8c6ae", roof="#a5484a", pane="#5a7896"))

# What hangs on the valance. As wide as that, with the same swags.
SWAGS = range(-260, 261, 130)

p = Picture("season/winter-valance", 654, 300)
rng = random.Random(9)
for x in SWAGS:
    p.paper(f"M{x - 58} 14Q{x} 84 {x + 58} 14Q{x + 30} 32 {x} 31Q{x - 28} 34 {x - 58} 14z", (BONE, ICE), line=5, depth=4)
    for dx in (-44, -29, -13, 4, 19, 35, 48):
        top = 78 - (dx / 65) ** 2 * 42
        p.paper(poly((x + dx - 5, top - 3), (x + dx + 5, top - 3), (x + dx, top + rng.uniform(14, 42))), ICE, line=3, depth=2)
for x in range(-325, 326, 130):
    p.paper(smooth((x - 21, 8), (x - 12, -8), (x + 2, -13), (x + 15, -7), (x + 21, 8), (x, 13), pull=.17), BONE, line=4, depth=3)

p = Picture("season/lanterns-valance", 654, 300)
for i, x in enumerate(SWAGS[1:-1]):  # where two of them meet is room for a button
    p.ink(f"M{x} 66V92", 5)
    if i == 1:
        pumpkin(p, x, 118, 33)
    else:
        p.paper(poly((x - 62, 88), (x - 34, 92), (x - 12, 102), (x - 12, 84), (x, 93), (x + 12, 84), (x + 12, 102), (x + 34, 92), (x + 62, 88), (x + 54, 118), (x + 36, 110), (x + 22, 124), (x, 134), (x - 22, 124), (x - 36, 110), (x - 54, 118)),
                dark(DUSK, .25), line=5, depth=4)
        p.flat(oval(x - 6, 106, 3.5), LAMP).flat(oval(x + 6, 106, 3.5), LAMP)

def blossom(p, x, y, r, petals, heart=LAMP, line=3):
    places = [(x + r * .62 * math.cos(2 * math.pi * k / 5 + .3), y + r * .62 * math.sin(2 * math.pi * k / 5 + .3)) for k in range(5)]
    for grown, colour in ((line, OUTLINE), (0, petals))[line == 0:]:
        p.flat("".join(oval(a, b, r * .48 + grown) for a, b in places), colour)
    return p.flat(oval(x, y, r * .36), heart)


def spray(p, x, y, r, petals):
    """Blossom on the board's scenery: loose petals without a heart, since round ones are pegs there."""
    turn = x * .7 + y * .3
    for k in range(3):
        a, b = turn + k * 2.1, turn + k * 2.1 + 1.2
        u, v = x + r * .5 * math.cos(a), y + r * .5 * math.sin(a)
        p.flat(f"M{n(u)} {n(v)}Q{n(u + r * .8 * math.cos(b))} {n(v + r * .8 * math.sin(b))} {n(u + r * .9 * math.cos(a))} {n(v + r * .9 * math.sin(a))}Q{n(u - r * .5 * math.cos(b))} {n(v - r * .5 * math.sin(b))} {n(u)} {n(v)}z", petals)
    return p


p = Picture("season/spring-valance", 654, 300)
rope = lambda x, dx: 55 - (dx / 58) ** 2 * 32
for grown, colour in ((4, OUTLINE), (0, mix(MOSS, LAMP, .15))):
    p.flat("".join(poly((x + dx - 4 - grown, rope(x, dx)), (x + dx + 7, rope(x, dx) + tip * (17 + grown)), (x + dx + 7 + grown, rope(x, dx)))
                   for x in SWAGS for dx in (-46, -27, -2, 23, 40) for tip in (-1, 1)), colour)
for x in SWAGS:
    for dx, r, petals in ((-34, 14, "#f9c3d0"), (0, 18, "#f08fae"), (34, 14, "#f9c3d0")):
        blossom(p, x + dx, rope(x, dx), r, petals)
for x in range(-325, 326, 130):
    blossom(p, x, 0, 21, "#f08fae", line=4)

# In autumn its folds only, where letters or buttons follow below.
p = Picture("season/lanterns-swag", 654, 300)
for x in SWAGS:
    for i, dx in enumerate((-42, -23, -2, 20, 41)):
        y, lean = rope(x, dx), (-9, 6, -4, 10, -7)[i]
        blade = smooth((x + dx - 17, y + lean), (x + dx - 4, y - 11), (x + dx + 16, y - lean), (x + dx + 5, y + 12), pull=.13)
        p.ink(blade, 7).flat(blade, (mix(EMBER, LAMP, .5), EMBER, BLOOD, mix(EMBER, LAMP, .3), mix(BLOOD, EMBER, .4))[i])
for x in range(-325, 326, 130):
    pumpkin(p, x, 2, 23)

# What a lantern wears in spring.
wreath = Picture("season/lantern-wreath", 150, 210)
for k in range(14):
    a = 2 * math.pi * k / 14
    x, y = 56 * math.cos(a), 12 + 60 * math.sin(a)
    wreath.flat(smooth((x - 17, y), (x, y - 12), (x + 17, y), (x, y + 12)), OUTLINE).flat(smooth((x - 13, y), (x, y - 8), (x + 13, y), (x, y + 8)), mix(MOSS, LAMP, .15 * (k % 3)))
for k, colour in enumerate(("#ee7fa2", "#f9c3d0", "#ee7fa2", LAMP, "#f9c3d0", "#ee7fa2", "#f9c3d0")):
    a = 2 * math.pi * k / 7 - 1.57
    blossom(wreath, 56 * math.cos(a), 12 + 60 * math.sin(a), 17, colour, EMBER)

# Round the necks of all who play. One size; who is small wears it scaled.
scarf_ = Picture("season/winter-collar", 160, 100)
wool = lambda q: [q.flat(poly((x, -40), (x + 12, -40), (x + 6, 50), (x - 6, 50)), BONE) for x in range(-72, 80, 26)]
scarf_.paper(poly((22, -4), (46, -8), (56, 40), (30, 44)), BLOOD, line=7, depth=3, inside=lambda q: [q.flat(box(40, y, 50, 8), BONE) for y in (10, 28)])
scarf_.paper(smooth((-68, -26), (-34, -14), (0, -10), (34, -14), (68, -26), (66, 0), (34, 14), (0, 18), (-34, 14), (-66, 0), pull=.15), (light(BLOOD, .1), BLOOD), line=7, depth=4, inside=wool)
bow = Picture("season/lanterns-collar", 160, 100)
for s in (-1, 1):
    bow.paper(poly((0, 14), (s * 16, 4), (s * 50, 6), (s * 42, 22), (s * 46, 38), (s * 30, 32), (s * 18, 40), (0, 30)), (light(DUSK, .25), DUSK), line=6, depth=3)
pumpkin(bow, 0, 22, 15)
chain = Picture("season/spring-collar", 160, 100)
chain.ink("M-58-6Q0 46 58-6", 13).ink("M-58-6Q0 46 58-6", 6, MOSS)
for x, y, colour in ((-52, -2, "#f9c3d0"), (-28, 14, "#ee7fa2"), (0, 22, LAMP), (28, 14, "#ee7fa2"), (52, -2, "#f9c3d0")):
    blossom(chain, x, y, 15, colour, EMBER if colour == LAMP else LAMP, 5)

# What the hedges carry
white = Picture("season/hedge", 520, 200)
white.flat("M-250 44Q-252 12-206 16Q-196-44-130-38Q-92-96-24-68Q30-104 84-56Q146-74 168-10Q226-14 246 40Q228 26 214 40Q196 12 176 34Q150 44 140 14Q124-24 98 0Q74 16 58-18Q30-52 12-24Q-10 6-34-24Q-62-48-84-18Q-100 14-126 0Q-156-8-164 26Q-178 52-200 40Q-226 28-250 44z", "#c8d8ee")

# What the year lays on the great pieces of the boards' sets: snow, cobwebs or blossoms along these edges, from left to right. On sheets as large as theirs.
SNOWY, DRIFT_EDGE, WEB = "#ffffff", "#3d4c74", "#eadcf8"
trunk = lambda x, y, w, rise=0: ((x - w, y), (x, y - rise), (x + w, y))
EDGES = {
    "windmill": (300, 520, ((-72, -122), (-44, -186), (0, -206), (44, -186), (72, -122)), trunk(0, -26, 27), trunk(0, 84, 27), ((-112, 250), (-60, 236), (0, 232), (60, 236), (112, 250))),
    "wheel-stand": (360, 480, trunk(0, 26, 76), ((-146, 226), (-128, 200)), ((128, 200), (146, 226))),
    "maypole": (160, 700, ((-24, -296), (0, -311), (24, -296))),
    "apple-tree": (860, 780, *(trunk(x, y - r * .62, r * .72, r * .26) for x, y, r in ((-250, -140, 124), (250, -150, 128), (-110, -236, 124), (120, -246, 128), (0, -170, 118), (-300, -20, 104), (290, -20, 110)))),
    "organ": (1060, 640, *(trunk(-420 + 140 * i, -290 + (0, 70, 130, 170, 130, 70, 0)[i], 58) for i in range(7)), *(trunk(-420 + 140 * i, 148, 24) for i in range(7)), ((-506, 200), (-250, 198)), ((250, 198), (506, 200)), trunk(0, 268, 226)),
    "boiler": (420, 640, ((-150, -160), (-90, -216), (0, -240), (90, -216), (150, -160)), trunk(0, 150, 86, 20)),
    "press": (1000, 800, ((-488, -382), (-200, -382)), trunk(0, -394, 60), ((200, -382), (488, -382))),
    "rack": (460, 600, trunk(0, -297, 190), trunk(0, -106, 212), trunk(0, 84, 212)),
    "pulley": (240, 620, trunk(0, -250, 52, 24)),
    "barrel": (230, 270, trunk(0, -126, 76, 4)),
    "temple": (760, 620, ((-372, -150), (-186, -226), (0, -300)), ((0, -300), (186, -226), (372, -150)), *(trunk(x, -108, 40) for x in (-320, -108, 108, 320)), ((-350, 249), (-140, 249)), ((140, 249), (350, 249))),
    "column": (200, 620, trunk(0, -303, 88), trunk(0, 274, 80)),
    "column-broken": (200, 420, ((-58, -152), (-30, -196), (-6, -164), (22, -202), (40, -152), (58, -112))),
    "arch": (420, 560, ((-205, -274), (0, -276), (205, -274))),
    "court": (600, 360, *(((x - 54, -58), (x, -136), (x + 54, -58)) for x in (-236, 236))),  # of the map's last door
    "swing-frame": (1040, 660, ((-500, -315), (-260, -316)), ((-250, -316), (-10, -316)), ((0, -316), (250, -316)), ((260, -316), (500, -315))),
    "carousel": (1100, 760, ((-500, -206), (-260, -278), (-30, -349)), ((30, -349), (260, -278), (500, -206)), ((-510, 226), (-180, 226)), ((180, 226), (510, 226))),
    "scarecrow": (420, 760, ((-56, -292), (-30, -330), (0, -338), (30, -330), (56, -292)), ((-118, -218), (-64, -230)), ((64, -230), (118, -218))),
    "chute": (460, 760, trunk(-200, -332, 24, 4), trunk(200, -332, 24, 4), ((-206, -350), (-50, -350)), ((-120, 330), (-20, 306), (110, 332))),
    "wave-frame": (1180, 560, trunk(-540, -202, 34, 4), trunk(540, -202, 34, 4)),
    "bridge": (560, 640, ((-270, -44), (-190, -70), (-130, -88)), ((-90, -102), (-50, -116), (-10, -128)), ((30, -140), (70, -152), (104, -164))),
    "stone-hand": (760, 780, *(trunk(x, top + 8, 34, 10) for x, top in ((-128, -240), (0, -300), (128, -262), (260, -150))), ((-292, -62), (-252, -82), (-220, -48))),
    "orrery": (700, 760, ((-284, 198), (-260, 176), (-238, 202), (-214, 188)), ((216, 198), (240, 176), (262, 202), (286, 188)), ((-150, 342), (-96, 318), (-46, 300)), ((46, 300), (96, 318), (150, 342))),
    "gate": (960, 780, ((-430, -92), (-372, -130), (-340, -214), (-262, -236), (-214, -292)), ((-214, -292), (-118, -282), (-76, -340), (66, -352), (92, -302), (170, -310)), ((170, -310), (236, -264), (300, -268), (352, -182), (426, -150))),
}


def along(edge, apart):
    """Places on that edge, about so far apart, each with the part of the way there."""
    lengths = [math.dist(a, b) for a, b in zip(edge, edge[1:])]
    count = max(2, round(sum(lengths) / apart))
    for i in range(count + 1):
        left = sum(lengths) * i / count
        for (a, b), length in zip(zip(edge, edge[1:]), lengths):
            if left <= length + .01:
                break
            left -= length
        yield a[0] + (b[0] - a[0]) * left / length, a[1] + (b[1] - a[1]) * left / length, i / count


def snowed(p, edge, rng, thick=0):
    width = math.dist(edge[0], edge[-1])
    places = list(along(edge, min(26, width / 4)))  # on a sill it is a small heap, too
    thick = thick or min(30, 17 + .13 * width, .22 * width)
    top = [(x, y - thick * (.25 + math.sin(math.pi * t)) * rng.uniform(.85, 1.1)) for x, y, t in places]
    low = [(x, y + (8, 24, 11, 32)[i % 4] * min(1, width / 130) * (.4 + .6 * math.sin(math.pi * t))) for i, (x, y, t) in enumerate(places)]
    whole = smooth(*top, *reversed(low), pull=.17)
    p.raw(f'<path d="{whole}" fill="{mix(SNOWY, "#6f90c4", .5)}" stroke="{DRIFT_EDGE}" stroke-width="5"/>').flat(smooth(*top, *((x, y - 5) for x, y in reversed(low)), pull=.17), SNOWY)


def spun(p, edge, rng):
    (ax, ay), (bx, by) = edge[0], edge[-1]
    for sag in (14, 32, 54):
        p.ink(f"M{n(ax + sag * .3)} {n(ay + sag * .5)}Q{n((ax + bx) / 2)} {n((ay + by) / 2 + sag * 1.5)} {n(bx - sag * .3)} {n(by + sag * .5)}", 3.5, WEB, .75)
    for t in (.2, .4, .6, .8):
        x, y = ax + (bx - ax) * t, ay + (by - ay) * t
        p.ink(f"M{n(x)} {n(y)}L{n(x + (t - .5) * 14)} {n(y + 12 + 150 * t * (1 - t))}", 3.5, WEB, .75)


def bloomed(p, edge, rng):
    size = 1 if p.width < 700 else 1.5
    for i, (x, y, t) in enumerate(along(edge, 22 * size)):
        p.flat(oval(x, y + 3, 17 * size, 11 * size), ("#55864e", "#6d9a55")[i % 2])
        if i % 2 == 0:
            spray(p, x + rng.uniform(-4, 4), y - 3, (12 + 2 * (i % 3)) * size, ("#d8a0ac", "#d8c0b0", "#c87c94")[i // 2 % 3])


for name, (w, h, *edges) in EDGES.items():
    for season, lay in (("winter", snowed), ("lanterns", spun), ("spring", bloomed)):
        p, rng = Picture(f"season/{name}-{season}", w + 60, h + 60), random.Random(name)
        if name == "windmill" and season == "winter":  # the miller has a fire
            for y in (-50, 60):
                p.flat(oval(0, y, 78), ("round", EMBER, EMBER, 0), .6).flat(box(0, y, 32, 44, 7), ("#fff0b0", "#ffb347")).ink(f"M0 {y - 22}V{y + 22}M-16 {y}H16", 4, "#6a3a2c")
        for edge in edges:
            lay(p, edge, rng)
        if season == "lanterns" and w > 150:  # somebody sits on the largest of them
            (ax, ay), (bx, by) = edges[0][len(edges[0]) // 2 - 1:][:2]
            if len(edges[0]) % 2:
                ax, ay = bx, by = edges[0][len(edges[0]) // 2]
            pumpkin(p, (ax + bx) / 2, (ay + by) / 2 - 14, 26)

# Round the map's houses, on their lawns and on what roofs they have
for land, roof in (("", None), ("meadow-", ((-23, -21), (0, -57), (23, -21))), ("cellar-", ((-56, -14), (-22, -40), (16, -42), (53, -14)))):
    winter, lanterns, spring = (Picture(f"season/place-{land}{season}", 200) for season in ("winter", "lanterns", "spring"))
    for low, high, colour in ((22, 0, mix(SNOWY, "#6f90c4", .5)), (16, 0, SNOWY)):
        winter.flat(smooth((-69, 56), (-48, 45), (-30, 50), (-12, 54), (14, 53), (34, 46), (56, 44), (70, 57), (42, 48 + low), (6, 44 + low), (-38, 48 + low), pull=.16), colour)
    pumpkin(lanterns, 46, 50, 17)
    pumpkin(lanterns, 24, 60, 11)
    for i, (x, y) in enumerate(((-40, 48), (-22, 62), (4, 62), (24, 58), (42, 50), (58, 58), (40, 66))):
        blossom(spring, x, y, 9, ("#f9c3d0", "#ee7fa2", BONE)[i % 3], EMBER, 2.5)
    if roof:
        snowed(winter, roof, random.Random(3), 11)
        pumpkin(lanterns, 12, roof[1][1] - 8, 15)
        for i, (x, y, t) in enumerate(along(roof, 17)):
            blossom(spring, x, y, 8, ("#ee7fa2", "#f9c3d0")[i % 2], LAMP, 2.5)

# The same on what turns: it lies on both sides alike.
p = Picture("season/sails-winter", 420)
q = Picture("season/sails-lanterns", 420)
r = Picture("season/sails-spring", 420)
for turn in range(4):
    a = math.radians(45 + 90 * turn)
    at = lambda x, y: (x * math.cos(a) - y * math.sin(a), x * math.sin(a) + y * math.cos(a))
    for low, colour in ((0, mix(SNOWY, "#6f90c4", .5)), (6, SNOWY)):  # on the end of each sail and along its edge
        drift = smooth(*(at(x, y) for x, y in ((-3, -194), (10, -204), (30, -207), (49, -199), (55, -180), (52, -120), (50, -62), (44 + low / 2, -60), (41 + low / 2, -112), (38 + low / 2, -152 - low),
                                               (27, -160 - low), (17, -174 - low), (6, -164 - low), (-3, -174 - low))), pull=.16)
        (p if low else p.ink(drift, 5, DRIFT_EDGE)).flat(drift, colour)
    for reach in (60, 92, 126):
        (x, y), (u, v) = at(0, -reach), at(reach, 0)
        q.ink(f"M{n(x)} {n(y)}Q{n((x + u) * .3)} {n((y + v) * .3)} {n(u)} {n(v)}", 3.5, WEB, .75)
    q.ink(poly((0, 0), tuple(v * .62 for v in at(100, -100)), closed=False), 3.5, WEB, .75)
    for x, y in ((4, -194), (26, -196), (47, -192), (48, -168), (4, -60), (46, -58)):
        spray(r, *at(x, y), 14 if y < -100 else 11, ("#d8a0ac", "#d8c0b0", "#c87c94")[x % 3])

p = Picture("season/big-wheel-winter", 440)
q = Picture("season/big-wheel-lanterns", 440)  # a spider has mistaken it for the work of another
r = Picture("season/big-wheel-spring", 440)
for turn in range(8):
    a = math.radians(45 * turn + 22.5)
    arc = [(reach * math.cos(a + t), reach * math.sin(a + t)) for reach, t in ((178, -.3), (188, -.16), (191, 0), (188, .16), (178, .3), (164, .2), (170, .1), (158, 0), (168, -.1), (163, -.2))]
    p.flat(smooth(*arc, pull=.16), SNOWY)
    b, c = a - math.pi / 8, a + math.pi / 8
    for reach in (44, 74, 132, 152):
        q.ink(f"M{n(reach * math.cos(b))} {n(reach * math.sin(b))}Q{n(reach * .84 * math.cos(a))} {n(reach * .84 * math.sin(a))} {n(reach * math.cos(c))} {n(reach * math.sin(c))}", 3.5, WEB, .75)
    for t, size in ((-.13, 13), (0, 17), (.13, 13)):
        spray(r, 176 * math.cos(a + t), 176 * math.sin(a + t), size, ("#d8a0ac", "#c87c94")[turn % 2] if size > 13 else "#d8c0b0")
p.flat(oval(0, 0, 22), SNOWY)
pumpkin(q, 0, 0, 34)
spray(r, 0, 0, 34, "#c87c94")


# The cellar has no weather: what comes down the stairs, hangs from its vault and lies on its floor. Drawn over its walls.
VAULT = [(-650, -330), (-440, -392), (-218, -330), (0, -392), (218, -330), (440, -392), (650, -330)]
vault = smooth(*VAULT, closed=False, pull=.16)
p = Picture("season/cellar-winter", 1300, 1060)
p.flat(box(0, 0, 1300, 1060), "#5f88c8", .5).flat(box(0, 130, 1300, 800), ("#a8c4ea00", "#b8d0f0"), .42)
rng = random.Random(3)
p.ink(vault, 26, "#c2d6ee")
for x in range(-640, 650, 31):
    top = -338 - 48 * abs(math.sin((x + 218) * math.pi / 436))
    p.flat(poly((x - 10, top), (x + 10, top), (x, top + rng.uniform(36, 104))), "#b4cdec", .9)
p.flat(smooth((-700, 330), (-520, 290), (-330, 372), (-60, 400), (180, 380), (380, 300), (560, 276), (720, 330), (720, 600), (-700, 600), pull=.14), "#8aa4ca")
p.flat(smooth((-700, 400), (-480, 372), (-200, 440), (120, 452), (420, 380), (720, 410), (720, 600), (-700, 600), pull=.14), "#a4bad8")
p = Picture("season/cellar-lanterns", 1300, 1060)
p.flat(box(0, 0, 1300, 1060), "#481850", .5).flat(box(0, 260, 1300, 540), ("#e0701800", "#e07018"), .5)
for s in (-1, 1):  # what spiders made of it
    x, y = s * 650, -400
    for a in (8, 28, 48, 68, 86):
        p.ink(f"M{x} {y}L{n(x - s * 330 * math.cos(math.radians(a)))} {n(y + 330 * math.sin(math.radians(a)))}", 4, "#c8a8d8", .55)
    for r in (90, 160, 235, 310):
        p.ink("".join(f"{'M' if a == 8 else 'Q' + n(x - s * r * .82 * math.cos(math.radians(a - 10))) + ' ' + n(y + r * .82 * math.sin(math.radians(a - 10))) + ' '}{n(x - s * r * math.cos(math.radians(a)))} {n(y + r * math.sin(math.radians(a)))}" for a in (8, 28, 48, 68, 86)), 4, "#c8a8d8", .55)
for x, r in ((-560, 64), (-440, 46), (-250, 38), (250, 44), (430, 70), (560, 50)):
    p.flat(oval(x, 440 - r * .4, r * 2.1, r * 1.5), ("round", "#ff9a40", "#ff9a40", 0), .6)
    pumpkin(p, x, 446 - r * .5, r)
p = Picture("season/cellar-spring", 1300, 1060)
p.flat(box(0, 0, 1300, 1060), "#a8c878", .2).flat(poly((-420, -530), (-120, -530), (420, 530), (-160, 530)), "#fff0b0", .22)
for i in range(36):
    x, high = -650 + i * 37, 70 + (i * 53) % 90
    p.ink(f"M{x} 530Q{x} {530 - high * .6} {x + (14 if i % 2 else -14)} {530 - high}", 13, ("#5c9450", "#477c46")[i % 2])
    if i % 3 == 0:
        p.flat(cup(x + 8, 512 - high, 24), ("#c88c9c", "#c8b8a4", "#bc9c54")[i // 3 % 3])

# What lies on a peg until somebody bumps into it.
Picture("season/winter-cap", 66, 34).paper(smooth((-28, 12), (-23, -3), (-9, -12), (8, -12), (22, -4), (28, 12), (15, 7), (4, 12), (-10, 7), pull=.17), (BONE, ICE), line=4, depth=3)
leaf = Picture("season/lanterns-cap", 60, 44)
leaf.paper(smooth((-26, 8), (-14, -8), (4, -13), (24, -9), (16, 5), (2, 11), (-12, 11), pull=.13), (mix(EMBER, LAMP, .3), EMBER), line=4, depth=3)
leaf.ink("M-26 9L14-5M-8 2L-6-7M2-1L5 6", 2.5, dark(EMBER, .4))
fallen = Picture("season/spring-cap", 70, 58)
for s in (-1, 1):
    fallen.paper(smooth((0, 8), (s * 15, -3), (s * 31, 3), (s * 17, 13), pull=.16), (mix(MOSS, LAMP, .3), MOSS), line=4, depth=2)
blossom(fallen, 12, 4, 11, "#f9c3d0", LAMP)
blossom(fallen, -4, -3, 17, "#ee7fa2", LAMP)

# Night on the title's stage. Who plays stands in the light, and so do the sun and all that is lit.
night = Picture("season/night", 500, 300)
night.raw('<defs><radialGradient id="lit"><stop offset="45%" stop-color="#000"/><stop offset="100%" stop-color="#000" stop-opacity="0"/></radialGradient><mask id="dark"><path d="M-260-160H260V160H-260z" fill="#fff"/>'
          + "".join(f'<path d="{oval(x, y, w, h)}" fill="url(#lit)"/>' for x, y, w, h in ((-19.5, 22, 38, 40), (0, -34, 34, 20), (0, 0, 66, 50), (-52, -14, 24, 26), (52, -14, 24, 26), (-69, 28, 17, 15), (69, 28, 17, 15))) + '</mask></defs>')
night.raw('<path d="M-260-160H260V160H-260z" fill="#fff" mask="url(#dark)"/>')

# What is in the air.
Picture("season/petal", 30).flat(smooth((-11, 4), (-4, -9), (10, -7), (8, 6), pull=.2), "#f7c6d0")
Picture("season/leaf", 44).flat(smooth((-20, 8), (-8, -8), (6, -11), (20, -9), (12, 5), (-2, 10), pull=.13), EMBER)
bubble = Picture("season/bubble", 60)
bubble.flat(oval(0, 0, 26), ICE, .25).ink(oval(0, 0, 26), 3, ICE, .9).flat(oval(-10, -11, 6, 4), "#ffffff", .9)
bat = Picture("season/bat", 110, 60)
bat.flat(poly((-52, -14), (-26, -10), (-9, 0), (-8, -14), (0, -7), (8, -14), (9, 0), (26, -10), (52, -14), (44, 12), (28, 4), (14, 16), (0, 24), (-14, 16), (-28, 4), (-44, 12)), "#1a0c26")
bat.flat(oval(-4, 0, 2.5), LAMP).flat(oval(4, 0, 2.5), LAMP)

# At the feet of the posts.
pumpkin(Picture("season/pumpkin", 130, 130), 0, 12, 52)
bucket = Picture("season/bucket", 150, 170)
bucket.ink("M-50-16Q0-96 50-16", 7)
bucket.paper(poly((-54, -18), (54, -18), (42, 72), (-42, 72)), (light(WATER, .2), WATER), depth=8)
for x, y, r, colour in ((-34, -26, 19, "#f9c3d0"), (34, -26, 18, "#ee7fa2"), (0, -42, 22, "#ee7fa2"), (4, -14, 15, LAMP)):
    blossom(bucket, x, y, r, colour, EMBER if colour == LAMP else LAMP, 4)

# What the host puts on. It is drawn over him, on a sheet as large as his.
scarf = Picture("season/winter-host", 380, 440)
stripes = lambda q: [q.flat(poly((x, -30), (x + 14, -30), (x + 4, 140), (x - 10, 140)), BONE) for x in range(-120, 130, 34)]
scarf.paper(poly((34, 18), (66, 14), (78, 96), (44, 102)), EMBER, line=6, depth=5, inside=lambda q: [q.flat(box(58, y, 60, 10), BONE) for y in (40, 66, 92)])
scarf.ink("M48 102v14M58 101v14M69 98v14", 5)
scarf.paper(smooth((-92, -12), (-50, 6), (0, 12), (50, 6), (92, -12), (88, 18), (46, 34), (0, 39), (-46, 34), (-88, 18), pull=.15), (light(EMBER, .12), EMBER), line=6, depth=6, inside=stripes)
scarf.paper(smooth((-42, -196), (-24, -213), (4, -212), (30, -219), (52, -204), (20, -196), (0, -190), pull=.17), (BONE, ICE), line=5, depth=3)
scarf.paper(smooth((-78, -113), (-62, -126), (-44, -122), (-42, -112), pull=.17), BONE, line=4, depth=2)

hat = Picture("season/lanterns-host", 380, 440)
pumpkin(hat, 4, -152, 70)
hat.paper(smooth((-92, -8), (0, 14), (92, -8), (128, 120), (96, 150), (74, 40), (0, 32), (-74, 40), (-96, 150), (-128, 120), pull=.12), (dark(DUSK, .3), NIGHT), line=6, depth=5)
hat.pin(0, 18, 10, EMBER)

kerchief = Picture("season/spring-host", 380, 440)
dots = lambda q: [q.flat(oval(x, y, 6), BONE) for x, y in ((-54, -128), (-26, -160), (8, -138), (34, -170), (54, -132), (0, -186), (-40, -190), (70, -152))]
kerchief.paper(smooth((-92, -108), (-70, -168), (-20, -208), (34, -208), (78, -166), (96, -110), (40, -124), (-36, -124), pull=.16), (light(BLOOD, .1), BLOOD), line=6, depth=7, inside=dots)
kerchief.paper(poly((78, -128), (118, -158), (112, -122), (128, -98), (88, -108)), BLOOD, line=5, depth=4)
kerchief.ink("M128 96L150 30", 13).ink("M128 96L150 30", 6, mix(LAMP, WOOD, .4))
for x, y, r in ((138, 10, 22), (166, 4, 22), (146, -20, 24), (170, -24, 18), (158, -44, 18)):
    kerchief.paper(snip(x, y, r, cuts=9, seed=x, wobble=.2), mix(LAMP, BONE, .3), line=4, depth=3)

# Steals letters
thief = Picture("season/thief-bat", 130, 80)
for s in (-1, 1):
    thief.paper(poly((0, -8), (s * 22, -26), (s * 58, -28), (s * 50, 12), (s * 36, 3), (s * 22, 14), (0, 12)), (light(DUSK, .15), DUSK), line=4, depth=3)
    thief.paper(poly((s * 3, -16), (s * 15, -34), (s * 16, -10)), DUSK, line=4, depth=0).ink(f"M{s * 7} 18V31", 7)
thief.paper(snip(0, 2, 20, 21, 13, 3), (light(DUSK, .3), DUSK), line=4, depth=3)
for s in (-1, 1):
    thief.flat(oval(s * 8, -3, 5.5), LAMP).flat(oval(s * 7, -2, 2.4), OUTLINE).flat(poly((s * 3, 8), (s * 8, 8), (s * 5.5, 14)), BONE)

# What hits the lens
splat = Picture("season/snowball-hit", 560, 520)
splat.flat(snip(0, -20, 205, 190, 19, 7, wobble=.22), mix(ICE, WATER, .35)).flat(snip(-4, -28, 190, 174, 19, 7, wobble=.22), ICE).flat(snip(-20, -46, 112, 96, 13, 4, wobble=.2), "#ffffff")
for x, y, r in ((-236, -120, 24), (-206, 130, 17), (224, -150, 21), (238, 60, 27), (60, -232, 19), (-90, 216, 22), (120, 214, 15)):
    splat.flat(snip(x, y, r, cuts=9, seed=x), ICE)

# A cherry tree leans in from the wings
bough = Picture("season/spring-bough", 460, 300)
rng = random.Random(4)
limbs = (((-240, -96), (-60, -128), (190, -40), 22), ((-120, -112), (-40, -40), (96, 70), 13), ((-200, -100), (-190, 10), (-120, 110), 13), ((40, -92), (120, -120), (214, -112), 10))
for (ax, ay), (bx, by), (cx, cy), thick in limbs:
    bough.ink(f"M{ax} {ay}Q{bx} {by} {cx} {cy}", thick, "#4a2c44")
for (ax, ay), (bx, by), (cx, cy), thick in limbs:
    for i in range(9):
        t = .2 + .8 * i / 8
        x, y = ((1 - t) ** 2 * a + 2 * t * (1 - t) * b + t * t * c for a, b, c in ((ax, bx, cx), (ay, by, cy)))
        x, y, r = x + rng.uniform(-22, 22), y + rng.uniform(-18, 22), rng.uniform(15, 25)
        spray(bough, x, y, r, rng.choice(("#e89ab4", "#f0b4c4", "#d8809c")))

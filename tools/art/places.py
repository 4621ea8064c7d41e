"""The places on the map: each a building as the theatre's painter would cut it, still dark, and the lamps that are lit in it."""
import math

from paper import *

SIZE = 160
GROUND = 48  # where they stand


DARK = (mix(DUSK, NIGHT, .35), NIGHT)  # a window before somebody comes


def place(name, earth):
    global lamps
    p = Picture(f"map/place-{name}", SIZE)
    lamps = Picture(f"map/place-{name}-lit" if not name[-1].isdigit() else "", SIZE)
    p.flat(oval(3, GROUND + 14, 74, 15), OUTLINE, .35)
    mound = smooth((-70, GROUND + 10), (-52, GROUND - 4), (0, GROUND - 10), (52, GROUND - 4), (70, GROUND + 10), (40, GROUND + 21), (-40, GROUND + 21))
    return p.paper(mound, (light(earth, .3), earth), line=6, depth=5)


def opening(p, shape, line=5):
    """What light falls through once it is lit."""
    p.paper(shape, DARK, line=line, depth=0)
    lamps.paper(shape, (light(LAMP, .6), LAMP), line=line, depth=0)


def shine(x, y, rx, ry=None, strength=.75):
    lamps.flat(oval(x, y, rx, ry), ("round", LAMP, LAMP, 0), strength)


def window(p, x, y, w=11, h=15):
    shine(x, y, w * 2.3, h * 1.9)
    opening(p, f"M{n(x - w / 2)} {n(y + h / 2)}V{n(y - h / 4)}Q{n(x - w / 2)} {n(y - h / 2)} {n(x)} {n(y - h / 2)}"
            f"Q{n(x + w / 2)} {n(y - h / 2)} {n(x + w / 2)} {n(y - h / 4)}V{n(y + h / 2)}z", 4.5)


def bush(p, x, y, r, leaf=MOSS):
    p.paper(smooth((x - r * 1.3, y), (x - r, y - r * .8), (x - r * .2, y - r * 1.25), (x + r * .8, y - r * .9), (x + r * 1.3, y)), (light(leaf, .2), leaf), line=5, depth=4)


def barrel(p, x, y, r):
    p.paper(f"M{n(x - r * .8)} {n(y - r)}Q{n(x)} {n(y - r * 1.3)} {n(x + r * .8)} {n(y - r)}Q{n(x + r * 1.2)} {n(y)} {n(x + r * .8)} {n(y + r)}"
            f"Q{n(x)} {n(y + r * 1.3)} {n(x - r * .8)} {n(y + r)}Q{n(x - r * 1.2)} {n(y)} {n(x - r * .8)} {n(y - r)}z", (light(WOOD, .35), light(WOOD, .05)), line=5, depth=4)
    p.ink(f"M{n(x - r)} {n(y - r * .4)}Q{n(x)} {n(y - r * .15)} {n(x + r)} {n(y - r * .4)}M{n(x - r)} {n(y + r * .45)}Q{n(x)} {n(y + r * .7)} {n(x + r)} {n(y + r * .45)}", 4)


# No two neighbours are alike, and each act has its own roofs and lawns. What is lit stays where it is.
HOUSES = ((MOSS, BLOOD, mix(WOOD, MOSS, .35), mix(MOSS, WATER, .3), 0), (MOSS, mix(EMBER, LAMP, .3), mix(WOOD, MOSS, .35), mix(MOSS, LAMP, .35), 1),
          ("#4a6aa8", "#3f5cb0", "#4a5a86", "#3b7a9a", 0), ("#4a6aa8", "#8a4a9a", "#4a5a86", "#5a62ae", 1),
          ("#3f8a74", "#6a4494", "#4a7a62", "#3a7a5e", 0), ("#3f8a74", "#2f8a8a", "#4a7a62", "#7a5a94", 1))


def variants(kind):
    for i, colours in enumerate(HOUSES):
        yield kind + (f"-{i + 1}" if i else ""), *colours


# The meadow's mill; its sails turn
for name, lawn, roof, _, _, other in variants("meadow"):
    p = place(name, lawn)
    if other:  # with a shed
        p.paper(poly((14, GROUND), (14, 14), (50, 14), (50, GROUND)), (light(WOOD, .35), light(WOOD, .1)), line=6, depth=5, inside=lambda q: q.ink("M26 10V50M38 10V50", 3, OUTLINE, .4))
        p.paper(poly((8, 18), (14, -2), (48, 4), (58, 20)), (light(roof, .15), roof), line=6, depth=4)
    p.paper(poly((-26, GROUND), (-16, -22), (16, -22), (26, GROUND)), (light(BONE, .2), mix(BONE, EMBER, .25)), line=6, depth=7,
            inside=lambda q: [q.flat(box(0, y, 60, 9), roof, .55) for y in (-14, 20)] if other else None)
    p.paper("M-24-19L0-58L24-19z" if other else "M-21-20Q-14-50 0-52Q14-50 21-20z", (light(roof, .15), roof), line=6, depth=5)
    window(p, 0, 2)
    opening(p, f"M-8 {GROUND}V34Q0 24 8 34V{GROUND}z")
    bush(p, -44, GROUND + 4, 14, lawn)
    bush(p, 45, GROUND + 6, 11, lawn)

p = Picture("map/sails", 120)
for turn in range(0, 360, 90):
    a = math.radians(turn)
    along, across = (math.cos(a), math.sin(a)), (-math.sin(a), math.cos(a))
    at = lambda u, v: (along[0] * u + across[0] * v, along[1] * u + across[1] * v)
    p.ink(poly((0, 0), at(54, 0), closed=False), 9)
    p.paper(poly(at(14, 1), at(53, 1), at(53, 15), at(14, 13)), (BONE, light(LAMP, .4)), line=4.5, depth=2)
    p.ink(poly((0, 0), at(54, 0), closed=False), 3.5, light(WOOD, .2))
p.paper(oval(0, 0, 7), LAMP, line=4.5, depth=2)

# The cellar's door in its hill
for name, _, _, earth, hill, other in variants("cellar"):
    p = place(name, earth)
    p.paper(smooth((-60, GROUND + 2), (-50, -6), (-22, -36), (16, -38), (48, -10), (60, GROUND + 2), pull=.14), (hill, mix(hill, NIGHT, .5)), line=6, depth=7)
    if other:  # somebody's chimney smokes, and flowers grow over the door
        p.paper(box(30, -40, 17, 34, 3), (light(WOOD, .4), WOOD), line=5, depth=4).ink("M21-57H39", 7)
        for x, y in ((-46, -4), (-12, -34), (44, 0)):
            p.paper(snip(x, y, 8, cuts=7, seed=x, wobble=.2), (LAMP, EMBER), line=4, depth=2)
    p.paper(f"M-30 {GROUND}V12Q-30-20 0-20Q30-20 30 12V{GROUND}z", (light(STEEL, .15), STEEL), line=6, depth=5)
    for a in range(-150, -20, 26):
        x, y = math.cos(math.radians(a)), math.sin(math.radians(a))
        p.ink(f"M{n(x * 20)} {n(10 + y * 21)}L{n(x * 29)} {n(10 + y * 29)}", 4, OUTLINE, .6)
    shine(0, 20, 50, 48)
    opening(p, f"M-19 {GROUND}V14Q-19-8 0-8Q19-8 19 14V{GROUND}z")
    for y in (28, 37):
        p.ink(f"M-18 {y}H18", 4, WOOD)
        lamps.ink(f"M-18 {y}H18", 4, WOOD)
    barrel(p, -46 if other else 45, 36 if other else 34, 13 if other else 15)
    if not other:
        barrel(p, -46, 40, 10)
    p.ink("M-30-24V-38", 5)
    shine(-30, -44, 18)
    opening(p, oval(-30, -44, 7, 9))

# The ruins, of painted stone below a moon
stone = light(mix(DUSK, WATER, .3), .55)
for name, lawn, roof, _, _, other in variants("ruins"):
    p = place(name, mix(mix(DUSK, WATER, .35), lawn, .35))
    moon = mix(light(mix(DUSK, WATER, .4), .35), roof, .3)
    p.paper(oval(-14 if other else 10, -22, 28), (light(moon, .2), moon), line=5, depth=4)
    shine(16, 10, 44, 40, .6)
    for x, top in ((-38, -16), (-6, -2), (38, -36)) if not other else ((-38, -36), (0, 8), (38, -18)):
        p.paper(poly((x - 9, GROUND), (x - 8, top + 3), (x - 2, top - 5), (x + 3, top + 2), (x + 8, top - 3), (x + 9, GROUND)), (light(stone, .4), stone), line=6, depth=5)
        p.paper(box(x, GROUND, 27, 10, 2), stone, line=5, depth=3)
    if other:
        p.paper(poly((-56, -32), (-54, -46), (-20, -50), (-22, -36)), (light(stone, .4), stone), line=6, depth=4)
        p.paper(poly((18, -14), (22, -28), (58, -26), (56, -12)), (light(stone, .4), stone), line=6, depth=4)
        p.ink("M-46 40Q-28 22-40 6T-30-26", 5, MOSS).flat("".join(oval(x, y, 5, 4) for x, y in ((-44, 24), (-32, 14), (-42, 0), (-30, -12))), light(MOSS, .2))
    else:
        p.paper(poly((-54, -16), (-50, -30), (-14, -24), (-20, -12)), (light(stone, .4), stone), line=6, depth=4)
        p.paper(poly((20, -34), (23, -48), (56, -48), (54, -34)), (light(stone, .4), stone), line=6, depth=4)
        p.ink("M38-14V8M-38 4V22", 4, OUTLINE, .4)
    window(p, 16, 34, 12, 17)

# Guest night: somebody lives in a hat
p = place("elite", mix(EMBER, NIGHT, .45))
felt = (light(mix(NIGHT, DUSK, .7), .12), mix(NIGHT, DUSK, .5))
p.paper("M-34 34L-42-52Q0-66 42-52L34 34z", felt, line=7, depth=8)
p.paper("M-37 8Q0 20 37 8L35 28Q0 40-35 28z", (light(EMBER, .15), EMBER), line=5, depth=4)
p.paper("M-66 34Q0 62 66 34Q62 56 0 60Q-62 56-66 34z", felt, line=7, depth=5)
window(p, -17, -22, 14, 19)
window(p, 17, -22, 14, 19)
p.paper("M36-54Q62-76 68-48Q52-36 38-44z", (light(BLOOD, .2), BLOOD), line=5, depth=4)

GOLD = (light(LAMP, .35), mix(LAMP, EMBER, .3))

# The cloakroom is a wardrobe, left open
p = place("armor", mix(LAMP, EMBER, .55))
p.paper(box(0, 0, 66, 92, 4), (light(WOOD, .3), WOOD), line=7, depth=7)
p.paper(poly((-42, -44), (0, -66), (42, -44)), GOLD, line=6, depth=5)
p.flat(box(0, 4, 50, 76), NIGHT)
lamps.flat(box(0, 4, 50, 76), (light(LAMP, .5), mix(LAMP, EMBER, .35)))
for q in (p, lamps):
    q.ink("M-25-24H25", 5, WOOD).ink("M0-23V-14", 4)
    q.paper("M0-16L21-4L16 6L12 3V30H-12V3L-16 6L-21-4z", (light(BLOOD, .2), BLOOD), line=5, depth=4).ink("M0-13V28", 3.5)
shine(0, -2, 60, 56, .45)
p.paper(poly((-33, -44), (-58, -36), (-58, 52), (-33, 46)), (light(WOOD, .4), light(WOOD, .1)), line=6, depth=4)
p.paper(poly((33, -44), (58, -36), (58, 52), (33, 46)), (light(WOOD, .25), WOOD), line=6, depth=4)

# The prop cupboard: two swords as tall as houses
p = place("weapon", mix(LAMP, EMBER, .55))
shine(0, -8, 70, None, .6)
for side in (-1, 1):
    at = lambda u, v: (side * (u * .56 - v * .83), GROUND - 4 - u * .83 - v * .56)
    p.paper(poly(at(-4, -7), at(72, -8), at(72, 8), at(-4, 7)), (BONE, STEEL), line=6, depth=3)
    p.ink(poly(at(0, 0), at(70, 0), closed=False), 3, OUTLINE, .45)
    p.paper(poly(at(70, -20), at(79, -20), at(79, 20), at(70, 20)), GOLD, line=5, depth=3)
    p.paper(poly(at(79, -5), at(98, -5), at(98, 5), at(79, 5)), (light(BLOOD, .1), BLOOD), line=5, depth=2)
    p.paper(oval(*at(103, 0), 8), GOLD, line=5, depth=3)
bush(p, 0, GROUND + 8, 15, mix(LAMP, EMBER, .55))

# The rehearsal is in a book, set up as a tent
p = place("skill", mix(LAMP, EMBER, .55))
shine(0, 20, 62, 46, .6)
p.paper(poly((0, -44), (-66, 36), (-54, 48), (0, -18), (54, 48), (66, 36)), (light(WATER, .15), WATER), line=6, depth=6)
p.paper(poly((0, -20), (-50, 46), (50, 46)), (light(BONE, .4), mix(BONE, LAMP, .3)), line=5, depth=4)
p.ink("M-20 16H20M-29 28H29", 4, WATER, .7)
opening(p, f"M-11 {GROUND}Q0 18 11 {GROUND}z")
for x, y, r in ((0, -60, 15), (-34, -42, 9), (35, -46, 10)):
    p.paper(star(x, y, r), mix(LAMP, DUSK, .5), line=5, depth=2)
    shine(x, y, r * 1.7)
    lamps.paper(star(x, y, r), LAMP, line=5, depth=2)

# The wrong play: a mask that laughs and cries, whichever way one comes
p = place("chaos", mix(BLOOD, DUSK, .5))
p.paper("M-52-34Q0-72 52-34Q60 30 0 50Q-60 30-52-34z", (light(LAMP, .2), mix(LAMP, EMBER, .25)), line=7, depth=7,
        inside=lambda q: q.flat("M0-90H90V90H0z", mix(BLOOD, DUSK, .35)))
shine(0, 0, 74, 66, .5)
for shape in ("M-38-12Q-24-28-12-12Q-24-4-38-12z", "M38-20Q24-4 12-14Q24-30 38-20z", "M-28 10Q0 22 28 4Q26 34 0 38Q-24 36-28 10z"):
    opening(p, shape)
lamps.flat("M-17 32Q0 22 17 28Q0 40-17 32z", EMBER)
p.ink("M-52-34Q-70-44-64-62M52-34Q70-44 64-62", 6, EMBER)

# The road's end: the great stage
p = place("boss", dark(BLOOD, .3))
lamps.flat(oval(0, -6, 78), ("round", EMBER, BLOOD, 0), .7)
p.paper("M-62 46V-14Q-62-62 0-62Q62-62 62-14V46z", GOLD, line=7, depth=7)
p.paper("M-47 46V-10Q-47-47 0-47Q47-47 47-10V46z", (NIGHT, OUTLINE), line=6, depth=0)
for side in (-1, 1):
    p.paper(f"M{side * 47} 46V-10Q{side * 47}-47 {side * 4}-47Q{side * 6}-8 {side * 30} 4Q{side * 18} 20 {side * 24} 46z", (light(BLOOD, .15), dark(BLOOD, .15)), line=5, depth=4)
    p.ink(f"M{side * 38}-28Q{side * 36} 0 {side * 38} 6M{side * 36} 14V44", 4, OUTLINE, .45)
    lamps.flat(oval(side * 9, 14, 5, 6.5), LAMP)
p.paper(poly((-25, -56), (-28, -78), (-12, -68), (0, -79), (12, -68), (28, -78), (25, -56)), GOLD, line=6, depth=4)

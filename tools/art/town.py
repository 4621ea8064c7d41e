"""The town: a street behind the theatre, with two shops and the gate that leads to the play."""
from icons import add
from paper import *

ROOF = {"armor": (BLOOD, BONE), "weapon": (WATER, BONE)}


def planks(p):
    for x in range(-200, 201, 50):
        p.ink(f"M{x}-170V210", 4, OUTLINE, .35)


def hat_sign(p):
    add(p, smooth((-52, -176), (0, -192), (52, -176), (0, -162)), LAMP, 3, 6)
    add(p, poly((-26, -178), (-20, -222), (20, -222), (26, -178)), (LAMP, EMBER), 3, 6)


def blade_sign(p):
    add(p, poly((-50, -164), (34, -218), (48, -208), (-38, -152)), (BONE, STEEL), 3, 6)
    add(p, poly((-50, -186), (-24, -146), (-34, -140), (-60, -178)), LAMP, 3, 6)


for kind, sign in (("armor", hat_sign), ("weapon", blade_sign)):
    p = Picture(f"town/shop-{kind}", 500, 480)
    p.paper(sheet(0, 40, 430, 390, 8, seed=3), (light(WOOD, .12), WOOD), line=8, depth=8, inside=planks)
    p.paper(box(0, 60, 330, 270, 8), NIGHT, line=8, depth=5, shine=False)  # the shelf, behind its shutter
    for y in (-8, 82, 172):
        p.paper(box(0, y, 316, 14, 3), light(WOOD, .25), line=5, depth=3)
    main, stripe = ROOF[kind]
    for i in range(-4, 5):
        p.paper(poly((i * 52 - 26, -166), (i * 52 + 26, -166), (i * 54 + 27, -92), (i * 54, -78), (i * 54 - 27, -92)),
                main if i % 2 else stripe, line=6, depth=4)
    sign(p)
    p = Picture(f"town/shutter-{kind}", 340, 280)
    p.paper(box(0, 0, 326, 266, 6), (light(main, .1), dark(main, .25)), line=7, depth=5,
            inside=lambda q: [q.ink(f"M-170 {y}H170", 4, OUTLINE, .4) for y in range(-110, 120, 27)])

gate = Picture("town/gate", 420, 520)
gate.paper("M-190 250V-60A190 190 0 0 1 190-60V250H120V-50A120 120 0 0 0-120-50V250z", (STEEL, mix(STEEL, DUSK, .6)), line=8, depth=8)
for angle in range(-80, 81, 32):
    x, y = math.sin(math.radians(angle)), -math.cos(math.radians(angle))
    gate.ink(f"M{n(x * 124)} {n(-55 + y * 124)}L{n(x * 186)} {n(-60 + y * 186)}", 4, OUTLINE, .5)
gate.paper(star(0, -222, 34), LAMP, line=7, depth=4)

street = Picture("town/street", 900, 240)
street.flat(box(0, 0, 904, 240), (mix(DUSK, STEEL, .3), NIGHT)).ink("M-452-117H452", 7)
for row in range(4):
    y = -92 + row * 44
    street.ink(f"M-452 {y + 22}H452", 4, OUTLINE, .5)
    for x in range(-450, 451, 100):
        street.ink(f"M{x + 50 * (row % 2)} {y - 22}v44", 4, OUTLINE, .4)

slot = Picture("town/price", 130, 50)
slot.paper(sheet(0, 0, 122, 42, 7, lean=1), BONE, line=5, depth=3)

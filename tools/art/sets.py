"""The set of each board: large flat pieces behind the pegs, quieter than what is played with."""
import math
import random

from paper import *

EDGE = mix(OUTLINE, DUSK, .45)


def far(colour, t=.5):
    return mix(colour, mix(NIGHT, DUSK, .6), t)


def piece(p, d, fill, line=5, depth=5, inside=None):
    """Cut paper in the distance: softer edges and no shine."""
    p.paper(d, fill, line=0, depth=depth, inside=inside, shine=False)
    return p.ink(d, line, EDGE)


# The meadow
mill = Picture("sets/windmill", 300, 520)  # its sails turn 130 above the middle
piece(mill, poly((-86, 256), (-54, -120), (54, -120), (86, 256)), (far(BONE, .45), far(BONE, .6)),
      inside=lambda p: [p.ink(f"M{-100} {y}H100", 3, far(DUSK, .2), .5) for y in range(-80, 250, 34)])
piece(mill, smooth((-70, -118), (-44, -186), (0, -206), (44, -186), (70, -118), pull=.14), far(BLOOD, .35))
for x, y in ((0, -50), (0, 60)):
    piece(mill, box(x, y, 34, 46, 8), far(LAMP, .1), depth=0).ink(f"M{x} {y - 23}V{y + 23}M{x - 17} {y}H{x + 17}", 4, EDGE)
piece(mill, "M-28 256V180A28 28 0 0 1 28 180V256z", far(WOOD, .4), depth=0)

sails = Picture("sets/sails", 420)
for turn in range(4):
    a = math.radians(45 + 90 * turn)

    def at(x, y, a=a):
        return x * math.cos(a) - y * math.sin(a), x * math.sin(a) + y * math.cos(a)
    sails.ink(poly(at(0, 0), at(0, -196), closed=False), 9, far(WOOD, .25))
    piece(sails, poly(at(5, -50), at(46, -56), at(46, -190), at(5, -190)), far(BONE, .25), depth=0)
    for y in (-84, -118, -152):
        sails.ink(poly(at(5, y), at(46, y), closed=False), 3, EDGE)
sails.flat(oval(0, 0, 15), far(LAMP, .2)).ink(oval(0, 0, 15), 5, EDGE)

hedge = Picture("sets/hedge", 520, 200)
rng = random.Random(5)
piece(hedge, "M-256 96Q-262 20-206 20Q-196-40-130-34Q-92-92-24-64Q30-100 84-52Q146-70 168-6Q236-12 256 96z", (far(MOSS, .25), far(MOSS, .55)))
for x, y, c in ((-190, 58, BONE), (-120, 6, LAMP), (-66, 54, BLOOD), (-10, -16, BONE), (48, 42, LAMP), (110, 0, BLOOD), (170, 46, BONE), (216, 74, LAMP)):
    for i in range(5):
        a = 2 * math.pi * i / 5 + rng.random()
        hedge.flat(oval(x + 10 * math.cos(a), y + 10 * math.sin(a), 8), far(c, .15))
    hedge.flat(oval(x, y, 6), far(EMBER, .1))

# The cellar
vault = Picture("sets/vault", 620, 860)  # one bay of the arcade
stone = far(DUSK, .35)
piece(vault, poly((-308, -428), (308, -428), (308, 428), (236, 428), (236, -60), *[(236 * math.cos(math.radians(t)), -60 - 236 * math.sin(math.radians(t))) for t in range(10, 180, 10)],
                  (-236, -60), (-236, 428), (-308, 428)), (light(stone, .1), stone), depth=8,
      inside=lambda p: [p.ink(f"M-320 {y}H320", 3, dark(stone, .35), .7) for y in range(-400, 430, 66)])
for t in range(0, 181, 20):
    a = math.radians(t)
    vault.ink(poly((236 * math.cos(a), -60 - 236 * math.sin(a)), (290 * math.cos(a), -60 - 290 * math.sin(a)), closed=False), 4, EDGE)

barrel = Picture("sets/barrel", 230, 270)
oak = far(WOOD, .2)
piece(barrel, smooth((-78, -124), (0, -130), (78, -124), (108, 0), (78, 124), (0, 130), (-78, 124), (-108, 0), pull=.14), (light(oak, .12), oak), depth=10,
      inside=lambda p: [p.ink(f"M{x * .74}-130Q{x * 1.05} 0 {x * .74} 130", 3, dark(oak, .35)) for x in (-66, -24, 24, 66)])
for y in (-74, 74):
    barrel.ink(f"M-98 {y}Q0 {y + 14} 98 {y}", 15, EDGE).ink(f"M-96 {y}Q0 {y + 14} 96 {y}", 7, far(STEEL, .25))
barrel.ink("M-24-6q10 9 20 0M12-6q10 9 20 0M-6 18q12 10 24 0", 5, EDGE)

# The ruins
marble = far(BONE, .42)


def column(name, height, top):
    p = Picture(name, 200, height)
    h = height / 2
    piece(p, poly((-58, h - 30), (-58, top[0]), *zip((-30, -6, 22, 40), top[1:5]), (58, top[5]), (58, h - 30)), (light(marble, .15), marble), depth=10,
          inside=lambda q: [q.ink(f"M{x} {-h}V{h}", 5, dark(marble, .3), .6) for x in (-36, -12, 12, 36)])
    piece(p, box(0, h - 20, 164, 34, 8), marble)
    return p


column("sets/column", 620, (-290, -290, -290, -290, -290, -290))
pillar = Picture.all["sets/column"]
piece(pillar, poly((-58, -258), (-88, -304), (88, -304), (58, -258)), light(marble, .1))
stump = column("sets/column-broken", 420, (-150, -196, -160, -204, -150, -110))
for p, y in ((pillar, 40), (stump, 0)):  # ivy
    p.ink(f"M-60 {y + 190}Q-20 {y + 120} 20 {y + 130}T58 {y + 20}", 6, far(MOSS, .2))
    for x, v in ((-48, 166), (-22, 128), (4, 134), (28, 118), (48, 70), (54, 34)):
        p.flat(snip(x, y + v, 15, 11, cuts=6, seed=v), far(MOSS, .1))

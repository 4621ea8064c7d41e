"""The four heroes: paper puppets with a ball for a body, pinned together from parts.

Every part's middle is its joint. A ball is 160 across, and `offsets` tells where the parts go on it, back to front.
"""
from paper import *

offsets = {"feet": (0, 76), "arm-left": (-70, 16), "body": (0, 0), "head": (0, -44), "eyes": (0, -22), "arm": (70, 16)}


def ball(name, top, bottom, costume):
    body = Picture(f"heroes/{name}/body", 170)
    return body.paper(snip(0, 0, 77, cuts=22, seed=len(name), wobble=.012), (top, bottom), depth=11, inside=costume)


def face(p, y=24, skin=SKIN, rx=50, ry=33):
    """The face's window, measured from the head's joint."""
    p.paper(oval(0, y, rx, ry), skin, line=6, depth=5, shine=False)
    p.flat(oval(-33, y + 12, 8, 5), EMBER, .45).flat(oval(33, y + 12, 8, 5), EMBER, .45)


def eyes(name, brow, lid=None):
    p = Picture(f"heroes/{name}/eyes", 90, 60)
    for x in (-17, 17):
        p.flat(oval(x, 4, 7.5, 11), OUTLINE).flat(oval(x - 2.2, 0, 2.6, 3.4), BONE)
    return p.ink(brow, 5.5)


# All are glad in the same way.
glad = Picture("heroes/glad-eyes", 90, 60)
glad.ink("M-26 8Q-17-10-8 8M26 8Q17-10 8 8", 6.5)


def feet(name, colour):
    p = Picture(f"heroes/{name}/feet", 150, 60)
    for x, s in ((-30, -1), (30, 1)):
        p.paper(f"M{x - s * 18}-18H{x + s * 14}Q{x + s * 38} 0 {x + s * 34} 20H{x - s * 20}z", colour, depth=5)


def hand(p, colour, x=0, y=0, sleeve=None):
    """A sleeve from the joint to a mitten."""
    p.ink(f"M0 0L{x} {y}", 30).ink(f"M0 0L{x} {y}", 17, sleeve or colour)
    p.paper(snip(x, y, 16, cuts=9, seed=3), colour, line=6, depth=4)


# The warrior: a bucket of a helmet and a sword that is too short.
ball("warrior", BLOOD, dark(BLOOD, .15), lambda p: [
    p.flat(box(0, 34, 180, 20), WOOD).ink("M-90 24H90M-90 44H90", 5),
    p.flat(poly((-90, -20), (0, 18), (90, -20), (90, -90), (-90, -90)), STEEL).ink("M-90-20L0 18L90-20", 5),
    p.paper(box(0, 34, 30, 30, 4), LAMP, line=6, depth=4)])
head = Picture("heroes/warrior/head", 200, 220)
head.paper(smooth((4, -56), (-18, -98), (8, -104), (34, -96), (64, -78), (76, -40), (54, -52), (34, -46)), EMBER, depth=7)
head.ink("M14-62Q20-84 46-76", 5)
head.paper("M-66 40Q-74-58 0-62Q74-58 66 40Q40 62 0 64Q-40 62-66 40z", (light(STEEL, .25), STEEL), depth=8)
face(head, 22, rx=48, ry=24)
head.paper("M-8-60H8V6L0 14L-8 6z", LAMP, line=6, depth=3)
head.pin(-56, 24, 5, BONE).pin(56, 24, 5, BONE)
eyes("warrior", "M-28-14L-9-9M28-14L9-9")
feet("warrior", WOOD)
arm = Picture("heroes/warrior/arm", 130)
hand(arm, SKIN, 38, 22, BLOOD)
arm = Picture("heroes/warrior/arm-left", 170)
arm.paper(snip(-18, 8, 50, cuts=16, seed=2), WOOD, depth=6)
arm.paper(snip(-18, 8, 35, cuts=14, seed=5), BLOOD, line=6, depth=5).flat(star(-18, 8, 23), LAMP)

# The rogue: a hood, a scarf, and somebody else's purse.
cloth = light(DUSK, .1)
ball("rogue", cloth, dark(cloth, .3), lambda p: [
    p.flat(poly((-90, 10), (90, 50), (90, 72), (-90, 32)), WOOD).ink("M-90 10L90 50M-90 32L90 72", 5),
    p.ink("M-22 90L-12 50M26 90L20 62", 5)])
head = Picture("heroes/rogue/head", 200, 220)
head.paper(smooth((-60, 48), (-76, 6), (-50, -46), (-4, -66), (40, -92), (84, -84), (66, -50), (74, 4), (60, 48), (0, 66), pull=.15),
           (light(cloth, .18), cloth), depth=9)
face(head, 20, rx=50, ry=30)
head.paper("M-64 28Q0 44 64 28L58 52Q0 78-58 52z", EMBER, line=6, depth=6).ink("M-34 46Q-14 54 6 50", 4)
head.ink("M40-60Q52-70 66-70", 5)
eyes("rogue", "M-28-8L-9-14M28-14L9-10")
feet("rogue", dark(WOOD, .3))
arm = Picture("heroes/rogue/arm", 130)
hand(arm, SKIN, 38, 22, cloth)
arm = Picture("heroes/rogue/arm-left", 170)
arm.paper(smooth((-30, 14), (-46, 22), (-58, 48), (-38, 68), (-10, 66), (2, 44), (-14, 22)), MOSS, line=6, depth=6)
arm.paper(oval(-28, 46, 10), LAMP, line=4, depth=0)
hand(arm, SKIN, -24, 10, cloth)

# The wizard: mostly hat, then beard.
ball("wizard", WATER, dark(WATER, .25), lambda p: [
    *[p.flat(star(x, y, r, 4, .35), LAMP) for x, y, r in ((-50, 24, 13), (52, 30, 14), (-28, 58, 9), (30, 60, 8))]])
head = Picture("heroes/wizard/head", 240, 280)
head.paper(smooth((-48, 36), (-40, 66), (-18, 84), (2, 104), (20, 82), (42, 64), (48, 36), (0, 20), pull=.14), BONE, line=6, depth=6)
head.ink("M-14 58Q-10 74-2 82M16 56Q16 66 10 74", 4, dark(BONE, .35))
face(head, 18, rx=50, ry=28)
head.paper(smooth((-2, 33), (-20, 28), (-42, 42), (-20, 50), (0, 42), (20, 50), (42, 42), (20, 28), pull=.14), BONE, line=5, depth=3)
head.paper(snip(0, 28, 9, cuts=8), mix(SKIN, EMBER, .45), line=5, depth=2)
head.paper(smooth((-58, -4), (-34, -62), (-6, -104), (34, -130), (74, -112), (46, -96), (42, -64), (58, -4), pull=.13), (light(WATER, .15), WATER), depth=9,
           inside=lambda p: [p.flat(star(-8, -54, 15, 5), LAMP), p.flat(star(24, -88, 9, 5), LAMP), p.flat(box(0, -14, 140, 17), BLOOD), p.ink("M-70-23H70", 5)])
head.paper(smooth((-98, 8), (-52, -14), (0, -18), (52, -14), (98, 8), (50, 7), (0, 1), (-50, 7), pull=.15), WATER, depth=5)
eyes("wizard", "M-27-10Q-18-17-9-11M27-10Q18-17 9-11")
feet("wizard", BLOOD)
arm = Picture("heroes/wizard/arm", 130)
hand(arm, SKIN, 38, 22, WATER)
arm = Picture("heroes/wizard/arm-left", 170)
arm.paper(poly((-64, -8), (-30, 2), (-30, 48), (-64, 38)), BLOOD, line=6, depth=4).paper(poly((-30, 2), (4, -8), (4, 38), (-30, 48)), BLOOD, line=6, depth=4)
arm.flat(star(-13, 20, 10, 4, .35), LAMP)
hand(arm, SKIN, -26, 42, WATER)

# The dryad: hair of leaves, a flower that listens.
leaf = light(MOSS, .2)
bark = mix(WOOD, LAMP, .22)


def leaf_path(x, y, length, turn, width=.34):
    import math
    a = math.radians(turn)
    c, s = math.cos(a), math.sin(a)
    def at(u, v):
        return x + c * u * length - s * v * length, y + s * u * length + c * v * length
    points = [at(0, 0), at(.35, -width), at(1, 0), at(.35, width)]
    (a0, a1), (b0, b1), (c0, c1), (d0, d1) = points
    return f"M{n(a0)} {n(a1)}Q{n(b0)} {n(b1)} {n(c0)} {n(c1)}Q{n(d0)} {n(d1)} {n(a0)} {n(a1)}z"


def skirt(p):
    for row, y in ((0, 16), (1, -6)):
        for i in range(-3, 4):
            p.paper(leaf_path(i * 27 + row * 13, y, 66, 90 - i * 5, .4), (leaf, MOSS) if row else dark(MOSS, .2), line=5, depth=4)


ball("dryad", bark, dark(bark, .2), skirt)
head = Picture("heroes/dryad/head", 230, 230)
for x, y, length, turn in ((-40, 0, 66, 160), (40, 0, 66, 20), (-36, -22, 70, 196), (36, -22, 70, -16), (-22, -32, 70, 230), (22, -32, 70, -50), (0, -30, 76, -92)):
    head.paper(leaf_path(x, y, length, turn, .46), (leaf, MOSS), line=6, depth=5)
head.paper("M-62 34Q-72-48 0-52Q72-48 62 34Q40 62 0 62Q-40 62-62 34z", MOSS, depth=7)
face(head, 20, mix(SKIN, MOSS, .22), ry=34)
head.paper(f"M-52 12Q-40-22 0-24Q40-22 52 12Q24-2 8-10Q-20 0-52 12z", leaf, line=6, depth=4)
for i in range(5):
    import math
    a = math.radians(72 * i - 90)
    head.paper(oval(40 + 15 * math.cos(a), -30 + 15 * math.sin(a), 11), mix(BLOOD, BONE, .35), line=5, depth=0)
head.paper(oval(40, -30, 9), LAMP, line=4, depth=0).ink("M-8 43Q0 49 8 43", 5)
eyes("dryad", "M-28-9Q-18-14-10-12M28-9Q18-14 10-12")
feet("dryad", dark(MOSS, .25))
arm = Picture("heroes/dryad/arm", 130)
hand(arm, mix(SKIN, MOSS, .22), 38, 22, MOSS)
arm = Picture("heroes/dryad/arm-left", 170)
hand(arm, mix(SKIN, MOSS, .22), -34, 18, MOSS)
arm.paper(leaf_path(-6, -2, 34, 150, .5), leaf, line=5, depth=4)

for name, ground, weapon in (("warrior", BLOOD, "broom-lance"), ("rogue", EMBER, "butter-knives"), ("wizard", LAMP, "curtain-rod"), ("dryad", WATER, "twig-bow")):
    whole = Picture(f"heroes/{name}/whole", 360, 400)  # the ball's middle is 40 below the picture's
    for part, (x, y) in offsets.items():
        if part == "arm":
            whole.place(Picture.all[f"items/{weapon}"], x + 38, y + 17)
        whole.place(Picture.all[f"heroes/{name}/{part}"], x, y + 40)
    portrait = Picture(f"heroes/{name}/portrait", 120)
    clip = f"{name}-ring"
    portrait.raw(f'<clipPath id="{clip}"><circle r="52"/></clipPath><g clip-path="url(#{clip})">')
    portrait.flat(oval(0, 0, 56), (dark(ground, .3), mix(ground, DUSK, .3)))
    small = .6 if name != "wizard" else .5
    for part in ("body", "head", "eyes"):
        x, y = offsets[part]
        portrait.place(Picture.all[f"heroes/{name}/{part}"], x, y * small + 22, 0, small)
    portrait.raw("</g>").ink(oval(0, 0, 52), 10).ink(oval(0, 0, 52), 3.5, LAMP)

"""Those who talk to the heroes between two boards. Each has a second picture with its mouth open, and pupils that roll by themselves."""
import math

from paper import *

WOOL = mix(BLOOD, EMBER, .25)
BRASS = mix(LAMP, WOOD, .35)


def critic(name, talks=False):
    """Opera glasses on a stick. They have seen better."""
    p = Picture(name, 380, 440)
    # The stick, with a white glove that nobody is in, and a cravat.
    p.paper(box(2, 96, 24, 210, 8), (light(WOOD, .2), WOOD), depth=5)
    p.paper(smooth((-34, 122), (-30, 96), (4, 88), (38, 98), (44, 128), (34, 162), (-22, 164), pull=.15), BONE, depth=7, inside=lambda q: [
        q.ink(f"M-30 {y}Q0 {y + 8} 34 {y}", 5, dark(BONE, .35)) for y in (114, 132, 149)])
    p.paper(smooth((-40, 168), (0, 158), (44, 168), (42, 190), (0, 196), (-38, 190), pull=.12), BLOOD, line=6, depth=5)
    p.paper(poly((0, 44), (-58, 20), (-54, 76), (0, 56), (54, 76), (58, 20)), DUSK, line=6, depth=6).pin(0, 49, 9)
    # Two barrels and the screw between them; the eyes behind the glass are never quite open.
    lift = -8 if talks else 0
    p.paper(box(0, -56, 74, 34, 8), BRASS, depth=6).paper(box(0, -82, 30, 24, 6), (light(BRASS), BRASS), line=6, depth=4)
    for side in (-1, 1):
        x = side * 80
        p.paper(smooth((x - 62, -128), (x + 62, -128), (x + 78, -40), (x + 66, 18), (x - 66, 18), (x - 78, -40), pull=.08),
                (light(NIGHT, .22), NIGHT), depth=10, inside=lambda q, x=x: q.flat(box(x, -108, 160, 18), BRASS))
        p.paper(oval(x, -42, 62), BRASS, depth=5).paper(oval(x, -42, 47), (light(WATER, .72), light(WATER, .4)), line=5, depth=0)
        p.flat(f"M{x - 46}-52A47 47 0 0 1 {x + 46}-52Q{x} {-36 + lift} {x - 46}-52z", light(DUSK, .15))
        p.ink(f"M{x - 45}-52Q{x} {-36 + lift} {x + 45}-52", 6)
        p.ink(f"M{x - 38}-20L{x - 22}-6", 6, BONE, .8)
    # A monocle would be vain. A moustache is not.
    if talks:
        p.flat(oval(0, 34, 17, 15), OUTLINE).flat(oval(0, 41, 10, 6), BLOOD)
    p.paper(smooth((0, 8), (34, 2), (66, 22), (86, 10), (74, 42), (34, 36), (0, 22), (-34, 36), (-74, 42), (-86, 10), (-66, 22), (-34, 2), pull=.16),
            dark(WOOD, .45), line=6, depth=4)


def bobbin(name, talks=False):
    """A reel in spectacles, who measures everybody."""
    p = Picture(name, 380, 440)
    for x in (-36, 36):
        p.paper(smooth((x - 30, 200), (x - 22, 178), (x, 172), (x + 22, 178), (x + 30, 200), pull=.14), dark(WOOD, .2), line=6, depth=4)
    # The needle on her back, and the thread that is always loose.
    p.paper(poly((112, -170), (124, -162), (96, 150), (88, 150)), STEEL, line=5, depth=3).ink("M117-150L114-122", 4)
    p.ink("M96 92C176 104 172 20 132-8S118-132 116-138", 5, WOOL)
    p.paper(smooth((-116, 128), (-100, 112), (0, 104), (100, 112), (116, 128), (104, 164), (0, 182), (-104, 164), pull=.13),
            (light(WOOD, .35), WOOD), depth=8)
    p.paper(smooth((-84, -66), (84, -66), (98, 20), (88, 126), (0, 138), (-88, 126), (-98, 20), pull=.12), WOOL, depth=11, inside=lambda q: [
        q.ink(f"M-110 {y}Q0 {y + 24} 110 {y - 5}", 5, dark(WOOL, .28)) for y in range(-62, 132, 17)])
    p.paper(smooth((-116, -96), (-100, -122), (0, -132), (100, -122), (116, -96), (100, -66), (0, -54), (-100, -66), pull=.13),
            (light(WOOD, .45), light(WOOD, .1)), depth=8).flat(oval(0, -100, 26, 8), dark(WOOD, .5))
    # Half-moon spectacles, pins in the mouth corner.
    for x in (-42, 42):
        p.paper(snip(x, 2, 36, cuts=18, seed=x + 60), BONE, line=7, depth=4)
        p.flat(f"M{x - 31}-8A35 35 0 0 1 {x + 31}-8Q{x}-18 {x - 31}-8z", light(WOOL, .25))
    p.ink("M-8 0Q0-10 8 0M-78-4L-100-22M78-4L100-22", 7, LAMP)
    if talks:
        p.paper(oval(0, 66, 19, 16), dark(BLOOD, .55), line=6, depth=0, inside=lambda q: q.flat(oval(0, 78, 13, 9), EMBER))
    else:
        p.ink("M-22 62Q0 76 24 60", 7)
    p.ink("M24 60L58 48M24 62L60 62", 5, STEEL).pin(60, 47, 6, MOSS).pin(62, 62, 6, LAMP)
    # The tape round her neck.
    p.paper(smooth((-92, 92), (-40, 110), (0, 114), (40, 110), (92, 92), (96, 108), (34, 130), (0, 132), (-34, 130), (-96, 108), pull=.13), LAMP, line=6, depth=3)
    p.paper(poly((-72, 112), (-46, 122), (-58, 190), (-86, 184)), LAMP, line=6, depth=4)
    p.ink("M-74 130L-62 134M-76 146L-58 151M-80 162L-68 165", 4)


def mitten(name, talks=False):
    """A left mitten with nobody in it, far too cheerful about that."""
    p = Picture(name, 380, 440)
    knit = light(WOOL, .22)

    def rows(q):
        q.ink("".join(f"M{x} {y}l8 10l8-10" for y in range(-170, 140, 28) for x in range(-116, 170, 28)), 4, knit, .55)

    # The thumb waves.
    p.paper(smooth((70, 60), (96, 6), (122, -42), (154, -48), (166, -18), (148, 36), (108, 92), (72, 110), pull=.15), WOOL, depth=8,
            inside=rows)
    p.paper(smooth((-92, 128), (-104, 20), (-96, -92), (-54, -172), (10, -188), (70, -156), (94, -70), (96, 30), (84, 128), pull=.14),
            (light(WOOL, .08), WOOL), depth=12, inside=rows)
    p.paper(smooth((-104, 120), (0, 108), (100, 120), (108, 186), (0, 200), (-110, 186), pull=.1), BONE, depth=8, inside=lambda q: [
        q.ink(f"M{x} 108L{x + 2} 204", 6, dark(BONE, .22)) for x in range(-96, 110, 24)])
    # Two buttons that don't match.
    p.paper(oval(-38, -52, 29), LAMP, line=7, depth=5).paper(snip(34, -54, 25, seed=4), light(WATER, .2), line=7, depth=5)
    for x, y in ((-38, -52), (34, -54)):
        for dx, dy in ((-7, -7), (7, -7), (-7, 7), (7, 7)):
            p.flat(oval(x + dx, y + dy, 4.5), OUTLINE)
    p.ink("M-66-96Q-44-112-20-100M18-102Q40-114 62-98", 7)
    if talks:
        p.paper(smooth((-46, 2), (0, 12), (42, 0), (32, 50), (-2, 64), (-36, 50), pull=.15), dark(BLOOD, .6), line=7, depth=0,
                inside=lambda q: q.flat(oval(0, 58, 24, 17), EMBER))
    else:
        p.ink("M-46 6Q0 58 42 4", 8).ink("M-52 0L-40 12M36 10L48-2", 6)
    for x in (-74, 72):
        p.flat(oval(x, 0, 13, 9), EMBER, .55)


def walter(name, talks=False):
    """The sun, in a nightcap: he goes down while he speaks."""
    p = Picture(name, 380, 440)
    rays = []
    for i in range(28):
        angle, far = math.tau * i / 28, (128, 184, 128, 160)[i % 4]
        rays.append((far * math.sin(angle), 16 - far * math.cos(angle)))
    p.paper(poly(*rays), (light(LAMP, .2), LAMP), depth=9)
    p.paper(snip(0, 16, 118, cuts=31, seed=9), (mix(LAMP, EMBER, .35), mix(LAMP, EMBER, .75)), depth=9)
    # Tired lids, and cheeks that glow.
    for x in (-44, 44):
        p.flat(oval(x, 2, 15, 19), OUTLINE).flat(oval(x - 5, 6, 5, 5), BONE)
        p.flat(f"M{x - 23}-2A23 21 0 0 1 {x + 23}-2Q{x} 6 {x - 23}-2z", mix(LAMP, EMBER, .25)).ink(f"M{x - 23}-2Q{x} 6 {x + 23}-2", 7)
        p.flat(oval(x * 1.7, 36, 18, 13), BLOOD, .45)
    p.paper(oval(0, 28, 17, 14), mix(LAMP, EMBER, .2), line=6, depth=4)
    if talks:
        p.paper(oval(0, 74, 27, 21), dark(BLOOD, .55), line=7, depth=0, inside=lambda q: q.flat(oval(0, 88, 18, 10), EMBER))
    else:
        p.ink("M-36 62Q0 92 36 62", 8)
    # The nightcap hangs over, with a star at its end.
    p.paper(smooth((-88, -62), (-40, -148), (40, -176), (116, -136), (142, -66), (120, -62), (92, -98), (84, -66), (0, -88), pull=.13),
            (light(DUSK, .25), DUSK), depth=9)
    p.paper(smooth((-98, -56), (0, -92), (96, -60), (98, -36), (0, -64), (-94, -32), pull=.14), BONE, line=7, depth=6)
    p.paper(snip(132, -48, 20, cuts=9, seed=3), BONE, line=6, depth=4)


eyes = Picture("cast/critic-eyes", 230, 50)
for x in (-80, 80):  # flat on top, where the lids are
    eyes.flat(f"M{x - 15}-12Q{x}-9 {x + 15}-12A17 21 0 1 1 {x - 15}-12z", OUTLINE).flat(oval(x - 7, -3, 6, 5), BONE)
eyes = Picture("cast/bobbin-eyes", 120, 50)
for x in (-41, 41):
    eyes.flat(oval(x, 0, 11, 14), OUTLINE).flat(oval(x - 4, -5, 4, 5), BONE)

for draw in (critic, bobbin, mitten, walter):
    draw(f"cast/{draw.__name__}")
    draw(f"cast/{draw.__name__}-talks", talks=True)

# Monsters of the board stand on it while they talk, their middle on the picture's.
podium = Picture("cast/podium", 130, 320)
podium.paper(poly((-46, 82), (46, 82), (54, 160), (-54, 160)), BLOOD, depth=7)
podium.paper(poly((-56, 60), (56, 60), (58, 84), (-58, 84)), LAMP, depth=4)

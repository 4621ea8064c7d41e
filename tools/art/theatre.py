"""The puppet theatre: the evening behind the stage, the stage, and its frame."""
import math
import random

from paper import *

# Soft gradients only: drawn at a tenth of their size.
sky = Picture("theatre/sky", 260, 200)
sky.flat(box(0, 0, 262, 202), (NIGHT, mix(NIGHT, DUSK, .55), DUSK, mix(DUSK, BLOOD, .5), mix(EMBER, LAMP, .3), mix(EMBER, LAMP, .3), EMBER))

wall = Picture("theatre/wall", 60, 200)
wall.flat(box(0, 0, 62, 202), dark(NIGHT, .35))
for i in range(6):
    x = -25 + i * 10
    wall.flat(poly((x - 3, -101), (x + 1, -101), (x + 2, 101), (x - 3, 101)), mix(NIGHT, DUSK, .22))

for which, seed in (("a", 3), ("b", 8)):
    stars = Picture(f"theatre/stars-{which}", 300, 200)
    rng = random.Random(seed)
    for i in range(7):
        x, y = -120 + (i % 4) * 78 + rng.uniform(-24, 24), -48 + (i // 4) * 88 + rng.uniform(-34, 34)
        stars.flat(star(x, y, rng.choice((5, 7, 7, 13)), 4, .3, rng.uniform(-8, 8)), light(LAMP, .5))

for name in ("theatre/moon-full", "theatre/moon"):  # only the second has a face
    moon = Picture(name, 220)
    moon.flat(oval(0, 0, 108), ("round", LAMP, LAMP, 0), .45)
    moon.paper(oval(0, 0, 76), light(LAMP, .55), depth=9,
               inside=lambda p: [p.flat(oval(x, y, r), mix(BONE, LAMP, .75), .75)
                                 for x, y, r in ((-28, -26, 15), (30, 4, 20), (-14, 34, 12), (22, -42, 8))])
moon.ink("M-34 4q10 9 20 0M8 -6q10 9 20 0", 5).ink("M-16 22q12 12 26 2", 5)

for name, colours in (("theatre/cloud", (light(DUSK, .34), light(mix(DUSK, BLOOD, .3), .2))),
                      ("season/winter-cloud", ("#dfeaf4", "#8fb2dc")), ("season/spring-cloud", ("#fdeee6", "#f3bccb"))):
    Picture(name, 340, 130).paper("M-130 46Q-160 44-156 18Q-150-8-112-6Q-106-46-62-44Q-40-66-4-56Q28-50 34-22Q62-40 88-20Q104-6 102 10Q150 4 154 28Q154 46 130 46z",
                                  colours, line=0, depth=7)

WIDE = 1300  # the silhouettes repeat after this width; each is drawn a little past its ends


def ridge(name, height, colour, waves, rim, more=None):
    p = Picture(name, WIDE + 4, height)
    top = [(x, sum(a * math.sin(2 * math.pi * (k * x / WIDE) + s) for a, k, s in waves) - height * .14)
           for x in range(-WIDE // 2 - 26, WIDE // 2 + 27, 26)]
    if more:
        more(p, lambda x: sum(a * math.sin(2 * math.pi * (k * x / WIDE) + s) for a, k, s in waves) - height * .14)
    land = smooth(*top, closed=False) + f"L{WIDE / 2 + 30} {height}L{-WIDE / 2 - 30} {height}z"
    p.flat(land, colour).ink(smooth(*top, closed=False), 6, rim)
    return p


def pines(p, ground, needles=mix(NIGHT, DUSK, .42), snow=None):
    for x, s in ((-560, 1), (-515, .7), (-250, .8), (-205, 1.1), (-160, .75), (250, 1), (300, .7), (525, .9)):
        y = ground(x) + 14
        p.flat(poly((x - 26 * s, y), (x - 9 * s, y - 38 * s), (x - 17 * s, y - 38 * s), (x, y - 86 * s),
                    (x + 17 * s, y - 38 * s), (x + 9 * s, y - 38 * s), (x + 26 * s, y)), needles)
        if snow:
            for low, wide in ((-52, 11), (-14, 16)):
                p.flat(poly((x - wide * s, y + low * s), (x, y + (low - 34) * s), (x + wide * s, y + low * s), (x + wide * .4 * s, y + (low - 7) * s), (x - wide * .3 * s, y + (low + 5) * s)), snow)


def houses(p, ground, wall_colour=mix(NIGHT, DUSK, .16), roof=NIGHT, pane=LAMP):
    for x, w, h, peak in ((-585, 70, 60, 46), (-505, 56, 96, 60), (-430, 84, 54, 40), (-60, 60, 70, 50), (10, 50, 128, 74),
                          (78, 78, 62, 44), (160, 58, 84, 54), (420, 74, 60, 46), (495, 54, 104, 64), (566, 70, 56, 44)):
        y = ground(x) + 22
        p.flat(poly((x - w / 2, y), (x - w / 2 + 4, y - h), (x + w / 2 - 2, y - h), (x + w / 2, y)), wall_colour)
        p.flat(poly((x - w / 2 - 8, y - h + 2), (x + 5, y - h - peak), (x + w / 2 + 8, y - h + 2)), roof)
        p.flat(box(x + 2, y - h + 26, 13, 19, 3), pane)
        if w > 68:
            p.flat(box(x - 20, y - h + 28, 12, 17, 3), mix(pane, EMBER, .5))
    x, y = 10, ground(10) - 180
    p.ink(f"M{x + 5} {y}v-40", 4, roof).flat(poly((x + 5, y - 40), (x + 40, y - 31), (x + 5, y - 20)), BLOOD)


ridge("theatre/hills-far", 260, mix(DUSK, BLOOD, .32), ((34, 2, 1), (18, 5, .3)), mix(DUSK, EMBER, .45))
ridge("theatre/hills-near", 260, mix(NIGHT, DUSK, .62), ((26, 3, 2.4), (12, 7, 1)), mix(DUSK, EMBER, .2), pines)
ridge("theatre/town", 460, mix(NIGHT, DUSK, .3), ((14, 2, .4), (7, 5, 2)), mix(NIGHT, DUSK, .75), houses)

# The stage: boards seen from a low seat, then its painted front. Repeats sideways.
floor = Picture("theatre/floor", WIDE + 4, 240)
boards = mix(EMBER, DUSK, .52)
floor.flat(box(0, 0, WIDE + 10, 240), dark(NIGHT, .3))
floor.flat(box(0, -74, WIDE + 10, 92), (dark(boards, .28), boards))
for y in (-104, -86, -62):
    floor.ink(f"M-660 {y}H660", 3.5, dark(boards, .55))
rng = random.Random(5)
for top, bottom, step in ((-120, -104, 130), (-104, -86, 162.5), (-86, -62, 216.7), (-62, -30, 260)):
    for i in range(round(WIDE / step)):
        x = -650 + i * step + rng.uniform(.25, .75) * step
        floor.ink(f"M{n(x)} {top + 2}V{bottom - 2}", 3.5, dark(boards, .55))
floor.flat(box(0, -18, WIDE + 10, 24), light(boards, .16)).ink("M-660-30H660M-660-6H660", 7).ink("M-660-117H660", 7)
for i in range(10):
    x = -585 + i * 130
    floor.flat(poly((x - 55, 2), (x + 55, 2), (x + 55, 76), (x - 55, 76)), mix(NIGHT, DUSK, .4))
    floor.flat(poly((x, 14), (x + 38, 39), (x, 64), (x - 38, 39)), mix(NIGHT, DUSK, .85)).flat(snip(x, 39, 9, cuts=9), mix(LAMP, DUSK, .4))
floor.ink("M-660 84H660", 7)

# The frame stands at the sides of the middle; walls go on behind it to any width.
pillar = Picture("theatre/pillar", 160, 504)
post = mix(BLOOD, DUSK, .35)
pillar.flat(box(0, 0, 124, 520), post).flat(box(44, 0, 36, 520), dark(post, .3)).flat(box(-46, 0, 14, 520), light(post, .2))
for i in range(-2, 4):
    y = i * 125 - 62.5
    pillar.flat(poly((-62, y + 44), (62, y - 44), (62, y - 14), (-62, y + 74)), mix(LAMP, EMBER, .35))
    pillar.flat(poly((26, y - 18), (62, y - 44), (62, y - 14), (26, y + 12)), mix(EMBER, BLOOD, .3))
    pillar.ink(f"M-62 {y + 44}L62 {y - 44}M62 {y - 14}L-62 {y + 74}", 4.5)
pillar.ink("M-62-270V270M62-270V270", 8)

foot = Picture("theatre/pillar-foot", 220, 160)
foot.paper(poly((-78, -70), (78, -70), (84, -34), (-84, -34)), LAMP, depth=5)
foot.paper(poly((-88, -34), (88, -34), (102, 72), (-102, 72)), post, depth=9)
foot.paper(poly((0, -18), (40, 20), (0, 58), (-40, 20)), LAMP, line=6, depth=5)

red, folds = BLOOD, 8
step = 620 / folds
hem = [(-310 + i * step, 470 + (0 if i % 2 else 9)) for i in range(folds + 1)]
outline_path = f"M-310 -500" + "".join(f"{'L' if i == 0 else 'Q' + n(x - step / 2) + ' ' + n(y + 22) + ' '}{n(x)} {n(y)}" for i, (x, y) in enumerate(hem)) + "L310 -500z"


def curtain(name, cloth, trim=LAMP):
    """The left half; the edge that meets the other is at its right."""
    def folds_inside(p):
        for i in range(folds):
            x = -310 + i * step
            sway = 9 * math.sin(i * 2.1)
            p.flat(f"M{n(x + step * .5)} -510C{n(x + step * .42 + sway)} -150 {n(x + step * .66 - sway)} 150 {n(x + step * .5)} 510H{n(x + step)}V-510z", dark(cloth, .34))
            p.flat(f"M{n(x + step * .1)} -510C{n(x + step * .06 + sway)} -150 {n(x + step * .2)} 150 {n(x + step * .08)} 510h{n(step * .2)}C{n(x + step * .3)} 100 {n(x + step * .3)} -200 {n(x + step * .22)} -510z", light(cloth, .16))
        p.flat(box(0, 440, 660, 20), trim).flat(box(0, 415, 660, 8), mix(trim, EMBER, .4))
        p.ink("M-330 428H330M-330 452H330M-330 409H330", 3.5)
        for i in range(1, folds):
            x = -310 + i * step
            p.ink(f"M{n(x)} -510C{n(x + 5)} -150 {n(x - 5)} 150 {n(x)} 510", 4)

    Picture(name, 640, 1000).paper(outline_path, cloth, line=8, depth=0, inside=folds_inside)


curtain("theatre/curtain", red)
curtain("theatre/curtain-act-2", "#3d3f86", mix(LAMP, "#3d3f86", .25))  # hang beside the board
curtain("theatre/curtain-act-3", "#24665f", mix(LAMP, "#24665f", .3))
curtain("theatre/curtain-winter", "#3f689e", BONE)  # in their weeks, in every act
curtain("theatre/curtain-lanterns", "#32195c", EMBER)
curtain("theatre/curtain-spring", "#3f8a72", "#f5b0c4")
curtain("theatre/curtain-plain", "#b4a8b4", "#ffffff")  # takes the colour of each daily puzzle
curtain("theatre/curtain-boss", "#7a1526", "#ffb648")

valance = Picture("theatre/valance", 654, 200)  # repeats sideways
swag = 130.0
for i in range(-3, 4):
    x = i * swag
    def drape(p, x=x):
        for k, t in ((36, .2), (70, -.1), (104, .2)):
            p.ink(f"M{x - 65} {k - 130}Q{x} {k - 20} {x + 65} {k - 130}", 7, dark(red, .35))
        p.ink(f"M{x - 65} 16Q{x} 108 {x + 65} 16", 28, LAMP).ink(f"M{x - 65} 0Q{x} 92 {x + 65} 0", 4.5)
    valance.paper(f"M{x - 65} -110V16Q{x} 108 {x + 65} 16V-110z", mix(red, BLOOD, 0), line=7, depth=0, inside=drape)
valance.flat(box(0, -80, 680, 44), mix(red, NIGHT, .45)).ink("M-340-58H340", 7).ink("M-340-76H340", 6, mix(LAMP, EMBER, .3))
for i in range(-3, 3):
    x = (i + .5) * swag
    valance.paper(poly((x - 9, 26), (x + 9, 26), (x + 17, 76), (x - 17, 76)), LAMP, line=6, depth=5)
    valance.ink(f"M{x - 5} 50L{x - 7} 72M{x + 5} 50L{x + 7} 72", 3.5)
    valance.pin(x, 18, 13, EMBER)

crest = Picture("theatre/crest", 320, 190)  # over the middle of the valance
rays = [(math.cos(a) * r * 1.25, 60 - math.sin(a) * r) for i in range(19) for a, r in [(math.pi * i / 18, 122 if i % 2 == 0 else 92)]]
crest.paper(poly(*rays), LAMP, depth=7)
crest.paper(f"M-88 66A88 80 0 0 1 88 66z", (EMBER, mix(EMBER, LAMP, .4)), depth=8)
crest.ink("M-46 30q14-16 28 0M18 30q14-16 28 0M-20 46q20 12 40 0", 6)
crest.paper(poly((-140, 62), (140, 62), (128, 88), (-128, 88)), post, depth=4)

lantern = Picture("theatre/lantern", 150, 210)  # the rope's end is 95 above the middle
lantern.ink("M-22 -62Q0 -116 22 -62", 7)
lantern.paper(poly((-30, -62), (30, -62), (50, -36), (-50, -36)), mix(BLOOD, DUSK, .3), depth=5)
lantern.paper(smooth((-40, -34), (40, -34), (56, 12), (38, 58), (-38, 58), (-56, 12), pull=.13), (LAMP, mix(LAMP, EMBER, .55)), depth=7,
              inside=lambda p: p.flat(smooth((0, -18), (17, 14), (14, 38), (-14, 38), (-17, 14)), light(LAMP, .7)))
lantern.ink("M-18-34Q-30 12-16 58M18-34Q30 12 16 58", 5)
lantern.paper(poly((-42, 58), (42, 58), (30, 76), (-30, 76)), mix(BLOOD, DUSK, .3), depth=4).ink("M0 78V98", 6).pin(0, 92, 7, EMBER)
Picture("theatre/lantern-glow", 600).flat(oval(0, 0, 298), ("round", LAMP, EMBER, 0), .5)
rope = Picture("theatre/rope", 16, 300)
rope.ink("M0-160V160", 12).ink("M0-160V160", 5, mix(LAMP, DUSK, .45))

banner = Picture("theatre/banner", 180, 380)
banner.ink("M0-186L-62-146M0-186L62-146", 5)


def banner_face(p):
    p.flat(box(0, 120, 200, 26), LAMP).ink("M-100 107H100M-100 133H100", 4)
    p.flat(snip(0, -20, 42, cuts=15), LAMP).flat(box(0, 12, 110, 34), WATER).ink("M-42-4H42", 6).ink("M-30 14H30M-18 30H18", 6, LAMP)


banner.paper(poly((-62, -138), (62, -138), (64, 176), (0, 138), (-64, 176)), WATER, depth=8, inside=banner_face)
banner.paper(box(0, -142, 160, 20, 9), WOOD, depth=4).pin(-76, -142, 10).pin(76, -142, 10)

# The audience, from behind: dark heads and hats with the stage's light on their edges.
HATS = {
    "": [],
    "bun": [[(.42, -1.2), (.13, -1.58), (-.34, -1.45), (-.34, -.95), (.13, -.82)]],
    "ears": [[(x * .2, -.7), (x * .8, -1.5), (x * .97, -.2)] for x in (-1, 1)],
    "crown": [[(-.8, -.4), (-.95, -1.5), (-.45, -1.1), (0, -1.65), (.45, -1.1), (.95, -1.5), (.8, -.4)]],
    "witch": [[(-1.5, -.45), (-.62, -.68), (-.15, -1.7), (.5, -2.05), (.3, -1.4), (.62, -.68), (1.5, -.45)]],
    "horns": [[(x * .5, -.6), (x * 1.1, -.95), (x * 1.2, -1.65), (x * 1.65, -1), (x * .9, -.2)] for x in (-1, 1)],
    "cap": [[(-1.25, -.4), (-.8, -1.05), (.7, -1.1), (1.25, -.4)], [(.3, -.9), (.8, -1.8), (1.4, -1.9), (.9, -.8)]],
}


def spectator(p, x, y, r, hat):
    cut = poly if hat in ("ears", "crown", "witch") else smooth
    shapes = [cut(*((x + px * r, y + py * r) for px, py in part)) for part in HATS[hat]]
    shapes.append(smooth((x - r * 1.6, 200), (x - r * 1.5, y + r * 1.7), (x - r * .8, y + r * 1.1),
                         (x + r * .8, y + r * 1.1), (x + r * 1.5, y + r * 1.7), (x + r * 1.6, 200), pull=.12))
    shapes.append(snip(x, y, r, r * 1.08, cuts=13, seed=x))
    for shape in shapes:
        p.ink(shape, 9, mix(NIGHT, EMBER, .45))
    for shape in shapes:
        p.flat(shape, dark(NIGHT, .2))


audience = Picture("theatre/audience", WIDE + 4, 260)
for i, (r, hat) in enumerate(((44, "cap"), (37, ""), (46, "horns"), (36, "bun"), (45, "witch"), (35, "ears"),
                              (44, ""), (38, "crown"), (45, "cap"), (35, "ears"), (44, "bun"))):
    spectator(audience, -590 + i * 118, 10 - r * .9 + 12 * (i % 3), r, hat)
audience.flat(box(0, 118, WIDE + 10, 40), dark(NIGHT, .2))

# Their hats, in the air
for name, band, shapes in (("hat-top", BLOOD, ["M-20-34H20L17 12H-17z", "M-36 10Q0 22 36 10L34 20Q0 32-34 20z"]),
                           ("hat-cap", EMBER, ["M-28 8Q-24-24 4-24Q28-22 28 8z", "M8 2Q34 0 44 14L10 14z"]),
                           ("hat-plume", WATER, ["M-24 6Q-20-20 0-20Q20-20 24 6z", "M-38 4Q0 16 38 4L36 14Q0 26-36 14z", "M12-8Q22-44 44-38Q40-16 18-2z"])):
    hat = Picture(f"theatre/{name}", 110, 90)
    for shape in shapes:
        hat.ink(shape, 11, mix(LAMP, EMBER, .5))
    for shape in shapes:
        hat.flat(shape, dark(NIGHT, .1))
    hat.ink("M-17 4Q0 9 17 4", 6, band)

# What the house throws when it is pleased, and who lives in the flies.
flower = Picture("theatre/flower", 70, 110)
flower.ink("M0 50Q-6 20 0-16", 13).ink("M0 50Q-6 20 0-16", 5, MOSS)
flower.paper(smooth((-3, 16), (-24, 2), (-27, 18), (-14, 24)), light(MOSS, .15), line=5, depth=3)
flower.paper(snip(0, -28, 22, cuts=8, seed=3, wobble=.12), (light(BLOOD, .2), BLOOD), line=6, depth=5).ink("M-9-28Q0-40 9-28Q4-18-4-22", 4)

potted = Picture("theatre/flower-potted", 70, 110)
potted.ink("M0 20V-16", 13).ink("M0 20V-16", 5, MOSS)
potted.paper(snip(0, -28, 22, cuts=8, seed=6, wobble=.12), (light(LAMP, .2), mix(LAMP, EMBER, .35)), line=6, depth=5).flat(oval(0, -28, 7), mix(WOOD, OUTLINE, .3))
potted.paper("M-22 14H22L15 50H-15z", (EMBER, mix(EMBER, BLOOD, .5)), line=6, depth=5)

daisy = Picture("theatre/flower-daisy", 70, 110)
daisy.ink("M0 50Q7 20 0-20", 13).ink("M0 50Q7 20 0-20", 5, MOSS)
daisy.paper(smooth((3, 22), (23, 6), (27, 21), (14, 29)), light(MOSS, .15), line=5, depth=3)
daisy.paper(star(0, -26, 27, points=9, waist=.62), (light(BONE, .3), BONE), line=6, depth=4).flat(oval(0, -26, 8), EMBER)

bunch = Picture("theatre/flower-bunch", 90, 110)
for i, (x, y, c) in enumerate(((-22, -20, WATER), (22, -22, LAMP), (0, -34, BLOOD))):
    bunch.paper(snip(x, y, 17, cuts=7, seed=8 + i, wobble=.12), (light(c, .3), c), line=6, depth=4).flat(oval(x, y, 5), BONE)
bunch.paper("M-36-6L-12-12L0-2L12-12L36-6L8 50H-8z", (light(BONE, .2), dark(BONE, .15)), line=6, depth=5).ink("M-15 20Q0 27 15 20", 6, BLOOD)

for name, coat in (("sparrow", WOOD), ("sparrow-blue", mix(WATER, DUSK, .45)), ("sparrow-red", mix(BLOOD, WOOD, .35))):  # they stand 30 below the middle
    bird = Picture(f"theatre/{name}", 90, 80)
    bird.ink("M-4 18V31M8 18V31", 5, LAMP)
    bird.paper(poly((-14, 0), (-42, -10), (-38, 6), (-12, 16)), dark(coat, .25), line=5, depth=3)
    bird.paper(smooth((-20, 6), (-8, -10), (2, -30), (20, -32), (29, -18), (24, 10), (6, 21), (-12, 18)), (light(coat, .25), coat), line=5, depth=4,
               inside=lambda p: p.flat(oval(24, 8, 18, 17), BONE))
    bird.paper(poly((27, -22), (42, -16), (27, -11)), LAMP, line=5, depth=0)
    bird.paper(smooth((-20, 4), (-4, -6), (9, 4), (-6, 13)), dark(coat, .2), line=4, depth=2)
    bird.flat(oval(16, -20, 4), OUTLINE)

spider = Picture("theatre/spider", 90, 80)
for side in (-1, 1):
    for x, y, low in ((26, -18, 4), (36, -8, 20), (34, 8, 34), (22, 16, 38)):
        spider.ink(f"M{side * 8} 2L{side * x} {y}L{side * (x + 4)} {low}", 5, mix(DUSK, STEEL, .3))
spider.flat(oval(0, 4, 20, 17), (mix(DUSK, STEEL, .45), mix(DUSK, STEEL, .2)))  # part of the house: no edge, no eyes

reel = Picture("theatre/reel", 60, 70)
reel.paper(box(0, 0, 26, 40, 3), (light(BLOOD, .2), BLOOD), line=6, depth=4, inside=lambda p: [p.ink(f"M-14 {y}L14 {y - 5}", 3, dark(BLOOD, .3)) for y in range(-14, 22, 8)])
reel.paper(box(0, -22, 40, 9, 3), WOOD, line=6, depth=2).paper(box(0, 22, 40, 9, 3), WOOD, line=6, depth=2)

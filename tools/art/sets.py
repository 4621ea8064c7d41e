"""The set of each board: large flat pieces behind the pegs, quieter than what is played with."""
import math
import random

from paper import *


def air(colour):
    """What lies between the eye and the next pieces: each land has its own."""
    global AIR, EDGE
    AIR, EDGE = colour, mix(OUTLINE, colour, .8)


def far(colour, t=.5):
    return mix(colour, AIR, t)


def piece(p, d, fill, line=5, depth=5, inside=None):
    """Cut paper in the distance: pale edges and no shine, so that nobody takes it for a peg."""
    p.paper(d, fill, line=0, depth=depth, inside=inside, shine=False)
    return p.ink(d, line, EDGE, .45)


# The meadow
air("#4a4038")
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

wheel = Picture("sets/big-wheel", 420)  # turns with the pegs on its rim
for radius, width in ((170, 20), (104, 12)):
    wheel.ink(oval(0, 0, radius), width, EDGE).ink(oval(0, 0, radius), width - 9, far(BLOOD, .25))
for turn in range(8):
    a = math.radians(45 * turn)
    spoke = poly((0, 0), (170 * math.cos(a), 170 * math.sin(a)), closed=False)
    wheel.ink(spoke, 13, EDGE).ink(spoke, 5, far(BONE, .35))
    a += math.radians(22.5)
    wheel.flat(oval(170 * math.cos(a), 170 * math.sin(a), 8), far(LAMP, .05))

stand = Picture("sets/wheel-stand", 360, 480)  # holds the wheel 210 above the middle
for leg in ("M0-210L-140 235M0-210L140 235", "M-78 40H78"):
    stand.ink(leg, 30, EDGE).ink(leg, 19, far(WOOD, .25))

gondola = Picture("sets/gondola", 110, 120)  # hangs from the top of its picture
gondola.ink("M0-56L-34-18M0-56L34-18M-34-18V14M34-18V14", 5, EDGE)
piece(gondola, "M-46-14Q0-54 46-14z", far(LAMP, .2), depth=3)
piece(gondola, smooth((-44, 10), (44, 10), (30, 50), (-30, 50), pull=.1), far(MOSS, .2), depth=6)

# The cellar
air("#463446")
stairs = Picture("sets/stairs", 880, 720)  # steps 210 wide and 120 high, leaning as the planks on them do
for i in (3, 2, 1, 0):
    l, top = -430 + 210 * i, -350 + 120 * i
    piece(stairs, poly((l, top - 20), (l + 215, top + 32), (l + 215, 356), (l, 356)), (far(WOOD, .05), far(WOOD, .45)), depth=10,
          inside=lambda p, l=l: [p.ink(f"M{x} -400V360", 4, EDGE, .7) for x in (l + 54, l + 108, l + 162)])
    stairs.ink(poly((l, top - 15), (l + 215, top + 37), closed=False), 12, EDGE, .45)  # a light one would look like a plank

press = Picture("sets/press", 1000, 800)  # its beam slides between the posts
for x in (-450, 450):
    piece(press, box(x, 20, 62, 760, 6), (far(WOOD, .15), far(WOOD, .4)), depth=8)
piece(press, box(0, -340, 980, 84, 10), far(WOOD, .1), depth=10)
piece(press, box(0, -340, 120, 110, 10), dark(far(WOOD, .2), .12), depth=5)
beam = Picture("sets/press-beam", 900, 560)  # the beam is at the middle, its screw above
piece(beam, box(0, -140, 48, 270), far(STEEL, .25), depth=6, inside=lambda p: [p.ink(f"M-30 {y}L30 {y - 16}", 6, EDGE) for y in range(-260, 20, 24)])
piece(beam, box(0, 0, 860, 70, 8), (far(WOOD, .05), far(WOOD, .3)), depth=10)
piece(beam, box(0, 0, 130, 92, 8), dark(far(WOOD, .2), .16), depth=5)

barrel = Picture("sets/barrel", 230, 270)
oak = far(WOOD, .2)
piece(barrel, smooth((-78, -124), (0, -130), (78, -124), (108, 0), (78, 124), (0, 130), (-78, 124), (-108, 0), pull=.14), (light(oak, .12), oak), depth=10,
      inside=lambda p: [p.ink(f"M{x * .74}-130Q{x * 1.05} 0 {x * .74} 130", 3, dark(oak, .35)) for x in (-66, -24, 24, 66)])
for y in (-74, 74):
    barrel.ink(f"M-98 {y}Q0 {y + 14} 98 {y}", 15, EDGE).ink(f"M-96 {y}Q0 {y + 14} 96 {y}", 7, far(STEEL, .25))

# The ruins
air("#33494a")
marble = mix(far(BONE, .42), "#2c8088", .4)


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

# The meadow's fair
air("#4a4038")
maypole = Picture("sets/maypole", 160, 700)  # its ribbons hang from the top
piece(maypole, box(0, 30, 22, 640), (far(BONE, .35), far(BONE, .55)), inside=lambda p: [p.ink(f"M-14 {y}L14 {y - 26}", 8, far(BLOOD, .3)) for y in range(-280, 350, 52)])
piece(maypole, smooth((-26, -290), (0, -276), (26, -290), (0, -312), pull=.2), far(MOSS, .5))

ribbon = Picture("sets/ribbon", 300, 360)  # to tint: cloth in the wind, from the upper left
left, right = [], []
for i in range(13):
    t = i / 12
    x, y, w = -140 + 250 * t ** .8, -172 + 40 * t + 250 * t * t + 16 * t * math.sin(9 * t), 4 + 15 * t
    left.append((x - w * .8, y + w * .6))
    right.append((x + w * .8, y - w * .6))
ribbon.flat(smooth(*left, (112, 112), *reversed(right), pull=.14), BONE).ink(smooth(*right[3:-1], closed=False), 4, "#ffffff", .5)

lantern = Picture("sets/lantern", 150, 210)  # only hangs there: no outline, so that nobody aims at it
lantern.ink("M-20-66Q0-100 20-66", 7, AIR, .8).flat("M-48-46Q0-86 48-46z", AIR, .8)
lantern.flat(smooth((-40, -42), (40, -42), (50, 10), (32, 62), (-32, 62), (-50, 10), pull=.13), (light(LAMP, .2), LAMP, EMBER), .5)
lantern.ink("M-16-42Q-26 10-14 62M16-42Q26 10 14 62", 5, AIR, .45).flat(box(0, 68, 72, 13, 5), AIR, .8)

ripple = Picture("sets/ripple", 200, 50)
ripple.ink(oval(0, 0, 92, 18), 8, light(far(WATER, .1), .45))

note = Picture("sets/note", 60, 80)  # what an organ puffs out
note.ink("M10 22V-30Q26-22 22-4", 7, far(LAMP, .25)).flat(oval(-2, 24, 13, 9), far(LAMP, .25))
leaf = Picture("sets/leaf", 50, 40)
piece(leaf, smooth((-20, 4), (0, -13), (20, -2), (0, 13), pull=.2), far(MOSS, .1), line=3, depth=0)
pennant = Picture("sets/pennant", 120, 200)
piece(pennant, poly((-44, -92), (44, -92), (44, 80), (0, 44), (-44, 80)), (far(BLOOD, .2), far(BLOOD, .4)), inside=lambda p: [p.flat(star(0, -24, 26), far(LAMP, .25))])

pond = Picture("sets/pond", 900, 190)
piece(pond, smooth((-430, 10), (-260, -52), (0, -60), (270, -50), (430, 14), (260, 72), (-230, 76), pull=.17), (far(WATER, .25), far(WATER, .5)),
      inside=lambda p: [p.ink(f"M{x}{y:+}q30-10 60 0t60 0", 4, far(BONE, .4), .6) for x, y in ((-300, 8), (-90, -24), (120, 20), (230, -14), (-60, 44))])
for x, y, w in ((96, -40, 120), (112, -24, 176), (92, -8, 132), (120, 10, 210), (100, 28, 116), (126, 46, 150)):  # the sky's light lies on it
    pond.flat(oval(x, y, w / 2, 4.5), light(far(LAMP, .15), .25), .5)
for x in (-410, -386, -362, 366, 392, 416):
    pond.ink(f"M{x} 50Q{x + 6} -20 {x + (x % 5) * 3} -76", 6, far(MOSS, .2)).flat(oval(x + (x % 5) * 3, -70, 7, 17), far(WOOD, .2))

orchard = Picture("sets/apple-tree", 860, 780)  # the apples are pegs
piece(orchard, smooth((-66, 384), (-34, 300), (-40, 150), (-120, 20), (-60, 40), (0, 90), (70, 30), (136, 10), (50, 150), (38, 300), (74, 384), pull=.13), (far(WOOD, .1), far(WOOD, .4)), depth=12,
      inside=lambda p: [p.ink(f"M{x} 380Q{x * .6} 220 {x * 1.1} 110", 5, dark(far(WOOD, .3), .3), .7) for x in (-20, 4, 26)])
orchard.ink("M-10 150Q-90 40-190-20M10 150Q100 50 200 10M0 160V-40", 26, far(WOOD, .3))
for x, y, r, depth in ((-300, -20, 104, .62), (290, -20, 110, .62), (-60, 30, 112, .66), (110, 36, 100, .66), (-200, 20, 104, .54), (214, 26, 96, .54),
                       (-250, -140, 124, .4), (250, -150, 128, .4), (0, -60, 136, .46), (-110, -236, 124, .28), (120, -246, 128, .28), (0, -170, 118, .2)):
    shape, leaves = snip(x, y, r, r * .86, cuts=13, seed=r, wobble=.14), far(mix(MOSS, "#4a9a48", .6), depth * .7)
    orchard.flat(snip(x + 8, y + 16, r, r * .86, cuts=13, seed=r, wobble=.14), dark(far(MOSS, .6), .5), .4).flat(shape, (mix(light(leaves, .42), LAMP, .3), leaves, dark(leaves, .42)))
    edge = [(x + r * .74 * math.cos(a), y + r * .62 * math.sin(a)) for a in (math.radians(-165 + 24 * i) for i in range(7))]
    orchard.flat("".join(f"M{lx - 15:.0f} {ly + 5:.0f}q12-17 30-9q-12 16-30 9z" for lx, ly in edge), mix(light(leaves, .6), LAMP, .3), .7)  # leaves in the light
orchard.ink("M214 384L286-40M286 384L338-30" + "".join(f"M{222 + 11 * i} {330 - 66 * i}H{292 + 8 * i}" for i in range(6)), 15, EDGE).ink("M214 384L286-40M286 384L338-30" + "".join(f"M{222 + 11 * i} {330 - 66 * i}H{292 + 8 * i}" for i in range(6)), 8, far(LAMP, .45))

line = Picture("sets/line", 460, 60)  # each piece of the wash hangs from it by the top of its picture
line.ink("M-226-20Q0 30 226-20", 7, far(BONE, .1))
for name, w, cloth, colour in (("sheet", 140, ((-62, -98), (60, -90), (56, 94), (-66, 86)), BONE), ("stocking", 100, ((-36, -92), (24, -98), (24, 50), (44, 76), (-12, 76), (-36, 50)), BLOOD),
                               ("shirt", 200, ((-40, -88), (0, -78), (40, -88), (92, -56), (66, -22), (46, -34), (44, 78), (-48, 78), (-46, -34), (-66, -22), (-92, -56)), WATER)):
    wash = Picture(f"sets/{name}", w, 204)
    pattern = {"sheet": "M-80 40L80 46M-80 62L80 68", "stocking": "M-50-76H40M-50-44H40M-50-12H40M-50 20H40M-50 52H50", "shirt": "M0-70V90M-34-80V90M34-80V90"}[name]
    piece(wash, poly(*cloth), (light(far(colour, .05), .2), far(colour, .2)), inside=lambda p, d=pattern, c=colour: p.ink(d, 12, far(BLOOD if c == BONE else BONE, .2), .7))
    for x in (-30, 30) if name != "stocking" else (-20, 12):
        wash.flat(box(x, -88, 8, 22, 2), far(WOOD, .05))

# The cellar's store
air("#463446")
rack = Picture("sets/rack", 460, 980)  # stands on the floor, 480 below the middle
board = light(far(WOOD, .2), .22)
piece(rack, box(0, 98, 440, 756, 6), dark(far(WOOD, .3), .68), depth=0)
for x in range(-210, 211, 140):
    piece(rack, box(x, 99, 20, 770, 3), (light(board, .1), dark(board, .3)), depth=4)
for y in (-270, -95, 95, 285, 475):
    piece(rack, box(0, y, 452, 22, 4), (light(board, .3), board), depth=5)
piece(rack, poly((-196, -284), (-150, -298), (150, -298), (196, -284)), board, depth=0)
for y in range(4):
    for x in range(3):
        cx, cy = -140 + 140 * x, -190 + 190 * y
        if (x + 2 * y) % 4 != 1:  # old prompt books: nothing that stands on the board looks like them
            left = cx - 54
            for i, (wide, tall) in enumerate(((20, 104), (14, 92), (24, 112), (16, 88), (20, 100))[:5 - (x + y) % 2]):
                rack.flat(box(left + wide / 2, cy + 84 - tall / 2, wide, tall, 2), far((MOSS, WATER, EMBER, DUSK)[(x + y + i) % 4], .5))
                rack.ink(f"M{left + 4} {cy + 100 - tall}H{left + wide - 4}M{left + 4} {cy + 70}H{left + wide - 4}", 3, far(BONE, .25), .5)
                left += wide + 2

organ = Picture("sets/organ", 1060, 640)  # its seven pipes end where tiles lie on them
brass = far(LAMP, .5)
for i in range(7):
    x, top = -420 + 140 * i, -290 + (0, 70, 130, 170, 130, 70, 0)[i]
    piece(organ, poly((x - 38, top), (x + 38, top), (x + 38, 190), (x, 240), (x - 38, 190)), (light(brass, .08), dark(brass, .25)), depth=12)
    organ.ink(f"M{x - 16} {top + 10}V180", 8, light(brass, .25), .5).flat(f"M{x - 22} 150q22-40 44 0l-6 26h-32z", dark(brass, .6))
piece(organ, box(0, 236, 1020, 74, 10), (far(WOOD, .1), far(WOOD, .3)), depth=8)
piece(organ, box(0, 290, 460, 46, 6), far(BONE, .35), depth=4, inside=lambda p: [p.ink(f"M{x} 262V320", 4, EDGE) for x in range(-200, 230, 40)])

pulley = Picture("sets/pulley", 240, 1200)  # its rope goes on below the stage's edge
pulley.ink("M-76-210V590M76-210V590", 7, far(BONE, .55))
for width, colour in ((30, EDGE), (20, far(WOOD, .1))):  # a wheel that one can look through
    pulley.ink(oval(0, -210, 62) + "".join(poly(*((side * 54 * math.cos(a), -210 + side * 54 * math.sin(a)) for side in (-1, 1)), closed=False)
               for a in (math.radians(60 * turn + 20) for turn in range(3))), width * .72, colour)
pulley.ink("M-44-258A66 66 0 0 1 30-268", 6, far(LAMP, .2), .8).flat(oval(0, -210, 17), far(STEEL, .2)).flat(oval(0, -210, 7), EDGE)

boiler = Picture("sets/boiler", 420, 640)
copper = far(EMBER, .45)
boiler.ink("M-120-190Q-120-300 0-300H200", 46, EDGE).ink("M-120-190Q-120-300 0-300H200", 34, copper)
piece(boiler, "M-180 300V-60A180 180 0 0 1 180-60V300z", (light(copper, .12), copper), depth=12, inside=lambda p: [p.ink(f"M-200 {y}H200", 8, dark(copper, .35)) for y in (-60, 120)])
mouth = "M-70 270V214A70 62 0 0 1 70 214V270z"
piece(boiler, mouth, (far(LAMP, .1), far(EMBER, .1), far(BLOOD, .1)), depth=0).ink(mouth, 13, dark(copper, .55)).ink("M-36 170V268M0 156V268M36 170V268", 9, dark(copper, .55))
boiler.flat(box(0, 26, 96, 40, 6), dark(copper, .5)).ink("M-30 34L14 18", 5, far(EMBER, .1))

nut = Picture("sets/nut", 60)  # what the boiler spits out
piece(nut, poly(*[(24 * math.cos(math.radians(t)), 24 * math.sin(math.radians(t))) for t in range(0, 360, 60)]), far(STEEL, .1), depth=3).flat(oval(0, 0, 10), EDGE)
bolt = Picture("sets/bolt", 50, 80)
piece(bolt, box(0, 10, 17, 52, 3), far(LAMP, .3), depth=0, inside=lambda p: [p.ink(f"M-12 {y}L12 {y - 6}", 3, EDGE) for y in range(2, 40, 9)])
piece(bolt, box(0, -22, 38, 20, 4), far(LAMP, .2), depth=2)
boot = Picture("sets/boot", 100, 90)
piece(boot, smooth((-36, -36), (2, -36), (2, 0), (40, 10), (42, 34), (-34, 34), pull=.1), far(EMBER, .15), depth=4).ink("M-38 33H44", 9, EDGE).ink("M-12-18L4-20M-10-5L6-7", 4, far(BONE, .2))

# The ruins' great works
air("#33494a")
steps = Picture("sets/steps", 1360, 600)  # goes on behind the frame
w = 670
for i in range(5):  # rows of seats
    h = 74 * i
    rim = f"M{-w} {-187 + h}L-560 {-150 + h}Q0 {40 + h} 560 {-150 + h}L{w} {-187 + h}"
    piece(steps, rim + f"V320H{-w}z", (dark(marble, .42 - .1 * i), dark(marble, .55 - .06 * i)), depth=0)
    steps.ink(f"M{-w} {-177 + h}L-560 {-140 + h}Q0 {50 + h} 560 {-140 + h}L{w} {-177 + h}", 17, light(marble, .02 + .03 * i), .8)

arch = Picture("sets/arch", 420, 960)  # stands below the stage's edge
piece(arch, "M-205-275H205V475H135V-20A135 135 0 0 0-135-20V475H-205z", (light(marble, .05), dark(marble, .2)), depth=8,
      inside=lambda p: [p.ink(f"M-210 {y}H210", 3, dark(marble, .4), .6) for y in range(-210, 470, 66)])
arch.ink("M-205-215H205", 12, EDGE).ink("M-205-217H205", 6, far(WATER, .1))

gate = Picture("sets/gate", 960, 780)  # two arches are left of it, between the piers at 0 and 36 to each side
arches = "".join(f"M{x + 118} 360V-110A118 118 0 0 0 {x - 118} -110V360z" for x in (-180, 180))
piece(gate, poly((-430, 360), (-430, -90), (-372, -130), (-340, -214), (-262, -236), (-214, -292), (-118, -280), (-76, -340), (66, -352), (92, -300), (170, -310), (236, -262), (300, -268), (352, -180), (426, -150), (430, 360)) + arches,
      (light(marble, .1), dark(marble, .2)), depth=0, inside=lambda p: [p.ink(f"M-440 {y}H440", 3, dark(marble, .4), .6) for y in range(-280, 360, 62)])
for x in (-180, 180):
    for t in range(0, 181, 20):
        a = math.radians(t)
        gate.ink(poly((x + 118 * math.cos(a), -110 - 118 * math.sin(a)), (x + 158 * math.cos(a), -110 - 158 * math.sin(a)), closed=False), 4, EDGE)
for x, y in ((-360, 0), (0, 0), (360, 0)):
    piece(gate, box(x, 330, 150, 60, 6), marble)

fountain = Picture("sets/fountain", 900, 760)
spray = far(WATER, .25)
for side in (-1, 1):
    for reach, top, low in ((150, -330, -60), (90, -340, -170)):
        fountain.ink(f"M0 {top + 40}Q{side * reach * .7} {top - 30} {side * reach} {low}", 9, light(spray, .2), .55)
    fountain.ink(f"M{side * 200}-60Q{side * 300}-40 {side * 320} 170", 9, light(spray, .2), .55)
piece(fountain, poly((-34, 330), (-24, -240), (24, -240), (34, 330)), (light(marble, .05), dark(marble, .25)), depth=9)
for y, w, h in ((-190, 110, 56), (-40, 236, 84)):
    piece(fountain, f"M{-w} {y}H{w}Q{w * .8} {y + h} 30 {y + h}H-30Q{-w * .8} {y + h} {-w} {y}z", (light(marble, .12), dark(marble, .15)), depth=9)
    fountain.flat(oval(0, y, w - 10, 12), spray)
piece(fountain, smooth((-14, -236), (-30, -290), (-6, -318), (0, -356), (8, -318), (30, -290), (14, -236), pull=.16), light(marble, .1), depth=6)


def masonry(p):
    """Courses of stone in two tones, with a carved panel between each two pilasters."""
    for row, y in enumerate((236, 276, 316)):
        for i in range(-5, 6):
            if (i + row) % 3 == 0:
                p.flat(box(i * 84 + 42 * (row % 2), y + 20, 84, 40), dark(marble, .36), .6)
        p.ink(f"M-430 {y}H430", 4, dark(marble, .45), .7)
        p.ink("".join(f"M{i * 84 + 42 * (row % 2) + 42} {y}v40" for i in range(-6, 6)), 4, dark(marble, .45), .5)
    for x in range(-270, 271, 180):
        p.flat(box(x, 296, 108, 74, 8), dark(marble, .5)).ink(f"M{x - 50} 331V263H{x + 50}", 5, light(marble, .14))
        p.ink(poly((x - 36, 296), (x, 274), (x + 36, 296), (x, 318)), 6, light(marble, .05))
    p.flat("M-420 330Q-300 300-210 336T20 334T240 338T430 322V360H-430z", far(MOSS, .2), .75)


piece(fountain, "M-404 214H404L380 350H-380z", (light(marble, .04), dark(marble, .4)), depth=12, inside=masonry)
piece(fountain, "M-430 184H430L418 226H-418z", (light(marble, .3), light(marble, .02)), depth=5)  # its rim catches the light
fountain.flat(oval(0, 192, 408, 19), dark(spray, .35)).flat(oval(0, 189, 396, 13), spray)
fountain.flat(oval(0, 190, 210, 9), light(spray, .5), .5).ink("M-300 190q26-7 52 0t52 0M130 191q26-7 52 0t52 0", 4, light(spray, .6), .8)
for x, low in ((-236, 330), (-90, 300), (96, 338), (262, 312)):  # it runs over
    fountain.flat(f"M{x - 18} 192H{x + 18}Q{x + 10} 250 {x + 13} {low}Q{x} {low + 14} {x - 13} {low}Q{x - 9} 250 {x - 18} 192z", light(spray, .2), .62)
    fountain.ink(f"M{x - 4} 204V{low - 12}", 4, light(spray, .7), .6)

temple = Picture("sets/temple", 760, 620)
piece(temple, poly((-370, -150), (0, -300), (370, -150), (370, -112), (-370, -112)), (light(marble, .15), marble), depth=8)
piece(temple, poly((-250, -150), (0, -252), (250, -150)), dark(marble, .25), depth=0).flat(star(0, -186, 34), far(LAMP, .2))
for x in (-320, -108, 108, 320):
    piece(temple, poly((x - 30, 250), (x - 24, -80), (x + 24, -80), (x + 30, 250)), (light(marble, .05), dark(marble, .2)), depth=8,
          inside=lambda p, x=x: [p.ink(f"M{x + i}-100V260", 4, dark(marble, .35), .6) for i in (-12, 2, 14)])
    piece(temple, box(x, -94, 84, 28, 6), marble)
for i, w in enumerate((700, 740)):
    piece(temple, box(0, 262 + 26 * i, w, 28, 5), dark(marble, .1 + .1 * i))

# Where the elites perform. The street is busy already: its houses are pale shapes in the evening haze.
air("#bd8d66")
house = Picture("sets/house", 300, 560)
plaster, tiles = far(BONE, .78), far(BLOOD, .78)
piece(house, box(66, -210, 34, 90, 4), tiles, depth=0)
piece(house, poly((-112, 270), (-112, -130), (0, -250), (112, -130), (112, 270)), (plaster, far(WOOD, .8)), line=4, depth=0)
piece(house, poly((-140, -104), (0, -268), (140, -104), (116, -92), (0, -226), (-116, -92)), tiles, line=4, depth=0)
for x, y, awake in ((-56, -44, True), (56, -44, False), (-56, 76, False), (56, 76, True)):  # somebody watches the parade
    house.flat(box(x, y, 48, 66, 5), far(LAMP, .5) if awake else far(DUSK, .7)).ink(f"M{x} {y - 33}V{y + 33}M{x - 24} {y - 4}H{x + 24}", 4, plaster)
house.flat("M-34 270V186A34 34 0 0 1 34 186V270z", far(MOSS, .75))

air("#42342e")
booth = Picture("sets/booth", 560, 620)
booth.flat(oval(0, 40, 270, 290), ("round", LAMP, LAMP, 0), .3)
piece(booth, box(0, 60, 470, 480), (far(BLOOD, .05), dark(far(BLOOD, .25), .25)), depth=12,
      inside=lambda p: [p.flat(box(x, 60, 30, 490), far(LAMP, .3), .5) for x in range(-210, 211, 60)] + [p.flat(oval(0, -60, 250, 240), ("round", LAMP, LAMP, 0), .55)])
for x in (-236, 236):
    piece(booth, box(x, 44, 28, 500, 4), (far(LAMP, .05), far(WOOD, .1)), depth=4)
for i in range(8):
    x = -250 + 62.5 * i
    piece(booth, f"M{x} -180L{x * .8 + 6} -300H{(x + 62.5) * .8 + 6}L{x + 62.5} -180V-150A31 31 0 0 1 {x} -150z", far((BLOOD, BONE)[i % 2], .35), depth=0)
piece(booth, box(0, 250, 520, 90, 8), (light(far(WOOD, .1), .15), far(WOOD, .2)), inside=lambda p: [p.flat(star(x, 256, 24), far(LAMP, .1)) for x in range(-200, 201, 80)])
piece(booth, box(0, 206, 544, 20, 5), far(LAMP, .1), depth=3)
for i in range(9):  # lamps under the awning
    x, y = -224 + 56 * i, -112 + 14 * math.cos(math.pi * i)
    booth.flat(oval(x, y, 32), ("round", LAMP, LAMP, 0), .7).flat(oval(x, y, 8), light(LAMP, .5))
booth.ink("M-250-180L-194-300H204", 6, light(LAMP, .25), .7)

tent = Picture("sets/fair-tent", 860, 660)  # where one tries one's strength; prizes wait on the shelf
tent.flat(oval(0, 40, 400, 300), ("round", LAMP, LAMP, 0), .25)
piece(tent, box(0, 110, 680, 420), (far(WATER, .25), dark(far(WATER, .4), .25)), depth=12,
      inside=lambda p: [p.flat(box(x, 110, 42, 430), far(BONE, .55), .45) for x in range(-294, 295, 84)] + [p.flat(oval(0, 60, 250, 250), ("round", LAMP, LAMP, 0), .5)])
for i in range(8):
    a, b = -392 + 98 * i, -294 + 98 * i
    piece(tent, f"M{a} -92L{n(a * .06)} -286H{n(b * .06)}L{b} -92V-62A49 49 0 0 1 {a} -62z", far((BLOOD, BONE)[i % 2], .38), depth=0)
tent.ink("M0-286V-322", 9, EDGE)
piece(tent, poly((4, -324), (62, -308), (4, -292)), far(LAMP, .1), depth=0)
for s in (-1, 1):
    piece(tent, box(s * 240, 216, 170, 18, 4), far(WOOD, .1), depth=3)
    for x, c in ((200, EMBER), (272, MOSS)):  # bears
        for e in (-15, 15):
            piece(tent, oval(s * x + e, 140, 9), far(c, .5), depth=0)
        piece(tent, oval(s * x, 184, 25, 24), far(c, .5), depth=3)
        piece(tent, oval(s * x, 152, 20, 18), far(c, .45), depth=3)
piece(tent, box(0, 300, 720, 44, 8), (light(far(WOOD, .1), .1), far(WOOD, .25)), inside=lambda p: [p.flat(star(x, 300, 15), far(LAMP, .1)) for x in range(-300, 301, 75)])
for i in range(11):
    x = -340 + 68 * i
    tent.flat(oval(x, -24, 26), ("round", LAMP, LAMP, 0), .6).flat(oval(x, -24, 7), light(LAMP, .5))

clock = Picture("sets/clock", 420)
piece(clock, oval(0, 0, 200), far(WOOD, .25), depth=10)
piece(clock, oval(0, 0, 164), far(BONE, .35), depth=0)
for hour in range(12):
    a = math.radians(30 * hour)
    clock.ink(poly((140 * math.cos(a), 140 * math.sin(a)), (118 * math.cos(a), 118 * math.sin(a)), closed=False), 9, EDGE)
clock.ink("M0 0L-58-84M0 0L96-40", 12, EDGE).flat(oval(0, 0, 14), far(EMBER, .1))

# Treasure rooms
shelf = Picture("sets/shelf", 760, 640)
shelf.flat(box(0, 0, 700, 540), dark(far(WOOD, .3), .35))
for y in (-270, -90, 90, 270):
    piece(shelf, box(0, y, 740, 26, 5), far(WOOD, .25))
for x in (-350, 350):
    piece(shelf, box(x, 0, 28, 620, 5), far(WOOD, .35))
for i, (x, y, c) in enumerate(((-270, -132, MOSS), (-190, -132, WATER), (230, -132, LAMP), (-250, 48, EMBER), (180, 48, BLOOD), (260, 48, MOSS), (-120, 228, WATER), (60, 228, LAMP), (270, 228, EMBER))):
    piece(shelf, smooth((x - 26, y + 28), (x - 28, y - 10), (x - 12, y - 38), (x + 12, y - 38), (x + 28, y - 10), (x + 26, y + 28), pull=.12), dark(far(c, .6), .25), depth=3)

well = Picture("sets/well", 440, 560)
well.ink("M-150 120V-120M150 120V-120", 26, EDGE).ink("M-150 120V-120M150 120V-120", 16, far(WOOD, .25))
piece(well, poly((-210, -110), (0, -262), (210, -110)), (far(BLOOD, .3), far(BLOOD, .5)))
well.ink("M-160-70H160M20-70V60", 8, far(BONE, .5))
piece(well, smooth((-196, 110), (0, 130), (196, 110), (180, 260), (0, 274), (-180, 260), pull=.12), far(STEEL, .45), depth=10,
      inside=lambda p: [p.ink(f"M-200 {y}H200", 4, EDGE, .6) for y in (160, 212)])

safe = Picture("sets/safe", 560)
iron = far(STEEL, .4)
piece(safe, oval(0, 0, 272), dark(iron, .3), depth=12)
piece(safe, oval(0, 0, 232), (light(iron, .1), dark(iron, .15)), depth=8)
for turn in range(12):
    a = math.radians(30 * turn)
    safe.flat(oval(252 * math.cos(a), 252 * math.sin(a), 9), far(LAMP, .25))
for turn in range(3):
    a = math.radians(60 * turn + 30)
    safe.ink(poly((150 * math.cos(a), 150 * math.sin(a)), (-150 * math.cos(a), -150 * math.sin(a)), closed=False), 20, EDGE)
    safe.ink(poly((150 * math.cos(a), 150 * math.sin(a)), (-150 * math.cos(a), -150 * math.sin(a)), closed=False), 11, far(LAMP, .35))
    for side in (-1, 1):
        safe.flat(oval(side * 158 * math.cos(a), side * 158 * math.sin(a), 17), far(LAMP, .3))

lost = Picture("sets/lost-property", 900, 620)  # pigeonholes with what nobody has asked for yet
piece(lost, box(0, -10, 880, 560, 10), far(WOOD, .2), depth=8)
for row in range(3):
    for column_ in range(5):
        piece(lost, box(-340 + 170 * column_, -190 + 180 * row, 154, 164, 6), dark(far(WOOD, .3), .42), depth=0)
lost.ink("M-372-130L-310-236M-310-236q-4-22 16-22", 9, far(WOOD, .1)).flat(poly((-372, -126), (-340, -216), (-318, -204)), far(BLOOD, .2))  # an umbrella
piece(lost, "M-220-130V-200H-120V-130zM-244-126H-96", far(NIGHT, .2), depth=0).ink("M-218-150H-122", 9, far(BLOOD, .2)).ink("M-244-127H-96", 9, EDGE)  # a top hat
piece(lost, smooth((-30, 40), (-34, -20), (0, -34), (34, -20), (30, 40), pull=.12), far(MOSS, .3), depth=4).ink("M-16-30q16-34 32 0", 7, EDGE)  # a bag
piece(lost, smooth((120, -132), (112, -176), (140, -180), (152, -158), (210, -150), (212, -130), pull=.12), far(EMBER, .25), depth=4)  # one shoe
piece(lost, smooth((310, 50), (300, 0), (330, -32), (362, -20), (372, 50), pull=.14), far(WATER, .25), depth=4).ink("M372 10q24-24 2-34", 9, far(WATER, .2))  # a mitten
lost.ink("M-210 220q20-80 44 0t44 0t34-10", 12, far(LAMP, .25))  # a scarf
piece(lost, oval(160, 196, 34), far(BONE, .35), depth=4).ink("M160 196V174M160 196L176 202", 5, EDGE)  # a clock
piece(lost, box(0, 286, 900, 46, 8), far(WOOD, .2))

# The bosses' stages
air("#431a26")
buffet = Picture("sets/buffet", 1000, 370)
piece(buffet, "M-490-60H490L470 140Q420 100 370 140T270 140T170 140T70 140T-30 140T-130 140T-230 140T-330 140T-430 140L-470 140z", (far(BONE, .35), far(BONE, .55)))
for i, x in enumerate((-400, -260, -110, 120, 270, 400)):
    piece(buffet, smooth((x - 50, -62), (x - 34, -104 - 16 * (i % 2)), (x, -124 - 16 * (i % 2)), (x + 34, -104 - 16 * (i % 2)), (x + 50, -62), pull=.15), far((EMBER, MOSS, BLOOD)[i % 3], .35))

for name, cloth in (("drape", far(BLOOD, .3)), ("drape-gold", "#7a4c18"), ("drape-green", "#145040"), ("drape-steel", "#2c4558"), ("drape-violet", "#3d1f66")):
    drape = Picture(f"sets/{name}", 460, 900)
    piece(drape, "M-225-445H225Q190-200 130 60Q90 240 120 440H-225z", (light(cloth, .05), dark(cloth, .35)), depth=8,
          inside=lambda p: [p.ink(f"M{x}-450Q{x * .8 - 10} 0 {x * .5 - 60} 450", 12, dark(cloth, .4), .7) for x in (-170, -80, 10, 100, 190)])
    drape.ink("M-225 130Q0 210 118 120", 22, EDGE).ink("M-225 130Q0 210 118 120", 13, far(LAMP, .25))

gear = Picture("sets/gear", 420)  # what winds a ballista
teeth = [(r * math.cos(math.radians(30 * i + a)), r * math.sin(math.radians(30 * i + a))) for i in range(12) for r, a in ((168, -9), (202, -6), (202, 6), (168, 9))]
piece(gear, poly(*teeth), (far(WOOD, .1), far(WOOD, .35)), depth=10)
piece(gear, oval(0, 0, 122), dark(far(WOOD, .3), .4), depth=0)
for turn in range(3):
    a = math.radians(60 * turn)
    spoke = poly((126 * math.cos(a), 126 * math.sin(a)), (-126 * math.cos(a), -126 * math.sin(a)), closed=False)
    gear.ink(spoke, 32, EDGE).ink(spoke, 21, far(WOOD, .2))
piece(gear, oval(0, 0, 40), far(STEEL, .3), depth=5).flat(oval(0, 0, 12), EDGE)

trestle = Picture("sets/trestle", 460, 320)
for leg in ("M-130-110L-180 150M130-110L180 150", "M-160 40L130-100M160 40L-130-100"):
    trestle.ink(leg, 30, EDGE).ink(leg, 19, far(WOOD, .3))
piece(trestle, box(0, -124, 430, 46, 6), (far(WOOD, .05), far(WOOD, .25)), depth=8)

wardrobe = Picture("sets/wardrobe", 620, 800)
oak = far(WOOD, .15)
piece(wardrobe, box(0, 20, 350, 720, 8), dark(far(WOOD, .3), .5), depth=0)
for x, c in ((-120, BLOOD), (-62, LAMP), (4, MOSS), (62, WATER), (120, EMBER)):
    piece(wardrobe, smooth((x - 20, -236), (x + 20, -236), (x + 36, 60 + x % 50), (x - 36, 70 + x % 40), pull=.08), far(c, .4), depth=4)
wardrobe.ink("M-170-256H170", 10, far(BONE, .4))
for side in (-1, 1):  # the open doors
    piece(wardrobe, poly((side * 175, -330), (side * 288, -372), (side * 288, 392), (side * 175, 372)), (light(oak, .08), oak), depth=8)
    piece(wardrobe, poly((side * 198, -290), (side * 266, -314), (side * 266, -20), (side * 198, -16)), dark(oak, .25), depth=0)
    piece(wardrobe, poly((side * 198, 34), (side * 266, 36), (side * 266, 344), (side * 198, 330)), dark(oak, .25), depth=0)
piece(wardrobe, smooth((-190, -330), (-150, -368), (0, -392), (150, -368), (190, -330), pull=.12), oak, depth=8)
piece(wardrobe, box(0, 374, 376, 40, 6), oak)

# Each land's further places, one for each act
air("#4a4038")
swings = Picture("sets/swing-frame", 1100, 1180)  # two swings hang 290 above the middle; it stands below the stage's edge
for x in (-470, 0, 470):
    for foot in (-46, 46):
        post = poly((x - 15, -290), (x + 15, -290), (x + foot + 18, 585), (x + foot - 18, 585))
        swings.ink(post, 6, EDGE).paper(post, (dark(WOOD, .1), dark(WOOD, .3)), line=0, depth=9, shine=False)
    piece(swings, box(x, 40, 62, 22, 4), (far(WOOD, .1), far(WOOD, .3)), depth=5)
piece(swings, box(0, -296, 1010, 40, 8), (far(WOOD, .1), far(WOOD, .35)), depth=8)
swing = Picture("sets/swing", 220, 720)  # turns about its middle, where both ropes hang on one ring
for side in (-66, 66):
    swing.ink(f"M0 0L{side} 322", 9, EDGE).ink(f"M0 0L{side} 322", 4, far(LAMP, .35))
    for y in (110, 190, 270):
        x = side * y / 322
        swing.flat(oval(x - 7, y, 9, 6), far(MOSS, .15)).flat(oval(x + 8, y + 10, 9, 6), far(MOSS, .15))
        swing.flat(oval(x, y + 3, 6), far(BLOOD, .15))
swing.ink(oval(0, -4, 13), 13, EDGE).ink(oval(0, -4, 13), 7, far(STEEL, .3))

elm = Picture("sets/elm", 260, 300)  # farther away than the swings
piece(elm, poly((-12, 145), (-8, 20), (8, 20), (12, 145)), (far(WOOD, .3), far(WOOD, .5)), depth=0)
for x, y, r in ((-52, 4, 62), (54, 0, 64), (0, 22, 60), (-22, -62, 68), (30, -70, 64)):
    elm.flat(snip(x, y, r, r * .9, cuts=12, seed=r, wobble=.12), (far(MOSS, .3), far(MOSS, .5)))

carousel = Picture("sets/carousel", 1100, 760)  # its horses and their poles are apart
carousel.flat(oval(0, 60, 500, 300), ("round", LAMP, LAMP, 0), .25)
piece(carousel, box(0, 40, 150, 480), (far(LAMP, .4), far(BLOOD, .5)), depth=0,
      inside=lambda p: [p.ink(f"M{x}-200V280", 10, far(BONE, .45), .6) for x in (-50, 0, 50)])
for y in (-60, 60, 180):
    carousel.flat(oval(0, y, 40, 34), light(far(WATER, .35), .2)).ink(oval(0, y, 40, 34), 7, far(LAMP, .15))
piece(carousel, "M-500 250H500L470 330H-470z", (far(BLOOD, .2), far(BLOOD, .45)), depth=8, inside=lambda p: [p.flat(star(x, 292, 22), far(LAMP, .1)) for x in range(-420, 421, 105)])
piece(carousel, box(0, 240, 1040, 30, 8), (light(far(WOOD, .1), .15), far(WOOD, .2)), depth=4)
for i in range(10):  # its roof
    a, b = -520 + 104 * i, -416 + 104 * i
    piece(carousel, f"M{a} -200L{n(a * .05)} -350H{n(b * .05)}L{b} -200V-172A52 44 0 0 1 {a} -172z", far((BLOOD, BONE)[i % 2], .35), depth=0)
carousel.ink("M0-350V-372", 9, EDGE).flat(oval(0, -366, 12), far(LAMP, .1))
for i in range(11):
    x = -500 + 100 * i
    carousel.flat(oval(x, -132, 26), ("round", LAMP, LAMP, 0), .6).flat(oval(x, -132, 7), light(LAMP, .5))
horse = Picture("sets/horse", 260, 460)  # gallops up and down on its pole
horse.ink("M0-226V166", 13, EDGE).ink("M0-226V166", 6, far(LAMP, .2))
coat = far(BONE, .25)
for leg in ("M-50 40L-92 66L-80 100", "M-36 46L-40 92L-66 112", "M44 40L70 80L108 72", "M54 34L96 50L112 24"):
    horse.ink(leg, 21, EDGE).ink(leg, 13, dark(coat, .12))
horse.ink("M-64 6Q-112 0-112 50", 21, EDGE).ink("M-64 6Q-112 0-112 50", 13, far(EMBER, .2))
piece(horse, smooth((-66, 14), (-46, -14), (10, -10), (40, -30), (56, -82), (84, -98), (120, -62), (112, -44), (86, -54), (78, 0), (58, 46), (0, 44), (-48, 50), pull=.14), (light(coat, .2), coat), depth=7)
horse.ink("M52-92Q24-60 34-22", 15, far(EMBER, .2))
piece(horse, smooth((-26, -18), (20, -18), (26, 18), (-28, 20), pull=.12), far(BLOOD, .15), depth=4).flat(star(0, 0, 12), far(LAMP, .1))

scarecrow = Picture("sets/scarecrow", 420, 1000)  # its arms are apart, at its shoulders 80 above the middle; its pole goes on below the stage's edge
scarecrow.ink("M0 490V-150", 34, EDGE).ink("M0 490V-150", 22, far(WOOD, .2))
piece(scarecrow, poly((-74, -110), (74, -110), (96, 60), (118, 200), (74, 176), (52, 214), (14, 180), (-20, 216), (-58, 178), (-112, 204), (-92, 60)), (far(WATER, .2), far(WATER, .45)), depth=9,
      inside=lambda p: [p.ink("M0-120V230", 5, EDGE), p.flat(sheet(44, 70, 50, 46, seed=3), far(EMBER, .2)), p.flat(sheet(-54, 130, 44, 40, seed=5), far(LAMP, .35))])
for y in (-60, 0, 60):
    scarecrow.flat(oval(12, y, 8), far(LAMP, .15))
piece(scarecrow, snip(0, -178, 66, 62, cuts=11, seed=2, wobble=.08), (light(far(LAMP, .25), .15), far(LAMP, .45)), depth=6)
scarecrow.ink("M-50-150Q0-128 50-150", 5, EDGE, .6)  # it looks the other way
piece(scarecrow, "M-120-216Q0-250 120-216L62-226Q52-330 0-338Q-50-330-62-226z", (far(WOOD, .1), far(WOOD, .3)), depth=5).ink("M-62-236Q0-258 62-236", 13, far(BLOOD, .15))
for x in range(-66, 67, 22):  # straw
    scarecrow.ink(f"M{n(x * .7)} -118L{x} {-88 + abs(x) % 30}", 5, far(LAMP, .3))
sleeve = Picture("sets/sleeve", 800, 150)  # turns about its middle, at the shoulder
piece(sleeve, poly((-8, -32), (290, -40), (318, -6), (286, 44), (-8, 32)), (far(WATER, .15), far(WATER, .4)), depth=7)
for y in (-24, -8, 8, 24):
    sleeve.ink(f"M300 {y}L374 {n(y * 2.2)}", 6, far(LAMP, .3))

air("#463446")
chute = Picture("sets/chute", 460, 760)  # a slide that turns three times, for planks to lie on
for x in (-200, 200):
    piece(chute, box(x, 20, 34, 700, 5), (far(WOOD, .15), far(WOOD, .4)), depth=6)
for a, b in (((-190, -190), (120, -40)), ((190, -50), (-120, 100)), ((-190, 90), (120, 240))):
    run = poly(a, b, closed=False)
    chute.ink(run, 62, EDGE).ink(run, 50, dark(far(WOOD, .3), .3))
    chute.ink(poly((a[0], a[1] - 20), (b[0], b[1] - 20), closed=False), 9, far(STEEL, .35))
piece(chute, poly((-214, -350), (-40, -350), (-90, -210), (-214, -210)), (far(STEEL, .3), far(STEEL, .5)), depth=8)
rng = random.Random(8)
for i in range(26):  # the coal
    x = rng.uniform(-150, 170)
    chute.flat(snip(x, 372 - rng.uniform(0, 74) * (1 - abs(x) / 220), 34, 26, cuts=7, seed=i, wobble=.2), dark(AIR, rng.uniform(.35, .7)))

tub = Picture("sets/wave-frame", 1180, 560)  # the sea is worked by a crank on its side
for x in (-540, 540):
    piece(tub, poly((x - 34, 270), (x - 28, -200), (x + 28, -200), (x + 34, 270)), (far(WOOD, .1), far(WOOD, .35)), depth=8)
    tub.ink(oval(x, -60, 62), 26, EDGE).ink(oval(x, -60, 62), 15, far(STEEL, .25)).ink(f"M{x}-60L{x + 40}-14", 17, EDGE).ink(f"M{x}-60L{x + 40}-14", 8, far(LAMP, .2))
for y in (-60, 70, 200):
    tub.ink(f"M-540 {y}H540", 11, EDGE).ink(f"M-540 {y}H540", 4, far(STEEL, .3))
waves = Picture("sets/waves", 1460, 580)  # a row of them, each 180 long, down to the next row
crests = "".join(f"q40-6 70-56q24-34 62-20q-30 8-26 34q6 34 74 42" for _ in range(8))
piece(waves, f"M-720-6{crests}V285H-720z", (light(far(WATER, .12), .12), far(WATER, .45)), depth=0)
for y in (110, 170, 230):
    waves.ink(f"M-720 {y}" + "q45-22 90 0t90 0" * 8, 7, light(far(WATER, .05), .3), .45)
waves.ink(f"M-720-2{crests}", 6, light(far(WATER, .05), .4), .7)
ship = Picture("sets/ship", 380, 380)  # made for the stage: flat, and half of it is missing
ship.ink("M0 90V-170", 15, EDGE).ink("M0 90V-170", 7, far(WOOD, .1))
piece(ship, "M12-160Q130-120 118 40Q70 18 12 30z", (far(BONE, .2), far(BONE, .45)), depth=5, inside=lambda p: [p.ink(f"M0 {y}Q80 {y - 22} 140 {y}", 13, far(BLOOD, .25)) for y in (-90, -40, 10)])
piece(ship, "M-12-130Q-100-70-104 40Q-60 22-12 30z", (far(BONE, .25), far(BONE, .5)), depth=5)
piece(ship, "M-170 60H176Q150 150 100 170H-90Q-150 140-170 60z", (light(far(WOOD, .05), .1), far(WOOD, .3)), depth=8, inside=lambda p: [p.ink(f"M-180 {y}H180", 5, EDGE, .6) for y in (92, 126)])
piece(ship, poly((0, -172), (64, -156), (0, -138)), far(BLOOD, .15), depth=0)

cog = Picture("sets/cog", 420)  # of the works below the stage; it turns with the pegs on it
teeth = [(r * math.cos(math.radians(30 * i + a)), r * math.sin(math.radians(30 * i + a))) for i in range(12) for r, a in ((172, -9), (204, -6), (204, 6), (172, 9))]
piece(cog, poly(*teeth) + oval(0, 0, 96), (light(far(LAMP, .4), .06), far(LAMP, .55)), depth=0)
cog.ink(oval(0, 0, 148), 5, EDGE, .6)
for turn in range(3):
    a = math.radians(60 * turn + 15)
    spoke = poly((110 * math.cos(a), 110 * math.sin(a)), (-110 * math.cos(a), -110 * math.sin(a)), closed=False)
    cog.ink(spoke, 34, EDGE).ink(spoke, 24, far(LAMP, .6))
piece(cog, oval(0, 0, 44), far(STEEL, .4), depth=4)

air("#33494a")
bridge = Picture("sets/bridge", 560, 640)  # half of it: it ends over the water, to the right
piece(bridge, "M-275-40L200-170L232-120L206-96L222-44L176-22Q20-10-40 120T-90 312H-275z", (light(marble, .08), dark(marble, .2)), depth=9,
      inside=lambda p: [p.ink(f"M-290 {y}L260 {y - 150}", 3, dark(marble, .4), .6) for y in range(20, 420, 62)])
for x, y in ((-230, -92), (-110, -124), (10, -158), (120, -188)):  # what is left of its wall
    piece(bridge, box(x, y, 34, 66, 4), (light(marble, .15), marble), depth=5)
    piece(bridge, box(x, y - 36, 50, 16, 4), light(marble, .1), depth=0)
bridge.flat("M-275 240Q-180 210-110 260T-90 312H-275z", far(MOSS, .15), .8)

hand = Picture("sets/stone-hand", 760, 780)  # of somebody who stood here: its fingers end where tiles do
stone = (light(marble, .1), dark(marble, .22))
for x, top, lean in ((-120, -240, -8), (0, -300, 0), (120, -262, 8), (240, -150, 20)):
    piece(hand, smooth((x + lean - 50, top + 40), (x + lean, top - 8), (x + lean + 50, top + 40), (x * .8 + 50, 90), (x * .8 - 50, 90), pull=.1), stone, depth=9)
    for y in (top + 130, top + 240):
        if y < 60:
            hand.ink(f"M{n(x * .95) } {y}m-34 0q34 14 68 0", 5, dark(marble, .4), .7)
piece(hand, smooth((-300, -60), (-252, -84), (-214, -40), (-150, 70), (-150, 190), (-250, 90), pull=.14), stone, depth=9)  # the thumb
piece(hand, smooth((-170, 50), (0, 30), (236, 50), (232, 220), (150, 380), (-110, 380), (-180, 220), pull=.12), stone, depth=10)
hand.ink("M-130 110Q10 70 190 150M-110 190Q60 150 120 330M-100 140Q-60 260-40 340", 7, dark(marble, .4), .6)
hand.ink("M60 40L84 96L64 130L100 190", 6, dark(marble, .55), .7).flat("M-170 330Q-60 300 20 340T170 330L150 384H-110z", far(MOSS, .15), .8)

sky = Picture("sets/orrery", 700, 1040)  # its planets and their rings turn 90 above the middle; it stands below the stage's edge
piece(sky, poly((-24, 20), (24, 20), (44, 300), (150, 340), (170, 380), (176, 510), (-176, 510), (-170, 380), (-150, 340), (-44, 300)), (far(LAMP, .45), dark(far(LAMP, .6), .2)), depth=8)
for x, y in ((-250, 200), (250, 200)):
    piece(sky, poly((x - 42, 510), (x - 34, y), (x - 10, y - 26), (x + 12, y + 4), (x + 36, y - 14), (x + 42, 510)), (light(marble, .05), dark(marble, .2)), depth=8)
sky.ink("M-250 190Q0 330 250 190", 17, EDGE).ink("M-250 190Q0 330 250 190", 9, far(LAMP, .4))
for name, r, marks in (("orbit", 130, 12), ("orbit-wide", 230, 24)):
    ring = Picture(f"sets/{name}", 2 * r + 40)
    ring.ink(oval(0, 0, r), 17, EDGE).ink(oval(0, 0, r), 8, far(LAMP, .35))
    for i in range(marks):
        a = 2 * math.pi * i / marks
        ring.ink(poly(((r - 13) * math.cos(a), (r - 13) * math.sin(a)), ((r + 13) * math.cos(a), (r + 13) * math.sin(a)), closed=False), 5, far(LAMP, .2))

air("#42342e")  # for what others build

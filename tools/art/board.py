"""What stands on the board. Round pieces fill their radius with the outline: a peg is 60 across, a monster 100."""
import math

import items
from paper import *
import items  # whose moth flies here, too


# What can be hit is pale and plain; what has been hit goes dark and shows a star, so that the way of a flight is seen.
SPENT = (mix(DUSK, STEEL, .3), mix(DUSK, NIGHT, .35))
SPENT_STAR = mix(DUSK, BONE, .45)


def peg(name, r, fill, heart=None):
    p = Picture(f"board/{name}", 2 * r + 4)
    line = 5 if r < 40 else 7
    p.paper(snip(0, 0, r - line / 2, cuts=18, seed=4, wobble=.01), fill, line=line, depth=r / 7)
    if heart:
        return p.flat(star(0, 0, r * .5, 4, .42), heart)
    return p.ink(oval(0, 0, r * .42), r / 9, dark(fill[1], .25))


for name, r in (("peg", 30), ("peg-large", 50), ("peg-huge", 70)):
    peg(name, r, (light(STEEL, .88), light(STEEL, .5)))
    peg(name + "-hit", r, SPENT, SPENT_STAR)

peg("peg-small", 20, (light(WATER, .86), light(WATER, .6)))
peg("peg-small-hit", 20, SPENT, SPENT_STAR)


def block(name, d, width, height, fill, mark, line=6):
    """A piece of the stage's carpentry; its outline ends where it is solid."""
    Picture(f"board/{name}", width, height).paper(d, fill, line=line, depth=6, inside=mark)


lit = (light(LAMP, .45), mix(LAMP, EMBER, .35))
timber = mix(WOOD, LAMP, .25)
grain = lambda w: lambda p: p.ink(f"M{-w} -9Q0 -14 {w} -8M{-w} 8Q0 3 {w} 9", 3, dark(timber, .25))


def heart(p, is_hit, x, y, r, fill):
    p.flat(star(x, y, r, 4, .42), SPENT_STAR) if is_hit else p.ink(oval(x, y, r * .5), 5, dark(fill[1], .25))


for name, fill in (("", (light(timber, .74), light(timber, .52))), ("-hit", SPENT)):
    block("peg-tile" + name, sheet(0, 0, 57, 57, bite=6, seed=3, lean=1), 64, 64, fill,
          lambda p: heart(p, name, 0, 0, 17, fill))
    block("peg-plank" + name, sheet(0, 0, 157, 31, bite=5, seed=6, lean=1), 166, 40, fill, grain(70))
    for x in (-62, 62):
        Picture.all["board/peg-plank" + name].pin(x, 0, 6)
for name, fill in (("", (light(MOSS, .8), light(MOSS, .52))), ("-hit", SPENT)):
    block("peg-wedge" + name, poly((-2, -32), (2, -32), (37, 27), (33, 31), (-33, 31), (-37, 27)), 82, 78, fill,
          lambda p: heart(p, name, 0, 10, 15, fill))

# Each land cuts its pegs from what lies about there. All keep the plain ones' outline, size and lightness, and go dark
# like them: a face is a few bold lines on a pale ground.
def slice_of_wood(p, r, ink):
    """Rings about a heart that is not quite in the middle, and the crack of drying."""
    for reach in (.66, .3) if r < 40 else (.74, .5, .24):
        p.ink(oval(-r * .06, r * .05, r * reach, r * reach * .94), r / 11, ink)
    p.ink(f"M{n(r * .12)} {n(-r * .12)}L{n(r * .6)} {n(-r * .66)}", r / 8, ink)


def poppy(p, r, ink):
    """Four petals that fold over each other, and a seed head."""
    for i in range(4):
        a = math.radians(45 + 90 * i)
        petal = oval(r * .56 * math.cos(a), r * .56 * math.sin(a), r * .5)
        p.flat(petal, "#ffd9cb" if i % 2 else "#f9bba8").ink(petal, r / 9, ink)
    p.flat(oval(0, 0, r * .34), dark(MOSS, .35)).flat(oval(0, 0, r * .16), BONE)


def brass_lid(p, r, ink):
    """Rivets around a slot that a screwdriver fits."""
    p.ink(oval(0, 0, r * .5), r / 10, ink).ink(f"M{n(-r * .3)} {n(r * .2)}L{n(r * .3)} {n(-r * .2)}", r / 5, ink)
    for i in range(6 if r < 40 else 8):
        a = math.radians((60 if r < 40 else 45) * i + 15)
        p.flat(oval(r * .73 * math.cos(a), r * .73 * math.sin(a), r * .09), ink)


def bottle_bottom(p, r, ink):
    """Thick glass, with the light caught in its rim."""
    p.ink(oval(0, 0, r * .56), r / 6, ink).flat(oval(0, 0, r * .24), ink)
    p.ink(f"M{n(-r * .66)} {n(-r * .3)}Q{n(-r * .5)} {n(-r * .64)} {n(-r * .14)} {n(-r * .7)}", r / 6, "#ffffff")


def volute(p, r, ink):
    """The scroll of a capital, and a chip out of its edge."""
    turns, steps = 2 if r < 40 else 2.6, 40
    at = lambda t: (r * (.74 - .66 * t) * math.cos(2 * math.pi * turns * t - .9), r * (.74 - .66 * t) * math.sin(2 * math.pi * turns * t - .9))
    p.ink(smooth(*(at(i / steps) for i in range(steps + 1)), closed=False), r / 8, ink)
    p.flat(poly((-r * 1.05, -r * .1), (-r * .8, r * .12), (-r * .86, r * .4), (-r * 1.05, r * .5)), ink)


def shell(p, r, ink):
    """Ribs that spread from its hinge."""
    for turn in (-52, -27, 0, 27, 52):
        a = math.radians(turn - 90)
        p.ink(f"M0 {n(r * .62)}L{n(r * 1.5 * math.cos(a))} {n(r * .62 + r * 1.5 * math.sin(a))}", r / 9, ink)
    p.flat(oval(0, r * .66, r * .26, r * .2), ink)


LANDS = {"meadow": (slice_of_wood, ("#f6e2c0", "#dcbd92"), poppy, ("#f3b9a8", "#dd9482")),
         "cellar": (brass_lid, ("#f3e5b4", "#cdb77c"), bottle_bottom, ("#dcf3dc", "#a5d2b4")),
         "ruins": (volute, ("#eceff2", "#bcc6d0"), shell, ("#fbe6e4", "#dfbcc4"))}
for land, (face, fill, small_face, small_fill) in LANDS.items():
    for name, r, look, colours in (("peg", 30, face, fill), ("peg-large", 50, face, fill), ("peg-huge", 70, face, fill),
                                   ("peg-small", 20, small_face, small_fill)):
        line = 5 if r < 40 else 7
        Picture(f"board/{land}/{name}", 2 * r + 4).paper(
            snip(0, 0, r - line / 2, cuts=18, seed=4, wobble=.01), colours, line=line, depth=r / 7,
            inside=lambda p: look(p, r - line, dark(colours[1], .36)))
for land, plate in (("cellar", ("#f0dfae", "#c9b27a")), ("ruins", ("#e6eaee", "#b7c1cc"))):  # the meadow's are of wood anyway
    ink = dark(plate[1], .36)
    rivets = lambda p, *at: [p.flat(oval(x, y, 4.5), ink) for x, y in at]
    crack = lambda p, x: p.ink(poly((x, -16), (x + 7, -4), (x - 1, 3), (x + 6, 16), closed=False), 3, ink)
    def tile(p):
        if land == "cellar":
            rivets(p, (-18, -18), (18, -18), (-18, 18), (18, 18))
            return p.ink("M-9 6L9-6", 6, ink)
        p.ink("M14 18H-16V-16H16V8H-5V-4H5", 5, ink)  # a meander
    def plank(p):
        if land == "cellar":
            return [p.ink(f"M{x}-20V20", 4, ink) for x in (-46, 46)] + [p.ink("M-34-6H34", 4, "#fbf3d4")]
        crack(p, -28), crack(p, 34)
    def wedge(p):
        if land == "cellar":
            return rivets(p, (0, -12), (-22, 21), (22, 21))
        p.ink("M0-16L-21 20H21z", 4, ink)
    block(f"{land}/peg-tile", sheet(0, 0, 57, 57, bite=6, seed=3, lean=1), 64, 64, plate, tile)
    block(f"{land}/peg-plank", sheet(0, 0, 157, 31, bite=5, seed=6, lean=1), 166, 40, plate, plank)
    for x in (-62, 62):
        Picture.all[f"board/{land}/peg-plank"].pin(x, 0, 6)
    block(f"{land}/peg-wedge", poly((-2, -32), (2, -32), (37, 27), (33, 31), (-33, 31), (-37, 27)), 82, 78, plate, wedge)

for name, skin, ring in (("bumper", (light(EMBER, .1), EMBER), BLOOD), ("bumper-hit", lit, EMBER)):
    drum = Picture(f"board/{name}", 126)
    drum.paper(snip(0, 0, 56, cuts=20, seed=12, wobble=.01), ring, line=8, depth=8)
    for i in range(8):
        a = math.radians(i * 45 + 22)
        drum.pin(46 * math.cos(a), 46 * math.sin(a), 5)
    drum.paper(snip(0, 0, 35, cuts=18, seed=14, wobble=.01), skin, line=5, depth=5).flat(star(0, 0, 26, 5, .5), BONE)

for name, oak, hoop in (("rolling-barrel", (light(WOOD, .35), light(WOOD, .1)), STEEL), ("rolling-barrel-hit", lit, EMBER)):
    end = Picture(f"board/{name}", 106)  # seen from its end, it rolls on a rail
    end.paper(snip(0, 0, 46, cuts=18, seed=21, wobble=.01), hoop, line=8, depth=7)
    end.paper(snip(0, 0, 36, cuts=16, seed=22, wobble=.01), oak, line=5, depth=4, inside=lambda p: [p.ink(f"M{x}-40V40", 3, dark(WOOD, .2)) for x in (-20, 0, 20)])
    end.paper(oval(0, 18, 8), LAMP, line=5, depth=0)

bell = Picture("board/bell", 126, 136)
bell.ink("M0-66V-50", 12).ink("M0-66V-50", 5, LAMP)
bell.paper(oval(0, 42, 13), dark(LAMP, .35), line=6, depth=4)
bell.paper("M-50 38Q-38 26-34-8Q-32-50 0-50Q32-50 34-8Q38 26 50 38Q0 50-50 38z", (light(LAMP, .35), LAMP, mix(LAMP, EMBER, .45)), line=8, depth=9)
bell.ink("M-37 20Q0 29 37 20M-33-14Q0-6 33-14", 4, mix(LAMP, EMBER, .6))

for name, colour in (("shade", "#000000"), ("lit", "#ffffff")):  # lie behind what can be hit, 4 wider on each side than that
    around = Picture(f"board/{name}", 160)
    blur = around._id()
    around.raw(f'<filter id="{blur}" x="-50%" y="-50%" width="200%" height="200%"><feGaussianBlur stdDeviation="15"/></filter>')
    around.raw(f'<path d="{box(0, 0, 92, 92, 34)}" fill="{colour}" filter="url(#{blur})"/>')

wall = Picture("board/wall", 80, 244)  # the left side; repeats every 240 and is turned over for the right
wood = mix(BLOOD, DUSK, .45)
wall.flat(box(-6, 0, 72, 250), dark(wood, .2)).flat(box(18, 0, 24, 250), (light(wood, .12)))
for y in (-120, 0, 120):
    wall.ink(f"M-44 {y}H8", 5)
for y in (-60, 60):
    wall.flat(poly((-18, y - 30), (0, y), (-18, y + 30), (-36, y)), mix(LAMP, DUSK, .3)).pin(19, y, 6)
wall.ink("M6-130V130", 5).ink("M32-130V130", 8)

spikes = Picture("board/spikes", 244, 90)  # both repeat every 240
for i in range(-3, 3):
    x = i * 40 + 20
    spikes.paper(poly((x - 17, 30), (x + (3 if i % 2 else -2), -38), (x + 17, 30)), (BONE, STEEL), line=6, depth=5)
edge = Picture("board/spikes-edge", 244, 38)
edge.flat(box(0, 0, 260, 34), mix(DUSK, NIGHT, .6)).ink("M-130-17H130", 7).ink("M-130-5H130", 3, DUSK)  # dark enough for every act's light

# The one that catches heroes is half as wide again as the one among the doors.
for name, wide in (("cushion", 1.5), ("cushion-small", 1)):
    for awake in (False, True):
        cushion = Picture(f"board/{name}-open" if awake else f"board/{name}", 260 * wide, 110)
        outline = [(-114, -32), (-60, -38), (0, -33), (60, -38), (114, -32), (106, 4), (112, 38), (56, 42), (0, 44), (-56, 42), (-112, 38), (-106, 4)]
        cushion.paper(smooth(*((x * wide, y) for x, y in outline), pull=.14), (light(BLOOD, .12), BLOOD), depth=8)
        end = 114 * (wide - 1)
        cushion.ink(f"M{-92 - end}-22q8 26 2 52M{92 + end}-22q-8 26-2 52", 4, LAMP)
        if awake:  # it looks up, its mouth open
            for x in (-30, 30):
                cushion.paper(oval(x, -10, 14, 15), BONE, line=5, depth=0).flat(oval(x, -15, 6), OUTLINE)
            cushion.paper("M-26 12Q0 18 26 12Q22 37 0 37Q-22 37-26 12z", dark(BLOOD, .6), line=5, depth=0).flat(oval(0, 32, 11, 4), EMBER)
        else:
            cushion.ink("M-34 2q10 9 20 0M14 2q10 9 20 0M-8 16q8 6 16 0", 5)

tassel = Picture("board/tassel", 40, 80)  # hangs from its upper end
tassel.ink("M0-36V-14", 7).ink("M0-36V-14", 3, LAMP)
tassel.paper(smooth((-8, -10), (8, -10), (14, 30), (5, 34), (0, 30), (-5, 34), (-14, 30), pull=.1), LAMP, line=5, depth=4).paper(oval(0, -12, 8), EMBER, line=5, depth=0)

stage = Picture("board/platform", 1200, 170)  # as wide as the board; the seat is 65 above the middle
stage.paper(box(0, 20, 1180, 70), wood, line=8, depth=8)
for x in range(-500, 501, 200):
    stage.flat(poly((x - 60, 22), (x, -4), (x + 60, 22), (x, 48)), mix(LAMP, DUSK, .3)).pin(x, 22, 8)
stage.ink("M-590 55H590", 6).ink("M-586 44H586", 4, LAMP)
for x in range(-500, 501, 200):
    stage.paper(smooth((x - 94, -56), (x - 50, -63), (x + 50, -63), (x + 94, -56), (x + 96, -24), (x + 50, -17), (x - 50, -17), (x - 96, -24), pull=.16),
                (light(BLOOD, .12), BLOOD), depth=7).pin(x, -40, 6)
for x in range(-590, 591, 59):
    stage.paper(poly((x - 9, 56), (x + 9, 56), (x, 80)), LAMP, line=4, depth=0)

door = Picture("board/exit", 220, 280)
door.paper("M-92 128V-30A92 92 0 0 1 92-30V128z", wood, line=8, depth=8)
door.paper("M-64 128V-30A64 64 0 0 1 64-30V128z", (light(LAMP, .5), LAMP, EMBER), depth=0,
           inside=lambda p: [p.flat(poly((-70, 130), (-20, 30), (20, 30), (70, 130)), light(LAMP, .6), .6), p.flat(star(0, -24, 26, 4, .36), BONE)])
for s in (-1, 1):
    door.paper(f"M{s * 64}-92Q{s * 40}-10 {s * 66} 60L{s * 84} 60V-40z", BLOOD, line=6, depth=5)
door.paper(snip(0, -118, 17, cuts=12), LAMP, line=6, depth=4).ink("M-106 128H106", 12)

bow_wood = mix(WOOD, LAMP, .25)
base = Picture("board/ballista-base", 220, 200)  # hangs from the top of the board; the bow turns on its middle
base.paper(poly((-84, -96), (84, -96), (60, -56), (44, 16), (-44, 16), (-60, -56)), wood, line=8, depth=8)
base.paper(snip(0, 0, 54, cuts=16, seed=7), bow_wood, depth=8).ink(oval(0, 0, 36), 4, dark(bow_wood, .4))
base.ink("M-96-96H96", 12)
bow = Picture("board/ballista-bow", 320, 260)  # shoots downward
bow.paper(poly((-17, -108), (17, -108), (21, 84), (-21, 84)), bow_wood, depth=6)
bow.paper(f"M-142-48Q-120 46 0 50Q120 46 142-48L122-44Q92 12 0 14Q-92 12-122-44z", (BLOOD, mix(BLOOD, EMBER, .4)), line=8, depth=7)
bow.ink("M-74 22L-66 42M74 22L66 42", 6, LAMP)
bow.paper(poly((-32, 70), (32, 70), (0, 116)), LAMP, depth=5).pin(0, 0, 13)
Picture("board/bow-string", 150, 10).ink("M-68 0H68", 8).ink("M-68 0H68", 3, BONE)  # half of it

start = Picture("board/aim-start", 240, 130)  # where a finger began to drag the aim, to either side
start.ink(oval(0, 0, 46), 15).ink(oval(0, 0, 46), 8, LAMP).flat(oval(0, 0, 13), OUTLINE).flat(oval(0, 0, 9), BONE)
for side in (-1, 1):
    start.paper(poly((side * 72, -26), (side * 108, 0), (side * 72, 26)), LAMP, line=6, depth=4)

# Where the hero would fly, and where it would first touch something
Picture("board/trajectory-dot", 18).flat(oval(0, 0, 8), OUTLINE).flat(oval(0, 0, 5.8), BONE)
Picture("board/trajectory-cap", 38).ink(oval(0, 0, 14), 7).ink(oval(0, 0, 14), 3.6, LAMP)

for state in ("closed", "open"):
    chest = Picture(f"board/chest-{state}", 180, 180)
    if state == "open":
        chest.paper("M-72-4L-80-48Q-76-80 0-80Q76-80 80-48L72-4z", dark(bow_wood, .5), line=8, depth=0).ink("M-64-12L-70-46Q-64-66 0-66Q64-66 70-46L64-12", 4, mix(LAMP, WOOD, .4))
        for x, y, r in ((-40, -2, 18), (38, -4, 19), (0, -12, 22), (-20, 4, 15), (20, 4, 15)):
            chest.paper(oval(x, y, r), LAMP, line=5, depth=4)
        chest.paper(star(8, -34, 19, 4, .45), BONE, line=5, depth=0)
    else:
        chest.paper("M-72 8V-18Q-68-62 0-62Q68-62 72-18V8z", (light(bow_wood, .15), bow_wood), line=8, depth=7).ink("M-44-54V6M44-54V6", 12).ink("M-44-52V6M44-52V6", 5, LAMP)
    chest.paper(poly((-72, 8), (72, 8), (66, 74), (-66, 74)), bow_wood, line=8, depth=8).ink("M-44 12V70M44 12V70", 12).ink("M-44 12V70M44 12V70", 5, LAMP)
    chest.paper(box(0, 14, 32, 34, 6), LAMP, line=6, depth=4).flat(oval(0, 11, 5), OUTLINE).ink("M0 12V20", 4)


# --- Machines

gap = Picture("board/trapdoor", 132)  # what goes in here comes out there
gap.paper(snip(0, 0, 58, cuts=16, seed=9, wobble=.01), (light(wood, .25), wood), line=8, depth=7)
gap.paper(snip(0, 0, 41, cuts=14, seed=10, wobble=.01), NIGHT, line=6, depth=0)
for i in range(8):
    a = math.radians(i * 45 + 22)
    gap.pin(50 * math.cos(a), 50 * math.sin(a), 4)
whirl = Picture("board/trapdoor-whirl", 90)  # turns in it
for i in range(3):
    a = math.radians(i * 120)
    at = lambda r, t: f"{n(r * math.cos(a + t))} {n(r * math.sin(a + t))}"
    whirl.ink(f"M{at(9, 0)}Q{at(24, .5)} {at(33, 1.5)}", 6, light(WATER, .35))
whirl.flat(star(0, 0, 11, 4, .35), BONE)

for name, glass in (("footlight", (light(DUSK, .88), light(DUSK, .66))), ("footlight-live", (light(LAMP, .6), LAMP))):
    lamp = Picture(f"board/{name}", 84)
    for side in (-1, 1):
        lamp.paper(poly((side * 14, 26), (side * 36, 36), (side * 33, 12)), mix(LAMP, WOOD, .6), line=5, depth=2)
    lamp.paper(snip(0, -2, 27, cuts=16, seed=14, wobble=.01), glass, line=6, depth=5)
    lamp.flat(poly((5, -20), (-9, -1), (-1, 0), (-5, 11), (9, -6), (1, -7)), BLOOD if name == "footlight-live" else dark(DUSK))
    lamp.paper("M-27 12H27L22 30H-22z", (mix(LAMP, WOOD, .15), mix(LAMP, WOOD, .4)), line=6, depth=4)  # brass: grey would be lost in the night

glow = Picture("board/lamp-glow", 160)
for r in (78, 62, 46):
    glow.flat(oval(0, 0, r), LAMP, .22)
moths = Picture("board/moth-lamp", 100, 130)  # they have found it
moths.ink("M0-60V-44", 9).ink("M0-60V-44", 4, LAMP)
moths.paper(poly((-18, -44), (18, -44), (30, -26), (-30, -26)), (light(wood, .3), wood), line=6, depth=3)
moths.paper(poly((-25, -26), (25, -26), (31, 28), (-31, 28)), (light(LAMP, .6), LAMP, mix(LAMP, EMBER, .5)), line=6, depth=5)
moths.place(Picture.all["items/pet-moth"], 0, 2, 12, .34)
moths.paper(box(0, 33, 70, 13, 4), wood, line=6, depth=3)

harness = Picture("board/harness", 130, 130)  # with paper wings, on its rope
for side in (-1, 1):
    harness.paper(smooth((side * 8, -6), (side * 30, -36), (side * 56, -40), (side * 58, -14), (side * 48, 6), (side * 40, 2), (side * 32, 18), (side * 24, 10), (side * 10, 20), pull=.12), (BONE, light(WATER, .6)), line=6, depth=5)
    harness.ink(f"M{side * 14}-4L{side * 44}-26M{side * 16} 4L{side * 42}-10", 3, light(WATER, .2))
harness.ink("M0-62V-20", 9).ink("M0-62V-20", 4, LAMP)
harness.paper(poly((-16, -20), (16, -20), (20, 26), (-20, 26)), (light(BLOOD, .15), BLOOD), line=6, depth=4)
harness.ink("M-16-12L18 20M16-12L-18 20", 6, LAMP).paper(oval(0, 4, 9), BONE, line=5, depth=0)

wings = Picture("board/wings", 190, 110)  # as they are worn
for side in (-1, 1):
    wings.paper(smooth((side * 6, -6), (side * 40, -42), (side * 84, -46), (side * 88, -12), (side * 74, 14), (side * 62, 8), (side * 50, 30), (side * 38, 18), (side * 10, 26), pull=.12), (BONE, light(WATER, .6)), line=6, depth=5)
    wings.ink(f"M{side * 20}-4L{side * 68}-32M{side * 22} 6L{side * 64}-10", 3, light(WATER, .2))

bug = Picture("board/bug", 90, 70)  # sits on the wall at its right, the wire in its mouth
for y in (-16, 0, 16):
    bug.ink(f"M8 {y}L36 {y * 1.4:.0f}", 7)
bug.paper(oval(4, 0, 25, 21), (light(LAMP, .55), LAMP), line=6, depth=4).ink("M-2-19Q-8 0-2 19M12-18Q8 0 12 18", 4, EMBER)
bug.paper(oval(-23, 0, 13, 14), DUSK, line=5, depth=2).flat(oval(-26, -5, 4), BONE).flat(oval(-26, 6, 4), BONE)
wire = Picture("board/wire", 100, 36)  # 10 long; stretched between two
wire.ink("M-50 0H50", 17).ink("M-50 0H50", 10, LAMP).ink("M-50 0H50", 4, BONE)
arc = Picture("board/arc", 200, 60)  # of lightning, 20 long
zigzag = poly((-100, 0), (-72, -14), (-52, 10), (-24, -16), (-2, 12), (26, -12), (50, 14), (74, -10), (100, 0), closed=False)
arc.ink(zigzag, 13, LAMP, .35).ink(zigzag, 6, light(LAMP, .5)).ink(zigzag, 2.5, BONE)

blower = Picture("board/wind-machine", 200, 190)  # cranked by nobody; blows to its right
blower.paper(poly((-70, 78), (-40, -8), (40, -8), (70, 78), (48, 78), (26, 20), (-26, 20), (-48, 78)), (light(wood, .25), wood), line=7, depth=5)
blower.ink("M-62-20H-92V8", 11).ink("M-62-20H-92V8", 4, STEEL).paper(oval(-92, 14, 9), EMBER, line=5, depth=2)
blower.paper(snip(0, -22, 58, cuts=18, seed=15, wobble=.01), (BONE, light(WATER, .5)), line=8, depth=8)
for i in range(8):
    a = math.radians(i * 45)
    blower.ink(f"M{n(14 * math.cos(a))} {n(-22 + 14 * math.sin(a))}L{n(48 * math.cos(a + .5))} {n(-22 + 48 * math.sin(a + .5))}", 6, light(WATER, .1))
blower.paper(oval(0, -22, 14), LAMP, line=6, depth=3)

ribbon = Picture("board/ribbon", 140, 40)  # blows from its left end
ribbon.paper(smooth((-66, -7), (-30, -14), (10, 0), (64, -12), (52, -2), (62, 8), (10, 14), (-30, 1), (-66, 7), pull=.15), (light(BLOOD, .15), BLOOD), line=5, depth=3)

sock = Picture("board/windsock", 300, 110)  # blows from its left end
sock.paper(poly((-140, -46), (140, -20), (132, 24), (-140, 46)), (BONE, light(DUSK, .6)), line=7, depth=6,
           inside=lambda p: [p.flat(poly((x, -60), (x + 54, -60), (x + 50, 60), (x - 4, 60)), EMBER) for x in (-146, -40, 66)])
sock.paper(oval(-138, 0, 11, 46), dark(EMBER, .45), line=7, depth=2)

"""The bosses: the largest things on the stage, and the proudest. Built like the monsters, on a larger sheet.

What stops the hero has full colours and a dark edge. What he flies through is drawn once more, as it looks far behind.
"""
import math
import re

from monsters import INK, Figure, mouth
from paper import *

BRASS = mix(LAMP, EMBER, .28)
CRYSTAL = light(WATER, .55)
BALLROOM, BUFFET, WORKSHOP, VIOLET = "#7a5018", "#5a5356", "#624a4c", "#54307c"  # the air of their halls


def behind(name, air, depth=.5):
    """The same picture in the air's colour, without a dark edge: no hero bumps into that."""
    near = Picture.all[f"monsters/bosses/{name}"]
    far = Picture(f"{near.name}-behind", near.width, near.height)

    def seen(colour):
        return mix(colour[0], air, .86 if colour[0] == OUTLINE else depth)
    far.parts = [re.sub("#[0-9a-f]{6}", seen, part) for part in near.parts]


def crystal(p, x, y, size=10):
    return p.paper(poly((x, y - size), (x + size * .7, y), (x, y + size * 1.5), (x - size * .7, y)), (light(CRYSTAL, .4), CRYSTAL), line=INK, depth=2)


# --- The Chandelier: solid within 80 of its middle. Its arms turn about that middle and carry a lamp each.

def chandelier(name, hurt, mood="frown"):
    p = Figure(f"bosses/{name}", 230, 300)
    metal = BRASS if not hurt else mix(EMBER, BLOOD, .2)  # red-hot
    if mood != "frown":  # elsewhere it hangs on the chain below
        p.ink("M0-74V-140", 20).ink("M0-74V-140", 9, BRASS)
        for y in (-92, -112, -132):
            p.paper(oval(0, y, 9, 12), BRASS, line=INK, depth=2).flat(oval(0, y, 3.5, 6), OUTLINE)
    for x, y, s in ((-38, 74, 8), (-20, 82, 9), (0, 85, 11), (20, 82, 9), (38, 74, 8)):
        if not hurt or x not in (-20, 38):
            crystal(p, x, y, s)
    p.paper(smooth((0, -76), (40, -64), (72, -26), (78, 14), (56, 56), (22, 78), (-22, 78), (-56, 56), (-78, 14), (-72, -26), (-40, -64), pull=.165),
            (light(metal, .35), metal, mix(metal, BLOOD, .3 if not hurt else .7)), line=8, depth=12, inside=lambda p: [
                p.ink("M-84-34Q0-4 84-34", 13, mix(metal, BLOOD, .22 if not hurt else .5)), p.ink("M-84 42Q0 74 84 42", 13, mix(metal, BLOOD, .4 if not hurt else .7)),
                hurt and p.flat(snip(58, -34, 34, 30, cuts=9, seed=3, wobble=.25), dark(WOOD, .35), .55)])  # soot
    for x, y in ((-62, -25), (62, -25)):
        p.pin(x, y, 5, BONE)
    if not hurt:
        p.paper("M-52-53L-56-81L-32-66L-18-90L0-69L18-90L32-66L56-81L52-53Q0-35-52-53z", (light(LAMP, .3), LAMP), line=7, depth=6)
        for x, y, c in ((-56, -81, BLOOD), (-18, -90, WATER), (18, -90, WATER), (56, -81, BLOOD)):
            p.paper(oval(x, y, 7), c, line=INK, depth=0)
    else:  # his crown has slipped, and lacks a point
        p.paper("M-66-34L-80-55L-54-54L-50-82L-32-66L-24-61L-18-70L2-74L32-90L34-60Q-8-58-66-34z", (light(LAMP, .3), LAMP), line=7, depth=6)
        for x, y, c in ((-80, -55, BLOOD), (-50, -82, WATER), (32, -90, BLOOD)):
            p.paper(oval(x, y, 7), c, line=INK, depth=0)
    if not hurt:
        p.paper("M-3 20Q-28 4-50 22Q-62 30-58 16Q-60 40-38 38Q-18 40 0 26Q18 40 38 38Q60 40 58 16Q62 30 50 22Q28 4 3 20z", dark(WOOD, .25), line=6, depth=3)  # wax in his moustache
        p = mouth(p, 0, 48, 10 if mood == "frown" else 17, mood)
        return p.rim() if mood == "frown" else p
    p.ink("M74-2L52 4L60 18L34 14", 5).ink("M-70 30L-54 44L-58 58", 5)  # cracks
    p.paper("M-3 20Q-28 4-46 26Q-54 40-66 34Q-54 52-36 42Q-18 40 0 26Q10 36 20 34L26 40L32 30L40 33L34 20L26 22Q16 12 3 20z", dark(WOOD, .25), line=6, depth=3)  # one side singed
    return mouth(p, 0, 46, 19, "teeth")


chandelier("chandelier", False)
chandelier("chandelier-hurt", True)
chandelier("chandelier-glad", False, "teeth")  # when all come to bow

chain = Picture("monsters/bosses/chain", 34, 500)  # repeats upward every 38
for y in range(-228, 250, 38):
    chain.paper(oval(0, y, 11, 15), BRASS, line=6, depth=2).flat(oval(0, y, 4, 8), NIGHT).ink(f"M0 {y + 12}V{y + 26}", 11).ink(f"M0 {y + 12}V{y + 26}", 4, BRASS)

arm = Figure("bosses/chandelier-arm", 400, 110)  # to the right; the lamp's middle is 170 from the hub's
d = "M50 8Q90 36 124 12Q150-10 166 12"
arm.ink(d, 21).ink(d, 10, BRASS).ink("M96 22Q104 44 84 42Q74 38 80 30", 14).ink("M96 22Q104 44 84 42Q74 38 80 30", 5, BRASS)
arm.paper(oval(166, 16, 17, 8), BRASS, line=6, depth=3)
behind("chain", BALLROOM, .3)
behind("chandelier-arm", BALLROOM, .3)

# Its lamps: a globe of glass, alight and out
DARK_GLASS = (light(DUSK, .15), mix(DUSK, NIGHT, .45))
for name, glass, inner in (("lamp-lit", (light(LAMP, .7), LAMP), EMBER), ("lamp-out", DARK_GLASS, None)):
    p = Picture(f"monsters/bosses/{name}", 76, 88)
    p.paper(box(0, 25, 30, 12, 4), BRASS, line=INK, depth=2)
    p.paper(oval(0, -2, 26), glass, line=6, depth=5)
    if inner:
        p.flat(smooth((1, -20), (9, -4), (6, 8), (0, 11), (-7, 7), (-9, -5), pull=.17), inner).flat(oval(0, 3, 4, 6), light(LAMP, .8))
    else:
        p.ink("M0 10V-2Q4-6 1-10", 4, OUTLINE)
    p.flat(oval(-10, -12, 5, 7), BONE, .55 if inner else .3)
    p.paper(poly((-9, -28), (9, -28), (5, -37), (-5, -37)), BRASS, line=INK, depth=0)

p = Picture("monsters/bosses/lamp-ask", 110)  # a ring around one that wants to be bumped
p.ink(oval(0, 0, 42), 8).ink(oval(0, 0, 42), 4, LAMP)


# --- The Old Curtain: a knot of velvet, solid within 80 of its middle, and what clings to it

VELVET = (light(BLOOD, .3), mix(BLOOD, EMBER, .25), BLOOD)


def folds(*lines, colour):
    return lambda p: [p.ink(d, 6, colour) for d in lines]


def velvet_knot(name, torn, hurt=False, tied=True, knot=True, loops=True):
    """Tied, it is red velvet. Torn, its lining is turned outward, and burns."""
    cloth, crease = (VELVET, dark(BLOOD, .42)) if not torn else ((light(LAMP, .1), EMBER, mix(EMBER, BLOOD, .75)), mix(EMBER, BLOOD, .8))
    p = Figure(f"bosses/{name}", 250 if not torn else 290, 290 if not torn else 320)
    for s in (-1, 1) if loops else ():  # the ends that hang down
        tail = [(s * 18, 40), (s * 74, 66), (s * 92, 104), (s * 84, 132), (s * 66, 118), (s * 54, 134), (s * 38, 114), (s * 22, 126), (s * 6, 60)]
        if torn:
            tail = [(s * 14, 40), (s * 78, 52), (s * 118, 98), (s * 104, 96), (s * 108, 140), (s * 84, 112), (s * 72, 150), (s * 54, 116), (s * 36, 148), (s * 26, 112), (s * 6, 134), (s * 6, 60)]
        p.paper(poly(*tail) if torn else smooth(*tail, pull=.1), cloth, line=7, depth=7, inside=folds(f"M{s * 20} 50Q{s * 52} 80 {s * 58} 128M{s * 12} 56Q{s * 30} 84 {s * 32} 120", colour=crease))
        wing = [(s * 10, -52), (s * 52, -86), (s * 100, -72), (s * 110, -34), (s * 92, 8), (s * 60, 30), (s * 12, 26)]
        if torn:  # rags that stand up like horns
            wing = [(s * 10, -52), (s * 44, -78), (s * 62, -128), (s * 78, -92), (s * 124, -112), (s * 112, -70), (s * 136, -48), (s * 104, -34), (s * 116, 6), (s * 84, 2), (s * 60, 30), (s * 12, 26)]
        p.paper(poly(*wing) if torn else smooth(*wing, pull=.15), cloth, line=8, depth=9,
                inside=folds(f"M{s * 14} -20Q{s * 60} -52 {s * 104} -52M{s * 14} -6Q{s * 60} -20 {s * 108} -18M{s * 14} 8Q{s * 56} 10 {s * 94} 8", colour=crease))
    if not knot:
        return p
    p.paper(smooth((0, -74), (40, -66), (66, -30), (70, 12), (50, 54), (0, 70), (-50, 54), (-70, 12), (-66, -30), (-40, -66), pull=.165), cloth, line=8, depth=12,
            inside=folds("M-74-40Q0-66 74-44", "M-80 44Q0 22 80 40", "M-40 80Q-30 50-44 36M40 80Q30 50 44 36", colour=crease))
    if torn:
        holes = [(-48, -44, 9), (50, 38, 10), (30, -57, 7), (-40, 50, 8)]
        if hurt:
            holes += [(56, -20, 13), (-60, 4, 11), (4, -62, 9)]
        for x, y, r in holes:
            p.paper(snip(x, y, r, cuts=8, seed=x + 99, wobble=.3), NIGHT, line=INK, depth=0)
        # a mouth that was a seam
        p.paper("M-46 20L-30 28L-14 22L0 29L14 22L30 28L46 20Q44 58 0 60Q-44 58-46 20z", dark(BLOOD, .55), line=7, depth=0)
        for x in (-32, -14, 6, 24):
            if not hurt or x != -14:
                p.flat(poly((x - 2, 26), (x + 11, 26), (x + 5, 40)), BONE)
        for x in (-22, 14):
            p.flat(poly((x - 5, 56), (x + 9, 56), (x + 3, 44)), BONE)
        return p.rim() if not hurt else p
    if not tied:
        return p
    if hurt:  # one of its cords has snapped
        p.ink("M71 2Q-10 26-62 54", 19).ink("M71 2Q-10 26-62 54", 10, LAMP)
        p.ink("M-71 2Q-56 6-46 14L-52 26M62 54Q50 50 40 40L46 28", 15).ink("M-71 2Q-56 6-46 14L-52 26M62 54Q50 50 40 40L46 28", 7, LAMP)
        p.ink("M-18-58L-8-46L-20-40L-10-28", 5, NIGHT)
        p.pin(0, 29, 13, EMBER)
        return p
    for d in ("M-71 2Q-10 26 62 54", "M71 2Q10 26-62 54"):  # the cord that holds it
        p.ink(d, 19).ink(d, 10, LAMP)
    p.pin(0, 29, 13)
    return p.rim()  # it would say something, but for the cord


velvet_knot("knot", False)
velvet_knot("knot-loose", False, tied=False)
velvet_knot("knot-torn", True)
velvet_knot("knot-torn-hurt", True, True)
for name, torn in (("knot", False), ("knot-torn", True)):  # on the board, where the hero flies through its loops
    velvet_knot(f"{name}-core", torn, loops=False)
    velvet_knot(f"{name}-core-hurt", torn, True, loops=False)
    velvet_knot(f"{name}-loops", torn, knot=False)
    behind(f"{name}-loops", VIOLET, .42)
    del Picture.all[f"monsters/bosses/{name}-loops"]  # never seen near

for name, head, thread in (("tassel", LAMP, mix(LAMP, EMBER, .35)), ("tassel-hit", light(LAMP, .6), LAMP)):  # its middle is the ball's
    p = Picture(f"monsters/bosses/{name}", 64, 112)
    p.ink("M0-20V-34", 12).ink("M0-20V-34", 5, LAMP)
    p.paper(poly((-14, 8), (14, 8), (19, 30), (11, 35), (4, 31), (-4, 36), (-11, 31), (-19, 33)), thread, line=6, depth=4).ink("M-8 18L-10 28M0 18V29M8 18L10 28", 4, dark(EMBER, .2))
    p.paper(oval(0, 0, 21), (light(head, .4), head), line=6, depth=4).ink("M-18 10Q0 16 18 10", 5, dark(EMBER, .1))

p = Figure("bosses/spitter", 120, 170)
p.ink("M0-34V-72", 15).ink("M0-34V-72", 7, LAMP)
p.paper(poly((-26, 20), (26, 20), (40, 66), (26, 74), (14, 66), (0, 76), (-14, 66), (-26, 74), (-40, 66)), (EMBER, dark(EMBER, .25)), line=7, depth=5)
for x, y in ((-24, 62), (-9, 68), (9, 68), (24, 62)):
    p.ink(f"M{x * .6:.0f} 34L{x} {y}", 4, dark(EMBER, .45))
p.paper(snip(0, -2, 41, 40, cuts=15, seed=7), VELVET, line=7, depth=7)
for x, y in ((-30, -40), (-10, -50), (12, -50), (32, -39)):
    p.ink(f"M{x * .6:.0f} {y * .6:.0f}L{x} {y}", 8).ink(f"M{x * .6:.0f} {y * .6:.0f}L{x} {y}", 3, STEEL).paper(oval(x, y, 6), BONE, line=4, depth=0)
p.ink("M-38 16Q0 32 38 16", 11).ink("M-38 16Q0 32 38 16", 5, LAMP)
mouth(p, 0, 13, 9, "o").rim()

p = Picture("monsters/bosses/pin", 70, 26)  # flies to the right, point first
p.ink("M-20 0H28", 9).ink("M-20 0H28", 4, light(STEEL, .4)).paper(oval(-22, 0, 8), BLOOD, line=4, depth=0)

for name, wound in (("cocoon", BONE), ("cocoon-hit", LAMP)):
    p = Picture(f"monsters/bosses/{name}", 76, 92)
    p.ink("M0-28V-42", 5, BONE)
    p.paper(smooth((0, -34), (20, -22), (25, 4), (16, 30), (0, 36), (-16, 30), (-25, 4), (-20, -22)), (light(wound, .3), mix(wound, DUSK, .25)), line=6, depth=6,
            inside=lambda p: [p.ink(f"M-30 {y}Q0 {y + 11} 30 {y - 3}", 4, mix(BONE, DUSK, .45)) for y in (-22, -10, 2, 14, 26)])

for name, wing in (("moth", mix(BONE, WOOD, .3)), ("moth-outer", mix(DUSK, BONE, .4))):
    p = Figure(f"bosses/{name}", 150, 110)
    for s in (-1, 1):
        p.paper(smooth((s * 8, 6), (s * 40, 14), (s * 50, 34), (s * 30, 42), (s * 10, 26)), dark(wing, .15), line=6, depth=4)
        p.paper(smooth((s * 6, -6), (s * 30, -38), (s * 62, -40), (s * 66, -12), (s * 44, 12), (s * 10, 12)), (light(wing, .25), wing), line=6, depth=5,
                inside=lambda p: [p.flat(oval(s * 44, -18, 9), dark(wing, .45)), p.flat(oval(s * 44, -18, 4), LAMP)])
        p.ink(f"M{s * 6} -22Q{s * 12} -42 {s * 24} -46", 5)
    p.paper(smooth((0, -28), (14, -18), (13, 12), (0, 36), (-13, 12), (-14, -18)), (light(wing, .5), wing), line=6, depth=4).ink("M-11 8H11M-9 18H9", 4, dark(wing, .3))
    p.rim()


# --- The Other Ballista: a cart that is solid within 80 of its middle; its bow turns on that middle, and shoots to the right

TIMBER = (mix(WOOD, LAMP, .5), mix(WOOD, EMBER, .3), mix(WOOD, BLOOD, .2))

def cart(name, hurt, wheels=True, timber=TIMBER):
    p = Figure(f"bosses/{name}", 240, 230)
    for s in (-1, 1) if wheels else ():
        p.paper(oval(s * 54, 54, 22), (mix(WOOD, LAMP, .25), mix(WOOD, NIGHT, .1)), line=8, depth=6).ink(f"M{s * 54 - 15} 54H{s * 54 + 15}M{s * 54} 39V69", 6)
    p.paper(smooth((-76, -18), (-48, -60), (0, -74), (48, -60), (76, -18), (72, 40), (46, 66), (-46, 66), (-72, 40), pull=.13), timber, line=8, depth=12, inside=lambda p: [
        p.ink("M-90-18H90M-90 24H90", 6, dark(WOOD, .3)), p.ink("M-40-80V-18M34-18V24M-20 24V80", 6, dark(WOOD, .3)),
        hurt and p.flat(poly((80, -40), (40, -66), (30, -44), (46, -30), (36, -16), (60, -8), (90, -12)), NIGHT)])
    if hurt:  # a board is gone, another nailed over the gap, and the band hangs in his eyes
        p.ink("M22-62L50-2", 23).ink("M22-62L50-2", 14, mix(WOOD, LAMP, .75)).pin(27, -52, 4, STEEL).pin(46, -11, 4, STEEL)
        p.ink("M-74-18Q-20-46 66-40", 19).ink("M-74-18Q-20-46 66-40", 10, BLOOD).ink("M-74-18L-96-2M-74-18L-88 10", 13).ink("M-74-18L-96-2M-74-18L-88 10", 6, BLOOD)
        p.ink("M-66 20L-50 12L-54-2", 5).ink("M62 44L48 34L58 26", 5)
    else:
        p.ink("M-70-26Q0-44 70-26", 19).ink("M-70-26Q0-44 70-26", 10, BLOOD)
    p.paper(box(0, 50, 104, 25, 9), NIGHT, line=6, depth=0)  # its five lamps
    mouth(p, 0, 17, 15 if not hurt else 20, "teeth")
    return p if hurt else p.rim()


cart("ballista", False)
cart("ballista-hurt", True)
cart("ballista-armed", True, timber=(mix(STEEL, DUSK, .45), mix(DUSK, NIGHT, .35), mix(NIGHT, BLOOD, .35)))  # in iron, at half of its health
cart("ballista-bare", True, False)

bow = Figure("bosses/ballista-bow", 250, 270)
bow.ink("M52-102L-12 0L52 102", 7, BONE)
bow.paper(smooth((40, -112), (62, -106), (84, -56), (96, -14), (96, 14), (84, 56), (62, 106), (40, 112), (62, 56), (72, 0), (62, -56), pull=.13), (light(BLOOD, .05), dark(BLOOD, .3)), line=8, depth=6)
bow.ink("M-2 0H96", 24).ink("M-2 0H96", 13, mix(WOOD, NIGHT, .2)).pin(84, 0, 9, EMBER)

behind("ballista-bow", WORKSHOP, .7)

p = Picture("monsters/bosses/bolt", 130, 44)  # flies to the right
p.ink("M-46 0H30", 13).ink("M-46 0H30", 6, mix(WOOD, LAMP, .3)).paper(poly((26, -14), (58, 0), (26, 14)), (light(EMBER, .4), EMBER), line=6, depth=2)
p.paper(poly((-34, -3), (-50, -16), (-60, -16), (-52, 0), (-60, 16), (-50, 16), (-34, 3)), BLOOD, line=INK, depth=0)
for name, colour in (("pip", mix(DUSK, NIGHT, .5)), ("pip-lit", LAMP)):
    Picture(f"monsters/bosses/{name}", 24).paper(oval(0, 0, 7), colour, line=4, depth=0)


# --- The Punchbowl: solid within 80 of its middle. What is in it and in its ladle is white, to be tinted

GLASS = light(WATER, .62)

def bowl(name, hurt):
    p = Figure(f"bosses/{name}", 230, 220)
    glass = GLASS if not hurt else mix(light(BLOOD, .3), DUSK, .25)  # flushed with heat
    p.paper("M-20 60H20L30 82L50 93Q0 105-50 93L-30 82z", (light(glass, .3), glass), line=7, depth=5)  # round below: a straight edge is jagged as it leans
    rim = [(-92, -44), (92, -44), (84, 10), (52, 58), (0, 74), (-52, 58), (-84, 10)]
    p.paper(smooth(*rim, pull=.13), (light(glass, .25), glass, mix(glass, DUSK, .3)), line=8, depth=11, inside=lambda p: [
        [p.flat(poly((x, -30), (x + 10, 0), (x, 36), (x - 10, 0)), BONE, .4) for x in (-66, 66)], p.ink("M-80 26Q0 62 80 26", 5, BONE, .5),
        hurt and p.flat("M90-16L62-10L70 6L50 22L58 34L52 70H100V-20z", mix(glass, DUSK, .5), .7)])
    p.paper(oval(0, -46, 94, 21), mix(glass, DUSK, .25), line=8, depth=0)
    if hurt:  # cracked, chipped, and leaking
        p.paper(poly((58, -70), (84, -62), (96, -40), (78, -34), (70, -46), (60, -42)), NIGHT, line=6, depth=0)
        p.ink("M78-34L62-10L72 6L50 22L58 38", 6).ink("M62-10L44-6M50 22L34 20", 5).ink("M-84 4L-66 10L-70 26L-56 34", 5)
        for x, y in ((58, 46), (66, 62)):
            p.paper(f"M{x} {y - 12}Q{x + 9} {y} {x} {y + 5}Q{x - 9} {y} {x} {y - 12}z", EMBER, line=4, depth=0)
    mouth(p, 0, 30, 19 if not hurt else 23, "teeth")
    return p if hurt else p.rim()


bowl("punchbowl", False)
bowl("punchbowl-hurt", True)

p = Picture("monsters/bosses/punch", 190, 70)  # lies in its mouth
p.paper(oval(0, 2, 78, 14), "#ffffff", line=4, depth=0).flat(oval(-30, -1, 22, 4), "#ffffff")
p = Picture("monsters/bosses/punch-fruit", 190, 70)
for x, y, c in ((-48, 0, LAMP), (38, 4, EMBER), (4, -4, MOSS)):
    p.paper(oval(x, y, 15, 8), c, line=4, depth=0).ink(f"M{x - 9} {y}H{x + 9}M{x} {y - 4}V{y + 4}", 3, BONE)

p = Picture("monsters/bosses/punch-flag", 130, 130)  # on a cocktail stick; its foot is 38 right of the middle and 52 below
p.ink("M38 52V-50", 9).ink("M38 52V-50", 4, light(WOOD, .45))
p.paper(poly((40, -44), (-52, -44), (-40, -14), (-52, 16), (40, 16)), (BONE, mix(BONE, STEEL, .2)), line=6, depth=5)
p.paper(oval(38, -52, 7), EMBER, line=5, depth=2)
behind("punch-flag", BUFFET, .6)
del Picture.all["monsters/bosses/punch-flag"]

p = Picture("monsters/bosses/punch-wave", 560, 340)  # all that was in it, on its way to the right
p.paper(smooth((-268, 132), (-180, 56), (-90, -40), (20, -122), (140, -134), (216, -80), (206, -20), (166, -52), (112, -44), (92, 10), (130, 70), (236, 118), (150, 134), (90, 158), (10, 140), (-80, 162), (-160, 142), pull=.14),
        (light(EMBER, .35), EMBER, mix(EMBER, BLOOD, .45)), line=9, depth=10, inside=lambda p: [
            p.ink("M-210 130Q-60-40 90-84M-120 150Q-40 20 50-20", 9, light(EMBER, .45))])
p.ink("M-60-66Q20-136 140-134Q206-110 210-30", 17).ink("M-60-66Q20-136 140-134Q206-110 210-30", 8, BONE)
for x, y, r in ((150, -36, 15), (182, -8, 12), (226, 10, 9), (238, -42, 8), (120, 2, 10)):
    p.paper(oval(x, y, r), BONE, line=5, depth=2)

ladle = Figure("bosses/ladle", 60, 250)  # turns about its middle; the cup is above
ladle.ink("M0 44V-66", 15).ink("M0 44V-66", 7, LAMP).ink("M0 44Q0 58 12 56", 13).ink("M0 44Q0 58 12 56", 5, LAMP)
ladle.paper("M-24-92H24Q24-62 0-60Q-24-62-24-92z", (light(LAMP, .3), mix(LAMP, EMBER, .3)), line=7, depth=4)
behind("ladle", BUFFET, .6)

p = Figure("bosses/sugar-mouse", 142, 112)
p.ink("M34 24Q58 26 53 8Q50-3 56-11", 11).ink("M34 24Q58 26 53 8Q50-3 56-11", 4, BONE)
for x, y in ((-24, -30), (4, -34)):
    p.paper(oval(x, y, 14), (light(SKIN, .4), SKIN), line=6, depth=3).flat(oval(x, y + 1, 6), mix(SKIN, BLOOD, .35))
p.paper(smooth((-47, 14), (-32, -20), (0, -31), (32, -18), (43, 12), (33, 34), (-33, 34)), (BONE, mix(BONE, SKIN, .6)), line=7, depth=8, inside=lambda p: [
    p.flat(oval(x, y, 3), LAMP, .8) for x, y in ((-10, 20), (8, 8), (24, 22), (20, -6), (-4, -12))])
p.paper(oval(-47, 12, 6), BLOOD, line=4, depth=0).ink("M-42 22Q-36 27-30 24", 4).rim()

p = Picture("monsters/bosses/sugar", 60)  # a lump of it
p.paper(sheet(0, 0, 40, 40, bite=5, seed=4, lean=2), (BONE, mix(BONE, WATER, .25)), line=6, depth=6).flat(oval(-7, -6, 3), "#ffffff").flat(oval(8, 5, 2.4), "#ffffff")


# --- What stands behind them

p = Picture("sets/dancers", 190, 300)  # a pair that waltzes on a painted wall
INKED = mix(NIGHT, DUSK, .35)
p.paper(poly((-16, -60), (22, -64), (44, 90), (78, 140), (-40, 146), (-14, 60)), (mix(BLOOD, DUSK, .3), mix(BLOOD, NIGHT, .25)), line=0, depth=7)
p.flat(oval(8, -92, 20, 22), mix(SKIN, DUSK, .45)).flat("M-14-96Q0-128 30-110Q34-90 26-84Q24-104-2-102z", mix(WOOD, NIGHT, .2))
p.paper(poly((-62, -70), (-26, -74), (-20, 20), (-28, 144), (-48, 144), (-50, 40), (-62, 144), (-82, 144), (-74, 10)), mix(DUSK, NIGHT, .1), line=0, depth=6)
p.flat(oval(-46, -100, 19, 22), mix(SKIN, DUSK, .5)).flat(box(-46, -126, 34, 26, 3), INKED).flat(box(-46, -114, 54, 7, 3), INKED)
p.ink("M-30-54Q-4-50 12-40M18-50Q52-64 60-88", 12, mix(SKIN, DUSK, .45)).ink("M-60-56Q-84-70-74-92", 12, mix(DUSK, NIGHT, .1))


# --- How they are announced, and what is left of them

p = Picture("theatre/search-light", 420, 1300)  # hangs from the middle of its upper edge
p.raw(f'<linearGradient id="beam" x2="0" y2="1"><stop stop-color="{light(LAMP, .5)}" stop-opacity=".62"/><stop offset=".75" stop-color="{LAMP}" stop-opacity=".3"/>'
      f'<stop offset="1" stop-color="{LAMP}" stop-opacity="0"/></linearGradient>')
p.flat(poly((-14, -650), (14, -650), (206, 650), (-206, 650)), "url(#beam)").flat(poly((-7, -650), (7, -650), (120, 650), (-120, 650)), "url(#beam)")
Picture("theatre/search-pool", 600, 600).flat(oval(0, 0, 296), ("round", light(LAMP, .4), LAMP, 0), .6)

for name, w, h in (("name-banner", 820, 150),):
    p = Picture(f"theatre/{name}", w + 130, h + 60)
    for s in (-1, 1):  # the folded ends
        x, y = s * w / 2, h * .16
        p.paper(poly((x - s * 60, y - h * .34), (x + s * 56, y - h * .34), (x + s * 30, y + h * .08), (x + s * 56, y + h * .5), (x - s * 60, y + h * .5)), (dark(BLOOD, .15), dark(BLOOD, .4)), line=8, depth=6)
        p.flat(poly((x - s * 60, y + h * .5), (x - s * 8, y + h * .5), (x - s * 60, y + h * .3)), OUTLINE)
    plate = poly((-w / 2, -h / 2), (w / 2, -h / 2), (w / 2, h * .42), (-w / 2, h * .42))
    p.paper(plate, (light(BLOOD, .12), BLOOD, dark(BLOOD, .25)), line=9, depth=8)
    for y in (-h / 2 + 15, h * .42 - 15):
        p.ink(f"M{n(-w / 2 + 14)} {n(y)}H{n(w / 2 - 14)}", 5, LAMP)
    for s in (-1, 1):
        p.paper(star(s * (w / 2 - 36), -h * .04, h * .15, 4, .42), LAMP, line=INK, depth=0)

# Light on the air, without an edge: no hero bumps into it. The health lies on it, 76 units long, and then its notches.
p = Picture("hud/boss-bar", 880, 92)
p.flat(box(0, 0, 820, 60, 30), NIGHT, .4).flat(box(0, 0, 772, 34, 4), NIGHT, .5)
p = Picture("hud/boss-bar-notches", 880, 92)
p.flat(box(0, -10, 760, 7, 3), BONE, .28)
for i in range(1, 10):
    x = -380 + i * 76
    if i == 5:
        p.flat(poly((x - 9, -27), (x + 9, -27), (x, -11)), LAMP).flat(poly((x - 9, 27), (x + 9, 27), (x, 11)), LAMP)
    else:
        p.ink(f"M{x}-16V-10M{x} 16V10", 4)

# What its cord comes to before it snaps: torn threads, and the light behind them
p = Picture("monsters/bosses/knot-frays", 200, 130)
for x, y, lean in ((-46, 12, -1), (-26, 22, 1), (28, 20, -1), (48, 10, 1), (-40, 44, 1), (40, 46, -1)):
    p.ink(f"M{x} {y}l{-9 * lean} -15M{x + 4} {y}l{3 * lean} -19M{x} {y + 3}l{-11 * lean} 13M{x + 4} {y + 3}l{6 * lean} 17", 8)
    p.ink(f"M{x} {y}l{-9 * lean} -15M{x + 4} {y}l{3 * lean} -19M{x} {y + 3}l{-11 * lean} 13M{x + 4} {y + 3}l{6 * lean} 17", 3.5, LAMP)
    p.flat(snip(x + 2, y + 1, 8, 6, cuts=7, seed=x + 60, wobble=.3), light(LAMP, .6))

p = Picture("monsters/bosses/cord", 180, 150)
for d in ("M-71 2Q-10 26 62 54", "M71 2Q10 26-62 54"):
    p.ink(d, 19).ink(d, 10, LAMP)
p.pin(0, 29, 13)
p = Picture("monsters/bosses/cord-end", 150, 110)
p.ink("M-60 10Q-30-30 0 0Q24 26 52-8l12-12M52-8l16 2M52-8l8 14", 19).ink("M-60 10Q-30-30 0 0Q24 26 52-8l12-12M52-8l16 2M52-8l8 14", 10, LAMP)

# The knot tears: its halves, the light in its seam, and rays
SEAM = [(6, -150), (-12, -70), (14, -46), (-16, -14), (12, 12), (-14, 40), (10, 70), (-6, 150)]


def halves(whole, name, width=250, height=290):
    for s, half in ((-1, "left"), (1, "right")):
        p = Picture(f"monsters/bosses/{name}-{half}", width, height)
        p.raw(f'<clipPath id="half"><path d="{poly((s * 140, -150), *SEAM, (s * 140, 150))}"/></clipPath><g clip-path="url(#half)">')
        p.place(Picture.all[f"monsters/bosses/{whole}"]).raw("</g>").ink(poly(*SEAM[1:-2], closed=False), 7)


halves("knot-loose", "knot")
del Picture.all["monsters/bosses/knot-loose"]  # never seen whole
p = Picture("monsters/bosses/seam", 90, 200)
p.ink(poly(*SEAM[1:-1], closed=False), 30, EMBER, .35).ink(poly(*SEAM[1:-1], closed=False), 16, LAMP, .8).ink(poly(*SEAM[1:-1], closed=False), 7, "#ffffff")
for name, inner, outer in (("rays", light(LAMP, .5), EMBER), ("rays-pale", "#ffffff", "#ffffff")):  # the pale ones are to be tinted
    p = Picture(f"theatre/{name}", 1400)
    p.raw(f'<radialGradient id="ray" gradientUnits="userSpaceOnUse" cx="0" cy="0" r="690"><stop stop-color="{inner}" stop-opacity=".85"/>'
          f'<stop offset=".45" stop-color="{outer}" stop-opacity=".4"/><stop offset="1" stop-color="{outer}" stop-opacity="0"/></radialGradient>')
    for i in range(12):
        a, w = math.radians(i * 30), math.radians(6 if i % 2 else 9)
        p.flat(poly((0, 0), (690 * math.cos(a - w), 690 * math.sin(a - w)), (690 * math.cos(a + w), 690 * math.sin(a + w))), "url(#ray)")


# --- What the first three become at half of their health: seen from the last row, by outline and light

def tongue(x, y, width, height, lean=0):
    """A flame that stands on (x, y)."""
    return smooth((x - width * .5, y), (x - width * .42, y - height * .34), (x - width * .12 + lean * .5, y - height * .62), (x + lean, y - height),
                  (x + width * .2 + lean * .3, y - height * .58), (x + width * .46, y - height * .3), (x + width * .5, y), pull=.17)


for name, flames in (("chandelier-blaze", ((-62, 76, 120, -34), (60, 80, 132, 30), (-26, 80, 172, -12), (34, 76, 160, 18), (2, 84, 214, 4))),
                     ("chandelier-blaze-leaps", ((-66, 72, 140, -14), (64, 76, 112, 44), (-30, 80, 150, 14), (30, 80, 186, -12), (0, 84, 196, -18)))):
    p = Picture(f"monsters/bosses/{name}", 240, 250)  # his hair; it stands on its lower edge
    for x, width, height, lean in flames:
        p.paper(tongue(x, 116, width, height, lean), (light(EMBER, .15), EMBER, BLOOD), line=0, depth=6)  # no dark edge: lamps hang before it
    for x, width, height, lean in flames:
        p.flat(tongue(x, 116, width * .56, height * .62, lean * .5), (LAMP, mix(LAMP, EMBER, .5)))
    for x, width, height, lean in flames[2:]:
        p.flat(tongue(x, 116, width * .3, height * .34, lean * .3), light(LAMP, .65))

FOAM = (light(EMBER, .78), light(EMBER, .5), mix(EMBER, BLOOD, .35))
heap = ((-48, 46, 34), (50, 44, 34), (2, 40, 40), (-82, 44, 26), (84, 42, 28), (-52, 24, 30), (50, 20, 32), (-16, 12, 32), (18, 4, 26))  # low: the hero is aimed just above
heap += tuple((x, 74 + 19 * (1 - (x / 96) ** 2) ** .5, r) for x, r in ((-88, 15), (88, 16), (-64, 19), (66, 18), (-38, 17), (40, 20), (-12, 20), (16, 17)))
p = Picture("monsters/bosses/punch-boils", 300, 310)  # lies on the bowl's mouth, whose middle is 80 below the picture's
p.flat(oval(0, 78, 94, 21), FOAM[1])
for x, y, r in heap:
    p.ink(oval(x, y, r), 16)
p.flat(box(0, 40, 170, 80, 20), FOAM[1])
for x, y, r in heap:
    p.flat(oval(x, y, r), FOAM)
for x, y, r in heap:
    p.ink(f"M{n(x - r * .6)} {n(y - r * .3)}Q{n(x - r * .4)} {n(y - r * .7)} {n(x + r * .05)} {n(y - r * .72)}", 6, "#ffffff", .75)
for x, y, r in ((-102, 2, 9), (96, -6, 11), (-62, -28, 8)):
    p.paper(oval(x, y, r), FOAM[0], line=5, depth=2)
p = Picture("monsters/bosses/punch-runs-over", 240, 190)  # what hangs over that edge, beside the face
for s, runs in ((-1, ((90, 64), (70, 34), (50, 14))), (1, ((88, 40), (66, 84), (46, 20)))):
    d = f"M{s * 108}-50Q{s * 60}-28 {s * 28}-30Q{s * 32}-8 {s * 40}-14"
    for x, y in reversed(runs):
        d += f"L{s * (x - 8)} {y - 12}Q{s * (x - 8)} {y} {s * x} {y}Q{s * (x + 8)} {y} {s * (x + 8)} {y - 12}L{s * (x + 10)}-12"
    p.paper(d + "z", FOAM, line=7, depth=5)

p = Picture("monsters/bosses/ballista-horns", 460, 330)  # the second bow that it carries on its back
p.ink("M-190-128L0-40L190-128", 15).ink("M-190-128L0-40L190-128", 6, BONE)
for s in (-1, 1):
    limb = smooth((0, 40), (s * 70, 30), (s * 140, -10), (s * 186, -76), (s * 196, -146), (s * 168, -112), (s * 146, -64), (s * 104, -22), (s * 50, -4), (0, -2), pull=.16)
    p.paper(limb, (light(BLOOD, .2), BLOOD, dark(BLOOD, .25)), line=9, depth=9)
    for x, y, turn in ((92, 6, -28), (150, -42, -54)):
        p.place(Picture("", 0).paper(box(0, 0, 17, 56, 4), (light(LAMP, .2), mix(LAMP, EMBER, .45)), line=6, depth=3), s * x, y, s * turn)
    for x, y, turn in ((70, 36, 148), (126, 10, 128), (174, -36, 108)):  # blades along its back
        p.place(Picture("", 0).paper(poly((-15, 8), (15, 8), (0, -44)), (BONE, mix(BONE, DUSK, .35)), line=6, depth=4), s * x, y, s * turn)
p.paper(box(0, 20, 92, 66, 8), (mix(WOOD, EMBER, .3), dark(WOOD, .3)), line=8, depth=6).pin(-26, 20, 8, EMBER).pin(26, 20, 8, EMBER)
behind("ballista-horns", "#7c4838", .7)  # by then the hall glows

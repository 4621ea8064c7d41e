"""What the heroes carry. Trinkets are 96 across, weapons 150 high with the grip 45 below their middle, armour is drawn
on the hero's ball, which is 160 across: the same picture lies in the chest, on the card and on the hero."""
import math

from paper import *

BRASS, PINK, GRASS, INK = mix(LAMP, EMBER, .35), mix(BLOOD, BONE, .45), light(MOSS, .2), mix(NIGHT, DUSK, .5)
CLOTH = mix(DUSK, BONE, .3)


class Thing(Picture):
    """A drawing with fewer words: a `cut` piece has an outline, a `rod` is a thick inked line."""

    def cut(self, d, fill, depth=5, line=6, inside=None):
        return self.paper(d, fill, line=line, depth=depth, inside=inside)

    def rod(self, d, fill, width=8):
        return self.ink(d, width + 10).ink(d, width, fill)


def trinket(name):
    return Thing(f"items/{name}", 96)


def weapon(name):
    return Thing(f"items/{name}", 110, 150)


def armour(name, size=170, height=None):
    return Thing(f"items/{name}", size, height)


ROUND = "M-77 0Q0 26 77 0A77 77 0 0 1-77 0z"
COAT = "M-20-46Q0-28 20-46L54-34Q74-14 88 14L64 30L56 18L66 76Q0 94-66 76L-56 18L-64 30L-88 14Q-74-14-54-34z"


def round_body(p, fill, inside=None):
    """Something that covers the ball below the face."""
    return p.cut(ROUND, fill, 9, 7, inside)


Thing("items/nothing", 4)

# --- Warrior
round_body(armour("tin-plate"), (light(STEEL, .3), STEEL), lambda p: p.ink("M0-20V90M-70 34Q0 58 70 34", 4, dark(STEEL, .3))).pin(-42, 14, 5).pin(42, 14, 5).pin(-30, 50, 5).pin(30, 50, 5)
round_body(armour("mattress"), (BONE, light(DUSK, .6)), lambda p: [p.ink(f"M{x}-30V90", 7, light(WATER, .2)) for x in range(-66, 70, 22)]).pin(-33, 30, 4, BLOOD).pin(0, 36, 4, BLOOD).pin(33, 30, 4, BLOOD)
p = armour("stew-pot", 200, 230)
p.rod("M-66-58H-88M66-58H88", STEEL, 8).cut("M-66-98L-58-30Q0-14 58-30L66-98Q0-82-66-98z", (light(STEEL, .2), dark(STEEL, .1)), 9)
p.cut(oval(0, -98, 66, 13), dark(STEEL, .35), 4).cut(smooth((16, -112), (30, -106), (22, -74), (10, -80)), EMBER, 3, 5)
round_body(armour("cowbell-coat"), mix(WOOD, EMBER, .25), lambda p: p.ink("M0-20V90", 6))
for x, y in ((-44, 16), (44, 16), (-24, 46), (24, 46)):
    Picture.all["items/cowbell-coat"].cut(f"M{x - 7} {n(y - 10)}H{x + 7}L{x + 12} {y + 10}H{x - 12}z", BRASS, 3, 5).flat(oval(x, y + 13, 4), OUTLINE)
p = armour("hedgehog-barrel", 200)
for a in range(8, 180, 18):
    c, s = math.cos(math.radians(a)), math.sin(math.radians(a))
    p.cut(poly((70 * c - 9 * s, 70 * s + 9 * c), (96 * c, 96 * s), (70 * c + 9 * s, 70 * s - 9 * c)), BONE, 0, 5)
round_body(p, (light(WOOD, .2), WOOD), lambda p: p.ink("M-40-20V80M0-20V90M40-20V80", 4).ink("M-90 26Q0 52 90 26", 11, STEEL))
p = armour("bathtub", 200)
p.cut("M-90 2H90Q84 80 40 84H-40Q-84 80-90 2z", (BONE, light(STEEL, .4)), 10).rod("M-92 2H92", BONE, 6).rod("M-40 84L-50 94M40 84L50 94", BRASS, 5)
for x, y, r in ((-52, -8, 11), (-34, -14, 8), (44, -10, 12), (62, -4, 7)):
    p.cut(oval(x, y, r), light(WATER, .7), 2, 4)

p = weapon("broom-lance")
p.rod("M0 66V-34", WOOD).cut(smooth((-14, -34), (14, -34), (26, -66), (12, -60), (2, -70), (-10, -60), (-26, -66)), (LAMP, BRASS), 5).ink("M-15-38H15", 7, BLOOD)
p = weapon("ham")
p.rod("M0 60V30", BONE, 11).cut(oval(-6, 64, 9), BONE, 2).cut(oval(7, 64, 9), BONE, 2).cut(snip(0, -14, 34, 48, 15, 3), (PINK, BLOOD), 8).cut(oval(-6, -34, 14, 12), light(PINK, .4), 2, 4).flat(oval(-6, -34, 5), BONE)
p = weapon("dinner-gong")
p.rod("M0 66V6", WOOD).cut(oval(0, -26, 40), (light(BRASS, .2), BRASS), 8).ink(oval(0, -26, 26), 4, dark(BRASS, .3)).cut(oval(0, -26, 9), LAMP, 2, 4)
p = weapon("anchor")
p.rod("M0 54V-50M-22-34H22", STEEL, 10).ink(oval(0, -60, 9), 13).ink(oval(0, -60, 9), 5, STEEL).cut("M0 66Q-46 58-48 16L-28 30Q-20 46 0 48Q20 46 28 30L48 16Q46 58 0 66z", (light(STEEL, .2), dark(STEEL, .2)), 6)
p = weapon("umbrella")
p.rod("M0-30V58Q0 70 12 66", WOOD, 6).cut("M-50-14Q-40-66 0-68Q40-66 50-14Q38-24 26-14Q13-24 0-14Q-13-24-26-14Q-38-24-50-14z", (light(BLOOD, .15), BLOOD), 7).ink("M0-66Q-22-50-25-16M0-66Q22-50 25-16", 4)
p = weapon("table-leg")
p.cut("M-12 66L-8 30L-16 20L-10-6L-18-20L-14-68H14L18-20L10-6L16 20L8 30L12 66z", (light(WOOD, .25), WOOD), 6).ink("M-15 20H15M-17-20H17", 5, LAMP)

# --- Rogue
round_body(armour("patch-cloak"), (CLOTH, DUSK), lambda p: [p.cut(sheet(x, y, 26, 24, 4, i), c, 2, 4).ink(f"M{x - 10} {y}h5M{x + 6} {y}h5", 3, BONE) for i, (x, y, c) in enumerate(((-36, 22, EMBER), (14, 40, WATER), (46, 12, MOSS)))])
armour("false-moustache", 120, 170).cut(smooth((0, 2), (-16, -8), (-42, 2), (-54, -12), (-50, 14), (-22, 20), (0, 8), (22, 20), (50, 14), (54, -12), (42, 2), (16, -8), pull=.16), (WOOD, OUTLINE), 4)
p = armour("paper-wings", 240)
for s in (-1, 1):
    p.cut(poly((s * 48, -10), (s * 112, -60), (s * 104, -24), (s * 112, -8), (s * 98, 8), (s * 100, 28), (s * 56, 30)), (BONE, light(STEEL, .5)), 6).ink(f"M{s * 54} 2L{s * 104}-24M{s * 56} 12L{s * 98} 8", 3, dark(BONE, .3))
round_body(armour("stagehand-blacks"), (INK, NIGHT), lambda p: p.ink("M-30-20V90M30-20V90", 9, dark(DUSK, .2))).pin(-30, 12, 5, BONE).pin(30, 12, 5, BONE).flat(box(0, 42, 40, 18, 3), dark(DUSK, .1))
round_body(armour("coat-of-pockets"), (light(MOSS, .1), dark(MOSS, .2)))
for x, y in ((-42, 12), (0, 26), (42, 12), (-22, 50), (24, 50)):
    Picture.all["items/coat-of-pockets"].cut(box(x, y, 24, 20, 4), light(MOSS, .25), 2, 4).ink(f"M{x - 11} {y - 4}h22", 3).flat(oval(x, y + 2, 3), LAMP)
p = armour("cat-costume", 200, 230)
for s in (-1, 1):
    p.cut(poly((s * 18, -84), (s * 52, -112), (s * 58, -60)), INK, 4).flat(poly((s * 32, -84), (s * 48, -98), (s * 50, -72)), PINK)
    p.ink(f"M{s * 40} 10L{s * 82} 2M{s * 40} 16L{s * 84} 18M{s * 40} 22L{s * 80} 32", 4, BONE)

p = weapon("butter-knives")
for s in (-1, 1):
    p.cut(smooth((s * 4, 30), (s * 18, -8), (s * 34, -60), (s * 44, -58), (s * 36, -4), (s * 16, 34), pull=.12), (BONE, STEEL), 4).rod(f"M{s * 8} 34L{s * -10} 64", BLOOD, 7)
p = weapon("fork")
p.rod("M0 66V-14", STEEL, 9).ink("M-22-66V-28Q-20-10 0-10Q20-10 22-28V-66M0-66V-12", 17).ink("M-22-66V-28Q-20-10 0-10Q20-10 22-28V-66M0-66V-12", 7, light(STEEL, .3))
p = weapon("cheese-wire")
p.ink("M-34-44Q0 10 34-44", 7).ink("M-34-44Q0 10 34-44", 3, BONE).rod("M-34-60V-26M34-60V-26", WOOD, 10).cut("M-32 54L26 20L34 54z", (LAMP, BRASS), 5).flat(oval(8, 44, 5), dark(BRASS, .2)).flat(oval(-8, 47, 3), dark(BRASS, .2))
p = weapon("hatpins")
for x, t, c in ((-20, -14, BLOOD), (0, 0, LAMP), (20, 14, WATER)):
    p.ink(f"M{x / 3} 62L{x + t}-50", 8).ink(f"M{x / 3} 62L{x + t}-50", 3, BONE).cut(oval(x + t, -56, 11), c, 3, 5)
p = weapon("big-scissors")
p.cut(poly((-6, 22), (16, -68), (24, -64), (8, 26)), (BONE, STEEL), 4).cut(poly((6, 22), (-16, -68), (-24, -64), (-8, 26)), (BONE, STEEL), 4)
p.ink(oval(-20, 46, 15, 18), 17).ink(oval(-20, 46, 15, 18), 7, BLOOD).ink(oval(20, 46, 15, 18), 17).ink(oval(20, 46, 15, 18), 7, BLOOD).pin(0, 16, 6)
p = weapon("yo-yo")
p.ink("M0 62Q-26 20 0-10", 6).ink("M0 62Q-26 20 0-10", 3, BONE).cut(oval(0, -34, 32), (EMBER, BLOOD), 7).cut(oval(0, -34, 14), LAMP, 3, 5).flat(star(0, -34, 9), BLOOD)

# --- Wizard
round_body(armour("star-robe"), (light(WATER, .1), dark(WATER, .3)), lambda p: [p.flat(star(x, y, r, 5), LAMP) for x, y, r in ((-44, 16, 12), (2, 34, 14), (44, 14, 11), (-24, 56, 8), (28, 58, 8))])
armour("taller-hat", 200, 330).cut("M-58-84L-30-152L34-158L20-140L58-84z", (light(DUSK, .2), DUSK), 7).flat(star(0, -112, 13, turn=8), LAMP).flat(star(22, -96, 6), BRASS).cut("M-30-150Q0-168 34-156Q30-148 20-140L-26-138z", BRASS, 4)
round_body(armour("dressing-gown"), (light(BLOOD, .2), BLOOD), lambda p: p.ink("M-50-20L0 60L50-20", 16, LAMP).ink("M-90 50H90", 12, dark(BLOOD, .4))).cut(oval(0, 54, 9), dark(BLOOD, .3), 2, 4)
round_body(armour("moth-eaten-shawl"), (light(DUSK, .45), light(DUSK, .2)), lambda p: [p.flat(snip(x, y, r, cuts=8, seed=i), NIGHT, .75) for i, (x, y, r) in enumerate(((-42, 18, 9), (-6, 38, 12), (38, 16, 8), (24, 54, 7)))]).cut("M-4 6Q-24-14-26 8Q-20 16-4 10Q12 16 20 8Q18-14-2 6z", BONE, 2, 4)
round_body(armour("sheet-music"), (BONE, light(STEEL, .5)), lambda p: [p.ink(f"M-90 {y}Q0 {y + 26} 90 {y}", 3, DUSK) for y in (4, 14, 24, 34, 44)])
for x, y in ((-34, 34), (0, 28), (34, 22)):
    Picture.all["items/sheet-music"].flat(oval(x, y, 8, 6), OUTLINE).ink(f"M{x + 7} {y}V{y - 26}", 4)
p = armour("rubber-boots", 200)
for s in (-1, 1):
    p.cut(f"M{s * 12} 46H{s * 48}V70Q{s * 82} 72 {s * 80} 94H{s * 12}z", (LAMP, BRASS), 6).ink(f"M{s * 14} 56H{s * 46}", 5, EMBER)

p = weapon("curtain-rod")
p.rod("M0 66V-50", BRASS, 8).cut(oval(0, -58, 13), LAMP, 4).cut("M4-38Q30-30 26 8Q16-2 4 4z", (light(BLOOD, .1), BLOOD), 4)
p = weapon("fishing-rod")
p.rod("M-14 66L16-62", WOOD, 6).ink("M16-62Q44-40 38 0", 5).ink("M16-62Q44-40 38 0", 2, BONE).cut("M24 14Q38-4 52 14L44 30L52 40H26L32 30z", (light(WATER, .3), WATER), 4, 5).pin(32, 14, 3, BONE)
p = weapon("tuning-fork")
p.rod("M0 66V4M-20-66V-20Q-18 4 0 4Q18 4 20-20V-66", light(STEEL, .2), 9).ink("M-40-50Q-46-36-40-22M40-50Q46-36 40-22", 5, LAMP)
p = weapon("candle-snuffer")
p.rod("M-6 66L0-20Q2-30 12-30", BRASS, 7).cut("M-2-26L16-66L38-26z", (LAMP, BRASS), 5).ink("M-34-50Q-24-60-34-70M-20-38Q-12-48-20-56", 5, light(STEEL, .3))
p = weapon("dripping-tap")
p.rod("M0 66V-20Q0-34 16-34H22Q34-34 34-18", STEEL, 13).rod("M-16-42H20M2-42V-56M-14-58H18", BLOOD, 6).cut("M34-2Q44 14 34 18Q24 14 34-2z", light(WATER, .2), 2, 4)
p = weapon("baton")
p.cut(poly((-4, 40), (-2, -68), (3, -68), (5, 40)), BONE, 2).cut(smooth((-10, 66), (-10, 40), (0, 32), (10, 40), (10, 66)), WOOD, 5).ink("M-40-40Q-26-64-8-58M40-40Q30-62 14-58", 4, LAMP)

# --- Dryad


def leaf(x, y, length, turn, width=.36):
    a = math.radians(turn)
    c, s = math.cos(a), math.sin(a)
    (bx, by), (cx, cy), (dx, dy) = ((x + (c * u - s * v) * length, y + (s * u + c * v) * length) for u, v in ((.35, -width), (1, 0), (.35, width)))
    return f"M{n(x)} {n(y)}Q{n(bx)} {n(by)} {n(cx)} {n(cy)}Q{n(dx)} {n(dy)} {n(x)} {n(y)}z"


p = armour("leaf-coat", 190)
for row, y, places in ((0, 14, (-2.5, -1.5, -.5, .5, 1.5, 2.5)), (1, -8, range(-3, 4))):
    for i in places:
        p.cut(leaf(i * 22, y, 58, 90 - i * 4, .4), (mix(GRASS, LAMP, .3 * row), MOSS), 4, 5)
round_body(armour("rain-cape"), (light(WATER, .35), WATER), lambda p: [p.flat(f"M{x} {y}q7 12 0 15q-7-3 0-15z", light(WATER, .8)) for x, y in ((-46, 10), (-16, 24), (18, 14), (46, 6), (-30, 44), (34, 40), (2, 54))])
p = armour("nettle-skirt", 190)
for i in range(-4, 5):
    p.cut(poly((i * 18 - 12, 18), (i * 19 - 16, 44), (i * 21 - 8, 46), (i * 21 + (i > 0) * 6 - 3, 82 - abs(i) * 6), (i * 20 + 8, 46), (i * 19 + 16, 44), (i * 18 + 12, 18)), (GRASS, dark(MOSS, .15)), 3, 5)
round_body(armour("bark-waistcoat"), (mix(WOOD, LAMP, .2), WOOD), lambda p: p.ink("M0-20V90", 7).ink("M-52 2Q-44 26-52 60M-28 8Q-22 34-30 66M28 8Q36 34 26 66M52 2Q46 24 54 56", 4, dark(WOOD, .3))).pin(0, 20, 5, GRASS).pin(0, 42, 5, GRASS)
p = armour("pond-boots", 200)
for s in (-1, 1):
    p.cut(f"M{s * 12} 46H{s * 48}V70Q{s * 82} 72 {s * 80} 94H{s * 12}z", (GRASS, MOSS), 6).pin(s * 58, 72, 6, BONE).flat(oval(s * 58, 72, 3), OUTLINE)
p = armour("mushroom-hat", 220, 240)
p.cut("M-88-52Q-70-112 0-114Q70-112 88-52Q40-38 0-40Q-40-38-88-52z", (light(BLOOD, .15), BLOOD), 9)
for x, y, r in ((-44, -78, 11), (0, -92, 13), (40, -76, 10), (-8, -60, 7), (66, -60, 6)):
    p.cut(oval(x, y, r, r * .8), BONE, 2, 4)

p = weapon("twig-bow")
p.ink("M-10 64Q40 30 24 0Q40-30-10-64", 17).ink("M-10 64Q40 30 24 0Q40-30-10-64", 7, mix(WOOD, LAMP, .2)).ink("M-10 64V-64", 3, BONE).cut(leaf(22, -34, 26, -30), GRASS, 2, 4).cut(leaf(22, 30, 24, 40), GRASS, 2, 4)
p = weapon("watering-can")
p.rod("M22 20Q52 14 40-14Q30-30 12-22", STEEL, 6).rod("M-18 10L-44-30", STEEL, 8).cut(poly((-56, -28), (-36, -42), (-32, -30), (-48, -18)), light(STEEL, .3), 3).cut("M-22-14H24L28 40H-26z", (light(WATER, .2), WATER), 6).rod("M0 40V64", WOOD, 7)
p = weapon("trowel")
p.cut("M0-70Q28-44 22-6H-22Q-28-44 0-70z", (light(STEEL, .3), STEEL), 6).rod("M0-4V18", STEEL, 7).cut(box(0, 42, 20, 44, 8), EMBER, 5)
p = weapon("bean-pole")
p.rod("M0 66V-66", WOOD, 6).ink("M-12 50Q20 36 8 20Q-18 8-8-8Q20-20 8-36Q-12-46 0-58", 13).ink("M-12 50Q20 36 8 20Q-18 8-8-8Q20-20 8-36Q-12-46 0-58", 5, GRASS)
p.cut(leaf(10, 22, 30, 10), GRASS, 3, 4).cut(leaf(-10, -8, 30, 190), GRASS, 3, 4).cut(leaf(8, -36, 28, -20), GRASS, 3, 4)
p = weapon("beehive")
p.rod("M0 66V30", WOOD, 7).cut("M-34 34Q-46 0-26-30Q0-66 26-30Q46 0 34 34z", (LAMP, BRASS), 7).ink("M-38 14H38M-36-6H36M-28-26H28", 4, dark(BRASS, .3)).flat(oval(0, 18, 9), OUTLINE).cut(oval(38, -46, 9, 7), LAMP, 2, 4).ink("M36-52V-40", 4)
p = weapon("shears")
p.cut(poly((-2, 10), (-30, -62), (-14, -66), (8, 0)), (BONE, STEEL), 5).cut(poly((2, 10), (30, -62), (14, -66), (-8, 0)), (BONE, STEEL), 5).rod("M-6 10L-16 62M6 10L16 62", MOSS, 9).pin(0, 4, 6)

# --- For every hero
p = round_body(armour("lobster-bib"), (BONE, light(STEEL, .5)), lambda p: p.ink("M-90 58H90", 6, light(WATER, .2)))
p.rod("M-10 20L-30 6M10 20L30 6", BLOOD, 5).cut(oval(-36, 2, 12, 9), (EMBER, BLOOD), 3, 5).cut(oval(36, 2, 12, 9), (EMBER, BLOOD), 3, 5)
p.cut(smooth((-12, 14), (12, 14), (14, 36), (0, 58), (-14, 36)), (EMBER, BLOOD), 3, 5).ink("M-11 30H11M-8 42H8", 3).flat(oval(-5, 20, 2.5), OUTLINE).flat(oval(5, 20, 2.5), OUTLINE)
p = armour("swim-ring", 220)
p.cut("M-100 26Q-100 2-76 6Q0 30 76 6Q100 2 100 26Q98 66 0 72Q-98 66-100 26z", (light(BLOOD, .15), BLOOD), 8, 7, lambda p: [p.ink(f"M{x} -10L{x * 1.15} 90", 24, BONE) for x in (-70, 0, 70)])
found = Thing("items/swim-ring-found", 96).ink(oval(0, 0, 29), 33).ink(oval(0, 0, 29), 23, BLOOD)
for a in range(30, 390, 60):
    c, s = math.cos(math.radians(a)), math.sin(math.radians(a))
    found.flat(poly(*((29 * c + u * c - v * s, 29 * s + u * s + v * c) for u, v in ((-11.5, -5), (11.5, -9), (11.5, 9), (-11.5, 5)))), BONE)
round_body(armour("nightshirt"), (light(PINK, .2), PINK), lambda p: [p.flat(oval(x, y, 4), BONE) for x, y in ((-56, 14), (-34, 26), (-50, 42), (-20, 46), (-14, 14), (6, 62), (54, 12), (50, 44), (-24, 64))]).cut(crescent(22, 34, 18, 20), LAMP, 2, 5)
round_body(armour("button-coat"), (light(DUSK, .1), dark(DUSK, .2)))
for x, y, r, c in ((-48, 14, 10, LAMP), (-20, 24, 12, EMBER), (12, 24, 10, GRASS), (44, 14, 12, BONE), (-34, 44, 11, light(WATER, .3)), (0, 54, 10, LAMP), (32, 44, 11, BLOOD)):
    Picture.all["items/button-coat"].cut(oval(x, y, r), c, 2, 4).flat(oval(x - 3, y, 2), OUTLINE).flat(oval(x + 3, y, 2), OUTLINE)
round_body(armour("last-shirt"), (mix(BONE, WOOD, .2), mix(BONE, WOOD, .4)), lambda p: p.ink("M0-20V90", 4)).cut(sheet(-36, 26, 26, 24, 4, 2), BLOOD, 2, 4).ink("M-46 22h5M-34 22h5M-46 31h5M-34 31h5", 3, BONE).ink("M22 14L32 24L24 32L36 44", 5).flat(snip(44, 16, 7, cuts=7, seed=4), NIGHT, .7)

p = weapon("abacus")
p.rod("M0 66V30", WOOD, 8).cut(box(0, -18, 74, 88, 4), (light(WOOD, .25), WOOD), 6).cut(box(0, -18, 54, 68), light(BONE, .1), 0, 4)
for y, places, c in ((-40, (-16, -4, 16), BLOOD), (-18, (-16, 4, 16), LAMP), (4, (-16, -4, 8), WATER)):
    p.ink(f"M-27 {y}H27", 4)
    for x in places:
        p.cut(oval(x, y, 6, 8), c, 1, 3)
p = weapon("racket")
p.rod("M0 66V14", EMBER, 10).ink(oval(0, -28, 30, 38), 19).flat(oval(0, -28, 26, 34), BONE, .35).ink("M-16-58V0M0-64V8M16-58V0M-27-44H27M-29-28H29M-27-12H27", 4, light(WATER, .2)).ink(oval(0, -28, 30, 38), 9, LAMP)
p = weapon("frying-pan")
p.rod("M0 66V6", WOOD, 10).cut(oval(0, -28, 40), (light(INK, .25), INK), 7).cut(oval(0, -28, 29), INK, 0, 4).cut(snip(-2, -28, 21, 18, 9, 5, .2), BONE, 2, 4).cut(oval(3, -30, 8), LAMP, 2, 4)
p = weapon("rolling-pin")
p.rod("M0 66V-70", WOOD, 9).cut(box(0, -6, 36, 88, 10), (mix(WOOD, LAMP, .45), mix(WOOD, LAMP, .2)), 7).ink("M-6-38V20M6-30V28", 3, mix(WOOD, LAMP, .05))
p = weapon("candlestick")
p.rod("M0 60V4", BRASS, 9).cut("M-24 68Q-18 52 0 52Q18 52 24 68z", (LAMP, BRASS), 3).cut("M-26-6H26Q18 14 0 14Q-18 14-26-6z", (LAMP, BRASS), 4).cut(box(0, -24, 18, 38, 3), BONE, 4).cut("M0-74Q18-54 0-44Q-18-54 0-74z", (LAMP, EMBER), 2, 5)

# --- Trinkets
trinket("rotten-tomato").cut(snip(0, 6, 36, 32, 13, 4), (mix(BLOOD, MOSS, .35), BLOOD), 7).cut(star(0, -22, 17, 5, .35), MOSS, 2, 5).flat(oval(-12, 12, 8, 6), MOSS, .7).flat(oval(14, 20, 5), MOSS, .7).ink("M26-34Q32-40 28-46", 4, MOSS)
p = trinket("blunt-scissors")
p.rod("M-10 12L20-34M10 12L-20-34", STEEL, 7).ink(oval(-17, 26, 12), 15).ink(oval(-17, 26, 12), 6, MOSS).ink(oval(17, 26, 12), 15).ink(oval(17, 26, 12), 6, MOSS).pin(0, -2, 5)
trinket("woolly-sock").cut("M-18-38H14V4Q40 6 38 24Q36 38 10 36H-8Q-22 30-18 8z", (LAMP, BRASS), 6).ink("M-17-26H13M-17-14H13", 6, BLOOD).ink("M28-34L20-24L28-22L20-12", 4, LAMP)
trinket("leaky-jug").cut("M-24-30H20L26 30Q0 42-28 30z", (light(WATER, .3), WATER), 7).rod("M24-16Q44-8 27 16", WATER, 6).cut("M-36 14Q-28 28-36 32Q-44 28-36 14z", light(WATER, .6), 2, 4).ink("M-10-30L-4-14L-12-4", 4)
trinket("thimble").cut("M-24 32L-18-22Q0-42 18-22L24 32z", (light(STEEL, .4), STEEL), 7).ink("M-25 26H25", 8, BRASS)
for y in (-16, -4, 8):
    for x in (-10, 0, 10):
        Picture.all["items/thimble"].flat(oval(x, y, 2.4), OUTLINE)
trinket("darning-egg").rod("M0 14V38", WOOD, 8).cut(oval(0, -8, 27, 30), (BONE, mix(BONE, WOOD, .3)), 7).ink("M-18-16H18M-22-6H22M-20 4H20M-10-26V14M4-30V16", 3, BLOOD)
trinket("dud-firework").rod("M10 10L24 40", WOOD, 4).cut(poly((-22, -8), (2, -26), (22, 12), (-2, 28)), (light(BLOOD, .1), BLOOD), 5).cut(poly((-26, -8), (-20, -40), (4, -28)), LAMP, 4).ink("M24-24Q34-30 30-42", 4, light(STEEL, .3))
trinket("pickled-egg").cut("M-26-26H26V32Q0 42-26 32z", (light(MOSS, .5), GRASS), 5).cut(oval(0, 10, 15, 18), BONE, 4, 5).cut(box(0, -34, 60, 16, 4), BRASS, 4)
trinket("chain-letter").cut(box(0, 4, 68, 46, 3), (BONE, light(DUSK, .6)), 6).ink("M-32-16L0 10L32-16", 5).ink(oval(-10, 22, 8, 5), 6, STEEL).ink(oval(6, 22, 8, 5), 6, STEEL).cut(oval(0, 6, 8), BLOOD, 2, 4)
trinket("parcel").cut(sheet(0, 4, 74, 60, 4, 3), (mix(BONE, WOOD, .4), mix(BONE, WOOD, .65)), 7).ink("M-38 4H38M0-26V34", 11).ink("M-38 4H38M0-26V34", 4, BLOOD).cut(smooth((0, -24), (-26, -44), (-22, -18)), BLOOD, 3, 4).cut(smooth((0, -24), (26, -44), (22, -18)), BLOOD, 3, 4).flat(oval(0, -24, 5), dark(BLOOD, .2))
trinket("weighted-die").cut(poly((0, -38), (34, -20), (34, 18), (0, 38), (-34, 18), (-34, -20)), BONE, 6).ink("M-33-20L0-2L33-20M0-2V37", 4).flat(oval(0, -20, 8, 5), BLOOD).flat(oval(-24, 0, 4, 5), OUTLINE).flat(oval(-10, 20, 4, 5), OUTLINE).flat(oval(17, 10, 5, 6), OUTLINE)
trinket("paper-crown").cut(poly((-36, 28), (-40, -24), (-18, -2), (0, -36), (18, -2), (40, -24), (36, 28)), (LAMP, BRASS), 6).ink("M-37 18H37", 5, BLOOD).flat(oval(0, 4, 6), BLOOD)
trinket("sandbag").cut(smooth((-12, -22), (-38, 10), (-30, 36), (0, 40), (30, 36), (38, 10), (12, -22)), (mix(BONE, WOOD, .35), mix(BONE, WOOD, .6)), 8).cut("M-14-24L-20-42H20L14-24z", mix(BONE, WOOD, .4), 3).ink("M-15-23H15", 7, BLOOD)
trinket("foreign-coin").cut(oval(0, 0, 37), (light(WATER, .4), WATER), 7).ink(oval(0, 0, 27), 4, dark(WATER, .3)).cut(box(0, 0, 17, 17), NIGHT, 0, 5)
trinket("wrong-label").cut("M-10-42H10V-20Q26-14 26 4V36H-26V4Q-26-14-10-20z", (light(BLOOD, .1), BLOOD), 6).cut(sheet(0, 12, 42, 26, 4, 2, 2), BONE, 3, 4).flat("M0 2Q12 14 0 22Q-12 14 0 2z", WATER)
trinket("spare-string").ink(smooth((-26, 20), (-30, -14), (4, -30), (28, -6), (14, 22), (-12, 14), (-8, -8), (12, -6), closed=False), 15).ink(smooth((-26, 20), (-30, -14), (4, -30), (28, -6), (14, 22), (-12, 14), (-8, -8), (12, -6), closed=False), 6, LAMP).ink("M-26 20L-34 42", 9).ink("M-26 20L-34 42", 3, LAMP)
trinket("long-arm").rod("M-38 32L-18 6L0 22L14-8", CLOTH, 10).cut(oval(20, -18, 13), SKIN, 4).rod("M26-26L34-40M20-30V-40", SKIN, 5)
trinket("lucky-button").cut(snip(0, 0, 37, cuts=18), (light(MOSS, .35), MOSS), 7).ink(oval(0, 0, 26), 4, dark(MOSS, .25))
for x, y in ((-8, -8), (8, -8), (-8, 8), (8, 8)):
    Picture.all["items/lucky-button"].flat(oval(x, y, 4.5), OUTLINE)
Picture.all["items/lucky-button"].ink("M-8-8L8 8M8-8L-8 8", 4, LAMP)
trinket("spinning-top").rod("M0-24V-40", LAMP, 6).cut("M-38-12Q0-40 38-12Q30 14 0 42Q-30 14-38-12z", (EMBER, BLOOD), 7, inside=lambda p: p.ink("M-40-6H40", 10, LAMP).ink("M-30 14H30", 7, WATER))
trinket("rubber-heel").cut("M-28-26Q0-40 28-26L24 26Q0 36-24 26z", (INK, NIGHT), 7).ink("M-22-10H22M-22 2H22M-20 14H20", 5, light(DUSK, .2)).ink("M-38 36Q0 48 38 36", 4, LAMP)
trinket("marble").cut(oval(0, 0, 35), (light(WATER, .5), DUSK), 8).cut(smooth((-16, -20), (10, -8), (18, 20), (-8, 8)), EMBER, 0, 3).flat(oval(-14, -16, 7, 5), BONE)
trinket("handless-clock").cut(oval(0, 4, 36), (BRASS, dark(BRASS, .2)), 6).cut(oval(0, 4, 27), BONE, 3, 4).rod("M-18-34L-25-40M18-34L25-40", BRASS, 5)
for a in range(0, 360, 30):
    c, s = math.cos(math.radians(a)), math.sin(math.radians(a))
    Picture.all["items/handless-clock"].ink(f"M{n(20 * c)} {n(4 + 20 * s)}L{n(23 * c)} {n(4 + 23 * s)}", 4)
trinket("soap-dish").cut("M-40 10H40Q34 34 0 34Q-34 34-40 10z", (light(DUSK, .4), CLOTH), 5).cut(box(0, 0, 46, 22, 10), PINK, 5).cut(oval(-20, -24, 10), light(WATER, .7), 2, 4).cut(oval(6, -32, 7), light(WATER, .7), 2, 4).cut(oval(26, -20, 5), light(WATER, .7), 1, 4)
trinket("cuckoo").cut(poly((-34, -6), (0, -40), (34, -6), (28, -6), (28, 36), (-28, 36), (-28, -6)), (light(WOOD, .2), WOOD), 6).flat(oval(0, 10, 17), NIGHT).cut(oval(2, 10, 12, 11), WATER, 3, 4).cut(poly((12, 6), (30, 11), (12, 16)), LAMP, 0, 4).flat(oval(5, 6, 2.5), OUTLINE)


def ticket(name, colour, mark):
    p = trinket(name)
    p.cut("M-40-22H40V-8Q30 0 40 8V22H-40V8Q-30 0-40-8z", colour, 5).ink("M18-18V18", 3)
    mark(p)


ticket("late-ticket", (light(EMBER, .2), EMBER), lambda p: p.ink(oval(-10, 0, 12), 4).ink("M-10-7V0L-4 4", 4))
ticket("last-ticket", (light(BLOOD, .1), BLOOD), lambda p: p.flat(star(-10, 0, 14), LAMP))
trinket("flypaper").cut(smooth((-12, -38), (14, -30), (-10, -8), (14, 10), (-6, 36), (-16, 30), (0, 10), (-22, -10), (0, -28), pull=.14), (LAMP, BRASS), 4).cut(oval(20, -10, 7, 5), OUTLINE, 0, 0).ink("M16-18L20-11L26-18", 3).flat(oval(-24, 16, 6, 5), OUTLINE).ink("M-28 8L-24 15L-18 8", 3)
trinket("old-hanky").cut(smooth((-32, -30), (0, -24), (34, -34), (26, 0), (36, 32), (0, 24), (-34, 36), (-26, 0), pull=.1), BONE, 6).flat(snip(-8, -4, 8, cuts=7), WOOD, .7).flat(snip(12, 10, 6, cuts=7, seed=3), WOOD, .7).flat(snip(10, -14, 4, cuts=6), WOOD, .7).ink("M-24-24H22M-24 26H20", 3, BLOOD)
trinket("wet-paint").cut("M-26-14H26L22 36H-22z", (light(STEEL, .3), STEEL), 6).cut("M-30-20H30V-8Q22-6 20 10Q14 18 10 8V-4Q0-2-6-4Q-10 16-16 6L-18-6H-30z", WATER, 3, 5).rod("M10-22L25-40", WOOD, 5)
trinket("music-box").cut(box(0, 14, 68, 40, 3), (light(BLOOD, .1), dark(BLOOD, .2)), 6).cut(poly((-34, -6), (-26, -32), (38, -32), (34, -6)), light(BLOOD, .25), 4).flat(star(0, 14, 12), LAMP).rod("M34 18H41V8", BRASS, 4).flat(oval(4, -40, 5, 4), OUTLINE).ink("M8-40V-46", 3)
trinket("sneezing-powder").cut("M-22 38Q-30 0-14-8H14Q30 0 22 38z", (light(DUSK, .5), CLOTH), 6).cut(box(0, -16, 32, 16, 4), BRASS, 3).ink("M-8-30Q-22-36-18-46M8-30Q20-36 18-46M0-32V-44", 4, BONE).flat(oval(-7, 14, 4, 6), OUTLINE).flat(oval(7, 14, 4, 6), OUTLINE)
trinket("doormat").cut(sheet(0, 6, 80, 48, 3, 4, 3), (mix(WOOD, LAMP, .35), WOOD), 6).ink("M-18-2V16M-18 7H-6M-6-2V16M6-2V16M18-2V8M18 15.9V16", 4)
trinket("feather-pillow").cut(smooth((-38, -20), (0, -14), (38, -20), (32, 6), (38, 32), (0, 26), (-38, 32), (-32, 6), pull=.12), (BONE, light(DUSK, .55)), 7).cut(leaf(6, -16, 32, -60, .3), BONE, 2, 4)
trinket("biscuit-tin").cut("M-34-6H34V30Q0 42-34 30z", (light(BLOOD, .1), BLOOD), 6).cut(oval(0, -8, 34, 11), dark(BLOOD, .3), 3).cut(snip(-10, -18, 14, cuts=12), mix(LAMP, WOOD, .35), 3, 5).cut(snip(14, -14, 12, cuts=12, seed=3), mix(LAMP, WOOD, .35), 3, 5).flat(star(0, 16, 11), LAMP)
trinket("curtain-tip").rod("M0-40V-22", BRASS, 5).cut(oval(0, -14, 12), LAMP, 4).cut("M-12-4H12L20 40H-20z", (light(BLOOD, .15), BLOOD), 5).ink("M-6 4L-9 38M6 4L9 38M0 4V38", 3)
trinket("open-purse").cut(smooth((-34, -8), (-38, 24), (0, 40), (38, 24), (34, -8)), (light(MOSS, .15), MOSS), 7).ink("M-34-8Q0 10 34-8Q0-44-34-8", 12).ink("M-34-8Q0 10 34-8Q0-44-34-8", 4, BRASS).cut(oval(0, -10, 9), LAMP, 2, 4).cut(oval(22, -36, 8), LAMP, 2, 4)
trinket("beetle-jam").cut("M-26-20H26V32Q0 42-26 32z", (mix(BLOOD, DUSK, .4), mix(BLOOD, DUSK, .6)), 6).cut(box(0, -28, 62, 18, 5), BONE, 4, inside=lambda p: p.ink("M-20-40V-10M0-40V-10M20-40V-10", 7, BLOOD)).cut(oval(0, 10, 12, 14), LAMP, 3, 4).ink("M0-2V23M-12 6Q0 12 12 6", 3)
trinket("penny-bomb").cut(oval(-3, 8, 30), (BRASS, dark(BRASS, .35)), 8).cut(box(12, -20, 18, 12, 2), BRASS, 2).ink("M16-28Q24-42 34-34", 8).ink("M16-28Q24-42 34-34", 3, BONE).cut(star(36, -34, 10, 6), LAMP, 0, 4).ink("M-3-6V22M6 0Q-12-4-10 6Q6 8 4 14Q-2 18-12 14", 4)
trinket("pet-moth").cut("M0 4Q-36-42-42-6Q-38 14 0 10Q38 14 42-6Q36-42 0 4z", (BONE, light(DUSK, .5)), 5).cut("M0 10Q-28 16-20 36Q-4 30 0 10Q4 30 20 36Q28 16 0 10z", light(DUSK, .4), 4).cut(oval(0, 8, 6, 19), WOOD, 2, 4).flat(oval(-22, -8, 6), EMBER).flat(oval(22, -8, 6), EMBER).ink("M-2-12L-12-28M2-12L12-28", 3)
trinket("gift-ribbon").cut("M0 0Q-40-40-42-6Q-38 16 0 0Q40-40 42-6Q38 16 0 0z", (light(BLOOD, .2), BLOOD), 5).cut(poly((-4, 2), (-24, 42), (-10, 36), (4, 6)), BLOOD, 3).cut(poly((4, 2), (24, 42), (10, 36), (-4, 6)), BLOOD, 3).cut(oval(0, 0, 10), LAMP, 3, 5)
trinket("price-tag").cut(poly((-38, 6), (-10, -34), (34, -34), (34, 10), (-6, 40)), (LAMP, BRASS), 6).cut(oval(20, -20, 7), NIGHT, 0, 4).ink("M20-20Q36-40 44-44", 4, BONE).ink("M-2-10V22M8-4Q-12-8-10 4Q8 6 6 14Q0 20-12 14", 4)

# --- Woes: the same things, on a bad day


def woe(name):
    p = trinket(name)
    return p.flat(snip(0, 0, 44, cuts=17, seed=len(name)), BLOOD, .5)


woe("squeaky-shoe").cut("M-32-26H-4V-2Q36 2 36 26H-34z", (WOOD, dark(WOOD, .3)), 6).rod("M-36 32H36", NIGHT, 3).ink("M16-30Q22-24 16-16M26-36Q36-26 26-14", 4, LAMP)
woe("toll-bell").cut("M-30 22Q-18 10-18-12Q-16-32 0-32Q16-32 18-12Q18 10 30 22z", (LAMP, BRASS), 6).cut(oval(0, 30, 8), WOOD, 2).ink("M0-12V10M6-8Q-8-10-6-2Q6 0 4 6Q0 10-8 6", 3)
woe("itchy-wig").cut(smooth((-34, 24), (-38, -8), (-20, -32), (10, -34), (36, -12), (34, 26), (20, 8), (-6, 12), (-20, 6), pull=.18), (BONE, light(DUSK, .5)), 5).ink("M-26-6Q-14-12-8-2M4-14Q16-16 20-4", 4, DUSK).flat(oval(-4, -22, 3), OUTLINE).flat(oval(22, -18, 3), OUTLINE)
woe("bad-review").cut(sheet(0, 0, 58, 72, 4, 3, 3), BONE, 6).ink("M-20-24H20", 7).ink("M-20-10H20M-20 0H14M-20 10H18", 3, DUSK).ink("M-14 18L14 30M14 18L-14 30", 5, BLOOD)
woe("toffee").cut(poly((-40, -12), (-24, -2), (-24, 10), (-40, 20)), LAMP, 2).cut(poly((40, -12), (24, -2), (24, 10), (40, 20)), LAMP, 2).cut(oval(0, 4, 26, 20), (mix(LAMP, WOOD, .4), WOOD), 6).ink("M-10 24Q-8 38-12 42M8 24V36", 6, WOOD)
woe("heckler").cut("M-32 34Q-36-30 0-32Q36-30 32 34z", (CLOTH, DUSK), 6).cut(oval(0, 10, 15, 13), BLOOD, 3, 5).ink("M-20-10L-6-4M20-10L6-4", 5).flat(oval(-12, -2, 3), BONE).flat(oval(12, -2, 3), BONE)
woe("flat-cushion").cut(smooth((-40, 8), (0, 12), (40, 8), (36, 20), (40, 32), (0, 28), (-40, 32), (-36, 20), pull=.1), (light(BLOOD, .2), BLOOD), 5).ink("M-18-24V-4M0-30V-4M18-24V-4M-24-10L-18-2L-12-10M-6-10L0-2L6-10M12-10L18-2L24-10", 4, BONE)
woe("long-nails").rod("M-16-28V24M4-32V28M22-24V20", STEEL, 5).cut(box(-16, -32, 20, 8, 2), STEEL, 2, 4).cut(box(4, -36, 20, 8, 2), STEEL, 2, 4).cut(box(22, -28, 18, 8, 2), STEEL, 2, 4)
woe("full-jug").cut("M-24-22H22L26 32Q0 42-28 32z", (light(WATER, .2), WATER), 6).cut("M-28-24Q-14-34 0-26Q16-34 28-22Q34 0 24 4Q20-8 8-14H-16Q-24-8-26 6Q-36 0-28-24z", light(WATER, .6), 3, 4)
woe("clumsy-bow").ink("M-18-34Q30-20 10 2Q32 18-18 36", 15).ink("M-18-34Q30-20 10 2Q32 18-18 36", 6, WOOD).ink("M-18-34L-6 0M-18 36L-10 14", 3, BONE).rod("M-30 2L34-6", BRASS, 3)
woe("family-portrait").cut(box(0, 0, 70, 62, 2), BRASS, 5).cut(box(0, 0, 52, 44), light(DUSK, .4), 3, 4)
for x, y, r, c in ((-14, 4, 10, EMBER), (12, 2, 12, WATER), (0, 14, 7, BLOOD)):
    Picture.all["items/family-portrait"].cut(oval(x, y, r), c, 2, 4).flat(oval(x - 3, y - 2, 1.8), OUTLINE).flat(oval(x + 3, y - 2, 1.8), OUTLINE)
woe("foggy-glasses").ink("M-34-14L-24-28M34-14L24-28", 6).cut(oval(-19, 4, 17), (BONE, light(DUSK, .5)), 5).cut(oval(19, 4, 17), (BONE, light(DUSK, .5)), 5).ink("M-4 0Q0-5 4 0", 6).ink("M-27 8L-15-4M12 10L26-3", 4, STEEL)
woe("tired-heart").cut("M0 32C-20 16-34 4-34-12C-34-32-8-34 0-16C8-34 34-32 34-12C34 4 20 16 0 32z", (mix(BLOOD, DUSK, .4), mix(BLOOD, DUSK, .7)), 6).ink("M-18-6H-8M8-6H18M-6 8Q0 2 6 8", 4, BONE)

# --- Bottles that say nothing
# Broad and square-shouldered behind a label that covers them: mana comes in a pointed flask.
for number, (shape, colour) in enumerate((("M-12-40H12V-27H34V40H-34V-27H-12z", MOSS), ("M-12-40H12V-28Q36-28 36-8V34Q36 42 28 42H-28Q-36 42-36 34V-8Q-36-28-12-28z", mix(DUSK, PINK, .55)),
                                          ("M-12-40H12V-28L36-16V28L24 42H-24L-36 28V-16L-12-28z", EMBER), ("M-12-40H12V-28H28Q38 6 28 42H-28Q-38 6-28-28H-12z", PINK)), 1):
    p = Thing(f"board/bottle-{number}", 84, 100)
    p.cut(shape, (light(colour, .4), light(colour, .1)), 7).cut(box(0, -42, 34, 13, 4), WOOD, 2, 6).cut(sheet(0, 8, 50, 46, 4, number, 2), BONE, 2, 5)
    p.ink("M-7-1Q-7-8 0-8T7-1Q7 4 0 8V12M0 21V21.5", 6, mix(BONE, DUSK, .5))  # lies below the sign of those on a board

# --- Armour as it is found: without the hero, it fits a card
WHOLE = (0, 0)  # worn all round the hero
for name, (middle, scale) in {
        "tin-plate": WHOLE, "mattress": WHOLE, "stew-pot": (-62, .5), "cowbell-coat": WHOLE, "hedgehog-barrel": (44, .46), "bathtub": (38, .47),
        "patch-cloak": WHOLE, "false-moustache": (4, .8), "paper-wings": (-14, .4), "stagehand-blacks": WHOLE, "coat-of-pockets": WHOLE, "cat-costume": (-36, .5),
        "star-robe": WHOLE, "taller-hat": (-120, .58), "dressing-gown": WHOLE, "moth-eaten-shawl": WHOLE, "sheet-music": WHOLE, "rubber-boots": (70, .55),
        "leaf-coat": (28, .48), "rain-cape": WHOLE, "nettle-skirt": (46, .5), "bark-waistcoat": WHOLE, "pond-boots": (70, .55), "mushroom-hat": (-76, .5),
        "lobster-bib": WHOLE, "nightshirt": WHOLE, "button-coat": WHOLE, "last-shirt": WHOLE}.items():
    p = Thing(f"items/{name}-found", 96)
    if name == "cat-costume":  # ears and whiskers want a head
        p.cut(oval(0, 12, 32, 28), (light(INK, .3), light(INK, .1)), 5)
        for s in (-1, 1):
            p.flat(oval(s * 12, 8, 6.5, 8), LAMP).flat(oval(s * 12, 8, 2.2, 7), INK)
        p.flat(poly((-4, 19), (4, 19), (0, 24)), PINK)
    if (middle, scale) != WHOLE:
        p.place(Picture.all[f"items/{name}"], 0, -middle * scale, 0, scale)
        continue
    coat = Thing(f"items/{name}-coat", 0)  # the same cloth, cut as a coat and hung up
    coat.parts = [part.replace(ROUND, COAT) for part in Picture.all[f"items/{name}"].parts]
    del Picture.all[coat.name]
    p.ink("M0-34V-38Q0-45 6-44", 8).ink("M0-34V-38Q0-45 6-44", 3, STEEL).rod("M-16-28L0-34L16-28", light(WOOD, .25), 4).place(coat, 0, -5, 0, .54)

"""The elites: larger than other monsters, solid within 70 of their middle, and each with one great trick to show."""
from paper import *
from monsters import INK, Figure, mouth, wood


def hoop(name, fill, knot=False):
    """A hoop of the dragon, and the two who carry it."""
    p = Figure(f"elites/{name}", 120, 124)
    for s in (-1, 1):
        p.ink(f"M{s * 14} 30L{s * 15} 46", 12).ink(f"M{s * 14} 30L{s * 15} 46", 5, BONE)
        p.paper(smooth((s * 15 - 10, 48), (s * 15 + 4, 44), (s * 15 + 14, 50), (s * 15 + 12, 56), (s * 15 - 10, 56), pull=.12), BLOOD, line=INK, depth=2)
    p.paper(snip(0, 0, 40, cuts=18, seed=len(name), wobble=.02), (light(fill, .18), fill), depth=8, inside=lambda p: [
        p.ink(f"M{x}-44Q{x * 1.5} 0 {x} 44", 4, dark(fill, .3)) for x in (-20, 0, 20)])
    p.ink("M-36-16Q0-34 36-16M-36 18Q0 36 36 18", 5, LAMP)
    for x in (-18, 0, 18):
        p.paper(poly((x - 10, -38 + abs(x) * .25), (x, -56 + abs(x) * .4), (x + 10, -38 + abs(x) * .25)), EMBER if fill != EMBER else LAMP, line=INK, depth=2)
    if knot:  # what ties the train to the head, and comes undone
        for s in (-1, 1):
            p.paper(poly((s * 2, 2), (s * 32, 36), (s * 20, 42), (s * 2, 20)), dark(LAMP, .12), line=6, depth=2)
            p.paper(smooth((0, 0), (s * 24, -28), (s * 46, -22), (s * 46, 14), (s * 24, 18), pull=.14), (light(LAMP, .3), LAMP), line=7, depth=5)
        p.paper(oval(0, 0, 13), BLOOD, line=6, depth=3)
    return p


p = Figure("elites/dragon", 230, 210)  # looks to the right
for x, y, t in ((-52, -28, 0), (-58, 0, 0), (-52, 28, 0)):
    p.paper(smooth((x + 20, y - 16), (x - 22, y - 12), (x - 34, y + 4), (x - 18, y + 6), (x - 28, y + 18), (x + 20, y + 16), pull=.12), MOSS, line=6, depth=4)
for s, x in ((1, -22), (1, 16)):
    p.paper(smooth((x - 10, -50), (x - 14, -72), (x - 28, -81), (x - 3, -84), (x + 9, -68), (x + 12, -50), pull=.14), BONE, line=6, depth=4)
p.paper(smooth((-62, -40), (-28, -62), (22, -60), (48, -42), (74, -36), (83, -16), (76, 4), (50, 8), (62, 16), (58, 40), (16, 58), (-34, 52), (-64, 26), (-70, -8), pull=.15),
        (light(BLOOD, .14), BLOOD), depth=10, inside=lambda p: [p.flat(oval(-40, 26, 20, 16), EMBER, .7), p.ink("M-66-18Q-46-8-50 14M-54-34Q-30-22-34-2", 4, dark(BLOOD, .3))])
p.paper(smooth((14, 14), (48, 10), (78, 2), (66, 28), (30, 44), (6, 32), pull=.14), dark(BLOOD, .45), line=6, depth=0,
        inside=lambda p: [p.flat(smooth((24, 40), (40, 24), (64, 24), (60, 44), (34, 52)), EMBER)] + [p.flat(poly((x, 8), (x + 12, 7), (x + 6, 20)), BONE) for x in (25, 38, 51, 63)])
p.paper(oval(71, -25, 6, 4.5), OUTLINE, line=0, depth=0)
p.ink("M58-37Q78-54 89-39", 6, LAMP).ink("M-8-32Q14-50 38-34", 11, MOSS)
p.paper(smooth((-10, 50), (6, 60), (24, 52), (17, 68), (8, 63), (2, 77), (-8, 64), pull=.12), LAMP, line=6, depth=3)
p.rim()
hoop("dragon-hoop-first", BONE, True)
hoop("dragon-hoop", EMBER)
tail = hoop("dragon-tail", MOSS)
tail.paper(smooth((-34, 4), (-52, -18), (-46, -2), (-58, 2), (-46, 8), (-54, 24), pull=.1), EMBER, line=INK, depth=2)

p = Figure("elites/wheel", 190, 190)  # the disc turns; the face stays
p.ink(oval(0, 0, 68), 13).ink(oval(0, 0, 68), 5, wood)
p.paper(snip(0, 0, 66, cuts=28, seed=3, wobble=.01), BONE, depth=0, inside=lambda p: [
    p.flat(f"M0 0L{n(90 * math.cos(math.radians(a)))} {n(90 * math.sin(math.radians(a)))}L{n(90 * math.cos(math.radians(a + 30)))} {n(90 * math.sin(math.radians(a + 30)))}z", BLOOD) for a in range(0, 360, 60)])
p.ink(oval(0, 0, 49), 4, dark(BLOOD, .2), .6)
for a in range(15, 360, 60):
    p.pin(58 * math.cos(math.radians(a)), 58 * math.sin(math.radians(a)), 6)
p.rim()
face = Figure("elites/wheel-face", 90)
face.paper(snip(0, 0, 36, cuts=18, seed=6), (light(LAMP, .3), LAMP), depth=6)
mouth(face, 0, 12, 15, "teeth")
face.ink("M-14 30Q0 40 14 30", 4, dark(LAMP, .4))

p = Figure("elites/knife", 112, 52)  # flies to the right; a bright edge parts it from the pegs in which it sticks
blade = smooth((-8, -13), (26, -12), (46, 2), (20, 11), (-8, 10), pull=.08)
p.ink(blade, 15, BONE).ink(box(-24, 0, 32, 14, 5), 15, BONE)
p.paper(blade, ("#ffffff", mix(STEEL, "#ffffff", .55)), line=6, depth=2).ink("M0-4H26", 3, STEEL)
p.paper(box(-24, 0, 32, 14, 5), (light(BLOOD, .2), BLOOD), line=6, depth=2).pin(-17, 0, 3.4).pin(-31, 0, 3.4)

p = Figure("elites/diva", 230, 230)
for s in (-1, 1):
    p.paper(smooth((s * 18, -92), (s * 40, -96), (s * 46, -70), (s * 34, -50), (s * 16, -52), pull=.16), (light(EMBER, .15), mix(EMBER, BLOOD, .3)), line=6, depth=5)
p.paper(smooth((-26, -94), (0, -112), (26, -94), (28, -66), (-28, -66), pull=.16), (light(EMBER, .15), mix(EMBER, BLOOD, .3)), line=6, depth=5)
p.paper(smooth((-22, 0), (22, 0), (40, 20), (74, 62), (66, 72), (48, 66), (30, 76), (10, 68), (-10, 76), (-30, 68), (-48, 74), (-66, 66), (-74, 62), (-40, 20), pull=.1),
        (light(DUSK, .25), mix(DUSK, BLOOD, .35)), depth=10, inside=lambda p: [p.ink("M-14 4Q-30 40-44 74M0 4V76M14 4Q30 40 44 74", 5, dark(DUSK, .25)), [p.flat(star(x, y, 7, 4, .4), LAMP) for x, y in ((-34, 46), (-12, 30), (14, 50), (38, 44), (-22, 62), (32, 64))]])
p.paper(smooth((-22, -10), (0, -16), (22, -10), (26, 10), (0, 20), (-26, 10), pull=.15), (light(BLOOD, .2), BLOOD), line=6, depth=5)
p.paper(snip(0, -48, 34, 36, cuts=16, seed=5), SKIN, depth=6, inside=lambda p: [p.flat(oval(-20, -38, 8, 6), EMBER, .5), p.flat(oval(20, -38, 8, 6), EMBER, .5)])
p.paper("M-14-28Q-6-34 0-30Q6-34 14-28Q0-14-14-28z", BLOOD, line=INK, depth=0)
for x in (-16, 0, 16):
    p.paper(oval(x, -2 + abs(x) * -.2, 6), LAMP, line=INK, depth=1)
p.paper(poly((-18, -92), (-10, -112), (0, -98), (10, -112), (18, -92)), LAMP, line=6, depth=3)
fan = Figure("elites/diva-fan", 130, 130)  # held at its middle
for i, a in enumerate(range(-60, 61, 20)):
    x, y = math.sin(math.radians(a)) * 45, -math.cos(math.radians(a)) * 45
    u, v = math.sin(math.radians(a + 20)) * 45, -math.cos(math.radians(a + 20)) * 45
    if a < 60:
        fan.paper(poly((0, 0), (x, y), (u, v)), BLOOD if i % 2 else light(BLOOD, .35), line=INK, depth=2)
fan.ink("M0 0V14", 9).pin(0, 0, 5)
p.rim((fan, 44, 4))

for state in ("", "-broken"):
    p = Figure("elites/mirror" + state, 130, 170)
    p.ink("M0 40V70M-26 74H26", 15).ink("M0 40V70M-26 74H26", 6, LAMP)
    p.paper(smooth((-18, -58), (0, -80), (18, -58), pull=.14), LAMP, line=6, depth=3)
    p.paper(oval(0, -8, 46, 58), (light(LAMP, .2), mix(LAMP, EMBER, .45)), depth=8)
    glass = ("round", light(WATER, .95), light(WATER, .6)) if not state else (mix(WATER, NIGHT, .45), mix(WATER, NIGHT, .7))

    def image(p):
        tint = mix(DUSK, BONE, .25) if not state else mix(DUSK, NIGHT, .5)
        p.flat(smooth((-12, 6), (12, 6), (40, 60), (-40, 60), pull=.08), tint, .8).flat(oval(0, -16, 16, 18), tint, .8)
        p.flat(smooth((-14, -30), (0, -46), (14, -30), pull=.2), tint, .8)
        if not state:
            p.ink("M-24-30L-8-46M-28-14L4-46", 4, BONE, .8)
    p.paper(oval(0, -8, 36, 48), glass, line=6, depth=0, inside=image)
    if state:
        p.ink("M-4-8L-30-40M-4-8L24-44M-4-8L33-4M-4-8L12 34M-4-8L-28 18M-16-24L8-30M14-8L6 12", 4, BONE)

p = Figure("elites/metronome", 200, 210)
p.paper(poly((-40, -78), (40, -78), (70, 66), (-70, 66)), (light(wood, .25), wood), depth=11, inside=lambda p: [p.ink("M-50-40Q0-34 52-42M-58 0Q-20 8 62-2M-64 44Q10 34 68 46", 4, dark(wood, .22))])
p.paper(poly((-24, -62), (24, -62), (38, 10), (-38, 10)), BONE, line=6, depth=4, inside=lambda p: [p.ink(f"M{-w} {y}H{w}", 3, dark(BONE, .35)) for y, w in ((-50, 8), (-38, 12), (-26, 9), (-14, 14), (-2, 10))])
p.paper(poly((-34, -78), (0, -100), (34, -78)), LAMP, line=6, depth=4)
p.paper(box(0, 72, 160, 18, 6), dark(wood, .15), line=7, depth=4)
mouth(p, 0, 46, 16, "grin")
arm = Figure("elites/metronome-arm", 70, 260)  # turns about its lower end, the picture's middle
arm.ink("M0 0V-118", 13).ink("M0 0V-118", 5, STEEL)
arm.paper(poly((-20, -92), (20, -92), (13, -62), (-13, -62)), (light(BLOOD, .15), BLOOD), line=6, depth=4)
arm.pin(0, 0, 9)
p.rim((arm, 0, 8))
glow = Picture("monsters/elites/metronome-glow", 190, 220)  # behind it, while it is slow
glow.flat(oval(0, 0, 94, 108), ("round", LAMP, EMBER, 0), .9)

p = Figure("elites/quill", 190, 300)  # writes with its lower end
p.paper(smooth((-6, 84), (-30, 40), (-48, -8), (-46, -62), (-20, -112), (30, -140), (44, -134), (34, -104), (56, -92), (46, -58), (62, -40), (48, -8), (54, 14), (32, 48), (10, 84), pull=.13),
        (BONE, light(WATER, .35)), depth=11, inside=lambda p: [p.ink("M-44-40L-6-24M-46-8L-2 8M-34 26L2 40M46-80L14-60M56-30L14-12M46 24L10 38M-30-84L6-70", 4, mix(WATER, BONE, .3))])
p.ink("M2 104Q-6 20 8-60Q16-100 36-132", 6, mix(WATER, NIGHT, .3))
p.paper(poly((-10, 78), (14, 78), (6, 126), (2, 138), (-4, 126)), (STEEL, light(NIGHT, .3)), line=6, depth=4).ink("M2 100V134", 3)
mouth(p, 0, 26, 12, "wobble").rim()

for state in ("", "-half"):  # the outline of whoever fell, and what is written of him so far
    p = Picture("monsters/elites/chalk-mark" + state, 110)
    for w, o in ((9, .25), (5, .95)):
        p.raw(f'<path d="M-20-42H20V-26Q46-16 44 18L38 38Q0 46-38 38L-44 18Q-46-16-20-26z" fill="none" stroke="{BONE}" stroke-width="{w}" stroke-dasharray="14 8" stroke-linecap="round" opacity="{o}"/>')
    p.ink("M-14 0L-4 10M-4 0L-14 10M6 0L16 10M16 0L6 10M-12 26Q0 20 12 26", 4, BONE, .9)
    if state:
        p.raw(f'<path d="M-44 12H44L38 38Q0 46-38 38z" fill="{mix(DUSK, NIGHT, .4)}" opacity=".85"/>').ink("M-32 22H28M-30 31H14", 4, BONE, .7)
Picture("monsters/elites/ink-drop", 30).paper(smooth((0, -12), (8, 0), (6, 9), (-6, 9), (-8, 0), pull=.17), mix(DUSK, NIGHT, .3), line=4, depth=2)


def trunk(p, isopen):
    for s in (-1, 1):
        p.ink(f"M{s * 36} 44L{s * 40} 72", 17).ink(f"M{s * 36} 44L{s * 40} 72", 9, BONE).ink(f"M{s * 36 - 3} 54H{s * 38 + 5}M{s * 36 - 2} 64H{s * 39 + 5}", 4, BLOOD)
        p.paper(smooth((s * 32, 70), (s * 46, 68), (s * 62, 78), (s * 60, 87), (s * 30, 87), pull=.12), NIGHT, line=6, depth=3)
    if isopen:
        p.paper(sheet(0, -34, 146, 26, bite=4, seed=2, lean=0), mix(BLOOD, NIGHT, .55), line=7, depth=0)
    p.paper(sheet(0, 8, 150, 92, bite=7, seed=4, lean=2), (light(WATER, .08), mix(WATER, NIGHT, .25)), depth=11, inside=lambda p: [
        p.flat(box(-46, 8, 17, 100), wood), p.flat(box(46, 8, 17, 100), wood), p.flat(box(-66, 32, 18, 17), BLOOD), p.flat(star(66, -8, 9), LAMP)])
    p.ink("M-54-40V54M-38-40V54M38-40V54M54-40V54", 4)


def trunk_lid(p, y):
    p.paper(sheet(0, y, 160, 26, bite=6, seed=9, lean=1), (light(wood, .25), wood), line=7, depth=5)
    p.paper(box(0, y + 12, 26, 24, 5), LAMP, line=6, depth=3).flat(oval(0, y + 10, 4), OUTLINE).flat(box(0, y + 16, 4, 10), OUTLINE)


p = Figure("elites/trunk", 230, 190)
trunk(p, False)
trunk_lid(p, -44)
mouth(p, 0, 26, 16, "teeth")
p.rim()
p = Picture("monsters/elites/trunk-open", 230, 190)
trunk(p, True)
mouth(p, 0, 26, 16, "teeth")
trunk_lid(Picture("monsters/elites/trunk-lid", 190, 60), 0)

p = Figure("elites/costume-drum", 190, 130)  # worn about the trunk
p.paper("M-78-44Q-88 4-76 46Q0 72 76 46Q88 4 78-44z", (light(BLOOD, .1), BLOOD), depth=9, inside=lambda p: [p.ink("M-84-20L-52 56L-20-20L0 60L20-20L52 56L84-20", 6, LAMP), p.flat(oval(0, 8, 42, 30), BONE)])
p.ink("M-78 42Q0 68 78 42", 13).ink("M-78 42Q0 66 78 42", 5, LAMP).paper(oval(0, -46, 79, 16), BONE, line=7, depth=4)
p = Figure("elites/costume-umbrella", 290, 150)  # its middle is that of the canopy
p.ink("M0 20V70", 13).ink("M0 20V70", 5, wood)
p.paper("M-132 40Q-128-56 0-62Q128-56 132 40Q110 22 88 40Q66 22 44 40Q22 22 0 40Q-22 22-44 40Q-66 22-88 40Q-110 22-132 40z", (light(DUSK, .35), DUSK), depth=10,
        inside=lambda p: [p.flat("M0-70Q-70-40-88 44Q-66 22-44 40Q-30-20 0-70z", LAMP), p.flat("M0-70Q70-40 88 44Q66 22 44 40Q30-20 0-70z", LAMP)])
p.ink("M0-62V-74", 11).ink("M0-62V-74", 4, BONE)
for mood in ("grin", "frown"):
    glad = mood == "grin"
    p = Figure(f"elites/costume-{mood}", 170, 130)
    p.paper(smooth((0, -40), (40, -50), (68, -54 if glad else -30), (70, 0), (50, 36), (0, 56), (-50, 36), (-70, 0), (-68, -54 if glad else -30), (-40, -50), pull=.15), (light(LAMP, .45), LAMP) if glad else (light(WATER, .35), WATER), depth=9)
    p.paper("M-36 8Q0 22 36 8Q34 42 0 44Q-34 42-36 8z" if glad else "M-34 38Q-30 10 0 9Q30 10 34 38Q0 22-34 38z", OUTLINE, line=0, depth=0)

p = Figure("elites/mitten", 210, 270)  # the left one; its thumb holds a parcel out
wool = mix(BLOOD, EMBER, .25)


def knitted(p):
    p.ink("".join(f"M{x} {y}l6 8l6-8" for y in range(-104, 80, 22) for x in range(-70, 100, 21)), 3.5, light(wool, .22), .55)


p.paper(smooth((38, 26), (54, -8), (72, -40), (94, -46), (104, -26), (94, 6), (68, 40), (40, 54), pull=.15), wool, depth=6, inside=knitted)
p.paper(smooth((-56, 62), (-66, 4), (-58, -56), (-32, -96), (6, -104), (42, -86), (56, -40), (56, 16), (50, 62), pull=.14), (light(wool, .1), wool), depth=10, inside=knitted)
p.paper(smooth((-62, 58), (0, 50), (58, 58), (64, 94), (0, 102), (-66, 94), pull=.1), BONE, depth=7, inside=lambda p: [p.ink(f"M{x} 50L{x + 1} 104", 4.5, dark(BONE, .22)) for x in range(-54, 60, 15)])
p.paper("M-28 6Q-2 16 24 5Q20 34-2 37Q-24 36-28 6z", dark(BLOOD, .6), line=6, depth=0, inside=lambda p: p.flat(oval(-2, 36, 15, 10), EMBER))
for x in (-44, 40):
    p.flat(oval(x, 4, 8, 6), EMBER, .55)
p.rim()

p = Figure("elites/striker", 230, 260)  # the hat of the strongman is his scale; its bars and the bell are pinned on
hat = mix(WATER, NIGHT, .12)
p.paper(sheet(0, 105, 158, 24, bite=6, seed=5, lean=1), (light(wood, .2), wood), depth=5, inside=lambda p: [p.flat(star(x, 105, 9), LAMP) for x in (-52, 0, 52)])
p.paper(sheet(0, 88, 118, 16, bite=5, seed=8, lean=1), BLOOD, line=6, depth=3)
p.paper(poly((-39, 12), (-27, -82), (27, -82), (39, 12)), (light(hat, .12), hat), depth=9, inside=lambda p: p.flat(poly((-27, 12), (-19, -82), (19, -82), (27, 12)), dark(hat, .45)))
p.paper(snip(0, 47, 56, 43, cuts=19, seed=6), SKIN, depth=9, inside=lambda p: [p.flat(oval(x, 56, 12, 9), EMBER, .5) for x in (-40, 40)])
p.paper(smooth((-58, 8), (0, 0), (58, 8), (60, 18), (0, 13), (-60, 18), pull=.12), LAMP, line=6, depth=3)
p.paper("M-12 76Q0 70 12 76Q10 88 0 88Q-10 88-12 76z", dark(BLOOD, .6), line=INK, depth=0)
for s in (-1, 1):  # it curls beyond his cheeks
    p.paper(smooth((0, 60), (s * 20, 56), (s * 42, 68), (s * 62, 62), (s * 68, 46), (s * 80, 50), (s * 78, 72), (s * 56, 84), (s * 26, 80), (0, 72), pull=.15), dark(wood, .45), line=6, depth=3)
bell = Figure("elites/striker-bell", 86, 78)  # has the number on it
bell.paper(oval(0, 29, 8), OUTLINE, line=0, depth=0)
bell.paper("M-36 24Q-30 14-30-5Q-28-33 0-33Q28-33 30-5Q30 14 36 24z", (light(LAMP, .4), mix(LAMP, EMBER, .3)), depth=5)
mallet = Figure("elites/striker-mallet", 70, 130)  # held at its lower end, 5 below the middle
mallet.ink("M0 50V-30", 13).ink("M0 50V-30", 6, light(wood, .35))
mallet.paper(box(0, -38, 56, 32, 7), (light(BLOOD, .12), BLOOD), depth=6, inside=lambda p: [p.flat(box(x, -38, 8, 40), LAMP) for x in (-19, 19)])
p.rim((bell, 0, -106))
for state, fill in (("", mix(hat, NIGHT, .6)), ("-lit", LAMP)):
    bar = Picture(f"monsters/elites/striker-bar{state}", 52, 30)
    if state:
        bar.flat(box(0, 0, 48, 24, 10), EMBER, .45)
    bar.paper(box(0, 0, 35, 12, 4), fill if not state else (light(LAMP, .5), LAMP), line=INK, depth=0)


# --- What hangs and stands in their rooms

for state, fill in (("", mix(DUSK, BLOOD, .45)), ("-hit", light(LAMP, .3))):
    p = Picture(f"board/coat{state}", 56, 116)
    p.ink("M0-54Q8-52 4-46L0-42", 4, STEEL)
    p.paper(poly((-7, -44), (7, -44), (18, -32), (22, 36), (17, 46), (2, 42), (-2, 46), (-17, 46), (-22, 36), (-18, -32)), (light(fill, .2), fill), line=6, depth=5,
            inside=lambda p: p.ink("M0-40V46", 3, dark(fill, .4)))
    for y in (-18, 0, 18):
        p.flat(oval(6, y, 2.6), LAMP)
p = Picture("sets/coat-rail", 420, 360)
for x in (-190, 190):
    p.paper(box(x, 20, 12, 300, 4), mix(WOOD, DUSK, .4), line=6, depth=3).paper(box(x, 172, 60, 12, 5), mix(WOOD, DUSK, .4), line=6, depth=2)
p.paper(box(0, -128, 400, 12, 5), STEEL, line=6, depth=3)
p = Picture("sets/desk", 900, 380)
p.paper(box(0, -40, 860, 40, 8), (light(wood, .12), wood), line=8, depth=8)
for x in (-320, 320):
    p.paper(box(x, 80, 160, 200, 6), (wood, dark(wood, .25)), line=8, depth=8)
    for y in (20, 82, 142):
        p.paper(box(x, y, 124, 46, 5), light(wood, .08), line=6, depth=3).pin(x, y, 8)
for x, y, t in ((-170, -78, 1), (60, -84, 2), (210, -76, 3)):
    p.paper(sheet(x, y, 120, 40, bite=5, seed=t, lean=3), mix(BONE, DUSK, .25), line=5, depth=2).ink(f"M{x - 40} {y - 6}H{x + 36}M{x - 40} {y + 6}H{x + 20}", 3, dark(BONE, .45))

for state, lid in (("", 0), ("-hit", -26)):  # takes the mitten's parcels back
    p = Picture(f"board/letter-box{state}", 110, 150)
    p.paper(box(0, 58, 30, 24, 4), dark(wood, .2), line=6, depth=3)
    p.paper("M-40 48V-20Q-40-58 0-58Q40-58 40-20V48z", (light(WATER, .15), mix(WATER, NIGHT, .2)), depth=8)
    p.paper(box(0, -14, 58, 17, 5), OUTLINE, line=5, depth=0).paper(box(0, -24 + lid, 64, 12, 4), LAMP, line=5, depth=3)
    p.flat(smooth((-12, 36), (-13, 14), (-4, 4), (8, 8), (10, 20), (18, 14), (20, 22), (10, 36), pull=.15), LAMP)
p = Picture("sets/sorting-office", 900, 420)
p.flat(box(0, -2, 850, 372), mix(mix(WOOD, DUSK, .55), NIGHT, .3))
for y in (-120, 0, 120):
    p.paper(box(0, y + 62, 860, 14, 4), mix(WOOD, DUSK, .4), line=7, depth=4)
for x in (-424, -142, 142, 424):
    p.paper(box(x, 6, 14, 390, 4), mix(WOOD, DUSK, .3), line=7, depth=4)
for x, y, w, h, fill in ((-350, 0, 84, 64, WOOD), (-250, 0, 70, 96, BONE), (-60, 0, 110, 58, WATER), (50, 0, 60, 80, WOOD), (230, 0, 96, 70, BONE), (346, 0, 70, 46, BLOOD),
                         (-330, 1, 120, 50, BLOOD), (-206, 1, 56, 76, WOOD), (-30, 1, 80, 88, BONE), (80, 1, 66, 50, DUSK), (250, 1, 64, 92, WOOD), (350, 1, 84, 60, WATER)):
    base = (-68, 52)[y]
    p.paper(sheet(x, base - h / 2, w, h, bite=5, seed=w, lean=2), mix(fill, DUSK, .4), line=6, depth=4)
    p.ink(f"M{x} {base - h + 4}V{base - 4}M{x - w / 2 + 4} {base - h / 2}H{x + w / 2 - 4}", 4, mix(LAMP, DUSK, .4))

p = Picture("theatre/planks", 640, 1300)  # the wall that the Knife Wheel practises on
p.flat(box(0, 0, 640, 1300), mix(wood, EMBER, .18))
for i, y in enumerate(range(-650, 650, 130)):
    p.flat(box(0, y + 65, 640, 130), mix(wood, LAMP if i % 2 else EMBER, .1 + .05 * (i % 3)))
    p.ink(f"M-320 {y}H320", 7, dark(wood, .55)).ink(f"M-320 {y + 8}H320", 4, light(wood, .3), .5)
    p.ink(f"M-320 {y + 44}Q-120 {y + 30} 20 {y + 48}T320 {y + 40}M-320 {y + 92}Q-60 {y + 104} 120 {y + 88}T320 {y + 94}", 3, dark(wood, .25), .6)
    x = (i * 233) % 560 - 280
    p.ink(f"M{x} {y}V{y + 130}", 6, dark(wood, .55)).pin(x - 18, y + 65, 4).pin(x + 18, y + 65, 4)

canvas = Picture("theatre/canvas", 640, 1300)  # the tent that the High Striker stands in
canvas.flat(box(0, 0, 640, 1300), mix(WATER, NIGHT, .38))
for x in range(-320, 320, 160):
    canvas.flat(box(x + 40, 0, 80, 1300), mix(WATER, NIGHT, .2)).ink(f"M{x} -650V650M{x + 80} -650V650", 4, mix(WATER, NIGHT, .55), .7)
    for i, fill in enumerate((BLOOD, BONE)):
        left = x + 80 * i
        canvas.paper(f"M{left} -660H{left + 80}V-506A40 40 0 0 1 {left} -506z", mix(fill, NIGHT, .15), line=7, depth=7)


# --- What they leave behind when they are beaten
page = Picture("monsters/elites/page", 96, 120)
page.paper(sheet(0, 0, 76, 98, bite=3, seed=5, lean=3), (BONE, mix(BONE, LAMP, .3)), line=6, depth=4)
for i, y in enumerate((-28, -10, 8, 26)):
    page.ink(smooth(*[(x, y + (5 if (x // 8 + i) % 2 else -4)) for x in range(-24, (26, 18, 26, 4)[i], 8)], closed=False), 3.5, "#3b4d86")
word = Picture("monsters/elites/last-word", 240, 96)
word.paper(sheet(0, 0, 216, 72, bite=4, seed=9, lean=2), (BONE, mix(BONE, LAMP, .3)), line=7, depth=5)
word.ink("M-84 12C-70-30-52-30-56 2C-58 22-38 16-32-6C-24-20-12-14-18 6C-20 18-4 16 4-8C14-22 24-10 18 6C16 18 30 16 40-4C50-24 62-12 56 6C58 18 74 8 86-2", 7, "#26356b")
Picture("monsters/elites/strike", 260, 50).ink("M-112 10Q-30-14 24 0T112-10", 15, BLOOD)
coil = Picture("monsters/elites/coil", 90, 150)  # a spring that has sprung; it stands on its middle
turns = "M0 4" + "".join(f"L{18 if i % 2 else -18} {-6 - i * 9}" for i in range(6)) + "L0-64"
coil.ink(turns, 13).ink(turns, 5, STEEL).paper(oval(0, -66, 8), LAMP, line=5, depth=2)
rose = Picture("monsters/elites/rose", 60, 100)
rose.ink("M0-10Q6 20-2 44", 10).ink("M0-10Q6 20-2 44", 4, MOSS).paper(smooth((2, 18), (18, 4), (24, 14), (12, 24)), MOSS, line=5, depth=2)
rose.paper(snip(0, -20, 20, cuts=9, seed=4, wobble=.12), (light(BLOOD, .15), BLOOD), line=6, depth=4).ink("M-8-22Q0-34 8-22Q4-10-6-14", 4, dark(BLOOD, .35))

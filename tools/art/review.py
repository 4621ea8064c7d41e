"""The wheel that turns between two boards, the scale beside it, and what hides under a cloth."""
import math

from paper import *

INNER, OUTER, MIDDLE, HALF = 56, 220, 140, math.radians(22.5)
HUES = ("#d23c46", "#1c98a0", "#e8932a", "#8450c4")  # no two alike side by side
DOOM = ("#5c1f3a", "#2f5d36")


def ring(r0, r1, half):
    """A piece of a ring that points up. Its picture's middle lies MIDDLE from the hub."""
    def at(r, a):
        return n(r * math.sin(a)), n(MIDDLE - r * math.cos(a))
    (ax, ay), (bx, by), (cx, cy), (dx, dy) = at(r0, -half), at(r1, -half), at(r1, half), at(r0, half)
    return f"M{ax} {ay}L{bx} {by}A{r1} {r1} 0 0 1 {cx} {cy}L{dx} {dy}A{r0} {r0} 0 0 0 {ax} {ay}z"


def field(name, fill, band, rays=None, cracks=""):
    """A panel of the wheel: its colour, and a band along the rim for its name."""
    p = Picture(f"review/{name}", 196, 196)

    def inside(p):
        if rays:
            for i in range(-3, 4):
                a, w = math.radians(i * 26), math.radians(7)
                p.flat(poly((0, 20), (210 * math.sin(a - w), 20 - 210 * math.cos(a - w)), (210 * math.sin(a + w), 20 - 210 * math.cos(a + w))), rays, .75)
            p.flat(oval(0, 12, 74), ("round", rays, rays, 0), .9)
        if cracks:
            p.ink(cracks, 5, OUTLINE, .8)
        p.flat(ring(178, OUTER, HALF), band)
        p.ink(ring(178, OUTER + 20, HALF * 1.1), 4)
    return p.paper(ring(INNER, OUTER, HALF), fill, line=5, depth=4, inside=inside)


for i, hue in enumerate(HUES):
    field(f"field-0-{i}", (mix(hue, DUSK, .55), mix(hue, NIGHT, .55)), mix(BONE, DUSK, .35))
    field(f"field-1-{i}", (light(hue, .12), dark(hue, .12)), BONE)
    field(f"field-2-{i}", (light(hue, .08), dark(hue, .06)), light(LAMP, .35), mix(hue, BONE, .45))
    field(f"field-3-{i}", (light(LAMP, .2), mix(LAMP, hue, .55)), LAMP, "#fff3c4")
CRACKS = ("", "M-60-20L-34 0L-44 24", "M-60-20L-34 0L-44 24M58-26L40 2L52 18L34 40", "M-60-20L-34 0L-44 24L-20 60M58-26L40 2L52 18L34 40L10 70M-34 0L-10 6M40 2L18-8")
for i, cracks in enumerate(CRACKS):
    for j, hue in enumerate(DOOM):
        tone = mix(hue, "#160d20", i * .2)
        field(f"woe-{i}-{j}", (light(tone, .16), dark(tone, .25)), (mix("#b9c98a", DUSK, .25 + i * .1)), "#9fe07a" if i == 3 else None, cracks)

# What lies on a panel that has nothing to give
moth = Picture("review/moth", 110)
for s in (-1, 1):
    moth.paper(smooth((0, -14), (s * 30, -42), (s * 46, -16), (s * 26, 6), (s * 30, 28), (0, 12)), (light(BONE, .5), mix(BONE, EMBER, .3)), line=5, depth=4)
    moth.flat(oval(s * 27, -18, 7), EMBER).ink(f"M{s * 2}-22Q{s * 8}-40 {s * 16}-42", 4)
moth.paper(smooth((0, -26), (12, -6), (7, 28), (-7, 28), (-12, -6)), WOOD, line=5, depth=3)
moth.flat(oval(-5, -12, 5), BONE).flat(oval(6, -12, 5), BONE).flat(oval(-4, -11, 2.4), OUTLINE).flat(oval(7, -11, 2.4), OUTLINE).ink("M-4-2q4 5 9 0", 3)
sock = Picture("review/sock", 110)
sock.paper(smooth((-22, -44), (14, -44), (13, 2), (38, 18), (34, 42), (6, 44), (-22, 20), pull=.12), (light(WATER, .4), WATER), line=6, depth=5,
           inside=lambda p: [p.ink(f"M-40 {y}H60", 8, light(BLOOD, .15)) for y in (-22, -4)])
sock.flat(oval(24, 30, 9), OUTLINE).flat(oval(24, 31, 6), SKIN).ink("M-20-36H12", 5, BONE)
sock.flat(oval(-10, 6, 4.5), BONE).flat(oval(2, 6, 4.5), BONE).flat(oval(-9, 7, 2.2), OUTLINE).flat(oval(3, 7, 2.2), OUTLINE).ink("M-9 18q5-5 11 0", 3)
peel = Picture("review/peel", 110)
for d in (((-4, -36), (-34, 2), (-48, 30), (-24, 24), (-4, -4)), ((4, -36), (34, 2), (48, 28), (26, 24), (4, -4)), ((-10, -34), (10, -34), (12, 14), (2, 44), (-12, 14))):
    peel.paper(smooth(*d), (LAMP, mix(LAMP, EMBER, .45)), line=5, depth=4)
peel.paper(box(0, -42, 10, 14, 3), WOOD, line=5, depth=2).flat(oval(-5, -8, 3.4), OUTLINE).flat(oval(6, -8, 3.4), OUTLINE).ink("M-6 4q7 8 13 0", 4)
bone = Picture("review/fish-bone", 110)
bone.ink("M-20 4H34", 15).ink("M-20 4H34", 6, BONE)
for x in (-8, 6, 20):
    bone.ink(f"M{x}-16L{x + 5} 4L{x} 24", 15).ink(f"M{x}-16L{x + 5} 4L{x} 24", 6, BONE)
bone.paper(poly((32, 4), (50, -16), (48, 4), (50, 24)), BONE, line=5, depth=3).paper(smooth((-50, 8), (-30, -18), (-12, -10), (-12, 18), (-30, 26)), BONE, line=5, depth=4)
bone.flat(oval(-28, 0, 6), OUTLINE).flat(oval(-29, -1, 2), BONE).ink("M-44 12q8 6 16 2", 4)

# Nobody knows yet what is inside: a bag, a box, a chest.
bag = Picture("review/find-small", 110)
bag.paper(smooth((-16, -18), (-40, 14), (-32, 40), (0, 44), (32, 40), (40, 14), (16, -18), pull=.14), (mix(BONE, WOOD, .2), mix(BONE, WOOD, .5)), line=6, depth=6)
bag.paper(poly((-14, -20), (-26, -44), (-8, -38), (2, -46), (12, -38), (27, -43), (14, -20)), mix(BONE, WOOD, .3), line=5, depth=3).ink("M-17-19H17", 10).ink("M-17-19H17", 5, BLOOD)
bag.ink("M-9 6Q-8-4 1-4Q11-3 10 6Q9 12 1 17V22", 6).flat(oval(1, 32, 4), OUTLINE)
box_ = Picture("review/find-fine", 110)
box_.paper(poly((-36, -8), (36, -8), (33, 42), (-33, 42)), (light(DUSK, .3), DUSK), line=6, depth=6).paper(poly((-42, -22), (42, -22), (42, -4), (-42, -4)), light(DUSK, .35), line=6, depth=4)
box_.ink("M0-20V41", 15).ink("M0-20V41", 8, LAMP).paper(smooth((0, -22), (-30, -48), (-32, -22)), LAMP, line=5, depth=3).paper(smooth((0, -22), (30, -48), (32, -22)), LAMP, line=5, depth=3).flat(oval(0, -24, 6), EMBER)
chest = Picture("review/find-grand", 110)
chest.paper(poly((-42, -2), (42, -2), (39, 40), (-39, 40)), (light(BLOOD, .1), BLOOD), line=6, depth=6).paper(smooth((-43, 0), (-42, -26), (-24, -40), (24, -40), (42, -26), (43, 0), pull=.12), (light(BLOOD, .25), BLOOD), line=6, depth=4)
chest.ink("M-43-1H43", 12).ink("M-43-1H43", 6, LAMP).paper(star(0, 4, 17, 5, .5), LAMP, line=5, depth=3)

# Four woes, each of a shape and colour that can be told from the last row: it tickles, it stings, it weighs, it is the end
itch = Picture("review/woe-itch", 110)
itch.ink("M-44 48L-14 12", 13).ink("M-44 48L-14 12", 5, BONE)
itch.paper(smooth((-26, 30), (-40, 0), (-22, -28), (8, -46), (46, -50), (44, -14), (26, 14), (0, 32), pull=.16), ("#f3dcff", "#b58cf2"), line=6, depth=5,
           inside=lambda p: p.ink("M-30 34L40-44M-6 8L-34 2M10-10L-14-28M-6 8L2 36M10-10L34 4", 4, "#7c4fc4"))
itch.flat(oval(4, -22, 8), BONE).flat(oval(22, -14, 8), BONE).flat(oval(4, -20, 4), OUTLINE).flat(oval(21, -12, 4), OUTLINE)
pest = Picture("review/woe-nuisance", 110)
for s in (-1, 1):
    pest.paper(smooth((s * 6, -8), (s * 14, -46), (s * 40, -48), (s * 50, -24), (s * 32, -4)), ("#ffffff", "#bfe9f2"), line=5, depth=3)
pest.paper(poly((-8, 34), (8, 34), (0, 53)), BONE, line=5, depth=0)
pest.paper(oval(0, 10, 27, 31), ("#ffe45c", "#f2ac1c"), line=6, depth=5, inside=lambda p: p.ink("M-40 20H40M-40 35H40", 8))
for s in (-1, 1):
    pest.flat(oval(s * 11, -2, 9), BONE).flat(oval(s * 9, 0, 4.4), OUTLINE).ink(f"M{s * 22}-16L{s * 4}-9", 6)
burden = Picture("review/woe-burden", 110)
burden.ink(oval(0, -30, 15), 17).ink(oval(0, -30, 15), 7, "#ffb27a")
burden.paper(smooth((-27, -18), (27, -18), (49, 44), (-49, 44), pull=.05), ("#ff9a52", "#c8501c"), line=6, depth=7)
burden.ink("M-26 2L-8 8M26 2L8 8", 6).flat(oval(-15, 14, 8), BONE).flat(oval(15, 14, 8), BONE).flat(oval(-14, 17, 4), OUTLINE).flat(oval(16, 17, 4), OUTLINE).ink("M-12 34Q0 25 12 34", 6)
doom = Picture("review/woe-doom", 110)
doom.paper(smooth((0, -48), (36, -36), (46, -2), (28, 20), (24, 44), (-24, 44), (-28, 20), (-46, -2), (-36, -36), pull=.15), ("#ff7a66", "#c81e34"), line=7, depth=7)
for s in (-1, 1):
    doom.flat(oval(s * 18, -4, 14, 15), OUTLINE).flat(oval(s * 17, -3, 5.5), LAMP).ink(f"M{s * 38}-30L{s * 9}-18", 7)
doom.flat(poly((0, 8), (7, 19), (-7, 19)), OUTLINE).ink("M-10 28V44M0 28V45M10 28V44", 5)

for name, rim, edge, inner in (("wheel", (mix(BLOOD, EMBER, .5), dark(BLOOD, .15)), LAMP, dark(BLOOD, .55)), ("woes-wheel", ("#4a3a5e", "#1f1430"), "#8fae5a", "#150c1e")):
    p = Picture(f"review/{name}", 640)
    if name == "woes-wheel":
        for i in range(16):  # it bites
            a = math.pi * (i + .5) / 8
            c, s = math.cos(a), math.sin(a)
            p.paper(poly((250 * s - 22 * c, -250 * c - 22 * s), (308 * s, -308 * c), (250 * s + 22 * c, -250 * c + 22 * s)), "#d8cfae", line=6, depth=3)
    p.paper(snip(0, 0, 264, cuts=44, seed=6, wobble=.004), rim, line=8, depth=9).ink(oval(0, 0, 253), 5, edge).flat(oval(0, 0, 226), inner).ink(oval(0, 0, 226), 6, edge)
hub = Picture("review/hub", 160)
for i in range(12):
    a = math.pi * i / 6
    hub.paper(poly((52 * math.sin(a - .2), -52 * math.cos(a - .2)), (74 * math.sin(a), -74 * math.cos(a)), (52 * math.sin(a + .2), -52 * math.cos(a + .2))), EMBER, line=6, depth=2)
hub.paper(snip(0, 0, 57, cuts=18, seed=2), (light(LAMP, .3), mix(LAMP, EMBER, .5)), line=7, depth=7)
grump = Picture("review/woes-hub", 160)
for s in (-1, 1):
    grump.paper(smooth((s * 26, -44), (s * 62, -74), (s * 54, -26)), "#6f8f4a", line=6, depth=3)
grump.paper(snip(0, 0, 57, cuts=18, seed=5), ("#a8c46a", "#5c7c3e"), line=7, depth=7)

# What their faces say: they doze, watch the pointer, can't bear it, and then laugh, despair or breathe again


def round_eyes(p, size, look, pupil=6, y=-10):
    for x in (-19, 19):
        p.paper(oval(x, y, size), BONE, line=5, depth=2).flat(oval(x, y + look, pupil), OUTLINE).flat(oval(x - 2, y + look - 2, pupil * .35), BONE)


def laugh(p, wide):
    p.ink("M-30-6l12-10l12 10M6-6l12-10l12 10", 7).paper(f"M-{wide} 6Q0 14 {wide} 6Q{wide - 4} 44 0 46Q-{wide - 4} 44-{wide} 6z", dark(BLOOD, .35), line=6, depth=2)
    p.flat(oval(0, 38, 14, 7), light(BLOOD, .25)).flat("M-24 9Q0 16 24 9L22 16Q0 22-22 16z", BONE)


face = [Picture(f"review/face-{i}", 130) for i in range(6)]
for p in face:
    p.flat(oval(-38, 12, 8), EMBER, .6).flat(oval(38, 12, 8), EMBER, .6)
face[0].ink("M-28-10q9-12 18 0M10-10q9-12 18 0", 7).paper("M-26 10Q0 20 26 10Q20 38 0 38Q-20 38-26 10z", BLOOD, line=6, depth=2)
round_eyes(face[1], 14, -7)
face[1].ink("M-14 22Q0 30 14 22", 7)
round_eyes(face[2], 17, -9, 4)
face[2].paper(box(0, 26, 46, 15, 5), BONE, line=6, depth=0).ink("M-12 19V33M0 19V33M12 19V33", 4)
laugh(face[3], 30)
round_eyes(face[4], 18, 0, 3.5)
face[4].paper(oval(0, 29, 11, 16), dark(BLOOD, .45), line=6, depth=2).ink("M-36-34L-14-40M36-34L14-40", 7)
face[5].ink("M-30-12q10 10 20 0M10-12q10 10 20 0", 7).ink("M-12 22Q0 32 16 20", 7).paper(smooth((40, -36), (48, -20), (40, -12), (32, -20)), light(WATER, .5), line=5, depth=2)

face = [Picture(f"review/woes-face-{i}", 130) for i in range(6)]
face[0].paper(oval(-20, -8, 15), BONE, line=5, depth=2).paper(oval(22, -6, 11), BONE, line=5, depth=2).flat(oval(-16, -4, 5), OUTLINE).flat(oval(20, -3, 5), OUTLINE)
face[0].ink("M-40-28L-6-16M38-24L10-16", 8).ink("M-30 28Q0 8 30 26", 7).paper("M4 18Q24 16 22 40Q12 50 4 38z", light(BLOOD, .2), line=5, depth=2)
round_eyes(face[1], 14, -7, 5, -6)
face[1].ink("M-40-28L-8-18M40-28L8-18", 8).ink("M-22 24Q4 30 24 16", 7)
round_eyes(face[2], 16, -8, 4, -6)
face[2].ink("M-40-34L-8-20M40-34L8-20", 8).paper("M-32 14Q0 26 32 14Q26 40 0 40Q-26 40-32 14z", BONE, line=6, depth=0).ink("M-16 20V37M0 22V40M16 20V37", 4)
laugh(face[3], 34)
face[3].ink("M-40-32L-12-20M40-32L12-20", 8)
face[4].ink("M-32-8H-8M8-8H32", 8).ink("M-40-26L-8-18M40-26L8-18", 8).ink("M-24 32Q0 12 24 32", 7)
round_eyes(face[5], 13, 2, 5, -6)
face[5].ink("M-40-22L-8-22M40-34L10-20", 8).ink("M-20 20Q10 36 30 10", 7)

# A tongue of leather in two parts, for it bends; and a finger that nobody likes to be shown by
pointer = Picture("review/pointer", 76, 64)
pointer.paper(smooth((-24, -22), (24, -22), (19, 24), (-19, 24), pull=.1), (light(EMBER, .25), EMBER), line=6, depth=5).pin(0, -6, 10)
tip = Picture("review/pointer-tip", 60, 76)
tip.paper(smooth((-18, -30), (18, -30), (13, 4), (0, 34), (-13, 4), pull=.1), (BONE, light(EMBER, .4)), line=6, depth=4)
finger = Picture("review/finger", 100, 70)
finger.paper(smooth((-38, -28), (38, -28), (40, 10), (18, 26), (-24, 26), (-42, 8), pull=.14), ("#c9d59a", "#7f9a55"), line=6, depth=5).ink("M-20 24V6M20 20V4", 5)
nail = Picture("review/finger-tip", 60, 96)
nail.paper(smooth((-14, -40), (14, -40), (14, 8), (4, 34), (-6, 34), (-13, 8), pull=.12), ("#b4c584", "#7f9a55"), line=6, depth=4).ink("M-9-18H8M-9-10H8", 4, "#56703a").paper(smooth((-7, 10), (8, 10), (0, 40)), "#3a2440", line=5, depth=2)

for name, bulb, shine in (("bulb", "#ffe9a8", "#ffc95a"), ("woes-bulb", "#e2ffb0", "#86e05a")):
    off = Picture(f"review/{name}", 34)
    off.paper(oval(0, 0, 12), mix(shine, NIGHT, .62), line=5, depth=3)
    on = Picture(f"review/{name}-lit", 100)
    on.flat(oval(0, 0, 48), ("round", shine, shine, 0), .75).flat(oval(0, 0, 12), bulb).flat(oval(0, 0, 7), "#ffffff")
for name, near, far, end in (("spot", .2, .52, 1), ("spot-on-wheel", .1, .26, .5)):  # the house is dark, but for one place
    spot = Picture(f"review/{name}", 400)
    spot.raw(f'<radialGradient id="spot"><stop offset="{near}" stop-color="{OUTLINE}" stop-opacity="0"/><stop offset="{far}" stop-color="{OUTLINE}" stop-opacity=".8"/>'
             f'<stop offset="{end}" stop-color="{OUTLINE}" stop-opacity=".92"/></radialGradient><path d="{box(0, 0, 400, 400)}" fill="url(#spot)"/>')
rays = Picture("review/rays", 500)
for i in range(14):
    a, w = math.pi * i / 7, .13
    rays.flat(poly((0, 0), (245 * math.sin(a - w), 245 * math.cos(a - w)), (245 * math.sin(a + w), 245 * math.cos(a + w))), ("round", "#ffffff", "#ffffff", 0) , .8)

for name, fill in (("lamp-off", (mix(DUSK, BONE, .25), DUSK)), ("lamp-on", ("#fff6cf", LAMP))):
    p = Picture(f"review/{name}", 130, 130)
    if name == "lamp-on":
        p.flat(oval(0, -6, 64), ("round", "#ffcf6a", "#ffcf6a", 0), .8)
        for i in range(8):
            a = math.pi * i / 4 + .2
            p.ink(f"M{n(34 * math.sin(a))} {n(-6 - 34 * math.cos(a))}L{n(46 * math.sin(a))} {n(-6 - 46 * math.cos(a))}", 5, "#fff1b8")
    p.paper(box(0, 26, 26, 14, 3), mix(BLOOD, DUSK, .4), line=5, depth=3).paper(oval(0, -6, 23), fill, line=5, depth=4)
heap = Picture("review/coins", 90, 60)
for x, y in ((-24, 16), (0, 18), (24, 16), (-12, 4), (12, 5), (0, -8)):
    heap.paper(oval(x, y, 16, 9), (light(LAMP, .4), mix(LAMP, EMBER, .4)), line=4, depth=2)

pedestal = Picture("review/pedestal", 240, 130)
pedestal.paper(poly((-80, -50), (80, -50), (96, -26), (70, 46), (-70, 46), (-96, -26)), (mix(BLOOD, DUSK, .2), dark(BLOOD, .3)), line=7, depth=7)
pedestal.paper(box(0, -50, 190, 22, 6), (LAMP, mix(LAMP, EMBER, .4)), line=7, depth=4)
cloth = Picture("review/cloth", 260, 280)  # only winners see what is below it


def finery(p):
    for x in (-60, -22, 24, 62):
        p.ink(f"M{n(x * .4)} -80Q{x} 10 {n(x * 1.1)} 110", 6, dark(BLOOD, .25))
    for x, y, r in ((-40, -30, 13), (14, -52, 11), (50, 10, 13), (-8, 22, 15), (-68, 50, 12), (34, 70, 12), (-30, 84, 10)):
        p.flat(star(x, y, r, turn=x), LAMP)
    p.ink(smooth((-112, 98), (-70, 86), (-32, 106), (6, 88), (42, 106), (74, 84), (112, 98), closed=False), 13, LAMP)


cloth.paper(smooth((0, -126), (60, -96), (92, -10), (110, 112), (74, 100), (42, 122), (6, 104), (-32, 122), (-70, 102), (-110, 114), (-94, -10), (-62, -96), pull=.15),
            (light(BLOOD, .2), BLOOD), line=7, depth=8, inside=finery)
cloth.paper(oval(0, -122, 13), LAMP, line=6, depth=3)
for name, ghost in (("piece", False), ("piece-ghost", True)):
    p = Picture(f"review/{name}", 130)
    shape = ("M-46 -46H-14a16 16 0 1 1 28 0H46V-14a16 16 0 1 0 0 28V46H14a16 16 0 1 1 -28 0H-46V14a16 16 0 1 0 0 -28z")
    if ghost:
        p.ink(shape, 6, mix(DUSK, BONE, .5), .8)
    else:
        p.paper(shape, (light(WATER, .35), WATER), line=6, depth=6)

# The bill that is let down between the verdict and the wheel: this run in the light above, ten lines for the records below
bill = Picture("review/bill", 860, 720)


def printed(p):
    for i in range(9):  # the light that this run stands in
        a, w = math.radians(180 + i * 22.5), math.radians(5.6)
        p.flat(poly((-265, -150), (-265 + 900 * math.cos(a - w), -150 + 900 * math.sin(a - w)), (-265 + 900 * math.cos(a + w), -150 + 900 * math.sin(a + w))), LAMP, .3)
        p.flat(poly((-265, -150), (-265 - 900 * math.cos(a - w), -150 - 900 * math.sin(a - w)), (-265 - 900 * math.cos(a + w), -150 - 900 * math.sin(a + w))), LAMP, .3)
    p.flat(box(0, 225, 880, 218), "#f6e6c4").raw('<g opacity=".16">')
    for i in range(-4, 5):
        a, w = math.radians(i * 20), math.radians(5)
        p.flat(poly((0, 330), (190 * math.sin(a - w), 330 - 190 * math.cos(a - w)), (190 * math.sin(a + w), 330 - 190 * math.cos(a + w))), EMBER)
    p.place(hub, 0, 276, scale=1.1).place(Picture.all["review/face-0"], 0, 276, scale=1.1).raw("</g>")
    p.ink("M-392 116H-30M30 116H392", 5, BLOOD).flat(star(0, 116, 15), BLOOD)
    for column, rows in ((-262, 4), (0, 3), (262, 3)):
        for row in range(rows):
            y = n(205 + 35 * row)
            p.ink(f"M{column - 118} {y}H{column + 118}", 3, mix(BONE, WOOD, .45)).raw(p.parts.pop().replace("/>", ' stroke-dasharray="1 9"/>'))
    p.ink(box(0, 0, 796, 654, 12), 5, BLOOD).ink(box(0, 0, 778, 636, 8), 2, mix(LAMP, EMBER, .5))


bill.paper(box(0, 0, 824, 684, 8), (light(LAMP, .55), "#f6e6c4"), line=7, depth=6, inside=printed)
for y in (-336, 336):
    bill.paper(box(0, y, 850, 30, 12), (light(WOOD, .15), WOOD), line=7, depth=5)
for x in (-330, 330):
    bill.pin(x, -336, 13)

# What the rarest things are shown on: gold, velvet, bulbs and laurel
medal = Picture("review/medal", 320)
for s in (-1, 1):  # laurel, open at the top
    for i in range(7):
        a = math.radians(200 - i * 21) if s > 0 else math.radians(160 + i * 21)
        x, y = 132 * math.sin(a), -132 * math.cos(a)
        turn = math.degrees(a) + s * 38
        leaf = Picture("", 60)
        leaf.paper(smooth((0, -25), (11, 0), (0, 23), (-11, 0)), (light(MOSS, .3), MOSS), line=6, depth=3).ink("M0-12V16", 3, dark(MOSS, .3))
        medal.place(leaf, x, y, turn)
medal.paper(snip(0, 0, 119, cuts=24, seed=3, wobble=.01), (light(LAMP, .35), mix(LAMP, EMBER, .55)), line=7, depth=7)
medal.paper(oval(0, 0, 92), ("round", light(BLOOD, .22), dark(BLOOD, .25)), line=6, depth=5,
            inside=lambda p: [p.flat(poly((0, 0), (150 * math.sin(a - .1), -150 * math.cos(a - .1)), (150 * math.sin(a + .1), -150 * math.cos(a + .1))), LAMP, .2) for a in (math.pi * i / 8 for i in range(16))])
for i in range(16):
    a = math.pi * i / 8
    medal.paper(oval(105.5 * math.sin(a), -105.5 * math.cos(a), 7), ("round", "#ffffff", LAMP), line=4, depth=0)
medal.paper(poly((-34, -104), (-42, -146), (-20, -128), (0, -156), (20, -128), (42, -146), (34, -104)), (light(LAMP, .3), mix(LAMP, EMBER, .4)), line=7, depth=5)
medal.flat(oval(0, -118, 6), BLOOD).flat(oval(-19, -116, 4), WATER).flat(oval(19, -116, 4), WATER)

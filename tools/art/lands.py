"""What lies behind a board: three lands, each in the light of three acts, the theatre's own back rooms, and the velvet of the bosses.

Each is one soft picture, from the floor up to the valance. It stays darker than all that can be hit.
"""
import math
import random

from paper import *

W, H = 1300, 1060


def through(colour, lamp):
    """A colour in coloured light."""
    pair = [(int(colour[i:i + 2], 16), int(lamp[i:i + 2], 16)) for i in (1, 3, 5)]
    return "#" + "".join(f"{round(x * y / 255):02x}" for x, y in pair)


class Light:
    def __init__(self, sky, lamp, haze, shine):
        self.sky, self.lamp, self.haze, self.shine = sky, lamp, haze, shine

    def over(self, place):
        """The same light where the air has a colour of its own."""
        return Light([mix(c, place, .3) for c in self.sky], self.lamp, mix(self.haze, place, .35), self.shine)

    def on(self, colour, distance=0):
        return mix(through(colour, self.lamp), self.haze, distance)


SUNSET = Light(("#4b3560", "#84465f", "#bd5f4b", "#e39a55", "#f3bd6c"), "#e6a884", "#a9574c", "#ffcf80")
LAMPLIGHT = Light(("#0e1738", "#172a5c", "#274887", "#41699f", "#5d86ad"), "#6f8ed2", "#294a86", "#ffd27a")
MOONLIGHT = Light(("#07211f", "#0d3c3b", "#1a605a", "#3b8f7e", "#6cb89c"), "#7cc9b0", "#2b7a6c", "#d8f5dc")
ACTS = (SUNSET, LAMPLIGHT, MOONLIGHT)
FROST = Light(("#2f4674", "#456697", "#6286b2", "#88a9c8", "#b3c9d8"), "#c3d1e8", "#8aa6c8", "#f6ecd8")  # the first act's in winter
SNOW = "#f4f8ff"


def backdrop(name):
    return Picture(f"lands/{name}", W, H)


def glow(p, x, y, r, colour, strength=.5, flat=1.0):
    return p.flat(oval(x, y, r, r * flat), ("round", colour, colour, 0), strength)


def fade(p, y, height, colour, top, bottom):
    """A band that goes from one opacity to another."""
    name = p._id()
    p.raw(f'<linearGradient id="{name}" x2="0" y2="1"><stop stop-color="{colour}" stop-opacity="{top}"/>'
          f'<stop offset="1" stop-color="{colour}" stop-opacity="{bottom}"/></linearGradient>')
    return p.raw(f'<path d="{box(0, y + height / 2, W + 10, height)}" fill="url(#{name})"/>')


def land(p, line, colour, rim=None):
    """Ground below a line of points, with light along its edge."""
    top = smooth(*line, closed=False)
    p.flat(top + f"L{W} {H}L{-W} {H}z", colour)
    return p.ink(top, 7, rim, .8) if rim else p


def hills(height, waves):
    def at(x):
        return height + sum(a * math.sin(x * k / 200 + s) for a, k, s in waves)
    return at, [(x, at(x)) for x in range(-702, 703, 54)]


def cloud(p, x, y, w, colour, under):
    for lift, c in ((9, under), (0, colour)):
        p.flat(smooth((x - w, y + lift), (x - w * .62, y - w * .08 + lift), (x - w * .3, y - w * .2 + lift), (x + w * .08, y - w * .13 + lift),
                      (x + w * .4, y - w * .19 + lift), (x + w * .72, y - w * .05 + lift), (x + w, y + lift), (x, y + w * .035 + lift), pull=.15), c)


def sky(p, light_, act, side=1):
    """The light itself: a sun that goes down, a young moon among stars, a full moon; on either side."""
    p.flat(box(0, 0, W + 10, H + 10), light_.sky)
    if act == 0:
        x, y = side * 250, 190
        for i in range(-7, 8):  # rays of paper
            a = math.radians(-90 + i * 13 + 4)
            b = math.radians(-90 + i * 13 + 9.5)
            p.flat(poly((x, y), (x + 1300 * math.cos(a), y + 1300 * math.sin(a)), (x + 1300 * math.cos(b), y + 1300 * math.sin(b))), light_.shine, .07)
        glow(p, x, y, 420, light_.shine, .55)
        p.flat(snip(x, y, 118, cuts=22, seed=2), mix(light_.shine, EMBER, .22))
        for cx, cy, w in ((-420, -250, 250), (380, -330, 210), (-120, -80, 190), (520, -60, 170)):
            cloud(p, side * cx, cy, w, mix(light_.sky[1], light_.sky[2], .55), mix(light_.sky[2], light_.shine, .45))
        return
    rng = random.Random(11 + act)
    for i in range(34 if act == 1 else 14):
        x, y = -620 + 1240 * ((i * .618) % 1), rng.uniform(-500, 60)
        p.flat(star(x, y, rng.choice((6, 6, 9, 13)), 4, .28), light_.shine, .55 if act == 1 else .35)
    if act == 1:
        glow(p, side * -330, -250, 260, "#9fc0f0", .35)
        p.flat(crescent(side * -330, -250, 74, turn=200 if side > 0 else -20), "#dfe6f2", .85)
        for cx, cy, w in ((330, -180, 230), (-90, -380, 170), (-480, 20, 190)):
            cloud(p, side * cx, cy, w, mix(light_.sky[1], light_.sky[2], .5), mix(light_.sky[2], light_.sky[4], .35))
    else:
        x, y = side * -190, -70
        glow(p, x, y, 560, light_.sky[4], .5)
        glow(p, x, y, 300, light_.shine, .4)
        p.flat(snip(x, y, 158, cuts=24, seed=6), mix(light_.shine, light_.sky[3], .42))
        for dx, dy, r in ((-58, -46, 30), (52, 6, 42), (-30, 74, 24), (44, -84, 17)):
            p.flat(snip(x + dx, y + dy, r, cuts=11, seed=r), mix(light_.shine, light_.sky[3], .6))
        for cx, cy, w in ((-330, 20, 260), (60, -10, 220), (470, -240, 230)):
            cloud(p, side * cx, cy, w, light_.sky[2], mix(light_.sky[3], light_.sky[4], .3))


def tree(p, x, y, s, leaf, bark):
    p.ink(f"M{n(x)} {n(y)}V{n(y - 70 * s)}", 12 * s, bark)
    p.flat(smooth((x - 62 * s, y - 66 * s), (x - 52 * s, y - 118 * s), (x - 14 * s, y - 164 * s), (x + 34 * s, y - 144 * s), (x + 64 * s, y - 84 * s), (x + 28 * s, y - 52 * s), pull=.2), leaf)


def meadow(act, in_snow=False):
    p, l = backdrop("meadow-snow" if in_snow else f"meadow-{act + 1}"), FROST if in_snow else ACTS[act]
    sky(p, l, act)
    leaf = "#86b25a"
    grass, corn = (SNOW, BONE) if in_snow else (leaf, "#e0b45a")
    far_, line = hills(236, ((34, 1.1, .4), (14, 2.7, 1)))
    land(p, line, l.on(grass, .72), l.on(corn, .4))
    for x, s in ((-470, .5), (-430, .62), (-90, .5), (420, .55), (466, .7), (508, .5)):
        tree(p, x, far_(x) + 8, s, l.on(leaf, .62), l.on(WOOD, .6))
    middle, line = hills(316, ((40, .9, 2.6), (12, 2.2, .2)))
    land(p, line, l.on(mix(grass, corn, .3), .42), l.on(corn, .12))
    for i in range(9):  # a field in rows
        p.ink(f"M{-60 + i * 62} {n(middle(-60 + i * 62) + 16)}Q{-130 + i * 92} 420 {-330 + i * 150} 540", 8, l.on(corn, .34), .5)
    for i, (x, w, h) in enumerate(((-330, 62, 52), (-262, 50, 74), (-392, 52, 42))):  # a hamlet
        y = middle(x) + 18
        p.flat(box(x, y - h / 2, w, h), l.on(BONE, .5)).flat(poly((x - w * .66, y - h + 3), (x, y - h - w * .72), (x + w * .66, y - h + 3)), l.on(BLOOD, .3))
        p.flat(box(x - 4, y - h * .52, 14, 19, 3), l.shine if act else l.on(LAMP, .1), .95)
        if act:
            glow(p, x - 4, y - h * .5, 60, l.shine, .35)
    for x, s in ((-540, 1), (-480, .8), (330, .9), (560, 1.15)):
        tree(p, x, middle(x) + 20, s, l.on(dark(leaf, .15), .3), l.on(WOOD, .3))
    near, line = hills(418, ((22, 1.4, 1.2), (8, 3.4, 2)))
    land(p, line, l.on(dark(grass, .1 if in_snow else .3), .12), l.on(grass, .1))
    for x in range(-620, 640, 62):  # a fence
        y = near(x) + 12
        p.ink(f"M{x} {n(y)}L{x + 3} {n(y - 62)}", 12, l.on(dark(WOOD, .1), .12))
    for lift in (20, 44):
        p.ink(smooth(*[(x, near(x) + 12 - lift) for x in range(-660, 680, 62)], closed=False), 8, l.on(dark(WOOD, .1), .16))
    if act == 2:
        fog(p, l)


def fog(p, l):
    for y, h, strength in ((170, 120, .34), (290, 110, .4), (400, 140, .45)):
        fade(p, y - h, h, l.sky[4], 0, strength)
        fade(p, y, h, l.sky[4], strength, 0)


def ruins(act, in_snow=False):
    p, l = (backdrop("ruins-snow"), FROST) if in_snow else (backdrop(f"ruins-{act + 1}"), ACTS[act].over(("#b8668e", "#2f7088", "#6fb4c4")[act]))
    sky(p, l, act, side=-1)
    stone, leaf = "#b9b7a6", "#7f9a74"
    moss = SNOW if in_snow else leaf
    far_, line = hills(250, ((18, 1.6, 2), (9, 3.1, 1)))
    t = l.on(stone, .74)
    for x, w, top in ((-560, 90, -60), (-436, 60, 70), (-318, 76, 10), (70, 70, 60), (420, 100, -130), (548, 70, 20)):  # towers with broken tops
        p.flat(poly((x - w / 2, 300), (x - w / 2 + 4, top + 30), (x - w * .2, top), (x, top + 26), (x + w * .24, top - 16), (x + w / 2 - 4, top + 22), (x + w / 2, 300)), t)
        p.flat(f"M{x - 9} {top + 96}V{top + 70}a9 9 0 0 1 18 0V{top + 96}z", l.sky[3] if act != 1 else l.shine, .7)
    for x, r in ((-190, 84), (244, 92)):  # what is left of a bridge between them
        p.flat(f"M{x - r - 26} 300V96H{x + r + 26}V300H{x + r}V{150 + r * .4}A{r} {r} 0 0 0 {x - r} {150 + r * .4}V300z", t)
    land(p, line, l.on(stone, .6), l.on(stone, .4))
    middle, line = hills(330, ((22, 1.2, .3), (8, 4, 1)))
    for x, s in ((-600, 1.15), (-536, .85), (-20, .8), (30, 1), (600, 1.2), (530, .8)):  # cypresses
        y = middle(x) + 20
        p.flat(smooth((x, y - 250 * s), (x + 32 * s, y - 120 * s), (x + 26 * s, y), (x - 26 * s, y), (x - 32 * s, y - 120 * s), pull=.14), l.on(dark(leaf, .25), .34))
    land(p, line, l.on(moss, .36), l.on(stone, .2))
    for x, h, tilt in ((-440, 120, 4), (-300, 64, -7), (200, 70, 6), (392, 140, -3)):  # pillars and what fell off them
        y = middle(x) + 26
        p.flat(poly((x - 24, y), (x - 20 + tilt, y - h), (x + 4 + tilt, y - h - 14), (x + 20 + tilt, y - h + 10), (x + 24, y)), l.on(stone, .3))
        p.ink(f"M{x - 6} {n(y)}L{x - 4 + tilt} {n(y - h)}M{x + 9} {n(y)}L{x + 8 + tilt} {n(y - h + 6)}", 4, l.on(dark(stone, .35), .3))
    near, line = hills(430, ((12, 1.5, 1), (6, 4.2, 2)))
    land(p, line, l.on(dark(moss, .1 if in_snow else .35), .14), l.on(moss, .12))
    rng = random.Random(3)
    for x in range(-600, 640, 112):
        p.flat(snip(x, near(x) + 34, rng.uniform(34, 58), rng.uniform(16, 24), cuts=7, seed=x, wobble=.14), l.on(dark(stone, .3), .12))
    if act == 2:
        fog(p, l)


BRICK = ("#8f5637", "#585433", "#40725f")


def cellar(act):
    """No sky: a low vault of brick, and only as much light as falls in or hangs there."""
    p, l = backdrop(f"cellar-{act + 1}"), ACTS[act]
    wall = BRICK[act]
    gap, deep = dark(wall, .42), dark(wall, .62)
    p.flat(box(0, 0, W + 10, H + 10), (dark(wall, .5), dark(wall, .22), dark(wall, .4)))
    rng = random.Random(21)
    for row in range(15):  # bricks show here and there, the rest is plaster
        y = -330 + row * 52
        for i in range(11):
            if rng.random() < .46:
                x = -640 + i * 128 + (row % 2) * 64
                p.flat(box(x + rng.uniform(-3, 3), y, 116, 41, 7), mix(mix(wall, gap, rng.uniform(0, .5)), light(wall, .1), rng.uniform(0, .3)), .8)
    for x in (-434, 0, 434):  # bays between thick pillars
        p.flat(f"M{x - 170} 540V60A170 150 0 0 1 {x + 170} 60V540z", (deep, dark(wall, .48)), .8)
    for x in (-651, -217, 217, 651):
        p.flat(box(x, 330, 92, 460), (dark(wall, .18), dark(wall, .45))).flat(box(x, 74, 118, 40, 6), light(wall, .1))
    for x in (-434, 0, 434):
        p.ink(f"M{x - 172} 62A172 152 0 0 1 {x + 172} 62", 34, dark(wall, .1)).ink(f"M{x - 156} 62A156 136 0 0 1 {x + 156} 62", 5, deep)
    # The vault hangs low over the board.
    p.flat("M-660-540H660V-250Q440-400 217-250Q0-410-217-250Q-440-400-660-250z", (deep, dark(wall, .36)))
    p.ink("M-660-250Q-440-400-217-250Q0-410 217-250Q440-400 660-250", 22, dark(wall, .05)).ink("M-660-236Q-440-386-217-236Q0-396 217-236Q440-386 660-236", 5, deep)
    p.flat(box(0, 490, W + 10, 110), (dark(wall, .3), deep))
    if act == 1:
        for x, y, r in ((-434, -60, 400), (0, -110, 330), (434, -60, 400)):  # pools of lamp light
            glow(p, x, y, r, l.shine, .5)
            glow(p, x, y, r * .4, l.shine, .4)
        for x in (-434, 434):
            p.ink(f"M{x}-340V-120", 5, OUTLINE, .7).flat(poly((x - 46, -92), (x - 18, -128), (x + 18, -128), (x + 46, -92)), dark(wall, .6)).flat(oval(x, -88, 18, 13), l.shine)
        for x in (-434, 0, 434):
            glow(p, x, 476, 190, l.shine, .32, .22)
        return
    x = 330 if act == 0 else -330  # evening or the moon look in by a grating
    side = -1 if act == 0 else 1
    shine = l.shine if act == 0 else "#9fe0c8"
    for wide, strength in ((1, .2), (.62, .17)):
        p.flat(poly((x - 70 * wide, -190), (x + 70 * wide, -190), (x + side * 560 + 210 * wide, 540), (x + side * 560 - 210 * wide, 540)), shine, strength)
    glow(p, x, -190, 330, shine, .5)
    p.flat(f"M{x - 84}-150V-196A84 70 0 0 1 {x + 84}-196V-150z", shine, .92)
    p.ink(f"M{x - 40}-240V-150M{x}-262V-150M{x + 40}-240V-150M{x - 84}-196H{x + 84}", 10, deep).ink(f"M{x - 88}-148V-196A88 74 0 0 1 {x + 88}-196V-148z", 16, dark(wall, .05))
    glow(p, x + side * 520, 500, 330, shine, .45, .24)
    if act == 2:  # the water stands in it
        p.flat(box(0, 506, W + 10, 90), (l.sky[3], l.sky[1]), .75)
        for i, dx in enumerate((-520, -330, -60, 120, 330, 520)):
            p.ink(f"M{dx} {486 + 14 * (i % 3)}q28-9 56 0t56 0", 5, l.shine, .35)


def backstage(act):
    """Behind the theatre's own scenes: flats seen from the back, ropes, sandbags."""
    p, l = backdrop(f"backstage-{act + 1}"), ACTS[act]
    wood = ("#9c6440", "#5b5a90", "#477667")[act]
    p.flat(box(0, 0, W + 10, H + 10), (dark(wood, .72), dark(wood, .5), dark(wood, .62)))
    for i in range(14):
        p.ink(f"M{-646 + i * 98}-540V540", 5, dark(wood, .74), .8)
    for x, w, h, c in ((-470, 300, 700, .05), (-130, 270, 540, .3), (180, 250, 620, .2), (500, 310, 740, 0)):  # canvas on battens
        top, c = 500 - h, dark(wood, c)
        p.flat(box(x + 14, top + h / 2 + 10, w, h), OUTLINE, .35)
        p.flat(box(x, top + h / 2, w, h), (dark(c, .24), dark(c, .5)))
        p.ink(f"M{x - w / 2} {top}H{x + w / 2}V520M{x - w / 2} {top}V520M{x - w / 2} {top + h * .42}H{x + w / 2}M{x - w / 2} {top + h * .42}L{x + w / 2} {top + h * .8}", 17, light(c, .1))
    for x, y in ((-310, -240), (30, -330), (338, -270), (590, -380)):  # sandbags on their lines
        p.ink(f"M{x}-540V{y}", 6, light(wood, .3), .7).flat(smooth((x - 12, y), (x + 12, y), (x + 36, y + 62), (x + 24, y + 92), (x - 24, y + 92), (x - 36, y + 62), pull=.15), light(wood, .08))
    p.flat(box(0, 505, W + 10, 90), (wood, dark(wood, .45)))


def velvet():
    """The bosses' own curtain, lit by the footlights."""
    p = backdrop("velvet")
    red = "#8f2632"
    p.flat(box(0, 0, W + 10, H + 10), (dark(red, .74), dark(red, .52), dark(red, .36), dark(red, .2)))
    for i in range(11):
        x = -650 + i * 130
        sway = 14 * math.sin(i * 2.3)
        p.flat(f"M{x + 62}-540C{n(x + 50 + sway)}-160 {n(x + 84 - sway)} 180 {x + 54} 540H{x + 122}C{n(x + 130)} 160 {n(x + 112 + sway)}-180 {x + 126}-540z", dark(red, .72), .5)
        p.flat(f"M{x + 8}-540C{n(x + 4 + sway)}-160 {n(x + 18)} 180 {x + 4} 540h26C{n(x + 36)} 160 {n(x + 26 + sway)}-180 {x + 22}-540z", light(red, .16), .26)
    for lift, c in ((0, LAMP), (22, EMBER)):
        p.ink("".join(f"M{x}-420Q{x + 162}{-250 + lift} {x + 325}-420" for x in range(-650, 650, 325)), 20 if not lift else 7, dark(through(c, "#e0a070"), .35))
    for x in range(-585, 650, 195):
        glow(p, x, 520, 300, "#ffb060", .34, 1.5)
    glow(p, 0, 80, 620, "#ff9a58", .22)


mist = Picture("lands/mist", 900, 220)  # drifts over the ground
for x, y, r, strength in ((-190, 20, 250, .5), (110, -10, 320, .55), (270, 30, 170, .4)):
    glow(mist, x, y, r, "#bfe8d6", strength, .3)

mote = Picture("lands/mote", 40)
glow(mote, 0, 0, 19, "#ffffff", 1).flat(oval(0, 0, 6), "#ffffff")

beam = Picture("lands/beam", 900, 1060)  # a searchlight from above
for wide, strength in ((1, .2), (.72, .24)):
    name = beam._id()
    beam.raw(f'<linearGradient id="{name}" x2="0" y2="1"><stop stop-color="#ffd9a0" stop-opacity="{strength * 1.6:.2f}"/><stop offset="1" stop-color="#ffb070" stop-opacity="{strength * .35:.2f}"/></linearGradient>')
    beam.raw(f'<path d="{poly((-70 * wide, -530), (70 * wide, -530), (420 * wide, 530), (-420 * wide, 530))}" fill="url(#{name})"/>')

for number in range(3):
    for draw in (meadow, ruins, cellar, backstage):
        draw(number)
meadow(0, in_snow=True)
ruins(0, in_snow=True)
velvet()

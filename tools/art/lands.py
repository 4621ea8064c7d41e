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


def lamplight(p, x, y, r, *colours, flat=1.0, strength=1):
    """Light on a wall of another colour: it goes out by way of red, for blue or green with yellow in it would be mud."""
    name = p._id()
    steps = (0, .24, .52, 1)
    stops = "".join(f'<stop offset="{t}" stop-color="{c}" stop-opacity="{a}"/>' for t, c, a in zip(steps, (*colours, colours[-1]), (.95, .78, .5, 0)))
    return p.raw(f'<radialGradient id="{name}">{stops}</radialGradient>').flat(oval(x, y, r, r * flat), f"url(#{name})", strength)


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
        p.flat(oval(x, y, 118), mix(light_.shine, EMBER, .22))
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
        p.flat(oval(x, y, 158), mix(light_.shine, light_.sky[3], .42))
        for dx, dy, r in ((-58, -46, 30), (52, 6, 42), (-30, 74, 24), (44, -84, 17)):
            p.flat(snip(x + dx, y + dy, r, cuts=11, seed=r), mix(light_.shine, light_.sky[3], .6))
        for cx, cy, w in ((-330, 20, 260), (60, -10, 220), (470, -240, 230)):
            cloud(p, side * cx, cy, w, light_.sky[2], mix(light_.sky[3], light_.sky[4], .3))


class Evening:
    """A land in an act: its sky from the top to the horizon, its ground from far to near, and its one light."""

    def __init__(self, sky, ground, shine, edge, leaf=None):
        self.sky, self.ground, self.shine, self.edge, self.leaf = sky, ground, shine, edge, leaf

    def at(self, distance):
        """The ground's colour, from 0 before one's feet to 1 at the horizon."""
        place = (1 - distance) * (len(self.ground) - 1)
        i = min(int(place), len(self.ground) - 2)
        return mix(self.ground[i], self.ground[i + 1], place - i)

    def leaves(self, distance):
        return mix(self.at(distance), self.leaf, .6) if self.leaf else self.at(distance)

    def turned(self, sky, strength, ground, leaf, edge=None):
        """The same evening at another time of the year."""
        return Evening([mix(c, s, strength) for c, s in zip(self.sky, sky)], [mix(c, g, strength) for c, g in zip(self.ground, ground)], self.shine,
                       edge or mix(self.edge, leaf, .5), leaf)


MEADOWS = (Evening(("#43204a", "#7f3150", "#bf5238", "#df8136", "#efae52"), ("#8d9247", "#5f8a3e", "#3c6a38", "#234a32"), "#ffdc86", "#d6c95e"),
           Evening(("#070d2c", "#0e1d55", "#1a3480", "#2b4d9c", "#4062a8"), ("#24407c", "#18305f", "#112348", "#0a1630"), "#ffc964", "#4c70b4"),
           Evening(("#04202c", "#07404c", "#0e6a6a", "#2a9c8c", "#84d8b0"), ("#17605e", "#0d444a", "#082c36", "#041820"), "#ff6a44", "#f0704c"))
RUINS = (Evening(("#662c66", "#a84076", "#dc6084", "#f08c88", "#fcc09c"), ("#7f8f96", "#3f7d83", "#245a63", "#143c46"), "#ffdcc0", "#7fc0b8"),
         Evening(("#150c33", "#2a1757", "#43267f", "#5d3a9c", "#7a55b0"), ("#4d3490", "#36226c", "#22144c", "#130a2e"), "#8ff0f0", "#7a62c8"),
         Evening(("#05161f", "#0a2c38", "#125058", "#23757a", "#4a9a98"), ("#2c7077", "#17505a", "#0d3640", "#061e28"), "#ff6fc4", "#5cb0ac"))
FROSTY = Evening(("#263468", "#46508c", "#7c6ea4", "#c48ca4", "#f4bc9c"), ("#d6e2f2", "#eaf2fc", "#c4d6ee", "#8eaad4"), "#ffe2ae", "#ffffff", "#5f82a8")
BEWITCHED = Evening(("#180c40", "#2e1664", "#4a2c88", "#4a7c80", "#9ad45a"), ("#5f9448", "#3c6456", "#2c3868", "#181440"), "#d8f07a", "#a8e05c", "#6c44a4")
# The year goes by outside, too, in a light of its own over every act
YEAR = {
    "winter": lambda e, act: FROSTY if act == 0 else e.turned(("#1c3468", "#31548e", "#5580b8", "#8fb2d8", "#c4d8ec"), .8, ("#dbe8f8", "#a4bee0", "#6c90c4", "#3a5a94"), "#e8f0fa", "#eef4fc"),
    "lanterns": lambda e, act: BEWITCHED if act == 0 else e.turned(("#180a40", "#30146c", "#54309c", "#4a8078", "#a4e04c"), .72, ("#6c9c48", "#42685c", "#2c3468", "#180f40"), "#7a4cae", "#a8e05c"),
    "spring": lambda e, act: e.turned(("#7c5cb0", "#b470b8", "#ec94b4", "#ffc0b8", "#ffe0c4"), (.8, .62, .66)[act], ("#c8e088", "#94c870", "#5ca05c", "#34704c"), "#ffc0d0", "#f0f0a8"),
}


def disc(p, x, y, r, colours, spots, season=None):
    """A moon. In autumn somebody has cut a face into it, in winter it has a ring, in spring it is in bloom."""
    colours, spots = {"winter": (("#dce8f8", "#9cb8de"), "#8aa8d4"), "lanterns": (("#ffa63c", "#e0561f"), "#b8401c"), "spring": (("#ffe0e4", "#f890b0"), "#f4789c")}.get(season, (colours, spots))
    if season == "winter":
        p.ink(oval(x, y, r * 1.36), 7, "#ffffff", .4)
    p.flat(oval(x, y, r), colours)
    if season != "lanterns":
        for dx, dy, s in ((-.4, -.32, .18), (.34, .02, .27), (-.18, .48, .15), (.3, -.56, .12)):
            p.flat(snip(x + dx * r, y + dy * r, r * s, cuts=11, seed=int(r * s)), spots, .55)
        return
    for k in (.34, .72):
        p.ink(oval(x, y, r * k, r * .97), r * .04, spots, .7)
    for side in (-1, 1):
        p.flat(poly((x + side * r * .14, y - r * .08), (x + side * r * .6, y - r * .12), (x + side * r * .4, y - r * .52)), "#ffe884")
    p.flat(poly(*((x + a * r, y + b * r) for a, b in ((-.66, .14), (-.4, .3), (-.26, .2), (-.1, .36), (.1, .36), (.26, .2), (.4, .3), (.66, .14), (.44, .56), (.22, .5), (.06, .66), (-.2, .64), (-.36, .52)))), "#ffe884")


def heaven(p, evening, horizon):
    p.flat(box(0, 0, W + 10, H + 10), evening.sky[-1]).flat(box(0, (horizon - H / 2) / 2 - 3, W + 10, horizon + H / 2 + 10), evening.sky)


def ridge(p, at, colours, edge=None, strength=.5, step=54):
    """A cut sheet of land: its shadow falls on the one behind, and light runs along its edge."""
    line = smooth(*[(x, at(x)) for x in range(-702, 703, step)], closed=False)
    low = min(at(x) for x in range(-650, 651, 50))
    name, shape = p._id(), p._id()
    p.raw(f'<defs><path id="{shape}" d="{line}L{W} {H}L{-W} {H}z"/></defs>')
    for lift, dim in ((20, .1), (10, .14)):
        p.raw(f'<use href="#{shape}" y="{-lift}" fill="{OUTLINE}" opacity="{dim}"/>')
    p.raw(f'<linearGradient id="{name}" gradientUnits="userSpaceOnUse" x1="0" x2="0" y1="{n(low)}" y2="{n(low + 230)}"><stop stop-color="{colours[0]}"/><stop offset="1" stop-color="{colours[1]}"/></linearGradient>')
    p.raw(f'<use href="#{shape}" fill="url(#{name})"/>')
    if edge:
        p.ink(line, 6, edge, strength)


def wave(height, *waves):
    return lambda x: height + sum(a * math.sin(x * k / 200 + s) for a, k, s in waves)


def crown(x, y, s, seed=1):
    """A tree's leaves, cut in one go."""
    rng = random.Random(seed)
    around = []
    for i in range(9):
        a = 2 * math.pi * i / 9 + .3
        r = rng.uniform(.86, 1.12)
        around.append((x + 60 * s * r * math.cos(a), y - 106 * s + 54 * s * r * math.sin(a)))
    return smooth(*around, pull=.24)


def trees(p, places, ground, leaf, edge, bark):
    for x, s in places:
        y = ground(x) + 12
        p.ink(f"M{x} {n(y)}V{n(y - 74 * s)}M{x} {n(y - 46 * s)}l{n(20 * s)} {n(-26 * s)}", 11 * s, bark)
        p.flat(crown(x + 7 * s, y - 3 * s, s, int(x)), edge, .55).flat(crown(x, y, s, int(x)), leaf)


def bare_tree(p, x, y, s, colour, side=1):
    d = f"M{x} {n(y)}C{n(x + 6 * side * s)} {n(y - 90 * s)} {n(x - 16 * side * s)} {n(y - 140 * s)} {n(x + 8 * side * s)} {n(y - 230 * s)}"
    p.ink(d, 17 * s, colour)
    for h, dx, dy in ((96, 78, -74), (128, -70, -66), (168, 58, -70), (196, -40, -58)):
        y0 = y - h * s
        p.ink(f"M{n(x - 4 * side * s)} {n(y0)}q{n(dx * .5 * side * s)} {n(-8 * s)} {n(dx * side * s)} {n(dy * s)}m{n(-dx * .42 * side * s)} {n(-dy * .55 * s)}l{n(dx * .5 * side * s)} {n(dy * .1 * s)}", 7 * s, colour)


def rays(p, x, y, colour, strength, spread=13, count=7):
    for i in range(-count, count + 1):
        a, b = math.radians(-90 + i * spread + 4), math.radians(-90 + i * spread + 4 + spread * .42)
        p.flat(poly((x, y), (x + 1300 * math.cos(a), y + 1300 * math.sin(a)), (x + 1300 * math.cos(b), y + 1300 * math.sin(b))), colour, strength)


def at_its_time(place, act, evening, season):
    return (backdrop(f"{place}-{act + 1}-{season}"), YEAR[season](evening, act)) if season else (backdrop(f"{place}-{act + 1}"), evening)


def meadow(act, season=None):
    p, e = at_its_time("meadow", act, MEADOWS[act], season)
    horizon = (60, 90, 130)[act]
    heaven(p, e, horizon)
    far_ = wave((26, 96, 120)[act], (30, 1.1, .4 + act), (12, 2.7, 1))
    middle = wave((150, 196, 226)[act], (38, .9, 2.6 + act * 1.7), (12, 2.2, .2))
    near = wave((312, 330, 350)[act], (26, 1.2, 1.2 - act), (8, 3.4, 2))
    if act == 0:  # the sun goes down behind green hills
        x, y = 236, 12
        rays(p, x, y, e.shine, .07)
        glow(p, x, y, 520, e.shine, .38)
        p.flat(oval(x, y, 128), mix(e.shine, EMBER, .42), .9)
        for cx, cy, w in ((-390, -210, 240), (400, -330, 210), (-90, -110, 170), (520, -150, 150)):
            cloud(p, cx, cy, w, mix(e.sky[1], e.sky[2], .55), mix(e.sky[2], e.shine, .36))
    elif act == 1:  # a fair, far off, lights the sky from below
        rng = random.Random(12)
        for i in range(30):
            p.flat(star(-620 + 1240 * ((i * .618) % 1), rng.uniform(-480, -60), rng.choice((5, 5, 8, 11)), 4, .28), "#cfdcff", .6)
        glow(p, -150, 130, 560, "#ff9a3c", .42, .62)
        glow(p, -150, 150, 300, e.shine, .4, .6)
    else:  # a red moon that nobody asked for
        lamplight(p, -250, -196, 380, "#ff9a5c", "#f0503c", "#7a2a4c", strength=.5)
        disc(p, -250, -196, 138, ("#d87858", "#a83a38"), "#98302f", season)  # high and whole, or it is taken for something on the ground
        for y, x, w in ((-84, -420, 260), (40, 260, 360), (-150, 240, 300), (20, -380, 250)):
            cloud(p, x, y, w, mix(e.sky[0], e.sky[1], .6), mix(e.sky[2], e.sky[3], .35))
    ridge(p, far_, (e.at(1), e.at(.78)), e.edge, .7)
    if act == 1:
        fair(p, far_, e)
    else:
        trees(p, ((-470, .42), (-424, .55), (-90, .4), (-52, .5), (420, .46), (466, .6), (508, .42)) if act == 0 else (), far_, e.leaves(.74), e.edge, e.at(.5))
    ridge(p, middle, (e.at(.62), e.at(.44)), e.edge, .5)
    if act == 0:
        for i in range(8):  # a field in rows
            x = 60 + i * 60
            p.ink(f"M{x} {n(middle(x) + 14)}Q{x - 40 + i * 16} 250 {x - 160 + i * 56} 400", 9, e.edge, .28)
        for x, w, h in ((-330, 60, 46), (-266, 48, 66), (-388, 50, 38)):  # a hamlet
            y = middle(x) + 14
            p.flat(box(x, y - h / 2, w, h), "#c99a62").flat(poly((x - w * .66, y - h + 3), (x, y - h - w * .66), (x + w * .66, y - h + 3)), "#9c3d34").flat(box(x + 4, y - h * .5, 13, 17, 3), e.shine)
        trees(p, ((-540, .9), (-478, .7), (346, .74), (570, 1)), middle, e.leaves(.4), e.edge, e.at(.1))
    elif act == 1:
        trees(p, ((-590, 1), (-520, .76), (400, .8), (468, 1.05), (580, .9)), middle, e.leaves(.36), e.edge, e.at(.1))
        for x in (-300, 210):  # wagons, somebody is awake in them
            y = middle(x) + 14
            p.flat(box(x, y - 40, 96, 52, 8), e.at(.18)).flat(f"M{x - 56} {n(y - 62)}Q{x} {n(y - 100)} {x + 56} {n(y - 62)}z", e.at(.3))
            p.flat(oval(x - 28, y - 8, 13), e.at(0)).flat(oval(x + 28, y - 8, 13), e.at(0))
            glow(p, x, y - 42, 78, "#ff9a3c", .5)
            p.flat(box(x, y - 42, 34, 20, 3), e.shine)
    else:
        for x, s, side in ((-520, 1.15, 1), (430, 1.3, -1), (560, .8, 1)):
            bare_tree(p, x, middle(x) + 20, s, e.at(.14), side)
        x, y = 210, middle(210) + 12  # who was to keep the crows away
        p.ink(f"M{x} {n(y)}V{n(y - 96)}M{x - 42} {n(y - 66)}L{x + 42} {n(y - 72)}", 8, e.at(.1)).flat(oval(x, y - 104, 15), e.at(.1)).flat(poly((x - 26, y - 112), (x + 26, y - 114), (x + 4, y - 142)), e.at(.1))
        for dx, dy in ((-44, -84), (34, -90)):
            p.flat(smooth((x + dx - 14, y + dy + 6), (x + dx, y + dy - 7), (x + dx + 15, y + dy - 2), (x + dx + 4, y + dy + 8), pull=.2), e.at(.05))
    ridge(p, near, (e.at(.28), e.at(0)), e.edge, .34)
    for x in range(-620, 640, 62):  # a fence
        if act < 2 or x % 4:
            p.ink(f"M{x} {n(near(x) + 12)}l{3 if act < 2 else x % 11 - 5}-58", 11, e.at(.06))
    for lift in (20, 42):
        p.ink(smooth(*[(x, near(x) + 12 - lift) for x in range(-660, 680, 62)], closed=False), 7, e.at(.08))
    if act == 2:
        for y, h, strength in ((250, 120, .16), (390, 120, .2)):
            fade(p, y - h, h, "#3aa89c", 0, strength)
            fade(p, y, h, "#3aa89c", strength, 0)
    calm(p, e.at(0))


def fair(p, ground, e):
    """Tents that shine from within."""
    for x, w, h, c in ((-330, 130, 96, "#b5383f"), (-10, 110, 80, "#d0662c"), (-176, 190, 150, "#c2493a")):
        y = ground(x) + 16
        glow(p, x, y - h * .5, w * 1.2, "#ff9a3c", .5)
        roof, foot = y - h * .52, y
        p.flat(poly((x - w * .46, roof), (x + w * .46, roof), (x + w * .42, foot), (x - w * .42, foot)), ("#ffc964", "#d0662c"))
        for i in range(-2, 3):
            p.flat(poly((x + (i - .28) * w * .19, roof), (x + (i + .28) * w * .19, roof), (x + (i + .26) * w * .175, foot), (x + (i - .26) * w * .175, foot)), c, .8)
        p.flat(smooth((x - w * .52, roof + 6), (x - w * .2, y - h * .84), (x, y - h * 1.3), (x + w * .2, y - h * .84), (x + w * .52, roof + 6), pull=.1), mix(c, e.at(.3), .35))
        p.ink(f"M{x} {n(y - h * 1.3)}v-24", 4, e.at(0)).flat(poly((x, y - h * 1.3 - 24), (x + 26, y - h * 1.3 - 17), (x, y - h * 1.3 - 9)), e.shine)


def calm(p, colour):
    """The borders sink into the dark, so that the middle is where one looks."""
    name = p._id()
    p.raw(f'<radialGradient id="{name}" cy=".44" r=".72"><stop offset=".55" stop-color="{colour}" stop-opacity="0"/><stop offset="1" stop-color="{dark(colour, .5)}" stop-opacity=".72"/></radialGradient>')
    p.flat(box(0, 0, W + 10, H + 10), f"url(#{name})")


def broken(x, y, w, h, lean=0):
    """A column without its upper half."""
    top = ((-.44, 0), (-.3, -.14), (-.12, -.1), (.02, .1), (.2, .02), (.34, .2), (.44, .16))
    return poly((x - w * .7, y), (x - w * .7, y - w * .22), (x - w / 2, y - w * .26), *((x + w * a + lean, y - h + w * b) for a, b in top), (x + w / 2, y - w * .26), (x + w * .7, y - w * .22), (x + w * .7, y))


def ruins(act, season=None):
    p, e = at_its_time("ruins", act, RUINS[act], season)
    horizon = (130, 150, 150)[act]
    heaven(p, e, horizon)
    if act == 0:  # a painted rose evening behind an aqueduct
        x, y = -230, -20
        rays(p, x, y, e.shine, .06, 15)
        glow(p, x, y, 470, e.shine, .5)
        p.flat(oval(x, y, 104), mix(e.shine, "#e88a7a", .3), .9)
        for cx, cy, w in ((330, -250, 260), (-430, -300, 190), (80, -130, 190), (500, -80, 180)):
            cloud(p, cx, cy, w, mix(e.sky[1], e.sky[2], .5), mix(e.sky[3], e.shine, .3))
        t, shade = mix(e.at(.8), e.sky[3], .25), e.at(.6)
        for row, (top, r, h) in enumerate(((-60, 52, 120), (60, 52, 190))):
            for i in range(-6, 7):
                cx = i * 122 + 30
                if row == 0 and i in (-1, 0, 1, 2):
                    continue
                p.flat(f"M{cx - 62} {top + h}V{top}H{cx + 62}V{top + h}H{cx + r - 8}V{top + 70}A{r - 8} {r - 8} 0 0 0 {cx - r + 8} {top + 70}V{top + h}z", t)
            if row:
                p.flat(box(0, top - 4, W + 10, 16), mix(t, e.shine, .3))
    elif act == 1:  # a great moon, and once more in the water
        rng = random.Random(5)
        for i in range(34):
            p.flat(star(-620 + 1240 * ((i * .618) % 1), rng.uniform(-490, 90), rng.choice((5, 5, 8, 12)), 4, .28), "#e0d4ff", .55)
        x, y, r = 270, -190, 190
        glow(p, x, y, 560, "#35b8d0", .5)
        disc(p, x, y, r, ("#7cf0e4", "#2fb4b4"), "#3a93ae", season)
        for cx, cy, w in ((40, -120, 190), (480, -90, 200), (-460, -230, 210)):
            cloud(p, cx, cy, w, e.sky[1], mix(e.sky[3], "#4fc0cc", .25))
    else:  # a storm that has stood there for a century
        for cx, cy, w in ((-380, -310, 380), (320, -350, 420), (-60, -230, 330), (460, -180, 300), (-520, -130, 280)):
            cloud(p, cx, cy, w, mix(e.sky[0], "#8a1f6c", .5), mix(e.sky[1], "#ff4ca8", .62))
        glow(p, 340, -190, 520, "#f0389c", .66, .7)
        glow(p, -470, -330, 380, "#a8388c", .4, .6)
    stone = e.at(.72)
    if act:
        far_ = wave(horizon - 10, (8, 1.6, 2), (5, 3.1, 1))
        for x, w, top in ((-570, 84, -90), (-470, 50, 30), (-390, 66, -20), (470, 88, -70), (560, 60, 10)):  # towers with broken tops
            p.flat(poly((x - w / 2, 200), (x - w / 2 + 4, top + 30), (x - w * .2, top), (x, top + 26), (x + w * .24, top - 16), (x + w / 2 - 4, top + 22), (x + w / 2, 200)), stone)
            p.ink(f"M{x + w / 2 - 5} {top + 26}V190", 6, e.edge, .4)
            p.flat(f"M{x - 8} {top + 92}V{top + 68}a8 8 0 0 1 16 0V{top + 92}z", e.sky[-1] if act == 1 else e.shine, .8)
        ridge(p, far_, (e.at(.8), e.at(.6)), e.edge, .5)
    if act == 1:
        p.flat(box(0, 350, W + 10, 400), tuple(mix(c, e.at(d), .7 if season else 0) for c, d in (("#43308c", .7), ("#2a1a62", .4), ("#150b36", .1))))
        mirror = {"winter": "#f4f8ff", "lanterns": "#ff9a3c", "spring": "#ffb0c4"}.get(season, "#6fd6da")
        glow(p, 270, 220, 320, mix(mirror, "#35b8d0", 0 if season else 1), .45, .5)
        for i, w in enumerate((150, 190, 176, 150, 166, 120, 132, 90, 70)):  # the moon's mirror
            p.flat(smooth((270 - w + 9 * (i % 3), 176 + i * 25), (270, 170 + i * 25), (270 + w - 14 * (i % 2), 177 + i * 25), (270, 186 + i * 25), pull=.2), mirror, .62 - i * .045)
        for x, y, w in ((-470, 236, 130), (-300, 300, 90), (430, 262, 100), (-90, 372, 110), (380, 390, 150)):
            p.ink(f"M{x - w} {y}q{w / 2}-9 {w} 0t{w} 0", 5, "#7a62c8", .55)
        for x, y, h, w in ((-470, 270, 250, 66), (-370, 262, 130, 54), (-250, 256, 60, 46), (500, 310, 170, 66)):  # they stand in it up to their knees
            p.flat(broken(x, y, w, h), ("#4a3490", "#261657")).ink(f"M{x + (w / 2 - 6) * (1 if x < 270 else -1)} {y - h + 14}V{y - 6}", 6, "#6fd6da", .6)
            p.flat(oval(x, y, w, 9), "#150b36", .6).ink(f"M{x - w} {y + 3}q{w / 2}-7 {w} 0t{w} 0", 4, "#8f7ae0", .6)
    else:
        middle = wave(222, (20, 1.2, .3 + act), (8, 4, 1))
        for x, s in ((-600, 1.1), (-540, .8), (540, .86), (600, 1.16)) if act == 0 else ():  # cypresses
            y = middle(x) + 20
            p.flat(smooth((x, y - 250 * s), (x + 32 * s, y - 120 * s), (x + 26 * s, y), (x - 26 * s, y), (x - 32 * s, y - 120 * s), pull=.14), e.at(.3))
        ridge(p, middle, (e.at(.56), e.at(.36)), e.edge, .55)
        for x, h, tilt, w in ((-452, 150, 6, 56), (-330, 76, -9, 50), (260, 70, 8, 50), (420, 170, -4, 60)):  # pillars and what fell off them
            y = middle(x) + 22
            p.flat(broken(x, y, w, h, tilt), (e.at(.62), e.at(.34))).ink(f"M{x - w * .2} {n(y - 6)}l{tilt * .8} {-h + 16}M{x + w * .14} {n(y - 6)}l{tilt * .8} {-h + 20}", 5, e.at(.2), .6)
            p.ink(f"M{n(x + w * .44)} {n(y - 6)}l{n(tilt * .7 - w * .05)} {-h + 12}", 5, e.edge, .6)
            p.flat(box(x, y, w * 1.5, 18, 5), e.at(.4))
        if act == 2:
            mask(p, -96, 214, e)
    near = wave(404, (14, 1.5, 1), (6, 4.2, 2))
    ridge(p, near, (e.at(.26), e.at(0)), e.edge, .4)
    if act == 2:
        for y, h, strength in ((290, 120, .2), (420, 110, .22)):
            fade(p, y - h, h, "#6fc4c0", 0, strength)
            fade(p, y, h, "#6fc4c0", strength, 0)
    calm(p, e.at(0))


def mask(p, x, y, e):
    """It hung over a stage once, and still finds it funny."""
    face, deep = (mix(e.at(.8), BONE, .1), e.at(.4)), e.at(.1)
    d = smooth((x - 150, y + 60), (x - 172, y - 80), (x - 120, y - 208), (x + 6, y - 246), (x + 128, y - 190), (x + 170, y - 60), (x + 150, y + 60), pull=.17)
    p.flat(d, face).ink(d, 7, e.edge, .45)
    p.flat(poly((x + 40, y - 250), (x + 62, y - 180), (x + 44, y - 150), (x + 84, y - 96), (x + 70, y - 150), (x + 90, y - 180), (x + 76, y - 240)), deep, .8)
    for side in (-1, 1):
        cx = x + side * 66
        glow(p, cx, y - 104, 92, e.shine, .5)
        p.flat(f"M{cx - 42} {y - 90}Q{cx} {y - 152} {cx + 42} {y - 90}Q{cx} {y - 116} {cx - 42} {y - 90}z", e.shine, .85)
    glow(p, x, y + 10, 150, e.shine, .45, .6)
    p.flat(f"M{x - 98} {y - 34}Q{x} {y + 10} {x + 98} {y - 34}Q{x + 84} {y + 74} {x} {y + 80}Q{x - 84} {y + 74} {x - 98} {y - 34}z", (e.shine, mix(e.shine, deep, .6)), .85)
    p.flat(snip(x - 120, y + 60, 76, 34, cuts=9, seed=4), e.at(.4)).flat(snip(x + 126, y + 66, 84, 38, cuts=9, seed=7), e.at(.36))


def bricks(p, wall, seed, lit=None):
    """A wall in courses; a few stones stand out."""
    p.flat(box(0, 0, W + 10, H + 10), (dark(wall, .4), wall, dark(wall, .3)))
    rng = random.Random(seed)
    tones = {light(wall, .1): "", dark(wall, .16): "", dark(wall, .3): ""}
    for row in range(21):
        y = -520 + row * 50
        for i in range(12):
            if rng.random() < .4:
                tones[rng.choice(list(tones))] += f"M{-690 + i * 118 + (row % 2) * 59} {y - 21}h108v42h-108z"
    for tone, d in tones.items():
        p.flat(d, tone, .5)
    p.ink("".join(f"M-660 {-495 + row * 50}H660" for row in range(21)), 5, dark(wall, .5), .5)
    p.ink("".join(f"M{-694 + i * 118 + (row % 2) * 59} {-545 + row * 50}v50" for row in range(21) for i in range(1, 12)), 5, dark(wall, .5), .36)


def arches(p, wall, deep, ys=60, places=(-434, 0, 434)):
    for x in places:
        p.flat(f"M{x - 150} 560V{ys}A150 140 0 0 1 {x + 150} {ys}V560z", deep)
        for width, colour, strength in ((40, dark(wall, .42), 1), (28, light(wall, .05), 1)):
            p.ink(f"M{x - 164} 560V{ys}A164 154 0 0 1 {x + 164} {ys}V560", width, colour, strength)
        p.ink("".join(f"M{n(x - 150 * math.cos(a))} {n(ys - 140 * math.sin(a))}L{n(x - 178 * math.cos(a))} {n(ys - 168 * math.sin(a))}" for a in (math.pi * i / 9 for i in range(10))), 4, dark(wall, .45), .8)


def vault(p, wall):
    """It hangs low over the board."""
    edge = "M-660-330Q-440-452-217-330Q0-462 217-330Q440-452 660-330"
    p.flat("M-660-540H660V-330Q440-452 217-330Q0-462-217-330Q-440-452-660-330z", (dark(wall, .75), dark(wall, .5)))
    p.ink(edge, 24, dark(wall, .35)).ink(edge, 12, light(wall, .06))


def cellar(act):
    """No sky, only what somebody has lit: two lamps, a street's windows, a furnace."""
    p = backdrop(f"cellar-{act + 1}")
    wall = ("#5a3470", "#1d3590", "#0e4650")[act]
    deep = (("#160b24", "#2c1840"), ("#0a1240", "#122264"), ("#041c24", "#08303a"))[act]
    bricks(p, wall, 21 + act)
    if act == 0:  # wine, and one lamp to find it by
        arches(p, wall, deep, 96)
        x = -217
        lamplight(p, x, -150, 560, "#ffd27a", "#f08a3c", "#a83a50", strength=.8)
        for wide, strength in ((1, .12), (.6, .14)):
            p.flat(poly((x - 40 * wide, -150), (x + 40 * wide, -150), (x + 290 * wide, 540), (x - 290 * wide, 540)), "#ffb45c", strength)
        lamplight(p, x, 500, 330, "#ffc060", "#e8743b", "#a8303c", flat=.2, strength=.7)
    elif act == 1:
        x, y, w, h = 322, 70, 128, 200  # who lives behind it has no idea
        lamplight(p, x, y - h * .6, 480, "#ffc45c", "#e0703c", "#8a3a80", strength=.25)
        lamplight(p, -470, 330, 520, "#ffb45c", "#e0603c", "#8a2f80", strength=.85)  # a stove burns round the corner
        p.flat(poly((-660, 300), (-470, 330), (-150, 560), (-660, 560)), "#ff9a4c", .28)
        frame = f"M{x - w} {y}V{y - h}A{w} {w * 1.1} 0 0 1 {x + w} {y - h}V{y}z"
        p.flat(frame, ("#6e4a4e", "#86643f", "#6a4046")).ink(frame, 24, "#0a1240").ink(f"M{x} {y - h - w}V{y}M{x - w / 2} {y - h - w * .8}V{y}M{x + w / 2} {y - h - w * .8}V{y}M{x - w} {y - h * .45}H{x + w}M{x - w} {y - h}H{x + w}", 9, "#0a1240")
        p.ink(f"M{x - w - 26} {y + 14}H{x + w + 26}", 20, "#2c48a8")
        for i in (-1.5, -.5, .5, 1.5):  # its panes lie on the floor
            p.flat(poly((x - 150 + i * 74 - 30, 400), (x - 150 + i * 74 + 30, 400), (x - 330 + i * 112 + 44, 540), (x - 330 + i * 112 - 44, 540)), "#f0a040", .2)
        pipe = "#3c62c8"
        for d, w in (("M-660 300H-236Q-200 300-200 264V-560", 40), ("M660 346H236Q200 346 200 310V-560", 34), ("M-660 356H660", 24), ("M-560 356V560M540 346V560", 28)):
            p.ink(d, w + 12, "#0a1240").ink(d, w, dark(pipe, .45)).ink(d, w * .55, dark(pipe, .2))
            p.raw(f'<path transform="translate({n(-w * .2)} {n(-w * .2)})" d="{d}" fill="none" stroke="#8aa8f0" stroke-width="{n(w * .12)}" opacity=".5"/>')
        for x, y, flat in ((-200, 120, 0), (-200, -180, 0), (200, 60, 0), (200, -220, 0), (-420, 300, 1), (430, 346, 1)):  # where they are joined
            p.flat(box(x, y, 22 if flat else 62, 62 if flat else 22, 5), "#0a1240").flat(box(x, y, 14 if flat else 54, 54 if flat else 14, 4), pipe)
    else:
        arches(p, wall, deep, 96, (-434, 434))
        for x in (-434, 434):  # its fire is seen in the next vaults, too
            lamplight(p, x, 560, 260, "#ff8a3c", "#e83c24", "#7a1a30", flat=1.1, strength=.8)
        lamplight(p, 0, 300, 820, "#ff8a3c", "#f04a2c", "#a81c34", flat=.74)
        lamplight(p, 0, 380, 520, "#ffa04c", "#ff5a2c", "#d8341f", flat=.8, strength=.8)
        iron, mouth = "#04181e", "M-118 400V262A118 110 0 0 1 118 262V400z"
        p.flat("M-230 560V200Q-230 40-120 20V-560H120V20Q230 40 230 200V560z", ("#062028", "#0a2c34", iron))
        p.ink("M-230 560V200Q-230 40-120 20V-560M230 560V200Q230 40 120 20V-560", 8, "#ff5a34", .6)
        p.ink("M-222 130H222M-120 10H120M-120-200H120", 14, "#0f4650").ink("M-222 126H222", 4, "#ff6a3c", .6)
        p.flat(mouth, ("#ffc25a", "#ff6a24", "#d02418")).ink(mouth, 26, iron).ink("M-70 170V400M-24 150V400M24 150V400M70 170V400", 13, iron)
        p.flat(poly((-118, 410), (118, 410), (420, 560), (-420, 560)), "#ff5a24", .4)
    vault(p, wall)
    calm(p, dark(wall, .6))


def blades(rng, x0, x1, foot, tall, step=17, lean=16):
    """Grass, cut in one go."""
    d = ""
    x = x0
    while x < x1:
        h, w, tip = tall(x) * rng.uniform(.6, 1.1), rng.uniform(7, 12), rng.uniform(-lean, lean)
        d += f"M{n(x - w)} {foot}Q{n(x - w * .4)} {n(foot - h * .6)} {n(x + tip)} {n(foot - h)}Q{n(x + w * .8)} {n(foot - h * .5)} {n(x + w)} {foot}z"
        x += rng.uniform(.6, 1.3) * step
    return d


def twig(p, x, y, way, length, colour, leaf=(34, 13), count=7, seed=1):
    """A branch that reaches in from the border, and its leaves."""
    a = math.radians(way)
    dx, dy = math.cos(a), math.sin(a)
    p.ink(f"M{n(x)} {n(y)}Q{n(x + dx * length * .5 - dy * 24)} {n(y + dy * length * .5 + dx * 24)} {n(x + dx * length)} {n(y + dy * length)}", 9, colour)
    rng = random.Random(seed)
    d = ""
    for i in range(count):
        t = .15 + .85 * i / (count - 1)
        cx, cy = x + dx * length * t - dy * 48 * t * (1 - t) * 2, y + dy * length * t + dx * 48 * t * (1 - t) * 2
        for side in (-1, 1):
            b = a + side * rng.uniform(.6, 1.1)
            l, w = leaf[0] * rng.uniform(.8, 1.2), leaf[1]
            ex, ey = cx + math.cos(b) * l, cy + math.sin(b) * l
            mx, my = (cx + ex) / 2, (cy + ey) / 2
            d += f"M{n(cx)} {n(cy)}Q{n(mx - math.sin(b) * w)} {n(my + math.cos(b) * w)} {n(ex)} {n(ey)}Q{n(mx + math.sin(b) * w)} {n(my - math.cos(b) * w)} {n(cx)} {n(cy)}z"
    p.flat(d, colour)


def heap(x, y, w, h, seed):
    rng = random.Random(seed)
    return smooth((x - w, y), *((x - w + 2 * w * i / 7, y - h * math.sin(math.pi * i / 7) * rng.uniform(.75, 1.15)) for i in range(1, 7)), (x + w, y), pull=.1)


def cask(p, x, y, w, h, colour, rim):
    p.flat(smooth((x - w * .36, y - h), (x + w * .36, y - h), (x + w * .5, y - h / 2), (x + w * .36, y), (x - w * .36, y), (x - w * .5, y - h / 2), pull=.14), colour)
    p.ink(f"M{n(x - w * .42)} {n(y - h * .76)}H{n(x + w * .42)}M{n(x - w * .42)} {n(y - h * .26)}H{n(x + w * .42)}", 6, rim, .3)
    p.ink(f"M{n(x - w * .36)} {n(y - h)}H{n(x + w * .36)}", 5, rim, .55)


def front(place, act):
    """What stands between the eye and the board, at its borders only: dark, with a little light on it."""
    p, rng, foot = Picture(f"lands/{place}-{act + 1}-front", W, H), random.Random(act + 5), 540
    e = {"meadow": MEADOWS, "ruins": RUINS}.get(place, (None,) * 3)[act]
    edge = lambda x: (abs(x) / 600) ** 2.4  # the middle stays low
    if place == "meadow":
        ink, back = dark(e.at(0), .5), dark(e.at(.2), .25)
        p.flat(blades(rng, -660, 660, foot, lambda x: 60 + 130 * edge(x), 21), back)
        for x, h, c in ((-520, 196, 1), (-462, 150, 0), (-566, 238, 0), (488, 170, 1), (548, 224, 0), (430, 128, 1)):
            p.ink(f"M{x} {foot}Q{x + 10} {foot - h / 2} {x - 4} {foot - h}", 5, back)
            if act == 0:  # poppies
                p.flat(cup(x - 4, foot - h, 13), ("#7c3230", "#58282c")[c])
            else:
                p.flat(oval(x - 4, foot - h, 8, 24), back)
        p.flat(blades(rng, -660, 660, foot, lambda x: 40 + 104 * edge(x), 19), ink)
        if act == 2:  # brambles
            for side in (-1, 1):
                for reach, high in ((250, 190), (170, 260)):
                    p.ink(f"M{side * 640} {foot - 30}C{side * 600} {foot - high} {side * (640 - reach)} {foot - high} {side * (620 - reach)} {foot}", 9, ink)
                    for i in range(1, 7):
                        t = i / 7
                        bx = (1 - t) ** 3 * 640 + 3 * (1 - t) ** 2 * t * 600 + 3 * (1 - t) * t * t * (640 - reach) + t ** 3 * (620 - reach)
                        by = (1 - t) ** 3 * (foot - 30) + 3 * (1 - t) * t * (foot - high) + t ** 3 * foot
                        p.flat(poly((side * bx - 7, by + 4), (side * bx + 2 * side, by - 20), (side * bx + 7, by + 4)), ink)
        twig(p, -660, -452, 14, 236, ink, seed=3, leaf=(40, 17) if act < 2 else (24, 4))
        twig(p, 660, -470, 165, 200, ink, seed=4, leaf=(40, 17) if act < 2 else (24, 4))
    elif place == "ruins":
        ink, back = dark(e.at(0), .45), dark(e.at(.25), .2)
        for x, w, h, tilt in ((-544, 92, 210, 4), (-440, 66, 96, -8), (552, 84, 172, -4), (462, 60, 74, 6)):
            p.flat(broken(x, foot, w, h, tilt), back).ink("".join(f"M{n(x + w * i)} {n(foot - w * .3)}l{tilt} {n(-h + w * .55)}" for i in (-.26, 0, .26)), 7, ink, .8)
            p.ink(f"M{n(x + (w * .4 if x < 0 else -w * .4))} {foot - 10}l{tilt} {-h + 30}", 5, e.edge, .4)
        if act == 1:
            for x, h in ((-596, 250), (-500, 170), (-410, 130), (420, 150), (510, 190), (590, 236)):  # reeds
                p.ink(f"M{x} {foot}Q{x + 8} {foot - h / 2} {x + 4} {foot - h}", 5, ink).flat(oval(x + 4, foot - h, 8, 26), ink)
        p.flat(blades(rng, -660, 660, foot, lambda x: 38 + 74 * edge(x), 21, 22), ink)
        for side in (-1, 1):  # ivy hangs in
            for x, long in ((632, 330), (590, 210), (548, 150), (500, 110), (452, 84)):
                p.ink(f"M{side * x}-540q{side * 12} {long / 2} 0 {long}", 5, ink)
                d = ""
                for i in range(int(long / 26)):
                    d += snip(side * x + (11 if i % 2 else -11), -530 + i * 26 + 16, 15, 12, cuts=6, seed=i + x)
                p.flat(d, ink)
    else:
        ink = ("#1c0818", "#070c2c", "#03141a")[act]
        pale, rim = (("#4e2c3c", "#8a5548"), ("#3a3068", "#6a548c"), ("#2a4046", "#5c5a54"))[act]  # what stands here is no darker than the set: nobody lands on it
        if act == 0:
            for x, w, h in ((-560, 150, 190), (-420, 116, 130), (556, 160, 176), (430, 104, 104)):
                cask(p, x, foot, w, h, pale, rim)
            cask(p, -504, foot - 166, 108, 116, pale, rim)
            for x, w, h in ((-322, 74, 40), (-316, 50, 74), (330, 82, 38), (338, 52, 68)):  # boxes
                p.flat(box(x, foot - h / 2, w, h), pale)
            for x, long in ((-590, 150), (-520, 96), (-460, 70), (590, 160), (530, 90), (470, 60)):  # onions and hams
                p.ink(f"M{x}-540v{long}", 5, ink)
                for i in range(3):
                    p.flat(oval(x + (9 if i % 2 else -9), -540 + long + i * 20, 17, 15), ink)
        elif act == 1:
            for x, w, h in ((-566, 170, 150), (-430, 100, 84), (560, 150, 110), (440, 92, 70)):  # crates
                p.flat(box(x, foot - h / 2, w, h), pale).ink(f"M{x - w / 2 + 5} {foot - h}H{x + w / 2 - 5}", 5, rim, .5).ink(f"M{x - w / 2 + 10} {foot - h + 10}L{x + w / 2 - 10} {foot - 10}", 8, rim, .12)
            p.ink(oval(570, foot - 168, 46), 14, pale).ink(f"M570 {foot - 214}V{foot - 110}M524 {foot - 168}H616", 11, pale).ink(f"M536 {foot - 202}A46 46 0 0 1 600 {foot - 206}", 4, rim, .6)  # a valve
            cask(p, -560, foot - 150, 104, 116, pale, rim)
        else:
            for x, w, h, s in ((-560, 210, 150, 3), (560, 230, 170, 4), (-340, 130, 46, 5), (350, 140, 50, 6)):  # coal
                p.flat(heap(x, foot + 8, w, h, s), pale).ink(heap(x, foot + 8, w, h, s), 4, rim, .34)
            p.ink(f"M-470 {foot}L-560 {foot - 250}", 11, pale).flat(box(-566, foot - 262, 50, 16, 6), pale)  # somebody's shovel
        if act:
            for x, long in ((-600, 210), (-548, 130), (604, 180), (540, 110)):  # chains
                p.ink("".join(oval(x, -530 + i * 24, 7 if i % 2 else 3, 12) for i in range(int(long / 24))), 5, ink)
            p.ink(f"M-600-330q4 30 24 26t14-26", 9, ink)


def near(place, act):
    """What grows or lies between the audience and the stage, beside the board: it hangs over the frame and hides the drapes' hem. The board is to its right."""
    p, rng, foot = Picture(f"lands/{place}-{act + 1}-near", 520, 480), random.Random(act + 9), 250
    ink = {"meadow": ("#24331c", "#0a1440", "#03222a"), "cellar": ("#2c0c20", "#0a1244", "#041c26"), "ruins": ("#173c46", "#1c1048", "#06222e")}[place][act]
    rim = {"meadow": ("#b8a03c", "#3c5cc0", "#c8503c"), "cellar": ("#e8843c", "#e89a40", "#f05a34"), "ruins": ("#f09a94", "#5cc8d0", "#d0409c")}[place][act]
    back = mix(ink, rim, .22)
    slope = lambda x: max(.2, min(1, (250 - x) / 460))
    if place == "meadow":
        p.flat(blades(rng, -256, 236, foot, lambda x: 90 + 270 * slope(x), 16), back)
        for x, h in ((-206, 396), (-120, 318), (-26, 236), (78, 180)):
            p.ink(f"M{x} {foot}Q{x + 14} {foot - h / 2} {x + 2} {foot - h}", 7, ink)
            if act == 1:  # cornflowers sleep
                p.flat(smooth((x - 16, foot - h), (x + 2, foot - h - 38), (x + 20, foot - h), (x + 2, foot - h + 18)), "#4a6ce0")
            elif act == 0:
                p.flat(cup(x + 2, foot - h, 28), "#b8342f").flat(cup(x - 3, foot - h + 3, 19), "#d8453a")
            else:  # thistles
                p.flat(snip(x + 2, foot - h + 8, 19, 21, cuts=9, seed=x, wobble=.1), ink)
                p.flat(poly((x - 20, foot - h), (x - 28, foot - h - 36), (x - 8, foot - h - 20), (x + 2, foot - h - 46), (x + 12, foot - h - 20), (x + 32, foot - h - 36), (x + 24, foot - h)), "#e0503c")
        p.flat(blades(rng, -256, 250, foot, lambda x: 60 + 220 * slope(x), 13), ink)
    elif place == "cellar":
        for x, y, w, h in ((-166, foot, 190, 210), (-190, foot - 204, 150, 150), (12, foot, 146, 150)):
            p.flat(smooth((x - w * .36, y - h), (x + w * .36, y - h), (x + w * .5, y - h / 2), (x + w * .36, y), (x - w * .36, y), (x - w * .5, y - h / 2), pull=.14), (back, ink))
            for t in (.24, .76):
                p.ink(f"M{n(x - w * .44)} {n(y - h * t)}Q{x} {n(y - h * t + 10)} {n(x + w * .44)} {n(y - h * t)}", 9, ink).ink(f"M{n(x + w * .1)} {n(y - h * t + 7)}L{n(x + w * .42)} {n(y - h * t)}", 5, rim, .8)
            p.ink(f"M{n(x + w * .37)} {n(y - h + 6)}Q{n(x + w * .56)} {n(y - h / 2)} {n(x + w * .37)} {n(y - 6)}", 6, rim, .75)
        x, y = 12, foot - 150  # somebody left a candle in a bottle
        glow(p, x, y - 128, 110, rim, .7)
        p.flat(f"M{x - 21} {y}V{y - 44}q0-18 13-26V{y - 94}h16v24q13 8 13 26V{y}z", ink).ink(f"M{x + 16} {y - 6}V{y - 44}", 5, rim, .7)
        p.flat(box(x, y - 104, 14, 26, 3), BONE).flat(smooth((x - 9, y - 124), (x, y - 154), (x + 9, y - 124), (x, y - 116), pull=.2), LAMP)
    else:
        p.flat(broken(-130, foot, 112, 350, 6), (back, ink)).ink("".join(f"M{n(-130 + 112 * i)} {foot - 40}l5-226" for i in (-.26, 0, .26)), 9, ink, .8)
        p.ink(f"M-81 {foot - 44}l6-240", 7, rim, .8)
        p.flat(smooth((0, foot), (-6, foot - 60), (40, foot - 94), (104, foot - 86), (138, foot - 40), (134, foot), pull=.12), (back, ink)).ink(f"M40 {foot - 92}L104 {foot - 84}L138 {foot - 40}", 6, rim, .7)
        p.flat(blades(rng, -256, 250, foot, lambda x: 46 + 90 * slope(x), 21, 26), ink)
        vine = ""
        for i in range(11):
            vine += snip(-174 + 52 * math.sin(i * .9) + i * 5, foot - 40 - i * 27, 21, 17, cuts=6, seed=i)
        p.flat(vine, mix(ink, rim, .34))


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

lamp = Picture("lands/lamp", 130, 260)  # hangs from the top of its picture
lamp.ink("M0-130V36", 6, OUTLINE).flat(oval(0, 78, 24, 20), LAMP)
lamp.flat(poly((-54, 78), (-20, 34), (20, 34), (54, 78)), "#2a2718").ink("M-50 76H50", 6, "#e0a848")

for name, first in (("lands/bulbs-a", 0), ("lands/bulbs-b", 1)):  # every other one; they take turns
    bulbs = Picture(name, W, 240)
    for i, (x0, x1, sag) in enumerate(((-660, -230, 120), (-230, 230, 56), (230, 660, 120))):
        if not first:
            bulbs.ink(f"M{x0}-90Q{(x0 + x1) / 2} {-90 + sag * 2} {x1}-90", 4, "#070d24")
        for k in range(first, 12, 2):
            t = (k + .5) / 12
            x, y = x0 + (x1 - x0) * t, -90 + 4 * sag * t * (1 - t) + 10
            c = ("#ffc04a", "#ff5a3c")[(k // 2 + i) % 2]
            bulbs.flat(oval(x, y, 30), ("round", c, c, 0), .6).flat(oval(x, y, 6, 8), light(c, .55))

shimmer = Picture("lands/shimmer", 460, 260)  # the moon on the water
for i, w in enumerate((120, 170, 90, 150, 110, 60, 90, 40)):
    x = (-30, 24, -56, 10, 44, -20, 12, 0)[i]
    shimmer.flat(smooth((x - w, -106 + i * 27), (x, -110 + i * 27), (x + w, -106 + i * 27), (x, -101 + i * 27), pull=.2), "#a8f4f0", .8 - i * .06)

lightning = Picture("lands/lightning", 420, 520)
glow(lightning, 20, -60, 205, "#d848a8", .55, 1.2)
for d, w in (("M40-250L6-150L46-120L-20-10L18 14L-34 130M46-120L104-50L92 0M-20-10L-84 50", 17), ("M40-250L6-150L46-120L-20-10L18 14L-34 130M46-120L104-50L92 0M-20-10L-84 50", 6)):
    lightning.ink(d, w, "#ff6fc4" if w > 9 else "#ffe0f4", .45 if w > 9 else .95)

mill = Picture("lands/mill", 90, 130)  # far away; its sails turn 40 above the middle
mill.flat(poly((-24, 62), (-15, -34), (15, -34), (24, 62)), ("#b98a58", "#8a6a48")).flat(smooth((-20, -32), (0, -60), (20, -32), pull=.2), "#8c3a34").flat(box(0, 10, 10, 14, 3), "#ffdc86")
wings = Picture("lands/mill-sails", 130)
for turn in range(4):
    a = math.radians(90 * turn + 20)
    c, s_ = math.cos(a), math.sin(a)
    wings.ink(f"M0 0L{n(60 * c)} {n(60 * s_)}", 4, "#5a3a34")
    wings.flat(poly(*((x * c - y * s_, x * s_ + y * c) for x, y in ((14, 2), (58, 2), (58, 15), (14, 15)))), "#e8c890", .9)

bird = Picture("lands/bird", 60, 30)  # seen from afar
bird.ink("M-25-6Q-12-14 0 4Q12-14 25-6", 6, "#3a2440")

mote = Picture("lands/mote", 40)
glow(mote, 0, 0, 19, "#ffffff", 1).flat(oval(0, 0, 6), "#ffffff")

beam = Picture("lands/beam", 900, 1060)  # a searchlight from above
for wide, strength in ((1, .2), (.72, .24)):
    name = beam._id()
    beam.raw(f'<linearGradient id="{name}" x2="0" y2="1"><stop stop-color="#ffd9a0" stop-opacity="{strength * 1.6:.2f}"/><stop offset="1" stop-color="#ffb070" stop-opacity="{strength * .35:.2f}"/></linearGradient>')
    beam.raw(f'<path d="{poly((-70 * wide, -530), (70 * wide, -530), (420 * wide, 530), (-420 * wide, 530))}" fill="url(#{name})"/>')

for number in range(3):
    for where in ("meadow", "cellar", "ruins"):
        front(where, number)
        near(where, number)
    for draw in (meadow, ruins, cellar, backstage):
        draw(number)
    for time_of_year in YEAR:
        meadow(number, time_of_year)
        ruins(number, time_of_year)
velvet()

"""The monsters: props of the theatre that have had enough. Each must be told by its outline alone.

What is solid lies within 50 of the body's middle unless its template says otherwise; only what is thin sticks out, a little. Eyes are
pictures of their own, so that all of them blink and wince alike. Every monster has a lamp-yellow rim, which shows that
it is about to strike, and a back of plain card, which is all that a defeated one shows.
"""
from paper import *

INK = 5
CARD = mix(WOOD, BONE, .35)


class Figure(Picture):
    """Remembers its outlines, to cut the rim and the back."""

    def __init__(self, name, width, height=None):
        super().__init__(f"monsters/{name}", width, height)
        self.edges = []

    def ink(self, d, width=7, colour=OUTLINE, opacity=1):
        if colour == OUTLINE and width > 7:
            self.edges.append((d, width, False))
        return super().ink(d, width, colour, opacity)

    def paper(self, d, fill, line=7, **more):
        self.edges.append((d, line, True))
        return super().paper(d, fill, line=line, **more)

    def rim(self, *others, stick=True):
        """Its rim and its back, with the parts that are pinned to it at their places."""
        parts = [(self.edges, 0, 0)] + [(other.edges, x, y) for other, x, y in others]

        width = max([self.width] + [2 * abs(x) + other.width for other, x, y in others])
        height = max([self.height] + [2 * abs(y) + other.height for other, x, y in others])

        def cut(name, *layers):
            p = Picture(f"{self.name}-{name}", width + 12, height + 12)
            for colour, grown in layers:
                for edges, x, y in parts:
                    shapes = "".join(f'<path d="{d}" stroke-width="{n(max(0, line + grown if grown > 0 or not solid else 0))}"'
                                     + ("" if solid else ' fill="none"') + "/>" for d, line, solid in edges)
                    p.raw(f'<g transform="translate({n(x)} {n(y)})" fill="{colour}" stroke="{colour}" stroke-linecap="round" stroke-linejoin="round">{shapes}</g>')
            return p

        cut("rim", (LAMP, 14))
        back = cut("back", (OUTLINE, 6), (CARD, -7))
        if stick:
            back.paper(box(0, 4, 13, 62, 3), mix(CARD, BONE, .45), line=INK, depth=3).ink("M0-12V-10M0 18V20", INK)


# --- Eyes: how they look at you, blink, widen, wince, and are done for

def eyes(name, places, r, brow=None, lid=0):
    line = BONE if name == "rings" else OUTLINE
    width, height = 2 * max(abs(x) for x in places) + 2 * r + 26, 2 * r + 34

    def each(mood):
        p = Picture(f"monsters/eyes/{name}{mood}", width, height)
        return p, [(x, -1 if x < 0 or len(places) == 1 else 1) for x in places]

    for mood, wide in (("", 0), ("-wide", 1)):
        p, all_eyes = each(mood)
        for x, side in all_eyes:
            if brow == "dots" and not wide:
                p.flat(oval(x, 0, r * .5, r * .72), OUTLINE).flat(oval(x - r * .14, -r * .28, r * .17, r * .22), BONE)
                continue
            p.paper(oval(x, 0, r * (1 + .12 * wide), r * (1.12 + .16 * wide)), BONE, line=INK, depth=0,
                    inside=lambda p: None if wide or not lid else p.flat(box(x, -r * 1.5, r * 3, r * (1 + lid)), lid_colour(name)))
            p.flat(oval(x, 2 + r * .12 * (not wide), r * (.3 if wide else .44)), OUTLINE)
            if lid and not wide:
                p.ink(f"M{n(x - r)} {n(r * (lid - 1) / 2)}H{n(x + r)}", INK)
            if brow == "glare":
                p.ink(f"M{n(x + side * r * 1.1)} {n(-r * 1.5)}L{n(x - side * r * .8)} {n(-r * .85)}", 6)
    p, all_eyes = each("-shut")
    for x, _ in all_eyes:
        p.ink(f"M{n(x - r * .8)} 0Q{n(x)} {n(r * .8)} {n(x + r * .8)} 0", INK, line)
    p, all_eyes = each("-hurt")
    for x, side in all_eyes:
        p.ink(f"M{n(x + side * r * .7)} {n(-r * .8)}L{n(x - side * r * .6)} 0L{n(x + side * r * .7)} {n(r * .8)}", 6, line)


def glad_eyes(name, places, r):
    """Moved to tears, and glad of it: they shine, and are shut like smiles."""
    width, height = 2 * max(abs(x) for x in places) + 2 * r + 30, 2 * r + 44
    for mood in ("", "-wide", "-shut", "-hurt"):
        p = Picture(f"monsters/eyes/{name}{mood}", width, height)
        for x in places:
            side = -1 if x < 0 else 1
            if mood in ("-shut", "-hurt"):
                p.ink(f"M{n(x - r * .9)} {n(r * .45)}Q{n(x)} {n(-r * 1.15)} {n(x + r * .9)} {n(r * .45)}", 7)
            else:
                size = r * (1.1 if mood else 1)
                p.paper(oval(x, 0, size, size * 1.12), BONE, line=INK, depth=0).flat(oval(x, r * .08, size * .66, size * .76), OUTLINE)
                p.flat(oval(x - r * .22, -r * .28, r * .26), BONE).flat(oval(x + r * .24, r * .36, r * .14), BONE)
                p.ink(f"M{n(x - side * r * .6)} {n(-r * 1.75)}Q{n(x + side * r * .2)} {n(-r * 1.95)} {n(x + side * r * .9)} {n(-r * 1.45)}", 5)
            if mood in ("", "-hurt"):
                t = x + side * r * .95
                p.paper(f"M{n(t)} {n(r * .35)}Q{n(t + r * .5)} {n(r * 1.1)} {n(t)} {n(r * 1.4)}Q{n(t - r * .5)} {n(r * 1.1)} {n(t)} {n(r * .35)}z", light(WATER, .5), line=4, depth=0)


def lid_colour(name):
    return light(DUSK, .35)




def open_eyes(name, places, r, skin):
    """Eyes whose pupils roll by themselves: what lies beneath the pupils, a pupil, and the lids above them."""
    width, height = 2 * max(abs(x) for x in places) + 2 * r + 26, 2 * r + 34
    whites = Picture(f"monsters/eyes/{name}-whites", width, height)
    for x in places:
        whites.flat(oval(x, 0, r, r * 1.12), BONE)
    Picture(f"monsters/eyes/{name}-pupil", 2 * r).flat(oval(0, 0, r * .42, r * .48), OUTLINE).flat(oval(-r * .13, -r * .16, r * .14), BONE)
    for mood in ("", "-wide", "-shut", "-hurt"):
        p = Picture(f"monsters/eyes/{name}{mood}", width, height)
        for x in places:
            side = -1 if x < 0 else 1
            if mood in ("-shut", "-hurt"):
                p.flat(oval(x, 0, r, r * 1.12), skin)
            if mood != "-hurt":
                p.ink(oval(x, 0, r, r * 1.12), INK)
            if mood == "":
                lid = f"M{n(x - r)} {n(-r * .3)}A{n(r)} {n(r * 1.12)} 0 0 1 {n(x + r)} {n(-r * .3)}z"
                p.flat(lid, skin).ink(lid, INK)
            if mood == "-shut":
                p.ink(f"M{n(x - r)} {n(r * .2)}H{n(x + r)}", INK)
            if mood == "-hurt":
                p.ink(f"M{n(x + side * r * .7)} {n(-r * .8)}L{n(x - side * r * .6)} 0L{n(x + side * r * .7)} {n(r * .8)}", 6)


eyes("glare", (-16, 16), 11, "glare")
eyes("dots", (-14, 14), 11, "dots")
eyes("sleepy", (-15, 15), 11, lid=.9)
eyes("one", (0,), 11)
eyes("rings", (-40, 40), 15)
glad_eyes("glad", (-16, 16), 11)
open_eyes("shy", (-13, 13), 10, mix(SKIN, DUSK, .3))


def button_eyes(name, buttons):
    """Two that don't match. They can't shut; they are pulled tight instead."""
    for mood, size in (("", 1), ("-wide", 1.18), ("-shut", 1), ("-hurt", 1)):
        p = Picture(f"monsters/eyes/{name}{mood}", 110, 70)
        for (x, r, fill), side in zip(buttons, (-1, 1)):
            if mood == "-hurt":
                p.ink(f"M{n(x + side * r * .7)} {n(-r * .8)}L{n(x - side * r * .6)} 0L{n(x + side * r * .7)} {n(r * .8)}", 6)
                continue
            p.paper(snip(x, 0, r * size, r * (.35 if mood == "-shut" else size), cuts=18, seed=int(r)), fill, line=INK, depth=3)
            holes = ((-4, 0), (4, 0)) if mood == "-shut" else ((-4.5, -4.5), (4.5, -4.5), (-4.5, 4.5), (4.5, 4.5))
            for dx, dy in holes:
                p.flat(oval(x + dx, dy, 2.8), OUTLINE)


button_eyes("buttons", ((-24, 18, LAMP), (22, 15, light(WATER, .2))))

wood = mix(WOOD, LAMP, .25)


def mouth(p, x, y, w, mood="grin"):
    if mood == "grin":
        return p.ink(f"M{x - w} {y}Q{x} {y + w * .9:.0f} {x + w} {y}", INK)
    if mood == "frown":
        return p.ink(f"M{x - w} {y + w * .5:.0f}Q{x} {y - w * .5:.0f} {x + w} {y + w * .5:.0f}", INK)
    if mood == "wobble":
        return p.ink(f"M{x - w} {y + 3}Q{x - w / 2} {y - 5} {x} {y + 2}Q{x + w / 2} {y - 5} {x + w} {y + 3}", INK)
    if mood == "o":
        return p.paper(oval(x, y, w, w * .9), dark(BLOOD, .3), line=INK, depth=0)
    p.paper(f"M{x - w} {y}Q{x} {y + w * .3:.0f} {x + w} {y}Q{x + w * .8:.0f} {y + w} {x} {y + w}Q{x - w * .8:.0f} {y + w} {x - w} {y}z", dark(BLOOD, .3), line=INK, depth=0)
    return p.flat(poly((x - w * .6, y + 3), (x - w * .1, y + 4), (x - w * .35, y + w * .45)), BONE).flat(
        poly((x + w * .6, y + 3), (x + w * .1, y + 4), (x + w * .35, y + w * .45)), BONE)


# --- The meadow

for name, mood in (("pincushion", "wobble"), ("pincushion-glad", "teeth")):
    p = Figure(f"meadow/{name}", 180, 176)
    p.paper(smooth((0, -40), (30, -44), (50, -18), (49, 16), (28, 42), (0, 47), (-28, 42), (-49, 16), (-50, -18), (-30, -44)), (light(BLOOD, .12), BLOOD), depth=8,
            inside=lambda p: p.ink("M0-40Q-34-20-26 46M0-40Q34-20 26 46", 4, dark(BLOOD, .25)))
    for x, y, c in ((-48, -20, WATER), (-34, -40, LAMP), (-13, -47, BONE), (14, -48, WATER), (35, -39, EMBER), (49, -18, LAMP), (-51, 6, EMBER), (51, 8, BONE)):
        pin = f"M{x * .7:.0f} {y * .7:.0f}L{x} {y}"
        p.ink(pin, 9).ink(pin, 3, STEEL).paper(oval(x, y, 8), c, line=INK, depth=0)
    p.paper(star(0, -34, 27, 6, .42), MOSS, line=INK, depth=3)
    mouth(p, 0, 24, 15, mood)
    if mood == "wobble":
        p.rim()

p = Figure("meadow/drum", 130, 120)
p.paper("M-50-30Q-58 4-46 40Q0 58 46 40Q58 4 50-30z", (light(BLOOD, .1), BLOOD), depth=8, inside=lambda p: [
    p.ink("M-54-14L-32 40L-12-8L0 46L12-8L32 40L54-14", 5, LAMP), p.flat(oval(0, 12, 34, 25), BONE)])
p.ink("M-49 34Q0 54 49 34", 13).ink("M-48 34Q0 53 48 34", 5, LAMP)
p.paper(oval(0, -32, 51, 15), BONE, line=7, depth=4)
mouth(p, 0, 16, 15, "teeth")
stick = Figure("meadow/drum-stick", 30, 150)  # parts that move turn about the middle of their picture
stick.ink("M0 0L0-56", 12).ink("M0 0L0-56", 5, wood).paper(oval(0, -60, 11), EMBER, line=INK, depth=3)
p.rim((stick, -40, -24), (stick, 40, -24))

p = Figure("meadow/hobby-horse", 150, 210)
p.ink("M6 30L12 60", 17).ink("M6 30L12 60", 8, wood)
p.paper(oval(13, 62, 11), EMBER, line=6, depth=3).pin(13, 62, 4)
p.paper(smooth((16, -62), (44, -58), (56, -28), (60, 4), (56, 34), (38, 26), (40, 6), (26, -10), pull=.12), EMBER, line=6, depth=5)
p.ink("M46-40L34-36M52-14L40-12M54 10L44 10", 4, dark(EMBER, .35))
p.paper(smooth((22, -64), (40, -24), (36, 16), (26, 42), (0, 42), (-6, 22), (-26, 22), (-48, 30), (-62, 16), (-58, -4), (-34, -20), (-16, -48), (0, -62), pull=.13),
        (light(wood, .3), wood), depth=8)
p.paper(smooth((0, -58), (7, -77), (20, -62), pull=.1), wood, line=6, depth=3)
p.ink("M-22-34Q-10-6-18 22M-14-8Q12 4 38-2", 9).ink("M-22-34Q-10-6-18 22M-14-8Q12 4 38-2", 4, BLOOD).pin(-13, -6, 6)
p.ink("M-57 14Q-48 16-40 10", INK).flat(oval(-50, 0, 3, 4), OUTLINE)
p.rim()

p = Figure("meadow/watering-can", 210, 150)
p.ink("M40-22Q68-22 63 4Q59 26 40 26", 14).ink("M40-22Q68-22 63 4Q59 26 40 26", 5, light(MOSS, .3))
p.paper(poly((-34, 34), (-62, -10), (-50, -22), (-28, 6)), (light(MOSS, .15), MOSS), line=7, depth=4)
p.paper(poly((-72, -8), (-50, -34), (-41, -25), (-61, 0)), LAMP, line=6, depth=3)
p.paper("M-42-34L-48 40Q0 52 48 40L42-34z", (light(MOSS, .3), MOSS), depth=8)
p.ink("M-46 26Q0 38 46 26", 4, dark(MOSS, .3))
p.paper(oval(0, -34, 42, 11), dark(MOSS, .35), line=7, depth=0)
mouth(p, 0, 18, 12, "grin").rim()

p = Figure("meadow/scarecrow", 210, 170)
p.ink("M0 20V60", 17).ink("M0 20V60", 8, wood)
p.ink("M-66 4H66", 15).ink("M-66 4H66", 7, wood)
for s in (-1, 1):
    p.paper(poly((s * 14, -10), (s * 54, -8), (s * 58, 15), (s * 51, 11), (s * 47, 22), (s * 40, 14), (s * 20, 18)), DUSK, line=6, depth=5)
    p.ink(f"M{s * 62}-3L{s * 73}-9M{s * 62} 4H{s * 75}M{s * 62} 10L{s * 73} 15", 5, LAMP)
p.paper(poly((-26, 0), (26, 0), (34, 48), (20, 42), (10, 54), (-2, 42), (-16, 54), (-22, 42), (-36, 48)), (light(DUSK, .2), DUSK), line=7, depth=6)
p.paper(box(12, 30, 14, 14), EMBER, line=4, depth=0)
p.paper(snip(0, -22, 36, 33, cuts=13, seed=6), (light(LAMP, .35), mix(LAMP, EMBER, .2)), depth=7)
p.ink("M-12-2L-7 2L-2-2L3 2L8-2L13 2", 4)
p.paper("M-48-38Q-20-45-23-50Q-14-69 4-67Q23-64 23-48Q34-43 48-41Q29-31 0-33Q-33-31-48-38z", (light(wood, .15), wood), line=7, depth=6)
p.ink("M-24-50Q0-41 23-48", 5, BLOOD)
broom = Figure("meadow/scarecrow-broom", 60, 170)  # its middle is in the hand
broom.ink("M0 70V-40", 13).ink("M0 70V-40", 6, wood)
broom.paper(poly((-10, -34), (10, -34), (24, -78), (14, -74), (8, -82), (0, -75), (-8, -82), (-14, -74), (-24, -78)), LAMP, line=6, depth=4).ink("M-12-42H12", 6, BLOOD)
p.rim((broom, 74, 4))

p = Figure("meadow/honey-pot", 150, 170)
p.paper(smooth((-34, -34), (34, -34), (50, 4), (44, 38), (20, 48), (-20, 48), (-44, 38), (-50, 4), pull=.14), (light(EMBER, .1), mix(EMBER, BLOOD, .3)), depth=8)
p.ink("M-45 34Q0 46 45 34", 4, dark(EMBER, .35))
p.paper(oval(0, -38, 40, 12), mix(EMBER, BLOOD, .3), line=7, depth=3)
p.paper("M-42-38Q0-54 42-38Q44-22 36-20Q28-20 27-8Q24 6 16-4Q12-18 2-18Q-6-18-8-6Q-10 2-17 1Q-24-1-24-12Q-28-20-36-20Q-44-24-42-38z", (light(LAMP, .3), LAMP), line=6, depth=4)
mouth(p, 0, 26, 11, "grin")
dipper = Figure("meadow/honey-pot-dipper", 50, 170)
dipper.ink("M0 10V-50", 13).ink("M0 10V-50", 6, wood)
dipper.paper(oval(0, -58, 15, 18), wood, line=6, depth=4).ink("M-13-64H13M-14-56H14M-12-48H12", 4, dark(wood, .4))
drip = Figure("meadow/honey-pot-drip", 30, 80)
drip.paper("M-7-2H7Q7 16 9 24A9 9 0 1 1-9 24Q-7 16-7-2z", (LAMP, mix(LAMP, EMBER, .2)), line=INK, depth=3)
p.rim((dipper, 16, -38), (drip, -30, -22))

p = Figure("meadow/weathercock", 190, 190)
p.ink("M0 30V64", 14).ink("M0 30V64", 6, STEEL)
p.ink("M-30 54H28", 13).ink("M-30 54H28", 5, LAMP)
p.paper(poly((-45, 54), (-27, 43), (-27, 65)), LAMP, line=6, depth=3).paper(poly((24, 54), (30, 45), (41, 45), (36, 54), (41, 63), (30, 63)), LAMP, line=6, depth=4)
p.paper(smooth((20, 6), (32, -38), (54, -64), (68, -59), (60, -46), (74, -42), (75, -29), (62, -24), (70, -12), (66, 0), (54, 4), (40, 30), pull=.12), (EMBER, BLOOD), line=7, depth=6)
p.ink("M42 0Q46-34 60-53M46 4Q54-20 68-34M48 10Q56-4 63-6", 4, dark(BLOOD, .3))
p.paper(smooth((-26, -70), (-8, -64), (0, -34), (20, -10), (46, 0), (38, 32), (8, 46), (-24, 38), (-40, 12), (-40, -24), (-44, -50), pull=.14), (light(LAMP, .4), LAMP), depth=8)
p.paper(smooth((-4, 4), (24, 8), (34, 18), (16, 30), (-8, 24), pull=.15), mix(LAMP, EMBER, .45), line=INK, depth=3)
p.paper(smooth((-46, -60), (-48, -84), (-36, -74), (-28, -92), (-20, -76), (-8, -84), (-10, -62), (-26, -66), pull=.1), BLOOD, line=6, depth=3)
p.paper(poly((-42, -50), (-60, -41), (-42, -32)), EMBER, line=6, depth=3)
p.paper(smooth((-42, -30), (-32, -30), (-32, -12), (-42, -12)), BLOOD, line=INK, depth=0)
p.rim()

p = Figure("meadow/firecracker", 110, 150)
p.ink("M0 40V60", 14).ink("M0 40V60", 6, wood)
p.paper("M-27-46L-25 48Q0 58 25 48L27-46z", (light(BLOOD, .14), BLOOD), depth=8, inside=lambda p: [
    p.ink(f"M-40 {y}L40 {y - 26}", 9, LAMP) for y in (-18, 62)] + [p.ink("M-30 48Q0 58 30 48", 9, EMBER)])
p.paper("M-27-44L-34-62L-20-56L-11-68L0-57L11-68L20-56L34-62L27-44Q0-36-27-44z", (light(LAMP, .3), LAMP), line=6, depth=4)
mouth(p, 0, 10, 12, "teeth")
fuse = Figure("meadow/firecracker-fuse", 80, 80)  # stands on its middle
fuse.ink("M0 0Q-6-18 8-22Q24-26 22-36", 12).ink("M0 0Q-6-18 8-22Q24-26 22-36", 5, BONE)
glow = Picture("monsters/meadow/firecracker-glow", 46)
glow.flat(star(0, 0, 21, 8, .45), EMBER).flat(star(0, 0, 14, 8, .45, 20), LAMP).flat(oval(0, 0, 5), BONE)
p.rim((fuse, 0, -56))

p = Figure("meadow/umbrella", 150, 170)  # what is under the canopy
p.ink("M0 10V58Q0 76-16 76Q-30 76-30 62", 16).ink("M0 10V58Q0 76-16 76Q-30 76-30 62", 7, wood)
p.paper("M-60-12Q0-30 60-12Q60 20 42 36Q22 50 0 50Q-22 50-42 36Q-60 20-60-12z", (light(DUSK, .12), mix(DUSK, NIGHT, .4)), depth=7, inside=lambda p: p.ink("M-34-30Q-30 20-14 52M34-30Q30 20 14 52", 4, light(DUSK, .3)))
mouth(p, 0, 24, 10, "frown")
canopy = Figure("meadow/umbrella-canopy", 170, 110)  # folds about its middle
canopy.ink("M0-35V-48", 15).ink("M0-35V-48", 6, LAMP)
canopy.paper("M-74  29Q-68-36  0-38Q68-36  74  29Q62  15  49  29Q37  15  24  29Q12  15  0  29Q-12  15-24  29Q-37  15-49  29Q-62  15-74  29z", (light(BLOOD, .12), BLOOD), depth=8,
             inside=lambda p: [p.flat("M-49  34Q-46-26  0-40Q-27-17-24  34z", BONE), p.flat("M49  34Q46-26  0-40Q27-17  24  34z", BONE), p.ink("M-49  29Q-44-22  0-38M-24  29Q-25-12  0-38M0  29L0-38M24  29Q25-12  0-38M49  29Q44-22  0-38", 4, dark(BLOOD, .35))])
p.rim((canopy, 0, -36))

p = Figure("meadow/paper-moon", 150, 150)
p.paper("M14-56A56 56 0 1 0 50 32A46 46 0 0 1 14-56z", (light(LAMP, .55), LAMP), depth=9, inside=lambda p: [p.flat(oval(-34, 22, 8, 6), EMBER, .45), p.flat(oval(-12, -42, 5), mix(LAMP, EMBER, .35)), p.flat(oval(18, 42, 6), mix(LAMP, EMBER, .35))])
p.ink("M-30 22Q-20 36-4 33", INK)
drop = Figure("meadow/paper-moon-star", 60, 90)  # hangs from its middle
drop.ink("M0-2V16", 8).ink("M0-2V16", 3, BONE).paper(star(0, 26, 17), BONE, line=INK, depth=3)
p.rim((drop, 30, -26))

p = Figure("meadow/bagpipe", 190, 190)
for s in (-1, 1):
    p.ink(f"M{s * 18}-20L{s * 32}-46", 18).ink(f"M{s * 18}-20L{s * 32}-46", 9, wood)
    p.paper(poly((s * 23, -43), (s * 29, -65), (s * 54, -50), (s * 37, -35)), LAMP, line=6, depth=3)
p.ink("M0 40L-2 54", 17).ink("M0 40L-2 54", 8, wood).paper(oval(-2, 56, 11, 7), LAMP, line=INK, depth=0)
tartan = lambda p: [p.ink("M-60-14Q0 2 60-18M-60 18Q0 36 60 14", 9, MOSS, .8), p.ink("M-26-60Q-34 0-20 60M28-60Q20 0 34 60", 9, MOSS, .8), p.ink("M-60-2Q0 14 60-6M0-60Q-8 0 6 60", 3, LAMP)]
p.paper(smooth((-44, -24), (-10, -42), (30, -40), (52, -14), (46, 22), (14, 44), (-26, 42), (-52, 18), pull=.16), (light(BLOOD, .08), BLOOD), depth=9, inside=tartan)
p.paper(snip(0, 2, 33, 27, cuts=14, seed=4), BONE, line=INK, depth=3)
mouth(p, 0, 13, 8, "o").rim()


p = Picture("monsters/meadow/bagpipe-horn", 90, 60)  # the lower one, where it has that; it blows to the left
p.ink("M40 4H-8", 20).ink("M40 4H-8", 10, wood).paper(poly((-4, -8), (-38, -22), (-38, 26), (-4, 16)), LAMP, line=6, depth=4)


# --- The cellar

p = Figure("cellar/candle", 160, 150)
p.paper(oval(60, 44, 16, 13), LAMP, line=6, depth=3).paper(oval(60, 44, 5, 4), OUTLINE, line=0, depth=0)
p.paper(smooth((-56, 44), (0, 38), (56, 44), (40, 60), (0, 64), (-40, 60), pull=.14), (LAMP, mix(LAMP, EMBER, .4)), line=7, depth=5)
p.paper("M-32-48Q0-58 32-48L35 46Q0 56-35 46z", (BONE, mix(BONE, LAMP, .5)), depth=8)
p.paper("M-35-46Q0-62 35-46Q39-28 32-25Q26-26 25-18Q23-8 17-16Q14-32 5-32Q-3-30-5-16Q-8-10-12-16Q-14-32-20-32Q-24-30-25-4Q-28 8-33-4Q-37-34-35-46z", light(LAMP, .25), line=6, depth=4)
mouth(p, 4, 29, 7, "o")
flame = Figure("cellar/candle-flame", 60, 150)
flame.paper(smooth((3, -68), (20, -30), (12, -4), (0, 2), (-13, -4), (-19, -28), pull=.17), (LAMP, EMBER), line=0, depth=5).flat(oval(0, -18, 7, 11), light(LAMP, .7))
p.rim((flame, 0, -54))

p = Figure("cellar/nesting-doll", 120, 150)
p.paper(smooth((0, -68), (28, -56), (34, -30), (46, 2), (44, 38), (28, 56), (0, 60), (-28, 56), (-44, 38), (-46, 2), (-34, -30), (-28, -56), pull=.16), (light(BLOOD, .12), BLOOD), depth=9,
        inside=lambda p: [p.flat(poly((-60, 26), (60, 26), (60, 80), (-60, 80)), LAMP), p.ink("M-60 26H60", INK),
                          p.flat(star(-24, 42, 9, 5, .5), BLOOD), p.flat(star(0, 45, 9, 5, .5), MOSS), p.flat(star(24, 42, 9, 5, .5), BLOOD)])
p.paper(oval(0, -28, 27, 26), SKIN, line=6, depth=4, shine=False,
        inside=lambda p: [p.flat("M-40-60H40V-38Q18-40 0-52Q-18-40-40-38z", wood), p.flat(oval(-17, -17, 6, 4), EMBER, .5), p.flat(oval(17, -17, 6, 4), EMBER, .5)])
p.paper(poly((-6, 4), (-24, 16), (-16, -2)), EMBER, line=INK, depth=0).paper(poly((6, 4), (24, 16), (16, -2)), EMBER, line=INK, depth=0).paper(oval(0, 3, 8), EMBER, line=INK, depth=0)
p.paper(oval(0, -12, 5, 4), BLOOD, line=3, depth=0).rim()

p = Figure("cellar/jack-box", 140, 120)
p.paper(sheet(0, 0, 100, 96, bite=6, seed=5, lean=1), (light(WATER, .1), WATER), depth=9, inside=lambda p: [
    [p.flat(poly((x - 14, -36), (x, -52), (x + 14, -36), (x, -20)), LAMP) for x in (-42, -14, 14, 42)]])
mouth(p, 0, 20, 17, "teeth")
crank = Figure("cellar/jack-crank", 50, 60)  # turns about its middle
crank.ink("M-14 0H0V-14H6", 11).ink("M-14 0H0V-14H6", 4, STEEL).paper(oval(7, -14, 7), BLOOD, line=INK, depth=2)
lid = Figure("cellar/jack-lid", 240, 60)
lid.paper(sheet(52, 0, 104, 20, bite=5, seed=8, lean=1), (light(BLOOD, .1), BLOOD), line=7, depth=4).paper(oval(52, -9, 7), LAMP, line=INK, depth=0)
jack = Figure("cellar/jack", 130, 150)  # stands on his spring
jack.ink("M0 66Q-24 60 0 52Q24 46 0 38Q-24 32 0 24Q24 18 0 10", 13).ink("M0 66Q-24 60 0 52Q24 46 0 38Q-24 32 0 24Q24 18 0 10", 5, STEEL)
for s, c in ((-1, BLOOD), (1, MOSS)):
    jack.paper(f"M0-30Q{s * 14}-74 {s * 48}-52Q{s * 58}-40 {s * 46}-26Q{s * 34}-40 {s * 26}-22z", c, line=6, depth=4).paper(oval(s * 46, -22, 8), LAMP, line=INK, depth=0)
jack.paper(snip(0, -10, 30, cuts=14, seed=3), BONE, depth=6).paper(oval(0, -4, 8), BLOOD, line=INK, depth=0)
jack.ink("M-16 4Q0 18 16 4", INK)
p.rim((crank, 57, 8), (lid, -52, -52))

p = Figure("cellar/suit-of-tins", 190, 150)
p.paper(snip(0, -26, 31, cuts=14, seed=9), (light(wood, .45), light(wood, .2)), depth=6)
mouth(p, 0, -12, 6, "o")
p.paper("M-40-8L-44 42Q0 56 44 42L40-8z", (light(STEEL, .2), STEEL), depth=8, inside=lambda p: [p.flat(box(0, 26, 100, 26), BLOOD), p.flat(star(0, 26, 11, 5, .5), BONE), p.ink("M-46 12Q0 22 46 12M-46 38Q0 50 46 38", 4)])
for dented in (True, False):
    plate = Figure("cellar/suit-of-tins-pan" + ("-dented" if dented else ""), 200, 110)  # the helmet: a pan turned over
    plate.ink("M44-2L62-7", 16).ink("M44-2L62-7", 8, wood).pin(61, -7, 3)
    plate.paper("M-48 26L-45-17Q0-31 45-17L48 26Q0 38-48 26z", (light(DUSK, .5), light(DUSK, .2)), depth=8).ink("M-48 24Q0 36 48 24", 13).ink("M-48 24Q0 36 48 24", 5, STEEL)
    plate.paper(box(0, 4, 64, 17, 8), OUTLINE, line=0, depth=0)
    if dented:
        plate.flat(smooth((-32, -18), (-14, -22), (-15, -10), (-28, -7)), dark(DUSK, .25)).ink("M-33-19L-26-9L-14-11L-11-21M-26-9L-32 0M28-19L21-11L31-5", 4)
plaster = Picture("monsters/cellar/suit-of-tins-plaster", 50)  # for a head without a pan
plaster.ink("M-12-10L12 10M-12 10L12-10", 15).ink("M-12-10L12 10M-12 10L12-10", 8, light(BLOOD, .6))
p.rim((plate, 0, -28))

p = Figure("cellar/sponge", 170, 120)
p.paper(smooth((-60, -34), (-30, -41), (4, -35), (36, -42), (62, -32), (66, 0), (60, 32), (30, 41), (-2, 36), (-34, 42), (-62, 32), (-67, 0), pull=.15), (mix(BONE, EMBER, .35), mix(BONE, EMBER, .5), mix(WATER, BONE, .25)), depth=9,
        inside=lambda p: [p.flat(oval(x, y, r, r * .8), mix(EMBER, NIGHT, .35), .75) for x, y, r in ((-46, -20, 9), (-52, 14, 6), (-26, 29, 7), (44, -22, 8), (52, 8, 9), (30, 28, 6), (-20, -32, 5), (18, -32, 6), (4, 34, 5))])
mouth(p, 0, 16, 9, "o").rim()

p = Figure("cellar/tin-telephone", 140, 140)
p.paper("M-40-44L-44 42Q0 56 44 42L40-44z", (light(STEEL, .3), STEEL), depth=9, inside=lambda p: [p.flat(poly((-60, -24), (60, -24), (60, 30), (-60, 30)), light(BLOOD, .05)), p.ink("M-50-25Q0-15 50-25M-50 30Q0 42 50 30", 4)])
p.paper(oval(0, -44, 41, 13), dark(STEEL, .3), line=7, depth=0).ink("M-20-42Q0-34 20-42", 4, light(STEEL, .4))
mouth(p, 0, 18, 11, "o").pin(0, 50, 5)
p.rim()
p = Picture("monsters/cellar/tin-telephone-talk", 60)  # what it says
p.paper("M-20-14Q0-26 20-14Q26 2 12 8Q2 12-6 10L-20 20L-16 6Q-28 0-20-14z", BONE, line=0, depth=2).ink("M-10-8H10M-8 0H4", 4)
p = Picture("monsters/cellar/tin-telephone-cord", 100, 20)  # 10 long, from one to the other
p.ink("M-50 0H50", 9).ink("M-50 0H50", 4, BONE)

p = Figure("cellar/magic-lantern", 160, 204)
p.paper(poly((-22, -46), (-16, -64), (16, -64), (22, -46)), (light(DUSK, .3), DUSK), line=7, depth=5).paper(poly((-24, -61), (0, -74), (24, -61)), light(DUSK, .2), line=6, depth=3)
p.paper(poly((40, -26), (59, -32), (59, 32), (40, 26)), (light(LAMP, .1), mix(LAMP, EMBER, .4)), line=7, depth=4)
p.paper(sheet(0, 2, 98, 96, bite=7, seed=7, lean=1), (light(wood, .2), wood), depth=9, inside=lambda p: [p.flat(box(0, -38, 110, 11), LAMP), p.flat(box(0, 42, 110, 11), LAMP)])
for x in (-38, 38):
    p.paper(box(x, 54, 18, 10, 3), dark(wood, .3), line=INK, depth=0)
p.paper(oval(0, 16, 27), dark(NIGHT, .3), line=7, depth=0).rim()
shine = Picture("monsters/cellar/magic-lantern-shine", 60)
shine.flat(oval(0, 0, 25), LAMP).flat(oval(0, 0, 16), light(LAMP, .7))
shutter = Picture("monsters/cellar/magic-lantern-shutter", 40)  # a quarter of the lens
shutter.paper("M0 0V-24A24 24 0 0 1 24 0z", (light(BLOOD, .1), BLOOD), line=4, depth=0)
bat = Picture("monsters/cellar/paper-bat", 80, 60)
for s in (-1, 1):
    bat.paper(poly((s * 4, -6), (s * 18, -18), (s * 36, -14), (s * 32, 0), (s * 24, -2), (s * 20, 8), (s * 12, 2), (s * 6, 10)), (light(DUSK, .25), DUSK), line=5, depth=2)
bat.paper(poly((-9, -4), (-8, -16), (-2, -9), (2, -9), (8, -16), (9, -4), (0, 14)), light(DUSK, .35), line=5, depth=2)
bat.flat(oval(-4, -2, 2.4), LAMP).flat(oval(4, -2, 2.4), LAMP)

p = Figure("cellar/inkwell", 130, 120)
p.paper("M-20-46H20V-26Q54-18 50 22L44 46Q0 54-44 46L-50 22Q-54-18-20-26z", (light(DUSK, .25), mix(DUSK, NIGHT, .5)), depth=9)
p.paper(sheet(0, 22, 70, 40, bite=5, seed=3, lean=1), BONE, line=INK, depth=3)
p.paper(box(0, -45, 52, 13, 4), LAMP, line=6, depth=3)
mouth(p, 0, 30, 9, "frown")
quill = Figure("cellar/inkwell-quill", 150, 270)
quill.paper(smooth((0, 0), (16, -44), (24, -88), (46, -122), (72, -130), (74, -100), (62, -64), (40, -38), (22, -24), pull=.13), (BONE, light(WATER, .4)), line=6, depth=5)
quill.ink("M0 0Q26-56 68-124M28-42L54-50M36-66L64-76M46-90L72-100", 4, dark(WATER, .2))
p.rim((quill, -2, -42))

p = Figure("cellar/iron-weight", 140, 150)
p.paper("M-16-34Q-34-72 0-74Q34-72 16-34L8-34Q20-60 0-62Q-20-60-8-34z", STEEL, line=7, depth=0)
p.paper(poly((-30, -40), (30, -40), (58, 46), (52, 54), (-52, 54), (-58, 46)), (light(NIGHT, .32), light(NIGHT, .1)), depth=10)
for x in (-18, 9, 30):  # a hundred
    p.ink(f"M{x - 5} 28L{x} 24V44" if x < 0 else oval(x - 3, 34, 7, 10), 6, LAMP)
p.rim()

p = Figure("cellar/static-wig", 190, 200)
for x, y, t in ((-62, -44, 215), (-24, -70, 255), (24, -70, 285), (62, -44, 325)):  # it stands on end
    a = math.radians(t)
    c, s = math.cos(a), math.sin(a)
    bolt = f"M{n(x * .5)} {n(y * .5)}L{n(x * .8 - 9 * s)} {n(y * .8 + 9 * c)}L{n(x * .85 + 7 * s)} {n(y * .85 - 7 * c)}L{n(x + 12 * c)} {n(y + 12 * s)}"
    p.ink(bolt, 13).ink(bolt, 5, LAMP)
curls = ((-38, 34, 15), (38, 34, 15), (-44, 8, 17), (44, 8, 17), (-35, -20, 18), (35, -20, 18), (0, -34, 21))
for x, y, r in curls:
    p.paper(oval(x, y, r), (light(BONE, .4), mix(BONE, DUSK, .18)), line=7, depth=4)
p.paper(smooth((-32, -26), (0, -36), (32, -26), (37, 10), (26, 40), (0, 46), (-26, 40), (-37, 10), pull=.16), (BONE, mix(BONE, DUSK, .25)), line=6, depth=6)
for x, y, r in curls:
    p.ink(f"M{x - r * .45:.1f} {y}A{r * .45:.1f} {r * .45:.1f} 0 1 1 {x} {y + r * .45:.1f}", 4, mix(BONE, DUSK, .5))
p.paper(poly((-13, 39), (-2, 44), (-13, 51)), BLOOD, line=INK, depth=0).paper(poly((13, 39), (2, 44), (13, 51)), BLOOD, line=INK, depth=0)
mouth(p, 0, 22, 12, "wobble").rim()


# --- The ruins

def mask(mood):
    p = Figure(f"ruins/mask-{mood}", 150, 150)
    glad = mood == "grin"
    fill = (light(LAMP, .45), LAMP) if glad else (light(WATER, .35), WATER)
    for s in (-1, 1):
        p.paper(smooth((s * 42, -26), (s * 66, -34), (s * 58, -8), (s * 70, 18), (s * 52, 12), (s * 44, -8), pull=.1), BLOOD if glad else DUSK, line=6, depth=4)
    ears = -56 if glad else -34
    p.paper(smooth((0, -36), (28, -44), (49, ears), (50, -6), (36, 34), (0, 56), (-36, 34), (-50, -6), (-49, ears), (-28, -44), pull=.15), fill, depth=9)
    p.paper("M-28 10Q0 22 28 10Q26 38 0 40Q-26 38-28 10z" if glad else "M-26 36Q-24 12 0 11Q24 12 26 36Q0 22-26 36z", OUTLINE, line=0, depth=0)
    p.paper("M-4-8L-8 6H8L4-8z", fill[1], line=4, depth=0)
    return p


mask("grin").rim()
mask("frown")

for turned in (False, True):
    p = Figure("ruins/bust-laurel" if turned else "ruins/bust", 120, 170)
    stone = light(STEEL, .45)
    p.paper(poly((-24, 52), (24, 52), (34, 74), (-34, 74)), light(STEEL, .15), line=7, depth=5)
    p.paper(smooth((-16, 10), (-44, 22), (-50, 44), (-26, 54), (26, 54), (50, 44), (44, 22), (16, 10), pull=.14), (stone, light(STEEL, .2)), depth=7)
    p.ink("M-24 34Q0 50 24 34", 4, dark(STEEL, .2))
    p.paper(smooth((0, -56), (30, -46), (36, -16), (24, 16), (0, 26), (-24, 16), (-36, -16), (-30, -46)), (light(stone, .4), stone), depth=8)
    if turned:
        for s in (-1, 1):
            for x, y in ((38, -22), (36, -38), (26, -52), (11, -59)):
                p.paper(oval(s * x, y, 9, 7), MOSS, line=INK, depth=2)
    else:
        for x, y in ((-32, -30), (-28, -46), (-12, -56), (8, -58), (26, -48), (33, -32)):
            p.paper(oval(x, y, 12, 11), stone, line=INK, depth=3)
    p.ink("M-3-12L-6 2H4", 4)
    mouth(p, 0, 10, 8, "frown" if turned else "grin").rim()

p = Figure("cellar/padlock", 130, 150)  # guards the chest of a treasure room; the keyhole is its mouth
p.ink("M-24-8V-28A24 24 0 0 1 24-28V-8", 22).ink("M-24-8V-28A24 24 0 0 1 24-28V-8", 10, STEEL)
p.paper(box(0, 16, 92, 74, 14), (light(LAMP, .15), mix(LAMP, EMBER, .45)), line=INK, depth=6)
p.pin(-36, -10, 4).pin(36, -10, 4).pin(-36, 43, 4).pin(36, 43, 4)
p.flat(oval(0, 27, 6), OUTLINE).flat(poly((-4, 28), (4, 28), (7, 43), (-7, 43)), OUTLINE)
p.rim()

p = Figure("ruins/gong", 180, 170)  # the frame; the disc hangs on its beam
for s in (-1, 1):
    p.paper(poly((s * 58, -62), (s * 72, -62), (s * 76, 62), (s * 56, 62)), (light(BLOOD, .05), dark(BLOOD, .15)), line=7, depth=4)
    p.paper(box(s * 66, 66, 42, 14, 4), dark(BLOOD, .2), line=6, depth=3)
p.paper("M-86-78Q0-58 86-78L80-58Q0-46-80-58z", (light(BLOOD, .12), BLOOD), line=7, depth=4)
disc = Figure("ruins/gong-disc", 110, 150)
disc.ink("M-20-42L-16-66M20-42L16-66", 10).ink("M-20-42L-16-66M20-42L16-66", 4, BONE)
disc.paper(snip(0, 0, 47, cuts=20, seed=2, wobble=.01), (light(LAMP, .25), mix(LAMP, EMBER, .4)), depth=9).ink(oval(0, 0, 37), 4, mix(EMBER, BLOOD, .2))
mouth(disc, 0, 17, 12, "o")
p.rim((disc, 0, 6))

p = Figure("ruins/portrait", 140, 170)
p.paper(smooth((-26, -58), (-16, -78), (0, -70), (16, -78), (26, -58), pull=.14), LAMP, line=6, depth=4).paper(oval(0, -66, 7), BLOOD, line=INK, depth=0)
p.paper(sheet(0, 4, 104, 128, bite=14, seed=11, lean=2), (light(LAMP, .2), mix(LAMP, EMBER, .45)), depth=9)
p.paper(oval(0, 4, 36, 48), (mix(NIGHT, WATER, .25), NIGHT), line=7, depth=0, inside=lambda p: [
    p.flat(smooth((-40, 60), (-26, 30), (0, 24), (26, 30), (40, 60)), dark(BLOOD, .2)), p.flat(oval(0, 0, 24, 28), mix(SKIN, DUSK, .15)),
    p.flat("M-26-4Q-30-38 0-36Q30-38 26-4Q22-21 0-21Q-22-21-26-4z", dark(WOOD, .3))])
for x, y in ((-40, -46), (40, -46), (-40, 54), (40, 54)):
    p.pin(x, y, 6)
mouth(p, 0, 15, 5, "wobble").rim()
drape = Figure("ruins/portrait-drape", 90, 130)  # the left one; it opens to the side it hangs from
drape.paper("M0-54H42Q38 0 42 52Q34 56 28 51Q20 57 14 51Q6 56 0 51z", (light(BLOOD, .1), BLOOD), line=6, depth=4).ink("M13-52Q10 0 14 50M28-52Q25 0 28 50", 4, dark(BLOOD, .35))

for stage, (top, heap) in enumerate(((-27, 46), (-18, 38), (-9, 30))):  # the sand runs down from round to round
    p = Figure("ruins/hourglass" + ("", "-late", "-last")[stage], 130, 170)
    p.paper("M-38-52H38Q40-22 10-4V6Q40 22 38 54H-38Q-40 22-10 6V-4Q-40-22-38-52z", light(WATER, .6), line=7, depth=6, inside=lambda p: [
        p.flat(f"M-40 {top}Q0 {top + 5} 40 {top}L5 4H-5z", mix(LAMP, EMBER, .2)), p.flat(box(0, 14, 5, 40), mix(LAMP, EMBER, .2)),
        p.flat(f"M-40 60V{heap}Q0 {heap - 32} 40 {heap}V60z", mix(LAMP, EMBER, .2))])
    for y in (-60, 60):
        p.paper(box(0, y, 104, 18, 6), (light(wood, .2), wood) if stage < 2 else (light(BLOOD, .1), BLOOD), line=7, depth=4)
    for x in (-44, 44):
        p.ink(f"M{x}-50V50", 13).ink(f"M{x}-50V50", 5, wood)
    mouth(p, 0, -33, 5, ("grin", "wobble", "o")[stage])
    if not stage:
        p.rim()

p = Figure("ruins/bedsheet-ghost", 140, 150)
cloth = "M-46 52Q-52-6-40-34Q-26-62 0-62Q26-62 40-34Q52-6 46 52Q36 40 28 52Q18 62 10 50Q0 40-10 50Q-18 62-28 52Q-36 40-46 52z"
p.paper(cloth, (BONE, light(WATER, .62)), depth=9, inside=lambda p: [p.ink("M-30 60Q-34 20-24-4M30 60Q34 20 24-4M2 60Q-4 34 2 22", 4, light(WATER, .3)), p.paper(box(24, 26, 20, 18, 2), light(BLOOD, .3), line=3, depth=0)])
mouth(p, 0, 4, 7, "o").rim()
hat = Figure("ruins/loose-hat", 90, 80)  # a top hat
hat.paper("M-20 14L-25-26Q0-36 25-26L20 14z", (light(DUSK, .74), light(DUSK, .46)), line=6, depth=4, inside=lambda p: p.flat(box(0, 4, 60, 13), BLOOD))
hat.paper("M-37 14Q0 2 37 14Q36 27 0 25Q-36 27-37 14z", light(DUSK, .62), line=6, depth=3)
hat = Picture("monsters/ruins/loose-hat-hit", 90, 80)
hat.paper("M-20 14L-25-26Q0-36 25-26L20 14z", (light(LAMP, .2), LAMP), line=6, depth=4, inside=lambda p: p.flat(box(0, 4, 60, 13), EMBER))
hat.paper("M-37 14Q0 2 37 14Q36 27 0 25Q-36 27-37 14z", LAMP, line=6, depth=3)
wire = "M0-36V46M0 46L-24 56M0 46L24 56", "M0-26Q-30-24-32-44M0-26Q30-24 32-44M0-6Q-22-4-24-20M0-6Q22-4 24-20"
for name, colour in (("", light(wood, .5)), ("-hit", LAMP), ("-haunted", light(wood, .5))):
    stand = Figure("ruins/hatstand" + name, 110, 130)
    stand.ink(wire[0], 17).ink(wire[0], 8, colour).ink(wire[1], 13).ink(wire[1], 5, colour).paper(oval(0, -42, 10), LAMP, line=INK, depth=3)
stand.paper("M-34 22Q-38-20-24-36Q0-52 24-36Q38-20 34 22Q24 12 17 22Q8 30 0 20Q-8 30-17 22Q-24 12-34 22z", (BONE, light(WATER, .55)), line=6, depth=6)
mouth(stand.flat(oval(-11, -16, 5, 7), OUTLINE).flat(oval(11, -16, 5, 7), OUTLINE), 0, 2, 8, "frown").rim()

p = Figure("ruins/looking-glass", 130, 184)
p.ink("M0 52V62", 19).ink("M0 52V62", 9, mix(LAMP, EMBER, .4)).paper(oval(0, 64, 17, 7), LAMP, line=6, depth=3)
p.paper(smooth((-18, -56), (0, -69), (18, -56), pull=.2), LAMP, line=6, depth=3)
p.paper(oval(0, 0, 48, 58), (light(LAMP, .3), mix(LAMP, EMBER, .45)), depth=8)
p.paper(oval(0, 0, 35, 45), (light(WATER, .75), light(WATER, .35)), line=6, depth=0, inside=lambda p: [p.flat(poly((-40, -4), (-4, -50), (10, -50), (-40, 16)), BONE, .6), p.ink("M14-46L4-26L18-14L8 0M18-14L34-18M4-26L-8-32", 3, dark(WATER, .4))])
mouth(p, 0, 18, 9, "grin").rim()

p = Figure("ruins/paper-king", 220, 180)
for s in (-1, 1):
    p.paper(poly((s * 26, -6), (s * 50, -12), (s * 68, 20), (s * 58, 42), (s * 46, 34), (s * 36, 44)), (light(BLOOD, .1), BLOOD), line=7, depth=5).paper(poly((s * 69, 19), (s * 73, 29), (s * 62, 48), (s * 54, 41)), BONE, line=6, depth=3)
p.paper(poly((-34, -8), (34, -8), (46, 56), (20, 50), (0, 60), (-20, 50), (-46, 56)), (light(DUSK, .25), DUSK), depth=8, inside=lambda p: [p.flat(poly((-9, -20), (9, -20), (13, 70), (-13, 70)), LAMP), p.flat(oval(0, 26, 4), BLOOD), p.flat(oval(0, 40, 4), BLOOD)])
p.paper(snip(0, 0, 43, 16, cuts=17, seed=5, wobble=.14), BONE, line=6, depth=4)
p.paper(smooth((0, -52), (28, -44), (34, -20), (22, 4), (0, 10), (-22, 4), (-34, -20), (-28, -44)), (light(SKIN, .3), SKIN), depth=7)
p.paper("M-22-12Q0-22 22-12Q26 8 10 8Q4 20 0 26Q-4 20-10 8Q-26 8-22-12z", light(STEEL, .55), line=INK, depth=3).paper(oval(0, -1, 7, 4), BLOOD, line=3, depth=0)
crown = Figure("ruins/paper-king-crown", 110, 80)
crown.paper(poly((-34, 20), (-42, -22), (-20, -4), (0, -32), (20, -4), (42, -22), (34, 20)), (light(LAMP, .3), mix(LAMP, EMBER, .3)), line=7, depth=5)
for x, y, c in ((-42, -24, BLOOD), (0, -33, WATER), (42, -24, BLOOD)):
    crown.paper(oval(x, y, 6), c, line=4, depth=0)
crown.ink("M-30 10H30", 5, EMBER)
p.rim((crown, 0, -53))

p = Figure("ruins/cartwheeler", 200, 200)  # boots below, gloves above; turns about its belly
for s in (-1, 1):
    p.ink(f"M{s * 16}-18L{s * 42}-46", 19).ink(f"M{s * 16}-18L{s * 42}-46", 10, WATER if s < 0 else LAMP)
    p.paper(oval(s * 45, -50, 10), BONE, line=6, depth=3)
    p.ink(f"M{s * 16} 18L{s * 48} 54", 27).ink(f"M{s * 16} 18L{s * 48} 54", 16, LAMP if s < 0 else WATER)
    p.paper(poly((s * 40, 64), (s * 58, 44), (s * 74, 56), (s * 90, 48), (s * 88, 66), (s * 60, 86)), (light(BLOOD, .08), BLOOD), line=7, depth=4).ink(f"M{s * 48} 74L{s * 66} 52", 4, LAMP)
p.paper(snip(0, 0, 40, cuts=18, seed=8, wobble=.01), (light(BONE, .3), BONE), depth=8, inside=lambda p: [p.flat(poly((0, -44), (44, 0), (0, 0)), WATER), p.flat(poly((0, 44), (-44, 0), (0, 0)), WATER), p.flat(poly((0, -44), (-44, 0), (0, 0)), LAMP), p.flat(poly((0, 44), (44, 0), (0, 0)), LAMP)])
p.rim()
face = Picture("monsters/ruins/cartwheeler-face", 80)  # stays upright
face.paper(snip(0, 0, 27, cuts=14, seed=3), (light(SKIN, .35), SKIN), line=6, depth=4).paper(oval(0, 4, 6), BLOOD, line=4, depth=0)
mouth(face, 0, 11, 10, "grin")

p = Figure("ruins/cannon", 120, 110)  # the carriage; the barrel turns on its pin
p.paper(poly((-14, -20), (14, -20), (46, 34), (-46, 34)), wood, line=7, depth=4)
p.paper(snip(0, 16, 34, cuts=16, seed=4, wobble=.01), (light(BLOOD, .1), BLOOD), depth=6).ink("M0-16V48M-32 16H32M-22-6L22 38M22-6L-22 38", 6, LAMP).pin(0, 16, 10)
barrel = Figure("ruins/cannon-barrel", 190, 110)  # its middle is the pin; it shoots to the right
barrel.ink("M-42 0Q-56-5-56-18", 8).ink("M-42 0Q-56-5-56-18", 3, BONE)
barrel.paper("M-32-25Q-50 0-32 25L36 33V-33z", (light(DUSK, .3), DUSK), depth=8, inside=lambda p: [p.flat(poly((-8, -60), (7, -60), (7, 60), (-8, 60)), LAMP), p.flat(poly((17, -60), (28, -60), (28, 60), (17, 60)), EMBER)])
barrel.paper(oval(38, 0, 12, 34), dark(DUSK, .5), line=7, depth=0)
for x, y, c in ((50, -10, LAMP), (49, 12, MOSS), (56, 1, BLOOD)):
    barrel.paper(box(x, y, 9, 9), c, line=4, depth=0)
p.rim((barrel, 0, -18))

p = Figure("ruins/spotlight", 180, 170)  # it hangs by its yoke and shines down
p.ink("M0-78V-56M-44 0V-30Q-44-56 0-56Q44-56 44-30V0", 15).ink("M0-78V-56M-44 0V-30Q-44-56 0-56Q44-56 44-30V0", 6, STEEL)
for s in (-1, 1):
    p.paper(poly((s * 34, 12), (s * 76, 46), (s * 62, 66), (s * 28, 44)), light(DUSK, .15), line=7, depth=5)
p.paper(poly((-30, -44), (30, -44), (42, 10), (34, 46), (-34, 46), (-42, 10)), (light(DUSK, .35), DUSK), depth=8, inside=lambda p: p.ink("M-24-34H24M-26-25H26", 4))
p.paper(poly((-30, 42), (30, 42), (38, 72), (-38, 72)), light(DUSK, .25), line=7, depth=4)
p.paper(snip(0, 14, 35, cuts=16, seed=6, wobble=.01), ("round", light(LAMP, .8), LAMP), line=7, depth=0)
mouth(p, 0, 30, 8, "grin").rim()

blade = {}
for s in (-1, 1):
    blade[s] = Figure("ruins/scissors" if s < 0 else "ruins/scissors-front", 180, 180)  # crossed at its middle
    f = blade[s]
    f.paper(poly((s * 8, 12), (s * -10, 4), (s * -62, -78), (s * -34, -70), (s * 12, -6)), (BONE, STEEL), line=7, depth=6)
    f.ink(f"M{s * 4} 8L{s * 26} 30", 22).ink(f"M{s * 4} 8L{s * 26} 30", 11, BLOOD if s < 0 else EMBER)
    f.ink(oval(s * 40, 48, 23, 21), 24).ink(oval(s * 40, 48, 23, 21), 11, BLOOD if s < 0 else EMBER)
    f.flat(oval(s * 40, 48, 17, 15), NIGHT)
blade[1].pin(0, 2, 9)
blade[-1].rim((blade[1], 0, 0))


# --- Jars, that give what is in them when they burst

def jar(name, d, fill, mark, lid, width=84, height=100):
    p = Picture(f"board/{name}", width, height)
    p.paper(d, "#cfe0dd", line=6, depth=6, inside=lambda p: [p.flat(box(0, 24, 100, 68), fill), p.flat(box(0, -11, 100, 5), light(fill, .5))])
    lid(p)
    return p.paper(mark, BONE, line=INK, depth=0)


heart = "M0 26C-26 8-19-8-9-8Q-2-8 0 0Q2-8 9-8C19-8 26 8 0 26z"
jar("jar-health", smooth((-16, -26), (16, -26), (34, -4), (32, 26), (14, 38), (-14, 38), (-32, 26), (-34, -4), pull=.15), BLOOD, heart,
    lambda p: p.paper(smooth((-20, -30), (-26, -44), (0, -40), (26, -44), (20, -30), (0, -27), pull=.1), (light(BLOOD, .3), BLOOD), line=6, depth=3))
jar("jar-mana", poly((-11, -28), (11, -28), (12, -10), (34, 34), (28, 40), (-28, 40), (-34, 34), (-12, -10)), WATER, star(0, 18, 13, 4, .4),
    lambda p: p.paper(box(0, -34, 30, 15, 4), wood, line=6, depth=3))


def gold_jar(p, line=6):
    for x, y in ((-14, -28), (14, -28), (0, -36)):
        p.paper(oval(x, y, 13, 11), LAMP, line=line, depth=3)
    p.paper("M-27-24H27Q44 4 32 34Q0 44-32 34Q-44 4-27-24z", (light(EMBER, .05), mix(EMBER, BLOOD, .45)), line=line + 1, depth=7)
    return p.paper(box(0, -22, 64, 11, 4), light(EMBER, .2), line=line, depth=2)


gold_jar(Picture("board/jar-gold", 100, 104)).flat(oval(0, 11, 14), LAMP).ink(oval(0, 11, 14), INK).flat(star(0, 11, 9), BONE)
p = gold_jar(Figure("cellar/false-purse", 100, 104))  # for one round it passes for the other
p.flat("M-27-6H27L24 16H-24z", OUTLINE).flat("M-24-3H24L18 7L12-1L6 7L0-1L-6 7L-12-1L-18 7z", BONE).flat("M-22 13L-15 4L-8 13L0 4L8 13L15 4L22 13z", BONE).rim()


for torn in (False, True):  # four of them hold it together
    p = Picture("monsters/cellar/purse-button" + ("-torn" if torn else ""), 26)
    if torn:
        p.ink("M-5-5L5 5M5-5L-5 5", 3, dark(EMBER, .6)).ink("M-2 2Q2 8 0 11", 3, BONE)
    else:
        p.paper(oval(0, 0, 8), (light(WATER, .5), WATER), line=4, depth=2).flat(oval(-2.5, 0, 1.5), OUTLINE).flat(oval(2.5, 0, 1.5), OUTLINE)


# --- What they throw

p = Picture("monsters/feather", 64, 34)  # flies to the right
p.paper(smooth((30, 0), (6, -12), (-26, -10), (-18, -2), (-28, 4), (-14, 8), (8, 9), pull=.14), (light(LAMP, .3), mix(LAMP, EMBER, .4)), line=5, depth=3).ink("M26 0H-16", 3, EMBER)
p = Picture("monsters/confetti", 44)
p.paper(snip(0, 0, 16, cuts=9, seed=5, wobble=.12), EMBER, line=5, depth=3)
for x, y, c in ((-6, -5, LAMP), (6, -3, BONE), (-2, 7, WATER)):
    p.flat(box(x, y, 6, 6), c)
p = Picture("monsters/shard", 56, 34)  # flies to the right
p.paper(poly((24, 0), (-6, -12), (-22, -3), (-14, 10)), (light(WATER, .7), light(WATER, .35)), line=5, depth=2).ink("M16 0L-12-2", 3, BONE)
p = Picture("monsters/ray", 100, 60)  # 10 long, from the left to the right, where it fades; stretched
p.flat(box(0, 0, 100, 40), ("ahead", LAMP), .25).flat(box(0, 0, 100, 22), ("ahead", light(LAMP, .4)), .5).flat(box(0, 0, 100, 7), ("ahead", BONE), .9)

# --- Two of the monsters that hold on to others

p = Figure("meadow/knitting-basket", 150, 130)
for x, y, r, c in ((-22, -26, 20, BLOOD), (20, -28, 19, WATER), (0, -38, 17, LAMP)):
    p.paper(oval(x, y, r), (light(c, .15), c), line=6, depth=4, inside=lambda p: p.ink(f"M{x - r} {y - 6}Q{x} {y + 8} {x + r} {y - 8}M{x - r} {y + 6}Q{x} {y - 6} {x + r} {y + 6}M{x - 6} {y - r}Q{x + 6} {y} {x - 4} {y + r}", 3, dark(c, .3)))
p.paper("M-49-16Q0-6 49-16L42 38Q0 56-42 38z", (light(wood, .3), wood), depth=9, inside=lambda p: [
    p.ink(f"M-60 {y}q10-6 20 0t20 0t20 0t20 0t20 0t20 0", 4, dark(wood, .3)) for y in (-2, 12, 26, 40)])
p.ink("M-49-16Q0-6 49-16", 14).ink("M-48-16Q0-6 48-16", 6, light(wood, .35))
mouth(p, 0, 25, 10, "wobble")
needle = Figure("meadow/knitting-needle", 30, 150)
needle.ink("M0 0V-60", 11).ink("M0 0V-60", 4, BONE).paper(oval(0, -62, 9), MOSS, line=INK, depth=2)
p.rim((needle, -26, -24), (needle, 26, -24))

p = Figure("cellar/bubble-pipe", 190, 130)
p.ink("M26 24Q50 30 52 8Q53-8 60-10", 18).ink("M26 24Q50 30 52 8Q53-8 60-10", 9, wood)
p.paper("M-44-34Q-50 8-32 30Q-4 50 24 30Q42 8 36-34z", (light(wood, .35), wood), depth=9, inside=lambda p: p.ink("M-46 14Q-4 30 40 14", 5, dark(wood, .25)))
p.paper(oval(-4, -34, 41, 13), (light(WATER, .55), light(WATER, .3)), line=7, depth=4)
for x, y, r in ((-20, -40, 8), (-4, -44, 10), (14, -40, 7)):
    p.paper(oval(x, y, r), light(WATER, .7), line=4, depth=0)
mouth(p, -4, 16, 8, "o").rim()

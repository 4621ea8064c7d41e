"""The map: the act's backdrop on its battens, with rooms pinned on it, a thread between them and the land behind in chalk."""
import math
import random
import types

from lands import ACTS, disc, glow
from paper import *

CHALK = mix(BONE, LAMP, .15)


def cloth(name, light_of_act):
    """The backdrop's hem and the two battens that it hangs between. Stretched to the length of the map: only its borders keep their looks."""
    rim, seam = mix(light_of_act.haze, WOOD, .45), mix(BONE, light_of_act.haze, .3)
    p = Picture(f"map/{name}", 900, 900)
    outer, inner = box(0, 0, 838, 850, 4), box(0, 0, 800, 800, 3)
    p.raw(f'<path d="{outer}{inner}" fill="{rim}" fill-rule="evenodd"/>')
    p.ink(outer, 7).ink(inner, 4, OUTLINE, .45)
    p.raw(f'<path d="{box(0, 0, 819, 819)}" fill="none" stroke="{seam}" stroke-width="3.5" stroke-dasharray="11 9"/>')
    for y in (-418, 418):
        p.paper(box(0, y, 876, 34, 15), (light(WOOD, .35), WOOD), line=7, depth=7)
        for side in (-1, 1):
            p.paper(box(side * 426, y, 26, 42, 8), (light(LAMP, .3), mix(LAMP, EMBER, .35)), line=6, depth=4)
            for x in (372, 250, 130, 60):
                p.ink(f"M{side * x} {y - 17}V{y + 17}", 9).ink(f"M{side * x} {y - 17}V{y + 17}", 4, BONE)
    return p


# What stands in each act's sky, over its boards as well: the sun that goes down, then two moons
MOONS = (None, (("#7cf0e4", "#2fb4b4"), "#3a93ae", "#35b8d0"), (("#ff9a64", "#e0402f"), "#c8342c", "#f0705c"))
SKIES = (ACTS[0].sky, ("#140f3c", "#241d63", "#3a3290", "#5a52b8", "#7a86d0"), ACTS[2].sky)


def sky(name, light_of_act, colours, moon):
    """Behind the first row: the light that the whole act has. It ends under the hem."""
    p = Picture(f"map/{name}", 820, 242)
    p.flat(box(0, 0, 860, 250), tuple(colours))
    if moon:
        for i in range(26):
            p.flat(star(-400 + 800 * ((i * .618) % 1), -112 + 130 * ((i * .414) % 1), (4, 6, 4, 8)[i % 4], 4, .28), "#e8e4ff", .6)
        glow(p, 215, 20, 230, moon[2], .6)
        disc(p, 215, 20, 74, *moon[:2])
    else:
        for r, strength in ((190, .2), (130, .3), (74, 1)):
            p.flat(oval(215, 55, r), light_of_act.shine, strength)
    for x, y, w in ((-300, -30, 150), (-90, 15, 210), (330, -25, 120)):
        p.flat(oval(x, y, w / 2, 7), colours[-1], .5)
    return p


def tree(p, x, y, near, r=26):
    p.ink(f"M{n(x)} {n(y + 4)}V{n(y - r)}", 8, near)
    for dx, dy, k in ((-.7, -1.1, .8), (.1, -1.7, 1), (.8, -1.05, .75)):
        p.flat(oval(x + dx * r, y + dy * r, r * k), near)


def fir(p, x, y, near, r=26):
    p.flat(poly((x - r, y), (x - r * .35, y - r * 1.1), (x - r * .7, y - r), (x, y - r * 2.7), (x + r * .7, y - r), (x + r * .35, y - r * 1.1), (x + r, y)), near)


def fence(p, x, y, near, r=26):
    posts = "".join(f"M{n(x + i * r)} {n(y + 4)}V{n(y - r * .9)}" for i in range(-2, 3))
    p.ink(posts + f"M{n(x - r * 2.4)} {n(y - r * .6)}H{n(x + r * 2.4)}M{n(x - r * 2.4)} {n(y - r * .2)}H{n(x + r * 2.4)}", 5, near)


def haystack(p, x, y, near, r=26):
    p.flat(smooth((x - r, y + 5), (x - r * .8, y - r * .7), (x, y - r * 1.5), (x + r * .8, y - r * .7), (x + r, y + 5)), near)


def lamp_post(p, x, y, near, r=26):
    p.flat(oval(x, y - r * 2.3, r * 1.8), ("round", LAMP, LAMP, 0), .65)
    p.ink(f"M{n(x)} {n(y)}V{n(y - r * 2)}", 7, near).flat(oval(x, y - r * 2.3, r * .38, r * .5), light(LAMP, .4))


def tent(p, x, y, near, r=26):
    p.flat(poly((x - r * 1.5, y + 4), (x - r * 1.2, y - r * .9), (x, y - r * 2), (x + r * 1.2, y - r * .9), (x + r * 1.5, y + 4)), near)
    p.flat(poly((x - r * .35, y + 4), (x, y - r * .9), (x + r * .35, y + 4)), LAMP, .85).ink(f"M{n(x)} {n(y - r * 2)}v{n(-r * .5)}", 4, near)


def columns(p, x, y, near, r=26):
    for dx, h in ((-1.1, 2.6), (0, 1.6), (1.1, 2.3)):
        p.flat(box(x + dx * r, y - h * r / 2, r * .55, h * r + 10), near)
    p.flat(box(x - r * .55, y - r * 2.75, r * 1.9, r * .36), near)


def mushrooms(p, x, y, near, r=26):
    for dx, k in ((-.9, .8), (.3, 1.2), (1.4, .6)):
        p.ink(f"M{n(x + dx * r)} {n(y + 4)}V{n(y - k * r)}", 7, near)
        p.flat(f"M{n(x + (dx - k * .7) * r)} {n(y - k * r)}Q{n(x + dx * r)} {n(y - k * r * 2.5)} {n(x + (dx + k * .7) * r)} {n(y - k * r)}z", near)


def sheep(p, x, y, near, far):
    """Three of them, one looks up."""
    wool = mix(far, BONE, .5)
    for dx, dy, k, side in ((0, 0, 1, 1), (34, 10, .85, -1), (-32, 13, .8, 1)):
        cx, cy, r = x + dx, y + dy, 12 * k
        p.ink(f"M{n(cx - r * .5)} {n(cy)}v{n(r * 1.3)}M{n(cx + r * .5)} {n(cy)}v{n(r * 1.3)}", 3.5, near)
        p.flat("".join(oval(cx + a * r, cy + b * r, r * .62) for a, b in ((-.6, 0), (0, -.35), (.6, 0), (0, .25))), wool)
        p.flat(oval(cx + side * r * 1.25, cy - r * .2, r * .42, r * .5), near)


def pond(p, x, y, near, far):
    """With reeds, and the sky in it."""
    p.flat(oval(x, y + 6, 58, 15), mix(near, OUTLINE, .25)).flat(oval(x, y + 8, 53, 12), mix(WATER, far, .45))
    p.ink(f"M{n(x - 26)} {n(y + 6)}h24M{n(x + 4)} {n(y + 12)}h20", 3, mix(far, BONE, .5), .8)
    p.ink("".join(f"M{n(x + dx)} {n(y + 12)}l{lean} {-h}" for dx, lean, h in ((-50, -3, 26), (-43, 2, 33), (-36, 4, 22), (47, 3, 28), (53, 5, 20))), 3.5, mix(near, OUTLINE, .25))


def copse(p, x, y, near, far):
    for dx, dy, r in ((-34, 2, 13), (30, 0, 14), (-8, -3, 17), (12, 9, 13), (-24, 13, 11)):
        fir(p, x + dx, y + dy + 8, mix(near, (OUTLINE, far)[dy > 5], .18), r)


KINDS = ("", "-hills", "-woods")

# For each act three kinds of land, one below the other on the way: near and far colour, and what stands there
GROUNDS = (
    (("#5a6a3a", "#b3a04a", (tree, haystack, fence, tree)), ("#8a4d38", "#e0964f", (haystack, fence, tree, haystack)), ("#5b3a50", "#a25c5c", (fir, tree, fir, fir))),
    (("#1c2f63", "#4a74b8", (lamp_post, tree, lamp_post, fir)), ("#3a2a5e", "#7a5aa0", (tent, lamp_post, tent, lamp_post)), ("#143f52", "#3f8a94", (fir, lamp_post, fir, tree))),
    (("#12473f", "#3f9c82", (columns, fir, mushrooms, columns)), ("#43305c", "#8b62a0", (mushrooms, columns, fir, mushrooms)), ("#3c5230", "#93a552", (fir, mushrooms, columns, fir))),
)


def ground(name, light_of_act, near, far, seed, scenery):
    """One row of hills, with what stands on them. The next one lies before it, or the hem."""
    p = Picture(f"map/{name}", 820, 270)
    at = lambda x: -38 + 24 * math.sin(x / 150 + 2.1 * seed) + 9 * math.sin(x / 61 + 1.3 * seed)
    for i, (x, thing) in enumerate(zip((-388, -118, 160, 388), scenery)):  # the outer ones leave room for a landmark
        x += (31 if 0 < i < 3 else 7) * math.sin(seed * 3 + i * 2)
        thing(p, x, at(x) + 6, mix(near, far, .3), 19 + 6 * ((seed + i) % 2))
    crest = smooth(*((x, at(x)) for x in range(-470, 471, 30)), closed=False)
    p.flat(crest + "L470 180L-470 180z", (mix(far, light_of_act.shine, .15), mix(near, far, .55), near, dark(near, .12)))
    for i in range(7):  # tufts and furrows
        x = -360 + i * 115 + 40 * math.sin(seed + 2.3 * i)
        y = at(x) + 38 + 22 * ((i + seed) % 3)
        p.ink(f"M{n(x - 24)} {n(y)}Q{n(x)} {n(y - 9)} {n(x + 26)} {n(y + 2)}", 5, mix(far, light_of_act.shine, .1), .35)
    for i, x in enumerate((-262, 14, 274)):  # who lives there, between the roads
        (sheep, pond, copse)[(i + seed) % 3](p, x, at(x) + 44, near, far)
    return p.ink(crest, 6, light_of_act.shine, .6)


def last_hill(name, light_of_act, near, far):
    """In front, at the end of the road: who waits for the hero stands on it. It ends under the hem."""
    p = Picture(f"map/{name}", 530, 270)
    p.raw(f'<clipPath id="frame"><path d="{poly((-265, -135), (195, -135), (195, 83), (-265, 83))}"/></clipPath><g clip-path="url(#frame)">')
    for x, y, r in ((-136, 22, 24), (-104, -8, 19), (-206, 96, 25), (-172, 62, 31)):  # a wood, in which the roads behind the hill end
        leaf = poly((x - r, y + 12), (x - r * .35, y - r * .9), (x - r * .7, y - r * .8), (x, y - r * 2.6), (x + r * .7, y - r * .8), (x + r * .35, y - r * .9), (x + r, y + 12))
        p.ink(leaf, 11).flat(leaf, (mix(near, far, .5), mix(near, OUTLINE, .35)))
    crest = smooth((-215, 147), (-171, 63), (-107, -7), (-27, -47), (65, -61), (145, -53), (265, -39), closed=False)
    p.ink(crest, 17)
    p.flat(crest + "L285 147z", (mix(near, far, .45), near, dark(near, .45)))
    p.ink(crest, 6, light_of_act.shine, .85)
    road = smooth((-14, -46), (-23, 0), (20, 21), (66, 12), (92, -14), (88, -55), closed=False)  # up to whoever waits there
    for line, colour in ((27, OUTLINE), (16, mix(BONE, WOOD, .35))):
        p.ink(road, line, colour)
    for x, y in ((-125, 66), (5, 62), (135, 57), (165, -3)):
        p.ink(f"M{x - 24} {y}Q{x} {y - 9} {x + 26} {y + 2}", 5, mix(far, light_of_act.shine, .1), .35)
    return p.raw('</g>')


# What can be seen from afar in one act only: painted into its hills, in their colours, so that it never asks for attention.
def landmark(name, near, far, shine):
    """Its foot is 150 below the middle, and hidden by the hill in front."""
    p = Picture(f"map/{name}", 330, 370)
    p.near = near
    shade = lambda colour, t=.5: mix(colour, mix(near, far, .45), t)

    def cut(d, colour, t=.5, inside=None):
        tone = shade(colour, t)
        p.paper(d, (mix(light(tone, .1), shine, .16), tone, dark(tone, .14)), line=0, depth=7, inside=inside, shine=False)
        return p.ink(d, 5, dark(mix(near, far, .2), .35), .8)

    def lit(d, x, y, r=34):
        p.flat(oval(x, y, r), ("round", LAMP, LAMP, 0), .4).flat(d, mix(LAMP, near, .15))

    return p, cut, lit


def balloon(p, cut, lit):
    p.ink("M-46-24L-19 26M46-24L19 26M-15 0L-9 26M15 0L9 26", 4, OUTLINE, .5)
    cut(smooth((-88, -84), (-62, -146), (0, -172), (62, -146), (88, -84), (54, -20), (0, 0), (-54, -20)), EMBER, .3,
        lambda q: [q.flat(f"M{a} 4Q{a * 5.2} -84 {a * .6} -176H{b * .6}Q{b * 5.2} -84 {b} 4z", mix(BONE, LAMP, .5), .55) for a, b in ((-17, -10), (-3, 3), (10, 17))])
    cut(box(0, 40, 46, 32, 7), WOOD, .3, lambda q: q.ink("M-24 34H24M-24 45H24", 4, OUTLINE, .35))


def great_oak(p, cut, lit):
    cut(smooth((-44, 190), (-22, 90), (-34, 10), (0, -10), (36, 10), (24, 90), (50, 190)), WOOD, .35)
    for x, y, r in ((-84, -20, 62), (86, -14, 60), (-40, -86, 72), (52, -88, 68), (0, -30, 66)):
        cut(snip(x, y, r, r * .84, cuts=13, seed=r, wobble=.1), MOSS, .5)
    cut(box(-6, 34, 76, 56, 5), WOOD, .2)  # somebody lives up there
    cut(poly((-56, 8), (-6, -36), (44, 8)), BLOOD, .35)
    lit(box(-6, 36, 22, 26, 4), -6, 36)
    p.ink("M92 26V112M122 18V112M88 112H126", 5, OUTLINE, .5)


def big_top(p, cut, lit):
    stripes = lambda q: [q.flat(poly((0, -130), (x, 200), (x + 30, 200)), mix(BONE, LAMP, .4), .45) for x in range(-165, 160, 62)]
    cut(poly((-126, 190), (-120, 20), (120, 20), (126, 190)), BLOOD, .4, stripes)
    cut(smooth((-150, 30), (-70, -30), (0, -130), (70, -30), (150, 30), pull=.1), BLOOD, .3, stripes)
    lit("M-28 190V100Q0 50 28 100V190z", 0, 120, 80)
    p.ink("M0-130V-172", 6, OUTLINE, .6).flat(poly((0, -174), (52, -160), (0, -144)), mix(LAMP, EMBER, .4))


def clock_tower(p, cut, lit):
    cut(poly((-52, 190), (-44, -60), (44, -60), (52, 190)), DUSK, .3, lambda q: [q.ink(f"M-60 {y}H60", 4, OUTLINE, .22) for y in range(-20, 190, 36)])
    cut(poly((-62, -54), (-34, -104), (0, -178), (34, -104), (62, -54)), WATER, .4)
    lit(oval(0, -10, 33), 0, -10, 92)
    p.ink(oval(0, -10, 33), 6, OUTLINE, .6).ink("M0-10V-32M0-10L14-2", 6, OUTLINE, .8)
    for x, y in ((-18, 66), (18, 66), (0, 112)):
        lit(box(x, y, 15, 25, 6), x, y, 26)


def teapot(p, cut, lit):
    p.ink("M84 20Q146 4 138 60T78 108", 27, dark(p.near, .4)).ink("M84 20Q146 4 138 60T78 108", 17, mix(WATER, p.near, .4))
    cut(smooth((-78, 20), (-112, 0), (-128, -44), (-154, -40), (-132, 50), (-70, 96), pull=.14), WATER, .4)
    cut(smooth((-96, 60), (-70, -18), (0, -40), (70, -18), (96, 60), (78, 150), (0, 176), (-78, 150)), WATER, .4,
        lambda q: q.ink("M-110 112Q0 146 110 112", 14, BONE, .35))
    cut(smooth((-58, -24), (0, -68), (58, -24), (0, -14)), DUSK, .25)
    cut(oval(0, -74, 14), LAMP, .3)
    for x in (-38, 38):
        lit(box(x, 38, 28, 36, 10), x, 38, 48)
    p.flat("".join(oval(-140 + dx, y, r) for dx, y, r in ((0, -70, 15), (14, -102, 21), (-2, -140, 17))), BONE, .22)


def candelabra(p, cut, lit):
    for line, colour in ((26, dark(p.near, .4)), (15, mix(LAMP, p.near, .5))):
        p.ink("M0 190V-60M-92-40Q-92 56 0 62Q92 56 92-40", line, colour)
    for x, y in ((-92, -66), (0, -96), (92, -66)):
        cut(box(x, y + 18, 54, 14, 6), LAMP, .4)
        cut(box(x, y - 14, 28, 56, 4), BONE, .45)
        lit(smooth((x - 11, y - 54), (x, y - 84), (x + 11, y - 54), (x, y - 42)), x, y - 58, 56)


def colossus(p, cut, lit):
    cut(smooth((-104, 190), (-112, 10), (-78, -106), (0, -146), (78, -106), (112, 10), (104, 190), pull=.14), WATER, .5,
        lambda q: q.ink("M20-150L4-104L30-70L16-30", 6, OUTLINE, .35))  # a mask of stone, up to its chin in the hill
    for side in (-1, 1):
        p.flat(f"M{side * 18}-24Q{side * 50}-64 {side * 82}-20Q{side * 50} 4 {side * 18}-24z", dark(p.near, .55))
        p.ink(f"M{side * 14}-54Q{side * 48}-92 {side * 84}-52", 9, dark(p.near, .4), .7)
    cut(poly((-13, -30), (13, -30), (22, 44), (-22, 44)), WATER, .42)
    p.flat("M-60 84Q0 50 60 84Q40 146 0 146T-60 84z", dark(p.near, .55))


def aqueduct(p, cut, lit):
    for edge, arches, top, high in ((((-156, -30), (-156, -130), (46, -130), (64, -104), (98, -90), (112, -30)), (-94, 0), -130, 100),
                                    (((-156, 190), (-156, -30), (156, -30), (156, 190)), (-94, 0, 94), -30, 220)):
        cut(poly(*edge), BONE, .62)
        for x in arches:
            p.flat(f"M{x - 31} {top + high}V{top + 58}A31 31 0 0 1 {x + 31} {top + 58}V{top + high}z", dark(p.near, .3), .8)
    p.flat("M-164-130H40V-120H-150V20q-7 22-14 0z", mix(WATER, BONE, .5), .6)


def prompt_book(p, cut, lit):
    cut(poly((-140, 190), (-118, -62), (0, -30), (118, -62), (140, 190)), BLOOD, .42)
    for side in (-1, 1):
        cut(poly((0, -22), (side * 60, -58), (side * 110, -48), (side * 126, 190), (0, 190)), BONE, .5,
            lambda q, side=side: [q.ink(f"M{side * 20} {y}L{side * (92 - y % 3 * 18)} {y - 12}", 6, OUTLINE, .3) for y in range(14, 180, 26)])
    for x, y, turn in ((-60, -118, -14), (26, -150, 12), (96, -112, 26)):  # its pages leave
        a = math.radians(turn)
        cut(poly(*((x + u * math.cos(a) - v * math.sin(a), y + u * math.sin(a) + v * math.cos(a)) for u, v in ((-20, -14), (20, -14), (20, 14), (-20, 14)))), BONE, .4)


def drift(p, x, y, w, h):
    """Snow that lies on something round, h higher in its middle than at its ends."""
    p.flat(smooth((x - w, y + 10), (x - w * .62, y - h * .62), (x, y - h - 9), (x + w * .62, y - h * .62), (x + w, y + 10), (x + w * .5, y - h * .3 + 12), (x + w * .1, y - h * .5 + 20), (x - w * .42, y - h * .35 + 9)), "#f1f6fc")


SNOW_ON_LANDMARKS = (
    (((0, -134, 66, 36),), ((-40, -116, 56, 28), (52, -120, 52, 26), (-92, -48, 44, 20), (94, -42, 42, 20), (-6, -6, 40, 18)), ((0, -76, 40, 44), (-96, 10, 50, 20), (96, 10, 50, 20))),
    (((0, -112, 36, 56),), ((0, -34, 58, 28), (-140, -38, 18, 4)), ((-92, -50, 34, 3), (0, -80, 34, 3), (92, -50, 34, 3))),
    (((0, -104, 78, 36),), ((-58, -130, 100, 8), (112, -36, 46, 5)), ((-60, -50, 56, 10), (60, -50, 56, 10))))
LANDMARKS = (((0, -134, 66, 36),), ((-40, -116, 56, 28), (52, -120, 52, 26), (-92, -48, 44, 20), (94, -42, 42, 20), (-6, -6, 40, 18)), ((0, -76, 40, 44), (-96, 10, 50, 20), (96, 10, 50, 20)))
LANDMARKS = ((balloon, great_oak, big_top), (clock_tower, teapot, candelabra), (colossus, aqueduct, prompt_book))


def court(name, cloth_of_act, stone):
    """Before the last door: two towers, and pennants from them to its crown. The roads run in between."""
    p = Picture(f"map/{name}", 600, 360)
    for side in (-1, 1):
        rope = lambda t: (side * (222 - 160 * t), -52 - 4 * t + 88 * t * (1 - t))
        p.ink(smooth(*(rope(t / 6) for t in range(7)), closed=False), 5)
        for i in range(5):
            (x, y), (u, v) = rope(.12 + .16 * i), rope(.24 + .16 * i)
            p.paper(poly((x, y), (u, v), ((x + u) / 2, (y + v) / 2 + 30)), (cloth_of_act[1], LAMP)[i % 2], line=5, depth=2)
        x = side * 236
        p.flat(oval(x, 142, 62, 16), OUTLINE, .35)
        p.paper(poly((x - 44, 146), (x - 36, -70), (x + 36, -70), (x + 44, 146)), (light(stone, .2), stone, dark(stone, .3)), line=7, depth=8,
                inside=lambda q, x=x: [q.ink(f"M{x - 50} {y}H{x + 50}", 4, OUTLINE, .22) for y in range(-36, 146, 34)])
        p.paper(poly((x - 52, -62), (x, -134), (x + 52, -62)), cloth_of_act, line=7, depth=6)
        p.ink(f"M{x}-134V-164", 6).paper(poly((x, -168), (x + 44, -154), (x, -140)), LAMP, line=5, depth=2)
        p.flat(oval(x, -26, 44), ("round", LAMP, LAMP, 0), .6).paper(f"M{x - 12}-8V-30Q{x}-48 {x + 12}-30V-8z", (light(LAMP, .4), LAMP), line=5, depth=0)
        p.paper(poly((x - 25, 14), (x + 25, 14), (x + 25, 104), (x, 84), (x - 25, 104)), cloth_of_act, line=6, depth=4,
                inside=lambda q, x=x: q.flat(star(x, 50, 18), LAMP))
    return p


def forecourt(name, stone, near):
    """What everybody stands on who gets there, and who has come to see it."""
    p = Picture(f"map/{name}", 1000, 320)
    for grown, colour in ((6, OUTLINE), (0, (light(stone, .12), dark(stone, .2)))):
        p.flat(oval(0, -30, 300 + grown, 74 + grown), colour)
    for r in (.45, .72):
        p.ink(oval(0, -30, 300 * r, 74 * r), 4, OUTLINE, .3)
    for i in range(12):
        a = math.radians(30 * i + 15)
        p.ink(poly((135 * math.cos(a), -30 + 33 * math.sin(a)), (296 * math.cos(a), -30 + 72 * math.sin(a)), closed=False), 4, OUTLINE, .3)
    rng = random.Random(name)
    hat = mix(near, OUTLINE, .62)
    for row, (y, rim) in enumerate(((88, .7), (124, .4))):  # seen from behind, against the torches
        for i in range(15):
            x, r = -455 + 62 * i + 30 * row + rng.uniform(-9, 9), rng.uniform(17, 25)
            head = oval(x, y, r) + box(x, y + 36, r * 2.7, 50, 12)
            extra = (poly((x - r, y - 8), (x, y - r * 2.5), (x + r, y - 8)), box(x, y - r * 1.1, r * 1.5, r * 1.6, 3) + box(x, y - r * .5, r * 2.8, 9, 3),
                     oval(x - r * .8, y - r * .8, r * .5) + oval(x + r * .8, y - r * .8, r * .5), poly((x + 4, y), (x + 8, y - r * 3), (x + 40, y - r * 2.6), (x + 9, y - r * 2.2)))[rng.randrange(4)]
            p.flat(head + extra, mix(hat, LAMP, .1 * (1 - row))).ink(f"M{n(x - r * .8)} {n(y - r * .62)}A{n(r)} {n(r)} 0 0 1 {n(x + r * .8)} {n(y - r * .62)}", 4, LAMP, rim)
    return p


for act, light_of_act, lands_of_act, colours, moon in zip(("", "-2", "-3"), ACTS, GROUNDS, SKIES, MOONS):
    cloth("cloth" + act, light_of_act)
    sky("sky" + act, light_of_act, colours, moon)
    last_hill("last-hill" + act, light_of_act, *lands_of_act[-1][:2])
    for i, (near, far, scenery) in enumerate(lands_of_act):
        ground("ground" + KINDS[i] + act, light_of_act, near, far, 1 + i + 3 * len(act), scenery)
        LANDMARKS[ACTS.index(light_of_act)][i](*landmark("landmark" + KINDS[i] + act, near, far, light_of_act.shine))

for act, cloth_of_act, stone, lands_of_act in zip(("", "-2", "-3"), ((light(BLOOD, .12), BLOOD), (light(WATER, .1), dark(WATER, .1)), (light("#7a4a9c", .1), "#5f3a80")),
                                                  ("#8a6a64", "#59609a", "#5b8480"), GROUNDS):
    court("court" + act, cloth_of_act, stone)
    forecourt("forecourt" + act, stone, lands_of_act[-1][0])

# Under snow all acts look alike, but for their landmarks.
SNOW = types.SimpleNamespace(sky=("#1d3c80", "#4377b8", "#a7c6e2"), shine="#eef5fb")
sky("sky-winter", SNOW, SNOW.sky, None)
last_hill("last-hill-winter", SNOW, "#3a5588", "#86a6cf")
for i, (near, far) in enumerate((("#5880b4", "#b4cde6"), ("#46699f", "#9dbbdc"), ("#3a5588", "#86a6cf"))):
    ground("ground" + KINDS[i] + "-winter", SNOW, near, far, 1 + i, (fir, tree, fence, fir))
    for act, landmarks, snow in zip(("", "-2", "-3"), LANDMARKS, SNOW_ON_LANDMARKS):
        p, cut, lit = landmark("landmark" + KINDS[i] + "-winter" + act, near, far, SNOW.shine)
        landmarks[i](p, cut, lit)
        for place in snow[i]:
            drift(p, *place)


def marker(name, fill, r=44, trim=None):
    p = Picture(f"map/{name}", 130)
    p.flat(snip(4, 7, r + 3, cuts=17, seed=3), OUTLINE, .4)
    p.paper(snip(0, 0, r, cuts=17, seed=3), fill, depth=7)
    return p.ink(oval(0, 0, r - 10), 3, trim) if trim else p


# Ordinary rooms, by the land that they lie in
p = marker("room", (light(MOSS, .3), MOSS), 38)
p.paper(poly((-9, 24), (-5, -2), (5, -2), (9, 24)), BONE, line=5, depth=3)
for turn in (20, 110, 200, 290):
    a = math.radians(turn)
    p.ink(f"M0 -4L{n(22 * math.cos(a))} {n(-4 + 22 * math.sin(a))}", 11).ink(f"M0 -4L{n(22 * math.cos(a))} {n(-4 + 22 * math.sin(a))}", 4, EMBER)
p.flat(oval(0, -4, 5), OUTLINE)

p = marker("room-cellar", (light(WATER, .2), mix(WATER, DUSK, .35)), 38)
p.paper("M-16-20Q0-25 16-20Q23 0 16 20Q0 25-16 20Q-23 0-16-20z", (light(WOOD, .3), WOOD), line=5, depth=4)
p.ink("M-20-8Q0-4 20-8M-20 8Q0 12 20 8", 4).flat(oval(0, 1, 4), OUTLINE)

p = marker("room-ruins", (light(DUSK, .3), mix(DUSK, WATER, .15)), 38)
p.paper(poly((-8, 19), (-7, -8), (1, -15), (8, -10), (8, 19)), BONE, line=5, depth=3).ink("M0-6V17", 3)
p.paper(box(0, 21, 30, 8), BONE, line=5, depth=2).ink("M-20-8L-14-20M19-17L23-7", 4, BONE)

p = Picture("map/won", 130)  # struck through
for line, colour in ((19, OUTLINE), (10, BONE)):
    p.ink("M-33-27Q-4-6 34 29M33-29Q2 2-32 30", line, colour)

p = marker("room-elite", (EMBER, mix(EMBER, BLOOD, .5)))  # a guest's top hat
p.paper(poly((-15, 12), (-18, -25), (18, -25), (15, 12)), mix(NIGHT, DUSK, .6), line=6, depth=5)
p.ink("M-15 3H15", 8, LAMP).paper("M-29 11Q0 21 29 11Q27 24 0 25Q-27 24-29 11z", mix(NIGHT, DUSK, .6), line=6, depth=3)

gold = (light(LAMP, .2), mix(LAMP, EMBER, .35))
p = marker("room-armor", gold)  # a coat on its hanger
p.ink("M0-18Q0-27 6-26Q11-24 7-20", 5)
p.paper("M0-17L25-2L19 8L14 5V26H-14V5L-19 8L-25-2z", (light(BLOOD, .1), BLOOD), line=6, depth=5).ink("M0-15V24", 4)

p = marker("room-weapon", gold)  # crossed swords
for side in (-1, 1):
    p.paper(poly((side * 25, -27), (side * 23, -14), (side * -8, 16), (side * -15, 9), (side * 14, -24)), (BONE, STEEL), line=5, depth=2)
    p.ink(f"M{side * -19} 1L{side * -3} 18M{side * -13} 13L{side * -22} 24", 9).ink(f"M{side * -19} 1L{side * -3} 18", 3, EMBER)

p = marker("room-skill", gold)  # an open book
p.paper("M0-12Q-14-22-29-15V17Q-14 10 0 20Q14 10 29 17V-15Q14-22 0-12z", BONE, line=6, depth=4)
p.ink("M0-12V18M-21-7Q-13-10-7-5M-21 3Q-13 0-7 5", 4).flat(star(14, -1, 9, 4, .4), WATER)

p = marker("room-chaos", (light(BLOOD, .15), mix(BLOOD, DUSK, .6)))  # a mask on its head
p.paper("M-26 24Q-12 24-10 13H10Q12 24 26 24Q28-22 0-28Q-28-22-26 24z", LAMP, line=6, depth=5)
p.ink("M-17 5L-6 1M17 5L6 1", 6).ink("M-8-14Q0-8 8-14", 4)

p = marker("room-boss", (BLOOD, dark(BLOOD, .35)), 56, LAMP)
p.paper(poly((-30, -10), (-34, -38), (-15, -24), (0, -44), (15, -24), (34, -38), (30, -10)), LAMP, line=6, depth=4)
p.paper("M-30-12H30Q32 18 14 24V34H-14V24Q-32 18-30-12z", BONE, line=6, depth=5)
p.flat(oval(-12, 4, 7, 8), OUTLINE).flat(oval(12, 4, 7, 8), OUTLINE).ink("M-5 26V33M5 26V33", 4)

# The road between the rooms, a piece at a time: its edge lies below all of them, and the hero leaves steps on it
Picture("map/road-edge", 74, 40).ink("M-19 0H19", 33, OUTLINE)
Picture("map/road", 74, 40).ink("M-19 0H19", 21, mix(BONE, WOOD, .35))
p = Picture("map/road-taken", 74, 40).ink("M-19 0H19", 23, LAMP)
for x, y in ((-11, -5), (8, 5)):
    p.flat(oval(x + 4, y, 6, 3.6), WOOD).flat(oval(x - 5, y, 2.8, 2.8), WOOD)

# Both sides of the last road are lit.
Picture("map/torch", 60, 90).paper(poly((-7, -22), (7, -22), (4, 40), (-4, 40)), (light(WOOD, .35), WOOD), line=5, depth=2).paper(poly((-13, -28), (13, -28), (9, -12), (-9, -12)), (light(STEEL, .2), STEEL), line=5, depth=2)
Picture("map/flame", 50, 70).paper(smooth((-13, 18), (-14, -2), (0, -29), (14, -2), (13, 18), (0, 24)), (LAMP, EMBER), line=5, depth=0).flat(smooth((-6, 16), (0, -7), (6, 16), (0, 20)), light(LAMP, .6))

# A stagehand below the stage holds up what the signs mean
p = Picture("map/stick", 150, 440)
p.paper(box(0, -10, 26, 420, 6), (light(WOOD, .35), WOOD), line=7, depth=6)
glove = (BONE, mix(BONE, DUSK, .25))
p.paper("M-30 50Q-36 0-10-4H14Q38 0 32 50L30 240H-28z", (mix(DUSK, BLOOD, .4), NIGHT), line=7, depth=5)
glove = (BONE, mix(BONE, DUSK, .25))
p.paper("M-30 170Q-36 120-10 116H14Q38 120 32 170L26 230H-24z", (mix(DUSK, NIGHT, .2), NIGHT), line=7, depth=5)
p.paper("M-36 40Q-44-26-18-30H20Q42-24 36 40Q0 54-36 40z", glove, line=7, depth=6)
for y in (-12, 6, 24):
    p.ink(f"M-16 {y}Q6 {y + 5} 30 {y - 1}", 5)

# What falls out of a door that opens, until there is nothing else to be seen
Picture("map/light-of-place", 400).flat(oval(0, 0, 196), ("round", light(LAMP, .3), LAMP, 0)).flat(oval(0, 0, 130), ("round", light(LAMP, .5), LAMP, 0)).flat(oval(0, 0, 110), ("round", light(LAMP, .6), LAMP))

"""The map: the act's backdrop in a frame, with rooms pinned on it, a thread between them and the land behind in chalk."""
import math

from lands import ACTS
from paper import *

CHALK = mix(BONE, LAMP, .15)


def frame(name, light_of_act):
    """Stretched to the length of the map: only its borders keep their looks."""
    rim = mix(BONE, light_of_act.haze, .35)
    outer, inner = sheet(0, 0, 884, 884, 26, 9), box(0, 0, 806, 806, 22)
    p = Picture(f"map/{name}", 900, 900)
    p.raw(f'<path d="{outer}{inner}" fill="{rim}" fill-rule="evenodd"/>')
    return p.ink(outer, 9).ink(inner, 7).ink(box(0, 0, 838, 838, 30), 3, light_of_act.shine, .7)


def sky(name, light_of_act):
    """Behind the first row: the light that the whole act has. It ends under the frame, whose corners are cut."""
    p = Picture(f"map/{name}", 820, 242)
    p.flat(box(0, 0, 860, 250), tuple(light_of_act.sky))
    for r, strength in ((190, .2), (130, .3), (74, 1)):
        p.flat(oval(215, 55, r), light_of_act.shine, strength)
    for x, y, w in ((-300, -30, 150), (-90, 15, 210), (330, -25, 120)):
        p.flat(oval(x, y, w / 2, 7), light_of_act.sky[-1], .5)
    return p


def trees(p, x, y, near):
    for dx, r in ((-26, 22), (4, 32), (32, 20)):
        p.flat(oval(x + dx, y - r, r, r * 1.1), near)


def lamp_post(p, x, y, near):
    p.flat(oval(x, y - 62, 46), ("round", LAMP, LAMP, 0), .6)
    p.ink(f"M{x} {y}V{y - 54}", 7, near).flat(oval(x, y - 62, 10, 13), LAMP)


def columns(p, x, y, near):
    for dx, h in ((-30, 70), (0, 44), (30, 62)):
        p.flat(box(x + dx, y - h / 2, 14, h + 10), near)
    p.flat(box(x - 15, y - 74, 50, 9), near)


def ground(name, light_of_act, near, far, seed, scenery):
    """One row of hills, with what stands on them. The next one lies before it, or the frame."""
    p = Picture(f"map/{name}", 820, 210)
    at = lambda x: -22 + 13 * math.sin(x / 120 + seed) + 6 * math.sin(x / 47 + 2 * seed)
    for x in (-335, -75, 190, 385):
        scenery(p, x, at(x) + 8, mix(near, far, .35))
    crest = smooth(*((x, at(x)) for x in range(-470, 471, 30)), closed=False)
    p.flat(crest + "L470 145L-470 145z", (mix(far, light_of_act.shine, .12), mix(near, far, .4), near, near))
    return p.ink(crest, 5, light_of_act.shine, .5)


for act, light_of_act, near, far, scenery in zip(("", "-2", "-3"), ACTS, ("#6f4436", "#182a54", "#0d3a3b"), ("#c58350", "#4268aa", "#35907f"),
                                                 (trees, lamp_post, columns)):
    frame("frame" + act, light_of_act)
    sky("sky" + act, light_of_act)
    ground("ground" + act, light_of_act, near, far, 1 + len(act), scenery)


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

# Threads between the rooms, a stitch at a time, and the steps that the hero has left on them
Picture("map/path", 50, 24).ink("M-13 0H13", 14, OUTLINE, .7).ink("M-13 0H13", 7, CHALK)
p = Picture("map/path-taken", 50, 44)
for x, y in ((-11, -9), (11, 9)):
    for line, colour in ((8, OUTLINE), (0, LAMP)):
        p.flat(oval(x + 4, y, 8 + line / 2, 5.5 + line / 2), colour).flat(oval(x - 8, y, 4 + line / 2, 4 + line / 2), colour)


# The land between the rooms, as a child draws it
def land(name, *strokes):
    p = Picture(f"map/{name}", 130, 110)
    for d in strokes:
        p.ink(d, 5, CHALK)


land("land-meadow-1", "M-58 30Q-28-24 4 30M-16 6Q18-34 58 30", "M26 8V-14M16-14L26-40L36-14z")
land("land-meadow-2", "M-30 36L-24-4H-10L-4 36zM-17-6L-38-22M-17-6L4-18M-17-6L-30 14M-17-6L0 10", "M20 36V22M8 24L20-4L32 24zM44 36V26M36 28L44 8L52 28z")
land("land-cellar-1", "M-46-10Q-28-16-10-10Q-4 12-10 34Q-28 40-46 34Q-52 12-46-10M-49 4H-7M-49 20H-7", "M12 8Q25 3 38 8Q43 22 38 36Q25 40 12 36Q7 22 12 8M9 17H41M9 27H41")
land("land-cellar-2", "M-44 36V4Q-44-34 0-34Q44-34 44 4V36M-28 36V6Q-28-18 0-18Q28-18 28 6V36", "M0-18V-34M-20-10L-31-22M20-10L31-22")
land("land-ruins-1", "M-40 36V-20L-32-26L-24-18V36M-48 36H-16", "M6 36V4L14-2L22 6V36M-2 36H30", "M38 30L46 24L52 32")
land("land-ruins-2", "M-30 36V-14M-14 36V-14M14 36V-14M30 36V-14M-40-14H40L0-36z", "M-42 36H42")

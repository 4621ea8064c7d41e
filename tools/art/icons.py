"""The small signs of the game, 64 across. One colour means one thing everywhere."""
import math

from paper import *

LINE = 5


def icon(name, width=64):
    return Picture(f"icons/{name}", width, 64)


def add(p, d, fill, depth=4, line=LINE, inside=None):
    return p.paper(d, fill, line=line, depth=depth, inside=inside)


add(icon("health"), "M0 26C-16 12-27 2-27-10C-27-27-7-29 0-14C7-29 27-27 27-10C27 2 16 12 0 26z", (light(BLOOD, .12), BLOOD))
add(icon("mana", 52), "M0-28C8-14 21-4 21 9A21 19 0 0 1-21 9C-21-4-8-14 0-28z", (light(WATER, .2), WATER)).ink("M-10 10Q-9 17-3 19", 4, light(WATER, .6))

p = icon("attack")
add(p, poly((26, -27), (24, -10), (-3, 15), (-13, 5), (11, -23)), (BONE, STEEL), 3)
p.ink("M-19-1L4 22M-9 12L-23 26", 12).ink("M-19-1L4 22", 4, EMBER).ink("M-10 13L-23 26", 4, WOOD)

p = icon("unstable", 54)
add(p, snip(0, 4, 23, cuts=13), (LAMP, EMBER))
p.ink("M4-14L-6 1L6 6L-3 21", 9).ink("M4-14L-6 1L6 6L-3 21", 3, BONE)
p.ink("M-20-25L-15-19M20-25L16-19", 5)

p = icon("records")
for x, top, colour in ((-18, 8, STEEL), (18, 14, mix(WOOD, LAMP, .3)), (0, -4, LAMP)):
    add(p, poly((x - 10, top), (x + 10, top), (x + 10, 26), (x - 10, 26)), colour, 3)
add(p, star(0, -17, 12), EMBER, 2)

p = icon("chaos")
blades = []
for i in range(12):
    a, r = math.radians(60 * (i // 2) + (0 if i % 2 == 0 else 38)), 29 if i % 2 == 0 else 13
    blades.append((r * math.cos(a), r * math.sin(a)))
add(p, poly(*blades), (light(BLOOD, .2), mix(BLOOD, DUSK, .55)))
p.flat(oval(0, 0, 7), OUTLINE).flat(oval(-1.5, -1.5, 3), LAMP)

p = icon("rose")
p.ink("M0 4Q3 16-1 25", 9).ink("M0 6Q3 16-1 25", 3, MOSS)
add(p, "M1 20Q12 6 25 12Q20 26 1 20z", MOSS, 2).paper("M0 22Q-10 10-23 16Q-18 28 0 22z", MOSS, line=LINE, depth=2)
add(p, snip(0, -10, 19, 18, cuts=7, seed=2), (light(BLOOD, .15), BLOOD)).ink("M-9-14Q0-24 8-14Q10-3 0-3Q-6-5-3-11M-14-3Q-4 8 12-1", 3.5)


def relic(p, scale=1):
    def at(*points):
        return [(x * scale, y * scale) for x, y in points]
    add(p, poly(*at((-20, -25), (20, -25), (14, -4), (5, 4), (6, 14), (16, 18), (16, 26), (-16, 26), (-16, 18), (-6, 14), (-5, 4), (-14, -4))), (LAMP, mix(LAMP, EMBER, .6)))
    p.flat(star(0, -13 * scale, 8 * scale, 4, .4), BLOOD)


relic(icon("relic-unlocked", 50))
p = icon("relic-mastered")
for s in (-1, 1):
    p.ink(f"M{s * 6} 27Q{s * 27} 18 {s * 25}-12", 4)
    for x, y, t in ((15, 23, 20), (24, 10, -20), (26, -7, -50)):
        a = math.radians(t)
        add(p, smooth((s * (x - 5), y + 2), (s * x, y - 6), (s * (x + 3), y - 10 + 3), (s * (x + 2), y + 2)), MOSS, 0, 3.5)
relic(p, .78)

add(icon("star"), star(0, 2, 28, 5, .5), (light(LAMP, .25), mix(LAMP, EMBER, .25)))
add(icon("star-empty"), star(0, 2, 28, 5, .5), mix(DUSK, BONE, .3), 3)

p = icon("rare")
add(p, poly((-15, -22), (15, -22), (27, -6), (0, 26), (-27, -6)), (light(WATER, .3), WATER)).ink("M-26-6H26M-9-6L0 24L9-6L4-20M-9-6L-4-20", 3.5)
p = icon("legendary")
add(p, poly((-24, 20), (-28, -14), (-13, -1), (0, -25), (13, -1), (28, -14), (24, 20)), (light(LAMP, .2), mix(LAMP, EMBER, .5)))
p.ink("M-24 10H24", 3.5).flat(oval(0, 1, 4.5), BLOOD).flat(oval(-14, 3, 3), BLOOD).flat(oval(14, 3, 3), BLOOD)

p = icon("xp")
add(p, poly((0, -28), (25, -2), (11, -2), (11, 25), (-11, 25), (-11, -2), (-25, -2)), (light(MOSS, .3), MOSS))
p = icon("lock")
p.ink("M-12-2V-12A12 12 0 0 1 12-12V-2", 13).ink("M-12-2V-12A12 12 0 0 1 12-12V-2", 4, STEEL)
add(p, box(0, 10, 44, 33, 6), mix(LAMP, EMBER, .35)).flat(oval(0, 7, 5), OUTLINE).ink("M0 8V16", 5)

p = icon("map")  # a folded sheet with a way on it
add(p, poly((-25, -17), (-9, -23), (9, -17), (25, -23), (25, 17), (9, 23), (-9, 17), (-25, 23)), BONE)
p.ink("M-9-22V16M9-16V22", 3).ink("M-17 12L-3 2L4 8L17-10", 5, BLOOD)

# Before each rule of a run, in winter
p = icon("snowflake")
flake = "".join(f"M0 0L{n(25 * math.sin(a))} {n(25 * math.cos(a))}" + "".join(f"M{n(15 * math.sin(a))} {n(15 * math.cos(a))}L{n(23 * math.sin(a + s))} {n(23 * math.cos(a + s))}" for s in (-.42, .42)) for a in (math.pi * i / 3 for i in range(6)))
p.ink(flake, 11).ink(flake, 5, light(WATER, .6))

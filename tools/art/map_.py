"""The map: a parchment with rooms pinned on it and a thread between them."""
from paper import *

parchment = Picture("map/parchment", 900, 900)
ground = mix(BONE, LAMP, .35)


def worn(p):
    edge = mix(BONE, EMBER, .42)
    for x, y, r, s in ((-440, -430, 130, 1), (450, 440, 170, 2), (430, -450, 90, 3), (-450, 430, 110, 4)):
        p.flat(snip(x, y, r, cuts=13, seed=s, wobble=.1), edge, .35)
    for x, y in ((-300, -250), (300, 130), (-320, 250)):  # hills, as a child draws them
        p.ink(f"M{x - 60} {y + 20}Q{x - 30} {y - 40} {x} {y + 20}M{x - 14} {y}Q{x + 24} {y - 56} {x + 62} {y + 20}", 5, edge, .6)
    for x, y in ((290, -270), (340, -240), (-250, 20), (240, 330)):
        p.ink(f"M{x} {y + 34}V{y + 12}M{x - 18} {y + 14}L{x} {y - 30}L{x + 18} {y + 14}z", 5, edge, .6)


parchment.paper(sheet(0, 0, 884, 884, 26, 9), (light(ground, .3), ground), line=9, depth=10, inside=worn)


def marker(name, fill, r=44, trim=None):
    p = Picture(f"map/{name}", 130)
    p.flat(snip(4, 7, r + 3, cuts=17, seed=3), OUTLINE, .4)
    p.paper(snip(0, 0, r, cuts=17, seed=3), fill, depth=7)
    return p.ink(oval(0, 0, r - 10), 3, trim) if trim else p


marker("room", (light(DUSK, .2), DUSK), 34).flat(star(0, 0, 14, 4, .4), light(DUSK, .6))
p = marker("room-current", (light(LAMP, .3), mix(LAMP, EMBER, .3)), 46)
p.ink("M-14 26V-28", 9).paper(poly((-12, -30), (26, -16), (-12, 0)), BLOOD, line=6, depth=4)
marker("room-done", mix(BONE, DUSK, .3), 34).ink("M-14 1L-3 13L16-12", 9, MOSS)

p = marker("room-elite", (EMBER, mix(EMBER, BLOOD, .5)), 44)
p.paper("M-26-24Q-12-24-10-13H10Q12-24 26-24Q28 22 0 28Q-28 22-26-24z", BONE, line=6, depth=5)
p.flat(poly((-18, -5), (-4, 1), (-14, 7)), OUTLINE).flat(poly((18, -5), (4, 1), (14, 7)), OUTLINE).ink("M-7 16H7", 4)

p = marker("room-treasure", (light(MOSS, .15), MOSS), 44)
p.paper("M-27-2Q-26-24 0-24Q26-24 27-2V20H-27z", mix(WOOD, LAMP, .25), line=6, depth=5).ink("M-27-2H27", 6).paper(box(0, 1, 13, 15, 3), LAMP, line=5, depth=0)

p = marker("room-boss", (BLOOD, dark(BLOOD, .35)), 56, LAMP)
p.paper(poly((-30, -10), (-34, -38), (-15, -24), (0, -44), (15, -24), (34, -38), (30, -10)), LAMP, line=6, depth=4)
p.paper("M-30-12H30Q32 18 14 24V34H-14V24Q-32 18-30-12z", BONE, line=6, depth=5)
p.flat(oval(-12, 4, 7, 8), OUTLINE).flat(oval(12, 4, 7, 8), OUTLINE).ink("M-5 26V33M5 26V33", 4)

Picture("map/path", 60, 24).ink("M-20 0H20", 13).ink("M-20 0H20", 5, BONE)  # one stitch

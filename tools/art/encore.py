"""The books of the encore ranks, 110x160. The cover shows what the rank adds; its number goes on the plate."""
from icons import add
from paper import *

GOLD = mix(LAMP, EMBER, .35)
COVERS = ((MOSS, .1), (WATER, 0), (DUSK, .2), (EMBER, 0), (WOOD, .15), (BLOOD, .05), (NIGHT, .12))


def lantern(p):  # the first night
    add(p, crescent(6, -26, 25, 20), (LAMP, GOLD), 3, 4.5)
    p.flat(star(24, -38, 9, 4, .35), BONE)


def turns(p):  # one after another has the star
    add(p, star(14, -32, 26, 5, .48), (LAMP, GOLD), 3, 4.5)
    for x, y, r in ((-14, -8, 9), (-17, -50, 6)):
        p.flat(star(x, y, r, 5, .48), BONE)


def moth(p):
    for s in (-1, 1):
        add(p, smooth((4, -28), (4 + s * 14, -48), (4 + s * 31, -44), (4 + s * 27, -24), (4 + s * 22, -8), (4 + s * 8, -12)), (BONE, STEEL), 3, 4.5)
        p.flat(oval(4 + s * 19, -32, 4.5), EMBER)
    p.ink("M4-42V-10", 9).ink("M4-42V-10", 3, LAMP)


def wheel(p):
    add(p, snip(4, -26, 29, cuts=18, seed=4), (LAMP, GOLD), 3, 4.5)
    p.ink("M4-54V2M-24-26H32M-16-46L24-6M24-46L-16-6", 3.5).flat(oval(4, -26, 7), BLOOD)


def cheap_set(p):  # a tree that comes off its stand
    add(p, poly((-18, -12), (10, -56), (28, -8)), (light(MOSS, .25), MOSS), 3, 4.5)
    add(p, poly((-2, -10), (10, -9), (8, 4), (-5, 3)), WOOD, 2, 4)
    p.ink("M-20-50L-13-42M-24-34L-16-30", 4, LAMP)


def solo(p):  # one light for one
    p.flat(poly((-2, -58), (10, -58), (34, 0), (-26, 0)), LAMP, .55)
    add(p, snip(4, -15, 14, cuts=11), BONE, 3, 4.5)
    p.flat(oval(0, -17, 2.4), OUTLINE).flat(oval(9, -17, 2.4), OUTLINE)


def no_net(p):  # the rope ends
    for x in (-16, -2, 12, 26):
        p.ink(f"M{x}-52Q{x + 5}-38 {x}-26", 3.5, BONE)
    p.ink("M-22-46H32M-22-34H12M-22-22H-4", 3.5, BONE)
    p.ink("M14-32L22-22M-2-20L6-8", 3.5, EMBER)


for rank, ((cover, lighter), emblem) in enumerate(zip(COVERS, (lantern, turns, moth, wheel, cheap_set, solo, no_net))):
    p = Picture(f"encore/book-{rank}", 110, 160)
    p.paper(sheet(5, 4, 92, 140, 5, seed=rank, lean=1), BONE, line=7, depth=4)  # the leaves
    p.ink("M46-60V68", 2.5, mix(BONE, EMBER, .5))
    p.paper(sheet(0, -2, 92, 138, 8, seed=rank + 9, lean=1), (light(cover, lighter + .12), light(cover, lighter)), line=7, depth=6)
    p.ink("M-32-66V62", 4, OUTLINE, .45)
    p.ink("M-24-60H38V56H-24z", 2.5, GOLD, .8)
    emblem(p)
    add(p, sheet(6, 38, 44, 44, 7, lean=0), (BONE, mix(BONE, LAMP, .4)), 2, 4.5)

"""The prompter, who runs the theatre: an owl in a top hat who knows everybody's lines."""
from paper import *

feather = mix(DUSK, WOOD, .35)


def prompter(name, talks=False):
    p = Picture(name, 380, 440)

    # Feet and tail, then the round body with its waistcoat.
    for x in (-44, 44):
        p.paper(smooth((x - 24, 196), (x - 12, 172), (x, 166), (x + 12, 172), (x + 24, 196), (x, 200), pull=.14), LAMP, line=6, depth=4)
    p.paper(smooth((-104, 60), (-84, -30), (0, -62), (84, -30), (104, 60), (72, 160), (0, 184), (-72, 160), pull=.15),
            (light(feather, .12), feather), depth=11, inside=lambda q: [
                q.flat(smooth((-58, 20), (0, -10), (58, 20), (64, 110), (0, 186), (-64, 110)), BONE),
                *[q.ink(f"M{x - 9} {y}Q{x} {y + 10} {x + 9} {y}", 4, dark(BONE, .3)) for x, y in
                  ((-26, 74), (0, 66), (26, 74), (-14, 98), (14, 98), (0, 122))],
                q.flat(poly((-120, -20), (-40, 10), (-16, 190), (-120, 190)), BLOOD),
                q.flat(poly((120, -20), (40, 10), (16, 190), (120, 190)), BLOOD),
                q.ink("M-40 10L-16 190M40 10L16 190", 6)])
    p.pin(-36, 96, 6).pin(-30, 126, 6)

    # One wing on the hip, the other holds tonight's pages.
    p.paper(smooth((-92, 18), (-150, 60), (-146, 112), (-96, 128), (-104, 84), pull=.15), feather, depth=7)
    p.ink("M-128 72Q-118 92-122 110M-110 60Q-104 76-106 92", 4, dark(feather, .35))
    p.paper(poly((96, 20), (166, 4), (180, 84), (110, 100)), BONE, line=6, depth=5)
    p.ink("M112 38L158 28M116 54L162 44M119 70L150 63", 4, dark(BONE, .45))
    p.paper(smooth((84, 20), (112, 66), (148, 82), (132, 104), (88, 100), pull=.15), feather, depth=7)

    # The head: ear tufts, a heart of a face, eyes that have seen every opening night.
    p.paper(smooth((-98, -58), (-104, -128), (-62, -104), (0, -112), (62, -104), (104, -128), (98, -58), (64, -10), (0, 6), (-64, -10), pull=.14),
            (light(feather, .2), feather), depth=9)
    for x in (-40, 40):
        p.paper(snip(x, -52, 40, cuts=18, seed=x + 50), BONE, line=6, depth=6)
        p.paper(oval(x, -50, 23), LAMP, line=5, depth=0)
        p.flat(f"M{x - 34}-58Q{x}-96 {x + 34}-58Q{x}-70 {x - 34}-58z", feather).ink(f"M{x - 33}-58Q{x}-70 {x + 33}-58", 5)
    if talks:
        p.paper(poly((-11, -20), (11, -20), (0, 4)), dark(EMBER, .35), line=6, depth=2)
    p.paper(poly((-13, -38), (13, -38), (0, -16 if talks else -10)), EMBER, line=6, depth=4)
    p.paper(poly((0, 8), (-36, -8), (-36, 30), (0, 14), (36, 30), (36, -8)), LAMP, line=6, depth=4).pin(0, 11, 7, BLOOD)

    # The hat, a size too small.
    p.paper(poly((-44, -116), (-38, -196), (48, -204), (52, -120)), (dark(DUSK, .2), NIGHT), depth=7,
            inside=lambda q: q.flat(box(4, -130, 130, 22), BLOOD).ink("M-60-141H70", 5))
    p.paper(smooth((-78, -112), (0, -126), (84, -116), (44, -102), (-40, -100), pull=.15), NIGHT, depth=5)
    p.paper(smooth((44, -130), (62, -190), (86, -204), (80, -170), (58, -128), pull=.15), EMBER, line=5, depth=4)


eyes = Picture("host/eyes", 120, 50)
for x in (-38, 38):
    eyes.flat(oval(x, 0, 11, 14), OUTLINE).flat(oval(x - 4, -5, 4, 5), BONE)
prompter("host/whole")
prompter("host/whole-talks", talks=True)

"""Pictures of keys and buttons, 64 high. Letters are strokes, so that no font is needed."""
import math

from paper import *

CAP, DEEP = BONE, mix(NIGHT, DUSK, .45)
STROKES = {  # in a box 10 wide and 14 high
    "A": "M0 14L5 0L10 14M2 9H8", "B": "M1 0V14H6Q10 14 10 10.5Q10 7 6 7H1M6 7Q9.500 7 9.500 3.500Q9.500 0 6 0H1", "X": "M0 0L10 14M10 0L0 14",
    "Y": "M0 0L5 7L10 0M5 7V14", "L": "M1 0V14H9", "R": "M1 14V0H6Q10 0 10 4Q10 8 6 8H1M5.500 8L10 14", "Z": "M0 0H10L0 14H10",
    "T": "M0 0H10M5 0V14", "C": "M10 2.5Q8 0 5.5 0Q0 0 0 7Q0 14 5.5 14Q8 14 10 11.5", "D": "M1 0V14H4Q10 14 10 7Q10 0 4 0z",
    "E": "M9 0H1V14H9M1 7H7.5", "F": "M9 0H1V14M1 7H7.5", "G": "M10 2.5Q8 0 5.5 0Q0 0 0 7Q0 14 5.5 14Q10 14 10 8H6",
    "H": "M1 0V14M9 0V14M1 7H9", "I": "M5 0V14", "J": "M8 0V10Q8 14 4.5 14Q1 14 1 10.5", "K": "M1 0V14M9.5 0L1 8M4 5.5L10 14",
    "M": "M0 14V0L5 8L10 0V14", "N": "M1 14V0L9 14V0", "O": "M5 0Q0 0 0 7Q0 14 5 14Q10 14 10 7Q10 0 5 0z",
    "P": "M1 14V0H6Q10 0 10 4Q10 8 6 8H1", "Q": "M5 0Q0 0 0 7Q0 14 5 14Q10 14 10 7Q10 0 5 0zM6 10L10 14.5",
    "S": "M9.5 2Q8 0 5 0Q.5 0 .5 3.5Q.5 6.5 5 7Q9.5 7.5 9.5 10.5Q9.5 14 5 14Q2 14 .5 12", "U": "M1 0V9Q1 14 5 14Q9 14 9 9V0",
    "V": "M0 0L5 14L10 0", "W": "M-1 0L2 14L5 4L8 14L11 0", "0": "M5 0Q1 0 1 7Q1 14 5 14Q9 14 9 7Q9 0 5 0z",
    "1": "M2 3L6 0V14", "2": "M0 4Q0 0 5 0Q10 0 10 4Q10 7 0 14H10", "3": "M1 0H9L4.5 5.5Q9.5 5.5 9.5 9.800Q9.5 14 5 14Q2 14 .5 12", "4": "M7.5 14V0L0 10H10", "5": "M9 0H2L1.5 6Q9.5 4 9.5 9.5Q9.5 14 5 14Q2 14 .5 12",
    "6": "M8 0Q1 4 1 9.5Q1 14 5.300 14Q9.5 14 9.5 10Q9.5 6 5.5 6Q2 6 1 9", "7": "M0 0H10L4 14",
    "8": "M5 6.5Q1 6.5 1 3.200Q1 0 5 0Q9 0 9 3.200Q9 6.5 5 6.5Q.5 6.5 .5 10.300Q.5 14 5 14Q9.5 14 9.5 10.300Q9.5 6.5 5 6.5z",
    "9": "M2 14Q9 10 9 4.5Q9 0 4.700 0Q.5 0 .5 4Q.5 8 4.5 8Q8 8 9 5"}


def write(p, text, y=0, size=1.5, colour=OUTLINE, width=5.5):
    step = 15 * size
    left = -(len(text) * step - 5 * size) / 2
    for i, letter in enumerate(text):
        p.raw(f'<path transform="translate({n(left + i * step)} {n(y - 7 * size)}) scale({size})" d="{STROKES[letter]}" fill="none" stroke="{colour}" '
              f'stroke-width="{n(width / size)}" stroke-linecap="round" stroke-linejoin="round"/>')
    return p


def keycap(name, width):
    p = Picture(f"glyphs/{name}", width, 64)
    p.flat(box(0, 0, width - 4, 60, 12), OUTLINE).flat(box(0, 1, width - 13, 51, 8), mix(CAP, DUSK, .45))
    return p.flat(box(0, -3, width - 13, 42, 8), CAP)


keycap("key", 64)
for letter in "ABCDEFGHIJKLMNOPQRSTUVWXYZ0123456789":
    write(keycap(f"keys/{letter.lower()}", 64), letter, y=-3, size=1.6, width=5.5)
for word, width in (("ESC", 88), ("CTRL", 104), ("SHIFT", 120), ("ENTER", 128), ("SPACE", 148)):
    write(keycap(f"keys/{word.lower()}", width), word, y=-3, size=1.3, width=4.8)
for name, turn in (("up", 0), ("right", 90), ("down", 180), ("left", 270)):
    keycap(f"keys/{name}", 64).raw(f'<g transform="translate(0-3) rotate({turn})"><path d="M0 12V-11M-9-3L0-12L9-3" fill="none" stroke="{OUTLINE}" '
                                   'stroke-width="5.5" stroke-linecap="round" stroke-linejoin="round"/></g>')
keycap("keys/backspace", 104).ink("M-26-3H26M-14-15L-27-3L-14 9", 5.5)


def mouse(name):
    p = Picture(f"glyphs/{name}", 64)
    lit = {"mouse-left": -1, "mouse-right": 1}.get(name)

    def buttons(p):
        if lit:
            p.flat(box(lit * 11, -18, 22, 32), EMBER)
    p.paper(box(0, 0, 43, 57, 21), CAP, line=5, depth=3, inside=buttons)
    p.ink("M-20-2H20M0-27V-2", 4)
    return p.paper(box(0, -13, 10, 17, 5), EMBER if name == "mouse-wheel" else CAP, line=4, depth=0)


for name in ("mouse", "mouse-left", "mouse-right"):
    mouse(name)
mouse("mouse-wheel")


def face(name, fill):
    return Picture(f"glyphs/{name}", 64).paper(oval(0, 0, 28), fill, line=5, depth=4)


for letter, fill in (("a", light(MOSS, .2)), ("b", light(BLOOD, .15)), ("x", light(WATER, .2)), ("y", LAMP)):
    write(face(f"xbox/{letter}", fill), letter.upper(), size=1.9, width=6.5)
for letter in "abxy":
    write(face(f"switch/{letter}", DEEP), letter.upper(), size=1.9, colour=BONE, width=6)
for name, d, colour in (("cross", "M-12-12L12 12M12-12L-12 12", light(WATER, .5)), ("circle", oval(0, 0, 13), mix(BLOOD, BONE, .3)),
                        ("square", box(0, 0, 23, 23, 1), mix(BLOOD, BONE, .55)), ("triangle", poly((0, -15), (15, 10), (-15, 10)), light(MOSS, .4))):
    face(f"ps/{name}", DEEP).ink(d, 6, colour)


def shoulder(name, text, side, trigger):
    p = Picture(f"glyphs/{name}", 84, 64)
    if trigger:
        d = "M-34 26V4Q-32-27-4-27H22Q34-27 34-15V26z"
    else:
        d = "M-38 18V2Q-34-20-10-20H28Q38-20 38-10V18z"
    if side > 0:
        # turned over by hand, so that the light still comes from the left
        d = ("M34 26V4Q32-27 4-27H-22Q-34-27-34-15V26z" if trigger else "M38 18V2Q34-20 10-20H-28Q-38-20-38-10V18z")
    p.paper(d, DEEP, line=5, depth=4)
    return write(p, text, y=3 if trigger else 1, size=1.45, colour=BONE, width=5)


for family, names in (("xbox", ("lb", "rb", "lt", "rt")), ("ps", ("l1", "r1", "l2", "r2")), ("switch", ("l", "r", "zl", "zr"))):
    for i, name in enumerate(names):
        shoulder(f"{family}/{name}", name.upper(), 1 if i % 2 else -1, i > 1)

face("xbox/menu", DEEP).ink("M-12-9H12M-12 0H12M-12 9H12", 5, BONE)
face("xbox/view", DEEP).ink("M-13-11H5V4H-13zM-5 4V11H13V-4H5", 5, BONE)
face("switch/plus", DEEP).ink("M-13 0H13M0-13V13", 7, BONE)
face("switch/minus", DEEP).ink("M-13 0H13", 7, BONE)
Picture("glyphs/ps/options", 64).paper(box(0, 8, 30, 42, 14), DEEP, line=5, depth=3).ink("M-12-27H12M-12-19H12", 4, BONE)
Picture("glyphs/ps/share", 64).paper(box(0, 8, 30, 42, 14), DEEP, line=5, depth=3).ink("M0-28V-20M-14-26L-9-19M14-26L9-19", 4, BONE)

for name in ("left", "right"):
    p = Picture(f"glyphs/stick-{name}", 64).paper(oval(0, 0, 28), DEEP, line=5, depth=0).paper(oval(0, -1, 19), CAP, line=4, depth=4)
    write(p, name[0].upper(), y=-1, size=1.35, width=5)

CROSS = "M-10-28H10V-10H28V10H10V28H-10V10H-28V-10H-10z"
Picture("glyphs/dpad", 64).paper(CROSS, DEEP, line=5, depth=3).flat(oval(0, 0, 5), BONE)

HAND = "M-8 30Q-14 20-22 12Q-24 4-16 5L-9 10V-12Q-9-19-3-19Q3-19 3-12V-1Q20 0 20 9Q20 22 14 30z"
p = Picture("glyphs/touch-tap", 64)
p.ink("M-17-12A14 14 0 1 1 11-12", 8).ink("M-17-12A14 14 0 1 1 11-12", 3.5, LAMP).paper(HAND, CAP, line=5, depth=4).ink("M3 0V9M11 2V10", 3.5)
p = Picture("glyphs/touch-drag", 64)
for s in -1, 1:
    p.paper(f"M{s * 29}-8L{s * 13}-23V7z", LAMP, line=4, depth=0)
p.raw('<g transform="translate(2 8) scale(.76)">').paper(HAND, CAP, line=6, depth=4).ink("M3 0V9M11 2V10", 3.5).raw("</g>")
for s, name in ((-1, "left"), (1, "right")):  # half of the screen, to hold
    p = Picture(f"glyphs/touch-{name}", 64)
    p.paper(box(0, 0, 58, 46, 8), DEEP, line=5, depth=0).flat(f"M0-20.500H{s * 20}Q{s * 26}-20.500 {s * 26}-14V14Q{s * 26} 20.500 {s * 20} 20.500H0z", LAMP).ink("M0-20V20", 3)
    p.raw(f'<g transform="translate({s * 14} 7) scale(.72)">').paper(HAND, CAP, line=6, depth=4).ink("M3 0V9M11 2V10", 3.5).raw("</g>")

"""The daily puzzles' stage: a sheet of drawing paper as large as the board, and what is chalked and pinned on it."""
import math

from paper import *
from sets import EDGE, far, piece

# Drawn in greys, so that each puzzle can tint its own.
page = Picture("puzzles/sheet", 1240, 1040)
page.flat(box(0, 0, 1240, 1040), "#c9c9c9")
for x in range(-560, 561, 80):
    page.ink(f"M{x}-520V520", 2 if x % 240 else 4, "#e6e6e6", .55)
for y in range(-480, 481, 80):
    page.ink(f"M-620 {y}H620", 2 if y % 240 else 4, "#e6e6e6", .55)
page.ink(box(0, 0, 1150, 950, 10), 5, "#f4f4f4", .7)


def chalk(picture, d, width=9, dashes=' stroke-dasharray="26 20"'):
    return picture.raw(f'<path d="{d}" fill="none" stroke="{BONE}" stroke-width="{width}" stroke-linecap="round" '
                       f'stroke-linejoin="round" opacity=".8"{dashes}/>')


def head(x, y, angle, reach=34):
    """Of an arrow that comes in at this angle."""
    a = [math.radians(angle + turn) for turn in (148, -148)]
    return poly((x + reach * math.cos(a[0]), y + reach * math.sin(a[0])), (x, y),
                (x + reach * math.cos(a[1]), y + reach * math.sin(a[1])), closed=False)


arrow = chalk(Picture("puzzles/arrow", 80, 300), "M0 130V-118")
chalk(arrow, head(0, -130, -90), dashes="")
bend = chalk(Picture("puzzles/bend", 300, 240), "M-130 100Q-120-90 110-90")
chalk(bend, head(122, -90, 0), dashes="")
chalk(Picture("puzzles/ring", 200), snip(0, 0, 86, cuts=11, seed=4, wobble=.08))
chalk(Picture("puzzles/cross", 120), "M-42-40L44 42M42-44L-40 42", 11, "")
smile = chalk(Picture("puzzles/smile", 960, 320), "M-450-110Q0 250 440-120")
chalk(smile, head(444, -126, -52), dashes="")

spring = Picture("puzzles/spring", 160, 300)
coil = smooth(*[((-1) ** i * 52, 110 - i * 26) for i in range(9)], closed=False, pull=.3)
spring.ink(coil, 26, EDGE).ink(coil, 15, far(STEEL, .15))

teapot = Picture("puzzles/teapot", 760, 560)
piece(teapot, smooth((190, -70), (300, -110), (336, -170), (366, -150), (330, -30), (210, 90)), far(WATER, .15))
handle = smooth((-190, -90), (-330, -110), (-340, 60), (-180, 120), closed=False)
teapot.ink(handle, 50, EDGE).ink(handle, 38, far(WATER, .15))
piece(teapot, smooth((0, -150), (170, -110), (236, 40), (150, 200), (-150, 200), (-236, 40), (-170, -110)), (far(WATER, .1), far(WATER, .3)))
piece(teapot, smooth((-110, -142), (-70, -196), (0, -212), (70, -196), (110, -142)), far(BONE, .25))
piece(teapot, oval(0, -230, 24), far(LAMP, .2), depth=0)
for x in (-64, 64):
    teapot.ink(f"M{x - 26} 10Q{x} 34 {x + 26} 10", 8, EDGE)
teapot.ink("M-30 84Q0 106 30 84", 8, EDGE)

zero = Picture("puzzles/zero", 420, 560)
piece(zero, oval(0, 0, 190, 260), far(BLOOD, .2))
piece(zero, oval(0, 0, 92, 160), mix(NIGHT, DUSK, .55), depth=0)

moth = Picture("puzzles/moth", 340, 240)
for side in (-1, 1):
    piece(moth, smooth((0, -20), (side * 70, -100), (side * 156, -90), (side * 140, 0), (side * 60, 34)), far(BONE, .4))
    piece(moth, smooth((0, 10), (side * 80, 20), (side * 104, 84), (side * 44, 104)), far(BONE, .55))
    moth.flat(oval(side * 96, -50, 20), far(EMBER, .4)).ink(f"M0-60Q{side * 10}-96 {side * 36}-106", 5, EDGE)
piece(moth, oval(0, 10, 18, 66), far(WOOD, .3), depth=0)

# A jar that holds more than is good for anybody
cup = Picture("puzzles/cup", 104, 92)
ear = smooth((30, -18), (46, -14), (44, 12), (24, 16), closed=False)
cup.ink(ear, 15).ink(ear, 7, light(WATER, .35))
cup.paper("M-38-24H34Q34 22 6 30H-10Q-38 22-38-24z", (light(WATER, .45), light(WATER, .15)))
cup.paper(oval(-2, -24, 36, 9), mix(EMBER, LAMP, .4), depth=0)
cup.paper(oval(-2, 34, 34, 6), light(BONE, .5), line=6, depth=0)

# The mender's, with something for the heel in it
toolbox = Picture("puzzles/toolbox", 130, 110)
toolbox.paper("M-26-30Q-30-50-8-48L24-44Q38-40 32-22z", (light(BLOOD, .2), BLOOD))
toolbox.ink("M-40-4V-26M44-4V-34", 14).ink("M-40-4V-26M44-4V-34", 6, light(STEEL, .3))
toolbox.paper(box(0, 18, 108, 56, 8), (mix(EMBER, LAMP, .3), EMBER))
toolbox.flat(box(0, 6, 108, 8), dark(EMBER, .35)).pin(0, 20, 9)

"""The weekly challenges' posters: on the title, each shows its rule before a word of it is read."""
import math

from paper import *
from posters import Poster


def eyes(p, x, y, r, look=(0, 0), white="#cbbfae", gap=2.6):
    for s in (-1, 1):
        p.flat(oval(x + s * r * gap / 2, y, r), white).flat(oval(x + s * r * gap / 2 + look[0] * r * .4, y + look[1] * r * .4, r * .45), NIGHT)


def figures(p, text, x, y, size, line, colour):
    """Round chalk figures, as a painter would write them on a bill."""
    w = size * .62
    shapes = {
        "0": lambda a: oval(a, y, w * .42, size * .44),
        "1": lambda a: f"M{n(a - w * .2)} {n(y - size * .3)}L{n(a + w * .08)} {n(y - size * .44)}V{n(y + size * .44)}",
        "2": lambda a: f"M{n(a - w * .4)} {n(y - size * .2)}Q{n(a - w * .36)} {n(y - size * .46)} {n(a)} {n(y - size * .44)}Q{n(a + w * .46)} {n(y - size * .4)} {n(a + w * .34)} {n(y - size * .08)}L{n(a - w * .42)} {n(y + size * .42)}H{n(a + w * .44)}",
        "8": lambda a: oval(a, y - size * .21, w * .32, size * .22) + oval(a, y + size * .22, w * .4, size * .25)}
    for i, figure in enumerate(text):
        p.ink(shapes[figure](x + (i - (len(text) - 1) / 2) * w * 1.18), line, colour)


# Mixed Bill: three lands hang one over the other, and so do their monsters
p = Poster("mixed-bill", ("#3a2450", "#59346a"), "#6a4080", "rays", (0, 420))
for x, y, turn, paint, edge, kind in ((-350, 30, -15, ("#7da05a", "#55803f"), "#1f3516", 0), (350, 30, 15, ("#c29a52", "#94703a"), "#40290e", 2), (0, -30, 0, ("#4f7fa3", "#35597f"), "#12263c", 1)):
    bill = Picture("", 10)
    bill.paper(sheet(0, 0, 430, 700, 18, 3 + kind, 6), paint, line=0, depth=18).ink(sheet(0, 0, 430, 700, 18, 3 + kind, 6), 12, edge)
    if kind == 0:  # a drum of the meadow
        bill.paper("M-130-70V90Q0 160 130 90V-70z", ("#b5483f", "#8a2f30"), line=0, depth=10).ink("M-130-70V90Q0 160 130 90V-70z", 11, edge)
        bill.flat(oval(0, -70, 130, 44), BONE).ink(oval(0, -70, 130, 44), 11, edge).ink("M-130-50L-66 120L0-30L66 120L130-50", 10, "#e2c27a")
        eyes(bill, 0, 40, 24, (.5, 0))
    elif kind == 1:  # a candle of the cellar
        bill.flat(oval(0, -110, 140), "#ffd27a", .25).paper(box(0, 90, 130, 270, 16), (BONE, "#cbbf9e"), line=0, depth=10).ink(box(0, 90, 130, 270, 16), 11, edge)
        bill.paper(smooth((0, -240), (56, -140), (40, -70), (-40, -70), (-56, -140)), ("#ffd27a", "#e8743b"), line=0, depth=6)
        eyes(bill, 0, 50, 22, (0, .5), "#ffffff")
        bill.ink("M-24 112Q0 96 24 112", 10, edge)
    else:  # a mask of the ruins
        bill.paper("M-140-130H140Q150 60 0 170Q-150 60-140-130z", (BONE, "#cdbf9d"), line=0, depth=10).ink("M-140-130H140Q150 60 0 170Q-150 60-140-130z", 11, edge)
        bill.flat("M-96-50Q-60-90-24-50z", edge).flat("M24-50Q60-90 96-50z", edge).flat("M-66 30Q0 120 66 30z", edge)
    bill.pin(0, -300, 16)
    p.place(bill, x, y, turn)

# Hand to Mouth: whatever you are given, you are given twice
p = Poster("hand-to-mouth", ("#21504f", "#2f6f66"), "#3a8076", "dots")
hand = smooth((-470, 560), (-430, 330), (-330, 240), (-170, 250), (60, 210), (300, 190), (470, 90), (520, 140), (450, 260), (300, 350), (160, 420), (60, 560), pull=.12)
p.cut(hand, ("#d9a071", "#b97a50"), "#4a2616", 14, 20).ink("M-110 330Q90 330 240 270M-60 400Q60 400 160 350", 14, "#8f5636", .8)
for x, y in ((-190, -60), (170, -110)):
    p.cut(oval(x, y, 170), ("#e8743b", "#b5383f"), "#4c1418", 14, 22).ink(oval(x, y, 122), 12, "#7a2026")
    for a in (-1, 1):
        for b in (-1, 1):
            p.flat(oval(x + a * 40, y + b * 40, 20), "#4c1418")
    p.ink(f"M{x - 40} {y - 40}L{x + 40} {y + 40}M{x + 40} {y - 40}L{x - 40} {y + 40}", 13, BONE)
p.ink("M-20-330V-210M-80-270H40", 30, LAMP).ink("M-420-330l-50-60M-470-230H-550M400-380l50-60M440-270l80-30", 16, LAMP, .6)

# Moth Season: everybody has them, but for the lamps
p = Poster("moth-season", ("#2b2a20", "#4a4528"), "#5d5630", "rings", (0, -60))
p.flat(oval(0, -60, 330), "#ffd27a", .22).flat(oval(0, -60, 220), "#ffd27a", .3)
p.ink("M0-560V-300", 14, "#15130d").cut("M-90-250H90L150 120H-150z", ("#ffe3a0", "#ffd27a"), "#4a3110", 13, 14).cut(box(0, -265, 230, 50, 12), "#7a5a2c", "#2d1d0a", 11, 10).cut(box(0, 130, 340, 50, 12), "#7a5a2c", "#2d1d0a", 11, 10)
for x, y, size, turn in ((-400, -250, 1.5, 24), (-320, 150, 2.1, -14), (390, -180, 2.2, -24), (330, 250, 1.6, 18), (-60, 380, 2.6, 4), (-520, 380, 1.3, 30), (520, 60, 1.2, -30), (-520, -20, 1.1, 12), (540, 420, 1.5, -16), (220, -420, 1.1, 20)):
    moth = Picture("", 10)
    for s in (-1, 1):
        moth.flat(smooth((0, -14), (s * 60, -72), (s * 104, -30), (s * 74, 28), (s * 58, 74), (0, 26)), "#b9ad84").ink(smooth((0, -14), (s * 60, -72), (s * 104, -30), (s * 74, 28), (s * 58, 74), (0, 26)), 8, "#2a2414")
        moth.flat(oval(s * 58, -24, 13), "#6d5f3c").ink(f"M0-34Q{s * 10}-70 {s * 34}-82", 6, "#2a2414")
    p.place(moth.ink("M0-30V42", 22, "#2a2414"), x, y, turn, size)

# Burnt Fingers: be done before it is
p = Poster("burnt-fingers", ("#4a1a1c", "#7a2a22"), "#933626", "rays", (250, -330))
p.cut(oval(-70, 130, 330), ("#4b4664", "#2a2740"), "#0f0d18", 16, 40).cut(box(90, -190, 150, 110, 14), ("#6a6488", "#45405f"), "#0f0d18", 14, 10)
p.ink("M110-240Q130-380 230-330", 30, "#c9a66a").ink("M110-240Q130-380 230-330", 8, "#6d4c22")
p.flat(star(280, -330, 190, 9, .45), "#e8743b").flat(star(280, -330, 130, 9, .5, 20), "#ffd27a").flat(star(280, -330, 66, 9, .5), BONE)
eyes(p, -70, 90, 62, (.8, -.8), BONE)
p.ink("M-140 260Q-70 200 0 260", 18, BONE).ink("M-300 30Q-270-70-190-110", 26, "#8d87b0", .7)

# Drafty House: all that flies is blown to the right
p = Poster("drafty-house", ("#31557a", "#4d7899"), "#6690ad", "none")
for y, x, long in ((-400, -560, 520), (-250, -300, 640), (-60, -600, 500), (120, -420, 620), (300, -600, 700), (440, -200, 560)):
    p.ink(f"M{x} {y}H{x + long}q90 0 90-60t-66-46", 22, "#a9c6d6", .6)
part = Picture("", 10)
part.ink("M0-40V330q0 70-60 70t-60-60", 24, "#4a2a1a")
part.paper("M-300 20Q-280-260 0-290Q280-260 300 20Q220-50 150 10Q80-60 0 10Q-80-60-150 10Q-220-50-300 20z", ("#d0524a", "#9c3038"), line=0, depth=18)
part.ink("M-300 20Q-280-260 0-290Q280-260 300 20Q220-50 150 10Q80-60 0 10Q-80-60-150 10Q-220-50-300 20z", 14, "#3d1016").ink("M-150 10Q-120-200 0-290Q120-200 150 10M0 10V-290", 10, "#3d1016")
p.place(part, 70, 40, 52)
for x, y, turn in ((-420, -160, 20), (-330, 230, -24), (420, -390, 32), (480, 330, -12)):
    page = Picture("", 10)
    page.paper(smooth((-70, -80), (60, -94), (78, 80), (-54, 96), pull=.06), (BONE, "#d5c9ab"), line=0, depth=8).ink(smooth((-70, -80), (60, -94), (78, 80), (-54, 96), pull=.06), 9, "#33405a").ink("M-40-40H40M-38 0H44M-34 40H20", 9, "#7c88a0")
    p.place(page, x, y, turn)

# Thin Walls: eighty, and no more
p = Poster("thin-walls", ("#4b3a56", "#6b4f6c"), "#7a5c7a", "stripes")
heart = "M0 400C-560 20-440-400-180-390C-70-386-20-310 0-250C20-310 70-386 180-390C440-400 560 20 0 400z"
p.cut(heart, ("#d2545a", "#a12d3a"), "#3e0d18", 16, 30)
figures(p, "80", 0, -60, 330, 56, BONE)
p.ink("M-330-470L-250-380L-300-320L-190-250M330 440L270 330L330 290L250 200", 14, "#2a1c33", .8).ink("M-470 300l60 40-20 60M500-330l-60 30 30 60", 12, "#2a1c33", .6)

# Bad Luck Club: a woe before every act, and the house turns the wheel
p = Poster("bad-luck-club", ("#1f2440", "#343a63"), "#424a7a", "rings", (0, 20))
for i in range(8):
    a, b = math.pi * i / 4, math.pi * (i + 1) / 4
    p.flat(f"M0 40L{n(390 * math.sin(a))} {n(40 - 390 * math.cos(a))}A390 390 0 0 1 {n(390 * math.sin(b))} {n(40 - 390 * math.cos(b))}z", ("#8a3246", "#4a3f70")[i % 2])
    x, y = 270 * math.sin(a + math.pi / 8), 40 - 270 * math.cos(a + math.pi / 8)
    p.flat(oval(x, y - 8, 44, 40), BONE).flat(box(x, y + 32, 44, 34, 8), BONE).flat(oval(x - 17, y - 6, 11), "#1b1730").flat(oval(x + 17, y - 6, 11), "#1b1730")
p.ink(oval(0, 40, 390), 34, "#c48a3a").ink(oval(0, 40, 410), 8, "#3a230c").cut(oval(0, 40, 84), ("#e0a94e", "#b5792c"), "#3a230c", 12, 12)
p.cut(poly((-70, -470), (70, -470), (0, -310)), ("#f4ead6", "#cbbf9e"), "#1b1730", 13, 8)
eyes(p, 0, 30, 20, (0, -.6))
p.ink("M-30 78Q0 56 30 78", 9, "#3a230c")

# Twelve Shots: a block with as many sheets
p = Poster("twelve-shots", ("#26502f", "#3b6e3c"), "#4a8048", "checks")
for i in (3, 2, 1, 0):
    p.cut(sheet(i * 14, 50 + i * 16, 620, 700, 10, 3 + i, 4), mix(BONE, DUSK, i * .16), "#2b2b22", 11, 0 if i else 10)
p.cut(box(0, -290, 660, 130, 18), ("#c9503f", "#96303a"), "#35100f", 13, 12)
for x in (-220, 0, 220):
    p.cut(oval(x, -290, 22), "#f4ead6", "#35100f", 9, 5)
figures(p, "12", -6, 80, 370, 60, "#b5383f")
p.cut(poly((300, 470), (470, 300), (540, 470), (420, 560)), ("#f4ead6", "#cbbf9e"), "#2b2b22", 10, 8)

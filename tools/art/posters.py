"""The daily puzzles' stage: each is a theatre bill of its own, as large as the board, with one huge thing on it that shows the odd rule.

Few inks, and darker than all that can be hit. What is drawn on it has an edge of its own colour, never the outline's.
"""
import math
import random

from paper import *

W, H = 1240, 1040


class Poster(Picture):
    def __init__(self, name, sky, ink, pattern="rays", at=(0, 120)):
        super().__init__(f"posters/{name}", W, H)
        self.ink_ = ink
        self.flat(box(0, 0, W, H), sky)
        if pattern == "rays":
            for i in range(12):
                a, w = math.pi * i / 6 + .13, .125
                self.flat(poly(at, (at[0] + 1500 * math.sin(a - w), at[1] + 1500 * math.cos(a - w)), (at[0] + 1500 * math.sin(a + w), at[1] + 1500 * math.cos(a + w))), ink, .42)
        elif pattern == "stripes":
            for x in range(-620, 621, 155):
                self.flat(box(x, 0, 74, H), ink, .42)
        elif pattern == "dots":
            self.flat("".join(oval(i * 124 + (j % 2) * 62, j * 100, 20) for i in range(-5, 6) for j in range(-5, 6)), ink, .5)
        elif pattern == "waves":
            for j in range(-5, 7):
                y = j * 96
                self.ink(smooth(*[(x, y + (18 if (x // 104) % 2 else -18)) for x in range(-728, 729, 104)], closed=False, pull=.25), 26, ink, .42)
        elif pattern == "checks":
            for i in range(-5, 6):
                for j in range(-4, 5):
                    if (i + j) % 2:
                        self.flat(box(i * 124, j * 130, 124, 130), ink, .36)
        elif pattern == "rings":
            for r in range(760, 60, -150):
                self.flat(oval(*at, r), ink, .2)

    def cut(self, d, fill, edge=None, line=9, depth=13, inside=None):
        """A piece of coloured paper."""
        if depth < 10:  # small ones have no shade
            return self.raw(f'<path d="{d}" fill="{self._paint(fill)}" stroke="{edge}" stroke-width="{line}" stroke-linejoin="round"/>')
        first = fill if isinstance(fill, str) else fill[1] if fill[0] == "round" else fill[-1]
        self.paper(d, fill, line=0, depth=depth, inside=inside)
        return self.ink(d, line, edge or mix(first, NIGHT, .55))

    def ground(self, colour, y=400):
        self.flat(box(0, y + 200, W, 400), colour)
        self.ink(f"M-620 {y}H620", 8, mix(colour, NIGHT, .5))
        for x in range(-600, 601, 150):
            self.ink(f"M{x * .7} {y}L{x} 520", 5, mix(colour, NIGHT, .35), .7)
        return self


def eyes(p, x, y, r, look=(0, 0), white="#cbbfae", gap=2.6):
    for s in (-1, 1):
        p.flat(oval(x + s * r * gap / 2, y, r), white).flat(oval(x + s * r * gap / 2 + look[0] * r * .4, y + look[1] * r * .4, r * .45), NIGHT)


# Floor Wanted: the boards are torn out, below is only night, and somebody asks for them back
p = Poster("floor-wanted", ("#5c3a22", "#7a4c28"), "#8f5d31", "stripes")
p.flat(smooth((-560, 520), (-500, 250), (-350, 300), (-250, 190), (-90, 280), (60, 200), (200, 300), (340, 210), (470, 310), (580, 260), (600, 520), pull=.02), "#10162f")
for x, y, r in ((-400, 400, 7), (-270, 330, 5), (-120, 410, 8), (40, 330, 5), (170, 440, 7), (320, 360, 5), (440, 430, 8), (-30, 470, 5)):
    p.flat(star(x, y, r * 2.2), "#9a8a66")
for x, y, turn in ((-470, 250, -16), (440, 260, 20), (-180, 460, 62)):
    part = Picture("", 10)
    part.paper(poly((-120, -28), (104, -30), (124, -8), (98, 2), (122, 26), (-116, 30)), ("#9c6a3c", "#7a4f2c"), line=0, depth=8)
    part.ink(poly((-120, -28), (104, -30), (124, -8), (98, 2), (122, 26), (-116, 30)), 8, "#3c2413").ink("M-90-6H60", 4, "#5a3a20")
    p.place(part, x, y, turn)
p.cut(sheet(0, -140, 560, 640, 26, 3, 8), ("#b08a55", "#94703f"), "#4a2f18")
p.ink(box(0, -140, 484, 560), 6, "#6c4a26").cut(box(0, -120, 400, 250, 6), "#7d5a34", "#4a2f18", 7)
for y in (-190, -128, -66):
    p.cut(box(0, y, 340, 50, 5), ("#a8763f", "#8b5d30"), "#4a2f18", 7, 6)
for x in (-120, 120):
    for y in (-190, -128, -66):
        p.flat(oval(x, y, 6), "#4a2f18")
p.ink("M-150-370H150M-190-330H190M-120 74H120M-170 112H170", 20, "#6c4a26").flat(oval(0, -440, 15), "#a33b34")

# One Line Each: five who wait for their cue, the shortest in front
p = Poster("one-line-each", ("#123a4c", "#1c5a66"), "#236d78", "rays", (0, 520))
for x, w, y, c in ((300, 560, -270, "#9b4b62"), (70, 450, -30, "#8a5a8f"), (-150, 350, 140, "#5a6ba3"), (-350, 260, 280, "#3f8a86"), (-500, 170, 400, "#6f9a5c")):
    h = w * .66
    p.cut(f"M{x - w / 2} {y - h / 2}h{w}v{h}h{-w * .55}l{-w * .2} {w * .24}v{-w * .24}h{-w * .25}z", (light(c, .1), c))
    lines = round(w / 66)
    for i in range(lines):
        p.ink(f"M{x - w * .36} {n(y - h * .3 + i * h * .6 / max(1, lines - 1))}h{n(w * (.72 if i < lines - 1 else .4))}", 13, mix(c, BONE, .4))

# Crumbs: gently, it said
p = Poster("crumbs", ("#3a2118", "#5a3320"), "#6b4027", "dots")
p.cut("M-390-60Q-360-400 0-430Q90-430 130-400Q110-330 180-320Q170-240 260-250Q270-180 350-190Q400-150 392-20Q370 330 10 350Q-350 340-390-60z", ("#a87440", "#83552c"), "#3a1f10", 12, 20)
for x, y, r in ((-210, -200, 42), (-40, -290, 34), (-260, 40, 36), (-70, -70, 46), (110, -140, 36), (150, 90, 44), (-90, 190, 40), (280, -20, 32), (60, 260, 30)):
    p.cut(snip(x, y, r, r * .9, 9, r), "#4c2c1c", "#2c170d", 5, 6)
eyes(p, -60, 50, 36, (.6, -.6), "#cdb58c")
p.ink("M-110 138Q-60 110-8 138", 12, "#3a1f10")
for x, y, r in ((240, -360, 34), (330, -300, 24), (420, -380, 18), (390, -250, 15), (480, -290, 26), (300, -430, 16), (520, 380, 24), (-480, 400, 34), (-380, 450, 20), (420, 440, 30), (-540, 330, 16)):
    p.cut(snip(x, y, r, r * .8, 7, r), "#9a6937", "#3a1f10", 6, 5)

# On Tiptoe: one shoe, one point, and what it stands between
p = Poster("on-tiptoe", ("#5b2440", "#8a3a55"), "#9c4a63", "rays", (0, 380))
p.cut(smooth((-120, -560), (130, -560), (120, -260), (86, -60), (-66, -60), (-110, -260), pull=.12), ("#b88a78", "#a27264"), "#5e3038", 11, 18)
p.cut(smooth((-96, -130), (104, -130), (118, 20), (84, 200), (36, 352), (-10, 352), (-60, 200), (-104, 20), pull=.14), ("#c2607a", "#98405e"), "#4f1a34", 12, 20)
p.ink("M-100-110Q10-40 106-120M-92-180Q10-250 112-190M-100-260Q10-190 116-270", 26, "#8a3452").ink("M-40 318H66", 9, "#4f1a34")
p.cut(smooth((110, -190), (210, -260), (240, -190), (180, -150)), "#98405e", "#4f1a34").cut(smooth((110, -180), (220, -130), (190, -70), (130, -110)), "#98405e", "#4f1a34")
for x in range(-590, 600, 74):
    if abs(x) > 50:
        p.cut(poly((x - 32, 530), (x, 372 + abs(x) % 41), (x + 32, 530)), ("#8d8296", "#5c5068"), "#2c1a30", 7, 6)

# Springs Out: it had one thing to do
p = Poster("springs-out", ("#22364f", "#32506d"), "#3d6080", "checks")
coil = smooth(*[((-1) ** i * (210 - i * 7) + i * 16 - 60, 400 - i * 74) for i in range(11)], closed=False, pull=.3)
p.ink(coil, 76, "#16233a").ink(coil, 54, "#7f90a8").ink(coil, 14, "#a3b1c2", .7)
p.cut(box(-60, 440, 620, 110, 14), ("#9a4a3c", "#73342c"), "#351712", 11, 16).cut(oval(110, -390, 92, 78), ("#b0a04c", "#8a7a34"), "#3e3512", 10)
eyes(p, 110, -400, 24, (-.7, .9), "#c9c3a4")
p.ink("M76-352q34-22 68 0", 9, "#3e3512")
for x, y, a in ((-440, -260, 20), (430, 60, -30), (-430, 150, 60), (450, -300, 15)):
    nut = Picture("", 10)
    nut.paper(poly(*[(60 * math.cos(math.pi * i / 3), 60 * math.sin(math.pi * i / 3)) for i in range(6)]), ("#7788a0", "#56677f"), line=0, depth=8).flat(oval(0, 0, 25), "#22364f")
    nut.ink(poly(*[(60 * math.cos(math.pi * i / 3), 60 * math.sin(math.pi * i / 3)) for i in range(6)]), 8, "#16233a")
    p.place(nut, x, y, a)

# A Zero Too Many: the last one comes off the sign
p = Poster("nought", ("#6a1f22", "#8c2f2a"), "#a03c31", "rays", (190, 60))
p.cut(box(-190, -330, 780, 260, 16), ("#b9935a", "#96713f"), "#43220f", 12, 16).ink("M-470-460V-540M90-460V-540", 16, "#43220f")
p.ink("M-500-400l50-34v210M-500-224h100", 38, "#7a2a24").ink(oval(-270, -330, 66, 88), 38, "#7a2a24").ink(oval(-70, -330, 66, 88), 38, "#7a2a24")
for x, y in ((90, -410), (150, -250)):
    p.flat(oval(x, y, 14), "#43220f")
zero = Picture("", 10)
zero.raw(f'<path d="{oval(0, 0, 230, 330)}{oval(0, 0, 104, 196)}" fill="#c4872f" fill-rule="evenodd"/>')
zero.ink(oval(0, 0, 230, 330), 14, "#4c2a0c").ink(oval(0, 0, 104, 196), 12, "#4c2a0c").ink(smooth((-176, -70), (-150, -190), (-60, -264), closed=False), 18, "#e0b264", .8)
p.place(zero, 210, 110, 17)
p.ink("M-60-60L-110-120M-90 60L-170 40M480-180L540-230M520-40L590-50", 16, "#d0a050", .6)

# Forgotten Lines: a page, and nothing that stays on it
p = Poster("forgotten-lines", ("#33265c", "#4a377a"), "#5b4690", "waves")
p.cut(smooth((-330, -430), (300, -460), (350, 380), (-270, 430), pull=.03), ("#9588b4", "#7768a0"), "#231745", 12, 20)
for i, y in enumerate(range(-340, 60, 66)):
    p.ink(smooth(*[(-240 + k * 40, y - k * 3 + (9 if k % 2 else -9)) for k in range(14 - i * 2)], closed=False, pull=.25), 13, "#4b3a78", round(1 - i * .12, 2))
p.ink("M-60 120Q-50 0 60 10Q170 30 130 130Q100 190 50 200Q30 220 34 262", 44, "#3c2c68").flat(oval(36, 340, 30), "#3c2c68")
for x, y, t in ((420, -300, 20), (500, -120, -30), (440, 90, 50), (-460, -200, -20), (-500, 60, 30), (520, 300, 10), (-440, 330, -40)):
    letter = Picture("", 10)
    letter.ink("M-34 12Q-18-18 0 8T36-2", 14, "#a99cc8")
    p.place(letter, x, y, t)

# Hands to Yourself: the palm says it all, the moths don't read
p = Poster("hands-to-yourself", ("#24452f", "#34633e"), "#3f7549", "rings", (0, 60))
hand = smooth((-150, 480), (-190, 220), (-330, 60), (-350, -30), (-280, -40), (-190, 60), (-200, -300), (-160, -370), (-110, -300), (-96, -60), (-80, -400), (-30, -470), (16, -400), (14, -70),
              (52, -370), (96, -420), (134, -350), (108, -40), (170, -230), (214, -264), (238, -200), (190, 120), (150, 300), (140, 480), pull=.1)
p.cut(hand, ("#a8925c", "#86713f"), "#2c2a12", 13, 22).ink("M-140 160Q-20 90 110 160M-120 250Q-20 130 60 90", 12, "#6a5830")
for x, y, s, t in ((-440, -300, 1, -18), (400, -330, 1.25, 22), (430, 140, .9, -12), (-450, 260, 1.1, 10), (280, 380, .7, 30)):
    bug = Picture("", 10)
    for k in (-1, 1):
        bug.paper(smooth((0, -14), (k * 60, -80), (k * 110, -50), (k * 84, 16), (k * 70, 70), (0, 30)), ("#8a9a6a", "#66784c"), line=0, depth=6)
        bug.ink(smooth((0, -14), (k * 60, -80), (k * 110, -50), (k * 84, 16), (k * 70, 70), (0, 30)), 7, "#1c2e1c").flat(oval(k * 66, -26, 14), "#b56a3c")
    bug.flat(oval(0, 8, 13, 48), "#1c2e1c")
    p.place(bug, x, y, t, s)

# No Labels: what could go wrong
p = Poster("no-labels", ("#173f42", "#1d5650"), "#28685d", "dots")
for x, y, s, t, c in ((-390, 90, .7, -12, "#7a4a78"), (390, 100, .7, 12, "#96603a"), (0, 0, 1.12, 0, "#3f8a5c")):
    jug = Picture("", 10)
    shape_ = "M-62-430H62V-250Q190-190 190-60V340Q190 400 130 400H-130Q-190 400-190 340V-60Q-190-190-62-250z"
    jug.paper(shape_, (light(c, .12), c), line=0, depth=20, inside=lambda q, c=c: [q.flat(box(0, 270, 420, 640), mix(c, NIGHT, .3), .6), q.flat(oval(-70, 10, 18), light(c, .4), .7), q.flat(oval(60, -10, 12), light(c, .4), .7)])
    jug.ink(shape_, 13, mix(c, NIGHT, .65)).paper(box(0, -450, 150, 74, 12), "#8f6a42", line=0, depth=6).ink(box(0, -450, 150, 74, 12), 11, "#33200f")
    jug.paper(sheet(0, 130, 300, 250, 18, 4, 6), ("#b5aa86", "#978b69"), line=0, depth=8).ink(sheet(0, 130, 300, 250, 18, 4, 6), 10, "#38331f")
    jug.ink("M-42 92Q-36 36 10 44Q58 56 36 104Q20 130 4 140V164", 24, "#574e33").flat(oval(4, 208, 16), "#574e33")
    p.place(jug, x, y, t, s)

# Borrowed Set: even the moon has a ticket on it
p = Poster("borrowed-set", ("#6b4a14", "#8d661c"), "#a07828", "stripes")
p.cut(snip(-150, -90, 330, 330, 31, 5), ("#c4a352", "#a3803a"), "#43300c", 13, 24)
for x, y, r in ((-340, -220, 40), (-60, -310, 30), (60, -130, 26), (-330, 90, 34)):
    p.flat(oval(x, y, r), "#a3803a")
p.ink("M-290-110q34 34 68 0M-110-110q34 34 68 0M-210 20q44 34 88 0", 14, "#43300c")
p.ink(smooth((-60, 160), (40, 40), (150, 60), (210, -60), closed=False), 11, "#43300c")
tag = Picture("", 10)
shape_ = poly((-210, 0), (-130, -150), (250, -150), (250, 150), (-130, 150))
tag.paper(shape_, ("#b25a3c", "#8f4430"), line=0, depth=18).ink(shape_, 13, "#3d1a10").flat(oval(-130, 0, 28), "#5a3a10").ink(oval(-130, 0, 28), 9, "#3d1a10")
tag.ink("M-40-70H190M-40 0H190M-40 70H100", 22, "#d0a27a", .7)
p.place(tag, 300, 60, 24)
p.ground("#5d3f12", 410)

# Ticklish Bow: feathers, and it can't hold still
p = Poster("ticklish-bow", ("#5d1f58", "#8a2f70"), "#a03f80", "rays", (0, -40))
limb = smooth((-520, 130), (-430, -150), (-220, -290), (0, -250), (220, -290), (430, -150), (520, 130), closed=False)
p.ink(limb, 112, "#3a1030").ink(limb, 86, "#b5713c").ink(limb, 20, "#cf9052", .6)
p.ink("M-520 130Q-240 240 0 210Q240 180 520 130", 14, "#c9a9b8", .7)
p.cut(smooth((-150, -330), (150, -330), (190, -90), (120, 110), (-120, 110), (-190, -90)), ("#c4843f", "#a0632c"), "#3a1a10", 13, 20)
p.ink("M-110-150q34-46 68 0M42-150q34-46 68 0", 16, "#3a1a10").cut("M-90-60Q0-30 90-60Q70 60 0 64Q-70 60-90-60z", "#6e1f30", "#3a1a10", 10, 4)
p.flat(oval(-130, -84, 24), "#c4564c", .7).flat(oval(130, -84, 24), "#c4564c", .7)
for x, y, t, s, c in ((-330, 250, 40, 1.3, "#4f8a9a"), (330, 260, -42, 1.3, "#6f9a56"), (0, 350, 4, 1.1, "#b58a3a"), (-510, -330, 130, .8, "#b58a3a"), (500, -350, -128, .8, "#4f8a9a")):
    plume = Picture("", 10)
    shape_ = smooth((0, -190), (58, -110), (64, 20), (24, 130), (-24, 130), (-64, 20), (-58, -110))
    plume.paper(shape_, (light(c, .1), c), line=0, depth=10, inside=lambda q, c=c: [q.ink(f"M0 {y}L{k * 70} {y - 44}", 6, mix(c, NIGHT, .3)) for y in range(-120, 130, 34) for k in (-1, 1)])
    plume.ink(shape_, 9, mix(c, NIGHT, .6)).ink("M0-160V210", 11, mix(c, NIGHT, .6))
    p.place(plume, x, y, t, s)

# Too Much Tea: as large as the stage, and full
p = Poster("too-much-tea", ("#7a3216", "#a1481c"), "#b55c27", "rays", (0, -200))
p.cut(smooth((270, 0), (420, -80), (500, -250), (570, -220), (540, 40), (300, 240)), ("#3f8088", "#2c626b"), "#10292e", 13, 16)
ear = smooth((-270, -120), (-540, -170), (-550, 130), (-260, 200), closed=False)
p.ink(ear, 96, "#10292e").ink(ear, 70, "#367279")
p.cut(smooth((0, -250), (270, -170), (370, 60), (250, 330), (-250, 330), (-370, 60), (-270, -170)), ("#4a8e94", "#2c626b"), "#10292e", 14, 26)
p.cut(smooth((-180, -222), (-120, -320), (0, -350), (120, -320), (180, -222), pull=.14), ("#b5a27a", "#957f58"), "#352a16", 12).cut(oval(0, -384, 42), "#b5703a", "#3c1d0c", 10)
eyes(p, 0, 20, 44, (.2, .8), "#b8c2b0", 4)
p.ink("M-60 130Q0 96 60 130", 15, "#10292e").flat(oval(-210, 96, 34), "#b5643c", .6).flat(oval(210, 96, 34), "#b5643c", .6)
p.cut(smooth(*[(x, 410 + (24 if (x // 124) % 2 else -24)) for x in range(-744, 745, 124)], closed=False, pull=.25) + "L744 560L-744 560z", ("#8f4a1a", "#6a3210"), "#3c1a08", 10, 0)
for x, y, r in ((556, -300, 20), (590, -360, 14), (-460, -330, 22), (-400, -420, 15)):
    p.cut(smooth((x, y - r * 1.7), (x + r, y + r * .3), (x, y + r), (x - r, y + r * .3)), "#c47a32", "#3c1a08", 6, 4)

# Who Has the Water?: a fuse burns, and the pail hides
p = Poster("the-water", ("#152a5c", "#1f4183"), "#2b5299", "waves")
p.cut("M-300-190H300L236 340Q0 400-236 340z", ("#a5453a", "#7f302c"), "#33100f", 14, 24).cut(oval(0, -190, 300, 66), ("#3a78ad", "#27598c"), "#33100f", 13, 0)
p.ink("M-296-190Q-260-520 0-520Q260-520 296-190", 20, "#7d8aa0").ink("M-268 60Q0 120 268 60M-250 190Q0 250 250 190", 16, "#5c201e")
p.cut(smooth((0, -60), (74, 60), (60, 130), (0, 156), (-60, 130), (-74, 60)), ("#5a9ac4", "#3a78ad"), "#33100f", 10)
fuse = smooth((-620, 430), (-460, 380), (-360, 450), (-200, 420), (-40, 470), (170, 420), (330, 460), (470, 380), (500, 260), closed=False)
p.ink(fuse, 34, "#0d1836").ink(fuse, 18, "#9a845a")
p.cut(star(506, 210, 104, 9, .5, 10), "#c4562a", "#5a1d10", 9, 0).cut(star(506, 214, 58, 8, .5), "#dba548", "#a3461e", 6, 0)

# House Plants: one pot, one straw, and your strength
p = Poster("house-plants", ("#3f4f1c", "#5b7026"), "#6d8430", "checks")
for x, y, t, s in ((-260, -170, -58, 1.15), (260, -170, 58, 1.15), (-170, -330, -26, 1.2), (170, -330, 26, 1.2), (-330, 10, -86, .95), (330, 10, 86, .95)):
    leaf = Picture("", 10)
    shape_ = smooth((0, -240), (84, -90), (60, 90), (0, 170), (-60, 90), (-84, -90))
    leaf.paper(shape_, ("#5f9a5a", "#3c7042"), line=0, depth=14).ink(shape_, 11, "#17331d").ink("M0-190V160M0-60L46-110M0 20L50-30M0-60L-46-110M0 20L-50-30", 8, "#2c5a34")
    p.place(leaf, x, y, t, s)
p.cut(snip(0, -90, 170, 160, 17, 3), ("#b5814a", "#96622f"), "#3a2410", 13, 18)
eyes(p, 0, -130, 32, (0, 1), "#cbbf9c")
p.ink("M-26-40Q0-60 26-40", 12, "#3a2410").ink("M10-40L150 90L150 260", 26, "#33140f").ink("M10-40L150 90L150 260", 14, "#b5605a")
p.cut("M-230 130H230L176 420H-176z", ("#a8552f", "#823d20"), "#33140a", 13, 22).cut(box(0, 120, 540, 86, 12), ("#b5653a", "#934a28"), "#33140a", 12, 10)
p.cut(smooth((0, 240), (40, 190), (90, 210), (80, 270), (0, 340), (-80, 270), (-90, 210), (-40, 190)), "#8c2f38", "#33140a", 9, 6)
p.ground("#46431a", 430)

# Uninvited: they found the good one
p = Poster("uninvited", ("#1f1538", "#38235a"), "#4a2f70", "rings", (0, -40))
p.cut("M-250 440V-210Q-250-470 0-470Q250-470 250-210V440z", ("#c4762c", "#a0531c"), "#2c0f18", 14, 0)
p.flat("M-250 440L-480 520H480L250 440z", "#7a3f1c")
for x, s in ((-150, .9), (10, 1.25), (165, .85)):
    mouse = Picture("", 10)
    mouse.flat(oval(-62, -168, 50), "#2a1730").flat(oval(62, -168, 50), "#2a1730").flat(smooth((0, -200), (78, -130), (74, 40), (90, 230), (-90, 230), (-74, 40), (-78, -130)), "#2a1730")
    mouse.flat(oval(-24, -110, 12), "#e0a04a").flat(oval(24, -110, 12), "#e0a04a").ink("M70 10L136-60", 22, "#2a1730").flat(poly((104, -70), (176, -100), (150, -30)), "#2a1730").flat(poly((-40, -200), (40, -200), (0, -300)), "#8c2f58")
    p.place(mouse, x, 210 if s > 1 else 250, 0, s)
for x in (-470, 470):
    p.ink(f"M{x}-540V-330", 9, "#120a20").cut(snip(x, -220, 96, 110, 15, 4), ("#c47a2a", "#9c4f1c"), "#2c0f18", 11, 12)
    p.flat(poly((x - 50, -240), (x - 14, -240), (x - 32, -272)), "#3a1408").flat(poly((x + 50, -240), (x + 14, -240), (x + 32, -272)), "#3a1408").ink(f"M{x - 44}-190l22 20 22-20 22 20 22-20", 11, "#3a1408")

# Snowman: start small
p = Poster("snowman", ("#2c4a78", "#4a6f9c"), "#5a80ad", "dots")
p.flat(smooth((-700, 420), (-300, 350), (100, 400), (700, 340), closed=False) + "L700 560L-700 560z", "#7c98ba")
for y, r in ((250, 230), (-50, 170), (-280, 118)):
    p.cut(snip(0, y, r, r * .95, 23, r), ("#a3b8d0", "#7d97b8"), "#24385c", 12, r * .09)
p.cut(box(0, -452, 190, 130, 8), "#3a3a5c", "#161a30", 11, 12).cut(box(0, -382, 290, 30, 10), "#3a3a5c", "#161a30", 10, 4).flat(box(0, -412, 184, 28), "#9c3f44")
p.flat(oval(-42, -304, 14), "#161a30").flat(oval(42, -304, 14), "#161a30").cut(poly((-6, -286), (150, -258), (-2, -250)), "#c46a2c", "#552310", 8, 4)
p.ink("M-150-80L-360-190M-290-155L-330-250M-300-158L-400-140M150-80L360-170M300-145L330-240", 18, "#4a2f20")
p.ink("M-110-178Q0-130 110-178M60-160V-10", 40, "#9c3f44")
for y in (-80, -10, 190, 270):
    p.flat(oval(0, y, 15), "#24385c")

# Which One Sneezed: the nose knows
p = Poster("sneezed", ("#2c5c58", "#3f7d70"), "#4d8f80", "rays", (120, 120))
p.cut(smooth((-560, -560), (-40, -560), (10, -260), (150, -40), (170, 90), (40, 170), (-120, 130), (-260, 160), (-420, 60), (-600, 100), pull=.14), ("#b98a68", "#9a6a4c"), "#3d2218", 14, 26)
p.flat(oval(70, 90, 46, 26), "#4a2418").flat(oval(-130, 94, 36, 20), "#4a2418").ink("M-420-250q70-60 150-10", 24, "#3d2218").flat(oval(120, 10, 44), "#b5584a", .7)
for x, y, r in ((260, 190, 70), (390, 120, 84), (500, 240, 104), (380, 320, 96), (540, 400, 90), (240, 360, 56), (560, 60, 50)):
    p.cut(snip(x, y, r, r * .85, 15, r), ("#a9b39a", "#88977f"), "#26433f", 9, 9)
cloth = smooth((-520, 250), (-300, 200), (-120, 290), (-150, 470), (-360, 500), (-560, 450), pull=.1)
p.cut(cloth, ("#b0a88f", "#8f8770"), "#34301f", 11, 14, lambda q: [q.ink(f"M{x} 180V520", 11, "#9c4a4c") for x in (-470, -350, -230)])

# What hangs beside the board: a nail, the roll at a bill's lower end, a block of sheets that shots tear off, and the verdict
Picture("posters/nail", 36).pin(0, 0, 12, STEEL)
roll = Picture("posters/roll", 760, 70)
roll.paper(box(0, 0, 720, 40, 20), (BONE, mix(BONE, DUSK, .4)), line=7, depth=5)
for s in (-1, 1):
    roll.paper(box(s * 350, 0, 34, 56, 10), (light(EMBER, .1), EMBER), line=7, depth=4)
block = Picture("posters/block", 270, 270)
for i in (2, 1, 0):
    block.paper(sheet(i * 5, 10 + i * 6, 226, 226, 5, 3 + i, 2), mix(BONE, DUSK, i * .12), line=6, depth=0)
block.paper(box(0, -84, 234, 62, 10), (light(BLOOD, .1), BLOOD), line=7, depth=5)
for x in (-96, 96):
    block.pin(x, -84, 9)
sheet_ = Picture("posters/sheet", 230, 180)
sheet_.paper(poly((-106, -68), (-86, -78), (-64, -66), (-40, -80), (-12, -68), (14, -80), (40, -66), (66, -78), (88, -68), (106, -76), (104, 80), (-104, 78)), (BONE, light(DUSK, .75)), line=6, depth=4)
for name, tint in (("solved", "#3d8a3c"), ("lost", "#b5383f")):
    stamp = Picture(f"posters/{name}", 720, 280)
    stamp.flat(box(0, 0, 690, 250, 36), BONE, .95).ink(box(0, 0, 670, 230, 30), 20, tint).ink(box(0, 0, 616, 176, 18), 7, tint)

feather = Picture("posters/feather", 40, 90)
feather.raw(f'<path d="{smooth((0, -40), (14, -20), (13, 14), (0, 30), (-13, 14), (-14, -20))}" fill="#c98ab5" stroke="#5d1f4a" stroke-width="4"/>').ink("M0-32V42", 4, "#5d1f4a")
flutter = Picture("posters/moth", 80, 60)
for s in (-1, 1):
    flutter.raw(f'<path d="{smooth((0, -4), (s * 20, -24), (s * 34, -10), (s * 24, 10), (s * 20, 24), (0, 8))}" fill="#93a272" stroke="#1c2e1c" stroke-width="4"/>')
flutter.ink("M0-12V16", 7, "#1c2e1c")

"""The daily puzzles' stage: each is a theatre bill of its own, as large as the board, with one huge thing on it that shows the odd rule.

Few inks, and darker than all that can be hit. What is drawn on it has an edge of its own colour, never the outline's.
Its face is low on it, between the pegs and the spikes, where nothing ever hangs, and follows the play; what a poster gains is added piece by piece while the monsters fall.
"""
import math
import random

from paper import *

W, H = 1240, 1040
MOODS = ("watches", "hit", "fell", "won", "lost")  # what the frames of a face stand for


class Poster(Picture):
    def __init__(self, name, sky, ink, pattern="rays", at=(0, 120)):
        super().__init__(name and f"posters/{name}", W, H)
        self.gained, self.face_at = [], None  # where they go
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

    def face(self, x, y, r, ink, around=None, moods=MOODS, before=None, **looks):
        """Drawn last. The stage shows the poster without it, and the frames in its place."""
        bare = Picture(f"{self.name}-bare", W, H)
        bare.parts = list(self.parts)
        for frame, mood in zip(MOODS, moods):
            picture = Picture(f"{self.name}-{frame}", r * 13, r * 8)
            if around:
                around(picture, frame)
            feel(picture, mood, r, ink, **looks)
            if before:
                before(picture, frame)
            if frame == "watches":
                self.place(picture, x, y)
        self.face_at = x, y

    def gains(self, width, height, *pieces):
        """Pieces (x, y, drawing) that come one after the other."""
        for i, (x, y, draw) in enumerate(pieces):
            draw(Picture(f"{self.name}-{i + 1}", width, height))
            self.gained.append((x, y))

    def ground(self, colour, y=400):
        self.flat(box(0, y + 200, W, 400), colour)
        self.ink(f"M-620 {y}H620", 8, mix(colour, NIGHT, .5))
        for x in range(-600, 601, 150):
            self.ink(f"M{x * .7} {y}L{x} 520", 5, mix(colour, NIGHT, .35), .7)
        return self


def feel(q, mood, r, ink, white="#cbbfae", gap=3.2, smile=.4, mouth=True, inside="#6e1f30"):
    """A face about the point between its eyes; they look up at whoever flies there."""
    line, y = r * .34, r * 1.7
    for s in (-1, 1):
        x = s * r * gap / 2
        if mood in ("watches", "fell"):
            wide = r * (1.2 if mood == "fell" else 1)
            low = wide * .3  # half hidden by their lower lids, and nothing round is left to aim at
            q.flat(f"M{n(x - wide)} {n(low)}C{n(x - wide)} {n(-wide * 1.5)} {n(x + wide)} {n(-wide * 1.5)} {n(x + wide)} {n(low)}z", mix(white, ink, .22)).flat(oval(x, -wide * .4, wide * .36), NIGHT)
            q.ink(f"M{n(x - wide * 1.15)} {n(low)}H{n(x + wide * 1.15)}", line * .8, ink)
        elif mood == "hit":
            q.ink(poly((x + s * r * .8, -r * .75), (x - s * r * .7, 0), (x + s * r * .8, r * .75), closed=False), line, ink)
        elif mood == "won":
            q.ink(f"M{n(x - r)} {n(r * .4)}Q{n(x)} {n(-r * 1.5)} {n(x + r)} {n(r * .4)}", line, ink)
        else:
            q.ink(f"M{n(x - r)} 0Q{n(x)} {n(r * .9)} {n(x + r)} 0M{n(x + s * r)} {n(-r * .9)}L{n(x - s * r * .6)} {n(-r * 1.4)}", line, ink)
            tear(q, x + s * r * .5, r * 1.6, r * .42)
    if not mouth:
        return
    if mood == "watches":
        q.ink(f"M{n(-r * .9)} {n(y)}Q0 {n(y + r * smile * 1.6)} {n(r * .9)} {n(y)}", line, ink)
    elif mood == "hit":
        q.flat(oval(0, y + r * .2, r * .5, r * .62), inside).ink(oval(0, y + r * .2, r * .5, r * .62), line * .7, ink)
    elif mood == "lost":
        q.ink(smooth(*[(r * (i - 2) * .55, y + r * (.5 if i % 2 else .1)) for i in range(5)], closed=False, pull=.25), line, ink)
    else:
        w, h = (1.5, 1.9) if mood == "won" else (1.1, 1.5)
        laugh = f"M{n(-r * w)} {n(y - r * .2)}Q0 {n(y + r * .1)} {n(r * w)} {n(y - r * .2)}Q{n(r * w * .8)} {n(y + r * h * .6)} 0 {n(y + r * h * .6)}Q{n(-r * w * .8)} {n(y + r * h * .6)} {n(-r * w)} {n(y - r * .2)}z"
        q.flat(laugh, inside).flat(oval(0, y + r * h * .42, r * w * .42, r * .2), "#c4564c").ink(laugh, line * .8, ink)


def tear(q, x, y, r):
    return q.flat(smooth((x, y - r * 1.6), (x + r, y + r * .2), (x, y + r), (x - r, y + r * .2)), "#8fc4dc")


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

p.face(0, 350, 40, "#d8a04c", white="#e8c070", inside="#3a1a1c")
plank = lambda turn: lambda q: q.place(part, 0, 0, turn, 1.25)
p.gains(340, 150, (-430, 400, plank(-9)), (430, 392, plank(8)), (-300, 300, plank(14)), (310, 300, plank(-12)))

# One Line Each: five who wait for their cue, the shortest in front, and the prompter who has it
p = Poster("one-line-each", ("#123a4c", "#1c5a66"), "#236d78", "rays", (0, 520))
for x, w, y, c in ((300, 560, -270, "#9b4b62"), (70, 450, -30, "#8a5a8f"), (-150, 350, 140, "#5a6ba3"), (-350, 260, 280, "#3f8a86"), (-500, 170, 400, "#6f9a5c")):
    h = w * .66
    p.cut(f"M{x - w / 2} {y - h / 2}h{w}v{h}h{-w * .55}l{-w * .2} {w * .24}v{-w * .24}h{-w * .25}z", (light(c, .1), c))
    lines = round(w / 66)
    for i in range(lines):
        p.ink(f"M{x - w * .36} {n(y - h * .3 + i * h * .6 / max(1, lines - 1))}h{n(w * (.72 if i < lines - 1 else .4))}", 13, mix(c, BONE, .4))

p.cut("M-60 540V400Q-60 230 150 230Q360 230 360 400V540z", ("#b5763c", "#8f5428"), "#3a1c10", 13, 20).cut("M-16 540V410Q-16 280 150 280Q316 280 316 410V540z", ("#a88a78", "#8a6a5c"), "#3a1c10", 10, 14)
p.face(150, 362, 34, "#3a1c10")
said = lambda q: q.ink("M-34 4L-8 32L40-34", 34, "#12303c").ink("M-34 4L-8 32L40-34", 19, "#e0b04c")
p.gains(130, 120, (-500, 394, said), (-350, 270, said), (-150, 130, said), (170, -30, said), (400, -270, said))

# Crumbs: gently, it said; somebody takes a bite whenever one is beaten
p = Poster("crumbs", ("#3a2118", "#5a3320"), "#6b4027", "dots")
cookie = Picture("", 10)
cookie.paper("M-440-60Q-400-420 0-450Q100-450 140-410Q120-330 200-330Q190-240 290-250Q300-180 390-190Q450-150 442-20Q420 350 10 370Q-390 360-440-60z", ("#a87440", "#83552c"), line=0, depth=20)
cookie.ink("M-440-60Q-400-420 0-450Q100-450 140-410Q120-330 200-330Q190-240 290-250Q300-180 390-190Q450-150 442-20Q420 350 10 370Q-390 360-440-60z", 12, "#3a1f10")
p.place(cookie, 0, 130)
for x, y, r in ((-210, -120, 42), (-40, -190, 34), (-290, 130, 36), (-70, 20, 46), (130, -20, 36), (190, 190, 44), (-220, 300, 32), (310, 90, 32), (250, 330, 30)):
    p.flat(snip(x, y, r, r * .7, 5, r, .3), "#5c3822")
for x, y, r in ((240, -360, 34), (330, -300, 24), (420, -380, 18), (390, -250, 15), (480, -290, 26), (300, -430, 16), (530, 380, 24), (-520, 400, 34), (-560, 300, 16)):
    p.flat(snip(x, y, r, r * .6, 4, r, .4), "#6e4829")
p.face(0, 340, 42, "#3a1f10", white="#dcc8a0", smile=-.5, moods=("watches", "hit", "hit", "won", "lost"))


def bite(turn):
    teeth = [(-70, 6, 54), (-26, 34, 54), (28, 36, 54), (74, 4, 56)]
    marks = Picture("", 10)
    for x, y, r in teeth:
        marks.flat(oval(x, y, r + 11), "#3a1f10")
    for x, y, r in teeth + [(0, -40, 96)]:
        marks.flat(oval(x, y, r), "#472a1b")
    return lambda q: q.place(marks, 0, 0, turn)


p.gains(290, 290, (-446, 20, bite(-82)), (-250, -300, bite(-34)), (452, 170, bite(86)), (-420, 290, bite(-116)))

# On Tiptoe: a dancer seen from the side, on one shoe, above what she must not come down on
p = Poster("on-tiptoe", ("#5b2440", "#8a3a55"), "#9c4a63", "rays", (0, 380))
TIGHTS, SATIN, SEAM = ("#c4aabd", "#9d86a4"), ("#c85f7e", "#a04262"), "#4f1a34"
foot = Picture("", 10)  # hangs from its ankle
foot.paper(smooth((-62, -60), (62, -60), (90, 60), (168, 170), (150, 300), (0, 300), (-100, 180), (-112, 60), pull=.15), TIGHTS, line=0, depth=14, shine=False).ink(smooth((62, -60), (90, 60), (168, 170), closed=False, pull=.15), 11, SEAM)
shoe = smooth((-104, 0), (-142, 70), (-128, 140), (-74, 250), (-50, 370), (-22, 462), (0, 474), (98, 474), (122, 460), (176, 340), (184, 200), (168, 166), (90, 216), (-10, 160), (-62, 60), pull=.15)
foot.paper(shoe, SATIN, line=0, depth=16, inside=lambda q: q.flat(smooth((-190, 90), (-128, 90), (-104, 200), (-66, 380), (-40, 480), (-190, 480), pull=.15), "#7a3050").flat(box(50, 480, 260, 60), "#d98a9c")).ink(shoe, 12, SEAM)
foot.ink("M-20 150Q70 90 66 10M-70 66Q-30-10 70-40M-66-40Q10 10 74 50", 22, SEAM).ink("M-20 150Q70 90 66 10M-70 66Q-30-10 70-40M-66-40Q10 10 74 50", 13, "#d9748f")
for d in (smooth((-64, -40), (-150, -110), (-190, -60), (-130, -20)), smooth((-64, -36), (-170, 0), (-160, 50), (-100, 20))):
    foot.flat(d, "#c85f7e").ink(d, 10, SEAM)
p.cut(smooth((-130, -480), (90, -480), (70, -260), (62, -60), (62, 10), (-62, 10), (-62, -60), (-110, -190), (-100, -300), pull=.15), TIGHTS, SEAM, 11, 18)
p.place(foot, 0, 20, 0)
# The other leg is bent, its toes at the first one's knee
p.cut(smooth((60, -470), (260, -400), (440, -300), (452, -240), (400, -206), (196, -176), (180, -246), (310, -280), (180, -320), (40, -380), pull=.14), TIGHTS, SEAM, 11, 14)
p.place(foot, 200, -212, 74, .5)
for y, w, c in ((-350, 560, "#8f4468"), (-400, 480, "#a95a7c"), (-450, 390, "#bd7592")):
    p.cut(smooth(*[(x, y + (22 if i % 2 else -18) + abs(x) * .1) for i, x in enumerate(range(-w, w + 1, w // 6))], closed=False, pull=.2) + f"L{w * .3} -560L{-w * .3} -560z", c, SEAM, 10, 0)
for x in range(-590, 600, 74):
    if abs(x - 50) > 150:
        p.cut(poly((x - 32, 530), (x, 372 + abs(x) % 41), (x + 32, 530)), ("#8d8296", "#5c5068"), "#2c1a30", 7, 6)
p.face(62, 330, 29, SEAM, white="#e8d0c8", smile=-.4)
plaster = lambda turn: lambda q: q.raw(f'<g transform="rotate({turn})">').flat(box(0, 0, 138, 58, 28), "#4f1a34").flat(box(0, 0, 124, 44, 22), "#dcb890").flat(box(0, 0, 44, 50), "#c4a07c").raw("</g>")
p.gains(150, 150, (-70, 180, plaster(62)), (110, 250, plaster(-16)), (74, 130, plaster(40)), (-20, -190, plaster(-14)))

# Springs Out: it had one thing to do
p = Poster("springs-out", ("#22364f", "#32506d"), "#3d6080", "checks")
coil = smooth(*[((-1) ** i * (210 - i * 7) + i * 16 - 60, 400 - i * 74) for i in range(11)], closed=False, pull=.3)
p.ink(coil, 76, "#16233a").ink(coil, 54, "#7f90a8").ink(coil, 14, "#a3b1c2", .7)
p.cut(box(0, 400, 640, 210, 14), ("#9a4a3c", "#73342c"), "#351712", 11, 16).cut(oval(110, -390, 92, 78), ("#b0a04c", "#8a7a34"), "#3e3512", 10)
for x, y, a in ((-440, -260, 20), (430, 60, -30), (-430, 150, 60), (450, -300, 15)):
    nut = Picture("", 10)
    nut.paper(poly(*[(60 * math.cos(math.pi * i / 3), 60 * math.sin(math.pi * i / 3)) for i in range(6)]), ("#7788a0", "#56677f"), line=0, depth=8).flat(oval(0, 0, 25), "#22364f")
    nut.ink(poly(*[(60 * math.cos(math.pi * i / 3), 60 * math.sin(math.pi * i / 3)) for i in range(6)]), 8, "#16233a")
    p.place(nut, x, y, a)

p.face(0, 354, 38, "#351712", white="#d8c0a8", smile=-.3)
loose = lambda turn: lambda q: q.raw(f'<g transform="rotate({turn})">').ink(smooth(*[((-1) ** i * 44, 100 - i * 26) for i in range(8)], closed=False, pull=.3), 30, "#16233a").ink(smooth(*[((-1) ** i * 44, 100 - i * 26) for i in range(8)], closed=False, pull=.3), 17, "#9aabc2").raw("</g>")
p.gains(300, 300, (-400, 290, loose(-38)), (400, 280, loose(36)), (-480, 400, loose(-70)), (480, 400, loose(72)))

# A Zero Too Many: the last one comes off the sign, and has zeros of its own
p = Poster("nought", ("#6a1f22", "#8c2f2a"), "#a03c31", "rays", (190, 60))
p.cut(box(-190, -226, 780, 260, 16), ("#b9935a", "#96713f"), "#43220f", 12, 16).ink("M-470-356V-540M90-356V-540", 16, "#43220f")
p.ink("M-500-296l50-34v210M-500-120h100", 38, "#7a2a24").ink(oval(-270, -226, 66, 88), 38, "#7a2a24").ink(oval(-70, -226, 66, 88), 38, "#7a2a24")
for x, y in ((90, -306), (150, -146)):
    p.flat(oval(x, y, 14), "#43220f")
zero = Picture("", 10)
zero.raw(f'<path d="{oval(0, 0, 230, 330)}{oval(0, -50, 110, 176)}" fill="#c4872f" fill-rule="evenodd"/>')
zero.ink(oval(0, 0, 230, 330), 14, "#4c2a0c").ink(oval(0, -50, 110, 176), 12, "#4c2a0c").ink(smooth((-176, -70), (-150, -190), (-60, -264), closed=False), 18, "#e0b264", .8)
p.place(zero, 190, 150, 6)
p.ink("M-66-30L-120-66M-90 60L-170 40M480-180L540-230M520-40L590-50", 16, "#d0a050", .6)

p.face(172, 340, 36, "#4c2a0c", white="#ecd8a8", smile=.7)
young = lambda turn: lambda q: q.place(zero, 0, 0, turn, .26)
p.gains(180, 190, (-130, 400, young(-14)), (-270, 410, young(10)), (-400, 400, young(-22)), (-530, 410, young(16)))

# Forgotten Lines: a page, and nothing that stays on it
p = Poster("forgotten-lines", ("#33265c", "#4a377a"), "#5b4690", "waves")
p.cut(smooth((-330, -430), (300, -460), (350, 480), (-290, 500), pull=.03), ("#9588b4", "#7768a0"), "#231745", 12, 20)
for i, y in enumerate(range(-340, -80, 66)):
    p.ink(smooth(*[(-240 + k * 40, y - k * 3 + (9 if k % 2 else -9)) for k in range(14 - i * 2)], closed=False, pull=.25), 13, "#4b3a78", round(1 - i * .12, 2))
for x, y, t in ((420, -300, 20), (500, -120, -30), (440, 90, 50), (-460, -200, -20), (-500, 60, 30), (520, 300, 10), (-440, 330, -40)):
    letter = Picture("", 10)
    letter.ink("M-34 12Q-18-18 0 8T36-2", 14, "#a99cc8")
    p.place(letter, x, y, t)

p.face(14, 330, 42, "#231745", white="#d0c4e4", smile=-.4)
recalled = lambda q: q.ink(smooth(*[(-230 + k * 46, 14 if k % 2 else -14) for k in range(11)], closed=False, pull=.25), 15, "#2c1c50")
p.gains(520, 60, (14, -40, recalled), (14, 40, recalled), (14, 120, recalled), (14, 200, recalled))

# Hands to Yourself: the palm says it all, the moths don't read
p = Poster("hands-to-yourself", ("#24452f", "#34633e"), "#3f7549", "rings", (0, 60))
hand = smooth((-150, 480), (-190, 220), (-330, 60), (-350, -30), (-280, -40), (-190, 60), (-200, -300), (-160, -370), (-110, -300), (-96, -60), (-80, -400), (-30, -470), (16, -400), (14, -70),
              (52, -370), (96, -420), (134, -350), (108, -40), (170, -230), (214, -264), (238, -200), (190, 120), (150, 300), (140, 480), pull=.1)
p.cut(hand, ("#a8925c", "#86713f"), "#2c2a12", 13, 22).ink("M-140 160Q-20 90 110 160M-120 230Q-20 130 60 90", 12, "#6a5830")
for x, y, s, t in ((-440, -300, 1, -18), (400, -330, 1.25, 22), (430, 140, .9, -12), (-450, 260, 1.1, 10), (280, 380, .7, 30)):
    bug = Picture("", 10)
    for k in (-1, 1):
        bug.paper(smooth((0, -14), (k * 60, -80), (k * 110, -50), (k * 84, 16), (k * 70, 70), (0, 30)), ("#8a9a6a", "#66784c"), line=0, depth=6)
        bug.ink(smooth((0, -14), (k * 60, -80), (k * 110, -50), (k * 84, 16), (k * 70, 70), (0, 30)), 7, "#1c2e1c").flat(oval(k * 66, -26, 14), "#b56a3c")
    bug.flat(oval(0, 8, 13, 48), "#1c2e1c")
    p.place(bug, x, y, t, s)

p.face(-4, 330, 40, "#2c2a12", white="#ddd0a4", smile=-.5)
nail = lambda turn: lambda q: q.raw(f'<g transform="rotate({turn})">').flat(oval(0, 0, 30, 42), "#2c2a12").flat(oval(0, 0, 22, 34), "#c4485c").flat(oval(-7, -12, 5, 10), "#f0b0b4").raw("</g>")
p.gains(110, 110, (-326, -14, nail(-50)), (-162, -322, nail(-6)), (-32, -424, nail(0)), (96, -374, nail(8)), (208, -222, nail(20)))

# No Labels: what could go wrong
p = Poster("no-labels", ("#173f42", "#1d5650"), "#28685d", "dots")
for x, y, s, t, c in ((-390, 90, .7, -12, "#7a4a78"), (390, 100, .7, 12, "#96603a"), (0, 0, 1.12, 0, "#3f8a5c")):
    jug = Picture("", 10)
    shape_ = "M-62-430H62V-250Q190-190 190-60V340Q190 400 130 400H-130Q-190 400-190 340V-60Q-190-190-62-250z"
    jug.paper(shape_, (light(c, .12), c), line=0, depth=20, inside=lambda q, c=c: [q.flat(box(0, 270, 420, 640), mix(c, NIGHT, .3), .6), q.flat(oval(-70, 10, 18), light(c, .4), .7), q.flat(oval(60, -10, 12), light(c, .4), .7)])
    jug.ink(shape_, 13, mix(c, NIGHT, .65)).paper(box(0, -450, 150, 74, 12), "#8f6a42", line=0, depth=6).ink(box(0, -450, 150, 74, 12), 11, "#33200f")
    jug.paper(sheet(0, 60, 300, 230, 18, 4, 6), ("#b5aa86", "#978b69"), line=0, depth=8).ink(sheet(0, 60, 300, 230, 18, 4, 6), 10, "#38331f")
    jug.ink("M-42 22Q-36-34 10-26Q58-14 36 34Q20 60 4 70V94", 24, "#574e33").flat(oval(4, 138, 16), "#574e33")
    p.place(jug, x, y, t, s)

p.face(0, 318, 38, "#12301f", white="#c8dcb8", smile=.1)
label = lambda mark, scale: lambda q: q.raw(f'<g transform="scale({scale})">').flat(box(0, 0, 220, 200), "#a89c78").raw("</g>").flat(mark, "#9c3f44")
heart = "M0 56Q-80 0-58-40Q-30-68 0-30Q30-68 58-40Q80 0 0 56z"
p.gains(260, 240, (-390, 130, label(star(0, 0, 62), .66)), (390, 140, label(crescent(0, 0, 52), .66)), (0, 66, label(heart, 1.1)))

# Borrowed Set: even the moon has a ticket on it
p = Poster("borrowed-set", ("#6b4a14", "#8d661c"), "#a07828", "stripes")
p.cut(snip(-120, 130, 370, 370, 31, 5), ("#c4a352", "#a3803a"), "#43300c", 13, 24)
for x, y, r in ((-300, -60, 40), (-60, -150, 30), (110, 40, 26), (-370, 160, 34), (-140, 110, 46)):
    p.flat(oval(x, y, r), "#a3803a")
p.ink(smooth((60, 160), (140, 60), (210, 60), (270, -60), closed=False), 11, "#43300c")
tag = Picture("", 10)
shape_ = poly((-210, 0), (-130, -150), (250, -150), (250, 150), (-130, 150))
tag.paper(shape_, ("#b25a3c", "#8f4430"), line=0, depth=18).ink(shape_, 13, "#3d1a10").flat(oval(-130, 0, 28), "#5a3a10").ink(oval(-130, 0, 28), 9, "#3d1a10")
tag.ink("M-40-70H190M-40 0H190M-40 70H100", 22, "#d0a27a", .7)
p.place(tag, 370, 60, 24)
p.ground("#5d3f12", 470)
p.face(-215, 344, 40, "#43300c", white="#f0dca0", smile=.5)
ticket = lambda turn: lambda q: q.place(tag, 0, 0, turn, .42)
p.gains(220, 220, (-440, 250, ticket(150)), (-330, -90, ticket(-130)), (-60, -210, ticket(-80)), (160, 290, ticket(40)))

# Ticklish Bow: feathers, and it can't hold still
p = Poster("ticklish-bow", ("#5d1f58", "#8a2f70"), "#a03f80", "rays", (0, -40))
limb = smooth((-560, 470), (-470, 190), (-240, 50), (0, 90), (240, 50), (470, 190), (560, 470), closed=False)
p.ink(limb, 112, "#3a1030").ink(limb, 86, "#b5713c").ink(limb, 20, "#cf9052", .6)
p.cut(smooth((-190, 60), (190, 60), (240, 300), (190, 530), (-190, 530), (-240, 300)), ("#c4843f", "#a0632c"), "#3a1a10", 13, 20)
p.flat(oval(-150, 372, 26), "#c4564c", .7).flat(oval(150, 372, 26), "#c4564c", .7)
for x, y, t, s, c in ((-300, -170, 150, 1.2, "#4f8a9a"), (300, -170, -150, 1.2, "#6f9a56"), (0, -140, 180, 1.1, "#b58a3a"), (-510, -330, 130, .8, "#b58a3a"), (500, -350, -128, .8, "#4f8a9a")):
    plume = Picture("", 10)
    shape_ = smooth((0, -190), (58, -110), (64, 20), (24, 130), (-24, 130), (-64, 20), (-58, -110))
    plume.paper(shape_, (light(c, .1), c), line=0, depth=10, inside=lambda q, c=c: [q.ink(f"M0 {y}L{k * 70} {y - 44}", 6, mix(c, NIGHT, .3)) for y in range(-120, 130, 34) for k in (-1, 1)])
    plume.ink(shape_, 9, mix(c, NIGHT, .6)).ink("M0-160V210", 11, mix(c, NIGHT, .6))
    p.place(plume, x, y, t, s)

p.face(0, 300, 44, "#3a1a10", white="#ecd0a0", smile=.8, moods=("watches", "won", "fell", "won", "lost"))
tickles = lambda turn: lambda q: q.place(plume, 0, 0, turn, .8)
p.gains(400, 400, (-330, 330, tickles(66)), (330, 330, tickles(-66)), (-340, 430, tickles(100)), (340, 430, tickles(-100)))

# Too Much Tea: as large as the stage, and full
p = Poster("too-much-tea", ("#7a3216", "#a1481c"), "#b55c27", "rays", (0, -200))
pot = Poster("", "#000000", "#000000", "none")
pot.parts = []
pot.cut(smooth((270, 0), (420, -80), (470, -250), (540, -220), (510, 40), (300, 240)), ("#3f8088", "#2c626b"), "#10292e", 13, 16)
ear = smooth((-270, -120), (-500, -170), (-510, 130), (-260, 200), closed=False)
pot.ink(ear, 96, "#10292e").ink(ear, 70, "#367279")
pot.cut(smooth((0, -250), (270, -170), (370, 60), (250, 330), (-250, 330), (-370, 60), (-270, -170)), ("#4a8e94", "#2c626b"), "#10292e", 14, 26)
pot.cut(smooth((-180, -222), (-120, -320), (0, -350), (120, -320), (180, -222), pull=.14), ("#b5a27a", "#957f58"), "#352a16", 12).cut(oval(0, -384, 42), "#b5703a", "#3c1d0c", 10)
p.place(pot, 0, 180, 0, 1.12)
p.flat(oval(-230, 372, 36), "#b5643c", .6).flat(oval(230, 372, 36), "#b5643c", .6)
for x, y, r in ((556, -300, 20), (590, -360, 14), (-460, -330, 22), (-400, -420, 15)):
    p.cut(smooth((x, y - r * 1.7), (x + r, y + r * .3), (x, y + r), (x - r, y + r * .3)), "#c47a32", "#3c1a08", 6, 4)

p.face(0, 348, 40, "#10292e", white="#d0dcc4", gap=3.8, smile=-.5)
flood = lambda q: q.flat(smooth(*[(x, -16 if (x // 124) % 2 else -40) for x in range(-744, 745, 124)], closed=False, pull=.25) + "L744 60L-744 60z", "#9a5420", .8)
p.gains(1240, 110, *[(0, y, flood) for y in (492, 470, 448)])

# Who Has the Water?: a fuse burns, and the pail hides
p = Poster("the-water", ("#152a5c", "#1f4183"), "#2b5299", "waves")
p.cut("M-300-190H300L236 420Q0 480-236 420z", ("#a5453a", "#7f302c"), "#33100f", 14, 24).cut(oval(0, -190, 300, 66), ("#3a78ad", "#27598c"), "#33100f", 13, 0)
p.ink("M-296-190Q-260-520 0-520Q260-520 296-190", 20, "#7d8aa0").ink("M-270 90Q0 150 270 90M-258 210Q0 270 258 210", 16, "#5c201e")
p.cut(smooth((0, -90), (64, 16), (52, 76), (0, 98), (-52, 76), (-64, 16)), ("#5a9ac4", "#3a78ad"), "#33100f", 10)
fuse = smooth((-620, 450), (-460, 420), (-360, 490), (-200, 470), (-40, 500), (170, 480), (330, 490), (470, 400), (500, 260), closed=False)
p.ink(fuse, 34, "#0d1836").ink(fuse, 18, "#9a845a")
p.cut(star(506, 210, 104, 9, .5, 10), "#c4562a", "#5a1d10", 9, 0).cut(star(506, 214, 58, 8, .5), "#dba548", "#a3461e", 6, 0)

p.face(0, 312, 38, "#33100f", white="#e0c4b0", smile=-.3)
side = lambda y: 294 - 62 * (y + 190) / 610
fills = lambda low, high: lambda q: q.flat(poly((-side(high) + 12, -75), (side(high) - 12, -75), (side(low) - 12, 75), (-side(low) + 12, 75)), "#4a96d0", .5)
p.gains(620, 150, *[(0, y, fills(y + 75, y - 75)) for y in (355, 205, 55, -95)])

# House Plants: one pot, one straw, and your strength
p = Poster("house-plants", ("#3f4f1c", "#5b7026"), "#6d8430", "checks")
for x, y, t, s in ((-260, -170, -58, 1.15), (260, -170, 58, 1.15), (-170, -330, -26, 1.2), (170, -330, 26, 1.2), (-330, 10, -86, .95), (330, 10, 86, .95)):
    leaf = Picture("", 10)
    shape_ = smooth((0, -240), (84, -90), (60, 90), (0, 170), (-60, 90), (-84, -90))
    leaf.paper(shape_, ("#5f9a5a", "#3c7042"), line=0, depth=14).ink(shape_, 11, "#17331d").ink("M0-190V160M0-60L46-110M0 20L50-30M0-60L-46-110M0 20L-50-30", 8, "#2c5a34")
    p.place(leaf, x, y, t, s)
p.cut(snip(0, -90, 170, 160, 17, 3), ("#b5814a", "#96622f"), "#3a2410", 13, 18)
for x, y in ((-60, -150), (0, -110), (60, -150), (-30, -60), (40, -50), (0, -190)):
    p.flat(oval(x, y, 13), "#5c3a18")
p.ink("M10-40L150 90L150 160", 26, "#33140f").ink("M10-40L150 90L150 160", 14, "#b5605a")
p.cut("M-230 130H230L176 420H-176z", ("#a8552f", "#823d20"), "#33140a", 13, 22).cut(box(0, 120, 540, 86, 12), ("#b5653a", "#934a28"), "#33140a", 12, 10)
p.ground("#46431a", 430)
p.face(0, 322, 36, "#33140a", white="#ecd0a8", smile=.5)
flower = lambda q: [q.flat(oval(52 * math.cos(i * 1.257), 52 * math.sin(i * 1.257), 36), "#4c2030") and q.flat(oval(52 * math.cos(i * 1.257), 52 * math.sin(i * 1.257), 28), "#d0708c") for i in range(5)] and q.flat(oval(0, 0, 32), "#e0b04c")
p.gains(190, 190, (-420, -60, flower), (420, -60, flower), (-330, -300, flower), (330, -300, flower), (-520, 100, flower))

# Uninvited: they found the good one
p = Poster("uninvited", ("#1f1538", "#38235a"), "#4a2f70", "rings", (0, -40))
p.cut("M-250 440V-210Q-250-470 0-470Q250-470 250-210V440z", ("#c4762c", "#a0531c"), "#2c0f18", 14, 0)
p.flat("M-250 440L-480 520H480L250 440z", "#7a3f1c")
for x, s in ((-190, 1.1), (190, 1.05), (0, 1.6)):
    mouse = Picture("", 10)
    mouse.flat(oval(-62, -168, 50), "#2a1730").flat(oval(62, -168, 50), "#2a1730").flat(smooth((0, -200), (78, -130), (74, 40), (90, 230), (-90, 230), (-74, 40), (-78, -130)), "#2a1730")
    if s < 1.5:
        mouse.flat(oval(-24, -110, 12), "#e0a04a").flat(oval(24, -110, 12), "#e0a04a")
    mouse.ink("M70 10L136-60", 22, "#2a1730").flat(poly((104, -70), (176, -100), (150, -30)), "#2a1730").flat(poly((-40, -200), (40, -200), (0, -300)), "#8c2f58")
    p.place(mouse, x, 510 if s > 1.5 else 470, 0, s)
for x in (-470, 470):
    p.ink(f"M{x}-540V-330", 9, "#120a20").cut(snip(x, -220, 96, 110, 15, 4), ("#c47a2a", "#9c4f1c"), "#2c0f18", 11, 12)
    p.flat(poly((x - 50, -240), (x - 14, -240), (x - 32, -272)), "#3a1408").flat(poly((x + 50, -240), (x + 14, -240), (x + 32, -272)), "#3a1408").ink(f"M{x - 44}-190l22 20 22-20 22 20 22-20", 11, "#3a1408")

p.face(0, 326, 27, "#e0a04a", white="#f0b45c", smile=.9)
guest = lambda q: [q.flat(oval(s * 24, 0, 17), "#f0b45c").flat(oval(s * 24, -5, 7), NIGHT) for s in (-1, 1)]
p.gains(100, 60, (-420, 420, guest), (430, 400, guest), (-540, 340, guest), (540, 330, guest), (-330, 300, guest), (330, 290, guest))

# Snowman: start small
p = Poster("snowman", ("#2c4a78", "#4a6f9c"), "#5a80ad", "dots")
p.flat(smooth((-700, 420), (-300, 350), (100, 400), (700, 340), closed=False) + "L700 560L-700 560z", "#7c98ba")
p.ink("M-200 330L-430 150M-330 228L-350 110M-350 210L-470 230M200 330L430 150M330 228L350 110M350 210L470 230", 22, "#4a2f20")
p.cut(snip(0, 330, 280, 250, 23, 4), ("#a3b8d0", "#7d97b8"), "#24385c", 12, 20)
p.cut(box(0, -40, 300, 220, 10), "#3a3a5c", "#161a30", 11, 14).cut(box(0, 84, 460, 44, 14), "#3a3a5c", "#161a30", 10, 6).flat(box(0, 40, 292, 42), "#9c3f44")


def carrot(q, frame):
    droops = 70 if frame == "lost" else -24 if frame == "won" else 0
    q.place(nose, 0, 31, droops, .78)


nose = Picture("", 10)
nose.flat(poly((-10, -22), (150, 8), (-6, 24)), "#c46a2c").ink(poly((-10, -22), (150, 8), (-6, 24)), 8, "#552310")
p.face(0, 306, 36, "#161a30", before=carrot, white="#e8f0f8", gap=3.8, smile=.7)
baby = Picture("", 10)
for y, r in ((30, 56), (-40, 38)):
    baby.flat(oval(0, y, r + 6), "#24385c").flat(oval(0, y, r), "#a3b8d0")
baby.flat(oval(-13, -48, 6), "#161a30").flat(oval(13, -48, 6), "#161a30").flat(poly((-3, -40), (40, -32), (-2, -26)), "#c46a2c")
grown = lambda size: lambda q: q.place(baby, 0, 0, 0, size)
p.gains(230, 330, (-400, 420, grown(.8)), (400, 410, grown(.95)), (-520, 390, grown(1.2)), (530, 370, grown(1.5)))

# Which One Sneezed: the nose knows
p = Poster("sneezed", ("#2c5c58", "#3f7d70"), "#4d8f80", "rays", (120, 120))
p.cut(smooth((-430, 560), (-410, 240), (-260, 60), (0, 10), (260, 60), (410, 240), (430, 560), pull=.16), ("#b98a68", "#9a6a4c"), "#3d2218", 14, 26)
p.ink("M-250 190q70-50 140 0M110 190q70-50 140 0", 22, "#3d2218")
for x, y, r in ((500, 90, 50), (540, 240, 84), (560, 400, 90), (450, 460, 56)):
    p.cut(snip(x, y, r, r * .85, 15, r), ("#a9b39a", "#88977f"), "#26433f", 9, 9)


def sniffs(q, frame):
    big = {"hit": 1.3, "fell": 1.15, "lost": .9}.get(frame, 1)
    q.flat(oval(0, 60, 104 * big, 74 * big), "#3d2218").flat(oval(0, 58, 94 * big, 64 * big), "#c4705a" if frame in ("fell", "lost") else "#b98a68")
    for s in (-1, 1):
        q.flat(oval(s * 74 * big, 92 * big, 34 * big, 28 * big), "#3d2218").flat(oval(s * 74 * big, 90 * big, 25 * big, 20 * big), "#b07a5a").flat(oval(s * 36 * big, 110 * big, 20 * big, 11 * big), "#4a2418")
    if frame == "fell":
        for x, y, r in ((-190, 110, 40), (190, 110, 40), (-110, 130, 34), (110, 130, 34), (0, 140, 40)):
            q.flat(snip(x, y, r, r * .7, 9, r), "#c4ccb4")


p.face(0, 300, 38, "#3d2218", sniffs, white="#e4d4bc", gap=7, mouth=False)
tissue = lambda seed: lambda q: q.flat(snip(0, 0, 76, 62, 11, seed, .3), "#34301f").flat(snip(0, 0, 66, 52, 11, seed, .3), "#c8c0a8").ink("M-30-10L0 14L34-16", 7, "#8f8770")
p.gains(170, 140, (-520, 430, tissue(2)), (-430, 330, tissue(5)), (-550, 300, tissue(8)))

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

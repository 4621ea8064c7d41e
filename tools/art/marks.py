"""What a skill leaves on whom it met, until the hero lands: small, and stuck on. 10 to a unit."""
from paper import *

CORE = "#fff8e4"  # lamp white


class Mark(Picture):
    def __init__(self, name, colour, width, height=None):
        super().__init__(f"marks/{name}", width, height)
        self.pale, self.mid, self.deep = mix(colour, CORE, .36), colour, mix(colour, NIGHT, .38)

    def cut(self, d, fill=None, at=None, depth=4, line=6):
        """A piece of paper; `at` moves it: x, y, turn."""
        if at:
            self.raw(f'<g transform="translate({n(at[0])} {n(at[1])}) rotate({n(at[2])})">')
        self.paper(d, fill or (self.pale, self.mid, self.deep), line=line, depth=depth)
        return self.raw("</g>") if at else self


m = Mark("crack", FIRE, 130)
for width, colour in ((19, OUTLINE), (11, FIRE), (4, CORE)):
    m.ink("M0 0L-16-18L-10-32L-30-54M0 0L22-12L30-30L52-34M0 0L14 20L8 34L24 56M0 0L-22 10L-34 4L-56 20M22-12L44-2", width, colour)

m = Mark("cut", VENOM, 140, 90)
m.cut(smooth((-60, 4), (-24, -14), (0, -6), (24, -18), (60, -2), (26, 14), (0, 8), (-26, 18)), OUTLINE, depth=0)
for x in (-34, -10, 14, 38):
    m.ink(f"M{x - 5}-26L{x + 7} 26", 13).ink(f"M{x - 5}-26L{x + 7} 26", 6, VENOM)

m = Mark("ticket", VENOM, 120, 90)
m.cut("M-46-25H46V-9A10 10 0 0 0 46 11V25H-46V11A10 10 0 0 0-46-9z", (CORE, m.pale), (0, 6, -10)).flat(star(2, 6, 17), m.mid).pin(0, -22, 9, m.mid)

m = Mark("cheese", VENOM, 120, 110)
m.ink("M-20-22Q-32-34-20-46M8-26Q-4-38 8-50", 11).ink("M-20-22Q-32-34-20-46M8-26Q-4-38 8-50", 5, m.pale)
m.cut(poly((-46, 14), (30, -18), (46, 2), (46, 34), (-44, 40)), (m.pale, m.mid)).flat(oval(-8, 28, 7), m.deep).flat(oval(22, 18, 9), m.deep)

m = Mark("pocket", VENOM, 100, 110)  # inside out
m.cut(smooth((-32, -28), (32, -28), (38, 10), (24, 42), (-8, 46), (-34, 24)), (CORE, m.pale)).ink("M-14-10V30M12-10V32", 5, m.mid).cut(box(0, -32, 78, 16, 6), m.mid, depth=2)

m = Mark("scorch", ICE, 130)
m.flat(star(0, 0, 60, 11, .55, 8), OUTLINE, .75)
m.cut(poly((12, -44), (-22, 6), (-4, 8), (-14, 44), (24, -8), (6, -10), (28, -44)), (CORE, m.mid), depth=0)

m = Mark("icicles", ICE, 190, 110)
m.cut("M-80-22Q-70-44-42-36Q-24-50 0-40Q26-50 44-36Q72-44 80-20L70 14L58-8L46 36L30-4L14 20L2-6L-14 44L-30-4L-46 18L-56-8L-70 8z", (CORE, m.pale, m.mid))

m = Mark("moth", ICE, 110, 90)  # has sat down
for s in (-1, 1):
    m.cut(f"M{s * 3}-18Q{s * 40}-30 {s * 44} 10Q{s * 36} 34 {s * 3} 24z", (CORE, m.mid)).flat(oval(s * 24, 4, 6), m.deep)
m.cut(oval(0, 2, 8, 26), CORE, depth=0)

m = Mark("thorns", ROSE, 120, 130)
for x, y, turn in ((-28, 8, -24), (28, 2, 22), (0, 20, 2)):
    m.cut("M-13-40Q-10-4 0 34Q10-4 13-40Q0-52-13-40z", (m.deep, m.mid, CORE), (x, y - 6, turn))

m = Mark("leaf", ROSE, 130)
m.cut("M0 40L-34 42L-30 20L-56 8L-34-8L-42-34L-16-26L0-56L16-26L42-34L34-8L56 8L30 20L34 42z").ink("M0 36V-34M0 18L-34 6M0 18L34 6", 5, m.deep)

m = Mark("sap", ROSE, 150, 140)
m.cut(smooth((-58, -22), (-30, -44), (6, -36), (38, -46), (62, -16), (52, 8), (54, 34), (42, 36), (36, 12), (18, 20), (16, 58), (0, 60), (-6, 22), (-26, 14), (-30, 40), (-44, 38), (-44, 8)), (m.pale, m.mid)).ink("M-38-18Q-32-30-16-28", 7, "#ffffff")

"""What everybody sees when a hero uses a skill: one large shape, cut from paper of the hero's colour, white where
the hero stands. 10 to a unit; it is told by its outline alone, so no two may share one."""
from paper import *
from skills import CLOAK

CORE = "#fff8e4"  # lamp white


class Feat(Picture):
    """A cut shape with a pale edge around all of it, which keeps it apart from any board."""
    rim = 17

    def __init__(self, name, colour, width, height=None):
        super().__init__(f"feats/{name}", width, height)
        self.pale, self.mid, self.deep = mix(colour, CORE, .36), colour, mix(colour, NIGHT, .38)
        self.edge = []

    def _held(self, d, width, at):
        self.edge.append(f'<path{at} d="{d}" stroke-width="{n(width)}"/>')

    def cut(self, d, fill=None, at=None, depth=11, line=11):
        """A piece of paper; `at` moves it: x, y, turn, scale."""
        move = ""
        if at:
            x, y, turn, *size = at
            scale = "" if not size else f" scale({size[0]})" if len(size) == 1 else f" scale({size[0]} {size[1]})"
            move = f' transform="translate({n(x)} {n(y)}) rotate({n(turn)}){scale}"'
        self._held(d, line + self.rim, move)
        if move:
            self.raw(f"<g{move}>")
        self.paper(d, fill or (self.pale, self.mid, self.deep), line=line, depth=depth)
        return self.raw("</g>") if move else self

    def limb(self, d, width, colour=None):
        """A thick line with an outline."""
        self._held(d, width + 11 + self.rim, "")
        return self.ink(d, width + 11).ink(d, width, colour or self.mid)

    def svg(self):
        drawn = self.parts
        self.parts = [f'<g fill="{CORE}" stroke="{CORE}" stroke-linejoin="round" stroke-linecap="round">', *self.edge, "</g>", *drawn]
        text = super().svg()
        self.parts = drawn
        return text


def ray(turn, near, far, half):
    """A wedge that points away from the middle."""
    a = math.radians(turn)
    c, s = math.cos(a), math.sin(a)
    return poly((near * c - half * s, near * s + half * c), (far * c, far * s), (near * c + half * s, near * s - half * c))


# --- Warrior: ember
f = Feat("shield-wall", FIRE, 450, 340)
SHIELD = "M-88-118Q0-88 88-118L88-14Q82 76 0 124Q-82 76-88-14z"
for s in (-1, 1):
    f.cut(SHIELD, (f.mid, f.deep), (s * 106, 22, s * 17, .84))
    f.raw(f'<g transform="translate({s * 106} 22) rotate({s * 17}) scale(.84)">').ink("M0-84V90M-66-18H66", 20, mix(f.mid, CORE, .35)).raw("</g>")
f.cut(SHIELD, at=(0, 6, 0, 1.16)).flat("M-15-104Q0-100 15-104V-30H94V0H15V124L0 134L-15 124V0H-94V-30H-15z", CORE).cut(oval(0, -14, 44), (CORE, f.pale), depth=6, line=9)

f = Feat("war-cry", FIRE, 430, 360)  # a mouth wide open, and what comes out of it
f.cut(star(0, 0, 172, 17, .84), (f.mid, f.deep), (0, 0, 6, 1.16, .96))
f.cut(smooth((-148, -12), (-96, -92), (-34, -106), (0, -92), (34, -106), (96, -92), (148, -12), (104, 84), (0, 114), (-104, 84)), (f.pale, f.mid))
f.flat(smooth((-116, -10), (-76, -62), (0, -68), (76, -62), (116, -10), (80, 60), (0, 82), (-80, 60)), "#5a1420")
f.cut(smooth((-62, 62), (-30, 22), (0, 32), (30, 22), (62, 62), (0, 78)), (f.mid, "#d8403a"), depth=5, line=7)
f.cut("M-92-44Q0-76 92-44L74-12L54-34L34-6L14-36L-10-4L-32-34L-54-8L-74-32z", CORE, depth=5, line=7)

f = Feat("anvil", FIRE, 400, 420)  # falls, red hot
f.cut(smooth((-132, -30), (-124, -98), (-150, -158), (-84, -118), (-70, -186), (-26, -126), (22, -200), (46, -128), (98, -176), (96, -112), (146, -146), (124, -30)), (f.pale, f.mid))
f.flat(smooth((-84, -36), (-80, -84), (-46, -112), (-22, -84), (16, -140), (36, -84), (72, -110), (82, -36)), CORE)
f.cut(poly((-176, -42), (140, -50), (168, -34), (160, 4), (76, 26), (58, 54), (66, 78), (114, 90), (118, 128), (-100, 128), (-100, 94), (-50, 78), (-44, 50), (-66, 26), (-128, 10), (-178, -26)), (f.mid, f.deep, "#5a2230"))
f.flat(poly((-164, -37), (139, -44), (158, -30), (-150, -22)), CORE).flat(star(4, 14, 26), CORE)

f = Feat("own-drum", FIRE, 420, 340)
for s in (-1, 1):
    f.limb(f"M{s * 182}-138L{s * 58}-44", 15, f.pale).cut(oval(s * 54, -42, 21, 17), CORE, depth=4, line=9)
f.cut("M-158-14L-138 108Q0 172 138 108L158-14z")
f.ink("M-148 20L-96 126L-48 40L0 140L48 40L96 126L148 20", 21).ink("M-148 20L-96 126L-48 40L0 140L48 40L96 126L148 20", 11, CORE)
f.cut(oval(0, -16, 165, 54), f.pale, depth=4).cut(oval(0, -22, 134, 38), CORE, depth=5, line=7)

f = Feat("grudge", FIRE, 440, 240)  # two eyes that have had enough
for s in (-1, 1):
    f.cut(poly((s * 20, 34), (s * 184, -26), (s * 176, 52), (s * 104, 92), (s * 36, 76)), (CORE, f.pale))
    f.flat(oval(s * 72, 46, 22, 24), OUTLINE).flat(oval(s * 66, 38, 7), CORE)
    f.cut(poly((s * 5, 28), (s * 10, -22), (s * 206, -100), (s * 196, -26)))

f = Feat("puff-up", FIRE, 420, 430)  # nearly bursts
for s in (-1, 1):
    f.limb(f"M{s * 126} 16L{s * 172}-14", 34).cut(oval(s * 56, 168, 42, 22), f.deep)
f.limb("M0-148Q-8-180 62-176", 22, f.pale)
f.cut(snip(0, 26, 150, 142, cuts=26, seed=3, wobble=.008)).flat(oval(0, 34, 74, 66), CORE, .95)
f.cut("M-62-62Q-68-152 0-156Q68-152 62-62Q0-38-62-62z", (f.pale, f.mid)).flat("M-49-108Q0-126 49-108L45-80Q0-96-45-80z", OUTLINE)
f.flat(oval(-21, -98, 8, 6), CORE).flat(oval(21, -98, 8, 6), CORE)
for x, y in ((-116, 74), (-76, 112), (76, 112), (116, 74)):
    f.pin(x, y, 9, CORE)

f = Feat("coin-fever", FIRE, 420)
for i in range(12):
    f.cut(ray(30 * i + 15, 118, 196 if i % 2 else 176, 21), f.mid, depth=0)
f.cut(snip(0, 0, 134, cuts=24, seed=4, wobble=.01)).cut(oval(0, 0, 96), (CORE, "#ffe2a0"), depth=8, line=9)
f.ink("M34-34Q8-56-22-46Q-50-32-24-10Q0 2 22 12Q46 32 20 48Q-8 58-36 36M0-72V74", 21, f.mid)

# --- Rogue: poison green
f = Feat("knife-rain", VENOM, 530, 330)  # a fan of five
for turn in (-80, 80, -40, 40, 0):
    at = (0, 112, turn)
    f.cut("M-27-112L-27-196Q-18-236 4-252Q27-214 27-112z", (CORE, CORE, f.pale), at, depth=9).cut("M-14-34Q-19-90-14-108H14Q19-90 14-34Q0-24-14-34z", (f.mid, f.deep), at, depth=4, line=9).cut(box(0, -108, 68, 17, 6), f.pale, at, depth=3, line=9)

f = Feat("smoke-ball", VENOM, 430, 370)  # it smirks
PUFFS = ((-128, 34, 66), (-78, -66, 74), (28, -92, 76), (126, -24, 72), (96, 74, 68), (-24, 92, 76), (0, 0, 104))
for x, y, r in PUFFS:
    f.edge.append(f'<path d="{oval(x, y, r + 20)}"/>')
for x, y, r in PUFFS:
    f.flat(oval(x, y, r + 10), OUTLINE)
for x, y, r in PUFFS:
    f.flat(oval(x, y, r), f.deep)
for x, y, r in PUFFS:
    f.flat(oval(x - 6, y - 9, r - 13), f.mid)
f.ink("M-154 44Q-130 78-92 52M-10-52Q24-22 62-50M66 90Q96 116 128 86M-116-70Q-104-104-66-108", 12, f.pale)
f.flat("M-88-16Q-50-2-16 10Q-30 34-56 28Q-80 20-88-16z", CORE).flat("M88-16Q50-2 16 10Q30 34 56 28Q80 20 88-16z", CORE).ink("M-42 66Q8 92 58 52", 13, OUTLINE)

f = Feat("side-step", VENOM, 480, 370)  # three of him, and the white one is there
for x, size, fill in ((-116, .86, (f.mid, f.deep)), (116, .86, (f.mid, f.deep)), (0, 1.06, (CORE, CORE, f.pale))):
    f.cut(CLOAK, fill, (x, 14 - size * 8, x / 12, size))
    f.flat(f"M{x - 38}-92Q{x}-74 {x + 38}-92L{x + 32}-62Q{x}-50 {x - 32}-62z", OUTLINE).flat(oval(x - 15, -74, 7, 5), f.mid).flat(oval(x + 15, -74, 7, 5), f.mid)

f = Feat("round-trip", VENOM, 450, 400)  # punched, and valid for all stops
f.limb("M-158 104A178 150 0 0 1 108-112", 26).cut(poly((96, -164), (178, -92), (82, -60)), f.mid)
f.limb("M158 104A178 150 0 0 1-60 150", 26).cut(poly((-46, 102), (-128, 146), (-40, 166)), f.mid)
f.cut("M-138-74H138V-26A27 27 0 0 0 138 28V76H-138V28A27 27 0 0 0-138-26z", (CORE, f.pale), (0, 0, -12))
f.raw('<g transform="rotate(-12)">').ink("M-92-40V42M92-40V42", 7, f.mid).flat(star(0, 0, 54), f.mid).raw("</g>")

for name, wide in (("snip", 27), ("snip-shut", 5)):
    f = Feat(name, VENOM, 400, 420)
    for s in (-1, 1):
        f.edge.append(f'<g transform="rotate({s * wide})">')
        f.raw(f'<g transform="rotate({s * wide})">')
        f.limb(oval(s * -36, 128, 37, 46), 21, f.mid).cut(poly((s * -25, 92), (s * -20, 6), (s * -2, -192), (s * 14, -188), (s * 30, 0), (s * 10, 84)), (CORE, f.pale))
        f.raw("</g>")
        f.edge.append("</g>")
    f.pin(0, 12, 15, f.mid)

f = Feat("bad-cheese", VENOM, 430, 440)
for x in (-92, -8, 78):
    f.limb(f"M{x} -64Q{x - 44} -98 {x - 4} -128T{x + 4} -186", 19, f.pale)
f.cut(poly((-180, 66), (108, -72), (178, 4), (178, 128), (-176, 146)), (f.pale, f.mid)).ink("M-172 66L172 10", 11, f.deep)
for x, y, r in ((-52, 104, 26), (54, 84, 34), (124, -30, 17), (-118, 114, 15), (136, 98, 14)):
    f.flat(oval(x, y, r), f.deep).flat(oval(x + 4, y + 5, r * .72), mix(f.deep, NIGHT, .4))
f.flat(poly((-96, 46), (92, -44), (132, -4)), CORE, .85)

f = Feat("pickpocket", VENOM, 400, 420)  # a hand that finds what isn't its own
FINGERS = ((-124, -92, 46), (-50, -160, 48), (34, -164, 48), (104, -108, 46))
for x, y, w in FINGERS:
    f.limb(f"M{n(x * .42)} 44L{x} {y}", w, CORE)
f.limb("M-52 80L-152 24", 48, CORE).cut(smooth((-82, 20), (0, -10), (84, 20), (78, 112), (0, 132), (-78, 112)), CORE, depth=7)
for x, y, w in (*FINGERS, (-152, 24, 48)):
    f.ink(f"M{n(x * .3)} 62L{n(x * .8)} {n(y * .8 + 8)}", 34, CORE)
f.ink("M-34 22V66M4 18V64M42 24V66", 11, f.pale).cut(box(0, 146, 190, 62, 20)).pin(0, 146, 13, CORE)

# --- Wizard: ice blue
f = Feat("sparks", ICE, 380, 420)
for way in ("M-52-62L-112-96L-104-54L-168-62", "M58 44L116 74L104 30L170 44", "M56-96L108-142", "M-62 104L-108 148"):
    f.limb(way, 15, f.pale)
f.cut(poly((44, -196), (-98, 26), (-24, 30), (-62, 198), (104, -36), (30, -42), (112, -196)), (f.pale, f.mid, f.deep))
f.flat(poly((58, -172), (-58, 10), (4, 12), (-26, 118), (58, -18), (-6, -22), (86, -172)), CORE)

f = Feat("frost-ring", ICE, 430)
for i in range(6):
    a = math.radians(60 * i - 90)
    c, s = math.cos(a), math.sin(a)
    way = f"M0 0L{n(182 * c)} {n(182 * s)}"
    for reach, size in ((92, 40), (138, 34)):
        for t in (a - .8, a + .8):
            way += f"M{n(reach * c)} {n(reach * s)}L{n(reach * c + size * math.cos(t))} {n(reach * s + size * math.sin(t))}"
    f.limb(way, 21, f.mid)
for i in range(6):
    a = math.radians(60 * i - 90)
    f.ink(f"M0 0L{n(176 * math.cos(a))} {n(176 * math.sin(a))}", 8, CORE).cut(oval(186 * math.cos(a), 186 * math.sin(a), 14), CORE, depth=0, line=8)
f.cut(star(0, 0, 88, 6, .72, 30), (CORE, f.pale), depth=7)

f = Feat("two-doors", ICE, 420, 450)  # light falls out
f.cut("M-106 182V-62A106 106 0 0 1 106-62V182z", (f.mid, f.deep)).flat("M-74 182V-58A74 74 0 0 1 74-58V182z", CORE)
f.cut("M74 182V-58Q80-106 104-130L172-98V206z", (f.pale, f.mid)).ink("M100-88L146-68V22L100 10zM100 54L146 68V158L100 142z", 9, f.deep).pin(94, 38, 11, CORE)
f.cut(poly((-150, 176), (84, 176), (84, 200), (-150, 200)), f.pale, depth=3)

f = Feat("lamp-moths", ICE, 480, 380)  # its body is the lamp
for s in (-1, 1):
    f.cut(f"M{s * 14} 26Q{s * 96} 26 {s * 132} 90Q{s * 120} 160 {s * 66} 138Q{s * 20} 110 {s * 14} 26z", (f.mid, f.deep))
    f.cut(f"M{s * 14} 22Q{s * 20}-78 {s * 108}-136Q{s * 214}-166 {s * 212}-64Q{s * 196} 44 {s * 14} 44z")
    f.cut(oval(s * 128, -58, 37), CORE, depth=5, line=9).flat(oval(s * 128, -58, 15), f.deep).flat(oval(s * 76, 96, 16), CORE)
    f.limb(f"M{s * 8}-78Q{s * 14}-138 {s * 54}-166", 9, f.pale)
f.cut(smooth((-35, -40), (0, -62), (35, -40), (44, 34), (26, 100), (0, 118), (-26, 100), (-44, 34)), (CORE, "#fff0b8")).cut(poly((-38, -44), (-20, -82), (20, -82), (38, -44)), f.mid, depth=4)

f = Feat("clothesline", ICE, 540, 340)  # the washing is live
f.limb("M-244-122Q0-62 244-122", 11, f.pale)
f.cut(poly((-72, -88), (72, -88), (146, -14), (104, 34), (74, 8), (82, 146), (46, 128), (18, 150), (-14, 128), (-44, 150), (-80, 134), (-74, 8), (-104, 34), (-146, -14)), (CORE, CORE, f.pale))
f.ink("M-26-84Q0-52 26-84M0-58V40", 9, f.mid)
f.cut("M-226-110L-174-102L-170-18L-136 20Q-150 50-178 32L-220-8z").cut("M170-100L222-112L226 2L202-12L178 8z")
for x, y in ((-72, -92), (72, -92), (-200, -112), (198, -112)):
    f.cut(box(x, y, 16, 40, 5), f.mid, depth=3, line=8)
for x, y, r in ((-122, 92, 30), (128, 86, 34), (186, 56, 20)):
    f.cut(star(x, y, r, 4, .34), CORE, depth=0, line=8)

f = Feat("miscast", ICE, 400, 430)  # whoever it fits
for turn, size in ((-44, .9), (44, .9), (0, 1.1)):
    f.cut("M0 0Q-44-44-34-96Q-16-120 0-128Q16-120 34-96Q44-44 0 0z", (f.pale, f.mid), (0, -62, turn, size))
f.cut(smooth((0, -72), (104, -66), (146, 8), (98, 94), (26, 142), (0, 200), (-26, 142), (-98, 94), (-146, 8), (-104, -66)), (CORE, CORE, f.mid, f.deep))
f.flat(oval(-46, 8, 15, 21), OUTLINE).flat(oval(46, 8, 15, 21), OUTLINE).flat(oval(-50, 0, 5), CORE).flat(oval(42, 0, 5), CORE).ink("M-30 62Q0 42 30 62", 11)

f = Feat("soap", ICE, 420, 400)
for x, y, r in ((0, 6, 156), (158, -132, 37), (-164, 138, 31), (152, 146, 22)):
    f._held(oval(x, y, r), 26, "")
    f.flat(oval(x, y, r), ("round", CORE, f.mid)).ink(oval(x, y, r), 11 if r > 40 else 9)
    f.ink(f"M{n(x - r * .72)} {n(y - r * .12)}Q{n(x - r * .62)} {n(y - r * .58)} {n(x - r * .2)} {n(y - r * .72)}", r * .13, "#ffffff")
f.ink("M122 46A132 132 0 0 1 44 128", 13, f.pale).flat(oval(-112, 34, 13), "#ffffff")

# --- Dryad: rose
f = Feat("briars", ROSE, 440)  # thorns, all the way round
for i in range(9):
    f.cut("M-30-52Q-26-136 44-202Q26-124 38-48z", (CORE, f.mid, f.deep), (0, 0, 40 * i))
f.cut(snip(0, 0, 84, cuts=18), (f.mid, f.deep)).ink("M-38 28Q-60-30-8-46Q52-46 42 12Q24 50-12 28Q-30-2 0-14Q22-8 10 10", 13, CORE)

f = Feat("bloom", ROSE, 440)
for i in range(6):
    f.cut("M0-20Q-84-84-62-160Q-36-206 0-186Q36-206 62-160Q84-84 0-20z", (f.pale, f.mid), (0, 0, 60 * i))
for i in range(6):
    f.cut("M0-10Q-46-50-32-98Q0-124 32-98Q46-50 0-10z", (CORE, f.pale), (0, 0, 60 * i + 30), depth=6, line=9)
f.cut(snip(0, 0, 44, cuts=14), (CORE, "#ffe2a0"), depth=6)

f = Feat("root-route", ROSE, 440, 460)  # up here, down there
for way in ("M0 30Q-20 104-92 118T-172 182", "M0 30Q22 96 90 112T174 176", "M0 30Q-14 110-34 142T-40 200", "M0 30Q20 116 46 146T58 198"):
    f.limb(way, 23, f.mid)
f.limb("M0 60V-54", 35, f.pale)
for s in (-1, 1):
    f.cut(f"M0-36Q{s * 26}-150 {s * 120}-186Q{s * 206}-194 {s * 192}-112Q{s * 160}-18 0-36z").ink(f"M{s * 26}-56Q{s * 86}-84 {s * 148}-140", 11, CORE)
f.cut(oval(0, -32, 33), (CORE, f.pale), depth=5)

f = Feat("ivy-gossip", ROSE, 440, 450)  # a leaf with something to say
f.limb("M0 112Q10 168-50 196", 21, f.deep)
f.cut("M0 118L-104 124L-92 62L-196 24L-118-24L-146-116L-56-84L0-198L56-84L146-116L118-24L196 24L92 62L104 124z")
f.ink("M0 106V-150M0 60L-152 22M0 60L152 22M0-4L-112-86M0-4L112-86", 8, f.deep)
f.flat(oval(-46, -18, 19, 24), CORE).flat(oval(-40, -14, 9, 12), OUTLINE).ink("M28-14Q48-34 70-14", 12).cut(smooth((-34, 52), (0, 38), (34, 52), (24, 88), (0, 98), (-24, 88)), "#5a1430", depth=0, line=9)
f.flat("M-20 54Q0 48 20 54L16 64H-16z", CORE)

f = Feat("all-bees", ROSE, 470, 440)
for s, turn in ((-1, -36), (1, 24)):
    f.cut("M0 0Q-70-54-52-136Q-24-178 20-150Q64-96 0 0z", (CORE, f.pale), (s * 30 - 10, -36, turn, 1.08))
f.cut(poly((-140, 28), (-216, 48), (-140, 76)), CORE, depth=0)
f.cut(oval(0, 44, 156, 100)).flat("M-84-34Q-112 44-84 124L-44 140Q-74 44-44-50zM-4-55Q-32 44-4 144L38 141Q10 44 38-52z", OUTLINE)
f.limb("M112-34Q130-100 176-106", 9, f.mid).flat(oval(100, 22, 21, 25), CORE).flat(oval(107, 26, 10, 13), OUTLINE).ink("M64-4L122-12", 12).ink("M98 82Q116 74 130 80", 9)

f = Feat("sap-spit", ROSE, 420, 430)  # what lands doesn't come off
for turn, reach, size in ((20, 172, 27), (66, 158, 20), (116, 164, 24), (160, 176, 29), (204, 150, 22), (-26, 156, 24)):
    x, y = reach * math.cos(math.radians(turn)), 40 + reach * .86 * math.sin(math.radians(turn))
    f.limb(f"M0 50L{n(x)} {n(y)}", 27, f.mid).limb(oval(x, y, size / 2), size, f.mid)
f.cut(snip(0, 58, 120, 92, cuts=16), (f.mid, f.deep))
f.cut("M-84 46C-84-32-28-92 6-200C30-102 88-36 88 46A86 80 0 0 1-84 46z", (CORE, f.pale, f.mid))
f.ink("M-50 44Q-48 0-20-34", 17, "#ffffff").cut(oval(18, 62, 26, 17), f.deep, depth=0, line=8).flat(oval(-16, 26, 8, 11), OUTLINE).flat(oval(40, 22, 8, 11), OUTLINE)

f = Feat("harvest", ROSE, 440, 420)
f.limb("M-164 176L-84 88", 33, f.deep).ink("M-146 156L-136 166M-124 132L-114 142", 11, f.pale)
f.cut("M-106 76Q-196-114-6-186Q188-206 204 24Q128-94 8-70Q-66-46-52 62z", (CORE, f.mid, f.deep)).ink("M-92 12Q-104-92 24-144Q122-152 164-64", 13, "#ffffff")
for way in ("M20 176Q14 106 44 52", "M76 170Q92 108 88 64"):
    f.limb(way, 11, f.mid)
for x, y, turn in ((46, 40, 20), (88, 50, -6)):
    f.cut("M0 0Q-26-30 0-66Q26-30 0 0z", CORE, (x, y, turn), depth=4, line=8)


# --- What a skill leaves on whom it met, until the hero lands: small, and stuck on


class Mark(Feat):
    rim = -2

    def __init__(self, name, colour, width, height=None):
        super().__init__(name, colour, width, height)
        Picture.all[f"marks/{name}"] = Picture.all.pop(self.name)
        self.name = f"marks/{name}"

    def cut(self, d, fill=None, at=None, depth=4, line=6):
        return super().cut(d, fill, at, depth, line)


m = Mark("crack", FIRE, 130)
for width, colour in ((19, OUTLINE), (11, FIRE), (4, CORE)):
    m.ink("M0 0L-16-18L-10-32L-30-54M0 0L22-12L30-30L52-34M0 0L14 20L8 34L24 56M0 0L-22 10L-34 4L-56 20M22-12L44-2", width, colour)

m = Mark("temper", FIRE, 110)  # where it hurts his pride
for i in range(4):
    m.raw(f'<g transform="rotate({90 * i})">').ink("M14-44Q14-14 44-14", 20).ink("M14-44Q14-14 44-14", 11, FIRE).raw("</g>")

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

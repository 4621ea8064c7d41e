"""What comes out of the wings, the floor or the air when a hero uses a skill, 10 to a unit: painted as the monsters are."""
from skills import GOLD, add, prop
from paper import *

# Rogue
p = prop("paper-doll", 170, 190)  # joins hands with the next one
add(p, "M0-88Q38-76 42-40L85-26V0L46 2L38 34L56 84L14 86L0 54L-14 86L-56 84L-38 34L-46 2L-85 0V-26L-42-40Q-38-76 0-88z", (light(VENOM, .35), VENOM, dark(VENOM, .3)), 7, 7)
p.flat("M-30-52Q0-40 30-52L25-28Q0-20-25-28z", OUTLINE).flat(oval(-11, -37, 6, 5), BONE).flat(oval(11, -37, 6, 5), BONE)
add(p, poly((-34, -10), (34, -14), (32, 2), (-32, 6)), BLOOD, 2, 5)
p.ink("M-16 22L16 20M0 12V30", 5, dark(VENOM, .45))

p = prop("train", 620, 220)  # it goes there and back
for x, colour in ((-220, (light(BLOOD, .15), BLOOD)), (-64, (light(WATER, .15), WATER))):
    p.ink(f"M{x + 60} 58H{x + 100}", 16)
    add(p, box(x, 14, 136, 96, 10), colour, 8, 8)
    add(p, box(x, -40, 152, 18, 6), dark(colour[1], .3), 4, 7)
    for window in (-34, 34):
        add(p, box(x + window, 2, 46, 44, 6), (light(LAMP, .4), LAMP), 4, 6)
        p.flat(f"M{x + window - 14} 24V6A14 14 0 0 1 {x + window + 14} 6V24z", OUTLINE, .8)
        p.flat(oval(x + window - 5, 8, 3.5), BONE).flat(oval(x + window + 6, 8, 3.5), BONE)
add(p, box(96, -8, 92, 140, 10), (light(VENOM, .25), VENOM, dark(VENOM, .25)), 8, 8)
add(p, box(96, -82, 118, 20, 6), dark(BLOOD, .1), 4, 7)
add(p, box(96, -36, 50, 42, 6), (light(LAMP, .4), LAMP), 4, 6)
add(p, "M134-34H232Q266-30 266 14T232 62H134z", (light(VENOM, .4), VENOM, dark(VENOM, .35)), 9, 8)
add(p, poly((180, -36), (172, -88), (222, -88), (214, -36)), (STEEL, dark(STEEL, .4)), 5, 7)
p.flat(oval(196, 4, 15, 18), BONE).flat(oval(238, 4, 13, 17), BONE).flat(oval(202, 7, 7, 9), OUTLINE).flat(oval(243, 7, 6, 8), OUTLINE).ink("M200 40Q222 54 246 36", 7)
add(p, poly((262, 44), (302, 84), (240, 84)), (light(BLOOD, .2), BLOOD), 4, 7)
for x in (-262, -180, -106, -24, 76, 140, 206):
    add(p, oval(x, 74, 25), (STEEL, dark(STEEL, .5)), 4, 8).pin(x, 74, 7)

# Wizard
for name, turn in (("shirt", 0), ("longjohns", 0), ("sock", 0)):
    p = prop(name, 190, 210)
    if name == "shirt":  # with stripes
        add(p, poly((-44, -84), (44, -84), (90, -36), (62, -6), (44, -26), (48, 84), (-48, 84), (-44, -26), (-62, -6), (-90, -36)), (BONE, light(ICE, .5)), 8, 7,
            lambda q: [q.flat(box(0, y, 200, 15), ICE) for y in (-44, -6, 32, 70)])
        p.flat("M-20-84Q0-58 20-84z", OUTLINE).flat(oval(-15, -22, 7, 10), OUTLINE).flat(oval(17, -22, 7, 10), OUTLINE).ink("M-14 10Q2 22 18 8", 6)
    elif name == "longjohns":  # with a patch, and cold
        add(p, poly((-48, -86), (48, -86), (66, 82), (18, 86), (2, -14), (-16, 86), (-64, 82)), (light(BLOOD, .3), BLOOD), 8, 7)
        add(p, box(0, -82, 108, 20, 5), BONE, 3, 6)
        add(p, poly((20, 16), (48, 12), (52, 42), (26, 46)), LAMP, 2, 5).flat(oval(-14, -40, 6, 8), BONE).flat(oval(16, -40, 6, 8), BONE).ink("M-12-18Q2-28 16-18", 6, BONE)
    else:  # a single one, as always
        add(p, "M-40-86H28L24 12Q30 26 66 34Q88 44 78 66Q68 84 30 80Q-20 74-34 40z", (light(LAMP, .2), LAMP, EMBER), 8, 7,
            lambda q: [q.flat(box(0, y, 200, 15), WATER) for y in (-60, -28)])
        p.flat("M54 34Q88 44 78 66Q70 82 46 82z", WATER, .9)
    for x in (-34, 34):
        add(p, box(x * (1 if name != "sock" else .7) - (6 if name == "sock" else 0), -90, 13, 30, 4), (light(WOOD, .4), WOOD), 2, 5)

p = prop("pulley", 110, 130)  # holds one end of the clothesline
p.ink("M0-60V10", 26).ink("M0-60V10", 12, STEEL)
add(p, oval(0, 12, 44), (light(WOOD, .45), WOOD, dark(WOOD, .3)), 6, 8).ink("M-26 12A26 26 0 0 0 26 12", 5, dark(WOOD, .4)).pin(0, 12, 11)

p = prop("rime", 420)  # grows out of a corner of the picture, its upper left
for turn, far, half in ((4, 390, 30), (19, 250, 36), (33, 330, 40), (47, 230, 40), (60, 350, 38), (74, 240, 36), (87, 400, 30)):
    a = math.radians(turn)
    c, s = math.cos(a), math.sin(a)
    along = [(-205 + t * far * c - side * s, -205 + t * far * s + side * c) for t, side in
             ((0, half * 1.5), (.3, half * 1.1), (.36, half * 2), (.44, half * .8), (.62, half * .6), (.67, half * 1.3), (.75, half * .4), (1, 0), (.75, -half * .4), (.67, -half * 1.3), (.62, -half * .6), (.44, -half * .8), (.36, -half * 2), (.3, -half * 1.1), (0, -half * 1.5))]
    p.paper(poly(*along), (light(ICE, .75), light(ICE, .3), ICE), line=7, depth=5)
    p.ink(f"M{n(-205 + 60 * c)} {n(-205 + 60 * s)}L{n(-205 + far * .82 * c)} {n(-205 + far * .82 * s)}", 5, "#ffffff")

def bolt(way, width):
    """Lightning, as wide as that where it begins, and pointed at its end."""
    last = len(way) - 1
    sides = []
    for i, (x, y) in enumerate(way):
        (x0, y0), (x1, y1) = way[max(0, i - 1)], way[min(last, i + 1)]
        half = width / 2 * (1 - i / last) ** .7 / math.hypot(x1 - x0, y1 - y0)
        sides.append(((x - (y1 - y0) * half, y + (x1 - x0) * half), (x + (y1 - y0) * half, y - (x1 - x0) * half)))
    return poly(*(left for left, _ in sides), *(right for _, right in reversed(sides)))


# Out of the upper left corner across the stage: a stem, and its branches by the bend they begin at
for name, stem, branches in (
        ("storm-1", ((-300, -300), (-252, -182), (-152, -212), (-124, -62), (-28, -94), (-4, 72), (86, 42), (122, 186), (204, 168), (250, 270)),
         ((2, ((-104, -186), (-96, -250), (-32, -204), (-26, -256), (30, -246))), (3, ((-176, -46), (-152, -2), (-222, 4), (-196, 52), (-244, 66))),
          (6, ((82, 0), (176, 4), (184, -56), (264, -62))), (6, ((30, 76), (52, 128), (-32, 172), (-8, 216), (-62, 268))))),
        ("storm-2", ((-300, -300), (-176, -252), (-202, -150), (-58, -122), (-88, -30), (70, -4), (40, 92), (186, 122), (160, 204), (262, 262)),
         ((1, ((-120, -270), (-86, -214), (-30, -262), (34, -226))), (2, ((-236, -96), (-190, -52), (-250, 0), (-222, 62))),
          (5, ((118, -52), (150, -8), (202, -64), (266, -30))), (6, ((-14, 106), (2, 164), (-72, 190), (-52, 264)))))):
    ways = [(stem, 50)] + [((stem[bend], *way), 32) for bend, way in branches]
    whole, core = ("".join(bolt(way, width * part) for way, width in ways) for part in (1, .42))
    prop(name, 620).ink(whole, 22).flat(whole, ICE).ink(whole, 7, ICE).flat(core, "#ffffff").ink(core, 3, "#ffffff")

p = prop("ice-ring", 620)  # splinters, every other one longer
for i in range(26):
    def at(far, side):
        turn = math.pi * (2 * i + side) / 26
        return far * math.cos(turn), far * math.sin(turn)
    tip = at((286, 238, 264, 230, 294, 246)[i % 6], 0)
    p.paper(poly(at(154, 0), at(184, 1), tip, at(184, -1)), (light(ICE, .5), ICE), line=10, depth=0,
            inside=lambda q: q.flat(poly(at(154, 0), at(184, -1), tip), "#ffffff", .6))

# Dryad
LEAF = "M0 34L-30 36L-26 16L-50 6L-30-8L-36-30L-14-24L0-50L14-24L36-30L30-8L50 6L26 16L30 36z"
p = prop("ivy-hangs", 170, 560)  # and the lowest leaf has heard something
p.ink("M4-280Q-34-190 6-110T0 60Q-18 130 0 200", 20).ink("M4-280Q-34-190 6-110T0 60Q-18 130 0 200", 10, dark(MOSS, .1))
for x, y, turn, size in ((-38, -214, 70, .8), (34, -150, -64, .9), (-34, -78, 62, 1), (40, -6, -58, 1), (-42, 66, 56, 1.05), (36, 130, -50, .95)):
    p.raw(f'<g transform="translate({x} {y}) rotate({turn}) scale({size})">')
    add(p, LEAF, (light(ROSE, .25), ROSE, dark(ROSE, .2)), 6, 7)
    p.ink("M0 28V-24M0 14L-22 4M0 14L22 4", 5, dark(ROSE, .4)).raw("</g>")
p.raw('<g transform="translate(0 206) rotate(180) scale(1.35)">')
add(p, LEAF, (ROSE, light(ROSE, .3)), 6, 6)
p.raw("</g>")
p.flat(oval(-18, 196, 12, 14), BONE).flat(oval(20, 196, 12, 14), BONE).flat(oval(-14, 199, 6, 7), OUTLINE).flat(oval(25, 199, 6, 7), OUTLINE).flat(oval(4, 224, 8, 10), OUTLINE)

p = prop("whisper", 150, 130)  # what it says is nobody's business
add(p, "M-62-8Q-62-52 0-54T64-8Q62 30 10 34L-34 58L-26 32Q-62 26-62-8z", (BONE, light(ROSE, .6)), 6, 7)
p.flat(oval(-28, -8, 8), ROSE).flat(oval(0, -8, 8), ROSE).flat(oval(28, -8, 8), ROSE)

p = prop("sap-runs", 230, 400)  # has hit the picture, and runs down
add(p, smooth((-96, -120), (-60, -176), (-10, -160), (40, -190), (92, -138), (98, -84), (74, -48), (72, 30), (70, 74), (52, 92), (34, 70), (34, -6), (22, -26), (8, -8), (6, 120), (4, 170), (-14, 190), (-34, 168), (-34, 70), (-36, -14), (-48, -30), (-60, -12), (-62, 22), (-76, 36), (-90, 18), (-88, -60)), (light(ROSE, .35), ROSE, "#e0762f"), 10, 9)
p.ink("M-66-110Q-56-142-28-142", 13, "#ffffff", .9).ink("M-16 40V140", 9, "#ffffff", .55).flat(oval(56, -112, 9, 13), "#ffffff", .9)
p.flat(oval(-6, -86, 11, 14), OUTLINE).flat(oval(38, -86, 11, 14), OUTLINE).ink("M0-52Q16-42 32-54", 8)

# Warrior
p = prop("target", 220)  # closes in around whoever is meant
for width, colour in ((46, OUTLINE), (33, BLOOD), (11, BONE)):
    p.ink(oval(0, 0, 76), width, colour)
for i in range(4):
    p.raw(f'<g transform="rotate({90 * i + 45})">')
    add(p, poly((-15, -106), (15, -106), (0, -44)), GOLD, 2, 6)
    p.raw("</g>")

p = prop("horns", 230, 110)  # behind his head
for s in (-1, 1):
    add(p, f"M{s * 30} 40Q{s * 86} 44 {s * 96}-44Q{s * 70}-8 {s * 28}-2z", (BONE, light(WOOD, .5)), 6, 8)

p = prop("bellow", 460, 440)  # he, when he means it
p.ink("M-6-120Q-40-196 40-200Q130-196 150-120", 62).ink("M-6-120Q-40-196 40-200Q130-196 150-120", 44, FIRE)
add(p, "M-170 20Q-176-150 0-156Q176-150 170 20L150 190Q0 214-150 190z", (light(STEEL, .3), STEEL, dark(STEEL, .4)), 10, 10)
add(p, "M-124-20Q0-52 124-20L112 168Q0 186-112 168z", (dark(BLOOD, .55), dark(BLOOD, .75)), 4, 9)
add(p, "M-74 164Q-70 84-10 96Q60 76 78 164Q0 180-74 164z", (light(BLOOD, .35), BLOOD), 3, 7)
for x in (-78, -28, 28, 78):
    add(p, box(x, 0 - (8 if abs(x) < 50 else 2), 40, 34, 6), BONE, 3, 7)
for s in (-1, 1):
    p.flat(oval(s * 62, -76, 32, 24), OUTLINE).flat(oval(s * 56, -72, 10, 11), LAMP)
    p.ink(f"M{s * 108}-118L{s * 22}-84", 20)
for x in (-142, 142):
    p.pin(x, 60, 9).pin(x, 130, 9)

p = prop("ray", 70, 200)  # of his voice
add(p, poly((-7, 90), (-24, -88), (0, -66), (24, -88), (7, 90)), (FIRE, light(LAMP, .5)), 3, 7)

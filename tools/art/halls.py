"""Each boss's own hall, in its own light, and what the bosses are seen with as they come on, close to the audience."""
import math

from lands import H, W, backdrop, fade, glow
from monsters import Figure, INK, mouth
from paper import *
from theatre import curtain

GOLD, PUNCH, LIME, STEELY, PLUM = "#c8872a", "#ff5f8f", "#5fc98a", "#9fc4e0", "#6a35a8"

# They hang beside the board
curtain("theatre/curtain-ballroom", "#a2641a", "#ffe08a")
curtain("theatre/curtain-buffet", "#146046", "#ff86a8")
curtain("theatre/curtain-workshop", "#3d5f7c", "#dcecf6")
curtain("theatre/curtain-violet", "#4f2488", "#c99bff")


def ballroom():
    """Tall mirrors between gilded pillars, full of other people's candles."""
    p = backdrop("hall-ballroom")
    wall = "#8a5618"
    p.flat(box(0, 0, W + 10, H + 10), (dark(wall, .66), dark(wall, .42), dark(wall, .1)))
    for i in range(-2, 3):
        x = i * 260
        p.flat(f"M{x - 88} 400V-190A88 100 0 0 1 {x + 88}-190V400z", dark(wall, .7))
        p.flat(f"M{x - 74} 386V-186A74 86 0 0 1 {x + 74}-186V386z", ("#4a2d12", "#8a5a1e", "#c98a34"))
        p.flat(poly((x - 60, 386), (x - 10, -240), (x + 26, -250), (x - 20, 386)), "#ffe3a0", .13)
        for dx, y in ((-30, -60), (22, 40), (-8, 170)):
            glow(p, x + dx, y, 46, "#ffe9a8", .5).flat(oval(x + dx, y, 4, 8), "#fff3c8", .7)
    for i in range(-3, 3):
        x = i * 260 + 130
        p.flat(box(x, 30, 44, 1000), (mix(wall, LAMP, .25), dark(wall, .25))).flat(box(x + 13, 30, 12, 1000), dark(wall, .45), .6)
        p.flat(box(x, -330, 74, 34, 6), mix(wall, LAMP, .35)).flat(box(x, 392, 78, 40, 6), mix(wall, LAMP, .2))
    p.flat(box(0, 478, W + 10, 130), (dark(wall, .2), dark(wall, .5)))
    for i in range(-7, 8):
        p.ink(f"M{i * 60} 414L{i * 150} 540", 4, dark(wall, .62), .7)
    return glow(p, 0, -60, 700, "#ffcf70", .34)


def buffet():
    """Green paper on the walls, bunting, and a pink glow from where the punch stands."""
    p = backdrop("hall-buffet")
    wall = "#1c6b50"
    p.flat(box(0, 0, W + 10, H + 10), (dark(wall, .72), dark(wall, .5), dark(wall, .24)))
    for i in range(-6, 7):
        p.flat(box(i * 108, 0, 54, H + 10), dark(wall, .6), .5)
        for y in range(-440, 420, 150):
            p.flat(poly((i * 108 + 54, y - 22), (i * 108 + 68, y), (i * 108 + 54, y + 22), (i * 108 + 40, y)), light(wall, .2), .28)
    colours = (dark(PUNCH, .35), dark(LIME, .25), "#a97f34")
    for k, x in enumerate((-487, -162, 162, 487)):
        p.ink(f"M{x - 163}-400Q{x}-240 {x + 163}-400", 6, dark(wall, .7))
        for j in range(7):
            t = (j + .5) / 7
            fx, fy = x - 163 + 326 * t, -400 + 320 * t * (1 - t)
            p.flat(poly((fx - 19, fy), (fx + 19, fy), (fx, fy + 46)), colours[(j + k) % 3], .8)
    p.flat(box(0, 470, W + 10, 150), (dark(wall, .5), dark(wall, .66)))
    glow(p, 20, 330, 640, PUNCH, .62, .75)
    return glow(p, 20, 230, 300, "#ffb0c8", .32)


def workshop():
    """Iron girders under a cold white lamp that stands outside."""
    p = backdrop("hall-workshop")
    iron = "#46657f"
    p.flat(box(0, 0, W + 10, H + 10), (dark(iron, .78), dark(iron, .55), dark(iron, .3)))
    for i in range(-3, 4):  # planks
        p.ink(f"M{i * 190 + 40}-540V540", 5, dark(iron, .75), .6)
    for x in (-560, -190, 190, 560):
        for s in (-1, 1):
            p.flat(box(x + s * 44, 0, 20, H + 10), dark(iron, .5))
        for y in range(-560, 560, 140):
            p.ink(f"M{x - 44} {y}L{x + 44} {y + 140}M{x + 44} {y}L{x - 44} {y + 140}", 9, dark(iron, .5))
    p.flat(box(0, -330, W + 10, 46), (dark(iron, .3), dark(iron, .6)))
    for x in range(-620, 650, 62):
        p.flat(oval(x, -330, 5), light(iron, .25), .8)
    name = p._id()  # the light falls in from the upper right
    p.raw(f'<linearGradient id="{name}" x1="1" x2="0" y2=".7"><stop stop-color="#f4fbff" stop-opacity=".62"/><stop offset="1" stop-color="#a8d4f4" stop-opacity=".04"/></linearGradient>')
    p.flat(poly((680, -470), (680, -330), (-160, 560), (-760, 560), (-700, 300)), f"url(#{name})")
    p.flat(poly((680, -440), (680, -360), (-330, 560), (-640, 560)), f"url(#{name})")
    p.flat(box(0, 490, W + 10, 110), (dark(iron, .36), dark(iron, .62)))
    return glow(p, -240, 470, 420, "#e8f6ff", .4, .2)


def behind():
    """The Old Curtain's own cloth, whose eyes are closed."""
    p = backdrop("hall-violet")
    cloth = PLUM
    p.flat(box(0, 0, W + 10, H + 10), (dark(cloth, .76), dark(cloth, .56), dark(cloth, .36)))
    for i in range(11):
        x = -650 + i * 130
        sway = 14 * math.sin(i * 2.3)
        p.flat(f"M{x + 62}-540C{n(x + 50 + sway)}-160 {n(x + 84 - sway)} 180 {x + 54} 540H{x + 122}C{n(x + 130)} 160 {n(x + 112 + sway)}-180 {x + 126}-540z", dark(cloth, .78), .55)
        p.flat(f"M{x + 8}-540C{n(x + 4 + sway)}-160 {n(x + 18)} 180 {x + 4} 540h26C{n(x + 36)} 160 {n(x + 26 + sway)}-180 {x + 22}-540z", light(cloth, .2), .26)
    glow(p, 0, 60, 640, "#b06aff", .34)
    for s in (-1, 1):
        x = s * 370
        p.flat(smooth((x - 150, -170), (x, -250), (x + 150, -170), (x, -90), pull=.2), dark(cloth, .68), .75)
        p.ink(f"M{x - 150} -170Q{x} -60 {x + 150} -170", 15, dark(cloth, .84))
        for k in (-1, 0, 1):
            p.ink(f"M{x + k * 70} {-124 + abs(k) * 14}l{k * 16} 36", 11, dark(cloth, .84))
    fade(p, 300, 240, "#ff9ae0", 0, .16)
    return p


for hall in (ballroom, buffet, workshop, behind):
    hall()


# --- The Other Ballista from its side, as it rolls in: what aims turns about its middle, the wheels about theirs
TIMBER = (mix(WOOD, LAMP, .5), mix(WOOD, EMBER, .3), mix(WOOD, BLOOD, .2))
p = Picture("monsters/bosses/ballista-side", 520, 300)
p.paper(smooth((-236, 20), (-222, -46), (-168, -92), (-96, -96), (-40, -58), (60, -44), (190, -50), (236, -20), (238, 44), (190, 72), (-150, 76), (-214, 62), pull=.1), TIMBER, line=9, depth=13,
        inside=lambda p: [p.ink("M-60-80V90M40-70V90M150-70V90", 7, dark(WOOD, .3)), p.ink("M-60 12H250", 7, dark(WOOD, .3)), p.pin(-20, -20, 6, STEEL), p.pin(200, -20, 6, STEEL), p.pin(96, 40, 6, STEEL)])
p.ink("M-226-38Q-140-58-52-56", 23).ink("M-226-38Q-140-58-52-56", 13, BLOOD)  # the band around its forehead
p.ink("M-52-56L-14-84M-52-56L-6-56", 15).ink("M-52-56L-14-84M-52-56L-6-56", 7, BLOOD)
p.paper("M-232 28L-120 22Q-112 60-158 62L-214 58z", dark(BLOOD, .6), line=7, depth=0)
for x in (-214, -188, -162, -138):
    p.flat(poly((x - 8, 27), (x + 12, 26), (x + 2, 44)), BONE)

wheel = Picture("monsters/bosses/ballista-wheel", 160)
wheel.paper(oval(0, 0, 70), (mix(WOOD, LAMP, .35), mix(WOOD, NIGHT, .1)), line=9, depth=9).paper(oval(0, 0, 48), dark(WOOD, .45), line=6, depth=0)
for a in range(0, 180, 45):
    c, s = 50 * math.cos(math.radians(a)), 50 * math.sin(math.radians(a))
    wheel.ink(f"M{n(-c)} {n(-s)}L{n(c)} {n(s)}", 16).ink(f"M{n(-c)} {n(-s)}L{n(c)} {n(s)}", 8, mix(WOOD, LAMP, .4))
wheel.pin(0, 0, 14, EMBER)

aim = Picture("monsters/bosses/ballista-aim", 480, 300)  # shoots to the left
aim.ink("M-92-126L70 0L-92 126", 8, BONE)
aim.ink("M-150 0H190", 34).ink("M-150 0H190", 21, mix(WOOD, LAMP, .3)).ink("M-130-5H180", 5, mix(WOOD, LAMP, .7))
aim.paper(smooth((-84, -138), (-112, -128), (-140, -64), (-152, 0), (-140, 64), (-112, 128), (-84, 138), (-108, 64), (-118, 0), (-108, -64), pull=.13), (light(BLOOD, .15), dark(BLOOD, .25)), line=9, depth=8)
aim.ink("M-176 0H64", 15).ink("M-176 0H64", 7, light(STEEL, .4)).paper(poly((-170, -22), (-226, 0), (-170, 22)), (light(EMBER, .5), EMBER), line=7, depth=3).pin(150, 0, 12, EMBER)


p = Picture("theatre/cold-light", 520, 2400)  # hangs from the middle of its upper edge
p.raw('<linearGradient id="cold" x2="0" y2="1"><stop stop-color="#ffffff" stop-opacity=".75"/><stop offset=".7" stop-color="#b8dcf8" stop-opacity=".3"/>'
      '<stop offset="1" stop-color="#b8dcf8" stop-opacity="0"/></linearGradient>')
p.flat(poly((-16, 0), (16, 0), (256, 1200), (-256, 1200)), "url(#cold)").flat(poly((-8, 0), (8, 0), (150, 1200), (-150, 1200)), "url(#cold)")


# --- The Punchbowl's wave slops over the frame
p = Picture("theatre/wave", 2300, 1300)
crest = [(-1150, -330), (-960, -470), (-760, -380), (-560, -560), (-330, -430), (-120, -610), (120, -440), (330, -570), (560, -400), (760, -540), (960, -390), (1150, -460)]
p.flat(smooth(*crest, closed=False, pull=.2) + "V650H-1150z", (light(EMBER, .3), EMBER, mix(EMBER, BLOOD, .45)))
p.ink(smooth(*crest, closed=False, pull=.2), 34).ink(smooth(*[(x, y + 24) for x, y in crest], closed=False, pull=.2), 20, light(EMBER, .72))
p.ink(smooth(*[(x + 60, y + 190) for x, y in crest[:-1]], closed=False, pull=.2), 13, light(EMBER, .5), .7)
for x, y, r, c in ((-700, -120, 110, LIME), (-150, -260, 96, LAMP), (430, -180, 120, LIME), (820, 60, 100, EMBER), (-420, 210, 90, EMBER), (180, 260, 110, LAMP)):
    p.paper(oval(x, y, r), (light(c, .3), c), line=11, depth=0).flat(oval(x, y, r * .76), light(c, .62))
    p.ink("".join(f"M{x} {y}l{n(r * .7 * math.cos(a))} {n(r * .7 * math.sin(a))}" for a in (.3, 1.35, 2.4, 3.44, 4.5, 5.5)), 7, c)


# --- The Old Curtain's eyes, each as large as a hero's house
for name, lid in (("shut", 1), ("half", .52), ("open", .12)):
    p = Picture(f"theatre/curtain-eye-{name}", 360, 260)
    almond = smooth((-160, 6), (-84, -82), (0, -104), (84, -82), (160, 6), (84, 78), (0, 96), (-84, 78), pull=.17)

    def inside(p, lid=lid):
        if lid < 1:
            p.flat(oval(0, 6, 66), ("round", "#ffe27a", "#f08a2c")).flat(oval(0, 6, 19, 58), OUTLINE).flat(oval(-22, -22, 13), "#ffffff")
        y = -110 + 210 * lid
        p.flat(f"M-190-130H190V{n(y - 34)}Q0 {n(y + 42)}-190 {n(y - 34)}z", (dark(PLUM, .1), dark(PLUM, .42)))
        p.ink(f"M190 {n(y - 34)}Q0 {n(y + 42)}-190 {n(y - 34)}", 13)
        p.ink(f"M-120 {n(y - 74)}Q0 {n(y - 20)} 120 {n(y - 74)}", 7, dark(PLUM, .55))
    p.paper(almond, "#fff6dc", line=13, depth=0, inside=inside)
    if lid == 1:
        p.ink("M-96 66L-116 98M-34 92L-40 122M34 92L40 122M96 66L116 98", 12)

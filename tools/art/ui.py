"""Buttons, sheets and the small things of menus. Corners of what stretches stay within 40 of the edge."""
import math

from paper import *

plum = light(DUSK, .06)

Picture("ui/patch", 126, 72).flat(sheet(0, 0, 126, 72, 7, seed=4, lean=1.5), mix(WATER, BONE, .5))  # behind what was found


def button(state, fill, trim, y, line=8):
    p = Picture(f"ui/button{state}", 400, 110)
    if y < 6:
        p.flat(sheet(0, 8, 384, 90, 18, lean=0), OUTLINE).ink(sheet(0, 8, 384, 90, 18, lean=0), 6)
    p.paper(sheet(0, y, 384, 86, 18, lean=0), fill, line=line, depth=6)
    return p.ink(sheet(0, y, 358, 60, 12, lean=0), 3, trim, .8)


button("", (light(plum, .1), plum), light(DUSK, .4), -3)
button("-highlighted", (light(LAMP, .25), mix(LAMP, EMBER, .25)), EMBER, -5)
button("-pressed", dark(EMBER, .1), LAMP, 6)
button("-disabled", mix(NIGHT, DUSK, .45), DUSK, -3)

for state, fill, y in (("", (light(plum, .12), plum), -3), ("-highlighted", (light(LAMP, .25), mix(LAMP, EMBER, .25)), -4), ("-pressed", dark(EMBER, .1), 3)):
    p = Picture(f"ui/round{state}", 110)
    if y < 0:
        p.flat(oval(0, 5, 48), OUTLINE)
    p.paper(snip(0, y, 45, cuts=18, seed=6, wobble=.012), fill, depth=6)

for name, fill, trim in (("panel-slice", BONE, mix(BONE, EMBER, .4)), ("panel-dark-slice", mix(NIGHT, DUSK, .4), light(DUSK, .12))):
    p = Picture(f"ui/{name}", 160)  # stretches: four corners of 40
    p.paper(sheet(0, 0, 150, 150, 16, lean=0), fill, line=8, depth=5)
    p.ink(sheet(0, 0, 118, 118, 12, lean=0), 3.5, trim)

Picture("hud/name", 264, 50).paper(sheet(0, 0, 256, 42, 9, lean=0), BONE, line=8, depth=4)

Picture("ui/marker", 90, 100).paper(poly((-30, -38), (36, 0), (-30, 38), (-16, 0)), (light(LAMP, .2), EMBER), depth=6)
for name, s in (("left", -1), ("right", 1)):
    Picture(f"ui/arrow-{name}", 90, 100).paper(poly((s * -8, -40), (s * 34, 0), (s * -8, 40), (s * -30, 22), (s * -8, 0), (s * -30, -22)), LAMP, depth=6)

Picture("ui/slider-track", 420, 44).paper(box(0, 0, 406, 26, 13), mix(NIGHT, DUSK, .45), depth=0)
Picture("ui/slider-fill", 420, 44).paper(box(0, 0, 406, 26, 13), (LAMP, EMBER), depth=4)
Picture("ui/slider-knob", 80).paper(snip(0, 0, 33, cuts=14, seed=2), BONE, depth=6).paper(snip(0, 0, 13, cuts=9), EMBER, line=5, depth=3)
for name in ("off", "on"):
    p = Picture(f"ui/checkbox-{name}", 90).paper(sheet(0, 4, 72, 72, 9, 3), mix(DUSK, BONE, .3) if name == "off" else mix(BONE, LAMP, .2), depth=5)
    if name == "on":
        p.ink("M-20 4L-4 22L32-30", 21).ink("M-20 4L-4 22L32-30", 9, EMBER)

# While the game loads: a little lantern bearer.
figure = Picture(None, 160, 200)
figure.paper(smooth((-40, 62), (-46, 10), (-26, -34), (2, -76), (34, -34), (48, 10), (42, 62), pull=.14), (light(WATER, .05), WATER), depth=7)
figure.paper(oval(8, -14, 27, 24), SKIN, line=6, depth=4, shine=False).flat(oval(4, -14, 4, 7), OUTLINE).flat(oval(23, -14, 4, 7), OUTLINE)
figure.ink("M8 0Q14 6 20 0", 4).flat(star(-14, 42, 10, 4, .36), LAMP).flat(star(20, 34, 8, 4, .36), LAMP)
leg = Picture(None, 60, 120).ink("M0 0V34", 20).ink("M0 0V34", 7, BLOOD).paper("M-12 28H10Q24 36 22 48H-12z", BLOOD, line=6, depth=3)
arm = Picture(None, 220, 220)
arm.ink("M0 0L36-10", 22).ink("M0 0L36-10", 9, WATER).ink("M30 10L52-54L84-46V-34", 10).ink("M30 10L52-54L84-46", 3, mix(WOOD, LAMP, .3))
arm.paper(snip(37, -10, 12, cuts=8), SKIN, line=5, depth=3)
arm.paper(smooth((66, -30), (102, -30), (108, 0), (98, 22), (70, 22), (60, 0), pull=.12), (light(LAMP, .4), mix(LAMP, EMBER, .5)), line=6, depth=4).ink("M66-30H102M70 22H98", 9)
whole = Picture("ui/loading", 300, 240)
whole.place(leg, -22, 50, 14).place(leg, 18, 50, -14)
whole.place(figure, 0, -6).place(arm, 30, 20)

Picture("ui/bubble-slice", 160).paper(box(0, 0, 146, 146, 28), BONE, line=8, depth=5)
Picture("ui/bubble-tail", 80).flat(poly((-26, -33), (26, -33), (26, -23), (-18, 30), (-26, -23)), BONE).ink("M-26-23L-18 30L26-23", 8)

card = Picture("ui/score-card", 420, 560)
card.paper(sheet(0, 0, 400, 540, 22, 9), (BONE, mix(BONE, LAMP, .3)), line=9, depth=9,
           inside=lambda p: [p.flat(box(0, -216, 420, 110), BLOOD), p.ink("M-210-161H210", 7), p.ink("M-210-176H210", 4, LAMP),
                             *[p.ink(f"M-150 {y}H150", 3.5, mix(BONE, EMBER, .45)) for y in (-70, 0, 70, 140)]])
card.pin(0, -240, 12)

Picture("ui/white", 8).raw('<path d="M-4-4h8v8h-8z" fill="#fff"/>')
Picture("ui/fade", 8, 80).raw('<linearGradient id="id1" x2="0" y2="1"><stop stop-color="#fff" stop-opacity="0"/><stop offset="1" stop-color="#fff"/></linearGradient>'
                             '<path d="M-4-40h8v80h-8z" fill="url(#id1)"/>')
Picture("ui/glow", 256).raw('<radialGradient id="id1"><stop stop-color="#fff"/><stop offset=".35" stop-color="#fff" stop-opacity=".5"/>'
                            '<stop offset=".7" stop-color="#fff" stop-opacity=".12"/><stop offset="1" stop-color="#fff" stop-opacity="0"/></radialGradient>'
                            '<circle r="127" fill="url(#id1)"/>')
Picture("ui/shadow", 200, 50).flat(oval(0, 0, 98, 23), OUTLINE, .45)

hook = Picture("ui/hook", 60, 70)  # for what is worn or carried; it hangs 1.6 below the middle
hook.paper(oval(0, -20, 11), (light(LAMP, .2), mix(LAMP, EMBER, .4)), line=5, depth=2)
hook.ink("M0-9V4Q0 22-14 20", 11, OUTLINE).ink("M0-9V4Q0 22-14 20", 5, LAMP)

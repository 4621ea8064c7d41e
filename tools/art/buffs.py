"""The cut-outs that lie on whoever carries a buff, 64 across. Each must be told by its outline at a tenth of that."""
from icons import LINE, add
from paper import *

GOLD = mix(LAMP, EMBER, .35)
GREEN = mix(MOSS, LAMP, .25)


def buff(name, width=64):
    return Picture(f"icons/buffs/{name}", width, 64)


# Troubles
p = buff("frayed")  # a spool's end that comes undone
p.ink("M-8 6Q-18 16-11 27M2 8Q-3 18 5 28M11 5Q20 14 17 26", 8).ink("M-8 6Q-18 16-11 27M2 8Q-3 18 5 28M11 5Q20 14 17 26", 3.5, light(BLOOD, .2))
add(p, poly((-24, -26), (22, -24), (24, 2), (15, 9), (8, 1), (0, 11), (-8, 2), (-17, 10), (-25, 1)), (light(BLOOD, .15), BLOOD), 3)

p = buff("queasy")  # a face that has had enough
add(p, snip(0, 0, 27, seed=4), (light(GREEN, .15), GREEN))
p.ink("M-15-12L-6-7M15-12L6-7", 4.5)
p.ink("M-15 12Q-9 4-4 11T6 11T15 10", 5).flat(oval(-18, 3, 5, 4), dark(GREEN, .25)).flat(oval(18, 2, 5, 4), dark(GREEN, .25))

p = buff("torn")  # light shows through the rip
add(p, sheet(0, 0, 54, 54, 6, seed=3), (light(DUSK, .25), DUSK))
p.paper(poly((4, -29), (12, -29), (4, -11), (13, -4), (2, 11), (8, 29), (-1, 29), (-10, 9), (1, -4), (-9, -10)), LAMP, line=4, depth=0)

p = buff("limp", 46)  # a glove that hangs
p.ink("M0-28V-18", 6, WOOD)
add(p, smooth((-12, -20), (12, -20), (11, -2), (17, 10), (13, 16), (9, 10), (8, 24), (2, 27), (-1, 24), (-5, 28), (-10, 24), (-14, 25), (-16, 12), (-12, -2)), (BONE, STEEL))
p.ink("M-11-10H11M-4 12V22M3 12V21", 3.5)

p = buff("hat-down")  # nothing but the tip of a nose
add(p, snip(0, 13, 15, 14, seed=2), SKIN, 2)
add(p, smooth((-14, -25), (13, -27), (19, 4), (0, 9), (-19, 4)), (light(DUSK, .12), DUSK))
add(p, smooth((-30, 3), (0, -2), (30, 3), (22, 12), (0, 10), (-22, 12)), mix(DUSK, NIGHT, .35), 2)
p.ink("M-17-5Q0 0 17-5", 5, GOLD)

p = buff("dozing")  # a nightcap
add(p, smooth((-26, 14), (-17, -14), (6, -25), (24, -10), (23, 4), (12, -3), (12, 14)), (light(WATER, .25), WATER))
p.ink("M-14-3Q0 4 14-6", 4, BONE)
add(p, snip(23, 9, 8, seed=3), BONE, 2, 4)
add(p, box(-7, 18, 44, 12, 6), BONE, 2)

p = buff("glued")  # strings that hold on
add(p, smooth((-27, -26), (27, -26), (24, -8), (18, 14), (12, -4), (4, 24), (-4, -2), (-12, 16), (-17, -5), (-25, 6)), (BONE, mix(BONE, WATER, .3)))
p.flat(oval(6, -17, 4, 2.5), "#ffffff").flat(oval(4, 29, 3.4), BONE)

p = buff("stuck")  # a boot that won't come off the floor
for x in (-13, 0, 13):
    p.ink(f"M{x} 10Q{x * .7} 17 {x} 25", 9).ink(f"M{x} 10Q{x * .7} 17 {x} 25", 4, BONE)
add(p, smooth((-29, 27), (-22, 20), (0, 18), (23, 20), (30, 27), (20, 31), (-20, 31)), (BONE, mix(BONE, WATER, .3)))
add(p, smooth((-16, -28), (5, -28), (6, -10), (24, -4), (27, 11), (-17, 11)), (light(BLOOD, .1), BLOOD), 2)
p.ink("M-14-19H4M-15 4H25", 3.5)

p = buff("plastered")  # a bust with cracks
add(p, smooth((-12, -22), (0, -28), (12, -22), (13, -6), (7, 4), (10, 9), (25, 15), (26, 26), (-26, 26), (-25, 15), (-10, 9), (-7, 4), (-13, -6)), (BONE, STEEL))
p.ink("M3-27L-2-16L6-10L0-1L5 8M-17 26L-12 18L-18 14", 3.5)

p = buff("leaky")  # a jug with a hole
p.ink("M14-12Q29-12 26 2T10 12", 9).ink("M14-12Q29-12 26 2T10 12", 3, WATER)
add(p, smooth((-15, -25), (13, -25), (11, -14), (18, 2), (10, 14), (-14, 14), (-21, 1), (-13, -14)), (light(WATER, .25), WATER))
p.flat(oval(-4, 1, 4.5), OUTLINE)
add(p, "M-4 10C0 17 3 20 3 24A7 6 0 0 1-11 24C-11 20-8 17-4 10z", light(WATER, .45), 0, 4)

p = buff("sparkling")  # what wool does to hair
add(p, poly((4, -30), (-20, 3), (-5, 2), (-13, 29), (19, -7), (3, -6), (16, -30)), (light(LAMP, .4), LAMP))
p.ink("M-24-18L-28-25M-27-9H-31M24 10L30 14M18 20L22 27", 4.5, GOLD)

p = buff("turnip")  # a costume
p.ink("M0-12Q-3-21-13-27M0-12V-29M0-12Q4-21 14-26", 10).ink("M0-12Q-3-21-13-27M0-12V-29M0-12Q4-21 14-26", 4.5, MOSS)
add(p, smooth((-26, -3), (-14, -15), (14, -15), (26, -3), (17, 13), (3, 22), (0, 30), (-3, 22), (-17, 13)), (mix(BLOOD, DUSK, .45), BONE, BONE))
p.flat(oval(-8, 1, 3.2), OUTLINE).flat(oval(8, 1, 3.2), OUTLINE).ink("M-4 10Q0 7 4 10", 3.5)

p = buff("prickled")  # pins in a cushion
for x, y in ((-20, -21), (-4, -27), (13, -25), (26, -12)):
    p.ink(f"M{x * .35} 4L{x} {y}", 6).ink(f"M{x * .35} 4L{x} {y}", 2, STEEL)
add(p, smooth((-26, 14), (-19, 0), (0, -4), (19, 0), (26, 14), (14, 25), (-14, 25)), (light(BLOOD, .1), BLOOD))
for i, (x, y) in enumerate(((-20, -21), (-4, -27), (13, -25), (26, -12))):
    p.paper(oval(x, y, 4.6), (LAMP, WATER, BONE, GREEN)[i], line=3.5, depth=0)

p = buff("spotted")  # cloth that moths have been at
add(p, sheet(0, 0, 55, 53, 9, seed=6), (light(MOSS, .12), MOSS))
for x, y, r in ((-12, -10, 8), (10, -13, 5), (13, 8, 9), (-9, 14, 5.5)):
    p.paper(snip(x, y, r, cuts=9, seed=int(r * 10)), NIGHT, line=3.5, depth=0)

# Favours
p = buff("steaming")  # a cloud over a fire
for x in (-13, 1, 15):
    p.ink(f"M{x} 27Q{x - 6} 20 {x} 14T{x} 3", 10).ink(f"M{x} 27Q{x - 6} 20 {x} 14T{x} 3", 4.5, EMBER)
puff = ((-16, -7, 11), (0, -15, 13), (16, -8, 12), (1, -4, 9))
for x, y, r in puff:
    p.ink(oval(x, y, r), 2 * LINE)
for x, y, r in puff:
    p.flat(oval(x, y, r), BONE)
p.ink("M-18-4Q-11-1-8-8M18-3Q9-1 9-9", 3.5, light(EMBER, .3))

p = buff("cardboard")  # a square with tape
add(p, sheet(0, 0, 55, 55, 5, seed=9), (mix(WOOD, LAMP, .5), mix(WOOD, LAMP, .32)))
p.flat("M-8-25H8V25H-8z", light(LAMP, .35), .75).ink("M-8-24V24M8-24V24", 2.5, dark(WOOD, .2), .6)

p = buff("mending")  # needle and thread
p.ink("M-10 22C-34 22-30-12-12-8S18 14 22-12", 10).ink("M-10 22C-34 22-30-12-12-8S18 14 22-12", 5, light(MOSS, .35))
add(p, "M30-24L-3 23L-15 29L-12 16L18-28Q29-34 30-24z", (BONE, STEEL), 2)
p.ink("M22-22L18-16", 3.5)

p = buff("mirror", 52)  # a hand mirror
p.ink("M0 8V25", 14).ink("M0 8V25", 6, GOLD)
add(p, oval(0, -8, 21, 22), GOLD, 3)
p.paper(oval(0, -8, 13, 14), (light(WATER, .7), light(WATER, .25)), line=4, depth=0).ink("M-5-10L2-17M-3-1L7-11", 3.5, "#ffffff")

p = buff("star-turn")  # a gold rim round the star
add(p, snip(0, 0, 29, cuts=17, seed=5), (light(LAMP, .25), GOLD), 3)
p.paper(snip(0, 0, 21, cuts=13, seed=5), (DUSK, NIGHT), line=3.5, depth=0).paper(star(0, 1, 17, 5, .48), LAMP, line=0, depth=2)

p = buff("soap")  # a bubble
p.paper(oval(0, 0, 27), (light(WATER, .75), light(WATER, .35), mix(BLOOD, BONE, .6)), line=LINE, depth=3)
p.ink("M-17-6Q-14-17-4-19", 5, "#ffffff").flat(oval(10, 13, 4, 3), "#ffffff", .8)

"""What the dryad grows on the board, and what it lets fly."""
from buffs import GOLD, GREEN
from icons import add
from paper import *

PINK = light(BLOOD, .4)


def leaf(p, x, y, turn, length, colour=GREEN, width=.6):
    a = math.radians(turn)
    c, s = math.cos(a) * length, math.sin(a) * length
    return add(p, f"M{n(x)} {n(y)}Q{n(x + c * .45 - s * width)} {n(y + s * .45 + c * width)} {n(x + c)} {n(y + s)}"
                  f"Q{n(x + c * .45 + s * width)} {n(y + s * .45 - c * width)} {n(x)} {n(y)}z", colour, 2, 4)


# The stem's foot is 25 below the middle, its tip 6 above it: there the flower sits.
p = Picture("garden/sprout", 56)
p.ink("M0 23Q-4 8 0-5", 10).ink("M0 23Q-4 8 0-5", 4.5, MOSS)
leaf(p, -1, 5, 205, 23, (light(GREEN, .25), GREEN))
leaf(p, 0, 0, -32, 22, (light(GREEN, .25), GREEN))
add(p, "M-13 27Q-12 17-1 18Q11 16 13 27z", (mix(WOOD, BONE, .2), WOOD), 2, 4.5)

# One flower for each kind of gift.
p = Picture("garden/bloom-health", 40)  # hearts, back to back
for i in range(4):
    a = 90 * i
    p.raw(f'<g transform="rotate({a})">')
    add(p, "M0 0C-12-6-10-18-3.5-16.5Q-1-16 0-13Q1-16 3.5-16.5C10-18 12-6 0 0z", (PINK, light(BLOOD, .15)), 1, 4)
    p.raw("</g>")
add(p, oval(0, 0, 4.5), GOLD, 0, 3.5)

p = Picture("garden/bloom-mana", 40)  # a bell, and what drips from it
add(p, "M-13 6Q-13-15 0-16Q13-15 13 6L7 3L3.5 8L0 3L-3.5 8L-7 3z", (light(WATER, .45), WATER), 2, 4)
p.ink("M0 13V14", 8).ink("M0 13V14", 3.5, light(WATER, .6))

p = Picture("garden/bloom-thorn", 40)  # a thistle
add(p, poly((-8, 8), (-19, -7), (-9, -5), (-10, -17), (-3, -9), (0, -19), (3, -9), (10, -17), (9, -5), (19, -7), (8, 8)),
    (light(mix(DUSK, BLOOD, .5), .5), mix(DUSK, BLOOD, .45)), 1, 4)
add(p, snip(0, 9, 9, 7, cuts=9), GREEN, 2, 3.5)

p = Picture("garden/bloom-bark", 40)  # cut from a box, and taped
add(p, star(0, 0, 18, 8, .72), (mix(EMBER, BONE, .6), mix(EMBER, BONE, .35)), 1, 4)
p.ink("M-11-3H11", 5.5, light(LAMP, .5)).flat(oval(0, -3, 3.2), WOOD)

p = Picture("garden/bloom-frog", 40)  # a water lily with somebody in it
for t in (-170, -10, -125, -55):
    leaf(p, 0, 10, t, 21, (light(BLOOD, .8), PINK), .55)
add(p, "M-9 11Q-10-2 0-2Q10-2 9 11z", light(MOSS, .15), 1, 3.5)
for x in (-5, 5):
    p.ink(oval(x, -2, 2.4), 4).flat(oval(x, -2, 3.2), BONE).flat(oval(x, -2, 1.5), OUTLINE)

p = Picture("garden/bloom-poison", 40)  # not a flower at all
p.ink("M0 2V13", 13).ink("M0 2V13", 6.5, BONE)
add(p, "M-17 4Q-15-16 0-16Q15-16 17 4Q0 9-17 4z", (mix(MOSS, LAMP, .5), dark(MOSS, .1)), 2, 4)
for x, y, r in ((-7, -4, 3), (3, -9, 2.6), (9, -1, 2.4)):
    p.flat(oval(x, y, r), BONE)

p = Picture("garden/thorn", 48, 26)  # flies to the right
add(p, "M-20 0Q-14-15 21 0Q-14 15-20 0z", (BONE, ROSE), 1, 4)

p = Picture("garden/frog", 44)
for s in (-1, 1):
    p.ink(f"M{s * 11} 10Q{s * 21} 9 {s * 15} 17", 9).ink(f"M{s * 11} 10Q{s * 21} 9 {s * 15} 17", 4, MOSS)
add(p, "M-16 5Q-17-9 0-10Q17-9 16 5Q14 16 0 16Q-14 16-16 5z", (light(MOSS, .3), MOSS), 3, 4.5)
for s in (-1, 1):
    add(p, oval(s * 8, -10, 6), light(MOSS, .3), 1, 4)
    p.flat(oval(s * 8, -10, 3.4), BONE).flat(oval(s * 8.5, -10, 1.8), OUTLINE)
p.ink("M-9 4Q0 10 9 4", 3)

p = Picture("garden/vine", 112, 44)  # grows to the right: 100 long
p.ink("M-50 0Q-36-14-22-2T6 0T32 0T50 0", 10).ink("M-50 0Q-36-14-22-2T6 0T32 0T50 0", 4.5, ROSE)
for x, y, t in ((-36, -7, -70), (-12, 4, 70), (16, -4, -60), (38, 4, 60)):
    leaf(p, x, y, t, 15, (light(ROSE, .45), ROSE), .8)

p = Picture("garden/root", 108, 18)  # the way of the Root Route
for x in range(-42, 50, 21):
    p.ink(f"M{x - 6} 2Q{x}-6 {x + 6} 2", 10).ink(f"M{x - 6} 2Q{x}-6 {x + 6} 2", 5, ROSE)

p = Picture("garden/sap", 30)  # falls upward as well
add(p, "M-12 3C-12-6 0-8 2-14C4-8 12-6 12 3A12 11 0 0 1-12 3z", (light(ROSE, .5), ROSE), 2, 4)
p.ink("M-6 4Q-6 0-3-2", 3, BONE)

p = Picture("garden/bee", 30)
for x, t in ((-3, -34), (4, 22)):
    p.raw(f'<g transform="translate({x}-5) rotate({t})">')
    add(p, oval(0, -4, 4.6, 6.4), "#ffffff", 0, 1.8)
    p.raw("</g>")
add(p, oval(0, 4, 11, 7.4), light(ROSE, .12), 1, 2.4)
p.ink("M-4.5-1.5V9.5M1-2V10", 2).flat(oval(7, 2, 1.5), OUTLINE)

"""What a board's frame tells of the act's last room."""
from paper import *

drops = Picture("omens/crystals", 100, 260)  # lost by the Chandelier, caught on a nail
drops.ink("M0-112V-66M0-46V-28M0-4V14", 5, LAMP).ink("M0-112Q26-92 22-60M22-40V-22", 4, LAMP)
drops.paper(oval(0, -116, 8), STEEL, line=5, depth=0)
for x, y, size in ((0, -56, .55), (22, -48, .45), (0, -16, .65), (22, -8, .6), (0, 50, 1.25)):
    gem = [(0, -30), (17, 4), (0, 32), (-17, 4)]
    at = lambda px, py: f"{x + px * size:.1f} {y + py * size:.1f}"
    drops.paper("M" + "L".join(at(*p) for p in gem) + "z", (light(WATER, .75), light(WATER, .4)), line=5, depth=2)
    drops.flat("M" + "L".join(at(*p) for p in ((0, -24), (5, 3), (0, 24), (-12, 3))) + "z", BONE)

cup = Picture("omens/cup", 110, 120)  # on a nail; somebody has had from it
cup.paper("M26-14Q58-22 50 6Q44 26 20 22L21 12Q38 14 40 0Q40-10 24-6z", light(WATER, .45), line=5, depth=2)
cup.paper("M-34-28H32L24 26Q20 38 0 38Q-20 38-26 26z", (light(WATER, .65), light(WATER, .35)), line=7, depth=5)
cup.flat("M-28-8Q-14-14 0-8T26-8L21 24Q18 31 0 31Q-18 31-23 24z", mix(BLOOD, EMBER, .3)).ink("M-20-20L-17 4", 4, BONE, .7)
cup.ink("M40-48V-20Q40-8 49-12", 10).ink("M40-48V-20Q40-8 49-12", 4.5, LAMP)  # its hook
cup.paper(oval(40, -50, 7), STEEL, line=4, depth=0)
punch = Picture("omens/punch-drop", 40, 56)
punch.paper("M0-22Q13 0 13 9A13 13 0 1 1-13 9Q-13 0 0-22z", (light(BLOOD, .15), BLOOD), line=6, depth=3)

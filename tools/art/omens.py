"""What a board's frame tells of the act's last room."""
from paper import *

wax = Picture("omens/wax", 130, 190)  # over the top of a post
wax.paper("M-50-60Q-52-84-20-82L24-84Q54-82 50-58L48-6Q47 8 39 8Q30 8 30-6L29-22Q27-32 20-28L19 44Q18 60 7 60Q-4 60-5 44L-6-10Q-8-22-15-17L-17 18Q-18 30-27 30Q-37 30-38 18L-40-30Q-50-44-50-60z", (BONE, mix(BONE, LAMP, .5)), line=7, depth=6)
wax.paper(box(4, -74, 34, 30, 6), (BONE, mix(BONE, LAMP, .35)), line=6, depth=3).ink("M4-88V-98", 5)
flame = Picture("omens/flame", 50, 70)
flame.paper("M0 28Q-18 24-16 4Q-12-8 0-30Q12-8 16 4Q18 24 0 28z", (LAMP, EMBER), line=5, depth=3).flat("M0 22Q-8 18-7 8L0-8L7 8Q8 18 0 22z", BONE)
drop = Picture("omens/wax-drop", 40, 56)
drop.paper("M0-22Q13 0 13 9A13 13 0 1 1-13 9Q-13 0 0-22z", (BONE, mix(BONE, LAMP, .5)), line=6, depth=3)

cup = Picture("omens/cup", 110, 120)  # on a nail; somebody has had from it
cup.paper("M26-14Q58-22 50 6Q44 26 20 22L21 12Q38 14 40 0Q40-10 24-6z", light(WATER, .45), line=5, depth=2)
cup.paper("M-34-28H32L24 26Q20 38 0 38Q-20 38-26 26z", (light(WATER, .65), light(WATER, .35)), line=7, depth=5)
cup.flat("M-28-8Q-14-14 0-8T26-8L21 24Q18 31 0 31Q-18 31-23 24z", mix(BLOOD, EMBER, .3)).ink("M-20-20L-17 4", 4, BONE, .7)
cup.paper(oval(50, -30, 6), STEEL, line=5, depth=0)
punch = Picture("omens/punch-drop", 40, 56)
punch.paper("M0-22Q13 0 13 9A13 13 0 1 1-13 9Q-13 0 0-22z", (light(BLOOD, .15), BLOOD), line=6, depth=3)

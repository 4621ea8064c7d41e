"""What is chalked on the daily puzzles' posters, and what belongs to one of them alone."""
from paper import *

def chalk(picture, d, width=9, dashes=' stroke-dasharray="26 20"'):
    return picture.raw(f'<path d="{d}" fill="none" stroke="{BONE}" stroke-width="{width}" stroke-linecap="round" '
                       f'stroke-linejoin="round" opacity=".8"{dashes}/>')


chalk(Picture("puzzles/ring", 200), snip(0, 0, 86, cuts=11, seed=4, wobble=.08))
chalk(Picture("puzzles/cross", 120), "M-42-40L44 42M42-44L-40 42", 11, "")

# A jar that holds more than is good for anybody
cup = Picture("puzzles/cup", 104, 92)
ear = smooth((30, -18), (46, -14), (44, 12), (24, 16), closed=False)
cup.ink(ear, 15).ink(ear, 7, light(WATER, .35))
cup.paper("M-38-24H34Q34 22 6 30H-10Q-38 22-38-24z", (light(WATER, .45), light(WATER, .15)))
cup.paper(oval(-2, -24, 36, 9), mix(EMBER, LAMP, .4), depth=0)
cup.paper(oval(-2, 34, 34, 6), light(BONE, .5), line=6, depth=0)

# The mender's, with something for the heel in it
toolbox = Picture("puzzles/toolbox", 130, 110)
toolbox.paper("M-26-30Q-30-50-8-48L24-44Q38-40 32-22z", (light(BLOOD, .2), BLOOD))
toolbox.ink("M-40-4V-26M44-4V-34", 14).ink("M-40-4V-26M44-4V-34", 6, light(STEEL, .3))
toolbox.paper(box(0, 18, 108, 56, 8), (mix(EMBER, LAMP, .3), EMBER))
toolbox.flat(box(0, 6, 108, 8), dark(EMBER, .35)).pin(0, 20, 9)

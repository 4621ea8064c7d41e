"""What lives beside the board, before the drapes: little to see, and never in the way of a panel."""
from paper import *

ROPE = "#a8895e"

bag = Picture("wings/sandbag", 130, 170)
bag.paper(smooth((-10, -62), (-46, -20), (-52, 40), (-26, 74), (26, 74), (52, 40), (46, -20), (10, -62), pull=.14), ("#b89a6a", "#7d6245"), line=6, depth=8)
bag.ink("M-24-44Q0-32 24-44", 9, OUTLINE).ink("M-24-44Q0-32 24-44", 4, ROPE).ink("M-22 18H22M-22 30H22", 5, "#5e4a3a")

block = Picture("wings/block", 110, 150)  # a pulley with its hook
block.paper(smooth((0, -64), (38, -40), (38, 20), (0, 40), (-38, 20), (-38, -40), pull=.14), ("#7a6650", "#51433c"), line=6, depth=6)
block.ink("M0 40V52Q22 52 18 66Q4 78-10 66", 12, OUTLINE).ink("M0 40V52Q22 52 18 66Q4 78-10 66", 6, STEEL)
block.flat(oval(0, -12, 11), OUTLINE)

hook = Picture("wings/mask", 150, 170)  # put away until it is needed
hook.paper(smooth((-56, -50), (0, -62), (56, -50), (50, 20), (0, 70), (-50, 20), pull=.16), ("#b9c2a8", "#6d8478"), line=6, depth=8)
for side in (-1, 1):
    hook.flat(poly((side * 14, -14), (side * 40, -26), (side * 36, -4)), OUTLINE)
hook.ink("M-22 26Q0 12 22 26", 7, OUTLINE)

mouse = Picture("wings/mouse", 170, 130)  # comes out to the left
for x, y, r in ((-2, -34, 25), (42, -34, 28)):
    mouse.paper(oval(x, y, r), "#8d7f8c", line=6, depth=4).flat(oval(x, y + 2, r * .55), "#d8a0a0")
mouse.paper(smooth((-66, 16), (-20, -22), (30, -30), (76, -8), (80, 48), (20, 52), (-30, 40), pull=.15), ("#a698a4", "#7a6c7c"), line=6, depth=6)
mouse.flat(oval(-64, 14, 9), BLOOD).flat(oval(-14, 2, 8), OUTLINE).flat(oval(-16, -1, 3), BONE).ink("M-50 28L-74 36M-46 32L-64 48", 4, BONE)

hand = Picture("wings/stagehand", 190, 200)  # and so does he
hand.paper(smooth((-44, -30), (0, -64), (60, -56), (88, 0), (88, 90), (-10, 90), (-44, 40), pull=.15), ("#756a94", "#4a4468"), line=6, depth=6)
hand.paper(smooth((-62, -34), (-30, -76), (40, -88), (86, -60), (86, -34), pull=.13), "#b8683c", line=6, depth=4)
for x in (-20, 16):
    hand.flat(oval(x, -6, 13, 16), BONE).flat(oval(x - 5, -4, 6, 8), OUTLINE)
hand.paper(smooth((-70, 50), (-34, 36), (0, 50), (-4, 78), (-50, 80), pull=.16), BONE, line=6, depth=4)

eyes = Picture("wings/eyes", 150, 70)  # nobody asks whose
for x in (-32, 32):
    eyes.flat(smooth((x - 26, 4), (x, -18), (x + 26, 0), (x, 18), pull=.16), "#e8f29a").flat(oval(x - 8, 0, 5, 14), OUTLINE)

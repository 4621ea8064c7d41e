"""Hero select: the light in which the hero stands, and the little stage that shows how each one flies."""
from paper import *

light_cone = Picture("select/lamplight", 440, 640)
light_cone.raw(f'<linearGradient id="beam" x2="0" y2="1"><stop stop-color="{LAMP}" stop-opacity="0"/>'
               f'<stop offset="35%" stop-color="{LAMP}" stop-opacity=".13"/><stop offset="1" stop-color="{LAMP}" stop-opacity=".08"/></linearGradient>')
for reach in (1, .8, .6):
    light_cone.flat(poly((-40 * reach, -318), (40 * reach, -318), (205 * reach, 262), (-205 * reach, 262)), "url(#beam)")
light_cone.flat(oval(0, 262, 212, 50), ("round", LAMP, EMBER, 0), .85)

box_stage = Picture("select/flight", 440, 210)


def evening(p):
    p.flat(oval(140, -48, 24), LAMP, .5)
    p.flat(smooth((-230, 60), (-150, 22), (-60, 52), (40, 14), (130, 48), (230, 24), (230, 130), (-230, 130)), NIGHT, .45)
    for x, y, r in ((-170, -62, 5), (-96, -36, 4), (-30, -70, 5), (60, -40, 4), (190, 2, 4), (-196, -8, 4)):
        p.flat(star(x, y, r, 4, .35), BONE, .7)


box_stage.paper(sheet(0, 0, 430, 200, 12, seed=4, lean=1), (mix(NIGHT, DUSK, .35), DUSK), line=8, depth=6, inside=evening, shine=False)

bolt = Picture("select/bolt", 60, 130)
bolt.paper(poly((4, -60), (26, -60), (8, -14), (24, -14), (-14, 60), (-4, 6), (-22, 6)), (BONE, LAMP), line=7, depth=3)

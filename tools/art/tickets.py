"""The tickets that stand for the three profiles. The game writes on them: the number on the stub, what was reached on the rest."""
from paper import *

WIDTH, HEIGHT, TEAR, BITE = 376, 92, -232, 16  # half the size, where it is torn off, how deep the corners are cut


def ticket():
    w, h, b = WIDTH, HEIGHT, BITE
    a = f"a{b} {b} 0 0 0 "
    top = f"M{b - w} {-h}H{TEAR - 9}L{TEAR} {12 - h}L{TEAR + 9} {-h}H{w - b}"
    low = f"H{TEAR + 9}L{TEAR} {h - 12}L{TEAR - 9} {h}H{b - w}"
    return f"{top}{a}{b} {b}V{h - b}{a}{-b} {b}{low}{a}{-b} {-b}V{b - h}{a}{b} {-b}z"



for number, colour in enumerate((BLOOD, MOSS, WATER)):
    def inside(p):
        p.flat(box(TEAR - 100, 0, 200, 240), (light(colour, .12), colour))
        p.ink(f"M{TEAR} -76V80", 4, mix(BONE, DUSK, .5)).raw(p.parts.pop().replace("/>", ' stroke-dasharray="1 13"/>'))
        p.ink(box((WIDTH + TEAR) / 2, 0, WIDTH - TEAR - 44, 2 * HEIGHT - 40, 10), 3, mix(BONE, EMBER, .4))
        p.ink(box(TEAR - 72, 0, 112, 2 * HEIGHT - 40, 10), 3, light(colour, .45))

    shape = ticket()
    p = Picture(f"ui/ticket-{number}", 780, 212)
    p.flat(f"{shape}", OUTLINE).raw(p.parts.pop().replace("<path ", '<path transform="translate(0 9)" '))
    p.paper(shape, (BONE, mix(BONE, LAMP, .25)), line=8, depth=6, inside=inside)

bin_ = Picture("ui/bin", 64)  # what is thrown away lands here
bin_.ink("M-17-12L-12 22H12L17-12z", 11).flat("M-17-12L-12 22H12L17-12z", BONE).ink("M-22-16H22M-7-22H7", 13).ink("M-22-16H22M-7-22H7", 5, BONE)
bin_.ink("M-6-4L-4 14M6-4L4 14", 4)

guest = Picture("ui/guest", 60)  # whom the games service doesn't know yet
guest.flat(oval(0, -11, 11), BONE).flat("M-20 21C-20 8-12 4 0 4S20 8 20 21z", BONE)

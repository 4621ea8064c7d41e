"""Cut paper: the few shapes and strokes that every picture of the game is made of.

A Picture's origin is its middle, which is also the pivot the engine turns it about; y points down, as in SVG.
"""
import math
import random
import re

NIGHT, DUSK, OUTLINE, BONE, LAMP = "#1d1b2e", "#4b3b6b", "#17121d", "#f4ead6", "#ffd27a"
EMBER, BLOOD, MOSS, WATER = "#e8743b", "#b5383f", "#5f8f5a", "#3a8c94"
# What a hero's skills are made of: the warrior's, the rogue's, the wizard's, the dryad's
FIRE, VENOM, ICE, ROSE = "#ff6a2b", "#86d93c", "#54cdf4", "#ff5c93"


def mix(a, b, t):
    pair = [(int(a[i:i + 2], 16), int(b[i:i + 2], 16)) for i in (1, 3, 5)]
    return "#" + "".join(f"{round(x + (y - x) * t):02x}" for x, y in pair)


def light(colour, t=0.3):
    return mix(colour, BONE, t)


def dark(colour, t=0.3):
    return mix(colour, OUTLINE, t)


SKIN = mix(BONE, EMBER, 0.28)
STEEL = mix(DUSK, BONE, 0.55)
WOOD = mix(EMBER, NIGHT, 0.55)


def n(value):
    """A number as short as it can be written."""
    text = f"{value:.1f}".rstrip("0").rstrip(".")
    return "0" if text == "-0" else text


def poly(*points, closed=True):
    return "M" + "L".join(f"{n(x)} {n(y)}" for x, y in points) + ("z" if closed else "")


def smooth(*points, closed=True, pull=1 / 6):
    """A soft curve through all points."""
    count = len(points)

    def at(i):
        return points[i % count] if closed else points[max(0, min(count - 1, i))]

    d = f"M{n(points[0][0])} {n(points[0][1])}"
    for i in range(count if closed else count - 1):
        a, b, c, e = at(i - 1), at(i), at(i + 1), at(i + 2)
        d += "C" + " ".join(n(v) for v in (
            b[0] + (c[0] - a[0]) * pull, b[1] + (c[1] - a[1]) * pull,
            c[0] - (e[0] - b[0]) * pull, c[1] - (e[1] - b[1]) * pull, c[0], c[1]))
    return d + ("z" if closed else "")


def oval(x, y, rx, ry=None):
    ry = rx if ry is None else ry
    return f"M{n(x - rx)} {n(y)}a{n(rx)} {n(ry)} 0 1 1 {n(2 * rx)} 0a{n(rx)} {n(ry)} 0 1 1 {n(-2 * rx)} 0z"


def snip(x, y, rx, ry=None, cuts=15, seed=1, wobble=0.02):
    """A round piece cut with scissors: many short, nearly straight snips."""
    ry = rx if ry is None else ry
    rng = random.Random(seed)
    points = []
    for i in range(cuts):
        angle = 2 * math.pi * (i + rng.uniform(-0.12, 0.12)) / cuts
        reach = 1 - rng.uniform(0, wobble)
        points.append((x + math.cos(angle) * rx * reach, y + math.sin(angle) * ry * reach))
    return smooth(*points, pull=0.11)


def box(x, y, w, h, r=0):
    """A rectangle about its middle."""
    l, t = x - w / 2, y - h / 2
    if not r:
        return poly((l, t), (l + w, t), (l + w, t + h), (l, t + h))
    a = f"a{n(r)} {n(r)} 0 0 1 "
    return (f"M{n(l + r)} {n(t)}h{n(w - 2 * r)}{a}{n(r)} {n(r)}v{n(h - 2 * r)}{a}{n(-r)} {n(r)}"
            f"h{n(2 * r - w)}{a}{n(-r)} {n(-r)}v{n(2 * r - h)}{a}{n(r)} {n(-r)}z")


def sheet(x, y, w, h, bite=10, seed=1, lean=3):
    """A rectangle of paper with snipped corners and edges that are not quite straight."""
    rng = random.Random(seed)

    def j():
        return rng.uniform(-lean, lean)

    l, r, t, b = x - w / 2 + lean, x + w / 2 - lean, y - h / 2 + lean, y + h / 2 - lean
    return poly((l + bite, t + j()), (r - bite, t + j()), (r + j(), t + bite), (r + j(), b - bite),
                (r - bite, b + j()), (l + bite, b + j()), (l + j(), b - bite), (l + j(), t + bite))


def star(x, y, r, points=5, waist=0.48, turn=0):
    corners = []
    for i in range(points * 2):
        angle = math.radians(turn - 90) + math.pi * i / points
        reach = r if i % 2 == 0 else r * waist
        corners.append((x + math.cos(angle) * reach, y + math.sin(angle) * reach))
    return poly(*corners)


def crescent(x, y, r, turn=0, bite=0.78):
    a, b = math.radians(turn - 120), math.radians(turn + 120)
    return (f"M{n(x + r * math.cos(a))} {n(y + r * math.sin(a))}A{n(r)} {n(r)} 0 1 0 {n(x + r * math.cos(b))} "
            f"{n(y + r * math.sin(b))}A{n(r * bite)} {n(r * bite)} 0 1 1 {n(x + r * math.cos(a))} {n(y + r * math.sin(a))}z")


def cup(x, y, r):
    """A flower from the side, which nobody takes for a peg."""
    return (f"M{n(x - r)} {n(y - r * .7)}Q{n(x - r * 1.1)} {n(y + r * .9)} {n(x)} {n(y + r * .9)}Q{n(x + r * 1.1)} {n(y + r * .9)} {n(x + r)} {n(y - r * .7)}"
            f"L{n(x + r * .45)} {n(y - r * .2)}L{n(x + r * .05)} {n(y - r)}L{n(x - r * .4)} {n(y - r * .2)}z")


class Picture:
    all = {}

    def __init__(self, name, width, height=None):
        self.name, self.width, self.height = name, width, height or width
        self.parts = []
        self._ids = 0
        if not name:  # only a part of others
            return
        if name in Picture.all:
            raise ValueError(f"two pictures are named {name}")
        Picture.all[name] = self

    def grow(self, margin):
        self.width += 2 * margin
        self.height += 2 * margin

    def _id(self):
        self._ids += 1
        return f"id{self._ids}"

    def raw(self, text):
        self.parts.append(text)
        return self

    def _paint(self, fill):
        """A colour, or two for a soft gradient downward, ('round', inner, outer[, outer opacity]), or ('ahead', one that fades at the right)."""
        if isinstance(fill, str):
            return fill
        name = self._id()
        if fill[0] == "round":
            fade = f' stop-opacity="{fill[3]}"' if len(fill) > 3 else ""
            self.raw(f'<radialGradient id="{name}"><stop stop-color="{fill[1]}"/>'
                     f'<stop offset="1" stop-color="{fill[2]}"{fade}/></radialGradient>')
        elif fill[0] == "ahead":
            self.raw(f'<linearGradient id="{name}"><stop offset=".8" stop-color="{fill[1]}"/>'
                     f'<stop offset="1" stop-color="{fill[1]}" stop-opacity="0"/></linearGradient>')
        else:
            stops = "".join(f'<stop offset="{n(i * 100 / (len(fill) - 1))}%" stop-color="{c}"/>' for i, c in enumerate(fill))
            self.raw(f'<linearGradient id="{name}" x2="0" y2="1">{stops}</linearGradient>')
        return f"url(#{name})"

    def flat(self, d, fill, opacity=1):
        """Colour without an outline."""
        see = "" if opacity == 1 else f' fill-opacity="{opacity}"'
        return self.raw(f'<path d="{d}" fill="{self._paint(fill)}"{see}/>')

    def ink(self, d, width=7, colour=OUTLINE, opacity=1):
        """A line."""
        see = "" if opacity == 1 else f' stroke-opacity="{opacity}"'
        return self.raw(f'<path d="{d}" fill="none" stroke="{colour}" stroke-width="{n(width)}" '
                        f'stroke-linecap="round" stroke-linejoin="round"{see}/>')

    def paper(self, d, fill, line=7, depth=6, inside=None, shine=True):
        """A cut piece: colour, what is glued on it, the shade at its lower right, the lit upper left edge, the outline."""
        paint = self._paint(fill)
        shape, clip = self._id(), self._id()
        self.raw(f'<clipPath id="{clip}"><path id="{shape}" d="{d}"/></clipPath>')
        self.raw(f'<g clip-path="url(#{clip})"><use href="#{shape}" fill="{paint}"/>')
        if inside:
            inside(self)
        if depth:
            around = f"M-3000-3000H3000V3000H-3000z{d}"
            self.raw(f'<path transform="translate({n(-depth)} {n(-depth * 1.2)})" d="{around}" fill="{OUTLINE}" '
                     f'fill-rule="evenodd" fill-opacity=".24"/>')
            if shine:
                edge = line / 2 + depth * 0.45
                self.raw(f'<path transform="translate({n(edge * .7)} {n(edge)})" d="{around}" fill="{BONE}" '
                         f'fill-rule="evenodd" fill-opacity=".3"/>')
        self.raw("</g>")
        if line:
            self.raw(f'<use href="#{shape}" fill="none" stroke="{OUTLINE}" stroke-width="{n(line)}" stroke-linejoin="round"/>')
        return self

    def pin(self, x, y, r=8, colour=LAMP):
        """The brass pin that joins two pieces of a puppet."""
        self.raw(f'<circle cx="{n(x)}" cy="{n(y)}" r="{n(r)}" fill="{colour}" stroke="{OUTLINE}" stroke-width="{n(r * .6)}"/>')
        return self.raw(f'<circle cx="{n(x - r * .25)}" cy="{n(y - r * .3)}" r="{n(r * .28)}" fill="{BONE}"/>')

    def place(self, other, x=0, y=0, turn=0, scale=1):
        """Glues another picture on this one, with names of its own."""
        body = re.sub(r"\bid(\d)", self._id() + r"_\1", "\n".join(other.parts))
        move = f"translate({n(x)} {n(y)})" + (f" rotate({n(turn)})" if turn else "")
        if scale != 1:
            move += f" scale({scale})" if not isinstance(scale, tuple) else f" scale({scale[0]} {scale[1]})"
        return self.raw(f'<g transform="{move}">{body}</g>')

    def svg(self):
        w, h = n(self.width), n(self.height)
        return (f'<svg xmlns="http://www.w3.org/2000/svg" width="{w}" height="{h}" '
                f'viewBox="{n(-self.width / 2)} {n(-self.height / 2)} {w} {h}">\n' + "\n".join(self.parts) + "\n</svg>\n")

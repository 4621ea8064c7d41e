"""How monsters complain: each by what it is made of, and instruments by their note, a little flat."""

import math

from effects import BAR, GLASS, PIPE, RATE, WOOD, drum, mix
from synth import TAU, high_pass, low_pass, noise, note, pitch, shaped, tone

FLAT = 0.972


def whimper(start, rise, seconds=0.26, rough=0):
    """A small voice: up in surprise, then down in disappointment."""
    way = lambda t: start * (1 + rise * math.sin(math.pi * min(1, t / (seconds * 0.55)))) * (1 - 0.9 * t) * (
        1 + rough * math.sin(TAU * 43 * t))
    voice = tone(seconds, RATE, [(1, 0.6, 0.15), (2, 0.4, 0.12), (3, 0.25, 0.1), (4, 0.15, 0.08)], way)
    return shaped(low_pass(voice, 2600, RATE), RATE, 0.012, 0.08)


def cloth():
    sniff = shaped(high_pass(low_pass(noise(0.09, RATE, 41), 3800, RATE), 700, RATE), RATE, 0.03, 0.02)
    puff = shaped(low_pass(noise(0.14, RATE, 42), 900, RATE), RATE, 0.002, 0.11)
    return mix(0.46, (0, puff, 1.6), (0.03, whimper(300, 0.5), 0.5), (0.3, sniff, 0.5), (0.37, sniff, 0.35)), RATE


def wood():
    knock = lambda hz: note(0.2, RATE, hz, WOOD)
    return mix(0.36, (0, knock(392), 1), (0.07, knock(330), 0.6), (0.02, whimper(250, 0.45), 0.4)), RATE


def glass():
    hum = tone(0.34, RATE, [(1, 0.5, 0.3), (2.01, 0.15, 0.2)], lambda t: 620 * (1 + 0.02 * math.sin(TAU * 7 * t)) * (1 - 0.25 * t))
    return mix(0.42, (0, note(0.3, RATE, pitch("D6"), GLASS), 0.6), (0.03, shaped(hum, RATE, 0.04, 0.14), 0.5)), RATE


def static():
    """It crackles, and is startled by it."""
    crackle = high_pass(noise(0.3, RATE, 47), 2200, RATE)
    for i in range(len(crackle)):
        crackle[i] *= max(0, math.sin(TAU * (24 + 60 * i / RATE) * i / RATE)) ** 8
    return mix(0.4, (0, shaped(crackle, RATE, 0.002, 0.12), 1.2), (0.03, whimper(420, 0.8), 0.5)), RATE


def horse():
    """Two hooves of wood, and half a neigh."""
    way = lambda t: 520 * (1 - 0.9 * t) * (1 + 0.09 * math.sin(TAU * 19 * t))
    neigh = shaped(low_pass(tone(0.4, RATE, [(1, 0.5, 0.3), (2, 0.45, 0.25), (3, 0.3, 0.2), (5, 0.12, 0.1)], way), 2400, RATE), RATE, 0.03, 0.16)
    clop = lambda hz: note(0.12, RATE, hz, WOOD)
    return mix(0.5, (0, clop(700), 0.9), (0.09, clop(560), 0.7), (0.03, neigh, 0.5)), RATE


def cock():
    way = lambda t: 480 * (1 + 0.7 * math.sin(math.pi * min(1, t / 0.2))) * (1 + 0.05 * math.sin(TAU * 31 * t))
    crow = shaped(low_pass(tone(0.36, RATE, [(1, 0.4, 0.3), (2, 0.5, 0.3), (3, 0.35, 0.25), (4, 0.2, 0.2)], way), 3200, RATE), RATE, 0.01, 0.14)
    return mix(0.4, (0, crow, 0.7), (0, note(0.2, RATE, 1200, PIPE), 0.25)), RATE


def skin():
    sound, _ = drum(pitch("D3") * FLAT)
    return mix(0.42, (0, sound, 1), (0.03, whimper(230, 0.3, 0.2), 0.25)), RATE


def drone():
    """A bagpipe that somebody sat on."""
    way = lambda t: pitch("A3") * FLAT * (1 - 0.16 * math.exp(-t * 30)) * (1 - 0.25 * max(0, t - 0.2))
    reed = tone(0.42, RATE, [(n, 0.6 / n ** 0.8, 3) for n in range(1, 12)], way)
    return mix(0.46, (0, shaped(low_pass(reed, 2600, RATE), RATE, 0.02, 0.14), 0.6),
               (0, shaped(low_pass(noise(0.2, RATE, 45), 1400, RATE), RATE, 0.01, 0.15), 0.3)), RATE


def gong():
    metal = [(1, 0.5, 0.5), (1.51, 0.3, 0.4), (1.98, 0.3, 0.3), (2.74, 0.2, 0.22), (3.9, 0.15, 0.12), (5.3, 0.1, 0.08)]
    swell = tone(1.2, RATE, metal, lambda t: pitch("D4") * FLAT * (1 + 0.03 * math.exp(-t * 20)))
    return mix(1.2, (0, shaped(swell, RATE, 0.004, 0.3), 0.9)), RATE


def honk():
    """The horn of a clown who landed on it."""
    way = lambda t: pitch("B3") * FLAT * (1 + 0.3 * math.exp(-t * 25)) * (1 - 0.5 * max(0, t - 0.12))
    horn = low_pass(tone(0.28, RATE, [(n, 0.6 / n ** 0.7, 3) for n in range(1, 9)], way), 1900, RATE)
    return mix(0.34, (0, shaped(horn, RATE, 0.008, 0.1), 0.7), (0, note(0.2, RATE, 260, WOOD), 0.4)), RATE


def fizz():
    """A fuse, and its bang."""
    hiss = shaped(high_pass(noise(0.2, RATE, 54), lambda p: 2500 + 2500 * p, RATE), RATE, 0.05, 0.02)
    bang = shaped(low_pass(noise(0.3, RATE, 55), lambda p: 3200 - 2900 * p, RATE), RATE, 0.001, 0.2)
    return mix(0.5, (0, hiss, 0.35), (0.17, bang, 1.3), (0.17, note(0.2, RATE, 98, BAR), 0.7)), RATE


def flap():
    """An umbrella, in either direction."""
    whoosh = shaped(low_pass(noise(0.18, RATE, 56), lambda p: 700 + 2200 * math.sin(math.pi * p), RATE), RATE, 0.05, 0.05)
    return mix(0.3, (0, whoosh, 1), (0.12, note(0.12, RATE, 440, WOOD), 0.6)), RATE


def wind_up():
    """A rising squeak: something is about to strike, and a hit would stop it."""
    way = lambda t: 260 * 2 ** (t * 2.1) * (1 + 0.05 * math.sin(TAU * (14 + 16 * t) * t))
    squeak = tone(0.8, RATE, [(1, 0.5, 3), (2, 0.3, 3), (3, 0.2, 3)], way)
    for i in range(len(squeak)):
        squeak[i] *= 0.25 + 0.75 * (i / len(squeak)) ** 1.5
    return shaped(low_pass(squeak, 3000, RATE), RATE, 0.04, 0.03), RATE


def strike():
    swish = shaped(low_pass(noise(0.16, RATE, 47), lambda p: 5200 - 4300 * p, RATE), RATE, 0.01, 0.1)
    return mix(0.34, (0, swish, 1.1), (0.05, note(0.26, RATE, 196, BAR), 0.8)), RATE


def card():
    """The cardboard turns over, and its stick clatters."""
    flap = shaped(low_pass(noise(0.2, RATE, 48), lambda p: 900 + 1700 * math.sin(math.pi * p), RATE), RATE, 0.04, 0.08)
    clack = lambda hz: note(0.12, RATE, hz, WOOD)
    return mix(0.6, (0, flap, 1.2), (0.22, clack(290), 0.9), (0.34, clack(350), 0.5), (0.42, clack(330), 0.3)), RATE


def shatter():
    parts = [(0.012 * i, note(0.22, RATE, 1900 + 530 * ((i * 5) % 7), GLASS), 0.5 / (1 + i * 0.2)) for i in range(9)]
    crack = shaped(high_pass(noise(0.05, RATE, 49), 1500, RATE), RATE, 0.0005, 0.04)
    return mix(0.45, (0, crack, 0.9), *parts), RATE


# --- The elites

def entrance():
    """A thump of the big drum, and somebody drops a cymbal."""
    boom, _ = drum(pitch("D2"))
    ring = shaped(high_pass(noise(0.9, RATE, 51), 3000, RATE), RATE, 0.003, 0.35)
    return mix(1, (0, boom, 1.1), (0.02, ring, 0.4), (0.02, note(0.8, RATE, 1130, PIPE), 0.25), (0.3, drum(pitch("A2"))[0], 0.5)), RATE


def dragon():
    """Two people growl inside a paper head."""
    way = lambda t: 118 * (1 + 0.35 * math.sin(math.pi * min(1, t / 0.25))) * (1 + 0.07 * math.sin(TAU * 37 * t))
    growl = shaped(low_pass(tone(0.5, RATE, [(n, 0.6 / n ** 0.7, 2) for n in range(1, 10)], way), 1500, RATE), RATE, 0.02, 0.2)
    flap = shaped(low_pass(noise(0.16, RATE, 52), 1600, RATE), RATE, 0.002, 0.12)
    return mix(0.55, (0, growl, 0.7), (0, flap, 0.9), (0.06, note(0.3, RATE, 950, PIPE), 0.2)), RATE


def ratchet():
    """The wheel turns on by some nails."""
    click = lambda hz: note(0.05, RATE, hz, WOOD)
    return mix(0.6, (0, note(0.2, RATE, 280, WOOD), 1), *((0.05 + 0.03 * i + 0.004 * i * i, click(820 - 22 * i), 0.7 - 0.05 * i) for i in range(9))), RATE


def diva():
    """High, long, and not quite the note."""
    way = lambda t: pitch("A5") * FLAT * (1 + 0.022 * math.sin(TAU * 6.2 * t) * min(1, t * 5)) * (1 - 0.12 * max(0, t - 0.42))
    aria = tone(0.66, RATE, [(1, 0.6, 3), (2, 0.3, 3), (3, 0.16, 2), (4, 0.06, 2)], way)
    return mix(0.7, (0, shaped(low_pass(aria, 4200, RATE), RATE, 0.05, 0.2), 0.6)), RATE


def tock():
    return mix(0.4, (0, note(0.12, RATE, 1250, WOOD), 1), (0.17, note(0.14, RATE, 890, WOOD), 0.9), (0.02, whimper(210, 0.3, 0.24), 0.25)), RATE


def tick():
    return mix(0.09, (0, note(0.08, RATE, 1900, WOOD), 1)), RATE


def scratch():
    """A pen that has been interrupted."""
    stroke = lambda seed, seconds: shaped(high_pass(low_pass(noise(seconds, RATE, seed), 5200, RATE), 1500, RATE), RATE, 0.02, seconds * 0.4)
    return mix(0.5, (0, stroke(53, 0.1), 1), (0.11, stroke(54, 0.08), 0.8), (0.21, stroke(55, 0.2), 1), (0.05, whimper(420, 0.5, 0.3), 0.3)), RATE


def trunk():
    """Full of clothes: a thud, and the hinge says the rest."""
    way = lambda t: 330 * 2 ** (0.8 * t) * (1 + 0.12 * math.sin(TAU * 23 * t))
    creak = shaped(low_pass(tone(0.34, RATE, [(n, 0.5 / n, 2) for n in range(1, 7)], way), 2200, RATE), RATE, 0.04, 0.1)
    return mix(0.55, (0, note(0.3, RATE, 140, WOOD), 1.2), (0.02, shaped(low_pass(noise(0.15, RATE, 56), 700, RATE), RATE, 0.002, 0.1), 1.2), (0.12, creak, 0.35)), RATE


VOICES = {
    "entrance": (entrance, 0.6), "dragon": (dragon, 0.55), "ratchet": (ratchet, 0.5), "diva": (diva, 0.4),
    "tock": (tock, 0.5), "tick": (tick, 0.12), "scratch": (scratch, 0.45), "trunk": (trunk, 0.55),
    "cloth": (cloth, 0.55), "wood": (wood, 0.5), "glass": (glass, 0.4), "horse": (horse, 0.5),
    "cock": (cock, 0.45), "skin": (skin, 0.6), "drone": (drone, 0.45), "gong": (gong, 0.55), 
    "static": (static, 0.45),
    "wind-up": (wind_up, 0.35), "strike": (strike, 0.55), "card": (card, 0.5), "shatter": (shatter, 0.4),
    "honk": (honk, 0.5), "fizz": (fizz, 0.55), "flap": (flap, 0.45),
}

"""Who comes to a board without a part in the play, and what clings to the hero."""

import math
import random

from effects import BAR, RATE, WOOD, mix
from skills import air
from synth import TAU, add, high_pass, low_pass, noise, note, shaped, silence, tone


def flutter():
    """Gloves that take off: five soft claps of empty cloth, ever faster."""
    flap = lambda seed: shaped(low_pass(noise(0.06, RATE, seed), 1700, RATE), RATE, 0.008, 0.04)
    return mix(0.5, *((0.085 * i - 0.006 * i * i, flap(60 + i), 1.5 - 0.15 * i) for i in range(5))), RATE


def gulp():
    """Two swallows and a hiccup."""
    swallow = lambda hz: shaped(tone(0.11, RATE, [(1, 0.9, 0.07)], lambda t: hz * (1 + 5 * t)), RATE, 0.012, 0.04)
    hic = shaped(tone(0.07, RATE, [(1, 0.6, 0.05), (2, 0.4, 0.04)], lambda t: 700 + 6500 * t), RATE, 0.005, 0.02)
    return mix(0.62, (0, swallow(210), 0.9), (0.14, swallow(180), 0.8), (0.44, hic, 0.6)), RATE


def squeak():
    way = lambda t: 1500 * (1 + 0.35 * math.sin(math.pi * min(1, t / 0.11))) * (1 - 0.8 * t)
    voice = tone(0.24, RATE, [(1, 0.6, 0.12), (2, 0.3, 0.08), (3, 0.12, 0.05)], way)
    return mix(0.34, (0, shaped(voice, RATE, 0.006, 0.08), 0.7), (0.02, note(0.2, RATE, 260, WOOD), 0.5)), RATE


def fuse():
    """It hisses and spits; a loop."""
    seconds, draw = 2.4, random.Random(71)
    track = silence(seconds, RATE)
    hiss = high_pass(low_pass(noise(seconds, RATE, 72), 7000, RATE), 2600, RATE)
    edge = int(0.05 * RATE)
    for i, value in enumerate(hiss):
        near = min(1, i / edge, (len(hiss) - i) / edge)
        track[i] = 0.3 * value * (0.75 + 0.25 * near + 0.12 * math.sin(TAU * 5 * i / RATE))
    for _ in range(46):
        spit = shaped(high_pass(noise(0.006, RATE, draw.random()), 2400, RATE), RATE, 0.0005, 0.004)
        add(track, spit, draw.uniform(0, seconds), draw.uniform(0.3, 0.9), RATE, wraps=True)
    return track, RATE


def bang():
    boom = tone(0.9, RATE, [(1, 1, 0.3), (1.6, 0.4, 0.15)], lambda t: 42 + 130 * math.exp(-t * 22))
    cloud = low_pass(noise(1.1, RATE, 74), lambda p: 3800 * (1 - p) ** 3 + 120, RATE)
    return mix(1.2, (0, shaped(cloud, RATE, 0.001, 0.7), 1.5), (0, shaped(boom, RATE, 0.001, 0.3), 1)), RATE


def snow():
    """A handful of it, pressed together."""
    crunch = silence(0.22, RATE)
    draw = random.Random(75)
    for i in range(34):
        grain = shaped(low_pass(high_pass(noise(0.012, RATE, draw.random()), 700, RATE), 4200, RATE), RATE, 0.001, 0.008)
        add(crunch, grain, 0.2 * (i / 34) ** 1.3, draw.uniform(0.5, 1.1), RATE)
    thud = tone(0.12, RATE, [(1, 1, 0.04)], lambda t: 95 + 80 * math.exp(-t * 50))
    return mix(0.3, (0, crunch, 1), (0, shaped(thud, RATE, 0.001, 0.05), 0.6)), RATE


def yarn():
    """Something soft has hold of a foot."""
    stretch = shaped(tone(0.16, RATE, [(1, 0.7, 0.2), (2, 0.2, 0.1)], lambda t: 170 + 900 * t), RATE, 0.01, 0.03)
    rub = shaped(low_pass(noise(0.2, RATE, 77), 1500, RATE), RATE, 0.02, 0.12)
    return mix(0.4, (0, rub, 1.1), (0.02, stretch, 0.5), (0.17, note(0.2, RATE, 146, BAR), 0.5)), RATE


def wobble():
    """Pudding."""
    way = lambda t: 150 + 46 * math.exp(-t * 5) * math.sin(TAU * 9.5 * t)
    jelly = tone(0.6, RATE, [(1, 0.8, 0.22), (2, 0.25, 0.12)], way)
    slap = shaped(low_pass(noise(0.07, RATE, 79), 1100, RATE), RATE, 0.001, 0.05)
    return mix(0.64, (0, slap, 1.3), (0, shaped(jelly, RATE, 0.003, 0.2), 0.9)), RATE


def duck():
    way = lambda t: 640 * (1 - 1.1 * t) * (1 + 0.04 * math.sin(TAU * 38 * t))
    quack = tone(0.22, RATE, [(n, 0.5 / n ** 0.6, 1) for n in range(1, 8)], way)
    return mix(0.3, (0, shaped(low_pass(quack, 3300, RATE), RATE, 0.012, 0.06), 0.7), (0, air(0.16, 900, 2600, 81), 0.3)), RATE


def pop():
    drop = shaped(tone(0.09, RATE, [(1, 0.9, 0.05)], lambda t: 700 + 9000 * t), RATE, 0.001, 0.03)
    burst = shaped(high_pass(noise(0.05, RATE, 85), 1800, RATE), RATE, 0.0005, 0.04)
    return mix(0.16, (0, burst, 0.6), (0, drop, 0.9)), RATE


def gasp():
    """A house that has stopped chewing."""
    track, draw = silence(0.9, RATE), random.Random(83)
    for _ in range(9):
        low = draw.uniform(500, 1100)
        breath = low_pass(high_pass(noise(0.45, RATE, draw.random()), low, RATE), lambda p: low * (1.6 + 1.8 * p), RATE)
        add(track, shaped(breath, RATE, 0.28, 0.05), draw.uniform(0, 0.16), draw.uniform(0.4, 1), RATE)
    voice = tone(0.4, RATE, [(1, 0.4, 1), (2, 0.25, 1), (3, 0.1, 1)], lambda t: 330 + 520 * t)
    add(track, shaped(low_pass(voice, 1300, RATE), RATE, 0.2, 0.06), 0.06, 0.12, RATE)
    return track, RATE


VISITORS = {
    "flutter": (flutter, 0.35), "gulp": (gulp, 0.45), "squeak": (squeak, 0.4), "fuse": (fuse, 0.16), "bang": (bang, 0.8),
    "snow": (snow, 0.5), "yarn": (yarn, 0.5), "wobble": (wobble, 0.55), "duck": (duck, 0.45), "gasp": (gasp, 0.5), "pop": (pop, 0.45),
}

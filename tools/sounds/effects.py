"""The small sounds of menus, theatre and board."""

import math
import random

from synth import (TAU, add, high_pass, low_pass, music_box, noise, note, plucked, room, shaped,
                   silence, tone)

RATE = 44100
WOOD = [(1, 0.8, 0.035), (2.8, 0.35, 0.015), (5.1, 0.15, 0.008)]
BAR = [(1, 0.8, 0.16), (3.95, 0.28, 0.05), (9.2, 0.08, 0.015)]  # a struck wooden bar
PIPE = [(1, 0.5, 0.3), (2.76, 0.35, 0.2), (5.4, 0.18, 0.1), (8.93, 0.06, 0.05)]  # hollow metal
GLASS = [(1, 0.6, 0.2), (2.32, 0.28, 0.11), (4.25, 0.16, 0.06), (6.63, 0.08, 0.03)]
BELL = [(1, 0.5, 0.5), (2.0, 0.25, 0.35), (2.4, 0.2, 0.25), (5.2, 0.12, 0.08)]


def mix(seconds, *parts):
    """Parts are (at, sound, gain)."""
    track = silence(seconds, RATE)
    for at, sound, gain in parts:
        add(track, sound, at, gain, RATE)
    return track


def hover():
    return mix(0.12, (0, note(0.12, RATE, 880, WOOD), 0.5)), RATE


def press():
    knock = shaped(low_pass(noise(0.03, RATE, 3), 2500, RATE), RATE, 0.001, 0.02)
    return mix(0.3, (0, knock, 0.8), (0, note(0.2, RATE, 440, WOOD), 0.8),
               (0.045, note(0.25, RATE, 659, BAR), 0.5)), RATE


def back():
    return mix(0.3, (0, note(0.2, RATE, 587, WOOD), 0.7), (0.06, note(0.24, RATE, 392, BAR), 0.6)), RATE


def unavailable():
    thud = [(1, 0.8, 0.07), (1.51, 0.5, 0.05), (2.9, 0.2, 0.02)]
    return mix(0.34, (0, note(0.2, RATE, 233, thud), 0.8), (0.11, note(0.22, RATE, 196, thud), 0.8)), RATE


def paper(seconds=0.55, seed=5):
    """Many small creases over a soft rubbing."""
    draw = random.Random(seed)
    rub = high_pass(low_pass(noise(seconds, RATE, seed), 6500, RATE), 1200, RATE)
    track = silence(seconds, RATE)
    for i, value in enumerate(rub):
        part = i / len(rub)
        track[i] = value * 0.25 * math.sin(math.pi * part) ** 1.5 * (1.2 + math.sin(part * 19))
    for _ in range(26):
        crease = shaped(high_pass(noise(draw.uniform(0.003, 0.012), RATE, draw.random()), 2200, RATE),
                        RATE, 0.0005, 0.003)
        add(track, crease, draw.triangular(0, seconds - 0.02, seconds * 0.4), draw.uniform(0.1, 0.5), RATE)
    return shaped(track, RATE, 0.02, 0.05), RATE


def curtain(opens):
    """Heavy cloth, rings that run along a rail, and the thump at the end."""
    seconds = 1.5
    cloth = noise(seconds, RATE, 11 if opens else 12)
    way = lambda part: math.sin(math.pi * part ** (0.7 if opens else 1.4))
    cloth = low_pass(low_pass(cloth, lambda p: 250 + 1500 * way(p), RATE), 1600, RATE)
    track = silence(seconds + 0.25, RATE)
    for i, value in enumerate(cloth):
        track[i] = value * 2.4 * way(i / len(cloth))
    draw = random.Random(21)
    for i in range(13):
        part = (i + 0.5) / 13
        at = seconds * (part ** 1.5 if opens else part ** 0.7) * 0.92
        ring = note(0.07, RATE, draw.uniform(2300, 3100), [(1, 0.5, 0.02), (1.62, 0.3, 0.012)])
        add(track, ring, at, draw.uniform(0.05, 0.11), RATE)
    thump = tone(0.25, RATE, [(1, 1, 0.06)], lambda t: 70 + 60 * math.exp(-t * 40))
    add(track, shaped(thump, RATE, 0.002, 0.05), seconds - 0.14, 0.5 if opens else 0.9, RATE)
    return room(track, RATE, wet=0.2, tail=0.3), RATE


def lantern():
    """Iron on iron: a handle that swings twice."""
    track = silence(1.1, RATE)
    for at, high, strength in ((0, 640, 1.0), (0.55, 520, 0.6)):
        squeak = tone(0.42, RATE, [(1, 0.5, 2), (2, 0.35, 2), (3.01, 0.25, 2), (5, 0.1, 2)],
                      lambda t: high * (1 + 0.18 * math.sin(TAU * 1.2 * t)))
        # The metal sticks and slips.
        for i in range(len(squeak)):
            t = i / RATE
            squeak[i] *= (0.5 + 0.5 * math.sin(TAU * (38 + 20 * t) * t)) ** 3 * math.sin(math.pi * t / 0.42)
        add(track, squeak, at, 0.4 * strength, RATE)
    return room(low_pass(track, 3500, RATE), RATE, wet=0.25, tail=0.3), RATE


def spider():
    """Eight small feet on a taut thread."""
    feet = [(0.05 * i + 0.012 * (i % 3), tone(0.05, RATE, [(1, 1, 0.012), (2.7, 0.3, 0.006)], lambda t, hz=1500 + 170 * (i * 3 % 5): hz),
             0.4 + 0.08 * i) for i in range(8)]
    return mix(0.5, *feet), RATE


def reel():
    """A wooden one turns on its thread, and back."""
    turns = [(at, tone(0.09, RATE, [(1, 1, 0.02), (2.4, 0.4, 0.01)], lambda t, hz=hz: hz), gain)
             for at, hz, gain in ((0, 420, 0.8), (0.11, 470, 0.6), (0.24, 400, 0.5))]
    return mix(0.4, *turns), RATE


def bow_load():
    """Wood and rope under growing tension, then the catch."""
    seconds = 0.32  # the ballista is loaded then
    track = silence(seconds + 0.15, RATE)
    draw = random.Random(8)
    for i in range(9):
        part = i / 9
        tick = note(0.05, RATE, 260 + 330 * part + draw.uniform(-15, 15), WOOD)
        add(track, tick, seconds * part ** 0.8 * 0.9, 0.25 + 0.25 * part, RATE)
    add(track, note(0.14, RATE, 330, WOOD), seconds, 0.9, RATE)
    add(track, shaped(noise(0.02, RATE, 9), RATE, 0.001, 0.015), seconds, 0.3, RATE)
    return track, RATE


def bow_turn():
    """A wooden pawl drops into the next notch, with a breath of a creak."""
    creak = tone(0.06, RATE, [(1, 0.5, 0.03), (2.02, 0.3, 0.02)], lambda t: 210 + 500 * t)
    for i in range(len(creak)):
        creak[i] *= max(0, math.sin(TAU * 85 * i / RATE)) ** 2
    click = shaped(high_pass(noise(0.004, RATE, 6), 1800, RATE), RATE, 0.0003, 0.003)
    return mix(0.12, (0, low_pass(creak, 1500, RATE), 0.5), (0.012, click, 0.2),
               (0.012, note(0.08, RATE, 370, WOOD), 0.7)), RATE


def launch():
    """The string lets go, and something flies."""
    seconds = 0.65
    air = low_pass(noise(seconds, RATE, 14), lambda p: 300 + 3800 * math.sin(math.pi * p ** 0.55), RATE)
    air = high_pass(low_pass(air, 2200, RATE), 250, RATE)
    track = silence(seconds + 0.1, RATE)
    for i, value in enumerate(air):
        track[i] = value * 2 * math.sin(math.pi * (i / len(air)) ** 0.45) ** 1.5
    twang = tone(0.4, RATE, [(1, 0.7, 0.09), (2, 0.4, 0.06), (3, 0.2, 0.04)],
                 lambda t: 110 + 90 * math.exp(-t * 30) + 4 * math.sin(TAU * 24 * t))
    add(track, shaped(twang, RATE, 0.001, 0.1), 0, 0.9, RATE)
    return track, RATE


def struck(hz, partials=BAR, seconds=0.5):
    click = shaped(high_pass(noise(0.006, RATE, 4), 1500, RATE), RATE, 0.0003, 0.004)
    return mix(seconds, (0, note(seconds, RATE, hz, partials), 0.9), (0, click, 0.25)), RATE


def deep(hz):
    """The same bar, two octaves down and behind a curtain."""
    return mix(0.6, (0, low_pass(note(0.6, RATE, hz / 4, [(1, 0.8, 0.2), (2, 0.5, 0.15), (3.95, 0.2, 0.05)]), 1500, RATE), 1)), RATE


def drum(hz):
    """A skin: tight when it is struck, and at once loose again."""
    skin = [(1, 0.9, 0.09), (1.59, 0.45, 0.06), (2.14, 0.3, 0.04), (2.65, 0.2, 0.03), (3.6, 0.1, 0.02)]
    body = tone(0.4, RATE, skin, lambda t: hz * (1 + 0.5 * math.exp(-t * 45)))
    slap = shaped(low_pass(noise(0.03, RATE, 6), 3000, RATE), RATE, 0.0005, 0.025)
    return mix(0.4, (0, shaped(body, RATE, 0.001, 0.05), 0.9), (0, slap, 0.7)), RATE


def rise():
    """Something grows, up to the fanfare that follows."""
    return shaped(low_pass(noise(0.42, RATE, 44), lambda p: 500 + 5000 * p * p, RATE), RATE, 0.32, 0.09), RATE


def drumroll():
    """Whatever the evening was, its verdict is awaited: no tune, so that it may follow any other."""
    skin = tone(0.08, RATE, [(1, 1, 0.03), (1.59, 0.4, 0.02)], lambda t: 190 + 60 * math.exp(-t * 60))
    wires = [shaped(high_pass(noise(0.07, RATE, 40 + i), 1500, RATE), RATE, 0.001, 0.06) for i in range(4)]
    roll = []
    for i in range(40):
        at, gain = 2.1 * i / 40 + 0.004 * (i % 3), 0.2 + 0.8 * (i / 40) ** 1.6
        roll += [(at, skin, 0.5 * gain), (at, wires[i % 4], (0.5 if i % 2 else 0.38) * gain)]
    cymbal = shaped(high_pass(noise(0.5, RATE, 50), 3500, RATE), RATE, 0.002, 0.45)
    return mix(2.6, *roll, (2.1, cymbal, 0.35), (2.1, drum(90)[0], 0.45)), RATE


def wall():
    """Padded boards: dull, so that the tune of the pegs stays the tune."""
    thud = tone(0.16, RATE, [(1, 0.8, 0.03), (2.3, 0.4, 0.02), (4.1, 0.5, 0.015)], lambda t: 110 + 90 * math.exp(-t * 60))
    rub = shaped(low_pass(noise(0.03, RATE, 12), 1400, RATE), RATE, 0.0005, 0.02)
    return mix(0.2, (0, thud, 0.9), (0, rub, 0.5)), RATE


def bumper():
    """A coil that throws something back, and trembles after it."""
    coil = [(1, 0.6, 0.14), (2, 0.45, 0.1), (3, 0.3, 0.08), (5, 0.12, 0.05)]
    swing = lambda t: 150 + 260 * min(1, t * 9) + 70 * math.sin(TAU * 17 * t) * math.exp(-t * 7)
    thud = tone(0.12, RATE, [(1, 1, 0.03)], lambda t: 80 + 160 * math.exp(-t * 60))
    return mix(0.5, (0, shaped(thud, RATE, 0.001, 0.04), 0.8),
               (0, shaped(tone(0.5, RATE, coil, swing), RATE, 0.002, 0.08), 0.7)), RATE


def spikes():
    """Iron tips that ring, and a spring that throws."""
    iron = [(1, 0.4, 0.12), (1.43, 0.35, 0.1), (2.31, 0.25, 0.07), (3.9, 0.12, 0.04)]
    spring = tone(0.34, RATE, [(1, 0.8, 0.12), (2, 0.4, 0.08), (3, 0.2, 0.05)],
                  lambda t: 170 + 620 * t + 26 * math.sin(TAU * 21 * t))
    thud = tone(0.14, RATE, [(1, 1, 0.04)], lambda t: 85 + 130 * math.exp(-t * 45))
    return mix(0.55, (0, shaped(thud, RATE, 0.001, 0.04), 0.9), (0, note(0.4, RATE, 1240, iron), 0.35),
               (0.02, note(0.4, RATE, 1570, iron), 0.25), (0.03, shaped(spring, RATE, 0.005, 0.1), 0.5)), RATE


def cushion():
    """A deep breath out of feathers, then up and away."""
    puff = shaped(low_pass(noise(0.3, RATE, 17), lambda p: 1500 * (1 - p) + 200, RATE), RATE, 0.01, 0.2)
    spring = tone(0.45, RATE, [(1, 0.8, 0.2), (2, 0.2, 0.1)], lambda t: 150 + 900 * t * t + 420 * t)
    return mix(0.6, (0, puff, 1.3), (0.04, shaped(spring, RATE, 0.02, 0.15), 0.6)), RATE


def heart():
    """The hero's, behind paper."""
    beat = lambda seconds, hz: shaped(tone(seconds, RATE, [(1, 1, 0.06), (2, 0.5, 0.04), (3.1, 0.3, 0.03)], lambda t: hz + 40 * math.exp(-t * 45)), RATE, 0.004, 0.07)
    return mix(0.6, (0, beat(0.22, 62), 1), (0.24, beat(0.24, 52), 0.7)), RATE


def landing():
    """The padded stage takes the hero, and the audience claps a few times."""
    track = silence(1.3, RATE)
    thud = tone(0.25, RATE, [(1, 1, 0.07)], lambda t: 60 + 90 * math.exp(-t * 35))
    add(track, shaped(thud, RATE, 0.002, 0.08), 0, 1, RATE)
    draw = random.Random(26)
    for _ in range(60):
        clap = shaped(high_pass(low_pass(noise(0.02, RATE, draw.random()), draw.uniform(1800, 3600), RATE), 700, RATE),
                      RATE, 0.0008, 0.012)
        add(track, clap, draw.triangular(0.12, 1.2, 0.35), draw.uniform(0.15, 0.5), RATE)
    return room(track, RATE, wet=0.3, tail=0.3), RATE


def bright(hz):
    """The same bar with a bell on it: the scarab is awake."""
    bar, _ = struck(hz)
    return mix(0.8, (0, bar, 0.8), (0.004, note(0.8, RATE, hz * 2, BELL), 0.35)), RATE


def count(hz):
    """A coin put down on a wooden bar."""
    coin = [(1, 0.3, 0.1), (2.76, 0.25, 0.08), (5.4, 0.1, 0.05)]
    return mix(0.4, (0, note(0.3, RATE, hz, BAR), 0.8), (0.004, note(0.3, RATE, hz * 2, coin), 0.5)), RATE


def count_bright(hz):
    coin, _ = count(hz)
    return mix(0.8, (0, coin, 0.8), (0.03, note(0.7, RATE, hz * 3, BELL), 0.3)), RATE


def puff():
    """Dust where something stood."""
    return shaped(low_pass(noise(0.16, RATE, 41), lambda p: 1900 * (1 - p) + 200, RATE), RATE, 0.004, 0.12), RATE


def applause(hands, seconds, voices=0):
    """So many people clap, each at a pace of their own; the merrier ones cheer."""
    track = silence(seconds + 0.2, RATE)
    draw = random.Random(hands)
    for _ in range(hands):
        colour, loud = draw.uniform(1500, 3600), draw.uniform(0.12, 0.4)
        at, pace = draw.uniform(0, 0.2), draw.uniform(0.13, 0.2)
        last = seconds * draw.uniform(0.6, 1)
        while at < last:
            clap = shaped(high_pass(low_pass(noise(0.02, RATE, draw.random()), colour, RATE), 600, RATE),
                          RATE, 0.0008, 0.012)
            add(track, clap, at, loud * min(1, 1.4 * (1.1 - at / last)), RATE)
            at += pace * draw.uniform(0.85, 1.15)
    for _ in range(voices):
        pitch, at = draw.uniform(300, 620), draw.uniform(0.05, 0.4)
        cheer = tone(0.7, RATE, [(1, 0.5, 0.5), (2, 0.4, 0.4), (3, 0.2, 0.3)],
                     lambda t: pitch * (1 + 0.5 * math.sin(math.pi * min(1, t / 0.6))))
        add(track, shaped(low_pass(cheer, 1700, RATE), RATE, 0.08, 0.25), at, 0.11, RATE)
    return room(track, RATE, wet=0.3, tail=0.4), RATE


def gold():
    coin = [(1, 0.5, 0.12), (1.47, 0.35, 0.09), (2.56, 0.2, 0.05)]
    return mix(0.5, (0, note(0.3, RATE, 1976, coin), 0.5), (0.07, note(0.42, RATE, 2637, coin), 0.6)), RATE


def chest():
    """A lid that creaks, and the light that comes out."""
    track = silence(1.9, RATE)
    creak = tone(0.5, RATE, [(1, 0.5, 2), (2, 0.4, 2), (3, 0.25, 2)], lambda t: 150 + 130 * t)
    for i in range(len(creak)):
        t = i / RATE
        creak[i] *= max(0, math.sin(TAU * (22 + 16 * t) * t)) ** 2 * math.sin(math.pi * t / 0.5)
    add(track, low_pass(creak, 1800, RATE), 0, 0.5, RATE)
    add(track, note(0.2, RATE, 150, WOOD), 0.5, 0.9, RATE)
    for i, name in enumerate("D5 F#5 A5 D6 F#6 A6".split()):
        add(track, music_box(name, 1.0, RATE), 0.55 + i * 0.065, 0.32, RATE)
    return room(track, RATE, wet=0.3, tail=0.4), RATE


def falls_through():
    """Down one hole and out of another."""
    slide = tone(0.34, RATE, [(1, 0.7, 0.2), (2, 0.25, 0.1)], lambda t: 680 - 3300 * t if t < 0.16 else 160 + 3000 * (t - 0.16))
    return mix(0.5, (0, note(0.15, RATE, 140, WOOD), 0.8), (0.01, shaped(slide, RATE, 0.006, 0.08), 0.6)), RATE


def charm():
    """Something begins to work on somebody."""
    return mix(0.5, (0, note(0.3, RATE, 880, GLASS), 0.5), (0.06, note(0.4, RATE, 1175, GLASS), 0.5)), RATE


def shock():
    """All that has gathered goes off at once."""
    crack = high_pass(noise(0.8, RATE, 71), 900, RATE)
    for i in range(len(crack)):
        t = i / RATE
        crack[i] *= max(0, math.sin(TAU * (31 + 40 * t) * t)) ** 4 * math.exp(-t * 4)
    thump = tone(0.4, RATE, [(1, 1, 0.1)], lambda t: 52 + 190 * math.exp(-t * 28))
    return mix(0.9, (0, crack, 1.1), (0, shaped(thump, RATE, 0.001, 0.2), 1)), RATE


def gale():
    """A machine of canvas and slats that makes wind: it is cranked up, blows, and runs down."""
    seconds = 3.6
    wind = low_pass(noise(seconds, RATE, 55), lambda p: 300 + 1500 * math.sin(math.pi * min(1, p * 1.1)) ** 1.5, RATE)
    for i in range(len(wind)):
        t = i / RATE
        wind[i] *= 0.8 + 0.2 * math.sin(TAU * (2 + 2 * math.sin(math.pi * t / seconds)) * t)
    return shaped(high_pass(wind, 160, RATE), RATE, 0.7, 0.9), RATE


def harness():
    """A rope runs through its pulley."""
    clicks = [(0.02 * i ** 0.85, note(0.05, RATE, 700 + 45 * i, WOOD), 0.35) for i in range(16)]
    whirr = tone(0.4, RATE, [(1, 0.4, 0.3), (2, 0.2, 0.2)], lambda t: 220 + 900 * t)
    return mix(0.6, *clicks, (0, shaped(whirr, RATE, 0.05, 0.12), 0.5)), RATE


def evening():
    """Wind in the trees and three crickets; a loop."""
    rate, seconds, overlap = 22050, 16, 2
    wind = low_pass(low_pass(noise(seconds + overlap, rate, 31), 420, rate), 700, rate)
    track = silence(seconds, rate)
    size, edge = len(track), overlap * rate
    for i in range(size):
        # The end fades into what comes before the start.
        value = wind[i + edge] if i < size - edge else 0
        if i >= size - edge:
            part = (i - (size - edge)) / edge
            value = wind[i + edge] * math.cos(part * math.pi / 2) + wind[i - size + edge] * math.sin(part * math.pi / 2)
        swell = 0.7 + 0.2 * math.sin(TAU * i / size - 1) + 0.1 * math.sin(TAU * 3 * i / size)
        track[i] = value * swell * 1.3
    draw = random.Random(33)
    for hz, every, gain in ((4150, 0.8, 0.035), (4600, 1.0, 0.022), (3700, 1.6, 0.016)):
        pulse = shaped(tone(0.028, rate, [(1, 1, 1)], lambda _: hz), rate, 0.008, 0.012)
        for i in range(round(seconds / every)):
            if draw.random() < 0.2:
                continue
            touch = gain * draw.uniform(0.7, 1.1)
            for chirp in range(3 if every < 1.5 else 5):
                add(track, pulse, i * every + chirp * 0.043 + draw.uniform(0, 0.02), touch, rate, wraps=True)
    return track, rate

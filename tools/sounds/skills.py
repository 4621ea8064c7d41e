"""What the heroes' skills sound like."""

import math

from effects import GLASS, PIPE, RATE, WOOD, drum, mix
from synth import (TAU, high_pass, horn, low_pass, music_box, noise, note, pitch, plucked, shaped, tone)

BLADE = [(1, 0.5, 0.16), (1.52, 0.3, 0.1), (2.74, 0.2, 0.06), (4.1, 0.1, 0.03)]


def air(seconds, low, high, seed=1):
    """Something flies past."""
    rush = low_pass(noise(seconds, RATE, seed), lambda p: low + (high - low) * math.sin(math.pi * p ** 0.6), RATE)
    return shaped(high_pass(rush, low / 2, RATE), RATE, seconds * 0.2, seconds * 0.6)


def throw():
    return mix(0.4, (0, air(0.32, 400, 4200, 3), 1.3), (0, note(0.1, RATE, 300, WOOD), 0.4)), RATE


def snip():
    """Two cuts."""
    cut = shaped(high_pass(noise(0.07, RATE, 5), 2600, RATE), RATE, 0.004, 0.05)
    blade = note(0.2, RATE, 2100, BLADE)
    return mix(0.4, (0, cut, 0.8), (0.05, blade, 0.5), (0.14, cut, 0.8), (0.19, blade, 0.6)), RATE


def knives():
    return mix(0.8, *((i * 0.07, note(0.35, RATE, hz, BLADE), 0.4) for i, hz in enumerate((1560, 1860, 1390, 2080, 1750)))), RATE


def spark():
    """It crackles, and leaps upward."""
    crackle = high_pass(noise(0.3, RATE, 8), 1500, RATE)
    for i in range(len(crackle)):
        crackle[i] *= max(0, math.sin(TAU * (37 + 90 * i / len(crackle)) * i / RATE)) ** 6
    zip_ = tone(0.25, RATE, [(1, 0.5, 0.1), (3, 0.3, 0.07), (5, 0.2, 0.05)], lambda t: 420 + 5200 * t)
    return mix(0.4, (0, shaped(crackle, RATE, 0.002, 0.1), 0.9), (0, shaped(zip_, RATE, 0.004, 0.1), 0.5)), RATE


def frost():
    parts = [(i * 0.035, note(0.6, RATE, pitch(name), GLASS), 0.4) for i, name in enumerate("A7 E7 C#7 A6 E6".split())]
    return mix(0.9, (0, air(0.3, 2000, 7000, 6), 0.5), *parts), RATE


def smoke():
    puff = shaped(low_pass(noise(0.5, RATE, 17), lambda p: 2200 * (1 - p) ** 2 + 150, RATE), RATE, 0.004, 0.35)
    thump = tone(0.2, RATE, [(1, 1, 0.05)], lambda t: 60 + 140 * math.exp(-t * 40))
    return mix(0.6, (0, puff, 1.6), (0, shaped(thump, RATE, 0.001, 0.08), 0.9)), RATE


def shields():
    """Three lids, one after the other."""
    return mix(0.8, *((i * 0.09, note(0.5, RATE, hz, PIPE), 0.6) for i, hz in enumerate((294, 370, 440)))), RATE


def cry():
    """A small horn that takes itself seriously."""
    return mix(0.9, (0, horn("D4", 0.2, RATE), 0.7), (0.17, horn("A4", 0.65, RATE), 0.9)), RATE


def anvil():
    ring = [(1, 0.6, 0.5), (2.41, 0.4, 0.35), (4.2, 0.25, 0.2), (6.8, 0.1, 0.1)]
    whistle = tone(0.3, RATE, [(1, 0.3, 1)], lambda t: 1500 - 2900 * t)
    return mix(1.2, (0, shaped(whistle, RATE, 0.02, 0.05), 0.3), (0.05, note(1.0, RATE, 620, ring), 0.8)), RATE


def own_drum():
    low, high = drum(95)[0], drum(140)[0]
    return mix(0.7, (0, low, 0.9), (0.08, high, 0.6), (0.14, low, 1)), RATE


def grudge():
    """It grumbles, and then it goes."""
    growl = tone(0.3, RATE, [(1, 0.6, 1), (2, 0.5, 1), (3, 0.4, 1)], lambda t: 85 + 60 * t + 6 * math.sin(TAU * 31 * t))
    return mix(0.7, (0, shaped(low_pass(growl, 1200, RATE), RATE, 0.02, 0.08), 0.9), (0.2, air(0.35, 400, 3800, 9), 1.2)), RATE


def dart():
    return mix(0.5, *((i * 0.06, air(0.22, 900 + 500 * i, 4000 + 1200 * i, 11 + i), 0.9) for i in range(3))), RATE


def soap():
    """Three bubbles, each larger than the last."""
    bubble = lambda hz: shaped(tone(0.16, RATE, [(1, 0.9, 0.08)], lambda t: hz * (1 + 3.5 * t)), RATE, 0.01, 0.06)
    return mix(0.6, (0, bubble(880), 0.5), (0.09, bubble(660), 0.7), (0.2, bubble(440), 0.9)), RATE


def puff():
    """Rubber, and more air than it is made for."""
    squeak = lambda hz: shaped(tone(0.16, RATE, [(1, 0.6, 1), (2, 0.35, 1), (3, 0.2, 1)], lambda t: hz * (1 + 1.6 * t) + 14 * math.sin(TAU * 45 * t)), RATE, 0.02, 0.05)
    return mix(0.7, (0, air(0.16, 500, 1800, 21), 0.9), (0, squeak(210), 0.5), (0.17, air(0.16, 600, 2300, 22), 1), (0.17, squeak(270), 0.6),
               (0.34, air(0.2, 700, 3000, 23), 1.1), (0.34, squeak(350), 0.7)), RATE


def deflate():
    whine = tone(0.4, RATE, [(1, 0.5, 1), (2, 0.4, 1), (3, 0.3, 1)], lambda t: 620 - 900 * t + 30 * math.sin(TAU * 26 * t))
    return mix(0.45, (0, shaped(whine, RATE, 0.01, 0.12), 0.5), (0, air(0.4, 700, 3600, 24), 0.9)), RATE


def coins():
    """A purse is turned over."""
    parts = [(0.012 * i * i ** 0.35, note(0.3, RATE, hz, BLADE), 0.4) for i, hz in enumerate((2350, 2794, 2217, 3136, 2637, 3520, 2960, 3951))]
    return mix(0.7, *parts), RATE


def ticket():
    """Punched, a whistle, and off it steams."""
    punch = shaped(high_pass(noise(0.05, RATE, 31), 1800, RATE), RATE, 0.002, 0.03)
    whistle = tone(0.34, RATE, [(1, 0.5, 1), (1.26, 0.45, 1), (1.5, 0.4, 1), (2, 0.12, 1)], lambda t: 640 * (1 - 0.06 * math.exp(-t * 30)))
    steam = shaped(low_pass(high_pass(noise(0.09, RATE, 32), 500, RATE), 3200, RATE), RATE, 0.01, 0.06)
    chuffs = [(0.42 + 0.11 * i, steam, 1 - 0.12 * i) for i in range(5)]
    return mix(1.1, (0, punch, 0.9), (0.07, shaped(whistle, RATE, 0.03, 0.08), 0.5), *chuffs), RATE


def cheese():
    """Soft, and then a fly."""
    squelch = shaped(low_pass(noise(0.18, RATE, 33), lambda p: 300 + 1500 * math.sin(math.pi * p), RATE), RATE, 0.01, 0.08)
    fly = shaped(tone(0.4, RATE, [(1, 0.5, 1), (2, 0.3, 1), (3, 0.25, 1), (4, 0.15, 1)], lambda t: 215 + 40 * math.sin(TAU * 4 * t)), RATE, 0.1, 0.15)
    return mix(0.6, (0, squelch, 1.6), (0.14, fly, 0.4)), RATE


def gloves():
    """Quick fingers on cloth."""
    brush = [(i * 0.05, shaped(high_pass(noise(0.05, RATE, 35 + i), 1600 + 500 * i, RATE), RATE, 0.006, 0.03), 0.7) for i in range(3)]
    return mix(0.5, *brush, (0.17, note(0.3, RATE, 2637, BLADE), 0.5)), RATE


def bloom():
    parts = [(i * 0.06, music_box(name, 0.9, RATE), 0.4) for i, name in enumerate("G5 B5 D6 G6".split())]
    return mix(1.2, (0, plucked("G3", 0.7, RATE), 0.5), *parts), RATE


def grow():
    """A stem pushes up, and two leaves open."""
    stem = shaped(tone(0.18, RATE, [(1, 0.6, 1), (2, 0.25, 1)], lambda t: 260 + 900 * t), RATE, 0.02, 0.06)
    return mix(0.6, (0, stem, 0.6), (0.13, plucked("D5", 0.35, RATE), 0.5), (0.2, plucked("A5", 0.35, RATE), 0.45)), RATE


def gift():
    """A flower is picked, and has something in it."""
    parts = [(0.04 + i * 0.05, music_box(name, 0.6, RATE), 0.4) for i, name in enumerate("D6 A6 D7".split())]
    return mix(0.9, (0, note(0.08, RATE, 700, WOOD), 0.6), *parts), RATE


def rustle():
    parts = [(i * 0.045, shaped(high_pass(noise(0.07, RATE, 20 + i), 2600 - 300 * i, RATE), RATE, 0.008, 0.04), 0.7) for i in range(4)]
    return mix(0.35, *parts), RATE


def frog():
    croak = tone(0.22, RATE, [(1, 0.6, 1), (2, 0.5, 1), (3, 0.5, 1), (5, 0.3, 1)], lambda t: 130 + 260 * t)
    for i in range(len(croak)):
        croak[i] *= 0.5 + 0.5 * math.sin(TAU * 42 * i / RATE)
    return mix(0.4, (0, shaped(low_pass(croak, 2400, RATE), RATE, 0.01, 0.06), 1)), RATE


def doors():
    """A latch, and something lets the air through."""
    latch = note(0.12, RATE, 900, BLADE)
    return mix(0.7, (0, latch, 0.4), (0.05, note(0.2, RATE, 190, WOOD), 0.8), (0.08, air(0.45, 300, 2600, 14), 1.1),
               (0.12, note(0.5, RATE, pitch("D6"), GLASS), 0.25), (0.2, note(0.5, RATE, pitch("A6"), GLASS), 0.25)), RATE


def moths():
    """Paper wings, close by."""
    flaps = [(i * 0.042, shaped(high_pass(noise(0.03, RATE, 40 + i), 1200, RATE), RATE, 0.004, 0.016), 0.9 - i * 0.06)
             for i in range(11)]
    return mix(0.6, *flaps, (0.02, music_box("A6", 0.4, RATE), 0.15)), RATE


def wire():
    """It is pulled tight, and then it hums."""
    hum = tone(0.9, RATE, [(1, 0.5, 0.5), (2, 0.5, 0.45), (3, 0.35, 0.4), (5, 0.2, 0.3)], lambda t: 98 + 3 * math.sin(TAU * 13 * t))
    return mix(1.0, (0, spark()[0], 0.7), (0.08, shaped(hum, RATE, 0.03, 0.4), 0.6)), RATE


def thorn():
    return mix(0.25, (0, note(0.12, RATE, 900, WOOD), 0.7), (0.01, shaped(high_pass(noise(0.05, RATE, 31), 2000, RATE), RATE, 0.001, 0.03), 0.6)), RATE


def root():
    """It goes down, along, and comes up."""
    dig = shaped(low_pass(noise(0.5, RATE, 33), lambda p: 300 + 900 * abs(2 * p - 1), RATE), RATE, 0.02, 0.12)
    return mix(0.7, (0, dig, 1.4), (0.34, plucked("D4", 0.35, RATE), 0.6), (0.4, plucked("A4", 0.3, RATE), 0.5)), RATE


def burst():
    """A jar that can't keep it to itself."""
    return mix(0.6, (0, note(0.3, RATE, 1250, GLASS), 0.5), (0.02, note(0.3, RATE, 1730, GLASS), 0.4),
               (0, shaped(low_pass(noise(0.2, RATE, 35), 1600, RATE), RATE, 0.002, 0.08), 1)), RATE


def splat():
    drop = tone(0.2, RATE, [(1, 0.9, 0.1), (2, 0.3, 0.06)], lambda t: 420 - 1500 * t)
    return mix(0.35, (0, shaped(drop, RATE, 0.002, 0.08), 0.8), (0.01, shaped(low_pass(noise(0.12, RATE, 37), 900, RATE), RATE, 0.002, 0.07), 1)), RATE


def harvest():
    """One long cut, and all of it falls."""
    cut = shaped(high_pass(noise(0.28, RATE, 39), 2400, RATE), RATE, 0.1, 0.12)
    parts = [(0.2 + i * 0.06, plucked(name, 0.5, RATE), 0.45) for i, name in enumerate("A4 F4 D4".split())]
    return mix(0.9, (0, cut, 0.8), *parts), RATE


def spit():
    """Cheeks full, and then all of it."""
    cheeks = shaped(tone(0.14, RATE, [(1, 0.5, 1), (2, 0.4, 1), (3, 0.2, 1)], lambda t: 150 + 900 * t), RATE, 0.03, 0.03)
    spray = shaped(high_pass(noise(0.2, RATE, 51), 900, RATE), RATE, 0.004, 0.12)
    drop = tone(0.2, RATE, [(1, 0.8, 0.1)], lambda t: 760 - 2300 * t)
    return mix(0.45, (0, cheeks, 0.6), (0.12, spray, 0.7), (0.13, shaped(drop, RATE, 0.002, 0.08), 0.7)), RATE


def miscast():
    """A slide whistle that means well, and a puff."""
    slide = tone(0.34, RATE, [(1, 0.6, 1), (2, 0.15, 1), (3, 0.08, 1)], lambda t: 520 + 1500 * t + 22 * math.sin(TAU * 9 * t))
    return mix(0.8, (0, shaped(slide, RATE, 0.03, 0.05), 0.6), (0.32, smoke()[0], 0.5), (0.34, music_box("A#6", 0.4, RATE), 0.3)), RATE


def bees():
    buzz = tone(1.9, RATE, [(1, 0.5, 9), (2, 0.4, 9), (3, 0.35, 9), (4, 0.2, 9)], lambda t: 205 + 12 * math.sin(TAU * 3.1 * t) + 5 * math.sin(TAU * 11 * t))
    for i in range(len(buzz)):
        buzz[i] *= 0.7 + 0.3 * math.sin(TAU * 23 * i / RATE)
    return mix(2, (0, shaped(low_pass(buzz, 2600, RATE), RATE, 0.15, 0.4), 0.9)), RATE


def whisper():
    """Psst. Psst!"""
    parts = []
    for i, (at, loud) in enumerate(((0, 0.7), (0.17, 0.6), (0.3, 1))):
        hiss = high_pass(noise(0.13, RATE, 41 + i), 3400, RATE)
        parts += [(at, shaped(hiss, RATE, 0.004, 0.09), loud), (at + 0.1, shaped(high_pass(noise(0.03, RATE, 51 + i), 2000, RATE), RATE, 0.001, 0.02), loud)]
    return mix(0.6, *parts), RATE


GARDEN = {"whisper": (whisper, 0.4), "thorn": (thorn, 0.35), "root": (root, 0.5), "burst": (burst, 0.5), "splat": (splat, 0.5), "harvest": (harvest, 0.5), "bees": (bees, 0.35), "spit": (spit, 0.45),
          "grow": (grow, 0.4), "gift": (gift, 0.45), "rustle": (rustle, 0.25), "frog": (frog, 0.45)}

SKILLS = {
    "doors": (doors, 0.5), "moths": (moths, 0.4), "wire": (wire, 0.45),
    "throw": (throw, 0.5), "miscast": (miscast, 0.45), "snip": (snip, 0.45), "knives": (knives, 0.45), "spark": (spark, 0.5),
    "frost": (frost, 0.5), "smoke": (smoke, 0.55), "shields": (shields, 0.5), "cry": (cry, 0.55),
    "anvil": (anvil, 0.6), "drum": (own_drum, 0.65), "grudge": (grudge, 0.55), "dart": (dart, 0.5),
    "soap": (soap, 0.45), "bloom": (bloom, 0.5), "puff": (puff, 0.5), "deflate": (deflate, 0.4),
    "coins": (coins, 0.45), "ticket": (ticket, 0.5), "cheese": (cheese, 0.5), "gloves": (gloves, 0.45),
}

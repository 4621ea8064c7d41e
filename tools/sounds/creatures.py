"""What every monster and hero has to say: what it is made of is struck, and a small voice complains.

Two takes of each, so that nobody says the same twice in a row. Needs numpy.
"""

import functools

import numpy as np

from band import RATE, TAU, faded, filtered, hiss, loudness, times, unbroken

VOWELS = {"a": (820, 1250), "e": (480, 2000), "i": (300, 2500), "o": (470, 860), "u": (320, 720), "m": (240, 520)}


def word(pitch, vowels, seconds, rise=0.3, rough=0.0, breath=0.05, reedy=0.8, end=-0.25):
    """Goes through the vowels; the pitch rises by a part of itself, and ends by `end` of it elsewhere."""
    t = times(seconds)
    part = t / seconds
    hz = pitch * (1 + rise * np.sin(np.pi * np.clip(part * 1.6, 0, 1)) + end * part**2)
    hz = hz * (1 + 0.012 * np.sin(TAU * 6.5 * t) + rough * np.sin(TAU * 47 * t))
    phase = TAU * np.cumsum(hz) / RATE
    knots = np.linspace(0, 1, max(2, len(vowels)))
    formants = [np.interp(part, knots, [VOWELS[v][i] for v in (vowels * 2)[: len(knots)]]) for i in (0, 1)]
    air = hiss(seconds, 500, 4000, int(pitch)) * breath
    sound = air.copy()
    for n in range(1, int(min(30, 6500 / pitch)) + 1):
        mouth = sum(loud * np.exp(-(((n * hz - f) / width) ** 2)) for f, width, loud in
                    ((formants[0], 190, 1), (formants[1], 260, 0.6), (2900, 500, 0.18)))
        sound += (mouth + 0.06) * n ** (reedy - 1.3) * np.sin(n * phase)
    return faded(sound, 0.012, seconds * 0.35)


def struck(hz, partials, seconds=0.35, click=0.3):
    t = times(seconds)
    sound = sum(loud * np.sin(TAU * hz * ratio * t) * np.exp(-t / fall) for ratio, loud, fall in partials)
    sound[:600] += click * hiss(600 / RATE, 1500, 7000, int(hz))[:600] * np.exp(-np.arange(600) / 120)
    return faded(sound, 0.0008, 0.05)


def rubbed(seconds, low, high, seed, attack=0.01):
    return faded(hiss(seconds, low, high, seed), attack, seconds * 0.7)


MATERIALS = {  # (how high, which take) -> its sound
    "wood": lambda up, take: struck(360 * up, [(1, 0.8, 0.04), (2.8, 0.35, 0.018), (5.1, 0.15, 0.01)]),
    "tin": lambda up, take: join(0.4, *((0.028 * i, struck((700, 1130, 940, 1420)[(i + take) % 4] * up, [(1, 0.5, 0.05), (1.73, 0.4, 0.03), (3.1, 0.2, 0.015)], 0.2), 0.8 / (1 + i * 0.5)) for i in range(5))),
    "glass": lambda up, take: struck(1180 * up, [(1, 0.6, 0.12), (2.32, 0.28, 0.08), (4.25, 0.16, 0.04)], 0.4, 0.15),
    "cloth": lambda up, take: rubbed(0.16, 120, 1100 * up, 3 + take, 0.002),
    "straw": lambda up, take: join(0.3, *((0.03 * i, rubbed(0.07, 1800, 6000, 9 + i + take), 0.8 - 0.1 * i) for i in range(6))),
    "paper": lambda up, take: join(0.3, (0, rubbed(0.07, 1300, 5600, 21 + take, 0.003), 1), (0.07, rubbed(0.1, 1500, 6500, 25 + take), 0.6)),
    "clay": lambda up, take: struck(240 * up, [(1, 0.9, 0.07), (1.9, 0.4, 0.04), (3.7, 0.2, 0.02)], 0.3),
    "iron": lambda up, take: struck(155 * up, [(1, 1, 0.09), (2.76, 0.45, 0.16), (5.4, 0.2, 0.1)], 0.5),
    "water": lambda up, take: join(0.34, *((0.06 * i, drop((310, 420, 260)[(i + take) % 3] * up), 0.9 - 0.2 * i) for i in range(3))),
    "coins": lambda up, take: join(0.34, *((0.035 * i, struck((2350, 2790, 2220, 3130)[(i + take) % 4] * up, [(1, 0.5, 0.08), (1.52, 0.3, 0.05)], 0.2, 0.1), 0.7 - 0.1 * i) for i in range(5))),
}


def drop(hz):
    t = times(0.1)
    return faded(np.sin(TAU * np.cumsum(hz * (1 + 9 * t)) / RATE) * np.exp(-t / 0.04), 0.004, 0.03)


def join(seconds, *parts):
    """Parts are (at, sound, gain)."""
    track = np.zeros(int(seconds * RATE))
    for at, sound, gain in parts:
        begin = int(at * RATE)
        sound = sound[: len(track) - begin]
        track[begin : begin + len(sound)] += sound * gain
    return track


def even(sound, level=-20):
    return sound * 10 ** ((level - loudness(sound[: RATE // 4])) / 20)


# What it is made of, how high that is, and what it says: pitch, vowels, seconds, and how.
MONSTERS = {
    "pincushion": ("cloth", 1.5, 560, "ia", 0.2, dict(rise=0.5)),
    "scarecrow": ("straw", 1, 190, "uo", 0.36, dict(rise=0.15, rough=0.03)),
    "watering-can": ("water", 1, 330, "ou", 0.26, dict(rise=0.5, end=0.2)),
    "honey-pot": ("clay", 0.8, 165, "mo", 0.42, dict(rise=-0.15)),
    "candle": ("cloth", 2, 460, "e", 0.22, dict(rise=0.2, breath=0.2)),
    "bedsheet-ghost": ("cloth", 0.8, 300, "uou", 0.5, dict(rise=0.45, end=0.1, breath=0.12)),
    "knitting-basket": ("straw", 1, 380, "oe", 0.22, dict(rise=0.1)),
    "sponge": ("water", 0.7, 230, "uo", 0.28, dict(rise=0.2, breath=0.2)),
    "umbrella": ("cloth", 2.2, 410, "oa", 0.24, dict(rise=0.4)),
    "false-purse": ("coins", 1, 340, "eia", 0.26, dict(rise=0.25)),
    "hourglass": ("glass", 0.7, 285, "ae", 0.34, dict(rise=-0.1, end=-0.35)),
    "inkwell": ("glass", 0.5, 210, "ou", 0.28, dict(rise=0.2, rough=0.05)),
    "looking-glass": ("glass", 1, 470, "ai", 0.3, dict(rise=0.1, end=0.1)),
    "padlock": ("iron", 2.2, 170, "ma", 0.24, dict(rise=0.1, rough=0.06)),
    "iron-weight": ("iron", 1, 95, "mo", 0.34, dict(rise=0.05, rough=0.03)),
    "firecracker": ("paper", 1, 610, "ie", 0.16, dict(rise=0.7)),
    "paper-king": ("paper", 1, 200, "oao", 0.4, dict(rise=0.3)),
    "paper-moon": ("paper", 1, 350, "um", 0.42, dict(rise=0.12, breath=0.1)),
    "confetti-cannon": ("tin", 0.6, 150, "ao", 0.26, dict(rise=0.4, rough=0.08)),
    "magic-lantern": ("tin", 0.9, 260, "oe", 0.3, dict(rise=0.15)),
    "scissors": ("tin", 2, 520, "e", 0.13, dict(rise=0.3)),
    "spotlight": ("tin", 1.2, 400, "ea", 0.22, dict(rise=-0.2)),
    "suit-of-tins": ("tin", 0.7, 130, "uoa", 0.34, dict(rise=0.2)),
    "tin-telephone": ("tin", 1.5, 440, "ae", 0.3, dict(rise=0.3, end=0.3, reedy=1.1)),
    "bubble-pipe": ("wood", 1.1, 300, "ou", 0.28, dict(rise=0.6)),
    "jack-in-the-box": ("wood", 1.3, 500, "iai", 0.3, dict(rise=0.8, rough=0.04)),
    "nesting-doll": ("wood", 1, 370, "oe", 0.22, dict(rise=0.3)),
    "plaster-twins": ("clay", 1.6, 330, "a", 0.22, dict(rise=0.2)),
    "shy-portrait": ("wood", 0.8, 430, "mi", 0.24, dict(rise=0.2, breath=0.12)),
    "two-faced-mask": ("wood", 1.5, 250, "ao", 0.3, dict(rise=0.35)),
    "chandelier": ("glass", 1.2, 230, "aea", 0.46, dict(rise=0.3)),
    "punchbowl": ("water", 0.6, 140, "uao", 0.48, dict(rise=0.25, rough=0.05)),
    "sugar-mouse": ("clay", 2.6, 720, "i", 0.16, dict(rise=0.35)),
    "curtain": ("cloth", 0.6, 92, "oau", 0.6, dict(rise=0.15, rough=0.04, breath=0.15)),
    "tassel": ("cloth", 1.3, 310, "e", 0.14, dict(rise=0.2)),
    "left-mitten": ("cloth", 1.1, 430, "aia", 0.32, dict(rise=0.7, end=0.2, breath=0.1)),
    "high-striker": ("iron", 1.6, 175, "uoa", 0.34, dict(rise=0.55, rough=0.05)),
    "other-ballista": ("wood", 0.5, 118, "ae", 0.4, dict(rise=0.5, rough=0.1)),
}


def complaint(name, take):
    material, up, pitch, vowels, seconds, how = MONSTERS[name]
    if take == 2:  # a little lower and longer, and it ends otherwise
        pitch, seconds, how = pitch * 0.9, seconds * 1.15, how | {"end": how.get("end", -0.25) + 0.2, "rise": how["rise"] * 0.6}
    voice = even(word(pitch, vowels, seconds, **how), -23)
    return join(seconds + 0.3, (0, even(MATERIALS[material](up, take), -20), 1), (0.025, voice, 1))


HEROES = {"warrior": (150, 0.9, 0.05), "rogue": (235, 1.15, 0.01), "wizard": (190, 1, 0.02), "dryad": (330, 1.1, 0)}
CRIES = {  # (times the hero's pitch, vowels, seconds, how), each take its own
    "off": ((1.25, "ea", 0.3, dict(rise=0.45, end=0.1)), (1.15, "ua", 0.36, dict(rise=0.6, end=0)), (1.35, "ai", 0.26, dict(rise=0.3, end=0.25)),
            (1.2, "oe", 0.32, dict(rise=0.5, end=0.15))),
    "glad": ((1.3, "aea", 0.42, dict(rise=0.5, end=0.2)), (1.45, "ia", 0.34, dict(rise=0.35, end=0.1))),
}


def cry(hero, kind, take):
    own, size, rough = HEROES[hero]
    times_pitch, vowels, seconds, how = CRIES[kind][take - 1]
    return even(word(own * times_pitch, vowels, seconds / size, rough=rough, breath=0.1, **how), -21)


def finished(make, *what):
    return np.clip(unbroken(make(*what), lambda sound: filtered(sound, lambda f: f**2 / (f**2 + 70**2))), -0.9, 0.9)


SOUNDS = {f"monsters/{name}-{take}": functools.partial(finished, complaint, name, take) for name in MONSTERS for take in (1, 2)} | {
    f"voices/{hero}-{kind}-{take}": functools.partial(finished, cry, hero, kind, take)
    for hero in HEROES for kind, takes in CRIES.items() for take in range(1, len(takes) + 1)}

"""How figures sound while their lines appear: single syllables that never say a word. The host, who talks most, has eight."""

import math

from effects import RATE, mix
from synth import TAU, high_pass, low_pass, noise, pitch, shaped, tone

# Of each speaker: its note, how the syllable bends, how long it is, how loud the partials are.
REED = [(1, 0.5, 3), (2, 0.45, 3), (3, 0.3, 3), (4, 0.16, 3), (6, 0.08, 3)]
HOOT = [(1, 0.8, 3), (2, 0.12, 3), (3, 0.05, 3)]
HOLLOW = [(1, 0.45, 3), (2, 0.5, 3), (3, 0.45, 3), (5, 0.2, 3)]  # to be heard from small speakers too
NASAL = [(1, 0.25, 3), (2, 0.5, 3), (3, 0.5, 3), (4, 0.3, 3), (5, 0.2, 3)]
WOOLLY = [(1, 0.6, 3), (2, 0.4, 3), (3, 0.12, 3)]
SPEAKERS = {
    "prompter": ("A3", HOLLOW, 0.14, 0.18, 1900),
    "critic": ("E3", NASAL, 0.13, -0.12, 1900),
    "bobbin": ("D5", REED, 0.08, -0.2, 3200),
    "mitten": ("B4", WOOLLY, 0.1, 0.4, 2600),
    "warrior": ("G3", REED, 0.13, -0.15, 2200),
    "rogue": ("D4", HOOT, 0.09, -0.3, 2600),
    "wizard": ("F4", NASAL, 0.1, 0.22, 2400),
    "dryad": ("C4", WOOLLY, 0.16, 0.1, 1500),
}
# Of each syllable: how high it is, how long, and how open the mouth. Who talks less has fewer.
SYLLABLE = ((1, 1, 1), (9 / 8, 1, 1), (5 / 6, 1, 1), (4 / 3, 0.75, 1.5), (1, 1.5, 0.6), (3 / 4, 1.2, 0.75), (5 / 4, 0.9, 0.7), (15 / 16, 0.65, 1.6))
HEROES = ("warrior", "rogue", "wizard", "dryad")
CRIES = ("hurt", "queasy", "sparkling")


def syllable(speaker, number):
    name, partials, seconds, bend, cutoff = SPEAKERS[speaker]
    step, longer, open_ = SYLLABLE[number]
    seconds *= longer
    hz = pitch(name) * step
    way = lambda t: hz * (1 + bend * (t / seconds - 0.5)) * (1 + 0.012 * math.sin(TAU * 27 * t))
    mouth = lambda part: 400 + cutoff * open_ * math.sin(math.pi * min(1, part * 1.1 + 0.05))
    sound = low_pass(tone(seconds, RATE, partials, way), mouth, RATE)
    breath = high_pass(low_pass(noise(0.02, RATE, number + 60), 4200, RATE), 1200, RATE)
    return mix(seconds + 0.01, (0, shaped(sound, RATE, 0.008, seconds * 0.45), 0.9),
               (0, shaped(breath, RATE, 0.002, 0.012), 0.2)), RATE


def cry(speaker, kind):
    """Hurt: a yelp over the thud; queasy, it sags; sparkling, it shakes."""
    name, partials, _, _, cutoff = SPEAKERS[speaker]
    seconds, hz = {"hurt": 0.2, "queasy": 0.34, "sparkling": 0.26}[kind], pitch(name) * 1.35
    way = {
        "hurt": lambda t: hz * (1.3 - 0.5 * t / seconds),
        "queasy": lambda t: hz * 0.8 * (1 - 0.35 * t / seconds + 0.06 * math.sin(TAU * 9 * t)),
        "sparkling": lambda t: hz * (1.25 + 0.16 * math.sin(TAU * 31 * t)),
    }[kind]
    mouth = lambda part: 700 + cutoff * 1.2 * math.sin(math.pi * min(1, part + 0.15))
    thud = tone(0.1, RATE, [(1, 1, 0.03)], lambda t: 90 + 110 * math.exp(-t * 55))
    return mix(seconds + 0.01, (0, shaped(low_pass(tone(seconds, RATE, partials, way), mouth, RATE), RATE, 0.006, seconds * 0.5), 0.9),
               (0, shaped(thud, RATE, 0.001, 0.03), 0.6)), RATE


SYLLABLES = {
    f"{speaker}-{number + 1}": (lambda speaker=speaker, number=number: syllable(speaker, number), 0.28)
    for speaker in SPEAKERS for number in range({"prompter": 8, "bobbin": 3}.get(speaker, 6))
} | {
    f"{hero}-{kind}": (lambda hero=hero, kind=kind: cry(hero, kind), 0.5) for hero in HEROES for kind in CRIES
}

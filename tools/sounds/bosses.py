"""The bosses: their props are larger, and so are their complaints."""

import math

import music
from effects import BAR, GLASS, PIPE, RATE, mix
from synth import high_pass, low_pass, noise, note, pitch, shaped, tone


def snuff():
    """A flame goes out in its globe: a puff, and the glass rings."""
    puff = shaped(low_pass(noise(0.22, RATE, 61), lambda p: 2600 - 2200 * p, RATE), RATE, 0.004, 0.16)
    return mix(0.5, (0, puff, 1.1), (0.01, note(0.45, RATE, pitch("A5"), GLASS), 0.55)), RATE


def lights():
    """And is lit again, a little too eagerly."""
    flare = shaped(high_pass(noise(0.16, RATE, 62), 1800, RATE), RATE, 0.02, 0.12)
    return mix(0.6, (0, flare, 0.5), (0.05, note(0.3, RATE, pitch("D6"), GLASS), 0.4), (0.13, note(0.4, RATE, pitch("A6"), GLASS), 0.35)), RATE


def tassel():
    """A silk cord gives way."""
    rip = shaped(high_pass(noise(0.12, RATE, 64), 1200, RATE), RATE, 0.002, 0.09)
    return mix(0.4, (0, rip, 0.6), (0.01, note(0.35, RATE, pitch("F5"), BAR), 0.6)), RATE


def ratchet():
    """One more tooth of the winch."""
    return mix(0.16, (0, note(0.08, RATE, 1150, PIPE), 0.5), (0.045, note(0.09, RATE, 820, PIPE), 0.7)), RATE


def burst():
    """A bolt goes off where it was not meant to."""
    boom = tone(0.5, RATE, [(1, 1, 0.14)], lambda t: 48 + 130 * math.exp(-t * 22))
    splinters = [(0.03 + 0.04 * i, note(0.12, RATE, 500 + 240 * ((i * 3) % 5), PIPE), 0.35 / (1 + i * 0.3)) for i in range(7)]
    return mix(0.8, (0, shaped(boom, RATE, 0.001, 0.15), 1.1), (0, shaped(low_pass(noise(0.4, RATE, 65), 2400, RATE), RATE, 0.001, 0.2), 0.8), *splinters), RATE


SOUNDS = {"ratchet": (ratchet, 0.35), "burst": (burst, 0.65), "tassel": (tassel, 0.45), "entrance": (music.entrance, 0.6), "snuff": (snuff, 0.5), "lights": (lights, 0.4)}

"""What the heroes' finds sound like: what hits a monster is heard in the hit, and a few play a part of their own. Needs numpy."""

import numpy as np

from band import RATE, TAU, faded, hiss, times
from creatures import drop, join, rubbed, struck
from synth import pitch


def twang(hz, seconds, slack=0.05):
    """A string that is too loose for its note."""
    t = times(seconds)
    phase = TAU * np.cumsum(hz * (1 + slack * np.exp(-t * 26))) / RATE
    return faded(sum(np.sin(n * phase) * np.exp(-t * (7 + 5 * n)) / n ** 0.8 for n in range(1, 9)), 0.001, 0.05)


def metal():
    """A blade that wasn't made for this."""
    blade = struck(1290, [(1, 0.5, 0.05), (1.62, 0.4, 0.06), (2.76, 0.3, 0.04), (4.3, 0.15, 0.02)], 0.26, 0.5)
    return join(0.28, (0, blade, 0.9), (0, struck(420, [(1, 1, 0.02), (2.3, 0.4, 0.012)], 0.1), 0.6)), RATE


def wood():
    return join(0.2, (0, struck(285, [(1, 0.9, 0.028), (2.65, 0.5, 0.016), (4.9, 0.25, 0.008)], 0.18, 0.6), 1)), RATE


def cloth():
    """Soft, and heavier than it looks."""
    return join(0.2, (0, rubbed(0.15, 150, 900, 11, 0.002), 1), (0.01, struck(130, [(1, 1, 0.03), (2.1, 0.4, 0.02)], 0.12, 0), 0.8)), RATE


def string():
    return join(0.3, (0, twang(196, 0.28), 0.9), (0, rubbed(0.02, 1500, 6000, 12, 0.001), 0.4)), RATE


def water():
    """Some of it stays where it hit."""
    return join(0.34, (0, rubbed(0.14, 500, 3200, 13, 0.003), 0.8), *((at, drop(hz), gain) for at, hz, gain in ((0.02, 420, 0.5), (0.1, 610, 0.4), (0.19, 510, 0.25)))), RATE


def paper():
    """It gives way at once, and crackles about it."""
    return join(0.2, (0, rubbed(0.05, 700, 4200, 14, 0.001), 1), *((at, rubbed(0.03, 1800, 7000, 15 + i, 0.001), 0.5 - 0.1 * i) for i, at in enumerate((0.04, 0.075, 0.12)))), RATE


def gong():
    """Dinner."""
    plate = [(1, 0.5, 0.35), (1.48, 0.4, 0.3), (1.97, 0.3, 0.22), (2.71, 0.25, 0.15), (3.86, 0.15, 0.08), (5.2, 0.1, 0.05)]
    return faded(struck(pitch("D4"), plate, 0.9, 0.2), 0.003, 0.4), RATE


def cowbell():
    bell = [(1, 0.6, 0.08), (1.48, 0.55, 0.07), (2.9, 0.2, 0.03), (4.1, 0.12, 0.02)]
    return join(0.42, (0, struck(587, bell, 0.3, 0.4), 0.9), (0.12, struck(587, bell, 0.3, 0.4), 0.45)), RATE


def tuning_fork():
    """It gives its one note, whoever it hits."""
    return faded(struck(440, [(1, 0.8, 0.4), (2, 0.12, 0.2), (6.27, 0.25, 0.03)], 0.8, 0.25), 0.001, 0.4), RATE


def cuckoo():
    """A door, the bird, and a bellows for each of its two notes."""
    def hoot(name):
        t = times(0.24)
        hz = pitch(name) * (1 - 0.04 * np.exp(-t * 40))
        phase = TAU * np.cumsum(hz) / RATE
        return faded(np.sin(phase) + 0.12 * np.sin(2 * phase) + 0.05 * np.sin(3 * phase) + 0.12 * hiss(0.24, 600, 2500, 16), 0.02, 0.1)
    door = struck(620, [(1, 0.8, 0.02), (2.7, 0.4, 0.01)], 0.08, 0.4)
    return join(0.8, (0, door, 0.5), (0.07, hoot("A5"), 0.8), (0.34, hoot("F5"), 0.8), (0.68, door, 0.4)), RATE


def lullaby():
    """The music box has only these four notes left."""
    tine = lambda name: struck(pitch(name), [(1, 0.7, 0.25), (2.01, 0.16, 0.12), (5.4, 0.1, 0.03)], 0.7, 0.1)
    return join(1.3, *((0.19 * i + 0.02 * i * i, tine(name), 0.7 - 0.08 * i) for i, name in enumerate("A5 F5 D5 A4".split()))), RATE


FINDS = {
    "metal": (metal, 0.35), "wood": (wood, 0.45), "cloth": (cloth, 0.5), "string": (string, 0.4), "water": (water, 0.4), "paper": (paper, 0.4),
    "gong": (gong, 0.5), "cowbell": (cowbell, 0.4), "tuning-fork": (tuning_fork, 0.35), "cuckoo": (cuckoo, 0.35), "music-box": (lullaby, 0.35),
}

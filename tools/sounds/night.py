"""What the night outside the theatre sounds like, later with every act: loops, softer than all else. Needs numpy.

All is made in a circle, so that the end is followed by the beginning.
"""

import numpy as np

from synth import TAU

RATE = 22050
SECONDS = 11
SIZE = RATE * SECONDS


def air(low, high, seed, swells=((1, 0.3),)):
    """Noise between two pitches that comes and goes so many times a loop."""
    heard = np.fft.rfft(np.random.default_rng(seed).standard_normal(SIZE))
    f = np.fft.rfftfreq(SIZE, 1 / RATE)
    heard *= (f / low) ** 2 / (1 + (f / low) ** 2) / (1 + (f / high) ** 4)
    part = np.arange(SIZE) / SIZE
    swell = 1 + sum(depth * np.sin(TAU * (times * part + 0.31 * times)) for times, depth in swells)
    sound = np.fft.irfft(heard, SIZE) * swell
    return sound / np.abs(sound).max()


def strew(track, sound, at, gain):
    track[(int(at * RATE) + np.arange(len(sound))) % SIZE] += gain * sound


def blip(hz, seconds, fall, bend=0.0):
    t = np.arange(int(seconds * RATE)) / RATE
    return np.sin(TAU * hz * (t + bend * t * t)) * np.exp(-t / fall) * np.clip(t / 0.004, 0, 1)


def crickets():
    """Wind in the grass; two crickets, now and then."""
    track = air(120, 480, 1, ((1, 0.35), (3, 0.15)))
    draw = np.random.default_rng(2)
    for hz, gain, places in ((4100, 0.10, (0.8, 2.0, 6.4, 7.5)), (4550, 0.06, (3.9, 4.9, 9.3))):
        for place in places:
            for chirp in range(4):
                strew(track, blip(hz, 0.05, 0.012), place + chirp * 0.05 + draw.uniform(0, 0.01), gain)
    return track, RATE


def wind():
    """It tries every gap in the painted walls."""
    track = 0.7 * air(90, 300, 4, ((1, 0.4), (2, 0.2)))
    track += 0.3 * air(420, 640, 5, ((2, 0.6), (3, 0.35)))
    return track, RATE


def rain():
    """On canvas, and into a bucket."""
    track = 0.35 * air(900, 2600, 8, ((1, 0.25), (3, 0.15))) + 0.3 * air(120, 500, 9, ((2, 0.2),))
    draw = np.random.default_rng(10)
    for place in draw.uniform(0, SECONDS, 160):
        strew(track, blip(draw.uniform(700, 1900), 0.03, 0.006), place, draw.uniform(0.02, 0.09))
    for place, hz in ((0.9, 620), (3.2, 700), (5.3, 560), (7.7, 640), (9.6, 740)):
        strew(track, blip(hz, 0.12, 0.022, bend=2.5), place, 0.2)
    return track, RATE


def storm():
    """Behind the last curtain the thunder sheet is shaken."""
    return air(50, 260, 6, ((2, 0.3), (5, 0.35))) + 0.25 * air(300, 900, 7, ((3, 0.6), (4, 0.3))), RATE

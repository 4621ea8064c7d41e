"""Waves, envelopes, rooms and WAV files, with nothing but Python's own library.

A sound is an array of samples between -1 and 1; the functions here return new ones.
"""

import array
import functools
import math
import random
import sys
import wave

TAU = 2 * math.pi
NOTES = {"C": 0, "D": 2, "E": 4, "F": 5, "G": 7, "A": 9, "B": 11}


def silence(seconds, rate):
    return array.array("d", bytes(8 * int(seconds * rate)))


def pitch(name):
    """"Bb4" or "C#5" in Hz; A4 is 440."""
    step = NOTES[name[0]] + name.count("#") - name.count("b")
    return 440 * 2 ** ((step - 9) / 12 + int(name[-1]) - 4)


def add(track, sound, at, gain=1.0, rate=22050, wraps=False):
    """Mixes a sound into a track from `at` seconds. In a loop what hangs over sounds at its start."""
    begin = int(at * rate)
    size = len(track)
    for i, value in enumerate(sound, begin):
        if i >= size:
            if not wraps:
                return
            i %= size
        track[i] += value * gain


def shaped(sound, rate, attack=0.005, release=0.02):
    """Without the clicks that a sudden start or end makes."""
    rise, fall = max(1, int(attack * rate)), max(1, int(release * rate))
    size = len(sound)
    return array.array(
        "d", (v * min(1, i / rise, (size - 1 - i) / fall) for i, v in enumerate(sound))
    )


def low_pass(sound, cutoff, rate):
    """`cutoff` in Hz, or a function of the part of the sound that has passed."""
    out, value, size = array.array("d"), 0.0, len(sound)
    at = cutoff if callable(cutoff) else lambda _: cutoff
    keep = 0.0
    for i, sample in enumerate(sound):
        if i % 64 == 0:
            keep = 1 - math.exp(-TAU * at(i / size) / rate)
        value += keep * (sample - value)
        out.append(value)
    return out


def high_pass(sound, cutoff, rate):
    return array.array("d", (a - b for a, b in zip(sound, low_pass(sound, cutoff, rate))))


def noise(seconds, rate, seed=1):
    draw = random.Random(seed).uniform
    return array.array("d", (draw(-1, 1) for _ in range(int(seconds * rate))))


def tone(seconds, rate, partials, sweep=None):
    """Partials are (times the pitch, loudness, seconds to fall to a third); `sweep(t)` is in Hz."""
    out = silence(seconds, rate)
    phase = 0.0
    phases = []
    for i in range(len(out)):
        phase += TAU * sweep(i / rate) / rate
        phases.append(phase)
    for ratio, loudness, fall in partials:
        factor, level = math.exp(-1 / (fall * rate)), loudness
        for i, angle in enumerate(phases):
            out[i] += level * math.sin(angle * ratio)
            level *= factor
    return out


def note(seconds, rate, hz, partials):
    return shaped(tone(seconds, rate, partials, lambda _: hz), rate, 0.002, 0.05)


# --- Instruments ----------------------------------------------------------------------------------


@functools.cache
def music_box(name, seconds, rate):
    """A steel tine: a pure tone with a short bright ping."""
    hz = pitch(name)
    partials = [(1, 0.7, 0.55), (1.003, 0.3, 0.7), (2.01, 0.16, 0.25), (5.4, 0.10, 0.05)]
    return note(seconds, rate, hz, [p for p in partials if p[0] * hz < rate / 2.2])


@functools.cache
def plucked(name, seconds, rate, brightness=0.5):
    """A gut string: a burst of noise that runs round a delay as long as one swing."""
    hz = pitch(name)
    dulling = min(0.5, 70 / hz)  # in each swing; high strings would be gone at once with more
    swing = rate / hz - dulling
    whole = int(swing)
    part = swing - whole
    cutoff = 700 + 4000 * brightness
    burst = low_pass(low_pass(noise(whole / rate, rate, whole), cutoff, rate), cutoff, rate)
    mean = sum(burst) / whole
    loudest = max(abs(v - mean) for v in burst)
    out = silence(seconds, rate)
    for i, value in enumerate(burst):
        out[i] = (value - mean) / loudest
    keep = 0.001 ** (1 / (hz * 4))
    last = 0.0
    for i in range(whole + 1, len(out)):
        # The delay ends between two samples: a mix of them keeps the string in tune.
        late = out[i - whole] * (1 - part) + out[i - whole - 1] * part
        out[i] += keep * (late + dulling * (last - late))
        last = late
    return shaped(out, rate, 0.001, 0.08)


@functools.cache
def pad(name, seconds, rate):
    """Low breath: a few slowly beating sines that swell and go."""
    hz = pitch(name)
    out = silence(seconds, rate)
    for ratio, loudness in ((1, 0.5), (1.004, 0.35), (0.997, 0.35), (2.001, 0.12), (3, 0.04)):
        step = TAU * hz * ratio / rate
        for i in range(len(out)):
            out[i] += loudness * math.sin(i * step)
    size = len(out)
    return array.array("d", (v * math.sin(math.pi * i / size) ** 0.8 for i, v in enumerate(out)))


@functools.cache
def horn(name, seconds, rate):
    """Small brass: the tone opens as it gets louder, with a little trembling."""
    hz = pitch(name)
    sweep = lambda t: hz * (1 + 0.004 * math.sin(TAU * 5.5 * t) * min(1, t * 3) - 0.03 * math.exp(-t * 60))
    partials = [(n, 0.8 / n**1.1, 5) for n in range(1, 12) if n * hz < rate / 2.2]
    bright = tone(seconds, rate, partials, sweep)
    open_up = lambda part: 500 + 3200 * math.sin(math.pi * min(1, part * 1.1 + 0.1)) ** 0.7
    return shaped(low_pass(bright, open_up, rate), rate, 0.03, 0.12)


# --- Rooms and files ------------------------------------------------------------------------------


def room(sound, rate, wet=0.25, size=1.0, tail=0.0, wraps=False):
    """Echoes of a small hall. A loop is heard twice, so that its start has the end's echoes."""
    dry = array.array("d", sound)
    dry.extend(silence(tail, rate))
    source = dry + dry if wraps else dry
    echo = array.array("d", bytes(8 * len(source)))
    for length, back in ((0.0297, 0.78), (0.0371, 0.76), (0.0411, 0.74), (0.0437, 0.72)):
        delay = int(length * size * rate)
        ring, damped = [0.0] * delay, 0.0
        for i, value in enumerate(source):
            here = i % delay
            late = ring[here]
            damped += 0.55 * (late - damped)
            ring[here] = value + damped * back
            echo[i] += late * 0.25
    for length in (0.005, 0.0017):
        delay = max(1, int(length * rate))
        ring = [0.0] * delay
        for i, value in enumerate(echo):
            here = i % delay
            late = ring[here]
            ring[here] = value + 0.7 * late
            echo[i] = late - 0.7 * ring[here]
    if wraps:
        echo = echo[len(dry):]
    return array.array("d", (d + wet * e for d, e in zip(dry, echo)))


def rounded(sound, drive=1.6):
    """Presses the loudest moments down softly, so that the rest can be louder."""
    loudest = max(map(abs, sound))
    return array.array("d", (math.tanh(v * drive / loudest) for v in sound))


def trimmed(sound):
    """Without the end that nobody hears."""
    least = max(map(abs, sound)) / 1500
    end = len(sound)
    while abs(sound[end - 1]) < least:
        end -= 1
    return sound[:end]


def save(path, sound, rate):
    """As 16-bit mono."""
    samples = array.array("h", (round(v * 32767) for v in sound))
    if sys.byteorder == "big":
        samples.byteswap()
    path.parent.mkdir(parents=True, exist_ok=True)
    with wave.open(str(path), "wb") as file:
        file.setnchannels(1)
        file.setsampwidth(2)
        file.setframerate(rate)
        file.writeframes(samples.tobytes())

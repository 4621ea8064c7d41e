"""The theatre's band: instruments, hall and loudness for music. Needs numpy.

A note is an array of samples at RATE. Pitches are MIDI numbers: D4 is 62.
"""

import functools

import numpy as np

RATE = 44100
TAU = 2 * np.pi


def hz_of(pitch):
    return 440 * 2 ** ((pitch - 69) / 12)


def times(seconds):
    return np.arange(int(seconds * RATE)) / RATE


def faded(sound, attack, release):
    """Without the clicks that a sudden start or end makes."""
    rise, fall = max(2, int(attack * RATE)), max(2, int(release * RATE))
    shape = np.ones(len(sound))
    shape[:rise] = 0.5 - 0.5 * np.cos(np.linspace(0, np.pi, rise))[: len(sound)]
    shape[-fall:] *= (0.5 + 0.5 * np.cos(np.linspace(0, np.pi, fall)))[-len(sound):]
    return sound * shape


def loudest_one(sound):
    return (sound / max(1e-9, np.abs(sound).max())).astype(np.float32)


def filtered(sound, gain_at):
    """`gain_at` gives each frequency's gain."""
    return np.fft.irfft(np.fft.rfft(sound) * gain_at(np.fft.rfftfreq(len(sound), 1 / RATE)), len(sound))


def hiss(seconds, low, high, seed):
    noise = np.random.default_rng(seed).standard_normal(int(seconds * RATE))
    return filtered(noise, lambda f: (f / low) ** 2 / (1 + (f / low) ** 2) / (1 + (f / high) ** 2))


def loudness(sound):
    """As ears weigh it, in decibels below full scale (ITU-R BS.1770, without its gates)."""
    size = 1 << (sound.shape[-1] - 1).bit_length()  # padded: quick whatever the length
    f = np.fft.rfftfreq(size, 1 / RATE)
    shelf = 1 + (10 ** (4 / 20) - 1) * (f / 1680) ** 2 / (1 + (f / 1680) ** 2)
    weight = shelf * (f / 38) ** 2 / (1 + (f / 38) ** 2)
    power = (np.abs(np.fft.rfft(sound, size) * weight) ** 2).sum() * 2 / size / sound.shape[-1]
    return -0.691 + 10 * np.log10(max(power, 1e-12))


def even(sound):
    """As loud to the ear as any other instrument's note."""
    return (sound * 10 ** ((-18 - loudness(sound[: RATE // 3])) / 20)).astype(np.float32)


def ringing(pitch, seconds, partials, strike=0.0, attack=0.001):
    """Partials are (times the pitch, loudness, seconds to fall to a third); `strike` is the hammer."""
    hz, t = hz_of(pitch), times(seconds)
    sound = np.zeros(len(t))
    for i, (ratio, loudness, fall) in enumerate(partials):
        if ratio * hz < 17000:
            sound += loudness * np.sin(TAU * hz * ratio * t + i) * np.exp(-t / fall)
    if strike:
        knock = hiss(0.02, 900, 5000, int(pitch))
        sound[: len(knock)] += strike * knock * np.exp(-times(0.02) / 0.004)
    return even(faded(sound, attack, 0.06))


def blown(pitch, seconds, spectrum, attack=0.04, release=0.12, tremble=0.004, voices=(0,), breath=0.0,
          swell=0.25, opening=0.5):
    """A held note. `spectrum(n)` is the loudness of the n-th overtone, `voices` are detuned by cents;
    the tone opens while the note begins, and swells a little."""
    hz, t = hz_of(pitch), times(seconds + release)
    tops = np.arange(1, int(min(24, 9000 / hz)) + 1)
    cycle = np.linspace(0, 1, 2049)
    soft, full = (sum(spectrum(n) * n ** -dull * np.sin(TAU * n * cycle) for n in tops) for dull in (1.2, 0))
    part = t / max(t[-1], 0.01)
    bright = np.clip(t / 0.12, 0, 1) * (1 - opening + opening * np.sin(np.pi * np.clip(part, 0, 1)) ** 0.6)
    sound = np.zeros(len(t))
    for i, cents in enumerate(voices):
        wave = tremble * np.sin(TAU * (5.1 + 0.35 * i) * t + i * 2.1) * np.clip((t - 0.18) * 3, 0, 1)
        phase = (np.cumsum(hz * 2 ** (cents / 1200) * (1 + wave)) / RATE + 0.37 * i) % 1
        sound += (1 - bright) * np.interp(phase, cycle, soft) + bright * np.interp(phase, cycle, full)
    if breath:
        sound += breath * len(voices) * hiss(len(t) / RATE, hz, hz * 5, int(pitch))[: len(t)]
    sound *= 1 - swell + swell * np.sin(np.pi * part) ** 0.7
    return even(faded(sound, attack, release))


# --- Instruments: (pitch, seconds) -> a note --------------------------------------------------------


def music_box(pitch, seconds):
    return ringing(pitch, max(1.4, seconds + 0.8), [
        (1, 0.7, 0.6), (1.003, 0.3, 0.8), (2.01, 0.14, 0.3), (3.02, 0.05, 0.12), (5.4, 0.09, 0.05)], 0.05)


def celesta(pitch, seconds):
    return ringing(pitch, 1.6, [(1, 0.8, 0.5), (2, 0.06, 0.3), (4.01, 0.2, 0.16), (8.1, 0.04, 0.05)], 0.08)


def toy_piano(pitch, seconds):
    return ringing(pitch, 0.9, [(1, 0.6, 0.25), (2.76, 0.3, 0.1), (5.4, 0.18, 0.05), (1.006, 0.3, 0.3)], 0.25)


def string_partials(pitch, ring, place, brightness):
    """A string pulled at `place` of its length; high overtones die first."""
    return [(n * (1 + 0.00006 * n * n), abs(np.sin(n * np.pi * place)) / n ** brightness, ring / (1 + 0.22 * n))
            for n in range(1, 24)]


def guitar(pitch, seconds):
    return ringing(pitch, min(3, seconds + 1.1), string_partials(pitch, 60 / pitch, 0.21, 1.35), 0.06, 0.002)


def harp(pitch, seconds):
    return ringing(pitch, min(3.6, seconds + 2), string_partials(pitch, 110 / pitch, 0.45, 1.9), 0.03, 0.003)


def pizzicato(pitch, seconds):
    return ringing(pitch, 0.7, string_partials(pitch, 14 / pitch, 0.13, 1.2), 0.12, 0.002)


def harpsichord(pitch, seconds):
    return ringing(pitch, min(1.8, seconds + 0.5), string_partials(pitch, 55 / pitch, 0.09, 0.75), 0.2)


def double_bass(pitch, seconds):
    return ringing(pitch, min(2.2, seconds + 0.7), string_partials(pitch, 26 / pitch, 0.18, 1.5), 0.05, 0.006)


def marimba(pitch, seconds):
    return ringing(pitch, 0.9, [(1, 0.9, 0.22), (3.93, 0.2, 0.06), (9.2, 0.05, 0.02)], 0.08)


def bell(pitch, seconds):
    return ringing(pitch, 4, [(0.5, 0.35, 1.8), (1, 0.5, 1.3), (1.19, 0.35, 1), (1.5, 0.2, 0.8), (2, 0.35, 0.6),
                              (2.51, 0.15, 0.4), (4.1, 0.1, 0.2)], 0.1)


def flute(pitch, seconds):
    return blown(pitch, seconds, lambda n: (1, 0.32, 0.12, 0.04)[n - 1] if n < 5 else 0, 0.05, 0.1, breath=0.05)


def clarinet(pitch, seconds):
    return blown(pitch, seconds, lambda n: (1 if n % 2 else 0.08) / n ** 1.15, 0.035, 0.09, 0.0015, breath=0.006)


def bassoon(pitch, seconds):
    return blown(pitch, seconds, lambda n: np.exp(-((n * hz_of(pitch) - 480) / 420) ** 2) + 0.25 / n, 0.03, 0.07, 0.002)


def accordion(pitch, seconds):
    return blown(pitch, seconds, lambda n: 1 / n ** 0.95, 0.05, 0.09, 0, (-7, 6), opening=0.3)


def strings(pitch, seconds):
    return blown(pitch, seconds, lambda n: 1 / n ** 1.25, 0.12, 0.3, 0.004, (-8, 0, 7), breath=0.008)


def cello(pitch, seconds):
    return blown(pitch, seconds, lambda n: (1 + 0.8 * (n in (2, 3, 5))) / n ** 1.2, 0.08, 0.18, 0.006, (0, 3))


def horn(pitch, seconds):
    return blown(pitch, seconds, lambda n: 1 / n ** 1.5, 0.05, 0.14, 0.002, opening=0.7)


def trumpet(pitch, seconds):
    return blown(pitch, seconds, lambda n: (0.6, 0.9, 1, 0.8, 0.6, 0.42)[n - 1] if n < 7 else 1.6 / n ** 1.2, 0.03,
                 0.08, 0.003, opening=0.6)


def tuba(pitch, seconds):
    return blown(pitch, seconds, lambda n: 1 / n ** 1.4, 0.03, 0.09, 0, opening=0.6)


def choir(pitch, seconds):
    """Somebody hums behind the set."""
    return blown(pitch, seconds, lambda n: np.exp(-((n * hz_of(pitch) - 520) / 330) ** 2) + 0.3 / n ** 1.8, 0.2, 0.35,
                 0.005, (-11, -3, 5, 12), breath=0.02)


def skin(hz, fall, slap):
    t = times(fall * 6)
    sound = sum(loudness * np.sin(TAU * ratio * np.cumsum(hz * (1 + 0.4 * np.exp(-t * 40))) / RATE) * np.exp(-t / fall / keep)
                for ratio, loudness, keep in ((1, 1, 1), (1.59, 0.4, 0.6), (2.14, 0.25, 0.4)))
    knock = hiss(0.06, 300, 2500, 3) * np.exp(-times(0.06) / 0.01)
    sound[: len(knock)] += slap * knock
    return loudest_one(faded(sound, 0.001, 0.03))


def rustled(seconds, low, high, fall, attack=0.001):
    return loudest_one(faded(hiss(seconds, low, high, 5) * np.exp(-times(seconds) / fall), attack, 0.02))


DRUMS = {
    "boom": lambda: skin(58, 0.22, 0.3),
    "tom": lambda: skin(98, 0.12, 0.4),
    "tap": lambda: skin(190, 0.05, 0.8),
    "brush": lambda: rustled(0.22, 2500, 9000, 0.06, 0.02),
    "snare": lambda: np.pad(skin(185, 0.04, 0.5), (0, 4000))[:9000] * 0.5 + rustled(0.21, 1500, 8000, 0.05)[:9000],
    "shaker": lambda: rustled(0.09, 5000, 12000, 0.025, 0.01),
    "bells": lambda: sum(ringing(p, 0.35, [(1, 1, 0.07)]) for p in (112, 114.3, 117.1, 119.4)),
    "triangle": lambda: ringing(107, 1.2, [(1, 0.5, 0.4), (2.73, 0.4, 0.3), (4.1, 0.2, 0.2)]),
    "wood": lambda: ringing(79, 0.12, [(1, 1, 0.025), (2.7, 0.4, 0.01)], 0.2),
    "tick": lambda: ringing(91, 0.08, [(1, 1, 0.012), (1.6, 0.5, 0.008)], 0.4),
    "ratchet": lambda: np.concatenate([ringing(84 + i, 0.035, [(1, 1, 0.008)], 0.6) * (0.5 + 0.12 * i) for i in range(5)]),
    "cymbal": lambda: rustled(1.6, 4500, 14000, 0.5, 0.004),
}


@functools.cache
def drum(name):
    return loudest_one(DRUMS[name]())


# --- The hall ---------------------------------------------------------------------------------------


@functools.cache
def hall(seconds):
    """What each ear hears after a clap: some walls, then a tail that loses its treble."""
    t = times(seconds * 1.6)
    ears = []
    for seed in (7, 8):
        draw = np.random.default_rng(seed)
        tail = draw.standard_normal(len(t)) * np.exp(-t * 6.9 / seconds) * np.clip(t / 0.03, 0, 1)
        dull = filtered(tail, lambda f: 1 / (1 + (f / 1800) ** 2) * (f / 160) ** 2 / (1 + (f / 160) ** 2))
        bright = filtered(tail, lambda f: 1 / (1 + (f / 5200) ** 2) * (f / 160) ** 2 / (1 + (f / 160) ** 2))
        ear = dull + (bright - dull) * np.exp(-t * 9 / seconds)
        for _ in range(7):
            ear[int(draw.uniform(0.008, 0.045) * RATE)] += draw.uniform(-9, 9)
        ears.append(ear / np.sqrt((ear**2).sum()))
    return ears


class Stage:
    """Where a piece is played: notes are put on it, and what hangs over its end sounds at its start."""

    def __init__(self, seconds):
        self.size = int(seconds * RATE)
        self.dry = np.zeros((2, self.size), np.float32)
        self.sent = np.zeros((2, self.size), np.float32)

    def play(self, note, at, gain, place=0.0, depth=0.3):
        """`place` is -1 at the left and 1 at the right; `depth` how far back."""
        angle = (place + 1) * np.pi / 4
        begin = int(at * RATE) % self.size
        while len(note):
            part = note[: self.size - begin]
            for ear, side in enumerate((np.cos(angle), np.sin(angle))):
                self.dry[ear, begin : begin + len(part)] += part * (gain * side * (1 - 0.4 * depth))
                self.sent[ear, begin : begin + len(part)] += part * (gain * depth * (0.7 * side + 0.3))
            note, begin = note[len(part):], 0

    def heard(self, seconds=1.5, wet=1.0):
        """With the hall round it. A loop's own end rings into its start."""
        ears = []
        for dry, sent, clap in zip(self.dry, self.sent, hall(seconds)):
            circle = np.zeros(self.size)
            for i in range(0, len(clap), self.size):
                part = clap[i : i + self.size]
                circle[: len(part)] += part
            ears.append(dry + wet * np.fft.irfft(np.fft.rfft(sent) * np.fft.rfft(circle), self.size))
        return np.array(ears)


# --- The whole ---------------------------------------------------------------------------------------


def mastered(sound, target):
    """At that loudness, with its peaks rounded off below full scale."""
    sound = sound - sound.mean(axis=1, keepdims=True)
    for _ in range(3):
        sound = sound * 10 ** ((target - loudness(sound)) / 20)
        over = np.abs(sound) > 0.55
        sound[over] = np.sign(sound[over]) * (0.55 + 0.3 * np.tanh((np.abs(sound[over]) - 0.55) / 0.3))
    return sound

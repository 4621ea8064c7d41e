"""The theatre's band: instruments, hall and loudness for music. Needs numpy.

A note is an array of samples at RATE. Pitches are MIDI numbers: D4 is 62.
"""

import bisect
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


QUICK = sorted(2**a * 3**b * 5**c for a in range(25) for b in range(8) for c in range(8))


def quick(size):
    """The next size that is transformed in a moment; others may take ten times as long."""
    return QUICK[bisect.bisect_left(QUICK, size)]


def filtered(sound, gain_at):
    """`gain_at` gives each frequency's gain."""
    return np.fft.irfft(np.fft.rfft(sound) * gain_at(np.fft.rfftfreq(len(sound), 1 / RATE)), len(sound))


def hiss(seconds, low, high, seed):
    noise = np.random.default_rng(seed).standard_normal(int(seconds * RATE))
    return filtered(noise, lambda f: (f / low) ** 2 / (1 + (f / low) ** 2) / (1 + (f / high) ** 2))


def loudness(sound):
    """As ears weigh it, in decibels below full scale (ITU-R BS.1770, without its gates)."""
    power, block = 0, 1 << 18  # a long sound bit by bit: that is quicker
    for i in range(0, sound.shape[-1], block):
        part = sound[..., i : i + block]
        size = 1 << (part.shape[-1] - 1).bit_length()  # padded, too
        f = np.fft.rfftfreq(size, 1 / RATE)
        shelf = 1 + (10 ** (4 / 20) - 1) * (f / 1680) ** 2 / (1 + (f / 1680) ** 2)
        weight = shelf * (f / 38) ** 2 / (1 + (f / 38) ** 2)
        power += (np.abs(np.fft.rfft(part, size) * weight) ** 2).sum() * 2 / size
    return -0.691 + 10 * np.log10(max(power / sound.shape[-1], 1e-12))


def lost_on_small_speakers(sound, rate=RATE):
    """Decibels that go when everything below 300 Hz does."""
    size = 1 << (len(sound) - 1).bit_length()  # padded: quick whatever the length
    power, f = np.abs(np.fft.rfft(sound, size)) ** 2, np.fft.rfftfreq(size, 1 / rate)
    return -10 * np.log10((power * f**4 / (f**4 + 300**4)).sum() / power.sum())


def unbroken(sound, change, rate=RATE):
    """Filters take a sound for a ring: what hangs over its start is heard at its end, and the other way round.
    Where that would be a click, the sound is changed with silence round it."""
    changed = change(sound)
    if max(abs(changed[0]), abs(changed[-1])) < np.abs(changed).max() / 100:
        return changed
    quiet = rate // 20
    return faded(change(np.pad(sound, quiet))[quiet:-quiet], 0.0005, 0.006)


def told_by_overtones(sound, rate=RATE):
    """Small speakers have no low notes, but ears know them by their overtones: as many are added as that takes."""
    f = np.fft.rfftfreq(len(sound), 1 / rate)
    low = np.fft.irfft(np.fft.rfft(sound) / (1 + (f / 300) ** 4), len(sound))
    bent = np.tanh(3 * low / np.abs(low).max() + 0.6)
    overtones = np.abs(low).max() * np.fft.irfft(np.fft.rfft(bent) * f**4 / (f**4 + 300**4) / (1 + (f / 2500) ** 2), len(sound))
    for gain in np.arange(0, 10, 0.1):
        if lost_on_small_speakers(sound + gain * overtones, rate) < 5.5:
            break
    return sound + gain * overtones


def even(sound):
    """As loud to the ear as any other instrument's note."""
    return (sound * 10 ** ((-18 - loudness(sound[: RATE // 3])) / 20)).astype(np.float32)


def drift(count, seed):
    """Slow chance, mostly between -1 and 1: no breath, bow or hand is steady."""
    knots = np.random.default_rng(seed).standard_normal(count * 7 // RATE + 3)
    return np.interp(np.linspace(0, len(knots) - 1, count), np.arange(len(knots)), knots)


@functools.cache
def body(seed, ripple, bends=11):
    """What the tone comes out of, wood or metal, favours the same frequencies whatever is played: so each
    note has a colour of its own, and trembling makes it shimmer. `bends` to the octave, each by `ripple` decibels."""
    at = np.arange(0, 7, 1 / bends)  # octaves above 70 Hz
    gains = np.random.default_rng(seed).normal(0, ripple, len(at)) * (at > 1) - 6 * np.clip(at - 5.8, 0, None)  # less from 4 kHz up
    return lambda f: 10 ** (np.interp(np.log2(np.maximum(f, 1) / 70), at, gains) / 20)


def coloured(sound, out_of, force):
    """By the body that it comes out of, and by the hand: loud is brighter than soft."""
    whole = np.pad(sound, (0, quick(len(sound)) - len(sound)))
    return filtered(whole, lambda f: (out_of(f) if out_of else 1) * (1 + f / 500) ** (1.3 * (force - 0.6)))[: len(sound)]


def ringing(pitch, seconds, partials, strike=0.0, attack=0.001, out_of=None, force=0.7, take=0):
    """Partials are (times the pitch, loudness, seconds to fall to a third); `strike` is the hammer or the finger.
    What comes out of a `body` is a string: it swings two ways, and one of them lasts."""
    draw = np.random.default_rng((int(pitch * 10), take))
    hz, t = hz_of(pitch + np.clip(draw.normal(0, 0.02), -0.03, 0.03)), times(seconds)
    pulled = t + 0.00012 * force * (1 - np.exp(-t / 0.05)) if out_of else t  # a string is sharp while it is tight
    sound = np.zeros(len(t))
    for i, (ratio, loudness, fall) in enumerate(partials):
        if ratio * hz < 17000:
            loudness *= max(ratio, 1) ** (2.2 * (force - 0.65)) * 10 ** (draw.normal(0, 0.12))
            angle, phase = TAU * hz * ratio * pulled, i + draw.uniform(-1.5, 1.5)
            if out_of:
                sound += loudness * (0.8 * np.sin(angle + phase) * np.exp(-t / fall)
                                     + 0.2 * np.sin(angle * 1.0005 + phase) * np.exp(-t / (2.6 * fall)))
            else:
                sound += loudness * np.sin(angle + phase) * np.exp(-t / fall)
    if strike:
        knock = hiss(0.04, 700, 5000, (int(pitch), take))[: len(t)]
        sound[: len(knock)] += strike * (0.6 + 0.6 * force) * knock * np.exp(-t[: len(knock)] / (0.009 if out_of else 0.004))
    return even(faded(coloured(sound, out_of, force), attack, 0.06))


def blown(pitch, seconds, spectrum, attack=0.04, release=0.12, tremble=0.004, players=1, breath=0.01, chiff=1.0,
          out_of=None, apart=6, force=0.7, take=0, slurred=False):
    """A held note, blown or bowed. `spectrum(n)` is the loudness of the n-th overtone: the louder the note, the more of
    them are heard. `chiff` is the noise before the tone speaks, `apart` how many cents `players` disagree by."""
    hz, t = hz_of(pitch), times(seconds + release)
    draw = np.random.default_rng((int(pitch * 10), take, len(t)))
    tops = np.arange(1, int(min(30, 11000 / hz)) + 1)
    cycle = np.linspace(0, 1, 2049)
    soft, full = (wave / wave.std() for wave in (
        sum(spectrum(n) * n ** -dull * np.sin(TAU * n * cycle + n * n) for n in tops) for dull in (1.3, 0)))
    lively = [wave / wave.std() for wave in (  # no two overtones breathe alike
        sum(spectrum(n) * draw.normal() * np.sin(TAU * n * cycle + n * n) for n in tops) for _ in range(3))]
    attack *= (1.5 if slurred else 1) * (1.3 - 0.5 * force)
    part = np.clip(t / max(seconds, 0.01), 0, 1)
    sound = np.zeros(len(t))
    for i in range(players):
        begin = draw.uniform(0, 0.03) * (players > 1)
        speaks = 1 - np.exp(-np.clip(t - begin, 0, None) / (0.45 * attack))
        # It speaks, settles, and grows again if there is time.
        level = speaks * (0.85 + 0.25 * (not slurred) * np.exp(-t / 0.11) + 0.22 * min(1, seconds) * np.sin(np.pi * part) ** 2
                          + 0.035 * drift(len(t), draw.integers(1 << 30)))
        bright = np.clip((0.25 + 0.9 * force) * level ** 1.5 - 0.1, 0, 1.1)
        late, rate = draw.uniform(0.16, 0.32), draw.uniform(4.7, 5.8)
        wave = tremble * np.clip((t - late) * 3, 0, 1) * np.sin(TAU * rate * t + draw.uniform(0, 6)) * (1 + 0.3 * drift(len(t), draw.integers(1 << 30)))
        cents = draw.normal(0, apart) * (players > 1) + 2.5 * drift(len(t), draw.integers(1 << 30)) - (0 if slurred else 22) * np.exp(-t / 0.025)
        phase = (np.cumsum(hz * 2 ** (cents / 1200) * (1 + wave)) / RATE + draw.random()) % 1
        level *= 0.45 if i else 1  # equals would silence each other now and then
        tone = (1 - bright) * np.interp(phase, cycle, soft) + bright * np.interp(phase, cycle, full)
        tone += sum(0.07 * drift(len(t), draw.integers(1 << 30)) * np.interp(phase, cycle, wave) for wave in lively)
        sound += level * tone
    air = hiss((quick(len(t)) + 0.5) / RATE, max(hz, 500), max(3.5 * hz, 3500), draw.integers(1 << 30))[: len(t)]
    sound += breath * players**0.5 * air * (speaks + 3 * chiff * (not slurred) * np.exp(-((t - 0.4 * attack) / (0.5 * attack)) ** 2))
    return even(faded(coloured(sound, out_of, force), 0.004, release))


# --- Instruments: (pitch, seconds) -> a note --------------------------------------------------------


def music_box(pitch, seconds, **how):
    return ringing(pitch, max(1.4, seconds + 0.8), [
        (1, 0.7, 0.6), (1.003, 0.3, 0.8), (2.01, 0.14, 0.3), (3.02, 0.05, 0.12), (5.4, 0.17, 0.07), (8.9, 0.06, 0.03)], 0.09, **how)


def celesta(pitch, seconds, **how):
    return ringing(pitch, 1.6, [(1, 0.8, 0.5), (2, 0.06, 0.3), (4.01, 0.2, 0.16), (8.1, 0.04, 0.05)], 0.1, **how)


def toy_piano(pitch, seconds, **how):
    return ringing(pitch, 0.9, [(1, 0.6, 0.25), (2.76, 0.3, 0.1), (5.4, 0.18, 0.05), (1.006, 0.3, 0.3)], 0.25, **how)


def string_partials(pitch, ring, place, brightness):
    """A string pulled at `place` of its length; high overtones die first."""
    return [(n * (1 + 0.00006 * n * n), abs(np.sin(n * np.pi * place)) / n ** brightness, ring / (1 + 0.22 * n))
            for n in range(1, 24)]


def guitar(pitch, seconds, **how):
    return ringing(pitch, min(3, seconds + 1.1), string_partials(pitch, 60 / pitch, 0.21, 1.25), 0.12, 0.002, body(1, 4, 5), **how)


def harp(pitch, seconds, **how):
    return ringing(pitch, min(3.6, seconds + 2), string_partials(pitch, 110 / pitch, 0.42, 1.7), 0.06, 0.003, body(2, 3, 4), **how)


def pizzicato(pitch, seconds, **how):
    return ringing(pitch, 0.7, string_partials(pitch, 14 / pitch, 0.13, 1.2), 0.2, 0.002, body(3, 4.5, 6), **how)


def harpsichord(pitch, seconds, **how):
    return ringing(pitch, min(1.8, seconds + 0.5), string_partials(pitch, 55 / pitch, 0.09, 0.75), 0.25, 0.001, body(4, 3), **how)


def double_bass(pitch, seconds, **how):
    return ringing(pitch, min(2.2, seconds + 0.7), string_partials(pitch, 26 / pitch, 0.18, 1.25), 0.14, 0.006, body(5, 4, 4), **how)


def marimba(pitch, seconds, **how):
    return ringing(pitch, 0.9, [(1, 0.9, 0.22), (3.93, 0.2, 0.06), (9.2, 0.05, 0.02)], 0.12, **how)


def bell(pitch, seconds, **how):
    return ringing(pitch, 4, [(0.5, 0.35, 1.8), (1, 0.5, 1.3), (1.19, 0.35, 1), (1.5, 0.2, 0.8), (2, 0.35, 0.6),
                              (2.51, 0.15, 0.4), (4.1, 0.1, 0.2)], 0.1, **how)


def flute(pitch, seconds, **how):
    return blown(pitch, seconds, lambda n: (1, 0.6, 0.3, 0.14, 0.07, 0.03)[n - 1] if n < 7 else 0, 0.06, 0.1, 0.005,
                 breath=0.09, chiff=1.2, out_of=body(11, 2, 3), **how)


def clarinet(pitch, seconds, **how):
    return blown(pitch, seconds, lambda n: (1 if n % 2 else min(0.6, 0.05 * n)) / n ** 1.1, 0.04, 0.09, 0.0012, breath=0.025,
                 out_of=body(12, 2, 3), **how)


def bassoon(pitch, seconds, **how):
    return blown(pitch, seconds, lambda n: np.exp(-((n * hz_of(pitch) - 480) / 420) ** 2) + 0.25 / n, 0.03, 0.07, 0.003,
                 breath=0.02, out_of=body(13, 2.5, 4), **how)


def accordion(pitch, seconds, **how):
    return blown(pitch, seconds, lambda n: 1 / n ** 0.95, 0.035, 0.07, 0.0005, 2, 0.02, 0.6, body(14, 3, 5), 9, **how)


def strings(pitch, seconds, **how):
    return blown(pitch, seconds, lambda n: 1 / n ** 1.1, 0.13, 0.3, 0.005, 5, 0.035, 0.5, body(15, 4.5), 9, **how)


def cello(pitch, seconds, **how):
    return blown(pitch, seconds, lambda n: 1 / n, 0.07, 0.18, 0.0075, 1, 0.035, 0.9, body(16, 5), **how)


def horn(pitch, seconds, **how):
    return blown(pitch, seconds, lambda n: 1 / n ** 1.4, 0.05, 0.14, 0.0015, breath=0.012, out_of=body(17, 2.5, 3), **how)


def trumpet(pitch, seconds, **how):
    return blown(pitch, seconds, lambda n: (0.6, 0.9, 1, 0.8, 0.6, 0.42)[n - 1] if n < 7 else 1.6 / n ** 1.2, 0.028,
                 0.08, 0.0035, breath=0.015, out_of=body(18, 2, 3), **how)


def tuba(pitch, seconds, **how):
    return blown(pitch, seconds, lambda n: 1 / n ** 1.2, 0.035, 0.09, 0, breath=0.025, out_of=body(19, 2.5, 3), **how)


def choir(pitch, seconds, **how):
    """Some hum behind the set."""
    return blown(pitch, seconds, lambda n: np.exp(-((n * hz_of(pitch) - 520) / 330) ** 2) + 0.3 / n ** 1.6
                 + 0.07 * np.exp(-((n * hz_of(pitch) - 2500) / 500) ** 2), 0.2, 0.35, 0.006, 5, 0.03, 0.2, body(20, 2, 4), 11, **how)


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
def drum(name, take=0):
    """Struck a little higher or lower, nearer to the rim or farther from it."""
    sound = loudest_one(DRUMS[name]())
    faster = 1 + (0, 0.015, -0.012, 0.006)[take]
    sound = np.interp(np.arange(0, len(sound) - 1, faster), np.arange(len(sound)), sound)
    tilt = (0, 0.35, -0.3, -0.12)[take]
    return loudest_one(told_by_overtones(filtered(sound, lambda f: (1 + f / 500) ** tilt)))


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
        self.seconds = seconds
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
            size = quick(self.size + len(clap))
            rung = np.fft.irfft(np.fft.rfft(sent, size) * np.fft.rfft(clap, size), size)
            ear = dry.astype(float)
            for i in range(0, size, self.size):
                part = rung[i : i + self.size]
                ear[: len(part)] += wet * part
            ears.append(ear)
        return np.array(ears)


def together(stages):
    whole = Stage(stages[0].seconds)
    for stage in stages:
        whole.dry += stage.dry
        whole.sent += stage.sent
    return whole


# --- The whole ---------------------------------------------------------------------------------------


def mastered(sound, target):
    """At that loudness, with its peaks rounded off below full scale."""
    sound = sound - sound.mean(axis=1, keepdims=True)
    for _ in range(3):
        sound = sound * 10 ** ((target - loudness(sound)) / 20)
        over = np.abs(sound) > 0.55
        sound[over] = np.sign(sound[over]) * (0.55 + 0.3 * np.tanh((np.abs(sound[over]) - 0.55) / 0.3))
    return sound

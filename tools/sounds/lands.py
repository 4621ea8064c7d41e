"""Music for places and moments, all from the tune that the title's music box plays.

The tune stands here as steps of a scale. Each piece gives it another scale, pace and company.
"""

import random

from effects import drum
from music import RATE, read_tune
from synth import add, horn, music_box, pad, plucked, room, rounded, silence

MINOR = (0, 2, 3, 5, 7, 8, 10)
MAJOR = (0, 2, 4, 5, 7, 9, 11)
DORIAN = (0, 2, 3, 5, 7, 9, 10)
SHADOW = (0, 1, 4, 5, 7, 8, 10)  # a step too near, and one too far

THEME = """
    5:2 3:.5 4:.5 | 6:2 5:.5 4:.5 | 4:1 6:1 7:1 | 5:3 |
    8:2 7:.5 6:.5 | 6:1 4:1 2:1 | 5:1 4:.5 3:.5 2:1 | 1:3
"""
CHORDS = (1, 4, 7, 3, 6, 2, 5, 1)  # a bar each, on these steps
NAMES = ("C", "C#", "D", "Eb", "E", "F", "F#", "G", "Ab", "A", "Bb", "B")


def name_of(step, root, scale):
    """Step 1 is the root, given as a number of semitones from C0."""
    octave, place = divmod(step - 1, 7)
    octave, note = divmod(root + 12 * octave + scale[place], 12)
    return f"{NAMES[note]}{octave}"


def bars_of(theme, beats):
    """The theme's bars; the longest note of each takes what a longer bar has more."""
    for bar in theme.split("|"):
        notes = [(int(step), length) for step, _, length in read_tune(bar)]
        longest = max(range(len(notes)), key=lambda i: notes[i][1])
        notes[longest] = (notes[longest][0], notes[longest][1] + beats - 3)
        yield notes


def piece(root, scale, beat, beats, figure, voices, low=0.07, drums=(), wet=0.35, size=1.3, seed=5):
    """`figure` is (beat, step of the chord or "b" for the bass, loudness); `voices` sing the theme in
    turn: (instrument, octaves up, loudness)."""
    hands = random.Random(seed)
    track = silence(len(voices) * len(CHORDS) * beats * beat, RATE)
    at = 0.0

    def play(instrument, name, length, moment, gain):
        add(track, instrument(name, round(length, 2), RATE), moment + hands.uniform(0, 0.012),
            gain * hands.uniform(0.86, 1.1), RATE, wraps=True)

    for instrument, octaves, gain in voices:
        for chord, notes in zip(CHORDS, bars_of(THEME, beats)):
            for moment, step, loudness in figure:
                if step == "b":
                    play(plucked, name_of(chord, root - 12, scale), 2, at + moment * beat, loudness)
                else:
                    play(plucked, name_of(chord + step, root, scale), 1, at + moment * beat, loudness)
            for step in (0, 2, 4):
                play(pad, name_of(chord + step, root, scale), (beats + 1) * beat, at - 0.4 * beat, low)
            for moment, hz, loudness in drums:
                add(track, drum(hz)[0], at + moment * beat, loudness, RATE, wraps=True)
            moment = at
            for step, length in notes:
                play(instrument, name_of(step, root + 12 * octaves, scale), length * beat * 1.4 + 0.3, moment, gain)
                moment += length * beat
            at += beats * beat
    return rounded(room(track, RATE, wet=wet, size=size, wraps=True)), RATE


def waltz(loudness=0.26):
    return ((0, "b", 0.45), (1, 2, loudness), (1, 4, loudness), (2, 2, loudness * 0.8), (2, 4, loudness * 0.8))


def running(beats, loudness=0.22):
    return ((0, "b", 0.45),) + tuple(
        (i / 2, (0, 2, 4, 7, 4, 2)[i % 6], loudness * (1.2 if i % 2 == 0 else 0.85)) for i in range(beats * 2))


D, F, G = 38, 41, 43  # roots in the third octave, in semitones


def meadow():
    return piece(F, MAJOR, 0.4, 3, running(3, 0.2), ((plucked, 2, 0.5), (music_box, 2, 0.26)), seed=11)


def cellar():
    drips = ((0, "b", 0.5), (1.5, "b", 0.3), (2, 2, 0.2), (3, 4, 0.16), (3.5, 7, 0.1))
    return piece(D, DORIAN, 0.5, 4, drips, ((plucked, 1, 0.6), (music_box, 2, 0.2)), wet=0.6, size=2.2, seed=12)


def ruins():
    harp = tuple((i * 0.5, step, 0.2) for i, step in enumerate((0, 2, 4, 7, 9, 7)))
    return piece(G, MINOR, 0.62, 3, ((0, "b", 0.4),) + harp, ((horn, 1, 0.17), (music_box, 2, 0.22)), low=0.1, wet=0.6, size=2, seed=13)


def elite():
    march = ((0, "b", 0.5), (1, 2, 0.26), (1, 4, 0.26), (2, "b", 0.42), (3, 2, 0.26), (3, 4, 0.26), (3.5, 4, 0.18))
    return piece(D, MINOR, 0.36, 4, march, ((horn, 1, 0.22), (plucked, 2, 0.55)),
                 drums=((0, 74, 0.5), (2, 74, 0.36), (3, 110, 0.26), (3.5, 110, 0.2)), seed=14)


def boss():
    return piece(D, SHADOW, 0.3, 3, running(3, 0.32), ((horn, 2, 0.24), (horn, 1, 0.28), (music_box, 3, 0.24)),
                 drums=((0, 62, 0.6), (1.5, 92, 0.26), (2, 92, 0.34)), low=0.1, seed=15)


def review():
    return piece(F, MAJOR, 0.34, 3, waltz(0.32), ((plucked, 2, 0.5), (horn, 1, 0.16)), seed=16)


def triumph():
    return piece(D, MAJOR, 0.32, 3, waltz(0.3), ((horn, 1, 0.24),), drums=((0, 82, 0.4),), seed=17)


def suspense(scale):
    """Four beats that don't go anywhere, while everybody looks at one puppet."""
    beat = 0.46
    track = silence(8 * beat, RATE)
    for i in range(8):
        add(track, drum(58)[0], i * beat, 0.5 if i % 2 == 0 else 0.28, RATE, wraps=True)
    for i in range(32):
        add(track, plucked(name_of((5, 8)[i % 2], D, scale), 0.5, RATE), i * beat / 4, 0.12 + 0.005 * i, RATE, wraps=True)
    for step in (1, 3, 5):
        add(track, pad(name_of(step, D, scale), 9 * beat, RATE), 0, 0.14, RATE, wraps=True)
    return rounded(room(track, RATE, wet=0.4, wraps=True)), RATE


PIECES = {
    "meadow": (meadow, 0.62), "cellar": (cellar, 0.62), "ruins": (ruins, 0.62), "elite": (elite, 0.66),
    "boss": (boss, 0.7), "review": (review, 0.62), "triumph": (triumph, 0.66),
    "nearly-won": (lambda: suspense(MAJOR), 0.6), "nearly-lost": (lambda: suspense(MINOR), 0.6),
}

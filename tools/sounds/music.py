"""The game's music, written as notes and played by the instruments of synth.py.

A tune is a string of "note:beats"; "-" is a rest, "|" only helps the eye.
"""

import random

from synth import add, horn, music_box, pad, plucked, room, rounded, silence

RATE = 22050


def read_tune(text):
    at = 0.0
    for word in text.replace("|", " ").split():
        name, beats = word.split(":")
        if name != "-":
            yield name, at, float(beats)
        at += float(beats)


def play_tune(track, text, beat, instrument, gain, begin=0.0, ring=1.5, hands=None):
    for name, at, beats in read_tune(text):
        # No two notes are struck alike, or at the very moment.
        late = hands.uniform(0, 0.012) if hands else 0
        touch = hands.uniform(0.85, 1.1) if hands else 1
        accent = 1.12 if at % 3 == 0 else 1
        length = round(beats * beat * ring + 0.6, 2)
        add(track, instrument(name, length, RATE), (begin + at) * beat + late,
            gain * touch * accent, RATE, wraps=True)


# --- The title: a waltz for music box and strings --------------------------------------------------

# Each bar's bass, two plucked chord notes for the second and third beat, and the pad's notes.
CHORDS = {
    "Dm": ("D3", "F4 A4", "D3 A3 F4"),
    "Gm": ("G2", "D4 Bb4", "G3 Bb3 D4"),
    "C7": ("C3", "E4 Bb4", "C3 G3 E4"),
    "F": ("F2", "C4 A4", "F3 A3 C4"),
    "Bb": ("Bb2", "D4 F4", "Bb2 F3 D4"),
    "Edim": ("E3", "G4 Bb4", "E3 Bb3 G4"),
    "A7": ("A2", "C#4 G4", "A2 G3 C#4"),
    "C/E": ("E3", "C4 G4", "E3 G3 C4"),
    "Am": ("A2", "C4 E4", "A2 E3 C4"),
    "F/A": ("A2", "C4 F4", "A2 F3 C4"),
}

TITLE_BARS = """
    Dm Gm C7  F  Bb Edim A7 Dm
    Dm Gm C7  F  Bb A7   Dm Dm
    F  C/E Dm Am Bb F/A  Gm A7
    Dm Gm C7  F  Bb Edim Dm A7
"""

TITLE_TUNE = """
    A5:2 F5:.5 G5:.5 | Bb5:2 A5:.5 G5:.5 | G5:1 Bb5:1 C6:1 | A5:3 |
    D6:2 C6:.5 Bb5:.5 | Bb5:1 G5:1 E5:1 | A5:1 G5:.5 F5:.5 E5:1 | D5:3 |
    A5:1 D6:1 A5:.5 G5:.5 | Bb5:2 G5:1 | E5:.5 G5:.5 Bb5:1 D6:1 | C6:2 A5:1 |
    D6:1.5 C6:.5 Bb5:1 | A5:1 C#6:1 E6:1 | D6:3 | -:3 |
    C6:2 A5:1 | G5:2 E5:1 | F5:1 A5:1 D6:1 | C6:3 |
    D6:1.5 C6:.5 Bb5:1 | A5:1.5 G5:.5 F5:1 | G5:1 Bb5:1 D6:1 | C#6:2 A5:1 |
    A5:2 F5:.5 G5:.5 | Bb5:2 A5:.5 G5:.5 | G5:1 Bb5:1 C6:1 | A5:2 C6:1 |
    D6:1 F6:1 D6:1 | Bb5:1 G5:1 E5:1 | D5:3 | -:3
"""

# A second voice that answers in the warmer middle part and closes the circle at the end.
TITLE_ANSWER = """
    -:3 | -:3 | -:3 | -:1 C5:1 F5:1 | -:3 | -:3 | -:3 | -:1 F5:1 A5:1 |
    -:3 | -:3 | -:3 | -:1 F5:1 C5:1 | -:3 | -:3 | -:1 A5:1 F5:1 | D5:1 F5:1 A5:1 |
    A4:3 | G4:3 | A4:3 | E4:1 A4:1 C5:1 | F4:3 | F4:3 | Bb4:3 | A4:1 C#5:1 E5:1 |
    -:3 | -:3 | -:3 | -:1 C5:1 F5:1 | -:3 | -:3 | -:1 A4:1 F4:1 | E4:1 G4:1 C#5:1
"""


def title():
    beat = 0.6
    bars = TITLE_BARS.split()
    hands = random.Random(1)
    track = silence(len(bars) * 3 * beat, RATE)
    for bar, chord in enumerate(bars):
        bass, high, low = CHORDS[chord]
        at = bar * 3 * beat
        add(track, plucked(bass, 2.2, RATE, 0.25), at, 0.45, RATE, wraps=True)
        for step in (1, 2):
            for i, name in enumerate(high.split()):
                late = 0.018 * i + hands.uniform(0, 0.01)
                touch = hands.uniform(0.24, 0.32) * (1.0 if step == 1 else 0.85)
                add(track, plucked(name, 1.1, RATE, 0.4), at + step * beat + late, touch, RATE,
                    wraps=True)
        for name in low.split():  # begins early and ends late, so that one chord melts into the next
            add(track, pad(name, 4.2 * beat, RATE), at - 0.6 * beat, 0.07, RATE, wraps=True)
    play_tune(track, TITLE_TUNE, beat, music_box, 0.30, hands=hands)
    play_tune(track, TITLE_ANSWER, beat, plucked, 0.42, hands=hands)
    return rounded(room(track, RATE, wet=0.35, size=1.3, wraps=True)), RATE


# --- Map and board: an evening's walk ---------------------------------------------------------------

WALK_BARS = [
    ("D3", "A3 D4 F4 A4 F4 D4", "D3 A3 F4"),
    ("Bb2", "F3 Bb3 D4 A4 D4 Bb3", "Bb2 F3 D4"),
    ("F2", "C4 F4 A4 C5 A4 F4", "F3 C4 A4"),
    ("C3", "G3 C4 E4 G4 E4 D4", "C3 G3 E4"),
    ("G2", "D4 G4 Bb4 D5 Bb4 G4", "G3 D4 Bb4"),
    ("D3", "A3 D4 F4 A4 F4 D4", "D3 A3 F4"),
    ("E3", "Bb3 E4 G4 Bb4 G4 E4", "E3 Bb3 G4"),
    ("A2", "E4 A4 D5 C#5 A4 E4", "A2 E3 A3"),
]

WALK_TUNE = """
    -:6 | -:3 D5:1 E5:1 F5:1 | A5:4 G5:2 | E5:6 |
    -:3 D5:1 F5:1 G5:1 | A5:3 F5:3 | G5:2 Bb5:2 G5:2 | A5:6 |
    -:6 | D6:3 C6:1 Bb5:1 A5:1 | C6:4 A5:2 | G5:6 |
    Bb5:2 A5:2 G5:2 | F5:3 D5:3 | E5:2 G5:2 Bb5:2 | A5:6
"""


def walk():
    beat = 0.4
    hands = random.Random(2)
    bars = WALK_BARS * 2
    track = silence(len(bars) * 6 * beat, RATE)
    for bar, (bass, steps, low) in enumerate(bars):
        at = bar * 6 * beat
        add(track, plucked(bass, 2.6, RATE, 0.15), at, 0.45, RATE, wraps=True)
        add(track, plucked(bass, 1.6, RATE, 0.1), at + 3 * beat, 0.2, RATE, wraps=True)
        for i, name in enumerate(steps.split()):
            touch = (0.34, 0.22, 0.26, 0.30, 0.24, 0.21)[i] * hands.uniform(0.85, 1.1)
            add(track, plucked(name, 1.4, RATE, 0.3), at + i * beat + hands.uniform(0, 0.015), touch,
                RATE, wraps=True)
        for name in low.split():
            add(track, pad(name, 8 * beat, RATE), at - beat, 0.07, RATE, wraps=True)
    play_tune(track, WALK_TUNE, beat, music_box, 0.15, ring=2, hands=hands)
    return rounded(room(track, RATE, wet=0.45, size=1.5, wraps=True)), RATE


# --- Phrases ----------------------------------------------------------------------------------------


def phrase(parts, beat, tail=0.9, wet=0.3):
    """Parts are (tune, instrument, gain); ends when the last note has."""
    length = max(at + beats for tune, _, _ in parts for _, at, beats in read_tune(tune)) * beat
    track = silence(length + 0.7, RATE)
    for tune, instrument, gain in parts:
        for name, at, beats in read_tune(tune):
            sound = instrument(name, round(beats * beat + 0.35, 2), RATE)
            add(track, sound, at * beat, gain, RATE)
    return room(track, RATE, wet=wet, tail=tail), RATE


def flourish():
    return phrase([
        ("A4:.5 D5:.5 F5:.5 A5:2", horn, 0.30),
        ("F4:.5 A4:.5 D5:.5 F5:2", horn, 0.22),
        ("-:1.5 D4:2", horn, 0.22),
        ("-:1.5 D6:.25 F6:.25 A6:1.5", music_box, 0.20),
    ], 0.24)


def victory():
    return phrase([
        ("D5:.5 D5:.5 D5:.5 F5:1.5 G5:.5 F5:.5 A5:3", horn, 0.28),
        ("A4:.5 A4:.5 A4:.5 C5:1.5 D5:.5 C5:.5 F#5:3", horn, 0.20),
        ("D3:1.5 F3:1.5 Bb3:.5 C4:.5 D4:3", horn, 0.25),
        ("-:4 D6:.33 F#6:.33 A6:.33 D6:.33 F#6:.33 A6:1.3", music_box, 0.16),
    ], 0.27)


def level_up():
    return phrase([
        ("D5:.5 F5:.5 A5:.5 D6:2", horn, 0.28),
        ("A4:.5 D5:.5 F5:.5 A5:2", horn, 0.20),
        ("-:1.5 D6:.25 F6:.25 A6:.25 D7:1.2", music_box, 0.22),
    ], 0.16)


def defeat():
    return phrase([
        ("A5:1 G5:1 F5:1 E5:1.5 D5:3", music_box, 0.30),
        ("D4:2 -:.02 Bb3:2 -:.02 A3:1.5 D3:2", plucked, 0.45),
        ("D3:3 D3:4", pad, 0.12),
        ("F3:3 F3:4", pad, 0.10),
    ], 0.42, tail=1.2, wet=0.45)

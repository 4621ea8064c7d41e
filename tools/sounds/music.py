"""Short phrases at great moments, written as notes and played by the instruments of synth.py.

A tune is a string of "note:beats"; "-" is a rest, "|" only helps the eye.
"""

from synth import add, horn, music_box, pad, plucked, room, silence

RATE = 22050


def read_tune(text):
    at = 0.0
    for word in text.replace("|", " ").split():
        name, beats = word.split(":")
        if name != "-":
            yield name, at, float(beats)
        at += float(beats)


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

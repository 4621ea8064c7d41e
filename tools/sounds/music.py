"""Short phrases at great moments, written as notes and played by the band.

A tune is a string of "note:beats"; "-" is a rest, "|" only helps the eye.
"""

import numpy as np

import band
from band import double_bass, harp, horn, music_box, strings, trumpet, tuba
from synth import pitch

RATE = band.RATE // 2


def read_tune(text):
    at = 0.0
    for word in text.replace("|", " ").split():
        name, beats = word.split(":")
        if name != "-":
            yield 69 + 12 * np.log2(pitch(name) / 440), at, float(beats)
        at += float(beats)


def phrase(parts, beat, tail=0.9, hall=1.4, drums=()):
    """Parts are (tune, instrument, gain), drums (beat, drum, gain); ends when the last note has."""
    length = max(at + beats for tune, _, _ in parts for _, at, beats in read_tune(tune)) * beat
    stage = band.Stage(length + 0.7 + tail)
    for number, (tune, instrument, gain) in enumerate(parts):
        for note, at, beats in read_tune(tune):
            stage.play(instrument(note, beats * beat, force=0.85), at * beat + 0.006 * number, gain, 0, 0.45)
    for at, drum, gain in drums:
        stage.play(band.drum(drum), at * beat, gain, 0, 0.4)
    heard = band.filtered(stage.heard(hall).sum(axis=0), lambda f: f < 0.46 * RATE)
    return band.faded(heard[::2], 0.001, 0.4), RATE


def flourish():
    return phrase([
        ("A4:.5 D5:.5 F5:.5 A5:2", trumpet, 0.8),
        ("F4:.5 A4:.5 D5:.5 F5:2", horn, 0.6),
        ("-:1.5 D4:2", horn, 0.6),
        ("-:1.5 D6:.25 F6:.25 A6:1.5", music_box, 0.4),
    ], 0.24, drums=[(1.5, "boom", 0.5)])


def victory():
    return phrase([
        ("C5:.5 C5:.5 C5:.5 F5:1.5 G5:.5 F5:.5 A5:3", trumpet, 0.8),
        ("A4:.5 A4:.5 A4:.5 C5:1.5 D5:.5 C5:.5 F5:3", horn, 0.6),
        ("F4:.5 F4:.5 F4:.5 A4:1.5 Bb4:.5 A4:.5 C5:3", horn, 0.45),
        ("F2:1.5 D2:1.5 Bb1:.5 C2:.5 F2:3", tuba, 0.8),
        ("-:4 C6:.33 F6:.33 A6:.33 C6:.33 F6:.33 A6:1.3", music_box, 0.4),
    ], 0.27, drums=[(0, "snare", 0.25), (0.5, "snare", 0.25), (1, "snare", 0.3), (1.5, "boom", 0.6), (3, "boom", 0.4), (3.5, "snare", 0.3), (4, "boom", 0.8)])


def entrance():
    """Somebody important comes on."""
    return phrase([
        ("D4:.5 F4:.5 A4:4", trumpet, 0.8),
        ("A3:.5 D4:.5 F4:4", horn, 0.7),
        ("-:1 D2:4", tuba, 0.9),
    ], 0.17, tail=0.3, drums=[(0, "snare", 0.3), (0.5, "snare", 0.35), (1, "boom", 1), (1, "cymbal", 0.5)])


def level_up():
    return phrase([
        ("D5:.5 F5:.5 A5:.5 D6:2", trumpet, 0.7),
        ("A4:.5 D5:.5 F5:.5 A5:2", horn, 0.6),
        ("-:1.5 D6:.25 F6:.25 A6:.25 D7:1.2", music_box, 0.5),
    ], 0.16)


def defeat():
    return phrase([
        ("A5:1 G5:1 F5:1 E5:1.5 D5:3", music_box, 0.9),
        ("D4:2 Bb3:2 A3:1.5 D3:2", harp, 0.7),
        ("D2:4 A1:1.5 D2:2", double_bass, 0.5),
        ("D3:3 D3:4", strings, 0.25),
        ("F3:3 F3:4", strings, 0.22),
    ], 0.42, tail=1.2, hall=2.2)

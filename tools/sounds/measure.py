#!/usr/bin/env python3
"""Tells in figures what a listener notices: tools/sounds/measure.py [PIECE...]

Pieces that are named are played once more, which takes a while, to tell how loud their tune is against the rest.
Needs what make_sounds.py needs, and the sounds that it has made.
"""

import collections
import json
import subprocess
import sys
import wave

import numpy as np

import band
import pieces
import score
import synth
from make_sounds import FOLDER, LOOPS, SCALE

WINDS = ("flute", "clarinet", "bassoon", "horn", "trumpet", "tuba")
PLAYED = (*WINDS, "accordion", "strings", "cello", "guitar", "harp", "pizzicato", "music_box", "celesta")


# The rooms of an hour in which simulated players play. Their music is heard for so many seconds in turn, then the triumph.
HOUR = {"Cellar": 10, "Meadow": 5, "Ruins": 4, "EliteParade": 7, "Rehearsal": 4, "Ballroom": 2, "CellarByLamplight": 5,
        "DraughtyRuins": 4, "MeadowByLamplight": 3, "DraughtyRuinsByMoonlight": 2, "MeadowByMoonlight": 1}
IN_A_ROOM, AFTER_IT = (50, 80, 35, 60, 95, 10, 45, 55), 10


def music_of(room):
    rooms = {}
    for file in (FOLDER.parent / "definitions").rglob("*.json"):
        rooms |= {name: one for name, one in json.loads(file.read_text()).items() if "NodeDefinition" in one}
    while "musicClip" not in rooms[room]["NodeDefinition"]:
        room = rooms[room]["like"]
    return rooms[room]["NodeDefinition"]["musicClip"]


def in_an_hour():
    """Different seconds of music, and how often the best known of them is heard."""
    heard, begun = collections.Counter(), collections.Counter()

    def hear(clip, seconds):
        takes = 1 + len(list(FOLDER.glob(f"{clip}~*.ogg")))
        heard.update((clip, begun[clip] % takes, second) for second in range(seconds))
        begun[clip] += 1

    for room, times in HOUR.items():
        music = music_of(room)
        for i in range(times):
            hear(music, IN_A_ROOM[i % len(IN_A_ROOM)])
            hear("music/triumph", AFTER_IT)
    return len(heard), max(heard.values())


def tune_against_others(name):
    """In decibels: over the whole piece, and in each of its parts that has one."""
    piece = pieces.PIECES[name]()
    hall, _ = piece.pop("hall", 1.6), piece.pop("target", None)
    players = score.played(name, **piece)
    tune, others = players.heard(hall)
    return [band.loudness(tune[:, a:b]) - band.loudness(others[:, a:b]) for a, b in
            [(0, tune.shape[1]), *((int(begin * band.RATE), int(end * band.RATE)) for begin, end in players.with_tune)]]


def low_share(sound):
    """What lies between A2 and C4, where cellos, bassoons and horns are at home."""
    power = np.abs(np.fft.rfft(sound.sum(axis=0), band.quick(sound.shape[1]))) ** 2
    f = np.fft.rfftfreq(band.quick(sound.shape[1]), 1 / band.RATE)
    return power[(f >= 110) & (f <= 262)].sum() / power.sum()


def clashes(name):
    """How many of the pegs' notes lie a semitone beside the chord that is played."""
    piece, pegs = pieces.PIECES[name](), [round(69 + 12 * np.log2(synth.pitch(peg) / 440)) for peg in SCALE]
    tunes = [part.tune for part in piece["parts"]]
    chords = [(part.key or piece["key"]).chord(step) for i, part in enumerate(piece["parts"])
              for step in score.verse(part.tune, tunes[:i].count(part.tune), piece["beats"])[1]]
    return np.mean([any((tone - peg) % 12 in (1, 11) for tone in chord) for chord in chords for peg in pegs])


def brightness(sound):
    power = np.abs(np.fft.rfft(sound)) ** 2
    return (power * np.fft.rfftfreq(len(sound), 1 / band.RATE)).sum() / power.sum()


def likeness(instrument):
    """Of two takes of one note: 1 is the same recording."""
    one, two = (getattr(band, instrument)(64, 1, take=take)[: band.RATE] for take in (0, 1))
    spectrum = np.fft.rfft(one, 2 * len(one)) * np.conj(np.fft.rfft(two, 2 * len(two)))
    return np.fft.irfft(spectrum).max() / np.sqrt((one**2).sum() * (two**2).sum())


def speaks_after(instrument):
    """Milliseconds until a note is as loud as it gets in its first third of a second, but for a tenth."""
    note = getattr(band, instrument)(67, 1)[: band.RATE // 3]
    level = np.sqrt(np.convolve(note**2, np.ones(882) / 882, "same"))[:-882]
    return 1000 * np.argmax(level > 0.9 * level.max()) / band.RATE


def weighed(sound):
    size = 1 << (sound.shape[-1] - 1).bit_length()
    f = np.fft.rfftfreq(size, 1 / band.RATE)
    shelf = 1 + (10 ** (4 / 20) - 1) * (f / 1680) ** 2 / (1 + (f / 1680) ** 2)
    return np.fft.irfft(np.fft.rfft(sound, size) * shelf * (f / 38) ** 2 / (1 + (f / 38) ** 2), size)[..., : sound.shape[-1]]


def loudness_range(sound):
    """Between the soft and the loud stretches of three seconds, in LU (EBU Tech 3342); and the seconds of silence."""
    power = (weighed(sound) ** 2).sum(axis=0)
    added = np.concatenate([[0], np.cumsum(power)])
    starts = np.arange(0, len(power) - 3 * band.RATE + 1, band.RATE // 5)
    blocks = -0.691 + 10 * np.log10((added[starts + 3 * band.RATE] - added[starts]) / (3 * band.RATE) + 1e-12)
    loud = blocks[blocks > -70]
    gate = 10 * np.log10(np.mean(10 ** (loud / 10))) - 20
    low, high = np.percentile(loud[loud > gate], [10, 95])
    return high - low, 0.2 * np.sum(blocks < -60)


def recorded(name):
    with wave.open(str(FOLDER / f"{name}.wav")) as file:
        return np.frombuffer(file.readframes(file.getnframes()), "<i2").astype(float), file.getframerate()


def clicks(name):
    """Whether it begins or ends so far from silence that it is heard."""
    sound, _ = recorded(name)
    return max(abs(sound[0]), abs(sound[-1])) > 328


def heard(file):
    raw = subprocess.run(["oggdec", "-Q", "-R", "-o", "-", file], capture_output=True, check=True).stdout
    return np.frombuffer(raw, "<i2").reshape(-1, 2).T / 32768


if __name__ == "__main__":
    print("Chords beside the pegs' notes:", *(f"{name} {clashes(name):.0%}" for name in pieces.PIECES if name.startswith("triumph")))
    print("Two takes of a note are alike:", *(f"{name} {likeness(name):.2f}" for name in PLAYED))
    print("Loud is brighter than soft by:", *(
        f"{name} {brightness(getattr(band, name)(64, 1, force=0.8)) / brightness(getattr(band, name)(64, 1, force=0.4)) - 1:.0%}" for name in PLAYED))
    print("Milliseconds until winds speak:", *(f"{name} {speaks_after(name):.0f}" for name in WINDS))
    title = {part.tune for part in pieces.PIECES["title"]()["parts"]}
    print("Parts with the title's tunes:", *(
        f"{name} {np.mean([part.tune in title for part in piece()['parts']]):.0%}" for name, piece in pieces.PIECES.items() if "title" not in name))
    print("Lost on small speakers:", *(f"{name} {lost:.1f}" for lost, name in sorted(
        ((band.lost_on_small_speakers(*recorded(f"board/{file.stem}")), file.stem) for file in (FOLDER / "board").glob("*.wav")), reverse=True)[:12]))
    names = sorted(str(file.relative_to(FOLDER).with_suffix("")) for file in FOLDER.rglob("*.wav"))
    print("Begin or end on a jump:", *[name for name in names if name not in LOOPS and clicks(name)] or ["none"])
    print("Different seconds of music in an hour: {}; the same one at most {} times".format(*in_an_hour()))
    for name in sys.argv[1:]:
        whole, *parts = tune_against_others(name)
        print(f"{name}: the tune is {whole:+.1f} dB against all others; part by part", *(f"{part:+.0f}" for part in parts))
    for file in sorted((FOLDER / "music").glob("*.ogg")):
        sound = heard(file)
        spread, silent = loudness_range(sound)
        jump = np.abs(sound[:, [0, -1]]).max() / np.abs(sound).max()
        print(f"{file.stem}: {band.loudness(sound):.1f} dB loud, {spread:.1f} LU, {silent:.0f} s silent, "
              f"{low_share(sound):.0%} between 110 and 262 Hz, begins or ends on {jump:.1%} of its peak")

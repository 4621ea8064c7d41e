#!/usr/bin/env python3
"""Tells in figures what a listener notices: tools/sounds/measure.py

Needs what make_sounds.py needs, and the sounds that it has made.
"""

import subprocess
import wave

import numpy as np

import band
import pieces
import score
import synth
from make_sounds import FOLDER, LOOPS, SCALE

WINDS = ("flute", "clarinet", "bassoon", "horn", "trumpet", "tuba")
PLAYED = (*WINDS, "accordion", "strings", "cello", "guitar", "harp", "pizzicato", "music_box", "celesta")


def clashes(name):
    """How many of the pegs' notes lie a semitone beside the chord that is played."""
    piece, pegs = pieces.PIECES[name](), [round(69 + 12 * np.log2(synth.pitch(peg) / 440)) for peg in SCALE]
    chords = [(part.key or piece["key"]).chord(int(step)) for part in piece["parts"] for step in score.TUNES[part.tune][1]]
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
    starts = np.arange(0, len(power) - 3 * band.RATE, band.RATE // 5)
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
    for file in sorted((FOLDER / "music").glob("*.ogg")):
        spread, silent = loudness_range(heard(file))
        print(f"{file.stem}: {spread:.1f} LU, {silent:.0f} s silent")

#!/usr/bin/env python3
"""Makes the game's sounds: tools/sounds/make_sounds.py [NAME...]

All is synthesised from the notes and recipes beside this file, and comes out the same each time.
Without names it makes what has no file, and leaves all others alone: some may be made by hand.
Install python3-numpy and vorbis-tools, and run it with Debian's own Python.
"""

import concurrent.futures
import pathlib
import subprocess
import sys

import numpy as np

import band
import bosses
import creatures
import effects
import finds
import music
import night
import pieces
import skills
import synth
import talk
import visitors
import voices

FOLDER = pathlib.Path(__file__).resolve().parents[2] / "content" / "sounds"
# Each peg of a shot, and each one counted after it, is a step higher.
SCALE = ("D4", "F4", "G4", "A4", "C5", "D5", "F5", "G5", "A5", "C6", "D6", "F6", "G6", "A6")

# Other things to hit, in the same key, so that whatever a shot strikes makes a tune.
STRUCK = {
    "metal": (("A4", "C5", "D5", "F5"), lambda hz: effects.struck(hz, effects.PIPE, 0.9), 0.35),
    "glass": (("D6", "F6", "G6", "A6"), lambda hz: effects.struck(hz, effects.GLASS), 0.3),
}

LOOPS = ("theatre/evening", "visitors/fuse", "night/crickets", "night/wind", "night/rain", "night/storm")

# The recipe and how loud its loudest moment is: what is heard often is soft.
SOUNDS = {
    "ui/hover": (effects.hover, 0.25),
    "ui/press": (effects.press, 0.5),
    "ui/back": (effects.back, 0.45),
    "ui/unavailable": (effects.unavailable, 0.5),
    "ui/paper": (effects.paper, 0.4),
    "theatre/curtain-open": (lambda: effects.curtain(True), 0.6),
    "theatre/curtain-close": (lambda: effects.curtain(False), 0.6),
    "theatre/flourish": (music.flourish, 0.7),
    "theatre/drumroll": (effects.drumroll, 0.5),
    "theatre/spider": (effects.spider, 0.25),
    "theatre/reel": (effects.reel, 0.25),
    "theatre/lantern": (effects.lantern, 0.2),
    "theatre/evening": (effects.evening, 0.35),
    "night/crickets": (night.crickets, 0.1),
    "night/rain": (night.rain, 0.1),
    "night/wind": (night.wind, 0.1),
    "night/storm": (night.storm, 0.1),
    "board/rise": (effects.rise, 0.3),
    "board/bow-load": (effects.bow_load, 0.45),
    "board/bow-turn": (effects.bow_turn, 0.16),
    "board/launch": (effects.launch, 0.7),
    "board/wall": (effects.wall, 0.35),
    "board/bumper": (effects.bumper, 0.5),
    "board/bell": (lambda: effects.struck(synth.pitch("D5"), effects.BELL, 1.8), 0.45),
    "board/spikes": (effects.spikes, 0.6),
    "board/cushion": (effects.cushion, 0.55),
    "board/landing": (effects.landing, 0.6),
    "board/puff": (effects.puff, 0.3),
    "board/applause": (lambda: effects.applause(6, 0.9), 0.4),
    "board/applause-more": (lambda: effects.applause(16, 1.4, 2), 0.5),
    "board/applause-ovation": (lambda: effects.applause(34, 2.2, 7), 0.6),
    "board/level-up": (music.level_up, 0.6),
    "board/gold": (effects.gold, 0.4),
    "board/chest": (effects.chest, 0.6),
    "board/trapdoor": (effects.falls_through, 0.5),
    "board/charm": (effects.charm, 0.35),
    "board/shock": (effects.shock, 0.65),
    "board/gale": (effects.gale, 0.35),
    "board/heart": (effects.heart, 0.5),
    "board/harness": (effects.harness, 0.45),
    "board/defeat": (music.defeat, 0.7),
    "board/victory": (music.victory, 0.5),
} | {
    f"board/{what}-{i}": (lambda name=name, recipe=recipe: recipe(synth.pitch(name)), loudness)
    for what, (recipe, loudness) in {
        "peg": (effects.struck, 0.5), "peg-deep": (effects.deep, 0.5), "peg-bright": (effects.bright, 0.5),
        "count": (effects.count, 0.4), "count-bright": (effects.count_bright, 0.4)}.items()
    for i, name in enumerate(SCALE, 1)
} | {
    f"board/{what}-{i}": (lambda name=name, recipe=recipe: recipe(synth.pitch(name)), loudness)
    for what, (notes, recipe, loudness) in STRUCK.items()
    for i, name in enumerate(notes, 1)
} | {f"monsters/{name}": voice for name, voice in voices.VOICES.items()} | {
    f"bosses/{name}": recipe for name, recipe in bosses.SOUNDS.items()} | {
    f"skills/{name}": recipe for name, recipe in skills.SKILLS.items()} | {
    f"visitors/{name}": recipe for name, recipe in visitors.VISITORS.items()} | {
    f"garden/{name}": recipe for name, recipe in skills.GARDEN.items()} | {
    f"finds/{name}": recipe for name, recipe in finds.FINDS.items()} | {
    f"voices/{name}": syllable for name, syllable in talk.SYLLABLES.items()}


# What is heard most often, and how many times it is made: "wall~2" lies beside "wall", and they take turns.
TAKES = {"board/wall": 6, "board/puff": 5, "board/bumper": 4, "board/charm": 4, "board/spikes": 3, "board/launch": 3,
         "board/landing": 3, "board/heart": 4, "board/bow-turn": 7, "board/bow-load": 2, "board/count-1": 2,
         "monsters/strike": 4, "monsters/shatter": 3, "monsters/tick": 3, "monsters/tock": 2, "monsters/diva": 2,
         "monsters/wind-up": 2, "monsters/card": 2, "skills/throw": 3, "skills/drum": 2, "garden/thorn": 2, "ui/unavailable": 2,
         "finds/metal": 3, "finds/wood": 3, "finds/cloth": 3, "finds/string": 3, "finds/water": 3, "finds/paper": 3} | {
    f"voices/{hero}-{kind}": 3 for hero in talk.HEROES for kind in talk.CRIES}

# Nothing in these is high, so that half as many samples hold them.
LOW = ("night/", "garden/bees", "board/heart", "board/charm", "board/peg-deep-", "monsters/wind-up", "monsters/diva", "ui/unavailable",
       *(f"finds/{name}" for name in finds.FINDS if name not in ("metal", "paper", "water")),
       *(f"voices/{name}" for name in talk.SYLLABLES if name[-1].isdigit()))

# How loud the loudest fifth of a second may be, in decibels. The first that fits counts.
LEVELS = {f"voices/{name}": (-17.5, -17) for name in talk.SYLLABLES if name[-1].isdigit()} | {
    "board/heart": (-24, -24), "board/peg-deep": (-20, -20), "board/peg-": (-17.5, -17.5), "board/count-": (-18.5, -18.5), "board/metal-": (-19, -19), "board/glass-": (-19, -19),
    "monsters/tick": (-29, -28), "monsters/": (-20, -17.5), "voices/": (-20.5, -18), "skills/": (-19, -16), "finds/": (-23, -20), "garden/": (-21, -16.5),
    "bosses/": (-20, -15.5), "visitors/fuse": (-30, -28), "visitors/": (-20, -16), "theatre/": (-27, -15.5), "night/": (-32, -31), "ui/": (-26, -18), "board/": (-30, -14.5),
}


def another(sound, take):
    """The same thing struck elsewhere: higher or lower, duller or brighter."""
    faster = 1 + (0, 0.045, -0.04, 0.02, -0.065, 0.065, -0.02)[take - 1]
    sound = np.interp(np.arange(0, len(sound) - 1, faster), np.arange(len(sound)), sound)
    return sound + (0, -0.45, 0.7, 0.3, -0.3, 0.5, -0.15)[take - 1] * np.diff(sound, prepend=0)


def levelled(name, sound, rate):
    """As loud as others of its kind, and never above full scale."""
    sound = np.array(sound)
    heard = np.interp(np.arange(0, len(sound), rate / band.RATE), np.arange(len(sound)), sound)
    size = band.RATE // 5
    now = max(band.loudness(heard[i : i + size]) for i in range(0, max(1, len(heard) - size + 1), size // 4))
    least, most = next(levels for kind, levels in LEVELS.items() if name.startswith(kind))
    sound = sound * 10 ** ((min(max(now, least), most) - now) / 20)
    return np.where(np.abs(sound) > 0.7, np.sign(sound) * (0.7 + 0.25 * np.tanh((np.abs(sound) - 0.7) / 0.25)), sound)


def halved(sound):
    """With half the samples."""
    return np.fft.irfft(np.fft.rfft(sound[: len(sound) // 4 * 4])[: len(sound) // 4 + 1]) / 2


def make_music(name):
    piece = pieces.render(name.removeprefix("music/"))
    file = FOLDER / f"{name}.ogg"
    file.parent.mkdir(parents=True, exist_ok=True)
    # Above 13 kHz there is next to nothing, which would take a twelfth of the file.
    subprocess.run(["oggenc", "-Q", "-q", "2", "--advanced-encode-option", "lowpass_frequency=13", "-s", "1",
                    "-r", "-R", str(band.RATE), "-C", "2", "-o", file, "-"],
                   input=(piece.T * 32767).round().astype("<i2").tobytes(), capture_output=True, check=True)
    return f"{name}: {piece.shape[1] / band.RATE:.2f} s"


def make(name):
    if name.startswith("music/"):
        return make_music(name)
    if name in creatures.SOUNDS:
        sound, rate = creatures.SOUNDS[name](), band.RATE
    else:
        what, _, take = name.partition("~")
        recipe, loudness = SOUNDS[what]
        sound, rate = recipe()
        sound = another(sound, int(take)) if take else sound
        sound = np.array(sound if name in LOOPS else synth.trimmed(sound))
        sound *= loudness / np.abs(sound).max()
    if name not in LOOPS:
        sound = band.unbroken(np.array(sound), lambda sound: band.told_by_overtones(sound, rate), rate)
    sound = levelled(name, sound, rate)
    if name.startswith(LOW):
        sound, rate = halved(sound), rate // 2
    synth.save(FOLDER / f"{name}.wav", sound, rate)
    return f"{name}: {len(sound) / rate:.2f} s"


def has_file(name):
    """Its first take counts: whoever has replaced that may not want our others."""
    return any((FOLDER / f"{name.partition('~')[0]}{ending}").exists() for ending in (".wav", ".ogg"))


if __name__ == "__main__":
    everything = [*(f"music/{name}" for name in pieces.PIECES), *SOUNDS, *creatures.SOUNDS,
                  *(f"{name}~{i}" for name, takes in TAKES.items() for i in range(2, takes + 1))]
    with concurrent.futures.ProcessPoolExecutor() as workers:
        for line in workers.map(make, sys.argv[1:] or [name for name in everything if not has_file(name)]):
            print(line)

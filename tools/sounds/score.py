"""From tunes to notes: scales, chords that lead into one another, accompaniments, second voices.

A tune is eight bars of "step:beats"; steps are those of the piece's scale, "-" is a rest. All grow
out of the first one, which the title's music box plays.
"""

import math
import random
import zlib

import numpy as np

import band

MAJOR = (0, 2, 4, 5, 7, 9, 11)
MIXOLYDIAN = (0, 2, 4, 5, 7, 9, 10)
DORIAN = (0, 2, 3, 5, 7, 9, 10)
MINOR = (0, 2, 3, 5, 7, 8, 10)
PHRYGIAN = (0, 1, 3, 5, 7, 8, 10)

TUNES = {  # with the chord of each bar, by the step that it stands on
    "theme": ("5:2 3:.5 4:.5 | 6:2 5:.5 4:.5 | 4:1 6:1 7:1 | 5:3 | 8:2 7:.5 6:.5 | 6:1 4:1 2:1 | 5:1 4:.5 3:.5 2:1 | 1:3",
              "14736251"),
    "answer": ("5:1 8:1 5:.5 4:.5 | 6:2 4:1 | 2:.5 4:.5 6:1 8:1 | 7:2 5:1 | 8:1.5 7:.5 6:1 | 5:1 7:1 9:1 | 8:3 | -:3",
               "14236511"),
    "middle": ("7:2 5:1 | 4:2 2:1 | 3:1 5:1 8:1 | 7:3 | 8:1.5 7:.5 6:1 | 5:1.5 4:.5 3:1 | 4:1 6:1 8:1 | 7:2 5:1",
               "37156345"),
    "return": ("5:2 3:.5 4:.5 | 6:2 5:.5 4:.5 | 4:1 6:1 8:1 | 5:2 7:1 | 8:1 10:1 8:1 | 6:1 4:1 2:1 | 1:3 | -:3",
               "14236215"),
    "lullaby": ("1:2 3:1 | 2:1.5 3:.5 4:1 | 5:2 4:.5 3:.5 | 2:3 | 3:1 4:1 5:1 | 6:1.5 5:.5 4:1 | 3:1 2:1 1:1 | 2:3",
                "17376415"),
    "steps": ("8:1 7:.5 6:.5 5:1 | 6:3 | 7:1 6:.5 5:.5 4:1 | 5:3 | 6:1 5:.5 4:.5 3:1 | 4:2 6:1 | 5:1 4:1 2:1 | 1:3",
              "14736251"),
    "song": ("5:3 | 8:2 7:1 | 6:3 | 4:2 5:1 | 6:2 8:1 | 7:1.5 6:.5 5:1 | 4:2 3:1 | 2:3", "16424325"),
    # Each place has its own besides, in its own metre. Third comes what leads into it.
    "jig": ("5:.5 6:.5 5:.5 3:.5 1:1 | 3:1 5:1.5 6:.5 | 8:.5 7:.5 6:1 4:1 | 5:2 -:1 | 5:.5 6:.5 5:.5 3:.5 1:1 | "
            "3:1 6:1.5 7:.5 | 8:.5 6:.5 7:1 5:1 | 8:2 -:1", "11451651", "3:.5 4:.5"),
    "round": ("6:1 8:1 6:.5 8:.5 | 8:1.5 7:.5 6:1 | 5:1 3:1 5:.5 3:.5 | 8:1.5 7:.5 5:1 | 4:1 6:1 4:.5 6:.5 | 8:1 6:1 3:.5 4:.5 | "
              "5:.5 4:.5 2:1 7:1 | 5:1.5 -:1.5", "44112655", "4:.5 5:.5"),
    "road": ("8:1.5 7:.5 5:1 | 6:2 4:1 | 5:1.5 4:.5 2:1 | 3:2 -:1 | 8:1.5 9:.5 10:1 | 9:1 7:1 5:1 | 6:1 5:.5 4:.5 2:1 | 1:2 -:1",
             "14531541", "5:.5 6:.5"),
    "coats": ("5:1 3:.5 5:.5 8:1 | 7:1.5 -:.5 6:1 | 6:1 4:.5 6:.5 9:1 | 8:1.5 -:.5 7:1 | 10:1 9:.5 8:.5 7:1 | 8:1 6:1 4:1 | "
              "5:.5 6:.5 5:.5 4:.5 2:1 | 1:2 -:1", "13256451"),
    "tiptoe": ("1:.5 -:.5 3:.5 -:.5 5:.5 4:.5 3:1 | -:1 7:.5 -:.5 8:1.5 -:.5 | 6:.5 -:.5 4:.5 -:.5 6:.5 5:.5 4:1 | 3:.5 -:.5 5:2 -:1 | "
               "1:.5 -:.5 3:.5 -:.5 5:.5 4:.5 3:1 | 2:.5 -:.5 4:.5 -:.5 7:1.5 6:.5 | 5:1 4:.5 3:.5 2:1 0:1 | 1:2 -:2", "11411751"),
    "call": ("1:1.5 5:.5 5:1 | 8:2 7:.5 5:.5 | 6:1.5 5:.5 4:1 | 5:2 -:.5 3:.5 | 5:1.5 3:.5 7:1 | 9:1.5 7:.5 4:1 | 5:1 4:.5 3:.5 2:1 | "
             "1:2 -:1", "11413751"),
    "whirl": ("5:.5 4:.5 5:.5 6:.5 5:.5 4:.5 | 3:1 1:1 3:1 | 2:.5 1:.5 2:.5 3:.5 2:.5 0:.5 | 1:2 5:1 | 6:.5 5:.5 6:.5 7:.5 6:.5 4:.5 | "
              "5:1.5 3:.5 5:1 | 7:1 9:1 7:.5 5:.5 | 8:1 5:1 8:1", "11514151"),
    "alarm": ("8:.5 8:.5 -:.5 8:.5 7:1 | 6:.5 6:.5 -:.5 6:.5 5:1 | 4:.5 5:.5 6:1 8:1 | 7:2 -:1 | 10:.5 10:.5 -:.5 10:.5 9:1 | "
              "8:.5 8:.5 -:.5 6:.5 4:1 | 5:.5 4:.5 2:1 7:1 | 8:1 -:2", "14651451", "5:.5 7:.5"),
    "hiccup": ("1:1 3:.5 5:1 -:.5 6:.5 5:.5 | 3:1.5 -:.5 1:.5 -:.5 3:1 | 2:1 4:.5 7:1 -:.5 8:.5 7:.5 | 6:1.5 -:.5 4:.5 -:.5 8:1 | "
               "8:.5 7:.5 5:1 3:.5 -:.5 5:1 | 6:.5 5:.5 4:1 1:.5 -:.5 4:1 | 5:.5 2:.5 5:.5 2:.5 0:1 2:1 | 1:.5 -:.5 1:.5 -:.5 1:2", "11741451"),
    "weight": ("1:3 | 2:2 1:1 | 4:1.5 3:.5 2:1 | 1:3 | 5:2 4:.5 3:.5 | 6:2 3:1 | 4:1 3:.5 2:1.5 | 1:2 -:1", "12211621"),
    "five": ("1:.5 1:.5 3:1 1:1 5:1 4:1 | 3:.5 3:.5 5:1 3:1 8:2 | 6:.5 6:.5 8:1 6:1 4:1 6:1 | 7:.5 7:.5 9:1 7:1 5:2 | "
             "8:.5 8:.5 7:1 5:1 3:1 5:1 | 6:.5 6:.5 8:1 6:1 3:2 | 4:.5 4:.5 7:1 4:1 2:1 0:1 | 1:.5 1:.5 1:1 1:1 -:2", "11451671"),
    "entrance": ("5:.75 5:.25 5:1 8:2 | 7:.75 5:.25 3:1 5:2 | 6:.75 6:.25 6:1 8:1 10:1 | 9:3 7:.5 5:.5 | 8:.75 7:.25 5:1 3:1 5:1 | "
                 "6:.75 5:.25 4:1 6:2 | 5:.75 4:.25 2:1 5:1 7:1 | 8:1 -:.5 5:.5 1:1 -:1", "11651451", "5:.33 5:.33 5:.34"),
    "bill": ("5:.5 5:.5 5:.5 3:.5 5:1 8:1 | 7:.5 7:.5 7:.5 5:.5 7:2 | 6:.5 6:.5 6:.5 4:.5 6:1 9:1 | 8:1 5:1 3:1 -:1 | "
             "8:.5 6:.5 4:1 8:.5 6:.5 4:1 | 8:.5 5:.5 3:1 8:.5 5:.5 3:1 | 7:.5 5:.5 2:.5 4:.5 5:1 7:1 | 8:.5 -:.5 8:.5 -:.5 1:1 -:1", "15214151"),
    "bow": ("8:2 8:1 | 10:1 9:1 8:1 | 6:2 9:1 | 8:1 7:1 5:1 | 8:2 8:1 | 10:1 11:1 10:1 | 9:1 5:1 7:1 | 8:2 -:1", "16251651", "5:.5 7:.5"),
    "homeward": ("5:2 3:.5 4:.5 | 6:2 5:.5 4:.5 | 4:1 6:1 8:1 | 5:2 7:1 | 8:1 10:1 8:1 | 6:1 4:1 2:1", "142362"),
    "last chord": ("8:3", "1"),
    "hush": ("-:3 | -:3 | -:3", "111"),
    "rest": ("-:3 | -:3 | -:3 | -:3", "1614"),
    "waiting": ("-:3 | -:3 | -:3 | -:3", "1117"),
}

# What goes on below a tune, bar by bar: (beat, what, loudness, beats). "b" is the bass, "f" its fifth,
# "w" a step towards the next bass; "c" the whole chord, 0 to 4 one note of it, from below.
FIGURES = {
    "waltz": ((0, "b", 1, 1.6), (1, "c", 0.55, 0.5), (2, "c", 0.45, 0.5)),
    "slow-waltz": ((0, "b", 1, 3), (1, 0, 0.5, 2), (1.5, 1, 0.45, 1.5), (2, 2, 0.55, 1)),
    "running": ((0, "b", 1, 1.4), (0, 0, 0.5, 0.5), (0.5, 1, 0.35, 0.5), (1, 2, 0.5, 0.5), (1.5, 3, 0.4, 0.5),
                (2, 2, 0.5, 0.5), (2.5, 1, 0.35, 0.5)),
    "harp": ((0, "b", 0.9, 3), (0, 0, 0.4, 1), (0.5, 1, 0.4, 1), (1, 2, 0.45, 1), (1.5, 3, 0.5, 1), (2, 4, 0.5, 1),
             (2.5, 3, 0.4, 0.5)),
    "skipping": ((0, "b", 1, 0.8), (1, "c", 0.5, 0.3), (1.5, "c", 0.35, 0.3), (2, "f", 0.7, 0.6), (2.5, "c", 0.45, 0.3)),
    "drops": ((0, "b", 1, 0.8), (1.5, 2, 0.35, 0.3), (2, "f", 0.7, 0.6), (2.5, 4, 0.3, 0.3), (3.5, 1, 0.35, 0.3)),
    "sneaking": ((0, "b", 1, 0.5), (1, "f", 0.6, 0.5), (2, "b", 0.8, 0.5), (3, "w", 0.7, 0.5), (1.5, "c", 0.35, 0.2),
                 (3.5, "c", 0.4, 0.2)),
    "march": ((0, "b", 1, 0.7), (1, "c", 0.55, 0.35), (2, "f", 0.85, 0.7), (3, "c", 0.55, 0.35), (3.5, "c", 0.4, 0.25)),
    "oompah": ((0, "b", 1, 0.6), (1, "c", 0.6, 0.3), (2, "f", 0.9, 0.6), (3, "c", 0.6, 0.3)),
    "rolling": tuple((i / 2, ("b", 1, 2, "f", 2, 1, "w", 3)[i], (1, 0.35, 0.45, 0.7, 0.45, 0.35, 0.7, 0.4)[i], 0.45)
                     for i in range(8)),
    "clockwork": ((0, "b", 1, 0.5), (0.5, 2, 0.4, 0.2), (1, 1, 0.45, 0.2), (1.5, 2, 0.4, 0.2), (2, "b", 0.7, 0.4),
                  (2.5, 3, 0.4, 0.2), (3, "f", 0.9, 0.4), (3.5, 2, 0.4, 0.2), (4, "w", 0.8, 0.4), (4.5, 4, 0.45, 0.2)),
    "gallop": ((0, "b", 1, 0.4), (0.5, 2, 0.4, 0.2), (0.75, 2, 0.35, 0.2), (1, "b", 0.75, 0.4), (1.5, 3, 0.45, 0.2),
               (1.75, 3, 0.35, 0.2), (2, "f", 0.85, 0.4), (2.5, 2, 0.45, 0.2), (2.75, 1, 0.4, 0.2)),
    "tolling": ((0, "b", 1, 4), (2, "f", 0.5, 2)),
    "drone": ((0, "b", 0.8, 3),),
    "silent": (),
    "tutti": ((0, "b", 1, 5), (0, "f", 0.8, 5), (0, "c", 1.1, 5)),
}

BEATS = {  # (beat, drum, loudness); a bar may be longer than its pattern
    "brushes": ((0, "tap", 0.3), (1, "brush", 0.35), (2, "brush", 0.28)),
    "light": ((0, "boom", 0.35), (1, "shaker", 0.3), (2, "shaker", 0.25), (2.5, "shaker", 0.16)),
    "soft": ((0, "boom", 0.4),),
    "bells": ((0, "bells", 0.3), (1, "bells", 0.2), (2, "bells", 0.22)),
    "drips": ((0.5, "wood", 0.22), (2.75, "wood", 0.14), (3, "tick", 0.18)),
    "march": ((0, "boom", 0.7), (1, "snare", 0.26), (2, "tom", 0.5), (3, "snare", 0.3), (3.5, "snare", 0.2), (3.75, "snare", 0.14)),
    "ball": ((0, "boom", 0.75), (1, "snare", 0.18), (2, "snare", 0.22), (2.5, "snare", 0.1)),
    "tipsy": ((0, "boom", 0.7), (1, "snare", 0.2), (2, "boom", 0.5), (3, "snare", 0.24), (3.6, "wood", 0.35)),
    "works": ((0, "boom", 0.7), (0.5, "tick", 0.25), (1, "tick", 0.3), (1.5, "tick", 0.25), (2, "tom", 0.35), (2.5, "tick", 0.25),
              (3, "boom", 0.55), (3.5, "tick", 0.25), (4, "ratchet", 0.4)),
    "storm": ((0, "boom", 0.85), (0.75, "tom", 0.3), (1, "tom", 0.45), (1.5, "snare", 0.25), (2, "boom", 0.55), (2.5, "tom", 0.45), (2.75, "tom", 0.35)),
    "end": ((0, "boom", 1), (0, "snare", 0.5)),
    "heart": ((0, "boom", 0.8), (0.5, "boom", 0.45)),
    "clock": ((0, "tick", 0.35), (1, "wood", 0.2), (2, "tick", 0.3), (3, "wood", 0.2)),
}


class Key:
    def __init__(self, root, scale, leads=False):
        self.root, self.scale, self.leads = root, scale, leads  # leads: a sharp seventh before the home chord

    def pitch(self, step, chord):
        octave, place = divmod(step - 1, 7)
        sharp = self.leads and chord == 5 and place == 6 and self.scale[6] == 10
        return self.root + 12 * octave + self.scale[place] + sharp

    def chord(self, step):
        return [self.pitch(step + third, step) % 12 for third in (0, 2, 4)]


def bars_of(tune, beats):
    """Bars of (step, beats); the longest note of each takes what a longer bar has more."""
    for bar in tune.split("|"):
        notes = [(None if step == "-" else int(step), float(length)) for step, length in
                 (word.split(":") for word in bar.split())]
        longest = max(range(len(notes)), key=lambda i: notes[i][1])
        notes[longest] = (notes[longest][0], notes[longest][1] + beats - sum(length for _, length in notes))
        yield notes


def upbeat(tune):
    """What leads into a tune, in the last beat before it."""
    return [(int(step), float(length)) for step, length in (word.split(":") for word in " ".join(TUNES[tune][2:]).split())]


def flowing(bars):
    """Long notes run on towards the next one."""
    steps = [(i, step, length) for i, notes in enumerate(bars) for step, length in notes]
    out = [[] for _ in bars]
    for (i, step, length), (_, after, _) in zip(steps, steps[1:] + steps[:1]):
        if step is None or after is None or length < 1.5 or after == step:
            out[i].append((step, length))
            continue
        way = 1 if after > step else -1
        between = after - way if abs(after - step) > 1 else step - way
        out[i] += [(step, length - 1), (step + way if abs(after - step) > 2 else step - way, 0.5), (between, 0.5)]
    return out


def second_voice(bars, chords):
    """Two notes a bar from its chord, against the way that the tune goes."""
    last, out = 3, []
    for notes, chord in zip(bars, chords):
        steps = [step for step, _ in notes if step is not None] or [5]
        way = -1 if steps[-1] >= steps[0] else 1
        length = sum(beats for _, beats in notes)
        tones = [chord + third + octave for third in (0, 2, 4) for octave in (-14, -7, 0, 7)]
        tones = [tone for tone in tones if -2 <= tone <= 7 and tone % 7 != steps[0] % 7]
        first = min(tones, key=lambda tone: abs(tone - last) + 0.1 * (tone == last))
        then = min((t for t in tones if t != first), key=lambda t: abs(t - first - way))
        out.append([(first, length - 1), (then, 1)])
        last = then
    return out


def voiced(tones, last, middle):
    """The chord's notes so near to the last chord's that hands hardly move."""
    def all_ways():
        for low in range(middle - 9, middle + 4):
            if low % 12 in tones:
                rest = sorted((tone - low) % 12 for tone in tones)
                yield [low + up for up in rest]
    return min(all_ways(), key=lambda way: sum(abs(a - b) for a, b in zip(way, last)) + 0.3 * abs(way[1] - middle))


class Part:
    """Eight bars: a tune, who plays it and what goes on around it."""

    def __init__(self, tune, figure, lead=None, up=1, second=None, pad=None, drums=None, flows=False, force=1.0,
                 hands=None, low=None, key=None):
        self.__dict__.update(locals())


PLACES = {"music_box": (0.15, 0.4), "flute": (-0.3, 0.5), "clarinet": (0.3, 0.45), "horn": (0.45, 0.7), "trumpet": (0.35, 0.6),
          "accordion": (-0.4, 0.35), "cello": (0.25, 0.45), "bassoon": (0.4, 0.45), "strings": (-0.1, 0.7), "choir": (0, 0.9),
          "celesta": (-0.35, 0.5), "bell": (-0.2, 0.9), "harp": (-0.45, 0.5)}
BREATHS = ("flute", "clarinet", "bassoon", "accordion", "strings", "cello", "horn", "trumpet", "tuba", "choir")
LEVELS = {"music_box": 0.9, "strings": 0.9, "choir": 0.85, "trumpet": 0.85, "accordion": 0.85, "flute": 0.95, "harpsichord": 0.9}


def clock(counts, beat, free):
    """When each bar begins: phrases push on in their middle and take a breath at their end, more so after eight bars."""
    paces = np.array([1 + free * (-0.25, -0.4, -0.1, 0.35, -0.3, -0.45, 0, 1)[i % 8] for count in counts for i in range(count)])
    begins = np.concatenate([[0], np.cumsum(paces * len(paces) / paces.sum())])
    return lambda at, beats: float(np.interp(at / beats, np.arange(len(begins)), begins)) * beats * beat


def play(name, key, beat, beats, parts, hands="guitar", low="double_bass", hall=1.6, target=-20.0, sway=0.0, wobble=0.0, free=0.04,
         rest=0.0):
    """The whole piece, as a loop, and the second at which its second half begins. `sway` makes every other half beat late;
    `wobble` is how drunk they are; `free` is how much phrases breathe; `rest` are the seconds of silence at its end."""
    draw = random.Random(zlib.crc32(name.encode()))
    bars_in = [list(bars_of(TUNES[part.tune][0], beats)) for part in parts]
    seconds_at = clock([len(bars) for bars in bars_in], beat, free)
    whole = sum(map(len, bars_in)) * beats
    stage = band.Stage(whole * beat + rest)
    notes, late = {}, {}

    def put(instrument, pitch, at, length, gain, force=0.6, slurred=False):
        # Whoever is late stays so for a while. Louder is brighter, and nobody plays the same note twice alike.
        late[instrument] = 0.75 * late.get(instrument, 0) + draw.gauss(0, 0.004)
        force = min(1, max(0.2, force + draw.gauss(0, 0.04)))
        what = (instrument, pitch, round(length * beat * 16) / 16, round(5 * force) / 5, draw.randrange(3), slurred)
        if what not in notes:
            how = {"slurred": True} if slurred and instrument in BREATHS else {}
            notes[what] = getattr(band, instrument)(*what[1:3], force=what[3], take=what[4], **how)
        after = late[instrument] + 0.007 + (sway * beat if at % 1 == 0.5 else 0) + wobble * draw.random() ** 3
        place, depth = PLACES.get(instrument, (-0.2, 0.3))
        when = seconds_at(at, beats) if at >= 0 else stage.seconds + at * beat
        stage.play(notes[what], when + after, gain * LEVELS.get(instrument, 1) * force / 0.65, place, depth)

    at, chord_before = 0.0, [57, 62, 65]
    for number, (part, bars) in enumerate(zip(parts, bars_in)):
        below = part.force * (1 if part.lead else 1.6)  # without a tune, the others may be heard
        own = part.key or key
        if number == len(parts) // 2:
            middle = seconds_at(at, beats)
        chords = [int(step) for step in TUNES[part.tune][1]]
        after = parts[(number + 1) % len(parts)]
        next_roots = chords[1:] + [int(TUNES[after.tune][1][0])]
        tune = flowing(bars) if part.flows else bars
        against = second_voice(bars, chords)
        leads_in = upbeat(part.tune) if part.lead else []
        moment = at - sum(length for _, length in leads_in)
        for step, length in leads_in:
            put(part.lead, own.pitch(step, 0) + 12 * part.up, moment, length, 0.7 * part.force, 0.5 * part.force)
            moment += length
        for i, chord in enumerate(chords):
            # Each half grows and sinks back, the second one more.
            swell = (0.4 + 0.6 * part.force) * (0.5 + (0.18 if i < 4 else 0.26) * math.sin(math.pi * (i % 4 + 0.6) / 4))
            voicing = voiced(own.chord(chord), chord_before, 62)
            chord_before = voicing
            spread = voicing + [voicing[0] + 12, voicing[1] + 12]
            root = own.pitch(chord, chord)
            bass = root - 12 * ((root - 36) // 12)  # from C2 up
            bass = bass - 12 if bass > 45 else bass
            toward = own.pitch(next_roots[i] - 1, 0)
            sounds = {"b": [bass], "f": [bass + (own.pitch(chord + 4, chord) - root) - (12 if bass > 40 else 0)],
                      "w": [toward - 12 * ((toward - 34) // 12)], "c": voicing}
            # Hands never press twice alike: every fourth bar they leave something out.
            for moment, what, loud, length in FIGURES[part.figure]:
                if i % 4 == 3 and moment > beats - 1.2 and draw.random() < 0.4:
                    continue
                who = (part.low or low) if what in ("b", "f", "w") else (part.hands or hands)
                for j, pitch in enumerate(sounds.get(what) or [spread[what]]):
                    put(who, pitch, at + moment + 0.02 * j, length, 0.66 * loud * below * (0.55 if what == "c" else 1),
                        swell - 0.25 + 0.25 * loud)
            if part.pad:
                for pitch in voicing:
                    put(part.pad, pitch, at - 0.1, beats, 0.17 * below, swell - 0.1, True)
            for moment, drum, loud in BEATS.get(part.drums, ()):
                stage.play(band.drum(drum, draw.randrange(4)), seconds_at(at + moment, beats) + draw.uniform(0, 0.008),
                           0.5 * loud * below * (0.5 + 0.7 * swell) * draw.uniform(0.78, 1.08), 0.1, 0.35)
            for voice, line, up, gain in ((part.lead, tune, part.up, 0.78), (part.second, against, 0, 0.4)):
                moment, before = at, None
                for step, length in line[i]:
                    if voice and step is not None:
                        pitch = own.pitch(step, chord) + 12 * up
                        # Up is louder, the first of a bar is told, and neighbours are tied.
                        force = swell + 0.02 * (step - 5) + (0.08 if moment == at else 0) - (0.06 if length < 1 else 0)
                        tied = before is not None and 0 < abs(step - before) < 3
                        put(voice, pitch, moment, length * (1 if tied or length > 1 else 0.88), gain * part.force, force, tied)
                    moment, before = moment + length, step
            at += beats
    if rest:
        for pitch in (bass, *voicing):
            put(hands, pitch, at, 4, 0.4, 0.4)
    return band.mastered(stage.heard(hall), target + 10 * math.log10(whole * beat / stage.seconds)), middle

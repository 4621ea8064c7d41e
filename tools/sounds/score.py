"""From tunes to notes: scales, chords that lead into one another, accompaniments, second voices.

A tune is eight bars of "step:beats"; steps are those of the piece's scale, "-" is a rest, and "~" holds
the last bar's note over the line. All grow out of the first one, which the title's music box plays.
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
    # By lamplight and by moonlight, the same places have others.
    "carousel": ("3:.5 5:.5 8:1 7:.5 6:.5 | ~:.5 5:.5 3:1.5 4:.5 | ~:.5 6:.5 9:1 8:.5 7:.5 | ~:.5 5:.5 2:1.5 5:.5 | "
                 "~:.5 3:.5 8:1 10:.5 9:.5 | ~:.5 7:.5 5:1.5 6:.5 | ~:.5 8:.5 6:.5 4:.5 5:.5 7:.5 | 8:2 -:1", "16251541"),
    "moths": ("-:.5 5:1 8:1 9:.5 | ~:1.5 7:1 5:.5 | ~:1.5 3:.5 5:.5 4:.5 | ~:2 -:1 | -:.5 4:1 6:1 8:.5 | ~:1.5 7:.5 5:1 | "
              "3:1 5:.5 7:1 2:.5 | ~:2 -:1", "17144135"),
    "cogs": ("1:.5 1:.5 5:.5 -:.5 4:.5 3:1 2:.5 | ~:.5 2:.5 4:.5 -:.5 7:1.5 5:.5 | ~:.5 5:.5 8:.5 -:.5 7:.5 5:1 4:.5 | "
             "~:.5 4:.5 6:.5 -:.5 8:1.5 7:.5 | ~:.5 7:.5 5:.5 -:.5 3:1 5:.5 6:.5 | ~:.5 6:.5 4:.5 -:.5 8:1 6:.5 5:.5 | "
             "~:.5 5:.5 7:.5 -:.5 4:.5 2:1 1:.5 | ~:.5 1:.5 -:1 1:.5 -:1.5", "17143451"),
    "stars": ("5:2 8:1 | 9:1.5 7:1 5:.5 | ~:2 3:1 | 4:2 8:1 | 7:1.5 5:1 3:.5 | ~:1 8:1 6:1 | 4:1.5 7:1 2:.5 | ~:2 -:1", "15143675"),
    "homeward": ("5:2 3:.5 4:.5 | 6:2 5:.5 4:.5 | 4:1 6:1 8:1 | 5:2 7:1 | 8:1 10:1 8:1 | 6:1 4:1 2:1", "142362"),
    "last chord": ("8:3", "1"),
    "hush": ("-:3 | -:3 | -:3", "111"),
    "rest": ("-:3 | -:3 | -:3 | -:3", "1614"),
    "waiting": ("-:3 | -:3 | -:3 | -:3", "1117"),
}

# The last four bars for whoever plays a tune after others have.
AGAIN = {
    "theme": ("8:1.5 7:.5 6:.5 8:.5 | ~:1 9:.5 8:.5 6:1 | 5:1 7:1 9:.5 8:.5 | ~:3", "6451"),
    "return": ("8:1 10:1 9:.5 8:.5 | ~:1 6:1 4:.5 5:.5 | ~:1 7:1 2:.5 1:.5 | ~:2 -:1", "6451"),
    "middle": ("6:1.5 8:1 7:.5 | ~:1 5:.5 3:1 6:.5 | ~:1 4:.5 6:1 5:.5 | ~:2 7:1", "4325"),
    "lullaby": ("3:1 1:1 3:.5 4:.5 | ~:1 6:1 5:.5 3:.5 | ~:1 5:.5 3:.5 2:1 | 2:3", "6415"),
    "song": ("6:1.5 8:1 9:.5 | ~:1.5 7:1 8:.5 | ~:1.5 6:.5 5:1 | 5:3", "4765"),
    "steps": ("8:1 6:.5 4:1 5:.5 | ~:.5 7:1 5:.5 3:.5 4:.5 | ~:.5 6:1 4:.5 2:.5 1:.5 | ~:3", "4321"),
    "jig": ("6:.5 8:.5 6:.5 4:.5 6:.5 5:.5 | ~:.5 3:.5 1:.5 3:.5 5:.5 7:.5 | ~:.5 5:.5 4:.5 2:.5 7:.5 8:.5 | ~:1.5 5:.5 8:1", "4151"),
    "round": ("4:1 6:1 8:.5 7:.5 | ~:.5 9:1 7:.5 5:.5 6:.5 | ~:.5 8:1 6:.5 5:.5 3:.5 | ~:1.5 1:.5 -:1", "2541"),
    "road": ("8:1.5 10:1 9:.5 | ~:1 7:.5 5:1 6:.5 | ~:1 4:.5 5:.5 2:.5 1:.5 | ~:2 -:1", "6541"),
    "coats": ("8:1 6:.5 4:.5 6:.5 5:.5 | ~:.5 7:1 5:.5 3:.5 4:.5 | ~:.5 6:1 4:.5 2:.5 3:.5 | ~:1 1:1 -:1", "4321"),
    "tiptoe": ("6:.5 -:.5 4:.5 -:.5 6:.5 8:1 7:.5 | ~:.5 -:.5 5:.5 -:.5 7:.5 9:1 8:.5 | ~:1 6:.5 -:.5 4:.5 5:.5 2:.5 1:.5 | "
               "~:1 -:1 1:.5 -:1.5", "4541"),
    "call": ("8:1.5 10:1 9:.5 | ~:1 7:.5 9:1 8:.5 | ~:1 6:.5 4:.5 5:.5 3:.5 | ~:1 1:1 -:1", "6741"),
    "whirl": ("8:.5 7:.5 8:.5 9:.5 10:.5 8:.5 | ~:.5 6:.5 4:.5 6:.5 8:.5 7:.5 | ~:.5 5:.5 7:.5 9:.5 10:.5 8:.5 | ~:1 5:1 8:1", "6451"),
    "alarm": ("8:.5 8:.5 -:.5 8:.5 6:.5 7:.5 | ~:.5 7:.5 -:.5 7:.5 5:.5 6:.5 | ~:.5 4:.5 6:1 4:.5 5:.5 | ~:1 7:1 9:1", "4325"),
    "hiccup": ("8:.5 6:.5 4:1 6:.5 -:.5 8:.5 7:.5 | ~:1 5:.5 -:.5 7:1 5:.5 9:.5 | ~:1 6:.5 -:.5 4:.5 5:.5 7:.5 8:.5 | "
               "~:1 -:.5 5:.5 1:2", "4521"),
    "weight": ("8:2 7:.5 6:.5 | ~:1 4:1 5:.5 4:.5 | ~:1.5 3:.5 2:1 | 1:2 -:1", "6421"),
    "five": ("6:.5 6:.5 8:1 6:1 4:1 5:1 | ~:.5 5:.5 7:1 5:1 3:1 4:1 | ~:.5 4:.5 6:1 4:1 2:1 1:1 | ~:.5 1:.5 1:1 1:1 -:2", "4321"),
    "entrance": ("8:.75 7:.25 6:1 8:1 9:1 | ~:.5 9:.5 7:1 5:1 6:1 | ~:.5 6:.5 8:1 6:.5 4:.5 3:1 | ~:.5 1:.5 -:.5 5:.5 1:1 -:1", "6541"),
    "bill": ("8:.5 8:.5 6:.5 8:.5 9:1 8:.5 7:.5 | ~:.5 5:.5 7:.5 9:.5 7:1 5:.5 6:.5 | ~:.5 4:.5 6:.5 4:.5 5:1 7:.5 8:.5 | "
             "~:.5 -:.5 8:.5 -:.5 1:1 -:1", "4521"),
    "bow": ("10:1.5 8:1 10:.5 | ~:1 8:.5 5:1 6:.5 | ~:1 8:.5 6:1 8:.5 | ~:2 -:1", "6161"),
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
        notes = [(int(step) if step.isdigit() else step, float(length)) for step, length in (word.split(":") for word in bar.split())]
        longest = max(range(len(notes)), key=lambda i: notes[i][1])
        notes[longest] = (notes[longest][0], notes[longest][1] + beats - sum(length for _, length in notes))
        yield notes


def is_played(step):
    return isinstance(step, int)  # neither a rest nor held


def verse(tune, number, beats):
    """A tune's bars and their chords. Every other time it goes elsewhere in the middle."""
    bars, chords = list(bars_of(TUNES[tune][0], beats)), TUNES[tune][1]
    if number % 2 and tune in AGAIN:
        bars, chords = bars[:4] + list(bars_of(AGAIN[tune][0], beats)), chords[:4] + AGAIN[tune][1]
    return bars, [int(step) for step in chords]


def upbeat(tune):
    """What leads into a tune, in the last beat before it."""
    return [(int(step), float(length)) for step, length in (word.split(":") for word in " ".join(TUNES[tune][2:]).split())]


def flowing(bars):
    """Long notes run on towards the next one."""
    steps = [(i, step, length) for i, notes in enumerate(bars) for step, length in notes]
    out = [[] for _ in bars]
    for (i, step, length), (_, after, _) in zip(steps, steps[1:] + steps[:1]):
        if not is_played(step) or not is_played(after) or length < 1.5 or after == step:
            out[i].append((step, length))
            continue
        way = 1 if after > step else -1
        between = after - way if abs(after - step) > 1 else step - way
        out[i] += [(step, length - 1), (step + way if abs(after - step) > 2 else step - way, 0.5), (between, 0.5)]
    return out


def second_voice(bars, chords):
    """From each bar's chord, against the way that the tune goes: it listens while the tune runs, and moves while that holds."""
    last, out = 3, []
    for notes, chord in zip(bars, chords):
        steps = [step for step, _ in notes if is_played(step)] or [5]
        way = -1 if steps[-1] >= steps[0] else 1
        length = sum(beats for _, beats in notes)
        tones = [chord + third + octave for third in (0, 2, 4) for octave in (-14, -7, 0, 7)]
        tones = [tone for tone in tones if -2 <= tone <= 7 and tone % 7 != steps[0] % 7]
        first = min(tones, key=lambda tone: abs(tone - last) + 0.1 * (tone == last))
        then = min((t for t in tones if t != first), key=lambda t: abs(t - first - way))
        longest = max(range(len(notes)), key=lambda i: notes[i][1])
        if notes[longest][1] < 1.5:
            out.append([(first, length)])
        else:
            holds = sum(beats for _, beats in notes[:longest]) + max(1, int(notes[longest][1]) / 2)
            between = first + (1 if then > first else -1)
            out.append([(first, holds), (between, 0.5)] + [(then, length - holds - 0.5)] * (length > holds + 0.5))
        last = out[-1][-1][0]
    return out


def on_thirds(bars, chords):
    """Whether each bar's bass takes the chord's third: from the root, it would go on in octaves or fifths with the tune."""
    above, held = [], None
    for notes, chord in zip(bars, chords):
        step = held if notes[0][0] == "~" else notes[0][0]
        above.append((step - chord) % 7 if is_played(step) else None)
        held = notes[-1][0]
    return [now in (0, 4) and now == then and chord != after for now, then, chord, after in
            zip(above, above[1:] + [None], chords, chords[1:] + [None])]


def deep(pitch):
    """The same note where a bass plays it, from B flat 1 up."""
    return 34 + (pitch - 34) % 12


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


# Of those who play with the tune. The tune itself is as loud as all of them together.
GAINS = {"second": 0.7, "hands": 1.17, "bass": 0.83, "pad": 0.21, "drums": 1.12}
DEEP = ("cello", "bassoon", "horn", "strings", "accordion", "clarinet")  # they take the second voice an octave lower


def clock(counts, beat, free):
    """When each bar begins: phrases push on in their middle and take a breath at their end, more so after eight bars."""
    paces = np.array([1 + free * (-0.25, -0.4, -0.1, 0.35, -0.3, -0.45, 0, 1)[i % 8] for count in counts for i in range(count)])
    begins = np.concatenate([[0], np.cumsum(paces * len(paces) / paces.sum())])
    return lambda at, beats: float(np.interp(at / beats, np.arange(len(begins)), begins)) * beats * beat


class Band:
    """Everybody who plays a piece, on a stage for each role: "lead", "second", "hands", "bass", "pad" and "drums"."""

    def __init__(self, name, beat, beats, counts, free, rest, sway, wobble):
        self.beat, self.beats, self.sway, self.wobble = beat, beats, sway, wobble
        self.draw = random.Random(zlib.crc32(name.encode()))
        self.clock = clock(counts, beat, free)
        self.seconds = sum(counts) * beats * beat
        self.stages = {role: band.Stage(self.seconds + rest) for role in ("lead", *GAINS)}
        self.notes, self.late, self.with_tune = {}, {}, []

    def when(self, at):
        return self.clock(at, self.beats) if at >= 0 else self.stages["lead"].seconds + at * self.beat

    def put(self, role, instrument, pitch, at, length, gain, force=0.6, slurred=False):
        # Whoever is late stays so for a while, the more so with a tune. Louder is brighter, and nobody plays the same note twice alike.
        draw = self.draw
        self.late[instrument] = 0.75 * self.late.get(instrument, 0) + draw.gauss(0, 0.014 if role in ("lead", "second") else 0.006)
        force = min(1, max(0.2, force + draw.gauss(0, 0.04)))
        what = (instrument, pitch, round(length * self.beat * 16) / 16, round(5 * force) / 5, draw.randrange(3), slurred)
        if what not in self.notes:
            how = {"slurred": True} if slurred and instrument in BREATHS else {}
            self.notes[what] = getattr(band, instrument)(*what[1:3], force=what[3], take=what[4], **how)
        after = self.late[instrument] + 0.007 + (self.sway * self.beat if at % 1 == 0.5 else 0) + self.wobble * draw.random() ** 3
        place, depth = PLACES.get(instrument, (-0.2, 0.3))
        self.stages[role].play(self.notes[what], max(0, self.when(at) + after),
                               gain * GAINS.get(role, 1) * LEVELS.get(instrument, 1) * force / 0.65, place, depth)

    def beat_drums(self, pattern, at, loud):
        for moment, drum, force in BEATS.get(pattern, ()):
            self.stages["drums"].play(band.drum(drum, self.draw.randrange(4)), self.when(at + moment) + self.draw.uniform(0, 0.008),
                                      GAINS["drums"] * force * loud * self.draw.uniform(0.78, 1.08), 0.1, 0.35)

    def sing(self, role, voice, bars, i, at, swell, pitch_of, gain):
        """The i-th bar of a tune, or of what goes against it."""
        before = None
        for number, (step, length) in enumerate(bars[i]):
            if voice and is_played(step):
                # Up is louder, the first of a bar is told, and neighbours are tied.
                force = swell + 0.02 * (step - 5) + (0.08 if number == 0 else 0) - (0.06 if length < 1 else 0)
                tied = before is not None and 0 < abs(step - before) < 3
                follows = bars[i + 1][0] if number == len(bars[i]) - 1 and i + 1 < len(bars) else (None, 0)
                held = follows[1] if follows[0] == "~" else 0
                self.put(role, voice, pitch_of(step), at, held + length * (1 if tied or held or length > 1 else 0.88), gain, force, tied)
            at, before = at + length, step if is_played(step) else None

    def heard(self, hall):
        """The tune, and all others. In each part they are equally loud."""
        tune, others = (band.together([self.stages[role] for role in roles]).heard(hall) for roles in (["lead"], GAINS))
        points, gains = [], []
        for begin, end in self.with_tune:
            begin, end = int(begin * band.RATE), int(end * band.RATE)
            points += [begin + band.RATE // 5, end - band.RATE // 5]
            gains += 2 * [band.loudness(others[:, begin:end]) - band.loudness(tune[:, begin:end])]
        if gains:
            tune *= 10 ** (np.interp(np.arange(tune.shape[1]), points, gains) / 20)
        return tune, others


def played(name, key, beat, beats, parts, hands="guitar", low="double_bass", sway=0.0, wobble=0.0, free=0.04, rest=0.0):
    """The band after the whole piece, as a loop. `sway` makes every other half beat late; `wobble` is how drunk they are;
    `free` is how much phrases breathe; `rest` are the seconds of silence at its end."""
    tunes = [part.tune for part in parts]
    verses = [verse(tune, tunes[:i].count(tune), beats) for i, tune in enumerate(tunes)]
    players = Band(name, beat, beats, [len(bars) for bars, _ in verses], free, rest, sway, wobble)
    draw = players.draw
    at, chord_before = 0.0, [57, 62, 65]
    for number, (part, (bars, chords)) in enumerate(zip(parts, verses)):
        if part.lead:
            players.with_tune.append((players.when(at), players.when(at + len(bars) * beats)))
        below = part.force * (1 if part.lead else 1.6)  # without a tune, the others may be heard
        own = part.key or key
        next_roots = chords[1:] + verses[(number + 1) % len(parts)][1][:1]
        tune = flowing(bars) if part.flows else bars
        against, thirds = second_voice(bars, chords), on_thirds(bars, chords)
        deeper = 12 if part.second in DEEP and own.root > 60 else 0
        leads_in = upbeat(part.tune) if part.lead else []
        moment = at - sum(length for _, length in leads_in)
        for step, length in leads_in:
            players.put("lead", part.lead, own.pitch(step, 0) + 12 * part.up, moment, length, 0.9 * part.force, 0.5 * part.force)
            moment += length
        for i, chord in enumerate(chords):
            # Each half grows and sinks back, the second one more.
            swell = (0.4 + 0.6 * part.force) * (0.5 + (0.18 if i < 4 else 0.26) * math.sin(math.pi * (i % 4 + 0.6) / 4))
            voicing = voiced(own.chord(chord), chord_before, 58)
            chord_before = voicing
            spread = voicing + [voicing[0] + 12, voicing[1] + 12]
            root = own.pitch(chord, chord)
            bass = deep(root)
            sounds = {"b": [deep(own.pitch(chord + 2, chord)) if thirds[i] else bass],
                      "f": [bass + (own.pitch(chord + 4, chord) - root) - (12 if bass > 40 else 0)],
                      "w": [deep(own.pitch(next_roots[i] - 1, 0))], "c": voicing}
            # Hands never press twice alike: every fourth bar they leave something out.
            for moment, what, loud, length in FIGURES[part.figure]:
                if i % 4 == 3 and moment > beats - 1.2 and draw.random() < 0.4:
                    continue
                role, who = ("bass", part.low or low) if what in ("b", "f", "w") else ("hands", part.hands or hands)
                for j, pitch in enumerate(sounds.get(what) or [spread[what]]):
                    players.put(role, who, pitch, at + moment + 0.02 * j, length, loud * below * (0.55 if what == "c" else 1),
                                swell - 0.25 + 0.25 * loud)
            if part.pad:
                for pitch in voicing:
                    players.put("pad", part.pad, pitch, at - 0.1, beats, below, swell - 0.1, True)
            players.beat_drums(part.drums, at, below * (0.5 + 0.7 * swell))
            players.sing("lead", part.lead, tune, i, at, swell, lambda step: own.pitch(step, chord) + 12 * part.up, part.force)
            players.sing("second", part.second, against, i, at, swell, lambda step: own.pitch(step, chord) - deeper, part.force)
            at += beats
    if rest:
        for pitch in (bass, *voicing):
            players.put("hands", hands, pitch, at, 4, 0.35, 0.4)
    return players


def play(name, hall=1.6, target=-20.0, **piece):
    players = played(name, **piece)
    tune, others = players.heard(hall)
    return band.mastered(tune + others, target + 10 * math.log10(players.seconds * band.RATE / tune.shape[1]))

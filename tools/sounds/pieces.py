"""The game's music. What is played on a board keeps to the notes that the pegs ring: D F G A C."""

import numpy as np

import band
import score
from score import DORIAN, MAJOR, MINOR, MIXOLYDIAN, PHRYGIAN, Key, Part

D, F, G, A, BB, C = 62, 65, 67, 69, 70, 60


def title(pad="strings", drums="brushes", lead="music_box"):
    """A waltz for whoever comes early: first the music box alone, then the band tunes in."""
    return dict(key=Key(D, MINOR, True), beat=0.56, beats=3, sway=0.03, free=0.08, parts=[
        Part("theme", "slow-waltz", lead, force=0.85, hands="harp"),
        Part("answer", "waltz", lead, second="cello", force=0.9),
        Part("middle", "waltz", "clarinet", second="cello", pad=pad, drums=drums),
        Part("return", "waltz", lead, second="flute", pad=pad, drums=drums),
        Part("lullaby", "harp", "flute", hands="harp", pad=pad, key=Key(F, MAJOR), force=0.85),
        Part("song", "slow-waltz", "cello", up=0, second="celesta", pad=pad, force=0.95),
        Part("steps", "waltz", "accordion", second="clarinet", drums=drums, key=Key(G, MINOR, True)),
        Part("theme", "running", "accordion", second="cello", pad=pad, drums=drums, flows=True, force=1.05),
        Part("middle", "waltz", "strings", second="horn", drums=drums, force=1.05),
        Part("return", "slow-waltz", lead, hands="harp", pad="choir", force=0.8),
    ])


def walk():
    """The road in the evening, with time to look about."""
    return dict(key=Key(D, MINOR), beat=0.44, beats=3, free=0.08, hall=1.9, target=-23.5, rest=34, parts=[
        Part("road", "slow-waltz", "clarinet", up=0, hands="guitar", force=0.95),
        Part("road", "harp", "flute", second="cello", hands="guitar"),
        Part("lullaby", "running", "cello", up=0, second="clarinet", hands="guitar", key=Key(F, MAJOR)),
        Part("rest", "harp", pad="strings", force=0.85),
        Part("theme", "slow-waltz", "celesta", hands="harp", force=0.95),
        Part("road", "running", "flute", second="clarinet", hands="guitar", pad="strings", drums="light", force=1.03),
        Part("coats", "waltz", "accordion", up=0, second="flute", drums="light", hands="guitar", key=Key(F, MAJOR), force=0.95),
        Part("road", "harp", "clarinet", up=0, hands="guitar", force=0.95),
    ])


def meadow():
    """A fair in the grass."""
    return dict(key=Key(F, MAJOR), beat=0.37, beats=3, target=-23, sway=0.06, hall=1.1, rest=31, parts=[
        Part("jig", "skipping", "clarinet", up=0, drums="light", hands="pizzicato"),
        Part("jig", "skipping", "flute", second="clarinet", drums="light"),
        Part("round", "skipping", "accordion", up=0, drums="light", second="bassoon"),
        Part("jig", "running", "accordion", up=0, second="flute", drums="light", force=1.1),
        Part("song", "harp", "cello", up=0, second="celesta", hands="guitar", key=Key(D, MINOR), force=0.75),
        Part("lullaby", "running", "clarinet", up=0, pad="accordion", key=Key(BB - 12, MAJOR), force=0.85),
        Part("jig", "skipping", "bassoon", up=0, hands="pizzicato", drums="soft", key=Key(D, MINOR), force=0.85),
        Part("round", "skipping", "clarinet", up=0, second="accordion", drums="light"),
        Part("theme", "running", "flute", second="clarinet", drums="light", flows=True),
        Part("jig", "skipping", "accordion", up=0, second="trumpet", drums="light", force=1.1),
        Part("round", "running", "flute", up=0, second="cello", hands="guitar", force=0.85),
        Part("jig", "harp", "celesta", hands="guitar", pad="strings", force=0.7),
    ])


def cellar():
    """On tiptoe between jars. Something drips."""
    return dict(key=Key(D, DORIAN), beat=0.47, beats=4, target=-23, hall=2.4, low="double_bass", hands="pizzicato", rest=35, parts=[
        Part("tiptoe", "sneaking", "bassoon", up=0, drums="drips"),
        Part("tiptoe", "sneaking", "pizzicato", second="clarinet", drums="drips", hands="celesta"),
        Part("steps", "sneaking", "clarinet", up=0, second=None, drums="clock"),
        Part("song", "drops", "cello", up=0, pad="choir", drums="drips", key=Key(A - 12, PHRYGIAN), force=0.8),
        Part("tiptoe", "sneaking", "marimba", second="bassoon", drums="clock", key=Key(G, DORIAN), force=1.1),
        Part("rest", "drops", drums="drips", pad="choir", force=0.6),
        Part("theme", "drops", "celesta", pad="choir", force=0.8),
        Part("tiptoe", "sneaking", "bassoon", up=0, second="marimba", drums="clock", force=1.1),
    ])


def ruins():
    """A theatre without a roof; a horn remembers the tune."""
    return dict(key=Key(G, DORIAN), beat=0.55, beats=3, free=0.09, target=-23, hall=3.2, hands="harp", rest=37, parts=[
        Part("call", "harp", "horn", up=0, pad="strings"),
        Part("call", "slow-waltz", "flute", second="cello"),
        Part("theme", "slow-waltz", "music_box", second="cello", force=0.98),
        Part("middle", "harp", "cello", up=0, second="celesta", pad="strings"),
        Part("rest", "harp", pad="choir", force=0.85),
        Part("call", "tolling", "choir", up=0, second="bell", force=0.95, key=Key(D, MINOR)),
        Part("song", "slow-waltz", "flute", second="horn", pad="strings", flows=True),
        Part("call", "harp", "horn", up=0, second="trumpet", pad="strings", drums="soft", force=0.98),
    ])


def backstage():
    """Among coats and props, where nobody wants anything from you."""
    return dict(key=Key(F, MAJOR), beat=0.5, beats=3, free=0.08, target=-24, sway=0.05, hands="celesta", rest=33, parts=[
        Part("coats", "slow-waltz", "toy_piano", force=0.9),
        Part("coats", "waltz", "clarinet", up=0, hands="guitar", second="cello"),
        Part("lullaby", "running", "flute", hands="guitar", second="cello", key=Key(D, MINOR)),
        Part("coats", "waltz", "cello", up=0, hands="harp", second="celesta", key=Key(BB - 12, MAJOR), force=1.1),
        Part("theme", "slow-waltz", "celesta", hands="harp", force=0.8),
        Part("coats", "waltz", "music_box", hands="harp", pad="strings", force=0.9),
    ])


def elite():
    """Here comes somebody with a name on the bill."""
    return dict(key=Key(D, MINOR), beat=0.35, beats=4, free=0.01, target=-19.5, hall=1.2, low="tuba", hands="accordion", parts=[
        Part("entrance", "march", "trumpet", up=0, drums="march"),
        Part("entrance", "march", "clarinet", up=0, second="bassoon", drums="march", key=Key(G, DORIAN)),
        Part("steps", "rolling", "accordion", hands="pizzicato", drums="clock", low="double_bass"),
        Part("middle", "march", "horn", up=0, second="flute", drums="march", key=Key(G, DORIAN)),
        Part("song", "rolling", "cello", up=0, second="clarinet", hands="pizzicato", drums="clock", low="double_bass"),
        Part("theme", "march", "flute", second="trumpet", drums="march", flows=True, force=1.05),
        Part("lullaby", "oompah", "bassoon", up=0, second="clarinet", drums="clock"),
        Part("entrance", "march", "trumpet", up=0, second="horn", drums="march", force=1.1),
        Part("rest", "march", drums="march", force=0.9),
    ])


def chandelier():
    """The great ball: it turns, and everybody has to turn with it."""
    return dict(key=Key(D, MINOR), beat=0.31, beats=3, target=-19, hall=2.1, hands="harpsichord", sway=0.02, parts=[
        Part("whirl", "waltz", "strings", second="trumpet", drums="ball", force=1.15),
        Part("whirl", "waltz", "flute", up=0, second="horn", drums="ball", force=0.9),
        Part("whirl", "waltz", "harpsichord", second="cello", drums="ball", key=Key(G, MINOR)),
        Part("steps", "running", "harpsichord", second="cello", drums="ball", flows=True),
        Part("middle", "waltz", "trumpet", up=0, second="strings", drums="ball", key=Key(F, MAJOR), force=1.05),
        Part("lullaby", "harp", "celesta", hands="harp", pad="choir", force=0.75),  # all lamps out
        Part("song", "slow-waltz", "cello", up=0, pad="choir", second="celesta", force=0.8),
        Part("theme", "running", "clarinet", second="horn", drums="ball", pad="strings"),
        Part("middle", "waltz", "strings", second="trumpet", drums="ball", key=Key(G, DORIAN), flows=True),
        Part("whirl", "waltz", "flute", up=0, second="cello", drums="ball"),
        Part("whirl", "running", "clarinet", second="strings", drums="ball", key=Key(F, MAJOR)),
        Part("lullaby", "waltz", "horn", up=0, second="strings", drums="ball", key=Key(A - 12, PHRYGIAN)),
        Part("song", "running", "horn", up=0, second="strings", drums="ball", force=1.05),
        Part("whirl", "waltz", "strings", second="trumpet", drums="ball", force=1.1),
    ])


def punchbowl():
    """The band has been at the buffet too."""
    return dict(key=Key(F, MIXOLYDIAN), beat=0.33, beats=4, target=-19, hall=1.1, low="tuba", hands="accordion", sway=0.11,
                wobble=0.07, parts=[
        Part("hiccup", "oompah", "trumpet", up=0, second="horn", drums="tipsy", force=1.15),
        Part("hiccup", "oompah", "bassoon", up=0, drums="tipsy", force=0.9),
        Part("steps", "oompah", "clarinet", second="tuba", drums="tipsy"),
        Part("hiccup", "oompah", "trumpet", up=0, second="bassoon", drums="tipsy", key=Key(G, DORIAN)),
        Part("lullaby", "sneaking", "toy_piano", hands="pizzicato", drums="drips", low="double_bass", force=0.85),
        Part("middle", "oompah", "accordion", second="clarinet", drums="tipsy", key=Key(D, MINOR)),
        Part("theme", "oompah", "trumpet", up=0, second="horn", drums="tipsy", flows=True, force=1.05),
        Part("song", "sneaking", "clarinet", up=0, second="bassoon", hands="pizzicato", drums="drips", low="double_bass"),
        Part("hiccup", "oompah", "marimba", second="bassoon", drums="tipsy"),
        Part("hiccup", "oompah", "accordion", up=0, second="trumpet", drums="tipsy", force=1.1),
    ])


def chandelier_burns():
    """Half of its lamps are out. It turns faster."""
    return chandelier() | dict(beat=0.265, target=-18.5, parts=[
        Part("alarm", "running", "trumpet", up=0, second="strings", drums="storm", force=1.15),
        Part("whirl", "running", "strings", second="horn", drums="storm"),
        Part("whirl", "gallop", "harpsichord", second="cello", drums="ball", key=Key(G, MINOR), flows=True),
        Part("middle", "gallop", "horn", up=0, second="strings", drums="storm", key=Key(F, MAJOR)),
        Part("alarm", "gallop", "flute", up=0, second="clarinet", drums="ball", force=0.85),
        Part("lullaby", "running", "celesta", hands="harp", pad="choir", drums="heart", force=0.75),
        Part("whirl", "running", "clarinet", second="trumpet", drums="storm", key=Key(F, MAJOR)),
        Part("whirl", "gallop", "strings", second="trumpet", drums="storm", pad="strings", force=1.15),
    ])


def punchbowl_boils():
    """Whoever still stands plays."""
    return punchbowl() | dict(beat=0.275, target=-18.5, wobble=0.05, parts=[
        Part("alarm", "oompah", "trumpet", up=0, second="clarinet", drums="march", force=1.15),
        Part("hiccup", "rolling", "accordion", up=0, second="horn", drums="tipsy"),
        Part("hiccup", "oompah", "clarinet", second="bassoon", drums="march", key=Key(G, DORIAN)),
        Part("steps", "rolling", "marimba", second="trumpet", drums="tipsy", force=0.9),
        Part("alarm", "oompah", "bassoon", up=0, second="accordion", drums="tipsy", force=0.85),
        Part("hiccup", "oompah", "trumpet", up=0, second="horn", drums="march", key=Key(D, MINOR), force=1.1),
    ])


def ballista_winds():
    """The machine skips its rests."""
    return other_ballista() | dict(beat=0.245, target=-18.5, parts=[
        Part("alarm", "clockwork", "trumpet", up=0, second="horn", drums="works", low="tuba", force=1.15),
        Part("five", "clockwork", "strings", second="trumpet", drums="works", low="tuba"),
        Part("five", "clockwork", "clarinet", second="bassoon", drums="works", key=Key(G, DORIAN)),
        Part("lullaby", "clockwork", "toy_piano", hands="pizzicato", drums="heart", force=0.8),
        Part("alarm", "clockwork", "horn", up=0, second="cello", drums="works", key=Key(G, DORIAN)),
        Part("five", "clockwork", "trumpet", up=0, second="strings", drums="works", low="tuba", force=1.15),
    ])


def curtain():
    """Heavy cloth that has heard every play. It does not hurry."""
    return dict(key=Key(D, PHRYGIAN), beat=0.5, beats=3, free=0.07, target=-19.5, hall=3, hands="harp", parts=[
        Part("weight", "tolling", "horn", up=0, second="cello", pad="choir", drums="heart", force=1.1),
        Part("weight", "slow-waltz", "cello", up=0, pad="choir", drums="heart", force=0.9),
        Part("lullaby", "harp", "bassoon", up=0, second="strings", drums="heart"),
        Part("song", "tolling", "choir", up=0, second="bell", drums="heart", force=1.05),
        Part("middle", "slow-waltz", "horn", up=0, second="cello", pad="strings", drums="soft", key=Key(A - 12, PHRYGIAN)),
        Part("theme", "harp", "music_box", pad="choir", force=0.75),
        Part("weight", "slow-waltz", "strings", second="horn", drums="heart", force=1.05),
        Part("answer", "tolling", "cello", up=0, second="bassoon", pad="choir", drums="heart", key=Key(G, MINOR)),
        Part("weight", "slow-waltz", "horn", up=0, second="strings", pad="choir", drums="heart", force=1.1),
    ])


def torn():
    """And now it does."""
    return dict(key=Key(D, PHRYGIAN), beat=0.27, beats=3, free=0.015, target=-18.5, hall=2, hands="strings", low="cello", parts=[
        Part("alarm", "gallop", "trumpet", up=0, second="strings", drums="storm", pad="choir", force=1.15),
        Part("weight", "gallop", "trumpet", up=0, second="horn", drums="storm", flows=True),
        Part("steps", "gallop", "strings", second="trumpet", drums="storm", flows=True),
        Part("song", "gallop", "choir", second="horn", drums="storm", pad="choir"),
        Part("middle", "gallop", "horn", up=0, second="strings", drums="storm", key=Key(G, MINOR)),
        Part("weight", "running", "clarinet", up=0, hands="pizzicato", second="bassoon", drums="heart", force=0.85),
        Part("lullaby", "running", "music_box", hands="pizzicato", pad="choir", drums="heart", force=0.8),
        Part("whirl", "gallop", "strings", second="horn", drums="storm"),
        Part("song", "gallop", "trumpet", up=0, second="strings", drums="storm", key=Key(A - 12, PHRYGIAN), force=1.05),
        Part("steps", "gallop", "flute", second="cello", drums="storm"),
        Part("rest", "tolling", pad="choir", drums="heart"),
        Part("lullaby", "gallop", "bassoon", up=0, second="strings", drums="storm"),
        Part("weight", "gallop", "horn", up=0, second="trumpet", drums="storm", flows=True),
        Part("middle", "gallop", "trumpet", up=0, second="choir", drums="storm", force=1.05),
        Part("weight", "gallop", "strings", second="trumpet", drums="storm", pad="choir", flows=True, force=1.1),
    ])


def other_ballista():
    """A machine that counts to five."""
    return dict(key=Key(D, MINOR), beat=0.29, beats=5, free=0, target=-19, hall=1.4, hands="marimba", low="double_bass", parts=[
        Part("five", "clockwork", "trumpet", up=0, second="horn", drums="works", low="tuba", force=1.15),
        Part("five", "clockwork", "bassoon", up=0, drums="works"),
        Part("five", "clockwork", "clarinet", up=0, second="horn", drums="works", key=Key(G, DORIAN)),
        Part("middle", "clockwork", "trumpet", up=0, second="cello", drums="works", low="tuba"),
        Part("lullaby", "clockwork", "toy_piano", hands="pizzicato", pad="choir", force=0.8),
        Part("five", "clockwork", "horn", up=0, second="clarinet", drums="works", low="tuba"),
        Part("theme", "clockwork", "strings", second="trumpet", drums="works", flows=True, low="tuba", force=1.05),
        Part("song", "clockwork", "cello", up=0, second="celesta", drums="works"),
        Part("five", "clockwork", "trumpet", up=0, second="horn", drums="works", low="tuba", force=1.1),
    ])


def review():
    """Laughter, and the bill."""
    return dict(key=Key(F, MAJOR), beat=0.32, beats=4, target=-20.5, sway=0.14, low="tuba", hands="accordion", parts=[
        Part("bill", "oompah", "clarinet", up=0, drums="clock"),
        Part("steps", "oompah", "trumpet", up=0, second="clarinet", drums="clock"),
        Part("middle", "oompah", "toy_piano", second="bassoon", drums="clock", key=Key(BB - 12, MAJOR), hands="guitar"),
        Part("bill", "oompah", "flute", up=0, second="clarinet", drums="clock", key=Key(BB - 12, MAJOR)),
        Part("lullaby", "sneaking", "bassoon", up=0, hands="pizzicato", low="double_bass"),
        Part("bill", "oompah", "accordion", up=0, second="trumpet", drums="clock"),
        Part("song", "sneaking", "clarinet", up=0, second="toy_piano", hands="pizzicato", low="double_bass", key=Key(D, MINOR)),
        Part("theme", "oompah", "flute", second="bassoon", drums="clock", flows=True),
    ])


def triumph(tune="bow", after="theme", leader="trumpet"):
    """Everybody comes on and bows, while pegs still ring: so it keeps to their notes. Then it makes room for the tally."""
    return dict(key=Key(F, MAJOR), beat=0.3, beats=3, target=-20, low="tuba", hands="accordion", parts=[
        Part(tune, "waltz", leader, up=0, second="horn", drums="ball", force=1.12),
        Part(after, "running", "flute", hands="guitar", low="double_bass", force=0.8),
        Part(tune, "waltz", "clarinet", up=0, hands="guitar", low="double_bass", second="cello", force=0.8),
        Part(after, "harp", "celesta", hands="harp", low="double_bass", force=0.8),
        Part(tune, "waltz", "accordion", up=0, hands="pizzicato", low="double_bass", second="clarinet", drums="light", force=0.8),
    ])


def bows():
    """For the curtain call: it is the only piece that ends."""
    return dict(key=Key(F, MAJOR), beat=0.27, beats=3, free=0, target=-18.5, low="tuba", hands="accordion", parts=[
        Part("theme", "waltz", "trumpet", up=0, second="horn", drums="ball", force=1.05),
        Part("homeward", "waltz", "trumpet", up=0, second="strings", drums="ball", force=1.1),
        Part("last chord", "tutti", "trumpet", up=0, second="horn", pad="strings", drums="end", force=1.15),
        Part("hush", "silent"),
    ])


def nearly(key, leader):
    """Bars that go nowhere, while everybody looks at one puppet."""
    return dict(key=key, beat=0.25, beats=3, free=0, target=-19.5, low="cello", hands=leader, hall=2, parts=[
        Part("waiting", "running", pad="strings", drums="heart"),
        Part("waiting", "gallop", pad="choir", drums="heart", force=1.1),
    ])


PIECES = {
    "title": title, "title-snow": lambda: title("choir", "bells", "celesta"),
    "title-lanterns": lambda: title("choir", "clock", "bassoon") | {"key": Key(D, PHRYGIAN), "beat": 0.62},
    "walk": walk, "meadow": meadow, "cellar": cellar, "ruins": ruins, "backstage": backstage, "elite": elite,
    "chandelier": chandelier, "chandelier-burns": chandelier_burns, "punchbowl": punchbowl, "punchbowl-boils": punchbowl_boils,
    "curtain": curtain, "curtain-torn": torn, "other-ballista": other_ballista, "other-ballista-winds": ballista_winds, "review": review,
    "triumph": triumph, "triumph~2": lambda: triumph("jig", "coats", "accordion"),
    "triumph~3": lambda: triumph("whirl", "bow", "clarinet"), "triumph~4": lambda: triumph("theme", "jig", "horn"), "bows": bows,
    "nearly-won": lambda: nearly(Key(F, MAJOR), "celesta"), "nearly-lost": lambda: nearly(Key(D, PHRYGIAN), "pizzicato"),
}
# What many rooms play has a second take, which begins in its middle: few stay until then.
BEGUN_IN_THE_MIDDLE = ("walk", "meadow", "cellar", "ruins", "backstage", "elite")


def render(name):
    """All recordings of a piece, by name."""
    piece = PIECES[name]()
    sound, middle = score.play(name, **piece)
    leads_in = score.upbeat(piece["parts"][0].tune)
    yield name, np.roll(sound, int(piece["beat"] * band.RATE) if leads_in else 0, axis=1)
    if name in BEGUN_IN_THE_MIDDLE:
        yield f"{name}~2", np.roll(sound, -int(middle * band.RATE), axis=1)

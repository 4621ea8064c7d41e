"""The game's music. What is played on a board keeps to the notes that the pegs ring: D F G A C."""

import score
from score import DORIAN, MAJOR, MINOR, MIXOLYDIAN, PHRYGIAN, Key, Part

D, F, G, A, BB, C = 62, 65, 67, 69, 70, 60


def title(pad="strings", drums="brushes", lead="music_box"):
    """A waltz for whoever comes early: first the music box alone, then the band tunes in."""
    return dict(key=Key(D, MINOR, True), beat=0.56, beats=3, sway=0.03, parts=[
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
    return dict(key=Key(D, MINOR), beat=0.44, beats=3, hall=1.9, target=-21.5, parts=[
        Part("lullaby", "harp", "clarinet", up=0, hands="guitar", force=0.9),
        Part("rest", "harp", pad="strings", force=0.8),
        Part("theme", "slow-waltz", "flute", second=None, hands="guitar"),
        Part("song", "harp", "clarinet", second="cello", pad="strings"),
        Part("steps", "harp", "music_box", key=Key(F, MAJOR), pad="strings"),
        Part("rest", "slow-waltz", pad="strings", force=0.8),
        Part("middle", "harp", "cello", up=0, second="celesta", key=Key(D, DORIAN)),
        Part("answer", "slow-waltz", "flute", second="clarinet", pad="strings"),
        Part("lullaby", "running", "music_box", second="cello", flows=True),
        Part("song", "harp", "flute", hands="harp", pad="choir", force=0.85),
    ])


def meadow():
    """A fair in the grass."""
    return dict(key=Key(F, MAJOR), beat=0.37, beats=3, target=-21, sway=0.06, hall=1.1, parts=[
        Part("theme", "skipping", "flute", drums="light", hands="pizzicato"),
        Part("answer", "skipping", "accordion", drums="light", second=None),
        Part("lullaby", "running", "clarinet", up=0, pad="accordion"),
        Part("steps", "skipping", "flute", second="clarinet", drums="light", flows=True),
        Part("song", "running", "cello", up=0, second="celesta", key=Key(D, MINOR), force=0.9),
        Part("middle", "skipping", "accordion", second="bassoon", drums="light", key=Key(BB - 12, MAJOR)),
        Part("theme", "running", "celesta", second="clarinet", drums="light"),
        Part("return", "skipping", "accordion", second="flute", drums="light", flows=True, force=1.05),
        Part("lullaby", "harp", "flute", hands="guitar", pad="strings", force=0.85),
        Part("song", "skipping", "clarinet", hands="pizzicato", drums="soft"),
        Part("steps", "running", "marimba", second="accordion", drums="light"),
        Part("middle", "harp", "cello", up=0, second="flute", hands="guitar", pad="strings", key=Key(D, MINOR)),
        Part("answer", "skipping", "clarinet", second="accordion", drums="light", flows=True),
        Part("rest", "skipping", drums="light", hands="pizzicato", force=0.85),
    ])


def cellar():
    """On tiptoe between jars. Something drips."""
    return dict(key=Key(D, DORIAN), beat=0.47, beats=4, target=-21, hall=2.4, low="double_bass", hands="pizzicato", parts=[
        Part("rest", "drops", drums="drips"),
        Part("theme", "sneaking", "bassoon", up=0, drums="drips"),
        Part("steps", "sneaking", "clarinet", up=0, second=None, drums="drips"),
        Part("lullaby", "drops", "celesta", pad="choir", force=0.9),
        Part("answer", "sneaking", "bassoon", up=0, second="celesta", drums="drips"),
        Part("song", "drops", "cello", up=0, pad="choir", drums="drips", key=Key(A - 12, PHRYGIAN)),
        Part("theme", "sneaking", "marimba", second="clarinet", drums="drips", flows=True),
        Part("middle", "sneaking", "clarinet", up=0, second="bassoon", drums="clock"),
        Part("rest", "drops", pad="choir", force=0.8),
    ])


def ruins():
    """A theatre without a roof; a horn remembers the tune."""
    return dict(key=Key(G, DORIAN), beat=0.55, beats=3, target=-21, hall=3.2, hands="harp", parts=[
        Part("song", "harp", "horn", up=0, pad="strings"),
        Part("rest", "harp", pad="choir", force=0.85),
        Part("theme", "slow-waltz", "flute", second="cello"),
        Part("middle", "harp", "cello", up=0, second="celesta", pad="strings"),
        Part("lullaby", "tolling", "choir", up=0, second="bell", force=0.9),
        Part("answer", "harp", "clarinet", up=0, second="horn", pad="strings", key=Key(D, MINOR)),
        Part("song", "slow-waltz", "flute", second="cello", pad="strings", flows=True),
        Part("return", "harp", "horn", up=0, second="flute", pad="strings", drums="soft", force=1.05),
        Part("steps", "slow-waltz", "music_box", pad="choir", force=0.8),
    ])


def backstage():
    """Among coats and props, where nobody wants anything from you."""
    return dict(key=Key(F, MAJOR), beat=0.5, beats=3, target=-22, sway=0.05, hands="celesta", parts=[
        Part("lullaby", "slow-waltz", "toy_piano"),
        Part("song", "waltz", "clarinet", up=0, hands="guitar"),
        Part("theme", "slow-waltz", "celesta", second="cello", hands="harp"),
        Part("middle", "waltz", "flute", hands="guitar", pad="strings", key=Key(BB - 12, MAJOR)),
        Part("steps", "slow-waltz", "toy_piano", second="clarinet", hands="harp", flows=True),
        Part("answer", "harp", "clarinet", up=0, second="celesta", hands="guitar"),
        Part("lullaby", "running", "flute", hands="guitar", second="cello", key=Key(D, MINOR)),
        Part("theme", "waltz", "music_box", hands="harp", pad="strings"),
    ])


def elite():
    """Here comes somebody with a name on the bill."""
    return dict(key=Key(D, MINOR), beat=0.35, beats=4, target=-19.5, hall=1.2, low="tuba", hands="accordion", parts=[
        Part("theme", "march", "trumpet", up=0, drums="march"),
        Part("answer", "march", "clarinet", second="bassoon", drums="march"),
        Part("steps", "rolling", "accordion", hands="pizzicato", drums="clock", low="double_bass"),
        Part("middle", "march", "horn", up=0, second="flute", drums="march", key=Key(G, DORIAN)),
        Part("song", "rolling", "cello", up=0, second="clarinet", hands="pizzicato", drums="clock", low="double_bass"),
        Part("theme", "march", "flute", second="trumpet", drums="march", flows=True, force=1.05),
        Part("lullaby", "oompah", "bassoon", up=0, second="clarinet", drums="clock"),
        Part("return", "march", "trumpet", up=0, second="horn", drums="march", force=1.1),
        Part("rest", "march", drums="march", force=0.9),
    ])


def chandelier():
    """The great ball: it turns, and everybody has to turn with it."""
    return dict(key=Key(D, MINOR), beat=0.31, beats=3, target=-19, hall=2.1, hands="harpsichord", sway=0.02, parts=[
        Part("waiting", "waltz", drums="ball", pad="strings"),
        Part("theme", "waltz", "strings", second="horn", drums="ball"),
        Part("answer", "waltz", "strings", second="harpsichord", drums="ball"),
        Part("steps", "running", "harpsichord", second="cello", drums="ball", flows=True),
        Part("middle", "waltz", "trumpet", up=0, second="strings", drums="ball", key=Key(F, MAJOR), force=1.05),
        Part("lullaby", "harp", "celesta", hands="harp", pad="choir", force=0.75),  # all lamps out
        Part("song", "slow-waltz", "cello", up=0, pad="choir", second="celesta", force=0.8),
        Part("theme", "running", "clarinet", second="horn", drums="ball", pad="strings"),
        Part("middle", "waltz", "strings", second="trumpet", drums="ball", key=Key(G, DORIAN), flows=True),
        Part("steps", "waltz", "flute", second="cello", drums="ball"),
        Part("answer", "running", "harpsichord", second="clarinet", drums="ball"),
        Part("lullaby", "waltz", "horn", up=0, second="strings", drums="ball", key=Key(A - 12, PHRYGIAN)),
        Part("song", "running", "horn", up=0, second="strings", drums="ball", force=1.05),
        Part("return", "waltz", "strings", second="trumpet", drums="ball", force=1.1),
    ])


def punchbowl():
    """The band has been at the buffet too."""
    return dict(key=Key(F, MIXOLYDIAN), beat=0.33, beats=4, target=-19, hall=1.1, low="tuba", hands="accordion", sway=0.11,
                wobble=0.07, parts=[
        Part("theme", "oompah", "bassoon", up=0, drums="tipsy"),
        Part("steps", "oompah", "clarinet", second="tuba", drums="tipsy"),
        Part("answer", "oompah", "trumpet", up=0, second="bassoon", drums="tipsy", key=Key(G, DORIAN)),
        Part("lullaby", "sneaking", "toy_piano", hands="pizzicato", drums="drips", low="double_bass", force=0.85),
        Part("middle", "oompah", "accordion", second="clarinet", drums="tipsy", key=Key(D, MINOR)),
        Part("theme", "oompah", "trumpet", up=0, second="horn", drums="tipsy", flows=True, force=1.05),
        Part("song", "sneaking", "clarinet", up=0, second="bassoon", hands="pizzicato", drums="drips", low="double_bass"),
        Part("steps", "oompah", "marimba", second="bassoon", drums="tipsy"),
        Part("return", "oompah", "accordion", second="trumpet", drums="tipsy", force=1.1),
    ])


def curtain():
    """Heavy cloth that has heard every play. It does not hurry."""
    return dict(key=Key(D, PHRYGIAN), beat=0.5, beats=3, target=-19.5, hall=3, hands="harp", parts=[
        Part("waiting", "tolling", pad="choir", drums="heart"),
        Part("theme", "slow-waltz", "cello", up=0, pad="choir", drums="heart"),
        Part("lullaby", "harp", "bassoon", up=0, second="strings", drums="heart"),
        Part("song", "tolling", "choir", up=0, second="bell", drums="heart", force=1.05),
        Part("middle", "slow-waltz", "horn", up=0, second="cello", pad="strings", drums="soft", key=Key(A - 12, PHRYGIAN)),
        Part("theme", "harp", "music_box", pad="choir", force=0.75),
        Part("steps", "slow-waltz", "strings", second="horn", drums="heart", force=1.05),
        Part("answer", "tolling", "cello", up=0, second="bassoon", pad="choir", drums="heart", key=Key(G, MINOR)),
        Part("return", "slow-waltz", "horn", up=0, second="strings", pad="choir", drums="heart", force=1.1),
    ])


def torn():
    """And now it does."""
    return dict(key=Key(D, PHRYGIAN), beat=0.27, beats=3, target=-18.5, hall=2, hands="strings", low="cello", parts=[
        Part("waiting", "gallop", drums="storm"),
        Part("theme", "gallop", "trumpet", up=0, second="horn", drums="storm"),
        Part("steps", "gallop", "strings", second="trumpet", drums="storm", flows=True),
        Part("song", "gallop", "choir", second="horn", drums="storm", pad="choir"),
        Part("middle", "gallop", "horn", up=0, second="strings", drums="storm", key=Key(G, MINOR)),
        Part("answer", "running", "clarinet", hands="pizzicato", second="bassoon", drums="heart", force=0.85),
        Part("lullaby", "running", "music_box", hands="pizzicato", pad="choir", drums="heart", force=0.8),
        Part("theme", "gallop", "strings", second="horn", drums="storm", flows=True),
        Part("song", "gallop", "trumpet", up=0, second="strings", drums="storm", key=Key(A - 12, PHRYGIAN), force=1.05),
        Part("steps", "gallop", "flute", second="cello", drums="storm"),
        Part("rest", "tolling", pad="choir", drums="heart"),
        Part("lullaby", "gallop", "bassoon", up=0, second="strings", drums="storm"),
        Part("answer", "gallop", "horn", up=0, second="trumpet", drums="storm", flows=True),
        Part("middle", "gallop", "trumpet", up=0, second="choir", drums="storm", force=1.05),
        Part("return", "gallop", "strings", second="trumpet", drums="storm", pad="choir", force=1.1),
    ])


def other_ballista():
    """A machine that counts to five."""
    return dict(key=Key(D, MINOR), beat=0.29, beats=5, target=-19, hall=1.4, hands="marimba", low="double_bass", parts=[
        Part("waiting", "clockwork", drums="works"),
        Part("theme", "clockwork", "bassoon", up=0, drums="works"),
        Part("steps", "clockwork", "clarinet", second="horn", drums="works"),
        Part("middle", "clockwork", "trumpet", up=0, second="cello", drums="works", low="tuba"),
        Part("lullaby", "clockwork", "toy_piano", hands="pizzicato", pad="choir", force=0.8),
        Part("answer", "clockwork", "horn", up=0, second="clarinet", drums="works", key=Key(G, DORIAN), low="tuba"),
        Part("theme", "clockwork", "strings", second="trumpet", drums="works", flows=True, low="tuba", force=1.05),
        Part("song", "clockwork", "cello", up=0, second="celesta", drums="works"),
        Part("return", "clockwork", "trumpet", up=0, second="horn", drums="works", low="tuba", force=1.1),
    ])


def review():
    """Laughter, and the bill."""
    return dict(key=Key(F, MAJOR), beat=0.32, beats=4, target=-20.5, sway=0.14, low="tuba", hands="accordion", parts=[
        Part("theme", "oompah", "clarinet", drums="clock"),
        Part("steps", "oompah", "trumpet", up=0, second="clarinet", drums="clock"),
        Part("middle", "oompah", "toy_piano", second="bassoon", drums="clock", key=Key(BB - 12, MAJOR), hands="guitar"),
        Part("answer", "oompah", "flute", second="clarinet", drums="clock", flows=True),
        Part("lullaby", "sneaking", "bassoon", up=0, hands="pizzicato", low="double_bass"),
        Part("return", "oompah", "accordion", second="trumpet", drums="clock"),
        Part("song", "sneaking", "clarinet", up=0, second="toy_piano", hands="pizzicato", low="double_bass", key=Key(D, MINOR)),
        Part("theme", "oompah", "flute", second="bassoon", drums="clock", flows=True),
    ])


def triumph():
    """Everybody comes on and bows."""
    return dict(key=Key(D, MAJOR), beat=0.3, beats=3, target=-19, low="tuba", hands="accordion", parts=[
        Part("theme", "waltz", "trumpet", up=0, second="horn", drums="ball", force=1.05),
        Part("answer", "waltz", "flute", second="clarinet", drums="ball"),
        Part("middle", "waltz", "strings", second="horn", drums="ball", key=Key(G, MAJOR)),
        Part("return", "waltz", "trumpet", up=0, second="strings", drums="ball", force=1.05),
    ])


def bows():
    """For the curtain call: it is the only piece that ends."""
    return dict(key=Key(D, MAJOR), beat=0.27, beats=3, target=-18.5, low="tuba", hands="accordion", parts=[
        Part("theme", "waltz", "trumpet", up=0, second="horn", drums="ball", force=1.05),
        Part("homeward", "waltz", "trumpet", second="strings", drums="ball", force=1.1),
        Part("last chord", "tutti", "trumpet", up=0, second="horn", pad="strings", drums="end", force=1.15),
        Part("hush", "silent"),
    ])


def nearly(scale, leader):
    """Bars that go nowhere, while everybody looks at one puppet."""
    return dict(key=Key(D, scale), beat=0.25, beats=3, target=-19.5, low="cello", hands=leader, hall=2, parts=[
        Part("waiting", "running", pad="strings", drums="heart"),
        Part("waiting", "gallop", pad="choir", drums="heart", force=1.1),
    ])


PIECES = {
    "title": title, "title-snow": lambda: title("choir", "bells", "celesta"),
    "title-lanterns": lambda: title("choir", "clock", "bassoon") | {"key": Key(D, PHRYGIAN), "beat": 0.62}, "walk": walk, "meadow": meadow, "cellar": cellar, "ruins": ruins, "backstage": backstage, "elite": elite,
    "chandelier": chandelier, "punchbowl": punchbowl, "curtain": curtain, "curtain-torn": torn, "other-ballista": other_ballista,
    "review": review, "triumph": triumph, "bows": bows,
    "nearly-won": lambda: nearly(MAJOR, "celesta"), "nearly-lost": lambda: nearly(PHRYGIAN, "pizzicato"),
}


def render(name):
    return score.play(name, **PIECES[name]())

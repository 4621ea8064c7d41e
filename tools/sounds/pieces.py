"""The game's music. What is played on a board keeps to the notes that the pegs ring: D F G A C."""

import functools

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
        Part("middle", "waltz", "clarinet", up=0, second="cello", pad=pad, drums=drums),
        Part("return", "waltz", lead, second="flute", pad=pad, drums=drums),
        Part("lullaby", "harp", "flute", hands="harp", pad=pad, key=Key(F, MAJOR), force=0.85),
        Part("song", "slow-waltz", "cello", up=-1, second="celesta", pad=pad, force=0.95),
        Part("steps", "waltz", "accordion", up=0, second="clarinet", drums=drums, key=Key(G, MINOR, True)),
        Part("theme", "running", "accordion", up=0, second="cello", pad=pad, drums=drums, flows=True, force=1.05),
        Part("middle", "waltz", "strings", up=0, second="horn", drums=drums, force=1.05),
        Part("return", "slow-waltz", lead, hands="harp", pad="choir", force=0.8),
    ])


def for_a_week(piece):
    """Seasons play less of the title."""
    return piece | {"parts": [piece["parts"][i] for i in (0, 2, 5, 9)]}


def walk():
    """The road in the evening, with time to look about."""
    return dict(key=Key(D, MINOR), beat=0.44, beats=3, free=0.08, hall=1.9, target=-23.5, rest=30, parts=[
        Part("road", "slow-waltz", "clarinet", up=0, hands="guitar", force=0.95),
        Part("road", "harp", "flute", second="cello", hands="guitar"),
        Part("lullaby", "running", "cello", up=0, second="clarinet", hands="guitar", key=Key(F, MAJOR)),
        Part("road", "running", "flute", second="clarinet", hands="guitar", pad="strings", drums="light", force=1.03),
        Part("road", "harp", "clarinet", up=0, hands="guitar", second="bassoon", force=0.95),
    ])


def walk_on():
    """The same road, and somebody whistles."""
    return dict(key=Key(G, DORIAN), beat=0.4, beats=4, free=0.08, hall=1.9, target=-23.5, rest=30, parts=[
        Part("steps", "drops", "flute", up=0, hands="guitar", force=0.95),
        Part("road", "sneaking", "cello", up=0, second="celesta", hands="pizzicato", key=Key(D, MINOR)),
        Part("theme", "drops", "accordion", up=0, second="bassoon", hands="guitar", drums="clock", flows=True, key=Key(F, MAJOR)),
        Part("steps", "rolling", "clarinet", up=0, second="cello", hands="guitar", drums="clock"),
    ])


def meadow():
    """A fair in the grass."""
    return dict(key=Key(F, MAJOR), beat=0.37, beats=3, target=-23, sway=0.06, hall=1.1, rest=30, parts=[
        Part("jig", "skipping", "clarinet", up=0, drums="light", hands="pizzicato"),
        Part("jig", "skipping", "flute", second="clarinet", drums="light"),
        Part("round", "skipping", "accordion", up=0, drums="light", second="bassoon"),
        Part("jig", "running", "accordion", up=0, second="flute", drums="light", force=1.1),
        Part("song", "harp", "cello", up=0, second="celesta", hands="guitar", key=Key(D, MINOR), force=0.75),
        Part("lullaby", "running", "clarinet", up=0, pad="accordion", key=Key(BB - 12, MAJOR), force=0.85),
        Part("round", "skipping", "clarinet", up=0, second="accordion", drums="light"),
        Part("theme", "running", "flute", second="clarinet", drums="light", flows=True),
        Part("jig", "skipping", "accordion", up=0, second="trumpet", drums="light", force=1.1),
    ])


def meadow_dances():
    """Behind the stalls they dance to a fiddle that is too big."""
    return dict(key=Key(G, DORIAN), beat=0.33, beats=3, target=-23, sway=0.04, hall=1.1, hands="accordion", rest=30, parts=[
        Part("round", "waltz", "cello", up=0, drums="ball", force=1.05),
        Part("coats", "waltz", "strings", up=0, second="clarinet", drums="ball", key=Key(F, MAJOR)),
        Part("round", "skipping", "bassoon", up=0, second="horn", drums="light", hands="guitar"),
        Part("whirl", "waltz", "flute", up=0, second="accordion", drums="ball", hands="pizzicato"),
        Part("steps", "running", "cello", up=0, second="clarinet", hands="guitar", key=Key(C, MIXOLYDIAN)),
        Part("whirl", "waltz", "clarinet", up=0, second="cello", drums="ball", key=Key(D, MINOR)),
        Part("middle", "harp", "marimba", pad="accordion", hands="guitar", key=Key(F, MAJOR), force=0.8),
        Part("coats", "running", "trumpet", up=0, second="bassoon", drums="light", hands="guitar", key=Key(C, MIXOLYDIAN)),
        Part("round", "waltz", "strings", up=0, second="cello", drums="ball", force=1.1),
    ])


def meadow_marches():
    """The brass has lost its way between the stalls."""
    return dict(key=Key(D, MINOR), beat=0.35, beats=3, target=-23, sway=0.05, hall=1.1, hands="guitar", rest=30, parts=[
        Part("steps", "skipping", "trumpet", up=0, second="horn", drums="light", force=0.95),
        Part("whirl", "running", "bassoon", up=0, second="clarinet", drums="light", key=Key(G, DORIAN)),
        Part("answer", "waltz", "horn", up=0, second="accordion", drums="ball", key=Key(F, MAJOR)),
        Part("coats", "skipping", "clarinet", up=0, second="bassoon", drums="light", hands="pizzicato"),
        Part("bow", "harp", "flute", second="horn", key=Key(F, MAJOR), force=0.8),
        Part("whirl", "skipping", "accordion", up=0, second="cello", drums="ball", key=Key(C, MIXOLYDIAN)),
        Part("return", "running", "marimba", second="clarinet", drums="light", key=Key(G, DORIAN)),
        Part("steps", "waltz", "strings", up=0, second="horn", drums="ball", force=1.1),
    ])


def meadow_by_lamplight():
    """The carousel turns, for whoever still has a penny."""
    return dict(key=Key(F, MAJOR), beat=0.35, beats=3, target=-23, free=0.02, hall=1.4, hands="accordion", low="bassoon", rest=30, parts=[
        Part("carousel", "waltz", "music_box", drums="bells", force=0.95),
        Part("carousel", "waltz", "accordion", up=0, second="horn", drums="bells"),
        Part("jig", "waltz", "celesta", second="clarinet", drums="bells", key=Key(BB - 12, MAJOR)),
        Part("carousel", "running", "clarinet", up=0, second="cello", hands="guitar", key=Key(D, MINOR)),
        Part("song", "slow-waltz", "trumpet", up=0, second="accordion", hands="harp", force=0.85),
        Part("carousel", "waltz", "flute", up=0, second="bassoon", drums="ball", key=Key(C, MIXOLYDIAN)),
        Part("bow", "waltz", "strings", up=-1, second="horn", drums="ball"),
        Part("carousel", "waltz", "toy_piano", second="accordion", drums="bells", force=1.05),
        Part("theme", "running", "accordion", up=0, second="clarinet", drums="ball", flows=True),
    ])


def meadow_by_moonlight():
    """The fair has gone. Moths dance where its lamps were."""
    return dict(key=Key(D, MINOR), beat=0.43, beats=3, target=-23, free=0.08, hall=1.9, hands="harp", rest=30, parts=[
        Part("moths", "harp", "flute", up=0, force=0.95),
        Part("moths", "slow-waltz", "celesta", second="cello", pad="strings"),
        Part("jig", "slow-waltz", "bassoon", up=0, second="celesta", hands="pizzicato", key=Key(G, DORIAN), force=0.9),
        Part("moths", "running", "clarinet", up=0, second="strings", hands="guitar", key=Key(G, DORIAN)),
        Part("lullaby", "harp", "cello", up=0, second="horn", key=Key(F, MAJOR)),
        Part("moths", "harp", "music_box", second="bassoon", pad="choir", force=0.9),
        Part("carousel", "slow-waltz", "clarinet", up=0, second="cello", hands="guitar", force=0.95),
        Part("moths", "running", "flute", up=0, second="clarinet", hands="guitar", pad="strings"),
    ])


def cellar():
    """On tiptoe between jars. Something drips."""
    return dict(key=Key(D, DORIAN), beat=0.47, beats=4, target=-23, hall=2.4, low="double_bass", hands="pizzicato", rest=32, parts=[
        Part("tiptoe", "sneaking", "bassoon", up=0, drums="drips"),
        Part("tiptoe", "sneaking", "pizzicato", second="clarinet", drums="drips", hands="celesta"),
        Part("steps", "sneaking", "clarinet", up=0, second="cello", drums="clock"),
        Part("song", "drops", "cello", up=0, pad="choir", drums="drips", key=Key(A - 12, PHRYGIAN), force=0.8),
        Part("tiptoe", "sneaking", "marimba", second="bassoon", drums="clock", key=Key(G, DORIAN), force=1.1),
        Part("tiptoe", "sneaking", "bassoon", up=0, second="marimba", drums="clock", force=1.1),
    ])


def cellar_hums():
    """The jars hum along."""
    return dict(key=Key(A - 12, PHRYGIAN), beat=0.42, beats=4, target=-23, hall=2.4, low="cello", hands="harp", rest=32, parts=[
        Part("hiccup", "drops", "clarinet", up=0, second="horn", drums="clock", force=0.95),
        Part("weight", "drops", "choir", up=1, second="bassoon", drums="drips"),
        Part("tiptoe", "rolling", "flute", up=0, second="cello", hands="marimba", low="double_bass", drums="clock", key=Key(G, DORIAN)),
        Part("hiccup", "sneaking", "cello", up=0, second="celesta", hands="pizzicato", low="double_bass", key=Key(D, DORIAN)),
        Part("lullaby", "drops", "bassoon", up=0, second="strings", drums="drips", key=Key(F, MAJOR), force=0.85),
        Part("hiccup", "rolling", "marimba", second="clarinet", low="double_bass", drums="clock", key=Key(D, DORIAN), force=1.05),
    ])


def cellar_gropes():
    """Somebody feels for the light."""
    return dict(key=Key(G, DORIAN), beat=0.44, beats=4, target=-23, hall=2.2, low="double_bass", hands="guitar", rest=32, parts=[
        Part("steps", "sneaking", "cello", up=-1, second="celesta", drums="drips"),
        Part("tiptoe", "drops", "accordion", up=0, second="bassoon", drums="clock", key=Key(D, MINOR)),
        Part("middle", "sneaking", "flute", up=0, second="horn", hands="harp", drums="drips", key=Key(C, MIXOLYDIAN), force=0.9),
        Part("steps", "rolling", "clarinet", up=0, second="cello", hands="marimba", drums="clock"),
        Part("tiptoe", "sneaking", "horn", up=0, second="celesta", hands="pizzicato", drums="drips"),
    ])


def cellar_by_lamplight():
    """Something down here is still at work."""
    return dict(key=Key(D, MINOR), beat=0.36, beats=4, target=-23, free=0.01, hall=1.8, low="tuba", hands="marimba", rest=32, parts=[
        Part("cogs", "sneaking", "clarinet", up=0, drums="clock"),
        Part("cogs", "rolling", "accordion", up=0, second="bassoon", drums="clock"),
        Part("tiptoe", "sneaking", "trumpet", up=0, second="horn", drums="clock", key=Key(G, DORIAN), force=0.95),
        Part("cogs", "oompah", "bassoon", up=0, second="celesta", drums="works", key=Key(G, DORIAN)),
        Part("middle", "rolling", "cello", up=0, second="clarinet", hands="pizzicato", low="double_bass", drums="clock"),
        Part("cogs", "rolling", "strings", up=0, second="horn", drums="works", force=1.1),
    ])


def cellar_works_late():
    """The second shift has brought a horn."""
    return dict(key=Key(G, DORIAN), beat=0.39, beats=4, target=-23, free=0.01, hall=1.8, low="tuba", hands="accordion", rest=32, parts=[
        Part("hiccup", "oompah", "horn", up=-1, second="flute", drums="works"),
        Part("cogs", "rolling", "flute", up=0, second="cello", hands="pizzicato", low="double_bass", drums="clock", key=Key(F, MAJOR)),
        Part("hiccup", "sneaking", "toy_piano", second="bassoon", hands="marimba", drums="clock", key=Key(D, MINOR), force=0.9),
        Part("theme", "rolling", "accordion", up=0, second="horn", hands="marimba", drums="works", flows=True, key=Key(D, MINOR)),
        Part("hiccup", "oompah", "trumpet", up=0, second="strings", drums="works", force=1.05),
    ])


def cellar_by_moonlight():
    """A pipe that leads to the sea."""
    return dict(key=Key(G, DORIAN), beat=0.5, beats=3, target=-23, free=0.07, hall=3, low="double_bass", hands="harp", rest=32, parts=[
        Part("weight", "harp", "cello", up=0, drums="drips", force=0.95),
        Part("steps", "slow-waltz", "celesta", second="horn", pad="choir", drums="drips"),
        Part("weight", "slow-waltz", "clarinet", up=0, second="strings", key=Key(D, MINOR)),
        Part("stars", "tolling", "flute", up=0, second="bassoon", pad="choir", drums="drips"),
        Part("moths", "slow-waltz", "bassoon", up=0, second="marimba", hands="pizzicato", key=Key(D, DORIAN), force=0.9),
        Part("song", "harp", "horn", up=0, second="cello", pad="strings", key=Key(BB - 12, MAJOR)),
        Part("weight", "running", "strings", up=0, second="clarinet", hands="guitar", drums="soft"),
    ])


def ruins():
    """A theatre without a roof; a horn remembers the tune."""
    return dict(key=Key(G, DORIAN), beat=0.55, beats=3, free=0.09, target=-23, hall=3.2, hands="harp", rest=32, parts=[
        Part("call", "harp", "horn", up=0, pad="strings"),
        Part("call", "slow-waltz", "flute", second="cello"),
        Part("theme", "slow-waltz", "music_box", second="cello", force=0.98),
        Part("middle", "harp", "cello", up=-1, second="celesta", pad="strings"),
        Part("call", "tolling", "choir", up=0, second="bell", force=0.95, key=Key(D, MINOR)),
        Part("song", "slow-waltz", "flute", up=0, second="horn", pad="strings", flows=True),
        Part("call", "harp", "horn", up=-1, second="trumpet", pad="strings", drums="soft", force=0.98),
    ])


def ruins_in_the_rain():
    """It rains on the first row, and a clarinet sits in the last."""
    return dict(key=Key(D, MINOR), beat=0.43, beats=4, free=0.08, target=-23, hall=3.2, hands="guitar", low="double_bass", rest=32, parts=[
        Part("answer", "drops", "clarinet", up=0, pad="strings", force=0.95),
        Part("call", "drops", "cello", up=0, second="flute", hands="harp"),
        Part("return", "rolling", "clarinet", up=0, second="bassoon", pad="strings", key=Key(F, MAJOR)),
        Part("song", "drops", "trumpet", up=0, second="cello", hands="harp", pad="choir", key=Key(A - 12, PHRYGIAN), force=0.9),
        Part("call", "rolling", "strings", up=0, second="horn", drums="soft", key=Key(G, DORIAN)),
        Part("answer", "drops", "celesta", second="clarinet", hands="harp", pad="choir", force=0.9),
    ])


def ruins_by_lamplight():
    """A draught goes through the rows, and all the lamps lean over."""
    return dict(key=Key(D, DORIAN), beat=0.4, beats=3, free=0.06, target=-23, hall=2.8, hands="harp", low="cello", rest=32, parts=[
        Part("whirl", "running", "flute", up=0, force=0.9),
        Part("call", "running", "trumpet", up=0, second="strings", drums="soft"),
        Part("whirl", "harp", "clarinet", up=0, second="horn", pad="strings", key=Key(G, DORIAN)),
        Part("stars", "slow-waltz", "strings", up=-1, second="cello", low="double_bass", key=Key(F, MAJOR)),
        Part("weight", "tolling", "horn", up=-1, second="strings", pad="choir", drums="heart"),
        Part("call", "running", "flute", up=0, second="clarinet", drums="soft", key=Key(G, DORIAN)),
        Part("whirl", "running", "strings", up=0, second="trumpet", drums="soft", force=1.05),
    ])


def ruins_turn_pages():
    """The draught has found a score, and turns its pages."""
    return dict(key=Key(F, MAJOR), beat=0.46, beats=3, free=0.08, target=-23, hall=2.8, hands="guitar", low="double_bass", rest=32, parts=[
        Part("road", "harp", "cello", up=-1, second="flute", pad="strings", force=0.95),
        Part("coats", "running", "clarinet", up=0, second="horn", key=Key(D, MINOR)),
        Part("road", "slow-waltz", "music_box", second="cello", hands="harp", key=Key(D, MINOR)),
        Part("coats", "harp", "strings", up=0, second="bassoon", drums="soft", key=Key(BB - 12, MAJOR)),
        Part("road", "slow-waltz", "trumpet", up=0, second="strings", pad="choir", key=Key(G, DORIAN), force=0.95),
        Part("coats", "running", "flute", up=0, second="clarinet", drums="soft"),
    ])


def ruins_by_moonlight():
    """Where the ceiling was there are stars, and somebody counts them."""
    return dict(key=Key(F, MAJOR), beat=0.58, beats=3, free=0.09, target=-23, hall=3.4, hands="harp", rest=32, parts=[
        Part("stars", "harp", "celesta", force=0.95),
        Part("stars", "slow-waltz", "cello", up=-1, second="flute", pad="strings"),
        Part("call", "harp", "music_box", second="horn", key=Key(D, MINOR), force=0.95),
        Part("stars", "tolling", "clarinet", up=0, second="strings", pad="choir", key=Key(D, MINOR)),
        Part("return", "slow-waltz", "horn", up=0, second="cello", hands="guitar", key=Key(BB - 12, MAJOR)),
        Part("stars", "harp", "flute", up=0, second="bassoon", pad="strings", drums="soft"),
    ])


def backstage():
    """Among coats and props, where nobody wants anything from you."""
    return dict(key=Key(F, MAJOR), beat=0.5, beats=3, free=0.08, target=-24, sway=0.05, hands="celesta", rest=30, parts=[
        Part("coats", "slow-waltz", "toy_piano", force=0.9),
        Part("coats", "waltz", "clarinet", up=0, hands="guitar", second="cello"),
        Part("lullaby", "running", "flute", hands="guitar", second="cello", key=Key(D, MINOR)),
        Part("coats", "waltz", "cello", up=0, hands="harp", second="celesta", key=Key(BB - 12, MAJOR), force=1.1),
        Part("theme", "slow-waltz", "celesta", hands="harp", force=0.8),
        Part("coats", "waltz", "music_box", hands="harp", pad="strings", force=0.9),
    ])


def backstage_naps():
    """Somebody sleeps under the hats."""
    return dict(key=Key(D, MINOR), beat=0.46, beats=4, free=0.08, target=-24, sway=0.08, hands="guitar", low="bassoon", rest=30, parts=[
        Part("lullaby", "drops", "bassoon", up=0, low="double_bass", force=0.95),
        Part("bill", "sneaking", "clarinet", up=0, second="celesta", hands="pizzicato", low="double_bass", key=Key(C, MIXOLYDIAN)),
        Part("lullaby", "rolling", "accordion", up=0, second="clarinet", low="double_bass", key=Key(G, DORIAN)),
        Part("coats", "drops", "marimba", second="cello", low="double_bass", drums="clock", key=Key(F, MAJOR)),
        Part("lullaby", "drops", "cello", up=0, second="accordion", low="double_bass", force=0.9),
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
    ])


def elite_struts():
    """And here comes somebody who has read the critics."""
    return dict(key=Key(G, DORIAN), beat=0.31, beats=4, free=0.01, target=-19.5, hall=1.2, low="bassoon", hands="harpsichord", sway=0.1, parts=[
        Part("bill", "rolling", "clarinet", up=0, second="bassoon", drums="clock", force=1.05),
        Part("bill", "oompah", "strings", up=0, second="cello", drums="march", low="tuba", key=Key(D, MINOR)),
        Part("entrance", "rolling", "bassoon", up=0, second="flute", drums="clock", low="double_bass", key=Key(C, MIXOLYDIAN)),
        Part("cogs", "march", "horn", up=0, second="strings", drums="march", low="tuba"),
        Part("answer", "rolling", "accordion", up=0, second="clarinet", hands="pizzicato", low="double_bass", drums="clock", key=Key(F, MAJOR)),
        Part("bill", "march", "trumpet", up=0, second="horn", drums="march", low="tuba", key=Key(D, MINOR)),
        Part("hiccup", "oompah", "clarinet", up=0, second="trumpet", drums="clock", low="double_bass"),
        Part("cogs", "rolling", "cello", up=0, second="clarinet", drums="clock", low="double_bass", key=Key(D, MINOR)),
        Part("bill", "march", "strings", up=0, second="trumpet", drums="march", low="tuba", force=1.1),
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
        Part("song", "slow-waltz", "cello", up=-1, pad="choir", second="celesta", force=0.8),
        Part("theme", "running", "clarinet", second="horn", drums="ball", pad="strings"),
        Part("middle", "waltz", "strings", second="trumpet", drums="ball", key=Key(G, DORIAN), flows=True),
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
        Part("hiccup", "oompah", "marimba", second="bassoon", drums="tipsy"),
        Part("hiccup", "oompah", "accordion", up=0, second="trumpet", drums="tipsy", force=1.1),
    ])


def chandelier_burns():
    """Half of its lamps are out. It turns faster."""
    return chandelier() | dict(beat=0.265, target=-18.5, parts=[
        Part("alarm", "running", "trumpet", up=0, second="strings", drums="storm", force=1.15),
        Part("whirl", "running", "strings", second="horn", drums="storm"),
        Part("whirl", "gallop", "harpsichord", second="cello", drums="ball", key=Key(G, MINOR), flows=True),
        Part("middle", "gallop", "horn", up=-1, second="strings", drums="storm", key=Key(F, MAJOR)),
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
        Part("alarm", "clockwork", "horn", up=-1, second="cello", drums="works", key=Key(G, DORIAN)),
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
        Part("weight", "slow-waltz", "strings", second="horn", drums="heart", force=1.05),
        Part("answer", "tolling", "cello", up=0, second="bassoon", pad="choir", drums="heart", key=Key(G, MINOR)),
        Part("weight", "slow-waltz", "horn", up=0, second="strings", pad="choir", drums="heart", force=1.1),
    ])


def torn():
    """And now it does."""
    return dict(key=Key(D, PHRYGIAN), beat=0.27, beats=3, free=0.015, target=-18.5, hall=2, hands="strings", low="cello", parts=[
        Part("alarm", "gallop", "trumpet", up=0, second="strings", drums="storm", pad="choir", force=1.15),
        Part("weight", "gallop", "trumpet", up=0, second="horn", drums="storm", flows=True),
        Part("steps", "gallop", "strings", up=0, second="trumpet", drums="storm", flows=True),
        Part("song", "gallop", "choir", second="horn", drums="storm", pad="choir"),
        Part("middle", "gallop", "horn", up=-1, second="strings", drums="storm", key=Key(G, MINOR)),
        Part("lullaby", "running", "music_box", hands="pizzicato", pad="choir", drums="heart", force=0.8),
        Part("whirl", "gallop", "strings", up=0, second="horn", drums="storm"),
        Part("song", "gallop", "trumpet", up=0, second="strings", drums="storm", key=Key(A - 12, PHRYGIAN), force=1.05),
        Part("weight", "gallop", "strings", up=0, second="trumpet", drums="storm", pad="choir", flows=True, force=1.1),
    ])


def other_ballista():
    """A machine that counts to five."""
    return dict(key=Key(D, MINOR), beat=0.29, beats=5, free=0, target=-19, hall=1.4, hands="marimba", low="double_bass", parts=[
        Part("five", "clockwork", "trumpet", up=0, second="horn", drums="works", low="tuba", force=1.15),
        Part("five", "clockwork", "bassoon", up=0, drums="works"),
        Part("five", "clockwork", "clarinet", up=0, second="horn", drums="works", key=Key(G, DORIAN)),
        Part("middle", "clockwork", "trumpet", up=0, second="cello", drums="works", low="tuba"),
        Part("lullaby", "clockwork", "toy_piano", hands="pizzicato", pad="choir", force=0.8),
        Part("five", "clockwork", "horn", up=-1, second="clarinet", drums="works", low="tuba"),
        Part("theme", "clockwork", "strings", second="trumpet", drums="works", flows=True, low="tuba", force=1.05),
        Part("five", "clockwork", "trumpet", up=0, second="horn", drums="works", low="tuba", force=1.1),
    ])


def review(*parts):
    """Laughter, and the bill."""
    return dict(key=Key(F, MAJOR), beat=0.32, beats=4, target=-20.5, sway=0.14, low="tuba", hands="accordion", parts=parts)


# It begins again with every turn of a wheel.
REVIEWS = ((
    Part("bill", "oompah", "clarinet", up=0, drums="clock"),
    Part("steps", "oompah", "trumpet", up=0, second="clarinet", drums="clock"),
    Part("bill", "oompah", "flute", up=0, second="clarinet", drums="clock", key=Key(BB - 12, MAJOR)),
), (
    Part("middle", "oompah", "toy_piano", second="bassoon", drums="clock", key=Key(BB - 12, MAJOR), hands="guitar"),
    Part("bill", "oompah", "accordion", up=0, second="trumpet", drums="clock"),
    Part("lullaby", "sneaking", "bassoon", up=-1, second="celesta", hands="pizzicato", low="double_bass"),
), (
    Part("theme", "oompah", "horn", up=0, second="flute", drums="clock", flows=True),
    Part("song", "sneaking", "clarinet", up=0, second="toy_piano", hands="pizzicato", low="double_bass", key=Key(D, MINOR)),
    Part("bill", "oompah", "trumpet", up=0, second="cello", drums="clock"),
))


def footsteps():
    """Somebody heavy is on the way, and the others talk about it."""
    return dict(key=Key(D, PHRYGIAN), beat=0.48, beats=3, free=0.02, target=-21.5, hall=2.4, low="cello", hands="harp", parts=[
        Part("waiting", "tolling", pad="strings", drums="heart"),
        Part("weight", "slow-waltz", "bassoon", up=-1, second="horn", drums="heart", force=0.8),
        Part("waiting", "tolling", pad="choir", drums="heart"),
    ])


def triumph(tune="bow", after="theme", leader="trumpet", soft="clarinet", last="celesta"):
    """Everybody comes on and bows, while pegs still ring: so it keeps to their notes. Then it makes room for the tally."""
    return dict(key=Key(F, MAJOR), beat=0.3, beats=3, target=-20, low="tuba", hands="accordion", parts=[
        Part(tune, "waltz", leader, up=0, second="horn", drums="ball", force=1.12),
        Part(after, "running", "flute", up=0, hands="guitar", low="double_bass", second="cello", force=0.8),
        Part(tune, "waltz", soft, up=0, hands="guitar", low="double_bass", second="cello", drums="light", force=0.8),
        Part(after, "harp", last, hands="harp", low="double_bass", second="bassoon", force=0.8),
    ])


def bows():
    """For the curtain call: it is the only piece that ends."""
    return dict(key=Key(F, MAJOR), beat=0.27, beats=3, free=0, target=-18.5, low="tuba", hands="accordion", parts=[
        Part("theme", "waltz", "trumpet", up=0, second="horn", drums="ball", force=1.05),
        Part("homeward", "waltz", "trumpet", up=0, second="strings", drums="ball", force=1.1),
        Part("last chord", "tutti", "trumpet", up=0, second="horn", pad="strings", drums="end", force=1.15),
        Part("hush", "silent"),
    ])


def nearly(key, hands, figure="gallop", pad="choir"):
    """Bars that go nowhere, while everybody looks at one puppet."""
    return dict(key=key, beat=0.25, beats=3, free=0, target=-19.5, low="cello", hands=hands, hall=2, parts=[
        Part("waiting", figure, pad=pad, drums="heart"),
    ])


# It is heard after every board, and what leads to it before.
TRIUMPHS = (("bow", "theme", "trumpet"), ("jig", "coats", "accordion", "bassoon", "harpsichord"), ("whirl", "bow", "clarinet", "cello", "music_box"),
            ("carousel", "jig", "horn", "flute", "toy_piano"), ("round", "whirl", "strings", "accordion", "marimba"),
            ("coats", "carousel", "trumpet", "bassoon", "celesta"), ("bow", "round", "accordion", "strings", "harp"),
            ("whirl", "carousel", "bassoon", "clarinet", "celesta"))
NEARLY_WON = (("celesta",), ("pizzicato",), ("harp", "running", "strings"), ("marimba", "gallop", "strings"), ("harpsichord", "running"), ("guitar",))
NEARLY_LOST = (("pizzicato",), ("harp", "running", "strings"), ("marimba", "running"))


def takes(name, recipe, kinds):
    return {f"{name}~{i}" if i > 1 else name: functools.partial(recipe, *kind) for i, kind in enumerate(kinds, 1)}


PIECES = {
    "title": title, "title-snow": lambda: for_a_week(title("choir", "bells", "celesta")),
    "title-lanterns": lambda: for_a_week(title("choir", "clock", "bassoon")) | {"key": Key(D, PHRYGIAN), "beat": 0.62},
    "walk": walk, "walk~2": walk_on, "backstage": backstage, "backstage~2": backstage_naps, "elite": elite, "elite~2": elite_struts,
    "meadow": meadow, "meadow~2": meadow_dances, "meadow~3": meadow_marches, "meadow-lamplight": meadow_by_lamplight, "meadow-moonlight": meadow_by_moonlight,
    "cellar": cellar, "cellar~2": cellar_hums, "cellar~3": cellar_gropes,
    "cellar-lamplight": cellar_by_lamplight, "cellar-lamplight~2": cellar_works_late, "cellar-moonlight": cellar_by_moonlight,
    "ruins": ruins, "ruins~2": ruins_in_the_rain,
    "ruins-lamplight": ruins_by_lamplight, "ruins-lamplight~2": ruins_turn_pages, "ruins-moonlight": ruins_by_moonlight,
    "chandelier": chandelier, "chandelier-burns": chandelier_burns, "punchbowl": punchbowl, "punchbowl-boils": punchbowl_boils,
    "curtain": curtain, "curtain-torn": torn, "other-ballista": other_ballista, "other-ballista-winds": ballista_winds,
    "footsteps": footsteps, "bows": bows,
    **takes("review", review, REVIEWS), **takes("triumph", triumph, TRIUMPHS),
    **takes("nearly-won", functools.partial(nearly, Key(F, MAJOR)), NEARLY_WON),
    **takes("nearly-lost", functools.partial(nearly, Key(D, PHRYGIAN)), NEARLY_LOST),
}


def render(name):
    piece = PIECES[name]()
    sound = score.play(name, **piece)
    leads_in = score.upbeat(piece["parts"][0].tune)
    sound = np.roll(sound, int(piece["beat"] * band.RATE) if leads_in else 0, axis=1)
    return np.array([band.faded(ear, 0.004, 0.02) for ear in sound])  # so that it begins and ends without a click

#!/usr/bin/env python3
"""Writes every picture of the game to content/art. Run it after changing a drawing here; the pictures are committed."""
import importlib
import pathlib

import items  # first: others hold them in their hands
from margins import MARGINS
from paper import Picture

LARGEST = 30_000

here = pathlib.Path(__file__).resolve()
art = here.parents[2] / "content" / "art"
for drawings in sorted(here.parent.glob("*.py")):
    if drawings != here:
        importlib.import_module(drawings.stem)
for name, margin in MARGINS.items():
    Picture.all[name].grow(margin)
for name, picture in Picture.all.items():
    text = picture.svg()
    if len(text) > LARGEST:
        raise SystemExit(f"{name} is too large: {len(text)} bytes")
    path = art / f"{name}.svg"
    path.parent.mkdir(parents=True, exist_ok=True)
    if not path.exists() or path.read_text() != text:
        path.write_text(text)
print(f"{len(Picture.all)} pictures")

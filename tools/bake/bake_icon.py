"""Bakes assets/art/icon into icon.png, for the window and the desktop."""

import importlib
import sys
from pathlib import Path

from art_sources import Sprite
from baking import Cache, run_baker

SIZE = (256, 256)


def bake(sources: Path, out: Path, cache: Cache):
    sys.path.insert(0, str(sources.parent))
    drawing = importlib.import_module("icon.drawing").icon()
    svg = importlib.import_module("kit.svg").document(drawing, SIZE, (0, 0, 100, 100))

    out.mkdir(parents=True, exist_ok=True)
    Sprite(sources, "icon", svg, SIZE, alone=True, facts={}).render(cache).save(out / "icon.png")


if __name__ == "__main__":
    run_baker(__doc__, bake)

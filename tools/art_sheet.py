#!/usr/bin/python3
"""Draws a labelled contact sheet of the pictures whose names match, straight from their sources."""

import argparse
import os
import sys
from concurrent.futures import ThreadPoolExecutor
from fnmatch import fnmatch
from pathlib import Path

from PIL import Image, ImageDraw

ROOT = Path(__file__).resolve().parent.parent
sys.dont_write_bytecode = True
sys.path.insert(0, str(ROOT / "tools" / "bake"))

from art_sources import load_atlases  # noqa: E402
from baking import BakeError, Cache  # noqa: E402

SHEET_WIDTH = 1500
GAP = 10
LABEL_HEIGHT = 14
LETTER_WIDTH = 6


def contact_sheet(pictures, largest: int, ground: str) -> Image.Image:
    places = []
    x, y, row_height = GAP, GAP, 0
    for name, image in pictures:
        image.thumbnail((min(largest, SHEET_WIDTH - 2 * GAP), largest), Image.LANCZOS)
        width = max(image.width, LETTER_WIDTH * len(name))
        if x + width + GAP > SHEET_WIDTH:
            x, y, row_height = GAP, y + row_height, 0
        places.append((name, image, x, y))
        x += width + GAP
        row_height = max(row_height, image.height + LABEL_HEIGHT + GAP)

    sheet = Image.new("RGBA", (SHEET_WIDTH, y + row_height), ground)
    pen = ImageDraw.Draw(sheet)
    for name, image, x, y in places:
        pen.text((x, y), name, fill="black")
        sheet.alpha_composite(image, (x, y + LABEL_HEIGHT))
    return sheet


def main():
    parser = argparse.ArgumentParser(description=__doc__)
    parser.add_argument("pattern", help="such as 'ui/button_*'; several are separated by commas")
    parser.add_argument("out", type=Path, help="the PNG file to write")
    parser.add_argument("--largest", type=int, default=480, help="larger pictures are shrunk to this")
    parser.add_argument("--ground", default="#8fa9bd", help="the colour behind the pictures")
    arguments = parser.parse_args()

    sprites = [
        sprite
        for atlas, sprites in load_atlases(ROOT / "assets" / "art").items()
        for sprite in sprites
        if any(fnmatch(f"{atlas}/{sprite.name}", pattern) for pattern in arguments.pattern.split(","))
    ]
    if not sprites:
        sys.exit(f"no picture matches {arguments.pattern}")

    cache = Cache(ROOT / "build" / "bake-cache")
    with ThreadPoolExecutor(os.cpu_count()) as workers:
        pictures = list(workers.map(lambda sprite: (sprite.name, sprite.render(cache)), sprites))
    contact_sheet(pictures, arguments.largest, arguments.ground).save(arguments.out)


if __name__ == "__main__":
    try:
        main()
    except BakeError as error:
        sys.exit(f"error: {error}")

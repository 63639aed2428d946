#!/usr/bin/python3
"""Puts a room together from its data and pictures, once for each choice of looks, side by side."""

import argparse
import random
import sys
from pathlib import Path

from PIL import Image

ROOT = Path(__file__).resolve().parent.parent
sys.dont_write_bytecode = True
sys.path.insert(0, str(ROOT / "tools" / "bake"))

from art_sources import load_atlases  # noqa: E402
from baking import BakeError, Cache  # noqa: E402

VIEW_HEIGHT = 70


def compose(layers, sprites, width: float, cache: Cache) -> Image.Image:
    scale = sprites[layers[0]["sprite"]].facts["pixelsPerUnit"]
    room = Image.new("RGBA", (round(width * scale), VIEW_HEIGHT * scale))
    for layer in layers:
        sprite = sprites[layer["sprite"]]
        size, pivot = sprite.facts["size"], sprite.facts["pivot"]
        left = room.width / 2 + layer["offset"][0] * scale - pivot[0] * size[0]
        top = room.height / 2 - layer["offset"][1] * scale - (1 - pivot[1]) * size[1]
        room.alpha_composite(sprite.render(cache).resize(size, Image.BILINEAR), (round(left), round(top)))
    return room


def main():
    parser = argparse.ArgumentParser(description=__doc__)
    parser.add_argument("room", help="such as room_1")
    parser.add_argument("out", type=Path, help="the PNG file to write")
    parser.add_argument("looks", nargs="*", default=["0", "1", "2", "3"], help="0 (worn), 1, 2, 3 or mixed")
    parser.add_argument("--width", type=float, default=39.4, help="in units: 30 on 9:21, 52.5 on 3:4")
    arguments = parser.parse_args()

    atlas = load_atlases(ROOT / "assets" / "art")[arguments.room]
    sprites = {sprite.name: sprite for sprite in atlas}
    from interior.layout import layers_of  # The art sources are on the path only now.

    cache = Cache(ROOT / "build" / "bake-cache")
    rooms = []
    for look in arguments.looks:
        layers = layers_of(arguments.room, lambda: random.randint(1, 3) if look == "mixed" else int(look))
        rooms.append(compose(layers, sprites, arguments.width, cache))

    sheet = Image.new("RGBA", (sum(room.width for room in rooms), rooms[0].height))
    for index, room in enumerate(rooms):
        sheet.paste(room, (index * room.width, 0))
    sheet.save(arguments.out)


if __name__ == "__main__":
    try:
        main()
    except BakeError as error:
        sys.exit(f"error: {error}")

"""A round picture of each room, furnished, for the room pages."""

from functools import partial

from interior.layout import layers_of
from interior.looks import PIXELS_PER_UNIT
from kit import box, clipped, ellipse, group, picture, place, rope
from kit.pictures import registered


SIDE = 560


def furnished(room):
    pictures = {entry.name: entry for entry in registered if entry.source.parent.name == room}
    layers = []
    for layer in layers_of(room, lambda: 1):
        shown = pictures[layer["sprite"]]
        x, y = (units * PIXELS_PER_UNIT for units in layer["offset"][:2])
        layers.append(place(clipped(shown.draw(), box(*shown.view)), x, -y))
    return group(layers)


def circle(room):
    opening = ellipse(0, 0, 640)
    return clipped(furnished(room), opening) + rope(opening, "wood", 34, 11)


for name in ("room_1", "room_2", "room_3"):
    picture((SIDE, SIDE), f"circle_{name[-1]}", view=(-672, -672, 1344, 1344))(partial(circle, name))

"""The veranda: the garden round it."""

import random

from interior.looks import ROOM_AREA, SOFT, add_layer
from interior.ornaments import at, fruit
from interior.parts import part, round_top, seams, slab
from interior.plants import foliage, tuft
from kit import around, blurred, box, ellipse, fill, glow, group, line, linear, polygon
from things.garden import blossom, cloud, far_tree


def distance():
    return group(
        fill(box(-800, -1360, 1600, 1410), linear("#4fbcf7", "#a5e3fb", "#e9f9ee")),
        glow(-400, -860, 460, "#fffbe0", 0.9),
        cloud(620, -720, 0.9),
        cloud(-640, -880, 0.8),
        fill(ellipse(-500, -200, 620, 300) + ellipse(560, -180, 600, 320), "#b4e296"),
        (
            far_tree(x, y, scale)
            for x, y, scale in ((-690, -420, 1.2), (700, -440, 1.3), (-540, -520, 1.8), (550, -540, 1.8))
        ),
        fill(box(-800, -250, 1600, 1610), linear("#a8e064", "#74c44c", "#3f9846")),
    )


def fence():
    pickets = [
        polygon([(x - 17, -110), (x - 17, -250), (x, -274), (x + 17, -250), (x + 17, -110)], 5)
        for x in range(-748, 760, 48)
    ]
    return group(
        (slab(0, y, 1600, 16, "cream") for y in (-232, -162)),
        (part(picket, "white", line_width=4) for picket in pickets),
    )


def lawn():
    chance = random.Random(4)
    spots = [(chance.uniform(-750, 750), chance.uniform(-60, 1310)) for _ in range(200)]
    return group(
        (
            blossom(x, y, 13, ("pink", "white", "yellow", "lilac")[index % 4])
            if index % 3 == 0
            else tuft(x, y, chance.uniform(0.55, 0.85))
        )
        for index, (x, y) in enumerate(spots)
    )


def paving():
    joints = "".join(line((x * 0.76, y * 0.19), (x, y * 0.25)) for x, y, _ in around(0, 0, 200, 18))
    circle = part(ellipse(0, 0, 200, 50), "cream", seams(joints + ellipse(0, 0, 152, 38), "cream"))
    stones = (
        (60, 660, 84),
        (110, 750, 96),
        (40, 850, 108),
        (100, 960, 116),
        (30, 1090, 124),
        (90, 1230, 132),
    )
    return group(
        at(-240, 672, circle),
        (at(x, y, round_top(0, radius, radius * 0.26, "cream", thickness=7)) for x, y, radius in stones),
    )


def garden():
    return group(
        blurred(distance(), 4),
        fence(),
        lawn(),
        paving(),
        (foliage(x, -110, 104, 84, "hedge", ("white", "pink"), 7) for x in (-560, 570)),
        (foliage(x, 330, 100, 66, "leaf", ("lilac", "white"), 8) for x in (-690, 700)),
    )


def flower_beds():
    return group(
        foliage(-500, 20, 96, 58, "leaf", ("lilac", "white"), 9),
        foliage(490, 10, 104, 60, "leaf", ("pink", "white", "yellow"), 10),
        foliage(320, 24, 90, 48, "hedge", ("lilac", "white", "yellow"), 9),
        foliage(420, 62, 80, 42, "leaf", ("red", "pink"), 7),
        fruit("orange", 250, 66, 92),
        fruit("orange", 318, 92, 64),
    )


add_layer("background", ROOM_AREA, garden(), SOFT)
add_layer("flower_beds", (-598, -62, 1192, 186), flower_beds())

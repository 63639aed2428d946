"""Dust and damage: what a room looks like before the player has furnished it."""

import random

from interior.ornaments import at
from interior.parts import SHADE, block, floor_shadow, knob, pair, part, plump, seams, shaded, slab
from interior.patterns import brickwork, gingham
from kit import (
    Tone,
    around,
    body,
    box,
    fill,
    group,
    line,
    linear,
    moved,
    place,
    polar,
    polygon,
    scalloped,
    smooth,
    star,
    stroke,
)
from kit.svg import element, filtered
from things.garden import leaf


WEED = Tone("#dbe08a", "#a4b552", "#6f8a3a", "#435f2c", "#26381c")


def faded(drawing):
    """Drains the colour and leaves dust in its place."""
    matrix = "0.5 0.33 0.05 0 0.04  0.2 0.58 0.05 0 0.035  0.18 0.3 0.3 0 0.03  0 0 0 1 0"
    return filtered(drawing, element("feColorMatrix", values=matrix))


def crack(x, y, scale=1, angle=0):
    return stroke(
        moved("M0,0L20,32L8,60L32,98L22,124M20,32L46,42M8,60L-14,76", x, y, scale, angle), "#3a2c22", 4, 0.7
    )


def cobweb(x, y, radius, angle=0):
    """Fills the quarter to the lower right of (x, y), before turning."""
    spokes = [angle + 2 + 21.5 * index for index in range(5)]
    threads = "".join(line((x, y), polar(x, y, radius, spoke)) for spoke in spokes)
    for share in (0.32, 0.6, 0.88):
        corners = [
            polar(x, y, radius * share * (0.86 if index % 2 else 1), angle + 2 + 10.75 * index)
            for index in range(9)
        ]
        threads += smooth(corners, closed=False)
    return stroke(threads, "#ffffff", 2.6, 0.75)


def ragged(x, y, radius_x, radius_y):
    chance = random.Random(int(x + y))
    corners = [
        (x + across * radius_x * chance.uniform(0.7, 1.08), y + down * radius_y * chance.uniform(0.7, 1.08))
        for across, down, _ in around(0, 0, 1, 13)
    ]
    return polygon(corners, 6)


def bare_bricks(x, y, radius_x, radius_y):
    hole = ragged(x, y, radius_x, radius_y)
    inside = (
        brickwork("terra", 46, 24, "#744636")
        + fill(hole, "#6a5644", 0.3)
        + place(stroke(hole, SHADE, 18, 0.3), 5, 6)
    )
    return place(fill(hole, "#ffffff", 0.6), 4, 6) + body(hole, "dust", 4.5, inside=inside, rim=0)


def stains(*places):
    return group(fill(ragged(*spot), "#6a5644", 0.16) for spot in places)


def broken_board(x, y, width=70, length=110):
    teeth = [
        (0, 0),
        (0.3, 0.1),
        (0.5, -0.08),
        (0.75, 0.08),
        (1, 0),
        (1, 1),
        (0.7, 0.88),
        (0.5, 1.06),
        (0.25, 0.9),
        (0, 1),
    ]
    gap = polygon((x + across * width + down * x * 0.03, y + down * length) for across, down in teeth)
    return body(
        gap,
        "dust",
        4.5,
        linear("#1c110b", "#3a2416"),
        fill(box(x - 30, y + length * 0.4, width + 60, 16), "#5c4330"),
        rim=0,
    )


def loose_plank(x, y, length, angle):
    half = length / 2
    plank = polygon(
        [
            (-half, -16),
            (half - 6, -18),
            (half, -7),
            (half - 9, 0),
            (half, 17),
            (4 - half, 17),
            (10 - half, 7),
            (-half, 0),
        ]
    )
    grain = seams(f"M{-half * 0.7},-5H{half * 0.2}M{-half * 0.2},7H{half * 0.7}", "dust")
    return at(
        x,
        y,
        part(plank, "dust", grain),
        knob(26 - half, 0, 4, "steel"),
        knob(half - 26, 0, 4, "steel"),
        angle=angle,
    )


def patch(x, y, tone, angle=-9):
    stitches = stroke(block(0, -27, 62, 54, 2), "#3a2c22", 12, cap="butt", dashes="3 14")
    return at(x, y, slab(0, -27, 62, 54, tone, gingham("#ffffff", 9), radius=4), stitches, angle=angle)


def stuffing(x, y):
    fluff = scalloped([(x + across * 1.6, y + 6 + down) for across, down, _ in around(0, 0, 17, 8)])
    return fill(star(x, y, 40, 26, 7), "#3a2830") + plump(fluff, "cream", line_width=3.6)


def dead_leaves(count, left, top, width, height):
    chance = random.Random(count)
    return group(
        leaf(
            left + chance.random() * width,
            top + chance.random() * height,
            chance.uniform(24, 36),
            chance.uniform(0, 360),
            "brown",
        )
        for _ in range(count)
    )


def carton(*contents):
    flaps = pair("M-88,-92L-114,-62L-60,-60L-40,-92Z")
    return group(
        floor_shadow(112),
        part(block(0, -104, 168, 30, 2), "walnut", paint=shaded("walnut")),
        contents,
        part(
            polygon([(-88, -92), (88, -92), (82, 0), (-82, 0)], 5),
            "wood",
            fill(block(0, -96, 28, 40, 0), "#fff0c4", 0.7),
        ),
        (part(flap, "wood") for flap in flaps),
    )

"""The loading screen: two walls of plum branches that meet in the middle, and the emblem between them."""

import random

from kit import (
    TONES,
    add_picture,
    around,
    body,
    box,
    ellipse,
    fill,
    glow,
    group,
    leaf_shape,
    linear,
    mix,
    picture,
)
from kit.pieces import plum
from things.garden import blossom, leaf, sprig
from things.treasure import centred

WIDTH = 920
HEIGHT = 2520
# Up to here a curtain is opaque. It is the pivot, so two curtains at one point cover the whole screen.
SEAM = 760


def curtain(side: int) -> str:
    """`side` is 1 for the left curtain and -1 for the right one."""
    chance = random.Random(side + 8)

    def across(x):
        return x if side > 0 else WIDTH - x

    def towards_seam(spread):
        return 90 - side * (75 + chance.uniform(-spread, spread))

    def grid(step_x, step_y, last_x):
        return [
            (across(x + row % 2 * step_x / 2 + chance.uniform(-24, 24)), y + chance.uniform(-24, 24))
            for row, y in enumerate(range(-20, HEIGHT + 60, step_y))
            for x in range(last_x, -step_x, -step_x)
        ]

    def shadowy_leaf(x, y):
        colour = mix(TONES["hedge"].dark, TONES["hedge"].light, chance.uniform(0.15, 0.75))
        angle = towards_seam(60)
        shade = fill(leaf_shape(x + 4, y + 10, 190, angle), TONES["hedge"].outline, 0.35)
        return shade + fill(leaf_shape(x, y, 190, angle), linear(colour, mix(colour, "#0f4f30", 0.5)))

    def ornament(index, x, y):
        if index % 5 == 1:
            return centred(plum(), x, y, 150, chance.uniform(-25, 25))
        return sprig(x, y, chance.uniform(44, 66), ("pink", "white")[index % 3 == 0], chance.uniform(0, 360))

    seam = range(-20, HEIGHT + 60, 52)
    return group(
        fill(box(min(across(0), across(SEAM + 4)), 0, SEAM + 4, HEIGHT), TONES["hedge"].dark),
        (shadowy_leaf(x, y) for x, y in grid(120, 78, 560)),
        (leaf(across(SEAM - 50), y, chance.uniform(150, 190), towards_seam(40), "hedge") for y in seam),
        (leaf(across(SEAM - 130), y, chance.uniform(130, 170), towards_seam(55)) for y in seam[::2]),
        (ornament(index, x, y) for index, (x, y) in enumerate(grid(270, 210, 440))),
    )


for name, side in (("left", 1), ("right", -1)):
    pivot = (round(0.5 + side * (SEAM / WIDTH - 0.5), 4), 0.5)
    add_picture(f"curtain_{name}", (WIDTH, HEIGHT), curtain(side), pivot=pivot, resolution=0.45)


@picture((600, 600))
def emblem():
    wreath = around(300, 300, 196, 12)
    return group(
        glow(300, 310, 290, TONES["hedge"].outline),
        (leaf(x, y, 104, angle + turn) for turn in (62, 24) for x, y, angle in wreath),
        body(ellipse(300, 300, 212), "gold", 9),
        body(ellipse(300, 300, 182), "cream", 7, rim=0),
        centred(plum(), 300, 292, 290),
        (
            blossom(x, y, 46, ("pink", "white")[index % 2], angle)
            for index, (x, y, angle) in enumerate(wreath[::2])
        ),
    )

"""The icons of level goals, under the ids that the goal tables use."""

from board import blocks, cages, creatures, floors, foods, large_tiles, specials, sweets
from board.cell import CELL, COLOURS, shrunk
from kit import (
    RAINBOW,
    TONES,
    add_picture,
    body,
    box,
    ellipse,
    fill,
    group,
    place,
    rope,
    sector,
    stroke,
    sticker,
)
from kit.pieces import piece


SIZE = (144, 144)
VIEW = (-10, -10, 120, 120)
#: The letters of the goals that ask for special pieces, alone or combined.
SPECIALS = {
    "L": (specials.line_x("red"), specials.line_y("blue")),
    "C": (specials.line_c("purple"), specials.line_c("orange")),
    "B": (specials.bomb("orange"), specials.bomb("green")),
    "R": (specials.rainbow(), specials.rainbow()),
}


def combination(first, second):
    """Two pieces side by side, high enough that the count at the lower right leaves both in view."""
    plus = "M41,50H59M50,41V59"
    return group(
        shrunk(SPECIALS[first][0], 0.63, 27, 62),
        shrunk(SPECIALS[second][first == second], 0.63, 74, 34),
        rope(plus, "green", 6, 3),
    )


def tile(drawing):
    return shrunk(drawing, 0.88)


def any_cracker():
    wedges = [
        fill(sector(50, 50, 22, 60 * step, 60 * step + 60), TONES[name].light)
        for step, name in enumerate(RAINBOW)
    ]
    return blocks.cracker(body(ellipse(50, 50, 21), "brown", 3, "#ffffff", group(wedges)))


def ticking_bomb():
    return sweets.time_bomb("red") + stroke("M50,42V58L62,65", "#5e0a22", 5)


ICONS = {
    **{f"item_{number:02}": piece(colour) for number, colour in enumerate(COLOURS, 1)},
    **{f"Food_{number:02}": draw() for number, draw in enumerate(foods.FOODS, 1)},
    **{f"Mission_{letter}": shrunk(SPECIALS[letter][0], 0.95) for letter in "LCB"},
    **{f"Mission_{pair}": combination(*pair) for pair in "LL LC CC LB BC BB LR CR BR RR".split()},
    "item_donut": sweets.donut(),
    "item_spiral": sweets.spiral(),
    "item_rainbow": shrunk(specials.rainbow(), 0.95),
    "panel_bread_01": blocks.bread(2),
    "panel_lolly_cage_01": tile(cages.lolly_cage(2)),
    "panel_ice_cage_01": tile(fill(box(0, 0, 100, 100, 16), "#6cc4f0") + cages.ice_cage(2)),
    "panel_cracker_rnd": tile(any_cracker()),
    "panel_bottle_01": tile(fill(box(0, 14, 100, 86, 24), "#59c6c6") + cages.bottle_cage(1)),
    "panel_s_tree_03": blocks.coin_tree(3),
    "panel_wafer_01": tile(sticker(floors.wafer(1, grid_strength=0.8), TONES["wood"].outline, 2.5)),
    "panel_icecream_01": blocks.ice_cream(1),
    "panel_jam": tile(floors.jam()),
    "panel_Stele": place(large_tiles.stele(1, 1), -3, -3, 0.95),
    "Mission_Bear": creatures.jelly_bear("red"),
    "Mission_TimeBomb": ticking_bomb(),
}

for name, drawing in ICONS.items():
    add_picture(name, SIZE, drawing, view=VIEW)
for number, (columns, rows) in enumerate(large_tiles.STELE_SHAPES, 1):
    add_picture(f"panel_Stele_{number:02}", (columns * CELL, rows * CELL), large_tiles.stele(columns, rows))

"""Tiles of several cells: the cake, the jewel tree and the steles. Here (0, 0) is their top left corner."""

from board.cell import CELL, add_cells, small_piece
from kit import (
    TONES,
    around,
    body,
    box,
    ellipse,
    fill,
    flat,
    glow,
    group,
    leaf_shape,
    moved,
    place,
    scalloped,
    sideways,
    sparkle,
    sparkle_shape,
    stroke,
)


#: Columns and rows, in the order of the game's shape numbers.
STELE_SHAPES = ((2, 1), (1, 2), (2, 2), (3, 2), (2, 3))
JEWEL_COLOURS = ("red", "blue", "yellow", "purple")
#: Where the jewels grow, from the middle of the tree; the game's prefab has the same in world units.
JEWEL_SOCKETS = ((-42, -58), (42, -58), (-50, -4), (50, -4))


def cake_topping(stage):
    """Each hit decorates one quarter: first with fruit, then with a lit candle."""
    dollop = body(
        "M-22,0C-28,-10 -16,-18 -8,-16C-6,-24 6,-24 8,-16C16,-18 28,-10 22,0C14,10 -14,10 -22,0Z",
        "white",
        3.2,
        shadow=3,
    )
    if stage == 3:
        return stroke(ellipse(0, -4, 19, 12), "#ffffff", 3, 0.8, dashes="5 7")
    if stage == 2:
        return dollop + small_piece("red", 0.42, 0, -22)
    stripes = stroke("M-10,-10L10,-18M-10,-21L10,-29", "#ffffff", 4)
    return group(
        glow(0, -36, 26, "#fff3a0"),
        dollop,
        body(box(-6, -28, 12, 24, 4), "blue", 3, inside=stripes, rim=0),
        body(leaf_shape(0, -27, 19, -90, 0.8), "gold", 2.6, rim=0),
        (small_piece("red", 0.26, x, -3) for x in (-20, 20)),
    )


def cake(stage):
    icing = (
        "M10,100C10,-8 214,-8 214,100C216,128 208,150 197,142C194,170 174,176 168,162C162,188 142,190 136,176"
        "C130,198 100,198 94,176C86,188 62,184 58,162C48,174 30,166 28,142C16,148 8,126 10,100Z"
    )
    filling = stroke("M0,150Q112,250 224,150", "#ffffff", 15) + stroke("M0,150Q112,250 224,150", "#ff6f9c", 8)
    return group(
        body(ellipse(112, 166, 109, 54), "gold", 4.6),
        body("M13,100V152C13,230 211,230 211,152V100Z", "pink", 4.6, "#f8c877", filling),
        body(icing, "pink", 4.6, shadow=4, shine=(42, 52, 16, 6, -46)),
        stroke("M112,26V178M18,104H206", "#b92f70", 4, 0.6),
        (place(cake_topping(stage), x, y) for y in (80, 162) for x in (72, 152)),
    )


def jewel(colour):
    tone = TONES[colour]
    facets = group(
        fill("M-13,-20H0L-9,-6H-24Z", tone.highlight),
        fill("M0,-20H13L9,-6H-9Z", "#ffffff", 0.6),
        fill("M9,-6H24L0,24Z", tone.dark),
        fill("M-9,-6H9L0,24ZM13,-20L24,-6H9Z", tone.middle),
    )
    return body("M-13,-20H13L24,-6L0,24L-24,-6Z", tone, 3.6, tone.light, facets, rim=0) + sparkle(-14, -16, 9)


def jewel_tree():
    trunk = "M90,206C98,186 98,168 94,140H130C126,168 128,188 136,206C126,214 102,214 90,206Z"
    crown = scalloped([(112 + (x - 112) * 1.34, y) for x, y, _ in around(112, 84, 72, 12)], 0.36)
    leaves = group(
        fill(leaf_shape(x, y, 18, x * 3), "#d6f79a", 0.5)
        for x, y in ((108, 30), (104, 84), (28, 76), (186, 78), (112, 132), (46, 36))
    )
    return group(
        body(
            box(6, 168, 212, 50, 20),
            "stone",
            4.4,
            inside=stroke("M50,190V220M112,190V220M174,190V220", "#87809a", 3),
        ),
        body(box(14, 166, 196, 34, 17), "hedge", 4),
        body(moved(trunk, y=-16), "brown", 4.4, sideways("brown")),
        body(crown, "leaf", 5, inside=leaves, shadow=5),
        (flat(ellipse(CELL + x, CELL + y, 19), "#1d7428", "#ffde59", 3.4) for x, y in JEWEL_SOCKETS),
    )


def stele(columns, rows):
    width, height = columns * CELL, rows * CELL
    plum = "M0,-17C16,-21 24,-10 23,3C22,16 12,25 0,25C-12,25 -22,16 -23,3C-24,-10 -16,-21 0,-17Z"
    plum += "M0,-16C-4,-4 -4,10 1,23"
    sign = moved(
        plum + "M0,-18C2,-26 10,-30 19,-28C16,-20 8,-16 0,-18Z",
        width / 2,
        height / 2,
        min(columns, rows) * 1.15,
    )
    if columns != rows:
        reach_x, reach_y = (width / 2 - 44, 0) if columns > rows else (0, height / 2 - 44)
        sign += "".join(
            sparkle_shape(width / 2 + side * reach_x, height / 2 + side * reach_y, 13) for side in (-1, 1)
        )
    frame = box(16, 16, width - 32, height - 32, 10)
    carving = group(
        place(stroke(frame + sign, "#ffffff", 6, 0.8), y=2.5),
        stroke(frame, "#87809a", 4),
        stroke(sign, "#063e4a", 8),
        stroke(sign, "#59e6d6", 4.2),
        stroke(f"M4,{height * 0.6}l16,6l-4,11M{width * 0.7},4l-5,13l8,7", "#87809a", 2.6),
    )
    return body(box(5, 5, width - 10, height - 10, 18), "stone", 4.6, inside=carving)


for quarter, (column, row) in zip("abcd", ((0, 0), (1, 0), (0, 1), (1, 1))):
    for number in (1, 2, 3):
        add_cells(f"cake_{quarter}_{number}", cake(number), column * CELL, row * CELL, CELL, CELL)
add_cells("jewel_tree", jewel_tree(), -7, -7, 2 * CELL + 14, 2 * CELL + 14)
for number, name in enumerate(JEWEL_COLOURS, 1):
    add_cells(f"jewel_{number}", jewel(name), -28, -28, 56, 56)
for number, (across, down) in enumerate(STELE_SHAPES, 1):
    add_cells(f"stele_{number}", stele(across, down), 0, 0, across * CELL, down * CELL)

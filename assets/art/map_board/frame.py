"""The frame round the board, in the wood of `board/border`: one piece for each corner point of the grid.

A piece is drawn round its corner point and reaches to the middle of the cell edges that meet there. The game
places corner pieces a little off that point, and each piece's pivot makes up for it.
"""

from board.cell import CELL, CELL_PIXELS, add_cells
from kit import group, mix, moved, stroke
from kit.svg import element

#: Half a cell and two pixels more, so that no gap opens between two pieces.
REACH = CELL / 2 + 2 * CELL / CELL_PIXELS
#: The game measures a cell as 68. It places inner corners 19 off their point, and outer corners 14.
INNER_OFFSET = 19 * CELL / 68
OUTER_OFFSET = 14 * CELL / 68

# The middle line of the wood and its grain, for the upper left corner and the top edge. The others are
# mirrored.
STRAIGHT = "M-70,-5H70", "M-44,-7.5H-12M8,-2.5H38"
ROUND_CORNER = "M-5,70V10C-5,1 1,-5 10,-5H70", "M22,-7.5H46M-2.5,24V44"
SQUARE_CORNER = "M-5,70V-5H70", ROUND_CORNER[1]
INNER_CORNER = "M5,70V16C5,9 9,5 16,5H70", "M26,2.5H48M7.5,28V46"
#: The directions, along x and down y, in which the two arms of a corner run.
CORNERS = {"LT": (1, 1), "RT": (-1, 1), "LB": (1, -1), "RB": (-1, -1)}


def wood(middle, grain):
    """Ever narrower and lighter strokes, which give the rounded profile at any angle."""
    profile = [(26, "#6d3f17")] + [
        (18 - 1.6 * step, mix("#d9923f", "#ffdf9e", step / 8)) for step in range(9)
    ]
    layers = [
        element("path", d=middle, fill="none", stroke=colour, stroke_width=width) for width, colour in profile
    ]
    return group(layers, stroke(grain, "#d9923f", 1.3, 0.55))


def add_piece(name, lines, offset=(0, 0)):
    pivot = (0.5 + offset[0] / (2 * REACH), 0.5 - offset[1] / (2 * REACH))
    add_cells(f"frame_{name}", wood(*lines), -REACH, -REACH, 2 * REACH, 2 * REACH, pivot=pivot)


def facing(lines, arms):
    return [moved(path, scale=arms) for path in lines]


for name, angle in (("HT", 0), ("VR", 90), ("HB", 180), ("VL", 270)):
    add_piece(name, [moved(path, angle=angle) for path in STRAIGHT])

for name, (x, y) in CORNERS.items():
    add_piece(f"Round{name}", facing(ROUND_CORNER, (x, y)), (x * OUTER_OFFSET, y * OUTER_OFFSET))
    add_piece(f"{name}_Edge", facing(SQUARE_CORNER, (x, y)), (x * OUTER_OFFSET, y * OUTER_OFFSET))
    add_piece(name, facing(INNER_CORNER, (x, y)), (x * INNER_OFFSET, y * INNER_OFFSET))

# Where two cells touch at a corner only, two inner corners stand back to back.
for name, (x, y) in (("LT_RB", CORNERS["RB"]), ("RT_LB", CORNERS["LB"])):
    both = zip(facing(INNER_CORNER, (x, y)), facing(INNER_CORNER, (-x, -y)))
    add_piece(name, [first + second for first, second in both], (x * INNER_OFFSET, y * INNER_OFFSET))

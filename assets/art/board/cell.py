"""What the pictures of the board share.

A thing is drawn in a box of 100 by 100 in the middle of its cell, so the cell runs from -6 to 106.
"""

from kit import add_picture, fill, moved, place
from kit.pieces import SHAPES, piece


#: In the order of the game's colour numbers.
COLOURS = ("red", "yellow", "green", "blue", "purple", "orange")
CELL = 112
CELL_PIXELS = 144
PIXELS_PER_UNIT = 200


def add_cells(name, drawing, left, top, width, height, **options):
    """Registers the given rectangle of a drawing at the scale of the board."""
    size = tuple(round(side * CELL_PIXELS / CELL) for side in (width, height))
    add_picture(
        name, size, drawing, view=(left, top, width, height), pixels_per_unit=PIXELS_PER_UNIT, **options
    )


def add_cell(name, drawing, overhang=7, **options):
    """Registers a thing of one cell, which may reach `overhang` into its neighbours."""
    corner, side = -6 - overhang, CELL + 2 * overhang
    add_cells(name, drawing, corner, corner, side, side, **options)


def add_colours(name, draw):
    for colour in COLOURS:
        add_cell(f"{name}_{colour}", draw(colour))


def add_stages(name, count, draw, overhang=7):
    for stage in range(1, count + 1):
        add_cell(f"{name}_{stage}", draw(stage), overhang)


def shrunk(drawing, scale, x=50, y=50, angle=0):
    """A drawing of one cell, smaller, with its middle at (x, y)."""
    return place(drawing, x, y, scale, angle, origin=(50, 50))


def small_piece(colour, scale, x=50, y=50, angle=0):
    return shrunk(piece(colour), scale, x, y, angle)


def emblem_shape(colour, x, y, size, angle=0):
    return moved(SHAPES[colour], x, y, size / 84, angle, origin=(50, 48 if colour == "green" else 53))


def emblem(colour, x, y, size, paint="#ffffff", opacity=1):
    """The silhouette of a colour's plain piece. Coloured things show it, for colour-blind players."""
    return fill(emblem_shape(colour, x, y, size), paint, opacity)

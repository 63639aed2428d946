"""What the level editor shows beside the board's own pictures."""

from board import large_tiles
from board.cell import CELL, add_cell, shrunk
from kit import TONES, add_picture, body, box, ellipse, fill, group, moved, place, polygon, stroke

SIGN = (96, 96)
SIGN_VIEW = (100, 100)
ARROW_DOWN = polygon([(36, 8), (64, 8), (64, 46), (88, 46), (50, 92), (12, 46), (36, 46)], 5)
#: Each way has its own colour, so that a stream can be followed across the board.
DROP_ARROWS = {"down": (0, "white"), "left": (90, "pink"), "up": (180, "green"), "right": (270, "yellow")}


def die():
    """The sign for a random colour."""
    pips = {"red": (31, 31), "blue": (69, 31), "yellow": (50, 50), "green": (31, 69), "purple": (69, 69)}
    dots = group(fill(ellipse(x, y, 9.5), TONES[tone].middle) for tone, (x, y) in pips.items())
    return place(body(box(10, 10, 80, 80, 20), "ghost", 6) + dots, 50, 50, angle=-10, origin=(50, 50))


def hole():
    outline = box(3, 3, 94, 94, 12)
    return fill(outline, TONES["coal"].outline, 0.3) + stroke(outline, "#ffffff", 2.6, 0.3, dashes="7 9")


def drop_last():
    """A stop sign: the end of a chain of falling pieces."""
    return body(ellipse(50, 50, 42), "red", 7) + fill(box(24, 42, 52, 16, 5), "#ffffff")


def belt_mark(tone, angle):
    """An arrow head for the left edge of a cell."""
    head = polygon([(26, 10), (84, 50), (26, 90)], 8)
    return body(moved(head, 50, 50, angle=angle, origin=(50, 50)), tone, 9)


add_cell("random_piece", shrunk(die(), 0.52))
add_cell("hole", hole(), overhang=0)
add_picture("cake", (144, 144), large_tiles.cake(1), view=(2 * CELL, 2 * CELL))

add_picture("die", SIGN, die(), view=SIGN_VIEW)
add_picture("drop_last", SIGN, drop_last(), view=SIGN_VIEW)
add_picture("belt_start", SIGN, belt_mark("green", 0), view=SIGN_VIEW)
add_picture("belt_end", SIGN, belt_mark("red", 180), view=SIGN_VIEW)
add_picture("variants", (32, 32), fill(polygon([(10, 5), (95, 5), (95, 90)], 12), "#ffffff"), view=SIGN_VIEW)

for way, (turn, colour) in DROP_ARROWS.items():
    arrow = moved(ARROW_DOWN, 50, 50, angle=turn, origin=(50, 50))
    add_picture(f"drop_{way}", SIGN, body(arrow, colour, 7), view=SIGN_VIEW)

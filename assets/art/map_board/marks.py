"""What stands on the edges of cells, and the marks of what the earth hides."""

from board.cell import COLOURS, add_cell, add_cells
from kit import (
    TONES,
    blurred,
    body,
    box,
    ellipse,
    fade,
    fill,
    flat,
    glow,
    group,
    polygon,
    sideways,
    sparkle,
    stroke,
    upright,
)
from things.boosters import extra_moves


def wall():
    joints = stroke("M-12,-28H12M-12,0H12M-12,28H12", TONES["stone"].outline, 2.4, 0.75)
    return group(
        body(box(-8, -55, 16, 110, 4), "stone", 3.2, sideways("stone"), joints, rim=0),
        (body(box(-10.5, y - 7, 21, 14, 5), "terra", 3, rim=0.2) for y in (-53, 53)),
    )


def portal(colour):
    """An end of a rail's jump, on the top edge of its cell. Its light falls into the cell."""
    tone = TONES[colour]
    return group(
        fill("M-40,0L-50,42H50L40,0Z", fade(tone.highlight, 0.6, 0)),
        body(ellipse(0, 0, 52, 14), tone, 3.2, upright(tone)),
        flat(ellipse(0, 0, 38, 5), tone.dark, tone.outline, 2),
    )


def glow_bar():
    bar = "M0,-54V54"
    return group(
        blurred(fill(box(-7, -56, 14, 112, 7), "#ffde59"), 3),
        stroke(bar, "#fff3a0", 7),
        stroke(bar, "#ffffff", 3.4),
    )


def fall_arrow():
    """It points up, and lies in the gap between two chips."""
    return flat(polygon([(0, -11), (19, 9), (0, 3), (-19, 9)], 2), "#eaf6ff", "#1c3558", 2.4)


def column_mark():
    upper = [(41, 50), (41, 32), (27, 32), (50, 7), (73, 32), (59, 32)]
    lower = [(100 - x, 100 - y) for x, y in upper]
    return group(
        glow(50, 50, 52, "#fff3a0", 0.8),
        body(polygon(upper + lower, 3), "gold", 3.6, shine=(44, 22, 5, 2.4, -48)),
        body(ellipse(50, 50, 14), "orange", 3.2, rim=0.3),
        sparkle(50, 50, 10),
    )


add_cells("wall", wall(), -14, -63, 28, 126)
add_cells("glow_bar", glow_bar(), -18.5, -63, 37, 126)
add_cells("fall_arrow", fall_arrow(), -23, -14, 46, 28)
add_cell("column_mark", column_mark())
add_cell("five_moves", extra_moves(5))
for name in COLOURS:
    add_cells(f"portal_{name}", portal(name), -57, -42, 114, 84)

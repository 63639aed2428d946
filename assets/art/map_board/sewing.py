"""Yarn with its buttons, and the pocket."""

from board.cell import add_cell, add_cells, add_stages
from kit import (
    TONES,
    around,
    body,
    box,
    ellipse,
    fill,
    flat,
    group,
    heart,
    rope,
    scalloped,
    stroke,
    upright,
)


def yarn_strand():
    """Half a cell long. Its twist repeats, so that strands join up."""
    tone = TONES["coral"]
    twists = range(-42, 43, 14)
    return group(
        fill(box(-40, -11.5, 80, 23), tone.outline),
        (body(ellipse(x, 0, 14, 7, -52), tone, 2.4, upright(tone), rim=0) for x in twists),
        (stroke(f"M{x - 4},4L{x + 3},-6", tone.highlight, 1.6, 0.9) for x in twists),
    )


def button(level):
    """Larger and richer for each hit that it takes, with as many stitches."""
    tone = TONES[("wood", "teal", "pink")[level - 1]]
    radius = (36, 42, 42)[level - 1]
    holes = [(40, 50), (60, 50)] if level == 1 else [(x, y) for x, y, _ in around(50, 50, 14, 4, 45)]
    stitches = ("M40,50H60", "M40,40L60,60M60,40L40,60", "M40,40L60,60M60,40L40,60")[level - 1]
    return group(
        body(scalloped(around(50, 50, 46, 12), 0.42), "gold", 3.4, shadow=3) if level == 3 else "",
        body(
            ellipse(50, 50, radius),
            tone,
            shine=(50 - radius * 0.55, 50 - radius * 0.6, 8, 3.4, -42),
            shadow=3,
        ),
        flat(ellipse(50, 50, radius - 12), tone.middle, tone.dark, 3),
        fill(ellipse(51.5, 52, radius - 15), tone.light),
        (fill(ellipse(x, y, 5.4), tone.outline) for x, y in holes),
        rope(stitches, "coral" if level < 3 else "white", 3.6, 1.8),
    )


def pocket():
    patch = "M8,26H92V68C92,80 66,94 50,99C34,94 8,80 8,68Z"
    seam = stroke("M17,44V66C18,74 38,85 50,89C62,85 82,74 83,66V44", "#ffde59", 2.6, dashes="5 5")
    return group(
        body(ellipse(50, 24, 43, 17), "navy", 3.6, TONES["navy"].outline, rim=0.2),
        body(patch, "navy", inside=seam, shadow=3),
        body("M5,22Q50,36 95,22V36Q50,50 5,36Z", "sky", 3.4, upright("sky")),
        (body(ellipse(x, 32, 3.6), "gold", 2, rim=0) for x in (15, 85)),
        body(heart(50, 65, 14), "coral", 2.6, shine=(44, 59, 3.6, 2, -30), rim=0),
    )


add_cells("yarn_strand", yarn_strand(), -29.5, -14, 59, 28)
add_stages("button", 3, button)
add_cell("pocket", pocket())
add_cells(
    "debris_thread",
    rope("M-14,10C-16,-12 2,-16 2,-4C2,6 -8,2 -2,-4C6,-12 16,0 13,12", "coral", 3.6, 2),
    -21,
    -21,
    42,
    42,
)

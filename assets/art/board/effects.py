"""Beams, shots, debris and light. What is white here is tinted by the game. Shots point upwards."""

from board.cell import COLOURS, PIXELS_PER_UNIT, add_cell, add_cells
from kit import (
    TONES,
    add_picture,
    around,
    blurred,
    body,
    box,
    ellipse,
    fade,
    fill,
    flat,
    glow,
    group,
    leaf_shape,
    linear,
    moved,
    polygon,
    radial,
    rays,
    rope,
    scalloped,
    sparkle,
    star,
    stroke,
)


CHUNK = polygon([(-15, -9), (3, -16), (16, -4), (10, 13), (-10, 14)], 5)
SPLINTER = polygon([(-13, 14), (-5, -17), (15, 5)], 2)
DROPLET = "M0,-17C4,-8 13,-2 13,6C13,21 -13,21 -13,6C-13,-2 -4,-8 0,-17Z"
STICK = moved(box(-17, -7, 34, 14, 6), angle=-35)
#: Material: its shape, its tone, and the colour of its stripes if it has any.
DEBRIS = {
    "bread": (CHUNK, "wood", None),
    "wafer": (moved(box(-13, -13, 26, 26, 3), angle=20), "wood", "#d9923f"),
    "ice": (SPLINTER, "ice", None),
    "lolly": (STICK, "red", "#ffffff"),
    "glass": (SPLINTER, "teal", None),
    "ice_cream": (DROPLET, "pink", None),
    "cake": (CHUNK, "pink", "#fff0cd"),
    "cracker": (CHUNK, "brown", None),
    "soil": (CHUNK, "soil", None),
    "jam": (DROPLET, "berry", None),
    "donut": (STICK, "pink", None),
    "spiral": (SPLINTER, "teal", "#ffffff"),
    "leaf": (leaf_shape(-13, 12, 36, -42), "leaf", None),
    "coin": (ellipse(0, 0, 15), "gold", None),
}


def debris(shape, tone, stripes=None):
    inside = stroke("M-24,0H24", stripes, 48, 1, "butt", "5 7") if stripes else ""
    return body(shape, tone, 2.8, inside=inside, shine=(-4, -4, 4, 2.4, -40))


def beam(colour):
    """The game stretches it thirty times along its length."""
    tone = TONES[colour]
    half = [(0, tone.light, 0), (0.22, tone.light, 0.75), (0.36, tone.highlight, 1), (0.43, "#ffffff", 1)]
    stops = half + [(1 - offset, shade, opacity) for offset, shade, opacity in reversed(half)]
    return fill(
        "M48,0C96,0 96,14 96,40C96,66 96,80 48,80C0,80 0,66 0,40C0,14 0,0 48,0Z", linear(*stops, end=(1, 0))
    )


def shot():
    tail = fill("M-20,-24C-20,-54 20,-54 20,-24L0,70Z", fade("#fff6c8", 1, 0))
    return glow(0, -30, 34, "#fff3a0") + tail + sparkle(0, -34, 30)


def big_shot(colour):
    """A bow wave, three cells wide."""
    tone = TONES[colour]
    wave = "M-158,10Q0,-150 158,10Q0,-60 -158,10Z"
    return group(
        fill("M-158,10Q0,-130 158,10L120,96H-120Z", fade(tone.light, 0.95, 0)),
        blurred(stroke(wave, tone.light, 14), 5),
        flat(wave, "#ffffff", tone.highlight, 5),
        stroke("M-90,0V50M-34,-18V70M34,-18V60M90,0V44", "#ffffff", 5, 0.5),
    )


def smoke():
    return blurred(
        fill(
            scalloped(around(50, 50, 36, 7), 0.5),
            radial("#ffffff", "#ffffff", "#d8d4e4", centre=(0.4, 0.35), radius=0.7),
        ),
        1.5,
    )


def select_frame():
    corners = "".join(
        moved("M-50,-24V-38Q-50,-50 -38,-50H-24", 50, 50, angle=angle) for angle in range(0, 360, 90)
    )
    return group(
        fill(box(-2, -2, 104, 104, 14), "#ffffff", 0.2),
        blurred(stroke(box(0, 0, 100, 100, 14), "#fff3a0", 6), 3),
        rope(corners, "gold", 6, 2.2),
    )


for name in COLOURS:
    add_picture(f"beam_{name}", (96, 80), beam(name), pixels_per_unit=PIXELS_PER_UNIT)
    add_cells(f"big_shot_{name}", big_shot(name), -175, -98, 350, 196, resolution=0.5)
    add_cells(f"shard_{name}", debris(CHUNK, name), -21, -21, 42, 42)
for name, recipe in DEBRIS.items():
    add_cells(f"debris_{name}", debris(*recipe), -21, -21, 42, 42)
add_cells("shot", shot(), -35, -70, 70, 140)
add_cell(
    "charge_core", glow(50, 50, 62, "#ffde59") + body(star(50, 50, 36, 24, 8, 4), "gold") + glow(50, 50, 26)
)
add_cells("charge_arm", body(star(0, 0, 25, 11, 4, 3), "gold", 3) + glow(0, 0, 14), -28, -28, 56, 56)
add_cells(
    "shock_ring",
    fill(
        ellipse(0, 0, 98),
        radial((0.55, "#ffffff", 0), (0.86, "#ffffff", 0.55), (0.93, "#ffffff", 1), (1, "#ffffff", 0)),
    ),
    -98,
    -98,
    196,
    196,
)
add_cell("glow", glow(50, 50, 62))
add_cell("flash", rays(50, 50, 62, 10) + glow(50, 50, 40) + sparkle(50, 50, 58))
add_cell("smoke", smoke())
add_cell("select_frame", select_frame())

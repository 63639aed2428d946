"""What lies under the pieces: the cells themselves, their rim, and the floors that goals ask for."""

from board.cell import PIXELS_PER_UNIT, add_cell, add_stages
from kit import (
    RAINBOW,
    TONES,
    add_picture,
    around,
    body,
    box,
    clipped,
    ellipse,
    fill,
    flat,
    group,
    linear,
    mix,
    scalloped,
    sector,
    smooth,
    sparkle,
    stroke,
)
from kit.palette import Tone


# Floors are darker and duller than the pieces, so that a strawberry stands out on jam and a clover on turf.
JAM = Tone("#a8547c", "#7e2c54", "#661c42", "#4c1031", "#30081e")
TURF = Tone("#6f9068", "#4c7050", "#3a5c44", "#2a4636", "#142a20")


def cell(shade):
    ground = ("#3b6896", "#315a86")[shade - 1]
    return fill(box(-7, -7, 114, 114), mix(ground, "#213f66", 0.45)) + fill(
        box(-4.6, -4.6, 109.2, 109.2, 12), ground
    )


def wafer(layers, grid_strength=0.3):
    """The same biscuit in every strength, in quiet colours: darker, and with one more edge, for each layer."""
    face = ("#dfc79a", "#bb9262", "#87664a")[layers - 1]
    edge = mix(face, "#3a2412", 0.55)
    top = box(-3, -3, 106, 106 - 6 * (layers - 1), 11)

    lower_layers = [
        flat(box(-3, -3, 106, 106 - 6 * below, 11), mix(face, "#fff0cd", 0.55), edge, 2.2)
        for below in range(layers - 1)
    ]
    grid = "".join(f"M{at},-5l110,110M{at + 110},-5l-110,110" for at in range(-93, 100, 22))
    return group(
        group(lower_layers),
        flat(top, face, edge, 2.4),
        clipped(stroke(grid, edge, 2.6, grid_strength), top),
    )


def jam():
    edge = [
        (-2, 10),
        (8, -4),
        (24, -1),
        (40, -6),
        (58, -2),
        (76, -6),
        (93, -3),
        (104, 10),
        (101, 27),
        (106, 44),
        (102, 60),
        (106, 78),
        (102, 94),
        (90, 105),
        (73, 101),
        (56, 106),
        (38, 102),
        (22, 106),
        (7, 103),
        (-4, 88),
        (-1, 72),
        (-6, 54),
        (-2, 38),
        (-5, 24),
    ]
    seeds = (32, 36), (58, 14), (88, 58), (50, 56), (12, 70), (62, 90), (88, 82), (84, 22), (34, 90), (10, 46)
    return group(
        body(
            smooth(edge, tension=0.2),
            JAM,
            3.6,
            inside=group(fill(ellipse(x, y, 4, 2.4, x * 7), "#ffe08a", 0.5) for x, y in seeds),
        ),
        stroke("M7,30C6,16 14,8 28,7M40,6H41", "#ffffff", 5.5, 0.5),
        stroke("M96,72C96,86 90,94 78,96", "#ffb4d0", 4, 0.45),
    )


def stele_cover(stage):
    """Bare soil, then turf, then turf in flower."""
    pebbles = (16, 20, 6), (80, 14, 5), (90, 60, 6), (12, 78, 7), (58, 90, 5), (48, 44, 5), (86, 90, 4)
    # The outlines of neighbours lie on each other and fill the corners, so that no stele shows in between.
    outline = fill(box(-8, -8, 116, 116, 4), TONES["soil"].outline)
    soil = outline + body(
        box(-6, -6, 112, 112, 10),
        "soil",
        4,
        inside=group(fill(ellipse(x, y, size, size * 0.7), "#c99a6a", 0.8) for x, y, size in pebbles),
        rim=0.14,
    )
    if stage == 1:
        return soil
    bottom = 34 if stage == 2 else 94
    fringe = [(104 - 108 * step / 6, bottom) for step in range(7)]
    turf = "M-4,8Q-4,-4 8,-4H92Q104,-4 104,8L" + scalloped(fringe, 0.55)[1:].rsplit("C", 1)[0] + "Z"
    blades = stroke(
        "M14,20l3,-8l3,8M76,22l3,-8l3,8M46,14l3,-8l3,8M10,62l3,-8l3,8M84,66l3,-8l3,8", "#1d7428", 2.4, 0.7
    )
    daisies = [
        fill(scalloped(around(x, y, 5, 5), 0.9), "#ffffff") + fill(ellipse(x, y, 3), "#ffd836")
        for x, y in ((11, 11), (89, 12), (12, 86), (88, 86))
    ]
    return soil + body(turf, TURF, 3.4, inside=blades) + group(daisies if stage == 3 else "")


def magic_color():
    wedges = [
        fill(sector(50, 50, 54, 30 * step, 30 * step + 30), TONES[RAINBOW[step % 6]].light)
        for step in range(12)
    ]
    return group(
        body(ellipse(50, 50, 53), "purple", 3.4, "#ffffff", group(wedges), rim=0.6),
        flat(ellipse(50, 50, 36), "#40307c", "#ffffff", 2.6),
        sparkle(50, 50, 26, "#ecc0ff"),
    )


def border():
    """Repeats along the rim of the board. It is the same from either side, since holes run the other way."""
    wood = linear(
        (0, "#6d3f17"),
        (0.15, "#6d3f17"),
        (0.2, "#d9923f"),
        (0.42, "#ffdf9e"),
        (0.58, "#ffdf9e"),
        (0.8, "#d9923f"),
        (0.85, "#6d3f17"),
        (1, "#6d3f17"),
    )
    # The clear rows at both edges keep the rounded corners from looking jagged.
    return fill(box(-4, 1.5, 72, 29), wood) + stroke("M8,13H30M38,19H56", "#d9923f", 1.4, 0.55)


add_stages("cell", 2, cell, overhang=0)
add_stages("wafer", 3, wafer, overhang=0)
add_stages("stele_hide", 3, stele_cover, overhang=3.5)
add_cell("jam", jam())
add_cell("magic_color", magic_color(), overhang=0)
add_picture("border", (64, 32), border(), alone=True, pixels_per_unit=PIXELS_PER_UNIT)

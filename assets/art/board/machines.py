"""Belts, creators, and the markers on a cell's edge. All are drawn for pieces that fall downwards."""

from board.cell import add_cell, add_cells, shrunk
from board.foods import strawberry_cake
from board.sweets import key, spiral, time_bomb
from kit import (
    TONES,
    arc,
    around,
    body,
    box,
    ellipse,
    fade,
    fill,
    flat,
    gloss,
    group,
    line,
    moved,
    place,
    polar,
    polygon,
    rope,
    sideways,
    sparkle,
    stroke,
    upright,
)


CHEVRON = polygon([(-14, -21), (-2, -21), (13, 0), (-2, 21), (-14, 21), (1, 0)], 3)
CREATORS = (
    (),
    ("food",),
    ("spiral",),
    ("time_bomb",),
    ("food", "spiral"),
    ("food", "time_bomb"),
    ("spiral", "time_bomb"),
    ("key",),
    ("key", "food"),
    ("key", "time_bomb"),
)


def belt(path_at, chevrons):
    """`path_at(offset)` is the belt's course, that far to the left of its middle."""
    return group(
        stroke(path_at(0), "#56627f", 100, cap="butt"),
        stroke(path_at(0), "#465070", 100, cap="butt", dashes="3 11"),
        (fill(moved(CHEVRON, x, y, angle=angle), "#ffd836", 0.55) for x, y, angle in chevrons),
        (rope(path_at(offset), "steel", 5, 2.4, "butt") for offset in (-50, 50)),
    )


def straight_belt():
    return belt(lambda offset: f"M-8,{50 - offset}H108", [(x, 50, 0) for x in (13, 50, 87)])


def corner_belt():
    chevrons = [(*polar(-6, 106, 56, angle - 90), angle) for angle in (22, 68)]
    return belt(lambda offset: arc(-6, 106, 56 + offset, -92, 2), chevrons)


def belt_gate():
    """Stands on the edge where a belt begins or ends."""
    stripes = stroke("M0,-56V56", "#262e48", 20, 0.8, "butt", "9 9")
    return body(box(-7, -54, 14, 108, 7), "gold", 3.2, inside=stripes)


def creator(kinds):
    samples = {
        "food": strawberry_cake(),
        "spiral": spiral(),
        "time_bomb": time_bomb("red"),
        "key": key("yellow"),
    }
    places = [(0.5, 50)] if len(kinds) == 1 else [(0.38, 32), (0.38, 68)]
    shown = [shrunk(samples[kind], scale, x, 50) for kind, (scale, x) in zip(kinds, places)]
    arrow = flat(
        polygon([(42, 34), (58, 34), (58, 50), (68, 50), (50, 68), (32, 50), (42, 50)], 3),
        "#ffffff",
        "#429fd8",
        3,
    )
    return group(
        body(polygon([(14, 78), (86, 78), (76, 104), (24, 104)], 5), "gold", 3.6, sideways("gold")),
        body(box(-1, 4, 102, 82, 20), "teal"),
        body(box(11, 23, 78, 54, 14), "teal", 3.2, upright("ice"), group(shown or arrow), rim=0),
        gloss(22, 13, 11, 3.6, -8),
    )


def creator_handle():
    spokes = "".join(line((0, 0), (x, y)) for x, y, _ in around(0, 0, 12, 4))
    return (
        rope(spokes, "gold", 3, 2)
        + rope(ellipse(0, 0, 13), "red", 4, 2.4)
        + body(ellipse(0, 0, 4), "gold", 2, rim=0)
    )


def warp(tone, light_side):
    """A flat portal, whose light falls into the cell above (-1) or below (1)."""
    tone = TONES[tone]
    light = fill(moved("M-40,0L-50,42H50L40,0Z", scale=1), fade(tone.highlight, 0.7, 0))
    return group(
        place(light, scale=(1, light_side)),
        body(ellipse(0, 0, 51, 12), tone, 3.2, upright(tone)),
        flat(ellipse(0, 0, 39, 6), tone.dark, tone.outline, 2.4),
        (sparkle(x, y * light_side, size) for x, y, size in ((-42, 26, 7), (43, 20, 6))),
    )


def food_arrive():
    weave = stroke("M-40,13H40M-40,22H40", "#ffe2b0", 5, 0.85, "butt", "8 4")
    checks = stroke("M-44,2H44", "#ff4d5e", 30, 0.8, "butt", "8 8") + stroke("M-44,0H44", "#ff4d5e", 6, 0.5)
    cloth = polygon(
        [
            (-42, -7),
            (42, -7),
            (42, 2),
            (31, 11),
            (21, 3),
            (10, 11),
            (0, 3),
            (-10, 11),
            (-21, 3),
            (-31, 11),
            (-42, 2),
        ],
        3,
    )
    arrow = polygon([(-5, -19), (5, -19), (5, -10), (13, -10), (0, 4), (-13, -10), (-5, -10)], 2)
    return group(
        body(polygon([(-38, -2), (38, -2), (31, 29), (-31, 29)], 6), "brown", 3.4, inside=weave, rim=0),
        body(cloth, "red", 3, "#fff6ec", checks, rim=0),
        body(moved(arrow, y=4), "green", 3, upright("green"), rim=0),
    )


def bear_start():
    toes = "".join(ellipse(x, y, 2.4, 3) for x, y in ((-7, 0), (-2.6, -4), (2.6, -4), (7, 0)))
    return group(
        (body(ellipse(x, -9, 7), "brown", 3, inside=fill(ellipse(x, -9, 3), "#93500f")) for x in (-16, 16)),
        body(box(-44, 6, 88, 10, 5), "gold", 3, upright("gold")),
        body("M-21,15C-24,-20 24,-20 21,15Z", "brown", 3),
        fill(ellipse(0, 6, 6, 4.6) + toes, "#522706"),
    )


add_cell("belt_straight", straight_belt(), overhang=0)
add_cell("belt_corner", corner_belt(), overhang=0)
add_cells("belt_arrow", body(CHEVRON, "yellow", 3, upright("yellow")), -21, -28, 42, 56)
add_cells("belt_gate", belt_gate(), -14, -56, 28, 112)
for made in CREATORS:
    add_cell("creator_" + ("_".join(made) or "empty"), creator(made))
add_cells("creator_handle", creator_handle(), -21, -21, 42, 42)
add_cells("warp_in", warp("purple", -1), -56, -42, 112, 84)
add_cells("warp_out", warp("teal", 1), -56, -42, 112, 84)
add_cells("food_arrive", food_arrive(), -49, -35, 98, 70)
add_cells("bear_start", bear_start(), -49, -21, 98, 42)

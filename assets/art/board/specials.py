"""The plain pieces, and the special ones that long matches make of them."""

from board.cell import add_cell, add_colours, small_piece
from kit import (
    RAINBOW,
    TONES,
    body,
    clipped,
    ellipse,
    fill,
    flat,
    gloss,
    glow,
    group,
    moved,
    place,
    polygon,
    radial,
    rope,
    sparkle,
    star,
    stroke,
    upright,
)
from kit.pieces import SHAPES, piece


NIGHT = "#3b1450"
BOLT = polygon([(62, 6), (22, 56), (46, 56), (38, 96), (80, 42), (55, 42)], 3)


def arrow_tips(angles, edge, reach=50):
    tips = []
    for angle in angles:
        distance = reach + (11 if angle % 90 else 0)
        tip = polygon([(distance + 6, 0), (distance - 12, 17), (distance - 12, -17)], 5)
        tips += [flat(moved(tip, 50, 51, angle=turn), "#ffffff", edge, 4) for turn in (angle, angle + 180)]
    return group(tips)


def striped(colour, angles):
    """A piece that fires along `angles`: white bands across it, and arrow tips where the shots leave."""
    edge = TONES[colour].outline
    crossed = len(angles) > 1
    bands, width = ("M-70,0H70", 12) if crossed else ("M-70,-9H70M-70,9H70", 8)
    paths = "".join(moved(bands, 50, 50 if colour == "green" else 54, angle=angle) for angle in angles)
    marks = stroke(paths, edge, width + 4, 0.5) + stroke(paths, "#ffffff", width)
    banded = piece(colour) + clipped(marks, moved(SHAPES[colour], 50, 52, 0.96, origin=(50, 52)))
    return group(
        glow(50, 51, 60, TONES[colour].highlight, 0.8),
        place(banded, 50, 51, 0.9, origin=(50, 52)),
        arrow_tips(angles, edge),
    )


def line_x(colour):
    return striped(colour, [0])


def line_y(colour):
    return striped(colour, [90])


def line_c(colour):
    return striped(colour, [45, -45])


def fuse_spark(x, y, radius):
    return group(
        flat(star(x, y, radius, radius * 0.55, 9, 2, -70), "#ff7a1c", "#6a2500", radius * 0.18),
        fill(star(x, y, radius * 0.68, radius * 0.36, 9, 1.5, -70), "#ffe14a"),
        fill(ellipse(x, y, radius * 0.24), "#ffffff"),
    )


def round_bomb(tone, badge=""):
    return group(
        rope("M62,22C66,6 76,4 86,12", "wood", 5, 3),
        body(moved("M-13,-9H13V12H-13Z", 61, 22, angle=20), "gold", 3.6, upright("gold")),
        body(ellipse(48, 58, 41), tone, 4.4, inside=badge, shine=(26, 36, 7, 12, 42), shadow=3),
        fuse_spark(89, 13, 17),
    )


def bomb(colour):
    badge = flat(star(49, 60, 33, 27, 12, 3), "#fffaf0", TONES[colour].dark, 2.4)
    return glow(48, 58, 56, TONES[colour].highlight, 0.8) + round_bomb(
        colour, badge + small_piece(colour, 0.5, 49, 60)
    )


def rainbow(emblem=star(50, 52, 27, 14, rounding=5)):
    swirl = "M0,0Q22,-9 46,0Q46,27 23,40Q20,15 0,0Z"
    shade = radial(
        (0, "#ffffff", 0.55),
        (0.4, "#ffffff", 0),
        (0.7, NIGHT, 0),
        (1, NIGHT, 0.55),
        centre=(0.34, 0.26),
        radius=0.86,
    )
    blades = [
        flat(moved(swirl, 50, 50, angle=60 * index - 90), TONES[colour].light, "#ffffff", 1.4)
        for index, colour in enumerate(RAINBOW)
    ]
    ball = ellipse(50, 50, 45)
    return group(
        glow(50, 50, 62, "#fff6c8"),
        body(ball, "purple", 4.6, "#ffffff", group(blades, fill(ball, shade)), rim=0.4),
        flat(emblem, "#ffffff", NIGHT),
        gloss(31, 24, 14, 7, -38),
        sparkle(90, 14, 13),
        sparkle(10, 86, 9),
    )


def bonus_cross():
    jewel = body(star(50, 51, 45, 27, 4, 7, -45), "gold", shine=(35, 35, 8, 5, -40))
    return glow(50, 50, 60, "#fff3a0") + jewel + sparkle(50, 51, 19) + arrow_tips([45, -45], "#673703", 48)


def bonus_bomb():
    return glow(48, 58, 56, "#fff3a0") + round_bomb(
        "gold", flat(star(49, 60, 25, rounding=4), "#ffffff", "#bd6d06", 3)
    )


add_colours("normal", piece)
for draw in (line_x, line_y, line_c, bomb):
    add_colours(draw.__name__, draw)
add_cell("rainbow", rainbow())
add_cell("rainbow_thunder", rainbow(moved(BOLT, 50, 50, 0.68, origin=(50, 50))))
add_cell("bonus_cross", bonus_cross())
add_cell("bonus_bomb", bonus_bomb())

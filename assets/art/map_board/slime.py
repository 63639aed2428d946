"""The slime, and the children that it spreads over the pieces."""

from board.cell import add_cell, add_cells
from board.creatures import INK
from board.effects import DROPLET, debris
from kit import Tone, body, clipped, ellipse, fill, flat, gloss, group, lit, moved, polygon, smooth, stroke
from map_board.faces import crossed_eye, dizzy_eye, dizzy_stars, open_mouth, round_eye

#: Yellower than the green piece, which must stay easy to tell beneath it.
SLIME = Tone("#f6ffb0", "#c3f03a", "#7fc416", "#46870f", "#214a08")
DRIED_SLIME = Tone("#e4ebcf", "#b4c48c", "#8a9c66", "#5f7046", "#313d22")
BLOB = (
    "M54,2C52,10 58,14 66,18C84,27 90,46 91,66C92,76 102,78 102,88C102,98 88,99 80,96C72,101 60,101 52,98"
    "C42,102 28,101 22,96C12,100 -2,98 -2,88C-2,78 8,76 9,66C10,42 18,26 34,19C40,10 44,3 54,2Z"
)


def bubbles(*places):
    return group(
        fill(ellipse(x, y, size), "#ffffff", 0.3) + stroke(ellipse(x, y, size), "#f6ffb0", 1.4, 0.9)
        for x, y, size in places
    )


def blob(tone, height):
    """`height` is the share of its full height to which the slime rises."""
    shape = moved(BLOB, 50, 100, (1, height), origin=(50, 100))
    inside = bubbles((19, 82, 5), (82, 80, 4), (73, 90, 2.6), (30, 91, 2.6))
    return body(shape, tone, inside=inside, shine=(28, 100 - 68 * height, 9, 4.4 * height, -48 * height))


def awake():
    return group(
        blob(SLIME, 1),
        round_eye(36, 49, 12.5, SLIME.outline, (2, 2)),
        round_eye(65, 51, 10.5, SLIME.outline, (-2, 1)),
        stroke("M25,35L46,42M76,39L56,44", SLIME.outline, 4.6),
        open_mouth(50, 69, 18, 17, SLIME),
        flat(polygon([(54, 71), (63, 70), (59, 78)], 1), "#ffffff", "#ffffff", 1),
    )


def stunned():
    return group(
        blob(SLIME, 0.8),
        dizzy_eye(35, 59, 12.5, SLIME.outline),
        dizzy_eye(65, 60, 11, SLIME.outline),
        stroke("M34,82Q39,76 44,82Q49,88 54,82Q59,76 65,82", INK, 3.6),
        dizzy_stars((16, 24, 10), (82, 18, 11), (36, 6, 7)),
    )


def dead():
    tongue = "M52,86H64V91C64,100 52,100 52,91Z"
    return group(
        blob(DRIED_SLIME, 0.58),
        (crossed_eye(x, 72, 5.4, DRIED_SLIME.outline) for x in (35, 65)),
        flat(tongue, "#ff9cc8", DRIED_SLIME.outline, 2.6),
        stroke("M36,87Q50,82 66,86", DRIED_SLIME.outline, 3.4),
    )


def child():
    edge = smooth(
        [(-2, 12), (10, -3), (30, 0), (52, -4), (72, 0), (92, -2), (103, 14), (100, 36), (104, 60), (101, 80)]
        + [
            (101, 98),
            (86, 104),
            (72, 100),
            (54, 105),
            (36, 100),
            (16, 105),
            (-1, 96),
            (0, 76),
            (-4, 54),
            (0, 32),
        ],
        tension=0.2,
    )
    drips = (
        "M-10,-10H110V30C100,34 94,30 93,20C92,12 84,12 83,20C82,32 70,32 69,20"
        "C68,10 58,9 50,11C42,13 38,10 34,12"
        "C30,14 32,28 23,28C14,28 17,16 11,17C6,18 8,38 -10,40Z"
    )
    puddle = "M-10,78C4,76 6,90 20,90C32,90 36,86 48,90C62,95 72,88 82,88C94,88 94,72 110,74V110H-10Z"
    thick = group(body(part, SLIME, 2.4, rim=0) for part in (drips, puddle))
    return group(
        fill(edge, SLIME.light, 0.14),
        clipped(stroke(edge, lit(SLIME), 14, 0.9) + thick, edge),
        stroke(edge, SLIME.outline, 3.6),
        bubbles((14, 62, 5), (86, 50, 4), (80, 72, 6), (22, 76, 3)),
        gloss(22, 6, 11, 3, -4),
    )


add_cell("slime_awake", awake())
add_cell("slime_stunned", stunned())
add_cell("slime_dead", dead())
add_cell("slime_child", child())
add_cells("debris_slime", debris(DROPLET, SLIME), -21, -21, 42, 42)

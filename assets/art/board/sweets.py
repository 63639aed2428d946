"""Pieces that stand in the way or hold a surprise: donut, spiral, time bomb, key and mystery egg."""

from board.cell import add_cell, add_colours, emblem, emblem_shape
from board.specials import fuse_spark
from kit import (
    TONES,
    around,
    body,
    ellipse,
    fill,
    flat,
    group,
    moved,
    place,
    polar,
    polygon,
    rope,
    smooth,
    sparkle,
    stroke,
    upright,
)


SPRINKLE_COLOURS = ("#ffffff", "#ffe14a", "#6fe3ff", "#8df05a")


def sprinkles(places):
    return group(
        place(stroke("M-3,0H3", SPRINKLE_COLOURS[index % 4], 4.2), x, y, angle=index * 67 + 20)
        for index, (x, y, *_) in enumerate(places)
    )


def donut():
    icing = smooth(polar(50, 49, 42 if step % 2 else 37.5, step * 20) for step in range(18))
    return group(
        body(ellipse(50, 52, 46, 44) + ellipse(50, 51, 12, 11), "brown", holes=True, shadow=3),
        body(icing + ellipse(50, 49, 16, 15), "pink", 3, holes=True, shine=(31, 24, 11, 4.5, -36)),
        sprinkles(around(50, 49, 28, 10, -80)),
    )


def spiral():
    swirl = smooth((polar(46, 44, 2 + step * 1.3, step * 33 - 34) for step in range(31)), closed=False)
    bow = polygon([(67, 77), (52, 67), (52, 91), (67, 81), (85, 91), (85, 65)], 4)
    return group(
        rope("M58,62L87,97", "white", 6.5, 3.2),
        body(
            ellipse(46, 44, 41), "teal", 4.4, inside=stroke(swirl, "#ffffff", 7), shine=(28, 21, 11, 6, -38)
        ),
        body(bow, "red", 3.6, upright("red"), rim=0),
        body(ellipse(68, 79, 5.6), "red", 3.2, rim=0),
    )


def time_bomb(colour):
    """The game writes the count on the dial, whose middle lies 0.05 units below that of the cell."""
    tone = TONES[colour]
    return group(
        rope("M26,88L19,97M74,88L81,97", tone, 4, 3.4),
        (
            flat(emblem_shape(colour, x, 20, 25, turn), tone.light, tone.outline, 3.6)
            for x, turn in ((18, -35), (82, 35))
        ),
        rope("M50,20C49,9 53,4 60,3", "wood", 4, 2.6),
        body(ellipse(50, 58, 40), tone, shine=(24, 37, 4, 9, 40)),
        flat(ellipse(50, 58, 27), "#fff6df", tone.outline, 3.4),
        (fill(ellipse(x, y, 1.4), tone.middle) for x, y, _ in around(50, 58, 22.5, 12)),
        fuse_spark(63, 3, 11),
    )


def key(colour):
    bit = [
        (-7, 0),
        (7, 0),
        (7, 36),
        (23, 36),
        (23, 46),
        (7, 46),
        (7, 51),
        (20, 51),
        (20, 62),
        (7, 62),
        (7, 68),
        (-7, 68),
    ]
    return group(
        body(moved(polygon(bit, 3), 37, 39, 1.08, -40), "gold", shadow=3),
        body(emblem_shape(colour, 36, 37, 68), colour, shine=(25, 25, 7, 4, -45)),
        body(ellipse(36, 38, 10), "gold", 3.2, rim=0),
        fill(ellipse(36, 38, 4.4), "#673703"),
        sparkle(86, 20, 11),
    )


def mystery(colour):
    tone = TONES[colour]
    egg = "M50,3C73,3 89,36 89,60C89,83 72,97 50,97C28,97 11,83 11,60C11,36 27,3 50,3Z"
    spots = group(
        emblem(colour, x, y, 19, tone.highlight, 0.85)
        for x, y in ((22, 54), (78, 62), (29, 83), (70, 86), (68, 18))
    )
    question = "M37,41C37,24 64,24 64,40C64,51 51,50 51,62M51,77V77.5"
    return group(
        body(egg, tone, inside=spots, shine=(31, 25, 5, 10, 32), shadow=3),
        stroke(question, tone.outline, 16),
        stroke(question, "#ffffff", 9),
        sparkle(88, 14, 11, "#fff3a0"),
    )


add_cell("donut", donut())
add_cell("spiral", spiral())
for draw in (time_bomb, key, mystery):
    add_colours(draw.__name__, draw)

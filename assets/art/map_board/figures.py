"""The characters to rescue: gingerbread figures under the board, and the kitten beside the milk road."""

from board.cell import CELL, add_cell, add_cells
from board.creatures import INK, bead_eye
from kit import (
    TONES,
    body,
    box,
    ellipse,
    fill,
    flat,
    gloss,
    group,
    heart,
    leaf_shape,
    lit_at,
    melted,
    mirrored,
    moved,
    place,
    polygon,
    rope,
    sparkle,
    stroke,
)
from map_board.faces import cheeks, happy_eye, open_mouth

ICING = "#fffdf2"


def limb(x, y, length, width, angle):
    """It grows from (x, y) towards `angle`."""
    return moved(box(-width / 2, -width / 2, length + width, width, width), x, y, angle=angle)


def icing_wave(x, y, angle):
    return stroke(moved("M-12,0Q-9,-5 -6,0Q-3,5 0,0Q3,-5 6,0Q9,5 12,0", x, y, angle=angle), ICING, 3.2)


def gingerbread(dressed_up):
    """Drawn in one cell by two. The large figure is dressed up, as it has room for more."""
    parts = [
        ellipse(56, 48, 39, 37),
        box(29, 76, 54, 84, 22),
        limb(38, 100, 32, 25, 128),
        limb(74, 100, 32, 25, 52),
        limb(42, 150, 50, 30, 100),
        limb(70, 150, 50, 30, 80),
    ]
    icing = (
        icing_wave(22, 120, 38)
        + icing_wave(90, 120, -38)
        + icing_wave(35, 192, 10)
        + icing_wave(77, 192, -10)
    )
    hair = stroke("M30,28Q35,17 42,24Q48,12 56,21Q64,12 70,24Q77,17 82,28", ICING, 3.6)
    waistcoat = "M30,88L52,104V150L26,156Z"
    bow_tone = "teal" if dressed_up else "red"
    return group(
        melted(parts, "brown", 3.6, lit_at("brown", 40, 50, 190), icing + hair),
        (
            body(half, "berry", 2.6) + stroke(seam, ICING, 2, dashes="0.1 5")
            for half, seam in (
                (waistcoat, "M47,108V145L32,149"),
                (mirrored(waistcoat, 56), "M65,108V145L80,149"),
            )
            if dressed_up
        ),
        (bead_eye(x, 46, 5.4, 6.8) for x in (42, 70)),
        cheeks(56, 59, 25),
        open_mouth(56, 60, 11, 12, "brown"),
        (body(leaf_shape(56, 90, 22, angle, 0.95), bow_tone, 2.6, rim=0) for angle in (0, 180)),
        body(ellipse(56, 90, 5), bow_tone, 2.6, rim=0),
        (
            body(ellipse(56, y, 6.4), tone, 2.4, shine=(54, y - 2, 2.4, 1.6, -30), rim=0)
            for y, tone in ((112, "green"), (129, "yellow"), (146, "blue"))
        ),
        body(heart(85, 22, 11), "pink", 2.4, shine=(80, 18, 3, 2, -30)) if dressed_up else "",
        gloss(28, 40, 3, 8, 16, 0.7),
    )


def tin_shape(cells):
    """The baking tin that a figure lies in. It is `cells` wide, and twice as high."""
    return box(4, 4, cells * CELL - 8, 2 * cells * CELL - 8, 18)


def tin_rim(cells):
    """It lies over the rock candy, and so shows which cells hold the figure."""
    shape = tin_shape(cells)
    pink = TONES["pink"]
    return group(
        stroke(shape, pink.outline, 12),
        stroke(shape, "#ff8fc0", 7.5),
        stroke(shape, ICING, 3.4, dashes="0.1 13"),
    )


def kitten(cheering):
    tone = TONES["terra"]
    ear = polygon([(17, 34), (15, 1), (44, 16)], 6)
    inner_ear = polygon([(23, 26), (21, 9), (36, 17)], 3)
    stripes = stroke("M42,13L43,22M50,12V24M58,13L57,22M12,41H20M88,41H80", tone.dark, 3.6, 0.7)
    muzzle = fill(ellipse(50, 58, 20, 13), "#fff6df")
    if cheering:
        paws = [limb(33, 74, 26, 14, 215), limb(67, 74, 26, 14, -35)]
        face = group((happy_eye(x, 42, 7) for x in (34, 66)), open_mouth(50, 54, 8, 11, tone))
    else:
        paws = []
        face = group(
            (bead_eye(x, 42, 7, 8.6) for x in (34, 66)), stroke("M42,55Q46,60 50,54Q54,60 58,55", INK, 2.4)
        )
    bowl = body("M24,84H76C76,96 68,100 62,100H38C32,100 24,96 24,84Z", "blue", 3.2, shine=(34, 90, 5, 2, 10))
    return group(
        rope("M70,90C90,94 98,80 92,68", tone, 8, 3.4) if not cheering else "",
        (body(paw, tone, 3.4) for paw in paws),
        body(ellipse(50, 78, 25, 20), tone, 3.6, inside=fill(ellipse(50, 80, 13, 16), "#fff6df")),
        (body(shape, tone, 3.6) for shape in (ear, mirrored(ear))),
        fill(inner_ear + mirrored(inner_ear), "#ffb4d0"),
        body(ellipse(50, 41, 38, 29), tone, 3.6, inside=stripes + muzzle, shine=(28, 23, 7, 3.4, -30)),
        cheeks(50, 54, 27, 5.4),
        face,
        flat(polygon([(46.5, 49), (53.5, 49), (50, 53)], 1), "#f2609f", "#650f3c", 1.6),
        bowl,
        flat(ellipse(50, 84, 26, 5), "#ffffff" if cheering else TONES["blue"].dark, TONES["blue"].outline, 3),
        (sparkle(x, y, 9, "#fff3a0") for x, y in ((2, 30), (98, 30)) if cheering),
    )


add_cells("figure_small", gingerbread(False), 0, 0, CELL, 2 * CELL)
add_cells("figure_large", place(gingerbread(True), scale=2), 0, 0, 2 * CELL, 4 * CELL, resolution=1.5)
for size, cells in (("small", 1), ("large", 2)):
    add_cells(f"tin_rim_{size}", tin_rim(cells), -7, -7, cells * CELL + 14, 2 * cells * CELL + 14)
    add_cells(
        f"tin_{size}", fill(tin_shape(cells), "#f7b9d4"), 0, 0, cells * CELL, 2 * cells * CELL, resolution=0.5
    )
add_cell("friend_waiting", kitten(False))
add_cell("friend_cheering", kitten(True))

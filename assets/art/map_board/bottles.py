"""Jam bottles, which fill up as they are hit, and drinks, which run dry."""

from board.cell import COLOURS, add_cell, add_cells, add_colours, emblem, small_piece
from board.effects import DROPLET
from kit import (
    TONES,
    Tone,
    body,
    box,
    clipped,
    ellipse,
    fill,
    flat,
    group,
    linear,
    moved,
    polar,
    rope,
    sideways,
    smooth,
    stroke,
    upright,
)

#: For pictures that the game tints.
UNTINTED = Tone("#ffffff", "#ffffff", "#e6e6e6", "#bcbcbc", "#707070")
GLASS_EDGE = TONES["ice"].outline


def jam_bottle(colour):
    """Empty and see-through: the game draws `jam_filling` behind it."""
    tone = TONES[colour]
    jar = "M22,22H78C88,28 93,34 93,46V82C93,93 86,97 76,97H24C14,97 7,93 7,82V46C7,34 12,28 22,22Z"
    cloth = (
        "M22,3Q50,-3 78,3C84,5 84,12 84,16L93,29Q84,37 76,30Q68,39 59,31Q50,40 41,31Q32,39 24,30"
        "Q16,37 7,29L16,16C16,12 16,5 22,3Z"
    )
    checks = stroke("M26,-4L18,40M42,-4L39,40M58,-4L61,40M74,-4L82,40M0,8H100M0,27H100", "#ffffff", 6, 0.4)
    return group(
        fill(jar, "#e6f8ff", 0.3),
        clipped(stroke(jar, "#ffffff", 11, 0.5), jar),
        stroke(jar, GLASS_EDGE, 4),
        stroke("M17,48V76", "#ffffff", 5, 0.85),
        flat(ellipse(50, 65, 20), "#fff6df", tone.outline, 3),
        small_piece(colour, 0.33, 50, 65),
        body(cloth, tone, 3.6, upright(tone), checks, rim=0),
        rope("M16,17Q50,23 84,17", "wood", 3, 2.2),
    )


def jam_filling():
    seeds = group(
        fill(ellipse(x, y, 2.6, 1.7, x * 9), "#ffffff") for x, y in ((20, 84), (78, 50), (80, 82), (24, 46))
    )
    return fill(box(9, 28, 82, 67, 12), linear("#ffffff", "#f2f2f2", "#c4c4c4")) + seeds


def jam_splash():
    reaches = (46, 27, 40, 25, 49, 28, 38, 24, 47, 27, 41, 25, 44, 26)
    blot = smooth((polar(50, 50, reach, step * 360 / 14) for step, reach in enumerate(reaches)), tension=0.26)
    specks = [
        ellipse(*polar(50, 50, 50, angle), size) for angle, size in ((26, 5), (128, 4), (182, 5), (284, 4.4))
    ]
    return group(body(blot, UNTINTED, 3.2), (body(speck, UNTINTED, 2.4, rim=0) for speck in specks))


def drink(colour, level):
    """Fuller for each hit that it takes. A full one has a lid, and the last has lost its straw too."""
    tone = TONES[colour]
    glass = "M14,20H86L79,88C78,95 74,98 67,98H33C26,98 22,95 21,88Z"
    surface = (66, 44, 24)[level - 1]
    soda = (
        f"M0,{surface}Q16,{surface - 5} 33,{surface}Q50,{surface + 5} 67,{surface}"
        f"Q84,{surface - 5} 100,{surface}"
    )
    fizz = (30, 88, 2.4), (71, 80, 3), (27, 60, 3), (74, 54, 2.4), (64, 36, 3), (34, 38, 2.2)
    inside = group(
        fill(soda + "V110H0Z", sideways(tone)),
        stroke(soda, tone.highlight, 4),
        (fill(ellipse(x, y, size), "#ffffff", 0.7) for x, y, size in fizz if y > surface + 6),
    )
    straw_path = "M55,70L64,4L84,-3"
    straw = rope(straw_path, "white", 6, 2.6) + stroke(straw_path, tone.middle, 6, cap="butt", dashes="6 7")
    emblem_y, emblem_size = ((82, 21), (72, 30), (63, 36))[level - 1]
    return group(
        fill(glass, "#e6f8ff", 0.55),
        straw if level > 1 else "",
        clipped(inside + stroke(glass, "#ffffff", 9, 0.4), glass),
        stroke(glass, tone.outline, 4),
        emblem(colour, 50, emblem_y, emblem_size),
        stroke("M24,32L27,62", "#ffffff", 4, 0.8),
        body("M18,17C20,4 80,4 82,17Z", tone, 3.2, shine=(34, 11, 7, 2, -10)) if level == 3 else "",
        body(box(9, 15, 82, 10, 5), tone, 3.2, upright(tone if level == 3 else "white"), rim=0),
    )


add_colours("jam_bottle", jam_bottle)
add_cells("jam_filling", jam_filling(), 9, 27, 82, 68, pivot=(0.5, 0))
add_cells("jam_drop", body(moved(DROPLET, scale=1.4), UNTINTED, 3.2), -28, -28, 56, 56)
add_cell("jam_splash", jam_splash())
for name in COLOURS:
    for hits in (1, 2, 3):
        add_cell(f"drink_{name}_{hits}", drink(name, hits))

"""The game's name: thick brush lines bent over an arc, with a leaf to cross the t and a plum for the o."""

import math

from kit import TONES, ellipse, fill, group, linear, masked, picture, place, polar, sparkle, stroke, warped
from kit.pieces import SHAPES, plum
from things.garden import leaf
from things.treasure import centred

# For each letter its advance and its line, with the base line at y = 0.
LETTERS = {
    "P": (116, "M20,16V-70V-150H48C104,-150 104,-64 48,-64H20"),
    "l": (64, "M18,-156V-28C18,-6 24,0 36,0"),
    "u": (110, "M18,-94V-38C18,12 78,12 78,-42M78,-94V0"),
    "m": (158, "M18,0V-94M18,-58C18,-106 72,-106 72,-60V0M72,-58C72,-106 126,-106 126,-60V0"),
    "t": (88, "M30,-150V-30C30,-2 44,2 58,-2"),
    "a": (116, ellipse(50, -47, 33, 47) + "M84,-94V0"),
    "r": (82, "M18,0V-94M18,-48C20,-82 38,-96 56,-93"),
    "o": (124, ""),
    "w": (132, "M14,-94L35,0L64,-70L93,0L118,-100"),
}
WORD = "Plumtarrow"
NARROWING = 0.885
STRETCH = 1.12
THICKNESS = 33
ARC_RADIUS = 1500
BASE_LINE = 250


def on_arc(along, down):
    angle = math.degrees(along * NARROWING / ARC_RADIUS) - 90
    return polar(540, BASE_LINE + ARC_RADIUS, ARC_RADIUS - down * STRETCH, angle)


def letter(path) -> str:
    face = linear("#fffef2", "#fff2a6", "#ffd23c", "#ffa31c", start=(0, 90), end=(0, 330), absolute=True)

    def shifted(paint, width, x=0, y=0):
        return place(stroke(path, paint, width), x, y)

    gleam = masked(
        shifted("#ffffff", THICKNESS - 12, -1, -3), shifted("#ffffff", 60) + shifted("#000000", 25, 5, 1)
    )
    surface = shifted(face, THICKNESS, -2, -6) + gleam
    return group(
        shifted(TONES["purple"].outline, THICKNESS + 12),
        shifted("#d9700c", THICKNESS),
        masked(surface, shifted("#ffffff", THICKNESS)),
    )


@picture((1080, 400), view=(-40, 0, 1134, 420))
def logo():
    lines = []
    starts = {}
    along = -sum(LETTERS[character][0] for character in WORD) / 2
    for index, character in enumerate(WORD):
        advance, path = LETTERS[character]
        hop = 3 if index % 2 else -3
        lines.append(warped(path, lambda x, y: on_arc(along + x, y + hop)))
        starts[character] = along
        along += advance

    plum_at = on_arc(starts["o"] + 56, -48)
    backbone = "".join(lines)

    def backing(colour, grow, drop=0):
        disc = fill(ellipse(*plum_at, 58 + grow), colour)
        return place(stroke(backbone, colour, THICKNESS + 2 * grow) + disc, y=drop)

    return group(
        group(backing("#1b1030", 36, 28), opacity=0.25),
        backing("#1f0540", 35, 14),
        backing("#330b60", 35),
        backing("#c68af8", 28, -1),
        backing("#8238cc", 26, 2),
        backing("#571a96", 13, 6),
        (letter(path) for path in lines if path),
        place(leaf(0, 0, 100, 0), *on_arc(starts["t"] - 16, -92), (1, 0.8), -8),
        centred(stroke(SHAPES["purple"], "#fff2a6", 12) + plum(), plum_at[0], plum_at[1] - 6, 138, 10),
        sparkle(22, 136, 26),
        sparkle(1052, 196, 20),
    )

"""The six plain pieces, each in a box of 100. They turn up all over the game, not only on the board."""

from kit.palette import TONES
from kit.paths import ellipse, leaf_shape, star
from kit.shading import body, flat, gloss, rope
from kit.svg import fill, group, stroke

SHAPES = {
    "red": "M50,93C34,84 9,62 9,38C9,22 21,13 33,15C41,16 47,20 50,24C53,20 59,16 67,15"
    "C79,13 91,22 91,38C91,62 66,84 50,93Z",
    "orange": "M50,24C57,15 70,16 77,22C90,26 97,40 95,57C94,76 82,90 68,90C61,95 39,95 32,90"
    "C18,90 6,76 5,57C3,40 10,26 23,22C30,16 43,15 50,24Z",
    "yellow": star(50, 53, 52, 28, rounding=14),
    "green": "M50,60C39,74 18,81 8,67C-1,54 10,41 24,43C10,35 11,14 28,9C42,6 49,17 50,30"
    "C51,17 58,6 72,9C89,14 90,35 76,43C90,41 101,54 92,67C82,81 61,74 50,60Z",
    "blue": "M50,6C58,22 86,42 86,64C86,83 70,95 50,95C30,95 14,83 14,64C14,42 42,22 50,6Z",
    "purple": "M50,17C74,9 92,30 90,54C88,78 70,94 50,94C30,94 12,78 10,54C8,30 26,9 50,17Z",
}


def strawberry() -> str:
    places = (30, 40), (50, 42), (70, 40), (40, 55), (60, 55), (50, 69), (25, 53), (75, 53)
    seeds = group(fill(leaf_shape(x, y, 7, 90, 0.5), "#ffe9a8") for x, y in places)
    crown = "M50,30C43,33 34,29 27,20C35,19 39,15 44,13C46,9 54,9 56,13C61,15 65,19 73,20C66,29 57,33 50,30Z"
    return group(
        body(SHAPES["red"], "red", inside=seeds, shine=(23, 32, 6, 9, 30)),
        rope("M50,15L51,6", "leaf", 2.6, 2.2),
        body(crown, "leaf", 3.2, rim=0),
    )


def pumpkin() -> str:
    ribs = "M50,24C44,38 44,74 50,92M30,21C18,40 19,76 33,89M70,21C82,40 81,76 67,89"
    return group(
        body(SHAPES["orange"], "orange", inside=stroke(ribs, TONES["orange"].dark, 3, 0.5)),
        rope("M50,23C49,15 52,10 58,7", "leaf", 4.6, 2.6),
        gloss(34, 38, 5, 11, 14),
    )


def starflower() -> str:
    return group(
        body(SHAPES["yellow"], "yellow", shine=(46, 26, 4.5, 9, 18)),
        body(ellipse(50, 54, 12), "orange", 2.6, shine=(46, 50, 4, 3, -30), rim=0),
    )


def clover() -> str:
    veins = stroke("M45,54L24,60M55,54L76,60M47,48L32,27M53,48L68,27", TONES["green"].dark, 2.4, 0.6)
    return group(
        rope("M50,58C50,74 54,85 62,93", "green", 4.4, 2.8),
        body(SHAPES["green"], "green", inside=veins, shine=(28, 20, 9, 5, -30)),
    )


def drop() -> str:
    glint = stroke("M28,66C29,80 41,86 50,86", "#ffffff", 5, 0.5)
    return body(SHAPES["blue"], "blue", inside=glint, shine=(38, 42, 6, 12, 28))


def plum() -> str:
    crease = stroke("M50,18C42,36 42,66 52,92", TONES["purple"].dark, 3, 0.5)
    return group(
        body(SHAPES["purple"], "purple", inside=crease, shine=(29, 35, 8, 13, 28)),
        stroke("M51,19C51,12 54,7 59,4", "#4a2a12", 5.5),
        flat(leaf_shape(56, 13, 34, -4, 0.48), TONES["green"].light, TONES["green"].outline, 3.2),
        stroke("M60,13L80,11.5", TONES["green"].dark, 1.8),
    )


_PIECES = {
    "red": strawberry,
    "orange": pumpkin,
    "yellow": starflower,
    "green": clover,
    "blue": drop,
    "purple": plum,
}


def piece(colour: str) -> str:
    return _PIECES[colour]()

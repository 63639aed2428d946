"""The boosters that a player can buy or win. Each is drawn in a box of 100."""

from kit import (
    TONES,
    around,
    body,
    box,
    ellipse,
    fill,
    flat,
    glow,
    group,
    linear,
    mirrored,
    place,
    polygon,
    rope,
    sideways,
    sparkle,
    star,
    stroke,
    upright,
)
from kit.pieces import SHAPES
from things.marks import arrow_head, mark, plus
from things.treasure import centred


def hammer() -> str:
    grip = stroke("M40,74L60,70M40,82L60,78M40,90L60,86", TONES["teal"].dark, 2)
    upright_hammer = group(
        body(box(44, 30, 12, 60, 4), "wood", 3.6, sideways("wood"), rim=0),
        body(box(42, 66, 16, 32, 7), "teal", 3.6, sideways("teal"), grip, rim=0),
        body(box(22, 4, 56, 42, 8), "red", 3.6, upright("red"), shine=(42, 12, 11, 2.8)),
        (body(box(x, 0, 16, 50, 7), "gold", 3.6, upright("gold")) for x in (13, 72)),
        flat(star(50, 28, 12, rounding=1.5), "#fffdf2", TONES["red"].dark, 1.6),
    )
    return centred(upright_hammer, 57, 57, 90, -38)


def _fuse(path, x, y) -> str:
    return group(
        rope(path, "cream", 3.6, 2.4),
        glow(x, y, 15, "#ffd836", 0.9),
        flat(star(x, y, 12, 6, 8), TONES["yellow"].light, TONES["orange"].dark, 2),
        fill(ellipse(x, y, 3.6), "#ffffff"),
    )


def cross_bomb() -> str:
    heads = "".join(arrow_head(x, y, 15, angle) for x, y, angle in around(50, 50, 30, 4))
    golden = linear(*TONES["gold"][:3], start=(0, 5), end=(0, 95), absolute=True)
    arrows = mark(heads, "M24,50H76M50,24V76", 10, TONES["gold"].outline, 3, golden)
    return group(
        _fuse("M64,28C68,16 76,24 83,16", 84, 15),
        place(body(box(-11, -8, 22, 16, 4), "gold", 3.4), 63, 29, angle=35),
        body(ellipse(44, 58, 37), "coal", shine=(26, 38, 10, 5.5, -42)),
        centred(arrows, 45, 59, 56),
    )


def lightning() -> str:
    bolt = polygon([(40, 4), (77, 4), (59, 36), (86, 36), (28, 99), (41, 57), (16, 57)], 5)
    facet = fill(polygon([(77, 4), (49, 45), (66, 45), (28, 99), (100, 60)]), TONES["orange"].light, 0.45)
    return group(
        body(bolt, "yellow", inside=facet, shine=(40, 25, 3, 14, 25), rim=0.5),
        sparkle(80, 72, 9),
        sparkle(17, 22, 7),
    )


def shuffle() -> str:
    ways = "M12,30H22C46,30 44,70 68,70H74M12,70H22C46,70 44,30 68,30H74"
    heads = arrow_head(76, 30, 19, 0) + arrow_head(76, 70, 19, 0)
    return body(ellipse(50, 50, 45), "teal", shine=(30, 22, 11, 5, -35)) + centred(
        mark(heads, ways, 12, TONES["teal"].outline), 50, 49, 68
    )


DIGITS = {
    3: "M24,27C36,12 72,12 72,32C72,44 58,48 47,48C62,48 75,53 75,67C75,90 34,90 22,73",
    5: "M71,17H33L29,47C48,36 75,43 75,63C75,89 36,90 23,73",
}


def extra_moves(count=3) -> str:
    ink = TONES["blue"].outline
    return group(
        body(star(50, 50, 49, 42, 12, 5), "gold", 3.6),
        body(ellipse(50, 50, 35), "blue", 3.4, shine=(36, 27, 10, 4, -28)),
        centred(plus(ink), 33, 51, 32),
        centred(mark(lines=DIGITS[count], width=17, ink=ink, edge=6), 60, 50, 48),
    )


def rocket() -> str:
    hull = "M50,-2C68,14 72,42 65,72H35C28,42 32,14 50,-2Z"
    fin = "M36,46C22,54 18,66 19,82C26,75 32,72 38,71Z"
    nose = flat("M20,-5H80V25Q50,17 20,25Z", sideways("red"), TONES["red"].outline, 2.6)
    upright_rocket = group(
        flat("M39,74C33,88 43,98 50,109C57,98 67,88 61,74Z", TONES["orange"].light, TONES["orange"].dark, 3),
        fill("M44,74C41,85 46,91 50,98C54,91 59,85 56,74Z", TONES["yellow"].highlight),
        (body(shape, "red", 3.6) for shape in (fin, mirrored(fin))),
        body(box(38, 68, 24, 10, 3), "gold", 3.2, rim=0),
        body(hull, "ghost", 3.6, sideways("ghost"), nose),
        flat(ellipse(50, 42, 11), TONES["gold"].light, TONES["gold"].outline, 2.6),
        body(ellipse(50, 42, 7), "blue", 1.8, shine=(48, 39, 3, 2, -30), rim=0),
    )
    return centred(upright_rocket, 53, 47, 102, 45)


def pumpkin_bomb() -> str:
    ribs = stroke(
        "M50,24C44,38 44,74 50,92M30,21C18,40 19,76 33,89M70,21C82,40 81,76 67,89", "#b04200", 3.4, 0.5
    )
    return group(
        flat(star(48, 54, 44, 35, 12, 2), linear("#fffdf2", "#ffde59"), TONES["orange"].outline, 3.2),
        centred(body(SHAPES["orange"], "orange", 5, inside=ribs, shine=(34, 38, 5, 11, 14)), 48, 52, 72),
        _fuse("M48,33C48,16 66,26 79,16", 82, 15),
    )

"""What the stand-in advertisements sell. Each product is drawn in a box of 100."""

from kit import (
    TONES,
    around,
    body,
    box,
    ellipse,
    fill,
    flat,
    group,
    line,
    linear,
    rope,
    sector,
    sideways,
    stroke,
)
from kit.pieces import plum
from things.garden import blossom, sprig
from things.treasure import centred

# Products are shown very large, where the usual outline would be too heavy.
LINE = 1.8


def plum_jam() -> str:
    jar = "M28,24H72C82,30 84,38 84,50V82Q84,95 70,95H30Q16,95 16,82V50C16,38 18,30 28,24Z"
    cloth = "M26,8H74Q80,8 79,20L88,34Q78,42 70,34Q60,43 50,35Q40,43 30,34Q22,42 12,34L21,20Q20,8 26,8Z"
    checks = group(fill(box(x, 0, 6, 50), "#ff4d5e", 0.55) for x in range(11, 90, 12))
    checks += group(fill(box(0, y, 100, 6), "#ff4d5e", 0.55) for y in range(5, 44, 12))
    return group(
        body(jar, "purple", LINE, shine=(23, 60, 2.4, 16)),
        body(ellipse(52, 66, 23, 21), "cream", LINE * 0.8),
        centred(plum(), 52, 66, 31),
        body(cloth, "white", LINE, inside=checks),
        rope("M21,21Q50,26 79,21", "gold", 2, 1),
    )


def lemon_slice() -> str:
    flesh = (
        flat(sector(50, 50, 35, angle, angle + 45), "#ffd836", "#fffbe0", 4) for angle in range(0, 360, 45)
    )
    return group(body(ellipse(50, 50, 45), "yellow", rim=0), flesh)


def lemonade() -> str:
    glass = "M24,24H76L70,90Q69,96 62,96H38Q31,96 30,90Z"
    fizz = (38, 80, 2), (58, 86, 1.6), (62, 70, 2.4), (46, 66, 1.4), (50, 78, 3), (36, 62, 1.6)
    drink = group(
        fill("M10,38Q36,32 50,37Q66,41 90,35V100H10Z", linear("#fff3a0", "#ffd836", "#ff9a33")),
        (centred(body(box(0, 0, 100, 100, 24), "ice", 6), x, y, 15, x) for x, y in ((41, 44), (60, 51))),
        (stroke(ellipse(*bubble), "#ffffff", 0.9, 0.9) for bubble in fizz),
    )
    straw = "M46,40L38,10L22,5"
    return group(
        stroke(straw, TONES["red"].outline, 7),
        stroke(straw, "#ffffff", 4),
        stroke(straw, TONES["red"].light, 4, cap="butt", dashes="4 4"),
        centred(lemon_slice(), 75, 24, 36),
        body(glass, "ice", LINE, inside=drink, shine=(32, 58, 1.8, 24, -5), rim=0.5),
    )


def watering_can() -> str:
    holes = group(fill(ellipse(87 + x * 0.5, 30 + y, 0.8), "#673703") for x, y, _ in around(0, 0, 5, 6))
    bands = stroke("M10,47H80M10,84H80", TONES["teal"].dark, 1.4, 0.6)
    return group(
        rope("M26,48C0,36 0,78 24,80", "teal", 4.6, LINE),
        rope("M32,40C30,12 62,12 60,40", "teal", 4, LINE),
        body("M64,82L64,66L82,32L88,36Z", "teal", LINE),
        body(ellipse(87, 30, 7, 11, -42), "gold", LINE, inside=holes),
        body(
            "M27,37H65Q68,37 68,41L72,88Q72,93 66,93H26Q20,93 20,88L24,41Q24,37 27,37Z",
            "teal",
            LINE,
            sideways("teal"),
            bands,
        ),
        sprig(46, 65, 9, "white"),
    )


def teapot() -> str:
    band = stroke("M10,78Q50,92 90,78", TONES["pink"].light, 6) + stroke(
        line((20, 44), (80, 44)), "#ffde59", 2.4
    )
    return group(
        stroke("M91,32C84,24 96,18 89,8M82,28C77,22 85,18 81,11", "#ffffff", 2.6, 0.8),
        rope("M22,50C0,42 0,80 24,78", "ghost", 4.6, LINE),
        body("M72,80C90,76 86,54 96,42Q92,37 85,40C80,46 80,58 72,58Z", "ghost", LINE),
        body(box(32, 86, 34, 8, 4), "gold", LINE),
        body(ellipse(49, 63, 32, 27), "ghost", LINE, inside=band, shine=(29, 54, 3, 8, 30)),
        body(ellipse(49, 24, 5), "gold", LINE),
        body("M31,41C32,24 66,24 67,41Q49,45 31,41Z", "pink", LINE, shine=(41, 33, 5, 1.6, -20)),
        (blossom(x, y, radius) for x, y, radius in ((50, 63, 11), (67, 62, 5), (34, 68, 5))),
    )

"""The start screen's garden, in layers from the sky to the hedge.

Everything is drawn where it stands on the 1080 x 1920 canvas; the layers reach beyond it for other screens.
"""

import math
import random

from kit import (
    TONES,
    add_picture,
    arc,
    blurred,
    body,
    box,
    ellipse,
    fill,
    flat,
    glow,
    ground_shadow,
    group,
    leaf_shape,
    linear,
    mirrored,
    picture,
    place,
    polar,
    polygon,
    rope,
    scalloped,
    smooth,
    stroke,
    upright,
)
from things.garden import BLOSSOM_TONES, blossom, bush, butterfly, cloud, far_tree, leaf, sprig

LEFT = -180
WIDTH = 1440
ARCH_CENTRE = (540, 836)


def layer(top, height, **options):
    """A picture across the whole width; assets/prefabs/start/scenery.json puts it back in its place."""
    return picture((WIDTH, height), view=(LEFT, top, WIDTH, height), **options)


@layer(-300, 2520, resolution=0.25)
def sky():
    air = linear((0, "#2f93e6"), (0.18, "#4db4f0"), (0.34, "#9cdcf8"), (0.46, "#fff3cf"), (0.6, "#8fd054"))
    return fill(box(LEFT, -300, WIDTH, 2520), air) + glow(540, 800, 640, "#fffbe0")


@layer(660, 440, resolution=0.5)
def hills():
    trees = (
        (-120, 830, 1),
        (60, 800, 1.25),
        (196, 850, 0.85),
        (1010, 790, 1.3),
        (884, 850, 0.9),
        (1200, 820, 1.1),
    )
    land = group(
        fill("M-240,820C-100,900 100,770 300,805C520,830 760,740 1100,840L1320,800V1200H-240Z", "#bfe6a8"),
        fill("M-240,930C100,880 400,900 560,890C760,880 1000,850 1320,930V1200H-240Z", "#9bd772"),
        (far_tree(*tree) for tree in (*trees, (362, 880, 0.55), (724, 876, 0.6))),
    )
    return blurred(land, 3)


def window(x) -> str:
    frame = TONES["wood"].outline
    return group(
        flat(box(x, 880, 42, 48, 7), linear("#fff6c0", "#ffd85a"), frame, 5),
        stroke(f"M{x + 21},882V926M{x + 2},903H{x + 40}", frame, 3.5),
        body(box(x - 6, 928, 54, 15, 6), "orange", 3.6, rim=0),
        (blossom(x + 4 + index * 17, 925, 11, tone) for index, tone in enumerate(BLOSSOM_TONES)),
    )


def cottage() -> str:
    roof = "M540,684C570,738 640,800 694,842C698,860 678,868 664,860L540,772L416,860C402,868 382,860 386,842"
    roof += "C440,800 510,738 540,684Z"
    shingles = "".join(
        arc(x + row % 2 * 13, 720 + row * 22, 13, 10, 170) for row in range(7) for x in range(380, 700, 26)
    )
    eaves_shade = stroke("M410,866L540,776L670,866", "#c98a4a", 30, 0.4)
    return group(
        body(
            box(620, 690, 40, 130),
            "brown",
            5,
            inside=stroke("M620,718H642M638,738H660M620,758H642", "#93500f", 3),
        ),
        body(box(612, 676, 56, 20, 6), "cream", 5),
        body(
            polygon([(420, 984), (420, 840), (540, 750), (660, 840), (660, 984)]),
            "cream",
            6,
            inside=eaves_shade,
        ),
        body(roof, "purple", 6, inside=stroke(shingles, TONES["purple"].dark, 3.5, 0.45)),
        flat(ellipse(540, 828, 17), "#ffe98a", TONES["wood"].outline, 5),
        stroke("M540,812V844M524,828H556", TONES["wood"].outline, 3.5),
        body("M510,984V902C510,862 570,862 570,902V984Z", "red", 5.4),
        flat("M526,912V902C526,884 554,884 554,902V912Z", "#ffe98a", TONES["red"].outline, 3.6),
        flat(ellipse(558, 936, 4.6), TONES["gold"].light, TONES["red"].outline, 2),
        body(box(494, 980, 92, 14, 6), "stone", 4.6),
        window(442),
        window(596),
    )


def tuft(x, y) -> str:
    return place(stroke("M-14,-17Q-9,-4 -4,0M0,-27V0M15,-19Q9,-4 4,0", "#3f9a42", 6, 0.7), x, y)


@layer(660, 1240)
def lawn():
    chance = random.Random(5)
    grass = linear((0, "#c3ea7c"), (0.25, "#8fd054"), (0.7, "#52a845"), (1, "#2f7d3b"))
    path = "M516,976C508,1040 444,1082 434,1160C424,1250 350,1330 272,1480C222,1600 204,1780 194,1940H886"
    path += "C876,1780 858,1600 808,1480C736,1340 664,1250 646,1160C636,1080 572,1040 564,976Z"
    pebbles = (
        (420, 1462, 15),
        (676, 1466, 12),
        (318, 1560, 15),
        (800, 1660, 13),
        (262, 1650, 17),
        (540, 1470, 9),
    )
    meadow = [(chance.uniform(LEFT, LEFT + WIDTH), chance.uniform(1400, 1700)) for _ in range(56)]
    return group(
        fill("M-200,1030C200,950 420,968 560,966C760,964 900,950 1280,1026V1940H-200Z", grass),
        (tuft(*spot) for spot in meadow[:36]),
        (blossom(*spot, 13, BLOSSOM_TONES[index % 3], index * 20) for index, spot in enumerate(meadow[36:])),
        stroke(path, "#6c9a38", 30, 0.5),
        fill(path, linear("#fff0c8", "#f8dca0", "#e9bd78")),
        (fill(ellipse(x, y + 3, size * 1.5, size * 0.72), "#b98a50") for x, y, size in pebbles),
        (fill(ellipse(x, y, size * 1.5, size * 0.72), "#fff6df") for x, y, size in pebbles),
        cottage(),
        (place(bush(0, 0, 240, 150, 5, seed=seed), x, 984, 0.46) for seed, x in enumerate((408, 672))),
    )


def fence(left, count) -> str:
    right = left + count * 58
    picket = polygon([(-19, 0), (-19, -170), (0, -202), (19, -170), (19, 0)], 9)
    return group(
        (rope(f"M{left},{y}H{right}", "wood", 20, 6, "butt") for y in (1226, 1308)),
        (place(body(picket, "cream", 6, upright("cream")), x, 1350) for x in range(left + 29, right, 58)),
    )


def arch_line(radius) -> str:
    x, y = ARCH_CENTRE
    return f"M{x - radius},1338V{y}" + arc(x, y, radius, 180, 360) + "V1338"


def arbour() -> str:
    side_rungs = "".join(f"M210,{y}H278" for y in range(870, 1300, 74))
    top_rungs = "".join(
        "M{},{}L{},{}".format(*polar(*ARCH_CENTRE, 262, angle), *polar(*ARCH_CENTRE, 330, angle))
        for angle in range(186, 360, 12)
    )
    return group(
        rope(side_rungs + mirrored(side_rungs, 540) + top_rungs, "wood", 14, 5.5, "butt"),
        (rope(arch_line(radius), "wood", 26, 6.5, "butt") for radius in (262, 330)),
        (body(box(x, 1300, 132, 62, 16), "stone", 7, shadow=7) for x in (178, 770)),
    )


def vines() -> str:
    chance = random.Random(11)
    post = [(244, y) for y in range(1280, 840, -44)]
    course = post + [polar(*ARCH_CENTRE, 298, angle) for angle in range(180, 361, 6)]
    course += [(1080 - x, y) for x, y in reversed(post)]
    stem = [
        (x + 18 * math.sin(index * 1.3), y + 14 * math.cos(index * 1.3))
        for index, (x, y) in enumerate(course)
    ]
    leaves = (
        leaf(
            x,
            y,
            chance.uniform(44, 62),
            chance.uniform(-50, 50) + turn + index * 50,
            chance.choice(("leaf", "hedge")),
        )
        for index, (x, y) in enumerate(stem)
        for turn in (0, 120, 240)
    )
    flowers = (
        blossom(x, y, chance.uniform(27, 36), BLOSSOM_TONES[index % 3], chance.uniform(0, 72))
        for index, (x, y) in enumerate(stem[1::3])
    )
    return group(rope(smooth(stem, closed=False), "leaf", 6, 4), leaves, flowers)


@layer(440, 1020)
def gate():
    bushes = (-110, 1180), (90, 1190), (990, 1190), (1190, 1180)
    return group(
        (bush(x, y, 290, 210, seed=seed) for seed, (x, y) in enumerate(bushes)),
        (ground_shadow(x, 1356, 330, 30, 0.3, "#14603a") for x in (30, 1050)),
        fence(-206, 7),
        fence(880, 7),
        arbour(),
        vines(),
        (bush(x, 1372, 200, 120, 4, seed=x) for x in (140, 940)),
    )


@layer(1600, 620)
def hedge():
    """Dark, so that the loading bar and the small print stand out."""
    chance = random.Random(3)
    crest = [(x, 1726 - 62 * min(1, (abs(x - 540) / 480) ** 2)) for x in range(-270, 1400, 108)]
    shape = scalloped([*crest, (1400, 2400), (-270, 2400)], 0.42)
    paint = linear("#6cc94a", "#37983f", "#1d7038", "#0f4f30", start=(0, 1630), end=(0, 1930), absolute=True)
    foliage = group(
        fill(
            leaf_shape(chance.uniform(LEFT, 1260), chance.uniform(1690, 2220), 56, chance.uniform(0, 360)),
            "#5cc050",
            0.16,
        )
        for _ in range(170)
    )
    corner = (40, 1690, 40), (116, 1716, 29), (52, 1776, 26), (-70, 1720, 34), (-10, 1870, 30), (70, 2040, 34)
    flowers = (
        sprig(side, y, radius, BLOSSOM_TONES[index % 3], side)
        for index, (x, y, radius) in enumerate(corner)
        for side in (x, 1080 - x)
    )
    return group(body(shape, "hedge", 9, paint, foliage, rim=0.16), flowers)


add_picture("cloud", (300, 160), cloud(150, 108), resolution=0.75)
for tone in ("orange", "pink"):
    add_picture(f"butterfly_{tone}", (120, 100), butterfly(60, 54, 1.15, tone))

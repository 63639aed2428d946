"""Leaves, blossoms and other garden things. Each is drawn round the point it is given."""

import random

from kit import (
    TONES,
    around,
    body,
    box,
    ellipse,
    fill,
    group,
    leaf_shape,
    line,
    linear,
    melted,
    mirrored,
    place,
    polar,
    radial,
    scalloped,
    stroke,
)

BLOSSOM_TONES = ("pink", "white", "yellow")


def leaf(x, y, length, angle, tone="leaf") -> str:
    colours = TONES[tone]
    vein = stroke(
        line(polar(x, y, length * 0.1, angle), polar(x, y, length * 0.72, angle)), colours.dark, length / 22
    )
    return body(leaf_shape(x, y, length, angle), tone, min(length / 11, 6), inside=vein, rim=0.16)


def blossom(x, y, radius, tone="pink", angle=0) -> str:
    colours = TONES[tone]
    petals = [
        ellipse(petal_x, petal_y, 21, 19, turn) for petal_x, petal_y, turn in around(0, 0, 26, 5, angle - 90)
    ]
    paint = radial(colours.middle, colours.light, colours.highlight, centre=(0, 0), radius=54, absolute=True)
    folds = "".join(line((0, 0), point[:2]) for point in around(0, 0, 33, 5, angle - 54))
    flower = group(
        melted(petals, tone, 5, paint),
        stroke(folds, colours.dark, 3, 0.7),
        body(
            ellipse(0, 0, 13),
            "orange" if tone == "yellow" else "yellow",
            3.6,
            shine=(-4, -5, 4, 3, -30),
            rim=0,
        ),
    )
    return place(flower, x, y, radius / 50)


def sprig(x, y, radius, tone="pink", angle=0) -> str:
    """A blossom on a few leaves."""
    leaves = group(leaf(x, y, radius * 1.75, angle + turn) for turn in (-150, -35, 75))
    return leaves + blossom(x, y, radius, tone, angle)


def bush(x, y, width, height, blossoms=6, tone="leaf", seed=0) -> str:
    chance = random.Random(seed)
    colours = TONES[tone]

    def spots(reach, count, start):
        return [
            (x + across * width / 2, y + down * height / 2)
            for across, down, _ in around(0, 0, reach, count, start)
        ]

    crown = [(spot_x - width * 0.07, spot_y - height * 0.13) for spot_x, spot_y in spots(0.56, 9, 10)]
    texture = group(
        fill(scalloped(crown), colours.highlight, 0.3),
        (
            fill(leaf_shape(*spot, 24, chance.uniform(0, 180)), colours.dark, 0.4)
            for spot in spots(0.7, 11, 25)
        ),
    )
    flowers = group(
        blossom(*spot, chance.uniform(19, 26), BLOSSOM_TONES[(seed + index) % 3], chance.uniform(0, 72))
        for index, spot in enumerate(spots(0.52, blossoms, chance.uniform(0, 60)))
    )
    return body(scalloped(spots(0.86, 12, 0), 0.45), tone, 6, inside=texture, rim=0.18) + flowers


def cloud(x, y, scale=1) -> str:
    puffs = (-104, 6, 34), (-58, -20, 46), (2, -40, 58), (60, -14, 46), (104, 8, 32)
    shape = "".join(ellipse(*puff) for puff in puffs) + box(-110, 0, 220, 40)
    return place(fill(shape, linear((0.45, "#ffffff"), (1, "#d3ecfb"))), x, y, scale)


def far_tree(x, y, scale=1, colours=("#cdf08a", "#a5dd62", "#62b348")) -> str:
    """A tree without outlines, for soft backgrounds; (x, y) is the middle of its crown."""
    highlight, light, dark = colours
    tree = group(
        fill("M-16,130L-11,30H11L16,130Z", "#9a6c45"),
        fill(ellipse(0, 0, 70) + ellipse(-46, 28, 48) + ellipse(48, 26, 50), dark),
        fill(ellipse(-14, -16, 50) + ellipse(-48, 16, 30), light),
        fill(ellipse(-24, -30, 26), highlight),
    )
    return place(tree, x, y, scale)


def butterfly(x, y, scale, tone) -> str:
    upper = "M0,0C2,-26 24,-44 40,-36C52,-28 42,-4 26,2C14,6 4,4 0,0Z"
    lower = "M0,2C12,2 30,4 30,17C28,32 10,32 4,20C1,14 0,8 0,2Z"
    spots = ellipse(29, -20, 6.5) + ellipse(18, 17, 4)
    insect = group(
        (body(wing, tone, 3.6) for shape in (lower, upper) for wing in (shape, mirrored(shape, 0))),
        fill(spots + mirrored(spots, 0), "#ffffff", 0.9),
        stroke("M-1,-14Q-4,-28 -11,-32M1,-14Q4,-28 11,-32", TONES["choc"].outline, 2.8),
        body(ellipse(0, 3, 4.5, 19), "choc", 2.6, rim=0),
    )
    return place(insect, x, y, scale)


def acorn() -> str:
    """What the collector gathers, in a box of 100."""
    weave = "".join(line((x, 10), (x + 30, 50)) + line((x + 30, 10), (x, 50)) for x in range(-16, 90, 15))
    cap = "M13,46C10,26 30,17 50,17C70,17 90,26 87,46C76,53 24,53 13,46Z"
    nut = group(
        body(
            "M21,42H79C83,70 66,86 56,90L50,97L44,90C34,86 17,70 21,42Z", "gold", shine=(32, 64, 4, 10, -16)
        ),
        body(box(46, 4, 9, 18, 4), "soil", 3.4, rim=0),
        body(cap, "soil", inside=stroke(weave, TONES["soil"].dark, 2, 0.6), shine=(30, 28, 9, 3.5, -24, 0.7)),
    )
    return place(nut, 50, 50, 0.98, 14, origin=(50, 50))

"""The garden behind the board, blurred so that the board stands out."""

import random

from kit import (
    add_picture,
    around,
    blurred,
    box,
    ellipse,
    fill,
    glow,
    group,
    line,
    linear,
    picture,
    place,
    polygon,
    radial,
    scalloped,
    stroke,
)
from things.garden import far_tree


WIDTH, HEIGHT = 1440, 2520


def tree(x, y, scale, fruit=None):
    plums = (-44, 30), (-6, -30), (40, 10), (6, 44), (62, 46)
    fruits = group(fill(ellipse(across, down, 9), fruit) for across, down in plums if fruit)
    return far_tree(x, y, scale, ("#b9e67e", "#92d262", "#5fae52")) + place(fruits, x, y, scale)


def cottage(x, y):
    house = group(
        fill(box(-60, -70, 120, 80), "#fff3d8"),
        fill(polygon([(-84, -62), (0, -140), (84, -62)], 8), "#b48ae0"),
        fill(box(-14, -38, 28, 48, 12), "#f08a8a"),
        fill(box(-46, -46, 20, 22) + box(26, -46, 20, 22), "#ffd97a"),
    )
    return place(house, x, y)


def meadow():
    chance = random.Random(7)
    flowers = []
    for _ in range(170):
        x, y = chance.uniform(0, WIDTH), chance.uniform(1500, HEIGHT)
        size = 6 + (y - 1500) / 110
        flowers += [
            stroke(line((x, y), (x, y + size * 2.4)), "#3c8a40", 5),
            fill(
                scalloped(around(x, y, size * 0.7, 5), 0.8),
                chance.choice(["#ff9fbc", "#ffffff", "#ffdc60", "#cf9fff"]),
            ),
            fill(ellipse(x, y, size * 0.36), "#f7b830"),
        ]
    return group(flowers)


@picture((WIDTH, HEIGHT), resolution=0.4)
def backdrop():
    pickets = "".join(
        polygon([(x, 1130), (x, 1030), (x + 16, 1008), (x + 32, 1030), (x + 32, 1130)])
        for x in range(-20, WIDTH, 56)
    )
    garden = group(
        fill(box(-60, -60, WIDTH + 120, 1100), linear("#62c0f5", "#a5e0f8", "#e8f8ec")),
        glow(260, 420, 520, "#fffbe0", 0.85),
        fill("M-60,880C260,700 520,840 780,780C1040,700 1260,800 1500,740V1300H-60Z", "#bfe5a8"),
        cottage(900, 800),
        tree(700, 730, 0.6),
        tree(1050, 730, 0.55),
        fill(
            "M-60,1020C340,880 660,980 980,920C1180,890 1320,920 1500,900V2580H-60Z",
            linear("#a9dd6b", "#6db850", "#3f8f45"),
        ),
        tree(430, 850, 0.95),
        tree(180, 850, 1.6, "#a56ae0"),
        tree(1270, 840, 1.5, "#a56ae0"),
        fill(pickets + box(-60, 1056, WIDTH + 120, 16), "#fff6e0", 0.9),
        meadow(),
    )
    vignette = radial((0.6, "#12351f", 0), (1, "#12351f", 0.4), centre=(0.5, 0.36), radius=0.75)
    return blurred(garden, 5) + fill(box(0, 0, WIDTH, HEIGHT), vignette)


CLOUD_PUFFS = (
    ((130, 110, 56), (210, 86, 68), (290, 116, 48)),
    ((110, 124, 40), (180, 100, 56), (256, 92, 60), (316, 126, 38)),
    ((160, 104, 58), (246, 116, 48)),
)

for number, puffs in enumerate(CLOUD_PUFFS, 1):
    shape = box(50, 116, 320, 54, 27) + "".join(ellipse(*puff) for puff in puffs)
    cloud = blurred(fill(shape, linear("#ffffff", "#ffffff", "#dff0fb")), 3)
    add_picture(f"cloud_{number}", (420, 190), cloud, resolution=0.5)

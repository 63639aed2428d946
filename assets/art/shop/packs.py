"""The framed picture at the head of each pack's popup."""

import random

from kit import (
    TONES,
    add_picture,
    box,
    clipped,
    ellipse,
    fill,
    glow,
    ground_shadow,
    group,
    heart,
    radial,
    rays,
    rope,
    sparkle,
)
from things import boosters
from things.garden import blossom, cloud
from things.hoards import RICHES, cask, chest, heap, sack
from things.seasons import PACK_EMBLEMS, firework
from things.treasure import centred, gift, life

WIDTH = 800
HEIGHT = 460


def scattered(draw, count) -> str:
    """Calls `draw(x, y, size)` for places all over the sky, with sizes from 0.5 to 1."""
    chance = random.Random(count)
    return group(
        draw((index + 0.5) * WIDTH / count, chance.uniform(30, 300), chance.uniform(0.5, 1))
        for index in range(count)
    )


def pack(name, sky, ground, weather, hoard, extra) -> str:
    colours = TONES[sky]
    window = box(10, 10, WIDTH - 20, HEIGHT - 20, 54)
    light = radial(
        colours.highlight, colours.light, colours.middle, centre=(400, 250), radius=480, absolute=True
    )
    scene = group(
        fill(window, light),
        rays(400, 260, 520, 14, opacity=0.45),
        weather,
        fill(
            ellipse(400, 520, 620, 170),
            radial(TONES[ground].highlight, TONES[ground].light, TONES[ground].middle, centre=(0.5, 0.1)),
        ),
        glow(400, 240, 230, opacity=0.6),
        ground_shadow(400, 412, 360, 30),
        centred(PACK_EMBLEMS[name], 165, 275, 270, -6),
        centred(extra, 645, 305, 210, 8),
        centred(hoard, 410, 235, 370),
        heap(RICHES, 270, 438, (1, 2), 62, 1),
        heap(RICHES, 560, 440, (2, 3), 62, 2),
    )
    return clipped(scene, window) + rope(window, "gold", 10, 4.5)


STARS = scattered(lambda x, y, size: sparkle(x, y, 20 * size), 15)
PACKS = {
    "starter": (
        "ice",
        "leaf",
        cloud(130, 90, 0.7) + cloud(670, 120, 0.8),
        sack("brown", RICHES),
        boosters.hammer(),
    ),
    "weekly": (
        "teal",
        "wood",
        scattered(lambda x, y, size: blossom(x, y, 26 * size, "white", x), 11),
        cask(RICHES),
        boosters.rocket(),
    ),
    "monthly": ("purple", "ghost", STARS, chest("blue", contents=RICHES), boosters.cross_bomb()),
    "christmas": (
        "blue",
        "ice",
        scattered(lambda x, y, size: fill(ellipse(x, y, 9 * size), "#ffffff", size), 48),
        sack("red", RICHES),
        gift("green", "red"),
    ),
    "new_year": (
        "navy",
        "purple",
        STARS
        + firework(120, 100, 80, "pink")
        + firework(680, 110, 92, "gold")
        + firework(260, 56, 44, "teal"),
        chest("purple", contents=RICHES),
        gift("blue"),
    ),
    "valentine": (
        "pink",
        "white",
        scattered(lambda x, y, size: fill(heart(x, y, 26 * size), "#ffffff", 0.7), 14),
        chest("red", contents=RICHES),
        life(),
    ),
}
for name, look in PACKS.items():
    add_picture(f"pack_{name}", (WIDTH, HEIGHT), pack(name, *look), resolution=0.8)

"""The season pass's garden party at dusk."""

import random

from kit import TONES, add_picture, body, box, ellipse, fill, glow, group, picture, sparkle, stroke, upright
from things.garden import far_tree, sprig
from things.vignette import SIZE, framed, hill, sky

NIGHT_TREE = ("#8f78d8", "#6a52b8", "#46338e")


@picture(SIZE)
def garden_party():
    chance = random.Random(3)
    stars = [(chance.uniform(20, 820), chance.uniform(20, 150), chance.uniform(4, 10)) for _ in range(26)]
    trees = (30, 130, 0.9), (190, 168, 0.5), (660, 166, 0.5), (815, 126, 0.9)
    flowers = (34, 272, 30, "pink"), (92, 288, 22, "white"), (806, 272, 30, "pink"), (748, 288, 22, "yellow")
    return framed(
        sky("#2c2a86", "#8a4cc4", "#ff9cb8", "#ffd9a0"),
        (sparkle(*star, "#fff3c0", 0.8) for star in stars),
        hill((196, 214, 204, 212, 192), "#7a54b8", "#54389a"),
        (far_tree(*tree, NIGHT_TREE) for tree in trees),
        hill((246, 240, 236, 240, 248), "#3f9a86", "#1c5a62"),
        glow(420, 250, 230, "#ffe9a0", 0.5),
        stroke("M0,24Q170,96 380,0M840,24Q670,96 460,0", TONES["gold"].light, 3.4),
        (sprig(*flower) for flower in flowers),
        tone="gold",
    )


def lantern(tone) -> str:
    ribs = stroke(ellipse(50, 50, 9, 25) + ellipse(50, 50, 20, 25), TONES[tone].dark, 1.8, 0.55)
    return group(
        glow(50, 50, 50, TONES[tone].highlight, 0.85),
        stroke("M50,4V24M50,78V90", TONES["gold"].light, 3),
        (body(box(39, y, 22, 9, 3), "gold", 2.6, upright("gold"), rim=0) for y in (19, 72)),
        body(ellipse(50, 50, 29, 25), tone, 3, inside=fill(ellipse(50, 52, 15), "#fffbe0", 0.55) + ribs),
    )


for tone in ("pink", "yellow", "teal"):
    add_picture(f"lantern_{tone}", (100, 100), lantern(tone))

"""What lies behind prizes and celebrations: a garden by night. It is opaque, so nothing behind it is drawn."""

import random

from kit import add_picture, blurred, box, fill, group, glow, linear, radial, scalloped, sparkle

WIDTH, HEIGHT = 1440, 2520
#: Where the prizes are.
MIDDLE = (WIDTH / 2, 1180)


def sky() -> str:
    light = radial("#4d2397", "#391a78", "#27105a", "#1b0a42", centre=MIDDLE, radius=1500, absolute=True)
    return fill(box(0, 0, WIDTH, HEIGHT), light)


def hedge(top, colours, seed) -> str:
    """A row of round bushes from one side to the other."""
    chance = random.Random(seed)
    crown = [(x, top + chance.uniform(-70, 70)) for x in range(-80, WIDTH + 200, 170)]
    outline = scalloped([*crown, (WIDTH + 300, HEIGHT + 300), (-300, HEIGHT + 300)])
    return fill(outline, linear(*colours))


def stars(count) -> str:
    chance = random.Random(4)
    places = [
        (chance.uniform(0, WIDTH), chance.uniform(40, 1750), chance.uniform(7, 20)) for _ in range(count)
    ]
    return group(
        glow(x, y, 2.6 * size, "#b893ff", 0.3) + sparkle(x, y, size, "#d9c2ff", 0.6) for x, y, size in places
    )


add_picture(
    "dusk",
    (WIDTH, HEIGHT),
    sky()
    + stars(46)
    + blurred(hedge(1960, ("#3a1a7c", "#220d52"), 5), 5)
    + hedge(2140, ("#28115d", "#16083a"), 6),
    resolution=0.3,
)

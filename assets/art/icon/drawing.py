"""The icon of the game, in a box of 100: the plum on a sunny tile. It is baked to a file of its own."""

from kit import body, box, clipped, group, place, rays, sparkle
from kit.pieces import piece

TILE = box(4, 3, 92, 90, 22)


def icon() -> str:
    return group(
        body(TILE, "yellow"),
        clipped(rays(50, 50, 80, opacity=0.55), TILE),
        place(piece("purple"), 11, 8, scale=0.78),
        sparkle(79, 74, 9),
    )

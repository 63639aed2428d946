"""The lucky wheel in small, in a box of 100."""

from kit import TONES, around, body, ellipse, fill, flat, gloss, group, polygon, sector, star

SECTOR_TONES = ("red", "orange", "yellow", "green", "teal", "blue", "purple", "pink")


def small_wheel() -> str:
    sectors = (
        flat(sector(50, 52, 34, index * 45 - 112.5, index * 45 - 67.5), TONES[tone].light, "#fffdf2", 1.6)
        for index, tone in enumerate(SECTOR_TONES)
    )
    return group(
        body(ellipse(50, 52, 44), "gold"),
        sectors,
        flat(ellipse(50, 52, 34), "none", TONES["gold"].outline, 2.6),
        (fill(ellipse(x, y, 2.2), "#ffffff") for x, y, _ in around(50, 52, 39, 12)),
        gloss(35, 34, 12, 5, -40, 0.6),
        body(ellipse(50, 52, 12), "gold", 2.8, inside=fill(star(50, 52.5, 8), "#ffffff"), rim=0),
        body(polygon([(38, 3), (62, 3), (50, 29)], 5), "red", 3.2),
    )

"""The emblems of the six packs, each in a box of 100."""

from kit import (
    TONES,
    around,
    body,
    box,
    ellipse,
    fill,
    flat,
    group,
    heart,
    line,
    polar,
    rope,
    sideways,
    sparkle,
    stroke,
    upright,
)
from things.garden import leaf
from things.treasure import bow, centred, gold_star


def seedling() -> str:
    return group(
        rope("M50,58C50,46 48,40 51,30", "leaf", 4, 2.6),
        leaf(50, 38, 40, -150),
        leaf(51, 33, 46, -36),
        body("M26,62H74L68,90Q67,95 61,95H39Q33,95 32,90Z", "orange", 3.4, sideways("orange")),
        body(box(20, 52, 60, 15, 5), "orange", 3.4, shine=(33, 57, 7, 1.8)),
        centred(gold_star(), 50, 80, 21),
    )


def calendar(tone, face) -> str:
    head = flat(box(0, 0, 100, 36), upright(tone), TONES[tone].outline, 3)
    return group(
        body(box(12, 15, 76, 78, 12), "white", 3.6, inside=head),
        (body(box(x, 6, 9, 20, 4.5), "gold", 3, rim=0) for x in (28, 63)),
        face,
    )


def week() -> str:
    return calendar("blue", rope("M37,50H64L47,81", "blue", 7, 2.6))


def month() -> str:
    moon = "M55,42C26,40 24,86 54,86C62,86 68,82 71,76C50,78 42,56 55,42Z"
    return calendar("purple", body(moon, "gold", 3) + sparkle(67, 56, 9, TONES["purple"].light))


def fir() -> str:
    tiers = (
        "M50,40C60,58 74,72 90,80Q50,94 10,80C26,72 40,58 50,40Z",
        "M50,24C58,40 68,52 81,59Q50,71 19,59C32,52 42,40 50,24Z",
        "M50,12C56,24 62,33 71,39Q50,48 29,39C38,33 44,24 50,12Z",
    )
    baubles = (
        (43, 35, "red"),
        (60, 53, "gold"),
        (37, 56, "blue"),
        (28, 77, "gold"),
        (51, 77, "red"),
        (72, 76, "pink"),
    )
    return group(
        body(box(42, 82, 16, 15, 3), "choc", 3),
        (body(tier, "hedge", 3) for tier in tiers),
        (
            body(ellipse(x, y, 4.6), tone, 1.6, shine=(x - 1.4, y - 1.6, 1.4, 1.4), rim=0)
            for x, y, tone in baubles
        ),
        centred(gold_star(), 50, 13, 25),
    )


def firework(x, y, radius, tone) -> str:
    trails = "".join(
        line(polar(x, y, radius * 0.36, angle), (tip_x, tip_y))
        for tip_x, tip_y, angle in around(x, y, radius * 0.8, 10)
    )
    return group(
        stroke(trails, TONES[tone].light, radius * 0.11),
        (
            fill(ellipse(dot_x, dot_y, radius * 0.06), TONES[tone].highlight)
            for dot_x, dot_y, _ in around(x, y, radius, 10, -72)
        ),
        sparkle(x, y, radius * 0.26),
    )


def party_popper() -> str:
    stripes = stroke("M14,58L44,88M22,42L60,80M6,74L28,96", TONES["purple"].light, 6)
    return group(
        body("M8,92L30,36L66,70Z", "gold", 3.4, inside=stripes),
        flat(ellipse(48, 53, 25, 8, 43), TONES["purple"].dark, TONES["gold"].outline, 3.4),
        rope("M44,48C54,36 38,30 46,22C52,16 50,12 48,8", "red", 3.6, 2),
        rope("M54,58C66,48 70,62 80,56C86,52 90,54 93,58", "blue", 3.6, 2),
        rope("M50,52C58,44 60,38 68,34", "green", 3.6, 2),
        centred(gold_star(), 80, 22, 32, 15),
        (
            body(ellipse(x, y, 4), tone, 2, rim=0)
            for x, y, tone in ((28, 18, "teal"), (82, 76, "pink"), (62, 16, "orange"))
        ),
    )


def heart_box() -> str:
    sash = flat("M0,62L80,0H98L0,76Z", upright("gold"), TONES["gold"].dark, 1.6)
    lace = stroke(heart(50, 48, 37), TONES["pink"].highlight, 1.8, dashes="1 4")
    return group(
        body(heart(50, 55, 45), "berry", 3.4, TONES["berry"].dark, rim=0),
        body(heart(50, 47, 45), "berry", 3.4, inside=lace + sash, shine=(22, 25, 8, 4, -45)),
        centred(bow(), 57, 48, 86, -34),
    )


PACK_EMBLEMS = {
    "starter": seedling(),
    "weekly": week(),
    "monthly": month(),
    "christmas": fir(),
    "new_year": party_popper(),
    "valentine": heart_box(),
}

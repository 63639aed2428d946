"""Coins, gems, lives, and what they come wrapped in. Each is drawn in a box of 100."""

from kit import (
    TONES,
    arc,
    body,
    box,
    ellipse,
    fill,
    flat,
    gloss,
    glow,
    group,
    heart,
    linear,
    mirrored,
    place,
    polygon,
    sparkle,
    star,
    stroke,
    upright,
)

GOLD = TONES["gold"]


def centred(drawing, x, y, size, angle=0) -> str:
    """Puts the middle of a drawing made in a box of 100 at (x, y), `size` wide."""
    return place(drawing, x, y, size / 100, angle, origin=(50, 50))


def coin(outline=4) -> str:
    emblem = star(49, 48, 26, 14, rounding=5)
    return group(
        flat(ellipse(50, 50, 46), GOLD.dark, GOLD.outline, outline),
        body(ellipse(49, 47.5, 42, 41), "gold", 0, rim=0.3),
        flat(ellipse(49, 47.5, 32, 31), linear(GOLD.middle, GOLD.light), GOLD.dark, 2.6),
        place(fill(emblem, GOLD.dark), 1, 2.6),
        flat(emblem, linear("#fffef0", GOLD.light), GOLD.dark, 2),
        stroke(arc(49, 47.5, 37, 195, 250), "#ffffff", 4, 0.95),
    )


def gem(tone="purple", outline=4) -> str:
    colours = TONES[tone]
    facets = (
        ([(26, 14), (34, 40), (2, 40)], colours.light),
        ([(26, 14), (50, 14), (34, 40)], colours.highlight),
        ([(50, 14), (66, 40), (34, 40)], linear(colours.highlight, colours.light)),
        ([(50, 14), (74, 14), (66, 40)], colours.light),
        ([(74, 14), (98, 40), (66, 40)], colours.middle),
        ([(2, 40), (34, 40), (50, 95)], colours.middle),
        ([(34, 40), (66, 40), (50, 95)], linear(colours.light, colours.middle, colours.light)),
        ([(66, 40), (98, 40), (50, 95)], colours.dark),
    )
    cut = group(fill(polygon(corners), paint) for corners, paint in facets)
    edges = stroke("M2,40H98M26,14L34,40L50,14L66,40L74,14M34,40L50,95L66,40", "#ffffff", 1.3, 0.5)
    shape = polygon([(26, 14), (74, 14), (97, 40), (50, 95), (3, 40)], 6)
    return body(shape, tone, outline, inside=cut + edges) + sparkle(31, 27, 11)


def life(tone="red") -> str:
    return body(heart(50, 50, 46), tone, shine=(26, 28, 12, 7, -38))


def gold_star(tone="gold") -> str:
    return body(star(50, 54, 52, 26, rounding=9), tone, shine=(44, 34, 4.5, 11, 24), rim=0.4)


def bow(tone="gold") -> str:
    """Its knot is at (50, 28)."""
    loop = "M49,28C44,12 30,4 23,11C15,21 26,33 49,30Z"
    hollow = "M46,27C40,19 32,16 30,19C29,23 37,27 46,27Z"
    return group(
        (body(shape, tone, 3.2) for shape in (loop, mirrored(loop))),
        fill(hollow + mirrored(hollow), TONES[tone].dark),
        body(ellipse(50, 27, 7.5, 6.5), tone, 3.2, rim=0),
    )


def _ribbon(tone, width) -> str:
    return flat(box(50 - width / 2, 0, width, 100), upright(tone), TONES[tone].dark, 1.6)


def gift_lid(tone, ribbon="gold") -> str:
    lid = body(box(9, 30, 82, 20, 6), tone, 3.6, upright(tone), _ribbon(ribbon, 18), shine=(24, 37, 9, 2.4))
    return lid + bow(ribbon)


def gift_box(tone, ribbon="gold") -> str:
    places = (24, 62), (33, 73), (23, 83), (76, 62), (67, 73), (77, 83)
    dots = group(fill(ellipse(x, y, 3), "#ffffff", 0.4) for x, y in places)
    shade = fill(box(0, 44, 100, 12), TONES[tone].outline, 0.28)
    return body(box(15, 46, 70, 48, 7), tone, 3.6, inside=group(dots, _ribbon(ribbon, 16), shade))


def gift(tone="red", ribbon="gold") -> str:
    return gift_box(tone, ribbon) + gift_lid(tone, ribbon)


def open_gift(tone="red", ribbon="gold") -> str:
    return group(
        glow(50, 44, 42, "#fff3a0"),
        flat(polygon([(22, 39), (78, 39), (85, 50), (15, 50)], 3), "#fff3a0", TONES[tone].outline, 3.4),
        gift_box(tone, ribbon),
        place(gift_lid(tone, ribbon), 62, 23, 0.68, 20, origin=(50, 34)),
        sparkle(22, 24, 10),
        sparkle(38, 37, 6),
    )


def ticket(tone, emblem, angle=-14) -> str:
    shape = "M12,23H88Q95,23 95,30V41C84,41 84,59 95,59V70Q95,77 88,77"
    shape += "H12Q5,77 5,70V59C16,59 16,41 5,41V30Q5,23 12,23Z"
    stitches = stroke(box(19, 30, 62, 40, 5), TONES[tone].dark, 1.8, 0.7, dashes="3 4")
    card = body(shape, tone, 3.8, inside=stitches) + gloss(17, 31, 6, 2.6, -10) + centred(emblem, 50, 50, 48)
    return centred(card, 50, 50, 94, angle)


def crown() -> str:
    tips = (12, 34), (50, 18), (88, 34)
    shape = polygon([(19, 78), tips[0], (34, 51), tips[1], (66, 51), tips[2], (81, 78)], 3)
    return group(
        body(shape, "gold", shine=(25, 56, 3, 8, -12)),
        (body(ellipse(x, y, 7), "gold", 3.4, rim=0) for x, y in tips),
        body(box(15, 73, 70, 14, 6), "gold", paint=upright("gold")),
        body(ellipse(50, 57, 7, 9), "red", 2.6, shine=(48, 54, 2, 3), rim=0),
    )


def trophy() -> str:
    handle = "M28,21H13C9,40 20,50 34,52"
    cup = "M25,14H75C76,46 66,62 50,62C34,62 24,46 25,14Z"
    return group(
        stroke(handle + mirrored(handle), GOLD.outline, 12),
        stroke(handle + mirrored(handle), GOLD.middle, 5),
        body("M45,58H55C55,70 58,74 64,78H36C42,74 45,70 45,58Z", "gold", 3.6, rim=0),
        body(cup, "gold", 3.6, shine=(34, 32, 3.4, 11, -8)),
        body(box(21, 8, 58, 10, 5), "gold", 3.6, upright("gold")),
        flat(star(51, 38, 14, rounding=2), "#fffdf2", GOLD.dark, 2),
        body(box(26, 77, 48, 17, 5), "choc", 3.6, inside=fill(box(39, 82, 22, 7, 2), GOLD.light)),
    )

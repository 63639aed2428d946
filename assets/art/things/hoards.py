"""Heaps, sacks, chests and the piggy bank. Each is drawn in a box of 100, standing at y = 92."""

import random

from kit import (
    TONES,
    body,
    box,
    ellipse,
    fill,
    flat,
    glow,
    group,
    linear,
    polygon,
    rope,
    sideways,
    sparkle,
    stroke,
    upright,
)
from things.treasure import GOLD, centred, coin, gem

LINE = 2.6


def coin_stack(x, bottom, count, radius=14) -> str:
    def slice_at(level):
        middle = x + (0.9, -0.6, 0.2)[level % 3]
        y = bottom - radius * (0.72 + level * 0.36)
        edge = box(middle - radius, y - radius * 0.4, 2 * radius, radius * 1.16, radius * 0.5)
        return group(
            flat(edge, sideways("gold"), GOLD.outline, 1.8),
            flat(ellipse(middle, y, radius, radius * 0.42), upright("gold"), GOLD.outline, 1.4),
            stroke(ellipse(middle, y, radius * 0.64, radius * 0.24), GOLD.dark, 1, 0.7),
        )

    return group(slice_at(level) for level in range(count))


def heap(items, x, bottom, rows, size, seed=0) -> str:
    """A mound of `items`, taken in turn. `rows` counts them from the top row down."""
    chance = random.Random(seed)
    spots = [
        (
            x + (column - (count - 1) / 2) * size * 0.72,
            bottom - size / 2 - (len(rows) - 1 - row) * size * 0.44,
        )
        for row, count in enumerate(rows)
        for column in chance.sample(range(count), count)
    ]
    return group(
        centred(
            items[index % len(items)],
            spot_x,
            spot_y + chance.uniform(-1.2, 1.2),
            size,
            chance.uniform(-24, 24),
        )
        for index, (spot_x, spot_y) in enumerate(spots)
    )


COINS = (coin(6.5),)
GEMS = (gem(outline=6.5),)
RICHES = (*COINS, *GEMS, *COINS)


def sack(tone, items) -> str:
    bag = "M35,42C18,52 10,70 15,83C19,96 81,96 85,83C90,70 82,52 65,42Z"
    mouth = "M35,46C28,40 22,36 22,30C34,26 38,35 50,33C62,35 66,26 78,30C78,36 72,40 65,46Z"
    folds = stroke("M38,48Q31,55 30,62M62,48Q69,55 70,62", TONES[tone].dark, 1.8, 0.7)
    return group(
        heap(items, 50, 39, (2, 3), 20),
        body(bag, tone, LINE, inside=folds, shine=(24, 68, 3, 8, 20, 0.7)),
        body(mouth, tone, LINE),
        rope("M34,45Q50,51 66,45M60,48Q66,52 64,59", "gold", 3, 1.5),
        centred(items[0], 50, 72, 27),
    )


def cask(items) -> str:
    staves = stroke("M34,44Q29,70 35,94M50,44V94M66,44Q71,70 65,94", TONES["wood"].dark, 1.6)
    hoops = rope("M10,55Q50,65 90,55M10,78Q50,89 90,78", "steel", 4.6, 1.4)
    shape = "M20,42Q50,50 80,42C86,58 84,76 77,89Q50,97 23,89C16,76 14,58 20,42Z"
    return heap(items, 50, 52, (1, 2, 3, 4), 20, 3) + body(
        shape, "wood", LINE, sideways("wood"), staves + hoops
    )


def _bands(top, height, trim) -> str:
    return group(flat(box(x, top, 10, height), sideways(trim), TONES[trim].outline, 1.8) for x in (21, 69))


def chest(tone, trim="gold", contents=None) -> str:
    """Open when it is given `contents`, which may be empty."""
    planks = stroke("M0,68H100M0,79H100", TONES[tone].dark, 1.4, 0.7)
    trunk = group(
        body(
            polygon([(11, 54), (89, 54), (86, 90), (14, 90)], 4),
            tone,
            LINE,
            inside=planks + _bands(50, 50, trim),
        ),
        body(box(11, 85, 78, 8, 3.5), trim, LINE, upright(trim)),
        body(box(8, 52, 84, 9, 4), trim, LINE, upright(trim)),
    )
    clasp = group(
        body("M40,49H60V62Q60,71 50,74Q40,71 40,62Z", trim, LINE),
        fill(
            ellipse(50, 58, 3.2) + polygon([(48.6, 58), (51.4, 58), (52.4, 67), (47.6, 67)]),
            TONES[trim].outline,
        ),
    )
    if contents is None:
        boards = stroke("M0,31H100M0,42H100", TONES[tone].dark, 1.4, 0.7) + _bands(10, 50, trim)
        lid = body(
            "M11,54V42C11,26 20,19 32,19H68C80,19 89,26 89,42V54Z",
            tone,
            LINE,
            inside=boards,
            shine=(44, 25, 10, 2),
        )
        return lid + trunk + clasp

    lining = linear(TONES[tone].dark, "#ff9a33" if contents else TONES[tone].outline)
    return group(
        body(polygon([(16, 54), (9, 12), (91, 12), (84, 54)], 9), trim, LINE),
        flat(polygon([(21, 54), (16, 18), (84, 18), (79, 54)], 6), lining, TONES[trim].outline, 1.6),
        glow(50, 46, 42, "#fff3a0") + heap(contents, 50, 61, (2, 4, 5), 19, 2) if contents else "",
        trunk,
        clasp,
        (sparkle(27, 27, 7), sparkle(74, 24, 5)) if contents else "",
    )


def pig(full=False, outline=LINE) -> str:
    pink = TONES["pink"]
    plump = 3 if full else 0
    if full:
        eyes = stroke("M20,51Q24,45 28,51M43,51Q47.5,45 52,51", pink.outline, 2.4)
    else:
        eyes = group(
            (fill(ellipse(x, 49, 3.3, 4.4), "#3a0a24"), fill(ellipse(x - 1, 47.2, 1.4), "#ffffff"))
            for x in (25, 47)
        )
    return group(
        rope("M86,54C96,56 96,42 90,45C86,48 92,52 95,47", "pink", 2.2, outline * 0.6),
        (body(box(x, 74, 13, 16, 5), "pink", outline, pink.middle, rim=0) for x in (19, 68)),
        body("M18,42C10,34 11,24 14,20C24,20 32,26 34,32Z", "pink", outline),
        (body(box(x, 76, 14, 18, 5), "pink", outline, rim=0) for x in (31, 57)),
        body(ellipse(50, 57, 38 + plump, 29 + plump), "pink", outline, shine=(33, 36, 9, 3.2, -22)),
        stroke("M58,33Q66,34 73,39", pink.outline, 4),
        heap(GEMS, 68, 37, (1, 2), 19) if full else "",
        body(
            "M44,37C42,28 47,20 53,17C60,23 61,33 57,41",
            "pink",
            outline,
            inside=fill(ellipse(52, 32, 3.4, 7), pink.middle),
        ),
        eyes,
        fill(ellipse(57, 60, 6, 4), "#ff4d7e", 0.45),
        body(ellipse(32, 62, 12.5, 9), "pink", outline * 0.8, shine=(28, 56.6, 4, 1.4, -12)),
        fill(ellipse(27.5, 62.5, 2, 3.2) + ellipse(36.5, 62.5, 2, 3.2), pink.outline),
        (
            flat("M36,74Q44,74 49,68Q49,80 41,79Q38,78 36,74Z", "#b81150", pink.outline, 1.8)
            if full
            else stroke("M38,75Q45,75 49,69", pink.outline, 2)
        ),
    )

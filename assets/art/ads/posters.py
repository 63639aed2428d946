"""The stand-in advertisements. They have no words; the ad surface adds its own label and buttons."""

import random

from ads.products import lemon_slice, lemonade, plum_jam, teapot, watering_can
from kit import (
    TONES,
    add_picture,
    body,
    box,
    clipped,
    ellipse,
    fill,
    glow,
    ground_shadow,
    group,
    radial,
    rays,
    sparkle,
)
from kit.pieces import drop, plum
from things.garden import sprig
from things.marks import mark
from things.treasure import centred, gold_star

# The product, the tone of its poster, and what floats about it.
CAMPAIGNS = (
    (plum_jam(), "pink", plum()),
    (lemonade(), "blue", lemon_slice()),
    (watering_can(), "yellow", drop()),
    (teapot(), "mint", sprig(50, 50, 28)),
)


def backdrop(width, height, x, y, tone) -> str:
    chance = random.Random(width)
    colours = TONES[tone]
    reach = max(width, height) * 0.8
    light = radial(
        colours.highlight, colours.light, colours.middle, centre=(x, y), radius=reach, absolute=True
    )
    return group(
        fill(box(0, 0, width, height), light),
        rays(x, y, reach, 14, opacity=0.5),
        glow(x, y, reach * 0.4, opacity=0.7),
        (
            sparkle(chance.uniform(0, width), chance.uniform(0, height), chance.uniform(8, 22))
            for _ in range(16)
        ),
    )


def stars(x, y, size) -> str:
    return group(centred(gold_star(), x + step * size * 1.05, y, size) for step in range(-2, 3))


def call_to_action(x, y, width, height) -> str:
    basket = mark(
        "M22,34H88L78,64H30Z" + ellipse(36, 82, 7) + ellipse(72, 82, 7), "M8,18H18L30,64", 8, "#0e4a22"
    )
    pill = body(box(x - width / 2, y - height / 2, width, height, height), "green", 6, shadow=8)
    return pill + centred(basket, x, y, height * 0.7)


def card(product, tone, garnish) -> str:
    garnishes = (
        (130, 260, 150, -20),
        (760, 200, 120, 15),
        (800, 900, 160, 20),
        (100, 860, 120, -12),
        (440, 150, 90, 8),
    )
    poster = group(
        backdrop(900, 1400, 450, 600, tone),
        body(ellipse(450, 1500, 900, 560), "cream", 8, TONES["cream"].light),
        ground_shadow(450, 975, 300, 44),
        centred(product, 450, 640, 740),
        (centred(garnish, *spot) for spot in garnishes),
        stars(450, 1110, 100),
        call_to_action(450, 1270, 380, 130),
    )
    return clipped(poster, box(0, 0, 900, 1400, 40))


def rectangle(product, tone, garnish) -> str:
    return group(
        backdrop(900, 750, 330, 370, tone),
        ground_shadow(330, 650, 240, 34),
        centred(product, 330, 380, 600),
        centred(garnish, 740, 170, 170, 15),
        stars(730, 450, 56),
        call_to_action(730, 580, 250, 110),
    )


def banner(product, tone, garnish) -> str:
    return group(
        backdrop(1024, 160, 200, 80, tone),
        centred(product, 200, 80, 150, -6),
        (centred(garnish, x, y, 64, x) for x, y in ((70, 104), (318, 56))),
        stars(570, 78, 70),
        call_to_action(890, 76, 200, 96),
    )


for number, campaign in enumerate(CAMPAIGNS, 1):
    add_picture(f"card_{number}", (900, 1400), card(*campaign), resolution=0.5)
for number in (1, 2):
    add_picture(f"banner_{number}", (1024, 160), banner(*CAMPAIGNS[number - 1]))
    add_picture(f"rectangle_{number}", (900, 750), rectangle(*CAMPAIGNS[number + 1]), resolution=0.55)

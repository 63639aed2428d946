"""The garden quest: a pond, crossed from a jetty over lily pads to an island."""

import random

from kit import (
    TONES,
    add_picture,
    around,
    blurred,
    body,
    box,
    clipped,
    ellipse,
    fill,
    glow,
    group,
    leaf_shape,
    line,
    linear,
    moved,
    picture,
    place,
    polar,
    polygon,
    rope,
    scalloped,
    sideways,
    smooth,
    sparkle,
    stroke,
    upright,
)
from things.garden import blossom, bush, butterfly, sprig
from things.hoards import COINS, chest, coin_stack
from things.meadow import backdrop, landscape, lawn
from things.treasure import centred

SHORE = (
    (60, 700), (300, 610), (600, 620), (900, 640), (1090, 780), (1110, 1080), (1130, 1400), (1060, 1690),
    (800, 1790), (480, 1780), (200, 1760), (-10, 1600), (-50, 1300), (-30, 960),
)  # fmt: skip
WATER = (0, "#9aeaf0"), (0.3, "#56cbea"), (1, "#2a93dc")


def ripples(left, top, width, height, count, seed) -> str:
    chance = random.Random(seed)
    waves = ""
    for _ in range(count):
        x, y, half = left + chance.uniform(0, width), top + chance.uniform(0, height), chance.uniform(16, 34)
        waves += f"M{x},{y}q{half / 2},9 {half},0q{half / 2},9 {half},0"
    return stroke(waves, "#ffffff", 5, 0.35)


def pebble(x, y, size) -> str:
    return body(
        ellipse(x, y, size, size * 0.66), "stone", 5, shine=(x - size / 3, y - size / 4, size / 4, 4, -14)
    )


def reeds(x, y, scale=1) -> str:
    stalks = (-30, -150), (4, -200), (38, -135)
    clump = group(
        (
            rope(f"M{top_x / 3},0Q{top_x / 2},{top / 2} {top_x},{top - 26}", "hedge", 5, 3)
            for top_x, top in stalks
        ),
        (body(ellipse(top_x, top + 22, 12, 34, top_x / 4), "choc", 4) for top_x, top in stalks),
        (
            body(leaf_shape(turn / 2, 6, 130, turn - 90, 0.2), "leaf", 4, rim=0.15)
            for turn in (-38, 36, -16, 14)
        ),
    )
    return place(clump, x, y, scale)


def water_lily(x, y, scale=1, tone="pink") -> str:
    def petals(turns, length):
        return group(body(leaf_shape(0, 0, length, turn - 90, 0.6), tone, 3.6, rim=0.3) for turn in turns)

    flower = group(
        fill(ellipse(0, 8, 66, 18), "#0d5a96", 0.25),
        petals((-84, 84, -56, 56), 60),
        petals((-26, 26, 0), 64),
        body(ellipse(0, -20, 15, 11), "yellow", 3, rim=0),
        petals((-48, 48), 40),
    )
    return place(flower, x, y, scale)


def lily_pad(x, y, scale=1, notch=40) -> str:
    """Its slit points towards the angle `notch`."""
    rim = [polar(0, 0, 165, notch + 9 + step * 342 / 40) for step in range(41)]
    shape = moved(polygon([polar(0, 0, 84, notch), *rim], 9), scale=(1, 0.5))
    veins = moved("".join(line((0, 0), end[:2]) for end in around(0, 0, 132, 9, notch + 20)), scale=(1, 0.5))
    leaf = TONES["leaf"]
    pad = group(
        fill(ellipse(4, 20, 176, 86), "#0d5a96", 0.25),
        body(moved(shape, y=13), "hedge", 6, TONES["hedge"].middle, rim=0),
        body(shape, "leaf", 6, inside=stroke(veins, leaf.dark, 4, 0.3), shine=(-78, -40, 40, 9, -16, 0.7)),
    )
    return place(pad, x, y, scale)


def island(x, y, scale=1) -> str:
    grass = scalloped([(across * 240, down * 104) for across, down, _ in around(0, 0, 1, 16, 0)], 0.3)
    land = group(
        fill(ellipse(0, 44, 296, 122), "#ffffff", 0.35),
        body(ellipse(0, 30, 270, 116), "butter", 6),
        body(grass, "leaf", 6, inside=fill(ellipse(0, 14, 170, 62), "#fff3a0", 0.35)),
        bush(-170, -70, 150, 110, 4, seed=2),
        bush(170, -66, 140, 100, 4, seed=4),
        pebble(-196, 100, 30),
        pebble(-150, 124, 20),
        sprig(206, 60, 24, "white"),
    )
    return place(land, x, y, scale)


def treasure(x, y, size) -> str:
    hoard = chest("purple", contents=COINS)
    return centred(hoard + coin_stack(7, 93, 3, 10) + coin_stack(93, 94, 4, 10), x, y, size)


@backdrop(resolution=0.55)
def pond():
    shore = smooth(SHORE)
    depths = group(
        blurred(stroke(moved(shore, y=16), "#1673b8", 50, 0.45), 10),
        glow(430, 760, 420, "#ffffff", 0.35),
        ripples(0, 700, 1040, 1040, 46, 3),
    )
    pebbles = (
        (930, 652, 36),
        (985, 684, 24),
        (84, 690, 30),
        (700, 1796, 40),
        (770, 1806, 26),
        (1030, 1716, 38),
    )
    return group(
        landscape(500),
        lawn(560, 2220, 130, 5),
        stroke(shore, "#3f9f42", 66, 0.4),
        stroke(shore, TONES["butter"].light, 44),
        fill(shore, linear(*WATER)),
        clipped(depths, shore),
        stroke(shore, "#1a6fa8", 6),
        (pebble(*stone) for stone in pebbles),
        reeds(1040, 790, 0.9),
        reeds(20, 850, 0.8),
        reeds(1070, 1300),
        reeds(950, 1790, 1.1),
        bush(-90, 660, 260, 190, seed=1),
        bush(1190, 640, 260, 190, seed=3),
        bush(-130, 1500, 220, 170, seed=6),
        bush(1210, 1560, 220, 170, seed=7),
        bush(0, 1880, 330, 230, seed=5),
        bush(1060, 1930, 360, 240, seed=8),
        bush(330, 2180, 420, 250, seed=9),
        bush(800, 2200, 380, 230, seed=10),
    )


@picture((400, 330), view=(-200, -120, 400, 330))
def jetty():
    def plank(row):
        top, half = -84 + row * 46, 152 + row * 5
        grain = stroke(f"M{-half + 50 + row % 2 * 90},{top + 24}h110", TONES["wood"].dark, 3, 0.35)
        nails = fill(ellipse(24 - half, top + 23, 4) + ellipse(half - 24, top + 23, 4), TONES["wood"].dark)
        return body(box(-half, top, 2 * half, 46, 10), "wood", 5, upright("wood"), grain + nails)

    def post(x, y):
        return body(box(x - 17, y, 34, 84, 12), "brown", 5, sideways("brown")) + body(
            ellipse(x, y + 6, 17, 10), "wood", 4
        )

    return group(
        fill(box(-170, -66, 352, 262, 24), "#0d3a50", 0.25),
        (plank(row) for row in range(6)),
        (post(x, y) for x, y in ((-160, -112), (160, -112), (-178, 112), (178, 112))),
    )


@picture((760, 520), resolution=0.8)
def quest_poster():
    water = "M0,190C200,140 560,140 760,190V520H0Z"
    scene = group(
        place(landscape(300), 0, 0, 0.53, origin=(-180, 60)),
        stroke(water, TONES["butter"].light, 26),
        fill(water, linear(*WATER)),
        ripples(0, 220, 720, 280, 22, 8),
        island(430, 250, 0.78),
        glow(430, 150, 200, "#fff3a0"),
        treasure(430, 160, 240),
        lily_pad(150, 330, 0.5, 150),
        lily_pad(110, 450, 0.62),
        lily_pad(660, 420, 0.46, 130),
        water_lily(660, 420, 0.85),
        reeds(40, 270, 0.7),
        reeds(724, 270, 0.6),
        blossom(150, 320, 22, "white"),
        butterfly(170, 110, 0.8, "pink"),
        (sparkle(*spot) for spot in ((320, 90, 20), (550, 70, 16), (566, 170, 12))),
    )
    frame = box(5, 5, 750, 510, 44)
    return clipped(scene, frame) + stroke(frame, TONES["wood"].dark, 8)


add_picture("lily_pad_left", (380, 230), lily_pad(190, 104, notch=140))
add_picture("lily_pad_right", (380, 230), lily_pad(190, 104))
add_picture("island", (620, 350), island(310, 160), resolution=0.8)
add_picture("treasure", (340, 300), treasure(170, 150, 280))
add_picture("water_lily_pink", (150, 110), water_lily(75, 76))
add_picture("water_lily_white", (150, 110), water_lily(75, 76, tone="white"))
add_picture("ripple", (200, 100), stroke(ellipse(100, 50, 94, 44), "#ffffff", 5))
add_picture("butterfly", (110, 90), butterfly(55, 48, 1, "yellow"))

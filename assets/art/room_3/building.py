"""The attic at night: sky, roof, floor and gable wall. Floor and wall have their pivot where they meet."""

import random

from interior.floors import Floor
from interior.looks import ROOM_AREA, SOFT, add_item, add_layer, add_previews
from interior.ornaments import at, book_pile, candle, lantern
from interior.parts import LINE, block, door, floor_shadow, lamplight, slab, turned
from interior.patterns import brickwork, dots, scales, starry, stripes
from interior.plants import fan_of_leaves, round_pot
from interior.wear import bare_bricks, broken_board, carton, cobweb, crack, dead_leaves, loose_plank, stains
from interior.windows import arch, glazed
from kit import (
    Tone,
    box,
    clipped,
    ellipse,
    fill,
    glow,
    group,
    linear,
    place,
    polygon,
    radial,
    rope,
    sparkle,
    star,
    stroke,
    upright,
)
from things.garden import cloud


FLOOR = Floor(back_width=1540, front_width=2100, height=760, depth=1100)
FLOOR_AREA = (-756, 0, 1512, 760)
WALL_AREA = (-756, -960, 1512, 960)
GABLE = polygon([(-800, 0), (-800, -293), (0, -960), (800, -293), (800, 0)])
DUSK = "#241a5c"


def stars(count, left, top, width, height):
    chance = random.Random(count)
    spots = [(left + chance.random() * width, top + chance.random() * height) for _ in range(count)]
    return group(
        (
            sparkle(x, y, chance.uniform(8, 15), "#fff3a0")
            if index % 3 == 0
            else fill(ellipse(x, y, 2.6), "#ffffff", 0.85)
        )
        for index, (x, y) in enumerate(spots)
    )


def night():
    lit_windows = [
        at(
            x,
            1190,
            lamplight(0, -110, 190),
            glazed(
                arch(70, 220),
                "M0,-230V0M-80,-110H80",
                "walnut",
                fill(block(0, -230, 160, 240), upright("butter")),
            ),
        )
        for x in (-440, 0, 440)
    ]
    return group(
        fill(box(-800, -1360, 1600, 1400), linear("#141650", "#33308c", "#7a56b8")),
        stars(150, -756, -1316, 1512, 1060),
        fill("M-330,-790L-560,-900L-338,-774Z", linear((0, "#fff3c0", 0), (1, "#fff3c0", 1), end=(1, 1))),
        glow(-330, -780, 70, "#fff3c0", 0.7),
        sparkle(-330, -780, 30, "#fff3c0"),
        group(cloud(520, -720, 0.9), cloud(-620, -560, 0.7), cloud(260, -1100, 1), opacity=0.2),
        fill(box(-800, 0, 1600, 1360), "#6c5ea0"),
        (slab(x, 840, 44, 500, "soil") for x in (-660, -220, 220, 660)),
        lit_windows,
        slab(0, 812, 1600, 56, "walnut"),
    )


def roof():
    """Its pivot is under the ridge."""
    slopes = "M-800,667L0,0L800,667"
    return group(
        place(stroke(slopes, DUSK, 70, 0.22), y=40),
        place(rope(slopes, "purple", 44, LINE) + stroke(slopes, "#330b60", 44, 0.4, "butt", "5 46"), y=-56),
        rope(slopes, "walnut", 44, LINE),
        slab(0, 96, 290, 30, "walnut"),
        slab(0, -20, 36, 130, "walnut"),
    )


def eaves_clutter():
    """Stands to either side, where only wide screens look."""
    hat_boxes = [
        turned(block(0, top, width, 62), tone, stripes("#ffffff", 10, 0.5))
        + slab(0, top - 4, width + 12, 18, tone)
        for top, width, tone in ((-62, 140, "pink"), (-124, 108, "teal"))
    ]
    return group(
        at(-560, 0, floor_shadow(90), hat_boxes, at(0, -128, lantern("gold"))),
        at(-690, 30, floor_shadow(60), book_pile("coral", "sky", "butter", "sage"), scale=1.3),
        at(
            560,
            0,
            floor_shadow(64),
            fan_of_leaves(-76, 140, 0.46, 40),
            round_pot(104, 84, "lilac", starry("#ffffff", 40)),
        ),
        at(690, 30, floor_shadow(60), book_pile("teal", "coral"), at(0, -38, candle()), scale=1.3),
    )


def evening(path, x, y):
    """Warm in the middle, dusk towards the edges."""
    stops = (0, "#ffd98a", 0.24), (0.45, "#ffd98a", 0), (0.5, DUSK, 0), (1, DUSK, 0.5)
    return fill(path, radial(*stops, centre=(x, y), radius=900, absolute=True))


def floor(surface):
    return surface + FLOOR.light("#dcd3fa") + FLOOR.edges() + evening(box(*FLOOR_AREA), 0, 260)


def wall(paper, trim, *dado):
    return clipped(
        group(
            paper,
            slab(0, -150, 1600, 160, trim, *dado),
            slab(0, -162, 1600, 20, trim),
            slab(0, -28, 1600, 34, trim),
            evening(GABLE, 0, -240),
        ),
        GABLE,
    )


def cloud_bank():
    rows = ((-250, "#f6d8ec", 0), (-190, "#fff0f6", 90))
    return group(
        fill("".join(ellipse(x + shift, y + x % 7 * 6, 110, 84) for x in range(-900, 900, 180)), colour)
        for y, colour, shift in rows
    )


def worn_floor():
    return group(
        floor(FLOOR.boards("dust", 110)),
        (broken_board(x, y, 90, 110) for x, y in ((-200, 260), (20, 500), (-470, 520), (520, 300))),
        (crack(x, y, 1.1) for x, y in ((-40, 160), (-330, 420), (420, 560))),
        at(-330, 200, carton()),
        at(-322, 110, carton(), scale=0.7),
        at(-190, 620, carton(at(0, -96, book_pile("dust", "grey", "dust"))), scale=1.1),
        loose_plank(-40, 380, 240, -16),
        dead_leaves(14, -700, 120, 1400, 600),
    )


def worn_wall():
    paper = (
        fill(GABLE, "#b0a498")
        + stripes("#8c8078", 52, 0.35, 90)
        + stains((-300, -480, 130, 110), (330, -340, 110, 130))
    )
    return group(
        wall(paper, "dust", stripes("#6a5644", 26, 0.2)),
        (bare_bricks(*spot) for spot in ((-380, -320, 100, 74), (300, -520, 70, 52), (560, -250, 90, 60))),
        (crack(x, y, 1.2) for x, y in ((-270, -620), (230, -400))),
        cobweb(-400, -600, 160, -36),
        cobweb(420, -584, 140, 100),
    )


FLOORS = (
    floor(FLOOR.boards(Tone("#f8d09c", "#dca068", "#b87840", "#7c4620", "#3a1c0a"), 110)),
    floor(FLOOR.tiles(170, ("#f0d4a4", "#dcb078"), "#a87848", [(star(0, 0, 56, 20, 4), "#b87c48")])),
    floor(
        FLOOR.tiles(130, ("#c4b0e8", "#b49cdc"), "#d8c8f4", [(ellipse(0, 0, 9), "#fff0cd")], diagonal=True)
    ),
)
WALLS = (
    wall(
        fill(GABLE, linear("#4a54b4", "#7488dc")) + starry("#ffeb9e", 96, 0.75),
        "cream",
        [door(x, -130, 120, 88, "cream") for x in range(-715, 716, 130)],
    ),
    wall(brickwork("wood", 520, 58, "#b87840"), "teal", stripes("#0a7480", 22, 0.25)),
    wall(
        fill(GABLE, linear("#a884d8", "#f0b0d0")) + dots("#ffffff", 70, 0.3) + cloud_bank(),
        "lilac",
        scales("#ffffff", 44, 3, 0.6),
    ),
)

add_layer("background", ROOM_AREA, night(), 0.5)
add_layer("roof", (-756, -86, 1512, 804), roof(), SOFT)
add_layer("eaves_clutter", (-756, -230, 1512, 282), eaves_clutter(), 0.8)
add_item("floor", FLOOR_AREA, FLOORS, worn_floor(), resolution=SOFT)
add_previews("floor", FLOORS, 0, 400, 420)
add_item("wall", WALL_AREA, WALLS, worn_wall(), resolution=SOFT)
add_previews("wall", WALLS, 0, -260, 420)

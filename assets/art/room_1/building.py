"""The veranda's platform and wall. Both have their pivot where they meet."""

from interior.floors import Floor, petals
from interior.looks import add_item, add_previews
from interior.ornaments import at, bulb, cat_head, pennant
from interior.parts import (
    SHADE,
    along,
    block,
    door,
    frill,
    knob,
    pair,
    part,
    seams,
    shaded,
    slab,
    square_top,
    turned,
)
from interior.patterns import brickwork, flowery, grid, stripes
from interior.plants import foliage, trailing, tuft
from interior.wear import (
    WEED,
    bare_bricks,
    broken_board,
    carton,
    cobweb,
    crack,
    dead_leaves,
    loose_plank,
    ragged,
    stains,
)
from kit import Tone, box, fade, fill, flat, glow, ground_shadow, group, linear, polygon, stroke, tone_of


DECK = Floor(back_width=962, front_width=1070, height=545, depth=900)
WALL = box(-470, -600, 940, 600)


def step(top, width, tone):
    return at(50, 0, square_top(top, width, 22, tone, thickness=24))


def platform(surface, tone, face):
    return group(
        ground_shadow(10, 596, 570, 34, 0.45, "#173a1c"),
        part(block(0, 540, 1066, 54), tone, face, paint=shaded(tone)),
        part(DECK.outline(), tone, surface, DECK.light()),
        step(592, 220, tone),
        step(634, 256, tone),
    )


def worn_platform():
    holes = [(-330, 190), (-36, 330), (40, 380), (290, 110), (340, 400), (-210, 440)]
    weeds = [
        (-300, 300, 1.7),
        (0, 440, 1.5),
        (80, 490, 1.9),
        (-175, 545, 1.6),
        (326, 215, 1.5),
        (-440, 100, 1.8),
        (450, 70, 1.8),
    ]
    moss = group(
        fill(ragged(x, y, 80, 24), "#8fa850", 0.6)
        for x, y in ((-440, 350), (430, 130), (-230, 40), (420, 510), (-60, 520))
    )
    return group(
        platform(DECK.boards("dust") + moss, "dust", grid("#3a2c22", 82, 4, 0.6)),
        (broken_board(x, y, 70, 96) for x, y in holes),
        (crack(x, y, 0.9) for x, y in ((-420, 230), (140, 220), (-130, 340), (400, 250))),
        (tuft(x, y, scale, WEED) for x, y, scale in weeds),
        loose_plank(-320, 440, 220, 14),
        loose_plank(360, 140, 180, -62),
        dead_leaves(30, -470, 50, 940, 460),
        at(250, 440, carton(at(0, -124, cat_head(awake=True), scale=1.3))),
    )


def pergola(tone, roof):
    grain = seams("M-480,-548H-120M-20,-536H260M-70,-552H80M310,-548H470", tone, 3, 0.4)
    return group(
        part(frill(-500, 500, -634, -596, 25), roof, stripes(tone_of(roof).dark, 20, 0.22)),
        (turned(block(x, -540, 42, 548, 2), tone) + slab(x, -14, 60, 34, tone) for x in (-467, 467)),
        (part(brace, tone) for brace in pair("M-446,-440L-368,-528H-330L-446,-394Z")),
        (slab(x, -606, 38, 50, tone) for x in range(-448, 449, 112)),
        part(polygon([(-530, -570), (530, -570), (510, -520), (-510, -520)], 9), tone, grain),
    )


def wall(tone, covering, dado):
    sunbeams = fill(
        "M-480,-600H-290L80,0H-180ZM-210,-600H-140L230,0H150ZM20,-600H180L480,-100V0H390Z", "#fffbe6", 0.16
    )
    return part(WALL, tone, covering, dado, sunbeams, fill(box(-470, -600, 940, 190), fade(SHADE, 0.45, 0)))


def dado(tone, *inside):
    return slab(0, -110, 960, 120, tone, *inside) + slab(0, -122, 960, 22, tone) + slab(0, -22, 960, 30, tone)


def climbers(*flowers):
    masses = (
        (450, -600, 104, 54, 11),
        (496, -520, 52, 76, 7),
        (-460, -600, 92, 48, 9),
        (-500, -530, 44, 64, 5),
    )
    shoots = (400, -560, 4), (356, -570, 2), (-400, -566, 3), (470, -460, 4), (-480, -480, 3)
    return group(
        (trailing(x, y, count, flowers[0]) for x, y, count in shoots),
        (
            foliage(x, y, radius_x, radius_y, "leaf", flowers, count)
            for x, y, radius_x, radius_y, count in masses
        ),
    )


def strung(decorate, count):
    swags = [along((x, -520), (x + 223, -520), 20, count) for x in range(-446, 446, 223)]
    points = [point for _, on_swag in swags for point in on_swag]
    return group(
        (stroke(path, SHADE, 3.4) for path, _ in swags),
        (decorate(index, x, y) for index, (x, y) in enumerate(points)),
    )


def mint_wall():
    bricks = [
        slab(x, y, 44, 22, "terra", radius=5)
        for x, y in ((-400, -420), (-378, -396), (150, -190), (196, -190), (172, -166))
    ]
    plaster = fill(WALL, linear("#e8fbe0", "#bff0cf", "#9adfba", end=(0.7, 1))) + group(bricks)
    lights = strung(lambda index, x, y: bulb(x, y), 4)
    return (
        wall("mint", plaster, dado("ghost", stripes("#a899e2", 22, 0.25)))
        + pergola("wood", "terra")
        + lights
        + climbers("pink", "pink", "white")
    )


def striped_wall():
    paper = fill(WALL, "#fff3d6") + stripes("#ffd9a8", 40, 0.7) + flowery("#ff8fa8", 80, 0.75)
    panels = [door(x, -96, 104, 70, "sky") for x in range(-392, 393, 112)]
    flags = strung(lambda index, x, y: pennant(x, y, ("coral", "butter", "teal", "lilac")[index % 4]), 4)
    return (
        wall("cream", paper, dado("sky", panels))
        + pergola("white", "sky")
        + flags
        + climbers("yellow", "white")
    )


def brick_wall():
    bricks = brickwork(Tone("#fff0e6", "#f8cdb8", "#eaa98e", "#c07c60", "#6e3518"), 84, 38, "#fff6ea")
    lanterns = strung(
        lambda index, x, y: glow(x, y + 20, 46, "#fff3a0")
        + knob(x, y + 18, 17, ("butter", "lilac")[index % 2]),
        2,
    )
    trellis = dado("sage", grid("#ffffff", 30, 5, 0.9, 45))
    return (
        wall("terra", bricks, trellis)
        + pergola("walnut", "lilac")
        + lanterns
        + climbers("purple", "lilac", "lilac")
    )


def worn_wall():
    decay = group(
        fill(WALL, linear("#e6dcc8", "#c8b89c")),
        stains((-60, -480, 90, 110), (260, -300, 130, 90), (-380, -200, 80, 60)),
        (
            bare_bricks(*spot)
            for spot in ((-380, -350, 84, 116), (60, -430, 92, 56), (390, -430, 84, 104), (290, -180, 88, 42))
        ),
        (crack(x, y) for x, y in ((-280, -500), (180, -520), (190, -350))),
        flat(block(70, -330, 140, 116, 4), "#f2ead8", "#a8977c", 3),
    )
    gaps = [fill(f"M{x},-100h36v44l-9,10l-8,-12l-10,14l-9,-9Z", "#2a1c14") for x in (-330, -250, 340, 384)]
    return group(
        wall("dust", decay, dado("dust", stripes("#6a5644", 22, 0.2), gaps)),
        pergola("dust", "dust"),
        loose_plank(290, -320, 200, 17),
        cobweb(-446, -520, 140),
        cobweb(330, -520, 96, 90),
        (foliage(*mass, WEED) for mass in ((450, -596, 112, 58), (496, -460, 54, 126), (-480, -580, 80, 48))),
    )


PLATFORMS = (
    platform(DECK.boards("wood"), "wood", grid("#54290a", 82, 4, 0.5)),
    platform(
        DECK.tiles(124, ("#f2b088", "#fbe2c0"), "#c98a62", [(petals(26, 4, 0.6), "#e09468")], diagonal=True),
        "terra",
        brickwork("terra", 70, 27, "#96401f"),
    ),
    platform(
        DECK.chevrons(Tone("#fffdf2", "#f4e6cc", "#dcc0a0", "#b08c70", "#54290a")),
        "stone",
        grid("#3c3554", 120, 4, 0.4),
    ),
)
WALLS = (mint_wall(), striped_wall(), brick_wall())

add_item("platform", (-556, -6, 1132, 670), PLATFORMS, worn_platform(), resolution=0.88)
add_previews("platform", PLATFORMS, 0, 330, 340)
add_item("wall", (-562, -668, 1130, 694), WALLS, worn_wall(), resolution=0.88)
add_previews("wall", WALLS, 0, -220, 430)

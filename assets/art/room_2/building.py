"""The kitchen: the cottage round it, and its floor and wall, which have their pivot where they meet."""

from interior.floors import Floor, petals
from interior.looks import ROOM_AREA, SOFT, add_item, add_layer, add_previews
from interior.ornaments import at, fruit, jar, plate
from interior.parts import SHADE, floor_shadow, lathe, part, plump, seams, slab, turned
from interior.patterns import brickwork, flowery, grid, scales, scattered, stripes
from interior.plants import fan_of_leaves, foliage, pot, tuft
from interior.wear import bare_bricks, carton, cobweb, crack, dead_leaves, loose_plank, ragged, stains
from kit import body, box, ellipse, fade, fill, group, linear, moved, place, rope, stroke
from things.garden import cloud, leaf


FLOOR = Floor(back_width=1540, front_width=2100, height=800, depth=1150)
FLOOR_AREA = (-756, 0, 1512, 800)
WALL_AREA = (-756, -780, 1512, 780)
WHOLE_WALL = box(-800, -800, 1600, 800)


def cottage():
    return group(
        fill(box(-800, -1360, 1600, 500), linear("#4fbcf7", "#bfeafb")),
        cloud(-380, -1130, 1.1),
        cloud(600, -1220, 0.8),
        slab(290, -1130, 130, 200, "terra", brickwork("terra", 60, 28, "#96401f")),
        slab(290, -1150, 160, 34, "stone"),
        part(
            box(-800, -1010, 1600, 300),
            "purple",
            scales("#5c3c98", 76, 5, 0.45),
            paint=linear("#c4a2ea", "#9670cc"),
        ),
        slab(0, -1026, 1600, 30, "purple"),
        fill(box(-800, -720, 1600, 1560), "#9a8268"),
        part(box(-800, 830, 1600, 200), "stone", brickwork("stone", 130, 60, "#87809a")),
        slab(0, 812, 1600, 46, "walnut"),
        fill(box(-800, 1010, 1600, 340), linear("#74c44c", "#3f9846")),
        (foliage(x, 1010, 116, 62, "leaf", ("pink", "white", "yellow"), 9) for x in range(-700, 701, 200)),
        (tuft(x, 1130 + x * 7 % 170, 0.9) for x in range(-720, 721, 90)),
    )


def hanging_bunch(tone):
    stems = [leaf(0, 40, 84, angle, tone) for angle in (68, 112, 90)]
    return group(rope("M0,0V44", "cream", 3, 2), stems, slab(0, 36, 22, 12, "coral"))


def garlic_string():
    cloves = [
        plump(
            moved("M0,-24C6,-12 20,-10 20,4C20,22 -20,22 -20,4C-20,-10 -6,-12 0,-24Z", x, y),
            "white",
            line_width=4,
        )
        for x, y in ((-12, 54), (13, 78), (-10, 104), (8, 130))
    ]
    return group(rope("M0,0V110", "cream", 4, 2), cloves)


def ceiling_beam():
    return group(
        (
            at(x, 20, hanging_bunch(tone))
            for x, tone in ((-680, "hedge"), (-600, "lilac"), (590, "leaf"), (680, "coral"))
        ),
        (at(x, 20, garlic_string()) for x in (-500, 490)),
        slab(
            0,
            -34,
            1600,
            60,
            "walnut",
            seams("M-700,-14H-300M-200,4H180M60,-16H420M500,2H740", "walnut", 3, 0.5),
        ),
    )


def harvest():
    """Stands to either side, where only wide screens look."""
    barrel = turned(
        lathe((64, -170), (78, -86), (64, -6)),
        "wood",
        stripes("#9a5519", 14, 0.2),
        stroke("M-90,-136Q0,-120 90,-136M-90,-44Q0,-28 90,-44", "#56627f", 11),
    )
    crate = group(slab(0, y, 170, 30, "wood") for y in (-96, -63, -30))
    return group(
        at(
            -570,
            0,
            floor_shadow(96),
            [fruit("red", x, y, 56) for x, y in ((0, -200), (-36, -182), (36, -182))],
            barrel,
        ),
        at(-690, 40, floor_shadow(60), fruit("orange", 0, -48, 116)),
        at(
            560,
            0,
            floor_shadow(104),
            [
                fruit("purple", x, y, 58)
                for x, y in ((-24, -128), (26, -130), (-52, -106), (0, -104), (52, -106))
            ],
            crate,
        ),
        at(700, 20, floor_shadow(60), fan_of_leaves(-80, 170, 0.4, 34), pot(104, 88, "teal")),
    )


def floor(surface):
    return surface + FLOOR.light() + FLOOR.edges()


def wall(paper, splashback, trim):
    return group(
        paper,
        slab(0, -300, 1600, 310, trim, splashback),
        slab(0, -312, 1600, 20, trim),
        slab(0, -34, 1600, 40, trim),
        fill(box(-800, -780, 1600, 200), fade(SHADE, 0.4, 0)),
    )


def chequered_floor():
    return floor(FLOOR.tiles(150, ("#fff0d4", "#9cd0c4"), "#c8b89c", diagonal=True))


def missing_tile(x, y):
    gap = ragged(x, y, 76, 38)
    rubble = [
        part(ragged(x + across, y + down, 19, 11), "dust", line_width=3)
        for across, down in ((-24, 6), (26, -4), (78, 30))
    ]
    return body(gap, "dust", 4.5, "#7a6450", place(stroke(gap, SHADE, 16, 0.4), 3, 7), rim=0) + group(rubble)


def worn_floor():
    return group(
        floor(FLOOR.tiles(150, ("#c8b89c", "#a09880"), "#7a6854", diagonal=True)),
        stains((-300, 300, 150, 50), (320, 620, 170, 60), (600, 240, 120, 40)),
        (missing_tile(x, y) for x, y in ((-120, 420), (280, 250), (-420, 640), (120, 680))),
        (crack(x, y, 1.1, 50) for x, y in ((60, 200), (-260, 500), (440, 440))),
        dead_leaves(22, -700, 140, 1400, 620),
        loose_plank(-250, 260, 230, -12),
        at(170, 520, carton(at(-26, -84, plate("dust", 40)), at(36, -90, jar("dust", "dust", 70)))),
        at(-310, 600, floor_shadow(56), pot(90, 84, "grey")),
    )


def worn_wall():
    return group(
        wall(fill(WHOLE_WALL, "#d8cab0") + stripes("#b8a688", 44, 0.4), grid("#6a5644", 62, 3, 0.5), "dust"),
        stains((290, -480, 130, 190), (-360, -560, 110, 80), (-620, -380, 90, 120)),
        (
            bare_bricks(*spot)
            for spot in (
                (-360, -420, 96, 74),
                (250, -620, 90, 56),
                (600, -380, 100, 110),
                (-380, -170, 70, 60),
            )
        ),
        (crack(x, y, 1.2) for x, y in ((-230, -720), (150, -500), (430, -560))),
        cobweb(-540, -756, 170),
        cobweb(440, -756, 130, 90),
    )


FLOORS = (
    chequered_floor(),
    floor(FLOOR.chevrons("wood")),
    floor(
        FLOOR.tiles(
            140,
            ("#f0b48c", "#eaa67c"),
            "#fbe2c0",
            [(petals(50, 4, 0.6, 45), "#fbe2c0"), (ellipse(0, 0, 11), "#78b6e8")],
        )
    ),
)
WALLS = (
    wall(
        fill(WHOLE_WALL, "#ffeeb8") + flowery("#ff8fa8", 96, 0.7),
        brickwork("white", 96, 44, "#dcc8bc"),
        "white",
    ),
    wall(
        fill(WHOLE_WALL, "#f4faff") + stripes("#c4e2f8", 36),
        grid("#78b6e8", 64, 3) + scattered(fill(petals(17, 4, 0.6), "#447cbc"), 128, 0.8),
        "ghost",
    ),
    wall(
        fill(WHOLE_WALL, "#d4eec8") + scattered(fruit("purple", 0, 0, 36), 130, 0.5),
        stripes("#d9a45e", 30, 0.2) + stripes("#ffffff", 10, 0.25),
        "cream",
    ),
)

add_layer("background", ROOM_AREA, cottage(), SOFT)
add_layer("ceiling_beam", (-756, -40, 1512, 212), ceiling_beam())
add_layer("harvest", (-748, -248, 1504, 306), harvest(), 0.8)
add_item("floor", FLOOR_AREA, FLOORS, worn_floor(), resolution=SOFT)
add_previews("floor", FLOORS, 0, 480, 420)
add_item("wall", WALL_AREA, WALLS, worn_wall(), resolution=SOFT)
add_previews("wall", WALLS, 0, -340, 380)

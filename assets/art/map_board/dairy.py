"""Milk and what goes with it: the cracker, the carton, the cow bell and the jug at a road's gate."""

from board.cell import CELL, add_cell, add_cells
from board.effects import CHUNK
from kit import (
    TONES,
    around,
    body,
    box,
    ellipse,
    fill,
    flat,
    group,
    moved,
    place,
    polar,
    polygon,
    rope,
    scalloped,
    sideways,
    smooth,
    stroke,
    upright,
)
from kit.pieces import SHAPES

MILK = "#f6f1e6"
MILK_SHADE = "#d5dcea"


def cracker():
    """A round biscuit with chocolate chips, for dunking."""
    edge = smooth(polar(50, 48, 44 + (1.6, -1.2, 0.4)[step % 3], step * 24) for step in range(15))
    chips = (
        (36, 33, 20),
        (64, 29, 70),
        (52, 52, 140),
        (26, 57, 200),
        (75, 54, 10),
        (44, 75, 90),
        (66, 74, 160),
    )
    crumbs = (50, 17), (18, 42), (82, 40), (38, 50), (31, 73), (56, 85), (63, 43)
    return group(
        body(moved(edge, y=6), "brown", paint=TONES["brown"].dark, rim=0),
        body(edge, "brown", shine=(27, 24, 9, 3.6, -42)),
        (fill(ellipse(x, y, 2, 1.5), TONES["brown"].dark, 0.5) for x, y in crumbs),
        (
            body(moved(CHUNK, x, y, 0.48, angle), "choc", 2.2, shine=(x - 2, y - 2, 2.6, 1.4, -40), rim=0)
            for x, y, angle in chips
        ),
    )


def carton():
    blue = TONES["blue"]
    spots = fill(
        smooth([(8, 84), (22, 80), (28, 92), (22, 104), (8, 100)]) + ellipse(62, 94, 9, 7), "#3e365e"
    )
    return group(
        body(polygon([(64, 36), (87, 30), (87, 90), (64, 99)], 3), "sky", 3.6, upright("sky"), rim=0),
        body(polygon([(64, 36), (74, 11), (87, 30)], 2), blue, 3.6, blue.dark, rim=0),
        body(box(13, 36, 52, 63, 3), "sky", 3.6, upright("white"), spots, rim=0),
        body(polygon([(13, 36), (24, 12), (74, 12), (65, 36)], 2), blue, 3.6, upright(blue), rim=0.3),
        body(box(24, 2, 50, 11, 3), "sky", 3.4, upright("white"), rim=0),
        flat(ellipse(39, 61, 17), blue.light, blue.outline, 2.8),
        fill(moved(SHAPES["blue"], 39, 60, 0.27, origin=(50, 50)), "#ffffff"),
    )


def cow_bell():
    bell = "M34,24H66C73,24 75,28 76,34L84,76C85,84 80,86 74,86H26C20,86 15,84 16,76L24,34C25,28 27,24 34,24Z"
    band = stroke("M14,72Q50,79 86,72", TONES["gold"].dark, 3.2, 0.7)
    daisy = flat(scalloped(around(50, 50, 7, 6), 0.9), "#ffffff", TONES["gold"].dark, 2)
    return group(
        rope("M39,26V14C39,5 61,5 61,14V26", "red", 7, 3),
        body(ellipse(50, 88, 10), "brown", 3.4, rim=0),
        body(bell, "gold", paint=sideways("gold"), inside=band, shine=(31, 42, 3.4, 11, 10)),
        daisy + fill(ellipse(50, 50, 4), "#f7a800"),
    )


def milk():
    """Its edges are plain, so that cells of milk join without a seam."""
    ripples = stroke("M4,22Q14,16 24,22Q34,28 44,22M58,80Q68,74 78,80Q88,86 96,81", MILK_SHADE, 3.4)
    bubbles = stroke(ellipse(86, 14, 4) + ellipse(12, 88, 3.4), MILK_SHADE, 2.2)
    return fill(box(-8, -8, 116, 116), MILK) + ripples + bubbles


def milk_surface():
    """Two waves to a cell. The line y = 0 lies on the top edge of the milk."""
    crest = "M-56,-6" + "".join(
        f"Q{x + 14},-16 {x + 28},-6Q{x + 42},4 {x + 56},-6" for x in range(-56, CELL + 56, 56)
    )
    return group(
        fill(crest + "V8H-56Z", MILK),
        stroke(moved(crest, y=3), "#ffffff", 5),
        stroke(crest, "#9db4d6", 2.8),
    )


def road_gate():
    """A tipped jug that pours into the cell below."""

    def tipped(path):
        return moved(path, 66, 40, 0.94, -98, origin=(50, 50))

    jug = (
        "M20,12Q50,4 72,12C68,22 68,28 72,36C86,52 86,78 72,88Q50,94 28,88"
        "C14,78 14,52 28,36C32,28 28,22 14,16Z"
    )
    dots = "".join(ellipse(x, y, 5) for x, y in ((36, 52), (62, 50), (50, 66), (28, 74), (72, 72), (50, 84)))
    stream = (
        "M28,52C34,50 42,56 44,66C46,80 58,86 62,98C72,98 78,104 74,110H24"
        "C20,104 26,98 36,98C34,86 20,72 28,52Z"
    )
    return group(
        rope(tipped("M70,26C100,20 102,62 80,68"), "blue", 6, 3.2),
        body(stream, "sky", 3, MILK, stroke("M35,68C38,80 48,88 49,102", MILK_SHADE, 3), rim=0),
        body(tipped(jug), "blue", inside=fill(tipped(dots), "#ffffff", 0.9), shine=(66, 17, 10, 3.6, -12)),
        body(tipped(ellipse(45, 12, 29, 8)), "blue", 3.2, MILK, rim=0),
    )


add_cell("cracker", cracker())
add_cell("carton", carton())
add_cell("cow_bell", cow_bell())
add_cell("milk", milk(), overhang=0)
add_cells("milk_surface", milk_surface(), 0, -CELL / 6, CELL, CELL / 3)
# Only the lower part of its cell shows between the board and the goal panel.
add_cell("road_gate", place(road_gate(), 50, 112, 0.92, origin=(50, 112)))

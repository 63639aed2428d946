"""The attic's reading corner and its treasures: bookcase, armchair, chest, music and an old toy."""

from interior.looks import add_item
from interior.ornaments import at, book_pile, books, candle, clock, jar, sleeping_cat, vase
from interior.parts import (
    SHADE,
    block,
    buttons,
    cushion,
    door,
    floor_shadow,
    frill,
    knob,
    lathe,
    legs,
    pair,
    part,
    plump,
    rod,
    seams,
    shaded,
    slab,
    square_top,
    turned,
)
from interior.patterns import dots, gingham, grid, scales, starry, stripes, wicker
from interior.plants import foliage, trailing
from interior.wear import cobweb, faded
from interior.windows import arch
from kit import (
    around,
    box,
    ellipse,
    fill,
    flat,
    glow,
    group,
    leaf_shape,
    line,
    lit_at,
    melted,
    polygon,
    scalloped,
    star,
    stroke,
    upright,
)
from things.garden import sprig


def shelf_goods():
    """Four shelves' worth, from the bottom up."""
    return (
        at(-34, 0, books("coral", "butter", "teal", "purple")) + at(48, 0, jar("yellow", "teal")),
        at(-44, 0, book_pile("sky", "pink", "sage"), scale=0.9) + at(36, 0, books("orange", "blue", "red")),
        at(-28, 0, books("green", "lilac", "gold", height=62)) + at(34, 0, clock("coral", 23)),
        at(-18, 0, candle(28)) + at(20, 0, vase("teal"), scale=0.8),
    )


def shelves(tone, widths):
    return group(
        at(0, -26 - 96 * index, goods, slab(0, 0, width, 13, tone, radius=4))
        for index, (goods, width) in enumerate(zip(shelf_goods(), widths))
    )


def arched_bookcase():
    case = arch(92, 416, -8)
    return group(
        floor_shadow(116),
        part(case, "walnut", paint=shaded("walnut")),
        shelves("wood", (184,) * 4),
        rod(case, "wood", 14),
        knob(0, -428, 13),
    )


def ladder_bookcase():
    return group(
        floor_shadow(120),
        rod("M-100,-4L-42,-420H42L100,-4", "white", 12),
        shelves("white", (208, 188, 160, 130)),
        trailing(-52, -416, 6),
        foliage(-20, -428, 44, 20),
    )


def tower_bookcase():
    spire = polygon([(-112, -386), (0, -478), (112, -386)], 8)
    return group(
        floor_shadow(116),
        part(block(0, -390, 184, 384, 3), "sky", starry("#ffffff", 44, 0.6), paint=shaded("sky")),
        shelves("cream", (184,) * 4),
        (turned(block(x, -390, 20, 390, 4), "cream") for x in (-90, 90)),
        part(spire, "coral", scales("#b02f44", 28, 2.6, 0.6)),
        knob(0, -418, 15, "butter"),
    )


def wing_chair():
    back = (
        "M-84,-90V-170C-116,-190 -112,-250 -80,-256C-50,-290 50,-290 80,-256C112,-250 116,-190 84,-170"
        "V-90Z"
    )
    return group(
        floor_shadow(136),
        legs((-82, 82), -34, "walnut", 22, 0.1),
        plump(back, "hedge", buttons(((-44, -226), (0, -240), (44, -226), (-22, -190), (22, -190)), "hedge")),
        part(block(0, -70, 196, 44), "hedge", paint=shaded("hedge")),
        plump(block(0, -112, 160, 54, 20), "hedge"),
        (
            plump(path, "hedge")
            for path in pair("M-114,-30V-100C-134,-116 -128,-156 -98,-156C-68,-156 -64,-116 -76,-100V-30Z")
        ),
        at(2, -100, sleeping_cat(), scale=0.95),
    )


def nest_chair():
    return group(
        floor_shadow(126),
        turned(lathe((54, -64), (78, -6)), "wood", grid("#9a5519", 22, 4, 0.8, 45)),
        part(ellipse(0, -144, 128, 104), "wood", wicker("wood")),
        plump(
            scalloped([(x * 1.24, y - 144) for x, y, _ in around(0, 0, 80, 12)], 0.35),
            "coral",
            seams(ellipse(0, -128, 66, 48), "coral"),
        ),
        cushion(40, -170, 0.6, 14, "butter", shape=star(0, 0, 64, 36, rounding=10)),
        at(0, -92, sleeping_cat(), scale=0.95),
    )


def rocking_chair():
    return group(
        floor_shadow(132),
        rod("M-64,-90L-80,-14M64,-90L80,-14M-122,-30Q0,16 122,-30", "white", 11),
        rod("".join(line((x * 0.8, -100), (x, -250)) for x in range(-68, 69, 34)), "white", 8),
        part("M-86,-236Q0,-262 86,-236V-266Q0,-304 -86,-266Z", "white"),
        part("M8,-286L78,-274L84,-150L20,-140Z", "sky", gingham("#323f94", 11, 0.35)),
        square_top(-84, 184, 30, "white"),
        plump(block(0, -116, 164, 34, 16), "lilac"),
        (rod(path, "white", 9) for path in pair("M-66,-170L-104,-150L-88,-90")),
        at(2, -106, sleeping_cat(), scale=0.95),
    )


def steamer_trunk(tone="navy", metal="gold"):
    labels = at(-40, -34, slab(0, -14, 40, 28, "coral", radius=3), angle=-10) + knob(44, -32, 15, "butter")
    return group(
        floor_shadow(150),
        slab(0, -108, 250, 108, tone, labels, seams("M-130,-74H130", tone, 5, 1)),
        square_top(-108, 256, 40, tone, thickness=6),
        (slab(x, -110, 20, 110, metal, radius=3) for x in (-86, 86)),
        slab(0, -88, 32, 34, metal, fill(ellipse(0, -71, 5), SHADE)),
    )


def painted_chest():
    flowers = [
        sprig(x, -60, size, tone)
        for x, size, tone in ((-64, 15, "white"), (64, 15, "white"), (0, 21, "yellow"))
    ]
    return group(
        floor_shadow(150),
        (knob(x, -12, 15, "walnut") for x in (-98, 98)),
        door(0, -108, 244, 94, "coral"),
        flowers,
        square_top(-108, 262, 40, "wood", thickness=12),
    )


def velvet_ottoman():
    return group(
        floor_shadow(150),
        legs((-92, 92), -36, "gold", 18, 0.1),
        part(frill(-124, 124, -60, -36, 12), "gold"),
        part(block(0, -116, 252, 68, 16), "teal", buttons([(x, -80) for x in range(-90, 91, 45)], "teal")),
        plump(block(0, -148, 256, 50, 24), "teal"),
    )


def gramophone():
    mouth = scalloped([(x * 0.8 - 16, y - 130) for x, y, _ in around(0, 0, 50, 10)], 0.3)
    return group(
        slab(0, -40, 112, 40, "walnut", knob(0, -20, 7)),
        flat(ellipse(-4, -44, 48, 9), "#292242", "#161028", 3),
        fill(ellipse(-4, -44, 13, 3), "#ff4d5e"),
        rod("M44,-44C70,-70 56,-100 30,-108", "gold", 10),
        part("M-10,-178C20,-150 30,-126 52,-104L40,-88C20,-92 6,-90 -10,-82Z", "gold"),
        plump(mouth, "gold", glow(-8, -126, 36, "#673703")),
    )


def wireless():
    return group(
        part(arch(62, 136), "walnut"),
        part(
            arch(44, 70, -50),
            "cream",
            wicker("cream"),
            stroke("M0,-50V-124M0,-50L-34,-110M0,-50L34,-110", "#96582e", 6),
            line_width=4,
        ),
        knob(0, -26, 15, "butter"),
        (knob(x, -22, 8, "cream") for x in (-38, 38)),
    )


def carousel_box():
    return group(
        rod("M-46,-30V-100M46,-30V-100M0,-30V-100", "gold", 4),
        (
            plump(star(x, y, 15, rounding=2), tone, line_width=3)
            for x, y, tone in ((-46, -56, "teal"), (0, -68, "yellow"), (46, -54, "lilac"))
        ),
        turned(block(0, -32, 128, 32), "pink", dots("#ffffff", 22)),
        part(frill(-66, 66, -110, -100, 6), "white", line_width=4),
        part("M-68,-110Q-20,-124 0,-160Q20,-124 68,-110Z", "pink", stripes("#ffffff", 12, 0.8)),
        knob(0, -164, 8),
    )


def rocking_horse():
    shapes = [
        ellipse(4, -88, 58, 29),
        "M-54,-96L-58,-156L-28,-164L-10,-104Z",
        ellipse(-62, -152, 33, 19, -28),
        leaf_shape(-42, -164, 28, -80),
    ]
    return group(
        floor_shadow(108),
        rod("M-34,-76L-56,-18M42,-76L64,-18", "white", 12),
        rod("M-100,-36Q0,22 104,-36", "coral", 11),
        rod("M58,-98Q90,-104 84,-60M-30,-168Q-6,-150 -4,-116", "gold", 13),
        melted(shapes, "white", 4.5, lit_at("white", -30, -140, 150), dots("#d8bcf4", 34)),
        part("M-14,-118H34V-96Q10,-70 -14,-96Z", "teal", line_width=4),
        fill(ellipse(-58, -158, 4.4), SHADE),
        stroke("M-76,-164L-64,-138L-12,-112", "#ee5c5e", 4),
    )


def teddy_bear():
    return group(
        floor_shadow(90),
        (plump(ellipse(x, -170, 19), "brown", fill(ellipse(x, -170, 9), "#ffe2b0")) for x in (-36, 36)),
        (plump(path, "brown") for path in pair(ellipse(-50, -70, 17, 32, 30))),
        plump(ellipse(0, -54, 48, 50), "brown", fill(ellipse(0, -46, 28, 30), "#ffe2b0")),
        (plump(ellipse(x, -20, 26, 23), "brown", fill(ellipse(x, -20, 13), "#ffe2b0")) for x in (-46, 46)),
        plump(ellipse(0, -134, 47, 42), "brown", fill(ellipse(0, -120, 21, 16), "#ffe2b0")),
        fill(ellipse(-18, -142, 5) + ellipse(18, -142, 5) + ellipse(0, -127, 7, 5), SHADE),
        stroke("M-8,-116Q0,-109 8,-116", SHADE, 3),
        (plump(leaf_shape(0, -92, 34, angle, 0.8), "coral", line_width=3.6) for angle in (10, 170)),
        knob(0, -92, 7, "coral"),
    )


def toy_train():
    return group(
        floor_shadow(112),
        at(-56, 0, turned(lathe((20, -126), (11, -86)), "gold")),
        part(
            box(-88, -92, 120, 56, 24),
            "teal",
            stroke("M-50,-96V-30M-14,-96V-30", "#ffde59", 6),
            paint=upright("teal"),
        ),
        slab(54, -128, 70, 92, "coral", slab(54, -114, 38, 34, "ice")),
        slab(54, -140, 90, 16, "navy"),
        slab(0, -42, 196, 16, "navy"),
        (
            knob(x, -radius, radius, "butter") + knob(x, -radius, 7, "coral")
            for x, radius in ((-62, 20), (-14, 20), (54, 30))
        ),
    )


add_item("bookcase", (-114, -480, 240, 504), (arched_bookcase(), ladder_bookcase(), tower_bookcase()))
add_item("armchair", (-134, -292, 278, 318), (wing_chair(), nest_chair(), rocking_chair()))
add_item(
    "chest",
    (-142, -154, 300, 180),
    (steamer_trunk(), painted_chest(), velvet_ottoman()),
    faded(steamer_trunk("dust", "grey")) + cobweb(-122, -104, 84),
)
add_item("music", (-96, -188, 216, 194), (gramophone(), wireless(), carousel_box()))
add_item("toy", (-112, -198, 230, 220), (rocking_horse(), teddy_bear(), toy_train()))

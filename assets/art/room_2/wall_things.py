"""What hangs in the kitchen: window, hood, shelf and lamp."""

from interior.looks import add_item, add_previews
from interior.ornaments import at, books, candle, clock, cup, fruit, jar, plate, teapot
from interior.parts import (
    SHADE,
    block,
    frill,
    knob,
    lamplight,
    pair,
    part,
    plump,
    rod,
    slab,
    turned,
    wall_board,
    wall_shadow,
)
from interior.patterns import dots, gingham, grid, scales, stripes
from interior.plants import foliage, pot, trailing
from interior.windows import arch, boarded_up, daylight_view, glazed
from kit import ellipse, fill, flat, group, heart, line, place, polar, polygon, rope, stroke, upright
from things.garden import sprig


CASEMENT = block(0, -264, 250, 264, 6)
CASEMENT_BARS = "M0,-270V0M-130,-130H130"


def view():
    return place(daylight_view(), scale=1.15)


def cafe_window():
    halves = pair("M-124,-104H-30C-40,-60 -70,-30 -84,-2H-124Z")
    return group(
        glazed(CASEMENT, CASEMENT_BARS, "white", view()),
        (part(path, "white", gingham("#ee5c5e", 11)) for path in halves),
        rod("M-132,-104H132", "gold", 5),
        part(frill(-142, 142, -280, -240, 7), "white", gingham("#ee5c5e", 11)),
        slab(0, -2, 290, 18, "white"),
    )


def shuttered_window():
    shutter = pair(block(-128, -204, 52, 204, 5))
    sunburst = "M0,-176V0M-100,-176H100M-100,-88H100" + "".join(
        line((0, -176), polar(0, -176, 110, angle)) for angle in (-135, -90, -45)
    )
    return group(
        (wall_shadow(path) + part(path, "teal", stripes("#0a7480", 8, 0.3, 90)) for path in shutter),
        (fill(heart(x, -150, 13), "#063e4a") for x in (-130, 130)),
        glazed(arch(96, 276), sunburst, "cream", view()),
        slab(0, -2, 240, 18, "cream"),
    )


def garden_window():
    opening = polygon([(-130, 0), (-130, -220), (0, -284), (130, -220), (130, 0)], 6)
    pots = [
        at(x, -124, pot(40, 28, tone), foliage(0, -46, 26, 20, "leaf", (flower,), 2))
        for x, tone, flower in ((-84, "coral", "white"), (0, "butter", "lilac"), (84, "sky", "pink"))
    ]
    return group(
        glazed(opening, "M-44,-290V0M44,-290V0", "wood", view()),
        pots,
        slab(0, -124, 276, 13, "wood"),
        slab(0, -2, 290, 18, "wood"),
        trailing(-132, -226, 7),
        trailing(132, -226, 4, "white"),
    )


def utensils(y):
    heads = (
        (-66, ellipse(-66, y + 74, 17), "terra"),
        (-22, block(-22, y + 54, 24, 34, 5), "steel"),
        (22, ellipse(22, y + 70, 12, 19), "wood"),
        (66, ellipse(66, y + 66, 16, 12), "gold"),
    )
    return group(
        rod(f"M{x},{y}V{y + 60}", tone, 4) + plump(head, tone, line_width=4) for x, head, tone in heads
    )


def copper_hood():
    bell = "M-46,-380H46V-220C46,-130 110,-110 122,-30H-122C-110,-110 -46,-130 -46,-220Z"
    straps = stroke("".join(pair("M-20,-380V-220C-20,-130 -52,-110 -58,-30")), "#ffde59", 6)
    return group(
        utensils(-4),
        wall_shadow(bell),
        turned(bell, "terra", straps),
        slab(0, -34, 260, 32, "gold"),
        (knob(x, -18, 5) for x in range(-105, 106, 42)),
    )


def mantel_hood():
    breast = polygon([(-76, -380), (76, -380), (116, -40), (-116, -40)], 4)
    return group(
        wall_shadow(breast),
        part(breast, "white"),
        part(frill(-120, 120, -30, 8, 8), "sky", dots("#ffffff", 22)),
        slab(0, -48, 264, 24, "walnut"),
        (
            at(x, -48, plate(tone, radius))
            for x, tone, radius in ((-72, "blue", 30), (72, "blue", 30), (0, "coral", 37))
        ),
        at(0, -196, clock("teal", 42)),
    )


def tiled_hood():
    canopy = polygon([(-54, -170), (54, -170), (126, -60), (126, -30), (-126, -30), (-126, -60)], 8)
    hen = group(
        plump(
            "M-34,-30C-20,-10 6,-14 10,-34C14,-54 40,-52 38,-28C44,20 -44,30 -34,-30Z",
            "white",
            line_width=3.6,
        ),
        flat("M18,-48Q20,-64 27,-54Q36,-62 35,-44ZM38,-38L50,-33L38,-28Z", "#ff4d5e", "#5e0a22", 2.6),
        fill(ellipse(28, -37, 2.6), SHADE),
    )
    return group(
        utensils(-4),
        wall_shadow(canopy + block(0, -380, 100, 220)),
        slab(0, -380, 100, 220, "teal", scales("#cdfff6", 33, 3, 0.8)),
        part(canopy, "teal", scales("#cdfff6", 33, 3, 0.8)),
        slab(0, -180, 124, 18, "cream"),
        slab(0, -38, 268, 34, "cream"),
        at(-4, -76, hen),
    )


def jam_shelves():
    return group(
        wall_board(0, 196, "wood"),
        wall_board(-104, 196, "wood"),
        (
            at(x, 0, jar(tone, lid))
            for x, tone, lid in (
                (-69, "berry", "white"),
                (-23, "orange", "coral"),
                (23, "green", "butter"),
                (69, "purple", "white"),
            )
        ),
        at(-48, -104, books("coral", "butter", "teal", height=62)),
        at(44, -104, teapot("sky", "white"), scale=0.64),
    )


def plate_rack():
    frame = block(0, -140, 190, 124, 6)
    return group(
        (at(x, 42, cup(tone), angle=-24) for x, tone in ((-56, "coral"), (4, "butter"), (64, "teal"))),
        wall_shadow(frame),
        part(frame, "white", paint=upright("sky")),
        (at(x, -24, plate(tone, 38)) for x, tone in ((-50, "coral"), (50, "green"), (0, "blue"))),
        rod("M-94,-44H94", "white", 6),
        slab(0, -24, 206, 20, "white"),
        part(frill(-102, 102, -158, -136, 6), "white"),
    )


def glass_cupboard():
    case = "M-94,20V-130Q0,-200 94,-130V20Z"
    china = group(
        (at(x, 2, cup(tone)) for x, tone in ((-44, "pink"), (38, "mint"))),
        at(-40, -62, jar("yellow", "pink", 42)),
        at(40, -62, plate("purple", 26)),
        slab(0, -62, 200, 8, "butter"),
    )
    return group(
        wall_shadow(case),
        part(case, "butter"),
        (
            part(path, "butter", china, grid("#ffffff", 34, 2, 0.6, 45), paint=upright("ice"))
            for path in pair("M-78,4V-120Q-44,-144 -7,-148V4Z")
        ),
        (knob(x, -50, 6, "coral") for x in (-13, 13)),
        rod("M-102,-126Q0,-204 102,-126", "butter", 11),
    )


def enamel_pendants():
    shade = (
        knob(0, 52, 15, "butter")
        + plump("M-50,50C-50,-14 50,-14 50,50Z", "coral", shine=(-22, 20, 6, 12, 44))
        + slab(0, -8, 22, 16, "gold")
    )
    return group(
        stroke(f"M{x},0V{y}", SHADE, 4) + lamplight(x, y + 60, 90) + at(x, y, shade, scale=0.9)
        for x, y in ((-104, 70), (0, 104), (104, 70))
    )


def stained_glass_lamp():
    dome = "M-104,146C-94,48 94,48 104,146Q78,166 52,152Q26,170 0,154Q-26,170 -52,152Q-78,166 -104,146Z"
    plums = group(
        fruit(colour, x, 130, 38)
        for x, colour in ((-66, "red"), (-22, "purple"), (22, "red"), (66, "purple"))
    )
    return group(
        lamplight(0, 140, 140),
        rod("M0,0V76", "gold", 5),
        part(dome, "gold", scales("#bd6d06", 30, 2.6, 0.7), plums, paint=upright("butter")),
        knob(0, 70, 13),
    )


def candle_wheel():
    return group(
        rope("M0,0V40M0,40L-104,146M0,40L104,146", "coal", 2, 2),
        rod(ellipse(0, 148, 116, 19), "walnut", 12),
        (at(x, y, candle(34)) for x, y in ((-104, 146), (104, 146), (-40, 162), (40, 162))),
        (sprig(x, y, 12, "white") for x, y in ((-76, 166), (0, 172), (76, 166))),
        knob(0, 40, 9, "coal"),
    )


HOODS = (copper_hood(), mantel_hood(), tiled_hood())

add_item(
    "window",
    (-160, -298, 324, 322),
    (cafe_window(), shuttered_window(), garden_window()),
    boarded_up(CASEMENT, CASEMENT_BARS, 300, -190, -80),
)
add_item("hood", (-140, -386, 280, 478), HOODS)
add_previews("hood", HOODS, 0, -80, 360)
add_item("shelf", (-114, -178, 228, 226), (jam_shelves(), plate_rack(), glass_cupboard()))
add_item("lamp", (-192, -10, 384, 286), (enamel_pendants(), stained_glass_lamp(), candle_wheel()))

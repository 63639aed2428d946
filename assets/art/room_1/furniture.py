"""What stands on the veranda's floor: rug, table, tea set and lamp."""

from interior.floors import petals, rings, rug, side_fringes
from interior.looks import add_item, add_rug_previews
from interior.ornaments import at, book_pile, cup, lantern, teapot
from interior.parts import (
    block,
    floor_shadow,
    knob,
    lamplight,
    lathe,
    legs,
    pair,
    part,
    plump,
    rod,
    round_top,
    seams,
    square_top,
    turned,
)
from interior.patterns import dots
from interior.plants import trailing
from kit import (
    arc,
    around,
    box,
    ellipse,
    fill,
    flat,
    group,
    line,
    place,
    rope,
    scalloped,
    star,
    stroke,
    upright,
)
from things.garden import blossom, leaf


def flower_rug():
    beads = [
        fill(ellipse(x, y, 11), "#17b0ab" if index % 2 else "#ffb52e")
        for index, (x, y, _) in enumerate(around(0, 0, 228, 28))
    ]
    return rug(
        scalloped(around(0, 0, 286, 28), 0.4),
        "cream",
        rings((284, "#ff9cc8"), (252, "#fff6df"), (202, "#59d6cc"), (174, "#fff6df")),
        beads,
        flat(petals(148), "#ff9cc8", "#f2609f", 6),
        rings((40, "#ffc93a")),
    )


def kilim():
    diamonds = [
        fill(star(x, 0, size, size * 0.5, 2), colour)
        for x in (-170, 0, 170)
        for size, colour in ((160, "#fff6df"), (116, "#17b0ab"), (60, "#ffd836"))
    ]
    borders = stroke("M-320,-210H320M-320,210H320", "#fff6df", 50) + stroke(
        "M-320,-210H320M-320,210H320", "#0a7480", 26, cap="butt", dashes="20 20"
    )
    return rug(block(0, -270, 560, 540, 14), "coral", diamonds, borders, fringe=side_fringes(280, 270))


def lily_pad_rug():
    pad = arc(0, 0, 296, 66, 404) + "L70,100Z"
    veins = stroke("".join(line((0, 0), point[:2]) for point in around(0, 0, 250, 12, 10)), "#f2fce4", 9, 0.8)
    return rug(
        pad,
        "mint",
        stroke(ellipse(0, 0, 262), "#1c9370", 10, 0.5, dashes="20 22"),
        veins,
        at(-130, 70, flat(petals(96, 9), "#ffe0ee", "#f2609f", 7), rings((26, "#ffd836"))),
    )


def round_table():
    grain = seams("M-96,-112Q0,-126 100,-110M-112,-96Q0,-106 110,-94M-86,-80Q0,-88 84,-78", "wood", 3, 0.35)
    return (
        floor_shadow(124, 28)
        + legs((-72, 72), -84, "walnut", 22, 0.24)
        + at(0, 12, legs((0,), -90, "walnut", 22))
        + round_top(-98, 122, 38, "wood", grain)
    )


def bistro_table():
    scroll = "M-6,-70C-10,-30 -40,-6 -70,-2C-92,0 -92,-28 -72,-26"
    mosaic = at(
        0,
        -98,
        place(flat(petals(104, 12, 0.3), "#49b9ff", "#ffffff", 4) + rings((24, "#ffd836")), scale=(1, 0.3)),
    )
    return group(
        floor_shadow(112, 26),
        (rod(path, "white", 8) for path in (*pair(scroll), "M0,-70V10")),
        round_top(-98, 120, 38, "sky", mosaic, thickness=9),
    )


def tea_trolley():
    spokes = "".join(line((0, 0), point[:2]) for point in around(0, 0, 22, 8))
    return group(
        floor_shadow(128, 24),
        square_top(-24, 210, 26, "mint", thickness=9),
        at(0, -32, book_pile("coral", "butter"), scale=0.8),
        rod("M-100,-80V-10M100,-80V-10M108,-96L128,-128H140", "gold", 7),
        (at(x, -10, rope(spokes, "gold", 2, 1.6), rod(ellipse(0, 0, 23), "gold", 5)) for x in (-98, 98)),
        square_top(-72, 236, 56, "mint", dots("#ffffff", 26), thickness=12),
    )


def tray(tone):
    return round_top(0, 88, 22, tone, thickness=5)


def china_tea():
    band = stroke("M-46,-20Q0,-6 46,-20", "#ff9cc8", 9) + blossom(2, -42, 14)
    return group(
        tray("sky"),
        at(0, 0, teapot("white", "pink", band)),
        (at(x, 14, cup("white", stroke("M-20,-13H20", "#ff9cc8", 6))) for x in (-56, 56)),
    )


def lemonade():
    drink = fill(box(-50, -74, 100, 80), upright("yellow")) + group(
        flat(ellipse(x, y, 12), "#fffbe0", "#f7a800", 3) for x, y in ((-10, -50), (12, -24))
    )
    glass = stroke("M4,-30L12,-62", "#ee5c5e", 5) + part(
        lathe((16, -42), (12, -2)), "ice", fill(box(-20, -32, 40, 40), upright("yellow")), line_width=3.8
    )
    return group(
        tray("coral"),
        rod("M26,-80C64,-84 60,-30 30,-28", "ice", 6),
        part(lathe((32, -96), (25, -76), (36, -30), (26, -2)), "ice", drink),
        leaf(-8, -94, 32, -120),
        (at(x, 14, glass) for x in (-58, 60)),
    )


def cake_stand():
    macarons = [
        (-40, -6, "pink"),
        (40, -6, "lilac"),
        (0, 0, "mint"),
        (-22, -62, "butter"),
        (22, -62, "coral"),
    ]
    sweets = [
        part(
            block(x, y - 24, 36, 26, 12), tone, stroke(f"M{x - 20},{y - 11}h40", "#ffffff", 4), line_width=3.6
        )
        for x, y, tone in macarons
    ]
    return group(
        round_top(0, 76, 19, "white", thickness=5),
        rod("M0,-10V-100" + ellipse(0, -110, 10), "gold", 4),
        round_top(-62, 52, 12, "white", thickness=4),
        sweets,
        at(84, 12, cup("lilac")),
    )


def shade_lamp():
    pleats = seams("M-18,-350L-32,-240M18,-350L32,-240M0,-350V-240", "butter") + stroke(
        "M-74,-264Q0,-244 74,-264", "#ff4d5e", 9
    )
    return group(
        floor_shadow(56),
        round_top(-10, 42, 12, "gold", thickness=7),
        rod("M0,-260V-12", "gold", 8),
        knob(0, -120, 11),
        stroke("M26,-250v44", "#7a4300", 3),
        knob(26, -202, 6),
        part(lathe((38, -346), (68, -256)), "butter", pleats),
    )


def street_lantern():
    return group(
        floor_shadow(56),
        turned(lathe((8, -226), (8, -90), (15, -60), (13, -34), (36, -6)), "teal"),
        rod("M-30,-200H30", "teal", 6),
        at(0, -222, lantern("teal"), scale=1.65),
        trailing(-28, -196, 4, "pink"),
    )


def bluebell_lamp():
    bell = "M0,0C28,0 30,30 40,54L20,46L0,60L-20,46L-40,54C-30,30 -28,0 0,0Z"
    stems = "M0,-10C6,-140 20,-300 -14,-340C-28,-354 -40,-344 -40,-326M4,-140C10,-230 40,-280 44,-240"
    return group(
        floor_shadow(56),
        round_top(-10, 40, 12, "hedge", thickness=7),
        rod(stems, "hedge", 7),
        (leaf(2, y, 70, angle) for y, angle in ((-30, -130), (-70, -52), (-150, -140))),
        (
            at(x, y, knob(0, 54, 15, "butter"), plump(bell, "lilac", shine=(-12, 18, 4, 10, 24)), scale=scale)
            for x, y, scale in ((-40, -330, 1), (42, -244, 0.78))
        ),
    )


RUGS = (flower_rug(), kilim(), lily_pad_rug())

add_item("rug", (-328, -114, 656, 234), RUGS)
add_rug_previews(RUGS)
add_item("table", (-130, -142, 280, 172), (round_table(), bistro_table(), tea_trolley()))
add_item("teaset", (-94, -128, 212, 160), (china_tea(), lemonade(), cake_stand()))
add_item(
    "lamp",
    (-146, -432, 292, 450),
    [lamplight(0, -286, 150) + draw() for draw in (shade_lamp, street_lantern, bluebell_lamp)],
)

"""The middle of the kitchen: rug, table, chairs, cake, and the cat's own corner."""

from board.foods import mint_cake
from interior.floors import rings, rug, side_fringes
from interior.looks import add_item, add_previews, add_rug_previews
from interior.ornaments import at, cat_head, cup, fruit, sleeping_cat, yarn
from interior.parts import (
    SHADE,
    block,
    buttons,
    floor_shadow,
    frill,
    knob,
    lathe,
    legs,
    pair,
    part,
    plump,
    rod,
    round_top,
    seams,
    slab,
    square_top,
    turned,
)
from interior.patterns import dots, flowery, gingham, grid, stripes, wicker
from interior.windows import arch
from kit import (
    around,
    ellipse,
    fade,
    fill,
    flat,
    group,
    heart,
    place,
    polar,
    polygon,
    scalloped,
    sector,
    stroke,
)
from things.garden import blossom


TABLE_TOP = -176


def braided_rug():
    colours = ("#ee5c5e", "#fff0cd", "#78b6e8", "#fbd160")
    radii = range(300, 20, -34)
    return rug(
        ellipse(0, 0, 300),
        "coral",
        rings(*((radius, colours[index % 4]) for index, radius in enumerate(radii))),
        (stroke(ellipse(0, 0, radius - 17), SHADE, 20, 0.12, "butt", "5 14") for radius in radii),
    )


def striped_rug():
    return rug(
        block(0, -270, 540, 540, 12),
        "white",
        stripes("#447cbc", 36, 0.9),
        stripes("#ffffff", 12, 0.35),
        stroke(block(0, -226, 480, 452), "#fbd160", 16),
        fringe=side_fringes(270, 270),
    )


def orange_slice_rug():
    segments = [
        flat(sector(*polar(0, 0, 16, angle + 18), 216, angle, angle + 36), "#ffb850", "#fff6df", 12)
        for _, _, angle in around(0, 0, 0, 10)
    ]
    return rug(scalloped(around(0, 0, 292, 36), 0.3), "orange", rings((262, "#fff6df")), segments)


def clothed_table():
    skirt = (
        "M-186,-176C-196,-140 -200,-110 -198,-84Q-170,-50 -132,-54Q-100,-24 -56,-36Q0,-14 56,-36"
        "Q100,-24 132,-54Q170,-50 198,-84C200,-110 196,-140 186,-176Z"
    )
    folds = seams("M-126,-130L-132,-54M-52,-118L-56,-36M52,-118L56,-36M126,-130L132,-54", "coral")
    return group(
        floor_shadow(190, 40),
        at(0, 16, legs((-96, 96), -90, "walnut", 30, 0.14)),
        part(skirt, "white", gingham("#ee5c5e", 20), folds, fill(skirt, fade(SHADE, 0.2, 0.05))),
        part(ellipse(0, TABLE_TOP, 186, 60), "white", place(gingham("#ee5c5e", 20), scale=(1, 0.5))),
    )


def farm_table():
    leg = turned(lathe((18, -130), (18, -96), (10, -84), (19, -62), (10, -20), (13, 10)), "white")
    runner = polygon([(-56, -232), (56, -232), (70, -126), (70, -76), (0, -50), (-70, -76), (-70, -126)], 4)
    return group(
        floor_shadow(210, 40),
        (at(x, -34, leg, scale=0.8) for x in (-124, 124)),
        (at(x, 8, leg) for x in (-160, 160)),
        slab(0, -116, 356, 36, "white"),
        square_top(-126, 392, 106, "wood", stripes("#9a5519", 14, 0.12, 90)),
        part(runner, "sky", flowery("#ffffff", 46)),
    )


def pedestal_table():
    doily = place(
        flat(scalloped(around(0, 0, 122, 22), 0.5), "#ffffff", "#cdb4b0", 4)
        + stroke(ellipse(0, 0, 106), "#d8bcf4", 9, dashes="0 20"),
        0,
        TABLE_TOP,
        (1, 0.33),
    )
    return group(
        floor_shadow(170, 38),
        (rod(path, "teal", 18) for path in pair("M-8,-44C-50,-60 -60,4 -104,6")),
        turned(lathe((20, -130), (32, -84), (16, -54), (24, -26)), "teal"),
        round_top(TABLE_TOP, 186, 60, "teal", doily, thickness=18),
    )


def chair(back, tone, seat):
    return group(
        floor_shadow(78),
        at(0, -22, legs((-38, 38), -80, tone, 14)),
        back,
        legs((-52, 52), -96, tone, 18, 0.1),
        rod("M-52,-44H52", tone, 6),
        seat,
    )


def spindle_chair():
    back = rod("M-26,-120L-30,-250M0,-120V-264M26,-120L30,-250", "wood", 5) + rod(
        "M-50,-116C-84,-316 84,-316 50,-116", "wood", 11
    )
    return chair(
        back,
        "wood",
        round_top(-108, 68, 22, "wood") + plump(ellipse(0, -116, 54, 19), "coral", dots("#ffffff", 22)),
    )


def heart_chair():
    board = "M-36,-120C-20,-170 -66,-190 -60,-236C-54,-286 54,-286 60,-236C66,-190 20,-170 36,-120Z"
    back = part(
        board, "sky", flat(heart(0, -226, 22), "#fff0cd", "#1c3c6e", 4), blossom(0, -168, 15, "white")
    )
    return chair(back, "sky", square_top(-96, 132, 36, "sky", thickness=12))


def padded_chair():
    back = (
        rod("M-30,-116V-170M30,-116V-170", "white", 9)
        + plump(ellipse(0, -214, 52, 60), "butter", stripes("#ffffff", 9, 0.7))
        + rod(ellipse(0, -214, 54, 62), "white", 9)
    )
    return chair(
        back + knob(0, -280, 10),
        "white",
        part(frill(-66, 66, -110, -84, 6), "butter")
        + plump(ellipse(0, -114, 68, 24), "butter", stripes("#ffffff", 9, 0.7)),
    )


def two_of(one_chair):
    return at(-236, 0, one_chair) + at(236, 0, one_chair)


def plum_pie():
    lattice = place(grid("#93500f", 38, 17, 1, 45) + grid("#ffe2b0", 38, 11, 1, 45), 0, -30, (1, 0.45))
    crust = scalloped([(x, y * 0.38 - 30) for x, y, _ in around(0, 0, 78, 20)], 0.5)
    return group(
        turned(lathe((80, -28), (64, 2)), "sky", stripes("#ffffff", 7, 0.5)),
        plump(crust, "brown", line_width=4),
        part(ellipse(0, -32, 64, 22), "purple", lattice, line_width=3.6),
        at(-122, 8, cup("white")),
        fruit("purple", 112, -6, 42),
        fruit("purple", 140, 4, 34, 20),
    )


def layer_cake():
    def tier(top, width, tone):
        return turned(
            block(0, top, width, 50, 12), "cream", stroke(f"M-90,{top + 36}H90", "#ff6f9c", 7)
        ) + part(frill(-width / 2 - 2, width / 2 + 2, top - 4, top + 12, width // 22), tone, line_width=4)

    return group(
        turned(lathe((10, -22), (32, 4)), "white"),
        round_top(-28, 84, 15, "white", thickness=4),
        tier(-74, 132, "pink"),
        tier(-118, 88, "pink"),
        fruit("red", 0, -140, 46),
        (at(x, 10, cup("pink")) for x in (-118, 118)),
    )


def baking_basket():
    baguettes = [
        at(
            x,
            -30,
            plump(
                block(0, -104, 32, 110, 16),
                "brown",
                stroke("M-8,-80l16,-8M-8,-58l16,-8M-8,-36l16,-8", "#fff0cd", 5),
                line_width=4,
            ),
            angle=angle,
        )
        for x, angle in ((-20, -18), (8, 6))
    ]
    return group(
        baguettes,
        fruit("red", 40, -58, 44),
        turned(lathe((72, -50), (54, 2)), "wood", wicker("wood")),
        part("M-50,-54H30L-12,-8Z", "white", gingham("#49b9ff", 8), line_width=3.6),
        (place(mint_cake(), x, 12, 0.56, origin=(50, 95)) for x in (-116, 116)),
    )


def fish_bowl(tone):
    fish = flat("M-22,-32C-10,-50 10,-46 16,-36L30,-48V-24L16,-32Z", "#b4dff8", "#1c3c6e", 3)
    return at(
        112,
        26,
        floor_shadow(44),
        fish,
        turned(lathe((30, -28), (38, -2)), tone, fill(heart(0, -12, 8), "#ffffff")),
    )


def wicker_bed():
    return group(
        floor_shadow(112),
        part(ellipse(0, -62, 96, 36), "walnut", wicker("walnut")),
        plump(ellipse(0, -48, 84, 26), "coral"),
        at(4, -44, sleeping_cat()),
        part(
            "M-98,-62C-80,-24 80,-24 98,-62C100,-10 60,6 0,6C-60,6 -100,-10 -98,-62Z", "wood", wicker("wood")
        ),
        fish_bowl("sky"),
    )


def cat_throne():
    back = "M-70,-50V-130C-70,-160 -36,-150 0,-180C36,-150 70,-160 70,-130V-50Z"
    return group(
        floor_shadow(106),
        legs((-66, 66), -30, "gold", 20, 0.12),
        plump(back, "purple", buttons(((-30, -126), (30, -126)), "purple")),
        rod(back, "gold", 8),
        knob(0, -186, 11, "red"),
        plump(block(0, -62, 180, 42, 20), "purple", stroke("M-90,-28H90", "#ffde59", 6)),
        at(2, -56, sleeping_cat()),
        fish_bowl("gold"),
    )


def pumpkin_den():
    return group(
        floor_shadow(112),
        fruit("orange", 0, -84, 204),
        part(arch(52, 100, -8), "orange", at(0, -44, cat_head(awake=True)), paint="#47200c"),
        plump(ellipse(0, -8, 62, 13), "sage"),
        (plump(ellipse(x, -14, 13, 10), "cream", line_width=3.6) for x in (-20, 20)),
        at(100, 26, yarn("teal")),
    )


RUGS = (braided_rug(), striped_rug(), orange_slice_rug())
CHAIRS = (spindle_chair(), heart_chair(), padded_chair())

add_item("rug", (-388, -148, 776, 304), [place(look, scale=(1.22, 1.3)) for look in RUGS], resolution=0.85)
add_rug_previews(RUGS)
add_item("table", (-204, -242, 424, 284), (clothed_table(), farm_table(), pedestal_table()))
add_item("chairs", (-312, -294, 630, 314), [two_of(look) for look in CHAIRS])
add_previews("chairs", CHAIRS, 0, -136, 340)
add_item("cake", (-144, -164, 304, 186), (plum_pie(), layer_cake(), baking_basket()))
add_item("basket", (-108, -202, 300, 244), (wicker_bed(), cat_throne(), pumpkin_den()))

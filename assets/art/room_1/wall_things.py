"""What hangs on the veranda's wall: window, curtain, painting and shelf."""

from interior.looks import add_item
from interior.ornaments import (
    at,
    book_pile,
    books,
    candle,
    cat_head,
    clock,
    fruit,
    jar,
    lantern,
    plate,
    teapot,
    vase,
)
from interior.parts import block, frill, knob, pair, part, plump, rod, seams, slab, wall_board, wall_shadow
from interior.patterns import dots, flowery, grid
from interior.plants import foliage, pot, trailing, tulips
from interior.windows import arch, boarded_up, daylight_view, glazed
from kit import (
    around,
    box,
    clipped,
    ellipse,
    fill,
    flat,
    group,
    leaf_shape,
    lit,
    moved,
    polygon,
    rope,
    stroke,
    upright,
)
from things.garden import blossom, sprig


ARCH = arch(78, 226)
ARCH_BARS = "M0,-230V0M-80,-76H80M-80,-148H80"


def flower_box(tone, *flowers):
    return part(polygon([(-88, 4), (88, 4), (78, 48), (-78, 48)], 6), tone) + foliage(
        0, -4, 94, 26, "leaf", flowers, 9
    )


def arched_window():
    return glazed(ARCH, ARCH_BARS, "white", daylight_view()) + flower_box(
        "terra", "red", "pink", "white", "yellow"
    )


def cottage_window():
    lattice = daylight_view() + grid("#fff6df", 34, 3.4, 0.9, 45)
    return group(
        glazed(block(0, -216, 160, 216, 4), "M0,-220V0", "teal", lattice),
        slab(0, -2, 204, 20, "teal"),
        (
            at(x, -2, tulips(-28, tones, 46), pot(44, 32, "terra"))
            for x, tones in ((-42, ("red", "yellow")), (42, ("pink", "white")))
        ),
    )


def rose_window():
    tones = ("pink", "butter", "sky", "lilac")
    panes = [
        flat(leaf_shape(0, -116, 84, angle, 0.44), lit(tones[index % 4]), "#66371a", 3.4)
        for index, (_, _, angle) in enumerate(around(0, 0, 0, 8))
    ]
    glass = group(daylight_view(), panes, knob(0, -116, 15))
    return glazed(ellipse(0, -116, 88, 104), "", "walnut", glass) + flower_box(
        "walnut", "lilac", "white", "purple"
    )


def curtain_rail(tone):
    return rod("M-122,0H122", tone, 8) + knob(-126, 0, 12, tone) + knob(126, 0, 12, tone)


def drapes(tone, tie, *inside):
    drape = (
        "M-114,4H-48C-50,80 -68,130 -94,164C-82,200 -78,232 -76,262Q-100,272 -124,262"
        "C-124,220 -122,190 -112,164C-120,120 -116,60 -114,4Z"
    )
    folds = seams(
        "".join(
            pair(
                "M-96,6C-98,80 -102,130 -102,160M-72,6C-74,80 -90,130 -100,160"
                "M-102,170C-104,200 -102,230 -100,264"
            )
        ),
        tone,
    )
    return group(
        (wall_shadow(path) + part(path, tone, *inside, folds) for path in pair(drape)),
        (slab(x, 154, 32, 16, tie) for x in (-103, 103)),
    )


def coral_curtain():
    pelmet = part(
        frill(-118, 118, 0, 34, 6), "coral", stroke("M-120,20H120", "#ffffff", 5, 0.8, dashes="0 13")
    )
    return drapes("coral", "gold") + pelmet + curtain_rail("gold")


def awning():
    roof = polygon([(-100, -12), (100, -12), (130, 56), (-130, 56)], 5)
    bands = "".join(
        polygon([(x, -14), (x + 28.6, -14), ((x + 28.6) * 1.3, 58), (x * 1.3, 58)])
        for x in (-100, -42.9, 14.3, 71.4)
    )
    hem = "".join(box(x * 1.3, 50, 37.2, 60) for x in (-100, -42.9, 14.3, 71.4))
    return group(
        wall_shadow(frill(-126, 126, 40, 84, 7)),
        part(frill(-130, 130, 54, 72, 7), "white", fill(hem, "#f7a800")),
        part(roof, "white", fill(bands, "#ffd836")),
        slab(0, -20, 216, 15, "wood"),
    )


def lace_curtain():
    swags = pair("M0,0C-20,62 -100,70 -120,24V0Z")
    return group(
        drapes("ghost", "lilac", flowery("#b463f0", 52)),
        (
            part(path, "lilac", seams("".join(pair("M-10,4C-36,40 -90,42 -118,10")), "lilac"))
            for path in swags
        ),
        curtain_rail("white"),
        sprig(0, 6, 19, "pink"),
    )


def framed(shape, tone, *scene):
    return wall_shadow(moved(shape, scale=1.1)) + clipped(group(scene), shape) + rope(shape, tone, 14, 4.5)


def landscape():
    return framed(
        block(0, -58, 148, 116, 4),
        "gold",
        fill(block(0, -60, 160, 120), upright("ice")),
        fill(ellipse(-38, -26, 17), "#ffd836"),
        fill(ellipse(-40, 50, 90, 46), "#9ae070"),
        flat(block(28, -12, 44, 36, 1), "#fff6df", "#7a4518", 3),
        flat("M0,-10L28,-38L56,-10Z", "#b463f0", "#330b60", 3),
        fill(ellipse(40, 62, 110, 42), "#4fae45"),
        (
            blossom(x, y, 9, tone)
            for x, y, tone in ((-46, 34, "pink"), (-14, 40, "white"), (36, 40, "yellow"))
        ),
    )


def cat_portrait():
    sitter = plump(ellipse(0, 70, 46, 48), "orange") + at(0, 0, cat_head(awake=True), scale=1.1)
    crown = part("M-15,-28L-19,-52L-8,-42L0,-56L8,-42L19,-52L15,-28Z", "gold", line_width=3)
    return framed(
        ellipse(0, 0, 62, 78), "gold", fill(ellipse(0, 0, 70, 86), lit("navy")), sitter, crown
    ) + sprig(0, 80, 15, "red")


def fruit_prints():
    prints = ((-40, -38, "red", "white"), (42, -16, "purple", "wood"), (-24, 52, "yellow", "teal"))
    return group(
        at(
            x,
            y,
            framed(
                block(0, -34, 60, 68, 3),
                tone,
                fill(block(0, -40, 80, 80), "#fffdf2"),
                fruit(colour, 0, 0, 42),
            ),
            scale=0.95,
        )
        for x, y, colour, tone in prints
    )


def book_shelves():
    return group(
        wall_board(0, 200, "wood"),
        wall_board(-112, 170, "wood"),
        at(-52, 0, books("red", "yellow", "blue", "green")),
        at(22, 0, lantern("steel"), scale=0.9),
        at(72, 0, jar("pink")),
        at(-44, -112, pot(44, 30, "pink"), trailing(-26, -34, 3), foliage(0, -44, 36, 20)),
        at(36, -112, clock("red")),
    )


def honeycomb_shelves():
    cells = (
        (-46, -24, at(0, 36, books("teal", "coral", "butter", height=58))),
        (48, -24, at(0, 38, candle(34))),
        (1, -105, at(0, 38, blossom(0, -54, 17, "pink"), vase("sky"), scale=0.9)),
    )
    comb = polygon(point[:2] for point in around(0, 0, 54, 6))
    return group(
        at(x, y, wall_shadow(comb), fill(comb, upright("butter")), things, rod(comb, "gold", 8))
        for x, y, things in cells
    )


def house_shelf():
    house = polygon([(-82, 20), (-82, -116), (0, -172), (82, -116), (82, 20)], 4)
    return group(
        wall_shadow(house),
        fill(house, upright("mint")),
        clipped(dots("#ffffff", 30), house),
        at(-36, 14, teapot("coral", "white"), scale=0.56),
        at(42, 14, book_pile("blue", "yellow", "pink"), scale=0.82),
        at(-34, -62, plate("blue", 26)),
        at(32, -62, jar("purple", "butter", 44)),
        rod(house + "M-82,-56H82", "white", 9),
        rod("M-98,-108L0,-176L98,-108", "coral", 13),
    )


add_item(
    "window",
    (-114, -242, 228, 296),
    (arched_window(), cottage_window(), rose_window()),
    boarded_up(ARCH, ARCH_BARS, 216, -152, -62),
)
add_item("curtain", (-142, -26, 284, 306), (coral_curtain(), awning(), lace_curtain()))
add_item("painting", (-88, -92, 180, 202), (landscape(), cat_portrait(), fruit_prints()))
add_item("shelf", (-112, -190, 224, 234), (book_shelves(), honeycomb_shelves(), house_shelf()))

"""Tiles that fill their cell. One that takes more hits always looks stronger."""

from board.cell import add_cell, add_colours, add_stages, emblem_shape, shrunk, small_piece
from board.sweets import sprinkles
from kit import (
    TONES,
    around,
    body,
    box,
    ellipse,
    fill,
    flat,
    group,
    leaf_shape,
    moved,
    polygon,
    recoloured,
    rope,
    scalloped,
    star,
    stroke,
    upright,
)


WHOLE_SLICE = "M12,32C3,27 4,8 24,8H76C96,8 97,27 88,32V86C88,92 85,95 79,95H21C15,95 12,92 12,86Z"
BITTEN_SLICE = (
    "M12,32C3,27 4,8 24,8H52C49,19 57,26 66,23C63,35 72,43 82,40C80,47 83,52 88,54V86"
    "C88,92 85,95 79,95H21C15,95 12,92 12,86Z"
)
SCOOP_FLAVOURS = ("pink", "mint", "choc")


def bread_slice(outline, crumb):
    pores = (30, 40, 3.4), (44, 62, 4.2), (30, 76, 2.8), (42, 28, 2.4), (66, 62, 3.4), (60, 80, 3)
    return group(
        body(outline, "brown", 3.8, rim=0.15),
        fill(moved(outline, 50, 52, 0.82, origin=(50, 52)), crumb),
        (fill(ellipse(x, y, radius, radius * 0.75), "#cf9448", 0.6) for x, y, radius in pores),
    )


def bread(stage):
    """One more slice for each stage; the thick stacks are toasted, then buttered, then tied."""
    crumb = "#ffe9bd" if stage < 3 else "#f6c578"
    step = 4.2
    parts = [
        shrunk(
            bread_slice(BITTEN_SLICE if stage == 1 else WHOLE_SLICE, crumb),
            1.02 - stage * 0.016,
            50 + shift,
            50 - shift,
        )
        for shift in (step * (index - (stage - 1) / 2) for index in reversed(range(stage)))
    ]
    if stage == 1:
        parts += [
            body(ellipse(x, y, size), "brown", 2.6, rim=0) for x, y, size in ((80, 15, 5), (92, 29, 3.4))
        ]
    if stage == 3:
        parts.append(stroke("M26,54L50,32M26,72L66,36M42,76L66,54", "#b9701f", 5, 0.6))
    if stage >= 4:
        parts.append(
            body(moved(box(-16, -13, 32, 26, 6), 43, 54, angle=-12), "yellow", 3, shine=(36, 48, 6, 3, -20))
        )
    if stage == 5:
        parts.append(rope("M6,62H78L95,46M42,100V19L58,3", "red", 6, 2.8, "butt"))
        parts += [body(leaf_shape(42, 61, 26, angle, 0.8), "red", 3) for angle in (-30, 210)]
        parts.append(body(ellipse(42, 61, 6), "red", 3, rim=0))
    return group(parts)


def scoop(flavour):
    melting = (
        "M50,4C76,4 90,22 90,46C100,48 105,60 100,72C98,80 92,80 89,76C89,88 82,99 74,97C66,96 66,88 63,84"
        "C60,92 56,101 47,100C38,99 39,88 36,84C33,90 30,95 23,94C14,93 14,82 12,76C6,82 -2,76 -1,64"
        "C0,54 4,48 10,46C10,22 24,4 50,4Z"
    )
    collar = "M10,48C22,59 31,51 42,56C56,62 70,51 92,49"
    inside = fill(collar + "L110,110H-10Z", "#ffffff", 0.25) + stroke(collar, TONES[flavour].dark, 3.2, 0.6)
    return group(
        body(melting, flavour, inside=inside, shine=(29, 24, 11, 6, -40)),
        sprinkles([(50, 17), (68, 25), (75, 40), (55, 38), (36, 41)]),
    )


def ice_cream(stage):
    """A scoop for each stage."""
    layouts = {
        1: [(1, 50)],
        2: [((1, 0.72), 65), (0.68, 32)],
        3: [((1, 0.6), 72), ((0.82, 0.52), 46), (0.5, 21)],
    }
    return group(
        shrunk(scoop(flavour), scale, 50, y) for flavour, (scale, y) in zip(SCOOP_FLAVOURS, layouts[stage])
    )


def ice_cream_creator():
    roof = (
        "M10,38C-3,32 3,16 18,17C12,5 26,-1 35,1C37,-5 46,-7 54,-8C52,-3 62,-3 61,2C73,0 88,8 82,17"
        "C97,16 103,32 90,38"
        "C88,48 76,48 74,40C70,51 60,48 58,41C52,46 45,45 42,40C39,54 27,52 26,42C22,47 11,46 10,38Z"
    )
    folds = stroke("M19,18C35,27 63,26 81,16M35,2C44,7 54,7 62,2", "#b92f70", 3.4, 0.55)
    return group(
        body(box(6, 30, 88, 72, 13), "mint", shine=(15, 66, 3, 13)),
        flat(box(25, 48, 50, 48, 9), "#0b3f38", "#09493a"),
        body("M38,74H62L50,97Z", "brown", 3, upright("brown"), rim=0),
        shrunk(scoop("pink"), (0.32, 0.26), 50, 66),
        body(roof, "pink", inside=folds, shine=(28, 9, 7, 3.4, -25), shadow=2),
        body(ellipse(84, 68, 5), "red", 2.6, rim=0),
    )


def coin_tree(stage):
    """A potted tree that sheds its coins hit by hit; a gift hides in the pot."""
    radius = 22 + 5.5 * stage
    coins = [(50, 42), (30, 32), (70, 33), (50, 15), (25, 52), (75, 53)][: (1, 3, 6)[stage - 1]]
    crown = scalloped(
        [(50 + (x - 50) * 1.12, y) for x, y, _ in around(50, 52 - 4.5 * stage, radius * 0.88, 9)]
    )
    return group(
        body(
            polygon([(18, 74), (82, 74), (76, 102), (24, 102)], 5),
            "purple",
            inside=fill(box(43, 70, 14, 40), "#ffd836"),
        ),
        body(box(12, 68, 76, 14, 6), "purple", 3.6, upright("purple"), fill(box(42, 60, 16, 30), "#fff3a0")),
        body(crown, "hedge"),
        (body(ellipse(x, y, 9.5), "gold", 2.8, inside=fill(star(x, y, 5.5), "#bd6d06")) for x, y in coins),
    )


def cracker(centre):
    steps = [4 + 92 * index / 7 for index in range(7)]
    rim = [(x, 4) for x in steps] + [(96, y) for y in steps]
    rim += [(100 - x, 100 - y) for x, y in rim]
    holes = [(x, y) for x in (15, 38, 62, 85) for y in (15, 38, 62, 85) if {x, y} & {15, 85}]
    return group(
        body(scalloped(rim, 0.34), "brown"),
        (fill(ellipse(x, y, 3), "#93500f") for x, y in holes),
        body(scalloped(around(50, 50, 28, 12), 0.3), "white", 3, shadow=2),
        centre,
    )


def ring(colour):
    tone = TONES[colour]
    hollow = emblem_shape(colour, 50, 50, 40)
    return group(
        fill(ellipse(50, 50, 33), "#12284a", 0.75),
        fill(hollow, tone.light, 0.8),
        stroke(hollow, "#ffffff", 3.2, dashes="6 6"),
        body(ellipse(50, 50, 47) + ellipse(50, 50, 30), "gold", holes=True),
        (body(ellipse(x, y, 7), tone, 2.8, rim=0) for x, y, _ in around(50, 50, 38.5, 6)),
    )


def fixed_block(kind):
    """Garden wall; the second kind is overgrown."""
    stones = [(0, 0, 58), (58, 0, 42), (0, 34, 34), (34, 34, 66), (0, 68, 52), (52, 68, 48)]
    ivy = [(4, 4, 60), (4, 4, 0), (26, 2, 40), (6, 26, 70), (96, 96, 190), (96, 96, 250)] if kind == 2 else []
    return group(
        flat(box(-3, -3, 106, 106, 12), "#5d5674", "#3c3554"),
        (body(box(x + 1, y + 1, width - 2, 30, 8), "stone", 2.6) for x, y, width in stones),
        (body(leaf_shape(x, y, 26, angle, 0.7), "leaf", 2.8) for x, y, angle in ivy),
    )


add_stages("bread", 5, bread)
add_stages("ice_cream", 3, ice_cream)
add_stages("s_tree", 3, coin_tree)
add_stages("fixed_block", 2, fixed_block)
add_cell("ice_cream_creator", ice_cream_creator())
add_cell("ice_cream_creator_flash", recoloured(ice_cream_creator(), colour="#fff0f8"))
add_colours("cracker", lambda colour: cracker(small_piece(colour, 0.56)))
add_colours("ring", ring)

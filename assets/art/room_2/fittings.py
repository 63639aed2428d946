"""The row along the kitchen's wall: fridge, counter and stove. All worktops are equally high."""

from interior.looks import add_item
from interior.ornaments import at, book_pile, cat_head, clock, flames, fruit, jar, plate, teapot, vase
from interior.parts import (
    SHADE,
    block,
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
    round_top,
    seams,
    shaded,
    slab,
    square_top,
    turned,
)
from interior.patterns import brickwork, dots, gingham, stripes, wicker
from interior.plants import foliage, pot, round_pot, trailing, tulips
from interior.wear import cobweb, crack, faded, ragged, stains
from interior.windows import arch
from kit import around, ellipse, fill, flat, glow, group, line, rope, stroke, upright


WORKTOP = -196


def retro_fridge():
    return group(
        floor_shadow(104),
        legs((-60, 60), -22, "steel", 22),
        plump(
            block(0, -410, 172, 394, 44),
            "mint",
            seams("M-90,-280H90", "mint", 6, 0.9),
            shine=(-52, -366, 9, 26, 20),
        ),
        rod("M-58,-330V-300M-58,-254V-190", "steel", 8),
        at(
            18,
            -196,
            slab(0, -34, 60, 70, "white", at(0, 8, cat_head(), scale=0.56), radius=3),
            knob(0, -34, 7, "red"),
            angle=7,
        ),
        fruit("red", 36, -340, 34, 12),
        fruit("yellow", -8, -96, 34),
    )


def larder():
    stock = group(
        (at(x, -288, jar(tone, "butter", 50)) for x, tone in ((-42, "berry"), (0, "orange"), (42, "purple"))),
        at(-28, -200, plate("blue", 30)),
        at(34, -200, vase("coral")),
        slab(0, -288, 170, 9, "cream"),
    )
    return group(
        floor_shadow(104),
        legs((-66, 66), -22, "cream", 26),
        part(arch(86, 400, -16), "cream"),
        part(
            arch(68, 200, -198),
            "cream",
            stock,
            stroke("M-60,-200L40,-410", "#ffffff", 22, 0.25),
            paint=upright("sky"),
        ),
        (door(x, -180, 72, 146, "cream") + knob(x / 3, -110, 7) for x in (-38, 38)),
        slab(0, -198, 184, 14, "wood"),
    )


def ice_chest():
    hinges = [slab(66, y, 34, 14, "gold", radius=5) for y in (-326, -240, -160, -70)]
    return group(
        floor_shadow(104),
        legs((-66, 66), -26, "walnut", 30),
        slab(0, -366, 174, 346, "walnut"),
        (door(0, y, 146, 150, "wood") + rod(f"M-56,{y + 58}V{y + 92}", "gold", 7) for y in (-348, -186)),
        hinges,
        rope("".join(line((0, -274), point[:2]) for point in around(0, -274, 26, 6)), "ice", 4, 2.4),
        slab(0, -380, 190, 20, "walnut"),
        at(-30, -380, trailing(-34, -26, 4), pot(56, 30, "coral"), foliage(0, -42, 44, 18)),
        at(44, -380, jar("white", "blue", 46)),
    )


def sink(tone):
    return flat(ellipse(0, WORKTOP - 18, 62, 12), "#8fdcff", "#262e48", 4) + rod(
        f"M0,{WORKTOP - 34}V{WORKTOP - 66}C0,{WORKTOP - 92} 34,{WORKTOP - 92} 34,{WORKTOP - 62}", tone, 7
    )


def counter(tone, top, front, *things):
    return group(
        floor_shadow(230, 26),
        slab(0, WORKTOP, 396, -WORKTOP, tone, fill(block(0, -18, 400, 20), SHADE, 0.3), radius=4),
        front,
        square_top(WORKTOP, 414, 40, top),
        things,
    )


def loaf():
    return plump(
        "M-40,0C-52,-50 52,-50 40,0Z",
        "brown",
        stroke("M-20,-30l8,14M-2,-34l8,14M16,-32l8,14", "#fff0cd", 5),
        line_width=4,
    )


def painted_counter():
    fronts = [
        door(x, -172, 118, 42, "sage")
        + knob(x, -151, 7)
        + door(x, -124, 118, 100, "sage")
        + knob(x + 36, -96, 7)
        for x in (-128, 0, 128)
    ]
    return counter(
        "sage",
        "wood",
        fronts,
        sink("gold"),
        at(-138, WORKTOP - 10, loaf()),
        at(120, WORKTOP - 12, jar("orange")),
        at(164, WORKTOP - 10, jar("berry", "butter", 40)),
    )


def farmhouse_counter():
    skirt = part(frill(-86, 86, -130, -32, 6), "white", gingham("#ee5c5e", 12))
    baskets = [
        slab(x, y, 88, 66, "wood", wicker("wood"), fill(block(x, y + 12, 30, 10, 5), "#54290a"))
        for x in (-142, 142)
        for y in (-170, -94)
    ]
    return counter(
        "white",
        "walnut",
        [skirt, baskets],
        sink("steel"),
        slab(0, WORKTOP - 4, 160, 70, "ghost", radius=14),
        at(-140, WORKTOP - 12, tulips(-36, ("yellow", "red", "yellow"), 56), round_pot(52, 44, "sky")),
        at(
            140,
            WORKTOP - 12,
            [fruit("purple", x, -34, 38) for x in (-18, 18)],
            turned(lathe((44, -28), (22, -2)), "butter"),
        ),
    )


def dresser_counter():
    drawers = [
        door(x, y, 96, 46, "sky") + rod(f"M{x - 14},{y + 23}h28", "gold", 4)
        for x in (-140, 140)
        for y in (-172, -122, -72)
    ]
    cubby = part(
        arch(78, 146, -24),
        "sky",
        at(-30, -26, plate("coral", 34)),
        at(36, -26, book_pile("white", "butter", "white"), scale=0.85),
        paint=shaded("navy"),
    )
    herbs = [
        at(x, WORKTOP - 12, pot(40, 30, "terra"), foliage(0, -48, 25, 20, tone))
        for x, tone in ((112, "leaf"), (164, "hedge"))
    ]
    return counter(
        "sky", "white", [drawers, cubby], sink("terra"), herbs, at(-140, WORKTOP - 10, clock("coral", 28))
    )


def worn_counter():
    fronts = [
        door(-128, -172, 118, 148, "dust"),
        fill(block(0, -172, 118, 148), "#2a1c14"),
        at(12, -160, door(0, 0, 118, 148, "dust"), angle=12),
        door(128, -172, 118, 148, "dust"),
    ]
    return counter(
        "dust",
        "dust",
        fronts,
        faded(sink("steel")),
        crack(130, -170),
        cobweb(-196, -178, 84),
        at(-130, WORKTOP - 10, book_pile("grey", "dust", "grey"), scale=0.9),
    )


def fire(x, y, size):
    return at(x, y, glow(0, -24, 80, "#ff9a33"), flames(), scale=size)


def hob(tone):
    burners = [flat(ellipse(x, WORKTOP - 19, 40, 9), "#292242", "#9b93b8", 3) for x in (-56, 56)]
    return square_top(WORKTOP, 246, 40, tone, burners)


def enamel_range():
    return group(
        floor_shadow(146, 24),
        slab(0, WORKTOP, 234, -WORKTOP, "coral", radius=14),
        door(
            -40,
            -132,
            130,
            112,
            "coral",
            part(
                block(-40, -110, 88, 66, 14),
                "coal",
                glow(-40, -60, 70, "#ffb030"),
                at(-40, -52, loaf(), scale=0.7),
            ),
        ),
        (door(70, y, 72, 53, "coral") + knob(70, y + 26, 7) for y in (-132, -73)),
        (knob(x, -162, 10, "cream") for x in range(-84, 85, 42)),
        rod("M-92,-134H12", "gold", 6),
        part(frill(-88, -48, -140, -84, 3), "white", stripes("#49b9ff", 6), line_width=3.6),
        hob("coal"),
    )


def iron_stove():
    grate = part(
        arch(56, 104, -58),
        "gold",
        fire(0, -60, 1),
        stroke("M-28,-170V-50M0,-170V-50M28,-170V-50", "#161028", 5),
        paint="#292242",
    )
    return group(
        floor_shadow(140, 24),
        (rod(path, "coal", 15) for path in pair("M-70,-50C-104,-40 -76,-14 -102,-6")),
        plump(lathe((100, WORKTOP), (116, -120), (84, -44)), "navy", shine=(-84, -130, 7, 30, 6, 0.6)),
        grate,
        rod(arch(56, 104, -58), "gold", 6),
        knob(76, -108, 9),
        hob("navy"),
    )


def brick_oven():
    logs = [
        plump(ellipse(x, -22, 16), "wood", seams(ellipse(x, -22, 7), "wood"), line_width=4)
        for x in range(-66, 67, 33)
    ]
    return group(
        floor_shadow(146, 24),
        slab(0, WORKTOP, 236, -WORKTOP, "terra", brickwork("terra", 58, 28, "#fbe2c0"), radius=4),
        part(arch(62, 104, -62), "choc", fire(0, -60, 1.1), paint="#47200c"),
        rod(arch(64, 106, -60), "cream", 11),
        part(block(0, -44, 180, 42, 4), "choc", paint="#47200c"),
        logs,
        hob("stone"),
    )


def worn_stove():
    return group(
        floor_shadow(146, 24),
        slab(
            0,
            WORKTOP,
            234,
            -WORKTOP,
            "grey",
            stains((-60, -60, 60, 50), (70, -150, 50, 30)),
            fill(ragged(80, -40, 40, 34), "#96582e", 0.7),
            radius=14,
        ),
        fill(block(0, -132, 170, 104), "#2a1c14"),
        at(6, -100, door(0, 0, 170, 96, "grey"), angle=-9),
        (knob(x, -162, 10, "dust") for x in (-84, -42, 42)),
        hob("grey"),
        cobweb(116, -178, 70, 90),
    )


def copper_pots():
    pan = (
        turned(lathe((42, -58), (42, -6)), "terra")
        + part("M-46,-58C-36,-82 36,-82 46,-58Z", "terra", line_width=4.5)
        + knob(0, -80, 7)
    )
    return group(
        at(-56, 0, rod("M-54,-44H54", "gold", 6), pan),
        at(
            56,
            0,
            rod("M30,-32L76,-46", "walnut", 8),
            turned(lathe((36, -40), (33, -5)), "terra"),
            flat(ellipse(0, -40, 36, 8), "#ffb52e", "#521a0a", 4),
        ),
    )


def spotted_kettle():
    eggs = [
        fill(ellipse(x, -15, 15, 6), "#ffffff") + fill(ellipse(x, -17, 6, 4), "#f7a800") for x in (-14, 16)
    ]
    return group(
        at(54, 2, teapot("teal", "white", dots("#ffffff", 26)), scale=0.95),
        at(-58, 0, rod("M-36,-14L-72,-26", "coral", 8), round_top(-14, 44, 12, "coal", thickness=8), eggs),
    )


def jam_kettle():
    bubbles = [knob(x, y, size, "berry") for x, y, size in ((-24, -72, 9), (6, -76, 12), (-4, -102, 6))]
    kettle = group(
        rod("M14,-66L48,-128", "wood", 8),
        round_pot(116, 72, "gold"),
        flat(ellipse(0, -70, 50, 11), "#ea3a78", "#673703", 5),
        bubbles,
        fruit("purple", 0, -32, 36),
    )
    return at(-36, 2, kettle) + at(52, 4, jar("berry", "butter")) + at(92, 6, jar("purple", "white", 42))


add_item("fridge", (-100, -450, 210, 472), (retro_fridge(), larder(), ice_chest()))
add_item(
    "counter",
    (-218, -318, 460, 346),
    (painted_counter(), farmhouse_counter(), dresser_counter()),
    worn_counter(),
)
add_item("stove", (-140, -242, 294, 268), (enamel_range(), iron_stove(), brick_oven()), worn_stove())
add_item("pots", (-140, -142, 282, 154), (copper_pots(), spotted_kettle(), jam_kettle()))

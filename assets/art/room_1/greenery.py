"""The veranda's potted plants, and the fountain on the lawn."""

from interior.floors import petals
from interior.looks import add_item
from interior.ornaments import at
from interior.parts import floor_shadow, knob, lathe, pair, part, plump, rod, seams, turned
from interior.patterns import scales, stripes, wicker
from interior.plants import fan_of_leaves, foliage, pot, round_pot, trailing, tuft, tulips
from kit import (
    Tone,
    around,
    ellipse,
    fill,
    flat,
    ground_shadow,
    group,
    line,
    linear,
    lit,
    lit_at,
    melted,
    polygon,
    rope,
    scalloped,
    stroke,
)
from things.garden import blossom, leaf


WATER = Tone("#ffffff", "#c8f2ff", "#8fdcff", "#49b9ff", "#1b6fc6")


def potted(tall, small):
    return at(0, 0, floor_shadow(64), tall) + at(104, 34, floor_shadow(56), small)


def lemon_tree():
    lemons = [
        plump(ellipse(x, y, 16, 12, -40), "yellow", line_width=3.6)
        for x, y in ((-44, -214), (-8, -246), (38, -224), (6, -196), (-30, -178), (48, -186))
    ]
    tree = group(
        rod("M0,-70Q4,-120 -2,-170", "walnut", 13), pot(100, 78, "terra"), foliage(0, -212, 84, 72), lemons
    )
    return potted(tree, pot(88, 62, "cream") + foliage(0, -94, 62, 42, "leaf", ("pink", "pink", "white"), 9))


def palms():
    large = fan_of_leaves(-84, 150, 0.46, 44) + round_pot(112, 92, "blue", scales("#ffffff", 28, 3, 0.7))
    return potted(
        large, fan_of_leaves(-52, 112, 0.2, 24) + pot(72, 58, "purple", stripes("#ecc0ff", 9, 0.6, 90))
    )


def sunflowers():
    heads = ((-44, -190, 40), (40, -208, 42), (-4, -256, 44))
    flowers = group(
        (rod(line((x * 0.2, -90), (x, y)), "leaf", 5) for x, y, _ in heads),
        (leaf(0, -116, 66, angle) for angle in (-160, -24)),
        (
            at(
                x,
                y,
                flat(petals(size, 13, 0.42), lit("yellow"), "#7a4300", 3.2),
                knob(0, 0, size * 0.42, "choc"),
            )
            for x, y, size in heads
        ),
    )
    churn = turned(
        lathe((34, -118), (28, -98), (44, -74), (44, -6)), "steel", seams("M-50,-66H50M-50,-20H50", "steel")
    )
    basket = tulips(-46, ("red", "pink", "white", "coral"), 74) + pot(92, 52, "wood", wicker("wood"))
    return potted(flowers + churn, basket)


def basin(tone, *wall):
    ripples = group(
        stroke(ellipse(0, -68, radius, radius * 0.22), "#ffffff", 3.4, 0.6) for radius in (44, 74, 104)
    )
    return group(
        ground_shadow(10, 2, 170, 34, 0.4, "#123a1c"),
        turned(lathe((148, -72), (140, -36), (120, -12)), tone, *wall),
        part(ellipse(0, -72, 150, 41), tone),
        part(ellipse(0, -71, 126, 30), WATER, ripples, paint=linear("#1b7fe6", "#8fdcff")),
    )


def jets(path, *landings):
    foam = [
        fill(
            scalloped([(x + across * 1.9, y + down * 0.7) for across, down, _ in around(0, 0, 9, 7)]),
            "#ffffff",
        )
        for x, y in landings
    ]
    return group(rope(path, WATER, 10, 2.4), foam)


def tiered_fountain():
    return group(
        basin("stone", seams("M-150,-44Q0,6 150,-44M-92,-30V4M-30,-20V14M32,-20V14M94,-30V4", "stone")),
        turned(lathe((16, -160), (12, -120), (24, -74)), "stone"),
        turned(lathe((84, -186), (60, -158), (16, -146)), "stone"),
        part(ellipse(0, -186, 85, 19), "stone", flat(ellipse(0, -186, 68, 11), "#6fcaff", "#3c3554", 3.4)),
        jets(
            "".join(pair("M-74,-180Q-100,-170 -98,-74")) + "M-30,-172V-62M30,-172V-62",
            (-98, -72),
            (98, -72),
            (-30, -58),
            (30, -58),
        ),
        jets("M0,-190V-262" + "".join(pair("M0,-250C-20,-290 -50,-250 -50,-190")), (-50, -188), (50, -188)),
    )


def frog_pond():
    rocks = [(-128, -40, 34), (130, -40, 32), (-84, -16, 38), (86, -16, 38), (-28, -4, 36), (32, -4, 34)]
    frog = group(
        (plump(path, "green") for path in pair(ellipse(-36, -16, 22, 16))),
        melted(
            [ellipse(0, -36, 40, 36), ellipse(-22, -70, 14), ellipse(22, -70, 14)],
            "green",
            4,
            lit_at("green", -14, -60, 90),
            fill(ellipse(0, -8, 26, 22), "#fffbe0"),
        ),
        (fill(ellipse(x, -71, 9), "#ffffff") + fill(ellipse(x + 2, -71, 5), "#14261a") for x in (-22, 22)),
        stroke("M-20,-50Q2,-34 24,-52", "#0e4a22", 4),
        part("M-12,-80L-15,-102L-6,-93L0,-106L6,-93L15,-102L12,-80Z", "gold", line_width=3),
    )
    reeds = [
        rod(f"M{x},-70L{x + 8},{y}", "leaf", 3) + rod(f"M{x + 7},{y + 14}L{x + 9},{y - 20}", "choc", 10)
        for x, y in ((84, -200), (110, -172))
    ]
    return group(
        ground_shadow(10, 2, 170, 34, 0.4, "#123a1c"),
        reeds,
        tuft(98, -76, 1.6),
        part(ellipse(0, -56, 146, 48), WATER, paint=linear("#1b7fe6", "#8fdcff")),
        plump(ellipse(-52, -84, 62, 26), "stone"),
        at(-52, -92, frog),
        jets("M-40,-138C10,-220 60,-170 62,-66", (62, -62)),
        part(ellipse(4, -46, 34, 11), "leaf", line_width=3.4),
        blossom(4, -54, 15),
        (plump(ellipse(x, y, radius, radius * 0.66), "stone") for x, y, radius in rocks),
    )


def watering_can_fountain():
    can = group(
        rod("M30,-56C84,-60 76,0 36,-6", "coral", 8),
        turned(polygon([(-30, -10), (-96, -58), (-88, -68), (-30, -40)], 3), "coral"),
        turned(lathe((34, -76), (42, 0)), "coral", blossom(0, -34, 19, "white")),
        plump(ellipse(-96, -66, 9, 20, 36), "gold"),
    )
    hoops = stripes("#66371a", 16, 0.25) + stroke("M-150,-46Q0,4 150,-46", "#8b9ab5", 10)
    return group(
        basin("wood", hoops),
        rod("M66,-74V-190", "walnut", 14),
        trailing(70, -176, 5, "white"),
        at(44, -190, can, angle=-28),
        jets("M-78,-196Q-100,-160 -98,-76M-72,-190Q-74,-150 -62,-64", (-98, -74), (-60, -62)),
    )


add_item("plants", (-92, -304, 262, 356), (lemon_tree(), palms(), sunflowers()))
add_item("fountain", (-168, -278, 348, 316), (tiered_fountain(), frog_pond(), watering_can_fountain()))

"""The attic's bed, the nightstand with its lamp, and the rug."""

from interior.floors import petals, rings, rug, side_fringes
from interior.looks import add_item, add_rug_previews
from interior.ornaments import CRESCENT, vase
from interior.parts import (
    SHADE,
    block,
    cushion,
    door,
    floor_shadow,
    frill,
    knob,
    lamplight,
    lathe,
    legs,
    part,
    plump,
    rod,
    slab,
    square_top,
    turned,
)
from interior.patterns import dots, flowery, grid, starry, stripes
from interior.plants import tuft
from interior.wear import cobweb, faded, patch, stains, stuffing
from interior.windows import arch
from kit import (
    TONES,
    arc,
    around,
    box,
    ellipse,
    fill,
    flat,
    glow,
    ground_shadow,
    group,
    heart,
    linear,
    moved,
    place,
    rope,
    scalloped,
    star,
    stroke,
)


QUILT = "M-136,-290H136C150,-220 166,-130 168,-36Q0,-20 -168,-36C-166,-130 -150,-220 -136,-290Z"


def bedding(tone, pillow_tone, *pattern):
    """The foot of the bed is at y = 0, its head further back and so higher up."""
    sides = fill(
        QUILT, linear((0, SHADE, 0.25), (0.16, SHADE, 0), (0.8, SHADE, 0), (1, SHADE, 0.3), end=(1, 0))
    )
    pillows = [place(cushion(0, 0, 1, 0, pillow_tone), x, -334, (1.12, 0.7), x / 20) for x in (-62, 62)]
    return group(
        slab(0, -340, 262, 80, "white", radius=18),
        pillows,
        part(QUILT, tone, *pattern, sides),
        part("M-138,-298H138Q148,-276 146,-252Q0,-238 -146,-252Q-148,-276 -138,-298Z", "white"),
    )


def bed(headboard, made_up, footboard):
    return group(ground_shadow(8, -60, 220, 96, 0.4), headboard, made_up, footboard)


def patchwork():
    tones = ("coral", "butter", "teal", "white", "lilac")
    squares = [
        flat(
            box(column * 56 - 196, row * 46 - 256, 56, 46),
            TONES[tones[(column + 2 * row) % 5]].light,
            "#ffffff",
            3,
        )
        for row in range(6)
        for column in range(7)
    ]
    return group(squares, dots("#ffffff", 23, 0.45))


def wooden_bed():
    head = part(
        "M-140,-300V-430Q0,-520 140,-430V-300Z", "wood", flat(heart(0, -430, 22), "#ee5c5e", "#54290a", 4)
    )
    foot = part(
        "M-164,-16V-84Q0,-130 164,-84V-16Z", "wood", [door(x, -76, 92, 48, "wood") for x in (-100, 0, 100)]
    )

    def posts(x, top, height):
        return group(
            turned(block(side * x, top, 26, height), "wood") + knob(side * x, top - 10, 18, "wood")
            for side in (-1, 1)
        )

    return bed(
        head + posts(142, -450, 230), bedding("coral", "white", patchwork()), foot + posts(166, -104, 108)
    )


def iron_frame(half_width, top, bottom, tone):
    bars = "".join(
        f"M{x:.0f},{top - 36 * (1 - (x / half_width) ** 2):.0f}V{bottom - 24}"
        for x in (half_width * step / 3 for step in range(-2, 3))
    )
    rails = f"M{-half_width},{top}Q0,{top - 72} {half_width},{top}M{-half_width},{bottom - 24}H{half_width}"
    posts = f"M{-half_width},{top - 14}V{bottom}M{half_width},{top - 14}V{bottom}"
    return group(
        rod(bars, tone, 5),
        rod(rails, tone, 8),
        rod(posts, tone, 12),
        (knob(x, top - 24, 15, tone) for x in (-half_width, half_width)),
    )


def brass_bed():
    return bed(
        iron_frame(140, -440, -230, "gold"),
        bedding("mint", "pink", grid("#ffffff", 46, 3, 0.7, 45), flowery("#ff8fb5", 65)),
        iron_frame(166, -96, 0, "gold"),
    )


def moon_bed():
    def puff(y, radius_x, radius_y):
        return plump(
            scalloped([(x * radius_x, y + down * radius_y) for x, down, _ in around(0, 0, 1, 12)], 0.4),
            "ghost",
        )

    head = (
        lamplight(-40, -440, 130)
        + plump(moved(CRESCENT, -50, -424, 1.9, 10), "butter")
        + plump(star(60, -462, 28, rounding=4), "yellow")
        + puff(-366, 136, 44)
    )
    return bed(head, bedding("navy", "butter", starry("#ffeb9e", 62)), puff(-44, 160, 38))


def worn_bed():
    damage = group(
        stripes("#6a5644", 14, 0.25),
        stains((-60, -130, 70, 50)),
        patch(70, -170, "sage"),
        stuffing(-60, -200),
    )
    return bed(
        iron_frame(140, -440, -230, "grey") + cobweb(-134, -440, 90),
        faded(bedding("dust", "dust", damage)),
        place(iron_frame(166, -96, 0, "grey"), angle=3),
    )


def drawer_stand():
    return group(
        floor_shadow(78),
        legs((-42, 42), -30, "walnut", 16, 0.14),
        slab(0, -118, 116, 96, "teal"),
        (door(0, y, 96, 38, "teal") + knob(0, y + 19, 6) for y in (-108, -67)),
        square_top(-122, 130, 26, "wood", thickness=10),
    )


def toadstool_stand():
    cap = "M-48,-140H48C66,-134 74,-112 72,-96Q0,-76 -72,-96C-74,-112 -66,-134 -48,-140Z"
    stem = turned(
        lathe((26, -96), (32, -50), (40, -6)), "cream", part(arch(15, 44, 0), "walnut", line_width=3.4)
    )
    return group(
        floor_shadow(70),
        stem,
        plump(cap, "red", dots("#ffffff", 50)),
        part(ellipse(0, -136, 50, 11), "red", line_width=3),
    )


def suitcase_stand():
    cases = ((-46, 132, "walnut"), (-90, 118, "coral"), (-134, 104, "sky"))
    return floor_shadow(80) + group(
        slab(0, top, width, 46, tone, stroke(f"M-32,{top}v46M32,{top}v46", "#fff0cd", 8), radius=10)
        + rod(f"M-12,{top + 22}q12,12 24,0", "gold", 3)
        for top, width, tone in cases
    )


def fringed_lamp():
    return group(
        vase("teal"),
        rod("M0,-58V-74", "gold", 5),
        part(frill(-48, 48, -84, -72, 6), "coral", line_width=3.6),
        part(lathe((22, -138), (30, -108), (48, -82)), "butter"),
    )


def moon_lamp():
    craters = fill(
        ellipse(-14, -74, 10) + ellipse(18, -50, 8) + ellipse(16, -86, 6) + ellipse(-16, -42, 5),
        "#d19a2c",
        0.35,
    )
    return plump(ellipse(0, -62, 44), "butter", craters) + turned(lathe((22, -24), (32, -2)), "walnut")


def firefly_jar():
    flies = [
        glow(x, y, 19, "#f4ff8a") + fill(ellipse(x, y, 4), "#ffffff")
        for x, y in ((-16, -70), (14, -56), (-10, -38), (18, -28), (8, -80))
    ]
    return group(
        rope(arc(0, -100, 30, 180, 360), "gold", 2.4, 2),
        part(block(0, -96, 74, 96, 22), "teal", tuft(0, 0, 1), flies, paint=linear("#2a8c94", "#7fe0b0")),
        slab(0, -106, 62, 17, "gold"),
    )


def compass_rug():
    return rug(
        ellipse(0, 0, 300),
        "navy",
        stroke(ellipse(0, 0, 266), "#ffde59", 12),
        (fill(star(x, y, 20), "#fff6df") for x, y, _ in around(0, 0, 220, 16)),
        fill(star(0, 0, 140, 44, 4, angle=-45), "#8fa6f0"),
        fill(star(0, 0, 196, 44, 4), "#ffde59"),
    )


def cloud_rug():
    face = stroke("M-110,-10q30,50 60,0M50,-10q30,50 60,0M-26,70q26,44 52,0", "#7654ac", 13) + fill(
        ellipse(-150, 70, 36) + ellipse(150, 70, 36), "#ffb8d4"
    )
    return rug(scalloped(around(0, 0, 256, 10), 0.45), "ghost", face)


def medallion_rug():
    return rug(
        block(0, -270, 540, 540, 12),
        "berry",
        stroke(block(0, -220, 460, 440), "#323f94", 50),
        stroke(block(0, -220, 460, 440), "#ffde59", 22, dashes="0 44"),
        flat(petals(176, 8, 0.5), "#fff0cd", "#f6ad1b", 9),
        fill(petals(104, 8, 0.5, 22.5), "#17b0ab"),
        rings((30, "#ffde59")),
        fringe=side_fringes(270, 270),
    )


RUGS = (compass_rug(), cloud_rug(), medallion_rug())

add_item("bed", (-212, -566, 440, 602), (wooden_bed(), brass_bed(), moon_bed()), worn_bed())
add_item("nightstand", (-78, -154, 162, 174), (drawer_stand(), toadstool_stand(), suitcase_stand()))
add_item(
    "lamp",
    (-126, -202, 252, 252),
    [lamplight(0, -76, 130) + draw() for draw in (fringed_lamp, moon_lamp, firefly_jar)],
)
add_item("rug", (-318, -142, 636, 292), [place(look, scale=(1, 1.25)) for look in RUGS])
add_rug_previews(RUGS)

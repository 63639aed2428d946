"""The veranda's sofa, its cushions, and the swing."""

from interior.looks import add_item, add_previews
from interior.ornaments import at, fruit, sleeping_cat
from interior.parts import (
    block,
    buttons,
    cushion,
    floor_shadow,
    frill,
    knob,
    legs,
    pair,
    part,
    plump,
    rod,
    seams,
    shaded,
    slab,
    square_top,
)
from interior.patterns import dots, gingham, grid, stripes, wicker
from interior.wear import cobweb, faded, patch, ragged, stuffing
from kit import (
    around,
    ellipse,
    fill,
    gloss,
    ground_shadow,
    group,
    heart,
    leaf_shape,
    line,
    linear,
    moved,
    rope,
    scalloped,
    star,
    stroke,
    tone_of,
)
from things.garden import sprig


def seat_cushions(tone, count, *inside):
    width = 356 / count
    places = [(index + 0.5) * width - 178 for index in range(count)]
    tone = tone_of(tone)
    paint = linear((0, tone.highlight), (0.5, tone.light), (0.56, tone.light), (1, tone.middle))
    return group(
        part(
            block(x, -140, width, 78, 20),
            tone,
            *inside,
            stroke("M-190,-98H190", tone.highlight, 4, 0.8),
            paint=paint,
        )
        for x in places
    )


def tufted_sofa(tone="teal"):
    back = (
        "M-200,-70V-214C-200,-240 -184,-250 -162,-250C-106,-252 -80,-276 0,-276"
        "C80,-276 106,-252 162,-250C184,-250 200,-240 200,-214V-70Z"
    )
    arm = (
        "M-232,-36V-112C-256,-126 -254,-180 -206,-180C-160,-180 -156,-128 -174,-112V-36"
        "Q-174,-24 -186,-24H-220Q-232,-24 -232,-36Z"
    )
    tufts = [(x, -222) for x in range(-120, 121, 80)] + [(x, -180) for x in range(-160, 161, 80)]
    return group(
        floor_shadow(262),
        legs((-200, -66, 66, 200), -30, "wood", 26),
        plump(back, tone, buttons(tufts, tone)),
        part(block(0, -78, 400, 54), tone, paint=shaded(tone)),
        seat_cushions(tone, 2),
        (plump(path, tone) for path in pair(arm)),
        (seams(ellipse(x, -144, 18), tone) + gloss(x - 12, -166, 14, 5, -16, 0.7) for x in (-205, 205)),
    )


def rattan_sofa():
    fans = [(-118, -176, 92), (118, -176, 92), (0, -186, 104)]
    backs = [
        part(
            ellipse(x, y, radius),
            "wood",
            seams("".join(line((x, y + 60), point[:2]) for point in around(x, y, radius, 22)), "wood", 4),
        )
        + rod(ellipse(x, y, radius), "wood", 11)
        for x, y, radius in fans
    ]
    return group(
        floor_shadow(262),
        legs((-196, 196), -40, "wood", 24, 0.05),
        backs,
        slab(0, -78, 420, 50, "wood", wicker("wood")),
        seat_cushions("white", 3, stripes("#78b6e8", 15, 0.7)),
        (part(path, "wood", wicker("wood")) for path in pair(block(-204, -160, 58, 132, 24))),
        (rod(path, "wood", 13) for path in pair("M-176,-146C-186,-180 -244,-180 -240,-140")),
    )


def shell_sofa():
    lobes = [(-150, -170, -32), (150, -170, 32), (-80, -192, -15), (80, -192, 15), (0, -200, 0)]
    return group(
        floor_shadow(262),
        legs((-180, 180), -40, "gold", 18, 0.1),
        (
            plump(
                ellipse(x, y, 54, 88, angle), "pink", shine=(x - 14 + angle, y - 52, 9, 18, angle + 20, 0.6)
            )
            for x, y, angle in lobes
        ),
        part(block(0, -84, 430, 54, 26), "pink", stroke("M-220,-42H220", "#ffde59", 7), paint=shaded("pink")),
        seat_cushions("pink", 1),
        (plump(path, "pink") for path in pair(ellipse(-204, -112, 36, 66, -16))),
    )


def worn_sofa():
    spring = "M108,-112" + "c-24,-1 -24,-15 2,-14c22,1 20,10 0,6" * 4
    return group(
        faded(tufted_sofa("lilac")),
        stuffing(-92, -200),
        patch(30, -206, "sage"),
        fill(ragged(108, -116, 44, 14), "#3a2830"),
        rope(spring, "steel", 3.4, 2.4),
        cobweb(-192, -236, 76),
    )


def sunny_cushions():
    return group(
        cushion(-122, -40, 0.92, -14, "yellow", fill(star(0, 2, 28, rounding=3), "#fff6df")),
        cushion(-48, -30, 0.78, 10, "coral", dots("#ffffff", 30)),
        at(96, -8, sleeping_cat()),
    )


def garden_cushions():
    throw = frill(56, 160, -26, 62, 5)
    return group(
        part(throw, "butter", gingham("#ff9184", 13)),
        cushion(
            -120, -42, 0.95, 0, "white", knob(0, 0, 20, "yellow"), shape=scalloped(around(0, 0, 38, 8), 0.7)
        ),
        cushion(
            -44,
            -32,
            0.85,
            14,
            "red",
            stroke(heart(0, 0, 36), "#ffffff", 3, dashes="7 7"),
            shape=heart(0, 0, 52),
        ),
        at(100, -12, sleeping_cat()),
    )


def plum_cushions():
    return group(
        cushion(-124, -42, 0.95, -10, "cream", fruit("purple", 0, 0, 62)),
        cushion(124, -42, 0.95, 10, "purple", grid("#ecc0ff", 24, 4, 0.8, 45)),
        at(6, -8, sleeping_cat()),
    )


def egg_chair():
    egg = "M0,300C56,300 94,380 95,456C96,530 58,576 0,576C-58,576 -96,530 -95,456C-94,380 -56,300 0,300Z"
    hollow = moved(egg, 0, 446, 0.74, origin=(0, 440))
    back = group(
        rod("M0,0V300", "wood", 7),
        plump(egg, "wood", wicker("wood")),
        part(hollow, "wood", group(wicker("walnut"), opacity=0.4), paint=shaded("walnut")),
        knob(0, 298, 13),
    )
    front = group(
        cushion(-20, 466, 0.68, -12, "cream", stripes("#ff9cc8", 10, 1, 90)),
        cushion(26, 478, 0.56, 14, "teal", fill(star(0, 0, 24), "#ffffff")),
        plump(ellipse(0, 518, 68, 27), "pink"),
        part(
            "M-88,506C-60,552 60,552 88,506C80,556 46,576 0,576C-46,576 -80,556 -88,506Z",
            "wood",
            wicker("wood"),
        ),
    )
    return back, front


def flower_swing():
    garland = [
        sprig(x, y, 15, ("pink", "white", "yellow")[y // 70 % 3], y)
        for x in (-70, 70)
        for y in range(150, 450, 70)
    ]
    back = group(
        (rod(f"M{x},0V530", "cream", 6) for x in (-70, 70)),
        garland,
        (slab(x, 440, 20, 90, "white") for x in (-40, 0, 40)),
        part("M-78,456Q0,396 78,456V434Q0,374 -78,434Z", "white"),
    )
    front = square_top(548, 184, 36, "white") + cushion(0, 492, 0.8, 0, "coral", shape=heart(0, 0, 52))
    return back, front


def hammock_chair():
    cords = "".join(line((x * 0.9, 310), (x, 450)) for x in range(-84, 85, 24))
    sling = "M-90,430Q0,470 90,430C100,530 56,566 0,566C-56,566 -100,530 -90,430Z"
    back = group(
        rod("M0,0V230M-76,306L0,230L76,306", "cream", 5),
        rope(cords, "cream", 3, 2),
        slab(0, 298, 186, 17, "walnut"),
        part(sling, "teal", paint=shaded("teal")),
        knob(0, 230, 11, "walnut"),
    )
    lap = "M-92,452C-60,530 60,530 92,452C100,536 56,570 0,570C-56,570 -100,536 -92,452Z"
    tassels = [
        plump(leaf_shape(x, 570 - x * x / 170, 34, 90), "butter", line_width=3.4) for x in range(-66, 67, 22)
    ]
    front = group(
        cushion(0, 474, 0.85, 6, "butter", dots("#ee5c5e", 30)),
        tassels,
        part(lap, "teal", stripes("#fff6df", 13, 0.9)),
    )
    return back, front


CUSHIONS = (sunny_cushions(), garden_cushions(), plum_cushions())
SWINGS = (egg_chair(), flower_swing(), hammock_chair())

add_item("sofa", (-254, -302, 528, 340), (tufted_sofa(), rattan_sofa(), shell_sofa()), worn_sofa())
add_item("cushions", (-186, -98, 372, 174), CUSHIONS)
add_item("swing", (-100, -10, 204, 724), [ground_shadow(8, 690, 96, 22) + back for back, _ in SWINGS])
add_item("swing_seat", (-98, 0, 196, 608), [front for _, front in SWINGS])
add_previews("cushions", CUSHIONS, -84, -12, 210)
add_previews("swing", [back + front for back, front in SWINGS], 0, 440, 330)

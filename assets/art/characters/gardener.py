"""The young gardener who does up the house. She stands on the left and is cut off at the hips."""

from interior.ornaments import at, fruit
from interior.parts import block, knob, part, plump, seams, slab
from interior.patterns import stripes, wicker
from interior.plants import pot, tulips
from kit import (
    TONES,
    Tone,
    add_picture,
    body,
    box,
    ellipse,
    fill,
    glow,
    group,
    leaf_shape,
    linear,
    lit,
    mirrored,
    moved,
    place,
    radial,
    rope,
    sparkle,
    stroke,
    tone_of,
)
from things.garden import blossom, sprig


HAIR = Tone("#e89a6a", "#b85c38", "#8e3c28", "#62241c", "#3a120e")
DARK = "#3a120e"
OUTLINE = 7


def limb(path, tone, width):
    tone = tone_of(tone)
    return (
        stroke(path, tone.outline, width + 2 * OUTLINE)
        + stroke(path, tone.middle, width)
        + place(stroke(path, tone.light, width * 0.74), -3, -3)
    )


def glove(fingers):
    """A gardening glove with its wrist at (0, 0); `fingers` is a path of strokes."""
    hand = fingers + "M-8,-26L8,-26M0,-10V-30M-14,-38H14"
    tone = TONES["yellow"]
    return group(
        stroke(hand, tone.outline, 34),
        stroke(
            hand,
            linear(tone.highlight, tone.light, tone.middle, start=(-30, -100), end=(30, 10), absolute=True),
            22,
        ),
        part(block(0, -10, 66, 26, 10), "green", line_width=6),
    )


def paintbrush():
    bristles = "M-24,-150C-28,-180 -14,-204 4,-218C8,-198 30,-186 24,-150Z"
    return group(
        rope("M0,-140V-10", "wood", 14, 5),
        part(bristles, "cream", fill(ellipse(0, -208, 40, 36), lit("purple")), line_width=6),
        slab(0, -154, 52, 26, "steel"),
    )


def free_arm(mood):
    open_hand = glove("M-20,-24L-48,-44M-18,-44L-32,-84M-2,-46L-4,-94M14,-44L24,-86M20,-32L44,-64")
    fist = glove("M-22,-28H20M-24,-46H22M-20,-64H18") + seams("M-34,-37H-4M-34,-55H-4", "yellow", 4, 0.9)
    path, (x, y, angle), hand = {
        "happy": ("M352,480Q410,580 436,540L450,450", (448, 444, 2), open_hand),
        "thinking": ("M352,480Q400,610 428,580L438,520", (438, 516, 10), paintbrush() + fist),
        "amazed": ("M352,480Q420,590 420,540L392,440", (390, 434, -12), open_hand),
    }[mood]
    return limb(path, "skin", 46) + place(hand, x, y, 1, angle)


def torso():
    shirt = (
        "M150,720C150,620 136,520 160,462C176,426 220,414 250,414C280,414 324,426 340,462"
        "C364,520 350,620 350,720Z"
    )
    sleeve = "M318,432C360,432 392,474 400,520C384,544 350,552 332,544C316,500 312,470 318,432Z"
    bib = "M188,520H312L320,620Q340,640 354,640L360,720H140L146,640Q160,640 180,620Z"
    breton = stripes("#ff9184", 17, 1, 90)
    return group(
        part(shirt, "white", breton, line_width=OUTLINE),
        part(
            "M222,350H278V416Q250,462 222,416Z",
            "skin",
            fill(ellipse(250, 366, 50, 32), "#d98a5c", 0.6),
            line_width=6,
        ),
        (part(path, "white", breton, line_width=OUTLINE) for path in (sleeve, mirrored(sleeve, 250))),
        limb("M196,436L204,524M304,436L296,524", "teal", 20),
        part(
            bib,
            "teal",
            stroke(moved(bib, 250, 640, 0.88, origin=(250, 636)), "#cdfff6", 3, 0.8, dashes="9 8"),
            line_width=OUTLINE,
        ),
        (knob(x, 536, 12) for x in (205, 295)),
        part("M216,574H288V620Q252,648 216,620Z", "teal", line_width=5),
        fruit("purple", 252, 602, 44),
    )


def arm_with_flowers():
    flowers = tulips(-78, ("pink", "yellow", "red"), 84) + pot(100, 84, "terra")
    return group(
        limb("M128,520Q84,610 104,650", "skin", 46),
        at(128, 668, flowers, scale=1.15, angle=-6),
        place(glove("M-18,-24L-36,-46M-12,-44V-70M4,-44V-74M18,-36V-66"), 92, 668, 0.9, 72),
    )


def eye(x, side, mood):
    """`side` is -1 for the eye on the left."""
    height = 30 if mood == "amazed" else 25
    look_x, look_y = (6, -4) if mood == "thinking" else (2, -1)
    iris = group(
        fill(ellipse(look_x, look_y, 22, 28), linear("#0e4a22", "#3aa82a", "#b6e86a")),
        fill(ellipse(look_x, look_y, 13, 17), "#14100a"),
        fill(ellipse(look_x - 7, look_y - 9, 7) + ellipse(look_x + 8, look_y + 10, 3.4), "#ffffff"),
    )
    lash = f"M-25,2C-24,{-height * 1.35} 24,{-height * 1.35} 25,-2M{side * 21},-15L{side * 34},-22"
    lift = {"happy": 0, "amazed": -10, "thinking": -8 if side > 0 else 4}[mood]
    brow = moved("M-20,-44Q0,-57 22,-46", y=lift, scale=(side, 1))
    return at(
        x,
        268,
        body(ellipse(0, 0, 25, height), "skin", 2.4, "#ffffff", iris, rim=0),
        stroke(lash, DARK, 7),
        stroke(brow, HAIR.dark, 7),
    )


def mouth(mood):
    if mood == "thinking":
        return stroke("M236,334Q258,346 280,326", "#8e2a2a", 6)
    shape = (
        "M234,326Q256,316 278,326C284,372 228,372 234,326Z"
        if mood == "amazed"
        else "M222,320Q256,332 290,318C284,364 228,366 222,320Z"
    )
    inside = fill(ellipse(258, 360, 22, 16), "#ff8496") + (
        "" if mood == "amazed" else fill(box(210, 308, 90, 25), "#ffffff")
    )
    return body(shape, "coral", 5, "#7a1630", inside, rim=0)


def head(mood):
    face = "M146,240C146,130 358,130 358,240C360,330 310,382 254,382C196,382 144,330 146,240Z"
    fringe = (
        "M134,290C110,170 170,116 252,116C334,116 394,170 370,290C352,262 342,226 320,190"
        "C286,212 238,212 214,186C196,216 160,232 134,290Z"
    )
    strands = seams(
        "M300,140C280,176 250,190 226,186M200,150C186,190 166,210 146,240M330,160C346,190 356,220 362,250",
        HAIR,
        4,
    )
    freckles = [
        fill(ellipse(254 + side * x, y, 2.8), "#c9744a")
        for side in (-1, 1)
        for x, y in ((56, 308), (70, 314), (80, 304))
    ]
    return group(
        (plump(ellipse(x, 288, 17, 22), "skin", line_width=6) for x in (146, 358)),
        part(
            face,
            "skin",
            place(fill(fringe, "#d98a5c", 0.4), y=12),
            paint=radial("#fff0dc", "#ffdab8", "#f7b88a", centre=(0.42, 0.45), radius=0.66),
            line_width=OUTLINE,
        ),
        (glow(x, 316, 40, "#ff8f8f", 0.6) for x in (182, 326)),
        freckles,
        eye(206, -1, mood),
        eye(302, 1, mood),
        stroke("M248,302Q257,310 265,301", "#c9744a", 5),
        mouth(mood),
        plump(fringe, HAIR, strands, line_width=OUTLINE),
    )


def braid():
    plaits = [
        plump(
            ellipse(
                146 + index * 5 + index % 2 * 10,
                344 + index * 30,
                29 - index * 2,
                23,
                30 if index % 2 else -30,
            ),
            HAIR,
            line_width=6,
        )
        for index in range(4)
    ]
    return group(
        plump(leaf_shape(170, 446, 66, 84, 0.7), HAIR, line_width=6),
        reversed(plaits),
        slab(170, 446, 36, 16, "purple"),
    )


def hat_brim():
    return plump(
        ellipse(250, 176, 222, 92, -7),
        "butter",
        wicker("butter"),
        glow(250, 220, 190, "#bd6d06", 0.6),
        line_width=OUTLINE,
    )


def hat_crown():
    band = stroke("M120,122Q240,70 380,96", "#8434cf", 36) + stroke("M120,112Q240,60 380,86", "#b463f0", 10)
    return group(
        plump("M134,140C122,4 344,-22 358,112Z", "butter", wicker("butter"), band, line_width=OUTLINE),
        part(
            "M34,200C70,92 400,52 468,146C390,110 130,128 34,200Z",
            "butter",
            wicker("butter"),
            line_width=OUTLINE,
        ),
        sprig(340, 88, 30, "pink"),
        blossom(296, 80, 20, "white"),
    )


def gardener(mood):
    back_hair = plump(
        "M130,220C110,340 140,400 200,404H304C364,400 394,340 374,220Z", HAIR, line_width=OUTLINE
    )
    tilt = {"happy": -4, "thinking": 5, "amazed": 0}[mood]

    def tilted(*drawing):
        return place(group(drawing), 250, 392, 1, tilt, origin=(250, 384))

    return group(
        tilted(hat_brim(), back_hair),
        free_arm(mood),
        torso(),
        tilted(braid(), head(mood), hat_crown()),
        arm_with_flowers(),
        (
            sparkle(x, y, size, "#ffde59")
            for x, y, size in ((474, 290, 26), (40, 320, 20), (490, 350, 13))
            if mood == "amazed"
        ),
    )


for expression in ("happy", "thinking", "amazed"):
    add_picture(f"gardener_{expression}", (520, 700), gardener(expression), pivot=(0.5, 0))

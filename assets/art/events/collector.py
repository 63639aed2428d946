"""The collector's autumn orchard, its squirrel and basket, and the rail that both tracks run on."""

from kit import (
    TONES,
    add_picture,
    around,
    body,
    box,
    ellipse,
    fill,
    glow,
    ground_shadow,
    group,
    line,
    lit_at,
    melted,
    picture,
    polygon,
    rope,
    sideways,
    stroke,
    upright,
)
from things.garden import acorn, cloud, far_tree, leaf
from things.treasure import centred
from things.vignette import SIZE, framed, hill, sky

AMBER = ("#ffe9a0", "#ffc24d", "#ee9a35")
RUSSET = ("#ffc9a0", "#ff9a5c", "#dd6a42")
FUR = "terra"


@picture(SIZE)
def orchard():
    posts = "".join(
        polygon([(x, 226), (x, 170), (x + 11, 156), (x + 22, 170), (x + 22, 226)], 3)
        for x in range(14, 840, 46)
    )
    trees = (50, 70, 1.0, RUSSET), (215, 108, 0.55, AMBER), (650, 104, 0.55, RUSSET), (790, 66, 1.0, AMBER)
    fallen = (
        (70, 268, 20, "orange"),
        (300, 280, -30, "yellow"),
        (570, 276, 200, "red"),
        (770, 262, 160, "orange"),
    )
    return framed(
        sky("#8fd4f7", "#fff3c9", "#ffe3a0"),
        glow(420, 130, 240, "#fffbe0"),
        cloud(330, 52, 0.42),
        cloud(560, 40, 0.3),
        hill((150, 130, 156, 136, 152), "#d5e58a", "#a9d060"),
        (far_tree(*tree) for tree in trees),
        fill(box(0, 180, 840, 9) + box(0, 204, 840, 9), "#ecd5ae"),
        fill(posts, "#fff6e2"),
        hill((222, 214, 212, 216, 224), "#a5dd62", "#58a840"),
        ground_shadow(430, 276, 160, 16),
        ground_shadow(185, 276, 80, 11),
        (leaf(x, y, 40, angle, tone) for x, y, angle, tone in fallen),
    )


@picture((300, 250))
def basket_back():
    handle = "M34,140C24,-26 276,-26 266,140"
    return group(
        rope(handle, "wood", 15, 5),
        stroke(handle, TONES["wood"].dark, 13, 0.45, "butt", "4 13"),
        body(ellipse(150, 138, 128, 24), "soil", 5, rim=0),
    )


@picture((300, 250))
def basket_front():
    weave = group(
        body(box(x + 22 * (row % 2), 160 + row * 21, 40, 19, 9), "wood", 2.4, upright("wood"), rim=0.2)
        for row in range(4)
        for x in range(0, 290, 44)
    )
    checks = group(
        stroke("".join(line((x, 140), (x, 230)) for x in range(112, 200, 26)), "#ffffff", 12, 0.45, "butt"),
        stroke("".join(line((90, y), (210, y)) for y in range(164, 230, 24)), "#ffffff", 11, 0.45, "butt"),
    )
    return group(
        body("M26,146H274C270,200 258,242 216,243H84C42,242 30,200 26,146Z", "brown", 5, inside=weave, rim=0),
        rope("M22,140Q150,176 278,140", "wood", 19, 5),
        body("M98,143Q150,150 202,143Q196,186 150,220Q104,186 98,143Z", "red", 4.5, inside=checks, rim=0.1),
    )


@picture((150, 210))
def squirrel_tail():
    tail = "M128,200C60,206 46,160 58,112C62,94 44,92 36,102C8,100 0,56 26,28C60,-6 128,8 130,74C131,112 104,150 140,176Z"
    streak = stroke("M100,176C72,140 108,100 96,58C88,34 56,32 44,52", TONES["skin"].light, 15, 0.75)
    return body(tail, FUR, 5, inside=streak, rim=0.2)


@picture((170, 220))
def squirrel():
    ink = TONES[FUR].outline
    ears = "M42,56C30,34 36,14 42,5C58,14 70,28 70,44Z", "M100,42C102,26 114,12 128,6C134,20 136,38 126,56Z"
    belly = fill(ellipse(92, 170, 30, 36), TONES["skin"].light)
    muzzle = fill(ellipse(90, 104, 38, 22), TONES["skin"].highlight)
    return group(
        (body(ear, FUR, 4.5) for ear in ears),
        fill(ellipse(50, 36, 6, 13, -18) + ellipse(119, 36, 6, 13, 20), TONES["pink"].light),
        body(ellipse(82, 162, 48, 48), FUR, 5, inside=belly),
        (body(ellipse(x, 206, 23, 10), FUR, 4.5) for x in (56, 114)),
        melted([ellipse(85, 78, 48, 41), ellipse(85, 94, 57, 30)], FUR, 5, lit_at(FUR, 85, 82, 60), muzzle),
        (fill(ellipse(x, 78, 7.5, 10), ink) + fill(ellipse(x - 2.4, 74, 3), "#ffffff") for x in (68, 110)),
        fill(ellipse(50, 98, 9, 6) + ellipse(126, 98, 8, 6), "#ff6f6f", 0.55),
        fill(box(85, 103, 11, 10, 3), "#ffffff"),
        stroke("M78,101Q85,108 90,99Q96,108 103,101M85,105V113H96V105", ink, 2.8),
        fill(ellipse(90, 93, 7, 5), ink),
        centred(acorn(), 94, 158, 68),
        (body(ellipse(x, 158, 15, 10, angle), FUR, 4) for x, angle in ((60, 25), (126, -25))),
    )


@picture((44, 80), border=(0, 24, 0, 24))
def rail():
    return body(box(3, 3, 38, 74, 19), "soil", 5, TONES["soil"].middle, rim=0)


for tone in ("green", "gold"):
    shine = stroke("M9,14V46", "#ffffff", 4, 0.5)
    add_picture(
        f"rail_{tone}", (28, 60), fill(box(0, 0, 28, 60, 14), sideways(tone)) + shine, border=(0, 16, 0, 16)
    )


def milestone(petal_tone, heart_tone) -> str:
    """A flower with room for a number."""
    petals = [ellipse(x, y, 14) for x, y, _ in around(50, 50, 33, 9)]
    return melted(petals + [ellipse(50, 50, 34)], petal_tone, 3.4, lit_at(petal_tone, 50, 50, 56)) + body(
        ellipse(50, 50, 29), heart_tone, 3
    )


MILESTONES = {"waiting": ("cream", "dust"), "orchard": ("yellow", "orange"), "dusk": ("lilac", "navy")}
MILESTONES["season"] = ("gold", "berry")

for name, tones in MILESTONES.items():
    add_picture(f"milestone_{name}", (116, 116), milestone(*tones), view=(100, 100))

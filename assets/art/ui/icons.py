"""Coloured icons."""

from kit import (
    TONES,
    add_picture,
    around,
    body,
    box,
    clipped,
    ellipse,
    fill,
    flat,
    group,
    heart,
    line,
    linear,
    picture,
    place,
    polygon,
    recoloured,
    rope,
    sideways,
    star,
    stroke,
    upright,
)
from things import marks, treasure
from things.garden import blossom
from things.treasure import centred


def broken_heart() -> str:
    crack = [(50, 0), (50, 25), (41, 40), (57, 52), (45, 66), (52, 78), (50, 100)]

    def half(side, angle):
        edge = clipped(stroke(line(*crack), TONES["red"].outline, 8), heart(50, 50, 47))
        piece = clipped(treasure.life() + edge, polygon([*crack, (side, 100), (side, 0)]))
        return place(piece, 50 + angle / 5, 90, 0.84, angle, origin=(50, 92))

    return half(0, -8) + half(100, 8)


def lock() -> str:
    keyhole = ellipse(50, 62, 7) + polygon([(47, 62), (53, 62), (55, 80), (45, 80)], 2)
    return group(
        rope("M31,48V33C31,6 69,6 69,33V48", "steel", 9, 3.8),
        body(box(15, 42, 70, 52, 14), "gold", shine=(29, 53, 8, 3.6, -20)),
        fill(keyhole, TONES["gold"].outline),
    )


def clock() -> str:
    ink = TONES["blue"].outline
    return group(
        body(box(39, 3, 22, 14, 5), "gold", 3.6),
        body(ellipse(50, 55, 41), "blue", shine=(27, 29, 8, 3, -45)),
        flat(ellipse(50, 55, 29), linear("#f2e4da", "#ffffff", "#ffffff"), ink, 3),
        (fill(ellipse(x, y, 2), TONES["blue"].middle) for x, y, _ in around(50, 55, 23, 4)),
        stroke("M50,38V55L62,63", ink, 5.5),
        fill(ellipse(50, 55, 4.4), TONES["red"].light),
    )


def pencil() -> str:
    upright_pencil = group(
        body(box(37, -4, 26, 24, 8), "pink", 3.8),
        body(
            polygon([(37, 76), (63, 76), (50, 105)], 3),
            "cream",
            3.8,
            inside=fill(box(30, 92, 40, 20), "#3e365e"),
        ),
        body(
            box(37, 20, 26, 57),
            "yellow",
            3.8,
            sideways("yellow"),
            stroke("M46,20V77M55,20V77", "#c46f00", 1.6),
        ),
        body(box(35.5, 13, 29, 10, 3), "steel", 3.4, rim=0),
    )
    return centred(upright_pencil, 50, 50, 100, 45)


def brush() -> str:
    paint = flat(
        "M20,-10H80V12C72,26 66,10 58,17C50,28 44,12 38,15C32,20 26,16 20,12Z", "#f2609f", "#650f3c", 2.4
    )
    hairs = stroke("M40,20V38M50,24V38M60,20V38", TONES["cream"].dark, 2)
    handle = "M32,50H68C68,62 56,60 56,70C56,80 60,86 59,95"
    handle += "C57,106 43,106 41,95C40,86 44,80 44,70C44,60 32,62 32,50Z"
    upright_brush = group(
        body(handle, "brown", 3.8),
        body(polygon([(27, 1), (73, 1), (69, 40), (31, 40)], 7), "cream", 3.8, inside=hairs + paint),
        body(box(28, 37, 44, 15, 4), "steel", 3.8, sideways("steel")),
    )
    return centred(upright_brush, 47, 53, 94, 42)


def rooms() -> str:
    roof = "M50,7L94,44Q98,54 87,55L50,26L13,55Q2,54 6,44Z"
    return group(
        body(box(67, 12, 13, 26, 3), "brown", 3.6),
        body(polygon([(18, 46), (50, 20), (82, 46), (82, 92), (18, 92)], 5), "cream"),
        body(roof, "red", shine=(30, 29, 12, 2, -40)),
        body("M38,92V72C38,57 62,57 62,72V92Z", "purple", 3.4),
        fill(ellipse(56, 78, 2), TONES["gold"].light),
        body(ellipse(50, 45, 7), "ice", 3, rim=0),
    )


def medal(tone, ribbon) -> str:
    """Its middle is left free for the rank."""
    tails = [(27, 60), (16, 92), (30, 88), (38, 98), (50, 68), (62, 98), (70, 88), (84, 92), (73, 60)]
    return group(
        body(polygon(tails, 2), ribbon, 3.4),
        body(star(50, 44, 43, 37, 12, 4), tone, 3.6),
        flat(ellipse(50, 44, 28), linear(TONES[tone].middle, TONES[tone].light), TONES[tone].dark, 2.4),
    )


ICONS = {
    "star": treasure.gold_star(),
    "heart_broken": broken_heart(),
    "check_green": marks.tick(TONES["green"].outline, upright("green")),
    "lock": lock(),
    "clock": clock(),
    "ad": marks.clapperboard(),
    "no_ads": marks.no_ads(),
    "thumbs_up": marks.thumb_up(),
    "pencil": pencil(),
    "brush": brush(),
    "rooms": rooms(),
    "trophy": treasure.trophy(),
    "crown": treasure.crown(),
    "flower": blossom(50, 52, 47),
    "flower_empty": group(recoloured(blossom(50, 52, 47), saturation=0), opacity=0.6),
    "medal_1": medal("gold", "red"),
    "medal_2": medal("steel", "blue"),
    "medal_3": medal("brown", "green"),
}
for tone in ("red", "blue", "purple", "green"):
    ICONS[f"gift_{tone}"] = treasure.gift(tone)
for name, drawing in ICONS.items():
    add_picture(name, (200, 200), drawing, view=(100, 100))
# Prize screens show it larger than an icon.
add_picture("gift_red_open", (200, 200), treasure.open_gift("red"), view=(100, 100), resolution=1.6)


@picture((120, 140), view=(0, 0, 100, 116), pivot=(0.5, 0))
def hint_arrow():
    shape = polygon([(30, 5), (70, 5), (70, 54), (99, 54), (50, 114), (1, 54), (30, 54)], 9)
    return body(shape, "yellow", 5, shine=(41, 28, 4, 15), rim=0.45)


@picture((240, 240), view=(100, 100), pivot=(0.22, 0.93))
def hand():
    """The tutorial's glove; its pivot is the fingertip."""
    glove = (
        "M33,56V8C33,-4 50,-4 50,8V35C53,28 64,29 65,38C69,32 79,34 79,43C84,39 92,42 92,51V62"
        "C92,76 86,82 82,88H44C34,82 22,68 15,58C9,48 21,42 27,50Z"
    )
    creases = stroke("M50,35V48M65,38V50M79,43V53M55,64L57,76M66,64V76M77,64L75,76", TONES["ghost"].dark, 2.4)
    pointing = group(
        body(glove, "ghost", 3.8, inside=creases, shadow=3, shine=(39, 14, 2.4, 8)),
        body(box(39, 85, 48, 15, 7), "purple", 3.8, shine=(51, 90, 7, 1.8)),
    )
    return place(pointing, 22, 7, 0.82, -22, origin=(41, 0))

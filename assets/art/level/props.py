"""The things of the level screen that are not on the board: counters, the gift balloon, boosters at work."""

from board.specials import BOLT
from kit import (
    TONES,
    add_picture,
    around,
    body,
    box,
    ellipse,
    fill,
    flat,
    gloss,
    glow,
    group,
    leaf_shape,
    linear,
    moved,
    picture,
    place,
    polygon,
    radial,
    rays,
    stroke,
    upright,
)
from things.boosters import cross_bomb, hammer, lightning


BOX = (100, 100)


def moves_face(*colours):
    return group(
        flat(ellipse(50, 49, 45), TONES["blue"].dark, TONES["blue"].outline, 3),
        fill(ellipse(50, 46.5, 42, 40.5), linear(*colours)),
        gloss(48, 24, 26, 13, opacity=0.55),
    )


@picture((208, 208), view=BOX)
def moves_disc():
    return fill(ellipse(50, 53, 46), "#3b1d0a", 0.25) + moves_face("#7fd4ff", "#49b9ff", "#1b7fe6")


@picture((208, 208), view=BOX)
def moves_alarm():
    """Lies on `moves_disc` when few moves are left."""
    return moves_face("#fffbd8", "#ffe071", "#ffb92e")


@picture((176, 176), view=BOX)
def orb_frame():
    return group(
        body(ellipse(50, 50, 47), "gold", 3),
        flat(ellipse(50, 50, 38), radial("#4a3f8f", "#1f2666"), TONES["gold"].outline, 2.6),
        (fill(ellipse(x, y, 1.8), "#bd6d06") for x, y, _ in around(50, 50, 42.6, 12)),
    )


@picture((130, 130), view=BOX)
def orb_fill():
    bubbles = fill(ellipse(26, 66, 5) + ellipse(72, 74, 4) + ellipse(78, 44, 3), "#ffffff", 0.6)
    return fill(ellipse(50, 50, 49.5), radial("#ffffff", "#8ff0ff", "#2aa0f5")) + bubbles


@picture((176, 176), view=BOX)
def orb_glass():
    return body(moved(BOLT, 50, 50, 0.58, origin=(50, 50)), "yellow", 2.8) + gloss(35, 28, 12, 6, -38, 0.85)


@picture((200, 280), view=(100, 140))
def balloon():
    envelope = "M50,4C80,4 96,26 96,48C96,74 70,90 60,104H40C30,90 4,74 4,48C4,26 20,4 50,4Z"
    gores = fill(ellipse(50, 52, 31, 60), "#fff6df") + fill(ellipse(50, 52, 12, 60), TONES["red"].light)
    return group(
        stroke("M41,106L30,138M59,106L70,138", "#54290a", 2.4),
        body(envelope, "red", 3.4, inside=gores, shine=(24, 28, 6, 13, 32)),
        body(box(36, 100, 28, 9, 4), "gold", 3, upright("gold")),
    )


def gift_base():
    return body(
        box(14, 46, 72, 50, 7), "purple", inside=flat(box(42, 40, 16, 60), upright("gold"), "#bd6d06", 2)
    )


def gift_lid():
    return group(
        (body(leaf_shape(50, 32, 32, angle, 0.72), "gold", 3.4) for angle in (-30, -150)),
        body(
            box(8, 32, 84, 20, 7),
            "purple",
            paint=upright("purple"),
            inside=fill(box(41, 30, 18, 30), upright("gold")),
        ),
        body(ellipse(50, 30, 7), "gold", 3.2),
    )


@picture((140, 140), view=BOX)
def gift_closed():
    return gift_base() + gift_lid()


@picture((224, 224), view=(-30, -30, 160, 160))
def gift_open():
    return group(
        rays(50, 46, 74, 12, "#fff3a0"),
        place(gift_lid(), 2, 22, 0.62, -48, origin=(50, 40)),
        flat(polygon([(22, 38), (78, 38), (86, 50), (14, 50)], 3), "#330b60", "#330b60"),
        glow(50, 38, 34, "#fff9c4"),
        gift_base(),
    )


for name, draw in (("hammer", hammer), ("bomb", cross_bomb), ("lightning", lightning)):
    add_picture(name, (320, 320), draw(), view=(-4, -4, 108, 108))

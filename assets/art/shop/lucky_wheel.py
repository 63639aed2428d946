"""The lucky wheel. Disc, frame, bulbs and hub share their middle; the prizes are laid on by the game."""

from kit import (
    TONES,
    add_picture,
    arc,
    around,
    body,
    box,
    ellipse,
    fill,
    flat,
    glow,
    group,
    line,
    picture,
    polygon,
    radial,
    rope,
    sector,
    stroke,
    upright,
)
from kit.pieces import plum
from things.garden import sprig
from things.treasure import centred
from things.wheel import SECTOR_TONES

BULBS = around(450, 450, 405, 16)


@picture((760, 760), resolution=0.8)
def wheel_disc():
    """The first sector is centred at the top, and the others follow clockwise."""

    def slice_of(index, tone):
        colours = TONES[tone]
        stops = (0.1, "#ffffff"), (0.42, colours.highlight), (0.86, colours.light), (1, colours.middle)
        paint = radial(*stops, centre=(380, 380), radius=378, absolute=True)
        return fill(sector(380, 380, 378, index * 45 - 112.5, index * 45 - 67.5), paint)

    spokes = "".join(line((380, 380), (x, y)) for x, y, _ in around(380, 380, 370, 8, -67.5))
    return group(
        (slice_of(index, tone) for index, tone in enumerate(SECTOR_TONES)),
        stroke(spokes, TONES["gold"].dark, 11),
        stroke(spokes, TONES["gold"].highlight, 6),
        (body(ellipse(x, y, 11), "gold", 3.5) for x, y, _ in around(380, 380, 346, 8, -67.5)),
    )


@picture((900, 900), resolution=0.8)
def wheel_frame():
    """It goes over the disc."""
    return group(
        stroke(ellipse(450, 454, 362), "#330b60", 20, 0.22),
        stroke(ellipse(450, 450, 405), TONES["purple"].middle, 66),
        stroke(arc(450, 450, 405, 160, 290), TONES["purple"].light, 34, 0.7),
        (rope(ellipse(450, 450, radius), "gold", 11, 4) for radius in (373, 437)),
        (body(ellipse(x, y, 15), "cream", 4, shine=(x - 4, y - 5, 5, 4)) for x, y, _ in BULBS),
    )


def lit_bulb(x, y) -> str:
    return glow(x, y, 44, "#ffe55c") + fill(ellipse(x, y, 14), "#ffffff")


# Shown in turn over the frame, they make the lights chase each other.
for number in (1, 2):
    add_picture(
        f"wheel_lights_{number}",
        (900, 900),
        group(lit_bulb(x, y) for x, y, _ in BULBS[number - 1 :: 2]),
        resolution=0.4,
    )


@picture((170, 170), view=(100, 100))
def wheel_hub():
    return (
        body(ellipse(50, 50, 46), "gold")
        + body(ellipse(50, 50, 35), "cream", 2.6, rim=0)
        + centred(plum(), 50, 49, 56)
    )


@picture((120, 160), pivot=(0.5, 0.66))
def wheel_pointer():
    """It points down, and swings about its pin."""
    shape = "M60,148C44,118 12,90 12,54C12,-8 108,-8 108,54C108,90 76,118 60,148Z"
    return body(shape, "red", 7, shadow=8, shine=(36, 32, 14, 7, -42)) + body(ellipse(60, 54, 18), "gold", 5)


@picture((560, 260))
def wheel_stand():
    return group(
        body(polygon([(200, 6), (360, 6), (440, 200), (120, 200)], 10), "purple", 8),
        body(box(50, 184, 460, 62, 28), "gold", 8, upright("gold"), shadow=8),
        flat(box(90, 196, 380, 8, 4), "#ffffff", "none"),
        sprig(110, 170, 40),
        sprig(450, 170, 40, "white", 70),
    )

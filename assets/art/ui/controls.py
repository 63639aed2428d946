"""Buttons, bars, switches and tabs."""

from kit import (
    TONES,
    add_picture,
    body,
    box,
    ellipse,
    fill,
    gloss,
    group,
    linear,
    mix,
    picture,
    stroke,
    upright,
)
from things.marks import cross, plus, tick
from things.treasure import centred
from ui.panels import SHADOW, sunken

BUTTON_TONES = ("green", "blue", "orange", "purple", "red", "yellow", "grey")
# How far the face of a button sinks.
TRAVEL = 10


def slab(width, height, radius, tone, pressed=False) -> str:
    """A thick button. Pressed, its face sinks and the lower edge goes."""
    colours = TONES[tone]
    top = TRAVEL if pressed else 0
    bottom = height - 8
    face = box(5, top + 5, width - 10, bottom - 13 - TRAVEL, radius - 5)
    paint = linear(
        (0, mix(colours.highlight, colours.light, 0.3)), (0.42, colours.light), (1, colours.middle)
    )
    is_round = 2 * radius >= width
    if is_round:
        shine = gloss(width / 2, top + height * 0.25, width * 0.3, height * 0.17, opacity=0.6)
    else:
        shine = group(
            fill(box(18, top + 13, width - 36, 30, 30), linear((0, "#ffffff", 0.55), (1, "#ffffff", 0.14))),
            fill(ellipse(30, top + 24, 9, 5, -38), "#ffffff", 0.9),
        )
    return group(
        fill(box(0, top + 8, width, bottom - top - (5 if pressed else 0), radius), SHADOW, 0.28),
        fill(box(0, top, width, bottom - top, radius), colours.outline),
        fill(box(5, top + 5, width - 10, bottom - top - 10, radius - 5), colours.dark),
        body(face, tone, 0, paint, shine, rim=0.22),
        fill(face, colours.dark, 0.14) if pressed else "",
    )


for tone in BUTTON_TONES:
    for suffix, pressed in (("", False), ("_pressed", True)):
        add_picture(
            f"button_{tone}{suffix}", (160, 140), slab(160, 140, 52, tone, pressed), border=(56, 64, 56, 56)
        )
        add_picture(
            f"round_{tone}{suffix}", (144, 152), slab(144, 152, 72, tone, pressed), view=(-1, -1, 146, 154)
        )

for suffix, sink in (("", 0), ("_pressed", TRAVEL)):
    sign = centred(cross(TONES["red"].outline), 58, 52 + sink, 68)
    add_picture(
        f"close{suffix}", (116, 124), slab(116, 124, 58, "red", sink > 0) + sign, view=(-1, -1, 118, 126)
    )


def green_disc(sign) -> str:
    return body(ellipse(50, 48, 44), "green", 6, shadow=5, shine=(36, 22, 15, 6, -22, 0.7)) + centred(
        sign, 50, 48, 62
    )


add_picture("add", (96, 96), green_disc(plus(TONES["green"].outline)), view=(100, 100))
add_picture("badge_check", (96, 96), green_disc(tick(TONES["green"].outline)), view=(100, 100))


@picture((120, 64), border=(34, 31, 34, 31))
def progress_track():
    """A fill lies 10 pixels inside it."""
    return group(
        fill(box(0, 0, 120, 64, 32), TONES["wood"].outline),
        fill(box(4, 4, 112, 56, 28), linear(TONES["wood"].light, TONES["wood"].middle)),
        fill(box(9, 9, 102, 46, 23), "#4a2710"),
        fill(box(10, 15, 100, 39, 20), "#6b3d1c"),
    )


for tone in ("green", "yellow", "blue", "purple", "pink"):
    streak = fill(box(13, 7, 54, 9, 5), "#ffffff", 0.6)
    bar = body(box(1, 1, 78, 42, 21), tone, 2, upright(tone), streak, rim=0.2)
    add_picture(f"progress_{tone}", (80, 44), bar, border=(22, 21, 22, 21))


def switch_track(tone) -> str:
    colours = TONES[tone]
    return sunken(180, 96, 46, linear(colours.middle, colours.light), colours.dark) + stroke(
        box(2.5, 2.5, 175, 87, 44), colours.outline, 5
    )


add_picture("toggle_on", (180, 96), switch_track("green"), border=(48, 48, 48, 46))
add_picture("toggle_off", (180, 96), switch_track("grey"), border=(48, 48, 48, 46))
add_picture("knob", (100, 104), body(ellipse(50, 48, 44), "cream", 5.5, shadow=8, shine=(36, 26, 14, 7, -30)))
add_picture("slider_track", (72, 40), sunken(72, 40, 18, "#7a4a24", "#4a2710"), border=(20, 20, 20, 18))
add_picture(
    "checkbox",
    (88, 92),
    sunken(88, 92, 26, "#fffaf0", "#e2c08e") + stroke(box(3, 3, 82, 82, 24), "#9a5519", 6),
)


def tab(tone) -> str:
    """Open at the bottom, where it meets its page."""
    shine = fill(box(20, 14, 100, 20, 10), "#ffffff", 0.4)
    return body(box(3, 3, 134, 170, 42), tone, 6, upright(tone), shine)


add_picture("tab_on", (140, 110), tab("yellow"), border=(50, 10, 50, 50))
add_picture(
    "tab_off", (140, 110), tab("brown") + fill(box(0, 0, 140, 170, 45), SHADOW, 0.22), border=(50, 10, 50, 50)
)

"""Paper, frames and plates: the backgrounds of other widgets."""

from kit import (
    TONES,
    add_picture,
    body,
    box,
    clipped,
    ellipse,
    fill,
    flat,
    group,
    linear,
    mirrored,
    mix,
    picture,
    place,
    polygon,
    stroke,
    upright,
)

SHADOW = "#2a1408"
WOOD = TONES["wood"]
PAPER = linear("#fff8e4", "#f9e2b6")


def framed(width, height, radius, frame, paper=PAPER, tone="wood") -> str:
    """Paper in a frame `frame` wide. The lowest 10 pixels hold its shadow."""
    colours = TONES[tone]
    height -= 10
    edge = min(6, frame * 0.4)

    def inset(by, lift=0):
        return box(by, by, width - 2 * by, height - 2 * by - lift, radius - by)

    lift = frame * 0.25
    sheet = inset(frame, lift)
    return group(
        place(fill(inset(0), SHADOW, 0.26), y=10),
        fill(inset(0), mix(colours.outline, colours.dark, 0.3)),
        fill(inset(edge), colours.dark),
        fill(inset(edge, lift), linear(colours.light, colours.middle)),
        stroke(
            f"M{radius * 0.8},{edge + frame * 0.17}H{width - radius * 0.8}", "#ffffff", frame * 0.16, 0.65
        ),
        stroke(sheet, colours.dark, frame * 0.24),
        fill(sheet, paper),
        clipped(place(stroke(sheet, "#ffffff", frame * 0.4, 0.6), y=frame * 0.1), sheet),
    )


def sunken(width, height, radius, floor, wall) -> str:
    """A hollow: shade under its upper wall, and light on the lip below it."""
    hollow = box(0, 0, width, height - 4, radius)
    return group(
        place(fill(hollow, "#ffffff", 0.6), y=4),
        fill(hollow, wall),
        fill(box(1, 6, width - 2, height - 10, radius), floor),
    )


def card(tone, face) -> str:
    colours = TONES[tone]
    return group(
        fill(box(0, 6, 140, 134, 38), SHADOW, 0.18),
        fill(box(0, 0, 140, 134, 38), mix(colours.dark, colours.outline, 0.35)),
        fill(box(5, 5, 130, 124, 33), colours.middle),
        fill(box(5, 5, 130, 114, 33), face),
        stroke("M36,12H104", "#ffffff", 5, 0.8),
    )


def plate(tone) -> str:
    """A pill for a title or a price. Its clear rim keeps the edges smooth where it is tilted."""
    shine = fill(box(22, 12, 116, 20, 10), "#ffffff", 0.36)
    face = linear(TONES[tone].light, TONES[tone].middle)
    return body(box(5, 5, 150, 84, 42), tone, 6, face, shine, shadow=8, rim=0.2)


def ribbon(tone) -> str:
    """The arched title of a popup. The text's middle belongs 14 pixels above the picture's."""
    colours = TONES[tone]
    tail = "M150,74C100,78 50,86 8,96L46,146L16,204C70,192 130,186 184,184L184,74Z"
    fold = polygon([(104, 160), (184, 184), (184, 140)])
    band = (
        "M112,32C320,0 680,0 888,32Q898,34 898,44V152Q898,162 888,160C680,130 320,130 112,160Q102,162 102,152"
    )
    band += "V44Q102,34 112,32Z"
    trim = "M102,50C320,16 680,16 898,50"
    inside = group(
        stroke(trim, "#ffffff", 26, 0.16),
        stroke(trim, TONES["gold"].highlight, 3.5, 0.85, dashes="14 12"),
        place(stroke(trim, TONES["gold"].highlight, 3.5, 0.6, dashes="14 12"), y=95),
    )
    face = linear(mix(colours.highlight, colours.light, 0.55), colours.light, colours.middle)
    return group(
        (
            body(shape, tone, 7, linear(colours.middle, colours.dark), rim=0.1)
            for shape in (tail, mirrored(tail, 500))
        ),
        flat(fold + mirrored(fold, 500), colours.outline, colours.outline, 6),
        body(band, tone, 7, face, inside, shadow=12, rim=0.2),
    )


add_picture("panel", (320, 400), framed(320, 400, 88, 26), border=(100, 110, 100, 100))
add_picture("panel_small", (180, 190), framed(180, 190, 52, 16), border=(60, 70, 60, 60))
add_picture(
    "panel_purple",
    (320, 400),
    framed(320, 400, 88, 26, linear("#8d4bd6", "#53208f"), "gold"),
    border=(100, 110, 100, 100),
)
add_picture("counter", (160, 92), framed(160, 92, 41, 10), border=(44, 48, 44, 42))
add_picture("well", (120, 120), sunken(120, 120, 42, "#eed0a0", "#d7ac72"), border=48)
add_picture("well_round", (180, 184), sunken(180, 184, 90, "#eed0a0", "#d7ac72"))

add_picture("card", (140, 140), card("cream", linear("#fffdf6", "#fff3d9")), border=(44, 54, 44, 44))
add_picture("card_highlight", (140, 140), card("gold", linear("#fffbd8", "#ffe784")), border=(44, 54, 44, 44))
for name in ("green", "blue", "purple", "pink", "grey"):
    pale = linear(mix(TONES[name].highlight, "#ffffff", 0.55), TONES[name].highlight)
    add_picture(f"card_{name}", (140, 140), card(name, pale), border=(44, 54, 44, 44))

for name in ("red", "green", "blue", "purple", "orange", "pink"):
    add_picture(f"ribbon_{name}", (1000, 210), ribbon(name))
    add_picture(f"plate_{name}", (160, 100), plate(name), border=(50, 52, 50, 46))

add_picture(
    "pill", (96, 60), flat(box(2, 2, 92, 56, 28), PAPER, TONES["cream"].outline), border=(30, 29, 30, 29)
)
add_picture("pill_dark", (96, 60), fill(box(0, 0, 96, 60, 30), "#3d1c12", 0.78), border=(30, 29, 30, 29))
# The tilted line through an old price.
add_picture("strike", (48, 12), stroke("M6,6H42", "#e8324b", 5), border=(10, 5, 10, 5))


@picture((160, 150), border=(56, 64, 56, 56))
def bubble():
    return body(box(3, 3, 154, 136, 48), "cream", 6, linear("#ffffff", "#fff3d9"), shadow=8, rim=0)


@picture((72, 56), pivot=(0.5, 0.64))
def bubble_tail():
    """Its pivot goes on the lower edge of the bubble's rectangle."""
    sides = "M4,9C18,10 26,30 36,44C46,30 54,10 68,9"
    return fill(sides + "V0H4Z", "#fff3d9") + stroke(sides, TONES["cream"].outline, 6)


@picture((140, 110), border=52)
def toast():
    face = linear((0, "#5a2a94", 0.96), (1, "#330b60", 0.96))
    return flat(box(3, 3, 134, 104, 46), face, TONES["gold"].light, 5)


@picture((120, 110), border=42)
def text_field():
    shape = box(3, 3, 114, 104, 34)
    shade = clipped(place(stroke(shape, "#e9d3b0", 10), y=4), shape)
    return fill(shape, "#ffffff") + shade + stroke(shape, WOOD.dark, 5)


@picture((160, 200), border=(20, 20, 20, 60))
def shelf():
    """The paper strip along the foot of a screen."""
    return group(
        fill(box(0, 0, 160, 12), SHADOW, 0.2),
        fill(box(0, 8, 160, 34), WOOD.outline),
        fill(box(0, 13, 160, 25), upright("wood")),
        fill(box(0, 42, 160, 158), PAPER),
        fill(box(0, 42, 160, 6), "#ffffff", 0.7),
    )


def badge(tone) -> str:
    return body(ellipse(40, 38, 34), tone, 5.5, shadow=4, shine=(30, 18, 13, 5, -20, 0.6))


for name in ("red", "green", "blue", "cream"):
    add_picture(f"badge_{name}", (80, 80), badge(name))
add_picture("notice_dot", (48, 48), badge("red"), view=(80, 80))

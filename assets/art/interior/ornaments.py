"""Small things for shelves and tables. Each stands on (0, 0)."""

from interior.floors import petals
from interior.parts import SHADE, block, knob, lamplight, lathe, pair, part, plump, rod, seams, turned
from kit import (
    arc,
    box,
    ellipse,
    fill,
    flat,
    glow,
    group,
    leaf_shape,
    line,
    lit,
    moved,
    place,
    polygon,
    rope,
    stroke,
    tone_of,
    upright,
)
from kit.pieces import piece


CRESCENT = "M10,-48C-50,-50 -66,30 -8,48C18,54 40,40 48,20C4,34 -22,-14 10,-48Z"


def at(x, y, *drawing, scale=1, angle=0):
    return place(group(drawing), x, y, scale, angle)


def books(*tones, height=70):
    spines = []
    for index, tone in enumerate(tones):
        x, tall = (index - (len(tones) - 1) / 2) * 21, height - index * 23 % 19
        bands = stroke(f"M{x - 12},{12 - tall}h24M{x - 12},-13h24", tone_of(tone).highlight, 4)
        spines.append(part(block(x, -tall, 21, tall, 4), tone, bands, line_width=3.8))
    return group(spines)


def book_pile(*tones):
    return group(
        part(
            block(index % 2 * 8 - 4, -19 * (index + 1), 74 - index * 6, 19, 5),
            tone,
            fill(box(-22, -19 * index - 13, 70, 7), "#fff6df"),
            line_width=3.8,
        )
        for index, tone in enumerate(tones)
    )


def jar(tone, lid="coral", height=54):
    contents = fill(box(-30, 14 - height, 60, height), lit(tone)) + fill(
        ellipse(0, -height * 0.38, 11, 9), "#fff6df"
    )
    return part(block(0, -height, 42, height, 11), "ice", contents, line_width=3.8) + part(
        block(0, -height - 9, 40, 13, 5), lid, line_width=3.8
    )


def vase(tone, *inside):
    return plump(
        lathe((12, -58), (9, -46), (22, -22), (13, -2)),
        tone,
        *inside,
        shine=(-10, -24, 3, 8, 10),
        line_width=4,
    )


def candle(height=44):
    return group(
        lamplight(0, -height - 14, 36),
        turned(block(0, -height, 20, height, 4), "cream"),
        flat(leaf_shape(0, -height - 3, 24, -90, 0.66), "#ffd836", "#f06a0a", 2.6),
    )


def lantern(tone):
    flame = fill(leaf_shape(0, -14, 30, -90, 0.6), "#ff9a33")
    return group(
        lamplight(0, -34, 56),
        rope(arc(0, -74, 11, 160, 380), tone, 2.4, 2),
        part(block(0, -60, 40, 56, 4), tone, flame, paint=upright("butter"), line_width=4),
        part("M-25,-58L-12,-73H12L25,-58Z" + block(0, -9, 48, 9, 3), tone, line_width=4),
    )


def clock(tone, radius=30):
    return group(
        knob(0, -radius, radius, tone),
        flat(ellipse(0, -radius, radius * 0.7), "#fffdf2", tone_of(tone).outline, 3),
        stroke(
            line((0, -radius * 1.48), (0, -radius), (radius * 0.34, -radius * 0.8)), tone_of(tone).outline, 4
        ),
    )


def plate(tone, radius=32):
    """Stands on its edge."""
    design = stroke(ellipse(0, -radius, radius * 0.72), tone_of(tone).middle, radius * 0.2)
    return plump(
        ellipse(0, -radius, radius),
        "white",
        design,
        fill(moved(petals(radius * 0.42, 6), y=-radius), tone_of(tone).middle),
        line_width=3.8,
    )


def cup(tone, *inside):
    return group(
        rope("M15,-21C32,-24 30,-6 12,-8", tone, 3.4, 2.8),
        part("M-18,-27H18C18,-6 10,0 0,0C-10,0 -18,-6 -18,-27Z", tone, *inside, line_width=3.8),
        flat(ellipse(0, -27, 18, 5), "#c9762c", tone_of(tone).outline, 3.4),
    )


def teapot(tone, lid, *inside, belly=ellipse(0, -36, 44, 37)):
    return group(
        rod("M34,-54C72,-72 72,-18 36,-18", tone, 7),
        part(
            "M-34,-18C-58,-24 -58,-48 -72,-62C-66,-70 -54,-68 -50,-60C-46,-48 -38,-46 -30,-46Z",
            tone,
            line_width=4.5,
        ),
        plump(belly, tone, *inside, shine=(-22, -48, 5, 10, 28), line_width=4.5),
        part("M-26,-68C-22,-86 22,-86 26,-68C16,-62 -16,-62 -26,-68Z", lid, line_width=4),
        knob(0, -86, 7, lid),
    )


def flames():
    outline = (
        "M-30,0C-46,-24 -26,-34 -24,-52C-14,-44 -12,-40 -10,-34C-8,-52 0,-62 8,-72C12,-52 24,-48 22,-32"
        "C28,-36 30,-40 32,-44C44,-26 44,-12 30,0Z"
    )
    return fill(outline, "#ff7a1c") + fill(moved(outline, scale=0.6), "#ffe14a")


def fruit(colour, x, y, size, angle=0):
    return place(piece(colour), x, y, size / 100, angle, origin=(50, 50))


def bulb(x, y, tone="yellow"):
    return (
        glow(x, y + 14, 36, tone_of(tone).highlight, 0.8)
        + fill(block(x, y - 2, 10, 9, 2), SHADE)
        + knob(x, y + 15, 10, tone)
    )


def pennant(x, y, tone, angle=0):
    return part(moved(polygon([(-19, 0), (19, 0), (0, 46)], 3), x, y, angle=angle), tone, line_width=3.6)


def cat_head(awake=False):
    """The ginger cat's, round (0, 0)."""
    eyes = group(
        flat(ellipse(x, -2, 7, 8), "#b6e86a", "#6a2500", 2.6) + fill(ellipse(x, -2, 3, 6), "#2a1005")
        for x in (-15, 15)
    )
    return group(
        (
            part(ear, "orange", fill(moved(ear, 0, -8, 0.8), "#ffb0b8"), line_width=4.5)
            for ear in pair("M-32,-6L-35,-42L-8,-25Z")
        ),
        plump(
            ellipse(0, 0, 37, 29),
            "orange",
            fill(ellipse(0, 20, 23, 15), "#fff1d8"),
            seams("M0,-30V-17M-11,-29L-9,-19M11,-29L9,-19", "orange", 4.6, 0.8),
            line_width=4.5,
        ),
        eyes if awake else stroke("M-22,0q7,7 14,0M8,0q7,7 14,0", "#6a2500", 3.8),
        flat("M-4,8H4L0,13Z", "#e84a6a", "#6a2500", 1.6),
        stroke("M0,13q-4,6 -9,3M0,13q4,6 9,3", "#6a2500", 2.6),
    )


def sleeping_cat():
    fur = seams("M14,-70Q8,-54 16,-42M34,-66Q28,-50 34,-36M54,-56Q46,-42 50,-30", "orange", 6, 0.7)
    return group(
        plump("M-56,0C-70,-40 -30,-70 12,-66C54,-62 74,-30 64,0Q0,12 -56,0Z", "orange", fur),
        rod("M60,-10C68,10 26,8 6,2", "orange", 15),
        stroke("M14,4L6,2", "#fff1d8", 14),
        at(-38, -24, cat_head()),
    )


def yarn(tone):
    threads = seams("M-26,-34Q0,-16 26,-36M-26,-22Q0,-4 26,-22M-10,-50Q0,-26 -12,0M8,-50Q18,-26 6,0", tone, 3)
    return rope("M14,-4C44,12 56,-12 86,2", tone, 3, 2) + plump(
        ellipse(0, -24, 24), tone, threads, line_width=4
    )

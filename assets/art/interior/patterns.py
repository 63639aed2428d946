"""Prints for cloth, paper and tiles. Each covers the whole room, and is meant to go inside a part."""

from kit import (
    arc,
    around,
    box,
    ellipse,
    fill,
    group,
    leaf_shape,
    mix,
    place,
    scalloped,
    star,
    stroke,
    tone_of,
)
from kit.svg import define


def repeated(motif, width, height, opacity=1, angle=0):
    paint = define(
        "pattern",
        motif,
        width=width,
        height=height,
        patternUnits="userSpaceOnUse",
        patternTransform=f"rotate({angle})",
    )
    return fill(box(-1100, -1100, 2200, 2200), paint, opacity)


def scattered(motif, pitch, opacity=1):
    """A motif drawn round (0, 0), in staggered rows."""
    return repeated(
        group(place(motif, pitch * share, pitch * share) for share in (0.25, 0.75)), pitch, pitch, opacity
    )


def stripes(colour, width, opacity=1, angle=0):
    return repeated(fill(box(width / 2, -1, width, 62), colour), 2 * width, 60, opacity, angle)


def gingham(colour, width, opacity=0.45):
    return stripes(colour, width, opacity) + stripes(colour, width, opacity, 90)


def dots(colour, pitch, opacity=1):
    return scattered(fill(ellipse(0, 0, pitch * 0.13), colour), pitch, opacity)


def starry(colour, pitch, opacity=1):
    return scattered(fill(star(0, 0, pitch * 0.17, rounding=1), colour), pitch, opacity)


def flowery(colour, pitch, opacity=1):
    flower = group(
        (fill(leaf_shape(0, 0, pitch * 0.22, angle), "#6fbf78") for angle in (30, 160)),
        fill(scalloped(around(0, 0, pitch * 0.08, 5), 0.9), colour),
        fill(ellipse(0, 0, pitch * 0.04), "#ffd836"),
    )
    return scattered(flower, pitch, opacity)


def grid(colour, pitch, width=3, opacity=1, angle=0):
    middle = pitch / 2
    return repeated(
        stroke(f"M{middle},0V{pitch}M0,{middle}H{pitch}", colour, width), pitch, pitch, opacity, angle
    )


def brickwork(tone, width, height, mortar):
    tone = tone_of(tone)
    pale, deep = mix(tone.light, tone.highlight, 0.45), mix(tone.light, tone.middle, 0.5)
    courses = ((0, 0, tone.light), (1, 0, pale), (-0.5, 1, deep), (0.5, 1, tone.light), (1.5, 1, deep))
    bricks = [
        fill(box(column * width + 2, row * height + 2, width - 4, height - 4, 5), colour)
        for column, row, colour in courses
    ]
    return fill(box(-1100, -1100, 2200, 2200), mortar) + repeated(group(bricks), 2 * width, 2 * height)


def scales(colour, pitch, width=3, opacity=1):
    half = pitch / 2
    arcs = "".join(
        arc(x, y, half, 0, 180) for x, y in ((half, 0), (0, half), (pitch, half), (0, -half), (pitch, -half))
    )
    return repeated(stroke(arcs, colour, width), pitch, pitch, opacity)


def wicker(tone):
    tone = tone_of(tone)
    strands = stroke("M3,5H11M17,15H25", tone.highlight, 5, 0.8) + stroke(
        "M0,10H28M0,20H28M0,0H28M14,0V20", tone.dark, 2, 0.55
    )
    return repeated(strands, 28, 20)

"""Windows and their frames."""

from interior.parts import LINE, SHADE
from interior.wear import loose_plank
from kit import arc, box, clipped, ellipse, fill, group, linear, place, rope, stroke
from things.garden import cloud, far_tree


def arch(half_width, height, bottom=0):
    spring = bottom - height + half_width
    return arc(0, spring, half_width, 180, 360) + f"V{bottom}H{-half_width}Z"


def daylight_view():
    """A sunny garden, for a window whose sill is at y = 0."""
    return group(
        fill(box(-200, -360, 400, 360), linear("#58bdf7", "#b8e8fb", "#eefaf0")),
        cloud(-44, -176, 0.36),
        cloud(84, -226, 0.28),
        fill(ellipse(-70, 10, 170, 84), "#b4e296"),
        far_tree(54, -104, 0.46),
        fill(ellipse(90, 16, 190, 66), "#86cc62"),
    )


def glazed(opening, bars, tone, view, frame_width=16):
    """A frame round the path `opening`, with the glazing bars `bars` in front of `view`."""
    glints = stroke("M-150,20L90,-380M-92,20L148,-380", "#ffffff", 20, 0.18)
    return group(
        place(stroke(opening, SHADE, frame_width + 8, 0.2), 8, 10),
        clipped(group(view, glints, rope(bars, tone, 6, 3.2)), opening),
        rope(opening, tone, frame_width, LINE - 0.5),
    )


def boarded_up(opening, bars, width, *heights, grime=("#5f7a7c", "#a9bcb6")):
    glass = fill(box(-250, -400, 500, 650), linear(*grime)) + stroke(
        "M-40,-190l18,32l-12,20l26,30M-22,-158l30,-8", "#ffffff", 3.4
    )
    planks = [loose_plank(0, y, width, 8 if index % 2 else -9) for index, y in enumerate(heights)]
    return group(glazed(opening, bars, "dust", glass), planks)

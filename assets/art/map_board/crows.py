"""The crow, and the magical crow in its hat. Both face left."""

from board.cell import add_cell, add_cells, shrunk
from board.creatures import INK
from kit import (
    Tone,
    body,
    box,
    ellipse,
    fill,
    gloss,
    group,
    leaf_shape,
    lit_at,
    melted,
    moved,
    place,
    rope,
    sparkle,
    star,
    stroke,
    upright,
)
from map_board.faces import crossed_eye, dizzy_stars, round_eye

CROW = Tone("#d0cdf0", "#8a86bd", "#5b568f", "#38335f", "#131026")
MAGIC_CROW = Tone("#c4fff2", "#4fc9bd", "#23918f", "#14595f", "#06282e")
#: A spread wing. It grows from (0, 0) to the right.
WING = (
    "M-4,0C-2,-16 22,-22 56,-17C57,-9 52,-6 46,-5C50,2 45,7 37,6C39,14 32,17 25,14"
    "C24,20 16,21 11,17C2,16 -5,9 -4,0Z"
)
#: The game shows the crows smaller than their pictures, by 0.9 and 0.8.
CROW_SCALE = 1.08
MAGIC_CROW_SCALE = 1.24


def wing(tone, x, y, angle, scale=1.0):
    quills = stroke(moved("M46,-5L26,-7M37,6L20,1M25,14L14,7", x, y, scale, angle), tone.outline, 2.2, 0.7)
    return body(moved(WING, x, y, scale, angle), tone, 3.4, inside=quills, rim=0.2)


def beak(gape):
    """`gape` is the angle by which each half is opened."""
    upper = moved("M4,-9C-8,-11 -20,-5 -26,4C-16,4 -4,4 5,3Z", 23, 42, angle=gape)
    lower = moved("M4,1L-18,3C-13,10 -3,11 5,9Z", 23, 42, angle=-gape)
    return body(lower, "orange", 3, upright("orange"), rim=0) + body(
        upper, "gold", 3, shine=(14, 38, 5, 1.8, -18)
    )


def legs(tucked):
    if tucked:
        return rope("M54,82L63,92L70,91M44,83L51,94L58,94", "orange", 3, 2.4)
    return rope("M44,82V95M35,97L44,94L50,97M60,82V95M53,98L60,94L67,97", "orange", 3.2, 2.4)


def trunk(tone):
    tail = [leaf_shape(70, 68, 34, angle, 0.5) for angle in (-34, -10, 14)]
    tuft = [leaf_shape(42, 20, length, angle, 0.5) for length, angle in ((19, -98), (22, -62), (20, -28))]
    breast = fill(ellipse(36, 74, 19, 17), tone.highlight, 0.5)
    feathers = stroke("M28,67q4,5 8,0M38,69q4,5 8,0M33,76q4,5 8,0", tone.dark, 2.2, 0.8)
    return group(
        (body(feather, tone, 3.4, rim=0.2) for feather in tail),
        melted(
            [*tuft, ellipse(41, 38, 26, 24), ellipse(51, 63, 30, 24, 12)],
            tone,
            3.6,
            lit_at(tone, 34, 26, 78),
            breast + feathers,
        ),
        gloss(32, 22, 8, 3.6, -28, 0.8),
    )


def hat():
    cone = "M-17,0C-12,-12 -6,-26 6,-31C14,-34 22,-29 25,-22C19,-24 14,-23 12,-19C12,-12 15,-6 17,0Z"
    band = fill(box(-20, -8, 40, 8), "#ffd836")
    return group(
        body(ellipse(0, 1, 28, 7), "berry", 3.2, rim=0.2),
        body(cone + "M-17,0Q0,7 17,0Z", "berry", 0, inside=band, rim=0),
        stroke(cone[:-1] + "Q0,7 -17,0", "#47031f", 3.2),
        fill(star(1, -17, 5.6, rounding=1), "#fff3a0"),
        body(ellipse(25, -21, 4), "gold", 2.4, rim=0),
    )


def crow(tone, pose, magical):
    hit = pose == "hit"
    near_wing = {
        "sitting": wing(tone, 48, 58, 22, 0.72),
        "flying_1": wing(tone, 58, 60, -50, 1.12),
        "flying_2": wing(tone, 52, 56, 72, 0.98),
        "hit": wing(tone, 56, 58, -24, 0.9),
    }[pose]
    far_wing = {"flying_1": wing(tone, 62, 46, -84, 0.98), "hit": wing(tone, 34, 66, 168, 0.62)}.get(pose, "")
    if hit:
        eye = fill(ellipse(38, 35, 11), "#ffffff") + crossed_eye(38, 35, 5)
    else:
        eye = round_eye(37, 36, 11.5, tone.outline, (-2.5, 1)) + stroke("M26,27L47,22", INK, 4.2)
    bird = group(
        far_wing,
        legs(tucked=pose != "sitting"),
        trunk(tone),
        beak({"hit": 20, "flying_1": 9}.get(pose, 0)),
        eye,
        near_wing,
        place(hat(), 52 if hit else 46, 14 if hit else 19, 0.86, 38 if hit else 14) if magical else "",
        (sparkle(x, y, size, "#fff3a0") for x, y, size in ((90, 26, 10), (8, 76, 7)) if magical and not hit),
    )
    if hit:
        return shrunk(bird, 0.96, angle=14) + dizzy_stars((14, 12, 9), (92, 16, 7))
    return shrunk(bird, 1, angle=0 if pose == "sitting" else -10)


for pose in ("sitting", "flying_1", "flying_2", "hit"):
    overhang = 7 if pose == "sitting" else 14
    add_cell(f"crow_{pose}", shrunk(crow(CROW, pose, False), CROW_SCALE, 49), overhang)
    add_cell(
        f"magic_crow_{pose}", shrunk(crow(MAGIC_CROW, pose, True), MAGIC_CROW_SCALE, 49, 55), overhang + 14
    )

FEATHER = body(leaf_shape(-12, 12, 38, -45, 0.5), CROW, 2.8) + stroke("M-16,16L6,-6", CROW.highlight, 2.2)
add_cells("debris_feather", FEATHER, -21, -21, 42, 42)

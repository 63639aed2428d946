"""The white signs that stand on buttons."""

from kit import add_picture, arc, box, ellipse, flipped, group, moved, polar, polygon, stroke
from things import marks
from things.marks import INK, arrow_head, mark, slash, turning_arrow


def gear() -> str:
    steps = (31, -14), (42, -9), (42, 9), (31, 14)
    teeth = [polar(50, 48, radius, tooth * 45 + turn) for tooth in range(8) for radius, turn in steps]
    return mark(polygon(teeth, 3) + ellipse(50, 48, 15))


def music() -> str:
    heads = ellipse(27, 73, 15, 12, -20) + ellipse(69, 65, 15, 12, -20)
    return mark(heads + polygon([(33, 20), (84, 9), (84, 28), (33, 39)], 3), "M37,70V26M79,62V18", 9)


def sound() -> str:
    speaker = polygon([(9, 34), (27, 34), (51, 12), (51, 85), (27, 63), (9, 63)], 5)
    return mark(speaker, arc(50, 48, 19, -42, 42) + arc(50, 48, 37, -46, 46), 8)


def globe() -> str:
    grid = ellipse(50, 48, 18, 40) + "M50,8V88M10,48H90M18,26Q50,35 82,26M18,70Q50,61 82,70"
    return (
        mark(ellipse(50, 48, 40))
        + stroke(grid, "#1b7fe6", 4.5, cap="butt")
        + stroke(ellipse(50, 48, 42), INK, 4.5)
    )


def swap() -> str:
    halves = turning_arrow(31, 195, 315, 18), turning_arrow(31, 15, 135, 18)
    return mark(*map("".join, zip(*halves)), 12)


def no_connection() -> str:
    waves = arc(50, 78, 28, -132, -48) + arc(50, 78, 53, -136, -44)
    return mark(ellipse(50, 77, 10), waves, 12) + slash()


def arrow(angle) -> str:
    corners = [(11, 35), (46, 35), (46, 10), (92, 50), (46, 90), (46, 65), (11, 65)]
    return mark(moved(polygon(corners, 7), 50, 48, 0.96, angle, origin=(50, 50)))


def door() -> str:
    return mark(arrow_head(76, 48, 18, 0), "M52,14H16V82H52M42,48H72", 11)


HOUSE = [
    (50, 7),
    (95, 50),
    (81, 50),
    (81, 87),
    (60, 87),
    (60, 60),
    (40, 60),
    (40, 87),
    (19, 87),
    (19, 50),
    (5, 50),
]

SIGNS = {
    "plus": marks.plus(),
    "cross": marks.cross(),
    "check": marks.tick(),
    "infinity": marks.infinity(),
    "gear": gear(),
    "pause": mark(box(22, 14, 20, 68, 8) + box(58, 14, 20, 68, 8)),
    "play": mark(polygon([(24, 8), (92, 48), (24, 88)], 12)),
    "home": mark(polygon(HOUSE, 4)),
    "retry": mark(*turning_arrow(31, 15, 300), 14),
    "quit": door(),
    "music": music(),
    "music_off": group(music(), opacity=0.7) + flipped(slash()),
    "sound": sound(),
    "sound_off": group(sound(), opacity=0.7) + flipped(slash()),
    "globe": globe(),
    "mail": mark(box(9, 20, 82, 58, 9)) + stroke("M12,25L50,55L88,25M13,74L38,46M87,74L62,46", INK, 4),
    "swap": swap(),
    "no_connection": no_connection(),
    "arrow_right": arrow(0),
    "arrow_down": arrow(90),
    "arrow_left": arrow(180),
    "arrow_up": arrow(270),
}
for name, drawing in SIGNS.items():
    add_picture(name, (128, 128), drawing, view=(100, 100))

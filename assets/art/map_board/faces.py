"""The eyes and mouths that the creatures of the map board share."""

from board.creatures import BLUSH, INK, bead_eye
from kit import body, ellipse, fill, flat, group, line, polar, smooth, star, stroke


def round_eye(x, y, radius, edge, look=(0, 0)):
    """`look` is how far the pupil stands from the middle."""
    pupil = radius * 0.56
    return flat(ellipse(x, y, radius), "#ffffff", edge, 3) + bead_eye(x + look[0], y + look[1], pupil, pupil)


def dizzy_eye(x, y, radius, edge):
    swirl = smooth((polar(x, y, radius * 0.05 * step, step * 48) for step in range(1, 15)), closed=False)
    return flat(ellipse(x, y, radius), "#ffffff", edge, 3) + stroke(swirl, INK, 2.2)


def crossed_eye(x, y, radius, colour=INK):
    falling = line((x - radius, y - radius), (x + radius, y + radius))
    rising = line((x - radius, y + radius), (x + radius, y - radius))
    return stroke(falling + rising, colour, 3.8)


def happy_eye(x, y, radius, colour=INK):
    return stroke(f"M{x - radius},{y + 2}Q{x},{y - radius * 1.3} {x + radius},{y + 2}", colour, 3.4)


def cheeks(x, y, apart, radius=6):
    pair = ellipse(x - apart, y, radius, radius * 0.64) + ellipse(x + apart, y, radius, radius * 0.64)
    return fill(pair, BLUSH, 0.8)


def open_mouth(x, y, half_width, depth, tone):
    """A laugh with a tongue in it; (x, y) is the middle of the upper lip."""
    left, right, chin = x - half_width, x + half_width, y + depth * 1.33
    shape = f"M{left},{y}Q{x},{y + 2} {right},{y}C{right},{chin} {left},{chin} {left},{y}Z"
    tongue = fill(ellipse(x, y + depth * 1.05, half_width * 0.66, depth * 0.5), "#ff7fa8")
    return body(shape, tone, 2.8, "#5e0a3a", tongue, rim=0)


def dizzy_stars(*places):
    """Each place is (x, y, radius)."""
    return group(
        body(star(x, y, radius, rounding=2, angle=x * 3), "gold", 2.4, rim=0) for x, y, radius in places
    )

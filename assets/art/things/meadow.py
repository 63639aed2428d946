"""What the backdrops of the garden events are made of.

They are drawn where they stand on the 1080 x 1920 canvas, and reach beyond it for other screens.
"""

import random

from kit import blurred, box, ellipse, fill, glow, group, linear, picture, stroke
from things.garden import BLOSSOM_TONES, blossom, far_tree

LEFT = -180
WIDTH = 1440
TOP = -300
HEIGHT = 2520


def backdrop(**options):
    return picture((WIDTH, HEIGHT), view=(LEFT, TOP, WIDTH, HEIGHT), **options)


def landscape(horizon) -> str:
    """Sky, soft hills with trees at `horizon`, and grass from there down."""
    air = linear(
        (0, "#3a9cea"),
        (0.5, "#6cc6f5"),
        (0.82, "#c4ecfa"),
        (1, "#fff3cf"),
        start=(0, TOP),
        end=(0, horizon),
        absolute=True,
    )
    trees = (
        (-110, -60, 1.2),
        (70, -90, 1.35),
        (230, -30, 0.8),
        (860, -30, 0.85),
        (1020, -90, 1.3),
        (1200, -50, 1),
    )
    far = f"M-240,{horizon - 40}C0,{horizon - 120} 260,{horizon - 90} 520,{horizon - 50}"
    far += f"C800,{horizon - 130} 1100,{horizon - 90} 1320,{horizon - 30}V2400H-240Z"
    near = f"M-240,{horizon + 50}C200,{horizon - 10} 900,{horizon - 10} 1320,{horizon + 50}V2400H-240Z"
    land = group(
        fill(far, "#bfe6a8"),
        fill(near, linear((0, "#a9df74"), (0.35, "#7cc850"), (1, "#3f9f42"))),
        (far_tree(x, horizon + y, scale) for x, y, scale in trees),
    )
    return (
        fill(box(LEFT, TOP, WIDTH, HEIGHT), air) + glow(540, horizon - 80, 620, "#fffbe0") + blurred(land, 3)
    )


def lawn(top, bottom, count, seed) -> str:
    """Tufts, patches of light and small flowers, strewn between two heights."""
    chance = random.Random(seed)

    def spot():
        return chance.uniform(LEFT, LEFT + WIDTH), chance.uniform(top, bottom)

    def tuft(x, y):
        return stroke(f"M{x - 7},{y}l-8,-18M{x},{y}v-26M{x + 7},{y}l8,-18", "#2f8f38", 5, 0.5)

    return group(
        [fill(ellipse(*spot(), chance.uniform(50, 120), 20), "#d6f79a", 0.2) for _ in range(count // 2)],
        [tuft(*spot()) for _ in range(count)],
        [blossom(*spot(), chance.uniform(12, 18), BLOSSOM_TONES[index % 3]) for index in range(count // 2)],
    )

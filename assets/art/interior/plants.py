"""House plants. Each stands on (0, 0)."""

import random

from interior.parts import block, lathe, part, plump, seams, turned
from kit import (
    around,
    fill,
    flat,
    group,
    leaf_shape,
    line,
    moved,
    place,
    polar,
    rope,
    scalloped,
    tone_of,
    upright,
)
from things.garden import blossom, leaf


def pot(width, height, tone, *inside):
    half = width / 2
    return group(
        turned(lathe((half - 5, -height), (half * 0.72, -4)), tone, *inside),
        turned(block(0, -height - 4, width, 10 + height * 0.12, 6), tone),
    )


def round_pot(width, height, tone, *inside):
    half = width / 2
    belly = lathe((half * 0.8, -height), (half, -height * 0.55), (half * 0.6, -4))
    return plump(belly, tone, *inside, shine=(-half * 0.55, -height * 0.6, width * 0.06, height * 0.17, 10))


def broad_leaf(length, tone="leaf", width=0.5):
    """Points upwards."""
    veins = line((0, 0), (0, -length * 0.85)) + "".join(
        line(
            (-length * width * 0.28, -length * (share + 0.12)),
            (0, -length * share),
            (length * width * 0.28, -length * (share + 0.12)),
        )
        for share in (0.2, 0.38, 0.56)
    )
    return part(leaf_shape(0, 0, length, -90, width), tone, seams(veins, tone, 2.6), line_width=4.5)


def fan_of_leaves(y, length, width=0.5, spread=70):
    back = [(-0.9, 0.9), (0.9, 0.88), (-0.36, 1.1), (0.4, 1.08)]
    front = [(-1.1, 0.66), (1.1, 0.64), (-0.58, 0.82), (0.6, 0.8), (0, 0.92)]
    return group(
        place(broad_leaf(length * share, tone, width), 0, y, angle=lean * spread)
        for tone, leaves in (("hedge", back), ("leaf", front))
        for lean, share in leaves
    )


def foliage(x, y, radius_x, radius_y, tone="leaf", flowers=(), count=0):
    """A leafy mass with `count` blossoms in the tones `flowers`."""
    chance = random.Random(int(x * 7 + radius_x))
    colours = tone_of(tone)

    def lump(scale, shift, points):
        return scalloped(
            [
                (x + (across * scale - shift) * radius_x, y + (down * scale - shift * 1.4) * radius_y)
                for across, down, _ in around(0, 0, 1, points, 10)
            ],
            0.42,
        )

    def spots(number):
        turns = [polar(0, 0, 0.8 * ((index + 0.5) / number) ** 0.5, index * 137.5) for index in range(number)]
        return [(x + across * radius_x, y + down * radius_y) for across, down in turns]

    texture = [
        fill(leaf_shape(*spot, 17, chance.uniform(0, 180)), colours.dark, 0.35)
        for spot in spots(int(radius_x * radius_y / 330) + 1)
    ]
    return group(
        plump(lump(0.9, 0, 11), tone, fill(lump(0.55, 0.16, 8), colours.highlight, 0.3), texture),
        (
            blossom(*spot, chance.uniform(15, 19), flowers[index % len(flowers)], index * 23)
            for index, spot in enumerate(spots(count))
        ),
    )


def trailing(x, y, count, flower=None):
    """A shoot that hangs down from (x, y)."""
    leaves = [leaf(x, y + 17 * index, 30, 125 if index % 2 else 55) for index in range(count)]
    return group(leaves, blossom(x, y + 17 * count + 10, 14, flower) if flower else "")


def tulips(y, tones, height=90):
    cup = "M-14,-22L-6,-13L0,-25L6,-13L14,-22C20,8 -20,8 -14,-22Z"
    middle = (len(tones) - 1) / 2
    heads = [
        ((index - middle) * 24, y - height + abs(index - middle) * 12 + index % 2 * 14)
        for index in range(len(tones))
    ]
    return group(
        (rope(line((x * 0.3, y), (x, top)), "leaf", 3.4, 2.4) for x, top in heads),
        (leaf(0, y + 6, height * 0.62, angle) for angle in (-135, -45)),
        (
            plump(moved(cup, x, top, angle=x / 3), tone, line_width=3.6)
            for (x, top), tone in zip(heads, tones)
        ),
    )


def tuft(x, y, scale=1, tone="leaf"):
    blades = (
        "M-20,2C-20,-10 -26,-18 -30,-22C-18,-22 -12,-12 -10,-4C-10,-18 -8,-30 -2,-38C4,-28 6,-16 5,-5"
        "C8,-14 16,-24 28,-26C22,-18 20,-8 18,2Z"
    )
    return flat(moved(blades, x, y, scale), upright(tone), tone_of(tone).dark, 3.6)

"""The framed view at the top of a live event's screen."""

from kit import TONES, box, clipped, fill, group, linear, smooth, stroke

SIZE = (840, 300)


def framed(*parts, tone="wood") -> str:
    outline = box(6, 6, SIZE[0] - 12, SIZE[1] - 12, 44)
    return group(
        clipped(group(*parts), outline),
        stroke(outline, TONES[tone].outline, 11),
        stroke(outline, TONES[tone].light, 4),
    )


def sky(*colours) -> str:
    return fill(box(0, 0, *SIZE), linear(*colours))


def hill(heights, *colours) -> str:
    """Its ridge runs through these heights, spread evenly from side to side."""
    step = SIZE[0] / (len(heights) - 1)
    ridge = smooth([(index * step, height) for index, height in enumerate(heights)], closed=False)
    return fill(f"{ridge}V{SIZE[1]}H0Z", linear(*colours))

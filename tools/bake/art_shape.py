"""Finds where a picture is clear and where it is opaque, so that the game fills fewer pixels."""

import numpy
from PIL import Image

# Filtering spreads a texel this far, when the picture is drawn from a half-size copy.
SPREAD = 3
# A hull costs corners, so it must save this share of the picture.
LEAST_SAVING = 0.08
MOST_CORNERS = 8

# Opaque rectangles are searched for on a grid of about this many cells each way.
GRID = 48
MOST_RECTANGLES = 6
# In texels: a smaller rectangle would hide almost nothing.
SMALLEST_RECTANGLE = 40 * 40
# What a further rectangle must add, as a share of the picture.
LEAST_GAIN = 0.025


def _cross(one, other) -> float:
    return one[0] * other[1] - one[1] * other[0]


def _minus(one, other) -> tuple:
    return one[0] - other[0], one[1] - other[1]


def _area(polygon: list) -> float:
    return abs(sum(_cross(polygon[index - 1], point) for index, point in enumerate(polygon))) / 2


def _convex_hull(points: set) -> list:
    def chain(ordered):
        kept = []
        for point in ordered:
            while len(kept) > 1 and _cross(_minus(kept[-1], kept[-2]), _minus(point, kept[-1])) <= 0:
                kept.pop()
            kept.append(point)
        return kept[:-1]

    return chain(sorted(points)) + chain(sorted(points, reverse=True))


def _without_edge(polygon: list, index: int, size: tuple):
    """The area that is added when the neighbours of the edge that ends at `index` are extended until they
    meet, and that point. None if they do not meet inside the picture."""
    before, start, end, after = (polygon[(index + step) % len(polygon)] for step in (-2, -1, 0, 1))
    coming, going, edge = _minus(start, before), _minus(after, end), _minus(end, start)
    turn = _cross(coming, going)
    if turn <= 0:
        return None

    reach = _cross(edge, going) / turn
    point = (start[0] + coming[0] * reach, start[1] + coming[1] * reach)
    is_inside = all(-1e-6 <= value <= side + 1e-6 for value, side in zip(point, size))
    return (_area([start, point, end]), index, point) if is_inside else None


def _hull(alpha) -> list | None:
    height, width = alpha.shape
    points = set()
    for row in numpy.flatnonzero(alpha.any(axis=1)).tolist():
        columns = numpy.flatnonzero(alpha[row])
        for x in (max(int(columns[0]) - SPREAD, 0), min(int(columns[-1]) + 1 + SPREAD, width)):
            points |= {(x, max(row - SPREAD, 0)), (x, min(row + 1 + SPREAD, height))}

    polygon = _convex_hull(points)
    while len(polygon) > MOST_CORNERS:
        choices = [_without_edge(polygon, index, (width, height)) for index in range(len(polygon))]
        if not any(choices):
            break
        _, index, point = min(filter(None, choices))
        polygon[index - 1] = point
        del polygon[index]
    return polygon if polygon and _area(polygon) <= (1 - LEAST_SAVING) * width * height else None


def _surely_opaque(alpha):
    """The texels that stay opaque under filtering. The edges of a picture are repeated outwards."""
    opaque = numpy.pad(alpha == 255, SPREAD, mode="edge")
    for _ in range(SPREAD):
        opaque = opaque[:-2] & opaque[1:-1] & opaque[2:]
        opaque = opaque[:, :-2] & opaque[:, 1:-1] & opaque[:, 2:]
    return opaque


def _best_block(opaque, wanted) -> tuple:
    """Of all blocks of opaque cells, the one with the most wanted cells: that count, and its edges."""
    rows, columns = opaque.shape
    sums = numpy.pad(wanted.cumsum(axis=0).cumsum(axis=1), ((1, 0), (1, 0)))
    indices = numpy.arange(columns)
    best = (0, 0, 0, 0, 0)
    for top in range(rows):
        # For each bottom and right edge, the block reaches left up to the first column that is not opaque.
        whole = numpy.logical_and.accumulate(opaque[top:], axis=0)
        lefts = numpy.maximum.accumulate(numpy.where(whole, 0, indices + 1), axis=1)
        strips = sums[top + 1 :] - sums[top]
        counts = strips[:, 1:] - numpy.take_along_axis(strips, lefts, axis=1)
        row, column = numpy.unravel_index(counts.argmax(), counts.shape)
        best = max(best, (counts[row, column], lefts[row, column], top, column + 1, top + row + 1))
    return tuple(int(value) for value in best)


def _opaque_rectangles(alpha) -> list:
    """Left, top, right and bottom in texels. They may overlap."""
    opaque = _surely_opaque(alpha)
    if opaque.all():
        return [(0, 0, alpha.shape[1], alpha.shape[0])]
    if opaque.sum() < SMALLEST_RECTANGLE:
        return []

    ys, xs = (numpy.linspace(0, side, min(side, GRID) + 1).astype(int) for side in alpha.shape)
    cells = numpy.logical_and.reduceat(numpy.logical_and.reduceat(opaque, ys[:-1], axis=0), xs[:-1], axis=1)
    wanted = cells.copy()
    rectangles = []
    while len(rectangles) < MOST_RECTANGLES:
        count, left, top, right, bottom = _best_block(cells, wanted)
        gain = count / cells.size
        if gain < LEAST_GAIN or gain * alpha.size < SMALLEST_RECTANGLE:
            break
        wanted[top:bottom, left:right] = False
        rectangles.append((xs[left], ys[top], xs[right], ys[bottom]))
    return rectangles


def shape_of(image: Image.Image) -> dict:
    """The keys `hull` and `opaque` of the picture's entry, each only where it is of use."""
    alpha = numpy.asarray(image.getchannel("A"))

    def share(x, y):
        return [round(float(x) / image.width, 4), round(1 - float(y) / image.height, 4)]

    shape = {
        "hull": [share(x, y) for x, y in _hull(alpha) or []],
        "opaque": [
            share(left, low) + share(right, top) for left, top, right, low in _opaque_rectangles(alpha)
        ],
    }
    return {key: value for key, value in shape.items() if value}

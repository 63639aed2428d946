"""Finds a simple polygon round the solid part of a picture."""

import math

import numpy
from PIL import Image, ImageDraw

GRID = 96
SOLID_ALPHA = 48
TOLERANCE = 1.5
WHOLE_PICTURE = [[0, 0], [1, 0], [1, 1], [0, 1]]


def _trace(solid) -> list:
    """Walks along the cell edges round the topmost island, keeping it on the right."""
    padded = numpy.pad(solid, 1)
    row, column = (int(index) for index in numpy.argwhere(solid)[0])
    start = (column, row)
    (x, y), (step_x, step_y) = start, (1, 0)
    corners = []
    while not corners or (x, y) != start:
        corners.append((x, y))
        x, y = x + step_x, y + step_y
        ahead_left = padded[y + (step_y - step_x + 1) // 2, x + (step_x + step_y + 1) // 2]
        ahead_right = padded[y + (step_y + step_x + 1) // 2, x + (step_x - step_y + 1) // 2]
        if ahead_left:
            step_x, step_y = step_y, -step_x
        elif not ahead_right:
            step_x, step_y = -step_y, step_x
    return corners


def _cross(origin, first, second):
    return (first[0] - origin[0]) * (second[1] - origin[1]) - (first[1] - origin[1]) * (second[0] - origin[0])


def _hull(solid) -> list:
    points = set()
    for row in numpy.flatnonzero(solid.any(axis=1)).tolist():
        columns = numpy.flatnonzero(solid[row]).tolist()
        points.update((x, y) for x in (columns[0], columns[-1] + 1) for y in (row, row + 1))

    def half(ordered):
        chain = []
        for point in ordered:
            while len(chain) > 1 and _cross(chain[-2], chain[-1], point) <= 0:
                chain.pop()
            chain.append(point)
        return chain[:-1]

    return half(sorted(points)) + half(sorted(points, reverse=True))


def _covers(corners, solid) -> bool:
    inside = Image.new("1", solid.shape[::-1])
    ImageDraw.Draw(inside).polygon(corners, fill=1, outline=1)
    return (numpy.asarray(inside) & solid).sum() >= 0.95 * solid.sum()


def _simplify(points) -> list:
    """Douglas and Peucker's method. The last point is left out."""
    first, last = points[0], points[-1]
    length = math.dist(first, last)
    distances = [
        abs(_cross(first, last, point)) / length if length else math.dist(first, point) for point in points
    ]
    farthest = distances.index(max(distances))
    if distances[farthest] <= TOLERANCE:
        return [first]
    return _simplify(points[: farthest + 1]) + _simplify(points[farthest:])


def outline_of(image: Image.Image) -> list:
    """Points 0..1 across the picture, y up, anticlockwise. Several islands get one hull round them all."""
    width, height = min(image.width, GRID), min(image.height, GRID)
    solid = numpy.asarray(image.getchannel("A").resize((width, height), Image.BOX)) >= SOLID_ALPHA
    if not solid.any():
        return WHOLE_PICTURE

    corners = _trace(solid)
    if not _covers(corners, solid):
        corners = _hull(solid)
    corners = _simplify(corners + corners[:1])
    if len(corners) < 3:
        corners = _hull(solid)
    return [[round(x / width, 3), round(1 - y / height, 3)] for x, y in reversed(corners)]

"""Outlines as SVG path data. Paths are joined with `+`; all closed ones here run clockwise."""

import math
import re

from kit.svg import number

# How far along its tangent a Bezier handle reaches to draw a quarter of a circle.
_ROUND = 0.5523


def _points(*points) -> str:
    return " ".join(f"{number(round(x, 2))},{number(round(y, 2))}" for x, y in points)


def polar(x, y, radius, angle):
    """The point at `angle` from (x, y): 0 is to the right, -90 above."""
    return x + radius * math.cos(math.radians(angle)), y + radius * math.sin(math.radians(angle))


def around(x, y, radius, count, start=-90):
    """`count` places evenly round a circle, each as (x, y, angle)."""
    angles = [start + 360 * index / count for index in range(count)]
    return [(*polar(x, y, radius, angle), angle) for angle in angles]


def warped(path: str, move) -> str:
    """Sends every point through `move(x, y)`. The path may use the commands M L H V C Q Z only."""
    unknown = re.search(r"[^MLHVCQZ\d\s,.-]", path)
    if unknown:
        raise ValueError(f"a path with the command '{unknown.group()}' cannot be moved")

    result = ""
    last = (0, 0)
    for command, arguments in re.findall(r"([MLHVCQZ])([^MLHVCQZ]*)", path):
        values = [float(value) for value in re.findall(r"-?\d*\.?\d+", arguments)]
        if command == "H":
            command, points = "L", [(x, last[1]) for x in values]
        elif command == "V":
            command, points = "L", [(last[0], y) for y in values]
        else:
            points = list(zip(values[::2], values[1::2]))
        last = points[-1] if points else last
        result += command + _points(*(move(*point) for point in points))
    return result


def moved(path: str, x=0, y=0, scale=1, angle=0, origin=(0, 0)) -> str:
    """Like `place`, but for the outline alone, so that the light and the line width stay as they are."""
    scale_x, scale_y = scale if isinstance(scale, tuple) else (scale, scale)
    cosine, sine = math.cos(math.radians(angle)), math.sin(math.radians(angle))

    def move(point_x, point_y):
        across, down = (point_x - origin[0]) * scale_x, (point_y - origin[1]) * scale_y
        return x + across * cosine - down * sine, y + across * sine + down * cosine

    return warped(path, move)


def mirrored(path: str, axis=50) -> str:
    return warped(path, lambda x, y: (2 * axis - x, y))


def line(*points) -> str:
    return "M" + _points(points[0]) + "L" + _points(*points[1:])


def ellipse(x, y, radius_x, radius_y=None, angle=0) -> str:
    """A circle when only one radius is given."""
    k = _ROUND
    unit = f"M-1,0C-1,{-k} {-k},-1 0,-1C{k},-1 1,{-k} 1,0C1,{k} {k},1 0,1C{-k},1 -1,{k} -1,0Z"
    return moved(unit, x, y, (radius_x, radius_x if radius_y is None else radius_y), angle)


def box(left, top, width, height, radius=0) -> str:
    """A rectangle with rounded corners; a very large radius makes it a pill."""
    radius = max(0, min(radius, width / 2, height / 2))
    right, bottom, handle = left + width, top + height, radius * (1 - _ROUND)
    return (
        f"M{_points((left + radius, top))}L{_points((right - radius, top))}"
        f"C{_points((right - handle, top), (right, top + handle), (right, top + radius))}"
        f"L{_points((right, bottom - radius))}"
        f"C{_points((right, bottom - handle), (right - handle, bottom), (right - radius, bottom))}"
        f"L{_points((left + radius, bottom))}"
        f"C{_points((left + handle, bottom), (left, bottom - handle), (left, bottom - radius))}"
        f"L{_points((left, top + radius))}"
        f"C{_points((left, top + handle), (left + handle, top), (left + radius, top))}Z"
    )


def _towards(start, end, distance):
    length = math.dist(start, end)
    share = min(distance, length / 2) / length if length else 0
    return start[0] + (end[0] - start[0]) * share, start[1] + (end[1] - start[1]) * share


def polygon(points, rounding=0) -> str:
    points = list(points)
    if not rounding:
        return line(*points) + "Z"

    path = ""
    for index, corner in enumerate(points):
        before = _towards(corner, points[index - 1], rounding)
        after = _towards(corner, points[(index + 1) % len(points)], rounding)
        path += ("L" if path else "M") + _points(before) + "Q" + _points(corner, after)
    return path + "Z"


def smooth(points, closed=True, tension=1 / 6) -> str:
    """A flowing curve through all the points."""
    points = list(points)
    count = len(points)

    def at(index):
        return points[index % count if closed else max(0, min(count - 1, index))]

    path = "M" + _points(points[0])
    for index in range(count if closed else count - 1):
        before, start, end, after = (at(index + step) for step in (-1, 0, 1, 2))
        leaving = [start[axis] + (end[axis] - before[axis]) * tension for axis in (0, 1)]
        arriving = [end[axis] - (after[axis] - start[axis]) * tension for axis in (0, 1)]
        path += "C" + _points(leaving, arriving, end)
    return path + ("Z" if closed else "")


def scalloped(points, bulge=0.5) -> str:
    """Joins clockwise points by outward bumps: a bush, a cloud, a fleece, a doily."""
    points = [point[:2] for point in points]
    path = "M" + _points(points[0])
    for start, end in zip(points, points[1:] + points[:1]):
        out_x, out_y = (end[1] - start[1]) * bulge, (start[0] - end[0]) * bulge
        path += "C" + _points((start[0] + out_x, start[1] + out_y), (end[0] + out_x, end[1] + out_y), end)
    return path + "Z"


def arc(x, y, radius, start, end) -> str:
    """An open piece of a circle between two angles."""
    steps = max(1, math.ceil(abs(end - start) / 90))
    sweep = (end - start) / steps
    reach = radius * 4 / 3 * math.tan(math.radians(sweep) / 4)
    path = "M" + _points(polar(x, y, radius, start))
    for step in range(steps):
        first, second = start + sweep * step, start + sweep * (step + 1)
        leaving = polar(*polar(x, y, radius, first), reach, first + 90)
        arriving = polar(*polar(x, y, radius, second), reach, second - 90)
        path += "C" + _points(leaving, arriving, polar(x, y, radius, second))
    return path


def sector(x, y, radius, start, end) -> str:
    return arc(x, y, radius, start, end) + "L" + _points((x, y)) + "Z"


def star(x, y, outer, inner=None, points=5, rounding=0, angle=-90) -> str:
    radii = (outer, outer * 0.52 if inner is None else inner)
    corners = [polar(x, y, radii[index % 2], angle + index * 180 / points) for index in range(2 * points)]
    return polygon(corners, rounding)


def heart(x, y, radius) -> str:
    unit = (
        "M0,92C-34,70 -100,26 -100,-30C-100,-66 -74,-86 -48,-86C-26,-86 -8,-74 0,-54"
        "C8,-74 26,-86 48,-86C74,-86 100,-66 100,-30C100,26 34,70 0,92Z"
    )
    return moved(unit, x, y, radius / 100)


def leaf_shape(x, y, length, angle=0, width=0.56) -> str:
    """A pointed leaf growing from (x, y) towards `angle`; its width is a share of its length."""
    unit = "M0,0C14,-72 64,-62 100,0C64,62 14,72 0,0Z"
    return moved(unit, x, y, (length / 100, length * width / 100), angle)


def sparkle_shape(x, y, radius) -> str:
    return moved("M0,-100Q14,-14 100,0Q14,14 0,100Q-14,14 -100,0Q-14,-14 0,-100Z", x, y, radius / 100)

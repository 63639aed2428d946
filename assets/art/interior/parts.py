"""The parts that furniture is built from, at the scale of a room."""

from kit import (
    body,
    box,
    ellipse,
    fill,
    glow,
    ground_shadow,
    group,
    line,
    linear,
    mirrored,
    mix,
    moved,
    place,
    polygon,
    rope,
    sideways,
    smooth,
    stroke,
    tone_of,
)


LINE = 5
SHADE = "#3a1a08"


def slanted(tone):
    """A flat face in the light from above left."""
    tone = tone_of(tone)
    return linear(mix(tone.highlight, tone.light, 0.4), tone.light, tone.middle, end=(0.45, 1))


def shaded(tone):
    """A face turned away from the light."""
    tone = tone_of(tone)
    return linear(tone.middle, mix(tone.middle, tone.dark, 0.7))


def part(path, tone, *inside, paint=None, line_width=LINE):
    return body(path, tone, line_width, paint or slanted(tone), group(inside), rim=0.24)


def plump(path, tone, *inside, shine=None, line_width=LINE):
    return body(path, tone, line_width, inside=group(inside), shine=shine, rim=0.24)


def turned(path, tone, *inside):
    """Something round that stands upright."""
    return part(path, tone, *inside, paint=sideways(tone), line_width=4.5)


def block(x, top, width, height, radius=8):
    """Like `box`, but x is the middle."""
    return box(x - width / 2, top, width, height, radius)


def slab(x, top, width, height, tone, *inside, radius=8):
    return part(block(x, top, width, height, radius), tone, *inside)


def rod(path, tone, width=10):
    return rope(path, tone, width, 4)


def knob(x, y, radius, tone="gold"):
    shine = (x - radius * 0.3, y - radius * 0.38, radius * 0.34, radius * 0.22, -30)
    return body(ellipse(x, y, radius), tone, min(4.5, 1.6 + radius / 6), shine=shine, rim=0)


def pair(path):
    """A path and its mirror image."""
    return path, mirrored(path, 0)


def lathe(*profile):
    """The outline of a round thing from its (radius, y) pairs, top to bottom."""
    right = smooth(profile, closed=False)
    left = smooth([(-radius, y) for radius, y in reversed(profile)], closed=False)
    radius, bottom = profile[-1]
    return right + f"Q0,{bottom + radius * 0.4} " + left[1:] + "Z"


def legs(places, top, tone, width=20, splay=0.0):
    """Tapered legs from `top` down to the floor."""
    shapes = [
        polygon(
            [
                (x - width / 2, top),
                (x + width / 2, top),
                (x * (1 + splay) + width * 0.3, 0),
                (x * (1 + splay) - width * 0.3, 0),
            ],
            4,
        )
        for x in places
    ]
    return group(turned(shape, tone) for shape in shapes)


def round_top(y, radius_x, radius_y, tone, *inside, thickness=14):
    edge = moved("M-1,0C-1,1.33 1,1.33 1,0", 0, y + thickness, (radius_x, radius_y)) + f"V{y}H{-radius_x}Z"
    return part(edge, tone, paint=shaded(tone)) + part(ellipse(0, y, radius_x, radius_y), tone, *inside)


def square_top(y, width, depth, tone, *inside, thickness=16):
    """A board seen from the front and above; y is its front edge."""
    half = width / 2
    face = polygon(
        [(-half + depth * 0.3, y - depth), (half - depth * 0.3, y - depth), (half, y), (-half, y)], 5
    )
    return part(block(0, y - 3, width, thickness + 3, 5), tone, paint=shaded(tone)) + part(
        face, tone, *inside
    )


def door(x, top, width, height, tone, *inside):
    """A door or a drawer with a sunk panel."""
    inset = min(13, height / 4)
    panel = block(x, top + inset, width - 2 * inset, height - 2 * inset, 5)
    carving = place(stroke(panel, "#ffffff", 3, 0.5), 1, 2) + stroke(panel, tone_of(tone).dark, 3, 0.55)
    return part(block(x, top, width, height, 6), tone, carving, *inside, line_width=4)


def seams(path, tone, width=3.4, opacity=0.55):
    return stroke(path, tone_of(tone).dark, width, opacity)


def floor_shadow(radius, depth=None):
    return ground_shadow(radius * 0.05, 0, radius, depth or 10 + radius * 0.1, 0.42, SHADE)


def wall_shadow(path):
    return place(fill(path, SHADE, 0.2), 8, 10)


def lamplight(x, y, radius):
    return glow(x, y, radius, "#ffe68c", 0.62)


def frill(left, right, top, bottom, count):
    """A strip of cloth with a scalloped hem."""
    step = (right - left) / count
    starts = [right - step * index for index in range(count)]
    dip = bottom + step / 2
    hem = "".join(f"C{x:.1f},{dip:.1f} {x - step:.1f},{dip:.1f} {x - step:.1f},{bottom}" for x in starts)
    return f"M{left},{top}H{right}V{bottom}{hem}Z"


def cushion(x, y, scale, angle, tone, *inside, shape=None):
    square = (
        "M-46,-46Q0,-36 46,-46Q54,-48 52,-40Q42,0 52,40Q54,48 46,46Q0,38 -46,46Q-54,48 -52,40"
        "Q-42,0 -52,-40Q-54,-48 -46,-46Z"
    )
    return place(plump(shape or square, tone, *inside, line_width=LINE / scale), x, y, scale, angle)


def buttons(places, tone):
    """Tufted upholstery."""
    creases = "".join(
        line((x - 20, y - 18), (x + 20, y + 18)) + line((x + 20, y - 18), (x - 20, y + 18)) for x, y in places
    )
    return seams(creases, tone, 3.4, 0.35) + group(knob(x, y, 6, tone) for x, y in places)


def along(start, end, sag, count):
    """A hanging string: its path, and `count` points on it."""
    middle = ((start[0] + end[0]) / 2, (start[1] + end[1]) / 2 + 2 * sag)
    shares = [(index + 0.5) / count for index in range(count)]
    points = [
        (
            start[0] + (end[0] - start[0]) * share,
            start[1] + (end[1] - start[1]) * share + 4 * sag * share * (1 - share),
        )
        for share in shares
    ]
    return f"M{start[0]},{start[1]}Q{middle[0]},{middle[1]} {end[0]},{end[1]}", points


def wall_board(y, width, tone):
    """A shelf on two brackets; things stand on it at y."""
    bracket = polygon([(width / 2 - 44, y + 12), (width / 2 - 22, y + 12), (width / 2 - 22, y + 40)], 3)
    return group(
        wall_shadow(block(0, y, width, 18)),
        (part(path, tone, line_width=4) for path in pair(bracket)),
        slab(0, y, width, 17, tone),
    )

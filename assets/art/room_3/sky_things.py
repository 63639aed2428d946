"""The attic's stargazing corner: window, telescope, mobile and garland."""

from interior.looks import add_item, add_previews
from interior.ornaments import CRESCENT, at, bulb
from interior.parts import (
    SHADE,
    along,
    block,
    floor_shadow,
    knob,
    lamplight,
    lathe,
    pair,
    part,
    plump,
    rod,
    seams,
    slab,
    turned,
    wall_shadow,
)
from interior.patterns import starry
from interior.wear import ragged
from interior.windows import arch, boarded_up, glazed
from kit import (
    TONES,
    arc,
    around,
    box,
    clipped,
    ellipse,
    fill,
    glow,
    group,
    line,
    linear,
    lit,
    moved,
    place,
    polar,
    rope,
    scalloped,
    sector,
    star,
    stroke,
    upright,
)
from room_3.building import stars


PORTHOLE = ellipse(0, 0, 168)


def night_view():
    return group(
        fill(block(0, -220, 440, 440), linear("#141650", "#3a3aa0", "#9a6cd0")),
        stars(36, -180, -180, 360, 290),
        glow(62, -66, 110, "#fff3c0", 0.6),
        fill(ellipse(62, -66, 44), lit("butter")),
        fill(ellipse(48, -76, 9) + ellipse(76, -50, 7) + ellipse(76, -86, 5), "#d19a2c", 0.4),
        fill(ellipse(-110, 190, 190, 84) + ellipse(130, 200, 180, 76), "#2a2c74"),
        (glow(x, y, 14, "#ffde59") for x, y in ((-80, 132), (-46, 142), (70, 146))),
    )


def round_window():
    bars = ellipse(0, 0, 104) + "".join(
        line(polar(0, 0, 104, angle), (x, y)) for x, y, angle in around(0, 0, 170, 8)
    )
    return glazed(PORTHOLE, bars, "gold", night_view(), 24) + group(
        knob(x, y, 6) for x, y, _ in around(0, 0, 168, 16)
    )


def curtained_window():
    drapes = pair(
        "M-10,-196C-30,-90 -110,-20 -150,30C-134,80 -130,130 -132,180H-184V-150Q-110,-206 -10,-196Z"
    )
    return group(
        glazed(arch(150, 340, 160), "M0,-190V160M-150,50H150", "white", night_view(), 18),
        slab(0, 158, 340, 22, "white"),
        (wall_shadow(path) + part(path, "berry", starry("#ffde59", 50)) for path in drapes),
        (slab(x, 22, 46, 17, "gold") for x in (-166, 166)),
        plump(star(0, -190, 32, rounding=5), "gold"),
    )


def flower_window():
    opening = scalloped(around(0, 0, 146, 8, -67.5), 0.48)
    panes = [
        fill(sector(0, 0, 220, angle, angle + 45), TONES[tone].light, 0.92)
        for angle, tone in zip(range(-67, 290, 45), ("pink", "teal", "butter", "lilac") * 2)
    ]
    leading = "".join(line(polar(0, 0, 112, angle), (x, y)) for x, y, angle in around(0, 0, 146, 8, -67.5))
    glass = night_view() + clipped(group(panes), ellipse(0, 0, 230) + ellipse(0, 0, 112), holes=True)
    return glazed(opening, ellipse(0, 0, 112) + leading, "cream", glass, 14)


def tripod(tone):
    return floor_shadow(104, 22) + rod("M0,-170L-76,-4M0,-170L76,-4M0,-170L8,12M-44,-74H44", tone, 11)


def aimed(*tube):
    """A tube drawn lying along x, raised towards the window."""
    return at(0, -200, *tube, angle=-38) + knob(0, -184, 16)


def section(left, length, radius, tone, *inside):
    return part(box(left, -radius, length, 2 * radius, 6), tone, *inside, paint=upright(tone))


def brass_telescope():
    return tripod("walnut") + aimed(
        section(-130, 60, 11, "gold"),
        section(-84, 70, 18, "gold"),
        section(-24, 130, 26, "gold"),
        section(4, 66, 28, "berry"),
        section(100, 26, 33, "gold"),
    )


def starry_reflector():
    stand = floor_shadow(84, 20) + turned(lathe((14, -180), (12, -70), (26, -40), (62, -8)), "white")
    return stand + aimed(
        slab(56, -66, 20, 30, "gold"),
        section(-92, 196, 42, "navy", starry("#ffde59", 44)),
        section(-104, 20, 45, "white"),
        section(92, 24, 47, "white"),
    )


def rocket_telescope():
    fins = [part(path, "coral") for path in ("M-50,-28L-104,-66L-96,-20Z", "M-50,28L-104,66L-96,20Z")]
    hull = part(
        "M-96,-22C-40,-48 50,-44 104,-24V24C50,44 -40,48 -96,22Z",
        "white",
        fill(box(66, -50, 50, 100), "#ee5c5e"),
        paint=upright("white"),
    )
    return tripod("steel") + aimed(
        section(-128, 40, 10, "steel"),
        fins,
        hull,
        knob(22, -4, 19, "blue"),
        plump(ellipse(106, 0, 10, 26), "ice"),
    )


def mobile(bar, hung):
    """`hung` holds (x, y, drawing) for each thing on a thread."""
    threads = "M0,-90V96" + "".join(f"M{x},104V{y}" for x, y, _ in hung)
    return group(stroke(threads, "#fff6df", 3), bar, (at(x, y, thing) for x, y, thing in hung))


def planets():
    ringed = knob(0, 0, 27, "orange") + place(
        rope(arc(0, 0, 46, -40, 220), "butter", 9, 4), scale=(1, 0.4), angle=-16
    )
    earth = plump(
        ellipse(0, 0, 23),
        "blue",
        fill(ragged(-8, -6, 12, 13) + ragged(13, 11, 10, 8), "#7fdc3c"),
        line_width=4,
    )
    return mobile(
        rod("M-88,108Q0,84 88,108", "gold", 6),
        (
            (-82, 170, earth),
            (-26, 250, ringed),
            (30, 166, knob(0, 0, 17, "coral")),
            (82, 224, knob(0, 0, 22, "teal")),
        ),
    )


def cloud_mobile():
    puff = plump(scalloped([(x * 2.3, y + 104) for x, y, _ in around(0, 0, 34, 9)], 0.4), "ghost")
    twinkles = [
        (x, y, plump(star(0, 0, 24, rounding=4), tone, line_width=4))
        for x, y, tone in ((-66, 194, "yellow"), (66, 204, "pink"))
    ]
    return mobile(puff, (*twinkles, (0, 246, plump(moved(CRESCENT, scale=0.74), "butter", line_width=4))))


def balloon_mobile():
    def balloon(tone):
        envelope = "M0,-32C42,-32 36,14 10,28H-10C-36,14 -42,-32 0,-32Z"
        return (
            stroke("M-8,28V42M8,28V42", "#fff6df", 2.4)
            + plump(envelope, tone, fill(ellipse(0, 0, 11, 36), "#fff6df"), line_width=4)
            + slab(0, 40, 22, 16, "wood", radius=4)
        )

    return mobile(
        rod("M-84,104H84", "wood", 7),
        ((-68, 176, balloon("coral")), (0, 232, balloon("teal")), (68, 166, balloon("yellow"))),
    )


def garland(decorate, count):
    """Swags under both slopes of the roof, whose ridge is at (0, 0)."""
    hooks = ((-450, 404), (-290, 272), (-130, 138)), ((130, 138), (290, 272), (450, 404))
    swags = [along(start, end, 30, count) for side in hooks for start, end in zip(side, side[1:])] + [
        along((-130, 138), (130, 138), 16, count + 1)
    ]
    points = [point for _, on_swag in swags for point in on_swag]
    return group(
        (stroke(path, SHADE, 3.4) for path, _ in swags),
        (decorate(index, x, y) for index, (x, y) in enumerate(points)),
    )


def paper_lantern(index, x, y):
    tone = ("coral", "butter", "teal")[index % 3]
    return (
        lamplight(x, y + 24, 56)
        + plump(ellipse(x, y + 24, 23, 21), tone, seams(ellipse(x, y + 24, 10, 21), tone, 2.4), line_width=4)
        + slab(x, y - 1, 18, 8, "gold", radius=2)
    )


def star_light(index, x, y):
    drop = 20 + index % 2 * 22
    return (
        stroke(line((x, y), (x, y + drop)), SHADE, 2.4)
        + lamplight(x, y + drop, 44)
        + plump(star(x, y + drop, 18, rounding=3), "yellow", line_width=3.4)
    )


GARLANDS = (
    garland(lambda index, x, y: bulb(x, y, ("yellow", "pink", "mint", "sky")[index % 4]), 4),
    garland(paper_lantern, 2),
    garland(star_light, 3),
)

add_item(
    "window",
    (-196, -226, 392, 424),
    (round_window(), curtained_window(), flower_window()),
    boarded_up(PORTHOLE, "M0,-170V170M-170,0H170", 380, -60, 60, grime=("#2a2c54", "#5c5c88")),
)
add_item("telescope", (-128, -312, 252, 336), (brass_telescope(), starry_reflector(), rocket_telescope()))
add_item("mobile", (-110, -94, 220, 388), (planets(), cloud_mobile(), balloon_mobile()))
add_item("garland", (-468, 0, 936, 484), GARLANDS, resolution=0.85)
add_previews("garland", GARLANDS, 0, 176, 210, "#4f63c4")

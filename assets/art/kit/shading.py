"""The game's look: lit bodies with an outline of their own hue, and the touches that make them shine.

Default widths suit a thing drawn in a box of 100 by 100.
"""

from kit.paint import fade, lit, radial
from kit.palette import tone_of
from kit.paths import around, ellipse, sector, sparkle_shape
from kit.svg import clipped, element, fill, filtered, group, masked, place, stroke

OUTLINE = 4


def gloss(x, y, radius_x, radius_y, angle=0, opacity=1) -> str:
    """The sharp white highlight, up left on a body."""
    spot = fill(ellipse(0, 0, radius_x, radius_y), fade("#ffffff", 0.95, 0.1), opacity)
    return place(spot, x, y, angle=angle)


def _reflection(tone) -> str:
    stops = (0, tone.highlight, 0.5), (0.7, tone.highlight, 0.26), (1, tone.highlight, 0)
    return radial(*stops, centre=(0.6, 1.2), radius=0.46)


def body(
    path, tone, outline=OUTLINE, paint=None, inside="", shine=None, shadow=0, rim=0.28, holes=False
) -> str:
    """One lit, glossy part.

    `paint` replaces the round light (try `upright(tone)`), `inside` is a drawing clipped to the body,
    `shine` holds the arguments of `gloss`, `shadow` is how far below a flat shadow falls, and `rim` is the
    strength of the white line inside the outline.
    """
    tone = tone_of(tone)
    if rim:
        inside = group(inside, stroke(path, "#ffffff", 2.2 * (outline or OUTLINE), rim))
    return group(
        place(fill(path, tone.outline, 0.28, holes), y=shadow) if shadow else "",
        fill(path, paint or lit(tone), holes=holes),
        "" if paint else fill(path, _reflection(tone), holes=holes),
        clipped(group(inside), path, holes) if inside else "",
        stroke(path, tone.outline, outline) if outline else "",
        gloss(*shine) if shine else "",
    )


def flat(path, colour, edge, outline=OUTLINE) -> str:
    """A plain fill with an outline, for details too small to be lit."""
    return fill(path, colour) + stroke(path, edge, outline)


def melted(paths, tone, outline=OUTLINE, paint=None, inside="") -> str:
    """Overlapping outlines as one body, with one line round them all. `lit_at` gives them one light."""
    tone = tone_of(tone)
    paths = list(paths)
    return group(
        (stroke(path, tone.outline, 2 * outline) for path in paths),
        (fill(path, paint or lit(tone)) for path in paths),
        masked(group(inside), group(fill(path, "#ffffff") for path in paths)) if inside else "",
    )


def rope(path, tone, width, outline=OUTLINE, cap="round") -> str:
    """A thick, shaded line: a stem, a handle, a rail."""
    tone = tone_of(tone)
    return group(
        stroke(path, tone.outline, width + 2 * outline, cap=cap),
        stroke(path, tone.middle, width, cap=cap),
        place(stroke(path, tone.light, width * 0.62, cap=cap), -width * 0.08, -width * 0.1),
        place(stroke(path, tone.highlight, width * 0.2, 0.9, cap=cap), -width * 0.14, -width * 0.18),
    )


def sticker(drawing, colour="#ffffff", width=OUTLINE) -> str:
    """Draws a border of about `width` round a whole drawing."""
    grow = element("feGaussianBlur", stdDeviation=width * 0.62, **{"in": "SourceAlpha"})
    edge = element("feFuncA", type="linear", slope=14, intercept=-0.45)
    harden = element("feComponentTransfer", edge, result="grown")
    paint = element("feFlood", flood_color=colour) + element("feComposite", operator="in", in2="grown")
    return filtered(drawing, grow + harden + paint) + drawing


def sparkle(x, y, radius, colour="#ffffff", opacity=1) -> str:
    return fill(sparkle_shape(x, y, radius), colour, opacity)


def glow(x, y, radius, colour="#ffffff", opacity=1) -> str:
    stops = (0, colour, 1), (0.25, colour, 0.78), (0.55, colour, 0.32), (0.8, colour, 0.08), (1, colour, 0)
    return fill(ellipse(x, y, radius), radial(*stops), opacity)


def rays(x, y, radius, count=12, colour="#ffffff", opacity=1) -> str:
    """Beams of light that fade outwards."""
    half = 90 / count
    beams = "".join(
        sector(x, y, radius, angle - half, angle + half) for _, _, angle in around(x, y, 0, count)
    )
    stops = (0, colour, 1), (0.45, colour, 0.6), (1, colour, 0)
    return fill(beams, radial(*stops, centre=(x, y), radius=radius, absolute=True), opacity)


def ground_shadow(x, y, radius_x, radius_y, opacity=0.3, colour="#2a1408") -> str:
    stops = (0, colour, 1), (0.65, colour, 0.8), (1, colour, 0)
    return fill(ellipse(x, y, radius_x, radius_y), radial(*stops), opacity)

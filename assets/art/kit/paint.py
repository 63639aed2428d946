"""Gradients. Each function returns a paint that can be used in place of a colour."""

from kit.palette import tone_of
from kit.svg import define, element


def _stops(stops) -> str:
    """A stop is a colour (all are then spread evenly), (offset, colour) or (offset, colour, opacity)."""
    text = ""
    for index, stop in enumerate(stops):
        offset, colour, *opacity = (index / (len(stops) - 1), stop) if isinstance(stop, str) else stop
        text += element(
            "stop", offset=offset, stop_color=colour, stop_opacity=opacity[0] if opacity else None
        )
    return text


def _units(absolute: bool):
    return "userSpaceOnUse" if absolute else None


def linear(*stops, start=(0, 0), end=(0, 1), absolute=False) -> str:
    """Top to bottom unless told otherwise. Points are shares of the shape's box, or `absolute`."""
    ends = {"x1": start[0], "y1": start[1], "x2": end[0], "y2": end[1]}
    return define("linearGradient", _stops(stops), gradientUnits=_units(absolute), **ends)


def radial(*stops, centre=(0.5, 0.5), radius=0.5, absolute=False) -> str:
    circle = {"cx": centre[0], "cy": centre[1], "r": radius}
    return define("radialGradient", _stops(stops), gradientUnits=_units(absolute), **circle)


def fade(colour: str, top=1, bottom=0) -> str:
    """One colour whose opacity changes from top to bottom."""
    return linear((0, colour, top), (1, colour, bottom))


def _body_stops(tone):
    tone = tone_of(tone)
    return (0, tone.highlight), (0.38, tone.light), (0.74, tone.middle), (1, tone.dark)


def lit(tone) -> str:
    """A round body in the game's light, which falls from above left."""
    return radial(*_body_stops(tone), centre=(0.36, 0.28), radius=0.85)


def lit_at(tone, x, y, radius) -> str:
    """The same light centred on a fixed point, for several shapes that are one body."""
    return radial(*_body_stops(tone), centre=(x, y), radius=radius, absolute=True)


def upright(tone) -> str:
    """A flat face, lighter at its top."""
    tone = tone_of(tone)
    return linear((0, tone.highlight), (0.42, tone.light), (1, tone.middle))


def sideways(tone) -> str:
    """A standing cylinder: a pot, a post, a bottle."""
    tone = tone_of(tone)
    stops = (0, tone.light), (0.22, tone.highlight), (0.48, tone.light), (0.82, tone.middle), (1, tone.dark)
    return linear(*stops, end=(1, 0))

"""SVG elements: filling and stroking paths, and moving, clipping and filtering whole drawings."""

import hashlib
import re

_definitions: dict[str, str] = {}
_REFERENCE = re.compile(r"url\(#(k[0-9a-f]{12})\)")


def number(value: float) -> str:
    return f"{round(value, 3) + 0:g}"


def element(tag: str, content: str = "", **attributes) -> str:
    """Attributes that are None are left out; `stroke_width` becomes `stroke-width`."""
    text = "".join(
        f' {name.replace("_", "-")}="{number(value) if isinstance(value, float) else value}"'
        for name, value in attributes.items()
        if value is not None
    )
    return f"<{tag}{text}>{content}</{tag}>" if content else f"<{tag}{text}/>"


def define(tag: str, content: str, **attributes) -> str:
    """Stores a gradient, clip or filter under a name made from its content, and returns its `url(...)`."""
    name = "k" + hashlib.sha1(element(tag, content, **attributes).encode()).hexdigest()[:12]
    _definitions[name] = element(tag, content, id=name, **attributes)
    return f"url(#{name})"


def document(drawing: str, size, view) -> str:
    """A whole SVG file showing the rectangle `view` of the drawing, with the definitions that it uses."""
    used = {}
    waiting = _REFERENCE.findall(drawing)
    while waiting:
        name = waiting.pop()
        if name not in used:
            used[name] = _definitions[name]
            waiting += _REFERENCE.findall(used[name])
    return element(
        "svg",
        element("defs", "".join(used.values())) + drawing,
        xmlns="http://www.w3.org/2000/svg",
        width=size[0],
        height=size[1],
        viewBox=" ".join(map(number, view)),
    )


def _unless_opaque(opacity):
    return None if opacity == 1 else opacity


def fill(path: str, paint: str, opacity=1, holes=False) -> str:
    """With `holes`, an outline inside another one is cut out of it."""
    rule = "evenodd" if holes else None
    return element("path", d=path, fill=paint, opacity=_unless_opaque(opacity), fill_rule=rule)


def stroke(path: str, paint: str, width, opacity=1, cap="round", dashes: str | None = None) -> str:
    return element(
        "path",
        d=path,
        fill="none",
        stroke=paint,
        stroke_width=width,
        stroke_linecap=cap,
        stroke_linejoin="round",
        stroke_dasharray=dashes,
        opacity=_unless_opaque(opacity),
    )


def _joined(parts) -> str:
    return "".join(part if isinstance(part, str) else _joined(part) for part in parts)


def group(*parts, opacity=1) -> str:
    """Joins drawings, and lists or generators of drawings, from back to front."""
    content = _joined(parts)
    return content if opacity == 1 else element("g", content, opacity=opacity)


def place(drawing: str, x=0, y=0, scale=1, angle=0, origin=(0, 0)) -> str:
    """Puts the drawing's point `origin` at (x, y), scaled and turned about it. `scale` may be a pair."""
    scale_x, scale_y = scale if isinstance(scale, tuple) else (scale, scale)
    transform = (
        f"translate({number(x)} {number(y)}) rotate({number(angle)}) "
        f"scale({number(scale_x)} {number(scale_y)}) translate({number(-origin[0])} {number(-origin[1])})"
    )
    return element("g", drawing, transform=transform)


def flipped(drawing: str, axis=50) -> str:
    """The mirror image about x = axis. It mirrors the light too: for lit bodies mirror the path instead."""
    return place(drawing, 2 * axis, 0, (-1, 1))


def clipped(drawing: str, path: str, holes=False) -> str:
    outline = element("path", d=path, clip_rule="evenodd" if holes else None)
    return element("g", drawing, clip_path=define("clipPath", outline))


def masked(drawing: str, mask: str) -> str:
    """Shows the drawing where `mask` is white, and hides it where that is black or empty."""
    region = {"maskUnits": "userSpaceOnUse", "x": -3000, "y": -3000, "width": 9000, "height": 9000}
    return element("g", drawing, mask=define("mask", mask, **region))


def filtered(drawing: str, steps: str) -> str:
    region = {"x": "-60%", "y": "-60%", "width": "220%", "height": "220%"}
    return element("g", drawing, filter=define("filter", steps, color_interpolation_filters="sRGB", **region))


def blurred(drawing: str, radius) -> str:
    return filtered(drawing, element("feGaussianBlur", stdDeviation=radius))


def recoloured(drawing: str, saturation=1, colour: str | None = None) -> str:
    """The drawing with less (or more) colour, or as a silhouette in one `colour`."""
    if colour:
        flood = element("feFlood", flood_color=colour)
        return filtered(drawing, flood + element("feComposite", operator="in", in2="SourceAlpha"))
    return filtered(drawing, element("feColorMatrix", type="saturate", values=saturation))

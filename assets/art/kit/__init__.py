"""The drawing kit that every picture of the game is made with; docs/art.md shows how.

A drawing is a piece of SVG text, so drawings are joined with `+` or `group`. A path is SVG path data.
Inside a picture y points down, as SVG has it, and angles are degrees, clockwise.
"""

from kit.paint import fade, linear, lit, lit_at, radial, sideways, upright
from kit.palette import RAINBOW, TONES, Tone, mix, tone_of
from kit.paths import (
    arc,
    around,
    box,
    ellipse,
    heart,
    leaf_shape,
    line,
    mirrored,
    moved,
    polar,
    polygon,
    scalloped,
    sector,
    smooth,
    sparkle_shape,
    star,
    warped,
)
from kit.pictures import add_picture, picture
from kit.shading import body, flat, gloss, glow, ground_shadow, melted, rays, rope, sparkle, sticker
from kit.svg import blurred, clipped, fill, flipped, group, masked, place, recoloured, stroke

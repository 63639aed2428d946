"""Floors and rugs, seen from the front and above."""

import random
from typing import NamedTuple

from interior.parts import SHADE, part, seams
from kit import (
    around,
    box,
    ellipse,
    fade,
    fill,
    flat,
    group,
    leaf_shape,
    mix,
    moved,
    place,
    polygon,
    rope,
    star,
    stroke,
    tone_of,
    warped,
)


class Floor(NamedTuple):
    """A floor that runs from y = 0 at the wall down to `height`. It is laid out flat, then tilted."""

    back_width: float
    front_width: float
    height: float
    #: From the wall to the front edge, before tilting.
    depth: float

    def tilted(self, path):
        growth = self.front_width / self.back_width

        def tilt(across, away):
            scale = 1 / (1 - (1 - 1 / growth) * away / self.depth)
            return across * scale, self.height * (scale - 1) / (growth - 1)

        return warped(path, tilt)

    def outline(self):
        return self.tilted(polygon(self._corners(-self.back_width / 2, 0, self.back_width, self.depth)))

    @staticmethod
    def _corners(left, top, width, height):
        return [(left, top), (left + width, top), (left + width, top + height), (left, top + height)]

    def _piece(self, corners, tone, chance):
        colour = mix(tone.light, chance.choice((tone.highlight, tone.middle)), chance.uniform(0, 0.34))
        shape = self.tilted(polygon(corners))
        return fill(shape, colour) + stroke(shape, mix(tone.middle, tone.dark, 0.55), 3.4)

    def boards(self, tone, width=74, length=420):
        tone, chance, parts = tone_of(tone), random.Random(5), []
        for column in range(round(self.back_width / width)):
            left = column * width - self.back_width / 2
            for top in range(-(column * 157 % length), int(self.depth), length):
                parts.append(self._piece(self._corners(left, top, width, length), tone, chance))
                x, y = left + chance.uniform(16, width - 16), top + chance.uniform(30, 200)
                parts.append(
                    seams(
                        self.tilted(f"M{x:.0f},{y:.0f}Q{x + 9:.0f},{y + 60:.0f} {x:.0f},{y + 150:.0f}"),
                        tone,
                        3,
                        0.22,
                    )
                )
        return group(parts)

    def chevrons(self, tone, width=120, step=62):
        tone, chance, parts = tone_of(tone), random.Random(8), []
        columns = int(self.back_width / width / 2) + 1
        for column in range(-columns, columns):
            left, rise = column * width, (0, width) if column % 2 else (width, 0)
            for top in range(-width, int(self.depth), step):
                corners = [
                    (left, top + rise[0]),
                    (left + width, top + rise[1]),
                    (left + width, top + rise[1] + step),
                    (left, top + rise[0] + step),
                ]
                parts.append(self._piece(corners, tone, chance))
        return group(parts)

    def tiles(self, side, colours, grout, inlays=(), diagonal=False):
        """`colours` alternate. `inlays` are (path, colour) pairs drawn round the middle of each tile."""
        pitch = side * (0.5 if diagonal else 1)
        shape = (
            star(0, 0, side / 2, side / 2, 2)
            if diagonal
            else polygon(self._corners(-side / 2, -side / 2, side, side))
        )
        columns = int(self.back_width / side / 2) + 2
        parts = []
        for row in range(int(self.depth / pitch) + 2):
            for column in range(-columns, columns):
                x, y = column * side + (row % 2 * pitch if diagonal else 0), row * pitch
                colour = colours[(row if diagonal else row + column) % len(colours)]
                parts.append(flat(self.tilted(moved(shape, x, y)), colour, grout, 3.4))
                parts += [fill(self.tilted(moved(path, x, y)), paint) for path, paint in inlays]
        return group(parts)

    def edges(self):
        """The outlines of a floor that is wider than the picture."""
        return stroke(f"M-800,1H800M-800,{self.height - 1}H800", SHADE, 7, 0.75)

    def light(self, colour="#fff2c0"):
        """The wall's shadow, and the light that falls across the floor."""
        patches = "".join(
            polygon([(x, 0), (x + width, 0), (x + width + 300, self.depth), (x + 300, self.depth)])
            for x, width in ((-400, 90), (-270, 40), (40, 100))
        )
        return fill(self.tilted(patches), fade(colour, 0.3, 0.05)) + fill(
            box(-800, 0, 1600, 130), fade(SHADE, 0.4, 0)
        )


def petals(radius, count=8, width=0.4, start=0):
    return "".join(leaf_shape(0, 0, radius, angle, width) for _, _, angle in around(0, 0, 0, count, start))


def rug(shape, tone, *design, fringe=""):
    """`shape`, `design` and the path `fringe` are drawn as seen from straight above."""

    def laid(path):
        return warped(path, lambda x, y: (x * (1 + y / 3600), y * 0.36))

    return group(
        place(fill(laid(shape), SHADE, 0.28), 5, 9),
        rope(laid(fringe), "cream", 4, 2) if fringe else "",
        part(
            laid(shape),
            tone,
            place(group(design), scale=(1, 0.36)),
            fill(box(-420, -130, 840, 110), fade(SHADE, 0.25, 0)),
        ),
    )


def rings(*bands):
    """Discs one upon another, each given as (radius, colour)."""
    return group(fill(ellipse(0, 0, radius), colour) for radius, colour in bands)


def side_fringes(half_width, half_depth):
    return "".join(
        f"M{-half_width - 20},{y}H{half_width + 20}" for y in range(-half_depth + 20, half_depth, 34)
    )

"""Packs rendered pictures onto texture pages."""

import math
import struct
import zlib

import numpy
from PIL import Image

PAGE_SIDE = 2048
# Edge texels are repeated outwards, so that filtering never reaches a neighbour.
EXTRUSION = 2
# No one way packs every atlas well, so all of these are tried.
PAGE_WIDTHS = (PAGE_SIDE, 1750, 1400)
ORDERS = (lambda image: (-image.height, -image.width), lambda image: (-image.width, -image.height))


def _premultiplied(image: Image.Image):
    texels = numpy.asarray(image).astype(numpy.uint16)
    texels[..., :3] = (texels[..., :3] * texels[..., 3:] + 127) // 255
    return texels.astype(numpy.uint8)


def png_without_filters(texels) -> bytes:
    """PNG's row filters do not make this art smaller, and undoing them is most of the work of reading a file."""

    def chunk(kind: bytes, data: bytes) -> bytes:
        return struct.pack(">I", len(data)) + kind + data + struct.pack(">I", zlib.crc32(kind + data))

    height, width, _ = texels.shape
    header = struct.pack(">IIBBBBB", width, height, 8, 6, 0, 0, 0)
    # Each row begins with the number of its filter: none.
    rows = numpy.pad(texels.reshape(height, 4 * width), ((0, 0), (1, 0)))
    return (
        b"\x89PNG\r\n\x1a\n"
        + chunk(b"IHDR", header)
        + chunk(b"IDAT", zlib.compress(rows.tobytes(), 9))
        + chunk(b"IEND", b"")
    )


class Page:
    """One texture. It keeps the largest free rectangles, and puts each picture into the topmost that fits."""

    def __init__(self, padding: int, width: int):
        self.padding = padding
        self.free = [(0, 0, width, PAGE_SIDE)]
        self.placed = []

    def add(self, image: Image.Image) -> list[int] | None:
        """The picture's rectangle on this page, or None if there is no room."""
        width, height = (side + 2 * self.padding for side in image.size)
        fitting = [
            (top, left)
            for left, top, right, bottom in self.free
            if right - left >= width and bottom - top >= height
        ]
        if not fitting:
            return None

        top, left = min(fitting)
        self._occupy(left, top, left + width, top + height)
        self.placed.append((left, top, image))
        return [left + self.padding, top + self.padding, *image.size]

    def _occupy(self, left, top, right, bottom):
        pieces = set()
        for area in self.free:
            if area[0] >= right or area[2] <= left or area[1] >= bottom or area[3] <= top:
                pieces.add(area)
                continue
            pieces.add((area[0], area[1], left, area[3]))
            pieces.add((right, area[1], area[2], area[3]))
            pieces.add((area[0], area[1], area[2], top))
            pieces.add((area[0], bottom, area[2], area[3]))

        def lies_in(inner, outer):
            return (
                outer[0] <= inner[0]
                and outer[1] <= inner[1]
                and outer[2] >= inner[2]
                and outer[3] >= inner[3]
            )

        pieces = [area for area in pieces if area[0] < area[2] and area[1] < area[3]]
        self.free = [
            area for area in pieces if not any(other != area and lies_in(area, other) for other in pieces)
        ]

    def size(self) -> tuple[int, int]:
        width = max(left + image.width for left, _, image in self.placed)
        height = max(top + image.height for _, top, image in self.placed)
        return width + 2 * self.padding, height + 2 * self.padding

    def png(self) -> bytes:
        width, height = self.size()
        texels = numpy.zeros((height, width, 4), numpy.uint8)
        margins = ((self.padding,) * 2, (self.padding,) * 2, (0, 0))
        for left, top, image in self.placed:
            padded = numpy.pad(_premultiplied(image), margins, mode="edge")
            texels[top : top + padded.shape[0], left : left + padded.shape[1]] = padded
        return png_without_filters(texels)


def largest_side(alone: bool) -> int:
    return PAGE_SIDE if alone else PAGE_SIDE - 2 * EXTRUSION


def put_on_a_page(pages: list[Page], image: Image.Image, alone: bool, width: int) -> tuple[int, list[int]]:
    """Returns the page's index and the rectangle on it, opening a new page where needed."""
    for index, page in enumerate(pages):
        rect = page.add(image) if page.padding and not alone else None
        if rect:
            return index, rect
    pages.append(Page(0 if alone else EXTRUSION, max(width, image.width + 2 * EXTRUSION)))
    return len(pages) - 1, pages[-1].add(image)


def pack(images: dict[str, Image.Image], alone: set[str]) -> tuple[list[Page], dict]:
    """The fewest and smallest pages found, and for each name its page's index and its rectangle."""

    def attempt(width, order):
        pages = []
        names = sorted(images, key=lambda name: (order(images[name]), name))
        return pages, {name: put_on_a_page(pages, images[name], name in alone, width) for name in names}

    def cost(packing):
        pages, _ = packing
        return len(pages), sum(math.prod(page.size()) for page in pages)

    return min((attempt(width, order) for width in PAGE_WIDTHS for order in ORDERS), key=cost)

"""How a source file tells the baker about its pictures."""

import inspect
from dataclasses import dataclass
from pathlib import Path
from typing import Callable

from kit.svg import document, group


@dataclass
class Picture:
    source: Path
    name: str
    draw: Callable[[], str]
    #: Width and height in design pixels, those of the 1080 x 1920 canvas.
    size: tuple
    #: The part of the drawing shown: (width, height) or (left, top, width, height). Default: `size`.
    view: tuple | None = None
    #: 0..1 across the picture, y up.
    pivot: tuple = (0.5, 0.5)
    #: Makes it a nine-slice picture: (left, bottom, right, top) in design pixels, or one number for all.
    border: tuple | int | None = None
    #: Texels for each design pixel. Soft backgrounds need only 0.5 or less.
    resolution: float = 1
    #: On a page of its own and without padding, so that it can repeat.
    alone: bool = False
    pixels_per_unit: float = 100
    #: Default: the folder under assets/art that holds the source.
    atlas: str | None = None

    def svg(self) -> str:
        view = self.view or self.size
        return document(group(self.draw()), self.size, view if len(view) == 4 else (0, 0, *view))


registered: list[Picture] = []


def _file_being_loaded() -> Path:
    frame = inspect.currentframe()
    while frame.f_code.co_name != "<module>":
        frame = frame.f_back
    return Path(frame.f_code.co_filename)


def picture(size, name: str | None = None, **options):
    """Registers a function without arguments as the picture of its name. The options are Picture's."""

    def register(draw):
        registered.append(Picture(_file_being_loaded(), name or draw.__name__, draw, size, **options))
        return draw

    return register


def add_picture(name: str, size, drawing: str, **options):
    """Registers a finished drawing; for families of pictures made in a loop."""
    picture(size, name, **options)(lambda: drawing)

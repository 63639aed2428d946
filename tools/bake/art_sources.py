"""Runs the picture sources under assets/art and renders what they draw."""

import importlib
import io
import subprocess
import sys
import traceback
from collections import defaultdict
from dataclasses import dataclass
from pathlib import Path
from xml.etree import ElementTree

from baking import BakeError, Cache, content_hash
from PIL import Image


@dataclass
class Sprite:
    """One picture as SVG text, with all that the game is told about it apart from its place on a page."""

    source: Path
    name: str
    svg: str
    texels: tuple[int, int]
    alone: bool
    facts: dict

    def render(self, cache: Cache) -> Image.Image:
        png = cache.get_or_make(content_hash("picture", self.svg, self.texels), self._run_renderer)
        return Image.open(io.BytesIO(png)).convert("RGBA")

    def _run_renderer(self) -> bytes:
        command = ["rsvg-convert", "--width", str(self.texels[0]), "--height", str(self.texels[1])]
        result = subprocess.run(command, input=self.svg.encode(), capture_output=True)
        if result.returncode != 0:
            raise BakeError(self.source, f"{self.name}: {result.stderr.decode().strip()}")
        return result.stdout


def source_files(sources: Path) -> list[Path]:
    return sorted(path for path in sources.rglob("*") if path.suffix in (".py", ".svg"))


def _blame(error: Exception, sources: Path, fallback: Path) -> BakeError:
    """Names the innermost line of a source that led to the error; the kit is rarely the one at fault."""
    place = fallback
    for frame in traceback.extract_tb(error.__traceback__):
        path = Path(frame.filename)
        if path.is_relative_to(sources) and not path.is_relative_to(sources / "kit"):
            place = f"{path}:{frame.lineno}"
    return BakeError(place, f"{type(error).__name__}: {error}")


def _sprite_of_file(path: Path) -> Sprite:
    svg = path.read_text()
    root = ElementTree.fromstring(svg)
    size = tuple(round(float(root.attrib[side].removesuffix("px"))) for side in ("width", "height"))
    return Sprite(
        path, path.stem, svg, size, False, {"size": size, "pivot": (0.5, 0.5), "pixelsPerUnit": 100}
    )


def _sprite_of_picture(picture) -> Sprite:
    facts = {"size": picture.size, "pivot": picture.pivot, "pixelsPerUnit": picture.pixels_per_unit}
    if picture.border is not None:
        border = picture.border if isinstance(picture.border, tuple) else (picture.border,) * 4
        left, bottom, right, top = border
        if left + right > picture.size[0] or bottom + top > picture.size[1]:
            raise ValueError(f"the borders of {picture.name} overlap")
        facts["border"] = border
    texels = tuple(max(1, round(side * picture.resolution)) for side in picture.size)
    return Sprite(picture.source, picture.name, picture.svg(), texels, picture.alone, facts)


def load_atlases(sources: Path) -> dict[str, list[Sprite]]:
    """The sprites of every atlas, in the order in which they were registered."""
    sources = sources.resolve()
    sys.dont_write_bytecode = True
    sys.path.insert(0, str(sources))
    atlases = defaultdict(dict)

    def add(sprite: Sprite, atlas: str | None = None):
        sprites = atlases[atlas or sprite.source.relative_to(sources).parts[0]]
        if sprite.name in sprites:
            raise ValueError(f"{sprite.name} is drawn in {sprites[sprite.name].source.name} already")
        sprites[sprite.name] = sprite

    path = sources
    try:
        for path in source_files(sources):
            if path.suffix == ".svg":
                add(_sprite_of_file(path))
            elif path.stem != "__init__":
                importlib.import_module(".".join(path.relative_to(sources).with_suffix("").parts))
        for picture in importlib.import_module("kit.pictures").registered:
            path = picture.source
            add(_sprite_of_picture(picture), picture.atlas)
    except Exception as error:
        raise _blame(error, sources, path) from error
    return {atlas: list(sprites.values()) for atlas, sprites in atlases.items()}

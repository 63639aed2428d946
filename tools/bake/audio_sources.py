"""Reads the voices, effects, music and aliases under assets/audio. See docs/sound.md."""

import re
from dataclasses import dataclass, field
from fractions import Fraction
from pathlib import Path

from baking import BakeError


@dataclass
class Layer:
    """One voice of a clip: either ABC notation or a chain of sox effects."""

    origin: str = field(repr=False)
    notation: str = ""
    recipe: str = ""
    start: float = 0
    level: float = 0
    pan: float = 0


@dataclass
class Clip:
    """Its `repr` holds all that decides how it sounds, and nothing else: the cache is keyed by it."""

    name: str = field(repr=False)
    origin: str = field(repr=False)
    level: float = 0
    room: float = 20
    length: float = 12
    # The seconds over which an effect fades out at its end; 0 is half of it.
    fade: float = 0
    # Only music loops.
    loop_seconds: float = 0
    layers: list[Layer] = field(default_factory=list)


def numbered_lines(path: Path):
    """Yields "file:line" and the text of each line that is neither blank nor a comment."""
    for number, line in enumerate(path.read_text().splitlines(), 1):
        if line.strip() and not line.startswith("#"):
            yield f"{path}:{number}", line.strip()


def read_definitions(path: Path):
    for origin, line in numbered_lines(path):
        name, _, value = (part.strip() for part in line.partition("="))
        if not name or not value:
            raise BakeError(origin, "expected NAME = VALUE")
        yield origin, name, value


def read_number(text: str, origin: str) -> float:
    try:
        return float(text)
    except ValueError:
        raise BakeError(origin, f"'{text}' is not a number") from None


def read_settings(words: list[str], allowed: tuple[str, ...], origin: str) -> dict[str, float]:
    settings = {}
    for word in words:
        key, _, value = word.partition("=")
        if key not in allowed:
            raise BakeError(origin, f"'{key}' is none of {', '.join(allowed)}")
        settings[key] = read_number(value, origin)
    return settings


class Voices:
    """The instruments and recipes of voices.txt."""

    def __init__(self, path: Path):
        self.instruments = {}
        self.recipes = {}
        for _, signature, value in read_definitions(path):
            name, *parameters = signature.split()
            if value.startswith("sox "):
                self.recipes[name] = (parameters, value.removeprefix("sox "))
            else:
                self.instruments[name] = f"%%MIDI {value}"

    def instrument(self, name: str, origin: str) -> str:
        if name not in self.instruments:
            raise BakeError(origin, f"there is no voice called '{name}'")
        return self.instruments[name]

    def recipe(self, name: str, arguments: list[str], origin: str) -> str:
        parameters, template = self.recipes[name]
        if len(arguments) != len(parameters):
            raise BakeError(origin, f"{name} takes: {' '.join(parameters)}")
        return template.format_map(dict(zip(parameters, arguments)))


def read_effect_layer(line: str, origin: str, voices: Voices) -> Layer:
    words = line.split()
    if len(words) < 4:
        raise BakeError(origin, "expected START LEVEL VOICE ARGUMENTS")

    start, level, voice, *arguments = words
    layer = Layer(origin, start=read_number(start, origin), level=read_number(level, origin))
    if voice in voices.recipes:
        layer.recipe = voices.recipe(voice, arguments, origin)
        return layer

    step = read_number(arguments[0], origin)
    if step <= 0:
        raise BakeError(origin, "the length of a note must be above 0")
    header = ["X:1", "M:none", "L:1/16", f"Q:1/4={round(15 / step)}", "K:C"]
    even_strokes = "%%MIDI beat 96 96 96 1"
    notes = " ".join(arguments[1:])
    layer.notation = "\n".join([*header, voices.instrument(voice, origin), even_strokes, notes, ""])
    return layer


def read_effects(path: Path, voices: Voices) -> list[Clip]:
    clips = []
    for origin, line in numbered_lines(path):
        if heading := re.fullmatch(r"\[([\w ]+)\](.*)", line):
            settings = read_settings(heading[2].split(), ("level", "room", "length", "fade"), origin)
            clips.append(Clip(heading[1], origin, **settings))
        elif clips:
            clips[-1].layers.append(read_effect_layer(line, origin, voices))
        else:
            raise BakeError(origin, "expected [NAME]")
    return clips


def read_music(path: Path, voices: Voices) -> Clip:
    """Each voice becomes a tune of its own, so that it can be levelled and placed on its own."""
    header, *parts = re.split(r"^V:.*\n", path.read_text(), flags=re.M)
    meter = re.search(r"^M:(\d+/\d+)", header, re.M)
    tempo = re.search(r"^Q:(\d+/\d+)=(\d+)", header, re.M)
    if not meter or not tempo or not parts:
        raise BakeError(path, "music needs a meter (M:3/4), a tempo (Q:1/4=100) and voices (V:1)")

    clip = Clip(path.stem, str(path), room=45)
    bars = parts[0].count("|")
    clip.loop_seconds = float(bars * Fraction(meter[1]) / Fraction(tempo[1]) * 60 / int(tempo[2]))
    for number, part in enumerate(parts, 1):
        origin = f"{path}: voice {number}"
        directive = re.match(r"%%voice (\w+)(.*)\n", part)
        if not directive:
            raise BakeError(origin, "expected %%voice INSTRUMENT as its first line")
        if part.count("|") != bars:
            raise BakeError(origin, f"has {part.count('|')} bars, the first voice has {bars}")

        notation = f"{header.strip()}\n{voices.instrument(directive[1], origin)}\n{part[directive.end():]}"
        settings = read_settings(directive[2].split(), ("level", "pan"), origin)
        clip.layers.append(Layer(origin, notation, **settings))
    return clip


def read_sources(folder: Path) -> tuple[dict[str, Clip], dict[str, str]]:
    """All clips by name, and for each alias the name of its clip."""
    voices = Voices(folder / "voices.txt")
    found = [read_music(path, voices) for path in sorted(folder.glob("music/*.abc"))]
    for path in sorted(folder.glob("effects/*.txt")):
        found += read_effects(path, voices)

    clips = {}
    for clip in found:
        if not clip.layers:
            raise BakeError(clip.origin, f"'{clip.name}' is empty")
        if clips.setdefault(clip.name, clip) is not clip:
            raise BakeError(clip.origin, f"'{clip.name}' is also at {clips[clip.name].origin}")

    aliases = {}
    for origin, name, original in read_definitions(folder / "aliases.txt"):
        if name in clips or name in aliases:
            raise BakeError(origin, f"the name '{name}' is taken")
        if original not in clips:
            raise BakeError(origin, f"there is no clip called '{original}'")
        aliases[name] = original
    return clips, aliases

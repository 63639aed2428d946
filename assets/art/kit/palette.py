"""The colours of the game. Every hue comes as five tones, from its highlight to its outline."""

from typing import NamedTuple


class Tone(NamedTuple):
    highlight: str
    light: str
    middle: str
    dark: str
    outline: str


TONES = {
    "red": Tone("#ff9aa2", "#ff4d5e", "#e0203c", "#9c0f2c", "#5e0a22"),
    "orange": Tone("#ffd6a0", "#ff9a33", "#f06a0a", "#b04200", "#6a2500"),
    "yellow": Tone("#fff3a0", "#ffd836", "#f7a800", "#c46f00", "#7a4300"),
    "green": Tone("#d6f79a", "#7fdc3c", "#3aa82a", "#1d7428", "#0e4a22"),
    "blue": Tone("#b6ecff", "#49b9ff", "#1b7fe6", "#1452ae", "#0d3170"),
    "purple": Tone("#ecc0ff", "#b463f0", "#8434cf", "#571a96", "#330b60"),
    "pink": Tone("#ffe0ee", "#ff9cc8", "#f2609f", "#b92f70", "#650f3c"),
    "berry": Tone("#ff9fc6", "#ea3a78", "#b81150", "#7a0735", "#47031f"),
    "teal": Tone("#cdfff6", "#59e6d6", "#17b0ab", "#0a7480", "#063e4a"),
    "mint": Tone("#e8fff2", "#a0f2cb", "#4fd09c", "#1c9370", "#09493a"),
    "ice": Tone("#ffffff", "#d6f5ff", "#92dcfa", "#429fd8", "#0f4680"),
    "navy": Tone("#8fa6f0", "#4f63c4", "#323f94", "#1f2666", "#10133c"),
    "leaf": Tone("#d6f79a", "#8fe04a", "#46b030", "#1d7428", "#0e4a22"),
    "hedge": Tone("#a6e070", "#4fae45", "#2a8440", "#14603a", "#06301f"),
    "gold": Tone("#fff9c4", "#ffde59", "#f6ad1b", "#bd6d06", "#673703"),
    "wood": Tone("#fff0c4", "#f6c879", "#d9923f", "#9a5519", "#54290a"),
    "brown": Tone("#ffe2b0", "#f0b35e", "#cf812c", "#93500f", "#522706"),
    "soil": Tone("#c99a6a", "#99643a", "#734521", "#4c2a10", "#2d1706"),
    "choc": Tone("#d69a6c", "#9c5c33", "#70391a", "#47200c", "#2a1005"),
    "skin": Tone("#fff3e4", "#ffdab8", "#f7b88a", "#d98a5c", "#6e3518"),
    "cream": Tone("#fffdf2", "#fff0cd", "#f8d79c", "#d9a45e", "#6f4118"),
    "white": Tone("#ffffff", "#fffaf2", "#f2e4da", "#cdb4b0", "#5a3440"),
    "ghost": Tone("#ffffff", "#f8f5ff", "#dcd3fa", "#a899e2", "#35246f"),
    "stone": Tone("#fdf8ef", "#e2dad2", "#bdb3b6", "#87809a", "#3c3554"),
    "steel": Tone("#f4f8ff", "#c3cfe0", "#8b9ab5", "#56627f", "#262e48"),
    "grey": Tone("#f0eeee", "#c4c0c4", "#9a959e", "#6c6774", "#403b4a"),
    "terra": Tone("#ffd0a8", "#f49a66", "#d46a3a", "#96401f", "#521a0a"),
    "walnut": Tone("#e8b684", "#bf8250", "#96582e", "#66371a", "#3a1c0a"),
    "butter": Tone("#fffbe0", "#ffeb9e", "#fbd160", "#d19a2c", "#74480a"),
    "coral": Tone("#ffd2c4", "#ff9184", "#ee5c5e", "#b02f44", "#5e1026"),
    "sage": Tone("#f2fce4", "#c4e6b4", "#8cc496", "#528a6c", "#204638"),
    "sky": Tone("#f0faff", "#b4dff8", "#78b6e8", "#447cbc", "#1c3c6e"),
    "lilac": Tone("#f8eeff", "#d8bcf4", "#ad88dc", "#7654ac", "#3c2468"),
    "dust": Tone("#e2d4be", "#c0ab90", "#9a8268", "#6a5644", "#3a2c22"),
    "coal": Tone("#9b93b8", "#5d5480", "#3e365e", "#292242", "#161028"),
}

RAINBOW = ("red", "orange", "yellow", "green", "blue", "purple")


def tone_of(tone: str | Tone) -> Tone:
    """Wherever the kit asks for a tone, it takes a name of the palette or a Tone of your own."""
    return TONES[tone] if isinstance(tone, str) else tone


def mix(first: str, second: str, share: float) -> str:
    """The colour `share` of the way from `first` to `second`, both written #rrggbb."""
    channels = zip(bytes.fromhex(first[1:7]), bytes.fromhex(second[1:7]))
    return "#" + bytes(round(start + (end - start) * share) for start, end in channels).hex()

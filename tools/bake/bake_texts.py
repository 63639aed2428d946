"""Builds the language table from the text files of all areas.

Each file of assets/data/texts maps keys to their text in every language:

    {
      "play": {
        "en": "Play", "vi": "Chơi", "fr": "Jouer", "ja": "プレイ", "ko": "플레이", "zh": "开始",
        "nl": "Spelen", "de": "Spielen", "it": "Gioca", "pt": "Jogar", "ru": "Играть", "es": "Jugar"
      }
    }
"""

import json
import re
from pathlib import Path

from baking import BakeError, Cache, run_baker, write_if_changed

COLUMNS = {
    "en": "English",
    "vi": "Vietnamese",
    "fr": "French",
    "ja": "Japanese",
    "ko": "Korean",
    "zh": "Chinese",
    "nl": "Dutch",
    "de": "German",
    "it": "Italian",
    "pt": "Portuguese",
    "ru": "Russian",
    "es": "Spanish",
}
HEADER_KEY = "KEY"

# The game takes a cell as raw markup, so a text must not contain anything that XML would escape.
FORBIDDEN_IN_TEXT = re.compile(r"[&<>\x00-\x09\x0b-\x1f]")
FORBIDDEN_IN_KEY = re.compile(r'[&<>"\x00-\x1f]')
PLACEHOLDER = re.compile(r"\{\d+\}")
# No Russian line may end on one of these.
TIED_TO_NEXT_WORD = re.compile(
    r"(?<![\w-])(а|в|во|до|за|и|из|к|ко|на|не|ни|но|о|об|от|по|с|со|у|я) ", re.IGNORECASE
)
# And none may begin with one of these.
TIED_TO_WORD_BEFORE = re.compile(r" (же?|ли|бы)(?![\w-])", re.IGNORECASE)


def read_file(path: Path) -> dict:
    def without_repeats(pairs):
        members = {}
        for key, value in pairs:
            if key in members:
                raise BakeError(path, f'"{key}" is given twice')
            members[key] = value
        return members

    try:
        rows = json.loads(path.read_text(encoding="utf-8"), object_pairs_hook=without_repeats)
    except ValueError as error:
        raise BakeError(path, error) from error
    if not isinstance(rows, dict):
        raise BakeError(path, "must be a map from keys to their texts")
    return rows


def find_fault(key: str, texts) -> str | None:
    if not key or key == HEADER_KEY or FORBIDDEN_IN_KEY.search(key):
        return "cannot be used as a key"
    if not isinstance(texts, dict):
        return "must be a map from languages to texts"
    if unknown := sorted(texts.keys() - COLUMNS.keys()):
        return f"has the unknown language {', '.join(unknown)}"

    for language in COLUMNS:
        text = texts.get(language)
        if not isinstance(text, str) or not text.strip():
            return f"lacks its {language} text"
        if forbidden := FORBIDDEN_IN_TEXT.search(text):
            return f"has the forbidden character {forbidden.group()!r} in its {language} text"
        if set(PLACEHOLDER.findall(text)) != set(PLACEHOLDER.findall(texts["en"])):
            return f"has other placeholders in its {language} text than in the English one"
    return None


def collect_rows(sources: Path) -> dict:
    rows = {}
    origins = {}
    for path in sorted(sources.glob("*.json")):
        for key, texts in read_file(path).items():
            if key in origins:
                raise BakeError(path, f'"{key}" is already given in {origins[key].name}')
            if fault := find_fault(key, texts):
                raise BakeError(path, f'"{key}" {fault}')
            rows[key] = texts
            origins[key] = path
    return rows


def tie_russian_words(texts: dict) -> dict:
    """The texts, with no-break spaces between the Russian words that belong together."""
    tied = TIED_TO_NEXT_WORD.sub("\\1\u00a0", texts["ru"])
    return {**texts, "ru": TIED_TO_WORD_BEFORE.sub("\u00a0\\1", tied)}


def row_markup(key: str, texts: dict) -> str:
    cells = (texts[language].replace("\n", "\\n") for language in COLUMNS)
    return f'<row key="{key}">' + "".join(f"<text>{cell}</text>" for cell in cells) + "</row>"


def bake(sources: Path, out: Path, _cache: Cache):
    rows = {HEADER_KEY: COLUMNS, **collect_rows(sources)}
    lines = [
        '<?xml version="1.0" encoding="utf-8"?>',
        "<language>",
        *(row_markup(key, tie_russian_words(texts)) for key, texts in rows.items()),
        "</language>\n",
    ]
    write_if_changed(out / "language.xml", "\n".join(lines).encode())


if __name__ == "__main__":
    run_baker("Builds the language table.", bake)

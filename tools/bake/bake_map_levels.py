"""Builds the map engine's level table and board table from one text file for each level.

A file N.txt of assets/data/map_levels holds settings, one on a line, and the board as nine rows of nine cell
items, top row first. docs/map_levels.md describes both.
"""

import json
from pathlib import Path

from baking import BakeError, Cache, run_baker, write_if_changed

BOARD_SIZE = 9
MODES = {"collect": 0, "bring_down": 1, "road": 2, "jelly": 8, "digging": 9, "crackers": 10}
#: The table field behind each setting that is a list. Its words are joined by commas.
LEVEL_LISTS = {"goals": "collect_data", "mode_options": "map_mode"}
BOARD_LISTS = {
    "colors": "drop_block_prob",
    "drops": "drop",
    "moving": "moving",
    "rotating": "rotation",
    "road": "road",
}
SETTINGS = {"moves", "mode", "taught_swap", *LEVEL_LISTS, *BOARD_LISTS}
REQUIRED = ("moves", "goals", "colors")


def read_level(path: Path) -> tuple[dict[str, str], list[list[str]]]:
    """The settings and the rows. A line that begins with a small letter is a setting."""
    settings = {}
    rows = []
    for number, line in enumerate(path.read_text(encoding="utf-8").splitlines(), 1):
        words = line.partition("#")[0].split()
        if not words:
            continue

        place = f"{path}:{number}"
        if not words[0][0].islower():
            if len(words) != BOARD_SIZE:
                raise BakeError(place, f"a row has {BOARD_SIZE} items, not {len(words)}")
            rows.append(words)
        elif words[0] not in SETTINGS:
            raise BakeError(place, f'there is no setting "{words[0]}"')
        elif words[0] in settings:
            raise BakeError(place, f'"{words[0]}" is given twice')
        else:
            settings[words[0]] = ",".join(words[1:])
    return settings, rows


def find_fault(settings: dict[str, str], rows: list[list[str]]) -> str | None:
    if missing := [name for name in REQUIRED if not settings.get(name)]:
        return f'"{missing[0]}" is missing'
    if not settings["moves"].isdecimal():
        return '"moves" must be one number'
    if settings.get("mode", "collect") not in MODES:
        return f'"mode" must be one of {", ".join(MODES)}'
    if len(rows) != BOARD_SIZE:
        return f"a board has {BOARD_SIZE} rows, not {len(rows)}"
    return None


def level_record(level: int, settings: dict[str, str]) -> dict:
    return {
        "gid": level,
        "game_mode": MODES[settings.get("mode", "collect")],
        "move_count": int(settings["moves"]),
        "map_count": 1,
        **{field: settings.get(name, "") for name, field in LEVEL_LISTS.items()},
    }


def board_record(level: int, settings: dict[str, str], rows: list[list[str]]) -> dict:
    return {
        "gid": level,
        "mid": 1,
        "board_data": ",".join(item for row in reversed(rows) for item in row),
        "map_param": "Tutorial:" + settings["taught_swap"] if "taught_swap" in settings else "",
        **{field: settings.get(name, "") for name, field in BOARD_LISTS.items()},
    }


def level_number(path: Path) -> int:
    if not path.stem.isdecimal():
        raise BakeError(path, "a level's file is named by its number")
    return int(path.stem)


def write_table(path: Path, records: list[dict]):
    lines = ",\n".join(json.dumps(record, separators=(",", ":")) for record in records)
    write_if_changed(path, f"[\n{lines}\n]\n".encode())


def bake(sources: Path, out: Path, _cache: Cache):
    levels = []
    boards = []
    for path in sorted(sources.glob("*.txt"), key=level_number):
        settings, rows = read_level(path)
        if fault := find_fault(settings, rows):
            raise BakeError(path, fault)
        levels.append(level_record(level_number(path), settings))
        boards.append(board_record(level_number(path), settings, rows))

    write_table(out / "table_decrypt" / "LevelData.txt", levels)
    write_table(out / "table_decrypt" / "MapData.txt", boards)


if __name__ == "__main__":
    run_baker("Builds the tables of the map levels.", bake)

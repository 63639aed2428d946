#!/usr/bin/python3
"""Plays the tours of tests/screens/tours, and puts the screens of each on a labelled contact sheet."""

import argparse
import itertools
import shutil
import subprocess
import sys
import tempfile
from concurrent.futures import ThreadPoolExecutor
from pathlib import Path

from PIL import Image, ImageDraw

ROOT = Path(__file__).resolve().parent.parent
TOURS = ROOT / "tests" / "screens" / "tours"

# As in tests/screens/tours_test.cpp, so that the sheets show what the test checks.
CLOCK = "2027-03-05T10:00:00"
SEED = "3"

SHAPES = {"9:16": (1080, 1920), "9:21": (1080, 2520), "3:4": (1440, 1920)}
LANGUAGES = ["ENGLISH", "GERMAN", "RUSSIAN", "JAPANESE"]
GAMES_AT_ONCE = 2
COLUMNS = 5
GAP = 6
LABEL_HEIGHT = 16


def play(game: Path, tour: Path, language: str, size: tuple[int, int], folder: Path) -> list[Path]:
    """Writes one picture of each screen into the folder. A failing tour says why and keeps its pictures."""
    script = ["until Play 30", f"language {language}"]
    pictures = []
    for line in tour.read_text().splitlines():
        if line.startswith("shot "):
            pictures.append(folder / f"{line.removeprefix('shot ')}.png")
            pictures[-1].unlink(missing_ok=True)
            line = f"shot {pictures[-1]}"
        script.append(line)

    folder.mkdir(parents=True, exist_ok=True)
    with tempfile.TemporaryDirectory() as home:
        data = Path(home) / "data"
        data.mkdir()
        shutil.copy(TOURS / "services.json", data)
        command = [game, "--headless", "--data", data, "--clock", CLOCK, "--seed", SEED]
        command += ["--size", f"{size[0]}x{size[1]}"]
        run = subprocess.run(command, input="\n".join(script), capture_output=True, text=True)

    if run.returncode != 0:
        last_answer = run.stdout.rstrip().rpartition("\n")[2]
        print(f"{tour.name} broke off in {language}: {last_answer}\n{run.stderr}", file=sys.stderr)
    return pictures


def contact_sheet(pictures: list[Path], size: tuple[int, int]) -> Image.Image:
    cell_width, cell_height = size[0] + GAP, size[1] + LABEL_HEIGHT + GAP
    rows = -(-len(pictures) // COLUMNS)
    sheet = Image.new("RGB", (cell_width * min(COLUMNS, len(pictures)), cell_height * rows), "#222222")
    pen = ImageDraw.Draw(sheet)
    for index, picture in enumerate(pictures):
        x, y = index % COLUMNS * cell_width, index // COLUMNS * cell_height
        pen.text((x + 2, y + 3), picture.stem, fill="white")
        if picture.exists():
            sheet.paste(Image.open(picture), (x, y + LABEL_HEIGHT))
    return sheet


def main():
    every_tour = sorted(path.stem for path in TOURS.glob("*.txt"))
    parser = argparse.ArgumentParser(prog="./test --screens", description=__doc__)
    parser.add_argument(
        "--game", type=Path, default=ROOT / "build" / "plumtarrow-dev", help=argparse.SUPPRESS
    )
    parser.add_argument("folder", type=Path, nargs="?", default=ROOT / "build" / "screens")
    parser.add_argument("--tours", nargs="+", choices=every_tour, default=every_tour)
    parser.add_argument("--languages", nargs="+", metavar="NAME", default=LANGUAGES)
    parser.add_argument("--shapes", nargs="+", choices=SHAPES, default=list(SHAPES))
    parser.add_argument("--scale", type=float, default=0.375, help="1 is a phone's full size")
    arguments = parser.parse_args()

    def make_sheet(tour: str, language: str, shape: str) -> bool:
        size = tuple(round(side * arguments.scale) for side in SHAPES[shape])
        name = f"{tour}-{language.lower()}-{shape.replace(':', 'x')}"
        pictures = play(arguments.game, TOURS / f"{tour}.txt", language, size, arguments.folder / name)
        contact_sheet(pictures, size).save(arguments.folder / f"{name}.png")
        print(arguments.folder / f"{name}.png", flush=True)
        return all(picture.exists() for picture in pictures)

    wanted = itertools.product(arguments.tours, arguments.languages, arguments.shapes)
    with ThreadPoolExecutor(GAMES_AT_ONCE) as games:
        are_whole = list(games.map(lambda sheet: make_sheet(*sheet), wanted))
    sys.exit(0 if all(are_whole) else 1)


if __name__ == "__main__":
    main()

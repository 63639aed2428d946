"""Runs the art baker on a few tiny sources, as the build does, and reads what it wrote."""

import json
import subprocess
import sys
import tempfile
import unittest
import zlib
from pathlib import Path

from PIL import Image, ImageDraw

ROOT = Path(__file__).resolve().parents[2]
IMPORTS = "from kit import add_picture, box, fill, polygon\n"
SQUARE = 'add_picture("square", (8, 8), fill(box(0, 0, 8, 8), "{}"))'


class BakeArtTest(unittest.TestCase):
    def setUp(self):
        self.folder = Path(self.enterContext(tempfile.TemporaryDirectory()))
        self.sources = self.folder / "sources"
        self.art = self.folder / "out" / "art"
        self.sources.mkdir()
        (self.sources / "kit").symlink_to(ROOT / "assets" / "art" / "kit")

    def write(self, name, *lines):
        path = self.sources / name
        path.parent.mkdir(exist_ok=True)
        path.write_text((IMPORTS if path.suffix == ".py" else "") + "\n".join(lines))

    def run_baker(self):
        command = [sys.executable, "-B", ROOT / "tools" / "bake" / "bake_art.py", "--sources", self.sources]
        command += ["--out", self.art.parent, "--cache", self.folder / "cache"]
        return subprocess.run(command, capture_output=True, text=True)

    def bake(self, atlas):
        result = self.run_baker()
        self.assertEqual(result.returncode, 0, result.stderr)
        index = json.loads((self.art / f"{atlas}.json").read_text())
        return index["sprites"], [self.page(page) for page in index["pages"]]

    def page(self, entry):
        with Image.open(self.art / entry["file"]) as image:
            self.assertEqual(list(image.size), entry["size"])
            return image.copy()

    def test_a_picture_is_premultiplied_extruded_and_described(self):
        drawing = 'fill(box(0, 0, 40, 20), "#ff0000", 0.6)'
        self.write("a/one.py", f'add_picture("glass", (40, 20), {drawing}, border=4, resolution=0.5)')
        sprites, pages = self.bake("a")

        glass = sprites["glass"]
        self.assertEqual((glass["rect"], glass["size"], glass["border"]), ([2, 2, 20, 10], [40, 20], [4] * 4))
        self.assertEqual(pages[0].getcolors(), [(24 * 14, (153, 0, 0, 153))])

        # Undoing row filters would double the time for which a phone decodes.
        data = (self.art / "a_0.png").read_bytes()
        start = data.index(b"IDAT") + 4
        rows = zlib.decompress(data[start : data.index(b"IEND") - 8])
        self.assertEqual(set(rows[:: 1 + 4 * 24]), {0})

    def test_pictures_spill_onto_further_pages_without_overlapping(self):
        self.write(
            "a/many.py",
            "for n in range(1, 9):",
            "    size = (1100 - 100 * n, 700 + 70 * n)",
            '    add_picture(f"p{n}", size, fill(box(0, 0, *size), f"#0{n}0000"))',
            'add_picture("tile", (16, 16), "", alone=True)',
        )
        sprites, pages = self.bake("a")

        tile = sprites.pop("tile")
        self.assertEqual((tile["rect"], pages[tile["page"]].size), ([0, 0, 16, 16], (16, 16)))
        self.assertGreater(len(pages), 2)
        for name, sprite in sprites.items():
            x, y, width, height = sprite["rect"]
            padded = pages[sprite["page"]].crop((x - 2, y - 2, x + width + 2, y + height + 2))
            self.assertEqual([colour for _, colour in padded.getcolors()], [(int(name[1]), 0, 0, 255)], name)

    def test_an_outline_follows_a_hollow_and_takes_in_every_island(self):
        corners = [(0, 0), (20, 0), (20, 40), (60, 40), (60, 60), (0, 60)]
        self.write(
            "a/shapes.py",
            f'add_picture("corner", (60, 60), fill(polygon({corners}), "#ffffff"))',
            'add_picture("pair", (60, 60), fill(box(0, 0, 20, 20) + box(40, 40, 20, 20), "#ffffff"))',
        )
        sprites, _ = self.bake("a")

        def holds(name, x, y):
            area = Image.new("1", (100, 100))
            ImageDraw.Draw(area).polygon([(100 * u, 100 * v) for u, v in sprites[name]["outline"]], fill=1)
            return bool(area.getpixel((x, y)))

        self.assertEqual(
            [holds("corner", *spot) for spot in ((10, 90), (90, 10), (50, 50))], [True, True, False]
        )
        self.assertEqual(
            [holds("pair", *spot) for spot in ((10, 90), (90, 10), (90, 90))], [True, True, False]
        )

    def test_a_second_run_touches_only_what_changed(self):
        for atlas in ("kept", "changed", "removed"):
            self.write(f"{atlas}/square.py", SQUARE.format("#ff0000"))
        self.bake("kept")
        written = (self.art / "kept_0.png").stat().st_mtime_ns

        self.write("changed/square.py", SQUARE.format("#0000ff"))
        (self.sources / "removed" / "square.py").unlink()
        _, pages = self.bake("changed")

        self.assertEqual(pages[0].getpixel((4, 4)), (0, 0, 255, 255))
        self.assertEqual((self.art / "kept_0.png").stat().st_mtime_ns, written)
        self.assertEqual(list(self.art.glob("removed*")), [])

    def test_a_faulty_source_is_named(self):
        faults = {
            "syntax.py": "def (",
            "raises.py": "box(1)",
            "twice.py": 'add_picture("x", (8, 8), "")\n' * 2,
            "markup.py": 'add_picture("x", (8, 8), "<g>")',
            "huge.py": 'add_picture("x", (3000, 8), "")',
            "plain.svg": "<svg",
        }
        for name, text in faults.items():
            with self.subTest(name):
                self.write(f"a/{name}", text)
                result = self.run_baker()
                (self.sources / "a" / name).unlink()
                self.assertNotEqual(result.returncode, 0)
                self.assertRegex(result.stderr, rf"^error: \S*a/{name}")


if __name__ == "__main__":
    unittest.main()

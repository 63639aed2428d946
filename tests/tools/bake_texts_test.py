"""Runs the text baker on tiny sources, as the build does."""

import json
import subprocess
import sys
import tempfile
import unittest
from pathlib import Path

BAKER = Path(__file__).resolve().parents[2] / "tools/bake/bake_texts.py"
LANGUAGES = "en vi fr ja ko zh nl de it pt ru es".split()


def entry(**changes) -> str:
    texts = {language: changes.get(language, "{0}") for language in LANGUAGES}
    return '"greeting": ' + json.dumps({language: text for language, text in texts.items() if text})


def bake(*files: str) -> tuple[str, str]:
    """The baker's error output, and the table it wrote."""
    with tempfile.TemporaryDirectory() as name:
        folder = Path(name)
        for number, entries in enumerate(files):
            (folder / f"area{number}.json").write_text("{" + entries + "}", encoding="utf-8")

        command = [sys.executable, "-B", BAKER, "--sources", folder, "--out", folder, "--cache", folder]
        run = subprocess.run(command, capture_output=True, text=True)
        return (
            run.stderr,
            (folder / "language.xml").read_text(encoding="utf-8") if run.returncode == 0 else "",
        )


class BakeTextsTest(unittest.TestCase):
    def test_texts_go_into_their_columns_with_their_line_breaks(self):
        _, table = bake(entry(vi="{0}\nbạn"))
        self.assertIn('<row key="KEY"><text>English</text><text>Vietnamese</text>', table)
        self.assertIn('<row key="greeting"><text>{0}</text><text>{0}\\nbạn</text>', table)

    def test_no_russian_line_can_end_on_a_preposition_or_begin_with_a_particle(self):
        _, table = bake(entry(ru="И в саду: {0} на 5 слив. Ты всё тот же, что ж", fr="{0} et la"))
        self.assertIn(
            "<text>И\u00a0в\u00a0саду: {0} на\u00a05 слив. Ты всё тот\u00a0же, что\u00a0ж</text>", table
        )
        self.assertIn("<text>{0} et la</text>", table)

    def test_a_fault_stops_the_build_with_file_and_key(self):
        cases = {
            'area0.json: "greeting" lacks its ko text': [entry(ko=None)],
            'area0.json: "greeting" has the forbidden character': [entry(de="{0} & Co")],
            'area0.json: "greeting" has other placeholders in its fr': [entry(fr="Salut")],
            'area0.json: "greeting" is given twice': [entry() + "," + entry()],
            'area1.json: "greeting" is already given in area0.json': [entry(), entry()],
        }
        for expected, files in cases.items():
            with self.subTest(expected):
                complaint, table = bake(*files)
                self.assertIn(expected, complaint)
                self.assertEqual(table, "")


if __name__ == "__main__":
    unittest.main()

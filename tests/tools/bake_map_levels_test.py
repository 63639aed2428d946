"""Runs the baker of the map levels on one small file, as the build does."""

import json
import subprocess
import sys
import tempfile
import unittest
from pathlib import Path

BAKER = Path(__file__).resolve().parents[2] / "tools/bake/bake_map_levels.py"
SETTINGS = "moves 12\ngoals N1:5 J:3\ncolors 1 1 1 1 0 0\n"
ROW = "R R R R R R R R R\n"


def bake(text: str) -> tuple[str, list[dict]]:
    """The baker's error output, and the level and board records that it wrote."""
    with tempfile.TemporaryDirectory() as name:
        folder = Path(name)
        (folder / "7.txt").write_text(text)

        command = [sys.executable, "-B", BAKER, "--sources", folder, "--out", folder, "--cache", folder]
        run = subprocess.run(command, capture_output=True, text=True)
        tables = sorted((folder / "table_decrypt").glob("*.txt"))
        return run.stderr, [json.loads(table.read_text())[0] for table in tables]


class BakeMapLevelsTest(unittest.TestCase):
    def test_the_tables_get_the_settings_and_the_bottom_row_first(self):
        rows = ROW * 7 + "N2 R R R R R R R R\nN1:J 0 R R R R R R R  # the bottom row\n"
        _, (level, board) = bake(SETTINGS + "mode jelly\ntaught_swap 1,2 1,3\n" + rows)

        self.assertEqual((level["gid"], level["game_mode"], level["move_count"]), (7, 8, 12))
        self.assertEqual(level["collect_data"], "N1:5,J:3")
        self.assertEqual(board["map_param"], "Tutorial:1,2,1,3")
        self.assertTrue(board["board_data"].startswith("N1:J,0,R,R,R,R,R,R,R,N2,"))

    def test_a_fault_stops_the_build_with_file_and_line(self):
        cases = {
            "7.txt:4: a row has 9 items, not 2": SETTINGS + "R R\n" + ROW * 8,
            "7.txt: a board has 9 rows, not 8": SETTINGS + ROW * 8,
            '7.txt:4: there is no setting "goal"': SETTINGS + "goal N1:3\n" + ROW * 9,
            '7.txt:4: "moves" is given twice': SETTINGS + "moves 3\n" + ROW * 9,
            '7.txt: "goals" is missing': "moves 3\n" + ROW * 9,
            '7.txt: "mode" must be one of': SETTINGS + "mode jam\n" + ROW * 9,
        }
        for expected, text in cases.items():
            with self.subTest(expected):
                complaint, records = bake(text)
                self.assertIn(expected, complaint)
                self.assertEqual(records, [])


if __name__ == "__main__":
    unittest.main()

"""What ./play and ./test do before the game or the tests start."""

import subprocess
import tempfile
import unittest
from pathlib import Path

COMMANDS = Path(__file__).resolve().parents[2] / "tools/commands.sh"

# Each step waits for a line of input.
BUILD_AND_PLAY = """
source "$0"
wait_for_turn "$1"
echo builds
read -r
ninja() { :; }
build "$1"
echo plays
read -r
"""


class CommandsTest(unittest.TestCase):
    def start(self, folder: str) -> subprocess.Popen:
        command = ["timeout", "60", "bash", "-c", BUILD_AND_PLAY, COMMANDS, folder]
        pipe = subprocess.PIPE
        process = subprocess.Popen(command, stdin=pipe, stdout=pipe, stderr=subprocess.STDOUT, text=True)
        self.addCleanup(process.communicate)
        return process

    def test_a_second_build_in_a_folder_waits_for_the_first_but_not_for_its_game(self):
        with tempfile.TemporaryDirectory() as folder:
            first = self.start(folder)
            self.assertEqual(first.stdout.readline(), "builds\n")
            second = self.start(folder)
            self.assertRegex(second.stdout.readline(), "^Waiting for another")

            print(file=first.stdin, flush=True)
            self.assertEqual(first.stdout.readline(), "plays\n")
            self.assertEqual(second.stdout.readline(), "builds\n")
            self.assertIsNone(first.poll())


if __name__ == "__main__":
    unittest.main()

"""Runs the sound baker on a tiny source, as the build does."""

import json
import os
import signal
import subprocess
import sys
import tempfile
import unittest
from pathlib import Path

BAKER = Path(__file__).resolve().parents[2] / "tools" / "bake" / "bake_audio.py"

# Presses Ctrl-C once, as soon as sox has begun. The real sox then stops early, and reports success.
INTERRUPTED_SOX = """#!/bin/sh
rm "$0"
trap : INT
/usr/bin/sox "$@" | (trap "" INT; head -c 1000; kill -INT 0; cat)
"""


class BakeAudioTest(unittest.TestCase):
    def test_a_sound_that_was_interrupted_is_whole_after_the_next_bake(self):
        folder = Path(self.enterContext(tempfile.TemporaryDirectory()))
        (folder / "effects").mkdir()
        (folder / "effects" / "long.txt").write_text("[long]\n0 0 hum 9\n")
        (folder / "voices.txt").write_text("hum length = sox synth {length} sine 440\n")
        (folder / "aliases.txt").touch()
        (folder / "sox").write_text(INTERRUPTED_SOX)
        (folder / "sox").chmod(0o755)

        command = [sys.executable, "-B", BAKER]
        command += ["--sources", folder, "--out", folder, "--cache", folder / "cache"]
        environment = os.environ | {"PATH": f"{folder}:{os.environ['PATH']}"}

        interrupted = subprocess.run(command, env=environment, start_new_session=True)
        self.assertEqual(interrupted.returncode, -signal.SIGINT)

        subprocess.run(command, env=environment, check=True)
        self.assertGreater(json.loads((folder / "audio" / "clips.json").read_text())["long"], 8.9)


if __name__ == "__main__":
    unittest.main()

"""What ./test says about a test that does not end."""

import contextlib
import io
import sys
import time
import unittest
from pathlib import Path

ROOT = Path(__file__).resolve().parents[2]
sys.path.append(str(ROOT / "tools"))

from run_tests import Process, Runner


class RunTests(unittest.TestCase):
    def test_a_script_is_ended_with_the_programs_that_it_waits_for(self):
        script = Process("frozen", ["bash", "-c", "echo started; sleep 60; true"])
        runner = Runner(1, ROOT, timeout=1)
        printed = io.StringIO()

        start = time.monotonic()
        with contextlib.redirect_stdout(printed):
            runner.run_all([script])

        self.assertLess(time.monotonic() - start, 50)
        self.assertEqual((runner.passed, runner.failed), (0, 1))
        self.assertRegex(printed.getvalue(), r"(?s)frozen.*failed.*started.*ended after 1 s")


if __name__ == "__main__":
    unittest.main()

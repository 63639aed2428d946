"""What ./test says about a test that fails or does not end."""

import contextlib
import io
import sys
import time
import unittest
from pathlib import Path

ROOT = Path(__file__).resolve().parents[2]
sys.path.append(str(ROOT / "tools"))

from run_tests import Process, Runner

# What a GoogleTest program prints of two tests, the first of which is run for several values and fails.
TWO_TESTS = """
[ RUN      ] Rooms/EveryRoom.FollowsTheRules/0
The shelf has no price.
[  FAILED  ] Rooms/EveryRoom.FollowsTheRules/0, where GetParam() = 1 (23 ms)
[ RUN      ] Buying.CostsCoins
[       OK ] Buying.CostsCoins (4 ms)
"""


class RunTests(unittest.TestCase):
    def run_and_read(self, process: Process, timeout: int = 60) -> str:
        self.runner = Runner(process.tests, ROOT, timeout)
        printed = io.StringIO()
        with contextlib.redirect_stdout(printed):
            self.runner.run_all([process])
        return printed.getvalue()

    def test_a_script_is_ended_with_the_programs_that_it_waits_for(self):
        script = Process("frozen", ["bash", "-c", "echo started; sleep 60; true"])
        start = time.monotonic()
        printed = self.run_and_read(script, timeout=1)

        self.assertLess(time.monotonic() - start, 50)
        self.assertEqual((self.runner.passed, self.runner.failed), (0, 1))
        self.assertRegex(printed, r"(?s)frozen.*failed.*started.*ended after 1 s")

    def test_a_failed_test_that_has_a_parameter_says_why(self):
        program = Process("decor", ["bash", "-c", 'echo "$0"; exit 1', TWO_TESTS], tests=2, is_script=False)
        printed = self.run_and_read(program)

        self.assertEqual((self.runner.passed, self.runner.failed), (1, 1))
        self.assertRegex(printed, r"FollowsTheRules/0: failed\nThe shelf has no price")


if __name__ == "__main__":
    unittest.main()

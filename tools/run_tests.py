"""Runs ctest on all cores for ./test, and prints only what failed and the totals."""

import argparse
import os
import re
import subprocess
import sys
import tempfile
from pathlib import Path
from xml.etree import ElementTree

FAILED_TEST = re.compile(r"^\[  FAILED  \] ([\w/]+\.[\w/]+)", re.M)
GOOGLETEST_FRAME = re.compile(r"^(\[[-=]{10}\]|\[  PASSED  \]|Note: |Running main|$).*\n", re.M)


def name_pattern(area: str, patterns: str) -> str:
    """Turns a GoogleTest filter such as 'Tween*:Label*' into ctest's expression for that area."""
    choices = patterns.replace(".", r"\.").replace("*", ".*").replace("?", ".").replace(":", "|")
    return f"^{area}/({choices})$"


def selection(area: str | None, test_filter: str) -> list[str]:
    if not area:
        return ["--build-config", "Sharded", "--label-exclude", "single"]
    wanted, _, unwanted = test_filter.partition("-")
    options = ["--tests-regex", name_pattern(area, wanted or "*")]
    return options + ["--exclude-regex", name_pattern(area, unwanted)] if unwanted else options


def googletest_total(output: str, outcome: str) -> int | None:
    """The number in a closing line such as '[  PASSED  ] 12 tests.'"""
    line = re.search(rf"^\[ +{outcome} +\] (\d+) tests?\b", output, re.M)
    return int(line[1]) if line else None


def print_report(report: Path):
    passed = failed = 0
    for test in ElementTree.parse(report).iter("testcase"):
        output = test.findtext("system-out", "")
        succeeded = test.get("status") == "run"
        passed_inside = googletest_total(output, "PASSED")
        passed += int(succeeded) if passed_inside is None else passed_inside

        was_skipped = test.get("status") == "notrun" and "[  SKIPPED ]" in output
        if not succeeded and not was_skipped:
            failed += max(1, len(set(FAILED_TEST.findall(output))))
            reasons = [reason.get("message") for reason in test if reason.get("message")]
            print(f"--- {test.get('name')}: {', '.join(reasons) or 'failed'}")
            print(GOOGLETEST_FRAME.sub("", output))
    print(f"{passed} passed, {failed} failed")


def main():
    parser = argparse.ArgumentParser(description=__doc__)
    parser.add_argument("area", nargs="?", help="a folder of tests/; without one, everything runs")
    parser.add_argument("--build", type=Path, required=True)
    parser.add_argument("--filter", default="*", help="which tests of the area, in GoogleTest's notation")
    parser.add_argument("--timeout", default="600", help="seconds that one test may take")
    arguments = parser.parse_args()

    with tempfile.TemporaryDirectory() as folder:
        report = Path(folder) / "report.xml"
        command = ["ctest", "--test-dir", arguments.build, "--no-tests=error", "--output-junit", report]
        command += ["--parallel", str(len(os.sched_getaffinity(0))), "--timeout", arguments.timeout]
        command += ["--test-output-size-passed", "1000000"]
        command += selection(arguments.area, arguments.filter)
        ctest = subprocess.run(command, stdin=subprocess.DEVNULL, capture_output=True, text=True)

        if not report.exists() or "No tests were found" in ctest.stderr:
            print(ctest.stderr, end="")
        if report.exists():
            print_report(report)
    return ctest.returncode


if __name__ == "__main__":
    sys.exit(main())

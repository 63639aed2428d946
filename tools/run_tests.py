"""Runs ctest on all cores for ./test, and prints only what failed and the totals."""

import argparse
import os
import re
import subprocess
import sys
import tempfile
from pathlib import Path
from xml.etree import ElementTree

GOOGLETEST_FRAME = re.compile(r"^(\[[-=]{10}\]|\[  PASSED  \]|Note: |Running main|$).*\n", re.M)


def name_pattern(area: str, patterns: str) -> str:
    """Turns a GoogleTest filter such as 'Tween*:Label*' into ctest's expression for that area."""
    choices = patterns.replace(".", r"\.").replace("*", ".*").replace("?", ".").replace(":", "|")
    return f"^{area}/({choices})$"


def selection(area: str | None, test_filter: str) -> list[str]:
    if not area:
        return []
    wanted, _, unwanted = test_filter.partition("-")
    options = ["--tests-regex", name_pattern(area, wanted or "*")]
    return options + ["--exclude-regex", name_pattern(area, unwanted)] if unwanted else options


def print_report(report: Path):
    passed = failed = skipped = 0
    for test in ElementTree.parse(report).iter("testcase"):
        output = test.findtext("system-out", "")
        if test.get("status") == "run":
            passed += 1
        elif test.get("status") == "notrun" and "[  SKIPPED ]" in output:
            skipped += 1
        else:
            failed += 1
            reasons = [reason.get("message") for reason in test if reason.get("message")]
            print(f"--- {test.get('name')}: {', '.join(reasons) or 'failed'}")
            print(GOOGLETEST_FRAME.sub("", output))
    print(f"{passed} passed, {failed} failed" + (f", {skipped} skipped" if skipped else ""))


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
        command += selection(arguments.area, arguments.filter)
        ctest = subprocess.run(command, stdin=subprocess.DEVNULL, capture_output=True, text=True)

        if not report.exists() or "No tests were found" in ctest.stderr:
            print(ctest.stderr, end="")
        if report.exists():
            print_report(report)
    return ctest.returncode


if __name__ == "__main__":
    sys.exit(main())

"""Runs tests on all cores for ./test, and prints only what failed and the totals."""

import argparse
import contextlib
import os
import re
import signal
import subprocess
import sys
import threading
import time
from concurrent.futures import ThreadPoolExecutor
from dataclasses import dataclass, field
from fnmatch import fnmatch
from pathlib import Path

from progress import Progress, run

ROOT = Path(__file__).resolve().parent.parent
CORES = len(os.sched_getaffinity(0))

# A process reads the game's data only once, so a few that run many tests each are quicker than one for each test.
PROCESSES_FOR_AN_AREA = 4

TEST_BEGINS = re.compile(r"^\[ RUN      \] (\S+)")
# A test that has a parameter names it behind its own name when it fails.
TEST_ENDS = re.compile(r"^\[ +(OK|FAILED|SKIPPED) +\] .* \(\d+ ms\)$")
FRAME = re.compile(r"^(\[[-=]{10}\]|\[  (PASSED|FAILED)  \]|Note: |Running main|\s*$)")


@dataclass
class Process:
    """A script that is one test, or a GoogleTest program that runs some of its tests."""

    name: str
    command: list
    tests: int = 1
    is_script: bool = True
    environment: dict[str, str] = field(default_factory=dict)


def googletest_processes(build: Path, area: str, test_filter: str, most: int) -> list[Process]:
    command = [build / f"test_{area}", f"--gtest_filter={test_filter}"]
    listing = subprocess.run(
        [*command, "--gtest_list_tests"], cwd=build, capture_output=True, text=True, check=True
    )
    tests = sum(line.startswith("  ") for line in listing.stdout.splitlines())
    count = min(tests, most)
    return [
        Process(
            name=area,
            command=command,
            tests=len(range(index, tests, count)),
            is_script=False,
            environment={"GTEST_TOTAL_SHARDS": str(count), "GTEST_SHARD_INDEX": str(index)},
        )
        for index in range(count)
    ]


def scripts(build: Path, area: str, test_filter: str) -> list[Process]:
    tests = ROOT / "tests"
    sources = [path for folder in ("src", "tests") for path in (ROOT / folder).rglob("*.[ch]*")]
    found = [
        Process(
            "tools/formatting", ["clang-format-19", "--dry-run", "--Werror", "--ferror-limit=1", *sources]
        )
    ]
    found += [
        Process(f"tools/{path.stem}", [sys.executable, "-B", path]) for path in tests.glob("tools/*_test.py")
    ]
    found += [Process(f"programs/{path.stem}", ["bash", path, build]) for path in tests.glob("programs/*.sh")]
    return [script for script in found if fnmatch(script.name, f"{area}/{test_filter}")]


def end(process: int):
    """Ends a process and all that it has started: what a script leaves behind would keep its output open."""
    with contextlib.suppress(FileNotFoundError, ProcessLookupError):
        children = Path(f"/proc/{process}/task/{process}/children").read_text().split()
        os.kill(process, signal.SIGKILL)
        for child in children:
            end(int(child))


class Runner:
    """Counts the tests while they run, and prints each that fails."""

    def __init__(self, total: int, build: Path, timeout: int):
        self.progress = Progress(total, "tests")
        self.build = build
        self.timeout = timeout
        self.passed = 0
        self.failed = 0

    def pass_test(self):
        with self.progress.lock:
            self.passed += 1
        self.progress.step()

    def fail_test(self, name: str, output: list[str]):
        with self.progress.lock:
            self.failed += 1
        lines = "".join(line for line in output if not FRAME.match(line))
        self.progress.print(f"--- {name}: failed\n{lines}")
        self.progress.step()

    def run_all(self, processes: list[Process]):
        """Ctrl-C reaches the running tests too, and drops the others."""
        with ThreadPoolExecutor(CORES) as workers:
            try:
                list(workers.map(self.run, processes))
            except KeyboardInterrupt:
                workers.shutdown(wait=False, cancel_futures=True)
                raise

    def run(self, process: Process):
        with subprocess.Popen(
            process.command,
            cwd=self.build,
            env=os.environ | process.environment,
            stdin=subprocess.DEVNULL,
            stdout=subprocess.PIPE,
            stderr=subprocess.STDOUT,
            text=True,
            errors="replace",
        ) as running:
            start = time.monotonic()
            timer = threading.Timer(self.timeout, end, [running.pid])
            timer.start()
            finished, failed, name, output = self.follow(process, running.stdout)
            code = running.wait()
            timer.cancel()
            if time.monotonic() - start >= self.timeout:
                output.append(f"It was ended after {self.timeout} s.\n")

        if process.is_script and code == 0:
            self.pass_test()
        elif process.is_script or finished < process.tests or (code != 0 and failed == 0):
            # A program that crashes or is ended takes the tests with it that it has not begun.
            self.fail_test(f"{name} (exit code {code})", output)

    def follow(self, process: Process, lines) -> tuple[int, int, str, list[str]]:
        """Reads what a GoogleTest program says. Returns how many tests have ended and failed, and what came last."""
        finished = failed = 0
        name, output = process.name, []
        for line in lines:
            if begin := TEST_BEGINS.match(line):
                name, output = f"{process.name}/{begin[1]}", []
            elif end := TEST_ENDS.match(line):
                finished += 1
                if end[1] == "FAILED":
                    failed += 1
                    self.fail_test(name, output)
                elif end[1] == "OK":
                    self.pass_test()
                else:
                    self.progress.step()
                name, output = process.name, []
            else:
                output.append(line)
        return finished, failed, name, output


def main() -> int:
    parser = argparse.ArgumentParser(description=__doc__)
    parser.add_argument("areas", nargs="+", help="folders of tests/")
    parser.add_argument("--build", type=Path, required=True)
    parser.add_argument("--filter", default="*", help="which of their tests, in GoogleTest's notation")
    parser.add_argument("--alone", action="store_true", help="each test in a process of its own")
    parser.add_argument("--timeout", type=int, default=600, help="seconds that one process may take")
    arguments = parser.parse_args()

    most = 10_000 if arguments.alone else CORES if len(arguments.areas) == 1 else PROCESSES_FOR_AN_AREA
    processes = []
    for area in arguments.areas:
        processes += scripts(arguments.build, area, arguments.filter)
        if list(ROOT.glob(f"tests/{area}/*_test.cpp")):
            processes += googletest_processes(arguments.build, area, arguments.filter, most)

    runner = Runner(sum(process.tests for process in processes), arguments.build, arguments.timeout)
    runner.run_all(processes)
    runner.progress.clear()
    if not processes:
        print("No test has that name.")
    print(f"{runner.passed} passed, {runner.failed} failed")
    return 0 if runner.passed > 0 and runner.failed == 0 else 1


if __name__ == "__main__":
    run(main)

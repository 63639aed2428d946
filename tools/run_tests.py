"""Runs the built test programs on all cores for ./test. Quiet unless something fails."""

import argparse
import os
import re
import subprocess
import sys
import tempfile
from concurrent.futures import ThreadPoolExecutor, as_completed
from dataclasses import dataclass
from pathlib import Path

ROOT = Path(__file__).resolve().parent.parent
CORES = len(os.sched_getaffinity(0))
PASSED_TEST = re.compile(r"^\[ RUN      \] (\S+)\n(?:(?!\[ RUN      \]).*\n)*?.*\[       OK \] \1 .*\n", re.M)
TEST_FRAME = re.compile(r"^(\[[-=]{10}\]|\[  PASSED  \]|Note: |Running main|$).*\n", re.M)


@dataclass
class Outcome:
    """What one job adds to the totals. Only a job that failed has something to report."""

    passed: int = 0
    failed: int = 0
    report: str = ""


def run(command, timeout, **options):
    """Returns what the command printed, and what went wrong or None."""
    try:
        done = subprocess.run(
            command, stdout=subprocess.PIPE, stderr=subprocess.STDOUT, timeout=timeout, **options
        )
    except subprocess.TimeoutExpired as expired:
        return (expired.output or b"").decode(errors="replace"), f"stopped after {timeout} s"
    except OSError as error:
        return "", str(error)

    trouble = None
    if done.returncode < 0:
        trouble = f"ended by signal {-done.returncode}"
    elif done.returncode > 0:
        trouble = f"exit code {done.returncode}"
    return done.stdout.decode(errors="replace"), trouble


def single_check(title, output, trouble):
    if trouble:
        return Outcome(failed=1, report=f"--- {title}: {trouble}\n{output}")
    return Outcome(passed=1)


def run_shard(command, index, shards, timeout):
    """Runs every `shards`-th test of a program. Tests that a crash kept from running count as failed."""
    environment = dict(os.environ, GTEST_TOTAL_SHARDS=str(shards), GTEST_SHARD_INDEX=str(index))
    output, trouble = run(command, timeout, env=environment, stdin=subprocess.DEVNULL, cwd=command[0].parent)

    announced = re.search(r"^\[=+\] Running (\d+) test", output, re.M)
    rest, passed = PASSED_TEST.subn("", output)
    skipped = len(re.findall(r"^\[  SKIPPED \] .* \(\d+ ms\)$", output, re.M))
    failed = int(announced[1]) - passed - skipped if announced else 1
    if not trouble and not failed:
        return Outcome(passed=passed)

    title = f"--- {command[0].name}, shard {index + 1} of {shards}: {trouble or 'ended early'}"
    return Outcome(passed, max(failed, 1), f"{title}\n{TEST_FRAME.sub('', rest)}")


def shard_jobs(program, test_filter, timeout):
    command = [program, f"--gtest_filter={test_filter}", "--gtest_color=no"]
    listing, trouble = run(command + ["--gtest_list_tests"], timeout)
    count = len(re.findall(r"^  \S", listing, re.M))
    if trouble or count == 0:
        return [(single_check, program.name, listing, trouble or f"no test matches {test_filter}")]

    shards = min(count, CORES)
    return [(run_shard, command, index, shards, timeout) for index in range(shards)]


def check_formatting(timeout):
    files = [
        str(path.relative_to(ROOT))
        for folder in ("src", "tests")
        for path in sorted((ROOT / folder).rglob("*"))
        if path.suffix in (".h", ".cpp")
    ]
    command = ["clang-format", "--dry-run", "--Werror", "--ferror-limit=1", *files]
    return single_check("formatting (mend with clang-format -i FILE)", *run(command, timeout, cwd=ROOT))


def test_tool(script, timeout):
    return single_check(script.name, *run([sys.executable, "-B", script], timeout))


def start_game(build, timeout):
    """Starts the real game without a window, as a new player, and has it draw one picture."""
    with tempfile.TemporaryDirectory() as folder:
        picture = Path(folder) / "start.png"
        command = [build / "plumtarrow-dev", "--headless", "--data", Path(folder) / "data", "--script", "-"]
        output, trouble = run(command, timeout, input=f"wait 2\nshot {picture}\nquit\n".encode())
        if not trouble and not picture.exists():
            trouble = "it drew no picture"
    return single_check("starting the game", output, trouble)


def main():
    parser = argparse.ArgumentParser(description=__doc__)
    parser.add_argument("areas", nargs="*", help="each has a program test_AREA in the build folder")
    parser.add_argument("--build", type=Path, required=True)
    parser.add_argument("--filter", default="*", help="which tests to run, in GoogleTest's notation")
    parser.add_argument("--timeout", type=int, default=600, help="seconds that one shard may take")
    parser.add_argument("--formatting", action="store_true", help="also check the formatting")
    parser.add_argument("--tools", action="store_true", help="also run the scripts in tests/tools")
    parser.add_argument("--start-game", action="store_true", help="also start the real game once")
    arguments = parser.parse_args()
    build = arguments.build.resolve()

    jobs = []
    if arguments.formatting:
        jobs.append((check_formatting, arguments.timeout))
    if arguments.tools:
        scripts = sorted((ROOT / "tests" / "tools").glob("*_test.py"))
        jobs += [(test_tool, script, arguments.timeout) for script in scripts]
    if arguments.start_game:
        jobs.append((start_game, build, arguments.timeout))
    for area in arguments.areas:
        jobs += shard_jobs(build / f"test_{area}", arguments.filter, arguments.timeout)

    passed = failed = 0
    pool = ThreadPoolExecutor(CORES)
    try:
        for job in as_completed([pool.submit(*job) for job in jobs]):
            outcome = job.result()
            passed += outcome.passed
            failed += outcome.failed
            if outcome.report:
                print(outcome.report, flush=True)
    except KeyboardInterrupt:
        pool.shutdown(cancel_futures=True)
        return 130

    print(f"{passed} passed, {failed} failed")
    return 1 if failed else 0


if __name__ == "__main__":
    sys.exit(main())

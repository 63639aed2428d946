"""Runs black over the Python and clang-tidy over the C++, for ./test --lint.

Usage: lint.py BUILD_FOLDER [SOURCE_FOLDER...]
"""

import json
import os
import shlex
import subprocess
import sys
from concurrent.futures import ThreadPoolExecutor
from pathlib import Path

ROOT = Path(__file__).resolve().parent.parent
# Version 14, which Debian 12 installs as plain clang-tidy, cannot read the standard library's ranges.
CLANG_TIDY = ["clang-tidy-16", "--quiet", f"--config-file={ROOT}/.clang-tidy"]


def clang_flags(command: str) -> list[str]:
    """The arguments of a GCC command that clang needs to read the file."""
    words = shlex.split(command)
    flags = [word for word in words if word.startswith(("-I", "-D", "-std"))]
    return flags + [f"-isystem{path}" for option, path in zip(words, words[1:]) if option == "-isystem"]


def faults_of(command: list) -> str:
    result = subprocess.run(command, cwd=ROOT, capture_output=True, text=True)
    return "" if result.returncode == 0 else result.stdout + result.stderr


def main():
    build = Path(sys.argv[1])
    folders = sys.argv[2:] or ["src"]
    # A source file is compiled by itself, or through a batch in the build folder.
    chosen = [base / folder for base in (ROOT, build / "batches") for folder in folders]

    commands = [["black", "--check", "--quiet", "--diff", "."]]
    for entry in json.loads((build / "compile_commands.json").read_text()):
        if any(Path(entry["file"]).is_relative_to(path) for path in chosen):
            commands.append([*CLANG_TIDY, entry["file"], "--", *clang_flags(entry["command"])])

    with ThreadPoolExecutor(len(os.sched_getaffinity(0))) as workers:
        reports = [report for report in workers.map(faults_of, commands) if report]
    print(*reports, f"{len(commands) - len(reports)} passed, {len(reports)} failed", sep="\n")
    return 1 if reports else 0


if __name__ == "__main__":
    sys.exit(main())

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

from progress import Progress, run

ROOT = Path(__file__).resolve().parent.parent
# Debian 12 and 13 both have this version.
CLANG_TIDY = ["clang-tidy-19", "--quiet", f"--config-file={ROOT}/.clang-tidy"]


def clang_flags(command: str) -> list[str]:
    """The arguments of a GCC command that clang needs to read the file."""
    words = shlex.split(command)
    flags = [word for word in words if word.startswith(("-I", "-D", "-std"))]
    return flags + [f"-isystem{path}" for option, path in zip(words, words[1:]) if option == "-isystem"]


def passes(command: list, progress: Progress) -> bool:
    result = subprocess.run(command, cwd=ROOT, capture_output=True, text=True)
    if result.returncode != 0:
        progress.print(result.stdout + result.stderr)
    progress.step()
    return result.returncode == 0


def main():
    build = Path(sys.argv[1])
    folders = sys.argv[2:] or ["src"]
    commands = [["black", "--check", "--quiet", "--diff", "."]]
    compiled = json.loads((build / "compile_commands.json").read_text())
    for folder in folders:
        # A source file is compiled by itself, or through a batch in the build folder.
        paths = [ROOT / folder, build / "batches" / folder]
        entries = [
            entry for entry in compiled if any(Path(entry["file"]).is_relative_to(path) for path in paths)
        ]
        if not entries:
            print(f"There is no C++ in {folder}. A folder is given as in: ./test --lint src/engine")
            return 1
        for entry in entries:
            commands.append([*CLANG_TIDY, entry["file"], "--", *clang_flags(entry["command"])])

    progress = Progress(len(commands), "files")
    with ThreadPoolExecutor(len(os.sched_getaffinity(0))) as workers:
        passed = sum(workers.map(lambda command: passes(command, progress), commands))
    progress.clear()
    print(f"{passed} passed, {len(commands) - passed} failed")
    return 0 if passed == len(commands) else 1


if __name__ == "__main__":
    run(main)

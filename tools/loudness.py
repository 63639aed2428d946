#!/usr/bin/env python3
"""Prints how loud sounds are. See docs/sound.md. Needs the Debian package ffmpeg.

The first figure is the loudest 0.4 seconds in LUFS, the second the same above 450 Hz: what a phone's small
loudspeaker can play.
"""

import argparse
import re
import subprocess
from pathlib import Path

RECORDING = ["-f", "f32le", "-ar", "44100", "-ac", "2"]
ABOVE_450_HZ = "highpass=450,highpass=450,"
# A short clip is measured between silences. One channel counts as two, since both ears hear it.
METER = "adelay=400:all=1,apad=pad_dur=0.4,ebur128=dualmono=true:metadata=1,ametadata=print:file=-"


def loudest_moment(path: Path, filters: str = "") -> float:
    source = [*(RECORDING if path.suffix == ".f32" else []), "-i", path]
    command = ["ffmpeg", "-v", "error", *source, "-af", filters + METER, "-f", "null", "-"]
    report = subprocess.run(command, check=True, capture_output=True, text=True).stdout
    return max(float(level) for level in re.findall(r"r128\.M=(-?[\d.]+)", report))


def main():
    parser = argparse.ArgumentParser(
        description=__doc__, formatter_class=argparse.RawDescriptionHelpFormatter
    )
    parser.add_argument("files", nargs="+", type=Path, help="clips (.ogg), or recordings (.f32)")
    files = parser.parse_args().files
    for level, path in sorted((loudest_moment(path), path) for path in files):
        print(f"{level:6.1f} {loudest_moment(path, ABOVE_450_HZ):6.1f}  {path.stem}")


if __name__ == "__main__":
    main()

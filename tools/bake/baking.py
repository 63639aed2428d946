"""What all bakers share: their command line, a cache by content hash, and careful writing of results."""

import argparse
import hashlib
import os
import signal
import sys
import tempfile
from pathlib import Path
from typing import Callable, Iterable


class BakeError(Exception):
    """A source that cannot be baked. The message starts with the file's name."""

    def __init__(self, source, problem):
        super().__init__(source, problem)

    def __str__(self):
        return "{}: {}".format(*self.args)


def content_hash(*parts) -> str:
    """One key for any number of texts, byte strings and plain values."""
    digest = hashlib.sha256()
    for part in parts:
        data = part if isinstance(part, bytes) else str(part).encode()
        digest.update(len(data).to_bytes(8, "little"))
        digest.update(data)
    return digest.hexdigest()[:32]


def write_atomically(path: Path, data: bytes):
    """Readers, other bakers among them, see the old file or the new one, never half of it."""
    path.parent.mkdir(parents=True, exist_ok=True)
    handle, temporary = tempfile.mkstemp(dir=path.parent, prefix=".", suffix=".part")
    try:
        with os.fdopen(handle, "wb") as file:
            file.write(data)
        os.chmod(temporary, 0o644)
        os.replace(temporary, path)
    except BaseException:
        os.unlink(temporary)
        raise


def write_if_changed(path: Path, data: bytes) -> bool:
    """Leaves a file that already holds `data` untouched. Tells whether it wrote."""
    if path.is_file() and path.stat().st_size == len(data) and path.read_bytes() == data:
        return False
    write_atomically(path, data)
    return True


def remove_stale(folder: Path, wanted: Iterable[Path]):
    """Deletes every file below `folder` that is not wanted any more."""
    keep = set(wanted)
    for path in folder.rglob("*"):
        if path.is_file() and path not in keep and path.suffix != ".part":
            path.unlink(missing_ok=True)


class Cache:
    """Results filed under the hash of what they were made from. Several bakers may use it at once."""

    def __init__(self, folder: Path):
        self.folder = Path(folder)

    def path(self, key: str) -> Path:
        return self.folder / key[:2] / key

    def get(self, key: str) -> bytes | None:
        try:
            return self.path(key).read_bytes()
        except FileNotFoundError:
            return None

    def put(self, key: str, data: bytes):
        write_atomically(self.path(key), data)

    def get_or_make(self, key: str, make: Callable[[], bytes]) -> bytes:
        data = self.get(key)
        if data is None:
            data = make()
            self.put(key, data)
        return data


def run_baker(description: str, bake: Callable[[Path, Path, Cache], None]):
    """The `main` of a baker: calls `bake(sources, out, cache)` and turns a BakeError into one line."""
    parser = argparse.ArgumentParser(description=description)
    parser.add_argument("--sources", type=Path, required=True, help="the folder of sources")
    parser.add_argument("--out", type=Path, required=True, help="the folder of all baked assets")
    parser.add_argument("--cache", type=Path, required=True, help="where earlier results are kept")
    arguments = parser.parse_args()

    # Ctrl-C ends a baker at once, as it ends its tools. Python would first finish what is being baked, and keep
    # the half sound that an interrupted sox returns as if it were whole.
    signal.signal(signal.SIGINT, signal.SIG_DFL)
    try:
        bake(arguments.sources, arguments.out, Cache(arguments.cache))
    except BakeError as error:
        sys.exit(f"error: {error}")

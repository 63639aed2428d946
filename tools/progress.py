"""Shows how far a long command is, on one line of a terminal."""

import sys
import threading


class Progress:
    """Counts finished pieces of work. It may be used from several threads, and writes nothing into a file."""

    def __init__(self, total: int, what: str):
        self.total = total
        self.what = what
        self.done = 0
        self.lock = threading.Lock()
        self.show()

    def step(self):
        with self.lock:
            self.done += 1
            self.show()

    def print(self, text: str):
        """Prints a text above the line."""
        with self.lock:
            self.clear()
            print(text, flush=True)
            self.show()

    def show(self):
        if sys.stderr.isatty():
            print(f"\r\033[K{self.done} of {self.total} {self.what}", end="", file=sys.stderr, flush=True)

    @staticmethod
    def clear():
        if sys.stderr.isatty():
            print("\r\033[K", end="", file=sys.stderr, flush=True)


def run(main):
    """Ends the program with the result of `main`. Ctrl-C leaves no half line behind."""
    try:
        sys.exit(main())
    except KeyboardInterrupt:
        Progress.clear()
        sys.exit(130)

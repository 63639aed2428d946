"""Fails when a source file includes a header of a layer that its own layer does not depend on.

Usage: check_layers.py SRC_FOLDER NAME:ITS,FOLDERS:REACHABLE,LAYERS ...
A file belongs to the first layer that lists one of its parent folders.
"""

import re
import sys
from pathlib import Path

INCLUDE = re.compile(r'^#include "([^"]+)"', re.MULTILINE)


def main():
    source_root = Path(sys.argv[1])
    rules = [argument.split(":") for argument in sys.argv[2:]]
    reach = {name: reachable.split(",") for name, _, reachable in rules}
    folders = [(folder + "/", name) for name, own, _ in rules for folder in own.split(",")]

    def layer_of(path):
        return next((name for folder, name in folders if path.startswith(folder)), None)

    faults = []
    for file in sorted([*source_root.rglob("*.h"), *source_root.rglob("*.cpp")]):
        path = file.relative_to(source_root).as_posix()
        layer = layer_of(path)
        for header in INCLUDE.findall(file.read_text(encoding="utf-8")):
            if layer_of(header) not in reach.get(layer, []):
                faults.append(f'src/{path}: the layer {layer} may not include "{header}"')

    sys.exit("\n".join(faults) or None)


if __name__ == "__main__":
    main()

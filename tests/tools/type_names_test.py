"""Two types of one name link without a word, and then run each other's destructors."""

import re
import unittest
from collections import defaultdict
from pathlib import Path

ROOT = Path(__file__).resolve().parents[2]
NAMESPACE = re.compile(r"namespace ?([\w:]*) \{$")
DEFINITION = re.compile(r"(?:struct|class|enum class) (\w+)(?: final)? (?:\{|: )|NAMED_ENUM\((\w+)")


def defined_types(source: str):
    """The full names of the types at namespace level that other files could see."""
    namespaces = []
    for line in source.splitlines():
        if opened := NAMESPACE.match(line):
            namespaces.append(opened[1])
        elif line.startswith("} // namespace") and namespaces:
            namespaces.pop()
        elif (defined := DEFINITION.match(line)) and "" not in namespaces:
            yield "::".join([*namespaces, defined[1] or defined[2]])


class TypeNames(unittest.TestCase):
    def test_no_two_types_share_a_name(self):
        homes = defaultdict(list)
        for path in [*ROOT.glob("src/**/*.h"), *ROOT.glob("src/**/*.cpp")]:
            for name in defined_types(path.read_text()):
                homes[name].append(str(path.relative_to(ROOT)))

        self.assertIn("plum::Game", homes)
        self.assertEqual({name: files for name, files in homes.items() if len(files) > 1}, {})


if __name__ == "__main__":
    unittest.main()

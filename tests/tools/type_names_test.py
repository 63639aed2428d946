"""Two types with one name link without an error, and then run each other's destructors."""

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


def homes_of_types(*folders: Path) -> dict[str, list[str]]:
    homes = defaultdict(list)
    for path in (path for folder in folders for path in folder.rglob("*") if path.suffix in (".h", ".cpp")):
        for name in defined_types(path.read_text()):
            homes[name].append(str(path.relative_to(ROOT)))
    return homes


class TypeNames(unittest.TestCase):
    def test_no_two_types_of_one_program_share_a_name(self):
        shared = [ROOT / "src", ROOT / "tests/support", ROOT / "tests/harness"]
        in_all_programs = homes_of_types(*shared)
        self.assertIn("plum::Game", in_all_programs)

        for area in (path for path in ROOT.glob("tests/*") if path.is_dir() and path not in shared):
            homes = homes_of_types(area)
            for name, files in in_all_programs.items():
                homes[name] += files
            self.assertEqual({name: files for name, files in homes.items() if len(files) > 1}, {})


if __name__ == "__main__":
    unittest.main()

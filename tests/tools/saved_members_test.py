"""A record declares above its FIELDS what it stores. Whatever they omit would silently never be saved."""

import re
import unittest
from pathlib import Path

SOURCES = Path(__file__).resolve().parents[2] / "src"
FIELDS = re.compile(r"^ *FIELDS(_EXTENDING)?\((\w+)([^;]*)\);", re.MULTILINE)
RECORD = r"(?:struct {0}|class {0} : public Object) [^{{]*\{{"

NOT_CODE = re.compile(r"//.*|\b(?:public|protected|private):")
# Bodies and default values, template arguments and array sizes, parameters. The innermost are taken out first.
ENCLOSED = {r"\{[^{}]*\}": ";", r"<[^<>]*>|\[[^\[\]]*\]": "", r"\([^()]+\)": "()"}
VARIABLES = re.compile(r"(?!(?:static|using|friend|struct|enum)\b)[^()=]+ \w+\s*(?:[,=](?!=)|$)")
NAME = re.compile(r"(\w+)\s*(?:=[^,]*)?(?:,|$)")


def members(declarations):
    text = NOT_CODE.sub("", declarations)
    for enclosed, rest in ENCLOSED.items():
        while re.search(enclosed, text):
            text = re.sub(enclosed, rest, text)
    lines = [line.strip() for line in text.split(";")]
    return {name for line in lines if VARIABLES.match(line) for name in NAME.findall(line)}


class SavedMembers(unittest.TestCase):
    def test_fields_names_exactly_the_members_above_it(self):
        checked = set()
        for path in [*SOURCES.rglob("*.h"), *SOURCES.rglob("*.cpp")]:
            text = path.read_text()
            for fields in FIELDS.finditer(text):
                extending, name, listed = fields.groups()
                if starts := list(re.finditer(RECORD.format(name), text[: fields.start()])):
                    checked.add(name)
                    stored = re.findall(r"\w+", listed)[1 if extending else 0 :]
                    above = members(text[starts[-1].end() : fields.start()])
                    self.assertEqual(above, set(stored), f"{name} in {path}")
        self.assertLessEqual({"PlayerData", "Quest"}, checked)


if __name__ == "__main__":
    unittest.main()

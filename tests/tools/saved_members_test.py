"""A member that its record's FIELDS lacks is never saved, and nothing else says so."""

import re
import unittest
from pathlib import Path

ROOT = Path(__file__).resolve().parents[2]
RECORD = re.compile(r"^struct (\w+)[^;{]*\{\n(.*?)^\};", re.MULTILINE | re.DOTALL)
MEMBER = re.compile(
    r"^    (?! |static |using |friend )[\w:<>, ]+ (\w+)(?: = .+|\{.*\})?;(?: *//.*)?$", re.MULTILINE
)
FIELDS = re.compile(r"^    FIELDS(?:_EXTENDING)?\(\w+,([^;]+)\);", re.MULTILINE)

# Rebuilt after loading, or part of a preview.
NOT_SAVED = {"QuestData": {"allQuest"}, "DesignItemData": {"paid", "variantBeforePreview"}}


class SavedMembers(unittest.TestCase):
    def test_every_member_of_a_saved_record_is_in_its_fields(self):
        checked = set()
        for path in (ROOT / "src/core/records").glob("*.h"):
            for name, body in RECORD.findall(path.read_text()):
                if fields := FIELDS.search(body):
                    checked.add(name)
                    saved = set(re.findall(r"\w+", fields[1]))
                    self.assertEqual(set(MEMBER.findall(body)) - saved, NOT_SAVED.get(name, set()), name)
        self.assertIn("PlayerData", checked)


if __name__ == "__main__":
    unittest.main()

"""The documents' links and source paths must lead somewhere."""

import re
import unittest
from pathlib import Path

ROOT = Path(__file__).resolve().parents[2]
PAGES = [*ROOT.glob("*.md"), *ROOT.glob("docs/*.md")]
LINK = re.compile(r"\]\(([^)#]+)[^)]*\)")
SOURCE_FILE = re.compile(r"`(\w+(?:/\w+)+\.(?:h|cpp))`")


class Documents(unittest.TestCase):
    def test_every_link_leads_to_a_file(self):
        links = [(page, link) for page in PAGES for link in LINK.findall(page.read_text())]
        self.assertTrue(links)
        self.assertEqual([(page.name, link) for page, link in links if not (page.parent / link).exists()], [])

    def test_every_source_file_that_is_named_exists(self):
        files = [path.as_posix() for folder in ("src", "tests") for path in (ROOT / folder).rglob("*")]
        named = [(page.name, name) for page in PAGES for name in SOURCE_FILE.findall(page.read_text())]
        self.assertTrue(named)
        self.assertEqual([row for row in named if not any(file.endswith("/" + row[1]) for file in files)], [])


if __name__ == "__main__":
    unittest.main()

"""The small flying things in the rooms."""

from kit import add_picture
from things.garden import butterfly

for tone in ("purple", "blue"):
    add_picture(f"butterfly_{tone}", (120, 100), butterfly(60, 54, 1.15, tone))

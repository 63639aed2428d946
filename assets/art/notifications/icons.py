"""The icons of the reminders: the large one in colour, and the plain white one of the status bar."""

from kit import add_picture, ellipse, fill, group
from kit.pieces import piece

add_picture("icon_1", (192, 192), piece("purple"), view=(100, 100))

PLUM_SIGN = group(fill(ellipse(50, 60, 34), "#ffffff"), fill(ellipse(66, 15, 16, 8), "#ffffff"))
add_picture("icon_2", (96, 96), PLUM_SIGN, view=(100, 100))

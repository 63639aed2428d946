"""How a room registers its pictures.

An item is drawn round its pivot, the point (0, 0) where it stands or hangs. Where that is in the room is
written in assets/data/rooms. All looks of an item share one `area`: left, top, width, height.
"""

from kit import add_picture, body, box, place


PIXELS_PER_UNIT = 28
#: The whole room, 54 by 94 units. It reaches further down than up, since the game lifts it by two units,
#: clear of the buttons. What matters stays within x = -420 to 420.
ROOM_AREA = (-756, -1282, 1512, 2632)
#: The resolution of pictures as wide as the room.
SOFT = 0.67
PREVIEW_SIZE = (176, 176)


def add_layer(name, area, drawing, resolution=1, alone=True):
    """Each has a page of its own, because the game loads only the looks that stand in the room."""
    left, top, width, height = area
    pivot = (round(-left / width, 5), round((top + height) / height, 5))
    add_picture(
        name,
        (width, height),
        drawing,
        view=area,
        pivot=pivot,
        pixels_per_unit=PIXELS_PER_UNIT,
        resolution=resolution,
        alone=alone,
    )


def add_item(name, area, looks, worn=None, resolution=1):
    if worn:
        add_layer(f"{name}_0", area, worn, resolution)
    for number, look in enumerate(looks, 1):
        add_layer(f"{name}_{number}", area, look, resolution)


def add_previews(name, looks, x, y, side, ground="#fff0cd"):
    """For items too large or flat for the picker: a framed sample of the square round (x, y)."""
    frame = box(4, 4, 168, 168, 30)
    for number, look in enumerate(looks, 1):
        sample = place(look, 88, 88, 168 / side, origin=(x, y))
        add_picture(f"{name}_{number}_mini", PREVIEW_SIZE, body(frame, "wood", 5, ground, sample))


def add_rug_previews(looks):
    """Rugs are shown nearly from above."""
    add_previews("rug", [place(look, scale=(1, 2.4)) for look in looks], 0, 0, 700)

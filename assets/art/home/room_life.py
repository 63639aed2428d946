"""What moves in the rooms. assets/styles/room_life.json lays it over the furniture."""

from functools import partial

from interior.looks import add_layer
from interior.ornaments import cat_head, flames, sleeping_cat
from kit import blurred, ellipse, flat, leaf_shape, rope, stroke
from things.garden import cloud


HEAD_AREA = (-42, -48, 84, 82)

# They are small and always loaded, so they share a page.
add_life = partial(add_layer, alone=False)


def quaver():
    head = flat(ellipse(0, 0, 8, 6, -20), "#fff3a0", "#7a4300", 2.4)
    return head + rope("M7,-2V-28Q12,-20 20,-18", "butter", 2, 1.4)


def snore():
    zigzag = "M-9,-10H9L-9,10H9"
    return stroke(zigzag, "#4a3a8c", 11) + stroke(zigzag, "#ffffff", 5)


def candle_flame():
    return flat(leaf_shape(0, 0, 26, -90, 0.66), "#ffd836", "#f06a0a", 2.6)


add_life("cat_asleep", (-82, -76, 162, 96), sleeping_cat())
add_life("cat_eyes_open", HEAD_AREA, cat_head(awake=True))
add_life("cat_eyes_shut", HEAD_AREA, cat_head())
add_life("snore", (-18, -18, 36, 36), snore())
add_life("quaver", (-16, -34, 42, 46), quaver())
add_life("fire", (-44, -76, 88, 80), flames())
add_life("candle_flame", (-14, -30, 28, 34), candle_flame())
add_life("cloud", (-200, -130, 400, 230), blurred(cloud(0, 0, 1), 4), 0.5)

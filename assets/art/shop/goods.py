"""What the stores sell. Numbered pictures grow with the price."""

from kit import TONES, add_picture, body, ellipse, ground_shadow, group, sparkle, star, stroke
from things import boosters
from things.hoards import COINS, GEMS, RICHES, cask, chest, coin_stack, heap, pig, sack
from things.marks import no_ads
from things.treasure import centred, coin, gem, gift, life


def add_goods(name, *parts, side=320):
    add_picture(name, (side, side), group(ground_shadow(50, 91, 47, 7), parts), view=(100, 100))


def with_spill(container, items) -> str:
    """Overflowing: the container with a little heap on either side."""
    sides = heap(items, 19, 96, (1, 2), 19, 1) + heap(items, 81, 96, (1, 2), 19, 4)
    return centred(container, 50, 47, 94) + sides


add_goods("coins_1", coin_stack(40, 90, 4, 21), centred(coin(5), 68, 73, 42, 10))
add_goods(
    "coins_2",
    (coin_stack(*stack, 16) for stack in ((52, 82, 9), (24, 89, 5), (76, 88, 6))),
    centred(coin(5), 50, 78, 34, -8),
    sparkle(72, 32, 8),
)
add_goods("gems_2", heap((gem(outline=5),), 50, 95, (1, 2, 3), 38), sparkle(78, 34, 8))
for kind, items, tone in (("coins", COINS, "brown"), ("gems", GEMS, "teal")):
    add_goods(f"{kind}_3", sack(tone, items))
    add_goods(f"{kind}_4", with_spill(cask(items), items))
    add_goods(f"{kind}_5", with_spill(chest(tone, contents=items), items))

for number, (tone, trim) in enumerate((("brown", "steel"), ("blue", "gold"), ("purple", "gold")), 1):
    add_goods(f"chest_{number}", chest(tone, trim), side=256)
    add_goods(f"chest_{number}_empty", chest(tone, trim, ()), side=256)

add_goods("pig", pig(outline=1.8), side=560)
add_goods("pig_full", pig(full=True, outline=1.8), sparkle(88, 22, 6), sparkle(8, 50, 4), side=560)
add_goods(
    "lives", centred(life(), 26, 66, 46, -16), centred(life(), 74, 66, 46, 16), centred(life(), 50, 58, 68)
)
add_goods(
    "rescue_pack",
    centred(boosters.hammer(), 24, 30, 48),
    centred(boosters.rocket(), 76, 28, 50),
    body(
        ellipse(50, 60, 34) + ellipse(50, 60, 17),
        "white",
        2.6,
        holes=True,
        inside=stroke(ellipse(50, 60, 26), TONES["red"].light, 20, cap="butt", dashes="20.42"),
    ),
    centred(life(), 50, 61, 30),
    heap(RICHES, 50, 98, (5,), 22),
)
add_goods(
    "gifts",
    centred(gift("blue"), 25, 68, 50, -8),
    centred(gift("purple"), 76, 68, 50, 8),
    centred(gift(), 50, 58, 76),
    side=480,
)
add_picture("no_ads", (420, 420), no_ads(), view=(100, 100))

burst = body(star(50, 49, 47, 38, 14, 2.5), "red", 3, shadow=3)
stitches = stroke(ellipse(50, 49, 32), "#ffffff", 1.2, 0.7, dashes="2.5 3")
add_picture("burst_red", (240, 240), burst + stitches, view=(100, 100))

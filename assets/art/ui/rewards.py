"""One icon for each kind of reward."""

from kit import TONES, add_picture, body, box
from things import boosters
from things.garden import acorn
from things.marks import infinity
from things.treasure import centred, coin, crown, gem, life, ticket
from things.wheel import small_wheel


def unlimited(drawing) -> str:
    tag = body(box(48, 66, 49, 30, 15), "pink", 3.2) + centred(infinity(TONES["pink"].outline), 72.5, 81, 39)
    return centred(drawing, 47, 46, 92) + tag


REWARDS = {
    "coin": coin(),
    "gem": gem(),
    "heart": life(),
    "heart_unlimited": life() + centred(infinity(TONES["red"].outline), 50, 48, 64),
    "booster_hammer": boosters.hammer(),
    "booster_bomb": boosters.cross_bomb(),
    "booster_lightning": boosters.lightning(),
    "booster_shuffle": boosters.shuffle(),
    "spin_ticket": ticket("blue", small_wheel()),
    "season_ticket": ticket("pink", crown()),
    "collector_item": acorn(),
}
HEAD_STARTS = {"move": boosters.extra_moves(), "rocket": boosters.rocket(), "bomb": boosters.pumpkin_bomb()}
for name, drawing in HEAD_STARTS.items():
    REWARDS[f"head_start_{name}"] = drawing
    REWARDS[f"head_start_{name}_unlimited"] = unlimited(drawing)

for name, drawing in REWARDS.items():
    add_picture(name, (256, 256), drawing, view=(100, 100))

# Textures have no smaller copies, so counters and prices get icons drawn at their own size.
for name in ("coin", "gem", "heart"):
    add_picture(f"{name}_small", (96, 96), REWARDS[name], view=(100, 100))

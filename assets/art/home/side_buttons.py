"""The round buttons along the sides of the home screen, and some of their icons alone for other uses."""

from kit import (
    TONES,
    add_picture,
    body,
    box,
    ellipse,
    fill,
    flat,
    group,
    rope,
    star,
    sticker,
    stroke,
    upright,
)
from things import marks, treasure
from things.garden import acorn, leaf
from things.hoards import RICHES, pig, sack
from things.seasons import PACK_EMBLEMS, calendar
from things.treasure import centred
from things.wheel import small_wheel


def scroll() -> str:
    def task(y):
        tick = stroke(f"M28,{y}L33,{y + 5}L41,{y - 5}", TONES["green"].middle, 4.6)
        return tick + stroke(f"M49,{y}H71", TONES["cream"].dark, 4.6)

    return group(
        body(box(19, 14, 62, 72), "cream", 3.6, inside=group(task(y) for y in (34, 50, 66))),
        (body(box(11, y, 78, 15, 7.5), "wood", 3.6, upright("wood")) for y in (7, 79)),
    )


def podium() -> str:
    steps = (6, 64, "steel"), (64, 72, "brown"), (34, 52, "gold")
    return group(
        (body(box(x, top, 31, 92 - top, 4), tone, 3.4, upright(tone)) for x, top, tone in steps),
        fill(star(49.5, 72, 10), TONES["gold"].dark),
        centred(treasure.trophy(), 49.5, 28, 54),
    )


def racing_bee() -> str:
    checks = group(
        fill(box(56 + column * 10, row * 10, 10, 10), TONES["coal"].dark)
        for row in range(5)
        for column in range(4)
        if (row + column) % 2
    )
    ink = TONES["choc"].outline
    stripes = stroke("M26,40Q18,66 28,92M44,40Q35,66 46,92", ink, 8)
    return group(
        rope("M58,8V60", "wood", 3, 2),
        body("M60,9C72,2 82,16 95,9V36C82,43 72,29 60,36Z", "white", 3, inside=checks),
        body(ellipse(24, 36, 10, 17, -32), "ice", 3),
        body(ellipse(41, 32, 11, 18, 6), "ice", 3),
        flat("M13,61L3,68L14,73Z", ink, ink, 2),
        body(ellipse(46, 67, 35, 25), "yellow", 3.6, inside=stripes, shine=(56, 50, 7, 2.6, 10)),
        fill(ellipse(65, 63, 3.8, 5), ink),
        fill(ellipse(64, 61, 1.5), "#ffffff"),
        fill(ellipse(57, 73, 4.6, 3), "#ff6f6f", 0.7),
        stroke("M65,75Q70,78 74,73", ink, 2.4),
    )


def garden_map() -> str:
    sheet = "M8,24L36,15L64,24L92,15V79L64,88L36,79L8,88Z"
    land = group(
        fill(ellipse(24, 36, 26, 18) + ellipse(76, 78, 26, 16), TONES["leaf"].light, 0.8),
        fill(box(36, 0, 28, 100), TONES["cream"].dark, 0.25),
        stroke("M19,75C40,76 30,54 48,58C62,62 66,56 69,50", TONES["red"].middle, 3.6, dashes="3 7"),
    )
    pin = "M70,50C62,38 54,32 54,22C54,1 86,1 86,22C86,32 78,38 70,50Z"
    return group(
        body(sheet, "cream", 3.6, inside=land),
        body(pin, "red", 3.4, shine=(63, 14, 4, 2, -40)),
        fill(ellipse(70, 22, 5.5), "#ffffff"),
    )


def side_button(icon, tone) -> str:
    return group(
        leaf(36, 87, 32, 176),
        leaf(64, 87, 32, 4),
        body(ellipse(50, 49, 45), "gold", 3, shadow=4),
        body(ellipse(50, 49, 39), tone, 2),
        centred(sticker(icon, width=2.6), 50, 47, 70),
    )


# For each button its icon and the tone behind it.
BUTTONS = {
    "daily_bonus": (calendar("red", centred(treasure.gold_star(), 50, 63, 46)), "teal"),
    "free_gifts": (treasure.gift(), "purple"),
    "quests": (scroll(), "blue"),
    "wheel": (small_wheel(), "berry"),
    "piggy_bank": (pig(outline=3.4), "teal"),
    "shop": (sack("red", RICHES), "blue"),
    "remove_ads": (marks.no_ads(), "purple"),
    "leaderboard": (podium(), "blue"),
    "collector": (acorn(), "green"),
    "season_pass": (treasure.ticket("pink", treasure.crown()), "purple"),
    "garden_race": (racing_bee(), "blue"),
    "garden_quest": (garden_map(), "green"),
    "like_page": (marks.thumb_up(), "pink"),
}
PACK_TONES = {
    "starter": "blue",
    "weekly": "orange",
    "monthly": "teal",
    "christmas": "red",
    "new_year": "navy",
    "valentine": "pink",
}
BUTTONS |= {f"pack_{name}": (PACK_EMBLEMS[name], tone) for name, tone in PACK_TONES.items()}

for name, (icon, tone) in BUTTONS.items():
    add_picture(name, (176, 176), side_button(icon, tone), view=(100, 100))

for name in ("garden_race", "piggy_bank", "quests", "shop", "wheel"):
    icon, _ = BUTTONS[name]
    add_picture(f"{name}_icon", (256, 256), icon, view=(100, 100), resolution=0.7)

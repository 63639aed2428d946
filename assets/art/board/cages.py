"""Tiles that lie over a piece and lock it. The piece must stay easy to see through every layer."""

from board.cell import add_stages
from kit import (
    around,
    body,
    box,
    clipped,
    ellipse,
    fill,
    group,
    line,
    linear,
    lit,
    place,
    rope,
    sector,
    stroke,
    upright,
)


SNOW_CAP = (
    "M-3,10C-5,-4 10,-7 18,-3C26,-9 38,-7 44,-2C52,-8 66,-7 71,-2C80,-8 104,-6 103,10C102,18 93,19 90,12"
    "C86,22 75,21 73,12C68,19 58,18 56,11C51,23 39,22 38,12C33,18 24,18 22,12C17,22 0,22 -3,10Z"
)


def snowflake(x, y, radius):
    arms = "".join(line((x, y), (end_x, end_y)) for end_x, end_y, _ in around(x, y, radius, 6))
    return stroke(arms, "#0f4680", 7) + stroke(arms, "#ffffff", 3.2)


def ice_cage(stage):
    block = box(-2, -2, 104, 104, 16)
    wall = (4, 9, 13)[stage - 1]
    cracks = stroke("M98,18L78,27L82,40M78,27L66,22M2,72L24,78L22,94M24,78L36,70", "#ffffff", 3)
    return group(
        fill(block, "#bfeeff", 0.12 + 0.05 * stage),
        fill("M6,62L58,6H72L6,78ZM52,96L96,48V60L63,96Z", "#ffffff", 0.42),
        fill(block + box(wall, wall, 100 - 2 * wall, 100 - 2 * wall, 11), lit("ice"), holes=True),
        stroke(box(wall, wall, 100 - 2 * wall, 100 - 2 * wall, 11), "#4aa9dd", 2),
        stroke(block, "#0f4680", 3.6),
        cracks if stage == 1 else body(SNOW_CAP, "ice", 3.4, linear("#ffffff", "#ffffff", "#bfe9fb")),
        (snowflake(x, 89, 11) for x in (11, 89) if stage == 3),
    )


def candy_cane(path, width):
    return group(
        stroke(path, "#5e0a22", width + 5),
        stroke(path, "#ffffff", width),
        stroke(path, "#f0304c", width, cap="butt", dashes="7 7"),
        place(stroke(path, "#ffffff", width * 0.22, 0.7), -width * 0.2, -width * 0.2),
    )


def peppermint(x, y, radius):
    wedges = "".join(sector(x, y, radius, angle, angle + 45) for angle in range(0, 360, 90))
    return body(ellipse(x, y, radius), "red", 3, "#ffffff", fill(wedges, "#f0304c"))


def lolly_cage(stage):
    """Two bars, then a frame round them, then a lattice."""
    return group(
        (candy_cane(f"M2,{y}H98", 4.4) for y in (27, 73) if stage == 3),
        (candy_cane(f"M{x},2V98", 4.4) for x in (27, 73)),
        (candy_cane(f"M{x},3V97", 8) for x in (3, 97) if stage >= 2),
        (candy_cane(f"M3,{y}H97", 8) for y in (3, 97)),
        (peppermint(x, y, 10) for x in (4, 96) for y in (4, 96) if stage >= 2),
    )


def padlock(x, y, scale):
    keyhole = fill(ellipse(0, -2, 4.4) + "M-2,0H2L3.6,9H-3.6Z", "#673703")
    lock = (
        rope("M-9,-10V-16C-9,-28 9,-28 9,-16V-10", "steel", 4, 3)
        + body(box(-17, -13, 34, 28, 7), "gold")
        + keyhole
    )
    return place(lock, x, y, scale)


def bottle_cage(stage):
    """One padlock for each key that it takes."""
    jar = "M26,8H74V13C92,16 103,28 103,44V86C103,98 96,103 86,103H14C4,103 -3,98 -3,86V44C-3,28 8,16 26,13Z"
    places = [(86, 89), (14, 89), (50, 93), (90, 54), (10, 54), (84, 20)][:stage]
    return group(
        fill(jar, "#9dfbe6", 0.24),
        clipped(stroke(jar, "#d8fff6", 12, 0.65), jar),
        stroke(jar, "#063e4a", 4),
        stroke("M8,72V46C8,34 15,27 25,24", "#ffffff", 5, 0.9),
        body(box(31, -9, 38, 17, 6), "brown", 3.4),
        body(box(22, 4, 56, 10, 5), "teal", 3.4, upright("teal")),
        (padlock(x, y, 0.95 if stage == 1 else 0.74) for x, y in places),
    )


add_stages("ice_cage", 3, ice_cage)
add_stages("lolly_cage", 3, lolly_cage)
add_stages("bottle_cage", 6, bottle_cage)

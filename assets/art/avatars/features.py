"""The parts that animal faces are made of. A face is drawn in a box of 100, symmetric about x = 50."""

from kit import TONES, body, ellipse, fill, flat, group, mirrored, moved, stroke

LINE = 2.4
INK = "#2e1626"
BLUSH = "#ff6f91"

ROUND_HEAD = "M50,25C72,25 84,40 84,58C84,76 70,86 50,86C30,86 16,76 16,58C16,40 28,25 50,25Z"
TUFTED_HEAD = (
    "M50,27C70,27 80,38 82,52L91,63L82,66C76,80 62,87 50,87C38,87 24,80 18,66L9,63L18,52C20,38 30,27 50,27Z"
)
POINTED_EAR = "M20,46C15,32 16,18 20,11C31,13 40,21 45,30Z"


def both(path) -> str:
    return path + mirrored(path)


def part(path, tone, inside="") -> str:
    return body(path, tone, LINE, inside=group(inside), rim=0.2)


def pair(path, tone) -> str:
    return part(path, tone) + part(mirrored(path), tone)


def ears(path, tone, middle, lining="#ffb3c7") -> str:
    """The lining is the ear's outline shrunk towards `middle`."""
    return pair(path, tone) + fill(both(moved(path, *middle, 0.56, origin=middle)), lining)


def round_ears(tone, radius=11, x=24, y=30, lining="#ffb3c7") -> str:
    return ears(ellipse(x, y, radius), tone, (x, y), lining)


def head(tone, *markings, shape=ROUND_HEAD) -> str:
    shoulders = body(ellipse(50, 106, 30, 28), tone, LINE, TONES[tone].middle, rim=0)
    return shoulders + body(
        shape, tone, LINE, inside=group(markings), shine=(35, 34, 7, 2.6, -24, 0.6), rim=0.2
    )


def eyes(y=54, apart=14, size=4.4) -> str:
    return group(
        (
            fill(ellipse(x, y, size, size * 1.2), INK),
            fill(ellipse(x - size * 0.3, y - size * 0.45, size * 0.42), "#ffffff"),
            fill(ellipse(x + size * 0.36, y + size * 0.5, size * 0.2), "#ffffff", 0.8),
        )
        for x in (50 - apart, 50 + apart)
    )


def cheeks(y=66, apart=23) -> str:
    return fill(both(ellipse(50 - apart, y, 5.4, 3.6)), BLUSH, 0.5)


def snout(y=63, colour=INK, size=1) -> str:
    """A nose over a smiling mouth."""
    nose = moved("M-5,-2Q0,-4.4 5,-2Q4.4,2.4 0,3.6Q-4.4,2.4 -5,-2Z", 50, y, size)
    mouth = moved("M0,3V6M-7,7Q-3,11 0,6Q3,11 7,7", 50, y)
    return (
        stroke(mouth, INK, 1.7) + fill(nose, colour) + fill(ellipse(48.6, y - 1.4, 1.6, 0.7), "#ffffff", 0.7)
    )


def muzzle(colour="#fff6e4", y=69, width=15) -> str:
    return fill(ellipse(50, y, width, 12), colour)


def whiskers(y=66) -> str:
    return stroke(both(f"M26,{y}L11,{y - 3}M26,{y + 4}L12,{y + 6}"), INK, 1.1, 0.7)


def teeth(y=71) -> str:
    return flat(moved("M-3.6,0H3.6V5Q0,6.4 -3.6,5Z", 50, y), "#ffffff", INK, 1.2)


def beak(y=62, tone="orange") -> str:
    return part(moved("M-7,0Q0,-6 7,0Q4,7 0,9Q-4,7 -7,0Z", 50, y), tone)


def nostrils(y, apart, colour) -> str:
    return fill(both(ellipse(50 - apart, y, 1.9, 2.8)), colour)

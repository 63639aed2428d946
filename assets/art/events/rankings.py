"""The rankings' garden show, and the rosettes of the first three places."""

from kit import (
    RAINBOW,
    TONES,
    add_picture,
    around,
    body,
    box,
    ellipse,
    flat,
    group,
    picture,
    place,
    polygon,
    scalloped,
    stroke,
    upright,
)
from things.garden import bush, cloud
from things.vignette import SIZE, framed, hill, sky

# For each place its metal, and its number as a line in a box of 100.
PLACES = {
    1: ("gold", "M42,35L52,28V58"),
    2: ("steel", "M40,35C42,24 60,25 60,36C60,44 46,50 40,58H61"),
    3: ("terra", "M41,32C48,23 68,32 50,42C70,46 56,66 40,54"),
}


def numeral(path, tone) -> str:
    return stroke(path, TONES[tone].outline, 12.5) + stroke(path, "#ffffff", 6.5)


def bunting(left, right) -> str:
    count = 7
    points = [
        (left + (right - left) * step / count, 14 + 170 * step / count * (1 - step / count))
        for step in range(count + 1)
    ]
    flags = []
    for index, (start, end) in enumerate(zip(points, points[1:])):
        tip = ((start[0] + end[0]) / 2, (start[1] + end[1]) / 2 + 40)
        colours = TONES[RAINBOW[index % len(RAINBOW)]]
        flags.append(flat(polygon([start, end, tip], 3), colours.light, colours.dark, 3))
    return group(flags)


@picture(SIZE)
def garden_show():
    def step(rank, left, top):
        tone, path = PLACES[rank]
        block = body(box(left, top, 140, 310 - top, 12), tone, 5, upright(tone))
        return block + place(numeral(path, tone), left + 70, (top + 294) / 2, 1.1, origin=(50, 43))

    return framed(
        sky("#58b8f4", "#d6f5ff"),
        cloud(110, 140, 0.5),
        cloud(730, 128, 0.42),
        hill((200, 186, 206, 184, 198), "#bfe88a", "#62b348"),
        bunting(0, 330),
        bunting(510, 840),
        bush(90, 262, 230, 140, 5, seed=1),
        bush(750, 262, 230, 140, 5, seed=2),
        step(2, 212, 220),
        step(3, 488, 234),
        step(1, 350, 194),
    )


def rosette(tone, path) -> str:
    tails = [(30, 60), (22, 94), (35, 88), (44, 97), (50, 64)], [
        (70, 60),
        (78, 94),
        (65, 88),
        (56, 97),
        (50, 64),
    ]
    return group(
        (body(polygon(tail, 2), "red", 3, rim=0) for tail in tails),
        body(scalloped([spot[:2] for spot in around(50, 43, 35, 14)], 0.45), tone, 3.2),
        body(ellipse(50, 43, 27), tone, 2.2),
        numeral(path, tone),
    )


for rank, (tone, path) in PLACES.items():
    add_picture(f"rank_{rank}", (116, 116), rosette(tone, path), view=(100, 100))

"""The garden race: five flowers in a bed, and the bees that climb their stalks."""

from kit import (
    TONES,
    add_picture,
    around,
    body,
    box,
    clipped,
    ellipse,
    fill,
    flat,
    group,
    leaf_shape,
    picture,
    place,
    polygon,
    rope,
    scalloped,
    sparkle,
    stroke,
    upright,
)
from things.garden import bush, cloud, leaf, sprig
from things.meadow import LEFT, WIDTH, backdrop, landscape, lawn

FLOWER_TONES = ("yellow", "pink", "purple", "coral", "blue")
INK = TONES["choc"].outline

#: From one leaf of a stalk to the next: a bee's climb for one rank.
STEP = 140


def flower(x, y, radius, tone) -> str:
    def petals(length, start):
        return group(
            body(ellipse(petal_x, petal_y, length * 0.36, length * 0.23, turn), tone, 4, rim=0.25)
            for petal_x, petal_y, turn in around(0, 0, length * 0.62, 8, start)
        )

    heart_tone = "brown" if tone == "yellow" else "yellow"
    seeds = "".join(ellipse(*spot[:2], 3) for spot in around(0, 0, 20, 8) + around(0, 0, 8, 3))
    head = group(
        petals(98, 22.5),
        petals(84, 0),
        body(
            ellipse(0, 0, 34),
            heart_tone,
            4,
            inside=fill(seeds, TONES[heart_tone].dark, 0.5),
            shine=(-12, -16, 10, 5, -30),
        ),
    )
    return place(head, x, y, radius / 100)


def wings() -> str:
    """They grow from (0, 0)."""
    return group(
        body(ellipse(-20, -30, 17, 31, -34), "ice", 4, shine=(-28, -42, 4, 10, -30)),
        body(ellipse(10, -35, 18, 34, 12), "ice", 4, shine=(7, -48, 4, 11, 12)),
    )


def bee_body(tone="yellow") -> str:
    stripes = stroke("M-30,-44Q-44,0 -28,44M-2,-46Q-16,0 0,46", INK, 14)
    return group(
        flat("M-52,-8L-72,3L-50,12Z", INK, INK, 4),
        stroke("M26,-34Q28,-54 40,-58M40,-26Q48,-42 60,-44", INK, 4),
        fill(ellipse(41, -58, 6) + ellipse(61, -44, 6), INK),
        body(ellipse(0, 0, 58, 42), tone, 5, inside=stripes, shine=(18, -28, 12, 4, 12)),
        (fill(ellipse(x, -6, 5.5, 8), INK) + fill(ellipse(x - 1.5, -9, 2.2), "#ffffff") for x in (24, 44)),
        fill(ellipse(13, 11, 8, 5), "#ff6f6f", 0.7),
        stroke("M27,12Q35,21 43,11", INK, 3.6),
    )


def bee(x, y, scale=1, angle=0) -> str:
    return place(place(wings(), -8, -28) + bee_body(), x, y, scale, angle)


def stalk(x, top, bottom, first_leaf) -> str:
    third = (bottom - top) / 3
    stem = f"M{x},{bottom}C{x - 16},{bottom - third} {x + 16},{top + third} {x},{top}"
    heights = range(first_leaf, top + 90, -STEP)
    return group(
        (leaf(x, y, 84, -24) + leaf(x, y + 22, 70, -158) for y in heights),
        rope(stem, "leaf", 17, 5),
    )


def fence(top) -> str:
    def picket(x):
        outline = polygon(
            [(x, top + 220), (x, top + 34), (x + 27, top), (x + 54, top + 34), (x + 54, top + 220)], 8
        )
        return flat(outline, upright("cream"), TONES["cream"].dark, 4)

    rails = group(
        flat(box(LEFT, top + y, WIDTH, 24), TONES["cream"].middle, TONES["cream"].dark, 4) for y in (64, 150)
    )
    return rails + group(picket(x) for x in range(LEFT, LEFT + WIDTH, 84))


@backdrop(resolution=0.4)
def meadow():
    return group(
        landscape(1130),
        cloud(120, 560, 1.1),
        cloud(980, 800, 0.9),
        cloud(820, -120, 1.3),
        lawn(1200, 1500, 30, 2),
        fence(1290),
    )


@picture((WIDTH, 760), view=(LEFT, 1460, WIDTH, 760), resolution=0.6)
def flower_bed():
    """It stands before the stalks, and hides them while they are below their places."""
    crest = [(x, 1530 + x // 120 % 2 * 12) for x in range(LEFT - 60, LEFT + WIDTH + 121, 120)]
    hedge = scalloped([*crest, (1400, 2300), (-320, 2300)], 0.4)
    foliage = group(
        fill(leaf_shape(x + row % 2 * 60, 1580 + row * 80, 44, (x * 7 + row * 50) % 180), "#a6e070", 0.16)
        for row in range(8)
        for x in range(LEFT, LEFT + WIDTH, 120)
    )
    blossoms = (-110, 1580, "pink"), (1190, 1590, "yellow"), (230, 1890, "white"), (860, 1900, "pink")
    return group(
        body(
            hedge,
            "hedge",
            7,
            upright(TONES["hedge"]._replace(highlight="#5cb94c", light="#2a8440", middle="#14603a")),
            foliage,
        ),
        (sprig(x, y, 38, tone) for x, y, tone in blossoms),
        bush(-20, 1930, 320, 220, seed=3),
        bush(1100, 1940, 320, 220, seed=6),
        bush(540, 2170, 420, 230, seed=4),
    )


@picture((200, 60))
def bunting():
    """One swag of the finish line."""
    flags = ""
    for x, sag in (14, 6), (76, 12), (138, 6):
        flag = polygon([(x, sag), (x + 48, sag), (x + 24, sag + 44)], 4)
        checks = "".join(
            box(x + column * 12, sag + row * 12, 12, 12)
            for row in range(4)
            for column in range(4)
            if (row + column) % 2
        )
        flags += body(flag, "coal", 3, "#ffffff", fill(checks, TONES["coal"].dark), rim=0)
    return stroke("M0,3Q100,20 200,3", TONES["wood"].dark, 4) + flags


@picture((760, 520), resolution=0.8)
def race_poster():
    flowers = (
        (90, 230, "pink"),
        (235, 160, "purple"),
        (380, 110, "yellow"),
        (525, 170, "coral"),
        (670, 240, "blue"),
    )
    scene = group(
        place(landscape(800), 0, 0, 0.53, origin=(-180, 60)),
        cloud(110, 80, 0.6),
        cloud(660, 100, 0.5),
        (place(stalk(0, 0, 700, 500), x, y, 0.7) + flower(x, y, 72, tone) for x, y, tone in flowers),
        stroke("M60,420C150,470 170,330 290,290", "#ffffff", 6, 0.9, dashes="2 16"),
        bee(150, 370, 0.7, -14),
        bee(610, 350, 0.75, -20),
        bee(384, 270, 1.25, -18),
        (bush(x, 520, 250, 150, 4, seed=x) for x in (60, 700, 270, 490)),
        (sparkle(*spot) for spot in ((300, 56, 18), (470, 60, 14))),
    )
    frame = box(5, 5, 750, 510, 44)
    return clipped(scene, frame) + stroke(frame, TONES["wood"].dark, 8)


for flower_tone in FLOWER_TONES:
    add_picture(f"flower_{flower_tone}", (204, 204), flower(102, 102, 100, flower_tone))

add_picture("stalk", (200, 960), stalk(100, 16, 960, 790))
add_picture("bee", (160, 140), place(bee_body(), 80, 70))
add_picture("bee_wings", (110, 84), place(wings(), 55, 78))

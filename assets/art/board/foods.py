"""The six dishes that must be brought down to a basket."""

from board.cell import add_cell, small_piece
from kit import body, box, ellipse, fill, flat, group, leaf_shape, line, place, polygon, rope, stroke


def berry(x, y, radius, tone):
    return body(ellipse(x, y, radius), tone, 3.2, shine=(x - radius / 3, y - radius / 2.5, 3, 2, -30), rim=0)


def strawberry_cake():
    layers = fill("M0,66L100,60V68L0,75Z", "#ffffff") + fill("M0,73L100,66V71L0,79Z", "#ff5f86")
    icing = (
        "M5,52L58,28L94,45L94,55C90,62 84,58 82,54C78,63 70,63 67,56C63,66 54,65 51,58"
        "C47,67 38,66 36,59C32,67 24,66 21,59C17,65 7,62 5,52Z"
    )
    return group(
        body(
            polygon([(6, 50), (93, 44), (93, 84), (6, 94)], 6),
            "pink",
            paint="#f6cf8a",
            inside=layers,
            shadow=3,
        ),
        body(icing, "pink"),
        small_piece("red", 0.46, 60, 22, 8),
    )


def chocolate():
    squares = [
        fill(box(x, y, 25, 25, 4), "#47200c")
        + fill(box(x - 1, y - 1, 23, 23, 4), "#b0744a")
        + fill(box(x + 3, y + 3, 17, 17, 3), "#8a4f29")
        for x in (24, 52)
        for y in (10, 37)
    ]
    wrapper = [
        (14, 56),
        (23, 50),
        (32, 56),
        (41, 50),
        (50, 56),
        (59, 50),
        (68, 56),
        (77, 50),
        (86, 56),
        (86, 97),
        (14, 97),
    ]
    bar = group(
        body(box(18, 4, 64, 86, 6), "choc", inside=group(squares), rim=0.12),
        body(polygon(wrapper, 3), "red", inside=flat(box(5, 68, 90, 15), "#ffd836", "#c46f00", 2)),
    )
    return place(bar, 50, 50, 0.95, 18, origin=(50, 50))


def mint_cake():
    pleats = "".join(line((50 + x * 1.25, 54), (50 + x, 96)) for x in range(-20, 21, 10))
    swirl = (
        "M12,60C4,50 14,42 22,42C16,32 26,24 34,26C32,14 48,4 58,2C56,10 70,12 68,26"
        "C78,24 86,34 78,42C88,42 96,52 88,60C82,68 20,68 12,60Z"
    )
    folds = stroke("M22,42C40,52 64,48 80,40M34,26C46,34 60,32 70,25", "#1f9a72", 3.4, 0.6)
    return group(
        body(
            polygon([(17, 56), (83, 56), (74, 95), (26, 95)], 6),
            "cream",
            inside=stroke(pleats, "#8a4d1c", 2.6, 0.55),
        ),
        body(swirl, "mint", inside=folds, shine=(33, 35, 8, 4, -30), shadow=3),
        body(leaf_shape(60, 17, 36, -20), "green", 3.4),
        (fill(ellipse(x, y, 2.6), "#74401f") for x, y in ((30, 54), (46, 41), (62, 56), (76, 50), (52, 20))),
    )


def parfait():
    layers = group(
        fill(f"M0,{y}Q25,{y - 4} 50,{y}T100,{y}V100H0Z", colour)
        for y, colour in ((20, "#fff6e6"), (42, "#ff6f9c"), (53, "#fff6e6"), (62, "#ffb52e"), (72, "#8a4f29"))
    )
    cream = "M13,32C8,24 20,18 26,20C26,10 42,8 46,13C54,6 68,10 68,18C80,14 92,24 86,32C76,39 24,39 13,32Z"
    return group(
        rope("M68,26L82,2", "brown", 5, 3),
        body("M44,78H56V87C68,88 75,91 75,97H25C25,91 32,88 44,87Z", "ice"),
        body("M18,30H82L70,76C68,83 32,83 30,76Z", "ice", inside=layers, shine=(31, 52, 3.4, 13, -12)),
        body(cream, "white"),
        berry(45, 9, 9, "red"),
    )


def white_cake():
    ribbon = fill("M0,62Q50,84 100,62V73Q50,95 0,73Z", "#b463f0") + stroke(
        "M0,67Q50,90 100,67", "#ffffff", 5, dashes="0 13"
    )
    icing = (
        "M11,39C11,21 89,21 89,39C90,50 80,54 77,47C74,62 64,62 62,53C59,66 49,66 46,55"
        "C43,62 34,62 33,52C29,58 22,56 21,47C17,50 10,47 11,39Z"
    )
    return group(
        body(ellipse(50, 84, 49, 13), "gold", shadow=3),
        body("M11,40C11,26 89,26 89,40V76C89,92 11,92 11,76Z", "white", inside=ribbon),
        body(icing, "white", 3.4, shadow=2),
        (berry(x, 31, 8.6, "blue") for x in (31, 69)),
        berry(50, 22, 12, "purple"),
    )


def hamburger():
    lettuce = (
        "M5,64C8,56 92,56 95,64C98,72 88,76 82,71C76,79 68,78 64,72C58,80 48,79 44,72"
        "C38,79 28,79 24,72C18,77 3,74 5,64Z"
    )
    seeds = (47, 16, 10), (64, 20, 30), (55, 30, -20), (75, 33, 40), (38, 34, -30)
    return group(
        body(box(9, 70, 82, 24, 11), "brown", shadow=3),
        body(lettuce, "green", 3.6),
        body(box(8, 50, 84, 15, 7), "choc", 3.6),
        body("M9,46H91L90,53L70,55L59,67L46,55L10,53Z", "yellow", 3.2),
        body("M7,46C5,20 26,7 50,7C74,7 95,20 93,46C92,51 8,51 7,46Z", "brown", shine=(28, 23, 11, 5, -34)),
        (fill(ellipse(x, y, 4, 2.4, angle), "#fff3cf") for x, y, angle in seeds),
    )


FOODS = (strawberry_cake, chocolate, mint_cake, parfait, white_cake, hamburger)

for number, draw in enumerate(FOODS, 1):
    add_cell(f"food_{number}", draw())

"""The pastry bag, the chocolate jails that it shoots, and the numbered chocolates."""

from board.cell import add_cell, add_cells, add_colours, emblem_shape, shrunk
from board.creatures import INK
from board.effects import CHUNK, DROPLET, debris
from kit import (
    TONES,
    body,
    box,
    ellipse,
    fill,
    flat,
    gloss,
    group,
    leaf_shape,
    line,
    mirrored,
    moved,
    polygon,
    recoloured,
    rope,
    sideways,
    stroke,
    upright,
)
from map_board.faces import cheeks, crossed_eye, dizzy_eye, dizzy_stars, round_eye

#: The game lifts a bag by 1.7 and 10 of a cell's 68 units. This pivot brings it back to the cell's middle.
BAG_PIVOT = (0.522, 0.631)


def jail():
    """Piped chocolate. The bars leave the middle of the piece free."""
    bars = "M26,2C22,30 29,66 26,98M74,2C71,30 78,66 74,98"
    rim = box(2, 2, 96, 96, 15)
    drips = "M12,4V17M50,4V13M87,4V22"
    tone = TONES["choc"]
    return group(
        rope(bars, "choc", 5, 2.2),
        stroke(rim + drips, tone.outline, 15),
        rope(drips + rim, "choc", 9.4, 0),
        gloss(20, 0.5, 8, 1.8),
    )


def nozzle(x, y, angle=0):
    """(x, y) is the middle of its wide end."""
    cone = moved("M-14,2L-8,-17L-4,-13L0,-18L4,-13L8,-17L14,2Q0,7 -14,2Z", x, y, angle=angle)
    return body(cone, "steel", 3.2, sideways("steel"), rim=0)


def sack(shape):
    stripes = stroke("M40,22C26,44 8,62 10,100M60,22C74,44 92,62 90,100", TONES["pink"].light, 9)
    return body(shape, "white", inside=stripes + fill(ellipse(50, 106, 50, 17), TONES["choc"].light, 0.9))


def bow(x, y):
    loops = [leaf_shape(x, y, 22, angle, 0.85) for angle in (12, 168)]
    return group((body(loop, "red", 2.8, rim=0) for loop in loops), body(ellipse(x, y, 5), "red", 2.8, rim=0))


def bag(mood):
    plump = "M37,27H63C70,40 92,50 92,74C92,92 70,99 49,99C28,99 6,92 6,74C6,50 30,40 37,27Z"
    squeezed = "M38,34H62C66,48 97,56 97,78C97,94 72,99 49,99C26,99 2,94 2,78C2,56 34,48 38,34Z"
    swirl = "M41,12C36,7 42,3 45,2C45,-3 51,-4 52,-9C58,-5 58,0 56,2C63,4 63,10 59,12Z"
    edge = TONES["white"].outline
    if mood == "squeezing":
        return group(
            body(moved(DROPLET, 50, 4, (0.9, -0.85)), "choc", 3, shine=(46, -2, 3, 2, -30)),
            (
                flat(ellipse(x, y, 3.6), TONES["choc"].light, TONES["choc"].outline, 2)
                for x, y in ((29, 12), (71, 9))
            ),
            sack(squeezed),
            nozzle(50, 35),
            bow(50, 39),
            stroke("M27,62L41,69L27,75M71,62L57,69L71,75", INK, 4.2),
            cheeks(49, 81, 29, 8),
            flat(ellipse(49, 82, 4.4), "#5e0a3a", edge, 2.4),
        )
    if mood == "stunned":
        face = dizzy_eye(35, 64, 11, edge) + dizzy_eye(63, 64, 11, edge)
        mouth = stroke("M38,82Q42,77 46,82Q50,87 54,82Q57,78 61,82", INK, 3)
        leaning = shrunk(group(sack(plump), nozzle(50, 28), bow(50, 32), face, mouth), 0.94, 48, 53, -10)
        return leaning + dizzy_stars((14, 22, 10), (78, 14, 11), (90, 42, 7))
    return group(
        body(swirl, "choc", 3, shine=(47, 3, 3.4, 1.6, -30), rim=0),
        sack(plump),
        nozzle(50, 28),
        bow(50, 32),
        (round_eye(x, 63, 10, edge, (look, 1.5)) for x, look in ((36, 1.5), (62, -1.5))),
        stroke("M26,51L45,57M72,51L53,57", INK, 4.2),
        cheeks(49, 77, 25),
        stroke("M40,78Q50,87 60,77", INK, 3.4),
    )


def dead_bag():
    empty = "M22,62C34,50 44,56 54,53C70,48 90,60 90,80C90,94 70,98 50,98C34,98 26,92 22,82Z"
    folds = stroke("M30,66Q38,70 34,80M60,56Q66,60 72,59", TONES["white"].dark, 2.6)
    cloth = group(sack(empty), folds)
    return group(
        body("M-2,94C-2,86 8,86 12,82C20,90 40,90 42,97C40,103 -2,104 -2,94Z", "choc", 3, rim=0.15),
        recoloured(cloth, 0.3),
        nozzle(23, 72, -112),
        (crossed_eye(x, 72, 4.6, TONES["white"].outline) for x in (48, 70)),
        stroke("M52,85Q59,80 66,85", TONES["white"].outline, 3),
    )


def number_plate(edge):
    """The game writes the number on it."""
    return flat(ellipse(50, 50, 19.5), "#fff6df", edge, 3.2)


def wrapped_chocolate():
    twist = polygon([(20, 50), (-4, 28), (1, 42), (-5, 50), (1, 58), (-4, 72)], 2)
    creases = "".join(line((x, 8), (x - 26, 92)) for x in (36, 58, 80, 102))
    foil = stroke(creases, "#ffffff", 6, 0.4)
    return group(
        (body(end, "steel", 3.4, upright("steel")) for end in (twist, mirrored(twist))),
        body(box(12, 11, 76, 78, 18), "steel", inside=foil, shine=(27, 21, 9, 4, -30), shadow=3),
        number_plate(TONES["steel"].outline),
    )


def open_chocolate(colour):
    """A square of chocolate, iced in the shape and colour of the piece that it matches."""
    tone = TONES[colour]
    bevel = fill(polygon([(0, 100), (100, 0), (100, 100)]), TONES["choc"].dark, 0.4)
    icing_y = 47 if colour == "blue" else 51
    return group(
        body(box(4, 4, 92, 92, 15), "choc", inside=bevel + fill(box(13, 13, 74, 74, 9), upright("choc"))),
        body(emblem_shape(colour, 50, icing_y, 84), tone, 3.2),
        number_plate(tone.outline),
        gloss(17, 11, 7, 2.4, -20),
    )


add_cell("jail", jail())
for mood in ("awake", "squeezing", "stunned"):
    add_cell(f"bag_{mood}", bag(mood), pivot=BAG_PIVOT)
add_cell("bag_dead", dead_bag(), pivot=BAG_PIVOT)
add_cell("chocolate_wrapped", wrapped_chocolate())
add_colours("chocolate", open_chocolate)
add_cells(
    "chocolate_drop", body(moved(DROPLET, scale=1.4), "choc", 3.2, shine=(-6, 2, 4, 7, 25)), -28, -28, 56, 56
)
add_cells("debris_chocolate", debris(CHUNK, "choc"), -21, -21, 42, 42)

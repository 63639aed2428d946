"""White signs with a dark edge, as they stand on buttons. Each is drawn in a box of 100."""

from kit import TONES, arc, body, box, ellipse, fill, group, line, linear, place, polar, polygon, stroke

INK = "#4a2238"
PAPER = linear((0, "#ffffff"), (0.55, "#ffffff"), (1, "#ffe9d2"), start=(0, 8), end=(0, 96), absolute=True)


def mark(solids="", lines="", width=13, ink=INK, edge=4.5, paint=PAPER) -> str:
    """Filled outlines and thick lines merged into one sign, with a dark lower edge."""

    def layer(colour, grow):
        return group(
            fill(solids, colour, holes=True) if solids else "",
            stroke(solids, colour, 2 * grow) if solids and grow else "",
            stroke(lines, colour, width + 2 * grow) if lines else "",
        )

    return group(place(layer(ink, edge), y=3), layer(ink, edge), layer(paint, 0))


def plus(ink=INK) -> str:
    return mark(lines="M50,20V78M21,49H79", width=18, ink=ink, edge=5.5)


def cross(ink=INK) -> str:
    return mark(lines="M26,25L74,73M74,25L26,73", width=18, ink=ink, edge=5.5)


def tick(ink=INK, paint=PAPER) -> str:
    return mark(lines="M19,51L41,72L82,25", width=18, ink=ink, edge=5.5, paint=paint)


def infinity(ink=INK) -> str:
    loop = "M50,49C40,35 34,31 27,31C6,31 6,67 27,67C34,67 40,63 50,49C60,35 66,31 73,31C94,31 94,67 73,67"
    return mark(lines=loop + "C66,67 60,63 50,49Z", width=11, ink=ink)


def arrow_head(x, y, size, angle) -> str:
    return polygon([polar(x, y, size, angle + turn) for turn in (0, 115, 245)], 4)


def turning_arrow(radius, start, end, head=20):
    """The head and the shaft of an arrow running clockwise round the middle, as `mark` takes them."""
    return arrow_head(*polar(50, 50, radius, end), head, end + 96), arc(50, 50, radius, start, end)


def slash() -> str:
    bar = line((20, 80), (80, 18))
    return stroke(bar, TONES["red"].outline, 19) + stroke(bar, TONES["red"].light, 11)


def forbidden() -> str:
    sign = ellipse(50, 50, 41) + line((21, 21), (79, 79))
    red = TONES["red"]
    return group(
        stroke(sign, red.outline, 12),
        stroke(sign, linear(red.light, red.middle), 7.4),
        stroke(arc(50, 50, 41.6, 190, 250), "#ffffff", 2, 0.8),
    )


def clapperboard() -> str:
    stripes = group(
        fill(polygon([(x, 0), (x + 10, 0), (x + 4, 16), (x - 6, 16)]), "#ffffff") for x in (14, 36, 58)
    )
    return group(
        body(box(11, 37, 78, 53, 10), "blue", shine=(24, 47, 8, 3.5, -15)),
        place(body(box(0, 0, 78, 16, 5), "navy", inside=stripes, rim=0), 10, 37, angle=-12, origin=(0, 16)),
        place(
            mark(polygon([(28, 18), (86, 50), (28, 82)], 10), ink=TONES["blue"].outline, edge=6), 24, 38, 0.5
        ),
    )


def no_ads() -> str:
    ground = fill(ellipse(50, 50, 42), PAPER)
    return ground + place(clapperboard(), 50, 47, 0.6, origin=(50, 50)) + forbidden()


def thumb_up() -> str:
    hand = (
        "M31,47C40,40 45,30 46,16C47,7 61,7 63,19C64,27 62,34 60,40H82C92,40 93,52 86,54C92,58 89,66 83,66"
        "C88,71 84,77 78,77C81,83 77,89 70,89H48C41,89 36,87 31,84Z"
    )
    creases = stroke("M86,54H72M83,66H70M78,77H68", TONES["skin"].outline, 2.6)
    return group(
        body(hand, "skin", inside=creases, shine=(53, 21, 2.6, 7, 8)),
        body(box(9, 42, 23, 48, 7), "blue", shine=(17, 53, 2.6, 7)),
    )

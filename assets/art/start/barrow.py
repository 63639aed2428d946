"""The wheelbarrow of the start screen, and the pieces that ride in it."""

from kit import (
    RAINBOW,
    TONES,
    add_picture,
    around,
    body,
    box,
    ellipse,
    fill,
    flat,
    ground_shadow,
    group,
    line,
    picture,
    rope,
    stroke,
)
from kit.pieces import piece
from things.garden import sprig

for colour in RAINBOW:
    add_picture(f"piece_{colour}", (220, 220), piece(colour), view=(100, 100))


def wheel(x, y) -> str:
    spokes = "".join(line((x, y), point[:2]) for point in around(x, y, 36, 6, 15))
    return group(
        body(ellipse(x, y, 58), "coal", 7, shine=(x - 32, y - 34, 15, 5, -44, 0.7), rim=0.12),
        body(ellipse(x, y, 36), "gold", 6),
        stroke(spokes, TONES["gold"].outline, 5),
        flat(ellipse(x, y, 11), TONES["cream"].light, TONES["gold"].outline, 5),
    )


@picture((680, 320), view=(260, 1150, 680, 320))
def barrow():
    """It goes in front of its load."""
    tray = (
        "M322,1196H776C768,1250 742,1312 706,1344C694,1354 680,1356 664,1356H434C412,1356 396,1346 384,1328"
    )
    tray += "C356,1288 334,1240 322,1196Z"
    inside = fill(box(300, 1190, 500, 42), TONES["teal"].outline, 0.26)
    inside += stroke("M366,1250C374,1276 386,1298 400,1314", "#ffffff", 9, 0.6)
    return group(
        ground_shadow(548, 1428, 280, 30, 0.4),
        rope("M650,1340L684,1416H712L740,1300", "steel", 14, 7),
        body(tray, "teal", 8, inside=inside),
        sprig(552, 1284, 32, "white"),
        body(box(302, 1176, 494, 38, 19), "cream", 8, shadow=4),
        rope("M440,1366L640,1352L896,1240", "wood", 22, 7),
        rope("M850,1260L902,1237", "red", 29, 7),
        wheel(396, 1378),
    )

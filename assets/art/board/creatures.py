"""The pieces that are alive, with the frames of their movements, and the ghost's owl."""

import math

from board.cell import COLOURS, add_cell, add_colours, emblem, emblem_shape, shrunk
from kit import (
    RAINBOW,
    TONES,
    body,
    ellipse,
    fill,
    flat,
    gloss,
    glow,
    group,
    linear,
    lit_at,
    melted,
    mirrored,
    moved,
    place,
    polygon,
    rope,
    sparkle,
    stroke,
    upright,
)


INK = "#2a1030"
BLUSH = "#ff8fc0"


def bead_eye(x, y, radius_x, radius_y, colour=INK):
    glint = ellipse(x - radius_x * 0.32, y - radius_y * 0.4, radius_x * 0.42)
    return fill(ellipse(x, y, radius_x, radius_y), colour) + fill(glint, "#ffffff")


def butterfly(colour, spread=1.0):
    """`spread` is how far the wings are open."""
    tone = TONES[colour]
    upper = "M51,50C50,30 64,4 86,5C106,7 102,42 86,51C74,57 60,57 51,50Z"
    lower = "M51,52C62,52 83,53 88,66C93,83 74,99 62,90C54,82 51,66 51,52Z"
    spot = "M59,47C61,34 71,15 85,15C96,18 93,38 82,45C74,49 66,49 59,47Z"
    wings = group(
        body(
            lower, tone, inside=fill(ellipse(72, 73, 8), tone.highlight) + fill(ellipse(72, 73, 4), tone.dark)
        ),
        body(upper, tone, inside=fill(spot, tone.dark, 0.6) + emblem(colour, 79, 30, 19)),
    )
    rings = stroke("M42,62Q50,66 58,62M42,71Q50,75 58,71M42,80Q50,84 58,80", "#93500f", 2.6, 0.8)
    return group(
        (place(wings, 50, 50, (side * spread, 1 + (1 - spread) * 0.12), origin=(50, 50)) for side in (-1, 1)),
        stroke("M46,27C43,14 40,8 34,5M54,27C57,14 60,8 66,5", "#3a1a06", 3.6),
        fill(ellipse(33, 5, 4) + ellipse(67, 5, 4), "#3a1a06"),
        body(ellipse(50, 64, 7, 24), "brown", 3.4, inside=rings, rim=0),
        body(ellipse(50, 35, 13.5, 12), "brown", 3.4),
        (bead_eye(x, 34, 3.2, 4.2) for x in (44.6, 55.4)),
        stroke("M46.6,40.6Q50,43.6 53.4,40.6", INK, 2),
    )


def ghost(shouting=False):
    sheet = (
        "M50,5C78,5 87,27 87,50C94,45 102,49 99,57C97,65 92,68 88,70L89,86C89,95 80,96 75,89"
        "C70,84 66,84 62,90C57,97 48,97 44,90C40,84 35,84 30,90C23,97 13,95 13,86L12,70"
        "C8,68 3,65 1,57C-2,49 6,45 13,50C13,27 22,5 50,5Z"
    )
    if shouting:
        eyes = stroke("M30,36L42,43L30,49M70,36L58,43L70,49", INK, 4.6)
        mouth = ellipse(50, 66, 11, 12)
    else:
        eyes = group(bead_eye(x, 44, 7, 9.5) for x in (37, 63))
        mouth = "M41,58H59C59,73 41,73 41,58Z"
    return group(
        glow(50, 52, 62, "#fff3a0" if shouting else "#dcd3fa"),
        body(sheet, "ghost", shine=(30, 22, 11, 7, -38)),
        eyes,
        fill(ellipse(25, 57, 6.4, 4) + ellipse(75, 57, 6.4, 4), BLUSH, 0.75),
        body(mouth, "ghost", 3, "#5a2a7a", fill(ellipse(50, 75, 9, 10), "#ff7fa8"), rim=0),
    )


def dancing_ghost(phase):
    swing, stretch = math.sin(phase * math.tau), 0.07 * math.cos(2 * phase * math.tau)
    return shrunk(ghost(shouting=True), (0.95 + stretch, 0.95 - stretch), 50 + 3 * swing, 50, 16 * swing)


def chameleon(colour, fading=0.0):
    """While it changes colour it shuts its eye and blushes through the whole rainbow."""
    tone = TONES[colour]
    trunk = (
        "M5,44C4,32 14,25 24,21C30,8 44,0 52,5C55,14 52,20 55,24C72,24 90,38 86,58"
        "C82,74 66,77 52,75C44,80 32,74 28,66C14,64 5,56 5,44Z"
    )
    spectrum = linear(*(TONES[name].light for name in RAINBOW), end=(1, 0.3))
    skin = fill(ellipse(40, 82, 26, 14), "#ffffff", 0.4) + emblem(colour, 65, 49, 26, opacity=0.9)
    crest = zip(RAINBOW, [(60, 21), (70, 24), (79, 30), (86, 39), (89, 49)])
    return group(
        rope("M4,91C30,86 50,92 66,95", "soil", 6, 3.4),
        rope("M72,62C94,62 101,82 86,91C72,98 60,86 68,77C74,71 84,77 79,83", tone, 8, 3.6),
        (flat(ellipse(x, y, 6), TONES[name].light, tone.outline, 3) for name, (x, y) in crest),
        (rope(f"M{x},70C{x - 3},78 {x - 4},82 {x - 2},88", tone, 6, 3.6) for x in (38, 58)),
        body(trunk, tone, inside=skin + fill(trunk, spectrum, fading), shine=(41, 15, 8, 4, -38)),
        flat(ellipse(27, 37, 12.5), "#ffffff", tone.outline, 3.4),
        stroke("M19,38Q27,44 35,38", INK, 3.4) if fading else bead_eye(25, 38, 6.6, 6.6),
        stroke("M8,51C16,57 26,58 36,54", tone.outline, 3.2),
        (sparkle(x, y, 14 * fading) for x, y in ((90, 14), (10, 12), (12, 74)) if fading),
    )


def jelly_bear(colour, cheering=False):
    tone = TONES[colour]
    arm_y, arm_angle = (50, -48) if cheering else (59, 30)
    arm_x = 16 if cheering else 21
    parts = [
        ellipse(25, 16, 12),
        ellipse(75, 16, 12),
        ellipse(50, 32, 31, 25),
        ellipse(50, 68, 27, 24),
        ellipse(arm_x, arm_y, 9.5, 15, arm_angle),
        ellipse(100 - arm_x, arm_y, 9.5, 15, -arm_angle),
        ellipse(30, 87, 14, 10.5, -10),
        ellipse(70, 87, 14, 10.5, 10),
    ]
    folds = "M24,49C36,60 64,60 76,49M20,81C30,74 41,80 43,92M80,81C70,74 59,80 57,92"
    jelly = group(
        fill(ellipse(58, 100, 50, 26), tone.highlight, 0.45),
        stroke(folds, tone.dark, 3, 0.55),
        fill(ellipse(25, 15, 5.5) + ellipse(75, 15, 5.5), tone.dark, 0.45),
    )
    happy_eyes = stroke("M30,30Q35,23 40,30M60,30Q65,23 70,30", tone.outline, 3.6)
    return group(
        melted(parts, tone, paint=lit_at(tone, 36, 26, 90), inside=jelly),
        emblem(colour, 50, 70, 22, opacity=0.85),
        fill(ellipse(50, 40, 13, 9.4), "#ffffff", 0.55),
        fill(ellipse(50, 36, 5.4, 3.8), tone.outline),
        stroke("M45,43Q50,47 55,43", tone.outline, 2.6),
        happy_eyes if cheering else (bead_eye(x, 29, 4.8, 4.8, tone.outline) for x in (35, 65)),
        gloss(39, 14, 10, 4, -18),
        gloss(24, 84, 5, 2.8, -20),
    )


def jelly_mon(colour, gape=0.55, full=False):
    """`gape` is how far its mouth is open. A full one has round cheeks and a crown."""
    tone = TONES[colour]
    dome = (
        "M50,12C80,12 93,36 94,62C95,74 99,80 96,88C92,96 84,92 80,90C75,98 65,98 61,91"
        "C56,98 45,98 40,91C35,98 25,98 20,90C15,93 7,95 4,88C1,80 5,74 6,62C7,36 20,12 50,12Z"
    )
    lip, chin = 64 - 8 * gape, 66 + 28 * gape
    mouth = f"M22,{lip}C36,{lip + 4} 64,{lip + 4} 78,{lip}C76,{chin + 4} 24,{chin + 4} 22,{lip}Z"
    fangs = "".join(polygon([(x - 6, lip), (x + 6, lip), (x, lip + 12)]) for x in (35, 65))
    throat = fill(ellipse(50, chin + 2, 17, 12), "#ff6f9c") + fill(fangs, "#ffffff")
    eye_y = 42 - 5 * gape
    eyes = [
        flat(ellipse(x, eye_y, 12), "#ffffff", tone.outline, 3.4) + bead_eye(x + inward, eye_y + 2, 6.5, 6.5)
        for x, inward in ((35, 2), (65, -2))
    ]
    if full:
        crown = polygon([(33, 18), (29, -3), (41, 6), (50, -7), (59, 6), (71, -3), (67, 18)], 2)
        return group(
            body(moved(dome, 50, 96, (1.1, 1), origin=(50, 96)), tone, shine=(24, 29, 9, 5, -45)),
            (
                body(ellipse(x, 63, 15, 13), tone, 3) + fill(ellipse(x, 64, 8, 5), BLUSH, 0.8)
                for x in (15, 85)
            ),
            eyes,
            stroke("M38,62Q50,71 62,62", tone.outline, 4),
            emblem(colour, 50, 80, 16, opacity=0.85),
            body(crown, "gold", 3.4, upright("gold")),
        )
    return group(
        rope("M30,22C26,10 20,6 13,8M70,22C74,10 80,6 87,8", tone, 3.6, 3),
        (flat(emblem_shape(colour, x, 8, 17), tone.highlight, tone.outline, 3) for x in (12, 88)),
        body(dome, tone, shine=(25, 26, 8, 4, -45)),
        eyes,
        body(mouth, tone, 3.6, "#5e0a3a", throat, rim=0),
    )


def owl():
    wing = "M66,44C80,26 96,20 108,22C108,32 104,36 100,39C103,47 98,52 92,54C92,62 82,70 68,72Z"
    trunk = (
        "M24,12L38,20Q50,16 62,20L76,12C82,34 82,50 80,62"
        "C76,84 64,92 50,92C36,92 24,84 20,62C18,50 18,34 24,12Z"
    )
    feathers = stroke("M38,68q4,5 8,0M54,68q4,5 8,0M46,77q4,5 8,0", "#b463f0", 2.4)
    return group(
        (body(path, "purple") for path in (wing, mirrored(wing))),
        body(trunk, "purple", inside=fill(ellipse(50, 78, 21, 22), "#f8f0ff") + feathers),
        (flat(ellipse(x, 41, 13.5), "#fff6c8", "#330b60", 3) + bead_eye(x, 41, 7, 7.5) for x in (36, 64)),
        flat(polygon([(44, 50), (56, 50), (50, 62)], 2), "#ffb52e", "#7a4300", 2.6),
        rope("M40,91V96M60,91V96", "gold", 5, 2.4),
    )


def add_strip(name, frames):
    for number, frame in enumerate(frames, 1):
        add_cell(f"{name}_{number}", frame, resolution=0.8)


for draw in (butterfly, chameleon, jelly_bear, jelly_mon):
    add_colours(draw.__name__, draw)
add_colours("jelly_bear_cheer", lambda colour: jelly_bear(colour, cheering=True))
add_colours("jelly_mon_full", lambda colour: jelly_mon(colour, full=True))
for name in COLOURS:
    add_strip(f"butterfly_idle_{name}", (butterfly(name, spread) for spread in (0.86, 0.68, 0.86, 1)))
    add_strip(f"butterfly_fly_{name}", (butterfly(name, spread) for spread in (1, 0.66, 0.32, 0.7)))
    add_strip(f"chameleon_change_{name}", (chameleon(name, fading) for fading in (0.2, 0.5, 0.8, 1)))
    add_strip(f"jelly_mon_eat_{name}", (jelly_mon(name, gape) for gape in (0.8, 1, 0.12, 0.55)))
add_cell("ghost", ghost())
add_cell("ghost_burst", ghost(shouting=True))
add_strip("ghost_spin", (dancing_ghost(step / 6) for step in range(6)))
add_cell("owl", owl())

"""Her old ginger cat, who believes the house is his. He stands on the right, in monocle and bow tie."""

from interior.ornaments import at
from interior.parts import block, plump
from interior.patterns import dots
from kit import (
    Tone,
    add_picture,
    arc,
    body,
    ellipse,
    fill,
    flat,
    glow,
    group,
    heart,
    linear,
    lit,
    mirrored,
    mix,
    moved,
    place,
    polygon,
    rope,
    stroke,
)


FUR = Tone("#ffdca8", "#ffa84a", "#f07c1c", "#b84e08", "#6a2500")
BIB = "#fff4de"
OUTLINE = 7


def fur(path, *inside):
    return plump(path, FUR, *inside, line_width=OUTLINE)


def both_sides(path):
    return path + mirrored(path, 250)


def tabby(path):
    return fill(both_sides(path), FUR.dark, 0.62)


def trunk():
    belly = "M86,720C56,600 100,470 170,420H330C400,470 444,600 414,720Z"
    ruff = (
        "M160,440C140,520 170,560 186,552C186,610 214,640 226,626L250,676L274,626"
        "C286,640 314,610 314,552C330,560 360,520 340,440Z"
    )
    stripes_of_fur = tabby("M70,540L146,552L66,576ZM60,610L140,618L60,646ZM60,676L140,682L64,710Z")
    tail = "M400,680C490,660 486,560 462,510C446,470 470,440 486,446"
    return group(
        rope(tail, FUR, 42, OUTLINE),
        stroke(tail, FUR.dark, 42, 0.5, "butt", "16 34"),
        fur(belly, stripes_of_fur, flat(ruff, BIB, "#e8b878", 4)),
    )


def paw(path, x, y, angle):
    """A foreleg that grows out of the fur at the start of `path`."""
    toes = stroke("M-12,-38V-20M12,-38V-20", FUR.outline, 4.6)
    return group(
        stroke(path, FUR.outline, 66 + 2 * OUTLINE, cap="butt"),
        stroke(path, mix(FUR.light, FUR.middle, 0.3), 66),
        stroke(path, FUR.dark, 66, 0.4, "butt", "0 30 13 0"),
        at(x, y, body(ellipse(0, 0, 42, 39), FUR, OUTLINE, lit("cream"), toes), angle=angle),
    )


def paws(mood):
    if mood == "grumpy":
        return paw("M128,540Q140,640 290,610", 312, 604, 80) + paw("M372,540Q360,610 220,574", 196, 568, -76)
    if mood == "delighted":
        return paw("M124,570Q66,550 62,470", 60, 452, -8) + paw("M366,560Q380,640 320,600", 304, 584, -40)
    return paw("M132,540Q122,610 160,636", 176, 644, 125) + paw("M368,540Q380,640 310,590", 294, 574, -46)


def bow_tie():
    wing = "M250,470C220,436 186,430 178,442C170,460 170,486 178,502C188,514 222,502 250,470Z"
    return group(
        (plump(path, "purple", dots("#ecc0ff", 34), line_width=6) for path in (wing, mirrored(wing, 250))),
        plump(block(250, 450, 36, 40, 12), "purple", line_width=6),
    )


def eye(x, side, mood):
    """`side` is -1 for the eye on the left."""
    lift = -16 if mood == "smug" and side > 0 else 0
    brow = moved(
        "M-30,0Q-6,-22 34,-6Q26,2 36,10Q0,0 -30,0Z",
        0,
        -52 + lift + (10 if mood == "grumpy" else 0),
        (side, 1),
        side * {"grumpy": -22}.get(mood, 4),
    )
    bushy_brow = flat(brow, BIB, FUR.outline, 4)
    if mood == "delighted":
        return at(x, 278, stroke("M-28,8Q0,-28 28,8", FUR.outline, 9), bushy_brow)
    slope = -side * 11 if mood == "grumpy" else 0
    edge = -6 + lift * 0.7
    lid = polygon([(-40, -44), (40, -44), (40, edge + slope), (-40, edge - slope)])
    inside = group(
        fill(ellipse(-7, 4, 11, 23), "#1c1020"),
        fill(ellipse(-14, 6, 6) + ellipse(3, 17, 3), "#ffffff"),
        flat(lid, FUR.middle, FUR.outline, 7),
    )
    return at(
        x, 278, body(ellipse(0, 0, 33, 31), FUR, 6, linear("#7fc43c", "#e4f78a"), inside, rim=0), bushy_brow
    )


def muzzle(mood):
    lips = {
        "smug": "M250,338V350Q228,374 202,356M250,350Q284,374 306,336",
        "grumpy": "M250,338V352Q222,354 208,380M250,352Q278,354 292,380",
        "delighted": "M250,338V348Q222,370 198,342M250,348Q278,370 302,342",
    }[mood]
    laugh = body(
        "M210,354Q232,364 250,348Q268,364 290,354C286,422 214,422 210,354Z",
        FUR,
        6,
        "#7a1630",
        fill(ellipse(250, 404, 26, 22), "#ff8496"),
        rim=0,
    )
    droop = 22 if mood == "grumpy" else 0
    whiskers = both_sides(
        f"M176,336Q100,312 44,{322 + droop}M174,350Q100,346 40,{366 + droop}M180,364Q120,376 70,{406 + droop}"
    )
    return group(
        laugh if mood == "delighted" else "",
        stroke(lips, FUR.outline, 6),
        plump(
            polygon([(226, 314), (274, 314), (250, 344)], 10), "coral", shine=(242, 320, 7, 3), line_width=5
        ),
        stroke(whiskers, FUR.outline, 7, 0.55),
        stroke(whiskers, "#ffffff", 3.6),
    )


def monocle():
    return group(
        stroke("M352,304C392,380 380,470 326,486", "#673703", 8),
        stroke("M352,304C392,380 380,470 326,486", "#ffde59", 4.6, dashes="3 7"),
        fill(ellipse(316, 278, 45), "#d6f5ff", 0.25),
        stroke(arc(316, 278, 33, 200, 250), "#ffffff", 5, 0.9),
        rope(ellipse(316, 278, 45), "gold", 6, 3),
    )


def head(mood):
    skull = (
        "M250,150C340,150 396,200 404,280L432,306L410,318L434,352L402,356L410,388L376,386"
        "C346,426 300,438 250,438"
        "C200,438 154,426 124,386L90,388L98,356L66,352L90,318L68,306L96,280C104,200 160,150 250,150Z"
    )
    ear = moved(
        "M108,240C90,180 92,110 108,76C150,88 196,130 214,170Z",
        160,
        210,
        1,
        -20 if mood == "grumpy" else 0,
        (160, 210),
    )
    hollow = moved(ear, 150, 184, 0.62, origin=(154, 184))
    marks = tabby("M238,140L250,220V140ZM196,150L220,208L222,146ZM80,276L140,292L76,304Z")
    return group(
        fur(ear, fill(hollow, "#ffa8b0")),
        fur(mirrored(ear, 250), fill(mirrored(hollow, 250), "#ffa8b0")),
        fur(
            skull,
            marks,
            fill(both_sides(ellipse(212, 366, 68, 52)), BIB),
            fill(ellipse(250, 380, 84, 62), BIB),
        ),
        (glow(x, 330, 36, "#ff7a7a", 0.55) for x in (140, 360)),
        eye(184, -1, mood),
        eye(316, 1, mood),
        muzzle(mood),
        monocle(),
    )


def cat(mood):
    tilt = {"smug": 6, "grumpy": 0, "delighted": -6}[mood]
    hearts = [
        plump(heart(x, y, size), "red")
        for x, y, size in ((462, 170, 28), (46, 220, 20))
        if mood == "delighted"
    ]
    return group(
        trunk(), paws(mood), place(head(mood), 250, 440, 1, tilt, origin=(250, 426)), bow_tie(), hearts
    )


for expression in ("smug", "grumpy", "delighted"):
    add_picture(f"cat_{expression}", (520, 700), cat(expression), pivot=(0.5, 0))

"""The players' portraits: twenty animals, and a plum for players who have not chosen."""

from avatars.features import (
    INK,
    POINTED_EAR,
    TUFTED_HEAD,
    beak,
    both,
    cheeks,
    ears,
    eyes,
    head,
    muzzle,
    nostrils,
    pair,
    part,
    round_ears,
    snout,
    teeth,
    whiskers,
)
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
    radial,
    rope,
    scalloped,
    star,
    stroke,
)
from things.garden import blossom, leaf

CREAM = "#fff6e4"
PINK = "#f2609f"


def cat():
    stripes = stroke("M50,26V38M41,27L42,35M59,27L58,35", TONES["orange"].dark, 3, 0.7)
    return (
        ears(POINTED_EAR, "orange", (27, 28)),
        head("orange", stripes, muzzle()),
        eyes(),
        snout(colour=PINK, size=0.8),
        whiskers(),
    )


def dog():
    tongue = flat("M46,72H54V77C54,83 46,83 46,77Z", "#ff7a96", INK, 1.4)
    floppy = "M32,27C16,22 5,42 8,62C11,72 22,68 24,56C25,46 30,38 32,27Z"
    return (
        head("wood", fill(ellipse(65, 52, 10, 12), "#b9722e"), muzzle()),
        pair(floppy, "choc"),
        eyes(),
        tongue,
        snout(size=1.2),
    )


def rabbit():
    return (
        ears(ellipse(35, 20, 9, 21, -10), "white", (35, 19)),
        head("white"),
        eyes(),
        cheeks(),
        teeth(),
        snout(colour=PINK, size=0.8),
        blossom(70, 32, 9),
    )


def bear():
    return (
        round_ears("soil", lining="#f0c592"),
        head("soil", muzzle("#f8d9ac")),
        eyes(),
        cheeks(),
        snout(size=1.2),
    )


def fox():
    bib = fill(both("M0,56C24,50 40,58 50,70V100H0Z"), CREAM)
    return (
        ears(POINTED_EAR, "orange", (27, 28), "#5e2a14"),
        head("orange", bib, shape=TUFTED_HEAD),
        eyes(52),
        cheeks(),
        snout(68),
    )


def panda():
    patches = fill(both(ellipse(35, 55, 9, 11.5, 28)), TONES["coal"].middle) + fill(
        both(ellipse(36, 54, 5.2, 6)), "#ffffff"
    )
    return pair(ellipse(24, 30, 11), "coal"), head("white", patches), eyes(size=3.8), cheeks(70), snout(66)


def frog():
    return (
        head("green", fill(ellipse(50, 88, 30, 16), "#eaffb8"), shape=ellipse(50, 60, 37, 26)),
        pair(ellipse(31, 35, 13), "green"),
        fill(both(ellipse(31, 35, 8.6)), "#ffffff"),
        eyes(35, 18, 5),
        cheeks(62, 26),
        flat("M33,60Q50,66 67,60Q62,77 50,77Q38,77 33,60Z", "#c82a4e", INK, 1.8),
        fill(both(ellipse(46, 53, 1.2)), INK),
    )


def owl():
    discs = fill(both(ellipse(35, 54, 16)), CREAM) + fill(both(ellipse(35, 54, 10)), TONES["gold"].light)
    feathers = stroke(
        "M36,77Q40,82 44,77M46,79Q50,84 54,79M56,77Q60,82 64,77", TONES["purple"].highlight, 1.6
    )
    return (
        pair(leaf_shape(34, 38, 32, -128), "purple"),
        head("purple", discs, feathers),
        eyes(54, 15, 6),
        beak(63, "yellow"),
    )


def piglet():
    return (
        ears("M20,44C12,36 10,24 14,18C26,17 36,22 41,30Z", "pink", (24, 29), PINK),
        head("pink"),
        eyes(51, 16),
        cheeks(64, 25),
        part(ellipse(50, 64, 12, 9), "pink"),
        nostrils(64, 4.4, TONES["pink"].outline),
        stroke("M44,77Q50,81 56,77", INK, 1.7),
    )


def chick():
    tuft = group(part(leaf_shape(50, 30, 20, angle), "yellow") for angle in (-130, -50, -90))
    return tuft, head("yellow"), eyes(), cheeks(), beak()


def mouse():
    return (
        round_ears("stone", 17, 21, 29),
        head("stone"),
        eyes(56, 12),
        cheeks(),
        teeth(73),
        snout(65, PINK, 0.8),
        whiskers(68),
    )


def koala():
    fluffy = scalloped(around(18, 40, 14, 8))
    nose = body(ellipse(50, 61, 7.5, 10.5), "coal", 1.6, shine=(47.5, 56, 2, 3))
    return (
        ears(fluffy, "steel", (19, 41), "#ffe0ee"),
        head("steel"),
        eyes(54, 17, 4),
        cheeks(),
        nose,
        stroke("M44,76Q50,80 56,76", INK, 1.7),
    )


def lion():
    mane = part(scalloped(around(50, 54, 39, 12)), "orange")
    return (
        mane,
        round_ears("gold", 8, 28, 32, "#c46f00"),
        head("gold", muzzle(width=13), shape=ellipse(50, 57, 29, 27)),
        eyes(53, 12),
        snout(63, "#7a3010"),
    )


def penguin():
    face = fill("M50,50C44,32 22,38 22,60C22,78 36,88 50,88C64,88 78,78 78,60C78,38 56,32 50,50Z", "#ffffff")
    return head("navy", face), eyes(56, 13), cheeks(67, 19), beak(64), rope("M27,84Q50,97 73,84", "red", 7, 2)


def sheep():
    return (
        part(scalloped(around(50, 54, 34, 11)), "white"),
        ears(leaf_shape(30, 50, 26, 165), "skin", (18, 53)),
        head("skin", shape=ellipse(50, 61, 24, 25)),
        part(scalloped([(31, 39), (37, 28), (50, 25), (63, 28), (69, 39), (57, 43), (43, 43)]), "white"),
        eyes(58, 11, 3.8),
        cheeks(68, 16),
        snout(68, PINK, 0.7),
    )


def cow():
    patches = fill(ellipse(70, 40, 17, 19, -20) + ellipse(17, 58, 9, 11), TONES["choc"].light)
    return (
        pair("M30,33C22,28 22,18 26,12C29,20 34,24 39,27Z", "gold"),
        ears(leaf_shape(26, 44, 24, -168, 0.7), "choc", (14, 41)),
        head("white", patches),
        eyes(51),
        part(ellipse(50, 73, 23, 14), "pink"),
        nostrils(70, 9, TONES["pink"].outline),
        stroke("M43,78Q50,82 57,78", INK, 1.7),
    )


def raccoon():
    bandit = fill(both("M50,50C40,40 22,44 12,62C26,68 42,64 50,56Z"), TONES["coal"].middle)
    brows = stroke(both("M27,43Q35,37 43,42"), "#ffffff", 3.4) + fill(
        both(ellipse(35, 54, 5.6, 6.4)), "#ffffff"
    )
    return (
        ears(POINTED_EAR, "grey", (27, 28), "#3e365e"),
        head("grey", muzzle(y=73), bandit, brows, shape=TUFTED_HEAD),
        eyes(54, 15, 4),
        snout(67),
    )


def monkey():
    face = fill(both(ellipse(38, 53, 14, 15)), "#ffdab8") + muzzle("#ffdab8", 70, 23)
    grin = flat("M39,69Q50,72 61,69Q58,80 50,80Q42,80 39,69Z", "#c82a4e", INK, 1.6)
    return (
        round_ears("choc", 11, 14, 56, "#ffdab8"),
        part(leaf_shape(48, 30, 18, -65), "choc"),
        head("choc", face),
        eyes(54, 11),
        fill(both(ellipse(47.4, 64, 1.3)), INK),
        grin,
    )


def hedgehog():
    spines = part(star(50, 56, 47, 36, 15, 2), "soil")
    face = "M50,44C56,32 78,36 79,60C79,78 64,87 50,87C36,87 21,78 21,60C22,36 44,32 50,44Z"
    return (
        spines,
        round_ears("cream", 6.5, 26, 41),
        head("cream", shape=face),
        eyes(58, 13, 4),
        cheeks(69, 19),
        snout(67),
        leaf(56, 26, 22, -30),
    )


def deer():
    antler = "M39,30C38,20 34,14 30,8M36,19L25,18M36,17L41,9"
    spots = fill(both(ellipse(41, 37, 2)) + ellipse(50, 33, 2.2) + ellipse(50, 41, 1.7), CREAM)
    face = "M50,26C70,26 79,40 79,54C79,72 62,87 50,87C38,87 21,72 21,54C21,40 30,26 50,26Z"
    return (
        rope(both(antler), "choc", 3, 1.6),
        ears(leaf_shape(28, 44, 28, -155), "brown", (16, 38)),
        head("brown", spots, muzzle(y=77, width=13), shape=face),
        eyes(56),
        cheeks(66, 20),
        snout(71),
    )


def plum():
    return (
        head("purple"),
        stroke("M50,27Q50,19 55,14", "#4a2a12", 3.6),
        leaf(53, 21, 28, -12),
        eyes(),
        cheeks(),
        stroke("M42,66Q50,75 58,66", INK, 2.2),
    )


# In the order of their numbers, each with the tone behind it. Saved profiles hold these numbers.
PORTRAITS = (
    (cat, "teal"),
    (dog, "blue"),
    (rabbit, "pink"),
    (bear, "yellow"),
    (fox, "green"),
    (panda, "mint"),
    (frog, "purple"),
    (owl, "yellow"),
    (piglet, "ice"),
    (chick, "blue"),
    (mouse, "orange"),
    (koala, "green"),
    (lion, "purple"),
    (penguin, "ice"),
    (sheep, "teal"),
    (cow, "leaf"),
    (raccoon, "red"),
    (monkey, "mint"),
    (hedgehog, "pink"),
    (deer, "blue"),
)
TILE = box(3, 3, 94, 94, 24)


def add_portrait(name, face, tone):
    ground = fill(TILE, radial(TONES[tone].highlight, TONES[tone].light, radius=0.7))
    drawing = clipped(group(ground, face()), TILE) + stroke(TILE, TONES[tone].dark, 2.4)
    add_picture(name, (240, 240), drawing, view=(100, 100), resolution=0.8)


add_portrait("avt", plum, "cream")
for number, portrait in enumerate(PORTRAITS, 1):
    add_portrait(f"avt_{number}", *portrait)

# A frame goes over a portrait, at the same size.
for name, tone in (("frame", "wood"), ("frame_gold", "gold")):
    add_picture(name, (240, 240), rope(box(4.5, 4.5, 91, 91, 23), tone, 5, 1.8), view=(100, 100))

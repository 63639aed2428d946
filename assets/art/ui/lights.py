"""White shapes, lights and particles, all meant to be tinted."""

from kit import (
    add_picture,
    arc,
    around,
    blurred,
    box,
    ellipse,
    fade,
    fill,
    glow,
    group,
    heart,
    leaf_shape,
    linear,
    picture,
    radial,
    rays,
    scalloped,
    sparkle,
    star,
    stroke,
)

WHITE = "#ffffff"
SHADED = linear(WHITE, "#d9d9d9")

add_picture("white", (16, 16), fill(box(0, 0, 16, 16), WHITE))
add_picture("circle", (256, 256), fill(ellipse(128, 128, 127), WHITE))
add_picture("rounded", (96, 96), fill(box(0, 0, 96, 96, 40), WHITE), border=42)
add_picture("rounded_small", (48, 48), fill(box(0, 0, 48, 48, 16), WHITE), border=18)
add_picture("fade", (16, 256), fill(box(0, 0, 16, 256), fade(WHITE)))
add_picture("glow", (512, 512), glow(256, 256, 256), resolution=0.5)
add_picture(
    "rays",
    (1024, 1024),
    blurred(rays(512, 512, 506, 14), 3) + glow(512, 512, 300, opacity=0.8),
    resolution=0.5,
)


@picture((128, 128), view=(100, 100))
def spinner():
    """Its head leads when it turns clockwise."""
    dots = enumerate(around(50, 50, 38, 10))
    return group(
        fill(ellipse(x, y, 4.5 + index * 0.55), WHITE, 0.19 + index * 0.09) for index, (x, y, _) in dots
    )


PARTICLES = {
    "spark": glow(50, 50, 34, opacity=0.7) + sparkle(50, 50, 49),
    "star": fill(star(50, 54, 51, 25, rounding=8), WHITE),
    "dot": fill(ellipse(50, 50, 49), radial((0.55, WHITE, 1), (1, WHITE, 0))),
    "ring": fill(
        ellipse(50, 50, 49), radial((0.66, WHITE, 0), (0.9, WHITE, 1), (0.94, WHITE, 1), (1, WHITE, 0))
    ),
    "smoke": blurred(fill(scalloped(around(50, 50, 33, 7)), SHADED), 2),
    "confetti": fill("M24,12Q52,22 80,12Q68,50 76,88Q48,78 20,88Q32,50 24,12Z", SHADED),
    "leaf": fill(leaf_shape(12, 88, 108, -45), SHADED) + stroke("M16,84L70,30", "#b4b4b4", 3),
    "petal": fill("M50,96C16,72 8,26 36,6L50,18L64,6C92,26 84,72 50,96Z", SHADED),
    "heart": fill(heart(50, 50, 47), WHITE),
    "bubble": stroke(ellipse(50, 50, 45), WHITE, 5, 0.8) + stroke(arc(50, 50, 32, 195, 255), WHITE, 8),
}
for name, drawing in PARTICLES.items():
    side = 192 if name in ("ring", "smoke") else 96
    add_picture(f"particle_{name}", (side, side), drawing, view=(100, 100))

add_picture(
    "particle_streak", (192, 48), fill(ellipse(96, 24, 96, 20), radial((0.2, WHITE, 1), (1, WHITE, 0)))
)

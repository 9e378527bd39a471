"""The sky around a capsule that is about to open: an evening to wait in, and a night full of stars to fly
through. Both are seen from within, also by a camera that looks straight up."""
import math
import random

from .model import Model, circle, lighter, turned
from .props import BLUE, GREEN, ORANGE, PINK, RED, VIOLET, WHITE

EVENING = "#2c3a86", "#3f55b8", "#5d84e0", "#9cc8f5", "#cfe6ff"  # from straight above to straight below
NIGHT = "#131a4a", "#2a2470", "#6a3fae", "#e072b8", "#ffb3d6"


def dome(m, radius, colors):
    """Rings of the colours, which face its middle."""
    slopes = 90, 50, 18, -14, -90
    for (high, above), (low, below) in zip(zip(slopes, colors), list(zip(slopes, colors))[1:]):
        for i in range(24):
            corners = []
            for slope, color, side in (high, above, i), (high, above, i + 1), (low, below, i + 1), (low, below, i):
                around, up = 2 * math.pi * side / 24, math.radians(slope)
                way = math.cos(up) * math.cos(around), math.sin(up), math.cos(up) * math.sin(around)
                corners.append((tuple(part * radius for part in way), tuple(-part for part in way), color))
            m.corners(corners[1:] if high == 90 else corners[:3] if low == -90 else corners)


def place(m, distance, around, up):
    """A flat thing that faces the middle."""
    return m.at(*turned((0, 0, distance), around, -up), yaw=around, pitch=-up)


def stars(m, radius):
    chance = random.Random(11)
    for i in range(360):
        size = chance.choice((0.05, 0.07, 0.1, 0.17))
        with place(m, radius, chance.uniform(0, 360), 90 - 85 * chance.random() ** 0.8):
            tips = [(math.sin(a * math.pi / 4) * size * (1 if a % 2 == 0 else 0.32),
                     math.cos(a * math.pi / 4) * size * (1 if a % 2 == 0 else 0.32))
                    for a in range(8)]
            m.panel(tips, 0, chance.choice((WHITE, WHITE, "#ffe9a0", "#bfe0ff")))


def planet(m, radius, color, ring=None):
    m.panel(circle(0, 0, radius, 28), 0, color)
    m.panel([(x * 0.96 + radius * 0.04, y * 0.96) for x, y in circle(0, 0, radius, 28)], -0.01,
            lambda x, y: lighter(color, 0.25 * (y - x) / radius))
    for x, y, size in (-0.4, 0.2, 0.2), (0.3, -0.35, 0.26), (0.15, 0.5, 0.13):
        m.panel(circle(x * radius, y * radius, size * radius, 14), -0.02, lighter(color, -0.12))
    for side in range(50 if ring else 0):  # the half behind the planet, and then the one before it
        (x0, y0), (x1, y1) = (((math.cos(t)), math.sin(t)) for t in (side * math.pi / 25, (side + 1) * math.pi / 25))
        corners = [(x * radius * reach, (y * 0.24 + x * 0.22) * radius * reach)
                   for x, y, reach in ((x0, y0, 1.3), (x1, y1, 1.3), (x1, y1, 1.7), (x0, y0, 1.7))]
        m.panel(corners, 0.03 if side < 25 else -0.04, ring)


def clouds(m, radius, colors):
    """Rows of them, the nearer the lower."""
    chance = random.Random(3)
    for row, color in enumerate(colors):
        for i in range(44):
            size = chance.uniform(0.8, 1.6)
            with place(m, radius - row * 0.7, i * 360 / 44 + chance.uniform(-3, 3),
                       0 - row * 5.5 + chance.uniform(-1.5, 1.5)):
                m.panel(circle(0, 0, size, 20), 0, color)


def make():
    evening, night = Model(), Model()
    dome(evening, 16, EVENING), clouds(evening, 15, ("#b4d6fa", "#cfe6ff", "#e6f3ff", "#f6fbff"))
    dome(night, 14.9, NIGHT), stars(night, 14.5), clouds(night, 14, ("#b866c8", "#e88cc4", "#ffb3d6", "#ffd0e6"))
    for around, up, radius, color, ring in (
            (-26, 20, 1.2, ORANGE, "#ffe0a8"), (25, 22, 0.75, BLUE, None), (34, 12, 0.4, GREEN, None),
            (-12, 38, 0.35, PINK, None), (150, 70, 1.6, VIOLET, "#d9c8ff"), (-60, 62, 0.9, RED, None)):
        with place(night, 14.2, around, up):
            planet(night, radius, color, ring)
    for name, model in ("Evening", evening), ("Night", night):
        model.save(f"Gacha/{name}")

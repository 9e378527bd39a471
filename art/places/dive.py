"""The country around the school, as the party sees it while it dives towards a match. The school is in the middle."""
import math
import random

from .model import Model, circle, lighter, mix, noise, rectangle
from .props import WHITE

HAZE, SKY = "#dff4f2", "#62b8ff"
MEADOWS = "#8fd36a", "#9bd972", "#7fc862", "#a9dd74"
CROPS = "#f2d976", "#e9c65f", "#c4de6e", "#b3d65f"
FAR = 1000  # metres to the horizon
CELL = 46


def hazy(color, x, z):
    return mix(color, HAZE, min(1, math.hypot(x, z) / FAR) ** 1.5 * 0.85)


def river(z):
    """The x of its middle."""
    return 150 + 60 * math.sin(z / 130) + 25 * math.sin(z / 47)


def fields(m, dice):
    m.lathe(0, -0.6, 0, [(radius, 0, hazy("#79bf5e", radius, 0), 90) for radius in (0, 250, 500, 750, FAR * 1.5)], 32)

    def corner(i, k):
        shift = random.Random(i * 911 + k * 31)
        return i * CELL + shift.uniform(-13, 13), k * CELL + shift.uniform(-13, 13)

    for i in range(-16, 16):
        for k in range(-3, 20):
            corners = [corner(i, k), corner(i + 1, k), corner(i + 1, k + 1), corner(i, k + 1)]
            x, z = (sum(part) / 4 for part in zip(*corners))
            is_seen = math.hypot(x, z) > 82 and abs(x) < 230 + z
            if not is_seen or math.hypot(x, z) > FAR * 0.95 or abs(x - river(z)) < 34:
                continue
            hedge = 1.6 / CELL
            outline = [(a + (x - a) * hedge, b + (z - b) * hedge) for a, b in corners]
            is_crop = dice.random() < 0.3
            color = dice.choice(CROPS if is_crop else MEADOWS)
            m.flat(outline, 0, lambda a, b: hazy(lighter(color, 0.1 * noise(a, b, 30)), a, b))
            if not is_crop and dice.random() < 0.42 and z < 460:
                wood(m, dice, x, z)


def wood(m, dice, x, z):
    for _ in range(dice.randint(3, 9)):
        a, b = x + dice.uniform(-15, 15), z + dice.uniform(-15, 15)
        tone = dice.choice(("#4fae58", "#5fbd5c", "#45a060", "#ff9fc2" if dice.random() < 0.3 else "#6cc463"))
        m.ball(a, 2, b, dice.uniform(3, 5.5), hazy(tone, a, b), sides=6, top=hazy(lighter(tone, 0.3), a, b))


def water(m):
    banks = [(z, river(z)) for z in range(-140, 940, 24)]
    for (z, x), (z2, x2) in zip(banks, banks[1:]):
        for half, y, color in (14, 0.1, "#f6e7b8"), (11, 0.2, "#58b4f2"):
            m.flat([(x - half, z), (x + half, z), (x2 + half, z2), (x2 - half, z2)], y,
                   lambda a, b: hazy(color, a, b))


def horizon(m):
    for x, width, height, z, tone in ((-620, 300, 95, 760, 0.55), (-250, 330, 70, 900, 0.7), (170, 360, 88, 900, 0.65),
                                      (560, 300, 105, 780, 0.55), (-60, 210, 42, 800, 0.45), (380, 190, 46, 730, 0.4)):
        color = mix("#7cc866", HAZE, tone)
        m.panel([(a, b) for a, b in circle(x, -4, width, 40, height)[:21]], z,
                lambda a, b: mix(HAZE, color, min(1, 0.35 + b / height)))
    for low, high, below, above in (-30, 90, HAZE, "#b5e2ff"), (90, 420, "#b5e2ff", SKY):
        m.panel(rectangle(-2400, low, 2400, high), FAR * 0.98, lambda a, b: below if b == low else above)
    for x, y, size in (-520, 122, 17), (-130, 130, 13), (240, 124, 18), (620, 134, 14):
        for right, up, radius in (-2.2, 0, 1.3), (0, 0, 2.1), (2.3, 0, 1.5):
            m.panel(circle(x + right * size, y + up, radius * size, 24)[:13], FAR * 0.97, mix(WHITE, "#dff1ff", 0.2))


def make():
    m, dice = Model(), random.Random(8)
    fields(m, dice), water(m), horizon(m)
    m.save("Map/FromAbove")

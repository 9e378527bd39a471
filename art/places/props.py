"""The things that stand about. Each faces south, and says what it blocks."""
import math
import random
from collections import namedtuple

from .model import Model, circle, lighter, mix, rectangle, star, write

CREAM, SAND, WHITE, NAVY = "#fff3dc", "#f3d9a4", "#ffffff", "#3b4a7d"
RED, YELLOW, BLUE, GREEN, PINK = "#f2705c", "#ffc93f", "#5fb0f0", "#55c16c", "#ff9fbf"
ORANGE, VIOLET, TEAL, ICE = "#ff9340", "#a98be8", "#47c6b8", "#cfe6fb"
WOOD, BARK, STEEL, WATER, GLASS = "#dba468", "#96694a", "#b4c1d6", "#6fd0f2", "#9bd4fa"
GAY = RED, YELLOW, BLUE, GREEN, PINK, VIOLET

# `size` is the ground that it covers, `height` that of its solid part: leaves and thin posts do not count.
# What has no height does not block.
Prop = namedtuple("Prop", "build size height shadow")
PROPS = {}


def prop(width, depth, height=0.9, shadow=None, **variants):
    """Registers a function as a prop of its name, or as one prop for each variant and its argument."""
    def register(build):
        for name, arguments in ({k: (v,) for k, v in variants.items()} or {build.__name__: ()}).items():
            PROPS[name] = Prop(lambda m, a=arguments: build(m, *a), (width, depth), height, shadow)
        return build
    return register


def legs(m, width, depth, height, color=STEEL, thickness=0.08):
    for x, z in rectangle(-width / 2, -depth / 2, width / 2, depth / 2):
        m.box(x, 0, z, thickness, height, thickness, color)


@prop(0.8, 0.8, 1.9, 1.7, SummerTree=GREEN, SpringTree=PINK, AutumnTree=ORANGE, GoldenTree=YELLOW, WinterTree=ICE)
def tree(m, color):
    m.post(0, 0, 0, 0.32, 1.9, BARK, sides=6, taper=0.6)
    sunny = mix(color, "#fffbd0", 0.5)
    m.ball(0, 2.8, 0, 1.2, color, 1.0, 10, sunny)
    for angle in (0.4, 2.5, 4.6):
        m.ball(0.85 * math.cos(angle), 2.2, 0.85 * math.sin(angle), 0.88, lighter(color, -0.05), 0.74,
               top=mix(color, sunny, 0.6))


@prop(0.8, 0.8, 3.9, 1.3, Fir="#2f9e6b", SnowFir="#7fb8c4")
def fir(m, color):
    m.post(0, 0, 0, 0.25, 0.8, BARK, sides=6)
    for i in range(3):
        m.cone(0, 0.7 + i * 0.85, 0, 1.35 - i * 0.33, 1.5, lighter(color, i * (0.12 if color[1] == "2" else 0.4)))


@prop(3.4, 3.4, None, 2.0)
def Bush(m):
    """Tall enough to hide in."""
    m.ball(0, 0.45, 0, 1.0, "#2fa35c", 0.75, top="#74d879")
    for i in range(6):
        x, z = 1.15 * math.cos(i * 1.047), 1.15 * math.sin(i * 1.047)
        m.ball(x, 0.35, z, 0.75, "#2a9a5c", 0.62, top="#68d174")
        m.flat(circle(x * 1.1, z * 1.1 - 0.1, 0.1, 5), 0.98, WHITE)


@prop(1.2, 1.2, None, None, PinkFlowers=PINK, YellowFlowers=YELLOW, WhiteFlowers=WHITE, VioletFlowers=VIOLET,
      RedFlowers=RED)
def flowers(m, color):
    for x, z, height in (-0.35, -0.2, 0.22), (0.3, -0.3, 0.3), (0.05, 0.35, 0.26), (0.5, 0.25, 0.18):
        m.cone(x, 0, z, 0.15, height, GREEN, 3)
        with m.at(x, height, z, pitch=-20):
            m.flat(circle(0, 0, 0.17, 6), 0, color)
            m.flat(circle(0, 0, 0.055, 4), 0.015, ORANGE if color == YELLOW else YELLOW)


@prop(0.8, 0.8, None, None, Tuft="#5cbf5e", DryTuft="#d9b44a", FrostTuft="#8fbfd6")
def tuft(m, color):
    for x, z, lean in (-0.15, 0, 20), (0, 0.08, 0), (0.16, -0.04, -24):
        with m.at(x, 0, z, roll=lean):
            m.cone(0, 0, 0, 0.08, 0.36, color, 3)


@prop(1.7, 1.4, 1.2, 1.2)
def Rock(m):
    m.ball(-0.15, 0.35, 0, 0.9, "#a9b3c9", 0.85, 6)
    m.ball(0.7, 0.15, -0.35, 0.45, "#bcc4d6", sides=6)


@prop(0.9, 0.9, 0.5, 0.6)
def Stump(m):
    m.post(0, 0, 0, 0.5, 0.45, BARK, SAND, taper=0.85)
    m.post(0.6, 0, -0.3, 0.06, 0.2, CREAM, sides=4)
    m.ball(0.6, 0.2, -0.3, 0.18, RED, 0.12, 6)


@prop(1.2, 1.2, 1.9, 0.8)
def Snowman(m):
    m.ball(0, 0.45, 0, 0.62, "#eef6ff")
    m.ball(0, 1.25, 0, 0.42, WHITE)
    m.post(0, 0.9, 0, 0.38, 0.12, RED)
    m.post(0, 1.58, 0, 0.24, 0.3, NAVY)
    with m.at(0, 1.25, -0.38, pitch=-90):
        m.cone(0, 0, 0, 0.07, 0.32, ORANGE, 5)
    for x in -0.15, 0.15:
        m.panel(circle(x, 1.4, 0.045, 6), -0.39, NAVY)


@prop(0.9, 0.9, 0.7, 0.6)
def Pumpkin(m):
    m.ball(0, 0.32, 0, 0.5, ORANGE, 0.38)
    m.post(0, 0.66, 0, 0.06, 0.18, GREEN, sides=4)


@prop(2.0, 0.7, Bench=WOOD, BlueBench=BLUE)
def bench(m, color):
    legs(m, 1.6, 0.4, 0.4, NAVY)
    for z in -0.16, 0.12:
        m.box(0, 0.4, z, 2, 0.07, 0.24, color)
    for y in 0.56, 0.8:
        m.box(0, y, 0.3, 2, 0.18, 0.06, color)


@prop(0.4, 0.4, 0.3, 0.4)
def Lamp(m):
    m.post(0, 0, 0, 0.18, 0.3, NAVY, sides=6, taper=0.6)
    m.post(0, 0.3, 0, 0.06, 2, NAVY, sides=5)
    m.ball(0, 2.5, 0, 0.27, "#ffe9a0", top=WHITE)
    m.cone(0, 2.64, 0, 0.32, 0.26, NAVY, 6)


@prop(0.7, 0.7, 0.8, 0.45)
def Bin(m):
    m.post(0, 0, 0, 0.28, 0.75, TEAL, NAVY, taper=1.2)


@prop(4.0, 1.0, 1.3)
def Hedge(m):
    m.box(0, 0, 0, 4, 1.05, 1, "#3aa862", "#5cc66e")
    for i in range(4):
        m.ball(i - 1.5, 1.0, 0, 0.56, "#45b568", 0.3, 6)


@prop(4.0, 0.3)
def Fence(m):
    for i in range(6):
        m.box(i * 0.667 - 1.667, 0, 0, 0.22, 0.9, 0.08, WHITE)
    for y in 0.25, 0.6:
        m.box(0, y, 0.06, 4, 0.1, 0.05, CREAM)


@prop(8.0, 0.8, 1.4)
def Wall(m):
    m.box(0, 0, 0, 8, 1.3, 0.5, CREAM)
    m.box(0, 1.3, 0, 8, 0.14, 0.7, RED)
    m.box(-4, 0, 0, 0.9, 1.7, 0.9, SAND)
    m.roof(-4.6, -0.6, -3.4, 0.6, 1.7, 0.4, RED)


@prop(2.6, 2.6, TulipBed=RED, SunBed=YELLOW, LilacBed=VIOLET)
def bed(m, color):
    m.box(0, 0, 0, 2.6, 0.35, 2.6, CREAM, SAND)
    m.flat(rectangle(-1.1, -1.1, 1.1, 1.1), 0.36, "#4fae5c")
    for i in range(9):
        m.ball(i % 3 * 0.72 - 0.72, 0.55, i // 3 * 0.72 - 0.72, 0.26, color if i % 2 == 0 else WHITE, sides=6)


@prop(1.0, 1.0, 0.5, 0.6)
def Plant(m):
    m.post(0, 0, 0, 0.3, 0.5, RED, BARK, taper=1.3)
    m.ball(0, 0.95, 0, 0.52, GREEN, 0.6)


@prop(5.4, 5.4, 0.6, 2.9)
def Fountain(m):
    m.lathe(0, 0, 0, [(3.1, 0, SAND, 0), (3.1, 0.55, CREAM, 30), (2.7, 0.55, WHITE, 90), (2.7, 0.3, SAND, 120)], 20)
    m.lathe(0, 0.38, 0, [(2.7, 0, "#4fbbea", 90), (1.6, 0, WATER, 90), (1.4, 0, "#d5f4ff", 90), (0, 0, WATER, 90)], 20)
    m.post(0, 0.3, 0, 0.45, 1.1, CREAM, taper=0.6)
    m.post(0, 1.3, 0, 0.5, 0.35, CREAM, WATER, 14, 2.5)
    m.post(0, 1.6, 0, 0.14, 0.8, "#d5f4ff", sides=6)
    m.ball(0, 2.45, 0, 0.4, "#bfeeff", 0.25)


@prop(1.8, 1.8, 2.5, 1.3)
def Owl(m):
    m.box(0, 0, 0, 1.8, 0.8, 1.8, SAND, CREAM)
    m.ball(0, 1.6, 0, 0.7, YELLOW, 0.9, 10)
    for x in -0.26, 0.26:
        m.panel(circle(x, 1.92, 0.24, 10), -0.69, WHITE)
        m.panel(circle(x, 1.92, 0.1, 8), -0.7, NAVY)
    m.panel([(-0.1, 1.72), (0.1, 1.72), (0, 1.5)], -0.73, ORANGE)
    with m.at(yaw=45):
        m.box(0, 2.45, 0, 1.0, 0.08, 1.0, NAVY)


@prop(0.6, 0.6, 0.3, 0.5, Flag=YELLOW, RedFlag=RED)
def flag(m, color):
    m.post(0, 0, 0, 0.35, 0.25, SAND)
    m.post(0, 0, 0, 0.05, 3.8, WHITE, sides=5)
    m.panel([(0, 3.7), (1.5, 3.25), (0, 2.8)], 0, color)


@prop(2.2, 0.4, 2.2)
def NoticeBoard(m):
    legs(m, 2, 0.05, 1, BARK, 0.12)
    m.box(0, 0.7, 0, 2.2, 1.2, 0.12, WOOD)
    for i, color in enumerate((WHITE, YELLOW, PINK, ICE)):
        m.panel(rectangle(i * 0.5 - 0.95, 0.9 + i % 2 * 0.25, i * 0.5 - 0.55, 1.45 + i % 2 * 0.25), -0.07, color)
    m.roof(-1.3, -0.35, 1.3, 0.35, 1.9, 0.3, RED)


@prop(1.2, 1.2)
def Desk(m):
    with m.at(z=0.25):
        legs(m, 0.95, 0.5, 0.66)
        m.box(0, 0.66, 0, 1.2, 0.07, 0.7, WOOD, "#f0c58c")
        m.box(-0.2, 0.73, 0, 0.36, 0.05, 0.28, BLUE, WHITE)
    m.box(0, 0, -0.4, 0.45, 0.42, 0.4, STEEL, BLUE)
    m.box(0, 0.42, -0.6, 0.45, 0.4, 0.05, BLUE)


@prop(3.6, 0.4, 2)
def Blackboard(m):
    legs(m, 3.3, 0.2, 0.7, BARK)
    m.box(0, 0.6, 0, 3.6, 1.4, 0.1, WOOD)
    m.panel(rectangle(-1.68, 0.72, 1.68, 1.88), -0.06, "#2f7a62")
    for i, length in enumerate((1.6, 1.1, 1.4)):
        m.panel(rectangle(-1.4, 1.6 - i * 0.3, length - 1.4, 1.66 - i * 0.3), -0.07, WHITE)
    m.panel([(0.6, 1.0), (1.4, 1.0), (1.0, 1.65)], -0.07, YELLOW)


@prop(3.0, 0.6, 1.7, Lockers=BLUE, RedLockers=RED)
def lockers(m, color):
    m.box(0, 0, 0, 3, 1.7, 0.6, lighter(color, -0.25), lighter(color, 0.3))
    for i in range(5):
        x = i * 0.6 - 1.46
        m.panel(rectangle(x, 0.1, x + 0.52, 1.62), -0.31, lighter(color, 0.15 * (i % 2)))
        m.panel(rectangle(x + 0.1, 1.3, x + 0.42, 1.42), -0.32, WHITE)


@prop(3.6, 0.8, 1.8)
def Bookshelf(m):
    m.box(0, 0, 0, 3.6, 1.8, 0.8, BARK, WOOD)
    chance = random.Random(3)
    for shelf in range(3):
        for i in range(11):
            x, y = i * 0.3 - 1.65, 0.12 + shelf * 0.56
            m.panel(rectangle(x, y, x + 0.26, y + chance.uniform(0.3, 0.46)), -0.41, chance.choice(GAY))


@prop(0.9, 0.9, 0.7, 0.6)
def Books(m):
    for i in range(4):
        with m.at(yaw=i * 37):
            m.box(0, i * 0.18, 0, 0.8, 0.17, 0.6, CREAM, GAY[i])


@prop(2.8, 2.2, ReadingTable=GREEN, LunchTable=RED, PicnicTable=YELLOW)
def table(m, color):
    legs(m, 2.3, 0.8, 0.7, BARK, 0.12)
    m.box(0, 0.7, 0, 2.8, 0.08, 1.1, WOOD, "#f0c58c")
    for side in -1, 1:
        m.box(0, 0, side * 0.92, 2.6, 0.42, 0.34, BARK, color)
        m.box(side * 0.7, 0.78, side * 0.15, 0.6, 0.04, 0.42, color, WHITE)
        if color != GREEN:
            m.ball(side * 0.7, 0.88, side * 0.15, 0.14, ORANGE, sides=6)


@prop(3.2, 1.2)
def LabBench(m):
    m.box(0, 0, 0, 3.2, 0.85, 1.2, ICE, WHITE)
    for i, color in enumerate((GREEN, VIOLET, PINK)):
        m.cone(i - 1, 0.85, 0.2 - i % 2 * 0.3, 0.24, 0.45, color, 6)
        m.post(i - 1, 1.15, 0.2 - i % 2 * 0.3, 0.07, 0.25, GLASS, sides=5)
        m.panel(rectangle(i - 1.42, 0.15, i - 0.58, 0.72), -0.61, TEAL)


@prop(1.5, 1.5, 1.9, 1.0)
def Tank(m):
    m.post(0, 0, 0, 0.85, 0.4, NAVY, sides=10)
    m.lathe(0, 0.4, 0, [(0.7, 0, "#52e08a", 0), (0.7, 1.3, "#d4ffd0", 0)], 10)
    m.post(0, 1.7, 0, 0.85, 0.25, STEEL, sides=10, taper=0.7)


@prop(2.0, 2.0, 3.9, 1.4)
def Rocket(m):
    m.post(0, 0, 0, 1.2, 0.2, STEEL, sides=10)
    m.post(0, 0.5, 0, 0.6, 2.3, WHITE, sides=10)
    m.cone(0, 2.8, 0, 0.6, 1.1, RED, 10)
    m.panel(circle(0, 2.1, 0.25, 10), -0.61, BLUE)
    for yaw in 0, 120, 240:
        with m.at(yaw=yaw):
            m.box(0, 0.2, 0.75, 0.12, 1.0, 0.5, RED)


@prop(4.0, 1.2)
def Counter(m):
    m.box(0, 0, 0, 4, 0.9, 1.2, ORANGE, WHITE)
    for i, color in enumerate((GREEN, YELLOW, RED, CREAM)):
        m.post(i * 0.95 - 1.42, 0.9, 0, 0.34, 0.18, STEEL, color)


@prop(1.2, 0.9, 1.9, VendingMachine=RED, JuiceMachine=TEAL)
def machine(m, color):
    m.box(0, 0, 0, 1.2, 1.9, 0.9, color)
    m.panel(rectangle(-0.48, 0.7, 0.28, 1.75), -0.46, ICE)
    m.panel(rectangle(-0.48, 0.2, 0.48, 0.45), -0.46, NAVY)
    for i in range(9):
        x, y = i % 3 * 0.23 - 0.41, 0.78 + i // 3 * 0.32
        m.panel(rectangle(x, y, x + 0.15, y + 0.24), -0.47, GAY[i % 6])


@prop(1.2, 1.2, 0.7, 1.5, RedParasol=RED, BlueParasol=BLUE)
def parasol(m, color):
    m.post(0, 0.62, 0, 0.65, 0.07, WHITE)
    m.post(0, 0, 0, 0.05, 2.2, WHITE, sides=5)
    rim = circle(0, 0, 1.45, 10)
    for i, (a, b) in enumerate(zip(rim, rim[1:] + rim[:1])):
        m.face([(a[0], 2.1, a[1]), (b[0], 2.1, b[1]), (0, 2.65, 0)], color if i % 2 else WHITE)


@prop(0.8, 2.0)
def Lounger(m):
    m.box(0, 0, -0.3, 0.8, 0.3, 1.4, WHITE, YELLOW)
    with m.at(0, 0.25, 0.4, pitch=-40):
        m.box(0, 0, 0.35, 0.8, 0.07, 0.8, WHITE, YELLOW)


@prop(1.2, 1.2, None, None, SwimRing=RED, Tyre=NAVY)
def ring(m, color):
    m.lathe(0, 0, 0, [(0.6, 0, color, 0), (0.52, 0.2, lighter(color, 0.3), 60), (0.34, 0.2, color, 120),
                      (0.26, 0, color, 180)], 10)


@prop(0.6, 0.6, None, 0.35)
def Ball(m):
    m.ball(0, 0.26, 0, 0.28, ORANGE)


@prop(0.5, 0.5, None, 0.3)
def Pylon(m):
    m.box(0, 0, 0, 0.45, 0.05, 0.45, ORANGE)
    m.lathe(0, 0, 0, [(0.19, 0, ORANGE, 15), (0.13, 0.22, ORANGE, 15), (0.1, 0.32, WHITE, 15), (0, 0.6, ORANGE, 15)], 6)


@prop(1.6, 0.3)
def Hurdle(m):
    legs(m, 1.5, 0.1, 0.7, WHITE, 0.06)
    for i in range(4):
        m.box(i * 0.4 - 0.6, 0.62, 0, 0.4, 0.18, 0.07, NAVY if i % 2 else WHITE)


@prop(5.0, 0.4)
def Goal(m):
    for i in range(11):
        m.box(i * 0.5 - 2.5, 0, 0, *((0.03, 2, 0.03) if i % 10 else (0.15, 2, 0.15)), WHITE)
    for i in range(1, 5):
        m.box(0, i * 0.5, 0, *((5, 0.03, 0.03) if i < 4 else (5.15, 0.15, 0.15)), WHITE)


@prop(0.6, 0.6, 0.1, 0.6)
def Hoop(m):
    m.post(0, 0, 0, 0.1, 2.6, NAVY, sides=6)
    m.box(0, 2.2, -0.15, 1.5, 1.0, 0.08, WHITE)
    m.panel(rectangle(-0.3, 2.35, 0.3, 2.8), -0.2, RED)
    m.post(0, 2.05, -0.5, 0.18, 0.35, WHITE, ORANGE, taper=1.7)


@prop(7.0, 2.7, 1.3)
def Stand(m):
    for i in range(3):
        m.box(0, 0, i * 0.9 - 0.9, 7, 0.4 + i * 0.4, 0.9, STEEL, WHITE)
        for seat in range(7):
            m.box(seat - 3, 0.4 + i * 0.4, i * 0.9 - 0.85, 0.7, 0.1, 0.55, (BLUE, YELLOW, RED)[i])


@prop(1.4, 1.0, 1.2)
def VaultingBox(m):
    for i in range(3):
        m.box(0, i * 0.32, 0, 1.4 - i * 0.08, 0.3, 1 - i * 0.12, WOOD)
    m.box(0, 0.96, 0, 1.3, 0.2, 0.7, CREAM)


@prop(1.2, 1.2, 1.4)
def Crates(m):
    m.box(0, 0, 0, 1.2, 0.7, 1.2, WOOD, BARK)
    with m.at(yaw=15):
        m.box(0, 0.7, 0, 0.9, 0.45, 0.9, "#f0c58c", BARK)
        for x, z in rectangle(-0.2, -0.2, 0.2, 0.2):
            m.ball(x, 1.2, z, 0.19, RED, sides=6)


@prop(1.4, 4.0, 3.3)
def Slide(m):
    m.box(0, 0, 1.3, 1.4, 1.5, 1.4, BLUE, YELLOW)
    with m.at(z=1.3):
        legs(m, 1.25, 1.25, 2.6, WHITE)
    m.roof(-0.9, 0.4, 0.9, 2.2, 2.6, 0.7, RED)
    with m.at(0, 0.72, -0.65, pitch=-29):
        m.box(0, 0, 0, 0.9, 0.06, 3, YELLOW)
        for x in -0.5, 0.5:
            m.box(x, 0, 0, 0.1, 0.25, 3, RED)


@prop(3.8, 1.0)
def Swings(m):
    legs(m, 3.6, 0.7, 2.2, RED, 0.12)
    m.box(0, 2.2, 0, 3.9, 0.14, 0.85, YELLOW)
    for x in -0.85, 0.85:
        m.box(x, 0.5, 0, 0.7, 0.07, 0.35, BLUE)
        for side in -0.3, 0.3:
            m.box(x + side, 0.55, 0, 0.03, 1.65, 0.03, STEEL)


def wheel(m, x, z, radius):
    m.panel(circle(x, radius, radius, 12), z, NAVY)
    m.panel(circle(x, radius, radius * 0.6, 10), z - 0.01, STEEL)


@prop(8.0, 2.6, 2.5)
def Bus(m):
    m.box(-0.6, 0.35, 0, 6.8, 2.1, 2.6, YELLOW, "#ffe08a")
    m.box(3.4, 0.35, 0, 1.2, 1.1, 2.4, YELLOW)
    m.box(-0.6, 2.45, 0, 6.2, 0.12, 2.0, WHITE)
    m.panel(rectangle(-4, 1.1, 2.8, 1.22), -1.31, NAVY)
    for i in range(6):
        m.panel(rectangle(i * 1.1 - 3.8, 1.45, i * 1.1 - 2.9, 2.2), -1.31, GLASS)
    for x in -2.6, 2.6:
        wheel(m, x, -1.33, 0.5)


@prop(1.7, 0.4, RedBicycle=RED, BlueBicycle=BLUE)
def bicycle(m, color):
    for x in -0.52, 0.52:
        wheel(m, x, 0, 0.33)
    m.box(0, 0.5, 0, 1.0, 0.09, 0.09, color)
    m.box(0.48, 0.35, 0, 0.07, 0.6, 0.07, color)
    m.box(0.48, 0.95, 0, 0.07, 0.06, 0.55, STEEL)
    m.box(-0.25, 0.6, 0, 0.32, 0.2, 0.16, NAVY)


@prop(1.6, 1.6, 3.9)
def GatePost(m):
    m.box(0, 0, 0, 1.6, 2.6, 1.6, CREAM)
    m.box(0, 2.6, 0, 1.9, 0.18, 1.9, WHITE)
    m.roof(-1.05, -1.05, 1.05, 1.05, 2.78, 1.1, RED)
    m.panel(circle(0, 1.7, 0.5, 12), -0.81, YELLOW)
    m.panel(circle(0, 1.7, 0.36, 12), -0.82, BLUE)


@prop(1.0, 1.0, None)
def LilyPad(m):
    m.flat(circle(0, 0, 0.45, 9)[1:] + [(0, 0)], 0.02, GREEN)
    m.ball(-0.1, 0.08, 0, 0.15, PINK, sides=6)


@prop(3.0, 1.2)
def Cabbages(m):
    m.box(0, 0, 0, 3, 0.25, 1.2, WOOD, "#7a5540")
    for i in range(4):
        m.ball(i * 0.72 - 1.08, 0.4, 0, 0.3, "#8fdc6a" if i % 2 else VIOLET, sides=6)


@prop(0.8, 0.8, None)
def Balloons(m):
    for i, (x, y, z) in enumerate(((-0.3, 2.0, 0), (0.3, 2.15, 0.1), (0, 2.55, -0.1))):
        m.box(x / 3, 0, z, 0.015, y, 0.015, WHITE)
        m.ball(x, y, z, 0.3, GAY[i], 0.36)


@prop(0.1, 0.1, None)
def Bunting(m):
    """Hangs between two lamps that stand 12 m apart."""
    def height(x):
        return 1.95 + x * x / 120

    for i in range(16):
        left, right = i * 0.75 - 6, i * 0.75 - 5.25
        m.panel([(left, height(left)), (right, height(right)), (right, height(right) + 0.04),
                 (left, height(left) + 0.04)], 0, WHITE)
        with m.at(0, height(left + 0.375), 0, pitch=25):
            m.panel([(left + 0.12, 0), (right - 0.12, 0), (left + 0.375, -0.5)], 0, GAY[i % 6])


@prop(0.1, 0.1, None)
def GateArch(m):
    """Joins two gate posts that stand 13 m apart, and bears the school's star."""
    def point(i, above):
        return i * 0.95 - 5.7, 1.7 + above + 1.1 * math.sin(i * math.pi / 12)

    for i in range(12):
        for low, high, z, color in (0, 0.62, 0, WHITE), (0.1, 0.52, -0.02, RED if i % 2 else YELLOW):
            m.panel([point(i, low), point(i + 1, low), point(i + 1, high), point(i, high)], z, color)
    with m.at(0, 3.2, -0.3, pitch=20):
        m.panel(circle(0, 0, 0.95), 0, WHITE), m.panel(circle(0, 0, 0.8), -0.02, BLUE)
        for piece in star(0, 0, 0.66):
            m.panel(piece, -0.04, YELLOW)


@prop(0.6, 0.5, None, 0.45, RedBag=RED, YellowBag=YELLOW, GreenBag=TEAL)
def bag(m, color):
    m.box(0, 0, 0, 0.5, 0.5, 0.3, color, lighter(color, 0.3))
    m.panel(rectangle(-0.25, 0.26, 0.25, 0.5), -0.16, lighter(color, 0.3))
    m.panel(rectangle(-0.06, 0.18, 0.06, 0.32), -0.17, WHITE)


@prop(1.1, 1.1, None, 0.7, PinkCushion=PINK, YellowCushion=YELLOW, TealCushion=TEAL)
def cushion(m, color):
    m.ball(0, 0.1, 0, 0.6, color, 0.2, 6)


@prop(1.4, 1.4, None)
def SnowDrift(m):
    m.ball(0, 0, 0, 0.75, "#e6f1fb", 0.28, 6, WHITE)


def make():
    write("Material/Painted.xml", '<Material Shader="Lit"/>\n')
    write("Material/Shade.xml", '<Material Shader="Transparent" Color="#26335e90"/>\n')
    for name, thing in PROPS.items():
        model = Model()
        thing.build(model)
        model.save(f"Prop/{name}")

"""Weapons, far larger than life so that they are seen from above, and the trader's cart.

A weapon is modelled upright with the fist at the origin and its face towards +z.
"""
from .files import rigid
from .paint import Decal, both, oval, path, polygon, rect
from .shapes import ball, box, lathe, rod, slab, star, tube


def ruler():
    ticks = "".join(path(f"M-7,{y} h{8 if y % 16 == 0 else 5}", ink=1.5) for y in range(16, 72, 8))
    marks = Decal(7, -10, 72, "y", ticks)
    yield slab([(-7, -10), (7, -10), (7, 72), (-7, 72)], 3, "yd").decal(marks).decal(marks, -1).outline()


def foil():
    yield lathe([(3.6, 8), (3.2, 66), (0, 82)], "sl", 4).flat().outline(1.6)
    yield lathe([(0, 5), (11, 5), (8, 10), (0, 12)], "y", 8).outline(1.6)
    yield lathe([(0, -13), (4.5, -9), (2.5, -6), (2.5, 5)], ["y", "y", "r"], 5)


def broom():
    yield lathe([(0, -20), (2.6, -19), (2.6, 46)], "m", 5).outline(1.6)
    straw = lambda row, column: "r" if row < 2 else "yd" if column % 2 else "y"
    yield lathe([(0, 43), (8, 44), (9, 51), (17, 78), (0, 76)], straw, 10, 0.5).outline()


def pot_lid():
    profile = [(0, 3), (23, 3), (22, 6), (15, 9), (4, 11), (5, 16), (0, 17)]
    yield lathe(profile, ["sd", "s", "s", "sl", "md", "md"], 10).outline(where=lambda x, y, z: y < 9).turn(-75, -20)


def flask():
    profile = [(0, -2), (16, -1), (17, 4), (11, 17), (5, 28), (5, 38), (7, 42), (0, 42)]
    yield lathe(profile, ["b", "b", "b", "sl", "sl", "sl", "g"], 7).at(0, 4).outline()


def prism():
    yield lathe([(0, -10), (2.4, -9), (2.4, 34)], "p", 5).outline(1.6)
    yield lathe([(0, 28), (17, 38), (0, 68)], lambda row, column: ("r", "y", "b")[column] if row == 0
                else ("bl", "w", "bl")[column], 3).flat().outline()


def bell():
    yield lathe([(0, -10), (3.4, -8), (2.6, 14)], "m", 5).outline(1.6)
    yield lathe([(0, 12), (9, 16), (12, 32), (19, 42), (0, 38)], ["y", "y", "y", "yd"], 8).outline()
    yield ball(4.5, "od", 5, 3).at(0, 43)


def lantern():
    flame = Decal(12, 14, 38, "yl", path("M0,17 C8,18 5,27 0,35 C-5,27 -8,18 0,17Z", "o", 0))
    yield lathe([(0, -8), (2.6, -7), (2.6, 10)], "md", 4)
    glass = lathe([(11, 14), (12, 38)], "yl", 6, phase=0.5).decal(flame).decal(flame, -1).outline()
    yield glass
    yield lathe([(0, 8), (14, 9), (13, 15), (0, 15)], "bd", 6, phase=0.5).outline(1.6)
    yield lathe([(0, 37), (15, 37), (5, 48), (0, 53)], ["bd", "bd", "y"], 6, phase=0.5).outline(1.6)


def bow():
    limb = [(0, -44, 14, 0), (0, -36, 10, 2.8), (0, -20, 2, 3.4), (0, 0, -1, 4), (0, 20, 2, 3.4), (0, 36, 10, 2.8),
            (0, 44, 14, 0)]
    yield tube(limb, ["r", "m", "ml", "ml", "m", "r"], 5).outline(1.6)
    yield tube([(0, -41, 13, 0.9), (0, 41, 13, 0.9)], "w", 3)


def slingshot():
    yield lathe([(0, -10), (3.6, -9), (3.6, 16)], "m", 5).outline(1.6)
    for x in (1, -1):
        yield tube([(0, 13, 0, 3.6), (12, 24, 0, 3.4), (14, 40, 0, 3.2), (14, 44, 0, 0)], "m", 5).side(x).outline(1.6)
    yield tube([(-14, 38, 0, 1.6), (0, 34, 12, 2), (14, 38, 0, 1.6)], "r", 3)
    yield ball(4.5, "s", 5, 3).at(0, 35, 9)


def yoyo():
    badge = Decal(16, -16, 16, "r", oval(0, 0, 10, 10, "y", 1.2), polygon(star(7), "w"))
    disc = lathe([(0, -7), (14, -7), (16, -3), (11, 0), (16, 3), (14, 7), (0, 7)], ["r", "r", "rd", "rd", "r", "r"], 8)
    yield disc.turn(90).decal(badge, 1, 0.9).decal(badge, -1, 0.9).at(0, 26).outline()
    yield tube([(0, 0, 0, 0.9), (0, 16, 0, 0.9)], "w", 3)


def chicken():
    look = Decal(13, 0, 68, "y", both(oval(4, 58, 1.8, 2.2, "n"), path("M7,32 Q13,24 6,16", "yd")))
    body = lathe([(2, -10), (3, 6), (13, 18), (12, 32), (5, 44), (8, 58), (0, 66)], ["o"] + ["y"] * 5, 6, phase=0.5)
    body.crease = 100
    yield body.decal(look, -1).outline()
    yield slab([(0, 62), (-8, 68), (-3, 69), (0, 76), (3, 69), (8, 68)], 3, "r").turn(0, 90)
    yield tube([(0, 54, -5, 3.6), (0, 53, -16, 0)], "od", 4)


def ladle():
    yield lathe([(0, -12), (2.8, -10), (2.4, 48)], "s", 5).outline(1.6)
    bowl = lathe([(0, -12), (11, -9), (16, 2), (13.5, 2), (0, 1)], ["s", "s", "sl", "o"], 8)
    yield bowl.turn(-90).at(0, 60, 0).outline()


def piggy_bank():
    look = Decal(17, -15, 15, "k", both(oval(7, 5, 2, 2.6, "n")))
    shapes = [ball((17, 15, 19), "k", 8, 5).decal(look).outline(), rod(5.5, 0, 6, "kd", 6).turn(90).at(0, -2, 16),
              rod(6, -1, 1, "y", 6).turn(0, 0, 90).at(0, 18, -2)]
    shapes += [tube([(8 * x, 9, 6, 5), (13 * x, 21, 8, 0)], "kd", 3) for x in (1, -1)]
    return (shape.turn(0, 180).at(0, 18) for shape in shapes)


def shop_cart():
    sign = Decal(24, -15, 15, "o", rect(-25, 7, 50, 9, "c", 1), oval(0, -4, 7, 7, "y", 1.2), path("M0,0 V-8", ink=1.4))
    yield box(46, 28, 52, "o").decal(sign).decal(sign, -1).at(0, 30, -40).outline()
    yield lathe([(13, 44), (14, 58), (0, 64)], ["sd", "sl"], 7).at(-6, 0, -50).outline(1.6)
    yield ball(8, "r", 6, 3).at(11, 48, -28)
    yield ball(7, "g", 6, 3).at(-8, 47, -24)
    for x in (1, -1):
        yield lathe([(0, 0), (13, 0), (13, 5), (5, 5), (0, 7)], ["nl", "nl", "nl", "y"],
                    8).turn(0, 0, -90).at(23, 13, -42).side(x)


WEAPONS = {"Ruler": (ruler, 128), "Foil": (foil, 32), "Broom": (broom, 32), "PotLid": (pot_lid, 32),
           "Flask": (flask, 32),
           "Prism": (prism, 32), "Bell": (bell, 32), "Lantern": (lantern, 64), "Bow": (bow, 32),
           "Slingshot": (slingshot, 32),
           "YoYo": (yoyo, 64), "Chicken": (chicken, 128), "Ladle": (ladle, 32), "PiggyBank": (piggy_bank, 64)}


def make():
    for name, (shapes, size) in WEAPONS.items():
        # A hanging arm holds it forwards, with its face up.
        rigid("Weapon", name, (shape.turn(0, 180).turn(90) for shape in shapes()), size)
    rigid("Weapon", "ShopCart", shop_cart(), 128)

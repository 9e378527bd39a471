"""What students wear for show. Each thing is modelled around the socket where it hangs."""
from math import cos, pi, radians, sin

from .files import Model, rigid
from .paint import Decal, both, oval, path, polygon, rect
from .shapes import Face, Shape, ball, box, card, lathe, loft, rod, slab, star, tube
from .student import HEAD_SCALE, SIDES, bones_of, part


def straw_hat():
    profile = [(0, -9), (44, -10), (27, -5), (26, 1), (20, 12), (0, 15)]
    yield lathe(profile, ["yd", "y", "r", "y", "y"], 12).turn(-10).at(0, 0, -2).outline()


def party_hat():
    cone = lathe([(13, 0), (9.5, 9), (6, 18), (0, 33)], ["p", "y", "p"], 7).outline(1.7)
    for shape in (cone, ball(4.5, "k", 5, 3).at(0, 33)):
        yield shape.turn(0, 0, -14).at(5, 0, 0)


def round_glasses():
    for x, _ in SIDES:
        rim = lathe([(9, 0), (7.2, 0.8)], "n", 10).turn(90).turn(0, 18).at(10.5, 0.5, 1.5)
        yield rim.side(x)
        yield card([(0, -0.8), (22, -0.8), (22, 0.8), (0, 0.8)], "n").turn(0, 68).at(19, 2, -1).side(x)
    yield card([(-2.5, 1), (2.5, 1), (2.5, 2.6), (-2.5, 2.6)], "n").at(0, 0, 4.4)


def bubble_gum():
    yield ball(8, "k", 7, 4).at(0, -1, 7).outline(1)


def school_bag():
    flap = Decal(15, -16, 16, "r", rect(-16, 0, 32, 18, "rl", 1), both(rect(4, -5, 5, 9, "y", 0.9, 1)),
                 path("M-9,-11 H9"))
    shape = lathe([(0, -15), (17, -15), (18, 10), (12, 16), (0, 16)], ["rd", "r", "rl", "rl"], 6, 0.55, 0.5)
    yield shape.decal(flap, -1, 0.3).at(0, -3, -8).outline()


def paper_wings():
    veins = Decal(44, -24, 30, "w", both(path("M4,2 L34,20 M4,0 L30,6 M4,-3 L20,-16", stroke="b", ink=1.2)))
    for x, _ in SIDES:
        wing = slab([(0, 0), (10, 16), (43, 28), (38, 4), (24, -3), (28, -22), (10, -16)], 1.2, "w")
        yield wing.decal(veins).decal(veins, -1).turn(4, 22).at(1, 0, -6).side(x).outline(1.6)


def kite_tail():
    sail = Decal(21, -29, 19, "r", path("M0,0 H22 L0,20Z M0,0 H-22 L0,-30Z", "y"))
    yield tube([(0, 48, -13, 0.9), (0, 42, -32, 0.9), (0, 56, -44, 0.9)], "n", 3)
    yield slab([(0, 19), (21, 0), (0, -29), (-21, 0)], 1.2,
               "r").decal(sail).decal(sail, -1).turn(38).at(0, 74, -56).outline(1.6)
    for x in -9, 9:
        yield card([(0, 0), (x, 5), (x, -5)], "b").turn(40).at(0, 43.5, -32)


def cat_ears():
    for x, _ in SIDES:
        inside = Decal(13, 0, 27, "nl", path("M-6.5,2 L0,18 L6.5,2Z", "k"))
        ear = lathe([(14, 0), (0, 28)], "nl", 4, 0.6, 0.5).decal(inside).turn(-6, 0, -26).at(17, -9, -1).side(x)
        yield ear.outline(1.6)
    yield tube([(-26, -16, -2, 1.6), (-17, -1, -2, 1.6), (0, 5, -2, 1.6), (17, -1, -2, 1.6), (26, -16, -2, 1.6)], "k",
               3)


def fried_egg():
    """It lies on the crown and hangs down a little on every side."""
    edge = (32, 37, 32, 35, 40, 33, 32, 37, 34, 32, 36)
    def ring(share, *heights):
        return [(sin(2 * pi * i / len(edge)) * reach * share, heights[i % len(heights)],
                 cos(2 * pi * i / len(edge)) * reach * share)
                for i, reach in enumerate(edge)]

    white = loft([[(0, -9, 0)], ring(1, -15, -13, -10), ring(0.88, -7, -6, -4), ring(0.45, 5.5), [(0, 7, 0)]], "w")
    white.crease = 100
    yield white.outline()
    yield lathe([(17, 3), (15, 11), (6, 16), (0, 17)], ["yd", "y", "yl"], 8).at(-2, 0, 3)


def traffic_cone():
    yield box(54, 4, 54, "od").turn(0, 45).at(0, -6)
    yield lathe([(0, -6), (21, -5), (15.5, 8), (11.5, 18), (7.5, 28), (3, 39), (0, 39)], ["o", "o", "w", "o", "w", "o"],
                9).outline()


def mortar_board():
    yield lathe([(30, -14), (28, -5), (22, 1)], "nl", 10).outline()
    board = box(49, 3, 49, "nl")
    for face in board.faces:
        if board.area(face)[1] < 0.1:
            face.paint = "y"
    yield board.turn(0, 45).turn(-6, 0, 5).at(0, 3).outline(1.6)
    yield tube([(0, 7, 0, 1.9), (31, 9, 0, 1.9), (36, 2, 0, 1.9), (36, -5, 0, 4.5), (36, -17, 0, 6), (36, -17, 0, 0)],
               ["y", "y", "y", "yd", "y"], 4)


def frog_hat():
    yield lathe([(31, -19), (32, -13), (26, 1), (13, 9), (0, 11)], ["gd", "g", "g", "g"], 8).outline()
    for x, _ in SIDES:
        pupil = Decal(9, -9, 9, "w", oval(0.5, 0, 4.6, 5.4, "n"), oval(1.8, 2, 1.6, 1.6, "w"))
        yield ball(9.5, "g", 6, 3).decal(pupil, least=0.35).turn(-32, 8).at(14, 9, 7).side(x).outline(1.8)


def propeller_cap():
    yield lathe([(31.5, -13), (29.5, -6), (21, 5), (9, 11), (0, 12)], lambda row, column: "rybg"[column % 4],
                8).outline()
    yield slab([(-17, 0), (17, 0), (13, 12), (0, 17), (-13, 12)], 2, "r").turn(100).at(0, -12, 24).outline(1.6)
    yield rod(1.8, 11, 20, "n", 3)
    for turn, colour in ((25, "r"), (205, "y")):
        yield slab([(1, -2), (27, -8), (35, 0), (27, 8), (1, 2)], 1.6, colour).turn(78).turn(0, turn).at(0, 20)


def crown():
    """Ten corners: every second one rises to a spike."""
    def ring(radius, *heights):
        return [(sin(pi * i / 5) * radius, heights[i % len(heights)], cos(pi * i / 5) * radius) for i in range(10)]

    yield loft([ring(24, -12), ring(25, -5), ring(31, 20, 3), ring(26, 17, 1), ring(22, -4), [(0, 9, 0)]],
               ["y", "y", "yl", "yd", "r"]).flat().outline()
    yield lathe([(28, -15), (31, -12), (28, -5)], "w", 10)
    for i in range(5):
        yield card([(0, -7), (4.5, 0), (0, 7), (-4.5, 0)],
                   "b" if i % 2 else "r").turn(12).at(0, 4, 28.4).turn(0, 72 * i)


def star_glasses():
    for x, _ in SIDES:
        for size, colour, z in ((12.6, "n", 1.6), (10.2, "k", 2.1)):
            yield card(star(size, 0.55), colour).turn(0, 14).at(11.5, 2.5, z).side(x)
        yield card([(-5, 2.5), (-1, 6), (-0.5, 4)], "w").turn(0, 14).at(11.5, 2.5, 2.6).side(x)
        yield card([(0, -0.9), (22, -0.9), (22, 0.9), (0, 0.9)], "n").turn(0, 68).at(19, 2, -1).side(x)


def sleep_mask():
    """Bent around the head, with eyes that only look asleep."""
    marks = both(path("M5,-1 Q11,-7 17,-1", ink=1.5), path("M7,-3.2 L5.2,-6 M11,-4.4 V-7.6 M15,-3.2 L16.8,-6", ink=1.3))
    turns = [-100, -62, -35, -12, 12, 35, 62, 100]
    def ring(lift, *heights):
        return [(sin(radians(a)) * (27.6 + lift), y, cos(radians(a)) * (25.6 + lift) - 25)
                for a, y in zip(turns, heights)]

    top, bottom = ring(1.2, 2, 5, 10, 8.5, 8.5, 10, 5, 2), ring(1.2, -1, -4, -9.5, -5, -5, -9.5, -4, -1)
    points, count = bottom + top, len(turns)
    faces = [Face(corners, "b") for i in range(count - 1)
             for corners in ((i, i + 1, count + i), (i + 1, count + i + 1, count + i))]
    band = Shape(points, faces)
    if band.area(faces[count])[2] < 0:
        for face in faces:
            face.corners = face.corners[::-1]
    yield band.decal(Decal(28, -10, 11, "b", path("M-19,8 H19", ink=1.6, stroke="bl"), marks)).outline(1.5)


def snorkel():
    glass = Decal(22, -12, 13, "y", rect(-19, -8.5, 38, 17, "bl", 1.4, 6),
                  path("M-13,3 L-7,6 M-14,-2 L-4,4.5", ink=1.8, stroke="w"))
    frame = slab([(-12, -11), (12, -11), (21, -5), (21, 7), (14, 12), (-14, 12), (-21, 7), (-21, -5)], 5, "y")
    yield frame.decal(glass, least=0.9).at(0, 2.5, 2).outline(1.6)
    yield tube([(6, -17, 2, 2.6), (24, -17, -8, 2.6), (33, -4, -20, 2.6), (35, 30, -26, 2.6), (35, 42, -26, 3.4),
                (35, 42, -26, 0)],
               ["n", "b", "b", "r", "r"], 4)


def toast():
    crumb = Decal(13, -12, 14, "m", path("M-10,-9 H10 V4 Q13,11 6,11 H-6 Q-13,11 -10,4Z", "c", 0),
                  path("M-4,-3 H3 V4 H-4Z", "y", 0))
    bread = slab([(-12, -11), (12, -11), (12, 5), (9, 13), (-9, 13), (-12, 5)], 4, "m")
    yield bread.decal(crumb, least=0.9).decal(crumb, -1, 0.9).turn(-62, 0, 12).at(2, -1, 11).outline(1.5)


def moustache():
    for x, _ in SIDES:
        yield tube([(0, 3.1, 4, 2.4), (6, 1.5, 4.4, 4.4), (13, 0, 3, 3.2), (18.5, 4, 1.5, 2.2), (17, 9.5, 2, 0)],
                   "md", 4).side(x)


def duck_bill():
    nostrils = both(oval(3.4, 4.2, 1.1, 0.8, "n"))
    yield ball((16, 6, 19), "y", 8, 3).decal(Decal(16, -6, 6, "y", nostrils)).turn(-8).at(0, 3, 4).outline(1.5)
    yield ball((12, 3, 14), "od", 6, 2).turn(12).at(0, -3.5, 4)


def hero_cape():
    """Blows in a wind of its own, so that it is seen from above."""
    emblem = Decal(32, -46, 10, "r", polygon(star(13), "y", 1.4, 0, -24))
    cloth = slab([(-14, 8), (14, 8), (31, -42), (15, -37), (0, -44), (-15, -37), (-31, -42)], 1.4, "r")
    yield cloth.decal(emblem, -1).turn(48).at(0, 6, -5).outline(1.7)
    yield tube([(-15, 11, 2, 3.4), (0, 13, -3, 3.4), (15, 11, 2, 3.4)], "y", 4)


def ladybird_shell():
    dots = Decal(26, -28, 28, "r", path("M0,28 V-28", ink=2),
                 both(oval(12, 12, 5, 5.6, "n"), oval(14, -8, 5, 5.6, "n"), oval(6, -20, 3.6, 4, "n")),
                 path("M-14,19 Q0,28 14,19 L9,34 H-9Z", "n"))
    yield ball((25, 28, 17), "r", 9, 4).decal(dots, -1).turn(14).at(0, -1, -8).outline()


def bottle_rockets():
    for (x, _), colour in zip(SIDES, "bo"):
        bottle = lathe([(0, -21), (9, -12), (9, 10), (3.5, 22), (0, 23)], ["s", colour, colour, "w"], 5)
        flame = lathe([(0, -44), (6.5, -26), (0, -18)], ["y", "od"], 5)
        for shape in (bottle.outline(1.7), flame):
            yield shape.turn(24, 0, 17).at(14, 3, -13).side(x)
    yield tube([(-22, 0, -6, 2), (22, 0, -6, 2)], "n", 3)


def owl_wings():
    quills = path("M6,2 L50,34 M8,-3 L52,14 M8,-8 L44,-6", stroke="yd", ink=1.6)
    feathers = Decal(66, -20, 52, "y", quills)
    for x, _ in SIDES:
        long = slab([(0, -12), (4, 16), (28, 36), (66, 50), (56, 30), (66, 20), (50, 9), (54, -5), (32, -9)], 1.4, "y")
        short = slab([(0, -7), (4, 14), (34, 28), (28, 13), (34, 4), (20, -7)], 5, "w")
        for feather in (long.decal(feathers).decal(feathers, -1).outline(1.8), short):
            yield feather.turn(6, 20).at(1, 3, -7).side(x)


def fox_tail():
    yield tube([(0, 48, -12, 2.5), (2, 45, -26, 8), (9, 52, -43, 14), (20, 68, -54, 13), (29, 84, -54, 7),
                (34, 96, -48, 0)],
               ["o", "o", "o", "w", "w"], 6).outline(1.8)


def balloon():
    """Two metres above the ground, where everybody sees it."""
    gleam = Decal(22, 0, 55, "r", oval(-9, 38, 3, 5.5, "w"))
    yield tube([(0, 50, -13, 0.8), (0, 62, -34, 0.8), (0, 100, -42, 0.8), (0, 141, -46, 0.8)], "n", 3)
    skin = lathe([(3, 0), (13, 14), (22, 33), (17, 48), (0, 55)], ["rd", "r", "r", "r"], 7)
    yield skin.decal(gleam, -1, 0.5).at(0, 140, -46).outline(1.8)


def paper_trail():
    """A strip from the washroom that nobody has told its wearer about."""
    path_ = [(48, -15), (30, -26), (6, -27), (2.5, -42), (5, -60), (2.5, -80)]
    rings = [[(x, y + lift, z) for x, lift in ((-9, 0), (9, 0), (9, 1), (-9, 1))] for y, z in path_]
    yield loft(rings, "w").outline(1.5)


HEADWEAR = {"StrawHat": straw_hat, "PartyHat": party_hat, "CatEars": cat_ears, "FriedEgg": fried_egg,
            "TrafficCone": traffic_cone,
            "MortarBoard": mortar_board, "FrogHat": frog_hat, "PropellerCap": propeller_cap, "Crown": crown,
            "RoundGlasses": round_glasses, "StarGlasses": star_glasses, "SleepMask": sleep_mask, "Snorkel": snorkel,
            "BubbleGum": bubble_gum, "Toast": toast, "Moustache": moustache, "DuckBill": duck_bill}
BACKS = {"SchoolBag": school_bag, "HeroCape": hero_cape, "LadybirdShell": ladybird_shell,
         "BottleRockets": bottle_rockets,
         "OwlWings": owl_wings}
TAILS = {"KiteTail": kite_tail, "FoxTail": fox_tail, "Balloon": balloon, "PaperTrail": paper_trail}


def make():
    for name, shapes in HEADWEAR.items():
        rigid("Fashion", name, [shape.scale(HEAD_SCALE) for shape in shapes()])
    for name, shapes in BACKS.items():
        rigid("Fashion", name, shapes())
    rigid("Fashion", "PaperWings", (shape.scale(1.2) for shape in paper_wings()))
    for name, shapes in TAILS.items():
        model = Model(name, (shape.skin("C_Tail_Jnt") for shape in shapes()))
        part("Fashion", name, model, {"Tail": model.save_mesh(bones_of(model))}, model.save_material())

"""What students wear for show. Each thing is modelled around the socket where it hangs."""
from .files import Model, rigid
from .paint import Decal, both, path, rect
from .shapes import ball, box, card, circle, lathe, slab, tube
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
    flap = Decal(15, -16, 16, "r", rect(-16, 0, 32, 18, "rl", 1), both(rect(4, -5, 5, 9, "y", 0.9, 1)), path("M-9,-11 H9"))
    shape = lathe([(0, -15), (17, -15), (18, 10), (12, 16), (0, 16)], ["rd", "r", "rl", "rl"], 6, 0.55, 0.5)
    yield shape.decal(flap, -1, 0.3).at(0, -3, -8).outline()


def paper_wings():
    veins = Decal(44, -24, 30, "w", both(path("M4,2 L34,20 M4,0 L30,6 M4,-3 L20,-16", stroke="b", ink=1.2)))
    for x, _ in SIDES:
        wing = slab([(0, 0), (10, 16), (43, 28), (38, 4), (24, -3), (28, -22), (10, -16)], 1.2, "w")
        yield wing.decal(veins).decal(veins, -1).turn(-18, 22).at(1, 0, -6).side(x).outline(1.6)


def kite_tail():
    sail = Decal(13, -18, 12, "r", path("M0,0 H14 L0,13Z M0,0 H-14 L0,-19Z", "y"))
    yield tube([(0, 48, -13, 0.9), (0, 42, -32, 0.9), (0, 54, -50, 0.9)], "n", 3)
    yield slab([(0, 12), (13, 0), (0, -18), (-13, 0)], 1.2, "r").decal(sail).decal(sail, -1).turn(-50).at(0, 65, -63).outline(1.6)
    yield card([(0, 0), (7, 4), (7, -4)], "b").turn(-80).at(0, 43.5, -32)
    yield card([(0, 0), (-7, 4), (-7, -4)], "b").turn(-80).at(0, 43.5, -32)


def make():
    for name, shapes in (("StrawHat", straw_hat), ("PartyHat", party_hat), ("RoundGlasses", round_glasses), ("BubbleGum", bubble_gum)):
        rigid("Fashion", name, (shape.scale(HEAD_SCALE) for shape in shapes()))
    rigid("Fashion", "SchoolBag", school_bag(), 128)
    rigid("Fashion", "PaperWings", (shape.scale(1.2) for shape in paper_wings()), 128)
    model = Model("KiteTail", (shape.skin("C_Tail_Jnt") for shape in kite_tail()), 64)
    part("Fashion", "KiteTail", model, {"Tail": model.save_mesh(bones_of(model))}, model.save_material())

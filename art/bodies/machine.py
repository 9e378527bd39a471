"""The capsule machine of the hall, and the capsule that comes out of it."""
from math import cos, pi, sin
from random import Random

from .boxes import LINE, renderer
from .files import element, metres, shadow, write
from .paint import Decal, both, oval, polygon, rect
from .shapes import ball, lathe, slab, star, tube

COLOURS = "rybgpko"
GLOBE, RADIUS = 126, 52  # its middle above the ground
ROOF, STAR, KNOB = (0, GLOBE + RADIUS + 6, 0), (0, GLOBE + RADIUS + 38, 0), (0, 47, 33)


def inside_out(shape):
    for face in shape.faces:
        face.corners = face.corners[::-1]
    shape.lift = 4  # evenly lit
    return shape


def globe():
    """Glass without a see-through material: only the far half is drawn, and its rim in ink."""
    for radius, paint in ((RADIUS, "bl"), (RADIUS + LINE, "n")):
        yield inside_out(ball(radius, paint, 14, 10)).at(0, GLOBE)


def capsule(radius, colour, sides=6, bands=4):
    shape = ball(radius, "w", sides, bands)
    for face in shape.faces:
        if shape.middle(face)[1] < 0:
            face.paint = colour
    return shape


def pile():
    """Capsules in three groups, which jump at different times."""
    chance, groups = Random(5), [[], [], []]
    rings = ((0, 0, 1, 0), (23, 3, 6, 0), (33, 20, 8, 0.5), (14, 22, 3, 0.2), (24, 37, 6, 0.1), (4, 44, 1, 0))
    for reach, height, count, phase in rings:
        for i in range(count):
            angle = 2 * pi * (i + phase) / count
            thing = capsule(11.5, COLOURS[chance.randrange(7)]).turn(chance.uniform(-130, -35), chance.uniform(-40, 40))
            thing = thing.at(reach * sin(angle), GLOBE - 37 + height, reach * cos(angle)).outline(1.3)
            groups[len(groups[0] + groups[1] + groups[2]) % 3].append(thing)
    return groups


def body():
    front = Decal(42, 0, 76, "r", rect(-15, 30, 30, 34, "yl", 2, 5), rect(-15, 6, 30, 18, "n", 2, 5),
                  both(polygon(star(7), "w", 1.6, 28, 42), oval(27, 18, 4, 4, "rl", 1.4)))
    shape = lathe([(0, 4), (40, 4), (36, 14), (34, 60), (42, 72), (42, 78), (0, 78)], ["rd", "rd", "r", "rd", "y", "y"],
                  8, phase=0.5)
    yield shape.decal(front, least=0.55).outline(LINE)
    yield lathe([(0, 0), (44, 0), (44, 5), (0, 5)], "n", 8, phase=0.5)


def roof():
    yield lathe([(37, -10), (38, -3), (30, 8), (12, 16), (0, 17)], ["y", "r", "r", "r"], 10).outline(LINE)


def knob():
    yield lathe([(0, 0), (11, 0), (10, 5), (0, 5)], ["s", "s", "sl"], 10).turn(90).at(*KNOB).outline(1.8)
    yield slab([(-14, -3.6), (14, -3.6), (14, 3.6), (-14, 3.6)], 6, "b").at(0, 0, 8).at(*KNOB).outline(1.8)


def rug():
    """It flies along when the rest of the room vanishes."""
    rings = [(126, 0), (126, 2), (117, 2.1), (117, 2.2), (98, 2.3), (98, 2.4), (92, 2.5), (92, 2.6), (0, 2.7)]
    yield lathe(rings, ["w", "w", "k", "k", "w", "w", "kl", "kl"], 32)


def lamps(first):
    for i in range(first, 10, 2):
        angle = 2 * pi * (i + 0.5) / 10
        yield ball(4.6, "yl", 5, 3).at(43 * sin(angle), 75, 43 * cos(angle)).outline(1.2)


def gleam():
    """Two strokes of light on the glass."""
    def arc(low, high, around, width):
        steps = [low + (high - low) * i / 4 for i in range(5)]
        return tube([((RADIUS + 1) * cos(a) * sin(around), GLOBE + (RADIUS + 1) * sin(a),
                      (RADIUS + 1) * cos(a) * cos(around),
                      width * sin(pi * i / 4)) for i, a in enumerate(steps)], "w", 3)

    return [arc(0.1, 0.85, -0.75, 4.5), arc(-0.2, 0.0, -0.72, 3)]


def half(is_upper):
    """Half of the big capsule, open where the other one sits."""
    profile = [(30 * cos(a * pi / 12), 30 * sin(a * pi / 12)) for a in range(7)]
    profile[-1] = (0, 30)
    paint = "w" if is_upper else "nl"
    shell = lathe(profile, paint, 14).outline(LINE)
    shell.crease = 100
    rim = lathe([(30, 0), (31.5, 0.1), (31.5, 3.4), (30, 3.5)], "sl" if is_upper else "n", 14)
    inner = inside_out(lathe([(28, 0), (20, 20), (0, 27)], "s", 14))
    lid = [shell, rim, inner]
    return lid if is_upper else [shape.scale(1, -1, 1) for shape in lid]


def part(name, shapes, pivot=(0, 0, 0)):
    return element("object", renderer("Capsule" + name, list(shapes), pivot), name=name,
                   position=metres(pivot) if any(pivot) else None)


def make():
    roof_and_star = [part("Roof", [shape.at(*ROOF) for shape in roof()], ROOF),
                     part("Star", [slab(star(22, 0.52), 8, "y").at(*STAR).outline(LINE)], STAR)]
    capsules = [part(f"Pile{i + 1}", shapes) for i, shapes in enumerate(pile())]
    write("Prefab/Gacha/Machine.xml", element(
        "object", part("Rug", rug()), part("Body", body()), part("Globe", globe()), part("Gleam", gleam()),
        part("Knob", knob(), KNOB), *capsules,
        part("Lamps1", lamps(0)), part("Lamps2", lamps(1)), *roof_and_star, shadow(150), name="Machine"))
    write("Prefab/Gacha/Capsule.xml", element(
        "object", element("Animator", Controller="Animation/Capsule"), element(
            "object", part("Upper", half(True)), part("Lower", half(False)), name="Halves"), name="Capsule"))

"""The yard of the tutorial: 80 m square. Its lessons lie along one path, which ends on the games field."""
from .grounds import PAVING, meadow
from .model import circle, rectangle
from .plan import Site
from .props import BLUE, CREAM, PINK, SAND, WHITE, YELLOW

SIZE = 80
GRASS = "#92d862"
# Where the lessons take place: start, fights, lockers, rescue and the last stand.
STOPS = [(20, 14), (20, 24), (20, 36), (22, 50), (38, 54), (56, 54), (56, 28)]


def lawn(s, size):
    for x in range(-20, size + 20, 4):
        for z in range(-12, size + 20, 4):
            s.paint(rectangle(x, z, x + 4, z + 4), lambda x, z: meadow(GRASS, x, z), 0, takes=False)


def surround(s, size, trees, flowers):
    """Fences the site in, plants what is free, and saves it."""
    posts = size // 4 - 2
    for edge in 4, size - 4:
        s.row("Fence", 6, edge, size - 6, edge, posts), s.row("Fence", edge, 6, edge, size - 6, posts, yaw=90)
    for names, count in ("SpringTree SummerTree", trees), ("PinkFlowers YellowFlowers WhiteFlowers Tuft", flowers):
        for _ in range(count):
            x, z, is_tree = s.chance.uniform(-8, size + 8), s.chance.uniform(-4, size + 8), "Tree" in names
            if not (is_tree and s.hides_somebody(x, z)):
                s.put(s.chance.choice(names.split()), x, z, s.chance.uniform(0, 360), room=2.5 if is_tree else 0.2)
    s.save_map(4, 4, size - 4, size - 4)


def make():
    s = Site("LessonYard", [(x, z, 5.5) for x, z in STOPS])
    lawn(s, SIZE)
    s.path(STOPS)
    s.tiles(12, 8, 28, 19, **PAVING, rim=SAND)
    s.row("Blackboard", 14, 19.5, 26, 19.5, 2), s.grid("Balloons", 13, 9, 27, 16, 2, 2)
    s.litter(12, 8, 28, 19, (PINK, WHITE))
    for x, z in STOPS[2], STOPS[4], STOPS[5]:
        s.paint(circle(x, z, 6.4, 28), "#f0b59a", 3), s.disc(x, z, 6, CREAM, "#fbe3bd", 4, 28)
    s.grid("Pylon", 14, 30, 26, 42, 2, 2), s.row("Hedge", 11, 25, 29, 25, 2)
    s.tiles(14, 45, 29, 57, **PAVING, rim=SAND)
    s.row("Lockers RedLockers", 16, 57.5, 28, 57.5, 5), s.row("Bench Lamp", 33, 61.5, 61, 61.5, 8)
    s.row("TulipBed SunBed", 34, 44, 48, 44, 4), s.put("Fountain", 39, 30)
    for radius, color, level in (10.4, WHITE, 2), (10, "#e98d6b", 3), (5.3, WHITE, 4), (5, BLUE, 5), (1.5, YELLOW, 6):
        s.paint(circle(*STOPS[-1], radius, 32), color, level)
    s.grid("Flag RedFlag", 47, 19, 65, 37, 2, 2), s.put("Stand", 66, 42)
    surround(s, SIZE, 150, 500)

"""Where a new player chooses a character: the way up to the school, seen from a child's height."""
from .grounds import CLOCK, SEASONS, emblem
from .model import Model, circle, lighter, mix, noise, rectangle, write
from .plan import Site, listed, renderer
from .props import BLUE, CREAM, PINK, RED, WHITE

GRASS = SEASONS["spring"][0]
# The school stands to the left of the camera's middle, because the form covers the right.
SCHOOL = -6.5, 46
WAITING = 0.95, 4.2  # where the student stands who is not chosen


def sky():
    """Unlit, and far enough to stand behind everything."""
    m = Model()
    for low, high, below, above in (-1, 7, "#e3f6ff", "#a5dcff"), (7, 30, "#a5dcff", "#4fb2ff"):
        m.panel(rectangle(-90, low, 90, high), 90, lambda x, y: below if y == low else above)
    for x, y, size in (-27, 13, 1.3), (-15, 16.5, 0.9), (0, 12.5, 1.1), (-40, 9, 1), (30, 14, 1.4):
        for right, up, radius in (-2.2, 0, 1.3), (0, 0, 2.1), (2.3, 0, 1.5):
            m.panel(circle(x + right * size, y + up, radius * size, 20)[:11], 89, WHITE)
    for x, width, height, z, haze in ((-34, 26, 7.5, 88, 0.5), (8, 30, 6, 88, 0.5), (48, 28, 7, 88, 0.5),
                                      (-56, 24, 4.5, 87, 0.25), (26, 20, 4, 87, 0.25)):
        m.panel(circle(x, -0.5, width, 32, height)[:17], z, mix(GRASS, "#c9efe8", haze))
    return m.save("Map/Creation/Sky")


def school(s):
    m, (x, z) = Model(), SCHOOL
    s.wall(m, m, (x - 13, z), (x + 13, z), [x], CREAM, RED)
    m.panel(rectangle(x - 1.8, 0, x + 1.8, 2.5), z + 0.2, BLUE)
    m.roof(x - 13.7, z - 0.7, x + 13.7, z + 9, 3, 2.2, RED)
    with m.at(x, 0.9, z):
        m.box(0, 1.6, -0.28, 4.4, 0.1, 1.4, CREAM)
        emblem(RED, CLOCK)(m)
    return m.save("Map/Creation/School")


def make():
    s = Site("Creation")
    for x in range(-56, 56, 8):
        for z in range(-8, 88, 8):
            s.paint(rectangle(x, z, x + 8, z + 8), lambda x, z: lighter(GRASS, 0.16 * noise(x, z, 9) + z / 400), 0,
                    takes=False)
    s.path([(0, 0), (0.6, 5), (-1.6, 14), (-5.4, 28), (SCHOOL[0], SCHOOL[1] - 1)], 2.2)
    for radius, color, level in (1.55, WHITE, 3), (1.45, "#8fbdf0", 4), (1.1, WHITE, 5), (1.04, "#b5d6fa", 6):
        s.paint(circle(0, 0, radius, 40), color, level)
    s.shade(0, 0, 0.8), s.shade(*WAITING, 0.8)
    s.litter(-4, -1, 4, 9, (PINK, WHITE), 0.4)
    for name, x, z, scale in (
            ("SpringTree", -5.4, 13, 1.2), ("SummerTree", 3.2, 22, 1.1), ("GoldenTree", -15, 36, 1.2),
            ("SpringTree", 12, 20, 1.2),
            ("SummerTree", 20, 34, 1.3), ("Bush", -5.2, 9, 0.8), ("Bush", 0.2, 38, 1), ("Bush", -11.5, 42, 1),
            ("Balloons", -2.7, 4.6, 0.8), ("Flag", -1.4, 34, 1.3), ("WhiteFlowers", -2.3, 1.8, 0.7),
            ("PinkFlowers", -1.9, 5.5, 0.8),
            ("YellowFlowers", 2, 1.5, 0.7), ("TulipBed", 6, 7, 1), ("Tuft", 1.5, -0.8, 0.6),
            ("VioletFlowers", 4.2, 0.5, 0.7)):
        s.put(name, x, z, scale=scale)
    write("Material/Backdrop.xml", '<Material Shader="Unlit"/>\n')
    write("Prefab/Hall/CreationLawn.xml", listed('<object name="CreationLawn">', [
        '<SceneRenderSettings AmbientSky="#b4bfd6" AmbientEquator="#b4b8cc" AmbientGround="#a09a94"/>',
        '<object name="Sun" rotation="38,22,0"><Light Color="#fff5e0" Intensity="0.7"/></object>',
        f'<object name="Sky">{renderer(sky(), "Backdrop", 2)}</object>',
        f'<object name="School">{renderer(school(s))}</object>',
        *(line for section in s.all_sections() for line in s.contents(section))]))

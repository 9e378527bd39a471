"""The room in which players meet between matches: 36 by 24 m around the origin, open towards the camera."""
import math

from .model import Model, circle, lighter, numbers, rectangle, star, write
from .plan import Site, listed, renderer
from .props import BARK, BLUE, CREAM, GAY, GLASS, NAVY, RED, SAND, WHITE, WOOD, YELLOW

HEIGHT = 7
MACHINE = 6.2, 3  # where the hall puts the capsule machine

# Those who work at the school: where they stand and look, and what of the students' things they wear.
STAFF = {
    "Teacher": ((3.6, 0, 6.9), 180, "Conjurer6", "Female", "TopKnot2", {"Eye": "RoundGlasses"}),
    "Headmaster": ((0, 0.9, 9.5), 180, "Conjurer5", "Male", "ShortAndNeat8",
                   {"Head": "MortarBoard", "Mouth": "Moustache"}),
    "Librarian": ((-12.3, 0, 10.2), 170, "Conjurer", "Female", "LongAndLoose1", {"Eye": "RoundGlasses"}),
    "Shopkeeper": ((12, 0, 10.3), 190, "Trader6", "Male", "SideParting4", {}),
}


def person(name, place, yaw, uniform, gender, hair, things):
    def part(kind, mesh, material):
        return (f'    <object name="{kind}"><SkinnedMeshRenderer SharedMesh="Model/Actor/{mesh}"'
                f' Materials="Material/Actor/{material}" RootBone="../C_Root_Jnt"/></object>')

    head = "".join(f'<object name="C_{socket}_Skt"><object from="Prefab/Actor/Fashion/{thing}"/></object>'
                   for socket, thing in things.items())
    for joint in "C_Head01_Jnt", "C_Spine01_Jnt", "C_Root_Jnt":
        head = f'<object name="{joint}">{head}</object>'
    style = "Hair" + hair.rstrip("0123456789")
    return "\n".join([
        f'<object name="{name}" from="Prefab/Actor/Body/Uniform{uniform}{gender}"'
        f' position="{numbers(*place)}" rotation="0,{yaw},0">',
        '    <Animator Controller="Animation/Staff"/>'
        '<NPCAnimationController IsRandomSecondaryIdle="true" MinRandomTime="4" MaxRandomTime="12"/>',
        part("Face", f"Face{gender}", f"Face{gender}"),
        *(part(half, style + half, f"Hair{hair}") for half in ("Lower", "Upper")[: 1 if "Head" in things else 2]),
        f"    {head}" * bool(things),
        "  </object>"]).replace("\n\n", "\n")


def wall(m, length, windows):
    """Faces south from z 0."""
    half = length / 2
    for low, high, color in (-0.1, 0.2, BARK), (0.2, 1.3, "#8fbdf0"), (1.3, 1.45, WHITE), (1.45, HEIGHT, CREAM):
        m.panel(rectangle(-half, low, half, high), 0, color)
    for x in windows:
        m.panel(rectangle(x - 1.05, 1.8, x + 1.05, 4), -0.02, WHITE)
        m.panel(circle(x, 4, 1.05, 16), -0.02, WHITE)
        m.panel(circle(x, 4.05, 0.88, 16)[:9], -0.04, lighter(GLASS, 0.4))
        for px, py in rectangle(x - 0.88, 1.95, x + 0.05, 3):
            m.panel(rectangle(px, py, px + 0.83, py + 0.95), -0.04, lighter(GLASS, (py - 1.95) / 5))
        m.panel(rectangle(x - 1.2, 1.68, x + 1.2, 1.8), -0.27, SAND)
        m.flat(rectangle(x - 1.2, -0.27, x + 1.2, 0), 1.8, SAND)
    for i in range(int(length / 0.7)):
        x = i * 0.7 - half
        y = 5.3 - 0.5 * math.sin(i % 8 / 8 * math.pi)
        m.panel([(x, y), (x + 0.55, y), (x + 0.27, y - 0.6)], -0.2, GAY[i % 6])


def stage(m, walls):
    m.box(0, 0, 10.2, 14, 0.9, 3.6, BARK, WOOD)
    m.box(0, 0, 8.1, 4, 0.45, 0.7, BARK, WOOD)
    walls.panel(rectangle(-6.8, 0, 6.8, HEIGHT), 11.79, NAVY)
    for side in -1, 1:
        for i in range(5):
            m.post(side * (6.8 - i * 0.48), 0.9, 10.6 + i * 0.1, 0.3 - i * 0.03, 4.4,
                   lighter("#e2504f", -0.12 * (i % 2)), taper=1.1 + i * 0.15)
    for i in range(15):
        m.panel(circle(i - 7, 5.2, 0.62, 12), 10.1 - i % 2 * 0.02, lighter("#e2504f", -0.08 * (i % 2)))
    m.box(0, 5.2, 10.3, 15.2, 1.2, 0.6, "#e2504f")
    walls.panel(circle(0, 3, 1.5, 24), 11.77, YELLOW)
    walls.panel(circle(0, 3, 1.3, 24), 11.75, BLUE)
    for x, y, radius in (0, 3, 1.05), (-3, 3.8, 0.35), (2.8, 2.2, 0.3), (3.2, 4, 0.4), (-2.6, 2, 0.25):
        for piece in star(x, y, radius):
            walls.panel(piece, 11.73, YELLOW)
    m.box(3, 0.9, 9.4, 0.9, 1.1, 0.6, WOOD, RED)


def make():
    s = Site("Hall")
    s.tiles(-22, -18, 22, 16, "#ecc28a", "#e4b67a", 4, depth=0.75, bond=True, relief=0.5)
    for radius, color, level in (5.4, YELLOW, 3), (5.1, "#6fa3e6", 4), (3.4, WHITE, 5), (3.2, "#8fbdf0", 6):
        s.paint(circle(0, 0, radius, 36), color, level)
    for piece in star(0, 0, 2.7):
        s.paint(piece, YELLOW, 7)
    for z0, z1 in (-18, -4.8), (4.8, 8):
        s.paint(rectangle(-1.6, z0, 1.6, z1), "#e2504f", 2.5)
    for side in -1, 1:
        s.paint(circle(side * 11.5, 0, 3.8, 24), WHITE,
                3), s.paint(circle(side * 11.5, 0, 3.6, 24), "#9fdcb4" if side < 0 else "#ffc4d6", 4)
        s.put("ReadingTable" if side < 0 else "LunchTable", side * 11.5, 0)
        s.row("Balloons Plant", side * 7.8, 8.4, side * 17, 11, 2), s.put("Balloons", side * 6, -6)
        s.row("Lockers" if side < 0 else "RedLockers", side * 17.6, -8, side * 17.6, -2, 3, side * 90)
        s.row("BlueBench", side * 5, 6, side * 11, 6.5, 2), s.row("Plant", side * 17, 2, side * 17, -11, 2)
        s.put("Bench", side * 11, -7)
    s.row("Bookshelf", -14.2, 11.5, -10.4, 11.5, 2), s.put("Books", -8.8, 9.6), s.put("Blackboard", -17.4, 6, 270)
    s.put("NoticeBoard", 10, 11.4), s.row("VendingMachine JuiceMachine", 13.2, 11.4, 14.6, 11.4,
                                          2), s.put("Owl", 16.5, 6)
    s.block(0, 10, 14, 4.4, HEIGHT), s.block(*MACHINE, 1.2, 1.1, 1.9)
    for (x, y, z), *_ in STAFF.values():
        if y == 0:
            s.block(x, z, 0.7, 0.7, 0.9)
    # A close-up only shows floor and walls. They are seen from one side, so they never hide the avatar, and the
    # outer walls close the view of a camera that looks in through the others.
    walls, furniture = Model(), Model()
    for x, z, yaw, length, windows in ((0, 12, 0, 36, (-15, -11, 11, 15)), (-18, -3, -90, 30, range(-12, 13, 4)),
                                       (18, -3, 90, 30, range(-12, 13, 4)), (0, 16, 0, 44, ()), (0, -18, 180, 44, ()),
                                       (-22, -1, -90, 34, ()), (22, -1, 90, 34, ())):
        with walls.at(x, 0, z, yaw):
            wall(walls, length, windows)
    walls.face([(x, HEIGHT, z) for x, z in rectangle(-22, -18, 22, 16)], WHITE, (0, -1, 0))
    stage(furniture, walls)
    lines = [line.replace('name="Floor"', 'name="Floor" layer="Default"')
             for section in s.all_sections() for line in s.contents(section)]
    lines += [f'<object name="Walls" layer="Default">{renderer(walls.save("Map/Hall/Walls"))}</object>',
              f'<object name="Stage">{renderer(furniture.save("Map/Hall/Stage"))}</object>',
              *s.ground(-17.2, -12, 17.2, 11.2)]
    lines += [person(name, *facts) for name, facts in STAFF.items()]
    write("Prefab/Hall/Room.xml", listed('<object name="Room" layer="MapObject">', lines))

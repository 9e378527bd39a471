"""The boxes and shops on a map. They have ink outlines, like everything that players can act on."""
from .files import Model, element, metres, shadow, write
from .paint import Decal, both, oval, path, polygon, rect
from .shapes import ball, box, capped, lathe, rod, slab, star, sub, times

LINE = 2.2
# The clips of Animation/Box move all of these, so a box has an empty object for those it lacks.
MOVING_PARTS = "Lid", "Door", "Drawer", "Contents"


def block(width, height, depth, paint, *marks, at=(0, 0, 0)):
    """Stands on `at`. The marks are drawn on its front and back, counted from the middle of the lower edge."""
    shape = box(width, height, depth, paint).at(0, height / 2)
    if marks:
        drawing = Decal(width / 2, 0, height, paint, *marks)
        shape.decal(drawing, least=0.9).decal(drawing, -1, 0.9)
    return shape.at(*at).outline(LINE)


def opening(width, depth, y, z=0):
    return box(width, 1, depth, "nl").at(0, y, z)


def badge(y, radius, fill="w"):
    return polygon(star(radius), fill, 2, 0, y)


def locker():
    slits = (path(f"M-14,{y} H14", ink=3.4) for y in (84, 93, 102))
    door = block(58, 116, 4, "b", *slits, badge(52, 15, "y"), oval(21, 60, 3.4, 3.4, "y", 1.6), at=(0, 6, 28))
    return {"Body": [block(68, 128, 52, "bd"), box(56, 110, 1, "nl").at(0, 64, 26), box(60, 1, 44, "b").at(0, 128.2)],
            "Door": ((-29, 0, 28), [door]),
            "Contents": ((0, 128, 0),
                         [block(40, 10, 30, "r").turn(0, 14).at(0, 129),
                          block(32, 9, 24, "y").turn(0, -12).at(2, 139)])}


def teachers_desk():
    knob = oval(0, 11, 4, 4, "y", 1.6)
    sides = [block(30, 58, 54, "m", path("M-15,20 H15 M-15,39 H15", ink=2),
                   *(oval(0, y, 3.4, 3.4, "y", 1.4) for y in (10, 29, 48)), at=(x, 0, 0))
             for x in (-42, 42)]
    return {"Body": [*sides, block(128, 9, 68, "ml", at=(0, 58, 0))],
            "Drawer": ((0, 0, 0), [block(48, 20, 50, "ml", knob, at=(0, 36, 4)), opening(40, 42, 56.2, 4)]),
            "Contents": ((0, 67, 0),
                         [block(36, 10, 28, "r").turn(0, 12).at(28, 67), block(28, 8, 22, "y").turn(0, -10).at(28, 77),
                          ball(12, "g", 8, 4).at(-30, 78, 4).outline(LINE), rod(1.6, 0, 8, "md", 4).at(-30, 88, 4)])}


def sports_crate():
    seams = Decal(21, -21, 21, "o", path("M-21,0 H21 M0,-21 V21 M-14,16 Q-4,0 -14,-16 M14,16 Q4,0 14,-16", ink=1.8))
    patches = Decal(21, -21, 21, "w", oval(0, 0, 6, 6, "n"), *(oval(x, y, 5, 5, "n") for x, y in star(17)[1::2]))
    balls = (ball(21, paint, 9, 5).decal(drawing).turn(-45).at(x, 58).outline(LINE)
             for paint, drawing, x in (("o", seams, -21), ("w", patches, 21)))
    return {"Body": [block(96, 50, 64, "g", rect(-50, 38, 100, 14, "gl", 2), path("M-48,18 H48", ink=2), badge(22, 16)),
                     opening(84, 52, 50.2)],
            "Contents": ((0, 50, 0), list(balls))}


def steaming_crate():
    clasps = both(rect(20, 30, 11, 20, "s", 2, 3))
    steam = (ball(radius, "w", 7, 4).at(x, y).outline(1.6)
             for x, y, radius in ((-26, 76, 8), (-32, 94, 11), (28, 82, 9)))
    return {"Body": [block(92, 44, 64, "y", clasps, badge(20, 15)), opening(80, 52, 44.2)],
            "Lid": ((0, 44, -33), [block(96, 16, 68, "yl", both(rect(20, -4, 11, 13, "s", 2, 3)), at=(0, 45, 0)),
                                   block(34, 7, 9, "nl", at=(0, 61, 0))]),
            "Contents": ((0, 70, 0), list(steam))}


def owls_treasure():
    lock = rect(-11, 24, 22, 28, "yl", 2, 4) + oval(0, 39, 3.6, 3.6, "n") + path("M0,38 V30", ink=3)
    arch = (0, -33), (18, -25), (26, 0), (18, 25), (0, 33)
    lid = capped([[(x, y, z) for y, z in arch] for x in (-52, -36, -24, 24, 36, 52)], ["m", "y", "m", "y", "m"])
    return {"Body": [block(102, 50, 64, "m", both(rect(24, -2, 12, 54, "y", 2)), lock), opening(90, 52, 50.2)],
            "Lid": ((0, 50, -33), [lid.at(0, 51).outline(LINE)])}


def parcel_from_home():
    heart = path("M0,12 C-26,28 -15,50 0,37 C15,50 26,28 0,12Z", "r", 2.2)
    bow = (ball((15, 8, 9), "r", 6, 3).turn(0, 0, 26).at(14, 78).side(x).outline(1.8) for x in (1, -1))
    return {"Body": [block(84, 56, 72, "ml", rect(-7, -2, 14, 60, "c"), heart), opening(72, 60, 56.2)],
            "Lid": ((0, 56, -38), [block(90, 13, 78, "c", at=(0, 57, 0)), box(14, 14, 79, "r").at(0, 63.6),
                                   box(91, 14, 14, "r").at(0, 63.6), *bow])}


def dropped_bag():
    front = Decal(30, 0, 60, "b", rect(-32, 36, 64, 26, "bd", 2), rect(-6, 29, 12, 13, "y", 1.8, 3),
                  rect(-18, 7, 36, 16, "bl", 1.8, 2))
    bag = lathe([(0, 0), (32, 0), (32, 42), (24, 58), (0, 60)], ["b", "b", "bd", "bd"], 6, 0.6, 0.5)
    return {"Body": [bag.decal(front, least=0.3).decal(front, -1, 0.3).outline(LINE)]}


def stall(stripe, sign, *goods):
    counter = block(190, 76, 76, "ml", rect(-97, 62, 194, 16, "m", 2), oval(0, 32, 23, 23, "w", 2.4), *sign)
    corners = [(-105, 0), (105, 0), (105, 64), (-105, 64)]
    stripes = Decal(105, 0, 64, "w", *(rect(x, -2, 30, 68, stripe, 1.6) for x in range(-105, 105, 60)))
    awning = slab(corners, 5, stripe).decal(stripes, least=0.9).turn(-64).at(0, 186, 2).outline(LINE)
    posts = (block(7, 123, 7, "w", at=(x, 76, -34)) for x in (-88, 88))
    return {"Body": [counter, box(184, 1, 70, "c").at(0, 76.2), awning, *posts,
                     *(thing.at(0, 77, 8).outline(1.8) for thing in goods)]}


def snack_stand():
    coin = oval(0, 32, 15, 15, "y", 2), path("M0,39 V25", ink=3)
    return stall("r", coin, rod(12, 0, 30, "g", 7).at(-58), ball((17, 12, 17), "o", 7, 4).at(-14, 11),
                 ball(13, "k", 7, 4).at(24, 12), box(26, 24, 22, "p").at(62, 12))


def lost_and_found():
    question = path("M-8,39 C-8,50 9,50 9,40 C9,34 0,35 0,28 M0,19 v0.5", ink=4.5),
    return stall("b", question, box(40, 12, 30, "r").turn(0, 14).at(-54, 6), ball(16, "o", 8, 4).at(0, 15),
                 lathe([(0, 0), (22, 0), (12, 6), (11, 20), (0, 21)], ["y", "y", "r", "y"]).at(54))


# With the size of the volume that a tap hits, and the width of the shadow.
BOXES = {"Locker": (locker, (100, 140, 100), 130), "TeachersDesk": (teachers_desk, (140, 100, 100), 180),
         "SportsCrate": (sports_crate, (120, 100, 100), 160), "SteamingCrate": (steaming_crate, (120, 100, 100), 160),
         "OwlsTreasure": (owls_treasure, (130, 110, 100), 170),
         "ParcelFromHome": (parcel_from_home, (120, 110, 110), 160),
         "DroppedBag": (dropped_bag, (90, 70, 90), 100), "SnackStand": (snack_stand, None, 260),
         "LostAndFound": (lost_and_found, None, 260)}


def renderer(name, shapes, pivot=(0, 0, 0)):
    is_drawn_on = any(not isinstance(face.paint, str) for shape in shapes for face in shape.faces)
    model = Model(name, [shape.at(*sub((0, 0, 0), pivot)) for shape in shapes], 128 if is_drawn_on else 32)
    return element("MeshRenderer", SharedMesh=model.save_mesh(), Materials=model.save_material())


def make():
    for name, (build, volume, width) in BOXES.items():
        parts = build()
        body, opens = renderer(name, parts.pop("Body")), bool(parts)
        moving = [element("object", renderer(name + part, parts[part][1], parts[part][0]), name=part,
                          position=metres(parts[part][0]))
                  if part in parts else element("object", name=part) for part in MOVING_PARTS if opens]
        collider = volume and element("BoxCollider", IsTrigger="true", Center=metres(times((0, volume[1], 0), 0.5)),
                                      Size=metres(volume))
        write(f"Prefab/Spawn/{name}.xml",
              element("object", collider, opens and element("Animator", Controller="Animation/Box"),
                      element("object", body, *moving, name="Body"), shadow(width), name=name))

"""The monsters and the school's mascot: models, joints and motions.

All of them squash, hop and lean in the same way. What makes each move in its own manner are its
limbs: each has a turn for `flap` at 1, and some whirl.
"""
from .clips import loop, save_clip, save_controller, state, way
from .files import Model, Skeleton, element, shadow, skinned, template
from .paint import Decal, both, eyes, oval, path, rect
from .shapes import ball, box, lathe, rod, slab, tube, turned

ROOT = "C_Root_Jnt"
SIDES = ((1, "R"), (-1, "L"))
LINE = 2  # the width of outlines


def stare(x, y, size, is_cross=True):
    marks = oval(x, y, size, size * 1.1, "w", 1.5) + oval(x - size * 0.2, y - size * 0.1, size * 0.5, size * 0.58, "n")
    marks += oval(x - size * 0.05, y + size * 0.15, size * 0.18, size * 0.18, "w")
    return both(marks + is_cross * path(f"M{x - size * 1.1},{y + size * 0.6} L{x + size * 1.2},{y + size * 1.5}",
                                        ink=size * 0.45))


def drop(radius, height, paint):
    shares = [(0, 0), (0.85, 0.01), (1, 0.16), (0.98, 0.36), (0.85, 0.62), (0.62, 0.84), (0.32, 0.97), (0, 1)]
    return lathe([(radius * r, height * y) for r, y in shares], paint, 14)


def chalk_blob():
    face = Decal(50, 0, 76, "sl", path("M-52,-2 V14 Q-25,22 0,13 T52,16 V-2Z", "kl", 0), eyes(16, 46, 6),
                 both(oval(29, 35, 6.5, 4, "k")),
                 path("M-7,34 Q0,27 7,34", ink=2))
    yield drop(50, 76, ["kl", "kl"] + ["sl"] * 5).decal(face).outline(LINE)
    yield rod(7, 0, 30, "b").turn(0, 0, -22).at(4, 70).outline(LINE).skin("Top")
    yield rod(6, 0, 22, "y").turn(-10, 0, 26).at(-10, 68, -6).outline(LINE).skin("Top")


def blob():
    return (shape.scale(0.6) for shape in large_blob())


def large_blob():
    face = Decal(30, 0, 44, "p", oval(0, 8, 17, 13, "pl"), eyes(10, 23, 3.4), both(oval(17, 16, 3.8, 2.2, "k")),
                 path("M-4.5,16 H4.5 Q4,10 0,10 Q-4,10 -4.5,16Z", "rd", 1))
    yield drop(30, 44, "p").decal(face).outline(1.4)
    for x, side in SIDES:
        yield ball((6.5, 12, 5), "p", 7, 4).turn(0, 0, -16).at(14, 46).side(x).outline(1.4).skin(f"{side}_Limb")


def paper_moth():
    face = Decal(20, 74, 114, "bl", eyes(8, 96, 4.2), path("M-3,86 Q0,83 3,86", ink=1.4))
    yield ball(19, "bl", 10, 6).at(0, 94, 16).decal(face).outline(LINE)
    yield tube([(0, 86, 6, 9), (0, 76, -8, 15), (0, 66, -22, 13), (0, 58, -34, 8), (0, 54, -46, 0)],
               ["b", "w", "b", "w"], 7).outline(LINE)
    ruled = Decal(84, -44, 46, "w", *(path(f"M8,{y * 0.3} L84,{y}", stroke="b", ink=2) for y in (36, 18, 0, -34)),
                  path("M26,-44 V46", stroke="r", ink=1.6))
    for x, side in SIDES:
        wing = slab([(0, 0), (16, 24), (74, 46), (64, 0), (42, -8), (54, -42), (14, -26)], 2,
                    "w").decal(ruled).decal(ruled, -1)
        yield wing.turn(-52).at(8, 88, -6).side(x).outline(LINE).skin(f"{side}_Limb")
        yield tube([(6, 108, 18, 1.8), (12, 126, 22, 1.8), (22, 132, 28, 3.4), (26, 131, 30, 0)], "n", 4).side(x)


def dust_bunny():
    face = Decal(42, 4, 76, "s", eyes(16, 50, 5.6), both(path("M8,58 L24,64", ink=2.4)),
                 path("M-4,42 H4 L0,37Z", "kd", 1),
                 path("M-10,33 Q0,37 10,33", ink=1.6), both(rect(0, 23, 6, 11, "w", 1.3, 1)))
    yield ball((42, 36, 40), "s", 12, 7).at(0, 40).decal(face).outline(LINE)
    for around, y, size in ((64, 22, 17), (88, 48, 16), (118, 22, 19), (146, 52, 17), (160, 20, 16)):
        for x, _ in SIDES:
            yield ball(size, "s" if y > 30 else "sd", 7, 4).at(*turned((0, y, 36), y=around * x)).outline(LINE)
    yield ball(13, "w", 7, 4).at(0, 34, -52).outline(LINE)
    lining = Decal(12, -28, 28, "s", oval(0, 2, 6, 19, "k"))
    for x, side in SIDES:
        yield ball((12, 28, 7), "s", 8,
                   5).decal(lining).turn(-8, 0, -14).at(20, 94).side(x).outline(LINE).skin(f"{side}_Limb")
        yield ball((11, 7, 15), "w", 6, 3).at(18 * x, 6, 30).outline(LINE)


def lost_umbrella():
    stripes = lambda row, column: "nl" if row == 0 else "rd" if column // 2 % 2 else "r"
    canopy = lathe([(0, 100), (66, 80), (60, 104), (44, 126), (20, 139), (0, 142)], stripes, 16, phase=1)
    # The rim hangs down at the ribs.
    canopy.points[1:17] = [(x * 1.06, y - 6, z * 1.06) if i % 2 == 0 else (x, y + 4, z)
                           for i, (x, y, z) in enumerate(canopy.points[1:17])]
    face = Decal(70, 72, 142, "r", stare(19, 109, 10.5), path("M-8,91 Q0,97 8,91", ink=2.2))
    yield canopy.decal(face, least=0.42).outline(LINE).skin("Top")
    yield lathe([(4, 140), (3.4, 154), (0, 160)], "y", 5).outline(LINE).skin("Top")
    hook = [(0, 104, 0, 4), (0, 24, 0, 4), (3, 10, 0, 5.5), (13, 5, 0, 5.5), (24, 10, 0, 5.5), (27, 22, 0, 5.5),
            (27, 27, 0, 0)]
    yield tube(hook, ["s"] + ["m"] * 5, 6).outline(LINE)


def garden_sprinkler():
    face = Decal(32, 36, 104, "g", oval(0, 72, 18, 19, "w", 2), oval(0, 71, 9, 10, "n"), oval(3, 75, 3.4, 3.4, "w"),
                 path("M-20,92 L0,86 L20,92", ink=4))
    yield lathe([(0, 36), (24, 38), (32, 50), (32, 88), (22, 101), (7, 104), (7, 116)],
                ["gd", "gd", "g", "g", "g", "s"], 12).decal(face).outline(LINE)
    for around in (60, 180, 300):
        yield tube([(0, 44, 12, 5), (0, 6, 42, 4.5), (0, 2, 46, 8), (0, 0, 46, 0)],
                   ["sd", "nl", "nl"]).turn(0, around).outline(LINE)
        arm = [(0, 118, 0, 6), (0, 118, 34, 6), (0, 122, 44, 9), (0, 125, 50, 7), (0, 130, 62, 0)]
        yield tube(arm, ["y", "yd", "bl", "bl"], 6).turn(0, around).outline(LINE).skin("Top")
    yield ball(12, "r", 8, 4).at(0, 121).outline(LINE).skin("Top")


def grumpy_pot():
    soup = path("M-90,140 V112 Q-74,92 -62,110 Q-48,120 -36,108 Q-20,118 0,112"
                " Q16,98 28,112 Q50,120 62,100 Q76,96 90,114 V140Z", "g", 2.5)
    face = Decal(86, 14, 132, "sd", soup, stare(30, 76, 14), path("M-20,38 Q0,56 20,38", ink=5))
    pot = lathe([(0, 14), (66, 14), (84, 34), (84, 120), (92, 130), (80, 132), (0, 126)],
                ["nl", "sd", "sd", "g", "s", "g"], 16)
    yield pot.decal(face, least=0.02).decal(Decal(86, 14, 132, "sd", soup), -1).outline(2.6)
    lid = lathe([(0, 134), (90, 134), (88, 142), (54, 160), (10, 168), (17, 184), (0, 192)],
                ["sd", "s", "s", "sl", "md", "r"], 16)
    yield lid.at(0, -134, 84).turn(-17).at(0, 134, -90).outline(2.6).skin("Top")
    for x, side in SIDES:
        handle = [(80, 100, -26, 7), (112, 100, -22, 8), (120, 100, 0, 8), (112, 100, 22, 8), (80, 100, 26, 7)]
        yield tube(handle, "r", 6).side(x).outline(2.6).skin(f"{side}_Limb")
        yield ball((24, 14, 30), "nl", 8, 4).at(42 * x, 12, 44).outline(2.6)


def professor_owl():
    feathers = "".join(path(f"M{x - 9},{y} l9,-8 l9,8", stroke="m", ink=3.4)
                       for x, y in ((-20, 84), (20, 84), (0, 64), (-22, 46), (22, 46)))
    face = Decal(92, 10, 216, "m", oval(0, 62, 58, 48, "c", 2.6), feathers, both(oval(35, 156, 36, 36, "y", 3)),
                 stare(35, 156, 28, False),
                 both(path("M6,180 L66,198", ink=7), path("M0,112 L22,123 V101Z", "r", 2.4)))
    shares = [(0, 10), (54, 16), (86, 52), (92, 96), (88, 146), (76, 188), (46, 212), (0, 218)]
    yield lathe(shares, "m", 16, 0.9).decal(face).outline(3)
    yield tube([(0, 140, 70, 14), (0, 134, 94, 9), (0, 118, 100, 0)], "o").outline(2.4)
    yield slab([(0, 0), (-38, -58), (0, -70), (38, -58)], 10, "md").turn(62).at(0, 62, -62).outline(3)
    hat = [lathe([(50, 0), (46, 28)], "nl", 10).outline(3), box(124, 7, 124, "bd").turn(0, 45).at(0, 31).outline(3),
           ball(8, "y", 6, 3).at(0, 37),
           tube([(0, 37, 0, 2.4), (80, 36, 8, 2.4), (88, 8, 8, 3), (88, -14, 8, 9), (88, -15, 8, 0)], "y")]
    for shape in hat:
        yield shape.turn(-16).at(0, 200, -12).skin("Top")
    for x, side in SIDES:
        yield ball((17, 62, 44), "md", 8, 6).turn(10, 0, 10).at(96, 92, -6).side(x).outline(3).skin(f"{side}_Limb")
        yield ball((22, 11, 30), "o", 7, 4).at(34 * x, 10, 46).outline(2.6)


def snack_machine():
    snacks = (rect(-26 + 15 * (i % 3), 68 + 24 * (i // 3), 11, 17, colour, 1.4, 2)
              for i, colour in enumerate(("k", "o", "p", "y", "g", "w")))
    teeth = path("M-28,44" + "".join(" l7,-11 l7,11" for _ in range(4)) + "Z", "w", 0)
    front = Decal(42, 8, 132, "r", rect(-32, 60, 52, 58, "bl", 2, 5), *snacks, rect(-32, 22, 64, 23, "n", 2, 6), teeth,
                  *(oval(29, y, 6, 6, "w", 1.6) + oval(28, y, 2.8, 2.8, "n") for y in (108, 92)),
                  rect(27, 64, 4, 14, "y", 1, 2))
    yield box(84, 124, 64, "r", 6).at(0, 70).decal(front, least=0.9).outline(LINE)
    awning = lathe([(0, 132), (56, 130), (44, 146), (0, 156)], lambda row, column: "w" if column % 2 else "g", 12, 0.82)
    yield awning.outline(LINE).skin("Top")
    for x, _ in SIDES:
        yield box(14, 10, 54, "nl").at(28 * x, 5)


class Monster:
    def __init__(self, shapes, height, width, top=None, limb=None, hover=0, whirls=False):
        """`top` and `limb` are (the joint's place, its turn at a full flap)."""
        self.shapes, self.height, self.width, self.hover, self.whirls = shapes, height, width, hover, whirls
        joints = {"Top": top} if top else {}
        for x, side in SIDES if limb else ():
            (px, py, pz), (tx, ty, tz) = limb
            joints[f"{side}_Limb"] = ((px * x, py, pz), (tx, ty * x, tz * x))
        self.flaps = {name: turn for name, (_, turn) in joints.items()}
        sockets = {"C_Head_Skt": (0, height, 0), "C_Spine01_Jnt": (0, height / 2, 0),
                   "C_Mouth_Skt": (0, height / 2, width / 2)}
        places = {name: place for name, (place, _) in joints.items()} | sockets
        self.skeleton = Skeleton({ROOT: (None, (0, 0, 0))} | {name: (ROOT, place) for name, place in places.items()})

    def channels(self, pose):
        """`hop` and `forward` are shares of its height; `tall` keeps the volume."""
        tall, size, unit = pose.get("tall", 1), pose.get("size", 1), min(self.height, 150) / 100
        wide = size / tall ** 0.5
        values = {(ROOT, "position"): (pose.get("right", 0), pose.get("hop", 0) * unit, pose.get("forward", 0) * unit),
                  (ROOT, "rotation"): (pose.get("lean", 0), pose.get("turn", 0), pose.get("roll", 0)),
                  (ROOT, "scale"): (wide, tall * size, wide)}
        for name, turn in self.flaps.items():
            values[name, "rotation"] = tuple(part * pose.get("flap", 0) for part in turn)
        if self.whirls:
            values["Top", "rotation"] = (0, pose.get("whirl", 0) * 120, 0)
        return values

    def motions(self):
        if self.hover:
            idle = loop(0.5, dict(hop=0.05, flap=-0.6), dict(flap=1))
            run = loop(0.3, dict(hop=0.08, flap=-0.8, lean=12), dict(flap=1.1, lean=14))
        else:
            idle = loop(1.4, dict(tall=1.03), dict(tall=0.95, flap=0.3))
            run = loop(0.45, dict(tall=0.82, flap=-0.3, lean=4), dict(tall=1.12, hop=0.2, lean=10, flap=0.3),
                       dict(hop=0.18, lean=-2, flap=0.9))
        shaking = {round(0.06 * i, 2): dict(roll=9 * (-1) ** i, tall=1 - 0.05 * i, flap=i % 2) for i in range(1, 5)}
        motions = {
            "Idle": idle, "Run": run,
            "Attack": {0: {}, 0.15: dict(lean=-18, forward=-0.14, tall=0.85, flap=1.2),
                       0.25: dict(lean=24, forward=0.4, tall=1.12, flap=-0.4),
                       0.35: dict(lean=14, forward=0.32, tall=0.9), 0.6: {}},
            "Spin": {0: {}, 0.12: dict(turn=-40, tall=0.8), 0.35: dict(turn=200, hop=0.22, tall=1.1, flap=1.4),
                     0.58: dict(turn=360, tall=0.9), 0.7: dict(turn=360)},
            "Slam": {0: {}, 0.1: dict(tall=0.7), 0.26: dict(hop=0.7, tall=1.2, flap=1.4),
                     0.38: dict(tall=0.62, flap=-0.4), 0.55: dict(tall=1.08), 0.7: {}},
            "Burst": {0: {}, **shaking, 0.34: dict(tall=1.2, size=1.18, hop=0.1, flap=1.6),
                      0.5: dict(size=1.1, flap=1.2), 0.75: {}},
            "Flinch": {0: {}, 0.06: dict(lean=-16, tall=0.8, forward=-0.1, flap=0.9), 0.18: dict(tall=1.07), 0.3: {}},
            "Die": {0: {}, 0.15: dict(tall=1.25, hop=0.3, lean=-16, flap=1.5), 0.4: dict(tall=0.45, turn=50, flap=1),
                    0.55: dict(tall=0.55, turn=60, size=1.08),
                    0.85: dict(tall=0.4, turn=200, size=0.01), 0.9: dict(tall=0.4, turn=200, size=0.01)},
        }
        return {name: {time: dict(pose, whirl=time / max(keys) * (1 if name == "Idle" else 3))
                       for time, pose in keys.items()} for name, keys in motions.items()}


MONSTERS = {
    "ChalkBlob": Monster(chalk_blob, 95, 100, top=((0, 68, 0), (-22, 0, 8))),
    "PaperMoth": Monster(paper_moth, 130, 110, limb=((8, 88, -6), (0, 0, 38)), hover=1),
    "DustBunny": Monster(dust_bunny, 120, 110, limb=((15, 70, 0), (-28, 0, -18))),
    "LostUmbrella": Monster(lost_umbrella, 158, 120, top=((0, 104, 0), (-20, 0, 0))),
    "GardenSprinkler": Monster(garden_sprinkler, 134, 90, top=((0, 118, 0), (0, 0, 0)), whirls=True),
    "GrumpyPot": Monster(grumpy_pot, 192, 190, top=((0, 134, -84), (-26, 0, 0)), limb=((82, 100, 0), (0, 0, 30))),
    "ProfessorOwl": Monster(professor_owl, 245, 200, top=((0, 200, -40), (-10, 0, 4)),
                            limb=((84, 146, -6), (0, 0, 62))),
    "SnackMachine": Monster(snack_machine, 156, 90, top=((0, 132, -30), (-12, 0, 0))),
    "Blob": Monster(blob, 35, 36, limb=((7, 23, 0), (-20, 0, -22))),
}
SOUNDS = {"Run": "0: PlayStep", "Flinch": "0: PlayAudio(Hit)", "Die": "0: PlayAudio(Die)"}
SPEEDS = {"Run": "movespeed", "Attack": "attackspeed", "Spin": "speedMultiplier", "Slam": "speedMultiplier",
          "Burst": "speedMultiplier"}
PARAMETERS = ("trigger idle, bool running, bool IsWalkToFront, bool dead, trigger attacking, trigger flinch, "
              "trigger skill1, trigger skill2, trigger skill3, float attackspeed = 1, "
              "float speedMultiplier = 1, float movespeed = 1")
WAYS = [way(None, "Die", "dead"), way("Die", "Idle", "!dead"), way(None, "Idle", "idle, !dead"),
        *(way(None, name, f"{trigger}, !dead", 0.05)
          for name, trigger in (("Attack", "attacking"), ("Spin", "skill1"), ("Slam", "skill2"), ("Burst", "skill3"))),
        way("Idle, Run, Flinch", "Flinch", "flinch", 0.03), way("Attack, Spin, Slam, Burst, Flinch", "Idle"),
        way("Idle", "Run", "running or IsWalkToFront"), way("Run", "Idle", "!running, !IsWalkToFront")]


def make():
    for name, monster in MONSTERS.items():
        model = Model(name, (shape if shape.skins[0] else shape.skin(ROOT) for shape in monster.shapes()), 256)
        mesh = model.save_mesh({bone: monster.skeleton.place(bone) for bone in model.used_bones()})
        controller = f"Animation/Monster/{name}"
        states = [state(motion, save_clip(f"{controller}/{motion}", keys, monster.channels, motion in ("Idle", "Run"),
                                          SOUNDS.get(motion)), SPEEDS.get(motion))
                  for motion, keys in monster.motions().items()]
        save_controller(controller, PARAMETERS, states, WAYS)
        template("Monster/Body", name, element("Animator", Controller=controller, CulledWith="#Body"),
                 element("VornActorAnimation"),
                 monster.skeleton.objects(), skinned("Body", mesh, model.save_material(), reach=monster.height * 1.3),
                 shadow(monster.width * 1.5))

"""The skeleton of all students, and their heads."""
from math import cos, radians, sin

from .files import Model, Skeleton, element, skinned, template
from .paint import Decal, both, eyes, oval, path
from .shapes import ball, lathe

HEAD = (0, 110, 0)  # its middle
HEAD_RADII = (27, 25, 25)  # as it is modelled, with all that it wears
HEAD_SCALE = 1.18
SIDES = ((1, "R"), (-1, "L"))


def _joints():
    joints = {
        "C_Root_Jnt": (None, (0, 46, 0)),
        "C_Spine01_Jnt": ("C_Root_Jnt", (0, 51, 0)),
        "C_Head01_Jnt": ("C_Spine01_Jnt", (0, 84, 0)),
        "C_Tail_Jnt": ("C_Spine01_Jnt", (0, 50, -13)),
        "C_Head_Skt": ("C_Head01_Jnt", (0, 139.5, 0)),
        "C_Eye_Skt": ("C_Head01_Jnt", (0, 106.5, 29.5)),
        "C_Mouth_Skt": ("C_Head01_Jnt", (0, 93.5, 26)),
        "C_Backpack_Skt": ("C_Spine01_Jnt", (0, 66, -13)),
    }
    for x, s in SIDES:
        joints |= {
            f"{s}_Hair_Jnt": ("C_Head01_Jnt", (34 * x, 123, -5)),
            f"{s}_Arm01_Jnt": ("C_Spine01_Jnt", (16 * x, 76, 0), (0, 0, 26 * x)),
            f"{s}_Arm02_Jnt": (f"{s}_Arm01_Jnt", (16 * x, 61, 0)),
            f"{s}_Weapon_Skt": (f"{s}_Arm02_Jnt", (16 * x, 45, 0)),
            f"{s}_Leg01_Jnt": ("C_Root_Jnt", (8.5 * x, 43, 0)),
            f"{s}_Leg02_Jnt": (f"{s}_Leg01_Jnt", (8.5 * x, 25, 0)),
            f"{s}_Leg03_Jnt": (f"{s}_Leg02_Jnt", (8.5 * x, 8, 0)),
        }
    return joints


SKELETON = Skeleton(_joints())


def part(folder, name, model, meshes, material):
    """The template of a skinned part. Its joints only bear the names by which it finds a body's."""
    joints = (element("object", name=bone) for bone in model.used_bones())
    renderers = (skinned(mesh_name, mesh, material, root="..") for mesh_name, mesh in meshes.items())
    template(folder, name, *joints, *renderers)


def bones_of(model):
    return {bone: SKELETON.place(bone) for bone in model.used_bones()}


def on_head(shape):
    """For a shape that is modelled around the head's middle."""
    shape.scale(HEAD_SCALE).at(*HEAD)
    return shape if shape.skins[0] else shape.skin("C_Head01_Jnt")


def face(*marks):
    cheeks = both(oval(17, -10.5, 4.4, 2.6, "k"))
    return Decal(27, -25, 25, "sk", eyes(10.5, -2.5, 4), cheeks, *marks)


FACES = {
    "FaceMale": face(both(path("M7,6 Q11,7.6 15,6.2", ink=1.3)), path("M-5,-11.5 Q0,-16 5,-11.5", ink=1.3)),
    "FaceFemale": face(both(path("M13,1.5 L16.2,3.4 M14,-0.6 L17,0.2", ink=1.1)),
                       path("M-4.4,-11 H4.4 Q4,-16 0,-16 Q-4,-16 -4.4,-11Z", "rd", 1.1)),
}


def is_below_hair(x, y, z):
    return y > 19 or (z < -9 and y > -3)


def head(decal):
    # Fuller below than a ball: cheeks.
    profile = [(0, -1), (0.5, -0.93), (0.86, -0.64), (1, -0.2)]
    profile += [(sin(radians(angle)), cos(radians(angle))) for angle in (72, 40)] + [(0, 1)]
    skull = lathe(profile, "sk", 18).scale(*HEAD_RADII).decal(decal).outline(where=lambda x, y, z: y < 8)
    # What all hair covers is left out.
    skull.faces = [face for face in skull.faces if not is_below_hair(*skull.middle(face))]
    ears = (ball((3, 5, 3.5), "sk", 5, 3).at(27 * x, -4, 0) for x, _ in SIDES)
    skull.lift = 1.3  # a shadow below the cheeks would look like a beard
    return [on_head(shape) for shape in (skull, *ears)]


def make():
    for name, decal in FACES.items():
        model = Model(name, head(decal), 256)
        part("Face", name, model, {"Face": model.save_mesh(bones_of(model))}, model.save_material())

"""Bodies from the neck down: each class's uniform for boys and girls, and suits with their hoods.

A "Hood", "Back" or "Tail" is a piece that gives way to what its wearer puts there.
"""
from .files import Model, element, shadow, skinned, template
from .paint import PALETTE, Decal, both, dyed, dyes, oval, path, polygon, rect, table
from .shapes import ball, box, lathe, slab, star, tube
from .student import SIDES, SKELETON, bones_of, on_head

SOCKETS = [name for name in SKELETON.joints if name.endswith("_Skt")]


def joint(upper, lower, height):
    """A skin that passes from one bone to the next around a height."""
    return lambda x, y, z: upper if y > height + 2 else lower if y < height - 2 else {upper: 0.5, lower: 0.5}


def torso(ground, front, back=(), girth=1.0):
    profile = [(13, 38), (17.5, 46), (17.5, 62), (15.5, 77), (6, 85)]
    shape = lathe([(radius * girth, y) for radius, y in profile], ground, 10, 0.8, 0.5)
    shape.decal(Decal(18 * girth, 38, 85, ground, *front)).decal(Decal(18 * girth, 38, 85, ground, *back), -1)
    return shape.outline().skin(joint("C_Spine01_Jnt", "C_Root_Jnt", 50))


def arms(sleeve, forearm, hand="sk"):
    for x, side in SIDES:
        profile = [(0, 38), (6.8, 41.5), (6.8, 48), (5.6, 51), (6.4, 61), (7, 75), (0, 81)]
        arm = lathe(profile, [hand, hand, hand, forearm, sleeve, sleeve], 5).at(16).side(x)
        arm.crease = 100
        yield arm.outline(1.7).skin(joint(f"{side}_Arm01_Jnt", f"{side}_Arm02_Jnt", 61))


def legs(thigh, shin, shoe, width=1.0):
    for x, side in SIDES:
        wide = thigh != "sk"
        profile = [(5.8 * width, 7), (6.4 * width + wide, 25), (7 * width + 1.5 * wide, 44)]
        leg = lathe(profile, [shin, thigh], 6).at(8.5).side(x)
        leg.crease = 100
        yield leg.outline(1.7).skin(joint(f"{side}_Leg01_Jnt", f"{side}_Leg02_Jnt", 25))
        foot = lathe([(0, 0), (8.8, 0.5), (8.4, 8), (0, 14)], shoe, 6, 1.45, 0.5).at(8.5, 0, 3).side(x)
        yield foot.outline(1.7).skin(f"{side}_Leg03_Jnt")


def skirt(paint, hem=31, flare=25, top=51):
    """Its hem follows the legs a little, so that they do not come through."""
    def skin(x, y, z):
        return "C_Root_Jnt" if y > hem + 1 else {"C_Root_Jnt": 0.6, ("R" if x > 0 else "L") + "_Leg01_Jnt": 0.4}

    return lathe([(flare, hem), (17.8, top)], paint, 14, 0.86, 0.5).outline().skin(skin)


def pleats(colour, other):
    return lambda row, column: other if column % 2 else colour


def scarf(colour):
    """A bright ring below the head: from above it is what is seen of a body."""
    return lathe([(17, 76), (14.5, 84), (5, 86)], colour, 8, 0.9).skin("C_Spine01_Jnt")


def cape(colour, hem=36):
    cloth = slab([(-13, 0), (13, 0), (21, hem - 80), (0, hem - 84), (-21, hem - 80)], 1.6, colour)
    return cloth.turn(16).at(0, 80, -12).outline(1.6).skin(
        lambda x, y, z: "C_Spine01_Jnt" if y > 70 else {"C_Spine01_Jnt": 0.6, "C_Tail_Jnt": 0.4}).piece("Back")


def hood(colour, edge):
    """It covers the upper half of all hair, and lies lower at the back."""
    return on_head(lathe([(32, 5), (33, 12), (28, 26), (14, 35), (0, 37.5)],
                         [edge, colour, colour, colour], 10, 1, 0.5).turn(-14).outline()).piece("Hood")


def belt(colour, buckle=None):
    return rect(-19, 36, 38, 14, colour, 0.9) + (rect(-3, 46, 6, 5, buckle, 0.9, 1) if buckle else "")


def neckwear(is_girl, colour="r"):
    if is_girl:
        return both(path("M0,75 L8,80 V70Z", colour)) + oval(0, 75, 2, 2, colour, 0.9)
    return path("M-2.6,81 H2.6 L1.8,76 L4.4,61 L0,56 L-4.4,61 L-1.8,76Z", colour)


def buttons(x, colour, heights=(55, 62, 69)):
    return "".join(oval(x, y, 1.5, 1.5, colour, 0.7) for y in heights)


def freshman(girl):
    collar = both(path("M0,78 L8,74 L11,84 L3,86Z", "w"))
    braces = both(rect(8, 49, 4, 37, "dye", 0.8))
    yield torso("w", [braces, collar, neckwear(girl), belt("dye")], [braces, belt("dye")])
    yield from arms("w", "sk")
    yield from legs("sk" if girl else "dye", "w", "md" if girl else "r")
    if girl:
        yield skirt(pleats("dye", "dyed"))


def fencer(girl):
    sash = path("M-16,80 L-9,84 L17,54 L17,46Z", "y")
    yield torso("dye", [path("M-9,84 V50 H9 V84", "w"), both(buttons(5, "y")), sash, belt("nl", "y")], [belt("nl")])
    yield from arms("dye", "w", "w")
    yield from legs("sk" if girl else "w", "nl", "nl")
    yield skirt(pleats("w", "s")) if girl else cape("dyed", 52)


def conjurer(girl):
    stars = "".join(polygon(star(3), "y", 0.5, x, y) for x, y in ((-10, 60), (10, 68)))
    yield torso("dye", [path("M-8,86 L0,58 L8,86Z", "w"), neckwear(girl, "y"), stars, path("M0,56 V40")],
                [polygon(star(8), "y", 0.9, 0, 62)])
    yield from arms("dye", "dyel")
    yield from legs("sk" if girl else "nl", "dyel" if girl else "nl", "md")
    yield skirt(pleats("dye", "dyed") if girl else "dye", 26, 26, 48)


def healer(girl):
    heart = path("M0,56 C-12,64 -7,74 0,68 C7,74 12,64 0,56Z", "r")
    yield torso("dye", [path("M-10,77 H10 L13,40 H-13Z", "w"), heart], [both(path("M0,52 L8,57 V47Z", "w"))])
    yield scarf("w")
    yield from arms("dye", "w")
    yield from legs("sk" if girl else "dyed", "w", "w")
    if girl:
        yield skirt(lambda row, column: "w" if column in (12, 13, 0) else "dye", 29)


def marksman(girl):
    target = "".join(oval(0, 63, size, size, colour, 0.7) for size, colour in ((8, "w"), (5, "r"), (2, "w")))
    stripes = both(rect(12, 49, 2.5, 36, "w"))
    yield torso("dye", [stripes, target, belt("nl")],
                [stripes, path("M-3,70 L1,74 V56", ink=3, stroke="w"), belt("nl")])
    yield from arms("dye", "sk")
    yield from legs("sk" if girl else "nl", "w", "y")
    yield tube([(-9, 54, -16, 0), (-8, 55, -16, 5), (9, 78, -18, 6), (14, 86, -19, 4), (18, 94, -19, 0)],
               ["m", "m", "w", "r"], 4).outline(1.6).skin("C_Spine01_Jnt").piece("Back")
    if girl:
        yield skirt(pleats("nl", "w"), 33, 24)


def trickster(girl):
    diamonds = [polygon([(0, 9), (6, 0), (0, -9), (-6, 0)], "y" if (x + y) % 4 else "w", 0.6, x, y)
                for x in (-12, 0, 12) for y in (56, 74)]
    yield torso("dye", [*diamonds, belt("nl")], [*diamonds, belt("nl")])
    yield lathe([(21, 77), (8, 86)], pleats("w", "y"), 12, 0.9).skin("C_Spine01_Jnt")
    yield from arms("nl", "dye", "w")
    yield from legs("sk" if girl else "nl", "dye", "y")
    if girl:
        yield skirt(pleats("dye", "nl"), 35, 27)


def trader(girl):
    apron = path("M-8,76 H8 L9,62 L15,56 V38 H-15 V56 L-9,62Z", "c") + both(path("M7,76 L8,86", ink=1.6))
    yield torso("dye", [apron, oval(0, 64, 5, 5, "y", 0.9), path("M0,66.5 V61.5"), rect(-7, 45, 14, 9, "ol", 0.8, 2)],
                [both(path("M0,54 L8,59 V49Z", "c"))])
    yield scarf("r")
    yield from arms("dye", "sk")
    yield from legs("sk" if girl else "md", "c" if girl else "md", "m")
    if girl:
        yield skirt(lambda row, column: "c" if column in (12, 13, 0) else "dye")


def mascot(girl):
    yield torso("o", [oval(0, 58, 13, 15, "c", 0.9), neckwear(True, "k" if girl else "b")], girth=1.3)
    yield from arms("o", "o", "ol")
    yield from legs("o", "o", "od", 1.2)
    yield ball(6, "c", 5, 3).at(0, 48, -19).outline(1.6).skin("C_Tail_Jnt").piece("Tail")
    yield hood("o", "ol")
    for x, _ in SIDES:
        ear = ball((11, 11, 5), "o", 7, 4).decal(Decal(11, -11, 11, "o", oval(0, 0, 6, 6, "c")))
        yield ear.at(28 * x, 149, -2).outline(1.7).skin("C_Head01_Jnt").piece("Hood")


def plate(size):
    return lathe([(size * 0.75, 0), (0, size)], "y", 4).scale(0.6, 1, 1).flat().outline(1.5)


def dinosaur(girl):
    belly = oval(0, 56, 12, 17, "yl", 0.9) + path("M-11,50 H11 M-12,57 H12 M-11,64 H11", ink=0.9)
    yield torso("g", [belly, neckwear(True, "k" if girl else "b")], girth=1.3)
    yield from arms("g", "g", "gl")
    yield from legs("g", "g", "gl", 1.2)
    yield tube([(0, 50, -16, 11), (0, 36, -32, 10), (6, 22, -46, 7), (18, 16, -58, 0)], "g",
               6).outline().skin("C_Tail_Jnt").piece("Tail")
    for y, z, lean, size in ((48, -35, -70, 13), (33, -48, -60, 10)):
        yield plate(size).turn(lean).at(0, y, z).skin("C_Tail_Jnt").piece("Tail")
    yield plate(13).turn(-80).at(0, 66, -17).skin("C_Spine01_Jnt").piece("Back")
    yield hood("g", "gd")
    for x, _ in SIDES:
        pupil = Decal(9, -9, 9, "w", oval(0.5, 0, 4.6, 5.4, "n"), oval(1.8, 2, 1.6, 1.6, "w"))
        eye = ball(9.5, "g", 6, 3).decal(pupil, least=0.35).turn(-20, 8).at(19, 151, 5).side(x)
        yield eye.outline(1.7).skin("C_Head01_Jnt").piece("Hood")
    for down, size in ((24, 20), (54, 18), (82, 15)):
        yield plate(size).at(0, 40).turn(-down).at(0, 110).skin("C_Head01_Jnt").piece("Hood")


def space_suit(girl):
    panel = rect(-9, 54, 18, 14, "s", 0.9,
                 2) + "".join(oval(x, 63, 2, 2, colour, 0.7)
                              for x, colour in ((-5, "r"), (0, "y"), (5, "g"))) + path("M-6,58 H6")
    yield torso("w", [panel, belt("b" if not girl else "p", "y")], girth=1.3)
    yield lathe([(20, 78), (29, 84), (18, 88)], ["yd", "y"], 10).outline().skin("C_Spine01_Jnt")
    yield from arms("w", "w", "o")
    yield from legs("w", "w", "o", 1.25)
    screen = Decal(15, -17, 17, "s", rect(-9, -4, 18, 14, "b" if not girl else "p", 1, 3), path("M-9,-10 H9"))
    # The antenna passes the brims of hats.
    for shape in (box(30, 34, 13, "s").decal(screen, -1).at(0, 62, -24).outline(),
                  tube([(12, 76, -26, 1.3), (34, 98, -45, 1.3), (44, 128, -50, 1.3)], "n", 3),
                  ball(6.5, "r", 6, 3).at(44, 131, -50).outline(1.6)):
        yield shape.skin("C_Spine01_Jnt").piece("Back")


EMBLEMS = {"Freshman": path("M-3,8 L1,11 V-10 M-5,-10 H7", ink=4, stroke="yl"),
           "Fencer": path("M-9,-9 L9,9 M9,-9 L-9,9", ink=3, stroke="yl"),
           "Conjurer": polygon(star(12), "yl"), "Healer": path("M0,-10 C-16,0 -9,12 0,5 C9,12 16,0 0,-10Z", "w"),
           "Marksman": oval(0, 0, 10, 10, "w") + oval(0, 0, 6, 6, "r") + oval(0, 0, 2.4, 2.4, "w"),
           "Trickster": path("M0,12 L9,0 L0,-12 L-9,0Z", "yl"),
           "Trader": oval(0, 0, 10, 10, "yl") + path("M0,6 V-6", ink=3)}


def parade(name):
    """What a class wears on festive days: its uniform below a mantle with its sign."""
    def shapes(girl):
        # What hangs at the back would come through.
        yield from (shape for shape in CLASSES[name][0](girl) if max(z for _, _, z in shape.points) > -8)
        sign = Decal(30, 56, 86, "dye", f'<g transform="translate(0 67) scale(0.82)">{EMBLEMS[name]}</g>')
        mantle = lathe([(28, 55), (27.6, 58.5), (15, 84)], ["y", "dye"], 10, 0.92, 0.5)
        for facing in 1, -1:
            hem = [(face, face.paint) for face in mantle.faces if face.paint == "y"]
            mantle.decal(sign, facing, 0.2)
            for face, paint in hem:
                face.paint, face.places = paint, None
        yield mantle.outline().skin("C_Spine01_Jnt")

    return shapes


# The colour without a choice is that of the class's shield.
CLASSES = {"Freshman": (freshman, "b"), "Fencer": (fencer, "r"), "Conjurer": (conjurer, "p"), "Healer": (healer, "g"),
           "Marksman": (marksman, "bd"), "Trickster": (trickster, "kd"), "Trader": (trader, "o")}
SUITS = {"MascotSuit": mascot, "DinosaurPyjamas": dinosaur, "SpaceSuit": space_suit}


def body_template(name, meshes, material):
    sockets = (element("item", AttachPart=socket, BoneTransform="#" + socket) for socket in SOCKETS)
    bones = element("VornActorCacheBone", element("CacheAttachTransforms", *sockets),
                    BaseBone=",".join("#" + bone for bone in SKELETON.joints))
    template("Body", name, element("Animator"), element("VornActorAnimation"), bones, SKELETON.objects(),
             *(skinned(piece, mesh, material, reach=130) for piece, mesh in meshes.items()), shadow(105))


def save_pieces(model):
    """Only the body itself, which comes first, brings all joints."""
    meshes = {"Body": model.save_mesh({name: SKELETON.place(name) for name in SKELETON.joints},
                                      where=lambda face: not face.piece)}
    for piece in dict.fromkeys(face.piece for face, _ in model.triangles if face.piece):
        meshes[piece] = model.save_mesh(bones_of(model), piece, lambda face: face.piece == piece)
    return meshes


def make():
    variants = [row["asset_path"].rpartition("/")[2] for row in table("ObjectColor")
                if "/Uniform/" in row["asset_path"]]
    for is_girl, gender in ((False, "Male"), (True, "Female")):
        festive = {f"Parade{name}": (parade(name), colour) for name, (_, colour) in CLASSES.items()}
        for name, (shapes, colour) in (CLASSES | festive).items():
            model = Model(f"Uniform{name}{gender}", shapes(is_girl), 256)
            meshes = save_pieces(model)
            looks = {name: dyed(PALETTE[colour])} | {each: dyes()[int(each[-1])]
                                                     for each in variants if each[:-1] == name}
            for look, colours in looks.items():
                full = f"Uniform{look}{gender}"
                body_template(full, meshes, model.save_material(full, colours))
        for name, shapes in SUITS.items():
            model = Model(name + gender, shapes(is_girl), 256)
            body_template(model.name, save_pieces(model), model.save_material())

"""Writes models, their materials and templates in the forms that the game reads."""
from output import write

from .paint import Sheet
from .shapes import add, sub, times


def numbers(values, digits=3, between=","):
    return between.join(f"{round(value, digits) + 0:g}" for value in values)


def metres(centimetres):
    return numbers(times(centimetres, 0.01))


def element(tag, *children, **attributes):
    head = tag + "".join(f' {name}="{value}"' for name, value in attributes.items() if value is not None)
    lines = "".join(f"  {line}\n" for child in children if child for line in child.splitlines())
    return f"<{head}>\n{lines}</{tag}>" if lines else f"<{head}/>"


class Skeleton:
    """Joints by name: (parent, place in the unposed model[, turn at rest])."""

    def __init__(self, joints):
        self.joints = joints

    def place(self, name):
        return self.joints[name][1]

    def rest(self, name):
        return self.joints[name][2] if len(self.joints[name]) > 2 else (0, 0, 0)

    def objects(self, name="C_Root_Jnt"):
        parent, place = self.joints[name][:2]
        children = (self.objects(child) for child, joint in self.joints.items() if joint[0] == name)
        return element("object", *children, name=name, id=name,
                       position=metres(sub(place, self.place(parent)) if parent else place),
                       rotation=numbers(self.rest(name)) if any(self.rest(name)) else None)


class Model:
    """Shapes that share one picture. Saving gives the paths by which templates name the files."""

    def __init__(self, name, shapes, size=None):
        self.name = name
        self.triangles = [triangle for shape in shapes for triangle in shape.triangles()]
        paints = list(dict.fromkeys(face.paint for face, _ in self.triangles))
        self.sheet = Sheet(size or (32 if all(isinstance(paint, str) for paint in paints) else 128), paints)
        print(f"{len(self.triangles):5} {name}")

    def used_bones(self):
        return list(dict.fromkeys(bone for _, corners in self.triangles for *_, skin in corners for bone in skin))

    def save_mesh(self, bones=None, suffix="", where=lambda face: True):
        """`bones` are places by name. OBJ files count x to the left and go round the other way."""
        def mirrored(vector, digits=3):
            return numbers((-vector[0], *vector[1:]), digits, " ")

        points, uvs, normals, faces = {}, {}, {}, []
        for face, corners in self.triangles:
            indices = []
            for corner, (point, normal, skin) in enumerate(corners if where(face) else ()):
                shares = " ".join(f"{bone} {share:g}" for bone, share in skin.items()) if bones else ""
                keys = ((shares, mirrored(times(point, 0.01))), numbers(self.sheet.uv(face, corner), 4, " "),
                        mirrored(normal, 2))
                indices.append("/".join(str(known.setdefault(key, len(known) + 1))
                                        for known, key in zip((points, uvs, normals), keys)))
            if indices:
                faces.append("f " + " ".join(indices[::-1]))
        lines = [f"bone {name} {mirrored(times(place, 0.01))}" for name, place in (bones or {}).items()]
        last = ""
        for shares, point in points:
            lines += [f"skin {shares}"] * (shares != last) + [f"v {point}"]
            last = shares
        lines += [f"vt {uv}" for uv in uvs] + [f"vn {normal}" for normal in normals] + faces
        write(f"Model/Actor/{self.name}{suffix}.obj", "\n".join(lines))
        return f"Model/Actor/{self.name}{suffix}"

    def save_material(self, name=None, colours=None, is_hiding=False):
        name = name or self.name
        picture = f"Picture/Actor/{name}"
        if is_hiding:
            name, look = name + "Hiding", {"Color": "#ffffff80", "SourceBlend": 5}
        else:
            self.sheet.save(f"{picture}.png", colours or {})
            look = {}
        write(f"Material/Actor/{name}.xml", element("Material", Shader="Toon", MainTexture=picture, **look))
        return f"Material/Actor/{name}"


def skinned(name, mesh, material, root="#C_Root_Jnt", reach=None):
    """`reach` is the radius of a ball around the root that holds every pose."""
    bounds = reach and metres((0, 0, 0, reach, reach, reach))
    renderer = element("SkinnedMeshRenderer", id=name, SharedMesh=mesh, Materials=material, RootBone=root,
                       LocalBounds=bounds)
    return element("object", renderer, name=name)


def shadow(width):
    renderer = element("MeshRenderer", Shape="Quad", Materials="Material/Shadow", SortingOrder=-1)
    return element("object", renderer, name="ShadowProjector", position="0,0.04,0", rotation="90,0,0",
                   scale=f"{width / 100:g}")


def template(folder, name, *children):
    write(f"Prefab/Actor/{folder}/{name}.xml", element("object", *children, name=name))


def rigid(folder, name, shapes, size=None):
    """Something that hangs at a socket, with its looks for normal times and for hiding."""
    model = Model(name, shapes, size)
    looks = f"{model.save_material()},{model.save_material(is_hiding=True)}"
    collection = element("VornActorRenderingDataCollection",
                         element("Values", element("item", Renderer="Model", Materials=looks)))
    renderer = element("MeshRenderer", SharedMesh=model.save_mesh(), Materials=looks.split(",")[0])
    template(folder, name, collection, element("object", renderer, name="Model"))

"""Simple bodies to model with. Lengths are centimetres: x right, y up, z the way a figure looks."""
from math import acos, cos, pi, radians, sin, sqrt

INK = "n"


def add(a, b):
    return tuple(p + q for p, q in zip(a, b))


def sub(a, b):
    return tuple(p - q for p, q in zip(a, b))


def times(a, factor):
    return tuple(p * factor for p in a)


def dot(a, b):
    return sum(p * q for p, q in zip(a, b))


def cross(a, b):
    return (a[1] * b[2] - a[2] * b[1], a[2] * b[0] - a[0] * b[2], a[0] * b[1] - a[1] * b[0])


def unit(a):
    return times(a, 1 / (sqrt(dot(a, a)) or 1))


def total(vectors):
    return tuple(map(sum, zip(*vectors)))


def turned(point, x=0, y=0, z=0):
    """By degrees, in the engine's order: around z, then x, then y."""
    p = list(point)
    for angle, i, k in ((z, 0, 1), (x, 1, 2), (y, 2, 0)):
        c, s = cos(radians(angle)), sin(radians(angle))
        p[i], p[k] = p[i] * c - p[k] * s, p[i] * s + p[k] * c
    return tuple(p)


class Face:
    """A triangle. Its paint is a colour's name, or a decal with a place on it for each corner."""

    def __init__(self, corners, paint, row=0, is_outlined=True, piece=""):
        self.corners, self.paint, self.row, self.is_outlined = corners, paint, row, is_outlined
        self.piece = piece
        self.places = None


class Shape:
    """Triangles over shared points. Operations change the shape and return it, to be chained."""

    def __init__(self, points, faces, crease=65):
        self.points, self.faces, self.crease = points, faces, crease
        self.skins = [None] * len(points)
        self.ink = 0
        self.lift = 0.3  # how far its normals lean to the sky, which keeps shadows small
        centre = times(total(points), 1 / len(points))
        if sum(dot(self.area(face), sub(self.middle(face), centre)) for face in faces) < 0:
            for face in faces:
                face.corners = face.corners[::-1]

    def area(self, face):
        a, b, c = (self.points[i] for i in face.corners)
        return cross(sub(b, a), sub(c, a))

    def middle(self, face):
        return times(total(self.points[i] for i in face.corners), 1 / 3)

    def bend(self, move):
        self.points = [move(*point) for point in self.points]
        return self

    def at(self, x=0, y=0, z=0):
        return self.bend(lambda *point: add(point, (x, y, z)))

    def turn(self, x=0, y=0, z=0):
        return self.bend(lambda *point: turned(point, x, y, z))

    def scale(self, x, y=None, z=None):
        y, z = (x, x) if y is None else (y, z)
        for face in self.faces if x * y * z < 0 else ():
            face.corners, face.places = face.corners[::-1], face.places and face.places[::-1]
        return self.bend(lambda a, b, c: (a * x, b * y, c * z))

    def side(self, sign):
        """As it is for the right side (1), mirrored for the left (-1)."""
        return self.scale(sign, 1, 1)

    def flat(self):
        self.crease = 10
        return self

    def outline(self, width=2, where=None):
        """An ink line around it, from the triangles whose middle `where` accepts."""
        self.ink = width
        for face in self.faces if where else ():
            face.is_outlined = face.is_outlined and where(*self.middle(face))
        return self

    def piece(self, name):
        """For a part of the model that the game can leave out."""
        for face in self.faces:
            face.piece = name
        return self

    def decal(self, decal, facing=1, least=0.05):
        """Projects a drawing along z onto the front (1) or the back (-1), as the shape stands now."""
        for face in self.faces:
            if unit(self.area(face))[2] * facing > least:
                face.paint = decal
                face.places = [self.points[i][:2] for i in face.corners]
        return self

    def skin(self, bones):
        """A bone's name, or a function from a point to a name or to {name: share}."""
        found = [bones(*point) if callable(bones) else bones for point in self.points]
        self.skins = [{each: 1} if isinstance(each, str) else each for each in found]
        return self

    def surroundings(self):
        """For each point, the normals of its triangles and the angles that they have there."""
        around = [[] for _ in self.points]
        for face in self.faces:
            normal = unit(self.area(face))
            for k in range(3):
                a, b, c = (self.points[face.corners[(k + i) % 3]] for i in range(3))
                angle = acos(max(-1, min(1, dot(unit(sub(b, a)), unit(sub(c, a))))))
                around[face.corners[k]].append((normal, angle))
        return around

    def triangles(self):
        """Yields each face with its three (point, normal, skin), and then those of the outline.

        The outline is the shape once more, a little larger and inside out: only its far side is drawn.
        """
        around = self.surroundings()

        def normal(i, own=None):
            near = (n for n in around[i] if not own or dot(n[0], own) > cos(radians(self.crease)))
            return unit(total(times(*n) for n in near))

        def swollen(i):
            lean = max(0.6, min(dot(normal(i), n) for n, _ in around[i]))
            return add(self.points[i], times(normal(i), self.ink / lean))

        for face in self.faces:
            own = unit(self.area(face))
            yield face, [(self.points[i], unit(add(normal(i, own), (0, self.lift, 0))), self.skins[i])
                         for i in face.corners]
        for face in self.faces:
            if self.ink and face.is_outlined:
                corners = [(swollen(i), (0, 1, 0), self.skins[i]) for i in face.corners[::-1]]
                yield Face(None, INK, piece=face.piece), corners


def loft(rings, paint):
    """A skin over closed rings of equally many points; a ring of one point is a tip.

    The paint is a colour, a list with one for each band, or a function of band and column.
    """
    points, starts, faces = [], [], []
    for ring in rings:
        starts.append(len(points))
        points += ring
    count = max(map(len, rings))
    for row in range(len(rings) - 1):
        for column in range(count):
            a, b, c, d = (starts[row + up] + (column + on) % len(rings[row + up])
                          for up, on in ((0, 0), (0, 1), (1, 1), (1, 0)))
            colour = paint(row, column) if callable(paint) else paint if isinstance(paint, str) else paint[row]
            # The diagonals of the left half mirror those of the right.
            pair = ((a, b, c), (a, c, d)) if column < count / 2 else ((a, b, d), (b, c, d))
            faces += [Face(corners, colour, row) for corners in pair if len(set(corners)) == 3]
    return Shape(points, faces)


def lathe(profile, paint, sides=8, depth=1, phase=0):
    """Turns (radius, y) pairs around the y axis; `depth` flattens it along z."""
    angles = [2 * pi * (i + phase) / sides for i in range(sides)]
    return loft([[(r * sin(a), y, r * cos(a) * depth) for a in angles] if r else [(0, y, 0)]
                 for r, y in profile], paint)


def ball(radius, paint, sides=8, bands=5):
    """The radius is a number, or one for each axis."""
    profile = [(round(sin(pi * i / bands), 6), -cos(pi * i / bands)) for i in range(bands + 1)]
    shape = lathe(profile, paint, sides).scale(*(radius if isinstance(radius, tuple) else (radius,)))
    shape.crease = 100
    return shape


def rod(radius, low, high, paint, sides=6):
    return lathe([(0, low), (radius, low), (radius, high), (0, high)], paint, sides)


def box(width, height, depth, paint, bevel=0):
    def ring(y, inset):
        x, z = width / 2 - inset, depth / 2 - inset
        half = [(x - bevel, z), (x, z - bevel), (x, bevel - z), (x - bevel, -z)] if bevel else [(x, z), (x, -z)]
        return [(a, y, b) for a, b in half] + [(-a, y, b) for a, b in half[::-1]]

    top = height / 2
    levels = [(-top, bevel), (bevel - top, 0), (top - bevel, 0), (top, bevel)] if bevel else [(-top, 0), (top, 0)]
    return capped([ring(*level) for level in levels], paint).flat()


def capped(rings, paint):
    """A loft closed by fans from the first point of its end rings, which must see all the others."""
    open_shape, count = loft(rings, paint), len(rings[0])
    faces, points = open_shape.faces, open_shape.points
    axis = sub(total(rings[-1]), total(rings[0]))
    for start, sign, colour in ((0, -1, faces[0].paint), (len(points) - count, 1, faces[-1].paint)):
        for i in range(1, count - 1):
            face = Face((start, start + i, start + i + 1), colour)
            if dot(open_shape.area(face), axis) * sign < 0:
                face.corners = face.corners[::-1]
            faces.append(face)
    return open_shape


def slab(corners, thickness, paint):
    """A flat piece that faces along z, from its (x, y) corners."""
    return capped([[(x, y, z) for x, y in corners] for z in (-thickness / 2, thickness / 2)], paint).flat()


def tube(path, paint, sides=5):
    """Along (x, y, z, radius) points; a radius of 0 makes a tip."""
    rings, across = [], (0.9, 0.02, 0.43)
    for i, (*centre, radius) in enumerate(path):
        along = unit(sub(path[min(i + 1, len(path) - 1)][:3], path[max(i - 1, 0)][:3]))
        across = unit(sub(across, times(along, dot(across, along))))
        other = cross(along, across)
        angles = [2 * pi * k / sides for k in range(sides if radius else 1)]
        rings.append([add(centre, times(add(times(across, cos(a)), times(other, sin(a))), radius)) for a in angles])
    shape = loft(rings, paint)
    shape.crease = 100
    return shape


def card(corners, paint):
    """A single face towards +z, for small marks."""
    shape = Shape([(x, y, 0) for x, y in corners], [Face((0, i, i + 1), paint) for i in range(1, len(corners) - 1)])
    for face in shape.faces:
        if shape.area(face)[2] < 0:
            face.corners = face.corners[::-1]
    return shape


def circle(radius, sides=8):
    return [(radius * sin(2 * pi * i / sides), radius * cos(2 * pi * i / sides)) for i in range(sides)]


def star(radius, inner=0.5, rays=5):
    """Begins at an inner corner."""
    return [(sin(pi * i / rays) * radius * (inner if i % 2 else 1),
             cos(pi * i / rays) * radius * (inner if i % 2 else 1))
            for i in range(1, 2 * rays + 1)]

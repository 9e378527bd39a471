"""Meshes with coloured vertices, put together from boxes and turned shapes. Units are metres."""
import math
import random
from contextlib import contextmanager

from output import CONTENT, write


def numbers(*values, gap=","):
    return gap.join(f"{round(value, 3) + 0:g}" for value in values)


def rgb(color):
    """Takes "#rrggbb", "#rrggbbaa" or numbers."""
    if not isinstance(color, str):
        return tuple(color)
    return tuple(int(color[i:i + 2], 16) / 255 for i in range(1, len(color), 2))


def mix(a, b, share):
    return tuple(x + (y - x) * share for x, y in zip(rgb(a), rgb(b)))


def lighter(color, share):
    """A negative share darkens towards the navy of the game's outlines."""
    return mix(color, "#ffffff" if share > 0 else "#26335e", abs(share))


def noise(x, z, size):
    """From -1 to 1, changing smoothly over about `size` metres."""
    def at(i, k):
        return random.Random(i * 7919 + k * 104729).uniform(-1, 1)

    (i, u), (k, v) = ((int(cell), rest) for cell, rest in (divmod(x / size, 1), divmod(z / size, 1)))
    return (at(i, k) * (1 - u) + at(i + 1, k) * u) * (1 - v) + (at(i, k + 1) * (1 - u) + at(i + 1, k + 1) * u) * v


def colors_of(outline, color):
    """A colour for each corner, from one colour, a list of them, or a function of the corner."""
    if callable(color):
        return [color(*corner) for corner in outline]
    return color if isinstance(color, list) else [color] * len(outline)


def fan(x, z, radius, sides=16, depth=None):
    """The triangles of a circle, each beginning with the middle."""
    rim = circle(x, z, radius, sides, depth)
    return [[(x, z), a, b] for a, b in zip(rim, rim[1:] + rim[:1])]


def turned(point, yaw=0, pitch=0, roll=0):
    x, y, z = point
    c, s = math.cos(math.radians(roll)), math.sin(math.radians(roll))
    x, y = x * c - y * s, x * s + y * c
    c, s = math.cos(math.radians(pitch)), math.sin(math.radians(pitch))
    y, z = y * c - z * s, y * s + z * c
    c, s = math.cos(math.radians(yaw)), math.sin(math.radians(yaw))
    return x * c + z * s, y, z * c - x * s


def normal_of(points):
    """Points to the side from which the corners run clockwise."""
    n = [0, 0, 0]
    for a, b in zip(points, points[1:] + points[:1]):
        for i in range(3):
            j, k = (i + 1) % 3, (i + 2) % 3
            n[i] += (a[j] - b[j]) * (a[k] + b[k])
    length = math.hypot(*n) or 1
    return tuple(part / length for part in n)


def circle(x, z, radius, sides=16, depth=None):
    angles = [2 * math.pi * i / sides for i in range(sides)]
    return [(x + radius * math.cos(a), z + (depth or radius) * math.sin(a)) for a in angles]


def rectangle(x0, z0, x1, z1):
    return [(x0, z0), (x1, z0), (x1, z1), (x0, z1)]


def star(x, y, radius):
    """Returns the pieces of a five-pointed star."""
    points = [(x + (radius if i % 2 == 0 else radius * 0.45) * math.sin(i * math.pi / 5),
               y + (radius if i % 2 == 0 else radius * 0.45) * math.cos(i * math.pi / 5)) for i in range(10)]
    return [[(x, y), points[i - 1], points[i], points[i + 1]] for i in range(0, 10, 2)]


class Model:
    def __init__(self):
        self.faces = []  # Each is a list of (position, normal, colour).
        self._frames = []

    @contextmanager
    def at(self, x=0, y=0, z=0, yaw=0, pitch=0, roll=0):
        """Moves and turns all that is added inside the `with`."""
        self._frames.append(((x, y, z), (yaw, pitch, roll)))
        yield self
        self._frames.pop()

    def corners(self, corners):
        for offset, angles in reversed(self._frames):
            corners = [(tuple(a + b for a, b in zip(turned(p, *angles), offset)), turned(n, *angles), c)
                       for p, n, c in corners]
        front = normal_of([corner[0] for corner in corners])
        if sum(a * b for corner in corners for a, b in zip(front, corner[1])) < 0:
            corners = corners[::-1]
        self.faces.append([(p, n, rgb(c)) for p, n, c in corners])

    def face(self, points, color, towards=(0, 1, 0)):
        normal = normal_of(points)
        if sum(a * b for a, b in zip(normal, towards)) < 0:
            normal = tuple(-part for part in normal)
        self.corners([(point, normal, shade) for point, shade in zip(points, colors_of(points, color))])

    def flat(self, outline, y, color):
        self.face([(x, y, z) for x, z in outline], colors_of(outline, color))

    def panel(self, outline, z, color):
        """An upright shape that faces south."""
        self.face([(x, y, z) for x, y in outline], colors_of(outline, color), (0, 0, -1))

    def box(self, x, y, z, width, height, depth, color, top=None):
        """Stands on y. Its sides darken a little towards the ground."""
        outline = rectangle(x - width / 2, z - depth / 2, x + width / 2, z + depth / 2)
        foot = lighter(color, -0.1) if y < 0.05 else color
        normals = (0, 0, -1), (1, 0, 0), (0, 0, 1), (-1, 0, 0)
        for (ax, az), (bx, bz), n in zip(outline, outline[1:] + outline[:1], normals):
            self.corners([((ax, y, az), n, foot), ((bx, y, bz), n, foot),
                          ((bx, y + height, bz), n, color), ((ax, y + height, az), n, color)])
        self.flat(outline, y + height, top or color)

    def lathe(self, x, y, z, rings, sides=8):
        """Turns rings of (radius, height, colour, slope of the normal in degrees) about the y axis."""
        def corner(ring, side):
            radius, height, color, slope = ring
            c, s = math.cos(2 * math.pi * side / sides), math.sin(2 * math.pi * side / sides)
            out, up = math.cos(math.radians(slope)), math.sin(math.radians(slope))
            return (x + radius * c, y + height, z + radius * s), (out * c, up, out * s), color

        for low, high in zip(rings, rings[1:]):
            for side in range(sides):
                corners = [corner(low, side), corner(low, side + 1), corner(high, side + 1), corner(high, side)]
                self.corners(corners[1:] if low[0] < 1e-6 else corners[:3] if high[0] < 1e-6 else corners)

    def post(self, x, y, z, radius, height, color, top=None, sides=8, taper=1):
        self.lathe(x, y, z, [(radius, 0, color, 0), (radius * taper, height, color, 0)], sides)
        self.flat(circle(x, z, radius * taper, sides), y + height, top or color)

    def cone(self, x, y, z, radius, height, color, sides=8):
        slope = math.degrees(math.atan2(radius, height))
        self.lathe(x, y, z, [(radius, 0, color, slope), (0, height, lighter(color, 0.2), slope)], sides)

    def ball(self, x, y, z, radius, color, height=None, sides=8, top=None):
        """Around y, darker below and lighter above. The underside, which no camera sees, is left open."""
        def shade(slope):
            return mix(color, top or lighter(color, 0.3), slope / 90) if slope > 0 else lighter(color, slope / 280)

        slopes = (-55, -15, 25, 60, 90) if sides > 6 else (-40, 25, 90)
        self.lathe(x, y, z, [(radius * math.cos(math.radians(a)), (height or radius) * math.sin(math.radians(a)),
                              shade(a), a) for a in slopes], sides)

    def roof(self, x0, z0, x1, z1, y, height, color):
        """A hipped roof in rows of tiles."""
        inset = min(x1 - x0, z1 - z0, 9) / 2
        rows = max(2, round(inset / 0.75))
        rings = [[(x, y + height * i / rows, z) for x, z in
                  rectangle(x0 + inset * i / rows, z0 + inset * i / rows, x1 - inset * i / rows, z1 - inset * i / rows)]
                 for i in range(rows + 1)]
        for row, (low, high) in enumerate(zip(rings, rings[1:])):
            for i in range(4):
                j = (i + 1) % 4
                self.face([low[i], low[j], high[j], high[i]], [lighter(color, 0.1)] * 2 + [lighter(color, -0.16)] * 2)
        self.face(rings[-1], lighter(color, 0.12))

    def save(self, name):
        positions, normals, faces = {}, {}, []
        for face in self.faces:
            words = []
            # These files count x to the left, which also turns the faces round.
            for (x, y, z), (nx, ny, nz), color in reversed(face):
                position = numbers(-x, y, z, *(round(part, 2) for part in color), gap=" ")
                normal = numbers(*(round(part, 2) for part in (-nx, ny, nz)), gap=" ")
                words.append(f"{positions.setdefault(position, len(positions) + 1)}//"
                             f"{normals.setdefault(normal, len(normals) + 1)}")
            faces.append("f " + " ".join(words))
        lines = [f"v {v}" for v in positions] + [f"vn {n}" for n in normals] + faces
        write(f"Mesh/{name}.obj", "\n".join(lines) + "\n")
        return f"Mesh/{name}"

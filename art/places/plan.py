"""A map in the making. Whatever is put here is written both as what players see and as what blocks or
hides them, so the two cannot differ."""
import json
import math
import random
from collections import defaultdict

from .model import CONTENT, Model, circle, colors_of, fan, lighter, mix, numbers, rectangle, rgb, turned, write
from .props import CREAM, GLASS, PROPS, RED, SAND, WHITE, YELLOW

SECTION = 40
# Floors lie just below 0, each level a little above the last, so that nothing flickers.
LEVELS = 8
FLOOR_LIGHT = 0.97  # Floors are a little darker than what stands on them.
WALL_HEIGHT, LOW_WALL = 3.0, 0.9
SHOT_HEIGHT = 1.0  # Everybody sees and shoots across what is lower.
# How much lighter the corners of a tile are, from the south-west round to the north-west.
RELIEF = -0.02, -0.075, 0.02, 0.2


def renderer(mesh, material="Painted", order=0):
    order = f' SortingOrder="{order}"' if order else ""
    return f'<MeshRenderer SharedMesh="{mesh}" Materials="Material/{material}"{order}/>'


def placed(x, z, yaw, content, scale=1):
    return (f'<object position="{numbers(x, 0, z)}"' + (f' rotation="0,{round(yaw)},0"' if yaw else "") +
            (f' scale="{numbers(scale)}"' if scale != 1 else "") + f">{content}</object>")


def listed(opening, lines, closing="</object>"):
    return "\n  ".join([opening, *lines]) + f"\n{closing}\n"


def spawn_points(map_name):
    """Circles around everything that the table has on this map."""
    for row in json.loads((CONTENT / "MasterData/WorldMap.json").read_text()):
        if row["asset_path"] == f"ScriptableObject/Map/{map_name}":
            yield row["spawnpoint_x"], row["spawnpoint_z"], 4
            yield from ((p["position_x"], p["position_y"], 1.6) for p in row.get("spawn_points", ())
                        if isinstance(p, dict))


class Site:
    def __init__(self, name, keep_free=()):
        """`keep_free` lists circles (x, z, radius) in which nothing may block, besides the spawn points."""
        self.name, self.keep_free = name, [*spawn_points(name), *keep_free]
        self.chance = random.Random(1)
        self.floors = defaultdict(list)
        self.paved = []  # (level, box) of tiled floors, below which nothing need be drawn.
        self.things = defaultdict(list)
        self.shadows = defaultdict(Model)
        self.blocks, self.bushes, self.areas, self.houses, self.sounds = [], [], [], [], []
        self.taken = defaultdict(list)  # Boxes that scattered things stay out of, by cells of 8 m.
        self.walked = defaultdict(list)  # Those of paths and floors among them.

    @staticmethod
    def section(x, z):
        return math.floor(x / SECTION), math.floor(z / SECTION)

    @staticmethod
    def _cells(x0, z0, x1, z1):
        return [(i, k) for i in range(int(x0 // 8), int(x1 // 8) + 1) for k in range(int(z0 // 8), int(z1 // 8) + 1)]

    def take(self, *box):
        for cell in self._cells(*box):
            self.taken[cell].append(box)

    def is_taken(self, x0, z0, x1, z1, boxes=None):
        boxes = self.taken if boxes is None else boxes
        return any(x0 < b[2] and b[0] < x1 and z0 < b[3] and b[1] < z1
                   for cell in self._cells(x0, z0, x1, z1) for b in boxes[cell])

    def hides_somebody(self, x, z, radius=1.8, reach=4.2):
        """Whether a tree would hide who walks on a floor or fights at a spawn point: the camera looks north."""
        behind = x - radius, z + 0.5, x + radius, z + reach
        return self.covers_free(*behind) or self.is_taken(*behind, self.walked)

    def covers_free(self, x0, z0, x1, z1):
        return any(math.hypot(max(x0 - x, 0, x - x1), max(z0 - z, 0, z - z1)) < r for x, z, r in self.keep_free)

    def paint(self, outline, color, level=1, takes=True):
        xs, zs = zip(*outline)
        self.floors[self.section(sum(xs) / len(xs), sum(zs) / len(zs))].append((level, outline, color))
        if takes:
            box = min(xs), min(zs), max(xs), max(zs)
            self.take(*box)
            for cell in self._cells(*box):
                self.walked[cell].append(box)

    def disc(self, x, z, radius, inner, outer, level, sides=20, depth=None):
        """A circle whose colour changes from its middle to its edge."""
        for piece in fan(x, z, radius, sides, depth):
            self.paint(piece, [inner, outer, outer], level)

    def flower(self, x, z, radius, colors, level, petals=8):
        """A mosaic. Its petals take the colours in turn."""
        for i in range(petals):
            petal = (turned((a * radius, 0, b * radius), i * 360 / petals)
                     for a, b in circle(0, 0.6, 1.7 / petals, 10, 0.4))
            self.paint([(x + a, z + b) for a, _, b in petal], colors[i % len(colors)], level + i % 2 / 4)
        self.disc(x, z, radius * 0.26, lighter(YELLOW, 0.5), YELLOW, level + 0.5, 14)

    def tiles(self, x0, z0, x1, z1, a, b, size=2, level=2, depth=None, rim=None, bond=False, relief=1):
        """A chequered floor, with a rim of another colour around it if one is given.

        With `bond` it is laid like bricks or boards, in tones between the two colours."""
        columns, rows = max(1, round((x1 - x0) / size)), max(1, round((z1 - z0) / (depth or size)))
        width, height = (x1 - x0) / columns, (z1 - z0) / rows
        for k in range(rows):
            shift = k % 2 / 2 if bond else 0
            for i in range(columns + bool(shift)):
                if bond:
                    tone = mix(a, b, self.chance.random())
                else:
                    tone = lighter(b if (i + k) % 2 else a, self.chance.uniform(0, 0.08))
                left, right = x0 + max(i - shift, 0) * width, x0 + min(i + 1 - shift, columns) * width
                self.paint(rectangle(left, z0 + k * height, right, z0 + (k + 1) * height),
                           [lighter(tone, share * relief) for share in RELIEF], level)
        self.paved.append((level, (x0, z0, x1, z1)))
        if rim:
            self.line(rectangle(x0, z0, x1, z1), 0.5, rim, level + 1, closed=True)

    def line(self, points, width, color, level=4, closed=False):
        for (ax, az), (bx, bz) in zip(points, points[1:] + (points[:1] if closed else [])):
            length = math.hypot(bx - ax, bz - az)
            dx, dz = (bx - ax) / length, (bz - az) / length
            steps, half = math.ceil(length / 8), width / 2
            for i in range(steps):
                near, far = length * i / steps - half * (i == 0), length * (i + 1) / steps + half * (i == steps - 1)
                self.paint([(ax + dx * along + dz * side, az + dz * along - dx * side)
                            for along, side in ((near, half), (far, half), (far, -half), (near, -half))], color, level)

    def path(self, points, width=4, color="#f9e4b4", rim="#e8c98c"):
        """A trodden way with round bends and some stones in it."""
        for (ax, az), (bx, bz) in zip(points, points[1:]):
            length = math.hypot(bx - ax, bz - az)
            dx, dz, steps = (bx - ax) / length, (bz - az) / length, math.ceil(length / 3)
            for extra, shade, level in (0.3, rim, 1), (0, color, 1.5):
                half = width / 2 + extra
                for x, z in (ax, az), (bx, bz):
                    self.paint(circle(x, z, half), shade, level)
                for i in range(steps):
                    near, far = length * i / steps, length * (i + 1) / steps
                    self.paint([(ax + dx * along + dz * side, az + dz * along - dx * side)
                                for along, side in ((near, half), (far, half), (far, -half), (near, -half))], shade,
                               level)
            for i in range(int(length / 1.5)):
                side, size = self.chance.uniform(-0.36, 0.36) * width, self.chance.uniform(0.16, 0.34)
                self.paint(circle(ax + dx * i * 1.5 + dz * side, az + dz * i * 1.5 - dx * side, size * 1.3, 6, size),
                           lighter(rim, 0.25), 1.75)

    def litter(self, x0, z0, x1, z1, colors, per_square_metre=0.25):
        """Petals, leaves or scraps of paper on a floor."""
        for _ in range(int((x1 - x0) * (z1 - z0) * per_square_metre)):
            x, z, yaw = self.chance.uniform(x0, x1), self.chance.uniform(z0, z1), self.chance.uniform(0, 360)
            leaf = [turned(point, yaw) for point in ((-0.17, 0, 0), (0, 0, -0.09), (0.17, 0, 0), (0, 0, 0.09))]
            self.paint([(x + a, z + b) for a, _, b in leaf], self.chance.choice(colors), 7.5, takes=False)

    def block(self, x, z, width, depth, height, yaw=0):
        area = ' Area="LowObstacle"' if height < SHOT_HEIGHT else ""
        self.blocks.append(placed(x, z, yaw, f'<NavBlock Size="{numbers(width, 4, depth)}"{area}/>'))

    def shade(self, x, z, radius):
        """A round shadow that fades towards its edge."""
        for piece in fan(x, z, radius, 10):
            self.shadows[self.section(x, z)].flat(piece, 0.005, [WHITE, "#ffffff00", "#ffffff00"])

    def put(self, name, x, z, yaw=0, scale=1, room=None):
        """Leaves the prop out where it would block a spawn point or, with `room`, stand that near to others."""
        thing = PROPS[name]
        width, depth = (side * scale for side in thing.size)
        outline = [(x + p[0], z + p[2])
                   for p in (turned((a, 0, b), yaw)
                             for a, b in rectangle(-width / 2, -depth / 2, width / 2, depth / 2))]
        xs, zs = zip(*outline)
        box = min(xs), min(zs), max(xs), max(zs)
        if (thing.height or name == "Bush") and self.covers_free(*box):
            return False
        if room is not None and self.is_taken(box[0] - room, box[1] - room, box[2] + room, box[3] + room):
            return False
        self.take(*box)
        section = self.section(x, z)
        self.things[section].append(placed(x, z, yaw, renderer(f"Mesh/Prop/{name}"), scale))
        if thing.shadow:
            reach = thing.shadow * scale
            self.shade(x + reach * 0.15, z - reach * 0.05, reach)
        elif thing.height:
            self.shadows[section].flat([(a + (a - x) * 0.08 + 0.25, b + (b - z) * 0.15) for a, b in outline], 0.005,
                                       "#ffffff58")
        if thing.height:
            self.block(x, z, width, depth, thing.height, yaw)
        if name == "Bush":
            self.bushes.append(f'<object position="{numbers(x, 0.5, z)}" layer="HidingArea">'
                               f'<SphereCollider Radius="{numbers(1.4 * scale)}" IsTrigger="true"/>'
                               "<HidingArea/></object>")
        return True

    def row(self, names, x0, z0, x1, z1, count, yaw=0):
        names = names.split()
        for i in range(count):
            share = i / max(count - 1, 1)
            self.put(names[i % len(names)], x0 + (x1 - x0) * share, z0 + (z1 - z0) * share, yaw)

    def grid(self, names, x0, z0, x1, z1, columns, rows, yaw=0):
        for k in range(rows):
            z = z0 + (z1 - z0) * k / max(rows - 1, 1)
            self.row(names, x0, z, x1, z, columns, yaw)

    def effect(self, x, z, kind, radius, has_particle=True):
        """An unpainted circle that does something to those in it."""
        particle, value = {
            "SpeedPlate": ("P_AreaSpeed", 'EffectKey="IncreaseMSPD" EffectValue="80"'),
            "MudField": ("P_AreaMud", 'EffectKey="DecreaseMSPD" EffectValue="-35"'),
            "PosionSwamp": ("P_AreaPoison",
                            'EffectKey="Poison" EffectValueType="Point" EffectValue="-20" EffectRefreshTime="1"'),
            "HealingCircle": ("P_AreaHeal", 'EffectKey="RegenHP" EffectValue="2" EffectRefreshTime="1"'),
        }[kind]
        shown = f'ParticleName="{particle}" ' if has_particle else ""
        self.keep_free.append((x, z, radius))
        self.areas.append(placed(x, z, 0, f'<AreaEffect {shown}AreaEffectRadius="{radius}"><Info EffectKey="{kind}">'
                                          f'<EffectValues><item {value}/></EffectValues></Info></AreaEffect>'))

    def sound(self, name, x0, z0, x1, z1):
        """What is heard in a rectangle. Where several overlap, the first one counts."""
        own, middle = name.replace("/", "") + str(len(self.sounds)), numbers((x0 + x1) / 2, 1, (z0 + z1) / 2)
        self.sounds.append(f'<object name="{own}" position="{middle}">'
                           f'<BoxCollider Size="{numbers(x1 - x0, 4, z1 - z0)}" IsTrigger="true"/>'
                           f'<SoundArea AudioFile="Sound/{name}"/></object>')

    def area(self, x, z, kind, color, radius=2.5):
        """The same as a patch on the ground."""
        self.paint(circle(x, z, radius + 0.25, 20), lighter(color, -0.25), 5)
        self.disc(x, z, radius, lighter(color, 0.35), lighter(color, -0.08), 6)
        for i in range(5):
            self.paint(circle(x + radius * 0.55 * math.cos(i * 1.26), z + radius * 0.55 * math.sin(i * 1.26),
                              0.2 + i % 3 * 0.1, 8), lighter(color, 0.45), 7)
        self.effect(x, z, kind, radius)

    def speed_lane(self, x, z0, z1, color):
        """A strip along z. A plate works only while it is stood on, and plates that overlap count as one."""
        self.paint(rectangle(x - 1.4, z0 - 1.2, x + 1.4, z1 + 1.2), lighter(color, -0.25), 5)
        self.paint(rectangle(x - 1.2, z0 - 1, x + 1.2, z1 + 1), color, 6)
        for i, z in enumerate(range(z0, z1 + 1, 2)):
            self.paint(circle(x, z, 0.7, 4), lighter(color, 0.6), 7)
            self.effect(x, z, "SpeedPlate", 1.6, has_particle=i % 4 == 0)

    def wall(self, base, shell, start, end, doors, color, trim):
        """A wall along x or z with doorways at the given coordinates. Above knee height it belongs to the shell."""
        along_x = start[1] == end[1]
        first, last = (start[0], end[0]) if along_x else (start[1], end[1])
        cuts = [first] + [door + side for door in sorted(doors) for side in (-1.8, 1.8)] + [last]
        for i, (a, b) in enumerate(zip(cuts, cuts[1:])):
            x, z = ((a + b) / 2, start[1]) if along_x else (start[0], (a + b) / 2)
            yaw, length = (0 if along_x else 90), b - a
            if i % 2 == 0:
                self.block(x, z, length + 0.5, 0.5, LOW_WALL if shell is None else WALL_HEIGHT, yaw)
                with base.at(x, 0, z, yaw):
                    base.box(0, 0, 0, length + 0.52, LOW_WALL - 0.002 * along_x, 0.56, lighter(color, -0.06), trim)
            if shell is None:
                continue
            with shell.at(x, 0, z, yaw):
                if i % 2:
                    shell.box(0, 2.4, 0, length, WALL_HEIGHT - 2.4, 0.48, color)
                    shell.box(0, 2.3, 0, length + 0.6, 0.22, 1.5, trim, lighter(trim, 0.2))
                    continue
                shell.box(0, LOW_WALL, 0, length + 0.48, WALL_HEIGHT - LOW_WALL, 0.5, color)
                count = int(length / 2.2)
                for k in range(count):
                    at = (k + 0.5) * length / count - length / 2
                    for side in (0,) if along_x else (0, 180):
                        with shell.at(at, yaw=side):
                            shell.panel(rectangle(-0.62, 1.1, 0.62, 2.5), -0.26, WHITE)
                            for px, py in rectangle(-0.52, 1.2, 0.04, 1.84):
                                shell.panel(rectangle(px, py, px + 0.48, py + 0.56), -0.27,
                                            lighter(GLASS, (py - 1.2) / 2))

    def house(self, name, x0, z0, x1, z1, floor, south=(), north=(), west=(), east=(), color=CREAM, roof=RED, inner=(),
              adorn=None):
        """`floor` says how its tiles are laid. The sides list their doorways; `inner` lists low walls as
        (start, end, doorways)."""
        base, shell = Model(), Model()
        self.tiles(x0, z0, x1, z1, level=3.5, **floor)
        for start, end, doors in (((x0, z0), (x1, z0), south), ((x0, z1), (x1, z1), north),
                                  ((x0, z0), (x0, z1), west), ((x1, z0), (x1, z1), east)):
            self.wall(base, shell, start, end, doors, color, roof)
            for door in doors:
                x, z = (door, start[1]) if start[1] == end[1] else (start[0], door)
                self.keep_free.append((x, z, 2.2))
                self.take(x - 3, z - 3, x + 3, z + 3)
        for start, end, doors in inner:
            self.wall(base, None, start, end, doors, color, SAND)
        shell.roof(x0 - 0.7, z0 - 0.7, x1 + 0.7, z1 + 0.7, WALL_HEIGHT, 1.8, roof)
        for x in range(int(x0) + 7, int(x1) - 6, 6):
            for z in range(int(z0) + 7, int(z1) - 5, 8):
                shell.box(x + 1, WALL_HEIGHT + 1.8, z, 2.4, 0.2, 3, WHITE, GLASS)
        if adorn:
            with shell.at((x0 + x1) / 2, 0, z0):
                adorn(shell)
        # The roof also gives way for those behind the house, whom it would hide from the camera.
        inside = (f'<object position="{numbers((x0 + x1) / 2, 1, (z0 + z1) / 2 + 3.5)}">'
                  f'<BoxCollider Size="{numbers(x1 - x0 + 2, 4, z1 - z0 + 10)}" IsTrigger="true"/></object>')
        mesh = f"Map/{self.name}/{name}"
        self.houses.append(
            f'<object name="{name}">{renderer(base.save(mesh))}\n'
            f'    <object name="Shell">{renderer(shell.save(mesh + "Shell"), order=-1)}</object>\n'
            f'    <object name="Inside"><InsideHouseSingleTrigger TriggerHouseObject="../Shell"/>{inside}</object>\n'
            "  </object>")

    def is_paved_over(self, level, outline):
        return any(level < above and all(x0 <= x <= x1 and z0 <= z <= z1 for x, z in outline)
                   for above, (x0, z0, x1, z1) in self.paved)

    def contents(self, section):
        """Saves a section's floor and shadows; returns its objects."""
        prefix = f"Map/{self.name}/%s_x{section[0]}_z{section[1]}"
        floor = Model()
        # The uppermost first: what they cover is then never shaded.
        for level, outline, color in sorted(self.floors[section], key=lambda patch: -patch[0]):
            if not self.is_paved_over(level, outline):
                shades = [tuple(part * FLOOR_LIGHT for part in rgb(shade)) for shade in colors_of(outline, color)]
                floor.flat(outline, (level - LEVELS) * 0.008, shades)
        lines, shadows = [], self.shadows[section]
        if floor.faces:
            lines.append(f'<object name="Floor">{renderer(floor.save(prefix % "Floor"), order=1)}</object>')
        if shadows.faces:
            shade = renderer(shadows.save(prefix % "Shadows"), "Shade", -3)
            lines.append(f'<object name="Shadows">{shade}</object>')
        return lines + self.things[section]

    def ground(self, x0, z0, x1, z1):
        floor = placed((x0 + x1) / 2, (z0 + z1) / 2, 0, f'<NavFloor Size="{numbers(x1 - x0, z1 - z0)}"/>')
        return ["<NavMesh/>", floor, *self.blocks]

    def all_sections(self):
        return sorted({*self.floors, *self.things})

    def save_map(self, *walkable):
        """Writes the templates that the map's asset names, and the scenes that its streamers load."""
        folder, scenes = f"Prefab/Map/{self.name}", f"Scene/Map/{self.name}/"
        write(f"{folder}/Ground.xml", listed('<object name="Ground">', self.ground(*walkable)))
        write(f"{folder}/Bushes.xml", listed('<object name="Bushes">', self.bushes))
        write(f"{folder}/Areas.xml", listed('<object name="Areas">', self.areas))
        if self.sounds:
            order = ",".join(sound.split('"')[1] for sound in self.sounds)
            manager = f'<AmbientSoundManager isBGM="true" Volume="1" SoundAreaList="{order}"/>'
            write(f"{folder}/Sounds.xml", listed(f'<object name="Sounds">{manager}', self.sounds))
        names = []
        for section in self.all_sections():
            names.append(f"{self.name}_x{section[0]}_z{section[1]}")
            write(f"{scenes}{names[-1]}.xml", listed("<scene>", self.contents(section), "</scene>"))
        write(f"{folder}/Streamer.xml",
              listed('<object name="Streamer">',
                     [f'<VornStreamer Path="{scenes}" SectionSize="{SECTION}" Names="{",".join(names)}"/>']))
        # Houses reach across sections, and are few: they are one section that is always there.
        write(f"{scenes}{self.name}Houses_x0_z0.xml", listed("<scene>", self.houses, "</scene>"))
        write(f"{folder}/HouseStreamer.xml",
              listed('<object name="HouseStreamer">',
                     [f'<VornStreamer Path="{scenes}" SectionSize="1000" Names="{self.name}Houses_x0_z0"/>']))

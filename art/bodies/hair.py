"""Hair styles, in every colour that the tables sell them in."""
from math import cos, radians, sin

from .files import Model
from .paint import dyes, table
from .shapes import ball, loft, tube
from .student import HEAD_RADII, SIDES, bones_of, on_head, part

HAT_LINE = 46  # degrees from the crown; a hat may hide what is above


def scalp(around, down, lift, curl=0.0):
    """A point `lift` above the head, in degrees around from the front and down from the crown.

    Below the ears hair hangs straight, and `curl` draws its ends in."""
    x, y, z = (radius + lift for radius in HEAD_RADII)
    below = max(0, down - 90) / 60
    out = sin(radians(min(down, 90))) * (1 - curl * below * below)
    height = y * cos(radians(down)) if down <= 90 else -below * 26
    return x * out * sin(radians(around)), height, z * out * cos(radians(around))


def mirrored(line):
    return line + [(360 - around, down) for around, down in line[::-1] if 0 < around < 180]


def cap(hairline, lift=3.5, curl=0.55):
    """Hair from the crown to a line of (around, down) points, where an inked edge meets the skin."""
    rings = [[scalp(0, 0, lift + 1)]] + [[scalp(around, down, lift + 1) for around, _ in hairline]
                                         for down in (25, HAT_LINE)]
    # Long strands need their middle ring at the head's widest.
    rings.append([scalp(around, min(88, (HAT_LINE + down) / 2 + max(0, down - 90) / 3), lift + 0.5, curl)
                  for around, down in hairline])
    rings.append([scalp(around, down, lift, curl) for around, down in hairline])
    rings.append([scalp(around, down + 3.2, -1.5, curl) for around, down in hairline])
    shape = loft(rings, lambda row, column: "n" if row == 4 else "dye").outline()
    shape.crease = 80
    for face in shape.faces:
        face.is_outlined = face.row < 4
        face.piece = "Upper" if face.row < 2 else ""
    return shape


def upper(shape):
    return shape.piece("Upper")


def gleam(lift=4.7):
    return upper(tube([(*scalp(around, 36, lift - 1.2), radius)
                       for around, radius in ((10, 0), (28, 2.8), (56, 2.8), (76, 0))], "dyel", 3))


def spike(around, down, length=13, lean=-16):
    base, tip = scalp(around, down, 0), scalp(around, down + lean, length + 3)
    return upper(tube([(*base, 10), (*tip, 0)], "dye", 4).outline(1.7))


def short_and_neat():
    line = mirrored([(0, 67), (22, 66), (44, 63), (62, 74), (76, 98), (98, 88), (122, 116), (152, 128), (180, 130)])
    cowlick = upper(tube([(0, 27, -6, 3.5), (1, 35, -5, 3), (4, 39, 2, 0)], "dye", 4).outline(1.6))
    return [cap(line), cowlick, gleam()]


def out_of_bed():
    line = mirrored([(0, 76), (15, 58), (31, 76), (47, 60), (72, 98), (98, 86), (126, 120), (180, 128)])
    spikes = [spike(0, 6, 14, -14), spike(-30, 36), spike(35, 38)]
    spikes += [spike(x * around, down) for x, _ in SIDES
               for around, down in ((95, 42), (100, 76), (150, 48), (155, 88))]
    return [cap(line, 3), *spikes]


def side_parting():
    line = [(0, 68), (24, 76), (50, 82), (76, 100), (98, 90), (124, 118), (154, 128), (180, 130), (206, 128),
            (236, 118),
            (262, 90), (284, 98), (304, 72), (324, 50), (340, 58)]
    quiff = upper(tube([(*scalp(around, down, lift), radius) for around, down, lift, radius in
                        ((-42, 40, 1, 0), (-22, 40, 2.5, 7), (14, 48, 2.5, 8.5), (44, 60, 2, 6), (70, 76, 4, 0))],
                       "dye").outline(1.6))
    return [cap(line), quiff]


def bob():
    line = mirrored([(0, 73), (24, 73), (46, 74), (56, 138), (82, 142), (112, 142), (146, 142), (180, 142)])
    clip = upper(ball((4.5, 4.5, 2), "r", 5, 2).turn(-32, -44).at(*scalp(-44, 58, 5)).outline(1))
    return [cap(line, 4.5, 0.12), clip, gleam(5.7)]


def pigtails():
    line = mirrored([(0, 50), (22, 66), (46, 78), (74, 98), (98, 92), (124, 118), (154, 128), (180, 130)])
    shapes = [cap(line, 3), gleam(4.2)]
    for x, side in SIDES:
        strand = [(29, 3, -4, 3), (38, 0, -5, 8), (43, -12, -6, 10), (42, -24, -6, 7), (37, -34, -5, 0)]
        tail = tube(strand, "dye", 5).side(x).outline().skin(f"{side}_Hair_Jnt")
        shapes += [tail, ball(5, "r", 5, 3).at(31 * x, 5, -2).skin(f"{side}_Hair_Jnt")]
    return shapes


def long_and_loose():
    line = [(0, 62), (22, 74), (46, 84), (58, 160), (84, 156), (112, 186), (146, 200), (180, 206), (214, 200),
            (248, 186),
            (276, 156), (302, 160), (314, 78), (340, 50)]
    return [cap(line, 4.5, 0.05), gleam(5.7)]


def cloud_of_curls():
    line = mirrored([(0, 66), (22, 70), (46, 74), (62, 98), (88, 108), (120, 122), (150, 130), (180, 132)])
    # They leave room for ears.
    puffs = [(180, 8, 15), (0, 44, 14), *((x * around, down, size) for x, _ in SIDES
                                          for around, down, size in ((46, 60, 13), (90, 86, 14), (142, 54, 17)))]
    return [cap(line, 4.5, 0.75),
            *(upper(ball(size, "dye", 6, 3).turn(0, 20 * around).at(*scalp(around, down, 2)).outline())
              for around, down, size in puffs)]


def top_knot():
    line = mirrored([(0, 56), (24, 60), (46, 66), (62, 80), (76, 100), (98, 90), (122, 114), (152, 122), (180, 124)])
    knot = ball((12, 11, 12), "dye", 6, 3).at(*scalp(180, 14, 11)).outline()
    return [cap(line, 2.5), upper(knot), upper(ball((8, 3.5, 8), "r", 7, 2).at(*scalp(180, 12, 4))), gleam(3.7)]


def crest():
    """Cropped at the sides, and all the more in the middle."""
    line = mirrored([(0, 60), (22, 62), (46, 64), (62, 76), (76, 98), (98, 88), (122, 114), (152, 124), (180, 126)])
    sides = cap(line, 2.6)
    for face in sides.faces:
        face.paint = "dyed" if face.paint == "dye" else face.paint
    blades = [spike(0, down, length, -24) for down, length in ((44, 13), (18, 19))]
    blades += [spike(180, down, length, 26) for down, length in ((8, 21), (34, 19), (62, 15))]
    return [sides, *blades]


def two_buns():
    line = mirrored([(0, 64), (22, 70), (46, 72), (54, 112), (66, 112), (76, 96), (98, 90), (122, 114), (152, 126),
                     (180, 128)])
    shapes = [cap(line, 3.5), gleam(4.7)]
    for x, _ in SIDES:
        shapes += [upper(ball(12, "dye", 6, 3).at(*scalp(115 * x, 46, 10)).outline()),
                   upper(ball((7.5, 3, 7.5), "r", 6, 2).turn(0, 0, -38 * x).at(*scalp(115 * x, 46, 2.5)))]
    return shapes


def ponytail():
    line = mirrored([(0, 52), (18, 70), (44, 74), (58, 120), (68, 116), (78, 96), (98, 90), (122, 112), (152, 122),
                     (180, 122)])
    tail = tube([(0, -5, -26, 4), (0, -2, -36, 8), (0, -14, -45, 11), (0, -32, -44, 8), (0, -47, -37, 0)], "dye",
                6).outline()
    return [cap(line, 3), tail, ball(6, "b", 6, 3).at(0, -4, -29), gleam(4.2)]


STYLES = {"ShortAndNeat": short_and_neat, "OutOfBed": out_of_bed, "SideParting": side_parting, "Bob": bob,
          "Pigtails": pigtails, "LongAndLoose": long_and_loose, "CloudOfCurls": cloud_of_curls, "TopKnot": top_knot,
          "Crest": crest, "TwoBuns": two_buns, "Ponytail": ponytail}


def make():
    variants = [row["asset_path"].rpartition("/")[2] for row in table("ObjectColor") if "/Hair/" in row["asset_path"]]
    for style, shapes in STYLES.items():
        model = Model("Hair" + style, map(on_head, shapes()))
        # The game takes the first renderer for the lower hair and the second for the upper.
        meshes = {"Lower": model.save_mesh(bones_of(model), "Lower", lambda face: face.piece != "Upper"),
                  "Upper": model.save_mesh(bones_of(model), "Upper", lambda face: face.piece == "Upper")}
        for variant in variants:
            if variant[:-1] == style:
                name = "Hair" + variant
                part("Hair", name, model, meshes, model.save_material(name, dyes()[int(variant[-1])]))

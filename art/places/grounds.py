"""The school grounds: 240 m square, counted from the south-west corner. Each quarter has its season."""
import math

from .model import circle, lighter, mix, noise, rectangle, star, turned
from .plan import Site
from .props import BLUE, CREAM, GAY, GLASS, GREEN, ICE, NAVY, ORANGE, PINK, RED, SAND, TEAL, VIOLET, WHITE, YELLOW

SIZE = 240
SLABS = dict(size=2.5, depth=1.6, bond=True)
PAVING = dict(SLABS, a="#fbe6bc", b="#efcf9c")
BRICKS = dict(a="#f9c4a8", b="#eda386", size=2.5, depth=1.25, bond=True, level=3.25, rim=CREAM)
PLANKS = dict(a="#f0c78f", b="#dea96c", size=4.4, depth=0.8, bond=True, relief=0.6)
# Grass, trees, small things that block, and small things that do not.
SEASONS = {
    "autumn": ("#bfd65c", "AutumnTree AutumnTree GoldenTree", "Pumpkin Stump Rock",
               "DryTuft DryTuft RedFlowers YellowFlowers"),
    "spring": ("#92d862", "SpringTree SpringTree SummerTree", "Rock Stump",
               "PinkFlowers WhiteFlowers VioletFlowers Tuft"),
    "winter": ("#dfeefa", "WinterTree SnowFir SnowFir", "Snowman Rock Rock", "FrostTuft FrostTuft SnowDrift"),
    "summer": ("#6fca62", "SummerTree SummerTree Fir", "Rock Stump", "Tuft Tuft YellowFlowers WhiteFlowers"),
}


def season_shares(x, z):
    east, north = (min(1, max(0, (value - middle) / 24 + 0.5)) for value, middle in ((x, 120), (z, 120)))
    snow = min(1, max(0, (105 - math.hypot(x - 10, z - 230)) / 24))
    return {"autumn": (1 - east) * (1 - north), "spring": east * (1 - north), "winter": snow,
            "summer": north * (1 - snow)}


def grass_at(x, z):
    shares = season_shares(x, z)
    total = sum(shares.values())
    colors = {name: meadow(SEASONS[name][0], x, z) for name in shares}
    colors["winter"] = mix(SEASONS["winter"][0], WHITE, 0.7 * noise(x, z, 6))
    return tuple(sum(colors[name][i] * share for name, share in shares.items()) / total for i in range(3))


def meadow(color, x, z):
    """The colour with patches of sun and shade."""
    light = noise(x, z, 6)
    return mix(color, "#fbffd0", 0.3 * light) if light > 0 else mix(color, "#2f9a86", -0.22 * light)


def lawn(s):
    for x in range(-20, SIZE + 20, 4):
        for z in range(-12, SIZE + 20, 4):
            s.paint(rectangle(x, z, x + 4, z + 4), grass_at, 0, takes=False)
            if s.chance.random() < 0.6:
                spot = circle(x + s.chance.uniform(0, 4), z + s.chance.uniform(0, 4), s.chance.uniform(0.5, 1.1), 9,
                              s.chance.uniform(0.4, 0.7))
                s.paint(spot, lambda x, z: mix(grass_at(x, z), "#fbffe0", 0.16), 0.5, takes=False)


def emblem(color, draw):
    """A gable over the door with a round sign."""
    def adorn(m):
        m.box(0, 2.55, -0.3, 4.4, 1.9, 1.4, CREAM)
        m.roof(-2.6, -1.3, 2.6, 2.6, 4.45, 1.1, color)
        with m.at(0, 3.5, -1.01):
            m.panel(circle(0, 0, 0.85), 0, YELLOW)
            m.panel(circle(0, 0, 0.7), -0.01, WHITE)
            for outline, shade in draw:
                m.panel(outline, -0.02, shade)
    return adorn


CLOCK = (rectangle(-0.05, 0, 0.05, 0.52), NAVY), ([(0, 0.06), (0.4, -0.2), (0.35, -0.28), (-0.05, -0.04)], NAVY)
BELL = ([(-0.45, -0.3), (0.45, -0.3), (0.2, 0.4), (-0.2, 0.4)], YELLOW), (circle(0, -0.4, 0.1, 6), ORANGE)
BOOK = ([(-0.5, -0.25), (-0.03, -0.35), (-0.03, 0.25), (-0.5, 0.35)],
        BLUE), ([(0.5, -0.25), (0.03, -0.35), (0.03, 0.25), (0.5, 0.35)], BLUE)
FLASK = ([(-0.42, -0.42), (0.42, -0.42), (0.1, 0.15), (-0.1, 0.15)], GREEN), (rectangle(-0.1, 0.15, 0.1, 0.5), GLASS)
APPLE = (circle(0, -0.08, 0.42, 12), RED), ([(0, 0.35), (0.3, 0.42), (0.25, 0.58), (0.05, 0.52)], GREEN)


def crest(s, x, z, radius, level):
    """The school's star, on the ground."""
    s.paint(circle(x, z, radius, 24), WHITE, level), s.disc(x, z, radius * 0.9, "#8fc8f8", BLUE, level + 0.5, 24)
    for piece in star(x, z, radius * 0.75):
        s.paint(piece, YELLOW, level + 1)


def main_building(s):
    s.tiles(82, 158, 162, 208, **PAVING, rim=SAND)
    s.house("WestWing", 86, 163, 108, 203, PLANKS, south=[97], north=[97], west=[174], east=[170, 190],
            inner=[((86, 182), (108, 182), [91, 103])], adorn=emblem(RED, CLOCK))
    s.house("Assembly", 112.5, 165, 131.5, 205, dict(a="#f7e7d0", b="#e9a48f"), south=[122], north=[116, 128],
            west=[170, 190], east=[170, 190],
            adorn=emblem(RED, BELL))
    s.house("EastWing", 136, 163, 158, 203, PLANKS, south=[147], north=[147], west=[170, 190], east=[174],
            inner=[((136, 182), (158, 182), [141, 153])], adorn=emblem(RED, CLOCK))
    for x, lockers in (86, "Lockers"), (136, "RedLockers"):
        s.grid("Desk", x + 3.5, 186, x + 18.5, 197, 5, 4)
        s.grid("Desk", x + 4, 170.5, x + 18, 176.5, 4, 2)
        s.row("RedBag YellowBag GreenBag", x + 4.6, 186.2, x + 19.6, 186.2, 3,
              -15), s.row("GreenBag RedBag", x + 8.3, 193.4, x + 15.8, 193.4, 2, 20)
        s.row("YellowBag RedBag", x + 5.1, 170.6, x + 14.4, 176.6, 2, 10)
        for z in 173.5, 191.5:
            for radius, color, level in (4.4, WHITE, 5), (4.15, "#8fd0f0" if x < 100 else "#a9e3b0", 5.5):
                s.paint(circle(x + 11, z, radius, 24), color, level)
            s.flower(x + 11, z, 3.5, (WHITE, "#fff0b8"), 6)
        s.row("Blackboard", x + 5, 201.8, x + 17, 201.8, 2)
        s.row(lockers, x + 9.5, 181.2, x + 12.5, 181.2, 2)
        s.grid("Plant", x + 1.3, 164.5, x + 20.7, 180.5, 2, 2)
    s.row("Plant Bench Plant Lamp", 87, 161.5, 157, 161.5, 29)
    s.litter(87, 164, 157, 202, (WHITE, ICE), 0.06)
    s.paint(rectangle(120.2, 165, 123.8, 204), "#e8605c", 5)
    for z in 170, 179, 188, 197:
        crest(s, 122, z, 1.35, 6.25)
    s.line(rectangle(120.2, 165.2, 123.8, 204), 0.16, YELLOW, 6, closed=True)
    for x in 115.6, 126.2:
        s.grid("BlueBench", x, 173, x + 2.2, 185, 2, 4, yaw=180)
    s.grid("Balloons", 119.4, 175, 124.6, 193, 2, 2)
    s.grid("Plant", 114, 166.5, 130, 200, 2, 4)
    s.row("RedFlag", 114.5, 195, 129.5, 195, 2)


def yard(s):
    s.tiles(92, 98, 148, 158, **PAVING, rim=SAND)
    s.tiles(117.5, 98, 122.5, 158, **BRICKS)
    for x in 92, 123:
        s.tiles(x, 129.5, x + 25, 133.25, **BRICKS)
    for radius, color, level in (9, "#f0b59a", 4.5), (8.4, CREAM, 5), (4.2, "#8fbdf0", 7):
        s.paint(circle(120, 143, radius, 28), color, level)
    for i in range(14):
        angle = i * math.pi / 7
        s.paint(circle(120 + 6.2 * math.cos(angle), 143 + 6.2 * math.sin(angle), 0.9, 12), lighter(GAY[i % 5], 0.4), 6)
    s.litter(92, 98, 148, 160, (PINK, "#ffc4d6", WHITE))
    s.grid("Plant Balloons", 114.5, 128, 125.5, 153, 2, 3), s.grid("PicnicTable", 107, 118, 133, 142, 2, 2)
    s.grid("Hedge", 95, 112, 145, 146, 2, 2), s.grid("LilacBed", 95, 101, 145, 155, 2, 2)
    s.put("Fountain", 120, 143)
    for x, z in (113, 104.5), (127, 104.5), (109, 124.5), (131, 124.5), (107.5, 151), (132.5, 151):
        s.paint(circle(x, z, 2.5, 20), "#f0b59a", 4), s.paint(circle(x, z, 2.3, 20), CREAM, 4.5)
        s.flower(x, z, 2.1, (PINK, "#ffc4d6") if z < 140 else ("#8fbdf0", ICE), 5, 6)
    for radius, color, level in (6.5, "#8fbdf0", 4.5), (5.8, WHITE, 5):
        s.paint(circle(120, 120, radius, 28), color, level)
    for i in range(8):
        tip, left, right = ((120 + r * math.cos(a * math.pi / 4), 120 + r * math.sin(a * math.pi / 4))
                            for r, a in ((5.4 - i % 2 * 2, i), (1.2, i - 1), (1.2, i + 1)))
        s.paint([tip, left, (120, 120), right], BLUE if i % 2 else YELLOW, 6 + (i + 1) % 2)
    for x in 101, 139:
        for z in 106, 122, 138, 153:
            s.paint(circle(x, z, 3.3), WHITE, 4)
            s.paint(circle(x, z, 3), "#86d464", 5)
            # In the south of its bed, so that the crown hides nobody on the yard.
            s.put("SpringTree" if z % 4 == 2 else "SummerTree", x, z - 2)
            s.put("PinkFlowers", x - 1.4, z + 0.3), s.put("WhiteFlowers", x + 1.6, z + 0.8)
        s.row("Bench", x, 114, x, 127.5, 2), s.put("Bush", x + (120 - x) * 0.3, 100.5)
    s.grid("TulipBed SunBed", 111, 111, 129, 134, 2, 2)
    s.grid("Lamp", 108, 104, 132, 155, 2, 4)
    s.row("Bench", 110, 147, 130, 147, 2)
    s.row("Flag RedFlag", 115, 157, 129, 157, 2)
    s.put("NoticeBoard", 111, 157), s.put("Owl", 120, 98), s.put("VendingMachine", 134, 157), s.put("Bin", 135.6, 157)
    for x, z in (95, 120), (145, 115):
        for i, offset in enumerate((0, 0, -0.55, 0.55, 0, -0.55, 0.55, 0)):
            step = (0, 1, 2, 2, 3, 4, 4, 5)[i] * 1.1
            s.paint(rectangle(x + offset - 0.5, z + step, x + offset + 0.5, z + step + 1), lighter(GAY[i % 6], 0.25), 5)


def library(s):
    s.tiles(20, 108, 68, 150, "#e4e8f7", "#ccd3ec", rim=WHITE, **SLABS)
    s.house("Library", 24, 113, 62, 146, dict(a="#a6bdec", b="#94abdf"), south=[34, 43, 54], north=[43], west=[128],
            east=[120, 137],
            roof="#5f86d8", adorn=emblem("#5f86d8", BOOK))
    s.row("Bookshelf", 27, 145, 59, 145, 9)
    for x in 29, 49, 56:
        s.grid("Bookshelf", x, 124, x, 139, 1, 4)
    s.paint(circle(42, 132, 6, 24), YELLOW, 5), s.disc(42, 132, 5.6, "#f08a78", "#d2605f", 6, 24)
    s.flower(42, 132, 4, (CREAM, "#ffd98a"), 6.75, 10)
    for i, (x, z) in enumerate(circle(42, 132, 4.9, 7)):
        s.put(("PinkCushion", "YellowCushion", "TealCushion")[i % 3], x, z)
    s.row("ReadingTable", 32, 118.5, 57, 118.5, 5), s.grid("ReadingTable", 35, 124, 35, 136, 1, 3)
    for x, z in (26, 115), (45, 141), (60, 128), (38, 143), (46, 125), (64.5, 112):
        s.put("Books", x, z, x * 40)
    s.row("Owl", 38.5, 110, 48.5, 110, 2), s.row("BlueBench Plant", 65.5, 124, 65.5, 133, 3, 90)


def sports_field(s):
    def oval(radius):
        return [(196 + radius * math.cos(a * math.pi / 12), z + radius * math.sin(a * math.pi / 12))
                for z, angles in ((148, range(13)), (122, range(12, 25))) for a in angles]
    edges = list(zip(oval(18), oval(24)))
    for (a, b), (c, d) in zip(edges, edges[1:] + edges[:1]):
        s.paint([a, b, d, c], ["#f2926f", "#e57a5c", "#e57a5c", "#f2926f"], 2)
    for radius in 18, 19.5, 21, 22.5, 24:
        s.line(oval(radius), 0.12, WHITE, 4, closed=True)
    s.tiles(182, 114, 210, 156, "#55bd5e", "#72d06e", 28, 2.5, depth=2, relief=0.3)
    for outline in rectangle(182, 114, 210,
                             156), circle(196, 135, 4.5,
                                          20), rectangle(190, 114, 202, 120), rectangle(190, 150, 202, 156):
        s.line(outline, 0.18, WHITE, closed=True)
    s.line([(182, 135), (210, 135)], 0.18, WHITE)
    crest(s, 196, 135, 2.4, 5)
    s.row("Goal", 196, 114, 196, 156, 2)
    s.row("Hurdle", 173, 126, 173, 144, 3), s.row("Hurdle", 219, 124, 219, 148, 3)
    s.row("Stand", 224, 122, 224, 148, 4, 90), s.row("Stand", 188, 175, 204, 175, 3)
    s.row("Pylon", 185, 142, 193, 146, 5), s.row("Pylon", 199, 124, 207, 121, 5), s.row("Ball", 197, 134, 203, 147, 2)
    for x, z in (186, 120), (205, 141), (191, 130), (187, 151), (201, 128), (196, 162), (196, 108):
        s.put("VaultingBox", x, z, z * 7 % 40)
    s.grid("RedFlag", 182, 114, 210, 156, 2, 2)
    for x in 176.5, 215.5:
        s.speed_lane(x, 123, 147, YELLOW)


def gate(s):
    s.tiles(104, 16, 136, 62, "#e9e2ec", "#d3cadb", rim=WHITE, **SLABS)
    s.tiles(115, 0, 125, 98, **BRICKS)
    for z in 35, 61, 87:
        crest(s, 120, z, 2.6, 5)
    s.litter(105, 16, 120, 98, (ORANGE, YELLOW, RED)), s.litter(120, 16, 135, 98, (PINK, WHITE))
    s.row("GatePost", 113.5, 22, 126.5, 22, 2), s.put("GateArch", 120, 22)
    s.row("Wall", 100.5, 22, 108.5, 22, 2), s.row("Wall", 131.5, 22, 139.5, 22, 2, 180)
    s.tiles(60, 6, 180, 14, "#7d88a8", "#7984a4", 8, 3.75, rim=WHITE, relief=0)
    for x in range(62, 180, 5):
        if not 110 < x < 126:
            s.paint(rectangle(x, 9.85, x + 2.5, 10.15), YELLOW, 5)
    for i in range(7):
        s.paint(rectangle(115.3 + i * 1.4, 6.6, 116.1 + i * 1.4, 13.4), WHITE, 5)
    s.row("Bus", 100, 12, 142, 12, 2), s.put("Bus", 131, 34)
    s.row("RedBicycle BlueBicycle", 108, 28, 108, 34, 5)
    for z in range(28, 93, 13):
        if all([s.put("Lamp", x, z) for x in (114, 126)]):
            s.put("Bunting", 120, z)
    s.row("AutumnTree GoldenTree", 111, 63, 111, 92, 4), s.row("SpringTree", 129, 63, 129, 92, 4)
    s.put("NoticeBoard", 108, 42), s.row("Bench", 107, 52, 133, 56, 2)
    s.house("Lodge", 140, 28, 150, 36, PLANKS, south=[145], west=[32])
    s.put("Desk", 147, 34), s.put("Lockers", 143, 35.2)


def atom(s, x, z):
    s.disc(x, z, 3.7, "#6f86d8", NAVY, 5, 28)
    for yaw, color in (0, TEAL), (60, PINK), (120, WHITE):
        orbit = [turned((a, 0, b), yaw) for a, b in circle(0, 0, 3.1, 20, 1.15)]
        s.line([(x + a, z + b) for a, _, b in orbit], 0.13, color, 6 + yaw / 240, closed=True)
    s.paint(circle(x, z, 0.55), YELLOW, 7)


def science_wing(s):
    s.tiles(20, 174, 72, 214, "#cfdef3", "#b3c6e4", rim=TEAL, **SLABS)
    s.house("Science", 25, 183, 67, 209, dict(a="#ffffff", b="#c9ece8"), south=[36, 46, 57], north=[50], west=[196],
            east=[196],
            color="#eef7ff", roof=TEAL,
            inner=[((39.5, 183), (39.5, 209), [189, 203]), ((55, 183), (55, 209), [189, 203])],
            adorn=emblem(TEAL, FLASK))
    s.grid("LabBench", 29, 191, 35, 205, 2, 4), s.grid("LabBench", 61, 187, 61, 205, 1, 5)
    for z in 191, 201.5:
        atom(s, 47.25, z)
    s.grid("Tank", 42, 186, 52.5, 207, 2, 3), s.put("Blackboard", 32, 208)
    s.put("Rocket", 64, 178), s.put("Rocket", 27, 178), s.row("Tank", 41, 180, 51, 180, 2)
    s.area(77, 196, "PosionSwamp", VIOLET), s.area(46, 170, "PosionSwamp", VIOLET)


def pool(s):
    s.tiles(176, 181, 222, 220, "#fbe9c4", "#bfe4f5", rim=BLUE)

    def water(x, z):
        depth = min(x - 187, 211 - x, z - 190, 209 - z, 5) / 5
        return mix(mix("#a2e8fa", "#45bbf0", depth), WHITE, max(0, 0.4 * noise(x, z, 1.7)))

    for x in range(187, 211, 2):
        for z in range(10):
            s.paint(rectangle(x, 190 + z * 1.9, x + 2, 191.9 + z * 1.9), water, 3.5)
    s.paved.append((3.5, (187, 190, 211, 209)))
    s.line(rectangle(187, 190, 211, 209), 0.7, WHITE, 5, closed=True)
    s.line(rectangle(187.6, 190.6, 210.4, 208.4), 0.5, "#45aee4", 4.5, closed=True)
    for z in 194, 197.7, 201.4, 205:
        for i in range(23):
            s.paint(circle(188 + i, z, 0.3, 6, 0.12), RED if i // 3 % 2 else WHITE, 6)
    s.row("SwimRing", 191, 196, 207, 203, 3), s.row("SwimRing Ball", 180, 186, 217, 188, 2)
    s.row("Lounger Lounger RedParasol", 180, 215, 201, 215, 9), s.row("BlueParasol Lounger", 218, 198, 218, 214, 5)
    s.row("RedParasol Lounger", 180, 191, 180, 209, 5), s.put("Slide", 203, 211.3), s.put("JuiceMachine", 212, 218)
    s.row("Fence", 178, 220, 220, 220, 11), s.row("Plant", 186, 183, 212, 183, 4)


def canteen(s):
    s.tiles(28, 26, 76, 70, "#fbe3c2", "#f2cb9e", rim=ORANGE, **SLABS)
    s.house("Canteen", 33, 37, 69, 57, dict(a="#fff6e6", b="#ffd5a6"), south=[42, 51, 60], north=[39, 63], west=[47],
            east=[50],
            roof=ORANGE, adorn=emblem(ORANGE, APPLE))
    s.row("Counter", 45, 54, 57, 54, 4), s.grid("LunchTable", 37, 41, 64, 49, 6, 3)
    s.row("VendingMachine JuiceMachine", 66, 56, 67.4, 56, 2), s.put("Crates", 34.5, 55.5)
    s.row("RedParasol PicnicTable", 33, 30.5, 71, 30.5, 8), s.row("PicnicTable RedParasol", 33, 66, 71, 66, 8)
    s.row("Crates Bin", 72.5, 40, 72.5, 44, 3)


def garden(s):
    s.path([(170, 48), (214, 48)], 3), s.path([(192, 26), (192, 80)], 3)
    s.paint(circle(192, 48, 9.5, 28), SAND, 2), s.disc(192, 48, 9, CREAM, "#f9d2de", 3, 28)
    s.flower(192, 48, 5.2, (PINK, "#ffc4d6"), 4, 10)
    for x, z in circle(192, 48, 7.3, 8):
        s.flower(x, z, 1.2, (WHITE,), 4, 5)
    for x in 174, 178, 182, 186, 198, 202, 206, 210:
        s.put("Hedge", x, 30), s.put("Hedge", x, 68)
    for z in 33, 37, 41, 55, 59, 63:
        s.put("Hedge", 171, z, 90), s.put("Hedge", 213, z, 90)
    s.grid("TulipBed LilacBed SunBed", 176, 35, 186, 35, 3, 1), s.grid("SunBed TulipBed", 177, 54, 182, 64, 2, 3)
    s.grid("Cabbages", 202, 33.5, 209, 40, 3, 3), s.row("SpringTree", 177, 42, 207, 53, 2)
    s.house("Greenhouse", 202, 74, 218, 84, dict(a="#c9e6a8", b="#bcdf98"), south=[210], west=[79], color="#e6fbf1",
            roof="#8fdcc8")
    s.grid("Cabbages", 206.5, 78.5, 214.5, 82, 3, 2)
    for radius, color, level in (6.6, SAND, 2), (6.1, WHITE, 3):
        s.paint(circle(160, 46, radius * 1.2, 22, radius), color, level)
    s.disc(160, 46, 5.9 * 1.2, "#35aeea", "#94e2f8", 4, 22, 5.9)
    for x, z in (156, 45), (162, 48.5), (163, 43.5), (158.5, 49):
        s.put("LilyPad", x, z, x * 50)
    s.area(205, 60, "HealingCircle", "#9cf0b0", 2)


def playgrounds(s):
    s.tiles(62, 78, 90, 98, "#fbe3a2", "#f8dc94", 4, rim=RED, relief=0.3)
    for i, (x, z) in enumerate(((66, 86), (71, 91), (77, 85), (81, 92), (83, 81), (87, 90))):
        s.paint(circle(x, z, 1.6 + i % 3 * 0.5, 18), lighter(GAY[i], 0.45), 3)
    s.row("Slide", 66, 93, 86, 83,
          2), s.row("Swings", 73, 95, 68, 82, 2), s.row("Tyre", 73, 87, 77, 80.5, 4), s.put("Bench", 85, 96.5)
    s.tiles(146, 72, 172, 88, "#6fa8e8", "#69a1e2", 4, rim=WHITE, relief=0.4)
    s.line([(159, 72), (159, 88)], 0.16, WHITE), crest(s, 159, 80, 2.6, 5)
    for x, way in (146, 1), (172, -1):
        s.line([(x + way * 8.5 * math.sin(i * math.pi / 12), 80 + 6.5 * math.cos(i * math.pi / 12)) for i in range(13)],
               0.16, WHITE)
    for x, yaw in (146, 270), (166, 90):
        s.paint(rectangle(x, 77.5, x + 6, 82.5), ORANGE, 2.5), s.put("Hoop", x + (0.5 if yaw > 180 else 5.5), 80, yaw)
    s.put("Ball", 155, 77), s.row("BlueBench", 153, 89.5, 165, 89.5, 2)
    s.area(88, 58, "MudField", "#a5774f", 3), s.area(166, 196, "MudField", "#a5774f", 3)
    s.area(78, 154, "HealingCircle", "#9cf0b0", 2)


PATHS = ([(92, 130), (80, 132), (68, 129)], [(148, 132), (160, 134), (171, 132)], [(92, 104), (82, 102), (76, 98)],
         [(66, 78), (62, 70)], [(76, 48), (90, 46), (104, 44)], [(136, 52), (146, 58), (162, 58), (170, 48)],
         [(148, 102), (158, 96), (159, 88)], [(172, 80), (182, 82), (192, 80), (196, 98)],
         [(43, 150), (38, 162), (36, 174)],
         [(82, 174), (76, 180), (72, 184)], [(162, 174), (170, 178), (176, 186)], [(43, 108), (38, 92), (44, 70)],
         [(72, 206), (84, 218), (122, 222), (160, 218), (176, 206)], [(122, 208), (122, 222)], [(210, 166), (212, 181)])


def paths(s):
    for points in PATHS:
        s.path(points)
    for points in PATHS:
        for (ax, az), (bx, bz) in zip(points, points[1:]):
            length = math.hypot(bx - ax, bz - az)
            for name, side in ("Lamp", 3.6), ("Bench", -4.2):
                s.put(name, (ax + bx) / 2 + (bz - az) / length * side, (az + bz) / 2 - (bx - ax) / length * side,
                      room=0)


def boundary(s):
    for x, z, yaw in [(x, z, 0) for x in range(4, SIZE, 8)
                      for z in (2, SIZE - 2)] + [(x, z, 90) for z in range(4, SIZE, 8) for x in (2, SIZE - 2)]:
        s.put("Wall", x, z, yaw)


def nature(s):
    """Fills what is left, on a jittered grid so that no stretch of lawn stays bare."""
    def scatter(step, pick, room, margin=-6, is_tall=False):
        for i in range(int((SIZE - 2 * margin) / step)):
            for k in range(int((SIZE - 2 * margin) / step)):
                for _ in range(3):
                    x, z = (margin + (n + s.chance.random()) * step for n in (i, k))
                    shares = season_shares(x, z)
                    name = s.chance.choice(pick(SEASONS[s.chance.choices(list(shares), shares.values())[0]]).split())
                    yaw = s.chance.uniform(-30,
                                           30) if name == "Snowman" or "Flowers" in name else s.chance.uniform(0, 360)
                    if is_tall and s.hides_somebody(x, z):
                        continue
                    if s.put(name, x, z, yaw, round(s.chance.uniform(0.85, 1.15), 1), room):
                        break
    scatter(15, lambda season: "Bush", 0, 5)
    scatter(7, lambda season: season[1], 1.7, is_tall=True)
    scatter(14, lambda season: season[2], 1.6, 5)
    scatter(3.6, lambda season: season[3], 0, 2)


def sounds(s):
    """Each place has a sound of its own; birds sing everywhere else."""
    for name, *box in (("Place/Building", 86, 163, 158, 205), ("Place/Library", 24, 113, 62, 146),
                       ("Place/Laboratory", 25, 183, 67, 209),
                       ("Place/Kitchen", 33, 37, 69, 57), ("Place/Water", 176, 178, 224, 214),
                       ("Place/Water", 111, 134, 129, 152),
                       ("Place/Water", 151, 38, 169, 54), ("Place/Garden", 171, 28, 214, 86),
                       ("Place/Field", 172, 96, 220, 168), ("Birds", -10, -10, SIZE + 10, SIZE + 10)):
        s.sound(name, *box)


def make():
    s = Site("SchoolGrounds")
    for step in (lawn, main_building, yard, library, sports_field, gate, science_wing, pool, canteen, garden,
                 playgrounds, paths, boundary, nature, sounds):
        step(s)
    s.save_map(2, 2, SIZE - 2, SIZE - 2)

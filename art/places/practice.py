"""The two small maps of the offline modes, each 40 m square: the practice court and the mini-game's meadow."""
from .lessons import lawn, surround
from .model import circle
from .plan import Site
from .props import BLUE, CREAM, PINK, SAND, WHITE, YELLOW

SIZE = 40
MIDDLE = SIZE / 2


def court():
    s = Site("PracticeCourt", [(MIDDLE, MIDDLE, 9)])
    lawn(s, SIZE)
    s.tiles(7, 9, 33, 31, "#ecc28a", "#e4b67a", 2, depth=1, rim=SAND)
    s.line([(8, 10), (32, 10), (32, 30), (8, 30)], 0.2, WHITE, closed=True)
    s.paint(circle(MIDDLE, 17, 2.2, 28), WHITE, 4), s.paint(circle(MIDDLE, 17, 2, 28), BLUE, 5)
    for x in 16, 20, 24:  # The targets stand here.
        s.paint(circle(x, 22, 1.3, 20), "#e98d6b", 4), s.paint(circle(x, 22, 0.8, 20), CREAM, 5)
    s.row("Lockers RedLockers", 11, 32, 29, 32, 7), s.grid("Flag RedFlag", 7, 9, 33, 31, 2, 2)
    s.put("Hoop", 7.5, 20, 270), s.put("Hoop", 32.5, 20, 90), s.row("VaultingBox Crates", 9.5, 26, 30.5, 26, 2)
    s.row("BlueBench Bin", 12, 8, 28, 8, 5, 180), s.row("Ball Pylon", 11, 13, 29, 13, 2)
    surround(s, SIZE, 60, 160)


def playground():
    s = Site("RecessMeadow", [(MIDDLE, MIDDLE, 10)])
    lawn(s, SIZE)
    for radius, color, level in (10.4, SAND, 2), (10, "#f9e4b4", 3), (3.2, WHITE, 4), (3, PINK, 5), (1, YELLOW, 6):
        s.paint(circle(MIDDLE, MIDDLE, radius, 32), color, level)
    s.litter(13, 13, 27, 27, (PINK, WHITE))
    s.put("Slide", 8, 22), s.put("Swings", 20, 32), s.put("PicnicTable", 32.5, 22)
    s.grid("Balloons", 12, 12, 28, 28, 2, 2), s.grid("TulipBed SunBed", 9, 9, 31, 31, 2, 2)
    surround(s, SIZE, 60, 200)


def make():
    court()
    playground()

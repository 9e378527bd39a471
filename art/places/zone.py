"""The edge of the safe zone, one metre across: a glowing wall, and a veil over all the ground outside."""
from .model import Model

SIDES = 128


def make():
    wall, outside = Model(), Model()
    wall.lathe(0, 0, 0, [(0.5, 0, "#ffffffff", 0), (0.5, 0.18, "#ffffffff", 0), (0.5, 0.2, "#d24bffd0", 0),
                         (0.5, 1.2, "#b04bff80", 0), (0.5, 3.5, "#8a5bff00", 0)], SIDES)
    outside.lathe(0, 0.08, 0, [(0.5, 0, "#8a45e090", 90), (2, 0, "#8a45e090", 90), (400, 0, "#8a45e090", 90)], SIDES)
    wall.save("Zone/Wall")
    outside.save("Zone/Outside")

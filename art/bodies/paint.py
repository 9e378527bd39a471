"""The one picture of a model: a row of plain colours, and drawings that are projected onto it."""
import json
import re
from pathlib import Path
from string import Template

from output import CONTENT, paint

ART = Path(__file__).resolve().parent.parent
SWATCH = 8  # pixels

# The colours of the icons, by the same short names.
PALETTE = dict(re.findall(r"\.(\w+) \{ fill: (#\w+)", (ART / "Icon" / "style.css").read_text()))
PALETTE["nl"] = "#3d4f9c"


def table(name):
    return json.loads((CONTENT / "MasterData" / f"{name}.json").read_text())


def mix(colour, other, share):
    parts = (int(colour[i:i + 2], 16) * (1 - share) + int(other[i:i + 2], 16) * share for i in (1, 3, 5))
    return "#" + "".join(f"{round(part):02x}" for part in parts)


def dyed(colour):
    """The colours of something that comes in several: "dye" with its light and its dark side."""
    return {"dye": colour, "dyel": mix(colour, "#ffffff", 0.4), "dyed": mix(colour, PALETTE["n"], 0.25)}


def dyes():
    return {row["id"]: dyed(row["color_code"]) for row in table("ColorPalette")}


def path(line, fill=None, ink=0.9, stroke="n"):
    fill = f"${fill}" if fill else "none"
    return f'<path d="{line}" fill="{fill}" stroke="${stroke}" stroke-width="{ink}"/>'


def oval(x, y, rx, ry, fill, ink=0):
    return f'<ellipse cx="{x}" cy="{y}" rx="{rx}" ry="{ry}" fill="${fill}" stroke="$n" stroke-width="{ink}"/>'


def rect(x, y, width, height, fill, ink=0, corner=0):
    return (f'<rect x="{x}" y="{y}" width="{width}" height="{height}" rx="{corner}" fill="${fill}" '
            f'stroke="$n" stroke-width="{ink}"/>')


def polygon(corners, fill, ink=0, x=0, y=0):
    return path("M" + " ".join(f"{a + x:.2f},{b + y:.2f}" for a, b in corners) + "Z", fill, ink)


def both(*marks):
    """The marks and their mirror image."""
    return "".join(marks) + f'<g transform="scale(-1 1)">{"".join(marks)}</g>'


def eyes(x, y, size):
    """Dark and shiny, as on the title screen."""
    gleams = (oval(side + size * 0.3, y + size * 0.55, size * 0.42, size * 0.42, "w") for side in (x, -x))
    return both(oval(x, y, size, size * 1.4, "n")) + "".join(gleams)


class Decal:
    """A drawing in a model's own centimetres, y upwards, from -reach to reach and from low to high."""

    def __init__(self, reach, low, high, ground, *marks):
        self.reach, self.low, self.high, self.ground, self.marks = reach, low, high, ground, marks


class Sheet:
    """A square picture. Decals share what the swatches at its bottom leave, one above the other."""

    def __init__(self, size, paints):
        self.size = size
        self.colours = [paint for paint in paints if isinstance(paint, str)]
        self.decals = [paint for paint in paints if isinstance(paint, Decal)]
        self.columns = size // SWATCH
        self.floor = -(-len(self.colours) // self.columns) * SWATCH
        assert self.floor <= size, "too many colours for so small a picture"

    def swatch(self, colour):
        row, column = divmod(self.colours.index(colour), self.columns)
        return column * SWATCH, row * SWATCH

    def strip(self, decal):
        """Where the decal's strip begins, and its height, in pixels."""
        height = (self.size - self.floor) // len(self.decals)
        return self.floor + self.decals.index(decal) * height, height

    def pixel(self, decal, x, y):
        """Two pixels stay free at each side, so that neighbours do not bleed in."""
        bottom, height = self.strip(decal)
        return (2 + (x / decal.reach + 1) / 2 * (self.size - 4),
                bottom + 2 + (y - decal.low) / (decal.high - decal.low) * (height - 4))

    def uv(self, face, corner):
        if isinstance(face.paint, str):
            pixel = (place + SWATCH / 2 for place in self.swatch(face.paint))
        else:
            decal, (x, y) = face.paint, face.places[corner]
            pixel = self.pixel(decal, max(-decal.reach, min(decal.reach, x)), max(decal.low, min(decal.high, y)))
        return tuple(place / self.size for place in pixel)

    def save(self, picture, colours):
        parts = [rect(*self.swatch(colour), SWATCH, SWATCH, colour) for colour in self.colours]
        for i, decal in enumerate(self.decals):
            bottom, height = self.strip(decal)
            (x, y), (right, up) = self.pixel(decal, 0, 0), self.pixel(decal, 1, 1)
            ground = rect(0, bottom, self.size, height, decal.ground)
            parts.append(f'{ground}<clipPath id="c{i}">{ground}</clipPath><g clip-path="url(#c{i})">'
                         f'<g transform="matrix({right - x} 0 0 {up - y} {x} {y})">{"".join(decal.marks)}</g></g>')
        drawing = (f'<svg xmlns="http://www.w3.org/2000/svg" width="{self.size}" height="{self.size}">'
                   f'<g transform="matrix(1 0 0 -1 0 {self.size})" stroke-linejoin="round" stroke-linecap="round">'
                   f'{"".join(parts)}</g></svg>')
        paint(Template(drawing).substitute({**PALETTE, **colours}), picture, "--background-color", PALETTE["n"])

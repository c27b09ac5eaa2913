"""Makes the stand-in ground of the world map: worldmap.py OUT

WorldMap.tmx has the layers "ground" (grass) and "tile" (what nobody can settle on), WorldMap1.tmx has the trees above
them. Both show the tiles of WorldMapTiles.png.
"""
import base64
import os
import random
import struct
import sys
import zlib

sys.path.insert(0, os.path.dirname(os.path.dirname(os.path.abspath(__file__))))

from PIL import Image  # noqa: E402

import symbols as s  # noqa: E402
from paint import Canvas, diamond  # noqa: E402

SIDE = 1204  # of the map, in tiles
WIDTH, HEIGHT, COLUMNS = 256, 128, 4
FIRST = 131  # so that the last tile is 138, the ground that the game puts under buildings
GRASS = ((112, 142, 66), (118, 148, 70), (124, 152, 74), (116, 140, 72))
TREES, ROCKS, POND, BARE = FIRST + 4, FIRST + 5, FIRST + 6, FIRST + 7
TERRAINS = (("grass", "space"), ("trees", "space"), ("rocks", "stop"), ("pond", "stop"))


def signs(sign, *places):
    canvas = Canvas(WIDTH, HEIGHT)
    for x, y, side in places:
        canvas.sign(sign, x, y, side)
    return canvas.done()


def pond():
    canvas = Canvas(WIDTH, HEIGHT)
    layer = canvas.layer()
    pen = canvas.pen(layer, 0, 0, 100)
    pen.oval((164, 150, 96), 128, 64, 84, 40)
    pen.oval((62, 130, 176), 128, 65, 77, 35)
    pen.oval((104, 170, 208), 116, 56, 44, 14)
    canvas.put(layer)
    return canvas.done()


def tiles():
    pictures = [diamond("ground", WIDTH, HEIGHT, colour, rich=False) for colour in GRASS]
    pictures += [signs(s.tree, (66, 30, 56), (122, 10, 62), (136, 56, 54)), signs(s.rocks, (64, 8, 96), (118, 34, 76)),
                 pond(), diamond("ground", WIDTH, HEIGHT, (136, 132, 84), rich=False)]
    sheet = Image.new("RGBA", (COLUMNS * WIDTH, len(pictures) // COLUMNS * HEIGHT))
    for i, picture in enumerate(pictures):
        sheet.paste(picture, (i % COLUMNS * WIDTH, i // COLUMNS * HEIGHT))
    return sheet


def meadows(chance):
    """Patches of grass, a few tiles wide."""
    rows = []
    for _ in range(0, SIDE, 4):
        row = b"".join(struct.pack("<I", FIRST + chance.randrange(len(GRASS))) * 4 for _ in range(0, SIDE, 4))
        rows += [row] * 4
    return b"".join(rows)


def scattered(chance, many, *ids):
    cells = bytearray(SIDE * SIDE * 4)
    for _ in range(many):
        struct.pack_into("<I", cells, chance.randrange(SIDE * SIDE) * 4, chance.choice(ids))
    return bytes(cells)


def tile_map(**layers):
    lines = ['<?xml version="1.0" encoding="UTF-8"?>',
             f'<map version="1.0" orientation="isometric" width="{SIDE}" height="{SIDE}" tilewidth="{WIDTH}" '
             f'tileheight="{HEIGHT}">',
             f'<tileset firstgid="{FIRST}" name="ground" tilewidth="{WIDTH}" tileheight="{HEIGHT}">',
             f'<image source="WorldMapTiles.png" width="{COLUMNS * WIDTH}" height="{2 * HEIGHT}"/>', "<terraintypes>"]
    for name, kind in TERRAINS:
        lines.append(f'<terrain name="{name}" tile="0"><properties><property name="type" value="{kind}"/></properties>'
                     "</terrain>")
    lines.append("</terraintypes>")
    for tile in range(BARE - FIRST + 1):
        terrain = max(0, tile - len(GRASS) + 1) % len(TERRAINS)
        lines.append(f'<tile id="{tile}" terrain="{",".join([str(terrain)] * 4)}"/>')
    lines.append("</tileset>")
    for name, cells in layers.items():
        data = base64.b64encode(zlib.compress(cells, 6)).decode()
        lines.append(f'<layer name="{name}" width="{SIDE}" height="{SIDE}"><data encoding="base64" compression="zlib">'
                     f"{data}</data></layer>")
    return "\n".join([*lines, "</map>", ""])


def main():
    out, chance = sys.argv[1], random.Random(7)
    tiles().save(os.path.join(out, "WorldMapTiles.png"), compress_level=1)
    maps = {"WorldMap.tmx": tile_map(ground=meadows(chance), tile=scattered(chance, SIDE * SIDE // 60, ROCKS, POND)),
            "WorldMap1.tmx": tile_map(trees=scattered(chance, SIDE * SIDE // 25, TREES))}
    for name, text in maps.items():
        with open(os.path.join(out, name), "w", encoding="utf-8") as file:
            file.write(text)


main()

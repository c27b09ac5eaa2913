"""Makes the stand-in ground of the world map.

WorldMap.tmx is a kingdom, with the layers "ground" (grass, and the land round the throne) and "tile" (what nobody can
settle on). WorldMap1.tmx is three tiles wider and has only the strip between kingdoms. The battlefield of the war between
servers is a kingdom too, and comes with the pack ckf_map.
"""
import base64
import json
import os
import random
import shutil
import zlib
from array import array

from PIL import Image, ImageDraw

import symbols as s
from make import ROOT, write
from paint import Canvas, building

WORLD = "shell/server/data/world.json"
SOURCES = (WORLD, "tools/art/paint.py", "tools/art/symbols.py")
SIDE, BLOCK, CENTRE = 1201, 1204, 600  # in tiles
WIDTH, HEIGHT, COLUMNS = 256, 128, 4
FIRST = 131  # the game puts tile 138 under buildings
GRASS, TREES, ROCKS, POND, BARE, HEATH, PAVING, WATER, THRONE = FIRST, *range(FIRST + 4, FIRST + 11), FIRST + 12
GREENS = ((114, 145, 68), (116, 147, 69), (118, 148, 70), (115, 144, 70))
# Terrains are named by text ids.
OPEN = "10860001"
BLOCKING = {TREES: "10860002", ROCKS: "10860003", POND: "10860004", PAVING: "10860005", WATER: "10860006"}
THRONE_SIZE = (3 * WIDTH, 5 * HEIGHT)
ZONE_REACH, PLAZA_REACH = 26, 2


def land(colour, specks=40, patch=None):
    """A little larger than its diamond and with a hard edge, so that no seam shows between two."""
    picture = Image.new("RGBA", (WIDTH, HEIGHT), colour + (0,))
    pen, chance = ImageDraw.Draw(picture), random.Random(sum(colour))
    pen.polygon([(WIDTH / 2, -2), (WIDTH + 3, HEIGHT / 2), (WIDTH / 2, HEIGHT + 1), (-4, HEIGHT / 2)], fill=colour + (255,))
    for _ in range(specks):
        u, v, tone = chance.uniform(.05, .95), chance.uniform(.05, .95), chance.choice((-10, 9))
        x, y = WIDTH / 2 * (1 + u - v), HEIGHT / 2 * (u + v)
        pen.ellipse((x - 3, y - 1, x + 3, y + 1), fill=tuple(part + tone for part in colour) + (255,))
    if patch:
        pen.ellipse((WIDTH * .18, HEIGHT * .18, WIDTH * .82, HEIGHT * .82), fill=patch + (255,))
    return picture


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
    pictures = [land(colour) for colour in GREENS]
    pictures += [signs(s.tree, (66, 30, 56), (122, 10, 62), (136, 56, 54)), signs(s.rocks, (64, 8, 96), (118, 34, 76)),
                 pond(), land(GREENS[1], patch=(122, 146, 74)), land((110, 134, 70)), land((168, 160, 146)),
                 land((62, 122, 168))]
    sheet = Image.new("RGBA", (COLUMNS * WIDTH, 3 * HEIGHT))
    for i, picture in enumerate(pictures):
        sheet.paste(picture, (i % COLUMNS * WIDTH, i // COLUMNS * HEIGHT))
    return sheet


def square(x, y, reach):
    return [column + row * SIDE for row in range(y - reach, y + reach + 1) for column in range(x - reach, x + reach + 1)]


def ground(chance):
    cells = array("I")
    rows = [array("I", (GRASS + chance.randrange(len(GREENS)) for _ in range(SIDE))) for _ in range(5)]
    for _ in range(SIDE):
        cells += chance.choice(rows)
    for reach, tile in (ZONE_REACH, HEATH), (PLAZA_REACH, PAVING):
        for cell in square(CENTRE, CENTRE, reach):
            cells[cell] = tile
    return cells


def obstacles(chance):
    """None stands where the local server has things of its own."""
    cells = array("I", bytes(4 * SIDE * SIDE))
    for _ in range(SIDE * SIDE // 20):
        cells[chance.randrange(SIDE * SIDE)] = chance.choice((TREES, TREES, TREES, TREES, ROCKS, POND))
    with open(os.path.join(ROOT, WORLD), encoding="utf-8") as file:
        world = json.load(file)
    for place in [world["clearing"], *world["landmarks"], {"x": CENTRE, "y": CENTRE, "reach": PLAZA_REACH + 2}]:
        for cell in square(place["x"], place["y"], place.get("reach", 1)):
            cells[cell] = 0
    cells[CENTRE + (CENTRE + 2) * SIDE] = THRONE  # a picture begins at the lower left of its cell
    return cells


def strip():
    cells = array("I", ([0] * SIDE + [WATER] * (BLOCK - SIDE))) * SIDE
    return cells + array("I", [WATER]) * (BLOCK * (BLOCK - SIDE))


def tile_map(side, **layers):
    lines = ['<?xml version="1.0" encoding="UTF-8"?>',
             f'<map version="1.0" orientation="isometric" width="{side}" height="{side}" tilewidth="{WIDTH}" '
             f'tileheight="{HEIGHT}">',
             f'<tileset firstgid="{FIRST}" name="ground" tilewidth="{WIDTH}" tileheight="{HEIGHT}">',
             f'<image source="WorldMapTiles.png" width="{COLUMNS * WIDTH}" height="{3 * HEIGHT}"/>', "<terraintypes>"]
    terrains = [OPEN, *BLOCKING.values()]
    for name in terrains:
        kind = "space" if name == OPEN else "stop"
        lines.append(f'<terrain name="{name}" tile="0"><properties><property name="type" value="{kind}"/></properties>'
                     "</terrain>")
    lines.append("</terraintypes>")
    for tile in range(FIRST, WATER + 1):
        corners = [str(terrains.index(BLOCKING.get(tile, OPEN)))] * 4
        lines.append(f'<tile id="{tile - FIRST}" terrain="{",".join(corners)}"/>')
    lines.append("</tileset>")
    size = 'width="{}" height="{}"'.format(*THRONE_SIZE)
    lines.append(f'<tileset firstgid="{THRONE}" name="throne" tilewidth="{THRONE_SIZE[0]}" tileheight="{THRONE_SIZE[1]}">'
                 f'<image source="WorldMapThrone.png" {size}/></tileset>')
    for name, cells in layers.items():
        data = base64.b64encode(zlib.compress(cells.tobytes(), 6)).decode()
        lines.append(f'<layer name="{name}" width="{side}" height="{side}"><data encoding="base64" compression="zlib">'
                     f"{data}</data></layer>")
    return "\n".join([*lines, "</map>", ""])


def main(out):
    chance = random.Random(7)
    battlefield = os.path.join(out, "packs/ckf_map")
    os.makedirs(battlefield, exist_ok=True)
    pictures = {"WorldMapTiles.png": tiles(), "WorldMapThrone.png": building("throne", *THRONE_SIZE)}
    for name, picture in pictures.items():
        picture.save(os.path.join(out, name), compress_level=1)
        shutil.copy(os.path.join(out, name), battlefield)
    maps = {"WorldMap.tmx": tile_map(SIDE, ground=ground(chance), tile=obstacles(chance)),
            "WorldMap1.tmx": tile_map(BLOCK, strip=strip())}
    maps["packs/ckf_map/ServerFight.tmx"] = maps["WorldMap.tmx"]
    for name, text in maps.items():
        write(os.path.join(out, name), text)

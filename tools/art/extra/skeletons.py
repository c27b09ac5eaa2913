"""Makes the stand-in skeletons and the picture of the march lines.

Every skeleton is one of a few figures, whose parts lie in one sheet for each atlas file. Figures look to the left.
"""
import json
import os
import re

from PIL import Image

import symbols as s
from make import ROOT, write
from paint import hue

SOURCES = ("Resources/local/database", "tools/art/paint.py", "tools/art/symbols.py")
SIDE = 384  # of a sheet
WAYS = ("W", "SW", "S", "N", "NW")

# Parts: place in the sheet, size, and how to draw them. Grey ones are tinted.
GREY, PALE = (214, 214, 214), (240, 240, 240)


def head(p):
    p.oval(PALE, 50, 54, 40, 42)
    p.poly(GREY, (10, 40), (16, 8), (50, 0), (86, 10), (92, 42), (50, 30))
    p.oval(s.DARK, 28, 56, 6, 8)
    p.oval(s.DARK, 58, 56, 6, 8)
    p.line(s.DARK, 5, (28, 78), (52, 78))


def body(p):
    p.box(GREY, 12, 6, 88, 94, 26)
    p.box(s.LEATHER, 12, 64, 88, 78)
    p.box(s.GOLD, 36, 62, 56, 80, 4)


def limb(p):
    p.box(GREY, 14, 2, 86, 84, 30)
    p.oval(s.LEATHER, 44, 84, 44, 14)


def blade(p):
    p.poly(s.STEEL, (44, 70), (40, 14), (50, 0), (60, 14), (56, 70))
    p.box(s.GOLD, 28, 68, 72, 76, 3)
    p.box(s.BROWN, 45, 76, 55, 98, 4)


def hammer(p):
    p.box(s.WOOD, 45, 20, 55, 98, 4)
    p.box(s.STEEL, 20, 4, 80, 34, 5)


def crate(p):
    p.box(s.WOOD, 6, 6, 94, 94, 6)
    for y in (34, 64):
        p.box(s.BROWN, 6, y, 94, y + 4)
    p.line(s.BROWN, 7, (14, 14), (86, 86))


def chest(p):
    p.box(s.WOOD, 4, 10, 96, 96, 8)
    p.box(s.GOLD, 4, 10, 96, 22)
    p.box(s.GOLD, 40, 14, 60, 46, 4)


def lid(p):
    p.box(s.WOOD, 4, 14, 96, 92, 26)
    p.box(s.GOLD, 4, 72, 96, 92, 3)


def star(p):
    p.star(s.PALE, 50, 50, 48, .34, 8)


def coil(p):
    p.oval(GREY, 50, 50, 48, 44)
    p.oval(PALE, 50, 66, 30, 24)


def jaws(p):
    p.poly(GREY, (4, 46), (44, 14), (88, 16), (98, 60), (70, 92), (30, 76), (56, 62))
    p.poly(PALE, (14, 50), (20, 62), (26, 52), (32, 64), (38, 54))
    p.poly(GREY, (70, 18), (92, 0), (92, 26))
    p.oval(s.RED, 56, 34, 7)


def soft_light(size):
    """White, the clearer the farther from the middle."""
    fade = Image.radial_gradient("L").resize((size, size)).point(lambda v: max(0, 255 - v * 2))
    light = Image.new("RGBA", (size, size), (255, 255, 255, 0))
    light.putalpha(fade)
    return light


PARTS = {  # left, top, width, height, painter
    "head": (4, 4, 44, 44, head), "body": (52, 4, 44, 48, body), "limb": (100, 4, 22, 40, limb),
    "blade": (126, 4, 26, 64, blade), "hammer": (156, 4, 34, 56, hammer), "crate": (194, 4, 40, 40, crate),
    "chest": (238, 4, 72, 48, chest), "lid": (238, 56, 72, 30, lid), "star": (4, 92, 96, 96, star),
    "light": (104, 92, 128, 128, None), "coil": (236, 92, 60, 56, coil), "jaws": (300, 92, 76, 66, jaws),
    "wood": (4, 224, 64, 64, s.log), "stone": (72, 224, 64, 64, s.rocks), "iron": (140, 224, 64, 64, s.ingot),
    "food": (208, 224, 64, 64, s.wheat), "coin": (276, 224, 64, 64, s.coin), "horse": (4, 296, 64, 64, s.horse),
    "bird": (72, 296, 64, 64, s.bird), "flame": (140, 296, 64, 64, s.flame)}
HEADS = {"rm": "horse", "rock": "stone", "Griffin": "bird", "scws": "flame"}  # as in the monsters' cards


def sheet():
    image = Image.new("RGBA", (SIDE, SIDE))
    for left, top, w, h, draw in PARTS.values():
        if not draw:
            image.paste(soft_light(w), (left, top))
            continue
        scale = 3
        layer = Image.new("RGBA", (w * scale, h * scale))
        pen = s.Pen(layer, 0, 0, 1)
        margin = 3 * scale  # for the contour
        wide, high = (w * scale - 2 * margin) / 100, (h * scale - 2 * margin) / 100
        pen._points = lambda points, wide=wide, high=high: [(margin + x * wide, margin + y * high) for x, y in points]
        pen.scale = min(wide, high)
        draw(pen)
        image.paste(s.finish(layer, min(wide, high), depth=.7).resize((w, h), Image.LANCZOS), (left, top))
    return image


def wave(*angles):
    """Keys of a round that ends as it begins."""
    steps = (*angles, angles[0])
    return [[round(i / (len(steps) - 1), 3), value] for i, value in enumerate(steps)]


def moves(*places):
    steps = (*places, places[0])
    return [[round(i / (len(steps) - 1), 3), *place] for i, place in enumerate(steps)]


def fighter(colour, tool="blade", skin=(236, 186, 146)):
    """Someone on two legs, about 110 high, with a tool in his hand."""
    coat, skin = [*colour, 255], [*skin, 255]
    dark = [round(c * .7) for c in colour] + [255]
    bones = [{"name": "root"}, {"name": "hip", "parent": "root", "y": 34},
             {"name": "legBack", "parent": "hip", "x": 8}, {"name": "legFront", "parent": "hip", "x": -8},
             {"name": "trunk", "parent": "hip"}, {"name": "head", "parent": "trunk", "x": -2, "y": 44},
             {"name": "armBack", "parent": "trunk", "x": 16, "y": 38},
             {"name": "armFront", "parent": "trunk", "x": -14, "y": 36, "rotation": -20},
             {"name": "hand", "parent": "armFront", "y": -28, "rotation": 30}]
    slots = [{"name": name, "bone": bone, "attachment": picture, "color": tint} for name, bone, picture, tint in (
        ("armBack", "armBack", "arm", dark), ("legBack", "legBack", "leg", dark), ("legFront", "legFront", "leg", coat),
        ("trunk", "trunk", "trunk", coat), ("head", "head", "head", skin), ("tool", "hand", tool, [255] * 4),
        ("armFront", "armFront", "arm", coat))]
    slots.insert(4, {"name": "load", "bone": "trunk"})
    attachments = {"arm": {"region": "limb", "y": -14, "width": 18, "height": 36}, "leg": {"region": "limb", "y": -13},
                   "trunk": {"region": "body", "y": 22}, "head": {"y": 18}, "blade": {"y": 24}, "hammer": {"y": 20},
                   "crate": {"x": -26, "y": 24}}
    idle = {"length": 1, "bones": {"trunk": {"translate": moves((0, 0), (0, 2.5))}, "head": {"rotate": wave(-2, 3)},
                                   "armFront": {"rotate": wave(0, 8)}, "armBack": {"rotate": wave(0, -8)}}}
    walk = {"length": 1, "bones": {
        "legFront": {"rotate": wave(28, -28)}, "legBack": {"rotate": wave(-28, 28)},
        "armFront": {"rotate": wave(-24, 24)}, "armBack": {"rotate": wave(24, -24)},
        "hip": {"translate": moves((0, 0), (0, 3), (0, 0), (0, 3))}}}
    attack = {"length": 1, "bones": {
        "armFront": {"rotate": [[0, 0], [.35, -150, [.3, 0, .7, 1]], [.5, 30], [.7, 30], [1, 0]]},
        "trunk": {"rotate": [[0, 0], [.35, -10], [.5, 16], [1, 0]]},
        "root": {"translate": [[0, 0, 0], [.35, 6, 0], [.5, -14, 0], [1, 0, 0]]}}}
    fades = {slot["name"]: {"color": [[0, *slot["color"]], [.7, *slot["color"]], [1, *slot["color"][:3], 0]]}
             for slot in slots if "color" in slot}
    death = {"length": 1, "bones": {"root": {"rotate": [[0, 0], [.45, -84, [.6, 0, 1, .6]], [1, -84]]}}, "slots": fades}
    return bones, slots, attachments, {"idle": idle, "walk": walk, "attack": attack, "death": death}


def mirrored(animation):
    bones = {**animation["bones"], "root": {**animation["bones"].get("root", {}), "scale": [[0, -1, 1]]}}
    return {**animation, "bones": bones}


def monster(name):
    skin = (255, 255, 255) if name in HEADS else hue(name, .75, .7)
    bones, slots, attachments, does = fighter(hue(name, .55, .85), skin=skin)
    if name in HEADS:
        attachments["head"] = {"region": HEADS[name], "y": 20, "width": 58, "height": 58}
    if name == "scws":  # the map sets the fire boss's origin far to the lower left of its tile
        bones = [{"name": "stand", "x": 400, "y": 190, "scaleX": 2, "scaleY": 2}, {**bones[0], "parent": "stand"}, *bones[1:]]
    animations = {"dj": does["idle"], "gj": does["attack"], "sw": does["death"]}
    for way in WAYS:
        animations.update({f"gj_{way}": does["attack"], f"sw_{way}": does["death"], f"zl_{way}": does["idle"]})
    return bones, slots, attachments, animations


def worker():
    bones, slots, attachments, does = fighter((150, 110, 70), None)
    loaded = {"load": {"attachment": [[0, "crate"]]}}
    lift = {"length": 1, "bones": {"trunk": {"rotate": wave(0, 24)}, "armFront": {"rotate": wave(-50, -10)},
                                   "armBack": {"rotate": wave(-50, -10)}}, "slots": loaded}
    back = {**mirrored(does["walk"]), "slots": loaded}
    return bones, slots, attachments, {"walk_1": does["walk"], "walk_2": does["walk"], "banyun": lift, "walk_3": back,
                                       "walk_4": back}


def smith():
    bones, slots, attachments, does = fighter((120, 130, 150), "hammer")
    return bones, slots, attachments, {"gongzuo": does["attack"]}


def treasure():
    """A chest whose lid jumps in a shine."""
    bones = [{"name": "root"}, {"name": "shine", "parent": "root", "y": 30}, {"name": "lid", "parent": "root", "y": 42}]
    slots = [{"name": "shine", "bone": "shine", "attachment": "star", "color": [255, 220, 120, 200], "additive": True},
             {"name": "chest", "bone": "root", "attachment": "chest"}, {"name": "lid", "bone": "lid", "attachment": "lid"}]
    attachments = {"star": {}, "chest": {"y": 22}, "lid": {"y": 12}}
    return bones, slots, attachments, {"animation": {"length": 1, "bones": {
        "shine": {"rotate": [[0, 0], [1, 45]], "scale": moves((1, 1), (1.3, 1.3))},
        "lid": {"translate": moves((0, 0), (0, 7), (0, 0), (0, 0)), "rotate": wave(0, 5, 0, 0)}}}}


def shine(colour, *names):
    """Two stars that turn against each other in a light."""
    def build():
        bones = [{"name": "light"}, {"name": "left"}, {"name": "right", "scaleX": .7, "scaleY": .7}]
        slots = [{"name": bone, "bone": bone, "attachment": picture, "color": [*colour, alpha], "additive": True}
                 for bone, picture, alpha in (("light", "light", 200), ("left", "star", 180), ("right", "star", 255))]
        turn = {"length": 1, "bones": {"left": {"rotate": [[0, 0], [1, 90]]}, "right": {"rotate": [[0, 0], [1, -90]]},
                                       "light": {"scale": moves((.9, .9), (1.2, 1.2))}}}
        return bones, slots, {"light": {}, "star": {}}, {name: turn for name in names}
    return build


def serpent():
    """A neck of coils out of the water, with a head on top."""
    colour = [70, 170, 150, 255]
    bones, slots = [{"name": "root"}], []
    for i in range(5):
        bones.append({"name": f"neck{i}", "parent": f"neck{i - 1}" if i else "root", "y": 34 if i else 0})
        slots.append({"name": f"neck{i}", "bone": f"neck{i}", "attachment": f"coil{i}", "color": colour})
    bones.append({"name": "head", "parent": "neck4", "y": 30})
    slots.append({"name": "head", "bone": "head", "attachment": "jaws", "color": colour})
    attachments = {"jaws": {"x": -18, "y": 8, "width": 106, "height": 92},
                   **{f"coil{i}": {"region": "coil", "width": 84 - 9 * i, "height": 70 - 6 * i} for i in range(5)}}
    sway = {f"neck{i}": {"rotate": wave(*((7, -7) if i % 2 else (-9, 9)))} for i in range(5)}
    hit = {"neck1": {"rotate": wave(0, -26, 8)}, "head": {"rotate": wave(0, 30, -6)}}
    sink = {"root": {"translate": [[0, 0, 0], [1, 0, -220, [.5, 0, 1, .8]]], "rotate": [[0, 0], [1, -30]]}}
    return bones, slots, attachments, {"daiji": {"length": 2, "bones": {
        bone: {"rotate": [[time * 2, value] for time, value in track["rotate"]]} for bone, track in sway.items()}},
        "beiji": {"length": 1, "bones": hit}, "siwang": {"length": 1, "bones": sink}}


def monster_names():
    """Those that the tables name, and the one that stands in for any other."""
    names = {"rm"}
    for folder, _, files in os.walk(os.path.join(ROOT, "Resources", "local", "database")):
        for file in files:
            with open(os.path.join(folder, file), encoding="utf-8") as text:
                names.update(re.findall(r'\bmonster(?:_update)?="([\w-]+)"', text.read()))
    return sorted(names)


def footprints():
    """Two steps to the right. Its sides are powers of two, as it is repeated; its colour is the line's."""
    image = Image.new("RGBA", (256, 128))
    pen = s.Pen(image, 0, 0, 1)
    for x, y in ((20, 34), (148, 94)):
        pen.oval(s.WHITE, x + 16, y, 15, 13)
        pen.box(s.WHITE, x + 16, y - 9, x + 50, y + 9, 8)
        pen.oval(s.WHITE, x + 60, y, 26, 17)
    return image.resize((64, 32), Image.LANCZOS)


def ribbon():
    """The trail of a fire ball: bright in its middle, whichever way it is laid."""
    image = Image.new("RGBA", (32, 32), (255, 170, 60))
    image.putalpha(Image.radial_gradient("L").resize((32, 32)).point(lambda distance: 255 - distance))
    return image


def main(out):
    parts = sheet()
    for atlas in ("Imperial/Imperial_30", "Imperial/SeaMonster_1", "World/World_3", "Common/Common_511"):
        page = atlas + "_skeletons.png"
        lines = [f"page {os.path.basename(page)}"]
        lines += [" ".join(map(str, (name, *place[:4]))) for name, place in PARTS.items()]
        write(os.path.join(out, atlas + ".atlas"), "\n".join(lines) + "\n")
        parts.save(os.path.join(out, page), compress_level=1)

    skeletons = {"Imperial/worker": worker(), "Imperial/lianjingongfang": smith(), "Imperial/baoxiang": treasure(),
                 "Imperial/dailyReward": treasure(), "Imperial/SeaMonster_1": serpent(),
                 "Imperial/DailyactiveViewCell": shine((255, 200, 90), "animation")(),
                 "Imperial/AllianceRecommendAni": shine((255, 220, 130), "AllianceRecommendAni")(),
                 "World/hplb-rukou-2": shine((120, 170, 255), "jiemian")(),
                 **{f"World/{name}": monster(name) for name in monster_names()}}
    for name, (bones, slots, attachments, animations) in skeletons.items():
        slots = [{key: value for key, value in slot.items() if value is not None} for slot in slots]
        content = {"bones": bones, "slots": slots, "attachments": attachments, "animations": animations}
        write(os.path.join(out, "Spine", name + ".json"), json.dumps(content))
    footprints().save(os.path.join(out, "footprintsingle.png"), compress_level=1)
    ribbon().save(os.path.join(out, "tuowei.png"), compress_level=1)

"""What stands on the tiles of the world map: castles, the alliances' buildings, camps, and their plates and shields."""
from PIL import Image, ImageDraw, ImageFilter

import city_buildings as city
import paint as p
import symbols
from city_solids import (BEAM, BLUE, DARK, DARK_STONE, EARTH, GOLD, LIGHT, LINEN, PALE_STONE, PAVING, PLANK, PLASTER,
                         PURPLE, RED, STONE, STRAW, TEAL, TIMBER, Solids, square)
from paint import Canvas, Rule

LARGE = {"w": 400, "h": 340, "place": "world", "group": "tiles"}  # of four tiles, whose middle is FOOT above its edge
FOOT = 110
ON_MAP = {"place": "world", "group": "tiles"}
# Width, height and foot of each grade, as "castlePos" and "addPic" in tiles.xml count on them. They have no margins:
# the footprint of a move places its castle by the picture's corner.
CASTLES = ((272, 148, 70), (292, 198, 76), (320, 214, 80), (344, 232, 86), (372, 252, 92), (400, 276, 98))


def castle(name, w, h):
    """From a stockade to the king's seat: each grade is larger, and has a roof of its own."""
    grade = p.number(name) - 1301
    roof = (STRAW, RED, TEAL, BLUE, PURPLE, GOLD)[grade]
    wall = TIMBER if grade == 0 else STONE if grade < 3 else PALE_STONE
    half, high, core = 52 + 5 * grade, 16 + 4 * grade, 22 + 2 * grade
    s = Solids(w, h, CASTLES[grade][2], seed=name)
    s.lot(EARTH if grade == 0 else PAVING, 0 if grade == 0 else 8, half + 14)

    def rampart(*corners):
        s.box(wall, *corners, high, boards=5) if grade == 0 else s.keep(wall, *corners, high)

    def turret(u, v):
        if grade > 0:
            s.tower(wall, roof, u, v, 9 + grade, high + 20, 18 + 3 * grade)

    turret(-half, -half)
    rampart(-half, -half - 4, half, -half + 4)
    rampart(-half - 4, -half, -half + 4, half)
    turret(half, -half)
    turret(-half, half)
    if grade < 2:
        s.house(PLASTER, roof, -core - 10, -core, core, core - 4, 30 + 20 * grade, 26)
    else:
        top = 40 + 10 * grade
        s.keep(wall, -core, -core, core, core, top)
        for place in (-12, 12):
            s.opening(LIGHT, "left", core, place, top - 24, 3.5, 9)
            s.opening(LIGHT, "right", core, place, top - 24, 3.5, 9)
        s.tower(wall, roof, 0, 0, 11 + grade, top + 22 + 4 * grade, 26 + 3 * grade, top)
    rampart(half - 4, -half, half + 4, half)
    rampart(-half, half - 4, half + 4, half + 4)
    s.opening(DARK, "left", half + 4, 0, 0, 8, high * .45)
    turret(half, half)
    return s.done()


def scaffolding(s):
    s.lot(EARTH, half=76)
    s.box(STONE, -52, -52, 52, -36, 34, courses=9)
    s.box(STONE, -52, -36, -36, 52, 26, courses=9)
    s.logs(0, 40, -14)
    s.box(STONE, -36, 40, 52, 54, 14, courses=7)
    corners = square(-60, -60, 60, 60)
    for a, b in zip(corners, corners[1:] + corners[:1]):
        s.line(BEAM, 3, (*a, 0), (*a, 62))
        s.line(PLANK, 2.4, (*a, 54), (*b, 54))


def fortress(s, stone=PALE_STONE):
    """The map puts the alliance's letters on the left wall, its emblem on the tower, and flags on the poles."""
    s.keep(stone, -76, -76, 76, 76, 36)
    s.box(stone, -35, -35, 35, 35, 50, 36)
    s.keep(stone, -24, -44, 26, -10, 104, 36)
    s.opening(DARK, "right", 76, 0, 0, 12, 16)
    for u, v in ((-35, 36), (35, 38), (35, -30)):
        s.line(BEAM, 2, (u, v, 50), (u, v, 90))


def ruin(s):
    fortress(s, DARK_STONE)
    for u, v, z in ((-50, 50, 36), (54, -10, 36), (0, -30, 108)):
        s.flame(u, v, z, 1.5)


def iron_mine(s):
    city.mine(s, (120, 104, 96), (196, 206, 220))


def large(name, w, h, design):
    s = Solids(w, h, FOOT, seed=name)
    design(s)
    return s.done()


def tower(name, w, h, sound):
    s = Solids(w, h, 35, seed=name)
    s.lot(PAVING if sound else EARTH, half=32)
    if sound:
        s.tower(PALE_STONE, BLUE, 0, 0, 19, 86, 44)
    else:
        s.drum(STONE, 0, 0, 19, 46, courses=9)
        for u, v in square(-22, -22, 22, 22):
            s.line(BEAM, 2.4, (u, v, 0), (u, v, 70))
    return s.done()


def lair(name, w, h):
    """One of the four tiles of a monsters' camp; the upper one has their chief's tent."""
    s = Solids(w, h, 64, seed=name)
    s.lot((96, 78, 62), half=64)
    if name.startswith("0015"):
        s.tent((110, 40, 36), DARK, 6, 6, 40, 34)
    elif name.startswith("0013"):
        s.rock(DARK_STONE, -20, -20, 14, 8)
        s.flame(-20, -20, 4, 1.8)
        s.fence((-56, 56), (56, 56), (56, -56), colour=BEAM)
    else:
        s.tent((110, 40, 36), DARK, 0, 0, 27)
    return s.done()


def camp(name, w, h):
    s = Solids(w, h, h / 2, seed=name)
    s.lot(EARTH, half=52)
    for u, v in ((-16, -10), (28, -16), (-10, 30)):
        s.tent(RED, LINEN, u, v, 17, 13)
    s.flame(28, 28, 0)
    return s.done()


def paving(name, w, h):
    s = Solids(w, h, h / 2)
    s.patch(PAVING, -64, -64, 64, 64, 6)
    return s.done()


def puff(name, w, h):
    picture = Image.new("RGBA", (w, h), (214, 220, 228, 0))
    pen = ImageDraw.Draw(picture)
    for i, x in enumerate((.32, .5, .68)):
        y = .42 + .08 * ((i + p.number(name)) % 3)
        pen.ellipse((w * (x - .2), h * (y - .24), w * (x + .2), h * (y + .24)), fill=(214, 220, 228, 255))
    return picture.filter(ImageFilter.GaussianBlur(7))


def band(w, h, left, right, top, bottom):
    """Dark, and fading at both ends: a name may be longer."""
    picture = Image.new("RGBA", (w, h), (18, 14, 12, 0))
    pen = ImageDraw.Draw(picture)
    for x in range(left, right):
        pen.line((x, top, x, bottom), fill=(18, 14, 12, round(200 * min(1, (x - left) / 28, (right - x) / 28))))
    return picture


def name_plate(name, w, h):
    return band(w, h, 0, w, 0, h)


def own_trim(name, w, h):
    """Golden lines along the name plate, whose middle is 15 below this one's."""
    picture = Image.new("RGBA", (w, h))
    for y in (h / 2, h - 2):
        ImageDraw.Draw(picture).line((14, y, w - 14, y), fill=(255, 200, 60, 255), width=2)
    return picture


def level_disc(name, w, h, rim):
    canvas = Canvas(w, h)
    layer = canvas.layer()
    pen = canvas.pen(layer, 0, 0, 100)
    pen.oval(rim, w / 2, h / 2, w / 2 - 1)
    pen.oval((30, 24, 22), w / 2, h / 2, w * .4)
    canvas.put(layer)
    return canvas.done()


def monster_plate(name, w, h):
    """The level in its middle, the name to the right of it."""
    picture = band(w, h, w // 2 - 20, w, 7, h - 7)
    picture.alpha_composite(level_disc(name, h, h, (190, 60, 44)), ((w - h) // 2, 0))
    return picture


def dome(name, w, h, colour):
    picture = Image.new("RGBA", (w, h), colour + (0,))
    ImageDraw.Draw(picture).ellipse((5, 5, w - 5, h - 5), fill=colour + (50,), outline=colour + (230,), width=5)
    return picture.filter(ImageFilter.GaussianBlur(2))


RULES = [
    *[Rule(f"^{1301 + grade}\\.", castle, w, h, **ON_MAP) for grade, (w, h, _) in enumerate(CASTLES)],
    *[Rule(f"^{number}\\.", large, design=design, **LARGE) for number, design in (
        ("131[14]", scaffolding), (1312, fortress), (1313, ruin), (1315, city.depot), (1316, city.quarry),
        (1317, city.lumber_mill), (1318, iron_mine), (1319, city.farm))],
    Rule(r"^4[1-4]\.", paving, 256, 128, **ON_MAP),
    Rule(r"^(allianceTower|territory_tower0)\.", tower, 138, 180, sound=True, **ON_MAP),
    Rule(r"^allianceTowerBad", tower, 138, 180, sound=False, **ON_MAP),
    Rule(r"^001[3-6]\.", lair, 256, 190, **ON_MAP),
    Rule(r"^0022\.", camp, 256, 128, **ON_MAP),
    Rule(r"^927\.", p.icon, 64, 64, sign=symbols.chest, **ON_MAP),
    Rule(r"^(004[7-9]|005[01])\.", puff, 220, 120, **ON_MAP),
    Rule(r"^(dj|gj_\d)_\d\.", p.icon, 160, 160, sign=symbols.catapult, **ON_MAP),
    Rule(r"^1001_small", p.plain, 4, 150, colour=BEAM, **ON_MAP),

    Rule(r"^name_bg\.", name_plate, 250, 30, **ON_MAP),
    Rule(r"^name_bg_title", own_trim, 250, 62, **ON_MAP),
    Rule(r"^building_level_overlay", level_disc, 120, 120, rim=(176, 176, 184), **ON_MAP),
    Rule(r"^resbd_level_02", level_disc, 120, 120, rim=(110, 200, 90), **ON_MAP),
    Rule(r"^resbd_level_01", level_disc, 120, 120, rim=(255, 200, 60), **ON_MAP),
    Rule(r"^world_lv_bg", monster_plate, 330, 40, **ON_MAP),
    Rule(r"^renzheng", p.icon, 26, 26, sign=symbols.check, **ON_MAP),
    Rule(r"^title_officer", level_disc, 56, 56, rim=(255, 200, 60), **ON_MAP),
    Rule(r"^title_slave", level_disc, 56, 56, rim=(130, 130, 140), **ON_MAP),
    Rule(r"^icon_216000", p.icon, 64, 64, sign=symbols.crown),
    Rule(r"^icon_21600[1-8]", p.icon, 64, 64, sign=symbols.star),
    Rule(r"^icon_2160\d\d", p.icon, 64, 64, sign=symbols.lock),
    Rule(r"^treasure_jindutiaodi", p.groove, 160, 26, **ON_MAP),
    Rule(r"^treasure_jindutiao\.", p.bar, 152, 18, **ON_MAP),
    Rule(r"^works_hammer", p.icon, 64, 64, sign=symbols.hammer, **ON_MAP),
    Rule(r"^works_pick", p.icon, 64, 64, sign=symbols.pick, **ON_MAP),

    Rule(r"^protect\.", dome, 350, 280, colour=(110, 200, 255), **ON_MAP),
    Rule(r"^protect_resource", dome, 175, 160, colour=(255, 220, 100), **ON_MAP),
    Rule(r"^cs_protect", dome, 260, 260, colour=(200, 140, 255), **ON_MAP),
    Rule(r"^ArrowTower_blue", p.side, 256, 128, **ON_MAP),
    Rule(r"^ArrowTower_red", p.side, 256, 128, colour=(255, 104, 84), **ON_MAP),
    Rule(r"^AllianceTerritory_action", p.curtain, 128, 80, colour=(110, 210, 255), **ON_MAP),
]

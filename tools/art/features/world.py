"""The maps of the world and of kingdoms: what stands on the tiles, the rings round them, borders, the minimap,
treasure maps and world tasks."""
import city_buildings as city
import paint as p
import symbols as s
from PIL import Image, ImageDraw, ImageFilter
from city_solids import (BEAM, BLUE, DARK, DARK_STONE, EARTH, GOLD, LIGHT, LINEN, PALE_STONE, PAVING, PLANK, PLASTER,
                         PURPLE, RED, SNOW, STONE, STRAW, Solids, TEAL, TIMBER, square)
from paint import Canvas, Rule


def home_pointer(name, w, h):
    """Points down; the distance is written on its disc."""
    canvas = Canvas(w, h)
    layer = canvas.layer()
    pen = canvas.pen(layer, 0, 0, 100)
    pen.poly((232, 184, 74), (12, 66), (w - 12, 66), (w / 2, h - 1))
    pen.oval((232, 184, 74), w / 2, h - 75, 39)
    pen.oval((58, 40, 30), w / 2, h - 75, 35)
    canvas.put(layer)
    return canvas.done()


def zones(name, w, h):
    """The upper left quarter of the nested zones of fields; the throne is at its lower right."""
    scale, count = 3, 6
    right, bottom = w * scale, h * scale
    image = Image.new("RGBA", (right, bottom))
    draw = ImageDraw.Draw(image)
    for zone in range(count, 0, -1):
        corners = [(right - right * zone / count, bottom), (right, bottom - bottom * zone / count)]
        draw.polygon([*corners, (right, bottom)], fill=(255, 190, 70, 170 - zone * 24))
        draw.line(corners, fill=(255, 226, 150, 255), width=scale)
    return image.resize((w, h), Image.LANCZOS)


def turned_arrow(name, w, h, degrees):
    """Counter-clockwise from the right, as large as the width allows."""
    arrow = p.icon(name, w, w, sign=s.arrow).rotate(degrees, Image.BICUBIC)
    return arrow.crop((0, (w - h) // 2, w, (w + h) // 2))


def title_quarter(name, w, h):
    """The lower right quarter of a plate, above room that the lines below a title keep free."""
    image = Image.new("RGBA", (w, h))
    plate = p.panel(name, w * 2, h + 20)
    image.paste(plate.crop((w, plate.height // 2, w * 2, plate.height)))
    return image


def topic(name, w, h, signs):
    """A picture of the map's introduction: what its section tells of, on grass."""
    c = p.Canvas(w, h)
    c.rings(10, ((2, (198, 142, 60), (104, 62, 22)), (0, (132, 166, 80), (84, 122, 54))))
    side = h * .6
    signs = signs.split()  # by name: a rule with functions in a list would look changed in each run
    for place, sign in enumerate(signs):
        c.sign(getattr(s, sign), w * (place + .5) / len(signs) - side / 2, (h - side) / 2, side)
    return c.done()


def pin(name, colour):
    return Rule(f"^position_{name}\\.", p.icon, 72, 72, "world", "world", sign=s.pointer, args=(colour,))


def corner_band(name, w, h):
    """Across the upper left corner. Code writes along it, 8 up and to the left of the picture's middle."""
    scale, half = 4, 14
    middle = (w + h) / 2 - 16
    image = Image.new("RGBA", (w * scale, h * scale))
    draw = ImageDraw.Draw(image)
    for inset, colour in ((0, (90, 20, 16)), (2, (226, 172, 92)), (4, (158, 42, 34))):
        far, near = (middle + half - inset) * scale, (middle - half + inset) * scale
        draw.polygon([(far, 0), (0, far), (0, near), (near, 0)], fill=(*colour, 255))
    return image.resize((w, h), Image.LANCZOS)


LARGE = {"w": 400, "h": 340, "place": "world", "group": "tiles"}  # of four tiles, whose middle is FOOT above its edge
FOOT = 110
ON_MAP = {"place": "world", "group": "tiles"}
# Width, height and foot of each grade, as "castlePos" and "addPic" in world.xml count on them. They have no margins:
# the footprint of a move places its castle by the picture's corner.
CASTLES = ((272, 148, 70), (292, 198, 76), (320, 214, 80), (344, 232, 86), (372, 252, 92), (400, 276, 98))


def castle(name, w, h, grade, snow=None):
    """From a stockade to the king's seat: each grade is larger, and has a roof of its own."""
    roof = snow or (STRAW, RED, TEAL, BLUE, PURPLE, GOLD)[grade]
    wall = TIMBER if grade == 0 else STONE if grade < 3 else PALE_STONE
    half, high, core = 52 + 5 * grade, 16 + 4 * grade, 22 + 2 * grade
    s = Solids(w, h, CASTLES[grade][2], seed=name)
    s.lot(snow or (EARTH if grade == 0 else PAVING), 0 if grade == 0 else 8, half + 14)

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


SPOT = {"w": 256, "h": 190, "place": "world", "group": "world"}


def treasure_map(p):
    """The way to a red cross."""
    p.box((244, 222, 170), 8, 14, 92, 86, 5)
    for x, y in ((20, 74), (32, 64), (46, 66), (56, 54)):
        p.oval((150, 104, 60), x, y, 4)
    for start, end in (((62, 26), (80, 44)), ((80, 26), (62, 44))):
        p.line(s.RED, 7, start, end)


RULES = [
    Rule(r"^milePointer", home_pointer, 81, 115, "world", "world"),
    Rule(r"^allianceLine_blue", p.side, 256, 128, "world", "world", colour=(60, 170, 255)),
    Rule(r"^allianceLine_red", p.side, 256, 128, "world", "world", colour=(255, 70, 56)),
    Rule(r"^guide_ziyuan", topic, 560, 200, signs="wheat log rocks ingot"),
    Rule(r"^guide_guaiwu", topic, 560, 200, signs="wolf zombie dragon"),
    Rule(r"^guide_difang", topic, 560, 200, signs="lens castle swords"),
    Rule(r"^guide_lianmeng", topic, 560, 200, signs="people banner shield"),
    pin("city", s.GREEN), pin("lord", s.GOLD), pin("alli", s.BLUE), pin("territory", s.PURPLE),
    Rule(r"^relic_city", p.building, 64, 56, "world", "world"),
    Rule(r"^resource_belt", zones, 436, 218, "world", "world"),
    Rule(r"^minimap_arrow1", turned_arrow, 80, 54, degrees=27),  # flat: a name lies on it, below a caption
    Rule(r"^minimap_arrow2", turned_arrow, 80, 80, degrees=-27),
    Rule(r"^minimap_here", turned_arrow, 44, 44, degrees=-90),
    Rule(r"^minimap_serBg", p.plain, 240, 28, colour=(0, 0, 0)),
    Rule(r"^(fanhui|treasure_back)\.", turned_arrow, 80, 80, degrees=180),
    Rule(r"^treasure_next", turned_arrow, 80, 80, degrees=0),
    Rule(r"^UI-tishikuang", title_quarter, 360, 90),
    Rule(r"^UI_facebook_title", p.plain, 156, 32, colour=(30, 20, 16), alpha=220),
    Rule(r"^Mail_frame009", p.field, 60, 60),
    Rule(r"^Mail_frame_xiao", turned_arrow, 36, 36, degrees=180),
    Rule(r"^flag_banner", p.plain, 4, 64, group="kingdoms", colour=(96, 66, 38)),
    Rule(r"^loading_revolve", p.spinner, 280, 280),
    *[Rule(f"^banner_medal_{place}", p.icon, 64, 64, ground="disc", text=str(place), colour=colour)
      for place, colour in ((1, (214, 160, 40)), (2, (140, 146, 156)), (3, (150, 92, 48)))],

    Rule(r"^treasure_paper", p.panel, 120, 120, tone="paper"),
    Rule(r"^treasure_help", p.icon, 52, 52, ground="disc", text="?", colour=(74, 56, 44)),
    Rule(r"^treasuremap_star", p.icon, 44, 44, sign=s.star),
    Rule(r"^item_treasure_map", p.icon, 80, 80, sign=treasure_map),
    *[Rule(f"^treasure_{name}\\.", p.icon, 64, 64, sign=sign)
      for name, sign in (("tree", s.tree), ("rocks", s.rocks), ("tent", s.tent), ("site", s.cross))],

    Rule(r"^coom1001_huadong01", p.groove, 400, 26),
    Rule(r"^coom1001_huadong03", p.bar, 396, 22),
    Rule(r"^Common1003_selected", p.edge_glow, 104, 104, colour=(255, 220, 110)),
    Rule(r"^Common1003_zhuangtai_01", p.button, 104, 24, tone="blue"),
    Rule(r"^Common1003_zhuangtai_03", p.button, 104, 24, tone="green"),
    Rule(r"^world_favo_1", p.icon, 44, 44, ground="disc", sign=s.star, colour=(110, 104, 96)),
    Rule(r"^world_favo_2", p.icon, 44, 44, sign=s.star),
    Rule(r"^world_favo_3", p.icon, 84, 84, ground="disc", sign=s.star, colour=(44, 78, 130)),
    Rule(r"^world_friend_icon", p.icon, 84, 84, ground="disc", sign=s.heart, colour=(70, 130, 60)),
    Rule(r"^world_enemy_icon", p.icon, 84, 84, ground="disc", sign=s.skull, colour=(150, 50, 40)),
    Rule(r"^new_add", corner_band, 72, 72),
    Rule(r"^green_block", p.diamond, 256, 128, "world", "world", colour=(70, 230, 70), edge=(20, 120, 20)),
    Rule(r"^red_block", p.diamond, 256, 128, "world", "world", colour=(240, 60, 50), edge=(130, 20, 20)),
    Rule(r"^technology_11\.", p.plain, 124, 22, colour=(20, 16, 14), alpha=150),  # stretched behind buttons and legends
    # Code writes on these in beige and in yellow.
    Rule(r"^btn_(yellow|gold)\.", p.button, 160, 66, tone="amber", shine=20),
    Rule(r"^btn_green3\.", p.button, 160, 66, tone="forest", shine=20),
    Rule(r"^01_24\.", p.paper, 120, 44),  # its text is dark
    *[Rule(f"^{1301 + grade}\\.", castle, w, h, grade=grade, **ON_MAP) for grade, (w, h, _) in enumerate(CASTLES)],
    Rule(r"^10000\.", castle, *CASTLES[3][:2], grade=3, snow=SNOW),
    *[Rule(f"^{number}\\.", large, design=design, **LARGE) for number, design in (
        ("131[14]", scaffolding), (1312, fortress), (1313, ruin), (1315, city.depot), (1316, city.quarry),
        (1317, city.lumber_mill), (1318, iron_mine), (1319, city.farm))],
    Rule(r"^4[1-4]\.", paving, 256, 128, **ON_MAP),
    Rule(r"^(allianceTower|territory_tower0)\.", tower, 138, 180, sound=True, **ON_MAP),
    Rule(r"^allianceTowerBad", tower, 138, 180, sound=False, **ON_MAP),
    Rule(r"^001[3-6]\.", lair, 256, 190, **ON_MAP),
    Rule(r"^0022\.", camp, 256, 128, **ON_MAP),
    Rule(r"^927\.", p.icon, 64, 64, sign=s.chest, **ON_MAP),
    Rule(r"^(004[7-9]|005[01])\.", puff, 220, 120, **ON_MAP),
    Rule(r"^(dj|gj_\d)_\d\.", p.icon, 160, 160, sign=s.catapult, **ON_MAP),
    Rule(r"^1001_small", p.plain, 4, 150, colour=BEAM, **ON_MAP),

    Rule(r"^name_bg\.", name_plate, 340, 30, **ON_MAP),
    Rule(r"^name_bg_title", own_trim, 250, 62, **ON_MAP),
    Rule(r"^building_level_overlay", level_disc, 120, 120, rim=(176, 176, 184), **ON_MAP),
    Rule(r"^resbd_level_02", level_disc, 120, 120, rim=(110, 200, 90), **ON_MAP),
    Rule(r"^resbd_level_01", level_disc, 120, 120, rim=(255, 200, 60), **ON_MAP),
    Rule(r"^world_lv_bg", monster_plate, 330, 40, **ON_MAP),
    Rule(r"^renzheng", p.icon, 26, 26, sign=s.check, **ON_MAP),
    Rule(r"^title_officer", level_disc, 56, 56, rim=(255, 200, 60), **ON_MAP),
    Rule(r"^title_slave", level_disc, 56, 56, rim=(130, 130, 140), **ON_MAP),
    Rule(r"^icon_216000", p.icon, 64, 64, sign=s.crown),
    Rule(r"^icon_21600[1-8]", p.icon, 64, 64, sign=s.star),
    Rule(r"^icon_2160\d\d", p.icon, 64, 64, sign=s.lock),
    Rule(r"^treasure_jindutiaodi", p.groove, 160, 26, **ON_MAP),
    Rule(r"^treasure_jindutiao\.", p.bar, 152, 18, **ON_MAP),
    Rule(r"^works_hammer", p.icon, 64, 64, sign=s.hammer, **ON_MAP),
    Rule(r"^works_pick", p.icon, 64, 64, sign=s.pick, **ON_MAP),

    Rule(r"^protect\.", dome, 350, 280, colour=(110, 200, 255), **ON_MAP),
    Rule(r"^protect_resource", dome, 175, 160, colour=(255, 220, 100), **ON_MAP),
    Rule(r"^cs_protect", dome, 260, 260, colour=(200, 140, 255), **ON_MAP),
    Rule(r"^ArrowTower_blue", p.side, 256, 128, **ON_MAP),
    Rule(r"^ArrowTower_red", p.side, 256, 128, colour=(255, 104, 84), **ON_MAP),
    Rule(r"^AllianceTerritory_action", p.curtain, 128, 80, colour=(110, 210, 255), **ON_MAP),
    *[Rule(f"^{name}\\.", p.site, kind=kind, **SPOT) for name, kind in (
        ("0017", "wood"), ("0018", "stone"), ("0019", "iron"), ("0020", "food"), ("0021", "gold"), ("0041", "ruin"))],
    Rule(r"^fog000", p.icon, 220, 130, "world", "world", sign=s.cloud),
    Rule(r"^0045", p.side, 256, 128, "world", "world"),
    Rule(r"^0046", p.side, 256, 128, "world", "world", colour=(255, 104, 84)),
    Rule(r"^(0044|927_Lv|world_tile|land|map_tile)", p.outline, 256, 128, "world", "world"),
    Rule(r"^(1200|range_\d)", p.side, 128, 64, "world", "world", colour=(255, 220, 110)),
    Rule(r"^world_occupy_self", p.icon, 84, 84, "world", "world", sign=s.flag, args=(s.GREEN,)),
    Rule(r"^world_occupy_alliance", p.icon, 84, 84, "world", "world", sign=s.flag, args=(s.BLUE,)),
    Rule(r"^world_occupy", p.icon, 84, 84, "world", "world", sign=s.flag, args=(s.RED,)),
    Rule(r"^minimap_1\.", p.map_part, 884, 518, "world", "minimap"),
    Rule(r"^minimap_[23]\.", p.map_part, 884, 221, "world", "minimap"),
    Rule(r"^minimap_[45]\.", p.map_part, 518, 518, "world", "minimap"),
    Rule(r"^minimap_Cover", p.plain, 128, 128, "world", "minimap", colour=(20, 16, 14)),
    Rule(r"^edge_light", p.curtain, 128, 40, "world", "world"),
    Rule(r"^(throne|territory_(building|tower|warehouse)|tower)", p.building, 256, 230, "world", "world"),
    Rule(r"^server_", p.building, 210, 180, group="kingdoms"),
    Rule(r"^path_\d\.", p.path, 400, 60, group="kingdoms"),
    Rule(r"^path_", p.path, 60, 400, group="kingdoms"),
    Rule(r"^BD_servername", p.field, 230, 34, group="kingdoms"),
    Rule(r"^BD_new", p.button, 64, 32, group="kingdoms", tone="red"),
    Rule(r"^maze_", p.diamond, 136, 68, group="maze", colour=(126, 146, 74), edge=(90, 100, 52)),
]

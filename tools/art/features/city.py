"""The city: ground, buildings, citizens, the ring of buttons, the map of its zones and the wishing well."""
import city_buildings as town
import city_ground
import paint as p
import symbols as s
from colours import COLOURS
from paint import Rule

# What the buttons of the ring around a tile do, by the number in "tile_pop_icon4.png".
RING = {0: s.cart, 1: s.flag, 2: s.person, 3: s.lens, 4: s.swords, 5: s.people, 6: s.cog_arrow, 7: s.horn, 8: s.castle,
        9: s.shield, 10: s.cart, 11: s.scroll, 12: s.tent, 17: s.swords, 18: s.flag, 19: s.clock, 20: s.up, 21: s.skull,
        22: s.letter, 23: s.tower, 24: s.shield, 25: s.hammer, 27: s.log, 28: s.bolt, 29: s.chest, 30: s.gift, 31: s.pick,
        32: s.cross, 34: s.chest, 15: s.boot, 16: s.cog_arrow}


def brazier(pen):
    """What burns by night along the streets: without its stand it would be a fire."""
    for top, foot in ((34, 20), (50, 50), (66, 80)):
        pen.line((66, 62, 70), 7, (top, 56), (foot, 98))
    pen.poly((232, 96, 26), (26, 42), (34, 20), (42, 30), (52, 4), (62, 28), (68, 18), (74, 42))
    pen.poly((255, 214, 96), (40, 42), (52, 20), (62, 42))
    pen.poly((92, 86, 96), (14, 40), (86, 40), (70, 62), (30, 62))


SPIRITS = (s.log, s.wheat, s.ingot, s.rocks, s.silver)

RULES = [
    Rule(r"^Tile_frame", p.place_frame, 346, 161, "city", "city", diamond=(270, 135)),
    Rule(r"^city_none", p.empty, 4, 4, "city", "city"),
    Rule(r"^city_level", p.icon, 62, 62, "city", "city", ground="disc", text=" ", colour=(44, 78, 130)),
    Rule(r"^city_arrow", p.icon, 44, 44, "city", "city", sign=s.up),
    Rule(r"^city_lock", p.icon, 64, 64, "city", "city", sign=s.lock),
    Rule(r"^gary_cloud", p.dust, 190, 170, "city", "city"),
    # those who walk among the buildings lie on their sheet
    Rule(r"^bubing_", p.citizen, 44, 56, "city", "city", coat=(52, 108, 190), hat=s.STEEL, tool="spear"),
    Rule(r"^kr_(zuoxia|youshang)", p.citizen, 44, 56, "city", "city", coat=(186, 84, 52), hat=s.LEATHER, tool="pick"),
    Rule(r"^zh_(zuoxia|youshang)", p.citizen, 44, 56, "city", "city", coat=(232, 222, 196), hat=s.GOLD, tool="hoe"),
    Rule(r"^city_deer", p.deer, 70, 70, "city", "city"),
    Rule(r"^tanhua", p.citizen, 44, 56, "city", "city", coat=(96, 140, 70), hat=s.RED, tool="hoe"),

    # the group "city" must fit one sheet: then neighbours in depth are drawn in one go
    Rule(r"^city_ground", city_ground.ground, 2000, 1936, "city", "country"),
    Rule(r"^city_(wall|gate|door)_", town.wall, 260, 240, "city", "city"),
    Rule(r"^city_tower", town.wall_tower, 140, 240, "city", "city"),
    Rule(r"^city_(tree|bush|rock|cottage|lighthouse|pier|boat|stall|lift|load)", town.scenery, 260, 240, "city", "city"),
    Rule(r"^city_fountain", town.fountain, 170, 150, "city", "city"),
    Rule(r"^city_yard", town.yard, 500, 303, "city", "city"),
    Rule(r"^city_scaffold", p.scaffold, 260, 220, "city", "city"),
    Rule(r"^city_flag", p.icon, 50, 50, "city", "city", sign=s.flag),
    Rule(r"^talk_bg", p.panel, 90, 60, "city", "city", tone="paper"),
    Rule(r"^city_eagle", p.icon, 90, 70, "city", "city", sign=s.bird),
    Rule(r"^fireBomb", p.icon, 72, 72, group="soldiers", sign=s.flame),
    Rule(r"^city_repair", p.icon, 120, 120, "city", "city", sign=s.hammer),
    Rule(r"^build_tile", town.plot, 220, 110, "city", "city", colour=(164, 134, 90), rim=town.PAVING),
    Rule(r"^res_tile", town.plot, 220, 110, "city", "city", colour=(130, 96, 60), rim=(170, 140, 90)),
    Rule(r"^pic400000_2", town.building, 530, 460, "city", "city"),
    Rule(r"^city_winter", town.winter_castle, 530, 460),
    Rule(f"^pic{town.KINDS}000_2", town.building, 332, 296, "city", "city"),
    Rule(f"^b?pic{town.KINDS}000", town.building, 230, 210, "city", "city"),
    Rule(r"^pic\d{6}_2", p.building, 332, 296, "city", "city"),  # as it stands in the city
    Rule(r"^b?pic\d{6}", p.building, 230, 210, "city", "city"),
    Rule(r"^place_", town.special, 126, 114, "city", "city"),  # layouts enlarge them
    Rule(r"^Gain_", p.icon, 60, 60, "city", sign=s.up),
    Rule(r"^build_enchanting", p.icon, 80, 80, sign=s.gem, args=(s.PURPLE,)),
    Rule(r"^newrd_icon", p.icon, 70, 70, "city", sign=s.gift),
    Rule(r"^trained_dragon_", p.icon, 60, 60, "city", sign=s.dragon),
    Rule(r"^commander_", p.citizen, 66, 84, "city", "city", coat=(150, 40, 44), hat=s.GOLD, tool="spear"),
    Rule(r"^training_enter", p.icon, 70, 70, "city", sign=s.swords),
    Rule(r"^Brasier", p.icon, 60, 90, "city", "city", sign=brazier),
    Rule(r"^water\.", p.sea, 256, 128, "city", "city"),
    Rule(r"^Cloud", p.icon, 220, 130, "city", "city", sign=s.cloud),
    *[Rule(f"^tile_pop_icon{n}\\.", p.icon, 84, 84, ground="disc", sign=sign, colour=COLOURS[n % 5]) for n, sign in RING.items()],
    Rule(r"^area_zone", p.landscape, 260, 170),
    Rule(r"^area_selected", p.frame, 270, 180, tone="gold"),
    Rule(r"^zone_field", p.icon, 96, 96, sign=s.wheat),
    Rule(r"^zone_trees", p.icon, 96, 96, sign=s.tree),
    Rule(r"^zone_work", p.icon, 96, 96, sign=s.hand),
    Rule(r"^zone_hall", p.icon, 96, 96, sign=s.banner),
    Rule(r"^zone_tavern", p.icon, 96, 96, sign=s.house),
    Rule(r"^zone_friends", p.icon, 96, 96, sign=s.people),
    Rule(r"^zone_titans", p.icon, 96, 96, sign=s.fist),
    Rule(r"^sacrifice_well", town.fountain, 170, 150),
    *[Rule(f"^sacrifice_shenling_0{n}", p.icon, 110, 110, sign=sign) for n, sign in enumerate(SPIRITS, 1)],
    Rule(r"^guide_hand", p.icon, 90, 90, sign=s.hand),
]

"""Which painter a name gets, and how large its picture is: the first pattern that is found in the name wins.

place: "city" and "world" pictures go to the sheets of those scenes. group: pictures that one batch draws
together share a sheet.
"""
import city_buildings as town
import city_ground
import paint as p
import symbols as s
from paint import Rule

SKY, FOREST, BLOOD, NIGHT, EARTH = (44, 104, 170), (72, 128, 52), (160, 48, 38), (70, 56, 104), (126, 84, 46)
COLOURS = (SKY, FOREST, BLOOD, NIGHT, EARTH)

# Words that are found in names all over the game, with the sign that stands for them.
WORDS = (
    (r"facebook|google|weibo|youtube|vk_|lobi|337|game-center|social", s.people), (r"twitter", s.bird),
    (r"steel|gang\b", s.ingot, (96, 150, 190)), (r"iron(?!_lock)|zytb3", s.ingot), (r"wood|mucai|zytb1", s.log), (r"stone|zytb4", s.rocks),
    (r"food|liangshi|hutch|zytb2", s.wheat), (r"silver|money|cash", s.silver), (r"shuijing|crystal", s.gem, (176, 96, 230)),
    (r"gold|coin|jinbi|trade|tax|pay|wage", s.coin), (r"shop|market|business|mall|train(?!ing)", s.cart),
    (r"exp(?!ed)", s.star), (r"power|force|tili|shandian|lightning", s.bolt), (r"time|clock|cd_|jiasu|queue|duilie", s.clock),
    (r"science|technology|keji|college|research|^book", s.book), (r"unlock|lock|suo(?!a)", s.lock),
    (r"chat|comment|forum|talk|sixin", s.bubble), (r"mail|letter|message|feedback", s.letter),
    (r"help|hand|bangzhu", s.hand), (r"announce|notice|horn|gonggao|prompt|tanhao|tishi", s.horn), (r"music", s.note),
    (r"sound|speaker", s.speaker), (r"search|find|scout|watch|zhencha|peeping|radar", s.lens),
    (r"team|member|people|invite|recruit|recurit|fans|friend", s.people),
    (r"lord|head|person|appoint|officer|leader|general(?!s)|commander", s.person),
    (r"king|throne|crown|rank|paihang|vip", s.crown), (r"hospital|treat|cure|wound|shangbing|medic|contribution|gongxian", s.medic),
    (r"barrack|infantry|bubing|helm|military|junshi|pikeman", s.helmet), (r"cavalry|stable|qibing|horse", s.horse),
    (r"archer|range|gongbing", s.bow), (r"siege|chebing|catapult|mache|zhanche|chariot", s.catapult), (r"trap|xianjing", s.trap),
    (r"attack|war(?!e|d)|combat|battle|fight|weapon|army|atk|march|gj_|jijie|liansheng", s.swords),
    (r"def_|def\b|defen|protect|shield|guard|fangyu|fangdu", s.shield),
    (r"forg|smith|hammer|build|jianzao|xiufu", s.hammer), (r"upgrade|shengji", s.up), (r"gear|setting|chilun|setconfig", s.gear),
    (r"clothes|armou?r|equip|yifu", s.armour), (r"trousers", s.trousers), (r"shoes|boot", s.boot), (r"(_|\b)ring(_|\b)", s.ring),
    (r"baoxiang|baozhang|chest|box|treasure|depot|deposit|storage|cunhuo|resource_", s.chest),
    (r"gift|reward|jiangli|lottery|libao|prize", s.gift), (r"bag|package|cargo", s.bag),
    (r"quest|task|rztb|renwu|zytb|scroll|detail|list|record|clause", s.scroll), (r"tower|turret|fortress", s.tower),
    (r"castle|city", s.castle), (r"house|home|embassy", s.house), (r"dragon|titan|long(?!_close)", s.dragon), (r"wolf", s.wolf),
    (r"feed|shiwu|meat", s.meat), (r"sacrifice|burning|fire|huo", s.flame), (r"alliance|allance|lianmeng|flag|banner", s.flag),
    (r"star|xing|favo|shoucang", s.star), (r"heart|love", s.heart), (r"skull|death|(?<!s)kill|dead|enemy", s.skull),
    (r"globe|diqiu|world|language", s.globe), (r"tree|plant|grounds", s.tree), (r"card|month|yueka", s.card), (r"wall", s.tower),
    (r"qiandao|chuqin|day|daily|sun", s.sun), (r"cloud|fog|clearup", s.cloud), (r"tent|camp", s.tent), (r"balloon", s.balloon),
    (r"position|pos_|mark", s.pointer), (r"refresh|return|revolve|change|modify", s.cog_arrow),
    (r"mine|pick|caiji|gather|ziyuan|resource", s.pick), (r"yan\b|eye", s.eye), (r"activ|event|affair|anniver", s.sun),
    (r"add|jiahao|plus|new", s.plus), (r"jianhao|_sub\b", s.minus),
    (r"quit|exit|kick|refuse|close|delete|destroy|cancel|shibai|fail|forbid|^block", s.cross),
    (r"yes|(?<!o)ok\b|complete|check|right|accept|accpet|gou\b", s.check), (r"(_|\b)up(_|\b)|buff", s.up),
    (r"radio|roulette|dice|luck", s.die), (r"skill|magic", s.bolt), (r"gem|diamond|wish|well", s.gem), (r"monster", s.wolf),
    (r"chuan|ship", s.cart), (r"medal|rongyu|honou?r", s.star), (r"balance|vote", s.scroll), (r"free|mysterious", s.gift),
)


def words(prefix, ground, size):
    """A rule for each word, for the names that the prefix matches."""
    return [Rule(f"{prefix}.*({word})", p.icon, size, size, sign=sign, ground=ground,
                 **({"colour": COLOURS[i % len(COLOURS)]} if ground else {}), **({"args": (rest[0],)} if rest else {}))
            for i, (word, sign, *rest) in enumerate(WORDS)]


# What the buttons of the ring around a tile do, by the number in "tile_pop_icon4.png".
RING = {0: s.cart, 1: s.flag, 2: s.person, 3: s.lens, 4: s.swords, 5: s.people, 6: s.cog_arrow, 7: s.horn, 8: s.castle,
        9: s.shield, 10: s.cart, 11: s.scroll, 12: s.tent, 17: s.swords, 18: s.flag, 19: s.clock, 20: s.up, 21: s.skull,
        22: s.letter, 23: s.tower, 24: s.hammer, 25: s.chest, 27: s.log, 28: s.bolt, 31: s.pick, 32: s.cross, 34: s.chest}
SPOT = {"w": 256, "h": 190, "place": "world", "group": "world"}

RULES = [
    # names that would be taken for something else further down
    Rule(r"^platform_logo", p.empty, 4, 4),
    Rule(r"^loading_progress_frame", p.inlay, 568, 90, margin=22, tone="gold"),
    Rule(r"^loading_progress_bg", p.groove, 560, 42),
    Rule(r"^loading_progress\.", p.bar, 546, 30, tone="gold"),
    Rule(r"^Loading_bar_glow", p.glow, 150, 44),
    Rule(r"^loading_tips_bg", p.veil, 520, 92),
    Rule(r"^logo(_only)?\.", p.crest, 480, 880),
    Rule(r"^soldier_0", p.panel, 200, 90),
    Rule(r"red_frame_test", p.edge_glow, 24, 24, colour=(220, 20, 10)),
    Rule(r"^activity1_2\.", p.field, 60, 60),
    Rule(r"^activity1_12", p.button, 160, 66),
    Rule(r"^mail_check_bg", p.field, 40, 40),
    Rule(r"^UI_Alliance_TextBox", p.field, 120, 44, tone="paper"),  # players write in dark letters
    Rule(r"^feedback_head\.", p.panel, 90, 90, tone="paper"),
    Rule(r"^feedback_head1\.", p.tail, 40, 40),
    Rule(r"^mail_check_icon", p.icon, 40, 40, sign=s.check),

    Rule(r"^Tile_frame", p.place_frame, 346, 161, "city", "city", diamond=(270, 135)),
    Rule(r"^city_none", p.empty, 4, 4, "city", "city"),
    Rule(r"^city_level", p.icon, 62, 62, "city", "city", ground="disc", text=" ", colour=(44, 78, 130)),
    Rule(r"^city_arrow", p.icon, 44, 44, "city", "city", sign=s.up),
    Rule(r"^shangBing\.", p.icon, 90, 90, sign=s.helmet),
    Rule(r"^gary_cloud", p.dust, 190, 170, "city", "city"),
    Rule(r"^hud_bubble", p.icon, 96, 96, ground="disc", text=" ", colour=(52, 96, 120)),
    Rule(r"^hud_badge_dark", p.icon, 54, 54, ground="disc", text=" ", colour=(74, 56, 44)),
    Rule(r"^hud_slot", p.panel, 90, 90),
    Rule(r"^city_lock", p.icon, 64, 64, "city", "city", sign=s.lock),

    # the head-up display
    Rule(r"^hud_disc_80", p.icon, 80, 80, ground="disc", text=" ", colour=(74, 56, 44)),
    Rule(r"^world_status", p.icon, 44, 44, ground="disc", sign=s.up, colour=FOREST),
    Rule(r"^501051_status", p.icon, 84, 84, sign=s.swords),
    Rule(r"^501050_status", p.icon, 84, 84, sign=s.tent),
    Rule(r"^cityskin_status", p.icon, 84, 84, sign=s.castle),
    Rule(r"^item_chest_wood", p.icon, 80, 80, sign=s.banded_chest, args=(s.WOOD, s.STONE)),
    Rule(r"^item_chest_iron", p.icon, 80, 80, sign=s.banded_chest, args=((96, 108, 124), s.STEEL)),
    Rule(r"^item_chest_big", p.icon, 110, 110, sign=s.banded_chest, args=(s.GOLD, s.RED)),
    Rule(r"^item_sword_up", p.icon, 80, 80, sign=s.horn),
    Rule(r"^item_leather_bag", p.icon, 80, 80, sign=s.bag),
    Rule(r"^UI_dikuang", p.field, 92, 92),
    Rule(r"^Contribution_icon1", p.icon, 80, 80, ground="disc", sign=s.flag, colour=FOREST),
    Rule(r"^Contribution_icon\.", p.icon, 80, 80, ground="disc", sign=s.star, colour=FOREST),
    Rule(r"^hud_disc", p.icon, 98, 98, ground="disc", text=" ", colour=(74, 56, 44)),
    Rule(r"^hud_title", p.panel, 648, 84),
    Rule(r"^hud_chat", p.field, 362, 62),
    Rule(r"^hud_coord", p.field, 340, 44),
    Rule(r"^hud_field", p.field, 60, 32),
    Rule(r"^Ui_shuzi_frame", p.field, 36, 30),
    Rule(r"^hud_badge", p.icon, 36, 36, ground="disc", text=" ", colour=(206, 44, 34)),
    Rule(r"^UI_UserExp_Bar", p.ring, 108, 108),
    Rule(r"^com1001_renwudi", p.icon, 64, 64, sign=s.scroll),
    Rule(r"^icon_resource_belt", p.icon, 80, 80, sign=s.globe),

    # faces, soldiers, monsters
    Rule(r"^g0\d\d_(middle|bust)", p.portrait, 260, 340),
    Rule(r"^(g0\d\d|hero_xiao|guidePlayerIcon|img_jiyi|social_)", p.portrait, 128, 128),
    Rule(r"^(ico1?\d+|arm\d+_icon|soldier_\d)", p.troop, 128, 128),
    Rule(r"_(N|S|W|E|NW|SW|NE|SE)_(move|attack|die|stand|wait)", p.walker, 72, 72, group="soldiers"),
    # those who walk among the buildings lie on their sheet
    Rule(r"^bubing_", p.citizen, 44, 56, "city", "city", coat=(52, 108, 190), hat=s.STEEL, tool="spear"),
    Rule(r"^kr_(zuoxia|youshang)", p.citizen, 44, 56, "city", "city", coat=(186, 84, 52), hat=s.LEATHER, tool="pick"),
    Rule(r"^zh_(zuoxia|youshang)", p.citizen, 44, 56, "city", "city", coat=(232, 222, 196), hat=s.GOLD, tool="hoe"),
    Rule(r"^city_deer", p.deer, 70, 70, "city", "city"),
    Rule(r"^tanhua", p.citizen, 44, 56, "city", "city", coat=(96, 140, 70), hat=s.RED, tool="hoe"),
    Rule(r"^(a0\d0_|(ZC|JY|CJ)_(yifu|body))", p.walker, 72, 72, group="soldiers"),
    Rule(r"^(fireBomb|batman|zhanche_|mache_|HummerCar)", p.icon, 72, 72, sign=s.cart, group="soldiers"),
    Rule(r"^footprint", p.icon, 24, 24, sign=s.boot),
    Rule(r"(_bust\d*)\.", p.monster, 320, 320),
    Rule(r"^(rm|scws|shixiang)\.|zombie|yeren(?!yingdi)|monster(?!.*kuang|view|mail)|ann_pic_boss|KingsArmy|banman", p.monster, 160, 160),

    # items, qualities, numerals, badges
    Rule(r"^tool_\d", p.quality, 110, 110),
    Rule(r"^store_shelf", p.shelf, 592, 76),
    Rule(r"^store_bubble", p.panel, 120, 120, tone="blue"),
    Rule(r"^store_tab", p.button, 296, 68, tone="green"),
    Rule(r"^store_glow", p.glow, 360, 130, colour=(255, 214, 110)),
    Rule(r"^item_gift_builder", p.icon, 80, 80, sign=s.gift),
    Rule(r"^item_gift_warlord", p.icon, 80, 80, sign=s.armour),
    Rule(r"^Roman_", p.roman, 64, 64),
    Rule(r"^bag_slot", p.field, 131, 131),
    Rule(r"^bag_selected", p.frame, 145, 145, tone="gold"),
    Rule(r"^bag_pointer", p.icon, 34, 34, sign=s.up, args=(s.GOLD,)),
    Rule(r"^NewProp_2", p.glyph, 64, 32, text="NEW", colour=(255, 96, 64)),
    Rule(r"^cn_newicon", p.icon, 36, 36, sign=s.star),
    Rule(r"^no_iconFlag|^wenhao|^temp_icon", p.icon, 100, 100, ground="square", text="?", colour=(92, 74, 58)),
    *[Rule(f"^diamond_{c}", p.icon, 64, 64, sign=s.gem, args=(colour,)) for c, colour in (
        ("yellow", s.GOLD), ("red", s.RED), ("purple", s.PURPLE), ("green", s.GREEN), ("white", (224, 230, 236)), ("", s.BLUE))],
    Rule(r"^(item\d|gift\d|glft|randpackage|NewProp)", p.item, 100, 100),
    Rule(r"^(mod|tmod|smod)\.", p.glyph, 52, 26, text="MOD", colour=(116, 206, 88)),
    Rule(r"^gm\.", p.glyph, 40, 26, text="GM", colour=(96, 170, 240)),
    Rule(r"^com1001_green_(?!time)", p.glyph, 26, 34),
    Rule(r"^scrifice_hint_|^x\d+\.", p.glyph, 70, 50, colour=s.GOLD),
    Rule(r"^meishuzi|^s_\d|^num(ber)?_\d", p.glyph, 40, 50, colour=s.GOLD),
    Rule(r"^com1001_tanhao", p.glyph, 24, 44, text="!", colour=s.ORANGE),
    Rule(r"^com1001_icon", p.icon, 64, 64, sign=s.people),
    Rule(r"^com1001_zhengbing01", p.icon, 18, 18, sign=s.knob),
    Rule(r"^com1001_(zhengbing02|td)|_dian\.", p.icon, 18, 18, sign=s.stud),

    Rule(r"^BD_1\.", p.sea, 256, 256, group="kingdoms"),
    # country flags and alliance banners
    Rule(r"(?-i:^[A-Z]{2}(_\d)?\.png$)|^1212_double", p.country, 150, 100, group="countries"),
    Rule(r"^(Allance_flay|Alliance_Flag|Angel|Blood|Cattle|Death|Dragon_\d|Fire|FireWolf|Grail|Griffin|Knight|Ocean|Snow"
         r"|Sun|Tree|Warhammer|Wolf)(_|\.)", p.emblem, 128, 128, group="banners"),

    # the city
    # the group "city" must fit one sheet: then neighbours in depth are drawn in one go
    Rule(r"^city_ground", city_ground.ground, 2000, 1936, "city", "country"),
    Rule(r"^city_(wall|gate|door)_", town.wall, 260, 240, "city", "city"),
    Rule(r"^city_tower", town.wall_tower, 140, 240, "city", "city"),
    Rule(r"^city_(tree|bush|rock|cottage|lighthouse|pier|boat)", town.scenery, 260, 240, "city", "city"),
    Rule(r"^city_fountain", town.fountain, 170, 150, "city", "city"),
    Rule(r"^city_yard", town.yard, 660, 400, "city", "city"),
    Rule(r"^city_scaffold", p.scaffold, 260, 220, "city", "city"),
    Rule(r"^city_flag", p.icon, 50, 50, "city", "city", sign=s.flag),
    Rule(r"^city_fire", p.icon, 120, 140, "city", "city", sign=s.flame),
    Rule(r"^build_tile", town.plot, 220, 110, "city", "city", colour=(164, 134, 90), rim=town.PAVING),
    Rule(r"^res_tile", town.plot, 220, 110, "city", "city", colour=(130, 96, 60), rim=(170, 140, 90)),
    Rule(r"^pic400000_2", town.building, 530, 460, "city", "city"),
    Rule(f"^pic{town.KINDS}000_2", town.building, 332, 296, "city", "city"),
    Rule(f"^b?pic{town.KINDS}000", town.building, 230, 210, "city", "city"),
    Rule(r"^pic4000\d\d_2", p.building, 530, 553, "city", "city"),
    Rule(r"^pic4000", p.building, 400, 350, "city", "city"),
    Rule(r"^pic\d{6}_2", p.building, 332, 296, "city", "city"),  # as it stands in the city
    Rule(r"^b?pic\d{6}", p.building, 230, 210, "city", "city"),
    Rule(r"^Brasier", p.icon, 60, 90, "city", "city", sign=s.flame),
    Rule(r"^water\.", p.sea, 256, 128, "city", "city"),

    # the world map
    *[Rule(f"^{name}\\.", p.site, kind=kind, **SPOT) for name, kind in (
        ("0017", "wood"), ("0018", "stone"), ("0019", "iron"), ("0020", "food"), ("0021", "gold"), ("0041", "ruin"),
        ("0022", "camp"), ("0051", "fog"), ("927", "chest"))],
    Rule(r"^fog000", p.icon, 220, 130, "world", "world", sign=s.cloud),
    Rule(r"^gary_cloud", p.icon, 90, 56, "city", "city", sign=s.cloud),  # dust
    Rule(r"^Cloud", p.icon, 220, 130, "city", "city", sign=s.cloud),
    Rule(r"^0045", p.side, 256, 128, "world", "world"),
    Rule(r"^0046", p.side, 256, 128, "world", "world", colour=(255, 104, 84)),
    Rule(r"^(0044|004[7-9]|0050|41|927_Lv|world_tile|land|map_tile|(green|red)_block)", p.outline, 256, 128, "world", "world"),
    Rule(r"^(1200|range_\d)", p.side, 128, 64, "world", "world", colour=(255, 220, 110)),
    Rule(r"^world_occupy_self", p.icon, 84, 84, "world", "world", sign=s.flag, args=(s.GREEN,)),
    Rule(r"^world_occupy_alliance", p.icon, 84, 84, "world", "world", sign=s.flag, args=(s.BLUE,)),
    Rule(r"^world_occupy", p.icon, 84, 84, "world", "world", sign=s.flag, args=(s.RED,)),
    Rule(r"^minimap_1\.", p.map_part, 884, 518, "world", "minimap"),
    Rule(r"^minimap_[23]\.", p.map_part, 884, 221, "world", "minimap"),
    Rule(r"^minimap_[45]\.", p.map_part, 518, 518, "world", "minimap"),
    Rule(r"^minimap_Cover", p.plain, 32, 32, "world", "minimap", colour=(20, 16, 14)),
    Rule(r"^resource_belt", p.belt, 200, 100, "world", "world"),
    Rule(r"^edge_light", p.curtain, 128, 80, "world", "world"),
    Rule(r"^(throne|territory_(building|tower|warehouse)|allianceTower|relic_city|ArrowTower|tower)", p.building, 256, 230, "world", "world"),
    Rule(r"^server_", p.building, 300, 260, group="kingdoms"),
    Rule(r"^path_\d\.", p.path, 400, 60, group="kingdoms"),
    Rule(r"^path_", p.path, 60, 400, group="kingdoms"),
    Rule(r"^BD_(new|servername)", p.field, 180, 44, group="kingdoms"),
    Rule(r"^maze_", p.diamond, 128, 64, group="maze", colour=(126, 146, 74), edge=(90, 100, 52)),
    *[Rule(f"^tile_pop_icon{n}\\.", p.icon, 84, 84, ground="disc", sign=sign, colour=COLOURS[n % 5]) for n, sign in RING.items()],

    # framed grounds that are put together from pieces
    *[Rule(f"^com_?1000?_?{name}", p.part, 60, 60, group="pieces", column=x, row=y, tone="dark") for name, x, y in (
        ("LeftTop", 0, 0), ("CenterTop", 1, 0), ("RightTop", 2, 0), ("leftCenter", 0, 1), ("BackCenter", 1, 1),
        ("RightCenter", 2, 1), ("LeftBottom", 0, 2), ("CenterBottom", 1, 2), ("RightBottom", 2, 2))],
    Rule(r"^activity1_7", p.line, 56, 6, group="pieces"),
    Rule(r"^activity1_6", p.line, 6, 55, group="pieces"),
    Rule(r"^com1001_texiao_01", p.line, 6, 60),
    Rule(r"^com1001_texiao_02", p.line, 60, 6),
    Rule(r"^BG_equip_", p.texture, 159, 100, group="equip"),
    Rule(r"^technology_09", p.texture, 268, 100),
    Rule(r"^(bg0|FriendsList-bg)", p.texture, 320, 200),
    Rule(r"^(Kingsreward_BG|brown_bg)", p.texture, 620, 177),
    Rule(r"^Items_bg_big", p.texture, 640, 44),
    Rule(r"^Forging_wall_zhu", p.wall, 67, 62),
    Rule(r"^wall_01", p.wall, 320, 90),
    Rule(r"^yerenyingdi_bg", p.half, 320, 600),

    # bars
    Rule(r"icon_jindutiao\.|^UI_Icon_BG", p.ring, 90, 90),
    Rule(r"^arc_bg_circle", p.rail, 181, 620),
    Rule(r"^arc_item_bg", p.spaced_panel, 132, 132),
    Rule(r"^icon_xingxing01", p.icon, 64, 64, sign=s.star),
    Rule(r"^icon_xingxing02", p.icon, 64, 64, sign=s.star, args=((58, 48, 44), (88, 76, 70))),
    Rule(r"huadongtiao1", p.knob, 62, 62),  # owners place the ground 31 above the slider's edge
    Rule(r"(slider|thumb|huakuai)", p.knob, 46, 46),
    Rule(r"huadongtiao3|cd_bar_bg|(jindu|xuetiao|progress|_bar|bar_|xutiao).*(di|bg|kuang|back)", p.groove, 120, 26),
    Rule(r"huadongtiao|jindu|xuetiao|progress|tianchng|(_|^)bar(_|\.)|xutiao|UserExp_Bar", p.bar, 100, 22),

    # buttons
    Rule(r"^(btn|but|bnt|coom1001_huadong|com1001_gotuan|button)(?!.*(light|icon))|_btn\d*\b|btn\d*\.png", p.button, 160, 66),

    # lines, lights, shadows, plain colours
    Rule(r"^ButtonLight", p.shine, 70, 70),
    Rule(r"(^|_)(line|separate|fengge|fgx)|line\d*(_|\.)|^Items_tips3", p.line, 480, 4),
    Rule(r"^nightShadow", p.curtain, 64, 64, colour=(255, 255, 255)),
    Rule(r"shadow|yinying", p.shadow, 120, 70),
    Rule(r"^particle_(spark|star)", p.sparkle, 48, 48, group="particles"),
    Rule(r"^particle_ring", p.halo, 64, 64, group="particles"),
    Rule(r"^particle_leaf", p.leaf, 32, 32, group="particles"),
    Rule(r"^particle_drop", p.drop, 32, 32, group="particles"),
    Rule(r"^(Effect_|particle)", p.glow, 64, 64, group="particles"),
    Rule(r"^Circle_1\.", p.glow, 200, 200),
    Rule(r"light|glow|golw|texiao|guang|huoqiu|skill_fly_ball|tuowei|disappear|baozha|bomb", p.sparkle, 96, 96),
    Rule(r"^(empty|nothing|touming)", p.empty, 4, 4),
    Rule(r"^10PXblack|^black\.|^hei\.", p.plain, 10, 10, colour=(0, 0, 0)),
    Rule(r"^10PXred", p.plain, 10, 10, colour=(200, 40, 30)),
    Rule(r"^(white\.|touch99|rect99)", p.plain, 20, 20),

    # whole screens and their like
    Rule(r"^logo", p.logo, 420, 260),
    Rule(r"^loading_(1|revolve)\.", p.spinner, 80, 80),
    Rule(r"^activity_ad|^activity\d|^adv?_|poster|^guide_(ziyuan|guaiwu|difang|lianmeng|info)|^function_open", p.poster, 560, 200),
    Rule(r"^background_\d", p.landscape, 640, 400),
    Rule(r"\.jpg$|^(background|loading_bg|LoadingBG|loading\.)|^(bg|BG)\.", p.landscape, 640, 960),
    Rule(r"wall_|_wall", p.wall, 320, 200),

    Rule(r"^guochang_men", p.gate, 340, 1150),

    # arrows, marks
    Rule(r"^guide_arrow", p.icon, 90, 90, sign=s.up, args=(s.GOLD,)),
    Rule(r"^guide_circle", p.halo, 128, 128),
    Rule(r"jian_\d|jian\.|arrow|fanye|fanhui|jiantou|Pointer", p.icon, 64, 64, sign=s.arrow),
    Rule(r"^(green_yes|.*_yes|.*gou\b)", p.icon, 56, 56, sign=s.check),
    Rule(r"^(red_no|.*_no|.*guanbi|.*btn_?close)\.", p.icon, 56, 56, sign=s.cross),

    # titles, frames, fields, panels
    Rule(r"^Ranking_tiaomu|^UI_world_Resources", p.panel, 120, 100),
    Rule(r"^(resbd|building_level)", p.field, 44, 30, "city", "city"),
    Rule(r"^tongyong_lianjiedi|^anniversay_zhou", p.bar, 27, 12, tone="gold"),
    Rule(r"^(name_bg|world_lv_bg|world_title)", p.field, 150, 36),
    Rule(r"title|biaoti(?!kuang)", p.ribbon, 420, 56),
    Rule(r"text_?(box|bg)|_text|input|shuru|name_bg|num_|^01_24|quatnity", p.field, 120, 44),
    Rule(r"(^|_)rect|kuang|frame|edge", p.frame, 110, 110),
    Rule(r"_icon_?(bg|BG)|(_|\b)(bg|di|back|xiandi|lianjiedi)(\d|_|\.)|BG|panel|dikuang|diban|packagedi|belt|^shu-|paper|tips|kuafuzhan",
         p.panel, 120, 120),

    # icons by the words in their names
    Rule(r"^skill(2_|level|_\d|\d)", p.spell, 96, 96),
    *words(r"^(tile_pop|quest|.*_status|world_|chuzheng|activ|event|com7_|com07_)", "disc", 84),
    *words(r"^(science|technology|icon_al_)", "square", 96),
    *words(r"", None, 80),
    Rule(r"bg|di\b", p.panel, 120, 120),
    Rule(r"", p.icon, 80, 80, ground="disc"),
]

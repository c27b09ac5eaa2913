"""Which painter a name gets, and how large its picture is: the first pattern that is found in the name wins.

place: "city" and "world" pictures go to the sheets of those scenes. group: pictures that one batch draws
together share a sheet.
"""
import paint as p
import symbols as s
from paint import Rule

SKY, FOREST, BLOOD, NIGHT, EARTH = (44, 104, 170), (72, 128, 52), (160, 48, 38), (70, 56, 104), (126, 84, 46)


def signs(ground, size, *pairs, **more):
    """Icons of one kind, each with the sign that a word in its name asks for."""
    rules = []
    for words, sign, *rest in pairs:
        colour = {"colour": rest[0]} if rest and ground else {}
        args = {"args": (rest[0],)} if rest and not ground else {}
        rules.append(Rule(words, p.icon, size, size, sign=sign, ground=ground, **colour, **args, **more))
    return rules


# Words that are found in names all over the game, with the sign that stands for them.
WORDS = (
    (r"steel|gang", s.ingot, (96, 150, 190)), (r"iron|tie(?!l)", s.ingot), (r"wood|mucai", s.log), (r"stone", s.rocks),
    (r"food|liangshi", s.wheat), (r"silver|money|cash", s.silver), (r"gold|coin|jinbi|trade|tax|pay|wage", s.coin),
    (r"shuijing|crystal", s.gem, (176, 96, 230)), (r"shop|market|business|mall", s.cart), (r"exp(?!ed)", s.star),
    (r"power|force|tili|shandian|lightning", s.bolt), (r"time|clock|cd_|jiasu|shengji_|queue|duilie", s.clock),
    (r"unlock|lock|suo(?!a)", s.lock), (r"mail|letter|message|feedback", s.letter), (r"chat|comment|forum|talk|sixin", s.bubble),
    (r"help|hand|bangzhu", s.hand), (r"announce|notice|horn|gonggao|speaker", s.horn), (r"music", s.note), (r"sound", s.speaker),
    (r"search|find|scout|watch|zhencha|peeping", s.lens), (r"team|member|people|invite|recruit|recurit|fans", s.people),
    (r"lord|head|person|appoint|officer|leader|general(?!s)", s.person), (r"king|throne|crown|rank|paihang", s.crown),
    (r"science|technology|keji|college|book", s.book), (r"hospital|treat|cure|wound|shangbing|medic", s.medic),
    (r"barrack|infantry|bubing|helm|military|junshi", s.helmet), (r"cavalry|stable|qibing|horse", s.horse),
    (r"archer|range|gongbing|gong", s.bow), (r"siege|chebing|catapult|mache|zhanche", s.catapult), (r"trap|xianjing", s.trap),
    (r"attack|war(?!e)|combat|battle|fight|weapon|army|atk|march|gj_", s.swords), (r"def|protect|shield|guard|fangyu", s.shield),
    (r"forg|smith|hammer|build|jianzao|xiufu|upgrade", s.hammer), (r"gear|setting|chilun|setconfig", s.gear),
    (r"clothes|armou?r|equip|yifu", s.armour), (r"trousers", s.trousers), (r"shoes|boot", s.boot), (r"ring(?!s)", s.ring),
    (r"baoxiang|chest|box|treasure|depot|deposit|storage|cunhuo", s.chest), (r"gift|reward|jiangli|lottery|libao|prize", s.gift),
    (r"bag|package|cargo", s.bag), (r"quest|task|rztb|renwu|scroll|detail|list|record", s.scroll),
    (r"tower|turret|fortress", s.tower), (r"castle|city", s.castle), (r"house|home|embassy|hutch", s.house),
    (r"dragon|titan|long(?!_close)", s.dragon), (r"wolf", s.wolf), (r"feed|shiwu|meat", s.meat), (r"sacrifice|burning|fire|huo", s.flame),
    (r"alliance|allance|lianmeng|flag|banner", s.flag), (r"star|xing|favo|shoucang", s.star), (r"heart|love", s.heart),
    (r"skull|death|die_|dead|kill", s.skull), (r"globe|diqiu|world|language", s.globe), (r"tree|plant", s.tree),
    (r"card|month", s.card), (r"wall", s.tower), (r"sun|day", s.sun), (r"cloud|fog", s.cloud), (r"tent|camp", s.tent),
    (r"balloon", s.balloon), (r"position|pos_|mark", s.pointer), (r"refresh|return|revolve|change|modify|huanyuan", s.cog_arrow),
    (r"mine|pick|caiji|gather|ziyuan|resource", s.pick), (r"eye|yan", s.eye), (r"twitter|bird", s.bird), (r"radar", s.lens),
    (r"facebook|google|weibo|youtube|vk_|lobi|337", s.globe), (r"activ|event|affair", s.sun), (r"add|jiahao|plus|new", s.plus),
    (r"sub|jianhao", s.minus), (r"quit|exit|kick|refuse|close|delete|destroy|cancel|shibai|fail|forbid", s.cross),
    (r"yes|ok|complete|check|right|accept|accpet|gou", s.check), (r"up", s.up), (r"radio|roulette|dice|luck", s.die),
    (r"skill|magic", s.bolt), (r"gem|diamond", s.gem), (r"buff", s.up), (r"monster", s.wolf), (r"ship|chuan", s.cart),
    (r"prompt|tanhao|tishi", s.horn), (r"history|book", s.book), (r"vip", s.crown), (r"contribution|gongxian", s.medic),
)
COLOURS = (SKY, FOREST, BLOOD, NIGHT, EARTH)


def words(prefix, ground, size, **more):
    return [Rule(f"{prefix}.*({w})", p.icon, size, size, sign=sign, ground=ground,
                 **({"colour": COLOURS[i % len(COLOURS)]} if ground else {}),
                 **({"args": (rest[0],)} if rest else {}), **more) for i, (w, sign, *rest) in enumerate(WORDS)]


RULES = [
    # faces, soldiers, monsters
    Rule(r"^g0\d\d_(middle|bust)", p.portrait, 260, 340),
    Rule(r"^(g0\d\d|hero_xiao|guidePlayerIcon|gm\.|img_jiyi|social_)", p.portrait, 128, 128),
    Rule(r"^(ico1?\d+|arm\d+_icon|soldier_\d)", p.troop, 128, 128),
    Rule(r"_(N|S|W|E|NW|SW|NE|SE)_(move|attack|die|stand|wait)", p.walker, 72, 72, group="soldiers"),
    Rule(r"^(a0\d0_|bubing_|(zh|kr)_(zuoxia|youshang)|(ZC|JY|CJ)_(yifu|body))", p.walker, 72, 72, group="soldiers"),
    Rule(r"^(fireBomb|batman|zhanche_|mache_|HummerCar)", p.icon, 72, 72, sign=s.cart, group="soldiers"),
    Rule(r"(_bust\d*)\.", p.monster, 320, 320),
    Rule(r"^(rm|scws|shixiang)\.|zombie|yeren(?!yingdi)|monster(?!.*kuang|view)|ann_pic_boss|KingsArmy|guaiwu|banman",
         p.monster, 160, 160),

    # items, qualities, numerals
    Rule(r"^tool_\d", p.quality, 110, 110),
    Rule(r"^Roman_", p.roman, 64, 64),
    Rule(r"^no_iconFlag|^wenhao|^temp_icon", p.icon, 100, 100, ground="square", text="?", colour=(92, 74, 58)),
    *[Rule(f"^diamond_{c}", p.icon, 64, 64, sign=s.gem, args=(colour,)) for c, colour in (
        ("yellow", s.GOLD), ("red", s.RED), ("purple", s.PURPLE), ("green", s.GREEN), ("white", (224, 230, 236)), ("", s.BLUE))],
    Rule(r"^(item\d|gift\d|glft|randpackage|NewProp)", p.item, 100, 100),

    # country flags and alliance banners
    Rule(r"(?-i:^[A-Z]{2}(_\d)?\.png$)", p.country, 180, 120, group="countries"),
    Rule(r"^(Allance_flay|Alliance_Flag|Angel|Blood|Cattle|Death|Dragon_\d|Fire|FireWolf|Grail|Griffin|Knight|Ocean|Snow"
         r"|Sun|Tree|Warhammer|Wolf)(_|\.)", p.emblem, 128, 128, group="banners"),

    # ground and buildings
    Rule(r"^(build_tile|res_tile|Tile_frame)", p.diamond, 190, 96, "city", "city", colour=(150, 128, 84), edge=(104, 82, 50)),
    Rule(r"^pic4000", p.building, 330, 300, "city", "city"),
    Rule(r"^pic\d{6}", p.building, 200, 184, "city", "city"),
    Rule(r"^(world_tile|land|map_tile)", p.diamond, 256, 128, "world", "world"),
    Rule(r"^(1200|00\d\d|world_occupy|range_\d|touch999999|rect999999)\b", p.outline, 256, 128, "world", "world"),
    Rule(r"^(throne|territory_(building|tower|warehouse)|allianceTower|relic_city|ArrowTower|tower)", p.building, 256, 230, "world", "world"),

    # bars
    Rule(r"huadongtiao1|(slider|thumb|huakuai)", p.knob, 46, 46),
    Rule(r"huadongtiao3|cd_bar_bg|(jindu|xuetiao|progress|_bar|bar_|xutiao).*(di|bg|kuang|back)", p.groove, 120, 26),
    Rule(r"huadongtiao|jindu(?!tiao\d?\.png$(?<=icon_jindutiao.png))|xuetiao|progress|tianchng|(_|^)bar(_|\.)|xutiao|UserExp_Bar", p.bar, 100, 22),

    # buttons
    Rule(r"^(btn|but|bnt|coom1001_huadong|button)(?!.*(light|icon))|_btn\d*\b|btn\d*\.png", p.button, 160, 66),

    # lines, lights, shadows
    Rule(r"(^|_)(line|separate|fengge|fgx)|line\d*(_|\.)", p.line, 480, 4),
    Rule(r"shadow|yinying", p.shadow, 120, 70),
    Rule(r"^(Effect_|particle|edge_light)", p.glow, 64, 64, group="particles"),
    Rule(r"light|glow|golw|texiao|guang|huoqiu|skill_fly_ball", p.sparkle, 96, 96),
    Rule(r"^(empty|nothing|touming)", p.empty, 4, 4),
    Rule(r"^10PXblack|^black\.|^hei\.", p.plain, 10, 10, colour=(0, 0, 0)),
    Rule(r"^10PXred|^red_block", p.plain, 10, 10, colour=(200, 40, 30)),
    Rule(r"^(white|block)\.", p.plain, 10, 10),

    # grounds of whole screens
    Rule(r"\.jpg$|^(background|activity_ad|loading_bg|LoadingBG)|^(bg|BG)\.", p.landscape, 640, 960),
    Rule(r"^activity\d|^adv?_|poster|banner_", p.poster, 600, 220),
    Rule(r"^(technology_09|bg0|BD_1\.|Kingsreward_BG)", p.texture, 268, 100),
    Rule(r"wall_|_wall", p.wall, 320, 200),

    # arrows, marks
    Rule(r"jian_\d|jian\.|arrow|fanye|fanhui|jiantou", p.icon, 64, 64, sign=s.arrow),
    Rule(r"^(green_yes|.*_yes|.*gou\b)", p.icon, 56, 56, sign=s.check),
    Rule(r"^(red_no|.*_no|.*close|.*guanbi)\.", p.icon, 56, 56, sign=s.cross),

    # titles, frames, fields, panels
    Rule(r"title|biaoti(?!kuang)", p.ribbon, 420, 56),
    Rule(r"text_?(box|bg)|_text|input|shuru|name_bg|num_", p.field, 120, 44),
    Rule(r"(^|_)rect|quality|kuang|frame|edge", p.frame, 110, 110),
    Rule(r"(_|\b)(bg|di|back)(\d|_|\.)|BG|panel|dikuang|diban|com_?\d+(Left|Right|Center|_)|_td\.|belt", p.panel, 120, 120),

    # icons by the words in their names
    *words(r"^(tile_pop|quest|.*_status|world_|chuzheng|activ|event)", "disc", 84),
    *words(r"^(science|technology|skill|icon_al)", "square", 96),
    *words(r"", None, 80),
    Rule(r"^tile_pop", p.icon, 84, 84, ground="disc"),
    Rule(r"^skill|science|technology", p.icon, 96, 96, ground="square"),
    Rule(r"bg|di\b", p.panel, 120, 120),
    Rule(r"", p.icon, 80, 80, ground="disc"),
]

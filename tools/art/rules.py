"""Which painter a name gets, and how large its picture is: the first pattern that is found in the name wins.

The RULES of each features/FEATURE.py go before the general ones here, so keep their patterns narrow. A feature's
file may have painters and signs of its own.

place: "city" and "world" pictures go to the sheets of those scenes. group: pictures that one batch draws
together share a sheet.
"""
import glob
import importlib
import os

import paint as p
import symbols as s
from colours import COLOURS
from paint import Rule

# Words that are found in names all over the game, with the sign that stands for them.
WORDS = (
    (r"facebook|google|weibo|youtube|vk_|lobi|337|game-center|social", s.people), (r"twitter", s.bird),
    (r"steel|gang\b", s.beam), (r"iron(?!_lock)|zytb3", s.ingot), (r"wood|mucai|zytb1", s.log), (r"stone|zytb4", s.rocks),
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


def rules_of_features():
    files = sorted(glob.glob(os.path.join(os.path.dirname(os.path.abspath(__file__)), "features", "*.py")))
    names = [os.path.splitext(os.path.basename(file))[0] for file in files]
    return [rule for name in names for rule in importlib.import_module("features." + name).RULES]


RULES = [
    *rules_of_features(),

    # names that would be taken for something else further down
    Rule(r"^soldier_0", p.panel, 200, 90),
    Rule(r"red_frame_test", p.edge_glow, 24, 24, colour=(220, 20, 10)),
    Rule(r"^activity1_2\.", p.field, 60, 60),
    Rule(r"^activity1_12", p.button, 160, 66),
    Rule(r"^mail_check_bg", p.field, 40, 40),
    Rule(r"^feedback_head\.", p.panel, 136, 90, tone="paper"),
    Rule(r"^feedback_head1\.", p.opening_tail, 40, 40),
    Rule(r"^mail_check_icon", p.icon, 40, 40, sign=s.check),

    Rule(r"^shangBing\.", p.icon, 90, 90, sign=s.helmet),

    # faces, soldiers, monsters
    Rule(r"^g0\d\d_(middle|bust)", p.portrait, 260, 340),
    Rule(r"^(g0\d\d|hero_xiao|guidePlayerIcon|img_jiyi|social_)", p.portrait, 128, 128),
    Rule(r"^(ico1?\d+|arm\d+_icon|soldier_\d)", p.troop, 128, 128),
    Rule(r"_(N|S|W|E|NW|SW|NE|SE)_(move|attack|die|stand|wait)", p.walker, 72, 72, group="soldiers"),
    Rule(r"^(a0\d0_|(ZC|JY|CJ)_(yifu|body))", p.walker, 72, 72, group="soldiers"),
    Rule(r"^(fireBomb|batman|zhanche_|mache_|HummerCar)", p.icon, 72, 72, sign=s.cart, group="soldiers"),
    Rule(r"^footprint", p.icon, 24, 24, sign=s.boot),
    Rule(r"(_bust\d*)\.", p.monster, 320, 320),
    Rule(r"^(rm|scws|shixiang)\.|zombie|yeren(?!yingdi)|monster(?!.*kuang|view|mail)|ann_pic_boss|KingsArmy|banman", p.monster, 160, 160),

    # items, qualities, numerals, badges
    Rule(r"^Roman_", p.roman, 28, 28),
    Rule(r"^cn_newicon", p.icon, 36, 36, sign=s.star),
    Rule(r"^no_iconFlag|^wenhao|^temp_icon", p.icon, 100, 100, ground="square", text="?", colour=(92, 74, 58)),
    Rule(r"^(item\d|gift\d|glft|randpackage|NewProp)", p.item, 100, 100),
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
    Rule(r"^(Allance_flay|Alliance_Flag|Angel|Blood|Cattle|Cure|Death|Dragon_\d|Fire|FireWolf|Grail|Griffin|Knight|Ocean|Snow"
         r"|Sun|Tree|Warhammer|Wolf)(_|\.)", p.emblem, 128, 128, group="banners"),

    # framed grounds that are put together from pieces
    *[Rule(f"^com_?1000?_?{name}", p.part, 60, 60, group="pieces", column=x, row=y, tone="dark") for name, x, y in (
        ("LeftTop", 0, 0), ("CenterTop", 1, 0), ("RightTop", 2, 0), ("leftCenter", 0, 1), ("BackCenter", 1, 1),
        ("RightCenter", 2, 1), ("LeftBottom", 0, 2), ("CenterBottom", 1, 2), ("RightBottom", 2, 2))],
    Rule(r"^activity1_7|^Army_flag_04", p.line, 56, 6, group="pieces"),
    Rule(r"^activity1_6", p.line, 6, 55, group="pieces"),
    Rule(r"^com1001_texiao_01", p.line, 6, 60),
    Rule(r"^com1001_texiao_02", p.line, 60, 6),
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
    Rule(r"^(white\.|touch99|rect99|8999$)", p.plain, 20, 20),

    # whole screens and their like
    Rule(r"^loading_(1|revolve)\.", p.spinner, 80, 80),
    Rule(r"^activity_ad|^activity\d|^adv?_|poster|^guide_info|^function_open", p.poster, 560, 200),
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
    Rule(r"^tongyong_lianjiedi|^anniversay_zhou", p.bar, 27, 12, tone="gold"),
    Rule(r"^(name_bg|world_title)", p.field, 150, 36),
    Rule(r"title|biaoti(?!kuang)", p.ribbon, 420, 56),
    Rule(r"text_?(box|bg)|_text|input|shuru|name_bg|num_|quatnity", p.field, 120, 44),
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

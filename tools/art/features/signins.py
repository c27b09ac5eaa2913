"""The daily sign-in, and the player's first year."""
import paint as p
import symbols as s
from paint import Rule


def axis(name, w, h):
    """A thin line in the middle of its width."""
    return p.icon(name, w, h, sign=lambda pen: pen.poly((150, 110, 60), (42, 0), (58, 0), (58, 100), (42, 100)))


def open_box(name, w, h):
    """Its lid is thrown back, and nothing is left in it."""
    def draw(pen):
        pen.poly(s.mix(s.WOOD, s.DARK, .3), (14, 44), (18, 14), (28, 6), (72, 6), (82, 14), (86, 44))
        pen.poly(s.DARK, (10, 54), (18, 38), (82, 38), (90, 54))
        pen.box(s.WOOD, 10, 52, 90, 92, 4)
        for x in (18, 74):
            pen.box(s.GOLD, x, 52, x + 8, 92)
        pen.box(s.GOLD, 10, 50, 90, 57)
    return p.icon(name, w, h, sign=draw)


RULES = [
    Rule(r"^Items_baoxiang1\.", open_box, 120, 120),
    Rule(r"^Daily-log_treasure1", p.frame, 116, 116),
    Rule(r"^kuang\d\.", p.frame, 110, 110),
    Rule(r"^sign_check\.", p.icon, 64, 64, sign=s.check),
    Rule(r"^sign_progress\.", p.bar, 414, 10),
    Rule(r"^year_shade\.", p.plain, 16, 16, colour=(0, 0, 0), alpha=200),
    Rule(r"^wenhao\.", p.glyph, 80, 80, text="?", colour=(255, 214, 110)),
    *[Rule(f"^ann_pic_{name}\\.", p.icon, 300, 150, sign=sign) for name, sign in (
        ("boss", s.dragon), ("zhuanpan", s.die), ("shijie", s.globe), ("xianshihuodong", s.clock), ("xincheng", s.castle),
        ("gongji", s.swords), ("beigongji", s.shield), ("jijie", s.people))],
    Rule(r"^anniversay_zhou", axis, 27, 60),
    Rule(r"^anniversay_dian", p.knob, 20, 20),
]

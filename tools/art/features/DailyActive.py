"""The trial's board and its strikes, and the daily sign-in."""
import paint as p
import symbols as s
from paint import Rule


def slash(name, w, h):
    """A blade of light that runs down from the right."""
    share = p.number(name) / 11

    def draw(pen):
        x, y = 92 - 84 * share, 8 + 84 * share
        pen.poly((255, 236, 170), (92, 8), (x + 7, y + 3), (x, y), (x - 3, y - 7))
    return p.icon(name, w, h, sign=draw)


def witch(p):
    p.poly((70, 54, 104), (10, 94), (22, 72), (78, 72), (90, 94))
    p.poly((214, 214, 224), (26, 40), (74, 40), (80, 80), (64, 72), (36, 72), (20, 80))
    p.oval((158, 190, 112), 50, 52, 19, 23)
    p.poly((132, 164, 88), (49, 48), (60, 62), (48, 62))
    p.oval((255, 214, 60), 42, 47, 4, 3)
    p.oval((255, 214, 60), 59, 47, 4, 3)
    p.line(s.DARK, 3, (42, 69), (52, 67), (60, 70))
    p.poly((70, 54, 104), (28, 36), (46, 4), (62, 8), (72, 36))
    p.oval((70, 54, 104), 50, 36, 38, 6)


def giant(p):
    p.poly((110, 84, 60), (2, 94), (12, 66), (34, 58), (66, 58), (88, 66), (98, 94))
    p.poly((206, 160, 122), (24, 12), (76, 12), (82, 52), (70, 80), (30, 80), (18, 52))
    p.poly((150, 78, 38), (18, 52), (30, 58), (50, 52), (70, 58), (82, 52), (74, 84), (50, 94), (26, 84))
    p.line((150, 78, 38), 6, (26, 30), (44, 34))
    p.line((150, 78, 38), 6, (74, 30), (56, 34))
    p.oval(s.DARK, 37, 41, 4)
    p.oval(s.DARK, 63, 41, 4)
    p.oval((186, 136, 100), 50, 50, 8, 7)
    p.line(s.DARK, 4, (38, 68), (50, 65), (62, 68))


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
    Rule(r"^training_kuang", p.frame, 116, 116),
    Rule(r"^training_putong", p.icon, 92, 92, sign=s.sword),
    Rule(r"^training_shandian", p.icon, 92, 92, sign=s.bolt),
    Rule(r"^training_huoqiu", p.icon, 92, 92, sign=s.flame),
    Rule(r"^training_line2", p.plain, 40, 30, colour=(255, 214, 110), alpha=170),
    Rule(r"^training_xutiao1", p.bar, 440, 22),
    Rule(r"^training_[0-9]\.", p.glyph, 90, 110, colour=(255, 214, 110)),
    Rule(r"^training_hall", p.landscape, 640, 780),
    Rule(r"^training_arena", p.texture, 640, 220, colour=(72, 58, 66)),
    Rule(r"^item_trial_ticket", p.icon, 80, 80, sign=s.scroll),
    Rule(r"^BaozhangBox_1", p.icon, 220, 180, sign=s.banded_chest),
    Rule(r"^ActTrialsAtkNormal", slash, 100, 100),
    Rule(r"^ActTrialsAtkLighting", p.icon, 100, 100, sign=s.bolt),
    Rule(r"^ActTrailsAtkFire", p.icon, 100, 100, sign=s.flame),
    *[Rule(f"^trial_{name}_bust", p.icon, 300, 300, sign=sign) for name, sign in (
        ("wolf", s.wolf), ("troll", s.zombie), ("witch", witch), ("giant", giant), ("wyrm", s.dragon))],
    Rule(r"^Items_baoxiang1\.", open_box, 120, 120),
    Rule(r"^Daily-log_treasure1", p.frame, 116, 116),
    Rule(r"^kuang\d\.", p.frame, 110, 110),
    Rule(r"^sign_check\.", p.icon, 64, 64, sign=s.check),
    Rule(r"^sign_progress\.", p.bar, 414, 10),
    Rule(r"^wenhao\.", p.glyph, 80, 80, text="?", colour=(255, 214, 110)),
]

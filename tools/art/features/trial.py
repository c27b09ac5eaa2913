"""The trial's board and its strikes."""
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
        ("wolf", s.wolf), ("troll", s.zombie), ("witch", s.bottle), ("giant", s.rocks), ("wyrm", s.dragon))],
]

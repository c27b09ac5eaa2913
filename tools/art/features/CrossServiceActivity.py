"""The war between servers."""
import paint as p
import symbols as s
from paint import Rule

RULES = [
    Rule(r"^csa_icon_01", p.icon, 72, 72, ground="disc", sign=s.swords, colour=(92, 40, 32)),
    Rule(r"^csa_icon_03", p.icon, 72, 72, ground="disc", sign=s.swords, colour=(196, 140, 40)),
    Rule(r"^war_emblem", p.icon, 190, 190, ground="disc", sign=s.swords, colour=(140, 44, 28)),
    Rule(r"^quest_war_1", p.icon, 100, 100, sign=s.swords),
    Rule(r"^quest_war_2", p.icon, 100, 100, sign=s.shield),
    # The badge of a streak: a wreath that turns, a shield with the number, and a flash.
    Rule(r"^liansheng_00", p.icon, 76, 76, sign=lambda pen: s.gear(pen, (236, 180, 60))),
    Rule(r"^liansheng_01", p.icon, 60, 60, sign=lambda pen: s.shield(pen, (240, 228, 200))),
    Rule(r"^liansheng_02", p.icon, 76, 76, sign=s.sun),
    Rule(r"^(com500_jianglikuang|kuafuzhan-3)", p.field, 120, 60),  # below rewards, which have light letters
]

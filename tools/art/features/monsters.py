"""Monsters and their camps, the hunt, and the marches that the watch tower sees."""
import paint as p
import symbols as s
from paint import Rule

RULES = [
    *[Rule(rf"^{name}{look}", p.icon, size, size, sign=sign) for look, size in (("_bust", 320), (r"\.", 160))
      for name, sign in (("rm", s.horse), ("rock", s.rocks), ("Griffin", s.bird), ("scws", s.flame))],
    Rule(r"^Mail_biaoti\.", p.field, 120, 44),
    Rule(r"^NewWorldMonsterView_qi_cheng", p.icon, 64, 64, sign=s.flag, args=(s.ORANGE,)),
    Rule(r"^NewWorldMonsterView_qi_hong", p.icon, 64, 64, sign=s.flag, args=(s.RED,)),
    Rule(r"^NewWorldMonsterView_qi_hui", p.icon, 64, 64, sign=s.flag, args=(s.STEEL,)),
    Rule(r"^NewWorldMonsterView_kuang", p.field, 48, 36),
    Rule(r"^MonsterAttack_[34]", p.icon, 100, 100, sign=s.gift),
    Rule(r"^icon_find_on_map", p.icon, 72, 72, sign=s.lens),
    Rule(r"^parchment_bg", p.panel, 90, 90, tone="paper"),
    Rule(r"^leather_bg", p.field, 60, 60, tone="orange"),  # bears light letters as well as dark ones
]

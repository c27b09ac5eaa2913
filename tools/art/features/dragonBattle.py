"""The alliances' dragon battle."""
import paint as p
import symbols as s
from paint import Rule

RULES = [
    Rule(r"^dragonIcon_common512", p.icon, 200, 200, sign=s.dragon, ground="disc"),
    Rule(r"^dragon_battle_ground", p.panel, 640, 646),
    Rule(r"^icon_unfold", p.icon, 50, 50, sign=s.down),  # turned aside while a row is folded
]

"""Rallies and wars."""
import paint as p
import symbols as s
from paint import Rule

RULES = [
    Rule(r"^icon_Allance_team_attack", p.icon, 64, 64, ground="disc", sign=s.swords, colour=(140, 44, 28)),
    Rule(r"^icon_Allance_team_defense", p.icon, 64, 64, ground="disc", sign=s.shield, colour=(28, 92, 140)),
]

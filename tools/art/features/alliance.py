"""Alliances."""
import paint as p
import symbols as s
from colours import FOREST
from paint import Rule

RULES = [
    Rule(r"^UI_Alliance_TextBox", p.field, 120, 44, tone="paper"),  # players write in dark letters
    Rule(r"^Contribution_icon1", p.icon, 80, 80, ground="disc", sign=s.flag, colour=FOREST),
    Rule(r"^Contribution_icon\.", p.icon, 80, 80, ground="disc", sign=s.star, colour=FOREST),
]

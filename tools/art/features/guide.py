"""The people of the tutorial and what it points with."""
import paint as p
import symbols as s
from paint import Rule

RULES = [
    Rule(r"^guide_(woman|archer|captain|scout)", p.portrait, 260, 340),
    Rule(r"^guide_glow", p.glow, 128, 128),
    Rule(r"^icon_helper", p.portrait, 100, 100),
]

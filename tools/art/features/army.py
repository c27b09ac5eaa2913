"""Soldiers and their features."""
import paint as p
import symbols as s
from paint import Rule

RULES = [
    Rule(r"^feature_speed", p.icon, 80, 80, sign=s.boot),
    Rule(r"^feature_load", p.icon, 80, 80, sign=s.bag),
    Rule(r"^attack_spark", p.glow, 40, 40, colour=(255, 214, 110)),
]

"""Soldiers and their features."""
import paint as p
import symbols as s
from paint import Rule

RULES = [
    Rule(r"^feature_speed", p.icon, 80, 80, sign=s.boot),
    Rule(r"^feature_load", p.icon, 80, 80, sign=s.bag),
    Rule(r"^troops_dismiss", p.icon, 58, 58, sign=s.cross),
    Rule(r"^troops_health", p.icon, 80, 80, sign=s.heart),
    Rule(r"^attack_spark", p.glow, 40, 40, colour=(255, 214, 110)),
]

"""The equipment bag, the sites of the lord, and what combines materials."""
import paint as p
import symbols as s
from paint import Rule

RULES = [
    Rule(r"^equip_rusty_sword", p.icon, 100, 100, sign=s.sword),
    Rule(r"^Hutch_wall", p.texture, 40, 81, colour=(120, 92, 64)),
    Rule(r"^Forging_jiahao", p.icon, 60, 60, sign=s.plus),
]

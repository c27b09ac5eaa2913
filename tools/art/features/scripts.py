"""What the script pack draws."""
import paint as p
import symbols as s
from paint import Rule

RULES = [
    Rule(r"^feast_table", p.icon, 220, 220, sign=s.meat),
    Rule(r"^feast_basket", p.icon, 180, 180, sign=s.wheat),
    Rule(r"^feast_icon", p.icon, 90, 90, sign=s.wheat),
    Rule(r"^market_stall", p.icon, 110, 110, sign=s.tent),
]

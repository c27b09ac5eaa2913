"""The dragon valley."""
import paint as p
from paint import Rule

RULES = [
    Rule(r"^inner_risk", p.sparkle, 96, 96),  # rises over a building site
]

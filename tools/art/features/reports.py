"""Battle and scout reports."""
import paint as p
from paint import Rule

RULES = [
    Rule(r"^Activty_icon_BG", p.frame, 110, 110),  # lies over a monster's picture
]

"""Reports, and what their mails show."""
import paint as p
import symbols as s
from paint import Rule

RULES = [
    Rule(r"^Activty_icon_BG", p.frame, 110, 110),  # lies over a monster's picture
    Rule(r"^Mail_caiji\.", p.icon, 160, 160, sign=s.pick),
    Rule(r"^ico107801_small", p.icon, 60, 60, sign=s.dragon),  # fights for the attacker
    # What the fog had hidden
    *[Rule(f"^{name}\\.", p.icon, 140, 140, sign=sign) for name, sign in (
        ("mail001", s.tree), ("mail0016", s.tent), ("mail0017", s.log), ("mail0018", s.rocks), ("mail0019", s.ingot),
        ("mail0020", s.wheat), ("mailrm_shenseshenti_dj_4_", s.wolf))],
]

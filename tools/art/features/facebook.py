"""Friends of the social network and their gold mine."""
import paint as p
import symbols as s
from paint import Rule

RULES = [
    Rule(r"^icon_facebook_jiahao", p.icon, 62, 62, sign=s.plus),
    *[Rule(rf"^scrifice_hint_{times}\.", p.glyph, 70, 50, text=f"x{times}", colour=s.GOLD) for times in (2, 5, 10)],
]

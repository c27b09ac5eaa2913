"""Friends of the social network and their gold mine."""
import paint as p
import symbols as s
from paint import Rule

RULES = [
    Rule(r"^icon_facebook_jiahao", p.icon, 62, 62, sign=s.plus),
]

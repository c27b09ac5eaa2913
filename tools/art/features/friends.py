"""What a player can do with his friends."""
import paint as p
import symbols as s
from paint import Rule

RULES = [
    Rule(r"^com1001_icon0[28]", p.icon, 64, 64, sign=s.star),
    Rule(r"^com1001_icon04", p.icon, 64, 64, sign=s.letter),
    Rule(r"^com1001_icon05", p.icon, 64, 64, sign=s.cross),
    Rule(r"^com1001_icon06", p.icon, 64, 64, sign=s.scroll),
    Rule(r"^FriendsList-bt-detail", p.icon, 64, 64, sign=s.person),
]

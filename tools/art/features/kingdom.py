"""The king, his offices and his palace."""
import paint as p
import symbols as s
from paint import Rule

RULES = [
    Rule(r"^KIng_frame_02", p.panel, 146, 222),
    Rule(r"^kings_gift", p.icon, 84, 84, sign=s.gift),
    Rule(r"^banner_ready", p.halo, 76, 76),
    Rule(r"^line_side", p.line, 6, 852),
    Rule(r"^throne_30\d", p.building, 420, 300),
    Rule(r"^throne_tower_30\d", p.building, 130, 260),
]

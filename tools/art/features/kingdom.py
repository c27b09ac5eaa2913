"""The king, his offices and his palace."""
from PIL import Image

import paint as p
import symbols as s
from paint import Rule

BLUE = range(140, 170)  # the hue of a castle's roofs, of 256
TURNED = {"302": 96, "303": 158, "304": 40, "309": 216}


def palace(name, w, h):
    """A king chooses by the roofs."""
    picture = p.building(name, w, h)
    turn = next((turn for look, turn in TURNED.items() if look in name), 0)
    hue, *others = picture.convert("RGB").convert("HSV").split()
    hue = hue.point([(value + turn) % 256 if value in BLUE else value for value in range(256)])
    turned = Image.merge("HSV", (hue, *others)).convert("RGB")
    turned.putalpha(picture.getchannel("A"))
    return turned


RULES = [
    Rule(r"^KIng_frame_02", p.panel, 146, 222),
    Rule(r"^kings_gift", p.icon, 84, 84, sign=s.gift),
    Rule(r"^banner_ready", p.halo, 76, 76),
    Rule(r"^skill_name_bg", p.plain, 120, 44, colour=(30, 22, 16), alpha=150),  # a reward shows through
    Rule(r"^line_side", p.line, 6, 852),
    Rule(r"^throne_30\d", palace, 420, 300),
    Rule(r"^throne_tower_30\d", palace, 130, 260),
]

"""The titans, who breathe and wince, and the blows that hit them."""
import re

from PIL import Image

import paint as p
import symbols as s
from paint import Rule

SIGNS = {"1": s.zombie, "2": s.wolf, "3": s.dragon}


def titan(name, w, h):
    """It breathes at rest, and is thrown back by a hit."""
    kind, mood, frame = re.match(r"m_(\d)_(\w)_(\d+)", name).groups()
    step = (0, 1, 2, 1)[int(frame) % 4]
    height = h - 20 - (6 * step if mood == "n" else 0)
    body = p.icon(f"titan_{kind}", w - 40, h - 20, sign=SIGNS[kind]).resize((w - 40, height), Image.LANCZOS)
    if mood == "h":
        red = Image.new("RGBA", body.size, (255, 70, 40, 255))
        red.putalpha(body.getchannel("A"))
        body = Image.blend(body, red, (.5, .35, .2, .1)[int(frame) % 4])
    picture = Image.new("RGBA", (w, h))
    picture.paste(body, (20 + (10 * step if mood == "h" else 0), h - height))
    return picture


def blow(name, w, h):
    """A blade of light that grows, from the left or from the right."""
    reach = 30 + 20 * p.number(name)
    left = "_l_" in name

    def draw(pen):
        x = reach if left else 100 - reach
        pen.poly((255, 240, 190), (4 if left else 96, 12), (x, reach - 4), (x - 2, reach + 6))
    return p.icon("blow", w, h, sign=draw)


RULES = [
    Rule(r"^m_\d_[nh]_\d", titan, 360, 340),
    Rule(r"^m_h_[lr]_0000\d", blow, 150, 150),
    Rule(r"^titans_cave", p.texture, 640, 700, colour=(62, 54, 70)),
    Rule(r"^titans_glow", p.glow, 130, 130, colour=(255, 214, 110)),
    Rule(r"^titans_bag", p.icon, 66, 66, sign=s.bag),
    Rule(r"^titans_chest", p.icon, 140, 130, sign=s.banded_chest),
    Rule(r"^titans_helper", p.icon, 130, 130, sign=s.helmet),
    Rule(r"^titans_help\.", p.icon, 48, 48, sign=s.people),
    Rule(r"^titans_manual", p.icon, 56, 56, sign=s.sword),
    Rule(r"^titans_auto", p.icon, 56, 56, sign=s.swords),
    Rule(r"^titans_fd_auto", p.icon, 86, 86, sign=s.swords),
    Rule(r"^titans_fd\.", p.icon, 86, 86, sign=s.clock),
    Rule(r"^meishuzi_\d", p.glyph, 34, 44, colour=(255, 214, 110)),
]

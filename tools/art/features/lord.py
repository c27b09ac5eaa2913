"""The lord's talents and skills, and the profiles of others."""
from PIL import Image

import paint as p
import symbols as s
from paint import Rule

SIGNS = {
    "gather": s.pick, "drill": s.shield, "supplies": s.cart, "foot": s.sword, "horse": s.horse, "bow": s.bow,
    "pack": s.bag, "recall": s.horn, "warcry": s.banner, "wood": s.log, "food": s.wheat, "stone": s.rocks,
    "iron": s.ingot, "frugal": s.meat, "harvest": s.sun, "sanctuary": s.tower, "build": s.hammer, "book": s.book,
    "trap": s.trap, "heal": s.medic, "night": s.moon, "stamina": s.bolt,
}


def strip(name, w, h):
    """A title's ground, in the lower part of its picture: what lies above reaches into the row before."""
    image = Image.new("RGBA", (w, h))
    image.paste(p.field(name, w, 50), (0, h - 50))
    return image


RULES = [
    *[Rule(f"^talent_{name}", p.icon, 76, 76, sign=sign) for name, sign in SIGNS.items()],
    Rule(r"^UI_Skill_icon01", p.panel, 106, 106),
    Rule(r"^UI_UseSkill_lock", p.icon, 44, 44, sign=s.lock),
    Rule(r"^skilllevel_", p.icon, 32, 32, sign=s.star),
    Rule(r"^skill_fly_ball", p.glow, 40, 40, colour=(255, 214, 110)),
    Rule(r"^skill_use_bg1", p.icon, 180, 180, sign=s.tower),
    Rule(r"^skill_use_bg2", p.icon, 180, 180, sign=s.banner),
    Rule(r"^button\.", p.knob, 44, 44),
    Rule(r"^icon_(weapons|peeping|clothes|trousers|shoes|ring)_close", p.icon, 84, 84, sign=s.lock),
    Rule(r"^icon_long_close", p.icon, 84, 84, sign=s.gem, args=((176, 96, 230),)),  # also the open, empty site
    Rule(r"^icon_weapons", p.icon, 84, 84, sign=s.sword),
    Rule(r"^icon_peeping", p.icon, 84, 84, sign=s.helmet),
    Rule(r"^icon_clothes", p.icon, 84, 84, sign=s.armour),
    Rule(r"^icon_trousers", p.icon, 84, 84, sign=s.trousers),
    Rule(r"^icon_shoes", p.icon, 84, 84, sign=s.boot),
    Rule(r"^icon_ring\.", p.icon, 84, 84, sign=s.ring),
    Rule(r"^icon_ranking_cup", p.icon, 84, 84, sign=s.chart),
    Rule(r"^icon_gear", p.icon, 84, 84, sign=s.gear),
    Rule(r"^icon_dot_dark", p.icon, 18, 18, sign=s.stud),
    Rule(r"^icon_dot_lit", p.icon, 18, 18, sign=s.knob),
    Rule(r"^lord_celebrity", p.icon, 32, 32, sign=s.star),
    Rule(r"^lord_translate", p.icon, 36, 36, sign=s.globe),
    Rule(r"^lord_site_glow", p.glow, 120, 120, colour=(255, 214, 110)),
    Rule(r"^Alliance_title\.", strip, 640, 71),
    Rule(r"^ui_balloons", p.panel, 80, 80, tone="grey"),  # with light text above and black below
    Rule(r"^icon_pencil", p.icon, 32, 32, sign=s.scroll),
    Rule(r"^ui_stamina", p.icon, 40, 40, sign=s.bolt),
]

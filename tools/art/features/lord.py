"""The lord's talents and skills."""
import paint as p
import symbols as s
from paint import Rule

SIGNS = {
    "gather": s.pick, "drill": s.shield, "supplies": s.cart, "foot": s.sword, "horse": s.horse, "bow": s.bow,
    "pack": s.bag, "recall": s.horn, "warcry": s.banner, "wood": s.log, "food": s.wheat, "stone": s.rocks,
    "iron": s.ingot, "frugal": s.meat, "harvest": s.sun, "sanctuary": s.tower, "build": s.hammer, "book": s.book,
    "trap": s.trap, "heal": s.medic, "night": s.moon, "stamina": s.bolt,
}

RULES = [
    *[Rule(f"^talent_{name}", p.icon, 76, 76, sign=sign) for name, sign in SIGNS.items()],
    Rule(r"^UI_Skill_icon01", p.panel, 106, 106),
    Rule(r"^UI_UseSkill_lock", p.icon, 44, 44, sign=s.lock),
    Rule(r"^skilllevel_", p.icon, 32, 32, sign=s.star),
    Rule(r"^skill_fly_ball", p.glow, 40, 40, colour=(255, 214, 110)),
    Rule(r"^skill_use_bg1", p.icon, 180, 180, sign=s.tower),
    Rule(r"^skill_use_bg2", p.icon, 180, 180, sign=s.banner),
    Rule(r"^button\.", p.knob, 44, 44),
]

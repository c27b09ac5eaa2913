"""The dragon valley, dragon eggs, dragons in training, and their wheel."""
import paint as p
import symbols as s
from paint import Rule


def egg(pen):
    pen.oval((206, 74, 44), 50, 54, 37, 44)
    pen.poly((206, 74, 44), (22, 34), (50, 2), (78, 34))
    pen.oval((236, 132, 74), 40, 42, 17, 24)
    for x, y in ((36, 74), (58, 80), (66, 56), (50, 60), (30, 56), (62, 32), (46, 26)):
        pen.poly((150, 40, 30), (x - 6, y - 4), (x + 6, y - 4), (x, y + 7))


def young(pen):
    s.dragon(pen, (224, 122, 58))


def berries(pen):
    pen.poly(s.GREEN, (50, 30), (30, 4), (8, 12), (18, 32))
    pen.poly(s.GREEN, (50, 30), (70, 4), (92, 12), (82, 32))
    for x, y in ((26, 46), (50, 40), (74, 46), (38, 66), (62, 66), (50, 86)):
        pen.oval((168, 30, 70), x, y, 15)
        pen.oval((236, 120, 150), x - 5, y - 5, 4)


WHEEL = {"raid": s.swords, "help": s.gift, "guard": s.shield}
SKILLS = {"breath": s.flame, "scales": s.armour, "wings": s.bird}
FOOD = {"berries": berries, "roast": s.meat, "herbs": s.wheat, "honey": s.bottle}

RULES = [
    Rule(r"^inner_risk", p.sparkle, 96, 96),  # rises over a building site
    Rule(r"^(dragon_egg|egg_workshop)\.", p.icon, 190, 240, sign=egg),
    Rule(r"^dragon_(egg|level)_rays", p.glow, 300, 300, colour=(255, 206, 96)),
    Rule(r"^dragon_heat", p.bar, 28, 310, tone="red"),
    Rule(r"^dragon_bar_exp", p.bar, 534, 28, tone="red"),
    Rule(r"^dragon_bar_forces", p.bar, 534, 28, tone="green"),
    Rule(r"^dragon_bar_energy", p.bar, 534, 28, tone="blue"),
    Rule(r"^dragon_shape_1", p.icon, 260, 260, sign=young),
    Rule(r"^dragon_shape_2", p.icon, 260, 260, sign=s.dragon),
    Rule(r"^dragon_element_fire", p.icon, 64, 64, ground="disc", sign=s.flame),
    Rule(r"^dragon_mode_raid", p.icon, 64, 64, ground="disc", sign=s.swords),
    *[Rule(f"^dragon_skill_{name}", p.icon, 84, 84, ground="square", sign=sign) for name, sign in SKILLS.items()],
    *[Rule(f"^dragon_wheel_{name}", p.icon, 110, 110, sign=sign) for name, sign in WHEEL.items()],
    Rule(r"^dragon_wheel_light", p.ring, 118, 118, colour=(255, 214, 80)),
    *[Rule(f"^item_dragon_{name}", p.icon, 110, 110, sign=sign) for name, sign in FOOD.items()],
    Rule(r"^dragon_icon_attack", p.icon, 48, 48, sign=s.sword),
    Rule(r"^dragon_icon_energy", p.icon, 48, 48, sign=s.bolt),
    Rule(r"^dragon_icon_help", p.icon, 48, 48, ground="disc", text="?", colour=(60, 110, 170)),
    Rule(r"^item524", p.icon, 100, 100, sign=s.shield),
    Rule(r"^icon_hospital", p.icon, 52, 52, sign=s.medic),
    Rule(r"^s_0000", p.ring, 80, 80, colour=(255, 240, 160)),
]

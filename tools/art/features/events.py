"""The events' banners and signs, and the player's first year."""
import paint as p
import symbols as s
from features.monsters import ship
from paint import Rule

Image = p.Image


def banner(name, w, h, sign, paper=False):
    """A poster with room for the event's texts: dark ones on paper above, or light ones on the left."""
    whole = p.poster(name, w, h)
    if paper:
        middle = 324  # of the texts
        whole.alpha_composite(Image.new("RGBA", (w - 14, 93), (240, 224, 184, 255)), (7, 0))  # the title needs its edge
        whole.alpha_composite(p.icon(name, 96, 96, sign=sign), (middle - 48, 97))
        whole.alpha_composite(p.panel(name, 300, 44, tone="dark"), (middle - 150, h - 105))
    else:
        whole.alpha_composite(Image.new("RGBA", (400, h - 14), (18, 14, 20, 170)), (7, 7))
        whole.alpha_composite(p.icon(name, 170, 170, sign=sign), (w - 205, (h - 170) // 2))
    return whole


def harbour(name, w, h):
    """Ships before the port."""
    canvas = p.Canvas(w, h)
    width, height = canvas.size
    canvas.put(p.landscape("river", width, height))
    water = canvas.layer()
    water.paste(p.ramp(width, height // 3, (92, 156, 196), (34, 78, 122)), (0, height - height // 3))
    canvas.put(water)
    for x, y, side in ((40, 170, 90), (500, 165, 80), (200, 90, 190)):
        canvas.sign(ship, x, y, side)
    return canvas.done()


PAPER = {"score": s.star, "harvest": s.wheat, "hunt": s.bow, "founders": s.gift}
DARK = {"boss": s.dragon, "siege": s.skull, "market": s.tent, "war": s.swords}
LOGOS = {1: s.star, 2: s.gift, 3: s.skull, 4: s.dragon, 5: s.scroll, 6: s.bag, 7: s.swords}


def axis(name, w, h):
    """A thin line in the middle of its width."""
    return p.icon(name, w, h, sign=lambda pen: pen.poly((150, 110, 60), (42, 0), (58, 0), (58, 100), (42, 100)))


RULES = [
    *[Rule(rf"^event_{name}\.", banner, 624, 300, sign=sign, paper=True) for name, sign in PAPER.items()],
    *[Rule(rf"^event_{name}\.", banner, 624, 300, sign=sign) for name, sign in DARK.items()],
    Rule(r"^activity_ad_beiyong", banner, 640, 357, sign=s.bag),
    *[Rule(rf"^Ativity_iconLogo_{number}\.", p.icon, 110, 110, sign=sign) for number, sign in LOGOS.items()],
    Rule(r"^Alliance_Ranking2", p.icon, 46, 46, sign=s.crown),
    Rule(r"^Alliance_Ranking3", p.icon, 46, 46, sign=s.star),
    Rule(r"^Alliance_Ranking", p.icon, 46, 46, sign=s.shield),
    Rule(r"^Activity_line", p.line, 490, 3),
    Rule(r"^year_shade\.", p.plain, 16, 16, colour=(0, 0, 0), alpha=200),
    *[Rule(f"^ann_pic_{name}\\.", p.icon, 300, 150, sign=sign) for name, sign in (
        ("boss", s.dragon), ("zhuanpan", s.die), ("shijie", s.globe), ("xianshihuodong", s.clock), ("xincheng", s.castle),
        ("gongji", s.swords), ("beigongji", s.shield), ("jijie", s.people))],
    Rule(r"^anniversay_zhou", axis, 27, 60),
    Rule(r"^anniversay_dian", p.knob, 20, 20),
    Rule(r"^port_harbour", harbour, 612, 300),
    Rule(r"^siege_emblem", p.icon, 190, 190, ground="disc", sign=s.catapult, colour=(56, 84, 44)),
]

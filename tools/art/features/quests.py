"""Quests, achievements and the tasks of the day."""
import paint as p
import symbols as s
from paint import Rule


def full_box(name, w, h):
    return p.icon(name, w, h, sign=s.chest)


def plate(name, w, h):
    """Behind the points at the end of the bar, which stand in its lower part."""
    whole = p.Image.new("RGBA", (w, h))
    whole.alpha_composite(p.panel(name, w, 36, tone="dark"), (0, h - 36))
    return whole


def purse(pen):
    """A bag that shows what is in it."""
    s.bag(pen)
    pen.oval((176, 116, 26), 50, 66, 24)
    pen.oval(s.GOLD, 50, 64, 22)
    pen.star((255, 232, 130), 50, 64, 15)


RULES = [
    Rule(r"^item_gold_\d", p.icon, 80, 80, sign=purse),
    # The medals stand on it.
    Rule(r"^KIng_picture_05", p.wall, 320, 34),
    Rule(r"^quest_box_full|^quest_(putong|gaoji)baoxiang", full_box, 110, 110),
    Rule(r"^quest_box\.", p.icon, 90, 90, sign=s.check),
    Rule(r"^quest_Drill Grounds_icon", p.icon, 120, 120, ground="disc", sign=s.swords),
    # Resources, beside an amount
    *[Rule(f"^item{number}", p.icon, 52, 52, sign=sign) for number, sign in (
        (400, s.log), (401, s.rocks), (402, s.ingot), (403, s.wheat), (406, s.coin))],
    # A claimed quest's rewards. Resources are numbered by their types, unlike the city's own pictures.
    *[Rule(f"^{name}", p.icon, 80, 80, sign=sign) for name, sign in (
        ("task_zytb2", s.rocks), ("task_zytb4", s.wheat), ("task_zytb5", s.coin), ("item505", s.star))],
    Rule(r"^daily_quest_shape", plate, 70, 94),
]

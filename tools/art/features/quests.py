"""Quests, achievements and the tasks of the day."""
import paint as p
import symbols as s
from paint import Rule


def full_box(name, w, h):
    return p.icon(name, w, h, sign=s.chest)


def bubble(name, w, h):
    """Points down at the end of the bar; the points stand in its lower part."""
    image = p.panel(name, w, h - 10, tone="dark", radius=10)
    whole = p.Image.new("RGBA", (w, h))
    whole.alpha_composite(image, (0, 0))
    p.ImageDraw.Draw(whole).polygon([(w // 2 - 8, h - 11), (w // 2 + 8, h - 11), (w // 2, h - 1)], fill=s.GOLD + (255,))
    return whole


RULES = [
    # The medals stand on it.
    Rule(r"^KIng_picture_05", p.wall, 320, 34),
    Rule(r"^quest_box_full|^quest_(putong|gaoji)baoxiang", full_box, 110, 110),
    Rule(r"^quest_box\.", p.icon, 90, 90, sign=s.check),
    Rule(r"^daily_quest_shape", bubble, 70, 58),
]

"""Items, the bag and the store."""
import paint as p
import symbols as s
from paint import Rule

SAVED_MINUTES = {1: "1m", 5: "5m", 60: "1h", 480: "8h", 1440: "24h"}
SAVED_BY_MARCH = {1: "30s", 2: "2m", 3: "10m", 4: "1h"}


def speed_up(p, time, sign=s.clock):
    """A clock that says how much time it saves, above the place where the bag counts its items."""
    sign(p)
    p.box(s.DARK, 8, 32, 92, 72, 10)
    p.text(s.WHITE, time, 50, 52, 34, 76)


def march_speed_up(p, time):
    speed_up(p, time, s.boot)


def winter_castle(pen):
    s.castle(pen)
    for x in (4, 70):
        pen.poly(s.WHITE, (x, 36), (x + 13, 8), (x + 26, 36))
    for x in range(20, 80, 16):
        pen.box(s.WHITE, x, 40, x + 10, 46)


RULES = [
    Rule(r"^item_castle_winter", p.icon, 80, 80, sign=winter_castle),
    *[Rule(rf"^item_time_{minutes}\.", p.icon, 80, 80, sign=speed_up, args=(time,)) for minutes, time in SAVED_MINUTES.items()],
    *[Rule(rf"^item_time_march_{kind}\.", p.icon, 80, 80, sign=march_speed_up, args=(time,)) for kind, time in SAVED_BY_MARCH.items()],
    Rule(r"^item_chest_wood", p.icon, 80, 80, sign=s.banded_chest, args=(s.WOOD, s.STONE)),
    Rule(r"^item_chest_iron", p.icon, 80, 80, sign=s.banded_chest, args=((96, 108, 124), s.STEEL)),
    Rule(r"^item_chest_big", p.icon, 110, 110, sign=s.banded_chest, args=(s.GOLD, s.RED)),
    Rule(r"^item_sword_up", p.icon, 80, 80, sign=s.horn),
    Rule(r"^item_leather_bag", p.icon, 80, 80, sign=s.bag),
    Rule(r"^UI_dikuang", p.field, 92, 92),
    Rule(r"^tool_\d", p.quality, 110, 110),
    Rule(r"^store_shelf", p.shelf, 592, 76),
    Rule(r"^store_bubble", p.panel, 120, 120, tone="blue"),
    Rule(r"^store_tab", p.button, 296, 68, tone="green"),
    Rule(r"^store_glow", p.glow, 360, 130, colour=(255, 214, 110)),
    Rule(r"^item_gift_builder", p.icon, 80, 80, sign=s.gift),
    Rule(r"^item_gift_warlord", p.icon, 80, 80, sign=s.armour),
    Rule(r"^bag_slot", p.field, 131, 131),
    Rule(r"^bag_selected", p.frame, 145, 145, tone="gold"),
    Rule(r"^bag_pointer", p.icon, 34, 34, sign=s.up, args=(s.GOLD,)),
    Rule(r"^NewProp_2", p.icon, 40, 40, sign=s.star),  # "new" in every language
]

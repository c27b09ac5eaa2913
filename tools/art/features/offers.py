"""The gold store and its offers."""
import paint as p
import symbols as s
from paint import Rule

# The more gold a pack holds, the better its box.
BOXES = [s.bag, s.bag, s.chest, s.banded_chest, s.banded_chest, s.banded_chest]
BANDS = {3: (s.WOOD, s.STEEL), 4: ((96, 108, 124), s.GOLD), 5: (s.RED, s.GOLD)}
SEASONS = {"harvest": s.wheat, "snow": s.cloud, "tree": s.tree, "star": s.star, "fireworks": s.sun, "crown": s.crown}

RULES = [
    *[Rule(rf"^gift000{i}\.", p.icon, 110, 110, sign=box, args=BANDS.get(i, ())) for i, box in enumerate(BOXES)],
    *[Rule(rf"^season_{name}", p.icon, 150, 150, sign=sign) for name, sign in SEASONS.items()],
    Rule(r"^sold_out", p.glyph, 220, 110, text="SOLD", colour=(255, 96, 64)),
    Rule(r"^Recharge_fanye\.", p.icon, 20, 20, sign=s.knob),
    Rule(r"^Recharge_fanye2\.", p.icon, 26, 26, sign=s.coin),
    Rule(r"^mycard\.", p.icon, 110, 110, sign=s.card),
    Rule(r"^cash\.", p.icon, 110, 110, sign=s.coin),
]

"""The gold store and its offers."""
import paint as p
import symbols as s
from paint import Rule

# The more gold a pack holds, the better its box.
BOXES = [s.bag, s.bag, s.chest, s.banded_chest, s.banded_chest, s.banded_chest]
BANDS = {3: (s.WOOD, s.STEEL), 4: ((96, 108, 124), s.GOLD), 5: (s.RED, s.GOLD)}
SEASONS = {"harvest": s.wheat, "snow": s.cloud, "tree": s.tree, "star": s.star, "fireworks": s.sun, "crown": s.crown}
VIP = {"skill2_650205": s.swords, "skill2_606201": s.sword, "skill2_606202": s.shield, "skill2_652205": s.heart,
       "skill2_603103": s.people, "skill2_650000": s.boot, "skill2_650400": s.wolf, "skill2_650405": s.bolt,
       "skill2_650403": s.clock, "item603": s.log, "item407": s.bottle}

RULES = [
    *[Rule(rf"^gift000{i}\.", p.icon, 110, 110, sign=box, args=BANDS.get(i, ())) for i, box in enumerate(BOXES)],
    *[Rule(rf"^season_{name}", p.icon, 150, 150, sign=sign) for name, sign in SEASONS.items()],
    Rule(r"^sold_out", p.glyph, 220, 110, text="SOLD", colour=(255, 96, 64)),
    Rule(r"^Recharge_fanye\.", p.icon, 20, 20, sign=s.stud),
    Rule(r"^Recharge_fanye2\.", p.icon, 26, 26, sign=s.knob),
    Rule(r"^surprise_gift", p.icon, 110, 110, sign=s.gift),
    Rule(r"^rand_package_wupinkuangdi", p.panel, 110, 110),
    Rule(r"^repay_gift", p.icon, 90, 90, sign=s.coin),
    Rule(r"^offer_exp_book", p.icon, 100, 100, sign=s.book),
    Rule(r"^offer_armour", p.icon, 100, 100, sign=s.armour),
    Rule(r"^offer_heart", p.icon, 100, 100, sign=s.heart),
    Rule(r"^offer_crackers", p.icon, 100, 100, sign=s.flame),
    Rule(r"^vip_rays", p.icon, 140, 140, sign=s.sun),
    Rule(r"^vip_trough", p.groove, 225, 58),
    Rule(r"^vip_tianchng", p.bar, 225, 58),
    Rule(r"^UI_jindutiao002_ty", p.bar, 320, 24),
    Rule(r"^jindutiao_green_ty", p.bar, 60, 26, tone="green"),
    Rule(r"^vip_row", p.panel, 120, 120, tone="paper"),
    *[Rule(rf"^{name}\.", p.icon, 96, 96, ground="square", sign=sign) for name, sign in VIP.items()],
    Rule(r"^vip_pointer", p.icon, 40, 40, sign=s.down),
    Rule(r"^vip_more", p.icon, 48, 48, sign=s.up),
    Rule(r"^item_vip_points", p.icon, 100, 100, sign=s.crown),
    Rule(r"^item_vip_time", p.icon, 100, 100, sign=s.clock),
    Rule(r"^paypal\.", p.icon, 90, 90, sign=s.card),
    Rule(r"^skrill\.", p.icon, 90, 90, sign=s.bag),
    Rule(r"^paymaster\.", p.icon, 90, 90, sign=s.coin),
    Rule(r"^mycard\.", p.icon, 110, 110, sign=s.card),
    Rule(r"^cash\.", p.icon, 110, 110, sign=s.coin),
]

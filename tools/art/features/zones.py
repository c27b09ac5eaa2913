"""The map of the city's zones, and the wishing well."""
import city_buildings as town
import paint as p
import symbols as s
from paint import Rule

SPIRITS = (s.log, s.wheat, s.ingot, s.rocks, s.silver)

RULES = [
    Rule(r"^area_zone", p.landscape, 260, 170),
    Rule(r"^area_selected", p.frame, 270, 180, tone="gold"),
    Rule(r"^zone_field", p.icon, 96, 96, sign=s.wheat),
    Rule(r"^zone_trees", p.icon, 96, 96, sign=s.tree),
    Rule(r"^zone_work", p.icon, 96, 96, sign=s.hand),
    Rule(r"^zone_hall", p.icon, 96, 96, sign=s.banner),
    Rule(r"^zone_tavern", p.icon, 96, 96, sign=s.house),
    Rule(r"^zone_friends", p.icon, 96, 96, sign=s.people),
    Rule(r"^zone_titans", p.icon, 96, 96, sign=s.fist),
    Rule(r"^sacrifice_well", town.fountain, 170, 150),
    *[Rule(f"^sacrifice_shenling_0{n}", p.icon, 110, 110, sign=sign) for n, sign in enumerate(SPIRITS, 1)],
    Rule(r"^guide_hand", p.icon, 90, 90, sign=s.hand),
]

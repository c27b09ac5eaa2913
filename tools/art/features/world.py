"""The world map and the map of kingdoms."""
import paint as p
import symbols as s
from paint import Rule

SPOT = {"w": 256, "h": 190, "place": "world", "group": "world"}

RULES = [
    *[Rule(f"^{name}\\.", p.site, kind=kind, **SPOT) for name, kind in (
        ("0017", "wood"), ("0018", "stone"), ("0019", "iron"), ("0020", "food"), ("0021", "gold"), ("0041", "ruin"))],
    Rule(r"^fog000", p.icon, 220, 130, "world", "world", sign=s.cloud),
    Rule(r"^0045", p.side, 256, 128, "world", "world"),
    Rule(r"^0046", p.side, 256, 128, "world", "world", colour=(255, 104, 84)),
    Rule(r"^(0044|927_Lv|world_tile|land|map_tile)", p.outline, 256, 128, "world", "world"),
    Rule(r"^(1200|range_\d)", p.side, 128, 64, "world", "world", colour=(255, 220, 110)),
    Rule(r"^world_occupy_self", p.icon, 84, 84, "world", "world", sign=s.flag, args=(s.GREEN,)),
    Rule(r"^world_occupy_alliance", p.icon, 84, 84, "world", "world", sign=s.flag, args=(s.BLUE,)),
    Rule(r"^world_occupy", p.icon, 84, 84, "world", "world", sign=s.flag, args=(s.RED,)),
    Rule(r"^minimap_1\.", p.map_part, 884, 518, "world", "minimap"),
    Rule(r"^minimap_[23]\.", p.map_part, 884, 221, "world", "minimap"),
    Rule(r"^minimap_[45]\.", p.map_part, 518, 518, "world", "minimap"),
    Rule(r"^minimap_Cover", p.plain, 128, 128, "world", "minimap", colour=(20, 16, 14)),
    Rule(r"^edge_light", p.curtain, 128, 40, "world", "world"),
    Rule(r"^(throne|territory_(building|tower|warehouse)|tower)", p.building, 256, 230, "world", "world"),
    Rule(r"^server_", p.building, 210, 180, group="kingdoms"),
    Rule(r"^path_\d\.", p.path, 400, 60, group="kingdoms"),
    Rule(r"^path_", p.path, 60, 400, group="kingdoms"),
    Rule(r"^BD_servername", p.field, 230, 34, group="kingdoms"),
    Rule(r"^BD_new", p.button, 64, 32, group="kingdoms", tone="red"),
    Rule(r"^maze_", p.diamond, 136, 68, group="maze", colour=(126, 146, 74), edge=(90, 100, 52)),
]

"""The forge, equipment and its materials, the bag and the sites of the lord."""
import paint as p
import symbols as s
from paint import Rule

def amulet(pen):
    pen.arc(s.GOLD, 5, 50, 32, 28, 0, 360)
    pen.oval(s.GOLD, 50, 66, 26)
    pen.oval((88, 44, 120), 50, 66, 19)
    pen.poly((176, 96, 230), (50, 50), (62, 62), (50, 82), (38, 62))
    pen.poly((226, 186, 250), (50, 50), (56, 62), (44, 62))


RULES = [
    Rule(r"^equip_sword", p.icon, 100, 100, sign=s.sword),
    Rule(r"^equip_helmet", p.icon, 100, 100, sign=s.helmet),
    Rule(r"^equip_armour", p.icon, 100, 100, sign=s.armour),
    Rule(r"^equip_trousers", p.icon, 100, 100, sign=s.trousers),
    Rule(r"^equip_boots", p.icon, 100, 100, sign=s.boot),
    Rule(r"^equip_ring", p.icon, 100, 100, sign=s.ring),
    Rule(r"^equip_crystal", p.icon, 100, 100, sign=amulet),
    Rule(r"^item_forge_bronze", p.icon, 80, 80, sign=s.ingot, args=((190, 124, 60),)),
    Rule(r"^item_forge_leather", p.icon, 80, 80, sign=s.bag),
    Rule(r"^item_forge_oak", p.icon, 80, 80, sign=s.log),
    Rule(r"^item_forge_linen", p.icon, 80, 80, sign=s.scroll),
    Rule(r"^item_forge_horn", p.icon, 80, 80, sign=s.horn),
    Rule(r"^item_forge_feather", p.icon, 80, 80, sign=s.bird),
    Rule(r"^item_forge_amber", p.icon, 80, 80, sign=s.gem, args=((240, 160, 40),)),
    Rule(r"^item_forge_fur", p.icon, 80, 80, sign=s.wolf),
    Rule(r"^item_forge_quartz", p.icon, 80, 80, sign=s.gem, args=((226, 214, 232),)),
    Rule(r"^item_forge_bone", p.icon, 80, 80, sign=s.skull),
    Rule(r"^item_forge_silk", p.icon, 80, 80, sign=s.flag, args=((206, 120, 190),)),
    Rule(r"^item_forge_meteorite", p.icon, 80, 80, sign=s.rocks),
    Rule(r"^forge_site_sword", p.icon, 130, 130, sign=s.sword),
    Rule(r"^forge_site_helmet", p.icon, 130, 130, sign=s.helmet),
    Rule(r"^forge_site_armour", p.icon, 130, 130, sign=s.armour),
    Rule(r"^forge_site_trousers", p.icon, 130, 130, sign=s.trousers),
    Rule(r"^forge_site_boots", p.icon, 130, 130, sign=s.boot),
    Rule(r"^forge_site_ring", p.icon, 130, 130, sign=s.ring),
    Rule(r"^forge_chosen", p.frame, 98, 98, tone="gold"),
    Rule(r"^forge_arrow", p.icon, 34, 34, sign=s.up, args=(s.GOLD,)),
    Rule(r"^forge_light", p.glow, 260, 260, colour=(255, 214, 110)),
    Rule(r"^diamond_empty", p.icon, 60, 60, sign=s.gem, args=((60, 52, 48),)),
    Rule(r"^diamond_white", p.icon, 60, 60, sign=s.gem, args=((226, 226, 226),)),
    Rule(r"^diamond_green", p.icon, 60, 60, sign=s.gem, args=((84, 200, 60),)),
    Rule(r"^diamond_blue", p.icon, 60, 60, sign=s.gem, args=((40, 150, 230),)),
    Rule(r"^diamond_purple", p.icon, 60, 60, sign=s.gem, args=((180, 70, 220),)),
    Rule(r"^diamond_red", p.icon, 60, 60, sign=s.gem, args=((240, 120, 40),)),
    Rule(r"^diamond_yellow", p.icon, 60, 60, sign=s.gem, args=((250, 210, 60),)),
    # Half a screen wide, light and without a pattern: dark texts stand on it.
    Rule(r"^BG_equip_", p.plain, 320, 100, group="equip", colour=(206, 190, 160)),
    Rule(r"^equip_rusty_sword", p.icon, 100, 100, sign=s.sword),
    Rule(r"^Hutch_wall", p.texture, 40, 81, colour=(120, 92, 64)),
    Rule(r"^Forging_jiahao", p.icon, 60, 60, sign=s.plus),
]

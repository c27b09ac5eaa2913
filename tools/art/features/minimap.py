"""The minimap, the treasure maps and the world tasks."""
from PIL import Image, ImageDraw

import paint as p
import symbols as s
from paint import Rule


def zones(name, w, h):
    """The upper left quarter of the nested zones of fields; the throne is at its lower right."""
    scale, count = 3, 6
    right, bottom = w * scale, h * scale
    image = Image.new("RGBA", (right, bottom))
    draw = ImageDraw.Draw(image)
    for zone in range(count, 0, -1):
        corners = [(right - right * zone / count, bottom), (right, bottom - bottom * zone / count)]
        draw.polygon([*corners, (right, bottom)], fill=(255, 190, 70, 170 - zone * 24))
        draw.line(corners, fill=(255, 226, 150, 255), width=scale)
    return image.resize((w, h), Image.LANCZOS)


def turned_arrow(name, w, h, degrees):
    """Counter-clockwise from the right."""
    return p.icon(name, w, h, sign=s.arrow).rotate(degrees, Image.BICUBIC)


def title_quarter(name, w, h):
    """The lower right quarter of a plate, above room that the lines below a title keep free."""
    image = Image.new("RGBA", (w, h))
    plate = p.panel(name, w * 2, h + 20)
    image.paste(plate.crop((w, plate.height // 2, w * 2, plate.height)))
    return image


def topic(name, w, h, signs):
    """A picture of the map's introduction: what its section tells of, on grass."""
    c = p.Canvas(w, h)
    c.rings(10, ((2, (198, 142, 60), (104, 62, 22)), (0, (132, 166, 80), (84, 122, 54))))
    side = h * .6
    signs = signs.split()  # by name: a rule with functions in a list would look changed in each run
    for place, sign in enumerate(signs):
        c.sign(getattr(s, sign), w * (place + .5) / len(signs) - side / 2, (h - side) / 2, side)
    return c.done()


def pin(name, colour):
    return Rule(f"^position_{name}\\.", p.icon, 72, 72, "world", "world", sign=s.pointer, args=(colour,))


RULES = [
    Rule(r"^guide_ziyuan", topic, 560, 200, signs="wheat log rocks ingot"),
    Rule(r"^guide_guaiwu", topic, 560, 200, signs="wolf zombie dragon"),
    Rule(r"^guide_difang", topic, 560, 200, signs="lens castle swords"),
    Rule(r"^guide_lianmeng", topic, 560, 200, signs="people banner shield"),
    pin("city", s.GREEN), pin("lord", s.GOLD), pin("alli", s.BLUE), pin("territory", s.PURPLE),
    Rule(r"^relic_city", p.building, 64, 56, "world", "world"),
    Rule(r"^resource_belt", zones, 436, 218, "world", "world"),
    Rule(r"^minimap_arrow1", turned_arrow, 90, 90, degrees=27),
    Rule(r"^minimap_arrow2", turned_arrow, 90, 90, degrees=-27),
    Rule(r"^minimap_here", turned_arrow, 44, 44, degrees=-90),
    Rule(r"^minimap_serBg", p.plain, 240, 36, colour=(0, 0, 0)),
    Rule(r"^(fanhui|treasure_back)\.", turned_arrow, 80, 80, degrees=180),
    Rule(r"^treasure_next", turned_arrow, 80, 80, degrees=0),
    Rule(r"^UI-tishikuang", title_quarter, 360, 90),
    Rule(r"^UI_facebook_title", p.plain, 156, 32, colour=(30, 20, 16), alpha=220),
    Rule(r"^Mail_frame009", p.field, 60, 60),
    Rule(r"^Mail_frame_xiao", turned_arrow, 36, 36, degrees=180),
    Rule(r"^flag_banner", p.plain, 4, 64, group="kingdoms", colour=(96, 66, 38)),
    Rule(r"^loading_revolve", p.spinner, 280, 280),
    *[Rule(f"^banner_medal_{place}", p.icon, 64, 64, ground="disc", text=str(place), colour=colour)
      for place, colour in ((1, (214, 160, 40)), (2, (140, 146, 156)), (3, (150, 92, 48)))],

    Rule(r"^treasure_paper", p.panel, 120, 120, tone="paper"),
    Rule(r"^treasure_help", p.icon, 52, 52, ground="disc", text="?", colour=(74, 56, 44)),
    Rule(r"^treasuremap_star", p.icon, 44, 44, sign=s.star),
    *[Rule(f"^treasure_{name}\\.", p.icon, 64, 64, sign=sign)
      for name, sign in (("tree", s.tree), ("rocks", s.rocks), ("tent", s.tent), ("site", s.cross))],

    Rule(r"^coom1001_huadong01", p.groove, 400, 26),
    Rule(r"^coom1001_huadong03", p.bar, 396, 22),
    Rule(r"^Common1003_selected", p.edge_glow, 104, 104, colour=(255, 220, 110)),
    Rule(r"^Common1003_zhuangtai_01", p.button, 104, 24, tone="blue"),
    Rule(r"^Common1003_zhuangtai_03", p.button, 104, 24, tone="green"),
]

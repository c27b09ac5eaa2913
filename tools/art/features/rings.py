"""The rings round tiles, bookmarks and the footprint of a move."""
from PIL import Image, ImageDraw

import paint as p
import symbols as s
from paint import Rule


def corner_band(name, w, h):
    """Across the upper left corner. Code writes along it, 8 up and to the left of the picture's middle."""
    scale, half = 4, 14
    middle = (w + h) / 2 - 16
    image = Image.new("RGBA", (w * scale, h * scale))
    draw = ImageDraw.Draw(image)
    for inset, colour in ((0, (90, 20, 16)), (2, (226, 172, 92)), (4, (158, 42, 34))):
        far, near = (middle + half - inset) * scale, (middle - half + inset) * scale
        draw.polygon([(far, 0), (0, far), (0, near), (near, 0)], fill=(*colour, 255))
    return image.resize((w, h), Image.LANCZOS)


RULES = [
    Rule(r"^world_favo_1", p.icon, 44, 44, ground="disc", sign=s.star, colour=(110, 104, 96)),
    Rule(r"^world_favo_2", p.icon, 44, 44, sign=s.star),
    Rule(r"^world_favo_3", p.icon, 84, 84, ground="disc", sign=s.star, colour=(44, 78, 130)),
    Rule(r"^world_friend_icon", p.icon, 84, 84, ground="disc", sign=s.heart, colour=(70, 130, 60)),
    Rule(r"^world_enemy_icon", p.icon, 84, 84, ground="disc", sign=s.skull, colour=(150, 50, 40)),
    Rule(r"^new_add", corner_band, 72, 72),
    Rule(r"^green_block", p.diamond, 256, 128, "world", "world", colour=(70, 230, 70), edge=(20, 120, 20)),
    Rule(r"^red_block", p.diamond, 256, 128, "world", "world", colour=(240, 60, 50), edge=(130, 20, 20)),
    Rule(r"^technology_11\.", p.plain, 124, 22, colour=(20, 16, 14), alpha=150),  # stretched behind buttons and legends
    # Code writes on these in beige and in yellow.
    Rule(r"^btn_(yellow|gold)\.", p.button, 160, 66, tone="amber", shine=20),
    Rule(r"^btn_green3\.", p.button, 160, 66, tone="forest", shine=20),
    Rule(r"^01_24\.", p.field, 120, 44, tone="paper"),  # its text is dark
]

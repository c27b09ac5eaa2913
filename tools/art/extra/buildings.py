"""Layouts of the city's buildings, one for each look.

A building stands on the lower left corner of its place. Those of the inner city have larger places than those
between the fields, and the main city one of its own. What the nodes of the city expect: the first node in the
root holds the pictures in the order in which they are drawn.
"""
import glob
import os
import xml.etree.ElementTree as tree

from make import ROOT, write

SOURCES = ("Resources/local/database",)
FIELD_TYPES = {"410000", "411000", "412000", "413000", "414000", "415000"}


class Place:
    """The lot is a slanted square in a box that is twice as wide as high. Its picture stands on its lowest corner."""

    def __init__(self, width, picture, touch, level=None):
        self.width, self.picture, self.touch = width, picture, touch
        self.level = level or (0, -picture[0] * .19)  # from the middle of the lot


MAIN = Place(520, (530, 460), (470, 380))
LARGE = Place(330, (332, 296), (264, 200))
SMALL = Place(286, (288, 257), (228, 170))
GATE = Place(330, (4, 4), (264, 200), level=(-70, -132))  # the wall stands there already
YARD = Place(330, (660, 400), (400, 165))  # reaches beyond the lot on every side

# Drill grounds have their commander, and above him the time that his look lasts.
COMMANDER = """    Sprite commander_1.png at {x},{y} as m_commander
    Node 1x1 at {bar},{top} as m_dragonBarTipsNode
"""

LAYOUT = """# made by tools/art/extra/buildings.py
Node {w}x{h}
  Node {w}x{h}
    Sprite {picture} at {x},{y:.0f} size {pw}x{ph} tag 100 as m_spr{look}
    Sprite city_level.png at {lx:.0f},{ly:.0f} as m_lvBG
    Sprite city_arrow.png at {ax:.0f},{ay:.0f} hidden as m_arrSpr
    Node {tw}x{h} at {margin},0 as m_touchNode
    Node 1x1 at {nx:.0f},{ly:.0f} as m_lvNode
    Node 1x1 at {ax:.0f},{ay:.0f} as m_arrNode
    Node 1x1 at {x},{y:.0f} as m_yanNode
"""


# The types with lights at night, and what else has them. They shine from the door and a window.
LIGHTED = ("400", "401", "402", "403", "404", "407", "416", "417", "423", "424", "425", "426", "429")
NIGHT = """# made by tools/art/extra/buildings.py
Node {w}x{h}
  Sprite particle_light.png at {x:.0f},{y:.0f} size {size:.0f}x{low:.0f} color #ffb04a blend add
  Sprite particle_light.png at {left:.0f},{y:.0f} size {low:.0f}x{low:.0f} color #ff9a30 blend add
"""


def night(width):
    return NIGHT.format(w=width, h=width // 2, x=width * .6, left=width * .35, y=width * .22, size=width * .5, low=width * .35)


def layout(picture, place, look=""):
    x, middle = place.width / 2, place.width / 4
    (pw, ph), (tw, th) = place.picture, place.touch
    lx, ly = x + place.level[0], middle + place.level[1]
    return LAYOUT.format(picture=picture, look=look, w=place.width, h=th, x=x, y=middle - pw / 4 + ph / 2, pw=pw, ph=ph,
                         lx=lx - 10, nx=lx, ly=ly, ax=lx + 42, ay=ly + 18, margin=(place.width - tw) // 2, tw=tw)


def main(out):
    made = {}
    for file in glob.glob(os.path.join(ROOT, "Resources", "local", "database", "*.xml")):
        for group in tree.parse(file).getroot():
            for row in group if group.get("id") == "building" else ():
                kind, picture = row.get("id"), row.get("pic")
                place = MAIN if kind == "400000" else SMALL if kind in FIELD_TYPES else LARGE
                picture_of = f"pic{kind}_2.png"
                if kind == "419000":
                    place, picture_of = GATE, "city_none.png"
                for style in range(3):
                    for stage in range(6):
                        look = " color #8c8c8c" if stage == 0 else ""
                        made[f"{picture}_{style}_{stage}"] = layout(picture_of, place, look)
    x, y = YARD.width // 2 - 90, YARD.width // 4 - 40
    commander = COMMANDER.format(x=x, y=y, bar=x - 70, top=y + 46)
    for drill in range(500, 505):
        made[f"pic{drill}000_2_1"] = layout("city_yard.png", YARD, " color #b4b4b4")
        made[f"pic{drill}000_2_2"] = layout("city_yard.png", YARD) + commander

    for kind in LIGHTED:
        made[f"pic{kind}000_2_Night"] = night(MAIN.width if kind == "400" else LARGE.width)
    for name in ("picMerchante_Night", "picjiuguan_2_Night"):
        made[name] = night(200)

    for name, text in made.items():
        write(os.path.join(out, "ccbi", name + ".ccbi"), text)

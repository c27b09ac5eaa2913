"""Layouts of the city's special buildings and closed zones.

They are built like those of the buildings: the first node in the root holds the pictures. Whatever else lies there
is drawn below all buildings, so it keeps clear of its own.
"""
import os
import random

from make import write

SOURCES = ()
HEAD = "# made by tools/art/extra/places.py\n"

# By layout: the picture, what stands beside it, and the timelines.
SPECIAL = {
    "pichd_2": ("events",),
    "piclongdong_2": ("goldmine",),
    "Mail": ("mailbox", "", "timeline Default 0.4s\n  m_spr opacity 0:255 0.2:150 0.4:255\n"),
    "picjiuguan_2": ("tavern",),
    "ChristmasTree": ("friends",),
    "CityBuild_Open": ("notice",),
    "picMerchante": ("merchant", "", "timeline 1 0.6s\n  m_spr opacity 0:80 0.6:255\n"),
    "piclotteryBuild_2": ("events",),
    "picCargo": ("card",),
    "picxiongdihui": ("friends",),
    "picZhangpeng": ("newcomer",),
    "picMonthCard": ("card",),
    "picdixiacheng": ("dungeon",),
    "picWorldTask": ("tasks", """    Node 80x30 at 140,4 hidden as m_inCompleteNode
      NineSprite text_bg.png 60x30 at 30,15
      CCLabelQJ "2" font 20 at 30,15 color #ffe9c0 as m_acceptCnt
    Node 1x1 at 100,150 as m_taskTipsNode
    Node 1x1 at 100,150 as m_talkTipsNode
""", 'timeline "Default Timeline" 1s\n  m_spr opacity 0:255 1:255\n'),
    "traindragon": ("dragons", "    Sprite empty.png at 110,80 scale 1.6 hidden as m_dragonSprite\n"),
}
PLACE = """Node 200x140
  Node 200x140
    Sprite place_{picture}.png at 100,93 size 210x190 as m_spr
{more}    Node 170x130 at 15,5 as m_touchNode
    Node 1x1 at 100,140 as m_signNode
    Node 1x1 at 100,70 as m_guideNode
{timelines}"""

FLAG = """Node 10x10
  Node 10x10
    Sprite place_banner.png at 5,60 size 210x190 as m_spr
    Node 100x140 at -45,0 as m_touchNode
    Node 1x1 at 5,70 as m_guideNode
    Node 1x1 at 5,-46 hidden as m_militaryNode
timeline Click 0.4s
  m_spr opacity 0:255 0.15:160 0.4:255
"""

# Width and height of the ground of each kind of zone
LARGE, SMALL = (516, 258), (330, 165)
ZONES = {1: LARGE, 2: LARGE, 3: LARGE, 4: LARGE, 5: LARGE, 6: LARGE, 9: LARGE, 10: LARGE, 11: LARGE, 12: LARGE, 13: SMALL, 14: SMALL}


def zone(number, size, is_open):
    """A wood that hides the ground. It fades when the zone is opened: the file's second timeline."""
    w, h = size
    r = random.Random(number)
    things = []
    while len(things) < (15 if size is LARGE else 8):
        x, y = r.uniform(.08, .92), r.uniform(.08, .92)
        if abs(x - .5) + abs(y - .5) < .43 and all(abs(x - a) + abs(y - b) * .6 > .11 for a, b in things):
            things.append((x, y))
    text, names = f"Node {w}x{h}\n  Node {w}x{h}\n", []
    for i, (x, y) in enumerate(sorted(things, key=lambda thing: -thing[1])):
        picture = r.choice(("city_tree_4.png", "city_tree_4.png", "city_tree_1.png", "city_rock.png", "city_bush.png"))
        light = "" if is_open else " color #9aa4a0"
        text += f"    Sprite {picture} anchor 0.5,0.25 at {x * w:.0f},{y * h:.0f} scale {r.uniform(.85, 1.15):.2f}{light} as m_tree{i}\n"
        names.append(f"m_tree{i}")
    text += f"    Node {w * .76:.0f}x{h * .8:.0f} at {w * .12:.0f},{h * .1:.0f} as m_touchNode\n    Node 1x1 at {w // 2},{h // 2} as m_signNode\n"
    text += "".join(f"    Node 1x1 at {w * x:.0f},{h * y:.0f} as m_particle{i + 1}\n" for i, (x, y) in enumerate(((.3, .5), (.6, .7)))) if number >= 9 else ""
    text += "timeline Default 1s\n  m_tree0 opacity 0:255 1:255\ntimeline Unlock 1.2s\n"
    return text + "".join(f"  {name} opacity 0:255 1:0 sineIn\n" for name in names)


def main(out):
    made = {"military_flag": FLAG}
    for name, (picture, more, timelines) in ((name, (*what, "", "")[:3]) for name, what in SPECIAL.items()):
        made[name] = PLACE.format(picture=picture, more=more, timelines=timelines)
    for number, size in ZONES.items():
        for style in range(3):
            for look in ("", "_2"):
                made[f"wasteland_{style}_{number}{look}"] = zone(number, size, look)
    for name, text in made.items():
        write(os.path.join(out, "ccbi", name + ".ccbi"), HEAD + text)

"""Monsters and their camps, the hunt, the zombies in the city, and the sea monster with the ships that hunt it."""
import math

import paint as p
import symbols as s
from paint import Rule

HEIGHT = 92
FEET = 80
SKIN = (128, 164, 92)
RAGS = (92, 74, 60)
WAYS = {"N": (.25, False), "S": (-.25, True), "W": (-1, True)}


def figure(name, w, h, phase, way, faces, fall):
    canvas = p.Canvas(w, h)
    layer = canvas.layer()
    pen = canvas.pen(layer, (w - HEIGHT) / 2, h - FEET - HEIGHT, HEIGHT)
    swing = math.sin(phase) * 9
    pen.line(s.mix(RAGS, s.DARK, .4), 9, (45, 66), (45 - swing, 98))
    pen.line(s.mix(RAGS, s.DARK, .2), 9, (56, 66), (56 + swing, 98))
    pen.poly(RAGS, (36, 34), (64, 34), (68, 70), (58, 64), (50, 72), (42, 64), (32, 70))
    for y in (42, 50):
        pen.line(SKIN, 7, (50, y - 4), (50 + way * 34, y + swing * .4))
    pen.oval(SKIN, 50 + way * 5, 20, 14, 16)
    pen.poly((62, 52, 44), (36, 18), (42, 4), (60, 3), (65, 17), (54, 10))
    if faces:
        for x in (45, 55):
            pen.oval(s.RED, x + way * 8, 20, 3)
    layer = p.finish(layer, HEIGHT * canvas.scale / 100)
    if fall:
        foot = (canvas.size[0] / 2, canvas.size[1] - FEET * canvas.scale)
        layer = layer.rotate(fall, center=foot)
        layer.putalpha(layer.getchannel("A").point(lambda v: round(v * (1 - max(0, fall - 80) / 12))))
    canvas.put(layer)
    return canvas.done()


def step(name, w, h):
    way, faces = WAYS[name.split("_")[1]]
    return figure(name, w, h, p.number(name) * math.tau / 9, way, faces, 0)


def death(name, w, h):
    return figure(name, w, h, 0, -1, True, min(90, p.number(name) * 9))


def ship(pen):
    """Under sail, to the right."""
    pen.poly(s.WOOD, (4, 64), (96, 60), (84, 88), (16, 88))
    pen.poly(s.mix(s.WOOD, s.DARK, .35), (4, 64), (96, 60), (94, 67), (6, 71))
    pen.line(s.mix(s.WOOD, s.DARK, .3), 4, (48, 64), (48, 6))
    pen.poly((240, 230, 206), (52, 10), (86, 52), (52, 56))
    pen.poly((226, 212, 184), (44, 16), (16, 56), (44, 58))
    pen.poly(s.RED, (48, 4), (66, 9), (48, 14))


def swell(name, w, h):
    """Rings on the water, seen from above at a slant."""
    canvas = p.Canvas(w, h)
    layer = canvas.layer()
    draw = p.ImageDraw.Draw(layer)
    for i, share in enumerate((1, .72, .45)):
        x, y = canvas.size[0] / 2, canvas.size[1] / 2
        rx, ry = x * share - 6, y * share - 6
        draw.ellipse((x - rx, y - ry, x + rx, y + ry), outline=(235, 250, 255, 110 + 50 * i), width=4 * canvas.scale)
    canvas.put(layer)
    return canvas.done()


RULES = [
    Rule(r"^scws\.", p.icon, 120, 120, sign=s.flame),  # as large as the war list's frame shows
    *[Rule(rf"^{name}{look}", p.icon, size, size, sign=sign) for look, size in (("_bust", 320), (r"\.", 160))
      for name, sign in (("rm", s.horse), ("rock", s.rocks), ("Griffin", s.bird), ("scws", s.flame),
                         ("zombie_wolf", s.wolf))],
    Rule(r"^Mail_biaoti\.", p.field, 120, 44),
    Rule(r"^NewWorldMonsterView_qi_cheng", p.icon, 64, 64, sign=s.flag, args=(s.ORANGE,)),
    Rule(r"^NewWorldMonsterView_qi_hong", p.icon, 64, 64, sign=s.flag, args=(s.RED,)),
    Rule(r"^NewWorldMonsterView_qi_hui", p.icon, 64, 64, sign=s.flag, args=(s.STEEL,)),
    Rule(r"^NewWorldMonsterView_kuang", p.field, 48, 36),
    Rule(r"^MonsterAttack_[34]", p.icon, 100, 100, sign=s.gift),
    Rule(r"^icon_find_on_map", p.icon, 72, 72, sign=s.lens),
    Rule(r"^parchment_bg", p.panel, 90, 90, tone="paper"),
    Rule(r"^leather_bg", p.field, 60, 60, tone="tan"),  # bears dark letters and light ones
    Rule(r"^zombie2_[NSW]_move", step, 180, 180),
    Rule(r"^die_\d", death, 180, 180),
    Rule(r"^zombie_zhuanquan", p.halo, 130, 130),
    Rule(r"^sm_ship", p.icon, 150, 150, sign=ship),
    Rule(r"^sm_chest", p.icon, 170, 170, sign=s.banded_chest, args=((225, 220, 214), (255, 255, 255))),
    Rule(r"^sm_swell", swell, 300, 130),
    Rule(r"^SW_bing_08", p.glow, 90, 60, colour=(226, 30, 20)),
    Rule(r"^seamonster_kraken", p.icon, 160, 160, sign=s.dragon, args=((150, 80, 170),)),
    Rule(r"^seamonster_serpent", p.icon, 160, 160, sign=s.dragon, args=((60, 160, 140),)),
    Rule(r"^seamonster_leviathan", p.icon, 160, 160, sign=s.dragon, args=((70, 100, 190),)),
    Rule(r"^touxiang_di", p.field, 78, 78),
    Rule(r"^pay_di10", p.field, 110, 50),
]

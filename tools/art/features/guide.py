"""The people of the tutorial, what it points with, and its scripted battles."""
import math
import os

import paint as p
import symbols as s
from features.army import DEED, figure, man, wagon
from paint import Canvas, Rule
from symbols import DARK, GOLD, LEATHER, ORANGE, RED, STEEL, WHITE, finish


def ship(pen):
    pen.poly(WHITE, (53, 22), (86, 40), (82, 68), (53, 66))
    pen.poly((206, 66, 52), (53, 37), (85, 48), (84, 57), (53, 52))
    pen.poly(WHITE, (46, 28), (46, 66), (16, 66))
    pen.line(LEATHER, 3, (50, 0), (50, 74))
    pen.poly(LEATHER, (4, 70), (96, 70), (82, 92), (20, 92))
    pen.line(GOLD, 3, (7, 74), (93, 74))


def fleet(name, w, h):
    """Allies on the river. Code hoists the player's flag at the mast of the first ship."""
    canvas = Canvas(w, h)
    canvas.put(p.landscape("river", w, h))
    water = canvas.layer()
    water.paste(p.ramp(w, h // 2, (92, 156, 196), (34, 78, 122)), (0, h - h // 2))
    canvas.put(water)
    for x, y, side in ((40, 470, 150), (500, 440, 120), (-30, 700, 260)):
        canvas.sign(ship, x, y, side)
    canvas.sign(ship, 139, 215, 470)
    return canvas.done()


FLESH = (132, 168, 110)
DEED = DEED.replace("move", "move|standby")


def undead(pen, pose, coat, flesh=FLESH, hat=None, width=0):
    man(pen, pose, coat, flesh, hat)
    if width:
        pen.oval(coat, 50, 60, 11 + width, 13)
    for y in (48, 56):
        pen.line(flesh, 5, (50, y), (50 + pose.dx * 26 - pose.dy * 14, y - 12 * pose.strike))


def thin_one(pen, pose):
    undead(pen, pose, (84, 66, 96))


def fat_one(pen, pose):
    undead(pen, pose, (92, 84, 58), (150, 176, 120), width=7)


def armed_one(pen, pose):
    undead(pen, pose, (72, 88, 84), hat=LEATHER)
    pen.line(DARK, 5, (50, 58), (50 + pose.dx * 32 - pose.dy * 10, 54))


def red_one(pen, pose):
    undead(pen, pose, (142, 48, 40), (170, 132, 104))


def boss(pen, pose):
    undead(pen, pose, (108, 112, 120), (120, 150, 96), STEEL, width=10)


def fireman(pen, pose):
    man(pen, pose, RED, hat=GOLD)


def burst(name, w, h, frames):
    """Fire that grows and turns to smoke."""
    share = (int("".join(filter(str.isdigit, os.path.splitext(name)[0][-2:])) or 0) + 1) / frames
    canvas = Canvas(w, h)
    layer = canvas.layer()
    pen = canvas.pen(layer, 0, 0, w)
    size = 46 * math.sin(min(1, .25 + share) * math.pi / 2)
    fades = int(255 * min(1, 2.2 * (1.1 - share)))
    for colour, part in ((p.mix(RED, DARK, share), 1), (p.mix(ORANGE, DARK, share * .7), .72), (p.mix(GOLD, RED, share), .42)):
        pen.star((*colour, fades), 50, 50, size * part, .68, 9)
    canvas.put(layer)
    return canvas.done()


def wound(name, w, h):
    """A zombie that goes down, seen from above."""
    fall = int(os.path.splitext(name)[0][-1]) / 4
    canvas = Canvas(w, h)
    layer = canvas.layer()
    pen = canvas.pen(layer, 0, 0, w)
    pen.oval((84, 66, 96), 50, 62 + 14 * fall, 11 + 13 * fall, 20 - 11 * fall)
    pen.oval(FLESH, 50 - 26 * fall, 36 + 38 * fall, 8)
    canvas.put(finish(layer, w * canvas.scale / 100, depth=.6))
    return canvas.done()


def pile(name, w, h):
    canvas = Canvas(w, h)
    layer = canvas.layer()
    pen = canvas.pen(layer, 0, 0, w)
    for i, (x, y) in enumerate(((26, 80), (50, 83), (74, 80), (38, 68), (62, 68), (50, 57))):
        pen.oval(((84, 66, 96), (142, 48, 40), (92, 84, 58))[i % 3], x, y, 15, 9)
        pen.oval(FLESH, x - 14, y - 2, 5)
    canvas.put(finish(layer, w * canvas.scale / 100, depth=.6))
    return canvas.done()


def bullet(name, w, h):
    step = int(os.path.splitext(name)[0][-1])
    canvas = Canvas(w, h)
    layer = canvas.layer()
    pen = canvas.pen(layer, 0, 0, w)
    middle = 50 * h / w
    pen.line((255, 226, 120, 230 - 60 * step), 5, (12 + 24 * step, middle), (46 + 24 * step, middle))
    canvas.put(layer)
    return canvas.done()


def missile(name, w, h):
    canvas = Canvas(w, h)
    layer = canvas.layer()
    pen = canvas.pen(layer, 0, 0, w)
    pen.line(ORANGE, 12, (14, 14), (34, 34))
    pen.oval(DARK, 58, 58, 26)
    canvas.put(finish(layer, w * canvas.scale / 100))
    return canvas.done()


def car(name, w, h):
    from features.army import Pose
    canvas = Canvas(w, h)
    layer = canvas.layer()
    pen = canvas.pen(layer, 0, 0, w)
    pose = Pose(name)
    pen.line(STEEL, 6, (50, 56), (50 + pose.dx * 30, 46 + pose.dy * 12))
    pen.box((120, 92, 60), 30, 48, 70, 66, 6)
    wagon(pen, pose)
    canvas.put(finish(layer, w * canvas.scale / 100))
    return canvas.done()


def actor(stem, body, side):
    return Rule("^" + stem + DEED, figure, side, side, group="firstbattle", body=body)


RULES = [
    Rule(r"^backup_troop\.", fleet, 640, 1136),
    Rule(r"^flag_cover\.", p.empty, 60, 40),
    Rule(r"^guide_(woman|archer|captain|scout)", p.portrait, 260, 340),
    Rule(r"^guide_glow", p.glow, 128, 128),
    Rule(r"^icon_helper", p.portrait, 100, 100),
    actor("banman", thin_one, 72), actor("pangman", fat_one, 76), actor("gunman", armed_one, 72),
    actor("redman", red_one, 72), actor("tongman", boss, 104), actor("fireman", fireman, 64),
    Rule(r"^HummerCar", car, 92, 92, group="firstbattle"),
    Rule(r"^sangshi_hurt_\d", wound, 64, 64, group="firstbattle"),
    Rule(r"^miss2_att\d+", burst, 128, 128, group="firstbattle", frames=12),
    Rule(r"^miss3?_att\d", burst, 96, 96, group="firstbattle", frames=4),
    Rule(r"^daodan_baozha_\d", burst, 112, 112, group="firstbattle", frames=7),
    Rule(r"^fristbattle_bomb_\d", burst, 112, 112, group="firstbattle", frames=5),
    Rule(r"^firstbattle_zidan_\d", bullet, 96, 16, group="firstbattle"),
    Rule(r"^disappear2?\.", p.empty, 8, 8, group="firstbattle"),
    Rule(r"^yanwu\.|^battle_dust", p.dust, 96, 128, group="firstbattle"),
    Rule(r"^battle_missile", missile, 256, 256, group="firstbattle"),
    Rule(r"^battle_pile", pile, 96, 96, group="firstbattle"),
    Rule(r"^Dragon_[12]\.", p.icon, 256, 256, sign=s.dragon),
    Rule(r"^zhencha_\d", p.icon, 128, 128, sign=s.dragon),
    Rule(r"^zhencha_propeller", p.empty, 8, 8),
    Rule(r"^background_[123]\.", p.landscape, 640, 320),
    Rule(r"^(batman|img_zhanche|zhishengji)\.", p.icon, 260, 260, sign=s.catapult),
    Rule(r"^guide_tank_\d", burst, 48, 48, frames=5),
]

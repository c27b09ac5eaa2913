"""Soldiers and their features, the figures of marches with their missiles, and the flag of a rally point."""
import math
import os

import paint as p
import symbols as s
from paint import Canvas, Rule
from symbols import BROWN, DARK, GOLD, LEATHER, RED, SKIN, STEEL, WHITE, WOOD, finish

BLUE = (52, 108, 190)
HORSE = (140, 88, 50)
# Travellers are named by degrees: 0 goes left, -90 down and 90 up.
DEGREES = {"0": "W", "-45": "SW", "-90": "S", "45": "NW", "90": "N"}


class Pose:
    """What a name tells: the way on the screen, the deed and how far it has come."""

    def __init__(self, name):
        parts = os.path.splitext(name)[0].split("_")
        step = int(parts[-1])
        way = next((part for part in parts if part in p.WAYS), None) or DEGREES.get(parts[-2], "W")
        self.dx, self.dy = p.WAYS[way]
        self.stride = math.sin(step * math.pi / 3) * 8 if "attack" not in parts and "die" not in parts else 0
        self.strike = step % 6 / 5 if "attack" in parts else 0
        self.fall = min(1, step / 3) if "die" in parts else 0


def man(pen, pose, coat, skin=SKIN, hat=STEEL, y=0, legs=True):
    if legs:
        pen.line(DARK, 7, (46, 70), (45 - pose.stride, 90))
        pen.line(DARK, 7, (54, 70), (55 + pose.stride, 90))
    pen.box(coat, 39, 42 + y, 61, 72 + y, 7)
    pen.oval(skin if pose.dy >= 0 else BROWN, 50 + pose.dx * 2, 33 + y, 9)
    if hat:
        pen.poly(hat, (40, 32 + y), (42, 23 + y), (50, 17 + y), (58, 23 + y), (60, 32 + y))


def horse(pen, pose, hide):
    length = 11 + 17 * abs(pose.dx)
    for i, x in enumerate((-.8, -.4, .4, .8)):
        x = 50 + x * length
        pen.line(p.mix(hide, DARK, .3), 4.5, (x, 72), (x + (pose.stride if i % 2 else -pose.stride) * .7, 91))
    pen.oval(hide, 50, 68, length, 12)
    neck = (50 + pose.dx * 27, 52 + pose.dy * 9)
    pen.line(hide, 11, (50 + pose.dx * 18, 66), neck)
    pen.line(hide, 9, neck, (neck[0] + pose.dx * 10, neck[1] + 7))


def sword(pen, pose, y=0):
    x = 50 + pose.dx * 15 - pose.dy * 14
    pen.line(STEEL, 4, (x, 56 + y), (x + pose.dx * (6 + 20 * pose.strike), 30 + y + 22 * pose.strike))


def wagon(pen, pose):
    length = 18 + 12 * abs(pose.dx)
    pen.box(WOOD, 50 - length, 64, 50 + length, 78, 3)
    for x in (50 - length * .65, 50 + length * .65):
        pen.oval(DARK, x, 81, 4 + 6 * abs(pose.dx), 10)
        pen.oval(GOLD, x, 81 + pose.stride / 8, 2.5)


def footman(pen, pose):
    man(pen, pose, BLUE)
    sword(pen, pose)
    if pose.dy >= 0:
        pen.oval(GOLD, 58, 58, 9, 11)
        pen.oval(BLUE, 58, 58, 6, 8)


def pikeman(pen, pose):
    man(pen, pose, (90, 96, 130))
    x = 50 + pose.dx * 15 - pose.dy * 14
    pen.line(WOOD, 3, (x, 84), (x + pose.dx * 28 * pose.strike, 8 + 30 * pose.strike))


def archer(pen, pose):
    man(pen, pose, (60, 132, 70), hat=LEATHER)
    pen.arc(WOOD, 4, 44 + pose.dx * (4 + 5 * pose.strike), 52, 19, 115, 245)


def rider(pen, pose, hide=HORSE, coat=BLUE, hat=STEEL):
    horse(pen, pose, hide)
    man(pen, pose, coat, hat=hat, y=-10, legs=False)


def knight(pen, pose):
    rider(pen, pose)
    sword(pen, pose, -10)


def commander(pen, pose):
    pen.line(WOOD, 2.5, (68, 66), (68, 4))
    pen.poly(GOLD, (68, 4), (95, 10 + pose.stride / 4), (68, 22))
    rider(pen, pose, (236, 232, 222), RED, GOLD)
    sword(pen, pose, -10)


def scout(pen, pose):
    rider(pen, pose, (70, 56, 48), (60, 132, 70), LEATHER)


def catapult(pen, pose):
    tip = (50 + 32 * math.cos(.5 + 1.6 * pose.strike), 64 - 40 * math.sin(.5 + 1.6 * pose.strike))
    pen.line(BROWN, 5, (38, 66), (46, 40), (56, 66))
    pen.line(WOOD, 5, (44, 66), tip)
    pen.oval(DARK, *tip, 7, 5)
    wagon(pen, pose)


def cart(pen, pose):
    for x, y in ((40, 57), (60, 57), (50, 46)):
        pen.oval((214, 184, 124), x + 4, y, 11, 10)
    wagon(pen, pose)
    x, y = 50 + pose.dx * 38, 60 + pose.dy * 14
    pen.line(DARK, 4, (x, y + 12), (x - pose.stride * .6, y + 26))
    pen.line(DARK, 4, (x, y + 12), (x + pose.stride * .6, y + 26))
    pen.box(BLUE, x - 6, y - 6, x + 6, y + 14, 4)
    pen.oval(SKIN, x, y - 11, 6)


def awning(pen, pose):
    """White, as it takes the march's colour."""
    pen.box(WHITE, 32, 34, 76, 62, 12)


def zombie(pen, pose):
    flesh = (132, 168, 110)
    man(pen, pose, (84, 66, 96), flesh, None)
    for y in (48, 56):
        pen.line(flesh, 5, (50, y), (50 + pose.dx * 26 - pose.dy * 14, y - 12 * pose.strike))


def dragon(pen, pose, hide):
    """Seen from above: the head leads, and the wings beat."""
    dx, dy = pose.dx, pose.dy
    beat = pose.stride / 8 - pose.strike

    def at(along, aside, up=0):
        return 50 + dx * along - dy * aside, 44 + (dy * along + dx * aside) * .7 - up

    for side in (-1, 1):
        tip, rear = at(-2, 46 * side, 12 * beat), at(-20, 32 * side, 8 * beat)
        pen.poly(p.mix(hide, DARK, .35), at(12, 0), at(12, 26 * side, 10 + 10 * beat), tip, rear, at(-16, 12 * side),
                 at(-14, 0))
        pen.line(hide, 4, at(12, 0), at(12, 26 * side, 10 + 10 * beat), tip)
    pen.line(hide, 7, at(-10, 0), at(-28, 4 + pose.stride / 2), at(-42, -pose.stride / 2))
    pen.line(hide, 15, at(-10, 0), at(12, 0))
    pen.line(hide, 9, at(10, 0), at(30 + 8 * pose.strike, 0, 6))
    pen.oval(hide, *at(34 + 8 * pose.strike, 0, 6), 8)
    for side in (-1, 1):
        pen.oval(GOLD, *at(36 + 8 * pose.strike, 4 * side, 8), 2)


def young_dragon(pen, pose):
    dragon(pen, pose, (224, 122, 58))


def grown_dragon(pen, pose):
    dragon(pen, pose, (196, 62, 40))


def figure(name, w, h, body):
    pose = Pose(name)
    canvas = Canvas(w, h)
    layer = canvas.layer()
    body(canvas.pen(layer, 0, h - w, w), pose)
    if pose.fall:
        layer = layer.rotate(-85 * pose.fall, center=(layer.width * .42, layer.height - layer.width * .3))
    canvas.put(finish(layer, w * canvas.scale / 100, depth=.6))
    return canvas.done()


def ground_shadow(name, w, h):
    canvas = Canvas(w, h)
    layer = canvas.layer()
    canvas.pen(layer, 0, 0, w).oval((20, 14, 8, 80), 50, 88, 34, 9)
    canvas.put(layer)
    return canvas.done()


def flying_arrow(name, w, h):
    """Points up."""
    canvas = Canvas(w, h)
    layer = canvas.layer()
    pen = canvas.pen(layer, 0, 0, 100)
    pen.line(DARK, 4, (w / 2, 12), (w / 2, h - 3))
    pen.poly(STEEL, (w / 2, 0), (w - 1, 18), (1, 18))
    pen.poly(WHITE, (w / 2, h - 22), (w - 1, h - 1), (1, h - 1))
    canvas.put(layer)
    return canvas.done()


def pennant(name, w, h, colour):
    canvas = Canvas(w, h)
    layer = canvas.layer()
    pen = canvas.pen(layer, (w - h) / 2, 0, h)
    pen.line(WOOD, 5, (50, 94), (50, 8))
    pen.poly(colour, (52, 10), (94, 10), (82, 27), (94, 44), (52, 44))
    canvas.put(finish(layer, h * canvas.scale / 100))
    return canvas.done()


def marcher(stem, body, side, headroom=0):
    return Rule("^" + stem, figure, side, side + headroom, "world", "marches", body=body)


DEED = r"_(N|NW|W|SW|S)_(move|attack|die)_\d"

RULES = [
    Rule(r"^feature_speed", p.icon, 80, 80, sign=s.boot),
    Rule(r"^icon-cunhuo", p.icon, 32, 32, sign=s.swords),  # how many are on the march, or ready
    Rule(r"^feature_load", p.icon, 80, 80, sign=s.bag),
    Rule(r"^troops_dismiss", p.icon, 58, 58, sign=s.cross),
    Rule(r"^troops_health", p.icon, 80, 80, sign=s.heart),
    Rule(r"^attack_spark", p.glow, 40, 40, colour=(255, 214, 110)),
    marcher("a010_0" + DEED, footman, 64),
    marcher("a020_0" + DEED, knight, 80),
    marcher("a030_1" + DEED, pikeman, 64),
    marcher("a060_0" + DEED, archer, 64),
    marcher("zhanche_0" + DEED, catapult, 84),
    marcher("mache_0" + DEED, cart, 84),
    marcher(r"g000\d" + DEED, commander, 104, headroom=36),  # for the bar of his soldiers
    marcher("dragon1" + DEED, young_dragon, 96),
    marcher("dragon2" + DEED, grown_dragon, 128),
    marcher("zombie1" + DEED, zombie, 64),
    marcher(r"tongyong_die_\d", zombie, 64),
    marcher(r"ZC_body_-?\d+_\d", scout, 96),
    marcher(r"(CJ|JY)_body_-?\d+_\d", cart, 96),
    marcher(r"JY_yifu_-?\d+_\d", awning, 96),
    Rule(r"^(ZC|CJ)_shadow", ground_shadow, 96, 96, "world", "marches"),
    Rule(r"^world5?_jian", flying_arrow, 14, 72, "world", "marches"),
    Rule(r"^mark_flag", pennant, 96, 96, "world", "world", colour=(255, 177, 0)),
]

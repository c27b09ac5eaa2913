"""The zombies in the city. They stand 80 points above the lower edge of their pictures."""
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


RULES = [
    Rule(r"^zombie2_[NSW]_move", step, 180, 180),
    Rule(r"^die_\d", death, 180, 180),
    Rule(r"^zombie_zhuanquan", p.halo, 130, 130),
    Rule(r"^UI_hand\.", p.icon, 90, 90, sign=s.hand),
]

"""The lucky wheel and the lottery's cards."""
from PIL import Image

import paint as p
import symbols as s
from paint import Rule

PURPLE, NIGHT, LIGHT = (92, 44, 92), (26, 14, 34), (255, 206, 120)
PRIZES = (("wood", s.log), ("stone", s.rocks), ("food", s.wheat), ("Mithril", s.silver), ("gold", s.coin),
          ("speedUp", s.clock), ("energy", s.bolt), ("baoxiang", s.banded_chest))


def hall(name, w, h):
    """Stretched sideways over the screen."""
    image = Image.new("RGBA", (1, h))
    for y in range(h):
        image.putpixel((0, y), (*s.mix(PURPLE, NIGHT, abs(y / h - .45) * 1.8), 255))
    return image.resize((w, h))


def beam(name, w, h):
    image = Image.new("RGBA", (w, 1))
    for x in range(w):
        image.putpixel((x, 0), (*LIGHT, round(60 * (1 - abs(2 * x / (w - 1) - 1)))))
    return image.resize((w, h))


def plate(name, w, h):
    canvas = p.Canvas(w, h)
    layer = canvas.layer()
    pen = canvas.pen(layer, 0, (h - w) / 2, w)
    pen.oval((110, 60, 26), 50, 54, 47, 15)
    pen.oval((232, 172, 70), 50, 48, 47, 14)
    pen.oval((150, 88, 38), 50, 48, 40, 10)
    canvas.put(layer)
    return canvas.done()


def stars(name, w, h):
    canvas = p.Canvas(w, h)
    count = p.number(name)
    side = h - 2
    for i in range(count):
        canvas.sign(s.star, w / 2 + (i - count / 2) * side, 1, side)
    return canvas.done()


def back(name, w, h):
    canvas = p.Canvas(w, h)
    canvas.rings(14, ((1, (40, 20, 30), (40, 20, 30)), (4, (244, 204, 120), (170, 110, 44)), (0, (132, 40, 60), (70, 18, 44))))
    canvas.sign(s.star, w / 2 - 45, h / 2 - 45, 90)
    return canvas.done()


def chip(colour):
    def draw(pen):
        pen.oval(colour, 50, 50, 44)
        pen.oval((250, 244, 226), 50, 50, 32)
        pen.oval(colour, 50, 50, 25)
    return draw


RULES = [
    Rule(r"^lottery_hall", hall, 32, 1136),
    Rule(r"^lottery_beam", beam, 64, 1136),
    Rule(r"^LuckDraw_\d", plate, 190, 80),
    Rule(r"^Lottery_rating", stars, 150, 22),
    Rule(r"^Lottery_Card1", p.panel, 194, 206, tone="paper", radius=14),
    Rule(r"^Lottery_Card2", back, 194, 206),
    Rule(r"^Lottery_bargaining-chip1", p.icon, 110, 110, sign=chip((200, 50, 44))),
    Rule(r"^Lottery_bargaining-chip2", p.icon, 110, 110, sign=s.gem),
    *[Rule(f"^Lottery_{name}", p.icon, 110, 110, sign=sign) for name, sign in PRIZES],
    Rule(r"^item409", p.icon, 100, 100, sign=chip((200, 50, 44))),
    Rule(r"^item410", p.icon, 100, 100, sign=s.gem),
]

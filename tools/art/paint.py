"""Paints a stand-in for any picture, chosen by rules on its name: rules.py says which painter and size."""
import colorsys
import fnmatch
import hashlib
import math
import os
import random
import re
import zlib

from PIL import Image, ImageChops, ImageDraw, ImageFilter

import symbols
from symbols import (BROWN, DARK, GOLD, LEATHER, PALE, RED, SKIN, STEEL, STONE, WHITE, WOOD,
                     Pen, finish, mix)

HERE = os.path.dirname(os.path.abspath(__file__))


def seed(name):
    return zlib.crc32(name.encode())


def hue(name, saturation=0.62, value=0.78):
    """One of twelve colours, always the same for a name."""
    return tuple(round(c * 255) for c in colorsys.hsv_to_rgb(seed(name) % 12 / 12, saturation, value))


def number(name, default=0):
    digits = re.findall(r"\d+", name)
    return int(digits[-1]) if digits else default


def ramp(w, h, top, bottom):
    mask = Image.linear_gradient("L").resize((w, h))
    return Image.composite(Image.new("RGB", (w, h), bottom), Image.new("RGB", (w, h), top), mask)


def rounded(w, h, inset, radius):
    mask = Image.new("L", (w, h))
    if w - 1 - inset > inset and h - 1 - inset > inset:
        ImageDraw.Draw(mask).rounded_rectangle((inset, inset, w - 1 - inset, h - 1 - inset), max(0, radius), 255)
    return mask


class Canvas:
    """Painted larger than asked for and shrunk at the end, which smooths every edge."""

    def __init__(self, w, h):
        self.w, self.h = w, h
        self.scale = 3 if max(w, h) <= 200 else 2 if max(w, h) <= 640 else 1
        self.image = Image.new("RGBA", (w * self.scale, h * self.scale))

    @property
    def size(self):
        return self.image.size

    def layer(self):
        return Image.new("RGBA", self.size)

    def pen(self, layer, x, y, side):
        """A pen whose field of 100 covers a square of `side` points at (x, y)."""
        return Pen(layer, x * self.scale, y * self.scale, side * self.scale / 100)

    def put(self, layer):
        self.image.alpha_composite(layer)

    def fill(self, mask, top, bottom):
        body = ramp(*self.size, top, bottom).convert("RGBA")
        body.putalpha(mask)
        self.put(body)

    def rings(self, radius, rings):
        """Nested rounded rectangles from the outside in: (width, top colour, bottom colour)."""
        inset = 0
        w, h = self.size
        for width, top, bottom in rings:
            self.fill(rounded(w, h, round(inset * self.scale), round((radius - inset) * self.scale)), top, bottom)
            inset += width
        return inset

    def sign(self, sign, x, y, side, *args, outline=True, depth=1.0):
        s, margin = self.scale, side * .15  # room for strokes and the shadow
        left, top, length = round((x - margin) * s), round((y - margin) * s), round((side + 2 * margin) * s)
        layer = Image.new("RGBA", (length, length))
        sign(Pen(layer, x * s - left, y * s - top, side * s / 100), *args)
        self.image.alpha_composite(finish(layer, side * s / 100, outline, depth), (max(0, left), max(0, top)),
                                   (max(0, -left), max(0, -top)))

    def done(self):
        return self.image if self.scale == 1 else self.image.resize((self.w, self.h), Image.LANCZOS)


# Panels, buttons, bars

RIM = ((1.2, (40, 22, 10), (24, 12, 6)), (1.4, (255, 232, 156), (170, 112, 40)),
       (1.8, (206, 150, 64), (122, 76, 26)), (1.2, (66, 38, 16), (44, 24, 10)))

TONES = {  # inner colours, top and bottom
    "dark": ((74, 52, 38), (46, 31, 24)), "deep": ((44, 31, 25), (28, 20, 17)),
    "paper": ((238, 218, 176), (214, 186, 136)), "blue": ((62, 88, 122), (36, 52, 80)),
    "red": ((138, 52, 40), (88, 28, 24)), "green": ((78, 108, 50), (46, 70, 32)),
    "grey": ((104, 100, 96), (70, 66, 64)), "gold": ((222, 172, 74), (160, 104, 34)),
    "purple": ((104, 66, 130), (64, 38, 86)), "orange": ((204, 118, 44), (150, 70, 22)),
    "white": ((246, 240, 226), (222, 210, 190)), "black": ((26, 20, 18), (14, 10, 10)),
    "brown": ((108, 74, 48), (76, 48, 30)), "tan": ((158, 128, 98), (134, 106, 78)),
}


def tone_of(name, default="dark"):
    low = name.lower()
    for word, tone in (("green", "green"), ("_lv", "green"), ("lan", "blue"), ("blue", "blue"), ("red", "red"),
                       ("hong", "red"), ("grey", "grey"), ("gray", "grey"), ("hei", "black"), ("black", "black"),
                       ("yellow", "gold"), ("gold", "gold"), ("jin", "gold"), ("orange", "orange"),
                       ("cheng", "orange"), ("purple", "purple"), ("_zi", "purple"), ("white", "white"),
                       ("bai", "white"), ("brown", "brown"), ("dark", "deep"), ("shense", "deep")):
        if word in low and not (word == "jin" and "jindu" in low) and not (word == "lan" and "liance" in low):
            return tone
    return default


def panel(name, w, h, tone=None, radius=None):
    c = Canvas(w, h)
    top, bottom = TONES[tone or tone_of(name)]
    if min(w, h) < 16:
        c.rings(2, ((1, DARK, DARK), (1, top, bottom)))
        return c.done()
    radius = radius if radius is not None else min(10, min(w, h) / 4)
    inset = c.rings(radius, (*RIM, (1, mix(top, (255, 255, 255), .14), mix(bottom, (0, 0, 0), .2)), (0, top, bottom)))
    if min(w, h) >= 120:  # studs in the corners, clear of what is stretched
        for x in (inset + 4, w - inset - 4):
            for y in (inset + 4, h - inset - 4):
                c.sign(lambda p: p.oval(GOLD, 50, 50, 46), x - 3, y - 3, 6)
    return c.done()


def paper(name, w, h):
    """To write on. Letters may stand at its very foot, so its rim is as thin as a line."""
    c = Canvas(w, h)
    top, bottom = TONES["paper"]
    c.rings(min(8, min(w, h) / 3), ((1, (122, 84, 44), (150, 108, 58)),
                                    (0, mix(top, (0, 0, 0), .2), mix(bottom, (0, 0, 0), .06))))
    return c.done()


def row(name, w, h, space=6):
    """A list's row, lit from below, so that the next one's dark top parts them. Its top leaves free what is above."""
    image = Image.new("RGBA", (w, h), DARK + (1,))  # nothing at all would be trimmed away
    image.paste(ramp(w, h - space, (31, 20, 17), (66, 47, 37)), (0, space))
    return image


def field(name, w, h, tone="deep"):
    """A sunken field: text boxes, slots, the ground of bars."""
    c = Canvas(w, h)
    top, bottom = TONES[tone]
    radius = min(8, min(w, h) / 3)
    c.rings(radius, ((1, (150, 108, 58), (212, 164, 90)), (1.2, (24, 14, 10), (70, 46, 30)),
                     (1.5, mix(top, (0, 0, 0), .5), mix(bottom, (0, 0, 0), .1)), (0, mix(top, (0, 0, 0), .25), bottom)))
    return c.done()


def wedge(w, h, rings, scale=4):
    """Points down, open above: (distance from the edge, colour) from the outside in."""
    image = Image.new("RGBA", (w * scale, h * scale))
    draw = ImageDraw.Draw(image)
    for inset, colour in rings:
        corners = ((inset, 0), (w - inset, 0), (w / 2, h - inset * 2))
        draw.polygon([(x * scale, y * scale) for x, y in corners], fill=(*colour, 255))
    return image.resize((w, h), Image.LANCZOS)


def tail(name, w, h, tone="paper"):
    """Joins a speech bubble to its speaker, and lies behind it."""
    return wedge(w, h, ((0, (40, 22, 10)), (1.6, (236, 188, 104)), (5, (66, 38, 16)), (6.6, TONES[tone][1])))


def opening_tail(name, w, h, tone="paper"):
    """Lies upon the bubble's rim and opens it: its own begins where that one ends."""
    inside = (6.4, TONES[tone][1])
    rims = ((0, RIM[0][2]), (1.4, RIM[1][2]), (3, RIM[2][2]), (5, RIM[3][2]), inside)
    shown = Image.new("L", (1, h))
    shown.putdata([max(0, min(255, (y - 4) * 36)) for y in range(h)])
    return Image.composite(wedge(w, h, rims), wedge(w, h, (inside,)), shown.resize((w, h)))


def frame(name, w, h, tone=None):
    """A rim around nothing."""
    c = Canvas(w, h)
    colour = TONES[tone or tone_of(name, "gold")]
    light, deep = mix(colour[0], (255, 255, 255), .45), colour[1]
    inset = c.rings(min(10, min(w, h) / 4), ((1, DARK, DARK), (1.5, light, deep), (2.5, colour[0], mix(deep, DARK, .2)),
                                             (1, DARK, DARK)))
    inner = rounded(*c.size, round(inset * c.scale), round((min(10, min(w, h) / 4) - inset) * c.scale))
    c.image.putalpha(ImageChops.subtract(c.image.getchannel("A"), inner))
    return c.done()


BUTTONS = {"green": (104, 176, 52), "blue": (58, 128, 200), "red": (200, 62, 44), "gold": (236, 172, 48),
           "grey": (132, 128, 124), "orange": (232, 126, 36), "deep": (92, 70, 56), "purple": (142, 82, 186),
           "brown": (150, 100, 58), "black": (62, 54, 50), "white": (228, 218, 196), "dark": (176, 118, 56),
           "amber": (120, 64, 0), "forest": (44, 104, 28)}


def button(name, w, h, tone=None, sign=None, shine=40):
    c = Canvas(w, h)
    colour = BUTTONS[tone or tone_of(name)]
    radius = min(12, min(w, h) / 3)
    inset = c.rings(radius, (
        (1, (30, 16, 8), (20, 10, 6)), (1.5, (255, 236, 170), (164, 108, 40)), (1.5, (198, 142, 60), (104, 62, 22)),
        (1, mix(colour, (0, 0, 0), .55), mix(colour, (0, 0, 0), .65)),
        (1.5, mix(colour, (255, 255, 255), .55), mix(colour, (0, 0, 0), .25)),
        (0, mix(colour, (255, 255, 255), .12), mix(colour, (0, 0, 0), .22))))
    gloss = Image.new("L", c.size)
    s = c.scale
    ImageDraw.Draw(gloss).rounded_rectangle((inset * s, inset * s, (w - inset) * s - 1, h * s * 0.48),
                                            max(1, (radius - inset) * s), shine)
    c.image.paste(Image.new("RGBA", c.size, (255, 255, 255, 255)), (0, 0), gloss)
    if sign:
        side = min(w, h) * 0.56
        c.sign(sign, (w - side) / 2, (h - side) / 2, side)
    return c.done()


def bar(name, w, h, tone=None):
    """The moving part of a progress bar."""
    c = Canvas(w, h)
    colour = BUTTONS[tone or tone_of(name, "green")]
    c.rings(min(h / 2, 8), ((1, mix(colour, (0, 0, 0), .6), mix(colour, (0, 0, 0), .7)),
                            (0, mix(colour, (255, 255, 255), .35), mix(colour, (0, 0, 0), .25))))
    gloss = rounded(*c.size, 2 * c.scale, h * c.scale // 3)
    ImageDraw.Draw(gloss).rectangle((0, c.size[1] * 0.42, *c.size), 0)
    c.image.paste(Image.new("RGBA", c.size, (255, 255, 255, 255)), (0, 0), gloss.point(lambda v: v * 90 // 255))
    return c.done()


def groove(name, w, h):
    return field(name, w, h, "black")


def inlay(name, w, h, painter=frame, margin=0, **more):
    """Another picture with empty room above and below."""
    image = Image.new("RGBA", (w, h))
    image.alpha_composite(painter(name, w, h - 2 * margin, **more), (0, margin))
    return image


def veil(name, w, h):
    """A dark band behind a text, which fades to both sides."""
    fade = Image.new("L", (w, 1))
    fade.putdata([round(150 * min(1, math.sin(math.pi * (x + .5) / w) * 2.2)) for x in range(w)])
    edge = Image.new("L", (1, h))
    edge.putdata([round(255 * min(1, math.sin(math.pi * (y + .5) / h) * 3)) for y in range(h)])
    image = Image.new("RGBA", (w, h), (16, 10, 8, 255))
    image.putalpha(ImageChops.multiply(fade.resize((w, h)), edge.resize((w, h))))
    return image


def knob(name, w, h):
    c = Canvas(w, h)
    side = min(w, h)

    def draw(p):
        p.oval(GOLD, 50, 50, 46)
        p.oval((180, 116, 40), 50, 50, 35)
        p.oval((250, 214, 120), 50, 50, 27)
    c.sign(draw, (w - side) / 2, (h - side) / 2, side)
    return c.done()


def rail(name, w, h, radius=400):
    """The outermost piece of a circle whose middle lies to the left of the picture."""
    c = Canvas(w, h)
    layer = c.layer()
    pen = ImageDraw.Draw(layer)
    x, y = (w - 8 - radius) * c.scale, h * c.scale / 2
    for half, colour in ((7, DARK), (5, (206, 150, 64)), (2, (255, 232, 156))):
        r = (radius + half) * c.scale
        pen.arc((x - r, y - r, x + r, y + r), -70, 70, colour + (255,), 2 * half * c.scale)
    c.put(layer)
    picture = c.done()
    ends = Image.new("L", (1, h))
    ends.putdata([min(255, min(i, h - 1 - i) * 2) for i in range(h)])
    picture.putalpha(ImageChops.multiply(picture.getchannel("A"), ends.resize((w, h))))
    return picture


def shelf(name, w, h):
    """A shopkeeper's board with his wares, and a candle near each end; their flames are particles."""
    def candle(p):
        p.box(PALE, 40, 18, 60, 84, 3)
        p.line(DARK, 3, (50, 18), (50, 8))
        p.box(GOLD, 26, 82, 74, 96, 6)

    c = Canvas(w, h)
    c.image.alpha_composite(panel(name, w * c.scale, 16 * c.scale, "brown", 4), (0, (h - 16) * c.scale))
    wares = (symbols.bottle, symbols.scroll, symbols.shield, symbols.chest, symbols.coin, symbols.bag, symbols.helmet,
             symbols.book, symbols.gem)
    for i, ware in enumerate(wares):
        c.sign(ware, w / 2 + (i - len(wares) // 2) * 54 - 24, h - 60, 48)
    for x in (28, w - 28):
        c.sign(candle, x - 27, h - 68, 54)
    return c.done()


def spaced_panel(name, w, h, space=6):
    """For what stands so close that its borders would overlap."""
    image = Image.new("RGBA", (w, h), DARK + (1,))  # nothing at all would be trimmed away
    image.paste(panel(name, w - 2 * space, h - 2 * space), (space, space))
    return image


def line(name, w, h):
    """A fine gold line that fades at both ends, along the longer side."""
    long = max(w, h)
    colour = mix(TONES[tone_of(name, "gold")][0], (255, 255, 255), .15)
    fade = Image.new("L", (long, 1))
    fade.putdata([min(255, int(min(i, long - 1 - i) * 1100 / long)) for i in range(long)])
    image = Image.new("RGBA", (long, min(w, h)), colour + (255,))
    if min(w, h) > 2:
        ImageDraw.Draw(image).rectangle((0, min(w, h) // 2, long, min(w, h)), fill=mix(colour, DARK, .7) + (255,))
    image.putalpha(fade.resize((long, min(w, h))))
    return image if w >= h else image.transpose(Image.ROTATE_90)


def ribbon(name, w, h):
    """The band behind a title."""
    c = Canvas(w, h)
    top, bottom = TONES[tone_of(name, "red")]
    layer = c.layer()
    s = c.scale
    d = ImageDraw.Draw(layer)
    W, H = c.size
    tail = min(W * 0.08, H * 0.7)
    d.polygon([(0, H * .2), (tail * 1.6, H * .2), (tail * 1.6, H - 2 * s), (0, H - 2 * s), (tail * .6, H * .6)],
              fill=mix(bottom, (0, 0, 0), .25))
    d.polygon([(W - 1, H * .2), (W - tail * 1.6, H * .2), (W - tail * 1.6, H - 2 * s), (W - 1, H - 2 * s),
               (W - tail * .6, H * .6)], fill=mix(bottom, (0, 0, 0), .25))
    d.rectangle((tail, s, W - tail, H * .82), fill=top)
    d.rectangle((tail, s * 3, W - tail, s * 4.5), fill=GOLD)
    d.rectangle((tail, H * .82 - s * 3.5, W - tail, H * .82 - s * 2), fill=GOLD)
    c.put(finish(layer, s * 0.6))
    return c.done()


def plain(name, w, h, colour=WHITE, alpha=255):
    return Image.new("RGBA", (w, h), colour + (alpha,))


def empty(name, w, h):
    return Image.new("RGBA", (w, h))


def glow(name, w, h, colour=None):
    """Soft light, white unless the name tells a colour; particles are made of it."""
    if colour is None:
        tone = tone_of(name, "white")
        colour = (255, 255, 255) if tone == "white" else mix(BUTTONS[tone], (255, 255, 255), .35)
    fade = ImageChops.invert(Image.radial_gradient("L")).point(lambda v: max(0, min(255, int((v - 74) * 1.42))))
    fade = fade.point(lambda v: v * v // 255)
    image = Image.new("RGBA", (w, h), colour + (255,))
    image.putalpha(fade.resize((w, h), Image.BICUBIC))
    return image


def dust(name, w, h):
    """One of thirteen frames in which puffs of dust roll from the right to the left, swell and thin out."""
    dice = random.Random(1)
    fade = Image.new("L", (w, h))
    for puff in range(9):
        age = (number(name) / 13 + puff / 9) % 1
        x = w * (dice.uniform(.62, .8) - age * dice.uniform(.25, .42))
        y = h * (dice.uniform(.56, .68) - age * dice.uniform(.18, .36))
        r = w * (.06 + .09 * age)
        one = Image.new("L", (w, h))
        ImageDraw.Draw(one).ellipse((x - r, y - r * .8, x + r, y + r * .8), round(190 * math.sin(math.pi * age)))
        fade = ImageChops.screen(fade, one)
    image = Image.new("RGBA", (w, h), (228, 212, 180, 255))
    image.putalpha(fade.filter(ImageFilter.GaussianBlur(w * .025)))
    return image


def edge_glow(name, w, h, colour):
    """Light that comes in from the edges and leaves the middle clear: the whole screen glows in a warning."""
    side = Image.linear_gradient("L").point(lambda v: int(255 * (abs(2 * v - 255) / 255) ** 4))
    fade = ImageChops.screen(side, side.rotate(90))
    image = Image.new("RGBA", (w, h), colour + (255,))
    image.putalpha(fade.resize((w, h), Image.BICUBIC))
    return image


def shadow(name, w, h):
    return glow(name, w, h, (10, 6, 4))


def sparkle(name, w, h):
    c = Canvas(w, h)
    c.put(glow(name, *c.size))
    layer = c.layer()
    side = min(w, h)
    c.pen(layer, (w - side) / 2, (h - side) / 2, side).star((255, 255, 240), 50, 50, 48, 0.12, 4)
    c.put(layer.filter(ImageFilter.GaussianBlur(c.scale)))
    return c.done()


def halo(name, w, h):
    """A thin ring of light."""
    image = Image.new("L", (w * 2, h * 2))
    ImageDraw.Draw(image).ellipse((8, 8, w * 2 - 9, h * 2 - 9), outline=255, width=7)
    return lit(image.filter(ImageFilter.GaussianBlur(3)), w, h)


def leaf(name, w, h):
    """White, as particles bring their colour."""
    image = Image.new("L", (w * 4, h * 4))
    bend = [(math.sin(math.pi * i / 12), i / 12) for i in range(13)]
    edge = [(.5 - .3 * x, y) for x, y in bend] + [(.5 + .3 * x, y) for x, y in reversed(bend)]
    draw = ImageDraw.Draw(image)
    draw.polygon([(x * w * 4, y * h * 4) for x, y in edge], fill=255)
    draw.line((w * 2, h * .4, w * 2, h * 3.6), fill=150, width=max(1, w // 8))
    return lit(image, w, h)


def drop(name, w, h):
    """A streak of rain."""
    image = Image.new("L", (w * 4, h * 4))
    draw = ImageDraw.Draw(image)
    for y in range(h * 4):
        draw.line((w * 1.85, y, w * 2.15, y), fill=round(255 * y / (h * 4)))
    return lit(image, w, h)


def lit(mask, w, h):
    """Particles are square: the corners, just not empty, keep the borders from being cut off."""
    alpha = mask.resize((w, h), Image.LANCZOS)
    for corner in ((0, 0), (w - 1, h - 1)):
        alpha.putpixel(corner, max(2, alpha.getpixel(corner)))
    image = Image.new("RGBA", (w, h), (255, 255, 255, 255))
    image.putalpha(alpha)
    return image


# Icons

GROUND = {"disc": 0, "shield": 1, "square": 2}


def icon(name, w, h, sign=None, ground=None, text=None, colour=None, args=()):
    """A sign, alone or on a coloured ground with a gold rim."""
    c = Canvas(w, h)
    side = min(w, h)
    x, y = (w - side) / 2, (h - side) / 2
    colour = colour or hue(name, .6, .62)
    told = re.search(r"green|blue|red|yellow|orange|purple", name.lower())
    if told and sign and not args and "colour" in sign.__code__.co_varnames[:sign.__code__.co_argcount]:
        args = (BUTTONS[tone_of(told[0])],)
    if ground == "disc":
        def draw(p):
            p.oval(GOLD, 50, 50, 48)
            p.oval(mix(GOLD, DARK, .5), 50, 50, 42)
            p.oval(colour, 50, 50, 40)
        c.sign(draw, x, y, side, outline=False)
        inner = 0.60
    elif ground == "shield":
        def draw(p):
            p.poly(GOLD, (50, 2), (92, 14), (89, 58), (50, 98), (11, 58), (8, 14))
            p.poly(colour, (50, 10), (84, 20), (81, 54), (50, 88), (19, 54), (16, 20))
        c.sign(draw, x, y, side)
        inner = 0.56
    elif ground == "square":
        c.put(panel(name, w, h, "dark").resize(c.size, Image.BICUBIC))
        c.fill(rounded(*c.size, round(6 * c.scale), round(5 * c.scale)), mix(colour, WHITE, .1), mix(colour, DARK, .55))
        inner = 0.74
    else:
        inner = 0.94
    if sign is None:
        text = text or letters(name)
        args = ()

        def sign(p):
            p.text(PALE, text, 50, 50, 62 if len(text) > 1 else 80)
    size = side * inner
    lift = side * 0.03 if ground == "shield" else 0
    c.sign(sign, (w - size) / 2, (h - size) / 2 - lift, size, *args)
    image = c.done()
    if re.search(r"_close\.|gr[ea]y|_hui\.|off\.", name):  # not to be had, or switched off
        dull = ImageChops.multiply(image.convert("L"), Image.new("L", image.size, 190)).convert("RGBA")
        dull.putalpha(image.getchannel("A"))
        return dull
    return image


def letters(name):
    """One to three letters that tell a picture from its neighbours."""
    stem = re.sub(r"(?i)^(ui|icon|com\d*|coom\d*|btn|but|pic|quest|mail)_?", "", os.path.splitext(name)[0])
    words = [p for p in re.findall(r"[A-Z]?[a-z]+|[A-Z]+|\d+", stem)]
    if not words:
        return "?"
    last = words[-1].lstrip("0")[-2:] if words[-1].isdigit() and len(words) > 1 else ""
    first = words[0][0].upper()
    second = words[1][0].upper() if len(words) > 1 and not words[1].isdigit() and not last else ""
    return (first + second + last)[:3]


ROMAN = ((10, "X"), (9, "IX"), (5, "V"), (4, "IV"), (1, "I"))


def roman(name, w, h):
    n, text = max(1, number(name, 1)), ""
    for value, sign in ROMAN:
        while n >= value:
            text, n = text + sign, n - value
    return icon(name, w, h, None, "shield", text, (120, 40, 32))


def quality(name, w, h):
    """The ground behind an item: white, green, blue, purple, orange, gold, red."""
    colours = ((196, 188, 172), (92, 160, 56), (54, 116, 194), (136, 72, 180), (222, 118, 32), (232, 178, 44), (196, 44, 34))
    colour = colours[(number(name, 1) - 1) % len(colours)]
    c = Canvas(w, h)
    inset = c.rings(9, ((1.2, DARK, DARK), (1.5, mix(colour, WHITE, .65), mix(colour, DARK, .3)),
                        (2.5, mix(colour, WHITE, .25), mix(colour, DARK, .5)), (1.2, DARK, DARK),
                        (0, mix(colour, DARK, .15), mix(colour, DARK, .62))))
    light = glow(name, *c.size, mix(colour, WHITE, .5))
    light.putalpha(ImageChops.multiply(light.getchannel("A").point(lambda v: v * 150 // 255),
                                       rounded(*c.size, round(inset * c.scale), 3 * c.scale)))
    c.put(light)
    return c.done()


ITEMS = ("bottle", "scroll", "chest", "gem", "clock", "book", "bag", "gift", "hammer", "shield", "key", "horn",
         "star", "sword", "coin", "meat", "ring", "flag", "heart", "bolt")


def item(name, w, h):
    signs = [s for s in ITEMS if s in symbols.SIGNS]
    pick = symbols.SIGNS[signs[number(name, seed(name)) * 7 % len(signs)]]
    args = (hue(name, .7, .85),) if pick.__code__.co_argcount > 1 and pick is not symbols.sword else ()
    return icon(name, w, h, pick, args=args)


SPELLS = (symbols.bolt, symbols.flame, symbols.swords, symbols.shield, symbols.heart, symbols.star, symbols.clock,
          symbols.up, symbols.skull, symbols.hammer, symbols.horse, symbols.bow)


def spell(name, w, h):
    n = number(name, 1)
    return icon(name, w, h, SPELLS[n * 5 % len(SPELLS)], "square", colour=hue(str(n), .6, .6))


TROOPS = ((symbols.helmet, (56, 110, 180)), (symbols.horse, (150, 70, 40)), (symbols.bow, (70, 130, 60)),
          (symbols.catapult, (120, 84, 140)), (symbols.trap, (110, 110, 116)))


def troop(name, w, h):
    sign, colour = TROOPS[number(name) // 100 % 100 % len(TROOPS)]
    return icon(name, w, h, sign, "square" if "_small" in name else "shield", colour=colour)


# People and beasts

def portrait(name, w, h):
    """A face that its name alone decides; the same person in every size."""
    r = random.Random(re.sub(r"_(middle|bust|small|team|head|common).*", "", os.path.splitext(name)[0]))
    cloth = tuple(round(v * 255) for v in colorsys.hsv_to_rgb(r.random(), .6, .62))
    hair = r.choice(((64, 38, 24), (120, 70, 34), (210, 166, 84), (40, 34, 36), (170, 170, 176), (150, 54, 26)))
    skin = r.choice((SKIN, (222, 164, 120), (246, 206, 170), (176, 118, 80)))
    woman, beard, hat = r.random() < .4, r.random() < .5, r.choice(("", "", "crown", "helm", "hood"))
    free = "_bust" in name or "_middle" in name
    c = Canvas(w, h)
    if not free:
        c.put(panel(name, w, h, "blue").resize(c.size, Image.BICUBIC))
        c.fill(rounded(*c.size, round(6 * c.scale), 4 * c.scale), mix(cloth, PALE, .35), mix(cloth, DARK, .6))

    def draw(p):
        if woman or hat == "hood":
            p.oval(hair if hat != "hood" else cloth, 50, 46, 31, 36)
            p.box(hair if hat != "hood" else cloth, 20, 44, 80, 82, 12)
        p.poly(cloth, (2, 130), (8, 88), (34, 74), (66, 74), (92, 88), (98, 130))
        p.poly(mix(cloth, WHITE, .25), (34, 74), (50, 96), (66, 74), (58, 71), (42, 71))
        p.oval(GOLD, 14, 92, 13, 10)
        p.oval(GOLD, 86, 92, 13, 10)
        p.box(mix(skin, BROWN, .25), 41, 60, 59, 82, 5)
        p.oval(skin, 50, 46, 22, 27)
        if beard and not woman:
            p.poly(hair, (28, 48), (34, 60), (50, 57), (66, 60), (72, 48), (68, 74), (50, 88), (32, 74))
        p.poly(hair, (26, 46), (25, 26), (38, 12), (62, 12), (75, 26), (74, 46), (66, 30), (44, 26), (34, 32))
        for x in (41, 59):
            p.oval(WHITE, x, 46, 5, 3.6)
            p.oval(DARK, x, 46, 2.6, 3)
            p.line(mix(hair, DARK, .5), 2.6, (x - 6, 39), (x + 5, 38))
        p.line(mix(skin, BROWN, .45), 2.4, (50, 48), (48, 55), (52, 55))
        p.line((176, 70, 60), 3, (44, 63), (50, 64.5), (56, 63))
        if hat == "crown":
            p.poly(GOLD, (27, 24), (24, 0), (38, 12), (50, -4), (62, 12), (76, 0), (73, 24))
            p.oval(RED, 50, 16, 4)
        elif hat == "helm":
            p.poly(STEEL, (24, 44), (25, 18), (50, 2), (75, 18), (76, 44), (68, 30), (32, 30))
            p.box(GOLD, 25, 26, 75, 32, 2)
            p.poly(RED, (46, 4), (50, -12), (72, -6), (58, 6))
    side = min(w * (1.0 if free else .88), h * (.80 if free else .88))
    layer = c.layer()
    draw(c.pen(layer, (w - side) / 2, h * .14 if free else h * .16, side))
    if free:  # the breast goes down to the lower edge
        left = c.pen(layer, (w - side) / 2, h * .14, side)
        left.poly(cloth, (2, 128), (98, 128), (92, 400), (8, 400))
        left.box(GOLD, 4, 150, 96, 160)
    layer = finish(layer, side * c.scale / 100)
    if not free:
        inside = ImageChops.multiply(layer.getchannel("A"), rounded(*c.size, round(6 * c.scale), 4 * c.scale))
        layer.putalpha(inside)
    c.put(layer)
    return c.done()


BEASTS = (("dragon", symbols.dragon), ("wolf", symbols.wolf), ("zombie", symbols.zombie), ("yeren", symbols.zombie),
          ("griffin", symbols.bird), ("skull", symbols.skull), ("death", symbols.skull))


def monster(name, w, h):
    low = name.lower()
    sign = next((s for word, s in BEASTS if word in low), (symbols.dragon, symbols.wolf, symbols.zombie)[seed(name) % 3])
    return icon(name, w, h, sign, args=(hue(name, .55, .7),) if sign in (symbols.dragon, symbols.wolf) else ())


WAYS = {"N": (0, -1), "S": (0, 1), "W": (-1, 0), "E": (1, 0), "NW": (-.7, -.7), "SW": (-.7, .7), "NE": (.7, -.7), "SE": (.7, .7)}


def walker(name, w, h):
    """One step of a little soldier: troop, side, direction, what he does and the count in the name."""
    parts = os.path.splitext(name)[0].split("_")
    way = next((WAYS[p] for p in parts if p in WAYS), (-1, 0))
    step = number(name)
    enemy = len(parts) > 1 and parts[1] == "1"
    coat = (196, 54, 40) if enemy else (52, 108, 190)
    kind = parts[0]
    c = Canvas(w, h)
    swing = math.sin(step * math.pi / 4) * 9
    fallen = "die" in parts and step > 1

    def draw(p):
        dx, dy = way
        if "020" in kind or "horse" in kind.lower():
            p.oval((140, 88, 50), 50, 68, 28, 13)
            p.oval((140, 88, 50), 50 + dx * 28, 54 + dy * 6, 10, 12)
            for i, x in enumerate((32, 42, 58, 68)):
                p.line((110, 66, 38), 5, (x, 74), (x + (swing if i % 2 else -swing) * .7, 92))
        else:
            p.line(DARK, 8, (45, 70), (44 - swing, 92))
            p.line(DARK, 8, (55, 70), (56 + swing, 92))
        p.box(coat, 36, 38, 64, 72, 8)
        p.oval(SKIN, 50 + dx * 3, 28, 11)
        p.poly(STEEL, (37, 28), (39, 16), (50, 9), (61, 16), (63, 28))
        strike = (step % 8) * 5 if "attack" in parts else 0
        hx, hy = 50 + dx * 22 - dy * 16, 52 + dy * 8
        if "030" in kind:
            p.arc(WOOD, 4, hx, hy, 18, -70, 70) if dx >= 0 else p.arc(WOOD, 4, hx, hy, 18, 110, 250)
        else:
            p.line(STEEL, 5, (hx, hy), (hx + dx * (14 + strike) + 4, hy - 26 + strike * .8 + dy * 8))
        if dy >= 0:
            p.oval(GOLD, 50 - dx * 10 + 8, 56, 11, 13)
            p.oval(coat, 50 - dx * 10 + 8, 56, 7, 9)
    side = min(w, h) * .96
    layer = c.layer()
    draw(c.pen(layer, (w - side) / 2, (h - side) / 2, side))
    if fallen:
        layer = layer.rotate(-80 if way[0] <= 0 else 80)
    c.put(finish(layer, side * c.scale / 100))
    return c.done()


def citizen(name, w, h, coat, hat, tool):
    """One of eight steps of someone who walks away to the upper right, or comes down to the lower left."""
    away = "youshang" in name or "bubing_0" in name
    way = 1 if away else -1
    phase = (number(name) - 1) * math.pi / 4
    stride, rise = math.sin(phase), math.cos(phase)
    top = -2.5 * abs(rise)  # the body is highest while the feet pass each other
    c = Canvas(w, h)

    def leg(p, side):
        ahead, lift = side * stride, max(0, side * rise) * 5
        foot = (50 + side * 5 + way * ahead * 11, 89 - way * (ahead * 4 - side * 1.5) - lift)
        p.line(mix(LEATHER, DARK, .3 if side == way else .6), 8, (50 + side * 5, 64 + top),
               ((50 + side * 5 + foot[0]) / 2 + way * lift * .7, 76 - lift * .6), foot)
        p.oval(DARK, foot[0] + way * 2, foot[1] + 1, 6, 4)

    def carried(p):
        x = 50 + way * 17
        p.line(WOOD, 3.5, (x - way * 2, 70 + top), (x + way * 4, 14 + top))
        if tool == "spear":
            p.poly(STEEL, (x + way * 4 - 4, 17 + top), (x + way * 5, 4 + top), (x + way * 4 + 4, 17 + top))
        elif tool == "pick":
            p.arc(STEEL, 4, x + way * 3, 28 + top, 13, 220, 320)
        else:
            p.line(STEEL, 5, (x + way * 4, 14 + top), (x + way * 11, 19 + top))
        p.line(coat, 7, (50 + way * 10, 42 + top), (x - way, 52 + top))
        p.oval(SKIN, x, 53 + top, 4)

    def draw(p):
        leg(p, -way)
        leg(p, way)
        carried(p)
        p.poly(coat, (39, 37 + top), (61, 37 + top), (64, 69 + top), (36, 69 + top))
        p.line(BROWN, 4, (39, 58 + top), (61, 58 + top))
        hand = (50 - way * (15 + stride * 6), 58 + top + way * stride * 2)
        p.line(mix(coat, DARK, .2), 7, (50 - way * 11, 41 + top), hand)
        p.oval(SKIN, *hand, 4)
        if tool == "spear":
            p.oval(GOLD, hand[0], hand[1] - 3, 9, 12)
            p.oval(BROWN if away else RED, hand[0], hand[1] - 3, 6, 9)
        p.oval(SKIN, 50 + way, 27 + top, 10)
        if away:
            p.oval(BROWN, 48, 27 + top, 9)
        else:
            for x in (43.5, 50.5):
                p.oval(DARK, x, 29 + top, 1.5, 2)
        p.poly(hat, (39, 23 + top), (41, 15 + top), (50, 10 + top), (59, 15 + top), (61, 23 + top))
        if tool == "hoe":
            p.oval(hat, 50, 22 + top, 18, 4)
    layer = c.layer()
    c.pen(layer, (w - h) / 2, 0, h).oval((20, 14, 8, 80), 50, 91, 20, 7)
    c.put(layer)
    layer = c.layer()
    draw(c.pen(layer, (w - h) / 2, 0, h))
    c.put(finish(layer, h * c.scale / 100, depth=.6))
    return c.done()


def deer(name, w, h):
    def draw(p):
        fur = (176, 116, 62)
        for x, end in ((30, 27), (38, 40), (60, 58), (68, 71)):
            p.line(mix(fur, DARK, .3), 4, (x, 62), (end, 92))
        p.oval(WHITE, 22, 52, 5)
        p.oval(fur, 48, 58, 26, 13)
        p.line(fur, 12, (66, 54), (74, 34))
        p.poly(fur, (68, 26), (78, 24), (92, 36), (88, 40), (72, 39))
        p.oval(DARK, 79, 31, 1.6)
        for side in (-1, 1):
            p.line(PALE, 2.5, (73, 25), (71 + side * 8, 14), (71 + side * 7, 5))
            p.line(PALE, 2.5, (71 + side * 8, 14), (71 + side * 15, 10))
    c = Canvas(w, h)
    c.sign(draw, (w - h) / 2, 0, h)
    return c.done()


# Buildings and grounds

def diamond(name, w, h, colour=(118, 146, 70), edge=None, rich=True):
    c = Canvas(w, h)
    W, H = c.size
    layer = c.layer()
    d = ImageDraw.Draw(layer)
    shape = [(W / 2, 0), (W - 1, H / 2), (W / 2, H - 1), (0, H / 2)]
    d.polygon(shape, fill=colour + (255,))
    if rich:
        r = random.Random(name)
        for _ in range(60):
            x, y = r.random(), r.random()
            px, py = W / 2 + (x - y) * W * .47, (x + y) * H * .47 + H * .03
            s = r.uniform(.6, 2.4) * c.scale
            d.ellipse((px - s * 2, py - s, px + s * 2, py + s), fill=mix(colour, r.choice((PALE, DARK)), r.uniform(.08, .22)))
        # only what lies on the diamond stays
        mask = Image.new("L", c.size)
        ImageDraw.Draw(mask).polygon(shape, fill=255)
        layer.putalpha(mask)
    if edge:
        d.line(shape + [shape[0]], fill=edge + (255,), width=round(2.5 * c.scale))
    c.put(layer)
    return c.done()


def outline(name, w, h):
    """The rim of a tile, for marks that lie over the ground."""
    c = Canvas(w, h)
    W, H = c.size
    colour = BUTTONS[tone_of(name, "green")]
    layer = c.layer()
    d = ImageDraw.Draw(layer)
    m = 3 * c.scale
    shape = [(W / 2, m / 2), (W - m, H / 2), (W / 2, H - m / 2), (m, H / 2)]
    d.polygon(shape, fill=colour + (70,))
    d.line(shape + shape[:2], fill=mix(colour, WHITE, .35) + (255,), width=round(2.5 * c.scale), joint="curve")
    c.put(layer)
    return c.done()


class House:
    """What an isometric house is put together of. The ground goes from -1 to 1 both ways, z up."""

    def __init__(self, c, size, wall, roof):
        self.size, self.wall, self.roof = size, wall, roof
        self.left, self.top = c.size[0] / 2, c.size[1] - size * .62
        self.layer = c.layer()
        self.draw = ImageDraw.Draw(self.layer)

    def at(self, x, y, z):
        return self.left + (x - y) * self.size * .52, self.top + (x + y) * self.size * .26 - z * self.size

    def face(self, colour, *points):
        self.draw.polygon([self.at(*p) for p in points], fill=colour + (255,))

    def block(self, x0, y0, x1, y1, z0, z1, colour=None):
        colour = colour or self.wall
        self.face(mix(colour, DARK, .34), (x1, y0, z0), (x1, y1, z0), (x1, y1, z1), (x1, y0, z1))
        self.face(mix(colour, WHITE, .10), (x0, y1, z0), (x1, y1, z0), (x1, y1, z1), (x0, y1, z1))
        self.face(mix(colour, WHITE, .34), (x0, y0, z1), (x1, y0, z1), (x1, y1, z1), (x0, y1, z1))

    def hat(self, x0, y0, x1, y1, z, rise, colour=None, ridge=0.0):
        colour = colour or self.roof
        e = .09
        x0, y0, x1, y1 = x0 - e, y0 - e, x1 + e, y1 + e
        mx, my = (x0 + x1) / 2, (y0 + y1) / 2
        a, b = (mx - ridge, my, z + rise), (mx + ridge, my, z + rise)
        self.face(mix(colour, DARK, .5), (x1, y0, z), (x0, y0, z), a, b)
        self.face(mix(colour, DARK, .36), (x1, y0, z), (x1, y1, z), b)
        self.face(mix(colour, WHITE, .16), (x0, y1, z), (x1, y1, z), b, a)
        for i in range(1, 5):  # rows of tiles
            t = i / 5
            self.draw.line([self.at(x0 + (a[0] - x0) * t, y1 + (my - y1) * t, z + rise * t),
                            self.at(x1 + (b[0] - x1) * t, y1 + (my - y1) * t, z + rise * t)],
                           fill=mix(colour, DARK, .22) + (255,), width=max(1, round(self.size * .012)))

    def door(self, x, y, z, wide=.13, high=.26, colour=(74, 44, 26)):
        self.face(colour, (x - wide, y, z), (x + wide, y, z), (x + wide, y, z + high), (x, y, z + high * 1.35),
                  (x - wide, y, z + high))

    def window(self, x, y, z):
        self.face((255, 222, 120), (x - .06, y, z), (x + .06, y, z), (x + .06, y, z + .12), (x - .06, y, z + .12))

    def side_window(self, x, y, z):
        self.face((214, 160, 70), (x, y - .06, z), (x, y + .06, z), (x, y + .06, z + .12), (x, y - .06, z + .12))

    def pole(self, x, y, z, colour=RED):
        a, b = self.at(x, y, z), self.at(x, y, z + .34)
        s = self.size
        self.draw.line([a, b], fill=BROWN + (255,), width=max(1, round(s * .025)))
        self.draw.polygon([b, (b[0] + s * .20, b[1] + s * .05), (b[0], b[1] + s * .12)], fill=colour + (255,))


def castle(house):
    stone, blue = (202, 190, 172), (60, 104, 176)
    house.block(-.82, -.82, .82, .82, 0, .34, (188, 178, 164))
    for x, y in ((-.8, -.8), (.8, -.8), (-.8, .8)):
        house.block(x - .18, y - .18, x + .18, y + .18, 0, .62, stone)
        house.hat(x - .18, y - .18, x + .18, y + .18, .62, .34, blue)
    house.block(-.42, -.42, .42, .42, .34, .86)
    house.hat(-.42, -.42, .42, .42, .86, .5, blue)
    house.pole(0, 0, 1.34)
    house.block(.62, .62, .98, .98, 0, .62, stone)
    house.hat(.62, .62, .98, .98, .62, .34, blue)
    house.door(0, .82, 0, .18, .2)
    for x in (-.22, .22):
        house.window(x, .42, .56)
    house.side_window(.42, 0, .56)


def hall(house):
    house.block(-.68, -.6, .68, .6, 0, .42)
    house.hat(-.68, -.6, .68, .6, .42, .52, ridge=.34)
    house.door(0, .6, 0)
    for x in (-.42, .42):
        house.window(x, .6, .17)
    house.side_window(.68, 0, .17)
    house.pole(-.3, 0, .92, GOLD)


def tower(house):
    house.block(-.7, -.5, .2, .6, 0, .34)
    house.hat(-.7, -.5, .2, .6, .34, .38, ridge=.14)
    house.block(.2, -.3, .74, .3, 0, .84, mix(house.wall, STONE, .5))
    house.hat(.2, -.3, .74, .3, .84, .46)
    house.door(-.25, .6, 0)
    house.window(.47, .3, .5)
    house.pole(.47, 0, 1.28)


def barn(house):
    house.block(-.8, -.66, .8, .66, 0, .28, WOOD)
    house.hat(-.8, -.66, .8, .66, .28, .62, ridge=.62)
    house.door(0, .66, 0, .2, .18, (94, 50, 30))
    for x, y in ((.86, .78), (.66, .92), (.9, .96)):
        house.block(x - .12, y - .12, x + .06, y + .06, 0, .14, (226, 180, 90))


def twin(house):
    for x in (-.42, .42):
        house.block(x - .34, -.6, x + .34, .2, 0, .5)
        house.hat(x - .34, -.6, x + .34, .2, .5, .46)
    house.block(-.6, .2, .6, .56, 0, .24, mix(house.wall, WOOD, .4))
    house.door(0, .56, 0, .16, .12)
    for x in (-.42, .42):
        house.window(x, .56, .07)


def dome(house):
    house.block(-.6, -.6, .6, .6, 0, .42, (212, 208, 198))
    (x, y), s = house.at(0, 0, .42), house.size
    colour = mix(house.roof, WHITE, .1) + (255,)
    house.draw.pieslice((x - s * .5, y - s * .52, x + s * .5, y + s * .44), 180, 360, fill=colour)
    house.draw.ellipse((x - s * .5, y - s * .16, x + s * .5, y + s * .10), fill=colour)
    house.pole(0, 0, .92, GOLD)
    house.door(0, .6, 0)
    for x in (-.38, .38):
        house.window(x, .6, .17)


# What a house is for stands in front of it; its kind decides on its plan, too.
PROPS = {401: symbols.coin, 402: symbols.flag, 403: symbols.book, 404: symbols.chest, 405: symbols.gear, 406: symbols.lens,
         407: symbols.swords, 409: symbols.silver, 410: symbols.tent, 411: symbols.medic, 412: symbols.rocks,
         413: symbols.log, 414: symbols.ingot, 415: symbols.wheat, 416: symbols.trap, 418: symbols.bow, 419: symbols.shield,
         421: symbols.flame, 423: symbols.helmet, 424: symbols.horse, 425: symbols.bow, 426: symbols.catapult,
         427: symbols.banner, 428: symbols.gem, 429: symbols.hammer}
PLANS = {401: barn, 404: barn, 409: barn, 410: barn, 412: barn, 413: barn, 414: barn, 415: barn, 402: hall,
         403: dome, 406: tower, 407: hall, 411: hall, 416: tower, 418: tower, 419: tower, 421: dome,
         423: twin, 424: twin, 425: twin, 426: twin, 427: twin, 428: dome, 429: hall}


def building(name, w, h, ground=True):
    """An isometric house; the base name decides on its plan and its roof."""
    stem = re.sub(r"_\d$", "", os.path.splitext(name)[0])
    r = random.Random(stem)
    kind = number(stem, seed(stem)) // 1000 % 1000
    is_main = "400000" in stem or re.search(r"(?i)castle|throne|city", stem)
    c = Canvas(w, h)
    size = min(w / 2.3, h / (2.4 if is_main else 2.05)) * c.scale
    roof = ((178, 74, 52), (62, 104, 158), (150, 98, 56), (86, 128, 74), (112, 88, 128), (70, 132, 136), (196, 132, 58))[kind % 7]
    wall = r.choice(((214, 190, 152), (196, 170, 134), (178, 172, 160), (222, 204, 172)))
    house = House(c, size, wall, roof)
    if ground:
        house.block(-1, -1, 1, 1, -.07, 0, (150, 136, 96))
    plan = castle if is_main else PLANS.get(kind) or r.choice((hall, tower, barn, twin, dome))
    plan(house)
    c.put(finish(house.layer, size / 130, depth=.35))
    if kind in PROPS and stem.startswith("pic"):
        sign = size * .46 / c.scale
        c.sign(PROPS[kind], w / 2 + sign * .35, h - sign * 1.30, sign)
    return c.done()


def landscape(name, w, h, sky=None):
    """A wide view of hills with a castle, for the grounds of whole screens; its sky from top to bottom."""
    r = random.Random(name)
    night = r.random() < .25
    drawn = ((40, 48, 92), (196, 116, 96)) if night else r.choice((((86, 146, 206), (250, 222, 170)),
                                                                   ((120, 104, 150), (252, 188, 120))))
    sky = sky or drawn
    image = ramp(w, h, *sky).convert("RGBA")
    scale = min(w, h * 1.3)
    sun = glow(name, round(scale * .8), round(scale * .8), (255, 240, 190))
    image.alpha_composite(sun, (max(0, round(w * r.uniform(.05, .3))), round(h * .02)))
    d = ImageDraw.Draw(image)
    ground = r.choice(((64, 82, 60), (104, 84, 52), (58, 74, 88), (82, 92, 46)))
    for depth in range(4):
        y = h * (.44 + depth * .15)
        colour = mix(mix(sky[1], (74, 90, 96), .55), ground, (depth + .6) / 4)
        phase, length = r.random() * 7, w / r.uniform(1.1, 2.4)
        shape = [(x, y + math.sin(x / length * 6 + phase) * h * .045 + math.sin(x / length * 17 + phase) * h * .012)
                 for x in range(0, w + 9, 8)]
        d.polygon(shape + [(w + 8, h), (0, h)], fill=colour + (255,))
        if depth == 1:
            side = round(min(w * .42, h * .5))
            keep = building("castle" + name, side, side, False)
            image.alpha_composite(keep, (round((w - side) * r.uniform(.4, .8)), max(0, round(y - side * .80))))
            d = ImageDraw.Draw(image)
        if depth >= 2:
            for _ in range(9):
                x, tall = r.random() * w, scale * r.uniform(.03, .07) * depth / 2
                base = y + h * .06 + r.random() * h * .08
                for k in range(3):
                    half = tall * (.36 - k * .08)
                    d.polygon([(x - half, base - k * tall * .28), (x + half, base - k * tall * .28),
                               (x, base - tall * (.5 + k * .28))], fill=mix(colour, (18, 40, 28), .35 + k * .08) + (255,))
    return image


def place_frame(name, w, h, diamond):
    """A rim that code tints, in the upper right of its picture: there it lies on places of both sizes."""
    image = Image.new("RGBA", (w, h))
    image.alpha_composite(outline("white", *diamond), (w - diamond[0], 0))
    return image


def half(name, w, h):
    """The left half of a view whose right half is the same, mirrored."""
    return landscape(name, w * 2, h).crop((0, 0, w, h))


def poster(name, w, h):
    """A landscape in a gold frame: advertisements of events and the like."""
    c = Canvas(w, h)
    c.put(landscape(name, w, h).resize(c.size, Image.BICUBIC))
    c.image.putalpha(rounded(*c.size, c.scale, 9 * c.scale))
    rim = frame(name, w, h, "gold").resize(c.size, Image.BICUBIC)
    c.put(rim)
    return c.done()


def texture(name, w, h, colour=None):
    """A ground that can be laid edge to edge: dark leather with a woven pattern."""
    top = colour or TONES[tone_of(name)][0]
    image = Image.new("RGBA", (w, h), mix(top, DARK, .3) + (255,))
    d = ImageDraw.Draw(image)
    step = 20
    columns, rows = max(1, round(w / step)), max(1, round(h / step))
    for i in range(columns):
        for j in range(rows):
            x, y = (i + .5) * w / columns, (j + .5) * h / rows
            a, b = w / columns * .40, h / rows * .40
            d.polygon([(x, y - b), (x + a, y), (x, y + b), (x - a, y)], fill=mix(top, DARK, .18) + (255,))
            d.line([(x - a, y), (x, y - b), (x + a, y)], fill=mix(top, PALE, .07) + (255,))
    return image


def wall(name, w, h):
    image = Image.new("RGBA", (w, h), (70, 56, 46, 255))
    d = ImageDraw.Draw(image)
    r = random.Random(name)
    rows = max(1, round(h / 24))
    for j in range(rows):
        n = max(1, round(w / 48))
        for i in range(-1, n + 1):
            x0, y0 = (i + j % 2 * .5) * w / n, j * h / rows
            tone = mix((128, 108, 88), DARK, r.uniform(0, .25)) if 0 <= i < n - j % 2 else (118, 98, 80)
            box = (x0 + 1, y0 + 1, x0 + w / n - 2, y0 + h / rows - 2)
            d.rectangle(box, fill=tone + (255,))
            d.line((box[0], box[1], box[2], box[1]), fill=mix(tone, PALE, .3) + (255,))
    return image


def gate(name, w, h):
    """The left wing of a great gate: planks, iron bands, and half a ring where the wings meet."""
    c = Canvas(w, h)
    r = random.Random(name)
    d = ImageDraw.Draw(c.image)
    planks = 5
    for i in range(planks):
        x0, x1 = i * w / planks, (i + 1) * w / planks
        tone = mix(BROWN, DARK, r.uniform(.15, .45))
        c.image.paste(ramp(round(x1 - x0), h, mix(tone, WOOD, .25), mix(tone, DARK, .4)), (round(x0), 0))
        for _ in range(14):  # grain
            x, y, length = r.uniform(x0 + 6, x1 - 6), r.uniform(0, h), r.uniform(60, 240)
            d.line((x, y, x + r.uniform(-3, 3), y + length), fill=mix(tone, DARK, .55) + (255,), width=2)
        d.line((x0, 0, x0, h), fill=DARK + (255,), width=5)
        d.line((x0 + 4, 0, x0 + 4, h), fill=mix(tone, PALE, .22) + (255,), width=2)
    iron = mix(STEEL, DARK, .62)
    for y in (h * .1, h * .34, h * .66, h * .9):
        d.rectangle((0, y - 30, w, y + 30), fill=mix(iron, DARK, .5) + (255,))
        c.image.paste(ramp(w, 50, mix(iron, STEEL, .35), iron), (0, round(y - 25)))
        for i in range(planks):
            c.sign(lambda p: p.oval(mix(iron, STEEL, .5), 50, 50, 46), (i + .5) * w / planks - 13, y - 13, 26)
    d.rectangle((w - 20, 0, w, h), fill=mix(GOLD, DARK, .55) + (255,))
    d.rectangle((w - 16, 0, w - 4, h), fill=mix(GOLD, DARK, .15) + (255,))
    for radius, colour in ((128, DARK), (122, GOLD), (104, mix(GOLD, DARK, .5)), (98, (128, 36, 30)), (62, DARK), (58, GOLD)):
        d.ellipse((w - radius, h / 2 - radius, w + radius, h / 2 + radius), fill=colour + (255,))
    return c.done()


def part(name, w, h, column, row, tone=None):
    """A corner, an edge or the middle of a framed ground that the game puts together from nine pictures."""
    top, bottom = TONES[tone or tone_of(name)]
    c = Canvas(w * 3, h * 3)
    flat = mix(top, bottom, .5)
    c.rings(10, (*RIM, (1, mix(flat, WHITE, .14), mix(flat, DARK, .3)), (0, flat, flat)))
    return c.done().crop((column * w, row * h, (column + 1) * w, (row + 1) * h))


def ring(name, w, h, colour=(120, 214, 80)):
    """A ring that a radial timer fills, or that turns while something loads."""
    c = Canvas(w, h)
    side = min(w, h)
    c.sign(lambda p: p.arc(colour, 12, 50, 50, 40, 0, 360), (w - side) / 2, (h - side) / 2, side, depth=.5)
    return c.done()


def spinner(name, w, h):
    image = Image.new("RGBA", (w * 3, h * 3))
    d = ImageDraw.Draw(image)
    for i in range(12):
        a, r = math.radians(i * 30), min(w, h) * 3 / 2
        x, y, s = w * 1.5 + r * .78 * math.cos(a), h * 1.5 + r * .78 * math.sin(a), r * (.06 + .012 * i)
        d.ellipse((x - s, y - s, x + s, y + s), fill=(255, 222, 130, 50 + i * 18))
    return image.resize((w, h), Image.LANCZOS)


def glyph(name, w, h, text=None, colour=(124, 226, 70)):
    """A character or a short word as a picture."""
    c = Canvas(w, h)
    stem = os.path.splitext(name)[0]
    text = text or {"plus": "+", "sub": "-", "minus": "-"}.get(stem.split("_")[-1], re.sub(r".*_0*(?=.)", "", stem))
    layer = c.layer()
    Pen(layer, 0, 0, c.scale * h / 100).text(colour, text, 50 * w / h, 50, 92, 92 * w / h)
    c.put(finish(layer, c.scale * h / 110))
    return c.done()


def shine(name, w, h):
    """The streak of light that runs over a button."""
    image = Image.new("L", (w, h))
    d = ImageDraw.Draw(image)
    for i in range(w):
        d.line((i * .6 + w * .4, 0, i * .6, h), fill=int(210 * math.sin(math.pi * i / w) ** 2), width=2)
    result = Image.new("RGBA", (w, h), (255, 255, 255, 255))
    result.putalpha(image)
    return result


def curtain(name, w, h, colour=(255, 214, 110)):
    """Light that stands on an edge and fades upwards."""
    result = Image.new("RGBA", (w, h), colour + (255,))
    result.putalpha(Image.linear_gradient("L").point(lambda v: v * v // 330).resize((w, h)))
    return result


def side(name, w, h, colour=(96, 200, 255)):
    """The upper right border of a tile; the game flips it for the other three."""
    c = Canvas(w, h)
    W, H = c.size
    layer = c.layer()
    d = ImageDraw.Draw(layer)
    s = c.scale
    for width, alpha in ((9, 60), (6, 110), (3, 255)):
        d.line([(W / 2, width * s / 2), (W - width * s / 2, H / 2)], fill=colour + (alpha,), width=width * s)
    c.put(layer)
    return c.done()


SITES = {"wood": (symbols.tree, (104, 140, 62)), "stone": (symbols.rocks, (140, 134, 104)),
         "iron": (symbols.ingot, (128, 116, 96)), "food": (symbols.wheat, (176, 160, 74)),
         "gold": (symbols.coin, (150, 132, 84)), "camp": (symbols.tent, (142, 130, 78)),
         "fog": (symbols.cloud, (120, 126, 130)), "chest": (symbols.chest, (142, 130, 78)),
         "ruin": (symbols.rocks, (118, 122, 92))}


def site(name, w, h, kind):
    """A place on the world map: a patch of ground with what is found there."""
    sign, ground = SITES[kind]
    c = Canvas(w, h)
    tile = w * .92
    patch = diamond(name, round(tile), round(tile / 2), ground, mix(ground, DARK, .4))
    c.put(Image.new("RGBA", c.size))
    c.image.alpha_composite(patch.resize((round(tile * c.scale), round(tile / 2 * c.scale)), Image.BICUBIC),
                            (round((w - tile) / 2 * c.scale), round((h - tile / 2) * c.scale)))
    size = w * .30
    for x, y in ((.50, .46), (.30, .60), (.70, .60), (.50, .74)) if kind != "fog" else ((.5, .5), (.35, .62), (.66, .62)):
        grow = .8 + y * .4
        c.sign(sign, w * x - size * grow / 2, h - tile / 2 * (1.18 - y) - size * grow * .78, size * grow)
    return c.done()


def map_part(name, w, h):
    """One of the five pieces that make a kingdom's diamond on the small map: middle, top, bottom, left, right."""
    whole = (1920, 960)
    x, y = {1: (518, 221), 2: (518, 0), 3: (518, 739), 4: (0, 221), 5: (1402, 221)}[number(name, 1)]
    image = Image.new("RGBA", whole)
    d = ImageDraw.Draw(image)
    shape = [(960, 0), (1919, 480), (960, 959), (0, 480)]
    d.polygon(shape, fill=(112, 138, 74, 255))
    r = random.Random(7)
    for _ in range(90):
        u, v, s = r.random(), r.random(), r.uniform(14, 60)
        px, py = 960 + (u - v) * 900, 30 + (u + v) * 450
        d.ellipse((px - s * 2, py - s, px + s * 2, py + s),
                  fill=r.choice(((98, 126, 66), (126, 150, 84), (136, 142, 92), (82, 112, 62), (92, 140, 160))) + (255,))
    mask = Image.new("L", whole)
    ImageDraw.Draw(mask).polygon(shape, fill=255)
    image.putalpha(mask)
    d.line(shape + shape[:2], fill=(214, 176, 100, 255), width=8)
    return image.crop((x, y, x + w, y + h))


def path(name, w, h):
    """A trodden way between two places."""
    c = Canvas(w, h)
    layer = c.layer()
    d = ImageDraw.Draw(layer)
    W, H = c.size
    for i in range(8):
        t = (i + .5) / 8
        x, y = (W * t, H / 2 + math.sin(t * 6 + number(name)) * H * .2) if w > h else (
            W / 2 + math.sin(t * 6 + number(name)) * W * .2, H * t)
        s = min(W, H) * .17
        d.ellipse((x - s, y - s * .7, x + s, y + s * .7), fill=(226, 196, 130, 255))
    c.put(finish(layer, c.scale * .5))
    return c.done()


def sea(name, w, h):
    """Water that can be laid edge to edge."""
    image = Image.new("RGBA", (w, h), (44, 104, 136, 255))
    d = ImageDraw.Draw(image)
    for j in range(8):
        for shift in range(-1, 2):
            for half in range(2):
                x = (half * .5 + j % 2 * .25 + shift) * w + w * .12
                y = (j + .5) * h / 8
                d.arc((x - w * .1, y - h * .03, x + w * .1, y + h * .03), 200, 340, fill=(92, 156, 184, 255), width=2)
    return image


def scaffold(name, w, h):
    """Poles and planks round a building, seen from a corner."""
    c = Canvas(w, h)
    W, H = c.size
    layer = c.layer()
    d = ImageDraw.Draw(layer)
    wood, feet = (176, 128, 74), ((.04, .74), (.27, .86), (.5, .97), (.73, .86), (.96, .74))
    for k in range(3):
        z = H * (.16 + .2 * k)
        line = [(x * W, y * H - z) for x, y in feet]
        d.line(line, fill=mix(wood, DARK, .3) + (255,), width=9 * c.scale)
        d.line([(x, y - 3 * c.scale) for x, y in line], fill=mix(wood, WHITE, .2) + (255,), width=4 * c.scale)
    for x, y in feet:
        d.line((x * W, y * H, x * W, y * H - H * .68), fill=mix(wood, DARK, .12) + (255,), width=6 * c.scale)
    for (x, y), (u, v) in zip(feet, feet[1:]):
        d.line((x * W, y * H - H * .16, u * W, v * H - H * .36), fill=mix(wood, DARK, .2) + (255,), width=3 * c.scale)
    c.put(layer)
    return c.done()


def logo(name, w, h):
    c = Canvas(w, h)
    size = min(w, h * 1.3)
    c.put(ribbon("red", w, round(h * .30)).resize((c.size[0], round(h * .30) * c.scale), Image.BICUBIC).crop(
        (0, 0, *c.size)).transform(c.size, Image.AFFINE, (1, 0, 0, 0, 1, -h * .64 * c.scale)))
    c.sign(symbols.swords, w / 2 - size * .34, h * .06, size * .68)
    c.sign(symbols.shield, w / 2 - size * .26, h * .14, size * .52)
    c.sign(symbols.crown, w / 2 - size * .16, 0, size * .32)
    for x in (.16, .84):  # where a game's name would stand
        c.sign(symbols.star, w * x - h * .08, h * .68, h * .16)
    return c.done()


def crest(name, w, h):
    """The logo at the top of a high picture, whose lower part stays free."""
    image = Image.new("RGBA", (w, h))
    image.alpha_composite(logo(name, w, round(w * .54)))
    return image


# Flags

STRIPES = {  # v: upright bands, h: lying bands
    "DE": "h black red gold", "FR": "v blue white red", "IT": "v green white red", "RU": "h white blue red",
    "NL": "h red white blue", "BE": "v black gold red", "IE": "v green white orange", "PL": "h white red",
    "UA": "h blue gold", "AT": "h red white red", "HU": "h red white green", "RO": "v blue gold red",
    "BG": "h white green red", "ID": "h red white", "ES": "h red gold red", "EE": "h blue black white",
    "LT": "h gold green red", "AR": "h blue white blue", "CO": "h gold blue red", "PE": "v red white red",
    "NG": "v green white green", "IN": "h orange white green", "LU": "h red white blue", "MX": "v green white red",
}
CROSSED = {"DK": "red white", "SE": "blue gold", "FI": "white blue", "NO": "red blue", "CH": "red white", "GB": "blue red",
           "GE": "white red", "IS": "blue red", "GR": "blue white"}
FLAG = {"black": (40, 36, 38), "red": (206, 44, 44), "gold": (250, 200, 60), "blue": (44, 82, 168), "white": (246, 244, 238),
        "green": (46, 142, 72), "orange": (240, 140, 44)}


def country(name, w, h):
    code = os.path.splitext(name)[0][:2]
    image = Image.new("RGBA", (w, h), FLAG["white"] + (255,))
    d = ImageDraw.Draw(image)
    r = random.Random(code)
    if code in CROSSED:
        field_colour, cross = (FLAG[x] for x in CROSSED[code].split())
        d.rectangle((0, 0, w, h), fill=field_colour)
        x = w * (.5 if code in ("CH", "GB", "GE") else .36)
        if code == "GB":
            for width, colour in ((.16, FLAG["white"]), (.06, FLAG["red"])):
                d.line((0, 0, w, h), fill=colour, width=round(h * width))
                d.line((0, h, w, 0), fill=colour, width=round(h * width))
            d.rectangle((x - h * .16, 0, x + h * .16, h), fill=FLAG["white"])
            d.rectangle((0, h * .34, w, h * .66), fill=FLAG["white"])
        d.rectangle((x - h * .09, 0, x + h * .09, h), fill=cross)
        d.rectangle((0, h * .41, w, h * .59), fill=cross)
    elif code == "US":
        for i in range(7):
            d.rectangle((0, h * i * 2 / 13, w, h * (i * 2 + 1) / 13), fill=FLAG["red"])
        d.rectangle((0, 0, w * .42, h * .54), fill=FLAG["blue"])
        p = Pen(image, w * .21 - h * .22, h * .05, h * .0044)
        p.star(FLAG["white"], 50, 50, 42)
    elif code in ("JP", "KR", "BD", "CN", "TR", "VN", "BR", "UN"):
        ground, emblem = {"JP": ("white", "red"), "KR": ("white", "blue"), "BD": ("green", "red"), "CN": ("red", "gold"),
                          "TR": ("red", "white"), "VN": ("red", "gold"), "BR": ("green", "gold"), "UN": ("blue", "white")}[code]
        d.rectangle((0, 0, w, h), fill=FLAG[ground])
        p = Pen(image, w / 2 - h / 2, 0, h / 100)
        (p.star if code in ("CN", "TR", "VN", "UN") else p.oval)(FLAG[emblem], 50, 50, 32)
    else:
        spec = STRIPES.get(code, r.choice("hhv") + " " + " ".join(r.sample(sorted(FLAG), 3)))
        way, *colours = spec.split()
        for i, colour in enumerate(colours):
            a, b = i / len(colours), (i + 1) / len(colours)
            d.rectangle((w * a, 0, w * b, h) if way == "v" else (0, h * a, w, h * b), fill=FLAG[colour])
        if code not in STRIPES:
            p = Pen(image, w / 2 - h * .25, h * .25, h * .005)
            (p.star if seed(code) % 2 else p.oval)(FLAG[r.choice(sorted(FLAG))], 50, 50, 44)
    light = Image.new("L", (w, 1))
    light.putdata([int(40 + 40 * math.sin(x / w * 9)) for x in range(w)])
    image.paste((20, 10, 20), (0, 0, w, h), light.resize((w, h)))
    d.rectangle((0, 0, w - 1, h - 1), outline=(60, 40, 30))
    return image


def emblem(name, w, h):
    """An alliance banner: cloth and sign of its name."""
    c = Canvas(w, h)
    colour = hue(name, .66, .7)
    low = name.lower()
    sign = next((s for word, s in (("dragon", symbols.dragon), ("wolf", symbols.wolf), ("griffin", symbols.bird),
                                   ("fire", symbols.flame), ("angel", symbols.heart), ("death", symbols.skull),
                                   ("tree", symbols.tree), ("sun", symbols.sun), ("hammer", symbols.hammer),
                                   ("knight", symbols.helmet), ("cattle", symbols.horse), ("grail", symbols.crown),
                                   ("snow", symbols.gem), ("ocean", symbols.bottle), ("blood", symbols.heart))
                 if word in low), (symbols.star, symbols.swords, symbols.crown, symbols.castle)[seed(name) % 4])

    def cloth(p):
        p.box(GOLD, 6, 2, 94, 11, 4)
        p.poly(mix(colour, GOLD, .6), (10, 10), (90, 10), (90, 84), (50, 100), (10, 84))
        p.poly(colour, (16, 10), (84, 10), (84, 80), (50, 93), (16, 80))
    side = min(w, h)
    c.sign(cloth, (w - side) / 2, (h - side) / 2, side)
    c.sign(sign, w / 2 - side * .26, h / 2 - side * .30, side * .52)
    return c.done()


# Which painter

class Rule:
    def __init__(self, pattern, painter, w, h, place=None, group=None, **options):
        self.pattern, self.painter, self.w, self.h = re.compile(pattern, re.I), painter, w, h
        self.place, self.group, self.options = place, group, options

    def look(self):
        """Changes when this rule would paint something else."""
        return self.painter.__name__ + " " + " ".join(
            f"{key}={getattr(value, '__name__', value)}" for key, value in sorted(self.options.items()))


from rules import RULES  # the rules name the painters above


def rule_of(name):
    stem = os.path.basename(name)
    return next(rule for rule in RULES if rule.pattern.search(stem))


def size_of(name, config):
    """A "size" line first, then the rule's own size."""
    for pattern, w, h in config.sizes:
        if fnmatch.fnmatchcase(name, pattern):
            return w, h
    rule = rule_of(name)
    return rule.w, rule.h


def picture(name, w, h):
    rule = rule_of(name)
    return rule.painter(os.path.basename(name), w, h, **rule.options)


def to_file(name, w, h, file):
    """Paints and stores one picture without its empty margins.

    Returns left, top, full width, full height, width, height and a digest of what is to be seen."""
    image = picture(name, w, h).convert("RGBA")
    box = image.getbbox() or (0, 0, 1, 1)
    if (box[2] - box[0]) * (box[3] - box[1]) > 0.85 * w * h:
        box = (0, 0, w, h)
    image = image.crop(box)
    image.save(file, compress_level=1)
    return [box[0], box[1], w, h, *image.size, hashlib.sha1(image.tobytes()).hexdigest()[:16]]


def publish(file, path, trimmed):
    """A single file, whole again, in the form that its name asks for."""
    with Image.open(file) as part:
        image = Image.new("RGBA", trimmed[2:4])
        image.paste(part, (trimmed[0], trimmed[1]))
    os.makedirs(os.path.dirname(path), exist_ok=True)
    if path.endswith(".jpg"):
        image.convert("RGB").save(path, quality=88)
    else:
        image.save(path, compress_level=1)


def blank(path):
    Image.new("RGBA", (4, 4), (255, 255, 255, 255)).save(path)

"""The signs that icons carry, drawn with a pen on a field of 100 x 100, y down."""
import math

from PIL import Image, ImageChops, ImageDraw, ImageFilter, ImageFont

FONT = "/usr/share/fonts/truetype/dejavu/DejaVuSans-Bold.ttf"

GOLD, PALE, STEEL, DARK = (240, 190, 66), (255, 240, 200), (190, 204, 218), (52, 36, 26)
WOOD, BROWN, LEATHER = (176, 118, 62), (122, 76, 40), (150, 92, 48)
RED, GREEN, BLUE, PURPLE, ORANGE = (212, 56, 42), (92, 178, 54), (58, 130, 214), (160, 84, 206), (238, 138, 36)
WHITE, STONE, SKIN = (250, 248, 240), (158, 154, 146), (236, 186, 146)


def mix(a, b, t):
    return tuple(round(x + (y - x) * t) for x, y in zip(a, b))


class Pen:
    def __init__(self, layer, x, y, scale):
        self.draw = ImageDraw.Draw(layer)
        self.x, self.y, self.scale = x, y, scale

    def _points(self, points):
        return [(self.x + px * self.scale, self.y + py * self.scale) for px, py in points]

    def poly(self, colour, *points):
        self.draw.polygon(self._points(points), fill=colour)

    def oval(self, colour, cx, cy, rx, ry=None):
        ry = rx if ry is None else ry
        self.draw.ellipse(self._points([(cx - rx, cy - ry), (cx + rx, cy + ry)]), fill=colour)

    def box(self, colour, x0, y0, x1, y1, r=0):
        self.draw.rounded_rectangle(self._points([(x0, y0), (x1, y1)]), r * self.scale, fill=colour)

    def line(self, colour, width, *points):
        places = self._points(points)
        self.draw.line(places, fill=colour, width=max(1, round(width * self.scale)), joint="curve")
        half = width * self.scale / 2
        for px, py in places:
            self.draw.ellipse((px - half, py - half, px + half, py + half), fill=colour)

    def arc(self, colour, width, cx, cy, r, start, end):
        steps = max(3, int(abs(end - start) / 10))
        self.line(colour, width, *((cx + r * math.cos(math.radians(start + (end - start) * i / steps)),
                                    cy + r * math.sin(math.radians(start + (end - start) * i / steps)))
                                   for i in range(steps + 1)))

    def star(self, colour, cx, cy, r, inner=0.45, points=5):
        self.poly(colour, *((cx + (r if i % 2 == 0 else r * inner) * math.sin(math.pi * i / points),
                             cy - (r if i % 2 == 0 else r * inner) * math.cos(math.pi * i / points))
                            for i in range(points * 2)))

    def text(self, colour, text, cx=50, cy=50, height=60, width=86):
        font = ImageFont.truetype(FONT, max(4, round(height * self.scale)))
        long = font.getlength(text)
        if long > width * self.scale:
            font = ImageFont.truetype(FONT, max(4, int(height * self.scale * width * self.scale / long)))
        (px, py), = self._points([(cx, cy)])
        left, top, right, bottom = font.getbbox(text)
        self.draw.text((px - (left + right) / 2, py - (top + bottom) / 2), text, colour, font)


def moved(mask, dy):
    """The mask moved down by dy, empty where it came from."""
    result = Image.new(mask.mode, mask.size)
    result.paste(mask, (0, dy))
    return result


def finish(layer, unit, outline=True, depth=1.0):
    """Turns flat shapes into solid ones: light from above, a bright upper edge, a dark contour, a shadow."""
    alpha = layer.getchannel("A")
    w, h = layer.size
    step = max(1, round(unit * 2.2))
    soft = ImageFilter.GaussianBlur(max(0.5, unit * 1.2))
    grey = layer.convert("L")
    # edges inside the picture catch the light as well as its contour
    upper = ImageChops.subtract(alpha, moved(alpha, step)).filter(soft)
    lower = ImageChops.subtract(alpha, moved(alpha, -step)).filter(soft)
    inner = ImageChops.subtract(grey, moved(grey, step)).filter(soft)
    body = layer.convert("RGB")
    ramp = Image.linear_gradient("L").resize((w, h))
    box = alpha.getbbox() or (0, 0, w, h)
    ramp.paste(Image.linear_gradient("L").resize((w, max(1, box[3] - box[1]))), (0, box[1]))
    light = ramp.point(lambda v: max(0, int((110 - v) * 0.55 * depth)))
    shade = ramp.point(lambda v: max(0, int((v - 110) * 0.75 * depth)))
    body.paste((255, 252, 235), (0, 0), light)
    body.paste((40, 14, 20), (0, 0), shade)
    body.paste((255, 255, 245), (0, 0), upper.point(lambda v: int(v * 0.62)))
    body.paste((255, 255, 245), (0, 0), inner.point(lambda v: int(v * 0.25)))
    body.paste((30, 10, 14), (0, 0), lower.point(lambda v: int(v * 0.50)))
    if not outline:
        body.putalpha(alpha)
        return body
    around = alpha.filter(ImageFilter.GaussianBlur(unit * 1.5)).point(lambda v: min(255, int(v * 4.5)))
    result = Image.new("RGBA", (w, h), (34, 18, 12, 0))
    shadow = moved(around, step).filter(ImageFilter.GaussianBlur(unit * 1.6))
    result.putalpha(ImageChops.lighter(around, shadow.point(lambda v: int(v * 0.45))))
    body.putalpha(alpha)
    result.alpha_composite(body)
    return result


# Each sign is a function of the pen; SIGNS names them.
def coin(p):
    for x, y in ((36, 66), (64, 62), (48, 40)):
        p.oval((176, 116, 26), x, y + 5, 25, 22)
        p.oval(GOLD, x, y, 25, 22)
        p.oval((214, 152, 38), x, y, 18, 15)
        p.star((255, 232, 130), x, y, 11)


def silver(p):
    for x, y in ((34, 64), (66, 60), (50, 40)):
        p.oval((104, 116, 130), x, y + 5, 25, 22)
        p.oval(STEEL, x, y, 25, 22)
        p.oval((150, 164, 180), x, y, 18, 15)
        p.star(WHITE, x, y, 10)


def gem(p, colour=(78, 190, 240)):
    p.poly(colour, (50, 8), (84, 34), (70, 84), (50, 94), (30, 84), (16, 34))
    p.poly(mix(colour, (255, 255, 255), 0.55), (50, 8), (64, 38), (36, 38))
    p.poly(mix(colour, (255, 255, 255), 0.3), (36, 38), (64, 38), (50, 94))
    p.poly(mix(colour, (0, 0, 40), 0.3), (64, 38), (84, 34), (70, 84), (50, 94))
    p.poly(mix(colour, (255, 255, 255), 0.7), (50, 8), (36, 38), (16, 34))


def log(p):
    for x, y in ((12, 56), (26, 34), (22, 74)):
        p.box(BROWN, x, y - 11, x + 58, y + 11, 9)
        p.line(mix(BROWN, (0, 0, 0), .3), 2, (x + 10, y - 2), (x + 40, y - 2))
        p.oval((226, 176, 108), x + 56, y, 9, 11)
        p.oval(WOOD, x + 56, y, 5, 7)


def rocks(p):
    p.poly(STONE, (8, 78), (14, 50), (34, 38), (54, 52), (56, 82), (30, 88))
    p.poly((186, 182, 172), (14, 50), (34, 38), (54, 52), (36, 58))
    p.poly((136, 132, 126), (42, 82), (44, 46), (62, 24), (88, 40), (92, 74), (72, 86))
    p.poly((204, 200, 190), (44, 46), (62, 24), (88, 40), (66, 52))


def ingot(p, colour=(128, 146, 166)):
    for x, y in ((6, 60), (46, 60), (26, 34)):
        p.poly(mix(colour, (0, 0, 0), .25), (x, y + 24), (x + 8, y + 6), (x + 40, y + 6), (x + 48, y + 24))
        p.poly(mix(colour, (255, 255, 255), .45), (x + 8, y + 6), (x + 14, y - 4), (x + 46, y - 4), (x + 40, y + 6))
        p.poly(colour, (x + 40, y + 6), (x + 46, y - 4), (x + 53, y + 14), (x + 48, y + 24))


def beam(p, colour=(92, 150, 204)):
    """Steel: its form tells it from the ingots of iron."""
    dark, pale = mix(colour, (0, 0, 40), .35), mix(colour, (255, 255, 255), .5)
    front = ((6, 46), (50, 46), (50, 58), (35, 58), (35, 78), (50, 78), (50, 90), (6, 90), (6, 78), (21, 78), (21, 58), (6, 58))
    p.poly(dark, (35, 58), (78, 22), (78, 46), (35, 78))
    p.poly(pale, (6, 46), (50, 46), (94, 10), (50, 10))
    p.poly(dark, (50, 46), (94, 10), (94, 22), (50, 58))
    p.poly(pale, (35, 78), (50, 78), (94, 42), (78, 42))
    p.poly(dark, (50, 78), (94, 42), (94, 54), (50, 90))
    p.poly(colour, *front)


def wheat(p):
    for lean in (-22, 0, 22):
        top = 50 + lean
        p.line((196, 140, 40), 4, (50 + lean * 0.1, 94), (top, 26))
        for i in range(5):
            y = 20 + i * 11
            x = top - lean * (i * 0.12)
            p.oval((248, 204, 78), x - 7, y + 4, 5.5, 8)
            p.oval((232, 176, 52), x + 7, y + 4, 5.5, 8)
        p.oval((255, 222, 110), top, 14, 5, 9)
    p.box(RED, 36, 68, 64, 75, 3)


def sword(p, flip=False):
    def f(x, y):
        return (100 - x, y) if flip else (x, y)
    p.poly(STEEL, f(86, 8), f(88, 24), f(42, 68), f(32, 58), f(74, 10))
    p.poly(WHITE, f(86, 8), f(37, 63), f(32, 58), f(74, 10))
    p.line(GOLD, 9, f(24, 52), f(48, 76))
    p.line(LEATHER, 9, f(34, 66), f(20, 80))
    p.oval(GOLD, *f(16, 84), 7)


def swords(p):
    sword(p, True)
    sword(p)


def shield(p, colour=BLUE):
    p.poly(GOLD, (50, 6), (86, 18), (84, 54), (50, 95), (16, 54), (14, 18))
    p.poly(colour, (50, 15), (78, 24), (76, 52), (50, 84), (24, 52), (22, 24))
    p.poly(mix(colour, (255, 255, 255), 0.35), (50, 15), (50, 84), (24, 52), (22, 24))
    p.star(GOLD, 50, 45, 17)


def bow(p):
    p.arc(WOOD, 8, 26, 50, 44, -68, 68)
    p.line(WHITE, 2.5, (43, 10), (43, 90))
    p.line(LEATHER, 5, (20, 50), (84, 50))
    p.poly(STEEL, (96, 50), (80, 40), (80, 60))
    p.poly(RED, (12, 40), (30, 50), (12, 60), (18, 50))


def horse(p):
    c = (150, 92, 52)
    p.poly(c, (28, 92), (34, 56), (20, 58), (10, 48), (32, 24), (48, 10), (56, 22), (76, 44), (84, 92))
    p.poly((70, 40, 24), (48, 8), (62, 18), (84, 46), (92, 92), (80, 92), (72, 50), (54, 26))
    p.oval(WHITE, 40, 33, 4)
    p.oval(DARK, 39, 33, 2.4)
    p.line(GOLD, 4, (26, 34), (38, 54))


def catapult(p):
    p.line(WOOD, 9, (12, 72), (88, 72))
    p.line(WOOD, 8, (40, 70), (58, 34))
    p.line(BROWN, 7, (22, 64), (78, 16))
    p.oval(STONE, 80, 14, 13)
    for x in (24, 76):
        p.oval(BROWN, x, 78, 15)
        p.oval((214, 160, 92), x, 78, 9)
        p.oval(DARK, x, 78, 3)


def helmet(p, plume=RED):
    p.poly(plume, (48, 22), (58, 4), (84, 10), (92, 40), (78, 30))
    p.poly(STEEL, (20, 88), (18, 46), (32, 24), (50, 18), (70, 26), (82, 48), (78, 88), (60, 92), (56, 60), (44, 60), (40, 92))
    p.box(DARK, 24, 50, 74, 58, 2)
    p.line(GOLD, 5, (50, 18), (50, 62))


def tower(p, colour=(188, 172, 148)):
    p.poly(colour, (26, 92), (30, 40), (70, 40), (74, 92))
    p.box(mix(colour, (255, 255, 255), .2), 22, 28, 78, 42)
    for x in (22, 43, 64):
        p.box(mix(colour, (255, 255, 255), .2), x, 16, x + 14, 32)
    p.box(DARK, 42, 66, 58, 92, 8)
    p.box(DARK, 46, 48, 54, 58, 3)


def castle(p):
    c = (196, 178, 152)
    p.box(c, 20, 50, 80, 90)
    for x in (20, 36, 52, 68):
        p.box(c, x, 42, x + 10, 54)
    for x in (8, 74):
        p.box(mix(c, (0, 0, 0), .12), x, 34, x + 18, 92)
        p.poly(RED, (x - 4, 36), (x + 9, 8), (x + 22, 36))
    p.box(DARK, 40, 64, 60, 90, 9)


def house(p):
    p.box((226, 196, 148), 20, 48, 80, 90)
    p.poly(RED, (8, 52), (50, 12), (92, 52))
    p.box(BROWN, 42, 62, 58, 90, 3)
    p.box((255, 226, 120), 64, 60, 74, 70)
    p.box((255, 226, 120), 26, 60, 36, 70)


def tree(p):
    p.box(BROWN, 44, 66, 56, 94)
    p.poly((56, 128, 52), (50, 34), (84, 76), (16, 76))
    p.poly((78, 156, 60), (50, 18), (78, 56), (22, 56))
    p.poly((104, 182, 72), (50, 4), (70, 34), (30, 34))


def person(p, colour=BLUE):
    p.poly(colour, (12, 92), (18, 70), (36, 58), (64, 58), (82, 70), (88, 92))
    p.oval(SKIN, 50, 36, 19, 22)
    p.poly((92, 56, 30), (29, 36), (34, 14), (50, 8), (66, 14), (71, 36), (62, 24), (38, 24))


def people(p):
    for x, y, c in ((28, 6, GREEN), (72, 6, ORANGE), (50, 14, BLUE)):
        p.poly(c, (x - 24, y + 78), (x - 18, y + 54), (x, y + 46), (x + 18, y + 54), (x + 24, y + 78))
        p.oval(SKIN, x, y + 30, 13, 15)


def crown(p):
    p.poly(GOLD, (14, 82), (8, 30), (30, 52), (50, 16), (70, 52), (92, 30), (86, 82))
    p.box((206, 140, 30), 14, 72, 86, 86, 3)
    for x, y, c in ((8, 28, RED), (50, 14, BLUE), (92, 28, RED)):
        p.oval(c, x, y, 6)
    for x in (30, 50, 70):
        p.oval(RED, x, 79, 4)


def star(p, rim=ORANGE, face=(255, 216, 74)):
    p.star(rim, 50, 54, 46)
    p.star(face, 50, 53, 34)


def check(p, colour=(112, 206, 54)):
    p.line(colour, 18, (18, 54), (40, 76), (82, 24))


def cross(p, colour=(226, 58, 40)):
    p.line(colour, 18, (24, 24), (76, 76))
    p.line(colour, 18, (76, 24), (24, 76))


def plus(p, colour=(112, 206, 54)):
    p.box(colour, 40, 12, 60, 88, 5)
    p.box(colour, 12, 40, 88, 60, 5)


def minus(p, colour=(240, 168, 50)):
    p.box(colour, 12, 40, 88, 60, 5)


def arrow(p, colour=GOLD):  # points to the right
    p.poly(colour, (94, 50), (50, 10), (50, 34), (8, 34), (8, 66), (50, 66), (50, 90))


def up(p, colour=(112, 206, 54)):
    p.poly(colour, (50, 6), (10, 50), (34, 50), (34, 92), (66, 92), (66, 50), (90, 50))


def down(p, colour=GOLD):
    p.poly(colour, (50, 94), (10, 50), (34, 50), (34, 8), (66, 8), (66, 50), (90, 50))


def knob(p):
    p.oval(GOLD, 50, 50, 42)


def stud(p):
    p.oval((150, 120, 84), 50, 50, 42)


def lock(p):
    p.arc(STEEL, 10, 50, 40, 20, 180, 360)
    p.line(STEEL, 10, (30, 40), (30, 54))
    p.line(STEEL, 10, (70, 40), (70, 54))
    p.box(GOLD, 18, 46, 82, 92, 8)
    p.oval(DARK, 50, 64, 7)
    p.box(DARK, 47, 66, 53, 80, 2)


def clock(p):
    p.oval(GOLD, 50, 52, 42)
    p.oval(WHITE, 50, 52, 33)
    p.line(DARK, 6, (50, 30), (50, 52), (66, 60))
    for a in range(0, 360, 90):
        p.oval(RED, 50 + 27 * math.cos(math.radians(a)), 52 + 27 * math.sin(math.radians(a)), 3)


def gear(p, colour=STEEL):
    for a in range(0, 360, 45):
        x, y = math.cos(math.radians(a)), math.sin(math.radians(a))
        p.line(colour, 15, (50, 50), (50 + 36 * x, 50 + 36 * y))
    p.oval(colour, 50, 50, 31)
    p.oval(DARK, 50, 50, 13)


def letter(p):
    p.box((244, 226, 184), 8, 22, 92, 80, 5)
    p.poly((224, 196, 142), (10, 24), (90, 24), (50, 58))
    p.line((170, 128, 78), 3, (10, 24), (50, 58), (90, 24))
    p.oval(RED, 50, 58, 10)


def bubble(p, colour=WHITE):
    p.box(colour, 8, 14, 92, 70, 20)
    p.poly(colour, (24, 64), (48, 66), (22, 92))
    for x in (30, 50, 70):
        p.oval((150, 104, 60), x, 42, 5.5)


def flag(p, colour=RED):
    p.box(BROWN, 18, 6, 26, 96, 3)
    p.poly(colour, (26, 12), (56, 20), (88, 10), (80, 34), (88, 58), (56, 64), (26, 56))
    p.star(GOLD, 54, 38, 15)
    p.oval(GOLD, 22, 8, 6)


def banner(p, colour=RED):
    p.box(GOLD, 14, 8, 86, 18, 4)
    p.poly(colour, (20, 16), (80, 16), (80, 92), (50, 76), (20, 92))
    p.star(GOLD, 50, 44, 18)


def skull(p):
    p.oval((240, 232, 212), 50, 40, 34, 33)
    p.box((240, 232, 212), 32, 58, 68, 88, 5)
    p.oval(DARK, 36, 44, 9.5, 10.5)
    p.oval(DARK, 64, 44, 9.5, 10.5)
    p.poly(DARK, (50, 54), (44, 65), (56, 65))
    for x in (41, 50, 59):
        p.line(DARK, 2.5, (x, 74), (x, 88))


def heart(p, colour=RED):
    p.oval(colour, 31, 36, 21)
    p.oval(colour, 69, 36, 21)
    p.poly(colour, (12, 45), (50, 90), (88, 45), (50, 30))


def medic(p):
    p.oval(WHITE, 50, 50, 42)
    p.box(RED, 41, 20, 59, 80, 3)
    p.box(RED, 20, 41, 80, 59, 3)


def bolt(p, colour=(255, 214, 58)):
    p.poly(colour, (60, 4), (18, 56), (46, 56), (36, 96), (84, 38), (54, 38))


def hammer(p):
    p.line(WOOD, 11, (30, 88), (60, 38))
    p.poly(STEEL, (34, 16), (52, 8), (88, 32), (80, 52), (66, 44), (44, 34))


def pick(p):
    p.line(WOOD, 10, (24, 90), (62, 30))
    p.arc(STEEL, 11, 36, 66, 50, -98, -8)


def book(p, colour=BLUE):
    p.box(mix(colour, (0, 0, 0), .35), 16, 10, 86, 92, 5)
    p.box(WHITE, 22, 14, 82, 86, 2)
    p.box(colour, 14, 8, 76, 84, 5)
    p.star(GOLD, 46, 44, 18)


def scroll(p):
    p.box((244, 222, 170), 20, 16, 80, 84)
    p.box((214, 176, 110), 12, 8, 88, 24, 8)
    p.box((214, 176, 110), 12, 76, 88, 92, 8)
    for y in (36, 48, 60):
        p.line((150, 104, 60), 4, (30, y), (70 - (y == 60) * 16, y))


def bottle(p, colour=RED):
    p.box((222, 236, 240), 40, 10, 60, 40, 3)
    p.oval((222, 236, 240), 50, 62, 32)
    p.oval(colour, 50, 64, 26)
    p.oval(mix(colour, (255, 255, 255), .5), 40, 54, 7)
    p.box(WOOD, 38, 4, 62, 16, 4)


def flame(p):
    p.poly((232, 66, 26), (50, 4), (74, 36), (84, 66), (68, 92), (32, 92), (16, 66), (24, 42), (36, 52))
    p.poly((250, 156, 34), (52, 34), (68, 62), (62, 88), (38, 88), (30, 66), (42, 66))
    p.poly((255, 232, 120), (50, 58), (58, 74), (54, 88), (44, 88), (40, 76))


def chest(p):
    banded_chest(p, WOOD, GOLD)


def banded_chest(p, body=WOOD, bands=GOLD):
    p.box(body, 10, 44, 90, 88, 4)
    p.poly(mix(body, (0, 0, 0), .15), (10, 46), (14, 24), (28, 14), (72, 14), (86, 24), (90, 46))
    for x in (18, 74):
        p.box(bands, x, 16, x + 8, 88)
    p.box(bands, 10, 42, 90, 50)
    p.box(bands, 41, 38, 59, 62, 4)
    p.oval(DARK, 50, 50, 4)


def bag(p):
    p.poly((178, 122, 70), (36, 30), (64, 30), (88, 66), (78, 92), (22, 92), (12, 66))
    p.poly((198, 142, 88), (30, 10), (50, 16), (70, 10), (62, 30), (38, 30))
    p.line(GOLD, 6, (36, 30), (64, 30))
    p.star(GOLD, 50, 64, 16)


def gift(p):
    p.box(RED, 14, 42, 86, 92, 3)
    p.box(mix(RED, (255, 255, 255), .18), 8, 28, 92, 46, 3)
    p.box(GOLD, 43, 28, 57, 92)
    p.arc(GOLD, 7, 36, 20, 11, 0, 360)
    p.arc(GOLD, 7, 64, 20, 11, 0, 360)


def lens(p):
    p.line(WOOD, 13, (62, 62), (86, 86))
    p.oval(GOLD, 42, 42, 34)
    p.oval((170, 220, 240), 42, 42, 25)
    p.oval(WHITE, 34, 33, 8)


def globe(p):
    p.oval((54, 132, 206), 50, 50, 42)
    p.poly((108, 182, 76), (22, 30), (44, 16), (56, 30), (42, 46), (46, 64), (34, 74), (24, 52))
    p.poly((108, 182, 76), (62, 40), (80, 30), (88, 50), (76, 72), (64, 60))


def note(p):
    p.line(GOLD, 8, (36, 74), (36, 20), (76, 12), (76, 64))
    p.oval(GOLD, 27, 76, 13, 10)
    p.oval(GOLD, 67, 66, 13, 10)


def speaker(p, colour=GOLD):
    p.poly(colour, (10, 36), (28, 36), (54, 14), (54, 86), (28, 64), (10, 64))
    p.arc(colour, 6, 54, 50, 18, -50, 50)
    p.arc(colour, 6, 54, 50, 34, -50, 50)


def horn(p):
    p.poly(RED, (14, 40), (40, 38), (86, 12), (86, 82), (40, 60), (14, 58))
    p.oval(GOLD, 86, 47, 8, 35)
    p.box(DARK, 26, 58, 38, 86, 4)


def hand(p):
    p.box(SKIN, 38, 8, 52, 60, 7)
    for x in (52, 64, 76):
        p.box(SKIN, x - 1, 38, x + 12, 72, 6)
    p.poly(SKIN, (22, 48), (40, 58), (88, 58), (82, 84), (46, 84))
    p.box(BLUE, 42, 80, 86, 96, 3)


def fist(p):
    people(p)


def eye(p):
    p.poly(WHITE, (4, 50), (30, 26), (50, 20), (70, 26), (96, 50), (70, 74), (50, 80), (30, 74))
    p.oval(BLUE, 50, 50, 20)
    p.oval(DARK, 50, 50, 10)
    p.oval(WHITE, 43, 43, 5)


def boot(p):
    p.poly(LEATHER, (30, 8), (62, 8), (60, 54), (90, 70), (92, 88), (26, 88))
    p.box(GOLD, 28, 8, 64, 20, 3)
    p.box(DARK, 24, 84, 93, 94, 3)


def armour(p):
    p.poly(STEEL, (24, 12), (38, 18), (62, 18), (76, 12), (94, 36), (80, 50), (76, 90), (24, 90), (20, 50), (6, 36))
    p.poly((228, 236, 244), (38, 18), (50, 30), (50, 88), (24, 88), (22, 48))
    p.line(GOLD, 5, (24, 74), (76, 74))
    p.star(GOLD, 50, 48, 12)


def trousers(p):
    p.poly((110, 120, 150), (24, 10), (76, 10), (84, 92), (58, 92), (50, 42), (42, 92), (16, 92))
    p.box(GOLD, 23, 8, 77, 20, 3)


def ring(p):
    p.arc(GOLD, 12, 50, 62, 28, 0, 360)
    p.poly((80, 200, 240), (50, 4), (70, 18), (60, 38), (40, 38), (30, 18))


def wolf(p, colour=(128, 128, 140)):
    p.poly(colour, (18, 8), (36, 28), (64, 28), (82, 8), (86, 50), (62, 78), (50, 94), (38, 78), (14, 50))
    p.poly(mix(colour, (255, 255, 255), .45), (50, 42), (70, 58), (58, 76), (50, 92), (42, 76), (30, 58))
    p.poly((255, 214, 60), (26, 44), (42, 50), (38, 56))
    p.poly((255, 214, 60), (74, 44), (58, 50), (62, 56))
    p.oval(DARK, 50, 80, 8, 6)


def dragon(p, colour=(196, 62, 40)):
    p.poly(mix(colour, (0, 0, 0), .3), (14, 4), (34, 26), (26, 44))
    p.poly(mix(colour, (0, 0, 0), .3), (44, 2), (54, 24), (40, 30))
    p.poly(colour, (22, 92), (20, 52), (32, 26), (56, 20), (76, 36), (96, 54), (92, 66), (62, 66), (56, 92))
    p.poly(mix(colour, (255, 220, 120), .5), (32, 92), (38, 62), (60, 66), (56, 92))
    p.poly((255, 222, 70), (52, 34), (68, 42), (56, 46))
    for x in (70, 80, 88):
        p.poly(WHITE, (x - 3, 64), (x + 4, 64), (x, 74))


def zombie(p, colour=(128, 164, 92)):
    p.poly((92, 74, 60), (10, 94), (18, 74), (38, 66), (62, 66), (82, 74), (90, 94))
    p.oval(colour, 50, 42, 27, 31)
    p.poly((62, 52, 44), (22, 36), (28, 12), (50, 6), (72, 12), (78, 36), (66, 22), (54, 26), (40, 18), (32, 26))
    p.oval(WHITE, 39, 40, 8)
    p.oval(WHITE, 62, 42, 6)
    p.oval(RED, 39, 40, 3)
    p.oval(RED, 62, 42, 3)
    p.line(DARK, 5, (38, 60), (48, 57), (62, 62))


def cart(p):
    p.poly(WOOD, (8, 40), (84, 40), (76, 70), (16, 70))
    p.oval((240, 204, 90), 32, 36, 14)
    p.oval((226, 186, 70), 56, 34, 15)
    p.line(WOOD, 6, (84, 44), (97, 38))
    for x in (28, 66):
        p.oval(BROWN, x, 76, 15)
        p.oval((214, 160, 92), x, 76, 9)


def trap(p):
    p.arc(STEEL, 9, 50, 66, 36, 180, 360)
    for i in range(5):
        a = math.radians(200 + i * 35)
        x, y = 50 + 36 * math.cos(a), 66 + 36 * math.sin(a)
        p.poly(STEEL, (x - 6, y), (x + 6, y), (50 + 18 * math.cos(a), 66 + 18 * math.sin(a)))
    p.box(BROWN, 10, 64, 90, 78, 4)


def tent(p):
    p.poly((214, 184, 130), (50, 12), (96, 86), (4, 86))
    p.poly((160, 66, 44), (50, 12), (64, 86), (36, 86))
    p.poly(DARK, (50, 40), (58, 86), (42, 86))
    p.poly(RED, (50, 12), (50, 0), (70, 6))


def balloon(p):
    p.oval(RED, 50, 38, 32, 34)
    p.oval((250, 210, 90), 50, 38, 12, 34)
    p.line(BROWN, 2.5, (30, 62), (42, 80))
    p.line(BROWN, 2.5, (70, 62), (58, 80))
    p.box(WOOD, 39, 78, 61, 96, 3)


def bird(p):
    p.poly((250, 248, 240), (8, 30), (40, 44), (60, 20), (90, 12), (70, 40), (84, 56), (56, 72), (34, 66), (16, 82), (24, 56))
    p.poly(ORANGE, (84, 52), (97, 58), (82, 62))


def die(p):
    p.box(WHITE, 14, 14, 86, 86, 14)
    for x, y in ((32, 32), (68, 32), (50, 50), (32, 68), (68, 68)):
        p.oval(RED, x, y, 8)


def meat(p):
    p.line(WHITE, 10, (62, 62), (86, 86))
    p.oval(WHITE, 90, 80, 7)
    p.oval(WHITE, 80, 90, 7)
    p.oval((186, 86, 44), 40, 42, 34, 30)
    p.oval((222, 130, 70), 34, 34, 16, 11)


def cloud(p, colour=(240, 244, 250)):
    for x, y, r in ((26, 60, 20), (48, 44, 26), (72, 58, 22)):
        p.oval(colour, x, y, r)
    p.box(colour, 24, 56, 76, 80, 12)


def sun(p):
    p.star((255, 180, 40), 50, 50, 46, 0.66, 12)
    p.oval((255, 226, 96), 50, 50, 27)


def moon(p):
    p.oval((248, 232, 160), 48, 50, 40)
    p.oval((70, 66, 110), 64, 42, 32)


def pointer(p, colour=RED):
    p.poly(colour, (50, 96), (20, 48), (80, 48))
    p.oval(colour, 50, 36, 33)
    p.oval(WHITE, 50, 36, 15)


def cog_arrow(p, colour=GREEN):
    p.arc(colour, 13, 50, 52, 32, -40, 220)
    p.poly(colour, (92, 30), (60, 34), (80, 4))


def chart(p):
    for x, y, c in ((14, 60, BLUE), (40, 40, GREEN), (66, 16, ORANGE)):
        p.box(c, x, y, x + 20, 90, 3)


def card(p):
    p.box(BLUE, 6, 20, 94, 82, 7)
    p.box(DARK, 6, 32, 94, 44)
    p.box(GOLD, 16, 56, 40, 70, 3)


SIGNS = {name: value for name, value in list(globals().items())
         if callable(value) and getattr(value, "__module__", "") == __name__
         and name not in ("mix", "moved", "finish", "Pen")}

"""Paints the ground of the player's city from its plan: meadows, waters, farmland, streets and yards."""
import random

from PIL import Image, ImageDraw, ImageFilter

import city_plan as plan
from city_solids import SAND, lit


class Map:
    """A picture that is drawn on in the city's coordinates."""

    def __init__(self, w, h, mode="L", colour=0):
        self.image = Image.new(mode, (w, h), colour)
        self.d = ImageDraw.Draw(self.image)
        self.k = w / plan.GROUND[2]

    def at(self, x, y):
        return (x - plan.GROUND[0]) * self.k, self.image.height * (1 - (y - plan.GROUND[1]) / plan.GROUND[3])

    def get(self, x, y):
        return self.image.getpixel(self.at(x, y))

    def spot(self, x, y, half, colour=255):
        """A circle on the ground, which is seen half as high as wide."""
        (x, y), r = self.at(x, y), half * self.k
        self.d.ellipse((x - r, y - r / 2, x + r, y + r / 2), fill=colour)

    def ways(self, lines, half, colour=255):
        for line in lines:
            for x, y in plan.along(line, half / 5):
                self.spot(x, y, half, colour)
        return self

    def area(self, corners, colour=255):
        self.d.polygon([self.at(*p) for p in corners], fill=colour)
        return self


def ground(name, w, h):
    r = random.Random(name)
    land = Map(w, h, "RGB", (108, 148, 66))
    lots = plan.lots()
    fields = [lot for slot, lot in lots.items() if lot[2] < 150 and slot != plan.LIGHTHOUSE_SLOT]

    def mask(fine=2):
        return Map(w // fine, h // fine)

    def lay(colour, where, blur=0, strength=1.0):
        """Colour or a picture wherever the mask is white."""
        alpha = where.image.filter(ImageFilter.GaussianBlur(blur * where.k)) if blur else where.image
        land.image.paste(colour, (0, 0), alpha.point(lambda v: v * strength).resize((w, h), Image.BILINEAR))

    def noise(cells):
        return Image.frombytes("L", (cells, cells * 2), r.randbytes(cells * cells * 2)).resize((w, h), Image.BICUBIC)

    def anywhere():
        return plan.GROUND[0] + r.random() * plan.GROUND[2], plan.GROUND[1] + r.random() * plan.GROUND[3]

    lay((128, 162, 78), mask(4).area(plan.TOWN), 10)
    for cells, colour, strength in ((9, (78, 124, 58), .5), (22, (150, 172, 80), .36), (90, (88, 130, 58), .2)):
        land.image.paste(colour, (0, 0), noise(cells).point(lambda v: v * strength))
    for _ in range(9000):  # tufts and flowers
        x, y = land.at(*anywhere())
        if r.random() < .07:
            land.d.rectangle((x, y, x + 1, y + 1), fill=r.choice(((236, 232, 200), (236, 210, 96))))
        else:
            land.d.line((x - 1, y - 2, x, y, x + 1, y - 2), fill=lit(land.image.getpixel((min(x, w - 1), min(y, h - 1))), r.choice((-.13, .13))))

    # Farmland: furrows round the lots of the fields.
    furrows = Map(w, h, "RGB", (160, 148, 82))
    for y in range(-h, h, 5):
        furrows.d.line((0, y, w, y + w / 2), fill=(138, 128, 68), width=2)
    farmland = mask()
    for x, y, half in fields:
        farmland.area(plan.diamond(x, y, 232))
    lay((84, 116, 54), farmland, 9)
    lay(furrows.image, farmland.area(plan.TOWN, 0), 2, .9)
    for x, y, colour in plan.CROPS:
        lay(lit(colour, -.25), mask().area(plan.diamond(x, y, 150)), 3)
        rows = [((x - 132 + i * 16.5, y + i * 8.25), (x + i * 16.5, y - 66 + i * 8.25)) for i in range(9)]
        lay(colour, mask(1).ways(rows, 8))

    tracks = [plan.smooth(track) for track in plan.TRACKS]
    for more, colour, blur in ((7, (136, 122, 74), 6), (0, (196, 170, 118), 3), (-16, (210, 186, 134), 8)):
        lay(colour, mask().ways(tracks, 32 + more).ways([plan.smooth(plan.HIGHWAY)], 92 + more * 2), blur)

    river, coast = [plan.smooth(plan.RIVER)], [plan.smooth(plan.COAST)]
    lay((218, 200, 146), mask().ways(river, 104).ways(coast, 100), 7)
    lay((226, 242, 236), mask().ways(river, 78).ways(coast, 14).area(plan.sea()), 3)
    lay((92, 182, 196), mask().ways(river, 70).area(plan.sea()), 3)
    lay((58, 146, 186), mask(4).area(plan.sea()).ways(coast, 130, 0).ways(river, 40), 22)
    lay((40, 112, 166), mask(4).area(plan.sea()).ways(coast, 520, 0), 90)
    water = mask().area(plan.sea()).ways(river, 46)
    for x, y in (anywhere() for _ in range(4500)):
        if water.get(x, y):
            px, py = land.at(x, y)
            land.d.arc((px - 6, py - 2, px + 6, py + 2), 20, 160, fill=lit(land.get(x, y), .3))

    cobbles = Map(w, h, "RGB", (172, 162, 140))
    for row, y in enumerate(range(int(land.at(0, 2400)[1]), int(land.at(0, 500)[1]), 4)):
        for x in range(row % 2 * 4, w, 8):
            cobbles.d.rectangle((x, y, x + 6, y + 2), fill=lit((196, 186, 162), r.uniform(-.08, .16)))
    for more, look in ((9, (112, 120, 80)), (5, (220, 212, 190)), (0, cobbles.image)):
        streets = mask(1).ways(plan.STREETS, 46 + more).ways(plan.DOORWAYS, 24 + more)
        for x, y, half in plan.SQUARES:
            streets.spot(x, y, half + more)
        streets.area(plan.diamond(*lots[0][:2], 310 + more * 1.4))
        lay(look, streets, 2)

    pads, yards = mask(), mask()
    for slot, (x, y, half) in lots.items():
        if slot > 1:
            (yards if slot in plan.DRILL_SLOTS else pads).area(plan.diamond(x, y, half + 4))
    lay((132, 124, 76), pads, 4, .8)
    lay(lit(SAND, -.06), yards, 3)

    lay((30, 44, 36), mask().ways([[(x + 20, y - 10) for x, y in plan.TOWN + plan.TOWN[:1]]], 34), 6, .3)
    return land.image

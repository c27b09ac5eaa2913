"""Solid things seen from a corner, of which the city's buildings are put together.

u runs to the lower right of the picture, v to the lower left, z up. A lot reaches from -80 to 80 both ways. What is
drawn later covers what was drawn before, and the light comes from the left.
"""
import math
import random

from PIL import Image, ImageDraw, ImageFilter

from symbols import Pen, finish, mix

SUN, SHADE = (255, 248, 222), (34, 28, 48)
STONE, PALE_STONE, DARK_STONE = (190, 184, 170), (226, 218, 198), (122, 120, 124)
PLASTER, TIMBER, PLANK, BEAM = (240, 226, 192), (176, 126, 74), (204, 160, 102), (98, 64, 38)
RED, BLUE, GREEN, TEAL, PURPLE = (196, 66, 48), (62, 110, 190), (78, 140, 74), (58, 150, 150), (126, 84, 164)
SLATE, STRAW, CLAY, GOLD, LINEN = (88, 96, 116), (224, 186, 92), (206, 112, 62), (246, 200, 64), (246, 242, 230)
GRASS, EARTH, SAND, PAVING, WATER = (122, 160, 74), (150, 116, 76), (214, 190, 134), (198, 188, 166), (84, 176, 220)
DARK, LIGHT, SNOW = (40, 30, 28), (255, 216, 110), (226, 238, 252)


def lit(colour, light):
    return mix(colour, SUN, light) if light > 0 else mix(colour, SHADE, -light)


def between(a, b, t):
    return tuple(p + (q - p) * t for p, q in zip(a, b))


def square(u0, v0, u1, v1):
    return [(u0, v0), (u1, v0), (u1, v1), (u0, v1)]


def circle(u, v, radius, sides=20):
    return [(u + radius * math.cos(math.tau * i / sides), v + radius * math.sin(math.tau * i / sides)) for i in range(sides)]


class Solids:
    FINE = 3  # painted this much larger

    def __init__(self, w, h, foot, zoom=1.0, seed=""):
        """foot: how far above the picture's lower edge the origin lies."""
        self.size, self.k = (w, h), zoom * self.FINE
        self.origin = (w * self.FINE / 2, (h - foot) * self.FINE)
        large = (w * self.FINE, h * self.FINE)
        self.floor, self.body, self.shadows = Image.new("RGBA", large), Image.new("RGBA", large), Image.new("L", large)
        self.d = ImageDraw.Draw(self.body)
        self.random = random.Random(seed)

    def done(self):
        shadow = Image.new("RGBA", self.floor.size, (20, 26, 30, 0))
        shadow.putalpha(self.shadows)
        self.floor.alpha_composite(shadow)
        self.floor.alpha_composite(self.body)
        return self.floor.reduce(self.FINE).filter(ImageFilter.UnsharpMask(1, 30, 0))

    def at(self, u, v, z=0):
        return self.origin[0] + (u - v) * self.k, self.origin[1] + ((u + v) / 2 - z) * self.k

    # Flat things

    def line(self, colour, width, *points, on=None):
        (on or self.d).line([self.at(*p) for p in points], fill=colour, width=max(1, round(width * self.k)), joint="curve")

    def face(self, colour, *points, edge=True, on=None):
        (on or self.d).polygon([self.at(*p) for p in points], fill=colour)
        if edge:
            self.line(lit(colour, -.45), .9, *points, points[0], on=on)

    def blob(self, colour, point, rx, ry=None, dx=0, dy=0, edge=True):
        x, y = self.at(*point)
        x, y, rx, ry = x + dx * self.k, y - dy * self.k, rx * self.k, (ry or rx) * self.k
        self.d.ellipse((x - rx, y - ry, x + rx, y + ry), fill=colour, outline=lit(colour, -.45) if edge else None,
                       width=max(1, round(self.k * .8)))

    def cutout(self, colour, point, outline, scale=1.0, flip=1):
        """A shape that faces the viewer, by its corners to the right of and above the point."""
        x, y = self.at(*point)
        corners = [(x + flip * dx * scale * self.k, y - dy * scale * self.k) for dx, dy in outline]
        self.d.polygon(corners, fill=colour)
        self.d.line(corners + corners[:1], fill=lit(colour, -.5), width=max(1, round(self.k * .8)))

    def patch(self, colour, u0, v0, u1, v1, tiles=0):
        """A part of the floor, paved or speckled."""
        floor = ImageDraw.Draw(self.floor)
        self.face(colour, *square(u0, v0, u1, v1), edge=False, on=floor)
        for i in range(tiles * tiles):
            du, dv = (u1 - u0) / tiles, (v1 - v0) / tiles
            u, v = u0 + i % tiles * du, v0 + i // tiles * dv
            self.face(lit(colour, self.random.uniform(-.1, .2)), *square(u + .7, v + .7, u + du - .7, v + dv - .7), edge=False, on=floor)
        for _ in range(0 if tiles else int((u1 - u0) * (v1 - v0) / 110)):
            u, v = self.random.uniform(u0 + 3, u1 - 6), self.random.uniform(v0 + 6, v1 - 3)
            self.line(lit(colour, self.random.uniform(-.1, .14)), 1.6, (u, v), (u + 2, v - 2), on=floor)

    def lot(self, colour, tiles=0, half=79):
        floor = ImageDraw.Draw(self.floor)
        self.face(lit(colour, -.35), *[(u + 2, v + 2) for u, v in square(-half, -half, half, half)], edge=False, on=floor)
        self.patch(colour, -half, -half, half, half, tiles)

    def shadow(self, outline, height):
        reach = min(height * .35, 24)
        draw = ImageDraw.Draw(self.shadows)
        for t in (0, .25, .5, .75, 1):
            draw.polygon([self.at(u + 1 + reach * t, v + 1 - reach * t * .2) for u, v in outline], fill=70)

    # Bodies

    def prism(self, colour, outline, z0, z1, top=None, courses=0, boards=0):
        """Upright sides over an outline; courses and boards: the size of its stones or planks."""
        if z0 == 0:
            self.shadow(outline, z1)
        is_round = len(outline) > 8
        for a, b in zip(outline, outline[1:] + outline[:1]):
            length = math.dist(a, b)
            nu, nv = (b[1] - a[1]) / length, (a[0] - b[0]) / length
            if nu + nv <= .01:
                continue
            side = lit(colour, .08 * nv - .3 * nu)
            self.face(side, (*a, z0), (*b, z0), (*b, z1), (*a, z1), edge=not is_round)
            joint = lit(side, -.2)
            for row in range(round((z1 - z0) / courses) if courses else 0):
                z = z0 + row * courses
                self.line(joint, .7, (*a, z), (*b, z))
                count = max(1, round(length / courses / 1.5))
                for i in range(count):
                    p = between(a, b, (i + .25 + row % 2 * .5) / count)
                    if not is_round or (row + outline.index(a)) % 2:
                        self.line(joint, .7, (*p, z), (*p, min(z1, z + courses)))
            for i in range(1, round(length / boards) if boards else 0):
                p = between(a, b, i / round(length / boards))
                self.line(joint, .9, (*p, z0), (*p, z1))
        self.face(top or lit(colour, .25), *[(*p, z1) for p in outline])

    def box(self, colour, u0, v0, u1, v1, z1, z0=0, **look):
        self.prism(colour, square(u0, v0, u1, v1), z0, z1, **look)

    def drum(self, colour, u, v, radius, z1, z0=0, **look):
        self.prism(colour, circle(u, v, radius), z0, z1, **look)

    def slope(self, colour, a, b, c, d, rows=6):
        """A side of a roof, from its eaves a-b up to d-c."""
        for i in range(rows):
            s, t = i / rows, (i + 1) / rows
            self.face(lit(colour, .1 * s + .05 * (i % 2)), between(a, d, s), between(b, c, s), between(b, c, t), between(a, d, t), edge=False)
            self.line(lit(colour, -.2), .7, between(a, d, s), between(b, c, s))
        self.line(lit(colour, -.5), 1.1, a, b, c, d, a)

    def hip(self, colour, u0, v0, u1, v1, z, rise, eaves=4):
        u0, v0, u1, v1 = u0 - eaves, v0 - eaves, u1 + eaves, v1 + eaves
        inset = min(u1 - u0, v1 - v0) / 2
        a, b = (u0 + inset, v0 + inset, z + rise), (u1 - inset, v1 - inset, z + rise)
        far_u, far_v = (b[0], a[1], a[2]), (a[0], b[1], a[2])
        self.slope(lit(colour, -.2), (u0, v0, z), (u1, v0, z), far_u, a)
        self.slope(colour, (u0, v0, z), (u0, v1, z), far_v, a)
        self.slope(lit(colour, -.3), (u1, v0, z), (u1, v1, z), b, far_u)
        self.slope(lit(colour, .06), (u0, v1, z), (u1, v1, z), b, far_v)

    def gable(self, colour, wall, u0, v0, u1, v1, z, rise, eaves=4, rows=6):
        """The ridge runs along the longer side."""
        top, low, e = z + rise, z - eaves / 2, eaves
        if u1 - u0 >= v1 - v0:
            m = (v0 + v1) / 2
            self.slope(lit(colour, -.25), (u0 - e, v0 - e, low), (u1 + e, v0 - e, low), (u1 + e, m, top), (u0 - e, m, top), rows)
            self.face(lit(wall, -.3), (u1, v0, z), (u1, v1, z), (u1, m, top))
            self.slope(lit(colour, .04), (u0 - e, v1 + e, low), (u1 + e, v1 + e, low), (u1 + e, m, top), (u0 - e, m, top), rows)
        else:
            m = (u0 + u1) / 2
            self.slope(lit(colour, .1), (u0 - e, v0 - e, low), (u0 - e, v1 + e, low), (m, v1 + e, top), (m, v0 - e, top), rows)
            self.face(lit(wall, .08), (u0, v1, z), (u1, v1, z), (m, v1, top))
            self.slope(lit(colour, -.16), (u1 + e, v0 - e, low), (u1 + e, v1 + e, low), (m, v1 + e, top), (m, v0 - e, top), rows)

    def spire(self, colour, u, v, z, rings, stripe=None, sides=20):
        """A round body by the radius and height of its rings, from below."""
        order = sorted(range(sides), key=lambda i: math.sin(math.tau * (i + .5) / sides + math.pi / 4))
        for (r0, z0), (r1, z1) in zip(rings, rings[1:]):
            low, high = circle(u, v, r0, sides), circle(u, v, r1, sides)
            for i in order:
                j, angle = (i + 1) % sides, math.tau * (i + .5) / sides
                shade = lit(stripe if stripe and i // 2 % 2 else colour, .14 * math.sin(angle) - .26 * math.cos(angle) - .06 + z0 / rings[-1][1] * .14)
                self.face(shade, (*low[i], z + z0), (*low[j], z + z0), (*high[j], z + z1), (*high[i], z + z1), edge=False)
        rim = [(*p, z) for p in circle(u, v, rings[0][0], 24)]
        self.line(lit(colour, -.5), 1, *rim[-3:], *rim[:10])

    def cone(self, colour, u, v, radius, z, rise, stripe=None):
        self.spire(colour, u, v, z, [(radius, 0), (radius * .6, rise * .33), (radius * .28, rise * .66), (0, rise)], stripe)

    def dome(self, colour, u, v, radius, z):
        self.spire(colour, u, v, z, [(radius * math.cos(i * math.pi / 12), radius * 1.25 * math.sin(i * math.pi / 12)) for i in range(7)])

    def merlons(self, colour, a, b, z, step=13, size=3.4):
        count = max(1, round(math.dist(a, b) / step))
        for u, v in sorted((between(a, b, (i + .5) / count) for i in range(count)), key=sum):
            self.box(colour, u - size, v - size, u + size, v + size, z + size * 2.4, z)

    def keep(self, colour, u0, v0, u1, v1, z1, z0=0):
        """A block of stone with battlements."""
        self.box(colour, u0, v0, u1, v1, z1, z0, courses=9, top=lit(colour, -.12))
        a, b, c, d = square(u0 + 3, v0 + 3, u1 - 3, v1 - 3)
        for side in ((a, b), (a, d), (b, c), (d, c)):
            self.merlons(colour, *side, z1)

    def tower(self, colour, roof, u, v, radius, z1, rise, z0=0):
        self.drum(colour, u, v, radius, z1, z0, courses=9)
        self.drum(lit(colour, .1), u, v, radius + 2.5, z1 + 2, z1 - 6)
        self.cutout(DARK, (u + radius * .6, v + radius * .8, z1 - 26), ((-2.5, 0), (2.5, 0), (2.5, 10), (0, 13), (-2.5, 10)))
        self.cone(roof, u, v, radius + 5, z1 + 2, rise)

    def house(self, wall, roof, u0, v0, u1, v1, z, rise, hipped=False, door=True, **look):
        self.box(wall, u0, v0, u1, v1, z, **look)
        for side, start, end, plane in (("left", u0, u1, v1), ("right", v0, v1, u1)):
            count = max(1, round((end - start) / 24))
            if not look:  # half-timbered
                for i in range(count + 1):
                    self.opening(BEAM, side, plane, start + 1 + (end - start - 2) * i / count, 0, 1, z, arch=False)
            for i in range(count):
                place = start + (end - start) * (i + .5) / count
                is_door = door and side == "left" and i == count // 2
                if is_door:
                    self.opening(BEAM, side, plane, place, 0, 7, min(20, z * .6))
                for storey in range(is_door, max(1, int(z / 24))):
                    self.opening(LIGHT if side == "left" else lit(LIGHT, -.25), side, plane, place, min(10, z * .3) + storey * 23, 3.5, 8)
        if hipped:
            self.hip(roof, u0, v0, u1, v1, z, rise)
        else:
            self.gable(roof, wall, u0, v0, u1, v1, z, rise)

    def opening(self, colour, side, plane, middle, z, half, high, arch=True):
        """A door or window in the left or the right side of a body."""
        shape = [(-half, 0), (half, 0), (half, high)] + ([(half * .6, high + half * .7), (0, high + half), (-half * .6, high + half * .7)] if arch else []) + [(-half, high)]
        self.face(colour, *[(middle + s, plane, z + t) if side == "left" else (plane, middle + s, z + t) for s, t in shape])

    def shed(self, roof, u0, v0, u1, v1, z, rise=14):
        """A roof on posts."""
        self.shadow(square(u0, v0, u1, v1), z)
        for u, v in square(u0, v0, u1, v1):
            self.line(BEAM, 3.2, (u, v, 0), (u, v, z))
        self.gable(roof, TIMBER, u0, v0, u1, v1, z, rise, rows=4)

    # Things that stand about

    def flag(self, colour, u, v, z=0, high=30):
        self.line(BEAM, 1.6, (u, v, z), (u, v, z + high))
        self.cutout(colour, (u, v, z + high), ((0, 0), (9, 1), (21, -3), (14, -6), (20, -11), (9, -10), (0, -12)))

    def fence(self, *corners, colour=PLANK):
        for a, b in zip(corners, corners[1:]):
            count = max(1, round(math.dist(a, b) / 16))
            for i in range(count + 1):
                self.line(lit(colour, -.4), 2.4, (*between(a, b, i / count), 0), (*between(a, b, i / count), 14))
            for z in (5, 11):
                self.line(colour, 1.8, (*a, z), (*b, z))

    def barrel(self, u, v):
        self.drum(TIMBER, u, v, 5, 13, courses=4.5)

    def crate(self, u, v, z=0, half=7, colour=PLANK):
        self.box(colour, u - half, v - half, u + half, v + half, z + half * 1.9, z, boards=4.5)

    def logs(self, u0, u1, v, rows=3, radius=5.5):
        self.shadow(square(u0, v - radius, u1, v + rows * radius * 1.7), 20)
        for row in range(rows):
            for i in range(rows - row):
                middle, z = v + (i + row / 2) * radius * 1.8, radius + row * radius * 1.7
                self.line(lit(BEAM, -.3), radius * 2.1, (u0, middle, z), (u1, middle, z))
                self.line(lit(BEAM, .18), radius * 1.5, (u0, middle, z + .8), (u1, middle, z + .8))
                self.blob((238, 204, 140), (u1, middle, z), radius * .92, radius * 1.05)
                self.blob((214, 168, 104), (u1, middle, z), radius * .35, edge=False)

    def rock(self, colour, u, v, radius, high, z=0):
        low = [(*between((u, v), p, self.random.uniform(.85, 1.1)), z) for p in circle(u, v, radius, 7)]
        top = [(*between((u, v), p, self.random.uniform(.3, .55)), z + high * self.random.uniform(.82, 1)) for p in low]
        if z == 0:
            self.shadow([p[:2] for p in low], high)
        for i in sorted(range(7), key=lambda i: sum(low[i]) + sum(low[i - 1])):
            angle = math.tau * (i - .5) / 7
            self.face(lit(colour, .1 * math.sin(angle) - .3 * math.cos(angle) - .05), low[i - 1], low[i], top[i], top[i - 1])
        self.face(lit(colour, .25), *top)

    def fir(self, u, v, high=70, colour=(52, 110, 66)):
        self.shadow(circle(u, v, high * .17), high * .5)
        self.line(BEAM, high * .08, (u, v, 0), (u, v, high * .3))
        for i in range(4):
            self.spire(lit(colour, i * .04), u, v, high * (.2 + i * .18), [(high * (.22 - i * .042), 0), (0, high * (.36 - i * .033))], sides=10)

    def tree(self, u, v, high=70, colour=(86, 146, 58)):
        self.shadow(circle(u, v, high * .2), high * .5)
        self.line(BEAM, high * .09, (u, v, 0), (u, v, high * .45))
        crown = (u, v, high * .62)
        for light, count, spread, size, shift in ((-.32, 12, .23, .15, 0), (-.08, 12, .19, .12, .035), (.1, 10, .14, .085, .075), (.28, 7, .1, .045, .12)):
            for i in range(count):
                angle, far = math.tau * i / count, high * spread * self.random.uniform(.7, 1.1) * (i > 0)
                self.blob(lit(colour, light + self.random.uniform(-.03, .03)), crown, high * size * (1.3 if i == 0 else 1), edge=False,
                          dx=far * math.cos(angle) - high * shift * .7, dy=far * math.sin(angle) * .9 + high * shift)

    def horse(self, colour, u, v, flip=1):
        self.shadow(circle(u, v, 9), 6)
        self.cutout(DARK, (u, v), ((-13, 24), (-19, 20), (-20, 9), (-16, 13)), 1.15, flip)
        self.cutout(colour, (u, v), ((-14, 0), (-11, 0), (-9, 12), (5, 12), (6, 0), (9, 0), (11, 15), (15, 27), (21, 24), (23, 27), (16, 35),
                                     (14, 38), (11, 34), (4, 25), (-11, 25), (-15, 20)), 1.15, flip)
        self.cutout(DARK, (u, v), ((13, 37), (8, 34), (2, 25), (5, 25)), 1.15, flip)

    def target(self, u, v):
        for du in (-6, 6):
            self.line(BEAM, 2, (u + du, v - du, 0), (u, v, 22))
        for colour, radius in ((STRAW, 14), (LINEN, 11.5), (RED, 8.5), (LINEN, 5.5), (RED, 2.8)):
            self.blob(colour, (u, v, 23), radius * .9, radius, edge=radius == 14)

    def dummy(self, u, v):
        self.line(BEAM, 2.4, (u, v, 0), (u, v, 28))
        self.line(BEAM, 2.2, (u - 6, v + 6, 22), (u + 6, v - 6, 22))
        self.blob(STRAW, (u, v, 18), 5.5, 8)
        self.blob(STONE, (u, v, 30), 4)

    def soldier(self, u, v, colour=RED):
        self.shadow(circle(u, v, 4), 8)
        self.line(BEAM, 1.3, (u + 4, v - 4, 0), (u + 4, v - 4, 36))
        self.cutout(LINEN, (u + 4, v - 4, 34), ((-2, 0), (2, 0), (0, 7)))
        self.cutout(colour, (u, v), ((-4, 0), (-1, 0), (0, 6), (1, 0), (4, 0), (5, 20), (-5, 20)))
        self.blob((200, 206, 214), (u, v, 23), 4)
        self.blob(GOLD, (u, v, 12), 4, 5, dx=-4)

    def tent(self, colour, stripe, u, v, radius, z=20):
        self.drum(LINEN, u, v, radius, z)
        self.cutout(DARK, (u + radius * .55, v + radius * .83), ((-radius * .26, 1), (radius * .26, -1), (0, z)))
        self.cone(colour, u, v, radius + 3, z, radius * 1.35, stripe)

    def flame(self, u, v, z, size=1.0, colours=((240, 110, 30), LIGHT)):
        for colour, scale in zip(colours, (size, size * .55)):
            self.cutout(colour, (u, v, z), ((-4, 0), (4, 0), (8, 6), (5, 15), (3, 11), (0, 22), (-4, 12), (-6, 14), (-8, 6)), scale)

    def sign(self, symbol, u, v, z, side=34):
        """One of the game's symbols, for what a shape alone does not tell."""
        side *= self.k
        layer = Image.new("RGBA", (round(side * 1.3),) * 2)
        symbol(Pen(layer, side * .15, side * .15, side / 100))
        x, y = self.at(u, v, z)
        self.body.alpha_composite(finish(layer, side / 100), (round(x - side * .65), round(y - side * .65)))

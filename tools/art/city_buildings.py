"""What stands in the player's city: its buildings, the wall, houses and trees."""
import math
import re

import city_plan
import symbols
from city_solids import *  # its colours


def castle(s, roof=BLUE, ground=PAVING):
    s.lot(ground, 12, 128)
    s.tower(PALE_STONE, roof, -92, -92, 19, 112, 56)
    s.keep(STONE, -92, -100, 92, -84, 54)
    s.keep(STONE, -100, -92, -84, 92, 54)
    s.tower(PALE_STONE, roof, 92, -92, 19, 96, 54)
    s.tower(PALE_STONE, roof, -92, 92, 19, 96, 54)
    s.keep(PALE_STONE, -62, -62, 36, 36, 140)
    for z in (74, 106):
        for place in (-42, -13, 16):
            s.opening(LIGHT, "left", 36, place, z, 5, 13)
            s.opening(lit(LIGHT, -.25), "right", 36, place, z, 5, 13)
    s.tower(PALE_STONE, roof, -13, -13, 27, 208, 74, 140)
    s.flag(RED, -13, -13, 282, 34)
    s.house(PLASTER, roof, 36, -50, 72, 24, 58, 26, door=False, courses=9)
    s.tower(PALE_STONE, roof, 38, 38, 12, 150, 40)
    s.keep(STONE, 84, -76, 100, 92, 54)
    s.keep(STONE, -76, 84, 92, 100, 54)
    for v in (-40, 0, 40):
        s.face(RED, (100, v - 7, 48), (100, v + 7, 48), (100, v + 7, 22), (100, v, 14), (100, v - 7, 22))
    s.keep(PALE_STONE, -30, 78, 30, 110, 78)
    s.opening(DARK, "left", 110, 0, 0, 17, 34)
    s.opening(TIMBER, "left", 110, 0, 0, 14, 33)
    s.line(BEAM, 1, (0, 110, 0), (0, 110, 46))
    s.patch(RED, -13, 110, 13, 128, 1)
    s.sign(symbols.crown, 0, 110, 65, 24)
    s.tower(PALE_STONE, roof, 92, 92, 19, 84, 52)
    for u, v in ((92, -92), (-92, 92)):
        s.flag(GOLD, u, v, 150, 22)


def market(s):
    s.lot(PAVING, 8)
    s.house(PLASTER, CLAY, -68, -68, 10, -22, 50, 30)
    for u, v, colour, goods in ((46, -42, BLUE, GOLD), (-42, 38, GREEN, CLAY), (34, 34, RED, GREEN)):
        s.box(TIMBER, u - 20, v - 4, u + 20, v + 20, 12, boards=6)
        for i in range(5):
            s.blob(goods if i % 2 else RED, (u - 15 + i * 7.5, v + 14, 15), 4)
        for du in (-22, 22):
            s.line(BEAM, 2, (u + du, v + 16, 0), (u + du, v + 16, 36))
        s.line(BEAM, 2, (u + 22, v - 18, 0), (u + 22, v - 18, 46))
        for i in range(6):
            a, b = u - 24 + i * 8, u - 16 + i * 8
            s.face(LINEN if i % 2 else colour, (a, v - 20, 47), (b, v - 20, 47), (b, v + 17, 37), (b, v + 17, 32), (a, v + 17, 32), (a, v + 17, 37), edge=False)
    s.barrel(68, 4)


def embassy(s):
    s.lot(PAVING, 8)
    s.house(LINEN, TEAL, -58, -58, 58, 14, 54, 34, hipped=True, courses=14)
    portico(s, TEAL, -22, 14, 22, 40, 42)
    for u, colour in ((-66, RED), (-42, GOLD), (42, BLUE), (66, GREEN)):
        s.flag(colour, u, 60, 0, 62)


def portico(s, roof, u0, v0, u1, v1, z):
    s.box(PALE_STONE, u0 - 3, v0, u1 + 3, v1 + 5, 5)
    count = round((u1 - u0) / 15)
    for u, v in [(u1, v) for v in range(v0 + 6, v1 - 8, 16)] + [(u0 + (u1 - u0) * i / count, v1) for i in range(count + 1)]:
        s.drum(LINEN, u, v, 3.4, z, 5)
    s.box(LINEN, u0 - 3, v0, u1 + 3, v1 + 3, z + 5, z)
    s.gable(roof, LINEN, u0 - 3, min(v0, v1 - (u1 - u0) - 4), u1 + 3, v1 + 3, z + 5, (u1 - u0) * .3, eaves=2)


def academy(s):
    s.lot(PAVING, 8)
    s.tower(PALE_STONE, PURPLE, 44, -54, 14, 96, 42)
    s.house(PALE_STONE, PURPLE, -58, -44, 42, 40, 52, 12, hipped=True, courses=13)
    s.drum(LINEN, -8, -2, 28, 82, 58, boards=4)
    s.dome(PURPLE, -8, -2, 30, 82)
    s.line(GOLD, 7, (-8, -2, 112), (12, -22, 138))
    s.sign(symbols.book, 58, 30, 24, 44)
    s.tree(-62, 62, 44)


def depot(s):
    s.lot(EARTH)
    s.drum(STONE, 46, -48, 20, 70, courses=9)
    s.cone(STRAW, 46, -48, 24, 70, 32)
    s.box(TIMBER, -62, -66, 14, 34, 42, boards=7)
    s.gable((140, 96, 62), TIMBER, -62, -66, 14, 34, 42, 36)
    s.opening(DARK, "left", 34, -24, 0, 17, 32, arch=False)
    for u, v, z in ((40, 0, 0), (58, 0, 0), (49, 0, 13), (40, 20, 0), (-60, 56, 0)):
        s.crate(u, v, z, 8)
    for u, v in ((62, 28), (24, 52), (38, 58)):
        s.barrel(u, v)


def guardhouse(s):
    s.lot(PAVING, 8)
    s.keep(STONE, -58, -58, -8, -8, 100)
    s.flag(BLUE, -33, -33, 100, 40)
    s.house(STONE, SLATE, -8, -54, 62, 4, 40, 26, courses=9)
    s.keep(STONE, -56, -8, -12, 44, 46)
    s.sign(symbols.shield, -34, 44, 25, 32)
    s.soldier(14, 34, BLUE)
    s.soldier(50, 34, BLUE)


def mine(s, rock, ore):
    s.lot(lit(EARTH, -.1))
    for u, v, radius, high in ((-30, -30, 46, 96), (30, -40, 34, 62), (-44, 24, 32, 56), (0, -2, 38, 66)):
        s.rock(rock, u, v, radius, high)
    for u, v, z in ((-20, -10, 76), (40, -24, 36), (-44, 44, 26), (26, 6, 30), (-34, 0, 60), (48, -40, 30)):
        s.cutout(ore, (u, v, z), ((-6, 0), (0, -4), (7, 1), (3, 8), (-3, 7)))
    s.opening(DARK, "left", 36, 0, 0, 15, 32, arch=False)
    s.line(PLANK, 5, (-16, 37, 0), (-16, 37, 34), (16, 37, 34), (16, 37, 0))
    for v in range(40, 78, 7):
        s.line(BEAM, 2.4, (-12, v), (12, v))
    for u in (-7, 7):
        s.line(STONE, 1.6, (u, 36), (u, 78))
    s.box(SLATE, -9, 50, 9, 70, 18, 4)
    for v in (54, 66):
        s.blob(DARK, (9, v, 4), 3.5, 4)
        s.blob(ore, (0, v, 21), 7, 5)
    for u, v in ((54, 14), (64, 30), (46, 34)):
        s.rock(ore, u, v, 11, 16)


def hall_of_war(s):
    s.lot(lit(PAVING, -.15), 8)
    s.house(DARK_STONE, (150, 40, 40), -60, -58, 60, 26, 48, 24, hipped=True, courses=10)
    s.box(DARK_STONE, -30, -38, 30, 6, 86, 62, courses=8)
    s.hip((150, 40, 40), -30, -38, 30, 6, 86, 28, eaves=7)
    s.sign(symbols.swords, 0, -16, 132, 48)
    for u in (-34, 34):
        s.drum(DARK_STONE, u, 54, 6, 18)
        s.flame(u, 54, 18)


def chimney(s, colour, u, v, radius, z):
    s.drum(colour, u, v, radius, z, courses=8)
    s.drum(colour, u, v, radius + 2, z + 3, z - 3, top=DARK)
    for i in range(3):
        s.blob(lit((196, 196, 200), i * .2), (u, v, z + 10 + i * 9), 6 + i * 2, dx=i * i * 3, edge=False)


def steelworks(s):
    s.lot(lit(PAVING, -.3), 8)
    chimney(s, CLAY, -48, -30, 9, 112)
    chimney(s, CLAY, -10, -54, 9, 104)
    s.house((168, 92, 68), SLATE, -60, -22, 30, 34, 42, 24, courses=7)
    s.spire(DARK_STONE, 52, -24, 0, [(22, 0), (22, 24), (12, 62)])
    s.flame(52, -24, 60, 1.2)
    for u, z in ((34, 0), (48, 0), (41, 7)):
        s.box((150, 190, 220), u - 5, 44, u + 5, 68, z + 7, z)


def army_tent(s):
    s.lot(GRASS)
    s.patch(SAND, -60, -60, 66, 66)
    s.tent(RED, LINEN, -18, -18, 40, 28)
    s.flag(GOLD, -18, -18, 80, 28)
    s.tent(BLUE, LINEN, 52, -34, 20, 16)
    s.tent(BLUE, LINEN, -36, 52, 20, 16)
    s.drum(DARK_STONE, 44, 26, 8, 3)
    s.flame(44, 26, 3)


def hospital(s):
    s.lot(GRASS)
    s.patch(PAVING, -20, 20, 14, 79, 3)
    s.house(LINEN, (226, 232, 238), -62, -56, 56, 22, 44, 36, courses=22)
    for a, b in ((22, .13), (7, .36)):  # a cross on the roof
        s.face(RED, *[(-3 + du, 26 - 43 * t, 42 + 38 * t) for du, t in ((-a, .5 - b), (a, .5 - b), (a, .5 + b), (-a, .5 + b))], edge=False)
    for u in (-58, -36, 36, 58):
        s.box(LINEN, u - 6, 40, u + 6, 66, 8, top=(130, 190, 220))
        s.box(LINEN, u - 6, 40, u + 6, 47, 11, 8)


def quarry(s):
    s.lot((170, 146, 110))
    for u0, v0, u1, v1, z in ((-74, -74, 0, -34, 66), (-74, -34, -38, 20, 50), (0, -74, 50, -40, 42), (-38, -34, 10, -4, 26), (-74, 20, -46, 54, 24)):
        s.box((186, 186, 186), u0, v0, u1, v1, z * .8, courses=14)
        if z > 40:
            s.rock((160, 158, 156), u0 + 18, v0 + 18, 17, 22, z * .8)
    s.line(BEAM, 4.5, (44, -12, 0), (44, -12, 88))
    s.line(TIMBER, 4, (54, -36, 68), (26, 34, 98))
    s.line(DARK, 1, (26, 34, 98), (26, 34, 54))
    for u, v, z in ((-14, 54, 0), (60, 24, 0), (8, 56, 0), (-3, 55, 17), (26, 34, 38)):
        s.box(LINEN, u - 9, v - 9, u + 9, v + 9, z + 17, z)


def lumber_mill(s):
    s.lot(GRASS)
    s.patch((186, 152, 100), -50, -30, 74, 74)
    for u, v, high in ((-58, -58, 104), (-8, -64, 84), (-64, -4, 88), (46, -62, 76)):
        s.fir(u, v, high)
    s.house(TIMBER, (128, 84, 52), -42, -34, 22, 12, 32, 26, courses=5.5)
    s.logs(30, 68, -22)
    s.box(PLANK, 14, 38, 62, 54, 10)
    s.cutout((214, 222, 230), (38, 46, 20), [((17 - i % 2 * 4) * math.cos(i * math.tau / 28), (17 - i % 2 * 4) * math.sin(i * math.tau / 28)) for i in range(28)])
    s.blob(SLATE, (38, 46, 20), 3)
    s.logs(-58, -10, 42)


def farm(s):
    s.lot(GRASS)
    s.patch((122, 86, 52), -74, -6, 74, 74)
    s.patch((122, 86, 52), 14, -74, 74, -6)
    s.house(PLASTER, STRAW, -68, -62, -2, -22, 28, 26)
    s.spire(PLASTER, 34, -52, 0, [(17, 0), (11, 62)])
    s.cone(RED, 34, -52, 14, 62, 20)
    for i in range(4):
        c, n = math.cos(.5 + i * math.pi / 2), math.sin(.5 + i * math.pi / 2)
        s.cutout(LINEN, (42, -40, 62), [(a * c - b * n, a * n + b * c) for a, b in ((0, 0), (42, 0), (42, 11), (10, 8))])
    s.blob(BEAM, (42, -40, 62), 3)
    for v in (-18, 2, 17, 32, 47, 62):
        for u in range(20 if v < 0 else -70, 72, 3):
            colour = lit((238, 196, 70), s.random.uniform(-.2, .25))
            for dv in (0, 5):
                s.line(lit(colour, -.15), 1.6, (u, v + dv, 0), (u, v + dv, 10))
                s.blob(colour, (u, v + dv, 12), 1.8, 4, edge=False)


def trap_workshop(s):
    s.lot(EARTH)
    s.house(DARK_STONE, (110, 122, 70), -64, -64, 24, -4, 42, 30, courses=9)
    for u in range(-66, 6, 11):  # stakes
        s.line(BEAM, 4, (u, 62, 0), (u, 36, 26))
        s.line(PLANK, 4, (u, 40, 0), (u, 66, 26))
    for u, v in ((54, -48), (60, -28), (44, -30)):
        s.rock(STONE, u, v, 11, 18)
    s.sign(symbols.trap, 44, 26, 16, 52)


def watchtower(s):
    """Low enough for the sign of the hunt, which stands above its roof."""
    s.lot(GRASS)
    s.patch(PAVING, -44, -44, 44, 79, 6)
    s.tree(40, -58, 56)
    s.box(STONE, -22, -22, 22, 22, 76, courses=7)
    s.opening(BEAM, "left", 22, 0, 0, 8, 20)
    s.opening(DARK, "left", 22, 0, 42, 3, 14)
    s.box(TIMBER, -30, -30, 30, 30, 90, 74, boards=6)
    s.flame(0, 0, 88, 1.1)
    for u, v in square(-27, -27, 27, 27)[1:]:
        s.line(BEAM, 3, (u, v, 90), (u, v, 120))
    s.hip(RED, -28, -28, 28, 28, 120, 34)
    s.soldier(-34, 50)


def turret(s):
    s.lot(PAVING, 8)
    s.drum(STONE, 0, 0, 46, 14, courses=7)
    s.drum(STONE, 0, 0, 36, 78, 14, courses=9)
    s.drum(PALE_STONE, 0, 0, 43, 92, 76, courses=8, top=TIMBER)
    for u, v in sorted(circle(0, 0, 39, 12), key=sum):
        s.box(PALE_STONE, u - 4, v - 4, u + 4, v + 4, 102, 92)
    s.cutout(BEAM, (22, 29, 14), ((-8, 0), (8, -2), (8, 20), (0, 27), (-8, 22)))
    s.sign(symbols.bow, 0, 0, 118, 58)


def gatehouse(s):
    """Stands for the wall in lists."""
    s.lot(GRASS)
    s.tower(STONE, BLUE, -54, 0, 19, 84, 44)
    s.keep(STONE, -40, -14, 44, 14, 62)
    s.opening(BEAM, "left", 14, -6, 0, 16, 30)
    s.tower(STONE, BLUE, 54, 0, 19, 84, 44)


def temple(s):
    s.lot(PALE_STONE, 8)
    s.box(PALE_STONE, -46, -66, 46, 62, 4)
    s.box(lit(PALE_STONE, -.2), -30, -56, 28, 30, 56, 4)
    s.opening(LIGHT, "left", 30, 0, 5, 9, 26)
    portico(s, GOLD, -36, -60, 36, 50, 56)
    for u in (-62, 62):
        s.drum(PALE_STONE, u, 62, 5, 18)
        s.flame(u, 62, 18)


def barracks(s):
    s.lot(SAND)
    s.keep(STONE, -70, -70, -28, -28, 88)
    s.flag(RED, -49, -49, 88, 40)
    s.house(STONE, RED, -28, -68, 68, -22, 42, 26, courses=9)
    s.house(STONE, RED, -68, -28, -26, 52, 38, 24, courses=9)
    s.sign(symbols.swords, -47, 52, 50, 26)
    for u, v in sorted(((u, v) for u in (10, 34, 58) for v in (14, 44)), key=sum):
        s.soldier(u, v)


def stable(s):
    s.lot(GRASS)
    s.patch((190, 160, 104), -60, -20, 70, 70)
    s.box(TIMBER, -70, -70, 68, -24, 36, boards=7)
    for u in (-50, -17, 16, 49):
        s.opening(DARK, "left", -24, u, 0, 9, 20)
        s.opening(PLANK, "left", -24, u, 0, 9, 11, arch=False)
    s.gable(STRAW, TIMBER, -70, -70, 68, -24, 38, 30)
    s.fence((-74, -20), (-74, 74))
    s.crate(-58, 0, colour=STRAW)
    s.horse(LINEN, 48, 4, -1)
    s.horse((150, 88, 46), -30, 44)
    s.horse((84, 62, 54), 34, 48)
    s.fence((74, -20), (74, 74), (-74, 74))


def archery_range(s):
    s.lot(GRASS)
    s.patch(SAND, -14, -72, 72, 72)
    s.house(TIMBER, GREEN, -70, -66, -20, 44, 44, 32, boards=7)
    s.flag(GREEN, -45, -50, 74, 32)
    for u in (4, 34, 62):
        s.target(u, -46)
    s.sign(symbols.bow, -45, 46, 54, 30)
    for u in (14, 48):
        s.line(LINEN, 1.2, (u, -26), (u, 36))
        s.soldier(u, 48, GREEN)


def siege_workshop(s):
    s.lot(EARTH)
    s.house(TIMBER, SLATE, -70, -70, 40, -26, 46, 28, boards=7)
    s.logs(-70, -44, 0)
    for v in (22, 52):
        s.box(TIMBER, -24, v - 3, 58, v + 3, 15, 8)
        s.line(BEAM, 5, (8, v, 14), (26, v, 54), (44, v, 14))
        if v == 22:
            s.line(BEAM, 5, (26, 22, 54), (26, 52, 54))
            s.line(PLANK, 6, (46, 37, 26), (-8, 37, 78))
            s.blob(BEAM, (-10, 37, 79), 11, 6)
            s.blob(STONE, (-10, 37, 86), 8)
        for u in (-12, 48):
            s.blob(BEAM, (u, v + 4, 10), 9, 11)
            s.blob(PLANK, (u, v + 4, 10), 3.5, 4)
    for u, v in ((62, -34), (66, -18), (52, -16)):
        s.blob(STONE, (u, v, 6), 7)


def drill_ground(s, half=79):
    """Little stands on it, and the middle of each side is open: soldiers march in and stand in rows."""
    s.lot(SAND, half=half)
    floor, edge, gap = ImageDraw.Draw(s.floor), half - 4, half * .55
    for t in (-1, -1 / 3, 1 / 3, 1):
        a, b = t * (half - 14), half - 14
        s.line(lit(SAND, .5), 1.6, (a, -b), (a, b), on=floor)
        s.line(lit(SAND, .5), 1.6, (-b, a), (b, a), on=floor)
    s.fence((-edge, -gap), (-edge, -edge), (-gap, -edge))
    s.tent(BLUE, LINEN, 26 - edge, 26 - edge, 22)
    s.flag(RED, 26 - edge, 26 - edge, 48, 22)
    for flip in (1, -1):
        def side(u, v):
            return (u, v)[::flip]
        s.fence(side(gap, -edge), side(edge, -edge), side(edge, -gap))
        s.flag(RED, *side(edge, -edge), 0, 58)
        for i in range(2):
            (s.dummy if flip > 0 else s.target)(*side(gap + i * 26, 14 - edge))
    s.fence((edge, gap), (edge, edge), (gap, edge))


def wishing_well(s):
    s.lot(GRASS)
    s.patch(PAVING, -52, -52, 52, 52, 6)
    s.tree(-60, -60, 62, (226, 140, 170))
    s.drum(STONE, 0, 0, 30, 20, courses=7)
    s.face(WATER, *[(*p, 20) for p in circle(0, 0, 24)])
    for u in (-27, 27):
        s.line(BEAM, 4.5, (u, 0, 20), (u, 0, 68))
    s.line(DARK, 1, (0, 0, 66), (0, 0, 38))
    s.drum(GOLD, 0, 0, 5, 40, 31)
    s.gable(TEAL, TIMBER, -30, -15, 30, 15, 68, 18)
    for u, v in ((-64, 64), (64, -64), (64, 10), (10, 64)):
        s.tree(u, v, 26, (226, 140, 170))


def forge(s):
    s.lot(lit(PAVING, -.25), 8)
    s.house(DARK_STONE, (132, 72, 52), -66, -62, 22, 4, 42, 32, courses=9)
    chimney(s, DARK_STONE, 40, -34, 11, 104)
    s.box(DARK_STONE, 24, -22, 62, 8, 34, courses=8)
    s.opening((255, 130, 30), "left", 8, 43, 4, 11, 12)
    s.flame(43, 9, 4, .8)
    s.drum(BEAM, 0, 46, 11, 12)
    s.cutout((150, 160, 176), (0, 46, 11), ((-13, 0), (13, 0), (7, 6), (7, 12), (18, 15), (18, 23), (-28, 23), (-16, 14), (-7, 12), (-7, 6)))
    s.sign(symbols.hammer, 0, 46, 50, 32)
    s.barrel(58, 40)


def workshop(s):
    s.lot(PAVING, 8)
    s.house(PLASTER, (214, 140, 56), -62, -62, 2, 30, 52, 34)
    s.box(TIMBER, 18, -44, 50, -8, 14, boards=6)
    s.crate(34, -26, 14, 5, TEAL)
    s.shed((214, 140, 56), 4, -56, 62, -4, 40)
    s.sign(symbols.gear, -30, 32, 66, 40)
    s.crate(44, 36)
    s.barrel(22, 52)


def hall_of_spirits(s):
    s.lot((120, 126, 140), 8)
    s.tower(DARK_STONE, (70, 60, 110), -40, -46, 16, 96, 52)
    s.house(DARK_STONE, (70, 60, 110), -34, -44, 34, 36, 46, 46, courses=9)
    for u in (-54, 54):
        s.box(DARK_STONE, u - 5, 50, u + 5, 60, 28)
        s.flame(u, 55, 28, 1.3, ((80, 200, 230), LINEN))


DESIGNS = {
    400: castle, 401: market, 402: embassy, 403: academy, 404: depot, 405: guardhouse, 406: lambda s: mine(s, (168, 138, 96), GOLD),
    407: hall_of_war, 409: steelworks, 410: army_tent, 411: hospital, 412: quarry, 413: lumber_mill,
    414: lambda s: mine(s, (104, 102, 116), (176, 204, 228)), 415: farm, 416: trap_workshop, 417: watchtower, 418: turret, 419: gatehouse,
    421: temple, 423: barracks, 424: stable, 425: archery_range, 426: siege_workshop, 427: drill_ground, 428: wishing_well, 429: forge,
    430: workshop, 440: hall_of_spirits,
}
KINDS = "(" + "|".join(map(str, DESIGNS)) + ")"


def tavern(s):
    s.lot(PAVING, 8)
    s.house(PLASTER, CLAY, -56, -56, 40, 30, 52, 36)
    s.house(PLASTER, CLAY, 40, -34, 66, 22, 30, 16, door=False)
    for u, v in ((-50, 56), (-30, 62), (58, 48)):
        s.barrel(u, v)
    s.sign(symbols.bottle, 6, 46, 58, 30)


def event_hall(s):
    s.lot(PAVING, 8)
    s.house(LINEN, RED, -54, -54, 46, 26, 46, 26, hipped=True, courses=12)
    portico(s, GOLD, -26, 26, 26, 46, 34)
    for u, v, colour in ((-60, 56, GOLD), (60, 56, GOLD), (60, -46, BLUE)):
        s.flag(colour, u, v, 0, 70)


def merchant_stall(s):
    s.patch(SAND, -66, -66, 66, 66)
    s.tent(PURPLE, GOLD, -22, -22, 36, 30)
    for u, v, z in ((30, -20, 0), (30, 0, 0), (30, -10, 13), (-40, 44, 0), (-20, 48, 0)):
        s.crate(u, v, z, 8)
    for u, colour in ((-8, RED), (4, GOLD), (16, GREEN)):
        s.blob(colour, (u, 50, 6), 7)
    s.barrel(52, 30)


def friends_house(s):
    s.lot(PAVING, 8)
    s.house(PALE_STONE, GREEN, -60, -40, 46, 30, 44, 32)
    s.flag(GREEN, -50, 56, 0, 74)
    s.flag(GOLD, 56, 44, 0, 74)
    s.sign(symbols.people, -6, 34, 58, 34)


def task_board(s):
    s.patch(PAVING, -50, -50, 50, 50, 6)
    for u in (-38, 38):
        s.box(BEAM, u - 4, -4, u + 4, 4, 92)
    s.box(PLANK, -42, -3, 42, 3, 84, 22, boards=5)
    for u, z, colour in ((-28, 48, LINEN), (-4, 40, lit(GOLD, .4)), (20, 50, LINEN), (-14, 62, lit(GOLD, .4))):
        s.face(colour, (u - 8, 4, z), (u + 8, 4, z), (u + 8, 4, z + 17), (u - 8, 4, z + 17))
    s.gable(CLAY, BEAM, -48, -10, 48, 10, 88, 14)


def card_house(s):
    s.lot(PAVING, 8)
    s.drum(PALE_STONE, 0, 0, 46, 8)
    s.drum(LINEN, 0, 0, 34, 54, 8, boards=5)
    s.dome(GOLD, 0, 0, 38, 54)
    s.sign(symbols.moon, 22, 30, 40, 30)


def dungeon(s):
    s.lot(GRASS)
    for u, v, radius, high in ((-44, -40, 34, 84), (8, -50, 30, 66), (-52, 14, 28, 58), (-16, -10, 40, 92), (42, -12, 22, 40)):
        s.rock(DARK_STONE, u, v, radius, high)
    s.opening(lit(STONE, -.1), "left", 34, 4, 0, 25, 34)
    s.opening(DARK, "left", 35, 4, 0, 19, 30)
    for u in (-30, 38):
        s.drum(STONE, u, 44, 5, 20)
        s.flame(u, 44, 20)


def recruit_tent(s):
    s.patch(SAND, -60, -60, 60, 60)
    s.tent(TEAL, LINEN, -8, -8, 42, 30)
    s.flag(GOLD, -8, -8, 86, 26)
    s.crate(52, 20)


def notice(s):
    s.patch(EARTH, -64, -64, 64, 64)
    s.fence((-64, -64), (64, -64), (64, 64), (-64, 64), (-64, -64))
    s.logs(-40, 10, -20)
    for u in (-16, 24):
        s.box(BEAM, u - 3, 36, u + 3, 42, 44)
    s.box(PLANK, -24, 37, 32, 41, 50, 24, boards=5)
    s.sign(symbols.hammer, 4, 44, 38, 24)


def dragon_yard(s):
    s.lot(SAND)
    s.fence((-72, -72), (72, -72), (72, 72), (-72, 72), (-72, -72))
    s.tower(STONE, RED, -50, -50, 16, 60, 32)
    s.rock(DARK_STONE, 34, -40, 24, 34)
    s.drum(EARTH, 6, 12, 34, 8)
    for u, v in ((-4, 10), (14, 4), (10, 20)):
        s.blob(lit(PURPLE, .3), (u, v, 14), 8, 11)


def mailbox(s):
    s.box(BEAM, -4, -4, 4, 4, 34)
    s.box(BLUE, -14, -10, 14, 10, 56, 34)
    s.gable(lit(BLUE, -.2), BLUE, -14, -10, 14, 10, 56, 10)


def banner_stand(s):
    s.drum(PALE_STONE, 0, 0, 22, 8)
    s.drum(STONE, 0, 0, 14, 16, 8)
    s.line(BEAM, 4, (0, 0, 16), (0, 0, 150))
    s.face(RED, (2, 0, 146), (52, 0, 140), (40, 0, 122), (52, 0, 104), (2, 0, 98))
    s.blob(GOLD, (0, 0, 152), 5)


def mine_mouth(s):
    s.lot(GRASS)
    mine(s, STONE, GOLD)


SPECIAL = {
    "tavern": tavern, "events": event_hall, "merchant": merchant_stall, "friends": friends_house, "tasks": task_board,
    "card": card_house, "dungeon": dungeon, "newcomer": recruit_tent, "notice": notice, "dragons": dragon_yard,
    "mailbox": mailbox, "banner": banner_stand, "goldmine": mine_mouth,
}


def special(name, w, h):
    s = Solids(w, h, h * .275, .62 * w / 210, name)
    SPECIAL[re.search(r"place_([a-z]+)", name)[1]](s)
    return s.done()


def building(name, w, h):
    """In any size; the corners of its lot touch the picture's sides and lower edge."""
    kind = int(re.search(KINDS + "000", name)[1])
    width, height = (530, 460) if kind == 400 else (332, 296)
    zoom = min(w / width, h / height)
    s = Solids(w, h, width / 4 * zoom, zoom, kind)
    DESIGNS[kind](s)
    return s.done()


def winter_castle(name, w, h):
    s = Solids(w, h, w / 4, seed=name)
    castle(s, SNOW, SNOW)
    return s.done()


def yard(name, w, h):
    s = Solids(w, h, w / 4, w / 660)
    drill_ground(s, 161)
    return s.done()


def plot(name, w, h, colour, rim):
    """A lot that waits for its building."""
    s = Solids(w, h, h / 2, w / 332, name)
    s.lot(rim, 12, 76)
    s.patch(colour, -63, -63, 63, 63)
    for u0, v0, u1, v1 in ((-20, -5, 20, 5), (-5, -20, 5, 20)):
        s.face(lit(colour, .3), *[((u + v) * .8, (v - u) * .8) for u, v in square(u0, v0, u1, v1)], edge=False)
    return s.done()


# The wall and the scenery stand with their middle this far above the picture's lower edge.
FOOT = 60


def wall(name, w, h):
    """A piece of the wall, a gate, or the door of one, in the direction that the name tells."""
    x, y = next(step for direction, step in city_plan.PIECES.items() if direction in name)
    is_gate = "wall" not in name
    if is_gate:
        x, y = x * 1.25, y * 1.25
    s = Solids(w, h, FOOT)
    b = ((x / 2 - y) / 2, (-x / 2 - y) / 2)
    a, length, high = (-b[0], -b[1]), math.hypot(*b), 86 if is_gate else 56
    across = (-b[1] / length * 11, b[0] / length * 11)  # towards the viewer

    def at(t, side):
        u, v = between(a, b, t)
        return u + across[0] * side, v + across[1] * side

    arch = [(*at(.5 + .2 * math.cos(i * math.pi / 10), 1), 44 + 26 * math.sin(i * math.pi / 10)) for i in range(11)]
    arch = [(*at(.7, 1), 0), *arch, (*at(.3, 1), 0)]
    if "door" in name:
        s.face(lit(TIMBER, -.15), *arch)
        for u, v, z in arch[2:-2]:
            s.line(BEAM, 1, (u, v, 0), (u, v, z))
        for z in (12, 38):
            s.line(SLATE, 4, (*at(.3, 1), z), (*at(.7, 1), z))
        return s.done()
    s.prism(STONE, [at(0, -1), at(1, -1), at(1, 1), at(0, 1)], 0, high, courses=9.4, top=lit(STONE, -.08))
    s.shadows.paste(0, (0, 0, *s.shadows.size))  # the ground has it, without seams
    for side in (-.75, .75):
        s.merlons(lit(STONE, .1), at(0, side), at(1, side), high, step=16)
    if is_gate:
        s.face(DARK, *arch)
        s.line(PALE_STONE, 4, *arch)
    return s.done()


def wall_tower(name, w, h):
    s = Solids(w, h, FOOT)
    s.tower(STONE, BLUE, 0, 0, 25, 88, 48)
    return s.done()


def scenery(name, w, h):
    s = Solids(w, h, FOOT, seed=name)
    kind, number = re.fullmatch(r"city_([a-z]+)_?(\d?)\.png", name).groups()
    number = int(number or 0)
    if kind == "tree" and number < 4:
        s.tree(0, 0, 112, ((84, 144, 58), (116, 156, 54), (206, 150, 56))[number - 1])
    elif kind == "tree":
        s.fir(0, 0, 128)
    elif kind == "bush":
        for u, v in ((-6, 4), (5, -6), (5, 6)):
            s.tree(u, v, 30, (92, 146, 62))
    elif kind == "rock":
        s.rock(STONE, -4, -4, 20, 30)
        s.rock(STONE, 18, 6, 10, 13)
    elif kind == "cottage":  # small and dull, so that nobody takes it for a building to tap
        u, v = (24, 16) if number % 2 else (16, 24)
        s.house(lit(PLASTER, -.08), ((164, 112, 82), (176, 150, 96), (128, 122, 122))[number - 1], -u, -v, u, v, 23, 19)
    elif kind == "lighthouse":
        s.lot(PAVING, 6, 56)
        s.house(PLASTER, CLAY, 0, -46, 48, -10, 26, 20)
        for i in range(4):
            s.drum(RED if i % 2 else LINEN, -14, 14, 22 - i * 2, 28 * (i + 1), 28 * i)
        s.drum(LIGHT, -14, 14, 11, 130, 112, boards=3)
        s.cone(SLATE, -14, 14, 17, 130, 20)
    elif kind == "pier":
        for v in range(-90, 91, 30):
            s.line(BEAM, 5, (20, v, -12), (20, v, 14))
        for v in range(-92, 90, 8):
            s.box(lit(PLANK, s.random.uniform(-.2, 0)), -20, v, 20, v + 8, 6, 3)
        s.crate(-8, -60, 6)
        s.crate(-8, -42, 6, 5)
    elif kind == "boat":
        s.cutout(BEAM, (0, 0), ((-44, 18), (-30, 0), (28, 0), (50, 22), (24, 14), (-24, 13)))
        s.line(BEAM, 2.5, (0, 0, 12), (0, 0, 96))
        s.cutout(LINEN, (0, 0), ((3, 94), (26, 62), (38, 26), (3, 22)))
        s.cutout(RED, (0, 0), ((-3, 80), (-32, 24), (-3, 24)))
    elif kind == "stall":
        s.box(PLANK, -26, -12, 26, 12, 18)
        s.crate(-18, 22, 0)
        s.crate(8, 24, 0, 5)
        for u, v in ((-30, -22), (30, -22), (-30, 22), (30, 22)):
            s.line(BEAM, 3, (u, v, 0), (u, v, 50))
        for i in range(6):
            s.box(LINEN if i % 2 else RED, -33 + i * 11, -26, -22 + i * 11, 26, 56, 50)
    elif kind == "lift":  # a crane with a wheel on a stone base
        s.box(PALE_STONE, -34, -20, 2, 20, 16, courses=5)
        for v in (-14, 14):
            s.line(BEAM, 6, (-26, v, 16), (-14, 0, 96))
            s.line(BEAM, 6, (-4, v, 16), (-14, 0, 96))
        s.line(BEAM, 6, (-26, 0, 84), (40, 0, 112))
        s.line(BEAM, 2, (38, 0, 110), (38, 0, 40))
    elif kind == "load":
        s.crate(-9, -9, 4, 8)
        s.crate(9, 2, 4, 8)
        s.crate(0, -3, 20, 7)
    return s.done()


def fountain(name, w, h):
    s = Solids(w, h, h * .27)
    for radius, z0, z1 in ((52, 0, 14), (22, 42, 50)):
        s.drum(PALE_STONE, 0, 0, radius, z1, z0, courses=7)
        s.face(WATER, *[(*p, z1) for p in circle(0, 0, radius * .84)])
        s.line(lit(WATER, .5), 1.2, *[(*p, z1) for p in circle(0, 0, radius * .55)[:12]])
        s.drum(PALE_STONE, 0, 0, radius / 7, z1 + 26, z1)
    for reach in (-17, -9, 9, 17):
        s.line(lit(WATER, .7), 1.8, *[(reach * t / 8, -reach * t / 8, 76 + t * 7 - t * t * 1.3 * abs(reach) ** .5 / 3.2) for t in range(9)])
    return s.done()

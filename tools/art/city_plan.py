"""The map of the player's city, in its own coordinates. Lots and anchors are read from its layout."""
import math
import os
import re

LAYOUT = os.path.join(os.path.dirname(os.path.abspath(__file__)), "..", "..", "Resources", "ccbi", "ImperialCities_2.ccbi")

# Left, bottom, width and height of the ground: the camera looks past the city's edge when it is far away.
GROUND = (-150, -450, 4650, 4500)

DRILL_SLOTS = range(21, 26)
LIGHTHOUSE_SLOT = 58  # has no picture of its own
YARD = 330  # half the width of a drill ground

# The soldiers' ways in FunBuildPaths.cpp run along these.
STREETS = (
    ((190, 770), (220, 790), (320, 900), (540, 920), (700, 1020), (970, 1150), (970, 1210), (1310, 1380), (1450, 1380),
     (1990, 1650), (2362, 1836), (2690, 2000), (2690, 2350)),
    ((1990, 1650), (2260, 1518), (2633, 1700), (2972, 1858), (2934, 1945), (3098, 2035), (3394, 1993), (3685, 1969), (3704, 1840)),
    ((2260, 1518), (2380, 1380), (2431, 1277), (2666, 1080), (2835, 958)),
    ((2260, 1518), (2180, 1280), (2072, 943), (1919, 856)),
    ((2180, 1280), (1856, 1150), (1650, 1150), (1458, 1054)),
    ((970, 1210), (628, 1225), (587, 1517)),
    ((2362, 1836), (2633, 1700)),
    ((2690, 2000), (2934, 1945)),
    ((1310, 1380), (1030, 1525), (2170, 2095), (2500, 2095), (2690, 2000)),
    ((700, 1020), (670, 1120), (490, 1210)),
    ((540, 920), (790, 780), (790, 680), (720, 570)),
    ((3020, 1270), (2760, 1140)), ((2745, 1300), (2900, 1210)),
)
DOORWAYS = (
    ((905, 740), (790, 680)), ((420, 1310), (450, 1290), (490, 1210)), ((400, 990), (540, 920)), ((2850, 1650), (2815, 1621), (2633, 1700)),
    ((2230, 1636), (2125, 1584)), ((2540, 1460), (2380, 1380)), ((2590, 1810), (2500, 1767)), ((2070, 1358), (2180, 1280)),
    ((1560, 1538), (1660, 1485)), ((1910, 1712), (2010, 1660)), ((2260, 1888), (2362, 1836)),
    ((1210, 1705), (1300, 1660)), ((1560, 1880), (1650, 1835)), ((1910, 2055), (2000, 2010)), ((2330, 2185), (2500, 2095)),
    ((3010, 2120), (3130, 2032)), ((3240, 2100), (3130, 2032)), ((3210, 1800), (3090, 1860), (2972, 1858)),
    ((3370, 1720), (3470, 1660), (3330, 1560), (3500, 1470)),
    ((3510, 1480), (3300, 1380)),
    ((1190, 1255), (1120, 1285)), ((1570, 1340), (1470, 1390)), ((2745, 1300), (2560, 1290), (2431, 1277)),
)
SQUARES = ((2745, 1300, 150), (2860, 1270, 120), (2260, 1518, 90), (1990, 1650, 80), (2690, 2000, 80))  # x, y, half the width

HIGHWAY = ((2877, 929), (3460, 640), (3800, 680), (4158, 720), (4600, 770))  # the lanes through the gate
TRACKS = (
    ((2990, 860), (2730, 740), (2740, 600), (2740, 250), (2800, -500)), ((2740, 220), (2100, 230), (1680, 270), (1250, 220), (790, 270), (720, 560)),
    ((3520, 640), (3520, 200), (2740, 220)), ((190, 770), (-200, 580)), ((3780, 690), (3810, 1060)),
    ((2690, 2350), (2690, 2560), (2800, 2690)), ((2690, 2480), (2300, 2490), (1560, 2480), (1530, 2800), (1400, 2930), (1000, 2870), (780, 2760)),
    ((1530, 2800), (1900, 2920), (2150, 3060)), ((1560, 2480), (1200, 2400), (760, 2380), (620, 2200)),
    ((760, 2380), (690, 2300), (590, 2350)),
)
RIVER = ((760, 4100), (690, 3700), (669, 3456), (700, 3335), (609, 3226), (596, 3069), (606, 2967), (536, 2893), (457, 2761), (355, 2651),
         (196, 2405), (20, 2280), (-250, 2200))
COAST = ((2330, 4100), (2480, 3500), (2540, 3200), (2620, 2950), (2850, 2730), (3300, 2620), (3750, 2470), (4100, 2270), (4600, 2120))
WHEAT, CABBAGE = (216, 186, 88), (128, 172, 78)
CROPS = ((1100, 70, WHEAT), (1270, -15, CABBAGE), (1440, 70, WHEAT), (2300, 100, WHEAT), (2470, 15, CABBAGE), (2560, 340, WHEAT),
         (3150, 320, CABBAGE), (3000, 70, CABBAGE), (3170, -15, WHEAT), (3340, 70, WHEAT))
PIER = (2920, 2750)

# The towers of the wall, against the clock, and what stands between each and the next.
WALL = (
    (2139, 560, "wall"), (2457, 719, "wall"), (2777, 879, "main gate"), (2977, 979, "wall"), (3377, 1179, "wall"), (3777, 1379, "wall"),
    (4157, 1569, "wall"), (4157, 1900, "wall"), (3707, 2125, "wall"), (3257, 2350, "wall"), (2790, 2350, "gate"), (2590, 2350, "wall"),
    (2070, 2350, "wall"), (1550, 2350, "wall"), (1070, 2110, "wall"), (590, 1870, "wall"), (90, 1620, "wall"), (90, 1220, "wall"),
    (90, 820, "gate"), (290, 720, "wall"), (610, 560, "gate"), (820, 560, "wall"), (1260, 560, "wall"), (1700, 560, "wall"),
)
TOWN = [(x, y) for x, y, _ in WALL]
# From one end of a piece of wall to the other.
PIECES = {"rising": (160, 80), "falling": (160, -80), "level": (160, 0), "steep": (0, 80)}


def places():
    """Member name, middle and half the width of everything that the layout places."""
    with open(LAYOUT, encoding="utf-8") as file:
        found = re.findall(r"Node (\d+)x(\d+) at (\d+),(\d+) as (\w+)", file.read())
    return [(name, int(x) + int(w) / 2, int(y) + int(h) / 2, int(w) / 2) for w, h, x, y, name in found]


def lots():
    """By slot: the middle and half the width."""
    slots = {int(name[6:]): place for name, *place in places() if name.startswith("m_node")}
    return {slot: (x, y, YARD if slot in DRILL_SLOTS else half) for slot, (x, y, half) in slots.items()}


def smooth(line, rounds=3):
    """The line with its corners cut."""
    for _ in range(rounds):
        cut = [(a[0] + (b[0] - a[0]) * t, a[1] + (b[1] - a[1]) * t) for a, b in zip(line, line[1:]) for t in (.25, .75)]
        line = [line[0], *cut, line[-1]]
    return line


def along(line, step):
    """Points of a line, at most a step apart."""
    for a, b in zip(line, line[1:]):
        count = max(1, math.ceil(math.dist(a, b) / step))
        yield from ((a[0] + (b[0] - a[0]) * i / count, a[1] + (b[1] - a[1]) * i / count) for i in range(count + 1))


def sea():
    return smooth(COAST) + [(4600, 4100)]


def diamond(x, y, half):
    return [(x - half, y), (x, y + half / 2), (x + half, y), (x, y - half / 2)]

"""Layouts that follow from the plan of the city, its wall and its scenery."""
import math
import os
import random

import city_plan as plan
from city_buildings import FOOT
from city_ground import Map
from make import write

SOURCES = ("Resources/ccbi/ImperialCities_2.ccbi", "tools/art/city_*.py")
HEIGHT = 240  # of the pictures of the wall and the scenery


def sprite(picture, x, y, more=""):
    return f"  Sprite {picture} anchor 0.5,{FOOT / HEIGHT} at {x:.0f},{y:.0f}{more}\n"


def wall():
    """Pieces with the town behind them are handed to the front batch, the others to the one at the back."""
    pieces, touches = [], []
    for i, (x, y, kind) in enumerate(plan.WALL):
        before, (to_x, to_y, _) = plan.WALL[i - 1], plan.WALL[(i + 1) % len(plan.WALL)]
        dx, dy = to_x - x, to_y - y
        if "main gate" not in (kind, before[2]):  # that one has a layout of its own
            pieces.append((y - 55, dx >= 0 or x >= before[0], "city_tower.png", x, y))
        if kind == "main gate":
            continue
        direction = "steep" if dx == 0 else "level" if dy == 0 else "rising" if dx * dy > 0 else "falling"
        # A wall ends at the side of its towers, a gate in them.
        length, step = math.hypot(dx, dy), math.hypot(*plan.PIECES[direction])
        first = (step / 2 + (10 if direction == "steep" else 24)) / length
        count = 1 if kind == "gate" else math.ceil(length * (1 - 2 * first) / step) + 1
        for n in range(count):
            t = .5 if count == 1 else first + (1 - 2 * first) * n / (count - 1)
            px, py = x + dx * t, y + dy * t
            pieces.append((py, dx >= 0, f"city_{kind}_{direction}.png", px, py))
            touches.append((px, py, 70 if direction == "steep" else 160))
    pieces.sort(key=lambda piece: (-piece[0], piece[3]))
    text = "".join(sprite(picture, x, y, f" as m_{'front' if is_front else 'back'}Wall{n}")
                   for n, (_, is_front, picture, x, y) in enumerate(pieces))
    return text + "".join(f"  Node {wide}x110 at {x - wide / 2:.0f},{y - 25:.0f} as m_touchNode{n}\n" for n, (x, y, wide) in enumerate(touches))


def scenery():
    """All of it is drawn below the buildings and the wall, so nothing of it may stand right in front of them."""
    taken, town = Map(465, 450), Map(465, 450).area(plan.TOWN)
    taken.ways(plan.STREETS, 46).ways(plan.DOORWAYS, 26).ways(map(plan.smooth, plan.TRACKS), 44).ways([plan.HIGHWAY], 150)
    taken.ways([plan.RIVER, plan.COAST], 110).area(plan.sea())
    taken.ways([[(x, y + up) for x, y in plan.TOWN + plan.TOWN[:1]] for up in (0, 30)], 50)
    taken.spot(3773, 1036, 420)  # battles are fought before the gate
    for x, y, half in plan.SQUARES:
        taken.spot(x, y, half + 20)
    for x, y, _ in plan.CROPS:
        taken.area(plan.diamond(x, y, 160))
    for name, x, y, half in plan.places():
        if not name.startswith(("m_node", "m_bigTileNode")):
            taken.spot(x, y, half)
    lots = plan.lots()
    for x, y, half in lots.values():
        taken.area(plan.diamond(x, y, half + (80 if half < 150 else 16)))
        taken.area(plan.diamond(x, y + 50, min(half, 165)))
    near_street = Map(465, 450).ways(plan.STREETS, 260)
    flag = next((x, y) for name, x, y, _ in plan.places() if name == "m_flagNode")  # slim, but the way to the troops

    r = random.Random(7)
    things = [("city_pier.png", *plan.PIER, 1), ("city_lighthouse.png", *lots[plan.LIGHTHOUSE_SLOT][:2], 1), ("city_boat.png", 3480, 3150, 1), ("city_boat.png", 2900, 3300, .8)]

    def put(picture, x, y, half, high, scale=1.0):
        if any(taken.get(x + dx * half, y + dy) for dx, dy in ((0, -half / 2), (-1, 0), (1, 0), (0, 0), (-.8, high * .55), (.8, high * .55), (0, high * .5), (0, high))):
            return
        stands.append((x, y, half))
        if abs(x - flag[0]) > 80 or not -60 < y - flag[1] < 140:
            things.append((picture, x, y, scale))

    stands = []
    for attempt in range(14000):
        x, y = r.uniform(-40, 4380), r.uniform(-330, 3750)
        in_town = town.get(x, y)
        woods = math.sin(x / 310 + 1) + math.sin(y / 230 + x / 520) + (1.3 if min(x - 150, y - 100, 3330 - y) < 0 else 0)
        if any(abs(x - a) < half + 44 and abs(y - b) < half / 2 + 30 for a, b, half in stands):
            continue
        if not in_town and attempt > 6000:
            continue
        if in_town and attempt < 2500:
            if near_street.get(x, y):
                put(f"city_cottage_{r.randint(1, 3)}.png", x, y, 44, 40)
        elif in_town:
            if r.random() < .5:
                put(f"city_tree_{r.choice((1, 1, 2, 2, 3))}.png", x, y, 26, 70, r.uniform(.65, .85))
            elif r.random() < .15:
                put("city_bush.png", x, y, 24, 25)
        elif woods > .9 or r.random() < .04:
            put(f"city_tree_{r.choice((4, 4, 4, 1) if y > 2000 else (1, 1, 2, 2, 4, 3))}.png", x, y, 40, 115, r.uniform(.9, 1.3))
        elif r.random() < .03:
            put(r.choice(("city_bush.png", "city_rock.png")), x, y, 30, 30)
    left, bottom, w, h = plan.GROUND
    return (f"  Sprite city_ground.png size {w}x{h} at {left + w // 2},{bottom + h // 2} as m_cityGround\n" +
            "".join(sprite(picture, x, y, f" scale {scale:.2f}") for picture, x, y, scale in sorted(things, key=lambda thing: -thing[2])))


def main(out):
    for name, nodes in (("city_wall", wall), ("city_scenery", scenery)):
        write(os.path.join(out, "ccbi", name + ".ccbi"), "# made by tools/art/extra/city.py\nNode 4264x3573\n" + nodes())

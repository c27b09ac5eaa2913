"""The people of the tutorial and what it points with."""
import paint as p
import symbols as s
from paint import Canvas, Rule
from symbols import GOLD, LEATHER, WHITE


def ship(pen):
    pen.poly(WHITE, (53, 22), (86, 40), (82, 68), (53, 66))
    pen.poly((206, 66, 52), (53, 37), (85, 48), (84, 57), (53, 52))
    pen.poly(WHITE, (46, 28), (46, 66), (16, 66))
    pen.line(LEATHER, 3, (50, 0), (50, 74))
    pen.poly(LEATHER, (4, 70), (96, 70), (82, 92), (20, 92))
    pen.line(GOLD, 3, (7, 74), (93, 74))


def fleet(name, w, h):
    """Allies on the river. Code hoists the player's flag at the mast of the first ship."""
    canvas = Canvas(w, h)
    canvas.put(p.landscape("river", w, h))
    water = canvas.layer()
    water.paste(p.ramp(w, h // 2, (92, 156, 196), (34, 78, 122)), (0, h - h // 2))
    canvas.put(water)
    for x, y, side in ((40, 470, 150), (500, 440, 120), (-30, 700, 260)):
        canvas.sign(ship, x, y, side)
    canvas.sign(ship, 139, 215, 470)
    return canvas.done()


RULES = [
    Rule(r"^backup_troop\.", fleet, 640, 1136),
    Rule(r"^flag_cover\.", p.empty, 60, 40),
    Rule(r"^guide_(woman|archer|captain|scout)", p.portrait, 260, 340),
    Rule(r"^guide_glow", p.glow, 128, 128),
    Rule(r"^icon_helper", p.portrait, 100, 100),
]

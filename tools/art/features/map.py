"""What the map itself draws: the borders of territories and the arrow that points home."""
import paint as p
from paint import Canvas, Rule


def home_pointer(name, w, h):
    """Points down; the distance is written on its disc."""
    canvas = Canvas(w, h)
    layer = canvas.layer()
    pen = canvas.pen(layer, 0, 0, 100)
    pen.poly((232, 184, 74), (12, 66), (w - 12, 66), (w / 2, h - 1))
    pen.oval((232, 184, 74), w / 2, h - 75, 39)
    pen.oval((58, 40, 30), w / 2, h - 75, 35)
    canvas.put(layer)
    return canvas.done()


RULES = [
    Rule(r"^milePointer", home_pointer, 81, 115, "world", "world"),
    Rule(r"^allianceLine_blue", p.side, 256, 128, "world", "world", colour=(60, 170, 255)),
    Rule(r"^allianceLine_red", p.side, 256, 128, "world", "world", colour=(255, 70, 56)),
]

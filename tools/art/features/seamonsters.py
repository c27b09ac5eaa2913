"""The sea monster in the port, and the ships that hunt it."""
import paint as p
import symbols as s
from paint import Rule


def ship(pen):
    """Under sail, to the right."""
    pen.poly(s.WOOD, (4, 64), (96, 60), (84, 88), (16, 88))
    pen.poly(s.mix(s.WOOD, s.DARK, .35), (4, 64), (96, 60), (94, 67), (6, 71))
    pen.line(s.mix(s.WOOD, s.DARK, .3), 4, (48, 64), (48, 6))
    pen.poly((240, 230, 206), (52, 10), (86, 52), (52, 56))
    pen.poly((226, 212, 184), (44, 16), (16, 56), (44, 58))
    pen.poly(s.RED, (48, 4), (66, 9), (48, 14))


def swell(name, w, h):
    """Rings on the water, seen from above at a slant."""
    canvas = p.Canvas(w, h)
    layer = canvas.layer()
    draw = p.ImageDraw.Draw(layer)
    for i, share in enumerate((1, .72, .45)):
        x, y = canvas.size[0] / 2, canvas.size[1] / 2
        rx, ry = x * share - 6, y * share - 6
        draw.ellipse((x - rx, y - ry, x + rx, y + ry), outline=(235, 250, 255, 110 + 50 * i), width=4 * canvas.scale)
    canvas.put(layer)
    return canvas.done()


RULES = [
    Rule(r"^sm_ship", p.icon, 150, 150, sign=ship),
    Rule(r"^sm_chest", p.icon, 170, 170, sign=s.banded_chest, args=((225, 220, 214), (255, 255, 255))),
    Rule(r"^sm_swell", swell, 300, 130),
    Rule(r"^SW_bing_08", p.glow, 90, 60, colour=(226, 30, 20)),
    Rule(r"^seamonster_kraken", p.icon, 160, 160, sign=s.dragon, args=((150, 80, 170),)),
    Rule(r"^seamonster_serpent", p.icon, 160, 160, sign=s.dragon, args=((60, 160, 140),)),
    Rule(r"^seamonster_leviathan", p.icon, 160, 160, sign=s.dragon, args=((70, 100, 190),)),
    Rule(r"^touxiang_di", p.field, 78, 78),
    Rule(r"^pay_di10", p.field, 110, 50),
]

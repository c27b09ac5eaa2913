"""The travelling and the mysterious merchant."""
import paint as p
import symbols as s
from paint import Rule


def half_rim(name, w, h):
    """The upper half of a frame of light, as code mirrors it downwards."""
    return p.edge_glow(name, w, h * 2, (255, 255, 255)).crop((0, 0, w, h))


def box(name, w, h):
    return p.icon(name, w, h, sign=s.banded_chest, args=((84, 96, 108), (190, 170, 120)))


def merchant(name, w, h):
    """In a hood."""
    coat = (60, 84, 96) if "02" in name else (74, 58, 92)

    def draw(pen):
        pen.poly(coat, (8, 98), (16, 66), (34, 52), (66, 52), (84, 66), (92, 98))
        pen.oval(s.mix(coat, s.DARK, .25), 50, 34, 28, 32)
        pen.oval(s.DARK, 50, 38, 19, 23)
        pen.oval(s.SKIN, 50, 46, 13, 14)
        for x in (44, 56):
            pen.oval(s.GOLD, x, 40, 3)
        pen.line(s.GOLD, 4, (30, 62), (70, 62))
    return p.icon(name, w, h, sign=draw)


RULES = [
    Rule(r"^TravelBusiness", half_rim, 128, 64),
    Rule(r"^haiguaibaoxiang\.", box, 262, 200),
    Rule(r"^haiguaibaoxiang1\.", p.icon, 76, 76, sign=s.gem, args=((250, 250, 250),)),
    Rule(r"^smsr_shenmishangren", merchant, 200, 240),
]

"""The head-up display."""
import paint as p
import symbols as s
from colours import FOREST
from paint import Rule


def opinion(pen):
    """A quill that writes into a bubble of speech."""
    pen.box(s.WHITE, 6, 18, 88, 78, 20)
    pen.poly(s.WHITE, (20, 70), (46, 74), (18, 97))
    pen.line((150, 104, 60), 6, (22, 60), (40, 60))
    pen.poly(s.ORANGE, (50, 52), (62, 26), (96, 2), (92, 32), (68, 56))
    pen.line(s.BROWN, 5, (46, 62), (84, 16))


def pointing_hand(pen):
    """To the lower left, where its fingertip touches what is meant."""
    def at(x, y):  # of a hand that points up, from its fingertip
        return 9 + .64 * (y - x), 91 - .64 * (y + x)

    for x, top, end in ((13, 27, 50), (26, 29, 50), (38, 33, 50)):
        pen.line(s.SKIN, 12, at(x, top), at(x, end))
    pen.poly(s.SKIN, at(-7, 38), at(44, 38), at(40, 76), at(2, 76))
    pen.line(s.SKIN, 12, at(-18, 44), at(2, 62))
    pen.line(s.SKIN, 13, at(0, 0), at(0, 50))
    pen.poly(s.BLUE, at(-3, 74), at(45, 74), at(45, 90), at(-3, 90))


RULES = [
    Rule(r"^UI_hand\.", p.icon, 90, 90, sign=pointing_hand),
    Rule(r"^hud_bubble", p.icon, 96, 96, ground="disc", text=" ", colour=(52, 96, 120)),
    Rule(r"^hud_badge_dark", p.icon, 54, 54, ground="disc", text=" ", colour=(74, 56, 44)),
    Rule(r"^hud_opinion", p.icon, 84, 84, sign=opinion),
    Rule(r"^hud_slot", p.panel, 90, 90),
    Rule(r"^hud_disc_80", p.icon, 80, 80, ground="disc", text=" ", colour=(74, 56, 44)),
    Rule(r"^icon_watchtower", p.icon, 80, 80, sign=s.tower),
    Rule(r"^icon_vudovide", p.icon, 80, 80, ground="disc", sign=s.skull, colour=(150, 50, 40)),  # in a siege
    Rule(r"^world_status", p.icon, 44, 44, ground="disc", sign=s.up, colour=FOREST),
    Rule(r"^force_icon", p.icon, 80, 80, sign=s.swords),  # power: the bolt is stamina
    Rule(r"^501051_status", p.icon, 84, 84, sign=s.swords),
    Rule(r"^501050_status", p.icon, 84, 84, sign=s.tent),
    Rule(r"^cityskin_status", p.icon, 84, 84, sign=s.castle),
    Rule(r"^hud_disc", p.icon, 98, 98, ground="disc", text=" ", colour=(74, 56, 44)),
    Rule(r"^hud_title_glow", p.glow, 360, 66, colour=(104, 44, 32)),  # also looks right below no title
    Rule(r"^hud_title", p.panel, 648, 84),
    Rule(r"^hud_chat", p.field, 362, 62),
    Rule(r"^hud_coord", p.field, 340, 44),
    Rule(r"^hud_field", p.field, 60, 32),
    Rule(r"^Ui_shuzi_frame", p.field, 36, 30),
    Rule(r"^hud_badge", p.icon, 36, 36, ground="disc", text=" ", colour=(206, 44, 34)),
    Rule(r"^UI_UserExp_Bar", p.ring, 108, 108),
    Rule(r"^com1001_renwudi", p.icon, 64, 64, sign=s.scroll),
    Rule(r"^icon_resource_belt", p.icon, 80, 80, sign=s.globe),
]

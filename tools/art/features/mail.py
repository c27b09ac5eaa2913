"""What mails are about, letters and conversations, and what reports show."""
import paint as p
import symbols as s
from paint import Rule
from PIL import Image


def button(name, w, h, **more):
    """With empty room on both sides: two of a letter's buttons stand closer than they are wide."""
    margin = 10
    image = Image.new("RGBA", (w, h))
    image.alpha_composite(p.button(name, w - 2 * margin, h, **more), (margin, 0))
    return image


def beast(name, w, h):
    """With empty room above, where the letter's title stands."""
    side = 136
    image = Image.new("RGBA", (w, h))
    image.alpha_composite(p.monster(name, side, side), ((w - side) // 2, h - side))
    return image


RULES = [
    Rule(r"^(worldBossMail\.|Mail_yijitanxian)", p.landscape, 600, 210),
    Rule(r"^mail_pic_flag_4_1", p.icon, 80, 80, sign=s.swords),
    Rule(r"^mail_pic_flag_4\.", p.icon, 80, 80, sign=s.shield),
    Rule(r"^mail_pic_flag_5", p.icon, 80, 80, sign=s.wheat),
    Rule(r"^mail_pic_flag_8", p.icon, 80, 80, sign=s.eye),
    Rule(r"^mail_pic_flag_9", p.icon, 80, 80, sign=s.tent),
    Rule(r"^mail_pic_flag_14", p.icon, 80, 80, sign=s.lens),
    Rule(r"^mail_pic_flag_16", p.icon, 80, 80, sign=s.horn),
    Rule(r"^mail_pic_flag_18", p.icon, 80, 80, sign=s.wolf),
    Rule(r"^mail_pic_flag_31", p.icon, 80, 80, sign=s.people),
    Rule(r"^mail_reward", p.icon, 64, 64, sign=s.gift),
    Rule(r"^youjiantubiao_01", p.icon, 80, 80, sign=s.cloud),
    Rule(r"^speech_own", p.panel, 80, 80, tone="paper"),
    Rule(r"^speech_other", p.panel, 80, 80, tone="paper"),
    Rule(r"^speech_tail", p.tail, 26, 18),
    Rule(r"^mail_herald", p.portrait, 180, 240),
    Rule(r"^Mail_btn03", button, 170, 64, tone="forest", shine=20),
    Rule(r"^Mail_btn05", button, 170, 64, tone="amber", shine=20),
    Rule(r"^Mail_btn04", button, 170, 64, tone="red"),
    Rule(r"^Mail_btn06", button, 170, 64, tone="grey"),
    Rule(r"^Mail_monster\.", beast, 160, 232),
    Rule(r"^Activty_icon_BG", p.frame, 110, 110),  # lies over a monster's picture
    Rule(r"^Mail_caiji\.", p.icon, 160, 160, sign=s.pick),
    Rule(r"^ico107801_small", p.icon, 60, 60, sign=s.dragon),  # fights for the attacker
    # What the fog had hidden
    *[Rule(f"^{name}\\.", p.icon, 140, 140, sign=sign) for name, sign in (
        ("mail001", s.tree), ("mail0016", s.tent), ("mail0017", s.log), ("mail0018", s.rocks), ("mail0019", s.ingot),
        ("mail0020", s.wheat), ("mailrm_shenseshenti_dj_4_", s.wolf))],
]

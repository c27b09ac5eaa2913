"""The mail box: what its mails are about."""
import paint as p
import symbols as s
from paint import Rule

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
]

"""The chat."""
import paint as p
import symbols as s
from paint import Rule

RULES = [
    Rule(r"^chat_notice_bubble", p.panel, 80, 80, tone="gold"),
    Rule(r"^chat_notice_input_bg", p.field, 120, 44, tone="paper"),  # players write in dark letters
    Rule(r"^chat_country_btn1", p.button, 66, 66, tone="brown", sign=s.bubble),
    Rule(r"^chat_country_btn2", p.button, 66, 66, tone="brown", sign=s.horn),
    Rule(r"^mail_battlereport", p.button, 94, 49, tone="red", sign=s.swords),
    Rule(r"^item_horn", p.icon, 80, 80, sign=s.horn),
    Rule(r"^hero_xiao", p.portrait, 90, 90),
    Rule(r"^(mod|smod|tmod|gm)\.png", p.icon, 26, 26, sign=s.shield),
]

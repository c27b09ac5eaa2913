"""The player's settings: fields to write in, and switches."""
import paint as p
import symbols as s
from paint import Rule

RULES = [
    # with black text here, with light text there
    Rule(r"^UI_chat_text", p.plain, 60, 44, colour=(122, 112, 98)),
    Rule(r"^(hospital_text_bg|queue_bg1|survey_state_bg)\.", p.field, 60, 44, tone="paper"),
    Rule(r"^switch_track", p.field, 110, 50, tone="green"),
    Rule(r"^switch_knob", p.icon, 50, 50, sign=s.knob),
    Rule(r"^cd_key_icon", p.icon, 90, 90, sign=s.gift),
    Rule(r"^setconfig_push_pic", p.icon, 90, 90, sign=s.horn),
]

"""The settings: flags of languages that two countries share, fields to write in, and switches."""
import paint as p
import symbols as s
from paint import Rule


def shared_flag(name, w, h):
    """As of the first country that the name tells."""
    return p.country(name[:2].upper(), w, h)


RULES = [
    Rule(r"^(GbUs|BrPr)\.", shared_flag, 150, 100, group="countries"),
    Rule(r"^switch_on", p.field, 110, 50, tone="green"),
    Rule(r"^switch_off", p.field, 110, 50, tone="grey"),
    Rule(r"^world_title_3", p.field, 150, 36, tone="tan"),  # with dark letters here, with light ones there
    Rule(r"^(sound|music)_off", p.icon, 64, 64, sign=s.cross),
    # with black text here, with light text there
    Rule(r"^UI_chat_text", p.plain, 60, 44, colour=(122, 112, 98)),
    Rule(r"^(hospital_text_bg|queue_bg1|survey_state_bg)\.", p.field, 60, 44, tone="paper"),
    Rule(r"^switch_track", p.field, 110, 50, tone="green"),
    Rule(r"^switch_knob", p.icon, 50, 50, sign=s.knob),
    Rule(r"^cd_key_icon", p.icon, 90, 90, sign=s.gift),
    Rule(r"^setconfig_push_pic", p.icon, 90, 90, sign=s.horn),
]

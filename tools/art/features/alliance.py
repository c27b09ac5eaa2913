"""Alliances, their rallies and wars."""
import paint as p
import symbols as s
from colours import FOREST
from paint import Rule

RULES = [
    Rule(r"^Alliance_info_(Red|blue|green)\.", p.field, 90, 56, tone="paper"),  # the bubbles' texts are dark
    Rule(r"^Alliance_info_(Red|blue|green)_", p.tail, 24, 18),
    Rule(r"^Alliance_title_bg", p.panel, 630, 78),
    Rule(r"^Alliance_R\d\.", p.roman, 56, 56),
    Rule(r"^icon_Alliance_0\d\.", p.roman, 112, 112),  # shown at half their size, as the leader's title
    Rule(r"^g0\d\d_middle", p.portrait, 140, 182),
    Rule(r"^Alliance_Flag_(0|Gre)", p.field, 124, 150, tone="paper"),
    Rule(r"^Alliance_r5_frame", p.panel, 120, 120),
    Rule(r"^Alliance_r1234_frame", p.row, 120, 120),  # letters stand at its very edge, too
    Rule(r"^UI_Alliance_TextBox", p.paper, 120, 44),  # players write in dark letters
    Rule(r"^Contribution_icon1", p.icon, 80, 80, ground="disc", sign=s.flag, colour=FOREST),
    Rule(r"^Contribution_icon\.", p.icon, 80, 80, ground="disc", sign=s.star, colour=FOREST),
    Rule(r"^item302\.", p.icon, 84, 84, sign=s.gift),
    # Three rings round each other
    Rule(r"^AlliancePay_progress_blue", p.ring, 200, 200, colour=(70, 150, 240)),
    Rule(r"^AlliancePay_progress_yellow", p.ring, 148, 148, colour=(250, 200, 60)),
    Rule(r"^AlliancePay_progress_red", p.ring, 96, 96, colour=(230, 74, 56)),
    Rule(r"^AlliancePay_ring_large", p.ring, 200, 200, colour=(66, 52, 44)),
    Rule(r"^AlliancePay_ring_middle", p.ring, 148, 148, colour=(66, 52, 44)),
    Rule(r"^AlliancePay_ring_small", p.ring, 96, 96, colour=(66, 52, 44)),
    Rule(r"^sel_general", p.frame, 120, 120, tone="gold"),  # round a button
    Rule(r"^Alliance_Restriction", p.icon, 44, 44, sign=s.lock),
    # What can be done with a member, an applicant and the alliance
    Rule(r"^accpet_in_alliance", p.icon, 80, 80, sign=s.check),
    Rule(r"^alliance_refuse", p.icon, 80, 80, sign=s.cross),
    Rule(r"^AllianceUpRank", p.icon, 80, 80, sign=s.up),
    Rule(r"^allianceDownRank", p.icon, 80, 80, sign=s.down),
    Rule(r"^item012\.", p.icon, 100, 100, sign=s.gift),
    Rule(r"^al_order_icon", p.icon, 84, 84, ground="disc", sign=s.horn),
    Rule(r"^changeAllianceName", p.icon, 84, 84, sign=s.gear),
    Rule(r"^modifyAbbr", p.icon, 84, 84, sign=s.banner),
    Rule(r"^allianceLanguage", p.icon, 84, 84, sign=s.bubble),
    Rule(r"^allianceFlag\.", p.icon, 84, 84, sign=s.crown),
    Rule(r"^alliance_view", p.icon, 84, 84, sign=s.scroll),
    Rule(r"^icon_alliance_quit", p.icon, 84, 84, sign=s.boot),
    Rule(r"^icon_shake", p.icon, 90, 90, ground="disc", sign=s.star),
    Rule(r"^icon_Allance_team_attack", p.icon, 64, 64, ground="disc", sign=s.swords, colour=(140, 44, 28)),
    Rule(r"^icon_Allance_team_defense", p.icon, 64, 64, ground="disc", sign=s.shield, colour=(28, 92, 140)),
]

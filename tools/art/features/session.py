"""The loading scene."""
import paint as p
from paint import Rule

RULES = [
    # The version stands in its sky, in dark letters.
    Rule(r"^loading\.", p.landscape, 640, 960, sky=((206, 220, 236), (252, 196, 134))),
    Rule(r"^platform_logo", p.empty, 4, 4),
    Rule(r"^loading_progress_frame", p.inlay, 568, 90, margin=22, tone="gold"),
    Rule(r"^loading_progress_bg", p.groove, 560, 42),
    Rule(r"^loading_progress\.", p.bar, 546, 30, tone="gold"),
    Rule(r"^Loading_bar_glow", p.glow, 150, 44),
    Rule(r"^loading_tips_bg", p.veil, 520, 92),
    Rule(r"^logo(_only)?\.", p.crest, 480, 880),
]

"""Letters and conversations."""
import paint as p
from paint import Rule

RULES = [
    Rule(r"^speech_own", p.panel, 80, 80, tone="paper"),
    Rule(r"^speech_other", p.panel, 80, 80, tone="paper"),
    Rule(r"^speech_tail", p.tail, 26, 18),
    Rule(r"^mail_herald", p.portrait, 180, 240),
    Rule(r"^Mail_btn03", p.button, 170, 64, tone="forest", shine=20),
    Rule(r"^Mail_btn05", p.button, 170, 64, tone="amber", shine=20),
    Rule(r"^Mail_btn04", p.button, 170, 64, tone="red"),
    Rule(r"^Mail_btn06", p.button, 170, 64, tone="grey"),
]

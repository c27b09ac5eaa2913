"""The research tree."""
import paint as p
import symbols as s
from paint import Rule

RULES = [
    # The tree stretches its lines in height.
    Rule(r"^kji_line_gray", p.plain, 6, 20, colour=(120, 114, 104)),
    Rule(r"^kji_line", p.plain, 8, 20, colour=(240, 196, 84)),
    Rule(r"^science_tab_mark", p.plain, 20, 20, colour=(112, 34, 26)),
    Rule(r"^science_cell_ground", p.plain, 20, 20, colour=(36, 24, 18)),
    Rule(r"^study_book", p.icon, 80, 80, sign=s.book),
    # The category panel lays one column of these.
    Rule(r"^technology_09", p.texture, 640, 100),
]

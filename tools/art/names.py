"""Finds the picture, sheet and font names that the project mentions."""
import fnmatch
import glob
import os
import re

NAME = re.compile(r"(?<![\w%/\-.:])[A-Za-z0-9_%][A-Za-z0-9_%/\-]*\.(?:png|jpg)\b")  # no addresses, no "_" + name
SPACED = re.compile(r'"([A-Za-z0-9_%/\-]+(?: [A-Za-z0-9_%/\-]+)+\.(?:png|jpg))"')  # "quest_Drill Grounds_icon1.png"
LIST = re.compile(r"[A-Za-z0-9_%/\-]+\.(?:plist|fnt)\b")
# "Roman_" + number + ".png", and the same with a stream or a format helper in between
JOINED = re.compile(r'"([A-Za-z0-9_/\-]*[A-Za-z_\-][A-Za-z0-9_/\-]*)"\s*(?:\+|<<|,)[^;"{}]{1,120}?(?:\+|<<|,)\s*"([A-Za-z0-9_\-]*\.(?:png|jpg))"')
FORMAT = re.compile(r"%(?:0(\d))?\d*(?:l|ll|z)?([a-zA-Z])")
LITERAL = re.compile(r'"([A-Za-z][A-Za-z0-9_\-]{1,40})"')
ATTRIBUTE = re.compile(r'\b([A-Za-z_]\w*)="([^"]*)"')
CODE = (".h", ".cpp", ".hpp", ".cc", ".c", ".inl")


class Config:
    """features/*.txt and names.txt: what the texts alone do not tell."""

    def __init__(self):
        self.values, self.also, self.sheets, self.columns, self.stems, self.sizes = [], [], [], {}, [], []
        here = os.path.dirname(os.path.abspath(__file__))
        for path in sorted(glob.glob(os.path.join(here, "features", "*.txt"))) + [os.path.join(here, "names.txt")]:
            self.read(path)
        self.stem = re.compile("|".join(fnmatch.translate(s) for s in self.stems)) if self.stems else None

    def read(self, path):
        with open(path, encoding="utf-8") as lines:
            for number, line in enumerate(lines, 1):
                words = line.split("#", 1)[0].split()
                if not words:
                    continue
                kind, rest = words[0], words[1:]
                if kind == "values":
                    self.values.append((rest[0], expand_list(rest[1:])))
                elif kind == "also":
                    self.also += rest
                elif kind == "sheet":
                    self.sheets.append((rest[0], rest[1:]))
                elif kind == "column":
                    self.columns.setdefault(rest[0], []).append((rest[1], rest[2:]))
                elif kind == "stem":
                    self.stems += rest
                elif kind == "size":
                    self.sizes.append((rest[0], int(rest[1]), int(rest[2])))
                else:
                    raise SystemExit(f"{path}:{number}: unknown word '{kind}'")


def expand_list(words):
    values = []
    for word in words:
        span = re.fullmatch(r"(\d+)-(\d+)", word)
        values += range(int(span[1]), int(span[2]) + 1) if span else [word]
    return values


def expand(pattern, config):
    """All names that a printf pattern stands for; none when nothing but place holders is left of it."""
    if "%" not in pattern:
        return [pattern]
    if not re.search(r"[A-Za-z0-9]", FORMAT.sub("", os.path.splitext(pattern)[0])):
        if not any(p == pattern for p, _ in config.values):
            return []
    # Several features may each list the values that they need.
    listed = [value for p, values in config.values if fnmatch.fnmatchcase(pattern, p.replace("[", "[[]"))
              for value in values] or None

    def fill(text, values):
        place = FORMAT.search(text)
        if not place:
            return [text]
        digits, letter = place[1], place[2]
        found = []
        for value in values if values is not None else ([] if letter == "s" else range(0, 9)):
            if letter == "c" and isinstance(value, int):
                value = chr(ord("0") + value)
            shown = str(value).zfill(int(digits)) if digits else str(value)
            found += fill(text[:place.start()] + shown + text[place.end():], values)
        return found

    return [n for n in fill(pattern, listed) if "%" not in n]


class Found:
    def __init__(self):
        self.pictures = {}  # name -> True while only files of the loading scene mention it
        self.lists = set()
        self.fonts = set()

    def add(self, name, loading):
        self.pictures[name] = self.pictures.get(name, True) and loading


def scan(text, path, config, found):
    loading = "Loading" in path
    code = path.endswith(CODE)
    if path.endswith(".ccbi"):  # timelines write "0.5:picture.png"
        text = text.replace(":", " ")
    names = set(SPACED.findall(text))
    names.update(NAME.findall(SPACED.sub("", text)))
    if code:
        names |= {a + "%d" + b for a, b in JOINED.findall(text)}
        if config.stem:  # names put together elsewhere: "ui_gold", later + ".png"
            names |= {s + ".png" for s in LITERAL.findall(text) if config.stem.match(s)}
    for name in names:
        for full in expand(name, config):
            if not full.startswith(("_", "-", ".")):
                found.add(full, loading)
    for name in LIST.findall(text):
        for full in expand(name, config):
            (found.fonts if full.endswith(".fnt") else found.lists).add(full)
    if path.endswith(".xml") and config.columns:
        for column, value in set(ATTRIBUTE.findall(text)):
            for wanted, shapes in config.columns.get(column, ()):
                for part in re.split(r"[|;,]", value):
                    if re.fullmatch(r"[A-Za-z0-9_\-]*[A-Za-z_][A-Za-z0-9_\-]*", part) and fnmatch.fnmatchcase(part, wanted):
                        for shape in shapes:
                            found.add(shape.replace("*", part), False)


def sources(root):
    """Every file that may mention a picture."""
    for top in ("Classes", "engine", "Resources/local", "Resources/ccbi", "Resources/particle", "tools/session"):
        for folder, folders, files in os.walk(os.path.join(root, top)):
            folders.sort()
            for file in sorted(files):
                if file.endswith(CODE + (".xml", ".ini", ".ccbi", ".json", ".txt", ".plist", ".csv", ".lua")):
                    yield os.path.join(folder, file)


def collect(root, config):
    found = Found()
    for name in config.also:
        for full in expand(name, config):
            (found.fonts.add(full) if full.endswith(".fnt") else found.add(full, False))
    for path in sources(root):
        with open(path, encoding="utf-8", errors="replace") as file:
            scan(file.read(), os.path.relpath(path, root), config, found)
    return found

"""HD tablets: their layouts say what the telephone's say, in larger numbers."""
import fnmatch
import os
import re
import shutil

WIDER = 2.4  # 1536 points for 640
LETTERS = 2.0  # as the code has its texts there
LOWER = 2048 / WIDER  # their window is 1536x2048: a telephone's of 640x853
TALL = 400  # from here on a place for a list, which can be lower
TOKEN = re.compile(r'(?:"(?:\\.|[^"\\])*"|[^\s"])+')
LENGTH = re.compile(r"^(left|bottom|center|right|top|[+-]?[\d.]+%)?([+-]?[\d.]+)?$")
NUMBER = re.compile(r"^[\d.]+$")
SHARES = {"left": 0, "bottom": 0, "center": 0.5, "right": 1, "top": 1}
ANCHORS = {"bottom": 0, "bottomleft": 0, "bottomright": 0, "top": 1, "topleft": 1, "topright": 1}
# These are scaled with all that lies in them.
PICTURES = {"Sprite", "ParticleSystem", "ProgressTimer", "MenuItemSprite"}
# As large as their picture unless told.
STRETCHED = {"NineSprite", "Button", "Slider", "EditBox"}
# Where code puts a text.
WITH_TEXT = {"Button", "EditBox"}
USUAL_LETTERS = 24
# Buttons that are a picture by themselves, and no frame: stretched, an X would become a star.
WHOLE_PICTURES = re.compile(r"(icon_(?!kuang)|treasure_)\w*\.png")
# Placed by their lower left corner.
CORNERED = {"Node", "Layout", "Layer", "LayerColor", "LayerGradient", "ScrollView", "ClippingNode", "Menu",
            "CCModelLayer", "CCModelLayerColor"}
# Words whose value is no length.
VALUED = {"anchor", "skew", "midpoint", "growth", "along", "as", "does", "on", "color", "insets", "rotate", "z", "tag",
          "text", "placeholder", "selected", "disabled", "progress", "thumb", "priority", "opacity", "blend", "align",
          "valign", "min", "max", "value", "percent", "direction", "letters", "type", "sound"}


def number(value):
    return f"{round(value, 1) + 0:g}" if abs(value) < 100000 else str(round(value))


def split_length(text):
    """The word for a share of the parent, its value, and the points."""
    found = LENGTH.match(text)
    if not found or not text:
        return None
    word = found[1] or ""
    share = SHARES[word] if word in SHARES else float(word[:-1]) / 100 if word else 0
    return word, share, float(found[2] or 0)


def longer(text, factor):
    length = split_length(text)
    if not length:
        return text
    word, _, points = length
    points *= factor
    if not word:
        return number(points)
    return word + (f"{'+' if points > 0 else '-'}{number(abs(points))}" if abs(points) >= 0.05 else "")


def pair(text, between, factors):
    return between.join(longer(part, factor) for part, factor in zip(text.split(between, 1), factors))


def is_size(token):
    parts = token.split("x")
    return len(parts) == 2 and all(p and split_length(p) for p in parts)


def scaled(text, factor):
    return ",".join(f"{float(part) * factor:.3g}" for part in text.split(","))


def is_square(size):
    width, height = size.split("x")
    return "%" not in size and float(height) < TALL and 0.7 < float(width) / max(1, float(height)) < 1.4


def tokens_of(line):
    tokens = []
    for token in TOKEN.findall(line):
        if token == "#" and tokens:
            break
        if tokens and tokens[-1].endswith(",") and not tokens[-1].startswith('"'):
            tokens[-1] += token
        else:
            tokens.append(token)
    return tokens


class Line:
    """A node."""

    def __init__(self, indent, tokens, parent):
        self.indent, self.kind, self.parent, self.children = indent, tokens[0], parent, []
        self.words = []  # [word, value]; a value alone has the word ""
        self.shift = 0  # by how much it was moved up, on the telephone
        self.is_large = False  # drawn larger with all that lies in it, and with what code adds
        self.inner = ""  # only what lies in it is, and stands there
        self.is_kept = False  # code puts it into a large one
        self.own = []  # words that hold on tablets, with their lengths
        i = 1
        while i < len(tokens):
            word = tokens[i]
            i += 1
            if word.startswith('"') or word.endswith((".png", ".jpg")):
                self.words.append(["", word])
            elif is_size(word):
                self.words.append(["size", word])
            elif word == "font":
                end = i + 1
                if not NUMBER.match(tokens[i]) and end < len(tokens) and NUMBER.match(tokens[end]):
                    end += 1
                self.words.append([word, " ".join(tokens[i:end])])
                i = end
            elif word in VALUED or word in ("at", "position", "size", "content", "scale", "room"):
                self.words.append(["at" if word == "position" else word, tokens[i]])
                i += 1
            else:
                self.words.append(["", word])
        if parent:
            parent.children.append(self)

    def get(self, name):
        return next((value for word, value in self.words if word == name), None)

    def set(self, name, value):
        for entry in self.words:
            if entry[0] == name:
                entry[1] = value
                return
        self.words.append([name, value])

    def in_picture(self):
        return self.parent is not None and (self.parent.kind in PICTURES or self.parent.holds_large()
                                            or self.parent.in_picture())

    def holds_large(self):
        return self.is_large or self.inner or self.is_kept

    # Where it stands on the telephone, from the lower edge of the root
    def measure(self):
        size, at, anchor = self.get("size"), self.get("at"), self.get("anchor")
        above = self.parent.height if self.parent else 1136
        if size:
            _, share, points = split_length(size.split("x")[1])
            self.height = points + share * above
        else:
            self.height = 0
        drawn = self.height
        font = re.search(r"[\d.]+$", self.get("font") or "")
        if not drawn and (font or self.kind.startswith("CCLabel")):
            drawn = float(font[0]) * 1.2 if font else 28
        elif not size and self.kind in PICTURES | STRETCHED:
            drawn = 50
        if anchor is None:
            self.pivot = 0 if self.kind in CORNERED else 0.5
        else:
            self.pivot = ANCHORS.get(anchor, 0.5) if "," not in anchor else float(anchor.split(",")[1])
        y = 0
        if at:
            _, share, points = split_length(at.split(",")[1])
            y = points + share * above
        self.bottom = (self.parent.bottom if self.parent else 0) + y - self.pivot * drawn
        self.drawn = drawn
        for child in self.children:
            child.measure()

    def text(self, factors):
        """With what follows from the factors to the right and upwards."""
        if self.is_kept or self.in_picture():
            return self.plain()
        smaller = min(factors)
        if self.is_large:
            at = pair(self.get("at") or "0,0", ",", factors)
            scale = scaled(self.get("scale") or "1", smaller)
            words = [[word, longer(value, factors[0]) if word == "room" else value] for word, value in self.words]
            return self.plain([w for w in words if w[0] not in ("at", "scale")] + [["at", at], ["scale", scale]])
        if self.inner:
            own, self.inner = self.inner, ""
            text = f"{self.text(factors)}\n{' ' * (self.indent + 1)}Node at {own} scale {number(smaller)}"
            self.inner = own
            return text
        needs_scale = self.kind in PICTURES | STRETCHED and not self.get("size")
        words = []
        for word, value in self.words:
            if word == "at":
                value = pair(value, ",", factors)
            elif word == "room":
                value = longer(value, factors[0])
            elif word in ("size", "content"):
                keeps_shape = self.kind in PICTURES or self.parent and is_square(value)
                value = pair(value, "x", (smaller, smaller) if keeps_shape else factors)
            elif word == "font":
                value = re.sub(r"[\d.]+$", lambda m: number(float(m[0]) * min(LETTERS, smaller)), value)
            elif word == "scale" and needs_scale and value != "fit":
                value = scaled(value, smaller)
                needs_scale = False
            words.append([word, value])
        if needs_scale:
            words.append(["scale", number(smaller)])
        if self.kind in WITH_TEXT and not self.get("font"):
            words.append(["font", number(USUAL_LETTERS * min(LETTERS, smaller))])
        return self.plain(words)

    def plain(self, words=None):
        words = words or self.words
        told = [word for word, _ in self.own if word]
        words = [entry for entry in words if entry[0] not in told] + self.own
        return " " * self.indent + " ".join([self.kind] + [f"{w} {v}" if w else v for w, v in words])


def walk(node):
    if node.is_kept:
        return
    yield node
    if node.kind not in PICTURES and not node.holds_large():
        for child in node.children:
            yield from walk(child)


def squeeze(root):
    """A telephone's window is higher in shape: lists and gaps give way."""
    root.measure()
    height = root.height
    surplus = height - LOWER
    nodes = [n for n in walk(root) if n is not root]
    rigid, lists = [], []
    for node in nodes:
        if node.drawn <= 0 or node.drawn > 0.72 * height and node.children:
            continue
        span = (max(0, node.bottom), min(height, node.bottom + node.drawn))
        if span[0] >= span[1]:
            continue
        if node.kind in ("Node", "ScrollView", "NineSprite") and node.drawn >= TALL:
            if node.kind != "NineSprite":
                lists.append(span)
        elif not node.children or node.drawn < TALL:
            rigid.append(span)
    edges = sorted({0, height, *(e for span in rigid + lists for e in span)})
    parts = []
    for low, high in zip(edges, edges[1:]):
        middle = (low + high) / 2
        kind = 2 if any(a < middle < b for a, b in rigid) else 0 if any(a < middle < b for a, b in lists) else 1
        parts.append([low, high, kind, high - low])
    for kind, most in ((0, 0.6), (1, 0.85), (0, 0.5), (2, 1)):
        room = sum(p[3] for p in parts if p[2] == kind) * most
        if surplus <= 0 or room <= 0:
            continue
        taken = min(surplus, room)
        for part in parts:
            if part[2] == kind:
                part[3] *= 1 - taken * most / room
        surplus -= taken

    def moved(y):
        if y <= 0:
            return y
        at = 0
        for low, high, _, length in parts:
            if y <= high:
                return at + (y - low) / (high - low) * length
            at += length
        return at + y - height

    for node in [root] + nodes:
        low, high = moved(node.bottom), moved(node.bottom + node.drawn)
        stretches = node.height and (node.height >= TALL or node.children and node.kind == "Node") or node is root
        node.new_height = high - low if stretches else node.height
        node.new_drawn = high - low if stretches else node.drawn
        node.new_bottom = low if stretches else (low + high - node.drawn) / 2
    for node in [root] + nodes:
        if node.get("size") and node.new_height != node.height and not (node is root and "%" in node.get("size")):
            node.set("size", node.get("size").split("x")[0] + "x" + number(node.new_height))
        if node is not root:
            y = node.new_bottom + node.pivot * node.new_drawn - node.parent.new_bottom
            x, before = (node.get("at") or "0,0").split(",")
            node.shift = y - split_length(before)[2] if not split_length(before)[0] else 0
            node.set("at", f"{x},{number(y)}")


def derive(text, row="", whole=False, large=(), own=(), is_high=False):
    """`row`: its size on tablets, as the code of its list has it. `whole`: drawn larger with all that code adds;
    `large`: only these members are. `own`: what members have of their own there;
    `is_high`: its places are those of a telephone's window, though it follows the window."""
    lines, open_nodes, timeline = [], [], None
    for line in text.splitlines():
        body = line.strip()
        if not body or body.startswith("# ") or body == "#":
            continue
        indent = len(line) - len(line.lstrip())
        tokens = tokens_of(body)
        if tokens[0] == "timeline":
            timeline = indent
            lines.append(line)
        elif timeline is not None and indent > timeline:
            lines.append((indent, tokens))
        else:
            timeline = None
            while open_nodes and open_nodes[-1].indent >= indent:
                open_nodes.pop()
            node = Line(indent, tokens, open_nodes[-1] if open_nodes else None)
            open_nodes.append(node)
            lines.append(node)
    nodes = [n for n in lines if isinstance(n, Line)]
    root = nodes[0]
    size = root.get("size")
    named = {n.get("as"): n for n in nodes if n.get("as")}
    named.update({"^" + name: n.parent for name, n in named.items()})
    for node in nodes:
        node.is_large = node.kind == "Button" and any(WHOLE_PICTURES.match(value) for _, value in node.words)
    for member in large:
        name, _, inner = member.partition(":")
        named[name].is_large, named[name].is_kept = not inner, inner == "kept"
        named[name].inner = inner if "," in inner else ""
    if is_high or size and not row and "%" not in size and float(size.split("x")[1]) > 900:
        squeeze(root)
    for member, words in own:
        (root if member == "root" else named[member]).own = words
    factors = (1, 1) if whole else (WIDER, WIDER)
    if row and size:
        factors = tuple(float(new) / float(old) for new, old in zip(row.split("x"), size.split("x")))
    result = enlarging(root) if whole else []
    for line in lines:
        if isinstance(line, str):
            result.append(line)
        elif isinstance(line, tuple):
            result.append(track(*line, factors, named))
        else:
            result.append("    " + line.plain() if whole else line.text(factors))
    return "\n".join(result) + "\n"


def enlarging(root):
    """The two nodes around a layout that is drawn larger as a whole."""
    size = root.get("size") or "0x0"
    follows_window = "%" in size
    inner = f"640x{number(LOWER)}" if follows_window else size
    outer = size if follows_window else pair(size, "x", (WIDER, WIDER))
    anchor = f" anchor {root.get('anchor')}" if root.get("anchor") else ""
    if root.get("at"):
        x, y = root.get("at").split(",")
        if not split_length(y)[0]:
            y = number(min(float(y), LOWER / 2))
        anchor += f" at {longer(x, WIDER)},{longer(y, WIDER)}"
    root.words = [[word, value] for word, value in root.words if word not in ("at", "anchor")]
    return [f"Node {outer}{anchor}", f"  Node {inner} at center,center anchor center scale {WIDER}"]


def track(indent, tokens, factors, nodes):
    """A line of a timeline."""
    named = len(tokens) > 1 and ":" not in tokens[1]
    target, kind = (nodes.get(tokens[0]), tokens[1]) if named else (None, tokens[0])
    in_picture = target is not None and target.in_picture()
    words = []
    for token in tokens:
        time, colon, value = token.partition(":")
        if colon and kind in ("at", "position") and not in_picture:
            x, y = value.split(",")
            if target and target.shift and not split_length(y)[0]:
                y = number(float(y) + target.shift)
            token = time + ":" + pair(f"{x},{y}", ",", factors)
        elif colon and kind == "scale" and target and not in_picture and (target.kind in PICTURES or target.is_large):
            token = time + ":" + scaled(value, min(factors))
        words.append(token)
    return " " * indent + " ".join(words)


def read_choices():
    rows, whole, high, large, members, phones = {}, set(), set(), {}, {}, []
    with open(os.path.join(os.path.dirname(os.path.abspath(__file__)), "hd_layouts.txt"), encoding="utf-8") as file:
        for line in file:
            word, *names = line.split("#")[0].split() or [""]
            if word == "row":
                rows[names[0]] = names[1]
            elif word == "whole":
                whole.update(names)
            elif word == "high":
                high.update(names)
            elif word == "large":
                large[names[0]] = names[1:]
            elif word == "own":
                words = [("" if word == "is" else word, value) for word, value in zip(names[2::2], names[3::2])]
                members.setdefault(names[0], []).append((names[1], words))
            elif word == "phone":
                phones += [fnmatch.translate(name + ".ccbi") for name in names]
    return rows, whole, high, large, members, re.compile("|".join(phones))


def make(resources, out):
    """Into OUT/wideccbi/; who has a layout of its own in hdccbi/ needs none."""
    phone, own, wide = (os.path.join(*path) for path in ((resources, "ccbi"), (resources, "hdccbi"), (out, "wideccbi")))
    rows, whole, high, large, members, phones = read_choices()
    shutil.rmtree(wide, ignore_errors=True)
    for folder, _, files in os.walk(phone):
        for file in files:
            name = os.path.relpath(os.path.join(folder, file), phone)
            if not file.endswith(".ccbi") or os.path.exists(os.path.join(own, name)) or phones.match(name):
                continue
            with open(os.path.join(phone, name), encoding="utf-8") as source:
                layout = name[:-5]
                text = derive(source.read(), rows.get(layout, ""), layout in whole, large.get(layout, ()),
                              members.get(layout, ()), layout in high)
            os.makedirs(os.path.dirname(os.path.join(wide, name)), exist_ok=True)
            with open(os.path.join(wide, name), "w", encoding="utf-8") as target:
                target.write(text)

"""Packs pictures into sheets and writes their lists."""
import functools
import os
import subprocess

from PIL import Image

from make import HERE, ROOT, file_digest

LIMIT = 2048
GAP = 2  # each picture's border is repeated into it, so that stretched and tiled pictures show no seam


class Skyline:
    """Places rectangles one after the other, each as low as it can lie."""

    def __init__(self, width, height):
        self.width, self.height = width, height
        self.line = [(0, 0, width)]  # x, y, length

    def place(self, w, h):
        best = None
        for i, (x, _, _) in enumerate(self.line):
            if x + w > self.width:
                break
            y, left, j = 0, w, i
            while left > 0:
                y = max(y, self.line[j][1])
                left -= self.line[j][2]
                j += 1
            if y + h <= self.height and (best is None or y < best[1]):
                best = (x, y)
        if best is None:
            return None
        x, y = best
        kept = []
        for sx, sy, length in self.line:
            if sx < x:
                kept.append((sx, sy, min(length, x - sx)))
            if sx + length > x + w:
                start = max(sx, x + w)
                kept.append((start, sy, sx + length - start))
        kept.append((x, y + h, w))
        kept.sort()
        self.line = []
        for sx, sy, length in kept:
            if self.line and self.line[-1][1] == sy:
                px, py, plength = self.line[-1]
                self.line[-1] = (px, py, plength + length)
            else:
                self.line.append((sx, sy, length))
        return best


# Painted scenes, in which nobody sees that colours are shared by blocks of pixels; texts and thin lines would suffer.
PAINTED = ("Imperial/", "World/World_")
BLOCK = 4
LARGE = 1 << 19  # pixels


@functools.cache
def encoder():
    """Packs a PNG file into a pair of compressed ones; built when it changes."""
    source = os.path.join(HERE, "etc1.cpp")
    program = os.path.join(ROOT, ".cache", "etc1-" + file_digest(source))
    if not os.path.exists(program):
        draft = f"{program}.{os.getpid()}"
        subprocess.run(["clang++-14", "-std=c++20", "-O2", source, "-lpng", "-o", draft], check=True)
        os.replace(draft, program)
    return program


def compress(picture, out):
    subprocess.run([encoder(), picture, out], check=True)


class Sheet:
    def __init__(self, name):
        self.name = name
        self.painted = name.startswith(PAINTED)
        self.skyline = Skyline(LIMIT, LIMIT)
        self.places = {}  # picture name -> (x, y, w, h)
        self.width = self.height = 1

    def compressed(self):
        return self.painted and self.width * self.height >= LARGE

    def files(self):
        kinds = (".pkm", "_alpha.pkm") if self.compressed() else (".png",)
        return [self.name + kind for kind in (".plist", *kinds)]

    def add(self, name, w, h):
        block = BLOCK if self.painted else 1  # no two pictures share one
        place = self.skyline.place(*(-(-(side + 2 * GAP) // block) * block for side in (w, h)))
        if not place:
            return False
        x, y = place[0] + GAP, place[1] + GAP
        self.places[name] = (x, y, w, h)
        self.width = max(self.width, x + w + GAP)
        self.height = max(self.height, y + h + GAP)
        return True


def check(sheets, info):
    """Every frame in one sheet, within its bounds and on top of no other; names the offender."""
    owner = {}
    for sheet in sheets:
        covered = {}
        for name, place in sheet.places.items():
            x, y, w, h = place
            if name in owner:
                raise SystemExit(f"make-resources: {name} is in {owner[name]} and in {sheet.name}")
            owner[name] = sheet.name
            if x < 0 or y < 0 or x + w > sheet.width or y + h > sheet.height or w < 1 or h < 1:
                raise SystemExit(f"make-resources: {name} lies outside {sheet.name}")
            other = covered.setdefault((y, y + h, x, x + w), name)
            if info[other][4:] != info[name][4:]:
                raise SystemExit(f"make-resources: {name} lies where {other} is in {sheet.name}")
        active = []
        for (top, bottom, left, right), name in sorted(covered.items()):
            active = [place for place in active if place[1] > top]
            for _, _, l, r, other in active:
                if left < r and l < right:
                    raise SystemExit(f"make-resources: {name} overlaps {other} in {sheet.name}")
            active.append((top, bottom, left, right, name))
    return owner


def write(out, sheet, pictures):
    """pictures: name -> (file, trimmed left, top, full width, full height)"""
    image = Image.new("RGBA", (sheet.width, sheet.height))
    frames = []
    for name in {place: name for name, place in sorted(sheet.places.items())}.values():
        x, y, _, _ = sheet.places[name]
        with Image.open(pictures[name][0]) as picture:
            for dx, dy in ((-1, -1), (1, -1), (-1, 1), (1, 1), (-1, 0), (1, 0), (0, -1), (0, 1), (0, 0)):
                image.paste(picture, (x + dx, y + dy))
    for name, (x, y, w, h) in sorted(sheet.places.items()):
        _, left, top, full_w, full_h = pictures[name]
        centre_x, centre_y = left + w / 2 - full_w / 2, full_h / 2 - (top + h / 2)
        frames.append(f"<key>{name}</key><dict><key>rect</key><string>{{{{{x},{y}}},{{{w},{h}}}}}</string>"
                      f"<key>rotated</key><false/><key>offset</key><string>{{{centre_x:g},{centre_y:g}}}</string>"
                      f"<key>sourceSize</key><string>{{{full_w},{full_h}}}</string></dict>\n")
    path = os.path.join(out, sheet.name)
    os.makedirs(os.path.dirname(path) or ".", exist_ok=True)
    texture = os.path.basename(path) + (".pkm" if sheet.compressed() else ".png")
    image.save(path + ".png", compress_level=1)
    if sheet.compressed():
        compress(path + ".png", path)
        os.remove(path + ".png")
    with open(path + ".plist", "w", encoding="utf-8") as file:
        file.write('<?xml version="1.0" encoding="UTF-8"?>\n<plist version="1.0"><dict>\n<key>frames</key><dict>\n'
                   + "".join(frames) + "</dict>\n<key>metadata</key><dict><key>textureFileName</key><string>"
                   + f"{texture}</string><key>size</key><string>{{{sheet.width},{sheet.height}}}</string></dict>\n"
                   + "</dict></plist>\n")

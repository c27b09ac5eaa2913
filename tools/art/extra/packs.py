"""Zips the downloadable packs: packs.py OUT

Each sheet OUT/packs/NAME.plist becomes NAME.zip, with its picture as a pair of ETC1 textures and what lies in
OUT/packs/NAME, and NAME.md5. So do the sounds, by their folders.
"""
import functools
import glob
import hashlib
import os
import struct
import sys
import zipfile

from PIL import Image

SOUNDS = {"bgsound": "sounds/background/", "effsound": "sounds/effects/"}
STEPS = [(2, 8), (5, 17), (9, 29), (13, 42), (18, 60), (24, 80), (33, 106), (47, 183)]


@functools.cache
def encode_block(pixels):
    """4 x 4 RGB pixels, row by row, as one colour and a brightness for each."""
    base = [round(sum(pixels[channel::3]) / 16 * 31 / 255) for channel in range(3)]
    middle = sum(value << 3 | value >> 2 for value in base) / 3
    offsets = [sum(pixels[i:i + 3]) / 3 - middle for i in range(0, 48, 3)]
    widest = max(map(abs, offsets))
    row = min(range(len(STEPS)), key=lambda i: abs(STEPS[i][1] - widest))
    signs = sizes = 0
    for i, offset in enumerate(offsets):
        bit = i % 4 * 4 + i // 4
        signs |= (offset < 0 or offset == 0 and middle < 128) << bit  # black and white stay exact
        sizes |= (abs(offset) > sum(STEPS[row]) / 2) << bit
    return struct.pack(">4B2H", *(value << 3 for value in base), row << 5 | row << 2 | 2, signs, sizes)


def encode(image):
    width, height = (-(-side // 4) * 4 for side in image.size)
    data = image.convert("RGB").crop((0, 0, width, height)).tobytes()
    blocks = [b"PKM 10" + struct.pack(">5H", 0, width, height, *image.size)]
    line = width * 3
    for top in range(0, len(data), 4 * line):
        for at in range(top, top + line, 12):
            blocks.append(encode_block(b"".join(data[at + y * line:at + y * line + 12] for y in range(4))))
    return b"".join(blocks)


def others(stem):
    return sorted(glob.glob(os.path.join(stem, "*")))


def make(stem):
    name = os.path.basename(stem)
    with open(stem + ".plist", encoding="utf-8") as file:
        sheet = file.read().replace(f"<string>{name}.png</string>", f"<string>_alpha_{name}.pkm</string>")
    with Image.open(stem + ".png") as image:
        entries = {f"{name}.plist": sheet, f"_alpha_{name}.pkm": encode(image),
                   f"_alpha_{name}_alpha.pkm": encode(image.getchannel("A"))}
    write(stem, "dresource/", entries, others(stem))


def write(stem, folder, entries, files):
    for path in files:
        with open(path, "rb") as file:
            entries[os.path.basename(path)] = file.read()
    with zipfile.ZipFile(stem + ".zip", "w") as archive:
        top = folder.split("/")
        for i in range(1, len(top)):
            archive.writestr(zipfile.ZipInfo("/".join(top[:i]) + "/"), b"")
        for entry, content in entries.items():
            # Without a date the same content keeps its digest.
            archive.writestr(zipfile.ZipInfo(folder + entry), content, zipfile.ZIP_DEFLATED)
    with open(stem + ".zip", "rb") as archive, open(stem + ".md5", "w", encoding="ascii") as digest:
        digest.write(hashlib.md5(archive.read()).hexdigest())


def main(out):
    for sheet in glob.glob(os.path.join(out, "packs", "*.plist")):
        stem = sheet[:-len(".plist")]
        changed = max(os.path.getmtime(source) for source in (sheet, __file__, *others(stem)))
        if not os.path.exists(stem + ".md5") or os.path.getmtime(stem + ".md5") < changed:
            make(stem)
    for name, folder in SOUNDS.items():  # each time: it is quick, and a file of Resources/ may be older than a stand-in
        write(os.path.join(out, "packs", name), folder, {}, others(os.path.join(out, folder)))


main(sys.argv[1])

"""Zips the downloadable packs.

Each sheet OUT/packs/NAME.plist becomes NAME.zip, with its picture as a pair of ETC1 textures and what lies in
OUT/packs/NAME, and NAME.md5. So do the sounds, by their folders.
"""
import glob
import hashlib
import os
import tempfile
import zipfile

import pack

SOURCES = ("packs/*.plist", "packs/*/", "sounds")
SOUNDS = {"bgsound": "sounds/background/", "effsound": "sounds/effects/"}


def others(stem):
    return sorted(glob.glob(os.path.join(stem, "*")))


def make(stem):
    name = os.path.basename(stem)
    with open(stem + ".plist", encoding="utf-8") as file:
        sheet = file.read().replace(f"<string>{name}.png</string>", f"<string>_alpha_{name}.pkm</string>")
    with tempfile.TemporaryDirectory() as folder:
        pack.compress(stem + ".png", os.path.join(folder, f"_alpha_{name}"))
        write(stem, "dresource/", {f"{name}.plist": sheet}, others(folder) + others(stem))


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
        make(sheet[:-len(".plist")])
    for name, folder in SOUNDS.items():
        write(os.path.join(out, "packs", name), folder, {}, others(os.path.join(out, folder)))

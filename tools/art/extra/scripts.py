"""Zips the scripts of shell/server/scripts for the local web server.

OUT/packs/scripts.zip is all of it. A panel of the gold store, which has the sheets NAME, NAMEadv and NAMEicon,
also comes alone, as NAME.zip; the whole pack knows its digest.
"""
import glob
import hashlib
import os
import struct
import zipfile
import zlib

from PIL import Image, ImageChops

from make import ROOT

SOURCES = ("scripts/*.plist", "shell/server/scripts")
SCRIPTS = os.path.join(ROOT, "shell", "server", "scripts")


def read(path):
    with open(path, "rb") as file:
        return file.read()


def texture(path):
    """Version 3 of PVR, packed, with colours multiplied by their alpha."""
    with Image.open(path) as image:
        red, green, blue, alpha = image.convert("RGBA").split()
    pixels = Image.merge("RGBA", [ImageChops.multiply(band, alpha) for band in (red, green, blue)] + [alpha])
    header = struct.pack("<2I4s4B9I", 0x03525650, 2, b"rgba", 8, 8, 8, 8, 0, 0, image.height, image.width, 1, 1, 1, 1, 0)
    return zlib.compress(header + pixels.tobytes())


def write(out, name, files):
    """Without dates the same content keeps its digest."""
    target = os.path.join(out, "packs", name)
    os.makedirs(os.path.dirname(target), exist_ok=True)
    folders = {os.path.dirname(path) + "/" for path in files} | {"lua/"}
    with zipfile.ZipFile(target + ".zip", "w") as archive:
        for entry, content in {**dict.fromkeys(sorted(folders), b""), **files}.items():
            archive.writestr(zipfile.ZipInfo(entry), content, zipfile.ZIP_DEFLATED)
    digest = hashlib.md5(read(target + ".zip")).hexdigest()
    with open(target + ".md5", "w", encoding="ascii") as file:
        file.write(digest)
    return digest


def main(out):
    sheets = sorted(glob.glob(os.path.join(out, "scripts", "*.plist")))
    layouts = sorted(glob.glob(os.path.join(SCRIPTS, "ccbi", "*.ccbi")))
    scripts = sorted(glob.glob(os.path.join(SCRIPTS, "*.lua")))
    files = {"lua/ccbi/" + os.path.basename(path): read(path) for path in layouts}
    for path in sheets:
        name = os.path.basename(path)[:-len(".plist")]
        files[f"lua/resources/{name}.plist"] = read(path).replace(b".png</string>", b".pvr.ccz</string>")
        files[f"lua/resources/{name}.pvr.ccz"] = texture(path[:-len(".plist")] + ".png")

    names = [os.path.basename(path)[:-len(".lua")] for path in scripts]
    version = ["1", "files=" + ",".join(names), "noticeFiles=ccbi/ChatNoticeLuaCell.ccbi"]
    for path in files:
        panel = os.path.basename(path)[:-len("icon.plist")]
        if path.endswith("icon.plist"):
            digest = write(out, panel, {path: content for path, content in files.items()
                                        if panel in path or "/GoldExchangeLuaCell" in path})
            version.append(f"{panel}={digest}")
    files.update({f"lua/{os.path.basename(path)}": read(path) for path in scripts})
    files["lua/luaVersion.bin"] = "\n".join(version).encode() + b"\n"
    write(out, "scripts", files)

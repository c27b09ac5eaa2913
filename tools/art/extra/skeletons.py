"""Makes the atlases that skeletons take their pictures from: skeletons.py OUT

One line of ATLASES each: the file, and the pictures that lie side by side in it.
"""
import os
import sys

ART = os.path.dirname(os.path.dirname(os.path.abspath(__file__)))
sys.path.insert(0, ART)

ATLASES = {
    "Imperial/Imperial_30": "Wood_1 Stone_1 Iron_1 Food_1 ui_gold",
}
SIDE = 80


def make(out, atlas, names):
    target = os.path.join(out, atlas)
    sources = [__file__, *(os.path.join(ART, f) for f in ("paint.py", "rules.py", "symbols.py"))]
    if os.path.exists(target + ".atlas") and \
            os.path.getmtime(target + ".atlas") > max(os.path.getmtime(s) for s in sources):
        return
    from PIL import Image

    import paint

    page = Image.new("RGBA", ((SIDE + 2) * len(names), SIDE + 2))
    lines = [f"page {os.path.basename(atlas)}.png"]
    for i, name in enumerate(names):
        left = 1 + i * (SIDE + 2)
        page.paste(paint.picture(name + ".png", SIDE, SIDE), (left, 1))
        lines.append(f"{name} {left} 1 {SIDE} {SIDE}")
    os.makedirs(os.path.dirname(target), exist_ok=True)
    page.save(target + ".png")
    with open(target + ".atlas", "w", encoding="utf-8") as file:
        file.write("\n".join(lines) + "\n")


for each, pictures in ATLASES.items():
    make(sys.argv[1], each, pictures.split())

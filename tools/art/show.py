#!/usr/bin/python3
"""Contact sheet for judging the pictures by eye: show.py OUT.png NAME... (or names on standard input)"""
import sys

from PIL import Image, ImageDraw, ImageFont

import paint
from names import Config


def main():
    out, names = sys.argv[1], sys.argv[2:] or [n.replace("~", " ") for n in sys.stdin.read().split()]
    config = Config()
    cell, columns = 128, 14
    font = ImageFont.truetype("/usr/share/fonts/truetype/dejavu/DejaVuSans.ttf", 11)
    rows = (len(names) + columns - 1) // columns
    image = Image.new("RGBA", (columns * cell, rows * (cell + 26)), (96, 92, 88, 255))
    draw = ImageDraw.Draw(image)
    for i, name in enumerate(names):
        x, y = i % columns * cell, i // columns * (cell + 26)
        w, h = paint.size_of(name, config)
        picture = paint.picture(name, w, h).convert("RGBA")
        if max(w, h) > cell - 6:
            picture.thumbnail((cell - 6, cell - 6))
        image.alpha_composite(picture, (x + (cell - picture.width) // 2, y + (cell - picture.height) // 2))
        draw.text((x + 2, y + cell), name[:22], "white", font)
        draw.text((x + 2, y + cell + 12), f"{name[22:]} {w}x{h}", (220, 200, 150), font)
    image.save(out)


main()

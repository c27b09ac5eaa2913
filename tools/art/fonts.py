"""Bitmap fonts drawn from the installed DejaVu Sans."""
import os

from PIL import Image, ImageChops, ImageDraw, ImageFont

FOLDER = "/usr/share/fonts/truetype/dejavu/"
WIDTH = 512
LETTERS = [*range(0x20, 0x7F), *range(0xA0, 0x180), *range(0x2010, 0x2028), *range(0x2030, 0x203B), 0x20AC,
           0x2122, 0x2190, 0x2191, 0x2192, 0x2193, 0x221E, 0x25CF, 0x2605, 0x2606, 0x2713]
KERNED = [c for c in LETTERS if c < 0x100 and (chr(c).isalpha() or chr(c) in ".,:;-'\"")]

# name -> file, size, outline, colours of the glyphs from top to bottom
LOOKS = {
    "Arial_Bold": ("DejaVuSans-Bold.ttf", 30, 1, ((255, 255, 255), (255, 255, 255))),
    "Arial_Bold_Border": ("DejaVuSans-Bold.ttf", 30, 3, ((255, 255, 255), (255, 255, 255))),
    "Arial_Bold_Regular": ("DejaVuSans-Bold.ttf", 30, 0, ((255, 255, 255), (255, 255, 255))),
    "pve_fnt_boss": ("DejaVuSans-Bold.ttf", 34, 3, ((255, 244, 170), (242, 140, 24))),
    "titans_fnt": ("DejaVuSans-Bold.ttf", 44, 3, ((255, 255, 210), (124, 214, 60))),
    "pve_fnt_title": ("DejaVuSerif-Bold.ttf", 34, 2, ((255, 248, 205), (222, 168, 66))),
}
# How much shows of an outline. The game writes with this font in all colours: light letters need an edge on a picture,
# and a full one would clog dark letters.
FAINT = {"Arial_Bold": 0.3}


def make(out, name):
    base_name = os.path.splitext(os.path.basename(name))[0]
    file, size, edge, (top, bottom) = LOOKS.get(base_name, LOOKS["Arial_Bold"])
    font = ImageFont.truetype(FOLDER + file, size, layout_engine=ImageFont.Layout.BASIC)
    ascent, descent = font.getmetrics()
    base, line = ascent + edge, ascent + descent + 2 * edge

    x = y = row = 1
    glyphs = []
    for code in LETTERS:
        letter = chr(code)
        left, upper, right, lower = font.getbbox(letter, stroke_width=edge)
        w, h = max(0, right - left), max(0, lower - upper)
        if letter.isspace():
            w = h = 0
        if x + w + 2 > WIDTH:
            x, y, row = 1, y + row + 2, 1
        glyphs.append((code, x, y, w, h, left, upper + edge, font.getlength(letter)))
        x, row = x + w + 2, max(row, h)
    height = 64
    while height < y + row + 2:
        height *= 2

    page = Image.new("RGBA", (WIDTH, height))
    ramp = Image.linear_gradient("L").resize((WIDTH, line))
    paint = Image.composite(Image.new("RGB", (WIDTH, line), bottom), Image.new("RGB", (WIDTH, line), top), ramp)
    for code, gx, gy, w, h, left, upper, _ in glyphs:
        if not w:
            continue
        inner, outer = Image.new("L", (w, h)), Image.new("L", (w, h))
        place = (-left, edge - upper)
        ImageDraw.Draw(inner).text(place, chr(code), 255, font)
        ImageDraw.Draw(outer).text(place, chr(code), 255, font, stroke_width=edge, stroke_fill=255)
        glyph = paint.crop((0, max(0, upper), w, max(0, upper) + h))
        glyph = Image.composite(glyph, Image.new("RGB", (w, h), (38, 22, 10)), inner)
        strength = FAINT.get(base_name, 1)
        glyph.putalpha(ImageChops.lighter(inner, outer.point(lambda alpha: round(alpha * strength))))
        page.paste(glyph, (gx, gy))

    texts = [f"font size={size} lineHeight={line} base={base} page={base_name}.png scaleW={WIDTH} scaleH={height}"]
    texts += [f"char id={c} x={x} y={y} width={w} height={h} xoffset={l} yoffset={u} xadvance={round(a)}"
              for c, x, y, w, h, l, u, a in glyphs]
    shaped = ImageFont.truetype(FOLDER + file, size, layout_engine=ImageFont.Layout.RAQM)  # this one kerns
    alone = {c: shaped.getlength(chr(c)) for c in KERNED}
    for first in KERNED:
        for second in KERNED:
            amount = round(shaped.getlength(chr(first) + chr(second)) - alone[first] - alone[second])
            if amount:
                texts.append(f"kerning first={first} second={second} amount={amount}")
    path = os.path.join(out, os.path.splitext(name)[0])
    os.makedirs(os.path.dirname(path), exist_ok=True)
    page.save(path + ".png")
    with open(path + ".fnt", "w", encoding="utf-8") as target:
        target.write("\n".join(texts) + "\n")

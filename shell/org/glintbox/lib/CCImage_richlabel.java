package org.glintbox.lib;

import java.awt.BasicStroke;
import java.awt.Color;
import java.awt.Font;
import java.awt.FontFormatException;
import java.awt.Graphics2D;
import java.awt.RenderingHints;
import java.awt.Shape;
import java.awt.font.FontRenderContext;
import java.awt.font.LineBreakMeasurer;
import java.awt.font.TextAttribute;
import java.awt.font.TextLayout;
import java.awt.geom.AffineTransform;
import java.awt.geom.Rectangle2D;
import java.awt.image.BufferedImage;
import java.awt.image.DataBufferInt;
import java.io.IOException;
import java.nio.file.Files;
import java.nio.file.Path;
import java.text.AttributedString;
import java.util.ArrayList;
import java.util.Collections;
import java.util.Comparator;
import java.util.HashMap;
import java.util.List;
import java.util.Map;
import java.util.regex.Matcher;
import java.util.regex.Pattern;

/**
 * Draws texts with colours, underlines and links for the core, in any script and direction. Everything happens within
 * the call, on the GL thread.
 */
public final class CCImage_richlabel
{
    private static final int LARGEST_SIDE = 4096;
    /** More than a picture of that size can show: in all, and in a line that nothing wraps. */
    private static final int LONGEST_TEXT = 200_000;
    private static final int LONGEST_LINE = 4096;

    private static final String COLOR = "([0-9a-fA-F]{8})";
    private static final Pattern TAG = Pattern.compile(
        "\\[(?:(color)=" + COLOR + "|(u)|(link) bg=" + COLOR + " bg_click=" + COLOR + "|/(color|u|link))]");
    private static final FontRenderContext CONTEXT = new FontRenderContext(null, true, true);
    private static final Map<String, Font> fonts = new HashMap<>();

    static
    {
        System.setProperty("java.awt.headless", "true"); // pictures in memory only
    }

    private CCImage_richlabel()
    {
    }

    /** A marked part of the text. A link has a number and two colours, the others at most the first. */
    private record Span(String kind, int begin, int end, int number, int color, int clickColor)
    {
        Span closedAt(int at)
        {
            return new Span(kind, begin, at, number, color, clickColor);
        }
    }

    /** A line as laid out; y is that of its top, downwards from the text's. */
    private record Line(TextLayout layout, int begin, int end, float y)
    {
        float width()
        {
            return layout.getVisibleAdvance();
        }

        float height()
        {
            return heightOf(layout);
        }
    }

    private static native void nativeResetBitmapDC();

    private static native void nativeInitBitmapDC(int width, int height, byte[] pixels);

    private static native void nativeSaveLinkMeta(int normalColor, int selectedColor, float x, float y, float width,
                                                  float height, int tag);

    private static native void nativeSaveShadowStrokePadding(float x, float y);

    private static native String nativeFullPathForFilename(String name);

    public static void createRichLabelBitmap(String text, String font, int fontSize, float fillR, float fillG,
                                             float fillB, int alignment, int width, int height, boolean shadow,
                                             float shadowX, float shadowY, int shadowColor, float shadowBlur,
                                             boolean stroke, float strokeR, float strokeG, float strokeB,
                                             float strokeSize, float contentScale, boolean sizeOnly)
    {
        nativeResetBitmapDC();
        List<Span> spans = new ArrayList<>();
        String plain = parse(text.length() > LONGEST_TEXT ? text.substring(0, LONGEST_TEXT) : text, spans);
        List<Line> lines = layOut(plain, spans, fontNamed(font).deriveFont((float) fontSize), width);

        float textHeight = lines.isEmpty() ? 0 : lines.get(lines.size() - 1).y + lines.get(lines.size() - 1).height();
        float textWidth = (float) lines.stream().mapToDouble(Line::width).max().orElse(0);
        int boxWidth = Math.min(width > 0 ? width : (int) Math.ceil(textWidth), LARGEST_SIDE);
        int boxHeight = Math.min(height > 0 ? height : (int) Math.ceil(textHeight), LARGEST_SIDE);

        float outline = stroke ? strokeSize : 0;
        float blur = shadow ? shadowBlur : 0;
        int left = padding(outline, blur, -shadowX);
        int right = padding(outline, blur, shadowX);
        int top = padding(outline, blur, -shadowY);
        int bottom = padding(outline, blur, shadowY);
        int allWidth = Math.min(left + boxWidth + right, LARGEST_SIDE);
        int allHeight = Math.min(top + boxHeight + bottom, LARGEST_SIDE);
        nativeSaveShadowStrokePadding(left, bottom);
        if (sizeOnly || boxWidth == 0 || boxHeight == 0)
        {
            nativeInitBitmapDC(allWidth, allHeight, null);
            return;
        }

        BufferedImage image = new BufferedImage(allWidth, allHeight, BufferedImage.TYPE_INT_ARGB_PRE);
        Graphics2D graphics = image.createGraphics();
        graphics.setRenderingHint(RenderingHints.KEY_ANTIALIASING, RenderingHints.VALUE_ANTIALIAS_ON);
        graphics.setRenderingHint(RenderingHints.KEY_TEXT_ANTIALIASING, RenderingHints.VALUE_TEXT_ANTIALIAS_ON);
        graphics.translate(left, top);
        float free = boxHeight - textHeight;
        float down = switch (alignment >> 4) { case 2 -> free; case 3 -> free / 2; default -> 0; };
        for (Line line : lines)
        {
            float x = indent(line, alignment & 15, boxWidth);
            float y = line.y + down + line.layout.getAscent();
            if (shadow || outline > 0)
            {
                Shape shape = line.layout.getOutline(AffineTransform.getTranslateInstance(x, y));
                if (shadow)
                {
                    drawShadow(graphics, shape, shadowX, shadowY, new Color(shadowColor, true), outline, blur);
                }
                if (outline > 0)
                {
                    graphics.setColor(new Color(strokeR, strokeG, strokeB));
                    graphics.setStroke(roundPen(2 * outline));
                    graphics.draw(shape);
                }
            }
            graphics.setColor(new Color(fillR, fillG, fillB));
            line.layout.draw(graphics, x, y);
            for (Span span : spans)
            {
                int begin = Math.max(span.begin, line.begin);
                int end = Math.min(span.end, line.end);
                if (span.kind.equals("link") && begin < end)
                {
                    Rectangle2D place = line.layout.getLogicalHighlightShape(begin - line.begin, end - line.begin)
                                            .getBounds2D();
                    nativeSaveLinkMeta(span.color, span.clickColor, (float) (x + place.getX()) / contentScale,
                                       (boxHeight - line.y - down - line.height()) / contentScale,
                                       (float) place.getWidth() / contentScale, line.height() / contentScale,
                                       span.number);
                }
            }
        }
        graphics.dispose();
        nativeInitBitmapDC(allWidth, allHeight, bytesOf(image));
    }

    /** The text without its marks. What is never closed goes on to the end. */
    private static String parse(String text, List<Span> spans)
    {
        StringBuilder plain = new StringBuilder();
        List<Span> open = new ArrayList<>();
        int links = 0;
        int at = 0;
        Matcher tag = TAG.matcher(text);
        while (tag.find())
        {
            plain.append(text, at, tag.start());
            at = tag.end();
            int here = plain.length();
            if (tag.group(1) != null)
            {
                open.add(new Span("color", here, 0, 0, Integer.parseUnsignedInt(tag.group(2), 16), 0));
            }
            else if (tag.group(3) != null)
            {
                open.add(new Span("u", here, 0, 0, 0, 0));
            }
            else if (tag.group(4) != null)
            {
                open.add(new Span("link", here, 0, links++, Integer.parseUnsignedInt(tag.group(5), 16),
                                  Integer.parseUnsignedInt(tag.group(6), 16)));
            }
            else
            {
                for (int i = open.size() - 1; i >= 0; --i)
                {
                    if (open.get(i).kind.equals(tag.group(7)))
                    {
                        spans.add(open.remove(i).closedAt(here));
                        break;
                    }
                }
            }
        }
        plain.append(text, at, text.length());
        for (int i = open.size() - 1; i >= 0; --i)
        {
            spans.add(open.get(i).closedAt(plain.length()));
        }
        spans.removeIf(span -> span.begin == span.end);
        Collections.reverse(spans); // of those that begin together the inner one has ended first
        spans.sort(Comparator.comparingInt(Span::begin)); // inner ones last
        return plain.toString();
    }

    private static List<Line> layOut(String text, List<Span> spans, Font font, int width)
    {
        List<Line> lines = new ArrayList<>();
        if (text.isEmpty() || font.getSize2D() <= 0)
        {
            return lines;
        }
        AttributedString attributed = new AttributedString(text);
        attributed.addAttribute(TextAttribute.FONT, font);
        for (Span span : spans)
        {
            if (span.kind.equals("color"))
            {
                attributed.addAttribute(TextAttribute.FOREGROUND, new Color(span.color, true), span.begin, span.end);
            }
            else if (span.kind.equals("u"))
            {
                attributed.addAttribute(TextAttribute.UNDERLINE, TextAttribute.UNDERLINE_ON, span.begin, span.end);
            }
        }
        float y = 0;
        for (int begin = 0; begin < text.length() && y < LARGEST_SIDE;)
        {
            int lineEnd = text.indexOf('\n', begin);
            int end = lineEnd < 0 ? text.length() : lineEnd;
            int last = width > 0 ? end : Math.min(end, begin + LONGEST_LINE);
            if (begin == end)
            {
                y += heightOf(new TextLayout(" ", font, CONTEXT));
            }
            else
            {
                LineBreakMeasurer measurer =
                    new LineBreakMeasurer(attributed.getIterator(null, begin, last), CONTEXT);
                while (measurer.getPosition() < last && y < LARGEST_SIDE)
                {
                    int from = measurer.getPosition();
                    float most = width > 0 ? width : Float.MAX_VALUE;
                    TextLayout layout = measurer.nextLayout(most, endOutsideTime(text, from, measurer.nextOffset(most)), false);
                    Line line = new Line(layout, from, measurer.getPosition(), y);
                    lines.add(line);
                    y += line.height();
                }
            }
            begin = end + 1;
        }
        return lines;
    }

    /** By the rules of line breaks "2026-12-30" and "16:51:37" may be broken after a hyphen or a colon. */
    private static int endOutsideTime(String text, int begin, int end)
    {
        boolean isInTime =
            end < text.length() && Character.isDigit(text.charAt(end)) && ":-".indexOf(text.charAt(end - 1)) >= 0;
        int blank = isInTime ? text.lastIndexOf(' ', end) : 0;
        return blank > begin ? blank + 1 : end;
    }

    private static float heightOf(TextLayout layout)
    {
        return layout.getAscent() + layout.getDescent() + layout.getLeading();
    }

    /** Code 1 is where a reader begins, which for some scripts is the right. */
    private static float indent(Line line, int code, int boxWidth)
    {
        float free = boxWidth - line.width();
        if (code == 3)
        {
            return free / 2;
        }
        return code == 2 || !line.layout.isLeftToRight() ? free : 0;
    }

    private static int padding(float outline, float blur, float shift)
    {
        return (int) Math.ceil(outline + Math.max(0, blur + shift));
    }

    /** The more a shadow is blurred, the more faint layers it has. */
    private static void drawShadow(Graphics2D graphics, Shape shape, float x, float y, Color color, float outline,
                                   float blur)
    {
        Graphics2D shifted = (Graphics2D) graphics.create();
        shifted.translate(x, y);
        int layers = 1 + (int) Math.min(blur, 8);
        shifted.setColor(new Color(color.getRed(), color.getGreen(), color.getBlue(), color.getAlpha() / layers));
        for (int layer = 0; layer < layers; ++layer)
        {
            float pen = 2 * (outline + blur * layer / layers);
            shifted.fill(pen > 0 ? roundPen(pen).createStrokedShape(shape) : shape);
        }
        shifted.fill(shape);
        shifted.dispose();
    }

    private static BasicStroke roundPen(float width)
    {
        return new BasicStroke(width, BasicStroke.CAP_ROUND, BasicStroke.JOIN_ROUND);
    }

    /** A font file, else the platform's own font. */
    private static Font fontNamed(String name)
    {
        return fonts.computeIfAbsent(name, key ->
        {
            Path file = Path.of(nativeFullPathForFilename(key));
            if (Files.isRegularFile(file))
            {
                try
                {
                    return Font.createFont(Font.TRUETYPE_FONT, file.toFile());
                }
                catch (FontFormatException | IOException broken)
                {
                    System.err.println("shell: " + file + " is no font: " + broken.getMessage());
                }
            }
            return new Font(Font.SANS_SERIF, Font.PLAIN, 1);
        });
    }

    /** Red, green, blue and alpha of each pixel, the colours multiplied by the alpha. */
    private static byte[] bytesOf(BufferedImage image)
    {
        int[] pixels = ((DataBufferInt) image.getRaster().getDataBuffer()).getData();
        byte[] bytes = new byte[pixels.length * 4];
        for (int i = 0; i < pixels.length; ++i)
        {
            bytes[4 * i] = (byte) (pixels[i] >> 16);
            bytes[4 * i + 1] = (byte) (pixels[i] >> 8);
            bytes[4 * i + 2] = (byte) pixels[i];
            bytes[4 * i + 3] = (byte) (pixels[i] >> 24);
        }
        return bytes;
    }
}

package org.glintbox.ext;

import java.awt.Color;
import java.awt.Graphics2D;
import java.awt.image.BufferedImage;
import java.io.File;
import java.io.IOException;
import java.io.UncheckedIOException;
import javax.imageio.ImageIO;
import org.glintbox.lib.GlintboxHelper;

/** The pictures of the stand-in camera and album: a face before a sky by day, or by night. */
final class Photo
{
    private static final int CAMERA = 0;
    private static final int SIZE = 256;

    private Photo()
    {
    }

    /** The file's path. */
    static String take(int source)
    {
        BufferedImage picture = new BufferedImage(SIZE, SIZE, BufferedImage.TYPE_INT_RGB);
        Graphics2D brush = picture.createGraphics();
        paint(brush, source == CAMERA ? new Color(120, 180, 230) : new Color(40, 44, 90));
        brush.dispose();
        File file = new File(GlintboxHelper.getWritablePath(), source == CAMERA ? "camera.png" : "album.png");
        try
        {
            ImageIO.write(picture, "png", file);
        }
        catch (IOException error)
        {
            throw new UncheckedIOException(error);
        }
        return file.getPath();
    }

    private static void paint(Graphics2D brush, Color sky)
    {
        brush.setColor(sky);
        brush.fillRect(0, 0, SIZE, SIZE);
        brush.setColor(new Color(150, 60, 50));
        brush.fillOval(38, 180, 180, 160);
        brush.setColor(new Color(236, 196, 160));
        brush.fillOval(78, 60, 100, 130);
        brush.setColor(new Color(70, 46, 30));
        brush.fillArc(72, 48, 112, 110, 0, 180);
        brush.fillOval(104, 116, 10, 10);
        brush.fillOval(142, 116, 10, 10);
    }
}

package server;

import java.io.ByteArrayInputStream;
import java.io.IOException;
import java.io.InputStream;
import java.nio.ByteBuffer;
import java.nio.ByteOrder;
import java.nio.IntBuffer;
import java.nio.file.Files;
import java.nio.file.Path;
import java.util.Base64;
import java.util.BitSet;
import java.util.zip.InflaterInputStream;

/** Where the game's own map has woods, rocks and ponds, on which nothing can stand. */
public final class Terrain
{
    private final BitSet taken = new BitSet();

    Terrain(Path map)
    {
        try
        {
            String text = Files.readString(map);
            int start = text.indexOf('>', text.indexOf("<data", text.indexOf("<layer name=\"tile\""))) + 1;
            byte[] packed = Base64.getDecoder().decode(text.substring(start, text.indexOf('<', start)));
            try (InputStream cells = new InflaterInputStream(new ByteArrayInputStream(packed)))
            {
                read(ByteBuffer.wrap(cells.readAllBytes()).order(ByteOrder.LITTLE_ENDIAN).asIntBuffer());
            }
        }
        catch (IOException error)
        {
            DataFiles.complain(map + ": " + error.getMessage());
        }
    }

    private void read(IntBuffer cells)
    {
        for (int i = 0; i < cells.limit(); i++)
        {
            if (cells.get(i) != 0)
            {
                taken.set(i + 1);
            }
        }
    }

    public boolean isOpen(int index)
    {
        return !taken.get(index);
    }
}

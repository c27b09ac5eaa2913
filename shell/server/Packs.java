package server;

import java.io.IOException;
import java.nio.file.Files;
import java.nio.file.Path;

/** The resource packs that the build has zipped: NAME.zip with its digest in NAME.md5. */
final class Packs
{
    private static final String SWITCHED_OFF = "0.0.0";

    private final Path folder;
    private volatile boolean offered;

    Packs(Path folder)
    {
        this.folder = folder;
    }

    void setOffered(boolean offered)
    {
        this.offered = offered;
    }

    /** "" when there is no such pack. */
    String digest(String name)
    {
        try
        {
            return offered ? Files.readString(folder.resolve(name + ".md5")) : "";
        }
        catch (IOException missing)
        {
            return "";
        }
    }

    /** It changes with the content. */
    String version(String name)
    {
        String digest = digest(name);
        return digest.isEmpty() ? SWITCHED_OFF : "1." + Integer.parseInt(digest.substring(0, 6), 16);
    }

    /**
     * By the game's "drVersion": the name, perhaps the version, and the platform. The scripts' "luaVersion" is their
     * version alone, or the name of a panel. Null when there is none.
     */
    byte[] find(String asked) throws IOException
    {
        for (Path file : DataFiles.list(folder, ".zip"))
        {
            String name = file.getFileName().toString().replace(".zip", "");
            if (asked.equals(name + "_android") || asked.equals(name + version(name) + "_android") ||
                asked.equals(name) || asked.equals(version(name)))
            {
                return Files.readAllBytes(file);
            }
        }
        return null;
    }
}

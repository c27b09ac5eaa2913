package android.content.res;

import java.io.FileNotFoundException;
import java.io.IOException;
import java.io.InputStream;
import java.nio.file.Files;
import java.nio.file.Path;
import java.util.Arrays;
import java.util.stream.Collectors;

/** The packaged files, which on a desktop lie in folders. */
public final class AssetManager
{
    private final Path[] folders;

    public AssetManager(Path... folders)
    {
        this.folders = folders;
    }

    public InputStream open(String name) throws IOException
    {
        String path = getPath(name);
        if (path == null)
        {
            throw new FileNotFoundException(name);
        }
        return Files.newInputStream(Path.of(path));
    }

    /** The full path of a packaged file, or null. */
    public String getPath(String name)
    {
        for (Path folder : folders)
        {
            Path path = folder.resolve(name).normalize();
            if (path.startsWith(folder) && Files.isRegularFile(path))
            {
                return path.toString();
            }
        }
        return null;
    }

    /** The folders, one a line, in the order in which they are searched, each ending with a separator. */
    public String getFolders()
    {
        return Arrays.stream(folders).map(folder -> folder + "/").collect(Collectors.joining("\n"));
    }
}

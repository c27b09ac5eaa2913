package server;

import java.io.IOException;
import java.nio.file.Files;
import java.nio.file.Path;
import java.util.List;
import java.util.Set;
import java.util.concurrent.ConcurrentHashMap;
import java.util.stream.Stream;

/** Folders that every feature adds its file to. A fault in one file costs a log line, and the others nothing. */
final class DataFiles
{
    private static final Set<String> complaints = ConcurrentHashMap.newKeySet();

    private DataFiles()
    {
    }

    /** Each only once. */
    static void complain(String text)
    {
        if (complaints.add(text))
        {
            System.err.println("game server: " + text);
        }
    }

    /** In the order of their names. */
    static List<Path> list(Path folder, String ending)
    {
        try (Stream<Path> entries = Files.list(folder))
        {
            return entries.filter(file -> file.toString().endsWith(ending)).sorted().toList();
        }
        catch (IOException error)
        {
            complain("no folder " + folder);
            return List.of();
        }
    }

    static Doc read(Path file)
    {
        try
        {
            return Json.readObject(Files.readString(file));
        }
        catch (IOException | IllegalArgumentException error)
        {
            complain(file + " is left out: " + error);
            return new Doc();
        }
    }

    /** Of a key that stands in two files, the first holds. */
    static Doc readAll(Path folder)
    {
        Doc all = new Doc();
        list(folder, ".json").forEach(file -> add(all, read(file), file, false));
        return all;
    }

    /** Likewise, but objects and lists of one key are joined. */
    static Doc joinAll(Path folder)
    {
        Doc all = new Doc();
        list(folder, ".json").forEach(file -> add(all, read(file), file, true));
        return all;
    }

    private static void add(Doc all, Doc more, Path file, boolean joins)
    {
        more.forEach((key, value) -> {
            if (!all.has(key))
            {
                all.put(key, value);
            }
            else if (joins && all.get(key) instanceof Doc there && value instanceof Doc object)
            {
                add(there, object, file, true);
            }
            else if (joins && all.get(key) instanceof List<?> && value instanceof List<?>)
            {
                all.list(key).addAll(more.list(key));
            }
            else
            {
                complain("\"" + key + "\" of " + file + " is left out: an earlier file has it too");
            }
        });
    }
}

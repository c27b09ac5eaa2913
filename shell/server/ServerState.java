package server;

import java.io.IOException;
import java.nio.file.Files;
import java.nio.file.Path;
import java.util.HashMap;
import java.util.LinkedHashMap;
import java.util.List;
import java.util.Map;
import java.util.UUID;
import java.util.regex.Matcher;
import java.util.regex.Pattern;
import java.util.stream.Stream;

/** What the two local servers share: their data folder, their clock, their mood and who plays. */
public final class ServerState
{
    private static final Pattern TIME = Pattern.compile("(now|seconds)([+-]\\d+)?");

    private final Path folder;
    private volatile int gamePort;
    private volatile String mode;
    private volatile String uid;
    private volatile long stoppedAt; // 0 while the clock runs

    public ServerState(Path folder)
    {
        this.folder = folder;
        reset();
    }

    final void reset()
    {
        mode = "";
        uid = "1000001";
        stoppedAt = 0;
    }

    /** "" is a server in good health; any other mode picks the answers written for it. */
    public void setMode(String mode)
    {
        this.mode = mode;
    }

    public String getMode()
    {
        return mode;
    }

    /** The servers' clock stands at this moment, in milliseconds: a slow machine changes no test's times. */
    public void setClock(long millis)
    {
        stoppedAt = millis;
    }

    void setUid(String uid)
    {
        this.uid = uid;
    }

    void setGamePort(int port)
    {
        gamePort = port;
    }

    Path getFolder()
    {
        return folder;
    }

    /** A file, or the files of a folder as one. Read anew each time, so that it can be edited while the game runs. */
    Object readData(String name) throws IOException
    {
        Path path = folder.resolve(name);
        return Files.isDirectory(path) ? readFolder(name, true) : Json.read(Files.readString(path));
    }

    /** No key stands in two files, but objects and lists that may be shared: these are joined. */
    Map<String, Object> readFolder(String name, boolean shares) throws IOException
    {
        List<Path> files;
        try (Stream<Path> entries = Files.list(folder.resolve(name)))
        {
            files = entries.filter(file -> file.toString().endsWith(".json")).sorted().toList();
        }
        Map<String, Object> joined = new LinkedHashMap<>();
        Map<String, Path> places = new HashMap<>();
        for (Path file : files)
        {
            for (Map.Entry<String, Object> entry : Json.readObject(Files.readString(file)).entrySet())
            {
                Path earlier = places.putIfAbsent(entry.getKey(), file);
                if (!join(joined, entry.getKey(), entry.getValue(), shares))
                {
                    throw new IllegalArgumentException(
                        "\"" + entry.getKey() + "\" stands in " + earlier + " and in " + file);
                }
            }
        }
        return joined;
    }

    @SuppressWarnings("unchecked")
    private static boolean join(Map<String, Object> joined, String key, Object value, boolean shares)
    {
        if (!joined.containsKey(key))
        {
            joined.put(key, value);
            return true;
        }
        Object there = joined.get(key);
        if (shares && there instanceof List<?> && value instanceof List<?> list)
        {
            return ((List<Object>) there).addAll(list) || list.isEmpty();
        }
        return shares && there instanceof Map<?, ?> && value instanceof Map<?, ?> object
            && object.entrySet().stream().allMatch(
                entry -> join((Map<String, Object>) there, (String) entry.getKey(), entry.getValue(), true));
    }

    /** The placeholders that every answer knows; null for others. */
    Object value(String name)
    {
        Matcher time = TIME.matcher(name);
        if (time.matches())
        {
            long now = stoppedAt == 0 ? System.currentTimeMillis() : stoppedAt;
            long shift = time.group(2) == null ? 0 : Long.parseLong(time.group(2));
            return time.group(1).equals("now") ? now + shift : now / 1000 + shift;
        }
        return switch (name)
        {
            case "uid" -> uid;
            case "uuid" -> UUID.randomUUID().toString().replace("-", "");
            case "gamePort" -> String.valueOf(gamePort);
            default -> null;
        };
    }

    /** The entry for the current mode ("login@full"), else the plain one. */
    Object choose(Map<String, ?> answers, String key)
    {
        String special = key + "@" + mode;
        return answers.containsKey(special) ? answers.get(special) : answers.get(key);
    }
}

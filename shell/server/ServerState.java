package server;

import java.io.IOException;
import java.nio.file.Files;
import java.nio.file.Path;
import java.util.Map;
import java.util.UUID;
import java.util.regex.Matcher;
import java.util.regex.Pattern;

/** What the two local servers share: their data folder, their clock, their mood and who plays. */
public final class ServerState
{
    private static final Pattern TIME = Pattern.compile("(now|seconds)([+-]\\d+)?");

    private final Path folder;
    private volatile int gamePort;
    private volatile String mode;
    private volatile String uid;
    private volatile long clockOffset;

    public ServerState(Path folder)
    {
        this.folder = folder;
        reset();
    }

    final void reset()
    {
        mode = "";
        uid = "1000001";
        clockOffset = 0;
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

    /** The servers' clock goes on from this moment, in milliseconds. */
    public void setClock(long millis)
    {
        clockOffset = millis - System.currentTimeMillis();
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

    /** Read anew each time, so that answers can be edited while the game runs. */
    Object readData(String file) throws IOException
    {
        return Json.read(Files.readString(folder.resolve(file)));
    }

    /** The placeholders that every answer knows; null for others. */
    Object value(String name)
    {
        Matcher time = TIME.matcher(name);
        if (time.matches())
        {
            long now = System.currentTimeMillis() + clockOffset;
            long shift = time.group(2) == null ? 0 : Long.parseLong(time.group(2));
            return time.group(1).equals("now") ? now + shift : now / 1000 + shift;
        }
        return switch (name)
        {
            case "uid" -> uid;
            case "uuid" -> UUID.randomUUID().toString().replace("-", "");
            case "gamePort" -> gamePort;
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

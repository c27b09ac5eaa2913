package server;

import java.nio.file.Path;

/** Asks a server that has another folder than the one the game is connected to. */
public final class OtherServer
{
    private OtherServer()
    {
    }

    public static String answer(String folder, String key)
    {
        return Json.write(new ServerState(Path.of(folder), Path.of(folder)).realm().answer(key, new Doc(), 1));
    }
}

import com.norq.chatservice.host.ChatWindow;
import com.vorne.of.util.MyGooglePlusUtil;
import java.io.IOException;
import java.nio.file.Files;
import java.nio.file.Path;
import java.util.List;
import java.util.Map;
import org.glintbox.ext.CppCallJava;
import org.glintbox.lib.DeepLinks;
import org.glintbox.lib.GameConfig;
import org.glintbox.lib.GlintboxHelper;
import org.glintbox.lib.ShellLog;
import org.tqz.QJ.Jni;
import org.tqz.QJ.Net;
import org.tqz.brov.ostrum.sns.FBUtil;
import server.GameServer;
import server.Json;
import server.ServerState;
import server.WebServer;

/** The shell as a whole, for the desktop's window and for tests that run the core inside their own process. */
public final class Shell
{
    private static GameServer gameServer;

    private Shell()
    {
    }

    /** Before the first surface; a test may start it again, with nothing left of the last one. */
    public static void start(String resourcesFolder, String writableFolder) throws IOException
    {
        Path resources = Path.of(resourcesFolder).toAbsolutePath().normalize();
        Path writable = Path.of(writableFolder).toAbsolutePath().normalize();
        Path generated = writable.resolve("packaged");
        Files.createDirectories(generated);
        Net.disconnect();
        Jni.cancelNotification(-1);
        ChatWindow.forget();
        FBUtil.callFacebookLogout();
        MyGooglePlusUtil.GooglePlusLogout();
        CppCallJava.logout_Platform(0);
        GlintboxHelper.start(writable, generated, resources);
        ShellLog.clear();
        DeepLinks.open(System.getProperty("shell.link", ""));
    }

    /** After start: the two local servers, in this process, and a game configuration that leads to them. */
    public static void startServers() throws IOException
    {
        if (gameServer == null)
        {
            ServerState state = new ServerState(findServerData(), GlintboxHelper.getResourcesFolder());
            gameServer = new GameServer(state);
            System.setProperty("shell.gamePort", String.valueOf(gameServer.getPort()));
            System.setProperty("shell.webPort", String.valueOf(new WebServer(state).getPort()));
        }
        gameServer.control(Map.of("do", "reset"));
        GameConfig.write(Integer.getInteger("shell.gamePort"), Integer.getInteger("shell.webPort"));
    }

    /** The sources' folder "shell/server", wherever above the resources it stands; "shell.serverData" names another. */
    private static Path findServerData() throws IOException
    {
        String given = System.getProperty("shell.serverData");
        if (given != null)
        {
            return Path.of(given);
        }
        for (Path folder = GlintboxHelper.getResourcesFolder(); folder != null; folder = folder.getParent())
        {
            Path data = folder.resolve("shell/server");
            if (Files.exists(data.resolve("replies")))
            {
                return data;
            }
        }
        throw new IOException("no shell/server/replies; set shell.serverData");
    }

    /** Runs what waits for the GL thread; every frame does it, also one that a test draws itself. */
    public static void pumpGLQueue()
    {
        GlintboxHelper.pumpGLQueue();
    }

    /** Waits for the server's answers to all that was sent, then hands them to the game. */
    public static boolean settle()
    {
        boolean answered = Net.awaitServer();
        GlintboxHelper.pumpGLQueue();
        return answered;
    }

    /** What a test does before each frame: the server has answered all that the frame before sent, and its clock follows. */
    public static void beforeFrame(long millis)
    {
        ChatWindow.settle();
        if (Net.hasAsked())
        {
            Net.awaitServer();
        }
        gameServer.control(Map.of("do", "clock", "now", millis));
        if (gameServer.hasActed())
        {
            Net.awaitServer();
        }
        GlintboxHelper.pumpGLQueue();
    }

    /** Whether the game has sent the server such a command. */
    public static boolean hasSent(String key)
    {
        return !List.of().equals(gameServer.control(Map.of("do", "sent", "cmd", key)).get("sent"));
    }

    /** Tells the game server something, see {@link GameServer#control}; it has worked through what the game sent before. */
    public static String control(String call)
    {
        if (Net.hasAsked())
        {
            Net.awaitServer();
        }
        return Json.write(gameServer.control(Json.readObject(call)));
    }
}

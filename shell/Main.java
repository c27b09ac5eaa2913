import java.awt.image.BufferedImage;
import java.io.IOException;
import java.nio.file.Files;
import java.nio.file.Path;
import java.util.Arrays;
import java.util.concurrent.TimeUnit;
import java.util.concurrent.locks.Lock;
import java.util.concurrent.locks.LockSupport;
import java.util.concurrent.locks.ReentrantLock;
import javax.imageio.ImageIO;
import org.glintbox.lib.DesktopSurface;
import org.glintbox.lib.GlintboxRenderer;
import org.glintbox.lib.MotionSensor;
import org.tqz.QJ.Jni;

/** The game on a desktop: in a window, or with "--pictures FOLDER" in memory, leaving a picture a second there. */
public final class Main
{
    private static final int WIDTH = 480;
    private static final int HEIGHT = 852;
    private static final long FRAME_NANOS = 1_000_000_000L / 60;
    private static final int PICTURES = 12;
    private static final Lock FRAME = new ReentrantLock(true);

    private Main()
    {
    }

    public static void main(String[] arguments) throws IOException
    {
        System.loadLibrary("game");
        // Of the store account, which has another game to switch to.
        System.getProperties().putIfAbsent("shell.platformUid", "100200900");
        Path resources = Path.of(System.getenv().getOrDefault("GAME_RESOURCES", "Resources"));
        Path writable = Path.of(System.getenv().getOrDefault("GAME_DATA", resources.resolveSibling("data").toString()));
        Shell.start(resources.toString(), writable.toString());
        Shell.startServers();
        System.out.println("The game server listens on port " + System.getProperty("shell.gamePort") +
                           "; it takes lines like {\"do\": \"push\", \"cmd\": ..., \"params\": {...}}.");

        boolean takesPictures = arguments.length == 2 && arguments[0].equals("--pictures");
        boolean opened = takesPictures ? DesktopSurface.openOffscreen(WIDTH, HEIGHT)
                                       : DesktopSurface.openWindow(WIDTH, HEIGHT, "Game");
        if (!opened)
        {
            System.err.println("There is no screen to draw on; \"--pictures FOLDER\" does without.");
            System.exit(1);
        }
        GlintboxRenderer.surfaceCreated(DesktopSurface.getWidth(), DesktopSurface.getHeight());
        int failure = 0;
        if (takesPictures)
        {
            takePictures(Path.of(arguments[1]));
            // The city says so when it stands; a new account begins with a battle.
            if (System.getProperty("shell.account", "").isEmpty() && !Shell.hasSent("login.init.end"))
            {
                System.err.println("The game has not come as far as the city.");
                failure = 1;
            }
        }
        else
        {
            play();
        }
        DesktopSurface.close();
        System.exit(failure);
    }

    private static void play()
    {
        System.out.println(DesktopInput.HELP);
        Runtime.getRuntime().addShutdownHook(new Thread(Main::endFrames));
        long next = System.nanoTime();
        while (playFrame())
        {
            next = waitUntil(next);
        }
    }

    /** False when the game has ended, or the window was closed. */
    private static boolean playFrame()
    {
        FRAME.lock();
        try
        {
            if (Jni.isFinished() || !handleEvents())
            {
                return false;
            }
            if (!DesktopInput.isAway())
            {
                MotionSensor.sample(System.currentTimeMillis());
                GlintboxRenderer.drawFrame();
                DesktopSurface.swap();
            }
            return true;
        }
        finally
        {
            FRAME.unlock();
        }
    }

    /** Whoever ends the game in the terminal (Ctrl+C) takes the libraries away: no frame may be under way then. */
    private static void endFrames()
    {
        try
        {
            FRAME.tryLock(2, TimeUnit.SECONDS); // never given back
        }
        catch (InterruptedException stopped)
        {
            Thread.currentThread().interrupt();
        }
    }

    private static void takePictures(Path folder) throws IOException
    {
        Files.createDirectories(folder);
        long next = System.nanoTime();
        for (int frame = 1; frame <= PICTURES * 60 && !Jni.isFinished(); ++frame)
        {
            GlintboxRenderer.drawFrame();
            if (frame % 60 == 0)
            {
                savePicture(folder.resolve(String.format("%02d.png", frame / 60)));
            }
            DesktopSurface.swap();
            next = waitUntil(next);
        }
    }

    private static void savePicture(Path file) throws IOException
    {
        int width = DesktopSurface.getWidth();
        int height = DesktopSurface.getHeight();
        BufferedImage picture = new BufferedImage(width, height, BufferedImage.TYPE_INT_RGB);
        picture.setRGB(0, 0, width, height, DesktopSurface.readPixels(), 0, width);
        ImageIO.write(picture, "png", file.toFile());
    }

    /** Waits for the frame's time and gives the next one's; a late frame is not made up for. */
    private static long waitUntil(long frame)
    {
        long next = Math.max(frame + FRAME_NANOS, System.nanoTime() - FRAME_NANOS);
        LockSupport.parkNanos(next - System.nanoTime());
        return next;
    }

    /** False when the window was closed. */
    private static boolean handleEvents()
    {
        for (int[] event = DesktopSurface.nextEvent(); event != null; event = DesktopSurface.nextEvent())
        {
            if (event[0] == DesktopSurface.CLOSED)
            {
                return false;
            }
            int[] filled = Arrays.copyOf(event, 4);
            DesktopInput.handle(filled[0], filled[1], filled[2], filled[3]);
        }
        return true;
    }
}

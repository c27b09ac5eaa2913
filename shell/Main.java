import java.awt.image.BufferedImage;
import java.io.IOException;
import java.nio.file.Files;
import java.nio.file.Path;
import java.util.concurrent.locks.LockSupport;
import javax.imageio.ImageIO;
import org.glintbox.lib.DesktopSurface;
import org.glintbox.lib.GlintboxRenderer;
import org.glintbox.lib.TextInput;
import org.tqz.QJ.Jni;

/** The game on a desktop: in a window, or with "--pictures FOLDER" in memory, leaving a picture a second there. */
public final class Main
{
    private static final int WIDTH = 480;
    private static final int HEIGHT = 852;
    private static final long FRAME_NANOS = 1_000_000_000L / 60;
    private static final int PICTURES = 12;

    private static final int KEY_BACKSPACE = 0xff08;
    private static final int KEY_RETURN = 0xff0d;
    private static final int KEY_ESCAPE = 0xff1b;
    private static final int KEY_MENU = 0xff67;

    private Main()
    {
    }

    public static void main(String[] arguments) throws IOException
    {
        System.loadLibrary("game");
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
        if (takesPictures)
        {
            takePictures(Path.of(arguments[1]));
        }
        else
        {
            play();
        }
        DesktopSurface.close();
        System.exit(0);
    }

    private static void play()
    {
        long next = System.nanoTime();
        while (!Jni.isFinished() && handleEvents())
        {
            GlintboxRenderer.drawFrame();
            DesktopSurface.swap();
            next = waitUntil(next);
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
            switch (event[0])
            {
            case DesktopSurface.TOUCH_BEGAN -> GlintboxRenderer.nativeTouchesBegin(0, event[1], event[2]);
            case DesktopSurface.TOUCH_MOVED ->
                GlintboxRenderer.nativeTouchesMove(new int[] {0}, new float[] {event[1]}, new float[] {event[2]});
            case DesktopSurface.TOUCH_ENDED -> GlintboxRenderer.nativeTouchesEnd(0, event[1], event[2]);
            case DesktopSurface.KEY_PRESSED -> handleKey(event[1], event[2]);
            case DesktopSurface.CLOSED ->
            {
                return false;
            }
            default ->
            {
                // The core keeps the size that it started with.
            }
            }
        }
        return true;
    }

    private static void handleKey(int key, int character)
    {
        if (TextInput.isActive())
        {
            switch (key)
            {
            case KEY_RETURN -> TextInput.done(true);
            case KEY_ESCAPE -> TextInput.done(false);
            case KEY_BACKSPACE -> TextInput.backspace();
            default ->
            {
                if (character >= ' ')
                {
                    TextInput.typed(Character.toString(character));
                }
            }
            }
        }
        else if (key == KEY_ESCAPE)
        {
            GlintboxRenderer.nativeKeyDown(GlintboxRenderer.KEY_BACK);
        }
        else if (key == KEY_MENU)
        {
            GlintboxRenderer.nativeKeyDown(GlintboxRenderer.KEY_MENU);
        }
    }
}

import org.glintbox.lib.DesktopSurface;
import org.glintbox.lib.GlintboxRenderer;
import org.glintbox.lib.MotionSensor;
import org.glintbox.lib.TextInput;

/** Turns mouse and keys into what a player does with a telephone. */
public final class DesktopInput
{
    static final String HELP = "The wheel zooms, Escape goes back, F2 leaves the game until it is pressed again, F3 shakes.";

    private static final int KEY_BACKSPACE = 0xff08;
    private static final int KEY_RETURN = 0xff0d;
    private static final int KEY_ESCAPE = 0xff1b;
    private static final int KEY_MENU = 0xff67;
    private static final int KEY_F2 = 0xffbf;
    private static final int KEY_F3 = 0xffc0;

    /** Pixels from the pointer to each finger: out there, far beyond the city's edges, is nothing to press. */
    private static final float PINCH_REACH = 100_000;
    private static final double ZOOM_A_NOTCH = 1.15;

    private static boolean away;
    private static boolean fingerDown;

    private DesktopInput()
    {
    }

    /** The game is in the background: it draws nothing and hears nothing. */
    static boolean isAway()
    {
        return away;
    }

    /** An event of {@link DesktopSurface}: its kind, and what follows it. */
    public static void handle(int kind, int first, int second, int third)
    {
        if (away && !(kind == DesktopSurface.KEY_PRESSED && first == KEY_F2))
        {
            return;
        }
        switch (kind)
        {
        case DesktopSurface.TOUCH_BEGAN ->
        {
            fingerDown = true;
            TextInput.leaveEditBox();
            GlintboxRenderer.nativeTouchesBegin(0, first, second);
        }
        case DesktopSurface.TOUCH_MOVED ->
            GlintboxRenderer.nativeTouchesMove(new int[] {0}, new float[] {first}, new float[] {second});
        case DesktopSurface.TOUCH_ENDED ->
        {
            fingerDown = false;
            GlintboxRenderer.nativeTouchesEnd(0, first, second);
        }
        case DesktopSurface.WHEEL_TURNED -> pinch(first, second, third);
        case DesktopSurface.KEY_PRESSED -> handleKey(first, second);
        }
    }

    private static void pinch(float x, float y, int notches)
    {
        // A finger beside a popup's panel would close it.
        if (fingerDown || DesktopSurface.isCovered(x, y))
        {
            return;
        }
        float reach = PINCH_REACH * (float) Math.pow(ZOOM_A_NOTCH, notches);
        int[] fingers = {0, 1};
        float[] xs = {x - reach, x + reach};
        float[] ys = {y, y};
        GlintboxRenderer.nativeTouchesBegin(0, x - PINCH_REACH, y);
        GlintboxRenderer.nativeTouchesBegin(1, x + PINCH_REACH, y);
        GlintboxRenderer.nativeTouchesMove(fingers, xs, ys);
        // Lifted, the fingers would be a tap for whoever takes one anywhere.
        GlintboxRenderer.nativeTouchesCancel(fingers, xs, ys);
    }

    private static void leaveOrReturn()
    {
        if (fingerDown)
        {
            return; // the game would never hear it lift
        }
        away = !away;
        if (away)
        {
            GlintboxRenderer.nativeOnPause();
        }
        else
        {
            GlintboxRenderer.nativeOnResume();
        }
    }

    private static void handleKey(int key, int character)
    {
        if (key == KEY_F2)
        {
            leaveOrReturn();
        }
        else if (key == KEY_F3)
        {
            MotionSensor.shake();
        }
        else if (TextInput.isActive())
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

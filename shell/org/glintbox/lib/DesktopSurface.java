package org.glintbox.lib;

/**
 * What the core draws on here: a window, or pixels in memory. There is one at a time, and all calls come on the
 * GL thread; opening another one closes the first, as when a telephone takes the surface away.
 */
public final class DesktopSurface
{
    /** Kinds of events; what follows the kind in the event is named in brackets. */
    public static final int TOUCH_BEGAN = 0; // x, y
    public static final int TOUCH_MOVED = 1; // x, y
    public static final int TOUCH_ENDED = 2; // x, y
    public static final int KEY_PRESSED = 3; // X key symbol, character typed or 0
    public static final int CLOSED = 4;
    public static final int WHEEL_TURNED = 5; // x, y, notches away from the player

    private DesktopSurface()
    {
    }

    /** The surface is current when this returns true. */
    public static native boolean openOffscreen(int width, int height);

    /** False when there is no display. */
    public static native boolean openWindow(int width, int height, String title);

    public static native void close();

    /** Shows what was drawn. */
    public static native void swap();

    public static native int getWidth();

    public static native int getHeight();

    /** The next event, its kind first, or null when there is none. */
    public static native int[] nextEvent();

    /** Whether a popup keeps touches at that place from the scene below it. */
    public static native boolean isCovered(float x, float y);

    /** What was drawn since the last swap: one 0xAARRGGBB a pixel, top row first. */
    public static native int[] readPixels();
}

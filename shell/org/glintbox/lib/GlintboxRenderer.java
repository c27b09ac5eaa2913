package org.glintbox.lib;

/** The renderer's entries into the core, all on the GL thread. Places are device pixels from the top left. */
public final class GlintboxRenderer
{
    public static final int KEY_BACK = 4;
    public static final int KEY_MENU = 82;

    private static int width;
    private static int height;

    private GlintboxRenderer()
    {
    }

    /** A fresh surface: the first one starts the game, later ones renew what the old one held. */
    public static void surfaceCreated(int newWidth, int newHeight)
    {
        width = newWidth;
        height = newHeight;
        nativeInit(newWidth, newHeight);
    }

    public static void drawFrame()
    {
        GlintboxHelper.pumpGLQueue();
        nativeRender();
    }

    static int getWidth()
    {
        return width;
    }

    static int getHeight()
    {
        return height;
    }

    public static native void nativeInit(int width, int height);
    public static native void nativeRender();
    public static native void nativeTouchesBegin(int id, float x, float y);
    public static native void nativeTouchesEnd(int id, float x, float y);
    public static native void nativeTouchesMove(int[] ids, float[] xs, float[] ys);
    public static native void nativeTouchesCancel(int[] ids, float[] xs, float[] ys);
    public static native boolean nativeKeyDown(int keyCode);
    public static native void nativeOnPause();
    public static native void nativeOnResume();
    public static native void nativeInsertText(String text);
    public static native void nativeDeleteBackward();
    public static native String nativeGetContentText();
    public static native void nativeKeyboardShown(float x, float y, float width, float height, boolean shown);
}

package org.glintbox.lib;

import android.content.res.AssetManager;
import java.nio.file.Path;
import java.util.ArrayDeque;
import java.util.Queue;

/** The engine's utility class in the shell: packaged files, device model, text input, work for the GL thread. */
public final class GlintboxHelper
{
    private static AssetManager assets = new AssetManager();
    private static Path writableFolder = Path.of(System.getProperty("java.io.tmpdir"));
    private static Path generatedFolder = writableFolder;
    private static Path resourcesFolder = Path.of("Resources");
    private static final Queue<Runnable> glWork = new ArrayDeque<>();

    private GlintboxHelper()
    {
    }

    /**
     * Begins anew with these folders. Packaged files lie in the resources folder, but one that the shell generated
     * goes before its namesake there.
     */
    public static void start(Path writable, Path generated, Path resources)
    {
        TextInput.forget();
        synchronized (glWork)
        {
            glWork.clear();
        }
        writableFolder = writable;
        generatedFolder = generated;
        resourcesFolder = resources;
        assets = new AssetManager(generated, resources);
    }

    public static Path getResourcesFolder()
    {
        return resourcesFolder;
    }

    static Path getGeneratedFolder()
    {
        return generatedFolder;
    }

    public static AssetManager getAssetManager()
    {
        return assets;
    }

    /** Ends with a separator. */
    public static String getWritablePath()
    {
        return writableFolder + "/";
    }

    public static String getDeviceModel()
    {
        return System.getProperty("shell.deviceModel", "Desktop");
    }

    public static String getOSVersion()
    {
        return System.getProperty("shell.osVersion", "5.1");
    }

    public static int getDPI()
    {
        return Integer.getInteger("shell.dpi", 320); // a telephone: at 160 the game takes the window for a tablet
    }

    /** Natives of the core must only be called on the GL thread; this is the way there, in the order of the calls. */
    public static void runOnGLThread(Runnable work)
    {
        synchronized (glWork)
        {
            glWork.add(work);
        }
    }

    /** Runs what was queued before this call. The renderer does it before each frame. */
    public static int pumpGLQueue()
    {
        Runnable[] due;
        synchronized (glWork)
        {
            due = glWork.toArray(new Runnable[0]);
            glWork.clear();
        }
        for (Runnable work : due)
        {
            try
            {
                work.run();
            }
            catch (RuntimeException | LinkageError error)
            {
                // One broken message must not cost the others of this frame.
                System.err.println("shell: work for the GL thread failed: " + error);
            }
        }
        return due.length;
    }

    // Text input

    public static void openKeyboard()
    {
        TextInput.openKeyboard();
    }

    public static void closeKeyboard()
    {
        TextInput.closeKeyboard();
    }

    public static void showEditBoxDialog(String title, String text, int inputMode, int inputFlag, int returnType,
                                         int maxLength)
    {
        TextInput.showDialog(title, text, inputMode, inputFlag, returnType, maxLength);
    }

    /** What was typed into an open edit box so far, and what it closed with. */
    public static native void nativeEditBoxTextChanged(String text);
    public static native void nativeSetEditBoxText(String text, boolean returned);
}

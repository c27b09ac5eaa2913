package org.glintbox.ext;

import java.io.IOException;
import java.nio.file.Files;
import java.nio.file.Path;
import java.util.Locale;
import java.util.UUID;
import org.glintbox.lib.GlintboxHelper;
import org.glintbox.lib.ShellLog;

/** Facts about the device. Each can be set with a system property "shell.NAME". */
public final class Device
{
    private static String clipboard = "";
    private static String uid = "";

    private Device()
    {
    }

    public static String getLanguage()
    {
        return System.getProperty("shell.language", Locale.getDefault().toString());
    }

    public static String getVersionName()
    {
        return System.getProperty("shell.versionName", "1.0.0");
    }

    public static String getVersionCode()
    {
        return System.getProperty("shell.versionCode", "1");
    }

    public static String getHandSetInfo()
    {
        return System.getProperty("shell.handSetInfo", System.getProperty("os.name") + " " + System.getProperty("os.arch"));
    }

    /** The same on every run: it is made once and kept in the writable folder. */
    public static String getUid()
    {
        String given = System.getProperty("shell.uid");
        if (given != null)
        {
            return given;
        }
        if (uid.isEmpty())
        {
            Path file = Path.of(GlintboxHelper.getWritablePath(), "device_id");
            try
            {
                if (!Files.exists(file))
                {
                    Files.writeString(file, UUID.randomUUID().toString());
                }
                uid = Files.readString(file).strip();
            }
            catch (IOException error)
            {
                System.err.println("shell: no device id can be kept: " + error);
                uid = UUID.randomUUID().toString();
            }
        }
        return uid;
    }

    public static String getChannel()
    {
        return System.getProperty("shell.channel", "desktop");
    }

    public static String getAccountInfo()
    {
        return System.getProperty("shell.accountInfo", "");
    }

    public static String clipboardGetText()
    {
        return clipboard;
    }

    public static void clipboardSetText(String text)
    {
        clipboard = text;
    }

    public static void showWebView(String url)
    {
        ShellLog.add("showWebView", url);
    }

    /** The amount is in bytes. */
    public static boolean hasEnoughSpace(int amount)
    {
        return Path.of(GlintboxHelper.getWritablePath()).toFile().getUsableSpace() >= amount;
    }
}

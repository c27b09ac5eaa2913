package org.glintbox.lib;

import java.net.URLDecoder;
import java.net.URLEncoder;
import java.nio.charset.StandardCharsets;
import org.glintbox.ext.Native;

/** Links that open the app. The property "shell.link" is the one by which it was started. */
public final class DeepLinks
{
    private static final String ADDRESS = "https://game.example/join?";

    private DeepLinks()
    {
    }

    public static String make(String key, String value)
    {
        return ADDRESS + URLEncoder.encode(key, StandardCharsets.UTF_8) + "=" + URLEncoder.encode(value, StandardCharsets.UTF_8);
    }

    /** Hands the game each value of the link. */
    public static void open(String link)
    {
        String query = link.substring(link.indexOf('?') + 1);
        for (String part : query.split("&"))
        {
            int end = part.indexOf('=');
            if (end > 0)
            {
                String key = URLDecoder.decode(part.substring(0, end), StandardCharsets.UTF_8);
                String value = URLDecoder.decode(part.substring(end + 1), StandardCharsets.UTF_8);
                GlintboxHelper.runOnGLThread(() -> Native.nativeSetBranchValue(key, value));
            }
        }
    }
}

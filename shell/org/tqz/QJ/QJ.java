package org.tqz.QJ;

import com.norq.chatservice.host.ChatWindow;
import com.norqtech.zub.sns.SNSHelper;
import org.glintbox.lib.ShellLog;

/** The main activity: the web view that it lays over the game, and the share helper. */
public final class QJ
{
    private static final QJ instance = new QJ();
    private static final SNSHelper snsHelper = new SNSHelper();

    private QJ()
    {
    }

    public static QJ getInstance()
    {
        return instance;
    }

    public static SNSHelper getSNSHelper()
    {
        return snsHelper;
    }

    public static boolean isExternalStoragePermissionsAvaiable()
    {
        return true;
    }

    /** The chat window's, in which another account finds nothing. */
    public static void initDatabase(boolean isAccountChanged)
    {
        ShellLog.add("initDatabase", isAccountChanged);
        ChatWindow.openDatabase(isAccountChanged);
    }

    /** Pixels from the top left of the screen. */
    public void displayWebView(int x, int y, int width, int height)
    {
        ShellLog.add("displayWebView", x, y, width, height);
    }

    public void updateURL(String url)
    {
        ShellLog.add("updateURL", url);
    }

    public void removeWebView()
    {
        ShellLog.add("removeWebView");
    }
}

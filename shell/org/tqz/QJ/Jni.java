package org.tqz.QJ;

import java.util.Map;
import java.util.TreeMap;
import org.glintbox.ext.Native;
import org.glintbox.lib.DeepLinks;
import org.glintbox.lib.GlintboxHelper;
import org.glintbox.lib.ShellLog;

/** Local notices, push records, crash-report user and the end of the app. */
public final class Jni
{
    private static final Map<Integer, String> notices = new TreeMap<>();
    private static boolean finished;

    private Jni()
    {
    }

    public static void pushNotification(int id, int delaySeconds, String text, String sound, String kind)
    {
        ShellLog.add("pushNotification", id, delaySeconds, text, sound, kind);
        notices.put(id, text);
    }

    /** -1 cancels every notice. */
    public static void cancelNotification(int id)
    {
        ShellLog.add("cancelNotification", id);
        if (id == -1)
        {
            notices.clear();
        }
        else
        {
            notices.remove(id);
        }
    }

    /** Whether a notice of that id is due. */
    public static boolean hasNotice(int id)
    {
        return notices.containsKey(id);
    }

    public static String getPushRecordData()
    {
        return System.getProperty("shell.pushRecord", "");
    }

    public static String getPushClickData()
    {
        return System.getProperty("shell.pushClick", "");
    }

    public static void clearPushCache()
    {
        System.clearProperty("shell.pushRecord");
        System.clearProperty("shell.pushClick");
    }

    public static void finishGame()
    {
        ShellLog.add("finishGame");
        finished = true;
    }

    /** Set once the core has asked to end the app; the frame loop looks at it. */
    public static boolean isFinished()
    {
        return finished;
    }

    public static void recordCmd(String key)
    {
        ShellLog.add("recordCmd", key);
    }

    public static void setTestinUser(String uid)
    {
        ShellLog.add("setTestinUser", uid);
    }

    public static void doSetHelpShiftUserInfo(String uid, String name, String level)
    {
        ShellLog.add("doSetHelpShiftUserInfo", uid, name, level);
    }

    public static void relogin()
    {
        ShellLog.add("relogin");
    }

    /** A link that leads others into the game and brings them this value. */
    public static void doSetBranch(String key, String value)
    {
        ShellLog.add("doSetBranch", key, value);
        String link = DeepLinks.make(key, value);
        GlintboxHelper.runOnGLThread(() -> Native.nativePostNotificationArgs("branch", link));
    }

    public static void redeemCredit(int amount)
    {
        ShellLog.add("redeemCredit", amount);
    }

    public static int getCredit()
    {
        return Integer.getInteger("shell.credit", 0);
    }

    public static native int nativeGetAppId();
}

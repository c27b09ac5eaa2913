package com.vorne.of.util;

import org.glintbox.lib.GlintboxHelper;
import org.glintbox.lib.ShellLog;

/** The store account with its achievements. A log-in succeeds when "shell.googleAccount" names an account. */
public final class MyGooglePlusUtil
{
    private static boolean loggedIn;

    private MyGooglePlusUtil()
    {
    }

    public static void GooglePlusLogin()
    {
        ShellLog.add("GooglePlusLogin");
        String account = System.getProperty("shell.googleAccount", "");
        loggedIn = !account.isEmpty();
        GlintboxHelper.runOnGLThread(() -> nativeSetIsLogin(!account.isEmpty(), account));
    }

    public static void GooglePlusLogout()
    {
        ShellLog.add("GooglePlusLogout");
        loggedIn = false;
    }

    public static boolean GooglePlusIsLogin()
    {
        return loggedIn;
    }

    public static void submitScore(int score)
    {
        ShellLog.add("submitScore", score);
    }

    public static void unlockAchievements(String id)
    {
        ShellLog.add("unlockAchievements", id);
    }

    public static void openAchievements()
    {
        ShellLog.add("openAchievements");
    }

    public static void openLeaderBoards()
    {
        ShellLog.add("openLeaderBoards");
    }

    public static native void nativeSetIsLogin(boolean loggedIn, String accountId);
}

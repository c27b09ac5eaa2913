package com.vorne.of.jni;

import org.glintbox.lib.ShellLog;

public final class Jni
{
    private Jni()
    {
    }

    public static void loginPlatform(String platform)
    {
        ShellLog.add("loginPlatform", platform);
    }
}

package com.norqtech.trevl;

import org.glintbox.lib.ShellLog;

public final class RateUtil
{
    private RateUtil()
    {
    }

    public static void rate()
    {
        ShellLog.add("rate");
    }
}

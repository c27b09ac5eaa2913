package org.tqz.QJ.sns;

import org.glintbox.lib.ShellLog;

/** Shares a text through another app. */
public class SNSHelper
{
    public void postFeed_facebook(String text)
    {
        ShellLog.add("postFeed_facebook", text);
    }

    public void postFeed_sina(String text)
    {
        ShellLog.add("postFeed_sina", text);
    }

    public void postFeed_email(String subject, String text)
    {
        ShellLog.add("postFeed_email", subject, text);
    }

    public void postFeed_playStore()
    {
        ShellLog.add("postFeed_playStore");
    }
}

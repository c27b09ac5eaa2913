package org.glintbox.ext;

import org.glintbox.lib.ShellLog;

/** The customer-service screens; the configuration is JSON. */
public final class CustomerService
{
    private CustomerService()
    {
    }

    public static void showConversation(String configuration)
    {
        ShellLog.add("showConversation", configuration);
    }

    public static void showFAQs(String configuration)
    {
        ShellLog.add("showFAQs", configuration);
    }

    /** Unread answers, as many as "shell.unreadAnswers" says. */
    public static int getNotificationCount()
    {
        return Integer.getInteger("shell.unreadAnswers", 0);
    }
}

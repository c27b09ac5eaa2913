package net.ru81.yusk.chatservice;

import java.util.HashMap;
import org.glintbox.lib.ShellLog;

/** The customer-service window: there is no service here, so what it would show is recorded. */
public final class YuskChatServiceHelper
{
    private YuskChatServiceHelper()
    {
    }

    public static void init(String appKey, String domain, String appId)
    {
        ShellLog.add("yusk.init", appKey, domain, appId);
    }

    public static void showYuskChatServiceFrom2dx(String sdk, String name, String picture, String uid, String pushId,
                                                  int server, String mode)
    {
        ShellLog.add("showYuskChatService", sdk, name, picture, uid, pushId, server, mode);
    }

    public static void showYuskChatServiceFrom2dx(String sdk, String name, String picture, String uid, String pushId,
                                                  int server, String mode, HashMap<String, Object> configuration)
    {
        ShellLog.add("showYuskChatService", sdk, name, picture, uid, pushId, server, mode, configuration);
    }

    public static void showFAQ(String faq)
    {
        ShellLog.add("showFAQ", faq);
    }

    public static void showFAQ(String faq, HashMap<String, Object> configuration)
    {
        ShellLog.add("showFAQ", faq, configuration);
    }

    public static void showFAQList()
    {
        ShellLog.add("showFAQList");
    }

    public static void showFAQList(HashMap<String, Object> configuration)
    {
        ShellLog.add("showFAQList", configuration);
    }

    public static void setGameInfo(String text)
    {
        ShellLog.add("yusk.setGameInfo", text);
    }

    public static void registerDeviceToken(String token)
    {
        ShellLog.add("yusk.registerDeviceToken", token);
    }

    public static void setUserId(String uid)
    {
        ShellLog.add("yusk.setUserId", uid);
    }

    public static void setServerId(int server)
    {
        ShellLog.add("yusk.setServerId", server);
    }
}

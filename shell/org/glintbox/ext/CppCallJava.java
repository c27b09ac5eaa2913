package org.glintbox.ext;

import java.util.HashSet;
import java.util.Set;
import org.glintbox.lib.GlintboxHelper;
import org.glintbox.lib.ShellLog;
import org.tqz.QJ.Jni;
import org.tqz.brov.ostrum.sns.FBUtil;
import server.Json;

/** The store platform with its accounts, the market, and the tracking events. */
public final class CppCallJava
{
    private static final Set<Integer> connected = new HashSet<>();

    private CppCallJava()
    {
    }

    public static String getPublishChannel()
    {
        return System.getProperty("shell.publishChannel", "market_global");
    }

    public static String getGaid()
    {
        return System.getProperty("shell.gaid", "");
    }

    public static String getSDcardPath()
    {
        return GlintboxHelper.getWritablePath();
    }

    public static void gotoMarket(String url)
    {
        ShellLog.add("gotoMarket", url);
    }

    public static void sendMail(String first, String second, String third)
    {
        ShellLog.add("sendMail", first, second, third);
    }

    /** Camera and album have one picture each. "shell.photo" names another, and "" is a player who picks none. */
    public static void onUploadPhoto(int uid, int source, int flag)
    {
        ShellLog.add("onUploadPhoto", uid, source, flag);
        String chosen = System.getProperty("shell.photo");
        String photo = chosen == null ? Photo.take(source) : chosen;
        if (!photo.isEmpty())
        {
            GlintboxHelper.runOnGLThread(() -> FBUtil.nativeSendHeadImgUrl(photo));
        }
    }

    // The store platform's own log-in, which some channels need before the game's

    public static void doPlatformLoading()
    {
        ShellLog.add("doPlatformLoading");
    }

    public static void doPlatformLogin()
    {
        ShellLog.add("doPlatformLogin");
        GlintboxHelper.runOnGLThread(() -> {
            Native.nativeSetPlatformToken(System.getProperty("shell.platformToken", "token"));
            Native.nativeSetPlatformUID(System.getProperty("shell.platformUid", Device.getUid()));
        });
    }

    public static boolean needPlatformQuit()
    {
        return Boolean.getBoolean("shell.platformQuit");
    }

    public static void doPlatformQuit()
    {
        ShellLog.add("doPlatformQuit");
        Jni.finishGame();
    }

    // Accounts of other platforms; 0 is the store's

    public static boolean isAvailable_Platform(int platform)
    {
        return platform == 0;
    }

    public static void login_Platform(int platform)
    {
        ShellLog.add("login_Platform", platform);
        connected.add(platform);
        report("login_sucess_google", "", System.getProperty("shell.platformUid", Device.getUid()),
               System.getProperty("shell.platformName", "Player"));
    }

    private static void report(String what, String platform, String uid, String name)
    {
        String text = "{\"msgId\": " + Json.write(what) + ", \"platform\": " + Json.write(platform) +
                      ", \"userId\": " + Json.write(uid) + ", \"userName\": " + Json.write(name) + "}";
        GlintboxHelper.runOnGLThread(() -> Native.nativePostNotificationArgs("onResponsed3rdPlatform", text));
    }

    public static void logout_Platform(int platform)
    {
        ShellLog.add("logout_Platform", platform);
        connected.remove(platform);
    }

    public static boolean isConnected_Platform(int platform)
    {
        return connected.contains(platform);
    }

    public static String getLoginedInfo_Platform(int platform)
    {
        if (!isConnected_Platform(platform))
        {
            return "{}";
        }
        String name = System.getProperty("shell.platformName", "Player");
        String id = System.getProperty("shell.platformUid", Device.getUid());
        return "{\"is_connect\": \"true\", \"userName\": " + Json.write(name) + ", \"userId\": " + Json.write(id) + "}";
    }

    public static void loginSNS(String platform)
    {
        ShellLog.add("loginSNS", platform);
        report("login_sucess_other", platform, platform + "-" + Device.getUid(), "Player");
    }

    public static void logoutSNS(String platform)
    {
        ShellLog.add("logoutSNS", platform);
    }

    // Purchases; these stores know a pack by its id

    public static void payClicked(String packId, String dollar, String gold, String uid)
    {
        ShellLog.add("payClicked", packId, dollar, gold, uid);
        Store.buy(packId, packId, "");
    }

    public static void payClicked(String packId, String dollar, String gold, String uid, String channel)
    {
        ShellLog.add("payClicked", packId, dollar, gold, uid, channel);
        Store.buy(packId, packId, "");
    }

    public static void payClickedToUser(String packId, String dollar, String gold, String uid, String receiver)
    {
        ShellLog.add("payClickedToUser", packId, dollar, gold, uid, receiver);
        Store.buy(packId, packId, receiver);
    }

    public static void onConsumeCallback(String orderId, int status)
    {
        ShellLog.add("onConsumeCallback", orderId, status);
        Store.finish(orderId);
    }

    public static void queryHistoryPurchase()
    {
        ShellLog.add("queryHistoryPurchase");
        Store.reportOpenOrders();
    }

    // Tracking

    public static void trackEvent(String name)
    {
        ShellLog.add("trackEvent", name);
    }

    public static void triggerEventLoginComplete(String uid, String name, String level)
    {
        ShellLog.add("triggerEventLoginComplete", uid, name, level);
        // Now there is somebody to deliver the open orders to.
        GlintboxHelper.runOnGLThread(Native::nativeEnableQueryHistoryPurchase);
    }

    public static void triggerEventCompletedRegistration()
    {
        ShellLog.add("triggerEventCompletedRegistration");
    }

    public static void triggerEventCompletedTutorial()
    {
        ShellLog.add("triggerEventCompletedTutorial");
    }

    public static void triggerEventAchievedLevel(int level)
    {
        ShellLog.add("triggerEventAchievedLevel", level);
    }

    public static void triggerEventPurchaseInit(String price, String packId)
    {
        ShellLog.add("triggerEventPurchaseInit", price, packId);
    }

    public static void triggerEventPurchase(String cost, String itemId)
    {
        ShellLog.add("triggerEventPurchase", cost, itemId);
    }
}

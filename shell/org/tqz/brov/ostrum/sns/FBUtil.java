package org.tqz.brov.ostrum.sns;

import java.util.ArrayList;
import java.util.function.Consumer;
import org.glintbox.lib.GlintboxHelper;
import org.glintbox.lib.ShellLog;

/**
 * The social network. Its log-in, lists of friends, requests to them and sharing end as "shell.social" says: "done",
 * "cancel" or "fail". "shell.socialUid" and "shell.socialName" are the user; without an id no log-in can even begin.
 * The lists come from "shell.socialFriends" (who play), "shell.socialInvitable" (who don't) and "shell.socialRequests".
 */
public final class FBUtil
{
    private static final int CANCELLED = 0;
    private static final int DONE = 1;
    private static final int FAILED = 2;

    private static final String FRIENDS = """
        [{"id": "88001", "name": "Mirela"}, {"id": "88002", "name": "Torvald Longstride"},
         {"id": "88003", "name": "Isa"}]""";
    private static final String INVITABLE = """
        [{"id": "88011", "name": "Anna", "picture": {"data": {"url": ""}}}, {"id": "88012", "name": "Bertram of Oak"},
         {"id": "88013", "name": "Joanne"}, {"id": "88014", "name": "Karel"}]""";
    private static final String REQUESTS = """
        [{"id": "r1", "from": {"id": "88002", "name": "Torvald Longstride"},
          "created_time": "2026-03-01T08:00:00+0000"}]""";

    private static boolean loggedIn;

    private FBUtil()
    {
    }

    private static int outcome()
    {
        return switch (System.getProperty("shell.social", "done"))
        {
        case "cancel" -> CANCELLED;
        case "fail" -> FAILED;
        default -> DONE;
        };
    }

    private static String uid()
    {
        return System.getProperty("shell.socialUid", "100200300");
    }

    /** Whether there is a log-in to wait for. One that the user leaves is never answered. */
    public static boolean Login()
    {
        String uid = uid();
        int outcome = uid.isEmpty() ? FAILED : outcome();
        loggedIn = outcome == DONE;
        ShellLog.add("Login", uid);
        String name = System.getProperty("shell.socialName", "Aldric");
        if (outcome != CANCELLED)
        {
            GlintboxHelper.runOnGLThread(() -> nativeSetIsLogin(outcome == DONE, uid, name));
        }
        return !uid.isEmpty();
    }

    public static boolean isLogin()
    {
        return loggedIn;
    }

    public static void callFacebookLogout()
    {
        ShellLog.add("callFacebookLogout");
        loggedIn = false;
    }

    public static boolean facebookHasGranted(String permission)
    {
        return loggedIn;
    }

    // Friends

    public static void getFriendsList()
    {
        answer("shell.socialFriends", FRIENDS, FBUtil::nativeSendFriendsList);
    }

    public static void inviteFriends()
    {
        answer("shell.socialInvitable", INVITABLE, FBUtil::nativeSendInviteFriendsList);
    }

    public static void getAppRequestList()
    {
        answer("shell.socialRequests", REQUESTS, FBUtil::nativeSendRequestFriendsList);
    }

    /** A list that fails comes empty; a cancelled one never comes. */
    private static void answer(String property, String usual, Consumer<String> receiver)
    {
        int outcome = outcome();
        String text = outcome == DONE ? System.getProperty(property, usual) : "";
        if (outcome != CANCELLED)
        {
            GlintboxHelper.runOnGLThread(() -> receiver.accept(text));
        }
    }

    public static void sendFriendRequest(ArrayList<FBFriendPoj> friends, String message, String kind)
    {
        ShellLog.add("sendFriendRequest", friends, message, kind);
        int outcome = friends.isEmpty() ? CANCELLED : outcome();
        GlintboxHelper.runOnGLThread(() -> nativeSetRequestResult(outcome, outcome == DONE ? "request-" + kind : ""));
    }

    public static void requestForMeInfo()
    {
        ShellLog.add("requestForMeInfo");
        if (loggedIn)
        {
            String uid = uid();
            GlintboxHelper.runOnGLThread(() -> nativeSetFBUID(uid));
        }
    }

    public static void appInvite(String text)
    {
        ShellLog.add("appInvite", text);
    }

    // Sharing and the fan page

    public static void publishFeedDialog(String name, String caption, String link, String description, String picture,
                                         int kind, String ref)
    {
        ShellLog.add("publishFeedDialog", name, caption, link, description, picture, kind, ref);
        int outcome = outcome();
        GlintboxHelper.runOnGLThread(() -> nativeSetFeedDialogResult(outcome));
    }

    public static void SharePhotos(String picture, String caption)
    {
        ShellLog.add("SharePhotos", picture, caption);
    }

    public static void ShareMessage(String first, String second, String third, String fourth)
    {
        ShellLog.add("ShareMessage", first, second, third, fourth);
    }

    public static void facebookPostAction(String first, String second, String third)
    {
        ShellLog.add("facebookPostAction", first, second, third);
    }

    public static void facebookPostMethod(String first, String second, String third, String fourth, String fifth,
                                          String sixth)
    {
        ShellLog.add("facebookPostMethod", first, second, third, fourth, fifth, sixth);
    }

    public static void showFansWall()
    {
        ShellLog.add("showFansWall");
    }

    public static void checkIsGameFans_FB()
    {
        boolean isFan = Boolean.getBoolean("shell.socialFan");
        GlintboxHelper.runOnGLThread(() -> nativeSetIsFBFan(isFan));
    }

    public static void showLike()
    {
        ShellLog.add("showLike");
    }

    public static void hideLike()
    {
        ShellLog.add("hideLike");
    }

    // Analytics

    public static void appPurchaseItem(int value, int playerLevel, int cityLevel, int itemId, String item, int price,
                                       int count, int sum, String note)
    {
        ShellLog.add("appPurchaseItem", value, playerLevel, cityLevel, itemId, item, price, count, sum, note);
    }

    public static void appEventException(String kind, String place, String detail, String note)
    {
        ShellLog.add("appEventException", kind, place, detail, note);
    }

    public static void appEventShareLog(String server, int playerLevel, int cityLevel, String note)
    {
        ShellLog.add("appEventShareLog", server, playerLevel, cityLevel, note);
    }

    public static void appEventFBEntrance(String entrance)
    {
        ShellLog.add("appEventFBEntrance", entrance);
    }

    public static void appEventSpeedUp(int cityLevel, int playerLevel, int kind, int amount)
    {
        ShellLog.add("appEventSpeedUp", cityLevel, playerLevel, kind, amount);
    }

    public static void appEventGiftPackage(String offer, String name, int amount, int cityLevel, int playerLevel)
    {
        ShellLog.add("appEventGiftPackage", offer, name, amount, cityLevel, playerLevel);
    }

    public static void appEventHireWorker(int cityLevel, int playerLevel)
    {
        ShellLog.add("appEventHireWorker", cityLevel, playerLevel);
    }

    public static void appEventLevelUp(int playerLevel)
    {
        ShellLog.add("appEventLevelUp", playerLevel);
    }

    public static void appEventAllianceHonorExchange(String item, int itemId, int cityLevel, int playerLevel, int rank)
    {
        ShellLog.add("appEventAllianceHonorExchange", item, itemId, cityLevel, playerLevel, rank);
    }

    public static void appEventAllianceScoreUsage(String item, int itemId, int rank)
    {
        ShellLog.add("appEventAllianceScoreUsage", item, itemId, rank);
    }

    public static void appEventCityEffect(int cityLevel, int playerLevel)
    {
        ShellLog.add("appEventCityEffect", cityLevel, playerLevel);
    }

    public static native void nativeSetIsLogin(boolean loggedIn, String uid, String name);
    public static native void nativeSetIsFBFan(boolean isFan);
    public static native void nativeSetRequestResult(int result, String requestId);
    public static native void nativeSetFeedDialogResult(int result);
    public static native void nativeSetFBUID(String userId);
    public static native void nativeSendFriendsList(String friends);
    public static native void nativeSendInviteFriendsList(String friends);
    public static native void nativeSendRequestFriendsList(String friends);
    public static native void nativeSendHeadImgUrl(String address);
}

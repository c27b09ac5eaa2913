package org.tqz.brov.ostrum.sns;

import java.util.ArrayList;
import java.util.function.Consumer;
import org.glintbox.lib.GlintboxHelper;
import org.glintbox.lib.ShellLog;

/**
 * The social network. A log-in succeeds when "shell.socialUid" names a user ("shell.socialName" is his name); the
 * friend lists come from "shell.socialFriends", "shell.socialInvitable" and "shell.socialRequests".
 */
public final class FBUtil
{
    private static boolean loggedIn;

    private FBUtil()
    {
    }

    public static boolean Login()
    {
        String uid = System.getProperty("shell.socialUid", "");
        loggedIn = !uid.isEmpty();
        ShellLog.add("Login", uid);
        String name = System.getProperty("shell.socialName", "");
        GlintboxHelper.runOnGLThread(() -> nativeSetIsLogin(!uid.isEmpty(), uid, name));
        return loggedIn;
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
        answer("shell.socialFriends", FBUtil::nativeSendFriendsList);
    }

    public static void inviteFriends()
    {
        answer("shell.socialInvitable", FBUtil::nativeSendInviteFriendsList);
    }

    public static void getAppRequestList()
    {
        answer("shell.socialRequests", FBUtil::nativeSendRequestFriendsList);
    }

    private static void answer(String property, Consumer<String> receiver)
    {
        String text = System.getProperty(property, "");
        GlintboxHelper.runOnGLThread(() -> receiver.accept(text));
    }

    public static void sendFriendRequest(ArrayList<FBFriendPoj> friends, String message, String kind)
    {
        ShellLog.add("sendFriendRequest", friends, message, kind);
    }

    public static void requestForMeInfo()
    {
        ShellLog.add("requestForMeInfo");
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

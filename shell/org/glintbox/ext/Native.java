package org.glintbox.ext;

/** The core's entries for settings, identity and notifications. They are called on the GL thread only. */
public final class Native
{
    private Native()
    {
    }

    public static native void nativePostNotification(String name);
    public static native void nativePostNotificationArgs(String name, String text);

    // The game's stored settings
    public static native void nativeSetConfig(String key, String value);
    public static native String nativeGetConfig(String key);

    // Who plays
    public static native String nativeGetUID();
    public static native String nativeGetNickname();
    public static native int nativeGetLevel();
    public static native int nativeGetServerId();

    // What the shell learns about the device and its accounts
    public static native void nativeSetPlatformUID(String uid);
    public static native void nativeSetPlatformToken(String token);
    public static native void nativeSetGcmRegisterId(String id);
    public static native void nativeSetParseRegisterId(String id);
    public static native void nativeSetGaid(String id);
    public static native void nativeSetFromCountry(String country);
    public static native void nativeAPPLink(String link);
    public static native void nativeSetBranchValue(String key, String value);
    public static native void nativeAPKpackageName(String name);

    // What the shell asks of the running game
    public static native void nativeShowWaitInterface();
    public static native void nativeRemoveWaitInterface();
    public static native void nativeClearGuideData();
    public static native void quitGame(String unused);
    public static native void logOut();

    // What the stores report
    public static native void nativeTstorePaymentSuccess(String txid, String receipt, String itemId);
    public static native void nativeNstorePaymentSuccess(String paymentSeq, String nonce, String itemId);
    public static native void nativeAmazonPaymentSuccess(String productType, String purchaseTime, String sku,
                                                         String userId, String orderId, String itemId);
    public static native void nativeCafebazaarPaymentSuccess(String orderId, String token, String sku, String itemId);
    public static native void nativeTencentPaymentSuccess(String orderId, String openId, String itemId);
    public static native void nativeAndroidPaymentFail();
    public static native void nativeEnableQueryHistoryPurchase();

    // Build settings
    public static native String nativeGetGoogleEncodedPublickey();
    public static native String nativeGetPaymentCallbackUrl();
    public static native String nativeGetPaymentCallbackUrlTest();
    public static native String nativeGetAccountUrl();
    public static native int nativeGetAbFlag();
    public static native boolean nativeIsGECLogEnable();
    public static native String nativeGetAFKText(String unused);

    // Kept for older shells; the core ignores them
    public static native void nativeSetConnectConfig(String first, String second);
    public static native void nativeSetABTestConfig(String unused);
    public static native void nativeSetAdReferrer(String unused);
    public static native void nativeShowLoginPanel();
    public static native void nativeCloseLoginPanel();
}

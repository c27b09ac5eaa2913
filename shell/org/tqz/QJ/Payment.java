package org.tqz.QJ;

import com.vorne.of.PayGoogle;
import org.glintbox.ext.Store;
import org.glintbox.lib.GlintboxHelper;
import org.glintbox.lib.ShellLog;

/** The store of the channel "market_global". */
public final class Payment
{
    private Payment()
    {
    }

    /** The store tells the prices that "shell.prices" names, or none. */
    public static void callPayInit()
    {
        ShellLog.add("callPayInit");
        GlintboxHelper.runOnGLThread(() -> PayGoogle.nativeCallPayInfo(System.getProperty("shell.prices", "")));
    }

    public static void callBuyGold(String productId, String packId, String receiver)
    {
        ShellLog.add("callBuyGold", productId, packId, receiver);
        Store.buy(productId, packId, receiver);
    }

    public static void onConsumeCallback(String orderId, int status)
    {
        ShellLog.add("Payment.onConsumeCallback", orderId, status);
        Store.finish(orderId);
    }

    public static native void nativeCallPaySuccess(String orderId, String purchaseTime, String productId, String data,
                                                   String signature);
    public static native void nativeCallPayFailed(int type, String info);
}

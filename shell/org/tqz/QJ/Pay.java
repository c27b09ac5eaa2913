package org.tqz.QJ;

import org.glintbox.ext.Store;
import org.glintbox.lib.GlintboxHelper;
import org.glintbox.lib.ShellLog;

/** A payment for any product, of which the game server hears nothing. */
public final class Pay
{
    private static final int FAILED = 2;
    private static final int CANCELLED = 3;
    private static final int FINISHED = 4;

    private Pay()
    {
    }

    public static void doPay(String productId, String gross, String amount, String currency, String description)
    {
        ShellLog.add("doPay", productId, gross, amount, currency, description);
        String outcome = Store.outcome();
        int result = outcome.equals("fail") ? FAILED : outcome.equals("cancel") ? CANCELLED : FINISHED;
        if (!outcome.equals("wait"))
        {
            GlintboxHelper.runOnGLThread(() -> nativeOnPayCallback(result, outcome));
        }
    }

    public static native void nativeOnPayCallback(int type, String message);
    public static native String nativeGetUserUid();
}

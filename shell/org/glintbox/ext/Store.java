package org.glintbox.ext;

import java.io.IOException;
import java.io.UncheckedIOException;
import java.nio.file.Files;
import java.nio.file.Path;
import java.util.UUID;
import org.glintbox.lib.GlintboxHelper;
import org.tqz.QJ.Payment;
import server.Doc;
import server.Json;

/**
 * The store of whatever channel the app was built for. It does what "shell.store" says: "pay", "cancel", "fail",
 * "twice" (pays, and reports that twice) or "wait" (never answers). A paid order stays in a file until the game
 * finishes it, also over a restart; as JSON it is its own receipt.
 */
public final class Store
{
    private static final int BROKEN = -1;
    private static final int CANCELLED = 1;

    private Store()
    {
    }

    public static String outcome()
    {
        return System.getProperty("shell.store", "pay");
    }

    /** The receiver is empty unless the pack is a gift. */
    public static void buy(String productId, String packId, String receiver)
    {
        String outcome = outcome();
        if (outcome.equals("cancel") || outcome.equals("fail"))
        {
            GlintboxHelper.runOnGLThread(() -> reportFailure(outcome));
        }
        else if (!outcome.equals("wait"))
        {
            Doc order = Doc.of("orderId", UUID.randomUUID().toString(), "purchaseTime", System.currentTimeMillis(),
                               "productId", productId, "itemId", packId, "toUID", receiver);
            save(load().set(order.text("orderId"), order));
            for (int i = outcome.equals("twice") ? 2 : 1; i > 0; i--)
            {
                GlintboxHelper.runOnGLThread(() -> report(order));
            }
        }
    }

    public static void finish(String orderId)
    {
        Doc open = load();
        open.remove(orderId);
        save(open);
    }

    /** Looked up afterwards: the game asks just before it finishes the first order of a session. */
    static void reportOpenOrders()
    {
        GlintboxHelper.runOnGLThread(() -> load().values().forEach(order -> report((Doc) order)));
    }

    private static void report(Doc order)
    {
        String id = order.text("orderId");
        String time = order.text("purchaseTime");
        String product = order.text("productId");
        String pack = order.text("itemId");
        String receipt = Json.write(order);
        switch (CppCallJava.getPublishChannel())
        {
        case "market_global" -> Payment.nativeCallPaySuccess(id, time, product, receipt, "signature");
        case "tstore" -> Native.nativeTstorePaymentSuccess(id, receipt, pack);
        case "nstore" -> Native.nativeNstorePaymentSuccess(id, receipt, pack);
        case "cafebazaar" -> Native.nativeCafebazaarPaymentSuccess(id, receipt, product, pack);
        case "amazon" -> Native.nativeAmazonPaymentSuccess("CONSUMABLE", time, product, Device.getUid(), id,
            order.text("toUID").isEmpty() ? pack : pack + "_" + order.text("toUID"));
        default -> Native.nativeTencentPaymentSuccess(id, Device.getUid(), pack);
        }
    }

    private static void reportFailure(String outcome)
    {
        if (CppCallJava.getPublishChannel().equals("market_global"))
        {
            Payment.nativeCallPayFailed(outcome.equals("fail") ? BROKEN : CANCELLED, outcome);
        }
        else
        {
            Native.nativeAndroidPaymentFail();
        }
    }

    private static Path file()
    {
        return Path.of(GlintboxHelper.getWritablePath(), "store_orders.json");
    }

    /** By their ids. */
    private static Doc load()
    {
        try
        {
            return Files.exists(file()) ? (Doc) Json.read(Files.readString(file())) : new Doc();
        }
        catch (IOException error)
        {
            throw new UncheckedIOException(error);
        }
    }

    private static void save(Doc orders)
    {
        try
        {
            Files.writeString(file(), Json.write(orders));
        }
        catch (IOException error)
        {
            throw new UncheckedIOException(error);
        }
    }
}

/*
 * Takes the results of the stores' Java code and hands them to PayController as text. Functions
 * that report a result first call OuterPage::closeStore, which starts the countdown that ends the
 * state of being outside the game. A success then goes to the check or delivery call of its store,
 * a failure to onPayCancel.
 */
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/Everyday.h"
#include "Ext/OuterPage.h"
#include "controller/GameController.h"
#include "controller/PayController.h"
#include "engine/base/Log.h"
#include "engine/platform/JavaBridge.h"
#include "model/GlobalData.h"

// What the shell's stores report, on the GL thread. Receipts, tokens and signatures are kept out of the log.

namespace
{
/** Among the reasons of a failed payment: not the player's will, but the store's fault. */
constexpr int storeBroken = -1;

PayController* payments()
{
    return PayController::getInstance();
}

// Returns a string of its own, so callers can use it without regard to the Java reference.
std::string text(JNIEnv* env, jstring value)
{
    return JavaBridge::toText(env, value);
}

// The stores name their order number differently; idName puts the store's own word into the log,
// such as "txid" or "paymentSeq".
void logOrder(JNIEnv* env, const char* idName, jstring orderId, jstring itemId)
{
    LOG_INFO("%s: %s", idName, text(env, orderId).c_str());
    LOG_INFO("itemId: %s", text(env, itemId).c_str());
}
} // namespace

extern "C"
{
    // The store of the channel "market_global"

    JNIEXPORT void JNICALL Java_com_vorne_of_PayGoogle_nativeCallPayInfo(JNIEnv* env, jclass, jstring payInfo)
    {
        const std::string prices = text(env, payInfo);
        // A price list ends the store state just as a payment does: after the countdown both flags
        // in GlobalData are cleared.
        OuterPage::closeStore();
        LOG_INFO("JNI: payment callback, payInfo:%s", prices.c_str());
        PayController::takeStorePrices(prices);
    }

    // Passes all five values on to callPaymentCheck but logs only the order number. The signature
    // belongs to the data, so both go on as they came.
    JNIEXPORT void JNICALL Java_org_tqz_QJ_Payment_nativeCallPaySuccess(JNIEnv* env, jclass, jstring orderId,
                                                                        jstring purchaseTime,
                                                                        jstring productId, jstring data,
                                                                        jstring signature)
    {
        OuterPage::closeStore();
        LOG_INFO("JNI: payment callback success!");
        LOG_INFO("Order ID: %s", text(env, orderId).c_str());
        payments()->callPaymentCheck(text(env, orderId), text(env, purchaseTime), text(env, productId),
                                     text(env, data), text(env, signature));
    }

    // Any failure cancels the payment; only type -1 also posts payFailed. The info text is merely
    // logged and decides nothing.
    JNIEXPORT void JNICALL Java_org_tqz_QJ_Payment_nativeCallPayFailed(JNIEnv* env, jclass, jint type,
                                                                       jstring info)
    {
        OuterPage::closeStore();
        LOG_INFO("JNI: payment callback failed!");
        LOG_INFO("Fail Type :%d", type);
        LOG_INFO("Fail Info :%s", text(env, info).c_str());
        payments()->onPayCancel();
        // Follows onPayCancel, so whoever hears the notification finds the cancellation already
        // handled.
        if (type == storeBroken)
            post(PayController::payFailed);
    }

    // The other stores

    JNIEXPORT void JNICALL Java_org_glintbox_ext_Native_nativeTstorePaymentSuccess(JNIEnv* env, jclass,
                                                                                   jstring txid,
                                                                                   jstring receipt,
                                                                                   jstring itemId)
    {
        // No other function here sets the pay state itself. It becomes idle before the goods are
        // requested, so that request starts from an idle state.
        payments()->setPayState(PayController::idle);
        OuterPage::closeStore();
        LOG_INFO("JNI: payment tstore callback success!");
        logOrder(env, "txid", txid, itemId);
        // The receipt goes only into this call; the log has just the transaction and the item.
        payments()->callPaymentTstoreSendGoods(text(env, txid), text(env, receipt), text(env, itemId));
    }

    // Six values arrive and reach PayController in the same order. All are text, so the compiler
    // wouldn't notice two of them swapped, here or in the Java declaration.
    JNIEXPORT void JNICALL Java_org_glintbox_ext_Native_nativeAmazonPaymentSuccess(
        JNIEnv* env, jclass, jstring productType, jstring purchaseTime, jstring sku, jstring amazonUserId,
        jstring orderId, jstring itemId)
    {
        OuterPage::closeStore();
        LOG_INFO("productType: %s", text(env, productType).c_str());
        LOG_INFO("purchaseTime: %s", text(env, purchaseTime).c_str());
        LOG_INFO("sku: %s", text(env, sku).c_str());
        logOrder(env, "orderId", orderId, itemId);
        // amazonUserId is the one value that appears here without having been logged.
        payments()->callPaymentAmazonSendGoods(text(env, productType), text(env, purchaseTime),
                                               text(env, sku), text(env, amazonUserId), text(env, orderId),
                                               text(env, itemId));
    }

    JNIEXPORT void JNICALL Java_org_glintbox_ext_Native_nativeNstorePaymentSuccess(JNIEnv* env, jclass,
                                                                                   jstring paymentSeq,
                                                                                   jstring nonce,
                                                                                   jstring itemId)
    {
        OuterPage::closeStore();
        LOG_INFO("JNI: payment nstore callback success!");
        logOrder(env, "paymentSeq", paymentSeq, itemId);
        // The nonce is passed on together with the payment number but stays out of the log.
        payments()->callPaymentNstoreSendGoods(text(env, paymentSeq), text(env, nonce), text(env, itemId));
    }

    // Needs both the store's sku and the game's itemId: the two are separate values and are logged
    // and passed on separately.
    JNIEXPORT void JNICALL Java_org_glintbox_ext_Native_nativeCafebazaarPaymentSuccess(
        JNIEnv* env, jclass, jstring orderId, jstring purchaseToken, jstring sku, jstring itemId)
    {
        OuterPage::closeStore();
        LOG_INFO("JNI: payment cafebazaar callback success!");
        LOG_INFO("sku: %s", text(env, sku).c_str());
        logOrder(env, "orderId", orderId, itemId);
        // The purchase token is handed over here and not logged.
        payments()->callPaymentCafebazaarSendGoods(text(env, orderId), text(env, purchaseToken),
                                                   text(env, sku), text(env, itemId));
    }

    JNIEXPORT void JNICALL Java_org_glintbox_ext_Native_nativeTencentPaymentSuccess(JNIEnv* env, jclass,
                                                                                    jstring orderid,
                                                                                    jstring openid,
                                                                                    jstring itemId)
    {
        OuterPage::closeStore();
        LOG_INFO("JNI: payment tencent callback success!");
        logOrder(env, "orderid", orderid, itemId);
        // The openid goes to PayController only; the log names the order and the item.
        payments()->callPaymentTencentSendGoods(text(env, orderid), text(env, openid), text(env, itemId));
    }

    // Brings no reason along, so unlike nativeCallPayFailed it can't tell a fault of the store
    // from a cancellation and posts no notification.
    JNIEXPORT void JNICALL Java_org_glintbox_ext_Native_nativeAndroidPaymentFail(JNIEnv*, jclass)
    {
        OuterPage::closeStore();
        LOG_INFO("JNI: payment android callback fail");
        payments()->onPayCancel();
    }

    /** The store can be asked for the orders that were never finished. */
    JNIEXPORT void JNICALL Java_org_glintbox_ext_Native_nativeEnableQueryHistoryPurchase(JNIEnv*, jclass)
    {
        // Reports an ability and not a result, so closeStore isn't called and a running payment
        // keeps its flags.
        GameController::getInstance()->enableQueryHistoryPurchase();
    }

    // A payment for any product

    JNIEXPORT void JNICALL Java_org_tqz_QJ_Pay_nativeOnPayCallback(JNIEnv* env, jclass, jint type,
                                                                   jstring message)
    {
        OuterPage::closeStore();
        LOG_INFO("JNI: payment callback, result type:%d ,msg:%s", type, text(env, message).c_str());
        // Success and failure both arrive here; the type is passed on unjudged, and onPayCallback
        // has to tell them apart.
        payments()->onPayCallback(type, text(env, message));
    }

    JNIEXPORT jstring JNICALL Java_org_tqz_QJ_Pay_nativeGetUserUid(JNIEnv* env, jclass)
    {
        // The one function here that answers Java instead of reporting to the game. It reads the
        // uid anew at each call, so a change of player shows at the next one.
        return JavaBridge::toJava(env, player().uid);
    }
}

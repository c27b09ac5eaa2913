/*
 * Sends a store's proof of purchase and matches each reply to the order that waits for it. The
 * subclasses only choose the key and the parameters of their store; the base keeps the order and
 * item ids and does all handling of replies. A matched reply ends in one of three ways: the fail
 * callback, the success callback, or an idle pay state without either callback.
 */
#include "Net/command/PaymentCommands.h"

#include "Ext/CCCommonUtils.h"
#include "controller/PayController.h"

PaymentVerifyCommand::PaymentVerifyCommand(const std::string& key, const std::string& orderId,
                                           const std::string& itemId)
    : CommandBase(key), m_orderId(orderId), m_itemId(itemId)
{
}

// Returns true only when the reply was for this order. False leaves this command's callbacks
// uncalled, both for a reply that checkCmd turns down and for one that belongs to another order.
bool PaymentVerifyCommand::handleRecieve(ValueDict* reply)
{
    if (!checkCmd(reply))
        return false;
    PayController::getInstance()->setGoldExchangeSaleBoughtFlag(m_itemId, false);

    // Several orders may wait under one key. A refusal that names none is for the oldest.
    ValueDict* params = paramsOf(reply);
    // Chooses the default for a missing "orderId". For a command waiting on A1, a refusal without
    // an id counts as A1 and is taken, while a success without one counts as empty and is passed
    // over. A reply that names B2 is passed over in either case.
    const bool isRefused = params->has("errorCode");
    if (params->getText("orderId", isRefused ? m_orderId : "") != m_orderId)
        return false;

    if (isRefused)
    {
        callFail(NetResult::createWithFail(params));
    }
    else if (CCCommonUtils::payParseData(params))
    {
        // The callback gets a small new dictionary instead of the whole reply. The order id is the
        // one kept here, which the check above has found equal to that of the reply.
        ValueDict* outcome = ValueDict::create();
        outcome->set("status", params->getInt("status"));
        outcome->set("orderId", m_orderId);
        callSuccess(NetResult::createWithSuccess(outcome));
    }
    else
    {
        // The order stays open at the store, but must not stand in the way of the next.
        PayController::getInstance()->setPayState(PayController::idle);
    }
    return true;
}

PaymentCommand::PaymentCommand(const std::string& orderId, const std::string& purchaseTime,
                               const std::string& productId, const std::string& signData,
                               const std::string& signature, const std::string& itemId)
    : PaymentVerifyCommand("pay", orderId, itemId)
{
    putParam("orderId", orderId);
    putParam("productId", productId);
    putParam("purchaseTime", purchaseTime);
    putParam("signData", signData);
    putParam("signature", signature);
    putParam("itemId", itemId);
}

PaymentIOSCommand::PaymentIOSCommand(const std::string& orderId, const std::string& sSignedData,
                                     const std::string& productId, const std::string& itemId,
                                     const std::string& toUID)
    : PaymentVerifyCommand("pay.ios", orderId, itemId)
{
    putParam("orderId", orderId);
    putParam("sSignedData", sSignedData);
    putParam("productId", productId);
    putParam("itemId", itemId);
    // Without a receiver the key is left out altogether, not sent as an empty text.
    if (!toUID.empty())
        putParam("toUID", toUID);
}

// The txid serves as the order id, so the "orderId" of a reply is compared with it. The itemId is
// not sent; it is kept for the flag that handleRecieve sets.
PaymentTstoreCommand::PaymentTstoreCommand(const std::string& txid, const std::string& signdata,
                                           const std::string& itemId)
    : PaymentVerifyCommand("pay.tstore", txid, itemId)
{
    putParam("txid", txid);
    putParam("signdata", signdata);
}

PaymentAmazonCommand::PaymentAmazonCommand(const std::string& productType, const std::string& purchaseTime,
                                           const std::string& sku, const std::string& amazonUserId,
                                           const std::string& orderId, const std::string& itemId,
                                           const std::string& toUID)
    : PaymentVerifyCommand("pay.amazon", orderId, itemId)
{
    putParam("productType", productType);
    putParam("purchaseTime", purchaseTime);
    putParam("sku", sku);
    putParam("amazonUserId", amazonUserId);
    putParam("orderId", orderId);
    putParam("itemId", itemId);
    if (!toUID.empty())
        putParam("toUID", toUID);
}

PaymentAndroidCommand::PaymentAndroidCommand(const std::string& orderId, const std::string& itemId)
    : PaymentVerifyCommand("pay.android", orderId, itemId)
{
    putParam("itemId", itemId);
    putParam("orderId", orderId);
}

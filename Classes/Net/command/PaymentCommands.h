#pragma once

#include "Net/command/CommandBase.h"

#include <string>

/**
 * Hands a store's proof of a purchase to the server, and applies what it brought. The success callback gets a
 * dictionary with "status" and "orderId", also for an order that the server has rejected.
 */
class PaymentVerifyCommand : public CommandBase
{
public:
    bool handleRecieve(ValueDict* reply) override;

protected:
    PaymentVerifyCommand(const std::string& key, const std::string& orderId, const std::string& itemId);

private:
    const std::string m_orderId;
    const std::string m_itemId;
};

/** For the channel "market_global". */
class PaymentCommand : public PaymentVerifyCommand
{
public:
    PaymentCommand(const std::string& orderId, const std::string& purchaseTime, const std::string& productId,
                   const std::string& signData, const std::string& signature, const std::string& itemId);
};

/** For the channel "AppStore". `toUID` is empty unless the pack is a gift. */
class PaymentIOSCommand : public PaymentVerifyCommand
{
public:
    PaymentIOSCommand(const std::string& orderId, const std::string& sSignedData,
                      const std::string& productId, const std::string& itemId, const std::string& toUID);
};

/** For the channel "tstore", whose receipt names the pack. */
class PaymentTstoreCommand : public PaymentVerifyCommand
{
public:
    PaymentTstoreCommand(const std::string& txid, const std::string& signdata, const std::string& itemId);
};

/** For the channel "amazon". `toUID` is empty unless the pack is a gift. */
class PaymentAmazonCommand : public PaymentVerifyCommand
{
public:
    PaymentAmazonCommand(const std::string& productType, const std::string& purchaseTime,
                         const std::string& sku, const std::string& amazonUserId, const std::string& orderId,
                         const std::string& itemId, const std::string& toUID);
};

/** For the other stores; the sender adds "pf" and the store's proof. */
class PaymentAndroidCommand : public PaymentVerifyCommand
{
public:
    PaymentAndroidCommand(const std::string& orderId, const std::string& itemId);
};

#pragma once

#include "engine/base/RefObject.h"

#include <string>

class GoldExchangeItem;

/** Purchases through the stores, and the orders that are still open. */
class PayController : public RefObject
{
public:
    static PayController* getInstance();

    void callPayment(GoldExchangeItem* pack, const std::string& entrance);
    void callPaymentToFriend(GoldExchangeItem* pack, const std::string& friendUid);
    /** Pays for that many, when it is the pack whose payment waits for a count. */
    void setPayNumber(int packId, int count);
    /** Drops the payment that waits. */
    void resetPayState();
    void setItemId(const std::string& packId);
    void setGoldExchangeSaleBoughtFlag(const std::string& packId, bool bought);
    /** The price as the store tells it. */
    static std::string getDollarText(const std::string& dollar, const std::string& productId);
    void initGoogle();
    void removeWebView();
    void showErrorDialog();

    // Open orders
    void addOrderCache(const std::string& store, const std::string& orderId, const std::string& f2,
                       const std::string& f3, const std::string& f4, const std::string& f5,
                       const std::string& f6);
    void removeOrderCache(const std::string& orderId);
    bool checkPurchaseSuccessed(const std::string& orderId);
    /** The order is done. */
    void addToPurchaseIdList(const std::string& orderId);
    void checkPurchaseInfoList();
};

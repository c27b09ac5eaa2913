#pragma once

#include "Ext/CCSafeObject.h"

#include <map>
#include <string>

class CommandBase;
class GoldExchangeItem;
class ObjectCallback;

/**
 * Purchases for money. The shell's store takes the payment and reports it; the server verifies the proof and
 * delivers; only then the shell may finish the order. Until then the order is kept, here or by the store, and
 * is sent again in the next session.
 *
 * The way to the store is in PayController.cpp, the way back in PayOrders.cpp, prices are in PayPrices.cpp.
 */
class PayController : public RefObject
{
public:
    /** A notice without an object: the store itself has failed. */
    static constexpr const char* payFailed = "pay_failed";

    enum State
    {
        idle = 0,
        paying = 1,
        answered = 2 // by the store, to `pay`
    };

    static PayController* getInstance();
    /** What is stored on the device stays. */
    static void purgeData();

    // Buying a pack
    /** The entrance is the name of the screen, for the statistics. */
    void callPayment(GoldExchangeItem* pack, const std::string& entrance);
    void callPaymentToFriend(GoldExchangeItem* pack, const std::string& friendUid);
    /** By the way to pay that the player chose on the recharge screen. */
    void pay337(const std::string& id, const std::string& dollar, const std::string& gold,
                const std::string& uid, const std::string& channel);
    /** Locks the buttons of a sale pack; other packs are left alone. */
    void setGoldExchangeSaleBoughtFlag(const std::string& packId, bool bought);
    void initGoogle();
    void removeWebView();
    void showErrorDialog();

    // Prices
    /** The price as the store tells it. */
    std::string getDollarText(const std::string& dollar, const std::string& productId);
    /** The store's own prices, "product:price;product:price"; "" forgets them. */
    static void takeStorePrices(const std::string& prices);

    // What the stores confirm. The item id of a gift is the pack's, "_" and the receiver's uid
    void callPaymentCheck(const std::string& orderId, const std::string& purchaseTime,
                          const std::string& productId, const std::string& signData,
                          const std::string& signature);
    void callPaymentTstoreSendGoods(const std::string& txid, const std::string& receipt,
                                    const std::string& itemId);
    void callPaymentNstoreSendGoods(const std::string& paymentSeq, const std::string& nonce,
                                    const std::string& itemId);
    void callPaymentCafebazaarSendGoods(const std::string& orderId, const std::string& purchaseToken,
                                        const std::string& sku, const std::string& itemId);
    void callPaymentTencentSendGoods(const std::string& orderid, const std::string& openid,
                                     const std::string& itemId);
    void callPaymentAmazonSendGoods(const std::string& productType, const std::string& purchaseTime,
                                    const std::string& sku, const std::string& amazonUserId,
                                    const std::string& orderId, std::string itemId);
    void callPaymentIOSSendGoods(const std::string& orderId, const std::string& signedData,
                                 const std::string& productId, std::string itemId);

    /** He goes on under another uid, as on another server: what he has paid for is still his. */
    static void followPlayer(const std::string& newUid);

    // Open orders
    void addOrderCache(const std::string& store, const std::string& orderId, const std::string& f2,
                       const std::string& f3, const std::string& f4, const std::string& f5,
                       const std::string& f6);
    void removeOrderCache(const std::string& orderId);
    bool checkPurchaseSuccessed(const std::string& orderId);
    /** The order is done; the next open one is sent. */
    void addToPurchaseIdList(const std::string& orderId);
    /** Sends the newest open order that this session has not tried again; without one, asks the store. */
    void checkPurchaseInfoList();
    /** Once a session. */
    void checkHistoryPurchase();

    // A payment for any product
    /** With `askCount` the player first chooses how many. */
    void pay(const std::string& productId, const std::string& amount, const std::string& gross,
             const std::string& currency, const std::string& description, ObjectCallback* callback,
             bool askCount);
    /** The callback gets the store's result as an integer. */
    void payForGold(int gold, const std::string& gross, const std::string& currency,
                    ObjectCallback* callback);
    /** Pays for that many, when it is the product whose payment waits for a count. */
    void setPayNumber(int productId, int count);
    /** Drops the payment that waits. */
    void resetPayState();
    void onPayCallback(int type, const std::string& message);
    void onPayCancel();

    virtual State getPayState() { return m_payState; }
    virtual void setPayState(State state) { m_payState = state; }
    virtual std::string getOrderId() { return {}; } // orders have their ids from the store
    virtual std::string getProductId() { return m_productId; }
    virtual std::string getGross() { return m_gross; }
    virtual std::string getAmount() { return m_amount; }
    virtual std::string getCurrency() { return m_currency; }
    virtual std::string getDescription() { return m_description; }
    virtual std::string getProductType() { return m_productType; }
    virtual std::string getDonateUID() { return m_donateUid; }
    virtual int getPayNumber() { return m_payNumber; }

private:
    static constexpr const char* itemIdKey = "catch_item_id";
    // Classes of the shell
    static constexpr const char* googleStore = "org/tqz/QJ/Payment";
    static constexpr const char* otherStores = "org/glintbox/ext/CppCallJava";

    struct Order;

    PayController();
    ~PayController() override;
    void initLocalPrices();
    std::string getLocalPrice(const std::string& dollar, const std::string& productId) const;

    /** False while another payment is open. */
    bool beginPayment();
    /** Stored at once: the store's answer may come after a restart. */
    void setItemId(const std::string& packId);
    /** Of the device: who pays for this order, or for the next one of this product. */
    static std::string payerKey(const std::string& orderOrProduct);
    void setPayer(const std::string& product);
    /** For the player himself, or as a gift. */
    void openStore(GoldExchangeItem& pack, const std::string& friendUid);
    void payGoogle(const std::string& productId, ObjectCallback* callback);
    void payAndroid(const std::string& id, const std::string& dollar, const std::string& gold,
                    const std::string& uid);
    void payAndroidToUid(const std::string& id, const std::string& dollar, const std::string& gold,
                         const std::string& uid, const std::string& toUid);
    bool leaveForOtherStore(const std::string& id, const std::string& dollar);
    void stayInGame();
    void doPay();
    void payForGoldFinished();

    /** A store reports all open orders of the device, whoever plays. Others' wait for those who made them. */
    bool isOwnOrder(const std::string& orderId, const std::string& product);
    std::string getPackOfProduct(const std::string& productId) const;
    std::string getPackOfOrder(const std::string& orderId, const std::string& productId);
    /** False for the order of an unknown store. */
    bool sendOrder(const Order& order);
    void verify(CommandBase* command, void (PayController::*onAnswer)(RefObject*));
    void finishOrder(const char* store, RefObject* result);
    void onCallPaymentCheckCallback(RefObject* result);
    void onCallPaymentAndroidCallback(RefObject* result);
    void onCallPaymentServerCallback(RefObject* result);

    State m_payState = idle;
    std::string m_productId;
    std::string m_gross;
    std::string m_amount;
    std::string m_currency;
    std::string m_description;
    std::string m_productType; // the store's product id of the pack
    std::string m_openProduct; // what the store was opened for last, as it will report it
    std::string m_donateUid;   // of who gets the pack as a gift
    int m_payNumber = 1;
    std::string m_itemId;
    int m_payResult = 0;
    CCSafeObject<ObjectCallback> m_finishCallback;
    std::map<std::string, int> m_localPrices; // by product id
};

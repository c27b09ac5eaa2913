#pragma once

#include "engine/base/RefObject.h"
#include "model/GoldExchangeItem.h"

#include <string>
#include <vector>

class ValueArray;
class ValueDict;

/** A reward of the random gift. */
struct RandGiftItem
{
    std::string id;
    int num = 0;
    int price = 0;
};

/** The random gift pack, and the offer of rapid growth. */
class GoldExchangeController : public RefObject
{
public:
    // Notices, without an object where none is named
    static constexpr const char* exchangeInfo = "exchange.info"; // a month card's id, where one changed
    static constexpr const char* exchangeChange = "GoldExchange.Change";
    static constexpr const char* randPackChange = "RandPackChange";
    static constexpr const char* randPackSetData = "randpack_setdata";
    static constexpr const char* limitNumChange = "msg_limit_num_change";

    static GoldExchangeController* getInstance();
    static void purgeData();

    /** Null when the store has no such pack, or no longer. */
    static GoldExchangeItem* findPack(const std::string& id);
    /** Adds each pack of the server's list, or renews the one of its id. */
    static void takePacks(const ValueArray* packs);

    bool hasrapid_growthGoldExchange();
    void openrapid_growthGoldExchange();

    void infoRandGift(ValueDict* params);
    /** The gift was bought. */
    void endPay();

    double m_lastTap = 0;       // on a buy button, by the running clock
    double m_bannerTurned = -1; // the gold store's, by itself, on the same clock
    bool m_isOpen = false;
    GoldExchangeItem m_offer;
    int m_level = 0;
    int m_rate = 0;
    float m_dollarValue = 0;
    int m_sendGold = 0;
    int m_payingGold = 0;                // of the gift whose purchase is under way
    std::vector<RandGiftItem> m_rewards; // the most valuable first
};

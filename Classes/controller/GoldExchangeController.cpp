/*
 * Keeps the store's packs current and holds the random gift on offer. Packs live in GlobalData by
 * id, while the gift's values and rewards are members here. infoRandGift fills them from the
 * server's data and endPay clears them after the purchase; both end by posting the same two
 * notices, so listeners read finished values.
 */
#include "controller/GoldExchangeController.h"

#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/Everyday.h"
#include "Ext/OnlyOne.h"
#include "controller/LocalController.h"
#include "model/GlobalData.h"
#include "view/popup/offers/RechargeACTVCell.h"

#include <algorithm>
#include <utility>

namespace
{
constexpr int rapidGrowthOffer = 20;

OnlyOne<GoldExchangeController> instance;

/** What the shop asks for the item, then what the server does. */
std::pair<int, int> worthOf(const RandGiftItem& reward)
{
    return {rowOf(reward.id)->getInt("price"), reward.price};
}

void tellOfGift()
{
    post(GoldExchangeController::randPackChange);
    post(GoldExchangeController::randPackSetData);
}
} // namespace

GoldExchangeController* GoldExchangeController::getInstance()
{
    return instance.get([] { return new GoldExchangeController; });
}

void GoldExchangeController::purgeData()
{
    instance.end();
}

GoldExchangeItem* GoldExchangeController::findPack(const std::string& id)
{
    auto& packs = GlobalData::shared()->goldExchangeItems;
    const auto found = packs.find(id);
    return found == packs.end() ? nullptr : &found->second;
}

void GoldExchangeController::takePacks(const ValueArray* packs)
{
    for (ValueDict* entry : recordsOf(packs))
    {
        // An unknown id gets an empty pack here, whose flags then decide isOrdered. They have to
        // be read before the next assignment replaces the whole pack.
        GoldExchangeItem& pack = GlobalData::shared()->goldExchangeItems[entry->getText("id")];
        // Only the end of its purchase tells otherwise. One that was sold may be on sale again.
        const bool isOrdered = pack.saleBought && !pack.bought;
        pack = GoldExchangeItem(entry);
        pack.saleBought = isOrdered;
    }
}

bool GoldExchangeController::hasrapid_growthGoldExchange()
{
    const int now = worldTime();
    for (const auto& [id, pack] : GlobalData::shared()->goldExchangeItems)
    {
        // An end of 0 means no time limit; an end equal to the present second already counts as
        // over.
        const bool hasEnded = pack.end != 0 && pack.end <= now; // its offer would close at once
        if (pack.popup_image == "rapid_growth" && !pack.bought && !hasEnded)
            return true;
    }
    return false;
}

void GoldExchangeController::openrapid_growthGoldExchange()
{
    openPopup(RechargeACTVCell::create(rapidGrowthOffer));
}

void GoldExchangeController::infoRandGift(ValueDict* params)
{
    m_isOpen = params->getBool("isopen");
    if (params->read("send_gold", m_sendGold))
        m_offer.gold_doller = std::to_string(m_sendGold);
    // The same key is read twice, into the offer's field and into the float kept beside it.
    if (params->read("dollar", m_offer.dollar))
        params->read("dollar", m_dollarValue);
    if (params->read("rate", m_rate))
        m_offer.percent = std::to_string(m_rate);
    params->read("level", m_level);
    params->read("exchangeId", m_offer.id);
    params->read("productid", m_offer.product_id);

    // The list is replaced, not extended, so a repeated message doesn't double the rewards.
    m_rewards.clear();
    for (const ValueDict* reward : params->records("award"))
        m_rewards.push_back({reward->getText("id"), reward->getInt("num"), reward->getInt("price")});
    // Descending by shop price, with the server's price deciding ties: (50, 10) comes before (50,
    // 5), and both before (20, 90).
    std::ranges::sort(m_rewards, std::greater(), worthOf);
    tellOfGift();
}

// Resets the amounts and rewards but leaves m_isOpen and m_offer as they were.
void GoldExchangeController::endPay()
{
    m_level = 0;
    m_rate = 0;
    m_dollarValue = 0;
    m_sendGold = 0;
    m_rewards.clear();
    tellOfGift();
}

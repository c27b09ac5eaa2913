/*
 * Applies the server's answers about gold packs, month cards, the random gift and the limited gift
 * to the shared game state, then posts notices through which views learn of the change. The pack
 * list is merged first and pruned afterwards, so that a pack present in both lists is never gone
 * in between. Both random gift commands end in the same helper, since their replies are handled
 * alike.
 */
#include "Net/command/OfferCommands.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/Everyday.h"
#include "controller/GoldExchangeController.h"
#include "controller/RewardController.h"
#include "model/GlobalData.h"
#include "model/MonthCardInfo.h"
#include "view/popup/offers/MonthCardRow.h"

#include <set>

namespace
{
// Shows what was gained, books the day on the card and tells the views. An unknown cardId skips
// the booking, but the sign and the notice are still updated.
void takeDailyReward(const std::string& cardId, ValueDict* params)
{
    const std::string gained = RewardController::getInstance()->retReward(params->getArray("reward"), true);
    if (!gained.empty()) // who has missed the first reply gets nothing more
        CCCommonUtils::flyHint("", "", gained);
    auto& cards = GlobalData::shared()->monthCards;
    // Uses find rather than an index, so that an id without a card adds no empty one.
    const auto card = cards.find(cardId);
    if (card != cards.end() && card->second.isAlreadyReward()) // else this day is counted
        card->second.addTime();
    showMonthCardSign();
    post(GoldExchangeController::exchangeInfo, cardId);
}

void takeRandomGift(ValueDict* params)
{
    GoldExchangeController::getInstance()->infoRandGift(params);
}
} // namespace

GoldExchangeInfoCommand::GoldExchangeInfoCommand() : CommandBase("exchange.info") {}

void GoldExchangeInfoCommand::take(ValueDict* params)
{
    GlobalData* global = GlobalData::shared();
    std::set<std::string> onSale;
    // Gathers the ids of the new list. With packs a and b held and b and c sent, a is erased below
    // while b stays; if there are no records, every held pack is erased.
    for (const ValueDict* pack : params->records("exchange"))
        onSale.insert(pack->getText("id"));
    // Before the others go, as one that stays may be being paid for.
    GoldExchangeController::takePacks(params->getArray("exchange"));
    std::erase_if(global->goldExchangeItems, [&](const auto& pack) { return !onSale.contains(pack.first); });
    global->goldExchangeRefreshTime = worldTime();
    post(GoldExchangeController::exchangeInfo);
}

MonthCardRewardCommand::MonthCardRewardCommand(const std::string& itemId)
    : CommandBase("mCard.reward"), m_itemId(itemId)
{
    putParam("itemId", itemId);
}

void MonthCardRewardCommand::take(ValueDict* params)
{
    // The card comes from the id kept at the request, as the reply is not asked for one.
    takeDailyReward(m_itemId, params);
}

RandGiftInfoCommod::RandGiftInfoCommod() : CommandBase("req.randgift.info") {}

void RandGiftInfoCommod::take(ValueDict* params)
{
    takeRandomGift(params);
}

RandGiftRandCommod::RandGiftRandCommod() : CommandBase("req.random.gift") {}

void RandGiftRandCommod::take(ValueDict* params)
{
    takeRandomGift(params);
}

RequestLimitNumCommand::RequestLimitNumCommand() : CommandBase("limitgift.get") {}

void RequestLimitNumCommand::takeAnswer(ValueDict* params)
{
    // The notice goes out only when the reply brought a count.
    if (params->read("cur_limitbuy_gift_num", GlobalData::shared()->limitGiftCount))
        post(GoldExchangeController::limitNumChange);
    params->read("rest_time", GlobalData::shared()->limitGiftRestTime);
}

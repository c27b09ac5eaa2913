/*
 * Keeps a list of the packs sent to other players and uses it to decide whether a pack may go to
 * the same player again. The list is filled from the server's records and brought up to date after
 * a gift, and both ways store the time in seconds. Purchases look the pack up by its id and go on
 * to payment only while it is still running. Choosing a receiver and returning to the store or
 * offer are handled here as well.
 */
#include "Ext/CCCommonUtils.h"
#include "Ext/Everyday.h"
#include "Ext/NumberLists.h"
#include "controller/GoldExchangeController.h"
#include "controller/LocalController.h"
#include "controller/LuaController.h"
#include "controller/PayController.h"
#include "controller/PopupViewController.h"
#include "engine/base/BoxedValue.h"
#include "model/GlobalData.h"
#include "model/ServerTime.h"
#include "view/popup/alliance/AllianceInviteView.h"
#include "view/popup/dialogs/YesNoDialog.h"
#include "view/popup/hud/UIComponent.h"
#include "view/popup/offers/PackOffer.h"
#include "view/popup/offers/RechargeACTVCell.h"

// Packs for money, for oneself and as gifts to others.

namespace
{
enum PackType
{
    goldPack = 1,
    againLater = 2, // to the same player, once the time of the last one has passed
    onlyOnce = 3
};

int typeOf(const GoldExchangeItem& pack)
{
    return wholeOf(pack.type);
}

// Of the packs that callPaymentToFriend is asked for, only those of type 3 pass. The image name
// "close" rules a gift out, whereas for gold packs it is "hide" or an empty name.
bool isRunningGift(const GoldExchangeItem& pack)
{
    return pack.type == "3" && !pack.bought && pack.popup_image != "close" && secondsUntilEnd(pack) > 0;
}

bool isRunningGold(const GoldExchangeItem& pack)
{
    return pack.type == "1" && !pack.bought && pack.popup_image != "hide" && !pack.popup_image.empty() &&
           secondsUntilEnd(pack) > 0;
}
} // namespace

// What was sent

void LuaController::initExchangeGiftInfo(ValueArray* gifts)
{
    // The server sends milliseconds and the list holds seconds: 1700000000000 is stored as
    // 1700000000.
    for (const ValueDict* gift : recordsOf(gifts))
    {
        m_exchangeGiftRecords.push_back({gift->getText("exchangeId"), gift->getText("receiverId"),
                                         gift->getText("uid"), gift->getDouble("sendTime") / 1000});
    }
}

/** A log-in lists its gifts before it says who the player is, and another account's stay in the list. */
ExchangeGiftStruct* LuaController::findGift(const std::string& packId, const std::string& receiverId)
{
    // The result points into the vector, so it holds only until the next record is added. With
    // several matches the first one counts.
    const std::string& ownUid = player().uid;
    for (ExchangeGiftStruct& gift : m_exchangeGiftRecords)
        if (gift.exchangeId == packId && gift.receiverId == receiverId &&
            (gift.uid == ownUid || gift.uid.empty()))
            return &gift;
    return nullptr;
}

void LuaController::updateExchangeGiftInfo(const std::string& receiverId, const std::string& packId,
                                           double seconds)
{
    if (ExchangeGiftStruct* gift = findGift(packId, receiverId))
        gift->sendTime = seconds;
    else
        m_exchangeGiftRecords.push_back({packId, receiverId, player().uid, seconds});
}

// Only types 2 and 3 depend on what was sent before; other types pass once the three texts are
// filled. Type 0 is replaced by the pack's own type, and an unknown pack is refused.
bool LuaController::canSendExchange(const std::string& packId, const std::string& uid,
                                    const std::string& name, int type, bool showMessage)
{
    if (packId.empty() || uid.empty() || name.empty())
        return false;
    if (type == 0)
    {
        const GoldExchangeItem* pack = GoldExchangeController::findPack(packId);
        if (!pack)
            return false;
        type = typeOf(*pack);
    }
    if (type != againLater && type != onlyOnce)
        return true;
    const ExchangeGiftStruct* sent = findGift(packId, uid);
    // A type 3 pack is refused as soon as a record exists. For type 2 the stored time decides:
    // with 1000 stored, the gift is refused at server second 990, as 10 are left, and allowed from
    // 1000 on.
    if (!sent || (type == againLater && secondsUntil(sent->sendTime) <= 0))
        return true;
    if (showMessage)
        YesNoDialog::show(localText("101009", {name}));
    return false;
}

// Buying

void LuaController::callPayment(const std::string& packId)
{
    GoldExchangeItem* pack = GoldExchangeController::findPack(packId);
    if (pack && (isRunningGift(*pack) || isRunningGold(*pack)))
        buyPack(*pack, "GoldExchangePopupView");
}

// isRunningGift has already settled that the type is 3, so onlyOnce is passed instead of 0 and no
// second lookup is needed. A refusal shows no message.
void LuaController::callPaymentToFriend(const std::string& packId, const std::string& uid,
                                        const std::string& name)
{
    GoldExchangeItem* pack = GoldExchangeController::findPack(packId);
    if (pack && isRunningGift(*pack) && canSendExchange(packId, uid, name, onlyOnce, false))
        PayController::getInstance()->callPaymentToFriend(pack, uid);
}

void LuaController::toSelectUser(const std::string& packId, bool closeAll, int backTo)
{
    const std::string chosen = packId; // the view that has it may be closed here
    if (closeAll)
        PopupViewController::getInstance()->removeAllPopupView();
    AllianceInviteView* choice = AllianceInviteView::create(0, AllianceInviteView::giftPack, chosen, "");
    if (!choice)
        return;
    choice->setBackTo(backTo);
    openPanel(choice);
}

// Values other than 1 and 2 open nothing.
void LuaController::backToExchange(int backTo)
{
    constexpr int offer = 1;
    constexpr int store = 2;
    constexpr int topSale = 12;
    if (backTo == store)
        UIComponent::getInstance()->showGoldBuyPanel();
    else if (backTo == offer)
    {
        if (RechargeACTVCell* popup = RechargeACTVCell::create(topSale))
            openPopup(popup);
    }
}

std::string LuaController::getComtainsStr(const std::string& packId)
{
    const GoldExchangeItem* pack = GoldExchangeController::findPack(packId);
    if (!pack)
        return "";
    // Adds price times count for each item: 3 pieces at 200 and 2 at 50 make 700. The pack's gold
    // is handed over separately.
    long long worth = 0;
    for (const auto& [id, count] : pairsOf(pack->item))
        worth += integerOf(std::string_view(CCCommonUtils::getPropById(std::to_string(id), "price"))) * count;
    return localText("10005024", {pack->gold_doller, std::to_string(worth)});
}

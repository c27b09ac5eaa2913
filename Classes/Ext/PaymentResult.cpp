/*
 * Turns the server's answer to a payment into what the player gets and sees.
 * InitData::payParseData first sorts the answer by status; only a fresh delivery goes on to update
 * gold and the total paid, and then to the helpers above it, which hand out a pack, random rewards
 * or a gift. They work on the pack's entry in GlobalData, which takePack marks and may then
 * replace, so whatever is needed from the old entry must be read first. Purchase logging and the
 * closing message come last.
 */
#include "AppLibHelper.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/CC_ITOA.h"
#include "Ext/InitData.h"
#include "controller/EquipmentController.h"
#include "controller/GoldExchangeController.h"
#include "controller/LocalController.h"
#include "controller/LuaController.h"
#include "controller/MailController.h"
#include "controller/PayController.h"
#include "controller/PopupViewController.h"
#include "controller/RepayController.h"
#include "controller/RewardController.h"
#include "controller/ToolController.h"
#include "engine/base/BoxedValue.h"
#include "engine/base/Log.h"
#include "engine/base/ValueArray.h"
#include "engine/base/ValueDict.h"
#include "model/GlobalData.h"
#include "model/GoldExchangeItem.h"
#include "model/MonthCardInfo.h"
#include "scene/SceneTransition.h"
#include "view/popup/dialogs/YesNoDialog.h"
#include "view/popup/hud/UIComponent.h"
#include "view/popup/offers/FreeListView.h"
#include "view/popup/offers/GoldExchangeView.h"
#include "view/popup/offers/MonthCardRow.h"
#include "view/popup/offers/RechargeACTVCell.h"

namespace
{
// Values of the answer's status field; payParseData logs any other number as an error and returns
// false.
enum Status
{
    delivered = 0,
    refused = 1,
    deliveredBefore = 2
};

void showRewards(FreeListView* view, ValueArray* rewards)
{
    // The view may be null; the rewards are handed over all the same.
    if (view)
        openNews(view);
    RewardController::getInstance()->retReward(rewards, true);
}

// Type 1 stays unmarked, type 5 is looked up among the month cards by pack id, and the other types
// are also flagged in PayController.
void markBought(GoldExchangeItem& pack)
{
    if (pack.type == "1") // can be bought again and again
        return;
    pack.bought = true;
    if (pack.type != "5")
    {
        PayController::getInstance()->setGoldExchangeSaleBoughtFlag(pack.id, true);
        return;
    }
    auto& cards = GlobalData::shared()->monthCards;
    if (const auto card = cards.find(pack.id); card != cards.end())
        card->second.buyCard();
    showMonthCardSign();
}

/** What the pack brought, and the pack's next form. */
void takePack(ValueDict* result, GoldExchangeItem& pack, bool isFirstPurchase, bool isGift)
{
    ToolController::getInstance()->m_isExchange = false;
    // A gift goes to somebody else, so the payer's own pack is left unmarked.
    if (!isGift)
        markBought(pack);

    auto* popups = PopupViewController::getInstance();
    // Without a reward list the pop-ups are closed only on a first purchase, and for a gift only
    // if the answer has a reward key.
    if (ValueArray* rewards = result->getArray("reward"))
    {
        popups->removeAllPopupView();
        showRewards(FreeListView::create(wholeOf(pack.id)), rewards);
    }
    else if (isFirstPurchase && (result->has("reward") || !isGift))
        popups->removeAllPopupView();

    post("pay_return", pack.id);
    if (result->has("exchange"))
    {
        const GoldExchangeItem next(result->dict("exchange"));
        // pack refers into this map. If the next form has the same id, it overwrites pack, bought
        // mark included; with another id the old entry stays beside it.
        GlobalData::shared()->goldExchangeItems[next.id] = next;
    }
    if (ValueArray* equipment = result->getArray("equip"))
        EquipmentController::getInstance()->addEquip(equipment);
    post(GoldExchangeController::exchangeChange);
}

void takeRandomPack(ValueArray* rewards)
{
    PopupViewController::getInstance()->removeAllPopupView();
    auto* packs = GoldExchangeController::getInstance();
    packs->endPay();
    // m_payingGold is still needed here and is cleared only afterwards.
    showRewards(FreeListView::create(rewards, CC_ITOA(packs->m_payingGold)), rewards);
    packs->m_payingGold = 0;
}

/** The store is open again after a gift's purchase, and would cover the choice of the next receiver. */
bool isStillInStore()
{
    PopupBaseView* top = PopupViewController::getInstance()->getCurrentPopupView();
    return !top || dynamic_cast<GoldExchangeView*>(top) || dynamic_cast<RechargeACTVCell*>(top);
}

/** Tells the receiver, and lets the player choose one for the next gift. */
void sendGift(const ValueDict* result, const std::string& packId, const std::string& title)
{
    auto* script = LuaController::getInstance();
    // The title is empty when the pack is unknown, and then neither the mail nor the gift's record
    // is sent; the choice of a receiver below opens regardless.
    if (!title.empty() && result->has("exchangeto"))
    {
        const ValueDict* receiver = result->dict("exchangeto");
        if (receiver->has("receiverName"))
            MailController::getInstance()->sendMail(receiver->getText("receiverName"), "",
                                                    localText("101005", {title}), "", "", false, 0);
        const double sendTime = receiver->getDouble("sendTime");
        // A sendTime of 5000 is passed on as 5; a zero time or a missing receiver id passes
        // nothing.
        if (sendTime > 0 && receiver->has("receiverId"))
            script->updateExchangeGiftInfo(receiver->getText("receiverId"), packId, sendTime / 1000);
    }
    script->toSelectUser(packId, isStillInStore(), 0);
    YesNoDialog::showYesDialog(localText("101004"));
}
} // namespace

bool InitData::payParseData(ValueDict* result)
{
    const int status = result->getInt("status");
    const std::string order = result->getText("orderId");
    LOG_INFO("payment check callback,status is %d", status);
    LOG_INFO("payment check callback,order id is %s", order.c_str());
    auto* payments = PayController::getInstance();
    switch (status)
    {
    case delivered:
        break;
    case refused:
        payments->removeOrderCache(order);
        YesNoDialog::showYesDialog(localText("E100042"));
        return true;
    case deliveredBefore:
        // Only the order id is noted; gold and rewards are not given a second time.
        payments->addToPurchaseIdList(order);
        return true;
    default:
        LOG_INFO("Payment net cmd error: error status :%d", status);
        return false;
    }

    payments->addToPurchaseIdList(order);
    GlobalData* global = GlobalData::shared();
    int& payTotal = global->playerInfo.payTotal;
    // Taken before payTotal, a reference, is overwritten below. Going from 0 to 500 is a first
    // purchase; going from 500 to 900 is not.
    const bool hadPaid = payTotal > 0;
    UIComponent::getInstance()->updateGold(result->getInt("gold"));
    payTotal = result->getInt("payTotal");

    const std::string packId = result->getText("itemId");
    const bool isGift = result->getBool("exchangegift");
    std::string title;
    const auto pack = global->goldExchangeItems.find(packId);
    if (pack != global->goldExchangeItems.end())
    {
        // Copied before takePack, which may overwrite this entry.
        title = localText(pack->second.name);
        takePack(result, pack->second, !hadPaid && payTotal > 0, isGift);
    }
    if (ValueArray* rewards = result->getArray("random_exchange_reward"))
        takeRandomPack(rewards);

    const std::string cost = result->getText("cost");
    AppLibHelper::sendPayLog(cost, packId);
    AppLibHelper::triggerEventPurchase(cost, packId);
    for (const char* event : {"first_pay", "first_pay_today"})
        if (result->has(event))
            AppLibHelper::sendAdjustTrack(event);
    if (result->has("repay_add"))
        RepayController::getInstance()->addPoint(result->getInt("repay_add"));

    // An answer with a google_code that is no gift ends without a message.
    if (isGift)
        sendGift(result, packId, title);
    else if (!result->has("google_code"))
        YesNoDialog::showYesDialog(localText("E100076"));
    return true;
}

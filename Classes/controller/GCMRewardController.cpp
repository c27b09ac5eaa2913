/*
 * Turns reward data into changes of what the player owns, and into the list of pairs that tells
 * him what he got. The data come in two shapes: a list of typed entries, which retReward2 walks,
 * and a dictionary of new totals by name, which retReward reads. getFlyArr makes a similar list
 * from typed entries but gives nothing, so it suits a flight that runs ahead of the giving. The
 * single instance is made on demand and dropped by purgeData, and with it goes the list of
 * promised rewards.
 */
#include "controller/GCMRewardController.h"

#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/Everyday.h"
#include "Ext/OnlyOne.h"
#include "Net/command/RewardCommands.h"
#include "controller/EquipmentController.h"
#include "controller/GameController.h"
#include "controller/GeneralManager.h"
#include "controller/LocalController.h"
#include "controller/RewardController.h"
#include "controller/RewardKinds.h"
#include "engine/base/BoxedValue.h"
#include "model/GlobalData.h"
#include "model/PaidAhead.h"
#include "model/ToolInfo.h"
#include "view/popup/dialogs/YesNoDialog.h"

namespace
{
using Type = RewardController::RewardType;

OnlyOne<GCMRewardController> instance;

constexpr const char* appIsTooOld = "E100049";

void addPair(ValueArray* shown, const std::string& name, int value)
{
    shown->add(name);
    shown->add(BoxedInt::create(value));
}

void giveGenerals(const ValueArray* generals, ValueArray* shown)
{
    for (ValueDict* general : recordsOf(generals))
    {
        GeneralManager::getInstance()->addGeneral(general);
        addPair(shown, "general", general->getInt("generalId"));
    }
}

void takeTotals(const ValueDict* rewards, ValueArray* shown)
{
    bool hasChanged = false;
    for (const RewardKind* kind : RewardKind::allOf(RewardKind::newTotal))
    {
        // Read before takeTotal, since the pair shows the difference and not the total: with 500
        // wood before and a new total of 650, the pair is "wood", 150.
        const int before = kind->amount();
        if (!rewards->has(kind->eventName))
            continue;
        kind->takeTotal(rewards->getInt(kind->eventName));
        addPair(shown, kind->eventName, kind->amount() - before);
        // The notice goes out once after the loop, however many totals have changed.
        hasChanged = true;
    }
    if (hasChanged)
        post(ResourceInfo::resourcesUpdate);
}
} // namespace

GCMRewardInfo::GCMRewardInfo(const ValueDict* data)
    : actId(data->getText("actId")), title(data->getText("title")), contents(data->getText("contents")),
      reward(data->getText("reward"))
{
}

GCMRewardController* GCMRewardController::getInstance()
{
    return instance.get([] { return new GCMRewardController; });
}

void GCMRewardController::purgeData()
{
    instance.end();
}

// Promised rewards

void GCMRewardController::initGCMRewardData(ValueDict* loginData)
{
    const ValueArray* promised = loginData->getArray("pushActivity");
    if (!promised)
        return;
    for (ValueDict* entry : recordsOf(promised))
        m_pushRewards.emplace_back(entry);
    post(rewardUpdate);
}

void GCMRewardController::sendReward(const std::string& actId)
{
    if (!m_pushRewards.empty())
        m_pushRewards.erase(m_pushRewards.begin());
    // The list is shortened and the notice posted before the command leaves, so observers need not
    // wait for an answer.
    post(rewardUpdate);
    (new GCMRewardCommand(actId, GCMRewardCommand::acceptKey))->sendAndRelease();
}

// Giving

int GCMRewardController::gainOf(const ValueDict* item)
{
    // A gain that retReward2 has already worked out wins; the comparison with the bag below would
    // no longer fit once the item has been given.
    if (item->has("rewardAdd"))
        return item->getInt("rewardAdd");
    if (!item->has("count"))
        return 0;
    // Here "count" is a new total: if asOfNow yields 12 and the bag holds 9, the gain is 3.
    const int id = item->getInt("itemId");
    return asOfNow(id, item->getInt("count")) - toolOf(id).getCNT();
}

ValueArray* GCMRewardController::retReward2(ValueArray* rewards, bool fly)
{
    ValueArray* shown = ValueArray::create();
    if (!rewards || rewards->count() == 0)
        return shown;

    // Items are kept apart from the pairs because they fly by another method, flyToolReward.
    ValueArray* items = ValueArray::create();
    for (const ValueDict* reward : recordsOf(rewards))
    {
        const int type = reward->getInt("type");
        if (const RewardKind* kind = RewardKind::find(type, RewardKind::eventList))
        {
            // Without a "total" the entry is only shown, and the player's amount stays as it is.
            if (reward->has("total"))
                kind->takeTotal(reward->getInt("total"));
            addPair(shown, kind->eventName, reward->getInt("value"));
        }
        else if (type == Type::goods)
        {
            ValueDict* item = reward->dict("value");
            // The order matters: the gain is worked out before the item is taken, and takeItem
            // gets the entry with its "count" still as delivered. Only then does the gain replace
            // it.
            const std::string gain = std::to_string(gainOf(item));
            item->set("rewardAdd", gain);
            takeItem(item);
            item->set("count", gain);
            items->add(item);
        }
        else if (type == Type::general)
        {
            giveGenerals(reward->getArray("general"), shown);
        }
        else if (type == Type::equip)
        {
            // addEquip takes a list, so the single piece is wrapped in one.
            ValueArray* pieces = ValueArray::create();
            pieces->add(reward->dict("value"));
            EquipmentController::getInstance()->addEquip(pieces);
        }
    }
    post(ResourceInfo::resourcesUpdate);

    if (fly)
    {
        // This list holds only dictionaries, so the pairs rise once, through the second call.
        flyToolReward(items);
        flyReward(shown);
    }
    return shown;
}

ValueArray* GCMRewardController::retReward(ValueDict* rewards)
{
    ValueArray* shown = ValueArray::create();
    if (!rewards)
        return shown;
    // An error code ends the method with an empty list and nothing given. Just the one code opens
    // a dialog, whose callback leads to the update.
    if (rewards->has("errorCode"))
    {
        if (rewards->getText("errorCode") == appIsTooOld)
            YesNoDialog::show(localText(appIsTooOld),
                              [] { GameController::getInstance()->updateVersion(nullptr); });
        return shown;
    }

    takeTotals(rewards, shown);
    // Goods are taken but get no pair, so a caller that wants to show them must read them from the
    // data itself.
    for (const ValueDict* item : rewards->records("goods"))
        takeItem(item);
    giveGenerals(rewards->getArray("general"), shown);
    if (ValueArray* pieces = rewards->getArray("equip"))
    {
        EquipmentController::getInstance()->addEquip(pieces);
        for (const ValueDict* piece : recordsOf(pieces))
            addPair(shown, "equip", piece->getInt("itemId"));
    }
    return shown;
}

ValueArray* GCMRewardController::getFlyArr(ValueArray* rewards)
{
    ValueArray* shown = ValueArray::create();
    for (const ValueDict* reward : recordsOf(rewards))
    {
        const int type = reward->getInt("type");
        // Experience fails this test and matches no later branch, so it is left out of the flight,
        // though retReward2 does give it a pair if it is in the event list.
        if (const RewardKind* kind = RewardKind::find(type, RewardKind::eventList);
            kind && type != Type::experience)
        {
            addPair(shown, kind->eventName, reward->getInt("value"));
        }
        else if (type == Type::goods)
        {
            ValueDict* item = reward->dict("value");
            // Written back as text, the form in which retReward2 leaves it too. No "rewardAdd" is
            // set, so an entry without one still has its count compared with the bag in gainOf.
            item->set("count", std::to_string(item->getInt("count")));
            shown->add(item);
        }
        else if (type == Type::general)
        {
            for (const ValueDict* general : reward->records("general"))
                addPair(shown, "general", general->getInt("generalId"));
        }
    }
    return shown;
}

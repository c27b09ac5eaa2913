/*
 * Lays server data over the stored values of an exchange event and its levels. The lists and the
 * reward are replaced just when their key is there, so a partial record leaves the rest standing.
 */
#include "model/ActExc2Info.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/Everyday.h"
#include "controller/RewardController.h"
#include "engine/base/ValueDict.h"

void ActExc2Info::update(const ValueDict* level)
{
    level->read("type", type);
    level->read("multiple", multiple);
    if (level->has("reward"))
        reward = level->getArray("reward");
    if (const ValueArray* costs = level->getArray("id"))
    {
        costIds.clear();
        for (int i = 0; i < costs->count(); ++i)
            costIds.push_back(costs->getText(i));
    }
    if (const ValueArray* offers = level->getArray("allReward"))
    {
        rewardIds.clear();
        for (RefObject* offer : *offers)
        {
            const auto* rewards = dynamic_cast<ValueArray*>(offer);
            // Of each offer the first reward alone counts, and it must be goods with an id. Others
            // are left out, so rewardIds can be shorter than the list of offers.
            const ValueDict* first = CCCommonUtils::castDict(rewards ? rewards->first() : nullptr);
            const ValueDict* item = first->getDict("value");
            if (first->getInt("type") == RewardController::goods && item && item->has("id"))
                rewardIds.push_back(item->getText("id"));
        }
    }
}

void Act2RefrshInfo::update(const ValueDict* event)
{
    event->read("freeNum", freeNum);
    event->read("refresh", refreshCount);
    event->read("refreshCost", refreshCost);
    if (event->has("exchangeId"))
        exchangeIds = CCCommonUtils::splitString(event->getText("exchangeId"), ";");
    // Set with each update, even when the record brought nothing new.
    refreshStamp = serverTime();
}

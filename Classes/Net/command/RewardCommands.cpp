/*
 * Sends a reward request under a key that the caller chooses and sorts the reply by its own "cmd":
 * an accepted reward goes to `GCMRewardController`, a feed reward straight into the player's
 * silver, and another key is declined with false.
 */
#include "Net/command/RewardCommands.h"

#include "Ext/CCSafeNotificationCenter.h"
#include "controller/GCMRewardController.h"
#include "model/GlobalData.h"

/** A post in the social network is paid in silver. */
static void takeFeedReward(const ValueDict* params)
{
    int& silver = GlobalData::shared()->resourceInfo.silver;
    // The reply brings the new total, not the gain: from 500 to 650 shows "+ 150".
    const int before = silver;
    if (!params->read("MONEY", silver))
        return;
    post(ResourceInfo::resourcesUpdate);
    post("msg_fly_text", "+ " + std::to_string(silver - before));
}

GCMRewardCommand::GCMRewardCommand(const std::string& actId, const std::string& key) : CommandBase(key)
{
    putParam("actId", actId);
}

bool GCMRewardCommand::handleRecieve(ValueDict* reply)
{
    const std::string key = reply->getText("cmd");
    if (key == acceptKey)
        GCMRewardController::getInstance()->retReward(paramsOf(reply));
    else if (key == "feed.reward")
        takeFeedReward(paramsOf(reply));
    else
        return false;
    return true;
}

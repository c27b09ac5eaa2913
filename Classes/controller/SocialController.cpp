/*
 * Holds the state of the player's gold mine as the server reports it and derives what is
 * displayed. `parse` starts from zeros and then uses `parseCollect`, which alone serves for
 * partial updates.
 */
#include "controller/SocialController.h"

#include "Ext/Everyday.h"
#include "Ext/OnlyOne.h"
#include "engine/base/ValueDict.h"
#include "model/GlobalData.h"
#include "model/ServerTime.h"

#include <algorithm>

static OnlyOne<SocialController> instance;

SocialController* SocialController::getInstance()
{
    return instance.get([] { return new SocialController; });
}

void SocialController::purgeData()
{
    instance.end();
}

void SocialController::parse(ValueDict* mine)
{
    if (!mine)
        return;
    id = exp = miner = goldReward = level = xml_exp = xml_gold = xml_miner = 0;
    helpTime = mineTime = xml_weektime = 0;
    parseCollect(mine);
    // Read here and not in `parseCollect`, so that a partial update leaves it alone.
    call = mine->getInt("call");
}

void SocialController::parseCollect(ValueDict* data)
{
    if (!data)
        return;
    data->read("id", id);
    data->read("exp", exp);
    data->read("miner", miner);
    readWorldTime(data, "helpTime", helpTime);
    readWorldTime(data, "mineTime", mineTime);
    data->read("goldReward", goldReward);
    data->read("level", level);
    data->read("xml_exp", xml_exp);
    data->read("xml_gold", xml_gold);
    data->read("xml_miner", xml_miner);
    data->read("xml_weektime", xml_weektime);
}

bool SocialController::isResting() const
{
    return mineTime > worldTime();
}

static float shareOf(int part, int whole)
{
    // 3 of 4 gives 0.75 and 5 of 4 gives 1. A whole of 0 gives 0 instead of a division by zero.
    return whole > 0 ? std::clamp(static_cast<float>(part) / static_cast<float>(whole), 0.0f, 1.0f) : 0;
}

float SocialController::getMinerShare() const
{
    return shareOf(miner, xml_miner);
}

float SocialController::getExpShare() const
{
    return shareOf(exp, xml_exp);
}

int SocialController::getShownLevel() const
{
    // With a limit of 5, level 7 is displayed as 5 and level 0 as 1. The lower bound wins even if
    // the limit is 0.
    return std::max(1, std::min(level, GlobalData::shared()->goldMineValues[3]));
}

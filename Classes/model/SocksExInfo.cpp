/*
 * Reads one exchange level from its row, holding the reward list through `CCSafeObject`.
 */
#include "model/SocksExInfo.h"

#include "engine/base/ValueDict.h"

SocksExInfo::SocksExInfo(const ValueDict* row)
{
    level = row->getInt("level");
    needNum = row->getInt("needNum");
    rewardId = row->getText("rewardId");
    reward = row->getArray("reward");
}

/*
 * Copies one row of the ladder's table into the fields when the step is built.
 */
#include "model/DragonRankInfo.h"

#include "engine/base/ValueDict.h"

DragonRankInfo::DragonRankInfo(const ValueDict* row)
{
    id = row->getInt("id");
    min_A = row->getInt("min_A");
    max_A = row->getInt("max_A");
    rank = row->getInt("rank");
    level = row->getInt("level");
    icon = row->getText("icon");
}

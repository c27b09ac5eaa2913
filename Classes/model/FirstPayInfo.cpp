/*
 * Takes the reward list out of the data as it is.
 */
#include "model/FirstPayInfo.h"

#include "engine/base/ValueDict.h"

void FirstPayInfo::parse(ValueDict* data)
{
    firstPayReward = data->getArray("firstPayReward");
}

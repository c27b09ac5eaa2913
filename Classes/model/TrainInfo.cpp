/*
 * Keeps one way of training, from its table row through later server updates. A free one is
 * available from the start; others become so in updateTrainInfo, which never takes it back.
 */
#include "model/TrainInfo.h"

#include "controller/WorldController.h"
#include "engine/base/ValueDict.h"

TrainInfo::TrainInfo(ValueDict* row)
{
    id = row->getText("id");
    name = row->getText("name");
    cost = row->getInt("cost");
    icon = row->getText("icon");
    rateExp = row->getInt("rate_exp");
    totalTime = row->getInt("total_time");
    spending = row->getInt("spending");
    suddenly = row->getInt("suddenly");
    entryTime = row->getInt("entry_time");
    available = cost == 0;
}

void TrainInfo::updateTrainInfo(ValueDict* data)
{
    if (!data->getText("genUid").empty())
        genUid = data->getText("genUid");
    if (!data->getText("finish").empty())
        finish = data->getDouble("finish");
    end = data->getDouble("end");
    // With the clock at 5000, an end of 6000 still runs, 5999 doesn't.
    const bool isRunning = end - WorldController::getInstance()->getTime() >= 1000;
    if (isRunning || cost == 0 || end == 0)
        available = true;
}

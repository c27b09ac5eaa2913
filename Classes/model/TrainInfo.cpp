#include "model/TrainInfo.h"

#include "engine/base/Log.h"

TrainInfo::TrainInfo(ValueDict* /*row*/)
{
    PENDING();
}

void TrainInfo::updateTrainInfo(ValueDict* /*data*/)
{
    PENDING();
}

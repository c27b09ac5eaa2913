#include "controller/TrainDragonController.h"

#include "engine/base/Log.h"

TrainDragonController* TrainDragonController::getInstance()
{
    static auto* instance = new TrainDragonController();
    return instance;
}

void TrainDragonController::handleResponse(ValueDict* /*message*/, int /*kind*/)
{
    PENDING();
}

void TrainDragonController::initDragonInfo(const std::string& /*json*/, const std::string& /*uuid*/)
{
    PENDING();
}

bool TrainDragonController::initDragonVector()
{
    PENDING();
    return false;
}

#include "controller/DragonController.h"

#include "engine/base/Log.h"

DragonController* DragonController::getInstance()
{
    static auto* instance = new DragonController();
    return instance;
}

void DragonController::setDragonDataFromServer(ValueDict* /*data*/)
{
    PENDING();
}

void DragonController::endFeedDragon(ValueDict* /*params*/)
{
    PENDING();
}

void DragonController::endSellDragon(ValueDict* /*params*/)
{
    PENDING();
}

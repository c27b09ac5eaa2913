#include "controller/RepayController.h"

#include "engine/base/Log.h"

RepayController* RepayController::getInstance()
{
    static auto* instance = new RepayController();
    return instance;
}

void RepayController::initRepayInfo(ValueDict* /*block*/)
{
    PENDING();
}

void RepayController::addPoint(int /*points*/)
{
    PENDING();
}

bool RepayController::isBegin()
{
    PENDING();
    return false;
}

int RepayController::getLVIndexByPoint(int /*points*/)
{
    PENDING();
    return 0;
}

void RepayController::resetChangeLV()
{
    PENDING();
}

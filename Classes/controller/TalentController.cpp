#include "controller/TalentController.h"

#include "engine/base/Log.h"

TalentController* TalentController::getInstance()
{
    static auto* instance = new TalentController();
    return instance;
}

void TalentController::initController(ValueDict* /*data*/)
{
    PENDING();
}

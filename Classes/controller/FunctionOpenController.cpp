#include "controller/FunctionOpenController.h"

#include "engine/base/Log.h"

FunctionOpenController* FunctionOpenController::share()
{
    static auto* instance = new FunctionOpenController();
    return instance;
}

void FunctionOpenController::purgeData()
{
    PENDING();
}

void FunctionOpenController::parseInfo(ValueDict* /*data*/)
{
    PENDING();
}

void FunctionOpenController::openFunction(const std::string& /*name*/)
{
    PENDING();
}

bool FunctionOpenController::isOpenFunction(const std::string& /*name*/)
{
    PENDING();
    return false;
}

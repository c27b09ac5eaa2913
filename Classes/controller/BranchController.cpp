#include "controller/BranchController.h"

#include "engine/base/Log.h"

BranchController* BranchController::getInstance()
{
    static auto* instance = new BranchController();
    return instance;
}

void BranchController::addToBranchData(const std::string& /*key*/, const std::string& /*value*/)
{
    PENDING();
}

void BranchController::addToBranchData(ValueDict* /*data*/)
{
    PENDING();
}

void BranchController::excute(const std::string& /*key*/)
{
    PENDING();
}

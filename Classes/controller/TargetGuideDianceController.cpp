#include "controller/TargetGuideDianceController.h"

#include "engine/base/Log.h"

TargetGuideDianceController* TargetGuideDianceController::getInstance()
{
    static auto* instance = new TargetGuideDianceController();
    return instance;
}

void TargetGuideDianceController::setTargetGuide(std::string /*stepId*/, std::string /*tar*/,
                                                 std::string /*tarNext*/, std::string /*tarGo*/,
                                                 std::string /*tarTxt*/)
{
    PENDING();
}

void TargetGuideDianceController::updateNum()
{
    PENDING();
}

void TargetGuideDianceController::onGoToTarget()
{
    PENDING();
}

bool TargetGuideDianceController::startTarget()
{
    PENDING();
    return false;
}

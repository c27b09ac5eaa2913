#include "controller/WorldTaskController.h"

#include "engine/base/Log.h"

WorldTaskController* WorldTaskController::getInstance()
{
    static auto* instance = new WorldTaskController();
    return instance;
}

void WorldTaskController::purge()
{
    PENDING();
}

void WorldTaskController::requesttaskInfo()
{
    PENDING();
}

void WorldTaskController::clearData()
{
    PENDING();
}

void WorldTaskController::getDataFromSever(ValueDict* /*params*/)
{
    PENDING();
}

bool WorldTaskController::getFreeWorldTask()
{
    PENDING();
    return false;
}

int WorldTaskController::getCanRwdWorldTask()
{
    PENDING();
    return 0;
}

int WorldTaskController::getInCompleteWorldTask()
{
    PENDING();
    return 0;
}

int WorldTaskController::getMarchMinNumByCityIndex(int /*tileIndex*/)
{
    PENDING();
    return 0;
}

std::string WorldTaskController::createCostKeyByStr(const char* /*name*/)
{
    PENDING();
    return {};
}

bool WorldTaskController::getTodayCostGoldByKey(const char* /*key*/)
{
    PENDING();
    return false;
}

void WorldTaskController::setTodayCostGoldByKey(const char* /*key*/)
{
    PENDING();
}

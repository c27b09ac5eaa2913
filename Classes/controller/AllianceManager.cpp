#include "controller/AllianceManager.h"

#include "engine/base/Log.h"

AllianceManager* AllianceManager::getInstance()
{
    static auto* instance = new AllianceManager();
    return instance;
}

bool AllianceManager::init()
{
    PENDING();
    return true;
}

void AllianceManager::showRecAlliance()
{
    PENDING();
}

void AllianceManager::clearEvents()
{
    PENDING();
}

void AllianceManager::handleResponse(ValueDict* /*message*/)
{
    PENDING();
}

bool AllianceManager::getisOpenInMainUI()
{
    PENDING();
    return false;
}

void AllianceManager::setisOpenInMainUI(bool /*open*/)
{
    PENDING();
}

void AllianceManager::starGetRecAlliance()
{
    PENDING();
}

void AllianceManager::callHelp(int /*qid*/)
{
    PENDING();
}

void AllianceManager::sendHelpAllToServer()
{
    PENDING();
}

void AllianceManager::openMarketView()
{
    PENDING();
}

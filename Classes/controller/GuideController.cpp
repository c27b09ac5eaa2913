#include "controller/GuideController.h"

#include "engine/base/Log.h"

GuideController* GuideController::share()
{
    static auto* instance = new GuideController();
    return instance;
}

bool GuideController::init()
{
    PENDING();
    return true;
}

void GuideController::initGuide()
{
    PENDING();
}

bool GuideController::start()
{
    PENDING();
    return false;
}

void GuideController::setGuide(const std::string& /*stepId*/)
{
    PENDING();
}

void GuideController::willGuide(const std::string& /*stepId*/)
{
    PENDING();
}

void GuideController::next(float /*unused*/)
{
    PENDING();
}

void GuideController::checkUserAction(RefObject* /*action*/)
{
    PENDING();
}

void GuideController::doClickCount()
{
    PENDING();
}

void GuideController::buildingUpdate(int /*buildKey*/)
{
    PENDING();
}

void GuideController::saveCurrentStepToLocal()
{
    PENDING();
}

void GuideController::recordStep(const std::string& /*recordId*/)
{
    PENDING();
}

void GuideController::addLevelUpPop(UserUpgradeView* /*view*/)
{
    PENDING();
}

void GuideController::removeLevelUpPop()
{
    PENDING();
}

void GuideController::purgeData()
{
    PENDING();
}

void GuideController::clearGuideData()
{
    PENDING();
}

void GuideController::openSciencePanel()
{
    PENDING();
}

void GuideController::startScienceGuide()
{
    PENDING();
}

bool GuideController::isInTutorial()
{
    PENDING();
    return false;
}

bool GuideController::isFirstGuide()
{
    PENDING();
    return false;
}

bool GuideController::isInNewGuide()
{
    PENDING();
    return false;
}

std::string GuideController::getCurGuideID()
{
    PENDING();
    return {};
}

std::string GuideController::getCurrentId()
{
    PENDING();
    return {};
}

bool GuideController::hasGuide()
{
    PENDING();
    return false;
}

int GuideController::getWillBuildItemId()
{
    PENDING();
    return 0;
}

std::string GuideController::checkNetStep(const std::string& /*step*/)
{
    PENDING();
    return {};
}

Node* GuideController::getNode(const std::string& /*area*/)
{
    PENDING();
    return nullptr;
}

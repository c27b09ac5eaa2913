#include "controller/GameController.h"

#include "engine/base/Log.h"

GameController* GameController::getInstance()
{
    static GameController controller;
    return &controller;
}

void GameController::purgeData()
{
    PENDING();
}

void GameController::addTimeObserver(TimeStampType, RefObject*, const TimeStampObserver::Tick&,
                                     const TimeStampObserver::Finish&, RefObject*, RefObject*)
{
    PENDING();
}

void GameController::removeTimeObserver(TimeStampType, RefObject*)
{
    PENDING();
}

bool GameController::timeObserverExisted(TimeStampType, RefObject*)
{
    PENDING();
    return false;
}

size_t GameController::timeObserverCount() const
{
    PENDING();
    return 0;
}

void GameController::addMidnightObserver(float)
{
    PENDING();
}

void GameController::showWaitInterface()
{
    PENDING();
}

void GameController::removeWaitInterface()
{
    PENDING();
}

WaitInterface* GameController::showWaitInterface(Node*, int)
{
    PENDING();
    return nullptr;
}

void GameController::setLoadingLog(const std::string&, const std::string&)
{
    PENDING();
}

std::string GameController::getLoadingLogString() const
{
    PENDING();
    return {};
}

void GameController::setLoadingLogString(std::string)
{
    PENDING();
}

long GameController::millisecondNow()
{
    PENDING();
    return 0;
}

void GameController::quitGame(RefObject*)
{
    PENDING();
}

void GameController::platformQuit()
{
    PENDING();
}

void GameController::updateVersion(RefObject*)
{
    PENDING();
}

void GameController::goTurntoUrl(const std::string&)
{
    PENDING();
}

void GameController::gotoFaceBookLike()
{
    PENDING();
}

void GameController::platformCollectUserInfo(const std::string&, const std::string&, const std::string&)
{
    PENDING();
}

void GameController::recordPushData()
{
    PENDING();
}

void GameController::enableQueryHistoryPurchase()
{
    PENDING();
}

void GameController::trackVisit()
{
    PENDING();
}

void GameController::trackUserLocale()
{
    PENDING();
}

void GameController::onError(UpdateManager::UMErrorCode)
{
    PENDING();
}

#include "Net/LogInData.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/Everyday.h"
#include "Ext/OnlyOne.h"
#include "Net/NetController.h"
#include "Net/Orders.h"
#include "Net/command/InitCommand.h"
#include "controller/AchievementController.h"
#include "controller/AllianceManager.h"
#include "controller/ArmyController.h"
#include "controller/EnemyInfoController.h"
#include "controller/FriendsController.h"
#include "controller/GameController.h"
#include "controller/GoldExchangeController.h"
#include "controller/MailController.h"
#include "controller/QueueController.h"
#include "controller/SeaMonsterController.h"
#include "controller/ToolController.h"
#include "controller/WorldController.h"
#include "engine/base/Clock.h"
#include "engine/base/Log.h"
#include "engine/director/Scheduler.h"
#include "model/GlobalData.h"
#include "model/ServerDay.h"

#include <algorithm>
#include <utility>

namespace
{
// In seconds
constexpr float shortPause = 5;
constexpr double quietTime = 60;

OnlyOne<LogInData> instance;

bool isWaitingFor(const char* command)
{
    return NetController::shared()->checkIsAlreadyInQueue(CheckType::sameKey, command, nullptr);
}

bool areItemsOrdered()
{
    return isWaitingFor("item.buy") || isWaitingFor("item.use");
}
} // namespace

LogInData* LogInData::shared()
{
    return instance.get([] { return new LogInData; });
}

void LogInData::purge()
{
    if (LogInData* leaving = instance.take())
        leaving->autorelease();
}

void LogInData::renew()
{
    m_isDue = true;
    ask(0);
}

void LogInData::renewAfterLogIn()
{
    m_isDue = true;
    askIn(shortPause);
}

void LogInData::renewAfterLostOrder()
{
    if (!std::exchange(m_isDue, true))
        askIn(std::max(m_askedAt + quietTime - Clock::running(), 0.0));
}

void LogInData::askIn(double seconds)
{
    Scheduler::shared()->unschedule(&LogInData::ask, this);
    Scheduler::shared()->scheduleOnce(&LogInData::ask, this, static_cast<float>(seconds));
}

void LogInData::askAfterItemOrder(float /*unused*/)
{
    if (areItemsOrdered())
        return;
    Scheduler::shared()->unschedule(&LogInData::askAfterItemOrder, this);
    renew();
}

void LogInData::noteSent(const std::string& command)
{
    if (command == "login.init")
        m_askedAt = Clock::running();
    if (command == "login" || command == "login.init")
        m_isOutdated = false;
    else if (isPlayersOrder(command))
        m_isOutdated = true;
}

void LogInData::noteLost(const std::string& command)
{
    m_lost.insert(command);
}

/** Without a line it is made anew, and the log-in there leads to the next question. */
void LogInData::ask(float /*unused*/)
{
    NetController* net = NetController::shared();
    if (m_isDue && net->isConnected())
        (new InitCommand)->sendAndRelease();
    else if (m_isDue)
        net->connect();
}

void LogInData::take(ValueDict* data)
{
    const bool isRenewal = GlobalData::shared()->initFinished;
    if (isRenewal && !m_isDue)
    {
        LOG_INFO("the log-in data are there already");
        return;
    }
    m_isDue = false;
    m_lostBefore.clear();
    const bool isOutdated = m_isOutdated; // who hears of the data may order something himself
    Scheduler::shared()->unschedule(&LogInData::ask, this);
    Scheduler::shared()->unschedule(&LogInData::askAfterItemOrder, this);
    if (isRenewal) // a purchase that was told during an absence is older, as are its totals
        GameController::getInstance()->redoPushData(0);
    if (isRenewal) // they tell when the next day ends, but not that one has
        beginNextDay();
    const std::string formerAlliance = AllianceInfo::own().uid;
    const std::string formerFlag = AllianceInfo::own().icon;
    const int formerRallyPoint = AllianceInfo::own().rallyPoint;
    CCCommonUtils::parseData(data);
    if (!isRenewal)
        return;
    const bool isOtherAlliance = AllianceInfo::own().uid != formerAlliance;
    if (isOtherAlliance)
    {
        post(AllianceManager::membershipChange);
        post(SeaMonsterController::refreshList);
        post(player().isInAlliance() ? AllianceManager::addShip : AllianceManager::removeShip);
    }
    if (isOtherAlliance || AllianceInfo::own().rallyPoint != formerRallyPoint)
        post(AllianceManager::markLineChange);
    if (AllianceInfo::own().icon != formerFlag)
        post(AllianceManager::iconChange);
    AchievementController::getInstance()->refreshAllAchievementVisibleFlag(); // the castle may have grown
    FriendsController::getInstance()->startGetFriendsData();                  // the data leave them out
    // Open panels hear of their records as ever. Lists of items take these two for the end of their order.
    const bool isItemOrdered = areItemsOrdered();
    if (!isItemOrdered)
        for (const char* notice : {ToolController::toolChange, ToolController::refreshToolData})
            post(notice);
    for (const char* notice : {QueueController::queueAdd, ArmyController::armyNumChange,
                               EnemyInfoController::listChange, MailController::conversationChange,
                               MailController::savedMailListChange, WorldController::treasureChange,
                               GoldExchangeController::exchangeChange, AllianceManager::dailyProgress,
                               AllianceManager::helpNumChange, renewed, QueueController::refreshBuildUpgrade})
        post(notice);
    m_lostBefore = std::exchange(m_lost, {});
    // What the latest orders cost isn't in the data yet, and their answers don't tell it.
    if (isOutdated || NetController::shared()->isProcessing())
        renewAfterLogIn();
    else if (isItemOrdered)
        Scheduler::shared()->schedule(&LogInData::askAfterItemOrder, this, shortPause);
}

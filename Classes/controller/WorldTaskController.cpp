/*
 * Keeps the accepted and the offered tasks in two lists, with the counters and prices that go with
 * them. requesttaskInfo asks the server, and getDataFromSever replaces the whole state from a
 * reply: it clears, reads the counters, sorts the tasks into the lists through addTask and orders
 * the accepted ones. The questions about free, running and ended tasks are answered from that
 * state. A separate group of methods remembers in UserDefaults that paying was confirmed.
 */
#include "controller/WorldTaskController.h"

#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/Everyday.h"
#include "Ext/OnlyOne.h"
#include "Net/Refusal.h"
#include "Net/command/WorldTaskCommands.h"
#include "controller/GCMRewardController.h"
#include "engine/files/UserDefaults.h"
#include "model/GlobalData.h"
#include "model/WolrdTaskItemInfo.h"

#include <algorithm>
#include <ctime>

namespace
{
OnlyOne<WorldTaskController> instance;

// The cast is unchecked. It holds because addTask puts nothing but WolrdTaskItemInfo into the
// lists.
const WolrdTaskItemInfo& asTask(const RefObject* entry)
{
    return *static_cast<const WolrdTaskItemInfo*>(entry);
}
} // namespace

WorldTaskController* WorldTaskController::getInstance()
{
    return instance.get([] { return new WorldTaskController; });
}

void WorldTaskController::purge()
{
    instance.end();
}

// The lists are made here and not in the constructor, and the other methods use them without a
// check, so this has to run first.
bool WorldTaskController::init()
{
    m_taskList = ValueArray::create();
    m_refreshTaskList = ValueArray::create();
    return true;
}

void WorldTaskController::requesttaskInfo()
{
    (new WorldTaskList)->sendAndRelease();
}

// The lists are emptied, not replaced, so a pointer from getTaskList still leads to the current
// list. The treasure's tile is left alone.
void WorldTaskController::clearData()
{
    m_maxRefreshCnt = m_curRefreshCnt = m_refreshGold = 0;
    m_maxAcceptCnt = m_curAcceptCnt = m_accepGold = 0;
    m_taskList->clear();
    m_refreshTaskList->clear();
}

void WorldTaskController::getDataFromSever(ValueDict* params)
{
    if (showsRefusal(params))
        return;
    clearData();
    if (params->read("gold", player().gold))
        post(ResourceInfo::resourcesUpdate);

    const ValueDict* info = params->dict("info");
    setMaxRefreshCnt(info->getInt("max_refresh_count"));
    setCurRefreshCnt(info->getInt("refresh_count"));
    setRefreshGold(info->getInt("refresh_price"));
    setMaxAcceptCnt(info->getInt("max_accept_count"));
    setCurAcceptCnt(info->getInt("accept_count"));
    setAccepGold(info->getInt("accept_price"));

    for (ValueDict* entry : params->records("data"))
        addTask(entry);
    const auto isDugFor = [this](const RefObject* task) {
        return asTask(task).state == WolrdTaskItemInfo::running &&
               asTask(task).targetId == m_treasurePointIndex;
    };
    // The treasure's tile is kept while a running task still aims at it. This must follow the
    // filling of the list, for an empty one would forget the tile each time.
    if (std::ranges::none_of(*m_taskList, isDugFor))
        m_treasurePointIndex = -1;
    if (params->has("reward"))
        GCMRewardController::getInstance()->retReward2(params->getArray("reward"), true);
    sortGetWorldTask();
}

// A task whose state fits neither list is dropped.
void WorldTaskController::addTask(const ValueDict* data)
{
    WolrdTaskItemInfo* task = WolrdTaskItemInfo::create();
    task->parse(data);
    if (task->state <= WolrdTaskItemInfo::offered)
        m_refreshTaskList->add(task);
    else if (task->state == WolrdTaskItemInfo::running || task->hasEnded())
        m_taskList->add(task);
}

// Puts higher states first by exchanging pairs; tasks of equal state may change places among
// themselves.
void WorldTaskController::sortGetWorldTask()
{
    for (int i = 0; i < m_taskList->count(); ++i)
        for (int j = i + 1; j < m_taskList->count(); ++j)
            if (asTask(m_taskList->get(i)).state < asTask(m_taskList->get(j)).state)
                m_taskList->exchange(i, j);
}

bool WorldTaskController::getFreeWorldTask()
{
    // With 2 of 3 accepted it is true, with 3 of 3 false, and after clearData 0 < 0 is false too.
    return m_curAcceptCnt < m_maxAcceptCnt;
}

int WorldTaskController::getCanRwdWorldTask()
{
    const auto hasEnded = [](const RefObject* task) { return asTask(task).hasEnded(); };
    return static_cast<int>(std::ranges::count_if(*m_taskList, hasEnded));
}

int WorldTaskController::getInCompleteWorldTask()
{
    const auto runs = [](const RefObject* task) { return asTask(task).state == WolrdTaskItemInfo::running; };
    return static_cast<int>(std::ranges::count_if(*m_taskList, runs));
}

int WorldTaskController::getMarchMinNumByCityIndex(int tileIndex)
{
    for (const RefObject* task : *m_taskList)
    {
        if (asTask(task).targetId == tileIndex)
            return asTask(task).needArmy;
    }
    return 0;
}

std::string WorldTaskController::createCostKeyByStr(const char* name)
{
    const std::time_t now = worldTime();
    std::tm date{};
    localtime_r(&now, &date);
    // tm_year counts from 1900 and tm_yday from 0, so the first day of the year 2000 gives
    // name_100_0. The day changes at midnight of the device's time zone.
    return std::string(name) + "_" + std::to_string(date.tm_year) + "_" + std::to_string(date.tm_yday);
}

bool WorldTaskController::getTodayCostGoldByKey(const char* key)
{
    return UserDefaults::shared()->getBool(key);
}

void WorldTaskController::setTodayCostGoldByKey(const char* key)
{
    UserDefaults::shared()->setBool(key, true);
    UserDefaults::shared()->flush();
}

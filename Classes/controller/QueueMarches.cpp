#include "controller/QueueController.h"

#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/CC_ITOA.h"
#include "controller/LocalController.h"
#include "controller/WorldController.h"
#include "engine/base/Log.h"
#include "engine/director/Scheduler.h"
#include "model/GlobalData.h"
#include "model/QueueInfo.h"

#include <algorithm>
#include <limits>
#include <mutex>
#include <thread>

// The player's own marches, which the HUD lists beside the queues.

namespace
{
constexpr double never = std::numeric_limits<double>::max();

/** What the row of a march shows. */
struct Shown
{
    int kind = QueueInfo::march;
    std::string text{};
    double start = 0;
    double end = 0;
};

WorldController* world()
{
    return WorldController::getInstance();
}

/** No two marches at a city end together. */
Shown stay(const char* text)
{
    constexpr double aLongTime = 1e9;
    const double now = world()->getTime();
    return {20, localText(text), now, now + aLongTime + GlobalData::shared()->getRand(0, 10000000)};
}

Shown untilRecalled(int kind, const char* text)
{
    return {kind, localText(text), world()->getTime(), never};
}

/** At a building of the alliance's territory; other states than these leave the row as it was. */
void showTerritory(const MarchInfo& march, std::initializer_list<int> states, Shown& shown)
{
    if (std::ranges::find(states, march.territoryStat) == states.end())
        return;
    const double start = march.territoryStartTime;
    const double end = march.territoryUpdateTime;
    switch (march.territoryStat)
    {
    case 0:
        shown = {21, localText("115305"), start, end};
        break;
    case 2:
        shown = untilRecalled(23, "115346");
        break;
    case 5:
        shown = {22, localText("115310"), start, end};
        break;
    default:
        shown = {24, localText("115347"), start, end};
    }
}

bool isRally(const MarchInfo& march)
{
    return march.marchType == 4 || march.marchType == 5;
}

/** It gathers until all have come, and goes on from there. */
void showRally(const MarchInfo& march, Shown& shown)
{
    const double now = world()->getTime();
    const int target = march.targetType;
    if (march.startTime < now)
        shown = stay("110078");
    else
        shown = {19, localText(target == 12 || target == 10 ? "110078" : "115136"), march.tct,
                 march.startTime};
    if (target != 14 && target != 23)
        return;
    LOG_INFO("now is %s", std::to_string(now).c_str());
    LOG_INFO("timeLeft is %s", std::to_string(march.startTime - now).c_str());
    if (march.startTime <= now)
        showTerritory(march, {0, 2, 5, 6}, shown);
}

void showHolder(MarchInfo& march, Shown& shown)
{
    constexpr int holding = 11;
    if (march.marchType != holding)
    {
        if (shown.end >= shown.start)
            shown = untilRecalled(18, "108720");
        else
            shown.text = localText("108720");
        return;
    }
    double& end = march.holdZone.holdingEndTime;
    const double now = world()->getTime();
    shown = {26, localText("108720"), now, end < now ? shown.end : end};
    if (end < now)
        end = never;
}

void showAtTarget(MarchInfo& march, Shown& shown)
{
    constexpr int fogClearing = 14;
    switch (march.targetType)
    {
    case 3: // a resource tile
        shown = {16, localText("108735"), march.digStartTime, march.getDigEndTime()};
        break;
    case 14: // a fortress
    case 23: // a banner
        showTerritory(march, {0, 2, 5, 6}, shown);
        break;
    case 18: // a super mine
        if (march.territoryStat == 6)
            shown = {25, localText("108735"), march.digStartTime, march.getDigEndTime()};
        else
            showTerritory(march, {0}, shown);
        break;
    case 20: // a tower
    case 21: // a warehouse
        showTerritory(march, {0}, shown);
        break;
    case 6: // a monster camp
        shown = {17, localText("108736"), march.exploreStartTime, march.exploreEndTime};
        break;
    case 1: // a city
        shown = stay("102306");
        break;
    case 10:
    case 12:
        shown = untilRecalled(18, "110078");
        break;
    case 2:
        showHolder(march, shown);
        break;
    case -1:
        if (march.marchType == fogClearing)
            shown = {27, localText("10005036"), world()->getTime(), march.denseFog.m_clarFogEndTime};
        break;
    default:
        shown = untilRecalled(18, "108797");
    }
}

/** False when the march is not the player's. */
bool showMarch(const std::string& uuid, bool correctsTimes)
{
    constexpr int fogClearing = 14;
    auto& marches = world()->marchInfo;
    const auto found = marches.find(uuid);
    if (found == marches.end() || found->second.ownerType != 0)
        return false;
    MarchInfo& march = found->second;
    if (march.marchType == fogClearing)
        march.targetType = -1;
    Shown shown{.start = march.startTime, .end = march.endTime};
    if (march.stateType == 0)
    {
        const Point target = WorldController::getPointByIndex(march.targetIndex);
        const std::string x = CC_ITOA(target.x);
        shown.text = localText("108740", {x, CC_ITOA(target.y)});
    }
    else if (march.stateType == 2)
        shown.text = localText("108572");
    else if (march.stateType == 1)
        isRally(march) ? showRally(march, shown) : showAtTarget(march, shown);

    if (march.isLost)
        shown.end = 1;
    if (correctsTimes && shown.start > shown.end)
        shown.end = never;
    const int qid = QueueController::getQID(QueueInfo::march) + march.tag;
    QueueInfo& queue = GlobalData::shared()->queueMap[qid];
    queue.qid = qid;
    queue.type = shown.kind;
    queue.uuid = uuid;
    queue.key = shown.text;
    queue.startTime = shown.start;
    queue.updateTime = shown.end;
    return true;
}

std::mutex notedLock;
} // namespace

int QueueController::getMarchQueueQid(const std::string& marchUuid)
{
    const auto march = world()->marchInfo.find(marchUuid);
    return getQID(QueueInfo::march) + (march == world()->marchInfo.end() ? 0 : march->second.tag);
}

void QueueController::addMarchQueueInfo(const std::string& marchUuid)
{
    const std::thread::id mainThread = world()->mainThreadId;
    if (mainThread == std::thread::id() || mainThread == std::this_thread::get_id())
    {
        if (showMarch(marchUuid, true))
            post(queueRemove);
        return;
    }
    const std::scoped_lock lock(notedLock);
    m_notedMarches.push_back(marchUuid);
    if (m_notedMarches.size() == 1)
        Scheduler::shared()->scheduleOnce(&QueueController::refreshNotedMarches, this);
}

void QueueController::refreshNotedMarches(float)
{
    std::vector<std::string> marches;
    {
        const std::scoped_lock lock(notedLock);
        marches.swap(m_notedMarches);
    }
    for (const std::string& uuid : marches)
        showMarch(uuid, false);
    post(queueRemove);
}

bool QueueController::checkMarchStatus()
{
    static constexpr int peaceful[] = {2, 3, 6, 9, 14, 15, 18, 20, 23};
    static constexpr int fights[] = {0, 1, 4, 5};
    const double now = world()->getTime();
    return std::ranges::any_of(world()->marchInfo,
                               [now](const auto& entry)
                               {
                                   const MarchInfo& march = entry.second;
                                   return march.ownerType == 0 && march.endTime > now &&
                                          std::ranges::count(peaceful, march.targetType) == 0 &&
                                          std::ranges::count(fights, march.marchType) > 0;
                               });
}

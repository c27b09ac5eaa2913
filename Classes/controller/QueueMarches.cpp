/*
 * Copies the state of the player's marches from the world map's marchInfo into the records of
 * queueMap. showMarch does the work: it starts from the march's own times, lets the helpers for
 * rallies, territories and camps replace them while the march stays at its target, and writes the
 * result under a qid made from the march's number. On the main thread addMarchQueueInfo does this
 * at once. On another thread it only notes the uuid under a lock, and refreshNotedMarches shows
 * the noted ones when the scheduler calls it.
 */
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
    // Kept while the march is on its way; the rows for a stay bring their own number, which
    // becomes the type of the queue record.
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
    // With the clock at 5000 the end is at least 1000005000, and the random part is added to that.
    const double now = world()->getTime();
    return {20, localText(text), now, now + aLongTime + GlobalData::shared()->getRand(0, 10000000)};
}

Shown untilRecalled(int kind, const char* text)
{
    // The start is the moment of this call, not of the arrival, so each refresh moves it.
    return {kind, localText(text), world()->getTime(), never};
}

/** At a building of the alliance's territory; other states than these leave the row as it was. */
void showTerritory(const MarchInfo& march, std::initializer_list<AAreaState> states, Shown& shown)
{
    // Callers list the states that make sense for their target. The default case below is
    // therefore reached only for depleting, which showStronghold alone lists.
    if (std::ranges::find(states, march.territoryStat) == states.end())
        return;
    const double start = march.territoryStartTime;
    const double end = march.territoryUpdateTime;
    switch (march.territoryStat)
    {
    case AAreaState::building:
        shown = {21, localText("115305"), start, end};
        break;
    case AAreaState::garrisoned:
        shown = untilRecalled(23, "115346");
        break;
    case AAreaState::repairing:
        shown = {22, localText("115310"), start, end};
        break;
    default:
        shown = {24, localText("115347"), start, end};
    }
}

/** At a fortress or a banner. */
void showStronghold(const MarchInfo& march, Shown& shown)
{
    using enum AAreaState;
    showTerritory(march, {building, garrisoned, repairing, depleting}, shown);
}

/** It gathers until all have come, and goes on from there. */
void showRally(const MarchInfo& march, Shown& shown)
{
    const double now = world()->getTime();
    using enum WorldCityType;
    const WorldCityType target = march.targetType;
    // startTime is when the rally sets off. With a startTime of 500 the row counts down to 500
    // while the clock shows 400, and at 600 it has the far end of a stay.
    if (march.startTime < now)
        shown = stay("110078");
    else
        shown = {19, localText(target == trebuchet || target == throne ? "110078" : "115136"), march.tct,
                 march.startTime};
    if (target != fortress && target != banner)
        return;
    LOG_INFO("now is %s", std::to_string(now).c_str());
    LOG_INFO("timeLeft is %s", std::to_string(march.startTime - now).c_str());
    // A state that showStronghold does not list leaves the row from above in place.
    if (march.startTime <= now)
        showStronghold(march, shown);
}

void showHolder(MarchInfo& march, Shown& shown)
{
    if (march.marchType != MarchMethodType::holdZone)
    {
        // However short the way was: one that was sped up may have ended before it began.
        shown = untilRecalled(18, "108720");
        return;
    }
    // A reference, so the last assignment changes the march itself. With the clock at 1000 and a
    // holding end of 900, this call still takes the march's own end, and the next one finds an end
    // that is never reached.
    double& end = march.holdZone.holdingEndTime;
    const double now = world()->getTime();
    shown = {26, localText("108720"), now, end < now ? shown.end : end};
    if (end < now)
        end = never;
}

void showAtTarget(MarchInfo& march, Shown& shown)
{
    switch (march.targetType)
    {
    case WorldCityType::resource:
        shown = {16, localText("108735"), march.digStartTime, march.getDigEndTime()};
        break;
    case WorldCityType::fortress:
    case WorldCityType::banner:
        showStronghold(march, shown);
        break;
    case WorldCityType::superMine:
        // Digging goes by the times of the march; while the mine is being built, the times of the
        // territory count.
        if (march.territoryStat == AAreaState::depleting)
            shown = {25, localText("108735"), march.digStartTime, march.getDigEndTime()};
        else
            showTerritory(march, {AAreaState::building}, shown);
        break;
    case WorldCityType::tower:
    case WorldCityType::warehouse:
        showTerritory(march, {AAreaState::building}, shown);
        break;
    case WorldCityType::monsterCamp:
        shown = {17, localText("108736"), march.exploreStartTime, march.exploreEndTime};
        break;
    case WorldCityType::city:
        shown = stay("102306");
        break;
    case WorldCityType::throne:
    case WorldCityType::trebuchet:
        shown = untilRecalled(18, "110078");
        break;
    case WorldCityType::camp:
        showHolder(march, shown);
        break;
    case WorldCityType::fogged:
        if (march.marchType == MarchMethodType::clearFog)
            shown = {27, localText("10005036"), world()->getTime(), march.denseFog.m_clarFogEndTime};
        break;
    default:
        shown = untilRecalled(18, "108797");
    }
}

/**
 * Not its tag: every march that the map has ever shown uses one up, and the ids of the other queues begin a
 * thousand above. The numbers go round.
 */
int takeQueueNumber()
{
    constexpr int lastNumber = 999;
    int& number = world()->lastQueueNumber;
    // Holds the number by reference, so each round of the loop tests the new value.
    const auto isTaken = [&number](const auto& entry) { return entry.second.queueNumber == number; };
    for (int tries = 0; tries < lastNumber; tries++)
    {
        // Gives 1 to 999: 42 follows 41, and 1 follows 999. It never gives 0, which showMarch
        // reads as a march without a number.
        number = number % lastNumber + 1;
        if (std::ranges::none_of(world()->marchInfo, isTaken))
            break;
    }
    return number;
}

/** False when the march is not the player's. */
bool showMarch(const std::string& uuid, bool correctsTimes)
{
    auto& marches = world()->marchInfo;
    const auto found = marches.find(uuid);
    if (found == marches.end() || !found->second.isOwn())
        return false;
    MarchInfo& march = found->second;
    // Set before the row is chosen, so that a stay of such a march ends in the fogged case of
    // showAtTarget.
    if (march.marchType == MarchMethodType::clearFog)
        march.targetType = WorldCityType::fogged;
    Shown shown{.start = march.startTime, .end = march.endTime};
    if (march.stateType == MarchState::outbound)
    {
        const Point target = WorldController::getPointByIndex(march.endPointIndex);
        const std::string x = CC_ITOA(target.x);
        shown.text = localText("108740", {x, CC_ITOA(target.y)});
    }
    else if (march.stateType == MarchState::returning)
        shown.text = localText("108572");
    else if (march.stateType == MarchState::staying)
        march.isRally() ? showRally(march, shown) : showAtTarget(march, shown);

    if (march.battleLost)
        shown.end = 1;
    // Only the direct call on the main thread asks for this. A start of 700 with an end of 600
    // then becomes an open end.
    if (correctsTimes && shown.start > shown.end)
        shown.end = never;
    // Drawn once and kept in the march, so later refreshes write to the same record instead of
    // adding another.
    if (march.queueNumber == 0)
        march.queueNumber = takeQueueNumber();
    const int qid = QueueController::getQID(QueueInfo::march) + march.queueNumber;
    QueueInfo& queue = GlobalData::shared()->queueMap[qid];
    queue.qid = qid;
    queue.type = shown.kind;
    queue.uuid = uuid;
    queue.key = shown.text;
    queue.startTime = shown.start;
    queue.updateTime = shown.end;
    return true;
}

// Guards m_notedMarches, which other threads fill and the scheduled call empties.
std::mutex notedLock;
} // namespace

int QueueController::getMarchQueueQid(const std::string& marchUuid)
{
    const auto march = world()->marchInfo.find(marchUuid);
    // An unknown march, or one not shown yet, gives the bare base qid. No shown march has that
    // one, since the numbers begin at 1.
    return getQID(QueueInfo::march) + (march == world()->marchInfo.end() ? 0 : march->second.queueNumber);
}

void QueueController::addMarchQueueInfo(const std::string& marchUuid)
{
    const std::thread::id mainThread = world()->mainThreadId;
    // A default id belongs to no thread: until the main thread's id is known, the caller is taken
    // to be on it.
    if (mainThread == std::thread::id() || mainThread == std::this_thread::get_id())
    {
        if (showMarch(marchUuid, true))
            post(queueRemove);
        return;
    }
    const std::scoped_lock lock(notedLock);
    m_notedMarches.push_back(marchUuid);
    // Only the first entry books a call; later ones join the list that it will take. Since the
    // swap empties the list, the next entry after it books again.
    if (m_notedMarches.size() == 1)
        Scheduler::shared()->scheduleOnce(&QueueController::refreshNotedMarches, this);
}

void QueueController::refreshNotedMarches(float)
{
    std::vector<std::string> marches;
    {
        const std::scoped_lock lock(notedLock);
        // Swapped out under the lock and shown after its release, so other threads wait for the
        // swap only, not for showMarch.
        marches.swap(m_notedMarches);
    }
    for (const std::string& uuid : marches)
        showMarch(uuid, false);
    // One notice serves the whole batch.
    post(queueRemove);
}

bool QueueController::checkMarchStatus()
{
    using enum WorldCityType;
    static constexpr WorldCityType peaceful[] = {camp, resource,  monsterCamp, monster, fortress,
                                                 boss, superMine, tower,       banner};
    static constexpr MarchMethodType fights[] = {MarchMethodType::ordinary, MarchMethodType::scout,
                                                 MarchMethodType::rally, MarchMethodType::joinRally};
    const double now = world()->getTime();
    // The march must be the player's, still under way by its own end time, of a fighting type and
    // bound for none of the peaceful targets. An ordinary march to a resource does not count; one
    // to a city does.
    return std::ranges::any_of(world()->marchInfo,
                               [now](const auto& entry)
                               {
                                   const MarchInfo& march = entry.second;
                                   return march.isOwn() && march.endTime > now &&
                                          std::ranges::count(peaceful, march.targetType) == 0 &&
                                          std::ranges::count(fights, march.marchType) > 0;
                               });
}

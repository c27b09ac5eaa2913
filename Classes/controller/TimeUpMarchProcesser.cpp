/*
 * Looks for the player's own marches that are past their end time but still count as outbound, and
 * asks the server how things stand. check puts such a march on a waiting list, refresh sends a
 * request when all of them have waited long enough and fewer than three were counted, and
 * requestDataBack replaces the player's marches with the server's list.
 */
#include "controller/TimeUpMarchProcesser.h"

#include "Ext/CCCommonUtils.h"
#include "Net/command/WorldMarchCommands.h"
#include "controller/ArmyController.h"
#include "controller/WorldController.h"
#include "engine/base/Log.h"
#include "engine/draw/SpriteBatch.h"
#include "scene/world/WorldMapView.h"

#include <algorithm>
#include <set>

namespace
{
constexpr double patience = 5000; // milliseconds
constexpr int mostRequests = 3;

WorldController* world()
{
    return WorldController::getInstance();
}

/** The map takes away the nodes of a march that is at home, and the flag where it stayed. */
void takeOffMap(MarchInfo& march, double now)
{
    // There may be no map view at the moment. The march's own fields are changed all the same.
    WorldMapView* view = WorldMapView::instance();
    if (view && view->m_marchMarkBatch)
        view->m_marchMarkBatch->removeChildByTag(march.marchTag);
    march.endTime = now;
    march.displayState = MarchDisplay::none;
    march.stateType = MarchState::returning;
    if (view && world()->isMarchViewReady)
        view->updateMarchTarget(march, now, 1000);
}
} // namespace

void TimeUpMarchProcesser::forgetMarches(const std::function<bool(const MarchInfo&)>& isGone)
{
    const double now = world()->getTime();
    std::set<std::string> gone;
    for (auto& [uuid, march] : world()->marchInfo)
        if (isGone(march))
        {
            takeOffMap(march, now);
            gone.insert(uuid);
        }
    // Erased only after the loop: removing entries while walking through the map would break the
    // iteration.
    std::erase_if(world()->marchInfo, [&gone](const auto& entry) { return gone.contains(entry.first); });
    // The tile index and the queues are emptied as a whole, even if only one march is gone.
    world()->selfMarchByTile.clear();
    world()->removeAllQueue();
}

TimeUpMarchProcesser* TimeUpMarchProcesser::getInstance()
{
    static auto* instance = new TimeUpMarchProcesser();
    return instance;
}

void TimeUpMarchProcesser::addTimeUpMarch(const std::string& uuid)
{
    // A march that already waits keeps its first time, so adding it again does not prolong the
    // wait.
    m_waitingSince.try_emplace(uuid, world()->getTime());
}

void TimeUpMarchProcesser::removeTimeUpMarch(const std::string& uuid)
{
    if (m_waitingSince.erase(uuid) > 0)
        LOG_INFO("remove march:%s", uuid.c_str());
}

void TimeUpMarchProcesser::check(const MarchInfo& march)
{
    if (!march.isOwn())
        return;
    // A march that has moved on to another state needs no question any more.
    if (march.stateType != MarchState::outbound)
        removeTimeUpMarch(march.uuid);
    else if (march.endTime < world()->getTime() && !m_waitingSince.contains(march.uuid))
    {
        LOG_INFO("check march:%s%s", march.uuid.c_str(), std::to_string(march.marchTag).c_str());
        addTimeUpMarch(march.uuid);
    }
}

void TimeUpMarchProcesser::refresh()
{
    if (m_requests < mostRequests && isNeedSendRequest())
        sendRequest();
}

bool TimeUpMarchProcesser::isNeedSendRequest() const
{
    const double limit = world()->getTime() - patience;
    // One late arrival holds up the request for all. At time 10000 the limit is 5000: a march
    // waiting since 4000 is ready, but another since 9000 says no. The test for an empty list is
    // needed because all_of is true for one.
    return !m_waitingSince.empty() &&
           std::ranges::all_of(m_waitingSince, [limit](const auto& entry) { return entry.second < limit; });
}

void TimeUpMarchProcesser::sendRequest()
{
    // The wait begins anew, so without a reply the next request is more than five seconds away.
    for (auto& [uuid, since] : m_waitingSince)
        since = world()->getTime();
    (new WorldMarchTimeUpCheckCommand)->sendAndRelease();
    m_requests++;
    LOG_INFO("call time_up command.");
}

void TimeUpMarchProcesser::requestDataBack(const ValueDict* params)
{
    // The waiting list goes even when the reply is null; check puts a march back if it is still
    // late.
    clear();
    if (!params)
        return;
    if (const ValueArray* army = params->getArray("army"))
        for (RefObject* soldiers : *army)
        {
            if (!soldiers)
                break;
            ArmyController::getInstance()->refreshArmyFreeNum(CCCommonUtils::castDict(soldiers), true);
        }
    // All of the player's marches go before the new list is read, so one that the server no longer
    // names does not stay on the map.
    forgetMarches([](const MarchInfo& march) { return march.isOwn(); });
    world()->initMarchInfo(params->getArray("m"), -1);
}

void TimeUpMarchProcesser::clear()
{
    m_waitingSince.clear();
    resetRetryTime();
}

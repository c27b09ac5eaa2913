/*
 * Runs the world model from frame to frame: it keeps the server's clock, moves and removes
 * marches, follows the state of timed activities, and clears or reloads data when the player
 * leaves or comes back. update drives the frame work and does nothing until resetTime has set the
 * clock. Marches live in marchInfo, which the frame loop, purge and doWhenBackToGame all change,
 * while selfMarchByTile and the TimeUpMarchProcesser hold what belongs to them and are cleared
 * along with it. The map view may be missing at any time, so drawing is skipped without it.
 */
#include "controller/WorldController.h"

#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/Everyday.h"
#include "Ext/QJSkeletonDataManager.h"
#include "controller/EnemyInfoController.h"
#include "controller/PopupViewController.h"
#include "controller/QueueController.h"
#include "controller/TimeUpMarchProcesser.h"
#include "controller/TimerController.h"
#include "engine/base/Clock.h"
#include "engine/base/Log.h"
#include "engine/base/ValueDict.h"
#include "engine/director/Scheduler.h"
#include "engine/draw/SpriteBatch.h"
#include "engine/files/JsonItem.h"
#include "scene/cropscene/ShownCity.h"
#include "scene/world/DynamicTiledMap.h"
#include "scene/world/WorldMapView.h"
#include "view/popup/monsters/MonsterAttackDetailView.h"

#include <set>

namespace
{
constexpr float fightCountInterval = 100;
constexpr int mostNewMarchNodes = 20; // in one frame

/** A march's row is of the kind of what it does. */
constexpr int marchQueueTypes[] = {5, 16, 20, 17, 18, 19, 21, 24, 22, 23, 25, 26, 27};
} // namespace

WorldController* WorldController::getInstance()
{
    static WorldController* instance = nullptr;
    if (!instance)
    {
        // The pointer is set before initCityInfo runs, so a call to getInstance from there finds
        // this object instead of building a second one.
        instance = new WorldController;
        instance->initCityInfo();
    }
    return instance;
}

WorldController::WorldController()
{
    Scheduler::shared()->schedule(&WorldController::refreshAllianceZoneFightingCount, this,
                                  fightCountInterval);
}

WorldController::~WorldController() = default;

void WorldController::initCityInfo()
{
    loadedMarchRes = ValueDict::create();
    worldScale = byScreen(1, 1.4f);
    Scheduler::shared()->scheduleUpdate(this);
}

// The clock and the frame

double WorldController::getTime() const
{
    return static_cast<double>(Clock::milliseconds()) + timeOffset;
}

void WorldController::resetTime(double serverMs)
{
    isTimeReady = true;
    // If the server says 5000 while the device reads 4200, the offset is 800, and at 4300 on the
    // device getTime gives 5100.
    timeOffset = serverMs - static_cast<double>(Clock::milliseconds());
}

void WorldController::update(float seconds)
{
    // Until the server's time is known, getTime would return the bare device clock, and marches
    // could end too early or too late.
    if (!isTimeReady)
        return;
    // Once the view is gone the flag drops and stays down, even if a new view appears, until other
    // code raises it again.
    isMarchViewReady = isMarchViewReady && WorldMapView::instance();
    updateMarches(seconds);
    autoAddStamine();
    TimeUpMarchProcesser::getInstance()->refresh();
    checkThroneActivity();
}

void WorldController::updateMarches(float seconds)
{
    const double now = getTime();
    TimeUpMarchProcesser* overdue = TimeUpMarchProcesser::getInstance();
    int newNodes = 0;
    for (auto next = marchInfo.begin(); next != marchInfo.end();)
    {
        // The iterator steps on before the body, so that each continue below goes to the next
        // march.
        const auto current = next++;
        MarchInfo& march = current->second;
        if (march.uuid.empty() || isCarriedByRally(march))
            continue;
        // A true result counts as a new node. After 20 of them the call is skipped for the rest of
        // the marches in this frame, which spreads the cost of a crowded map over several frames.
        if (isMarchViewReady && newNodes < mostNewMarchNodes &&
            WorldMapView::instance()->updateMarchTarget(march, now, seconds))
            newNodes++;
        // This runs for marches without a view too, so they turn home and end while the player is
        // elsewhere.
        if (!checkOverTimeMarch(march, seconds))
        {
            overdue->check(march);
            continue;
        }

        // The erase below destroys the march, so what is needed afterwards is copied here.
        const std::string uuid = march.uuid;
        const bool isOwn = march.isOwn();
        LOG_INFO("logInfo===========================deleteMarchUid    %s", uuid.c_str());
        LOG_INFO("logInfo===========================deleteMarchTag    %d", march.marchTag);
        if (isMarchViewReady)
        {
            // With nothing left to play, the map takes its node away.
            march.displayState = MarchDisplay::none;
            WorldMapView::instance()->updateMarchTarget(march, now, seconds);
            // Still there when nobody heard that it had left its field.
            WorldMapView::instance()->m_marchMarkBatch->removeChildByTag(march.marchTag);
        }
        // The entry goes before the notice is posted, so listeners to queueRemove no longer find
        // the march in marchInfo.
        next = marchInfo.erase(current);
        if (isOwn)
        {
            releaseTileOf(uuid);
            overdue->addTimeUpMarch(uuid);
            post(QueueController::queueRemove);
        }
    }
}

/** A rally's members go as one march, until its battle has been played. */
bool WorldController::isCarriedByRally(const MarchInfo& march)
{
    // The march whose uuid equals its team is the rally itself and is handled on its own.
    if (march.marchType != MarchMethodType::rally || march.uuid == march.team)
        return false;
    if (march.stateType == MarchState::outbound)
        return true;
    // A returning member stays hidden in the rally while that is still outbound or its battle is
    // due or playing. If the rally is no longer known, the member goes by itself.
    const MarchInfo* rally = march.stateType == MarchState::returning ? findMarch(march.team) : nullptr;
    if (!rally)
        return false;
    return rally->stateType == MarchState::outbound || rally->displayState == MarchDisplay::startBattle ||
           rally->displayState == MarchDisplay::inBattle;
}

// Timed activities

void WorldController::checkThroneActivity()
{
    const auto throne = worldActivities.find(WorldActivityType::throne);
    if (throne == worldActivities.end())
        return;
    // The state follows from the clock alone, so a change is noticed here without a message from
    // the server.
    const WorldActivityState state = getKingActivityStateByType(WorldActivityType::throne);
    if (state != throne->second.state)
    {
        throne->second.state = state;
        // After purge the first check that finds a throne entry takes over the state silently;
        // later changes are announced.
        if (!activityCheckPending)
            TimerController::getInstance()->showSystemNotice(state);
    }
    activityCheckPending = false;
}

void WorldController::updateWorldActivityTime(const ValueDict* params)
{
    updateWorldActivityTime(static_cast<WorldActivityType>(params->getInt("t")), params->getDouble("opt"),
                            params->getDouble("st"), params->getDouble("et"));
}

void WorldController::updateWorldActivityTime(const JsonItem* times, WorldActivityType type)
{
    updateWorldActivityTime(type, JsonItem::getInt(times, "opt"), JsonItem::getInt(times, "st"),
                            JsonItem::getInt(times, "et"));
}

void WorldController::updateWorldActivityTime(WorldActivityType type, double open, double start, double end)
{
    WorldActivityInfo& activity = worldActivities[type];
    // Seconds become the milliseconds that getTime uses: 10 is stored as 10000.
    activity.openTime = open * 1000;
    activity.startTime = start * 1000;
    activity.endTime = end * 1000;
    // Setting the state at once means that checkThroneActivity sees no change, and gives no
    // notice, for the state in which the times arrive.
    activity.state = getKingActivityStateByType(type);
}

WorldActivityState WorldController::getKingActivityStateByType(WorldActivityType type) const
{
    const auto found = worldActivities.find(type);
    if (found == worldActivities.end())
        return WorldActivityState::none;
    const WorldActivityInfo& activity = found->second;
    return getKingActivityState(activity.openTime, activity.startTime, activity.endTime);
}

WorldActivityState WorldController::getKingActivityState(double open, double start, double end) const
{
    // With open 1000, start 2000 and end 3000, the time 500 gives announced, 1500 open, 2500
    // running, and 3500 open again. Both ends of the running span count as running, and an open
    // time of 0 means that there is no activity.
    const double now = getTime();
    if (open == 0)
        return WorldActivityState::none;
    if (now < open)
        return WorldActivityState::announced;
    return start <= now && now <= end ? WorldActivityState::running : WorldActivityState::open;
}

// Leaving and coming back

void WorldController::purgeData()
{
    WorldController* world = getInstance();
    // The marches and their queues are cleared first, without touching the map, as the player is
    // logging out.
    world->doWhenBackToGame(nullptr, true);
    // Assigning through the base resets the account's data alone; members of WorldController
    // itself, such as the clock offset and the zoom, survive.
    static_cast<WorldData&>(*world) = {};
}

void WorldController::purge()
{
    isInWorld = false;
    cityInfo.clear();
    clearDetail();
    isMarchViewReady = false;
    activityCheckPending = true;
    QJSkeletonDataManager::purge();

    // Keys are gathered first because a rally may come before or after the own march that needs
    // it. An own march "a" in team "b" keeps both "a" and "b"; a stranger's "c" goes.
    std::set<std::string> kept;
    for (const auto& [key, march] : marchInfo)
    {
        if (march.uuid.empty() || !march.isOwn())
            continue;
        kept.insert(key);
        if (!march.team.empty())
            kept.insert(march.team);
    }
    std::erase_if(marchInfo, [&kept](const auto& entry) { return !kept.contains(entry.first); });
}

void WorldController::clearDetail()
{
    detailEntries->clear();
    isDetailReceived = false;
}

void WorldController::clearMarchInfo()
{
    marchInfo.clear();
    selfMarchByTile.clear();
    TimeUpMarchProcesser::getInstance()->clear();
}

void WorldController::removeAllQueue()
{
    for (const int type : marchQueueTypes)
        QueueController::getInstance()->removeQueueByType(type);
}

void WorldController::doResumeForGLSource(float /*seconds*/)
{
    post("applicationWillEnterForeground");
    doWhenBackToGame(nullptr, false);
}

void WorldController::doWhenBackToGame(const ValueArray* marches, bool loggingOut)
{
    // Clearing has to come before initMarchInfo, or it would wipe the marches just read.
    clearMarchInfo();
    removeAllQueue();
    initMarchInfo(marches, -1);
    clearDetail();
    if (!loggingOut && shownMap())
        refreshMapAfterReturn();
}

void WorldController::reloadVisibleArea()
{
    if (WorldMapView* view = WorldMapView::instance(); view && view->m_map)
        view->m_map->updateDynamicMap(DynamicTiledMap::allInView);
}

void WorldController::moveOwnCity(int index)
{
    // The old index must be taken before selfCityPoint is overwritten, since it picks out the
    // enemies to drop.
    const int left = getIndexByPoint(selfCityPoint);
    selfCityPoint = getPointByIndex(index);
    const auto comesInVain = [&](const EnemyInfo& enemy)
    { return enemy.defXy == left && enemy.defType == static_cast<int>(WorldCityType::city); };
    // Moving to the same place leaves the list alone, and listChange is posted when at least one
    // enemy was removed.
    if (left != index && std::erase_if(EnemyInfoController::getInstance()->m_enemyInfos, comesInVain) != 0)
        post(EnemyInfoController::listChange);
}

void WorldController::refreshMapAfterReturn()
{
    WorldMapView* view = WorldMapView::instance();
    if (!view)
        return;
    view->m_needClearAll = true;
    view->clearAllMarch();
    reloadVisibleArea();

    // The exploration may have ended meanwhile.
    PopupViewController* popups = PopupViewController::getInstance();
    auto* exploration = dynamic_cast<MonsterAttackDetailView*>(popups->getCurrentPopupView());
    if (!exploration)
        return;
    // The index is read before closeSelf, after which the popup may no longer exist. It is opened
    // anew if an own march is still recorded on that camp.
    const unsigned camp = exploration->getIndex();
    exploration->closeSelf();
    if (selfMarchByTile.contains(camp))
        popups->addPopupInView(MonsterAttackDetailView::create(camp), false);
}

/*
 * Applies the server's answers to constructions, upgrades and demolitions, and raises a building's
 * level once its time is over. Each answer is checked for a refusal, which frees the builder and
 * gives the items back. Otherwise the reply is either the finished building or an entry for a
 * build queue, and the entry's end time replaces the one reckoned here. The next levels in
 * m_nextLevels link the two halves: a demolition stores an empty record there, and
 * completeUpOrCreate looks a record up by the building's key when the work ends.
 */
#include "controller/FunBuildController.h"

#include "AppLibHelper.h"
#include "Ext/CCCommonUtils.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/Everyday.h"
#include "Net/Refusal.h"
#include "controller/AchievementController.h"
#include "controller/ArmyController.h"
#include "controller/DailyActiveController.h"
#include "controller/GuideController.h"
#include "controller/PhasedQuestController.h"
#include "controller/QueueController.h"
#include "controller/SceneController.h"
#include "controller/ToolController.h"
#include "engine/base/ValueDict.h"
#include "engine/files/UserDefaults.h"
#include "model/GlobalData.h"
#include "model/ItemId.h"
#include "model/NextLevel.h"
#include "model/ServerTime.h"
#include "model/Shields.h"
#include "scene/cropscene/FunBuild.h"
#include "scene/cropscene/ImperialScene.h"
#include "view/popup/hud/UIComponent.h"

#include <algorithm>

// What the server answers to the work on a building, and what the work brings when its time is over.

/** Gold that pays for everything ends the work at once: the reply is the building itself. */
static bool isBoughtOutright(const ValueDict* params, int goldMode)
{
    // The mode alone doesn't decide: a reply to mode 1 without "remainGold" is still taken as a
    // queue entry. Mode 2 only pays for what is missing, so its reply goes to the queue as well.
    return goldMode == 1 && params->has("remainGold");
}

/** Otherwise the reply is an entry of a build queue. */
static void takeQueue(ValueDict* params, int buildKey)
{
    auto* queues = QueueController::getInstance();
    // The server may have chosen the other builder.
    const int marked = queues->getQueueQidByKey(std::to_string(buildKey));
    // The builder marked when the order was sent is freed first, or the building would hold two.
    // With queue 3 marked and a reply for queue 4, queue 3 ends and the entry goes to 4. If both
    // are the same, nothing is freed.
    if (marked > 0 && params->has("qid") && marked != QueueController::qidOf(params))
        queues->startFinishQueue(marked, false);
    queues->addQueueInfo(params, buildKey);
}

static const ValueDict* jobOf(const ValueDict* entry)
{
    return entry->dict("itemObj");
}

/** Takes an entry of a build queue for the building that it names. Gives that one's key. */
static int takeNamedWork(ValueDict* params)
{
    // Callers must go on with the key returned here, not with the one they asked for, as the
    // server names the building in its entry.
    const ValueDict* job = jobOf(params);
    const int key = FunBuildController::keyOf(job);
    takeQueue(params, key);
    return key;
}

/** The request was refused: the building stands as before, its builder is free and its items are back. */
void FunBuildController::takeBackWork(int buildKey)
{
    // Items and builder go by the key alone, so they are given back even if the building is no
    // longer in the map.
    giveItemsBack(buildKey);
    releaseQueue(buildKey);
    FunBuildInfo* building = getFunbuildById_2(buildKey);
    if (!building)
        return;
    building->goldUpgradePending = false;
    // These are the states that startUpFunBuild and startDestroyBuild set. A refused new building
    // keeps its state and is left to the server's list.
    if (building->state == FunBuildInfo::upgrading || building->state == FunBuildInfo::demolishing)
        building->state = FunBuildInfo::idle;
}

/** Of a construction or an upgrade. The server's list brings the resources back, and removes a new building.
 */
bool FunBuildController::isRefused(const ValueDict* params, int buildKey)
{
    if (!showsRefusal(params))
        return false;
    takeBackWork(buildKey);
    // While this mark is set, isSettled turns down further work on the building and asks for the
    // list again.
    if (FunBuildInfo* building = getFunbuildById_2(buildKey))
        building->refreshPending = 1;
    onCreateOrUpError();
    return true;
}

// The request's key serves only for the refusal and for closing the request. Both kinds of success
// read the key from the reply.
void FunBuildController::endOpenFunBuild(ValueDict* params, int goldMode, int buildKey)
{
    takeGold(params, "remainGold");
    if (!isRefused(params, buildKey))
    {
        endRequest(buildKey);
        if (isBoughtOutright(params, goldMode))
        {
            const int key = keyOf(params);
            pushBuildQueue(params);
            if (FunBuildInfo* building = getFunbuildById_2(key))
            {
                // Nothing is left to wait for, so the end of the work is now.
                building->updateTime = worldTime();
                building->uuid = params->getText("uuid");
                building->goldUpgradePending = false;
            }
        }
        else
        {
            const int key = takeNamedWork(params);
            if (FunBuildInfo* building = getFunbuildById_2(key))
            {
                building->updateTime = worldTimeIn(params, "updateTime");
                // The uuid comes from the next level's record, if there is one. Until a building
                // has a uuid, isSettled lets no upgrade, demolition or speeding up begin.
                if (const auto next = m_nextLevels.find(key); next != m_nextLevels.end())
                    building->uuid = next->second.uuid;
            }
            post(checkTime, key);
            // Dividing by 1000 drops the last three digits of the key: 123004 gives
            // "BC_123_build".
            tellGuide("BC_" + std::to_string(key / 1000) + "_build");
            const std::string step = GuideController::share()->getCurGuideID();
            if (!step.empty())
                tellGuide(CCCommonUtils::getPropById(step, "area"));
        }
    }
    // Reached after a refusal too, so the glow goes away whatever the answer was.
    if (ImperialScene* city = SceneController::getInstance()->getImperialScene())
        city->removeTileGlow();
    post(ArmyController::troopsChange);
}

/** The tutorial shows how an upgrade is sped up. */
static void guideMainCity(int level)
{
    // Level 3 starts its guide in any case, level 4 only if at least one of the items is in the
    // bag. Other levels return before the castle's buttons are opened.
    const auto& tools = ToolController::getInstance()->m_toolInfos;
    if (level == 3)
        GuideController::share()->setGuide("3400040");
    else if (level == 4 && tools.contains(ItemId::fiveMinutes) && toolOf(ItemId::fiveMinutes).getCNT() > 0)
        GuideController::share()->setGuide("3400070");
    else
        return;
    ImperialScene* city = SceneController::getInstance()->getImperialScene();
    if (FunBuild* castle = city ? city->getFunBuildByType(FunBuildController::mainCity) : nullptr)
        castle->showBuildBtnsViewForGuide();
}

// A refusal ends the method before the gold is taken or the request is closed.
void FunBuildController::endUpFunBuild(ValueDict* params, int goldMode, int buildKey)
{
    if (isRefused(params, buildKey))
        return;
    takeGold(params, "remainGold");
    endRequest(buildKey);
    if (isBoughtOutright(params, goldMode))
    {
        pushBuildQueue(params);
        if (FunBuildInfo* building = getFunbuildById_2(keyOf(params)))
        {
            building->state = FunBuildInfo::upgraded;
            // startUpFunBuild sets one of these two flags, depending on how the upgrade was paid.
            // Both fall here, as its end is now known.
            building->goldUpgradePending = building->timedUpgradePending = false;
            building->updateTime = worldTime();
        }
        return;
    }
    const int key = takeNamedWork(params);
    if (FunBuildInfo* building = getFunbuildById_2(key))
    {
        // The reply brings the real end, which replaces the one that startUpFunBuild reckoned from
        // the build time.
        building->timedUpgradePending = false;
        building->updateTime = worldTimeIn(params, "updateTime");
    }
    // The level is read from the reply's job, because the building itself rises only in
    // completeUpOrCreate.
    if (key == getBuildKey(mainCity, 0))
        guideMainCity(jobOf(params)->getInt("level"));
    post(checkTime, key);
    tellGuide("BC_" + std::to_string(key / 1000) + "_up");
}

void FunBuildController::endDestroyBuild(ValueDict* params, int buildKey)
{
    // Starting a demolition takes no resources, so builder and state are all there is to undo,
    // without the refresh mark that isRefused sets.
    if (showsRefusal(params))
        takeBackWork(buildKey);
    else
    {
        endRequest(buildKey);
        takeQueue(params, buildKey);
        // An empty next level: the building may go when its time is over.
        m_nextLevels[buildKey] = {};
        if (FunBuildInfo* building = getFunbuildById_2(buildKey))
            building->updateTime = worldTimeIn(params, "updateTime");
        post(checkTime, buildKey);
    }
    post(ArmyController::troopsChange);
}

// When the time is over

/** One that the player has bought, not a beginner's. */
static bool hasBoughtShield()
{
    const auto& ends = GlobalData::shared()->statusEndTimes;
    // The first status is the beginner's shield and is skipped. A shield that ends this very
    // second no longer counts.
    return std::ranges::any_of(std::begin(shieldStatuses) + 1, std::end(shieldStatuses),
                               [&](int status)
                               {
                                   const auto end = ends.find(status);
                                   return end != ends.end() && end->second > worldTime();
                               });
}

static void reachNextLevel(FunBuildInfo& building, const FunBuildInfo& next)
{
    takeNextLevel(building, next);
    building.starNum = next.starNum;
    building.starRate = next.starRate;
    if (building.type == FunBuildController::wall)
    {
        GlobalData* global = GlobalData::shared();
        global->cityDefenceValue += next.para2 - building.para2;
        // The beginner's protection ends at exactly this level of the wall. A bought shield that
        // still runs leaves the end time as it is.
        if (building.level == global->beginnerShieldLevel && !hasBoughtShield())
            global->playerInfo.protectionEndTime = 0;
    }
}

// Returns true on every path, also when the building is gone.
bool FunBuildController::completeUpOrCreate(int buildKey, bool isCreate)
{
    FunBuildInfo* building = getFunbuildById_2(buildKey);
    if (!building)
        return true;
    // A building at level 0 needs a record of level 1 or more, one at level 4 a record of level 4
    // or more. Anything lower is treated like a missing record.
    const auto next = m_nextLevels.find(buildKey);
    // No work takes a level away: such a record was never filled.
    if (next == m_nextLevels.end() || next->second.level < std::max(building->level, 1))
    {
        if (!isOfType(buildKey, mainCity))
            ++building->level;
        finishUnknown(*building);
        return true;
    }
    reachNextLevel(*building, next->second);
    const int now = worldTime();
    const bool isProducing = building->type == quarry || building->type == lumberMill ||
                             building->type == ironMine || building->type == farm;
    // A new building that is already producing keeps its start. With a refreshTime of 100 and now
    // at 200, a construction stays at 100, while an upgrade starts again at 200. Zero means not
    // started.
    const bool hasStarted = building->refreshTime > 0 && building->refreshTime < now;
    if (isProducing && !(isCreate && hasStarted))
    {
        building->refreshTime = now;
        updateHavestPush(0);
    }
    updateDataAboutBuild(buildKey);
    if (building->type == mainCity)
    {
        UserDefaults::shared()->setInt("fun_build_main_level", building->level);
        UserDefaults::shared()->flush();
        AppLibHelper::triggerEventMainBuildingLevel(building->level);
    }
    PhasedQuestController::getInstance()->updateQuestState(buildKey / 1000);
    // An open panel may wait for this level; the queue of a work that was sped up has ended earlier.
    post(QueueController::refreshBuildUpgrade);
    return true;
}

// Reads levels from the stored buildings, so the new level must be in place before this is called.
void FunBuildController::updateDataAboutBuild(int buildKey)
{
    GuideController::share()->buildingUpdate(buildKey);
    // The time starts with the embassy's first level; later upgrades leave it alone.
    if (isOfType(buildKey, embassy) && getFunbuildById(buildKey).level == 1)
        GlobalData::shared()->lordInfo.lastAcceptEnergyTime = worldTime();
    if (isOfType(buildKey, mainCity))
    {
        const int level = getMainCityLv();
        UIComponent* hud = UIComponent::getInstance();
        post("msg_funbuild_open");
        hud->showResBar();
        hud->onOpenShowBuildQueue2();
        // Compared for equality, so these steps belong to reaching just that level and aren't
        // repeated at higher ones.
        if (level == 5)
            hud->checkShowQuestPrc();
        if (level == 3)
        {
            hud->showFlygold();
            post("msg_person_talk");
        }
        DailyActiveController::shared()->setHasUnlockItem(true);
        AchievementController::getInstance()->refreshAllAchievementVisibleFlag();
    }
    updateAllOutPut();
}

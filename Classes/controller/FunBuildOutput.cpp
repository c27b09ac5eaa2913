/*
 * Works out on the device what the buildings make, so that amounts, rates and reminders are there
 * between two replies of the server. The table allResources ties each resource to its building
 * type, bonus and fields, and the functions look things up there or loop over it. What a single
 * building holds follows from the time since its refreshTime, while the rates of the whole city
 * are sums kept in m_hourlyOutput and m_output. Collecting restarts a building's time at once, and
 * the reply then sets the amounts owned.
 */
#include "controller/FunBuildController.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCDevice.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/Everyday.h"
#include "Net/command/BuildingCommands.h"
#include "controller/AllianceManager.h"
#include "controller/ArmyController.h"
#include "controller/LocalController.h"
#include "controller/SceneController.h"
#include "engine/base/BoxedValue.h"
#include "engine/base/ValueArray.h"
#include "engine/base/ValueDict.h"
#include "model/EffectId.h"
#include "model/GlobalData.h"
#include "model/PaidAhead.h"
#include "model/PushSettingInfo.h"
#include "model/ServerTime.h"

#include <algorithm>
#include <cmath>

// What the city's buildings produce, and how it is collected. The server keeps the books.

namespace
{
using Buildings = FunBuildController;

constexpr double hour = 3600;

// One row for each resource. The pointers to members let a single loop reach the matching field in
// each of the three structs, as in sums.*resource.hourly.
struct Resource
{
    int type;  // of the building that makes it
    int bonus; // an effect number
    const char* key;
    int ResourceInfo::*owned;
    double Buildings::HourlyOutput::*hourly;
    double Buildings::Output::*perSecond;
    bool isStored; // until the player collects it
};

/** In the order in which a harvest is paid out. */
constexpr Resource allResources[] = {
    {Buildings::lumberMill, EffectId::woodOutput, "wood", &ResourceInfo::wood, &Buildings::HourlyOutput::wood,
     &Buildings::Output::wood, true},
    {Buildings::ironMine, EffectId::ironOutput, "iron", &ResourceInfo::iron, &Buildings::HourlyOutput::iron,
     &Buildings::Output::iron, true},
    {Buildings::quarry, EffectId::stoneOutput, "stone", &ResourceInfo::stone, &Buildings::HourlyOutput::stone,
     &Buildings::Output::stone, true},
    {Buildings::farm, EffectId::foodOutput, "food", &ResourceInfo::food, &Buildings::HourlyOutput::food,
     &Buildings::Output::food, true},
    {Buildings::steelworks, EffectId::silverOutput, "silver", &ResourceInfo::silver,
     &Buildings::HourlyOutput::silver, &Buildings::Output::silver, false},
};

const Resource* findResource(int buildingType)
{
    const auto* found = std::ranges::find(allResources, buildingType, &Resource::type);
    return found == std::end(allResources) ? nullptr : found;
}

/** What the building stores, or null. */
const Resource* findStored(const FunBuildInfo* building)
{
    const Resource* resource = building ? findResource(building->type) : nullptr;
    return resource && resource->isStored ? resource : nullptr;
}

double getFactor(const Resource& resource)
{
    // A bonus is in percent: 25 gives 1.25. At -100 or less the factor stays at 0, so output
    // cannot turn negative.
    return std::max((CCCommonUtils::getEffectValueByNum(resource.bonus) + 100) / 100.0, 0.0);
}

float getStorage(const FunBuildInfo& building)
{
    const auto factor =
        static_cast<float>(1 + CCCommonUtils::getEffectValueByNum(EffectId::storageGrowth) / 100.0);
    // The second parameter is the room in the building, enlarged by a bonus in percent: 2000 with
    // 10 gives 2200.
    return static_cast<float>(building.para2) * factor;
}

Buildings::HourlyOutput sumHourlyOutput()
{
    Buildings::HourlyOutput sums;
    for (const auto& [key, building] : GlobalData::shared()->buildingMap)
    {
        const Resource* resource = findResource(building.type);
        const auto output = building.paras.find(1);
        // Buildings that are idle or being upgraded count; in other states they add nothing to the
        // sum.
        if (resource && output != building.paras.end() &&
            (building.state == FunBuildInfo::idle || building.state == FunBuildInfo::upgrading))
            sums.*resource->hourly += wholeOf(output->second);
    }
    return sums;
}
} // namespace

// One building

int FunBuildController::getOutPut(int buildKey)
{
    // The output since the last collection, plus the extra from a boost, and at most what the
    // storage holds.
    const FunBuildInfo* building = getFunbuildById_2(buildKey);
    const Resource* resource = findStored(building);
    if (!resource)
        return 0;
    constexpr double firstSeconds = 5;
    const double now = worldTime();
    const double since = building->refreshTime;
    // A building without a refresh time is treated as if it had worked for five seconds. A clock
    // behind the refresh time gives 0, not a negative span.
    const double elapsed = since > 0 ? std::max(now - since, 0.0) : firstSeconds;
    // The first parameter is the output of an hour: 1000 with a factor of 1.25 makes 625 in 1800
    // seconds.
    double stored = std::trunc(elapsed / hour * building->para1 * getFactor(*resource));
    if (since != 0)
    {
        // Only the part of the span that the boost covers earns extra: all of it while the boost
        // lasts, up to its end if it ended after the last collection, and otherwise nothing. With
        // 3600 an hour, a factor of 1, a boost of 50 percent, collection at 1000, the boost's end
        // at 1600 and now 2800, this adds 300 to 1800.
        double boosted = 0;
        if (building->effectTime >= now)
            boosted = elapsed;
        else if (building->effectTime > since)
            boosted = building->effectTime - since;
        stored += std::trunc(building->para1 / hour * std::trunc(boosted) * m_boostPercent / 100.0);
    }
    return static_cast<int>(std::min(stored, static_cast<double>(getStorage(*building))));
}

float FunBuildController::getOutPutPerSecond(int buildKey)
{
    const FunBuildInfo* building = getFunbuildById_2(buildKey);
    const Resource* resource = findStored(building);
    // Kept as a fraction, since an hourly output of 720 is only 0.2 a second. A running boost is
    // not counted.
    return resource ? std::min(static_cast<float>(1 / hour * building->para1 * getFactor(*resource)),
                               getStorage(*building))
                    : 0;
}

int FunBuildController::getMaxOutPut(int buildKey)
{
    // This is the amount from which collecting pays, not the room in the building; getOutPut
    // applies that limit itself. It is 0 for buildings that store nothing.
    constexpr int worthCollecting = 20;
    return findStored(getFunbuildById_2(buildKey)) ? worthCollecting : 0;
}

bool FunBuildController::isFullOutPut(int buildKey)
{
    return getOutPut(buildKey) >= getMaxOutPut(buildKey);
}

bool FunBuildController::canShowOutPut(int buildKey)
{
    // The threshold is cut to a whole number: 33 percent of 20 is 6.6, so output shows from 6.
    return getOutPut(buildKey) >= static_cast<int>(m_showOutPutPercent * getMaxOutPut(buildKey) / 100.0);
}

int FunBuildController::getFullCostTime(int buildKey)
{
    // With 8 of 20 there and 0.5 made a second, the 12 missing take 24 seconds. From 20 on nothing
    // is missing and the answer is 0.
    const int missing = getMaxOutPut(buildKey) - getOutPut(buildKey);
    const float perSecond = getOutPutPerSecond(buildKey);
    // What makes nothing is never full.
    return missing > 0 && perSecond > 0 ? static_cast<int>(static_cast<float>(missing) / perSecond) : 0;
}

bool FunBuildController::canHavest(int buildKey)
{
    return getFunbuildById_2(buildKey);
}

// The city

void FunBuildController::updateAllOutPut()
{
    if (!GlobalData::shared()->initFinished)
        return;
    m_output.foodUpkeep = -ArmyController::getInstance()->getTotalUpKeep() / hour;
    // Has to be refreshed before the loop, which turns these hourly sums into rates per second
    // with the bonuses included.
    m_hourlyOutput = sumHourlyOutput();
    for (const Resource& resource : allResources)
        m_output.*resource.perSecond = m_hourlyOutput.*resource.hourly * getFactor(resource) / hour;
}

void FunBuildController::addOutPut(int seconds)
{
    const HourlyOutput sums = sumHourlyOutput();
    ResourceInfo& owned = GlobalData::shared()->resourceInfo;
    for (const Resource& resource : allResources)
    {
        const auto perSecond = static_cast<float>(sums.*resource.hourly * getFactor(resource) / hour);
        if (resource.isStored)
            owned.*resource.owned += static_cast<int>(static_cast<float>(seconds) * perSecond);
    }
    post(ResourceInfo::resourcesUpdate);
}

void FunBuildController::updateResPreSed(float)
{
    updateAllOutPut();
    int& food = GlobalData::shared()->resourceInfo.food;
    // Food is not left below 0 here.
    food = std::max(food, 0);
}

// Collecting

bool FunBuildController::startGetFunBuildProduct(int buildKey)
{
    FunBuildInfo* building = getFunbuildById_2(buildKey);
    if (!building)
        return false;
    (new FunBuildCommand(building->uuid, "build.collect", 0, 0, buildKey))->sendAndRelease();
    // The count starts again without waiting for the reply, so what was just collected is no
    // longer shown. refreshResTime later puts in the server's time.
    building->refreshTime = worldTime();
    AllianceManager::getInstance()->showRecAlliance();
    afterSending();
    return true;
}

void FunBuildController::endGetFunBuildProduct(ValueDict* params, int buildKey)
{
    if (!params)
        return;
    ResourceInfo& owned = GlobalData::shared()->resourceInfo;
    const Resource* resource = findStored(getFunbuildById_2(buildKey));
    // Must be worked out before setResourceData, which overwrites the old amount. If 500 were
    // owned and the new figure is 620, then 120 fly out; a reply without this resource gives 0.
    const int gained = resource && params->has(resource->key)
                           ? asOfNow(resource->owned, params->getInt(resource->key)) - owned.*resource->owned
                           : 0;
    SceneController::getInstance()->onFlyOutPut(buildKey, gained, -2);
    owned.setResourceData(params);
    updateHavestPush(0);
}

void FunBuildController::refreshResTime(ValueDict* params)
{
    ValueArray* list = params->getArray("refreshBuildings");
    if (!list)
        return;
    for (const ValueDict* element : recordsOf(list))
    {
        // Buildings without a record are passed over. The time is converted to world time, because
        // getOutPut compares it with that clock.
        if (FunBuildInfo* building = getFunbuildById_2(keyOf(element)))
            building->refreshTime = worldTimeIn(element, "refreshTime");
    }
    updateHavestPush(0);
}

// The device tells the player when there is something to collect.

static void scheduleHarvestNotice(int seconds)
{
    constexpr int harvestKind = 7;
    constexpr int harvestNotice = 99;
    const auto& settings = GlobalData::shared()->pushSettings;
    const auto setting =
        std::ranges::find_if(settings, [](PushSettingInfo* entry) { return entry->type == harvestKind; });
    // Without such an entry, or with it switched off, no notice is planned.
    if (setting == settings.end() || (*setting)->status != 1)
        return;
    // Both calls use the same number, so an earlier notice makes way for the new one.
    CCDevice::cancelNotice(harvestNotice);
    CCDevice::pushNotice(harvestNotice, seconds, localText("105661"), std::to_string((*setting)->audio),
                         "14");
}

void FunBuildController::updateHavestPush(int buildKey)
{
    const int now = worldTime();
    if (buildKey != 0)
    {
        const int seconds = getFullCostTime(buildKey);
        // A single building can only push the notice back. With now at 1000 and 1500 noted, one
        // that needs 300 seconds changes nothing, while one that needs 900 moves it to 1900.
        if (now + seconds <= m_harvestFullTime)
            return;
        m_harvestFullTime = now + seconds;
        scheduleHarvestNotice(seconds);
        return;
    }
    constexpr int worthANotice = 60;
    int longest = 0;
    for (const auto& [key, building] : GlobalData::shared()->buildingMap)
        if (building.state == FunBuildInfo::idle && findStored(&building))
            longest = std::max(longest, getFullCostTime(key));
    // The notice waits for the slowest idle building. If that takes a minute or less none is
    // planned, and the 0 lets the next call for a single building set a time of its own.
    m_harvestFullTime = longest > worthANotice ? now + longest : 0;
    if (m_harvestFullTime != 0)
        scheduleHarvestNotice(longest);
}

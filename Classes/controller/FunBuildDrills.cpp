/*
 * Answers questions about the drill grounds in the shared building map and writes the server's
 * news about their troops into it. Whether troops are out is kept twice, in the world controller's
 * march list and in the building record, and both are matched by uuid. getCurMarchDrillsInfo reads
 * the march list while getCurrDrillNumsCanHaveSoldier reads the record, so
 * updateCurMarchDrillsData has to write both. A school effect lies in the record with its end time
 * and is checked against the clock when it is read.
 */
#include "controller/FunBuildController.h"

#include "Ext/Everyday.h"
#include "controller/WorldController.h"
#include "engine/base/ValueDict.h"
#include "model/GlobalData.h"
#include "model/ServerTime.h"

#include <algorithm>

// The drill grounds and their troops. The server calls them schools.

static std::map<int, FunBuildInfo>& buildings()
{
    return GlobalData::shared()->buildingMap;
}

template <class Fits>
static int countDrillGrounds(const Fits& fits)
{
    return static_cast<int>(std::ranges::count_if(
        buildings(),
        [&](const auto& entry)
        {
            // The type is the key without its last three digits: 427000021 / 1000 = 427000.
            return FunBuildController::isOfType(entry.first, FunBuildController::drillGround) &&
                   fits(entry.second);
        }));
}

int FunBuildController::getCurrDrillNums()
{
    return countDrillGrounds([](const FunBuildInfo& ground) { return ground.isUnlocked; });
}

int FunBuildController::getCurrDrillNumsCanHaveSoldier()
{
    return countDrillGrounds([](const FunBuildInfo& ground)
                             { return ground.isUnlocked && !ground.troopsOut; });
}

std::vector<FunBuildInfo> FunBuildController::getCurDrillInfo(int type)
{
    std::vector<FunBuildInfo> found;
    for (const auto& [key, building] : buildings())
        if (isOfType(key, type))
            found.push_back(building);
    return found;
}

std::vector<CurDrillsInfo> FunBuildController::getCurMarchDrillsInfo()
{
    std::vector<CurDrillsInfo> grounds;
    for (const FunBuildInfo& ground : getCurDrillInfo(drillGround))
    {
        if (!ground.isUnlocked)
            continue;
        // Starts as at home, so a ground without an entry in the march list is reported with its
        // troops in.
        grounds.push_back({ground.uuid, ground.pos, false});
        for (const CurMarchTroopsInfo& troops : WorldController::getInstance()->curMarchTroops)
            if (troops.uuid == ground.uuid)
                grounds.back().out = troops.out == 1;
    }
    return grounds;
}

void FunBuildController::updateCurMarchDrillsData(ValueDict* params)
{
    const std::string uuid = params->getText("uuid");
    const int value = params->getInt("value");
    auto& marches = WorldController::getInstance()->curMarchTroops;
    // Before the drill grounds are known there is nothing to update.
    if (marches.empty())
        return;
    for (CurMarchTroopsInfo& troops : marches)
        if (troops.uuid == uuid)
            troops.out = value;
    for (auto& [key, building] : buildings())
        if (building.uuid == uuid)
        {
            // Only 1 means out; another value brings the troops home and empties putId.
            building.troopsOut = value == 1;
            if (!building.troopsOut)
                building.putId.clear();
        }
}

void FunBuildController::setSchoolEff(ValueDict* effect)
{
    const std::string uuid = effect->getText("uuid");
    for (auto& [key, building] : buildings())
    {
        // Only the five slots 21 to 25 can take an effect, even if the uuid fits elsewhere.
        if (building.pos < 21 || building.pos > 25 || building.uuid != uuid)
            continue;
        building.schoolEffect = effect->getInt("effect");
        building.schoolEffectEndTime = serverTimeIn(effect, "time");
        return;
    }
}

int FunBuildController::getSchoolEffById(const std::string& uuid)
{
    const auto found =
        std::ranges::find_if(buildings(), [&](const auto& entry) { return entry.second.uuid == uuid; });
    // The last second still counts. An unknown uuid stops at the first test, before the end
    // iterator would be read.
    const bool isAtWork = found != buildings().end() && serverTime() <= found->second.schoolEffectEndTime;
    return isAtWork ? found->second.schoolEffect : 0;
}

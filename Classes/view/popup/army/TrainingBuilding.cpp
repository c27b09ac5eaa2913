/*
 * Works out what a training building can make, whether its queue is free and how large an order
 * may be. The constructor copies level, name and `openArms` from the best building of the type,
 * and `kinds` and `isLocked` go by these copies, so an object made before an upgrade keeps the old
 * level. The limits are static and read the city's present data at each call. `QuestTraining` is
 * separate and reads its kind and count from the recommended quest.
 */
#include "view/popup/army/TrainingBuilding.h"

#include "Ext/CCCommonUtils.h"
#include "controller/ArmyController.h"
#include "controller/FunBuildController.h"
#include "controller/LocalController.h"
#include "controller/QuestController.h"
#include "controller/QueueController.h"
#include "engine/base/BoxedValue.h"
#include "model/ArmyInfo.h"
#include "model/EffectId.h"
#include "model/FunBuildInfo.h"
#include "model/GlobalData.h"
#include "model/QuestInfo.h"
#include "model/QueueInfo.h"

#include <algorithm>
#include <climits>

namespace
{
// Adds up one figure over the city's buildings of a type; 0 when there is none. The last three
// digits of a key tell buildings of one type apart: 416000002 / 1000 is 416000.
int sumOf(int buildingType, int FunBuildInfo::*figure)
{
    int sum = 0;
    for (const auto& [key, building] : GlobalData::shared()->buildingMap)
    {
        if (key / 1000 == buildingType)
            sum += building.*figure;
    }
    return sum;
}

// The effect is added as a number of places, not as a percentage. The fraction is cut after the
// addition: 100 places and an effect of 12.5 make 112.
int withEffect(int places, int effect)
{
    return static_cast<int>(static_cast<float>(places) + CCCommonUtils::getEffectValueByNum(effect));
}
} // namespace

TrainingBuilding::TrainingBuilding(int buildKey) : key(buildKey)
{
    FunBuildController* city = FunBuildController::getInstance();
    const int bestKey = city->getMaxLvBuildByType(type());
    // Without such a building the level stays 0, so any kind with an unlock level above 0 counts
    // as locked.
    if (bestKey <= 0)
        return;
    const FunBuildInfo& best = city->getFunbuildById(bestKey);
    level = best.level;
    name = best.name;
    openArms = best.openArms;
}

// What it makes

std::vector<std::string> TrainingBuilding::kinds() const
{
    return ArmyController::getInstance()->getCreateSoldierIds(openArms, isFort());
}

int TrainingBuilding::bestOf(const std::vector<std::string>& ids) const
{
    int best = 0;
    int bestLevel = 0;
    // Going backwards and skipping only lower tiers lets an earlier kind of the same tier replace
    // a later one. With unlock levels 1, 4, 7, 7, 10 and a building of level 8, the last is
    // locked, index 3 is taken, then index 2, and 1 and 0 are too low: the result is 2.
    for (int index = static_cast<int>(ids.size()) - 1; index >= 0; --index)
    {
        const ArmyInfo* kind = record(ids[index]);
        if (isLocked(*kind) || kind->unlockLevel < bestLevel)
            continue;
        best = index;
        bestLevel = kind->unlockLevel;
    }
    return best;
}

ArmyInfo* TrainingBuilding::record(const std::string& id) const
{
    static ArmyInfo none;
    ArmyInfo* kind = isFort() ? ArmyController::findTraps(id) : ArmyController::findSoldiers(id);
    // The blank record is shared, and callers may write to it. It is emptied at each miss so that
    // nothing written earlier shows up again.
    return kind ? kind : &(none = ArmyInfo());
}

bool TrainingBuilding::isLocked(const ArmyInfo& kind) const
{
    return level < kind.unlockLevel;
}

// Its queue

int TrainingBuilding::busyQid() const
{
    const int queueType = CCCommonUtils::getQueueTypeByBuildType(type());
    return queueType == -1 ? QueueController::noQueue
                           : QueueController::getInstance()->getMinTimeQidByType(queueType);
}

bool TrainingBuilding::checkEmptyQuene() const
{
    const bool hasOwnQueue =
        isFort() || (type() >= FunBuildController::barracks && type() <= FunBuildController::siegeWorkshop);
    // A building outside the range of barracks that is not the trap workshop is judged by the
    // infantry queue.
    const int queueType = hasOwnQueue ? CCCommonUtils::getQueueTypeByBuildType(type()) : QueueInfo::infantry;
    for (auto& [qid, queue] : GlobalData::shared()->queueMap)
    {
        // An entry whose time has run out no longer blocks, even while it is still in the map.
        if (queue.type == queueType && queue.updateTime > queue.getTime())
            return false;
    }
    return true;
}

// Limits

int TrainingBuilding::getBatchMax()
{
    const int base = FunBuildController::getInstance()->m_trainBase;
    return withEffect(sumOf(FunBuildController::militaryTent, &FunBuildInfo::para1) + base,
                      EffectId::batchPlaces);
}

int TrainingBuilding::getMaxFort()
{
    return withEffect(sumOf(FunBuildController::wall, &FunBuildInfo::para1), EffectId::trapPlaces);
}

int TrainingBuilding::getStandingForts()
{
    int standing = 0;
    // A negative number counts as 0, so that it cannot cancel out other traps.
    for (const auto& [id, traps] : GlobalData::shared()->fortMap)
        standing += std::max(traps.free, 0);
    return standing;
}

// Both bonuses are percentages, and they multiply. For 4 hours, a kind of 60 seconds, an effect of
// 20 and workshops that sum to 10: 14400 * 1.2 * 1.1 / 60 = 316.8, cut to 316. The test for time
// also keeps the division from meeting a zero.
int TrainingBuilding::getFortCountByHour(const ArmyInfo& kind, int hours)
{
    if (kind.time <= 0)
        return 0;
    const float speed = 1 + CCCommonUtils::getEffectValueByNum(EffectId::trapSpeed) / 100;
    const float workshops = 1 + static_cast<float>(sumOf(trapWorkshop, &FunBuildInfo::para2)) / 100;
    return static_cast<int>(static_cast<float>(hours * 3600) * speed * workshops /
                            static_cast<float>(kind.time));
}

int TrainingBuilding::getFortRecommandCount(const ArmyInfo& kind)
{
    return getFortCountByHour(kind, 4);
}

int TrainingBuilding::getFortResourceTrainMax(const ArmyInfo& kind)
{
    const ResourceInfo& stock = GlobalData::shared()->resourceInfo;
    const std::pair<int, int> resources[] = {
        {stock.food, kind.food}, {stock.iron, kind.iron}, {stock.wood, kind.wood}, {stock.stone, kind.stone}};
    // The scarcest resource decides: 1000 food at 30 allows 33, 500 iron at 20 allows 25, so 25 it
    // is. A price of 0 sets no bound, and a kind that costs nothing gives `INT_MAX`.
    int limit = INT_MAX;
    for (const auto& [owned, price] : resources)
    {
        if (price > 0)
            limit = std::min(limit, owned / price);
    }
    return limit;
}

QuestTraining QuestTraining::current()
{
    const QuestInfo* quest = QuestController::getInstance()->getRecommendQuestNew();
    if (!quest || rowOf(quest->id)->getInt("function_type") != functionType)
        return {};
    const auto wanted =
        CCCommonUtils::splitString(CCCommonUtils::getPropById(quest->id, "soildertrain"), "|");
    // The property holds the id and the count with a bar between them. With fewer than two parts
    // the result is the empty one, as for a quest of another type.
    return wanted.size() < 2 ? QuestTraining() : QuestTraining{wanted[0], wholeOf(wanted[1])};
}

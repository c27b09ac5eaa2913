/*
 * Works out what a building takes and what the player lacks for it. The constructor goes through
 * resources, items, required buildings and the queue, notes each as a condition for the list and
 * adds up the gold for what is missing; listIn later makes rows of these conditions. The functions
 * at the end read the building table for the number allowed and for what each level unlocks.
 */
#include "view/popup/buildings/BuildCost.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/Everyday.h"
#include "Ext/NumberLists.h"
#include "controller/DragonBuildingController.h"
#include "controller/FunBuildController.h"
#include "controller/LocalController.h"
#include "controller/QueueController.h"
#include "engine/control/ScrollView.h"
#include "model/EffectId.h"
#include "model/GlobalData.h"
#include "model/QueueInfo.h"
#include "model/ToolInfo.h"

#include <algorithm>
#include <climits>

/** Each price may be the highest there is. */
static int addGold(int gold, int more)
{
    // The sum is made in 64 bits and cut to INT_MAX, as two large prices would overflow an int.
    return static_cast<int>(std::min<long long>(static_cast<long long>(gold) + more, INT_MAX));
}

BuildCost::BuildCost(const FunBuildInfo& building, Place place)
{
    const bool inCity = place == city;
    // The effect is a percentage that divides the time: 25 gives 1.25, and 1000 seconds become
    // 800.
    const double speed = 1 + CCCommonUtils::getEffectValueByNum(EffectId::buildSpeed) / 100.0;
    m_upTime = static_cast<int>(building.time / speed);

    // Each row refers to its own m_lack member, so the loop below writes straight into the object.
    // The order of the rows is the order in the list, from the bottom.
    const struct
    {
        int type;
        int cost;
        int& lack;
    } wanted[] = {
        {1, building.stone, m_lackStone},
        {2, building.iron, m_lackIron},
        {3, building.food, m_lackFood},
        {0, building.wood, m_lackWood},
    };
    for (const auto& [type, cost, lack] : wanted)
    {
        if (cost <= 0)
            continue;
        m_resources.push_back({UpgradeCell::resource, type, cost});
        // A cost of 500 with 300 in stock lacks 200; a larger stock gives 0, not a negative lack.
        lack = std::max(cost - CCCommonUtils::getCurResourceByType(type), 0);
        if (lack > 0)
            m_lackGold = addGold(m_lackGold, CCCommonUtils::getResGlodByType(type, lack));
    }
    for (const auto& [id, count] : pairsOf(building.item))
    {
        m_itemNeeds.push_back({UpgradeCell::item, id, count});
        ToolInfo& tool = toolOf(id);
        const int missing = count - tool.getCNT();
        if (missing > 0)
            m_lackGold = addGold(m_lackGold, static_cast<int>(static_cast<float>(missing) * tool.price));
    }
    for (const auto& [type, level] : pairsOf(building.building))
    {
        // Type and level are packed into one id by adding them: type 1000 at level 5 gives 1005.
        m_buildingNeeds.push_back(
            {inCity ? UpgradeCell::building : UpgradeCell::dragonBuilding, type + level, 0});
        // A building in the city counts for both places, one in the valley only for the valley.
        const bool stands =
            FunBuildController::getInstance()->isExistBuildByTypeLv(type, level) ||
            (!inCity && DragonBuildingController::getInstance()->isExistBuildByTypeLv(type, level));
        m_canBuild = m_canBuild && stands;
    }
    // Has to follow the loops above, which complete m_lackGold.
    m_instantGold = addGold(CCCommonUtils::getGoldByTime(m_upTime), m_lackGold);

    const int buildQueue = inCity ? QueueInfo::building : QueueInfo::valleyBuilding;
    auto* controller = QueueController::getInstance();
    m_qid = controller->canMakeItemByType(buildQueue, 1);
    if (m_qid != QueueController::noQueue)
        return;
    // No queue is free, so the one that ends first is taken. It becomes a condition only if the
    // map knows it.
    m_qid = controller->getMinTimeQidByType(buildQueue);
    if (GlobalData::shared()->queueMap.contains(m_qid))
        m_queues.push_back({inCity ? UpgradeCell::queue : UpgradeCell::dragonQueue, 3, m_qid});
}

void BuildCost::listIn(ScrollView* list, Node* frame, int buildId) const
{
    const float x = byScreen(30, 60);
    const float step = byScreen(46, 87);
    float y = byScreen(25, 50);
    list->removeAllChildren();
    for (const auto* conditions : {&m_resources, &m_itemNeeds, &m_buildingNeeds, &m_queues})
    {
        for (const auto& [kind, id, value] : *conditions)
        {
            UpgradeCell* row = UpgradeCell::create(kind, id, value, false);
            row->setPosition(x, y);
            row->setTouchNode(frame, buildId, UpgradeCell::buildingOwner);
            list->addChild(row);
            y += step;
        }
    }
    // After the last row y is a whole step too far, and part of that is taken back.
    y -= 23;
    const Size& size = frame->getContentSize();
    list->setContentSize({size.width, y});
    // Puts the top of the content at the top of the frame: 500 high in a frame of 300 starts at
    // -200.
    list->setContentOffset({0, size.height - y});
    list->setTouchEnabled(y >= size.height);
}

// Takes the count of the highest listed level that the main city has reached, in whatever order
// the levels stand. With 5 for 2 and 10 for 3, a city at level 7 allows 2. Below the first listed
// level "num" holds.
int getBuildLimit(const std::string& type)
{
    const ValueDict* row = rowOf(type);
    int limit = row->getInt("num");
    const int cityLevel = FunBuildController::getInstance()->getMainCityLv();
    int best = 0;
    for (const auto& [level, count] : exactPairsOf(row->getText("level_control")))
    {
        if (level <= best || level > cityLevel)
            continue;
        best = level;
        limit = count;
    }
    return limit;
}

// "1,11,12|3,13" gives two lists, {1, 11, 12} and {3, 13}.
std::vector<std::vector<std::string>> getUnlocks(const std::string& type)
{
    std::vector<std::vector<std::string>> unlocks;
    for (const std::string& entry :
         CCCommonUtils::splitString(CCCommonUtils::getPropById(type, "unlock_item"), "|"))
    {
        unlocks.push_back(CCCommonUtils::splitString(entry, ","));
        if (unlocks.back().empty())
            unlocks.pop_back();
    }
    return unlocks;
}

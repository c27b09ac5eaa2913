/*
 * Sends a troop of soldiers across the city in one of two ways: from a barracks along a stored
 * path to its drill square, or as a column through the gate in numbered lanes. init picks the way,
 * prepares depths and batches, and creates the soldiers, which march then sets walking with an
 * offset that keeps the formation. After that the soldiers' own notifications drive the code. In a
 * drill march they move the batch between depths and are counted as they stop, and the last one to
 * stop removes batch and layer. In a gate march an arrival hides its lane's batch.
 */
#include "scene/battle/MainCityArmy.h"

#include "Ext/CCBatchNode.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "controller/ArmyController.h"
#include "controller/FunBuildController.h"
#include "controller/GuideController.h"
#include "scene/battle/BattleSoldier2.h"
#include "view/shapes/OnStage.h"

#include <algorithm>
#include <cmath>
#include <utility>

namespace
{
constexpr int mostSoldiers = 52;
constexpr int gateDepth = 100000;
constexpr int chariotLane = 7;
constexpr float fastSpeed = 200;

/** What leaves each barracks. */
struct Troop
{
    int buildingType;
    int kind; // as the building controller counts them
    const char* art;
    Point step;
    float scale;
};

constexpr Troop troops[] = {{FunBuildController::barracks, 1, "a010", {20, 10}, 0.7f},
                            {FunBuildController::stable, 2, "a020", {40, 20}, 0.7f},
                            {FunBuildController::archeryRange, 3, "a060", {20, 10}, 0.7f},
                            {FunBuildController::siegeWorkshop, 4, "zhanche", {40, 20}, 0.6f}};

const Troop* troopOf(int buildingType)
{
    const auto* troop = std::ranges::find(troops, buildingType, &Troop::buildingType);
    return troop == std::end(troops) ? nullptr : troop;
}

/** What marches through the gate: two lanes a kind, for the first three soldiers and for the others. */
struct GateTroop
{
    const char* art;
    int lanes[2];
    Point step;
    float scale;
};

constexpr GateTroop gateTroops[] = {{"a010", {1, 2}, {20, 10}, 0.7f}, {"a010", {0, 0}, {20, 10}, 0.7f},
                                    {"a020", {3, 4}, {40, 20}, 0.7f}, {"zhanche", {7, 7}, {20, 10}, 0.6f},
                                    {"a060", {5, 6}, {20, 10}, 0.7f}, {"g0000", {0, 0}, {20, 80}, 0.6f}};

/** Troop and size of the gate's columns. */
constexpr std::pair<int, int> gateColumns[] = {{0, 6}, {4, 6}, {2, 6}, {3, 1}, {5, 1}};
} // namespace

MainCityArmy* MainCityArmy::create(Node* cityLayer, SpriteBatch* /*cityBatch*/, int buildingKey, int mode,
                                   bool plainNames)
{
    return createWith<MainCityArmy>(&MainCityArmy::init, cityLayer, buildingKey, mode, plainNames);
}

// Squares 0 to 44 form rows of fifteen, and within a row each three neighbours share a result from
// 0 to 4. Square 22 is the eighth of its row: 22 % 15 = 7, and 7 / 3 = 2. A number outside the
// range gives 0, which is also a valid result.
int MainCityArmy::findCurDrillsIndex(int square)
{
    return square >= 0 && square < 45 ? square % 15 / 3 : 0;
}

bool MainCityArmy::init(Node* cityLayer, int buildingKey, int mode, bool plainNames)
{
    Layer::init();
    observeOnStage(this, BattleSoldier2::setsOut, &MainCityArmy::checkZOrder, Missed::forget);
    observeOnStage(this, BattleSoldier2::hasStopped, &MainCityArmy::soldierStop, Missed::forget);
    observeOnStage(this, BattleSoldier2::hasLeft, &MainCityArmy::removeSoldier, Missed::forget);
    m_plainNames = plainNames;
    GuideController* guide = GuideController::share();
    // Read once here, so a tutorial step that changes later does not alter the speed of soldiers
    // already made.
    m_fastMarch =
        guide->isInTutorial() && (guide->getCurrentId() == "3071700" || guide->getCurrentId() == "3074100");
    // Either branch must leave at least one entry in m_zOrders before the first addBatch, which
    // reads the front one.
    const bool toGate = mode == throughGate;
    if (toGate)
        m_zOrders = {gateDepth};
    else if (!readPath(buildingKey))
        return false;

    m_soldierBatch = addBatch(cityLayer);
    if (toGate)
    {
        // A batch for each lane, keyed by the lane's number, so that removeSoldier can hide one
        // lane and leave the others showing.
        for (const auto& [lane, path] : FunBuildController::getInstance()->m_gateLanes)
            m_gateBatches[lane] = addBatch(cityLayer);
        // In this mode buildingKey is not a building but an index into gateColumns: 2 gives six
        // soldiers of gateTroops[2]. An index outside the table gives a single soldier of kind 0.
        const auto [kind, count] = buildingKey >= 0 && buildingKey < static_cast<int>(std::size(gateColumns))
                                       ? gateColumns[buildingKey]
                                       : std::pair(0, 1);
        for (int i = 0; i < count; ++i)
            MakeSoldier(kind, i, buildingKey);
        // m_soldierCount stays 0 here, so the count in soldierStop cannot match it and the layer
        // does not remove itself that way.
        return true;
    }
    const auto& trained = FunBuildController::getInstance()->m_soldiersShown;
    const auto batch = trained.find(buildingKey / 1000);
    // The power keeps large armies drawable: 1000 trained soldiers show as 11, and the cap of 52
    // is reached at about 80,000. With nothing recorded one soldier still marches.
    m_soldierCount = std::clamp(batch == trained.end() ? 0 : static_cast<int>(std::pow(batch->second, 0.35)),
                                1, mostSoldiers);
    for (int i = 0; i < m_soldierCount; ++i)
        MackSoldier(buildingKey / 1000, i);
    return true;
}

/** From the barracks to the drill square of their troops. */
bool MainCityArmy::readPath(int buildingKey)
{
    auto* buildings = FunBuildController::getInstance();
    // The key divided by 1000 is the building's type. Building, troop and a path for the
    // building's position must all be known, or init fails.
    const FunBuildInfo* building = buildings->getFunbuildById_2(buildingKey);
    const Troop* troop = troopOf(buildingKey / 1000);
    if (!building || !troop || !buildings->m_walkingPaths.contains(building->pos))
        return false;
    const auto kind = buildings->m_spotOfKind.find(troop->kind);
    const int square = kind == buildings->m_spotOfKind.end() ? 0 : kind->second;
    // Paths that start at one building differ by tens: position 3 with square 22 has drill index 2
    // and so looks up 3 + 10 * 2 = 23. The depths depend on the position alone.
    const auto path = buildings->m_walkingPaths.find(building->pos + 10 * findCurDrillsIndex(square));
    const auto depths = buildings->m_pathDepths.find(building->pos);
    if (path == buildings->m_walkingPaths.end() || depths == buildings->m_pathDepths.end() ||
        depths->second.empty())
        return false;
    m_zOrders = depths->second;
    m_path = path->second;
    // The stored path is shared by several squares, so the exact square is added as its last
    // point.
    if (square >= 0 && square < static_cast<int>(buildings->m_drillSpots.size()))
        m_path.push_back(buildings->m_drillSpots[square]);
    return true;
}

CCBatchNode* MainCityArmy::addBatch(Node* cityLayer)
{
    // The batch becomes a child of the city layer, not of this one, and therefore has to be
    // removed separately. The 10 above the first depth is the remainder that checkZOrder carries
    // along.
    CCBatchNode* batch = CCBatchNode::create();
    cityLayer->addChild(batch, m_zOrders.front() + 10);
    return batch;
}

// Soldiers

/** In blocks of nine, one after the other. */
void MainCityArmy::MackSoldier(int buildingType, int index)
{
    constexpr Point block[] = {{-1, 1}, {-1, 0}, {0, 1}, {-1, -1}, {0, 0}, {1, 1}, {0, -1}, {1, 0}, {1, -1}};
    // Not null here: readPath has already refused building types without a troop.
    const Troop* troop = troopOf(buildingType);
    // For the stable, index 10 takes entry 1, {-1, 0}, which the step {40, 20} turns into an
    // offset of (-40, 0).
    const Point place = block[index % 9];
    march(BattleSoldier2::create(m_soldierBatch, nullptr, 0, 0, troop->art, "NE"), m_path,
          {place.x * troop->step.x, place.y * troop->step.y}, troop->scale, index, 100,
          BattleSoldier2::walkAndStop);
}

void MainCityArmy::MakeSoldier(int kind, int index, int column)
{
    const GateTroop& troop = gateTroops[kind];
    const int lane = troop.lanes[index > 2 ? 1 : 0];
    const float first = column == 1 ? -10 : column == 2 ? -20 : 0;
    const int place = index % 6;
    // Two ranks of three: places 0 to 2 take the x of `first`, 3 to 5 that of the step, and y runs
    // from plus one step to minus one. Index 5 of column 0 with the step {20, 10} stands at (20,
    // -10).
    const Point offset(place < 3 ? first : troop.step.x, troop.step.y * static_cast<float>(1 - place % 3));
    march(BattleSoldier2::create(m_gateBatches[lane], nullptr, 0, 0, troop.art, "NE", false, m_plainNames,
                                 lane),
          FunBuildController::getInstance()->m_gateLanes[lane], offset, troop.scale, index, 70,
          BattleSoldier2::walkThroughGate);
}

// The path is taken by value because its points are shifted for this one soldier; the same offset
// on all of them keeps the formation along the way.
void MainCityArmy::march(BattleSoldier2* soldier, Path path, const Point& offset, float scale, int index,
                         float speed, int moveType)
{
    if (!soldier || path.empty())
        return;
    for (Point& point : path)
        point += offset;
    soldier->setSoldierPosition(path.front());
    addChild(soldier);
    soldier->setSprScale(scale);
    soldier->playAnimation(BattleSoldier2::move, 0);
    // The division is between integers, so indexes 0 to 8 pass 0, 9 to 17 pass 1.3, and so on for
    // each block of nine.
    soldier->moveToPosition(path, static_cast<float>(index / 9) * 1.3f, m_fastMarch ? fastSpeed : speed,
                            moveType);
}

// On their way

BattleSoldier2* MainCityArmy::ownSoldier(RefObject* soldier)
{
    auto* own = dynamic_cast<BattleSoldier2*>(soldier);
    // Notifications reach each army on the stage. Only soldiers that march added as children
    // belong to this one; without the test, armies would count each other's.
    return own && own->getParent() == this ? own : nullptr;
}

/** The column passes before and behind buildings. */
void MainCityArmy::checkZOrder(RefObject* soldier)
{
    const BattleSoldier2* own = ownSoldier(soldier);
    // The drill square added to the path may have no depth of its own; the batch then keeps the
    // one it has.
    if (!own || own->getPathIndex() >= static_cast<int>(m_zOrders.size()))
        return;
    const int depth = m_zOrders[own->getPathIndex()];
    // The soldiers share one batch, so whichever of them reports a new point moves the whole troop
    // to that depth.
    const int z = m_soldierBatch->getZOrder();
    if (z / 100 != depth)
        m_soldierBatch->setZOrder(z % 100 + depth);
}

void MainCityArmy::soldierStop(RefObject* soldier)
{
    BattleSoldier2* own = ownSoldier(soldier);
    if (!own)
        return;
    own->removeFromBatchNode(0.5f);
    if (++m_stoppedCount == m_soldierCount)
        changeBatchNode();
}

void MainCityArmy::changeBatchNode()
{
    // The batch hangs on the city layer and would stay behind if only this layer went. Removing
    // the layer comes last, since it may free this object.
    post(ArmyController::troopsChange);
    m_soldierBatch->removeFromParent();
    removeFromParent();
}

void MainCityArmy::removeSoldier(RefObject* /*soldier*/)
{
    // The lane comes from the building controller, not from the soldier in the notification. The
    // batch is only hidden, so its entry in m_gateBatches stays valid.
    const int lane = FunBuildController::getInstance()->m_lastArrivedGroup;
    if (const auto batch = m_gateBatches.find(lane); batch != m_gateBatches.end())
        batch->second->setVisible(false);
    if (lane == chariotLane)
        post("playCloseDoor");
}

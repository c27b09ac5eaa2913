/*
 * Turns the army's numbers into rows of small figures on the open drill grounds, and runs the gate
 * timelines, the patrols and the guard at the war entrance. refreshSoldiers collects the free
 * squares, deals them out to the arms and has addSoldierToMap place the figures in
 * m_soldierBatchNode, whose shader setBuffEff101 picks. People made here go into m_patrolPersons,
 * which removePatrols empties. A closing gate schedules its own resting timeline and then the
 * update of the troop that came home.
 */
#include "Ext/CCBatchNode.h"
#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCFlagWaveSprite.h"
#include "Ext/GUI/ShaderUtils.h"
#include "Ext/ScalarIn.h"
#include "controller/ArmyController.h"
#include "controller/FunBuildController.h"
#include "controller/GuideController.h"
#include "controller/SoundController.h"
#include "controller/WorldController.h"
#include "engine/draw/Sprite.h"
#include "engine/draw/SpriteBatch.h"
#include "engine/draw/Texture.h"
#include "engine/files/UserDefaults.h"
#include "engine/layout/AnimationManager.h"
#include "model/GlobalData.h"
#include "model/OtherAloneConfig.h"
#include "model/ToolInfo.h"
#include "scene/battle/BattleSoldier2.h"
#include "scene/battle/BattlefieldSceneNew.h"
#include "scene/battle/MainCityArmy.h"
#include "scene/cropscene/ElevatorCCB.h"
#include "scene/cropscene/FunBuild.h"
#include "scene/cropscene/ImperialScene.h"
#include "scene/cropscene/OpenDoorCCB.h"
#include "scene/cropscene/Person.h"
#include "view/popup/CrossServiceActivity/ServerWar.h"

#include <algorithm>

// The soldiers that are seen in the city, its gate and the drill grounds.

namespace
{
constexpr int battleTag = 101988;
constexpr int firstDrillGround = 21; // its slot
constexpr int soldiersOfASquare = 360;

/** How the soldiers of an arm stand in their square: steps from column to column and from row to row. */
struct Formation
{
    // Figure 7 in six columns is moved by 7 % 6 = 1 column step and 7 / 6 = 1 row step; with (18,
    // -9) and (-36, -18) it stands at (-18, -27) from the first figure.
    Point column, row;
    int columns;
};

struct Arm
{
    int type;
    const char* art;
    int soldiersOfAFigure;
    Formation facingEast, facingWest;
    Point offset; // facing east
};

// Facing west swaps the two steps and mirrors them in x for the arms 1, 2, 3 and 5: the column
// step (18, -9) becomes the row step (-18, -9). Arm 4 has a spacing of its own and stands there in
// a single file.
constexpr Arm arms[] = {{1, "a010", 20, {{18, -9}, {-36, -18}, 6}, {{36, -18}, {-18, -9}, 3}, {}},
                        {2, "a020", 45, {{24, -12}, {-48, -24}, 4}, {{48, -24}, {-24, -12}, 2}, {}},
                        {3, "a060", 20, {{18, -9}, {-36, -18}, 6}, {{36, -18}, {-18, -9}, 3}, {}},
                        {4, "zhanche", 120, {{36, -18}, {-28, -14}, 3}, {{36, -18}, {-36, -18}, 1}, {5, 5}},
                        {5, "a030", 20, {{18, -9}, {-36, -18}, 6}, {{36, -18}, {-18, -9}, 3}, {}}};
constexpr Arm otherArm = {0, "a020", 20, {{10, -5}, {-20, -10}, 6}, {{10, -5}, {-20, -10}, 6}, {}};

/** Square numbers: three rows of fifteen, of which each drill ground has three columns. */
std::vector<int> squaresOfGround(int ground)
{
    // Ground 1 has the squares 3, 4, 5, then 18, 19, 20, then 33, 34, 35.
    std::vector<int> squares;
    for (const int row : {0, 15, 30})
        for (const int column : {0, 1, 2})
            squares.push_back(row + 3 * ground + column);
    return squares;
}
} // namespace

// Marches

void ImperialScene::onPlayBattle()
{
    UserDefaults::shared()->setInt("IsGuideFrist" + player().uid, 1);
    setIsInStartFight(true);
    // While the battle lies in this layer, isBattleShown makes the city ignore taps.
    if (BattlefieldSceneNew* battle = BattlefieldSceneNew::create())
        m_battleLayer->addChild(battle, 0, battleTag);
    if (m_elevator)
        m_elevator->setVisible(false);
}

void ImperialScene::onPlayMoveTroops(int buildKey)
{
    if (MainCityArmy* column = MainCityArmy::create(m_touchLayer, m_soldierBatchNode, buildKey, 0, false))
        m_troopLayer->addChild(column);
}

void ImperialScene::playGuideTroopsReturn()
{
    auto* timelines = m_guideBoard ? dynamic_cast<AnimationManager*>(m_guideBoard->getUserObject()) : nullptr;
    if (!timelines)
        return;
    timelines->runAnimationsForSequenceNamed("play");
    SoundController::sharedSound()->playEffects("guide_soldiers_in");
}

void ImperialScene::playTroopsReturn(RefObject* /*unused*/)
{
    WorldController::getInstance()->updateTroop(WorldController::getInstance()->lastHomeMarchUuid);
}

void ImperialScene::troopRetrunRefreshSoldier(float /*unused*/)
{
    playTroopsReturn(nullptr);
}

// The gate

void ImperialScene::playDoor(const char* timeline)
{
    if (m_openDoor)
        m_openDoor->playTimeline(timeline);
}

void ImperialScene::playDoorOpenAni(RefObject* /*unused*/)
{
    // A second call while the gate stands open must not start the timeline again; playDoorCloseAni
    // clears the flag.
    if (m_doorOpened)
        return;
    playDoor("kai");
    m_doorOpened = true;
}

void ImperialScene::playDoorCloseAni(RefObject* /*unused*/)
{
    // The closing timeline gets two seconds before the resting one replaces it; a second after
    // that the troop is updated.
    scheduleOnce(&ImperialScene::playDoorNormalAni, 2);
    playDoor("guan");
    m_doorOpened = false;
    scheduleOnce(&ImperialScene::troopRetrunRefreshSoldier, 3);
}

void ImperialScene::playDoorNormalAni(float /*unused*/)
{
    playDoor("men");
}

// Drill grounds

/** Each stands on his ground while his troop is at home. */
void ImperialScene::hideCommander(RefObject* /*unused*/)
{
    if (GuideController::share()->isInTutorial())
        return;
    const std::vector<CurDrillsInfo> grounds = FunBuildController::getInstance()->getCurMarchDrillsInfo();
    for (int slot = 0; slot < slotCount; ++slot)
    {
        FunBuild* building = buildingAt(slot);
        const FunBuildInfo* info = building ? building->getBuildInfo() : nullptr;
        // Grounds are matched by uuid, not by slot. The first drill ground is left out here, and
        // unLockDrills hides the commander there.
        for (const CurDrillsInfo& ground : grounds)
            if (info && ground.uuid == info->uuid && ground.position != firstDrillGround)
                building->ifShowCommand(!ground.out);
    }
}

void ImperialScene::unLockDrills(RefObject* buildKey)
{
    const int key = numberIn(buildKey);
    FunBuild* ground = nodeOf(key);
    if (!ground)
        return;
    ground->unLockDrills();
    onUpgradeNewBuild(key);
    onResetBuild(key);
    // Fetched again, because the two calls above may leave another node, or none, under the key.
    ground = nodeOf(key);
    if (!ground)
        return;
    if (GuideController::share()->getCurrentId() == "3071301" || key % 1000 == firstDrillGround)
        ground->ifShowCommand(false);
}

void ImperialScene::refreshSoldiers(RefObject* /*unused*/)
{
    if (!m_soldierBatchNode)
        return;
    m_soldierBatchNode->removeAllChildren();
    m_soldiers.clear();
    hideCommander(nullptr);
    auto* buildings = FunBuildController::getInstance();
    buildings->m_spotOfKind.clear();

    std::vector<std::pair<int, int>> places; // the squares of the open grounds, with their ground
    for (const FunBuildInfo& ground : buildings->getCurDrillInfo(FunBuildController::drillGround))
    {
        if (!ground.isUnlocked || !ground.putId.empty())
            continue;
        for (const int square : squaresOfGround(ground.pos - firstDrillGround))
            places.emplace_back(square, ground.pos - firstDrillGround);
    }
    // Sorting by square number fills the first row across all open grounds before the second one
    // starts: with grounds 0 and 1 open the order is 0 to 5, 15 to 20, 30 to 35.
    std::ranges::sort(places);

    // The list must hold at least eight numbers: the squares of each arm in the first four, its
    // soldiers in the next four, both in the sequence of order below. So numbers[0] and numbers[4]
    // belong to arm 2.
    const std::vector<int> numbers = ArmyController::getInstance()->getSoldierSqerNum();
    int next = 0;
    constexpr int order[] = {2, 1, 3, 4};
    for (size_t i = 0; i < std::size(order); ++i)
    {
        int left = numbers[i + 4];
        for (int square = 0; square < numbers[i]; ++square)
        {
            // An arm with 800 soldiers and three squares shows 360, 360 and 80.
            const int soldiers = std::min(left, soldiersOfASquare);
            if (left >= soldiersOfASquare)
                left -= soldiersOfASquare;
            // When the places run out, the remaining squares stay undrawn. As places is sorted,
            // one square number beyond m_drillSpots means that the later ones lie beyond it as
            // well.
            if (next >= static_cast<int>(places.size()) ||
                places[next].first >= static_cast<int>(buildings->m_drillSpots.size()))
                continue;
            const auto [spot, ground] = places[next++];
            const Point& place = buildings->m_drillSpots[spot];
            // Each square of an arm overwrites the entry, so the spot of the last one drawn
            // remains.
            buildings->m_spotOfKind[order[i]] = spot;
            addSoldierToMap(order[i], soldiers, static_cast<int>(place.x), static_cast<int>(place.y), ground);
        }
    }
    // Arms that drew no square get an entry too, so that the map holds the types 1 to 4
    // afterwards.
    for (const int type : {1, 2, 3, 4})
        if (!buildings->m_spotOfKind.contains(type))
            buildings->m_spotOfKind[type] = next++;
}

void ImperialScene::addSoldierToMap(int armType, int count, int x, int y, int drillGround)
{
    const auto* found = std::ranges::find(arms, armType, &Arm::type);
    const Arm& arm = found == std::end(arms) ? otherArm : *found;
    const bool facesWest = drillGround <= 1;
    const Formation& formation = facesWest ? arm.facingWest : arm.facingEast;
    const Point first =
        Point(static_cast<float>(x), static_cast<float>(y)) + (facesWest ? Point() : arm.offset);
    // Rounds up: 80 soldiers of arm 1 give 4 figures, 81 give 5, and none give 0.
    const int figures = (count + arm.soldiersOfAFigure - 1) / arm.soldiersOfAFigure;
    for (int i = 0; i < figures; ++i)
    {
        BattleSoldier2* soldier =
            BattleSoldier2::create(m_soldierBatchNode, nullptr, 0, 0, arm.art, facesWest ? "NW" : "NE");
        if (!soldier)
            continue;
        soldier->setSoldierPosition(first + formation.column * static_cast<float>(i % formation.columns) +
                                    formation.row * static_cast<float>(i / formation.columns));
        soldier->setSprScale(0.9f);
        m_soldiers.emplace_back(soldier);
    }
}

// The entrance to the war between kingdoms

void ImperialScene::initMc2()
{
    // Both nodes are tested here because addWarGuard relies on them. The feedback board is set up
    // whether or not a war is due.
    if (ServerWar::isDue() && m_crossNode && m_mcNode2)
        addWarGuard();
    initFeedbackBoard();
}

void ImperialScene::addWarGuard()
{
    const Point gate = m_crossNode->getPosition();
    constexpr Point places[] = {{7, 0},  {36, 16},  {68, 34},  {90, 20},
                                {60, 5}, {34, -12}, {75, -25}, {129, 4}};
    for (size_t i = 0; i < std::size(places); ++i)
    {
        Sprite* guard = CCLoadSprite::createSprite(i < 6 ? "soldier_Pikeman.png" : "soldier_banner.png");
        guard->setPosition(gate + places[i]);
        m_buildBatchNode->addChild(guard);
    }
    for (const Point& place : {Point(49, 9), Point(103, 39)})
    {
        CCFlagWaveSprite* flag = CCFlagWaveSprite::create(CCLoadSprite::loadResource("soldier_flag.png"));
        if (!flag)
            continue;
        flag->setAnchorPoint({0, 1});
        flag->setFlipX(true);
        flag->setScale(0.2f);
        flag->setPosition(gate + place);
        m_flagWaveNode->addChild(flag);
    }
    constexpr int unseen = 1;
    constexpr int ofTheWar = 1;
    Person* speaker =
        Person::create(static_cast<int>(gate.x + 30), static_cast<int>(gate.y - 30), m_buildBatchNode,
                       m_mcNode2->getZOrder() * 1000, {}, 12, unseen, Person::soldier);
    if (!speaker)
        return;
    // Listed with the patrols, so that removePatrols takes the speaker away together with them.
    m_patrolPersons.emplace_back(speaker);
    speaker->onSetType(ofTheWar);
}

// Patrols

void ImperialScene::addPatrols(float /*unused*/)
{
    if (!m_mcNode3)
        return;
    // The two legs of the route add up to zero, so that a soldier comes back to where he started.
    const auto send = [this](int dx, int dy, const Point& way, float seconds)
    {
        const Point start = m_mcNode3->getPosition() + Point(static_cast<float>(dx), static_cast<float>(dy));
        if (Person* soldier =
                Person::create(static_cast<int>(start.x), static_cast<int>(start.y), m_buildBatchNode,
                               m_mcNode3->getZOrder() * 1000, {way, way * -1}, seconds, 0, Person::soldier))
            m_patrolPersons.emplace_back(soldier);
    };
    for (int row = 0; row < 6; ++row)
    {
        // Rows step by (30, -15) and columns by (-30, -15): row 0, column 0 starts at (-5, -65)
        // from m_mcNode3, row 1, column 1 at (-5, -95). Twelve soldiers share this route; the one
        // sent after the loops has his own.
        for (int column = 0; column < 2; ++column)
            send(-5 - column * 30 + row * 30, -65 - column * 15 - row * 15, {-200, 116}, 15);
    }
    send(0, 0, {120, 90}, 10);
}

void ImperialScene::removePatrols()
{
    for (Person* person : m_patrolPersons)
        person->onPersonDelete();
    // Emptied at once, so that no later call reaches a deleted person through the list.
    m_patrolPersons.clear();
}

/** A boost turns them to gold for as long as it lasts. */
void ImperialScene::setBuffEff101(RefObject* /*unused*/)
{
    // Leaves before the flag is set, so checkSoldierState still sees a difference and asks again
    // until there is a batch node to colour.
    if (!m_soldierBatchNode)
        return;
    setSoldierIsGolden(CCCommonUtils::hasSpeedEffect(ToolInfo::soldierLookStatus));
    const auto golden = getSoldierIsGolden() ? OtherAloneConfig::getGoldSoldierColorMatrix() : nullptr;
    // The identity matrix leaves colours as they are. It also serves when the boost is on but
    // there is no gold matrix.
    float plain[] = {1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1};
    Texture* sheet = m_soldierBatchNode->getTexture();
    ShaderUtils::applyShaderProgram(
        m_soldierBatchNode, ShaderUtils::getColorMatrixShaderGLProgram(golden ? golden.get() : plain,
                                                                       sheet && sheet->getAlphaTexture()));
}

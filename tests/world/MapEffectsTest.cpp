/*
 * Checks what moves or marks the map beyond its tiles: facing and losses of marching figures,
 * rally marks and win pictures, the shake that finds a monster, timed animations and an army's
 * attack. The first two tests call plain functions, while the others run on a loaded map, post
 * notifications or change shared data, let time pass and count the nodes left in the map's layers.
 * Values set in shared singletons outlive a step, so several tests put them back.
 */
#include "Ext/Everyday.h"
#include "kit/OnMap.h"

#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/GUI/CCLineBatchedLayer.h"
#include "controller/ShakeController.h"
#include "engine/draw/SpriteBatch.h"
#include "engine/files/UserDefaults.h"
#include "engine/particle/ParticleSystem.h"
#include "model/GlobalData.h"
#include "scene/world/MarchArmy.h"
#include "scene/world/MarchFigures.h"
#include "scene/world/ProgressTimeBar2.h"
#include "scene/world/RockSeaMonsterAni.h"
#include "scene/world/WildMonsterPopUp.h"

using MapEffects = OnMap;

// Neighbouring cases stand on both sides of a border: 22 is still W and 22.5 is SW, 112 is S and
// 112.5 is SW mirrored. Eastward ways reuse the western keys mirrored, and a negative angle is
// accepted.
TEST(MarchFigures, FaceTheWayOfTheirSector)
{
    const std::tuple<float, std::string, bool> cases[] = {
        {22, "W", false},  {22.5f, "SW", false}, {112, "S", false},  {112.5f, "SW", true}, {202, "W", true},
        {248, "NW", true}, {-90, "N", false},    {337, "NW", false}, {338, "W", false}};
    for (const auto& [angle, key, isMirrored] : cases)
    {
        EXPECT_EQ(MarchFigures::facingOf(angle).key, key) << angle;
        EXPECT_EQ(MarchFigures::facingOf(angle).isMirrored, isMirrored) << angle;
    }
}

TEST(MarchFigures, FallInTheShareOfTheDead)
{
    // Columns are figures, troops, dead and fallen. Half of 900 dead fells 3 of 6 figures. No
    // troops means no fallen instead of a division by zero, and INT_MAX dead of 5 fells no more
    // than the 6 there are.
    const int cases[][4] = {
        {6, 900, 450, 3}, {6, 900, 900, 6}, {20, 10, 5, 9}, {6, 0, 5, 0}, {6, 5, INT_MAX, 6}};
    for (const auto& [figures, troops, dead, fallen] : cases)
        EXPECT_EQ(std::ssize(MarchFigures::pickFallen(figures, troops, dead)), fallen)
            << dead << " of " << troops;
}

TEST_F(MapEffects, MarksComeAndGoWithWhatTheyStandFor)
{
    PlayerInfo& player = GlobalData::shared()->playerInfo;
    player.setAllianceId("a1");
    player.allianceInfo.leaderPoint = static_cast<int>(at(allyCity));
    // Moving the point must replace the mark, so the count stays 1 from farm to sawmill, and 0
    // takes mark and line away.
    for (const unsigned rallyPoint : {at(farm), at(sawmill), 0u})
    {
        player.allianceInfo.rallyPoint = static_cast<int>(rallyPoint);
        post("msg_mark_line_al");
        EXPECT_EQ(map()->m_marchMarkBatch->getChildrenCount(), rallyPoint ? 1 : 0);
        EXPECT_EQ(map()->m_routeLineLayer->getChildren().front()->getChildrenCount(), rallyPoint ? 1 : 0);
    }
    player.allianceInfo.rallyPoint = static_cast<int>(at(farm));
    post("msg_mark_line_al");
    // Forces the whole map to be cleared and loaded again; the mark has to be there afterwards
    // without another notification.
    map()->m_needClearAll = true;
    map()->m_map->updateDynamicMap(DynamicTiledMap::allInView);
    awaitArea();
    EXPECT_EQ(map()->m_marchMarkBatch->getChildrenCount(), 1) << "the map has been drawn anew";
    player.allianceInfo.rallyPoint = 0;
    post("msg_mark_line_al");

    // Kingdom, wins and visible pictures. They need a kingdom from 5000 up and at least 3 wins; a
    // fourth win adds none, and falling back to 0 hides those already shown. Visible nodes are
    // counted because hidden ones may stay in the batch.
    const int cases[][3] = {{4999, 3, 0}, {5000, 2, 0}, {5000, 3, 3}, {5000, 4, 3}, {5000, 0, 0}};
    const int home = player.currentServerId;
    for (const auto& [kingdom, wins, pictures] : cases)
    {
        player.currentServerId = kingdom;
        tile(enemyCity).winNum = wins;
        map()->updateWinNum(at(enemyCity));
        EXPECT_EQ(std::ranges::count_if(map()->m_winNumberBatch->getChildren(), &Node::isVisible), pictures)
            << wins << " wins in " << kingdom;
    }
    player.currentServerId = home;
}

TEST_F(MapEffects, AShakeLeadsToOneMonsterAVisitAndItsGuideComesOnceADay)
{
    // Two are on offer, yet both shakes must end at the second one, not move on to the boss.
    ShakeController::getInstance()->m_monsters = {{at(boss), 0}, {at(monster), 0}};
    for (int shake = 0; shake < 2; shake++)
    {
        post("findMonsterSetDataEnd");
        pass(2.2s);
        EXPECT_LT(onScreen(monster).distance({width / 2, height / 2}), 70);
    }
    ShakeController::getInstance()->m_monsters.clear();
    top<WildMonsterPopUp>()->closeSelf();

    GlobalData::shared()->shakeGuideValue = 1;
    // A day has 86400 seconds: one second less is too early for the guide.
    for (const int ago : {86399, 86400})
    {
        UserDefaults::shared()->setInt("shakeTime", worldTime() - ago);
        EXPECT_EQ(WorldMapView::canShowShakeGuide(), ago == 86400);
    }
}

TEST_F(MapEffects, WhatTimesItselfEndsByItself)
{
    Node* stage = Node::create();
    map()->addChild(stage);
    EXPECT_FLOAT_EQ(RockSeaMonsterAni::create(stage, 1)->attack({}, {500, 0}, 0.1f, 0.4f), 1.2f);
    ProgressTimeBar2* countdown = ProgressTimeBar2::create(5, "goldSoldier");
    stage->addChild(countdown);
    pass(5.5s);
    EXPECT_TRUE(countdown->isVisible());
    pass(1.6s);
    EXPECT_FALSE(countdown->isVisible());
    // The countdown hides but stays a child, so it is the one node left; whatever the attack put
    // on the stage must be gone.
    EXPECT_EQ(stage->getChildrenCount(), 1);
}

TEST_F(MapEffects, AnArmyInRowsSurroundsItsTargetAndLosesItsDead)
{
    MarchInfo march;
    march.startPointIndex = static_cast<int>(at(enemyCity));
    march.endPointIndex = static_cast<int>(at(ownCity));
    // On the way back the start is the attacked city, so the soldiers are later expected round
    // enemyCity.
    march.stateType = MarchState::returning;
    march.targetType = WorldCityType::city;
    // Only the last entry has losses, 5 of 5, which is why no catapults remain after the attack;
    // before it, the dead still march along.
    march.soldiers = march.leaderSoldiers = {{1, {1, 10000, 0}}, {3, {3, 9999, 0}}, {4, {4, 5, 5}}};
    Node* head = Node::create();
    head->setPosition(world->getCrossPointAtCity(march, -1));
    map()->m_zombieLayer->addChild(head);
    const CCSafeObject<MarchArmy> army = MarchArmy::create(march, head);
    EXPECT_EQ(head->getChildrenCount(), 1 + 2 * 5 + 4 + 1);

    army->attck();
    pass(8s);
    EXPECT_FALSE(head->getChildByTag(MarchFigures::catapults));
    // Soldiers are placed relative to the head, so the city's point is brought into the head's
    // coordinates before distances are taken.
    const Point city = map()->viewPointOf(at(enemyCity)) + Point(0, 64) - head->getPosition();
    for (const Node* soldier : head->getChildren())
        if (soldier->getTag() == MarchFigures::infantry)
            EXPECT_LT(soldier->getPosition().distance(city), 150);
}

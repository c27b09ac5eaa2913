/*
 * Checks how the world map draws marches and how it reacts to taps on them. A test pushes a march
 * in the server's place, lets frames or seconds pass, and then looks up the nodes that the map
 * keeps under the march's tag: the route line, the army with its figures, and the separate layers
 * for carts, zombies and battles. A later push with the same uuid sends the march back, with or
 * without a fight. Figures and positions depend on the time since the push, so the waits within a
 * test add up, and changing one shifts what the checks after it see.
 */
#include "kit/Find.h"
#include "kit/OnMap.h"
#include "kit/ServerData.h"
#include "kit/Told.h"

#include "Ext/CCBatchNode.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/CCLineBatchedLayer.h"
#include "Ext/GUI/CCLineBatchedSprite.h"
#include "controller/LocalController.h"
#include "controller/QueueController.h"
#include "engine/base/BoxedValue.h"
#include "engine/draw/SpriteBatch.h"
#include "engine/node/Scene.h"
#include "model/GlobalData.h"
#include "scene/world/FavoriteList.h"
#include "scene/world/MarchZombie.h"
#include "scene/world/MoveToView.h"
#include "scene/world/TroopInfoPanel.h"
#include "scene/world/WildMonsterPopUp.h"
#include "scene/world/WorldMarch.h"
#include "view/popup/hud/UIComponent.h"
#include "view/popup/queues/BuildQueueView.h"

namespace
{
// Bare JSON members without braces, to be pasted into a larger object. The totals matter to the
// checks: the 900 of armId 0 appear as six infantry figures, and as three once 450 of them are
// dead.
constexpr const char* fourKinds = R"("army": [{"armId": 0, "total": 900}, {"armId": 1, "total": 300},
                                              {"armId": 2, "total": 300}, {"armId": 3, "total": 50}])";

/** Marches that the test pushes in the server's place. */
class MarchesOnMap : public OnMap
{
protected:
    // The clock counts in milliseconds, so a course of 12 seconds ends at now + 12000. Both ends
    // are written as tile indexes, not as coordinates.
    std::string course(const Point& from, const Point& to, int seconds) const
    {
        const auto now = static_cast<long long>(world->getTime());
        return json(R"("sp": ?, "dp": ?, "st": ?, "et": ?)", at(from), at(to), now, now + seconds * 1000);
    }
    // The members come as finished JSON text that takes the place of the dots. Two frames run
    // after the push, so that callers can check its result at once.
    void push(const std::string& key, const std::string& uuid, const std::string& members)
    {
        server.pushes(key, json(R"({"uuid": ?, ...})", uuid, members));
        frame();
        frame();
    }
    // Looks the record up after the push; at() throws if the world has not taken the march in,
    // which ends the test there. The reference points into marchInfo and is good only while that
    // record exists.
    MarchInfo& send(const std::string& uuid, const Point& from, const Point& to, int seconds,
                    const std::string& members)
    {
        push("push.world.march", uuid, course(from, to, seconds) + ", " + members);
        return world->marchInfo.at(uuid);
    }
    // Null when the map draws no line for the march, as during a battle; tests rely on that.
    static Sprite* lineOf(const MarchInfo& march)
    {
        return dynamic_cast<Sprite*>(map()->m_routeLineLayer->getChildByTag(march.marchTag));
    }
    // Searches m_marchBatch alone. Carts and zombies are kept in other layers, and an army that
    // fights for the throne moves to m_lowerMarchBatch, so it is no longer found here.
    static Node* armyOf(const MarchInfo& march) { return map()->m_marchBatch->getChildByTag(march.marchTag); }
    // Figures of one kind share their tag, which is why they are counted here, while getChildByTag
    // gives just one of them. Hidden figures are children, too, and must be left out.
    static int shown(const Node* army, int kind)
    {
        const auto isShown = [kind](const Node* one) { return one->getTag() == kind && one->isVisible(); };
        return static_cast<int>(std::ranges::count_if(army->getChildren(), isShown));
    }
};
} // namespace

TEST_F(MarchesOnMap, TheLineTellsWhoseMarchItIsAndATapMakesTheCameraFollow)
{
    const std::string army = json(R"(..., "tType": 1)", fourKinds);
    const Point north = {414, 506};
    struct Case
    {
        MarchInfo& march;
        Color3B colour;
    };
    // The sends run in the order of the list, since a braced list is evaluated from left to right.
    // Green is expected for oType 0 and 1. With oType 2 a line is red if it threatens the own
    // city, but white for mType 3 and for a march to the sawmill.
    const Case cases[] = {
        {send("mine", ownCity, {426, 518}, 12, army + R"(, "oType": 0)"), {0, 255, 0}},
        {send("ally", allyCity, ownCity, 20, army + R"(, "oType": 1)"), {0, 255, 0}},
        {send("foe", north, ownCity, 12, army + R"(, "oType": 2)"), {255, 0, 0}},
        {send("scout", enemyCity, ownCity, 20, R"("oType": 2, "mType": 1, "tType": 1)"), {255, 0, 0}},
        {send("trade", {424, 509}, ownCity, 20, R"("oType": 2, "mType": 3, "tType": 1)"), {255, 255, 255}},
        {send("cart", enemyCity, sawmill, 8, R"("oType": 2, "tType": 3)"), {255, 255, 255}}};
    for (const Case& each : cases)
    {
        ASSERT_TRUE(lineOf(each.march)) << each.march.uuid;
        EXPECT_EQ(lineOf(each.march)->getColor(), each.colour) << each.march.uuid;
    }
    Node* mine = armyOf(cases[0].march);
    EXPECT_EQ(shown(mine, MarchFigures::catapults), 0) << "the rear is still in the city";
    // The figure exists from the start and is merely invisible, so its place can be asked for. A
    // tap there must not open the army's panel.
    const Node* unseen = mine->getChildByTag(MarchFigures::catapults);
    EXPECT_FALSE(map()->chkShowTroopInfo(mine->convertToWorldSpace(unseen->getPosition())));
    // Half of the 12 seconds, by which time the whole army has left the city.
    pass(6s);
    EXPECT_EQ(shown(mine, MarchFigures::infantry), 6);
    EXPECT_EQ(shown(mine, MarchFigures::catapults), 1);
    picture("marches");

    touch(mine->getChildByTag(MarchFigures::archers));
    pass(1s);
    // The army has walked on for a second since the tap, so it is in the middle of the screen only
    // if the camera moves with it.
    const Point head = mine->getParent()->convertToWorldSpace(mine->getPosition());
    EXPECT_LT(head.distance({width / 2, height / 2}), 2);

    touch({320, 900}); // closes its panel
    pass(500ms);
    // Entry 4 is "trade", which is drawn in m_soldierBatch rather than m_marchBatch. Keep the
    // index in step with the list above.
    const Node* cart = map()->m_soldierBatch->getChildByTag(cases[4].march.marchTag);
    touch(cart->getParent()->convertToWorldSpace(cart->getPosition()));
    EXPECT_EQ(map()->m_followMarchId, "trade");
    EXPECT_EQ(map()->m_ringLayer->getChildrenCount(), 0) << "the tile below has been tapped, too";

    // Set before the push, so that the new line is made with it. The same kind of march was red
    // above and must now be blue.
    GlobalData::shared()->playerInfo.colorblind = true;
    EXPECT_EQ(lineOf(send("foe2", north, ownCity, 60, army + R"(, "oType": 2)"))->getColor(),
              Color3B(0, 0, 255));
}

TEST_F(MarchesOnMap, WhatPassesBelowTheMapsButtonsLeavesThemTheTap)
{
    lookAt({410, 500}); // from here the arrow leads home
    // An hour's course keeps both marches under way, and almost still, while the buttons are tried
    // one after another.
    MarchInfo& cart = send("cart", farm, allyCity, 3600, R"("oType": 2, "mType": 3, "tType": 1)");
    const MarchInfo& knights = send("knights", farm, allyCity, 3600, R"("oType": 2, "mType": 8, "tType": 1)");
    map()->createDragonNode(cart);
    Node* figures[] = {map()->m_soldierBatch->getChildByTag(cart.marchTag),
                       map()->m_zombieLayer->getChildByTag(knights.marchTag)->getChildren().front()};

    const UIComponent* hud = UIComponent::getInstance();
    // The globe counts as done when its hint appears; no minimap has to open here. The arrow's tap
    // takes the view to the own city, which would spoil the view chosen above for it, so it comes
    // last.
    const struct
    {
        const char* name;
        Node* button;
        std::function<bool()> isDone;
    } cases[] = {{"coordinates", hud->m_coordBG, [] { return dynamic_cast<MoveToView*>(top()) != nullptr; }},
                 {"star", hud->m_faveBG, [] { return dynamic_cast<FavoriteList*>(top()) != nullptr; }},
                 {"globe", hud->m_miniBG, [] { return takeHints() == localText("E100091"); }},
                 {"arrow", map()->m_directionArrow, [] {
                      return onScreen(ownCity).distance({width / 2, height / 2}) < 1;
                  }}};
    for (const auto& each : cases)
    {
        const Size size = each.button->getContentSize();
        const Point place = each.button->convertToWorldSpace({size.width / 2, size.height / 2});
        // The two figures have different parents, so the button's place on the screen is converted
        // for each of them.
        for (Node* figure : figures)
            figure->setPosition(figure->getParent()->convertToNodeSpace(place));
        frame(); // the cart's button and the dragon follow it
        touch(place);
        pass(1s);
        EXPECT_TRUE(each.isDone()) << each.name;
        // Without this check a tap that reached both the button and the cart would pass unnoticed.
        EXPECT_EQ(map()->m_followMarchId, "") << each.name;
        closeAll(1s);
    }
}

TEST_F(MarchesOnMap, ADragonFliesOverTheArmyThatItJoins)
{
    const std::pair<Point, int> marches[] = {
        {{426, 518}, 1}, {{414, 516}, 8}, {{426, 504}, 1}, {{414, 504}, 8}};
    // The tile index makes the uuids differ. The value of json_data is itself JSON kept as a
    // string, hence the json() within json().
    for (const auto& [target, level] : marches)
        send("to" + std::to_string(at(target)), ownCity, target, 24,
             json(R"(..., "oType": 0, "tType": 1, "mydragon": {"json_data": ?})", fourKinds,
                  json(R"([{"itemid": "5030000", "level": ?}])", level)));
    pass(9s);
    picture("dragons");
    // Goes through all records of the world, so a march without a dragon must not be added to this
    // test.
    for (const auto& [uuid, march] : world->marchInfo)
    {
        const Node* army = armyOf(march);
        ASSERT_EQ(shown(army, MarchFigures::dragon), 1) << uuid;
        const auto textureOf = [army](int kind)
        { return dynamic_cast<Sprite*>(army->getChildByTag(kind))->getTexture(); };
        EXPECT_NE(textureOf(MarchFigures::dragon), textureOf(MarchFigures::infantry)) << "its own sheet";
    }
}

TEST_F(MarchesOnMap, TheArrowHomeMakesRoomForTheirCards)
{
    const Sprite* arrow = map()->m_directionArrow;
    lookAt({410, 500}); // the city lies straight below
    // Remembered before there is a march, as the place to which the arrow has to return.
    const float low = arrow->getPositionY();
    send("mine", ownCity, {426, 518}, 20, R"("oType": 0, "tType": 1)");
    const auto* card = findIn<BuildQueueView>(UIComponent::getInstance());
    ASSERT_TRUE(card);
    picture("arrow-above-marches");
    // The lower edge of the arrow is compared with the upper edge of the card. The first is in the
    // space of the arrow's parent and the second in that of the screen, so the two must coincide.
    EXPECT_GT(arrow->boundingBox().minY(),
              card->convertToWorldSpace(Point(0, card->getContentSize().height)).y);

    // The records have to be gone before the notice is posted. No frame passes before the check,
    // so the arrow must come down while the notice is being handled.
    WorldController::getInstance()->marchInfo.clear();
    post(QueueController::queueRemove);
    EXPECT_EQ(arrow->getPositionY(), low);
}

TEST_F(MarchesOnMap, TroopsBeforeAMonstersHeadTakeTheTap)
{
    const MarchInfo& march =
        send("mine", ownCity, {426, 518}, 12, json(R"(..., "tType": 1, "oType": 0)", fourKinds));
    pass(6s);
    Node* army = armyOf(march);
    const Node* archers = army->getChildByTag(MarchFigures::archers);
    lookAt(monster);
    // A point 80 above the monster's tile, where its picture covers the ground behind it.
    const Point head = map()->viewPointOf(at(monster)) + Point(0, 80);
    const Point place = army->convertToWorldSpace(archers->getPosition());
    // Moves the whole army so that its archers stand on the head. With the archers at (300, 200)
    // and the head at (500, 280) on the map, the army shifts by (200, 80).
    army->setPosition(army->getPosition() + head - map()->m_map->convertToNodeSpace(place));
    // These handlers take points of the map, unlike touch(), which takes points of the screen.
    map()->onSingleTouchBegin(head);
    map()->onSingleTouchEnd(head);
    pass(500ms);
    EXPECT_TRUE(findIn<TroopInfoPanel>(scene()));
}

TEST_F(MarchesOnMap, TheCardOfAMonsterHidesTheArmyThatStandsBeforeIt)
{
    const MarchInfo& march =
        send("mine", ownCity, {426, 518}, 12, json(R"(..., "tType": 1, "oType": 0)", fourKinds));
    pass(6s);
    lookAt(monster);
    Node* army = armyOf(march);
    const Node* archers = army->getChildByTag(MarchFigures::archers);
    // The tile's own point, without the 80 that the previous test adds: here the monster must win
    // the tap.
    const Point feet = map()->viewPointOf(at(monster));
    const Point place = army->convertToWorldSpace(archers->getPosition());
    army->setPosition(army->getPosition() + feet - map()->m_map->convertToNodeSpace(place));
    // Only the end of the touch is sent, so the tapped tile has to be set by hand first.
    map()->m_touchTilePoint = monster;
    map()->onSingleTouchEnd(feet);
    pass(1s);
    EXPECT_TRUE(top<WildMonsterPopUp>());
    picture("WildMonster-army");
    EXPECT_FALSE(findIn<TroopInfoPanel>(scene()));
}

TEST_F(MarchesOnMap, AnArmyWaitsAtTheWallFightsForTenSecondsAndWalksHome)
{
    MarchInfo& march = send("m", ownCity, enemyCity, 2, json(R"(..., "tType": 1)", fourKinds));
    // Slightly longer than the course of 2 seconds: the army has arrived, but no result has come
    // yet, so it must stand at the wall instead of vanishing.
    pass(2.2s);
    ASSERT_TRUE(armyOf(march));
    EXPECT_LT(armyOf(march)->getPosition().distance(world->getCrossPointAtCity(march, -1)), 10);

    // The same uuid, now with the ends swapped. The way home takes 14 seconds from now, of which
    // the fight uses the first ten.
    push("push.world.march.win", "m",
         course(enemyCity, ownCity, 14) + R"(, "fight": 1, "atkTotal": 100, "atkRemain": 60, "defTotal": 80,
         "army": [{"armId": 0, "total": 900, "dead": 450}, {"armId": 2, "total": 300}, {"armId": 3, "total": 50}])");
    EXPECT_FALSE(lineOf(march));
    pass(5.3s);
    picture("battle");
    const Node* commander = armyOf(march)->getChildByTag(MarchFigures::commander);
    const Node* bar = commander->getChildByTag(MarchFigures::commander);
    ASSERT_TRUE(bar);
    // The attackers fall from 100 to 60 during the ten seconds. After 5.3 of them 100 - 40 * 0.53
    // gives about 79, which the tolerance of 4 allows. The label is the bar's last child.
    EXPECT_NEAR(wholeOf(dynamic_cast<CCLabelQJ*>(bar->getChildren().back())->getString()), 80, 4);
    EXPECT_EQ(map()->m_hpBatch->getChildrenCount(), 1);
    pass(4.4s);
    // After 9.7 seconds the fight is almost over, and with 450 of 900 dead half of the six figures
    // are left.
    EXPECT_EQ(shown(armyOf(march), MarchFigures::infantry), 3);

    pass(1s);
    EXPECT_TRUE(lineOf(march));
    EXPECT_EQ(map()->m_hpBatch->getChildrenCount(), 0);
    // Some 16.7 seconds since the result, past the end of the 14 second course, so the record and
    // all nodes of the march must be gone.
    pass(6s);
    EXPECT_FALSE(world->findMarch("m"));
    EXPECT_EQ(map()->m_marchBatch->getChildrenCount(), 0);
    EXPECT_TRUE(map()->m_marchSprites.empty());
}

TEST_F(MarchesOnMap, ASenselessMarchHarmsNoOther)
{
    const std::string army = json(R"(..., "oType": 2, "tType": 1)", fourKinds);
    for (int i = 0; i < 21; i++) // more than a frame draws, of a method without a picture
        server.pushes("push.world.march", json(R"({"oType": 2, "mType": 77, "uuid": ?, ...})",
                                               "a" + std::to_string(i), course(farm, sawmill, 60)));
    // Three odd courses: one without length, one without duration and one from outside the map.
    // Dividing by the length or the duration would give no usable number.
    const MarchInfo& still = send("equal ends", enemyCity, enemyCity, 60, army);
    const MarchInfo& instant = send("no time", enemyCity, farm, 0, army);
    const MarchInfo& astray = send("off the map", {-5, -5}, farm, 60, army);
    pass(1s);
    for (const MarchInfo* march : {&still, &astray})
    {
        ASSERT_TRUE(armyOf(*march)) << march->uuid;
        // The length is not finite if either coordinate is infinite or not a number, so one check
        // covers both.
        EXPECT_TRUE(std::isfinite(armyOf(*march)->getPosition().length())) << march->uuid;
    }
    EXPECT_FALSE(armyOf(instant));

    // A total of 0 with 5 dead, on a course without length or duration: shares of the total must
    // not be worked out by a plain division.
    push("push.world.march.fail", "equal ends", course(enemyCity, enemyCity, 0) + R"(, "fight": 1,
         "army": [{"armId": 0, "total": 0, "dead": 5}])");
    pass(3s);
    EXPECT_FALSE(world->findMarch("equal ends"));
    // The one left is the army from off the map, whose course lasts 60 seconds.
    EXPECT_EQ(map()->m_marchBatch->getChildrenCount(), 1);
}

TEST_F(MarchesOnMap, BattlesEndWhenTheirRecordsGo)
{
    send("army", allyCity, enemyCity, 60,
         json(R"(..., "oType": 2, "tType": 1, "school_effect": 3)", fourKinds));
    const MarchInfo& knights = send("knights", farm, ownCity, 60, R"("oType": 2, "mType": 8, "tType": 1)");
    send("scout", farm, sawmill, 60, R"("oType": 2, "mType": 1, "tType": 3, "slowDown": true)");
    const Node* zombies = map()->m_zombieLayer->getChildByTag(knights.marchTag);
    ASSERT_TRUE(zombies);
    EXPECT_EQ(zombies->getChildrenCount(), 6);
    push("push.world.march.win", "army", course(enemyCity, allyCity, 60));
    push("push.world.march.win", "knights", course(ownCity, farm, 60));
    pass(3s);
    picture("zombies");
    // Holds a reference of its own, so that the arrow outlives the zombies and its count can still
    // be read at the end.
    const CCSafeObject<Node> arrow = zombies->getChildren().back();

    // Comes about 3 seconds after the results, in the middle of the ten second battles, so their
    // effects are still running when the records go.
    world->doWhenBackToGame(nullptr, false);
    pass(2s);
    EXPECT_TRUE(map()->m_zombies.empty());
    EXPECT_TRUE(map()->m_marchSprites.empty());
    EXPECT_EQ(map()->m_marchEffectNode->getChildrenCount(), 0) << "an unseen button would swallow taps";
    // The one reference left is that of the variable above.
    EXPECT_EQ(arrow->retainCount(), 1u) << "an arrow whose flight was cut short lives on";
}

TEST_F(MarchesOnMap, ACityBurnsOnlyWhereTheMapHasBeenToldOfIt)
{
    // Counts the burning groups by the range of their tags. The tag of type 1 with index 0 serves
    // as the width of a type's range: if it were 1000 and the fires began at 5000, tags from 5000
    // up to 5999 would count. Groups that have been emptied do not.
    const auto fires = []
    {
        const unsigned first = WorldMapView::getBatchTag(BatchTagType::CityFire, 0);
        const unsigned end = first + WorldMapView::getBatchTag(static_cast<BatchTagType>(1), 0);
        return std::ranges::count_if(
            map()->m_commonParticles.byTag, [&](const auto& group)
            { return group.first >= first && group.first < end && !group.second.empty(); });
    };
    send("near", allyCity, enemyCity, 60, R"("oType": 2, "tType": 1)");
    send("far", allyCity, {900, 900}, 60, R"("oType": 2, "tType": 1)");
    // Taken after both marches are on the map, so that only the results can change the number.
    const auto before = fires();
    push("push.world.march.win", "far", course({900, 900}, allyCity, 60));
    EXPECT_EQ(fires(), before);
    push("push.world.march.win", "near", course(enemyCity, allyCity, 60));
    EXPECT_EQ(fires(), before + 1);
}

TEST_F(MarchesOnMap, ATowerShootsAtWhoComesForItsAlliance)
{
    WorldCityInfo& tower = tile(sawmill);
    tower.towerInfo.state = AAreaState::ungarrisoned;
    tower.territoryAllianceId = "a9";
    tower.territoryAbbr = "NIN";
    // Puts every known tile under this tower, so the course of a march does not decide whether it
    // is shot at.
    for (auto& [index, ground] : world->cityInfo)
    {
        ground.isTowerCovered = true;
        ground.coveringTowers[0] = tower.cityIndex;
    }
    // A march is shot at if its tali is the tower's alliance and its asn differs from the tower's
    // NIN. The last entry meets both conditions but is spared for its mType 1.
    const std::pair<std::string, bool> cases[] = {{R"("tali": "a9", "asn": "WLF")", true},
                                                  {R"("tali": "a9", "asn": "NIN")", false},
                                                  {R"("tali": "a1", "asn": "WLF")", false},
                                                  {R"("tali": "a9", "asn": "WLF", "mType": 1)", false}};
    std::vector<int> tags;
    for (const auto& [members, isShot] : cases)
        tags.push_back(send(std::to_string(tags.size()), emptyLand, enemyCity, 60,
                            members + R"(, "oType": 2, "tType": 1)")
                           .marchTag);
    pass(1.2s);
    for (size_t i = 0; i < tags.size(); i++)
        EXPECT_EQ(map()->m_towerAttackBatch->getChildByTag(tags[i]) != nullptr, cases[i].second)
            << cases[i].first;
}

TEST_F(MarchesOnMap, AnAttackerThatOverstepsTheOutlineTurnsWithoutTheServer)
{
    const std::pair<std::string, bool> cases[] = {
        {R"("mType": 0, "tType": 1)", true},
        {R"("mType": 8, "tType": 1)", true},
        {R"("mType": 1, "tType": 1)", false},
        {R"("mType": 0, "tType": 10)", false}}; // no war for the throne
    for (const auto& [members, turns] : cases)
    {
        // Gives "0", "1" and so on, as long as the world starts without marches and none is
        // removed. The last check depends on it.
        const std::string uuid = std::to_string(world->marchInfo.size());
        MarchInfo& march = send(uuid, allyCity, enemyCity, 5, members + R"(, "oType": 2)");
        // A long frame, in which the clock has gone on since the world read it.
        map()->updateMarchTarget(march, world->getTime() - 2000, 6);
        frame();
        EXPECT_EQ(march.displayState == MarchDisplay::inBattle, turns) << members;
        // A march that turned must now end where it set out; the others keep their target.
        EXPECT_EQ(march.endPointIndex, static_cast<int>(at(turns ? allyCity : enemyCity))) << members;
    }
    // March "1" is the second case, with mType 8. Its way back takes 8 seconds, although the way
    // out was set to 5.
    EXPECT_EQ(world->marchInfo.at("1").endTime - world->marchInfo.at("1").startTime, 8000);
}

TEST_F(MarchesOnMap, AFightForTheThroneLiesUnderItAndEndsLikeAnyOther)
{
    const MarchInfo& march =
        send("m", allyCity, enemyCity, 60,
             json(R"(..., "oType": 2, "tType": 10, "whiteArray": [{"whiteId": 9, "num": 5}])", fourKinds));
    // Fetched before the fight, because armyOf() would not find the army after its move to the
    // lower batch.
    const Node* army = armyOf(march);
    ASSERT_TRUE(army->getChildByTag(MarchFigures::ghosts));

    push("push.world.march.win", "m", course(enemyCity, allyCity, 60) + R"(, "fight": 1)");
    pass(2s);
    EXPECT_EQ(army->getParent(), map()->m_lowerMarchBatch);
    // Together 10.5 seconds, just past the end of the fight.
    pass(8.5s);
    EXPECT_EQ(map()->m_lowerMarchBatch->getChildrenCount(), 0) << "the move must not have ended its actions";
    // Unlike the army that walks home, this one keeps its record and stays, while its figures
    // disappear.
    EXPECT_EQ(march.stateType, MarchState::staying);
    EXPECT_TRUE(map()->m_marchSprites.empty());
}

/*
 * Checks the ring of buttons that opens around a tapped tile: which buttons it offers, what each
 * one asks or sends, and when the ring closes by itself. The tests change the world's records,
 * open the ring and compare its buttons as pairs of place and kind, so "3:1" is a button of kind 1
 * on place 3. The details of a tile come in a later reply, and many tests hold that reply to look
 * at the ring before it, after it or without it. The panels for scouting and for fields are opened
 * from the ring or directly, and are tested in the same way.
 */
#include "Ext/Everyday.h"
#include "kit/ServerData.h"
#include "rings/Rings.h"

#include "Ext/CCCommonUtils.h"
#include "Net/command/WorldMarchCommand.h"
#include "controller/EnemyInfoController.h"
#include "controller/GuideController.h"
#include "controller/WorldTaskController.h"
#include "engine/base/BoxedValue.h"
#include "model/QueueInfo.h"
#include "scene/world/ResourceTileInfoPopUpView.h"
#include "scene/world/ScoutInfo.h"
#include "view/popup/army/BattleView.h"
#include "view/popup/dialogs/TipsWithPicView.h"
#include "view/popup/items/ItemStatusView.h"

namespace
{
constexpr int hallOfWar = 407000;
constexpr int watchTower = 417000;
} // namespace

TEST_F(Rings, EmptyLandOffersWhatTheRankAndTheGroundAllow)
{
    meansToDiffer(); // of the rank
    tapTile(emptyLand);
    ASSERT_TRUE(ring());
    EXPECT_EQ(text(ring(), "m_tilePoint"), "X:422, Y:512");
    picture("BlankTile");

    // From rank 3 on, button 22 joins the others. On land held by "OAK" it changes places with
    // button 1, but for rank 2 the holder makes no difference.
    const struct
    {
        int rank;
        const char* holder;
        const char* buttons;
    } cases[] = {{2, "", "2:0 3:1"},
                 {2, "OAK", "2:0 3:1"},
                 {3, "", "1:22 2:0 3:1"},
                 {4, "WLF", "1:22 2:0 3:1"},
                 {3, "OAK", "1:1 2:0 3:22"}};
    for (const auto& [rank, holder, expected] : cases)
    {
        // The ring chooses its buttons when it opens, so the records are changed first and the
        // ring is opened anew for each case.
        player().allianceInfo.rank = rank;
        tile(emptyLand).holdZoneInfo.holdAllianceName = holder;
        openRing(emptyLand);
        EXPECT_EQ(buttons(), expected) << rank << holder;
    }
    picture("BlankTile-held");

    tile(emptyLand).terrainType = "stop";
    openRing(emptyLand);
    // The button is still offered on ground that can't be used. The refusal comes with the touch
    // and leaves the ring open.
    choose(TileButtonOccupy);
    EXPECT_EQ(takeHints(), localText("108799"));
    ASSERT_TRUE(ring());

    tile(emptyLand).terrainType = "";
    WorldTaskController::getInstance()->setTreasurePointIndex(static_cast<int>(at(emptyLand)));
    // A value that no button sets, so that the 0 below is sure to come from the touch.
    world->fightIntent = -1;
    openRing(emptyLand);
    choose(TileButtonTreasure);
    EXPECT_EQ(world->fightIntent, 0);
    EXPECT_TRUE(top<BattleView>());
    EXPECT_FALSE(ring());
}

TEST_F(Rings, TheMarchThatClearsFogIsCalledHome)
{
    WorldCityInfo& fog = tile(emptyLand);
    fog.cityType = WorldCityType::fogged;
    fog.denseFog.setCityIndex(fog.cityIndex);
    // The fog lasts another minute, so the march is still at work when the ring opens.
    fog.denseFog.setEndTime(world->getTime() + 60000);
    MarchInfo& march = station("m1", emptyLand, WorldCityType::fogged);
    march.marchType = MarchMethodType::clearFog;
    march.denseFog = fog.denseFog;
    server.holds("world.march.retreat");

    openRing(emptyLand);
    EXPECT_EQ(buttons(), "1:37");
    choose(TileButtonClearFog);
    sayYesTo(localText("110098"));
    // Nothing is called home until the question is answered. The uuid shows that the ring found
    // the march that stands on this tile.
    ASSERT_EQ(server.sent("world.march.retreat").size(), 1u);
    EXPECT_EQ(server.sent("world.march.retreat")[0]["uuid"], "m1");
}

TEST_F(Rings, ARingOpensWhereItsTileLiesAndTheTutorialPointsAtItsButton)
{
    lookAt({417, 505}); // the farm lies at the edge
    // The map must rest when a ring opens, even for a tile near the edge of the screen.
    const Point place = map()->m_map->getPosition();
    openRing(farm);
    pass(1s);
    EXPECT_EQ(map()->m_map->getPosition(), place);

    // The tutorial is skipped in tests unless this is turned off.
    LocalController::shared()->getDebugConfig()->skip = false;
    lookAt(farm);
    openRing(farm);
    GuideController::share()->setGuide("3900260");
    pass(1s);
    picture("ResourceTile-guide");
    choose(TileButtonOccupy);
    // The tutorial's pointer lies over the button and must let the touch through to it.
    EXPECT_TRUE(top<BattleView>());
}

TEST_F(Rings, NobodyMarchesOnACityThatHasFlownAwayOrAFieldThatIsUsedUp)
{
    for (const auto& [target, button] :
         {std::pair(enemyCity, TileButtonAttack), std::pair(farm, TileButtonOccupy)})
    {
        openRing(target);
        // The tile changes behind the open ring, and no notice tells it so. The button therefore
        // has to look at the tile again when it is touched, give a hint and close the ring instead
        // of starting a march.
        tile(target).cityType = WorldCityType::empty;
        tile(target).ownerName.clear();
        choose(button);
        EXPECT_EQ(takeHints(), localText("103730"));
        EXPECT_EQ(popups(), 0);
        EXPECT_FALSE(ring());
    }

    occupy(emptyLand, WorldCityType::camp, WorldRelation::own);
    openRing(emptyLand);
    ASSERT_TRUE(ring());
    tile(emptyLand).ownerName.clear();
    // This time there is no touch. The notice that an area has been loaded is enough for the ring
    // to find that its camp is gone.
    post(WorldMapView::areaLoaded);
    pass(300ms);
    EXPECT_FALSE(ring());
}

TEST_F(Rings, CitiesAndCampsOfferByOwnerAndBuildings)
{
    tapTile(ownCity);
    EXPECT_EQ(buttons(), "1:20 2:2 3:8");
    picture("PlayerTile-own");
    choose(TileButtonItemStatus);
    EXPECT_TRUE(top<ItemStatusView>());
    closeAll();

    const auto offered = [this](const Point& place)
    {
        openRing(place);
        return buttons();
    };
    // The building's level counts: at level 1 the city can't be scouted, at level 2 button 3 is
    // there.
    setBuilding(watchTower, 1);
    EXPECT_EQ(offered(enemyCity), "2:2 3:4");
    setBuilding(watchTower, 2);
    EXPECT_EQ(offered(enemyCity - Point(1, 1)), "1:3 2:2 3:4");
    // Another tile of the city was tapped, but the details are asked for its main tile.
    EXPECT_EQ(server.sent("world.get.detail").back()["point"], std::to_string(at(enemyCity)));
    setBuilding(hallOfWar, 1);
    player().officer = "216000";
    // The hall of war brings button 7, which takes place 1, so button 3 moves to place 5. The
    // officer's post brings button 19.
    EXPECT_EQ(offered(enemyCity), "1:7 2:2 3:4 5:3 6:19");
    tile(enemyCity).crossServer = 1;
    // The notice makes the open ring choose its buttons again, without a new tap.
    post(WorldMapView::areaLoaded);
    EXPECT_EQ(buttons(), "1:2");

    EXPECT_EQ(offered(allyCity), "1:2 2:19 3:10");
    for (const auto& [type, expected] :
         {std::pair(20, "1:2 3:9 4:19 5:10"), std::pair(19, "2:2 3:9 4:17 5:19 6:10")})
    {
        // The queue and the march are joined by their uuid. The second round keeps the first
        // queue, so its ring shows button 9 of type 20 beside button 17 of type 19.
        QueueInfo& queue = GlobalData::shared()->queueMap[type * 1000];
        queue.type = type;
        queue.uuid = station("m" + std::to_string(type), allyCity, WorldCityType::city).uuid;
        post(WorldMapView::areaLoaded);
        EXPECT_EQ(buttons(), expected);
    }
    // Both queues go, so that they don't add buttons to the camps below.
    GlobalData::shared()->queueMap.erase(19000);
    GlobalData::shared()->queueMap.erase(20000);

    occupy(emptyLand, WorldCityType::camp, WorldRelation::ally);
    EXPECT_EQ(offered(emptyLand), "1:2");
    occupy(emptyLand, WorldCityType::camp, WorldRelation::other);
    EXPECT_EQ(offered(emptyLand), "1:3 2:2 3:4");
    // The camp is still another player's, but the player now holds the zone, which changes both
    // the choice and the places of the buttons.
    tile(emptyLand).holdZoneInfo.holdingUid = player().uid;
    EXPECT_EQ(offered(emptyLand), "1:2 4:4 5:3 6:36");
    picture("PlayerTile-camp");
}

TEST_F(Rings, AnAttackAsksEachQuestionInTurn)
{
    // With every march under way, the alert stands in for the choice of troops.
    for (int i = 0; i < WorldController::getMaxMarchCount(); ++i)
        station("m" + std::to_string(i), farm, WorldCityType::camp);
    PlayerTileInfo& owner = world->playerTileInfo.at("Grumble");
    // A city under protection is refused with a hint, before any question is asked.
    owner.protectTime = world->getTime() + 60000;
    tapTile(enemyCity);
    choose(TileButtonAttack);
    EXPECT_EQ(takeHints(), localText("108623"));
    EXPECT_EQ(popups(), 0);

    owner.protectTime = 0;
    player().protectionEndTime = world->getTime() + 60000;
    server.holds("world.get.detail");
    openRing(enemyCity);
    // The answer is made up so that it gives cause for several questions at once, and the new
    // registration time adds to them.
    server.replies(
        "world.get.detail",
        json(R"({"point": ?, "uid": "7", "targetTooStrong": true, "slowDown": true, "registerTime": ?})",
             at(enemyCity), serverTime() * 1000LL));
    choose(TileButtonAttack);
    EXPECT_EQ(world->fightIntent, 2);
    EXPECT_FALSE(ring());

    // The ring lives on in its dialogs, whatever becomes of the records.
    world->cityInfo.erase(at(enemyCity));
    world->playerTileInfo.erase("Grumble");
    // The order matters: each question appears only after yes to the one before it.
    for (const char* question : {"101438", "108792", "105152", "118008"})
        sayYesTo(localText(question));
    EXPECT_TRUE(std::ranges::any_of(takeDialog(), [](const std::string& line)
                                    { return line.find("Marches under way") != std::string::npos; }));
}

TEST_F(Rings, OnlyTheLeaderClearsTheRallyPointAndNoOtherButtonDoes)
{
    // The rally point is stored as the index of a tile. Here it is the enemy's city, yet a plain
    // member is offered no button for it.
    player().allianceInfo.rallyPoint = static_cast<int>(at(enemyCity));
    setBuilding(watchTower, 1);
    lookAt(enemyCity);
    tapTile(enemyCity);
    EXPECT_EQ(buttons(), "2:2 3:4");

    // With a hall of war the attack lies on the place that is left to the rally point.
    player().allianceInfo.leaderUid = player().uid;
    setBuilding(hallOfWar, 1);
    openRing(enemyCity);
    EXPECT_EQ(buttons(), "1:7 2:2 3:4");
    choose(TileButtonAttack);
    // The attack must not be taken for the button that clears the rally point.
    EXPECT_TRUE(server.sent("leader.rally.point").empty());
    closeAll();

    // The server has to know the leader as well, since the next button sends it a request.
    Server::changesPlayer(json(R"({"alliance": {"learderUid": ?}})", player().uid));
    setBuilding(watchTower, 2);
    openRing(enemyCity);
    EXPECT_EQ(buttons(), "1:7 2:2 3:4 4:32 5:3");
    picture("PlayerTile-leader");
    choose(TileButtonMarkLine);
    // The tile was the rally point already, so the button clears it instead of setting it again.
    EXPECT_EQ(player().allianceInfo.rallyPoint, 0);
    EXPECT_FALSE(ring());
}

TEST_F(Rings, ADigIsSpedUpOrGivenUp)
{
    meansToDiffer(); // of the gold
    occupy(emptyLand, WorldCityType::camp, WorldRelation::own);
    openRing(emptyLand);
    choose(TileButtonRecall);
    // There is a camp in the records but no march to call home, so the touch does nothing.
    EXPECT_EQ(buttons(), "2:5 3:6") << "without a march the ring stays";

    MarchInfo& dig = station("dig", emptyLand, WorldCityType::camp);
    // Ten minutes of digging, once in seconds and once as a time in milliseconds.
    dig.treasureMapTime = 600;
    dig.treasureMapFinishTime = world->getTime() + 600000;
    server.holds("treasuremap.spd");
    server.holds("world.march.retreat");
    // Without gold, yes must send nothing; with 1000 exactly one request goes out.
    for (const int gold : {0, 1000})
    {
        player().gold = gold;
        openRing(emptyLand);
        choose(TileButtonSpeedUpDig);
        sayYes(100ms);
        EXPECT_EQ(server.sent("treasuremap.spd").size(), gold > 0 ? 1u : 0u);
        closeAll();
    }

    station("raid", emptyLand, WorldCityType::camp).ownerType = WorldRelation::other;
    // A hostile march stands on the same tile now. The record of the player's own march is set to
    // "dig" again, so that the recall has to pick this one.
    world->selfMarchByTile[at(emptyLand)] = "dig";
    EnemyInfo raid;
    raid.uuid = "raid";
    // Far in the future, so the raid is still on its way when the player leaves.
    raid.arrivalTime = 2e9;
    EnemyInfoController::getInstance()->m_enemyInfos = {raid};
    openRing(emptyLand);
    choose(TileButtonRecall);
    // Nothing may change before the question is answered. After yes the march is called home, and
    // the warning about the raid goes too.
    ASSERT_EQ(EnemyInfoController::getInstance()->m_enemyInfos.size(), 1u);
    sayYesTo(localText("111503"));
    EXPECT_EQ(server.sent("world.march.retreat").at(0)["uuid"], "dig");
    EXPECT_TRUE(EnemyInfoController::getInstance()->m_enemyInfos.empty());
}

TEST_F(Rings, AScoutCostsWoodAndGoesOnce)
{
    setBuilding(watchTower, 2);
    player().protectionEndTime = 0;
    // A reference to the real stock, so it shows at the end what the scout has cost.
    int& wood = GlobalData::shared()->resourceInfo.wood;
    // The price is 400: with 399 the game says that wood is lacking, and with exactly 400 the
    // scout goes. Together the two rounds send one march.
    for (const int stock : {399, 400})
    {
        wood = stock;
        // The tap is on a tile beside the main one, but the scout is sent to the main tile.
        tapTile(enemyCity - Point(1, 0));
        choose(TileButtonScout);
        auto* scout = panel<ScoutInfo>();
        ASSERT_TRUE(scout);
        EXPECT_EQ(text(scout, "m_name"), "(WLF)Grumble");
        EXPECT_EQ(text(scout, "m_cost"), "400");
        picture("ScoutInfo");
        tap(scout, "m_btnScout");
        EXPECT_FALSE(panel<ScoutInfo>());
        EXPECT_EQ(asks(localText("108654")), stock == 399);
        takeDialog();
    }
    ASSERT_EQ(server.sent("world.march").size(), 1u);
    EXPECT_EQ(server.sent("world.march")[0]["point"], std::to_string(at(enemyCity)));
    EXPECT_EQ(server.sent("world.march")[0]["type"], "1");
    EXPECT_LT(wood, 100);
    EXPECT_EQ(world->getCurrentMarchCount(), 1);
}

TEST_F(Rings, ADoubleTapPaysNoScoutsUnreadNorTwice)
{
    setBuilding(watchTower, 2);
    GlobalData::shared()->resourceInfo.wood = 1000;
    const auto openPanel = [this]
    {
        map()->addPopupView(ScoutInfo::create(tile(enemyCity)));
        pass(200ms);
        return panel<ScoutInfo>();
    };
    // Only the place of the button is wanted. The panel is closed again, so that this place can be
    // touched before, during and after the next opening.
    const Point button = middleOf(node(openPanel(), "m_btnScout"));
    panel<ScoutInfo>()->closeThis();
    pass(1s);

    touch(button); // a ring's button could lie there
    map()->onCloseTilePopup();
    openPanel();
    // Only 200 ms after the opening the touch is ignored, as the player can't have read the price
    // yet. 400 ms later the same touch is accepted.
    touch(button);
    EXPECT_TRUE(panel<ScoutInfo>());
    pass(400ms);
    touch(button);
    EXPECT_FALSE(panel<ScoutInfo>());
    pass(200ms);
    // The second touch of a double tap lands where the panel has just been. It must neither open a
    // ring on the tile below nor send another scout.
    touch(button);
    pass(500ms);
    EXPECT_FALSE(ring());
    EXPECT_EQ(server.sent("world.march").size(), 1u);
}

TEST_F(Rings, AfterALostReplyEachScoutsPanelShowsThePriceOfItsOwnTile)
{
    const auto openPanel = [this](const Point& place)
    {
        map()->addPopupView(ScoutInfo::create(tile(place)));
        pass(200ms);
        return panel<ScoutInfo>();
    };
    server.holds("world.scout.detail");
    ScoutInfo* unanswered = openPanel(enemyCity);
    // The details stay hidden until the reply, but the button works at once.
    EXPECT_FALSE(node(unanswered, "m_hideNode")->isVisible());
    EXPECT_TRUE(isEnabled(unanswered, "m_btnScout")) << "for the usual price";
    server.loses("world.scout.detail");

    // The farm comes first because its price differs: a reply that is lost must not leave the
    // city's 400 in the next panel, nor the farm's 200 in the one after it.
    for (const auto& [place, cost] : {std::pair(farm, "200"), std::pair(enemyCity, "400")})
    {
        panel<ScoutInfo>()->closeThis();
        pass(1s);
        ScoutInfo* next = openPanel(place);
        EXPECT_EQ(text(next, "m_cost"), cost);
    }
}

TEST_F(Rings, RepliesThatComeWhenTheTilesHaveGoneHarmNothing)
{
    server.holds("world.get.detail");
    server.holds("world.scout.detail");
    openRing(farm);
    openRing(enemyCity);
    map()->addPopupView(ScoutInfo::create(tile(enemyCity)));
    auto* details = open<ResourceTileInfoPopUpView>(tile(farm));
    ASSERT_TRUE(details);

    // Going to another kingdom throws the old tiles away while four views still wait for their
    // details. The held replies then come for tiles that are gone.
    map()->changeServer(2);
    server.releases("world.get.detail");
    server.releases("world.scout.detail");
    pass(300ms);
    EXPECT_FALSE(ring());
    EXPECT_FALSE(panel<ScoutInfo>());
    // Either there is no such tile or it belongs to the new kingdom. A late reply must not bring
    // the old one back.
    EXPECT_TRUE(!world->findTile(at(farm)) || world->findTile(at(farm))->serverId == 2);
}

// Fields

TEST_F(Rings, AFieldShowsWhatIsLeftAndOffersByItsGatherer)
{
    // Until the details come, the title stays empty, though the record already holds the full
    // 20000.
    server.holds("world.get.detail");
    tapTile(farm);
    EXPECT_EQ(text(ring(), "m_title"), "");
    EXPECT_EQ(tile(farm).resourceAmount, 20000) << "the march's popup sends soldiers for all of it";
    server.releases("world.get.detail");
    pass(100ms);
    EXPECT_EQ(text(ring(), "m_title"), "20,000");
    EXPECT_EQ(buttons(), "2:11 3:1");
    picture("ResourceTile");
    choose(TileButtonDetails);
    EXPECT_TRUE(top<TipsWithPicView>());
    closeAll();

    server.holds("world.get.detail");
    // The player's own field offers the recall. An ally's offers neither attack nor recall, and
    // another player's can be attacked and scouted.
    const std::pair<WorldRelation, const char*> cases[] = {{WorldRelation::own, "2:11 3:6"},
                                                           {WorldRelation::ally, "2:2 3:11"},
                                                           {WorldRelation::other, "2:2 3:4 4:11 5:3"}};
    for (const auto& [relation, expected] : cases)
    {
        occupy(farm, WorldCityType::resource, relation);
        openRing(farm);
        EXPECT_EQ(buttons(), expected);
    }

    // The map is out of date: the gatherer has left, and later the field is used up.
    server.releases("world.get.detail");
    pass(100ms);
    EXPECT_EQ(buttons(), "2:11 3:1");
    server.holds("world.get.detail");
    openRing(farm);
    // An amount of 0 means that the field is used up. The ring closes and the area is asked for
    // again, which the higher number of requests shows.
    const size_t areas = server.sent("world.get").size();
    server.replies("world.get.detail", json(R"({"point": ?, "tq": 0})", at(farm)));
    pass(300ms);
    EXPECT_FALSE(ring());
    EXPECT_GT(server.sent("world.get").size(), areas);
}

TEST_F(Rings, AFreeFieldKeepsTheMarchThatIsOnItsWayThere)
{
    // The march is on its way and does not stand on the field yet. When the reply says that nobody
    // gathers there, only those who seem to be on the field may be cleared away, not this one.
    station("coming", farm, WorldCityType::resource).stateType = MarchState::outbound;
    openRing(farm);
    EXPECT_EQ(text(ring(), "m_title"), "20,000");
    EXPECT_TRUE(world->findMarch("coming"));
    choose(TileButtonOccupy);
    EXPECT_EQ(world->fightIntent, 1);
}

TEST_F(Rings, GatheringCountsDownUntilTheLoadIsFull)
{
    lookAt(farm);
    occupy(farm, WorldCityType::resource, WorldRelation::other);
    tile(farm).holdZoneInfo.holdAllianceName = "WLF";
    server.holds("world.get.detail");
    openRing(farm);
    const auto answer = [&]
    {
        // He gathers 10 a second and began 10 seconds ago, so about 100 of his load of 130 are
        // taken already. The title counts down from 5000 and stops when the load is full, at 5000
        // - 130 = 4870.
        reply("world.get.detail",
              json(R"({"point": ?, "uid": "7", "tq": 5000, "q": 130, "spd": 10, "sdt": ?})", at(farm),
                   static_cast<long long>(world->getTime()) - 10000));
    };
    answer();
    pass(1s);
    // Takes the comma out of a title such as "4,885", because stoi would stop there and read 4.
    EXPECT_NEAR(std::stoi(text(ring(), "m_title").erase(1, 1)), 4885, 1);
    picture("ResourceTile-held");
    const float plate = node(ring(), "m_infoBG")->getContentSize().height;

    pass(3s);
    EXPECT_EQ(text(ring(), "m_title"), "4,870");
    // When the load is full, the ring asks for the details a second time. The repeated answer must
    // not make its plate grow.
    EXPECT_EQ(server.sent("world.get.detail").size(), 2u);
    answer();
    EXPECT_EQ(node(ring(), "m_infoBG")->getContentSize().height, plate);
}

TEST_F(Rings, ThePlayersGatheringShowsItsSpeedAndItsTroops)
{
    occupy(farm, WorldCityType::resource, WorldRelation::own);
    // A hostile march on the same field, stationed first, so that a search by tile alone could
    // pick the wrong one.
    station("raid", farm, WorldCityType::resource).ownerType = WorldRelation::other;
    MarchInfo& march = station("mine", farm, WorldCityType::resource);
    march.load = 5000;
    march.speed = 2;
    march.digStartTime = world->getTime() - 100000;
    // 700 were gathered before the speed changed 50 seconds ago. Since then 2 a second make
    // another 100, and the moments until the panel opens bring the total to 802.
    march.collected = 700;
    march.changeCollectSpdTime = world->getTime() - 50000;
    // Raises or lowers the effect so that it comes to exactly 20 percent, whatever the player's
    // data give. 2 a second are 7,200 an hour, which the panel splits into 6,000 and the 20
    // percent on top, 1,200.
    GlobalData::shared()->effectValues[65] += 20 - CCCommonUtils::getEffectValueByNum(65);
    for (const char* key : {"world.get.detail", "world.get.march", "world.march.retreat"})
        server.holds(key);
    tapTile(farm);
    server.replies("world.get.detail", json(R"({"point": ?, "uid": "1", "tq": 9000})", at(farm)));
    choose(TileButtonDetails);

    auto* details = top<ResourceTileInfoPopUpView>();
    ASSERT_TRUE(details);
    EXPECT_EQ(text(details, "m_speedText"), "Speed: 6,000/h");
    EXPECT_EQ(text(details, "m_speedAddText"), "+ 1,200/h");
    EXPECT_EQ(text(details, "m_alreadyGetText"), "Gathered: 802");
    EXPECT_EQ(text(details, "m_capText"), "9,000");
    // The troops are asked for by the uuid of the player's own march, not the raid's.
    EXPECT_EQ(server.sent("world.get.march").at(0)["uuid"], "mine");
    server.replies("world.get.march", R"({"uuid": "mine", "soldiers": [{"armyId": "107000", "count": 1200},
        {"armyId": "107001", "count": 30}, {"armyId": "107100", "count": 4}, {"armyId": "107200", "count": 5}]})");
    pass(100ms);
    picture("ResourceTileInfoPopUpView");
    EXPECT_EQ(text(findDownwards<ResourceTroopInfo>(details).at(0), "m_numTxt"), "1,200");
    touch(Point(20, 600));
    EXPECT_EQ(popups(), 0);

    openRing(farm);
    choose(TileButtonRecall);
    EXPECT_EQ(server.sent("world.march.retreat").at(0)["uuid"], "mine");

    openRing(farm);
    // No notice is posted here, so the ring has to find out by itself while it counts.
    tile(farm).ownerName.clear();
    pass(300ms);
    EXPECT_FALSE(ring()) << "it goes when the player's gathering ends";
}

// No reply is held or made up here: the march, the gathering and the recall all run against the
// local server.
TEST_F(Rings, TroopsThatGatherOnTheLocalServerAreCountedAndRecalled)
{
    ValueDict* soldiers = ValueDict::create();
    soldiers->set("107000", 100);
    (new WorldMarchCommand(at(farm), MarchMethodType::ordinary, "", 0, soldiers))->sendAndRelease();
    pass(100ms);
    ASSERT_EQ(world->marchInfo.size(), 1u);
    const MarchInfo& march = world->marchInfo.begin()->second;
    // Waits until the march has arrived, and 5 seconds more so that something has been gathered.
    // The times are in milliseconds.
    wait(Seconds((march.endTime - world->getTime()) / 1000 + 5));

    tapTile(farm);
    EXPECT_EQ(buttons(), "2:11 3:6");
    // Only the thousands are compared, since the exact amount depends on how long the troops have
    // gathered.
    EXPECT_TRUE(text(ring(), "m_title").starts_with("19,")) << text(ring(), "m_title");
    choose(TileButtonRecall);
    EXPECT_EQ(march.stateType, MarchState::returning);
}

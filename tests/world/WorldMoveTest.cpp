/*
 * Follows the player's city from one place to another, by item, by gold, by the server's push,
 * after a ruin and into another kingdom. A command or a push goes in, and the tests then read
 * selfCityPoint, the item counts, the gold and the list of approaching enemies. The reply and the
 * push for the same move can come in either order, so handling both must give the same result as
 * handling one. The state lives in singletons shared by the cases of a loop, which is why loops
 * set it anew.
 */
#include "WorldRequests.h"

#include "Ext/CCLoadSprite.h"
#include "Net/LogInData.h"
#include "Net/command/LogoutCommand.h"
#include "Net/command/WorldMoveCommands.h"
#include "controller/EnemyInfoController.h"
#include "controller/SceneController.h"
#include "engine/control/Button.h"
#include "engine/files/UserDefaults.h"
#include "model/FunBuildInfo.h"
#include "view/popup/world/CityCrashView.h"

using testing::ElementsAre;
using testing::IsEmpty;

using WorldMoves = WorldRequests;

TEST_F(WorldMoves, AMoveSpendsTheItemOfItsKind)
{
    using Counts = std::array<int, 4>;
    // The places in Counts follow this order. A move without a target takes the first item, a
    // chosen target takes the third or else the second, and a move to the alliance takes the
    // fourth.
    const Counts ids = {200001, 200002, 200005, 200008};
    const struct
    {
        unsigned target;
        bool toAlliance;
        Counts before;
        Counts after;
    } cases[] = {{0, false, {1, 1, 1, 1}, {0, 1, 1, 1}},
                 {1204, false, {1, 1, 1, 1}, {1, 1, 0, 1}},
                 {1204, false, {1, 1, 0, 1}, {1, 0, 0, 1}},
                 {1204, false, {1, 0, 0, 1}, {1, 0, 0, 1}},
                 {1204, true, {1, 1, 1, 1}, {1, 1, 1, 0}}};
    for (const auto& [target, toAlliance, before, after] : cases)
    {
        for (size_t i = 0; i < ids.size(); ++i)
            item(ids[i]).setCNT(before[i]);
        // The previous case has left the city on (2, 1), so without this the check below would
        // pass even if nothing moved.
        world->selfCityPoint = {100, 100};
        auto* move = new WorldCityMoveCommand(target, "item");
        if (toAlliance)
            move->setAlMovType(2);
        // Tile 1204 is (2, 1), since 1203 = 1 * 1201 + 2. The city goes where the reply says, even
        // in the fourth case, where no fitting item is left to be spent.
        answer(move, R"({"point": 1204})");

        Counts left{};
        std::ranges::transform(ids, left.begin(), [](int id) { return item(id).getCNT(); });
        EXPECT_EQ(left, after);
        EXPECT_EQ(world->selfCityPoint, Point(2, 1));
    }
}

TEST_F(WorldMoves, OnlyWhoHeadsForTheOldPlaceIsForgotten)
{
    // Three ways to learn of the same move must leave the same enemies in the list: those heading
    // for the city's old tile go, those heading for a resource tile or for the new place stay.
    GlobalData::shared()->crossKingdomFight = true;
    const auto arrives = [this] { push("push.world.mv", R"({"o": "Ada", "t": 1, "l": 7, "i": 1204})"); };
    const std::pair<const char*, std::function<void()>> cases[] = {
        {"push before the reply",
         [&]
         {
             // The push has already put the city on 1204 when the reply arrives. If the reply
             // dropped whoever heads for the city's current tile, the attacker of the new place
             // would be lost.
             auto* move = new WorldCityMoveGoldCommand(1204);
             arrives();
             answer(move, R"({"point": 1204})");
         }},
        {"rebuilt",
         [this]
         {
             push("push.world.user.crash", "{}");
             touch(findIn<Button>(findIn<CityCrashView>(scene())));
             push("world.user.rcr", R"({"point": 1204})");
         }},
        {"reply on the map", [this]
         {
             bareMap();
             answer(new WorldCityMoveCommand(1204, "item"), R"({"point": 1204})");
         }}};
    for (const auto& [news, move] : cases)
    {
        world->selfCityPoint = {100, 100};
        std::vector<EnemyInfo>& enemies = EnemyInfoController::getInstance()->m_enemyInfos;
        enemies.clear();
        const struct
        {
            const char* name;
            int place;
            WorldCityType kind;
        } targets[] = {{"city", at(100, 100), WorldCityType::city},
                       {"gatherers", at(104, 100), WorldCityType::resource},
                       {"new place", 1204, WorldCityType::city}};
        for (const auto& target : targets)
            push("push.enemy.report",
                 json(R"({"name": "Bob", "uuid": ?, "arrivalTime": ?, "defXy": ?, "defType": ?})",
                      target.name, msIn(3600), target.place, static_cast<int>(target.kind)));
        move();
        std::vector<std::string> coming;
        for (const EnemyInfo& enemy : enemies)
            coming.push_back(enemy.uuid);
        EXPECT_THAT(coming, ElementsAre("gatherers", "new place")) << news;
    }
}

TEST_F(WorldMoves, AMoveFromWithinTheCityShowsNoHint)
{
    // The move itself is carried out as it is on the map; being in the city scene only keeps the
    // hint away.
    SceneController::getInstance()->currentSceneId = SceneController::sceneCity;
    answer(new WorldCityMoveCommand(0, "item"), R"({"point": 1204})");
    EXPECT_EQ(world->selfCityPoint, Point(2, 1));
    EXPECT_EQ(hints(), 0u);
}

TEST_F(WorldMoves, TheCityStaysUntilItsOwnMoveSucceeds)
{
    // Even a refusal brings the current gold, which is taken over although the city stays.
    answer(new WorldCityMoveGoldCommand(1204), R"({"errorCode": "E100001", "gold": 3})");
    EXPECT_EQ(player().gold, 3);
    EXPECT_EQ(hints(), 1u);
    // The reply names tile 9 while the command asked for 1204, so it is not taken as the answer.
    // The command goes on waiting and is completed by the push below.
    answer(new WorldCityMoveGoldCommand(1204), R"({"point": 9, "remainGold": 2})");
    EXPECT_EQ(world->selfCityPoint, Point(100, 100));
    push("world.mv.gold", R"({"point": 1204, "remainGold": 1})");
    EXPECT_EQ(world->selfCityPoint, Point(2, 1));
    EXPECT_EQ(player().gold, 1);
}

TEST_F(WorldMoves, AnotherKingdomIsEnteredOnlyWithItsAddressAndTheNewUid)
{
    UserDefaults* saved = UserDefaults::shared();
    saved->setText("game_uid", "ada");
    bareMap();
    const std::string server = R"("serverInfo": {"ip": "two.test", "zone": "Z2", "port": 9933})";
    // Neither the new uid nor the server's address is enough alone. Acting on half of them would
    // store an account that cannot be reached, so after each failure the saved uid and the
    // player's name are as before.
    for (const std::string& failure :
         {std::string(R"("errorCode": "E100000")"), std::string(R"("uid": "x")"), server})
    {
        // Set by hand to show that a failed move clears it; left set, the map would still count as
        // moving.
        WorldMapView::instance()->m_isCrossMoving = true;
        answer(new WorldCrossCityMoveCommand(5, "item", 2), "{" + failure + "}");
        EXPECT_FALSE(WorldMapView::instance()->m_isCrossMoving);
        EXPECT_EQ(saved->getText("game_uid"), "ada");
        EXPECT_EQ(player().name, "Ada");
    }

    // In these templates ? takes a value and ... takes JSON text as it stands.
    answer(new WorldCrossCityMoveCommand(5, "item", 2), json(R"({"uid": "ada2", ...})", server));
    EXPECT_EQ(saved->getText("game_uid"), "ada2");
    EXPECT_EQ(saved->getText("account_ip"), "two.test");
    EXPECT_EQ(saved->getInt("account_port"), 9933);
    // The old player's data are emptied, as those of the new uid have yet to be loaded.
    EXPECT_EQ(player().name, "");
    EXPECT_TRUE(SceneController::getInstance()->switchSnapshot);
    SceneController::getInstance()->switchSnapshot = nullptr;
}

TEST_F(WorldMoves, OnlyTheOwnCityIsHealedWhereTheServerPutsIt)
{
    GlobalData* global = GlobalData::shared();
    // Healing sets the city's defence to this building's para2, hence the 4000 expected below.
    global->buildingMap[419000001].para2 = 4000;
    global->cityFireEndTime = epoch + 60000;
    const auto arrives = [this](const std::string& owner, int x, int y, int kind = 1)
    { push("push.world.mv", json(R"({"l": 7, "o": ?, "t": ?, "i": ?})", owner, kind, at(x, y))); };
    arrives("Bob", 5, 5);
    // A push about the own city with t = 0 does not put out the fire; the later one with t = 1
    // does.
    arrives("Ada", 100, 100, 0);
    EXPECT_EQ(world->playerTileInfo.at("Bob").relation, WorldRelation::other);
    EXPECT_EQ(world->playerTileInfo.at("Bob").cityIndex, at(5, 5));
    EXPECT_EQ(world->selfCityPoint, Point(100, 100));
    EXPECT_NE(global->cityFireEndTime, 0);

    // The real map is built after the world scene's sprites are loaded, and the test releases them
    // again at its end.
    CCLoadSprite::loadResourceBySceneId(SceneController::sceneWorld);
    DynamicTiledMap* map = realMap()->m_map;
    arrives("Ada", 627, 600);
    EXPECT_EQ(world->selfCityPoint, Point(627, 600));
    EXPECT_EQ(WorldMapView::instance()->m_selfViewPoint, map->getViewPointByTilePoint({627, 600}));
    EXPECT_EQ(global->cityDefenceValue, 4000);
    EXPECT_EQ(global->cityFireEndTime, 0);
    // The ground type is read from the real map at the city's new tile, so it changes from 2 to 0
    // with the next arrival.
    EXPECT_EQ(global->cityGridType, 2);
    arrives("Ada", 626, 626);
    EXPECT_EQ(global->cityGridType, 0);
    CCLoadSprite::releaseResourceBySceneId(SceneController::sceneWorld);
}

TEST_F(WorldMoves, ARuinedCityIsAnnouncedOnceAndWaitsUntilItIsRebuilt)
{
    push("push.world.user.crash", "{}");
    // A repeated push must not stack a second view over the first.
    push("push.world.user.crash", "{}");
    ASSERT_EQ(findAll<CityCrashView>(scene()).size(), 1u);
    auto* rebuild = findIn<Button>(findIn<CityCrashView>(scene()));
    touch(rebuild);
    // The second touch falls while the first request is unanswered and sends nothing.
    touch(rebuild);
    EXPECT_EQ(server.sent("world.user.rcr").size(), 1u);
    push("world.user.rcr", R"({"errorCode": "E100000"})");
    pass(500ms);
    picture("CityCrashViewRefused");
    ASSERT_TRUE(dialogShows());
    tap(top(), "m_btnOk");
    EXPECT_FALSE(dialogShows());

    // After a refusal the button has to work again, or the player would be stuck with the ruin.
    touch(rebuild);
    push("world.user.rcr", R"({"point": 1204, "cityDefValue": 800})");
    EXPECT_FALSE(findIn<CityCrashView>(scene()));
    EXPECT_EQ(world->selfCityPoint, Point(2, 1));
    EXPECT_EQ(world->freshResourceTile, 1204);
    EXPECT_EQ(GlobalData::shared()->cityDefenceValue, 800);
    EXPECT_EQ(UserDefaults::shared()->getInt("adaisFirstPop"), 1);
}

TEST_F(WorldMoves, TheLogInDataEndARuinWhoseRebuildingWasNotConfirmed)
{
    // A city at (-1, -1) stands nowhere, so the first renewal of the log-in data leaves the view
    // open.
    world->selfCityPoint = {-1, -1};
    push("push.world.user.crash", "{}");
    post(LogInData::renewed);
    ASSERT_TRUE(findIn<CityCrashView>(scene()));
    touch(findIn<Button>(findIn<CityCrashView>(scene())));
    // The log-in data now place the city on the map, which is proof enough that it was rebuilt
    // though no reply came. The view goes and the tile is marked as fresh, as with a reply.
    world->selfCityPoint = {2, 1};
    post(LogInData::renewed);
    EXPECT_FALSE(findIn<CityCrashView>(scene()));
    EXPECT_EQ(world->freshResourceTile, 1204);

    giveUp();
    EXPECT_FALSE(dialogShows()) << "the city stands: the lost answer is no error any more";
}

TEST_F(WorldMoves, TheRuinDoesNotCoverTheNextLogIn)
{
    push("push.world.user.crash", "{}");
    ASSERT_TRUE(findIn<CityCrashView>(scene()));
    // The view hangs on the scene, so the reset has to take it down or it would lie over the
    // log-in.
    LogoutCommand::resetClient();
    EXPECT_THAT(findAll<CityCrashView>(scene()), IsEmpty());
}

/*
 * Runs whole requests against the test server and checks what the client holds afterwards. A test
 * first changes the player's data on the server, then sends commands or touches the screen, and
 * reads the shared controllers once the replies have had time to arrive. Logging in again is the
 * proof of what was stored, since the client's state is then compared with what it held before.
 */
#include "kit/Find.h"
#include "kit/Player.h"

#include "Net/command/BookmarkCommands.h"
#include "Net/command/TreasureMapCommands.h"
#include "Net/command/WorldMoveCommands.h"
#include "Net/command/WorldTaskCommands.h"
#include "controller/ToolController.h"
#include "controller/WorldController.h"
#include "controller/WorldTaskController.h"
#include "engine/control/Button.h"
#include "engine/node/Scene.h"
#include "model/GlobalData.h"
#include "model/WolrdTaskItemInfo.h"
#include "view/popup/world/CityCrashView.h"

namespace
{
class WorldServer : public Player
{
protected:
    // Waits half a second after sending, so that the next statement can already read what the
    // reply left in the controllers.
    void send(CommandBase* command)
    {
        command->sendAndRelease();
        pass(500ms);
    }
    // The server is changed first, because the client learns of the new values from the log-in
    // that follows.
    void beginWith(const std::string& changes)
    {
        Server::changesPlayer(changes);
        logInAgain();
    }
    static int owned(int itemId) { return ToolController::getInstance()->getToolInfoById(itemId).getCNT(); }

    WorldController* const world = WorldController::getInstance();
};

TEST_F(WorldServer, ANewLogInFindsBookmarksTreasuresAndTheCityWhereTheyWereLeft)
{
    beginWith(R"({"items": [{"itemId": 200043, "count": 3, "uuid": "maps"},
        {"itemId": 200001, "count": 1, "uuid": "move"}], "effectState": {"500000": "${now+7200000}"}})");
    EXPECT_EQ(world->serverList.size(), 9u);
    send(new WorldAddFavoriteCommand("Mine", 12, 0, 1));
    send(new WorldAddFavoriteCommand("Foe", 13, 2, 2));
    // Takes away the bookmark of point 12 on server 1, which leaves "Foe" as the single one found
    // after the log-in.
    send(new WorldDelFavoriteCommand(12, 1));
    send(new WorldTreasureMapGetCommand("200043"));
    // Three maps have become two by the end, so both requests together cost one map; the three
    // treasures less the destroyed one make the two counted later.
    send(new WorldTreasureMapGetCommand("200043"));
    ASSERT_EQ(world->getTreasureInfoCount(), 3);
    send(new WorldTreasureMapDestroyCommand(world->treasureInfo[0].uuid));

    send(new WorldCityMoveGoldCommand(1204));
    // Tiles are numbered row by row from 1 with 1201 to a row: 1204 = 1 * 1201 + 2 + 1, which is
    // (2, 1).
    EXPECT_EQ(world->selfCityPoint, Point(2, 1));
    EXPECT_GT(world->playerTileInfo[GlobalData::shared()->playerInfo.name].protectTime, 0)
        << "the shield comes along";
    send(new WorldCityMoveCommand(0, "move"));
    const Point city = world->selfCityPoint;
    EXPECT_NE(city, Point(2, 1));
    send(new WorldCityMoveCommand(0, "move")); // there is none left
    const int defence = GlobalData::shared()->cityDefenceValue;
    // Recorded after the last request, so the comparison below covers the refused second move as
    // well.
    const Belongings left = belongings();

    logInAgain();
    world->initFavoriteInfo();
    pass(500ms);
    EXPECT_EQ(belongings(), left);
    EXPECT_EQ(world->selfCityPoint, city);
    EXPECT_EQ(GlobalData::shared()->cityDefenceValue, defence);
    EXPECT_EQ(world->getTreasureInfoCount(), 2);
    EXPECT_EQ(owned(200043), 2);
    ASSERT_EQ(world->favoriteInfo.size(), 1u);
    EXPECT_EQ(world->favoriteInfo.begin()->second.name, "Foe");
}

TEST_F(WorldServer, ATaskIsAcceptedDoneAndCollected)
{
    WorldTaskController* tasks = WorldTaskController::getInstance();
    send(new WorldTaskList);
    ASSERT_EQ(tasks->getRefreshTaskList()->count(), 6);
    const std::string uuid = static_cast<WolrdTaskItemInfo*>(tasks->getRefreshTaskList()->first())->uuid;
    Server::changesPlayer(R"({"resource": {"wood": 10}})");
    send(new WorldTaskAccept(uuid, 0));
    EXPECT_EQ(tasks->getInCompleteWorldTask(), 1);

    Server::changesPlayer(R"({"resource": {"wood": 10000}})");
    const int gold = GlobalData::shared()->playerInfo.gold;
    send(new WorldTaskRefresh(0));
    send(new WorldTaskRefresh(tasks->getRefreshGold()));
    // Gold was read before both refreshes, so this is their joint price.
    EXPECT_EQ(GlobalData::shared()->playerInfo.gold, gold - 10);
    EXPECT_EQ(tasks->getCanRwdWorldTask(), 1);
    send(new WorldTaskGetReward(uuid));
    EXPECT_EQ(tasks->getTaskList()->count(), 0);
    logInAgain();
    // The server was set to 10000 wood, so at least 500 more must have come from the reward and
    // outlasted the log-in.
    EXPECT_GE(GlobalData::shared()->resourceInfo.wood, 10500);
}

// Point 0 lies off the map and stands for having no city, which brings up the crash view at
// log-in; touching its button must close the view and give a valid point.
TEST_F(WorldServer, APlayerWithoutACityRebuildsIt)
{
    beginWith(R"({"world": {"point": 0}})");
    picture("CityCrashView");
    auto* rebuild = findIn<Button>(findIn<CityCrashView>(scene()));
    ASSERT_TRUE(rebuild);
    touch(rebuild);
    await([this] { return !findIn<CityCrashView>(scene()); });
    EXPECT_TRUE(WorldController::isInMap(world->selfCityPoint));
}
} // namespace

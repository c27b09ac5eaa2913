/*
 * Covers what the world map remembers about places: bookmarks, kingdoms, treasures, marches and
 * the details of a tile. Most tests put a command on its way, push replies that fit it or belong
 * to another, and check that the stored data change only with the right one. Replies are matched
 * by what they carry, such as the tile, the server or the time stamp, so several requests of one
 * kind may be open at once. Listener counts the notifications sent, and CommandOutcome collects
 * the codes a command ends with.
 */
#include "WorldRequests.h"
#include "kit/Told.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/InitData.h"
#include "Net/command/BookmarkCommands.h"
#include "Net/command/TreasureMapCommands.h"
#include "Net/command/WorldTileCommands.h"
#include "controller/LocalController.h"
#include "model/MonsterSearchResultInfo.h"

using testing::ElementsAre;
using testing::Field;
using testing::IsEmpty;
using testing::SizeIs;

using WorldPlaces = WorldRequests;

TEST_F(WorldPlaces, BookmarksAreAskedForUntilThereAreSome)
{
    world->initFavoriteInfo();
    push("world.favo.get", R"({"favo": []})");
    // An empty list counts as not loaded, so this asks again; the third call finds bookmarks and
    // sends nothing.
    world->initFavoriteInfo();
    // The entry that is no object is skipped, and of two with the same tile and server the later
    // one wins.
    push("world.favo.get", R"({"favo": ["junk", {"point": 1204, "server": 5001, "name": "old"},
        {"point": 1204, "server": 5002, "name": "far"},
        {"point": 1204, "server": 5001, "name": "Bob", "type": 2, "createTime": 7}]})");
    world->initFavoriteInfo();
    EXPECT_EQ(server.sent("world.favo.get").size(), 2u);
    ASSERT_EQ(world->favoriteInfo.size(), 2u);
    // The key is server * 10000000 + tile, here 5001 and 1204. It does not fit into 32 bits.
    const FavoriteTile& bob = world->favoriteInfo.at(50010001204);
    EXPECT_EQ(std::tie(bob.name, bob.point, bob.type, bob.createTime, bob.isNew),
              std::tuple("Bob", Point(2, 1), FavoriteType::enemy, 7, false));
}

TEST_F(WorldPlaces, EachBookmarkRequestTakesTheReplyOfItsTile)
{
    bareMap();
    const Listener added({WorldController::favoriteAdded});
    const auto refused = CommandOutcome::of(new WorldAddFavoriteCommand("Mine", 13, 0, 1));
    CommandOutcome::of(new WorldAddFavoriteCommand("Ally", 12, 1, 1));
    // The replies come in the reverse order of the requests. Matching by order would give Ally's
    // reply to the refused bookmark.
    push("world.favo.add", R"({"point": 12, "createTime": 99})");
    push("world.favo.add", R"({"point": 13, "errorCode": "E100000"})");
    ASSERT_EQ(world->favoriteInfo.size(), 1u);
    const FavoriteTile ally = world->favoriteInfo.at(10000012);
    EXPECT_EQ(std::tie(ally.name, ally.type, ally.createTime, ally.isNew),
              std::tuple("Ally", FavoriteType::friendly, 99, true));
    EXPECT_EQ(added.heard.size(), 1u);
    EXPECT_EQ(takeHints(), localText("108871")) << "only of the one that was added";
    EXPECT_THAT(refused->codes, ElementsAre(NetResult::serverError));

    answer(new WorldDelFavoriteCommand(12, 1), R"({"point": 12, "errorCode": "E100000"})");
    // Same tile, other kingdom: the bookmark of kingdom 1 has to stay.
    answer(new WorldDelFavoriteCommand(12, 2), R"({"point": 12})");
    EXPECT_EQ(world->favoriteInfo.size(), 1u);
    EXPECT_THAT(answer(new WorldDelFavoriteCommand(12, 1), R"({"point": 12})")->codes, ElementsAre(0));
    EXPECT_THAT(world->favoriteInfo, IsEmpty());
}

TEST_F(WorldPlaces, ABookmarkConfirmedAfterTheMapWasLeftIsNotLost)
{
    // Without a map the list may simply not have been loaded. Storing this one bookmark would make
    // the list look complete, and the older ones would not be fetched.
    answer(new WorldAddFavoriteCommand("First", 12, 0, 1), R"({"point": 12})");
    EXPECT_THAT(world->favoriteInfo, IsEmpty()); // so the next map asks for all
    world->initFavoriteInfo();
    push("world.favo.get", R"({"favo": [{"point": 12, "server": 1}]})");
    // Now that the list is loaded, a new bookmark is added even with no map open.
    answer(new WorldAddFavoriteCommand("Second", 13, 0, 1), R"({"point": 13})");
    EXPECT_EQ(world->favoriteInfo.size(), 2u);
}

TEST_F(WorldPlaces, ALargeObjectIsBookmarkedOnAnyOfItsTiles)
{
    WorldCityInfo large;
    // Having itself as parent makes the object large: it covers its own tile and the ones before
    // it, 9 to 10 in both directions. The loop runs one tile beyond on each side.
    large.cityIndex = large.parentCityIndex = at(10, 10);
    WorldCityInfo small;
    small.cityIndex = at(10, 10);
    for (int x = 8; x <= 11; ++x)
        for (int y = 8; y <= 11; ++y)
        {
            world->favoriteInfo = {{WorldController::getFavoriteKey(at(x, y), 1), {}}};
            EXPECT_EQ(world->isInFavorite(large, 1), (x == 9 || x == 10) && (y == 9 || y == 10));
            EXPECT_EQ(world->isInFavorite(small, 1), x == 10 && y == 10);
            EXPECT_FALSE(world->isInFavorite(large, 2));
        }
}

TEST_F(WorldPlaces, KingdomsLieInASpiral)
{
    const Listener back({WorldController::serverListBack});
    // Entries without usable data still take up a cell, so nine entries give nine places.
    const std::string nine = R"({"id": 17, "hot": 0, "banner": ""}, {"id": 1, "name": "Home", "banner": "FR"},
        "junk", {}, {}, {}, {}, {}, {})";
    world->getServerList();
    push("cross.server.ls", json(R"({"list": [...]})", nine));
    std::string places;
    for (const ServerListInfo& kingdom : world->serverList)
        places +=
            std::to_string(kingdom.x * 10 + kingdom.y) + ":" + std::to_string(kingdom.pictureNumber) + " ";
    // Each place is written as x * 10 + y. From (3, 4) the path goes one up, one left, two down,
    // two right and two up.
    ASSERT_EQ(places, "34:5 33:1 23:2 24:6 25:4 35:3 45:2 44:4 43:6 ");
    const ServerListInfo first = world->serverList[0];
    EXPECT_EQ(std::tie(first.name, first.banner, first.hot), std::tuple("Kingdom#17", "UN", true));
    EXPECT_EQ(player().serverName, "Home");

    world->getServerList();
    // A failed reply must not wipe the known kingdoms, and it is not announced either.
    push("cross.server.ls", R"({"errorCode": "E100000", "list": []})");
    EXPECT_EQ(world->serverList.size(), 9u);
    EXPECT_EQ(back.heard.size(), 1u);

    world->getServerList();
    push("cross.server.ls", json(R"({"list": [..., ...]})", nine, nine));
    const auto cell = [this](int i)
    { return std::pair(world->serverList.at(i).x, world->serverList.at(i).y); };
    EXPECT_EQ(cell(0), std::pair(5, 6));
    EXPECT_EQ(cell(12), std::pair(3, 4)); // after three up and three to the left
    // After (3, 4) come four steps down to (3, 8) and one to the right.
    EXPECT_EQ(cell(17), std::pair(4, 8));
}

TEST_F(WorldPlaces, TreasuresComeWithTheLogInAndWithReadMapsAndGoWhenDestroyed)
{
    const auto uuid = [](const char* text) { return Field(&TreasureInfo::uuid, text); };
    InitData::initWorld(serverData(json(R"({"treasureMap": [{"uuid": "none"}, 3,
        {"uuid": "a", "treasureId": 1, "colour": 2, "targetId": ?}]})",
                                        at(10, 25))));
    // The area reaches five tiles from the treasure in x and in y: (15, 20) is 5 and 5 away from
    // (10, 25), while 16 or 19 would make it 6.
    EXPECT_TRUE(world->inTreasureArea({15, 20}));
    EXPECT_FALSE(world->inTreasureArea({16, 20}));
    EXPECT_FALSE(world->inTreasureArea({15, 19}));

    const Listener changed({WorldController::treasureChange});
    world->sendGetTreasureCMD(1);
    // The first request is still open, so this one is not sent, though it names another item.
    world->sendGetTreasureCMD(200043);
    ASSERT_EQ(server.sent("treasuremap.get").size(), 1u);
    // The reply adds to the treasures from the log-in instead of replacing them, so a is still
    // there.
    push("treasuremap.get", R"({"treasureMap": [{"uuid": "b", "treasureId": 1, "colour": 3},
        {"uuid": "c", "treasureId": 1, "colour": 2}]})");
    std::vector<TreasureInfo> green;
    world->getTreasureList(2, green);
    EXPECT_THAT(green, ElementsAre(uuid("a"), uuid("c")));

    answer(new WorldTreasureMapDestroyCommand("a"), R"({"errorCode": "E100000", "treasureuuid": "a"})");
    EXPECT_EQ(hints(), 1u);
    answer(new WorldTreasureMapDestroyCommand("b"),
           R"({"treasureuuid": "b", "uuid": "i", "itemId": 200043, "count": 4})");
    EXPECT_THAT(world->treasureInfo, ElementsAre(uuid("a"), uuid("c")));
    EXPECT_EQ(item(200043).getCNT(), 4);
    // One for the maps read and one for b destroyed; the refused destruction announces nothing.
    EXPECT_EQ(changed.heard.size(), 2u);

    // The log-in data are the full state, so having no treasures in them empties the list.
    InitData::initWorld(serverData("{}"));
    EXPECT_EQ(world->getTreasureInfoCount(), 0);
}

TEST_F(WorldPlaces, GoldEndsTheDigging)
{
    MarchInfo& digging = march("m", R"("sType": 1)");
    digging.treasureMapTime = 60;
    digging.treasureMapFinishTime = epoch + 60000;
    for (const char* dig : {"m", "m", "other"})
        world->speedupTreasureMap(dig);
    ASSERT_THAT(server.sent("treasuremap.spd"), SizeIs(2)) << "nobody pays twice for one";
    EXPECT_EQ(server.sent("treasuremap.spd").at(0)["marchid"], "m");
    // The reply names no march and goes to the request sent first, the one for m.
    push("treasuremap.spd", R"({"gold": 5})");
    EXPECT_EQ(world->marchInfo.at("m").treasureMapTime, 0);
    EXPECT_EQ(world->marchInfo.at("m").treasureMapFinishTime, 0);
    EXPECT_EQ(player().gold, 5);
}

TEST_F(WorldPlaces, TheTutorialsMarchesComeHomeFromThreeSides)
{
    world->addGuideData();
    ASSERT_EQ(world->marchInfo.size(), 3u);
    // The starting points vary by up to one tile around these middles, so the test checks a range
    // and no exact tile.
    const std::pair<const char*, Point> sides[] = {{"1", {97, 97}}, {"2", {100, 105}}, {"3", {105, 100}}};
    for (const auto& [uuid, middle] : sides)
    {
        const MarchInfo& troops = world->marchInfo.at(uuid);
        const Point away = WorldController::getPointByIndex(troops.startPointIndex) - middle;
        EXPECT_LE(std::max(std::abs(away.x), std::abs(away.y)), 1) << uuid;
        EXPECT_EQ(troops.endPointIndex, at(100, 100));
        EXPECT_EQ(troops.endTime, epoch + 5000);
    }
}

TEST_F(WorldPlaces, ACampsDetailsReplaceWhatItsExplorationHasFound)
{
    const Listener told({WorldController::explorationChange, WorldDetailCommand::bossDetail});
    // Leaves an entry behind that must be gone once the details have come.
    world->addMonsetResearchInfo(serverData(R"({"t": 4})"), true);
    const auto other = CommandOutcome::of(new WorldDetailCommand(6, 1));
    // The resource takes the first part of "0|3", the loss names its unit by the key in dead, and
    // the fight is told apart by fr. An entry with nothing to tell still gives a line with the
    // bare dash.
    const auto ends = answer(new WorldDetailCommand(5, 1), R"({"point": 5, "mmhp": 9, "st": 1800000001900,
        "et": 1800000061000, "erp": [{"t": 1, "itemId": 200002}, {"t": 3, "resType": "0|3", "resValue": 500},
        {"t": 2, "dead": {"200001": 3}}, {"fr": 1, "npcId": 200002, "exp": 40}, {"t": 4}]})");

    std::vector<std::string> lines;
    for (RefObject* entry : *world->detailEntries)
        lines.push_back(static_cast<MonsterSearchResultInfo*>(entry)->text);
    const std::string dash = localText("108674");
    EXPECT_THAT(lines, ElementsAre(dash + "Found City Move",
                                   dash + "Found " + CCCommonUtils::getResourceNameByType(0) + " * 500 ",
                                   dash + "Lost Random Move * 3 ",
                                   dash + "Your troops won, fighting City Move. Experience: 40.", dash));
    // The server sends milliseconds; the rest of the division is dropped, so 1900 at the end
    // becomes 1.
    EXPECT_EQ(world->detailStartTime, 1800000001);
    EXPECT_EQ(world->detailEndTime, 1800000061);
    EXPECT_TRUE(world->isDetailReceived);
    EXPECT_EQ(told.heard.size(), 1u);
    EXPECT_THAT(ends->codes, ElementsAre(0));
    EXPECT_THAT(other->codes, IsEmpty());

    push("world.get.detail", R"({"point": 6, "mmhp": 9, "mchp": 1})");
    EXPECT_EQ(told.heard.size(), 2u);
}

TEST_F(WorldPlaces, AnAreaThatDoesNotComeLetsTheNextBeAskedFor)
{
    // A server of -1 stands for the player's own kingdom, which is sent as 1.
    const auto older = CommandOutcome::of(new WorldCommand({3.7f, 4}, 10, 0, -1));
    const auto newer = CommandOutcome::of(new WorldCommand({3.7f, 4}, 11, 0, 2));
    EXPECT_EQ(server.sent("world.get").at(0)["serverId"], "1");
    // The stamp fits but x does not, so the reply is passed over and the map goes on waiting.
    push("world.get", R"({"timeStamp": 11, "x": 9, "y": 4, "points": [], "errorCode": "E100000"})");
    EXPECT_FALSE(world->isAsyEnd);
    // The fractional 3.7 was cut to 3, so this is the reply to the newer request. Even as an error
    // it must release isAsyEnd, or no further area would be asked for.
    push("world.get", R"({"timeStamp": 11, "x": 3, "y": 4, "points": [], "errorCode": "E100000"})");
    EXPECT_TRUE(world->isAsyEnd);
    EXPECT_THAT(newer->codes, ElementsAre(NetResult::serverError));

    world->isAsyEnd = false;
    giveUp();
    EXPECT_THAT(older->codes, ElementsAre(NetResult::noReply));
    EXPECT_TRUE(world->isAsyEnd);
}

TEST_F(WorldPlaces, AnItemOnATileIsSpentOnlyWithThatTilesReply)
{
    item(200002).setCNT(2);
    answer(new WorldAddItemCommand(5, "i"), R"({"errorCode": "E100000", "itemid": 200002})");
    // The reply is for tile 6, so this command stays open until the push for tile 5 below, which
    // spends one item.
    answer(new WorldAddItemCommand(5, "i"), R"({"pointId": 6, "itemid": 200002})");
    EXPECT_EQ(item(200002).getCNT(), 2);
    push("world.use", R"({"pointId": 5, "itemid": 200002})");
    EXPECT_EQ(item(200002).getCNT(), 1);
}

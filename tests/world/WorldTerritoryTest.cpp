/*
 * Checks how replies and pushes about alliance territory reach the client's data: gold, pending
 * requests, buildings on tiles, marches and alliance counters. Messages are pushed by key with
 * hand-written bodies, and the tests then read the world or player objects directly. Several hold
 * references into those objects across pushes, so an update has to change them in place.
 */
#include "WorldRequests.h"

#include "Net/command/TerritoryMapCommands.h"
#include "controller/AllianceManager.h"

using testing::ElementsAre;
using testing::IsEmpty;

using WorldTerritory = WorldRequests;

TEST_F(WorldTerritory, OnlyFortressesAndBannersBringTheGoldThatIsLeft)
{
    // Each command is created here and handed over once by the loop. The first two take the 150
    // from "remainGold"; the others ignore it and leave the 7.
    const std::pair<CommandBase*, int> cases[] = {
        {new WorldAllianceAreaCreateCommand(5, "u"), 150},
        {new WorldTerritoryBannerCreateCommand(5, "FR"), 150},
        {new WorldTowerCreateCommand(5, "u"), 7},
        {new WorldTerritoryResCancelCommand("u", 5, WorldResourceType::iron), 7}};
    for (const auto& [command, gold] : cases)
    {
        // Set back in each round, or the 150 of an earlier command would spoil the check for the
        // next.
        player().gold = 7;
        EXPECT_THAT(answer(command, R"({"remainGold": 150})")->codes, IsEmpty());
        EXPECT_EQ(player().gold, gold);
    }
}

TEST_F(WorldTerritory, ARemovedFortressAnswersItsOwnRequestAndARefusalTheFirst)
{
    const auto five = CommandOutcome::of(new WorldAllianceAreaCancelCommand(5, "a"));
    const auto seven = CommandOutcome::of(new WorldAllianceAreaCancelCommand(7, "b"));
    const auto nine = CommandOutcome::of(new WorldAllianceAreaCancelCommand(9, "c"));
    // Three cancellations are pending under one key. The point 7 picks out the second; a refusal
    // names no point and so goes to the oldest one still waiting, first 5 and then 9.
    push("territory.cancel", R"({"pointId": 7})");
    push("territory.cancel", R"({"errorCode": "E100000"})");
    push("territory.cancel", R"({"errorCode": "E100000"})");
    EXPECT_THAT(five->codes, ElementsAre(NetResult::serverError));
    EXPECT_THAT(seven->codes, IsEmpty());
    EXPECT_THAT(nine->codes, ElementsAre(NetResult::serverError));
}

TEST_F(WorldTerritory, AnUpdateReachesTheBuildingOfItsKindAndTheMarchThere)
{
    GlobalData::shared()->territoryTowerOn = GlobalData::shared()->territoryBannerOn = 1;
    // The table below points into this one tile, so each kind of update can be seen to change its
    // own building and flag.
    WorldCityInfo& place = tile(5, R"("t": 14)");
    const std::tuple<std::string, TerritoryBuildingInfo*, bool*> cases[] = {
        {"push.territory.update", &place.allianceAreaInfo, &world->fortressTileChanged},
        {"push.territory.resource.update", &place.superMineInfo, &world->superMineTileChanged},
        {"push.territory.turret.update", &place.towerInfo, &world->towerTileChanged},
        {"push.territory.warehouse.update", &place.warehouseInfo, &world->warehouseTileChanged},
        {"push.territory.flag.update", &place.bannerInfo, &world->bannerTileChanged}};
    for (const auto& [key, building, changed] : cases)
    {
        SCOPED_TRACE(key);
        // The march time starts from 0 in each round, so the 7000 found later must come from this
        // key.
        march("m", R"("sType": 1)").territoryStartTime = 0;
        // The message has no maximum defence; a value set beforehand shows that an update leaves
        // missing fields alone.
        building->maxDefence = 900;
        world->territoryDetailChanged = false;
        push(key,
             R"({"uuid": "m", "pointId": 5, "stat": 3, "startTime": 7000, "buildingSpd": 0.5, "tq": 80})");
        // The building turns milliseconds into seconds, 7000 to 7, and keeps its speed in
        // thousandths, 0.5 to 500.
        EXPECT_EQ(
            std::tie(building->state, building->startTime, building->buildingSpeed, building->maxDefence),
            std::tuple(AAreaState::ungarrisoned, 7, 500, 900));
        EXPECT_TRUE(*changed);
        // Only the fortress update also marks the territory details as changed.
        EXPECT_EQ(world->territoryDetailChanged, building == &place.allianceAreaInfo);
        // Unlike the building, the march keeps the time in milliseconds.
        EXPECT_EQ(world->marchInfo.at("m").territoryStartTime, 7000);
    }
    const SuperMineInfo& mine = place.superMineInfo;
    // For a mine the same message also fills the gathering fields, with "tq" as the quantity.
    EXPECT_EQ(std::tie(mine.quantity, mine.gatherSpeed, mine.gatherStartTime), std::tuple(80, 500, 7));

    march("other", R"("sType": 1, "oType": 1)");
    push("push.territory.update", R"({"uuid": "other", "pointId": 6, "startTime": 1})");
    push("push.territory.update", R"({"uuid": "unknown"})");
    // This march differs from the one above by its "oType" of 1, and its time stays 0 although the
    // uuid matches.
    EXPECT_EQ(world->marchInfo.at("other").territoryStartTime, 0);
    // A message for an unknown tile or march must not create an entry for it.
    EXPECT_FALSE(world->findTile(6));
    EXPECT_FALSE(world->findMarch("unknown"));
}

TEST_F(WorldTerritory, AFortressWithoutAnOwnerInItsUpdateIsEmpty)
{
    const AllianceAreaOwnerInfo& owner = tile(5, R"("t": 14)").allianceAreaOwnerInfo;
    push("push.territory.update", R"({"pointId": 5, "owner": {"uid": "bob", "name": "Bob", "team": true}})");
    // An owner with only a name changes the name and keeps uid and team; a message with no owner
    // at all, as below, clears the three fields.
    push("push.territory.update", R"({"pointId": 5, "owner": {"name": "Robert"}})");
    EXPECT_EQ(std::tie(owner.uid, owner.name, owner.isTeam), std::tuple("bob", "Robert", true));
    push("push.territory.update", R"({"pointId": 5})");
    EXPECT_EQ(std::tie(owner.uid, owner.name, owner.isTeam), std::tuple("", "", false));
}

TEST_F(WorldTerritory, TheCountsOfFightsAndStoresFollowTheServer)
{
    const Listener told({"msg_stamina_alliance_help", AllianceManager::helpNumChange});
    // A reference, so the later checks see the current count.
    const int& fights = player().allianceInfo.holdingZoneNum;
    world->refreshAllianceZoneFightingCount(0);
    push("alliance.tile.attack", R"({"num": 3})");
    // A refusal opens a dialog and keeps the 3, while the empty reply after it counts as 0.
    push("alliance.tile.attack.push", R"({"errorCode": "E100000"})");
    EXPECT_EQ(fights, 3);
    EXPECT_TRUE(dialogShows());
    push("alliance.tile.attack.push", "{}");
    EXPECT_EQ(fights, 0);
    EXPECT_EQ(told.heard.size(), 2u);

    push("push.warehouse.store", R"({"storage": 20, "storageTotal": 500})");
    // The total of 300 replaces the 500, but the storage of 0 leaves the 20 from the message
    // before.
    push("push.warehouse.retrieve", R"({"storage": 0, "storageTotal": 300})");
    EXPECT_EQ(GlobalData::shared()->territoryStorage, 20);
    EXPECT_EQ(GlobalData::shared()->territoryStorageTotal, 300);
}

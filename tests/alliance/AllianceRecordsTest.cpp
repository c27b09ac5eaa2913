/*
 * Feeds server data to the alliance's records and checks the fields and the display text that come
 * out. Some tests send a push, which goes through the game's own handlers into the alliance or its
 * manager; others call parseInfo on a record directly. The alliance, the manager and the world
 * data are shared through the fixture, and some parsing depends on them, so tests set the world
 * time, the weights or the effects before they parse.
 */
#include "Ally.h"
#include "model/AllianceEventInfo.h"
#include "model/AllianceFightInfo.h"
#include "model/AllianceTeamInfo.h"
#include "model/AllianceTerritoryInfo.h"
#include "model/YuanJunInfo.h"

#include <climits>

using AllianceRecords = Ally;

TEST_F(AllianceRecords, AnUpdateChangesWhatItNamesAndTakesTheRallysMarkAway)
{
    // The second argument counts hours: it comes back below as 2 * 3600 seconds added to a server
    // time.
    data().setWorldTime(1700000000, 2);
    server.pushes("push.al.update",
                  R"({"alliance": {"learderName": "Mirela", "fightpower": "123.9", "rallyPoint": 7,
        "leaderPoint": 8, "jointime": 2000, "donateCDTime": 500, "signrewards": {"3": "gold"},
        "territory": [{"uid": "f2", "name": "", "count": 2}, {"uid": "f3", "name": "Keep", "count": 3},
                      {"name": "Nobody's", "count": 4}, "text"]}})");
    EXPECT_EQ(own().name, "Oakenhold");
    EXPECT_EQ(own().leaderName, "Mirela");
    // The power arrives as text and loses its fraction: "123.9" gives 123.
    EXPECT_EQ(own().power, 123);
    EXPECT_EQ(own().rallyPoint, 7);
    // 2000 ms become 2 s, then the two hours are added. The 500 ms of donateCDTime are less than a
    // whole second and end as 0, without the two hours.
    EXPECT_EQ(own().jointime, 2 + 2 * 3600);
    EXPECT_EQ(own().donateCDTime, 0);
    EXPECT_EQ(own().signrewards->getText("3"), "gold");
    // Keyed by the entry's count. The empty name of f2 is replaced by one made from its count,
    // while the entry without a uid and the plain text are left out.
    const decltype(own().territoryNames) fortresses = {{2, {"f2", "Fortress 2"}}, {3, {"f3", "Keep"}}};
    EXPECT_EQ(own().territoryNames, fortresses);

    // Three billion fits the unsigned fightpower but not the int power, which stops at INT_MAX
    // instead of wrapping. Of the fields this push leaves out, rallyPoint alone falls back to 0
    // here; leaderPoint and the fortresses stay.
    server.pushes("push.al.update", R"({"alliance": {"fightpower": "3.0E9"}})");
    EXPECT_EQ(own().fightpower, 3000000000u);
    EXPECT_EQ(own().power, INT_MAX);
    EXPECT_EQ(own().rallyPoint, 0);
    EXPECT_EQ(own().leaderPoint, 8);
    EXPECT_EQ(own().territoryNames, fortresses);
}

TEST_F(AllianceRecords, OnlyTheOwnAllianceHasItsLimitRaised)
{
    // The effect is added as a number of members, not as a percentage, and its fraction is
    // dropped: 50 + 5.5 gives 55.
    data().effectValues[500] = 5.5f;
    own().maxMember = 50;
    // The copy differs from the player's alliance in its uid alone, so the uid decides whether the
    // effect counts.
    AllianceInfo other = own();
    other.uid = "a2";
    EXPECT_EQ(own().getSelfAllianceNum(), 55);
    EXPECT_EQ(other.getSelfAllianceNum(), 50);
}

TEST_F(AllianceRecords, RightsGoByRank)
{
    const struct
    {
        // One character for each rank, rank 0 first, with x for granted. "-xxxx--" therefore lets
        // ranks 1 to 4 quit, but not rank 5.
        RankType right;
        const char* ofRanksFrom0To6;
    } cases[] = {{RankType::nameRanks, "-----x-"},
                 {RankType::kick, "----xx-"},
                 {RankType::invite, "----xx-"},
                 {RankType::quit, "-xxxx--"},
                 {RankType::quests, "-xxxxx-"}};
    for (const auto& each : cases)
    {
        std::string granted;
        for (int rank = 0; rank <= 6; ++rank)
            granted += manager()->checkRight(each.right, rank) ? 'x' : '-';
        EXPECT_EQ(granted, each.ofRanksFrom0To6);
    }
}

TEST_F(AllianceRecords, EachEventReadsAsALine)
{
    const struct
    {
        // The part of the push that varies; json() puts it in place of the dots. A p with too few
        // parameters gives blanks instead of a partly filled line, as the second case shows with
        // six instead of seven.
        const char* event;
        std::string line;
        // Stay 0 in the cases whose event names no place, or whose place can't be used because
        // parameters are lacking.
        int x = 0;
        int y = 0;
    } cases[] = {
        {R"("t": 0, "p": ["u", "Ann", 0, 12, 34, "IRW", "Hakon"])",
         localText("115225", {"Ann", localText("108576"), "12,34", "(IRW)Hakon"}), 12, 34},
        {R"("t": 0, "p": ["u", "Ann", 0, 12, 34, "IRW"])", localText("115225", {"", "", "", ""})},
        {R"("t": 1, "p": ["u", "Ann", 5, 6, "", "Hakon"])", "The city of Ann at 5,6 was attacked by Hakon.",
         5, 6},
        {R"("t": 3, "p": ["u", "Ann"])", "Ann has joined the alliance."},
        {R"("t": 4)", " has left the alliance."},
        {R"("t": 9, "p": ["Ann", 14, 3])", "Ann has placed Fortress 3."},
        {R"("t": 9, "p": ["Ann", 14, "3 Oaks"])", "Ann has placed 3 Oaks."},
        {R"("t": 9, "p": ["Ann", 18, 1])", "Ann has placed Alliance Quarry."},
        {R"("t": 9, "p": ["Ann", 18, "x"])", "Ann has placed ."},
        {R"("t": 10, "p": ["Ann", 20, 5])", "Ann: Turret 5 is not placed yet."},
        {R"("t": 10, "p": ["Ann", 21])", "Ann: Alliance Warehouse is not placed yet."},
        {R"("t": 7, "p": ["u", 400000])", ""},
    };
    for (const auto& each : cases)
    {
        // All cases share one ct, so the map is emptied to make sure that the event read next
        // comes from this push.
        manager()->clearEvents();
        server.pushes("push.al.event", json(R"({"ct": 1700000000999, ...})", each.event));
        // The key is ct as text with its milliseconds, while the event's time is cut to seconds:
        // 1700000000999 becomes 1700000000, not rounded up.
        AllianceEventInfo* event = manager()->eventMap.at("1700000000999");
        EXPECT_EQ(event->time, 1700000000);
        EXPECT_EQ(event->getContent(), each.line);
        EXPECT_EQ(std::pair(event->pointX, event->pointY), std::pair(each.x, each.y)) << each.event;
    }
}

TEST_F(AllianceRecords, AnEventOrAnnouncementThatComesAgainIsRenewed)
{
    Listener news({AllianceManager::eventAdded});
    server.pushes("push.al.event", R"({"ct": 5000, "t": 3, "p": ["u", "Ann"]})");
    // Has the ct of the push before it, so it takes over that entry. Three additions thus leave
    // two entries, and two notices are heard.
    server.pushes("push.al.event", R"({"ct": 5000, "t": 4, "p": ["u", "Ann"]})");
    own().announce = "To arms!";
    manager()->addAnnounceEvent();

    EXPECT_THAT(news.heard, SizeIs(2));
    ASSERT_THAT(manager()->eventMap, SizeIs(2));
    EXPECT_EQ(manager()->eventMap["5000"]->getContent(), "Ann has left the alliance.");
    EXPECT_EQ(manager()->eventMap[AllianceManager::announcementKey]->getContent(), "To arms!");
}

TEST_F(AllianceRecords, AWarTellsItsKindAndItsTarget)
{
    const struct
    {
        const char* team;
        int battle;
        const char* building = "";
        // The value expected when there is no territory fight or its territory gives no stat.
        int stat = -1;
    } cases[] = {
        {R"({"mySide": 1})", AllianceTeamInfo::ourMarch},
        {R"({"mySide": 2})", AllianceTeamInfo::theirMarch},
        {R"({"mySide": 1, "teamId": "t"})", AllianceTeamInfo::ourRally},
        {R"({"mySide": 2, "teamId": "t"})", AllianceTeamInfo::theirRally},
        {R"({"mySide": 1, "teamId": "t", "monsterCount": 1})", AllianceTeamInfo::theirMarch},
        {R"({"monsterCount": 2})", AllianceTeamInfo::theirRally},
        {R"({"territoryFight": 1, "territory": {"count": 3, "stat": 2}})", 0, "Fortress 3", 2},
        {R"({"territoryFight": 1, "building": "flag", "territory": {}})", 0, "Alliance Banner"},
        {R"({"territoryFight": 1, "building": "tower", "territory": "text"})", 0, "Fortress 1"},
        {R"({"territory": {"name": "Keep", "stat": 2}})", 0},
    };
    for (const auto& each : cases)
    {
        AllianceTeamInfo team;
        // Fills the record first, so that a case fails if its own parse leaves the old rally,
        // fight or name standing. The last case needs this: a territory without territoryFight
        // must give neither name nor stat.
        team.parseInfo(serverData(
            R"({"mySide": 1, "teamId": "old", "territoryFight": 1, "territory": {"name": "Old"}})"));
        team.parseInfo(serverData(each.team));
        // monsterCount outweighs both mySide and teamId: 1 turns what would be our rally into
        // theirMarch.
        EXPECT_EQ(team.getBattleType(), each.battle) << each.team;
        EXPECT_EQ(team.getTerritoryName(), each.building) << each.team;
        EXPECT_EQ(team.getTerritoryStat(), each.stat) << each.team;
    }
}

TEST_F(AllianceRecords, ARallyKnowsItsLeaderAndItsRoom)
{
    data().setWorldTime(1700000000, 1);
    AllianceTeamInfo team;
    team.parseInfo(
        serverData(R"({"attackUid": "u2", "maxSoldiers": 500000, "currSoldiers": 320000, "waitTime": 0,
        "marchTime": 9000, "targetAIcon": "Wolf", "reinforce": [{"uid": "u2"}],
        "member": [{"uid": "u1", "pic": "0"}, "text", {"uid": "u2", "pic": "g015"}]})"));
    EXPECT_EQ(team.getWaitTime(), 0);
    // 9000 ms are 9 s, plus the one hour set above. A wait of 0 stays 0 and doesn't get the hour.
    EXPECT_EQ(team.getMarchTime(), 3609);
    EXPECT_EQ(team.getAttAlliancePic(), "Allance_flay.png");
    EXPECT_EQ(team.getTargetAlliancePic(), "Wolf.png");
    ASSERT_EQ(team.getMember()->count(), 2);
    // The text between the two members is skipped, so first and last are u1 and u2.
    const auto* follower = static_cast<YuanJunInfo*>(team.getMember()->first());
    const auto* leader = static_cast<YuanJunInfo*>(team.getMember()->last());
    EXPECT_FALSE(follower->getIsLeader());
    EXPECT_EQ(follower->getTeamPic(), "g044_team.png");
    // The room left in the rally, handed to its member: 500000 - 320000.
    EXPECT_EQ(follower->getTeamSoldier(), 180000);
    EXPECT_TRUE(leader->getIsLeader());
    // u2 leads among the members, yet the same uid among the reinforcements isn't marked.
    EXPECT_FALSE(static_cast<YuanJunInfo*>(team.getReinforce()->first())->getIsLeader());
}

TEST_F(AllianceRecords, ABattleOfTheBulletinListsItsLoot)
{
    AllianceFightInfo battle;
    battle.parseInfo(R"({"time": 1700000012345, "win": 1, "def": {"name": "Hakon", "kill": 7},
        "att": {"aid": "a1", "res": [{"t": 5, "v": 0}, {"t": 0, "v": 12000}, {"t": 3, "v": 5}]}})");
    // Unlike the times of events and rallies, this one keeps its milliseconds.
    EXPECT_EQ(battle.getTime(), 1700000012345);
    EXPECT_TRUE(battle.getSelfIsAtt());
    // The resource with amount 0 is left out; the others keep their order and get thousands
    // separators.
    EXPECT_THAT(battle.getReward(), testing::MatchesRegex("[A-Za-z]+:12,000,[A-Za-z]+:5"));
    EXPECT_EQ(battle.getDefKill(), 7);

    battle.parseInfo(R"({"att": {"aid": "a2"}})");
    EXPECT_FALSE(battle.getSelfIsAtt());
    EXPECT_EQ(battle.getReward(), "0");
    // Broken JSON: the win it seems to announce isn't taken over.
    battle.parseInfo(R"({"win": 1, "att": {)");
    EXPECT_EQ(battle.getWin(), 0);
}

TEST_F(AllianceRecords, ABuildingWithoutANameIsCalledByItsKind)
{
    const std::pair<const char*, const char*> cases[] = {
        {R"({"type": 14, "uid": "f3", "count": 3})", "Fortress 3"},
        {R"({"type": 14, "uid": "f2", "count": 2, "name": "Keep"})", "Keep"},
        {R"({"type": 20})", "Turret 1"},
        {R"({"type": 18, "resType": 2})", "Alliance Iron Mine"},
        {R"({"type": 18, "resType": 7})", "as before"},
        {R"({"type": 23})", "as before"},
    };
    for (const auto& [entry, name] : cases)
    {
        AllianceTerritoryInfo building;
        // Shows which cases leave the name alone: an unknown resType and a type without a name of
        // its own do. A turret without a count becomes number 1.
        building.name = "as before";
        building.parseInfo(serverData(entry));
        EXPECT_EQ(building.name, name);
    }
    // Parsing a fortress also enters it in the player's alliance by its count; the other kinds add
    // nothing here.
    const decltype(own().territoryNames) fortresses = {{2, {"f2", "Keep"}}, {3, {"f3", "Fortress 3"}}};
    EXPECT_EQ(own().territoryNames, fortresses);
}

TEST_F(AllianceRecords, AWarehouseWeighsWhatTheMembersHaveStored)
{
    data().resourceWeights[0] = 2;
    data().resourceWeights[3] = 3;
    AllianceTerritoryInfo warehouse;
    warehouse.parseInfo(
        serverData(R"({"type": 21, "resourceList": [{"uid": "u", "wood": 100, "food": 50}, {"wood": 9}]})"));
    // Wood has weight 2 and food weight 3: 100 * 2 + 50 * 3 = 350. The 9 wood of the entry without
    // a uid aren't counted.
    EXPECT_EQ(warehouse.storedResource, 350);
    warehouse.parseInfo(serverData(R"({"resourceList": [{"uid": "u", "food": 2000000000}]})"));
    // 2000000000 * 3 doesn't fit an int, so the sum stops at INT_MAX.
    EXPECT_EQ(warehouse.storedResource, INT_MAX);
}

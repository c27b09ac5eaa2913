/*
 * Sends marches through the game's own commands to a local server and follows them until they are
 * home, comparing the game's records with the server's. An army is started with send or scout,
 * march() reads its record, and waitForEndOfWay runs the clock to the end of the current way, so a
 * march that fights and returns needs it twice. Server::changesPlayer alters the server's player,
 * and the game's own copies are set by hand where a test needs both. Mails and the map's batches
 * show what the player gets to see.
 */
#include "kit/Ask.h"
#include "kit/OnMap.h"

#include "Ext/CCBatchNode.h"
#include "Ext/CCCommonUtils.h"
#include "Net/NetController.h"
#include "Net/command/AllianceAdminCommands.h"
#include "Net/command/TreasureMapCommands.h"
#include "Net/command/WorldMarchCommand.h"
#include "Net/command/WorldMarchCommands.h"
#include "Net/command/WorldMoveCommands.h"
#include "controller/ArmyController.h"
#include "controller/MailController.h"
#include "controller/SceneController.h"
#include "controller/ToolController.h"
#include "controller/TrainDragonController.h"
#include "engine/base/BoxedValue.h"
#include "engine/draw/SpriteBatch.h"
#include "kit/Find.h"
#include "kit/ServerData.h"
#include "kit/Shown.h"
#include "kit/Told.h"
#include "model/ArmyInfo.h"
#include "model/GlobalData.h"
#include "model/MailInfo.h"
#include "model/MailMonsterInfo.h"
#include "model/MailType.h"
#include "model/StoredMails.h"
#include "scene/world/MarchFigures.h"
#include "scene/world/ScoutInfo.h"
#include "scene/world/TileActions.h"
#include "scene/world/TroopInformationView.h"
#include "view/popup/mail/MailSummary.h"
#include "view/popup/mail/MailSystemListPopUp.h"

#include <gmock/gmock.h>

namespace
{
// The one kind of soldier that send uses, and the key under which armyMap counts those at home and
// those marching.
constexpr const char* militia = "107000";

/** The player's marches, as the local server runs them. */
class MarchesOfServer : public OnMap
{
protected:
    /** His reports are counted, and he hasn't beaten a monster yet. */
    void begin() override
    {
        OnMap::begin();
        Server::changesPlayer(R"({"mails": [], "lord": {"pveLevel": 0}})");
    }
    /** Null when the server refuses. The last two are a rally's. */
    MarchInfo* send(const Point& target, MarchMethodType method, int count, int rallyOption = -1,
                    const std::string& team = {})
    {
        ValueDict* soldiers = ValueDict::create();
        soldiers->set(militia, count);
        const unsigned ownerFlag = method == MarchMethodType::ordinary ? 0 : 1; // some camp on free land
        (new WorldMarchCommand(at(target), method, "", ownerFlag, soldiers, nullptr, -1, nullptr, rallyOption,
                               team))
            ->sendAndRelease();
        // Leaves time for the reply. What comes back is the first record known, so null tells of a
        // refusal only while no other march is out.
        pass(100ms);
        return march();
    }
    /** From its panel, which pays for it. */
    MarchInfo* scout(const Point& target)
    {
        lookAt(target);
        openScoutPanel(at(target));
        pass(500ms);
        tap(findIn<ScoutInfo>(map()->m_infoPopupLayer), "m_btnScout", 100ms);
        return march();
    }
    MarchInfo* march() const
    {
        // The container's order decides which record this is, so with two marches out a test has
        // to count them or keep a uuid. The pointer is best taken anew after a wait, since the
        // record of a march that has come home is erased.
        return world->marchInfo.empty() ? nullptr : &world->marchInfo.begin()->second;
    }
    void waitUntil(double time)
    {
        // The argument is a moment on the world's clock in milliseconds, not a span. The 400 ms on
        // top let the news of that moment reach the game.
        wait(std::chrono::duration<double, std::milli>(time - world->getTime()));
        pass(400ms);
    }
    // Reads the end time at the call. After a battle the record already holds the way home, so the
    // next call waits for that one. A march must be out.
    void waitForEndOfWay() { waitUntil(march()->endTime); }

    static int atHome() { return GlobalData::shared()->armyMap.at(militia).free; }
    static long long onServer(const char* resource)
    {
        // Reads the server's own player, so that a test can tell what has really been credited
        // from what the game shows. The parsed root has to stay alive while items within it are
        // read.
        const JsonRoot player = JsonItem::parse(Server::player());
        return JsonItem::asLong(JsonItem::getItem(JsonItem::getItem(player, "resource"), resource));
    }
    static int mails(int type)
    {
        const auto isOfType = [type](const auto& entry) { return entry.second->type == type; };
        return static_cast<int>(std::ranges::count_if(GlobalData::shared()->mailMap, isOfType));
    }
};
} // namespace

TEST_F(MarchesOfServer, GatherersStayUnderTheirFlagAndBringTheirLoadHome)
{
    const int soldiers = atHome();
    const long long food = onServer("food");
    // Asked before they leave: what 100 soldiers can carry by the game's own reckoning. The
    // server's record and the delivery at home must both match it.
    const auto load = static_cast<int>(
        ArmyController::getInstance()->getLoad(&GlobalData::shared()->armyMap.at(militia), true, 100));
    ASSERT_TRUE(send(farm, MarchMethodType::ordinary, 100));
    waitForEndOfWay();
    ASSERT_EQ(march()->stateType, MarchState::staying);
    EXPECT_TRUE(map()->m_marchMarkBatch->getChildByTag(march()->marchTag));
    picture("gathering");

    // The answer to an inquiry is a new record of it, under a flag of its own.
    const auto flags = map()->m_marchMarkBatch->getChildrenCount();
    (new WorldMarchTimeUpCheckCommand)->sendAndRelease();
    pass(400ms);
    EXPECT_EQ(map()->m_marchMarkBatch->getChildrenCount(), flags);

    // What a log-in and the map's replies tell is the same march.
    world->clearMarchInfo();
    // The records and the drawn area are both dropped, so what is checked next has to come from
    // the server's replies.
    map()->m_needClearAll = true;
    map()->m_map->updateDynamicMap(DynamicTiledMap::allInView);
    awaitArea();
    ASSERT_TRUE(march());
    EXPECT_EQ(march()->load, load) << "what the march's popup has promised";
    EXPECT_EQ(tile(farm).ownerName, GlobalData::shared()->playerInfo.name);

    waitUntil(march()->getDigEndTime());
    ASSERT_EQ(march()->stateType, MarchState::returning);
    EXPECT_FALSE(map()->m_marchMarkBatch->getChildByTag(march()->marchTag));
    // The end of gathering credits nothing yet. The food is added when the troops arrive.
    EXPECT_EQ(onServer("food"), food);
    waitForEndOfWay();
    EXPECT_FALSE(march());
    EXPECT_EQ(onServer("food"), food + load);
    EXPECT_EQ(atHome(), soldiers);
    EXPECT_EQ(mails(MailType::gathering), 1);
}

TEST_F(MarchesOfServer, ABoostCountsForWhatIsLeftToGather)
{
    constexpr int fastHarvest = 200604; // half as fast again
    ASSERT_TRUE(send(farm, MarchMethodType::ordinary, 100));
    waitForEndOfWay();
    // These are copies, because the boost changes the speed and the end that the record holds.
    const double start = march()->digStartTime;
    const double time = march()->getDigEndTime() - start;
    const float speed = march()->speed;
    waitUntil(start + time / 2);
    // Both sides need the item: the server gets it with the player's data, the game's copy is set
    // by hand, and the uuid ties them together.
    Server::changesPlayer(R"({"items": [{"itemId": 200604, "count": 1, "uuid": "fast"}]})");
    ToolInfo& item = ToolController::getInstance()->getToolInfoById(fastHarvest);
    item.uuid = "fast";
    item.setCNT(1);
    ToolController::getInstance()->useTool(fastHarvest, 1, true);
    pass(400ms);
    EXPECT_GT(march()->speed, speed);
    EXPECT_NEAR(march()->collected, march()->load / 2.0, march()->load * 0.02);
    // The second half of the time shrinks by the ratio of the speeds. Of 60 minutes, 30 are left;
    // at 1.5 times the speed they become 20, and the end moves from 60 to 50.
    const double left = time / 2 * speed / march()->speed;
    EXPECT_NEAR(march()->getDigEndTime(), start + time / 2 + left, time * 0.02);

    const auto load = march()->load;
    const long long food = onServer("food");
    waitUntil(march()->getDigEndTime() + 500);
    ASSERT_EQ(march()->stateType, MarchState::returning);
    waitForEndOfWay();
    EXPECT_EQ(onServer("food"), food + load);
}

TEST_F(MarchesOfServer, EachArmyIsLedToPreyOfItsOwn)
{
    const auto find = [] { return askServer("find.nextlv.monster", R"({"level": 1})"); };
    const std::string first = find();
    const JsonRoot answer = JsonItem::parse(first);
    const JsonItem* found = JsonItem::getItem(JsonItem::getItem(answer, "reply"), "monsters");
    ASSERT_EQ(JsonItem::getSize(found), 1) << first;
    const int prey = JsonItem::getInt(JsonItem::getItem(found, 0), "id");
    ASSERT_TRUE(send(WorldController::getPointByIndex(prey), MarchMethodType::hunt, 100));
    // The same question must get another answer now that an army is on its way to the first prey.
    EXPECT_NE(find(), first);
}

/** It is worth 200 soldiers, and the city has 240. */
TEST_F(MarchesOfServer, ADragonFightsAlongUntilItIsTired)
{
    askServer("olduser.give.dragon");
    pass(400ms);
    auto& dragons = TrainDragonController::getInstance()->m_dragonMap;
    ASSERT_EQ(dragons.size(), 1u);
    TrainDragonInfo& dragon = dragons.begin()->second;
    const std::string uuid = dragon.uuid;
    const int rested = dragon.energy;
    TrainDragonController::getInstance()->select(uuid);
    // 100 soldiers and a dragon worth 200 make 300 against the city's 240. In
    // TheLargerArmyWinsAndAReportTellsOfIt the same 100 lose without it.
    ASSERT_TRUE(send(enemyCity, MarchMethodType::ordinary, 100));
    EXPECT_EQ(dragons.at(uuid).energy, rested - 10);
    EXPECT_TRUE(dragons.at(uuid).marching);
    waitForEndOfWay();
    EXPECT_TRUE(march()->battleWon);
    waitForEndOfWay();
    pass(31s); // the game asks for its dragons each half minute
    EXPECT_FALSE(dragons.at(uuid).marching);
    EXPECT_GT(dragons.at(uuid).energy, rested - 10) << "it recovers at home";
    MailController::getInstance()->showMailPopupFromAnroid(storedMailOfType(MailType::battleReport));
    pass(1s);
    picture("report-dragon");
}

TEST_F(MarchesOfServer, WhoOpensTheMapForHisFightSeesIt)
{
    ASSERT_TRUE(send(monster, MarchMethodType::hunt, 100));
    // With the map gone nothing plays the fight, so on arrival the record stays at startBattle.
    // Opening the map again takes it on to inBattle.
    map()->leaveWorld();
    await([] { return city() && !map(); });
    pass(2s);
    waitForEndOfWay();
    ASSERT_TRUE(march());
    ASSERT_EQ(march()->displayState, MarchDisplay::startBattle);
    SceneController::getInstance()->gotoScene(SceneController::sceneWorld, false, true);
    await([this] { return map() && world->isMarchViewReady; });
    pass(100ms);
    ASSERT_TRUE(march());
    EXPECT_EQ(march()->displayState, MarchDisplay::inBattle);
    pass(15s);
    // After 15 s the troops may be home already, so a missing march is as good as one whose
    // display has ended.
    EXPECT_TRUE(!march() || march()->displayState == MarchDisplay::none);
}

TEST_F(MarchesOfServer, TheMapShowsWhatALostLineHasKeptBack)
{
    ASSERT_TRUE(send(farm, MarchMethodType::ordinary, 100));
    waitForEndOfWay();
    // Kept for the checks at the end, when the record it belongs to is gone.
    const int tag = march()->marchTag;
    ASSERT_TRUE(map()->m_marchMarkBatch->getChildByTag(tag));
    Server::dropsLine();
    await([] { return !NetController::shared()->isConnected(); });
    // The game's line is down, so the server turns the march round while the game hears nothing of
    // it. Five minutes bring the troops home, and once the line is back the record, the flag and
    // the figure all have to go.
    askServer("world.march.retreat", json(R"({"uuid": ?})", march()->uuid));
    wait(5min);
    await([this] { return world->marchInfo.empty(); });
    EXPECT_FALSE(map()->m_marchMarkBatch->getChildByTag(tag));
    EXPECT_FALSE(map()->m_marchBatch->getChildByTag(tag));
}

TEST_F(MarchesOfServer, TheTroopsOfARallyAreListedWithItsHelpers)
{
    Server::changesPlayer(R"({"effect": {"144": 5000}})"); // room for them
    ASSERT_TRUE(send(boss, MarchMethodType::rally, 100, 1));
    // A rally waits until its start time before it sets out, and half a second later it must be on
    // its way.
    waitUntil(march()->startTime + 500);
    ASSERT_EQ(march()->stateType, MarchState::outbound);
    map()->addPopupView(TroopInformationView::create(march()->uuid));
    pass(1s);
    picture("troops-of-rally");
    // The bar after the 100 closes one shown text, so a total of 1000 would not match.
    const std::string shown = shownTexts(findIn<TroopInformation>(scene()));
    EXPECT_THAT(shown, testing::HasSubstr("Total: 100|")) << "helpers come after the player";
}

TEST_F(MarchesOfServer, ARallySetsOutFromWhereItsLeadersCityHasMoved)
{
    ASSERT_TRUE(send(boss, MarchMethodType::rally, 100, 1));
    // The length of the way as planned from the old place. Being more than 2 s longer afterwards
    // shows that the times were planned again, and not just the start index changed.
    const double formerWay = march()->endTime - march()->startTime;
    const auto place = static_cast<int>(at({424, 507}));
    (new WorldCityMoveGoldCommand(place))->sendAndRelease();
    pass(500ms);
    waitUntil(march()->startTime + 500);
    ASSERT_EQ(march()->stateType, MarchState::outbound);
    EXPECT_EQ(march()->startPointIndex, place);
    EXPECT_GT(march()->endTime - march()->startTime, formerWay + 2000);
    // One second before the arrival the rally is still listed, and must be listed with the new
    // place.
    waitUntil(march()->endTime - 1000);
    EXPECT_THAT(askServer("alliance.team.ls"), testing::HasSubstr(json(R"("attackId":?)", place)));
}

TEST_F(MarchesOfServer, WhoComesTooLateForARallyAgainstABossHasHisStaminaBack)
{
    Server::changesPlayer(R"({"world": {"stamina": 100}, "effect": {"144": 5000}})");
    ASSERT_TRUE(send(boss, MarchMethodType::rally, 50, 1));
    const std::string rally = march()->uuid;
    // The player joins his own rally, so the target is his own city, and the rally's uuid goes
    // along as the team. With two marches out the returned pointer wouldn't tell which one it is,
    // so their number is checked instead.
    send(world->selfCityPoint, MarchMethodType::joinRally, 50, 1, rally);
    ASSERT_EQ(world->marchInfo.size(), 2u);
    (new WorldMarchCancelCommand(rally, ""))->sendAndRelease();
    pass(2s);
    EXPECT_EQ(world->currentStamina, 100 - GlobalData::shared()->worldConfig.bossStaminaCost)
        << "only the leader has paid";
}

TEST_F(MarchesOfServer, ReinforcementsStayInAnAllysCityUntilTheyAreRecalled)
{
    const int soldiers = atHome();
    ASSERT_TRUE(send(allyCity, MarchMethodType::reinforce, 100));
    waitForEndOfWay();
    ASSERT_EQ(march()->stateType, MarchState::staying);
    // Reinforcements have no end of their stay that time alone could reach, so a minute must
    // change nothing.
    pass(1min);
    ASSERT_EQ(march()->stateType, MarchState::staying);
    picture("reinforcing");

    // A copy, because the second recall is sent when the record no longer exists.
    const std::string uuid = march()->uuid;
    const auto recall = [&]
    {
        (new WorldMarchCancelCommand(uuid, ""))->sendAndRelease();
        pass(400ms);
    };
    recall();
    ASSERT_EQ(march()->stateType, MarchState::returning);
    waitForEndOfWay();
    EXPECT_FALSE(march());
    EXPECT_EQ(atHome(), soldiers);
    lookAt(allyCity);
    EXPECT_EQ(tile(allyCity).cityType, WorldCityType::city) << "it stands where it stood";
    // Empties the hints shown so far, so that the next call returns just what the second recall
    // brings. That one names a march which is already home, and must pass without a word to the
    // player.
    takeHints();
    recall(); // the reply was lost
    EXPECT_EQ(takeHints(), "");

    ASSERT_TRUE(send(allyCity, MarchMethodType::reinforce, 100));
    waitForEndOfWay();
    ASSERT_EQ(march()->stateType, MarchState::staying);
    // No recall is sent this time: leaving the alliance is enough to turn the troops round.
    askServer("al.leave.v2", "{}");
    pass(400ms);
    ASSERT_EQ(march()->stateType, MarchState::returning) << "the city is no ally's any more";
    waitForEndOfWay();
    EXPECT_EQ(atHome(), soldiers);
}

TEST_F(MarchesOfServer, TheLargerArmyWinsAndAReportTellsOfIt)
{
    struct Case
    {
        Point target;
        MarchMethodType method;
        int soldiers;
        bool wins;
        int lost;
        bool robs = false;
    };
    // Gear, a garrisoned friend and the alliance's fortress strengthen the soldiers wherever they fight, as
    // the game shows it.
    constexpr int attack = 301;
    constexpr int defence = 302;
    // The two values are percentages: 20 and 30 would make 1.5. The assertion after it demands a
    // real bonus, since with a strength of 1 the expected losses would not show whether it counts.
    const double strength =
        1 + (CCCommonUtils::getEffectValueByNum(attack) + CCCommonUtils::getEffectValueByNum(defence)) / 100;
    ASSERT_GT(strength, 1);
    // The city has 240 soldiers, and the monster is worth 40. Without those bonuses, a victory would cost a
    // fifth as many.
    const Case cases[] = {
        {enemyCity, MarchMethodType::ordinary, 100, false, 50},
        {enemyCity, MarchMethodType::ordinary, 480, true, static_cast<int>(48 / strength), true},
        {monster, MarchMethodType::hunt, 80, true, static_cast<int>(8 / strength)}};
    for (const Case& each : cases)
    {
        SCOPED_TRACE(each.soldiers);
        const int soldiers = atHome();
        const long long wood = onServer("wood");
        ASSERT_TRUE(send(each.target, each.method, each.soldiers));
        waitForEndOfWay();
        EXPECT_EQ(march()->displayState, MarchDisplay::inBattle);
        EXPECT_EQ(march()->battleWon, each.wins);
        // The dead are taken off at the battle, while the survivors still count as marching. They
        // are added to those at home after the second way.
        EXPECT_EQ(GlobalData::shared()->armyMap.at(militia).march, each.soldiers - each.lost);
        waitForEndOfWay();
        ASSERT_FALSE(march());
        EXPECT_EQ(atHome(), soldiers - each.lost);
        // It is the survivors' load that counts, not that of all who were sent. The division by 2
        // drops an odd unit.
        const auto load = static_cast<int>(ArmyController::getInstance()->getLoad(
            &GlobalData::shared()->armyMap.at(militia), true, each.soldiers - each.lost));
        EXPECT_EQ(onServer("wood"), wood + (each.robs ? load / 2 : 0)) << "the other half is food";
    }
    EXPECT_EQ(mails(MailType::battleReport), 2);
    EXPECT_EQ(mails(MailType::monsterHunt), 1);
    // All troops are home by now, so null can't be mistaken here: a march that was let through
    // would be the only record.
    EXPECT_FALSE(send(monster, MarchMethodType::hunt, 80)) << "it is dead";
    EXPECT_FALSE(send(farm, MarchMethodType::ordinary, atHome() + 1));

    ASSERT_TRUE(scout(enemyCity));
    waitForEndOfWay();
    EXPECT_EQ(march()->stateType, MarchState::returning);
    EXPECT_EQ(mails(MailType::scoutReport), 1);

    // The place in either kind of report leads to the map.
    waitForEndOfWay();
    pass(12s); // the notices of all the marches
    for (const int type : {MailType::battleReport, MailType::scoutReport})
    {
        // Clears away the popups of the last round and the notices, because the tap on the place
        // must bring their number down to 0.
        closeAll();
        MailController::getInstance()->showMailPopupFromAnroid(storedMailOfType(type));
        pass(1s);
        picture("report-" + std::to_string(type));
        ASSERT_TRUE(top());
        tap(top(), "m_posBG", 500ms);
        EXPECT_EQ(popups(), 0);
    }
}

TEST_F(MarchesOfServer, WhoComesTooLateForAMonsterHearsOfItAndKeepsHisStamina)
{
    const int stamina = world->currentStamina;
    // The 500 go first and kill the monster, and the single soldier sent after them finds nothing.
    // Once both have arrived, the cost of one hunt is missing and not that of two.
    send(monster, MarchMethodType::hunt, 500);
    ASSERT_TRUE(send(monster, MarchMethodType::hunt, 1));
    waitForEndOfWay();
    EXPECT_EQ(world->currentStamina, stamina - GlobalData::shared()->worldConfig.monsterStaminaCost);

    auto* hunts = dynamic_cast<MailMonsterCellInfo*>(storedMailOfType(MailType::monsterHunt));
    ASSERT_TRUE(hunts);
    ASSERT_EQ(hunts->monsterList->count(), 2);
    // The latest hunt comes first in the list, so the one that missed is at 0. The other counts as
    // a first kill because begin has set pveLevel to 0.
    EXPECT_EQ(static_cast<MailMonsterInfo*>(hunts->monsterList->get(0))->resultKind, MailMonsterInfo::missed);
    EXPECT_EQ(static_cast<MailMonsterInfo*>(hunts->monsterList->get(1))->resultKind,
              MailMonsterInfo::killedFirst);
}

TEST_F(MarchesOfServer, AnEnemysFortressIsScoutedAndStormed)
{
    for (const bool isStormed : {false, true})
    {
        // Each round begins with a shield of two hours, 7200000 ms, on the server and in the game
        // alike, since scouting takes it away just as storming does. A shield left off in the
        // second round would make its check pass for nothing.
        Server::changesPlayer(R"({"effectState": {"500001": "${now+7200000}"}})");
        GlobalData::shared()->playerInfo.protectionEndTime = world->getTime() + 7'200'000;
        ASSERT_TRUE(isStormed ? send(enemyFortress, MarchMethodType::ordinary, 480) : scout(enemyFortress));
        EXPECT_FALSE(hasShield()) << "as the player has been told before";
        waitForEndOfWay();
        ASSERT_TRUE(march());
        EXPECT_EQ(march()->stateType, MarchState::returning);
        waitForEndOfWay();
        EXPECT_FALSE(march());
    }
    EXPECT_EQ(mails(MailType::scoutReport), 1);
    ASSERT_EQ(mails(MailType::battleReport), 1);
    const ValueDict* lord = storedMailOfType(MailType::battleReport)->defUser;
    EXPECT_EQ(lord->getText("name"), "Wolfpack");
    EXPECT_EQ(lord->getText("pic"), "g015") << "its leader's";
    EXPECT_EQ(showMailSummary(Node::create(), storedMailOfType(MailType::battleReport), {}, MailPlace::box),
              "The fortress is damaged!");
    MailController::getInstance()->showMailPopupFromAnroid(storedMailOfType(MailType::scoutReport));
    pass(1s);
    picture("report-fortress");
    openPanel<MailSystemListPopUp>(MailFolder::reports);
    pass(1s);
    picture("mails-fortress-stormed");
}

TEST_F(MarchesOfServer, AnAlliancesWorksSendTheirTroopsHomeAndItsMineYields)
{
    constexpr Point mine = {429, 522};
    constexpr Point unfinishedWarehouse = {460, 535};
    const long long food = onServer("food");
    ASSERT_TRUE(send(mine, MarchMethodType::ordinary, 100));
    waitForEndOfWay();
    ASSERT_EQ(march()->stateType, MarchState::staying);
    EXPECT_EQ(march()->territoryStat, AAreaState::depleting) << "so it has a row on the display";
    // The mine ends the stay by itself: at the end of the digging the troops turn back without a
    // recall, and the food is credited when they are home.
    waitUntil(march()->getDigEndTime());
    ASSERT_EQ(march()->stateType, MarchState::returning);
    waitForEndOfWay();
    EXPECT_EQ(onServer("food"), food + 654);

    // The stay at a building site lasts until the work is done, not until a load is full. After
    // that the builders are sent home, and the last line shows that the finished warehouse takes
    // no more of them.
    ASSERT_TRUE(send(unfinishedWarehouse, MarchMethodType::ordinary, 100));
    waitForEndOfWay();
    ASSERT_EQ(march()->stateType, MarchState::staying);
    EXPECT_EQ(march()->territoryStat, AAreaState::building);
    waitUntil(march()->territoryUpdateTime + 1000); // told in whole seconds
    ASSERT_EQ(march()->stateType, MarchState::returning) << "nobody is needed there any more";
    waitForEndOfWay();
    EXPECT_FALSE(send(unfinishedWarehouse, MarchMethodType::ordinary, 100));
}

TEST_F(MarchesOfServer, TroopsComeHomeFromAnAllianceThatIsLeft)
{
    const int soldiers = atHome();
    ASSERT_TRUE(send(ownFortress, MarchMethodType::ordinary, 100));
    waitForEndOfWay();
    ASSERT_EQ(march()->stateType, MarchState::staying);
    (new LeaveAllianceCommand("", 2, "", "", nullptr))->sendAndRelease();
    // Nothing is ordered for the troops themselves. Leaving the alliance has to turn them round,
    // and none may be lost by it.
    pass(1s);
    ASSERT_TRUE(march());
    EXPECT_EQ(march()->stateType, MarchState::returning);
    waitForEndOfWay();
    EXPECT_FALSE(march());
    EXPECT_EQ(atHome(), soldiers);
}

TEST_F(MarchesOfServer, ReinforcementsLeaveTheCityOfWhoIsExpelled)
{
    constexpr Point cityOfMember(427, 531); // where the server has put that of 1000003
    // The player expels the member himself further down, hence this rank.
    Server::changesPlayer(R"({"alliance": {"rank": 5}})");
    const int soldiers = atHome();
    ASSERT_TRUE(send(cityOfMember, MarchMethodType::reinforce, 100));
    waitForEndOfWay();
    ASSERT_EQ(march()->stateType, MarchState::staying);
    askServer("al.kick", R"({"playerId": "1000003"})");
    pass(400ms);
    ASSERT_EQ(march()->stateType, MarchState::returning);
    waitForEndOfWay();
    EXPECT_EQ(atHome(), soldiers);
}

TEST_F(MarchesOfServer, WhoIsOutFindsTheCityWhereItHasMoved)
{
    ASSERT_TRUE(send(farm, MarchMethodType::ordinary, 100));
    waitForEndOfWay();
    // Calls the map's handler directly with the march's id, as though the player had recalled it
    // there, so that the troops are on their way home when the city moves.
    WorldMapView::afterMarchCancel(serverData(json(R"({"marchId": ?})", march()->uuid)));
    pass(100ms);
    // Checked before the move, so that the later change of the end point can be put down to the
    // move alone.
    ASSERT_EQ(march()->endPointIndex, static_cast<int>(at(ownCity)));
    const Point place = {424, 507};
    (new WorldCityMoveGoldCommand(at(place)))->sendAndRelease();
    pass(500ms);
    ASSERT_TRUE(march());
    EXPECT_EQ(march()->endPointIndex, static_cast<int>(at(place)));
    waitForEndOfWay();
    EXPECT_FALSE(march());
}

TEST_F(MarchesOfServer, ATreasureMapLeadsTroopsToATreasure)
{
    constexpr int map = 200043;
    // The map is given to the server here and counted in the game by the next line, as the count
    // checked at the end is the game's own.
    Server::changesPlayer(R"({"items": [{"itemId": 200043, "count": 1, "uuid": "maps"}]})");
    ToolController::getInstance()->getToolInfoById(map).setCNT(1);
    (new WorldTreasureMapGetCommand(std::to_string(map)))->sendAndRelease();
    pass(500ms);
    ASSERT_EQ(world->getTreasureInfoCount(), 1);
    // The target is read from the treasure just received, so the test doesn't depend on where it
    // lies.
    ASSERT_TRUE(send(WorldController::getPointByIndex(world->treasureInfo[0].targetId),
                     MarchMethodType::ordinary, 10));
    waitForEndOfWay();
    ASSERT_EQ(march()->stateType, MarchState::staying);
    EXPECT_EQ(march()->treasureMapTime, 600);
    // The treasure leaves the list once the troops are digging, and the map that led to it is used
    // up.
    EXPECT_EQ(world->getTreasureInfoCount(), 0);
    EXPECT_EQ(ToolController::getInstance()->getToolInfoById(map).getCNT(), 0);
    picture("digging");

    // Ending the digging early costs gold. The amount isn't fixed here, just that there is less of
    // it afterwards and that the troops turn back at once.
    const int gold = GlobalData::shared()->playerInfo.gold;
    world->speedupTreasureMap(march()->uuid);
    pass(500ms);
    EXPECT_LT(GlobalData::shared()->playerInfo.gold, gold);
    EXPECT_EQ(march()->stateType, MarchState::returning);
    EXPECT_EQ(mails(2), 1);
}

TEST_F(MarchesOfServer, ARecalledMarchNeverArrivesAndASpeedUpBringsItAtOnce)
{
    const Point far = {424, 506};
    ASSERT_TRUE(send(far, MarchMethodType::ordinary, 10));
    // Kept because the recall gives the march another end. The old moment is waited for later, to
    // show that nothing arrives then.
    const double arrival = march()->endTime;
    pass(2s);
    // Builds what the map's handlers are given: the id of the march that is out at the time of the
    // call, followed by any further fields.
    const auto order = [this](const std::string& more)
    { return serverData(json(R"({"marchId": ?, ...})", march()->uuid, more)); };
    const Point turningPoint = map()->getMarchPoint(*march());
    WorldMapView::afterMarchCancel(order(""));
    pass(100ms);
    const MarchFigures::Route wayHome = MarchFigures::walkedRoute(*march());
    EXPECT_LT(march()->getCurrentPos(wayHome.start, wayHome.end).distance(turningPoint), 50)
        << "drawn anew, it stands where it turned";
    // After 2 s on the way out, the way back takes about as long, so 2.5 s are enough to be home.
    pass(2.5s);
    EXPECT_FALSE(march());
    waitUntil(arrival);
    EXPECT_TRUE(world->marchInfo.empty());

    ASSERT_TRUE(send(far, MarchMethodType::ordinary, 10));
    ToolInfo& item = ToolController::getInstance()->getToolInfoById(200201);
    item.setCNT(item.getCNT() - 1); // as its row does
    WorldMapView::afterMarchSpeedUp(order(json(R"("itemId": ?)", item.uuid)));
    pass(500ms);
    EXPECT_EQ(march()->stateType, MarchState::staying);
    EXPECT_EQ(tile(far).cityType, WorldCityType::camp);

    // Bought on the server alone, so the game's count is still 0. The 1 further down therefore
    // comes from the item being handed back.
    askServer("item.buy", R"({"itemId": "200004", "num": 1})");
    ToolInfo& horn = ToolController::getInstance()->getToolInfoById(200004);
    ASSERT_EQ(horn.getCNT(), 0);
    WorldMapView::afterMarchCancel(order(R"("goodsId": "item-200004")"));
    pass(500ms);
    EXPECT_EQ(horn.getCNT(), 1) << "it came too late to be needed";
    // The recall still works on troops that have arrived: their camp is gone from the tile. One
    // figure in the batch means that the former drawing doesn't stay beside that of the way home.
    EXPECT_EQ(tile(far).cityType, WorldCityType::empty);
    EXPECT_EQ(map()->m_marchBatch->getChildrenCount(), 1);
}

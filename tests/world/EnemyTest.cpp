/*
 * Pushes reports of enemy marches to the client and checks what the tower makes of them: its list
 * of marches, the alert chosen from that list and the stored uuids to ignore. The tests then read
 * the tower's members directly. Tower, global data and user defaults are shared objects, so the
 * fixture sets the clock and empties the ignore list before each test.
 */
#include "kit/Listener.h"
#include "kit/World.h"

#include "Ext/InitData.h"
#include "Net/command/LogoutCommand.h"
#include "controller/EnemyInfoController.h"
#include "engine/files/UserDefaults.h"

using testing::ElementsAre;
using testing::IsEmpty;
using testing::Pair;

namespace
{
class Enemies : public World
{
protected:
    void SetUp() override
    {
        World::SetUp();
        // The 2 moves shown arrival times by two hours: a march due in 100 s gets arrivalTime
        // epoch / 1000 + 100 + 7200, while arrivalSeconds stays unshifted.
        GlobalData::shared()->setWorldTime(static_cast<long>(epoch / 1000), 2);
        ignore("");
    }
    static EnemyInfoController* tower() { return EnemyInfoController::getInstance(); }
    static void ignore(const std::string& list) { UserDefaults::shared()->setText("adaWTIgnoreList", list); }
    static std::string ignored() { return UserDefaults::shared()->getText("adaWTIgnoreList"); }
    // Members are raw JSON pasted in place of the dots, so passing them also drops the default
    // type.
    void report(const std::string& uuid, const std::string& members = R"("type": 0)", int seconds = 100)
    {
        push("push.enemy.report",
             json(R"({"name": "Bob", "uuid": ?, "arrivalTime": ?, ...})", uuid, msIn(seconds), members));
    }
    // Joins the uuids in list order without a separator, so they must be single letters to be told
    // apart.
    static std::string listed()
    {
        std::string uuids;
        for (const EnemyInfo& enemy : tower()->m_enemyInfos)
            uuids += enemy.uuid;
        return uuids;
    }
};
} // namespace

TEST_F(Enemies, AReportIsReadIntoWhatTheTowerShows)
{
    report(
        "a",
        json(R"("type": 8, "pic": "g1", "level": 3, "monsterLevel": 9, "monsterCount": 4, "marchTime": 90500,
        "attXy": 0, "defXy": 1, "soldiers": [{"armyId": 7, "count": 30}, "junk"], "xy": ?)",
             at(12, 34)));
    // Read before the next report, which may grow the list and leave this reference dangling.
    const EnemyInfo& enemy = tower()->m_enemyInfos.at(0);
    // With attXy 0 the start is taken from xy; index 1 is the first tile, 0, 0.
    EXPECT_EQ(enemy.attXyText + enemy.defXyText, " x:12, y:34 x:0, y:0");
    EXPECT_EQ(enemy.arrivalTime, epoch / 1000 + 100 + 7200);
    EXPECT_EQ(enemy.marchTime, 90);
    EXPECT_EQ(enemy.level, 9);
    EXPECT_EQ(enemy.pic, "tile_pop_icon21");
    // The entry that is no object counts as army 0 with 0 men, and comes first although it was
    // sent second.
    EXPECT_THAT(enemy.soldiers, ElementsAre(Pair(0, 0), Pair(7, 30)));
    EXPECT_TRUE(tower()->checkMonsterWar());
    report("b", R"("type": 9, "pic": "g1")");
    EXPECT_EQ(tower()->m_enemyInfos.at(1).pic, "g1");
}

TEST_F(Enemies, NewsOfAMarchMovesItsArrivalOrReplacesIt)
{
    Listener news({EnemyInfoController::listChange});
    report("a", R"("power": 5)");
    report("b");
    // Without a type the report only moves the march: power and place in the list stay, and et
    // wins over the arrivalTime of 100 s.
    report("a", json(R"("et": ?)", msIn(40)));
    EXPECT_EQ(listed(), "ab");
    EXPECT_EQ(tower()->m_enemyInfos[0].power, 5);
    EXPECT_EQ(tower()->m_enemyInfos[0].arrivalSeconds, epoch / 1000 + 40);
    report("a");
    // This one isn't listed, so five reports make four changes.
    report("c", R"("defType": 12, "allianceId": "oak")");
    EXPECT_EQ(listed(), "ba");
    EXPECT_EQ(news.heard.size(), 4u);
}

TEST_F(Enemies, TheAlertIsOfTheFirstAttackOrElseOfTheLastMarchThatIsNotIgnored)
{
    const struct
    {
        std::vector<std::string> kinds;
        const char* ignored;
        int alert;
    } cases[] = {{{"1", "0", "3"}, "", 0},
                 {{"3", "5"}, "", 5},
                 {{"1", "0"}, "x|0", 1},
                 {{R"(0, "defType": 20, "allianceId": "oak")"}, "", -1},
                 {{R"(0, "defType": 20, "allianceId": "elm")"}, "", 0},
                 {{R"(3, "defType": 20, "allianceId": "oak")", "4"}, "", 4},
                 {{}, "", -1}};
    for (const auto& each : cases)
    {
        tower()->m_enemyInfos.clear();
        ignore(each.ignored);
        Listener alerts({EnemyInfoController::alertChange});
        // The first character is both uuid and type; the rest of the string adds further members.
        // That is how "x|0" silences the march of type 0.
        for (const std::string& kind : each.kinds)
            report(kind.substr(0, 1), R"("type": )" + kind);
        pass(2100ms);
        EXPECT_EQ(tower()->currentAlertKind, each.alert);
        EXPECT_EQ(alerts.heard.size(), 1u);
    }
}

TEST_F(Enemies, AnArrivalDoesNotSilenceTheOtherAttacks)
{
    report("a", R"("type": 1)", 2);
    report("b", R"("type": 0)");
    report("c", R"("type": 3)");
    ignore("a|c");
    pass(4500ms);
    EXPECT_EQ(listed(), "bc");
    EXPECT_EQ(ignored(), "c");
    EXPECT_EQ(tower()->currentAlertKind, EnemyInfo::attack);
}

TEST_F(Enemies, TheLogInBringsThemAndTheLogOutTakesThemAway)
{
    ignore("a|c|b");
    InitData::initEnemyInfo(serverData(R"({"world": {"enemy": [{"uuid": "b"}, {"uuid": "c"}]}})"));
    InitData::initEnemyInfo(serverData(R"({"world": {}})"));
    EXPECT_EQ(listed(), "bc");
    // The uuid a belongs to no march any more and is dropped, while the others keep their order.
    // The second log in data names no enemies and leaves the list as it was.
    EXPECT_EQ(ignored(), "c|b");
    LogoutCommand::resetClient(false);
    EXPECT_THAT(tower()->m_enemyInfos, IsEmpty());
}

TEST_F(Enemies, AHitSetsTheCityOnFire)
{
    server.pushes("push.world.injured", json(R"({"cityDefValue": 700, "ft": ?})", msIn(60)));
    // Without ft the push changes nothing, so the defence value stays 700.
    push("push.world.injured", R"({"cityDefValue": 1})");
    EXPECT_EQ(GlobalData::shared()->cityDefenceValue, 700);
    EXPECT_EQ(GlobalData::shared()->cityFireEndTime, epoch + 60000);
    EXPECT_NEAR(GlobalData::shared()->cityFireBaseTime, epoch, 100);
}

/*
 * Compares what the panels of buildings promise with what the player has once the local server has
 * carried the order out. The tests read figures from a view, give the order, and read the player's
 * totals or the panel again. Where a high level is needed, raise asks the server directly, which
 * the running game doesn't notice, so logInAgain has to follow before a record is read.
 */
#include "controller/EnemyInfoController.h"
#include "controller/FunBuildController.h"
#include "controller/LocalController.h"
#include "engine/base/BoxedValue.h"
#include "kit/Ask.h"
#include "kit/Find.h"
#include "kit/Player.h"
#include "kit/Shown.h"
#include "model/GlobalData.h"
#include "view/popup/army/NewEnemyInfoMoreView.h"
#include "view/popup/buildings/BuildUpgradeView.h"

#include <gmock/gmock.h>

#include <string>
#include <vector>

using testing::HasSubstr;

namespace
{
constexpr int academy = 403000003;
constexpr int lumberMill = 413000032;
constexpr int watchTower = 417000005;
constexpr int wall = 419000001;
constexpr int tent = 410000038;

/** What the panels of buildings say, and what the local server then does. */
class BuildingPromises : public Player
{
protected:
    static GlobalData* global() { return GlobalData::shared(); }
    void begin() override
    {
        Player::begin();
        Server::changesPlayer(R"({"user": {"gold": 1000000000}})");
    }
    // Keeps the digits alone, so "1,250" gives 1250 and a text without digits gives 0. A number
    // beyond the range of int would make stoi throw.
    static int amount(std::string digits)
    {
        std::erase_if(digits, [](char c) { return c < '0' || c > '9'; });
        return digits.empty() ? 0 : std::stoi(digits);
    }
    /** So many levels more, without the game: it has to log in again. */
    static void raise(const std::string& uuid, int levels)
    {
        for (int i = 0; i < levels; ++i)
            EXPECT_THAT(askServer("build.upgrade", json(R"({"gold": 1, "uuid": ?})", uuid)),
                        HasSubstr("remainGold"));
    }
    /** The figures of one column of the upgrade panel, "m_para" for now or "m_next". */
    std::vector<std::string> column(Node* panel, const std::string& name)
    {
        std::vector<std::string> figures;
        // A hidden row is left out, and the visibility of the m_para row decides for both columns,
        // so the two lists can be compared entry by entry.
        for (const char* row : {"1", "2", "3", "4"})
            if (node(panel, (std::string("m_para") + row + "Node").c_str())->isVisible())
                figures.push_back(text(panel, name + row + "Num"));
        return figures;
    }
};
} // namespace

TEST_F(BuildingPromises, AnUpgradeBringsWhatItsPanelSaysAtThePriceThatStandsThere)
{
    raise("403000-3", 7); // the academy's twelfth level is as much a gain as its second
    logInAgain();
    for (const int key : {academy, lumberMill, wall, tent})
    {
        auto* panel = openPanel<BuildUpgradeView>(key, 0);
        const std::vector<std::string> promised = column(panel, "m_next");
        const int price = amount(text(panel, "m_inBtnGoldNum"));
        closeAll();
        const int gold = global()->playerInfo.gold;
        const double power = global()->playerInfo.buildingPower;
        ASSERT_TRUE(FunBuildController::getInstance()->startUpFunBuild(key, price, false, 0));
        pass(3s);
        EXPECT_EQ(global()->playerInfo.gold, gold - price) << key;
        EXPECT_GT(global()->playerInfo.buildingPower, power) << key;
        // What stood under m_next before the order has to stand under m_para afterwards, in the
        // panel opened anew.
        EXPECT_EQ(column(openPanel<BuildUpgradeView>(key, 0), "m_para"), promised) << key;
        closeAll();
    }
}

TEST_F(BuildingPromises, EachLevelOfEachBuildingAddsToThePowerOfTheCity)
{
    for (ValueDict* row : rowsOf("building"))
    {
        const FunBuildInfo building(row);
        if (building.type == FunBuildController::hallOfSpirits) // it has no levels
            continue;
        // The check with contains comes before at, which would throw for a missing level instead
        // of telling which row lacks it.
        for (int level = 1; level <= global()->maxBuildingLevel; ++level)
            ASSERT_TRUE(building.powers.contains(level) && building.powers.at(level) > 0)
                << row->getText("id") << ' ' << level;
    }
}

TEST_F(BuildingPromises, ATurretHoldsOffWhoIsStrongerThanTheArmy)
{
    const std::string built = askServer("build.create", R"({"gold": 1, "itemId": 418000, "pos": 20})");
    // The searched text has 7 characters and the quote that opens the value is the eighth, so uuid
    // is the index of the value's first character; the value runs up to the next quote.
    const size_t uuid = built.find(R"("uuid":)") + 8;
    raise(built.substr(uuid, built.find('"', uuid) - uuid), 11);
    logInAgain();
    const double own = global()->playerInfo.armyPower + global()->playerInfo.fortPower;
    const int won = global()->playerInfo.defenseWin;
    // Half as strong again as army and fort together: with 1000 of one's own the attack has 1500,
    // so the win has to come from the turret.
    Server::happens("attack", json(R"({"seconds": 60, "power": ?})", static_cast<int>(own * 1.5)));
    wait(61s);
    pass(2s);
    EXPECT_EQ(global()->playerInfo.defenseWin, won + 1);
}

TEST_F(BuildingPromises, AHighWatchTowerTellsTheEnemysResearchAndSkills)
{
    raise("417000-5", 6);
    logInAgain();
    ASSERT_EQ(record(watchTower).level, 10);
    Server::happens("attack", R"({"seconds": 600})");
    pass(1s);
    const std::vector<EnemyInfo>& enemies = EnemyInfoController::getInstance()->m_enemyInfos;
    // Calling front on an empty list is undefined, so the test must stop here if no enemy is
    // known.
    ASSERT_EQ(enemies.size(), 1u);
    openPanel<NewEnemyInfoMoreView>(enemies.front().uuid, watchTower, enemies.front().type);
    pass(1s);
    picture("Watchtower-of-level-10");
    EXPECT_THAT(shownTexts(top()), HasSubstr("Drill masters"));
}

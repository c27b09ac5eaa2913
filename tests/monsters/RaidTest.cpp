/*
 * Follows a raid of monsters on the city from its announcement to the report, played against the
 * local server. SetUp starts the raid, and each test needs its enemy info to be there. The first
 * two note the loot beforehand, use waitUntilBefore() to get close to the arrival, let the fight
 * happen and then compare items, stored outcome, banner and report. The third looks at the name of
 * the march in another language.
 */
#include "Ext/Everyday.h"
#include "kit/InFrench.h"
#include "kit/OnMap.h"
#include "kit/Shown.h"
#include "kit/WithBag.h"

#include "Net/NetController.h"
#include "controller/ArmyController.h"
#include "controller/FunBuildController.h"
#include "controller/GuideController.h"
#include "controller/SceneController.h"
#include "controller/WorldController.h"
#include "engine/files/UserDefaults.h"
#include "model/EnemyInfo.h"
#include "model/GlobalData.h"
#include "model/MailMonsterInfo.h"
#include "model/MailType.h"
#include "model/StoredMails.h"
#include "scene/world/MonsterAttackUp.h"
#include "view/popup/army/EnemyInfoCell.h"
#include "view/popup/army/NewEnemyInfoMoreView.h"
#include "view/popup/army/WatchtowerView.h"
#include "view/popup/hud/UIComponent.h"
#include "view/popup/mail/MailMonsterListView.h"
#include "view/popup/monsters/ZombieAttackWin.h"
#include "view/popup/monsters/ZombieAttack_new.h"
#include "view/popup/world/WorldPopupOnceView.h"

#include <gmock/gmock.h>

using testing::AllOf;
using testing::HasSubstr;

namespace
{
/** Monsters come for the city, as the local server sends them. */
class Raid : public WithBag<OnMap>
{
protected:
    bool beginsWithLogIn() const override { return true; }
    void SetUp() override
    {
        // Goes straight to Player's set-up, past whatever WithBag and OnMap would add; the tests
        // enter the map later by themselves.
        Player::SetUp();
        Server::happens("raid");
        pass(2s);
        ASSERT_TRUE(MonsterAttackUp::getEnemyInfo());
    }

    static UIComponent* hud() { return UIComponent::getInstance(); }
    // Looks in the layer for notices; null means that no banner is shown, which the tests use as a
    // result in itself.
    static ZombieAttack_new* banner()
    {
        return findIn<ZombieAttack_new>(
            SceneController::getInstance()->getLevelNode(SceneController::levelNotice));
    }
    // Holds "2" after a raid beaten off and "3" after one lost.
    static std::string outcome() { return UserDefaults::shared()->getText("guideHuntMonster"); }
    // The order is fixed, as counts from before and after are compared place by place.
    static std::vector<int> itemsOfLoot() { return {owned(200201), owned(200301), owned(200310)}; }
    static int soldiers() { return ArmyController::getInstance()->getTotalFree(); }
    // Goes by the arrival time in the enemy info and therefore needs a raid that is still coming.
    // The assertion leaves just this method, so callers wrap it in ASSERT_NO_FATAL_FAILURE to stop
    // their test as well.
    void waitUntilBefore(Seconds rest)
    {
        ASSERT_TRUE(MonsterAttackUp::getEnemyInfo());
        wait(Seconds(MonsterAttackUp::getEnemyInfo()->arrivalTime - worldTime()) - rest);
        pass(2s);
    }
    /** The newest of the hunts' reports. */
    void readReport()
    {
        openPanel<MailMonsterListView>(
            dynamic_cast<MailMonsterCellInfo*>(storedMailOfType(MailType::monsterHunt)));
        pass(1s);
    }
};

using RaidInFrench = InFrench<Raid>;
} // namespace

TEST_F(Raid, TheyAreAnnouncedAndBeatenAndTheirLootIsThereAlsoAfterALostLine)
{
    tap(hud(), "m_watchNode");
    picture("raid-1-notice");
    // Matches 4:50 to 4:59, since the exact second depends on how long the steps before took.
    EXPECT_THAT(shownTexts(top<MonsterAttackUp>()),
                AllOf(HasSubstr("00:04:5"), HasSubstr("Power needed in the city")));
    closeAll(1s);

    Node* tower = openPanel<WatchtowerView>(
        FunBuildController::getInstance()->getMaxLvBuildByType(FunBuildController::watchTower));
    pass(1s);
    picture("raid-2-tower");
    auto* row = findIn<EnemyInfoCell>(tower);
    ASSERT_TRUE(row);
    EXPECT_EQ(spritesShownIn(row, "tile_pop_icon21.png").size(), 1u);
    EXPECT_THAT(shownTexts(row), AllOf(HasSubstr("Monsters|Attack|"), HasSubstr("00:04:")));
    touch(middleOf(row));
    pass(1s);
    picture("raid-3-details");
    EXPECT_THAT(shownTexts(top<NewEnemyInfoMoreView>()), HasSubstr("Grey Wolf"));
    closeAll(1s);

    tap(hud(), "m_watchNode");
    // Leads out of the city to the map, which must have loaded its area before anything there can
    // be touched.
    press(top<MonsterAttackUp>(), "onScoutBtnClick");
    await([] { return map() && map()->isRunning(); });
    awaitArea();
    pass(2s);
    tap(top<WorldPopupOnceView>(), "m_closeBtn");
    wait(150s);
    pass(2s);
    lookAt(ownCity);
    pass(1s);
    picture("raid-4-march");
    touch(node(hud(), "m_worldBtn"));
    await([] { return city(); });
    pass(3s);

    // Taken shortly before the fight, so that the differences later come from the raid.
    const std::vector<int> before = itemsOfLoot();
    const int food = GlobalData::shared()->resourceInfo.food;
    const int army = soldiers();
    ASSERT_NO_FATAL_FAILURE(waitUntilBefore(8s));
    ASSERT_TRUE(banner());
    picture("raid-5-countdown");
    // The line drops before the monsters arrive, so the game has to learn the result after it has
    // connected again.
    Server::dropsLine();
    wait(8s);
    // Waits for the loss first. Otherwise the old connection could pass for the new one and the
    // test would run on too early.
    await([] { return !NetController::shared()->isConnected(); });
    await([] { return NetController::shared()->isConnected(); });
    pass(10s);
    ASSERT_TRUE(banner());
    EXPECT_EQ(outcome(), "2");
    picture("raid-6-result");
    readReport();
    picture("raid-7-report");
    EXPECT_THAT(shownTexts(top<MailMonsterListView>()), AllOf(HasSubstr("Victory"), HasSubstr("Grey Wolf")));
    closeAll(1s);
    // The banner of a won raid stays until it is touched, and then opens the loot.
    touch(middleOf(node(banner(), "m_touchNode")));
    pass(1s);
    picture("raid-8-won");
    EXPECT_THAT(shownTexts(top<ZombieAttackWin>()), AllOf(HasSubstr("Grey Wolf Lv.3"), HasSubstr("+1,500")));
    const std::vector<int> after = itemsOfLoot();
    for (size_t i = 0; i < after.size(); i++)
        EXPECT_EQ(after[i], before[i] + 1) << i;
    // A lower bound, as the loot's 1,500 need not be the sole gain in the meantime.
    EXPECT_GE(GlobalData::shared()->resourceInfo.food, food + 1500);
    EXPECT_GE(soldiers(), army); // others are being trained

    EXPECT_NE(GuideController::share()->getCurrentId(), "") << "the next hunt is advised";
}

TEST_F(Raid, WhoHasSentHisSoldiersAwayMissesTheLootAndLosesNothing)
{
    meansToDiffer(); // the test sends them, and the game isn't told
    // One soldier is left at home and 900 count as marching, which is too few for the city to win.
    Server::changesPlayer(R"({"army": [{"id": 107000, "free": 1, "march": 900}]})");
    const std::vector<int> before = itemsOfLoot();
    ASSERT_NO_FATAL_FAILURE(waitUntilBefore(8s));
    ASSERT_TRUE(banner());
    touch(middleOf(node(banner(), "m_touchNode"))); // he looks on from the map
    await([] { return map() && map()->isRunning(); });
    awaitArea();
    pass(2s);
    tap(top<WorldPopupOnceView>(), "m_closeBtn");
    pass(8s);
    picture("raid-9-they-go-home");
    // Together with the 8 seconds above this goes well past the arrival. Unlike after a victory,
    // the banner is then gone without a touch.
    pass(10s);
    EXPECT_FALSE(banner());
    EXPECT_EQ(outcome(), "3");
    EXPECT_EQ(itemsOfLoot(), before);
    readReport();
    picture("raid-10-lost");
    EXPECT_THAT(shownTexts(top<MailMonsterListView>()), AllOf(HasSubstr("Defeat"), HasSubstr("Grey Wolf")));
}

TEST_F(RaidInFrench, TheirMarchIsNamedInThePlayersLanguage)
{
    std::vector<std::string> names;
    // Gathers the names of all marches, since the raid's need not be the first or the only one.
    for (const auto& [uuid, march] : WorldController::getInstance()->marchInfo)
        names.push_back(march.ownerName);
    EXPECT_THAT(names, testing::Contains("Monstres"));
}

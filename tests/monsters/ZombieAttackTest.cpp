/*
 * Follows a monster attack from its notice through the countdown banner to the battle report, and
 * from a won fight into the guided hunt. Each test starts with one enemy due in eight seconds,
 * held by EnemyInfoController; a report then arrives as a mail, and the banner has to bring the
 * two together. The result shows in the stored guide step and in the window that a touch on the
 * banner opens. The clock runs on during the waits, so their lengths decide whether the monsters
 * have arrived yet.
 */
#include "Ext/Everyday.h"
#include "controller/EnemyInfoController.h"
#include "controller/GuideController.h"
#include "controller/MailController.h"
#include "controller/SceneController.h"
#include "controller/WorldController.h"
#include "engine/files/UserDefaults.h"
#include "kit/Player.h"
#include "kit/ServerData.h"
#include "kit/Shown.h"
#include "model/GlobalData.h"
#include "scene/cropscene/ShownCity.h"
#include "scene/world/MonsterAttackUp.h"
#include "view/popup/monsters/HuntMonsterView.h"
#include "view/popup/monsters/ZombieAttackWin.h"
#include "view/popup/monsters/ZombieAttack_new.h"

#include <gmock/gmock.h>

using testing::HasSubstr;

namespace
{
class ZombieAttack : public Player
{
protected:
    /** There is no older report. */
    void begin() override
    {
        Player::begin();
        // With the mail list emptied, the reports that the banner can find are the ones a test
        // adds itself.
        Server::changesPlayer(R"({"mails": []})");
    }
    void SetUp() override
    {
        Player::SetUp();
        // serverTime() counts seconds and the server data has milliseconds, hence the factor 1000
        // below. Its LL keeps the product in 64 bits even where long has 32.
        const long arrival = serverTime() + 8L;
        EnemyInfoController::getInstance()->pushEnemyData(serverData(
            json(R"({"uuid": "z", "uid": "700401", "name": "Wolves", "type": 9, "xy": 600500, "attXy": 610500,
                "zombieTotalPower": 12000, "arrivalTime": ?})",
                 arrival * 1000LL)));
    }
    // Gives null while no banner hangs in the notice level, so tests assert it before they look
    // inside.
    static ZombieAttack_new* banner()
    {
        return findIn<ZombieAttack_new>(
            SceneController::getInstance()->getLevelNode(SceneController::levelNotice));
    }
    // The time decides whether a report can belong to the attack: the default counts as newer,
    // 1900000000000 as older. It also forms the uid, so reports with different times are different
    // mails.
    static void report(const std::string& monsters, long long time = 2000000000000)
    {
        MailController::getInstance()->addMail(
            serverData(json(R"({"uid": ?, "type": 18, "createTime": ?, "monster": [...]})",
                            "hunts-" + std::to_string(time), time, monsters)),
            false, true, MailController::noDelay);
    }
    static std::string guide() { return UserDefaults::shared()->getText("guideHuntMonster"); }
};

TEST_F(ZombieAttack, TheNoticeTellsWhoComesAndHowStrong)
{
    auto* notice = open<MonsterAttackUp>();
    const std::string texts = shownTexts(notice);
    for (const char* text : {"12000", "VS", "Speed-up", "x:"})
        EXPECT_THAT(texts, HasSubstr(text));
    touch(node(notice, "m_itemTouchNode1"));
    EXPECT_EQ(popups(), 1);
    touch(Point(width / 2, 20));
    pass(1s);
    EXPECT_EQ(popups(), 0);
}

TEST_F(ZombieAttack, TheNoticeStandsAtZeroOnceTheyHaveCome)
{
    auto* notice = open<MonsterAttackUp>();
    // The arrival is eight seconds after SetUp, so the clock is now about five seconds past it and
    // the countdown must not run below zero.
    wait(13s);
    frame();
    EXPECT_EQ(text(notice, "m_progressText"), "00:00:00");
}

TEST_F(ZombieAttack, TheBannerWaitsForTheReportAndShowsWhatWasWon)
{
    // This report must not end the banner's wait, not even after the 12 seconds below have taken
    // the clock past the arrival.
    report(R"({"uid": "h0", "def": {"id": "700201", "mchp": 50, "mmhp": 100}})", 1900000000000);
    pass(2s); // the HUD sees them come
    ASSERT_TRUE(banner());
    EXPECT_THAT(shownTexts(banner()), HasSubstr("Monsters attack in"));
    picture("zombie-countdown");
    pass(12s);
    ASSERT_TRUE(banner()) << "only an older hunt's report is there";

    // mchp is what is left of mmhp, so 0 of 100 is a victory. For the item, "+3" is expected
    // further down: the window shows rewardAdd and not the count of 2.
    report(R"({"uid": "h1", "def": {"id": "700401", "mchp": 0, "mmhp": 100}, "att": {"exp": 1000},
        "rateReward": [{"type": 0, "value": 5000}, {"type": 7, "value": {"itemId": "200201", "count": 2, "rewardAdd": 3}},
            {"type": 3, "value": 10}, {"type": 1, "value": 20}]})");
    pass(1s);
    ASSERT_TRUE(banner());
    EXPECT_EQ(guide(), "2");
    // Too little for the hunt that could follow.
    WorldController::getInstance()->currentStamina = GlobalData::shared()->worldConfig.monsterStaminaCost - 1;
    touch(middleOf(node(banner(), "m_touchNode")));
    pass(1s);
    EXPECT_FALSE(banner());
    auto* won = top<ZombieAttackWin>();
    picture("zombie-won");
    const std::string texts = shownTexts(won);
    for (const char* text : {"+5,000", "+3", "+1,000", "Lv.3"})
        EXPECT_THAT(texts, HasSubstr(text));
    // The stamina is one below the cost of a hunt, so closing the window leaves no popup and leads
    // no further.
    touch(Point(width / 2, height / 2));
    pass(1s);
    EXPECT_EQ(popups(), 0);
}

TEST_F(ZombieAttack, ALostOneEndsTheBanner)
{
    pass(2s);
    ASSERT_TRUE(banner());
    // With 50 of 100 left the monsters have won. The banner then goes without a touch, and the
    // stored step is "3" instead of the "2" of a victory.
    report(R"({"uid": "h1", "def": {"id": "700401", "mchp": 50, "mmhp": 100}})");
    pass(12s);
    EXPECT_FALSE(banner());
    EXPECT_EQ(guide(), "3");
}

TEST_F(ZombieAttack, AnotherThatComesMuchLaterDoesNotHoldTheBannerUp)
{
    std::vector<EnemyInfo>& enemies = EnemyInfoController::getInstance()->m_enemyInfos;
    // This must be a copy, because the insert below moves the elements of the vector. The copy
    // goes to the front, so a banner that looked at the first enemy alone would wait for the wrong
    // one and not reach "2".
    EnemyInfo later = enemies.front();
    later.uuid = "later";
    later.arrivalTime += 300;
    enemies.insert(enemies.begin(), later);
    pass(2s);
    ASSERT_TRUE(banner());
    report(R"({"uid": "h1", "def": {"id": "700401", "mchp": 0, "mmhp": 100}})");
    pass(12s);
    EXPECT_EQ(guide(), "2");
}

TEST_F(ZombieAttack, AWonOneLeadsThemToTheHunt)
{
    pass(2s);
    report(R"({"uid": "h1", "def": {"id": "700401", "mchp": 0, "mmhp": 100}, "att": {"exp": 1000}})");
    pass(12s);
    // Stamina is left as it was here, so the same touch that opens the window also starts the
    // tutorial.
    touch(middleOf(node(banner(), "m_touchNode")));
    pass(1s);
    EXPECT_TRUE(top<ZombieAttackWin>());
    EXPECT_TRUE(GuideController::share()->isInTutorial());
    pass(3s);
    picture("hunt-1-told");
    touch(Point(width / 2, 700));
    pass(3s);
    picture("hunt-2-tower");
    // The target is read anew before each touch, because the guide moves on to another node: first
    // the one that opens the hunt view, then the one that leads to the map, where the tutorial
    // ends.
    touch(GuideController::share()->m_targetNode);
    pass(2s);
    EXPECT_TRUE(top<HuntMonsterView>());
    picture("hunt-3-ladder");
    touch(GuideController::share()->m_targetNode);
    pass(5s);
    picture("hunt-4-monster");
    EXPECT_TRUE(shownMap());
    EXPECT_FALSE(GuideController::share()->isInTutorial());
}
} // namespace

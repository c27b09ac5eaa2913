/*
 * Tests the watchtower's list of incoming marches and the panels reached from it. comes() hands a
 * march to EnemyInfoController as server data, look() opens the tower anew over what the
 * controller then holds, and rows() finds the cells to read. Marches are pushed both before a view
 * is opened and while it stands open, since the list has to follow either way. Answers given with
 * reply() come after the view that asks for them has been opened.
 */
#include "Ext/Everyday.h"
#include "kit/Shown.h"
#include "kit/WithArmy.h"

#include "controller/EnemyInfoController.h"
#include "controller/LocalController.h"
#include "engine/files/UserDefaults.h"
#include "engine/node/Scene.h"
#include "view/popup/alliance/YuanJunTipView.h"
#include "view/popup/army/BattleView.h"
#include "view/popup/army/EnemyInfoCell.h"
#include "view/popup/army/EnemyInfoMoreView.h"
#include "view/popup/army/NewEnemyInfoMoreView.h"
#include "view/popup/army/WatchtowerView.h"
#include "view/popup/dialogs/YesNoDialog.h"

#include <gmock/gmock.h>

using testing::Contains;
using testing::IsSupersetOf;
using testing::SizeIs;

namespace
{
constexpr int tower = 417000005;

class Watchtower : public WithArmy
{
protected:
    /** The way takes 60 seconds, and it was ordered 100 seconds ago. */
    void comes(const std::string& uuid, int seconds, const std::string& members)
    {
        // The question marks are filled in order with uuid, createTime and arrivalTime. The
        // members go where the dots stand, so they have to be JSON members without braces around
        // them.
        EnemyInfoController::getInstance()->pushEnemyData(
            serverData(json(R"({"name": "Bob", "abbr": "WLF", "pic": "g015", "marchTime": 60000, "uuid": ?,
                "createTime": ?, "arrivalTime": ?, ...})",
                            uuid, in(-100), in(seconds), members)));
    }
    Node* look(const std::string& reveals = "1;2;3")
    {
        closeAll();
        FunBuildInfo& building = build(tower, 0);
        building.name = "41700001";
        // The parts of this list decide what a row tells: without the 3 it gives no arrival time.
        building.paras[1] = reveals;
        return openPanel<WatchtowerView>(tower);
    }
    static std::vector<EnemyInfoCell*> rows(Node* view) { return findDownwards<EnemyInfoCell>(view); }
};

/** Of 640 by 853 points. */
class WatchtowerInALowWindow : public Watchtower
{
    // Scaled to a width of 640, the height becomes 1024 * 640 / 768, about 853 points.
    Size pixels() const override { return {768, 1024}; }
};
} // namespace

TEST_F(Watchtower, ARowTellsWhatComesAndWhenIfTheTowerIsHighEnough)
{
    global()->playerInfo.allianceId = "ours";
    const struct
    {
        const char* march;
        const char* withoutTime;
        // Null where the time stands alone in its label and not within a sentence.
        const char* withTime;
    } cases[] = {
        {R"("type": 0, "defType": 1)", "137417", "137411"},
        {R"("type": 7, "defType": 3)", "137421", "137415"},
        {R"("type": 1, "defType": 10)", "137440", nullptr},
        {R"("type": 0, "defType": 14, "allianceId": "ours")", "115361", "115360"},
        {R"("type": 0, "defType": 14, "allianceId": "theirs")", "108611", nullptr},
    };
    // The uuid is the index in cases, 0 to 4, which keeps the marches apart and ties each row to
    // its case.
    for (const auto& coming : cases)
        comes(std::to_string(&coming - cases), 40, coming.march);
    const auto blind = rows(look("1;2"));
    ASSERT_THAT(blind, SizeIs(5));
    for (size_t i = 0; i < 5; ++i)
        EXPECT_THAT(textsShownIn(blind[i]), Contains(localText(cases[i].withoutTime))) << i;

    // Set anew just before the second look, so that 30 seconds are left whatever the first one
    // took. That is half of the 60 second way, hence the bar at 0.5 below.
    for (EnemyInfo& enemy : EnemyInfoController::getInstance()->m_enemyInfos)
        enemy.arrivalTime = worldTime() + 30;
    const auto timed = rows(look());
    for (size_t i = 0; i < 5; ++i)
        EXPECT_THAT(textsShownIn(timed.at(i)),
                    Contains(cases[i].withTime ? localText(cases[i].withTime, {"00:00:30"}) : "00:00:30"));
    EXPECT_FLOAT_EQ(node(timed[0], "m_bar")->getScaleX(), 0.5f);
}

TEST_F(Watchtower, MarchesLeaveTheListAlsoBehindTheDetailsOfARally)
{
    // Of the 100 seconds until the rally arrives the way takes 60, so its row shows 40 seconds
    // and, apart from them, one minute.
    comes("rally", 100, R"("type": 4, "defType": 1)");
    comes("first", 2, R"("type": 0, "defType": 1)");
    comes("with it", 2, R"("type": 0, "defType": 1)");
    comes("second", 6, R"("type": 0, "defType": 1)");
    Node* view = look();
    picture("WatchtowerRally");
    EXPECT_THAT(textsShownIn(rows(view).at(0)), IsSupersetOf({"(WLF)Bob", "00:00:40", "00:01:00"}));
    // Both marches due at 2 have to go together; the rally and the one due at 6 stay.
    pass(3s);
    ASSERT_THAT(rows(view), SizeIs(2));

    touch(middleOf(rows(view)[0]));
    ASSERT_TRUE(findIn<NewEnemyInfoMoreView>(scene()));
    // Seven seconds have now passed in all, so the march due at 6 arrives while the details cover
    // the list.
    pass(4s);
    PopupViewController::getInstance()->goBackPopupView();
    EXPECT_THAT(rows(view), SizeIs(1));
}

TEST_F(Watchtower, IgnoringAllAddsOnlyTheMarchesThatStillAlarm)
{
    EXPECT_THAT(textsShownIn(look()), testing::ElementsAre(localText("108647")));
    for (const char* uuid : {"a", "b", "c"})
        comes(uuid, 50, R"("type": 0)");
    // With b ignored beforehand, the Yes has to append a and c behind it and not write b a second
    // time.
    UserDefaults::shared()->setText(EnemyInfoController::getIgnoreListKey(), "b");
    touch(node(look(), "m_ignoreBtn"));
    touch(node(findIn<YesNoDialog>(scene()), "m_btnOk"));
    EXPECT_EQ(UserDefaults::shared()->getText(EnemyInfoController::getIgnoreListKey()), "b|a|c");
    EXPECT_FALSE(isEnabled(look(), "m_ignoreBtn"));
}

TEST_F(Watchtower, AllThatComeUntilTheAnswerAreIgnoredAndTheButtonWaitsForTheNextVisit)
{
    comes("a", 50, R"("type": 0)");
    Node* view = look();
    touch(node(view, "m_ignoreBtn"));
    // Comes while the question is open. The Yes has to take in the marches there are when it is
    // given, not those from when the question was asked.
    comes("late", 50, R"("type": 0)");
    touch(node(findIn<YesNoDialog>(scene()), "m_btnOk"));
    EXPECT_EQ(UserDefaults::shared()->getText(EnemyInfoController::getIgnoreListKey()), "a|late");
    comes("next", 50, R"("type": 0)");
    ASSERT_THAT(rows(view), SizeIs(3));
    EXPECT_FALSE(isEnabled(view, "m_ignoreBtn"));
    EXPECT_TRUE(isEnabled(look(), "m_ignoreBtn"));
}

TEST_F(Watchtower, ASiegeTakesItsPlaceAboveTheListAndALateWaveIsAskedForTenTimes)
{
    const std::string key = "monster.siege.activity.info";
    global()->playerInfo.allianceId = "ours";
    comes("a", 50, R"("type": 0)");
    Node* view = look();
    // Built once, so nextRoundTime names the same moment in the later answers too, even when it
    // has long passed.
    const std::string siege = json(
        R"({"round": 3, "activityST": ?, "siegeST": ?, "activityET": ?, "siegeET": ?, "nextRoundTime": ?})",
        in(-60), in(-60), in(900), in(900), in(2));
    reply(key, siege);
    picture("WatchtowerSiege");
    EXPECT_THAT(textsShownIn(view), Contains(localText("133035", {"3"})));
    EXPECT_LT(middleOf(rows(view).at(0)).y, node(view, "m_monster")->convertToWorldSpace({}).y);

    server.replies(key, siege);
    pass(16s);
    // One request from the opening and ten more, because the answers go on naming a round that is
    // already due. After ten the view has to stop asking.
    EXPECT_THAT(server.sent(key), SizeIs(1 + 10));
}

TEST_F(Watchtower, ThePlainListReadsFromTheSenderDownToHisResearch)
{
    comes("a", 50, R"("type": 1, "xy": 609326, "level": 7, "totalTroops": 1200, "power": 4300,
        "soldiers": [{"armyId": 107000, "count": 1200}], "science": [{"id": 731000, "level": 2}])");
    std::vector<std::string> lines;
    for (Node* row : findDownwards<EnemyMsgCell>(openPanel<EnemyInfoMoreView>(0, tower)))
        lines.push_back(shownTexts(row));
    ASSERT_THAT(lines, SizeIs(9));
    EXPECT_EQ(lines[0], "Lord: Bob");
    EXPECT_EQ(lines[2], "Purpose: Scouts");
    EXPECT_EQ(lines[5], "Troops: 1,200");
    // Only one march was pushed, so 1 points past the end; the view must come up without text.
    EXPECT_EQ(shownTexts(EnemyInfoMoreView::create(1, tower)), "");
}

TEST_F(Watchtower, ReinforcementsAreSentOnlyWhereThereIsRoom)
{
    // No place at all, a full one and one with room. The last has to stay last, because the tip it
    // leaves open is used after the loop.
    const std::tuple<const char*, std::string, bool> cases[] = {
        {R"({"forces": "0", "max": "0"})", localText("115174"), false},
        {R"({"forces": "1200", "max": "1200"})", "1,200/1,200", false},
        {R"({"forces": "200", "max": "50000"})", "200/50,000", true}};
    Node* tip = nullptr;
    for (const auto& [answer, shown, hasRoom] : cases)
    {
        // Closes the tip of the round before by a touch beside it; in the first round there is
        // none.
        touch(Point(10, 100));
        EXPECT_EQ(popups(), 0);
        tip = open<YuanJunTipView>(609326);
        EXPECT_FALSE(isEnabled(tip, "m_sendBtn"));
        reply("al.ref.cnt", answer);
        EXPECT_THAT(textsShownIn(tip), Contains(shown));
        EXPECT_EQ(isEnabled(tip, "m_sendBtn"), hasRoom);
    }
    picture("YuanJunTipView");
    EXPECT_EQ(server.sent("al.ref.cnt").at(0)["point"], "609326");
    build(427000020, 1000).isUnlocked = true;
    touch(node(tip, "m_sendBtn"));
    EXPECT_TRUE(findIn<BattleView>(scene()));
}

TEST_F(WatchtowerInALowWindow, TwoMarchesShowAtOnceBesiegedOrNot)
{
    constexpr float rowHeight = 150;
    global()->playerInfo.allianceId = "ours";
    Node* view = look();
    // Two rows of 150 need 300 points, and the siege that appears afterwards must not squeeze the
    // list below that.
    EXPECT_GE(node(view, "m_infoList")->getContentSize().height, 2 * rowHeight);
    reply("monster.siege.activity.info",
          json(R"({"round": 3, "activityST": ?, "siegeST": ?, "activityET": ?, "siegeET": ?})", in(-60),
               in(-60), in(900), in(900)));
    ASSERT_TRUE(node(view, "m_monster")->isVisible());
    EXPECT_GE(node(view, "m_infoList")->getContentSize().height, 2 * rowHeight);
}

/*
 * Works the achievements window by touch and reads what its rows and medals show. openWindow puts
 * the window on top of the other popups, and row and medal search whichever popup is on top, so
 * they follow the window opened last and need one to be open. The test server answers the claims,
 * and can hold a reply back. Some tests write states straight into the controller's maps to set up
 * their situation.
 */
#include "Ext/CCSafeNotificationCenter.h"
#include "controller/AchievementController.h"
#include "controller/ToolController.h"
#include "kit/Player.h"
#include "kit/Shown.h"
#include "kit/Told.h"
#include "model/GlobalData.h"
#include "view/popup/achievement/AchieveNodeView.h"
#include "view/popup/achievement/AchievementNewView.h"
#include "view/popup/achievement/MedalNewNode.h"
#include "view/popup/achievement/MedalNewView.h"
#include "view/popup/dialogs/WaitInterface.h"

using testing::HasSubstr;

namespace
{
class AchievementWindow : public Player
{
protected:
    static AchievementController* achievements() { return AchievementController::getInstance(); }
    AchievementNewView* openWindow(int tab = 0)
    {
        PopupViewController::getInstance()->addPopupInView(AchievementNewView::create(tab));
        pass(1s);
        return top<AchievementNewView>();
    }
    // Looked up anew at each call, since a claim or a state change can alter the list under a
    // pointer that was kept. at() throws when there is no such row.
    static AchieveNodeViewCell* row(int index) { return findDownwards<AchieveNodeViewCell>(top()).at(index); }
    static MedalCell* medal(int index) { return findAll<MedalCell>(top()).at(index); }
};
} // namespace

TEST_F(AchievementWindow, ALevelPaysAndGivesWayToTheNext)
{
    AchievementNewView* window = openWindow();
    picture("Achievements");
    EXPECT_THAT(shownTexts(row(0)), HasSubstr("Master builder I|"));
    EXPECT_THAT(shownTexts(row(0)), HasSubstr("20 Gold"));
    EXPECT_EQ(spritesShownIn(row(0), "icon_xingxing01.png").size(), 1u) << "the star that can be won now";
    tap(row(0), "m_rewardbBtn");
    pass(1s);
    picture("AchievementsClaimed");
    EXPECT_THAT(shownTexts(row(0)), HasSubstr("Master builder II|"));
    EXPECT_THAT(shownTexts(row(0)), HasSubstr("8/10"));
    EXPECT_EQ(findIn<WaitInterface>(window), nullptr);

    // The claim brings an item and not the gold itself. The purse is used only after this reading,
    // so the difference is what it holds.
    const int gold = GlobalData::shared()->playerInfo.gold;
    ToolController::getInstance()->useTool(200901);
    pass(2s);
    EXPECT_EQ(GlobalData::shared()->playerInfo.gold, gold + 20) << "the purse that it brought";
}

TEST_F(AchievementWindow, TheListOpensWithTheFirstRewardThatWaitsAndStaysThere)
{
    // Series 1 now has nothing to claim and series 2 has, so the row of series 2, Warlord, must
    // come first although its number is higher.
    achievements()->m_achievementMap.at("1").state = AchievementInfo::inProgress;
    achievements()->m_achievementMap.at("2").state = AchievementInfo::finished;
    const size_t asked = server.sent("achieve.ls").size();
    const Node* list = openWindow()->m_achieveView->m_containerNode;
    const auto isOnTop = [&]
    {
        // The upper edge of the list and the point 350 up in the first row must meet within 1.
        // This shows that the list is not scrolled away, besides being in the right order.
        const float top = list->convertToWorldSpace({0, list->getContentSize().height}).y;
        EXPECT_THAT(shownTexts(row(0)), HasSubstr("Warlord"));
        EXPECT_NEAR(row(0)->convertToWorldSpace({0, 350}).y, top, 1);
    };
    isOnTop();
    // News of a changed state must neither reorder the list nor scroll it.
    post(AchievementController::achievementStateChange);
    isOnTop();
    EXPECT_EQ(server.sent("achieve.ls").size(), asked) << "the list is known";
    meansToDiffer();
}

TEST_F(AchievementWindow, ALevelThatPaidUnderAnotherPanelHasGivenWayToo)
{
    openWindow();
    // The reply has to be held before the tap, or it could come while the window is still on top.
    // It is let go only when a second window covers the first, which must then show the next level
    // and no wait sign once it is uncovered.
    server.holds("achieve.reward");
    tap(row(0), "m_rewardbBtn");
    openWindow(1);
    server.releases("achieve.reward");
    pass(1s);
    PopupViewController::getInstance()->goBackPopupView();
    pass(1s);
    EXPECT_THAT(shownTexts(row(0)), HasSubstr("Master builder II|"));
    EXPECT_EQ(findIn<WaitInterface>(row(0)), nullptr);
}

TEST_F(AchievementWindow, ARefusedOrLostClaimCanBeMadeAgain)
{
    // The step closes everything and opens the window afresh, so it can be run again whatever the
    // try before left on the screen.
    survivesMishaps("achieve.reward",
                    [this]
                    {
                        closeAll();
                        openWindow();
                        tap(row(0), "m_rewardbBtn");
                    });
}

TEST_F(AchievementWindow, ThePlayerPicksTheMedalThatHisProfileShows)
{
    AchievementNewView* window = openWindow();
    achievements()->m_myMedalMap.at("261001").obtained = true;
    achievements()->m_myMedalMap.at("261001").level = 3;
    tap(window, "m_medalBtn");
    picture("Medals");
    // One star for each level of the medal, here 3.
    EXPECT_EQ(spritesShownIn(medal(0), "icon_xingxing01.png").size(), 3u);
    EXPECT_THAT(shownTexts(medal(1)), HasSubstr("Not won yet"));

    // A medal that is not won answers the touch with a hint about its achievement and is not taken
    // as the choice.
    tap(medal(1), "m_touchNode");
    EXPECT_THAT(takeHints(), HasSubstr("\"Warlord\""));
    tap(medal(0), "m_touchNode");
    EXPECT_THAT(takeHints(), HasSubstr("Builder's medal"));
    EXPECT_TRUE(node(medal(0), "m_rectSp")->isVisible());
    tap(window, "m_achieveBtn");
    // Read after the player has turned back to the achievements: of the two medals touched, the
    // won one is now in the profile.
    EXPECT_EQ(GlobalData::shared()->medalId, "261001");
    closeAll();
}

TEST_F(AchievementWindow, AnotherPlayersMedalsAreOnlyLookedAt)
{
    achievements()->getOtherMedalInfo(nullptr);
    // operator[] creates the entry if it is missing, so this does not depend on what the call
    // before it has filled in.
    achievements()->m_otherMedalMap["261002"].obtained = true;
    achievements()->m_otherMedalMap["261002"].level = 7;
    PopupViewController::getInstance()->addPopupInView(MedalNewView::create());
    pass(1s);
    picture("OthersMedals");
    EXPECT_THAT(shownTexts(medal(1)), HasSubstr("X7"));
    tap(medal(1), "m_touchNode");
    // Among the player's own medals the same touch gives a hint; here it must give none.
    EXPECT_EQ(takeHints(), "");
}

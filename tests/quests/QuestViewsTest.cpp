/*
 * Works the quest windows as a player does, by taps on named nodes, and reads the shown texts, the
 * popups left open and the values paid. Most steps depend on the rows' order: a claim removes one
 * row and moves the others up, so rows are looked up again after each change. Later tests hand a
 * made-up quest or phase straight to a view, which shows each state without playing up to it.
 */
#include "Ext/GUI/CCLabelQJ.h"
#include "controller/LocalController.h"
#include "controller/QuestController.h"
#include "engine/control/Button.h"
#include "kit/Player.h"
#include "kit/ServerData.h"
#include "kit/Shown.h"
#include "kit/Told.h"
#include "model/GlobalData.h"
#include "model/PhasedQuestInfo.h"
#include "view/popup/achievement/AchieveFinishView.h"
#include "view/popup/achievement/AchievementDetailPopUpView.h"
#include "view/popup/achievement/AchievementNewPopUpView.h"
#include "view/popup/achievement/AchievementNewTaskCell.h"
#include "view/popup/achievement/RewardShowInfoView.h"
#include "view/popup/dialogs/WaitInterface.h"
#include "view/popup/hud/UIComponent.h"
#include "view/popup/quests/PhaseQuestCompleteView.h"
#include "view/popup/quests/PhaseQuestReadyCompleteView.h"
#include "view/popup/quests/PhasedQuestIcon.h"

using testing::ElementsAre;
using testing::HasSubstr;

namespace
{
// Opens the quest window and finds its parts. The helpers look at the topmost popup, so the window
// has to be in front when they are called.
class QuestWindow : public Player
{
protected:
    static QuestController* quests() { return QuestController::getInstance(); }
    AchievementNewPopUpView* openWindow()
    {
        UIComponent::getInstance()->showQuest(); // its button lies in a closed drawer
        pass(1s);
        return top<AchievementNewPopUpView>();
    }
    static AchievementNewTaskCell* row(int index)
    {
        // Searched anew at each call and ordered from top to bottom. A row kept from before a
        // claim would no longer be the one at that place.
        return findDownwards<AchievementNewTaskCell>(top()).at(index);
    }
    static int gold() { return GlobalData::shared()->playerInfo.gold; }
};
} // namespace

TEST_F(QuestWindow, ASideQuestPaysAndItsLastOneOpensTheStagesBox)
{
    // The number is set on both sides, since the running client does not hear of a change made on
    // the server.
    quests()->m_taskCompleteNum = 17;
    Server::changesPlayer(R"({"taskCompleteNum": 17})");
    AchievementNewPopUpView* window = openWindow();
    picture("QuestWindow");
    EXPECT_THAT(shownTexts(window), HasSubstr("Castle level 10|8/10"));
    EXPECT_THAT(shownTexts(row(0)), HasSubstr("Own 500 infantry"));
    EXPECT_THAT(shownTexts(row(1)), HasSubstr("Research 10 times|6/10"));
    EXPECT_FALSE(node(row(1), "m_btnReward")->isVisible());

    // The answer is held back, so the wait sign stays visible. Once the request is lost and given
    // up, the sign must go and the box must open at the next tap.
    Server::holds("get.rd.info");
    tap(window, "m_stageBtn");
    EXPECT_NE(findIn<WaitInterface>(window), nullptr);
    Server::loses("get.rd.info");
    giveUp();
    EXPECT_EQ(findIn<WaitInterface>(window), nullptr);
    tap(window, "m_stageBtn");
    picture("StageBox");
    EXPECT_THAT(shownTexts(node(top<RewardShowInfoView>(), "m_okBtn")), HasSubstr(localText("confirm")));
    // At 17 of 18 quests the button only closes the box, and the stage stays the same.
    tap(top<RewardShowInfoView>(), "m_okBtn");
    EXPECT_EQ(quests()->m_taskCompleteId, 2400004) << "17 of 18 quests are too few";

    const CCLabelQJ* badge = UIComponent::getInstance()->m_questTipNum;
    EXPECT_STREQ(badge->getString(), "1");
    // This claim is the eighteenth quest and completes the stage.
    tap(row(0), "m_btnReward");
    pass(2s);
    picture("QuestWindowClaimed");
    EXPECT_EQ(findIn<WaitInterface>(window), nullptr);
    // The open quest has moved up into the place of the claimed one, and its successor fills the
    // row below.
    EXPECT_THAT(shownTexts(row(0)), HasSubstr("Research 10 times"));
    EXPECT_THAT(shownTexts(row(1)), HasSubstr("Own 500 cavalry"));
    EXPECT_STREQ(badge->getString(), "") << "the display counts quests, and no box";
    const int before = gold();
    tap(window, "m_stageBtn");
    tap(top<RewardShowInfoView>(), "m_okBtn");
    pass(2s);
    EXPECT_EQ(gold(), before + 250);
    EXPECT_EQ(quests()->m_taskCompleteId, 2400005);
    EXPECT_EQ(findIn<WaitInterface>(window), nullptr);
}

TEST_F(QuestWindow, ATapOnAQuestTellsAboutItAlsoWhereARewardWasOrIsOnItsWay)
{
    AchievementNewPopUpView* window = openWindow();
    // The place is kept, not the button. The first touch there claims the reward. Then the next
    // quest lies under it, whose reward button is hidden, so the second touch opens the details.
    const Point spot = middleOf(node(row(0), "m_btnReward"));
    touch(spot);
    pass(1s);
    touch(spot);
    pass(1s);
    EXPECT_THAT(shownTexts(top<AchievementDetailPopUpView>()), HasSubstr("Research 10 times"));
    tap(UIComponent::getInstance(), "m_popupReturnBtn");

    // The window is fetched again, because the pointer from before the details may no longer be
    // valid.
    window = top<AchievementNewPopUpView>();
    node<Button>(window, "m_btnReward")->setEnabled(false); // as while the main quest's reward comes
    tap(window, "m_btnReward");
    EXPECT_THAT(shownTexts(top<AchievementDetailPopUpView>()), HasSubstr("Castle level 10"));
}

TEST_F(QuestWindow, AQuestTellsAllAboutItselfAndLeadsThere)
{
    openWindow();
    tap(row(1), "m_nameTxt");
    auto* details = top<AchievementDetailPopUpView>();
    picture("QuestDetails");
    EXPECT_THAT(shownTexts(details), HasSubstr("Research in the academy|6/10"));
    EXPECT_THAT(shownTexts(details), HasSubstr("Food|3000"));
    EXPECT_FALSE(isEnabled(details, "m_rewardBtn"));
    tap(UIComponent::getInstance(), "m_popupReturnBtn");

    AchievementNewPopUpView* window = top<AchievementNewPopUpView>();
    tap(window, "m_descTxt");
    EXPECT_THAT(shownTexts(top<AchievementDetailPopUpView>()), HasSubstr("Upgrade the castle|8/10"));
    tap(UIComponent::getInstance(), "m_popupReturnBtn");
    // The castle quest stands at 8 of 10, so this button does not claim but leads to the castle
    // and closes the windows.
    tap(top<AchievementNewPopUpView>(), "m_btnReward");
    EXPECT_EQ(popups(), 0) << "the castle is what the player should see";
}

TEST_F(QuestWindow, ARewardShowsItsPictureAlone)
{
    // The quest belongs to no controller, so the test holds a reference of its own while the view
    // shows it.
    const CCSafeObject<QuestInfo> quest = QuestInfo::create();
    // Two forms of value: an item carries its id and number in a dictionary, a resource is a plain
    // amount.
    quest->reward = serverData(R"({"all": [{"type": 7, "value": {"itemId": 200201, "num": 3}},
                                           {"type": 0, "value": 2000}]})")
                        ->getArray("all");
    auto* details = open<AchievementDetailPopUpView>(quest);
    for (auto* cell : findAll<AchievementDetailRewardCell>(details))
        EXPECT_EQ(node(cell, "m_picNode")->getChildrenCount(), 1);
    // This also fails if no cells were made at all, in which case the loop above would pass
    // without checking anything.
    EXPECT_THAT(shownTexts(details), HasSubstr("Wood|2000"));
    picture("QuestRewards");
}

TEST_F(QuestWindow, BehindTheLastMainQuestItsButtonsDoNothing)
{
    // With no tasks there is no recommended quest, and both buttons must cope with that.
    Server::changesPlayer(R"({"task": []})");
    logInAgain();
    AchievementNewPopUpView* window = openWindow();
    picture("QuestWindowDone");
    tap(window, "m_btnReward");
    tap(window, "m_goInfoBtn");
    EXPECT_EQ(top(), window);
}

TEST_F(QuestWindow, ARefusedOrLostClaimCanBeMadeAgain)
{
    // The claim is one tap on the first row, and openWindow is the way back to the window.
    survivesMishaps(
        "task.reward.get", [this] { tap(row(0), "m_btnReward"); }, [this] { openWindow(); });
    pass(2s);
    // The successor in the second row shows that the claim went through in the end.
    EXPECT_THAT(shownTexts(row(1)), HasSubstr("Own 500 cavalry"));
}

TEST_F(QuestWindow, TheTutorialIsTakenPastARewardThatDoesNotWait)
{
    AchievementNewPopUpView* window = openWindow();
    EXPECT_EQ(window->getGuideNode("AC_normal"), node(window, "m_listContainer"));
    // A null node tells the tutorial that there is nothing to point at, since the main quest is
    // not complete.
    EXPECT_EQ(window->getGuideNode("AC_reward"), nullptr);
    // Only the record changes and the window is not redrawn, so the node is chosen by the quest's
    // state at the time of asking.
    quests()->getRecommendQuest()->state = QuestInfo::complete;
    EXPECT_EQ(window->getGuideNode("AC_reward"), node(window, "m_btnReward"));
    meansToDiffer();
}

TEST_F(QuestWindow, ACompleteQuestIsAnnouncedAndClaimed)
{
    auto* view = open<AchieveFinishView>("2200101");
    EXPECT_TRUE(quests()->m_allQuests.at("2200101")->finishShown);
    tap(view, "m_btnOk");
    EXPECT_EQ(popups(), 0);
    EXPECT_FALSE(quests()->m_currentQuests.contains("2200101"));
}

TEST_F(QuestWindow, APhaseLeadsToItsPlaceOnceTheCastleHasItsLevel)
{
    const CCSafeObject<PhasedQuestInfo> phase = PhasedQuestInfo::create();
    // The three slots are filled alike, so no state of the phase finds an empty one.
    phase->titles[0] = phase->titles[1] = phase->titles[2] = "820000001";
    phase->descriptions[0] = phase->descriptions[1] = phase->descriptions[2] = "820000105";
    phase->hint = "820000007";
    phase->pic = phase->icons[0] = phase->icons[1] = phase->icons[2] = "quest_science.png";
    phase->targetType = 403000;
    phase->targetPos = 9;
    phase->btnIcon = "quest_science.png";
    phase->requireLevel = 4;
    auto* icon = open<PhasedQuestIcon>();
    icon->questStatusUpdate(phase);
    EXPECT_EQ(shownTexts(icon), "Castle 4");
    icon->setPosition(320, 568);
    picture("PhasedQuestIcon");
    phase->state = PhasedQuestInfo::reached;
    icon->questStatusUpdate(phase);
    EXPECT_EQ(shownTexts(icon), "Castle 4");
    picture("PhasedQuestIcon-reached");
    phase->state = PhasedQuestInfo::waiting;
    // The icon has to go first, so that the counts of popups below refer to the phase's view
    // alone.
    icon->removeFromParent();
    auto* waiting = open<PhaseQuestReadyCompleteView>(phase);
    EXPECT_FALSE(node(waiting, "m_gotoBtn")->isVisible());
    // A touch inside the view leaves it open. The one at x = 4 below lies beside it and closes it.
    touch({300, 568});
    EXPECT_EQ(popups(), 1);
    touch({4, 500});
    pass(1s);
    EXPECT_EQ(popups(), 0);

    phase->state = PhasedQuestInfo::reached;
    // Once the phase is reached the button is there, and following it closes the view.
    tap(open<PhaseQuestReadyCompleteView>(phase), "m_gotoBtn");
    EXPECT_EQ(popups(), 0);

    press(open<PhaseQuestCompleteView>(phase), "onIconBtnClick");
    pass(1s);
    // The count is 1 and not 2, so the view of the complete phase has closed and made room.
    EXPECT_EQ(popups(), 1) << "the research tree";
}

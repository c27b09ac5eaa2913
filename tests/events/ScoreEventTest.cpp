/*
 * Plays the score event as a player would, against the local server: troops gather and hunt on the
 * map, riders are trained in the city, and the points, letters, ranks and history are read from
 * the windows. The steps build on each other. Gathering and hunting need the map, while training
 * leaves it for the city and therefore comes last. The event's window is closed before other steps
 * and opened again to read it.
 */
#include "rings/Rings.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/Everyday.h"
#include "controller/ActivityController.h"
#include "controller/ArmyController.h"
#include "controller/MailController.h"
#include "controller/PopupViewController.h"
#include "controller/QueueController.h"
#include "kit/Shown.h"
#include "model/MailInfo.h"
#include "model/QueueInfo.h"
#include "scene/cropscene/FunBuildBtnsView.h"
#include "scene/cropscene/ImperialScene.h"
#include "scene/world/WildMonsterPopUp.h"
#include "view/popup/army/BattleView.h"
#include "view/popup/army/ProductionSoldiersView_New.h"
#include "view/popup/events/ActivityBeginView.h"
#include "view/popup/events/ActivityHistoryView.h"
#include "view/popup/hud/UIComponent.h"

using testing::HasSubstr;

namespace
{
constexpr int stable = 424000010;

/** He begins on the map with what earns points there. */
class ScoreEvent : public Rings
{
protected:
    static UIComponent* hud() { return UIComponent::getInstance(); }
    static const ActivityEventInfo& event() { return ActivityController::getInstance()->m_currentEvent; }
    /** Those that the event has sent, the oldest first. */
    static std::vector<MailInfo*> letters(const char* name = "5700001")
    {
        std::vector<MailInfo*> sent;
        for (const auto& [uid, mail] : GlobalData::shared()->mailMap)
            if (mail->title == localText(name))
                sent.push_back(mail);
        // The map is ordered by its keys, not by time, and the tests pick letters by their place
        // in the list.
        std::ranges::sort(sent, {}, &MailInfo::createTime);
        return sent;
    }
    std::string read(const MailInfo* letter)
    {
        closeAll(); // it would open below the event's window
        MailController::getInstance()->openMailReadPop(letter->uid);
        pass(1s);
        return ::shownTexts(top());
    }
    // Fails with an exception on the "~" that stands there while there is no score, so that case
    // has to be compared as text.
    int scoreIn(ActivityBeginView* window) { return std::stoi(text(window, "m_sorceNum")); }
    int rankIn(ActivityBeginView* window) { return std::stoi(text(window, "m_rankNum")); }
    // Seconds until the cavalry is ready; there must be a training under way.
    static int trainingTime()
    {
        const int queue = QueueController::getInstance()->getMinTimeQidByType(QueueInfo::cavalry);
        return GlobalData::shared()->queueMap.at(queue).updateTime - worldTime();
    }
    static int pointsOf(const char* deed) { return std::stoi(CCCommonUtils::getPropById(deed, "points")); }

    ActivityBeginView* openEvent()
    {
        PopupViewController::getInstance()->addPopupView(ActivityBeginView::create(), false, true);
        pass(1s);
        return top<ActivityBeginView>();
    }

    void sendTroops()
    {
        pass(500ms);
        tap(top<BattleView>(), "m_marchBtn");
        // Exactly one march may exist, because waitForEndOfWay looks at the first one only.
        ASSERT_EQ(world->marchInfo.size(), 1u);
    }
    void waitForEndOfWay()
    {
        ASSERT_EQ(world->marchInfo.size(), 1u);
        // The times are in milliseconds and the division drops the rest: of 12900 it waits for 12
        // seconds, and the second after it covers the 900.
        wait(Seconds((world->marchInfo.begin()->second.endTime - world->getTime()) / 1000));
        pass(1s);
    }
    void hunts()
    {
        tapTile(monster);
        tap(top<WildMonsterPopUp>(), "m_btn");
        // A fatal assertion leaves only the helper it stands in; the wrapper makes the caller stop
        // as well.
        ASSERT_NO_FATAL_FAILURE(sendTroops());
        ASSERT_NO_FATAL_FAILURE(waitForEndOfWay());
        pass(10s); // the battle
        // The second way is the one home; the march has a new end time after the battle.
        ASSERT_NO_FATAL_FAILURE(waitForEndOfWay());
        pass(5s); // what it has brought flies in
    }
    void gathers()
    {
        tapTile(farm);
        choose(TileButtonOccupy);
        ASSERT_NO_FATAL_FAILURE(sendTroops());
        ASSERT_NO_FATAL_FAILURE(waitForEndOfWay());
        // The troops need some time on the farm before the recall, or there would be little to
        // earn points with.
        wait(30s);
        tapTile(farm);
        choose(TileButtonRecall);
        ASSERT_NO_FATAL_FAILURE(waitForEndOfWay());
        ASSERT_TRUE(world->marchInfo.empty());
    }
    void trains()
    {
        touch(node(hud(), "m_worldBtn"));
        await([] { return city(); });
        pass(3s);
        tapPlace(stable);
        // If the first tap has not brought up the building's buttons, a second one has to.
        if (!city()->isListShow())
            tapPlace(stable);
        tap(hud()->getFunBuildBtnview(), "m_btn3");
        drag({260, 302}, {200, 302}); // fewer: they are to be ready before the phase ends
        tap(top<ProductionSoldiersView_New>(), "m_trainBtn");
        ASSERT_EQ(server.sent("army.add").size(), 1u);
        // Leaves at least ten minutes of the phase for the checks that follow the training.
        ASSERT_LT(trainingTime(), event().endTime - worldTime() - 600);
    }
};

TEST_F(ScoreEvent, DeedsEarnPointsAndTargetsAndRanksTheirRewards)
{
    ActivityBeginView* window = openEvent();
    EXPECT_EQ(text(window, "m_sorceNum"), "~");
    closeAll();
    ASSERT_NO_FATAL_FAILURE(gathers());
    ASSERT_NO_FATAL_FAILURE(hunts());
    window = openEvent();
    EXPECT_EQ(scoreIn(window), pointsOf("5710001") + pointsOf("5710002"));
    closeAll();

    // The riders come while the line is cut: the open window and the mail box learn of it all the same.
    ASSERT_NO_FATAL_FAILURE(trains());
    // Stops five seconds short, so that the line can be cut before the riders are ready.
    wait(Seconds(trainingTime() - 5));
    pass(1s);
    EXPECT_TRUE(letters().empty());
    // One point below the target of 200, so that the first rider is enough to reach it.
    Server::changesPlayer(R"({"scoreAct": {"score": 199, "totalScore": 199}})");
    window = openEvent();
    ASSERT_EQ(scoreIn(window), 199);
    const int soldiers = ArmyController::getInstance()->getTotalFree();
    Server::dropsLine();
    wait(5s);
    pass(10s);
    // It must still be the same window, updated in place, and not one opened after the new
    // connection.
    ASSERT_EQ(top(), window);
    EXPECT_GT(scoreIn(window), 199);
    // Each new rider is worth one point, so the score grows by as much as the army.
    EXPECT_EQ(scoreIn(window) - 199, ArmyController::getInstance()->getTotalFree() - soldiers);
    picture("score-1-target");
    ASSERT_EQ(letters().size(), 1u);
    EXPECT_THAT(read(letters()[0]), HasSubstr("You have earned 200 points"));
    picture("score-2-letter");
    closeAll();

    // Who rests is overtaken.
    window = openEvent();
    const int rankBefore = rankIn(window);
    closeAll();
    wait(5min);
    window = openEvent();
    // A greater number is a worse rank.
    EXPECT_GT(rankIn(window), rankBefore);

    closeAll();

    Server::changesPlayer(R"({"scoreAct": {"score": 2400, "totalScore": 2400}})");
    wait(Seconds(event().endTime - worldTime()));
    pass(2s);
    // The letter for the target came first; the end of the phase adds the one for the rank.
    ASSERT_EQ(letters().size(), 2u);
    window = openEvent();
    EXPECT_THAT(text(window, "m_titleTxt"), HasSubstr("Phase 2 of 5"));
    EXPECT_EQ(text(window, "m_sorceNum"), "~");
    // The total rank therefore equals the rank of the phase just ended, and the history and the
    // letter must both name it.
    const std::string rank = text(window, "m_totalRankNum"); // so far only this phase counts for it
    picture("score-3-next-phase");
    PopupViewController::getInstance()->addPopupView(
        ActivityHistoryView::create(ActivityHistoryView::ownScores));
    pass(1s);
    EXPECT_THAT(::shownTexts(top()), HasSubstr(rank + "|(OAK)Aldric"));
    picture("score-4-history");
    closeAll();
    EXPECT_THAT(read(letters()[1]), HasSubstr("to rank " + rank + "."));
    picture("score-5-rank");
}

TEST_F(ScoreEvent, TheFirstMonsterOfADayWinsThePrizeOfTheHunt)
{
    constexpr const char* hunt = "5700201";
    // The event began a second ago and lasts 24 hours more, so it is running throughout the test.
    Server::changesPlayer(R"({"activity": [{"id": "57002", "startTime": "${now-1000}",
        "endTime": "${now+86400000}", "popup": 0, "reward": [{"type": 5, "value": 100}]}]})");
    ASSERT_NO_FATAL_FAILURE(gathers());
    // Gathering earns points in the other event but no prize here.
    EXPECT_TRUE(letters(hunt).empty());
    ASSERT_NO_FATAL_FAILURE(hunts());
    ASSERT_EQ(letters(hunt).size(), 1u);
    EXPECT_THAT(read(letters(hunt)[0]), HasSubstr("today's prize"));
    // The reward of type 5 from the event's data arrives in the letter as gold with the same 100.
    EXPECT_EQ(letters(hunt)[0]->rewardId, "gold,0,100");
    picture("hunt-prize");
}
} // namespace

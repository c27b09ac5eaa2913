/*
 * Checks when the panel with the online-time boxes and the daily sign-in waits, shows its pages
 * and asks the server. The test answers the requests itself, so it decides which reply comes, in
 * what order and whether one comes at all. What has been learned lives in shared controllers that
 * outlast a panel; that is why the tests close and reopen it and then count the requests sent.
 */
#include "Ext/Everyday.h"
#include "controller/PortActController.h"
#include "engine/node/Scene.h"
#include "kit/Find.h"
#include "kit/Game.h"
#include "kit/ServerData.h"
#include "model/GlobalData.h"
#include "view/popup/city/TimeExchangeView.h"
#include "view/popup/events/DailyRwdView.h"
#include "view/popup/events/PortActView.h"

namespace
{
/** The test plays the server. */
class PortPanel : public Game
{
protected:
    void SetUp() override
    {
        Game::SetUp();
        GlobalData::shared()->facebookGiftValue = 1;
        // Midnight is an hour away, so the day changes only in a test that moves this time itself.
        GlobalData::shared()->nextDayTime = serverTime() + 3600;
        PortActController::getInstance()->parseTimeDiv(serverData(R"({"k1": 10, "k2": 30})"));
    }
    // A page that does not exist yet counts as not shown, so this can be asked before the data
    // have come.
    template <class Page>
    static bool isShown(Node* panel)
    {
        const Page* page = findIn<Page>(panel);
        return page && page->isVisible();
    }
    // 700 seconds online lie past the 10 minutes of the first box and short of the 30 minutes of
    // the second.
    static constexpr const char* boxes = R"({"onlineReward": {"use": 0, "online": 700},
        "xml": {"rewardID1": [{"type": 0, "value": 500}], "rewardID2": [{"type": 3, "value": 900}]}})";
    static constexpr const char* days =
        R"({"currentDay": 1, "isValid": 1, "loginReward": [{"day": 1}, {"day": 2}]})";
};
} // namespace

TEST_F(PortPanel, OpensWhenTheDataOfBothPagesAreThereAndKeepsThem)
{
    auto* panel = openPanel<PortActView>(0, 0);
    reply("online.info", boxes);
    // One answer of the two must not end the waiting.
    EXPECT_TRUE(isWaiting());
    EXPECT_FALSE(isShown<TimeExchangeView>(panel));
    reply("signIn.info", days);
    pass(200ms);
    EXPECT_FALSE(isWaiting());
    EXPECT_TRUE(isShown<TimeExchangeView>(panel));
    picture("Port-time-online");
    touch(node(panel, "m_dailyRwdBtn"));
    EXPECT_TRUE(isShown<DailyRwdView>(panel));
    EXPECT_FALSE(isShown<TimeExchangeView>(panel));

    closeAll();
    EXPECT_FALSE(GlobalData::shared()->portEventOpen);
    panel = openPanel<PortActView>(0, 0);
    EXPECT_TRUE(isShown<TimeExchangeView>(panel));
    // Still one request of each kind after the second opening: it was served from the data that
    // were kept.
    EXPECT_EQ(server.sent("online.info").size(), 1u);
    EXPECT_EQ(server.sent("signIn.info").size(), 1u);
}

TEST_F(PortPanel, OpenedAgainItWaitsForTheAnswerThatIsStillUnderWay)
{
    openPanel<PortActView>(0, 0);
    // Closed with both requests unanswered; the single reply to each further down has to serve the
    // second panel.
    closeAll();
    auto* panel = openPanel<PortActView>(0, 0);
    pass(1s);
    EXPECT_TRUE(isWaiting());
    reply("online.info", boxes);
    reply("signIn.info", days);
    pass(200ms);
    EXPECT_FALSE(isWaiting());
    EXPECT_TRUE(isShown<TimeExchangeView>(panel));
}

TEST_F(PortPanel, AnswersThatWereUnderWayAtMidnightTellOfYesterday)
{
    auto* panel = openPanel<PortActView>(0, 0);
    // The day ends within the next three seconds, while both requests are open.
    GlobalData::shared()->nextDayTime = serverTime() + 1;
    pass(3s);
    reply("online.info", R"({"onlineReward": {"use": 600, "online": 700}, "xml": {"rewardID1": []}})");
    reply("signIn.info", days);
    pass(3s);
    // The late reply said that day 1 was taken, but that was yesterday's sign-in, so the button is
    // free again.
    EXPECT_TRUE(isEnabled(findIn<DailyRwdView>(panel), "m_rwdBtn"));
    // Likewise the 600 used and 700 online seconds of the reply are not carried into the new day.
    EXPECT_EQ(PortActController::getInstance()->m_use, 0);
    EXPECT_EQ(PortActController::getInstance()->getMaxRwdLv(), 0);
    EXPECT_EQ(server.sent("online.info").size(), 1u);
    EXPECT_EQ(server.sent("signIn.info").size(), 1u);

    touch(node(panel, "m_dailyRwdBtn"));
    touch(node(findIn<DailyRwdView>(panel), "m_rwdBtn"));
    reply("signIn.reward", R"({"day": 1})");
    for (const int isTaken : {1, 0}) // he may have claimed before the server's midnight
    {
        closeAll();
        panel = openPanel<PortActView>(0, 0);
        // The button follows what this reply says of the day, although a sign-in was granted just
        // before: 1 disables it, 0 enables it.
        reply("signIn.info", json(R"({"isValid": ?, "loginReward": [{"day": 1}]})", isTaken));
        EXPECT_EQ(isEnabled(findIn<DailyRwdView>(panel), "m_rwdBtn"), !isTaken);
    }
}

TEST_F(PortPanel, StopsWaitingForWhatTheServerRefusesOrForgets)
{
    for (const char* answer : {R"({"errorCode": "102197"})", R"({"loginReward": []})", ""})
    {
        openPanel<PortActView>(0, 0);
        EXPECT_TRUE(isWaiting()) << answer;
        // Only the sign-in is ever answered here. A refusal or a reply without the expected fields
        // ends the waiting within a second, although online.info is still open; with no reply at
        // all it ends within 70 seconds.
        if (*answer)
            reply("signIn.info", answer);
        pass(*answer ? 1s : 70s);
        EXPECT_FALSE(isWaiting()) << answer;
        closeAll();
    }
}

TEST_F(PortPanel, ABoxWaitsForItsAnswerHoweverThatEnds)
{
    auto* panel = openPanel<PortActView>(0, 0);
    reply("online.info", boxes);
    reply("signIn.info", days);
    pass(200ms);
    // The round that succeeds comes last, since it uses up the time that the box needs.
    for (const char* answer :
         {R"({"errorCode": "102197"})", "", R"({"onlineReward": {"use": 600, "online": 700}})"})
    {
        Node* button = node(findIn<TimeExchangeCell>(panel), "m_rwdBtn");
        touch(button);
        // The second touch must not send again: three rounds make three requests in the count at
        // the end.
        touch(button);
        EXPECT_TRUE(isWaiting()) << answer;
        picture("Port-box-waiting");
        if (*answer)
            reply("online.reward", answer);
        else
            giveUp();
        pass(500ms);
        EXPECT_FALSE(isWaiting()) << answer;
    }
    EXPECT_EQ(server.sent("online.reward").size(), 3u);
}

TEST_F(PortPanel, ABoxWaitsNoLongerThanForTheAnswerAlsoWhenThePanelWasOpenedAgain)
{
    openPanel<PortActView>(0, 0);
    reply("online.info", boxes);
    reply("signIn.info", days);
    pass(200ms);
    for (const bool isNewPanel : {false, true})
    {
        if (isNewPanel)
        {
            closeAll();
            openPanel<PortActView>(0, 0);
            pass(200ms);
            // The new panel does not take over the waiting for the box; only the next tap brings
            // it back.
            EXPECT_FALSE(isWaiting());
        }
        // Looked up from the scene, because the panel may be the first one or its successor.
        tap(findIn<TimeExchangeCell>(scene()), "m_rwdBtn", 200ms);
        EXPECT_TRUE(isWaiting());
    }
    reply("online.reward", R"({"onlineReward": {"use": 600, "online": 700}})");
    pass(200ms);
    EXPECT_FALSE(isWaiting());
    // The tap in the second panel joined the request of the first, so one reply ends the waiting.
    EXPECT_EQ(server.sent("online.reward").size(), 1u);
}

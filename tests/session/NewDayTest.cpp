#include "Ext/GUI/CCLabelQJ.h"
#include "Net/LogInData.h"
#include "Net/command/AllianceTerritoryCommands.h"
#include "Net/command/WorldTaskCommands.h"
#include "controller/PortActController.h"
#include "controller/WorldTaskController.h"
#include "kit/Listener.h"
#include "kit/Player.h"
#include "model/AllianceInfo.h"
#include "model/GlobalData.h"
#include "model/ServerDay.h"
#include "view/popup/hud/UIComponent.h"

namespace
{
/** A player who has done what a day asks of him. */
class NewDay : public Player
{
protected:
    void SetUp() override
    {
        Player::SetUp();
        PortActController::getInstance()->startGetCheckInRwd(false, 1, 1, 1);
        (new DailyTacRwdCmd)->sendAndRelease();
        (new WorldTaskRefresh(0))->sendAndRelease();
        pass(6s); // what he gets has arrived
        ASSERT_FALSE(tasks()->getCurRefreshCnt() < tasks()->getMaxRefreshCnt());
    }
    static WorldTaskController* tasks() { return WorldTaskController::getInstance(); }
    /** What the alliance's button counts. */
    int waiting()
    {
        Node* hud = UIComponent::getInstance();
        return node(hud, "m_helpNumNode")->isVisible()
                   ? std::stoi(node<CCLabelQJ>(hud, "m_helpNumTxt")->getString())
                   : 0;
    }
    static void sleepUntilMidnight()
    {
        GlobalData* data = GlobalData::shared();
        wait(Seconds(data->nextDayTime - data->getTimeStamp()));
    }
    void expectWhatALogInWouldShow()
    {
        EXPECT_EQ(PortActController::getInstance()->m_isValid, 0);
        EXPECT_EQ(AllianceInfo::own().hasTaxReward, 1);
        EXPECT_LT(tasks()->getCurRefreshCnt(), tasks()->getMaxRefreshCnt()) << "it is free again";
        const int seen = waiting();
        logInAgain();
        EXPECT_EQ(seen, waiting());
    }
};
} // namespace

TEST_F(NewDay, WhoStaysInTheCitySeesWhatItBrings)
{
    sleepUntilMidnight();
    pass(62s);
    expectWhatALogInWouldShow();
}

/** The renewed data tell only when the next day ends. */
TEST_F(NewDay, ItIsToldAlsoWhenItBeganWhileThePlayerWasAway)
{
    const Listener mornings({newDay});
    sleepUntilMidnight();
    wait(1h);
    LogInData::shared()->renew();
    pass(2s); // nobody else asks at that hour
    EXPECT_EQ(mornings.heard.size(), 1u);
    expectWhatALogInWouldShow();
}

/*
 * Takes a logged-in player over midnight and checks what becomes fresh again, and which questions
 * go out by themselves or wait for a page. The fixture first collects the day's rewards, so
 * whatever can be claimed later must come from the new day. The tests then sleep until
 * nextDayTime, let a few seconds pass and look at the open page, the models or the number of
 * commands sent.
 */
#include "Ext/Everyday.h"
#include "Net/LogInData.h"
#include "Net/command/AllianceTerritoryCommands.h"
#include "Net/command/WorldTaskCommands.h"
#include "controller/PortActController.h"
#include "controller/WorldTaskController.h"
#include "kit/Find.h"
#include "kit/Listener.h"
#include "kit/Player.h"
#include "model/AllianceInfo.h"
#include "model/GlobalData.h"
#include "model/ServerDay.h"
#include "view/popup/alliance/AllianceSignView.h"
#include "view/popup/city/SacrificePopUpView.h"
#include "view/popup/events/PortActView.h"
#include "view/popup/world/WorldTaskPopView.h"

namespace
{
/** A player who has done what a day asks of him. */
class NewDay : public Player
{
protected:
    void SetUp() override
    {
        Player::SetUp();
        takeAll();
        // A refresh still free here would make the later check that it is free again pass without
        // a new day.
        ASSERT_FALSE(tasks()->getCurRefreshCnt() < tasks()->getMaxRefreshCnt());
    }
    void takeAll()
    {
        PortActController::getInstance()->startGetCheckInRwd(false, 1, 1, 1);
        (new DailyTacRwdCmd)->sendAndRelease();
        (new WorldTaskRefresh(0))->sendAndRelease();
        pass(6s); // what he gets has arrived
    }
    static WorldTaskController* tasks() { return WorldTaskController::getInstance(); }
    // The time left is worked out at each call, so a loop can go from one midnight to the next.
    static void sleepUntilMidnight() { wait(Seconds(GlobalData::shared()->nextDayTime - serverTime())); }
};
} // namespace

/** Only an open page asks at that hour, as all who play would ask in the same second. */
TEST_F(NewDay, ThePagesThatShowWhatItBringsAskWhenTheyAreOpened)
{
    // Counted before midnight, so that the equal count afterwards proves that the new day alone
    // asked nothing.
    const size_t asked = server.sent("alliance.tile.info.get").size();
    EXPECT_EQ(AllianceInfo::own().hasTaxReward, 0);
    sleepUntilMidnight();
    pass(62s);
    EXPECT_TRUE(PortActController::getInstance()->m_dayChanged);
    EXPECT_EQ(AllianceInfo::own().hasTaxReward, 1) << "the badges count it";
    EXPECT_EQ(server.sent("alliance.tile.info.get").size(), asked);
    openPanel<PortActView>(0, 0);
    openPanel<AllianceSignView>(AllianceSignCell::territoryTax);
    openPanel<WorldTaskPopView>();
    pass(1s);
    // Set by midnight and still set until now, the mark is cleared once the pages have been
    // opened.
    EXPECT_FALSE(PortActController::getInstance()->m_dayChanged);
    EXPECT_EQ(AllianceInfo::own().hasTaxReward, 1);
    EXPECT_LT(tasks()->getCurRefreshCnt(), tasks()->getMaxRefreshCnt()) << "it is free again";
}

TEST_F(NewDay, ARewardThatLooksCollectedDoesSoOnlyUntilMidnight)
{
    for (const int section : {AllianceSignCell::personal, AllianceSignCell::territoryTax})
    {
        Node* page = openPanel<AllianceSignView>(section);
        pass(1s);
        // The section's number serves as the index among the page's cells, so the two orders must
        // agree.
        const Node* badge = node(findDownwards<AllianceSignCell>(page).at(section), "m_tipsNode");
        EXPECT_FALSE(isEnabled(page, "m_rwdBtn")) << section;
        EXPECT_FALSE(badge->isVisible()) << section;
        sleepUntilMidnight();
        pass(3s);
        EXPECT_TRUE(isEnabled(page, "m_rwdBtn")) << section;
        EXPECT_TRUE(badge->isVisible()) << section;
        picture("NewDay-" + std::to_string(section));
        closeAll();
        // Midnight has renewed everything; the next section needs it collected again.
        takeAll();
    }
}

/** The game's clock is a little ahead. */
TEST_F(NewDay, WhatTheServerTellsBeforeItsMidnightDoesNotCountAfterIt)
{
    // Two seconds after the game's midnight the server is still two seconds before its own, so its
    // answers describe yesterday. Five seconds later both have passed it.
    GlobalData::shared()->setWorldTime(serverTime() + 4, GlobalData::shared()->timeZone);
    PortActController* port = PortActController::getInstance();
    const auto isClaimOpen = [this](Node* page) { return isEnabled(page, "m_rwdBtn"); };
    const struct
    {
        const char* name;
        std::function<Node*()> open;
        // Gets the open page, though the port's row ignores it and reads the controller instead.
        std::function<bool(Node*)> isFresh;
    } pages[] = {
        {"sign-in", [this] { return openPanel<AllianceSignView>(AllianceSignCell::personal); }, isClaimOpen},
        {"tax", [this] { return openPanel<AllianceSignView>(AllianceSignCell::territoryTax); }, isClaimOpen},
        {"boxes", [this] { return openPanel<PortActView>(0, 0); },
         [port](Node*) { return port->m_use == 0; }},
        {"well", [this] { return openPanel<SacrificePopUpView>(); },
         [this](Node* page) { return text(page, "m_desText") == "Free prayers left:1"; }},
    };
    for (const auto& [name, open, isFresh] : pages)
    {
        wait(20min);
        Server::changesPlayer(R"({"pray": {"prayCount": 5}})");
        Node* page = open();
        port->startExchange(1);
        takeAll();
        // Must be false first, or being fresh after midnight would prove nothing.
        EXPECT_FALSE(isFresh(page)) << name;
        sleepUntilMidnight();
        pass(2s);
        EXPECT_TRUE(isFresh(page)) << name << ", of which the server has told yesterday's";
        pass(5s);
        EXPECT_TRUE(isFresh(page)) << name;
        closeAll(1s);
    }
}

/** The renewed data tell only when the next day ends. */
TEST_F(NewDay, ItIsToldAlsoWhenItBeganWhileThePlayerWasAway)
{
    const Listener mornings({newDay});
    openPanel<AllianceSignView>(AllianceSignCell::personal);
    const size_t asked = server.sent("signIn.info").size();
    sleepUntilMidnight();
    wait(1h);
    LogInData::shared()->renew();
    pass(2s);
    // Exactly one: a morning that is missed fails here, and so does one told twice.
    EXPECT_EQ(mornings.heard.size(), 1u);
    EXPECT_EQ(server.sent("signIn.info").size(), asked + 1) << "by the open page";
}

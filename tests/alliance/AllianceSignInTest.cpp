/*
 * Checks the panel of the alliance's day: rewards for sign-ins and contributions, the player's own
 * sign-in, the tax, the progress rings and the leader's reminder. The AllianceDay tests write the
 * alliance's state by hand and give the answers themselves. The AllianceRewards tests claim from a
 * server that keeps its own record, so they can check that a reward counts once even if its answer
 * is late or lost. The panel's sections fold, and a button is looked up by name under the whole
 * panel, so the right section has to be open before its button is tapped.
 */
#include "Ally.h"
#include "Net/LogInData.h"
#include "controller/LocalController.h"
#include "controller/PortActController.h"
#include "controller/ToolController.h"
#include "engine/base/Clock.h"
#include "engine/control/Button.h"
#include "engine/draw/ProgressTimer.h"
#include "kit/Ask.h"
#include "kit/Player.h"
#include "kit/Told.h"
#include "view/popup/alliance/AllianceContriReWardCell.h"
#include "view/popup/alliance/AllianceHelpView.h"
#include "view/popup/alliance/AllianceShopView.h"
#include "view/popup/alliance/AllianceSignDetailed.h"
#include "view/popup/alliance/AllianceSignItemCell02.h"
#include "view/popup/alliance/AllianceSignView.h"
#include "view/popup/alliance/RwdShowView.h"

namespace
{
constexpr auto flight = 5s; // of what the player gets

using AllianceDay = Ally;

/** The local server's player, who belongs to an alliance where 14 members have signed in. */
class AllianceRewards : public Player
{
protected:
    static AllianceInfo& own() { return AllianceInfo::own(); }
    static int owned(int itemId) { return ToolController::getInstance()->getToolInfoById(itemId).getCNT(); }
    void openDay() { view = openPanel<AllianceSignView>(0); }
    // Each tap opens a closed section or closes an open one. Section 0 is open from the start, so
    // tests that want another one usually tap it first to close it.
    void tapHeader(int section)
    {
        tap(findDownwards<AllianceSignCell>(view).at(section), "m_touchNode", 500ms);
    }

    AllianceSignView* view = nullptr;
};
} // namespace

TEST_F(AllianceDay, TheNextRewardIsOpenOrTheLeaderReminds)
{
    // The three buttons belong to k1, k2 and k3, that is to 5, 12 and 25 sign-ins. With "5_a1" in
    // the log and 12 signed in, the second opens. With 4 signed in nothing is open, and the
    // leader's first button reminds instead. The entry "12_a2" shuts all three in spite of 30
    // sign-ins, while "7_a1" matches none of the steps and changes nothing.
    const struct
    {
        const char* log;
        int signedIn;
        const char* leader;
        int open;     // the reward that can be taken
        int reminder; // whose button reminds the members
    } cases[] = {
        {"", 5, "me", 0, -1},
        {"", 4, "me", -1, 0},
        {"", 4, "u1", -1, -1},
        {"5_a1", 12, "u1", 1, -1},
        {"12_a1,5_a1", 30, "me", 2, -1},
        {"25_a1,12_a1,5_a1", 30, "me", -1, -1},
        {"12_a2", 30, "u1", -1, -1},
        {"7_a1", 5, "u1", 0, -1},
    };
    own().signrewards = serverData(R"({"k0": "3", "k1": "5", "k2": "12", "k3": "25"})");
    for (const auto& each : cases)
    {
        SCOPED_TRACE(std::string(each.log) + " " + std::to_string(each.signedIn));
        player().allianceSignRewardLog = each.log;
        own().signcount = each.signedIn;
        own().leaderUid = each.leader;
        auto* cell = AllianceSignItemCell02::create();
        for (int i = 0; i < 3; ++i)
        {
            auto* button = node<Button>(cell, "m_rewardButton" + std::to_string(i));
            // A -1 in the table matches no button, so the guide must then point to none of the
            // three.
            EXPECT_EQ(cell->getGuideNodeByBtn() == button, i == each.open) << i;
            EXPECT_EQ(button->isVisible() && button->isEnabled(), i == each.open || i == each.reminder) << i;
        }
    }
}

TEST_F(AllianceDay, TheLeaderRemindsTheMembersOnceADay)
{
    own().signrewards = serverData(R"({"k0": "3", "k1": "5", "k2": "12", "k3": "25"})");
    own().leaderUid = "me";
    auto* view = openPanel<AllianceSignView>(0);
    const auto reminder = [&] { return node<Button>(view, "m_rewardButton0"); };
    touch(reminder());
    EXPECT_EQ(server.sent("mail.send").at(0)["type"], "31");
    // A refusal must leave the button usable, or the leader would lose his reminder for the day.
    reply("mail.send", R"({"errorCode": "115426"})");
    EXPECT_TRUE(reminder()->isEnabled());
    pass(500ms);
    touch(reminder());
    reply("mail.send", "{}");
    EXPECT_FALSE(reminder()->isEnabled());
    const auto besideTheRings = [&] { return node<Button>(view, "m_btnSendMailUnSign"); };
    pass(500ms);
    touch(besideTheRings());
    // Still two: the refused one and the accepted one. This touch finds the reminder already sent,
    // so it only disables the button.
    EXPECT_EQ(server.sent("mail.send").size(), 2u);
    EXPECT_FALSE(besideTheRings()->isEnabled());
    view = openPanel<AllianceSignView>(0);
    EXPECT_FALSE(reminder()->isEnabled());
    EXPECT_FALSE(besideTheRings()->isEnabled());
    // Moves the clock a full day on, which makes the reminder free again. This time it is sent
    // with the other button, and both must go dead together.
    Clock::pass(24 * 3600);
    pass(1s);
    view = openPanel<AllianceSignView>(0);
    EXPECT_TRUE(reminder()->isEnabled());
    picture("AllianceSignView-reminder");
    touch(besideTheRings());
    reply("mail.send", "{}");
    EXPECT_FALSE(besideTheRings()->isEnabled());
    EXPECT_FALSE(reminder()->isEnabled());
}

TEST_F(AllianceDay, AnOpenSectionShowsWhatWasReachedWhenItIsOpenedAgain)
{
    own().signrewards = serverData(R"({"k0": "3", "k1": "5", "k2": "12", "k3": "25"})");
    own().signcount = 4;
    auto* view = openPanel<AllianceSignView>(0);
    // Expects the section to be open, as the cell found is used without a check.
    const auto isOpen = [&] { return findIn<AllianceSignItemCell02>(view)->getGuideNodeByBtn() != nullptr; };
    own().signcount = 5;
    post(AllianceManager::dailyProgress);
    EXPECT_FALSE(isOpen());
    // The first call closes the section and the second opens it again. Only then is the cell built
    // from the 5 sign-ins, because the news alone doesn't redraw it.
    for (int i = 0; i < 2; ++i)
        view->updateInfo(findDownwards<AllianceSignCell>(view).at(0));
    EXPECT_TRUE(isOpen());
}

TEST_F(AllianceDay, TheRingsFollowTheDay)
{
    // A goal of 0 counts as reached and fills the first ring. One mission of three gives 33 and,
    // after the push, two give 66: the fraction is dropped.
    own().updateAllianceInfo(serverData(R"({"green": 0, "allianceContributionNum": 1, "yellow": 3,
        "allianceActiveGroupMissionNum": 1, "signcount": 5, "curMember": 9, "signrewards": {"k2": "0"}})"));
    auto* view = openPanel<AllianceSignView>(0);
    const auto ring = [&](int tag) {
        return static_cast<ProgressTimer*>(node(view, "m_ProgressBarNode")->getChildByTag(tag))
            ->getPercentage();
    };
    EXPECT_EQ(ring(100), 100);
    EXPECT_EQ(ring(101), 33);
    EXPECT_EQ(ring(102), 100);
    push("push.al.active.mission", R"({"allianceActiveGroupMissionNum": 2})");
    EXPECT_EQ(ring(101), 66);
    // Without members the last ring must read 0, even with 5 sign-ins on record.
    own().curMember = 0;
    post(AllianceManager::dailyProgress);
    EXPECT_EQ(ring(102), 0);
}

TEST_F(AllianceDay, WhoIsThrownOutFindsTheOpenPanelsHarmless)
{
    own().updateAllianceInfo(serverData(R"({"signcount": 5, "allianceContributionList": "5|9",
        "allianceCurrentContribution": 7, "greenState": -1, "signrewards": {"k0": "3", "k1": "5"}})"));
    // Joins, is thrown out and then calls the handlers of the view that was left open. The view is
    // an argument and so is opened before join() runs.
    const auto leaves = [this](Node* view, const std::vector<const char*>& handlers)
    {
        join();
        server.pushes("push.al.leave", "{}");
        pass(1s);
        for (const char* handler : handlers)
            press(view, handler);
        pass(1s);
        EXPECT_FALSE(player().isInAlliance());
        readDialog();
    };
    leaves(openPanel<AllianceSignView>(0), {"onClickShowInfor1", "onClickReceiveReward0", "onCliclTitleBtn"});
    leaves(openPanel<AllianceShopView>(0, 1), {"onClickStoreBtn", "onClickBagBtn"});
    // Here joining comes before the panel is opened, because the list of helps is asked for and
    // answered before leaves is called.
    join();
    auto* help = openPanel<AllianceHelpView>();
    reply("al.showhelp", R"({"helps": [{"helpId": "h1", "stats": 1}]})");
    leaves(help, {"onHelpClick", "onHelpBtnClick"});
}

TEST_F(AllianceRewards, ThoseOfTheSignInAreTakenInOrder)
{
    openDay();
    const int before = owned(200201);
    auto* section = findDownwards<AllianceSignCell>(view).at(0);
    // With 14 signed in, two rewards wait. Each one taken lowers the number in the header by one.
    EXPECT_EQ(text(section, "m_tipsNum"), "2");
    tap(view, "m_rewardButton0");
    pass(flight);
    EXPECT_EQ(owned(200201), before + 3);
    EXPECT_EQ(text(section, "m_tipsNum"), "1");

    const int hours = owned(200202);
    tap(view, "m_giftIconBtn1");
    picture("RwdShowView");
    tap(top<RwdShowView>(), "m_btnOk");
    pass(flight);
    EXPECT_EQ(owned(200202), hours + 1);
    EXPECT_FALSE(isEnabled(top<RwdShowView>(), "m_btnOk"));
    // A touch beside the popup closes it, which gives access to the next icon.
    touch({320, 100});
    pass(500ms);
    tap(view, "m_giftIconBtn2");
    EXPECT_FALSE(isEnabled(top<RwdShowView>(), "m_btnOk"));

    // Shows that the server has recorded the claims: nothing waits any more, and the items are
    // neither lost nor doubled.
    logInAgain();
    EXPECT_EQ(own().allianceWageNum, 0);
    EXPECT_EQ(owned(200201), before + 3);
}

TEST_F(AllianceRewards, ALateOneIsKeptAlsoWhenItsSectionHasClosed)
{
    openDay();
    const int before = owned(200201);
    server.holds("al.signreward");
    tap(view, "m_giftIconBtn0");
    tap(top<RwdShowView>(), "m_btnOk");
    touch({320, 100});
    pass(500ms);
    tapHeader(0);
    ASSERT_FALSE(findIn<AllianceSignItemCell02>(view));
    const std::string uuid = ToolController::getInstance()->getToolInfoById(200201).uuid;
    // The count in the answer is the new total and not the gain, hence before + 3 for a reward of
    // three. It must reach the inventory although the cell that ordered it is gone.
    server.replies("al.signreward",
                   json(R"({"alsignrewardlog": "5_a1", "reward": {"goods": [{"itemId": "200201",
        "count": ?, "uuid": ?}]}})",
                        before + 3, uuid));
    pass(flight);
    EXPECT_EQ(owned(200201), before + 3);
}

TEST_F(AllianceRewards, OneWhoseAnswerIsLostLeavesTheBadgeOfTheOthers)
{
    openDay();
    const int waiting = own().allianceWageNum;
    const int before = owned(200201);
    server.holds("al.signreward");
    tap(view, "m_giftIconBtn0");
    auto* rewards = top<RwdShowView>();
    tap(rewards, "m_btnOk");
    server.loses("al.signreward");
    askServer("al.signreward", R"({"condition": "5"})"); // only the reply is lost
    giveUp();
    pass(flight);
    ASSERT_EQ(top<RwdShowView>(), rewards);
    tap(rewards, "m_btnOk");
    EXPECT_EQ(server.sent("al.signreward").size(), 1u) << "not before it is opened again";
    // Just the one reward leaves the badge. The others still wait, and the lost answer must not
    // wipe them out.
    EXPECT_EQ(own().allianceWageNum, waiting - 1);
    EXPECT_EQ(owned(200201), before + 3);
}

TEST_F(AllianceRewards, AContributionsRewardWithoutAnAnswerIsGivenOnce)
{
    openDay();
    tapHeader(0);
    tapHeader(1);
    const int before = owned(200201);
    // The claim reaches the server past the client, which still shows the button. Renewing the
    // login data then brings the new state without redrawing the section, so the tap below is made
    // on an outdated button and must not add another five.
    askServer("al.contribution.accept", R"({"greenState": 0})");
    LogInData::shared()->renew();
    pass(3s);
    tap(view, "m_getGiftBtn1"); // as the section was drawn before
    pass(flight);
    EXPECT_EQ(owned(200201), before + 5);
    EXPECT_EQ(own().greenState, 0);
    // Closing and opening draws the section anew, now with the next reward in place of the one
    // taken.
    tapHeader(1);
    tapHeader(1);
    EXPECT_FALSE(node(view, "m_getGiftBtn1")->isVisible());
    EXPECT_TRUE(node(view, "m_getGiftBtn2")->isVisible());
}

TEST_F(AllianceRewards, ASecondTapOnASlowLineOrdersNothingAndALossIsTold)
{
    const auto claim = [this](const std::string& key, const std::string& button)
    {
        SCOPED_TRACE(key);
        server.holds(key);
        tap(view, button);
        // The order runs in the background: the screen isn't blocked, so the second tap does reach
        // the button and must be ignored there.
        EXPECT_FALSE(isWaiting());
        tap(view, button);
        EXPECT_EQ(server.sent(key).size(), 1u);
        server.loses(key);
        Server::dropsLine();
        std::string told;
        // Taking the hints empties them, so they are gathered until one arrives. Comparing the
        // whole text then proves that the loss was told just once.
        await([&] { return !(told += takeHints()).empty(); });
        EXPECT_EQ(told, localText("orderNoAnswer"));
        pass(10s); // the next connection
        tap(view, button);
        // After the loss the button must work again, so this tap sends a second order.
        EXPECT_EQ(server.sent(key).size(), 2u);
        pass(flight);
    };
    openDay();
    claim("al.signreward", "m_rewardButton0");
    tapHeader(0);
    tapHeader(1);
    claim("al.contribution.accept", "m_getGiftBtn1");
}

TEST_F(AllianceRewards, SectionsOpenAndCloseByTheirHeaders)
{
    openDay();
    tapHeader(0);
    EXPECT_FALSE(findIn<AllianceSignItemCell02>(view));
    tapHeader(1);
    ASSERT_TRUE(findIn<AllianceContriReWardCell>(view));
    const Point header =
        node(findDownwards<AllianceSignCell>(view).at(1), "m_touchNode")->convertToWorldSpace({300, 40});
    // A drag that begins on the header must scroll and not fold the section.
    drag(header, header + Point(0, 40));
    pass(500ms);
    EXPECT_TRUE(findIn<AllianceContriReWardCell>(view));
    picture("AllianceSignView-contribution");

    const int before = owned(200201);
    tap(view, "m_getGiftBtn1");
    pass(flight);
    EXPECT_EQ(owned(200201), before + 5);
    EXPECT_EQ(own().greenState, 0);
    tap(view, "m_getGiftBtn2"); // not reached yet
    // Still the one from the first button, as a reward not yet reached sends nothing.
    EXPECT_EQ(server.sent("al.contribution.accept").size(), 1u);

    press(view, "onCliclTitleBtn");
    pass(500ms);
    picture("AllianceSignDetailed");
    auto* details = top<AllianceSignDetailed>();
    // A touch on the popup's own background keeps it open, and only one beside it closes it.
    touch(node(details, "m_touchBg"));
    EXPECT_EQ(top<AllianceSignDetailed>(), details);
    touch({320, 60});
    EXPECT_EQ(top<AllianceSignView>(), view);
}

TEST_F(AllianceRewards, ThePlayersOwnSignInCountsAndLasts)
{
    openDay();
    tapHeader(0);
    // This section and the tax section both call their button m_rwdBtn, so just the one that is
    // meant should be open.
    tapHeader(2);
    picture("AllianceSignView-ownSignIn");
    const int members = own().signcount;
    tap(view, "m_rwdBtn");
    pass(flight);
    EXPECT_EQ(own().signcount, members + 1);
    logInAgain();
    // Logging in again loads the server's count, which must already include the player's own
    // sign-in.
    EXPECT_EQ(own().signcount, members + 1);
    EXPECT_EQ(PortActController::getInstance()->m_isValid, 1);
}

TEST_F(AllianceRewards, TheTerritorysTaxIsCollectedInItsSection)
{
    openDay();
    tapHeader(0);
    tapHeader(3);
    // Finds the header again at each call, since the tax mark is checked before and after the
    // claim.
    const auto open = [this] { return node(findDownwards<AllianceSignCell>(view).at(3), "m_tipsNode"); };
    EXPECT_TRUE(open()->isVisible());
    picture("AllianceSignView-tax");
    tap(view, "m_rwdBtn");
    pass(flight);
    EXPECT_FALSE(open()->isVisible());
    EXPECT_FALSE(isEnabled(view, "m_rwdBtn"));
    EXPECT_EQ(own().hasTaxReward, 0);
}

TEST_F(AllianceRewards, ARewardSurvivesMishaps)
{
    // The panel is opened by the second function, and its first section is open by itself, so the
    // button can be tapped straight away.
    survivesMishaps(
        "al.signreward", [this] { tap(view, "m_rewardButton0"); }, [this] { openDay(); });
}

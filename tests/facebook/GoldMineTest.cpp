/*
 * Plays through the gold mine: logging in to the social network, filling the mine with friends,
 * digging and resting. A test puts the mine's numbers into SocialController, opens a panel and
 * presses its handlers. Then it either answers the requests itself or, after Server::behaves(),
 * leaves that to the simulated server. The log-in, the bound account and the mine outlive a panel,
 * so loops set them anew in each round.
 */
#include "engine/base/Clock.h"
#include "facebook/Social.h"
#include "model/GlobalData.h"
#include "view/popup/facebook/BaoZangRewardView.h"
#include "view/popup/facebook/BaoZangView.h"
#include "view/popup/facebook/FBFriendCell.h"
#include "view/popup/facebook/FBHelpRecordView.h"
#include "view/popup/facebook/FacebookCollectView.h"
#include "view/popup/facebook/FacebookInviteView.h"
#include "view/popup/facebook/FacebookMineView.h"

using testing::HasSubstr;
using testing::IsEmpty;
using testing::SizeIs;

namespace
{
class GoldMine : public Social
{
protected:
    static SocialController* mine() { return SocialController::getInstance(); }
    // Counts the texts that are exactly "Invite", one for each place that still asks for a friend.
    static size_t placesToInvite(Node* view) { return std::ranges::count(textsShownIn(view), "Invite"); }
    // Logs out first, so that each call goes through the whole log-in even when an earlier round
    // has left the player logged in. The three seconds give the lists of friends time to arrive.
    BaoZangView* openLoggedIn()
    {
        FBUtilies::fbLogout();
        auto* view = openPanel<BaoZangView>(0);
        press(view, "onLoginClick");
        pass(3s);
        return view;
    }
};
// As many miners as there are places, so a touch on the box digs at once.
constexpr const char* fullMine = R"({"miner": 5, "xml_miner": 5, "level": 3, "exp": 20, "xml_exp": 100})";
} // namespace

TEST_F(GoldMine, FriendsFillItAndADigBringsItsGoldOnce)
{
    Server::behaves();
    mineHas(R"({"miner": 3, "xml_miner": 5, "level": 3, "exp": 20, "xml_exp": 100})");
    // The server gets the same numbers as the client; otherwise its next answer would put the mine
    // into another state.
    Server::changesPlayer(R"({"mine": {"miner": 3, "xml_miner": 5, "xml_gold": 30, "exp": 10}})");
    auto* view = openLoggedIn();
    picture("BaoZangView-friends");
    EXPECT_THAT(shownTexts(view), HasSubstr("Mirela|!"));
    EXPECT_EQ(placesToInvite(view), 2u);

    touch(findIn<FBFriendCell>(view));
    pass(200ms);
    EXPECT_THAT(server.sent("mine.help"), SizeIs(1));
    EXPECT_THAT(takeHints(), HasSubstr("Mirela"));
    // The same friend cannot be asked twice: the count of requests stays at 1.
    touch(findIn<FBFriendCell>(view));
    EXPECT_THAT(server.sent("mine.help"), SizeIs(1));
    takeHints();

    press(view, "onCallHelpClick");
    pass(500ms);
    picture("FacebookInviteView-friends");
    ASSERT_TRUE(top<FacebookInviteView>());
    press(top<FacebookInviteView>(), "onSendClick");
    // Two different sets of people: the social network gets the ids of its own users, while the
    // game's server gets the players' ids, joined by bars.
    EXPECT_THAT(asked("sendFriendRequest").back(), HasSubstr("88001, 88002, 88003]"));
    EXPECT_EQ(server.sent("mine.callHelp").at(0)["uids"], "1000002|1000051");
    PopupViewController::getInstance()->goBackPopupView();
    // The client's clock goes first, and the server then takes over its time. In the other order
    // the server would lag six seconds behind and might not yet see the help as arrived.
    Clock::pass(6);
    Server::setClock(Clock::milliseconds());
    pass(3s);
    EXPECT_EQ(mine()->miner, 5);
    picture("BaoZangView-full");

    // Two touches in a row, yet only one dig may be sent, and the gold may come only once: 1500
    // before and 60 from the dig make 1560.
    touch(node(view, "m_boxNode"));
    tap(view, "m_boxNode");
    picture("BaoZangView-dig");
    pass(2s);
    ASSERT_TRUE(top<BaoZangRewardView>());
    picture("BaoZangRewardView");
    EXPECT_THAT(server.sent("mine.dig"), SizeIs(1));
    EXPECT_EQ(GlobalData::shared()->playerInfo.gold, 1500 + 60);
    EXPECT_THAT(shownTexts(top<BaoZangRewardView>()), HasSubstr("|60|"));
    press(top<BaoZangRewardView>(), "onThankClick");
    pass(3s);
    picture("BaoZangView-rests");
    EXPECT_TRUE(node(view, "m_lockNode")->isVisible());
}

TEST_F(GoldMine, OnlyTheBoundAccountLeadsIn)
{
    // Only an account that equals the bound one and a log-in that ends with "done" lead in. An
    // empty user stands for a log-in that brings no account, and an empty bound id makes the game
    // try to bind the new one.
    const struct
    {
        const char* bound;
        const char* user;
        const char* outcome;
        const char* hint;
        bool leadsIn;
    } cases[] = {
        {"7", "7", "done", "", true},
        {"7", "8", "done", "belongs to another", false},
        {"7", "7", "cancel", "", false},
        {"7", "7", "fail", "", false},
        {"7", "", "done", "did not work", false},
        {"", "8", "done", "could not be bound", false}, // the server refuses
    };
    for (const auto& each : cases)
    {
        SCOPED_TRACE(std::string(each.bound) + "-" + each.user + "-" + each.outcome);
        bound(each.bound);
        setProperty("shell.socialUid", each.user);
        setProperty("shell.social", each.outcome);
        auto* view = openPanel<BaoZangView>(0);
        press(view, "onLoginClick");
        pass(1s);
        if (!*each.bound)
            reply("user.bind", R"({"errorCode": "E100000"})");
        EXPECT_EQ(node(view, "m_fbLoginNode")->isVisible(), !each.leadsIn);
        // Whatever happens, the stored id stays as it was; a refused binding must not leave "8"
        // behind.
        EXPECT_EQ(stored("facebookUserID"), each.bound);
        // The message may come as a hint or as text in a dialog, so both are searched together.
        const std::string told = takeHints() + shownTexts(scene());
        if (*each.hint)
            EXPECT_THAT(told, HasSubstr(each.hint));
        closeAll();
        pass(11s); // nothing has covered the game
        EXPECT_FALSE(GlobalData::shared()->externalPageOpen);
        FBUtilies::fbLogout();
    }
    // Counted over all six rounds: only the one without a bound account may ask for a binding.
    EXPECT_EQ(server.sent("user.bind").size(), 1u);
    EXPECT_EQ(server.sent("user.bind").at(0)["facebook"], "8");
}

TEST_F(GoldMine, ListsThatTheShellGetsWrongLeaveARowThatInvites)
{
    // The first four texts hold no usable friend: nothing, broken JSON, an object instead of a
    // list, and an empty list. They leave five places that invite. In the last one the object
    // counts, and the number and the null beside it are passed over.
    const struct
    {
        const char* text;
        size_t places;
    } cases[] = {{"", 5}, {"[{", 5}, {R"({"id": "1"})", 5}, {"[]", 5}, {R"([1, {"id": 5}, null])", 2}};
    mineHas(R"({"miner": 3, "xml_miner": 5})");
    for (const auto& each : cases)
    {
        setProperty("shell.socialFriends", each.text);
        setProperty("shell.socialInvitable", each.text);
        auto* view = openLoggedIn();
        EXPECT_EQ(placesToInvite(view), each.places) << each.text;
        press(view, "onCallHelpClick");
        pass(500ms);
        EXPECT_EQ(dynamic_cast<FacebookInviteView*>(top()) != nullptr, each.places < 5) << each.text;
        closeAll();
    }
    // The four cases without friends send their request at once. The fifth opens the view for
    // choosing, where nothing is sent until its button is pressed.
    EXPECT_THAT(asked("sendFriendRequest"), SizeIs(4)) << "to nobody, when there is nobody to choose";
}

TEST_F(GoldMine, ARefusedDigKeepsTheMinersAndALostOneWaitsForTheServer)
{
    for (const bool isRefused : {true, false})
    {
        mineHas(fullMine);
        auto* view = openLoggedIn();
        touch(node(view, "m_boxNode"));
        // The miners leave with the touch, before any answer has come.
        EXPECT_EQ(mine()->miner, 0);
        if (isRefused)
            reply("mine.dig", R"({"errorCode": "Not now."})");
        else
            giveUp();
        // A refusal says that no dig took place, so the five come back. A lost answer leaves that
        // open, so the mine stays empty.
        EXPECT_EQ(mine()->miner, isRefused ? 5 : 0);
        closeAll();
    }
}

TEST_F(GoldMine, AfterADigItTellsHowLongItRestsAlsoWithoutALogIn)
{
    mineHas(fullMine);
    FBUtilies::fbLogout();
    auto* view = openPanel<BaoZangView>(0);
    touch(node(view, "m_boxNode"));
    // Ten minutes ahead, in milliseconds. About six seconds pass before the text is read, which
    // leaves some 594 seconds, or 00:09:54; the last digit is left out of the comparison.
    const long long later = Clock::milliseconds() + 600000;
    reply("mine.dig",
          json(R"({"gold": {"add": 30}, "userMine": {"level": 3, "exp": 30, "xml_exp": 100, "miner": 0,
                          "xml_miner": 5, "mineTime": ?}})",
               later));
    pass(3s);
    ASSERT_TRUE(top<BaoZangRewardView>());
    press(top<BaoZangRewardView>(), "onThankClick");
    pass(3s);
    picture("BaoZangView-rests-guest");
    EXPECT_THAT(shownTexts(view), HasSubstr("The mine rests for|00:09:5"));
}

TEST_F(GoldMine, ItsHelpLiesOverEverythingUntilItGoes)
{
    mineHas(fullMine);
    auto* view = openLoggedIn();
    press(view, "onHelpClick");
    pass(500ms);
    picture("BaoZangView-help");
    // News of a binding arrives while the help is open; even then the touch must not reach the box
    // below.
    post("UserBindOK");
    touch(node(view, "m_boxNode"));
    EXPECT_THAT(server.sent("mine.dig"), IsEmpty());
    // The same handler opens the help and takes it away again.
    press(view, "onHelpClick");
    EXPECT_THAT(node(view, "m_introNode")->getChildren(), IsEmpty());
    touch(node(view, "m_boxNode"));
    EXPECT_THAT(server.sent("mine.dig"), SizeIs(1));
}

TEST_F(GoldMine, ANewlyBoundAccountBringsGoldAndTheOwnMine)
{
    bound("");
    openPanel<FacebookCollectView>();
    press(top<FacebookCollectView>(), "onFacebookClick");
    pass(500ms);
    EXPECT_TRUE(top<FacebookMineView>()) << "without waiting for the reply";
    EXPECT_EQ(server.sent("user.bind").at(0)["facebook"], "7");
    closeAll();

    // From here on the account is already bound, so the panel offers the gold instead of the
    // log-in, and the server answers by itself.
    bound("7");
    Server::behaves();
    openPanel<FacebookCollectView>();
    picture("FacebookCollectView-due");
    press(top<FacebookCollectView>(), "onCollectClick");
    pass(500ms);
    EXPECT_TRUE(top<FacebookMineView>());
    EXPECT_EQ(GlobalData::shared()->playerInfo.gold, 1500 + 5);
    EXPECT_EQ(mine()->goldReward, 1);
}

TEST_F(GoldMine, ThePlayerWorksInHisOwnAndDigsItWhenItIsFull)
{
    mineHas(R"({"miner": 3, "xml_miner": 5, "level": 3, "exp": 20, "xml_exp": 100, "xml_gold": 30})");
    auto* view = openPanel<FacebookMineView>();
    press(view, "onBtnSendClick");
    const long long later = Clock::milliseconds() + 600000;
    reply("mine.self", json(R"({"miner": 4, "helpInfo": "0|12|0", "helpTime": ?})", later));
    pass(1s);
    picture("FacebookMineView-works");
    EXPECT_THAT(findAll<FBWorkderCell>(view), SizeIs(3)) << "himself twice, and a free place";
    EXPECT_THAT(shownTexts(view), HasSubstr("Back at work in|00:09:5"));
    // While the player is at work the button sends nothing more.
    press(view, "onBtnSendClick");
    EXPECT_THAT(server.sent("mine.self"), SizeIs(1));

    // With at least as many miners as the five places, the same button digs instead of sending the
    // player to work.
    mine()->miner = 6;
    press(view, "onBtnSendClick");
    reply("mine.dig", json(R"({"miner": 0, "gold": {"gold": 900}, "mineTime": ?})", later));
    pass(6s);
    picture("FacebookMineView-digs");
    // This reply carries the new total and not an addition, so 900 replaces the former gold.
    EXPECT_EQ(GlobalData::shared()->playerInfo.gold, 900);
    EXPECT_THAT(shownTexts(view), HasSubstr("They dig for 00:09:"));
}

TEST_F(GoldMine, ItsHelpersAreListedWithTheirTime)
{
    auto* view = open<FBHelpRecordView>();
    reply("mine.help.info", R"({"result": []})");
    EXPECT_THAT(shownTexts(view), HasSubstr("Nobody has helped"));
    view = open<FBHelpRecordView>();
    const long long now = Clock::milliseconds();
    // The second value says how many seconds ago the help came; a negative one lies in the future.
    const auto record = [now](const char* name, long long seconds)
    { return json(R"({"name": ?, "time": ?})", name, now - seconds * 1000); };
    // Even a time 30 seconds ahead is shown as "1min ago", the least there is, and 7300 seconds
    // are rounded down to 2 hours. The name "{0}" looks like a placeholder and has to appear
    // unchanged.
    reply("mine.help.info", json(R"({"result": [..., ...]})", record("Ann", -30), record("{0}", 7300)));
    pass(100ms);
    picture("FBHelpRecordView");
    EXPECT_THAT(shownTexts(view), HasSubstr("Ann has sent you a miner.|1min ago"));
    EXPECT_THAT(shownTexts(view), HasSubstr("{0} has sent you a miner.|2h ago"));
}

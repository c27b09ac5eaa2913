/*
 * Checks invitations at the level of controllers, links and notifications, with replies written by
 * hand. Links are made and opened through the Java side, and the tests look at which of them lead
 * to an invite.accept. Other cases follow the order in which the network's requests and the known
 * host reach the panel, and the rewards that come due as invited friends' castles grow. Requests
 * and notifications add up during a test, so their numbers are totals.
 */
#include "Ext/CCDevice.h"
#include "Ext/FBUtilies.h"
#include "controller/BranchController.h"
#include "controller/InvitedFriendsListController.h"
#include "engine/platform/JavaBridge.h"
#include "kit/Game.h"
#include "kit/Listener.h"
#include "kit/ServerData.h"
#include "kit/Shown.h"
#include "kit/Told.h"
#include "model/FunBuildInfo.h"
#include "model/GlobalData.h"
#include "model/ToolInfo.h"
#include "view/popup/friends/InviteForGiftView.h"

#include <gmock/gmock.h>

using testing::AllOf;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::Not;
using testing::Pair;
using testing::SizeIs;

using Invitations = Game;

/** A link is anybody's text: the game takes from it only what it knows, and names no device. */
TEST_F(Invitations, ALinkBringsItsInviterOnlyNewPlayersOfOtherDevices)
{
    FunBuildInfo& castle = GlobalData::shared()->buildingMap[400000000];
    castle.type = 400000;
    const std::string device = CCDevice::getDeviceUid();
    // A link counts up to castle level 5 and no longer at 6. The value needs exactly two parts, a
    // code and a device, and the device may be neither missing nor this one, whether given by its
    // uid or by its mark.
    const struct
    {
        std::string value;
        int castleLevel;
        bool counts;
    } cases[] = {
        {"CODE1|other", 5, true},
        {"CODE1|other", 6, false},
        {"CODE1|" + device, 5, false},
        {"CODE1|" + BranchController::getDeviceMark(), 5, false},
        {"CODE1|other|more", 5, false},
        {"CODE1|", 5, false},
        {"", 5, false},
    };
    for (const auto& [value, castleLevel, counts] : cases)
    {
        castle.level = castleLevel;
        const size_t before = server.sent("invite.accept").size();
        const std::string link =
            JavaBridge::call<std::string>({"org/glintbox/lib/DeepLinks", "make",
                                           "(Ljava/lang/String;Ljava/lang/String;)Ljava/lang/String;"},
                                          "", BranchController::inviteForGift, value);
        // The extra parameters imitate a link that somebody has added to. They must not set off
        // anything, which the check for al.apply below confirms.
        JavaBridge::run({"org/glintbox/lib/DeepLinks", "open", "(Ljava/lang/String;)V"},
                        link + "&send=a_b_c&x=y");
        frame();
        BranchController::getInstance()->excute(BranchController::inviteForGift);
        EXPECT_EQ(server.sent("invite.accept").size(), before + (counts ? 1 : 0)) << value << castleLevel;
        // Text from the link must not reach the player, here the device part "other".
        EXPECT_THAT(takeHints(), Not(HasSubstr("other")));
    }
    // Only the part before the bar is sent as the code.
    EXPECT_EQ(server.sent("invite.accept").at(0)["code"], "CODE1");
    EXPECT_THAT(server.sent("al.apply"), SizeIs(0));
    for (const std::string& line : logged())
        EXPECT_THAT(line, Not(HasSubstr(device)));
    // This data belongs to a shared instance and would outlast the test.
    BranchController::getInstance()->branchData.clear();
}

TEST_F(Invitations, TheShellMakesALinkOfTheOwnCode)
{
    // Has to exist before the link is requested, or the answer would go unheard.
    const Listener listener({"branch"});
    BranchController::getInstance()->sendToBranch(BranchController::inviteForGift, "MINE|m");
    frame();
    ASSERT_THAT(listener.heard, SizeIs(1));
    // The check ends before the bar, so how the rest of the value is written in the link stays
    // open.
    EXPECT_THAT(listener.heard[0], HasSubstr("InviteForGift=MINE"));
}

/** Also for who has a host already, as only the server knows whose request still counts. */
TEST_F(Invitations, AHostLeavesTheNetworksRequestsAndTheWayThere)
{
    auto* view = openPanel<InviteForGiftView>();
    press(view, "onClickGiftBtn");
    post(FBUtilies::requestFriends,
         serverData(R"({"all": [{"id": "r1", "fromId": "88002", "fromName": "Torvald"}]})")->getArray("all"));
    pass(300ms);
    reply("fbId.confirm", R"({"unknown": ""})");
    reply("invite.info", R"({"uid": "5", "name": "Mirela", "server": "1"})");
    // The host is known by now, but the way to the network stays visible until the page is left
    // and opened again. The requests remain listed even then, next to the host.
    EXPECT_TRUE(node(view, "m_fbNode")->isVisible());
    press(view, "onClickInviteBtn");
    press(view, "onClickGiftBtn");
    EXPECT_FALSE(node(view, "m_fbNode")->isVisible());
    EXPECT_THAT(shownTexts(view), AllOf(HasSubstr("Mirela"), HasSubstr("Torvald")));
}

TEST_F(Invitations, AFriendsCastleBringsARewardForEachStep)
{
    // Guests left in the shared controller would change the counts below.
    InvitedFriendsListController::purgeData();
    const Listener news({InvitedFriendsListController::hasReward});
    const auto list = [] { return InvitedFriendsListController::getInstance(); };
    // This guest is pushed before the list has come and is not in it, so the count afterwards is 2
    // and not 3.
    push("push.invite.update", R"({"inviteeUid": "0", "mainLv": 2, "nextLv": 5})");
    list()->endGetInvitedFriendsList(serverData(
        R"({"invitedFriendsList": [{"inviteeUid": "1", "mainLv": 5, "nextLv": 5}, {"inviteeUid": "2", "mainLv": 30}]})"));
    list()->endGetInvitedFriendsListLimit(serverData(R"({"invitedFriendsListLimit": 1})"));
    EXPECT_EQ(list()->getInvitedNum(), 2);
    // The server's limit of 1 is below the number of guests already there, so it is raised to 2.
    EXPECT_EQ(list()->m_invitedLimit, 2);
    // A reward is due when mainLv reaches nextLv. Guest 1 has 5 of 5 and is announced; guest 2
    // comes without a nextLv and is not.
    EXPECT_THAT(news.heard, SizeIs(1));
    EXPECT_THAT(InvitedFriendsListController::getRewardItemByLevel(5),
                ElementsAre(Pair("200200", 5), Pair("200203", 1)));

    // Nobody with this id is on the list, so no request goes out. The single one counted below is
    // for guest 1, with his nextLv as the level.
    list()->startGetReward("3", nullptr);
    list()->startGetReward("1", nullptr);
    ASSERT_THAT(server.sent("invite.reward"), SizeIs(1));
    EXPECT_EQ(server.sent("invite.reward")[0]["rewardlevel"], "5");
    reply("invite.reward", R"({"inviter": {"inviteeUid": "1", "mainLv": 5, "nextLv": 10},
        "reward": [{"type": 7, "value": {"itemId": "200200", "count": 5, "uuid": "i1"}}]})");
    EXPECT_EQ(toolOf(200200).getCNT(), 5) << "also when no panel shows it";
    // The reply has moved the next step to 10. Level 9 is too low and stays silent; level 10
    // brings the second announcement.
    push("push.invite.update", R"({"inviteeUid": "1", "mainLv": 9, "nextLv": 10})");
    EXPECT_THAT(news.heard, SizeIs(1));
    push("push.invite.update", R"({"inviteeUid": "1", "mainLv": 10, "nextLv": 10})");
    EXPECT_THAT(news.heard, SizeIs(2));
}

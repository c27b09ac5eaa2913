/*
 * Plays the friends and invitation panels against the local server, from accepting an applicant to
 * collecting gifts, sharing a link and naming a host. Rows are found by the text they show, and
 * the checks compare panels, controllers and sent requests. Besides the usual course, the tests
 * cover lost answers, a broken list of requests and a panel closed before its answer has come.
 * Panels and rows can be rebuilt, so many steps look them up again instead of keeping a pointer.
 */
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/GUI/InputFieldMultiLine.h"
#include "controller/FriendsController.h"
#include "controller/InvitedFriendsListController.h"
#include "controller/PopupViewController.h"
#include "engine/control/Button.h"
#include "engine/control/EditBox.h"
#include "engine/node/Scene.h"
#include "kit/Find.h"
#include "kit/Player.h"
#include "kit/Shown.h"
#include "model/FriendInfo.h"
#include "model/GlobalData.h"
#include "view/popup/dialogs/YesNoDialog.h"
#include "view/popup/facebook/RequestFriendCell.h"
#include "view/popup/friends/FriendChangeDesView.h"
#include "view/popup/friends/FriendPopupView.h"
#include "view/popup/friends/FriendsCell.h"
#include "view/popup/friends/FriendsView.h"
#include "view/popup/friends/InvitationMethodView.h"
#include "view/popup/friends/InviteForGiftView.h"
#include "view/popup/friends/InviteForGiftViewFriendsCell.h"
#include "view/popup/friends/InviteRewardInfoView.h"
#include "view/popup/friends/InviteWarningView.h"
#include "view/popup/mail/MailWritePopUpView.h"

#include <gmock/gmock.h>

using testing::AllOf;
using testing::Contains;
using testing::EndsWith;
using testing::HasSubstr;
using testing::Not;
using testing::SizeIs;

namespace
{
class FriendshipPlay : public Player
{
protected:
    /** The row that shows this. */
    template <class Row>
    static Row* rowOf(Node* view, const std::string& text)
    {
        for (Row* row : findAll<Row>(view))
            if (shownTexts(row).find(text) != std::string::npos)
                return row;
        // This failure does not stop the test: the caller gets null and goes on.
        ADD_FAILURE() << "no row shows " << text;
        return nullptr;
    }
    // A positive way drags to the right and goes to the previous level, a negative one goes to the
    // next. The pause lets the movement finish.
    void swipe(float way)
    {
        drag({320, 560}, {320 + way, 560});
        pass(500ms);
    }
};
} // namespace

TEST_F(FriendshipPlay, AnApplicantBecomesAFriendGetsANoteAndIsLeftAgain)
{
    auto* view = openPanel<FriendsView>();
    EXPECT_THAT(shownTexts(view), HasSubstr("0/1"));
    tap(rowOf<FriendsCell>(view, "Sefton"), "m_acceptBtn");
    picture("Accepted");
    EXPECT_EQ(FriendsController::getInstance()->getContactState("1000063"), FriendInfo::normalFriend);
    // Before, the header read 0/1, Mirela alone and offline. Sefton is online and adds one to both
    // numbers; with no applicant left, no accept button is shown.
    EXPECT_THAT(shownTexts(view), AllOf(HasSubstr("1/2"), Not(HasSubstr("Accept"))));

    // Touching the header hides Sefton's row and must leave Mirela's at the same height, so her
    // icon's position is kept for comparison. The second touch brings Sefton back, which the next
    // lookup needs.
    const Point before = node(rowOf<FriendsCell>(view, "Mirela"), "m_iconNode")->convertToWorldSpace({});
    touch(rowOf<FriendsCell>(view, "1/2"));
    EXPECT_THAT(shownTexts(view), AllOf(HasSubstr("Mirela"), Not(HasSubstr("Sefton"))));
    EXPECT_EQ(node(rowOf<FriendsCell>(view, "Mirela"), "m_iconNode")->convertToWorldSpace({}).y, before.y);
    touch(rowOf<FriendsCell>(view, "1/2"));

    touch(rowOf<FriendsCell>(view, "Sefton"));
    pass(500ms);
    picture("FriendActions");
    tap(top<FriendPopupView>(), "m_nodeClick2");
    auto* note = top<FriendChangeDesView>();
    ASSERT_TRUE(note);
    // The button stays disabled until the field has a text; after the text is set, the game needs
    // a moment to enable it.
    EXPECT_FALSE(isEnabled(note, "m_okBtn"));
    findIn<InputFieldMultiLine>(note)->setText("My neighbour");
    pass(100ms);
    picture("Note");
    tap(note, "m_okBtn");
    // The note replaces the name in the list, so from here on the row has to be found by the note.
    EXPECT_THAT(textsShownIn(view), AllOf(Contains("My neighbour"), Not(Contains(HasSubstr("Sefton")))));

    touch(rowOf<FriendsCell>(view, "My neighbour"));
    pass(500ms);
    tap(top<FriendPopupView>(), "m_nodeClick1");
    EXPECT_TRUE(FriendsController::getInstance()->isMyStarFriend("1000063"));
    touch(rowOf<FriendsCell>(view, "My neighbour"));
    pass(500ms);
    tap(top<FriendPopupView>(), "m_nodeClick4");
    picture("Gift");
    // The mail is addressed with the friend's real name, not with the note.
    EXPECT_THAT(shownTexts(top<MailWritePopUpView>()), HasSubstr("Sefton"));
    PopupViewController::getInstance()->goBackPopupView();
    pass(1s);
    touch(rowOf<FriendsCell>(view, "My neighbour"));
    pass(500ms);
    tap(top<FriendPopupView>(), "m_nodeClick5");
    EXPECT_THAT(shownTexts(view), Not(HasSubstr("My neighbour")));
}

TEST_F(FriendshipPlay, GuestsBringGiftsByTheirNumberAndByTheirGrowth)
{
    GlobalData::shared()->inviteSwitchOn = false; // so the code is copied, and no link made
    auto* view = openPanel<InviteForGiftView>();
    pass(1s);
    picture("Inviting");
    const long gold = GlobalData::shared()->playerInfo.gold;
    auto* claim = node<Button>(view, "m_rewardBtn");
    tap(view, "m_rewardBtn");
    EXPECT_EQ(GlobalData::shared()->playerInfo.gold, gold + 100);
    tap(view, "m_rewardBtn");
    // Both sums are measured from the start: the first gift brings 100 and the second 200,
    // together 300.
    EXPECT_EQ(GlobalData::shared()->playerInfo.gold, gold + 300);
    picture("InvitingLocked");
    EXPECT_FALSE(claim->isEnabled()) << "five guests are needed, and three have come";

    swipe(200); // there is nothing before the first level
    // The match is on the end of the text, because "level 1" is also contained in "level 10". The
    // levels run 1, 5, 10, so two swipes on and one back end at 5.
    EXPECT_THAT(textsShownIn(view), Contains(EndsWith("level 1")));
    swipe(-200);
    swipe(-200);
    EXPECT_THAT(textsShownIn(view), Contains(EndsWith("level 10")));
    swipe(200);
    EXPECT_THAT(textsShownIn(view), Contains(EndsWith("level 5")));
    picture("InvitingLevel5");

    press(view, "onRwdInfoClick");
    pass(500ms);
    picture("RewardInfo");
    EXPECT_THAT(textsShownIn(top<InviteRewardInfoView>()), Contains("100 gold * 5"));
    touch({320, 1100});
    pass(500ms);
    tap(view, "m_copyBtn");
    picture("Copied");
    EXPECT_THAT(shownTexts(top<InvitationMethodView>()), HasSubstr("ALDRIC9"));
    touch({320, 1100});
    pass(500ms);

    tap(view, "m_inviteListBtn");
    picture("Guests");
    auto* guest = rowOf<InviteForGiftViewFriendsCell>(view, "Mirela");
    // Tells whether the guest's row moves up with an upward drag of 60. It really drags, so each
    // call also changes what the next one finds.
    const auto followsDrag = [&]
    {
        const float before = guest->convertToWorldSpace({}).y;
        drag({320, 300}, {320, 360});
        return guest->convertToWorldSpace({}).y > before;
    };
    EXPECT_FALSE(followsDrag()) << "the list follows from the second touch on";
    tap(guest, "m_BtnGetReward");
    // Two of the three requests are the gifts claimed above, so the guest's own is the one at
    // index 2.
    ASSERT_THAT(server.sent("invite.reward"), SizeIs(3));
    EXPECT_EQ(server.sent("invite.reward")[2]["rewardlevel"], "10");
    EXPECT_FALSE(isEnabled(guest, "m_BtnGetReward"));
    EXPECT_TRUE(followsDrag());
}

TEST_F(FriendshipPlay, AfterALostAnswerAButtonWaitsUntilItsRowIsMadeAnew)
{
    const auto loses = [&](const char* key, Node* row, const char* member)
    {
        // The answer must be held before the tap, or it could arrive before the disabled button is
        // checked. Losing it and giving up then ends the request without a result.
        Server::holds(key);
        tap(row, member);
        EXPECT_FALSE(isEnabled(row, member)) << key;
        Server::loses(key);
        giveUp();
    };
    auto* friends = openPanel<FriendsView>();
    loses("contact.accept", rowOf<FriendsCell>(friends, "Sefton"), "m_acceptBtn");
    // The friends list is searched again and shows a usable button. The guest's row further down
    // is still the old object, and its button stays disabled until the panel is opened anew.
    EXPECT_TRUE(isEnabled(rowOf<FriendsCell>(friends, "Sefton"), "m_acceptBtn"));

    auto* invitations = openPanel<InviteForGiftView>();
    tap(invitations, "m_inviteListBtn");
    auto* guest = rowOf<InviteForGiftViewFriendsCell>(invitations, "Mirela");
    loses("invite.reward", guest, "m_BtnGetReward");
    EXPECT_FALSE(isEnabled(guest, "m_BtnGetReward"));
    closeAll();
    invitations = openPanel<InviteForGiftView>();
    tap(invitations, "m_inviteListBtn");
    EXPECT_TRUE(isEnabled(rowOf<InviteForGiftViewFriendsCell>(invitations, "Mirela"), "m_BtnGetReward"));
}

TEST_F(FriendshipPlay, ACodeSurvivesMishaps)
{
    // Null until the last function below has opened the panel, so that one has to run before the
    // entering of the code. Both share this variable, which means that each new panel replaces the
    // pointer.
    InviteForGiftView* view = nullptr;
    survivesMishaps(
        "invite.accept",
        [&]
        {
            findIn<EditBox>(view)->setText("MIRELA7");
            tap(view, "m_enterBtn");
            tap(top<InviteWarningView>(), "m_okBtn");
        },
        [&]
        {
            view = openPanel<InviteForGiftView>();
            pass(1s);
            tap(view, "m_giftBtn");
        });
}

TEST_F(FriendshipPlay, ALinkIsSharedWhereTheChannelHasAFeed)
{
    GlobalData* global = GlobalData::shared();
    openPanel<InviteForGiftView>();
    for (const auto& [makesLinks, channel, copied] :
         {std::tuple(true, "market_global", false), std::tuple(true, "test", true),
          std::tuple(false, "market_global", true)})
    {
        global->inviteSwitchOn = makesLinks;
        global->publishChannel = channel;
        // Requests add up over the rounds, so each round looks for growth and not for a fixed
        // number.
        const size_t feeds = asked("publishFeedDialog").size();
        post("branch", "https://game.test/join");
        pass(500ms);
        // A feed needs both the switch and a suitable channel. With the switch on and the channel
        // "test", the count stays the same and the link is offered for copying instead.
        EXPECT_EQ(asked("publishFeedDialog").size() > feeds, !copied) << channel;
        if (copied)
        {
            EXPECT_THAT(shownTexts(top<InvitationMethodView>()), HasSubstr("https://game.test/join"));
            // Left open, this popup would still be on top in the next round.
            top<InvitationMethodView>()->closeSelf();
        }
    }
    // The channel is global state and would otherwise reach later tests.
    global->publishChannel.clear();
}

TEST_F(FriendshipPlay, APlayerNamesHisHostByCodeAfterAQuestion)
{
    auto* view = openPanel<InviteForGiftView>();
    pass(1s);
    tap(view, "m_giftBtn");
    picture("Host");
    const auto type = [&](const std::string& code)
    {
        findIn<EditBox>(view)->setText(code);
        tap(view, "m_enterBtn");
        // The question is answered only if it appears; for any other panel on top, or none, the
        // cast gives null and the step is skipped.
        if (auto* question = dynamic_cast<InviteWarningView*>(top()))
        {
            picture("Question");
            tap(question, "m_okBtn");
        }
        pass(500ms);
    };
    type("NOBODY");
    // An unknown code empties the field, and the field remains, so another code can be entered.
    EXPECT_EQ(findIn<EditBox>(view)->getText(), "");
    type("MIRELA7");
    picture("HostKnown");
    EXPECT_THAT(textsShownIn(view), AllOf(Contains("Name: Mirela"), Contains("Server: 1")));
}

TEST_F(FriendshipPlay, FriendsOfTheNetworkMayBeTheHostAndABrokenListShowsNone)
{
    // The text breaks off in the middle of its JSON. The panel must treat it as an empty list.
    setProperty("shell.socialRequests", R"([{"id": )");
    auto* view = openPanel<InviteForGiftView>();
    pass(1s);
    tap(view, "m_giftBtn");
    tap(view, "m_facebookBtn");
    pass(2s);
    picture("NoRequests");
    EXPECT_THAT(shownTexts(view), HasSubstr("No friend has invited you yet."));

    Server::holds("invite.info");
    openPanel<InviteForGiftView>();
    // Closes the panel while its answer is still held; the release afterwards delivers it to a
    // panel that is gone.
    closeAll();
    Server::releases("invite.info");
    pass(1s);
    EXPECT_FALSE(isWaiting()) << "who has left waits for no list";

    // Has to be set before the panel opens. Request r0 has a name but no sender id and is dropped;
    // r1 is complete and stays.
    setProperty(
        "shell.socialRequests",
        R"([{"id": "r0", "from": {"name": "Nobody"}}, {"id": "r1", "from": {"id": "88002", "name": "Torvald"}, "created_time": "2026-03-01T08:00:00+0000"}])");
    view = openPanel<InviteForGiftView>();
    pass(2s);
    tap(view, "m_giftBtn");
    picture("Requests");
    EXPECT_THAT(shownTexts(view), Not(HasSubstr("Nobody"))) << "who has no id cannot be the host";
    tap(rowOf<RequestFriendCell>(view, "Torvald"), "m_acceptBtn");
    sayYes();
    pass(1s);
    // The panel is taken anew from the top after accepting, instead of relying on the earlier
    // pointer.
    view = top<InviteForGiftView>();
    tap(view, "m_giftBtn");
    EXPECT_THAT(textsShownIn(view), Contains("Name: Torvald"));
}

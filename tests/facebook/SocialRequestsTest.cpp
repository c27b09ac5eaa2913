/*
 * Covers the ways in which the game asks friends for something: invitations, calls for help,
 * energy, and the answers to requests. The property "shell.social" decides how the social
 * network's dialog ends, while asked() shows what went to the shell and sent() what went to the
 * game's server. Several tests rely on counts that grow through the whole test, so an added step
 * can shift later expectations.
 */
#include "controller/FriendsController.h"
#include "engine/control/EditBox.h"
#include "facebook/Social.h"
#include "model/FriendInfo.h"
#include "model/GlobalData.h"
#include "view/popup/dialogs/YesNoDialog.h"
#include "view/popup/facebook/FBAppRequestFriendView.h"
#include "view/popup/facebook/FBFriendListPopupView.h"
#include "view/popup/facebook/FacebookInviteView.h"
#include "view/popup/facebook/FacebookLikeView.h"
#include "view/popup/facebook/RequestFriendCell.h"

using testing::HasSubstr;
using testing::IsEmpty;
using testing::Not;
using testing::SizeIs;

namespace
{
class SocialRequests : public Social
{
protected:
    // Both ends are included, so (1, 120) makes 120 friends. The ids are texts, as in the
    // network's own lists.
    static ValueArray* friendsFrom(int first, int last)
    {
        ValueArray* friends = ValueArray::create();
        for (int i = first; i <= last; ++i)
            friends->add(serverData(
                json(R"({"id": ?, "name": ?})", std::to_string(i), "Friend " + std::to_string(i))));
        return friends;
    }
    /** How many friends the newest request went to. */
    size_t receivers() const
    {
        // A request begins with its ids in brackets. Cut off before the closing one, "[88001,
        // 88002, 88003" has two commas and so three receivers; a bare "[" means nobody. At least
        // one request must have been made before, as back() needs an element.
        const std::string request = asked("sendFriendRequest").back();
        const std::string ids = request.substr(0, request.find(']'));
        return ids == "[" ? 0 : std::ranges::count(ids, ',') + 1;
    }
};
} // namespace

TEST_F(SocialRequests, EachFriendIsAskedOnceFiftyAtATime)
{
    auto* view = openPanel<FacebookInviteView>(friendsFrom(1, 120), FacebookInviteView::invitation);
    // A cancelled dialog must not use up anybody: the rounds below still reach 50 + 50 + 20 = 120
    // friends, and the fourth finds nobody.
    setProperty("shell.social", "cancel");
    press(view, "onSendClick");
    pass(500ms);
    EXPECT_EQ(takeHints(), "") << "nobody was asked";
    setProperty("shell.social", "done");
    for (const size_t expected : {50, 50, 20, 0})
    {
        press(view, "onSendClick");
        EXPECT_EQ(receivers(), expected);
        pass(500ms);
    }
    // Three, for the requests that reached somebody; neither the cancelled nor the empty one is
    // logged.
    EXPECT_THAT(server.sent("stat.log"), SizeIs(3));
    EXPECT_THAT(shownTexts(view), HasSubstr("nobody left"));

    view = openPanel<FacebookInviteView>(friendsFrom(1, 60), FacebookInviteView::invitation);
    const std::vector<FriendPicCell*> cells = findAll<FriendPicCell>(view);
    const Point third = middleOf(cells[2]);
    drag(third, third - Point(0, 20)); // which scrolls, and chooses nobody
    pass(1s);
    // These touches leave out the first two of the fifty, so 48 are asked. Of the 60 friends 12
    // then remain.
    touch(cells[0]);
    touch(cells[1]);
    press(view, "onSendClick");
    EXPECT_EQ(receivers(), 48u);
    pass(500ms);
    press(view, "onSendClick");
    EXPECT_EQ(receivers(), 12u) << "the two who were left out, and the last ten";
}

TEST_F(SocialRequests, ASearchFindsPartsOfNamesInAnyCase)
{
    auto* view = openPanel<FacebookInviteView>(
        serverData(R"({"all": [{"name": "Anna"}, {"name": "JOANNE"}, {"name": "Bob"}, 5]})")->getArray("all"),
        FacebookInviteView::callForHelp);
    // "ann" matches Anna and JOANNE, but not Bob. The bare 5 in the list is no friend and must not
    // disturb the search.
    findIn<EditBox>(view)->setText("ann");
    press(view, "onSearchClick");
    EXPECT_THAT(findAll<FriendPicCell>(view), SizeIs(2));
    press(view, "onSendClick");
    pass(500ms);
    // The search text still applies after sending, and both who match it have been asked, so the
    // list is empty until the text changes.
    EXPECT_THAT(findAll<FriendPicCell>(view), IsEmpty()) << "Bob comes with a search of his own";
    findIn<EditBox>(view)->setText("bob");
    press(view, "onSearchClick");
    EXPECT_THAT(findAll<FriendPicCell>(view), SizeIs(1));
}

TEST_F(SocialRequests, ACallForHelpIsToldToEverybodyAsOftenAsTheServerAllows)
{
    GlobalData* global = GlobalData::shared();
    global->facebookShareConfigs["call_for_help"] =
        serverData(R"({"ON": 1, "Limit": 600, "permissions": "publish", "name": "107057", "link": "l"})");
    // The stories are counted from the start of the test. A guest tells none; the first call after
    // the log-in tells one, a call 500 seconds later is still within the limit of 600, and at 601
    // the second goes out.
    for (const auto& [isLoggedIn, later, stories] :
         {std::tuple(false, 0, 0), {true, 0, 1}, {true, 500, 1}, {true, 601, 2}})
    {
        if (isLoggedIn)
            FBUtilies::fbLogin();
        global->setWorldTime(1000000 + later, 0);
        auto* view = openPanel<FacebookInviteView>(friendsFrom(1, 2), FacebookInviteView::callForHelp);
        press(view, "onSendClick");
        EXPECT_THAT(asked("publishFeedDialog"), SizeIs(stories)) << later;
    }
}

TEST_F(SocialRequests, TheTitansFriendsAreInvitedAndGetEnergy)
{
    FBUtilies::fbLogin();
    auto* view = open<FBFriendListPopupView>(FBFriendListPopupView::invite);
    // The view is opened first, so that it is there to hear of the friends when their list
    // arrives.
    FBUtilies::inviteFriends();
    pass(3s);
    picture("FBFriendListPopupView-invite");
    press(findIn<FBFriendListCell>(view), "onBtnClick");
    pass(100ms);
    EXPECT_THAT(server.sent("killTitan.invite.fbfriend.award"), IsEmpty());
    for (const char* outcome : {"cancel", "done"})
    {
        // Checked at the start of each round, so the second check covers the dialog that was
        // cancelled. The award is asked for only after "done".
        EXPECT_THAT(server.sent("killTitan.invite.fbfriend.award"), IsEmpty());
        setProperty("shell.social", outcome);
        press(view, "onInviteAllBtnClick");
        pass(100ms);
    }
    EXPECT_EQ(receivers(), 4u);
    EXPECT_THAT(server.sent("killTitan.invite.fbfriend.award"), SizeIs(1));
    closeAll();

    view = open<FBFriendListPopupView>(FBFriendListPopupView::energy);
    const int server1 = GlobalData::shared()->playerInfo.serverId;
    FriendsController::getInstance()->startGetFriendsData();
    // Only contacts with an fbid can get energy, so the second is left out and the request names
    // "1,3". The relation makes no difference here: the third has another one and is still
    // included.
    reply("contact.get", json(R"({"contactList": [
        {"uid": 1, "relation": 1, "name": "Ann", "fbid": "f1", "serverId": ?},
        {"uid": 2, "relation": 1, "name": "Stranger", "serverId": ?},
        {"uid": 3, "relation": 2, "name": "Cid", "fbid": "f3", "serverId": ?}]})",
                              server1, server1, server1));
    // The 7 is no record and has to be passed over, while Bob beside it is still listed.
    post("get_energy_list",
         serverData(R"({"arr": [{"uuid": "g1", "name": "Bob", "energy": 5}, 7]})")->getArray("arr"));
    pass(100ms);
    picture("FBFriendListPopupView-energy");
    EXPECT_THAT(shownTexts(view), HasSubstr("Bob"));
    press(view, "onSendAllBtnClick");
    EXPECT_EQ(server.sent("killTitan.send.energy").at(0)["uids"], "1,3");
    // The reply names those who got their energy. Nobody is left after that, so the next press
    // sends no second request.
    reply("killTitan.send.energy", R"({"uids": ["1", "3"]})");
    press(view, "onSendAllBtnClick");
    EXPECT_THAT(server.sent("killTitan.send.energy"), SizeIs(1));
    press(view, "onGetAllBtnClick");
    reply("killTitan.award.energy", R"({"list": {"arr": []}})");
    EXPECT_THAT(shownTexts(view), Not(HasSubstr("Bob")));
}

TEST_F(SocialRequests, OneInvitationIsAcceptedAndARefusalLeavesTheList)
{
    // The second request has no sender's id, so it cannot be accepted; the test works with the
    // first one, whose time is shown by its date alone.
    ValueArray* requests = serverData(R"({"all": [{"fromId": "88002", "fromName": "Torvald",
        "created_time": "2026-03-01T08:00:00+0000"}, {"fromName": "Nobody"}]})")
                               ->getArray("all");
    auto* view = openPanel<FBAppRequestFriendView>(requests);
    EXPECT_THAT(shownTexts(view), HasSubstr("Torvald|2026-03-01|"));
    // The refusal comes first and must leave the request in the list, or the second round would
    // find no cell to tap. Only the accepted one closes the popup.
    for (const char* answer : {R"({"errorCode": "E100000"})", "{}"})
    {
        tap(findIn<RequestFriendCell>(view), "m_acceptBtn", 300ms);
        ASSERT_TRUE(top<YesNoDialog>());
        top<YesNoDialog>()->keypressedBtnOk(nullptr, 0);
        pass(500ms);
        EXPECT_EQ(server.sent("invite.fbId.accept").back()["fbId"], "88002");
        // The popup stays on top until the server has answered.
        EXPECT_EQ(top<FBAppRequestFriendView>(), view);
        reply("invite.fbId.accept", answer);
    }
    EXPECT_FALSE(dynamic_cast<FBAppRequestFriendView*>(top()));
}

TEST_F(SocialRequests, ThePagesButtonOpensItAndClaimsTheQuest)
{
    auto* view = open<FacebookLikeView>();
    // One press closes the view and claims the quest at once, without waiting for an answer. The
    // key is compared in the very spelling that the game sends.
    press(view, "onGoClick");
    EXPECT_FALSE(dynamic_cast<FacebookLikeView*>(top()));
    EXPECT_EQ(server.sent("praise.receive").at(0)["platforom"], "2");
}

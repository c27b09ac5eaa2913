/*
 * Shows the views tied to a Facebook account: collecting gifts, the shared mine, inviting friends
 * and asking them for help. The pages set up the account first, by storing an id in the user
 * defaults or by logging in or out, and open the view afterwards, since it shows what it finds at
 * that moment. enterMine does this for the mine pages and returns the view for further presses.
 * Friends and requests are made-up server data.
 */
#include "album/Album.h"

#include "Ext/FBUtilies.h"
#include "Net/command/TitanEnergyCommands.h"
#include "controller/FriendsController.h"
#include "controller/SocialController.h"
#include "engine/files/UserDefaults.h"
#include "kit/ServerData.h"
#include "view/popup/facebook/BaoZangRewardView.h"
#include "view/popup/facebook/BaoZangView.h"
#include "view/popup/facebook/FBAppRequestFriendView.h"
#include "view/popup/facebook/FBFriendListPopupView.h"
#include "view/popup/facebook/FBHelpRecordView.h"
#include "view/popup/facebook/FacebookCollectView.h"
#include "view/popup/facebook/FacebookInviteView.h"
#include "view/popup/facebook/FacebookLikeView.h"
#include "view/popup/facebook/FacebookMineView.h"

namespace
{
// The key under which the bound account's id is kept in the user defaults.
constexpr const char* boundAccount = "facebookUserID";

/** As long as the page is open. */
void bind(const char* account)
{
    UserDefaults::shared()->setText(boundAccount, account);
}

// Opens the mine as a bound player with the given number of miners, and goes through the login
// button to get past the guest's view.
BaoZangView* enterMine(Album& a, int miners)
{
    bind("100200300");
    // Logging out first makes the press below start a real login, whatever the page before has
    // left behind.
    FBUtilies::fbLogout();
    // Must be set before the panel opens. The pages use 3 for a mine with room left and 5 for a
    // full one.
    SocialController::getInstance()->miner = miners;
    auto* view = a.openPanel<BaoZangView>(0);
    a.press(view, "onLoginClick");
    // The login is answered later, so the view gets three seconds before it is returned.
    a.pass(3s);
    return view;
}

// Six friends with names of very different lengths, from "Anna" to "Maximilian von Hohenstein", so
// that a list shows how it copes with both.
const ValueArray* friends()
{
    return serverData(
               R"({"all": [{"id": "88001", "name": "Mirela Ionescu"}, {"id": "88002", "name": "Torvald"},
        {"id": "88003", "name": "Maximilian von Hohenstein"}, {"id": "88004", "name": "Ysolde"},
        {"id": "88005", "name": "Garrick"}, {"id": "88006", "name": "Anna"}]})")
        ->getArray("all");
}

const Album::Pages pages = {
    {"FacebookCollectView",
     [](Album& a)
     {
         bind("");
         a.openPanel<FacebookCollectView>();
     }},
    {"FacebookCollectView due",
     [](Album& a)
     {
         // Binding comes before opening, because the panel differs for a player with an account.
         bind("100200300");
         a.openPanel<FacebookCollectView>();
     }},
    {"FacebookMineView", [](Album& a) { a.openPanel<FacebookMineView>(); }},
    {"FBHelpRecordView", [](Album& a) { a.open<FBHelpRecordView>(); }},
    {"BaoZangView guest",
     [](Album& a)
     {
         // An earlier page may have logged in, which would show the miner's view instead of the
         // guest's.
         FBUtilies::fbLogout();
         a.openPanel<BaoZangView>(0);
     }},
    {"BaoZangView", [](Album& a) { enterMine(a, 3); }},
    {"BaoZangView full", [](Album& a) { enterMine(a, 5); }},
    {"BaoZangView help", [](Album& a) { a.press(enterMine(a, 3), "onHelpClick"); }},
    {"BaoZangRewardView",
     [](Album& a)
     {
         enterMine(a, 5);
         // The reward has two parts, goods and gold, and the view is given both in one object:
         // here 3 of item 200202 and 60 gold with a multiple of 2.
         a.open<BaoZangRewardView>(
             serverData(R"({"goods": {"itemId": 200202, "count": 3, "add": 1, "uuid": "g1"},
             "gold": {"add": 60, "multiple": 2, "gold": 1560}})"));
     }},
    {"FacebookInviteView",
     [](Album& a) { a.openPanel<FacebookInviteView>(friends(), FacebookInviteView::invitation); }},
    {"FacebookInviteView help",
     [](Album& a) { a.openPanel<FacebookInviteView>(friends(), FacebookInviteView::callForHelp); }},
    {"FBAppRequestFriendView",
     [](Album& a)
     {
         // The two senders have the ids 88002 and 88003, the same as in friends(), so a person
         // keeps one name across the pages.
         a.openPanel<FBAppRequestFriendView>(serverData(R"({"all": [
             {"fromId": "88002", "fromName": "Torvald", "created_time": "2026-03-01T08:00:00+0000"},
             {"fromId": "88003", "fromName": "Maximilian von Hohenstein", "created_time": "2026-02-11T08:00:00+0000"}
             ]})")
                                                 ->getArray("all"));
     }},
    {"FacebookLikeView", [](Album& a) { a.open<FacebookLikeView>(); }},
    {"FBFriendListPopupView",
     [](Album& a)
     {
         // The list stays empty without a login. The friends are asked for only after the view is
         // open, so that it is there to receive them, and three seconds are left for the answer.
         FBUtilies::fbLogin();
         a.open<FBFriendListPopupView>(static_cast<int>(FBFriendListPopupView::invite));
         FBUtilies::inviteFriends();
         a.pass(3s);
     }},
    {"FBFriendListPopupView energy",
     [](Album& a)
     {
         // Here too the view opens first. Two requests then supply it, one for the energy list
         // from the game's server and one for the friends.
         a.open<FBFriendListPopupView>(static_cast<int>(FBFriendListPopupView::energy));
         (new KillTitanGetEnergyListCommand)->sendAndRelease();
         FriendsController::getInstance()->startGetFriendsData();
         a.pass(500ms);
     }},
};

const Album::Chapter chapter("facebook", pages);
} // namespace

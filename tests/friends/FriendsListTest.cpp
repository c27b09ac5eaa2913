/*
 * Feeds the friends panel contact lists through a request and its reply, then reads the texts that
 * the rows show. The cases are a list that has not come yet, an empty one, one that mixes online
 * and offline friends with applicants, and a friend removed by a push while the popup with his
 * actions is open.
 */
#include "controller/FriendsController.h"
#include "engine/base/Clock.h"
#include "kit/Find.h"
#include "kit/Game.h"
#include "kit/ServerData.h"
#include "kit/Shown.h"
#include "model/GlobalData.h"
#include "view/popup/friends/FriendPopupView.h"
#include "view/popup/friends/FriendsCell.h"
#include "view/popup/friends/FriendsView.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::Not;

namespace
{
class FriendsList : public Game
{
protected:
    void listIs(const std::string& contacts)
    {
        // The request has to go out first, because the reply below answers a contact.get that is
        // under way.
        FriendsController::getInstance()->startGetFriendsData();
        reply("contact.get", json(R"({"contactList": [...]})", contacts));
    }
};
} // namespace

TEST_F(FriendsList, WithoutFriendsItSaysSo)
{
    auto* view = openPanel<FriendsView>();
    // No list yet is not the same as an empty list: the sentence may appear only once the reply
    // has come.
    EXPECT_THAT(shownTexts(view), Not(HasSubstr("You have no friends yet."))) << "nobody knows yet";
    EXPECT_THAT(server.sent("contact.get"), IsEmpty()) << "the city asks";
    listIs("");
    EXPECT_THAT(shownTexts(view), HasSubstr("0/0"));
    EXPECT_THAT(shownTexts(view), HasSubstr("You have no friends yet."));
}

TEST_F(FriendsList, RowsTellWhoIsThereAndSinceWhenNot)
{
    // Offline times are in milliseconds. 90000 seconds back is 25 hours and shows as 1d, 3601
    // shows as 1h; Cid's -500 lies in the future and still shows as 1min ago. Dan is an applicant,
    // so his row gives no time.
    const auto since = [](int seconds) { return (static_cast<long>(Clock::now()) - seconds) * 1000; };
    listIs(json(R"({"uid": 1, "relation": 1, "name": "Zoe", "serverId": 3, "online": 1, "allianceId": "a"},
        {"uid": 2, "relation": 1, "name": "Ann", "serverId": 3, "description": "Yeoman", "offLineTime": ?},
        {"uid": 3, "relation": 1, "name": "Bob", "serverId": 3, "offLineTime": ?},
        {"uid": 4, "relation": 1, "name": "Cid", "serverId": 3, "offLineTime": ?},
        {"uid": 5, "relation": 4, "name": "Dan", "serverId": 3, "offLineTime": ?},
        {"uid": 6, "relation": 4, "name": "Eve", "recruitStat": 1, "serverId": 3, "online": 1})",
                since(90000), since(3601), since(-500), since(10)));
    std::vector<std::string> rows;
    // The bars added at both ends let the first and last text of a row be matched whole, as in
    // |1/4|, which is one online out of four.
    for (FriendsCell* cell : findDownwards<FriendsCell>(openPanel<FriendsView>()))
        rows.push_back("|" + shownTexts(cell) + "|");
    EXPECT_THAT(rows,
                ElementsAre(HasSubstr("|1/1|"), HasSubstr("|Eve#3|Online|"), HasSubstr("Applications"),
                            AllOf(HasSubstr("|Dan#3|"), Not(HasSubstr("Online")), Not(HasSubstr(" ago"))),
                            HasSubstr("|1/4|"), HasSubstr("|()Zoe#3|Online|"), HasSubstr("|Bob#3|1h ago|"),
                            HasSubstr("|Cid#3|1min ago|"), HasSubstr("|Yeoman|1d ago|")));
}

TEST_F(FriendsList, TheActionsCloseAlsoWhenTheFriendHasLeft)
{
    listIs(R"({"uid": 1, "relation": 1, "name": "Zoe"})");
    auto* actions = open<FriendPopupView>("1", true);
    push("push.contact.delete", R"({"friendUid": "1"})");
    // The push has removed the friend already, so this touch must send no contact.delete.
    touch(node(actions, "m_nodeClick5"));
    EXPECT_EQ(server.sent("contact.delete").size(), 0u);
    touch({320, 1100});
    pass(500ms);
    EXPECT_FALSE(top());
}

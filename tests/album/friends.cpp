/*
 * Shows the views about friends, invitations, the search for players or alliances, and hired
 * troops. find carries out a whole search and returns its view, and touchFirst opens the menu of
 * the first result, so the two are chained for the pages that need such a menu. Most other pages
 * open a view directly, with the id of a friend or the building where troops are hired.
 */
#include "album/Album.h"

#include "engine/action/CallActions.h"
#include "engine/control/EditBox.h"
#include "kit/Find.h"
#include "model/GlobalData.h"
#include "view/popup/friends/FriendChangeDesView.h"
#include "view/popup/friends/FriendPopupView.h"
#include "view/popup/friends/FriendsView.h"
#include "view/popup/friends/InvitationMethodView.h"
#include "view/popup/friends/InviteForGiftView.h"
#include "view/popup/friends/InviteRewardInfoView.h"
#include "view/popup/friends/InviteWarningView.h"
#include "view/popup/friends/QBFriendsGarrisonListView.h"
#include "view/popup/friends/QBFriendsGarrisonView.h"
#include "view/popup/friends/SearchAllianceInfoView.h"
#include "view/popup/friends/SearchPlayerInfoBtnView.h"
#include "view/popup/friends/SearchView.h"

namespace
{
constexpr const char* mirela = "1000002";
constexpr int barracks = 423;

// The pointer leads into the shared buildingMap rather than to a copy, so it is good only as long
// as that entry stays in the map.
FunBuildInfo* hiringPlace()
{
    return &GlobalData::shared()->buildingMap[Album::building(barracks)];
}

// Runs a search by name, among players or alliances, and returns the view with its results.
SearchView* find(Album& a, const std::string& name, bool amongAlliances)
{
    auto* view = a.openPanel<SearchView>();
    a.pass(500ms);
    // The switch to alliances comes before the name is typed and the search is sent, since the
    // search looks in whichever tab is open. Without it the view stays on players.
    if (amongAlliances)
        a.press(view, "onClickAllianceBtn");
    // The text goes straight into the box, with no keyboard involved, so the search has to be
    // started by its button.
    findIn<EditBox>(view)->setText(name);
    a.press(view, "onClickSearchBtn");
    // The results come as an answer to the search. touchFirst relies on this second, because it
    // looks for the cells right away.
    a.pass(1s);
    return view;
}

void touchFirst(Album& a, Node* view, const char* area)
{
    // at(0) throws when the search has found nobody, instead of touching a cell that is not there.
    // The area differs by kind of result: "m_clickNode1" for a player, "m_clickNode" for an
    // alliance.
    a.touch(a.node(findDownwards<SearchCell>(view).at(0), area));
}

const Album::Pages pages = {
    {"FriendsView", [](Album& a) { a.openPanel<FriendsView>(); }},
    {"FriendPopupView", [](Album& a) { a.open<FriendPopupView>(mirela, true); }},
    {"FriendChangeDesView", [](Album& a) { a.open<FriendChangeDesView>(mirela); }},
    {"InviteForGiftView", [](Album& a) { a.openPanel<InviteForGiftView>(); }},
    {"InviteForGiftView host",
     [](Album& a)
     {
         // The same panel serves three pages. This one and the next give it a second and then tap
         // another tab.
         auto* view = a.openPanel<InviteForGiftView>();
         a.pass(1s);
         a.tap(view, "m_giftBtn");
     }},
    {"InviteForGiftView guests",
     [](Album& a)
     {
         auto* view = a.openPanel<InviteForGiftView>();
         a.pass(1s);
         a.tap(view, "m_inviteListBtn");
     }},
    {"InviteRewardInfoView", [](Album& a) { a.open<InviteRewardInfoView>(); }},
    {"InviteWarningView", [](Album& a) { a.open<InviteWarningView>(nullptr, nullptr); }},
    {"InvitationMethodView",
     [](Album& a) { a.open<InvitationMethodView>("https://game.test/join/ALDRIC7"); }},
    {"QBFriendsGarrisonView", [](Album& a) { a.openPanel<QBFriendsGarrisonView>(hiringPlace()); }},
    {"QBFriendsGarrisonListView", [](Album& a) { a.openPanel<QBFriendsGarrisonListView>(hiringPlace()); }},
    {"SearchView", [](Album& a) { find(a, "Mir", false); }},
    {"SearchView alliances", [](Album& a) { find(a, "Wolf", true); }},
    {"SearchPlayerInfoBtnView", [](Album& a) { touchFirst(a, find(a, "Mir", false), "m_clickNode1"); }},
    {"SearchAllianceInfoView", [](Album& a) { touchFirst(a, find(a, "Wolf", true), "m_clickNode"); }},
};

const Album::Chapter chapter("friends", pages);
} // namespace

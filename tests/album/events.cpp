/*
 * Shows the events: their lists, scores, rankings, exchanges and daily rewards. Most pages look an
 * event up by its id through event(), or through scripted() when the view depends on downloaded
 * scripts. The score pages share openScores, which sets the player's score before the window
 * opens. Helpers with the signature of a page, such as openDays and findTreasure, stand in the
 * table directly, and openDays also serves as the first step of another page.
 */
#include "album/Album.h"

#include "Ext/CCSafeNotificationCenter.h"
#include "controller/ActivityController.h"
#include "controller/LuaController.h"
#include "controller/PortActController.h"
#include "kit/Server.h"
#include "kit/ServerData.h"
#include "view/popup/events/ActExcConfirmView.h"
#include "view/popup/events/ActivityBeginView.h"
#include "view/popup/events/ActivityExcNewView.h"
#include "view/popup/events/ActivityHistoryView.h"
#include "view/popup/events/ActivityListView.h"
#include "view/popup/events/ActivityPopupView.h"
#include "view/popup/events/ActivityRewardView.h"
#include "view/popup/events/ActivityScriptedViews.h"
#include "view/popup/events/ActivityTipView.h"
#include "view/popup/events/ActivityView.h"
#include "view/popup/events/AllianceActivityView.h"
#include "view/popup/events/AnniversaryInfoView.h"
#include "view/popup/events/DailyRwdPop.h"
#include "view/popup/events/PortActView.h"

namespace
{
// A single event serves several pages, with and without scripts, so its id is kept in one place.
const std::string market = "57004";

ActivityEventObj* event(const std::string& id)
{
    return ActivityController::getInstance()->getActObj(id);
}

/** Scripts draw its panels; whoever asks for them first has them downloaded. */
ActivityEventObj* scripted(Album& a, const std::string& id)
{
    // The check is repeated until it succeeds, because the first call may only start the download.
    // Opening the view earlier would leave it without the scripts that draw it.
    ActivityEventObj* found = event(id);
    a.await([&] { return LuaController::getInstance()->checkActLuaValid(found); });
    return found;
}

// Returns the window, so that the other openScores can go on to tap its tabs.
ActivityBeginView* openScores(Album& a)
{
    // The score is changed before the window is made, so that it already shows 1240 when it opens.
    Server::changesPlayer(R"({"scoreAct": {"score": 1240, "totalScore": 1240}})");
    return a.open<ActivityBeginView>();
}

// Opens the scores and goes on to a tab, and from there to a button if one is named. A call with
// the Album alone still means the function above, because tab has no default.
void openScores(Album& a, const std::string& tab, const std::string& button = "")
{
    auto* window = openScores(a);
    a.pass(1s);
    a.tap(window, tab);
    // The button is tapped after the tab, as it belongs to what the tab shows. With the default
    // name this step is skipped and the page stops at the tab.
    if (!button.empty())
        a.tap(window, button);
}

void openDays(Album& a)
{
    // Set before the panel is opened, so that the panel finds it when it builds its contents.
    GlobalData::shared()->facebookGiftValue = 1;
    auto* port = a.openPanel<PortActView>(0, 0);
    a.pass(1s);
    a.tap(port, "m_dailyRwdBtn");
}

/** As after the gate of a zone has opened. */
void findTreasure(Album& a)
{
    // The rewards are stored first because the message below carries only its name, so whoever
    // receives it has to find them in the controller. The value of an entry depends on its type: a
    // plain amount for types 0 and 5, but an object with id and number for type 7.
    PortActController::getInstance()->m_openTileRewards =
        serverData(R"({"all": [{"type": 0, "value": 20000}, {"type": 5, "value": 50},
            {"type": 7, "value": {"id": 200202, "num": 2}}]})")
            ->getArray("all");
    post("msg_opentile_reward");
    // The rewards appear over time, so the page is given 2.6 seconds before it is done.
    a.pass(2600ms);
}

const Album::Pages pages = {
    {"ActivityListView", [](Album& a) { a.openPanel<ActivityListView>(); }},
    {"ActivityBeginView", [](Album& a) { openScores(a); }},
    {"ActivityBeginView ranks", [](Album& a) { openScores(a, "m_tab2"); }},
    {"ActivityBeginView all ranks", [](Album& a) { openScores(a, "m_tab3"); }},
    {"ActivityRewardView", [](Album& a) { openScores(a, "m_tab2", "m_btnRankReward"); }},
    {"ActivityHistoryView",
     [](Album& a) { a.open<ActivityHistoryView>(static_cast<int>(ActivityHistoryView::scoreRanks)); }},
    {"ActivityHistoryView own",
     [](Album& a) { a.open<ActivityHistoryView>(static_cast<int>(ActivityHistoryView::ownScores)); }},
    {"ActivityHistoryView alliances",
     [](Album& a) { a.open<ActivityHistoryView>(static_cast<int>(ActivityHistoryView::siegeAlliances)); }},
    {"ActivityHistoryView kingdoms",
     [](Album& a) { a.open<ActivityHistoryView>(static_cast<int>(ActivityHistoryView::warKingdoms)); }},
    {"ActivityTipView to come", [](Album& a) { a.open<ActivityTipView>(event("57002")); }},
    {"ActivityTipView over", [](Album& a) { a.open<ActivityTipView>(event("57001")); }},
    {"ActivityView", [](Album& a) { a.openPanel<ActivityView>(event(market)); }},
    {"ActivityExcNewView", [](Album& a) { a.open<ActivityExcNewView>(event(market)); }},
    {"ActExcConfirmView",
     [](Album& a)
     {
         // The confirmation belongs on top of the exchange, which therefore opens first and gets a
         // second to settle.
         a.open<ActivityExcNewView>(event(market));
         a.pass(1s);
         a.open<ActExcConfirmView>(market, 1);
     }},
    {"ActivityPopupView", [](Album& a) { a.open<ActivityPopupView>(market); }},
    {"AllianceActivityView", [](Album& a) { a.open<AllianceActivityView>(event("57007")); }},
    {"ActivityDetailView", [](Album& a) { a.open<ActivityDetailView>(scripted(a, market)); }},
    {"ActivityRwdView", [](Album& a) { a.open<ActivityRwdView>(scripted(a, market)); }},
    {"AnniversaryInfoView", [](Album& a) { a.openOnScene<AnniversaryInfoView>(); }},
    {"PortActView", [](Album& a) { a.openPanel<PortActView>(0, 0); }},
    {"PortActView days", openDays},
    {"DailyRwdPop",
     [](Album& a)
     {
         // The popup for the second day lies over the panel that openDays has already turned to
         // its daily rewards.
         openDays(a);
         a.open<DailyRwdPop>(2);
     }},
    {"OpenBigTileReward", findTreasure},
};

const Album::Chapter chapter("events", pages);
} // namespace

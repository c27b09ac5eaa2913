/*
 * Shows the windows of a cross-server event and their tabs as pages of the album. The closures in
 * the table run one by one as their page comes up, and the two helpers serve those where a tab
 * must be tapped first. The chapter at the end takes the table, with two tasks that the player has
 * from log-in on: one in phase 2 of 5, the other in phase 1 of 3.
 */
#include "album/Album.h"

#include "controller/ActivityController.h"
#include "view/popup/CrossServiceActivity/CrossServiceActivityView.h"
#include "view/popup/CrossServiceActivity/CrossServiceRankView.h"
#include "view/popup/CrossServiceActivity/CrossServiceTargetView.h"
#include "view/popup/CrossServiceActivity/LianShengView.h"

namespace
{
// Looked up at each use: the table is built at program start, before anyone has logged in.
ActivityEventObj* war()
{
    return ActivityController::getInstance()->getActObj("57006");
}

void openTargets(Album& a, const char* tab)
{
    auto* view = a.openPanel<CrossServiceTargetView>();
    a.pass(1s);
    a.tap(view, tab);
    a.pass(1s);
}

// The ranking lies on top of the activity's window, and both are made from the same event.
void openRanks(Album& a, const char* tab)
{
    a.open<CrossServiceActivityView>(war());
    auto* view = a.open<CrossServiceRankView>(war());
    a.pass(1s);
    a.tap(view, tab);
}

const Album::Pages pages = {
    {"CrossServiceActivityView",
     [](Album&) { ActivityController::getInstance()->openCrossServerActivity(); }},
    {"CrossServiceRankView", [](Album& a) { openRanks(a, "m_tab1"); }},
    {"CrossServiceRankView kingdoms", [](Album& a) { openRanks(a, "m_tab2"); }},
    {"CrossServiceTargetView", [](Album& a) { a.openPanel<CrossServiceTargetView>(); }},
    {"CrossServiceTargetView 1", [](Album& a) { openTargets(a, "m_tab1"); }},
    {"CrossServiceTargetView kingdoms", [](Album& a) { openTargets(a, "m_tab3"); }},
    {"CrossServiceTargetView players", [](Album& a) { openTargets(a, "m_tab4"); }},
    {"LianShengView", [](Album& a) { a.open<LianShengView>(); }},
};

/** The targets, as on the battlefield. */
const Album::Chapter chapter("CrossServiceActivity", pages, {.player = R"({"ckfTask": [
    {"id": "2600101", "state": 0, "num": 320, "currPhase": 2, "maxPhase": 5,
     "reward": [{"type": 5, "value": 50}]},
    {"id": "2600102", "state": 1, "num": 10, "currPhase": 1, "maxPhase": 3, "reward": [{"type": 5, "value": 20},
     {"type": 7, "value": {"id": 200202, "num": 2}}, {"type": 0, "value": 5000}]}]})"});
} // namespace

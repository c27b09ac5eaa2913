/*
 * Shows the views of the dragon battle, from joining it to its history, rewards and statistics.
 * Pages that need an opened row go through unfold, which finds the cells of one type below a view
 * and touches a part of one of them. Some pages change the state that later ones show, so the
 * order of the table matters: "DragonBattleJoinView applied" makes the same call as the first page
 * and differs only by what happened in between.
 */
#include "album/Album.h"

#include "kit/Find.h"
#include "view/popup/dragonBattle/AgainstInfoView.h"
#include "view/popup/dragonBattle/DragonBattleJoinView.h"
#include "view/popup/dragonBattle/DragonBattleRewardView.h"
#include "view/popup/dragonBattle/DragonBattleWarListView.h"
#include "view/popup/dragonBattle/DragonHistoryView.h"
#include "view/popup/dragonBattle/DragonManageView.h"
#include "view/popup/dragonBattle/DragonStatisticsView.h"

namespace
{
// Row picks the type of cell to look for, index the one among those found, and member the part of
// it to touch.
template <class Row>
void unfold(Album& a, Node* view, size_t index, const char* member)
{
    // The rows must exist before they are searched for, so the view gets half a second first.
    a.pass(500ms);
    const std::vector<Row*> rows = findDownwards<Row>(view);
    // A failed ASSERT leaves only this function, which must return void for that. The page that
    // called it carries on with its next step.
    ASSERT_LT(index, rows.size());
    a.touch(a.node(rows[index], member));
    a.pass(300ms);
}

const Album::Pages pages = {
    {"DragonBattleJoinView", [](Album& a) { a.openPanel<DragonBattleJoinView>(); }},
    {"DragonBattleWarListView",
     [](Album& a)
     {
         a.openPanel<DragonBattleJoinView>(); // which has the dragon's picture
         auto* times = a.openPanel<DragonBattleWarListView>();
         a.pass(1s);
         unfold<DragonWarCell>(a, times, 1, "m_clickNode");
         a.pass(1s);
         // The touch on the war time brings up another popup, so the button is looked up on
         // whatever is on top now, not on the list.
         a.touch(a.node(a.top(), "m_btnOk"));
         a.pass(1s);
     }},
    {"DragonManageView",
     [](Album& a)
     {
         auto* fighters = a.openPanel<DragonManageView>();
         a.pass(1s);
         unfold<DragonMemberCell>(a, fighters, 1, "m_battleBtn");
     }},
    {"DragonBattleJoinView applied", [](Album& a) { a.openPanel<DragonBattleJoinView>(); }},
    {"AgainstInfoView", [](Album& a) { a.open<AgainstInfoView>(); }},
    {"DragonHistoryView", [](Album& a) { a.openPanel<DragonHistoryView>(); }},
    {"DragonHistoryView unfolded",
     [](Album& a)
     {
         auto* standings = a.openPanel<DragonHistoryView>();
         // Opening the second record brings the inner rows, and only then can the next call find
         // the first of them. Each call searches afresh, so no stale cell is kept.
         unfold<DragonHistoryRecordCell>(a, standings, 1, "m_bg");
         unfold<DragonHistoryTowCell>(a, standings, 0, "m_clickNode");
     }},
    {"DragonBattleRewardView", [](Album& a) { a.openPanel<DragonBattleRewardView>(); }},
    {"DragonBattleRewardView unfolded",
     [](Album& a)
     {
         auto* rewards = a.openPanel<DragonBattleRewardView>();
         unfold<DragonRewardTitleCell>(a, rewards, 1, "m_bg");
         unfold<DragonRewardSubTitleCell>(a, rewards, 0, "m_bg");
     }},
    {"DragonStatisticsView", [](Album& a)
     { unfold<DragonStatisticsCell>(a, a.openPanel<DragonStatisticsView>(), 0, "m_clickNode"); }},
};

const Album::Chapter chapter("dragonBattle", pages);
} // namespace

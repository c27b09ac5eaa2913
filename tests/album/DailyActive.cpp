/*
 * Shows the daily tasks, the sign-in of new players and the training trials. Some pages create
 * their view directly; others open a window and tap in it, so that the game itself brings up the
 * popup the page is named for. The trial pages depend on the controller's state, which has to be
 * right before the view is made.
 */
#include "album/Album.h"

#include "controller/ActivityController.h"
#include "kit/Find.h"
#include "view/popup/DailyActive/DailyActiveBoxInfoCell.h"
#include "view/popup/DailyActive/DailyActiveCell.h"
#include "view/popup/DailyActive/DailyActiveView.h"
#include "view/popup/DailyActive/NewPlayerQianDaoView.h"
#include "view/popup/DailyActive/Training1View.h"
#include "view/popup/DailyActive/Training2View.h"
#include "view/popup/DailyActive/TrainingConfirmView.h"
#include "view/popup/DailyActive/TrainingRwdView.h"

namespace
{
// Cell picks the kind of row and index counts among those alone, from 0: index 1 of
// DailyActiveBoxInfoCell is the second box found, however many task rows there are.
template <class Cell>
void tapInTasks(Album& a, size_t index, const char* member)
{
    auto* window = a.openPanel<DailyActiveView>();
    a.pass(1s);
    a.touch(a.node(findAll<Cell>(window).at(index), member));
}

/** Only a new trial asks how it shall be paid for. */
void fight(Album& a)
{
    a.tap(a.openPanel<Training1View>(), "m_OKBtn");
    // With a trial already going there is no question on top, the cast gives null, and the tap is
    // left out.
    if (auto* question = dynamic_cast<TrainingConfirmView*>(Album::top()))
        a.tap(question, "m_leftBtn");
    a.pass(5s);
}

/** Three monsters are beaten. */
void runOutOfAttacks()
{
    ActivityController::getInstance()->parseTrialInfo(
        serverData(R"({"freeAtk": 0, "monster": "137605", "blood": 100, "maxBlood": 200})"));
}

const Album::Pages pages = {
    {"DailyActiveView", [](Album& a) { a.openPanel<DailyActiveView>(); }},
    {"DailyActiveItemInfoView", [](Album& a) { tapInTasks<DailyActiveCell>(a, 0, "m_icon"); }},
    {"DailyActiveBoxInfoView", [](Album& a) { tapInTasks<DailyActiveBoxInfoCell>(a, 1, "m_rewardSp"); }},
    {"NewPlayerQianDaoView", [](Album& a) { a.openPanel<NewPlayerQianDaoView>(); }},
    {"NewPlayerQianDaoPopView", [](Album& a) { a.open<NewPlayerQianDaoPopView>(); }},
    {"Training1View", [](Album& a) { a.openPanel<Training1View>(); }},
    {"TrainingConfirmView", [](Album& a) { a.open<TrainingConfirmView>(TrainingConfirmView::newTrial); }},
    {"Training2View", fight},
    {"TrainingConfirmView attacks",
     [](Album& a)
     {
         // The controller must have the new figures before the view is created.
         runOutOfAttacks();
         a.open<TrainingConfirmView>(TrainingConfirmView::moreAttacks);
     }},
    {"TrainingRwdView", [](Album& a) { a.open<TrainingRwdView>(); }},
};

const Album::Chapter chapter("DailyActive", pages);
} // namespace

/*
 * Shows the titans' screens. The begin step fightOnce opens, starts and stops a fight with the
 * server, so that the player counts as one who has fought. Each page then goes through visit,
 * which sends the opening command, shows the panel and waits for the titan's sheet, and goes on
 * from there to a fight, a list or the bag.
 */
#include "Ext/Everyday.h"
#include "album/Album.h"

#include "Net/command/TitansCommands.h"
#include "engine/files/UserDefaults.h"
#include "view/titans/QBTitansAwardUI.h"
#include "view/titans/QBTitansFriendRankUI.h"
#include "view/titans/QBTitansModel.h"
#include "view/titans/QBTitansPopupView.h"
#include "view/titans/QBTitansTipView.h"

namespace
{
/** As a tap on their building does. */
QBTitansPopupView* visit(Album& a, bool withTip = false)
{
    // An empty text lets the tip appear, while the present time marks it as shown already.
    UserDefaults::shared()->setText(QBTitansTipView::shownKey, withTip ? "" : std::to_string(serverTime()));
    QBTitansModel::shared()->clearFriend();
    (new QBTitansOpenCommand)->sendAndRelease();
    auto* panel = a.openPanel<QBTitansPopupView>();
    a.pass(1s);
    const int titan = QBTitansModel::shared()->getMosterVO()->config.animId; // the next, once one has fallen
    a.awaitSheet(("Titans/Monster_" + std::to_string(titan) + ".plist").c_str());
    return panel;
}

void openBag(Album& a)
{
    visit(a);
    auto* model = QBTitansModel::shared();
    const long now = serverTime();
    // The times are in seconds: 90000 is 25 hours, so these entries are about one, two and ten
    // days old.
    model->awardHistory = {{now - 90000, 60}, {now - 200000, 420}, {now - 900000, 20}};
    a.open<QBTitansAwardUI>();
}

const Album::Pages pages = {
    {"QBTitansPopupView", [](Album& a) { visit(a); }},
    {"QBTitansPopupView fight",
     [](Album& a)
     {
         auto* panel = visit(a);
         a.tap(panel, "m_btnStart");
         a.touch(a.node(panel, "m_pNMonsterTu"));
         a.pass(100ms);
     }},
    {"QBTitansTipView", [](Album& a) { visit(a, true); }},
    {"QBTitansFriendRankUI",
     [](Album& a)
     {
         visit(a);
         a.open<QBTitansFriendRankUI>();
     }},
    {"QBTitansAwardUI", openBag},
};

/** Who has fought before is led by no tutorial. */
void fightOnce(Album& a)
{
    (new QBTitansOpenCommand)->sendAndRelease();
    // Each command gets a second, so that the next one meets the state that it has left.
    a.pass(1s);
    (new QBTitansStartCommand(0, 0))->sendAndRelease();
    a.pass(1s);
    (new QBTitansStopCommand(300, 60))->sendAndRelease();
    a.pass(1s);
}

const Album::Chapter chapter("titans", pages, {.begin = fightOnce});
} // namespace

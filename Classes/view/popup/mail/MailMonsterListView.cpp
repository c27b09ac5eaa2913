/*
 * Shows the hunt reports gathered in one mail as a scrolling list. The mail goes through init to
 * the base class, which runs the list and asks the overrides for the reports, the size of a row
 * and its cell. A size is worked out from the report's data alone, without looking at a cell, so a
 * change to the layout of a report's cell needs a matching change in sizeOf.
 */
#include "view/popup/mail/MailMonsterListView.h"

#include "Ext/Everyday.h"
#include "Net/command/MailReadCommands.h"
#include "controller/MailController.h"
#include "model/MailMonsterInfo.h"
#include "view/popup/mail/MonsterReportCells.h"
#include "view/popup/mail/ReportParts.h"
#include "view/shapes/ListView.h"
#include "view/shapes/RewardGrid.h"
#include "view/shapes/Sheets.h"

namespace
{
/** A row that takes the cell of any result. */
class MailMonsterCell : public TableViewCell
{
public:
    static MailMonsterCell* create(MailMonsterInfo* report)
    {
        return createWith<MailMonsterCell>(&MailMonsterCell::init, report);
    }
    void setData(MailMonsterInfo* report)
    {
        // The row may have held a report with another result and so another layout; its old cell
        // is dropped, not refilled.
        removeAllChildren();
        addChild(MonsterReportCell::createFor(report));
    }

private:
    bool init(MailMonsterInfo* report)
    {
        setData(report);
        return true;
    }
};
} // namespace

MailMonsterListView* MailMonsterListView::create(MailMonsterCellInfo* mail)
{
    return createWith<MailMonsterListView>(&MailMonsterListView::init, mail);
}

bool MailMonsterListView::init(MailMonsterCellInfo* mail)
{
    static constexpr Kind kind{.category = MailReadBatchCommand::monsterReports,
                               .change = MailController::monsterListChange,
                               .title = "105513",
                               .heading = "103715"};
    useSheets(this, {206}, {CCLoadSpriteType::monster, CCLoadSpriteType::goods});
    // Set before initList, because reports() reads through this pointer as soon as the base wants
    // its rows.
    m_hunts = mail;
    return initList(mail, kind);
}

ValueArray* MailMonsterListView::reports() const
{
    return m_hunts->monsterList;
}

Size MailMonsterListView::sizeOf(RefObject* report) const
{
    const auto* hunt = static_cast<MailMonsterInfo*>(report);
    const int rewards = hunt->rewardList ? hunt->rewardList->count() : 0;
    // The heights below already hold one row of rewards, so three rows add twice the row height. A
    // missing reward list counts as no rewards.
    const int extra = (RewardGrid::rowsOf(rewards) - 1) * byScreen(RewardGrid::rowHeight, 320);
    int height = byScreen(450, 1000) + extra;
    // Both kinds of kill grow with their rewards; other results have a fixed height and ignore
    // extra.
    if (hunt->resultKind == MailMonsterInfo::killedFirst)
        height = byScreen(540, 1080) + extra;
    else if (hunt->resultKind != MailMonsterInfo::monsterKilled)
        height = byScreen(355, 710);
    return Size(byScreen(640, 1456), height);
}

TableViewCell* MailMonsterListView::cellOf(RefObject* report)
{
    return m_list->cell<MailMonsterCell>(static_cast<MailMonsterInfo*>(report));
}

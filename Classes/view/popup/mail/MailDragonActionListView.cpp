/*
 * Shows a single dragon report on a full-window background. The layout is shared with other
 * content, so its lower part is hidden and a MailDragonCell is added on top. The number of reward
 * rows decides how far down that cell is placed.
 */
#include "view/popup/mail/MailDragonActionListView.h"

#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "controller/LocalController.h"
#include "view/popup/mail/MailDragonCell.h"
#include "view/popup/mail/MonsterReportCells.h"
#include "view/popup/mail/ReportParts.h"
#include "view/shapes/RewardGrid.h"
#include "view/shapes/Sheets.h"

#include <algorithm>

MailDragonActionListView* MailDragonActionListView::create(MailInfo* mail)
{
    return createWith<MailDragonActionListView>(&MailDragonActionListView::init, mail);
}

bool MailDragonActionListView::init(MailInfo* mail)
{
    if (!mail)
        return false;
    PopupBaseView::init();
    setIsHDPanel(true);
    loadSheets({206, 1, 204});
    releaseSheetsWith(this, {206, 204}, {CCLoadSpriteType::monster, CCLoadSpriteType::goods});
    CCBLoadFile("MailResourceCCB", this, this);
    setTitleName(localText("105513"));
    const Size window = fillWindow(this, m_backGround);
    m_totalNode->setPositionY(window.height);
    m_downNode->setVisible(false);

    MailDragonCell* report = MailDragonCell::create(mail);
    // Its upper edge stays below the title bar.
    const int rows = RewardGrid::rowsOf(mail->reward ? mail->reward->count() : 0);
    // The lower of two places wins. With a window of 852, a title bar of 80 and 450 from byScreen,
    // these are 466 and 322, so 322 is taken. The growth for the reward rows is then subtracted,
    // and a mail without a reward counts as having no items.
    const float highest = window.height - getTopBarHei() - byScreen(450, 1080);
    report->setPosition(0,
                        std::min(window.height / 2 + 40, highest) - static_cast<float>(reportGrowth(rows)));
    addChild(report);
    return true;
}

bool MailDragonActionListView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node).MEMBERS(m_backGround, m_totalNode, m_downNode);
}

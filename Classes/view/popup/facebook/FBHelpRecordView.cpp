/*
 * Lists who has helped in the player's gold mine and how long ago. The popup's init loads the
 * layout, builds a table that is still empty and then sends the request. The reply arrives in
 * getServerData, which refills m_records and reloads the table. The table reads that array through
 * two lambdas, one for the count and one for the cell.
 */
#include "view/popup/facebook/FBHelpRecordView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/CCLabelQJTTF.h"
#include "Net/command/GoldMineCommands.h"
#include "controller/LocalController.h"
#include "model/ServerTime.h"
#include "view/shapes/ListView.h"
#include "view/shapes/PlayerTexts.h"
#include "view/shapes/Request.h"
#include "view/shapes/TimeAgo.h"

FBHelpRecordCell* FBHelpRecordCell::create(ValueDict* record)
{
    return createWith<FBHelpRecordCell>(&FBHelpRecordCell::init, record);
}

bool FBHelpRecordCell::init(ValueDict* record)
{
    // The layout comes first, because setData writes to labels that are bound while it loads.
    loadLayout(this, "FBHelpRecordCell");
    setData(record);
    return true;
}

bool FBHelpRecordCell::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node).MEMBERS(m_descTxt, m_timeTxt);
}

void FBHelpRecordCell::setData(ValueDict* record)
{
    m_descTxt->setString(textWithNames("107064", {record->getText("name")}));
    // Shows an age instead of a date: a record made 90 before the present world time gives
    // timeAgo(90). It is worked out when the cell is filled and does not tick on.
    m_timeTxt->setString(timeAgo(worldTime() - worldTimeIn(record, "time")));
}

// The view

FBHelpRecordView* FBHelpRecordView::create()
{
    return createWith<FBHelpRecordView>(&FBHelpRecordView::init);
}

bool FBHelpRecordView::init()
{
    PopupBaseView::init();
    setIsHDPanel(true);
    loadLayout(this, "FBHelpRecordView");
    m_rewardTitle->setString(localText("107065"));
    m_tip->setString(localText("107066"));
    // Hidden until the reply is there, or the tip for an empty list would show while the request
    // is still running.
    m_tip->setVisible(false);
    m_table = ListView::in(
        m_infoList, {590, 45}, [this] { return m_records->count(); },
        [this](int i)
        { return m_table->cell<FBHelpRecordCell>(CCCommonUtils::castDict(m_records->get(i))); });
    m_table->setTouchPriority(1);
    closeBeside(this, m_viewBg, 0);
    // Sent last, as its handler needs both the table and the tip.
    request(this, new MineHelpInfoCommand()).spinIn(m_infoList).then(&FBHelpRecordView::getServerData);
    return true;
}

bool FBHelpRecordView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node).MEMBERS(m_infoList, m_viewBg, m_rewardTitle, m_tip);
}

void FBHelpRecordView::getServerData(ValueDict* params)
{
    // The reply replaces the old rows instead of adding to them.
    m_records->clear();
    m_records->addAll(params->getArray("result"));
    m_table->reloadData();
    m_tip->setVisible(m_records->count() == 0);
}

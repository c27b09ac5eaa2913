/*
 * Shows the records of who has sent requests in a scrolling list, with a search box that narrows
 * it by name. Two arrays drive it: one keeps each record for as long as the popup lives, the other
 * holds those that match, and the list reads just the latter. A search refills the second from the
 * first and then redraws, so the list and the hint for an empty one stay in step.
 */
#include "view/popup/facebook/FBAppRequestFriendView.h"

#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "controller/GameController.h"
#include "controller/LocalController.h"
#include "engine/control/Button.h"
#include "engine/control/EditBox.h"
#include "model/GlobalData.h"
#include "view/popup/facebook/FriendParts.h"
#include "view/popup/facebook/RequestFriendCell.h"
#include "view/shapes/ListView.h"
#include "view/shapes/OnStage.h"

FBAppRequestFriendView* FBAppRequestFriendView::create(const ValueArray* requests)
{
    return createWith<FBAppRequestFriendView>(&FBAppRequestFriendView::init, requests);
}

bool FBAppRequestFriendView::init(const ValueArray* requests)
{
    PopupBaseView::init();
    loadLayout(this, "FBAppRequestFriendView");
    setTitleName(localText("107092"));
    growDownward(m_listContainer, stretchBG(m_viewBg));
    m_editBox = addSearchBox(m_searchNode, "UI_chat_text.png", {490, 47}, 24);
    // Both arrays start with the same records, so the whole list shows until a search is made.
    for (ValueDict* record : recordsOf(requests))
    {
        m_data->add(record);
        m_srcData->add(record);
    }
    // The callbacks read m_data anew at each call, so a search needs no new list, just a reload.
    m_tabView = ListView::in(
        m_listContainer, {600, 170}, [this] { return m_data->count(); },
        [this](int i)
        {
            return m_tabView->cell<RequestFriendCell>(static_cast<ValueDict*>(m_data->get(i)),
                                                      m_listContainer.getObject());
        });
    m_tabView->setTouchPriority(3);
    touchesOnStage(this, 0, Swallow::no);
    m_tip->setString(localText("107104"));
    refreshData();
    return true;
}

bool FBAppRequestFriendView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_listContainer, m_viewBg, m_tip, m_searchBtn, m_searchNode, m_container);
}

ControlHandler FBAppRequestFriendView::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onSearchClick", &FBAppRequestFriendView::onSearchClick);
}

void FBAppRequestFriendView::onExit()
{
    GameController::getInstance()->removeWaitInterface();
    PopupBaseView::onExit();
}

void FBAppRequestFriendView::onSearchClick(RefObject* /*sender*/, unsigned /*event*/)
{
    const std::string typed = m_editBox->getText();
    // The search starts from all records, not from those that show, so a second search can bring
    // back what the first one hid.
    m_data->clear();
    for (ValueDict* record : recordsOf(m_srcData))
        if (hasInName(record->getText("fromName"), typed))
            m_data->add(record);
    refreshData();
}

void FBAppRequestFriendView::refreshData()
{
    m_tabView->reloadData();
    m_tip->setVisible(m_data->count() == 0);
}

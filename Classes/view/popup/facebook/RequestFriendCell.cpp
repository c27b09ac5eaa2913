/*
 * Shows one invitation in a list and lets the player accept it. The touch methods work the button
 * by hand, so that a drag of the list doesn't count as a press. A tap opens a dialog, its
 * confirmation runs confirmFun, and the reply ends in serverCallBack, which closes the popups and
 * opens a new panel. The id that setData keeps in m_fromId is what ties these steps together.
 */
#include "view/popup/facebook/RequestFriendCell.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJTTF.h"
#include "Ext/GUI/TouchInside.h"
#include "Ext/SocialFriends.h"
#include "Net/command/GoldMineCommands.h"
#include "controller/LocalController.h"
#include "controller/PopupViewController.h"
#include "engine/base/Log.h"
#include "engine/control/Button.h"
#include "view/popup/dialogs/YesNoDialog.h"
#include "view/popup/facebook/FriendParts.h"
#include "view/popup/friends/InviteForGiftView.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/PlayerTexts.h"
#include "view/shapes/Request.h"

RequestFriendCell* RequestFriendCell::create(ValueDict* record, Node* touchNode)
{
    return createWith<RequestFriendCell>(&RequestFriendCell::init, record, touchNode);
}

bool RequestFriendCell::init(ValueDict* record, Node* touchNode)
{
    loadLayout(this, "RequestFriendCell");
    m_acceptBtn->setTouchPriority(2);
    CCCommonUtils::setButtonTitle(m_acceptBtn, localText("107093"));
    // Not swallowing the touch leaves it to the list as well, which needs it for scrolling.
    touchesOnStage(this, 0, Swallow::no);
    setData(record, touchNode);
    return true;
}

bool RequestFriendCell::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node).MEMBERS(m_head, m_nameTxt, m_timeTxt, m_acceptBtn);
}

void RequestFriendCell::setData(ValueDict* record, Node* touchNode)
{
    // Kept as a plain pointer, so the list's node has to outlive the cell's use of it. Without a
    // record this is all that changes.
    m_touchNode = touchNode;
    if (!record)
        return;
    m_fromId = record->getText("fromId");
    m_head->removeAllChildren();
    addWebPicture(m_head, SocialFriends::pictureOf(m_fromId), 1.7f);
    m_nameTxt->setString(plainLine(record->getText("fromName")));
    // Of a full time only the date.
    const std::string time = record->getText("created_time");
    // A text of 24 characters is cut to its first 10; one of 11 or fewer is shown whole.
    m_timeTxt->setString(time.size() > 11 ? CCCommonUtils::subStrByUtf8(time, 0, 10) : time);
}

bool RequestFriendCell::ccTouchBegan(Touch* touch, TouchEvent* /*event*/)
{
    if (isTouchInside(m_acceptBtn, touch))
        m_acceptBtn->setHighlighted(true);
    return isTouchInside(m_touchNode, touch);
}

void RequestFriendCell::ccTouchMoved(Touch* touch, TouchEvent* /*event*/)
{
    if (isTouchInside(m_acceptBtn, touch))
        m_acceptBtn->setHighlighted(true);
}

void RequestFriendCell::ccTouchEnded(Touch* touch, TouchEvent* /*event*/)
{
    // Comes before the tests, so the button goes back to normal even when the touch turns out to
    // be a drag.
    m_acceptBtn->setHighlighted(false);
    if (!isTap(touch, 10) || !isTouchInside(m_touchNode, touch) || !isTouchInside(m_acceptBtn, touch))
        return;
    LOG_INFO("click m_acceptBtn");
    YesNoDialog* dialog = YesNoDialog::showVariableTitle(
        localText("107094"), VoidCallback::create(this, &RequestFriendCell::confirmFun),
        localText("confirm"));
    if (!dialog)
        return;
    dialog->setNoButtonTitle(localText("cancel_btn_label"));
    dialog->showCancelButton();
}

void RequestFriendCell::confirmFun()
{
    // A cell that never got a record has no id, and then nothing is sent.
    if (!m_fromId.empty())
        request(this, new InviteFBIdAcceptCommand(m_fromId))
            .waitOnScreen()
            .then(&RequestFriendCell::serverCallBack);
}

/** The panel that showed the row is built anew. */
void RequestFriendCell::serverCallBack(ValueDict* params)
{
    // The notice goes out before the popups are removed, so that those listening among them can
    // still hear it.
    post(accepted, params);
    PopupViewController::getInstance()->removeAllPopupView();
    // From here on no member is used, since the cell may have gone with its popup.
    if (auto* view = InviteForGiftView::create())
        openPanel(view);
    LOG_INFO("serverCallBack");
}

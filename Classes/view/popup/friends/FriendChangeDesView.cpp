/*
 * Lets the player write a remark of one line about a friend. What is typed is tied to a draft
 * under the friend's id, so each friend has his own. onOkBtnClick drops the draft and hands the
 * text to FriendsController, and the callback onNotTaken gives the draft back. A check on each
 * tick keeps the button off while the field is empty.
 */
#include "view/popup/friends/FriendChangeDesView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/InputFieldMultiLine.h"
#include "controller/FriendsController.h"
#include "controller/LocalController.h"
#include "engine/action/CallActions.h"
#include "engine/control/Button.h"
#include "engine/director/Director.h"
#include "view/shapes/Draft.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/Sheets.h"

FriendChangeDesView* FriendChangeDesView::create(const std::string& uid)
{
    return createWith<FriendChangeDesView>(&FriendChangeDesView::init, uid);
}

bool FriendChangeDesView::init(const std::string& uid)
{
    PopupBaseView::init();
    m_uid = uid;
    setIsHDPanel(true);
    useSheets(this, {502});
    // An id that isn't among the friends ends init before any layout is loaded.
    if (!FriendsController::getInstance()->findFriend(uid))
        return false;
    setContentSize(Director::shared()->getWinSize());
    CCBLoadFile("FriendChangeDesView", this, this);
    CCCommonUtils::setButtonTitle(m_okBtn, localText("132109"));

    // The field takes its size from m_nameNode, so the layout has to be loaded by now.
    m_editBox = InputFieldMultiLine::create(m_nameNode->getContentSize(), "01_24.png", 30);
    m_editBox->setAddH(5);
    m_editBox->setAnchorPoint({0, 0});
    m_editBox->setMaxChars(30);
    m_editBox->setLineNumber(1);
    m_editBox->setFontColor({0, 0, 0});
    m_editBox->setPosition(0, 0);
    m_editBox->setSwallowsTouches(true);
    m_editBox->setMoveFlag(true);
    m_editBox->setTouchPriority(0); // a tap beside it ends the writing before it closes the popup
    m_editBox->setcalCharLen(true);
    m_editBox->setOnlySingleLine(true);
    m_editBox->setPlaceHolder(localText("105214"));
    m_nameNode->addChild(m_editBox);
    m_draft = Draft::in(m_editBox, "remark_" + uid);
    m_draft->endsWithPage();

    closeBeside(this, m_bg);
    // Started last, because checkNameFun uses both the button and the field.
    tickOnStage(this, &FriendChangeDesView::checkNameFun, 0);
    return true;
}

bool FriendChangeDesView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node).MEMBERS(m_bg, m_nameNode, m_nameLabel, m_okBtn, m_msgLabel);
}

ControlHandler FriendChangeDesView::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onOkBtnClick", &FriendChangeDesView::onOkBtnClick);
}

void FriendChangeDesView::checkNameFun(float /*seconds*/)
{
    m_okBtn->setEnabled(!m_editBox->getText().empty());
}

void FriendChangeDesView::onOkBtnClick(RefObject* /*sender*/, unsigned /*event*/)
{
    // The text is tested again here and doesn't rely on the last tick. An empty one just closes
    // the popup and leaves the draft alone.
    if (const std::string text = m_editBox->getText(); !text.empty())
    {
        // Forgotten before the change starts, so that a callback, however soon it comes, has the
        // last word on the draft.
        m_draft->forget();
        FriendsController::getInstance()->startChangeDescription(
            m_uid, text, ObjectCallback::create(this, &FriendChangeDesView::onNotTaken));
    }
    closeSelf();
}

void FriendChangeDesView::onNotTaken(RefObject* /*result*/)
{
    // By now closeSelf may have run, so this touches the draft and no widget.
    m_draft->giveBack();
}

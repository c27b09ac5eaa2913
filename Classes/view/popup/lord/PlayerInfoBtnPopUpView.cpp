/*
 * Shows a column of buttons for dealing with one player and carries out what they ask. create
 * gives only the empty layout; InitCommonBtns or InitBtns must follow to set the player and stack
 * the buttons downwards from m_nextHeight. The handlers work from m_uid and m_name, while sending
 * a member away relies on m_donation, which InitBtns alone sets. A touch that begins outside the
 * background closes the popup.
 */
#include "view/popup/lord/PlayerInfoBtnPopUpView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/TouchInside.h"
#include "Net/command/AllianceAdminCommands.h"
#include "Net/command/ChatModerationCommands.h"
#include "controller/AllianceManager.h"
#include "controller/ChatController.h"
#include "controller/LocalController.h"
#include "controller/MailController.h"
#include "controller/PopupViewController.h"
#include "engine/control/Button.h"
#include "engine/director/Director.h"
#include "model/GlobalData.h"
#include "view/popup/dialogs/TipsView.h"
#include "view/popup/dialogs/YesNoDialog.h"
#include "view/popup/lord/RoleInfoView.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/Request.h"

namespace
{
PopupViewController* popups()
{
    return PopupViewController::getInstance();
}
} // namespace

PlayerInfoBtnPopUpView* PlayerInfoBtnPopUpView::create(const std::string& referenceName)
{
    auto* view = new PlayerInfoBtnPopUpView();
    view->autorelease();
    // The view is already autoreleased, so a failed init needs no delete here.
    return view->init(referenceName) ? view : nullptr;
}

bool PlayerInfoBtnPopUpView::init(const std::string& referenceName)
{
    PopupBaseView::init();
    setIsHDPanel(true);
    loadLayout(this, "PlayerInfoBtnView", Director::shared()->getWinSize());
    m_referenceName = referenceName;
    touchesOnStage(this, 1, Swallow::no);
    return true;
}

bool PlayerInfoBtnPopUpView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node).MEMBERS(m_nameLabel, m_bg, m_titleBg, m_totalNode);
}

// The column of buttons

void PlayerInfoBtnPopUpView::InitCommonBtns(const std::string& name, const std::string& uid, bool withMail)
{
    m_uid = uid;
    m_name = name;
    m_nameLabel->setString(name);
    // The first button's centre lies half a button below the node's origin: 30 for a height of 60,
    // or 72 for 60 scaled by 2.4.
    m_nextHeight = byScreen(-30, -72);
    if (withMail)
    {
        addButton("105308", &PlayerInfoBtnPopUpView::onMailBtnClick);
        stepDown();
    }
    addButton("105309", &PlayerInfoBtnPopUpView::onViewBtnClick);
    stepDown();
    // The caption is fixed when the column is built; onBlockBtnClick asks the shield list again
    // when pressed.
    addButton(GlobalData::shared()->chatShieldInfo.isShield(uid) ? "105315" : "105312",
              &PlayerInfoBtnPopUpView::onBlockBtnClick);
    // There is no stepDown after the last button, because centreColumn takes m_nextHeight as the
    // centre of the lowest one.
    centreColumn();
}

void PlayerInfoBtnPopUpView::InitBtns(AllianceDonateInfo* entry)
{
    constexpr int rankOfOfficers = 4;
    m_donation = entry;
    InitCommonBtns(entry->name, entry->uid, true);
    const int ownRank = player().allianceInfo.rank;
    // Officers can send away only those ranked below themselves: rank 4 may remove rank 3, but not
    // another 4.
    if (ownRank >= rankOfOfficers && entry->rank < ownRank)
    {
        stepDown();
        addButton("115111", &PlayerInfoBtnPopUpView::onKickOutBtnClick);
    }
    // InitCommonBtns has centred the shorter column already. The position is worked out anew from
    // m_nextHeight, so doing it twice adds nothing up.
    centreColumn();
}

void PlayerInfoBtnPopUpView::addButton(const char* textId, ControlHandler handler)
{
    Button* button = Button::create(CCLoadSprite::createScale9Sprite("but_blue.png"));
    m_totalNode->addChild(button);
    button->setPreferredSize({400, 60});
    button->setAnchorPoint({0.5f, 0.5f});
    // The scale enlarges the whole button with its title, so the steps and margins for this screen
    // are larger too.
    if (isHD())
        button->setScale(2.4f);
    button->setPosition(0, m_nextHeight);
    CCCommonUtils::setButtonTitle(button, localText(textId));
    button->addTargetWithActionForControlEvents(this, handler, ControlEvent::touchUpInside);
}

void PlayerInfoBtnPopUpView::stepDown()
{
    m_nextHeight -= byScreen(70, 238);
}

void PlayerInfoBtnPopUpView::centreColumn()
{
    // Three buttons at -30, -100 and -170 make a height of 200, so the node goes to 200 + (400 -
    // 200) / 2 = 300. That leaves 100 free above and below. A fourth button makes it 270 and 335.
    const int height = static_cast<int>(byScreen(30, 72) - m_nextHeight);
    m_totalNode->setPositionY(static_cast<float>(height + (byScreen(400, 960) - height) / 2));
}

// What they do

bool PlayerInfoBtnPopUpView::isRenamed(const char* textId)
{
    // Without a reference name there is nothing to compare, and the player counts as not renamed.
    if (m_referenceName.empty() || m_referenceName == m_name)
        return false;
    openPopup(TipsView::create(localText(textId), 1));
    return true;
}

void PlayerInfoBtnPopUpView::onViewBtnClick(RefObject* /*sender*/, unsigned /*event*/)
{
    // Closing the popups may drop the last hold on this view, yet m_uid is still read afterwards.
    KeepAlive keepMe(this);
    PlayerInfo& own = player();
    // The order of the cases matters: isRenamed opens a tip as it answers, so it is asked last,
    // when the player is neither unknown nor oneself.
    if (m_uid.empty())
    {
        popups()->removeAllPopupView();
    }
    else if (m_uid == own.uid)
    {
        popups()->removeAllPopupView();
        openPanel(RoleInfoView::create(&own, 1, "", "", ""));
    }
    else if (!isRenamed("105716"))
    {
        closeSelf();
        RoleInfoView::createInfoByUid(m_uid);
    }
}

void PlayerInfoBtnPopUpView::onMailBtnClick(RefObject* /*sender*/, unsigned /*event*/)
{
    KeepAlive keepMe(this);
    if (isRenamed("105717"))
        return;
    // Reached only if isRenamed has shown no tip; otherwise the popup stays open beneath it.
    closeSelf();
    MailController::getInstance()->openMailDialogViewFirst(m_name, m_uid, "", 0);
}

void PlayerInfoBtnPopUpView::onBlockBtnClick(RefObject* /*sender*/, unsigned /*event*/)
{
    // Unblocking happens at once, but blocking asks first. The popup stays open under that
    // question, since onYesBlock is called on this view and closes it only after a yes.
    const ChatShieldInfo& blocked = GlobalData::shared()->chatShieldInfo;
    if (m_uid.empty())
    {
        closeSelf();
    }
    else if (blocked.isShield(m_uid))
    {
        (new ChatUnLockCommand(blocked.getUuid(m_uid)))->sendAndRelease();
        closeSelf();
    }
    else if (YesNoDialog* dialog =
                 YesNoDialog::show(localText("105313", {m_name}),
                                   VoidCallback::create(this, &PlayerInfoBtnPopUpView::onYesBlock)))
    {
        dialog->showCancelButton();
    }
}

void PlayerInfoBtnPopUpView::onYesBlock()
{
    if (!m_uid.empty())
        (new ChatLockCommand(m_uid))->sendAndRelease();
    closeSelf();
}

void PlayerInfoBtnPopUpView::onKickOutBtnClick(RefObject* /*sender*/, unsigned /*event*/)
{
    YesNoDialog::showVariableTitle(localText("115041", {m_donation->name}),
                                   VoidCallback::create(this, &PlayerInfoBtnPopUpView::kickOutFun),
                                   localText("confirm"));
}

void PlayerInfoBtnPopUpView::kickOutFun()
{
    auto* kick = new AllianceKickMemberCommand();
    kick->putParam("playerId", m_donation->uid);
    // The popup closes without waiting for the answer, so onKickedOut reads only m_donation and
    // touches none of the view's nodes.
    request(this, kick).then(&PlayerInfoBtnPopUpView::onKickedOut);
    closeSelf();
}

/** The others hear of it only once it is true. */
void PlayerInfoBtnPopUpView::onKickedOut(RefObject* /*result*/)
{
    const std::string& name = m_donation->name;
    // localText builds the sentence in this player's language; the text id and the name are passed
    // along beside it.
    const std::string notice = localText("115187", {name}) + "  (" + localText("115181") + ")";
    ValueArray* names = ValueArray::create();
    names->add(name);
    ChatController::getInstance()->sendCountryChat(notice.c_str(), 2, 2, "", "115187", names);
    post(AllianceManager::memberChange, m_donation->uid);
}

// Touches

bool PlayerInfoBtnPopUpView::ccTouchBegan(Touch* touch, TouchEvent* /*event*/)
{
    // Refusing touches on the background means that ccTouchEnded comes only for those begun
    // outside it. Where the finger is lifted does not matter.
    return !isTouchInside(m_bg, touch);
}

void PlayerInfoBtnPopUpView::ccTouchEnded(Touch* /*touch*/, TouchEvent* /*event*/)
{
    closeSelf();
}

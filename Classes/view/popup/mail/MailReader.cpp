/*
 * Carries one open mail through its life: showing or fetching the content, saving and deleting,
 * and for reports also layout and sharing. A reader calls initReader, which loads the layout and
 * listens for notices, then one of the show methods. These lead to onContentRead, or for
 * showAtOnce straight to refreshView, and m_hasBody keeps the body from being built twice. The
 * save buttons are drawn from the fields of the MailInfo, so a refusal or renewed data needs only
 * a redraw. ReportReader stacks its sections downward and lifts the whole column at the end.
 */
#include "view/popup/mail/MailReader.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/TouchInside.h"
#include "Net/LogInData.h"
#include "Net/command/MailReadCommands.h"
#include "Net/command/MailUpkeepCommands.h"
#include "controller/LocalController.h"
#include "controller/MailController.h"
#include "controller/PopupViewController.h"
#include "engine/action/CallActions.h"
#include "engine/control/Button.h"
#include "engine/control/ScrollView.h"
#include "model/MailInfo.h"
#include "view/popup/dialogs/YesNoDialog.h"
#include "view/popup/mail/ReportParts.h"
#include "view/shapes/ListView.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/Request.h"

#include <utility>

namespace
{
constexpr int shareCoolDown = 600; // seconds
constexpr int longestTap = 20;
} // namespace

// Any mail

bool MailReader::initReader(MailInfo* mail, const char* layout, bool isHDPanel)
{
    if (!mail)
        return false;
    PopupBaseView::init();
    // Has to be set before showSaveState below, which reads it and calls canBeSaved; an override
    // of that runs here, before the derived init has gone any further.
    m_mail = mail;
    m_rewardStatus = mail->rewardStatus;
    setIsHDPanel(isHDPanel);
    setTitleName(localText("105513")); // unless the reader has a better one
    // Binds the label and the buttons through onAssignCCBMemberVariable, so the lines that use
    // them must come after it.
    CCBLoadFile(layout, this, this);
    m_timeText->setString(CCCommonUtils::timeStampToDate(mail->createTime));
    showSaveState();
    observeOnStage(this, MailController::mailContentRead, &MailReader::onContentRead);
    observeOnStage(this, MailController::saveRefused, &MailReader::onSaveRefused);
    observeOnStage(this, LogInData::renewed, &MailReader::onDataRenewed);
    return true;
}

bool MailReader::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node).MEMBERS(m_timeText, m_deleteBtn, m_addSaveBtn, m_unSaveBtn);
}

ControlHandler MailReader::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    // A pointer to a virtual method calls the override, so the checks of RewardMailReader apply
    // without a binding of their own.
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onAddSaveClick", &MailReader::onAddSaveClick)
        .does("onDeleteClick", &MailReader::onDeleteClick);
}

void MailReader::onEnter()
{
    PopupBaseView::onEnter();
    onContentRead(nullptr); // it may have come while another panel was open
}

void MailReader::showOrFetch(bool coversScreen)
{
    const std::string type = std::to_string(m_mail->type);
    // Content that is there is shown now; otherwise the body waits for the notice, or for the next
    // onEnter that finds it.
    if (m_mail->isReadContent)
        onContentRead(nullptr);
    else if (coversScreen)
        request(this, new MailReadCommand(m_mail->uid, type)).waitOnScreen().send();
    else
        MailController::getInstance()->readMailFromServer(m_mail->uid, type);
}

void MailReader::showOrFetchForNextTime()
{
    showOrFetch();
    m_hasBody = true; // what comes later changes nothing
}

void MailReader::showAtOnce()
{
    // Skips the isReadContent test; with the flag set, the call from onEnter does not build a
    // second body.
    m_hasBody = true;
    refreshView();
}

/** The notice does not say whose content it was. */
void MailReader::onContentRead(RefObject* /*object*/)
{
    // The mail's own flag decides, as the notice may be about another one. Repeated calls from
    // onEnter also end here.
    if (m_hasBody || !m_mail->isReadContent)
        return;
    m_hasBody = true;
    showSaveState();
    refreshView();
}

/** After a lost answer they tell whether it was saved, and whether its reward has come. */
void MailReader::onDataRenewed(RefObject* /*object*/)
{
    onSaveRefused(nullptr);
    // Posts only on a change: with 0 stored and 1 in the mail, exchange returns 0 and stores 1, so
    // the notice goes out; the next renewal compares 1 with 1 and is silent.
    if (std::exchange(m_rewardStatus, m_mail->rewardStatus) != m_mail->rewardStatus)
        post(MailController::rewardTaken, m_mail->uid);
}

/** Another player's report shows neither button. */
void MailReader::onSaveRefused(RefObject* /*object*/)
{
    // With both hidden, a redraw could bring back what hideSaveAndDelete took away.
    if (m_addSaveBtn->isVisible() || m_unSaveBtn->isVisible())
        showSaveState();
}

void MailReader::showSaveState()
{
    m_addSaveBtn->setVisible(canBeSaved() && m_mail->save != 0);
    m_unSaveBtn->setVisible(canBeSaved() && m_mail->save == 0);
}

void MailReader::hideSaveAndDelete()
{
    m_addSaveBtn->setVisible(false);
    m_unSaveBtn->setVisible(false);
    m_deleteBtn->setVisible(false);
}

void MailReader::onAddSaveClick(RefObject* /*sender*/, unsigned /*event*/)
{
    const bool wasSaved = m_mail->save == 1;
    // Only saving needs room in the box; a saved mail can be taken out even when it is full.
    if (!wasSaved && MailController::getInstance()->isMailFull(MailController::savedBox))
    {
        CCCommonUtils::flyText("full");
        return;
    }
    if (wasSaved)
        (new MailCancelSaveCommand(m_mail->uid, m_mail->type))->sendAndRelease();
    else
        (new MailSaveCommand(m_mail->uid, m_mail->type))->sendAndRelease();
    // Changed without waiting for the answer, and only after wasSaved has picked the command. A
    // saveRefused notice makes the buttons follow this field again.
    m_mail->save = wasSaved ? 0 : 1;
    CCCommonUtils::flyHint("quest_icon_1.png", "", localText(wasSaved ? "105576" : "105575"));
    showSaveState();
}

bool MailReader::hasUnclaimedReward() const
{
    return !m_mail->rewardId.empty() && m_mail->rewardStatus == 0;
}

void MailReader::onDeleteClick(RefObject* /*sender*/, unsigned /*event*/)
{
    // The first reason that applies is the one told: a saved mail with an unclaimed reward gets
    // only the hint about the reward.
    if (hasUnclaimedReward())
        hint("105512");
    else if (m_mail->save != 0)
        hint("105575");
    else
        YesNoDialog::showYesDialog(localText("105570"), false,
                                   VoidCallback::create(this, &MailReader::onOkDeleteMail), true);
}

void MailReader::onOkDeleteMail()
{
    MailController::getInstance()->removeMail(m_mail->uid, std::to_string(m_mail->type), -1);
    PopupViewController::getInstance()->goBackPopupView();
}

// One with something to claim

void RewardMailReader::onAddSaveClick(RefObject* sender, unsigned event)
{
    // A tap during the animation is dropped, not kept for later.
    if (!PopupViewController::getInstance()->getPlayingInAnim())
        MailReader::onAddSaveClick(sender, event);
}

void RewardMailReader::onDeleteClick(RefObject* sender, unsigned event)
{
    if (!PopupViewController::getInstance()->getPlayingInAnim())
        MailReader::onDeleteClick(sender, event);
}

// A report in sections

void ReportReader::layOutFrame()
{
    const Size window = fillWindow(this, m_backGround);
    m_topNode->setPositionY(window.height);
    m_downNode->setPositionY(0);

    // In a window 1000 high with bars of 100 and 80, top is 900 and the list is 820 high. The bars
    // must be bound by then, so the layout has to be loaded first.
    const float top = window.height - m_topNode->getContentSize().height;
    m_listContainer->setContentSize({window.width, top - m_downNode->getContentSize().height});
    m_listContainer->setPositionY(top);
    m_scrollView = scrollIn(m_listContainer);
    m_contentNode = Node::create();
    m_scrollView->addChild(m_contentNode);
    touchesOnStage(this, 1, Swallow::no);
}

bool ReportReader::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return MailReader::onAssignCCBMemberVariable(target, name, node) ||
           bindMembers(this, target, name, node)
               .MEMBERS(m_listContainer, m_shareBtn, m_backGround, m_topNode, m_downNode);
}

ControlHandler ReportReader::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    if (const ControlHandler common = MailReader::onResolveCCBCCControlSelector(target, name))
        return common;
    return bindHandlers<ControlHandler>(this, target, name).does("onShareClick", &ReportReader::onShareClick);
}

void ReportReader::placeSection(Node* section, int height, int x)
{
    // Sections of 100 and 50 land at -100 and -150. Calling showBody with 150 then lifts the
    // column, so that they stand at 50 and 0.
    m_layoutY -= height;
    section->setPosition(x, m_layoutY);
    m_contentNode->addChild(section);
}

void ReportReader::showBody(int height)
{
    m_contentNode->setPositionY(height);
    showFromTop(m_scrollView, height);
}

bool ReportReader::ccTouchBegan(Touch* touch, TouchEvent* /*event*/)
{
    return isTouchInside(m_listContainer, touch);
}

void ReportReader::ccTouchEnded(Touch* touch, TouchEvent* /*event*/)
{
    // The distance loses its fraction before the test: 20.9 still counts as a tap, 21 as a scroll.
    if (!isTouchInside(m_listContainer, touch) || static_cast<int>(movedY(touch)) > longestTap)
        return;
    const CCSafeObject<ReportReader> keep = this; // a tap may close every popup
    // Ends at the section that took the tap, so the children are not walked further after a popup
    // may have closed.
    for (Node* section : m_contentNode->getChildren())
        if (tapSection(section, touch))
            return;
}

void ReportReader::onShareClick(RefObject* /*sender*/, unsigned /*event*/)
{
    const int now = worldTime();
    // Right after a share wait is 599, and 599 / 60 + 1 tells 10 minutes; at 0 it still tells 1.
    // Sharing opens again at -1, exactly 600 seconds after the last one.
    if (const int wait = m_mail->shareTime - now; wait >= 0)
    {
        hint("115276", {std::to_string(wait / 60 + 1)});
        return;
    }
    CommandBase* line = createShare();
    // A reader with nothing to share leaves before the wait begins.
    if (!line)
        return;
    // Set before sending, so a second tap is held back while the request is under way.
    m_mail->shareTime = now + shareCoolDown - 1;
    request(this, line).orElse(&ReportReader::shareFailed).send();
}

void ReportReader::shareFailed(RefObject* /*result*/)
{
    // Puts the end of the wait far in the past, so the player can try again at once.
    m_mail->shareTime = 0;
}

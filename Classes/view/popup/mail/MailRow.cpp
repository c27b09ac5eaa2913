/*
 * Fills and steers a list row that slides sideways to bare its delete button. initRow() builds the
 * parts and setData() gives them a mail, or none for the row that calls for the next page. A touch
 * runs from ccTouchBegan() to ccTouchEnded(), which passes a short one to tapped() and then lets
 * snap() settle the sliding part. The flag behind isAnyOpen() is shared between rows, so that a
 * touch on one row can close another by the closeRows notification.
 */
#include "view/popup/mail/MailRow.h"

#include "Ext/CCLoadSprite.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/ChatService/ChatServiceGlintbox.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/TouchInside.h"
#include "Ext/ScalarIn.h"
#include "controller/LocalController.h"
#include "controller/MailController.h"
#include "controller/PopupViewController.h"
#include "controller/SoundController.h"
#include "engine/action/Easings.h"
#include "engine/action/IntervalActions.h"
#include "engine/control/ScrollView.h"
#include "engine/draw/NineSprite.h"
#include "engine/draw/Sprite.h"
#include "engine/node/Layer.h"
#include "engine/text/SystemLabel.h"
#include "model/ChatMailInfo.h"
#include "model/GlobalData.h"
#include "view/popup/mail/MailSummary.h"
#include "view/popup/mail/ReportParts.h"
#include "view/shapes/OnStage.h"

namespace
{
constexpr Color3B loadingColor{23, 8, 1};
constexpr float farthestSideways = 30;

/** Of the part that slides. */
float openX()
{
    return byScreen(-155, -305);
}
} // namespace

// Call it on a fully built subclass: callX() and, through setData(), refreshView() are virtual,
// and the latter has no body here.
bool MailRow::initRow(MailInfo* mail, ScrollView* list)
{
    // Loading binds the members through onAssignCCBMemberVariable(), so nothing bound can be used
    // above this.
    m_ccbNode = CCBLoadFile("MailRenderNew", this, this);
    if (m_ccbNode)
        setContentSize(m_ccbNode->getContentSize());
    m_unreadNumBG->setVisible(false);
    m_timeText->setVisible(false);

    const Point call(byScreen(callX(), 768), byScreen(40, 80));
    m_loadingPaper = addPaper(this, byScreen(Size(420, 44), Size(1008, 88)), call);
    m_loadingLabel = CCLabelQJ::create(localText("115189"), byScreen(22, 44));
    m_loadingLabel->setColor(loadingColor);
    m_loadingLabel->setPosition(call);
    addChild(m_loadingLabel, 10001);

    const Size size = getContentSize();
    m_touchLayer = LayerColor::create({0, 0, 0, 30}, size.width, size.height);
    m_touchLayer->setVisible(false);
    addChild(m_touchLayer);

    observeOnStage(this, closeRows, &MailRow::onDeleteStatusFlag);
    observeOnStage(this, MailController::rewardTaken, &MailRow::refreshRewardIcon);
    observeOnStage(this, MailController::saveRefused, &MailRow::onSaveRefused);
    observeOnStage(this, "mail_del_msg", &MailRow::showDelState);
    touchesOnStage(this, 2, Swallow::yes);
    // Comes last, since it shows or hides the loading label, its paper and the touch layer made
    // above.
    setData(mail, list);
    return true;
}

void MailRow::onSaveRefused(RefObject* /*object*/)
{
    if (m_mailInfo)
        refreshView();
}

bool MailRow::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_nameText, m_timeText, m_rewardText1, m_rewardNode1, m_picNode, m_mailRwardIcon,
                 m_unreadNumText, m_unreadNumBG, m_moveNode, m_deleteBG, m_editNode, m_deletSpr, m_sprSel,
                 m_readBg, m_unReadBg)
        .hides("m_removeBG");
}

void MailRow::setData(MailInfo* mail, ScrollView* list)
{
    m_mailInfo = mail;
    m_list = list;
    m_touchLayer->setVisible(false);
    m_loadingLabel->setVisible(!mail);
    m_loadingPaper->setVisible(!mail);
    if (m_ccbNode)
        m_ccbNode->setVisible(mail);
    if (!mail)
        return;
    refreshView();
    close(false);
}

void MailRow::showLoadingMoreAnim(bool isPulled)
{
    m_loadingLabel->setString(localText(isPulled ? "105318" : "115189"));
}

void MailRow::showSender(const std::string& name)
{
    constexpr int unreadLetters = 23;
    const std::string line = plainLine(name);
    // An unread name of 26 letters stays whole, as shortened() allows three more than asked; one
    // of 27 is cut to 23 and dots.
    m_nameText->setString(m_mailInfo->status == 0 ? shortened(line, unreadLetters) : line);
}

// Marks

void MailRow::showRewardMark()
{
    m_mailRwardIcon->removeAllChildren();
    if (m_mailInfo->rewardId.empty() || m_mailInfo->rewardStatus != 0)
        return;
    Sprite* mark = CCLoadSprite::createSprite("mail_reward.png");
    mark->setScale(0.6f);
    m_mailRwardIcon->addChild(mark);
}

void MailRow::showTick()
{
    const bool isEditing = MailController::getInstance()->delState;
    m_editNode->setVisible(isEditing);
    m_deletSpr->setVisible(isEditing);
    m_sprSel->setVisible(isEditing && isTicked());
}

void MailRow::showDelState(RefObject* /*object*/)
{
    if (m_mailInfo)
        showTick();
}

// The notice carries the uid of one mail but reaches the rows of other mails too, which must keep
// their marks.
void MailRow::refreshRewardIcon(RefObject* uid)
{
    if (m_mailInfo && textIn(uid) == m_mailInfo->uid)
        m_mailRwardIcon->removeAllChildren();
}

// Touches

bool MailRow::ccTouchBegan(Touch* touch, TouchEvent* /*event*/)
{
    // Rows reach beyond the list's edges, where nobody sees them.
    if (!m_mailInfo || !isTouchInside(this, touch) || !m_list || m_list->isTouchMoved() ||
        !m_list->isTouchInView(touch))
        return false;
    // snap() measures from here which way the finger went.
    m_touchStartPoint = touch->getLocation();
    m_touchLayer->setVisible(true);
    return true;
}

void MailRow::ccTouchEnded(Touch* touch, TouchEvent* /*event*/)
{
    const CCSafeObject<MailRow> keep = this; // a tap may delete it
    m_touchLayer->setVisible(false);
    if (m_list)
        m_list->setTouchEnabled(true);
    // While another row is open, a touch here only closes that one; it counts neither as a tap nor
    // as a slide.
    if (!m_isOpen && isAnyOpen())
    {
        post(closeRows);
        return;
    }
    const bool wasOpen = m_isOpen;
    if (movedY(touch) < longestTap() && movedX(touch) < farthestSideways)
        tapped(touch);
    // When a tap has closed the row, the part has only begun to slide back and still lies near
    // openX(). snap() would find it beyond the limit and open it again.
    if (!wasOpen || m_isOpen) // else the tap has closed it
        snap(touch);
}

// The sliding part is asked before the delete button, so where the two overlap a tap can't delete.
// An open row closes on a tap instead of opening its mail.
void MailRow::tapped(Touch* touch)
{
    const auto hits = [touch](Node* node) { return node && isTouchInside(node, touch); };
    const auto confirm = [] { SoundController::sharedSound()->playEffects("ui_confirm"); };
    if (m_editNode && m_editNode->isVisible() && hits(m_editNode))
    {
        confirm();
        tick(!isTicked());
        showTick();
    }
    else if (hits(m_moveNode))
    {
        confirm();
        if (!isAnyOpen())
            showReadPopUp();
        else if (m_isOpen)
            post(closeRows);
    }
    else if (hits(m_deleteBG))
    {
        confirm();
        onDeleteMail();
    }
}

// The limit depends on the finger's way. On a telephone, with the part at -100, a move to the left
// has passed -40 and opens the row; after a move to the right the part is no longer beyond -114
// and goes back to 0.
void MailRow::snap(Touch* touch)
{
    const int way = static_cast<int>(touch->getLocation().x - m_touchStartPoint.x);
    const float limit = static_cast<float>(way <= 0 ? byScreen(-40, -80) : byScreen(-114, -304));
    if (m_moveNode->getPositionX() >= limit)
    {
        slideTo(0);
        return;
    }
    slideTo(openX());
    // isAnyOpen() returns a reference, so this sets the row's own flag and the shared one
    // together.
    m_isOpen = isAnyOpen() = true;
}

void MailRow::slideTo(float x)
{
    if (m_moveNode->getPositionX() == x)
        return;
    // A slide still under way would go on pulling the part to its former goal.
    m_moveNode->stopAllActions();
    m_moveNode->runAction(EaseBackOut::create(MoveTo::create(0.4f, {x, m_moveNode->getPositionY()})));
}

void MailRow::close(bool atOnce)
{
    if (atOnce)
        m_moveNode->setPositionX(0);
    else
        slideTo(0);
    m_isOpen = isAnyOpen() = false;
}

void MailRow::onDeleteStatusFlag(RefObject* /*object*/)
{
    close(false);
}

// A reward not yet taken forbids deletion, and so does a saved mail. If both hold, the hint speaks
// of the reward.
void MailRow::onDeleteMail()
{
    const bool hasReward = !m_mailInfo->rewardId.empty() && m_mailInfo->rewardStatus == 0;
    if (hasReward || m_mailInfo->save != 0)
    {
        hint(hasReward ? "105512" : "105575");
        return;
    }
    // Comes before the deletion, after which the row may be gone, and without a slide that nobody
    // would see end.
    close(true);
    deleteMail(getIndex());
}

// Opening

void MailRow::openReader(PopupBaseView* reader)
{
    PopupViewController::getInstance()->addPopupInViewWithAnim(reader);
}

bool MailRow::usesWindow() const
{
    return ChatServiceGlintbox::enableNativeMail && GlobalData::shared()->android_native_chat == 1;
}

void MailRow::openInWindow(bool isModerators)
{
    MailController* mails = MailController::getInstance();
    // Keeps the mail while its pages go out, whatever becomes of the row.
    const CCSafeObject<MailInfo> mail = m_mailInfo;
    ChatServiceGlintbox::setMailInfo(mail->fromUid, mail->uid, mail->fromName, mail->type);
    ValueArray* page = ValueArray::create();
    for (MailDialogInfo* message : mail->messages())
    {
        // A full page goes out only when another message turns up, so the last one is left for the
        // call below the loop. Were pageSize 20, 40 messages would go as two pages, with no empty
        // third. Without messages one empty page goes.
        if (page->count() == MailController::pageSize)
        {
            mails->notifyMailMsgToAndroid(page, mail->fromUid, mail->fromName, isModerators);
            page = ValueArray::create();
        }
        page->add(ChatMailInfo::create(mail, message, true, WindowChannel::persons));
    }
    mails->notifyMailMsgToAndroid(page, mail->fromUid, mail->fromName, isModerators);
    showWindow(WindowChannel::persons);
}

void MailRow::showWindow(int channel)
{
    if (ChatServiceGlintbox::isChatShowing)
        return;
    // The channel and the opened mail must be set before the window is shown.
    ChatServiceGlintbox::m_channelType = channel;
    ChatServiceGlintbox::m_isNoticItemUsed = false;
    MailController::getInstance()->setOldOpenMailInfo(m_mailInfo);
    ChatServiceGlintbox::showChatActivityFrom2dx();
}

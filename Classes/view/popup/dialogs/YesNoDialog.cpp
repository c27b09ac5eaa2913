/*
 * Builds a confirm dialog from its layout, keeps its text, time and price current, and turns
 * presses, touches and the back key into the caller's callbacks. A dialog is made first, then
 * adjusted, and open puts it on the popup stack. On the stage each tick first checks that the
 * question still stands, then renews the price, and then takes one from m_leftTime, which closes
 * the dialog when it runs out. A Yes pays the price last worked out by that tick, so m_price links
 * the two. Answers and plain closing have separate callbacks, and an answer with its own callback
 * cancels the one for closing.
 */
#include "view/popup/dialogs/YesNoDialog.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CC_ITOA.h"
#include "Ext/ChatService/ChatServiceGlintbox.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/TouchInside.h"
#include "controller/ChatController.h"
#include "controller/LocalController.h"
#include "controller/PopupViewController.h"
#include "engine/control/Button.h"
#include "engine/control/ScrollView.h"
#include "engine/director/Director.h"
#include "engine/director/Scheduler.h"
#include "engine/draw/Sprite.h"
#include "engine/text/SystemLabel.h"
#include "model/GlobalData.h"
#include "view/popup/alliance/AllianceInfoView.h"
#include "view/popup/dialogs/ConfirmTag.h"
#include "view/shapes/OnStage.h"

#include <utility>

// The dialog itself. The questions that recur across the game are in YesNoDialogKinds.cpp.

namespace
{
// The width at which the text wraps, and the visible window when it has to scroll.
constexpr Size textArea{360, 170};
/** Without a price below it the text of the Yes button stands lower. */
constexpr float freeTextDrop = 14;

struct MuteTime
{
    Point mark;
    int seconds;
};
// In the order of m_box1 to m_box4, because the result of boxUnder is used as the index here. The
// first entry's 3600 seconds match the "1" that showMuteTimeNode writes beside the first box.
const MuteTime muteTimes[] = {
    {{-207, 164}, 3600}, {{60, 161}, 7200}, {{-207, 98}, 10800}, {{60, 100}, 14400}};

/** The latest dialog that waits for the shell's chat window to close. */
class PutOff : public RefObject
{
public:
    // A second call before the timer fires replaces the first function, so only the newest dialog
    // appears.
    void showLater(const std::function<void()>& show)
    {
        m_show = show;
        Scheduler::shared()->scheduleOnce(&PutOff::show, this, 0.01f);
    }

private:
    void show(float)
    {
        // Emptied before the call, since the function may end up in showLater again and what it
        // stores there must survive.
        const auto show = std::exchange(m_show, nullptr);
        // If the chat still shows at this moment the dialog is dropped; there is no second try.
        if (show && !ChatServiceGlintbox::isChatShowing)
            show();
    }

    std::function<void()> m_show;
};
} // namespace

YesNoDialog* YesNoDialog::make(const std::string& content, const std::string& yesTitle, int seconds)
{
    return createWith<YesNoDialog>(&YesNoDialog::init, content, yesTitle, seconds);
}

YesNoDialog* YesNoDialog::open()
{
    openPopup(this);
    return this;
}

bool YesNoDialog::isPutOff(const std::function<void()>& showAgain)
{
    // Made once and never released, so the scheduler's target outlives every dialog.
    static auto* putOff = new PutOff;
    if (!ChatServiceGlintbox::isChatShowing)
        return false;
    // With the forum showing, the chat is left open and showAgain is not kept, yet the caller
    // still hears true and shows nothing.
    if (!ChatServiceGlintbox::isForumShowing)
    {
        ChatServiceGlintbox::exitChatActivityFrom2dx();
        putOff->showLater(showAgain);
    }
    return true;
}

bool YesNoDialog::init(const std::string& content, const std::string& yesTitle, int seconds)
{
    PopupBaseView::init();
    setIsHDPanel(true);
    CCLoadSprite::doResourceByCommonIndex(1001, true);
    CCLoadSprite::doResourceByCommonIndex(2000, true);
    // Loading the layout fills the bound members, and all that follows uses them, so nothing that
    // touches a member may move above this.
    if (!loadLayout(this, "YesNoDialog", Director::shared()->getWinSize()))
        return false;
    addContent(content);

    setYesButtonTitle(yesTitle);
    setYesText(yesTitle);
    setNoButtonTitle(localText("cancel_btn_label"));
    // The optional parts start hidden; showIcon, showPrice, askNotice, showCancelButton and
    // showMuteTimeNode each bring back their own.
    CCCommonUtils::setNodeShow(false, 6, m_goldIcon.getObject(), m_goldNum.getObject(), m_btnText.getObject(),
                               m_btnCancel.getObject(), m_muteTimeNode.getObject(), m_noticeNode.getObject());
    m_btnOk->setTouchPriority(-1);
    m_btnCancel->setTouchPriority(-1);
    m_noticeLabel->setString(localText("102109"));
    m_timeLabel->setString("");
    serverUpdateInfo(content, seconds);
    tickOnStage(this, &YesNoDialog::onEnterFrame);
    touchesOnStage(this, 1, Swallow::yes);
    return true;
}

/** What is too long for the dialog scrolls. */
void YesNoDialog::addContent(const std::string& content)
{
    // A height of 0 leaves the label free to grow downwards, so its content size tells how much
    // room the wrapped text needs.
    m_contentLabel = SystemLabel::create(content, "", 24, {textArea.width, 0}, HorizontalAlignment::left,
                                         VerticalAlignment::top);
    const float height = m_contentLabel->getContentSize().height;
    if (static_cast<int>(height) <= m_subLayer->getContentSize().height + 5)
    {
        // Anchored at its top left corner, a short text hangs down from the node whatever its
        // number of lines.
        m_contentLabel->setAnchorPoint({0, 1});
        m_subNode->addChild(m_contentLabel);
        return;
    }
    ScrollView* scroll = ScrollView::create(textArea);
    scroll->setContentSize({textArea.width, height});
    scroll->setDirection(ScrollDirection::vertical);
    m_contentLabel->setAnchorPoint({});
    scroll->addChild(m_contentLabel);
    scroll->setPosition(0, 5);
    // Starts at the top of the text: with a height of 300 the offset is 170 - 300 = -130, which
    // brings the upper edge at 300 to the window's upper edge at 170.
    scroll->setContentOffset({0, textArea.height - height});
    m_subLayer->addChild(scroll);
}

// Bindings

bool YesNoDialog::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_subNode, m_subLayer, m_btnOk, m_btnCancel, m_goldNum, m_btnText, m_goldIcon, m_resNode,
                 m_noticeNode, m_noticeBtn, m_noticeSpr, m_noticeLabel, m_timeLabel, m_sprBG, m_txt1, m_txt2,
                 m_txt3, m_txt4, m_box1, m_box2, m_box3, m_box4, m_selectSpr, m_muteTimeNode);
}

ControlHandler YesNoDialog::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("keyPressedBtnOk", &YesNoDialog::keypressedBtnOk)
        .does("keyPressedBtnCancel", &YesNoDialog::keypressedBtnCancel)
        .does("onClickNoticeBtn", &YesNoDialog::onClickNoticeBtn);
}

// On and off the stage

void YesNoDialog::onEnter()
{
    PopupBaseView::onEnter();
    takeConfirmTag(this);
}

// What callers adjust

void YesNoDialog::setYesButtonTitle(const std::string& text)
{
    setButtonTitle(m_btnOk, text.c_str(), 0.9f, 0.75f, false);
}

void YesNoDialog::setNoButtonTitle(const std::string& text)
{
    setButtonTitle(m_btnCancel, text.c_str(), 0.9f, 0.75f, false);
}

void YesNoDialog::setYesText(const std::string& text)
{
    m_btnText->setString(text);
}

void YesNoDialog::showCancelButton()
{
    m_btnCancel->setVisible(true);
    // Mirrors the No button around x = 0: with that at -110, Yes goes to 110.
    m_btnOk->setPositionX(-m_btnCancel->getPositionX());
}

void YesNoDialog::hideNoButton()
{
    // The Yes button keeps its place, even if showCancelButton has moved it aside.
    m_btnCancel->setVisible(false);
}

void YesNoDialog::setYesEnabled(bool enabled)
{
    m_btnOk->setEnabled(enabled);
}

void YesNoDialog::setUpAutoClose()
{
    m_btnOk->setVisible(false);
    m_btnCancel->setVisible(false);
    scheduleOnce(&YesNoDialog::doAutoClose, 1.5f);
}

void YesNoDialog::doAutoClose(float)
{
    // Takes the full path of a press, so the check of m_isStill, the callbacks and the payment
    // apply here too.
    keypressedBtnOk(nullptr, 0);
}

void YesNoDialog::addToSubLayer(Node* node)
{
    m_subLayer->addChild(node);
}

void YesNoDialog::clearSubLayer()
{
    // This also takes out a long text, whose scroll view addContent puts into this node.
    m_subLayer->removeAllChildren(true);
}

void YesNoDialog::showIcon(const std::string& frame)
{
    constexpr float height = 48;
    m_goldIcon->setVisible(true);
    m_goldIcon->setDisplayFrame(CCLoadSprite::loadResource(frame));
    // Needs the new frame in place, as the size comes from it: a picture 96 high is scaled by 0.5.
    m_goldIcon->setScale(height / m_goldIcon->getContentSize().height);
}

void YesNoDialog::showPrice(const std::string& price)
{
    m_goldNum->setVisible(true);
    m_goldNum->setString(price);
}

/** The box opens ticked, and the caller's flag with it. */
void YesNoDialog::askNotice(VoidCallback* onNotice)
{
    if (!onNotice)
        return;
    m_noticeNode->setVisible(true);
    setSelCallback(onNotice);
    // The simulated press below toggles the tick, so it must be off by now. The callback must be
    // set as well, because a press without one does nothing.
    m_noticeSpr->setVisible(false);
    onClickNoticeBtn(nullptr, 0);
}

// Time

void YesNoDialog::serverUpdateInfo(const std::string& /*content*/, int seconds)
{
    if (seconds <= 0)
        return;
    m_labelTime = seconds;
    m_timeLabel->setFontSize(isHD() && CCCommonUtils::getIsHDViewPort() ? 60 : 30);
    m_timeLabel->setString(CC_SECTOA(m_labelTime));
    schedule(&YesNoDialog::onUpdateLabel, 1);
}

void YesNoDialog::onUpdateLabel(float)
{
    m_labelTime = std::max(m_labelTime - 1, 0);
    if (m_labelTime == 0)
        unschedule(&YesNoDialog::onUpdateLabel);
    m_timeLabel->setString(CC_SECTOA(m_labelTime));
}

YesNoDialog* YesNoDialog::about(const std::function<bool()>& isStill)
{
    m_isStill = isStill;
    return this;
}

YesNoDialog* YesNoDialog::costs(const std::function<int()>& priceNow, const std::function<void(int)>& pay)
{
    m_priceNow = priceNow;
    m_pay = pay;
    // Kept before updatePrice, which may replace the button's text by the free one. A later
    // setYesText does not reach this copy, and showGold would bring the old text back.
    m_paidText = m_btnText->getString();
    updatePrice();
    return this;
}

void YesNoDialog::onEnterFrame(float)
{
    if (m_isStill && !m_isStill())
        return closeSelf();
    // Queue lines run their own countdown, so m_leftTime must not be lowered here as well. Its
    // initial -1 means that no countdown was asked for.
    const bool countsDown = m_queueLines.empty() && m_leftTime > 0;
    if (m_priceNow || countsDown)
        updatePrice();
    if (!m_queueLines.empty())
        updateQueueLines();
    else if (countsDown)
        countDown(localText("108659"));
}

void YesNoDialog::countDown(const std::string& prefix)
{
    --m_leftTime;
    m_timeLabel->setString(prefix + CC_SECTOA(m_leftTime));
    if (m_leftTime <= 0)
        closeSelf();
}

void YesNoDialog::updateQueueLines()
{
    const std::string& question = m_queueLines[0];
    // Expects four entries. Without a name and a time in the middle there is nothing to count, and
    // the dialog stays open.
    if (m_queueLines[1].empty() && m_queueLines[2].empty())
    {
        m_contentLabel->setString(question + "\n" + m_queueLines[3]);
        return;
    }
    if (m_leftTime > 0)
    {
        m_queueLines[2] = CC_SECTOA(m_leftTime);
        m_contentLabel->setString(question + "\n" + m_queueLines[1] + " " + m_queueLines[2] + "\n" +
                                  m_queueLines[3]);
    }
    // A time of 1 is still written above and closes the dialog in the same tick; a start at 0 or
    // below closes it at the first tick.
    if (--m_leftTime <= 0)
        closeSelf();
}

/** Unless the caller knows the price: what remains costs its share of the whole, and nothing near the end. */
void YesNoDialog::updatePrice()
{
    if (m_priceNow)
    {
        // Remembered for keypressedBtnOk, which hands this number to m_pay.
        m_price = m_priceNow();
        return m_price > 0 ? showGold(m_price) : showFree();
    }
    if (m_canFree && m_leftTime <= GlobalData::shared()->freeSpeedUpTime)
        return showFree();
    int price = 0;
    // Rounded to the nearest whole and at least 1: 100 gold for 300 seconds with 50 left is 16.67,
    // so 17. The double keeps the product from overflowing an int.
    if (m_totalTime > 0 && m_totalGold > 0)
        price =
            std::max(static_cast<int>(static_cast<double>(m_totalGold) * m_leftTime / m_totalTime + 0.5), 1);
    else
        price = CCCommonUtils::getGoldByTime(m_leftTime);
    m_goldNum->setString(CC_ITOA(price));
}

void YesNoDialog::showGold(int price)
{
    m_goldNum->setString(CC_ITOA(price));
    // The icon's visibility records which of the two looks is on. Text and position change only on
    // a switch; otherwise each tick would move the text another 14 up.
    if (m_goldIcon->isVisible())
        return;
    m_goldIcon->setVisible(true);
    m_btnText->setString(m_paidText);
    m_btnText->moveBy(0, freeTextDrop);
}

void YesNoDialog::showFree()
{
    if (!m_goldIcon->isVisible())
        return;
    m_goldNum->setString("");
    m_goldIcon->setVisible(false);
    m_btnText->setString(localText("103672"));
    m_btnText->moveBy(0, -freeTextDrop);
}

// Handlers

void YesNoDialog::keypressedBtnOk(RefObject* /*sender*/, unsigned /*event*/)
{
    LOG_INFO("---------keypressedBtnOk--------------");
    // Leaving can drop the last reference to the dialog, while its members are still read
    // afterwards.
    const KeepAlive keepAlive(this);
    // A question that has lapsed closes without running any callback or payment.
    if (m_isStill && !m_isStill())
        return closeSelf();
    if (m_yesFunction)
        m_yesFunction();
    leave();
    // Pays the stored price and does not ask m_priceNow again, so the charge is the one last put
    // on the button.
    if (m_pay)
        m_pay(m_price);
    if (const CCSafeObject<VoidCallback> callback = m_yesCallback)
    {
        // The question is answered, so a later keyPressedBtnClose must not run the close callback
        // too.
        m_closeCallback = nullptr;
        callback->execute();
    }
}

void YesNoDialog::keypressedBtnCancel(RefObject* /*sender*/, unsigned /*event*/)
{
    LOG_INFO("---------keypressedBtnCancel--------------");
    const KeepAlive keepAlive(this);
    // Unlike a Yes, a No runs its callback while the dialog is still open.
    if (const CCSafeObject<VoidCallback> callback = m_noCallback)
    {
        m_closeCallback = nullptr;
        callback->execute();
    }
    // Uses closeSelf and not leave, so a No neither opens the alliance view nor clears the other
    // popups.
    if (m_closeOnNoButton)
        closeSelf();
    else if (m_disableWhenTouched)
        m_btnCancel->setEnabled(false);
}

void YesNoDialog::pressBack()
{
    m_backOnlyCloses ? keyPressedBtnClose() : keypressedBtnCancel(nullptr, 0);
}

void YesNoDialog::keyPressedBtnClose()
{
    const KeepAlive keepAlive(this);
    if (const CCSafeObject<VoidCallback> callback = m_closeCallback)
        callback->execute();
    leave();
}

void YesNoDialog::leave()
{
    PopupViewController* popups = PopupViewController::getInstance();
    if (m_openAllianceOnClose)
    {
        // Cleared first, or the new view would be removed with the rest. This case wins over
        // m_closeAll when both are set.
        popups->removeAllPopupView();
        popups->addPopupInView(AllianceInfoView::create(&player().allianceInfo));
    }
    else if (m_closeAll)
        popups->removeAllPopupView();
    else
        closeSelf();
}

void YesNoDialog::onClickNoticeBtn(RefObject* /*sender*/, unsigned /*event*/)
{
    if (!m_selCallback)
        return;
    m_noticeSpr->setVisible(!m_noticeSpr->isVisible());
    // The callback is not told the new state; a caller's flag has to flip along with the tick.
    m_selCallback->execute();
}

bool YesNoDialog::ccTouchBegan(Touch* touch, TouchEvent* /*event*/)
{
    // Claims a touch on a mute box, since only a claimed touch comes back to ccTouchEnded, where
    // the choice is made.
    if (m_muteTimeNode->isVisible() && boxUnder(touch) >= 0)
        return true;
    if (isTouchInside(m_sprBG, touch))
        return false;
    keyPressedBtnClose();
    return true;
}

void YesNoDialog::ccTouchEnded(Touch* touch, TouchEvent* /*event*/)
{
    // The place where the finger lifts decides. A touch that began on a box and ends outside the
    // background closes the dialog without the close callback.
    if (!isTouchInside(m_sprBG, touch))
        closeSelf();
    else if (const int box = boxUnder(touch); box >= 0 && m_muteTimeNode->isVisible())
        selectMuteTime(box);
}

// For how long a player is muted

void YesNoDialog::showMuteTimeNode()
{
    m_muteTimeNode->setVisible(true);
    const std::string hours = localText("105591");
    m_txt1->setString("1" + hours);
    m_txt2->setString("2" + hours);
    m_txt3->setString("3" + hours);
    m_txt4->setString("4" + hours);
    // Sets the first ban time at once, so there is a valid choice even if the player touches no
    // box.
    selectMuteTime(0);
}

int YesNoDialog::boxUnder(Touch* touch) const
{
    Node* const boxes[] = {m_box1, m_box2, m_box3, m_box4};
    for (int i = 0; i < 4; ++i)
    {
        if (boxes[i] && isTouchInside(boxes[i], touch))
            return i;
    }
    // No box was hit; callers test for >= 0 before they use the result as an index.
    return -1;
}

void YesNoDialog::selectMuteTime(int index)
{
    // Reads the table unchecked, so the index must be 0 to 3. The ban time goes to the chat
    // controller right at the choice, not at the Yes.
    m_selectSpr->setPosition(muteTimes[index].mark);
    ChatController::getInstance()->setBanTime(getBannedTime(index));
}

int YesNoDialog::getBannedTime(int index)
{
    // An index outside the table gives 0 seconds; index 2 gives 10800, three hours.
    return index >= 0 && index < 4 ? muteTimes[index].seconds : 0;
}

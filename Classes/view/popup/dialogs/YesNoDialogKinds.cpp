/*
 * Puts up the game's yes/no dialog in its recurring forms: plain, with a price, with time running
 * down, or with a cancel button. The static functions share one path: make() builds the dialog
 * from the message and the button's title, the form's own callbacks, labels and numbers are set on
 * it, and open() comes last. A caller must be ready for null, which comes back when make() gives
 * nothing, when isPutOff() takes the call for later, or when another way of telling the player is
 * used. showFinish() builds on showTime() and adds its rules to a dialog that is already open.
 */
#include "view/popup/dialogs/YesNoDialog.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CC_ITOA.h"
#include "Ext/ChatService/ChatServiceGlintbox.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/ResourcePicture.h"
#include "controller/LocalController.h"
#include "controller/QueueController.h"
#include "controller/RewardController.h"
#include "engine/control/Button.h"
#include "engine/draw/Sprite.h"
#include "model/GlobalData.h"
#include "model/QueueInfo.h"
#include "model/ServerTime.h"
#include "scene/SceneTransition.h"
#include "view/popup/dialogs/ConfirmCoinView.h"

// The questions that recur across the game: what each shows of the one dialog.

static void logShow()
{
    LOG_INFO("--------Show YesNoDialog---------");
}

static std::string confirmText()
{
    return localText("confirm");
}

// The answers arrive through three optional callbacks: yes, no, and onNotice, which goes to
// askNotice(). A positive gold amount takes precedence over both yesText and icon, which are then
// ignored.
YesNoDialog* YesNoDialog::show(const std::string& content, VoidCallback* onYes, int gold, bool /*flag*/,
                               VoidCallback* onNo, VoidCallback* onNotice, const std::string& yesText,
                               const std::string& icon)
{
    logShow();
    // Plain means neither a price nor a text of the caller's own, so the button gets the usual
    // confirm title. Otherwise the title stays empty and the price label carries the words: gold
    // 50 shows "50", gold 0 with yesText "Go" shows "Go", and gold 0 without yesText is plain.
    const bool isPlain = gold <= 0 && yesText.empty();
    YesNoDialog* dialog = make(content, isPlain ? confirmText() : "");
    if (!dialog)
        return nullptr;
    if (!isPlain)
        dialog->showPrice(gold > 0 ? CC_ITOA(gold) : yesText);
    // The number after true is the count of nodes that follow, so it has to change together with
    // the list. The gold icon belongs to a gold price; a picture of the caller's own is used when
    // there is no such price.
    if (gold > 0)
        CCCommonUtils::setNodeShow(true, 2, dialog->m_goldIcon.getObject(), dialog->m_btnText.getObject());
    else if (!icon.empty())
        dialog->showIcon(icon);
    dialog->setYesCallback(onYes);
    dialog->setNoCallback(onNo);
    dialog->askNotice(onNotice);
    return dialog->open();
}

YesNoDialog* YesNoDialog::show(const std::string& content, const std::function<void()>& onYes, int gold)
{
    // The typed null picks the overload that takes a VoidCallback, not this one, so the call
    // doesn't come back here. The function is stored after that overload has opened the dialog,
    // and a null result is passed on.
    YesNoDialog* dialog = show(content, static_cast<VoidCallback*>(nullptr), gold);
    if (dialog)
        dialog->m_yesFunction = onYes;
    return dialog;
}

YesNoDialog* YesNoDialog::showYesDialog(const std::string& content, bool /*flag1*/, VoidCallback* onYes,
                                        bool /*flag2*/)
{
    LOG_INFO("--------Show YesDialog---------");
    // The lambda below may run long after this call has ended, so it takes a holder that keeps a
    // reference to the callback and not the bare pointer. The message is copied into the lambda
    // for the same reason.
    const CCSafeObject<VoidCallback> held = onYes;
    // When the call is put off nothing is built now, and the caller gets null although the dialog
    // may still appear later. Code that needs the dialog itself can't count on the result.
    if (isPutOff([=] { showYesDialog(content, false, held); }))
        return nullptr;
    YesNoDialog* dialog = make(content, confirmText());
    if (!dialog)
        return nullptr;
    dialog->setYesCallback(onYes);
    return dialog->open();
}

YesNoDialog* YesNoDialog::showVariableTitle(const std::string& content, VoidCallback* onYes,
                                            const std::string& yesTitle, bool alsoOnClose, int seconds)
{
    logShow();
    // Holds the callback for a put-off call, as in showYesDialog().
    const CCSafeObject<VoidCallback> held = onYes;
    if (isPutOff([=] { showVariableTitle(content, held, yesTitle, alsoOnClose); }))
        return nullptr;
    YesNoDialog* dialog = make(content, yesTitle, seconds);
    if (!dialog)
        return nullptr;
    dialog->setYesCallback(onYes);
    // With alsoOnClose the same callback serves as the close callback too, so it must suit a
    // player who closes the dialog without pressing the button.
    if (alsoOnClose)
        dialog->setCloseCallback(onYes);
    return dialog->open();
}

// Takes no callback: what follows the answer is steered by m_closeAll. It is shown through
// openNews() and not open(), and the flag has to be set before that.
YesNoDialog* YesNoDialog::showConfirmCloseAllView(const std::string& content, const std::string& yesTitle)
{
    if (isPutOff([=] { showConfirmCloseAllView(content, yesTitle); }))
        return nullptr;
    YesNoDialog* dialog = make(content, yesTitle);
    if (!dialog)
        return nullptr;
    dialog->m_closeAll = true;
    openNews(dialog);
    return dialog;
}

YesNoDialog* YesNoDialog::showAllianceConfirm(const std::string& content, const std::string& yesTitle)
{
    // While the chat is showing, the message goes out as a flying hint instead. There is no button
    // then, so yesTitle goes unused and the result is null.
    if (ChatServiceGlintbox::isChatShowing)
    {
        ChatServiceGlintbox::flyHint("", "", content, 0, 0, false);
        return nullptr;
    }
    YesNoDialog* dialog = make(content, yesTitle);
    if (!dialog)
        return nullptr;
    dialog->m_openAllianceOnClose = true;
    return dialog->open();
}

YesNoDialog* YesNoDialog::showQuitDialog(VoidCallback* onYes, bool /*flag*/)
{
    LOG_INFO("--------Show YesNoDialog  showQuitDialog---------");
    YesNoDialog* dialog = make(localText("dialog_message_exit_confirm"), confirmText());
    if (!dialog)
        return nullptr;
    dialog->setYesCallback(onYes);
    return dialog->open();
}

// Time that can be bought

YesNoDialog* YesNoDialog::showTime(const std::string& content, VoidCallback* onYes, int secondsLeft,
                                   const std::string& yesText, bool canFree, int totalTime, int totalGold)
{
    logShow();
    YesNoDialog* dialog = make(content, yesText);
    if (!dialog)
        return nullptr;
    dialog->setYesCallback(onYes);
    // The price stands beside the button's text here, so three nodes are shown and the count is 3.
    CCCommonUtils::setNodeShow(true, 3, dialog->m_goldIcon.getObject(), dialog->m_goldNum.getObject(),
                               dialog->m_btnText.getObject());
    dialog->m_leftTime = secondsLeft;
    dialog->m_canFree = canFree;
    dialog->m_totalTime = totalTime;
    dialog->m_totalGold = totalGold;
    // Runs the per-frame step once by hand, so the time and price fields must be filled in above
    // this call. Without it the dialog would be opened before that step had seen them.
    dialog->onEnterFrame(0);
    // The shown labels take the place of the button's own title, which is emptied so that the two
    // don't overlap.
    dialog->setYesButtonTitle("");
    return dialog->open();
}

// Offers to end a running job for gold. The job is looked up afresh whenever the dialog needs it,
// so neither the price nor the payment can apply to a job that has ended or been replaced while
// the dialog was open. The end callback gets the job as it is at that moment and the gold agreed.
YesNoDialog* YesNoDialog::showFinish(const std::string& content, const QueueInfo& job,
                                     const std::function<void(const QueueInfo&, int)>& end)
{
    // The place in the list of queues lasts, the job on it doesn't.
    const auto findJob = [=, qid = job.qid, uuid = job.uuid, key = job.key]() -> const QueueInfo*
    {
        const QueueInfo* queue = QueueController::getQueue(qid);
        const bool isStill = queue && queue->uuid == uuid && queue->key == key && secondsLeft(*queue) > 0;
        return isStill ? queue : nullptr;
    };
    if (!findJob())
        return nullptr;
    // No yes callback is given, because the payment is wired through costs() below.
    YesNoDialog* dialog = showTime(content, nullptr, secondsLeft(job), localText("104903"), false);
    if (!dialog)
        return nullptr;
    // The function's result tells the dialog whether its subject still exists. It uses the bare
    // dialog pointer, so it must not outlive the dialog.
    dialog->about(
        [=]
        {
            const QueueInfo* running = findJob();
            if (running)
                dialog->m_leftTime = secondsLeft(*running); // help may have shortened it
            return running != nullptr;
        });
    // The first function gives the price, 0 once the job is gone; the second carries out the
    // payment. The second looks the job up again, since it may have ended between the pricing and
    // the press, and then does nothing.
    return dialog->costs([=] { return findJob() ? QueueController::getGoldToEnd(*findJob()) : 0; },
                         [=](int gold)
                         {
                             if (const QueueInfo* running = findJob())
                                 end(*running, gold);
                         });
}

YesNoDialog* YesNoDialog::showTimeWithDes(const std::string& content, const std::string& description,
                                          int secondsLeft)
{
    YesNoDialog* dialog = make(content, confirmText());
    if (!dialog)
        return nullptr;
    dialog->m_btnText->setVisible(true);
    dialog->m_leftTime = secondsLeft;
    // countDown() comes after m_leftTime is set, so that it starts from the given seconds. This
    // form has no yes callback: it informs and asks nothing.
    dialog->countDown(description);
    dialog->setYesButtonTitle("");
    return dialog->open();
}

// Shows a message, a line with a running time and a line with a fixed time, along with a gold
// price. Only seconds1 goes into m_leftTime; seconds2 is turned into text once and stays as it was
// on opening.
YesNoDialog* YesNoDialog::showQueueConfirm(const std::string& content, VoidCallback* onYes,
                                           const std::string& label1, const std::string& label2, int seconds1,
                                           int seconds2, const std::string& yesText, int gold)
{
    const std::string other = label2 + " " + CC_SECTOA(seconds2);
    const std::string time = CC_SECTOA(seconds1);
    YesNoDialog* dialog = make(content + "\n" + label1 + " " + time + "\n" + other, confirmText());
    if (!dialog)
        return nullptr;
    dialog->setYesCallback(onYes);
    CCCommonUtils::setNodeShow(true, 2, dialog->m_goldIcon.getObject(), dialog->m_btnText.getObject());
    dialog->setYesText(yesText);
    dialog->showPrice(CC_ITOA(gold));
    // The message is also kept in four pieces, so that the time can be replaced without touching
    // the rest. With seconds1 at 0 or below, the label and the time are left empty while their
    // places in the list remain. Both fields must be ready before onEnterFrame(0).
    dialog->m_leftTime = seconds1;
    if (seconds1 < 1)
        dialog->m_queueLines = {content, "", "", other};
    else
        dialog->m_queueLines = {content, label1, time, other};
    dialog->onEnterFrame(0);
    dialog->setYesButtonTitle("");
    return dialog->open();
}

YesNoDialog* YesNoDialog::showQueueGoto(const std::string& content, VoidCallback* onYes,
                                        const std::string& label, int seconds)
{
    YesNoDialog* dialog = make(content, confirmText());
    if (!dialog)
        return nullptr;
    dialog->setYesCallback(onYes);
    // The label stands alone on the button, with no price beside it, so it is made 4 larger and
    // moved down by 10.
    CCLabelQJ* text = dialog->m_btnText;
    text->setVisible(true);
    text->setFontSize(text->getFontSize() + 4);
    text->moveBy(0, -10);
    text->setString(label);
    dialog->m_leftTime = seconds;
    dialog->setYesButtonTitle("");
    return dialog->open();
}

// Other prices

YesNoDialog* YesNoDialog::showResCost(const std::string& content, VoidCallback* onYes,
                                      const std::string& yesText, bool canFree, int cost, int resourceType)
{
    logShow();
    YesNoDialog* dialog = make(content, yesText);
    if (!dialog)
        return nullptr;
    dialog->setYesCallback(onYes);
    dialog->m_btnText->setVisible(true);
    dialog->m_canFree = canFree;
    dialog->setYesButtonTitle("");
    // A cost of 0 or less shows neither a price nor a picture, just the button's text.
    if (cost > 0)
    {
        dialog->showPrice(CC_ITOA(cost));
        constexpr int gold = RewardController::gold;
        // Resource types run from 0 up to, but not including, the gold type. Any number outside
        // that range falls back to gold, so -1 shows the gold picture.
        const int type = resourceType >= 0 && resourceType < gold ? resourceType : gold;
        dialog->m_resNode->addChild(
            CCCommonUtils::setSpriteMaxSize(CCLoadSprite::createSprite(resourcePicture(type)), 40));
    }
    return dialog->open();
}

YesNoDialog* YesNoDialog::showButtonAndGold(const std::string& content, VoidCallback* onYes,
                                            const std::string& yesText, int gold, const std::string& timeText)
{
    YesNoDialog* dialog = make(content, "");
    if (!dialog)
        return nullptr;
    dialog->setYesCallback(onYes);
    CCCommonUtils::setNodeShow(true, 2, dialog->m_goldIcon.getObject(), dialog->m_btnText.getObject());
    dialog->setYesText(yesText);
    dialog->showPrice(CC_ITOA(gold));
    // The time is a finished text from the caller. m_leftTime isn't set here, so the caller's text
    // is not tied to a count of seconds.
    if (!timeText.empty())
        dialog->m_timeLabel->setString(timeText);
    return dialog->open();
}

YesNoDialog* YesNoDialog::showButtonAndPriceType(const std::string& content, VoidCallback* onYes,
                                                 const std::string& yesText, int priceType, int price)
{
    YesNoDialog* dialog = make(content, "");
    if (!dialog)
        return nullptr;
    dialog->setYesCallback(onYes);
    // Types 4, 6 and 7 have pictures of their own; the rest are looked up as resources. An empty
    // name leaves the icon out, while the price is still shown.
    const std::string frame = priceType == 4   ? "ui_money.png"
                              : priceType == 6 ? "Contribution_icon1.png"
                              : priceType == 7 ? "Contribution_icon.png"
                                               : resourcePicture(priceType);
    if (Node* holder = dialog->m_goldIcon->getParent(); holder && !frame.empty())
    {
        const bool isContribution = priceType == 6 || priceType == 7;
        Sprite* icon = CCLoadSprite::createSprite(frame);
        icon->setScale(0.7f);
        // The new icon takes the place of the gold icon, which this form doesn't switch on. The
        // contribution pictures sit 20 further left: with the gold icon at x 100 they go to 80.
        icon->setPosition(dialog->m_goldIcon->getPosition() - Point(isContribution ? 20.f : 0.f, 0));
        holder->addChild(icon);
    }
    dialog->m_btnText->setVisible(true);
    dialog->setYesText(yesText);
    dialog->showPrice(CC_CMDITOA(price));
    return dialog->open();
}

YesNoDialog* YesNoDialog::lotteryShow(const std::string& content, VoidCallback* onYes, int /*number*/,
                                      bool centred, VoidCallback* onNo, VoidCallback* onNotice,
                                      const std::string& costText, const std::string& icon)
{
    YesNoDialog* dialog = make(content, "");
    if (!dialog)
        return nullptr;
    const auto& price = dialog->m_goldNum;
    const auto& picture = dialog->m_goldIcon;
    // The text goes in before the layout below, because the centred form measures the width of the
    // price.
    dialog->showPrice(costText);
    dialog->showIcon(icon);
    price->setPositionY(0);
    picture->setPositionY(0);
    if (centred)
    {
        price->setPositionX(0);
        price->setAnchorPoint({0.5f, 0.5f});
        price->setAlignment(HorizontalAlignment::center);
        // The price is centred on 0, so its left edge lies at minus half its width, and the
        // picture goes 24 beyond that. A price 60 wide puts the picture at -30 - 24 = -54.
        picture->setPositionX(-price->getShownSize().width / 2 - 24);
    }
    else
        picture->moveBy(-10, 0);
    dialog->setYesCallback(onYes);
    dialog->setNoCallback(onNo);
    dialog->askNotice(onNotice);
    return dialog->open();
}

YesNoDialog* YesNoDialog::marchAlertShow(const std::string& content, VoidCallback* onYes, VoidCallback* onNo)
{
    logShow();
    YesNoDialog* dialog = make(content, localText("3000000"));
    if (!dialog)
        return nullptr;
    // The cancel button is switched on for this form, and the OK button moves 140 to the left to
    // make room for it.
    dialog->m_btnCancel->setVisible(true);
    dialog->m_btnOk->moveBy(-140, 0);
    dialog->setYesCallback(onYes);
    dialog->setNoCallback(onNo);
    return dialog->open();
}

// True means that the action is refused and the player has already been told, so the caller should
// just stop.
bool YesNoDialog::refuseAbroad()
{
    const bool isAbroad = GlobalData::shared()->crossKingdomFight;
    if (isAbroad)
        show(localText("138064"));
    return isAbroad;
}

void YesNoDialog::gotoPayTips()
{
    openPopup(ConfirmCoinView::create());
}

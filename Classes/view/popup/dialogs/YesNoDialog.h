#pragma once

#include "Ext/Bindings.h"
#include "engine/action/CallActions.h"
#include "engine/input/TouchDelegate.h"
#include "view/popup/PopupBaseView.h"

#include <functional>
#include <string>
#include <vector>

class Button;
class CCLabelQJ;
class QueueInfo;
class Sprite;
class SystemLabel;

/**
 * The confirm dialog of every screen. Each `show...` makes a new one, puts it on the popup stack and returns
 * it; those that are put off while the native chat window shows return null.
 */
class YesNoDialog : public PopupBaseView, public LayoutOwner, public TouchDelegate
{
public:
    static YesNoDialog* show(const std::string& content, VoidCallback* onYes = nullptr, int gold = 0,
                             bool flag = false, VoidCallback* onNo = nullptr,
                             VoidCallback* onNotice = nullptr, const std::string& yesText = "",
                             const std::string& icon = "");
    static YesNoDialog* show(const std::string& content, const std::function<void()>& onYes, int gold = 0);
    /** Only the Yes button. */
    static YesNoDialog* showYesDialog(const std::string& content, bool flag1 = false,
                                      VoidCallback* onYes = nullptr, bool flag2 = false);
    static YesNoDialog* showTime(const std::string& content, VoidCallback* onYes, int secondsLeft,
                                 const std::string& yesText, bool canFree, int totalTime = 0,
                                 int totalGold = 0);
    /**
     * "Finish this at once?" The dialog goes with the job, and `end` gets the job and the price that stood on
     * the button: see `about` and `costs`.
     */
    static YesNoDialog* showFinish(const std::string& content, const QueueInfo& job,
                                   const std::function<void(const QueueInfo& job, int gold)>& end);
    static YesNoDialog* showResCost(const std::string& content, VoidCallback* onYes,
                                    const std::string& yesText, bool canFree, int cost, int resourceType);
    static YesNoDialog* showTimeWithDes(const std::string& content, const std::string& description,
                                        int secondsLeft);
    static YesNoDialog* showQueueConfirm(const std::string& content, VoidCallback* onYes,
                                         const std::string& label1, const std::string& label2, int seconds1,
                                         int seconds2, const std::string& yesText, int gold);
    static YesNoDialog* showQueueGoto(const std::string& content, VoidCallback* onYes,
                                      const std::string& label, int seconds);
    static YesNoDialog* marchAlertShow(const std::string& content, VoidCallback* onYes, VoidCallback* onNo);
    /** The number changes nothing. `centred` is for a word in place of a price. */
    static YesNoDialog* lotteryShow(const std::string& content, VoidCallback* onYes, int number, bool centred,
                                    VoidCallback* onNo, VoidCallback* onNotice, const std::string& costText,
                                    const std::string& icon);
    /** One button; with `alsoOnClose` closing the dialog is a Yes too. */
    static YesNoDialog* showVariableTitle(const std::string& content, VoidCallback* onYes,
                                          const std::string& yesTitle, bool alsoOnClose = false,
                                          int seconds = 0);
    static YesNoDialog* showButtonAndGold(const std::string& content, VoidCallback* onYes,
                                          const std::string& yesText, int gold, const std::string& timeText);
    static YesNoDialog* showButtonAndPriceType(const std::string& content, VoidCallback* onYes,
                                               const std::string& yesText, int priceType, int price);
    static YesNoDialog* showAllianceConfirm(const std::string& content, const std::string& yesTitle);
    static YesNoDialog* showConfirmCloseAllView(const std::string& content, const std::string& yesTitle);
    static YesNoDialog* showQuitDialog(VoidCallback* onYes, bool flag = false);
    /** True during a war in another kingdom: tells the player that this only works at home. */
    static bool refuseAbroad();
    /** Too little gold: leads to the gold store. */
    static void gotoPayTips();
    /** Seconds of the chat ban that is picked by its place, 0 to 3. */
    static int getBannedTime(int index);

    /**
     * A question is about one thing, which its "Yes" names by uuid, key or place, never as "the first" or
     * "the chosen one". Asked each second and before a Yes; the dialog goes when the answer is no.
     */
    YesNoDialog* about(const std::function<bool()>& isStill);
    /** The button shows the price of each second, 0 as "Free", and a Yes pays the one that stands there. */
    YesNoDialog* costs(const std::function<int()>& priceNow, const std::function<void(int gold)>& pay);

    void setYesButtonTitle(const std::string& text);
    void setNoButtonTitle(const std::string& text);
    void setYesText(const std::string& text);
    /** Beside the Yes button, which makes room. */
    void showCancelButton();
    void hideNoButton();
    void setYesEnabled(bool enabled);
    void showMuteTimeNode();
    /** Hides the buttons and says Yes by itself, 1.5 seconds later. */
    void setUpAutoClose();
    void addToSubLayer(Node* node);
    void clearSubLayer();
    void serverUpdateInfo(const std::string& content, int seconds);

    /** Where the No button is an offer, too, and no refusal. */
    void setBackOnlyCloses() { m_backOnlyCloses = true; }
    /** A No, even where none is offered. */
    void pressBack() override;
    void keypressedBtnOk(RefObject* sender, unsigned event);
    void keypressedBtnCancel(RefObject* sender, unsigned event);

    virtual VoidCallback* getYesCallback() { return m_yesCallback; }
    virtual void setYesCallback(VoidCallback* callback) { m_yesCallback = callback; }
    virtual VoidCallback* getNoCallback() { return m_noCallback; }
    virtual void setNoCallback(VoidCallback* callback) { m_noCallback = callback; }
    /** For a touch outside the dialog, which closes it. */
    virtual VoidCallback* getCloseCallback() { return m_closeCallback; }
    virtual void setCloseCallback(VoidCallback* callback) { m_closeCallback = callback; }
    /** For each press of the check box. */
    virtual VoidCallback* getSelCallback() { return m_selCallback; }
    virtual void setSelCallback(VoidCallback* callback) { m_selCallback = callback; }
    virtual bool getCloseOnNoButton() { return m_closeOnNoButton; }
    virtual void setCloseOnNoButton(bool closes) { m_closeOnNoButton = closes; }
    /** The No button, when it does not close. */
    virtual bool getDisableWhenTouched() { return m_disableWhenTouched; }
    virtual void setDisableWhenTouched(bool disables) { m_disableWhenTouched = disables; }

    bool needsReading() const override { return true; }
    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;
    void onEnter() override;
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;

private:
    /** Null when it can't be built; else `open` shows it. */
    static YesNoDialog* make(const std::string& content, const std::string& yesTitle, int seconds = 0);
    YesNoDialog* open();
    bool init(const std::string& content, const std::string& yesTitle, int seconds);
    /** True when the shell's chat window covers the game: the dialog comes when that has closed. */
    static bool isPutOff(const std::function<void()>& showAgain);

    void addContent(const std::string& content);
    /** Another one than gold. */
    void showIcon(const std::string& frame);
    void showPrice(const std::string& price);
    void askNotice(VoidCallback* onNotice);

    void onEnterFrame(float seconds);
    void updateQueueLines();
    void updatePrice();
    void showGold(int price);
    void showFree();
    void countDown(const std::string& prefix);
    void onUpdateLabel(float seconds);
    void doAutoClose(float seconds);

    void onClickNoticeBtn(RefObject* sender, unsigned event);
    void keyPressedBtnClose();
    void leave();
    int boxUnder(Touch* touch) const;
    void selectMuteTime(int index);

    Bound<Button> m_btnOk;
    Bound<Button> m_btnCancel;
    // On the Yes button
    Bound<CCLabelQJ> m_goldNum;
    Bound<CCLabelQJ> m_btnText;
    Bound<Sprite> m_goldIcon;
    Bound<Node> m_resNode;
    // The check box
    Bound<Node> m_noticeNode;
    Bound<Button> m_noticeBtn;
    Bound<Node> m_noticeSpr;
    Bound<CCLabelQJ> m_noticeLabel;
    // The text
    Bound<Node> m_subNode;
    Bound<Node> m_subLayer;
    Bound<CCLabelQJ> m_timeLabel;
    Bound<Node> m_sprBG;
    CCSafeObject<SystemLabel> m_contentLabel;
    // For how long a player is muted
    Bound<Node> m_muteTimeNode;
    Bound<CCLabelQJ> m_txt1;
    Bound<CCLabelQJ> m_txt2;
    Bound<CCLabelQJ> m_txt3;
    Bound<CCLabelQJ> m_txt4;
    Bound<Node> m_box1;
    Bound<Node> m_box2;
    Bound<Node> m_box3;
    Bound<Node> m_box4;
    Bound<Node> m_selectSpr;

    CCSafeObject<VoidCallback> m_yesCallback;
    CCSafeObject<VoidCallback> m_noCallback;
    CCSafeObject<VoidCallback> m_closeCallback;
    CCSafeObject<VoidCallback> m_selCallback;
    std::function<void()> m_yesFunction;
    std::function<bool()> m_isStill;
    std::function<int()> m_priceNow;
    std::function<void(int)> m_pay;
    int m_price = 0;
    std::string m_paidText; // above a price, where "Free" may stand
    bool m_closeOnNoButton = true;
    bool m_backOnlyCloses = false;
    bool m_disableWhenTouched = false;
    bool m_openAllianceOnClose = false;
    bool m_closeAll = false;

    int m_leftTime = -1; // seconds after which the dialog closes itself
    int m_labelTime = 0; // seconds of a countdown after which it stays
    bool m_canFree = true;
    int m_totalTime = 0;
    int m_totalGold = 0;
    std::vector<std::string> m_queueLines; // the question, a queue's name, its time, the other queue
};

#pragma once

#include "view/popup/PopupBaseView.h"

#include <functional>
#include <string>

class RefObject;
class VoidCallback;

/**
 * The confirm dialog of every screen. Each `show...` makes a new one, puts it on the popup stack and returns
 * it; those that are put off while the native chat window shows return null.
 */
class YesNoDialog : public PopupBaseView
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
    /** Too little gold: leads to the gold store. */
    static void gotoPayTips();
    /** Seconds of the chat ban that is picked by its place, 0 to 3. */
    static int getBannedTime(int index);

    void setYesButtonTitle(const std::string& text);
    void setNoButtonTitle(const std::string& text);
    void setYesText(const std::string& text);
    /** Beside the Yes button, which makes room. */
    void showCancelButton();
    void hideNoButton();
    void showMuteTimeNode();
    /** Hides the buttons and says Yes by itself, 1.5 seconds later. */
    void setUpAutoClose();
    void addToSubLayer(Node* node);
    void clearSubLayer();
    void serverUpdateInfo(const std::string& content, int seconds);

    // The back key calls the No handler itself, without a sender.
    void keypressedBtnOk(RefObject* sender, unsigned event);
    void keypressedBtnCancel(RefObject* sender, unsigned event);

    virtual VoidCallback* getYesCallback();
    virtual void setYesCallback(VoidCallback* callback);
    virtual VoidCallback* getNoCallback();
    virtual void setNoCallback(VoidCallback* callback);
    virtual VoidCallback* getCloseCallback();
    virtual void setCloseCallback(VoidCallback* callback);
    virtual VoidCallback* getSelCallback();
    virtual void setSelCallback(VoidCallback* callback);
    virtual bool getCloseOnNoButton();
    virtual void setCloseOnNoButton(bool closes);
    virtual bool getDisableWhenTouched();
    virtual void setDisableWhenTouched(bool disables);
};

/*
 * Defines the confirm dialog's static factories, its text and button setters, and the accessors
 * for its callbacks and closing rules. The factories run PENDING() and return null, so code that
 * goes on to set a title or a callback on the result must test it first. The accessors give fixed
 * values and the setters store nothing, so no state passes between the methods here. Default
 * arguments stand in the header alone, as C++ allows them only once.
 */
#include "view/popup/YesNoDialog.h"

#include "engine/base/Log.h"

// The flag sits between gold and onNo, and a pointer converts to bool without an error. A call
// such as show(text, yes, 0, no) therefore compiles, but passes "no" as a true flag and leaves
// onNo null.
YesNoDialog* YesNoDialog::show(const std::string& /*content*/, VoidCallback* /*onYes*/, int /*gold*/,
                               bool /*flag*/, VoidCallback* /*onNo*/, VoidCallback* /*onNotice*/,
                               const std::string& /*yesText*/, const std::string& /*icon*/)
{
    PENDING();
    return nullptr;
}

// A lambda picks this overload, as it doesn't convert to a VoidCallback pointer. A literal nullptr
// picks the other one, because a pointer conversion beats building a std::function.
YesNoDialog* YesNoDialog::show(const std::string& /*content*/, const std::function<void()>& /*onYes*/,
                               int /*gold*/)
{
    PENDING();
    return nullptr;
}

// The callback comes third here, not second as in show. A VoidCallback given second turns silently
// into a true flag1, and onYes stays null.
YesNoDialog* YesNoDialog::showYesDialog(const std::string& /*content*/, bool /*flag1*/,
                                        VoidCallback* /*onYes*/, bool /*flag2*/)
{
    PENDING();
    return nullptr;
}

// secondsLeft stands before the text and totalTime after canFree; the two ints have the same type,
// so only their places tell them apart.
YesNoDialog* YesNoDialog::showTime(const std::string& /*content*/, VoidCallback* /*onYes*/,
                                   int /*secondsLeft*/, const std::string& /*yesText*/, bool /*canFree*/,
                                   int /*totalTime*/, int /*totalGold*/)
{
    PENDING();
    return nullptr;
}

// Cost comes before its type here, the other way round from showButtonAndPriceType. Both are ints,
// so the compiler won't notice a swap.
YesNoDialog* YesNoDialog::showResCost(const std::string& /*content*/, VoidCallback* /*onYes*/,
                                      const std::string& /*yesText*/, bool /*canFree*/, int /*cost*/,
                                      int /*resourceType*/)
{
    PENDING();
    return nullptr;
}

YesNoDialog* YesNoDialog::showTimeWithDes(const std::string& /*content*/, const std::string& /*description*/,
                                          int /*secondsLeft*/)
{
    PENDING();
    return nullptr;
}

// Both labels come first and then both times, so label1 goes with seconds1 and label2 with
// seconds2; they don't alternate.
YesNoDialog* YesNoDialog::showQueueConfirm(const std::string& /*content*/, VoidCallback* /*onYes*/,
                                           const std::string& /*label1*/, const std::string& /*label2*/,
                                           int /*seconds1*/, int /*seconds2*/, const std::string& /*yesText*/,
                                           int /*gold*/)
{
    PENDING();
    return nullptr;
}

YesNoDialog* YesNoDialog::showQueueGoto(const std::string& /*content*/, VoidCallback* /*onYes*/,
                                        const std::string& /*label*/, int /*seconds*/)
{
    PENDING();
    return nullptr;
}

// onYes and onNo have the same type, so a swap compiles and would turn the answers round.
YesNoDialog* YesNoDialog::marchAlertShow(const std::string& /*content*/, VoidCallback* /*onYes*/,
                                         VoidCallback* /*onNo*/)
{
    PENDING();
    return nullptr;
}

YesNoDialog* YesNoDialog::lotteryShow(const std::string& /*content*/, VoidCallback* /*onYes*/, int /*number*/,
                                      bool /*centred*/, VoidCallback* /*onNo*/, VoidCallback* /*onNotice*/,
                                      const std::string& /*costText*/, const std::string& /*icon*/)
{
    PENDING();
    return nullptr;
}

YesNoDialog* YesNoDialog::showVariableTitle(const std::string& /*content*/, VoidCallback* /*onYes*/,
                                            const std::string& /*yesTitle*/, bool /*alsoOnClose*/,
                                            int /*seconds*/)
{
    PENDING();
    return nullptr;
}

YesNoDialog* YesNoDialog::showButtonAndGold(const std::string& /*content*/, VoidCallback* /*onYes*/,
                                            const std::string& /*yesText*/, int /*gold*/,
                                            const std::string& /*timeText*/)
{
    PENDING();
    return nullptr;
}

// The type stands before the price; with type 2 and price 50 the call ends in 2, 50, whereas
// showResCost would take 50, 2.
YesNoDialog* YesNoDialog::showButtonAndPriceType(const std::string& /*content*/, VoidCallback* /*onYes*/,
                                                 const std::string& /*yesText*/, int /*priceType*/,
                                                 int /*price*/)
{
    PENDING();
    return nullptr;
}

// There is no callback parameter, so a caller can't learn of the answer through the arguments.
YesNoDialog* YesNoDialog::showAllianceConfirm(const std::string& /*content*/, const std::string& /*yesTitle*/)
{
    PENDING();
    return nullptr;
}

YesNoDialog* YesNoDialog::showConfirmCloseAllView(const std::string& /*content*/,
                                                  const std::string& /*yesTitle*/)
{
    PENDING();
    return nullptr;
}

YesNoDialog* YesNoDialog::showQuitDialog(VoidCallback* /*onYes*/, bool /*flag*/)
{
    PENDING();
    return nullptr;
}

void YesNoDialog::gotoPayTips()
{
    PENDING();
}

int YesNoDialog::getBannedTime(int /*index*/)
{
    PENDING();
    // The index isn't used to look anything up, so an index outside the range gives 0 as well.
    return 0;
}

void YesNoDialog::setYesButtonTitle(const std::string& /*text*/)
{
    PENDING();
}

void YesNoDialog::setNoButtonTitle(const std::string& /*text*/)
{
    PENDING();
}

void YesNoDialog::setYesText(const std::string& /*text*/)
{
    PENDING();
}

void YesNoDialog::showCancelButton()
{
    PENDING();
}

void YesNoDialog::hideNoButton()
{
    PENDING();
}

void YesNoDialog::showMuteTimeNode()
{
    PENDING();
}

void YesNoDialog::setUpAutoClose()
{
    PENDING();
}

void YesNoDialog::addToSubLayer(Node* /*node*/)
{
    PENDING();
}

void YesNoDialog::clearSubLayer()
{
    PENDING();
}

void YesNoDialog::serverUpdateInfo(const std::string& /*content*/, int /*seconds*/)
{
    PENDING();
}

// Both arguments are unread, so the method can also be called directly, outside a button event.
void YesNoDialog::keypressedBtnOk(RefObject* /*sender*/, unsigned /*event*/)
{
    PENDING();
}

void YesNoDialog::keypressedBtnCancel(RefObject* /*sender*/, unsigned /*event*/)
{
    PENDING();
}

VoidCallback* YesNoDialog::getYesCallback()
{
    PENDING();
    // Null means that there is nothing to run; test before calling it. The same goes for the No,
    // Close and Sel callbacks.
    return nullptr;
}

void YesNoDialog::setYesCallback(VoidCallback* /*callback*/)
{
    PENDING();
}

VoidCallback* YesNoDialog::getNoCallback()
{
    PENDING();
    return nullptr;
}

void YesNoDialog::setNoCallback(VoidCallback* /*callback*/)
{
    PENDING();
}

VoidCallback* YesNoDialog::getCloseCallback()
{
    PENDING();
    return nullptr;
}

void YesNoDialog::setCloseCallback(VoidCallback* /*callback*/)
{
    PENDING();
}

VoidCallback* YesNoDialog::getSelCallback()
{
    PENDING();
    return nullptr;
}

void YesNoDialog::setSelCallback(VoidCallback* /*callback*/)
{
    PENDING();
}

bool YesNoDialog::getCloseOnNoButton()
{
    PENDING();
    // True is the answer for a dialog that goes away on No, so a caller may count on that without
    // setting it.
    return true;
}

void YesNoDialog::setCloseOnNoButton(bool /*closes*/)
{
    PENDING();
}

bool YesNoDialog::getDisableWhenTouched()
{
    PENDING();
    // Unlike getCloseOnNoButton, this one answers false.
    return false;
}

void YesNoDialog::setDisableWhenTouched(bool /*disables*/)
{
    PENDING();
}

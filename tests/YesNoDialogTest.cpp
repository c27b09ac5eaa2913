/*
 * Opens the yes-no dialog in its several forms, answers it by touch or lets its time run out, and
 * checks what its callers hear. The callbacks of one Asker write into one string, each with the
 * number of popups open at that moment, so a single comparison proves which answers came, in what
 * order, and whether the dialog was still counted.
 */
#include "Ext/GUI/CCLabelQJ.h"
#include "controller/PopupViewController.h"
#include "engine/action/CallActions.h"
#include "engine/control/Button.h"
#include "kit/Game.h"
#include "view/popup/YesNoDialog.h"

namespace
{
/** Who asks; notes how many popups are open when an answer comes. */
class Asker : public RefObject
{
public:
    VoidCallback* hears(void (Asker::*answer)()) { return VoidCallback::create(this, answer); }
    void yes() { note("yes"); }
    void no() { note("no"); }
    void closed() { note("closed"); }
    void ticked() { note("ticked"); }

    std::string heard;

private:
    void note(const char* answer)
    {
        heard += answer + std::to_string(PopupViewController::getInstance()->getCurrViewCount()) + " ";
    }
};
} // namespace

class YesNo : public Game
{
protected:
    static int open() { return PopupViewController::getInstance()->getCurrViewCount(); }
    Asker asker;
};

TEST_F(YesNo, EachWayOutHasItsOwnAnswer)
{
    const char* question = "Do you want to send all of your troops out and leave the city without defence?";
    const auto ask = [&]
    {
        // The three callbacks differ, so that a way out that called the wrong one, or two of them,
        // would show in the text.
        YesNoDialog* dialog = YesNoDialog::show(question, asker.hears(&Asker::yes), 0, false, asker.hears(&Asker::no));
        dialog->setCloseCallback(asker.hears(&Asker::closed));
        dialog->showCancelButton();
        return dialog;
    };
    auto* dialog = ask();
    pass(100ms);
    picture("YesNoDialog");
    touch({320, 700}); // on the text
    EXPECT_EQ(open(), 1);
    touch(node(dialog, "m_btnOk"));
    touch(node(ask(), "m_btnCancel"));
    ask();
    touch({320, 1100});
    EXPECT_EQ(open(), 0);
    // The 0 tells that yes is called when the dialog no longer counts as open; no and closed come
    // while it still does.
    EXPECT_EQ(asker.heard, "yes0 no1 closed1 ");
}

TEST_F(YesNo, TheCheckBoxOpensTicked)
{
    auto* dialog = YesNoDialog::show("Spend the gold?", asker.hears(&Asker::yes), 120, false, nullptr,
                                     asker.hears(&Asker::ticked));
    EXPECT_TRUE(node(dialog, "m_noticeSpr")->isVisible());
    pass(100ms);
    picture("YesNoDialog-price");
    press(dialog, "onClickNoticeBtn");
    EXPECT_FALSE(node(dialog, "m_noticeSpr")->isVisible());
    // The first call comes from within show, before the dialog is counted, and tells the box's
    // first state; the second comes from the press.
    EXPECT_EQ(asker.heard, "ticked0 ticked1 ");
}

TEST_F(YesNo, ThePriceOfTimeFallsUntilTheDialogCloses)
{
    auto* dialog = YesNoDialog::showTime("Finish the building at once?", nullptr, 30, "Finish", false, 60, 10);
    auto* price = node<CCLabelQJ>(dialog, "m_goldNum");
    // 30 seconds at 10 gold for 60 seconds cost 5. With about 15 left the price is 2.5 and shows
    // as 3, and with one or two left it still shows as 1, so parts are rounded up.
    EXPECT_STREQ(price->getString(), "5");
    pass(100ms);
    picture("YesNoDialog-time");
    pass(15s);
    EXPECT_STREQ(price->getString(), "3");
    pass(13s);
    EXPECT_STREQ(price->getString(), "1");
    EXPECT_STREQ(node<CCLabelQJ>(dialog, "m_timeLabel")->getString(), "Time left: 00:00:01");
    pass(2s);
    EXPECT_EQ(open(), 0);
}

TEST_F(YesNo, LongTextsScrollAndModeratorsPickATime)
{
    std::string text;
    for (int i = 0; i < 30; ++i)
        text += "Server news, line " + std::to_string(i) + ". ";
    YesNoDialog::showVariableTitle(text, nullptr, "OK", false, 75);
    pass(100ms);
    picture("YesNoDialog-long");
    YesNoDialog::show("Mute this player?")->showMuteTimeNode();
    pass(100ms);
    picture("YesNoDialog-mute");
    EXPECT_EQ(YesNoDialog::getBannedTime(3), 14400);
    EXPECT_EQ(YesNoDialog::getBannedTime(4), 0);
}

/*
 * Checks the yes-or-no dialog in all its kinds: what it shows, which callback each way out calls,
 * and when it ignores input. `Asker` supplies the callbacks and writes each answer into `heard`
 * together with the number of popups still open, so one string proves both the order of answers
 * and whether the dialog closed before or after calling. Further tests cover dialogs that call
 * back into the popup controller, questions held back by the chat window, and prices that change
 * while a dialog is open.
 */
#include "view/popup/dialogs/YesNoDialog.h"
#include "Ext/ChatService/ChatServiceGlintbox.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "controller/PopupViewController.h"
#include "controller/SceneController.h"
#include "engine/action/CallActions.h"
#include "kit/BackKey.h"
#include "kit/Game.h"
#include "kit/Hesitation.h"
#include "kit/Shown.h"
#include "model/GlobalData.h"
#include "view/popup/dialogs/TipsView.h"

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
    /** Closes everything, the dialog that calls included, and asks something else. */
    void askAgain()
    {
        // The dialog that is calling gets removed in the middle of its own callback, and must
        // survive that.
        PopupViewController::getInstance()->removeAllPopupView();
        YesNoDialog::show("Really?");
    }

    std::string heard;

private:
    // "yes0" means that the dialog had already closed when the Yes came, "no1" that it was still
    // open.
    void note(const char* answer)
    {
        heard += answer + std::to_string(PopupViewController::getInstance()->getCurrViewCount()) + " ";
    }
};
} // namespace

class YesNo : public Game
{
protected:
    void SetUp() override
    {
        Game::SetUp();
        SceneController::getInstance()->currentSceneId = SceneController::sceneCity;
    }
    void TearDown() override
    {
        // These flags outlive the test. If one stayed set, the dialogs of later tests would be
        // held back.
        ChatServiceGlintbox::isChatShowing = ChatServiceGlintbox::isForumShowing = false;
        Game::TearDown();
    }
    using Game::open;
    static int open() { return PopupViewController::getInstance()->getCurrViewCount(); }
    Asker asker;
};

TEST_F(YesNo, EveryKindShowsAndEndsWithAYesAndWithTheBackKey)
{
    using Callback = VoidCallback*;
    const char* question = "Do you want to do this now?";
    // `heard` is what a press on OK and then the back key bring together. For "plain" that is a
    // Yes after closing and a No while still open. Kinds with "yes0 " alone say nothing on the
    // back key. The "function" kind runs before closing, hence "yes1 ", and it holds the callback
    // itself because it is called long after this lambda has returned.
    const struct
    {
        const char* kind;
        std::function<YesNoDialog*(Callback yes, Callback no)> show;
        const char* heard;
    } cases[] = {
        {"plain", [&](Callback yes, Callback no) { return YesNoDialog::show(question, yes, 0, false, no); },
         "yes0 no1 "},
        {"function",
         [&](Callback yes, Callback)
         { return YesNoDialog::show(question, [yes = CCSafeObject<VoidCallback>(yes)] { yes->execute(); }); },
         "yes1 "},
        {"one button",
         [&](Callback yes, Callback) { return YesNoDialog::showYesDialog(question, false, yes); }, "yes0 "},
        {"time",
         [&](Callback yes, Callback) { return YesNoDialog::showTime(question, yes, 5000, "Finish", true); },
         "yes0 "},
        {"resources",
         [&](Callback yes, Callback)
         { return YesNoDialog::showResCost(question, yes, "Build", false, 12500, 3); },
         "yes0 "},
        {"described time",
         [&](Callback, Callback) { return YesNoDialog::showTimeWithDes(question, "Shield: ", 5000); }, ""},
        {"queue",
         [&](Callback yes, Callback) {
             return YesNoDialog::showQueueConfirm(question, yes, "Castle:", "Wall:", 5000, 9000, "Finish",
                                                  120);
         },
         "yes0 "},
        {"go to the queue",
         [&](Callback yes, Callback) { return YesNoDialog::showQueueGoto(question, yes, "Go there", 5000); },
         "yes0 "},
        {"march", [&](Callback yes, Callback no) { return YesNoDialog::marchAlertShow(question, yes, no); },
         "yes0 no1 "},
        {"lottery",
         [&](Callback yes, Callback no)
         { return YesNoDialog::lotteryShow(question, yes, 0, true, no, nullptr, "2500", "ui_gold.png"); },
         "yes0 no1 "},
        {"title",
         [&](Callback yes, Callback) { return YesNoDialog::showVariableTitle(question, yes, "Sell"); },
         "yes0 "},
        {"gold",
         [&](Callback yes, Callback)
         { return YesNoDialog::showButtonAndGold(question, yes, "Buy", 1250, "Ends in 2 h"); },
         "yes0 "},
        {"price",
         [&](Callback yes, Callback)
         { return YesNoDialog::showButtonAndPriceType(question, yes, "Buy", 6, 1234567); },
         "yes0 "},
        {"alliance", [&](Callback, Callback) { return YesNoDialog::showAllianceConfirm(question, "Look"); },
         ""},
        {"close all",
         [&](Callback, Callback) { return YesNoDialog::showConfirmCloseAllView(question, "OK"); }, ""},
        {"quit", [&](Callback yes, Callback) { return YesNoDialog::showQuitDialog(yes); }, "yes0 "},
    };
    for (const auto& each : cases)
    {
        SCOPED_TRACE(each.kind);
        asker.heard.clear();
        const auto ask = [&] { return each.show(asker.hears(&Asker::yes), asker.hears(&Asker::no)); };
        // The safe pointer keeps the dialog alive past its closing.
        CCSafeObject<YesNoDialog> dialog = ask();
        ASSERT_TRUE(dialog);
        EXPECT_EQ(top(), dialog);
        frame();
        picture(std::string("YesNoDialog ") + each.kind);
        // Comparing with a `std::string` compares the letters; two plain pointers would only
        // compare addresses.
        const int opened = each.kind == std::string("alliance") ? 1 : 0; // the alliance's panel
        press(dialog, "keyPressedBtnOk");
        EXPECT_EQ(open(), opened);
        // Removes the alliance's panel, so that the second dialog opens on an empty screen.
        // `heard` is not cleared here, as it collects both rounds.
        closeAll();
        dialog = ask();
        pressBackKey();
        EXPECT_EQ(open(), 0);
        EXPECT_EQ(asker.heard, each.heard);
        closeAll();
    }
}

TEST_F(YesNo, ACallbackMayCloseItsDialogAndAskAgain)
{
    // The four ways out: OK, the back key, a tap beside it, and closing by itself after a while.
    const std::function<void(YesNoDialog*)> answers[] = {
        [this](YesNoDialog* dialog) { press(dialog, "keyPressedBtnOk"); },
        [](YesNoDialog*) { pressBackKey(); },
        [this](YesNoDialog*) {
            touch({320, 1100});
        },
        [this](YesNoDialog* dialog)
        {
            dialog->setUpAutoClose();
            pass(2s);
        },
    };
    for (const auto& answer : answers)
    {
        // The same callback serves as Yes, No and close, so whichever way out is taken ends in
        // `askAgain`.
        VoidCallback* again = asker.hears(&Asker::askAgain);
        YesNoDialog* dialog = YesNoDialog::show("Sure?", again, 0, false, again);
        dialog->setCloseCallback(again);
        answer(dialog);
        // Only the new question may be left. If the old dialog went on to close the top popup
        // after its callback, it would take away the new one and leave 0.
        EXPECT_EQ(open(), 1);
        closeAll();
    }
    // The kind that takes a function is checked the same way, by calling the button's handler
    // directly.
    YesNoDialog::show("Sure?", [this] { asker.askAgain(); })->keypressedBtnOk(nullptr, 0);
    EXPECT_EQ(open(), 1);
}

TEST_F(YesNo, ANoMayLeaveItOpenAndAYesMayCloseEverything)
{
    // Lies under the question, so that the count of 2 below shows that both are still open.
    open<TipsView>("Below", 1);
    YesNoDialog* dialog = YesNoDialog::show("Sure?");
    // The back key counts as a No here. The No leaves the dialog open, but its button can be used
    // only once.
    dialog->setCloseOnNoButton(false);
    dialog->setDisableWhenTouched(true);
    dialog->showCancelButton();
    pressBackKey();
    EXPECT_EQ(open(), 2);
    EXPECT_FALSE(isEnabled(dialog, "m_btnCancel"));
    // A third popup joins the two, and its OK has to close all three.
    press(YesNoDialog::showConfirmCloseAllView("You left the alliance.", "OK"), "keyPressedBtnOk");
    EXPECT_EQ(open(), 0);
}

TEST_F(YesNo, TheLatestQuestionWaitsForTheChatWindow)
{
    bool& isChatShowing = ChatServiceGlintbox::isChatShowing;
    isChatShowing = true;
    // While the chat is open, these calls return null instead of a dialog. The alliance's hint is
    // not kept for later; the plain question is, and it also closes the chat.
    EXPECT_FALSE(YesNoDialog::showAllianceConfirm("A hint instead", "OK"));
    EXPECT_FALSE(YesNoDialog::showYesDialog("First"));
    EXPECT_FALSE(isChatShowing) << "it has been closed";
    // The call before has cleared the flag, so it is set again for the second question.
    isChatShowing = true;
    EXPECT_FALSE(YesNoDialog::showVariableTitle("Second", asker.hears(&Asker::yes), "Leave", true, 30));
    pass(100ms);
    // One popup, not two: the second question has replaced the first while waiting.
    ASSERT_EQ(open(), 1);
    touch({320, 1100}); // closing is a Yes here
    EXPECT_EQ(asker.heard, "yes1 ");

    // With the forum flag set as well, the question does not appear even after the chat flag is
    // cleared.
    ChatServiceGlintbox::isChatShowing = ChatServiceGlintbox::isForumShowing = true;
    EXPECT_FALSE(YesNoDialog::showYesDialog("Nobody sees this"));
    ChatServiceGlintbox::isChatShowing = false;
    pass(100ms);
    EXPECT_EQ(open(), 0);
}

TEST_F(YesNo, EachWayOutHasItsOwnAnswer)
{
    const char* question = "Do you want to send all of your troops out and leave the city without defence?";
    // Gives the dialog a separate callback for each way out, so that `heard` tells them apart.
    const auto ask = [&]
    {
        YesNoDialog* dialog =
            YesNoDialog::show(question, asker.hears(&Asker::yes), 0, false, asker.hears(&Asker::no));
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
    YesNoDialog::showVariableTitle(question, asker.hears(&Asker::yes), "Leave", true);
    pressBackKey(); // a No that nobody waits for
    EXPECT_EQ(open(), 0);
    ask();
    pressBackKey();
    // In order: OK, Cancel, the tap beside it and the back key. The back key answers like Cancel,
    // and only the tap reaches the close callback. The dialog in between, which has no callback
    // for a No, adds nothing.
    EXPECT_EQ(asker.heard, "yes0 no1 closed1 no1 ");
}

TEST_F(YesNo, ATapThatComesBeforeItCanBeReadIsNoAnswer)
{
    const Point spot(320, 300); // where its button appears
    const Point elsewhere(320, 900);
    // The moment of each tap is what counts here, so nothing may run before it.
    beforeTouch = nullptr;
    // An earlier tap at the same spot or elsewhere must make no difference to the waiting time.
    for (const Point& tapped : {spot, elsewhere})
    {
        touch(tapped);
        auto* question = YesNoDialog::show("Buy it for 40 gold?", asker.hears(&Asker::yes), 40);
        // Moves the dialog until the middle of its button lies on `spot`. A button at (320, 450)
        // needs a shift of (0, -150).
        question->setPosition(question->getPosition() + spot - middleOf(node(question, "m_btnOk")));
        pass(200ms);
        touch(spot);
        // 200 ms after opening, the tap is ignored and the question stays. At 500 ms the same tap
        // is taken as a Yes.
        EXPECT_EQ(top(), question);
        pass(300ms);
        touch(spot);
        EXPECT_EQ(open(), 0);
        pass(1s);
    }
    EXPECT_EQ(asker.heard, "yes0 yes0 ");
}

TEST_F(YesNo, NorIsTheBackKey)
{
    beforeTouch = nullptr;
    YesNoDialog::show("There is no connection.", asker.hears(&Asker::yes), 0, false,
                      asker.hears(&Asker::no)); // which would end the game
    // The back key has to wait as well: it is ignored at 300 ms and answers at 500 ms.
    pass(300ms);
    pressBackKey();
    EXPECT_EQ(asker.heard, "");
    EXPECT_EQ(open(), 1);
    pass(200ms);
    pressBackKey();
    EXPECT_EQ(asker.heard, "no1 ");
    EXPECT_EQ(open(), 0);
}

TEST_F(YesNo, ADoubleTapThatPaysNothingIsTwoTaps)
{
    const Point beside(320, 1100);
    // Two hints lie on top of each other. Each tap must close exactly one, so the second may not
    // be swallowed as part of the first.
    for (const char* text : {"Below", "Above"})
        PopupViewController::getInstance()->addPopupView(TipsView::create(text, 1));
    touch(beside);
    EXPECT_EQ(open(), 1);
    touch(beside);
    EXPECT_EQ(open(), 0);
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
    // The callback is first called while the dialog is being made, before it counts as open,
    // because the box starts ticked. The second call comes from the click.
    EXPECT_EQ(asker.heard, "ticked0 ticked1 ");
}

TEST_F(YesNo, ThePriceOfTimeFallsUntilTheDialogCloses)
{
    // 60 seconds cost 10 gold, so 30 seconds cost 5. With about 15 left the share is 2.5 and shows
    // as 3. The last second still costs 1, although its share is only 0.17.
    auto* dialog =
        YesNoDialog::showTime("Finish the building at once?", nullptr, 30, "Finish", false, 60, 10);
    auto* price = node<CCLabelQJ>(dialog, "m_goldNum");
    EXPECT_STREQ(price->getString(), "5");
    pass(100ms);
    picture("YesNoDialog-time");
    pass(15s);
    EXPECT_STREQ(price->getString(), "3");
    pass(13s);
    EXPECT_STREQ(price->getString(), "1");
    EXPECT_EQ(text(dialog, "m_timeLabel"), "Time left: 00:00:01");
    // Once the time has run out there is nothing left to pay for, and the dialog closes without an
    // answer.
    pass(2s);
    EXPECT_EQ(open(), 0);
}

TEST_F(YesNo, TheLastMinutesAreFree)
{
    GlobalData::shared()->freeSpeedUpTime = 300;
    // Starts 2 seconds above the free limit of 300, at 302 / 600 of 100 gold, shown as 50. After
    // 2.1 seconds the limit is reached.
    auto* dialog =
        YesNoDialog::showTime("Finish the building at once?", nullptr, 302, "Finish", true, 600, 100);
    EXPECT_EQ(text(dialog, "m_goldNum"), "50");
    const float above = node(dialog, "m_btnText")->getPositionY();
    pass(2100ms);
    EXPECT_EQ(text(dialog, "m_btnText"), "Free");
    // Without the price under it, the button's text moves down by 14.
    EXPECT_EQ(node(dialog, "m_btnText")->getPositionY(), above - 14);
    EXPECT_FALSE(node(dialog, "m_goldIcon")->isVisible());
}

TEST_F(YesNo, WhatADrawCostsStandsBesideItsPicture)
{
    for (const char* cost : {"5", "2,147,483,647", "Get more diamonds here"})
    {
        for (const bool isCentred : {false, true})
        {
            SCOPED_TRACE(cost);
            auto* dialog = YesNoDialog::lotteryShow("Draw?", nullptr, 0, isCentred, nullptr, nullptr, cost,
                                                    "ui_gold.png");
            auto* label = node<CCLabelQJ>(dialog, "m_goldNum");
            const Rect icon = node(dialog, "m_goldIcon")->boundingBox();
            // The label's box counts from the label, so its position is added to get both edges
            // into the button's coordinates.
            const float left = label->getPositionX() + label->boundingBox().minX();
            const float right = label->getPositionX() + label->boundingBox().maxX();
            // Positions count from the button's middle, so its edges lie at plus and minus half
            // its width. Even the longest text has to stay between them, to the right of the
            // picture.
            const float halfButton = node(dialog, "m_btnOk")->getContentSize().width / 2;
            EXPECT_GE(left, icon.maxX());
            EXPECT_GT(icon.minX(), -halfButton);
            EXPECT_LT(right, halfButton);
            dialog->closeSelf();
        }
    }
}

TEST_F(YesNo, AYesPaysThePriceOnTheButtonForTheThingThatWasAskedAbout)
{
    bool isStill = true;
    int price = 20;
    std::vector<int> paid;
    // The dialog keeps references to these locals and reads them while it is open, so a change
    // made by the test counts from the dialog's next look. `costs` takes one function that gives
    // the price and one that receives what is paid.
    const auto ask = [&]
    {
        return YesNoDialog::showButtonAndGold("Cool the egg?", asker.hears(&Asker::yes), "Cool", price, "")
            ->about([&] { return isStill; })
            ->costs([&] { return price; }, [&](int gold) { paid.push_back(gold); });
    };
    auto* dialog = ask();
    // The price falls after the button was drawn. A press at once still pays the 20 that the
    // player read, not 15.
    price = 15;
    press(dialog, "keyPressedBtnOk");
    dialog = ask();
    price = 0;
    const float abovePrice = node(dialog, "m_btnText")->getPositionY();
    pass(1100ms);
    EXPECT_EQ(text(dialog, "m_btnText"), "Free");
    EXPECT_FALSE(node(dialog, "m_goldIcon")->isVisible());
    // After having been free, the dialog must return to a price: the picture, the text and its
    // height come back with the next second.
    price = 7;
    pass(1100ms);
    EXPECT_EQ(text(dialog, "m_btnText") + text(dialog, "m_goldNum"), "Cool7");
    EXPECT_EQ(node(dialog, "m_btnText")->getPositionY(), abovePrice);
    press(dialog, "keyPressedBtnOk");
    EXPECT_EQ(paid, (std::vector{20, 7}));
    EXPECT_EQ(asker.heard, "yes0 yes0 ");

    dialog = ask();
    // The thing is gone, but the dialog has not noticed yet. The press has to look once more and
    // then closes without a payment or a Yes.
    isStill = false;
    press(dialog, "keyPressedBtnOk"); // before its next second
    EXPECT_EQ(open(), 0);
    isStill = true;
    // Without a press, the dialog finds out at its next second and closes by itself.
    ask();
    isStill = false;
    pass(1100ms);
    EXPECT_EQ(open(), 0);
    EXPECT_EQ(paid.size(), 2u);
    EXPECT_EQ(asker.heard, "yes0 yes0 ");
}

TEST_F(YesNo, LongTextsScrollAndModeratorsPickATime)
{
    std::string text;
    for (int i = 0; i < 30; ++i)
        text += "Server news, line " + std::to_string(i) + ". ";
    // Thirty sentences do not fit on the dialog at once, so the picture shows it with a text that
    // scrolls.
    YesNoDialog::showVariableTitle(text, nullptr, "OK", false, 75);
    pass(100ms);
    picture("YesNoDialog-long");
    auto* mute = YesNoDialog::show("Mute this player?");
    mute->showMuteTimeNode();
    pass(100ms);
    picture("YesNoDialog-mute");
    // Choosing a box moves the mark to it. The index that picks the length gives 14400 for 3,
    // while 4 gives 0.
    touch(node(mute, "m_box3"));
    EXPECT_EQ(node(mute, "m_selectSpr")->getPosition(), Point(-207, 98));
    EXPECT_EQ(YesNoDialog::getBannedTime(3), 14400);
    EXPECT_EQ(YesNoDialog::getBannedTime(4), 0);
}

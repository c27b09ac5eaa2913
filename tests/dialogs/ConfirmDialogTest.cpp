/*
 * Checks the dialogs that offer to buy missing resources for gold: what they list, which ways out
 * pay, and where the button for collecting leads. `ask` opens one with `Opener` as the target, and
 * `Opener` counts how often the purchase was confirmed. The collecting button leaves the popups,
 * and for a new player it also starts a short guide to the fields.
 */
#include "Ext/GUI/CCLabelQJ.h"
#include "controller/GuideController.h"
#include "controller/PopupViewController.h"
#include "engine/control/Button.h"
#include "kit/Player.h"
#include "model/FunBuildInfo.h"
#include "scene/cropscene/ImperialScene.h"
#include "view/popup/dialogs/ConfirmDialogView.h"
#include "view/popup/dialogs/ConfirmLackSilverView.h"

namespace
{
/** The view that opens the dialog. */
class Opener : public RefObject
{
public:
    void buy() { ++bought; }
    int bought = 0;
};
} // namespace

class ConfirmDialog : public Game
{
protected:
    ConfirmDialogView* ask(int food, int wood, int iron, int stone, int money)
    {
        return open<ConfirmDialogView>(food, wood, iron, stone, money, 1250, &opener, &Opener::buy);
    }
    // This overload would hide the templates of the base class, which is why they are brought back
    // with a using declaration.
    static int open() { return PopupViewController::getInstance()->getCurrViewCount(); }
    using Game::open;

    Opener opener;
};

TEST_F(ConfirmDialog, ShowsWhatIsMissingAndItsPrice)
{
    auto* view = ask(500, 0, 0, 20000, 0);
    // Each missing resource adds a picture and a label, so two resources make four children; those
    // with 0 are left out. Stone comes before food whatever the order of the arguments, and the
    // second pair stands 65 further right.
    const auto& missing = node(view, "m_resNode")->getChildren();
    ASSERT_EQ(missing.size(), 4u);
    EXPECT_EQ(missing[0]->getPosition(), Point(0, 0));
    EXPECT_STREQ(static_cast<CCLabelQJ*>(missing[1])->getString(), "20.0K");
    EXPECT_EQ(missing[2]->getPosition(), Point(65, 0));
    EXPECT_STREQ(static_cast<CCLabelQJ*>(missing[3])->getString(), "500");
    EXPECT_EQ(text(view, "m_useGoldTxt"), "1250");
}

TEST_F(ConfirmDialog, OnlyOkBuys)
{
    // A tap beside the dialog and the Cancel button both close it without calling `Opener`.
    ask(1, 2, 3, 4, 5);
    touch({320, 600}); // on the dialog, but on no button
    EXPECT_EQ(open(), 1);
    touch({320, 1100});
    EXPECT_EQ(open(), 0);
    press(ask(1, 0, 0, 0, 0), "keyPressedBtnCancel");
    EXPECT_EQ(open(), 0);
    EXPECT_EQ(opener.bought, 0);

    auto* steel = open<ConfirmLackSilverView>(300, 40, &opener, &Opener::buy, "Steel is short.", "Forge");
    ASSERT_EQ(node(steel, "m_resNode")->getChildrenCount(), 2);
    EXPECT_EQ(node(steel, "m_resNode")->getChildren()[1]->getPosition(), Point(67, -40));
    press(steel, "keyPressedBtnOk");
    EXPECT_EQ(opener.bought, 1);
    EXPECT_EQ(open(), 0);
}

TEST_F(ConfirmDialog, WhoCollectsInsteadLeavesAllPopups)
{
    // Two dialogs lie on top of each other, so closing only the upper one would not be enough.
    ask(1, 0, 0, 0, 0);
    press(ask(1, 0, 0, 0, 0), "keyPressedBtnGo");
    pass(200ms);
    EXPECT_EQ(open(), 0);
}

TEST_F(Player, WhoCollectsForTheFirstTimeIsShownTheFields)
{
    meansToDiffer(); // of the castle
    record(400000000).level = 4;
    const auto step = [] { return GuideController::share()->getCurGuideID(); };
    const auto collect = [this]
    {
        // The callback may be null here, because this way out never confirms a purchase.
        tap(open<ConfirmDialogView>(1, 0, 0, 0, 0, 10, nullptr, nullptr), "m_btnGo");
        pass(3s);
    };
    collect();
    EXPECT_EQ(step(), "3400120") << "somebody speaks";
    // The field has to lie within the 640 by 1136 screen, which shows that the view has moved to
    // it.
    const Point field = city()->getBuildById(26)->convertToWorldSpace({});
    EXPECT_TRUE(Rect(0, 0, 640, 1136).containsPoint(field)) << field.x << " " << field.y;
    picture("ConfirmDialog-fields");
    // The guide may end in fewer than three taps; the limit keeps one that hangs from looping
    // forever.
    for (int taps = 0; taps < 3 && !step().empty(); ++taps)
    {
        touch({320, 500});
        pass(1s);
    }
    EXPECT_EQ(step(), "");
    // The second time no guide may start, as it has been seen already.
    collect();
    EXPECT_EQ(step(), "");
}

TEST_F(ConfirmDialog, AViewWorksWithoutANodeThatItsLayoutLacks)
{
    // The expected message is announced before the empty binding is used. Calls through it must do
    // no harm, yet it still tests as false.
    expectLog("a node is missing in a layout");
    Bound<CCLabelQJ> lacking;
    lacking->setString("nobody reads this");
    EXPECT_FALSE(lacking);
}

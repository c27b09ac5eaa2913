/*
 * Drives the controller that stacks popups: it opens, hides, slides and closes them, queues news
 * and tells the rest of the game about it. The fixture opens plain window-sized popups through
 * three helpers, while its ears collect the controller's notices in one list, in the order they
 * arrive. Tests compare the counts of shown and hidden popups, the one in front and those notices.
 * Many depend on time: a slide or zoom runs on until pass moves the clock, so where pass stands
 * decides whether a step falls within a movement or after it.
 */
#include "Ext/CCCommonUtils.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/CCModelLayerColor.h"
#include "Net/command/LogoutCommand.h"
#include "controller/DragonTurntableController.h"
#include "controller/PopupViewController.h"
#include "controller/SceneController.h"
#include "engine/action/Action.h"
#include "engine/director/Director.h"
#include "engine/draw/Texture.h"
#include "engine/draw/TextureCache.h"
#include "engine/platform/View.h"
#include "kit/BackKey.h"
#include "kit/Game.h"
#include "kit/OnTablet.h"
#include "view/popup/TrainDragon/DragonActionView.h"
#include "view/popup/hud/UIComponent.h"
#include "view/popup/lord/UserUpgradeView.h"

#include <functional>

namespace
{
/** Writes down each notice of one name. */
class Ear : public RefObject
{
public:
    // Keeps only the pointer and the reference, so both the name and the list must outlive the
    // ear.
    Ear(const char* name, std::vector<std::string>& heard) : m_name(name), m_heard(heard)
    {
        CCSafeNotificationCenter::sharedNotificationCenter()->addObserver(this, &Ear::hear, name);
    }
    // The observer was registered by its address, so it has to be taken out before that address
    // becomes invalid.
    ~Ear() override { CCSafeNotificationCenter::sharedNotificationCenter()->removeObserver(this, m_name); }

private:
    void hear(RefObject*) { m_heard.emplace_back(m_name); }

    const char* m_name;
    std::vector<std::string>& m_heard;
};

/** A popup that fills the window and can do something as it leaves. */
class Popup : public PopupBaseView
{
public:
    static Popup* create() { return createWith<Popup>(&Popup::init); }
    bool init() override
    {
        setContentSize(Director::shared()->getWinSize());
        return PopupBaseView::init();
    }
    void onExit() override
    {
        PopupBaseView::onExit();
        // The callback is taken out of the member before it runs. It may close further popups, and
        // so lead back here, without being run twice.
        if (whenLeaving)
            std::exchange(whenLeaving, nullptr)();
    }

    std::function<void()> whenLeaving;
};
} // namespace

class PopupStack : public Game
{
protected:
    void SetUp() override
    {
        Game::SetUp();
        stack = PopupViewController::getInstance();
    }
    // Hands over the notices since the last call and empties the list, so each comparison covers
    // only what the steps in between have caused. The list itself stays in place, as the ears
    // refer to it.
    std::vector<std::string> news() { return std::exchange(heard, {}); }
    Popup* dialog() { return open<Popup>(); }
    // Unlike a dialog, which lies over what is shown, a panel takes the place of the panel before
    // it. That one is hidden and waits to come back.
    Popup* panel() { return openPanel<Popup>(); }
    // Only starts the slide: a test has to pass 400ms itself to see it finished. A second call
    // during a slide fails the check here, because the controller then answers -1 instead of an
    // id.
    Popup* slide()
    {
        Popup* view = Popup::create();
        EXPECT_GT(stack->addPopupInViewWithAnim(view), 0);
        return view;
    }
    bool isShown(PopupBaseView* view) { return view->isRunning(); }

    PopupViewController* stack = nullptr;

private:
    std::vector<std::string> heard;
    // Has to stand below the list: members are built in the order of their declaration and
    // destroyed in reverse, so the list exists for as long as the ears write to it.
    const Ear ears[5] = {{PopupViewController::popupIn, heard},
                         {PopupViewController::popupOut, heard},
                         {PopupViewController::sceneChanged, heard},
                         {PopupViewController::allClosed, heard},
                         {PopupViewController::removeTemporaryBuilding, heard}};
};

TEST_F(PopupStack, HiddenPanelsComeBackTheLatestFirst)
{
    Popup* first = panel();
    // Noted before the panel is hidden, because it gets a new, greater id when it comes back.
    const int oldId = first->getViewID();
    Popup* second = panel();
    Popup* dialogAbove = dialog();
    Popup* third = panel();
    EXPECT_TRUE(isShown(third) && isShown(dialogAbove));
    // Shown are the third panel and the dialog above it; hidden are the first and second. The
    // dialog is not hidden by a panel that opens later, and it stays in front.
    EXPECT_EQ(stack->getCurrViewCount(), 2);
    EXPECT_EQ(stack->getGoBackViewCount(), 2);

    EXPECT_EQ(stack->getCurrentPopupView(), dialogAbove);
    // Going back closes the dialog alone. The result is -1 because no hidden panel returns; the
    // next call closes the third panel and yields the id of the second.
    EXPECT_EQ(stack->goBackPopupView(), -1);
    EXPECT_EQ(stack->getCurrentPopupView(), third);
    EXPECT_TRUE(isShown(third) && !isShown(second));

    const int id = stack->goBackPopupView();
    EXPECT_EQ(id, second->getViewID());
    EXPECT_TRUE(isShown(second) && !isShown(first));
    stack->goBackPopupView();
    EXPECT_TRUE(isShown(first));
    EXPECT_EQ(stack->getCurrentPopupView(), first);
    EXPECT_GT(first->getViewID(), oldId);
    EXPECT_EQ(first->getParent()->getParent(), SceneController::getInstance()->getLevelNode(2));

    EXPECT_EQ(stack->goBackPopupView(), -1);
    EXPECT_FALSE(stack->getCurrentPopupView());
}

TEST_F(PopupStack, TheBackKeyClosesTheDialogOnTopHoweverThePanelBelowItHasCome)
{
    SceneController::getInstance()->currentSceneId = SceneController::sceneCity;
    // Both ways end with a panel below a dialog, so the count is 2. Either the panel is added
    // after the dialog, or it is still sliding back when the dialog opens. The flag from getInFlag
    // tells them apart: false for the dialog, true for the panel, so the first press has to leave
    // the panel.
    for (const bool slidesBack : {false, true})
    {
        SCOPED_TRACE(slidesBack ? "it slides back" : "a late answer opens it");
        if (slidesBack)
        {
            slide();
            pass(400ms);
            slide();
            pass(400ms);
            stack->goBackPopupView();
        }
        dialog();
        if (!slidesBack)
            panel();
        ASSERT_EQ(stack->getCurrViewCount(), 2);
        EXPECT_FALSE(stack->getCurrentPopupView()->getInFlag());
        pressBackKey();
        ASSERT_EQ(stack->getCurrViewCount(), 1);
        EXPECT_TRUE(stack->getCurrentPopupView()->getInFlag());
        pressBackKey();
        EXPECT_EQ(stack->getCurrViewCount(), 0);
    }
}

TEST_F(PopupStack, APanelThatClosesItselfLeavesNoHiddenOneBehind)
{
    Popup* first = panel();
    Popup* second = panel();
    Popup* third = panel();
    // Closing itself has to do the same as going back: the panel hidden last returns, here the
    // second.
    third->closeSelf();
    EXPECT_EQ(stack->getCurrentPopupView(), second);
    EXPECT_TRUE(isShown(second));

    // Below a question, the panel comes when that has been answered.
    Popup* question = dialog();
    second->closeSelf();
    EXPECT_EQ(stack->getCurrentPopupView(), question);
    question->closeSelf();
    EXPECT_EQ(stack->getCurrentPopupView(), first);

    Popup* news = Popup::create();
    // False means that the popup was put in the queue, since a panel is open. It appears only when
    // that panel closes with no hidden one left to return, which shows that neither the second nor
    // the third was left behind.
    EXPECT_FALSE(stack->pushPop(news));
    first->closeSelf();
    EXPECT_EQ(stack->getCurrentPopupView(), news);
}

TEST_F(PopupStack, APanelThatWasCoveredWhileItOpenedReturnsToItsPlace)
{
    Popup* covered = Popup::create();
    stack->addPopupInView(covered);
    // Short enough to catch the panel on its way in. It is covered there, and after its return its
    // left edge still has to arrive at 0.
    pass(50ms);
    panel();
    stack->goBackPopupView();
    pass(500ms);
    EXPECT_NEAR(covered->convertToWorldSpace({}).x, 0, 1);
}

TEST_F(PopupStack, TheTitleBarNamesThePanelInFrontWhoeverChangedItMeanwhile)
{
    const auto shown = [] { return std::string(UIComponent::getInstance()->m_popupTitleName->getString()); };
    panel()->setTitleName("Sea monsters");
    Popup* question = dialog();
    question->setTitleName("");
    question->closeSelf();
    EXPECT_EQ(shown(), "Sea monsters");
    Popup* next = Popup::create();
    // A popup that has not been added yet must not change the bar; its title appears once
    // addPopupInView has put it in front.
    next->setTitleName("Bonuses");
    EXPECT_EQ(shown(), "Sea monsters");
    stack->addPopupInView(next);
    EXPECT_EQ(shown(), "Bonuses");
    stack->goBackPopupView();
    EXPECT_EQ(shown(), "Sea monsters");
    slide()->setTitleName("A letter");
    pass(400ms);
    stack->goBackPopupView();
    EXPECT_EQ(shown(), "Sea monsters");
}

TEST_F(PopupStack, TheGameHearsWhenItIsUncovered)
{
    news(); // of the start
    Popup* below = dialog();
    Popup* above = dialog();
    EXPECT_EQ(news(), (std::vector<std::string>{"popup_view_in", "popup_view_in"}));
    above->closeSelf();
    EXPECT_EQ(news(), std::vector<std::string>{"popup_view_out"});
    // With the last popup gone the game is uncovered, so three more notices come along with the
    // one for the closing, in exactly this order.
    below->closeSelf();
    EXPECT_EQ(news(), (std::vector<std::string>{"scene_changed", "popup_view_out", "msg_main_scence_goback",
                                                "msg_main_scence_remove_tmpbuild"}));
}

TEST_F(PopupStack, LoggingOutClosesShownAndHiddenPopups)
{
    CCSafeObject<Popup> hidden = panel();
    panel();
    news();
    stack->removeAllPopupView();
    EXPECT_EQ(stack->getGoBackViewCount(), 0);
    // The test's own pointer is the only one left, so the controller has let go of the hidden
    // panel too.
    EXPECT_EQ(hidden->retainCount(), 1u);
    EXPECT_EQ(news(),
              (std::vector<std::string>{"popup_view_out", "scene_changed", "msg_main_scence_remove_tmpbuild",
                                        "msg_main_scence_goback"}));
    // With nothing open, a second call must not announce anything again.
    stack->removeAllPopupView();
    EXPECT_TRUE(news().empty());
}

TEST_F(PopupStack, WhatWaitedForOnePlayerIsNotShownToTheNext)
{
    dialog();
    // The open dialog makes these three wait. If the queue outlived the reset, closing the dialog
    // could bring one of them up.
    for (int i = 0; i < 3; ++i)
        stack->pushPop(Popup::create());
    LogoutCommand::resetClient();
    EXPECT_EQ(stack->getCurrViewCount(), 0);
}

TEST_F(PopupStack, APopupMayCloseAndOpenOthersAsItLeaves)
{
    Popup* below = dialog();
    Popup* above = dialog();
    Popup* opened = nullptr;
    // Runs in the middle of the removal of the upper popup, and changes the stack under it: the
    // lower one goes and a new one comes. Only the new one may remain.
    above->whenLeaving = [&]
    {
        below->closeSelf();
        stack->addPopupView(opened = Popup::create());
    };
    above->closeSelf();
    EXPECT_EQ(stack->getCurrViewCount(), 1);
    EXPECT_EQ(stack->getCurrentPopupView(), opened);

    // The removal of all popups calls itself here through onExit, so it has to cope with a stack
    // that is emptied while it works through it.
    opened->whenLeaving = [&] { stack->removeAllPopupView(); };
    stack->removeAllPopupView();
    EXPECT_EQ(stack->getCurrViewCount(), 0);
}

TEST_F(PopupStack, PanelsSlideOverEachOtherAndBack)
{
    Popup* first = slide();
    pass(400ms);
    Popup* second = slide();
    EXPECT_EQ(stack->addPopupInViewWithAnim(Popup::create()), -1) << "one slide at a time";
    // Has no effect while the popup is still sliding in: it is there after the 400ms as well, and
    // the first has been hidden by then.
    second->closeSelf();
    EXPECT_TRUE(isShown(second));
    pass(400ms);
    EXPECT_FALSE(isShown(first));
    EXPECT_EQ(second->getPositionX(), 0);

    // Starts the slide back and returns at once, so the dialog opens during the movement. In the
    // end the first panel and the dialog are shown, which makes 2, and nothing is hidden.
    stack->goBackPopupView();
    Popup* message = dialog(); // half a second: the slide ends meanwhile
    EXPECT_TRUE(isShown(first) && isShown(message));
    EXPECT_EQ(stack->getCurrViewCount(), 2);
    EXPECT_EQ(stack->getGoBackViewCount(), 0);
    EXPECT_EQ(first->getPositionX(), 0);
}

using PopupStackOnTablet = OnTablet<PopupStack>;
TEST_F(PopupStackOnTablet, TheWindowIsAsWideAsThePopupOnTopNeeds)
{
    slide()->setIsHDPanel(true);
    pass(400ms);
    slide();
    // The width follows the new popup from the start of the slide, not from its end.
    EXPECT_FALSE(CCCommonUtils::getIsHDViewPort());
    pass(400ms);

    Popup* wide = Popup::create();
    wide->setIsHDPanel(true);
    stack->addPopupView(wide);
    // Closed before its zoom could end; the width has to go back to that of the narrow panel below
    // all the same.
    wide->closeSelf();
    EXPECT_FALSE(CCCommonUtils::getIsHDViewPort());

    stack->goBackPopupView();
    pass(400ms);
    EXPECT_TRUE(CCCommonUtils::getIsHDViewPort());
    stack->removeAllPopupView();
}

TEST_F(PopupStackOnTablet, NoTouchReachesWhatLiesBelowAPanelInATelephonesUnits)
{
    int reached = 0;
    auto* below = CCModelLayerColor::create();
    below->setTouchFunction([&](Touch*) { ++reached; });
    SceneController::getInstance()->getLevelNode(SceneController::levelScene)->addChild(below);
    const auto touchAll = [&]
    {
        // Read on each call, because the window's units change with the popup on top. The touches
        // are given as parts of its height, so they spread over the whole screen in either units.
        const Size window = Director::shared()->getWinSize();
        for (const float y : {0.1f, 0.4f, 0.6f, 0.9f})
            touch({window.width / 2, window.height * y});
        return std::exchange(reached, 0);
    };
    EXPECT_EQ(touchAll(), 4);
    Popup* narrow = Popup::create();
    narrow->setContentSize(Director::shared()->getWinSize()); // 640 wide by now
    stack->addPopupInView(narrow);
    pass(1s);
    EXPECT_EQ(touchAll(), 0);
}

TEST_F(PopupStackOnTablet, WhatLiesBelowAPopupKeepsItsSize)
{
    // Measures on the screen how wide a stretch of the node's own units is. Taking the difference
    // of two points removes the node's position. In the wide layout 1536 units cover 768 pixels,
    // 0.5 each; in a telephone's units 640 cover the same 768, 1.2 each.
    const auto pixels = [](const Node* node, float units)
    {
        const float width = node->convertToWorldSpace({units, 0}).x - node->convertToWorldSpace({}).x;
        return width * View::shared()->getScale();
    };
    const Node* city = SceneController::getInstance()->getLevelNode(SceneController::levelScene);
    const Node* hud = SceneController::getInstance()->getLevelNode(SceneController::levelHud);
    // Draws a frame before it measures. The check right after the narrow dialog closes does
    // without one, since the size must be right there immediately.
    const auto expectWidths = [&](const char* when)
    {
        frame();
        EXPECT_NEAR(pixels(city, 1536), 768, 1) << when;
        EXPECT_NEAR(pixels(hud, 1536), 768, 1) << when;
    };
    expectWidths("before");
    Popup* narrow = dialog();
    expectWidths("below a dialog in a telephone's units");
    narrow->closeSelf();
    EXPECT_NEAR(pixels(hud, 1536), 768, 1) << "at once, for what flies there from the dialog";

    // Tries both orders of wide and narrow. The lower dialog closes first, so the units have to
    // follow the one that remains and not the one that has just gone.
    for (const bool isLowerWide : {false, true})
    {
        Popup* lower = dialog();
        lower->setIsHDPanel(isLowerWide);
        Popup* upper = dialog();
        upper->setIsHDPanel(!isLowerWide);
        lower->closeSelf();
        expectWidths("when the lower of two dialogs has closed first");
        upper->closeSelf();
        expectWidths("when the upper one has followed");
    }

    const Popup* narrowPanel = panel();
    Popup* wide = Popup::create();
    wide->setIsHDPanel(true);
    stack->addPopupView(wide);
    pass(400ms);
    EXPECT_NEAR(pixels(narrowPanel, 640), 768, 1) << "below a wide dialog";
    const Point top = narrowPanel->convertToWorldSpace({0, narrowPanel->getContentSize().height});
    // The top edge is given in the wide units: 2048 of them at 0.5 pixels are 1024 pixels.
    EXPECT_NEAR(top.y, 2048, 4) << "where its zoom has ended meanwhile";
    wide->closeSelf();
    frame();
    EXPECT_NEAR(pixels(narrowPanel, 640), 768, 1);
    stack->removeAllPopupView();
    expectWidths("afterwards");
}

TEST_F(PopupStack, NothingStaysLockedWhenASlideIsCutShort)
{
    slide();
    pass(400ms);
    slide();
    // Falls within the second slide, which therefore never reaches its end. A dialog must still
    // open and close afterwards.
    stack->removeAllPopupView();
    dialog()->closeSelf();
    EXPECT_EQ(stack->getCurrViewCount(), 0);

    slide();
    pass(400ms);
    slide();
    pass(400ms);
    stack->goBackPopupView();
    // Opens while the first panel is sliding back. That one is hidden again, so one popup is shown
    // and one is waiting, and closing the new one brings it back.
    Popup* panelMeanwhile = panel();
    EXPECT_EQ(stack->getCurrViewCount(), 1);
    EXPECT_EQ(stack->getGoBackViewCount(), 1);
    panelMeanwhile->closeSelf();
    EXPECT_EQ(stack->getGoBackViewCount(), 0);
    stack->getCurrentPopupView()->closeSelf();
    EXPECT_FALSE(stack->getCurrentPopupView());
}

TEST_F(PopupStack, NewsWaitForAnEmptyScreenAndANewLevelComesFirst)
{
    EXPECT_TRUE(stack->pushPop(Popup::create())) << "nothing is open: the caller shows it";
    Popup* open = dialog();
    Popup* news = Popup::create();
    // Pushed after the news but shown before it: its type puts it ahead in the queue.
    PopupBaseView* level = createWith<UserUpgradeView>(&PopupBaseView::init);
    EXPECT_FALSE(stack->pushPop(news));
    EXPECT_FALSE(stack->pushPop(level));
    open->closeSelf();
    EXPECT_EQ(stack->getCurrentPopupView(), level);
    EXPECT_EQ(stack->getCurrViewCount(), 1);

    stack->m_canShowPushPop = false; // the tutorial points at something
    level->closeSelf();
    EXPECT_FALSE(stack->getCurrentPopupView());
    stack->m_canShowPushPop = true;
    stack->showPushPop();
    EXPECT_EQ(stack->getCurrentPopupView(), news);
}

TEST_F(PopupStack, ADragonsActionIsGivenUpOnlyAfterAYes)
{
    DragonTurntableController::getInstance()->m_giveUpUuid = "dragon";
    const auto openAction = [&]
    {
        PopupBaseView* view = createWith<DragonActionView>(&PopupBaseView::init);
        stack->addPopupInView(view);
        // Does not close the view yet but puts a question over it, so two popups are open when
        // this returns.
        view->closeSelf();
        return view;
    };
    PopupBaseView* action = openAction();
    // A no closes only the question. The action stays open and no command goes to the server.
    press(stack->getCurrentPopupView(), "keyPressedBtnCancel");
    EXPECT_EQ(stack->getCurrentPopupView(), action);
    EXPECT_TRUE(server.sent("mydragon.op.giveup").empty());

    action->closeSelf();
    press(stack->getCurrentPopupView(), "keyPressedBtnOk");
    EXPECT_EQ(stack->getCurrViewCount(), 0);
    ASSERT_EQ(server.sent("mydragon.op.giveup").size(), 1u);
    EXPECT_EQ(server.sent("mydragon.op.giveup")[0]["uuid"], "dragon");
    openAction();
    EXPECT_EQ(stack->getCurrViewCount(), 2) << "it asks again";
}

TEST_F(PopupStack, TexturesThatNothingUsesGoOnceAfterTheLastRemoval)
{
    const auto isCached = [] { return TextureCache::shared()->textureForKey("unused") != nullptr; };
    Popup* views[] = {dialog(), dialog()};
    // Nothing but the cache holds this texture once the autorelease pool has let go of it, so it
    // counts as unused.
    TextureCache::shared()->addTexture(autoreleased(new Texture), "unused");
    views[0]->closeSelf();
    pass(80ms);
    views[1]->closeSelf();
    pass(80ms);
    // 160ms after the first removal but only 80ms after the second, so the wait starts anew with
    // each. After 50ms more, 130ms after the last removal, the texture is gone.
    EXPECT_TRUE(isCached());
    pass(50ms);
    EXPECT_FALSE(isCached());
}

TEST_F(PopupStack, ItKnowsWhereAFingerLeftTheScreen)
{
    drag({100, 200}, {300, 400});
    EXPECT_EQ(stack->getTouchPoint(), Point(300, 400));
}

// The popup itself

TEST_F(PopupStack, APopupZoomsInAndStaysWhereItWas)
{
    Popup* view = Popup::create();
    int opened = 0;
    stack->addPopupView(view, true);
    view->setAniCompleteCallback([&] { ++opened; });
    EXPECT_FALSE(view->isAniComplete());
    pass(300ms);
    EXPECT_TRUE(view->isAniComplete());
    EXPECT_EQ(opened, 1);
    EXPECT_EQ(view->convertToWorldSpace({}), Point(0, 0));
    // The zoom is over by now, so a callback set this late is called at once, with no need for
    // time to pass.
    view->setAniCompleteCallback([&] { ++opened; });
    EXPECT_EQ(opened, 2);
}

TEST_F(PopupStack, WhatLiesBehindAPopupIsOutOfReach)
{
    int touches = 0;
    Popup* below = dialog();
    below->setModelLayerTouchCallback([&](Touch*) { ++touches; });
    Popup* above = Popup::create();
    above->setContentSize({300, 200});
    stack->addPopupView(above);
    // The same point is touched again after the upper popup has closed, so only that popup can
    // make the difference between 0 and 1.
    touch({50, 50});
    EXPECT_EQ(touches, 0);
    above->closeSelf();
    touch({50, 50});
    EXPECT_EQ(touches, 1);
}

TEST_F(PopupStack, APopupOfTheShellsMailListWaitsForIt)
{
    Popup* mail = dialog();
    news();
    stack->removePopupView(mail, true, true);
    EXPECT_TRUE(isShown(mail));
    // The popup leaves the count immediately, although its view is still running. The two notices
    // are sent at this point too, and within the 900ms below the view has left its layer.
    EXPECT_EQ(stack->getCurrViewCount(), 0);
    EXPECT_EQ(news(),
              (std::vector<std::string>{"msg_main_scence_goback", "msg_main_scence_remove_tmpbuild"}));
    pass(900ms);
    EXPECT_EQ(SceneController::getInstance()->getCurrentLayerByLevel(4)->getChildrenCount(), 0);
}

/*
 * Presses the back key in the city, over popups, during a change of scene and on the map, and
 * checks what is open or shown afterwards. In the BackKey tests, pressBack gives the game half a
 * second after each press, so that they look at a settled screen.
 */
#include "controller/GameController.h"
#include "controller/SceneController.h"
#include "engine/input/TouchDispatcher.h"
#include "kit/Find.h"
#include "kit/OnMap.h"
#include "kit/Player.h"
#include "scene/cropscene/ImperialScene.h"
#include "scene/cropscene/ShownCity.h"
#include "scene/world/NewBaseTileInfo.h"
#include "view/popup/dialogs/TipsView.h"
#include "view/popup/dialogs/YesNoDialog.h"
#include "view/popup/mail/MailPopUpView.h"

class BackKey : public Player
{
protected:
    void pressBack()
    {
        KeyDispatcher::shared()->backClicked();
        pass(500ms);
    }
};

TEST_F(BackKey, AsksInTheCityWhetherToLeaveAlsoOverAnOpenRing)
{
    constexpr int academy = 403000003;
    tapPlace(academy);
    ASSERT_TRUE(city()->isListShow());
    pressBack();
    EXPECT_TRUE(top<YesNoDialog>());
    // The second press closes the question itself, without leaving the game.
    pressBack();
    EXPECT_EQ(popups(), 0);
}

TEST_F(BackKey, ClosesTheTopPopupAndBringsBackWhatTheLastOneHasHidden)
{
    auto* mails = openPanel<MailPopUpView>(0);
    pass(1s);
    // The second panel hides the first, so closing it with the key has to bring the first one
    // back.
    auto* written = openPanel<MailPopUpView>(0);
    pass(1s);
    open<TipsView>("Every soldier eats.", 0);
    GameController::getInstance()->showWaitInterface(); // it keeps no player in
    pressBack();
    EXPECT_EQ(top(), written);
    GameController::getInstance()->removeWaitInterface();
    pressBack();
    EXPECT_EQ(top(), mails);
    pressBack();
    EXPECT_EQ(popups(), 0);
}

TEST_F(BackKey, DoesNothingBehindTheGateBetweenScenes)
{
    SceneController::getInstance()->gotoScene(SceneController::sceneWorld);
    pressBack();
    EXPECT_EQ(popups(), 0) << "it asks whether to leave the game";
    // Lets the change of scene finish before the test ends.
    await(shownMap);
}

TEST_F(OnMap, TheBackKeyLeadsHomeAlsoOverAnOpenRing)
{
    tapTile(farm);
    ASSERT_TRUE(findIn<NewBaseTileInfo>(map()));
    KeyDispatcher::shared()->backClicked();
    await(shownCity);
}

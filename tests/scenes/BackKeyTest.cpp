#include "controller/GameController.h"
#include "controller/SceneController.h"
#include "engine/input/TouchDispatcher.h"
#include "engine/node/Scene.h"
#include "kit/Find.h"
#include "kit/OnMap.h"
#include "kit/Player.h"
#include "scene/cropscene/HelperBtnView.h"
#include "scene/cropscene/ImperialScene.h"
#include "scene/world/NewBaseTileInfo.h"
#include "view/popup/dialogs/TipsView.h"
#include "view/popup/dialogs/YesNoDialog.h"
#include "view/popup/hud/UIComponent.h"

class BackKey : public Player
{
protected:
    void pressBack()
    {
        KeyDispatcher::shared()->backClicked();
        pass(500ms);
    }
};

TEST_F(BackKey, ClosesWhatIsOpenInTheCityBeforeItAsksToLeave)
{
    constexpr int academy = 403000003;
    tapPlace(academy);
    ASSERT_TRUE(city()->isListShow());
    pressBack();
    EXPECT_FALSE(city()->isListShow());
    UIComponent::getInstance()->showDownList();
    pass(1s);
    pressBack();
    EXPECT_EQ(popups(), 0);
    UIComponent::getInstance()->onShowHelperView();
    ASSERT_TRUE(findIn<HelperBtnView>(scene())->isVisible());
    pressBack();
    EXPECT_FALSE(findIn<HelperBtnView>(scene())->isVisible());
    pressBack();
    EXPECT_TRUE(top<YesNoDialog>());
    pressBack();
    EXPECT_EQ(popups(), 0);
}

TEST_F(BackKey, DoesNothingBehindAWaitSignOrTheGateBetweenScenes)
{
    open<TipsView>("Every soldier eats.", 0);
    GameController::getInstance()->showWaitInterface();
    pressBack();
    EXPECT_EQ(popups(), 1);
    GameController::getInstance()->removeWaitInterface();
    pressBack();
    EXPECT_EQ(popups(), 0);

    SceneController::getInstance()->gotoScene(SceneController::sceneWorld);
    pressBack();
    EXPECT_EQ(popups(), 0) << "it asks whether to leave the game";
    await([] { return SceneController::getInstance()->currentSceneId == SceneController::sceneWorld; });
}

TEST_F(OnMap, TheBackKeyClosesARingBeforeItLeadsHome)
{
    tapTile(farm);
    ASSERT_TRUE(findIn<NewBaseTileInfo>(map()));
    KeyDispatcher::shared()->backClicked();
    pass(1s);
    ASSERT_TRUE(map());
    EXPECT_FALSE(findIn<NewBaseTileInfo>(map()));
    KeyDispatcher::shared()->backClicked();
    await([] { return SceneController::getInstance()->currentSceneId == SceneController::sceneCity; });
}

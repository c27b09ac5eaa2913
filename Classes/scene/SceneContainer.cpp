#include "scene/SceneContainer.h"

#include "engine/action/CallActions.h"
#include "engine/draw/TextureCache.h"
#include "engine/input/TouchDispatcher.h"

#include "controller/GameController.h"
#include "controller/PopupViewController.h"
#include "controller/SceneController.h"
#include "model/GlobalData.h"
#include "scene/SceneTransition.h"
#include "scene/cropscene/ImperialScene.h"
#include "scene/dragon/DragonScene.h"
#include "scene/world/WorldMapView.h"
#include "view/popup/PopupBaseView.h"
#include "view/popup/chat/ChatView.h"
#include "view/popup/dialogs/WaitInterface.h"
#include "view/popup/dialogs/YesNoDialog.h"
#include "view/popup/hud/UIComponent.h"
#include "view/popup/mail/MailDialogView.h"

#include <algorithm>

/** A building's ring, or the list below the portrait. */
static bool closeMenus()
{
    ImperialScene* city = SceneController::getInstance()->getImperialScene();
    DragonScene* valley = DragonScene::current();
    UIComponent* hud = UIComponent::getInstance();
    return (city && city->closeRing()) || (valley && valley->closeRing()) || (hud && hud->closeDownList());
}

SceneContainer* SceneContainer::create()
{
    return createWith<SceneContainer>(&SceneContainer::init);
}

bool SceneContainer::init()
{
    if (!Scene::init())
        return false;
    for (int level = 0; level < SceneController::levelCount; ++level)
    {
        auto* node = Node::create();
        node->setContentSize(getContentSize());
        addChild(node, 0, level);
    }
    SceneController::getInstance()->sceneContainer = this;
    TextureCache::shared()->setUseDownloadedTextures(true);
    return true;
}

void SceneContainer::onEnter()
{
    Scene::onEnter();
    KeyDispatcher::shared()->addDelegate(this);
}

void SceneContainer::onExit()
{
    KeyDispatcher::shared()->removeDelegate(this);
    Scene::onExit();
}

void SceneContainer::keyBackClicked()
{
    const int scene = SceneController::getInstance()->currentSceneId;
    if (scene == SceneController::sceneLoading || isBlocked())
        return;
    if (PopupBaseView* popup = PopupViewController::getInstance()->getCurrentPopupView())
        closePopup(popup);
    else
        leaveScene(scene);
}

/** By what takes all touches, too: the gate between two scenes, or a wait sign over everything. */
bool SceneContainer::isBlocked() const
{
    return std::ranges::any_of(
        getChildren(), [](Node* child)
        { return dynamic_cast<SceneTransition*>(child) || dynamic_cast<WaitInterface*>(child); });
}

void SceneContainer::leaveScene(int scene)
{
    if (closeMenus())
        return;
    switch (scene)
    {
    case SceneController::sceneCity:
        if (GlobalData::shared()->needLogout())
            GameController::getInstance()->platformQuit();
        else
            YesNoDialog::showQuitDialog(
                VoidCallback::create(GameController::getInstance(), &GameController::quitGame));
        break;
    case 3:
    case 4:
    case SceneController::scenePve:
    case 7:
    case 8:
    case 9:
        SceneController::getInstance()->gotoScene(SceneController::sceneCity, false, true, -1, MapType::none);
        break;
    case SceneController::sceneWorld:
        if (auto* map = WorldMapView::instance())
            map->clearPopupView();
        break;
    case SceneController::sceneDragonValley:
        if (auto* valley = DragonScene::instance())
            valley->leaveDragonScene();
        break;
    default:
        break;
    }
}

void SceneContainer::closePopup(PopupBaseView* popup)
{
    if (dynamic_cast<ChatView*>(popup) || dynamic_cast<MailDialogView*>(popup))
    {
        // The keyboard is open: the first press only closes it.
        if (getPositionY() != 0)
        {
            setPositionY(0);
            return;
        }
        SceneController::getInstance()->getCurrentLayerByLevel(SceneController::levelPanel)->setPositionY(0);
    }
    popup->pressBack();
}

#include "scene/SceneContainer.h"

#include "engine/action/CallActions.h"
#include "engine/control/ControlEvent.h"
#include "engine/draw/TextureCache.h"
#include "engine/input/TouchDispatcher.h"

#include "controller/GameController.h"
#include "controller/PopupViewController.h"
#include "controller/SceneController.h"
#include "model/GlobalData.h"
#include "scene/dragon/DragonScene.h"
#include "scene/world/WorldMapView.h"
#include "view/popup/PopupBaseView.h"
#include "view/popup/chat/ChatView.h"
#include "view/popup/dialogs/YesNoDialog.h"
#include "view/popup/mail/MailDialogView.h"

SceneContainer* SceneContainer::create()
{
    return createWith<SceneContainer>(&SceneContainer::init);
}

bool SceneContainer::init()
{
    Scene::init();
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
    if (scene == SceneController::sceneLoading)
        return;
    if (PopupBaseView* popup = PopupViewController::getInstance()->getCurrentPopupView())
        closePopup(popup);
    else
        leaveScene(scene);
}

void SceneContainer::leaveScene(int scene)
{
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
    auto* popups = PopupViewController::getInstance();
    if (auto* dialog = dynamic_cast<YesNoDialog*>(popup))
    {
        dialog->keypressedBtnCancel(nullptr, ControlEvent::touchUpInside);
        return;
    }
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
    if (popups->getCurrViewCount() > 1)
        popups->removePopupView(popup);
    else
        popups->goBackPopupView(nullptr);
}

/*
 * Builds the level nodes, decides for each frame whether the scene needs drawing, and answers the
 * back key. visit first sets the scales of the levels and then draws; the renderer reports whether
 * the panels covered the scene, and that answer, kept in m_isSceneHidden, decides how the next
 * frame starts. A back press goes to the open popup, or else to the current scene, and is dropped
 * while loading or between two scenes.
 */
#include "scene/SceneContainer.h"

#include "engine/action/CallActions.h"
#include "engine/director/Director.h"
#include "engine/draw/Renderer.h"
#include "engine/draw/TextureCache.h"
#include "engine/input/TouchDispatcher.h"

#include "Ext/Everyday.h"
#include "controller/GameController.h"
#include "controller/PopupViewController.h"
#include "controller/SceneController.h"
#include "model/GlobalData.h"
#include "scene/LastScreen.h"
#include "scene/SceneTransition.h"
#include "scene/dragon/DragonScene.h"
#include "scene/world/WorldMapView.h"
#include "view/popup/PopupBaseView.h"
#include "view/popup/dialogs/YesNoDialog.h"
#include "view/shapes/Draft.h"

#include <algorithm>

namespace
{
/** The lowest of those that may hide the scene. */
class PanelLevel : public Node
{
    void visit() override
    {
        // Must come before the children draw, because endCover in visitAndLook is asked about what
        // is drawn from here on.
        Renderer::shared()->beginCover();
        Node::visit();
    }
};
} // namespace

SceneContainer* SceneContainer::create()
{
    return createWith<SceneContainer>(&SceneContainer::init);
}

bool SceneContainer::init()
{
    Scene::init();
    for (int level = 0; level < SceneController::levelCount; ++level)
    {
        Node* node = level == SceneController::levelPanel ? new PanelLevel : new Node;
        node->setContentSize(getContentSize());
        // Every level has z-order 0, so the order of adding stacks them; the tag is the level's
        // number, by which getChildByTag finds it later.
        addChild(node, 0, level);
        // The parent keeps the node now; this gives back the reference from new.
        node->release();
    }
    // Set after the loop, so that whoever finds the container here finds its levels too.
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

/** Whether panels and what lies above them hide the scene. */
bool SceneContainer::visitAndLook()
{
    Scene::visit();
    return Renderer::shared()->endCover();
}

void SceneContainer::keepSizes()
{
    // The loops overwrite it, so the last popup among the children wins; it stays null when there
    // is none.
    const PopupBaseView* panel = nullptr;
    for (const Node* layer : getChildByTag(SceneController::levelPanel)->getChildren())
        for (const Node* child : layer->getChildren())
            if (const auto* popup = dynamic_cast<const PopupBaseView*>(child))
                panel = popup;

    const bool isCovered = PopupViewController::getInstance()->getCurrentPopupView();
    const float window = Director::shared()->getWinSize().width;
    const auto fit = [&](int level, bool isWide)
    {
        // In a window 640 wide, a wide level gets 640 / 1536, about 0.42, and a narrow one 640 /
        // 640 = 1. Without a popup the scale is 1 again.
        const float scale = isCovered ? window / (isWide ? 1536 : 640) : 1;
        Node* node = getChildByTag(level);
        if (node->getScale() != scale && isHD()) // asked last: on a tablet it writes to the log
            node->setScale(scale);
    };
    fit(SceneController::levelScene, true);
    fit(SceneController::levelWorldOverlay, true);
    // The display's title bar belongs to the panel.
    const bool isPanelWide = !panel || panel->getIsHDPanel();
    // With no popup found in the panel level, both of these count as wide.
    fit(SceneController::levelPanel, isPanelWide);
    fit(SceneController::levelHud, isPanelWide);
}

void SceneContainer::visit()
{
    keepSizes();
    // A drawing that does not go to the screen gets all levels and leaves m_isSceneHidden alone.
    if (!Renderer::shared()->isOnScreen())
        return Scene::visit();
    // The last frame was covered, so this one is tried without the scene and the world overlay,
    // which saves drawing them.
    if (m_isSceneHidden)
    {
        const auto showScene = [this](bool isVisible)
        {
            for (const int level : {SceneController::levelScene, SceneController::levelWorldOverlay})
                getChildByTag(level)->setVisible(isVisible);
        };
        showScene(false);
        m_isSceneHidden = visitAndLook();
        // Made visible again at once: the two levels are hidden only while drawing, and the second
        // pass below needs them.
        showScene(true);
        if (m_isSceneHidden)
            return;
        // The panel has gone or shows something through: the same frame once more, with the scene.
        Renderer::shared()->restartFrame();
    }
    m_isSceneHidden = visitAndLook();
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

/** By what stands between two scenes. */
bool SceneContainer::isBlocked() const
{
    return std::ranges::any_of(
        getChildren(), [](Node* child)
        { return dynamic_cast<SceneTransition*>(child) || dynamic_cast<LastScreen*>(child); });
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
    // With the container lifted to 300, the first press sets it to 0 and keeps the popup; the
    // second finds 0, resets the panel layer and closes the popup.
    if (popup->liftsScene())
    {
        // The keyboard is open: the first press only closes it.
        if (getPositionY() != 0)
        {
            setPositionY(0);
            return;
        }
        SceneController::getInstance()->getCurrentLayerByLevel(SceneController::levelPanel)->setPositionY(0);
    }
    Draft::leavePage();
    popup->pressBack();
}

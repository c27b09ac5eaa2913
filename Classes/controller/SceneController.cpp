#include "controller/SceneController.h"

#include "engine/base/Log.h"
#include "model/GlobalData.h"
#include "scene/cropscene/ImperialScene.h"
#include "view/popup/UIComponent.h"

namespace
{
constexpr int saveTag = 1000;
constexpr int cleanUpTag = 2000;
} // namespace

SceneController* SceneController::getInstance()
{
    static SceneController* instance = nullptr;
    if (!instance)
        instance = new SceneController();
    else
        EXPECT_THAT_OR_LOG(instance->sceneContainer,
                           "SceneContainer should add to runningScene before using this");
    return instance;
}

Node* SceneController::getLevelNode(int level)
{
    return sceneContainer ? sceneContainer->getChildByTag(level) : nullptr;
}

Layer* SceneController::getCurrentLayerByLevel(int level)
{
    Node* node = getLevelNode(level);
    if (!node)
        return nullptr;
    if (node->getChildrenCount() == 0)
        node->addChild(Layer::create());
    return dynamic_cast<Layer*>(node->getChildren().front());
}

Layer* SceneController::getLayerByLevelAndSceneId(int level, int sceneId)
{
    auto saved = savedLayers[level].find(sceneId);
    return saved == savedLayers[level].end() ? nullptr : saved->second.getObject();
}

void SceneController::clearLayerByLevelAndSceneId(int level, int sceneId)
{
    Layer* layer = getCurrentLayerByLevel(level);
    if (layer && getSceneIdByTag(layer->getTag()) == sceneId)
        getLevelNode(level)->removeAllChildren(true);
    savedLayers[level].erase(sceneId);
}

Node* SceneController::addNodeByLevel(int z)
{
    Node* node = Node::create();
    if (sceneContainer)
        sceneContainer->addChild(node, z);
    return node;
}

void SceneController::setLayerTag(Layer* layer, int sceneId, bool save, bool cleanUp)
{
    EXPECT_THAT_OR_LOG(
        sceneId >= 0 && sceneId < saveTag,
        "Scene ID should bigger than -1 and smaller than saveTag , if it is not enough , enlarge "
        "saveTag and cleanUpTag!");
    layer->setTag(sceneId + (save ? saveTag : 0) + (cleanUp ? cleanUpTag : 0));
}

int SceneController::getSceneIdByTag(int tag)
{
    if (tag >= saveTag + cleanUpTag)
        return tag - saveTag - cleanUpTag;
    if (tag >= cleanUpTag)
        return tag - cleanUpTag;
    return tag >= saveTag ? tag - saveTag : tag;
}

bool SceneController::shouldCleanUpSceneByTag(int tag)
{
    return tag >= cleanUpTag;
}

bool SceneController::shouldSaveSceneByTag(int tag)
{
    return (tag >= saveTag && tag < cleanUpTag) || tag >= saveTag + cleanUpTag;
}

void SceneController::addGUI()
{
    Node* level = getLevelNode(levelHud);
    if (!level || level->getChildByTag(sceneHud + cleanUpTag))
        return;
    UIComponent* hud = UIComponent::getInstance();
    if (!hud)
        return;
    setLayerTag(hud, sceneHud, false, true);
    level->addChild(hud);
}

void SceneController::removeGUI()
{
    clearLayerByLevelAndSceneId(levelHud, sceneHud);
    UIComponent::purgeData();
}

ImperialScene* SceneController::getImperialScene()
{
    return dynamic_cast<ImperialScene*>(getCurrentLayerByLevel(levelScene));
}

void SceneController::onFlyOutPut(int buildKey, int value, int mode)
{
    ImperialScene* city = currentSceneId == sceneCity ? getImperialScene() : nullptr;
    if (city)
        city->onFlyOutPut(buildKey, value, mode);
}

void SceneController::gotoScene(int /*sceneId*/, bool /*save*/, bool /*cleanUp*/, int /*index*/,
                                MapType /*mapType*/)
{
    PENDING();
}

void SceneController::gotoLoading(bool /*force*/)
{
    PENDING();
}

bool SceneController::isGotoSelf(int sceneId, MapType /*mapType*/)
{
    PENDING();
    return sceneId == currentSceneId;
}

void SceneController::doLastSceneClear(int /*nextSceneId*/)
{
    PENDING();
}

void SceneController::loadSceneResource(int /*sceneId*/, bool /*save*/, bool /*cleanUp*/, bool /*animate*/,
                                        int /*index*/, MapType /*mapType*/)
{
    PENDING();
}

void SceneController::loadSceneResourceBack(RefObject* /*object*/)
{
    PENDING();
}

void SceneController::doSceneInit(int /*sceneId*/, bool /*save*/, bool /*cleanUp*/, bool /*animate*/,
                                  int /*index*/, MapType /*mapType*/)
{
    PENDING();
}

Layer* SceneController::createScene(int /*sceneId*/, int /*index*/, MapType /*mapType*/)
{
    PENDING();
    return nullptr;
}

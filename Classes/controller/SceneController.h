#pragma once

#include "Ext/CCSafeObject.h"
#include "engine/base/WeakNode.h"
#include "engine/draw/RenderTexture.h"
#include "engine/node/Layer.h"
#include "engine/node/Scene.h"
#include "model/MapType.h"

#include <map>

class ImperialScene;

/**
 * Puts scenes on the stage. One engine scene runs for ever; its eleven level nodes lie one above the other,
 * and level 0 carries the layer of the current scene.
 */
class SceneController : public RefObject
{
public:
    enum SceneId
    {
        sceneLoading = 0,
        sceneCity = 1,
        sceneBattle = 2,
        scenePve = 5,
        sceneHud = 6, // only in the tag of the HUD's layer
        sceneCityAgain = 10,
        sceneWorld = 11,
        sceneBattlefield = 12,
        sceneDragonValley = 13
    };

    enum Level
    {
        levelScene = 0,
        levelWorldOverlay = 1,
        levelPanel = 2, // full-screen panels
        levelHud = 3,
        levelPopup = 4, // and rewards that fly to the HUD
        levelNotice = 5,
        levelGuide = 6,
        levelTilePopup = 7,
        levelTalk = 8, // the tutorial's guide view and chat notices
        levelTouchCatcher = 9,
        levelSpare = 10,
        levelCount = 11
    };

    /** Notice, without an object: the new scene's layer is on its level. */
    static constexpr const char* sceneChangeFinish = "msgSceneChangeFinish";

    static SceneController* getInstance();
    virtual bool getMaincityCustom() { return maincityCustom; }
    virtual void setMaincityCustom(bool custom) { maincityCustom = custom; }

    // Switching
    /**
     * `index` is the tile at which the world map starts, -1 for none. Does nothing when that scene is current
     * or another switch runs.
     */
    void gotoScene(int sceneId, bool save = false, bool cleanUp = true, int index = -1,
                   MapType mapType = MapType::none);
    /** `force` builds it anew when it is already current. */
    void gotoLoading(bool force);
    bool isGotoSelf(int sceneId, MapType mapType);

    // The steps of a switch
    void doLastSceneClear(int nextSceneId);
    void loadSceneResource(int sceneId, bool save, bool cleanUp, bool animate, int index, MapType mapType);
    void loadSceneResourceBack(RefObject* object);
    void doSceneInit(int sceneId, bool save, bool cleanUp, bool animate, int index, MapType mapType);

    // Levels
    Node* getLevelNode(int level);
    /** The level's first child; made when the level is empty, null when that child is no layer. */
    Layer* getCurrentLayerByLevel(int level);
    /** A layer that was saved when its scene left, or null. */
    Layer* getLayerByLevelAndSceneId(int level, int sceneId);
    /** Empties the level when that scene is on it. */
    void clearLayerByLevelAndSceneId(int level, int sceneId);
    Node* addNodeByLevel(int z);

    // A scene layer's tag holds its scene id and what becomes of it when it leaves.
    void setLayerTag(Layer* layer, int sceneId, bool save, bool cleanUp);
    int getSceneIdByTag(int tag);
    bool shouldCleanUpSceneByTag(int tag);
    bool shouldSaveSceneByTag(int tag);

    // The HUD
    void addGUI();
    void removeGUI();

    // The city
    /** Null while another scene is shown. */
    ImperialScene* getImperialScene();
    /** What a building yielded flies up from it. */
    void onFlyOutPut(int buildKey, int value, int mode);
    void updateSubSceneBuild(int /*buildKey*/) {}
    void updateSubSceneBuildUI(int /*buildKey*/, double /*time*/) {}
    void updateSubSceneBuildPic(int /*buildKey*/, int /*state*/) {}
    void upBuildingFlyBall(int /*buildKey*/, int /*kind*/, bool /*show*/) {}
    void upAutoBtnState() {}
    void updateBuildings() {}
    bool curSceneIsCropScene() { return false; }

    /** Changes only when the new layer stands on level 0. */
    int currentSceneId = sceneLoading;
    /** The screen as it was before a move to another server; the loading scene shows it. */
    CCSafeObject<RenderTexture> switchSnapshot;
    /** Enters itself here. */
    WeakRef<Scene> sceneContainer;

private:
    struct SceneRequest
    {
        int sceneId = 0;
        bool save = false;
        bool cleanUp = false;
        bool animate = false;
        int index = 0;
        MapType mapType = MapType::none;
    };

    void buildScene(const SceneRequest& request);
    void stopWaitingForSheets();
    static Layer* createScene(int sceneId, int index, MapType mapType);

    std::map<int, CCSafeObject<Layer>> savedLayers[levelCount]; // by scene id
    SceneRequest pendingSceneLoad;                              // waits for its sprite sheets
    bool maincityCustom = false;                                // the city's skin changed
};

#pragma once

#include "Ext/ParticleBatches.h"
#include "engine/layout/LayoutOwner.h"
#include "scene/cropscene/CameraScene.h"

#include <map>
#include <string>
#include <vector>

class CCLabelBatchNode;
class DragonBuild;
class DragonBuildBtnsView;

class ParticleSystem;
class Touch;

/**
 * The dragon valley: a small sister of the city, with 59 slots under the same camera. A building is meant by
 * its key, an empty place by its slot.
 *
 * Its bodies: DragonScene.cpp creation and life, DragonSceneCamera.cpp camera and touch,
 * DragonSceneBuildings.cpp what becomes of the slots, DragonSceneEffects.cpp weather, guidance and what flies
 * up.
 */
class DragonScene : public CameraScene, public LayoutOwner
{
public:
    static constexpr int slotCount = 59;
    static constexpr int valleyWidth = 3565;
    static constexpr int valleyHeight = 2040;

    static DragonScene* create();
    /** Null while there is none. */
    static DragonScene* instance();
    /** Null while another scene is shown. */
    static DragonScene* current();
    DragonScene();
    ~DragonScene() override;
    bool init() override;
    void onEnter() override;
    void onExit() override;
    /** Back to the city. */
    void leaveDragonScene();
    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;

    // Camera. The anchor types tell where on the screen places come to lie.
    void onMoveToPos(float x, float y, int anchorType, float duration, float scale, bool bound) override;
    /** The highest of a type, or a slot. The flag has no effect. */
    void onMoveToBuild(int typeOrSlot, bool unused) override;
    void onMoveToBuildAndOpen(int keyOrSlot, int anchorType, float duration, bool bound);
    /** Moves the camera to the building and points at it. */
    void onMoveToBuildAndPlay(int keyOrSlot, bool stay = false);
    void moveMapToPosition(RefObject* place);

    // What the viewport tells
    using ITouchDelegate::onSingleTouchBegin;
    using ITouchDelegate::onSingleTouchEnd;
    void onSingleTouchBegin(Touch* touch) override;
    void onSingleTouchEnd(Touch* touch) override;

    // Buildings
    void onShowBtnsView(int x, int y, int buildKey);
    /** Shows it anew, as its record says. */
    void onUpgradeNewBuild(int buildKey);
    /** A free slot near this one, or -1. */
    int findCanBuildTile(int slot);
    // What the tutorial points at; null when it is not there. The camera stays on what was found.
    Node* getBuildById(int typeOrSlot);
    Node* getBuildNameById(int type, const std::string& name);
    int onOpenBuild(int value) { return value; }
    void refreashTile() {}

    // Quests point at buildings
    void checkTileGlow(RefObject* unused);
    void makeCanPlayArrowPoint();
    void playWatchGlow() { addWatchGlow(11001); }
    void addParticleToBatch(ParticleSystem* particle);

    // What flies up from a building
    void flyBall(int buildKey, int mode, bool unused);
    void onFlyTroopParticle(int x, int y, int kind);
    void onFlyOutPut(int buildKey, int amount, int flag);
    void flyOutPut(int buildKey, Node* node, int index);
    void flyOutPutEnd(Node* node);
    void makeFlyMc(int kind, Node* node);

private:
    const std::vector<Notice>& notices() const override;

    Attention attentionRow() const override { return {"dragon_building", "5020000"}; }
    BuildNode* nodeOnSlot(int slot) const override;
    BuildNode* nodeOfBuilding(int buildKey) const override;
    Point sunPlace() const override { return {3570, 2040}; }

    // Life
    void createLayers();
    void loadValley();
    void createCamera();
    void buildingCallBack(RefObject* unused);
    void onUpdateInfo();
    void startGuide(float unused);
    void onEnterFrame(float seconds);

    // Slots
    Node* slotNode(int slot) const;
    DragonBuild* buildingAt(int slot) const;
    DragonBuild* nodeOf(int buildKey) const;
    DragonBuild* find(int keyOrSlot) const;
    bool isMissing(int buildKey) const;
    void placeBuilding(int buildKey);
    void settleBuilding(DragonBuild* building, int buildKey);
    void placeTile(int slot);
    void clearSlot(int slot);

    // Camera and touch
    void lookAt(const Point& place);
    int buildingUnder(Touch* touch) const;
    void tapBuilding(Touch* touch);

    // What the tick of the buildings tells, by their keys
    void onGetInitDirChange(RefObject* key);
    void onGetBuildInitEnd(RefObject* key);
    void onGetBuildChangeEnd(RefObject* key);
    void onGetBuildUpingEndEnd(RefObject* key);
    void onGetBuildCreateErr(RefObject* key);
    void onGetBuildUpingErrEnd(RefObject* key);
    void onGetBuildNormalErrEnd(RefObject* key);
    void onGetBuildCancelOthEnd(RefObject* key);
    void onGetBuildCanShowState(RefObject* key);
    void onGetBuildSetTime(RefObject* key);
    void onGetBuildNormalIng(RefObject* key);
    void onOpenNewBuild(RefObject* unused);
    void unLockTile(RefObject* /*unused*/) {}
    void onFinishMoveBuild(RefObject* /*unused*/) {}
    void onCreateBuild(int buildKey) override;

    // Weather, guidance and gains
    void checkDayTime(bool unused);
    void stepWeather();
    void guideEnd(RefObject* unused);
    void retGuideEnd(float unused);
    void clearGuideState(float /*unused*/) { m_guideEndZoom = false; }
    void playFlyTroopParticle(float unused);

    CCSafeObject<Node> m_slots[slotCount];
    std::map<int, DragonBuild*> m_buildItems; // by building key
    std::map<int, Node*> m_slotBatchNodes;
    CCSafeObject<CCLabelBatchNode> m_nameBatchNode;
    CCSafeObject<Layer> m_particleLayer;
    CCSafeObject<Layer> m_effectLayer;
    CCSafeObject<Layer> m_bubbleLayer;
    CCSafeObject<Layer> m_btnLayer;
    CCSafeObject<Node> m_tileGlowNode;
    CCSafeObject<DragonBuildBtnsView> m_buildBtnsView;
    ParticleBatches m_particleBatches;

    int m_curTouchBuildId = -1; // a slot
    bool m_buildingsReady = false;
    int m_readyTicks = 0;
    int m_tickCount = 0;
    int m_unreadCount = 0;
};

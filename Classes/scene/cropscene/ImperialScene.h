#pragma once

#include "engine/layout/LayoutOwner.h"
#include "engine/node/Layer.h"

#include <string>

class AnimationManager;
class CCBatchNode;
class FunBuild;
class RefObject;
class SpeBuild;
class Touch;

/** The player's city. A building is meant by its key, an empty place by its slot. */
class ImperialScene : public Layer, public LayoutOwner // takes the touches of the viewport
{
public:
    // Notices, without an object
    static constexpr const char* savePosition = "msg_main_scence_savePos";
    static constexpr const char* goBack = "msg_main_scence_goback";
    static constexpr const char* updateSoldierEffect = "UPDATE_SOLDIER_EFFECT";

    static ImperialScene* create();

    virtual AnimationManager* getAnimationManager();
    virtual void setAnimationManager(AnimationManager* manager);

    // Camera. The anchor types tell where on the screen the place comes to lie; 0 is the middle.
    void setUnMoveScence(bool locked);
    bool getUnMoveScence();
    void onMoveToPos(float x, float y, int anchorType, float duration, float scale, bool bound);
    void onMoveToPosCenter(float x, float y, float duration);
    void onMoveToBuildAndOpen(int buildKey, int anchorType, float duration, bool bound, bool open);
    void onMoveToBuildAndPlay(int buildKey, bool hand, int upgrade, int upgradeKey);
    void onMoveToSpeBuildAndPlay(int id, bool hand);
    void onMoveToBigTile(int zoneId);
    /** The place where the next move ends becomes the one to return to. */
    void setEndMoveSavePos(bool save);
    /** The window's point of a point in the city. */
    Point onGetSceenPt(float x, float y);
    void hideFlyArrow(float unused = 0);

    // Buildings
    /** The node of the highest one, or null. */
    FunBuild* getFunBuildByType(int type);
    FunBuild* getFunBuildById(int buildKey);
    SpeBuild* getSpeBuildById(int id);
    /** The tutorial's target on a building or its ring, or null. */
    Node* getBuildNameById(int buildKey, const std::string& name);
    Point getTileCenterPos(int buildKey);
    /** A free slot near this one. */
    int findCanBuildTile(int slot);
    void showTmpBuild(int slot, int type);
    void hideTmpBuild(int slot);
    void clickWorkshop(int buildKey);
    void updateMonthCardState();
    void onRemoveSpeBuild();
    void removeTileGlow();
    void addAllianceShip(bool atPier);
    bool speedUPHandShow();
    void onShowTalkView(RefObject* object);
    void onEnterFrame(float seconds);

    // Selection and rings
    /** As if the building was tapped. */
    void showBuildBtns(int buildKey);
    void onShowBtnsView(int x, int y, int buildKey, float scale);
    void onShowSpeBtnsView(int x, int y, int id);
    bool isShowBtnView(int buildKey);
    void hideAllBuildBtnTips();
    void stopShadow(int buildKey);
    void onResetLastBuildId();

    // Scenes of the tutorial
    void playGuideTroopsReturn();
    void makeCanPlayArrowPoint();
    void moveToWatchTowerCrash();
    void showBackupTroopCartoon();
    void troopsEnterCity();
    void callForZombie(float unused = 0);
    void showBuildGuideEffect(int id);
    void hideBuildGuideEffect();
    void showAlarmLight(const Point& point);

    // What flies up from a building
    void onFlyOutPut(int buildKey, int value, int mode);
    void onFlyClickTxt(int buildKey, const std::string& text);
    void onFlyOutPutZombie(Node* zombie, int buildType, int value);
    void onFlyOutPutZombieToBuild(Node* zombie, int slot, int buildType, int value);
    void flyBall(int buildKey, int mode, bool unused);
    void onFlyTroopParticle(int x, int y, int kind);
    void onPlayMoveTroops(int buildKey);

    // Tapping to speed up. -1 is none.
    int getCurQuickTouchId();
    int getLastTouchBuildId();
    int getShowListBuildId();
    bool isListShow();
    void showSpeedUpNode();
    void hideSpeedUpNode();
    void showResSpeedUp();
    void refreshQueueNode(int qid);
    void refreshResSpeedUp();
    void doTouchSpeedUp(Touch* touch);
    void showSpeedUpTouchEffect(const Point& point);

    // The city's skin
    /** Null when the skin has no picture. */
    CCBatchNode* createCustomBatchLayer(const std::string& name);
    void removeCustomBatchLayer();
};

#pragma once

#include "engine/layout/LayoutOwner.h"
#include "engine/node/Layer.h"

#include <string>

class AnimationManager;
class FunBuild;
class RefObject;

/** The player's city. A building is meant by its key, an empty place by its slot. */
class ImperialScene : public Layer, public LayoutOwner // takes the touches of the viewport
{
public:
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

    // Buildings
    /** The node of the highest one, or null. */
    FunBuild* getFunBuildByType(int type);
    void removeTileGlow();
    void addAllianceShip(bool atPier);
    bool speedUPHandShow();
    void onShowTalkView(RefObject* object);
    void onEnterFrame(float seconds);

    // What flies up from a building
    void onFlyOutPut(int buildKey, int value, int mode);
    void onFlyClickTxt(int buildKey, const std::string& text);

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

    // The city's skin
    void createCustomBatchLayer(const std::string& name);
    void removeCustomBatchLayer();
};

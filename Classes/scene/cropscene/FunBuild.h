#pragma once

#include "engine/node/Node.h"

#include <string>

class CCLabelBatchNode;
class FunBuildInfo;
class Touch;

/** A building or an empty place of the city. */
class FunBuild : public Node
{
public:
    /** A key makes a building, a slot an empty place. */
    static FunBuild* create(int buildKey, CCLabelBatchNode* labels);
    bool initFunBuild(int buildKey, CCLabelBatchNode* labels);

    // Its place in the city's layers and batches
    void setNamePos(int x, int y, Node* effectLayer, Node* bubbleLayer, Node* lockBatch, Node* buildBatch,
                    int zOrder, Node* blendBatch);
    void setTileBatch(int x, int y, Node* buildBatch, int zOrder);
    /** Takes back what it has put there. */
    void onBuildDelete();
    void hideBuilding(bool visible);
    void changeBg();
    void showTmpBuild(int type);
    void hideTmpBuild();

    /** Null for an empty place. */
    FunBuildInfo* getBuildInfo();
    float getBuildSprScale();
    Node* getTouchNode();
    /** The slot in move mode, or -1. */
    int getCurPos();

    // Taps
    bool ccTouchBegan(Touch* touch);
    void ccTouchEnded(Touch* touch);
    bool touchInTouchNode(Touch* touch);
    void onSetClickType();
    void onClickThis(float unused = 0);
    void showFunList();
    void showFunListDelay(float unused = 0);
    void showBuildBtnsViewForGuide();
    void clickState();
    void playShadow();
    void stopShadow();
    void setGary();
    void setWhite();
    /** False after it has told the player why not. */
    bool isUnlockThis();
    Node* getGuideNode(const std::string& name);

    // Work, state bubble and idle bubble
    /** 0 closes the time bar. */
    void setTime(int secondsLeft, bool force);
    void onPlayUpEnd(bool afterMove);
    void onUpdateUpIcon(float unused = 0);
    void refreshArrSprite(float unused = 0);
    void canShowState();
    void addFunBuildState();
    void removeFunBuildState();
    void hideFreeState(bool hide);
    void removeFreeState(int type);
    void delayShowFreeState(float seconds);
    bool getShowFreeState();
    void setShowFreeState(bool show);
    void addDragonCDBar(int endTime);
    void showFixBubble();

    // Looks
    void canPlayAttackAni();
    void checkIncreasedStatus();
    void showGlowEff();
    void hideGlowEff();
    void onOpenLock();
    void unLockDrills(RefObject* unused = nullptr);
    void doGhostBuildAnimation(RefObject* unused = nullptr);
    void ifShowCommand(bool show);
    void setCommanderAvataor(int type, const std::string& pic, int withEffect);
    void checkChangeAvataor(int endTime);
    void showTouchBeganSpeedUpAct();
    void showTouchEndSpeedUpAct();
    /** Where the bar for tapping goes: above and below the picture. */
    void setSpeedUpNodePoint(Point& top, Point& bottom);

    // What flies up
    void flyTxt(const std::string& text, Node* parent);
    void onFlyClickTxt(const std::string& text, Node* parent);
    void onFlyOutPut(float unused = 0);
    void onFlyOutPutByValue(int value);

    // The place it takes, in the city's units
    int m_width = 0;
    int m_height = 0;
    int m_touchPriority = 0; // set by the city
};

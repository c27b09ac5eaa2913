#pragma once

#include "scene/cropscene/BuildNode.h"

class DragonBuildState;
class DragonScene;
class Touch;

/**
 * A building or an empty place of the dragon valley. Its layout is only a template: what it draws is handed
 * over to the valley's layers and batches when it gets its place, and taken back by `onBuildDelete`.
 */
class DragonBuild : public BuildNode
{
public:
    /** A key makes a building, a slot an empty place. */
    static DragonBuild* create(int buildKey, CCLabelBatchNode* labels);
    /** Again when a place gets its building. */
    bool initDragonBuild(int buildKey, CCLabelBatchNode* labels);
    static DragonBuild* createTmpBuild(int type, int x, int y, Node* slotBatch, int zOrder,
                                       Node* sharedBatch);
    bool initTmpBuild(int type, int x, int y, Node* slotBatch, int zOrder, Node* sharedBatch);
    DragonBuild();
    ~DragonBuild() override;

    // Its place in the valley's layers and batches. The slot's batch stands at the slot, a shared one at the
    // origin.
    void setTileBatch(int x, int y, Node* slotBatch, int zOrder);
    void setNamePos(int x, int y, Node* effectLayer, Node* bubbleLayer, Node* slotBatch, int zOrder,
                    Node* sharedBatch);
    void onBuildDelete() override;
    bool isEmptyPlace() const { return isPlace(); }

    // Taps
    bool ccTouchBegan(Touch* touch);
    void ccTouchMoved(Touch* /*touch*/) {}
    /** A whole tap, when the touch lies on it. */
    void retTouch(Touch* touch);
    bool isTouchInBtns(Touch* /*touch*/) { return false; }
    /** Where a point of the window must come to for the ring to fit; 0 on an axis where it does. */
    static Point IsNeedMove(float x, float y, float scale);
    void onClickThis(float unused = 0) override;
    Node* getGuideNode(const std::string& name);

    // Work and bubble
    void onPlayUpEnd(bool soundOnly) override;
    void onUpdateUpIcon(float unused = 0);
    void canShowState();
    void onOpenLock();
    void playOpenLock();

    void onStartFlyOutPut();
    void onShowParticleByType(int kind) override;

private:
    BuildingController* controller() const override;
    // Looked up each time: the valley's records come and go.
    FunBuildInfo* record() const override;
    BuildNode* makePreview(int type) override;
    void putPicture(Sprite* picture, int number) override;
    void setHighlighted(bool highlighted) override;
    Node* makeSiteGlow() override;
    void addBubble() override { addDragonBuildState(); }
    void removeBubble() override { removeDragonBuildState(); }
    void takeBackPictures() override;
    void onCheckOutPut() override;
    void onPlayParticle() override;
    void showBoughtUpgrade() override { onShowParticleByType(1); }
    BoostGlow boostGlow() const override;

    void initPlace();
    void initBuilding(const FunBuildInfo& building);

    void clickPlace(DragonScene* valley);
    void clickLock();
    void clickOpen(DragonScene* valley);
    void showRing(DragonScene* valley);
    void playLockJump();

    void onStopUpEffect(float unused);
    void onPlayBall(float unused);
    void addDragonBuildState();
    void removeDragonBuildState();
    void showReadyGoods();
    void onRemoveBuildState(RefObject* key) override;
    void quickProduceTroop(RefObject* text) override;

    CCSafeObject<Sprite> m_lockSpr; // the main building is not high enough
    CCSafeObject<DragonBuildState> m_buildState;
};

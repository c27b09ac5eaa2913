#pragma once

#include "scene/cropscene/BuildNode.h"

#include <string>
#include <vector>

class BuildFree;
class CCLabelBatchNode;
class FunBuildInfo;
class FunBuildState;
class FiniteTimeAction;
class ImperialScene;
class Person;
class Touch;

/**
 * A building or an empty place of the city. Its layout is only a template: what it draws is handed over to
 * the city's layers and batches when it gets its place, and taken back by `onBuildDelete`.
 *
 * Its bodies: FunBuild.cpp pictures and place, the others by the theme in their names.
 */
class FunBuild : public BuildNode
{
public:
    /** A key makes a building, a slot an empty place. */
    static FunBuild* create(int buildKey, CCLabelBatchNode* labels);
    /** Again when a place gets its building. */
    bool initFunBuild(int buildKey, CCLabelBatchNode* labels);
    ~FunBuild() override;

    // Its place in the city's layers and batches
    void setNamePos(int x, int y, Node* effectLayer, Node* bubbleLayer, Node* lockBatch, Node* buildBatch,
                    int zOrder, Node* blendBatch);
    void setTileBatch(int x, int y, Node* buildBatch, int zOrder);
    /** Takes back what it has put there. */
    void onBuildDelete() override;
    void hideBuilding(bool visible);
    static FunBuild* createTmpBuild(int type, int x, int y, Node* buildBatch, int zOrder, Node* blendBatch);
    bool initTmpBuild(int type, int x, int y, Node* buildBatch, int zOrder, Node* blendBatch);

    /** Null for an empty place. */
    FunBuildInfo* getBuildInfo() { return m_info; }
    /** Its record asks for another picture than it has. */
    bool looksOutdated();
    float getBuildSprScale() { return m_buildSprScale; }
    /** The middle of its picture, from the corner of its place, as long as it has none in the city. */
    Point getPictureCentre() const { return m_spr ? m_spr->getPosition() : Point(); }
    Node* getTouchNode() { return m_touchNode; }
    Sprite* getPicture() { return m_spr; }
    /** The ground of an empty place. */
    Sprite* getTilePicture() { return m_tileSpr; }
    /** The watch tower shows the button that leads to the hunt. */
    bool isCallingForHunt() const;

    // Taps
    bool ccTouchBegan(Touch* touch);
    void ccTouchMoved(Touch* /*touch*/) {}
    void ccTouchEnded(Touch* touch) override;
    bool touchInTouchNode(Touch* touch);
    /** A whole tap, when the touch lies on it. */
    void retTouch(Touch* touch);
    bool isTouchInBtns(Touch* /*touch*/) { return false; }
    void onClickGarrisonTip();
    /** Where a point of the window must come to for a ring to fit; 0 on an axis where it does. */
    static Point IsNeedMove(int x, int y, float scale);
    void onClickThis(float unused = 0) override;
    void showFunList();
    void showFunListDelay(float unused = 0);
    void showBuildBtnsViewForGuide();
    void clickState();
    /** False after it has told the player why not. */
    bool isUnlockThis();
    Node* getGuideNode(const std::string& name);

    // Work, state bubble and idle bubble
    void setTime(int secondsLeft, bool force) override;
    /** A site or its time bar. */
    bool showsWork() const override;
    void onPlayUpEnd(bool afterMove) override;
    /** New log-in data count the power already that is still about to be booked. */
    void unbookPower();
    void onUpdateUpIcon(float unused = 0);
    void refreshArrSprite(float unused = 0);
    void canShowState();
    void addFunBuildState();
    void removeFunBuildState();
    void hideFreeState(bool hide);
    void removeFreeState(int type);
    void delayShowFreeState(float seconds);
    virtual bool getShowFreeState() { return m_showFreeState; }
    virtual void setShowFreeState(bool show) { m_showFreeState = show; }
    /** The watch tower's, while it is damaged. */
    void showFixBubble();

    // Locks and places
    bool isDrillsLockShow();
    bool isDrillsLockJumpShow();
    /** "" for the slot of no drill ground. */
    std::string getDrillsCCBName(int slot);
    /** Of the main city; 0 for the slot of no drill ground. */
    static int drillOpeningLevel(int slot);
    void onOpenLock();
    void playLockJump();
    void playOpenLock();
    void unLockDrills(RefObject* unused = nullptr);
    void unLockShowDrillCommander();
    void addTips();
    void removeTips();
    void doGhostBuildAnimation(RefObject* unused = nullptr);

    // Looks
    void canPlayAttackAni();
    void showGlowEff();
    void hideGlowEff();
    bool isFuMoBuild();
    bool isFuMoEff();
    void showTouchBeganSpeedUpAct();
    void showTouchEndSpeedUpAct();
    /** Where the bar for tapping goes: above and below the picture. */
    void setSpeedUpNodePoint(Point& top, Point& bottom);

    // The commander before a drill ground, who looks as the ground's school wants it. Times are server
    // seconds.
    void ifShowCommand(bool show);
    void ifShowWalkCommand(bool show);
    void setCommanderAvataor(int type, const std::string& pic, int withEffect);
    void resetCommanderPos(const std::string& id);
    void changeAvataor();
    void endAvataor(float unused);
    void moveCameraToCommander();
    /** He looks as usual again at that time. */
    void checkChangeAvataor(int endTime);
    void addDragonCDBar(int endTime);

    // What flies up
    void flyTxt(const std::string& text, Node* parent);
    void onFlyClickTxt(const std::string& text, Node* parent);
    void onFlyOutPutByValue(int value);
    /** Shows again and again how much waits to be collected. */
    void onStartFlyOutPut();
    /** Of a resource building, for an hour and with all effects. */
    int getHourlyOutput() const { return m_outPut; }

    // Particles
    void onShowParticleByType(int kind) override;
    /** Soldiers march off when the key is one of this building's type. */
    void playCollectSoldier(RefObject* key);

    void onEnter() override;
    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;

private:
    FunBuildInfo* record() const override { return m_info; }
    BuildingController* controller() const override;
    BuildNode* makePreview(int type) override;
    void putPicture(Sprite* picture, int number) override;
    void setHighlighted(bool highlighted) override;
    /** A drill ground's place says when it opens. */
    bool canMove() override { return !isPlace() && !isDrillSlot(slot()); }
    bool canChangeWith(int slot) override;
    Node* makeSiteGlow() override;
    void addBubble() override { addFunBuildState(); }
    void removeBubble() override { removeFunBuildState(); }
    void takeBackPictures() override;
    void showBoughtUpgrade() override;
    BoostGlow boostGlow() const override;

    // Building
    void initPlace();
    void initBuilding();
    std::string layoutName();
    void loadLayout(const std::string& name) override;
    void addLevelLabel();
    bool isLocked();
    void addLock();
    void setAnchorPointMiddle();

    // Placing
    bool placeSkin(Sprite* original, int number);
    void observe(bool on) override;
    static bool isDrillSlot(int slot) { return slot >= 21 && slot <= 25; }

    // Taps
    bool isTouchInTip(Touch* touch);
    void clickPlace(ImperialScene* city);
    bool clickLocked(ImperialScene* city);
    void clickOpen(ImperialScene* city);
    void moveCameraHere(ImperialScene* city);
    void tellLocked();
    void showRing(ImperialScene* city);

    // Work
    void showUping() override;
    bool canUpgradeNow() const;
    void onStopUpEffect(float unused = 0);
    void onPlayBall(float unused = 0);
    void bookPowerNow();

    // Bubbles and signs
    void showQueueState(bool isBusy);
    void showProduct();
    void showFinishedGoods();
    void showOutputState();
    void showHelpState();
    void showPrayerState();
    void showFire();
    void showFreeState(bool isBusy);
    void addFreeState(int type);
    void scheduleDelayShowFreeState(float /*unused*/) { setShowFreeState(true); }
    void onClickRecBtn(RefObject* sender, unsigned event);
    void onRemoveBuildState(RefObject* key) override;
    void addWorkShopBuildState(RefObject* unused);
    void refreshSignState(RefObject* unused = nullptr);
    void updateSignCCBCD(float unused = 0);
    void scheduleShowCommander(float unused = 0);

    // Output, figures and effects
    void onCheckOutPut() override;
    void quickProduceTroop(RefObject* key) override;
    void showHarvestAni(RefObject* object) override;
    void releaseClickText(float unused);
    void addFuMoUIEffect(RefObject* unused = nullptr);
    void playFortSkillEffect(RefObject* unused = nullptr) override;
    void playFortSkillEffectLater(float /*unused*/) { playFortSkillEffect(); }

    // The watch tower's repair
    void showRadarZombies();
    void onFixBubbleClick(RefObject* sender);
    void showFixEffect();
    void radarZombiesFly(float unused);
    FiniteTimeAction* radarZombieFlyAction(Node* zombie);
    void radarZombieFlyEnd(Node* zombie);
    void showZombieAndBlood();
    void removeZombieAndBlood(float unused);
    void onFixEffectEnd(float unused);
    void afterWatchTowerFixed(float unused);

    // Particles and the walking figure. Offsets count from the place's corner.
    void drowEffectSpr(int zOrder, int number);
    void drowPersonSpr(int zOrder, int number);
    void onShowParticle();
    void showReadyGoods();
    void onPlayParticle() override;
    void playsacfriceEffect();
    void stopForgeFire();
    void addCustomSkinParticle();
    void removeSkinParticles();
    void takeBackEffects();

    FunBuildInfo* m_info = nullptr;
    bool m_isHide = false;

    // Pictures. What has its place lies in the city's batches.
    CCSafeObject<Sprite> m_commander;
    CCSafeObject<Sprite> m_radarAni;
    CCSafeObject<Node> m_dragonBarTipsNode;
    CCSafeObject<Node> m_yanNode;
    CCSafeObject<Node> m_commanderWalk;
    CCSafeObject<Node> m_dragonCDBar;
    Point m_commanderOffset; // of his present look, from his place in the layout
    CCSafeObject<Sprite> m_ghosts[5];
    float m_buildSprScale = 1;
    Node* m_lockBatchNode = nullptr;
    CCSafeObject<Node> m_centerNode2; // in the effect layer, at the place's centre

    // Taps
    bool m_isDrillLockTip = false;
    std::string m_touchTipKey; // the type whose tip the touch began on

    // Locks, work and bubbles
    CCSafeObject<Node> m_lockNode;
    CCSafeObject<Node> m_tipsNode;
    CCSafeObject<FunBuildState> m_buildState;
    CCSafeObject<BuildFree> m_buildFree;
    CCSafeObject<Node> m_signNode;
    bool m_isBurning = false;
    int m_attackCount = 0;
    bool m_isAttackPlayed = false;
    bool m_showFreeState = true;
    bool m_fuMoObserved = false;

    // Looks that come and go
    CCSafeObject<Node> m_fuMoNode; // the enchantment's mark, in the bubbles' layer

    // The watch tower's repair
    CCSafeObject<Node> m_fixMenu;
    CCSafeObject<ValueArray> m_radarZombies;
    CCSafeObject<Node> m_fixEffect;
    CCSafeObject<Node> m_zombieBlood;

    // Numbers that wait to rise, one after the other
    std::vector<std::vector<CCSafeObject<Sprite>>> m_flyQueue;
    bool m_flyScheduled = false;

    // Output, particles and figures
    int m_unbookedPower = 0;
    bool m_isQuickTroop = false; // while it presses its own collect button
    bool m_sacrificePlayed = false;
    CCSafeObject<Node> m_skinParBatch;
    std::vector<CCSafeObject<Person>> m_personArray;
};

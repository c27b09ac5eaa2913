#pragma once

#include "Ext/ParticleBatches.h"
#include "engine/base/WeakNode.h"
#include "engine/layout/LayoutOwner.h"
#include "scene/cropscene/CameraScene.h"

#include <map>
#include <string>
#include <vector>

class AllianceShip;
class AnimationManager;
class BattleSoldier2;
class CCBatchNode;
class CCLabelBatchNode;
class CCLabelQJ;
class CommodityCCB;
class ElevatorCCB;
class FiniteTimeAction;
class FunBuild;
class FunBuildBtnsView;
class FunBuildInfo;
class HttpClient;
class HttpResponse;
class OpenDoorCCB;
class Person;
class RefObject;
class SeaMonsterCCB;
class SpeBuild;
class SpeBuildBtnsView;
class SpeedUpClickEffect;
class SpeedUpNode;
class Sprite;
class SpriteBatch;
class TalkNoticeCell;
class Touch;
class ValueArray;
class ValueDict;
class WallBuild;

/**
 * The player's city: a large layer with 60 slots under a camera. A building is meant by its key, an empty
 * place by its slot.
 *
 * Its bodies: ImperialScene.cpp creation and life, the others by the theme in their names.
 */
class ImperialScene : public CameraScene, public LayoutOwner
{
public:
    static constexpr int slotCount = 60;
    static constexpr int cityWidth = 4264;
    static constexpr int cityHeight = 3573;

    /** Notice, without an object. */
    static constexpr const char* updateSoldierEffect = "UPDATE_SOLDIER_EFFECT";

    static ImperialScene* create();
    ImperialScene();
    ~ImperialScene() override;
    bool init() override;
    void onEnter() override;
    void onExit() override;
    /** The place where the next move ends becomes the one to return to. */
    virtual bool getEndMoveSavePos() { return m_endMoveSavePos; }
    virtual void setEndMoveSavePos(bool save) { m_endMoveSavePos = save; }
    virtual bool getSoldierIsGolden() { return m_soldierIsGolden; }
    virtual void setSoldierIsGolden(bool golden) { m_soldierIsGolden = golden; }

    // What the viewport tells
    using ITouchDelegate::onSingleTouchBegin;
    using ITouchDelegate::onSingleTouchEnd;
    bool onBeginScroll(const Point& point) override;
    void onSingleTouchBegin(Touch* touch) override;
    void onSingleTouchEnd(Touch* touch) override;

    // The scripted battles
    virtual bool getIsInStartFight() { return m_isInStartFight; }
    virtual void setIsInStartFight(bool is) { m_isInStartFight = is; }
    virtual bool getIsInStartFightGuide() { return m_isInStartFightGuide; }
    virtual void setIsInStartFightGuide(bool is) { m_isInStartFightGuide = is; }
    virtual bool getIsInCargoBattle() { return m_isInCargoBattle; }
    virtual void setIsInCargoBattle(bool is) { m_isInCargoBattle = is; }
    virtual bool getIsInFristCargoBattle() { return m_isInFristCargoBattle; }
    virtual void setIsInFristCargoBattle(bool is) { m_isInFristCargoBattle = is; }
    virtual bool getIsJumpOverCargoClickGuide() { return m_isJumpOverCargoClickGuide; }
    virtual void setIsJumpOverCargoClickGuide(bool is) { m_isJumpOverCargoClickGuide = is; }

    void onEndZoom(float scale) override;
    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;

    /** The timelines of the city's layout. */
    virtual AnimationManager* getAnimationManager();
    virtual void setAnimationManager(AnimationManager* manager);

    // Camera, besides the shared part. Places are the city's; the anchor types tell where on the screen they
    // come to lie. Without `bound` a move may not show what lies beyond the city at its end, with it not even
    // at its beginning.
    void onMoveToPos(float x, float y, int anchorType, float duration, float scale, bool bound) override;
    void onMoveToPosCenter(float x, float y, float duration);
    /** With a flash. `keepLock`: the caller unlocks the camera itself. */
    void moveToPosQ(float x, float y, int anchorType, float duration, float scale, bool bound, bool keepLock);
    void moveMapToPosition(RefObject* place);
    void focusOnTroops(const Point& place, float duration);
    void onMoveToSeaMonster();
    /** The highest of a type, or a slot. The flags have no effect. */
    void onMoveToBuild(int typeOrSlot, bool unused) override;
    void onMoveToBuild(int typeOrSlot, float scale, float duration, bool unused);
    void onMoveToBuildAndOpen(int buildKey, int anchorType, float duration, bool bound, bool open);
    void onMoveToBuildAndPlay(int buildKey, bool hand, int upgrade, int upgradeKey);
    void onMoveToSpeBuildAndPlay(int id, bool hand);
    void onMoveToBigTile(int zoneId);
    void onMoveToBigTileAndPlay(int zoneId);
    void setPxPy(float x, float y);
    void onEnableMoveScence(float unused = 0) override;
    void stopMove(float unused = 0);
    void dealWithSthIgonrUnMove(float unused = 0);
    /** The scale itself when buildings can be read at it, else a good one. */
    static float adjustTouchLayerScale(float scale);
    void shake();
    void onScaleDelay(float /*scale*/, float /*delay*/) {}
    void onStopAllActions(RefObject* unused = nullptr);

    // Buildings
    void buildingCallBack(RefObject* unused = nullptr);
    void wallCallBack(RefObject* unused = nullptr);
    void onUpdateInfo();
    void onCreateBuild(int buildKey) override;
    int onOpenBuild(int buildKey) { return buildKey; }
    void onUpgradeNewBuild(int buildKey);
    void onOpenNewBuild(RefObject* unused = nullptr);
    void onFinishMoveBuild(RefObject* move);
    void onDataRenewed(RefObject* object);
    /** Hides what stands on a closed zone. */
    void setBuildingState();
    /** The node of the highest one, or null. */
    FunBuild* getFunBuildByType(int type);
    FunBuild* getFunBuildById(int buildKey);
    SpeBuild* getSpeBuildById(int id);
    // What the tutorial points at; null when it is not there. The camera stays on what was found.
    Node* getBuildById(int typeOrSlot);
    /** A button of the building's ring, or its bubble. */
    Node* getBuildNameById(int typeOrSlot, const std::string& name);
    bool isCanOpenBtnByBuild(int typeOrSlot, const std::string& name);
    Point getTileCenterPos(int buildKey);
    /** A free slot near this one, else this one. */
    int findCanBuildTile(int slot);
    void clickWorkshop(int buildKey);
    void updateMonthCardState();
    /** Its ship never comes. */
    void updateShipState(const std::string& /*state*/) {}
    /** The zone's lock has gone. */
    void onRemoveSpeBuild();
    /** Marks the slot that the recommended quest needs. */
    void checkTileGlow(RefObject* unused);
    void removeTileGlow();
    void addAllianceShip(bool atPier);
    void removeAllianceShip();
    void onShowTalkView(RefObject* object);
    /** The player is busy. */
    void reSetTalkTime() { m_talkIdle = 0; }

    // Each second
    void onEnterFrame(float seconds);
    /** The building has appeared that "itemId" of the dictionary names; the node keeps that. */
    void fadeOutEnd(Node* node, void* data);
    void checkSoldierState();

    // Selection and rings
    void onShowBtnsView(int x, int y, int buildKey, float scale);
    void onShowSpeBtnsView(int x, int y, int id);
    bool isShowBtnView(int buildKey);
    void hideAllBuildBtnTips();
    void stopShadow(int buildKey) override;
    void gotoBuildAndOpen(FunBuild* building);
    void onYesGoto();

    // The tutorial's hooks
    void makeCanPlayArrowPoint();
    void showBuildGuideEffect(int typeOrSlot);
    void hideBuildGuideEffect();
    FunBuild* getWatchTowerNode();
    void showFixBubble();
    void playGuideTroopsReturn();

    // Its scripted scenes
    void onFristBattleFinish() {}
    void onFristBattleOver(float unused = 0);
    void showBlinkRed(float duration);
    /** The battle waits until the tutorial has ended there. */
    void onFirstBattleGuide(const std::string& step);
    void onCargoBattleFinish() {}
    void onCargoBattleOver();
    void showAlarmLight(const Point& unused);
    void callForZombie(float unused = 0);
    void moveToWatchTowerCrash();
    void showBackupTroopCartoon();
    void troopsEnterCity();

    // Quests point at buildings
    void playWatchGlow() { addWatchGlow(3001); }
    void showTrainGlowEff(int type);
    void hideTrainGlowEff(float unused = 0);

    // What flies up from a building
    void onFlyOutPut(int buildKey, int value, int mode);
    void onFlyTxt(int buildKey, const std::string& text);
    void onFlyClickTxt(int buildKey, const std::string& text);
    void onFlyOutPutZombie(Node* zombie, int buildType, int value);
    /** Below any parent, in its points. */
    void onFlyOutPutZombie(Node* parent, SpriteBatch* batch, const Point& start, int buildType, int value,
                           int unused);
    void onFlyOutPutZombieToBuild(Node* zombie, int slot, int buildType, int value);
    void flyBall(int buildKey, int mode, bool unused);
    /** The display shows it in its middle, wherever it comes from. */
    void onFlyTroopParticle(int x, int y, int kind);
    /** The last fly-up once more, as sparks from its own point of the window. */
    void playFlyTroopParticle(float unused = 0);
    void playPowerAni(float /*unused*/) {}

    // Soldiers
    void onPlayMoveTroops(int buildKey);
    /** Builds their squares on the drill grounds anew. */
    void refreshSoldiers(RefObject* unused = nullptr);

    // Tapping to speed up. -1 is none.
    int getCurTouchBuildId() const { return m_curTouchBuildId; }
    int getLastTouchBuildId() const { return m_lastTouchBuildId; }
    int getCurQuickTouchId() const { return m_curQuickTouchId; }
    int getShowListBuildId();
    bool isListShow();
    void showSpeedUpNode();
    void hideSpeedUpNode();
    void showResSpeedUp();
    void refreshQueueNode(int qid);
    void refreshResSpeedUp();
    void doTouchSpeedUp(Touch* touch);
    void doTouchEndSpeedUp();
    void showTouchBeganSpeedUpAct(RefObject* slot);
    void showTouchEndSpeedUpAct(RefObject* slot);
    void showSpeedUpTouchEffect(const Point& point);
    bool speedUPHandShow();

    // Water, particles and the patrol
    /** Clears the water; mode 1 lets the rivers flow and the waves roll. */
    void makeWater(int mode);
    void showFlowWaterLeft();
    void showFlowWaterRight();
    void showPenquan();
    void playFountain();
    void addParticleToBatch(ParticleSystem* particle);
    /** Above the buildings. The fires of torches are kept. */
    void addCloudParticleToBatch(ParticleSystem* particle, bool keep);
    void addGuideParticleToBatch(ParticleSystem* particle);
    void addPatrols(float unused = 0);

    // The city's skin
    /** Null when the skin has no picture. */
    CCBatchNode* createCustomBatchLayer(const std::string& name);
    void removeCustomBatchLayer();

    // Steps of a visit that run by themselves
    void downloadXML(float unused = 0);
    void getScienceData();

    // What advertising partners are told
    void trackTencent();
    /** As forms do it: "+" for a space. */
    static std::string UrlEncode(const std::string& text);
    /** Writes as many bytes as the text has. False, with nothing written, when something is missing. */
    static bool simple_xor(const std::string& text, const std::string& key, char* output);

private:
    Point sunPlace() const override { return {3565, 2190}; }
    BuildNode* nodeOnSlot(int slot) const override;
    BuildNode* nodeOfBuilding(int buildKey) const override;
    Attention attentionRow() const override { return {"building", "400000"}; }
    using Nodes = CCSafeObject<ValueArray>;

    // Creation
    void createLayers();
    void loadCity();
    void orderAnchors();
    void createTopLayers();
    void createCamera();
    void placeStartCamera();
    bool isPortView() const;
    static float firstScale();
    Layer* addLayer(CCSafeObject<Layer>& layer, int z);
    Node* slotNode(int slot) const;

    // Life
    const std::vector<Notice>& notices() const override;
    void clearSlots();

    // Buildings
    void createBuildingBatches();
    FunBuild* buildingAt(int slot) const;
    FunBuild* nodeOf(int buildKey) const;
    void placeBuilding(int buildKey);
    void settleBuilding(FunBuild* building, int buildKey);
    void placeTile(int slot);
    void forgetSlot(int slot);
    void clearSlot(int slot);
    void placeWall();
    void moveToStart();
    void showAnniversaryMark();
    void goToWantedBuilding();

    // The tick
    void advance(FunBuildInfo& building);
    void endInTime(FunBuildInfo& building, bool& ended);
    void showAppearing(FunBuildInfo& building);
    void finishWork(FunBuildInfo& building, bool isNew, bool ended);
    /** True when the building is gone. */
    bool settle(FunBuildInfo& building);
    void showState(const FunBuildInfo& building);

    // Touch
    bool isBattleShown() const;
    int buildingUnder(Touch* touch) const;
    /** False when the tap before has not ended. */
    bool tapBuilding(Touch* touch);
    bool tapOther(Touch* touch);
    // Each true when something there was hit
    bool tapFigure(Touch* touch);
    bool tapFountain(Touch* touch);
    bool tapOutskirts(Touch* touch);
    void openFeedback();
    void openWorldTasks();
    FunBuild* buildingOf(RefObject* slot) const;

    // Camera
    void flash(float duration);
    void pointAt(const FunBuild* building, int buildKey, bool besidePlaces);
    void lookAt(const Point& place, float scale, float duration);
    SpeBuild* moveToZone(int zoneId, float aside);

    // The tutorial's hooks, its scripted scenes and where quests point
    int guideDrillGround() const;
    void showStartNotices();
    void showForgedEquipment();
    void retGuideEnd(float /*unused*/) {}
    void clearGuideState(float /*unused*/) { m_guideEndZoom = false; }
    void initFeedbackBoard();
    void onShowHTPAnim(float unused);
    void onShowHTPAgainAnim(float unused);
    void onShowHTPAgainLaterAnim(float unused);
    void showFeedbackBubble(bool show);
    void alarmLightFlyEnd(Node* lamp);
    FiniteTimeAction* backTroopCartoonAction(bool withCamera);
    void moveToBackupTroops();
    void showBackUpTroops(float unused);
    void makeBackupTroops();
    void marchTroops(const Point& target, float speed, Handler<> arrived, bool follow);
    void formTroops(const Point& place, int formation);
    void troopsMoveOne();
    void troopsMoveOneEnd();
    void troopsMoveTwo();
    void troopsMoveTwoEnd();
    void troopsMoveThree();
    void troopsMoveThreeEnd();
    void troopsMoveFour();
    void troopsMoveFourEnd();
    void addFakeTroopData();
    void checkShowTrainGlowEff();
    void checkHideFreePop(int buildKey);
    void checkShowFunList(FunBuild* building);

    // Features of the city that start with it
    void startGuide(float unused);
    void onPlayBattle();
    void checkDayTime(bool now);
    void changeDayOrNight(bool isNight, bool animated);
    void stepWeather(int tick);
    void showWeather();
    void shadeCity(float strength);
    void lightTorches();
    void addNightLight();
    void removeAllNightLight();
    void showRain();
    void showSnow() {}
    void startShowFirework(float unused);
    void requestWorldTaskData(float unused);
    void placeSpecial(SpeBuild* building, Node* anchor, Node* pictures);
    /** Those that always take a tap and go with the scene; some are null. */
    std::vector<SpeBuild*> specialBuildings() const;
    Node* zoneAnchor(int zoneId) const;
    void placeZone(int zoneId);
    void clearZone(int zoneId);
    void initBigTile();
    void initSpeBuild();
    void onRefreshSpeBuild(float /*unused*/) { initSpeBuild(); }
    void showSeaMonster();
    void refreashTile();
    void delayShowOpenTileReward(float unused);
    void delayShowOpenTileFunction(float unused);
    void initMc2();
    void addWarGuard();
    void hideCommander(RefObject* unused);
    void addSoldierToMap(int armType, int count, int x, int y, int drillGround);
    void playDoor(const char* timeline);
    void playDoorNormalAni(float unused);
    void troopRetrunRefreshSoldier(float unused);
    void createCityZombie();
    void getFriendsData();
    void recordGaid();
    void trackDBM();
    void track(const std::string& address);
    void onTrackResponse(HttpClient* client, HttpResponse* response);
    void addDefenseFailEffect();
    void playDragonFlyEnd(Node* dragon);
    void sendTaskResource(int kind, const Point& start);
    void delayFlyOutPut(float unused);
    void aniComplete(Node* card);

    // Water, the patrol and fly-ups
    void playWaveParticle(float unused);
    void removeFountain(RefObject* tag);
    void removePatrols();
    void sendSparks(bool isPower);
    static void sendWood(const Point& start, const Point& end, int value);

    // Notices of those features
    void unLockTile(RefObject* zone);
    void guideEnd(RefObject* step);
    void onPowerADD(RefObject* power);
    void createActiveBd(RefObject* /*unused*/) {}
    void onFlyCargoOutPut(RefObject* /*unused*/) {}
    void onRemoveGuideParticle(RefObject* unused);
    void showFirework(RefObject* unused);
    void unLockDrills(RefObject* buildKey);
    void playDoorOpenAni(RefObject* unused);
    void playTroopsReturn(RefObject* unused);
    void playDoorCloseAni(RefObject* unused);
    void refreshCommandAvataor(RefObject* unused);
    void doGhostNumChange(RefObject* unused);
    void onFlyOutPutByTask(RefObject* task);
    void refreshWorldTaskData(RefObject* unused);
    void hideFlyArrow1(RefObject* unused);
    void openBigTileFunction(RefObject* zone);
    void openBigTileReward(RefObject* zone);
    void onAddAllianceShip(RefObject* unused);
    void onRemoveAllianceShip(RefObject* unused);
    void refreshDragonBuild(RefObject* /*unused*/) {}
    void setBuffEff101(RefObject* unused);
    void playDragonFlyOutCity(RefObject* unused);

    bool m_endMoveSavePos = false;
    bool m_soldierIsGolden = false;
    bool m_isInStartFight = false;
    bool m_isInStartFightGuide = false;
    bool m_isInCargoBattle = false;
    bool m_isInFristCargoBattle = false;
    bool m_isJumpOverCargoClickGuide = false;
    WeakRef<AnimationManager> m_animationManager;

    // Named in the city's layout
    CCSafeObject<Node> m_slots[slotCount];
    std::map<int, Node*> m_bigTileNodes; // by their number, a zone's "pos"
    Nodes m_riverArrays[7];
    Nodes m_waveArrays[3];
    Nodes m_animalArray;
    CCSafeObject<Node> m_bg1, m_bg2, m_bg3, m_bg4, m_bg5, m_bg6;
    CCSafeObject<Node> m_mcNode1, m_mcNode2, m_mcNode3, m_mcNode5; // troops and figures
    CCSafeObject<Node> m_desNode1, m_desNode2, m_desNode3;
    CCSafeObject<Node> m_torchNode, m_torchNode1, m_torchNode2, m_torchNode3, m_torchNode4, m_torchNode5,
        m_torchNode6, m_torchNode7, m_torchNode8;
    CCSafeObject<Node> m_flagNode, m_hdNode, m_goldBoxNode, m_willOpenNode, m_worldTaskNode, m_merchanteNode,
        m_commodityNode, m_monthCardNode, m_xiongdiNode, m_seaMonsterNode, m_dragonNode1, m_diXiaChengNode,
        m_newRDNode, m_dragonNode;
    CCSafeObject<Node> m_shipNode, m_macheNode, m_goldMineNode, m_chrTreeNode, m_lotteryNode, m_cargoNode;
    CCSafeObject<Node> m_shuiwen1, m_shuiwen2, m_shuiwen3, m_flowWater;
    CCSafeObject<Node> m_wallNode, m_FountainTouchNode, m_crossNode, m_crossClickNode, m_failEffectNode;

    // Layers and batches, from back to front
    CCSafeObject<Layer> m_waterLayer;
    CCSafeObject<Layer> m_layer101;
    CCSafeObject<Layer> m_layer251;
    CCSafeObject<Node> m_tileGlowNode;
    CCSafeObject<CCBatchNode> m_tileBatchNode;
    CCSafeObject<Node> m_nightLightNode;
    CCSafeObject<SpriteBatch> m_cloudBatchNode;
    CCSafeObject<Layer> m_nightLayer;
    CCSafeObject<CCBatchNode> m_lockBatchNode;
    CCSafeObject<CCLabelBatchNode> m_nameBatchNode;
    CCSafeObject<Layer> m_effectLayer;
    CCSafeObject<Layer> m_bubbleLayer;
    CCSafeObject<Layer> m_cloudLayer;
    CCSafeObject<Node> m_fountainNode;
    CCSafeObject<Layer> m_btnLayer;
    CCSafeObject<Layer> m_troopLayer;
    CCSafeObject<Layer> m_battleLayer;
    CCSafeObject<SpriteBatch> m_torchBatchNode;
    CCSafeObject<Node> m_guideBoard;

    // Batches of the buildings
    std::map<int, CCBatchNode*> m_slotBatchNodes; // of the slots that have one of their own
    CCSafeObject<CCBatchNode> m_buildBatchNode;
    CCSafeObject<CCBatchNode> m_buildPartBatchNode;
    CCSafeObject<CCBatchNode> m_customBatchNode;
    CCSafeObject<Node> m_flagWaveNode;
    CCSafeObject<CCBatchNode> m_cargoBatchNode;
    CCSafeObject<CCBatchNode> m_cargoGlowBatchNode;
    CCSafeObject<CCBatchNode> m_wallBatchNode;
    CCSafeObject<CCBatchNode> m_wallPartBatchNode;
    CCSafeObject<SpriteBatch> m_soldierBatchNode;

    // Buildings
    std::map<int, FunBuild*> m_buildItems;    // by building key
    std::map<int, SpeBuild*> m_bigTileBuilds; // by zone
    CCSafeObject<SpeBuild> m_flagBuild, m_hdBuild, m_goldBoxBuild, m_willOpenBuild, m_merchanteBuild,
        m_worldTaskBuild, m_xiongdiBuild, m_diXiaChengBuild, m_newRDBuild, m_monthCardBuild, m_dragonBuild,
        m_dragonBuild1, m_desBuild;
    CCSafeObject<WallBuild> m_wallBuild;
    CCSafeObject<CommodityCCB> m_commodityCCB;
    CCSafeObject<SeaMonsterCCB> m_seaMonsterCCB;
    CCSafeObject<AllianceShip> m_allianceShip;
    OpenDoorCCB* m_openDoor = nullptr;
    bool m_doorOpened = false;
    ElevatorCCB* m_elevator = nullptr;
    bool m_buildingsReady = false;
    bool m_buildingsHidden = false;
    bool m_needStartGuide = false;
    std::string m_customSkinName; // the sheet of a downloaded skin

    // Water, particles, the patrol and the last fly-up
    ParticleBatches m_waterBatches;
    ParticleBatches m_cloudBatches;
    ParticleBatches m_guideBatches;
    CCSafeObject<Node> m_guideParticleNode;
    std::vector<CCSafeObject<Node>> m_torchFires;
    std::vector<CCSafeObject<Node>> m_waveParticles;
    CCSafeObject<ValueDict> m_rippleDict;
    std::vector<CCSafeObject<Person>> m_patrolPersons;
    std::vector<CCSafeObject<BattleSoldier2>> m_soldiers; // on the drill grounds
    CCSafeObject<ValueArray> m_taskRewards;               // of the quest that was claimed last

    // The tick
    int m_unreadPollTick = 0;
    int m_unreadCount = 0;
    int m_tickCount = 0;
    int m_fireworkItemId = 0;
    int m_talkIdle = 0; // seconds without a touch

    // Touch: slots, or -1
    int m_curTouchBuildId = -1;
    int m_curQuickTouchId = -1;
    bool m_talkCellTouched = false;
    Point m_touchBeganPoint;
    CCSafeObject<SpeedUpClickEffect> m_speedUpClickEffect;
    int m_showFunListBuild = 0; // its key: an upgrade replaces the node
    CCSafeObject<FunBuildBtnsView> m_funBuildBtnsView;
    CCSafeObject<SpeBuildBtnsView> m_speBuildBtnsView;
    CCSafeObject<FunBuildBtnsView> m_hudFunBuildBtnsView;
    CCSafeObject<SpeBuildBtnsView> m_hudSpeBuildBtnsView;
    SpeedUpNode* m_speedUpNode = nullptr;
    TalkNoticeCell* m_talkCells[3] = {};
    CCSafeObject<Sprite> m_feedbackSprite;

    // Camera
    int m_upgradeAfterMove = 0;
    int m_upgradeAfterMoveKey = 0;
    float m_lastMoveDuration = 0;

    // The tutorial
    CCSafeObject<Node> m_guideEffectNode; // the glow under the building that a step points at
    CCSafeObject<Sprite> m_feedbackBubbleTail;
    CCSafeObject<Node> m_mailIcon; // in the bubble's place of words while answers wait
    CCLabelQJ* m_feedbackLabel = nullptr;
    CCSafeObject<Node> m_backupLayer;
    CCSafeObject<Node> m_backupTroopNode;
    std::vector<CCSafeObject<Sprite>> m_backupTroops; // in rows of three
};

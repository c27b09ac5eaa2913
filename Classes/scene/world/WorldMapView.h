#pragma once

#include "Ext/CCSafeObject.h"
#include "Ext/ITouchDelegate.h"
#include "engine/node/Layer.h"
#include "model/MapType.h"
#include "model/WorldTypes.h"
#include "scene/world/BatchTagType.h"
#include "scene/world/MarchAniType.h"

#include <list>
#include <map>
#include <string>
#include <vector>

class ActionInterval;
class BaseTileInfo;
class CCBatchNode;
class CCLabelBatchNode;
class CCLabelQJ;
class CCLineBatchedLayer;
class DynamicTiledMap;
class MarchInfo;
class MarchZombie;
class NewBaseTileInfo;
class ParticleBatchNode;
class ParticleSystem;
class QJDragonNode;
class QJSkeletonBatchLayer;
class Sprite;
class SpriteBatch;
class TileLayer;
class ValueArray;
class ValueDict;
class WorldArea;
class WorldCityInfo;
class WorldMarch;
class ZVViewport;

/**
 * The world map on the screen. Each group of operations names the file that holds it.
 *
 * All of it runs on the GL thread but `asyncCityInfoParse`, which touches nothing of the view or the world.
 * The records of tiles go with a change of kingdom: who outlives a frame keeps an index, not a reference.
 */
class WorldMapView : public Layer, public ITouchDelegate
{
public:
    static constexpr const char* areaLoaded = "worldMapRefresh"; // a notice without an object

    static constexpr Point halfTile = {128, 64};
    static constexpr float labelScale = 0.8f;
    static constexpr float flagParticleScale = 0.4f;
    static constexpr int batchCapacity = 448;
    static constexpr int touchPriority = 3;
    static constexpr int marchTouchPriority = touchPriority + 1; // marches pass below the map's buttons
    static constexpr int miniMapTag = 99999999;

    // Its life: WorldMapView.cpp

    /** Null while there is none. One that has left the stage answers until it is destroyed. */
    static WorldMapView* instance();
    /** (-1, -1) starts at the player's city. Null when the map's file can't be read. */
    static WorldMapView* create(const Point& startTile, MapType type);
    WorldMapView();
    ~WorldMapView() override;
    using Layer::init;
    virtual bool init(const Point& startTile, MapType type);
    void onEnter() override;
    void onExit() override;
    void update(float seconds) override;
    /** Back to the city. */
    void leaveWorld();
    /** Forgets the tiles of the kingdom on show; the caller moves the map and asks for the new ones. */
    void changeServer(int kingdomId);
    void updateSelfName();
    void updateSelfFlag();
    /** The former alliance's ground is no longer the player's. */
    void onMembershipChange(RefObject* unused);
    void onDataRenewed(RefObject* unused);
    virtual bool getNeedOpenInfoView() const { return m_needOpenInfoView; }
    virtual void setNeedOpenInfoView(bool open) { m_needOpenInfoView = open; }
    /** Of the drill ground that the next march leaves from. */
    virtual std::string getuuid() const { return m_uuid; }
    virtual void setuuid(std::string uuid) { m_uuid = std::move(uuid); }

    // Areas coming in: WorldMapStreaming.cpp

    /** The indexes of the tiles in the window that is laid out round a tile. */
    static std::vector<unsigned> getCurrentTile(const Point& centre, int longSide, int shortSide, int width);
    /** The margin is in tiles. */
    static bool isInWinsize(const Point& onScreen, int margin);
    /** Takes the server's answer for an area. */
    void callBackMapInfo(ValueDict* params);
    /** Asks for the next border of a neighbouring kingdom that waits. */
    void onSendHelpCmd();
    /** Whether an area is under way: with the server, with a worker or half drawn. */
    bool isLoading() const;
    /** Notes a request that is about to go out, and gives its stamp. */
    unsigned stampRequest(int kingdomId, bool isWholeArea);

    // Drawing a tile, and what becomes of it with time: WorldMapTiles.cpp

    /** Draws whatever is on the tile, in place of what was drawn. */
    void createCity(WorldCityInfo& tile);
    void releaseCity(WorldCityInfo& tile);
    /** The middle of a tile in the map's space: in the kingdom of its record, or else in the one given. */
    Point viewPointOf(const WorldCityInfo& tile) const;
    Point viewPointOf(unsigned index, int kingdomId = -1) const;

    // Touches and the camera: WorldMapTouch.cpp

    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;
    using ITouchDelegate::onSingleTouchBegin;
    using ITouchDelegate::onSingleTouchEnd;
    bool onBeginScroll(const Point& point) override;
    void onEndScroll(const Point& point) override;
    void onSingleTouchBegin(const Point& point) override;
    void onSingleTouchEnd(const Point& point) override;
    void onEndZoom(float scale) override;
    /** Jumps, and changes the kingdom first where need be. */
    void gotoTilePoint(const Point& tile, int kingdomId, bool reload);
    /** Jumps in the player's own kingdom, and changes over to it first where need be: for whatever leads to
     * "his" places, battles and allies. */
    void gotoHomeTile(const Point& tile, bool reload = false);
    /** Jumps in the kingdom on show, for what the player has found there. */
    void jumpToTile(const Point& tile, bool reload);
    /** Whether the minimap shows. */
    static bool isMiniMapModel();
    void showMiniMap();
    static void showFavorateList();

    // What a tap opens: WorldMapPopups.cpp

    void openTilePanel(unsigned index);
    /** A panel about a tile, fixed on the screen. */
    void addPopupView(BaseTileInfo* panel);
    /** As any popup, and as a screen. */
    void addPopupView1(RefObject* popup);
    void addPopupView2(RefObject* popup);
    /** A ring over its tile, in place of the one that shows. */
    void addPopupView3(NewBaseTileInfo* ring);
    /** The ring of a march, fixed on the screen. */
    void addPopupView4(NewBaseTileInfo* ring);
    void resetClickState(RefObject* = nullptr);
    void onCloseTilePopup();
    /** The back key: closes the open panel, or else leaves the map. */
    void clearPopupView();

    // What stays fixed on the screen: WorldMapIndicators.cpp

    /** Places the arrow that points home. */
    void updateDirection();
    void hideGUI(RefObject* = nullptr);
    void showGUI(RefObject* = nullptr);
    /** Shows or hides the HUD, and gives the arrow the room that is left. */
    void updateGUI(bool show);
    void showLoadingIcon(bool show);
    /** In the HUD, with the kingdom on show. */
    static void showCoordinates(const Point& tile);
    void addCover() {}
    void removeCover();
    void removeTouchEffect();
    /** What the tutorial points at: "wood", "food", "relic", "monster" or "attack". Null when it isn't there.
     */
    Node* getNodeByType(std::string type);

    // Requests, from the keys that the views put together, and their answers: WorldMapActions.cpp

    /** False when stamina is short. The text is the task or the team that the method needs. */
    bool afterMarchDeploy(ValueDict* troops, MarchMethodType method, const std::string& text,
                          WorldCityType targetKind);
    void afterCrossCityMove(ValueDict* data);
    // The static ones work from the city too, where there is no map.
    static void afterMarchSpeedUp(ValueDict* data);
    static void afterMarchCancel(ValueDict* data);
    static void afterCityMove(ValueDict* data);
    /** Starts placing an item on the map. */
    static void gotoAddWorldItems(int itemId);
    static void afterAddWorldItems(ValueDict* data);
    static void addFavorite(const std::string& name, unsigned index, unsigned type);
    static void onAddFavoriteCallback(ValueDict* bookmark);
    /** With the city's new tile as a text. */
    static void onCityMoveCallback(RefObject* point);
    /** Of a scout's march. */
    void onMarchCallback(RefObject* result);

    // A city that moves: WorldMapRelocation.cpp

    /** A city arrives there, or with any mode but 1 leaves. */
    void doTeleport(unsigned mode, unsigned index, const std::string& owner, int flag);
    /** Both take an array of boxed numbers: the tile, the mode, and one that they don't read. */
    void addCityMoveParticle(RefObject* arguments);
    void finishTeleport(RefObject* arguments);
    /** The nearest room for a city within six tiles, or else the tile itself. */
    unsigned getBestLocIndex(int index);
    bool isFourTileCanRelocate(int index);
    bool isCanRelocationTile(int index);

    // Plates, shields, lights, monsters and particles on a tile: WorldMapBatchItems.cpp

    static unsigned getBatchTag(BatchTagType kind, unsigned index);
    void addBatchItem(BatchTagType kind, unsigned index, RefObject* data = nullptr);
    void delBatchItem(BatchTagType kind, unsigned index);
    void addParticleToBatch(ParticleSystem* particle, unsigned tag);
    void addFlagParticleToBatch(ParticleSystem* particle, unsigned tag);
    void addWalkParticleToBatch(ParticleSystem* particle, unsigned tag);
    // These hide what is off the screen.
    void showAndHideUnBatchLabel();
    void showAndHideFieldMonster();
    void onShowAndHideSpinLb();

    // The pictures and labels that belong to a tile: WorldMapUnderNodes.cpp

    void addUnderNode(unsigned index);
    /** Removes all that `m_underNodes` has of the tile. */
    void delUnderNode(unsigned index);

    // Which picture shows what: WorldMapPictures.cpp. Lists hold dictionaries of "pic", "x" and "y".

    static ValueArray* getCityPicArr(int quarter, int level, bool isKing, int picId);
    static ValueArray* getCityPicArr(const WorldCityInfo& tile, int level, int picId);
    static ValueArray* getNewCityArr(const WorldCityInfo& tile, int level, int picId);
    static std::string getSpriteName(const WorldCityInfo& tile);
    static int getPicIdByCityInfo(const WorldCityInfo& tile);
    void addNewCity(const Point& viewPoint, int index, const WorldCityInfo& tile, int level, int picId);
    /** Of a castle's skin; null for a name without its number. */
    SpriteBatch* getCityBatchNode(const std::string& skinName);
    void setCastleCityCustom(RefObject* packName);

    // Numbered frames: WorldMapAnimations.cpp

    /** Null for an unknown type. */
    static ActionInterval* createMarchAni(MarchAniType type, int direction, float seconds,
                                          const std::string& monsterName = {});

    // Camps, held zones and flags: WorldMapMarks.cpp

    /** Null when the tile has no camp. */
    Node* addCampNode(unsigned index);
    void rmCampNode(unsigned index);
    void addMyHoldedNode(unsigned index);
    void rmMyHoldedNode(unsigned index);
    void addOtherHoldedNode(unsigned index);
    void rmOtherHoldedNode(unsigned index);
    void addHoldingNode(unsigned index);
    /** With the borders of its neighbours. */
    void onRefreshHoldZone(unsigned index);
    void addFlagPar(const std::string& style, const Point& flagPosition, int index);

    // The alliances' buildings and ground: WorldMapTerritory.cpp

    void doAllianceArea(bool add, int tileIndex, bool isMine, bool isWarehouse,
                        WorldResourceType resourceType, const std::string& allianceId);
    void finishAllianceArea(RefObject* arguments);
    void pushAddTower(bool add, int tileIndex, int count, const std::string& allianceId, bool isBanner,
                      const std::string& flag = {});
    void onFinishAddTower(RefObject* arguments);
    /** Of a fortress, unless one of the flags names another kind. */
    void onRefreshAAreaBuilding(int tileIndex, AAreaState state, bool isSuperMine, bool isTower,
                                bool isWarehouse, bool isBanner);
    /** Marks the square round a fortress, and takes the marks off. */
    void initAAreaBlankInfo(int tileIndex, int range, bool isOwn);
    void resetAAreaInfo(int tileIndex, int range);
    void initTowerRange(int tileIndex, bool on);
    void addTowerRange(int tileIndex);
    void onShowTowerRange(bool show);
    /** No border runs between two tiles of one alliance. */
    void hideSameBoard(unsigned index);
    void onShowAAreaLb(bool show);
    void onSAHaAreaParcital(RefObject* tileIndex);

    // Marches on their way: WorldMapMarches.cpp, and WorldMapMarchSprites.cpp for their looks

    /** One frame of a march; true when it got a node. */
    bool updateMarchTarget(MarchInfo& march, double now, float seconds);
    Node* createMarchSprite(MarchInfo& march);
    Node* createZombieSprite(MarchInfo& march);
    Node* createVudovideSoldier(MarchInfo& march);
    QJDragonNode* createDragonNode(MarchInfo& march);
    /** Only while `m_needClearAll` is set. */
    void clearAllMarch();
    /** (-1, -1) when it is not drawn. */
    Point getMarchPoint(MarchInfo& march);
    /** Offers a tap, in the screen's space, to the armies. */
    bool chkShowTroopInfo(const Point& point);
    /** Follows the march too. */
    void showTroopInfo(const std::string& marchUuid);
    void setFollowMarchID(const std::string& marchUuid);
    void autoFollowZombieMarch();
    void removeFollowZombieMarch();
    void removeWalkParticle(unsigned key);
    static bool isShowHpWhenMarchArmy(const MarchInfo& march);

    // Their battles: WorldMapBattles.cpp. Actions hold the arguments of their calls; nobody adds a reference.

    void addCommandHp(RefObject* dictionary);
    void addTargetHp(RefObject* dictionary);
    void playAttackSound();
    void onFinishSpineBattleOfDragon(RefObject* array);
    void onTowerAttack(Node* sprite, MarchInfo& march);
    void onTowerAttackAnimation(int towerIndex, const Point& marchPosition, int marchTag);
    /** With "uuid", and perhaps "soundId". */
    void finishBattleAni(RefObject* dictionary);
    /** Both take an array of texts: the march's uuid, its tag and the tile that it starts from. */
    void onFinishSpinBattle(RefObject* array);
    void onPurgeSpinNode(RefObject* array);

    // Short effects: WorldMapEffects.cpp

    void showFirework(RefObject* params);
    void startShowFirework(unsigned index, int itemId);
    void createWinNum(unsigned index);
    void updateWinNum(unsigned index);
    void monsterDeathCB(RefObject* array);
    void refreshMonster(RefObject* tileIndex);
    void addAttackParticle(RefObject* dictionary);
    void trebuchetAttack(ValueDict* params);
    void playFreshResAni(unsigned index);
    /** From the leader's city to the alliance's rally point. */
    void onShowMarkLine(RefObject* = nullptr);
    void findMonster(RefObject* = nullptr);
    void onFindMonster(float seconds);
    void popAttackUI();
    void onShake(RefObject*) {}
    static bool canShowShakeGuide();
    void onShowShakeGuide(float seconds);
    void hidePicture(float seconds);
    void doClearDenseFogEnd(unsigned index);
    void checkAddDenseSprite(unsigned index);
    void removeDenseSprite(unsigned index);

    // The nodes. The scene graph holds them; WorldMapLayers.cpp makes them.

    DynamicTiledMap* m_map = nullptr;
    TileLayer* m_groundLayer = nullptr;
    ZVViewport* m_viewPort = nullptr;

    // On the map, from the bottom up
    Node* m_objectLayer = nullptr;
    Node* m_particleLayer = nullptr;
    Node* m_bossLayer = nullptr;
    Node* m_ringLayer = nullptr;

    // In the object layer, from the bottom up. Most of their children have a tile's index as tag.
    SpriteBatch* m_towerRangeLayer = nullptr;
    SpriteBatch* m_territoryBorderLayer = nullptr;
    SpriteBatch* m_ownHeldBatch = nullptr;
    SpriteBatch* m_otherHeldBatch = nullptr;
    SpriteBatch* m_fogBatch = nullptr;
    SpriteBatch* m_holdingBatch = nullptr;
    SpriteBatch* m_campBatch = nullptr;
    SpriteBatch* m_tileBatch = nullptr;
    SpriteBatch* m_waveFlagBatch = nullptr;
    CCBatchNode* m_lowerMarchBatch = nullptr; // marches that fight at the throne
    CCBatchNode* m_buildingBatch = nullptr;
    Node* m_flagLayer = nullptr;
    Node* m_abbreviationLayer = nullptr;
    Node* m_constructionLayer = nullptr;
    Node* m_nameLayer = nullptr;
    CCLabelBatchNode* m_labelBatch = nullptr;
    CCLabelBatchNode* m_outlinedLabelBatch = nullptr;
    SpriteBatch* m_shadowBatch = nullptr;
    QJSkeletonBatchLayer* m_monsterSkeletonLayer = nullptr;
    Node* m_territoryNameLayer = nullptr;
    SpriteBatch* m_allianceFlagBatch = nullptr;

    // In the particle layer, from the bottom up. What belongs to a march has the march's tag.
    CCLineBatchedLayer* m_routeLineLayer = nullptr;
    Node* m_marchEffectNode = nullptr;
    Node* m_walkParticleLayer = nullptr;
    Node* m_flagParticleLayer = nullptr;
    SpriteBatch* m_winNumberBatch = nullptr;
    Node* m_winNumberLayer = nullptr;
    SpriteBatch* m_soldierBatch = nullptr;
    CCBatchNode* m_marchBatch = nullptr;
    CCBatchNode* m_goldMarchBatch = nullptr;
    CCBatchNode* m_hpBatch = nullptr;
    QJSkeletonBatchLayer* m_dragonLayer = nullptr;
    Node* m_zombieLayer = nullptr;
    SpriteBatch* m_attackBatch = nullptr; // the arrows of marches
    SpriteBatch* m_towerAttackBatch = nullptr;
    SpriteBatch* m_marchMarkBatch = nullptr; // the flags of marches that stay
    Node* m_maskLayer = nullptr;
    Node* m_battleEffectNode = nullptr;
    SpriteBatch* m_lineBatch = nullptr;
    int m_particleDepth = 0; // of its next child

    // In the boss layer
    QJSkeletonBatchLayer* m_bossSkeletonLayer = nullptr;

    // Fixed on the screen, in the scene's own levels: null once the view has left the stage
    Node* m_screenLayer = nullptr;
    Node* m_infoPopupLayer = nullptr;
    Node* m_coverLayer = nullptr;
    Sprite* m_directionArrow = nullptr; // points home
    CCLabelQJ* m_distanceLabel = nullptr;
    Sprite* m_loadingIcon = nullptr;

    // What is drawn

    /** Particles that share batches. */
    struct ParticleGroup
    {
        std::vector<CCSafeObject<ParticleBatchNode>> batches; // the newest last
        std::map<unsigned, std::vector<CCSafeObject<ParticleSystem>>> byTag;
    };

    std::map<unsigned, WorldCityInfo>& m_cityInfo;                    // the world's records
    std::map<unsigned, std::vector<CCSafeObject<Node>>> m_underNodes; // all that goes with a tile
    ParticleGroup m_commonParticles;
    ParticleGroup m_walkParticles;
    ParticleGroup m_flagParticles;
    std::map<unsigned, CCSafeObject<Node>> m_heroIcons;     // by main tile; hidden while it is tapped
    std::map<int, CCSafeObject<SpriteBatch>> m_skinBatches; // by the skin's number
    std::vector<std::string> m_loadedSkins;
    // By march tag:
    std::map<int, CCSafeObject<WorldMarch>> m_marchSprites;
    std::map<int, CCSafeObject<QJDragonNode>> m_dragonNodes;
    std::map<int, CCSafeObject<MarchZombie>> m_zombies;

    // State
    MapType m_mapType = MapType::normal;
    Size m_halfWinSize;
    Point m_selfViewPoint;                // of the player's city
    Point m_touchTilePoint;               // where the last finger landed
    std::vector<unsigned> m_clickedTiles; // while one is being opened, taps open nothing
    int m_tappedMainIndex = 0;            // -1 for a single tile
    int m_foundMonsterIndex = 0;          // by shaking the phone
    bool m_isFollowing = false;           // the camera follows a march
    std::string m_followMarchId;
    bool m_needClearAll = false;  // the next area replaces all that is drawn
    bool m_isCrossMoving = false; // the city is moving to another kingdom: taps are ignored
    /** What a city or a building comes to or leaves, by its main tile: they open nothing. */
    std::map<unsigned, std::vector<unsigned>> m_changingTiles;

private:
    static constexpr float marchScale = 0.8f;

    // WorldMapMarches.cpp
    Node* findMarchSprite(int tag) const;
    /** False for a march that has no picture. */
    bool moveMarch(MarchInfo& march, Node* sprite, float seconds);
    void dragMud(const MarchInfo& march, const Point& place);
    Node* drawMarch(MarchInfo& march, const Point& start, const Point& end);
    void addRouteLine(const MarchInfo& march, const Point& start, const Point& end);
    void addMarchButton(const MarchInfo& march, const Node* sprite);
    void removeMarch(const MarchInfo& march, Node* sprite, bool withSprite);
    /** Its army, dragon, line and button. */
    void dropMarchParts(int tag);
    void dropZombies(int tag);
    void removeRouteLine(int tag);
    void removeMarchButton(int tag);

    // WorldMapMarchSprites.cpp
    Node* createSpriteByMethod(MarchInfo& march);

    // WorldMapMarchEvents.cpp
    void playMarchEvent(MarchInfo& march, Node* sprite);
    void placeBattle(MarchInfo& march);
    /** False while the tile is not as the march expects it. */
    bool occupyTarget(const MarchInfo& march);
    void changeTileOf(const MarchInfo& march);
    void releaseTarget(WorldCityType kind, WorldCityInfo& tile);
    void flagStayingMarch(const MarchInfo& march);
    void addMarchFlag(const MarchInfo& march, const Point& offset);

    // WorldMapBattles.cpp
    static ValueDict* battleOf(const MarchInfo& march);
    void startArmyBattle(MarchInfo& march, WorldMarch& army);
    void startZombieBattle(MarchInfo& march, MarchZombie& zombies, Node* sprite);
    void startDragonBattle(MarchInfo& march, QJDragonNode& dragon);
    void endBattleAfter(float seconds, const MarchInfo& march, Node* sprite);

    // WorldMapView.cpp
    static void setInstance(WorldMapView* view);
    static void unsetInstance();
    void finishBattles();
    void dropMarchGroups();

    // WorldMapLayers.cpp
    bool createMap(const Point& startTile);
    void createLayers(const Point& startTile);
    void createViewport();
    void createParticleLayer();
    void createObjectLayer();
    void createMasks();

    // WorldMapStreaming.cpp
    void asyncCityInfoParse(RefObject* area);
    void addCityInMainThread(RefObject* area);
    void takeArea(WorldArea& area);
    void drawPendingTiles();
    void endLoading();
    void forgetRequests();
    void doWhatWaitedForArea();
    void offerMove(unsigned index);

    // WorldMapTiles.cpp
    void drawTerritoryLines(const WorldCityInfo& tile);
    void addEdgeLights(const WorldCityInfo& tile);
    void rememberObject(unsigned index);
    void clearAllTiles();
    void forgetFarTiles();
    void forgetTile(WorldCityInfo& tile);
    void endShieldsAndFires();
    void refreshWindow();
    void refreshMonsterTile(WorldCityInfo& tile);
    void refreshThroneTile(WorldCityInfo& tile);

    // WorldMapTouch.cpp
    void goHome();
    void onFavoriteBounced();
    void switchFightMap();

    // WorldMapPopups.cpp
    struct TilePopup;
    TilePopup createTilePopup(WorldCityInfo& tile);
    TilePopup createMonsterCampPopup(WorldCityInfo& tile);
    template <class Ring>
    TilePopup createRing(WorldCityInfo& tile, const char* sound);
    Sprite* createHighlight(const WorldCityInfo& tile) const;
    NewBaseTileInfo* getOpenRing() const;
    void dropTilePopups();

    // WorldMapIndicators.cpp
    void createIndicators();

    static constexpr int highlightTag = 2000000;
    static constexpr int fadingHighlightTag = 2000001;

    bool m_needOpenInfoView = false;
    std::string m_uuid;
    CCSafeObject<Node> m_lastRing; // it may close itself in the middle of a handler
    Point m_arrowMinPos;
    Point m_arrowMaxPos;

    std::map<int, unsigned> m_areaStamps;          // by kingdom: older replies are out of date
    std::list<CCSafeObject<WorldArea>> m_arrivals; // with the workers, in the order of their replies
    std::vector<unsigned> m_pendingTiles;          // the last is drawn first
    bool m_isCreatingCities = false;
    std::list<unsigned> m_drawnTiles; // those with an object, the oldest first
    std::vector<unsigned> m_window;   // the tiles that are laid out
    Point m_windowCentre;
    int m_kingActivityState = 0;
};

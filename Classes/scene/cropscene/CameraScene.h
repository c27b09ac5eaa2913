#pragma once

#include "Ext/CCSafeObject.h"
#include "Ext/ITouchDelegate.h"
#include "engine/node/Layer.h"

#include <vector>

class BuildNode;
class CCBatchNode;
class Sprite;
class ZVViewport;

/**
 * What the player's city and the dragon valley have in common: a large layer under a camera, numbered slots
 * with buildings, the hand that points at these, sun and rain. Places are the layer's.
 */
class CameraScene : public Layer, public ITouchDelegate
{
public:
    // A notice, without an object
    static constexpr const char* savePosition = "msg_main_scence_savePos";

    CameraScene();
    ~CameraScene() override;
    /** Scrolls and zooms with the scene. */
    void addToMovingLayer(Node* node);

    // What others keep here
    virtual Layer* getBuildingLayer() { return m_buildingLayer; }
    virtual void setBuildingLayer(Layer* layer) { m_buildingLayer = layer; }
    virtual Layer* getFixLayer() { return m_fixLayer; }
    virtual void setFixLayer(Layer* layer) { m_fixLayer = layer; }
    virtual CCBatchNode* getBatchNode() { return m_batchNode; }
    virtual void setBatchNode(CCBatchNode* batch) { m_batchNode = batch; }

    // Camera. While it is locked, fingers don't move it.
    void setUnMoveScence(bool locked);
    bool getUnMoveScence() const;
    virtual void onEnableMoveScence(float unused = 0);
    virtual void onMoveToPos(float x, float y, int anchorType, float duration, float scale, bool bound) = 0;
    virtual void onMoveToBuild(int typeOrSlot, bool unused) = 0;
    /** To a place of the window. */
    void onMoveToPosDir(float x, float y, float windowX, float windowY, float duration, bool bound);
    void onSaveCurPos(RefObject* unused = nullptr);
    void onGoBackOldPos(RefObject* unused = nullptr);
    float getTouchLayerScale() const;
    float onGetTouchLayerScale() const { return getTouchLayerScale(); }
    /** The window's point of a place. */
    Point onGetSceenPt(float x, float y) const;

    // Taps
    void onResetLastBuildId() { m_lastTouchBuildId = -1; }
    void unLockTouch(float /*unused*/ = 0) { m_canTouch = true; }
    void canSingleTouch(float /*unused*/ = 0) { m_buildTapBusy = false; }

    // Buildings
    /** Its slot shows it. */
    virtual void onCreateBuild(int buildKey) = 0;
    void onOpenBuildEnd(int buildKey);
    void onResetBuild(int buildKey);
    /** Its highlight ends. */
    virtual void stopShadow(int buildKey);
    /** As if the building was tapped. */
    void showBuildBtns(int buildKey);
    /** What a building of that type would look like on a free slot. */
    void showTmpBuild(int slot, int type);
    void hideTmpBuild(int slot);
    void onRemoveTmpBuild(RefObject* unused = nullptr);

    // The hand, and what else points at buildings
    void hideFlyArrow(float unused = 0);
    /** It has shown enough of the farms. */
    void stopArrowClick(float unused = 0);
    void showAttention();

    // Gains
    enum FlyUp
    {
        experienceAndPower,
        onlyPower,
        onlyExperience
    };
    void flyBallEnd(Node* ball);
    /** What the lord's skill has left to be harvested, and where. */
    void showHarvestEffect(RefObject* unused);
    // Icons fly one after the other, in the points of the display's collect node: the window's upper-left
    // corner.
    static Point fromTop(const Point& windowPoint);
    static void sendIcons(const Point& start, const Point& end, int kind, const char* pictures,
                          int frameCount, int count);

protected:
    struct Attention // the row whose "guard" names the buildings that the main city waits for
    {
        const char* table;
        const char* id;
    };
    virtual Attention attentionRow() const = 0;
    struct Notice
    {
        const char* name;
        NoticeHandler handler;
    };
    /** What it hears while it is on the stage. */
    virtual const std::vector<Notice>& notices() const = 0;
    /** Null when it shows none, as the next one. */
    virtual BuildNode* nodeOnSlot(int slot) const = 0;
    virtual BuildNode* nodeOfBuilding(int buildKey) const = 0;
    /** Below the sun. */
    virtual Point sunPlace() const = 0;

    /** For `onExit`: from now on it hears, ticks and rains no more. */
    void leaveStage();
    static void numberChildren(const Node* ground);
    Point layerPosition(float x, float y, const Point& windowPoint, float scale);
    Point takeAim(float x, float y, int anchorType, float& scale, bool& bound);
    Point anchorShift(float scale) const;
    void scaleTo(float scale, float duration);
    void bobArrow(const Point& way);
    void playArrowClick();
    void playArrowClickEnd();
    void addWatchGlow(int z);
    void scheduleHarvestEffect(float unused);
    /** How many fly for an amount from a building. */
    static int iconsFor(int value);
    void sendTrail(bool isPower, const Point& start, const Point& target, float seconds);
    void onFlyTroopEnd(Node* spark);
    void onFlyTroopEndToUI(RefObject* gain);

    void showWeather();
    void showSunshine();
    void hideSunshine();
    void setSunAngle(float unused);
    void showRain();
    void clearDrop(float unused);

    CCSafeObject<Layer> m_touchLayer; // all that the camera moves
    CCSafeObject<ZVViewport> m_viewPort;
    CCSafeObject<Sprite> m_flyArrow;
    bool m_exited = false;

    // Fixed on the screen
    CCSafeObject<Node> m_sunNode;
    CCSafeObject<Node> m_weatherParticle; // rain or snow
    CCSafeObject<Node> m_dropNode;
    bool m_isDay = false;
    bool m_isRaining = false;

    // Camera
    int m_targetX = 0;
    int m_targetY = 0;
    int m_targetLayerX = 0;
    int m_targetLayerY = 0;
    float m_oldScale = 1;
    float m_oldX = 0;
    float m_oldY = 0;
    bool m_hasSavedPos = false;
    bool m_guideEndZoom = false;

    // Touch: slots, or -1
    int m_lastTouchBuildId = -1;
    bool m_canTouch = true;
    bool m_isTouchIgnored = false; // it began too soon after a tap
    bool m_buildTapBusy = false;

    // The hand
    bool m_flyArrowByPlay = false;
    std::vector<Point> m_arrowPoints; // farms that it shows in turn
    size_t m_arrowIndex = 0;

    // The last fly-up
    float m_flyTroopX = 0;
    float m_flyTroopY = 0;
    int m_flyTroopCount = 0; // bursts of sparks to come
    int m_flyTroopType = experienceAndPower;

private:
    void showAttention1();
    static bool isGeneralOnFormationBuilding(int /*buildKey*/) { return true; }

    Layer* m_buildingLayer = nullptr;
    Layer* m_fixLayer = nullptr;
    CCBatchNode* m_batchNode = nullptr;
    int m_attentionZoomStep = 0;
    int m_tmpBuildSlot = 0;
};

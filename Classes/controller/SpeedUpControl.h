#pragma once

#include "engine/base/RefObject.h"

/**
 * Speeding a building up by tapping it: each tap costs stamina and shortens the building's work, or takes
 * something out of an idle resource building. A gesture begins when the building whose buttons are open is
 * tapped again. -1 stands for no building, slot or queue.
 */
class SpeedUpControl : public RefObject
{
public:
    // Notices of the touched slot
    static constexpr const char* touchBegan = "SHOW_SPEEDUP_TOUCH_BEGAN_ACT";
    static constexpr const char* touchEnded = "SHOW_SPEEDUP_TOUCH_END_ACT";

    static SpeedUpControl* getInstance();
    static void purgeData();

    // What the finger is on
    int getCurTouchBuildId();
    int getLastTouchBuildId();
    /** The key of the building whose buttons are open. */
    int getShowListBuildId();
    bool invalidTouch();
    /** Whether a quarry, a mill, a mine or a farm stands there. */
    bool isResBuildByPos(int pos);
    /** Whether a tap collects. */
    bool clickBuildToGetRes();

    // Whether a tap counts
    bool checkEneryEnough();
    /** The queue of the building whose buttons are open; the flag is 1 when it builds there. */
    int getQidByCurUpBuilding(int* isBuildQueue = nullptr);
    /** Whether the player can end the work for nothing. */
    bool chekInFreeTime();
    bool curBuildCanSpeed();
    double getCurQueueEndTime();
    double getCurQueueStartTime();

    // The gesture
    /** Takes the first tap, or refuses it. */
    bool checkShowSpeedUpBar();
    void doTouchValid();
    /** Ends it. */
    void doTouchInvalid();
    void sendMSG();
    void sendSpeedUpMSG();
    void sendSpeedUpGetResMSG();
    void setClickTime();
    void refreshSpeedBar();
    void hideSpeedUpBar();
    void postTouchFunMSG();
    /** Offers stamina. */
    void checkPopUseEnery();
    void useEneryCallBack();
    void schduleShowMenuList(float seconds);

    /** The slot of the gesture. */
    virtual int getTouchID() { return m_touchId; }
    virtual void setTouchID(int id) { m_touchId = id; }
    /** Of the last tap that was sent, in seconds of the device's clock. */
    virtual double getClickTime() { return m_clickTime; }
    virtual void setClickTime(double time) { m_clickTime = time; }
    /** When the work was to end at the first tap, in world seconds; 0 when there was none. */
    virtual double getFirstClickEndTime() { return m_firstClickEndTime; }
    virtual void setFirstClickEndTime(double time) { m_firstClickEndTime = time; }
    virtual double getFirstClickStartTime() { return m_firstClickStartTime; }
    virtual void setFirstClickStartTime(double time) { m_firstClickStartTime = time; }
    /** False for a moment after a gesture: the tap that ended it opens no buttons. */
    virtual bool getCanShowMenuList() { return m_canShowMenuList; }
    virtual void setCanShowMenuList(bool can) { m_canShowMenuList = can; }
    /** The key of the building that was tapped last. */
    virtual int getSpeedUpBuildId() { return m_speedUpBuildId; }
    virtual void setSpeedUpBuildId(int buildKey) { m_speedUpBuildId = buildKey; }

private:
    int m_touchId = -1;
    double m_clickTime = 0;
    double m_firstClickEndTime = 0;
    double m_firstClickStartTime = 0;
    bool m_canShowMenuList = true;
    int m_speedUpBuildId = 0;
};

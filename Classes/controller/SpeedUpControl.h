#pragma once

#include "engine/base/RefObject.h"

/** Speeding a building up by tapping it. */
class SpeedUpControl : public RefObject
{
public:
    static SpeedUpControl* getInstance();
    static void purgeData();

    int getCurTouchBuildId();
    int getLastTouchBuildId();
    int getShowListBuildId();
    bool invalidTouch();
    bool isResBuildByPos(int pos);
    bool clickBuildToGetRes();
    bool checkEneryEnough();
    int getQidByCurUpBuilding(int* isBuildQueue = nullptr);
    bool chekInFreeTime();
    bool curBuildCanSpeed();
    double getCurQueueEndTime();
    double getCurQueueStartTime();
    bool checkShowSpeedUpBar();
    void doTouchValid();
    /** Ends a pending touch. */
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

    virtual int getTouchID();
    virtual void setTouchID(int id);
    virtual double getClickTime();
    virtual void setClickTime(double time);
    virtual double getFirstClickEndTime();
    virtual void setFirstClickEndTime(double time);
    virtual double getFirstClickStartTime();
    virtual void setFirstClickStartTime(double time);
    virtual bool getCanShowMenuList();
    virtual void setCanShowMenuList(bool can);
    virtual int getSpeedUpBuildId();
    virtual void setSpeedUpBuildId(int buildKey);
};

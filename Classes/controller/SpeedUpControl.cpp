#include "controller/SpeedUpControl.h"

#include "engine/base/Log.h"

SpeedUpControl* SpeedUpControl::getInstance()
{
    static auto* instance = new SpeedUpControl();
    return instance;
}

void SpeedUpControl::purgeData()
{
    PENDING();
}

int SpeedUpControl::getCurTouchBuildId()
{
    PENDING();
    return -1;
}

int SpeedUpControl::getLastTouchBuildId()
{
    PENDING();
    return -1;
}

int SpeedUpControl::getShowListBuildId()
{
    PENDING();
    return -1;
}

bool SpeedUpControl::invalidTouch()
{
    PENDING();
    return true;
}

bool SpeedUpControl::isResBuildByPos(int /*pos*/)
{
    PENDING();
    return false;
}

bool SpeedUpControl::clickBuildToGetRes()
{
    PENDING();
    return false;
}

bool SpeedUpControl::checkEneryEnough()
{
    PENDING();
    return false;
}

int SpeedUpControl::getQidByCurUpBuilding(int* /*isBuildQueue*/)
{
    PENDING();
    return -1;
}

bool SpeedUpControl::chekInFreeTime()
{
    PENDING();
    return false;
}

bool SpeedUpControl::curBuildCanSpeed()
{
    PENDING();
    return false;
}

double SpeedUpControl::getCurQueueEndTime()
{
    PENDING();
    return 0;
}

double SpeedUpControl::getCurQueueStartTime()
{
    PENDING();
    return 0;
}

bool SpeedUpControl::checkShowSpeedUpBar()
{
    PENDING();
    return false;
}

void SpeedUpControl::doTouchValid()
{
    PENDING();
}

void SpeedUpControl::doTouchInvalid()
{
    PENDING();
}

void SpeedUpControl::sendMSG()
{
    PENDING();
}

void SpeedUpControl::sendSpeedUpMSG()
{
    PENDING();
}

void SpeedUpControl::sendSpeedUpGetResMSG()
{
    PENDING();
}

void SpeedUpControl::setClickTime()
{
    PENDING();
}

void SpeedUpControl::refreshSpeedBar()
{
    PENDING();
}

void SpeedUpControl::hideSpeedUpBar()
{
    PENDING();
}

void SpeedUpControl::postTouchFunMSG()
{
    PENDING();
}

void SpeedUpControl::checkPopUseEnery()
{
    PENDING();
}

void SpeedUpControl::useEneryCallBack()
{
    PENDING();
}

void SpeedUpControl::schduleShowMenuList(float /*seconds*/)
{
    PENDING();
}

int SpeedUpControl::getTouchID()
{
    PENDING();
    return -1;
}

void SpeedUpControl::setTouchID(int /*id*/)
{
    PENDING();
}

double SpeedUpControl::getClickTime()
{
    PENDING();
    return 0;
}

void SpeedUpControl::setClickTime(double /*time*/)
{
    PENDING();
}

double SpeedUpControl::getFirstClickEndTime()
{
    PENDING();
    return 0;
}

void SpeedUpControl::setFirstClickEndTime(double /*time*/)
{
    PENDING();
}

double SpeedUpControl::getFirstClickStartTime()
{
    PENDING();
    return 0;
}

void SpeedUpControl::setFirstClickStartTime(double /*time*/)
{
    PENDING();
}

bool SpeedUpControl::getCanShowMenuList()
{
    PENDING();
    return true;
}

void SpeedUpControl::setCanShowMenuList(bool /*can*/)
{
    PENDING();
}

int SpeedUpControl::getSpeedUpBuildId()
{
    PENDING();
    return 0;
}

void SpeedUpControl::setSpeedUpBuildId(int /*buildKey*/)
{
    PENDING();
}

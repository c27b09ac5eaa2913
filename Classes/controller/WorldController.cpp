#include "controller/WorldController.h"

#include "Ext/CCSafeNotificationCenter.h"

#include "engine/base/Clock.h"
#include "engine/base/Log.h"

WorldController* WorldController::getInstance()
{
    static auto* instance = new WorldController();
    return instance;
}

void WorldController::purge()
{
    PENDING();
}

void WorldController::update(float /*seconds*/)
{
    PENDING();
}

bool WorldController::getisAsyEnd()
{
    PENDING();
    return true;
}

void WorldController::setisAsyEnd(bool /*ended*/)
{
    PENDING();
}

double WorldController::getTime()
{
    return static_cast<double>(Clock::milliseconds()) + timeOffset;
}

void WorldController::resetTime(double serverMs)
{
    isTimeReady = true;
    timeOffset = serverMs - static_cast<double>(Clock::milliseconds());
}

int WorldController::getMarchTag()
{
    PENDING();
    return 0;
}

MapType WorldController::getMapTypeByDefault()
{
    PENDING();
    return MapType::normal;
}

void WorldController::enterMap(MapType /*type*/)
{
    PENDING();
}

void WorldController::enterMap(MapType /*type*/, int /*width*/, int /*height*/)
{
    PENDING();
}

int WorldController::getMapXByType(MapType /*type*/)
{
    PENDING();
    return 0;
}

int WorldController::getMapYByType(MapType /*type*/)
{
    PENDING();
    return 0;
}

int WorldController::getIndexByPoint(const Point& /*point*/, int /*width*/, int /*height*/)
{
    PENDING();
    return 0;
}

Point WorldController::getPointByIndex(unsigned /*index*/, int /*width*/, int /*height*/)
{
    PENDING();
    return Point(1, 1);
}

Point WorldController::getPointByMapTypeAndIndex(unsigned /*index*/, MapType /*type*/)
{
    PENDING();
    return Point(1, 1);
}

bool WorldController::isInMap(int /*x*/, int /*y*/, int /*width*/, int /*height*/)
{
    PENDING();
    return false;
}

bool WorldController::isInMap(const Point& /*point*/, int /*width*/, int /*height*/)
{
    PENDING();
    return false;
}

bool WorldController::isFourGrid(int /*type*/)
{
    PENDING();
    return false;
}

bool WorldController::isInFresherForbidenArea(int /*index*/, bool /*skip*/)
{
    PENDING();
    return false;
}

void WorldController::initServerMapPos()
{
    PENDING();
}

void WorldController::getServerList()
{
    PENDING();
}

bool WorldController::isInSelfServer(int /*serverId*/)
{
    PENDING();
    return false;
}

void WorldController::initMarchInfo(ValueArray* /*marches*/, int /*serverId*/)
{
    PENDING();
}

void WorldController::clearMarchInfo()
{
    PENDING();
}

void WorldController::doWhenBackToGame(ValueArray* /*marches*/, bool /*loggingOut*/)
{
    PENDING();
}

void WorldController::doResumeForGLSource(float /*seconds*/)
{
    CCSafeNotificationCenter::sharedNotificationCenter()->postNotification("applicationWillEnterForeground");
    doWhenBackToGame(nullptr, false);
}

void WorldController::removeAllQueue()
{
    PENDING();
}

std::vector<CurMarchTroopsInfo> WorldController::getCurMarchTroopsInfo()
{
    PENDING();
    return {};
}

int WorldController::getMaxMarchCount()
{
    PENDING();
    return 0;
}

int WorldController::getCurrentMarchCount()
{
    PENDING();
    return 0;
}

bool WorldController::isHavingDragon(const MarchInfo& /*march*/)
{
    PENDING();
    return false;
}

Point WorldController::getCrossPointAtCity(MarchInfo& /*march*/, float /*scale*/)
{
    PENDING();
    return {};
}

std::string WorldController::dragonDynamicResUrl(MarchInfo& /*march*/, const std::string& /*extension*/)
{
    PENDING();
    return {};
}

bool WorldController::dragonDynamicIsExit(MarchInfo& /*march*/, const std::string& /*extension*/)
{
    PENDING();
    return false;
}

void WorldController::initTreasureInfo(ValueArray* /*list*/)
{
    PENDING();
}

void WorldController::clearTreasureInfo()
{
    PENDING();
}

void WorldController::addMonsetResearchInfo(ValueDict* /*report*/, bool /*notify*/)
{
    PENDING();
}

void WorldController::updateWorldActivityTime(ValueDict* /*params*/)
{
    PENDING();
}

void WorldController::updateTroop(const std::string& /*marchUuid*/)
{
    PENDING();
}

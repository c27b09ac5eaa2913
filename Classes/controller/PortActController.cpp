#include "controller/PortActController.h"

#include "engine/base/Log.h"

PortActController* PortActController::getInstance()
{
    static auto* instance = new PortActController();
    return instance;
}

void PortActController::purgeData()
{
    PENDING();
}

void PortActController::parseTimeDiv(ValueDict* /*config*/)
{
    PENDING();
}

int PortActController::getLvByTime(long /*seconds*/)
{
    PENDING();
    return 0;
}

int PortActController::getMaxRwdLv()
{
    PENDING();
    return 0;
}

bool PortActController::isNewDay()
{
    PENDING();
    return false;
}

void PortActController::startGetExchangeData(int /*kind*/)
{
    PENDING();
}

void PortActController::endGetExchangeData(ValueDict* /*params*/, int /*kind*/)
{
    PENDING();
}

void PortActController::startExchange(int /*level*/)
{
    PENDING();
}

void PortActController::endExchange(ValueDict* /*params*/)
{
    PENDING();
}

void PortActController::startGetDailyRwdData()
{
    PENDING();
}

void PortActController::endGetDailyRwdData(ValueDict* /*params*/)
{
    PENDING();
}

void PortActController::startGetCheckInRwd(bool /*vip*/, int /*num*/, int /*newNum*/, int /*oldNum*/)
{
    PENDING();
}

void PortActController::endGetCheckInRwd(ValueDict* /*params*/, bool /*vip*/)
{
    PENDING();
}

void PortActController::initNewPlayerDailyRwdData(ValueDict* /*data*/)
{
    PENDING();
}

void PortActController::startGetNewPlayerRD(const std::string& /*guideStep*/)
{
    PENDING();
}

void PortActController::endGetNewPlayerRD(ValueDict* /*params*/)
{
    PENDING();
}

bool PortActController::isLastDayFirstIn()
{
    PENDING();
    return false;
}

bool PortActController::canPopNewRDView()
{
    PENDING();
    return false;
}

void PortActController::startTimeRwd()
{
    PENDING();
}

void PortActController::endTimeRwd(ValueDict* /*params*/)
{
    PENDING();
}

bool PortActController::isCanRwd()
{
    PENDING();
    return false;
}

void PortActController::addPush()
{
    PENDING();
}

void PortActController::flyReward(ValueArray* /*rewards*/, bool /*particles*/, bool /*battle*/)
{
    PENDING();
}

void PortActController::flyToolReward(ValueArray* /*rewards*/, bool /*particles*/)
{
    PENDING();
}

void PortActController::flyBattleVictoryReward(ValueArray* /*rewards*/, bool /*particles*/)
{
    PENDING();
}

void PortActController::flyItems(std::vector<std::string> /*itemIds*/, std::vector<int> /*counts*/,
                                 bool /*particles*/)
{
    PENDING();
}

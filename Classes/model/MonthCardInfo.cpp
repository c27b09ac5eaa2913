#include "model/MonthCardInfo.h"

#include "engine/base/Log.h"

MonthCardInfo::MonthCardInfo(ValueDict* /*entry*/)
{
    PENDING();
}

void MonthCardInfo::setServerInfo(ValueDict* /*entry*/)
{
    PENDING();
}

bool MonthCardInfo::canReward()
{
    PENDING();
    return false;
}

bool MonthCardInfo::isAlreadyReward()
{
    PENDING();
    return false;
}

void MonthCardInfo::resetCard()
{
    PENDING();
}

void MonthCardInfo::addTime()
{
    PENDING();
}

void MonthCardInfo::buyCard()
{
    PENDING();
}

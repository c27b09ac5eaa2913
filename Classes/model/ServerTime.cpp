#include "model/ServerTime.h"

#include "engine/base/BoxedValue.h"
#include "engine/base/ValueDict.h"
#include "model/GlobalData.h"
#include "model/QueueInfo.h"

int getServerSeconds(const ValueDict* data, std::string_view key)
{
    return static_cast<int>(integerOf(data->getDouble(key) / 1000));
}

int getWorldTime(const ValueDict* data, std::string_view key)
{
    return GlobalData::shared()->changeTime(static_cast<long>(integerOf(data->getDouble(key) / 1000)));
}

bool readWorldTime(const ValueDict* data, std::string_view key, int& field)
{
    if (!data->has(key))
        return false;
    field = getWorldTime(data, key);
    return true;
}

bool readWorldTime(const ValueDict* data, std::string_view key, double& field)
{
    int seconds = 0;
    if (!readWorldTime(data, key, seconds))
        return false;
    field = seconds;
    return true;
}

int secondsUntil(double serverTime)
{
    GlobalData* global = GlobalData::shared();
    return global->changeTime(static_cast<long>(integerOf(serverTime))) - global->getWorldTime();
}

int secondsSince(double serverTime)
{
    return -secondsUntil(serverTime);
}

int secondsLeft(const QueueInfo& job)
{
    return static_cast<int>(job.updateTime - GlobalData::shared()->getWorldTime());
}

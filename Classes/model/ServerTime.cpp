/*
 * Brings the server's milliseconds to seconds, either on the server's own clock or, through
 * `changeTime`, on the world clock. Countdowns convert before they subtract, so that both sides
 * are on one clock.
 */
#include "model/ServerTime.h"

#include "Ext/Everyday.h"
#include "engine/base/BoxedValue.h"
#include "engine/base/ValueDict.h"
#include "model/GlobalData.h"
#include "model/QueueInfo.h"

int serverTimeIn(const ValueDict* data, std::string_view key)
{
    // Divided while still a double: 1700000000000 would not fit an int, but 1700000000 does.
    return static_cast<int>(integerOf(data->getDouble(key) / 1000));
}

int worldTimeIn(const ValueDict* data, std::string_view key)
{
    return GlobalData::shared()->changeTime(static_cast<long>(integerOf(data->getDouble(key) / 1000)));
}

bool readWorldTime(const ValueDict* data, std::string_view key, int& field)
{
    if (!data->has(key))
        return false;
    field = worldTimeIn(data, key);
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
    return GlobalData::shared()->changeTime(static_cast<long>(integerOf(serverTime))) - worldTime();
}

int secondsSince(double serverTime)
{
    return -secondsUntil(serverTime);
}

int secondsLeft(const QueueInfo& job)
{
    // No conversion here, as `updateTime` is subtracted from directly and so has to be in world
    // seconds already.
    return static_cast<int>(job.updateTime - worldTime());
}

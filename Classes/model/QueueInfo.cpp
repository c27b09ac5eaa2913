#include "model/QueueInfo.h"

#include "engine/base/Log.h"

QueueInfo::QueueInfo()
{
    PENDING();
}

QueueInfo::QueueInfo(ValueDict* /*entry*/)
{
    PENDING();
}

double QueueInfo::getTime()
{
    PENDING();
    return 0;
}

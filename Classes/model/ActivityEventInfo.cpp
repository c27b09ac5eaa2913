#include "model/ActivityEventInfo.h"

#include "engine/base/Log.h"

void ActivityEventInfo::parse(ValueDict* /*event*/)
{
    PENDING();
}

void ActivityEventInfo::reset()
{
    PENDING();
}

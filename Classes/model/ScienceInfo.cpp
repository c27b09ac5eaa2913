#include "model/ScienceInfo.h"

#include "engine/base/Log.h"

void ScienceInfo::initSelf()
{
    PENDING();
}

void ScienceInfo::initScienceState(ValueArray* /*list*/)
{
    PENDING();
}

#include "model/TimeExInfo.h"

#include "engine/base/Log.h"

TimeExInfo::TimeExInfo(ValueArray* /*rewards*/, int /*level*/)
{
    PENDING();
}

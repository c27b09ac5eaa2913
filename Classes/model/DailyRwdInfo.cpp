#include "model/DailyRwdInfo.h"

#include "engine/base/Log.h"

DailyRwdInfo::DailyRwdInfo(ValueDict* /*day*/)
{
    PENDING();
}

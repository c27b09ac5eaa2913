/*
 * The handler leaves its message unread and consists of PENDING() alone.
 */
#include "Net/push/WolrdBannerBuildCrachPush.h"

#include "engine/base/Log.h"

void WolrdBannerBuildCrachPush::handleResponse(ValueDict* /*message*/)
{
    PENDING();
}

/*
 * The handler leaves its message unread and consists of PENDING() alone.
 */
#include "Net/push/WolrdBannerBuildCancelPush.h"

#include "engine/base/Log.h"

void WolrdBannerBuildCancelPush::handleResponse(ValueDict* /*message*/)
{
    PENDING();
}

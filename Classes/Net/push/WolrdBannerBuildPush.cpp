/*
 * The handler leaves its message unread and consists of PENDING() alone.
 */
#include "Net/push/WolrdBannerBuildPush.h"

#include "engine/base/Log.h"

void WolrdBannerBuildPush::handleResponse(ValueDict* /*message*/)
{
    PENDING();
}

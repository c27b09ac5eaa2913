#include "Ext/ZVHttpRequest.h"

#include "engine/base/Log.h"

void ZVHttpRequest::setResponseCallback(RefObject*, ZVHttpHandler)
{
    PENDING();
}

#include "Ext/CCDevice.h"

#include "engine/base/Log.h"

std::string CCDevice::getLanguage()
{
    PENDING();
    return {};
}

bool CCDevice::needPlatformQuit()
{
    PENDING();
    return false;
}

#include "controller/UpdateManager.h"

#include "engine/base/Log.h"

void UpdateManager::setDelegate(UpdateManagerDelegateProtocol* /*delegate*/)
{
    PENDING();
}

void UpdateManager::update()
{
    PENDING();
}

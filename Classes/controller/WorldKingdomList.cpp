#include "controller/WorldController.h"

#include "engine/base/Log.h"

// The list of all kingdoms.

void WorldController::getServerList()
{
    PENDING();
}

void WorldController::parseServerList(RefObject* /*params*/)
{
    PENDING();
}

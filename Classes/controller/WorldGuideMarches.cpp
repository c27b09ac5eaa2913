#include "controller/WorldController.h"

#include "engine/base/Log.h"

// Marches of which the server knows nothing.

void WorldController::addGuideData()
{
    PENDING();
}

void WorldController::addTestData()
{
    PENDING();
}

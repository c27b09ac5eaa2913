#include "controller/WorldController.h"

#include "engine/base/Log.h"

// What a march finds in a monster camp.

void WorldController::addMonsetResearchInfo(const ValueDict* /*report*/, bool /*notify*/)
{
    PENDING();
}

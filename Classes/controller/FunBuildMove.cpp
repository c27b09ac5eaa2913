#include "controller/FunBuildController.h"

#include "engine/base/Log.h"

// Moving a building to another position.

void FunBuildController::OpenMoveBuild()
{
    PENDING();
}

void FunBuildController::SetMoveBuildPos(int /*pos*/)
{
    PENDING();
}

void FunBuildController::CancelLastSetPos()
{
    PENDING();
}

void FunBuildController::CancelMoveBuild()
{
    PENDING();
}

void FunBuildController::StartMoveBuild(int /*gold*/)
{
    PENDING();
}

void FunBuildController::EndMoveBuild(ValueDict* /*params*/)
{
    PENDING();
}

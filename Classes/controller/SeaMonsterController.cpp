#include "controller/SeaMonsterController.h"

#include "engine/base/Log.h"

SeaMonsterController* SeaMonsterController::getInstance()
{
    static auto* instance = new SeaMonsterController();
    return instance;
}

void SeaMonsterController::initSeaMonsterInfo(ValueArray* /*list*/)
{
    PENDING();
}

void SeaMonsterController::updateMonsterHP(ValueDict* /*params*/)
{
    PENDING();
}

void SeaMonsterController::reward(ValueDict* /*params*/)
{
    PENDING();
}

#include "controller/EnemyInfoController.h"

#include "engine/base/Log.h"

EnemyInfoController* EnemyInfoController::getInstance()
{
    static auto* instance = new EnemyInfoController();
    return instance;
}

void EnemyInfoController::purgeData()
{
    PENDING();
}

void EnemyInfoController::initEnemyData(ValueDict* /*world*/)
{
    PENDING();
}

void EnemyInfoController::pushEnemyData(ValueDict* /*params*/)
{
    PENDING();
}

void EnemyInfoController::checkEnemyData()
{
    PENDING();
}

bool EnemyInfoController::checkMonsterWar()
{
    PENDING();
    return false;
}

void EnemyInfoController::onEnterFrame(float /*seconds*/)
{
    PENDING();
}

void EnemyInfoController::clearAllEnemy()
{
    PENDING();
}

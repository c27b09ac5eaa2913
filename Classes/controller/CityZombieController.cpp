#include "controller/CityZombieController.h"

#include "engine/base/Log.h"

CityZombieController* CityZombieController::create()
{
    PENDING();
    return nullptr;
}

CityZombieController* CityZombieController::shared()
{
    PENDING();
    return nullptr;
}

bool CityZombieController::onClick(Touch* /*touch*/)
{
    PENDING();
    return false;
}

void CityZombieController::doGuide(bool /*on*/)
{
    PENDING();
}

Point CityZombieController::getZombiePos()
{
    PENDING();
    return {};
}

bool CityZombieController::getIsHasZombie()
{
    PENDING();
    return false;
}

/*
 * Brings the replies about city zombies into `CityZombieController` and posts its notices. Both
 * methods run only for a success, ahead of the success callback, and store a number before they
 * post.
 */
#include "Net/command/CityZombieCommands.h"

#include "Ext/CCSafeNotificationCenter.h"
#include "controller/CityZombieController.h"
#include "model/GlobalData.h"

void CityZombieInfoCommand::take(ValueDict* params)
{
    CityZombieController* zombies = CityZombieController::shared();
    if (!zombies || !params->has("zombieNum"))
        return;
    zombies->setZombieCount(params->getInt("zombieNum"));
    post(CityZombieController::zombieInfo);
}

void CityZombieClickCommand::take(ValueDict* params)
{
    CityZombieController* zombies = CityZombieController::shared();
    if (zombies && params->has("zombieNum"))
        zombies->setZombieCount(params->getInt("zombieNum"));
    if (zombies && params->has("value"))
    {
        zombies->setZombieRewardNum(params->getInt("value"));
        post(CityZombieController::zombieReward);
    }
    // The resources stand outside the controller's checks, so they are taken even when there is no
    // controller.
    if (params->has("wood"))
        GlobalData::shared()->resourceInfo.setResourceData(params);
}

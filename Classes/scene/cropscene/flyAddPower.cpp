/*
 * Sets up the shared flying effect with a layout of its own.
 */
#include "scene/cropscene/flyAddPower.h"

FlyAddPower* FlyAddPower::create()
{
    return createWith<FlyAddPower>(&FlyAddPower::initFlyAddPower);
}

bool FlyAddPower::initFlyAddPower()
{
    return initWithLayout("FlyCBuildView2_zhanli", true);
}

/*
 * Sets up the shared flying effect with its own layout.
 */
#include "scene/cropscene/flyAddExp.h"

FlyAddExp* FlyAddExp::create()
{
    return createWith<FlyAddExp>(&FlyAddExp::initFlyAddExp);
}

bool FlyAddExp::initFlyAddExp()
{
    return initWithLayout("FlyCBuildView1_renwu", false);
}

#pragma once

#include "scene/cropscene/FlyAddEffect.h"

/** Power that flies up. */
class FlyAddPower : public FlyAddEffect
{
public:
    static FlyAddPower* create();

private:
    bool initFlyAddPower();
};

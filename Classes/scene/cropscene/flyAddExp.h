#pragma once

#include "scene/cropscene/FlyAddEffect.h"

/** Experience that flies up. */
class FlyAddExp : public FlyAddEffect
{
public:
    static FlyAddExp* create();

private:
    bool initFlyAddExp();
};

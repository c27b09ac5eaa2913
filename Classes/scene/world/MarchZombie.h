#pragma once

#include "engine/base/RefObject.h"

/** The zombies or black knights of one march on the map. */
class MarchZombie : public RefObject
{
public:
    void armyDelete();
};

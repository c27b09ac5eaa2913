#pragma once

#include "engine/base/RefObject.h"

/** The soldiers of one march on the map. */
class WorldMarch : public RefObject
{
public:
    void armyDelete();
};

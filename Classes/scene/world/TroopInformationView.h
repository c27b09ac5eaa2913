#pragma once

#include "scene/world/BaseTileInfo.h"

/** The troops of a march. */
class TroopInformationView : public BaseTileInfo
{
public:
    static TroopInformationView* create(const std::string& marchUuid);
};

#pragma once

#include "scene/world/NewBaseTileInfo.h"

/** The ring over a tapped march. */
class TroopInfoPanel : public NewBaseTileInfo
{
public:
    static TroopInfoPanel* create(const std::string& marchUuid);
};

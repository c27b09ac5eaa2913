#include "scene/world/TroopInfoPanel.h"

#include "engine/base/Log.h"

TroopInfoPanel* TroopInfoPanel::create(const std::string& /*marchUuid*/)
{
    PENDING();
    return nullptr;
}

#include "scene/world/TroopInformationView.h"

#include "engine/base/Log.h"

TroopInformationView* TroopInformationView::create(const std::string& /*marchUuid*/)
{
    PENDING();
    return nullptr;
}

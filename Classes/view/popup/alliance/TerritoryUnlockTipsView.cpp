#include "view/popup/alliance/TerritoryUnlockTipsView.h"

#include "engine/base/Log.h"

TerritoryUnlockTipsView* TerritoryUnlockTipsView::create(const std::string& /*name*/, int /*territoryNum*/)
{
    PENDING();
    return nullptr;
}

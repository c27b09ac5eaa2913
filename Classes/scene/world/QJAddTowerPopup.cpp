#include "scene/world/QJAddTowerPopup.h"

#include "engine/base/Log.h"

QJAddTowerPopup* QJAddTowerPopup::create(const std::string& /*uid*/, int /*tileIndex*/)
{
    PENDING();
    return nullptr;
}

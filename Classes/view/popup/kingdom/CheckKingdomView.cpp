#include "view/popup/kingdom/CheckKingdomView.h"

#include "engine/base/Log.h"

CheckKingdomView* CheckKingdomView::create(int /*serverId*/)
{
    PENDING();
    return nullptr;
}

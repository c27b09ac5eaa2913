#include "view/popup/kingdom/ManagerKingdomView.h"

#include "engine/base/Log.h"

ManagerKingdomView* ManagerKingdomView::create()
{
    PENDING();
    return nullptr;
}

#include "view/popup/items/StaminaInfoView.h"

#include "engine/base/Log.h"

StaminaInfoView* StaminaInfoView::create()
{
    PENDING();
    return nullptr;
}

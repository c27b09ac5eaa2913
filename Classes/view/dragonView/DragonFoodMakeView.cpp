#include "view/dragonView/DragonFoodMakeView.h"

#include "engine/base/Log.h"

DragonFoodMakeView* DragonFoodMakeView::create()
{
    PENDING();
    return nullptr;
}

#include "view/dragonView/DragonMakeEggView.h"

#include "engine/base/Log.h"

DragonMakeEggView* DragonMakeEggView::create()
{
    PENDING();
    return nullptr;
}

#include "view/dragonView/DragonBornView.h"

#include "engine/base/Log.h"

DragonBornView* DragonBornView::create()
{
    PENDING();
    return nullptr;
}

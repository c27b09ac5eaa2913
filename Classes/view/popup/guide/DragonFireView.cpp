#include "view/popup/guide/DragonFireView.h"

#include "engine/base/Log.h"

DragonFireView* DragonFireView::create()
{
    PENDING();
    return nullptr;
}

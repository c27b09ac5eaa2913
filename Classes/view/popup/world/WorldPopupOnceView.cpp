#include "view/popup/world/WorldPopupOnceView.h"

#include "engine/base/Log.h"

WorldPopupOnceView* WorldPopupOnceView::create()
{
    PENDING();
    return nullptr;
}

#include "view/popup/items/UseEneryToolsPopView.h"

#include "engine/base/Log.h"

UseEneryToolsPopView* UseEneryToolsPopView::create()
{
    PENDING();
    return nullptr;
}

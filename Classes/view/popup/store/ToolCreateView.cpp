#include "view/popup/store/ToolCreateView.h"

#include "engine/base/Log.h"

ToolCreateView* ToolCreateView::create()
{
    PENDING();
    return nullptr;
}

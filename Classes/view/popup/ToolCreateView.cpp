/*
 * Returns null from create, so a caller gets no popup.
 */
#include "view/popup/ToolCreateView.h"

#include "engine/base/Log.h"

ToolCreateView* ToolCreateView::create()
{
    PENDING();
    return nullptr;
}

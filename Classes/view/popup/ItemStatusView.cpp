/*
 * Gives null on each call, so callers need to expect that.
 */
#include "view/popup/ItemStatusView.h"

#include "engine/base/Log.h"

ItemStatusView* ItemStatusView::create()
{
    PENDING();
    return nullptr;
}

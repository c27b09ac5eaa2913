/*
 * Ignores the slot, calls PENDING and returns null to the caller.
 */
#include "view/popup/BuildCreateView.h"

#include "engine/base/Log.h"

BuildCreateView* BuildCreateView::create(int /*slot*/)
{
    PENDING();
    return nullptr;
}

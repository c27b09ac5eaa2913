/*
 * Ignores item and count, calls PENDING and returns null.
 */
#include "view/popup/BatchBuyItemView.h"

#include "engine/base/Log.h"

BatchBuyItemView* BatchBuyItemView::create(int /*itemId*/, int /*neededCount*/)
{
    PENDING();
    return nullptr;
}

/*
 * Defines the factory of the item popup; it gives null for every item id, so callers check before
 * showing it.
 */
#include "view/popup/UseBackpackItemView.h"

#include "engine/base/Log.h"

UseBackpackItemView* UseBackpackItemView::create(int /*itemId*/)
{
    PENDING();
    return nullptr;
}

/*
 * No view is made here: create() gives its caller null.
 */
#include "view/popup/StoreView.h"

#include "engine/base/Log.h"

StoreView* StoreView::create(int /*storeType*/, int /*resourceType*/)
{
    PENDING();
    return nullptr;
}

#include "view/popup/equipment/LongJingStoreView.h"

#include "engine/base/Log.h"

LongJingStoreView* LongJingStoreView::create(int /*storeType*/, int /*resourceType*/)
{
    PENDING();
    return nullptr;
}

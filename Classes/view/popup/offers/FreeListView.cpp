#include "view/popup/offers/FreeListView.h"

#include "engine/base/Log.h"

FreeListView* FreeListView::create(int /*packId*/)
{
    PENDING();
    return nullptr;
}

FreeListView* FreeListView::create(ValueArray* /*rewards*/, const std::string& /*gold*/)
{
    PENDING();
    return nullptr;
}
